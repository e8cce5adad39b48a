#pragma once

#include "engine/generator.h"
#include "engine/map/building.h"
#include "engine/map/water.h"
#include "platform/table.h"

// What the generator's own files share. The hooks that others call stand in engine/generator.h.

using TileSet = std::vector<std::uint32_t>; // to choose from, in the numbering of all sheets together

// What a kind of land is made of.
struct Theme
{
	TileSet trees, bushes, ferns, logs, stumps, rocks, great_rocks, pebbles, bouquets, flowers, lilies;
	TileSet blocks, low_blocks, obstacles;    // of cement
	TileSet ground;                           // empty: it stays as it is
	std::vector<std::string> forest_shapes{}; // of its woods; none: an ellipse
};

// A part of the level that is built by name. Its cells are those right of x0 and below y0.
struct Segment
{
	std::string name;
	int w, h, x0, y0;
};

// A small pattern of tiles: 0 is nothing, everything else a tile in the numbering of all sheets together.
struct Stamp
{
	int width, height;
	std::vector<std::uint32_t> tiles;
	std::vector<Cell> holes, dead_ends, corridors; // of a maze: its entrances, and where its ways end and go on

	Stamp(int width, int height)
		: width(std::max(width, 0)),
		  height(std::max(height, 0)),
		  tiles(size_t(this->width * this->height))
	{}
	bool Holds(int column, int row) const { return column >= 1 && column <= width && row >= 1 && row <= height; }
	std::uint32_t &At(int column, int row) { return tiles[size_t((row - 1) * width + column - 1)]; }
};

namespace Generator {
	// Places that the steps of building have noted for later steps.
	struct Build
	{
		std::vector<Cell> paths;        // footpaths join these
		std::vector<Cell> rivers;       // the next river runs through these
		std::vector<Cell> entry_points; // of tubes into buildings
		std::vector<Tile> maze_entrances, dead_ends, corridors;
	};
	extern Build data;
	inline int pattern_index = 1, flip_pattern = 1;
	inline bool remove_from_prefab = false; // houses come without their vendors

	// Segments, and what is put into them.

	void CreateSegment(const Segment &segment);
	void CreatePrefabSegment(const Segment &segment);

	void CreateForest(const Segment &segment, const std::string &shape = "");
	void CreateNature(const Segment &segment, bool trees = true, const Theme *theme = nullptr);
	void CreateScrawny(const Segment &segment);
	void CreateSwarmField(const Segment &segment);
	// `a` of `b` cells have a flower.
	void CreateFlowerField(Segment segment, bool forest_flowers, int a = 2, int b = 3);
	void CreateFlowerFields(const Segment &segment, int across, int a, int b); // a grid of fields
	void AddRocksAndLogs(const Segment &segment);
	void AddRocksAndPebbles(const Segment &segment, int count);
	void CreateCement(const Segment &segment);
	void CreateRocks(const Segment &segment);
	void OneStructureTile(Cell at, const TileSet &set); // replaces what stands there

	void ClearRadius(Cell at, int across, int down);
	void ClearRadiusNoObstacle(Cell at, int across, int down);
	void ClearSquare(int left, int right, int top, int bottom);
	void ClearSight(); // removes what hides things that the player has to find
	void OpenWoods();  // removes bushes and stones that would catch Tillwick
	void OpenHedges(); // the same beside houses, once they stand

	// Maps that are copied into the level, and things.

	void LoadPrefab(const std::string &name, Cell offset, bool keep_joints = false); // logs a missing map
	void CreateGrannyCottage(const Segment &segment);
	void CreateWaterfall(const Segment &segment);
	void CreateBearStump(const Segment &segment);
	void CreateForestStump(const Segment &segment, bool start, bool bare);
	void CreateRepeaters();
	void AddStartingPoint(Cell at);
	struct Marks
	{
		bool builder = false, obstacle = false;
	};
	void AddThing(const std::string &kind, Cell at, int facing, Marks marks = {});
	void AddThingInSegment(const std::string &kind, const Segment &segment, int clearance = 1);
	void AddSegmentThings(const Table &rows, int w, int h, bool dry = false);
	std::vector<Cell> AvailableTiles(const Segment &window, bool dry = false); // free cells; `dry`: without water

	// What runs across the whole level.

	void SegmentRivers(const Table &rivers, int w);
	void PathRivers(const Table &rivers);
	void AddSoilPatch(const Table &entry, int w, int h);
	void AddWaterSoilPatch(const std::string &kind, Tile at);
	void ConnectPaths();
	void ConnectTubes();
	void LoadNoTubeLayer(const MapDocument &document, Cell offset);
	void BuildHousingDivisions();
	void CreateDroneMaze(const Segment &segment);
	void CreateBaseMaze(const Segment &segment);

	// Stamps.

	// The shape "random" fills p of q tiles, "squiggles" are q walks of p steps; others fill what they cover.
	Stamp CreateStamp(const std::string &shape, int width, int height, const TileSet &set, int p = 1, int q = 2);
	Stamp PruneStamp(Stamp stamp);                     // breaks up clumps
	void ScaleStamp(Stamp &stamp, const TileSet &set); // twice as large, lines still one tile thick
	void ApplyStamp(Stamp &stamp, Cell offset);        // onto what is free
	void ApplyGroundStamp(Stamp &stamp, Cell offset);
	void ApplyIsoStamp(Stamp &stamp, Cell offset, const TileSet &ground, bool mark); // laid diagonally, over everything
	void FillGroundTile(const std::vector<int> &tiles);

	// How the land looks.

	bool IsTheme(const std::string &name);
	const Theme &FindTheme(const std::string &name); // logs an unknown name and returns an empty theme
	const Theme &GetForest();                        // one of the level's at random
	const Theme &GetForestFlowers();
	TileSet Both(TileSet one, const TileSet &other);

	// What has been put into the level so far.

	struct Found
	{
		Cell at;
		int facing;
	};
	std::vector<Found> FindThings(const std::vector<std::string> &kinds);
	std::vector<Found> FindStructures(const TileGroup &group);

	// Finds the way of a river, a footpath or a tube: from tile to tile over their edges, so that each piece touches
	// the next, and round whatever is closed in the grid. `strokes` is how many tiles it runs in one direction where it
	// has the choice. With `keeps_dry` it goes through water only if there is no other way.
	struct Strokes
	{
		int shortest, longest;
	};
	std::vector<Tile> FindWay(
		const Map::Codes<Tile> &grid, Cell from, Cell to, Strokes strokes, bool keeps_dry = false);
}
