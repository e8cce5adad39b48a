/*
 * Keeps the water and the plants of each tilled tile. Watering and drinking change a tile's water
 * and show it on the ground at once, while AddSoilTile and FindAutoWaterSoils change only the
 * record, so UpdateSoilTiles has to follow them. What may be planted depends on the links that
 * MarkPlantCell keeps, whose costs Planted adds up. The numbers given to new soil decide which
 * goes first when there is too much.
 */
#include "junk/harvest/soil.h"

#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/map.h"
#include "engine/map/damage.h"
#include "engine/map/paths.h"
#include "engine/map/water.h"
#include "engine/util.h"
#include "junk/effects.h"
#include "junk/things.h"
#include "junk/tree.h"
#include "platform/chance.h"

namespace Harvest {
	constexpr int CELL_BEARS = 10; // what its plants may cost together
	constexpr int SPLASH = 12;     // extra water with every watering

	std::map<Tile, SoilTile> soil_tiles;
	std::map<Tile, std::unique_ptr<PlantTile>> plant_tiles;
	LiveSet<Thing> waterables;

	static int soil_count = 0; // how many tiles have been numbered
	static int max_soils = 20;
	// While it rains, plants drink without emptying the soil.
	static bool infinite_water = false;

	// The map's soil has been numbered already. What the player makes is counted from 1 again.
	void NewGame()
	{
		soil_count = 0;
		infinite_water = Record.raining();
		// Richer effects leave room for less soil: at level 2 it is 20 tiles.
		max_soils = 28 - 4 * Effects::level;
		// Open water has to be found before the ground is drawn, or the tiles beside it would look
		// drier than they are.
		FindAutoWaterSoils();
		UpdateSoilTiles();
		AddCheckpointPlants();
	}

	void Wipe()
	{
		// Each Remove takes the tree out of this map, so the loop begins anew at the front instead
		// of walking on.
		while(!plant_tiles.empty())
			plant_tiles.begin()->second->Remove();
		soil_tiles.clear();
		soil_count = 0;
	}

	SoilTile *AddSoilTile(Tile at, int ground_tile, bool block)
	{
		if(!Map::InBoundaries(Map::StaggerGridToIsoPoint(at)) || soil_tiles.contains(at))
			return nullptr;
		SoilTile soil;
		const int quality =
			ground_tile > SOIL_TILE && ground_tile <= SOIL_TILE + SOIL_BEST_QUALITY ? ground_tile - SOIL_TILE : 1;
		// The default tile gives quality 8, so 513 to 576 units. The next step takes 1 to 64 off
		// again, and after the cap the soil holds 449 to 512, which shows as the wettest tile.
		soil.water = quality * WATER_TO_QUALITY_RATIO + Chance::Whole(1, WATER_TO_QUALITY_RATIO);
		if(soil.water >= WATER_MAX)
			soil.water -= Chance::Whole(1, WATER_TO_QUALITY_RATIO);
		soil.water = std::min(soil.water, WATER_MAX);
		if(Record.desertify())
			soil.water = 1;
		if(block)
			Map::SetPathTile(at, Map::completely_blocked);
		soil.counter = ++soil_count;
		// The pointer stays good while other tiles come and go, until this one is removed.
		return &(soil_tiles[at] = std::move(soil));
	}

	void RemoveSoilTile(Tile at)
	{
		if(soil_tiles.erase(at))
			Map::SetPathTile(at, Map::empty_space);
		if(plant_tiles.contains(at))
		{
			HarmTile(at);
			RemovePlant(at);
		}
		for(Thing &each : Things::objects)
			if(each.category == "plant" && each.map_tile == at && each.harm(10000, ""))
				each.Remove();
	}

	static void UpdateSoilTile(Tile at, const SoilTile &soil)
	{
		// One is taken off so that full soil stays at quality 8: 1 to 64 units give 1, 65 gives 2,
		// and 512 gives 8. With 100 units the quality is 2, and the stage shown within it is
		// 35/64.
		const int more = std::max(0, soil.water - 1), quality = 1 + more / WATER_TO_QUALITY_RATIO;
		if(Map::GroundTile(at) != SOIL_TILE + quality)
			Map::SetGroundTile(at, SOIL_TILE + quality);
		Map::ShowStage(at, more % WATER_TO_QUALITY_RATIO / double(WATER_TO_QUALITY_RATIO));
	}

	void UpdateSoilTiles()
	{
		for(const auto &[at, soil] : soil_tiles)
			UpdateSoilTile(at, soil);
	}

	static void WaterSoil(Tile at, int amount)
	{
		const auto found = soil_tiles.find(at);
		if(found == soil_tiles.end())
			return;
		// A pour of 48 brings 60 units. Soil at 480 would reach 540 and stops at 512.
		found->second.water = std::min(found->second.water + amount + SPLASH, WATER_MAX);
		UpdateSoilTile(at, found->second);
	}

	void Water(Vec at, int amount) { WaterSoil(Map::PhysicsIsoToStaggerGrid(at), amount); }

	void WaterCells(const std::set<Tile> &cells, int amount)
	{
		for(Tile each : cells)
			WaterSoil(each, amount);
	}

	void WaterObjects(Vec at, double radius, int amount)
	{
		for(Thing &each : waterables)
			if(each.body && (each.body->Location() - at).Length() <= radius)
				each.add_water(amount);
	}

	bool DepleteSoil(Tile at, int amount)
	{
		const auto found = soil_tiles.find(at);
		// This test comes before the one for rain, so parched soil gives nothing even then.
		if(found == soil_tiles.end() || found->second.water <= 1)
			return false;
		SoilTile &soil = found->second;
		if(!infinite_water && !soil.auto_water)
		{
			// The last drink may be a short one: 5 units satisfy a plant that asks for 14, and
			// leave 0. Nothing can be planted there until it is watered.
			soil.water = std::max(0, soil.water - amount);
			UpdateSoilTile(at, soil);
		}
		return true;
	}

	void FindAutoWaterSoils()
	{
		// The eight neighbours on the staggered grid, where a step along one axis alone counts 2.
		static constexpr Tile AROUND[]{{1, 1}, {1, -1}, {-1, 1}, {-1, -1}, {2, 0}, {-2, 0}, {0, 2}, {0, -2}};
		for(auto &[at, soil] : soil_tiles)
			for(Tile way : AROUND)
				if(Map::WaterTile(at + way))
				{
					// The mark is set here and not taken back, so this can run again whenever soil
					// has been added.
					soil.auto_water = true;
					soil.water = WATER_MAX;
				}
	}

	// Too much soil: the oldest becomes grass again.
	void CheckMaxSoils()
	{
		if(int(soil_tiles.size()) <= max_soils)
			return;
		// Collected first, because RemoveSoilTile erases from the map that is being walked. With
		// 25 tiles numbered and 20 allowed, numbers 1 to 5 go. The map's own soil has low numbers
		// as well and goes along with them.
		std::vector<Tile> old;
		for(const auto &[at, soil] : soil_tiles)
			if(soil.counter <= soil_count - max_soils)
				old.push_back(at);
		for(Tile each : old)
		{
			RemoveSoilTile(each);
			Map::SetGroundTile(each, Map::grass_ground_tile);
			Director::AddStory("soil-overrun");
		}
	}

	static int Cost(const std::string &kind)
	{
		const PlantSpecies *species = util::find_in(plants, kind);
		// A kind that isn't in the table takes up a whole cell.
		return species ? species->cost : CELL_BEARS;
	}

	// The costs of all plants on it. Those that are gone don't count.
	int Planted(const SoilTile &soil)
	{
		int sum = 0;
		for(const Link<Thing> &each : soil.links)
			if(each)
				sum += Cost(each->kind);
		return sum;
	}

	void MarkPlantCell(Tile at, Thing &plant)
	{
		const auto soil = soil_tiles.find(at);
		if(soil == soil_tiles.end())
			return;
		std::vector<Link<Thing>> &links = soil->second.links;
		// Drops links to plants that are gone, and an earlier one to this plant, so that marking
		// it twice doesn't count its cost twice.
		std::erase_if(links, [&](const Link<Thing> &each) { return !each || each == &plant; });
		links.push_back(&plant);
	}

	void CleanPlantCell(Tile at, Thing &plant)
	{
		if(const auto soil = soil_tiles.find(at); soil != soil_tiles.end())
			std::erase_if(soil->second.links, [&](const Link<Thing> &each) { return !each || each == &plant; });
	}

	bool FreeSoil(Tile at) { return soil_tiles.contains(at) && !plant_tiles.contains(at); }

	// Thin walls leave room for a plant, whatever else stands there does not.
	static bool PlantableStructure(int structure)
	{
		using namespace Map::gids;
		return !structure || left_wall[structure] || right_wall[structure] || joint_wall[structure];
	}

	bool CanPlantCell(Tile at, const std::string &kind)
	{
		const auto found = soil_tiles.find(at);
		if(found == soil_tiles.end() || found->second.water <= 0 || !Map::InBoundaries(Map::StaggerGridToIsoPoint(at)))
			return false;
		if(AnyHoeBlockObjects(at) || !PlantableStructure(Map::MatrixStructure(at).value_or(0)))
			return false;
		// A second cactus fits beside the first, as 5 + 5 is just 10, but nectar at 2 is refused
		// where 9 are used. Without a kind the costs aren't looked at.
		return kind.empty() || Planted(found->second) + Cost(kind) <= CELL_BEARS;
	}

	bool AnyHoeBlockObjects(Tile at)
	{
		for(Thing &each : Things::lists["tree"])
			if(each.map_tile == at && As<tree>(each).hoe_block)
				return true;
		return !Map::StaticBodyList(at).empty();
	}
}
