#include "engine/campaign.h"

#include "engine/engine.h"
#include "engine/game.h"
#include "engine/log.h"
#include "platform/files.h"

#include <fmt/format.h>
#include <stdexcept>

const record Record;

namespace Campaign {
	static const char *const FILE = "maps/level-data.tbl";

	static Table ReadLevels()
	{
		TableRead read = LoadTable(FILE);
		if(!read)
			throw std::runtime_error(read.error);
		return std::move(read.table);
	}

	// The file first names the levels in their order, then has a record for each by its key. Developers may change it
	// while the game runs, and have it read `anew`.
	static const Table &AllLevelData(bool anew = false)
	{
		static Table levels = ReadLevels();
		if(anew)
			levels = ReadLevels();
		return levels;
	}

	std::string LevelKey(int level) { return AllLevelData()[1][level].Text(); }
	int PageOf(int level) { return LevelData(level)["level_comic_page"].Whole(); }
	const Table &LevelData(int level) { return AllLevelData()[2][LevelKey(level)]; }
	int BonusLevel() { return int(AllLevelData()[1].List().size()); }
	int LastLevel() { return BonusLevel() - 1; }

	std::set<std::string> ItemsBefore(int level)
	{
		std::set<std::string> items;
		for(int each = 1; each < level && level <= LastLevel(); ++each)
			for(const std::string &item : Record.progression_items.Of(LevelData(each)))
				items.insert(item);
		return items;
	}

	// A map for the difficulty goes before one for mobile devices.
	std::string LevelFile(std::optional<int> level, const std::string &name)
	{
		std::string base = "maps/" + name;
		if(level && name.empty())
		{
			const std::string own = Record.file.Of(LevelData(*level));
			base += own.empty() ? LevelKey(*level) : own;
		}
		const std::string own = base + '-' + Game::difficulty_names[Engine::difficulty] + ".tbl";
		if(Files::Exists(own))
			return own;
		if(Game::mobile && Files::Exists(base + "-mobile.tbl"))
			return base + "-mobile.tbl";
		return base + ".tbl";
	}

	static std::string playing; // key of the current level

	void OpenRecord(int level)
	{
		AllLevelData(Game::reload_level_data);
		lacking = false;
		playing = LevelKey(level);
		Level_Data = LevelData(level);
		if(const std::vector<std::string> unclear = AnySetting::Unclear(Level_Data); !unclear.empty())
			Lacks(fmt::format("a meaning for {}", fmt::join(unclear, ", ")));
	}

	void Lacks(const std::string &what)
	{
		lacking = true;
		log(fmt::format("{}: {} lacks {}", FILE, playing, what));
	}
}
