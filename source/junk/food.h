#pragma once

#include "engine/thing.h"

#include <optional>

// Fruit and seeds.
struct food : Thing
{
	bool converts = false;         // he threw it: the animal that eats it follows him
	std::optional<int> no_collide; // until then it touches nobody
};
