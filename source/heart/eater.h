#pragma once

#include "heart/creature.h"

// Squirrels and cubs: they take the fruit and seeds that they touch, and run from the player.
struct eater : creature
{
protected:
	static constexpr int DASH = 42; // ticks, to what it is after

	static void Grab(Fixture &own, Fixture &other, Contact &contact);
	bool Chew(int meal); // one tick of it; false: it isn't eating
};
