#pragma once

#include "junk/loose.h"

// Rides on belts until it bursts.
struct crate : loose
{
	bool dead = false;

	crate(int orientation, Vec at, int tile);
	void step() override;
	bool harm(double amount, const std::string &cause) override; // of a "pipe": crushed without a blast
	void explode();
};
