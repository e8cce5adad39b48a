/*
 * Takes a level's map from an empty state through loading to its removal. LoadMap settles the
 * size, lays out empty grids and copies the drawn map and its prefabs into them. Structures wait
 * in two queues meanwhile; BuildStructures turns these into cells, walls and pictures once the
 * copying is over. Prime then sets the water going, Clean lets go of the queues and some of the
 * grids, and Wipe empties the rest. The size must be known before the grids are made, as they are
 * measured by it.
 */
#include "engine/map.h"
#include "engine/map/areas.h"
#include "engine/map/paths.h"
#include "engine/map/water.h"

#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/generator.h"
#include "engine/map/building.h"
#include "engine/map/internal.h"
#include "junk/effects.h"

#include <stdexcept>

// A level's map from its start to its end.
namespace Map {
	World physics, sight, halt;

	void NewGame()
	{
		physics.Clear();
		sight.Clear();
		halt.Clear();
		ForgetStaticBodies();
		ResetWater();
		ResetAreas();
		matrix.clear();
		thin_walls.clear();
		spawns.clear();
		levelThingKinds.clear();
		ressurrection_areas.clear();
		starting_coords = {32, -60};
		jungle_zone = harvest_zone = {};
		has_buffer_markers = false;
		boundaries = {};
		tube_count = 0;
		// Computed afresh for each new game, so that high_smoke, taken out for plain effects, is
		// back once these are off.
		filter_mask_smoke = (filter_helper_high_world & ~high_laser) | low_creature;
		if(Effects::Plain())
			filter_mask_smoke &= ~high_smoke;
	}

	// The player's start, as the record or a developer wants it.
	static int StartingPatch(int level)
	{
		if(!Game::release && Game::ArgNumber("level") == level && Game::ArgNumber("patch"))
			return int(*Game::ArgNumber("patch"));
		return Record.starting_patch();
	}

	// The size of a level that is generated.
	static void ReadSize()
	{
		const Table &grid = Record.segment_grid(), &segment = Record.segment_size();
		tiles_width = Record.tiles_width();
		tiles_height = Record.tiles_height();
		// One missing number replaces both: 3 segments of 20 tiles across make 60, whatever width
		// the record gave.
		if(!tiles_width || !tiles_height)
		{
			tiles_width = grid[1].Whole() * segment[1].Whole();
			tiles_height = grid[2].Whole() * segment[2].Whole();
		}
		if(tiles_width < 1 || tiles_height < 1)
			throw std::runtime_error("ERROR: Missing map dimensions");
	}

	static void CalculateDimensions()
	{
		x_across = tilePixelWidth * tiles_width;
		y_across = tilePixelHeightHalf * tiles_height;
		unboundary_y_bottom = Record.world_boundary_y();
		// World y falls towards the bottom, so that limit is negative: 50 rows of 16 give 32 - 800
		// = -768, to which the record's two corrections are added.
		boundaries = {tilePixelWidthHalf, x_across, -tilePixelHeight,
			tilePixelHeight - y_across + Record.camera_boundary_y() + unboundary_y_bottom};
		jungle_zone = harvest_zone = {0, x_across};
	}

	// Runs over twice the width because a Tile's x does: in row 4, cell 3 is x = 6, while x = 5 is
	// a corner, closed as well.
	static void CloseRows(Codes<Tile> &grid, int first, int last)
	{
		for(int y = first; y <= last; ++y)
			for(int x = 1; x <= 2 * tiles_width; ++x)
				grid.Set({x, y}, completely_blocked);
	}

	// An empty map: everything is open except the edges.
	static void MakeEmptyMap()
	{
		matrix.resize(std::size_t(tiles_width) * tiles_height);
		// Cells count from 1, row by row: in a map 40 wide, index 45 is column 6 of row 2.
		for(std::size_t i = 0; i < matrix.size(); ++i)
			matrix[i].at = {int(i) % tiles_width + 1, int(i) / tiles_width + 1};
		MakeGrids();
		markerGrid.Resize(tiles_width, tiles_height);
		keycardGrid.Resize(tiles_width, tiles_height);
		areaGrid.Resize(2 * tiles_width, tiles_height);
		for(Codes<Tile> *grid :
			{&pathGrid, &wanderGrid, &emptyGrid, &obstacleGrid, &builderGrid, &tubeGrid, &passthruGrid})
			grid->Resize(2 * tiles_width, tiles_height, empty_space);
		// Follows the resizing, which opens every tile. The builder, tube and passthru grids keep
		// their edges open.
		for(Codes<Tile> *grid : {&pathGrid, &wanderGrid, &emptyGrid, &obstacleGrid})
			CloseRows(*grid, tiles_height - 2, tiles_height);
		CloseRows(obstacleGrid, 1, 2);
		structureBuilder1.Reset(matrix.size());
		structureBuilder2.Reset(matrix.size());
	}

	// A mirrored tile has its walls on the other side, so the two references swap. Marks are only
	// added, which lets a second structure share the cell without losing the first one's walls.
	static void MarkWalls(MapCell &cell, int tile, int orientation)
	{
		bool &left = orientation == 1 ? cell.left_wall : cell.right_wall;
		bool &right = orientation == 1 ? cell.right_wall : cell.left_wall;
		left |= gids::left_wall[tile];
		right |= gids::right_wall[tile];
	}

	// In the top row, against the sky, some cubes have another picture.
	static int TopRow(int tile) { return tile == 2 ? 32 : tile == 33 ? 38 : tile; }

	static void BuildFirst(MapCell &cell, std::uint32_t gid)
	{
		const Tile at = GridToIsoStaggerTile(cell.at);
		const int tile = int(gid & ~MIRRORED), orientation = gid & MIRRORED ? -1 : 1;
		int structure = tile - STRUCTURES;
		if(structure <= 0)
			return;
		cell.orientation = orientation;
		if(tile > BIG)
			cell.big = tile - BIG;
		else if(tile > TALL)
			cell.tall = tile - TALL;
		else if(gids::bush[structure])
			cell.bush = structure;
		else if(gids::flower[structure])
			cell.flower = structure;
		else
		{
			// Row 1 is never built on, which makes row 2 the top one. The new number counts from
			// here on, for walls and picture alike.
			if(cell.at.h == 2 && orientation == 1)
				structure = TopRow(structure);
			MarkWalls(cell, structure, orientation);
			if(gids::left_wall[structure] || gids::right_wall[structure] || gids::joint_wall[structure])
				MarkThinWall(at);
			SetStructureTile(at, structure, orientation);
			cell.structure = structure;
		}
	}

	static void BuildSecond(MapCell &cell, std::uint32_t gid)
	{
		const int structure = int(gid & ~MIRRORED) - STRUCTURES, orientation = gid & MIRRORED ? -1 : 1;
		if(structure <= 0)
			return;
		SetStructure2Tile(GridToIsoStaggerTile(cell.at), structure, orientation);
		MarkWalls(cell, structure, orientation);
		cell.structure2 = structure;
		cell.orientation2 = orientation;
	}

	// What the maps and the generator have queued takes its place. Nothing stands on the first row.
	static void BuildStructures()
	{
		for(MapCell &cell : matrix)
		{
			if(cell.at.h == 1)
				continue;
			if(const std::uint32_t gid = structureBuilder1[cell.at]; gid != NOTHING_QUEUED)
				BuildFirst(cell, gid);
			if(const std::uint32_t gid = structureBuilder2[cell.at]; gid != NOTHING_QUEUED)
				BuildSecond(cell, gid);
		}
	}

	static void FindZones()
	{
		if(!has_buffer_markers)
			return;
		// This marker lies one tile past the right edge and has to be there before the stripes are
		// looked up. A zone without a marker of its own keeps the whole width.
		Engine::AddBufferMarker(x_across + tilePixelWidth);
		for(Zone *zone : {&jungle_zone, &harvest_zone})
			if(zone->marker)
			{
				const Engine::Stripe stripe = Engine::FindBufferZone(*zone->marker);
				*zone = {stripe.left, stripe.right};
			}
	}

	// A small piece of land that is looked at by itself gets a meadow around it.
	static Cell MeadowAround(const MapDocument &document)
	{
		constexpr int NARROWEST_LEVEL = 20;
		return !single_map.empty() && document.width < NARROWEST_LEVEL ? Cell{4, 8} : Cell{};
	}

	void LoadMap(int level)
	{
		if(single_map.empty())
			Campaign::OpenRecord(level);
		else
			Level_Data["default_ground_tile"] = Table(std::vector<Table>{grass_ground_tile});
		starting_patch = StartingPatch(level);
		ReadFactorySettings();

		MapDocument document;
		// A generated level leaves the document empty; its width of 0 then keeps the size from
		// ReadSize.
		if(Record.procedural())
			ReadSize();
		else
			document =
				ReadDocument(single_map.empty() ? Campaign::LevelFile(level) : Campaign::LevelFile({}, single_map));
		const Cell around = MeadowAround(document);
		if(document.width)
		{
			// A single map of 12 by 10 becomes 20 by 26. The margin of 8 rows is even, so odd rows
			// stay odd and the stagger holds.
			tiles_width = document.width + 2 * around.w;
			tiles_height = document.height + 2 * around.h;
		}
		CalculateDimensions();
		MakeEmptyMap();

		Generator::PreMapLoad();
		CopyMap(document, around);
		Generator::PostSubmapLoad();
		for(const Table &prefab : Record.prefabs().List())
		{
			const MapDocument part = ReadDocument(Campaign::LevelFile(level, prefab[1].Text()));
			const Cell offset{prefab[2].Whole(), prefab[3].Whole() & ~1}; // even, so that its rows stay staggered
			ClearForPrefab(part, offset);
			CopyMap(part, offset);
		}
		BuildStructures();
		FindZones();
	}

	void Prime()
	{
		constexpr int LONG_BEFORE = 64;
		LayBeds();
		JoinFootpaths();
		DrawLandAbove();
		StillWaterUpdate();
		// Each round moves a picture one cell downstream, so 64 rounds carry it 64 cells from
		// where it came in.
		for(int i = 0; i < LONG_BEFORE; ++i)
			Rivers();
		for(const auto &[address, cell] : water)
			DrawBanks(cell.stagger);
	}

	void Clean()
	{
		thingsGrid.clear();
		sheepletiles.clear();
		info_objects.clear();
		keycardGrid = {};
		for(Codes<Tile> *grid : {&obstacleGrid, &builderGrid, &tubeGrid, &passthruGrid})
			*grid = {};
		structureBuilder1.Reset(0);
		structureBuilder2.Reset(0);
	}

	void Wipe()
	{
		// Props go while the worlds that NewGame clears still hold their bodies.
		RemoveProps();
		NewGame();
		markerGrid = {};
		for(Codes<Tile> *grid : {&areaGrid, &pathGrid, &wanderGrid, &emptyGrid})
			*grid = {};
		Clean();
		tiles_width = tiles_height = 0;
		Level_Data = {};
	}
}
