/*
 * Makes the short-lived leftovers of broken things: junk and chunks with bodies, and pictures
 * without one that share the base `bit`. The functions in Blasts build them through Things::Make,
 * and those with a cap ask Things::Full first and make nothing when it is reached. From then on
 * each runs by its own step until death_timer passes; an explosion ends after its last picture
 * instead.
 */
#include "junk/blasts.h"

#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "junk/effects.h"
#include "junk/things.h"
#include "platform/chance.h"

junk::junk(int facing, Vec at, const Plan &plan)
{
	type = kind = "junk";
	category = "floatsam";
	orientation = facing;
	prop = std::make_shared<Prop>();
	prop->tag = "junk";
	prop->scale = {orientation, 1};
	if(!plan.no_rotate)
		prop->rotation = Chance::Whole(0, 359);
	// With plain effects junk leaves low cylinders out of its mask and asks for blocks alone.
	const int touches =
		!Effects::Plain() ? filter_helper_all_blocks | filter_helper_low_cylinders : filter_helper_all_blocks;
	body = Map::physics.Make({.place = at,
		.tag = "junk",
		.shapes = {{.radius = plan.size,
			.density = plan.density,
			.friction = 5,
			.restitution = .7,
			.filter = {low_cylinder, std::uint16_t(touches)}}},
		.mass = plan.mass,
		.damping = plan.damping});
	body->thing = this;
	prop->place_body = body;
	Map::CalculateIsometricPriority(*this);
	Engine::sprite_layer.Insert(prop);
	death_timer = Engine::step + (plan.death_timer ? *plan.death_timer : Chance::Whole(96, 196));
	if(plan.shadow)
		Things::AddShadow(*this, "shadow-small.png");
	Things::Count(*this, "junk");
}

void junk::step()
{
	// A wreck with `lifts` set outlives its timer. Blow needs the body, so it comes before Remove.
	if(Engine::Passed(death_timer) && !lifts)
	{
		if(explodes)
			Blow();
		return Remove();
	}
	const Vec at = body->Centre();
	if(sparks && Engine::Passed(spark_timer))
	{
		spark_timer = Engine::step + Chance::Whole(sparks->least, sparks->most);
		Blasts::NewSpark(at - Vec(0, 4));
	}
	if(puffs && !Effects::Plain() && Engine::Passed(puff_timer))
	{
		puff_timer = Engine::step + Chance::Whole(puffs->least, puffs->most);
		Blasts::NewPuff(at + Vec(Chance::Whole(-6, 6), -24));
	}
	Map::CalculateIsometricPriority(*this);
	extra_priority = int(util::move_value_closer(extra_priority, 0, 1));
	const Vec velocity = body->Velocity();
	const double speed = std::abs(velocity.x) + std::abs(velocity.y);
	// Every fourth tick junk on the ground rolls on, further at higher speed: at 100 it turns by 2
	// to 20 degrees. At 10 or less it stops turning.
	if(Engine::step % 4 == 1 && !height && speed > 10)
		prop->rotation += Chance::Whole(1, 10) * speed / 50;
	if(height)
		Engine::ZDimension(*this);
}

// Its end: a small blast, and six parts that fly off.
void junk::Blow()
{
	Blasts::NewExplosion(
		{.at = body->Centre() + Vec(0, 12), .scale = Chance::Real(.4, .6), .repels = true, .radius = 64, .force = 2});
	// The pieces are junk themselves, but `explodes` is false for them, so the blast doesn't
	// repeat. NewJunk gives null at the cap, and that piece is left out.
	for(int part = 1; part <= 6; ++part)
	{
		const int facing = Chance::Sign();
		junk *piece = Blasts::NewJunk(body->Centre(), facing, {.size = 2});
		if(!piece)
			continue;
		Resources::SpriteTexture(piece->prop, "drone-parts.png");
		piece->prop->frame = part;
		piece->body->SetVelocity(util::random_normal_45() * Chance::Whole(10, 1500) * Vec(1, .5));
		const int up = Chance::Whole(8, 32);
		// AddZ comes first, since the next line writes to `height`.
		Engine::AddZ(*piece, up, Chance::Real(1.3, 2));
		piece->height->velocity = Chance::Whole(1, 8);
	}
	Audio::PlaySound("debris-blow", prop);
}

// The base of pictures that only show for a while.
struct bit : Thing
{
	// Counts itself under its name, the same one that the caps below ask about. A derived step has
	// to watch death_timer or end the picture in some other way.
	bit(const std::string &name, Vec at, int life, double offset)
	{
		type = kind = name;
		prop = std::make_shared<Prop>();
		prop->tag = name;
		prop->location = at;
		Engine::sprite_layer.Insert(prop);
		death_timer = Engine::step + life;
		Map::CalculateIsometricPriorityXY(*this, at, offset);
		Things::Count(*this, name);
	}
	void quarter_turn()
	{
		prop->scale = Vec{Chance::Sign(), Chance::Sign()};
		prop->rotation = 90 * Chance::Whole(0, 3);
	}
};

struct debris : bit
{
	double turn_speed, lift_speed;

	debris(Vec at, int tile, int facing, Things::Sheet sheet) : bit("debris", at, 128, 0)
	{
		orientation = facing;
		prop->location.y += 16;
		Things::ShowTile(prop, sheet, tile);
		if(sheet != Things::Sheet::structure)
			prop->pivot = {0, -32}; // tall pictures reach further up
		prop->scale = {orientation, 1};
		turn_speed = Chance::Sign() * Chance::Whole(1, 16);
		lift_speed = Chance::Whole(10, 18);
	}
	void step() override
	{
		prop->location.y += lift_speed;
		prop->rotation += turn_speed;
		if(Engine::Passed(death_timer))
			Remove();
	}
};

// Fog that rises and thins.
struct puff : bit
{
	int age;
	double size;

	// An age of 0 stands for a random one from 0 to 6, so that puffs made together don't all
	// change in step. A higher age starts further on in the pictures but leaves the 64 ticks of
	// life as they are.
	puff(Vec at, double height, int age, double size)
		: bit("puff", at, 64, -4),
		  age(age ? age : Chance::Whole(0, 6)),
		  size(size)
	{
		Resources::SpriteTexture(prop, "fog.png");
		prop->location.y += height;
		prop->colour = {size, size, size, size};
		if(!Effects::Plain())
			quarter_turn();
		// quarter_turn overwrites the scale, so the size is multiplied in afterwards.
		prop->scale = prop->scale * size;
	}
	void step() override
	{
		if(Engine::Passed(death_timer))
			return Remove();
		++age;
		prop->frame = age > 60 ? 4 : age > 48 ? 3 : age > 32 ? 2 : 1;
		if(!Effects::Plain() && prop->frame > 1)
		{
			// Full size gives .8 for the second picture, .6 for the third and .4 for the fourth.
			const double thin = size * (1.2 - .2 * prop->frame);
			prop->colour = {thin, thin, thin, thin};
		}
		prop->location.y += age / 80.;
	}
};

// A spark flickers in its place, or on a thing that it follows and ends with.
struct spark : bit
{
	Link<Thing> on;
	int least = 0, most = 4, next = 0; // ticks from one picture to the next

	explicit spark(Vec at, int life = 32) : bit("spark", at, life, -6)
	{
		Resources::SpriteTexture(prop, "sparks.png");
		quarter_turn();
	}
	// `aside` becomes the place relative to the thing, through place_prop. With `least` below
	// zero, about half of the pauses are over at once, so the flicker is uneven.
	spark(Thing &on, Vec aside, int life, int pause) : spark(aside, life)
	{
		this->on = &on;
		least = -pause;
		most = pause;
		prop->place_prop = on.prop;
	}
	void step() override
	{
		// place_prop is set for followers alone, so a spark that stands by itself isn't ended by
		// its empty link.
		if(Engine::Passed(death_timer) || (prop->place_prop && !on))
			return Remove();
		if(Engine::Passed(next))
		{
			next = Engine::step + Chance::Whole(least, most);
			prop->frame = Chance::Whole(1, 12);
			quarter_turn();
		}
		prop->location += Vec{Chance::Whole(-1, 1), Chance::Whole(-1, 1)};
		if(on)
			prop->priority = on->prop->priority - 2;
	}
};

// Grows as it plays. Its blast comes with the second picture.
struct explosion : bit
{
	Blasts::Explosion plan;
	int timer = 0, pace;

	// Life is 0 because this step counts pictures and doesn't read death_timer.
	explicit explosion(const Blasts::Explosion &plan) : bit("explosion", plan.at, 0, -8), plan(plan)
	{
		orientation = Chance::Sign();
		pace = Chance::Whole(1, 2);
		Resources::SpriteTexture(prop, plan.image);
		prop->scale = Vec(orientation, 1) * plan.scale;
	}
	void step() override
	{
		// A pace of 1 shows a new picture every second tick, 2 every third: seven pictures last 14
		// or 21 ticks.
		if(++timer <= pace)
			return;
		timer = 0;
		if(prop->frame == 1 && plan.repels && !Effects::Plain())
			Engine::ExplosiveForce(prop->WorldLocation(), plan.radius, plan.force,
				plan.harmful ? std::optional(150) : std::nullopt, plan.beam ? "beam" : "");
		if(++prop->frame > plan.frames)
			return Remove();
		// The picture grows to twice the planned scale: with seven frames the second stands at 9/7
		// of it, the last at 14/7.
		prop->scale = Vec(orientation, 1) * (plan.scale * (1 + double(prop->frame) / plan.frames));
	}
};

// A small piece that bounces.
struct chunk : Thing
{
	chunk(Vec at, const std::string &image, int frame)
	{
		type = kind = "chunk";
		category = "floatsam";
		prop = std::make_shared<Prop>();
		Resources::SpriteTexture(prop, image);
		prop->frame = frame;
		prop->rotation = 90 * Chance::Whole(0, 3);
		const std::uint16_t touches = filter_helper_all_blocks | filter_helper_low_cylinders;
		body = Map::physics.Make({.place = at,
			.tag = "chunk",
			.shapes =
				{{.radius = 3, .density = .02, .friction = 5, .restitution = .7, .filter = {low_cylinder, touches}}},
			.damping = 1});
		body->thing = this;
		prop->place_body = body;
		Map::CalculateIsometricPriority(*this);
		Engine::sprite_layer.Insert(prop);
		death_timer = Engine::step + Chance::Whole(80, 120);
	}
	void step() override
	{
		if(Engine::Passed(death_timer))
			return Remove();
		Map::CalculateIsometricPriority(*this);
		// Below zero it climbs by 1 a tick; above zero it falls to 0 at once, unlike junk, which
		// steps down.
		extra_priority = std::min(0, extra_priority + 1);
		if(height)
			Engine::ZDimension(*this);
	}
};

namespace Blasts {
	junk *NewJunk(Vec at, int orientation, const junk::Plan &plan)
	{
		return Things::Full("junk") ? nullptr : &Things::Make<junk>(orientation, at, plan);
	}

	void NewDebris(Vec at, int tile, int orientation, Things::Sheet sheet)
	{
		Things::Make<debris>(at, tile, orientation, sheet);
	}

	void NewPuff(Vec at, double height, int age, double size)
	{
		if(!Things::Full("puff"))
			Things::Make<puff>(at, height, age, size);
	}

	void NewSpark(Vec at)
	{
		if(!Things::Full("spark"))
			Things::Make<spark>(at);
	}

	void NewSpark(Thing &on, Vec aside, int life, int pause)
	{
		if(!Things::Full("spark"))
			Things::Make<spark>(on, aside, life, pause);
	}

	void NewExplosion(const Explosion &plan)
	{
		if(!Things::Full("explosion"))
			Things::Make<explosion>(plan);
	}

	// Chunks have no cap, so callers get one each time and may use the reference directly.
	Thing &NewChunk(Vec at, const std::string &image, int frame) { return Things::Make<chunk>(at, image, frame); }
}
