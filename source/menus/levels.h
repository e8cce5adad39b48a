#pragma once

#include "menus/menus.h"
#include "platform/table.h"

#include <optional>
#include <set>

// The map of levels, and the player's progress over them.
struct levels : Screen
{
	static const std::set<int> no_shack; // played at once, without choosing what to take along

	// The record that describes a level, and its key; empty when there is none.
	struct Record
	{
		const Table &data;
		std::string key;
	};
	Record LevelData(int level);
	// The tile map of a level, or of a building by its name: the one for this difficulty if there is one.
	std::string LevelFile(std::optional<int> level, const std::string &name = "");

	// What the player has reached. It is saved at once.
	struct LevelLock
	{
		bool passed = false, unlocked = false;
		int rating = 0; // the highest difficulty at which it was won
		std::optional<double> score, time[3];
		std::vector<std::pair<std::string, int>> items; // given to the player in the next level
		std::vector<std::pair<std::string, int>> bling; // that he wears from then on
	};
	std::map<int, LevelLock> locks;
	std::set<int> comics; // pages found
	std::set<std::string> GetItemListForShack(int upto) const;

	std::string back_menu;
	bool have_selected = false;

	void Init() override;
	void LoadLevelLocks();
	void SaveLevelLocks();

	bool IsPassed(int level) const;
	int HighestPassedLevel() const;
	int HighestUnlockedLevel() const;
	void LevelPassed(int level); // unlocks the next one, keeps the best score, saves
	void CollectComic(int page);
	bool AnyComicsUnlocked() const;

	int QuadrantForLevel(int level) const;
	void SetQuadrant(int quadrant);
	void Select(int level);
	void AutomationEvent(const std::string &event, int level);
};
extern levels Levels;
