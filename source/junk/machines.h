#pragma once

#include "engine/dialog.h"
#include "engine/map/places.h"
#include "engine/thing.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

struct soul;

// A course of map cells over which energy runs in packets, from a machine to the one that is linked to its last cell.
struct Tubes
{
	struct Piece
	{
		Cell at;
		const std::vector<int> *frames = nullptr; // overlay tiles; none: it is not drawn
		bool flip = false;                        // the packet runs against the drawing
		double energy = 0;
		int tile_index = 0, step = 0;
	};
	std::vector<Piece> pieces; // the first is the machine's own cell
	bool show_first = false;

	void Build(Cell from);
	bool Inject(double energy); // false: the last packet has not left yet
	void Animate(Thing &machine);

private:
	bool active = false;
};

// Stands on a tile of its own, which nobody passes.
struct appliance : Thing
{
	bool explode = false; // with its next step

	bool harm(double amount, const std::string &cause) override; // only bosses break it

protected:
	void Stand(const std::string &type, int orientation, Vec at, ContactHandler on_touch = nullptr);
	Tile Place() const { return {map_w, map_h}; }
	double priority = 0; // of whatever is drawn on its tile
};

// Emits symbols; souls give it energy, which its tube carries off.
struct repeater : appliance
{
	double energy_buildup = 0;
	std::string set;     // how it looks, or none of the sets
	std::string symbols; // "circle", "square", "triangle" or "random"

	repeater(int orientation, Vec at);
	void second_step() override;
	void step() override;
	void wipe() override;
	void glob_damage(double amount) override { acid_damage += amount; }

private:
	PropRef AddScreen(int frame);
	void Emit();

	Tubes tubes;
	bool teller = false; // tellers work here: they take no more than they can hold
	double acid_damage = 0;
	int symbol_timer = 0;
	std::vector<PropRef> screens;
};

// Takes symbols of its shape and pays with packages.
struct vendor : appliance
{
	std::string shape = "circle";
	int symbols = 0;
	bool wait = false; // somebody pays
	int wait_expire = 0, ding_time = 0;

	vendor(int orientation, Vec at);
	void step() override;
	void wipe() override;
	void intake_symbol(Thing &symbol) override;

	void set_shape(int tall_tile);
	void ding();
	void open_panel();
	void deliver_package();

private:
	enum { closed, open, delivering };
	void Draw(int frame);

	int state = closed, tile_start = 8, package_timer = 0;
	std::optional<int> deliver_timer;
};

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
	void take_in(Thing &food) override;

	void OpenUp(bool show_totals);
	bool WantInventory(const std::string &kind) const;
	bool WantOpenInventory(const std::string &kind) const;
	bool ThrowInventory(const std::string &kind, const PropRef &hand); // a copy flies in; was it taken?
	int TotalItems() const;
	int TotalWantItems() const;
	int TotalWantLeftItems() const;
	std::string FirstWantKind() const; // empty: nothing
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
