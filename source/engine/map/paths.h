#pragma once

#include "engine/map/cells.h"

// Ways over the map, and what can be seen or hit from where. A route leads from its first tile to its last;
// `Map::CellCoords` turns its addresses into tiles.
using Route = std::vector<CellAddr>;

namespace Map {
	// What blocks the way on a tile. Thin walls stand on its lower edges.
	enum collide_mask {
		completely_blocked,
		empty_space,
		left_thin_wall,
		right_thin_wall,
		dual_thin_wall,
	};
	extern Codes<Tile> pathGrid;   // for drones
	extern Codes<Tile> wanderGrid; // for those who walk: low things block them as well

	int PathTile(Tile at);
	int WanderTile(Tile at);
	void SetPathTile(Tile at, int code); // in both grids
	void SetWanderTile(Tile at, int code);
	void CumulatePathTile(Tile at, int code, bool wander_only = false); // adds a wall to what stands there

	// Steps lead to one of the eight neighbours: (1, 1) over an edge, (2, 0) or (0, 2) over a corner.

	bool CanPathNextTile(Tile step, Tile from); // no wall between them?
	Tile StaggerDirectionCoords(const std::string &direction);
	// The last tile that is reached in that direction, `tiles` at most.
	Tile FindTileClearance(Vec from, Vec direction, int tiles);

	// Ways. They go round walls, thin ones too. Empty: there is none.

	std::optional<Route> FindPath(Vec from, Vec to); // for drones; nothing: nobody can stand on the goal
	Route FindPathGrid(Tile from, Tile to);
	Route FindWanderPath(Vec from, Vec to); // for those who walk; it may start where nobody can stand
	Route FindWanderGrid(Tile from, Tile to);
	// Over any grid. Both ends may be blocked: they are opened for the search.
	Route GridFinderPath(Codes<Tile> &grid, const Moves &moves, Tile from, Tile to, const CodeGrid *dread);

	// Sight and throws. Two equal points see nothing.

	bool CanSee(Vec from, Vec to);
	bool CanThrow(Vec from, Vec to); // does a throw get there?
	// The tag of the first body between; "" if it has none; nothing if there is no body.
	std::optional<std::string> FirstBetween(Vec from, Vec to);

	struct Vision
	{
		bool clear; // no wall between
		double distance;
	};
	// Nothing: it lies behind, too far away or, with an angle in radians, too far aside.
	std::optional<Vision> VisionCast(
		Vec facing, Vec from, Vec to, double range, std::optional<double> max_angle = std::nullopt);
}
