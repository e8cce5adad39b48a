#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/cells.h"
#include "menus/menus.h"
#include "menus/shack.h"
#include "platform/chance.h"
#include "play.h"
#include "player.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <sys/wait.h>
#include <unistd.h>

// Plays the whole game from its first start. Each level runs in a program of its own, which finds what the one before
// it has saved.

constexpr int LAST = 10; // the last level before the bonus level
constexpr int SEED = 1;

// Packs the right things in the shed, and leaves it.
static void Pack(Player &player)
{
	const std::set<std::string> wanted = Packing(*Shack.level, Game::difficulty);
	for(std::size_t i = 0; i < Shack.seeds.size(); ++i)
		if(wanted.contains(Shack.seeds[i].item) && !Shack.seed_selects[i])
			player.PressButton("seed-" + std::to_string(i + 1));
	for(std::size_t i = 0; i < Shack.tools.size(); ++i)
		if(wanted.contains(Shack.tools[i]) && !Shack.tool_selects[i])
			player.PressButton("tool-" + std::to_string(i + 1));
	player.PressButton("play");
}

// Goes on from screen to screen until it gets to the one named `to`, or into a level. False if it doesn't get there.
static bool GoOn(Player &player, const std::string &to = "")
{
	constexpr int SCREENS = 10, SLIDES = 300;
	static const std::map<std::string, std::string> buttons{{"end", "next"}, {"chalk", "next"}, {"main", "quadrants"}};
	for(int i = 0; i < SCREENS && player.Screen() != to; ++i)
	{
		const std::string screen = player.Screen();
		player.Await(screen, SLIDES);
		if(screen == "shack")
			Pack(player);
		else if(const auto button = buttons.find(screen); button != buttons.end())
			player.PressButton(button->second);
		else
			player.Type("enter");
		player.Wait([&] { return player.Screen() != screen; }, SLIDES);
	}
	return player.Screen() == to;
}

// The bonus level is a corridor that leads to the teaser.
static bool SeeTheEnd(Player &player)
{
	constexpr int PATIENCE = 3000;
	const Vec hall = Map::GridToIsoStaggerPoint({24, 25});
	player.careful = false;
	try
	{
		player.Until([] { return Engine::PlayInputAllowed(); }, PATIENCE);
		player.WalkTo(hall, 6, PATIENCE);
	}
	catch(Player::Disturbed)
	{}
	player.LetGo();
	return player.Wait([] { return Menus::active; }, PATIENCE) && player.Screen() == "cutframe";
}

static bool WinAndTell(Player &player)
{
	const bool won = Win(player);
	std::printf("Level %2d, difficulty %d: %s, minutes %.1f, deaths %d\n", *Engine::level, Engine::difficulty,
		won ? "won" : "not won", player.ticks / 1800., player.deaths);
	return won;
}

static bool PlayLevel(int level, const std::string &saved)
{
	constexpr int OUTRO = 3000; // Granny is carried off
	StartProgram({}, saved);
	Chance::Seed(std::uint32_t(level));
	Player player;
	Menus::Show("main");
	// After the first level the map comes next, after the others the result.
	return GoOn(player) && Engine::level == level && WinAndTell(player)
		&& player.Wait([] { return Menus::active; }, OUTRO)
		&& (level < LAST ? GoOn(player, "levels") : GoOn(player) && Engine::level == LAST + 1 && SeeTheEnd(player));
}

// The program can't return to its beginning, so each run gets a process of its own.
static bool InAFreshProgram(const std::function<bool()> &play)
{
	std::fflush(nullptr);
	const pid_t child = fork();
	if(!child)
	{
		bool done = false;
		try
		{
			done = play();
		}
		catch(const std::exception &error)
		{
			std::fprintf(stderr, "%s\n", error.what());
		}
		std::exit(!done); // also removes the temporary folder of this process
	}
	int result = 1;
	waitpid(child, &result, 0);
	return result == 0;
}

TEST(Campaign, IsWonFromTheFirstStartOn)
{
	const std::string saved =
		std::filesystem::temp_directory_path() / ("tillwick-campaign-" + std::to_string(getpid()));
	for(int level = 1; level <= LAST; ++level)
		ASSERT_TRUE(InAFreshProgram([&] { return PlayLevel(level, saved); })) << "level " << level;
	std::filesystem::remove_all(saved);
}

// Whoever does just what the hint arrow shows wins.
struct Arrow : testing::TestWithParam<int>
{
};

TEST_P(Arrow, LeadsToTheWin)
{
	constexpr int PATIENCE = 60 * 60 * 30;
	EXPECT_TRUE(InAFreshProgram([] {
		Player player(GetParam(), SEED, 2, Packing(GetParam(), 2));
		return player.Live([&] { FollowArrow(player); }, PATIENCE);
	}));
}

INSTANTIATE_TEST_SUITE_P(Normal, Arrow, testing::Range(1, LAST + 1));

struct Level : testing::TestWithParam<std::tuple<int, int>>
{
};

TEST_P(Level, CanBeWon)
{
	const int level = std::get<0>(GetParam()), difficulty = std::get<1>(GetParam());
	EXPECT_TRUE(InAFreshProgram([&] {
		Player player(level, SEED, difficulty, Packing(level, difficulty));
		return WinAndTell(player);
	}));
}

INSTANTIATE_TEST_SUITE_P(EasyAndHard, Level, testing::Combine(testing::Range(1, LAST + 1), testing::Values(1, 3)));
