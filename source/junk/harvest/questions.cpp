/*
 * Answers where the nearest soil or tree of some sort is, and carries the farm over a checkpoint.
 * The searches walk all soil or all trees, pass those that fit to Compare, and return nothing if
 * none did. They change nothing on the farm. RememberPlants writes down what stands where, and
 * AddCheckpointPlants builds it up again from that record.
 */
#include "engine/director.h"
#include "engine/map/cells.h"
#include "engine/util.h"
#include "junk/harvest/soil.h"
#include "junk/plants.h"
#include "junk/seed.h"
#include "junk/things.h"

namespace Harvest {
	// Whether fruit hangs on it, or is still to come.
	static bool HasFruit(const PlantTile &plant) { return plant.fruits > 0 || !plant.growlist.empty(); }

	// Only whether there is a tree matters here, so the point to measure from is arbitrary.
	bool HaveApples() { return NearestFruitTree("apple", {}).has_value(); }

	// Keeps the nearer one.
	static void Compare(std::optional<Place> &nearest, Vec from, Vec at)
	{
		// On a tie the earlier one stays, so the order of the map decides.
		const double distance = (from - at).Length();
		if(!nearest || distance < nearest->distance)
			nearest = {at, distance};
	}

	// The tiles on which a seed sprouts, or lies and will sprout.
	static std::set<Tile> Sown()
	{
		std::set<Tile> sown;
		for(Thing &each : Things::objects)
			if(each.category == "seed" && As<seed>(each).Sown())
				sown.insert(each.map_tile);
		return sown;
	}

	std::optional<Place> NearestOpenSoilTile(Vec to, std::optional<double> radius)
	{
		// Gathered once before the loop, so that the things aren't searched again for each tile.
		const std::set<Tile> sown = Sown();
		std::optional<Place> nearest;
		for(const auto &[tile, soil] : soil_tiles)
		{
			const Vec at = Map::StaggerGridToIsoPoint(tile);
			if(radius && (to - at).Length() > *radius)
				continue;
			// CanPlantCell without a kind doesn't look at costs. Planted does that here: a single
			// stalk of wheat is enough to rule the tile out.
			if(!plant_tiles.contains(tile) && !Planted(soil) && !sown.contains(tile) && CanPlantCell(tile))
				Compare(nearest, to, at);
		}
		return nearest;
	}

	// Soil under grown trees doesn't count, since they need no more water.
	std::optional<Place> NearestWaterSoilTile(Vec to, int below, bool bare)
	{
		// Soil with plants and bare soil compete separately, so a thirsty plant far off still wins
		// over bare soil close by.
		std::optional<Place> grows, free;
		for(const auto &[tile, soil] : soil_tiles)
		{
			const auto tree = plant_tiles.find(tile);
			if(soil.water < below && (tree == plant_tiles.end() || !tree->second->expired))
				Compare(Planted(soil) ? grows : free, to, Map::StaggerGridToIsoPoint(tile));
		}
		return grows || !bare ? grows : free;
	}

	std::optional<Place> NearestFruitTree(const std::string &kind, Vec to, bool hanging)
	{
		std::optional<Place> nearest;
		// A sapling counts too unless `hanging` is set, since its fruits are numbered at planting.
		// The place lies higher as the tree grows, 64 units above the tile at stage 16.
		for(const auto &[tile, plant] : plant_tiles)
			if(plant->kind == kind && (hanging ? !plant->growlist.empty() : HasFruit(*plant)))
				Compare(nearest, to, Map::StaggerGridToIsoPoint(tile) + Vec(0, 4 * plant->state)); // its crown
		return nearest;
	}

	std::optional<Place> NearestSpentTree(const std::string &kind, Vec to)
	{
		std::optional<Place> nearest;
		// A vine never has fruit, so any vine would count as spent.
		for(const auto &[tile, plant] : plant_tiles)
			if(plant->kind == kind && !HasFruit(*plant))
				Compare(nearest, to, Map::StaggerGridToIsoPoint(tile));
		return nearest;
	}

	bool PotInReach(Vec from)
	{
		constexpr double REACH = 40;
		for(Thing &each : Things::lists["pot"])
			if(each.body && (from - each.body->Centre()).Length() < REACH)
				return true;
		return false;
	}

	void RememberPlants(Memory &record)
	{
		// Starts from an empty record, so one that was used before can be filled again. Stage,
		// health and water are not kept.
		record = {};
		for(Thing &each : Things::objects)
			if(each.category == "plant" && each.body)
				record.plant_objects.push_back({each.type, each.body->Centre()});
		for(const auto &[tile, plant] : plant_tiles)
			record.plant_tiles.push_back({plant->kind, tile});
		for(const auto &[tile, soil] : soil_tiles)
			record.soil_tiles.push_back(tile);
	}

	// Soil lies where it lay. Trees begin again as sprouts, and other plants as seeds.
	void AddCheckpointPlants()
	{
		if(!Director::checkpoint || !Director::checkpoint->farm)
			return;
		const Memory &farm = *Director::checkpoint->farm;
		// Soil has to come first, because AddPlantTile refuses a tile without it. Tiles that the
		// map already made into soil stay as they are.
		for(Tile each : farm.soil_tiles)
			AddSoilTile(each);
		FindAutoWaterSoils();
		UpdateSoilTiles();
		for(const Memory::Plant &each : farm.plant_objects)
			Things::New(each.kind + "-seed", 1, each.at);
		for(const auto &[kind, tile] : farm.plant_tiles)
			AddPlantTile(tile, kind);
	}

	void SprinkleSoil(const std::string &kinds)
	{
		// These numbers stay within the 10 that a cell bears: 3 nectar cost 6, 8 wheat cost 8, and
		// 2 cactuses use up all 10.
		static const std::map<std::string, int> together{{"nectar", 3}, {"wheat", 8}, {"cactus", 2}};
		for(const std::string &kind : util::explode(kinds, ",", true))
		{
			const auto found = together.find(kind);
			for(const auto &[tile, soil] : soil_tiles)
			{
				const Vec at = Map::StaggerGridToIsoPoint(tile);
				if(found == together.end())
					Things::New(kind, 1, at);
				else
					for(int i = 0; i < found->second; ++i)
						Plants::New(kind, at + Vec(Chance::Whole(-12, 12), Chance::Whole(-6, 6)));
			}
		}
	}
}
