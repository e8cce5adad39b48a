#pragma once

class Player;

// One step towards beating the saucer, both in its base and on its field.
void Saucer(Player &player);       // knows how
void FollowAdvice(Player &player); // only does what the hint arrow shows
