/*
 * Keeps what the player has achieved in each level, and the comic pages found, between sessions.
 * LoadProgress fills `saved` from the local file or the cloud, then derives `locks` and `comics`
 * from it; the game's queries read `locks`. Passing a level, finding a new page or a reset changes
 * these two and ends in SaveLevelLocks, which merges in a newer file, writes them back into
 * `saved` and stores that in both places. The count under "saves" decides which copy is newer, so
 * LoadProgress must come before anything that saves.
 */
#include "engine/campaign/progress.h"

#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/log.h"
#include "engine/saved.h"
#include "engine/steam.h"
#include "engine/util.h"
#include "platform/files.h"

#include <algorithm>

namespace Campaign {
	// The file of the player's progress, of which a store's cloud keeps a copy, and that of older versions.
	static const char *const PROGRESS = "progress-q1.vkt", *const FORMER = "level-locks.tbl";
	static Table saved; // as it was read, so that unknown fields are written back
	std::map<int, LevelLock> locks;
	std::set<int> comics;

	// Older files have texts for some numbers.
	static std::optional<double> Number(const Table &value)
	{
		return value.AsText() ? util::number_of(*value.AsText()) : value.AsNumber();
	}

	static std::vector<std::pair<std::string, int>> Pairs(const Table &list)
	{
		std::vector<std::pair<std::string, int>> all;
		for(const Table &each : list.List())
			all.emplace_back(each[1].Text(), each[2].Whole(1));
		return all;
	}

	static LevelLock Read(const Table &record)
	{
		LevelLock lock;
		lock.passed = record["passed"].Flag();
		lock.unlocked = record["unlocked"].Flag();
		// A level passed without a recorded rating counts as passed on hard, one not passed as 0.
		// The clamp keeps odd values from the file within 0 to DIFFICULTIES.
		lock.rating =
			std::clamp(int(Number(record["rating"]).value_or(lock.passed ? Game::HARD : 0)), 0, Game::DIFFICULTIES);
		lock.score = Number(record["score"]);
		for(int i = 0; i < Game::DIFFICULTIES; ++i)
			lock.time[i] = Number(record["time" + std::to_string(i + 1)]);
		lock.items = Pairs(record["items"]);
		lock.bling = Pairs(record["bling"]);
		return lock;
	}

	// The list under a key. It is saved even when it is empty.
	static Table &ListIn(Table &table, const char *key)
	{
		Table &list = table[key];
		if(!list.IsTable())
			list = std::vector<Table>();
		return list;
	}

	// Items and bling are not written from the lock: what the record already holds stays, and only
	// a missing list is added. An empty score or time leaves the old entry alone.
	static void Write(Table &record, int level, const LevelLock &lock)
	{
		record["level"] = level;
		record["passed"] = lock.passed;
		record["unlocked"] = lock.unlocked;
		record["rating"] = lock.rating;
		for(const char *key : {"items", "bling", "disguises"})
			ListIn(record, key);
		if(lock.score)
			record["score"] = *lock.score;
		for(int i = 0; i < Game::DIFFICULTIES; ++i)
			if(lock.time[i])
				record["time" + std::to_string(i + 1)] = *lock.time[i];
	}

	// Pages of later episodes are kept as well.
	static void AddComics(const Table &from)
	{
		constexpr int MOST_PAGES = 10;
		for(int page = 1; page <= MOST_PAGES; ++page)
			if(from["comics"].Find(double(page)).True())
				comics.insert(page);
	}

	// Uses the cloud's copy, unless the local file has been saved more often.
	void LoadProgress()
	{
		const std::string &folder = Game::documentDirectory;
		saved =
			ReadSaved(folder + (Files::Exists(folder + PROGRESS) ? PROGRESS : FORMER), "CORRUPT LEVEL DATA - IGNORING");
		// On a tie the cloud wins: with 7 saves in both, its copy is used; with 8 here and 7
		// there, the local one stays.
		if(const Table cloud = ParseSaved(Steam::CloudLoad(PROGRESS), "STEAM CLOUD LOAD ERROR");
			cloud.Exists() && cloud["saves"].Number() >= saved["saves"].Number())
			saved = cloud;
		Game::first_run = !saved.Exists();

		locks.clear();
		comics.clear();
		// The bonus level gets a lock only if the file has a record of it.
		for(int level = 1; level <= BonusLevel(); ++level)
			if(level <= LastLevel() || saved.Find(double(level)).Exists())
				locks[level] = Read(saved.Find(double(level)));
		for(int level = 1; level <= std::max(1, Game::autoUnlockLevel) && level <= LastLevel(); ++level)
			locks[level].unlocked = true;
		AddComics(saved);
	}

	// Merges field by field, so the result may combine both records. Items and bling come from
	// `one`.
	static LevelLock Better(const LevelLock &one, const LevelLock &other)
	{
		LevelLock best = one;
		best.passed |= other.passed;
		best.unlocked |= other.unlocked;
		best.rating = std::max(one.rating, other.rating);
		// An empty optional is less than any number, so a missing score loses. For times, where
		// less is better, the loop must test for empty ones itself.
		best.score = std::max(one.score, other.score);
		for(int i = 0; i < Game::DIFFICULTIES; ++i)
			if(!best.time[i] || (other.time[i] && *other.time[i] < *best.time[i]))
				best.time[i] = other.time[i];
		return best;
	}

	// The game may be running twice: takes over what the other one has saved meanwhile.
	static void TakeWhatIsNewer()
	{
		const Table there =
			ParseSaved(Files::Read(Game::documentDirectory + PROGRESS), "CORRUPT LEVEL DATA - IGNORING");
		if(there["saves"].Number() <= saved["saves"].Number())
			return;
		// Takes over the count too, so that the next save exceeds it: if both games loaded 5 and
		// the other has saved 6, this one merges and then writes 7.
		saved["saves"] = there["saves"];
		for(auto &[level, lock] : locks)
			lock = Better(lock, Read(there.Find(double(level))));
		AddComics(there);
	}

	static void SaveLevelLocks()
	{
		TakeWhatIsNewer();
		for(const auto &[level, lock] : locks)
			Write(saved[level], level, lock);
		Table &pages = ListIn(saved, "comics");
		for(int page : comics)
			pages[page] = true;
		saved["version"][1] = Game::version_num;
		// Raised before both copies are written, so that they carry the same count.
		saved["saves"] = saved["saves"].Number() + 1;
		Steam::CloudSave(PROGRESS, WriteTable(saved));
		WriteSaved(Game::documentDirectory + PROGRESS, saved);
	}

	void ResetLevels()
	{
		TakeWhatIsNewer(); // or saving would bring it back
		// The count outlives the reset. Starting from 0 again, the old copy in the cloud would win
		// at the next load.
		const double saves = saved["saves"].Number();
		saved = {};
		saved["saves"] = saves;
		locks.clear();
		comics.clear();
		for(int level = 1; level <= LastLevel(); ++level)
			locks[level].unlocked = level <= std::max(1, Game::autoUnlockLevel);
		SaveLevelLocks();
	}

	// The first result is kept whatever it is; later ones must be strictly better.
	static void KeepBetter(std::optional<double> &best, std::optional<int> now, bool higher)
	{
		if(now && (!best || (higher ? *now > *best : *now < *best)))
			best = *now;
	}

	void LevelPassed(int level)
	{
		LevelLock &lock = locks[level];
		// For the bonus level nothing is recorded here, but the access above has created its lock,
		// so it gets a record in the file.
		if(level <= LastLevel())
		{
			lock.passed = true;
			lock.rating = std::max(lock.rating, Engine::difficulty);
			KeepBetter(lock.score, Director::total_score, true);
			KeepBetter(lock.time[Engine::difficulty - Game::EASY], Director::total_time, false);
		}
		if(level < LastLevel())
			locks[level + 1].unlocked = true;
		SaveLevelLocks();

		// The rating is the hardest difficulty won so far, so the levels may be won on hard in any
		// order. The bonus level doesn't count.
		const auto won_on_hard = [](const auto &each) {
			return each.first > LastLevel() || (each.second.passed && each.second.rating >= Game::HARD);
		};
		if(std::ranges::all_of(locks, won_on_hard))
			Steam::UnlockAchievement("EXPERTOHYA");
	}

	void CollectComic(int page)
	{
		static const char *const remarks[] = {"...not much of a clue on that first page, eh?",
			"...you're getting warmer, but the mystery is just presenting itself",
			"...this is the first page to really unravel the analogy", "...the metaphor is clear here",
			"...but the mystery deepens", "...and now the philosophical implications should be close",
			"...if you are well read, and open minded, that is",
			"...this might remind you of a certain movie, which hopefully opened your eyes to some truths already",
			"...can enlightening stories help change the world? who would even let them, if true?",
			"...a reward awaits for the first to publicly decipher the riddle contained within"};
		// A page found before changes nothing, so nothing is saved.
		if(!comics.insert(page).second)
			return;
		// Pages count from 1, so page 1 takes remarks[0]. Later pages than there are remarks are
		// saved without one.
		if(page <= int(std::size(remarks)))
			log(remarks[page - 1]);
		SaveLevelLocks();
	}

	bool IsPassed(int level) { return util::value_or(locks, level, {}).passed; }

	bool IsUnlocked(int level) { return util::value_or(locks, level, {}).unlocked; }

	int HighestUnlockedLevel()
	{
		// The map is sorted by level, so the last match is the highest.
		int highest = 1;
		for(const auto &[level, lock] : locks)
			if(lock.unlocked && level <= LastLevel())
				highest = level;
		return highest;
	}

	int HighestPassedLevel()
	{
		// Also the answer when no level has been passed; IsPassed(1) tells the two cases apart.
		int highest = 1;
		for(const auto &[level, lock] : locks)
			if(lock.passed)
				highest = level;
		return highest;
	}
}
