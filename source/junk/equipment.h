#pragma once

#include "junk/loose.h"

// A tool that lies about until the player takes it: a hoe, a shovel, an axe or a can.
struct equipment : loose
{
	int contains = 0; // water in a can

	equipment(const std::string &kind, int orientation, Vec at);
	void step() override;
};
