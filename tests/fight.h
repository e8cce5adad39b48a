#pragma once

class Player;

// One deed towards beating the saucer: in its base, on its field.
void Saucer(Player &player);       // by somebody who knows it
void FollowAdvice(Player &player); // by somebody who only does what the arrow says
