#include "../tools/seeds/land.h"
#include "engine/campaign.h"
#include "engine/game.h"
#include "engine/generator/builders.h"
#include "engine/map/cells.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/things.h"
#include "play.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <map>

TEST(Land, EveryLevelCanBeWalkedFromItsStartToAllThatItAsksFor)
{
	StartProgram();
	for(int level = 1; level <= Campaign::BonusLevel(); ++level)
		for(int difficulty = Game::EASY; difficulty <= Game::DIFFICULTIES; ++difficulty)
			for(int seed = 1; seed <= 3; ++seed)
			{
				Land::Build(level, difficulty, seed);
				for(const std::string &fault : Land::Faults())
					ADD_FAILURE() << fmt::format("level {} difficulty {} seed {}: {}", level, difficulty, seed, fault);
			}
}

TEST(Land, ASeedMakesTheSameLandEachTime)
{
	StartProgram();
	Land::Build(7, Game::EASY, 5);
	const std::size_t first = Land::Mark();
	Land::Build(1, Game::HARD, 6);
	Land::Build(7, Game::EASY, 5);
	EXPECT_EQ(Land::Mark(), first);
	Land::Build(7, Game::EASY, 6);
	EXPECT_NE(Land::Mark(), first);
}

TEST(Land, TillwickStartsWhereTheLevelMeansHimTo)
{
	StartProgram();
	const std::map<int, std::string> starts{{1, "17,3"}, {2, "3,6"}, {3, "2,12"}, {5, "4,14"}, {7, "27,11"},
		{8, "14,16"}, {9, "5,72"}, {10, "8,70"}, {Campaign::BonusLevel(), "25,113"}};
	for(const auto &[level, start] : starts)
	{
		Land::Build(level, Game::EASY, 7);
		EXPECT_EQ(Land::Start(), start) << "level " << level;
	}
}

TEST(Land, NoHouseTakesTillwickFromHisStump)
{
	StartProgram();
	for(const bool mobile : {true, false})
		for(int level : {6, 7})
			for(int seed = 1; seed <= 12; ++seed)
			{
				Game::mobile = mobile;
				Land::Build(level, Game::MEDIUM, seed);
				EXPECT_NEAR(std::stoi(Land::Start()), 26, 2) << "level " << level << ", seed " << seed;
			}
}

// There must be a vending machine where nobody else shops. At the others, Tillwick catches more symbols than he can
// give away.
TEST(Land, HasAMachineWhereNobodyShops)
{
	for(int level : {3, 4, 6, 7})
		for(int seed = 1; seed <= 4; ++seed)
		{
			Play game(level, seed);
			std::vector<Thing *> quiet = Things::OfKind("vendor");
			for(sheeple &each : Sheeple::objects)
				std::erase(quiet, Things::ClosestFrontSubmap("vendor", each.body->Centre(), 1, each.home->place).thing);
			EXPECT_FALSE(quiet.empty()) << "level " << level << ", seed " << seed;
		}
}

// The rapids carry Tillwick to the side of the land, where only the cliff leads on.
TEST(Land, ShutsNobodyInBelowTheRapids)
{
	for(int seed : {13, 19, 35})
	{
		Play game(2, seed, Game::HARD);
		Tillwick.Warp({40, -590});
		game.Ticks(60);
		game.Hold("right", 300);
		EXPECT_FALSE(Tillwick.alive) << "seed " << seed;
	}
}

// A level whose record names something unknown can't be won, since that might have been its goal.
TEST(Land, MissesWhatNobodyHas)
{
	Play game(3);
	Generator::CreatePrefabSegment({"drone-area-L3", 10, 10, 0, 0}); // needs no map
	EXPECT_FALSE(Campaign::lacking);
	const std::function<void()> asks[] = {[] {
											  Generator::CreatePrefabSegment({"hause-03", 10, 10, 0, 0});
										  },
		[] { Generator::FindTheme("forst-A"); },
		[] {
			Generator::AddThing("drone-cicle", {5, 5}, 1);
		}};
	for(const auto &ask : asks)
	{
		Campaign::lacking = false;
		ask();
		EXPECT_TRUE(Campaign::lacking) << "the " << &ask - asks + 1 << ". of them";
	}
}

// Tillwick can't get stuck between the upper edge of the land and what grows there.
TEST(Land, HeRunsAlongItsUpperRim)
{
	for(int seed : {1, 2, 3})
	{
		Play game(3, seed);
		const double from = 1000;
		Tillwick.Warp({from, Map::boundaries.y_top - 5});
		game.Hold("right", 300);
		EXPECT_GT(Tillwick.body->Centre().x, from + 600) << seed;
	}
}

// Nobody is caught between the side of the land and two bushes.
TEST(Land, HeGetsAwayFromItsSide)
{
	Play game(7, 114, Game::EASY);
	const Vec nook{Map::boundaries.x_right - 5, -723};
	Tillwick.Warp(nook);
	game.Hold("left", 60);
	EXPECT_LT(Tillwick.body->Centre().x, nook.x - 60);
}
