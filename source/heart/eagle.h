#pragma once

#include "heart/creature.h"

// Brings things from beyond the map and drops them.
struct eagle : creature
{
	eagle(int orientation, Vec at);
	void step() override;

private:
	double altitude;
	bool climbs;
	int next_turn = 2;
};
