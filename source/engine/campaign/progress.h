#pragma once

#include "engine/game.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

// What the player has reached. Every change is saved at once.
namespace Campaign {
	struct LevelLock
	{
		bool passed = false, unlocked = false;
		int rating = 0;                                        // the highest difficulty at which it was won
		std::optional<double> score, time[Game::DIFFICULTIES]; // the best ones; time by difficulty
		std::vector<std::pair<std::string, int>> items;        // given to the player in the next level
		std::vector<std::pair<std::string, int>> bling;        // worn by Tillwick from then on
	};
	extern std::map<int, LevelLock> locks; // by level
	extern std::set<int> comics;           // pages found
	constexpr int COMIC_PAGES = 4;         // there are no more

	void LoadProgress();
	void LevelPassed(int level); // unlocks the next one
	void CollectComic(int page);
	void ResetLevels();

	bool IsPassed(int level);
	bool IsUnlocked(int level);
	int HighestUnlockedLevel();
	int HighestPassedLevel();
}
