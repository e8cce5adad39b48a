#pragma once

#include "engine/map/places.h"
#include "engine/thing.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

struct PlantTile;
struct StatusBar;

// The farm of a level: tilled earth and its water, what grows on it, and what tools do to it.
namespace Harvest {
	constexpr int WATER_TO_QUALITY_RATIO = 64, SOIL_BEST_QUALITY = 8;
	constexpr int WATER_MAX = WATER_TO_QUALITY_RATIO * SOIL_BEST_QUALITY;
	constexpr int SOIL_TILE = 186; // the ground tile of quality 0: 187 is parched, 194 soaked

	// The player's can: one pour, a tick of filling, one load; it holds seven loads.
	constexpr int WATER_CAN = 48, WATER_CAN_FILL = 96, WATER_CAN_HOLD = 384, MAX_WATER_CAN_HOLD = 7 * WATER_CAN_HOLD;

	struct SoilTile
	{
		int water = 0;
		int counter = 0;                // numbered as they are made: when there are too many, the oldest go
		bool auto_water = false;        // next to open water: always full
		std::vector<Link<Thing>> links; // the plants on it
	};

	// What every plant of a kind has in common. Stages count from 1 and are the frames of its sheet.
	struct PlantSpecies
	{
		std::string texture;
		int life_stages, dead_stages; // the last stage of its life, and of its withering; 0: it never withers
		std::vector<int> ages;        // how long it stays in each stage, times `age_multiplier`, in ticks with water
		double age_multiplier;
		double y_offset = 0; // of the picture above the body
		bool blocks_wander_path = false;
		std::string fruit{};
		int fruits = 0, fruits_variation = 0;
		Vec fruit_random_offset{};
		int cost = 10;     // of the 10 that a cell of soil can bear
		bool tile = false; // it is a PlantTile; the others are things of their own, see junk/plants.h
	};
	extern const std::map<std::string, PlantSpecies> plants;
	int StageLength(const PlantSpecies &species, int stage); // in ticks with water

	// Of the current level.
	extern std::map<Tile, SoilTile> soil_tiles;
	extern std::map<Tile, std::unique_ptr<PlantTile>> plant_tiles;
	extern LiveSet<Thing> waterables; // things that take water by `add_water`

	void Init(); // logs the seeds from which nothing grows
	void NewGame();
	void Step();
	void Wipe();

	// Soil. `ground_tile` tells how wet it is at first; `block` keeps walkers off. Null: none was made.
	SoilTile *AddSoilTile(Tile at, int ground_tile = SOIL_TILE + SOIL_BEST_QUALITY, bool block = false);
	void RemoveSoilTile(Tile at); // and what grows there
	void Water(Vec at, int amount);
	void WaterCells(const std::set<Tile> &cells, int amount);
	void WaterObjects(Vec at, double radius, int amount);
	bool DepleteSoil(Tile at, int amount); // a plant drinks; false: there is nothing left
	void FindAutoWaterSoils();
	void UpdateSoilTiles(); // shows on the ground how wet each is

	// Whether a plant of the kind could take root, or any plant at all.
	bool CanPlantCell(Tile at, const std::string &kind = "");
	bool FreeSoil(Tile at); // soil without a tree or vine
	bool AnyHoeBlockObjects(Tile at);
	void MarkPlantCell(Tile at, Thing &plant); // the plant stands there, and uses up its cost
	void CleanPlantCell(Tile at, Thing &plant);

	// Trees and vines.
	bool AddPlantTile(Tile at, const std::string &kind);
	void RemovePlant(Tile at);
	void HarmTile(Tile at);
	void HarmPlant(Thing &plant);

	// The player's tools, used at a point. Some answer what splashes up, "soil" or "water"; empty: nothing was done.
	std::string MakeSoil(Vec at);                          // what the hoe does
	void ProbeSoil(Vec at);                                // the hoe's blade goes through the earth
	std::string DigWater(Vec at, int facing);              // the shovel leads water on
	void Chop(Vec at);                                     // the player's axe
	bool Axe(Vec at, int amount = 75, bool quiet = false); // a single blow; was a plant felled?
	bool CementableGround(Tile at);

	// Where things are. Fruit that a tree has yet to bear counts as well.
	bool HaveApples();
	struct Place
	{
		Vec at;
		double distance;
	};
	std::optional<Place> NearestBank(Vec to); // where the hoe makes soil that never dries
	std::optional<Place> NearestOpenSoilTile(Vec to, std::optional<double> radius = {});
	// `hanging`: only trees with fruit that can be shaken off now.
	std::optional<Place> NearestFruitTree(const std::string &kind, Vec to, bool hanging = false);
	// The nearest soil with less water than `below`. Soil on which nothing grows comes second, and counts only if `bare`.
	std::optional<Place> NearestWaterSoilTile(Vec to, int below = WATER_MAX, bool bare = true);
	// Nothing hangs on a spent tree, and nothing more will.
	std::optional<Place> NearestSpentTree(const std::string &kind, Vec to);
	bool PotInReach(Vec from);

	// What a checkpoint keeps, and a retry brings back.
	struct Memory
	{
		struct Plant
		{
			std::string kind;
			Vec at;
		};
		std::vector<Plant> plant_objects;
		std::vector<std::pair<std::string, Tile>> plant_tiles;
		std::vector<Tile> soil_tiles;
	};
	void RememberPlants(Memory &record);
	void AddCheckpointPlants();

	void SprinkleSoil(const std::string &kinds); // for development: things of these kinds on all soil
}

// A tree or vine that stands on soil: "apple", "orange" or "vine".
struct PlantTile : Thing
{
	// A fruit that hangs on the tree and swells.
	struct HangingFruit
	{
		PropRef prop{};
		Vec at; // the point of the ground below it
		double height;
		Vec offset;
		int size = 1; // 16 is ripe
		int next_growth = 0;
	};

	Tile tile;
	int state = 1, age = 1; // its stage, and the ticks that it has spent in it
	bool expired = false;   // grown up: it needs no water any more
	int fruits = 0;         // that are still to be born
	int fruit_timer = 0;
	std::vector<HangingFruit> growlist;
	int rustled = 0;                  // it was shaken: how many more times it tries to drop a fruit, one a tick
	std::optional<Vec> rustle_target; // where that fruit flies
	Link<StatusBar> health_status, water_status;

	PlantTile(Tile tile, const std::string &kind);
	void step() override;
	void wipe() override;
	void Remove() override;

	bool DropFruit(std::optional<Vec> target = {}); // one that is ripe
	void DropAllFruits();                           // ripe or not
	void AddStatus();

private:
	const Harvest::PlantSpecies &Species() const { return Harvest::plants.at(kind); }
	void Grow();
	void Bear();
	bool BirthFruit();
	void EnlargeFruit();
};
