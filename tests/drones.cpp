#include "heart/drones.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/areas.h"
#include "heart/tillwick.h"
#include "junk/charger.h"
#include "junk/effects.h"
#include "junk/harvest.h"
#include "junk/plants.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "play.h"

#include <gtest/gtest.h>

struct DronesInTheSky : testing::Test
{
	Play game{"field"};
	const Vec here = Map::GridToIsoStaggerPoint({12, 20});

	drone &New(const std::string &shape, Vec aside = {}) { return *Drones::New(shape, here + aside); }
	void Hide() { Tillwick.Warp(Map::GridToIsoStaggerPoint({2, 4})); }
};

// A drone flies round its loop again and again, and returns to it after being pushed away.
TEST(Drones, PatrolsItsLoop)
{
	Play game(3);
	ASSERT_GT(Drones::objects.Size(), 0);
	for(drone &each : Drones::objects)
	{
		ASSERT_TRUE(each.waypath_index);
		const std::vector<Vec> &loop = Map::waypaths.at(*each.waypath_index).total;
		for(int round = 0; round < 2; ++round)
		{
			std::set<std::size_t> seen;
			EXPECT_TRUE(game.Until(
				[&] {
					const auto at = Map::AssignClosestWaypath(*each.waypath_index, each.body->Centre());
					if(at->distance < 8)
						seen.insert(at->index);
					return seen.size() > loop.size() / 2;
				},
				2000))
				<< seen.size() << " of " << loop.size();
			each.body->Move(each.body->Centre() + Vec(90, 0));
		}
	}
}

// However far the player zooms out, the drones don't see Tillwick in the gardens of the saucer's base, neither at the
// start nor after a death.
TEST(Drones, LeaveHisGardensAlone)
{
	constexpr int A_MINUTE = 1800;
	for(const int start : {1, 2})
	{
		Game::args["patch"] = std::to_string(start);
		Game::args["level"] = "10";
		Play game(10);
		Game::args.clear();
		Play::Key("-", true);
		EXPECT_FALSE(game.Until([] { return Director::interesting_facts.contains("seen"); }, A_MINUTE)) << start;
		Play::Key("-", false);
	}
}

// Before each gate of the base, the drones' round leads over a bed. Growth that is planted there destroys them,
// recovers, and leaves some seeds for Tillwick.
TEST(Drones, FlyIntoWhatGrowsOnTheirRound)
{
	constexpr int ROUNDS = 1800, ON_THE_FIELD = 2;
	Play game(10);
	int beds = 0;
	for(const auto &[number, loop] : Map::waypaths)
		for(const Tile corner : std::set(loop.grid.begin(), loop.grid.end()))
			if(Harvest::soil_tiles.contains(corner) && ++beds)
				Plants::New("growth", Map::StaggerGridToIsoPoint(corner));
	EXPECT_EQ(beds, 3);
	ASSERT_TRUE(game.Until([] { return Drones::objects.Size() == ON_THE_FIELD; }, ROUNDS));

	game.Ticks(30); // until the seeds have fallen
	Thing *flung = nullptr;
	for(Thing *each : Things::OfKind("growth-seed"))
		if(!each->height)
			flung = each;
	ASSERT_TRUE(flung);
	const int before = Tillwick.Item("growth-seed")->amount;
	Tillwick.Warp(flung->body->Centre());
	EXPECT_TRUE(game.Until([&] { return Tillwick.Item("growth-seed")->amount > before; }, 10));
}

// After eating an orange, the player sees where the drones are going to fly, whatever the level of effects.
TEST(Drones, ShowTheirWaysWhateverTheEffects)
{
	Play game(3);
	drone &any = *Drones::objects.begin();
	const auto until = [&](drone::Plan plan) {
		return game.Until(
			[&] {
				Drones::ShowPredictionPaths(any.body->Centre());
				return any.plan == plan;
			},
			900);
	};
	Effects::level = 2;
	Drones::Alert(Tillwick.body->Centre(), nullptr, Tillwick);
	ASSERT_TRUE(until(drone::Plan::investigate));
	ASSERT_TRUE(until(drone::Plan::rejoin));
	Effects::level = 1;
	EXPECT_TRUE(until(drone::Plan::loop));
}

// A drone that sees Tillwick calls the others and shoots, and goes back to its round when he is gone.
TEST_F(DronesInTheSky, ChasesAndCalls)
{
	drone &guard = New("circle"), &friendly = New("square", {700, -100});
	Tillwick.Warp(here + Vec(70, 0)); // so near that it sees him before it flies off
	guard.aim = {1, 0};
	ASSERT_TRUE(game.Until([&] { return guard.goal == drone::Goal::pursuit; }, 60));
	EXPECT_TRUE(guard.attack);
	EXPECT_TRUE(friendly.Known(&Tillwick));
	EXPECT_TRUE(game.Until([&] { return friendly.goal == drone::Goal::investigate; }, 30));
	const double health = Tillwick.health;
	EXPECT_TRUE(game.Until([&] { return Tillwick.health < health; }, 200));

	Hide();
	EXPECT_TRUE(game.Until([&] { return !guard.attack; }, 30));
	EXPECT_TRUE(game.Until([&] { return guard.goal == drone::Goal::random; }, 2000)) << "it has no loop";
}

// After thirteen shots a drone pauses.
TEST_F(DronesInTheSky, ShootsInBursts)
{
	drone &gunner = New("circle");
	Tillwick.Warp(here + Vec(60, 0));
	std::vector<int> shots; // recognised by the energy they cost
	for(int i = 0; i < 400 && shots.size() < 14; ++i)
	{
		Tillwick.health = tillwick::starting_health;
		const double before = gunner.battery;
		game.Ticks(1);
		if(before - gunner.battery > 5)
			shots.push_back(Engine::step);
	}
	ASSERT_EQ(shots.size(), 14u);
	EXPECT_LE(shots[12] - shots[0], 12 * 5);
	EXPECT_GE(shots[13] - shots[12], 33);
}

TEST_F(DronesInTheSky, BreaksInItsOwnWay)
{
	Hide();
	struct
	{
		const char *shape;
		double electrical, structural, acid;
		bool falls;
	} cases[] = {{"circle", 128, 0, 0, true}, {"square", 128, 0, 0, false}, {"triangle", 128, 0, 0, false},
		{"circle", 0, 0, 64, true}, {"square", 0, 0, 64, true}, {"triangle", 0, 0, 500, false},
		{"triangle", 0, 64, 0, true}, {"square", 0, 63, 0, false}};
	for(const auto &each : cases)
	{
		const Link<drone> hit = &New(each.shape);
		hit->electrical_damage = each.electrical;
		hit->structural_damage = each.structural;
		hit->acid_damage = each.acid;
		game.Ticks(1);
		EXPECT_EQ(!hit, each.falls) << each.shape << ' ' << each.electrical << ' ' << each.acid;
		EXPECT_EQ(bool(Things::FindFirst("junk")), each.falls);
		if(hit)
			hit->Remove();
		Things::RemoveAllKind("junk");
	}
	EXPECT_EQ(Drones::objects.Size(), 0);

	// A cactus throws a square drone into a spin, which it survives unless it was to die.
	for(bool death : {false, true})
	{
		const Link<drone> thrown = &New("square");
		thrown->spiral_out_of_control(death);
		game.Ticks(15);
		ASSERT_TRUE(thrown) << death;
		game.Ticks(2);
		EXPECT_EQ(!thrown, death);
		if(thrown)
			thrown->Remove();
	}
}

// A soul that Tillwick throws destroys the drone and itself.
TEST_F(DronesInTheSky, DiesOfASoul)
{
	Hide();
	const Link<drone> hit = &New("triangle");
	const Link<soul> thrown = &Symbols::NewSoul({.at = here - Vec(25, 0)});
	thrown->build_physics(here - Vec(25, 0));
	thrown->body->SetVelocity({300, 0});
	game.Ticks(15);
	EXPECT_FALSE(hit);
	EXPECT_FALSE(thrown);
}

// A drone without energy sinks to the ground. A charger nearby wakes it up again.
TEST_F(DronesInTheSky, SleepsUntilCharged)
{
	Hide();
	drone &tired = New("triangle");
	tired.battery = 1;
	ASSERT_TRUE(game.Until([&] { return !tired.powered; }, 60));
	EXPECT_FALSE(Drones::AnyAble());
	game.Ticks(200);
	EXPECT_FALSE(tired.powered) << "nobody feeds it";
	charger &source = As<charger>(*Things::New("charger-protect", 1, here + Vec(200, 0)));
	source.energy = 10000;
	EXPECT_TRUE(game.Until([&] { return tired.powered; }, 400));
	EXPECT_GT(tired.battery, 1400);
}
