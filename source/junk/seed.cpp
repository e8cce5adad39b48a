/*
 * Turns seeds into plants, on the ground or in a pot. A loose seed flies, floats or lies; lying
 * raises `sprout_counter`, and at `sprout_time` TakeRoot looks for room and plants it. A potted
 * seed has no thing of its own: the two functions at the end count in the pot's fields, by the
 * same frames and limit.
 */
#include "junk/seed.h"

#include "engine/engine.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "junk/harvest.h"
#include "junk/plants.h"
#include "junk/pot.h"
#include "junk/things.h"
#include "platform/chance.h"

static constexpr int PATIENCE = 256; // ticks that it floats, or waits for soil

static void Seed_Collision(Fixture &own, Fixture &, Contact &contact)
{
	if(As<seed>(*own.body->thing).Untouchable())
		contact.enabled = false;
}

// Four pictures, from the seed to the sprout.
static int SproutFrame(int counter) { return std::clamp(counter, 1, seed::sprout_time - 1) / 12 + 1; }

seed::seed(const std::string &species, Vec at)
{
	kind = species;
	type = species + "-seed";
	category = "seed";
	// From here a seed lies for 80 to 112 ticks before it takes root; one made on free soil starts
	// at 0 and needs 48.
	sprout_counter = Chance::Whole(-64, -32);
	death_counter = Engine::step + PATIENCE;
	body = Map::physics.Make({.place = at,
		.tag = type,
		.shapes = {{.radius = species == "growth" ? 8. : 4.,
			.density = 1,
			.filter = {low_cylinder, filter_mask_low},
			.on_touch = Seed_Collision}},
		.damping = 5});
	body->thing = this;
	prop = Resources::Picture(Engine::sprite_layer, type, {.body = body});
	Map::CalculateIsometricPriority(*this);
	if(Harvest::FreeSoil(map_tile))
	{
		sprout_counter = 0;
		sprouting = true;
	}
}

bool seed::Sown() const { return sprouting || (!height && Harvest::FreeSoil(map_tile)); }

// A seed comes closer to sprouting only while it lies dry on the ground.
void seed::step()
{
	const bool in_air = height.has_value();
	if(in_air)
		Engine::ZDimension(*this);
	else
		Things::RemoveShadow(*this);
	body->SetDamping(in_air ? 0 : 5);
	Map::CalculateIsometricPriority(*this);
	Things::Float(*this, kind == "growth" ? Waterline{-2, 6.5} : Waterline{-1, 4});

	if(in_air && kind == "growth" && twirl_timer && Engine::Passed(twirl_timer))
	{
		const double speed = body->Velocity().x;
		prop->rotation += speed < 0 ? -45 : speed > 0 ? 45 : 0;
		twirl_timer = Engine::step + 3;
	}
	// Lie may have removed the seed, and then nothing more may be done with it.
	if(!in_air && !water && !Lie())
		return;
	if(water && Engine::Passed(death_counter))
		Remove();
}

// False: it is gone.
bool seed::Lie()
{
	if(kind == "growth")
	{
		// It waits for soil, and then sprouts at once.
		if(std::fmod(prop->rotation, 90) != 0)
			prop->rotation += 45;
		if(!Harvest::CanPlantCell(Map::PhysicsIsoToStaggerGrid(body->Centre()), kind))
		{
			if(Engine::Passed(death_counter))
				return Remove(), false;
		}
		else if(Engine::Passed(sprout_force))
			sprout_counter = sprout_time;
	}
	else
	{
		prop->frame = SproutFrame(sprout_counter);
		sprouting |= prop->frame > 1;
	}
	if(++sprout_counter < sprout_time || falling)
		return true;
	TakeRoot();
	return !nilled;
}

void seed::TakeRoot()
{
	const Vec at = body->Centre();
	const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
	const bool room = Harvest::CanPlantCell(tile, kind);
	if(room && !Harvest::AddPlantTile(tile, kind))
		Plants::New(kind, at);
	// Without room other seeds perish, but one of the growth plant stays and tries again until its
	// patience ends.
	if(room || kind != "growth")
		Remove();
}

void Seed_PotInit(pot &pot) { pot.sprout_counter = Chance::Whole(-64, -32); }

void Seed_PotLogic(pot &pot)
{
	if(pot.seed_kind == "growth")
		pot.sprout_counter = seed::sprout_time;
	// Dry soil halts the count without losing it.
	if(pot.soil_water <= 0)
		return;
	pot.seed_prop->frame = SproutFrame(pot.sprout_counter);
	if(++pot.sprout_counter < seed::sprout_time)
		return;
	// Copied first, because remove_seed clears the pot's own string.
	const std::string kind = pot.seed_kind;
	pot.remove_seed();
	if(Thing *plant = Plants::New(kind, {}, &pot))
		pot.add_plant(*plant);
}
