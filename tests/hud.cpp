#include "harness.h"

#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/director/scenes.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/internal.h"
#include "engine/map/cells.h"
#include "heart/creature.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "platform/input.h"
#include "platform/table.h"

// No level is won or lost before the player has done anything.
TEST(Director, EveryLevelGoesOn)
{
	StartProgram();
	for(int level = 1; level <= Campaign::LastLevel(); ++level)
	{
		Play game(level);
		game.Ticks(40);
		EXPECT_FALSE(Engine::won || Engine::lost) << "level " << level;
	}
}

// Each case sets the rules of a level, lets something happen, and says how the level ends. Two townsfolk and a drone
// live there, but no child.
TEST(Director, WinsAndLosesByItsRules)
{
	enum Ending { goes_on, won, lost };
	const auto nothing = [] {};
	const auto dies = [] { Tillwick.Die(); };
	const auto washed = [] { Sheeple::Get(1)->brainwashed = true; };
	const struct
	{
		const char *what;
		std::vector<const char *> rules;
		const char *swarm; // the condition under which a crowd wins
		std::function<void()> happens;
		Ending ending;
	} cases[] = {
		{"nothing is asked", {}, nullptr, nothing, won},
		{"the drone flies", {"win_no_drones"}, nullptr, nothing, goes_on},
		{"the drone is dead", {"win_no_drones"}, nullptr, [] { Drones::AllDead(); }, won},
		{"nobody was freed", {"win_convert_sheeple"}, nullptr, nothing, goes_on},
		{"it has no end", {"win_impossible"}, nullptr, nothing, goes_on},
		{"what it asks is misspelt", {}, nullptr, [] { Campaign::Lacks("a meaning for win_no_dromes"); }, goes_on},
		{"he dies", {"win_impossible"}, nullptr, dies, lost},
		{"he dies in peace", {"win_impossible", "loss_impossible"}, nullptr, dies, goes_on},
		{"nobody is at the edge", {"swarm"}, "edge", nothing, goes_on},
		{"there is no child", {"swarm"}, "tot", nothing, lost},
		{"one believes again", {"swarm"}, "repeater", washed, lost},
	};
	for(const auto &each : cases)
	{
		Play game(3);
		game.Ticks(1);
		Level_Data = Table();
		for(const char *rule : each.rules)
			Level_Data[rule] = true;
		if(each.swarm)
			Level_Data["swarm_condition"] = each.swarm;
		Director::win_no_drones = Record.win_no_drones();
		for(sheeple &townsperson : Sheeple::objects)
			townsperson.brainwashed = false;
		each.happens();
		game.Ticks(each.swarm ? 1 : 20);
		EXPECT_EQ(Engine::won ? won : Engine::lost ? lost : goes_on, each.ending) << each.what;
	}
}

// A click on a tab moves the camera to such a person. Then the view and the controls return to the player.
TEST(HUD, TabLeadsToATownsperson)
{
	Play game(3);
	game.Ticks(20);
	Director::StopStories();
	game.Point(Engine::hud_layer.ToWindow({14 - Game::worldWidth2, Game::worldHeight2 - 16 - 45}));
	game.Mouse(true);
	game.Mouse(false);
	EXPECT_TRUE(Director::scene);
	const Vec seen = Sheeple::Get(1)->prop->WorldLocation();
	game.Ticks(90);
	const Vec middle = Engine::sprite_layer.View().Centre();
	EXPECT_LT((middle - seen).Length(), 150);
	Director::SkipScene();
	EXPECT_TRUE(game.Until([] { return !Director::scene; }, 120));
	EXPECT_TRUE(HUD::Shown() && Engine::PlayInputAllowed());
}

static void Touch(Input::Touch kind, Vec at, int finger = 4)
{
	Input::TouchScreen(kind, finger, Engine::hud_layer.ToWindow(at));
}

// The touch pad steers in eight directions. Touching it in the middle or just beside it does nothing at all. A tap on
// the jump button makes a single jump.
TEST(HUD, FingersSteer)
{
	StartProgram();
	HUD::touchControls = true;
	Play game("field");
	const Vec pad = Vec{64, 59} - Vec{Game::worldWidth2, Game::worldHeight2};
	const struct
	{
		Vec at, way;
		bool steers;
	} cases[] = {{{0, 40}, {0, .5}, true}, {{30, 30}, {1, .5}, true}, {{-40, 0}, {-1, 0}, true}, {{5, 0}, {}, false},
		{{65, 0}, {}, false}};
	for(const auto &[at, way, steers] : cases)
	{
		Touch(Input::Touch::down, pad + at);
		EXPECT_EQ(HUD::dpad.active, steers) << at.x << " " << at.y;
		if(steers)
		{
			EXPECT_EQ(Vec(HUD::dpad.normal_x, HUD::dpad.normal_y), way) << at.x << " " << at.y;
		}
		Touch(Input::Touch::up, {});
		EXPECT_FALSE(HUD::dpad.active);
	}

	Touch(Input::Touch::down, {Game::worldWidth2 - 130, 40 - Game::worldHeight2});
	Touch(Input::Touch::up, {});
	int jumps = 0;
	for(int tick = 0, before = Tillwick.stamina; tick < 60; ++tick, before = Tillwick.stamina)
	{
		game.Ticks(1);
		jumps += Tillwick.stamina < before;
	}
	EXPECT_EQ(jumps, 1);
	HUD::touchControls = false;
}

// However short it is, a click on the item in hand uses it.
TEST(HUD, ClickEatsTheApple)
{
	Play game("field");
	Tillwick.NewItem("apple");
	Tillwick.EquipItem("apple");
	game.Ticks(5);
	game.Point(Engine::hud_layer.ToWindow(*HUD::ItemPlace("apple")));
	game.Mouse(true);
	game.Mouse(false);
	EXPECT_TRUE(game.Until([] { return Tillwick.eating; }, 5));
}

// Two fingers zoom by how far they have moved apart since the second one came down, however often they are reported. On
// a tablet, the one that came first throws nothing.
TEST(HUD, TwoFingersZoom)
{
	Play game("field");
	const bool mouse = std::exchange(Game::mouseInput, false);
	Game::mobile = true;
	Tillwick.NewItem("apple");
	Tillwick.EquipItem("apple");
	game.Ticks(5);
	const double zoom = Camera::zoom;
	Touch(Input::Touch::down, {40, 0}, 1);
	game.Ticks(2);
	Touch(Input::Touch::move, {-40, 0}, 1);
	Touch(Input::Touch::down, {20, 0}, 2);
	for(const double x : {25., 30., 40.})
		Touch(Input::Touch::move, {x, 0}, 2);
	game.Ticks(2);
	EXPECT_NEAR(Camera::zoom, zoom - 30, .1);
	Touch(Input::Touch::move, {-50, 0}, 1);
	game.Ticks(2);
	EXPECT_NEAR(Camera::zoom, zoom - 45, .1);
	for(const int finger : {1, 2})
		Touch(Input::Touch::up, {}, finger);
	game.Ticks(20);
	EXPECT_TRUE(Tillwick.Item("apple"));
	Game::mouseInput = mouse;
	Game::mobile = false;
}

// Scenes and menus release all input. Afterwards a thumb on the touch pad steers again, whether it was there before or
// not, and one that was lifted meanwhile doesn't.
TEST(HUD, ThumbSteersOnAfterAPause)
{
	StartProgram();
	HUD::touchControls = true;
	const Vec thumb = Vec{104, 59} - Vec{Game::worldWidth2, Game::worldHeight2};
	for(const bool scene : {true, false})
		for(const bool before : {true, false})
			for(const bool afterwards : {true, false})
			{
				Play game(3);
				game.Ticks(20);
				Director::StopStories();
				if(before)
					Touch(Input::Touch::down, thumb);
				game.Ticks(2);
				EXPECT_EQ(Tillwick.walking, before);

				scene ? Director::DayInTheLifeOf(*Sheeple::Get(1)) : game.Press("escape");
				game.Ticks(60);
				EXPECT_TRUE(scene ? Director::scene && !Tillwick.walking : Engine::Paused());
				if(before != afterwards)
					Touch(afterwards ? Input::Touch::down : Input::Touch::up, thumb);
				if(!scene)
					game.Press("escape");
				EXPECT_TRUE(
					game.Until([] { return Director::SkipScene(), !Director::scene && Engine::Running(); }, 300));
				game.Ticks(2);
				EXPECT_EQ(Tillwick.walking, afterwards) << (scene ? "a scene" : "the menu") << (before ? ", held" : "");
				Touch(Input::Touch::up, thumb);
				game.Ticks(2);
				EXPECT_FALSE(Tillwick.walking);
			}
	HUD::touchControls = false;
}

// The player draws a path on the ground, and the animal follows that instead of Tillwick.
TEST(HUD, FollowerIsSentAway)
{
	Play game("field");
	const Tile start{5, 32}, step{1, 1};
	Tillwick.Warp(Map::StaggerGridToIsoPoint(start) - Vec{40, 0});
	creature &turtle = As<creature>(*Things::New("turtle", 1, Map::StaggerGridToIsoPoint(start)));
	Tillwick.AddFollower(turtle);
	game.Ticks(30);
	Tile at = turtle.map_tile;
	game.PointAt(turtle.prop->WorldLocation());
	game.Mouse(true);
	for(int i = 0; i < 4; ++i)
	{
		game.Ticks(5);
		at = at + step;
		game.PointAt(Map::StaggerGridToIsoPoint(at));
	}
	game.Mouse(false);
	EXPECT_FALSE(turtle.follow_order);
	EXPECT_EQ(turtle.waypoints.size(), 4u);
	EXPECT_TRUE(game.Until([&] { return turtle.waypoints.empty(); }, 600));
	EXPECT_LT((turtle.body->Centre() - Map::StaggerGridToIsoPoint(at)).Length(), 30);
}
