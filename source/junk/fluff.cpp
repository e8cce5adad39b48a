/*
 * Throws up one flake with a random frame, turn and push, lets its height and priority follow each
 * tick, and removes it when its 96 ticks are over.
 */
#include "junk/fluff.h"

#include "engine/engine.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "junk/things.h"
#include "platform/chance.h"

fluff::fluff(int facing, Vec at)
{
	type = kind = "fluff";
	category = "floatsam";
	orientation = facing;
	prop = std::make_shared<Prop>();
	prop->tag = "fluff";
	Resources::SpriteTexture(prop, "fluff.png");
	prop->scale = {orientation, 1};
	prop->frame = Chance::Whole(1, 6);
	prop->rotation = Chance::Whole(0, 359);
	body = Map::physics.Make({.place = at,
		.tag = "fluff",
		.shapes = {{.radius = 1, .density = .02, .filter = {high_particle, filter_helper_all_blocks}}},
		.mass = 1,
		.damping = 1});
	body->thing = this;
	const int aside = Chance::Sign() * Chance::Whole(10, 50);
	// Across it gets a speed of 10 to 50 either way, along the other axis 5 to 20, so no flake
	// starts at rest.
	body->SetVelocity({aside, Chance::Sign() * Chance::Whole(5, 20)});
	prop->place_body = body;
	Map::CalculateIsometricPriority(*this);
	Engine::sprite_layer.Insert(prop);
	Engine::AddZ(*this, Chance::Whole(8, 24), 5);
	height->velocity = Chance::Whole(1, 6);
	death_timer = Engine::step + 96;
	Things::Count(*this, "fluff");
}

void fluff::step()
{
	// Leaves at once, so that nothing below works on a flake that has been removed.
	if(Engine::Passed(death_timer))
		return Remove();
	Map::CalculateIsometricPriority(*this);
	if(height)
		Engine::ZDimension(*this);
}
