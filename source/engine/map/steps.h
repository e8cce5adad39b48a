#pragma once

#include "engine/map/cells.h"

namespace Map {
	// Does a step lead on over such a grid, as those in paths.h are? Thin walls and corners stop it.
	bool CanStep(const Codes<Tile> &grid, Tile step, Tile from);
}
