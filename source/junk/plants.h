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

// The base of all plants but trees and vines. They grow on soil, or in a pot that carries them about.
struct object_plant : Thing
{
	Tile tile;              // its soil
	int state = 1, age = 1; // its stage, and the ticks with water that it has spent in it
	int fruits;
	Link<::pot> pot;
	bool potted = false; // it was sown in a pot
	std::optional<int> die_timer;
	int been_watered = 0; // water poured on it, enough for so many ticks
	bool soil = false;    // it lies on soil
	bool dead = false;

	object_plant(const std::string &kind, Vec at, ::pot *pot);
	void wipe() override;
	virtual void degrade() {} // ends it, leaving its seeds

protected:
	const Harvest::PlantSpecies &Species() const;
	void Stand(Vec at, double radius, ContactHandler on_touch = nullptr); // on soil
	bool GrowStage();                                                     // one tick; false: it is gone
	bool Drink(int amount);
	void RootSoil(); // finds the soil under it, as it may have rolled on

private:
	void Age();
	bool GrowInPot();
};

// A stalk of wheat. Ten fit on a cell of soil. Cut down, it leaves three seeds.
struct wheat : object_plant
{
	explicit wheat(Vec at);
	void step() override;
	bool harm(double amount, const std::string &cause) override;
	void degrade() override;
};

// The growth plant, a chain of buds that are its seeds. The player picks them, and a blow flings one off.
struct growth : object_plant
{
	bool spurting = false;    // it is about to fling a bud off
	bool spurt_death = false; // and then all the others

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
	bool budding = false;   // the last bud is still on its way out
	int crept = 0;          // how far out the last bud is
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
