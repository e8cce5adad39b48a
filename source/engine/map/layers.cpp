/*
 * Turns the layers of a drawn map into level data: ground, walls, things, areas, water, patrols
 * and more. CopyMap goes over the document twice, first with LoadByName for the plain layers, then
 * with LoadDifference for what one difficulty changes. Each loader gets a Loading, which shifts
 * cells by the map's offset, drops those off the level and sorts tile numbers by sheet. Walls and
 * things are only queued in shared grids here, while ground and decorations are set at once.
 * ClearForPrefab belongs before CopyMap, since it removes what is queued on the same cells.
 */
#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/generator.h"
#include "engine/log.h"
#include "engine/map.h"
#include "engine/map/areas.h"
#include "engine/map/building.h"
#include "engine/map/internal.h"
#include "engine/map/water.h"
#include "engine/util.h"
#include "heart/sheeple.h"
#include "junk/harvest.h"
#include "junk/posters.h"
#include "junk/things.h"
#include "junk/things/tiles.h"

#include <fmt/format.h>
#include <stdexcept>

// Copies drawn maps into the level, layer by layer.
namespace Map {
	// The difficulties in the names of layers. What is drawn for hard holds for whatever is harder.
	static constexpr const char *DIFFICULTY[] = {"", "Easy", "Med", "Hard"};
	// An exact match, not a threshold: a layer for Med is left out on hard.
	static bool Holds(int difficulty) { return difficulty == std::min(Engine::difficulty, Game::HARD); }

	// For the base "Things", the name "Things(Hard+)" starts with the 11 characters "Things(Hard"
	// and has two more, so the mode is Hard with the sign '+'. A plain "Things" gives nothing.
	std::optional<LayerMode> ParseMode(const std::string &name, const std::string &base)
	{
		for(int difficulty = Game::EASY; difficulty <= Game::HARD; ++difficulty)
		{
			const std::string start = base + '(' + DIFFICULTY[difficulty];
			if(name.size() == start.size() + 2 && name.starts_with(start))
				return LayerMode{difficulty, name[start.size()]};
		}
		return {};
	}

	// "Waypoints-3-Med" gives number 3 and medium. The difficulty is read only when there are
	// exactly three parts, and whatever is missing stays empty for the caller to judge.
	LayerNumber ParseNumber(const std::string &name)
	{
		const std::vector<std::string> parts = util::explode(name, "-", true);
		LayerNumber found;
		if(parts.size() > 1)
			if(const auto number = util::number_of(parts[1]))
				found.number = int(*number);
		for(int difficulty = Game::EASY; difficulty <= Game::HARD && parts.size() == 3; ++difficulty)
			if(parts[2] == DIFFICULTY[difficulty] || (difficulty == Game::MEDIUM && parts[2] == "Medium"))
				found.difficulty = difficulty;
		return found;
	}

	// Conveyor layers use the same markers, but only up to belt_markers_end, so 151 makes still
	// water and no belt.
	static const std::map<int, std::string> waterMarkers{
		{74, "down-left"}, {75, "up-right"}, {76, "up-left"}, {77, "down-right"}, {151, "still"}};
	constexpr int belt_markers_end = 77;

	namespace {
		struct Sheet
		{
			// The base is one less than the sheet's first number in a map, so tiles count from 1.
			int base, tiles;
		};
	}
	constexpr Sheet ground_sheet{GROUND, 465}, structures_sheet{STRUCTURES, 465}, things_sheet{THINGS, 192};

	// A layer on its way into the level.
	struct Loading
	{
		const MapDocument &document;
		const MapDocument::Layer &layer;
		Cell offset;
		LoadOptions options;

		// Every cell that holds something and lies on the map.
		template<class Each> void ForCells(Each each) const
		{
			for(std::size_t i = 0; i < layer.cells.size(); ++i)
			{
				// Cells count from 1. In a map 10 wide at offset (5, 2), index 23 has column 3 and
				// row 2 counted from 0, and so lands on cell (9, 5).
				const Cell at{int(i) % document.width + 1 + offset.w, int(i) / document.width + 1 + offset.h};
				if(layer.cells[i] && at.w >= 1 && at.w <= tiles_width && at.h >= 1 && at.h <= tiles_height)
					each(at, layer.cells[i]);
			}
		}

		// Every tile of the sheet, with its orientation.
		template<class Each> void ForTiles(Sheet sheet, Each each) const
		{
			ForCells([&](Cell at, std::uint32_t gid) {
				// Signed and wide, so that a number from a lower sheet turns negative and is
				// dropped, instead of wrapping round.
				const std::int64_t tile = std::int64_t(gid & ~MIRRORED) - sheet.base;
				if(tile >= 1 && tile <= sheet.tiles)
					each(at, int(tile), gid & MIRRORED ? -1 : 1);
			});
		}

		// Every marker. Mirrored tiles don't count as markers.
		template<class Each> void ForMarkers(Each each) const
		{
			ForTiles(things_sheet, [&](Cell at, int marker, int orientation) {
				if(orientation == 1)
					each(at, marker);
			});
		}

		int Number() const
		{
			const std::optional<int> number = ParseNumber(layer.name).number;
			if(!number)
				throw std::runtime_error("its name wants a number");
			return *number;
		}
	};

	// Grass on a drawn map stands for the level's own ground, unless that is paved.
	static void LoadGround(const Loading &load)
	{
		load.ForTiles(ground_sheet, [](Cell at, int tile, int orientation) {
			const Tile place = GridToIsoStaggerTile(at);
			if(tile != grass_ground_tile || !Record.default_ground_tile.Given() || !gids::diggable[GroundTile(place)])
				SetGroundTile(place, tile, orientation);
			// The cell remembers the drawn tile even when the level's own ground was kept.
			Matrix(at).ground = tile;
		});
	}

	static void LoadOverlay(const Loading &load)
	{
		load.ForTiles(ground_sheet, [](Cell at, int tile, int orientation) {
			SetOverlayTile(GridToIsoStaggerTile(at), tile, orientation);
			Matrix(at).overlay = tile;
		});
	}

	static void LoadStructures(const Loading &load)
	{
		// The whole number is queued, mirror flag included. With keep_joints, a joint wall that is
		// already queued outlasts the one drawn over it.
		load.ForCells([&](Cell at, std::uint32_t gid) {
			if(!load.options.keep_joints || !gids::joint_wall[StructureBuilder1Tile(at).value_or(0)])
				structureBuilder1.Set(at, gid);
		});
	}

	static void LoadStructures2(const Loading &load)
	{
		load.ForCells([](Cell at, std::uint32_t gid) { structureBuilder2.Set(at, gid); });
	}

	// A poster hangs on the wall of one cell and is seen from the one before it.
	static void AddPoster(Cell wall, const Posters::Kind &kind, int orientation)
	{
		// The viewing cell is one row on and one column to the side, +1 or -1 by the orientation.
		// At the edge of the map there may be none, and then no poster is added.
		MapCell *cell = OffsetMatrix(wall, {orientation, 1});
		if(!cell)
			return;
		cell->poster = 1;
		cell->poster_tile = kind.tile;
		cell->poster_orientation = orientation;
		cell->poster_view = true;
		cell->poster_kind = kind.told;
		cell->poster_type = "tile";
		cell->poster_obj = nullptr;
		Posters::AddMatrix(*cell);
	}

	static void LoadDecorations(const Loading &load)
	{
		// A name without a mode loads for every difficulty. The sign makes no difference here.
		const auto mode = ParseMode(load.layer.name, "Decorations");
		if(mode && !Holds(mode->difficulty))
			return;
		load.ForTiles(structures_sheet, [&](Cell at, int tile, int orientation) {
			if(at.h == load.offset.h + 1) // what hangs on the first row would belong to another map
				return;
			SetDecorationTile(GridToIsoStaggerTile(at), tile, orientation);
			if(const Posters::Kind *poster = Posters::OfTile(tile))
				AddPoster(at, *poster, orientation);
			Matrix(at).decoration = tile;
		});
	}

	static void LoadThings(const Loading &load)
	{
		load.ForTiles(things_sheet, [](Cell at, int tile, int orientation) {
			thingsGrid[at] = {tile, at, orientation};
		});
	}

	static void LoadAreas(const Loading &load)
	{
		// Tiles with the same marker form one area, however far apart. Numbers go on from the
		// areas of maps loaded before, so a marker used in two maps gives two areas.
		std::map<int, std::vector<Tile>> groups;
		load.ForMarkers([&](Cell at, int marker) {
			const double x = GridToIsoStaggerPoint(at).x;
			if(marker >= number_markers_start && marker <= letter_markers_end)
				groups[marker].push_back(GridToIsoStaggerTile(at));
			if(marker >= buffer_markers_start && marker <= buffer_markers_end)
			{
				Engine::AddBufferMarker(x);
				has_buffer_markers = true;
			}
			if(marker == jungle_tile)
				jungle_zone.marker = x;
			if(marker == harvest_tile)
				harvest_zone.marker = x;
		});
		for(const auto &[marker, tiles] : groups)
		{
			const int number = int(areas.size()) + 1;
			// Creates the entry. Without it areas.size() would not grow, and the next marker would
			// get the same number.
			areas[number];
			for(Tile tile : tiles)
				areaGrid.Set(tile, number);
		}
	}

	// Water and soil follow from the ground that already lies there.
	static void LoadEnvironment(const Loading &load)
	{
		constexpr int soil = 73;
		// GroundTile must already know the ground, so the Ground layer has to come before this one
		// in the document.
		load.ForMarkers([](Cell at, int marker) {
			const Tile tile = GridToIsoStaggerTile(at);
			if(const auto water = waterMarkers.find(marker); water != waterMarkers.end())
				AddWaterTile(tile, water->second);
			else if(marker == soil)
				Harvest::AddSoilTile(tile, GroundTile(tile), true);
			else
				AddSpawn(tile, marker);
		});
	}

	static void LoadConveyor(const Loading &load)
	{
		load.ForMarkers([](Cell at, int marker) {
			const auto direction = waterMarkers.find(marker);
			if(direction != waterMarkers.end() && marker <= belt_markers_end)
				AddBelt(GridToIsoStaggerTile(at), direction->second);
		});
	}

	static void LoadFactories(const Loading &load)
	{
		load.ForTiles(structures_sheet, [](Cell at, int tile, int orientation) {
			factories.push_back({GridToIsoStaggerTile(at), orientation, tile});
		});
	}

	static void LoadInteractives(const Loading &load)
	{
		load.ForMarkers([](Cell at, int marker) { interactives[CellAddress(GridToIsoStaggerTile(at))] = marker; });
	}

	static void LoadWind(const Loading &load)
	{
		load.ForMarkers([](Cell at, int marker) {
			if(marker == wind_markers)
				wind.insert(CellAddress(GridToIsoStaggerTile(at)));
		});
	}

	static void LoadPipes(const Loading &load)
	{
		const int number = load.Number();
		load.ForMarkers([&](Cell at, int marker) {
			// The first number marker gives 1, and letters, which lie higher, give higher values.
			if(marker >= number_markers_start && marker <= letter_markers_end)
				Matrix(at).tubes[number] = marker - number_markers_start + 1;
		});
	}

	static void LoadTubes(const Loading &load)
	{
		// Pipes fill the same field of the cells but are not counted.
		++tube_count;
		LoadPipes(load);
	}

	static void LoadMarkers(const Loading &load)
	{
		load.ForMarkers([](Cell at, int marker) { markerGrid.Set(at, marker); });
	}

	static void LoadKeycards(const Loading &load)
	{
		load.ForMarkers([](Cell at, int marker) { keycardGrid.Set(at, marker); });
	}

	// A patrol for this difficulty and harder ones.
	static void LoadWaypoints(const Loading &load)
	{
		// Unlike Holds, this lets an Easy patrol run on hard as well. A name without a difficulty
		// counts as Easy, and so loads from easy upwards.
		if(ParseNumber(load.layer.name).difficulty.value_or(Game::EASY) > Engine::difficulty)
			return;
		std::vector<Waypoint> points;
		std::vector<PlacedThing> things;
		load.ForMarkers([&](Cell at, int marker) {
			if(marker >= waypointTileStart && marker <= waypointTileEnd)
				points.push_back({marker - waypointTileStart + 1, GridToIsoStaggerTile(at)});
			if(Things::matches.contains(marker))
				things.push_back({marker, at});
		});
		// A patrol with fewer than two points, or with nobody to walk it, is dropped without an
		// error.
		if(points.size() >= 2 && !things.empty())
			AddWaypoints(std::move(points), std::move(things));
	}

	static void LoadSheeple(const Loading &load)
	{
		if(const auto difficulty = ParseNumber(load.layer.name).difficulty; difficulty && !Holds(*difficulty))
			return;
		// The place, from 1, that the group takes if it is kept. A group without sheeple is not
		// pushed, so its index goes to the next.
		const int index = int(sheepletiles.size()) + 1;
		SheepleGroup group{{}, {}, load.offset, load.document.width, load.document.height};
		load.ForTiles(things_sheet, [&](Cell at, int tile, int orientation) {
			if(const auto kind = Things::people.find(tile); kind != Things::people.end())
				group.sheeple.push_back({tile, at, kind->second, orientation, index});
			else if(tile >= letter_markers_start && tile <= letter_markers_end)
				group.markers.push_back({tile - letter_markers_start + 1, at, orientation});
		});
		if(!group.sheeple.empty())
			sheepletiles.push_back(std::move(group));
	}

	static void LoadActivation(const Loading &load)
	{
		const int number = load.Number();
		std::vector<PlacedThing> things;
		load.ForTiles(things_sheet, [&](Cell at, int tile, int orientation) {
			if(tile >= area_markers_start && tile <= area_markers_end)
				Matrix(at).activation = number;
			else if(Things::matches.contains(tile))
				things.push_back({tile, at, orientation});
		});
		// Replaces the list of an earlier layer with the same number; it does not add to it.
		activations[number] = std::move(things);
	}

	static void LoadPaths(const Loading &load)
	{
		load.ForCells([](Cell at, std::uint32_t) { Generator::AddPathConnector(at); });
	}

	static void LoadNotes(const Loading &load)
	{
		if(!load.layer.cells.empty())
			throw std::runtime_error("it must hold objects, not tiles");
		for(const MapDocument::Note &note : load.layer.notes)
		{
			InfoObject object = note.object;
			// Notes are measured in pixels with y downwards, physics with y upwards, hence the
			// minus. Each row of the offset moves a note by half a tile's height, because rows are
			// staggered.
			object.at = PhysicsIsoToGrid(
				{note.place.x + tilePixelWidth * load.offset.w, -note.place.y - tilePixelHeightHalf * load.offset.h});
			info_objects.push_back(std::move(object));
		}
	}

	// What to do with a layer, by its name: the first row that matches counts. Other names mean nothing here.
	struct LayerKind
	{
		const char *name;
		bool begins; // the layer's name may go on
		void (*load)(const Loading &);
	};
	// Only rows marked true accept a longer name. "Things(Hard+)" therefore matches nothing here
	// and waits for LoadDifference, while "Decorations(Hard+)" is taken by LoadDecorations, which
	// judges the mode itself.
	constexpr LayerKind kinds[] = {
		{"Ground", false, LoadGround},
		{"Overlay", false, LoadOverlay},
		{"Structures", false, LoadStructures},
		{"Structures2", false, LoadStructures2},
		{"Decorations", true, LoadDecorations},
		{"Things", false, LoadThings},
		{"Areas", false, LoadAreas},
		{"Environment", false, LoadEnvironment},
		{"Conveyor", false, LoadConveyor},
		{"Factories", false, LoadFactories},
		{"Interactives", false, LoadInteractives},
		{"Wind", false, LoadWind},
		{"Tubes-", true, LoadTubes},
		{"Pipes-", true, LoadPipes},
		{"Markers", false, LoadMarkers},
		{"Keycards", false, LoadKeycards},
		{"Waypoints-", true, LoadWaypoints},
		{"Sheeple-", true, LoadSheeple},
		{"Activate-", true, LoadActivation},
		{"Paths", true, LoadPaths},
		{"Info", true, LoadNotes},
	};

	static void LoadByName(const Loading &load)
	{
		for(const LayerKind &kind : kinds)
			if(kind.begins ? load.layer.name.starts_with(kind.name) : load.layer.name == kind.name)
				return kind.load(load);
	}

	// What one difficulty adds to the other layers, or takes away from them.
	static void LoadDifference(const Loading &load)
	{
		// Gives the sign if the layer is for the current difficulty, and otherwise '\0', which
		// equals neither sign and counts as false.
		auto applies = [&](const char *base) {
			const auto mode = ParseMode(load.layer.name, base);
			return mode && Holds(mode->difficulty) ? mode->sign : '\0';
		};
		const char things = applies("Things"), structures = applies("Structures");
		if(things == '+')
			LoadThings(load);
		if(things == '-')
			load.ForCells([](Cell at, std::uint32_t) { thingsGrid.erase(at); });
		if(applies("Markers"))
			LoadMarkers(load);
		if(structures == '+')
			load.ForCells([](Cell at, std::uint32_t gid) { structureBuilder1.Set(at, gid); });
		if(structures == '-')
			load.ForCells([](Cell at, std::uint32_t) { structureBuilder1.Remove(at); });
	}

	void CopyMap(const MapDocument &document, Cell offset, LoadOptions options)
	{
		if(offset.w + document.width > tiles_width || offset.h + document.height > tiles_height)
			log(fmt::format("FATAL LEVEL GENERATION ERROR: MAP FAILURE LOAD - OFF EDGE\n"
							"{}: {} by {} cells at ({}, {}) on a map of {} by {}",
				document.path, document.width, document.height, offset.w, offset.h, tiles_width, tiles_height));
		// Two passes, so that the order of layers in the document does not matter for differences:
		// "Things(Easy-)" takes things away even if it is listed before "Things".
		for(const auto pass : {LoadByName, LoadDifference})
			for(const MapDocument::Layer &layer : document.layers)
			{
				try
				{
					pass({document, layer, offset, options});
				}
				catch(const std::exception &error)
				{
					throw std::runtime_error(
						fmt::format("{}: layer \"{}\": {}", document.path, layer.name, error.what()));
				}
			}
	}

	// Makes room for a map: removes what was queued where it will stand, and keeps everything else away.
	void ClearForPrefab(const MapDocument &document, Cell offset, LoadOptions options)
	{
		static const std::set<std::string> footprint{"Ground", "Structures", "Structures2", "Things", "Prefab"};
		for(const MapDocument::Layer &layer : document.layers)
		{
			if(!footprint.contains(layer.name))
				continue;
			const bool stands = layer.name.starts_with("Structures");
			Loading{document, layer, offset, options}.ForCells([&](Cell at, std::uint32_t) {
				// A joint that is kept must not be cleared or marked either; LoadStructures makes
				// the same test later.
				if(options.keep_joints && gids::joint_wall[StructureBuilder1Tile(at).value_or(0)])
					return;
				PreClearTile(at);
				Generator::MarkBuilderGrid(at);
				// Ground and things reserve their cells without blocking them. A "Prefab" layer
				// has no row in kinds, so all it does is reserve and block.
				if(stands || layer.name == "Prefab")
					Generator::MarkObstacleGrid(at);
			});
		}
	}

	// Notes where tubes may pass the walls of a map, and where they come into it.
	void TemporaryPassthru(const MapDocument &document, Cell offset)
	{
		for(const MapDocument::Layer &layer : document.layers)
			if(layer.name == "Passthru")
				Loading{document, layer, offset, {}}.ForTiles(ground_sheet, [](Cell at, int tile, int) {
					// An entry is also a passage, so it is marked as one and then noted as an
					// entry point.
					if(tile == passthru_ground_tile || tile == entry_ground_tile)
						Generator::MarkPassthruGrid(at, passthru_ground_tile);
					if(tile == entry_ground_tile)
						Generator::AddEntryPoint(at);
				});
	}
}
