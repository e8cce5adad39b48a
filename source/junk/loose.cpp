/*
 * Build makes the body and then the picture that hangs on it. Glow hangs another picture on prop,
 * so it has to be called after Build.
 */
#include "junk/loose.h"

#include "engine/engine.h"
#include "engine/map.h"
#include "engine/resources.h"

void loose::Build(const BodyPlan &plan, const std::string &image, Vec offset)
{
	body = Map::physics.Make(plan);
	body->thing = this;
	prop = Resources::Picture(Engine::sprite_layer, image, {.at = offset, .body = body, .scale = {orientation, 1}});
	Map::CalculateIsometricPriority(*this);
}

PropRef loose::Glow(const std::string &image, Vec offset)
{
	return Resources::Picture(Engine::sprite_layer, image, {.at = offset, .parent = prop});
}
