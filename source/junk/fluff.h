#pragma once

#include "engine/thing.h"

// A flake that bursts out of whoever is hit.
struct fluff : Thing
{
	fluff(int orientation, Vec at);
	void step() override;
};
