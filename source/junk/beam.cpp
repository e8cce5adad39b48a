/*
 * Lets a column of light down on a tile, then hands the tile to Director in two stages counted
 * from `born`: its structures after 64 ticks, the tile itself after 128, when the beam removes
 * itself.
 */
#include "junk/beam.h"

#include "engine/director.h"
#include "engine/engine.h"
#include "engine/map/cells.h"
#include "engine/resources.h"
#include "junk/effects.h"
#include "junk/things.h"

beam::beam(Tile at) : born(Engine::step)
{
	never_inactive = true;
	type = kind = "beam";
	map_tile = at;
	const Vec point = Map::StaggerGridToIsoPoint(at);
	prop = std::make_shared<Prop>();
	Resources::GroundTexture(prop, "white-ground.png");
	prop->location = {point.x, 0};
	prop->colour = {0, 0, 0, 0};
	Map::CalculateIsometricPriorityXYProp(*prop, point);
	// The stream keeps a priority taken from the tile; the ground picture itself then drops to -9.
	const double before = prop->priority - 1;
	prop->priority = -9;
	Engine::map_layer.Insert(prop);
	Engine::animations->Move(prop, point, 1);

	effect = Effects::StreamNew({}, {1, .1, .1}, {}, before, false);
	effect->parent = prop;
	effect->xmult = 1.5;
	for(const PropRef &part : {effect->prop, effect->prop2, effect->prop3})
		part->place_prop = prop;
	effect->prop2->colour_prop = effect->prop;
	if(!Effects::Plain())
		Engine::animations->Tint(effect->prop, {.75, .25, .25, .5}, 5, Ease::soft_smooth, Repeat::ping_pong);
	Things::lists["beam"].Insert(this);
}

void beam::step()
{
	constexpr int GLOW = 24, STRIKE = 64, END = 128;
	const int age = Engine::step - born;
	// The first two stages test for an exact age, so they need a step on that very tick; the end
	// also takes a later one.
	if(age == GLOW && !Effects::Plain())
		Engine::animations->Tint(prop, {1, .1, .1, 1}, 1);
	else if(age == STRIKE)
		Director::CementStructures(map_tile);
	else if(age >= END)
	{
		Director::CementTile(map_tile);
		Remove();
	}
}

void beam::wipe()
{
	Engine::map_layer.Remove(prop);
	Effects::ReleaseStream(effect);
}
