#pragma once

#include "engine/map/places.h"
#include "platform/grid.h"

// The pictures of whatever stands on a tile.
namespace Map {
	enum class Picture { structure, second, decoration, tall, big };

	Grid::Tile PictureAt(Picture which, Tile at);
	void FadePicture(Picture which, Tile at, double seen); // 0: see-through, 1: whole. What is drawn there later, too
}
