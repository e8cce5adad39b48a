#pragma once

#include "engine/dialog.h"
#include "junk/appliance.h"

#include <map>

// Wants food, and opens for who stands before it. Townsfolk eat from it.
struct fridge : appliance
{
	struct Wish
	{
		int have = 0, want = 0;
	};
	struct Item
	{
		std::string kind;
		PropRef prop;
		double y_z = 0; // how high it lies
	};
	std::map<std::string, Wish> info_sets;
	std::string fridge_kind; // "yellow", "gray" or "blue"
	Link<Thing> sheeple_eating;

	fridge(int orientation, Vec at);
	void step() override;
	void wipe() override;
	void info(const InfoObject &note) override;
	void take_in(Thing &food);

	void OpenUp(bool show_totals);
	bool WantInventory(const std::string &kind) const;
	bool WantOpenInventory(const std::string &kind) const;
	bool ThrowInventory(const std::string &kind, const PropRef &hand); // a copy flies in; was it taken?
	int TotalItems() const;
	int TotalWantItems() const;
	int TotalWantLeftItems() const;
	std::string FirstWantKind() const; // of which there is too little; empty: none
	Item *TopInventoryItem();          // null: it is empty
	void RemoveTopInventory(bool eaten = false);
	void add_sheeple_count() { ++sheeple_total; }
	void remove_sheeple_count() { --sheeple_total; }
	int get_sheeple_divisor() const { return std::max(1, sheeple_total); }

private:
	struct Layout;
	const Layout &Look() const;
	void Close();
	void Draw(int tile);
	void Store(const std::string &kind, const PropRef &prop);
	void ShowInside(bool seen);
	std::vector<InfoSet> Totals() const;

	bool open = false;
	std::optional<int> close_timer;
	int sheeple_total = 0;
	std::vector<Item> inventory;
	std::vector<PropRef> doors;
	Link<DialogBubble> dialog;
};
