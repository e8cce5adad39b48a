#pragma once

#include "heart/crawler.h"

// Follows the player once he has given it enough water.
struct turtle : crawler
{
	turtle(int orientation, Vec at);
	void wipe() override;
	void add_water(double amount) override;

private:
	double water_drink = 0;
};
