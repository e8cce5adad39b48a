#pragma once

#include "engine/engine.h"
#include "engine/thing.h"

// Fruit and seeds.
struct food : Thing
{
	bool converts = false;         // he threw it: the animal that eats it follows him
	std::optional<int> no_collide; // until then it touches nobody
	bool Untouchable() const { return no_collide && Engine::step <= *no_collide; }
};
