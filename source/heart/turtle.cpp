/*
 * A crawler that follows the player once it has been given enough water.
 */
#include "heart/turtle.h"

#include "engine/campaign.h"
#include "heart/tillwick.h"
#include "junk/harvest.h"

turtle::turtle(int facing, Vec at) : crawler("turtle", facing, at)
{
	health = 1000;
	pace = 2;
	push = Record.turtles_dont_move() ? 0 : 20;
	walk = "turtle-run";
	looks_left = false;
	no_smoke_convert = resists_rapids = true;
	body->SetDamping(5);
	Face(-orientation);
	Harvest::waterables.Insert(this);
}

// `waterables` was given `this`, so it must be taken out again.
void turtle::wipe() { Harvest::waterables.Remove(this); }

void turtle::add_water(double amount)
{
	constexpr double ENOUGH = 128;
	// Portions add up: ten of 12 make 120, the eleventh passes 128.
	water_drink += amount;
	if(water_drink >= ENOUGH)
		Tillwick.AddFollower(*this);
}
