#pragma once

#include "engine/thing.h"

// A puff of smoke from the player's mouth. It wipes circles and squares from the air.
struct smoke : Thing
{
	bool converts = false; // creatures that it touches follow the player
	bool dead = false;
	int strength = 224; // falls by one a tick

	explicit smoke(Vec at);
	void step() override;
	void wipe() override;
	void scale_up(double from, double to, double seconds);

private:
	void Sparkle();

	int degrade_timer;
	bool degraded = false;
	PropRef sparkle_prop;
	int next_sparkle = 0, next_sparkle_hide = 0;
};
