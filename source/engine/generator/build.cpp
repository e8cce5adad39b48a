/*
 * Lays out a level from its Record. PreMapLoad prepares the ground; PostSubmapLoad then runs the
 * building steps in a fixed order, from ground cover through copied maps and things to tubes,
 * rivers, soil and paths. The name of a segment leads to a builder, to cement or to a theme, and
 * otherwise to a map. Steps leave places for later ones in `data`, and the Mark functions enter
 * cells in the work grids.
 */
#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/generator/builders.h"
#include "engine/util.h"
#include "platform/files.h"

#include <functional>

// The order in which a level is laid out, and what the names in its patterns stand for.

namespace Generator {
	Build data;
}

void Generator::NewGame()
{
	pattern_index = 1;
	data = {};
}

void Generator::PreMapLoad()
{
	// Takes the whole top row, so that nothing is built there. Cells count from 1.
	for(int w = 1; w <= Map::tiles_width; ++w)
		MarkBuilderGrid({w, 1});
	if(Record.default_ground_tile.Given())
		FillGroundTile(Record.default_ground_tile());
}

// Unlike NewGame this leaves the chosen pattern as it is.
void Generator::Wipe() { data = {}; }

namespace {
	using namespace Generator;

	// The names of a layer's segments, row after row.
	TextList LayerNames(int layer)
	{
		// No names means that neither pass over the segments builds anything.
		if(!Record.segment_pattern_count.Given())
			return {};
		const Table &second = Record.segment_patterns_2();
		// Layer 2 falls back on the first table when it has none of its own.
		const Table &patterns = layer == 2 && second.Exists() ? second : Record.segment_patterns_1();
		TextList names = ReadAs<TextList>(patterns[pattern_index]).value_or(TextList());
		// Only the bottom layer fills its gaps. In a higher one "none" stays, and
		// CreatePrefabSegment passes over it.
		if(layer == 1)
			std::replace(names.begin(), names.end(), std::string("none"), Record.segment_default_pattern());
		return names;
	}

	// Strips of woods and the like along the edges of the map.
	void CreateMapEdges()
	{
		const int width = Map::tiles_width, height = Map::tiles_height;
		for(const Table &row : Record.segment_map_edges().List())
		{
			// On a map 40 wide and 60 high, the right strip starts after column 38 and covers 39
			// and 40, and the bottom one covers rows 58 to 60. Only CreateSegment is called, so
			// the name of a map has no effect here.
			const std::string side = row[1].Text(), name = row[2].Text();
			if(side == "top")
				CreateSegment({name, width, 3, 0, 0});
			else if(side == "bottom")
				CreateSegment({name, width, 3, 0, height - 3});
			else if(side == "left")
				CreateSegment({name, 3, height, 0, 0});
			else if(side == "right")
				CreateSegment({name, 2, height, width - 2, 0});
		}
	}

	const Table &OfDifficulty(const Setting<Table> &easy, const Setting<Table> &medium, const Setting<Table> &hard)
	{
		// ByDifficulty keeps copies of its values, so it gets pointers, and only the setting that
		// was chosen is read.
		return (*Game::ByDifficulty{&easy, &medium, &hard}[Engine::difficulty])();
	}
}

void Generator::PostSubmapLoad()
{
	const Table &grid = Record.segment_grid(), &size = Record.segment_size();
	// Without a grid or a size nothing below happens, not even edges, rivers or paths.
	if(!grid.Exists() || !size.Exists())
		return;
	const int columns = grid[1].Whole(), rows = grid[2].Whole(), w = size[1].Whole(), h = size[2].Whole();
	const int layers = Record.segment_layer_count();

	pattern_index = 1;
	// Drawn once, before both passes over the segments, so that cover and maps come from the same
	// pattern.
	if(Record.segment_pattern_count.Given())
		pattern_index = Chance::Whole(1, Record.segment_pattern_count());
	flip_pattern = util::in_table(pattern_index, Record.segment_flip_patterns()) ? -1 : 1;

	const auto each_segment = [&](void (*create)(const Segment &)) {
		for(int layer = 1; layer <= layers; ++layer)
		{
			const TextList names = LayerNames(layer);
			// A short list leaves the last segments empty, and surplus names are ignored. With 5
			// columns and segments of 20 by 30, number 7 is in column 2 of row 1 and starts at 40,
			// 30. With no columns the loop doesn't run, so nothing is divided by zero.
			for(int i = 0; i < std::min(columns * rows, int(names.size())); ++i)
				create({names[size_t(i)], w, h, w * (i % columns), h * (i / columns)});
		}
	};
	// The cover of all layers comes before any map, so that no later segment's woods grow over a
	// map already copied.
	each_segment(CreateSegment);
	CreateMapEdges();
	OpenWoods();
	each_segment(CreatePrefabSegment);
	BuildHousingDivisions();
	OpenHedges();
	// The lists by difficulty count only if the common list is given.
	if(Record.segment_things.Given())
	{
		AddSegmentThings(Record.segment_things(), w, h);
		AddSegmentThings(
			OfDifficulty(Record.segment_things_easy, Record.segment_things_medium, Record.segment_things_hard), w, h);
	}
	// Comes after the maps and the first things, while the default ground was laid before them.
	if(Record.override_ground_tile.Given())
		FillGroundTile(Record.override_ground_tile());
	ConnectTubes();
	SegmentRivers(Record.segment_rivers(), w);
	PathRivers(Record.path_rivers());
	for(const Table &entry : Record.soil().List())
		AddSoilPatch(entry, w, h);
	ConnectPaths();
	if(Record.segment_things_later())
	{
		// These wait until the rivers have run, and `dry` then keeps them to cells without water.
		AddSegmentThings(Record.segment_things_all_later(), w, h, true);
		AddSegmentThings(OfDifficulty(Record.segment_things_easy_later, Record.segment_things_medium_later,
							 Record.segment_things_hard_later),
			w, h, true);
	}
	// Last, so that it sees everything that has been placed.
	ClearSight();
}

namespace {
	// Segments that are built by rules of their own.
	const std::map<std::string, std::function<void(const Segment &)>> builders{
		{"forest", [](const Segment &s) { CreateForest(s); }},
		{"forest-square", [](const Segment &s) { CreateForest(s, "random"); }},
		{"nature", [](const Segment &s) { CreateNature(s); }},
		{"cottage-forest", [](const Segment &s) { CreateNature(s); }},
		{"bushes", [](const Segment &s) { CreateNature(s, false); }},
		{"forest-hive",
			[](const Segment &s) {
				CreateNature(s);
				AddThingInSegment("hive", s);
			}},
		{"flower-field",
			[](const Segment &s) {
				CreateFlowerField(s, false);
				AddRocksAndLogs(s);
			}},
		{"flowers", [](const Segment &s) { CreateFlowerField(s, true, 2, 5); }},
		{"scrawny", CreateScrawny},
		{"swarm-field", CreateSwarmField},
		{"flower-field-4", [](const Segment &s) { CreateFlowerFields(s, 2, 2, 3); }},
		{"flower-field-8",
			[](const Segment &s) {
				// Four fields across with flowers in 4 of 5 cells; flower-field-4 has two across
				// and 2 of 3.
				CreateFlowerFields(s, 4, 4, 5);
				AddRocksAndPebbles(s, 2);
			}},
		{"bear-stump", CreateBearStump},
		{"bear-stump-flip", CreateBearStump},
		{"forest-stump", [](const Segment &s) { CreateForestStump(s, true, false); }},
		{"forest-stump-nsp", [](const Segment &s) { CreateForestStump(s, false, false); }},
		{"stump", [](const Segment &s) { CreateForestStump(s, false, true); }},
		{"bushes-stump",
			[](const Segment &s) {
				CreateNature(s, false);
				CreateForestStump(s, false, true);
			}},
		{"rocks", CreateRocks},
		{"base-maze", CreateBaseMaze},
		{"circle-repeaters", [](const Segment &) { CreateRepeaters(); }},
		{"clear", [](const Segment &s) { ClearSquare(s.x0, s.x0 + s.w, s.y0, s.y0 + s.h); }},
	};

	// Whether a segment's name stands for ground cover; else it is a map.
	bool Grows(const std::string &name)
	{
		// This has to agree with CreateSegment. A name known only there would be built as cover
		// and then loaded as a map as well; one known only here would give nothing.
		return builders.contains(name) || name.starts_with("cement") || IsTheme(name);
	}
}

// Builds the ground cover of a segment: a wood, a meadow, a field, or one of the builders above.
void Generator::CreateSegment(const Segment &segment)
{
	// An exact name goes before "cement" and the themes. Names that fit none of them are left to
	// CreatePrefabSegment.
	if(const auto found = builders.find(segment.name); found != builders.end())
		found->second(segment);
	else if(segment.name.starts_with("cement"))
		CreateCement(segment);
	else if(IsTheme(segment.name))
		CreateNature(segment, true, &FindTheme(segment.name));
}

namespace {
	// Where a map stands in its segment: the last row that names it counts.
	Cell PrefabOffset(const std::string &name)
	{
		Cell offset;
		for(const Table &row : Record.segment_prefab_offsets().List())
			if(row[1].Text() == name)
				offset = {row[2].Whole(), row[3].Whole()};
		return offset;
	}
}

// Copies the map of a segment onto its ground cover.
void Generator::CreatePrefabSegment(const Segment &segment)
{
	const std::string &name = segment.name;
	const int x0 = segment.x0, y0 = segment.y0;
	// Cover has been built in the first pass.
	if(name == "none" || Grows(name))
		return;
	if(name == "granny-cottage" || name == "granny-cottage-flip")
		return CreateGrannyCottage(segment);
	if(name == "waterfall-1")
	{
		// The cover has to be there first, as the waterfall is put onto it.
		CreateNature(segment, false);
		return CreateWaterfall(segment);
	}
	if(name == "vendor-circle-flip")
	{
		CreateNature(segment, false);
		// The maps may reach beyond the segment: for one at 20, 30 the soil is loaded at 16, 43
		// and the circle at 18, 32. The soil goes first, so the circle lies on top where they
		// meet.
		LoadPrefab("soil-patch-5", {x0 - 4, y0 + 13});
		return LoadPrefab("vendor-circle-flip", {x0 - 2, y0 + 2});
	}
	if(name == "drone-maze")
		return CreateDroneMaze(segment);
	const Cell offset = PrefabOffset(name);
	if(name == "drone-area-L3")
	{
		// One of six places: -1, 0 or 1 across and 2 or 4 down. Both are drawn before the file is
		// looked for, so the numbers that follow from Chance don't depend on whether the map
		// exists.
		const int across = Chance::Whole(-1, 1), down = 2 * Chance::Whole(1, 2);
		const std::string yard = name + "-A"; // without such a map there is only the charger
		if(Files::Exists(Campaign::LevelFile({}, yard)))
			LoadPrefab(yard, {x0 + offset.w - across, y0 + offset.h + down});
		return AddThingInSegment("charger-battery", segment, 2);
	}
	LoadPrefab(name, {x0 + offset.w, y0 + offset.h});
}

// The work grids: what is taken, and what is closed.

void Generator::MarkBuilderGrid(Cell at) { Map::builderGrid.Set(Map::GridToIsoStaggerTile(at), 0); }
// The work grids are kept in staggered tiles, so each cell is converted first. The default of 0
// closes the tile.
void Generator::MarkObstacleGrid(Cell at, int value) { Map::obstacleGrid.Set(Map::GridToIsoStaggerTile(at), value); }
void Generator::MarkPassthruGrid(Cell at, int value) { Map::passthruGrid.Set(Map::GridToIsoStaggerTile(at), value); }

// Noted for ConnectPaths, so it has to happen before PostSubmapLoad gets there.
void Generator::AddPathConnector(Cell at) { data.paths.push_back(at); }
// The same holds for ConnectTubes, which runs earlier still, before the rivers.
void Generator::AddEntryPoint(Cell at) { data.entry_points.push_back(at); }
