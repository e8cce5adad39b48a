#pragma once

#include "engine/thing.h"

#include <string>
#include <vector>

// Fruit piles up on it.
struct table : Thing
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

// Shows a piece of an outfit. Its sprite is `item_prop`.
struct container : Thing
{
	std::string bling_kind; // none: it is empty
	int bling_index = 0;

	void Put(const std::string &kind, int piece);
	void wipe() override;

protected:
	void Build(Vec at, const Shape &shape);
};

struct dresser : container
{
	dresser(int orientation, Vec at, int piece); // 0: it is empty
};

struct hanger : container
{
	hanger(int orientation, Vec at);
};
