#pragma once

class Player;

// One deed towards beating the saucer: in its base, on its field.
void Saucer(Player &player);       // by somebody who knows it
void FollowAdvice(Player &player); // by somebody who only does what the arrow says

// The same in every level.
void FollowArrow(Player &player);
std::optional<Vec> ArrowShows(const std::string &picture); // and where
