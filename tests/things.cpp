/*
 * Runs the things of the game in a real level, tick by tick, and checks what has become of them. A
 * test starts a Play, in the level "field" or in level 2, puts something on the map or steers
 * Tillwick, lets ticks pass and then reads the state. That state is global, as in Tillwick, Map,
 * Things and Harvest, so the episode flag and the checkpoint are cleared again after use. Link is
 * used for things that may vanish meanwhile, because it turns empty when its thing is removed.
 */
#include "junk/things.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/paths.h"
#include "engine/map/water.h"
#include "heart/tillwick.h"
#include "junk/cactus.h"
#include "junk/doors.h"
#include "junk/effects.h"
#include "junk/fruit.h"
#include "junk/globs.h"
#include "junk/harvest.h"
#include "junk/hive.h"
#include "junk/nectar.h"
#include "junk/stump.h"
#include "junk/things/furniture.h"
#include "junk/tree.h"
#include "play.h"

#include <gtest/gtest.h>

// A stump on free ground, with Tillwick beside it.
struct Giver : testing::Test
{
	Play game{"field"};
	stump *gift = nullptr;

	Giver()
	{
		const Cell at{5, 32};
		Map::SetMatrixStructure(Map::GridToIsoStaggerTile(at), 288);
		gift = As<stump>(Things::New("stump", 1, Map::GridToIsoStaggerPoint(at)));
		Tillwick.Warp(gift->body->Location() + Vec(46, 0));
		game.Ticks(2);
	}
	int Seeds() { return Tillwick.Item("orange-seed") ? Tillwick.Item("orange-seed")->amount : 0; }
};

TEST_F(Giver, HandsOverFiveAndRefills)
{
	const int before = Seeds();
	Tillwick.StumpTouch(*gift);
	EXPECT_FALSE(gift->initiate_delivery()) << "one at a time";
	// The seeds arrive in one of the ticks 82 to 84. The stump is still empty 250 ticks later, and
	// ready again 10 ticks after that.
	game.Ticks(81);
	EXPECT_EQ(Seeds(), before);
	game.Ticks(3);
	EXPECT_EQ(Seeds(), before + 5);
	EXPECT_EQ(gift->state, stump::State::empty);
	game.Ticks(250);
	EXPECT_EQ(gift->state, stump::State::empty);
	game.Ticks(10);
	EXPECT_EQ(gift->state, stump::State::await);
}

// Standing beside a stump isn't enough: Tillwick has to walk against it.
TEST_F(Giver, WaitsForATouch)
{
	// Up is positive, so this is below the stump and to the right: near, but not against it.
	Tillwick.Warp(gift->body->Location() + Vec(18, -27));
	game.Ticks(3);
	EXPECT_FALSE(Tillwick.stump);
	game.Hold("up", 15);
	EXPECT_TRUE(Tillwick.stump == gift);
	Tillwick.Die();
	game.Ticks(2);
	EXPECT_FALSE(Tillwick.stump) << "the dead take nothing";
}

TEST_F(Giver, KeepsItWhenHeLeaves)
{
	const int before = Seeds();
	Tillwick.StumpTouch(*gift);
	game.Ticks(60);
	// 60 ticks are too few for the gift to arrive, so the delivery is broken off: no seeds, and
	// the stump can start anew without a pause to refill.
	Tillwick.Warp(gift->body->Location() + Vec(60, 0));
	game.Ticks(200);
	EXPECT_EQ(Seeds(), before);
	EXPECT_EQ(gift->state, stump::State::await);
	EXPECT_TRUE(gift->initiate_delivery());
}

// If Tillwick jumps while the gift is floating towards him, it settles at once, and soon belongs to him.
TEST_F(Giver, IsHurriedByAJump)
{
	const int before = Seeds();
	Tillwick.StumpTouch(*gift);
	ASSERT_TRUE(game.Until([&] { return gift->state == stump::State::move; }, 60));
	Tillwick.Jump();
	game.Ticks(3);
	EXPECT_EQ(gift->state, stump::State::wait);
	game.Ticks(18);
	EXPECT_EQ(Seeds(), before);
	game.Ticks(6);
	EXPECT_EQ(Seeds(), before + 5);
}

// Doors open away from whoever pushes them, and close when nobody is in the way, even if something grows there.
TEST(Door, SwingsAndShuts)
{
	struct
	{
		int tile, orientation;
		Vec from; // where Tillwick comes from, relative to the middle of the door
		door::State swings;
	} cases[] = {
		{97, 1, {-16, -26}, door::State::open_up},
		{97, 1, {0, 26}, door::State::open_down},
		{66, -1, {-16, -26}, door::State::open_up},
		{97, -1, {16, -26}, door::State::open_up},
		{66, 1, {0, 26}, door::State::open_down},
	};
	for(const auto &each : cases)
	{
		Play game("field");
		Doors::Wipe();
		const Cell cell{5, 32};
		const Tile tile = Map::GridToIsoStaggerTile(cell);
		door &leaf = Doors::New(each.tile, each.orientation, cell);
		// The middle of the door lies 16 to one side of at and 8 below it; the pivot tells which
		// side.
		const bool left = leaf.pivot == door::left_bottom || leaf.pivot == door::right_top;
		const Vec middle = leaf.at + Vec(left ? -16 : 16, -8);
		EXPECT_FALSE(Map::CanThrow(middle + Vec(0, 20), middle - Vec(0, 20)));
		Tillwick.Warp(middle + each.from);
		game.Ticks(1);
		ASSERT_TRUE(game.Until(
			[&] {
				// Set anew in each tick to head for the middle, slower as he gets closer: 26 away
				// gives 104 a second.
				Tillwick.body->SetVelocity((middle - Vec(Tillwick.x, Tillwick.y)) * 4);
				return leaf.state != door::State::closed;
			},
			30));
		EXPECT_EQ(leaf.state, each.swings) << each.tile << " " << each.orientation;
		Tillwick.Warp(middle);
		game.Ticks(100);
		EXPECT_NE(leaf.state, door::State::closed) << "he stands in it";
		constexpr int BUSH = 249;
		Things::Make<tree>("bush", BUSH, middle - Vec(0, 12));
		Tillwick.Warp(middle + Vec(150, 0));
		game.Ticks(20);
		EXPECT_EQ(leaf.state, door::State::closed);
		// The bush was put at the doorway while the door stood open. Closing must bring the door's
		// own tile back.
		EXPECT_EQ(Map::StructureTile(tile), each.tile);
	}
}

// Running against a wall, Tillwick slides along its slant, and through a door in it.
TEST(Door, LetsInWhoeverSlidesAlongItsWall)
{
	const struct
	{
		Vec from; // relative to the middle of the door
		const char *key;
		// The side of the wall he must reach: 1 for above, -1 for below.
		int up;
	} cases[] = {{{-64, 12}, "right", 1}, {{64, -52}, "up", 1}, {{64, -12}, "left", -1}, {{-64, 52}, "down", -1}};
	for(const auto &each : cases)
	{
		Play game("field");
		const Vec middle = Map::GridToIsoStaggerPoint({8, 27}) - Vec(16, 8);
		Vec at;
		Tillwick.Warp(middle + each.from);
		game.Key(each.key, true);
		EXPECT_TRUE(game.Until(
			[&] {
				at = Tillwick.body->Centre() - middle;
				// The wall falls by 1 for every 2 to the right, so x + 2 * y is 0 along it and its
				// sign tells the side. From {-64, 12} it starts at -40 and has to pass 10.
				return (at.x + 2 * at.y) * each.up > 10;
			},
			150));
		// He came through the door and not round an end of the wall.
		EXPECT_NEAR(at.x, 0, 32) << "holds " << each.key;
	}
}

TEST(Door, WaitsForItsCard)
{
	Play game("field");
	door &gate = Doors::New(97, 1, {5, 32}, "red");
	const Vec middle = gate.at + Vec(-16, -8);
	// Says whether the door gives way within 30 ticks to someone walking up from below.
	auto push = [&] {
		Tillwick.Warp(middle - Vec(0, 26));
		return game.Until(
			[&] {
				Tillwick.body->SetVelocity({0, 100});
				return gate.state != door::State::closed;
			},
			30);
	};
	EXPECT_NE(Map::PathTile(gate.tile), Map::empty_space);
	EXPECT_FALSE(push());
	Tillwick.keycards.insert("red");
	EXPECT_TRUE(push());
	// The card is needed once: the door forgets it on opening, and its tile then counts as empty
	// for path finding.
	EXPECT_TRUE(gate.keycard.empty());
	EXPECT_EQ(Map::PathTile(gate.tile), Map::empty_space);
}

// A checkpoint remembers the farm. Trees come back as sprouts, all other plants as seeds.
TEST(Checkpoint, BringsTheFarmBack)
{
	Play game("field");
	const Vec meadow = Map::GridToIsoStaggerPoint({5, 32});
	const Tile dug = Map::PhysicsIsoToStaggerGrid(meadow), bed = Harvest::soil_tiles.begin()->first;
	ASSERT_EQ(Harvest::MakeSoil(meadow), "soil");
	ASSERT_TRUE(Harvest::AddPlantTile(dug, "orange"));
	Plants::New("wheat", Map::StaggerGridToIsoPoint(bed));
	game.Ticks(30);
	// It must have grown beyond a sprout, or the state of 1 after the restart would prove nothing.
	ASSERT_GT(Harvest::plant_tiles.at(dug)->state, 1);

	auto checkpoint = std::make_shared<Director::Checkpoint>();
	checkpoint->farm = std::make_shared<Harvest::Memory>();
	Harvest::RememberPlants(*checkpoint->farm);
	Director::checkpoint = checkpoint;
	// Starting the level again takes the farm from the checkpoint. The wheat returns as a seed and
	// needs some ticks to become a plant.
	Engine::NewGame(*Engine::level);
	ASSERT_TRUE(Harvest::plant_tiles.contains(dug));
	EXPECT_EQ(Harvest::plant_tiles.at(dug)->kind, "orange");
	EXPECT_EQ(Harvest::plant_tiles.at(dug)->state, 1);
	EXPECT_TRUE(game.Until([] { return Things::FindFirst("wheat"); }, 60));
	Director::checkpoint = nullptr;
}

TEST(Table, HoldsAPile)
{
	Play game("field");
	table &pile = As<table>(*Things::New("table", 1, Map::GridToIsoStaggerPoint({5, 32})));
	EXPECT_EQ(pile.Harm(), "");
	for(int i = 0; i < 21; ++i)
		EXPECT_TRUE(pile.Add("apple"));
	EXPECT_FALSE(pile.Add("orange"));
	// Harm takes the last piece off and names it. With 20 left there is room for the orange, which
	// is then the next to go.
	EXPECT_EQ(pile.Harm(), "apple");

	// Fruit that rolls against the table ends up on it.
	Thing *orange = Things::New("orange", 1, pile.body->Centre() - Vec(0, 30));
	orange->body->SetVelocity({0, 100});
	Link<Thing> link = orange;
	EXPECT_TRUE(game.Until([&] { return !link; }, 30));
	EXPECT_EQ(pile.Harm(), "orange");
}

// A flower can lean over the cell of a rock. When it is struck off, the rock stays.
TEST(Flower, LeavesTheRockBesideIt)
{
	Play game("field");
	const Tile rock = Map::GridToIsoStaggerTile({5, 32});
	Map::SetMatrixStructure(rock, 260);
	tree &flower = Things::Make<tree>("flower", 218, Map::StaggerGridToIsoPoint(rock));
	flower.hoe_block = false;
	flower.fling();
	EXPECT_EQ(Map::MatrixStructure(rock), 260);
}

TEST(Hive, IsLiftedWhereItWasDrawn)
{
	Play game("field");
	hive &swarm = As<hive>(*Things::New("hive", 1, {300.25, -200.5}));
	game.Ticks(1);
	const Vec drawn = swarm.prop->WorldLocation();
	swarm.remove_physics();
	// Lifting rounds the place down to whole units, so a y of -200.5 becomes -201, not -200.
	EXPECT_EQ(swarm.prop->WorldLocation(), Vec(std::floor(drawn.x), std::floor(drawn.y)));
	game.Ticks(5);
	swarm.build_physics({310, -200});
	game.Ticks(5);
	EXPECT_TRUE(swarm.body);
}

// Plants and shots of later episodes work from their first tick to their last.
TEST(LaterEpisodes, LiveAndEnd)
{
	Play game("field");
	const Tile bed = Harvest::soil_tiles.begin()->first;
	const Vec there = Map::StaggerGridToIsoPoint(bed);
	EXPECT_EQ(Plants::New("cactus", there), nullptr);
	Game::all_episodes = true;
	// Nobody waters the bed here, so it has to do that itself.
	Harvest::soil_tiles.at(bed).auto_water = true;

	// It ripens, throws its seeds and explodes.
	Link<Thing> thorny = Plants::New("cactus", there);
	ASSERT_TRUE(game.Until([&] { return As<cactus>(thorny.get())->state == 11; }, 400));
	game.Ticks(46);
	EXPECT_EQ(Things::OfKind("cactus-seed").size(), 5u);
	EXPECT_TRUE(game.Until([&] { return !thorny; }, 300));
	Things::RemoveAllKind("cactus-seed");

	// It opens its flower. When struck, it leaves three seeds and five petals.
	Link<Thing> stalk = Plants::New("nectar", there);
	ASSERT_TRUE(game.Until([&] { return bool(As<nectar>(stalk.get())->flower); }, 200));
	stalk->harm(1, "axe");
	EXPECT_EQ(Things::OfKind("nectar-seed").size(), 3u);
	EXPECT_EQ(Things::OfKind("petal").size(), 5u);
	game.Ticks(1);
	EXPECT_FALSE(stalk);

	// Ticks a splat lasts: 96 for spit, 192 for vomit. After life - 1 ticks it must still be
	// there, three ticks later gone.
	for(int life : {96, 192})
	{
		glob *shot = &Things::Make<spit>(1);
		if(life == 192)
		{
			shot->Remove();
			shot = &Things::Make<vomit>(-1);
		}
		shot->build_physics(there + Vec(0, -100), 24);
		shot->body->SetVelocity({60, 0});
		Link<Thing> link = shot;
		ASSERT_TRUE(game.Until([&] { return shot->state == glob::State::splat; }, 60));
		game.Ticks(life - 1);
		EXPECT_TRUE(link);
		game.Ticks(3);
		EXPECT_FALSE(link);
	}
	Game::all_episodes = false;
}

// Every kind of thing can be made, lives, can be struck, and leaves nothing behind, with all effects and with few.
TEST(Things, EveryKindLivesAndGoes)
{
	for(int effects : {3, 2, 1})
	{
		Effects::level = effects;
		Play game("field");
		for(const auto &[tile, kind] : Things::matches)
		{
			const std::size_t before = Things::objects.Size();
			// Kinds that can't be made here are skipped. Others may vanish by themselves within 20
			// ticks, hence the second look at the link.
			const Link<Thing> made = Things::New(kind, -1, Map::GridToIsoStaggerPoint({5, 32}), 2);
			if(!made)
				continue;
			game.Ticks(20);
			if(made)
				made->harm(10, "axe");
			game.Ticks(20);
			for(Thing &each : Things::objects)
				each.Remove();
			EXPECT_EQ(Things::objects.Size(), 0u) << kind;
			EXPECT_LE(before, 1u) << kind;
			game.Ticks(1);
		}
		for(const auto &[kind, count] : Things::counts)
			EXPECT_EQ(count, 0) << kind;
	}
}

TEST(Water, RingsWhatStandsInIt)
{
	Play game("field");
	const Tile middle = Map::GridToIsoStaggerTile({8, 30});
	// The apple's tile and the four diagonal to it in the grid, so that there is water around it.
	for(Tile way : {Tile{0, 0}, {1, 1}, {-1, 1}, {1, -1}, {-1, -1}})
		Map::AddWaterTile(middle + way, "still");
	Thing &apple = *Things::New("apple", 1, Map::StaggerGridToIsoPoint(middle));
	game.Ticks(2);
	ASSERT_TRUE(apple.prop->water && apple.ripple && !apple.shadow->visible);
	EXPECT_EQ(apple.ripple->blend, Blend::normal) << "light, no shadow";
	apple.body->Move(apple.body->Location() + Vec(200, 0));
	game.Ticks(2);
	EXPECT_TRUE(!apple.prop->water && !apple.ripple && apple.shadow->visible) << "dry again";
}

TEST(Water, CarriesHimOverTheFall)
{
	Play game(2);
	// He starts 30 above the fall and no key is pressed: the water alone has to move him.
	Tillwick.Warp(Things::FindFirst("waterfall")->body->Location() + Vec(0, 30));
	EXPECT_TRUE(game.Until([] { return Tillwick.falling; }, 60));
}
