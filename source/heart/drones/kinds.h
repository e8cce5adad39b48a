#pragma once

#include "engine/map/filters.h"
#include "heart/drones.h"

// What sets the three shapes apart.
struct DroneKind
{
	const char *shape, *image, *colour; // `colour`: of its bolts
	double laser_damage, laser_speed, laser_cost;
	int reload_least, reload_most; // ticks
	int burst, pause;              // shots, and ticks after them
	int twirl;                     // ticks a turn
	Drones::Pace pace;             // units a second
	double sight;                  // more than a circle's
	int clearance;                 // tiles that it thinks the player got on, out of its sight
};

constexpr int PATIENCE = 64; // ticks to the next point of a way
constexpr double HOVER_HEIGHT = 25, SETTLE_HEIGHT = 10;
constexpr double FULL_BATTERY = 1500, STANDARD_CHARGE = 750;
constexpr Filter AIRBORNE{high_cylinder, filter_mask_hover}, GROUNDED{full_cylinder, filter_mask_full};
