#include "heart/sheeple.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map.h"
#include "engine/map/cells.h"
#include "engine/map/paths.h"
#include "heart/tillwick.h"
#include "junk/doors.h"
#include "junk/fridge.h"
#include "junk/symbols.h"
#include "platform/files.h"
#include "platform/table.h"
#include "play.h"

#include <gtest/gtest.h>

// Granny is busy at home, and accepts a single apple.
TEST(Sheeple, GrannyLivesInHerCottage)
{
	Play game(1);
	game.Ticks(5);
	sheeple *granny = Sheeple::Granny();
	ASSERT_TRUE(granny);
	const Vec home = granny->body->Centre();
	double farthest = 0;
	EXPECT_TRUE(game.Until(
		[&] {
			farthest = std::max(farthest, (granny->body->Centre() - home).Length());
			return farthest > 60;
		},
		2000))
		<< "she goes about her chores";
	Things::New("apple", 1, granny->body->Centre());
	EXPECT_TRUE(game.Until([&] { return granny->holding == "apple"; }, 30));
	Things::New("apple", 1, granny->body->Centre());
	game.Ticks(30);
	EXPECT_TRUE(Things::FindFirst("apple")) << "one is enough";

	EXPECT_TRUE(game.Until([] { return Things::bosses.Size() > 0; }, 3000)) << "somebody comes for her";
	EXPECT_TRUE(game.Until([] { return Sheeple::Converted(); }, 1500)) << "and takes her";
	if(!Files::Exists("maps/quadrant-1.tbl"))
		GTEST_SKIP() << "the map of levels, which follows, is not painted here";
	EXPECT_TRUE(game.Until([] { return Engine::won; }, 1000));
}

// An apple thrown at Granny reaches her from every side, whether by a click on her face or by the key.
TEST(Sheeple, GrannyCatchesWhatIsThrownAtHer)
{
	for(const auto &[from, key] : {std::pair{Vec{-40, 0}, false}, {{40, 0}, false}, {{-28, -17}, false},
			{{28, -17}, false}, {{0, 24}, false}, {{-28, -17}, true}, {{28, 17}, true}})
	{
		Play game(1);
		game.Ticks(2);
		Director::StopStories();
		Director::told_stories.insert("granny-cottage");
		Tillwick.wakeup = Tillwick.asleep = false;
		Tillwick.NewItem("apple", 1);
		Tillwick.EquipItem("apple");
		Tillwick.Warp(Tillwick.body->Centre() + Vec{0, -150});
		sheeple &granny = *Sheeple::Granny();
		granny.body->Move(Tillwick.body->Centre() - from);
		game.Ticks(2);
		game.PointAt(granny.body->Centre() + Vec{0, 35});
		key ? game.Key("enter", true) : game.Mouse(true);
		game.Ticks(3);
		key ? game.Key("enter", false) : game.Mouse(false);
		EXPECT_TRUE(game.Until([&] { return granny.holding == "apple"; }, 60)) << from.x << ' ' << from.y;
	}
}

// Somebody who was pushed against a rock walks away from it, although the cell is closed.
TEST(Sheeple, NobodyStaysLeaningOnARock)
{
	constexpr double BESIDE = 19.5, AWAY = 60;
	constexpr int A_MINUTE = 1800;
	for(int side : {-1, 1})
	{
		Play game(2, 1);
		Body &man = *(*Sheeple::objects.begin()).body;
		game.Ticks(30);
		Vec rock{1e6, 0}; // far away; the loop finds the nearest
		for(const MapCell &cell : Map::matrix)
			if(const int tile = cell.structure.value_or(0); Map::gids::jump_rock[tile] && !Map::gids::low_circle[tile])
				if(const Vec at = Map::GridToIsoStaggerPoint(cell.at);
					(at - man.Centre()).Length() < (rock - man.Centre()).Length())
					rock = at;
		const Vec leaning = rock + Vec{side * BESIDE, 3};
		man.Move(leaning);
		EXPECT_TRUE(game.Until([&] { return (man.Centre() - leaning).Length() > AWAY; }, A_MINUTE)) << side;
	}
}

// A freed person of the last crowd gets past the machines at the edge. Otherwise the level couldn't be won.
TEST(Sheeple, NobodyHangsBetweenTheMachines)
{
	constexpr int COMES = 3000, LEAVES = 900;
	Play game(8);
	Link<Thing> last;
	ASSERT_TRUE(game.Until(
		[&] {
			for(sheeple &each : Sheeple::objects)
				if(each.swarm)
					last = &each;
			return bool(last);
		},
		COMES));
	last->body->Move({95, -48});
	EXPECT_TRUE(game.Until(
		[&] {
			if(last)
				As<sheeple>(*last).brainwashed = false;
			return !last || !last->body;
		},
		LEAVES));
}

// Granny tells Tillwick what she wants when he comes near, and lets him go again.
TEST(Sheeple, GrannyAsksForAnApple)
{
	Play game(1);
	ASSERT_TRUE(game.Until([] { return Engine::PlayInputAllowed() && !Director::TellingStory(); }, 3000));
	sheeple *granny = Sheeple::Granny();
	Tillwick.body->Move(granny->body->Centre() + Vec(20 * granny->x_dir(), -4));
	ASSERT_TRUE(game.Until([] { return Director::CurrentStory() == "granny-cottage"; }, 200));
	EXPECT_TRUE(game.Until([] { return !Director::TellingStory(); }, 6000));
	EXPECT_TRUE(game.Until([] { return Engine::PlayInputAllowed() && Director::clues.contains("apple"); }, 600));
	const double x = Tillwick.x;
	game.Hold("left", 30);
	EXPECT_NE(Tillwick.x, x);
	EXPECT_TRUE(Director::AddStory("granny-apple") && Engine::PlayInputAllowed());
	EXPECT_TRUE(Director::AddStory("granny-kidnap"));
	EXPECT_FALSE(Engine::PlayInputAllowed()) << "he stays until he has heard both";

	const Play silent(1);
	Game::story = false;
	Tillwick.body->Move(Sheeple::Granny()->body->Centre() + Vec(20 * Sheeple::Granny()->x_dir(), -4));
	EXPECT_TRUE(silent.Until([] { return Director::clues.contains("apple"); }, 600)) << "she thinks of it";
	Game::story = true;
}

// Doing nothing doesn't win a level. When the last person has risen, it is won.
TEST(Sheeple, LevelIsWonWhenAllHaveRisen)
{
	StartProgram();
	for(int level = 1; level <= Campaign::BonusLevel(); ++level)
	{
		Play game(level);
		game.Ticks(60);
		EXPECT_FALSE(Engine::won || Engine::lost) << level;
		if(!Record.win_convert_sheeple())
			continue;
		EXPECT_GT(Sheeple::objects.Size(), 0) << level;
		if(level != 2)
			continue;
		for(sheeple &each : Sheeple::objects)
			each.convert();
		game.Ticks(150);
		EXPECT_FALSE(Engine::won) << "they are still rising";
		EXPECT_TRUE(game.Until([] { return Engine::won; }, 1000)) << "each finishes first what he is at";
		EXPECT_EQ(Sheeple::objects.Size(), 0);
	}
}

// Symbols brainwash a person, who takes them to the vending machine, carries the parcel home and eats.
TEST(Sheeple, LivesFromDayToDay)
{
	Play game(2);
	bool washed = false, paid = false, parcel = false, eaten = false;
	EXPECT_TRUE(game.Until(
		[&] {
			for(sheeple &each : Sheeple::objects)
			{
				washed |= each.brainwashed;
				paid |= each.belly > 700;
				parcel |= each.holding == "package";
				eaten |= each.holding == "openbox";
				EXPECT_TRUE(each.body_prop->deck);
				EXPECT_TRUE(!each.head_prop->visible || (each.head_prop->frame == 0) == each.brainwashed)
					<< "only a held mind has no face";
			}
			return washed && paid && parcel && eaten;
		},
		6000))
		<< washed << paid << parcel << eaten;
}

// A person who leans on a rock stands on a closed cell, and has to get away from there.
TEST(Sheeple, ARockDoesNotHoldHim)
{
	constexpr double LEANS = 13.8;
	static constexpr Tile AROUND[]{{1, 1}, {1, -1}, {-1, 1}, {-1, -1}, {2, 0}, {-2, 0}, {0, 2}, {0, -2}};
	Play game(2);
	game.Ticks(5);
	sheeple &man = *Sheeple::Get(1);
	const Tile home = Map::PhysicsIsoToStaggerGrid(man.body->Centre());
	const auto lone_rock = std::ranges::find_if(Map::matrix, [&](const MapCell &each) {
		const Tile at = Map::GridToIsoStaggerTile(each.at);
		return each.structure.value_or(0) && !Map::WanderTile(at)
			&& std::ranges::all_of(AROUND, [&](Tile step) { return Map::WanderTile(at + step) != 0; })
			&& !Map::FindWanderGrid(at + AROUND[0], home).empty();
	});
	ASSERT_NE(lone_rock, Map::matrix.end());
	const Vec from = Map::GridToIsoStaggerPoint(lone_rock->at) - Vec(0, LEANS);
	man.body->Move(from);
	EXPECT_TRUE(game.Until([&] { return (man.body->Centre() - from).Length() > 150; }, 1800));
}

// People are freed by good food in the fridge if no poster forbids it.
TEST(Sheeple, AGoodMealSetsFree)
{
	Play game(2);
	game.Ticks(5);
	fridge *cold = As<fridge>(Things::FindFirst("fridge"));
	ASSERT_TRUE(cold);
	Things::no_propaganda = true;
	for(Thing *each : Things::OfKind("repeater"))
		each->Remove();
	const bool free = game.Until(
		[&] {
			for(sheeple &each : Sheeple::objects)
				for(const char *kind : {"circle", "square", "triangle"})
					each.symbols[kind] = 0;
			cold->OpenUp(false);
			for(const auto &[kind, wish] : cold->info_sets)
				cold->ThrowInventory(kind, Tillwick.prop);
			for(sheeple &each : Sheeple::objects)
				if(each.holding.empty() && !each.converted)
					each.hold("package");
			return Sheeple::Converted();
		},
		6000);
	Things::no_propaganda = false;
	EXPECT_TRUE(free) << Sheeple::objects.Size() << " are left";
}

// A door beside this repeater swings open before it, and stays open if something lies in the doorway. The girl who
// waits there has to get symbols all the same, or she never goes to eat.
TEST(Sheeple, TakesSymbolsBehindAnOpenDoor)
{
	Play game("house-10");
	game.Ticks(1);
	sheeple &girl = *Sheeple::Get(1);
	for(door &each : Doors::objects)
	{
		Doors::Open(each, true);
		each.close_timer = 0;
	}
	EXPECT_TRUE(game.Until([&] { return girl.symbols["circle"] > 0; }, 300));
}

// Crowds come from the right in waves. An apple or an orange stops those who like it. The level ends when the last
// person has risen.
TEST(Sheeple, SwarmIsFedWaveByWave)
{
	Play game(5, 5, 1);
	const int waves = int(Record.swarm_waves());
	std::set<int> seen;
	const bool won = game.Until(
		[&] {
			for(sheeple &each : Sheeple::objects)
			{
				EXPECT_TRUE(each.swarm);
				seen.insert(each.body->id);
				if(each.body->Centre().x < Map::boundaries.x_right - 100 && !each.converted && Engine::step % 30 == 0)
					Things::New(each.set == "guy" ? "apple" : "orange", 1, each.body->Centre());
			}
			return Engine::won || Engine::lost;
		},
		30 * 60 * 8);
	EXPECT_TRUE(won && Engine::won) << "after " << seen.size() << " of them, " << Sheeple::objects.Size() << " left";
	EXPECT_GE(int(seen.size()), 4 * waves);
}
