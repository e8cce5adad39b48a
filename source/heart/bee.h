#pragma once

#include "heart/flyer.h"

// Circles its hive, or the player who carries it.
struct bee : flyer
{
	bee(int orientation, Vec at);
	void step() override;
	void activate() override;
	bool harm(double amount, const std::string &cause) override;
};
