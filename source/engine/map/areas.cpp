/*
 * Keeps what a level knows about its areas and its closed patrol loops, and answers questions
 * about both. AddWaypoints only stores a plan; IntegrateWaypoints later turns the plans into loops
 * and puts their things on the map. CalculateAreaInformation has to run before the search paths
 * and centre lists, which rely on the tiles and corners it collects. Loops and areas are looked up
 * by number, and an unknown number gives an empty result.
 */
#include "engine/map/areas.h"

#include "engine/director.h"
#include "engine/log.h"
#include "engine/map.h"
#include "engine/map/internal.h"
#include "engine/map/paths.h"
#include "heart/drones.h"
#include "junk/harvest.h"
#include "junk/things.h"
#include "platform/chance.h"

#include <algorithm>
#include <fmt/format.h>

namespace Map {
	std::map<int, Waypath> waypaths;
	std::map<int, Area> areas;
	std::map<int, std::vector<PlacedThing>> activations;
	std::map<Cell, PlacedThing> thingsGrid;
	std::vector<SheepleGroup> sheepletiles;
	std::vector<InfoObject> info_objects;

	// Loops that are still to be made.
	struct PlannedWaypath
	{
		std::vector<Waypoint> points;
		std::vector<PlacedThing> things;
	};
	static std::vector<PlannedWaypath> planned;

	void ResetAreas()
	{
		waypaths.clear();
		areas.clear();
		activations.clear();
		thingsGrid.clear();
		sheepletiles.clear();
		info_objects.clear();
		planned.clear();
	}

	// Clears the number from the cells alone; its entry in activations stays.
	void WipeActivation(int number)
	{
		for(MapCell &cell : matrix)
			if(cell.activation == number)
				cell.activation = 0;
	}

	void PassInfoObject(Thing &thing, Cell cell)
	{
		// There is no stop at the first match, so a thing gets every object that lies on its cell.
		for(const InfoObject &object : info_objects)
			if(object.at == cell)
				thing.info(object);
	}

	void AddWaypoints(std::vector<Waypoint> points, std::vector<PlacedThing> things)
	{
		planned.push_back({std::move(points), std::move(things)});
	}

	// Joins the waypoints in their order, and the last with the first.
	static bool IntegrateWaypointLayer(int number, const PlannedWaypath &plan)
	{
		const int count = int(plan.points.size());
		if(count <= 1)
		{
			log(fmt::format("invalid waygrid_count {} index {}", count, number));
			return false;
		}
		Waypath loop;
		for(int order = 1; order <= count; ++order)
		{
			// The points may come in any sequence, but their orders must run from 1 to count. With
			// 1, 2, 4 or with 1, 2, 2 the search for 3 fails and the whole loop is given up.
			const auto point = std::find_if(
				plan.points.begin(), plan.points.end(), [&](const Waypoint &each) { return each.order == order; });
			if(point == plan.points.end())
			{
				log(fmt::format("missing waygrid_index i {}", order));
				return false;
			}
			if(Harvest::soil_tiles.contains(point->at)) // walkers keep off it, drones fly over it
				SetPathTile(point->at, empty_space);
			loop.grid.push_back(point->at);
		}
		// The first corner is repeated at the end, so that grid[i + 1] below is valid for the last
		// leg too: three points give four corners and the legs 1-2, 2-3 and 3-1.
		loop.grid.push_back(loop.grid.front());

		for(int i = 0; i < count; ++i)
		{
			const Route route = FindWanderGrid(loop.grid[i], loop.grid[i + 1]);
			if(route.size() < 2)
			{
				log(fmt::format("invalid path for {} _{}", count, number));
				return false;
			}
			// total keeps the points in walking order, and its indices are what
			// AssignClosestWaypath and FindClosestThingAlongPath return. total_test holds the same
			// tiles for quick lookup.
			for(CellAddr at : route)
				loop.total.push_back(StaggerGridToIsoPoint(CellCoords(at)));
			loop.total_test.insert(route.begin(), route.end());
		}
		// Stored only when every leg has a route, so a loop found in waypaths has at least three
		// corners, counting the repeated one.
		waypaths[number] = std::move(loop);
		return true;
	}

	static void PlaceThingsWithWaypoints(int number, const std::vector<PlacedThing> &things)
	{
		bool placed = false;
		for(const PlacedThing &each : things)
		{
			const auto kind = Things::matches.find(each.tile);
			if(kind == Things::matches.end())
				continue;
			const int orientation = Things::inversions.contains(each.tile) ? -1 : 1;
			Thing *thing = Things::New(kind->second, orientation, GridToIsoStaggerPoint(each.at));
			// Any thing counts as placed, not just a drone. New may return null, which the cast
			// below passes on as null.
			placed |= bool(thing);
			drone *patrol = dynamic_cast<drone *>(thing);
			if(!patrol)
				continue;
			patrol->waypath_index = number;
			Drones::AddWaypathIndex(patrol->shape, *patrol);
			Drones::FindCharger(*patrol);
			levelThingKinds.insert("drone-" + patrol->shape);
		}
		if(!placed)
			log(fmt::format("missing thing for waypath _{}", number));
	}

	void IntegrateWaypoints()
	{
		for(std::size_t i = 0; i < planned.size(); ++i)
		{
			// A number is the place in the plans, counted from 1. A plan that fails still uses its
			// number up: if the second of three fails, loops 1 and 3 remain.
			const int number = int(i) + 1;
			if(!IntegrateWaypointLayer(number, planned[i]))
				log(fmt::format("couldnt place waypath, abandoning layer {}", number));
			else if(!Director::no_starting_drones)
				PlaceThingsWithWaypoints(number, planned[i].things);
			else if(std::vector<int> &later = Drones::waypaths["circle"];
					std::find(later.begin(), later.end(), number) == later.end())
				later.push_back(number);
		}
	}

	std::optional<NearestPoint> AssignClosestWaypath(int waypath, Vec from)
	{
		const auto loop = waypaths.find(waypath);
		if(loop == waypaths.end())
			return {};
		std::optional<NearestPoint> nearest;
		// An equal distance doesn't replace the earlier point, so the lowest index wins.
		for(std::size_t i = 0; i < loop->second.total.size(); ++i)
			if(const double distance = (loop->second.total[i] - from).Length();
				!nearest || distance < nearest->distance)
				nearest = {int(i), distance};
		return nearest;
	}

	static double Distance(Tile a, Tile b) { return Vec(a.x - b.x, a.y - b.y).Length(); }

	// The way to the loop's nearest corner, but no farther than to where it meets the loop.
	std::optional<Route> FindRejoinPath(int waypath, Tile from)
	{
		const auto loop = waypaths.find(waypath);
		if(loop == waypaths.end())
			return {};
		const std::vector<Tile> &corners = loop->second.grid;
		// Distances are measured in tile coordinates, not in points of the world. The corners are
		// never empty in a loop made above, so the result may be dereferenced.
		const Tile nearest = *std::min_element(
			corners.begin(), corners.end(), [&](Tile a, Tile b) { return Distance(a, from) < Distance(b, from); });
		Route route = FindWanderGrid(from, nearest);
		const auto joined =
			std::find_if(route.begin(), route.end(), [&](CellAddr at) { return loop->second.total_test.contains(at); });
		// The meeting tile itself stays: if C is the first tile of A B C D on the loop, A B C is
		// left. If none is on the loop, the route stays whole.
		if(joined != route.end())
			route.erase(joined + 1, route.end());
		return route;
	}

	std::optional<NearestThing> FindClosestThingAlongPath(const std::string &kind, int waypath)
	{
		const auto loop = waypaths.find(waypath);
		if(loop == waypaths.end())
			return {};
		std::optional<NearestThing> nearest;
		double distance = 0;
		for(std::size_t i = 0; i < loop->second.total.size(); ++i)
		{
			// A single point without a find ends the search with nothing, even if earlier points
			// had one.
			const Things::Found found = Things::FindClosest(kind, loop->second.total[i]);
			if(!found)
				return {};
			if(nearest && found.distance >= distance)
				continue;
			distance = found.distance;
			nearest = {int(i), found.thing};
		}
		return nearest;
	}

	// Takes blocked tiles out of their areas, then finds the outermost tiles of each area and the one nearest its middle.
	void CalculateAreaInformation()
	{
		// Tiles are appended, so a second run needs ResetAreas first, or each would be listed
		// twice.
		for(const MapCell &cell : matrix)
		{
			const Tile tile = GridToIsoStaggerTile(cell.at);
			if(!PathTile(tile))
				areaGrid.Set(tile, 0);
			const int number = AreaTile(tile);
			if(!number || !WanderTile(tile))
				continue;
			Area &area = areas[number];
			Area::Corners &corners = area.corners;
			// All five start at the first tile, which gives the comparisons below something to
			// measure against; center is set for good in the second loop.
			if(area.tiles.empty())
				corners = {tile, tile, tile, tile, tile};
			area.tiles.push_back(tile);
			if(tile.y < corners.top.y)
				corners.top = tile;
			if(tile.y > corners.bottom.y)
				corners.bottom = tile;
			if(tile.x < corners.left.x)
				corners.left = tile;
			if(tile.x > corners.right.x)
				corners.right = tile;
		}
		for(auto &[number, area] : areas)
		{
			// Without tiles there is neither a mean nor a nearest tile to dereference.
			if(area.tiles.empty())
				continue;
			Vec middle;
			for(Tile tile : area.tiles)
				middle += Vec(tile.x, tile.y) * (1. / area.tiles.size());
			auto away = [&](Tile tile) { return (Vec(tile.x, tile.y) - middle).Length(); };
			// The mean may fall on a tile outside the area, so the nearest of its own tiles is
			// taken: for x of 2, 4 and 9 in one row the mean is 5 and the centre is the tile at 4.
			area.corners.center = *std::min_element(
				area.tiles.begin(), area.tiles.end(), [&](Tile a, Tile b) { return away(a) < away(b); });
		}
	}

	std::optional<Route> GetAreaSearchPath(Vec from)
	{
		using Corners = Area::Corners;
		// Each row visits all four outermost tiles once. The range of the random choice below has
		// to match the number of rows.
		static constexpr Tile Corners::*orders[][4] = {
			{&Corners::right, &Corners::left, &Corners::bottom, &Corners::top},
			{&Corners::left, &Corners::top, &Corners::right, &Corners::bottom},
			{&Corners::top, &Corners::left, &Corners::bottom, &Corners::right},
			{&Corners::bottom, &Corners::left, &Corners::top, &Corners::right},
		};
		Tile at = PhysicsIsoToStaggerGrid(from);
		const auto area = areas.find(AreaTile(at));
		if(area == areas.end() || area->second.tiles.empty())
			return {};

		Route search;
		auto go_to = [&](Tile next) {
			// A leg begins where the last one ended, so the shared tile is left out: A B C and C D
			// become A B C D.
			for(CellAddr step : FindWanderGrid(at, next))
				if(search.empty() || search.back() != step)
					search.push_back(step);
			at = next;
		};
		go_to(area->second.corners.center);
		for(Tile Corners::*corner : orders[Chance::Whole(0, 3)])
			go_to(area->second.corners.*corner);
		return search;
	}

	std::vector<Tile> AreaCenterList()
	{
		std::vector<Tile> centres;
		// The centre is looked up again here, as its tile may have been blocked since; then the
		// topmost tile stands in.
		for(const auto &[number, area] : areas)
			if(!area.tiles.empty())
				centres.push_back(PathTile(area.corners.center) ? area.corners.center : area.corners.top);
		return centres;
	}

	std::vector<Tile> CornerEdgeList()
	{
		// A map with tiles_width 20 and tiles_height 40 gives right 37 and bottom 34.
		const int right = 2 * tiles_width - 3, bottom = tiles_height - 6;
		return {{5, 3}, {5, bottom}, {right, 3}, {right, bottom}};
	}
}
