/*
 * Flies blobs of spit and vomit until they burst or cling to a victim. The contact callback lets
 * some things through and otherwise just sets target or do_splat; glob::step() reads these after
 * Fly() and calls Stick() or Splat(), which use the derived Look() and Cling(). From then on Act()
 * does the work of each tick. Splat() gives up body, height and shadow, so the later states must
 * do without them.
 */
#include "junk/globs.h"

#include "engine/engine.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/sheeple.h"
#include "junk/effects.h"
#include "junk/machine.h"
#include "junk/posters.h"
#include "junk/repeater.h"
#include "junk/things.h"
#include "platform/chance.h"
#include "platform/pen.h"

#include <set>

static void Glob_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	glob &self = As<glob>(*own.body->thing);
	Thing *thing = other.body->thing.get();
	const std::string &tag = other.body->tag;
	const bool acid = self.type == "spit";
	static const std::set<std::string> passed{"spit", "butterfly", "laser", "tillwick", "smoke", "isle"};
	// Vomit also passes other vomit and cliffs, while spit bursts on both.
	if(passed.contains(tag) || (thing && thing->category == "symbol") || (!acid && (tag == "vomit" || tag == "cliff")))
	{
		contact.enabled = false;
		return;
	}
	const repeater *machine = dynamic_cast<repeater *>(thing);
	// Spit clings to drones, bosses and repeaters with the symbols "triangle", vomit to sheeple.
	// Anything else that isn't let through makes the glob burst.
	if(acid ? tag == "drone" || tag == "boss" || (machine && machine->symbols == "triangle") : tag == "sheeple")
		self.target = thing;
	else
		self.do_splat = true;
}

glob::glob(const std::string &name, int facing)
{
	type = name;
	orientation = facing;
}

void glob::build_physics(Vec at, double up)
{
	// drip() makes no body, which is why Splat() and spit::Fly() test for one. The picture must
	// exist before this is called; the derived constructors make it.
	body = Map::physics.Make({.place = at,
		.tag = type,
		.shapes =
			{{.radius = 3, .density = 1, .filter = {high_cylinder, filter_mask_player}, .on_begin = Glob_Collision}},
		.damping = .1});
	body->thing = this;
	prop->place_body = body;
	Things::AddShadow(*this, "shadow-small.png");
	Engine::AddZ(*this, up, 1.5);
}

void glob::step()
{
	if(Engine::Passed(death_timer))
		return Remove();
	const bool flying = state == State::fly || state == State::drip;
	// Act() reads through target while the glob is stuck, so one whose target is null is removed
	// instead.
	if(!flying)
		return state == State::stuck && !target ? Remove() : Act();
	Fly();
	// The order decides when several things happen in one tick: a victim comes before the ground,
	// and the ground before any other hit.
	if(target)
		Stick();
	else if(!height || height->z <= 0)
		Splat(true);
	else if(do_splat)
		Splat(false);
}

// The picture stays where it hit; on the ground it lies beneath everybody.
void glob::Splat(bool ground)
{
	state = State::splat;
	on_ground = ground;
	// Must be read before RemoveZ() takes the height away; vomit::Look() starts its run down the
	// wall from here.
	hit_height = height ? height->z : 0;
	if(height)
		Engine::RemoveZ(*this);
	// The picture takes over its place before the body that carries it is destroyed.
	prop->KeepPlace();
	if(body)
		std::exchange(body, nullptr)->Destroy();
	Things::RemoveShadow(*this);
	prop->location = {std::floor(prop->location.x), std::floor(prop->location.y)};
	rotate(0);
	if(ground)
		for(const PropRef &each : props)
			Engine::map_layer.Insert(each);
	Look(ground);
}

void glob::Stick()
{
	constexpr int HOLD = 256;
	// Splat() sets its own state and, through Look(), a death timer. Both are replaced below, so
	// it has to come first.
	Splat(false);
	state = State::stuck;
	Cling();
	death_timer = Engine::step + HOLD;
}

void glob::wipe()
{
	// The pictures may lie in the sprite layer or, after a splat on the ground, in the map layer,
	// so each is taken from its own.
	for(const PropRef &each : props)
		if(each->layer)
			each->layer->Remove(each);
}

// Each look of spit has seven frames: the fill, five of light and the outline.
static constexpr int LOOK_FRAMES = 7, DRIP = 0, PUDDLE = 1, SPIT = 2, FIRST_BLOB = 3;

spit::spit(int facing) : glob("spit", facing)
{
	kind = "nectar";
	constexpr Colour BRIGHT{.64, .64, .4, .8}, DULL{.3, .3, 0, .5};
	death_timer = Engine::step + 128;
	for(int i = 0; i < 3; ++i)
	{
		const PropRef &made = props.emplace_back(std::make_shared<Prop>());
		Resources::SpriteTexture(made, "nectar-spit.png");
		made->scale = {orientation, 1};
		// The other two are placed by the first, so moving prop moves all three.
		if(i)
			made->place_prop = props[0];
		made->colour = i == 1 ? DULL : BRIGHT;
		const double seconds = i == 0 ? Chance::Real(.1, .3) : i == 1 ? Chance::Real(.5, 1) : Chance::Real(.05, .15);
		Engine::animations->Tint(
			made, i == 1 ? BRIGHT : DULL, seconds, i ? Ease::linear : Ease::smooth, Repeat::ping_pong);
		Engine::sprite_layer.Insert(made);
	}
	prop = props[0];
	Show(SPIT);
}

void spit::Show(int which)
{
	look = which;
	// Frames count from 1. Look 2 begins at 15 with the fill, has its light in 16 to 20 and its
	// outline in 21.
	const int first = LOOK_FRAMES * look + 1;
	props[0]->frame = first;
	props[1]->frame = first + LOOK_FRAMES - 1;
	props[2]->frame = first + 1;
}

void spit::rotate(double angle)
{
	for(const PropRef &each : props)
		each->rotation = angle;
}

void spit::drip(Vec at, double priority, double up)
{
	state = State::drip;
	prop->location = at - Vec(0, up);
	Engine::AddZ(*this, up, 2);
	Show(DRIP);
	for(const PropRef &each : props)
		each->scale = {.75 * orientation, .75};
	// Fly() leaves these alone, since it returns before its own priorities when there is no body.
	props[0]->priority = props[1]->priority = priority;
	props[2]->priority = priority - 1;
	death_timer = Engine::step + 96;
}

void spit::Fly()
{
	if(height)
		Engine::ZDimension(*this);
	if(Chance::OneIn(state == State::drip ? 3 : 4))
		props[2]->frame = LOOK_FRAMES * look + Chance::Whole(2, 6);
	if(!body)
		return;
	Map::CalculateIsometricPriority(*this);
	props[1]->priority = prop->priority;
	props[2]->priority = prop->priority - 1;
}

void spit::Look(bool ground)
{
	for(const PropRef &each : props)
		each->scale = {orientation, 1};
	// In the air it takes one of the looks 3 to 5 at random. The 32 ticks set below last for a
	// plain hit; Stick() replaces them with its own.
	Show(ground ? PUDDLE : FIRST_BLOB + Chance::Whole(0, 2));
	death_timer = Engine::step + (ground ? 96 : 32);
}

// The spit sticks to the machine's body, not to its picture, which hovers.
void spit::Cling()
{
	prop->place_body = target->body;
	prop->location = Vec{Chance::Whole(-4, 4), Chance::Whole(16, 24)};
}

void spit::Act()
{
	if(Chance::OneIn(3))
		props[2]->frame = LOOK_FRAMES * look + Chance::Whole(2, 6);
	if(state != State::stuck)
		return;
	props[0]->priority = props[1]->priority = target->prop->priority - 8;
	props[2]->priority = target->prop->priority - 9;
	// The damage comes in every tick while it clings, up to the end of the hold that Stick() sets.
	target->glob_damage(1);
}

vomit::vomit(int facing) : glob("vomit", facing)
{
	death_timer = Engine::step + 512;
	prop = props.emplace_back(std::make_shared<Prop>());
	prop->scale = {orientation, 1};
	prop->bounds = {-48, -48, 48, 48};
	// The closure keeps this, so the picture must not be drawn after the vomit is gone; wipe()
	// takes it out of its layer.
	prop->draw = [this](Pen &pen) {
		for(const Particle &each : particles)
		{
			pen.colour = each.colour;
			const double x = std::floor(each.at.x), y = std::floor(each.at.y), side = std::ceil(each.size);
			pen.Box({x, y, x + side, y + side});
		}
	};
	Engine::sprite_layer.Insert(prop);
	for(int count = Effects::Rich() ? 64 : Effects::level == 2 ? 48 : 16; count; --count)
	{
		const bool large = !Chance::OneIn(3);
		Particle made;
		made.at = Vec{large ? Chance::Whole(-2, 2) : Chance::Whole(-3, 3), Chance::Whole(-1, 1)};
		// Large ones measure 1, 1.5 or 2, small ones 1 or 1.5. Drawing rounds up, so the boxes are
		// 1 or 2 wide.
		made.size = .5 * Chance::Whole(1, large ? 3 : 2) + .5;
		made.colour = Colour{Chance::Real(0, .6), Chance::Real(.4, .9), 0, 1};
		if(Chance::OneIn(10))
			made.colour = {.5, 1, .5, 1};
		particles.push_back(made);
	}
}

void vomit::rotate(double angle) { prop->rotation = angle; }

void vomit::add_particle_splat(Vec slide)
{
	for(Particle &each : particles)
	{
		constexpr double TICKS = 8;
		// The picture is mirrored by orientation, so x is turned too and the slide keeps its
		// direction in the world. A slide of 4 gets a brake of .5 and ends after 8 ticks.
		each.slide = {slide.x * orientation, slide.y};
		each.brake = Vec(std::abs(slide.x), std::abs(slide.y)) * (1 / TICKS);
	}
}

// It spreads in the air, and falls evenly.
void vomit::Fly()
{
	constexpr double GRAVITY = .15;
	if(height)
	{
		Engine::ZDimension(*this);
		// Tested again, in case ZDimension() has just ended the height.
		if(height)
			height->acceleration += GRAVITY;
	}
	Map::CalculateIsometricPriority(*this);
	Map::ExtraIsometricPriority(*this);
	++prop->priority;
	for(Particle &each : particles)
	{
		if(Chance::OneIn(6))
			each.at.x += each.at.x < 0 ? -1 : 1;
		if(Chance::OneIn(6))
			each.at.y += each.at.y < 0 ? -.5 : .5;
	}
}

void vomit::Look(bool ground)
{
	// On a victim the run starts 64 up and goes at a fifth of the speed; on a wall it starts where
	// the glob hit.
	const double up = ground ? 0 : target ? 64 : hit_height, factor = target ? .2 : 1;
	// Act() tears the poster of this tile, so the tile is kept from the moment of the hit.
	cell = map_tile;
	prop->scale = {orientation, 1};
	for(Particle &each : particles)
	{
		each.wall_height = up;
		each.drift.y = -.1 * Chance::Whole(3, 7) * factor;
		each.shrink_time = Engine::step + 64;
		// A slide from add_particle_splat() goes on only if the vomit lands on the ground.
		if(!ground)
			each.slide = {};
		if(!Chance::OneIn(3))
			each.drift.x = .25 * Chance::Whole(1, 4) * (each.at.x < 0 ? -1 : 1);
	}
	death_timer = Engine::step + (ground ? 192 : 512);
}

void vomit::Cling()
{
	// If the victim is already covered in some, half of the new globs go behind it; Act() turns
	// this into priority + 1 instead of - 8.
	behind = As<sheeple>(*target).vomit > 0 && Chance::OneIn(2);
	prop->parent = target->prop;
	prop->location = Vec{Chance::Whole(-4, 8), Chance::Whole(24, 32)};
}

void vomit::Expand(double speed, bool drifts)
{
	for(Particle &each : particles)
	{
		// While a particle has height left it just runs down. From 10 up, with a drift of -.5 and
		// speed 1, it arrives after 20 ticks; then shrinking starts 64 ticks later.
		if(each.wall_height > 0)
		{
			each.wall_height += each.drift.y * speed;
			each.at += Vec(drifts ? each.drift.x * .05 : 0, each.drift.y * speed);
			if(each.wall_height <= 0)
				each.shrink_time = Engine::step + 64;
			continue;
		}
		if(Engine::Passed(each.shrink_time))
		{
			const double less = .25 * Chance::Whole(0, 1);
			each.size = std::max(0., each.size - less);
			// Moving by half of the loss keeps the box centred: a side of 2 becomes 1.75 and
			// shifts by .125.
			each.at += Vec(less / 2, less / 2);
		}
		each.at += Vec(each.drift.x, 0) + each.slide;
		each.drift.x = std::max(0., each.drift.x - .1);
		each.slide = {util::move_value_closer(each.slide.x, 0, each.brake.x),
			util::move_value_closer(each.slide.y, 0, each.brake.y)};
	}
}

void vomit::Act()
{
	if(state == State::splat)
	{
		Expand(1, false);
		if(!on_ground && Map::Matrix(cell).poster)
			Posters::Tear(Map::Matrix(cell));
		return;
	}
	Expand(2.5, true);
	prop->priority = target->prop->priority + (behind ? 1 : -8);
	target->vomit_effect(1);
}
