#pragma once

#include "junk/loose.h"

// A crate that rides on conveyor belts until it bursts.
struct crate : loose
{
	bool dead = false;

	crate(int orientation, Vec at, int tile);
	void step() override;
	bool harm(double amount, const std::string &cause) override; // a "pipe" crushes it without a blast
	void explode();
};
