#pragma once

#include "engine/map/places.h"
#include "engine/thing.h"

// A column of light that turns a tile to cement.
struct beam : Thing
{
	explicit beam(Tile at);
	void step() override;
	void wipe() override;

private:
	int born;
};
