#pragma once

#include "engine/thing.h"

#include <string>

// A flower pot: soil for one seed or plant, which can be carried about.
struct pot : Thing
{
	std::string seed_kind; // none: no seed is in it
	PropRef seed_prop;
	int sprout_counter = 0;
	Link<Thing> plant;
	PropRef transform; // what grows in it hangs on this
	int soil_water = 512;

	explicit pot(Vec at);
	void step() override;
	void wipe() override;
	bool harm(double amount, const std::string &cause) override;
	void add_water(double amount) override;
	void take_in(Thing &seed);
	void set_priority(double priority) override { prop->priority = priority; }

	Vec get_location() const;
	bool take_or_pickup() const;                  // a touch takes the pot; false: it picks the plant
	bool takes(const std::string &species) const; // is it empty, and does that grow in pots?
	bool add_seed_kind(const std::string &kind);  // false: there is one already
	void remove_seed();
	void add_plant(Thing &plant);
	void remove_plant();
	bool deplete_soil(int amount); // false: it is dry
	void build_physics(Vec at) override;
	void remove_physics() override;

private:
	void update_soil();
};
