/*
 * Tests the parts around the play itself: text helpers, translations, key maps, settings, the
 * error log, window sizes, menus and the timing of steps. Tests that read or save files run in a
 * temporary folder made anew for each of them, write the input there and then call the loader. The
 * others start a game and drive it by steps or ticks. Nearly everything they touch is global, so a
 * test that changes a setting has to put it back for the next one.
 */
#include "harness.h"

#include "engine/audio.h"
#include "engine/game.h"
#include "engine/keys.h"
#include "engine/loading.h"
#include "engine/log.h"
#include "engine/util.h"
#include "engine/words.h"
#include "junk/effects.h"
#include "menus/menus.h"
#include "platform/files.h"
#include "platform/input.h"
#include "platform/layer.h"
#include "platform/table.h"

#include <filesystem>
#include <unistd.h>

// A temporary folder that serves as working directory and for saved files.
struct Desk : testing::Test
{
	// The comma runs StartProgram before the path is read. This member also has to be initialized
	// before the constructor's body changes the working directory.
	std::filesystem::path before = (StartProgram(), std::filesystem::current_path());
	// The process id keeps test processes that run at the same time out of each other's folder.
	std::string path = testing::TempDir() + "tillwick-shell-" + std::to_string(getpid());

	Desk()
	{
		std::filesystem::remove_all(path);
		std::filesystem::create_directories(path + "/lang");
		std::filesystem::current_path(path);
		Game::documentDirectory = path + "/";
	}
	~Desk()
	{
		// The working directory is left before it is deleted. The translation and key map are put
		// back here, other settings by the tests themselves.
		std::filesystem::current_path(before);
		std::filesystem::remove_all(path);
		Game::translation = Words::DefaultTranslation();
		Keys::default_keymap();
	}
};
using Language = Desk;
using Keyboard = Desk;
using Settings = Desk;

TEST(Util, SplitsTexts)
{
	using List = std::vector<std::string>;
	// An empty piece is dropped unless it is the last: the gap between the two commas vanishes,
	// the end after the last comma stays.
	EXPECT_EQ(util::explode("a,,b,", ","), (List{"a", "b", ""}));
	EXPECT_EQ(util::explode(",,a", ","), (List{"a"}));
	EXPECT_EQ(util::explode("", ","), (List{""}));
	EXPECT_EQ(util::explode("French.txt", ".txt"), (List{"French", ""}));
}

TEST(Util, NumbersAtTheirEdges)
{
	EXPECT_DOUBLE_EQ(util::clamp(5., 2., 3.), 3);
	EXPECT_DOUBLE_EQ(util::roundToMultiple(-10, 45), 0);
	EXPECT_DOUBLE_EQ(util::roundToMultiple(90, 45), 90);
	// 350 and 10 are 20 degrees apart across zero, more than 5. Below, -1 and 359 are the same
	// direction.
	EXPECT_FALSE(util::angle_within_range(350, 10, 5));
	EXPECT_TRUE(util::angle_within_range(-1, 359, 1));
	// The nearest point is the end (10, 0), so 3² + 4² = 25. A segment without length, as in the
	// next line, counts as a point.
	EXPECT_DOUBLE_EQ(util::LineSegmentDistanceSquared({0, 0}, {10, 0}, {13, 4}), 25);
	EXPECT_DOUBLE_EQ(util::LineSegmentDistanceSquared({5, 5}, {5, 5}, {8, 9}), 25);
	for(int i = 0; i < 50; ++i)
		EXPECT_EQ(util::random_portion(8, 0.25), 6);
	// The three results are joined: 2:05, 2:46:40 and 0:05. Hours appear only when there are some.
	EXPECT_EQ(
		util::seconds_to_string(125) + util::seconds_to_string(10000) + util::seconds_to_string(5), "2:052:46:400:05");
}

// Directives apply from their line on. Words that the file gives in pieces are put together.
TEST_F(Language, AreReadLineByLine)
{
	// K==b still gives B, but X without a value and Z with two leave the key as its own text. TILL
	// and WICK form TILLWICK, which is used again in VKT. KEEP_CASE comes late, so EAT is in
	// capitals and JUMP is not.
	Files::Save("lang/French.txt",
		"EAT=mangez\r\nK==b\nX=\nZ=a=b\nTILL=ab\nWICK=cd\nVASK=x\nKA=y\nRESTART=neu\n"
		"KEEP_CASE=\nJUMP=sautez \u00e9\nREVERSE_WORD=\nFONT_SCALE=big\n");
	Game::translation = Words::LoadTranslation("fr_CA");
	EXPECT_EQ(Game::language, "French");
	const std::pair<const char *, const char *> CASES[] = {{"EAT", "MANGEZ"}, {"K", "B"}, {"X", "X"}, {"Z", "Z"},
		{"TILLWICK", "ABCD"}, {"VKT", "X Y ABCD"}, {"RETRY", "NEU"}, {"JUMP", "sautez \u00e9"},
		{"S2", "VERSUS DUSKMARROW"}, {"QUIT", "QUIT"}};
	for(const auto &[key, text] : CASES)
		EXPECT_EQ(Words::Translate(key), text);
}

TEST_F(Language, FallBackToEnglish)
{
	// This lies one level above lang, where "../secret" would lead if the name went into the path
	// as it is. EAT would then be STOLEN.
	Files::Save("secret.txt", "EAT=stolen\n");
	for(const char *name : {"Esperanto", "../secret", "/etc/passwd", ""})
	{
		Game::translation = Words::LoadTranslation(name);
		EXPECT_EQ(Game::language, "English") << name;
		EXPECT_EQ(Words::Translate("EAT"), "EAT") << name;
	}
}

TEST_F(Keyboard, AreRemappedOnce)
{
	Files::Save("controls.txt",
		"E,jump\r\nJ,eat\nW,move_up\n#W,jump\nF5,jump\nnonsense\nJOY_BUTTON_0,eat\n"
		"JOY_BUTTON_9,jump\nJOY_AXIS_2,MOVE_X\nJOY_AXIS_6,MOVE_X\n");
	Keys::load_keymap();
	// E leads to j and J to e. If a routed key were routed again, both would end where they began.
	EXPECT_EQ(Keys::routed_key('e'), 'j');
	EXPECT_EQ(Keys::routed_key('j'), 'e');
	// The line with # is skipped, or w would become j.
	EXPECT_EQ(Keys::routed_key('w'), 'w');
	EXPECT_EQ(Keys::routed_key(261), 'j');
	EXPECT_EQ(Keys::key_value_for_action("eat"), "J");
	EXPECT_EQ(Keys::key_value_for_action("jump"), "SPACEBAR");
	EXPECT_EQ(Keys::get_joystick_remap_label("eat"), "A");
	EXPECT_EQ(Keys::display_joystick_code("JOY_BUTTON_9"), "LTOP - jump");
	EXPECT_EQ(Keys::axis_name(2), "MOVE_X");
	EXPECT_EQ(Keys::axis_name(6), "");
}

TEST_F(Keyboard, HaveLabels)
{
	Keys::load_keymap();
	EXPECT_EQ(Keys::key_value_for_action("action"), "ENTER");
	EXPECT_EQ(Keys::key_value_for_label("SPACEBAR"), "SPACEBAR - jump");
	EXPECT_EQ(Keys::key_value_for_label("ENTER"), "ENTER - action");
	EXPECT_EQ(Keys::get_joystick_remap_label("action"), "X");
	EXPECT_EQ(Keys::display_joystick_code("JOY_BUTTON_2"), "X - action");
	EXPECT_EQ(Keys::key_route_label('w'), "W");
}

// The game starts whatever is in machine.tbl or on the command line, and uses the valid part of it.
TEST_F(Settings, SurviveNonsense)
{
	Game::hints = true;
	Files::Save("machine.tbl", "{ release = false, hints = 7, no_such_thing = 1, autoUnlockLevel = 4, [3] = 'x' }");
	Game::ReadOverrides("machine.tbl");
	EXPECT_FALSE(Game::release);
	EXPECT_TRUE(Game::hints);
	EXPECT_EQ(Game::autoUnlockLevel, 4);
	Files::Save("machine.tbl", "{ release = ");
	Game::ReadOverrides("machine.tbl");

	// Neither level is accepted, so nothing plays by itself. "a=b=c" has one sign too many and
	// counts as a bare word, hence "true". Difficulty 9 is cut to 3.
	Game::ParseCommandLineArguments(
		{"level=x", "level=99", "screen=abc", "screen=0x5", "a=b=c", "=", "", "zoom=80", "difficulty=9"});
	EXPECT_FALSE(Game::autoPlay);
	EXPECT_EQ(Game::Arg("a"), "true");
	EXPECT_EQ(Game::ArgNumber("zoom"), 80);
	EXPECT_EQ(Game::difficulty, 3);

	// Arguments work from left to right: release switches automatic play off, and a level after it
	// switches it on again.
	Game::ParseCommandLineArguments({"release", "level=4"});
	EXPECT_TRUE(Game::autoPlay && Game::release);
	Game::ParseCommandLineArguments({"level=4", "release"});
	EXPECT_FALSE(Game::autoPlay);

	Game::ParseCommandLineArguments({});
	Game::difficulty = 2;
	Game::autoUnlockLevel = Game::autoPlayLevel = 1;
}

TEST_F(Settings, TheFirstRunSuitsTheMachine)
{
	Menus::LoadSettings();
	EXPECT_FALSE(Menus::HaveSettings()) << "or nothing would be chosen";
	Menus::SaveSettings();
	Menus::LoadSettings();
	EXPECT_TRUE(Menus::HaveSettings());
	struct
	{
		bool mobile, phone;
		double seconds;
		int effects, difficulty; // effects: 9 leaves them as they were
	} const cases[] = {{false, false, 2, 1, 2}, {false, false, 3, 2, 2}, {false, false, 6, 3, 2}, {true, true, 1, 9, 1},
		{true, false, 7, 3, 1}, {true, false, 4, 2, 2}};
	for(const auto &each : cases)
	{
		Game::mobile = Game::allow_easy = each.mobile;
		Game::desktop = !each.mobile;
		Game::phone = each.phone;
		// No case expects 9 as a choice, so it shows whether the level was left alone. Difficulty
		// is not reset: the fifth case leaves 1, and the sixth has to set 2.
		Effects::level = 9;
		Engine::ChooseForFirstRun(each.seconds);
		EXPECT_EQ(Effects::level, each.effects) << each.seconds;
		EXPECT_EQ(Game::difficulty, each.difficulty) << each.seconds;
	}
	Game::mobile = Game::allow_easy = Game::phone = false;
	Game::desktop = true;
	Game::difficulty = 2;
	Effects::level = 1;
}

// After a start without music, the music can be switched on again the next time.
TEST_F(Settings, SilenceIsKept)
{
	const bool forbidden = std::exchange(Audio::no_music, true), enabled = std::exchange(Audio::music_enabled, false);
	Menus::LoadSettings();
	Menus::SaveSettings();
	const Table saved = LoadTable("settings.vkt").table;
	EXPECT_FALSE(saved["music_on"].Flag(true));
	// Saved as true although the variable is false during this run.
	EXPECT_TRUE(saved["music_enabled"].Flag(true));
	Audio::no_music = forbidden;
	Audio::music_enabled = enabled;
}

// An error that occurs again and again is logged once.
TEST_F(Settings, ErrorsAreLogged)
{
	Game::release = false;
	Game::error_log = path + "/error.log";
	for(int i = 0; i < 3; ++i)
		onGameError("the bees are \"out\"", "hive::step\nmain");
	const std::string text = Files::Read(Game::error_log).value_or("");
	EXPECT_TRUE(text.ends_with("\nthe bees are \"out\"\nhive::step\nmain\n\n")) << text;
	// Both searches also agree when nothing is found, so this needs the check above it.
	EXPECT_EQ(text.find("the bees"), text.rfind("the bees"));
	Game::release = true;
}

// In a narrow window, menus keep their width. No window is so small that the game stops.
TEST(Routing, WindowsOfAllSizes)
{
	Play game;
	const Vec before{Game::screenWidth, Game::screenHeight};
	// For 1024x768 the menus keep 640 units across 1024 pixels, a scale of 1.6. They are 360 * 1.6
	// = 576 pixels high, and half of the remaining 192 is the top, 96.
	struct
	{
		Vec window, world, menus;
		double top, height;
	} const cases[] = {{{1216, 640}, {684, 360}, {684, 360}, 0, 640}, {{1024, 768}, {480, 360}, {640, 360}, 96, 576},
		{{1, 1}, {360, 360}, {640, 360}, 0, 1}};
	for(const auto &each : cases)
	{
		Input::Resize(each.window);
		EXPECT_EQ(Game::viewport.units, each.world);
		EXPECT_EQ(Game::menu_viewport.units, each.menus);
		EXPECT_EQ(Game::menu_viewport.top, each.top);
		EXPECT_EQ(Game::menu_viewport.height, each.height);
		game.PointAt({});
		game.Ticks(2);
	}
	Input::Resize(before);
}

// One press of a key or a controller's button either opens the menu or closes it, but never both.
TEST(Routing, OneEscapeActsOnce)
{
	Play game;
	// Each round starts from what the last one left: the first press opens the menu, the second
	// closes it, and the pad begins with it closed.
	for(const auto &press : {std::function([&](bool pressed) { Input::Key(Input::ESCAPE, pressed); }),
			std::function([&](bool pressed) { Input::PadButton(6, pressed); })})
		for(const bool menu : {true, false})
		{
			press(true);
			press(false);
			game.Ticks(20); // until the menu has slid in
			EXPECT_EQ(Menus::active, menu);
			EXPECT_EQ(Engine::Paused(), menu);
		}
}

// In play the cursor shows where Tillwick aims. Over the result screen it is a plain arrow, although the level runs on.
TEST(Routing, TheArrowOfMenusStandsUpright)
{
	Play game;
	game.Point({1270, 360});
	game.Ticks(2);
	EXPECT_NE(Game::mouseProp->rotation, 0);
	Menus::Show("end");
	game.Ticks(2);
	ASSERT_TRUE(Engine::Running());
	EXPECT_EQ(Game::mouseProp->rotation, 0);
	const DeckRef arrow = Game::mouseProp->deck;
	const int frame = Game::mouseProp->frame;
	for(int i = 0; i < 2; ++i)
		Game::FullScreenFlip(false);
	game.Ticks(2);
	EXPECT_TRUE(Game::mouseProp->deck == arrow && Game::mouseProp->frame == frame);
}

TEST(Routing, AdvanceIsOneTick)
{
	Play game;
	// A tick takes two steps. One round has 5 + 10 steps, an odd number, so the second pauses in
	// the other half of a tick.
	for(int phase = 0; phase < 2; ++phase)
	{
		game.Steps(5);
		Engine::Pause();
		const int step = Engine::step;
		Engine::Advance();
		game.Steps(10);
		EXPECT_EQ(Engine::step, step + 1);
		EXPECT_TRUE(Engine::Paused());
		Engine::Resume();
	}
}

// However many pictures a second the display shows. One with sixty shows each step once.
TEST(Routing, ASecondHasSixtySteps)
{
	constexpr double LATE = .001; // is every other picture
	for(const double pictures : {50., 72., 75., 144., 59.94, 60.})
	{
		int steps = 0;
		// Ten seconds of pictures have to give 600 steps. The delays cancel out in pairs, and one
		// step may be left over.
		for(int i = 0; i < 10 * pictures; ++i)
			steps += Shell::Due(1 / pictures + (i % 2 ? LATE : -LATE));
		EXPECT_NEAR(steps, 600, 1) << pictures;
	}
	// Merely adding up the time would give 0 and 2 steps in turn here, as the pictures last about
	// 15.7 and 17.7 ms.
	for(int i = 0; i < 600; ++i)
		EXPECT_EQ(Shell::Due(1 / 60. + (i % 2 ? LATE : -LATE)), 1);
}

// On a slow machine, animations take the same time as anywhere, but the level runs at half speed.
TEST(Routing, SlowMachinesTickLess)
{
	Play game;
	game.Ticks(2);
	const int step = Engine::step;
	Owner owner;
	bool second = false;
	Engine::animations->After(1)->OnEnd(owner, [&] { second = true; });
	Shell::FPS30();
	// At 30 steps a second, 32 steps are just over a second, enough for the animation, while the
	// level gets 16 ticks.
	game.Steps(32);
	Shell::FPS60();
	EXPECT_TRUE(second);
	EXPECT_EQ(Engine::step, step + 16);
}
