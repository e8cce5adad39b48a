/*
 * Keeps one seed or plant growing in a pot and the water it lives on. A seed that touches the pot
 * is swallowed and becomes a picture on `transform`; each step then hands the pot to
 * Seed_PotLogic, which swaps the seed for a plant when its time has come. Seed and plant exclude
 * each other, and `takes` guards that. While the pot has no body, its place comes from `prop`.
 */
#include "junk/pot.h"

#include "engine/engine.h"
#include "engine/events.h"
#include "engine/map.h"
#include "engine/map/water.h"
#include "engine/resources.h"
#include "heart/drones.h"
#include "junk/cactus.h"
#include "junk/harvest.h"
#include "junk/nectar.h"
#include "junk/seed.h"
#include "junk/things.h"

static constexpr int MOST_WATER = 2 * Harvest::WATER_MAX;

// A seed that falls in stays.
static void Pot_Collision(Fixture &own, Fixture &other, Contact &)
{
	// Asked once more in take_in, so a seed that arrives after the pot has filled is left alone.
	pot &self = As<pot>(*own.body->thing);
	Thing *thing = other.body->thing.get();
	if(thing && thing->category == "seed" && self.takes(thing->kind))
		Events::Call(self, *thing, [&self, thing] { self.take_in(*thing); });
}

pot::pot(Vec at)
{
	type = "pot";
	prop = Resources::Picture(Engine::sprite_layer, "pot-tiles-2.png", {.frame = 6});
	transform = std::make_shared<Prop>();
	transform->parent = prop;
	build_physics(at);
	Harvest::waterables.Insert(this);
	Drones::interests.Insert(this);
	Things::lists["pot"].Insert(this);
}

void pot::build_physics(Vec at)
{
	body = Map::physics.Make({.place = at,
		.tag = "pot",
		.shapes = {{.radius = 8,
			.density = 10000,
			.friction = 10,
			.filter = {low_cylinder, filter_mask_low},
			.on_touch = Pot_Collision}},
		.mass = 500000,
		.damping = 10});
	body->thing = this;
	body->marks |= LOW;
	prop->place_body = body;
	prop->location = {1, 7};
}

void pot::remove_physics()
{
	// The picture must keep its place before the body goes, as get_location falls back on it.
	prop->KeepPlace();
	std::exchange(body, nullptr)->Destroy();
}

void pot::step()
{
	if(body)
		Things::Lie(*this, {-7, 9});
	if(seed_prop)
	{
		// Set before the logic runs, which may remove the seed and leave `seed_prop` null.
		seed_prop->priority = prop->priority - 1;
		Seed_PotLogic(*this);
	}
	else if(plant)
		plant->set_priority(prop->priority - 1);
}

void pot::wipe()
{
	remove_plant();
	remove_seed();
	Harvest::waterables.Remove(this);
	Drones::interests.Remove(this);
}

Vec pot::get_location() const { return body ? body->Centre() : prop->WorldLocation(); }

bool pot::harm(double amount, const std::string &)
{
	// Harm of whatever strength costs the seed, but a plant goes only when its own harm returns
	// true.
	if(seed_prop)
		remove_seed();
	else if(plant && plant->harm(amount, ""))
		remove_plant();
	return false;
}

void pot::add_water(double amount)
{
	soil_water = std::min(soil_water + int(amount), MOST_WATER);
	update_soil();
}

bool pot::deplete_soil(int amount)
{
	if(soil_water <= 0)
		return false;
	// The last drop counts in full: with 3 left and 10 asked for, the soil ends at 0 and the
	// answer is true.
	soil_water = std::max(0, soil_water - amount);
	update_soil();
	return true;
}

void pot::update_soil()
{
	constexpr int STEP = Harvest::WATER_TO_QUALITY_RATIO;
	// Rounds up: 1 to STEP units show frame 1, STEP + 1 shows frame 2. Dry soil would give 0,
	// hence the lower bound.
	prop->frame = std::max(1, (std::min(soil_water, Harvest::WATER_MAX) + STEP - 1) / STEP);
}

bool pot::takes(const std::string &species) const
{
	return !seed_prop && !plant && (species == "growth" || species == "nectar" || species == "cactus");
}

void pot::take_in(Thing &seed)
{
	if(takes(seed.kind) && add_seed_kind(seed.kind))
		seed.Remove();
}

bool pot::add_seed_kind(const std::string &kind)
{
	if(seed_prop)
		return false;
	seed_kind = kind;
	transform->location = {};
	seed_prop = Resources::Picture(Engine::sprite_layer, kind + "-seed", {.at = {0, 8.5}, .parent = transform});
	Seed_PotInit(*this);
	pickup_timer = Engine::step + 32;
	return true;
}

void pot::remove_seed()
{
	seed_kind.clear();
	Engine::sprite_layer.Remove(std::exchange(seed_prop, nullptr));
}

void pot::add_plant(Thing &thing)
{
	plant = &thing;
	transform->location = {0, thing.kind == "nectar" ? 4 : thing.kind == "growth" ? 6 : 8};
	pickup_timer = Engine::step + 16;
}

void pot::remove_plant()
{
	if(object_plant *grown = dynamic_cast<object_plant *>(plant.get()))
		grown->pot = nullptr;
	plant = nullptr;
}

bool pot::take_or_pickup() const
{
	if(const growth *climber = dynamic_cast<growth *>(plant.get()))
		return !climber->can_pick();
	if(const nectar *stalk = dynamic_cast<nectar *>(plant.get()))
		return !stalk->flower;
	const cactus *young = dynamic_cast<cactus *>(plant.get());
	return !young || !young->pickable();
}
