#pragma once

#include "junk/loose.h"

// What a vendor pays with. Left alone, it bursts into chips.
struct package : loose
{
	int vendor_timer = 0; // until then it touches nobody
	std::optional<int> explode_timer;
	bool explode = false, exploded = false;
	bool unwanted = false; // thrown away: no townsperson picks it up

	package(int orientation, Vec at);
	void step() override;

private:
	void chips_explode();
	int expire_time;
};
