#include "engine/director.h"
#include "engine/map/cells.h"
#include "engine/util.h"
#include "junk/harvest/soil.h"
#include "junk/seed.h"
#include "junk/things.h"

#include <functional>

namespace Harvest {
	using PlantTest = std::function<bool(const PlantTile &)>;

	static bool AnyPlant(const std::string &kind, const PlantTest &test)
	{
		return std::any_of(plant_tiles.begin(), plant_tiles.end(),
			[&](const auto &each) { return each.second->kind == kind && test(*each.second); });
	}

	static bool HasFruitToBear(const PlantTile &plant) { return plant.fruits > 0; }

	// What hangs there is fruit as well.
	static bool HasFruit(const PlantTile &plant) { return HasFruitToBear(plant) || !plant.growlist.empty(); }

	bool HaveApples() { return AnyPlant("apple", HasFruit); }
	bool Exhaustion(const std::string &kind) { return !AnyPlant(kind, HasFruitToBear); }
	bool HaveTilePlant(const std::string &kind)
	{
		return AnyPlant(kind, [](const PlantTile &) { return true; });
	}

	bool NeedToWater(const std::string &kind)
	{
		constexpr int THIRST = 32;
		return AnyPlant(kind, [](const PlantTile &plant) {
			const auto soil = soil_tiles.find(plant.tile);
			return HasFruitToBear(plant) && soil != soil_tiles.end() && soil->second.water < THIRST;
		});
	}

	// Keeps the nearer one.
	static void Compare(std::optional<Place> &nearest, Vec from, Vec at)
	{
		const double distance = util::VectorDistance(from, at);
		if(!nearest || distance < nearest->distance)
			nearest = {at, distance};
	}

	std::set<Tile> Sown()
	{
		std::set<Tile> sown;
		for(const seed &each : Things::All<seed>())
			if(each.sprouting)
				sown.insert({each.map_w, each.map_h});
		return sown;
	}

	std::optional<Place> NearestOpenSoilTile(Vec to, std::optional<double> radius)
	{
		const std::set<Tile> sown = Sown();
		std::optional<Place> nearest;
		for(const auto &[tile, soil] : soil_tiles)
		{
			const Vec at = Map::StaggerGridToIsoPoint(tile);
			if(radius && util::VectorDistance(to, at) > *radius)
				continue;
			if(!plant_tiles.contains(tile) && !Planted(soil) && !sown.contains(tile) && CanPlantCell(tile))
				Compare(nearest, to, at);
		}
		return nearest;
	}

	// Where something grows, water is wanted first. Spent trees need no more.
	std::optional<Place> NearestWaterSoilTile(Vec to, std::optional<double> radius)
	{
		std::optional<Place> sown, bare;
		for(const auto &[tile, soil] : soil_tiles)
		{
			const Vec at = Map::StaggerGridToIsoPoint(tile);
			if(soil.water >= WATER_MAX || (radius && util::VectorDistance(to, at) > *radius))
				continue;
			const auto tree = plant_tiles.find(tile);
			const bool drinks = tree == plant_tiles.end() ? Planted(soil) : HasFruitToBear(*tree->second);
			Compare(drinks ? sown : bare, to, at);
		}
		return sown ? sown : bare;
	}

	std::optional<Place> NearestFruitTree(const std::string &kind, Vec to, bool hanging)
	{
		std::optional<Place> nearest;
		for(const auto &[tile, plant] : plant_tiles)
		{
			const Vec at = Map::StaggerGridToIsoPoint(tile);
			const double distance = util::VectorDistance(to, at);
			if(plant->kind == kind && (hanging ? !plant->growlist.empty() : HasFruit(*plant))
				&& (!nearest || distance < nearest->distance))
				nearest = {at + Vec(0, 4 * plant->state), distance}; // its crown
		}
		return nearest;
	}

	std::optional<Place> NearestHoeTile(Vec to, const std::string &kind)
	{
		std::optional<Place> nearest;
		for(const auto &[tile, plant] : plant_tiles)
			if(plant->kind == kind && !HasFruitToBear(*plant))
				Compare(nearest, to, Map::StaggerGridToIsoPoint(tile));
		return nearest;
	}

	std::optional<Place> NearestPot(Vec to)
	{
		constexpr double REACH = 40;
		std::optional<Place> nearest;
		for(Thing &each : Things::lists["pot"])
			if(each.body)
				Compare(nearest, to, each.body->Centre());
		if(!nearest || nearest->distance >= REACH)
			return {};
		return Place{util::unit(nearest->at - to), nearest->distance};
	}

	void RememberPlants(Memory &record)
	{
		record = {};
		for(Thing &each : Things::objects)
			if(each.category == "plant" && each.body)
				record.plant_objects.push_back({each.type, each.body->Centre()});
		for(const auto &[tile, plant] : plant_tiles)
			record.plant_tiles.push_back({plant->kind, tile});
		for(const auto &[tile, soil] : soil_tiles)
			record.soil_tiles.push_back(tile);
	}

	// Soil is as it was, trees are sprouts again, and other plants seeds.
	void AddCheckpointPlants()
	{
		if(!Director::checkpoint || !Director::checkpoint->farm)
			return;
		const Memory &farm = *Director::checkpoint->farm;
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
		for(const std::string &kind : util::explode(kinds, ",", true))
			for(const auto &[tile, soil] : soil_tiles)
				Things::New(kind, 1, Map::StaggerGridToIsoPoint(tile));
	}
}
