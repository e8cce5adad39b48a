#pragma once

#include "engine/map/filters.h"
#include "heart/drones.h"

// What sets the three shapes of drones apart.
struct DroneKind
{
	const char *shape, *image, *colour; // `colour`: of its shots
	double laser_damage, laser_speed, laser_cost;
	int reload_least, reload_most; // ticks
	int burst, pause;              // shots, and ticks after them
	int twirl;                     // ticks for each eighth of a turn, when it looks round
	Drones::Pace pace;             // units a second
	double sight;                  // units that it sees farther than a circle
	int clearance;                 // tiles beyond the last sighting at which it searches for the player
};

constexpr int PATIENCE = 64; // ticks to reach the next point of a way, or the drone gives up
constexpr double HOVER_HEIGHT = 25, SETTLE_HEIGHT = 10;
constexpr double FULL_BATTERY = 1500, STANDARD_CHARGE = 750; // ticks of flight
constexpr Filter AIRBORNE{high_cylinder, filter_mask_hover}, GROUNDED{full_cylinder, filter_mask_full};
