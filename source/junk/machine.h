#pragma once

#include "junk/appliance.h"

// A machine that works by itself in a factory.
struct machine : appliance
{
	machine(const std::string &kind, int orientation, Vec at);
	void step() override;
	bool harm(double amount, const std::string &cause) override;

private:
	double damage = 0;
	int frame_timer;
};
