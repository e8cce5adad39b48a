#include "engine/map/areas.h"
#include "engine/map/paths.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "junk/doors.h"
#include "junk/effects.h"
#include "junk/harvest.h"
#include "junk/things.h"
#include "junk/tree.h"
#include "junk/vendor.h"
#include "platform/chance.h"

// Fills a level with what its map places, cell by cell.
namespace Things {
	static Thing *Place(const std::string &kind, int orientation, Cell cell, int counter = 0)
	{
		Thing *made = New(kind, orientation, Map::GridToIsoStaggerPoint(cell), counter);
		if(made)
			Map::PassInfoObject(*made, cell);
		return made;
	}

	// The player starts on the last of his marks up to the number `Map::starting_patch`.
	static void PlaceMarked(const PlacedThing &placed, std::map<std::string, int> &placed_of, bool &started)
	{
		const Vec at = Map::GridToIsoStaggerPoint(placed.at);
		if(placed.tile == Map::ressurrection_markers)
			Map::ressurrection_areas.push_back(at);
		const auto kind = matches.find(placed.tile);
		if(kind == matches.end())
			return;
		Map::levelThingKinds.insert(kind->second);
		const int number = ++placed_of[kind->second];
		const int counter = Map::ConvertCounterTile(Map::markerGrid[placed.at]).value_or(number);
		if(kind->second != "tillwick")
			Place(kind->second, inversions.contains(placed.tile) ? -1 : placed.orientation, placed.at, counter);
		else if(counter <= Map::starting_patch)
		{
			Map::starting_coords = at;
			Tillwick.body->Move(at);
			started = true;
		}
	}

	static tree &PlaceTree(const std::string &sort, int tile, Vec at) { return Make<tree>(sort, tile, at); }

	// One flower comes with up to six more. They may lean over the next cell, but take no room there, and leave soil free.
	static void PlaceFlowers(int tile, Vec at)
	{
		static constexpr struct
		{
			Vec offset;
			int one_in;
		} MORE[]{{{-12, 8}, 4}, {{12, 8}, 8}, {{14, -6}, 2}, {{-14, -6}, 2}, {{0, -8}, 2}, {{0, 8}, 2}};
		PlaceTree("flower", tile, at);
		for(const auto &each : MORE)
		{
			if(!Chance::OneIn(each.one_in))
				continue;
			const Vec aside{Chance::Whole(-2, 2), Chance::Whole(-2, 2)};
			const Vec there = at + each.offset + aside;
			if(at.y + aside.y - 8 < Map::boundaries.y_top
				&& !Harvest::soil_tiles.contains(Map::PhysicsIsoToStaggerGrid(there)))
				PlaceTree("flower", tile, there).hoe_block = false;
		}
	}

	// With enough effects, bushes and flowers become things that sway in the wind. True: the cell's big tile is done.
	static bool PlaceScenery(MapCell &cell, Tile tile, Vec at)
	{
		if((cell.bush || cell.flower) && !Effects::Rich())
			Static_Tree(cell);
		else if(cell.bush || cell.flower)
		{
			Map::SetStructureTile(tile, 0);
			cell.structure = 0;
			if(cell.bush)
				PlaceTree("bush", cell.bush, at);
			else
				PlaceFlowers(cell.flower, at);
		}
		else if(Map::gids::big_bush[cell.big])
		{
			if(Effects::Rich())
			{
				PlaceTree("big-bush", cell.big, at);
				Map::SetBigTile(tile, 0);
				Map::SetWanderTile(tile, Map::completely_blocked);
			}
			return true;
		}
		else if(Map::gids::tall_tree_static[cell.tall])
		{
			Map::SetTallTile(tile, cell.tall + Map::tall_frames);
			Map::SetPathTile(tile, Map::completely_blocked);
		}
		return false;
	}

	// Furniture and machines that are drawn into the map. All but vendors face the opposite way to their tile.
	static void PlaceStructure(const MapCell &cell)
	{
		namespace gids = Map::gids;
		const int tile = cell.structure.value_or(0);
		if(gids::repeater[tile])
			Place("repeater", -cell.orientation, cell.at);
		else if(gids::hanger[tile])
			Place("hanger", -cell.orientation, cell.at);
		else if(gids::fridge[tile])
			Place("fridge", -cell.orientation, cell.at);
		else if(gids::stump[tile])
			Place("stump", -cell.orientation, cell.at);
		if(gids::tall_vendor[cell.tall])
			if(Thing *made = Place("vendor", cell.orientation, cell.at))
				As<vendor>(made)->set_shape(cell.tall);
	}

	void PlaceThings()
	{
		bool started = false;
		std::map<std::string, int> placed_of;
		for(int w = 1; w <= Map::tiles_width; ++w)
			for(int h = 1; h <= Map::tiles_height; ++h)
			{
				const Cell at{w, h};
				if(const auto placed = Map::thingsGrid.find(at); placed != Map::thingsGrid.end())
					PlaceMarked(placed->second, placed_of, started);
				MapCell &cell = Map::Matrix(at);
				const Tile tile = Map::GridToIsoStaggerTile(at);
				const bool big_done = PlaceScenery(cell, tile, Map::GridToIsoStaggerPoint(at));
				PlaceStructure(cell);
				if(cell.big && !big_done)
				{
					Map::SetBigTile(tile, cell.big + Map::big_frames, cell.orientation);
					Map::SetPathTile(tile, Map::completely_blocked);
				}
			}
		for(MapCell &cell : Map::matrix)
			if(cell.structure && Doors::gids.contains(*cell.structure))
				Doors::New(*cell.structure, cell.orientation, cell.at,
					util::value_or(keycards, Map::keycardGrid[cell.at], ""));
		if(!started)
			Tillwick.Warp(Map::starting_coords);
	}
}
