#pragma once

#include "engine/map/cells.h"

namespace Map {
	// Whether one can take a step on a grid such as those in paths.h. Thin walls and corners stop it.
	bool CanStep(const Codes<Tile> &grid, Tile step, Tile from);
}
