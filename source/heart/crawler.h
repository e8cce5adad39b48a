#pragma once

#include "heart/creature.h"

// Ladybugs, mice, lizards and scorpions; a turtle is a slower one.
struct crawler : creature
{
	crawler(const std::string &kind, int orientation, Vec at);
	void step() override;

protected:
	const char *walk = nullptr; // its animation
	double pace = 10;           // speed at which it follows the player, in tens of units a second
	double push = 100;          // highest speed at which it wanders, in units a second
};
