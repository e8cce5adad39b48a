#pragma once

#include "junk/loose.h"

// A package from a vending machine. Left alone, it bursts into chips.
struct package : loose
{
	int vendor_timer = 0; // it touches nobody until this tick
	std::optional<int> explode_timer;
	bool explode = false, exploded = false;
	bool unwanted = false; // thrown away: no townsperson picks it up

	package(int orientation, Vec at);
	void step() override;

private:
	void chips_explode();
	int expire_time;
};
