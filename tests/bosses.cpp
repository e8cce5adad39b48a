/*
 * Plays the fights against the saucer and the eight cubes in running levels and checks how phases,
 * health and camera change. Play only advances the game, so those tests strike through `harm` and
 * put seeds, smoke or fruit where they are needed. Player makes Tillwick act by himself. The
 * saucer is created by the tests, while the cubes already wait in the bonus level. `Game::args`
 * and `Game::invincible` outlive a level, so tests that set them reset them at their end.
 */
#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud/story_box.h"
#include "engine/map/cells.h"
#include "heart/circle_boss.h"
#include "heart/square_boss.h"
#include "heart/tillwick.h"
#include "junk/blasts.h"
#include "junk/fruit.h"
#include "junk/plants.h"
#include "junk/projectiles.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "menus/menus.h"
#include "play.h"
#include "player.h"

#include <gtest/gtest.h>

using Phase = circle_boss::Phase;

// Growth catches the saucer, tools crack its dome, smoke clears the captive's head and an apple ends the fight. Then
// the level is won.
TEST(Bosses, TheSaucerFallsToFourLessons)
{
	Play game(10);
	game.Ticks(5);
	const Vec place = Tillwick.body->Centre();
	circle_boss *boss = dynamic_cast<circle_boss *>(Things::New("circle-boss", 1, place + Vec(200, 0)));
	ASSERT_TRUE(boss);
	// Refills Tillwick's health at each check, so that wounds don't add up and end the fight
	// before the phase comes. `ticks` is the longest wait, not a fixed one.
	const auto reaches = [&](Phase phase, int ticks) {
		return game.Until(
			[&] {
				Tillwick.health = Tillwick.starting_health;
				return boss->phase == phase;
			},
			ticks);
	};
	// This is dealt while the saucer still comes down. If it counted, only 1000 of the 10000 would
	// be left once the phase is `full`.
	boss->harm(9000, "hit");
	ASSERT_TRUE(reaches(Phase::full, 300));
	EXPECT_EQ(boss->health, 10000) << "nothing hurts it while it comes down";

	// The collision is reported by hand, so the test needn't wait until the seed has been drawn
	// in. One seed costs 25: 10000 becomes 9975.
	Things::New("growth-seed", 1, boss->body->Centre() + Vec(0, 60));
	boss->after_collide(*Things::FindFirst("growth-seed"));
	game.Ticks(30);
	EXPECT_EQ(boss->health, 9975) << "a seed that it draws in hurts";

	Plants::New("growth", boss->body->Centre() + Vec(-46, -10));
	ASSERT_TRUE(reaches(Phase::stuck, 60)) << "it touches growth";
	ASSERT_TRUE(reaches(Phase::glass, 600)) << "and has drawn in all of it";
	EXPECT_EQ(boss->health, 5000);
	// The dome starts with 5000, and this blow is enough to open it. `before` is read only after
	// the phase has changed, so the next check measures nothing but the smoke.
	boss->harm(3000, "hit");
	ASSERT_TRUE(reaches(Phase::clear, 5));
	const double before = boss->health;
	Things::New("smoke", 1, boss->body->Centre());
	// The cloud lies on the saucer for many ticks but may take 12 only once. If it counted in
	// every tick of contact, the loss would be a multiple of that.
	game.Ticks(20);
	EXPECT_EQ(boss->health, before - 12) << "each cloud counts once";
	boss->harm(1800, "hit");
	ASSERT_TRUE(reaches(Phase::apple, 5));

	fruit *apple = dynamic_cast<fruit *>(Things::New("apple", 1, boss->body->Centre() + Vec(0, 20)));
	// Nobody throws this apple, so the test itself marks it as being in its first flight and lifts
	// it by 18.
	apple->first_air = true;
	Engine::AddZ(*apple, 18);
	ASSERT_TRUE(reaches(Phase::convert, 30));
	ASSERT_TRUE(reaches(Phase::explode, 300));
	EXPECT_TRUE(game.Until([] { return !Things::bosses.Size(); }, 600));
	// The height of the visible part of the world: the smaller it is, the nearer the camera. If
	// 500 were visible when the boss has gone, it must be less than 450 after 100 ticks.
	const auto view = [] { return Engine::visible_world_top_y - Engine::visible_world_bottom_y; };
	const double both = view();
	game.Ticks(100);
	EXPECT_LT(view(), both * .9) << "the camera lets go of where it was";
	EXPECT_TRUE(game.Until([] { return Engine::won; }, 1500));
}

// For development, the arguments `boss` and `auto` lead straight to a later phase of the fight.
TEST(Bosses, AnyPhaseCanBeTheFirst)
{
	constexpr const char *PHASES[]{"full", "stuck", "glass", "clear", "apple", "convert", "ascend", "explode"};
	for(const std::string phase : PHASES)
	{
		// Each phase gets a fresh level, so no saucer of the previous round takes part.
		Play game(10);
		game.Ticks(5);
		// Has to be set before the saucer is created: the phase is compared right afterwards,
		// without a tick in between.
		Game::args["boss"] = phase;
		const Thing *boss = Things::New("circle-boss", 1, Tillwick.body->Centre() + Vec(200, 0));
		EXPECT_EQ(dynamic_cast<const circle_boss *>(boss)->phase, circle_boss::PhaseOf("boss")) << phase;
		game.Ticks(60);
		Game::args.clear();
	}
	Play game(10);
	game.Ticks(5);
	// Here the saucer has to get to `clear` without a single blow from the test, which only keeps
	// Tillwick alive.
	Game::args = {{"auto", "clear"}, {"injure", "200"}};
	Things::New("circle-boss", 1, Tillwick.body->Centre() + Vec(200, 0));
	EXPECT_TRUE(game.Until(
		[] {
			Tillwick.health = Tillwick.starting_health;
			return dynamic_cast<circle_boss *>(Things::FindFirst("circle-boss"))->phase == Phase::clear;
		},
		600));
	Game::args.clear();
}

// A tool damages the dome only if Tillwick touches it from behind.
TEST(Bosses, TheDomeIsStruckFromBehind)
{
	// Distances from the saucer's centre along y. Only +46 may hurt: -46 is just as near but on
	// the wrong side, and +60 is on the right side but too far away.
	constexpr double TOUCHES = 46, BESIDE = 60;
	Player player(10);
	Game::invincible = true;
	Game::args["boss"] = "glass";
	Tillwick.NewItem("hoe", 1);
	ASSERT_TRUE(player.Choose("hoe"));
	circle_boss *boss = dynamic_cast<circle_boss *>(Things::New("circle-boss", 1, Tillwick.body->Centre()));
	for(const auto &[far, hurts] : {std::pair(-TOUCHES, false), {BESIDE, false}, {TOUCHES, true}})
	{
		const double before = boss->health;
		player.Act();
		// He is put back before every tick, since he and the saucer could otherwise drift apart. A
		// wait whose condition is never true, limited to 1, is exactly one tick of play.
		for(int i = 0; i < 20; ++i)
		{
			Tillwick.Warp(boss->body->Centre() + Vec(0, far));
			player.Wait([] { return false; }, 1);
		}
		EXPECT_EQ(boss->health < before, hurts) << far;
	}
	Game::invincible = false;
	Game::args.clear();
}

// The saucer's shots, hull and explosions spare the vending machines for circles. Otherwise Tillwick couldn't get rid
// of his symbols.
TEST(Bosses, WhoeverIsFullOfCirclesCanPay)
{
	// At 30 ticks per second this makes 600 ticks, with an explosion at the machine every 60 of
	// them, so ten in all.
	constexpr int SECONDS = 20;
	Player player(10);
	Game::invincible = true;
	Game::args["boss"] = "glass";
	const std::vector<Thing *> machines = Things::OfKind("vendor");
	ASSERT_EQ(machines.size(), 2u);
	const Vec at = machines[0]->body->Centre();
	circle_boss *boss = dynamic_cast<circle_boss *>(Things::New("circle-boss", 1, at + Vec(0, 70)));
	boss->destructive = true;
	int struck = 0;
	for(int i = 0; i < 30 * SECONDS; ++i)
	{
		if(i % 60 == 0)
			Blasts::NewExplosion({.at = at, .image = "explosion-big.png", .repels = true});
		// Tillwick is held 60 on one side of the machine and the saucer 70 on the other, so
		// whatever it fires at him has to cross the machine.
		Tillwick.Warp(at + Vec(0, -60));
		boss->body->Move(at + Vec(0, 70));
		player.Wait([] { return false; }, 1);
		// A shot counts again in every tick that it is near. That does no harm, as the sum only
		// has to prove that the machine was in the line of fire; otherwise its survival would mean
		// nothing.
		for(laser &each : Things::All<laser>())
			struck += each.body && (each.body->Centre() - at).Length() < 45;
	}
	EXPECT_GT(struck, 0) << "it fires past the machine";
	EXPECT_EQ(Things::OfKind("vendor").size(), 2u);
	constexpr int SIGNS = 8, ANOTHER = 12;
	Tillwick.NewItem("circle", SIGNS);
	player.Wait([] { return Tillwick.brainwashed; }, 5);
	ASSERT_TRUE(Tillwick.brainwashed);
	// Tillwick keeps acting through the whole loop, until `LetGo`. Meanwhile ten more circles
	// appear on him, one every 12 ticks, and still he must end with fewer than the 8 he began
	// with.
	player.Act();
	for(int i = 0; i < 10 * ANOTHER; ++i)
	{
		if(i % ANOTHER == 0) // the captive in the saucer goes on spitting symbols
			Symbols::New("circle", Tillwick.body->Centre());
		player.Wait([] { return false; }, 1);
	}
	player.LetGo();
	EXPECT_LT(player.Has("circle"), SIGNS);
	EXPECT_TRUE(player.Sober());
	Game::invincible = false;
	Game::args.clear();
}

// Eight cubes wake up, gather, laugh, and form one shape after another.
TEST(Bosses, EightCubesMakeOneFace)
{
	StartProgram();
	Play game(Campaign::BonusLevel());
	game.Ticks(2);
	square_brain *brain = dynamic_cast<square_brain *>(Things::FindFirst("square-brain"));
	ASSERT_TRUE(brain);
	ASSERT_EQ(brain->state, square_brain::State::sleep);
	for(const Link<square_boss> &each : brain->cubes)
		each->Enter(square_boss::State::drain); // as if Tillwick had seen each of them
	brain->activate_matrix(1, 11);
	ASSERT_TRUE(game.Until([&] { return brain->state == square_brain::State::laugh; }, 600));
	EXPECT_LT((brain->cubes[0]->body->Centre() - brain->cubes[1]->body->Centre()).Length(), 60)
		<< "they stand together";
	ASSERT_TRUE(game.Until([&] { return brain->state == square_brain::State::engage; }, 150));
	ASSERT_TRUE(game.Until([&] { return brain->formation == "wall"; }, 300));
	// In this formation a cube hardly feels a blow: 11 of damage takes only 2 of its health.
	const double before = brain->cubes[4]->health;
	brain->cubes[4]->harm(11, "hit");
	EXPECT_EQ(brain->cubes[4]->health, before - 2);
}

// On the way up the path, all eight cubes are in full view from the first moment to the last.
TEST(Bosses, EverythingInTheHallIsInView)
{
	constexpr double HALF = 40; // half the size of a cube's picture
	constexpr int GLIDES = 30;  // ticks in which the camera gets there
	StartProgram();
	Player player(Campaign::BonusLevel());
	player.careful = false;
	int watched = 0, hidden = 0, covered = 0;
	std::set<square_brain::State> states;
	// Runs in each tick of the walk. `++watched` comes last in the condition, so only ticks that
	// pass the other tests are counted. The first 30 of them are the camera's time to arrive, and
	// judging begins with the 31st.
	player.each_tick = [&] {
		const square_brain *brain = dynamic_cast<square_brain *>(Things::FindFirst("square-brain"));
		if(!brain || Tillwick.y < brain->origin.y - 450 || Menus::active || ++watched <= GLIDES)
			return;
		states.insert(brain->state);
		const Rect view = Engine::sprite_layer.View();
		for(const Link<square_boss> &each : brain->cubes)
			if(const Vec at = each->prop->WorldLocation(); at.x - HALF < view.left || at.x + HALF > view.right
				|| at.y - HALF < view.bottom || at.y + HALF > view.top)
			{
				// One cube outside is enough, so the loop stops and a tick counts once at most.
				// `covered`, in contrast, grows with every cube whose lower edge lies under the
				// story box.
				++hidden;
				break;
			}
			else
				covered += HUD::OnStoryBox(Engine::sprite_layer.ToWindow(at - Vec(0, HALF)));
	};
	const auto teaser = [] { return bool(Menus::active); };
	const Vec end = Map::GridToIsoStaggerPoint({25, 20});
	// Being caught throws out of the walk, but it doesn't fail the test: the teaser has to appear
	// in either case, which the wait below checks.
	try
	{
		player.WalkUntil(
			teaser, [=] { return std::optional(end); }, 4000);
	}
	catch(Player::Disturbed) // the cubes have caught Tillwick
	{}
	EXPECT_TRUE(player.Wait(teaser, 600));
	EXPECT_EQ(Menus::current, "cutframe");
	EXPECT_EQ(states.size(), 4u) << "they sleep, gather, laugh and form one shape after the other";
	EXPECT_EQ(hidden, 0) << "of " << watched << " ticks";
	EXPECT_EQ(covered, 0) << "by the story";
}
