#pragma once

#include "platform/vec.h"

#include <vector>

// Outlines for the bodies of whatever fills a tile or stands along its edges, measured from the tile's middle.
namespace Map {
	constexpr Vec left_iso{-32, 0}, bottom_iso{0, -16}, right_iso{32, 0}, top_iso{0, 16}; // a tile's corners
	extern const std::vector<Vec> whole_diamond;
	extern const std::vector<Vec> left_thick_wall, right_thick_wall; // thin walls: strips along the lower edges

	// A rectangle that lies on the ground, its sides along the edges of tiles. A side of 32 is as long as a tile's.
	std::vector<Vec> IsoRect(double width, double height, Vec offset = {});
}
