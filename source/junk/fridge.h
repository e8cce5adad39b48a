#pragma once

#include "engine/dialog.h"
#include "junk/appliance.h"

#include <map>

// A fridge. It wants fruit, opens for whoever stands in front of it, and feeds the townsfolk.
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
	std::map<std::string, Wish> info_sets; // by the kind of food
	std::string fridge_kind;               // "yellow", "gray" or "blue"
	Link<Thing> sheeple_eating;            // the townsperson whose turn it is

	fridge(int orientation, Vec at);
	void step() override;
	void wipe() override;
	void info(const InfoObject &note) override;
	void take_in(Thing &food);

	void OpenUp(bool show_totals);
	bool WantInventory(const std::string &kind) const;                 // it has room for one more of these
	bool WantOpenInventory(const std::string &kind) const;             // the same, and it stands open
	bool ThrowInventory(const std::string &kind, const PropRef &hand); // the player throws one in; false: not wanted
	int TotalItems() const;
	int TotalWantItems() const;
	int TotalWantLeftItems() const;
	std::string FirstWantKind() const; // a kind of which something is missing; empty: none is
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
	int sheeple_total = 0; // townsfolk who share it
	std::vector<Item> inventory;
	std::vector<PropRef> doors;
	Link<DialogBubble> dialog;
};
