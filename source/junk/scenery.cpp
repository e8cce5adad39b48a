/*
 * Animates scenery that runs by itself. Both kinds wait for `flow_timer`, set it anew and move on
 * by one picture: the easter egg changes the frame of one picture, the fountain loads another
 * texture. The fountain also stands in the way, with bodies for physics, sight and halt.
 */
#include "junk/scenery.h"

#include "engine/engine.h"
#include "engine/map.h"
#include "engine/map/damage.h"
#include "engine/resources.h"
#include "platform/chance.h"

static constexpr int POND_FRAMES = 3, GOAT_FRAMES = 10, FOUNTAIN_FRAMES = 5;

easteregg::easteregg(const std::string &kind_name, int facing, Vec at) : flow_speed(kind_name == "goat-tree" ? 5 : 6)
{
	type = "easteregg";
	kind = kind_name;
	orientation = facing;
	const bool goat = kind == "goat-tree";
	prop = Resources::Picture(Engine::sprite_layer, kind + ".png", {.at = at + Vec(goat ? 32 : 0, 0)});
	// There is no body to take a place from, so the order of drawing comes from `at`, without the
	// goat's shift of 32.
	Map::CalculateIsometricPriorityXY(*this, at, goat ? -16 : 4);
}

void easteregg::step()
{
	if(!Engine::Passed(flow_timer))
		return;
	flow_timer = Engine::step + flow_speed;
	const bool goat = kind == "goat-tree";
	if(++stage > (goat ? GOAT_FRAMES : POND_FRAMES))
	{
		stage = 1;
		if(goat)
		{
			// Each full run switches between moving and resting. The stages count on during a
			// rest, though frame 1 is shown: at a speed of 6, ten stages rest the goat for about
			// 60 ticks.
			waits = !waits;
			flow_speed = waits ? Chance::Whole(0, 12) : Chance::Whole(3, 5);
		}
	}
	prop->frame = waits ? 1 : stage;
}

void easteregg::activate() { Engine::sprite_layer.Insert(prop); }
void easteregg::inactivate() { Engine::sprite_layer.Remove(prop); }

fountain::fountain(int facing, Vec at)
{
	type = kind = "fountain";
	orientation = facing;
	BodyPlan plan{.kind = BodyKind::fixed,
		.place = at + Vec(0, 32),
		.tag = "fountain",
		.shapes = {{.radius = 32, .centre = {0, -16}, .filter = {filter_helper_all_world, filter_mask_any}}}};
	body = Map::physics.Make(plan);
	body->thing = this;
	// The plan is used again, so the physics body must be made before its circle moves to the
	// middle for the other two.
	plan.shapes[0].centre = {};
	body->sightBody = Map::sight.Make(plan);
	body->haltBody = Map::halt.Make(plan);
	Resources::LoadScenerySheet();
	prop = Resources::Picture(Engine::sprite_layer, "fountain-1.png", {.body = body, .scale = {orientation, 1}});
	Map::CalculateIsometricPriority(*this);
}

void fountain::step()
{
	if(!Engine::Passed(flow_timer))
		return;
	flow_timer = Engine::step + 4;
	// Runs from 1 to 5 and back to 1; the initial 0 leads to 1, too.
	flow_stage = flow_stage % FOUNTAIN_FRAMES + 1;
	Resources::SpriteTexture(prop, "fountain-" + std::to_string(flow_stage) + ".png");
}

void fountain::wipe() { Map::RemoveStaticBody(body); }
