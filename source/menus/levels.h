#pragma once

#include "menus/sliding_screen.h"

#include <optional>
#include <string>

// The map of levels, on which the player chooses one.
struct levels : SlidingScreen
{
	bool have_selected = false; // a level was chosen here in this run
	std::string LevelName(int level);

	// An island, with all levels on it, is called a quadrant.
	int QuadrantForLevel(int level) const;
	int FirstLevel(int quadrant) const;
	int LastLevel(int quadrant) const;
	int QuadrantRating(int quadrant) const; // the mean of its levels, rounded down
	void SetQuadrant(int quadrant);
	void ShowPassed(int level); // opens the map as soon as it can, which then celebrates the level
	void StartLevel(int level); // by way of the shed, where there is something to choose
	int Selected() const { return selected; }

	void FirstRun() override;
	void Hide(const std::string &next) override;
	void Step() override;
	void Back(int code) override;
	void OnLanguageChange() override;
	void OnKeyboardEvent(int code, bool pressed) override;
	void OnPointerMoveEvent(double x, double y) override;
	void OnMouseLeftEvent(bool pressed) override;
	void GetRenderTables(std::vector<Layer *> &list) override;

protected:
	void Enter() override;
	void OnArrival() override;

private:
	void Select(int level);                            // also moves the map there
	void HighlightLevel(int level, bool anew = false); // 0: none
	void Browse(int way);                              // 1: to the next level; -1: to the one before
	void Choose(int level);
	void Refuse(int level);
	void Scroll(double by);

	int current_quadrant = 1, selected = 0, last_marker = 0;
	int passed = 0;                            // the level that waits to be celebrated; 0: none
	int next_choose = 0, next_choose_time = 0; // the chosen level starts in so many steps
	int pressed_level = 0;
	std::optional<double> held; // where the pointer holds the map
	bool pulled = false;        // it has moved since, and the map with it
	bool use_pointer = false;   // the pointer has moved since the last key
};
extern levels Levels;
