/*
 * Builds a lying tool from its kind name, which picks the shape, the filter and the picture, and
 * leaves each tick to Things::Lie.
 */
#include "junk/equipment.h"

#include "junk/things.h"

// Tools lie with their handle toward the viewer.
equipment::equipment(const std::string &kind_name, int facing, Vec at)
{
	type = kind = kind_name;
	orientation = facing;
	const bool can = kind == "can";
	// Facing 1, a hoe given (100, 50) is placed at (94, 62); a can stays at (100, 50).
	Build({.place = can ? at : at + Vec(-6 * orientation, 12),
			  .tag = kind,
			  .shapes = {{.radius = 8,
				  .centre = {0, can ? -2 : -8},
				  .density = 1,
				  .filter = can ? SMALL : Filter{full_cylinder, filter_mask_player}}},
			  .damping = 10},
		can                 ? "water-in-can.png"
			: kind == "hoe" ? "hoe-16x32.png"
							: kind + ".png");
}

void equipment::step() { Things::Lie(*this, {-6, 6}); }
