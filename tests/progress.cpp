/*
 * Checks that campaign progress survives on disk. Tests win levels through Win, then call
 * LoadProgress to replace what is in memory, as a new start of the game would, and look at the
 * locks. They share one save file and the global campaign state, so the fixture clears both around
 * each test. Some write the file by hand to stand for a second program or a damaged save.
 */
#include "harness.h"

#include "engine/campaign/progress.h"
#include "engine/director.h"
#include "engine/game.h"
#include "engine/steam.h"
#include "platform/files.h"
#include "platform/store.h"
#include "platform/table.h"

#include <filesystem>

struct Progress : testing::Test
{
	std::string file;

	Progress()
	{
		StartProgram();
		file = Game::documentDirectory + "progress-q1.vkt";
		Files::Remove(file);
	}
	// The file goes first, so that loading finds nothing and puts the campaign back to a first
	// start for the next test.
	~Progress()
	{
		Files::Remove(file);
		Campaign::LoadProgress();
		Director::total_score = Director::total_time = {};
	}

	void Win(int level, int difficulty, int score, int time)
	{
		Engine::difficulty = difficulty;
		Director::total_score = score;
		Director::total_time = time;
		Campaign::LevelPassed(level);
	}
};

TEST_F(Progress, BestResultsOutliveTheProgram)
{
	Campaign::LoadProgress();
	EXPECT_TRUE(Game::first_run);
	EXPECT_EQ(Campaign::HighestUnlockedLevel(), 1);
	Win(1, 3, 500, 90);
	Win(1, 2, 700, 80);
	Win(1, 3, 600, 100);
	Win(2, 1, 10, 10);
	Campaign::CollectComic(1);

	Campaign::LoadProgress();
	EXPECT_FALSE(Game::first_run);
	// Each best is kept by itself: the score of 700 comes from difficulty 2, while time[difficulty
	// - 1] keeps the lower of 90 and 100 for difficulty 3.
	const Campaign::LevelLock &first = Campaign::locks.at(1);
	EXPECT_EQ(first.rating, 3);
	EXPECT_EQ(first.score, 700);
	EXPECT_EQ(first.time[1], 80);
	EXPECT_EQ(first.time[2], 90);
	EXPECT_EQ(Campaign::HighestUnlockedLevel(), 3);
	EXPECT_EQ(Campaign::comics, std::set{1});
}

// The game runs twice at the same time, and a level is won in both.
TEST_F(Progress, TwoProgramsLoseNothing)
{
	Campaign::LoadProgress();
	Win(1, 2, 500, 90);
	// Memory still holds 90 for time2 when the file changes underneath. The next save has to merge
	// both, so 60 wins over 90 and 100.
	Table other = LoadTable(file).table;
	other[1]["time2"] = 60;
	other[2]["passed"] = other[3]["unlocked"] = true;
	other["saves"] = other["saves"].Number() + 1;
	Files::Save(file, WriteTable(other));
	Win(1, 2, 700, 100);

	Campaign::LoadProgress();
	EXPECT_EQ(Campaign::locks.at(1).score, 700);
	EXPECT_EQ(Campaign::locks.at(1).time[1], 60);
	EXPECT_EQ(Campaign::HighestUnlockedLevel(), 3);
	Campaign::ResetLevels();
	Campaign::LoadProgress();
	EXPECT_EQ(Campaign::HighestUnlockedLevel(), 1) << "it doesn't come back";
}

TEST_F(Progress, ReadsWhatOthersWrote)
{
	Files::Save(
		file, "{ [1] = { passed = true, score = '40', medal = 'gold' }, [30] = { passed = true }, pet = 'cat' }");
	Campaign::LoadProgress();
	EXPECT_EQ(Campaign::locks.at(1).rating, 3) << "won before there were ratings";
	EXPECT_EQ(Campaign::locks.at(1).score, 40);
	// This forces a save, which must carry along entries that the game doesn't use.
	Campaign::CollectComic(2);
	const Table written = LoadTable(file).table;
	EXPECT_EQ(written["pet"].Text(), "cat");
	EXPECT_EQ(written[1]["medal"].Text(), "gold");
	EXPECT_TRUE(written[30]["passed"].Flag());
}

TEST_F(Progress, BrokenFileIsKeptAside)
{
	Files::Save(file, "{ [1] = ");
	Campaign::LoadProgress();
	EXPECT_TRUE(Game::first_run);
	EXPECT_EQ(Campaign::HighestUnlockedLevel(), 1);
	Win(1, 2, 1, 1);
	int kept = 0;
	for(const std::string &each : Files::List(Game::documentDirectory))
		if(Files::Read(Game::documentDirectory + each) == "{ [1] = ")
			kept += Files::Remove(Game::documentDirectory + each);
	EXPECT_EQ(kept, 1);
}

// The saved files are gone, but the online store has a copy.
TEST_F(Progress, TheStoreBringsItBack)
{
	const std::string folder = Game::documentDirectory + "store";
	store = OpenLocalStore(folder);
	Steam::Start();
	Campaign::LoadProgress();
	Win(1, Game::MEDIUM, 500, 90);
	Files::Remove(file);
	Campaign::LoadProgress();
	EXPECT_EQ(Campaign::locks.at(1).score, 500);
	// Without this, the fixture's last LoadProgress could fetch the win from the store again.
	store = nullptr;
	std::filesystem::remove_all(folder);
}
