#pragma once

#include "engine/map/areas.h"

#include <cstdint>

// A map as it was drawn. The cells of a layer stand row by row; a value is a tile's number in the numbering of all sheets
// together, plus MIRRORED.
struct MapDocument
{
	struct Note
	{
		Vec place; // in the document: x to the right, y downward
		InfoObject object;
	};
	struct Layer
	{
		std::string name;
		std::vector<std::uint32_t> cells; // none: it holds notes
		std::vector<Note> notes;
	};
	std::string path;
	int width = 0, height = 0;
	std::vector<Layer> layers;
};

// Shared by those who build a level, the generator and the map itself. All of it is there until `LoadMap` is over.
namespace Map {
	constexpr std::uint32_t MIRRORED = 0x80000000, NOTHING_QUEUED = 0xFFFFFFFF;

	// The first number of each sheet, less one.
	constexpr int GROUND = 0, STRUCTURES = 465, THINGS = 930, TALL = 1122, BIG = 1153;

	MapDocument ReadDocument(const std::string &path); // throws one error that names file and layer
	std::uint32_t FlipRandomGid(std::uint32_t gid);

	// What the name of a layer says. "Things(Hard+)" is for one difficulty, and adds; "Waypoints-2-Hard" is number 2.
	struct LayerMode
	{
		int difficulty;
		char sign;
	};
	std::optional<LayerMode> ParseMode(const std::string &name, const std::string &base);
	struct LayerNumber
	{
		std::optional<int> number, difficulty;
	};
	LayerNumber ParseNumber(const std::string &name);

	struct LoadOptions
	{
		bool keep_joints = false; // walls that join others stay
	};
	// Copies a map into the level. Its first cell comes one to the right of the offset and one below it; what lies
	// outside the level is lost.
	void CopyMap(const MapDocument &document, Cell offset, LoadOptions options = {});
	void ClearForPrefab(const MapDocument &document, Cell offset, LoadOptions options = {});
	void TemporaryPassthru(const MapDocument &document, Cell offset);

	// Structures wait in two queues until the level is laid out. A queued 0 takes its place as well.
	class StructureQueue
	{
	public:
		void Reset(std::size_t cells) { gids.assign(cells, NOTHING_QUEUED); }
		std::uint32_t operator[](Cell at); // NOTHING_QUEUED outside the map, too
		void Set(Cell at, std::uint32_t gid);
		void Remove(Cell at) { Set(at, NOTHING_QUEUED); }

	private:
		std::uint32_t *Find(Cell at);

		std::vector<std::uint32_t> gids;
	};
	extern StructureQueue structureBuilder1, structureBuilder2;
	bool PreTestTile(Cell at);                         // is nothing queued there?
	void PreClearTile(Cell at);                        // takes back what is queued there
	std::optional<int> StructureBuilder1Tile(Cell at); // the number of the queued structure

	extern int tube_count; // laid so far

	// What the generator marks and searches; dropped by Clean.
	extern Codes<Tile> builderGrid, obstacleGrid, tubeGrid, passthruGrid, emptyGrid;

	// Where a cell of a square stamp comes to lie when the stamp is laid diagonally.
	Cell SquareCoordToIsoTile(int i, int j, int width, int height, Cell offset = {});
}
