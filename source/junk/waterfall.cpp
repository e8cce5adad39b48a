/*
 * Builds a cliff edge with a waterfall over it, and keeps its picture and roar going. The body
 * holds the edge as an open line where things fall, with a second one in Map::halt, while tip_body
 * marks what touches the tip as dry. Each step changes the flowing picture when it is due and then
 * lets Sound follow the player.
 */
#include "junk/waterfall.h"

#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/map.h"
#include "engine/map/damage.h"
#include "engine/resources.h"
#include "heart/tillwick.h"
#include "junk/things.h"

static const std::vector<Vec> CLIFF{{-407, -247}, {-133, -111}, {-93, -100}, {-23, -57}, {1, -51}, {4, -40}, {34, -27},
	{61, -17}, {96, -5}, {289, -101}, {290, -185}, {432, -247}};
static constexpr Vec TIP{-8, -40};
// 12 * 12 + 225 = 369, a radius of about 19.2.
static constexpr double TIP_RADIUS = 12, DRY_RADIUS_SQUARED = TIP_RADIUS * TIP_RADIUS + 225;

static void Cliff_Collision(Fixture &, Fixture &other, Contact &contact)
{
	Thing *thing = other.body->thing.get();
	if(!thing)
		return;
	// A thing isn't held back by the edge, while a body without one still bumps into it. Spit and
	// smoke pass without falling, and a hovering thing merely loses its shadow.
	contact.enabled = false;
	if(other.body->tag == "spit" || other.body->tag == "smoke")
		return;
	if(thing->hovers)
		Things::RemoveShadow(*thing);
	else
		Engine::FallZ(*thing);
}

static void Tip_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	contact.enabled = false;
	if(Thing *thing = other.body->thing.get())
	{
		thing->dry = true;
		thing->dry_center = {own.body->Location(), DRY_RADIUS_SQUARED};
	}
}

waterfall::waterfall(Vec at)
{
	type = kind = "waterfall";
	body = Map::physics.Make({.kind = BodyKind::fixed,
		.place = at,
		.tag = "cliff",
		.shapes = {{.outline = CLIFF,
			.closed = false,
			.filter = {filter_helper_all_world, filter_mask_any},
			.on_touch = Cliff_Collision}}});
	body->thing = this;
	tip_body = Map::physics.Make({.kind = BodyKind::fixed,
		.place = at + TIP,
		.tag = "waterfall-tip",
		.shapes = {{.radius = TIP_RADIUS, .on_touch = Tip_Collision}}});
	body->haltBody = Map::halt.Make(
		{.kind = BodyKind::fixed, .place = at, .tag = "wall", .shapes = {{.outline = CLIFF, .closed = false}}});

	prop = std::make_shared<Prop>();
	Resources::GroundTexture(prop, "waterfall-full.png");
	prop->location = at + Vec(18, -98);
	prop->priority = -2;
	flow_prop = std::make_shared<Prop>();
	flow_prop->parent = prop;
	flow_prop->location = {-28, 1};
	flow_prop->priority = -1;
	// Both pictures must exist by now, since activate puts them into the layer.
	activate();
}

void waterfall::activate()
{
	Engine::map_layer.Insert(prop);
	Engine::map_layer.Insert(flow_prop);
}

void waterfall::inactivate()
{
	Engine::map_layer.Remove(prop);
	Engine::map_layer.Remove(flow_prop);
}

void waterfall::wipe()
{
	inactivate();
	// Unlike haltBody, this one isn't linked to body, so it has to be destroyed by itself.
	tip_body->Destroy();
	Map::RemoveStaticBody(body);
}

void waterfall::step()
{
	if(Engine::Passed(flow_timer))
	{
		flow_timer = Engine::step + 4;
		// Runs 1, 2, 3, 4, 5, 1, so the files go from waterfall_0000_1.png to
		// waterfall_0004_5.png.
		flow_stage = flow_stage % 5 + 1;
		Resources::GroundTexture(
			flow_prop, "waterfall_000" + std::to_string(flow_stage - 1) + "_" + std::to_string(flow_stage) + ".png");
	}
	Sound();
}

// It roars on the left, and fades to the right. When the player leaves, the sound plays to its end.
void waterfall::Sound()
{
	constexpr double LEFT = 500, RIGHT = 250, BELOW = 120, FADES = 200; // how far it is heard, and how soon it fades
	static const std::string roar = "waterfall-1";
	const Vec at = prop->WorldLocation(), player = Tillwick.prop->WorldLocation();
	// Upwards there is no limit.
	if(player.x <= at.x - LEFT || player.x >= at.x + RIGHT || player.y <= at.y - BELOW)
	{
		Audio::UnloopSound(roar);
		return Audio::StopChannelFMOD(roar);
	}
	// The loudest is .5, up to 50 to the right. At 150 to the right it is .5 * 100 / 200 = .25.
	const double volume = .5 * std::min(1., (at.x + RIGHT - player.x) / FADES);
	if(Audio::fmod)
	{
		if(Audio::HasChannel(roar))
			Audio::PlayChannelFMOD(roar);
		else
			Audio::PlayLoopSoundFMOD(roar);
		Audio::ChannelVolumeFMOD(roar, volume);
	}
	else
	{
		if(!Audio::IsPlaying(roar))
			Audio::PlaySound(roar, nullptr, volume);
		Audio::LoopSound(roar);
		Audio::SetVolume(roar, volume);
	}
}
