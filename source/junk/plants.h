#pragma once

#include "engine/map/places.h"
#include "engine/thing.h"

#include <optional>
#include <string>
#include <vector>

struct pot;
namespace Harvest {
	struct PlantSpecies;
}

// Plants that are things of their own: on soil, or in a pot, which carries them about.
struct object_plant : Thing
{
	Tile tile;              // its soil
	int state = 1, age = 1; // stage, and ticks with water in it
	int fruits;
	Link<::pot> pot;
	bool potted = false; // it grew up in one
	std::optional<int> die_timer;
	int been_watered = 0; // a store of its own
	bool soil = false;    // it lies on some
	bool dead = false;

	object_plant(const std::string &kind, Vec at, ::pot *pot);
	void wipe() override;
	virtual void degrade() {} // leaves its seeds

protected:
	const Harvest::PlantSpecies &Species() const;
	void Stand(Vec at, double radius, ContactHandler on_touch = nullptr); // on soil
	bool GrowStage();                                                     // one tick; false: it is gone
	bool Drink(int amount);
	void RootSoil(); // it can roll about

private:
	void Age();
	bool GrowInPot();
};

// Ten of them fit on a cell of soil. Cut down, it leaves three seeds.
struct wheat : object_plant
{
	explicit wheat(Vec at);
	void step() override;
	bool harm(double amount, const std::string &cause) override;
	void degrade() override;
};

// A chain of buds, each growing out of the one before. Each is a seed: picked, or flung off when it is struck.
struct growth : object_plant
{
	bool spurting = false;    // flings one off
	bool spurt_death = false; // and all the others

	growth(Vec at, ::pot *pot);
	void step() override;
	void activate() override;
	void inactivate() override;
	void wipe() override;
	bool harm(double amount, const std::string &cause) override;
	void set_priority(double priority) override;

	int buds() const { return int(props.size()); }
	bool can_pick() const;
	PropRef pick_prop() const; // the bud that a pick takes
	bool pick();

private:
	enum class Way { up_left, up_right, left, right };
	struct Bud
	{
		PropRef prop;
		Way way;
	};
	int MaxBuds() const { return potted ? 6 : 10; }
	void add_bud();
	void remove_top_bud();
	void Creep();
	void Sparkle();
	void Spurt();

	std::vector<Bud> props; // the first is `prop`
	bool flip = false;      // it climbs to the left
	bool budding = false;   // the last one is still on its way out
	int crept = 0;          // so far
	bool watered = false, visible = true;
	BodyRef body2;
	int pick_timer, bud_timer = 0;
	PropRef sparkle_prop;
	int next_sparkle, next_sparkle_hide;
};

namespace Plants {
	// Null for kinds that are not part of this episode.
	Thing *New(const std::string &kind, Vec at, pot *pot = nullptr);
}
