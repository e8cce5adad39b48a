#pragma once

#include "engine/map/paths.h"

// The loop that drones patrol.
struct Waypath
{
	std::vector<Tile> grid;        // its corners, the first once more at the end
	std::vector<Vec> total;        // all points on the way round; each corner stands twice
	std::set<CellAddr> total_test; // the cells that it passes
};

// A part of the map that drones search.
struct Area
{
	std::vector<Tile> tiles;
	struct Corners
	{
		Tile top, bottom, left, right, center;
	} corners;
};

// What the map's layers hold until the level has started.
struct Waypoint
{
	int order;
	Tile at;
};
struct PlacedThing
{
	int tile; // of the things sheet, from 1
	Cell at;
	int orientation = 1;
};
struct SheepleGroup
{
	struct Person
	{
		int tile;
		Cell at;
		std::string kind;
		int orientation, index;
	};
	std::vector<Person> sheeple;
	std::vector<PlacedThing> markers; // letters, from 1: the furniture of their house
	Cell offset;                      // the rectangle of the map that they came with
	int width = 0, height = 0;
};

namespace Map {
	// For one level: NewGame sets all of it. Everything is numbered from 1 in the data; `waypaths` and `areas` are maps.

	extern std::map<int, Waypath> waypaths;
	extern std::map<int, Area> areas;
	extern std::map<int, std::vector<PlacedThing>> activations;
	extern std::map<Cell, PlacedThing> thingsGrid; // until Clean
	extern std::vector<SheepleGroup> sheepletiles; // until Clean
	extern std::vector<InfoObject> info_objects;   // until Clean

	void WipeActivation(int number);              // removes it from the map: each happens once
	void PassInfoObject(Thing &thing, Cell cell); // the map's notes on that cell

	// Adds a loop to be made by IntegrateWaypoints.
	void AddWaypoints(std::vector<Waypoint> points, std::vector<PlacedThing> things);

	// The point of a loop that lies nearest. Nothing: there is no such loop.
	struct NearestPoint
	{
		int index; // in `total`, from 0
		double distance;
	};
	std::optional<NearestPoint> AssignClosestWaypath(int waypath, Vec from);
	std::optional<Route> FindRejoinPath(int waypath, Tile from); // nothing: there is no such loop
	struct NearestThing
	{
		int index; // of the point in `total`, from 0
		Link<Thing> thing;
	};
	std::optional<NearestThing> FindClosestThingAlongPath(const std::string &kind, int waypath);

	std::optional<Route> GetAreaSearchPath(Vec from); // through its middle and corners; nothing outside any area
	std::vector<Tile> AreaCenterList();               // the middle of each area
	std::vector<Tile> CornerEdgeList();               // a tile near each corner of the map
}
