/*
 * Plays levels with random tools and keys and checks that the lists of things agree with each
 * other, after each round and once more when all has been wiped. Things, Engine, Doors and Harvest
 * keep lists of their own, and a thing that one of them forgets or keeps too long shows up here.
 */
#include "engine/engine.h"
#include "heart/tillwick.h"
#include "junk/doors.h"
#include "junk/harvest.h"
#include "junk/things.h"
#include "play.h"

#include <gtest/gtest.h>

#include <random>

// Checks that all counts are right, and that the engine knows every thing.
static void ExpectOrder()
{
	std::map<std::string, int> counted;
	for(Thing &each : Things::objects)
	{
		ASSERT_FALSE(each.nilled);
		ASSERT_TRUE(Engine::objects.Contains(&each)) << each.type;
		if(!each.counted.empty())
			++counted[each.counted];
		ASSERT_TRUE(!each.body || each.body->thing == &each) << each.type;
	}
	// A kind without any thing reads as 0 from the map, so a count that was never lowered is found
	// too.
	for(const auto &[kind, count] : Things::counts)
		ASSERT_EQ(count, counted[kind]) << kind;
	for(auto &[name, list] : Things::lists)
		for(Thing &each : list)
			ASSERT_TRUE(Things::objects.Contains(&each)) << name;
	// A plant can't outlive the soil it stands in.
	for(const auto &[tile, plant] : Harvest::plant_tiles)
		ASSERT_TRUE(Harvest::soil_tiles.contains(tile));
}

// Plays several levels with all tools and random keys, some of them twice.
TEST(Leftovers, NothingIsLeftBehind)
{
	const char *const keys[] = {"w", "a", "s", "d", "space", "enter", "e"};
	const char *const items[] = {
		"hoe", "shovel", "axe", "can", "apple-seed", "orange-seed", "growth-seed", "apple", "orange"};
	// A fixed seed repeats the same run each time.
	std::mt19937 chance(7);
	auto one_of = [&](const auto &list) { return list[chance() % std::size(list)]; };
	for(int level : {1, 2, 2, 5, 1, 1})
	{
		Play game(level, int(chance() % 1000));
		for(const char *each : items)
			Tillwick.NewItem(each, 20);
		for(int round = 0; round < 40; ++round)
		{
			Tillwick.EquipItem(one_of(items));
			// Both may be the same key, which is then pressed and released twice.
			const std::string held = one_of(keys), more = one_of(keys);
			game.Key(held, true);
			game.Key(more, true);
			game.Ticks(10);
			game.Key(held, false);
			game.Key(more, false);
			game.Ticks(5);
			ExpectOrder();
		}
		Engine::Wipe();
		Things::Bury();
		EXPECT_EQ(Things::objects.Size(), 0u);
		EXPECT_EQ(Engine::objects.Size(), 0u);
		EXPECT_EQ(Doors::objects.Size(), 0u);
		EXPECT_TRUE(Harvest::soil_tiles.empty());
		EXPECT_TRUE(Harvest::plant_tiles.empty());
		EXPECT_EQ(Harvest::waterables.Size(), 0u);
		EXPECT_TRUE(Things::lists.empty());
		// The kinds may stay in the map, but their counts must be back at 0.
		for(const auto &[kind, count] : Things::counts)
			EXPECT_EQ(count, 0) << kind;
	}
}
