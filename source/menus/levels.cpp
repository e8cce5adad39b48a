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

static constexpr int last_levels[] = {10, 16, 20, 25}; // of the four islands

// 0: a level beyond them all.
int levels::QuadrantForLevel(int level) const
{
	for(int quadrant = 1; quadrant <= 4; ++quadrant)
		if(level >= 1 && level <= last_levels[quadrant - 1])
			return quadrant;
	return 0;
}

int levels::QuadrantRating(int quadrant) const
{
	const int before = quadrant > 1 ? last_levels[quadrant - 2] : 0, last = last_levels[quadrant - 1];
	int sum = 0;
	for(const auto &[level, lock] : locks)
		if(level > before && level <= last)
			sum += lock.rating;
	return sum / (last - before);
}
