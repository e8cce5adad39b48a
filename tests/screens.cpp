#include "harness.h"

#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/director.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/loading.h"
#include "heart/tillwick.h"
#include "menus/credits.h"
#include "menus/cutframe.h"
#include "menus/end.h"
#include "menus/form.h"
#include "menus/info.h"
#include "menus/main_menu.h"
#include "menus/settings.h"
#include "menus/shack.h"
#include "menus/splash.h"
#include "platform/input.h"
#include "platform/layer.h"

// What the player sees of a screen: its buttons, and the selected one.
struct Seen : SlidingScreen
{
	static MenuButton *Button(SlidingScreen &screen, const std::string &name) { return (screen.*&Seen::Find)(name); }
	static std::string Chosen(const SlidingScreen &screen) { return screen.*&Seen::chosen; }
	static void Open(SlidingScreen &screen, const std::string &button) { screen.*&Seen::first_button = button; }
	static bool Lit(const SlidingScreen &screen) { return screen.*&Seen::lit; }
	static Vec Pixel(SlidingScreen &screen, const std::string &name)
	{
		return (screen.*&Seen::layers).back()->ToWindow(Button(screen, name)->place.Centre());
	}

	// The shortest way from button to button. 0 is right, 1 left, 2 up and 3 down.
	static std::vector<int> Way(SlidingScreen &screen, const std::string &to)
	{
		std::map<std::string, std::vector<int>> ways{{Chosen(screen), {}}};
		std::vector<std::string> next{Chosen(screen)};
		for(std::size_t i = 0; i < next.size() && !ways.contains(to); ++i)
		{
			static constexpr Vec WAYS[]{{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
			for(int way = 0; way < 4; ++way)
				if(const std::string beside = (screen.*&Seen::Next)(next[i], WAYS[way]);
					!beside.empty() && !ways.contains(beside))
				{
					ways[beside] = ways[next[i]];
					ways[beside].push_back(way);
					next.push_back(beside);
				}
		}
		EXPECT_TRUE(ways.contains(to)) << "no key leads to " << to;
		return ways[to];
	}
};

static constexpr int SLIDE = 32; // in ticks

enum class Hands { keys, mouse, pad, finger };

static void Touch(Vec pixel)
{
	Input::TouchScreen(Input::Touch::down, 1, pixel);
	Input::TouchScreen(Input::Touch::up, 1, pixel);
}

static void Press(Play &game, Hands hands, SlidingScreen &screen, const std::string &button)
{
	static const char *const arrows[]{"right", "left", "up", "down"};
	constexpr int PAD[]{14, 13, 11, 12}, PAD_A = 0;
	const bool by_keys = hands == Hands::keys;
	if(by_keys || hands == Hands::pad)
	{
		for(int keys = 0; keys < 20 && Seen::Chosen(screen) != button; ++keys)
		{
			const int way = Seen::Way(screen, button).front();
			by_keys ? game.Press(arrows[way]) : (Input::PadButton(PAD[way], true), Input::PadButton(PAD[way], false));
		}
		ASSERT_EQ(Seen::Chosen(screen), button);
		by_keys ? game.Press("enter") : (Input::PadButton(PAD_A, true), Input::PadButton(PAD_A, false));
	}
	else if(hands == Hands::finger)
		Touch(Seen::Pixel(screen, button));
	else
	{
		game.Point(Seen::Pixel(screen, button));
		game.Mouse(true);
		game.Mouse(false);
	}
	game.Ticks(SLIDE);
}

static void Back(Play &game, Hands hands)
{
	constexpr int START = 6;
	constexpr Vec CORNER{5, 5};
	if(hands == Hands::keys)
		game.Press("escape");
	else if(hands == Hands::pad)
	{
		Input::PadButton(START, true);
		Input::PadButton(START, false);
	}
	else if(hands == Hands::finger)
		Touch(CORNER);
	else
	{
		game.Point(CORNER);
		game.Mouse(true);
		game.Mouse(false);
	}
	game.Ticks(SLIDE);
}

// Whatever has happened in the level, each button of the main menu leads to its screen, the same device leads back from
// there, and the menu leads back to where the player came from.
TEST(Screens, EveryWayLeadsBack)
{
	enum class State { none, paused, lost, won, over };
	StartProgram();
	Campaign::comics.insert(1);
	for(int level = 1; level <= 4; ++level)
		Campaign::LevelPassed(level);
	for(const State state : {State::none, State::paused, State::lost, State::won, State::over})
		for(const Hands hands : {Hands::keys, Hands::mouse, Hands::pad, Hands::finger})
		{
			SCOPED_TRACE(testing::Message() << "state " << int(state) << ", hands " << int(hands));
			Play game(state == State::over ? Campaign::BonusLevel() : 4);
			game.Ticks(5);
			if(state == State::none)
			{
				Engine::Wipe();
				Engine::level.reset();
				ASSERT_TRUE(Menus::Show("main"));
			}
			else if(state == State::paused)
				Back(game, hands == Hands::pad ? hands : Hands::keys);
			else if(state == State::over)
			{
				Engine::Pause();
				ASSERT_TRUE(Menus::Show("cutframe"));
			}
			else
			{
				state == State::won ? Director::Win() : Tillwick.Die();
				ASSERT_TRUE(game.Until([] { return Menus::active; }, 100));
			}
			game.Ticks(SLIDE);
			for(int i = 0; i < 3 && Menus::current != "main"; ++i)
				Back(game, hands);
			ASSERT_EQ(Menus::current, "main");

			const std::pair<SlidingScreen &, std::vector<const char *>> pages[]{
				{Info, {"about", "help", "credits", "backers"}}, {Settings, {"language"}}};
			for(const std::string name : {"quadrants", "levels", "comic", "shack", "settings", "info"})
			{
				if(!Seen::Button(Main, name)->enabled)
					continue;
				Press(game, hands, Main, name);
				EXPECT_NE(Menus::current, "main") << name;
				for(const auto &[screen, buttons] : pages)
					for(const char *page : buttons)
						if(Menus::current == name && name == (&screen == &Info ? "info" : "settings"))
						{
							Press(game, hands, screen, page);
							EXPECT_NE(Menus::current, name) << page;
							Back(game, hands);
							EXPECT_EQ(Menus::current, name) << page;
						}
				for(int i = 0; i < 3 && Menus::current != "main"; ++i)
					Back(game, hands);
				ASSERT_EQ(Menus::current, "main") << "from " << name;
			}

			hands == Hands::keys ? Back(game, hands) : Press(game, hands, Main, "play");
			if(state == State::none)
				EXPECT_EQ(Menus::current, "main");
			else if(state == State::paused)
				EXPECT_TRUE(!Menus::active && Engine::Running());
			else
			{
				EXPECT_TRUE(game.Until([] { return Menus::active; }, 100));
				EXPECT_EQ(Menus::current, state == State::over ? "cutframe" : "end");
				EXPECT_EQ(Engine::level, state == State::over ? Campaign::BonusLevel() : 4);
			}
		}
	Campaign::comics.clear();
}

// After a death, Tillwick continues on the spot, except on hard, or if the level was lost already. After any other defeat
// the level starts again.
TEST(Screens, ALossGoesOnOrBeginsAnew)
{
	const struct
	{
		bool lost, dies;
		int difficulty;
		bool goes_on;
	} cases[] = {{false, true, Game::MEDIUM, true}, {true, true, Game::MEDIUM, false}, {false, true, Game::HARD, false},
		{false, false, Game::MEDIUM, false}};
	for(const auto &each : cases)
	{
		Play game(7, 5, each.difficulty);
		game.Ticks(60);
		Director::irreversible_loss = each.lost;
		each.dies ? Tillwick.Die() : Director::Lose();
		ASSERT_TRUE(game.Until([] { return Menus::active; }, 100));
		game.Ticks(SLIDE);
		EXPECT_EQ(Seen::Chosen(End), "retry");
		const int step = Engine::step;
		Press(game, Hands::keys, End, "retry");
		game.Ticks(SLIDE);
		EXPECT_FALSE(Menus::active);
		EXPECT_EQ(Engine::step > step, each.goes_on);
	}
}

// The shed insists on as many things as the level allows. If the player selects one too many, the first one is dropped.
TEST(Screens, PacksInTheShed)
{
	using Tools = decltype(Shack.tool_selects); // in the order pot, can, hoe, shovel, axe
	for(const Hands hands : {Hands::keys, Hands::mouse, Hands::pad, Hands::finger})
	{
		SCOPED_TRACE(int(hands));
		Play game(2);
		game.Ticks(5);
		game.Press("escape");
		game.Ticks(SLIDE);
		Shack.SetLevel(8);
		ASSERT_TRUE(Menus::Show("shack"));
		game.Ticks(2 * SLIDE);
		for(const char *button : {"play", "seed-2", "tool-2", "tool-3", "tool-5", "play", "seed-2"})
			Press(game, hands, Shack, button);
		EXPECT_EQ(std::ranges::count(Shack.seed_selects, true), 3);
		EXPECT_EQ(Shack.tool_selects, (Tools{false, true, true, false, true}));
		Press(game, hands, Shack, "tool-4");
		EXPECT_EQ(Shack.tool_selects, (Tools{false, false, true, true, true}));
		Press(game, hands, Shack, "tool-3");
		Press(game, hands, Shack, "play");
		EXPECT_EQ(Menus::current, "shack") << "there is still room";
		EXPECT_TRUE(Menus::active);
		Press(game, hands, Shack, "tool-2");
		Press(game, hands, Shack, "play");
		game.Ticks(SLIDE);
		EXPECT_FALSE(Menus::active);
		EXPECT_EQ(Engine::level, 8);
		EXPECT_EQ(Tillwick.items["can"].amount, 1);
		EXPECT_EQ(Tillwick.items["hoe"].amount, 0);
	}
}

TEST(Screens, LookingIntoTheShedTakesNothingAway)
{
	Play game(8, 5, Game::HARD, {"apple-seed", "can"});
	game.Ticks(5);
	for(const char *key : {"escape", "", "escape", "escape"}) // to the table, into the shed, and back into the level
	{
		*key ? game.Press(key) : Press(game, Hands::mouse, Main, "shack");
		game.Ticks(SLIDE);
	}
	ASSERT_FALSE(Menus::active);
	Director::Lose();
	ASSERT_TRUE(game.Until([] { return Menus::active; }, 100));
	game.Ticks(SLIDE);
	Press(game, Hands::keys, End, "retry");
	game.Ticks(SLIDE);
	EXPECT_TRUE(Tillwick.Item("apple-seed") && Tillwick.Item("can"));
}

// With a pointer, no button of the main menu is lit at first. Lists go round. With Shift, every key except W leads on.
// When the pointer leaves a button, Enter still presses it. A stick that was held before the screen came doesn't count.
TEST(Screens, KeysFindTheirWay)
{
	Play game(2);
	game.Point({1270, 10});
	game.Ticks(5);
	game.Press("escape");
	game.Ticks(SLIDE);
	EXPECT_FALSE(Seen::Lit(Main));
	Seen::Open(Info, "about");
	ASSERT_TRUE(Menus::Show("info"));
	game.Ticks(SLIDE);
	EXPECT_EQ(Seen::Chosen(Info), "about");
	game.Press("up");
	EXPECT_EQ(Seen::Chosen(Info), "back");
	game.Press("down");
	game.Press("down");
	const std::string second = Seen::Chosen(Info);
	Input::shift = true;
	for(const char *on : {"a", "d"})
	{
		game.Press(on);
		EXPECT_NE(Seen::Chosen(Info), second) << on;
		game.Press("w");
		EXPECT_EQ(Seen::Chosen(Info), second) << on;
	}
	Input::shift = false;
	game.Point({1200, 700});
	EXPECT_FALSE(Seen::Lit(Info));
	game.Press("enter");
	game.Ticks(SLIDE);
	EXPECT_EQ(Menus::current, second);

	Input::PadAxis(1, -30000);
	game.Press("escape");
	game.Ticks(SLIDE);
	EXPECT_EQ(Menus::current, "info");
	Input::PadAxis(1, -29900); // a held stick trembles
	game.Ticks(5);
	EXPECT_EQ(Seen::Chosen(Info), second);
	Input::PadAxis(1, 0);
}

// A button is pressed when the finger is lifted from it. A thumb resting beside the buttons doesn't matter.
TEST(Screens, FingersMayThinkBetter)
{
	Play game(2);
	game.Ticks(5);
	game.Press("escape");
	game.Ticks(SLIDE);
	ASSERT_TRUE(Menus::Show("settings"));
	game.Ticks(SLIDE);
	const bool story = Game::story;
	const Vec captions = Seen::Pixel(Settings, "story");
	Input::TouchScreen(Input::Touch::down, 1, captions);
	EXPECT_EQ(Game::story, story);
	Input::TouchScreen(Input::Touch::move, 1, {1270, 10});
	Input::TouchScreen(Input::Touch::up, 1, {1270, 10});
	EXPECT_EQ(Game::story, story);
	EXPECT_FALSE(Seen::Lit(Settings));
	Input::TouchScreen(Input::Touch::down, 2, {1270, 10});
	Touch(captions);
	EXPECT_NE(Game::story, story);
	Game::story = story;

	// The mouse may stand in for a finger.
	Game::pretendTouch = true;
	game.Point(Seen::Pixel(Settings, "sound"));
	EXPECT_EQ(Seen::Chosen(Settings), "sound");
	Game::pretendTouch = false;
}

// No hand lies still, nor does a mouse on a table. A tap counts where it began, even if the finger slips off the button.
// What the keys have chosen stays chosen until the pointer is really moved.
TEST(Screens, HandsTremble)
{
	Play game(2);
	game.Ticks(5);
	game.Press("escape");
	game.Ticks(SLIDE);
	ASSERT_TRUE(Menus::Show("settings"));
	game.Ticks(SLIDE);
	const bool story = Game::story;
	const Vec rim = Seen::Pixel(Settings, "story") + Vec(0, Seen::Button(Settings, "story")->place.Height() - 2);
	Input::TouchScreen(Input::Touch::down, 1, rim);
	for(double slip = 0; slip <= 8; slip += .5)
		Input::TouchScreen(Input::Touch::move, 1, rim + Vec(0, slip));
	Input::TouchScreen(Input::Touch::up, 1, rim + Vec(0, 8));
	EXPECT_NE(Game::story, story);
	Game::story = story;

	const Vec effects = Seen::Pixel(Settings, "effects");
	game.Point(effects);
	ASSERT_EQ(Seen::Chosen(Settings), "effects");
	game.Press("down");
	game.Point(effects + Vec(1, 0));
	EXPECT_EQ(Seen::Chosen(Settings), "back");
	game.Point(effects + Vec(20, 0));
	EXPECT_EQ(Seen::Chosen(Settings), "effects");
}

// Keys that are still held from eating or reading don't close the result screen. On the first levels its only button is
// "again".
TEST(Screens, ResultHoldsStill)
{
	Play game(2);
	game.Ticks(20);
	Campaign::locks[2].passed = false;
	Tillwick.Die();
	ASSERT_TRUE(game.Until([] { return Menus::active; }, 100));
	game.Ticks(SLIDE);
	for(const char *key : {"e", "r", "left"})
		game.Press(key);
	game.Ticks(SLIDE);
	EXPECT_EQ(Menus::current, "end");
	EXPECT_EQ(Seen::Chosen(End), "retry");
}

// Long texts already scroll while their screen slides in, so nothing jumps when it has arrived.
TEST(Screens, CreditsRollEvenly)
{
	Play game(2);
	game.Press("escape");
	game.Ticks(SLIDE);
	ASSERT_TRUE(Menus::Show("credits"));
	const PropRef &entry = Seen::Button(Credits, "back")->plain;
	game.Steps(1);
	for(int step = 0; step < 2 * SLIDE; ++step)
	{
		const double before = entry->WorldLocation().y;
		game.Steps(1);
		EXPECT_NEAR(entry->WorldLocation().y, before, 1) << step;
	}
}

// The title stays until the player has pressed four keys. Then the main menu comes.
TEST(Screens, TitleBursts)
{
	Play game(2);
	Engine::Wipe();
	Menus::Show("splash");
	game.Press("escape"); // does nothing while the words are flying
	game.Ticks(30 * 20);
	ASSERT_EQ(Menus::current, "splash");
	for(int key = 0; key < 4; ++key)
	{
		EXPECT_EQ(Menus::current, "splash") << key;
		game.Press("space");
		game.Press("left");
	}
	game.Ticks(40);
	EXPECT_EQ(Menus::current, "main");
	game.Ticks(40);
	EXPECT_FALSE(Splash.visible);
	EXPECT_EQ(Engine::hold_loading, 0);
}

// Two presses lead into the game. After the first one the title goes on by itself. Without a pointer the main menu then
// shows what the second one will do.
TEST(Screens, TwoPressesLeadIntoTheGame)
{
	Play game(2);
	Engine::Wipe();
	Game::cursorVisible = false;
	Seen::Open(Main, "play");
	Menus::Show("splash");
	game.Ticks(30 * 4);
	game.Press("enter");
	game.Ticks(30 * 8);
	ASSERT_EQ(Menus::current, "main");
	EXPECT_TRUE(Seen::Lit(Main));
	game.Press("enter");
	game.Ticks(SLIDE);
	EXPECT_EQ(Menus::current, "quadrants");
}

// For development, the title can lead straight into a level.
TEST(Screens, TitleLeadsIntoALevel)
{
	Play game(2);
	Engine::Wipe();
	Menus::Show("splash");
	game.Ticks(30 * 4);
	Game::skipMain = true;
	Game::firstPlayLevel = 3;
	game.Press("escape");
	game.Ticks(60);
	EXPECT_FALSE(Menus::active);
	EXPECT_TRUE(Engine::Running());
	EXPECT_EQ(Engine::level, 3);
	Game::skipMain = false;
	Game::firstPlayLevel.reset();
}
