#pragma once

#include "junk/things.h"

// How kinds are made.
namespace Things {
	struct Plan
	{
		const std::string &kind;
		int orientation;
		Vec at;
		int counter; // its number on the map
	};
	struct Kind
	{
		int number = 0; // 0: none
		std::unique_ptr<Thing> (*make)(const Plan &plan) = nullptr;
	};
	extern const std::map<std::string, Kind> kinds;
}
