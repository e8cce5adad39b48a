#include "engine/map/water.h"

namespace Map {
	std::map<CellAddr, Water> water, belts;
	std::map<CellAddr, int> interactives;
	std::set<CellAddr> wind;
	std::vector<Factory> factories;

	void AddWaterTile(Tile, const std::string &) {}
	bool HasWaterTile(Cell) { return false; }
	const Water *WaterTile(Tile) { return nullptr; }
	std::optional<Vec> NearestWaterTile(Vec) { return {}; }
	void Rivers() {}
	void StillWaterUpdate() {}
	void WaterFlow(Thing &) {}
}
