#include "harness.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/director.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/util.h"
#include "heart/circle_boss.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "menus/chalkboard.h"
#include "menus/level_map.h"
#include "menus/levels.h"
#include "menus/menus.h"
#include "menus/quadrants.h"
#include "menus/shack.h"
#include "platform/files.h"
#include "platform/input.h"
#include "platform/layer.h"
#include "platform/table.h"

// Leads through the whole game by keys: a level is won, the next one begins, is lost, and begins again.
TEST(Menus, AfterALevel)
{
	Play game(2, 3, 3);
	game.Ticks(20);
	Director::Win();
	game.Ticks(30);
	EXPECT_EQ(Menus::current, "end");
	EXPECT_TRUE(Campaign::IsUnlocked(3));
	const double x = Tillwick.x;
	game.Hold("right", 20);
	EXPECT_GT(Tillwick.x, x + 10) << "he may walk on behind the result";
	for(const char *next : {"chalk", "levels"}) // the score, then the map with the next level selected
	{
		game.Press("enter");
		game.Ticks(30);
		EXPECT_EQ(Menus::current, next);
	}
	ASSERT_TRUE(game.Until([] { return Levels.Selected() == 3; }, 30 * 12));
	game.Press("enter");
	game.Ticks(40);
	EXPECT_EQ(Menus::current, "shack");
	// Selects a seed and two tools.
	for(const char *key : {"enter", "right", "enter", "right", "enter", "down", "enter"})
		game.Press(key);
	game.Ticks(40);
	EXPECT_EQ(Engine::level, 3);
	for(const char *item : {"apple-seed", "can", "axe"})
		EXPECT_EQ(Tillwick.items[item].amount, 1) << item;
	EXPECT_FALSE(Menus::active);

	game.Press("backspace"); // puts the HUD away until the next level begins
	Tillwick.Die();
	EXPECT_TRUE(game.Until([] { return Menus::active; }, 90));
	game.Ticks(30);
	game.Press("enter");
	game.Ticks(40);
	EXPECT_EQ(Engine::level, 3);
	EXPECT_EQ(Engine::retries, 1);
	EXPECT_TRUE(Tillwick.alive);
	EXPECT_TRUE(HUD::Shown());
}

// However much there is to count, each line ends with its own sum, and the total is the score.
TEST(Menus, ChalksUpTheScore)
{
	Play game(2, 3, 3);
	game.Ticks(20);
	Director::AddStatistic("sheeple", "house-guy", 105);
	Director::AddStatistic("drones", "circle", 3);
	Director::Win();
	game.Ticks(30);
	game.Press("enter");
	game.Ticks(30);
	ASSERT_EQ(Menus::current, "chalk");
	EXPECT_EQ(Chalkboard.Total(), 0);
	EXPECT_TRUE(game.Until([] { return Chalkboard.current == Chalkboard.lines.size(); }, 600));
	EXPECT_EQ(Chalkboard.Total(), *Director::total_score);
	const std::map<std::string, std::string> written{
		{"house-guy", "105 x 500 = 52500"}, {"circle", "3 x 100 = 300"}, {"death", "BONUS = +1000"}};
	int found = 0;
	for(const chalkboard::Line &each : Chalkboard.lines)
		if(const auto expected = written.find(each.row.kind); expected != written.end() && ++found)
		{
			EXPECT_EQ(each.text->words + " " + each.sum->words, expected->second);
		}
	EXPECT_EQ(found, 3);
	game.Press("escape");
	game.Ticks(30);
	EXPECT_EQ(Menus::current, "levels");
}

// After losing, the player can return to the shed. What was packed is still selected.
TEST(Menus, FromALossToTheShed)
{
	Play game(7);
	game.Ticks(20);
	Shack.seed_selects[1] = true; // without a tool, which this level allows
	Tillwick.Die();
	EXPECT_TRUE(game.Until([] { return Menus::active; }, 90));
	game.Ticks(30);
	for(const char *key : {"left", "enter"})
		game.Press(key);
	game.Ticks(30);
	ASSERT_EQ(Menus::current, "shack");
	EXPECT_TRUE(Engine::Paused());
	for(const char *key : {"down", "right", "right", "enter"})
		game.Press(key);
	game.Ticks(30);
	EXPECT_FALSE(Menus::active);
	EXPECT_FALSE(Engine::Paused());
	EXPECT_TRUE(Tillwick.alive);
	EXPECT_EQ(Tillwick.items["orange-seed"].amount, 5);
	EXPECT_EQ(Tillwick.items["apple-seed"].amount, 0);
}

// After the last level, the score leads on to the bonus level.
TEST(Menus, BonusLevelFollowsTheLast)
{
	StartProgram();
	Play game(Campaign::LastLevel());
	game.Ticks(20);
	Director::Win();
	game.Ticks(30);
	for(int i = 0; i < 2; ++i)
	{
		game.Press("enter");
		game.Ticks(30);
	}
	EXPECT_EQ(Engine::level, Campaign::BonusLevel());
	EXPECT_FALSE(Menus::active);
	EXPECT_FALSE(Engine::Paused());
}

// On the first start, the first island can be chosen only after it has woken up. The others stay locked.
TEST(Menus, IslandsTurn)
{
	Play game(2);
	game.Ticks(20);
	game.Press("escape");
	game.Ticks(30);
	Quadrants.Build();
	Quadrants.allow_choice = false;
	ASSERT_TRUE(Menus::Show("quadrants"));
	game.Ticks(30);
	game.Press("right");
	game.Press("enter");
	game.Ticks(5);
	EXPECT_EQ(Quadrants.current_quadrant, 1);
	EXPECT_EQ(Menus::current, "quadrants");
	EXPECT_TRUE(game.Until([] { return Quadrants.allow_choice; }, 400));
	game.Press("right");
	EXPECT_EQ(Quadrants.current_quadrant, 0);
	game.Ticks(30);
	EXPECT_EQ(Quadrants.current_quadrant, 2);
	game.Press("enter"); // this island is locked
	game.Ticks(30);
	EXPECT_EQ(Menus::current, "quadrants");
	Input::TouchScreen(Input::Touch::down, 1, {600, 360}); // a finger that has turned the ring chooses nothing
	Input::TouchScreen(Input::Touch::move, 1, {700, 360});
	game.Ticks(30);
	Input::TouchScreen(Input::Touch::up, 1, {700, 360});
	game.Ticks(30);
	EXPECT_EQ(Menus::current, "quadrants");
	EXPECT_EQ(Quadrants.current_quadrant, 1);
	game.Press("right");
	game.Ticks(30);
	for(const Vec at : {Vec(100, 360), Vec(640, 360)}) // turns back to the first island, and opens it
	{
		game.Point(at);
		game.Mouse(true);
		game.Mouse(false);
		game.Ticks(30);
	}
	EXPECT_EQ(Menus::current, "levels");
}

// The buttons can be clicked where they are drawn, in windows of every shape.
TEST(Menus, PointerResumesTheLevel)
{
	Play game(2);
	game.Ticks(20);
	game.Press("escape");
	game.Ticks(30);
	ASSERT_TRUE(Engine::Paused());
	const Viewport &view = Game::menu_viewport;
	game.Point({view.left + view.width * 452 / 1280, view.top + view.height * 605 / 720});
	game.Mouse(true);
	game.Mouse(false);
	game.Ticks(30);
	EXPECT_FALSE(Engine::Paused());
	EXPECT_FALSE(Menus::active);
}

static void OpenSettings(Play &game)
{
	game.Ticks(20);
	game.Press("escape");
	game.Ticks(30);
	EXPECT_TRUE(Menus::Show("settings"));
	game.Ticks(30);
}

// Settings survive a restart. A broken file is put aside and changes nothing.
TEST(Menus, SettingsOutliveTheProgram)
{
	StartProgram();
	const std::string file = Game::documentDirectory + "settings.vkt";
	Files::Save(file, "{ difficulty = 7, effects = 0, story = false, music_volume = 'loud', pet = 'cat' }");
	Menus::LoadSettings();
	EXPECT_EQ(Game::difficulty, 3);
	EXPECT_EQ(Effects::level, 1);
	EXPECT_FALSE(Game::story);
	EXPECT_EQ(Audio::music_volume, 1);

	Play game(2, 5, 3);
	OpenSettings(game);
	for(const char *key : {"enter", "right", "down", "left"}) // selects normal, and lowers the music a little
		game.Press(key);
	game.Press("escape");
	game.Ticks(30);
	EXPECT_EQ(Menus::current, "main");
	Game::difficulty = 3;
	Game::story = true;
	Audio::music_volume = 0;
	Menus::LoadSettings();
	EXPECT_EQ(Game::difficulty, 2);
	EXPECT_DOUBLE_EQ(Audio::music_volume, .95);
	EXPECT_FALSE(Game::story);
	EXPECT_EQ(LoadTable(file).table["pet"].Text(), "cat");

	// The level starts again, since the difficulty has changed.
	game.Press("escape");
	game.Ticks(2);
	EXPECT_EQ(Engine::difficulty, 2);
	EXPECT_EQ(Engine::retries, 1);

	Files::Save(file, "{ difficulty = 3, story = ");
	Game::story = true;
	Menus::LoadSettings();
	EXPECT_EQ(Game::difficulty, 2);
	EXPECT_TRUE(Game::story);
	EXPECT_FALSE(Files::Exists(file));
	Game::hints = true;
	Audio::music_on = false;
}

// Hard has no hints. Whoever goes back to another difficulty gets the former setting back.
TEST(Menus, HardGivesTheHintsBack)
{
	Play game(2);
	OpenSettings(game);
	for(const bool hints : {false, true})
	{
		Game::hints = hints;
		game.Press("enter");
		EXPECT_EQ(Game::difficulty, 3);
		EXPECT_FALSE(Game::hints);
		game.Press("enter");
		EXPECT_EQ(Game::difficulty, 2);
		EXPECT_EQ(Game::hints, hints);
	}
}

// Every page can be opened from the main menu and left again, with keys and with the mouse.
TEST(Menus, ThereAndBack)
{
	StartProgram();
	Play game(2);
	game.Ticks(20);
	game.Press("escape");
	game.Ticks(30);
	for(const char *way : {"main/settings/languages", "main/settings", "main/info/about", "main/info/help",
			"main/info/credits", "main/info/backers", "main/info/error", "main/info/tunes"})
	{
		const std::vector<std::string> pages = util::explode(way, "/");
		for(const std::string &page : pages)
		{
			EXPECT_TRUE(Menus::Show(page)) << page;
			game.Ticks(30);
		}
		for(std::size_t left = pages.size() - 1; left; --left)
		{
			if(left == 1)
				game.Press("escape");
			else
			{
				game.Point({5, 5}); // clicks the round button in the corner
				game.Mouse(true);
				game.Mouse(false);
			}
			game.Ticks(30);
			EXPECT_EQ(Menus::current, pages[left - 1]) << way;
		}
	}
}

// The player can press "play" while the shed is still sliding out.
TEST(Menus, StartsAgainRightAfterTheShed)
{
	constexpr int ARRIVED = 20; // in ticks
	Play game(2);
	game.Ticks(20);
	game.Press("escape");
	game.Ticks(30);
	ASSERT_TRUE(Menus::Show("shack"));
	game.Ticks(60);
	Game::difficulty = Game::HARD;
	game.Press("escape");
	game.Ticks(ARRIVED);
	ASSERT_EQ(Menus::current, "main");
	game.Press("escape");
	game.Ticks(30);
	Game::difficulty = Game::MEDIUM;
	EXPECT_FALSE(Menus::active);
	EXPECT_EQ(Engine::difficulty, Game::HARD);
}

// On the map, only levels that have been reached can be selected.
TEST(Menus, ChoosesALevel)
{
	StartProgram();
	if(!Files::Exists("maps/quadrant-1.tbl"))
		GTEST_SKIP() << "the map is not painted yet";
	Files::Save(Game::documentDirectory + "progress-q1.vkt",
		"{ [1] = { passed = true, unlocked = true }, [2] = { unlocked = true } }");
	Campaign::LoadProgress();
	Play game(2);
	game.Ticks(20);
	game.Press("escape");
	game.Ticks(30);
	ASSERT_TRUE(Menus::Show("levels"));
	game.Ticks(30);
	game.Press("right");
	game.Press("enter"); // the third level is locked
	game.Ticks(10);
	EXPECT_EQ(Menus::current, "levels");
	EXPECT_TRUE(Menus::active);
	game.Press("left");
	game.Ticks(90);
	// The map has moved on to the second level. A hand that slips by a few pixels chooses it, but whoever pulls the map
	// doesn't, even if he pulls it back.
	for(const double slip : {60., 8.})
	{
		EXPECT_TRUE(Menus::active);
		game.Point({610, 350});
		game.Mouse(true);
		for(double x = -slip; x <= slip; ++x)
			game.Point({610 + slip - std::abs(x), 350});
		game.Mouse(false);
		game.Ticks(30);
	}
	EXPECT_FALSE(Menus::active);
	EXPECT_EQ(Engine::level, 2);

	game.Press("escape");
	game.Ticks(30);
	ASSERT_TRUE(Menus::Show("levels"));
	game.Ticks(30);
	for(int i = 0; i < 3; ++i)
		game.Press("left");
	game.Press("enter");
	game.Ticks(40);
	EXPECT_EQ(Menus::current, "shack"); // the level has been won before
	game.Press("enter");
	game.Ticks(40);
	EXPECT_FALSE(Menus::active);
	EXPECT_FALSE(Engine::Paused());
	EXPECT_EQ(Engine::level, 1);
	Files::Remove(Game::documentDirectory + "progress-q1.vkt");
	Campaign::LoadProgress();
}

// A victory is celebrated while the level stands still. Then the map shows the next level.
TEST(Menus, MapCelebrates)
{
	Play game(1);
	Menus::current.clear(); // otherwise the map would lead back to the last screen
	game.Ticks(20);
	Game::args["boss"] = "escape";
	// The saucer has taken Granny, which wins the level.
	Things::Make<circle_boss>(Tillwick.body->Centre() + Vec(200, 0), true);
	Game::args.erase("boss");
	game.Ticks(40);
	const int step = Engine::step;
	EXPECT_EQ(Menus::current, "levels");
	EXPECT_EQ(Levels.Selected(), 1);
	const PropRef neighbour = LevelMap::markers.at(2).figures.front().prop;
	const int frame = neighbour->frame;
	EXPECT_TRUE(game.Until([&] { return neighbour->frame != frame; }, 30)) << "the people stand stock-still";
	EXPECT_TRUE(game.Until([] { return Levels.Selected() == 2; }, 30 * 12));
	const std::vector<LevelMap::Figure> &there = LevelMap::markers.at(Campaign::LastLevel()).figures;
	const auto saucer = std::ranges::find(there, "circle-static.png", &LevelMap::Figure::sheet);
	ASSERT_NE(saucer, there.end());
	const auto home = [&] { return (saucer->prop->location - saucer->home).Length() < 2; };
	EXPECT_FALSE(home());
	EXPECT_TRUE(game.Until(home, 30 * 40)) << "it never gets there";
	EXPECT_EQ(Engine::step, step);
	for(const char *screen : {"quadrants", "main", "levels"}) // there is a way back, but not into the level
	{
		game.Press("escape");
		game.Ticks(30);
		EXPECT_EQ(Menus::current, screen);
	}
}

// The second island wakes up when it is first seen. Then it leads to its own map.
TEST(Menus, SecondIslandWakesUp)
{
	Play game(1);
	game.Ticks(20);
	Game::args["unlock"] = "2";
	game.Press("escape");
	game.Ticks(30);
	ASSERT_TRUE(Menus::Show("quadrants"));
	game.Ticks(30 * 20);
	game.Press("right");
	game.Ticks(40);
	EXPECT_EQ(Quadrants.current_quadrant, 2);
	game.Press("enter");
	game.Ticks(30);
	EXPECT_EQ(Menus::current, "quadrants") << "it is still asleep";
	game.Ticks(30 * 40);
	game.Press("enter");
	game.Ticks(30);
	EXPECT_EQ(Menus::current, "levels");
	EXPECT_EQ(Levels.Selected(), Levels.FirstLevel(2));
	Game::args.erase("unlock");
	Levels.SetQuadrant(1);
	Quadrants.SetQuadrant(1);
}

// One push of the stick selects only the next button, however often the stick reports, and though nobody pushes it quite
// straight.
TEST(Menus, PadChangesTheSettings)
{
	Play game(2);
	OpenSettings(game);
	const bool hints = Game::hints;
	const int difficulty = Game::difficulty;
	for(const auto &[axis, pushed] : {std::pair(1, 20000), {0, 9000}, {1, 30000}, {0, 0}, {1, 10000}, {1, 0}})
	{
		Input::PadAxis(axis, pushed);
		game.Ticks(1);
	}
	Input::PadButton(0, true);
	Input::PadButton(0, false);
	EXPECT_EQ(Game::hints, !hints);
	EXPECT_EQ(Game::difficulty, difficulty);
	Game::hints = hints;
}
