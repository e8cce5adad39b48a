/*
 * Puts single animals and things next to Tillwick in the level "field" and checks how they react
 * to him, to food and to harm. Where a creature may vanish during a test, a Link is held, as it
 * turns empty then.
 */
#include "engine/engine.h"
#include "engine/map/cells.h"
#include "heart/bear.h"
#include "heart/tillwick.h"
#include "heart/turtle.h"
#include "junk/food.h"
#include "junk/things.h"
#include "play.h"

#include <gtest/gtest.h>

struct Meadow : testing::Test
{
	// Must stay above `here`: members are initialised in this order, so the level is there before
	// a place on its map is computed.
	Play game{"field"};
	const Vec here = Map::GridToIsoStaggerPoint({5, 32});

	template<class T> T &Put(const std::string &kind, Vec at) { return As<T>(*Things::New(kind, 1, at)); }
};

TEST_F(Meadow, HiveKeepsItsSwarm)
{
	Things::New("hive", 1, here);
	game.Ticks(40);
	EXPECT_EQ(Things::counts["bee"], 32);
	// The hive has to replace the lost bee within 3 ticks.
	Things::FindFirst("bee")->harm(100, "axe");
	game.Ticks(3);
	EXPECT_EQ(Things::counts["bee"], 32);
	game.Ticks(300);
	for(Thing *each : Things::OfKind("bee"))
		EXPECT_LT((each->body->Centre() - here).Length(), 130);
}

// Animals follow Tillwick if he waters them or throws them the right food.
TEST_F(Meadow, AnimalsFollowWhoIsGoodToThem)
{
	Tillwick.Warp(here);
	turtle &thirsty = Put<turtle>("turtle", here + Vec(60, 0));
	// 120 is not yet enough, but the 12 that follow bring it to 132 and win the turtle over.
	thirsty.add_water(120);
	EXPECT_FALSE(thirsty.follow_order);
	thirsty.add_water(12);
	EXPECT_TRUE(thirsty.follow_order);

	struct
	{
		const char *animal, *food;
		bool thrown, follows;
	} cases[] = {{"squirrel", "apple", true, false}, {"squirrel", "apple-seed", true, true},
		{"squirrel", "apple-seed", false, false}, {"cub", "orange", true, true}};
	for(const auto &each : cases)
	{
		creature &animal = Put<creature>(each.animal, here + Vec(0, 80));
		Thing &food = Put<Thing>(each.food, here + Vec(0, 80));
		// `converts` stands for food that Tillwick has thrown. The same seed wins the squirrel
		// with it and leaves it indifferent without it.
		As<::food>(food).converts = each.thrown;
		ASSERT_TRUE(game.Until([&] { return animal.eating; }, 30)) << each.animal;
		EXPECT_EQ(animal.follow_order > 0, each.follows) << each.animal << " " << each.food;
		EXPECT_EQ(animal.item, each.food);
		game.Ticks(100);
		EXPECT_TRUE(animal.item.empty());
		// Clears up for the next case. A follower left in the row would also shift the numbers
		// below, where the turtle must be first and the newcomer second.
		Tillwick.RemoveFollower(animal);
		animal.Remove();
		Things::RemoveAllKind(each.food);
	}

	creature &behind = Put<creature>("turtle", here + Vec(60, 20));
	Tillwick.AddFollower(behind);
	EXPECT_EQ(behind.follow_order, 2);
	thirsty.Remove();
	game.Ticks(1);
	EXPECT_EQ(behind.follow_order, 1) << "it moves up";
}

// Thrown food also wins animals over when they find it on the ground later.
TEST_F(Meadow, HisFoodIsNotForgotten)
{
	for(const auto &[animal, meal] : {std::pair{"squirrel", "apple-seed"}, {"cub", "apple"}})
	{
		Tillwick.Warp(here);
		Tillwick.NewItem(meal, 1);
		Tillwick.EquipItem(meal);
		game.Hold("enter", 12);
		Link<Thing> lies = Things::FindFirst(meal);
		// Waits until the food has landed, and fails if it has vanished by then. The animal is
		// created only afterwards, so it can't have met the food in flight.
		ASSERT_TRUE(lies && game.Until([&] { return !lies || !lies->height; }, 60) && lies) << meal;
		creature &eater = Put<creature>(animal, lies->body->Centre());
		EXPECT_TRUE(game.Until([&] { return eater.follow_order > 0; }, 60)) << animal;
		eater.Remove();
	}
}

TEST_F(Meadow, DecoyIsHisForTheTaking)
{
	Tillwick.Warp(here);
	Things::New("decoy", 1, here + Vec(30, 0));
	game.Ticks(70);
	game.Hold("right", 30);
	EXPECT_TRUE(Tillwick.items.contains("decoy"));
}

TEST_F(Meadow, ButterflyFallsAndIsGone)
{
	Link<Thing> link = Things::New("butterfly", 1, here);
	link->prop->frame = 3; // in the middle of a wing beat
	link->harm(10, "laser");
	EXPECT_EQ(link->prop->frame, 1) << "the dead one has one picture";
	// The dead butterfly stays for a while: after 128 ticks it still lies on the ground, and by
	// 130 it is removed.
	game.Ticks(128);
	EXPECT_TRUE(link);
	EXPECT_FALSE(link->height);
	game.Ticks(2);
	EXPECT_FALSE(link);
}

// A squirrel that is almost caught runs away from Tillwick.
TEST_F(Meadow, SquirrelRunsFromHim)
{
	creature &shy = Put<creature>("squirrel", here + Vec(30, 0));
	Tillwick.Warp(here);
	ASSERT_TRUE(game.Until(
		[&] {
			// Aims anew at each check, because the squirrel moves. The speed is four times the
			// distance, so 30 apart gives 120.
			Tillwick.body->SetVelocity((shy.body->Centre() - Tillwick.body->Centre()) * 4);
			return shy.run_n != Vec();
		},
		150));
	const Vec place = Tillwick.body->Centre(), away = shy.body->Centre() - place;
	game.Ticks(6);
	EXPECT_GT((shy.body->Centre() - place).Length(), away.Length() + 10);
}

// The bear kills Tillwick unless he carries a hive.
TEST_F(Meadow, BearCatchesHim)
{
	// The round with the hive has to come first, since Tillwick doesn't survive the other one.
	// `Until` gives false if he is still alive after 150 ticks.
	for(bool honey : {true, false})
	{
		Tillwick.Warp(here);
		Tillwick.active_item_name = honey ? "hive" : "";
		bear &mother = Put<bear>("bear", here + Vec(50, 0));
		EXPECT_EQ(game.Until([] { return !Tillwick.alive; }, 150), !honey);
		mother.Remove();
	}
}

// A bear comes from far away to protect its cub, and the farther it has to run, the faster it is.
TEST_F(Meadow, BearProtectsItsYoung)
{
	Tillwick.Warp(here);
	Put<creature>("cub", here + Vec(30, 0));
	bear &mother = Put<bear>("bear", here + Vec(-180, 0));
	// One decision is made by hand and its speed read at once, before any tick can change it. The
	// cub is 210 away from the bear: 180 to the left of `here` against 30 to the right.
	mother.ai();
	EXPECT_GT(mother.body->Velocity().Length(), 4 * Tillwick.moveSpeed);
}
