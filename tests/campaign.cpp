/*
 * Checks the records of the levels, from the first to the bonus level, which is the last. Small
 * tables written here show which settings are refused and which of several graded ones wins.
 */
#include "engine/campaign.h"
#include "engine/game.h"
#include "engine/resources.h"
#include "harness.h"
#include "menus/level_map.h"
#include "menus/levels.h"

// A misspelt setting would silently take away a level's goal.
TEST(Campaign, RecordsSayOnlyWhatIsRead)
{
	StartProgram();
	for(int level = 1; level <= Campaign::BonusLevel(); ++level)
		EXPECT_EQ(AnySetting::Unclear(Campaign::LevelData(level)), TextList()) << Campaign::LevelKey(level);
	// Three of these settings must pass: `max_drones_hard`, `starting_patch` with its number in
	// quotes, and `segment_houses_easy_phone`. The value without a name is reported by its
	// position, "1".
	const Table wrong = ReadTable("{ 'song', win_convert_sheeples = true, swarm_easy = true, max_drones_hard = 5,"
								  " song = 7, starting_patch = '2', items = 'hoe', segment_houses_easy_phone = 2 }")
							.table;
	EXPECT_EQ(AnySetting::Unclear(wrong), (TextList{"1", "items", "song", "swarm_easy", "win_convert_sheeples"}));
}

// A setting for the difficulty or the device takes precedence over the plain one.
TEST(Campaign, GradedSettings)
{
	StartProgram();
	const Table record = ReadTable("{ segment_houses = 4, segment_houses_easy = 3, segment_houses_easy_mobile = 2,"
								   " segment_houses_easy_phone = 1, segment_houses_hard = 5 }")
							 .table;
	// The most specific entry wins: on a phone, easy gives 1, not the 2 for mobile devices or the
	// plain 3 for easy. Medium has no entry of its own and falls back to 4.
	const struct
	{
		bool mobile, phone;
		int difficulty, houses;
	} cases[] = {{false, false, Game::EASY, 3}, {true, false, Game::EASY, 2}, {true, true, Game::EASY, 1},
		{true, true, Game::MEDIUM, 4}, {false, false, Game::HARD, 5}};
	for(const auto &each : cases)
	{
		Game::mobile = each.mobile;
		Game::phone = each.phone;
		EXPECT_EQ(Record.segment_houses.Of(record, each.difficulty), each.houses);
	}
	// These are global and would change the settings that later tests read.
	Game::mobile = Game::phone = false;
	EXPECT_EQ(Record.swarm_waves.Of(record, Game::HARD), 12) << "the usual one is graded, too";
}

// Tells everything that a new level still lacks.
TEST(Campaign, EveryLevelHasNameAndPlace)
{
	StartProgram();
	Resources::LoadBossSheet(); // the map shows a boss
	LevelMap::Build(1);
	for(int level = 1; level <= Campaign::BonusLevel(); ++level)
	{
		const std::string key = Campaign::LevelKey(level);
		EXPECT_TRUE(Campaign::LevelData(level).Exists()) << key << " has no record: data/maps/level-data.tbl";
		// A level without a name gets its key back as its name, so equality means that the name is
		// missing.
		EXPECT_NE(Levels.LevelName(level), key) << key << ": data/lang/comics/Levels - English.txt";
		EXPECT_TRUE(level == Campaign::BonusLevel() || LevelMap::markers.contains(level))
			<< key << ": SPOTS in tools/paint/families/levelmap.cpp";
	}
}
