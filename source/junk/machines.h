#pragma once

#include "engine/thing.h"

#include <map>
#include <set>
#include <string>

struct symbol;
struct soul;

// Emits symbols; souls give it energy, which its tube carries off.
struct repeater : Thing
{
	double energy_buildup = 0;
	std::string set, symbols;
};

// Takes symbols of its shape and pays with packages.
struct vendor : Thing
{
	std::string shape;
	int symbols = 0;
	bool explode = false;
	bool wait = false;
	std::optional<int> wait_expire, ding_time;

	void set_shape(int tall_tile);
	void ding();
	void open_panel();
	void deliver_package();
};

// Wants food, and shows it when somebody stands before it.
struct fridge : Thing
{
	struct InfoSet
	{
		int have = 0, want = 0;
	};
	struct Item
	{
		std::string kind;
		PropRef prop;
	};
	std::map<std::string, InfoSet> info_sets;
	std::string fridge_kind;
	Link<Thing> sheeple_eating;

	void OpenUp(bool show_totals);
	bool WantInventory(const std::string &kind) const;
	bool WantOpenInventory(const std::string &kind) const;
	bool ThrowInventory(const std::string &kind, const PropRef &hand); // a copy flies in; was it taken?
	void AddInventory(Thing &food);
	int TotalItems() const;
	int TotalWantItems() const;
	int TotalWantLeftItems() const;
	std::string FirstWantKind() const;
	Item *TopInventoryItem();
	void RemoveTopInventory(bool update = false, bool lower_want = false);
	void add_sheeple_count();
	void remove_sheeple_count();
	int get_sheeple_divisor() const;
};

// "collect" or "protect", or a battery: gives drones their power.
struct charger : Thing
{
	int id = 0;
	bool switched_on = true, disabled = false, explode = false, exploded = false;

	void flip_switch(); // the player may
	void drain_all_energy();
};

// Lets a drone out when it is full.
struct garage : Thing
{
	double energy = 0;
	bool explode = false;
};

// Glass over a seed.
struct pod : Thing
{
	bool delivered = false, shattered = false;
	void plant_liberation(); // its item goes to the player
};

// A column of light that turns a tile to cement.
struct beam : Thing
{
};

namespace Repeaters {
	extern const std::map<std::string, std::set<int>> sets;     // structure tiles
	extern const std::map<std::string, std::vector<int>> tubes; // four frames of each piece
	extern const std::set<int> tube_gids;
}

namespace Vendors {
	constexpr int circle = 8; // its tall tile
}
