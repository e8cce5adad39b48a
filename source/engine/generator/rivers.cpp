#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/generator/builders.h"
#include "engine/log.h"
#include "engine/util.h"
#include "junk/harvest.h"

// Rivers, soil beside them, and footpaths between the doors of the level.

namespace {
	using namespace Generator;

	constexpr int RIVER_TRIES = 17, OPEN_CELL_TRIES = 128, SOIL_TRIES = 1024;
	constexpr Strokes MEANDER{2, 6}; // of rivers and footpaths

	// Adds a cell that the next river runs through. On the sides of the map, rivers reach the very edge.
	void AddRiverConnector(Cell at)
	{
		at.w = std::clamp(at.w, 1, Map::tiles_width);
		at.h = std::clamp(at.h, 1, Map::tiles_height);
		const bool inner = at.w == 1 ? at.h % 2 == 0 : at.w == Map::tiles_width && at.h % 2 == 1;
		if(inner)
			at.h += at.h < Map::tiles_height ? 1 : -1;
		data.rivers.push_back(at);
	}

	struct Range
	{
		int low, high;
	};

	void AddRiverConnectorRandom(Cell from, Range across, Range down)
	{
		for(int i = 0; i < OPEN_CELL_TRIES; ++i)
		{
			const int w = from.w + Chance::Whole(across.low, across.high);
			const int h = from.h + Chance::Whole(down.low, down.high);
			if(Map::obstacleGrid[Map::GridToIsoStaggerTile({w, h})])
				return AddRiverConnector({w, h});
		}
	}

	// The rows at the top and bottom are closed, but for rivers that end there.
	void OpenEdge(Cell at)
	{
		if(at.h > 2 && at.h < Map::tiles_height - 2)
			return;
		for(int w = at.w - 1; w <= at.w + 1; ++w)
			for(int h = at.h - 2; h <= at.h + 2; ++h)
				MarkObstacleGrid({w, h}, 1);
	}

	std::string Direction(Tile from, Tile to)
	{
		const Tile step = to - from;
		return step == Tile{} ? "still" : std::string(step.y > 0 ? "down" : "up") + (step.x > 0 ? "-right" : "-left");
	}

	// Where the last tile flows: down into water that was there before, if it can.
	Tile Mouth(const std::vector<Tile> &way)
	{
		for(Tile step : {Tile{-1, 1}, Tile{1, 1}})
			if(const Tile next = way.back() + step; Map::WaterTile(next) && !util::in_table(next, way))
				return next;
		return way.back();
	}

	void LayWater(const std::vector<Tile> &way, const std::string &kind)
	{
		const Tile mouth = Mouth(way);
		for(size_t i = 0; i < way.size(); ++i)
		{
			Map::SetGroundTile(way[i], Map::AnyWaterTile(kind));
			Map::PreClearTile(Map::StaggerTileToGrid(way[i]));
			Map::AddWaterTile(way[i], Direction(way[i], i + 1 < way.size() ? way[i + 1] : mouth));
		}
	}

	// Lays one river through all connectors, or none if one of its legs finds no way.
	bool ConnectRivers()
	{
		if(data.rivers.size() < 2)
			return false;
		std::vector<Tile> river;
		bool complete = true;
		for(size_t i = 0; i + 1 < data.rivers.size(); ++i)
		{
			const Cell from = data.rivers[i], to = data.rivers[i + 1];
			OpenEdge(from);
			OpenEdge(to);
			std::vector<Tile> way = FindWay(Map::obstacleGrid, from, to, MEANDER);
			if(way.empty() && Record.allow_river_cut())
				way = FindWay(Map::wanderGrid, from, to, MEANDER);
			complete &= !way.empty();
			river.insert(river.end(), way.begin() + (river.empty() || way.empty() ? 0 : 1), way.end());
		}
		data.rivers.clear();
		if(complete)
			LayWater(river, Record.river_kind());
		return complete;
	}

	constexpr int BEST_SOIL = Harvest::SOIL_TILE + Harvest::SOIL_BEST_QUALITY;
	bool IsSoil(int ground) { return ground > Harvest::SOIL_TILE && ground <= BEST_SOIL; }

	// Lays soil on a cell; false if there is some already.
	bool LaySoil(Cell at)
	{
		Map::PreClearTile(at);
		return Harvest::AddSoilTile(Map::GridToIsoStaggerTile(at), BEST_SOIL);
	}
}

namespace {
	constexpr int SMOOTH_TRIES = 8, SMOOTH_STEPS = 8; // the latter is multiplied by the longest stroke

	// The same steps in another order: some of one, then some of the other.
	std::vector<Tile> Shuffle(Tile from, const Tile (&steps)[2], const int (&counts)[2], Strokes strokes)
	{
		std::vector<Tile> way{from};
		int left[2] = {counts[0], counts[1]};
		for(int turn = Chance::Whole(0, 1); left[0] + left[1] > 0; turn = 1 - turn)
			for(int length = Chance::Whole(strokes.shortest, strokes.longest); length > 0 && left[turn] > 0; --length)
			{
				way.push_back(way.back() + steps[turn]);
				--left[turn];
			}
		return way;
	}

	// A part of a way that needs only two kinds of steps gets to the same place with them in any order. Returns them in
	// longer strokes, or nothing if something stood in the way of every order that was tried.
	std::vector<Tile> Stretch(
		const Map::Codes<Tile> &grid, const std::vector<Tile> &way, size_t start, int longest, Strokes strokes)
	{
		const Tile steps[2] = {way[start + 1] - way[start], [&] {
								   for(size_t i = start + 1; i + 1 < way.size(); ++i)
									   if(way[i + 1] - way[i] != way[start + 1] - way[start])
										   return way[i + 1] - way[i];
								   return Tile{};
							   }()};
		int counts[2] = {0, 0};
		for(size_t i = start; i + 1 < way.size() && int(i - start) < longest; ++i)
		{
			const Tile step = way[i + 1] - way[i];
			if(step != steps[0] && step != steps[1])
				break;
			++counts[step == steps[1]];
		}
		for(int tries = 0; tries < SMOOTH_TRIES; ++tries)
		{
			const std::vector<Tile> stretch = Shuffle(way[start], steps, counts, strokes);
			if(std::all_of(stretch.begin() + 1, stretch.end() - 1, [&](Tile tile) { return grid[tile]; }))
				return stretch;
		}
		return {};
	}

	// Turns the zigzag of a way into longer strokes, as long as the grid is open for them.
	std::vector<Tile> Smooth(const Map::Codes<Tile> &grid, const std::vector<Tile> &way, Strokes strokes)
	{
		std::vector<Tile> smooth{way.front()};
		for(size_t i = 0; i + 1 < way.size(); i = smooth.size() - 1)
		{
			std::vector<Tile> stretch;
			for(int longest = SMOOTH_STEPS * strokes.longest; longest > 1 && stretch.empty(); longest /= 2)
				stretch = Stretch(grid, way, i, longest, strokes);
			if(stretch.empty())
				stretch = {way[i], way[i + 1]};
			smooth.insert(smooth.end(), stretch.begin() + 1, stretch.end());
		}
		return smooth;
	}
}

std::vector<Tile> Generator::FindWay(const Map::Codes<Tile> &grid, Cell from, Cell to, Strokes strokes, bool keeps_dry)
{
	constexpr int DETOUR = 100; // rather than through one tile of water
	static const Moves OVER_EDGES{{{1, 1}, {-1, 1}, {1, -1}, {-1, -1}}, [](const CodeGrid &grid, Spot at, Spot step) {
									  return grid[{at.x + step.x, at.y + step.y}] != 0;
								  }};
	Map::Codes<Tile> open = grid, dry = grid, dread;
	dread.Resize(grid.Width(), grid.Height());
	if(keeps_dry)
		for(const auto &[address, water] : Map::water)
		{
			dry.Set(water.stagger, Map::completely_blocked);
			dread.Set(water.stagger, DETOUR);
		}
	std::vector<Tile> way;
	const Tile start = Map::GridToIsoStaggerTile(from), end = Map::GridToIsoStaggerTile(to);
	for(CellAddr address : Map::GridFinderPath(open, OVER_EDGES, start, end, &dread))
		way.push_back(Map::CellCoords(address));
	return way.empty() ? way : Smooth(dry, way, strokes);
}

// Each river runs from the top of one column of segments to the bottom of another. If the level has several patterns,
// each has its own river.
void Generator::SegmentRivers(const Table &rivers, int w)
{
	const bool by_pattern = Record.segment_pattern_count() > 1;
	const auto column = [&](int segment) {
		return std::clamp(Chance::Whole(w * (segment - 1), w * segment), 1, Map::tiles_width - 1);
	};
	for(int i = 1; i <= int(rivers.List().size()); ++i)
		for(int tries = 0; tries < RIVER_TRIES && (!by_pattern || i == pattern_index); ++tries)
		{
			const int top = column(rivers[i][1].Whole()), bottom = column(rivers[i][3].Whole());
			const int low = Map::tiles_height - 2;
			const Range aside = flip_pattern > 0 ? Range{1, 3} : Range{-3, -1};
			AddRiverConnector({top, 2});
			AddRiverConnectorRandom({top, 2}, {-1, 1}, {3, 5});
			AddRiverConnectorRandom({bottom, low}, aside, {-20, -12});
			AddRiverConnector({bottom, low});
			if(ConnectRivers())
				break;
		}
}

// One river through a point in each box: left, right, top and bottom.
void Generator::PathRivers(const Table &rivers)
{
	for(int tries = 0; tries < RIVER_TRIES && !rivers.List().empty(); ++tries)
	{
		for(const Table &entry : rivers.List())
			for(int i = 1; i + 3 <= int(entry.List().size()); i += 4)
			{
				const int w = Chance::Whole(entry[i].Whole(), entry[i + 1].Whole());
				const int h = Chance::Whole(entry[i + 2].Whole(), entry[i + 3].Whole());
				AddRiverConnector({w, h});
			}
		if(ConnectRivers())
			return;
	}
}

// Lays soil in a segment. The entry is {kind, count, column and row of the segment}. "above-water" lays it beside the
// river that runs there and, where there is too little river, beside puddles of its own.
void Generator::AddSoilPatch(const Table &entry, int w, int h)
{
	const bool beside_water = entry[1].Text() == "above-water";
	const int count = entry[2].Whole();
	const int x0 = w * (entry[3].Whole(1) - 1), y0 = h * (entry[4].Whole(1) - 1);
	int laid = 0;

	const int first = x0 + Chance::Whole(1, w / 2);
	for(int i = 0; i <= count && beside_water; ++i)
	{
		const int column = flip_pattern > 0 ? first + i : first + count - i;
		for(int row = Map::tiles_height - 1; row >= 1 && laid < count; --row)
			if(Map::HasWaterTile({column, row}))
				for(Cell near : {Cell{column - flip_pattern, row}, Cell{column + flip_pattern, row},
						Cell{column - flip_pattern, row - 1}})
					if(!Map::HasWaterTile(near))
					{
						laid += LaySoil(near);
						break;
					}
	}

	for(int tries = 0; laid < count; ++tries)
	{
		if(tries == SOIL_TRIES)
			return log("failed to add enough soil");
		const int across = util::random_portion(w, .7), down = util::random_portion(h, .7);
		const Cell at{x0 + across, y0 + down};
		if(Map::HasWaterTile(at))
			continue;
		if(!LaySoil(at))
			continue;
		++laid;
		if(!beside_water)
			continue;
		Map::AddWaterTile(Map::GridToIsoStaggerTile(at) + Tile{flip_pattern, 1}, "still");
		for(int side : {0, 1, -1})
			Map::PreClearTile({at.w + side, at.h + 1});
	}
}

// A patch at the end of a maze's way.
void Generator::AddWaterSoilPatch(const std::string &kind, Tile at)
{
	if(kind == "soil")
	{
		const std::vector<Tile> all{{0, 0}, {-1, -1}, {1, -1}, {0, -2}}, little{{0, -2}};
		for(Tile step : Engine::difficulty == Game::EASY ? little : all)
			Harvest::AddSoilTile(at + step, BEST_SOIL);
		return;
	}
	for(int x = -1; x <= 1; ++x)
		for(int y = -1; y <= 1; ++y)
			Map::AddWaterTile(at + Tile{x - y, x + y}, "still");
}

// Footpaths join everything that wants one: each place with the next, and the last with the first. They run through water
// and past soil without covering them.
void Generator::ConnectPaths()
{
	const size_t places = data.paths.size();
	if(places < 2)
		return;
	const NumberList tiles = Record.default_path_tile();
	const int path_tile = tiles.empty() ? Map::path_ground_tile : util::random_set(tiles);
	for(size_t i = 0; i < (places > 2 ? places : 1); ++i)
		for(Tile tile : FindWay(Map::obstacleGrid, data.paths[i], data.paths[(i + 1) % places], MEANDER, true))
		{
			Map::PreClearTile(Map::StaggerTileToGrid(tile));
			if(!Map::WaterTile(tile) && !IsSoil(Map::GroundTile(tile)))
				Map::SetGroundTile(tile, path_tile);
		}
	if(tiles.empty())
		return;
	for(int h = 1; h <= Map::tiles_height; ++h)
		for(int w = 1; w <= Map::tiles_width; ++w)
			if(const Tile tile = Map::GridToIsoStaggerTile({w, h}); Map::GroundTile(tile) == Map::path_ground_tile)
				Map::SetGroundTile(tile, path_tile);
}
