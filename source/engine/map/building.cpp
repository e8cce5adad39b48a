/*
 * Keeps the structures that wait to be placed and works out where stamps come to lie; reads and
 * writes of a queue go through Find, so outside the map, or before Reset, nothing is found and
 * nothing is stored.
 */
#include "engine/map/building.h"

// What waits to be built.
namespace Map {
	StructureQueue structureBuilder1, structureBuilder2;
	int tube_count = 0;
	Codes<Tile> builderGrid, obstacleGrid, tubeGrid, passthruGrid, emptyGrid;

	std::uint32_t *StructureQueue::Find(Cell at)
	{
		if(gids.empty() || at.w < 1 || at.w > tiles_width || at.h < 1 || at.h > tiles_height)
			return nullptr;
		return &gids[(at.h - 1) * tiles_width + at.w - 1];
	}

	std::uint32_t StructureQueue::operator[](Cell at)
	{
		const std::uint32_t *gid = Find(at);
		return gid ? *gid : NOTHING_QUEUED;
	}

	void StructureQueue::Set(Cell at, std::uint32_t gid)
	{
		if(std::uint32_t *queued = Find(at))
			*queued = gid;
	}

	bool PreTestTile(Cell at)
	{
		return structureBuilder1[at] == NOTHING_QUEUED && structureBuilder2[at] == NOTHING_QUEUED;
	}

	// The last column and row keep what they have.
	void PreClearTile(Cell at)
	{
		if(at.w < 1 || at.w >= tiles_width || at.h < 1 || at.h >= tiles_height)
			return;
		for(StructureQueue *queue : {&structureBuilder1, &structureBuilder2})
			queue->Remove(at);
	}

	std::optional<int> StructureBuilder1Tile(Cell at)
	{
		const std::uint32_t gid = structureBuilder1[at];
		// A queued 470, mirrored or not, gives 5. NOTHING_QUEUED would give a positive number too,
		// hence its own test.
		const int tile = int(gid & ~MIRRORED) - STRUCTURES;
		return gid != NOTHING_QUEUED && tile > 0 ? std::optional(tile) : std::nullopt;
	}

	// Columns run down to the right, rows down to the left.
	Cell SquareCoordToIsoTile(int i, int j, int width, int height, Cell offset)
	{
		// With width and height 4, {1, 1} goes to {5, 1} and {2, 2} to {5, 3}, straight below;
		// without `both_even` it would slip one column to the left.
		const bool both_even = i % 2 == 0 && j % 2 == 0;
		return {width / 2 + height / 2 - j / 2 + (i + 1) / 2 + both_even + offset.w, i + j - 1 + offset.h};
	}
}
