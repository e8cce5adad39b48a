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
	bool explode = false;  // with its next step
	bool exploded = false; // it flies off

	bool harm(double amount, const std::string &cause) override; // only bosses break it
	void wipe() override;

protected:
	void Stand(const std::string &type, int orientation, Vec at, ContactHandler on_touch = nullptr);
	void Stand(const std::string &type, int orientation, Vec at, ContactHandler on_touch, std::vector<Vec> outline,
		Vec offset = {});                                                 // larger than its tile, and beside it
	PropRef Picture(const std::string &image, Vec at, double before = 0); // hangs on its own one, if there is one
	Tile Place() const { return {map_w, map_h}; }
	double priority = 0; // of whatever is drawn on its tile

	void FlyUp();
	void Fly(); // one tick of it, until it is gone

private:
	std::vector<PropRef> parts;
	double spin = 0, lift = 0;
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

// Gives drones their power: a "battery", which tubes fill, or endlessly one that keeps the beam going ("collect") or that
// the player can switch off ("protect").
struct charger : appliance
{
	int id;
	bool switched_on = true, disabled = false;
	double energy = 5000;

	charger(const std::string &kind, int orientation, Vec at);
	void step() override;
	void wipe() override;
	void fluctuate(double amount) override;
	void request_power(Thing &drone) override;
	void pass_command(const std::string &command, Vec) override { disabled |= command == "disable"; }

	void flip_switch(); // the player may
	void drain_all_energy() { fluctuate(-energy); }

private:
	bool Endless() const { return kind != "battery"; }
	void SwitchOff();
	void Blink();
	void Feed();
	void ShowStream(bool seen);

	Tubes tubes;
	PropRef indicator;
	bool red = false;
	double factor, cost;
	int tube_timer = 0, blink_timer = 0, blink_frame = 0, switch_time = 0;
};

// Lets a drone out when it is full.
struct garage : appliance
{
	double energy = 0;

	garage(const std::string &size, int orientation, Vec at);
	void step() override;
	void wipe() override;
	void fluctuate(double amount) override;

private:
	enum { closed, waiting, opening, introducing, closing };
	void ChooseShape();
	void Light();
	void Door();
	void ShowWarning(bool seen);
	bool IntroduceDrone();

	int state = closed, door_timer = 0, most_drones;
	double factor;
	std::vector<std::string> shapes;
	std::string shape; // of the next one
	PropRef light, panel, warning, hole, leaf;
	ActionRef alarm;
	int light_timer = 0, light_until = 0;
	bool light_aside = false;
};

// Glass over a seed.
struct pod : appliance
{
	bool delivered = false, shattered = false;

	pod(int orientation, Vec at);
	void info(const InfoObject &note) override;
	void step() override;
	bool harm(double amount, const std::string &cause) override; // one crack, whatever it was
	void plant_liberation();                                     // its item goes to the player

private:
	void Shatter();

	std::string seed_kind; // none: it is empty
	PropRef glass, lid, item;
	int frame_timer, harm_time = 0, pickup_time = 0, damage = 0;
};

// Works by itself in a factory.
struct machine : appliance
{
	machine(const std::string &kind, int orientation, Vec at);
	void step() override;
	bool harm(double amount, const std::string &cause) override;

private:
	double damage = 0;
	int frame_timer;
};

// A tube that brings energy from nowhere.
struct pipes : Thing
{
	double energy_buildup = 0;

	explicit pipes(Vec at);
	void step() override;

private:
	Tubes tubes;
};

// A column of light that turns a tile to cement.
struct beam : Thing
{
	explicit beam(Tile at);
	void step() override;
	void wipe() override;

private:
	int born;
};

namespace Repeaters {
	extern const std::map<std::string, std::set<int>> sets;     // structure tiles
	extern const std::map<std::string, std::vector<int>> tubes; // four frames of each piece
	extern const std::set<int> tube_gids;
}

namespace Vendors {
	constexpr int circle = 8; // its tall tile
}
