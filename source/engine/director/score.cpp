/*
 * Turns counts gathered during a level into score rows and a total, and decides which achievements
 * a win or a death unlocks. Counts go into statistics by category and kind, and the tally rebuilds
 * all rows from them. Achievements for a win take two steps: the setup picks candidates from the
 * level's list and the player's luggage, then the win drops those spoilt by what happened in play.
 * The setup must therefore run before the win.
 */
#include "engine/director/score.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/steam.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "menus/menus.h"

#include <map>

// The score of a level, and the achievements that the store keeps.
namespace Director {
	constexpr int FOR_DIFFICULTY = 10'000;

	std::map<std::string, ScoreRow> scores;
	std::map<std::string, std::map<std::string, int>> statistics;
	static std::set<std::string> due_at_win; // achievements

	static const std::map<std::string, int> points{{"sheeple-girl", 500}, {"sheeple-guy", 500},
		{"sheeple-house-girl", 500}, {"sheeple-house-guy", 500}, {"sheeple-office-girl", 750},
		{"sheeple-office-guy", 750}, {"sheeple-granny", 50'000}, {"drones-circle", 100}, {"drones-square", 200},
		{"boss-circle", 25'000}, {"time", -5}, {"poster", 50}, {"poster-circle", 250}, {"tillwick-death", -500},
		{"item-apple", 50}, {"item-orange", 100}, {"symbol-circle", -50}, {"symbol-square", -75},
		{"symbol-triangle", -100}, {"symbol", -50}};
	static const std::map<std::string, int> for_none{{"tillwick-death", 1000}}; // a bonus for none of what costs points

	static int Points(const std::string &key, const std::string &otherwise = "")
	{
		// The exact key goes before its category: "poster-circle" gives 250, while a poster kind
		// without its own entry gives the 50 of "poster".
		for(const std::string &each : {key, otherwise})
			if(const auto found = points.find(each); found != points.end())
				return found->second;
		return 0;
	}

	void AddStatistic(const std::string &category, const std::string &kind, int amount)
	{
		statistics[category][kind] += amount;
	}

	void TallyScores()
	{
		// Adding 0 changes no count but makes sure the row exists, since a level without deaths
		// would otherwise miss its bonus.
		AddStatistic("tillwick", "death", 0);
		// Item counts are assigned, not added, so a second tally doesn't count them twice.
		for(const auto &[kind, item] : Tillwick.items)
			if(item.amount > 0 && points.contains("item-" + kind))
				statistics["item"][kind] = item.amount;

		total_time = Engine::step / Engine::TICKS_A_SECOND;
		scores.clear();
		scores["time"] = {"time", "", *total_time, Points("time"), *total_time * Points("time")};
		scores["difficulty"] = {
			"difficulty", "", Engine::difficulty, FOR_DIFFICULTY, Engine::difficulty * FOR_DIFFICULTY};
		for(const auto &[category, kinds] : statistics)
			for(const auto &[kind, count] : kinds)
			{
				// The hyphen keeps these keys apart from "time" and "difficulty", which are set
				// above.
				const std::string key = category + "-" + kind;
				const int each = Points(key, category);
				// Two deaths give 2 * -500 = -1000, none gives the bonus of 1000. Other kinds with
				// a count of 0 give 0.
				scores[key] = {category, kind, count, each, count ? count * each : util::value_or(for_none, key, 0)};
			}
		total_score = 0;
		for(const auto &[key, row] : scores)
			*total_score += row.total;
	}

	// Notes which of the level's achievements a win may earn, judging by what the player has packed.
	void AchievementsSetup()
	{
		due_at_win.clear();
		const Menus::Luggage &packed = Menus::Packed();
		const bool empty_handed = packed.seeds.empty() && packed.tools.empty();
		for(const std::string &name : Record.achievements())
			if(name == "SNEAKY_SNEAK" || name == "NYA_NYA" || name == "OMNIDODGIENT"
				|| (name == "MINIMALIST" && Engine::difficulty > Game::EASY && empty_handed)
				|| (name == "NO_HOE_RADIO" && !util::in_table("hoe", packed.tools)))
				due_at_win.insert(name);
	}

	void AchievementsWin()
	{
		if(Record.original_five())
			Steam::UnlockAchievement("O5");
		for(const std::string &name : due_at_win)
		{
			static const std::map<std::string, std::string> spoilt_by{
				{"SNEAKY_SNEAK", "seen"}, {"NYA_NYA", "laser_hit"}, {"OMNIDODGIENT", "boss_hit"}};
			// Names without an entry here depend on luggage or difficulty, which the setup has
			// already checked.
			const auto spoilt = spoilt_by.find(name);
			if(spoilt == spoilt_by.end() || !interesting_facts.contains(spoilt->second))
				Steam::UnlockAchievement(name);
		}
	}

	void AchievementsDeath()
	{
		if(interesting_facts.contains("da_bear"))
			AchievementPossible("DA_BEAR");
	}

	void AchievementPossible(const std::string &name)
	{
		// Nothing is unlocked unless the current level lists the achievement.
		if(util::in_table(name, Record.achievements()))
			Steam::UnlockAchievement(name);
	}
}
