#pragma once

#include "menus/sliding_screen.h"

#include <array>
#include <optional>

// The shed, where the player chooses what to take along into a level.
struct shack : SlidingScreen
{
	struct Seed
	{
		std::string item, plant;
	};
	static const std::array<Seed, 8> seeds;
	static const std::array<std::string, 5> tools;

	// What is chosen, and for which level. Counted as `seeds` and `tools` are.
	std::optional<int> level;
	std::array<bool, 8> seed_selects{};
	std::array<bool, 5> tool_selects{};
	bool has_shown = false;

	void SetLevel(int which);

	void FirstRun() override;
	void Hide(const std::string &next) override;
	void Step() override;
	void Back(int code) override;
	void OnLanguageChange() override;
	bool DoAction(const std::string &button) override;
	void OnKeyboardEvent(int code, bool pressed) override;
	void OnPointerMoveEvent(double x, double y) override;

protected:
	void Enter() override;
	void OnChoose() override;

private:
	// The seeds, or the tools: how many must be taken, and which were picked since the screen opened, the oldest first.
	struct Shelf
	{
		int most = 0, taken = 0;
		std::vector<int> history;
	};
	void SetMaxes();
	void Offer();
	void LeadKeys();
	void Empty();
	void Do(const std::string &button);
	void Pick(Shelf &shelf, bool *selects, int index);
	void UpdateItems();
	void WarnOfEmptyHands();
	void PointAt(const std::string &button);
	void ShowPatches(int upto);
	void ChangeDifficulty(int to);
	void Play();

	Shelf seed_shelf, tool_shelf;
	int difficulty = 2;
	bool may_play = false;
	int until_flicker = 0;   // steps
	std::string last_button; // that was pressed
	std::string key_button;  // where the keys are, wherever the pointer has been since
};
extern shack Shack;
