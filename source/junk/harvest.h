#pragma once

#include "engine/thing.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

struct Tile;
struct PlantTile;
struct Farm;

// The farm of a level: tilled earth and its water, what grows on it, and what tools do to it.
namespace Harvest {
	constexpr int WATER_TO_QUALITY_RATIO = 64, SOIL_BEST_QUALITY = 8,
				  WATER_MAX = WATER_TO_QUALITY_RATIO * SOIL_BEST_QUALITY;
	constexpr int SOIL_TILE = 186;     // ground tile of quality 0; quality 8 is 194
	constexpr int AREA_SOIL_TILE = 73; // marks soil in a map's layer "Environment"

	// The player's can: one pour, one tick of filling, one load; it holds seven loads.
	constexpr int WATER_CAN = 48, WATER_CAN_FILL = 96, WATER_CAN_HOLD = 384, MAX_WATER_CAN_HOLD = 7 * WATER_CAN_HOLD;

	struct SoilTile
	{
		int quality = 1, water = 0;
		int counter = 0;                // its number; the lowest go when there is too much soil
		bool auto_water = false;        // next to open water: always full
		std::vector<Link<Thing>> links; // plants that stand on it
	};

	// For one level.
	extern std::map<Tile, SoilTile> soil_tiles;
	extern std::map<Tile, std::unique_ptr<PlantTile>> plant_tiles;
	extern LiveSet<Thing> waterables; // those whose add_water is called

	void Init();
	void NewGame();
	void Step();
	void Wipe();

	// Soil. The ground tile tells how wet it starts; `block` keeps walkers off.
	SoilTile *AddSoilTile(Tile at, int ground_tile, bool block = false); // null outside the map and on soil
	void RemoveSoilTile(Tile at);                                        // and what grows there
	void Water(Vec at, int amount);
	void WaterCells(const std::set<Tile> &cells, int amount);
	void WaterObjects(Vec at, double radius, int amount);
	bool DepleteSoil(Tile at, int amount); // a plant drinks; false when there is nothing left
	void FindAutoWaterSoils();
	void UpdateSoilTiles();

	// Whether a plant of the kind, or any, could take root.
	bool CanPlantCell(Tile at, const std::string &kind = "");
	bool AnyHoeBlockObjects(Tile at);
	void MarkPlantCell(Tile at, Thing &plant); // plants share a cell up to a cost of 10
	void CleanPlantCell(Tile at, Thing &plant);

	// Trees and vines.
	bool AddPlantTile(Tile at, const std::string &kind);
	void RemovePlant(Tile at);
	void HarmTile(Tile at);
	void HarmPlant(Thing &plant);

	// The player's tools, at a point. "soil" or "water" tells what flies up; "" that nothing was done.
	std::string ShovelSoil(Vec at);                        // the hoe makes soil
	std::string ProbeSoil(Vec at);                         // the same, changing nothing
	std::string DigWater(Vec at, int facing);              // the shovel leads water on
	bool Hoe(Vec at);                                      // shakes all fruit off
	bool Axe(Vec at, int amount = 75, bool quiet = false); // was a plant felled?
	bool Saw(Vec at, int amount = 75, bool quiet = false);
	bool CementableGround(Tile at);

	// Questions of the director and the player.
	struct Place
	{
		Vec at;
		double distance;
	};
	bool HaveApples();
	bool HaveOranges();
	bool HaveTilePlant(const std::string &kind);
	bool NeedToWater(const std::string &kind);
	bool Exhaustion(const std::string &kind); // nothing more to be born on any
	std::optional<Place> NearestOpenSoilTile(Vec to, std::optional<double> radius = {});
	std::optional<Place> NearestFruitTree(const std::string &kind, Vec to);
	std::optional<Place> NearestWaterSoilTile(Vec to);
	std::optional<Place> NearestHoeTile(Vec to, const std::string &kind);
	std::optional<Place> NearestPot(Vec to); // `at` is the direction

	// What a checkpoint keeps.
	struct Memory
	{
		struct Plant
		{
			std::string kind;
			Vec at;
		};
		std::vector<Plant> plant_objects, plant_tiles;
		std::vector<Vec> soil_tiles;
	};
	void RememberPlants(Memory &record);
	void AddCheckpointPlants();

	void SprinkleSoil(const std::string &kinds); // a development aid: plants them everywhere
}
