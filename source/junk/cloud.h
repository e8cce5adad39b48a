#pragma once

#include "engine/thing.h"

#include <vector>

// A rain cloud. It rises, sails to its goal, rains on the soil there and dissolves.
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
	double above, goal_above = 0; // height over the ground, now and at the goal
	bool raining = false;
	int xy_move_timer, next_rain = 0;
	std::vector<Drop> rain;
};
