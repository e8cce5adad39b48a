#pragma once

#include "menus/menus.h"

// The map of the islands.
struct quadrants : Screen
{
	int current_quadrant = 1;

	void SwitchToDefaultQuadrant();
};
extern quadrants Quadrants;
