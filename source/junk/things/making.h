#pragma once

#include "junk/things.h"

// How things are made by the names of their kinds. For the files of junk/things alone.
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
		std::string family{}; // whoever looks for one kind of a family finds all; empty: it has none
	};
	const Kind *KindOf(const std::string &name); // null: it is made elsewhere, or nowhere
	const std::string &Family(const std::string &kind);
}
