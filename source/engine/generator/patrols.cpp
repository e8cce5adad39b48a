#include "engine/engine.h"
#include "engine/game.h"
#include "engine/generator/builders.h"
#include "engine/util.h"
#include "junk/things.h"

// Loops for drones through whatever the level names: rooms, corners, mazes, water, machines.

namespace {
	using namespace Generator;

	void Append(std::vector<Tile> &points, const std::vector<Tile> &more)
	{
		points.insert(points.end(), more.begin(), more.end());
	}

	// Every fourth cell of water that isn't at the edge of the map.
	std::vector<Tile> WaterList()
	{
		std::vector<Tile> points;
		int counter = 0;
		for(const auto &[address, water] : Map::water)
		{
			const Cell at = Map::StaggerTileToGrid(water.stagger);
			if(at.w > 2 && at.w < Map::tiles_width && at.h > 3 && at.h < Map::tiles_height - 5 && ++counter % 4 == 2)
				points.push_back(water.stagger);
		}
		return points;
	}

	// In front of all things of a kind.
	std::vector<Tile> Fronts(const std::string &kind)
	{
		std::vector<Tile> points;
		for(Thing *thing : Things::OfKind(kind))
			if(const Things::Front front = Things::ObjectFront(*thing, 2))
				points.push_back(Map::PhysicsIsoToStaggerGrid(front.at));
		return points;
	}

	std::vector<Tile> PointsOf(const std::string &source)
	{
		if(source == "areas")
			return Map::AreaCenterList();
		if(source == "swarm")
			return Map::CornerEdgeList();
		if(source == "mazes")
			return data.maze_entrances;
		if(source == "dead_ends")
			return data.dead_ends;
		if(source == "corridors")
			return data.corridors;
		if(source == "water")
			return WaterList();
		return Fronts(source);
	}

	// From each point on to the nearest that is left.
	std::vector<Tile> SortClosestRoute(std::vector<Tile> points)
	{
		std::vector<Tile> route{points.front()};
		points.erase(points.begin());
		while(!points.empty())
		{
			const Tile last = route.back();
			const auto distance = [&](Tile tile) { return Vec{tile.x - last.x, tile.y - last.y}.Length(); };
			const auto next = std::min_element(
				points.begin(), points.end(), [&](Tile a, Tile b) { return distance(a) < distance(b); });
			if(*next != last)
				route.push_back(*next);
			points.erase(next);
		}
		return route;
	}

	// A point that trees or walls shut off is left out, so that it doesn't cost the whole loop.
	std::vector<Tile> Joined(const std::vector<Tile> &route)
	{
		std::vector<Tile> joined;
		for(Tile tile : route)
		{
			if(!Map::WanderTile(tile))
				continue;
			if(!joined.empty() && Map::FindWanderGrid(joined.back(), tile).empty())
			{
				if(joined.size() > 1)
					continue;
				joined.clear(); // the first one was it
			}
			joined.push_back(tile);
		}
		return joined;
	}

	int PatrolCount()
	{
		const Table &phone = Level_Data["segment_drone_patrols_easy_phone"];
		if(Engine::difficulty == 1 && Game::phone && phone.Exists()
			&& Level_Data["segment_drone_patrols_easy"].Exists())
			return phone.Whole();
		return ForDifficulty("segment_drone_patrols").Whole(1);
	}
}

void Generator::DynamicWaypoints()
{
	const std::vector<std::string> shapes = Names(Level_Data["segment_drone_patrollers"]);
	for(const Table &definition : Level_Data["segment_drone_routes"].List())
	{
		const std::vector<std::string> sources = Names(definition);
		std::vector<Tile> points;
		for(const std::string &each : sources)
			Append(points, PointsOf(each));
		if(points.size() < 2)
			continue;

		std::vector<Waypoint> waypoints;
		for(Tile tile : Joined(SortClosestRoute(points)))
			waypoints.push_back({int(waypoints.size()) + 1, tile});
		const int patrols = PatrolCount();
		const int every = patrols > 0 ? int(waypoints.size()) / patrols : 0;
		std::vector<PlacedThing> drones;
		for(const Waypoint &each : waypoints)
			if(every && !shapes.empty() && each.order % every == 0)
			{
				const int drone = Things::indexes.at("drone-" + util::random_set(shapes));
				drones.push_back({drone, Map::StaggerTileToGrid(each.at)});
			}
		Map::AddWaypoints(waypoints, drones, sources);
	}
}
