#include "engine/map/building.h"

namespace Map {
	StructureQueue structureBuilder1, structureBuilder2;
	int tube_count = 0;
	Codes<Tile> builderGrid, obstacleGrid, floorGrid, tubeGrid, passthruGrid, emptyGrid;

	MapDocument ReadTMX(const std::string &) { return {}; }
	void FlipLayers(MapDocument &) {}
	std::uint32_t FlipOrNot(std::uint32_t gid, int) { return gid; }
	std::uint32_t FlipRandomGid(std::uint32_t gid) { return gid; }
	void LoadTMX(const MapDocument &, Cell, LoadOptions) {}
	void ClearForPrefab(const MapDocument &, Cell, LoadOptions) {}
	void TemporaryPassthru(const MapDocument &, Cell) {}

	std::uint32_t StructureQueue::operator[](Cell) const { return NOTHING_QUEUED; }
	void StructureQueue::Set(Cell, std::uint32_t) {}
	void StructureQueue::Remove(Cell) {}
	bool PreTestTile(Cell) { return true; }
	void PreClearTile(Cell, const TileGroup *) {}
	std::optional<int> StructureBuilder1Tile(Cell) { return {}; }
	void AddMatrixTube(MapCell &, int, int) {}
	Cell SquareCoordToIsoTile(int, int, int, int, Cell) { return {}; }
}
