#include "engine/engine.h"
#include "engine/generator/builders.h"
#include "engine/util.h"
#include "junk/doors.h"

#include <functional>

// The order in which a level is laid out, and what the names in its patterns stand for.

namespace Generator {
	Build data;
}

std::vector<std::string> Generator::Names(const Table &list)
{
	std::vector<std::string> names;
	for(const Table &each : list.List())
		names.push_back(each.Text());
	return names;
}

std::vector<int> Generator::Numbers(const Table &list)
{
	std::vector<int> numbers;
	for(const Table &each : list.List())
		numbers.push_back(each.Whole());
	return numbers;
}

const Table &Generator::ForDifficulty(const std::string &key)
{
	static const char *const endings[] = {"_easy", "_medium", "_hard"};
	const Table &own = Level_Data.Find(key + endings[util::clamp(0, Engine::difficulty - 1, 2)]);
	return own.Exists() ? own : Level_Data.Find(key);
}

void Generator::Init()
{
	for(const auto &[kind, tiles] : Doors::kinds)
		for(int tile : {tiles.top, tiles.bottom})
			Tilesets::combos["doors-all"].push_back(tile);
}

void Generator::NewGame()
{
	pattern_index = 1;
	data = {};
}

void Generator::PreMapLoad()
{
	for(int w = 1; w <= Map::tiles_width; ++w)
		MarkBuilderGrid({w, 1});
	if(const Table &ground = Level_Data["default_ground_tile"]; ground.Exists())
		FillGroundTile(Numbers(ground));
}

void Generator::AfterWorldBuild() {}

void Generator::Wipe() { data = {}; }

namespace {
	using namespace Generator;

	// The names of a layer's segments, row after row.
	std::vector<std::string> LayerNames(int layer)
	{
		if(!Level_Data["segment_pattern_count"].Exists())
			return {};
		const Table &second = ForDifficulty("segment_patterns_2");
		const Table &patterns = layer == 2 && second.Exists() ? second : Level_Data["segment_patterns_1"];
		std::vector<std::string> names = Names(patterns[pattern_index]);
		if(const Table &otherwise = Level_Data["segment_default_pattern"]; layer == 1 && otherwise.Exists())
			std::replace(names.begin(), names.end(), std::string("none"), otherwise.Text());
		return names;
	}

	// Strips of woods and the like along the edges of the map.
	void CreateMapEdges()
	{
		const int width = Map::tiles_width, height = Map::tiles_height;
		for(const Table &row : Level_Data["segment_map_edges"].List())
		{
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

	// Things of the record: those for everybody, then those of the difficulty.
	void AddThings(const std::string &all, const std::string &ending, int w, int h, bool dry)
	{
		static const char *const difficulties[] = {"easy", "medium", "hard"};
		AddSegmentThings(Level_Data.Find(all), w, h, dry);
		const std::string own = difficulties[util::clamp(0, Engine::difficulty - 1, 2)];
		AddSegmentThings(Level_Data.Find("segment_things_" + own + ending), w, h, dry);
	}
}

void Generator::PostSubmapLoad()
{
	const Table &grid = Level_Data["segment_grid"], &size = Level_Data["segment_size"];
	if(!grid.Exists() || !size.Exists())
		return;
	const int columns = grid[1].Whole(), rows = grid[2].Whole(), w = size[1].Whole(), h = size[2].Whole();
	const int layers = Level_Data["segment_layer_count"].Whole(1);

	pattern_index = 1;
	if(const Table &count = Level_Data["segment_pattern_count"]; count.Exists())
		pattern_index = Chance::Whole(1, count.Whole());
	flip_pattern = util::in_table(pattern_index, Numbers(Level_Data["segment_flip_patterns"])) ? -1 : 1;

	const auto each_segment = [&](void (*create)(const Segment &)) {
		for(int layer = 1; layer <= layers; ++layer)
		{
			const std::vector<std::string> names = LayerNames(layer);
			for(int i = 0; i < std::min(columns * rows, int(names.size())); ++i)
				create({names[size_t(i)], w, h, w * (i % columns), h * (i / columns)});
		}
	};
	each_segment(CreateSegment);
	CreateMapEdges();
	each_segment(CreatePrefabSegment);
	BuildHousingDivisions();
	if(Level_Data["segment_things"].Exists())
		AddThings("segment_things", "", w, h, false);
	if(const Table &ground = Level_Data["override_ground_tile"]; ground.Exists())
		FillGroundTile(Numbers(ground));
	ConnectTubes();
	SegmentRivers(ForDifficulty("segment_rivers"), w);
	PathRivers(ForDifficulty("path_rivers"));
	for(const Table &entry : Level_Data["soil"].List())
		AddSoilPatch(entry, w, h);
	ConnectPaths();
	if(Level_Data["segment_things_later"].True())
		AddThings("segment_things_all_later", "_later", w, h, true);
}

// The ground cover: woods, meadows, fields, and what is made by hand-written rules.
void Generator::CreateSegment(const Segment &segment)
{
	static const std::map<std::string, std::function<void(const Segment &)>> builders{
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
	if(const auto found = builders.find(segment.name); found != builders.end())
		found->second(segment);
	else if(segment.name.starts_with("cement"))
		CreateCement(segment);
	else if(const auto theme = Tilesets::themes.find(segment.name); theme != Tilesets::themes.end())
		CreateNature(segment, true, &theme->second);
}

namespace {
	// Where a map stands in its segment: the last row that names it counts.
	Cell PrefabOffset(const std::string &name)
	{
		Cell offset;
		for(const Table &row : Level_Data["segment_prefab_offsets"].List())
			if(row[1].Text() == name)
				offset = {row[2].Whole(), row[3].Whole()};
		return offset;
	}
}

// The maps that stand on the ground cover. Names that stand for something else lead to no map and do nothing.
void Generator::CreatePrefabSegment(const Segment &segment)
{
	const std::string &name = segment.name;
	const int x0 = segment.x0, y0 = segment.y0;
	if(name == "none" || name == "nature" || name == "bushes")
		return;
	if(name == "granny-cottage" || name == "granny-cottage-flip")
		return CreateGrannyCottage(segment);
	if(name == "waterfall-1")
	{
		CreateNature(segment, false);
		return CreateWaterfall(segment);
	}
	if(name == "vendor-circle-flip")
	{
		CreateNature(segment, false);
		LoadPrefab("soil-patch-5", {x0 - 4, y0 + 13});
		return LoadPrefab("vendor-circle-flip", {x0 - 2, y0 + 2});
	}
	if(name == "drone-maze")
		return CreateDroneMaze(segment);
	const Cell offset = PrefabOffset(name);
	if(name == "drone-area-L3")
	{
		const int across = Chance::Whole(-1, 1), down = 2 * Chance::Whole(1, 2);
		LoadPrefab("drone-area-L3-A", {x0 + offset.w - across, y0 + offset.h + down});
		return AddThingInSegment("charger-battery", segment, 2);
	}
	LoadPrefab(name, {x0 + offset.w, y0 + offset.h});
}

// The work grids: what is taken, and what is closed.

void Generator::MarkBuilderGrid(Cell at, int value) { Map::builderGrid.Set(Map::GridToIsoStaggerTile(at), value); }
void Generator::MarkObstacleGrid(Cell at, int value) { Map::obstacleGrid.Set(Map::GridToIsoStaggerTile(at), value); }
void Generator::MarkFloorGrid(Cell at, int value) { Map::floorGrid.Set(Map::GridToIsoStaggerTile(at), value); }
void Generator::MarkPassthruGrid(Cell at, int value) { Map::passthruGrid.Set(Map::GridToIsoStaggerTile(at), value); }

void Generator::AddPathConnector(Cell at) { data.paths.push_back(at); }
void Generator::AddEntryPoint(Cell at) { data.entry_points.push_back(at); }
