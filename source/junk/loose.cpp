#include "junk/loose.h"

#include "engine/engine.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "junk/things.h"

void loose::Build(const BodyPlan &plan, const std::string &image, Vec offset)
{
	body = Map::physics.Make(plan);
	body->thing = this;
	prop = std::make_shared<Prop>();
	if(!image.empty())
		Resources::SpriteTexture(prop, image);
	prop->scale = {orientation, 1};
	prop->place_body = body;
	prop->location = offset;
	Engine::sprite_layer.Insert(prop);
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
	PropRef glow = std::make_shared<Prop>();
	Resources::SpriteTexture(glow, image);
	glow->parent = prop;
	glow->location = offset;
	Engine::sprite_layer.Insert(glow);
	return glow;
}
