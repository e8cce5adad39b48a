#include "harness.h"

#include "engine/director.h"
#include "engine/hud.h"
#include "engine/map.h"
#include "heart/tillwick.h"
#include "junk/harvest.h"
#include "platform/input.h"

#include <random>

namespace {
	// Puts Tillwick on free ground, under the player's control.
	struct Player : Play
	{
		explicit Player(int difficulty = 2) : Play("field", 5, difficulty) { Ticks(1); }
		using Play::Hold;
		void Hold(const std::string &keys)
		{
			for(char key : keys)
				Key({key}, true);
		}
	};
}

TEST(Tillwick, WalksInTheTickAfterTheKey)
{
	struct Case
	{
		std::string keys;
		Vec speed;
		int facing;
	};
	for(const Case &each : {Case{"d", {125, 0}, 1}, {"a", {-125, 0}, -1}, {"w", {0, 62.5}, 1}, {"s", {0, -62.5}, 1},
			{"wd", {125, 62.5}, 1}, {"da", {-125, 0}, -1}, {"ws", {0, -62.5}, 1}})
	{
		Player game;
		game.Hold(each.keys);
		game.Ticks(1);
		EXPECT_EQ(Tillwick.body->Velocity(), each.speed) << each.keys;
		EXPECT_EQ(Tillwick.x_dir, each.facing) << each.keys;
		const double before = Tillwick.body->Centre().x;
		game.Steps(1);
		EXPECT_NEAR(Tillwick.body->Centre().x - before, each.speed.x / 60, 1e-3) << each.keys;
	}
}

// A diagonal key takes the place of both its directions, until another key is pressed.
TEST(Tillwick, DiagonalKeysGiveWay)
{
	constexpr int UP_RIGHT = 360, UP_LEFT = 362;
	Player game;
	Tillwick.OnKeyboardEvent(UP_RIGHT, true);
	Tillwick.OnKeyboardEvent(UP_LEFT, true);
	game.Ticks(1);
	EXPECT_EQ(Tillwick.body->Velocity(), (Vec{-125, 62.5}));
	game.Key("s", true);
	game.Ticks(1);
	EXPECT_EQ(Tillwick.body->Velocity(), (Vec{0, -62.5}));
	game.Key("a", true);
	Tillwick.OnKeyboardEvent(UP_LEFT, false); // the next key is often down before the last one is up
	game.Ticks(1);
	EXPECT_EQ(Tillwick.body->Velocity(), (Vec{-125, -62.5}));
}

// Whatever pushes Tillwick over the edge of the land, such as a running bear, he is back inside at once.
TEST(Tillwick, IsNotPressedOffTheLand)
{
	const auto &[left, right, top, bottom] = Map::boundaries;
	for(const Vec way : {Vec(-1, 0), Vec(1, 0), Vec(0, 1), Vec(0, -1)})
	{
		Player game;
		Tillwick.body->Move(Vec((left + right) / 2, (top + bottom) / 2) + way * Vec(right - left, top - bottom));
		game.Ticks(2);
		EXPECT_TRUE(Map::InBoundaries(Tillwick.body->Centre())) << way.x << ' ' << way.y;
	}
}

// While the key is held, Tillwick jumps until his stamina is used up: three times.
TEST(Tillwick, Jumps)
{
	Player game;
	Tillwick.jump_action = true;
	std::vector<int> take_offs;
	double peak = 0;
	for(int tick = 1, before = Tillwick.stamina; tick <= 60; ++tick, before = Tillwick.stamina)
	{
		game.Ticks(1);
		if(Tillwick.stamina < before)
			take_offs.push_back(tick);
		if(Tillwick.height)
			peak = std::max(peak, Tillwick.height->z);
	}
	EXPECT_EQ(take_offs, (std::vector{1, 14, 27}));
	EXPECT_NEAR(peak, 22.4, .1);
	EXPECT_FALSE(Tillwick.jump_action);
}

TEST(Tillwick, RegainsStrength)
{
	struct Case
	{
		int stamina;
		bool walking;
		int ticks, then;
	};
	for(const Case &each : {Case{0, false, 10, 20}, {0, true, 20, 20}, {59, false, 5, 61}})
	{
		Player game;
		Tillwick.stamina = each.stamina;
		if(each.walking)
			game.Hold("d");
		game.Ticks(each.ticks);
		EXPECT_EQ(Tillwick.stamina, each.then);
	}
}

// The first apple leaves his hand after ten ticks, the next ones every 21 ticks. If the key is released early, the
// apple is thrown all the same.
TEST(Tillwick, ThrowsInRhythm)
{
	auto thrown = [](int held, int ticks) {
		Player game;
		Tillwick.NewItem("apple", 5);
		Tillwick.EquipItem("apple");
		std::vector<int> when;
		game.Key("enter", true);
		for(int tick = 1, before = 5; tick <= ticks; ++tick, before = Tillwick.items["apple"].amount)
		{
			if(tick == held + 1)
				game.Key("enter", false);
			game.Ticks(1);
			if(Tillwick.items["apple"].amount < before)
				when.push_back(tick);
		}
		return when;
	};
	EXPECT_EQ(thrown(60, 60), (std::vector{10, 31, 52}));
	EXPECT_EQ(thrown(5, 60), (std::vector{10}));
	EXPECT_EQ(thrown(14, 60), (std::vector{10}));
}

// A tap counts even if the hand is still empty from the last throw.
TEST(Tillwick, ThrowsOnceForEachTap)
{
	Player game;
	Tillwick.NewItem("apple", 6);
	Tillwick.EquipItem("apple");
	for(int tap = 0; tap < 5; ++tap)
	{
		game.Hold("enter", 3);
		game.Ticks(12);
	}
	game.Ticks(30);
	EXPECT_EQ(Tillwick.items["apple"].amount, 1);
}

// While the key is held, Tillwick eats one meal after another, the second one in less time.
TEST(Tillwick, EatsFasterAndFaster)
{
	Player game;
	Tillwick.NewItem("apple", 5);
	Tillwick.EquipItem("apple");
	Tillwick.health = 1000;
	std::vector<int> bites, ends;
	game.Key("e", true);
	for(int tick = 0, apples = 5; tick <= 70; ++tick, apples = Tillwick.items["apple"].amount)
	{
		const bool ate = Tillwick.eating;
		game.Ticks(1);
		if(Tillwick.items["apple"].amount < apples)
			bites.push_back(tick);
		if(ate && !Tillwick.eating)
			ends.push_back(tick);
	}
	ASSERT_GE(bites.size(), 2u);
	ASSERT_GE(ends.size(), 2u);
	EXPECT_EQ(bites[0], 15);
	EXPECT_EQ(ends[0], 41);
	EXPECT_EQ(bites[1] - ends[0], 12);
	EXPECT_EQ(ends[1] - ends[0], 25);
}

// An apple heals a part at once, and the rest in 23 small steps.
TEST(Tillwick, DigestsApples)
{
	Player game;
	Tillwick.NewItem("apple", 1);
	Tillwick.EquipItem("apple");
	Tillwick.health = 1000;
	game.Key("e", true);
	game.Ticks(17);
	game.Key("e", false);
	EXPECT_EQ(Tillwick.health, 1500);
	EXPECT_EQ(Tillwick.stomach[1].name, "apple");
	game.Ticks(95);
	EXPECT_EQ(Tillwick.health, 1500 + 23 * 25);
	EXPECT_TRUE(Tillwick.stomach.empty());
}

// Food that gives Tillwick something in his mouth takes the first place in the stomach, and pushes out fruit.
TEST(Tillwick, FindsRoomInHisStomach)
{
	Player game;
	auto eat = [&](const std::string &food) {
		Tillwick.NewItem(food, 1);
		Tillwick.EquipItem(food);
		game.Key("e", true);
		game.Ticks(2);
		game.Key("e", false);
		game.Ticks(45);
	};
	eat("orange");
	eat("package");
	eat("growth-seed");
	EXPECT_EQ(Tillwick.stomach[1].name, "growth-seed");
	EXPECT_EQ(Tillwick.stomach[2].name, "orange");
	EXPECT_EQ(Tillwick.items["smoke"].amount, 25);
	EXPECT_EQ(Tillwick.active_item_name, "smoke");
}

TEST(Tillwick, ThornsNeverKill)
{
	Player game;
	for(auto [before, after] : {std::pair{150, 150}, {200, 100}, {250, 150}})
	{
		Tillwick.health = before;
		Tillwick.spike();
		EXPECT_EQ(Tillwick.health, after);
	}
}

// What Tillwick holds after taking something.
TEST(Tillwick, TakesIntoHisHands)
{
	struct Case
	{
		std::string held, taken, then;
	};
	for(const Case &each : {Case{"", "apple", "apple"}, {"hoe", "apple", "apple"}, {"hoe", "orange", "hoe"},
			{"apple", "hoe", "hoe"}, {"", "apple-seed", "apple-seed"}, {"hoe", "circle", "circle"}})
	{
		Player game;
		if(!each.held.empty())
			Tillwick.NewItem(each.held);
		Tillwick.EquipItem(each.held);
		Tillwick.NewItem(each.taken, 1, nullptr, std::make_shared<Prop>());
		EXPECT_EQ(Tillwick.active_item_name, each.then) << each.taken;
	}
}

// Tree seeds on soil never vanish, but Tillwick can push them off it.
TEST(Tillwick, PushesWhatSprouts)
{
	for(const auto &[kind, taken] : {std::pair("apple-seed", false), {"orange-seed", false}, {"cactus-seed", true}})
	{
		Player game;
		const Tile bed{21, 25};
		Harvest::AddSoilTile(bed);
		const Vec there = Map::StaggerGridToIsoPoint(bed);
		const Link<Thing> sown = Things::New(kind, 1, there);
		Tillwick.Warp(there - Vec(12, 0));
		game.Hold("right", 5);
		EXPECT_EQ(Tillwick.Item(kind) != nullptr, taken) << kind;
		EXPECT_TRUE(taken || sown->body->Centre().x > Tillwick.x + 8) << kind;
	}
}

TEST(Tillwick, DiesOnceAndRises)
{
	void (*const ends[])(){[] { Tillwick.harm(6000, "bee"); }, [] { Engine::FallZ(Tillwick); },
		[] {
			Tillwick.StaticAnimation("hoe-strike");
			Tillwick.harm(6000, "boss");
		}};
	for(const auto comes : ends)
	{
		Player game;
		comes();
		game.Ticks(1);
		EXPECT_FALSE(Tillwick.alive);
		game.Hold("d");
		game.Ticks(20);
		EXPECT_EQ(Tillwick.body->Velocity(), Vec());
		Director::lose_menu_timer.reset(); // the result screen offers to continue
		Tillwick.Respawn(1);
		game.Ticks(95);
		EXPECT_TRUE(Tillwick.alive);
		EXPECT_EQ(Tillwick.health, 2500);
		const Vec before = Tillwick.body->Centre();
		game.Hold("d", 5);
		EXPECT_GT(Tillwick.body->Centre().x, before.x + 5);
	}
}

// After a death, the orange in Tillwick's stomach makes him glow again. If he leaps at once, he must stay whole.
TEST(Tillwick, LeapsAsSoonAsHeHasRisen)
{
	Player game;
	Tillwick.NewItem("orange");
	Tillwick.EquipItem("orange");
	game.Hold("e", 45);
	Tillwick.Die();
	Tillwick.Respawn(.1);
	for(int steps = 0; steps < 300 && !Tillwick.alive; ++steps)
		game.Steps(1);
	game.Hold("space", 2);
	EXPECT_TRUE(Tillwick.height);
	EXPECT_TRUE(Tillwick.body_prop->deck && Tillwick.legs_prop->deck);
	EXPECT_TRUE(game.Until([] { return Tillwick.glowing; }, 30));
}

// Keys, mouse, controller and touch can all make Tillwick walk or throw in the right direction.
TEST(Tillwick, ListensToEveryDevice)
{
	{
		Player game;
		Input::shift = true;
		game.Press("d");
		Input::shift = false;
		Input::PadAxis(0, 32767);
		Input::PadAxis(1, 90);
		game.Ticks(1);
		EXPECT_EQ(Tillwick.body->Velocity(), (Vec{135, 0})) << "a stick has a pace of its own";
		Input::PadAxis(0, 0);
		game.Ticks(1);
		EXPECT_EQ(Tillwick.body->Velocity(), Vec());
		game.Key("d", true);
		Input::PadAxis(0, 90);
		game.Ticks(1);
		EXPECT_EQ(Tillwick.body->Velocity(), (Vec{125, 0})) << "the stick only trembles";
	}
	{
		Player game;
		HUD::dpad = {.active = true, .normal_x = -.6, .normal_y = .4, .strength = 15, .scale = 1.2};
		game.Ticks(1);
		EXPECT_NEAR(Tillwick.body->Velocity().x, -.6 * 125 * .6, 1e-9);
		EXPECT_EQ(Tillwick.x_dir, -1);
		HUD::dpad = {};
	}
	{
		Player game;
		Tillwick.NewItem("orange", 3);
		Tillwick.EquipItem("orange");
		game.PointAt(Tillwick.body->Centre() + Vec{-60, 0});
		game.Mouse(true);
		game.Ticks(10);
		EXPECT_EQ(Tillwick.items["orange"].amount, 2);
		const Thing *thrown = Things::FindFirst("orange");
		ASSERT_TRUE(thrown);
		EXPECT_LT(thrown->body->Velocity().x, -60);
		EXPECT_EQ(Tillwick.x_dir, -1);
	}
	{
		Player game;
		Harvest::soil_tiles.clear();
		Tillwick.NewItem("orange-seed");
		Tillwick.EquipItem("orange-seed");
		game.Hold("t", 12);
		game.Ticks(30);
		const Thing *sown = Things::FindFirst("orange-seed");
		ASSERT_TRUE(sown);
		EXPECT_LT((sown->body->Centre() - Tillwick.body->Centre()).Length(), 20) << "no soil is near: at his feet";
	}
}

// The hoe turns grass into soil, the can waters it, and the shovel takes water from the pond.
TEST(Tillwick, Farms)
{
	auto work = [](const std::string &tool, Vec at, int ticks) {
		Tillwick.NewItem(tool);
		Tillwick.EquipItem(tool);
		Tillwick.Warp(at);
		return ticks;
	};
	{
		Player game;
		const std::size_t before = Harvest::soil_tiles.size();
		game.Hold("enter", work("hoe", {640, -400}, 40));
		EXPECT_EQ(Harvest::soil_tiles.size(), before + 1);
	}
	{
		Player game;
		work("can", {440, -200}, 0);
		Tillwick.items["can"].contains = 100;
		for(auto &[tile, soil] : Harvest::soil_tiles)
			soil.water = 0;
		game.Hold("enter", 40);
		EXPECT_EQ(Tillwick.items["can"].contains, 0) << "two pours and a last drop";
		int water = 0;
		for(const auto &[tile, soil] : Harvest::soil_tiles)
			water += soil.water;
		EXPECT_GT(water, 0);
		Tillwick.Warp({960, -220});
		game.Ticks(30);
		EXPECT_EQ(Tillwick.items["can"].contains, 2688) << "it fills where he wades";
	}
	{
		Player game;
		game.Hold("enter", work("shovel", {800, -222}, 14));
		EXPECT_EQ(Tillwick.shovel_load, "water");
	}
}

// Lifting a pot takes a while. Tillwick carries it slowly, and puts it down in front of him.
TEST(Tillwick, CarriesAPot)
{
	Player game;
	Thing *pot = Things::New("pot", 1, Tillwick.body->Centre() + Vec{12, 0});
	game.Hold("d", 6);
	ASSERT_EQ(Tillwick.heavy_state, "pickup");
	EXPECT_FALSE(pot->body);
	EXPECT_TRUE(game.Until([] { return Tillwick.heavy_state == "walk"; }, 40));
	game.Key("d", true);
	game.Ticks(10);
	EXPECT_EQ(Tillwick.body->Velocity(), (Vec{60, 0}));
	Tillwick.spellbound = true;
	game.Ticks(2);
	const int stands = Tillwick.legs_prop->frame;
	game.Ticks(12);
	EXPECT_EQ(Tillwick.legs_prop->frame, stands) << "he walks on the spot";
	Tillwick.spellbound = false;
	game.Key("d", false);
	game.Ticks(1);
	game.Hold("enter", 2);
	EXPECT_TRUE(game.Until([] { return !Tillwick.heavy; }, 40));
	ASSERT_TRUE(pot->body);
	EXPECT_NEAR(pot->body->Centre().x - Tillwick.x, 24, 1);
	EXPECT_TRUE(Tillwick.items.empty());
}

// A hive takes both hands. Afterwards Tillwick holds the same item as before. A hat with a veil stays on.
TEST(Tillwick, TakesItAgainAfterALoad)
{
	Player game;
	constexpr int VEILED = 22;
	Tillwick.NewItem("apple-seed", 5);
	Tillwick.EquipItem("apple-seed");
	Tillwick.Wear("hats", VEILED);
	Things::New("hive", 1, Tillwick.body->Centre() + Vec{12, 0});
	game.Hold("d", 6);
	EXPECT_TRUE(game.Until([] { return Tillwick.heavy_state == "walk"; }, 40));
	EXPECT_EQ(Tillwick.active_item_name, "hive");
	EXPECT_TRUE(Tillwick.Wearing("hats", VEILED));
	game.Hold("enter", 2);
	EXPECT_TRUE(game.Until([] { return !Tillwick.heavy; }, 40));
	EXPECT_EQ(Tillwick.active_item_name, "apple-seed");
}

// A suit is a disguise in which Tillwick can't do anything. A hat or a ring isn't.
TEST(Tillwick, Disguises)
{
	Player game;
	Tillwick.GiveAllBling();
	Tillwick.NewItem("hoe");
	Tillwick.EquipItem("hoe");
	Tillwick.Wear("hats", 3);
	Tillwick.Wear("bling", 2);
	EXPECT_EQ(Tillwick.DisguiseVariance(), 4);
	EXPECT_EQ(Tillwick.active_item_name, "hoe");
	Tillwick.Wear("clothes");
	EXPECT_EQ(Tillwick.DisguiseVariance(), 9);
	EXPECT_EQ(Tillwick.active_item_name, "");
	EXPECT_FALSE(Tillwick.items["hoe"].available);
	Tillwick.QuickDisguise();
	EXPECT_EQ(Tillwick.DisguiseVariance(), 0);
	EXPECT_TRUE(Tillwick.items["hoe"].available);
}

// Symbols brainwash Tillwick. On medium he passes for one of the townsfolk with 16 of a kind, and can't move with 32. On
// hard a single one paralyses him.
TEST(Tillwick, LosesHisMind)
{
	struct Case
	{
		int difficulty, symbols;
		bool zombie, paralyzed;
	};
	for(const Case &each : {Case{1, 40, true, false}, {2, 15, false, false}, {2, 16, true, false}, {2, 32, true, true},
			{3, 1, false, true}})
	{
		Player game(each.difficulty);
		Tillwick.NewItem("apple");
		Tillwick.NewItem("square", each.symbols);
		game.Ticks(1);
		EXPECT_TRUE(Tillwick.brainwashed);
		EXPECT_EQ(Tillwick.active_item_name, "square");
		EXPECT_FALSE(Tillwick.items["apple"].available);
		EXPECT_EQ(Tillwick.zombified, each.zombie) << each.difficulty << " " << each.symbols;
		EXPECT_EQ(Tillwick.paralyzed, each.paralyzed) << each.difficulty << " " << each.symbols;
		Tillwick.NewItem("circle");
		Tillwick.DepleteItem("circle");
		EXPECT_FALSE(Tillwick.items["apple"].available) << "he is rid of one kind, not of the other";
		Tillwick.DepleteItem("square", each.symbols);
		EXPECT_TRUE(Tillwick.items["apple"].available);
	}
}

// Tillwick survives any keys in any order, with every item in his bag and many things around him.
TEST(Tillwick, BearsAnyKeys)
{
	static const std::string keys = "wasdtfghmnr0123456789e j";
	for(int seed = 1; seed <= 3; ++seed)
	{
		Play game("field", seed, seed);
		std::mt19937 chance(seed);
		Tillwick.GiveAllItems();
		Tillwick.GiveAllBling();
		for(const char *kind : {"smoke", "soul", "flower", "cactus"})
			Tillwick.NewItem(kind, 3);
		for(int tick = 0; tick < 1500; ++tick)
		{
			game.Key({keys[chance() % keys.size()]}, chance() % 2);
			game.Key("enter", chance() % 3);
			if(chance() % 50 == 0)
			{
				static const std::vector<std::string> things{"pot", "hive", "apple", "orange-seed", "hoe"};
				Things::New(things[chance() % things.size()], 1, Tillwick.body->Centre() + Vec{10, 4});
			}
			game.Ticks(1);
			ASSERT_TRUE(std::isfinite(Tillwick.x + Tillwick.y)) << "tick " << tick << " of " << seed;
			ASSERT_TRUE(Tillwick.active_item_name.empty() || Tillwick.ActiveItem())
				<< "tick " << tick << " of " << seed;
			for(const auto &[kind, item] : Tillwick.items)
				ASSERT_TRUE(item.amount > 0 || item.amount == -1) << kind << ", tick " << tick << " of " << seed;
		}
	}
}
