/*
 * Tests what grows on the land: soil and its water, seeds, trees, fruit, climbing plants and
 * digging. Nearly every test starts a fresh game on a small map, changes the global tables of
 * Harvest and Things directly or through their functions, and then lets game ticks pass until an
 * effect must show. Since those tables are global, a test sees whatever its earlier steps left
 * behind, and some clear up between two steps for that reason. The numbers of ticks are exact in
 * many places, so a change of a growth rate shows up here first.
 */
#include "engine/engine.h"
#include "engine/map/water.h"
#include "heart/tillwick.h"
#include "junk/fruit.h"
#include "junk/harvest.h"
#include "junk/plants.h"
#include "junk/seed.h"
#include "junk/things.h"
#include "play.h"

#include <gtest/gtest.h>

// Flowers never take the place of good soil.
TEST(Land, AllSoilOfTheFirstLevelTakesSeeds)
{
	// A cell that is refused with one seed only could slip through a single run, so eight are
	// tried. The message names the seed and the cell.
	for(int seed = 1; seed <= 8; ++seed)
	{
		Play game(1, seed);
		for(const auto &[tile, soil] : Harvest::soil_tiles)
			EXPECT_TRUE(Harvest::CanPlantCell(tile, "apple")) << "seed " << seed << ", " << tile.x << " " << tile.y;
	}
}

// The map "field" has eight cells of soil and a pond.
struct Farm : testing::Test
{
	// Must stay the first member: members are initialised in the order of their declaration, and
	// `bed` reads the first entry of the soil table, which must not be empty by then.
	Play game{"field"};
	const Tile bed = Harvest::soil_tiles.begin()->first;
	const Vec there = Map::StaggerGridToIsoPoint(bed);

	// Looks the cell up at each call and throws if its soil is gone, instead of quietly making a
	// new entry.
	Harvest::SoilTile &Soil() { return Harvest::soil_tiles.at(bed); }
	PlantTile &Tree() { return *Harvest::plant_tiles.at(bed); }
	void Watered(int ticks)
	{
		// Refills before each tick, so whatever the plant drank in the last one is replaced and it
		// never runs dry.
		while(ticks--)
		{
			Soil().water = Harvest::WATER_MAX;
			game.Ticks(1);
		}
	}
	void GrowTree(const std::string &kind)
	{
		ASSERT_TRUE(Harvest::AddPlantTile(bed, kind));
		// The condition also does the watering, so the soil is filled up each time that it is
		// asked. A failed ASSERT leaves only this method, not the test that called it.
		game.Until(
			[&] {
				Soil().water = Harvest::WATER_MAX;
				return Tree().expired;
			},
			300);
		ASSERT_TRUE(Tree().expired);
	}
};

TEST_F(Farm, SoilHoldsAndGivesWater)
{
	Soil().water = 500;
	Harvest::Water(there, 12);
	EXPECT_EQ(Soil().water, 512);
	EXPECT_EQ(Map::GroundTile(bed), 194);
	Soil().water = 5;
	// Asking for more than there is takes the rest and still counts as success: 5 units for a wish
	// of 9 leave 0.
	EXPECT_TRUE(Harvest::DepleteSoil(bed, 9));
	EXPECT_EQ(Soil().water, 0);
	EXPECT_EQ(Map::GroundTile(bed), 187);
	EXPECT_FALSE(Harvest::DepleteSoil(bed, 9));
	// A single unit counts as dry: the call fails and the unit stays in the soil.
	Soil().water = 1;
	EXPECT_FALSE(Harvest::DepleteSoil(bed, 1));
	EXPECT_EQ(Soil().water, 1);
}

TEST_F(Farm, EveryPourShows)
{
	// Collects the picture numbers of this one cell from each layer that has a grid. Rows of the
	// grid count the other way round than tiles do, hence the subtraction from the height.
	const auto seen = [&] {
		std::vector<int> pictures;
		Engine::map_layer.ForAll([&](const Prop &each) {
			if(each.grid)
				pictures.push_back(each.grid->Get(bed.x, Map::tiles_height - bed.y + 1).number);
		});
		return pictures;
	};
	// Twenty pours of 12 lead from 1 to 241 units, and each of them has to change at least one
	// layer.
	Soil().water = 1;
	for(int pour = 1; pour <= 20; ++pour)
	{
		const auto before = seen();
		Harvest::Water(there, 12);
		EXPECT_NE(seen(), before) << pour;
	}
}

TEST_F(Farm, TooMuchSoilCostsTheOldest)
{
	// The iterator moves on before its cell is removed, as it would otherwise point to an erased
	// entry.
	for(auto each = Harvest::soil_tiles.begin(); each != Harvest::soil_tiles.end();)
		Harvest::RemoveSoilTile((each++)->first);
	std::vector<Vec> made;
	for(int i = 0; i < 25; ++i)
	{
		// Nine cells to a row, with rows two apart: 0 gives (2, 16), 9 gives (2, 18) and 24 gives
		// (8, 20).
		made.push_back(Map::GridToIsoStaggerPoint({2 + i % 9, 16 + i / 9 * 2}));
		ASSERT_EQ(Harvest::MakeSoil(made.back()), "soil") << i;
	}
	// The limit is 24 cells, so the 25th pushes out the first, whose ground gets its plain picture
	// back. The second one stays.
	EXPECT_EQ(Harvest::soil_tiles.size(), 24u);
	EXPECT_FALSE(Harvest::soil_tiles.contains(Map::PhysicsIsoToStaggerGrid(made[0])));
	EXPECT_EQ(Map::GroundTile(Map::PhysicsIsoToStaggerGrid(made[0])), 7);
	EXPECT_TRUE(Harvest::soil_tiles.contains(Map::PhysicsIsoToStaggerGrid(made[1])));
}

// A cell has room for plants up to a total cost of 10. A plant that is removed in any way makes room again.
TEST_F(Farm, PlantsShareACell)
{
	std::vector<Thing *> crop;
	for(int i = 0; i < 10; ++i)
	{
		EXPECT_TRUE(Harvest::CanPlantCell(bed, "wheat"));
		crop.push_back(Plants::New("wheat", there));
	}
	EXPECT_FALSE(Harvest::CanPlantCell(bed, "wheat"));
	// Ten wheat plants filled the cell. With nine left there is room for another wheat, but not
	// for an apple tree, which costs more.
	crop[0]->Remove();
	EXPECT_TRUE(Harvest::CanPlantCell(bed, "wheat"));
	EXPECT_FALSE(Harvest::CanPlantCell(bed, "apple"));
	Harvest::Axe(there);
	EXPECT_EQ(Things::FindFirst("wheat"), nullptr);
	Things::RemoveAllKind("wheat-seed");
	EXPECT_TRUE(Harvest::CanPlantCell(bed, "apple"));

	// A tree uses up the whole cell, so not even one wheat fits beside it.
	ASSERT_TRUE(Harvest::AddPlantTile(bed, "apple"));
	EXPECT_FALSE(Harvest::CanPlantCell(bed, "wheat"));
	Harvest::HarmTile(bed); // as a laser does
	EXPECT_TRUE(Harvest::plant_tiles.empty());
	EXPECT_TRUE(Harvest::CanPlantCell(bed, "apple"));
	EXPECT_TRUE(Harvest::NearestOpenSoilTile(there, 1));
}

TEST_F(Farm, SeedsTakeRootOrVanish)
{
	struct
	{
		const char *kind;
		Vec at;
		int least, most; // in ticks
		bool roots;
	} cases[] = {
		{"apple-seed", there, 48, 48, true},
		{"growth-seed", there, 1, 1, true},
		{"orange-seed", there + Vec(0, 200), 80, 112, false},
		{"growth-seed", there + Vec(0, 200), 257, 257, false},
	};
	for(const auto &each : cases)
	{
		for(auto &soil : Harvest::soil_tiles)
			soil.second.water = Harvest::WATER_MAX;
		const Link<Thing> seed = Things::New(each.kind, 1, each.at);
		int ticks = 0;
		// The link turns empty when the seed is gone. A seed that stays leaves the count at 300,
		// which is above the upper bound of each case.
		while(seed && ++ticks < 300)
			game.Ticks(1);
		EXPECT_GE(ticks, each.least) << each.kind;
		EXPECT_LE(ticks, each.most) << each.kind;
		// An apple seed turns into an entry of the plant table, a growth seed into a thing of its
		// own, so they are looked for in different places. The first letter of the kind tells
		// which to expect.
		const bool tree = !Harvest::plant_tiles.empty(), climber = Things::FindFirst("growth");
		EXPECT_EQ(tree, each.roots && each.kind[0] == 'a') << each.kind;
		EXPECT_EQ(climber, each.roots && each.kind[0] == 'g') << each.kind;
		// Clears the bed for the next case, which would find it taken.
		Harvest::RemovePlant(bed);
		Things::RemoveAllKind("growth");
	}
}

TEST_F(Farm, TreeGrowsOnlyOnWetSoilAndBearsFruit)
{
	ASSERT_TRUE(Harvest::AddPlantTile(bed, "apple"));
	// A hundred dry ticks leave the tree at state 1. The way to 16 then takes 91 wet ticks, and
	// after 90 it is still at 15.
	Soil().water = 0;
	game.Ticks(100);
	EXPECT_EQ(Tree().state, 1);
	Watered(90);
	EXPECT_EQ(Tree().state, 15);
	Watered(1);
	EXPECT_EQ(Tree().state, 16);

	// A grown tree needs no more water.
	Soil().water = 0;
	ASSERT_TRUE(game.Until([&] { return !Tree().growlist.empty(); }, 100));
	const int born = Engine::step;
	// Fruit below size 16 can't be dropped. It gets there 71 ticks after it was first seen.
	EXPECT_FALSE(Tree().DropFruit());
	ASSERT_TRUE(game.Until([&] { return Tree().growlist[0].size == 16; }, 100));
	EXPECT_EQ(Engine::step, born + 71);
	EXPECT_TRUE(Tree().DropFruit());
	const fruit *fallen = dynamic_cast<fruit *>(Things::FindFirst("apple"));
	ASSERT_TRUE(fallen);
	EXPECT_GT(fallen->height->z, 15);
}

// When its last fruit has fallen, a tree withers step by step.
TEST_F(Farm, SpentTreeWithers)
{
	GrowTree("apple");
	const int grown = Engine::step;
	// `fruits` counts what is still to come, while `growlist` holds what hangs on the tree. The
	// tree is spent when both are empty.
	Tree().fruits = 1;
	ASSERT_TRUE(game.Until([&] { return !Tree().fruits; }, 200));
	game.Ticks(400);
	EXPECT_EQ(Tree().state, 16) << "with fruit on it";
	EXPECT_FALSE(Harvest::NearestSpentTree("apple", there));
	Tree().DropAllFruits();
	EXPECT_TRUE(Harvest::NearestSpentTree("apple", there));
	game.Ticks(1);
	EXPECT_EQ(Tree().state, 17);
	// At 13 ticks a step, states 17 to 20 last 52 ticks, one of which has passed. So this is the
	// last tick at 20; 21 is the final state.
	game.Ticks(4 * 13 - 1);
	EXPECT_EQ(Tree().state, 20);
	game.Ticks(100);
	EXPECT_EQ(Tree().state, 21);
	EXPECT_GT(Engine::step, grown + 308);
}

TEST_F(Farm, FruitRotsIntoSeeds)
{
	Thing *apple = Things::New("apple", 1, there + Vec(0, 200));
	apple->harm(1, "axe");
	// A link can be asked after the apple is gone, which a plain pointer can't.
	Link<Thing> link = apple;
	game.Ticks(18);
	EXPECT_TRUE(link);
	game.Ticks(3);
	EXPECT_FALSE(link);
	EXPECT_EQ(Things::OfKind("apple-seed").size(), 5u);
}

// If many seeds lie around already, only fruit that was struck leaves more.
TEST_F(Farm, SeedsDontOverrunTheLand)
{
	const Vec meadow = there + Vec(0, 200);
	// These seeds lie off the soil and last longer than the two rounds of 25 ticks, so both rounds
	// find the land crowded.
	for(int i = 0; i < 16; ++i)
		Things::New("growth-seed", 1, meadow + Vec(60 + 8 * i, 0));
	for(const std::size_t seeds : {0, 5})
	{
		fruit &apple = As<fruit>(*Things::New("apple", 1, meadow));
		// Makes the apple rot at once, so the first round, without a blow, shows that nothing is
		// left behind.
		apple.decay_time = Engine::step;
		if(seeds)
			apple.harm(1, "axe");
		game.Ticks(25);
		EXPECT_EQ(Things::OfKind("apple-seed").size(), seeds);
	}
}

TEST_F(Farm, GrowthPlantClimbsAndIsPicked)
{
	growth &plant = As<growth>(*Plants::New("growth", there));
	Watered(5);
	EXPECT_EQ(plant.buds(), 2);
	EXPECT_FALSE(plant.pick());
	Watered(107);
	EXPECT_EQ(plant.buds(), 10);
	EXPECT_TRUE(plant.pick());
	EXPECT_FALSE(plant.pick()) << "at once";
	// Without water no new buds come, so the count can only fall. Picking stops at 2 buds, and 10
	// - 2 gives the 8 picks, the one above included.
	Soil().water = 0;
	int picked = 1;
	for(int i = 0; i < 60; ++i, game.Ticks(1))
		picked += plant.pick();
	EXPECT_EQ(plant.buds(), 2);
	EXPECT_EQ(picked, 8);

	Tillwick.Warp(there + Vec(60, 0)); // the plant throws seeds only if it is in view
	game.Ticks(30);
	Link<Thing> link = &plant;
	plant.harm(150, "axe");
	ASSERT_TRUE(game.Until([&] { return !link; }, 10));
	EXPECT_EQ(Things::OfKind("growth-seed").size(), 2u);
}

TEST_F(Farm, ShovelLeadsWaterOn)
{
	Tile shore{};
	// Takes the first water cell whose neighbour in this direction is dry. Once `shore` is set,
	// the test of its x skips the others.
	for(const auto &[address, water] : Map::water)
		if(!shore.x && !Map::WaterTile(water.stagger + Tile{-1, 1}))
			shore = water.stagger + Tile{-1, 1};
	const Vec at = Map::StaggerGridToIsoPoint(shore);
	// It takes two strokes: the ground turns into soil first, and the soil into water.
	EXPECT_EQ(Harvest::DigWater(at, 1), "soil");
	EXPECT_EQ(Harvest::DigWater(at, 1), "water");
	EXPECT_EQ(Harvest::DigWater(there, 1), "") << "far from the pond";

	// Soil beside water never dries.
	const Tile beside = shore + Tile{-1, 1};
	ASSERT_EQ(Harvest::MakeSoil(Map::StaggerGridToIsoPoint(beside)), "soil");
	EXPECT_TRUE(Harvest::DepleteSoil(beside, 500));
	EXPECT_EQ(Harvest::soil_tiles.at(beside).water, Harvest::WATER_MAX);
}

// Does everything by keys: makes soil, sows, waters, shakes the tree, eats, and sows again.
TEST_F(Farm, ALifeOnTheLand)
{
	Tillwick.Warp(there + Vec(160, 100));
	for(const char *tool : {"hoe", "can"})
		Tillwick.NewItem(tool);
	Tillwick.Item("can")->contains = Harvest::MAX_WATER_CAN_HOLD;
	Tillwick.NewItem("apple-seed", 3);
	game.Ticks(5);

	// Holds the key until the effect shows or the time is up, then releases it in either case and
	// waits a little before the next item is used.
	auto use = [&](const std::string &item, const std::function<bool()> &done, int ticks) {
		Tillwick.EquipItem(item);
		game.Key("enter", true);
		const bool worked = game.Until(done, ticks);
		game.Key("enter", false);
		game.Ticks(20);
		return worked;
	};
	const std::size_t before = Harvest::soil_tiles.size();
	ASSERT_TRUE(use(
		"hoe", [&] { return Harvest::soil_tiles.size() > before; }, 60));
	ASSERT_TRUE(use(
		"apple-seed", [&] { return Things::FindFirst("apple-seed"); }, 60));
	ASSERT_TRUE(game.Until([&] { return !Harvest::plant_tiles.empty(); }, 200));
	PlantTile &tree = *Harvest::plant_tiles.begin()->second;
	ASSERT_TRUE(use(
		"can", [&] { return tree.expired; }, 600))
		<< tree.state;
	ASSERT_TRUE(game.Until([&] { return !tree.growlist.empty() && tree.growlist[0].size == 16; }, 200));
	Tillwick.EquipItem();

	// Walks against the tree until something falls, and picks it up.
	auto walk = [&](const std::function<Vec()> &to, const std::function<bool()> &done) {
		const bool arrived = game.Until(
			[&] {
				// The goal is asked for again at each turn, since an apple may move. Each key is
				// set or released by the present distance, and within 3 units neither key of a
				// pair is held, so that he doesn't tremble.
				const Vec way = to() - Vec(Tillwick.x, Tillwick.y);
				for(const auto &[key, wanted] :
					{std::pair("d", way.x > 3), {"a", way.x < -3}, {"w", way.y > 3}, {"s", way.y < -3}})
					game.Key(key, wanted);
				return done();
			},
			200);
		for(const char *key : {"d", "a", "w", "s"})
			game.Key(key, false);
		return arrived;
	};
	ASSERT_TRUE(walk([&] { return tree.body->Centre(); }, [] { return Things::FindFirst("apple"); }));
	auto nearest = [] { return Things::FindClosest("apple", {Tillwick.x, Tillwick.y}).at; };
	ASSERT_TRUE(walk(nearest, [] { return Tillwick.Item("apple"); }));
	const int apples = Tillwick.Item("apple")->amount;
	Tillwick.EquipItem("apple");
	game.Key("e", true);
	// Eating the last apple removes the item altogether, so that has to be asked before its amount
	// is read.
	EXPECT_TRUE(game.Until([&] { return !Tillwick.Item("apple") || Tillwick.Item("apple")->amount < apples; }, 200));
	game.Key("e", false);
}
