#pragma once

#include "engine/map/places.h"
#include "platform/grid.h"

// The pictures of whatever stands on a tile.
namespace Map {
	enum class Picture { structure, second, decoration, tall, big };

	Grid::Tile PictureAt(Picture which, Tile at);
	void FadePicture(Picture which, Tile at, double seen); // 0: see-through, 1: whole; later pictures there fade, too

	// What plants and rocks hide, from the middle of their tile.
	constexpr Rect CROWN{-28, 28, 28, 104}, GREAT_CROWN{-56, 40, 56, 108}, GREAT_BUSH{-36, 0, 36, 40},
		GREAT_ROCK{-32, 0, 32, 40};
}
