#pragma once

#include "junk/food.h"

struct pot;

// A seed. It flies, lies or floats until it takes root or perishes. Its `kind` is the species, "apple", and its `type` the
// item, "apple-seed".
struct seed : food
{
	static constexpr int sprout_time = 48;

	int sprout_counter, death_counter;
	int sprout_force = 0;           // a seed of the growth plant doesn't sprout before this tick
	bool sprouting = false;         // the player doesn't pick up a fruit tree's any more
	bool vacuumed = false;          // the circle boss draws it in
	std::optional<int> twirl_timer; // a seed of the growth plant turns in the air

	seed(const std::string &species, Vec at);
	void step() override;
	bool Sown() const; // it sprouts, or lies where it will

private:
	bool Lie();
	void TakeRoot();
};

// The same for a seed in a pot.
void Seed_PotInit(pot &pot);
void Seed_PotLogic(pot &pot); // every tick, while it holds a seed
