#include "engine/campaign.h"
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

	// The tiles in front of all things of a kind.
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

	// Sorts points into a route that always goes on to the nearest one left.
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

	bool Joined(Tile a, Tile b) { return a == b || !Map::FindWanderGrid(a, b).empty(); }

	// One of the points from which most others can be reached.
	Tile Hub(const std::vector<Tile> &points)
	{
		std::vector<std::pair<Tile, int>> hubs;
		for(Tile tile : points)
		{
			if(!Map::WanderTile(tile))
				continue;
			const auto hub =
				std::find_if(hubs.begin(), hubs.end(), [&](const auto &each) { return Joined(each.first, tile); });
			if(hub == hubs.end())
				hubs.emplace_back(tile, 1);
			else
				++hub->second;
		}
		const auto fewer = [](const auto &a, const auto &b) { return a.second < b.second; };
		return hubs.empty() ? Tile{} : std::max_element(hubs.begin(), hubs.end(), fewer)->first;
	}

	// Leaves out blocked points. A point that is shut off would cost the whole loop, so it moves towards the middle of
	// the map until it can be reached.
	std::vector<Tile> Opened(const std::vector<Tile> &route)
	{
		constexpr int FARTHEST = 8;
		const Tile hub = Hub(route), middle{Map::tiles_width, Map::tiles_height / 2};
		std::vector<Tile> opened;
		for(Tile tile : route)
		{
			if(!Map::WanderTile(tile))
				continue;
			const Tile inwards{tile.x < middle.x ? 1 : -1, tile.y < middle.y ? 1 : -1};
			for(int i = 0; i < FARTHEST; ++i, tile = tile + inwards)
				if(Map::WanderTile(tile) && Joined(hub, tile))
				{
					if(!util::in_table(tile, opened))
						opened.push_back(tile);
					break;
				}
		}
		return opened;
	}
}

void Generator::DynamicWaypoints()
{
	const TextList shapes = Record.segment_drone_patrollers();
	for(const Table &definition : Record.segment_drone_routes().List())
	{
		const TextList sources = ReadAs<TextList>(definition).value_or(TextList());
		std::vector<Tile> points;
		for(const std::string &each : sources)
			Append(points, PointsOf(each));
		if(points.size() < 2)
			continue;

		std::vector<Waypoint> waypoints;
		for(Tile tile : Opened(SortClosestRoute(points)))
			waypoints.push_back({int(waypoints.size()) + 1, tile});
		const int patrols = Record.segment_drone_patrols();
		const int every = patrols > 0 ? int(waypoints.size()) / patrols : 0;
		std::vector<PlacedThing> drones;
		for(const Waypoint &each : waypoints)
			if(every && !shapes.empty() && each.order % every == 0)
			{
				const std::string drone = "drone-" + util::random_set(shapes);
				if(const auto tile = Things::indexes.find(drone); tile != Things::indexes.end())
					drones.push_back({tile->second, Map::StaggerTileToGrid(each.at)});
				else
					Campaign::Lacks("the " + drone);
			}
		Map::AddWaypoints(waypoints, drones);
	}
}
