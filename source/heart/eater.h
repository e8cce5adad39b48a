#pragma once

#include "heart/creature.h"

// Squirrels and cubs: they take the fruit and seeds that they touch, and run from the player.
struct eater : creature
{
protected:
	static void Grab(Fixture &own, Fixture &other, Contact &contact);
	Thing *Food(bool seeds) const; // null: there is none
	bool Dash();                   // one tick of it, to its target; false: it has none
	bool Chew(int meal);           // one tick of it; false: it isn't eating
};
