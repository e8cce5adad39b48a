/*
 * Turns blows and digging at a point into changes of the tile grid: the point becomes a tile, the
 * tile is tested, and then soil, water, rocks or plants change. Soil lies in soil_tiles and plants
 * in plant_tiles, which the digging and the cutting share. Once soil or water has been added,
 * FindAutoWaterSoils runs first and UpdateSoilTiles after it. MakeSoil and DigWater answer with a
 * word for what was hit, empty when nothing could be done. Axe handles objects, then map tiles,
 * then plants, and Chop builds on it with a second, weaker blow.
 */
#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/map.h"
#include "engine/map/damage.h"
#include "engine/map/paths.h"
#include "engine/map/water.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "junk/blasts.h"
#include "junk/doors.h"
#include "junk/effects.h"
#include "junk/harvest/soil.h"
#include "junk/things.h"
#include "junk/tree.h"
#include "platform/chance.h"

namespace Harvest {
	constexpr int TOP_ROWS = 3;  // above this row nobody digs
	constexpr double BLADE = 18; // how far a blade reaches

	static void DirtSplash(Vec at)
	{
		Effects::SplashNew({.at = at - Vec(0, 6),
			.spread = {6, 1},
			.colour = Effects::EARTH,
			.count = Chance::Whole(1, 4),
			.priority = Map::IsoGridPriority(at),
			.speed = 3});
	}

	// Nothing in the way of walkers, and no rock or tube.
	static bool OpenTile(Tile at)
	{
		return Map::PathTile(at) != Map::completely_blocked && Map::WanderTile(at) != Map::completely_blocked
			&& !Map::OverlayTile(at);
	}

	static bool DiggableTile(Tile at)
	{
		// A cell without a structure counts as structure 0; a number other than 0 forbids digging.
		return Map::gids::diggable[Map::GroundTile(at)] && !Map::MatrixStructure(at).value_or(0) && OpenTile(at);
	}

	static bool ShovelableTile(Tile at)
	{
		// Looser than DiggableTile: flowers and shovelable structures may stand in the matrix, but
		// the structure layer itself must be empty.
		const int structure = Map::MatrixStructure(at).value_or(0);
		return Map::gids::shovelable_ground[Map::GroundTile(at)] && !Map::StructureTile(at) && OpenTile(at)
			&& (!structure || Map::gids::flower[structure] || Map::gids::shovelable_structure[structure]);
	}

	bool CementableGround(Tile at)
	{
		// Doesn't ask OpenTile, so a blocked path or a rock makes no difference here.
		return Map::gids::diggable[Map::GroundTile(at)] && Map::CementableStructure(Map::MatrixStructure(at));
	}

	static bool Workable(Tile at)
	{
		// Rows 0 to 2 are refused, row 3 is the first that passes. Soil that exists already fails
		// too, so callers who accept it must look for it before they ask.
		return !soil_tiles.contains(at) && !Map::WaterTile(at) && at.y >= TOP_ROWS && ShovelableTile(at)
			&& !AnyHoeBlockObjects(at);
	}

	std::optional<Place> NearestBank(Vec to)
	{
		// Tries the same four neighbours of each water tile at which DigWater looks for its
		// source. The distance is compared first, so the longer Workable test runs just for tiles
		// that would beat the best so far. On a tie the earlier one stays. Empty if no water has a
		// workable tile beside it.
		std::optional<Place> nearest;
		for(const auto &[address, water] : Map::water)
			for(const Tile beside : {Tile{1, 1}, Tile{1, -1}, Tile{-1, 1}, Tile{-1, -1}})
			{
				const Tile tile = Map::CellCoords(address) + beside;
				const Vec at = Map::StaggerGridToIsoPoint(tile);
				if(const double far = (at - to).Length(); (!nearest || far < nearest->distance) && Workable(tile))
					nearest = {at, far};
			}
		return nearest;
	}

	// The blade need not hit a tile exactly: what lies close by is tried as well.
	std::string MakeSoil(Vec at)
	{
		// The exact point comes first, and the first offset that is soil or can become soil ends
		// the search. Soil that was there already gives a splash and "soil" without any change to
		// the farm.
		static constexpr Vec AROUND[]{{0, 0}, {2, 2}, {-2, 2}, {0, -4}, {0, 4}, {-4, 0}, {4, 0}, {-2, -2}, {2, -2}};
		for(Vec offset : AROUND)
		{
			const Tile tile = Map::PhysicsIsoToStaggerGrid(at + offset);
			if(!soil_tiles.contains(tile))
			{
				if(!Workable(tile) || !AddSoilTile(tile))
					continue;
				// The limit is checked before the two refreshes, so that they work on the tiles it
				// leaves.
				CheckMaxSoils();
				FindAutoWaterSoils();
				UpdateSoilTiles();
			}
			DirtSplash(at);
			return "soil";
		}
		return "";
	}

	void ProbeSoil(Vec at)
	{
		// Looks at the exact tile only, without the near tries of MakeSoil, and changes nothing.
		if(soil_tiles.contains(Map::PhysicsIsoToStaggerGrid(at)))
			DirtSplash(at);
	}

	static void AddRock(Tile at)
	{
		// ShovelableTile refuses a tile with an overlay, so a rock never replaces another. An
		// unfit tile is passed over silently.
		if(at.y >= TOP_ROWS && !Map::WaterTile(at) && ShovelableTile(at))
			Map::SetOverlayTile(at, util::random_set(Map::gids::unearth_rocks.Tiles()));
	}

	// Water flows in from a neighbouring tile, with its current. The stones that were dug out land beyond.
	std::string DigWater(Vec at, int facing)
	{
		const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
		if(Map::WaterTile(tile))
			return "water";
		// The first neighbour with water wins, and its current is the one handed on.
		const ::Water *source = nullptr;
		for(Tile way : {Tile{1, -1}, Tile{-1, -1}, Tile{1, 1}, Tile{-1, 1}})
			if(!source)
				source = Map::WaterTile(tile + way);
		if(!source || !DiggableTile(tile))
			return "";
		// Soil is taken away before water comes, so the tile isn't entered as both. The direction
		// is copied into a string of its own before the call that adds the water.
		RemoveSoilTile(tile);
		Map::AddWaterTile(tile, std::string(source->direction));
		FindAutoWaterSoils();
		UpdateSoilTiles();
		// Facing 1 from tile (5, 8) tries (6, 7) and (6, 9). Either may stay bare if AddRock
		// refuses it.
		AddRock(tile + Tile{facing, -1});
		AddRock(tile + Tile{facing, 1});
		return "soil";
	}

	// A felled tree bursts sideways into the pieces of its dead picture.
	static void Explode(const PlantTile &plant)
	{
		const PlantSpecies &species = plants.at(plant.kind);
		if(!species.dead_stages)
			return;
		constexpr int PIECES = 5;
		constexpr double SHADOW = 8; // this much at the foot of the picture is shadow, which doesn't fly along
		const Vec centre = plant.body->Centre();
		for(int i = 1; i <= PIECES; ++i)
			for(int j = 1; j <= PIECES; ++j)
			{
				const double aside = i - 2.5;
				junk *piece = Blasts::NewJunk(
					centre + Vec(aside * 5, 0), 1, {.size = 1, .death_timer = Chance::Whole(8, 16), .no_rotate = true});
				// At the cap of junk there is no piece. The loop goes on, since a later one may
				// still find room.
				if(!piece)
					continue;
				Resources::SpriteTexture(piece->prop, species.texture);
				piece->prop->frame = species.dead_stages;
				if(const Frame *dead = piece->prop->deck ? piece->prop->deck->Find(species.dead_stages) : nullptr)
				{
					// The foot of the picture is raised past the shadow, and the rest is cut into
					// 5 by 5. If 40 by 50 remain, a piece is 8 by 10, and the one with i = 2, j =
					// 3 starts 8 from the left and 20 from the foot.
					Rect whole = dead->place;
					whole.bottom = SHADOW - species.y_offset;
					const Vec size = Vec(whole.Width(), whole.Height()) * (1. / PIECES);
					const Vec corner = Vec(whole.left, whole.bottom) + size * Vec(i - 1, j - 1);
					piece->prop->clip = {corner.x, corner.y, corner.x + size.x, corner.y + size.y};
					piece->prop->pivot = Vec(aside * 5, j * 3 - species.y_offset); // each where it was in the tree
				}
				// Higher rows start higher, from 3 to 15, as they stood in the tree.
				Engine::AddZ(*piece, j * 3);
				piece->body->SetVelocity({aside * 100, Chance::Whole(-35, 35)});
				piece->height->velocity = 10;
			}
	}

	// A blade harms everything close to it.
	static void StrikeThings(Vec at, int amount)
	{
		for(Thing &each : Things::objects)
		{
			// Measured to the location of the body, not to its edge. A distance of exactly 18
			// still counts.
			if(!each.active || !each.body || (each.body->Location() - at).Length() > BLADE)
				continue;
			each.harm(amount, "axe");
			if(tree *bush = dynamic_cast<tree *>(&each); bush && bush->hoeable)
				bush->fling();
		}
	}

	// What a blow does to plants. Was one felled?
	static bool StrikePlants(Vec at, Tile tile, int amount, bool quiet)
	{
		bool destroyed = false;
		const auto found = plant_tiles.find(tile);
		if(!quiet)
			Audio::PlaySoundLoc(found != plant_tiles.end() ? "hoe-hit" : "hoe-miss", at);
		if(found != plant_tiles.end())
		{
			PlantTile &plant = *found->second;
			// Fruit drops at each blow, also at the last. Health of exactly 0 fells the plant.
			// Explode must come before Remove, because it reads the plant's body and kind.
			plant.health -= amount;
			plant.DropAllFruits();
			if(plant.health > 0)
				plant.AddStatus();
			else
			{
				Explode(plant);
				plant.Remove();
				destroyed = true;
			}
		}
		// Goes through a copy of the links, because cleaning or removing a plant may change the
		// soil's own list. Links that have become empty on the way are skipped.
		if(const auto soil = soil_tiles.find(tile); soil != soil_tiles.end())
			for(const Link<Thing> &each : std::vector(soil->second.links))
			{
				if(!each)
					continue;
				if(dynamic_cast<PlantTile *>(each.get()))
					CleanPlantCell(tile, *each);
				else if(each->harm(-amount, "")) // never deadly to the growth plant, however hard the blow
				{
					destroyed = true;
					each->Remove();
				}
			}
		StrikeThings(at, amount);
		return destroyed;
	}

	// Trees and bushes fly off, and walls that an axe can break come down.
	static void AxeObjects(Tile at)
	{
		for(Thing &each : Things::lists["tree"])
			if(each.map_tile == at && As<tree>(each).axeable)
				each.fling();
		for(const BodyRef &each : Map::StaticBodyList(at))
		{
			if(!each->Is(AXEABLE))
				continue;
			// The damage is dealt while the body is still in place; then the body goes and the
			// path opens.
			Map::DamageWall(each, 1000, true);
			Map::RemoveStaticBody(each);
			Map::SetPathTile(at, Map::empty_space);
		}
		// Both are needed: a structure marked as an axeable door, and a door object found on the
		// tile.
		if(const std::optional<int> structure = Map::MatrixStructure(at);
			structure && Map::gids::axeable_doors[*structure])
			if(door *found = Doors::At(at))
				Map::DamageDoor(found->body, 1000, true);
	}

	static void ClearStructure(Tile at, MapCell &cell)
	{
		// Needs a cell with a structure. Debris comes first, as it reads the number that the next
		// line clears. Matrix and structure layer are cleared together, so that they agree.
		Blasts::NewDebris(Map::StaggerGridToIsoPoint(at), *cell.structure, cell.orientation);
		cell.structure = 0;
		Map::SetStructureTile(at, 0);
	}

	static bool Brush(int structure)
	{
		using namespace Map::gids;
		return flower[structure] || bush[structure] || diggable_structure[structure];
	}

	// Cuts plants that are mere tiles of the map.
	static void AxeBrushTiles(Tile at)
	{
		MapCell &cell = Map::Matrix(at);
		const Vec point = Map::StaggerGridToIsoPoint(at);
		// One layer at most is cut in a call. A structure that can't be cut shields a tall or big
		// picture in the same cell, and a tall one shields a big one.
		if(const int structure = cell.structure.value_or(0))
		{
			if(Brush(structure) || Map::gids::destroyable_structure[structure])
				ClearStructure(at, cell);
		}
		else if(cell.tall)
		{
			if(!Map::gids::tall_tree_static[cell.tall])
				return;
			Blasts::NewDebris(point, cell.tall, cell.orientation, Things::Sheet::tall);
			Map::SetTallTile(at, 0);
			cell.tall = 0;
		}
		else if(Map::gids::big_bush[cell.big] || Map::gids::big_tree_static[cell.big])
		{
			Blasts::NewDebris(point, cell.big, cell.orientation, Things::Sheet::big);
			Map::SetBigTile(at, 0);
			cell.big = 0;
		}
	}

	bool Axe(Vec at, int amount, bool quiet)
	{
		// The amount matters to StrikePlants alone: axeable trees, walls and brush go down at any
		// strength. The result tells of felled plants, not of those.
		const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
		AxeObjects(tile);
		AxeBrushTiles(tile);
		return StrikePlants(at, tile, amount, quiet);
	}

	// A blow, and a weaker one. In between earth flies up.
	void Chop(Vec at)
	{
		// A plant with 200 health is left with 50 by the first blow and falls to the second. The
		// second skips objects and map tiles, which have had their turn in Axe.
		constexpr int FIRST = 150, SECOND = 75;
		const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
		Axe(at, FIRST);
		if(!Effects::Plain() && soil_tiles.contains(tile))
			for(int i = 0; i < 2; ++i)
				DirtSplash(at);
		StrikePlants(at, tile, SECOND, false);
	}
}
