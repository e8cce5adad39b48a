/*
 * Plans a route on foot from Tillwick to the goal of a hint, keeps it as a row of points between
 * calls, and picks the point that the arrow shows now. LeadTo asks Way for the rest of the route,
 * and Way works out the costs with Dread only when it plans anew. Route, goal and the step of
 * planning are shared by the whole file and stay until ForgetWay clears them.
 */
#include "engine/director/hints.h"
#include "engine/engine.h"
#include "engine/map/areas.h"
#include "engine/map/water.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/tillwick.h"
#include "junk/harvest.h"
#include "junk/things.h"

#include <algorithm>
#include <cmath>
#include <span>

// The way that the arrow of the hints leads.
namespace Director {
	// How much longer a way he would rather take than past drones on their rounds, before a repeater, or over rapids.
	static CodeGrid Dread()
	{
		// Deadly cells are set last, so a rapid within a drone's circle ends at 100 and not at 3.
		constexpr int FEARS = 3, DEADLY = 100;
		constexpr double PATROL = 120, SIGNS = 64;
		CodeGrid dread;
		dread.Resize(Map::wanderGrid.Width(), Map::wanderGrid.Height());
		const auto mark = [&](Vec at, double radius) {
			const Tile middle = Map::PhysicsIsoToStaggerGrid(at);
			// A radius of 120 gives a box of 3 cells across and 7 down. Its corner, 96 by 112
			// units away, is about 148 off and stays unmarked.
			const int across = int(radius / 32), down = int(radius / 16);
			for(int y = -down; y <= down; ++y)
				for(int x = -across; x <= across; ++x)
					if((Vec{32, 16} * Vec(x, y)).Length() < radius)
						dread.Set({middle.x + x, middle.y + y}, FEARS);
		};
		for(const drone &each : Drones::objects)
			if(const auto round = Map::waypaths.find(each.waypath_index.value_or(0));
				each.powered && !each.dead && round != Map::waypaths.end())
				for(Vec at : round->second.total)
					mark(at, PATROL);
		for(const Thing *each : Things::OfKind("repeater"))
			mark(each->body->Centre() + Vec(64 * each->orientation, -32), SIGNS);
		for(const auto &[at, water] : Map::water)
			if(const Tile tile = Map::CellCoords(at); water.rapid)
				dread.Set({tile.x, tile.y}, DEADLY);
		for(const auto &[at, harm] : Map::interactives)
			if(const Tile tile = Map::CellCoords(at); harm)
				dread.Set({tile.x, tile.y}, DEADLY);
		return dread;
	}

	// For one level.
	static std::vector<Vec> way;
	static Vec goal; // where it leads
	static int planned = 0;

	void ForgetWay()
	{
		way.clear();
		goal = {};
		planned = 0;
	}

	// From him on. It holds until he strays from it.
	static std::span<const Vec> Way(Vec to)
	{
		constexpr double ASTRAY = 96, MOVED = 64;
		constexpr int REST = 32, OLD = 300;
		const Vec he = Tillwick.body->Centre();
		const auto nearest = [&] {
			return std::ranges::min_element(way, {}, [&](Vec each) { return (each - he).Length(); });
		};
		const bool lost = way.empty() || (*nearest() - he).Length() > ASTRAY;
		// A lost route waits 32 steps too, so a search that finds nothing isn't repeated at every
		// step.
		if((goal - to).Length() > MOVED || std::abs(Engine::step - planned) > (lost ? REST : OLD))
		{
			Map::Codes<Tile> ground = Map::wanderGrid;
			for(const auto &[at, soil] : Harvest::soil_tiles) // only others keep off it
				if(!Harvest::plant_tiles.contains(at))
					ground.Set(at, Map::empty_space);
			const CodeGrid dread = Dread();
			way.clear();
			for(CellAddr each : Map::GridFinderPath(ground, Map::WALK, he, to, true, &dread))
				way.push_back(Map::StaggerGridToIsoPoint(Map::CellCoords(each)));
			goal = to;
			planned = Engine::step;
		}
		// An empty route gives an empty span. The span points into `way` and ends with the next
		// planning.
		return {nearest(), way.end()};
	}

	Sign LeadTo(Vec to, const std::function<bool(Vec)> &in_view)
	{
		constexpr double HIS_WIDTH = 12, NEAR = 48;
		const Vec he = Tillwick.body->Centre();
		const auto open = [&](Vec at) { // straight there
			// Two rays, 12 to either side, so that a gap too narrow for him doesn't count as open.
			const Vec ahead = util::unit(at - he) * HIS_WIDTH, aside{-ahead.y, ahead.x};
			return Map::sightWorldRayCast(he + aside, at + aside) && Map::sightWorldRayCast(he - aside, at - aside);
		};
		const std::span<const Vec> steps = Way(to);
		const std::size_t out = std::ranges::find_if_not(steps, in_view) - steps.begin();
		std::size_t seen = out;
		// With 5 as the first step out of view, and 5 and 4 blocked but 3 open, the arrow stands
		// at step 3 and points from step 2 to step 4.
		while(seen > 1 && (seen == steps.size() || !open(steps[seen])) && (steps[seen - 1] - he).Length() > NEAR)
			--seen;
		if(seen < out)
			return {steps[seen], steps[std::min(seen + 2, out - 1)] - steps[seen - 1]};
		const Vec at = out == steps.size() ? to : steps[out];
		return {at, at - he};
	}
}
