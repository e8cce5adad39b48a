/*
 * Carries a cloud to its goal and lets it rain there while it fades and climbs on. step runs Rise
 * until a tick brings no more movement, then Rain until the height passes 250; rise_to sets the
 * goal beforehand.
 */
#include "junk/cloud.h"

#include "engine/engine.h"
#include "engine/map/cells.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "junk/harvest.h"
#include "platform/chance.h"

static constexpr int DROPS = 12, DROP_WATER = 8;
static constexpr double GONE = 250; // the height at which it has dissolved

cloud::cloud(Vec at, double height) : at(at), goal(at), above(height), xy_move_timer(Engine::step + 16)
{
	type = kind = "cloud";
	orientation = Chance::Sign();
	prop = Resources::Picture(Engine::sprite_layer, "cloud.png", {.at = at});
	prop->colour = {.75, .75, .75, .75};
}

void cloud::rise_to(Vec to, double up)
{
	goal = to;
	goal_above = up;
	prop->scale = {.2 * orientation, .2};
	Engine::animations->Scale(prop, {.7 * orientation, .7}, 2);
}

void cloud::step() { raining ? Rain() : Rise(); }

void cloud::Rise()
{
	const Vec before = at;
	const double before_above = above;
	above = util::move_value_closer(above, goal_above, 1);
	const bool sails = Engine::Passed(xy_move_timer);
	if(sails)
		at = {util::move_value_closer(at.x, goal.x, 1), util::move_value_closer(at.y, goal.y, 1)};
	prop->location = at + Vec(0, above);
	Map::CalculateIsometricPriorityXY(*this, at, -16);
	// `sails` is checked because a cloud that has its height but still waits to move sideways
	// stands still, too.
	if(!sails || at != before || above != before_above)
		return;
	raining = true;
	Engine::animations->Tint(prop, {0, 0, 0, 0}, 5);
}

void cloud::Rain()
{
	prop->location = at + Vec(0, ++above);
	// The test runs once for each drop and moves it as well. From 60 a drop takes 12 ticks down to
	// 24 and 5 more to -1; after its last picture the ground below gets the water.
	std::erase_if(rain, [](Drop &drop) {
		if(drop.height > 0)
		{
			drop.height -= drop.height > 24 ? 3 : 5;
			drop.prop->location = drop.at + Vec(0, drop.height);
			return false;
		}
		if(++drop.prop->frame <= 4)
			return false;
		Engine::sprite_layer.Remove(drop.prop);
		Harvest::Water(drop.at, DROP_WATER);
		return true;
	});
	// Twelve is the limit of drops at one time, not in all.
	if(rain.size() < DROPS && Engine::Passed(next_rain))
	{
		raindrop();
		next_rain = Engine::step + Chance::Whole(2, 12);
	}
	if(above > GONE)
		Remove();
}

void cloud::raindrop()
{
	const Vec aside{Chance::Whole(-12, 12), Chance::Whole(-4, 4)};
	const PropRef drop = Resources::Picture(
		Engine::sprite_layer, "rain.png", {.at = at + aside + Vec(0, above), .priority = prop->priority + 1});
	rain.push_back({drop, at + aside, above});
}

void cloud::wipe()
{
	// Drops still on their way vanish without watering.
	for(Drop &each : rain)
		Engine::sprite_layer.Remove(each.prop);
}
