#pragma once

#include "menus/menus.h"

#include <array>
#include <optional>
#include <set>

// Where the player chooses what to take along into a level.
struct shack : Screen
{
	struct Seed
	{
		std::string item, plant;
	};
	static const std::array<Seed, 8> seeds;
	static const std::array<std::string, 5> tools;
	static const std::map<std::string, int> item_levels; // the level that introduces an item

	// What is chosen, and for which level. Counted as `seeds` and `tools` are.
	std::optional<int> level;
	std::array<bool, 8> seed_selects{};
	std::array<bool, 5> tool_selects{};
	bool has_shown = false;

	void SetLevel(int which);
	std::set<std::string> GetHardcodedItemList(int level) const; // what the levels before it have brought
};
extern shack Shack;
