#include "junk/waterfall.h"

#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "junk/harvest.h"
#include "junk/things.h"
#include "platform/chance.h"

static const std::vector<Vec> CLIFF{{-407, -247}, {-133, -111}, {-93, -100}, {-23, -57}, {1, -51}, {4, -40}, {34, -27},
	{61, -17}, {96, -5}, {289, -101}, {290, -185}, {432, -247}};
static constexpr Vec TIP{-8, -40};
static constexpr double TIP_RADIUS = 12, DRY_RADIUS_SQUARED = TIP_RADIUS * TIP_RADIUS + 225;

static void Cliff_Collision(Fixture &, Fixture &other, Contact &contact)
{
	Thing *thing = other.body->thing.get();
	if(!thing)
		return;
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
	tip_body->Destroy();
	Map::RemoveStaticBody(body);
}

void waterfall::step()
{
	if(Engine::Passed(flow_timer))
	{
		flow_timer = Engine::step + 4;
		flow_stage = flow_stage % 5 + 1;
		Resources::GroundTexture(
			flow_prop, "waterfall_000" + std::to_string(flow_stage - 1) + "_" + std::to_string(flow_stage) + ".png");
	}
	Sound();
}

// It roars on the left, and fades to the right.
void waterfall::Sound()
{
	static const std::string roar = "waterfall-1";
	const Vec at = prop->WorldLocation(), him = Tillwick.prop->WorldLocation();
	if(him.x <= at.x - 500 || him.x >= at.x + 250 || him.y <= at.y - 120)
		return Audio::StopChannelFMOD(roar);
	const double volume = .5 * std::min(1., (at.x + 250 - him.x) / 200);
	if(Audio::fmod)
	{
		if(Audio::HasChannel(roar))
			Audio::PlayChannelFMOD(roar);
		else
			Audio::PlayLoopSoundFMOD(roar);
		Audio::ChannelVolumeFMOD(roar, volume);
	}
	else if(Audio::IsPlaying(roar))
		Audio::SetVolume(roar, volume);
	else
		Audio::PlaySound(roar, nullptr, volume);
}

static constexpr int DROPS = 12, DROP_WATER = 8;
static constexpr double GONE = 250; // so high it dissolves

cloud::cloud(Vec at, double height) : at(at), goal(at), height(height), xy_move_timer(Engine::step + 16)
{
	type = kind = "cloud";
	orientation = Chance::Sign();
	prop = std::make_shared<Prop>();
	Resources::SpriteTexture(prop, "cloud.png");
	prop->colour = {.75, .75, .75, .75};
	prop->location = at;
	Engine::sprite_layer.Insert(prop);
}

void cloud::rise_to(Vec to, double up)
{
	goal = to;
	goal_height = up;
	prop->scale = {.2 * orientation, .2};
	Engine::animations->Scale(prop, {.7 * orientation, .7}, 2);
}

void cloud::step() { raining ? Rain() : Rise(); }

void cloud::Rise()
{
	const Vec before = at;
	const double before_height = height;
	height = util::move_value_closer(height, goal_height, 1);
	const bool sails = Engine::Passed(xy_move_timer);
	if(sails)
		at = {util::move_value_closer(at.x, goal.x, 1), util::move_value_closer(at.y, goal.y, 1)};
	prop->location = at + Vec(0, height);
	Map::CalculateIsometricPriorityXY(*this, at, -16);
	if(!sails || at != before || height != before_height)
		return;
	raining = true;
	Engine::animations->Tint(prop, {0, 0, 0, 0}, 5);
}

void cloud::Rain()
{
	prop->location = at + Vec(0, ++height);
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
	if(rain.size() < DROPS && Engine::Passed(next_rain))
	{
		raindrop();
		next_rain = Engine::step + Chance::Whole(2, 12);
	}
	if(height > GONE)
		Remove();
}

void cloud::raindrop()
{
	const Vec aside{Chance::Whole(-12, 12), Chance::Whole(-4, 4)};
	Drop drop{std::make_shared<Prop>(), at + aside, height};
	Resources::SpriteTexture(drop.prop, "rain.png");
	drop.prop->location = drop.at + Vec(0, height);
	drop.prop->priority = prop->priority + 1;
	Engine::sprite_layer.Insert(drop.prop);
	rain.push_back(std::move(drop));
}

void cloud::wipe()
{
	for(Drop &each : rain)
		Engine::sprite_layer.Remove(each.prop);
}
