#pragma once

#include "heart/crawler.h"

// Follows whoever gives it to drink.
struct turtle : crawler
{
	turtle(int orientation, Vec at);
	void wipe() override;
	void add_water(double amount) override;

private:
	double water_drink = 0;
};
