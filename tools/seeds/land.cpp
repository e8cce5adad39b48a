#include "land.h"

#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/generator/builders.h"
#include "engine/map.h"
#include "engine/map/areas.h"
#include "engine/map/building.h"
#include "engine/map/paths.h"
#include "junk/harvest.h"
#include "junk/posters.h"
#include "junk/things.h"
#include "platform/chance.h"
#include "platform/table.h"

#include <algorithm>
#include <fmt/format.h>
#include <functional>
#include <queue>
#include <set>

namespace {
	std::vector<Cell> ThingsOfKind(const std::string &kind)
	{
		std::vector<Cell> found;
		for(const auto &[at, thing] : Map::thingsGrid)
			if(const auto match = Things::matches.find(thing.tile);
				match != Things::matches.end() && match->second == kind)
				found.push_back(at);
		return found;
	}

	std::vector<Cell> CellsWith(const std::function<bool(const MapCell &)> &wanted)
	{
		std::vector<Cell> found;
		for(const MapCell &cell : Map::matrix)
			if(wanted(cell))
				found.push_back(cell.at);
		return found;
	}

	std::vector<Cell> Structures(const TileGroup &group)
	{
		return CellsWith([&](const MapCell &cell) { return group[cell.structure.value_or(0)]; });
	}

	// All places where Tillwick could start. He starts at the last one in the order of columns.
	std::vector<Cell> Starts()
	{
		std::vector<Cell> starts;
		int number = 0;
		for(Cell at : ThingsOfKind("tillwick"))
		{
			++number;
			if(Map::ConvertCounterTile(Map::markerGrid[at]).value_or(number) <= Map::starting_patch)
				starts.push_back(at);
		}
		return starts;
	}

	// Is there something that will only get a body when the things are placed? Bushes and hedges don't count with an
	// axe.
	bool StandsInTheWay(const MapCell &cell, bool with_axe)
	{
		const int structure = cell.structure.value_or(0);
		return cell.tall || Map::gids::big_tree_static[cell.big] || Map::gids::stump[structure]
			|| Map::gids::fridge[structure] || Map::gids::repeater[structure]
			|| (!with_axe && (Map::gids::big_bush[cell.big] || Map::gids::block_bush[cell.bush]));
	}

	// All cells that can be reached from `start`. Tillwick can jump over rocks and logs, walk on soil, and may have an
	// axe. Townsfolk can't do any of that.
	enum class Who { with_axe, without_axe, townsfolk };
	std::set<Tile> Reached(Cell start, Who who, const std::set<Tile> &closed = {})
	{
		const std::vector<Tile> steps{{1, 1}, {-1, 1}, {1, -1}, {-1, -1}};
		std::set<Tile> reached{Map::GridToIsoStaggerTile(start)};
		std::queue<Tile> next;
		next.push(*reached.begin());
		while(!next.empty())
		{
			const Tile from = next.front();
			next.pop();
			for(Tile step : steps)
			{
				const Tile to = from + step;
				const MapCell &cell = Map::Matrix(to);
				const int structure = cell.structure.value_or(0);
				const bool passes = who != Who::townsfolk
					&& (Map::gids::jump_rock[structure] || Map::gids::log[structure]
						|| Harvest::soil_tiles.contains(to));
				if(reached.contains(to) || closed.contains(to) || StandsInTheWay(cell, who == Who::with_axe)
					|| (!passes && !Map::CanPathNextTile(step, from)))
					continue;
				reached.insert(to);
				next.push(to);
			}
		}
		return reached;
	}

	// A thin wall between two tiles belongs to the upper one.
	bool WallBetween(Tile a, Tile b)
	{
		if(a.y > b.y)
			std::swap(a, b);
		const MapCell &cell = Map::Matrix(a);
		const bool joint = Map::gids::joint_wall[cell.structure.value_or(0)] || Map::gids::joint_wall[cell.structure2];
		return joint || (b.x < a.x ? cell.left_wall : cell.right_wall);
	}

	// A thing can be reached if one can stand on its cell or next to it.
	bool Near(const std::set<Tile> &reached, Cell at)
	{
		const Tile tile = Map::GridToIsoStaggerTile(at);
		for(Tile step : {Tile{1, 1}, Tile{-1, 1}, Tile{1, -1}, Tile{-1, -1}})
			if(reached.contains(tile + step) && !WallBetween(tile, tile + step))
				return true;
		return reached.contains(tile);
	}

	void Require(std::vector<std::string> &faults, const std::set<Tile> &reached, const std::string &what,
		const std::vector<Cell> &places, std::size_t least = 0)
	{
		if(places.size() < least)
			faults.push_back(fmt::format("{} of {} {}", places.size(), least, what));
		for(Cell at : places)
			if(!Near(reached, at))
				faults.push_back(fmt::format("no way to the {} at ({},{})", what, at.w, at.h));
	}

	// The people of a house must get to a repeater, a vending machine and a fridge.
	void CheckTownsfolk(std::vector<std::string> &faults)
	{
		const std::vector<std::pair<std::string, std::vector<Cell>>> machines{{"fridge", Structures(Map::gids::fridge)},
			{"repeater", Structures(Map::gids::repeater)},
			{"vendor", CellsWith([](const MapCell &cell) { return Map::gids::tall_vendor[cell.tall]; })}};
		for(const SheepleGroup &group : Map::sheepletiles)
			for(const SheepleGroup::Person &person : group.sheeple)
			{
				if(person.kind != "guy" && person.kind != "girl" && person.kind != "house")
					continue;
				const std::set<Tile> reached = Reached(person.at, Who::townsfolk);
				for(const auto &[name, places] : machines)
					if(std::none_of(places.begin(), places.end(), [&](Cell at) { return Near(reached, at); }))
						faults.push_back(
							fmt::format("{} at ({},{}) gets to no {}", person.kind, person.at.w, person.at.h, name));
			}
	}

	// The hall in a maze must only be open at its door.
	void CheckMaze(std::vector<std::string> &faults, Cell start)
	{
		if(Generator::data.maze_entrances.empty())
			return;
		constexpr int DOOR = 3;
		std::set<Tile> door;
		for(int right = -DOOR; right <= DOOR; ++right)
			for(int left = -DOOR; left <= DOOR; ++left)
				door.insert(Generator::data.maze_entrances.front() + Tile{right - left, right + left});
		const std::set<Tile> outside = Reached(start, Who::with_axe, door);
		for(Cell at : ThingsOfKind("charger-protect"))
			if(Near(outside, at))
				faults.push_back("the hall of the maze is open to the outside");
	}

	// The number of stumps in the pattern that was drawn for this land.
	std::size_t StumpsAsked()
	{
		std::size_t stumps = 0;
		for(const Setting<Table> *layer : {&Record.segment_patterns_1, &Record.segment_patterns_2})
			for(const Table &name : (*layer)()[Generator::pattern_index].List())
				stumps += name.Text().find("stump") != std::string::npos;
		return stumps;
	}
}

void Land::Build(int level, int difficulty, int seed)
{
	// The engine believes that a level is running, so it clears this one before it builds the next.
	Engine::Wipe();
	Engine::animations = Action::Root();
	Engine::state = Engine::State::building;

	Chance::Seed(std::uint32_t(seed));
	Engine::difficulty = difficulty;
	Posters::NewGame();
	Generator::NewGame();
	Map::NewGame();
	Map::LoadMap(level);
	Map::CreatePhysicsWorldIsoStaggered();

	// The rounds of the drones come last, since they depend on all obstacles. Faults in them are printed.
	for(const MapCell &cell : Map::matrix)
		if(StandsInTheWay(cell, false))
			Map::SetWanderTile(Map::GridToIsoStaggerTile(cell.at), Map::completely_blocked);
	Director::no_starting_drones = true;
	Map::CalculateAreaInformation();
	Generator::DynamicWaypoints();
	Map::IntegrateWaypoints();
}

std::vector<std::string> Land::Faults()
{
	std::vector<std::string> faults;
	const std::vector<Cell> starts = Starts();
	if(starts.empty())
		return {"nowhere to start"};
	const std::set<Tile> reached = Reached(starts.back(), Who::with_axe);
	if(constexpr std::size_t WOOD = 200; Reached(starts.back(), Who::without_axe).size() < WOOD)
		faults.push_back("who comes without an axe is shut in");
	const std::vector<Cell> stumps = Structures(Map::gids::stump);
	Require(faults, reached, "stump", stumps, StumpsAsked());
	Require(faults, reached, "fridge", Structures(Map::gids::fridge));
	Require(
		faults, reached, "vendor", CellsWith([](const MapCell &cell) { return Map::gids::tall_vendor[cell.tall]; }));
	Require(faults, reached, "poster", CellsWith([](const MapCell &cell) { return cell.poster_view; }));
	for(const char *thing : {"comic", "can", "hoe", "axe", "shovel", "garage-mini", "charger-protect"})
		Require(faults, reached, thing, ThingsOfKind(thing));

	std::vector<Cell> soil;
	for(const auto &[tile, record] : Harvest::soil_tiles)
	{
		const Cell at = Map::StaggerTileToGrid(tile);
		if(Near(reached, at))
			soil.push_back(at);
		if(const MapCell &before = Map::Matrix(tile + Tile{0, 2});
			before.big || Map::gids::tall_tree_static[before.tall])
			faults.push_back(fmt::format("something hides the soil at ({},{})", at.w, at.h));
	}
	if(!Map::sheepletiles.empty() && soil.size() < 3)
		faults.push_back(fmt::format("only {} cells of soil can be reached", soil.size()));
	CheckTownsfolk(faults);
	CheckMaze(faults, starts.back());
	return faults;
}

std::string Land::Start()
{
	const std::vector<Cell> starts = Starts();
	return starts.empty() ? "nowhere" : fmt::format("{},{}", starts.back().w, starts.back().h);
}

std::size_t Land::Mark()
{
	std::size_t mark = 0;
	const auto add = [&](int number) { mark = mark * 1099511628211u + std::size_t(number) + 1; };
	for(const MapCell &cell : Map::matrix)
		for(int number : {Map::GroundTile(Map::GridToIsoStaggerTile(cell.at)), cell.structure.value_or(-1), cell.tall,
				cell.big, cell.bush, cell.flower, cell.orientation, cell.overlay})
			add(number);
	for(const auto &[at, thing] : Map::thingsGrid)
		for(int number : {at.w, at.h, thing.tile, thing.orientation})
			add(number);
	return mark;
}
