#include "engine/engine.h"
#include "engine/game.h"
#include "menus/shack.h"
#include "platform/chance.h"
#include "play.h"
#include "player.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <sys/wait.h>
#include <unistd.h>

// The whole game as somebody plays it, from the first start to the credits. Each level is a program of its own, which finds
// what the one before has saved.

// Packs what he needs, and leaves the shed.
static void Pack(Player &player)
{
	const std::set<std::string> wanted = Packing(*Shack.level, Game::difficulty);
	for(std::size_t i = 0; i < Shack.seeds.size(); ++i)
		if(wanted.contains(Shack.seeds[i].item))
			player.PressButton("seed-" + std::to_string(i + 1));
	for(std::size_t i = 0; i < Shack.tools.size(); ++i)
		if(wanted.contains(Shack.tools[i]))
			player.PressButton("tool-" + std::to_string(i + 1));
	player.PressButton("play");
}

// From whatever is on the screen to a level, always by what leads on. False: it leads nowhere.
static bool GoOn(Player &player)
{
	constexpr int SCREENS = 20, SLIDES = 90;
	static const std::map<std::string, std::string> buttons{{"end", "next"}, {"chalk", "next"}, {"main", "play"}};
	for(int i = 0; i < SCREENS && Menus::active; ++i)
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
	return !Menus::active;
}

static bool PlayLevel(int level, const std::string &saved)
{
	StartProgram({}, saved);
	Chance::Seed(std::uint32_t(level));
	Player player;
	Menus::Show("main");
	if(!GoOn(player) || Engine::level != level || !Win(player))
		return false;
	player.Await("end");
	return true;
}

// In a child: the program has no way back to its start.
static bool InAFreshProgram(const std::function<bool()> &play)
{
	std::fflush(stdout);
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
		_exit(!done);
	}
	int result = 1;
	waitpid(child, &result, 0);
	return result == 0;
}

TEST(Campaign, FromTheFirstStartToTheLastLevel)
{
	const std::string saved = std::filesystem::temp_directory_path() / ("tillwick-campaign-" + std::to_string(getpid()));
	for(int level = 1; level <= 9; ++level)
		ASSERT_TRUE(InAFreshProgram([&] { return PlayLevel(level, saved); })) << "level " << level;
	std::filesystem::remove_all(saved);
}

struct Level : testing::TestWithParam<std::tuple<int, int>>
{
};

TEST_P(Level, CanBeWon)
{
	const auto [level, difficulty] = GetParam();
	EXPECT_TRUE(InAFreshProgram([&, level = level, difficulty = difficulty] {
		Player player(level, 1, difficulty, Packing(level, difficulty));
		return Win(player);
	}));
}

INSTANTIATE_TEST_SUITE_P(Easy, Level, testing::Combine(testing::Range(1, 10), testing::Values(1)));
INSTANTIATE_TEST_SUITE_P(Hard, Level, testing::Combine(testing::Range(1, 10), testing::Values(3)));
