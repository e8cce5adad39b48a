#pragma once

#include "engine/thing.h"

#include <string>
#include <vector>

// The base of furniture. It is in the way of walkers and throws.
struct furniture : Thing
{
	void wipe() override;

protected:
	void Build(const std::string &type, int orientation, Vec at, const Shape &shape);
};

// A table, on which fruit piles up.
struct table : furniture
{
	table(int orientation, Vec at);
	void wipe() override;

	bool Add(const std::string &kind); // false: it is full
	std::string Harm();                // knocks the top one off; empty: there was none

private:
	struct Entry
	{
		std::string kind;
		PropRef prop;
	};
	void Sort();

	std::vector<Entry> items;
};

// A dresser that shows a piece of an outfit.
struct dresser : furniture
{
	dresser(int orientation, Vec at, int piece); // 0: it is empty
};

struct hanger : furniture
{
	hanger(int orientation, Vec at);
};
