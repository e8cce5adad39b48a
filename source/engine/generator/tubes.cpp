#include "junk/tubes.h"
#include "engine/campaign.h"
#include "engine/generator/builders.h"

#include <algorithm>

// Tubes carry energy from repeaters to chargers and garages.

namespace {
	using namespace Generator;

	constexpr int FIRST_TUBE = 51; // below are those that maps bring along
	constexpr Strokes STRAIGHT_ON{1000, 1000};
	constexpr double ENTRY_REACH = 5; // cells between a machine and the way into its building

	// A course of cells to pass, from a machine to another.
	struct TubeRoute
	{
		std::vector<Cell> points;
		bool from_repeater; // tubes from chargers run over everything
		int facing;
	};

	double Distance(Cell a, Cell b) { return Vec{a.w - b.w, a.h - b.h}.Length(); } // in cells
	double WorldDistance(Cell a, Cell b)
	{
		return (Map::GridToIsoStaggerPoint(a) - Map::GridToIsoStaggerPoint(b)).Length();
	}

	// The piece of tube for a cell, from the steps into and out of it.
	std::string PieceOf(Tile in, Tile out)
	{
		if(in == out)
			return in.x == in.y ? "straight-left" : "straight-right";
		if(in.x == out.x)
			return in.y > out.y ? "corner-bottom" : "corner-top";
		return in.x > out.x ? "corner-right" : "corner-left";
	}

	std::vector<Found>::iterator Nearest(std::vector<Found> &spots, Cell to, double (*distance)(Cell, Cell) = Distance)
	{
		return std::min_element(spots.begin(), spots.end(),
			[&](const Found &a, const Found &b) { return distance(a.at, to) < distance(b.at, to); });
	}

	// The way into the building around `target` that lies nearest to `source`. Each serves one tube, but the last one
	// serves all that remain.
	std::vector<Cell> ThroughEntryPoint(Cell source, Cell target)
	{
		std::vector<Cell> &entries = data.entry_points;
		auto best = entries.end();
		for(auto each = entries.begin(); each != entries.end(); ++each)
			if(Distance(*each, target) <= ENTRY_REACH
				&& (best == entries.end() || Distance(*each, source) < Distance(*best, source)))
				best = each;
		if(best == entries.end())
			return {source, target};
		const Cell entry = *best;
		if(entries.size() > 1)
			entries.erase(best);
		return {source, entry, target};
	}

	// Where tubes may run: over everything open, and through walls that were made for it.
	void BuildTubeGrid()
	{
		for(int h = 1; h <= Map::tiles_height; ++h)
			for(int w = 1; w <= Map::tiles_width; ++w)
			{
				const Tile tile = Map::GridToIsoStaggerTile({w, h});
				if(Map::tubeGrid[tile])
					Map::tubeGrid.Set(tile, Map::obstacleGrid[tile]);
				if(Map::passthruGrid[tile] == Map::passthru_ground_tile)
					Map::tubeGrid.Set(tile, 1);
			}
	}

	void LayTube(const std::vector<Tile> &way, const std::vector<std::string> &pieces)
	{
		const int tube = FIRST_TUBE + Map::tube_count++;
		for(size_t i = 0; i < way.size(); ++i)
		{
			const int frame = Tubes::shapes.at(pieces[i]).front();
			MapCell &cell = Map::Matrix(way[i]);
			Map::SetOverlayTile(way[i], frame);
			cell.overlay = frame;
			cell.tubes[tube] = int(i) + 1;
		}
	}

	// A route with a leg that finds no way is left out.
	void LayRoute(const TubeRoute &route)
	{
		std::vector<Tile> way;
		for(size_t i = 0; i + 1 < route.points.size(); ++i)
		{
			const std::vector<Tile> leg = FindWay(route.from_repeater ? Map::tubeGrid : Map::emptyGrid, route.points[i],
				route.points[i + 1], STRAIGHT_ON);
			if(leg.size() < 2)
				return;
			way.insert(way.end(), leg.begin() + (way.empty() ? 0 : 1), leg.end());
		}
		// If the way passes its goal, it ends there.
		const Tile goal = Map::GridToIsoStaggerTile(route.points.back());
		way.erase(std::find(way.begin(), way.end(), goal) + 1, way.end());

		std::vector<std::string> pieces{route.from_repeater && route.facing == 1 ? "straight-right" : "straight-left"};
		for(size_t i = 1; i < way.size(); ++i)
		{
			const Tile in = way[i] - way[i - 1];
			pieces.push_back(PieceOf(in, i + 1 < way.size() ? way[i + 1] - way[i] : Tile{in.x, -1}));
		}
		for(size_t i = 2; i + 1 < way.size(); ++i)
		{
			const Cell cell = Map::StaggerTileToGrid(way[i]);
			MarkBuilderGrid(cell);
			if(Map::passthruGrid[way[i]] != Map::passthru_ground_tile)
				Map::PreClearTile(cell);
		}
		// A cell can show only one piece, so the next tubes run beside this one.
		for(size_t i = 1; i + 1 < way.size(); ++i)
			for(auto *grid : {&Map::tubeGrid, &Map::emptyGrid})
				grid->Set(way[i], 0);
		LayTube(way, pieces);
	}

	// Lays a tube from every repeater straight to the edge of the map.
	void ConnectAwayTubes()
	{
		for(const Found &repeater : FindStructures(Map::gids::repeater))
		{
			if(repeater.facing < 0)
				continue;
			std::vector<Tile> way{Map::GridToIsoStaggerTile(repeater.at)};
			while(way.back().y > 1 && way.back().y < Map::tiles_height && way.back().x < 2 * Map::tiles_width)
				way.push_back(way.back() + Tile{1, -1});
			for(size_t i = 2; i < way.size(); ++i)
				Map::PreClearTile(Map::StaggerTileToGrid(way[i]));
			LayTube(way, std::vector<std::string>(way.size(), "straight-right"));
		}
	}

	// Repeaters feed the nearest charger; chargers feed the garages.
	void ConnectBatteryTubes()
	{
		std::vector<Found> repeaters = FindStructures(Map::gids::repeater), garages = FindThings({"garage-mini"});
		std::vector<Found> chargers = FindThings({"charger-battery", "charger-collect", "charger-protect"});
		const size_t batteries = FindThings({"charger-battery"}).size();
		std::vector<TubeRoute> routes;
		BuildTubeGrid();
		if(repeaters.size() > batteries && !Record.no_repeater_to_garage())
			while(!garages.empty() && !repeaters.empty())
			{
				const auto repeater = Nearest(repeaters, garages.front().at, WorldDistance);
				routes.push_back({ThroughEntryPoint(repeater->at, garages.front().at), true, repeater->facing});
				repeaters.erase(repeater);
				garages.erase(garages.begin());
			}
		if(!chargers.empty())
		{
			for(const Found &each : repeaters)
				routes.push_back({ThroughEntryPoint(each.at, Nearest(chargers, each.at)->at), true, each.facing});
			for(const Found &each : garages)
				routes.push_back({{Nearest(chargers, each.at)->at, each.at}, false, 1});
		}
		for(const TubeRoute &each : routes)
			LayRoute(each);
	}
}

void Generator::ConnectTubes()
{
	if(Record.procgen_repeater_away_tubes())
		ConnectAwayTubes();
	if(Record.procgen_repeater_battery_tubes())
		ConnectBatteryTubes();
}

void Generator::LoadNoTubeLayer(const MapDocument &document, Cell offset)
{
	for(const MapDocument::Layer &layer : document.layers)
		for(size_t i = 0; i < layer.cells.size() && layer.name == "NoTube"; ++i)
			if(layer.cells[i])
			{
				const Cell at{offset.w + int(i) % document.width + 1, offset.h + int(i) / document.width + 1};
				Map::tubeGrid.Set(Map::GridToIsoStaggerTile(at), 0);
			}
}
