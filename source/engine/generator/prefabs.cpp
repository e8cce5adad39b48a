#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/generator/builders.h"
#include "engine/log.h"
#include "engine/util.h"
#include "junk/effects.h"
#include "junk/repeater.h"
#include "junk/things.h"
#include "junk/vendor.h"
#include "platform/files.h"

// Maps that are copied into the level, stumps with their clearings, and single things.

namespace {
	using namespace Generator;

	int Even(int row) { return row & ~1; } // so that a map's rows stay staggered

	void RemoveVendors(MapDocument &document)
	{
		for(MapDocument::Layer &layer : document.layers)
			if(layer.name == "Structures" || layer.name == "Structures2")
				for(std::uint32_t &cell : layer.cells)
					if(Map::gids::tall_vendor[int(cell & ~Map::MIRRORED) - Map::TALL])
						cell = 0;
	}

	// A map that the level cannot do without, put up so many rows higher than its segment.
	void LoadRequired(const Segment &segment, int raise)
	{
		const MapDocument document = Map::ReadDocument(Campaign::LevelFile({}, segment.name));
		const Cell offset{segment.x0, Even(segment.y0 - raise)};
		Map::ClearForPrefab(document, offset);
		Map::CopyMap(document, offset);
	}

	// A stump gives seeds. Nothing else is put close to it, and rivers and paths run round it.
	void AddStump(Cell at)
	{
		const Theme &theme = GetForest();
		Map::structureBuilder1.Set(at,
			theme.stumps.empty() ? std::uint32_t(Map::STRUCTURES + util::random_set(Map::gids::stump.Tiles()))
								 : util::random_set(theme.stumps));
		MarkObstacleGrid(at);
		for(int w = at.w - 3; w <= at.w + 3; ++w)
			for(int h = at.h - 2; h <= at.h + 2; ++h)
				MarkBuilderGrid({w, h});
	}
}

void Generator::LoadPrefab(const std::string &name, Cell offset, bool keep_joints)
{
	const std::string path = Campaign::LevelFile({}, name);
	if(!Files::Exists(path))
		return Campaign::Lacks("the map " + name);
	MapDocument document = Map::ReadDocument(path);
	offset.h = Even(offset.h);
	if(remove_from_prefab)
		RemoveVendors(document);
	const Map::LoadOptions options{.keep_joints = keep_joints};
	Map::ClearForPrefab(document, offset, options);
	Map::TemporaryPassthru(document, offset);
	Map::CopyMap(document, offset, options);
	LoadNoTubeLayer(document, offset);
}

void Generator::CreateGrannyCottage(const Segment &segment) { LoadRequired(segment, 22); }
void Generator::CreateWaterfall(const Segment &segment) { LoadRequired(segment, 14); }

// A stump in a clearing, Tillwick on one side of it and the bear on the other.
void Generator::CreateBearStump(const Segment &segment)
{
	const int side = segment.name == "bear-stump-flip" ? -1 : 1;
	CreateNature(segment);
	const Cell stump{
		segment.x0 + util::random_portion(segment.w, .5), segment.y0 + util::random_portion(segment.h, .25)};
	const int half = segment.w / 2, quarter = segment.h / 4;
	ClearSquare(
		stump.w - (side > 0 ? 2 : half), stump.w + (side > 0 ? half : 2), stump.h - quarter, stump.h + quarter + 2);
	AddStump(stump);
	AddStartingPoint({segment.x0 + 4 * side, segment.y0});
	AddThing("bear", {stump.w - 2 * side, stump.h + 3}, -side, {.builder = true});
}

void Generator::CreateForestStump(const Segment &segment, bool start, bool bare)
{
	const int across = util::random_portion(segment.w, .5), down = util::random_portion(segment.h, .5);
	const Cell stump{segment.x0 + across, segment.y0 + down};
	if(!bare)
	{
		CreateNature(segment);
		// Clears a way to the edge of the wood: without an axe, Tillwick would be shut in.
		ClearSquare(stump.w - 1, stump.w + 2, stump.h - 2, segment.y0 + segment.h);
	}
	AddStump(stump);
	if(!start)
		return;
	AddStartingPoint({stump.w + 1, stump.h + 1});
}

// A wall of repeaters down the left edge of the map. Except on hard, a vendor stands at its top.
void Generator::CreateRepeaters()
{
	constexpr int FREE = 2; // tiles in front of the wall, along which freed townsfolk walk down
	const int repeater = *Repeaters::sets.at("black").begin();
	for(int h = 2; h <= Map::tiles_height - 4; h += 2)
	{
		const Cell at{1, h};
		const bool vendor = h == 2 && Engine::difficulty < Game::HARD;
		for(int step = 0; step <= FREE; ++step)
		{
			const Cell before = Map::OffsetGridReturn(at, {step, step});
			Map::structureBuilder1.Set(before, 0);
			MarkBuilderGrid(before);
		}
		Map::structureBuilder1.Set(at,
			vendor ? std::uint32_t(Map::TALL + Vendors::circle)
				   : std::uint32_t(Map::STRUCTURES + repeater) | Map::MIRRORED);
		Map::markerGrid.Set(at, Things::symbolsr.at("circle"));
		MarkObstacleGrid(at);
	}
}

// A cell keeps the first thing that is put on it.
void Generator::AddThing(const std::string &kind, Cell at, int facing, Marks marks)
{
	at.h = std::clamp(at.h, 3, Map::tiles_height - 3);
	const auto index = Things::indexes.find(kind);
	if(index == Things::indexes.end())
	{
		Campaign::lacking = true;
		return log("Missing dynamic thing: " + kind + " for level: " + std::to_string(Engine::level.value_or(0)));
	}
	if(!Map::thingsGrid.try_emplace(at, PlacedThing{index->second, at, facing}).second)
		return;
	if(marks.builder && kind != "butterfly" && kind != "squirrel")
		MarkBuilderGrid(at);
	if(marks.obstacle)
		MarkObstacleGrid(at);
}

void Generator::AddStartingPoint(Cell at)
{
	Map::PreClearTile(at);
	AddThing("tillwick", at, -1);
}

// Prefers the middle of the segment to its edges.
void Generator::AddThingInSegment(const std::string &kind, const Segment &segment, int clearance)
{
	const int across = util::random_portion(segment.w, .7), down = util::random_portion(segment.h, .7);
	std::vector<Cell> free =
		AvailableTiles({"", segment.w - 2 * across, segment.h - 2 * down, segment.x0 + across, segment.y0 + down});
	if(free.empty())
		free = AvailableTiles(segment);
	if(free.empty())
		return;
	const Cell at = util::random_set(free);
	if(clearance > 0)
		ClearRadius(at, clearance - 1, clearance - 1);
	AddThing(kind, at, Chance::Sign());
	MarkBuilderGrid(at);
}

std::vector<Cell> Generator::AvailableTiles(const Segment &window, bool dry)
{
	std::vector<Cell> free;
	for(int w = window.x0 + 1; w <= window.x0 + window.w; ++w)
		for(int h = window.y0 + 1; h <= window.y0 + window.h; ++h)
			if(w > 1 && w < Map::tiles_width - 1 && h > 2 && h < Map::tiles_height - 1
				&& Map::builderGrid[Map::GridToIsoStaggerTile({w, h})] && !(dry && Map::HasWaterTile({w, h})))
				free.push_back({w, h});
	return free;
}

namespace {
	// Kinds that weak machines do without.
	bool LeftOut(const std::string &kind)
	{
		return Game::mobile
			&& (util::in_table(kind, Record.segment_no_things_mobile())
				|| (Effects::Plain() && util::in_table(kind, Record.segment_no_things_mobile_lowfx())));
	}

	// Removes what hides a thing: whatever stands in front of it is below it on the screen.
	void ClearView(Cell at, const std::string &mode)
	{
		const std::vector<Tile> sight{{0, 0}, {-1, 1}, {1, 1}, {0, 2}, {2, 0}, {2, 2}, {-2, 2}, {0, 4}};
		const std::vector<Tile> clear{{0, 0}, {-1, 1}, {1, 1}, {0, 2}, {2, 0}, {2, 2}, {1, 3}, {0, 4}};
		const std::vector<Tile> steps = mode == "sight" ? sight
			: mode == "clear"                           ? clear
			: mode == "hole"                            ? std::vector<Tile>{{0, 0}}
														: std::vector<Tile>{};
		for(Tile step : steps)
		{
			const Cell cell = Map::OffsetGridReturn(at, step);
			const Tile tile = Map::GridToIsoStaggerTile(cell);
			if(mode != "sight" || (Map::builderGrid[tile] && Map::obstacleGrid[tile]))
				Map::PreClearTile(cell);
		}
	}
}

// Each row: kind, count, segment column and row, clearance, place in the segment, mark, clear mode, and how much of the
// segment is left out at its left and top.
void Generator::AddSegmentThings(const Table &rows, int w, int h, bool dry)
{
	for(const Table &row : rows.List())
	{
		const std::string kind = row[1].Text();
		if(LeftOut(kind))
			continue;
		// No land is larger than this, whatever number the file has.
		const auto cells = [&](int column) { return std::clamp(row[column].Whole(), -999, 999); };
		const int trim_w = cells(10), trim_h = cells(11);
		const Segment window{"", w - trim_w, h - trim_h, w * (cells(3) - 1) + trim_w, h * (cells(4) - 1) + trim_h};
		const bool placed = row[6].AsNumber() && row[7].AsNumber() && cells(6) + cells(7) != 0;
		const int clearance = cells(5);
		const bool mark = row[8].Flag();
		std::vector<Cell> free = AvailableTiles(window, dry);
		for(int count = row[2].Whole(); count > 0 && !free.empty(); --count)
		{
			const auto drawn = free.begin() + Chance::Whole(0, int(free.size()) - 1);
			const Cell at = placed ? Cell{window.x0 + cells(6), window.y0 + cells(7)} : *drawn;
			free.erase(drawn);
			if(clearance > 0)
			{
				ClearRadiusNoObstacle(at, clearance / 2, clearance);
				Map::PreClearTile(at);
			}
			ClearView(at, row[9].Text());
			AddThing(kind, at, 1, {mark, mark});
		}
	}
}

std::vector<Generator::Found> Generator::FindThings(const std::vector<std::string> &kinds)
{
	std::vector<Found> found;
	for(int h = 1; h <= Map::tiles_height; ++h)
		for(int w = 1; w <= Map::tiles_width; ++w)
			if(const auto thing = Map::thingsGrid.find({w, h}); thing != Map::thingsGrid.end())
				for(const std::string &kind : kinds)
					if(thing->second.tile == Things::indexes.at(kind))
						found.push_back({{w, h}, thing->second.orientation});
	return found;
}
