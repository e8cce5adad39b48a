#pragma once

class Player;

void Saucer(Player &player); // one deed towards beating it: in its base, on its field
