#include "menus/levels.h"

#include "engine/engine.h"
#include "engine/game.h"
#include "engine/util.h"
#include "platform/files.h"

#include <stdexcept>

levels Levels;
const std::set<int> levels::no_shack{1, 2, 11};

// The order of the levels, and a record for each by its key. Developers may change it while the game runs.
static const Table &AllLevelData()
{
	static Table levels;
	if(!levels.Exists() || Game::reload_level_data)
	{
		TableRead read = LoadTable("maps/level-data.tbl");
		if(!read)
			throw std::runtime_error(read.error);
		levels = std::move(read.table);
	}
	return levels;
}

levels::Record levels::LevelData(int level)
{
	const std::string key = AllLevelData()[1][level].Text();
	return {AllLevelData()[2][key], key};
}

// Difficulty counts more than the device.
std::string levels::LevelFile(std::optional<int> level, const std::string &name)
{
	std::string base = "maps/" + name;
	if(level && name.empty())
	{
		const Record record = LevelData(*level);
		base += record.data["file"].Text(record.key);
	}
	static const char *const difficulties[] = {"-easy", "-medium", "-hard"};
	const std::string own = base + difficulties[util::clamp(0, Engine::difficulty - 1, 2)] + ".tbl";
	if(Files::Exists(own))
		return own;
	if(Game::mobile && Files::Exists(base + "-mobile.tbl"))
		return base + "-mobile.tbl";
	return base + ".tbl";
}

void levels::Init() {}
void levels::LoadLevelLocks() {}
void levels::SaveLevelLocks() {}
bool levels::IsPassed(int) const { return false; }
int levels::HighestPassedLevel() const { return 1; }
int levels::HighestUnlockedLevel() const { return 1; }
void levels::LevelPassed(int) {}
void levels::CollectComic(int) {}
bool levels::AnyComicsUnlocked() const { return false; }
std::set<std::string> levels::GetItemListForShack(int) const { return {}; }
int levels::QuadrantForLevel(int) const { return 1; }
void levels::SetQuadrant(int) {}
void levels::Select(int) {}
void levels::AutomationEvent(const std::string &, int) {}
