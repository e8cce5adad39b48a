#pragma once

#include "heart/creature.h"

// Ladybugs, mice, lizards and scorpions; a turtle is a slower one.
struct crawler : creature
{
	crawler(const std::string &kind, int orientation, Vec at);
	void step() override;

protected:
	const char *walk = nullptr; // its animation
	double pace = 10;           // speed at which it follows the player
	double push = 100;          // highest speed at which it wanders
};
