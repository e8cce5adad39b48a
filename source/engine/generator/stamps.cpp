/*
 * Makes small grids of tile numbers, in which 0 is an empty cell, and lays them on the level as
 * structures or as ground. A stamp is created in a shape, may then be thinned or enlarged, and is
 * laid at an offset; its columns and rows count from 1. Structures go into Map::structureBuilder1,
 * which FindStructures reads back. The stamp of a maze also carries its holes, dead ends and
 * corridors, which end up as tiles in `data`.
 */
#include "engine/generator/builders.h"
#include "engine/util.h"

#include <cmath>

// Patterns of tiles, how they are made and how they get into the level; and what looks for things in it.

namespace {
	using namespace Generator;

	// Inside an ellipse across the stamp, as it is seen on the staggered map.
	void FillEllipse(Stamp &stamp, const TileSet &set)
	{
		// Both foci lie in the middle row, near the two sides: for a width of 15 they are columns
		// 1 and 15.
		const int middle = stamp.height / 2;
		const Vec left = Map::GridToIsoStaggerPoint({int(std::floor(.1 * stamp.width)), middle});
		const Vec right = Map::GridToIsoStaggerPoint({int(std::ceil(.9 * stamp.width)) + 1, middle});
		const auto reach = [&](Cell cell) {
			const Vec point = Map::GridToIsoStaggerPoint(cell);
			return (point - left).Length() + (point - right).Length();
		};
		// The ellipse passes through the middle of the top row. The tiny addition keeps cells that
		// are just as far out from being lost to rounding.
		const double most = reach({stamp.width / 2, 1}) + 1e-6;
		for(int row = 1; row <= stamp.height; ++row)
			for(int column = 1; column <= stamp.width; ++column)
				if(reach({column, row}) <= most)
					stamp.At(column, row) = util::random_set(set);
	}

	// Fills the cells of some random walks.
	void FillSquiggles(Stamp &stamp, const TileSet &set, int steps, int walks)
	{
		for(int walk = 0; walk < walks; ++walk)
		{
			int row = Chance::Whole(1, stamp.height), column = Chance::Whole(1, stamp.width);
			for(int step = 0; step < steps; ++step)
			{
				// A walk may leave the stamp and come back, so only the writing is guarded.
				if(stamp.Holds(column, row))
					stamp.At(column, row) = util::random_set(set);
				row += Chance::Whole(-1, 1);
				column += Chance::Whole(-1, 1);
			}
		}
	}
}

// What p and q mean depends on the shape. For "random" and names that begin so, each cell is
// filled with a chance of p in q: 1 and 4 fill about a quarter. For "squiggles", p is the steps of
// a walk and q the number of walks. "full" and "ellipse" ignore them, and an unknown shape fills
// nothing.
Stamp Generator::CreateStamp(const std::string &shape, int width, int height, const TileSet &set, int p, int q)
{
	Stamp stamp(width, height);
	if(stamp.tiles.empty())
		return stamp;
	if(shape == "full" || shape.starts_with("random"))
	{
		for(std::uint32_t &tile : stamp.tiles)
			if(shape == "full" || Chance::Whole(1, q) <= p)
				tile = util::random_set(set);
	}
	else if(shape == "ellipse")
		FillEllipse(stamp, set);
	else if(shape == "squiggles")
		FillSquiggles(stamp, set, p, q);
	return stamp;
}

// Where three or four tiles stand together in a square, removes some at random.
Stamp Generator::PruneStamp(Stamp stamp)
{
	for(int row = 1; row < stamp.height; ++row)
		for(int column = 1; column < stamp.width; ++column)
		{
			std::uint32_t &tile = stamp.At(column, row), &below = stamp.At(column, row + 1);
			std::uint32_t &beside = stamp.At(column + 1, row), &across = stamp.At(column + 1, row + 1);
			const int near = (below > 0) + (beside > 0) + (across > 0);
			// With two neighbours, each goes at even odds and the tile itself stays, as a draw
			// from 1 to 1 is never above 1. With three, each goes two times in three, and the tile
			// every other time. Squares visited later already see these gaps.
			if(!tile || near < 2)
				continue;
			for(std::uint32_t *each : {&below, &beside, &across})
				if(Chance::Whole(1, near) > 1)
					*each = 0;
			if(Chance::Whole(1, near - 1) > 1)
				tile = 0;
		}
	return stamp;
}

void Generator::ScaleStamp(Stamp &stamp, const TileSet &set)
{
	// Tile {c, r} moves to {2c - 1, 2r - 1}, so 3 by 3 becomes 5 by 5. A cell in between is filled
	// only if the tiles on both sides of it were, so walls stay joined and gaps stay open.
	Stamp large(2 * stamp.width - 1, 2 * stamp.height - 1);
	for(int row = 1; row <= stamp.height; ++row)
		for(int column = 1; column <= stamp.width; ++column)
		{
			if(!stamp.At(column, row))
				continue;
			large.At(2 * column - 1, 2 * row - 1) = util::random_set(set);
			if(column < stamp.width && stamp.At(column + 1, row))
				large.At(2 * column, 2 * row - 1) = util::random_set(set);
			if(row < stamp.height && stamp.At(column, row + 1))
				large.At(2 * column - 1, 2 * row) = util::random_set(set);
		}
	// A maze's places are the floors of its cells, in the middle of their wider ways; its entrances lie one row lower.
	const auto scaled = [](const std::vector<Cell> &places, int raise) {
		std::vector<Cell> result;
		for(Cell each : places)
			result.push_back({2 * each.w - 1, 2 * each.h - raise});
		return result;
	};
	// A dead end at {2, 3} moves to {3, 5}, a hole there to {3, 6}.
	large.holes = scaled(stamp.holes, 0);
	large.dead_ends = scaled(stamp.dead_ends, 1);
	large.corridors = scaled(stamp.corridors, 1);
	stamp = std::move(large);
}

void Generator::ApplyStamp(Stamp &stamp, Cell offset)
{
	for(int row = 1; row <= stamp.height; ++row)
		for(int column = 1; column <= stamp.width; ++column)
		{
			const Cell at{offset.w + column, offset.h + row};
			const bool on_map = at.w >= 1 && at.w <= Map::tiles_width && at.h >= 1 && at.h <= Map::tiles_height;
			// An empty cell of the stamp leaves alone what is queued at its place.
			if(on_map && stamp.At(column, row) && Map::PreTestTile(at))
				Map::structureBuilder1.Set(at, Map::FlipRandomGid(stamp.At(column, row)));
		}
}

void Generator::ApplyGroundStamp(Stamp &stamp, Cell offset)
{
	for(int row = 1; row <= stamp.height; ++row)
		for(int column = 1; column <= stamp.width; ++column)
			if(const int tile = int(stamp.At(column, row)))
			{
				const Tile at = Map::GridToIsoStaggerTile({offset.w + column, offset.h + row});
				Map::SetGroundTile(at, tile, Chance::Sign());
			}
}

// Used for mazes: their empty places are taken as well, so that no tree grows in a corridor.
void Generator::ApplyIsoStamp(Stamp &stamp, Cell offset, const TileSet &ground, bool mark)
{
	// Tiles and the places of the maze go through the same conversion, so that they still match on
	// the map.
	const auto place = [&](int column, int row) {
		return Map::SquareCoordToIsoTile(column, row, stamp.width, stamp.height, offset);
	};
	for(int row = 1; row <= stamp.height; ++row)
		for(int column = 1; column <= stamp.width; ++column)
		{
			const Cell at = place(column, row);
			if(at.w < 1 || at.w >= Map::tiles_width || at.h < 1 || at.h >= Map::tiles_height)
				continue;
			Map::structureBuilder1.Set(at, Map::FlipRandomGid(stamp.At(column, row)));
			if(mark)
			{
				MarkBuilderGrid(at);
				MarkObstacleGrid(at);
			}
			if(!ground.empty())
				Map::SetGroundTile(Map::GridToIsoStaggerTile(at), int(util::random_set(ground)));
		}
	// Adds to the lists without emptying them, so several mazes in a level share them.
	const auto keep = [&](const std::vector<Cell> &places, std::vector<Tile> &list) {
		for(Cell each : places)
			list.push_back(Map::GridToIsoStaggerTile(place(each.w, each.h)));
	};
	keep(stamp.holes, data.maze_entrances);
	keep(stamp.dead_ends, data.dead_ends);
	keep(stamp.corridors, data.corridors);
}

void Generator::FillGroundTile(const std::vector<int> &tiles)
{
	for(int h = 1; h <= Map::tiles_height; ++h)
		for(int w = 1; w <= Map::tiles_width; ++w)
		{
			// Replaces the ground of the whole map, including any that rivers or paths have laid
			// before.
			const int tile = util::random_set(tiles);
			Map::SetGroundTile(Map::GridToIsoStaggerTile({w, h}), tile, Chance::Sign());
		}
}

std::vector<Generator::Found> Generator::FindStructures(const TileGroup &group)
{
	std::vector<Found> found;
	for(int h = 1; h <= Map::tiles_height; ++h)
		for(int w = 1; w <= Map::tiles_width; ++w)
		{
			// A queued 0 differs from NOTHING_QUEUED. The mirror bit has to go before the lookup
			// in the group, and comes back as a facing of -1.
			const std::uint32_t queued = Map::structureBuilder1[{w, h}];
			if(queued != Map::NOTHING_QUEUED && group[int(queued & ~Map::MIRRORED) - Map::STRUCTURES])
				found.push_back({{w, h}, queued & Map::MIRRORED ? -1 : 1});
		}
	return found;
}
