#pragma once

#include "engine/thing.h"

#include <vector>

// Rises, goes to its place, rains on the soil there and is gone.
struct cloud : Thing
{
	cloud(Vec at, double height);
	void rise_to(Vec at, double height);
	void step() override;
	void wipe() override;

private:
	struct Drop
	{
		PropRef prop;
		Vec at;
		double height;
	};
	void Rise();
	void Rain();
	void raindrop();

	Vec at, goal;
	double above, goal_above = 0; // the ground
	bool raining = false;
	int xy_move_timer, next_rain = 0;
	std::vector<Drop> rain;
};
