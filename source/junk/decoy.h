#pragma once

#include "junk/loose.h"

struct StatusBar;

// A cut-out of Tillwick that drones take for him.
struct decoy : loose
{
	double max_health;
	bool low = true; // still folded up: no drone sees it
	bool dead = false;

	decoy(int orientation, Vec at);
	void grow(); // unfolds it
	void step() override;
	void wipe() override;
	bool harm(double amount, const std::string &cause) override;

private:
	Link<StatusBar> health_status;
	ActionRef anim;
};
