#pragma once

#include "engine/map/cells.h"

// What the parts of the map ask only of each other.
namespace Map {
	extern std::set<Tile> thin_walls; // tiles with a thin wall
	inline bool has_buffer_markers = false;

	void ResetWater();
	void ResetAreas();
	void ForgetStaticBodies();

	void ReadFactorySettings();
	void MakeGrids(); // the grids of pictures
	void RemoveProps();
	void LayBeds(); // puts soil and paths on the ground that lies around them
	void JoinFootpaths();
	void DrawLandAbove();    // where no sky stands behind the upper edge
	void DrawBanks(Tile at); // where the water of this tile and its neighbours meets land
}
