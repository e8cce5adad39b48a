#include "engine/campaign.h"
#include "engine/generator/builders.h"
#include "engine/util.h"
#include "junk/things.h"

#include <array>

// Mazes. One is carved on a small grid, becomes a stamp of walls, and is laid onto the map turned by 45 degrees.

namespace {
	using namespace Generator;

	enum Direction { NORTH, EAST, SOUTH, WEST, ALL };
	constexpr Cell MOVES[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
	constexpr Direction Opposite(int direction) { return Direction((direction + 2) % 4); }

	// Directions in which a cell may not be opened; ALL takes it out of the maze.
	using Restrictions = std::map<Cell, std::set<Direction>>;

	struct Maze
	{
		struct Room
		{
			bool visited = false;
			std::array<bool, 4> open{};
		};
		int width, height;
		std::map<Cell, Room> cells;
		std::vector<Cell> holes, dead_ends, corridors;

		bool Holds(Cell at) const { return at.w >= 1 && at.w <= width && at.h >= 1 && at.h <= height; }
	};

	// Digs from the first hole on, as far as it gets, then goes back to the last place with another way to try.
	Maze Carve(const Restrictions &restrictions, int width, int height, const std::vector<Cell> &holes)
	{
		Maze maze{width, height, {}, holes, {}, {}};
		const auto forbidden = [&](Cell at, Direction direction) {
			const auto found = restrictions.find(at);
			return found != restrictions.end() && (found->second.contains(direction) || found->second.contains(ALL));
		};
		for(int w = 1; w <= width; ++w)
			for(int h = 1; h <= height; ++h)
				maze.cells[{w, h}].visited = forbidden({w, h}, ALL);
		for(Cell hole : holes)
			for(int direction = NORTH; direction <= WEST; ++direction)
				if(!maze.Holds({hole.w + MOVES[direction].w, hole.h + MOVES[direction].h}))
					maze.cells[hole].open[size_t(direction)] = true;

		for(std::vector<Cell> way{holes.front()}; !way.empty();)
		{
			const Cell at = way.back();
			maze.cells[at].visited = true;
			std::vector<int> choices;
			for(int direction = NORTH; direction <= WEST; ++direction)
				if(const Cell next{at.w + MOVES[direction].w, at.h + MOVES[direction].h};
					!forbidden(at, Direction(direction)) && maze.Holds(next) && !maze.cells[next].visited)
					choices.push_back(direction);
			if(!choices.empty())
			{
				const int direction = util::random_set(choices);
				const Cell next{at.w + MOVES[direction].w, at.h + MOVES[direction].h};
				maze.cells[at].open[size_t(direction)] = true;
				maze.cells[next].open[Opposite(direction)] = true;
				way.push_back(next);
				continue;
			}
			way.pop_back();
			if(way.empty())
				break;
			const auto &open = maze.cells[at].open;
			(std::count(open.begin(), open.end(), true) == 1 ? maze.dead_ends : maze.corridors).push_back(at);
		}
		return maze;
	}

	// Each cell owns a block of two by two tiles: its post, its walls to the north and west, and its floor.
	Stamp CreateMazeStamp(Maze &maze, const TileSet &walls)
	{
		Stamp stamp(2 * maze.width + 1, 2 * maze.height + 1);
		const auto wall = [&](int column, int row) { stamp.At(column, row) = util::random_set(walls); };
		for(int y = 1; y <= maze.height; ++y)
			for(int x = 1; x <= maze.width; ++x)
			{
				const auto &open = maze.cells[{x, y}].open;
				wall(2 * x - 1, 2 * y - 1);
				if(!open[NORTH])
					wall(2 * x, 2 * y - 1);
				if(!open[WEST])
					wall(2 * x - 1, 2 * y);
				if(std::count(open.begin(), open.end(), true) == 0)
					wall(2 * x, 2 * y);
			}
		for(int column = 1; column <= stamp.width; ++column)
			wall(column, stamp.height);
		for(int row = 1; row < stamp.height; ++row)
			wall(stamp.width, row);
		for(Cell hole : maze.holes)
		{
			if(hole.w == 1)
				stamp.At(1, 2 * hole.h) = 0;
			if(hole.w == maze.width)
				stamp.At(stamp.width, 2 * hole.h) = 0;
			if(hole.h == 1)
				stamp.At(2 * hole.w, 1) = 0;
			if(hole.h == maze.height)
				stamp.At(2 * hole.w, stamp.height) = 0;
		}
		const auto floors = [](const std::vector<Cell> &cells) {
			std::vector<Cell> places;
			for(Cell each : cells)
				places.push_back({2 * each.w, 2 * each.h});
			return places;
		};
		stamp.holes = floors(maze.holes);
		stamp.dead_ends = floors(maze.dead_ends);
		stamp.corridors = floors(maze.corridors);
		return stamp;
	}

	const Theme &MazeTheme()
	{
		const TextList names = Record.segment_maze_theme();
		return FindTheme(names.empty() ? "base-maze-1" : util::random_set(names));
	}

	// A tile and the eight round it.
	const std::vector<Tile> BESIDE{{0, 0}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}, {2, 0}, {-2, 0}, {0, -2}, {0, 2}};

	int NextEven(int row) { return row + (row & 1); }

	// Puts a block or a machine in the way.
	void Clutter(Tile tile, const TileSet &obstacles)
	{
		const Cell at = Map::StaggerTileToGrid(tile);
		if(Chance::Whole(1, 3) <= 2)
			return OneStructureTile(at, obstacles);
		const int machine = util::random_set(Things::machines_noarm);
		AddThing(Things::matches.at(machine), at, Chance::Sign(), {.builder = true});
	}
}

void Generator::CreateDroneMaze(const Segment &segment)
{
	const Theme &theme = MazeTheme();
	const Cell entrance{util::random_set({2, 5}), 6};
	Maze maze = Carve({}, 6, 6, {entrance, {4, 5}});
	Stamp stamp = CreateMazeStamp(maze, theme.blocks);
	ApplyIsoStamp(stamp, {segment.x0 - 6, NextEven(segment.y0)}, theme.ground, true);
}

// A maze round a hall, with something to find in its dead ends and things in the way in its corridors.
void Generator::CreateBaseMaze(const Segment &segment)
{
	constexpr int WIDTH = 8, HEIGHT = 10;
	const Theme &theme = MazeTheme();
	Restrictions restrictions;
	for(int x = 3; x <= 5; ++x)
		for(int y = 3; y <= 5; ++y)
			restrictions[{x, y}] = {ALL};
	// A wall makes Tillwick go the long way round from the entrance.
	const int drawn = Chance::Whole(1, 2), side = Record.base_entrance.Or(drawn);
	for(int y = 5; y <= HEIGHT; ++y)
		restrictions[{side == 1 ? 2 : 6, y}].insert(side == 1 ? EAST : WEST);
	Maze maze = Carve(restrictions, WIDTH, HEIGHT, {{side == 1 ? 2 : 7, HEIGHT}, {4, 5}});
	Stamp stamp = CreateMazeStamp(maze, theme.blocks);
	ScaleStamp(stamp, theme.blocks);
	ApplyIsoStamp(stamp, {segment.x0 - 28, NextEven(segment.y0 - 20)}, theme.ground, false);

	for(size_t i = 1; i + 1 < data.dead_ends.size(); ++i)
		AddWaterSoilPatch(i % 2 ? "soil" : "water", data.dead_ends[i]);
	if(Record.level_comic_page.Given() && !data.dead_ends.empty())
	{
		AddThing("decoy", Map::StaggerTileToGrid(data.dead_ends.front()), 1);
		AddThing("comic", Map::StaggerTileToGrid(data.dead_ends.back()), 1);
	}
	for(Tile corridor : data.corridors)
	{
		Clutter(corridor + util::random_set(BESIDE), theme.obstacles);
		if(Chance::OneIn(4))
			Clutter(corridor, theme.obstacles);
	}
	LoadPrefab("charge-array-2", {segment.x0 + 1, segment.y0 - 8}, true);
	const Table &entrance = (side == 1 ? Record.base_entrance_1_offset : Record.base_entrance_2_offset)();
	LoadPrefab("base-entrance", {segment.x0 + entrance[1].Whole(), segment.y0 + entrance[2].Whole()});
}
