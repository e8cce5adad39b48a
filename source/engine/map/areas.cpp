#include "engine/map/areas.h"

namespace Map {
	std::map<int, Waypath> waypaths;
	std::map<int, Area> areas;
	std::map<int, std::vector<PlacedThing>> activations;
	std::map<Cell, PlacedThing> thingsGrid;
	std::vector<SheepleGroup> sheepletiles;

	void WipeActivation(int) {}
	void PassInfoObject(Thing &, Cell) {}
	void AddWaypoints(std::vector<Waypoint>, std::vector<PlacedThing>, std::vector<std::string>) {}
	std::optional<NearestPoint> AssignClosestWaypath(int, Vec) { return {}; }
	std::optional<Route> FindRejoinPath(int, Tile) { return {}; }
	std::optional<NearestThing> FindClosestThingAlongPath(const std::string &, int) { return {}; }
	std::optional<Route> GetAreaSearchPath(Vec) { return {}; }
	std::vector<Tile> AreaCenterList() { return {}; }
	std::vector<Tile> CornerEdgeList() { return {}; }
}
