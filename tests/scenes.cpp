#include "harness.h"

#include "engine/camera.h"
#include "engine/director.h"
#include "engine/director/scenes.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/map.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/things.h"
#include "menus/end.h"
#include "menus/menus.h"

namespace {
	struct Scene
	{
		const char *name;
		std::function<void(Thing &)> begin;
	};
	const Scene scenes[] = {{"watching", [](Thing &thing) { Director::DayInTheLifeOf(thing); }},
		{"ascension", [](Thing &thing) { Director::Ascension(thing); }},
		{"stump", [](Thing &thing) { Director::DramaticStump(thing); }}};

	// The player keeps pressing, since a scene can be skipped only while the camera rests.
	void Skip(Play &game)
	{
		EXPECT_TRUE(game.Until([&] { return game.Press("l"), !Director::scene; }, 300));
	}

	// Different ways in which a scene can end. The person in front of the camera isn't needed for the level.
	struct Way_Out
	{
		const char *name;
		std::function<void(Play &, Thing &)> leave;
		bool ends_level = false;
	};
	const Way_Out ways_out[] = {
		{"skip", [](Play &game, Thing &) { Skip(game); }},
		{"menu, then skip",
			[](Play &game, Thing &) {
				game.Press("escape");
				game.Ticks(30);
				EXPECT_EQ(Menus::current, "main");
				game.Press("escape");
				game.Ticks(30);
				Skip(game);
			}},
		{"death and again",
			[](Play &game, Thing &) {
				Tillwick.Die("bee");
				ASSERT_TRUE(game.Until([] { return Menus::active; }, 100));
				game.Ticks(30);
				End.DoAction("retry");
				EXPECT_TRUE(game.Until([] { return Tillwick.alive; }, 200));
			}},
		{"win", [](Play &, Thing &) { Director::Win(); }, true},
		{"loss", [](Play &, Thing &) { Director::Lose(); }, true},
		{"nobody there any more, then skip",
			[](Play &game, Thing &watched) {
				watched.Remove();
				game.Ticks(60);
				Skip(game);
			}},
	};
}

// However and whenever a scene is left, the view, the controls and the HUD are as they were before it.
TEST(Scenes, GiveBackAllThatTheyTook)
{
	for(const Scene &scene : scenes)
		for(const Way_Out &way : ways_out)
			for(const int moment : {3, 20, 40, 80, 130})
			{
				SCOPED_TRACE(std::string(scene.name) + ", " + way.name + ", after " + std::to_string(moment));
				Play game("field");
				game.Ticks(5);
				const double zoom = Camera::zoom;
				Thing *thing = Things::New("turtle", 1, Tillwick.body->Centre() + Vec(300, 0));
				ASSERT_TRUE(thing);
				scene.begin(*thing);
				EXPECT_TRUE(Director::scene);
				EXPECT_FALSE(Engine::PlayInputAllowed());
				game.Ticks(moment);
				way.leave(game, *thing);
				ASSERT_TRUE(game.Until([] { return !Director::scene; }, 300));
				game.Ticks(60);
				EXPECT_NEAR(Camera::zoom, zoom, .2);
				EXPECT_LT((Engine::sprite_layer.View().Centre() - Tillwick.prop->WorldLocation()).Length(), 60);
				EXPECT_EQ(Engine::hud_layer.base->colour, Colour());
				EXPECT_FALSE(Director::hides_hud);
				if(way.ends_level)
					continue;
				EXPECT_TRUE(HUD::Shown());
				const double x = Tillwick.body->Centre().x;
				game.Hold("right", 20);
				EXPECT_GT(Tillwick.body->Centre().x, x + 10);
			}
}

// In a boss fight the black bars stay, but Tillwick can run, and the player can read on in a story.
TEST(Scenes, BarsAloneHoldNobody)
{
	Play game("field");
	game.Ticks(5);
	Director::LetterBox();
	game.Ticks(40);
	EXPECT_FALSE(HUD::Shown());
	const double x = Tillwick.body->Centre().x;
	game.Hold("right", 20);
	EXPECT_GT(Tillwick.body->Centre().x, x + 10);
	Director::SkipScene();
	game.Ticks(60);
	EXPECT_TRUE(Director::scene);
}

// While the player looks elsewhere, Tillwick can't run. A drone that sees him ends that, even if it is the only one.
TEST(Scenes, EndWhenADroneSeesHim)
{
	Play game("field");
	game.Ticks(5);
	Game::invincible = true; // his death would end the scene, too
	const Vec here = Tillwick.body->Centre();
	Director::DayInTheLifeOf(*Things::New("turtle", 1, here + Vec(300, 0)));
	game.Ticks(300);
	EXPECT_TRUE(Director::scene);
	Drones::New("circle", here + Vec(60, 0));
	EXPECT_TRUE(game.Until([] { return !Director::scene; }, 150));
	Game::invincible = false;
}

// A freed person rises faster and faster, and stays in view to the top.
TEST(Scenes, RiserStaysInView)
{
	constexpr double SEEN = 40; // distance from the middle of the view
	Play game(2);
	game.Ticks(60);
	const Link<Thing> man = Sheeple::Get(1);
	As<sheeple>(*man).convert();
	ASSERT_TRUE(game.Until([&] { return As<sheeple>(*man).ascended; }, 1000)) << "he finishes first what he is at";
	ASSERT_TRUE(Director::scene);
	const auto height = [&] { return man->prop->WorldLocation().y; };
	for(; man && height() < Map::boundaries.y_top; game.Ticks(1)) // the view ends at the top of the sky
		ASSERT_LT(height() - Camera::camera->location.y, SEEN);
}
