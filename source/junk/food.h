#pragma once

#include "engine/engine.h"
#include "engine/thing.h"

// The base of fruit and seeds.
struct food : Thing
{
	bool converts = false;         // the player threw it: the animal that eats it will follow him
	std::optional<int> no_collide; // it touches nobody until this tick
	bool Untouchable() const { return no_collide && Engine::step <= *no_collide; }
};
