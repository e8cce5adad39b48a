#pragma once

#include "menus/sliding_screen.h"

#include <map>
#include <optional>
#include <set>
#include <string>

// The map of levels.
struct levels : SlidingScreen
{
	static const std::set<int> no_shack; // played at once, without choosing what to take along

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
};
extern levels Levels;
