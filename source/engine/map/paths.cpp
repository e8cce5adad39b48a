#include "engine/map/paths.h"

namespace Map {
	Codes<Tile> pathGrid, wanderGrid;

	int PathTile(Tile at) { return pathGrid[at]; }
	int WanderTile(Tile at) { return wanderGrid[at]; }
	void SetPathTile(Tile, int) {}
	void SetWanderTile(Tile, int) {}
	void CumulatePathTile(Tile, int, bool) {}

	bool CanPathNextTile(Tile, Tile) { return false; }
	bool ValidPathDirection(Tile) { return false; }
	std::string StaggerDirection(Tile, Tile) { return "invalid"; }
	Tile StaggerDirectionCoords(const std::string &) { return {}; }
	Tile FindTileClearance(Vec from, Vec, int) { return PhysicsIsoToStaggerGrid(from); }

	std::optional<Route> FindPath(Vec, Vec) { return {}; }
	Route FindPathGrid(Tile, Tile) { return {}; }
	Route FindWanderPath(Vec, Vec) { return {}; }
	Route FindWanderGrid(Tile, Tile) { return {}; }
	Route GridFinderPath(Codes<Tile> &, const Moves &, Vec, Vec, bool) { return {}; }

	bool sightWorldRayCast(Vec, Vec) { return false; }
	bool haltWorldRayCast(Vec, Vec) { return false; }
	bool TypicalPrecreationCheck(Vec, Vec) { return false; }
	std::optional<std::string> sightWorldRayTarget(Vec, Vec) { return {}; }
	std::optional<std::string> PhysicsWorldRayCast(Vec, Vec) { return {}; }
	std::optional<Vision> VisionCast(Vec, Vec, Vec, double, std::optional<double>) { return {}; }
}
