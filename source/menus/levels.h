#pragma once

#include "menus/sliding_screen.h"
#include "platform/table.h"

#include <optional>
#include <set>

// The map of levels, and the player's progress over them.
struct levels : SlidingScreen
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

	// What the player has reached. Every change is saved at once.
	struct LevelLock
	{
		bool passed = false, unlocked = false;
		int rating = 0;                                 // the highest difficulty at which it was won
		std::optional<double> score, time[3];           // the best ones; time by difficulty
		std::vector<std::pair<std::string, int>> items; // given to the player in the next level
		std::vector<std::pair<std::string, int>> bling; // that he wears from then on
	};
	std::map<int, LevelLock> locks; // by level
	std::set<int> comics;           // pages found

	void Init() override;
	void LevelPassed(int level); // unlocks the next one
	void CollectComic(int page);
	void ResetLevels();

	bool IsPassed(int level) const;
	bool IsUnlocked(int level) const;
	int HighestUnlockedLevel() const;
	int HighestPassedLevel() const;
	bool AnyComicsUnlocked() const { return !comics.empty(); }
	std::set<std::string> GetItemListForShack(int upto) const;

	std::string back_menu;
	bool have_selected = false;                     // a level was chosen here in this run
	std::map<std::string, std::string> level_names; // by key, in the player's language
	void LoadLevelNames();
	std::string LevelName(int level);

	int QuadrantForLevel(int level) const;
	int QuadrantRating(int quadrant) const; // the mean of its levels, rounded down
	void SetQuadrant(int quadrant);
	void Select(int level);                                    // looks at it
	void StartLevel(int level);                                // by way of the shed, where there is something to choose
	void UpdateLevelMap();                                     // shows the progress anew
	void AutomationEvent(const std::string &event, int level); // "passed": its stars fall into place

	void FirstRun() override;
	void Step() override;
	void Back(int code) override;
	void OnLanguageChange() override;
	void OnKeyboardEvent(int code, bool pressed) override;
	void OnPointerMoveEvent(double x, double y) override;
	void OnMouseLeftEvent(bool pressed) override;

protected:
	void Enter() override;
	Vec Aside() const override;

private:
	void HighlightLevel(int level); // 0: none
	void Choose(int level);
	int Under(Vec pixel) const; // the level there; 0: none

	int current_quadrant = 1, selected = 0;
	int next_choose = 0, next_choose_time = 0; // the chosen level starts in so many steps
	int pressed_level = 0;
	std::optional<double> held; // where the hand holds the map
	double dragged = 0;         // how far it was pulled since
	bool use_pointer = false;

	void LoadLevelLocks();
	void SaveLevelLocks();

	Table saved; // as it was read: what we don't know is written back
};
extern levels Levels;
