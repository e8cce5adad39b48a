#include "harness.h"

#include "engine/camera.h"
#include "engine/director.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/internal.h"
#include "engine/map/cells.h"
#include "engine/map/water.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/tillwick.h"
#include "junk/harvest.h"
#include "junk/pot.h"
#include "junk/smoke.h"
#include "junk/stump.h"
#include "junk/symbols.h"
#include "junk/tree.h"
#include "menus/menus.h"
#include "platform/input.h"

#include <fmt/core.h>

// Anything that Tillwick does can be interrupted at any moment. Afterwards he must be as if he had never begun.

namespace {
	struct Deed
	{
		std::string name, items, key; // `items`: the last one is in his hand
		int lasts;                    // in ticks
		std::string before_him = "";  // a thing for him to walk against
	};
	const Deed deeds[]{{"eats", "apple", "e", 46}, {"eats with smoke in his mouth", "growth-seed,smoke", "e", 46},
		{"throws", "apple", "enter", 24}, {"sows", "apple-seed", "enter", 24}, {"waters", "can", "enter", 26},
		{"hoes", "hoe", "enter", 24}, {"digs", "shovel", "enter", 36}, {"fells", "axe", "enter", 20},
		{"breathes smoke", "smoke", "enter", 18}, {"sends his soul", "soul", "enter", 30},
		{"spits", "spit", "enter", 24}, {"throws up", "vomit", "enter", 24}, {"jumps", "hoe", "space", 14},
		{"lifts a pot", "", "d", 45, "pot"}, {"reads a page", "", "d", 129, "comic"}};

	struct Cause
	{
		std::string name;
		std::function<void()> comes, goes;
	};
	const Cause causes[]{
		{"a menu", [] { Engine::Pause(); }, [] { Engine::Resume(); }},
		{"a story",
			[] {
				Tillwick.ClearInput();
				Tillwick.spellbound = true;
			},
			[] { Tillwick.spellbound = false; }},
		{"a blow", [] { Tillwick.harm(500, "bee"); }, [] {}},
		{"death", [] { Tillwick.harm(9000, "bee"); }, [] { Tillwick.Respawn(.1); }},
		{"a fall", [] { Engine::FallZ(Tillwick); }, [] { Tillwick.Respawn(.1); }},
		{"a symbol", [] { Tillwick.NewItem("circle", 1, nullptr, std::make_shared<Prop>()); },
			[] { Tillwick.DepleteItem("circle", 9); }},
	};

	void Begin(Play &game, const std::string &items)
	{
		for(const std::string &kind : util::explode(items, ","))
		{
			Tillwick.NewItem(kind, 9);
			Tillwick.EquipItem(kind);
		}
		if(InventoryItem *can = Tillwick.Item("can"))
			can->contains = 2688;
		game.Ticks(1);
	}

	// Describes Tillwick completely, line by line. Only the place of his root is included, since the other parts move
	// as he breathes.
	std::string Look()
	{
		std::string look;
		const std::pair<const char *, PropRef> parts[]{{"legs", Tillwick.legs_prop}, {"body", Tillwick.body_prop},
			{"arm", Tillwick.arm1_prop}, {"head", Tillwick.head_prop}, {"hand", Tillwick.item1_prop},
			{"drizzle", Tillwick.item2_prop}, {"glow", Tillwick.glow_body_prop}, {"shadow", Tillwick.shadow}};
		for(const auto &[name, part] : parts)
			if(part->visible && part->deck && part->layer)
				look += fmt::format("{}: {} size {} turned {}\n", name, static_cast<const void *>(part->deck.get()),
					std::abs(part->scale.x), part->rotation);
		for(const auto &[mood, weight] : Tillwick.moods)
			if(weight > 0)
				look += "mood: " + mood + "\n";
		look += fmt::format("stands at {} {} turned {}, looks {}\n", Tillwick.prop->location.x,
			Tillwick.prop->location.y, Tillwick.prop->rotation, Tillwick.expression);
		look += fmt::format("zoom {:.0f}, may play {}, acts {}, eats {}, reads {}, throws {} {} {}\n", Camera::zoom,
			Engine::PlayInputAllowed(), Tillwick.acting, Tillwick.eating, Tillwick.comic_timer, Tillwick.throw_timer,
			Tillwick.reload_timer, Tillwick.action_count);
		return look;
	}

	// What he looks like when he has only taken an item into his hand.
	std::map<std::string, std::string> Fresh()
	{
		std::map<std::string, std::string> looks;
		for(const std::string held : {"", "apple", "growth-seed", "smoke", "apple-seed", "can", "hoe", "shovel", "axe",
				"soul", "spit", "vomit", "pot"})
		{
			Play game("field");
			Begin(game, held == "pot" ? "" : held);
			if(held == "pot")
			{
				Things::New("pot", 1, Tillwick.body->Centre() + Vec{16, 0});
				game.Hold("d", 5);
			}
			game.Ticks(80);
			looks[held] = Look();
		}
		return looks;
	}
}

TEST(Deeds, LeaveNothingBehind)
{
	const std::map<std::string, std::string> fresh = Fresh();
	int wrong = 0;
	for(const Deed &deed : deeds)
		for(const Cause &cause : causes)
			for(int tick = 1; tick <= deed.lasts; ++tick)
			{
				Play game("field");
				Begin(game, deed.items);
				if(!deed.before_him.empty())
					Things::New(deed.before_him, 1, Tillwick.body->Centre() + Vec{16, 0});
				game.Hold(deed.key, tick);
				cause.comes();
				game.Ticks(3);
				cause.goes();
				const bool same = game.Until(
					[&] {
						if(Menus::active && Menus::current == "comic")
							game.Press("escape");
						return Look() == fresh.at(Tillwick.active_item_name);
					},
					400);
				if(same)
					continue;
				ADD_FAILURE() << deed.name << ", broken off by " << cause.name << " in tick " << tick << ":\n"
							  << Look() << "instead of\n"
							  << fresh.at(Tillwick.active_item_name);
				if(++wrong > 20)
					return;
				break;
			}
}

// Even a short click throws the item once, to the place that was clicked, although the pointer moves on.
TEST(Deeds, AClickThrowsToWhereItPoints)
{
	for(const std::string kind : {"apple", "orange", "apple-seed", "orange-seed", "growth-seed", "flower", "package"})
		for(const int side : {1, -1})
			for(const int held : {0, 3})
			{
				Play game("field");
				Begin(game, kind);
				game.PointAt(Tillwick.body->Centre() + Vec{70. * side, 0});
				game.Mouse(true);
				game.Ticks(held);
				game.Mouse(false);
				game.Ticks(1);
				game.PointAt(Tillwick.body->Centre() + Vec{-90. * side, 30});
				std::map<Thing *, double> thrown; // how far each one got towards the click
				for(int tick = 0; tick < 40; ++tick)
				{
					game.Ticks(1);
					for(Thing &each : Things::objects)
						if(each.type == kind && each.body)
							thrown[&each] = (each.body->Centre().x - Tillwick.x) * side;
				}
				ASSERT_EQ(thrown.size(), 1u) << kind << " " << held;
				EXPECT_GT(thrown.begin()->second, 10) << kind;
			}
}

// A click on a drone breathes smoke at it.
TEST(Deeds, AClickBreathes)
{
	Play game("field");
	Begin(game, "smoke");
	game.PointAt(Tillwick.body->Centre() + Vec{70, 0});
	game.Mouse(true);
	game.Ticks(3);
	game.Mouse(false);
	const auto breathed = [] {
		return std::ranges::any_of(Things::OfKind("smoke"), [](Thing *each) { return As<smoke>(*each).converts; });
	};
	EXPECT_TRUE(game.Until(breathed, 12));
}

// A click on a vending machine pays even if it stands right beside Tillwick.
TEST(Deeds, AClickPaysRightBesideHim)
{
	Play game("field");
	Things::New("vendor", 1, Tillwick.body->Centre() + Vec{32, 16});
	Begin(game, "circle");
	game.PointAt(Tillwick.body->Centre() + Vec{16, 10});
	game.Mouse(true);
	EXPECT_TRUE(game.Until([] { return Things::FindFirst("circle"); }, 12));
	game.Mouse(false);
}

// With every device, the apple flies to where it aimed last.
TEST(Deeds, ATapThrowsWithEveryDevice)
{
	struct Device
	{
		std::string name;
		std::function<void(Play &, bool)> press;
		Vec way;
	};
	const Device devices[]{{"the action key", [](Play &game, bool down) { game.Key("enter", down); }, {1, 0}},
		{"an aim key", [](Play &game, bool down) { game.Key("f", down); }, {-1, 0}},
		{"two aim keys", [](Play &game, bool down) { game.Key("f", down), game.Key("t", down); }, {-1, .5}},
		{"the aim stick of a pad", [](Play &, bool down) { Tillwick.OnJoystickAxisEvent("AIM_Y", down ? 1 : 0); },
			{0, -1}},
		{"the aim stick on the screen",
			[](Play &, bool down) { HUD::spad = {.active = down, .normal_x = -.6, .normal_y = -.8}; }, {-.6, -.8}},
		{"a finger",
			[](Play &, bool down) {
				HUD::finger_action = HUD::finger_aim = down;
				HUD::finger_location = Tillwick.body->Centre() + Vec{-40, 60};
			},
			{-40, 60}},
		{"the pointer on a drone in the air",
			[](Play &game, bool down) {
				if(down)
					game.PointAt(Drones::New("circle", Tillwick.body->Centre() + Vec{-50, -30})->prop->WorldLocation());
				game.Mouse(down);
			},
			{-50, -30}}};
	for(const Device &each : devices)
	{
		Play game("field");
		Begin(game, "apple");
		each.press(game, true);
		game.Ticks(3);
		each.press(game, false);
		game.Ticks(9);
		const Thing *apple = Things::FindFirst("apple");
		ASSERT_TRUE(apple) << each.name;
		const Vec flies = util::unit(apple->body->Velocity()), meant = util::unit(each.way);
		EXPECT_NEAR(flies.x, meant.x, .02) << each.name;
		EXPECT_NEAR(flies.y, meant.y, .02) << each.name;
	}
}

// Seeds land in the middle of the soil that was clicked or, without a click, of soil up to 128 away. Seeds that grow in
// pots fly into a pot up to 40 away.
TEST(Deeds, SeedsFlyToTheirSoil)
{
	for(const std::string kind : {"apple-seed", "growth-seed"})
		for(const Vec away : {Vec{-50, 10}, {80, 0}, {-90, -20}, {100, 40}})
			for(const bool clicked : {true, false})
			{
				Play game("field");
				Tillwick.Warp({640, -400});
				Begin(game, kind);
				const Tile tile = Map::PhysicsIsoToStaggerGrid(Tillwick.body->Centre() + away);
				const Vec soil = Map::StaggerGridToIsoPoint(tile);
				ASSERT_EQ(Harvest::MakeSoil(soil), "soil");
				if(clicked)
				{
					game.PointAt(soil);
					game.Mouse(true);
					game.Ticks(3);
					game.Mouse(false);
				}
				else
					game.Hold("enter", 3);
				EXPECT_TRUE(
					game.Until([&] { return Harvest::plant_tiles.contains(tile) || Things::FindFirst("growth"); }, 200))
					<< kind << " to " << away.x << " " << away.y << (clicked ? " by pointer" : " by key");
			}
	for(const double far : {20, 39, 45})
	{
		Play game("field");
		Tillwick.Warp({640, -400});
		Begin(game, "growth-seed");
		const pot &there = dynamic_cast<pot &>(*Things::New("pot", 1, Tillwick.body->Centre() + Vec{-far, 0}));
		game.Hold("enter", 3);
		game.Ticks(30);
		EXPECT_EQ(there.seed_kind.empty() && !there.plant, far > 40) << far;
	}
}

// While the key is held, each bed gets a single seed.
TEST(Deeds, ABedGetsOneSeed)
{
	Play game("field");
	Tillwick.Warp({640, -400});
	Begin(game, "apple-seed");
	std::set<Tile> beds;
	for(const Vec away : {Vec{60, 0}, {-60, 0}, {0, -60}})
	{
		const Vec at = Tillwick.body->Centre() + away;
		ASSERT_EQ(Harvest::MakeSoil(at), "soil");
		beds.insert(Map::PhysicsIsoToStaggerGrid(at));
	}
	game.Hold("enter", 10 + 2 * 21);
	EXPECT_TRUE(game.Until([&] { return Harvest::plant_tiles.size() == beds.size(); }, 200));
}

// Fruit that was thrown onto soil can still be pushed, but it doesn't roll far.
TEST(Deeds, FruitStaysNearItsSoil)
{
	Play game("field");
	Tillwick.Warp({640, -400});
	Begin(game, "apple");
	ASSERT_EQ(Harvest::MakeSoil(Tillwick.body->Centre() + Vec(50, 0)), "soil");
	game.Hold("enter", 3);
	game.Ticks(60);
	Thing *apple = Things::FindFirst("apple");
	ASSERT_TRUE(apple);
	const Vec soil = apple->body->Centre();
	apple->body->SetVelocity({160, 0});
	game.Ticks(90);
	EXPECT_LT((apple->body->Centre() - soil).Length(), 80);
}

// A click next to Tillwick sows a growth seed; only a click on him eats it.
TEST(Deeds, SeedsForTheSoilBesideHimAreNotEaten)
{
	for(const bool beside : {true, false})
	{
		Play game("field");
		Tillwick.Warp({640, -400});
		Begin(game, "growth-seed");
		const Vec here = Tillwick.prop->WorldLocation(), soil = here + Vec{14, 8};
		ASSERT_EQ(Harvest::MakeSoil(soil), "soil");
		game.PointAt(beside ? soil : here);
		game.Mouse(true);
		game.Ticks(3);
		game.Mouse(false);
		EXPECT_EQ(Tillwick.eating, !beside);
	}
}

// A click tills the ground beside Tillwick on whichever side it is, with a single stroke. The can reaches a little
// farther.
TEST(Deeds, ToolsWorkWhereHePoints)
{
	const std::map<std::string, std::vector<Vec>> places{
		{"hoe", {{24, 14}, {-24, 14}, {24, -14}, {-24, -14}}}, {"can", {{56, 4}, {-56, 4}, {24, 26}, {4, -26}}}};
	for(const auto &[tool, around] : places)
		for(const Vec away : around)
		{
			Play game("field");
			Begin(game, tool);
			Tillwick.Warp(Map::StaggerGridToIsoPoint({21, 25}));
			game.Ticks(60); // until the camera has followed him
			const Vec there = Tillwick.body->Centre() + away;
			const Tile tile = Map::PhysicsIsoToStaggerGrid(there);
			if(tool == "can")
				Harvest::AddSoilTile(tile)->water = 1;
			game.PointAt(there);
			game.Mouse(true);
			game.Ticks(2);
			game.Mouse(false);
			game.Ticks(36);
			EXPECT_GT(Harvest::soil_tiles[tile].water, 1) << tool << " to " << away.x << " " << away.y;
			EXPECT_FALSE(Tillwick.acting) << tool << " goes on";
		}
}

// The axe fells trees on either side, also a little above and below him, or right beside him.
TEST(Deeds, AnAxeFellsWhatStandsBeforeHim)
{
	for(const Vec from : {Vec{-30, 2}, Vec{30, 2}, Vec{-30, 12}, Vec{30, -8}, Vec{-17, 4}, Vec{17, 4}})
	{
		Play game("field");
		Begin(game, "axe");
		const Tile tile{21, 25};
		const Vec foot = Map::StaggerGridToIsoPoint(tile);
		Harvest::AddSoilTile(tile);
		Harvest::AddPlantTile(tile, "apple");
		Tillwick.Warp(foot + from);
		game.Ticks(20);
		game.PointAt(foot + Vec{0, std::abs(from.x) < 20 ? 10. : 40.});
		game.Mouse(true);
		EXPECT_TRUE(game.Until([&] { return !Harvest::plant_tiles.contains(tile); }, 200)) << from.x << " " << from.y;
	}
}

// If Tillwick takes another item while he is eating, he first finishes his bite, with the old food in his hand.
TEST(Deeds, HeSwallowsBeforeHeHoldsSomethingElse)
{
	struct Other
	{
		std::string name, then;
		std::function<void(Play &)> take;
	};
	const auto touch = [](const char *kind) {
		return [kind](Play &) { Things::New(kind, 1, Tillwick.body->Centre() + Vec{10, 0}); };
	};
	const Other others[]{{"a number", "hoe", [](Play &game) { game.Press("1"); }},
		{"the item before", "hoe", [](Play &game) { game.Press("n"); }},
		{"the item after", "apple-seed", [](Play &game) { game.Press("m"); }},
		{"a click", "hoe",
			[](Play &game) {
				game.Point(Engine::hud_layer.ToWindow(HUD::ItemSlot("hoe")->WorldLocation()));
				game.Mouse(true);
				game.Ticks(2);
				game.Mouse(false);
			}},
		{"a suit", "", [](Play &) { Tillwick.Wear("clothes"); }}, {"a tool", "axe", touch("axe")},
		{"a load", "hive", touch("hive")}, {"a page", "", touch("comic")},
		{"a sign", "orange", [](Play &) {
			 Symbols::New("circle", Tillwick.body->Centre() + Vec{4, 0});
		 }}};
	for(const Other &each : others)
		for(const int bitten : {1, 8, 14})
		{
			SCOPED_TRACE(each.name + " after " + std::to_string(bitten));
			Play game("field");
			Begin(game, "hoe,apple-seed,orange");
			game.Hold("e", bitten);
			const DeckRef food = Tillwick.item1_prop->deck;
			each.take(game);
			while(Tillwick.Item("orange")->amount == 9 && Tillwick.eating)
			{
				EXPECT_EQ(Tillwick.item1_prop->deck, food);
				game.Ticks(1);
			}
			EXPECT_EQ(Tillwick.Item("orange")->amount, 8);
			EXPECT_GT(Tillwick.orange, 0);
			game.Hold("right", 20);
			EXPECT_EQ(Tillwick.active_item_name, each.then);
		}
}

// After paying at a vending machine, Tillwick holds the same item as before, and doesn't throw it after the symbols.
TEST(Deeds, WhoHasPaidHoldsWhatHeHeldBefore)
{
	enum Device { key, finger, stick };
	for(const auto &[held, device] : {std::pair("apple", key), {"apple", finger}, {"apple", stick}, {"", key}})
	{
		Play game("field");
		Begin(game, "apple,hoe");
		Tillwick.EquipItem(held);
		Things::New("vendor", 1, Tillwick.body->Centre() + Vec{50, 0});
		for(int signs = 0; signs < 3; ++signs)
			Tillwick.NewItem("circle", 1, nullptr, std::make_shared<Prop>());
		game.Ticks(2);
		ASSERT_TRUE(Tillwick.brainwashed);
		const int apples = Tillwick.Item("apple")->amount;
		if(device == finger)
			HUD::action_idx = 1;
		int pushed = 20000;
		game.Hold(device == key ? "enter" : "", 60, [&, by_stick = device == stick] {
			if(by_stick)
				Input::PadAxis(2, ++pushed);
		});
		Input::PadAxis(2, 0);
		EXPECT_FALSE(Tillwick.brainwashed);
		EXPECT_EQ(Tillwick.active_item_name, held);
		EXPECT_EQ(Tillwick.Item("apple")->amount, apples);
	}
}

static constexpr int BUSH = 249; // a bush that blocks the way

// Tillwick slides past round obstacles.
TEST(Deeds, HeSlidesPastABush)
{
	Play game("field");
	Tillwick.Warp({640, -320});
	game.Ticks(1);
	const Vec here = Tillwick.body->Centre();
	Things::Make<tree>("bush", BUSH, here + Vec{60, 0});
	game.Hold("right", 60);
	EXPECT_GT(Tillwick.body->Centre().x, here.x + 100);
}

// He doesn't slide past a stump that is about to give him something, even if there is a bush beside it.
TEST(Deeds, HeWaitsForTheGift)
{
	Play game("field");
	Tillwick.Warp({640, -320});
	game.Ticks(1);
	const Vec here = Tillwick.body->Centre();
	stump &giver = Things::Make<stump>(here + Vec{60, 0});
	const std::string gift = giver.seed_kind;
	Things::Make<tree>("bush", BUSH, here + Vec{44, 12});
	game.Hold("right", 150);
	EXPECT_TRUE(Tillwick.Item(gift)) << gift;
}

// While the button is held, he goes on breathing smoke and eats more seeds in between. The last seed is kept for
// sowing.
TEST(Deeds, SmokeLastsAsLongAsTheSeeds)
{
	for(const bool by_pointer : {true, false})
	{
		Play game("field");
		Begin(game, "growth-seed");
		Tillwick.Item("growth-seed")->amount = 4;
		game.Hold("e", 3);
		game.Ticks(60);
		ASSERT_EQ(Tillwick.active_item_name, "smoke");
		game.PointAt(Tillwick.body->Centre() + Vec{80, 0});
		by_pointer ? game.Mouse(true) : game.Key("enter", true);
		const auto one_left = [] {
			const InventoryItem *seeds = Tillwick.Item("growth-seed");
			return !Tillwick.Item("smoke") && seeds && seeds->amount == 1;
		};
		EXPECT_TRUE(game.Until(one_left, 500));
		game.Ticks(60);
		EXPECT_TRUE(one_left());
	}
}

// Tillwick tears down a poster if he turns towards it and stays there, or keeps running against its wall. He doesn't
// slide along the slanting wall meanwhile.
TEST(Deeds, PostersComeOffBeforeHim)
{
	constexpr int TO_TEAR = 24;
	Play game(2);
	game.Ticks(2);
	Director::StopStories();
	int torn = 0;
	for(MapCell &cell : Map::matrix)
		if(cell.poster)
		{
			Tillwick.Warp(Map::GridToIsoStaggerPoint(cell.at));
			HUD::dpad = {.active = true, .normal_y = .5, .strength = 30};
			game.Ticks(1);
			HUD::dpad = {};
			EXPECT_EQ(Tillwick.x_dir, -cell.poster_orientation) << "a thumb steers him up to it";
			game.Hold(cell.poster_orientation > 0 ? "right" : "left", 1);
			game.Ticks(TO_TEAR);
			EXPECT_TRUE(cell.poster) << "torn behind his back";
			const std::string to_wall = torn % 3 == 2 ? "up" : cell.poster_orientation > 0 ? "left" : "right";
			game.Hold(to_wall, torn % 3 ? TO_TEAR : 1);
			game.Ticks(torn % 3 ? 1 : TO_TEAR);
			EXPECT_FALSE(cell.poster) << cell.at.w << "," << cell.at.h;
			++torn;
		}
	EXPECT_GT(torn, 4);
}

// Tillwick fills the can by running against a sink.
TEST(Deeds, ACanFillsAtTheSink)
{
	Play game(3);
	Game::invisible = true; // so that the people who live there leave him alone
	const Vec sink = *Map::WhereCansFill(Tillwick.body->Centre());
	Tillwick.Warp(sink + Vec(20, -50));
	game.Ticks(2);
	Director::StopStories();
	Begin(game, "can");
	InventoryItem &can = *Tillwick.Item("can");
	can.contains = 0;
	game.Hold("up", 60);
	Game::invisible = false;
	EXPECT_GT(can.contains, 500);

	Play ponds(9);
	for(const auto &[address, water] : Map::water)
	{
		const Vec at = Map::StaggerGridToIsoPoint(water.stagger);
		EXPECT_EQ(Map::WhereCansFill(at), at) << "all over a pond";
	}

	Play corner("house-01-growth");
	EXPECT_FALSE(Map::WhereCansFill({})) << "its only sink is shut in between a table and the fridge";
}
