#pragma once

#include "engine/map/filters.h"
#include "engine/map/groups.h"
#include "engine/map/places.h"
#include "platform/link.h"
#include "platform/paths.h"
#include "platform/vec.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

struct Prop;
struct Thing;

// What stands on a cell. Tile numbers count from 1 within their sheet; 0 is none. An orientation of -1 is mirrored.
struct MapCell
{
	Cell at;
	int ground = 0, overlay = 0, decoration = 0;
	std::optional<int> structure; // 0: there was one, and it is gone
	int orientation = 1;          // of the structure, tall or big tile, bush or flower
	int structure2 = 0, orientation2 = 1;
	int tall = 0, big = 0, bush = 0, flower = 0;
	bool left_wall = false, right_wall = false; // a thin wall along the lower left or lower right edge
	int activation = 0;                         // what happens when Tillwick steps here
	std::map<int, int> tubes;                   // by tube: which of its cells this is, from 1
	Link<Thing> charger, fridge;                // a charger that a tube feeds from here; a fridge that opens to here
	double damage = 0;                          // all that the cell has ever taken

	// The poster on its wall.
	int poster = 0; // how torn: 1 to 5; 0: there is none
	int poster_tile = 0, poster_orientation = 1;
	bool poster_view = false; // is it up?
	std::string poster_kind, poster_type;
	Link<Thing> poster_obj;
	std::optional<int> poster_timer;
	int poster_house = 0;
};

// A note of the map to whatever stands on its cell.
struct InfoObject
{
	std::string name, type;
	std::map<std::string, std::string> properties;
	Cell at;
};

namespace Map {
	constexpr int tilePixelWidth = 64, tilePixelWidthHalf = 32, tilePixelWidthQuarter = 16;
	constexpr int tilePixelHeight = 32, tilePixelHeightHalf = 16;

	// Numbers of the things sheet with a meaning of their own.
	constexpr int area_markers_start = 25, area_markers_end = 49;
	constexpr int buffer_markers_start = 57, buffer_markers_end = 65;
	constexpr int letter_markers_start = 57, letter_markers_end = 72;
	constexpr int number_markers_start = 25;
	constexpr int waypointTileStart = 25, waypointTileEnd = 53;
	constexpr int jungle_tile = 78, harvest_tile = 79;
	constexpr int wind_markers = 80, ressurrection_markers = 94;
	constexpr int harm_marker = 149, die_marker = 150;

	// Other tiles with a meaning.
	constexpr int flower_bunch_offset = 218, flower_bunch_start = 281, flower_bunch_end = 287;
	constexpr int tall_frames = 256, big_frames = 144; // the frame of tall tile n is tall_frames + n
	constexpr int passthru_ground_tile = 373, entry_ground_tile = 249;
	constexpr int grass_ground_tile = 7, path_ground_tile = 226;
	constexpr int cement_ground_tile[] = {438, 442, 407, 408};

	constexpr double background_image_y = 128; // the sky above the map

	// For one level: NewGame and LoadMap set all of it.

	inline int tiles_width = 0, tiles_height = 0; // in cells; W and H in places.h
	inline double x_across = 0, y_across = 0;     // the map in world units
	inline int starting_patch = 1;                // which of the player's starts
	inline Vec starting_coords{32, -60};
	inline double unboundary_y_bottom = 0; // how far the level goes on below the camera's reach

	// Where the level ends; whatever falls below y_bottom is gone.
	struct Boundaries
	{
		double x_left = 0, x_right = 0, y_top = 0, y_bottom = 0;
	};
	inline Boundaries boundaries;
	bool InBoundaries(Vec point); // the border is outside

	// Animals stay in the jungle; butterflies come when the player has reached either zone. Each is the whole level or,
	// if it has a marker, the stripe in which that stands.
	struct Zone
	{
		double left = 0, right = 0;
		std::optional<double> marker{}; // its x
	};
	inline Zone jungle_zone, harvest_zone;

	extern std::set<std::string> levelThingKinds;                 // kinds that the level holds at its start
	extern std::vector<Vec> ressurrection_areas;                  // where the player may come back
	extern std::map<std::string, std::vector<GroundCell>> spawns; // by kind: "jungle", "harvest", "city"

	// Conversions between the ways to name a place.

	Tile GridToIsoStaggerTile(Cell cell);
	Cell StaggerTileToGrid(Tile tile); // {0, 0}, which no map has, for a corner between tiles
	Cell OffsetGridReturn(Cell from, Tile offset);
	Vec GridToIsoStaggerPoint(Cell cell);
	Vec StaggerGridToIsoPoint(Tile tile);
	Cell PhysicsIsoToGrid(Vec point);        // the cell under it
	Tile PhysicsIsoToStaggerGrid(Vec point); // the tile under it
	CellAddr CellAddress(Tile tile);         // `none` outside the map
	Tile CellCoords(CellAddr address);
	GroundCell GroundCellOf(Tile tile);
	Tile GroundCoords(GroundCell cell);
	std::optional<int> ConvertCounterTile(int marker); // the number that a marker stands for

	// The cells. Outside the map the record is an empty one, and what is written there is lost.

	extern std::vector<MapCell> matrix; // row by row
	MapCell &Matrix(Cell cell);
	MapCell &Matrix(Tile tile);
	std::optional<int> MatrixStructure(Tile tile);
	void SetMatrixStructure(Tile tile, int structure);
	MapCell *OffsetMatrix(Cell from, Tile offset); // null outside the map

	// What is drawn, tile by tile; the records above don't change with it. Orientation -1 draws it mirrored.

	int GroundTile(Tile at);
	int OverlayTile(Tile at);
	int StructureTile(Tile at);
	void SetGroundTile(Tile at, int tile, int orientation = 1);
	void ShowStage(Tile at, double way); // how far, from 0 to 1, the ground is on its way to the next tile
	void SetOverlayTile(Tile at, int tile, int orientation = 1);
	void SetStructureTile(Tile at, int tile, int orientation = 1);
	void SetStructure2Tile(Tile at, int tile, int orientation = 1);
	void SetDecorationTile(Tile at, int tile, int orientation = 1);
	void SetTallTile(Tile at, int frame, int orientation = 1); // see tall_frames; 0: none
	void SetBigTile(Tile at, int frame, int orientation = 1);
	void RemoveStructureTiles(const TileGroup &group); // draws none of them any more

	// Numbers by place: outside they read 0.

	template<class Where> struct Codes : CodeGrid
	{
		int operator[](Where at) const
		{
			const auto [x, y] = at;
			return CodeGrid::operator[]({x, y});
		}
		void Set(Where at, int code)
		{
			const auto [x, y] = at;
			CodeGrid::Set({x, y}, code);
		}
	};
	extern Codes<Cell> markerGrid, keycardGrid; // numbers of the things sheet
	extern Codes<Tile> areaGrid;                // which area
	int AreaTile(Tile at);

	// Places where townsfolk and creatures come from.

	void AddSpawn(Tile at, int marker); // 86 "jungle", 87 "harvest", 88 "city"

	// Drawing priority: what stands lower on the screen has a lower one and is in front. Near a thin wall the priority
	// changes more slowly.

	constexpr double PART = 1. / 64; // between parts of one body, so close that nothing beside it comes between
	double IsoGridPriority(Vec point);
	double CalculateStructureTilePriority(Tile tile); // of the pictures in that row
	void CalculateIsometricPriority(Thing &thing);    // by its body; notes where it stands as well
	void CalculateIsometricPriorityXY(Thing &thing, Vec point, double offset = 0);
	void CalculateIsometricPriorityXYProp(Prop &prop, Vec point, double offset = 0);
	void ExtraIsometricPriority(Thing &thing); // puts it in front of the low block that it stands on
	void MarkThinWall(Tile tile);              // for the rest of the level
}
