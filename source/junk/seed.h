#pragma once

#include "junk/food.h"

struct pot;

// Flies, lies or floats until it takes root or is gone. Its kind is the species, its type the item: "apple-seed".
struct seed : food
{
	static constexpr int sprout_time = 48;

	int sprout_counter, death_counter;
	int sprout_force = 0;           // until then one of the growth plant does not sprout
	bool sprouting = false;         // nobody picks it up any more
	bool vacuumed = false;          // the circle boss draws it in
	std::optional<int> twirl_timer; // one of the growth plant turns in the air

	seed(const std::string &species, Vec at);
	void step() override;
	bool Sown() const; // it sprouts, or lies where it will

private:
	bool Lie();
	void TakeRoot();
};

// The same in a pot.
void Seed_PotInit(pot &pot);
void Seed_PotLogic(pot &pot); // every tick, while it holds a seed
