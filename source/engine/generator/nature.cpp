#include "engine/campaign.h"
#include "engine/generator/builders.h"
#include "engine/map/pictures.h"
#include "engine/util.h"
#include "junk/effects.h"
#include "junk/harvest.h"

// Woods, meadows, fields of flowers, rocks and cement. Each kind of plant is strewn in turn over what is still free, so
// trees keep their place before bushes, and bushes before flowers.

namespace {
	using namespace Generator;

	constexpr int TRIES = 1024; // to find a free place for a single tile

	bool OnSprinkledMap(Cell at) { return at.w > 0 && at.w < Map::tiles_width && at.h > 0 && at.h < Map::tiles_height; }

	// Puts single tiles on free cells.
	void SprinkleSet(const Segment &segment, const TileSet &set, int count, bool mark = false)
	{
		const int x0 = std::max(segment.x0, 1), y0 = std::max(segment.y0, 1);
		for(int tries = 0, placed = 0; tries < TRIES && placed < count && !set.empty(); ++tries)
		{
			const int across = Chance::Whole(0, std::max(segment.w, 0));
			int down = Chance::Whole(0, std::max(segment.h, 0));
			if(y0 + down < 3)
				down = 3;
			const Cell at{x0 + across, y0 + down};
			const std::uint32_t tile = util::random_set(set);
			if(!OnSprinkledMap(at) || !tile || !Map::PreTestTile(at))
				continue;
			Map::structureBuilder1.Set(at, Map::FlipRandomGid(tile));
			if(mark)
				MarkBuilderGrid(at);
			++placed;
		}
	}

	// Strews tiles over the whole segment: one cell in so many has one.
	void Strew(const Segment &segment, const TileSet &set, int p, int q, bool prune = false)
	{
		Stamp stamp = CreateStamp("random", segment.w, segment.h, set, p, q);
		if(prune)
			stamp = PruneStamp(stamp);
		ApplyStamp(stamp, {segment.x0, segment.y0});
	}

	void CreateTrees(const Segment &segment, const Theme &theme, std::string shape)
	{
		if(shape.empty())
			shape = theme.forest_shapes.empty() ? "ellipse" : util::random_set(theme.forest_shapes);
		const bool ellipse = shape == "ellipse"; // it keeps off the edges of its segment
		const int q = shape == "random" ? 3 : shape == "random-sparse" ? 4 : 1;
		Stamp stamp = PruneStamp(CreateStamp(
			shape, ellipse ? segment.w - 6 : segment.w, ellipse ? segment.h - 4 : segment.h, theme.trees, 1, q));
		ApplyStamp(stamp, ellipse ? Cell{segment.x0 + 3, segment.y0 + 2} : Cell{segment.x0, segment.y0});
	}

	// How thick a kind of land is grown over: one cell in so many, or so many tiles in all; 0: none.
	struct Growth
	{
		struct Density
		{
			int p, q;
		};
		Density bushes;
		int ferns, rocks, logs, pebbles;
		Density bouquets, flowers, lilies;
	};
	constexpr int PER_COLUMN = -1; // as many as the segment is wide

	void CreateUndergrowth(const Segment &segment, const Theme &theme, const Growth &growth)
	{
		const auto strew = [&](const TileSet &set, Growth::Density density) {
			if(density.p)
				Strew(segment, set, density.p, density.q);
		};
		const auto sprinkle = [&](const TileSet &set, int count) {
			SprinkleSet(segment, set, count == PER_COLUMN ? segment.w : count);
		};
		strew(theme.bushes, growth.bushes);
		sprinkle(theme.ferns, growth.ferns);
		sprinkle(Both(theme.rocks, theme.great_rocks), growth.rocks);
		sprinkle(theme.logs, growth.logs);
		sprinkle(theme.pebbles, growth.pebbles);
		strew(theme.bouquets, growth.bouquets);
		strew(theme.flowers, growth.flowers);
		strew(theme.lilies, growth.lilies);
		const bool cement = !theme.blocks.empty(); // its ground lies under blocks, not under plants
		if(!cement && !Record.no_forest_ground_tile())
		{
			Stamp ground = CreateStamp("full", segment.w, segment.h, theme.ground);
			ApplyGroundStamp(ground, {segment.x0, segment.y0});
		}
	}

	constexpr Growth FOREST{{1, 2}, PER_COLUMN, PER_COLUMN, 4, PER_COLUMN, {1, 2}, {2, 3}, {1, 2}};
	constexpr Growth NATURE{{1, 3}, PER_COLUMN, PER_COLUMN, 1, PER_COLUMN, {1, 3}, {2, 3}, {1, 2}};
	constexpr Growth SCRAWNY{{1, 16}, PER_COLUMN, PER_COLUMN, 1, PER_COLUMN, {1, 12}, {1, 8}, {1, 12}};
	constexpr Growth FIELD{{}, 2, 0, 0, 2, {1, 16}, {1, 20}, {1, 32}};
}

void Generator::CreateForest(const Segment &segment, const std::string &shape)
{
	const Theme &theme = GetForest();
	CreateTrees(segment, theme, shape);
	CreateUndergrowth(segment, theme, FOREST);
}

void Generator::CreateNature(const Segment &segment, bool trees, const Theme *given)
{
	const Theme &theme = given ? *given : GetForest();
	if(trees)
		CreateTrees(segment, theme, "");
	CreateUndergrowth(segment, theme, NATURE);
}

void Generator::CreateScrawny(const Segment &segment)
{
	const Theme &theme = GetForest();
	Strew(segment, theme.bushes, 1, 20, true);
	CreateUndergrowth(segment, theme, SCRAWNY);
}

void Generator::CreateSwarmField(const Segment &segment) { CreateUndergrowth(segment, GetForest(), FIELD); }

// Flowers of one kind, or those of the woods. With fewer effects they cost less, so there are more of them.
void Generator::CreateFlowerField(Segment segment, bool forest_flowers, int a, int b)
{
	const TileSet set =
		forest_flowers ? GetForestFlowers().flowers : TileSet{util::random_set(FindTheme("flower-field").flowers)};
	segment.w += Chance::Whole(-1, 1);
	segment.h += Chance::Whole(-2, 2);
	if(!Effects::Rich())
	{
		a = 5;
		b = 6;
		segment.w += 2;
		segment.h += 4;
	}
	segment.x0 += Chance::Whole(-1, 1);
	segment.y0 += Chance::Whole(-1, 1);
	Strew(segment, set, a, b);
}

void Generator::CreateFlowerFields(const Segment &segment, int across, int a, int b)
{
	const int w = (segment.w + across - 1) / across, h = (segment.h + across - 1) / across;
	for(int row = 0; row < across; ++row)
		for(int column = 0; column < across; ++column)
			CreateFlowerField({segment.name, w, h, segment.x0 + w * column, segment.y0 + h * row}, false, a, b);
}

void Generator::AddRocksAndLogs(const Segment &segment)
{
	const Theme &theme = GetForest();
	SprinkleSet(segment, theme.rocks, segment.h, true);
	SprinkleSet(segment, theme.logs, 1, true);
}

void Generator::AddRocksAndPebbles(const Segment &segment, int count)
{
	const Theme &theme = GetForest();
	SprinkleSet(segment, theme.rocks, count, true);
	SprinkleSet(segment, theme.pebbles, count, true);
}

void Generator::OneStructureTile(Cell at, const TileSet &set)
{
	if(!OnSprinkledMap(at))
		return;
	Map::structureBuilder1.Set(at, util::random_set(set));
	MarkBuilderGrid(at);
}

// Only the segment "cement" follows the level's own themes.
void Generator::CreateCement(const Segment &segment)
{
	const TextList themes = Record.segment_cement_theme();
	const std::string name = segment.name == "cement" && !themes.empty() ? util::random_set(themes) : "cement-A";
	const Theme &theme = FindTheme(name);
	const Cell offset{segment.x0, segment.y0};
	if(const TileSet blocks = Both(theme.blocks, theme.low_blocks); !blocks.empty())
	{
		Stamp stamp = PruneStamp(theme.blocks.empty() ? CreateStamp("random", segment.w, segment.h, blocks, 1, 14)
													  : CreateStamp("squiggles", segment.w, segment.h, blocks, 3, 3));
		ApplyStamp(stamp, offset);
	}
	SprinkleSet(segment, Both(theme.rocks, theme.great_rocks), 4);
	if(!Record.no_cement_ground_tile())
	{
		Stamp ground = CreateStamp("full", segment.w, segment.h, theme.ground);
		ApplyGroundStamp(ground, offset);
	}
}

void Generator::CreateRocks(const Segment &segment)
{
	SprinkleSet(segment, FindTheme("rocks").rocks, segment.w + segment.h);
}

void Generator::ClearRadius(Cell at, int across, int down)
{
	ClearSquare(at.w - across, at.w + across, at.h - down, at.h + down);
}

void Generator::ClearRadiusNoObstacle(Cell at, int across, int down)
{
	for(int w = at.w - across; w <= at.w + across; ++w)
		for(int h = at.h - down; h <= at.h + down; ++h)
			if(Map::obstacleGrid[Map::GridToIsoStaggerTile({w, h})])
				Map::PreClearTile({w, h});
}

// The player sees from afar what he has to find: no crown, great bush or great rock hides soil, a pond, a stump or a page.
void Generator::ClearSight()
{
	constexpr int ROWS = 6; // that the highest of them hides
	static const struct
	{
		int sheet;
		const TileGroup &group;
		Rect hides;
	} covers[]{{Map::TALL, Map::gids::tall_tree_static, Map::CROWN},
		{Map::BIG, Map::gids::big_tree_static, Map::GREAT_CROWN}, {Map::BIG, Map::gids::big_bush, Map::GREAT_BUSH},
		{Map::BIG, Map::gids::big_rock, Map::GREAT_ROCK}};

	std::vector<Tile> sought;
	for(const auto &[tile, soil] : Harvest::soil_tiles)
		sought.push_back(tile);
	for(const auto &[address, water] : Map::water)
		if(water.direction == "still")
			sought.push_back(water.stagger);
	for(const std::vector<Found> &found : {FindStructures(Map::gids::stump), FindThings({"comic"})})
		for(const Found &each : found)
			sought.push_back(Map::GridToIsoStaggerTile(each.at));
	for(Tile tile : sought)
		for(int down = 1; down <= ROWS; ++down)
			for(int across = -(down % 2); across <= 1; across += 2)
			{
				const Tile before = tile + Tile{across, down};
				const Cell at = Map::StaggerTileToGrid(before);
				const int gid = int(Map::structureBuilder1[at] & ~Map::MIRRORED);
				const Vec behind = Map::StaggerGridToIsoPoint(tile) - Map::StaggerGridToIsoPoint(before);
				if(std::ranges::any_of(covers,
					   [&](const auto &each) { return each.group[gid - each.sheet] && each.hides.Holds(behind); }))
					Map::PreClearTile(at);
			}
}

namespace {
	// What grows on a tile and stands in Tillwick's way.
	enum class Obstacle { none, stone, bush, tree, rock };

	Obstacle ObstacleOn(Tile tile)
	{
		const int gid = int(Map::structureBuilder1[Map::StaggerTileToGrid(tile)] & ~Map::MIRRORED);
		const int small = gid - Map::STRUCTURES, great = gid - Map::BIG;
		if(Map::gids::jump_rock[small])
			return Obstacle::stone;
		if(Map::gids::block_bush[small])
			return Obstacle::bush;
		if(Map::gids::tall_tree_static[gid - Map::TALL] || Map::gids::big_tree_static[great])
			return Obstacle::tree;
		return Map::gids::big_rock[great] ? Obstacle::rock : Obstacle::none;
	}

	// 2: the grass between two neighbours looks free, but is too narrow for Tillwick. 1: they touch, and he would be
	// caught in the corner that they make with a third one. 0: he walks between them.
	int Hindrance(Obstacle one, Obstacle other, bool in_column)
	{
		const auto either = [&](Obstacle kind) { return one == kind || other == kind; };
		if(either(Obstacle::none) || !(either(Obstacle::bush) || either(Obstacle::rock)))
			return 0;
		return in_column || either(Obstacle::tree) ? 2 : 1;
	}

	// Removes what may go and hinders Tillwick together with neighbours that stay.
	void OpenGaps(bool (*may_go)(Tile), bool (*stays)(Tile))
	{
		static constexpr Tile BESIDE[]{{-1, -1}, {1, -1}, {-1, 1}, {1, 1}, {0, -2}, {0, 2}};
		for(int h = 1; h <= Map::tiles_height; ++h)
			for(int w = 1; w <= Map::tiles_width; ++w)
			{
				const Tile tile = Map::GridToIsoStaggerTile({w, h});
				int hindrance = 0;
				for(Tile way : BESIDE)
					if(stays(tile + way))
						hindrance += Hindrance(ObstacleOn(tile), ObstacleOn(tile + way), way.x == 0);
				if(hindrance >= 2 && may_go(tile))
					Map::structureBuilder1.Remove({w, h}); // PreClearTile leaves the last column alone
			}
	}
}

// In the woods bushes and stones go. So does all that grows in the row before the upper rim of the land, or Tillwick
// would be caught between the two.
void Generator::OpenWoods()
{
	constexpr int RIM = 3;
	ClearSquare(1, Map::tiles_width, RIM, RIM);
	OpenGaps([](Tile tile) { return ObstacleOn(tile) <= Obstacle::bush; }, [](Tile) { return true; });
}

// The hedges of houses stay. What hinders Tillwick beside them goes, even if it is a tree.
void Generator::OpenHedges()
{
	OpenGaps([](Tile tile) { return bool(Map::builderGrid[tile]); }, [](Tile tile) { return !Map::builderGrid[tile]; });
}

void Generator::ClearSquare(int left, int right, int top, int bottom)
{
	for(int w = left; w <= right; ++w)
		for(int h = top; h <= bottom; ++h)
			Map::PreClearTile({w, h});
}
