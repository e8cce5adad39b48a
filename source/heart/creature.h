#pragma once

#include "engine/map/places.h"
#include "engine/thing.h"

#include <string>
#include <vector>

// What all animals can: carry something, eat, follow the player, and go where he sends them.
struct creature : Thing
{
	std::string item; // that it carries, shown by `item_prop`; none: nothing
	bool eating = false;
	int ponder = 0;
	Link<Thing> target;
	Vec hive_origin; // bees circle it

	std::vector<Tile> waypoints; // still to come
	int travel_timeout = 0;
	int next_jump = 0, next_splash = 0;
};
