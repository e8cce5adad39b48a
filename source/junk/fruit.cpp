/*
 * Moves a fruit about, lets it rot and turns it into seeds. While there is a body, step() keeps
 * its height, priority and floating up to date; after that it drives the rot, from Decay(), which
 * chooses the picture, to LeaveSeeds(), which ends the fruit. A blow enters through harm(), which
 * starts the rot early and sets multi_seed for LeaveSeeds() to read.
 */
#include "junk/fruit.h"

#include "engine/engine.h"
#include "engine/events.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "junk/harvest.h"
#include "junk/things.h"
#include "platform/chance.h"

static constexpr int DECAY_FRAMES = 8;
static constexpr int SEEDS = 3, SEEDS_OF_STRUCK = 5;
static constexpr int ENOUGH_SEEDS = 16; // when a level has so many, fruit leaves no more

// Trees let fruit through, tables take it.
static void Fruit_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	fruit &self = As<fruit>(*own.body->thing);
	if(self.Untouchable())
		contact.enabled = false;
	if(Thing *table = other.body->thing.get(); table && other.body->tag == "table")
		Events::Call(self, *table, [&self, table] { Things::TableAdd(self, *table); });
	if(other.body->tag == "plant")
		contact.enabled = false;
}

fruit::fruit(const std::string &kind_name, int facing, Vec at)
{
	type = kind = kind_name;
	category = "fruit";
	orientation = facing;
	decay_time = Engine::step + 576 + 8 * Chance::Whole(1, 8);
	body = Map::physics.Make({.place = at,
		.tag = type,
		.shapes = {{.radius = 4,
			.centre = {0, -2},
			.density = 1,
			.filter = {low_cylinder, filter_mask_low},
			.on_touch = Fruit_Collision}},
		.damping = 3});
	body->thing = this;
	prop = Resources::Picture(Engine::sprite_layer, type, {.body = body});
	Things::AddShadow(*this, "shadow-small.png");
	if(shadow)
		shadow->location = {0, -6};
	Map::CalculateIsometricPriority(*this);
	Things::lists["fruit"].Insert(this);
}

void fruit::step()
{
	if(swallowed)
		return;
	if(body)
	{
		if(height && !Engine::ZDimension(*this))
			first_air = false;
		Map::CalculateIsometricPriority(*this);
		Things::Float(*this, {-3, 5.5});
	}
	if(!decaying)
	{
		// At rest on free soil it turns into seeds soon.
		const bool rooting = body && !height && Harvest::FreeSoil(map_tile);
		const Vec speed = body ? body->Velocity() : Vec();
		// decay_time lies 584 to 640 ticks after the fruit is made, so on free soil it may rot
		// after 24 to 80 ticks.
		if(rooting ? speed.x + speed.y == 0 && Engine::Passed(decay_time - 560) : Engine::Passed(decay_time))
			Decay();
	}
	else if(decay_index ? Engine::Passed(decay_step) : Engine::Passed(decay_time))
	{
		decay_step = Engine::step + 2;
		// With a rotting picture the frames run up to 8 and then the seeds come. Without one
		// decay_index stays 0, and the seeds wait for decay_time, even after a blow. Nothing is
		// left while falling is set.
		if(decay_index && decay_index < DECAY_FRAMES)
			prop->frame = ++decay_index;
		else if(!falling)
			LeaveSeeds();
	}
}

void fruit::Decay()
{
	decaying = true;
	if(!Resources::quadTiles.contains(type + "-decay.png"))
		return;
	Resources::SpriteTexture(prop, type + "-decay.png");
	prop->frame = 1;
	// step() raises the index before it shows it, so an apple goes from frame 1 to 3, and other
	// fruit from 1 to 2.
	decay_index = type == "apple" ? 2 : 1;
	decay_step = Engine::step;
}

static int ActiveSeeds()
{
	int count = 0;
	for(const Thing &each : Things::objects)
		count += each.active && each.category == "seed";
	return count;
}

void fruit::LeaveSeeds()
{
	if(!body)
		return Remove();
	// A struck fruit leaves its 5 seeds however many there are. Others leave 3 if fewer than 16
	// are active, so 15 can still become 18.
	int seeds = multi_seed;
	if(!seeds && ActiveSeeds() < ENOUGH_SEEDS)
		seeds = SEEDS;
	// The first seed falls at the centre and the others to the four diagonals; three seeds use the
	// first three entries.
	static constexpr Vec AROUND[SEEDS_OF_STRUCK]{{0, 0}, {1, 1}, {-1, -1}, {-1, 1}, {1, -1}};
	for(int i = 0; i < seeds; ++i)
		Things::New(type + "-seed", 1, body->Centre() + AROUND[i] * Vec{Chance::Whole(4, 12), Chance::Whole(2, 4)});
	Remove();
}

bool fruit::harm(double, const std::string &)
{
	if(!decaying && !height)
	{
		Decay();
		multi_seed = SEEDS_OF_STRUCK;
	}
	return false;
}

void fruit::splat() { Events::QueueRemove(*this); }

void fruit::remove_body()
{
	// Needs a body. The picture must take over its place while the body that places it still
	// exists.
	prop->KeepPlace();
	std::exchange(body, nullptr)->Destroy();
	Things::RemoveShadow(*this);
}
