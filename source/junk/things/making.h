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
		std::unique_ptr<Thing> (*make)(const Plan &plan);
		std::string family{}; // kinds of one family answer for each other; none: its own name
	};
	const Kind *KindOf(const std::string &name); // null: it is made elsewhere, or nowhere
	const std::string &Family(const std::string &kind);
}
