/*
 * Stands a machine on its tile, draws it in parts and, once it is broken, sends it flying. Stand
 * comes first, since Picture reads the body, priority and orientation that it sets. harm raises
 * `explode`; a derived step is to answer that with FlyUp, then call Fly each tick until the timer
 * removes the thing.
 */
#include "junk/appliance.h"

#include "engine/engine.h"
#include "engine/map.h"
#include "engine/map/damage.h"
#include "engine/map/paths.h"
#include "engine/map/shapes.h"
#include "engine/resources.h"
#include "junk/blasts.h"
#include "junk/things.h"
#include "platform/chance.h"

void appliance::Stand(const std::string &name, int facing, Vec at, ContactHandler on_touch)
{
	Stand(name, facing, at, on_touch, Map::whole_diamond);
}

// The offset shifts the bodies alone: tile, priority and blocked path still come from `at`. `type`
// also names the list that FlyUp takes the thing out of, so a derived class may change `kind` but
// not `type`.
void appliance::Stand(
	const std::string &name, int facing, Vec at, ContactHandler on_touch, std::vector<Vec> outline, Vec offset)
{
	type = kind = name;
	orientation = facing;
	BodyPlan plan{.kind = BodyKind::fixed,
		.place = at + offset,
		.tag = type,
		.shapes = {{.outline = std::move(outline), .filter = {full_block, filter_mask_walls}, .on_touch = on_touch}}};
	plan.shapes.front().solid = true;
	body = Map::physics.Make(plan);
	body->thing = this;
	plan.shapes.front().solid = false; // rays meet its far side, too
	body->sightBody = Map::sight.Make(plan);
	body->haltBody = Map::halt.Make(plan);
	const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
	map_tile = tile;
	priority = Map::CalculateStructureTilePriority(tile);
	Map::SetPathTile(tile, Map::completely_blocked);
	Things::lists[type].Insert(this);
}

PropRef appliance::Picture(const std::string &image, Vec at, double before)
{
	// Until the caller stores the first picture in `prop`, a further one would hang on the body
	// too, and wipe wouldn't find it in `parts`.
	if(!prop)
		return Resources::Picture(Engine::sprite_layer, image,
			{.at = at, .body = body, .priority = priority - before, .scale = {orientation, 1}});
	return parts.emplace_back(
		Resources::Picture(Engine::sprite_layer, image, {.at = at, .parent = prop, .priority = priority - before}));
}

// The first frame lasts a little longer, by chance, so that machines don't move in step.
int appliance::NextFrame(int frames, int ticks)
{
	if(++prop->frame <= frames)
		return Engine::step + ticks;
	prop->frame = 1;
	return Engine::step + ticks + Chance::Whole(0, 4);
}

bool appliance::harm(double, const std::string &cause)
{
	explode |= cause == "boss";
	return false;
}

void appliance::wipe()
{
	if(body)
		Map::RemoveStaticBody(body);
	for(const PropRef &each : parts)
		Engine::sprite_layer.Remove(each);
}

// The wreck flies off. Its tile stays blocked.
void appliance::FlyUp()
{
	constexpr int FLIGHT = 128;
	explode = false;
	exploded = true;
	Blasts::NewExplosion({.at = prop->WorldLocation(), .image = "explosion-big.png"});
	spin = Chance::Sign() * Chance::Real(1, 16);
	lift = Chance::Real(10, 18);
	death_timer = Engine::step + FLIGHT;
	// The picture hangs on the body, so it must keep its place before the body is destroyed.
	prop->KeepPlace();
	std::exchange(body, nullptr)->Destroy();
	Things::lists[type].Remove(this);
}

void appliance::Fly()
{
	prop->location.y += lift;
	prop->rotation += spin;
	if(Engine::Passed(death_timer))
		Remove();
}
