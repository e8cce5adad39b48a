#include "junk/loose.h"

#include "engine/engine.h"
#include "engine/map.h"
#include "engine/map/water.h"
#include "engine/resources.h"
#include "junk/things.h"

void loose::Build(const BodyPlan &plan, const std::string &image, Vec offset)
{
	body = Map::physics.Make(plan);
	body->thing = this;
	prop = Resources::Picture(Engine::sprite_layer, image, {.at = offset, .body = body, .scale = {orientation, 1}});
	Map::CalculateIsometricPriority(*this);
}

void loose::Lie(Vec half_size, double cut)
{
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	Map::WaterFlow(*this);
	Things::WaterScissor(*this, half_size, cut);
}

PropRef loose::Glow(const std::string &image, Vec offset)
{
	return Resources::Picture(Engine::sprite_layer, image, {.at = offset, .parent = prop});
}
