#pragma once

#include "heart/creature.h"

// Squirrels and cubs: they take the fruit and seeds that they touch.
struct eater : creature
{
protected:
	static void Grab(Fixture &own, Fixture &other, Contact &contact);
	Thing *Food(bool seeds) const; // the nearest fruit or, with `seeds`, seed; null: there is none
	bool Dash();                   // one tick of the run to `target`; false: there is no target
	bool Chew(int meal);           // one tick of a meal of `meal` ticks; false: it isn't eating
};
