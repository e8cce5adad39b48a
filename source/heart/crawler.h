#pragma once

#include "heart/creature.h"

// Ladybugs, mice, lizards and scorpions.
struct crawler : creature
{
	crawler(const std::string &kind, int orientation, Vec at);
	void step() override;

protected:
	const char *walk = nullptr; // its animation
	double pace = 10, push = 100;
};
