/*
 * Translates between cells, staggered tiles, world points and numbered addresses, and derives
 * drawing priorities from them. The tile is the hub: cells become points, and points cells, by way
 * of it. Bounds, addresses and priorities are worked out from the level's current size at each
 * call, so that size must be set first and addresses don't outlast a change of width.
 */
#include "engine/map/cells.h"

#include "engine/map.h"
#include "engine/map/internal.h"

#include <algorithm>
#include <cmath>

namespace Map {
	std::set<std::string> levelThingKinds;
	std::vector<Vec> ressurrection_areas;
	std::map<std::string, std::vector<GroundCell>> spawns;
	std::vector<MapCell> matrix;
	Codes<Cell> markerGrid, keycardGrid;
	Codes<Tile> areaGrid;
	std::set<Tile> thin_walls;

	static bool Odd(int number) { return number & 1; }
	static bool Holds(Cell cell)
	{
		return cell.w >= 1 && cell.w <= tiles_width && cell.h >= 1 && cell.h <= tiles_height;
	}
	static bool Holds(Tile tile)
	{
		return tile.x >= 1 && tile.x <= 2 * tiles_width && tile.y >= 1 && tile.y <= tiles_height;
	}

	// Odd rows hold odd x, even rows even x: {3, 1} becomes {5, 1} and {3, 2} becomes {6, 2}, half
	// a tile to the right.
	Tile GridToIsoStaggerTile(Cell cell) { return {2 * cell.w - Odd(cell.h), cell.h}; }

	Cell StaggerTileToGrid(Tile tile)
	{
		return Odd(tile.x) == Odd(tile.y) ? Cell{(tile.x + Odd(tile.y)) / 2, tile.y} : Cell{};
	}

	Cell OffsetGridReturn(Cell from, Tile offset) { return StaggerTileToGrid(GridToIsoStaggerTile(from) + offset); }
	Vec GridToIsoStaggerPoint(Cell cell) { return StaggerGridToIsoPoint(GridToIsoStaggerTile(cell)); }
	Vec StaggerGridToIsoPoint(Tile tile) { return {tile.x * tilePixelWidthHalf, -tile.y * tilePixelHeightHalf}; }
	Cell PhysicsIsoToGrid(Vec point) { return StaggerTileToGrid(PhysicsIsoToStaggerGrid(point)); }

	// The plane is cut into blocks of 64 by 32 units. In the middle of each stands the diamond of an odd row, whose border
	// goes in whole units; the four corners belong to its neighbours.
	Tile PhysicsIsoToStaggerGrid(Vec point)
	{
		// Rounding down, not toward zero, keeps the blocks equally large on both sides of the
		// origin. Within a block x and y then count from 1.
		const double right = std::floor(point.x), down = std::floor(-point.y);
		const int column = int(std::floor(right / tilePixelWidth)), row = int(std::floor(down / tilePixelHeight));
		const int x = int(right) - column * tilePixelWidth + 1, y = int(down) - row * tilePixelHeight + 1;
		const Tile middle{2 * column + 1, 2 * row + 1};

		// The diamond is 4 units wide in the first and last line of its block and 64 in the two
		// middle ones.
		const int half_width = 2 * std::min(y, tilePixelHeight + 1 - y);
		if(x > tilePixelWidthHalf - half_width && x <= tilePixelWidthHalf + half_width)
			return middle;
		// {62, -30} has x 63 and y 31, where the half width is 4, so it belongs to the lower right
		// neighbour, tile {2, 2}.
		return middle + Tile{x <= tilePixelWidthHalf ? -1 : 1, y <= tilePixelHeightHalf ? -1 : 1};
	}

	CellAddr CellAddress(Tile tile)
	{
		// A row takes twice the width, since x counts half tiles: with 10 columns {3, 2} is 23,
		// and CellCoords splits 22 into 3 and 2 again.
		return Holds(tile) ? CellAddr((tile.y - 1) * 2 * tiles_width + tile.x) : CellAddr::none;
	}

	Tile CellCoords(CellAddr address)
	{
		const int place = int(address) - 1;
		return address == CellAddr::none ? Tile{} : Tile{place % (2 * tiles_width) + 1, place / (2 * tiles_width) + 1};
	}

	// Counted from the bottom row.
	GroundCell GroundCellOf(Tile tile) { return GroundCell(CellAddress({tile.x, tiles_height - tile.y + 1})); }

	Tile GroundCoords(GroundCell cell)
	{
		const Tile turned = CellCoords(CellAddr(cell));
		return cell == GroundCell::none ? Tile{} : Tile{turned.x, tiles_height - turned.y + 1};
	}

	std::optional<int> ConvertCounterTile(int marker)
	{
		// Both ranges count from 1, so 25 and 57 give the same number.
		if(marker >= area_markers_start && marker <= area_markers_end)
			return marker - area_markers_start + 1;
		if(marker >= buffer_markers_start && marker <= buffer_markers_end)
			return marker - buffer_markers_start + 1;
		return {};
	}

	MapCell &Matrix(Cell cell)
	{
		// Shared by all calls for places outside the map and emptied at each of them, so don't
		// keep a reference to it.
		static MapCell nowhere;
		if(Holds(cell))
			return matrix[(cell.h - 1) * tiles_width + cell.w - 1];
		return nowhere = {};
	}

	MapCell &Matrix(Tile tile) { return Matrix(StaggerTileToGrid(tile)); }
	std::optional<int> MatrixStructure(Tile tile) { return Matrix(tile).structure; }
	void SetMatrixStructure(Tile tile, int structure) { Matrix(tile).structure = structure; }

	MapCell *OffsetMatrix(Cell from, Tile offset)
	{
		const Cell cell = OffsetGridReturn(from, offset);
		return Holds(cell) ? &Matrix(cell) : nullptr;
	}

	bool InBoundaries(Vec point)
	{
		return point.x > boundaries.x_left && point.x < boundaries.x_right && point.y > boundaries.y_bottom
			&& point.y < boundaries.y_top;
	}

	int AreaTile(Tile at) { return areaGrid[at]; }

	void AddSpawn(Tile at, int marker)
	{
		static const std::map<int, std::string> kinds{{86, "jungle"}, {87, "harvest"}, {88, "city"}};
		if(const auto kind = kinds.find(marker); kind != kinds.end())
			spawns[kind->second].push_back(GroundCellOf(at));
	}

	void MarkThinWall(Tile tile) { thin_walls.insert(tile); }
	double CalculateStructureTilePriority(Tile tile) { return y_across - tilePixelHeightHalf * tile.y; }

	// On the tile of a thin wall everybody stays behind the wall's own row, which is drawn from the tile's middle.
	double IsoGridPriority(Vec point)
	{
		const Tile tile = PhysicsIsoToStaggerGrid(point);
		const double y = std::floor(point.y);
		if(!thin_walls.contains(tile))
			return y_across + y;
		// Halves the way down from the top of the tile. In row 2 a point at y -40 is 24 below the
		// top at -16 and gets y_across - 28, behind the wall's y_across - 32; its plain priority
		// would put it in front.
		const double top = tilePixelHeightHalf - tilePixelHeightHalf * tile.y;
		const double down = top - y - tilePixelHeight * std::floor((top - y) / tilePixelHeight);
		return y_across + top - down / 2;
	}

	void CalculateIsometricPriority(Thing &thing)
	{
		CalculateIsometricPriorityXY(thing, thing.body->Centre(), thing.extra_priority);
	}

	void CalculateIsometricPriorityXY(Thing &thing, Vec point, double offset)
	{
		const Tile tile = PhysicsIsoToStaggerGrid(point);
		thing.map_tile = tile;
		thing.map_cell = CellAddress(tile);
		CalculateIsometricPriorityXYProp(*thing.prop, point, offset);
	}

	void CalculateIsometricPriorityXYProp(Prop &prop, Vec point, double offset)
	{
		prop.priority = IsoGridPriority(point) + offset;
	}

	void ExtraIsometricPriority(Thing &thing)
	{
		constexpr double IN_FRONT = 16;
		// Needs the tile and the priority that CalculateIsometricPriority has just set. Call it
		// once after that: each further call takes off another 16.
		const int structure = MatrixStructure(thing.map_tile).value_or(0);
		if(gids::low_circle[structure] || gids::cube_low[structure])
			thing.prop->priority -= IN_FRONT;
	}
}
