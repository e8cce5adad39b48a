/*
 * Grows a cactus until it is ripe, and decides when it stings, bursts, throws seeds or clings to a
 * drone. Cactus_Collision and harm just set do_explode; step carries it out, so that the thing
 * isn't removed in the middle of a contact. Clinging gives up the body for good, and from then on
 * step follows the target.
 */
#include "junk/cactus.h"

#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/events.h"
#include "engine/game.h"
#include "engine/map.h"
#include "engine/map/paths.h"
#include "engine/map/water.h"
#include "engine/resources.h"
#include "heart/drones.h"
#include "heart/tillwick.h"
#include "junk/blasts.h"
#include "junk/harvest.h"
#include "junk/pot.h"
#include "junk/things.h"
#include "platform/chance.h"

static constexpr int RIPE = 11, SEEDS = 5, SEED_PAUSE = 8;

static void Cactus_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	cactus &self = As<cactus>(*own.body->thing);
	Thing *toucher = other.body->thing.get();
	if(!toucher)
		return;
	if(other.body->tag == "isle" || other.body->tag == "cliff")
	{
		contact.enabled = false;
		return;
	}
	if(self.spikey() && toucher == &Tillwick && Engine::Passed(self.next_spike))
	{
		constexpr int SAFE = 16; // ticks without a sting from any cactus
		Events::Call(self, Tillwick, [] { Tillwick.spike(); });
		// The pause is set for all cacti, so that a thicket stings once and not once for each
		// plant.
		for(cactus &each : Things::All<cactus>())
			each.next_spike = Engine::step + SAFE;
	}
	if(toucher->category == "seed" || toucher->category == "floatsam" || toucher->category == "creature")
		return;
	// Once its time has come the cactus hurts the toucher; a young one is hurt itself. The two
	// calls name the same pair in opposite order.
	if(Engine::Passed(self.can_explode_time))
	{
		self.do_explode = true;
		Events::Hit(self, *toucher, 2000);
	}
	else if(self.state <= 3)
		Events::Hit(*toucher, self, 20);
}

cactus::cactus(Vec at, bool thrown, ::pot *pot) : object_plant("cactus", at, pot), explode_timer(Engine::step + 512)
{
	Resources::SpriteTexture(prop, Species().texture);
	if(thrown)
		state = thrown_state;
	prop->frame = state;
	prop->location = {0, 8};
	Engine::sprite_layer.Insert(prop);
	// In a pot it is drawn along with the pot and has no body, so step skips lying, rooting and
	// the search for drones.
	if(pot)
	{
		prop->parent = pot->transform;
		return;
	}
	build_physics(at, thrown);
	if(thrown)
		Things::AddShadow(*this);
	else
		RootSoil();
}

void cactus::build_physics(Vec at, bool thrown)
{
	Shape shape{.radius = 8, .filter = {low_cylinder, filter_mask_low}};
	if(thrown)
	{
		shape.density = shape.friction = 10;
		shape.on_begin = Cactus_Collision;
		Harvest::waterables.Insert(this);
	}
	else
	{
		shape.centre = {0, 6};
		shape.on_touch = Cactus_Collision;
	}
	body = Map::physics.Make({.kind = thrown ? BodyKind::free : BodyKind::fixed,
		.place = at,
		.tag = "cactus",
		.shapes = {shape},
		.damping = 10});
	body->thing = this;
	prop->place_body = body;
	Map::CalculateIsometricPriority(*this);
}

void cactus::wipe()
{
	object_plant::wipe();
	Harvest::waterables.Remove(this);
}

bool cactus::harm(double, const std::string &)
{
	do_explode = true;
	return false;
}

void cactus::step()
{
	if(globbing)
	{
		if(!glob_target)
			return Remove();
		glob_target->cactus_damage(1);
		prop->priority = glob_target->prop->priority - 64;
		blow_up_or_not(*glob_target);
	}
	if(do_explode)
		return explode();
	if(body)
	{
		Things::Lie(*this, {-4, 8});
		RootSoil();
	}
	if((soil || pot || been_watered) && GrowStage() && state == RIPE)
		Ripen();
	if(body)
		FeelDrones();
}

void cactus::Ripen()
{
	// step looks at do_explode before it comes here, so a passed timer takes effect one tick
	// later. An unrooted cactus may go off 8 ticks after it ripens, a rooted one after 64; seeds
	// come from rooted ones alone.
	do_explode |= Engine::Passed(explode_timer);
	const bool rooted = soil || pot;
	if(!can_explode_time)
		can_explode_time = Engine::step + (rooted ? 64 : 8);
	if(!rooted)
		return;
	if(!seed_timer)
		seed_timer = Engine::step + SEED_PAUSE;
	if(seeds < SEEDS && Engine::Passed(seed_timer))
		ThrowSeed();
}

void cactus::ThrowSeed()
{
	++seeds;
	seed_timer = Engine::step + SEED_PAUSE;
	Thing &made = *Things::New("cactus-seed", 1, prop->WorldLocation() - Vec(0, 4));
	const int aside = 2 * Chance::Sign() * Chance::Whole(1, 16);
	made.body->SetVelocity({aside, Chance::Whole(-32, 32)});
	Engine::AddZ(made, 16, 1.5);
	made.height->velocity = Chance::Whole(3, 6);
	Things::AddShadow(made, "shadow-tiny.png");
}

// The cactus clings to drones that come close. When its time comes, it blows up and hurls them away.
void cactus::FeelDrones()
{
	constexpr double CLING = 24, REACH = 36;
	const Vec at = prop->WorldLocation() - Vec(0, 8);
	for(drone &each : Drones::objects)
	{
		const Vec there = each.body->Location();
		const double distance = (there - at).Length();
		// Below hard a close drone of any shape but a circle will do; on hard the cactus must also
		// be in the air. glob destroys the body, so the loop has to end here.
		if(each.shape != "circle" && distance < CLING && (Engine::difficulty < Game::HARD || height))
			return glob(each);
		if(distance < REACH && Map::CanThrow(at, there))
			blow_up_or_not(each);
	}
}

void cactus::glob(Thing &target)
{
	glob_target = &target;
	globbing = true;
	// This water stands in for soil, so a clinging cactus goes on growing until it can go off.
	been_watered = 1000;
	Audio::PlaySound("glob", prop);
	const Vec aside = prop->WorldLocation() - target.prop->WorldLocation();
	std::exchange(body, nullptr)->Destroy();
	Harvest::waterables.Remove(this);
	Things::RemoveShadow(*this);
	prop->place_body = nullptr;
	prop->parent = target.prop;
	prop->location = {std::clamp(aside.x, -12., 12.), std::clamp(aside.y, -4., 4.)};
}

void cactus::blow_up_or_not(Thing &target)
{
	constexpr double FORCE = 10000;
	// The fourth call is the first that can pass, and drones within reach share the count: two of
	// them use it up in two ticks.
	if(--explode_countdown > 0 || !Engine::Passed(can_explode_time))
		return;
	do_explode = true;
	const Vec way = target.body->Location() - prop->WorldLocation();
	const double squared = way.x * way.x + way.y * way.y;
	// The push weakens with distance: `way` times 10000 over its square gives a speed of 500 at 20
	// and 1000 at 10. The 1 avoids a division by zero when the target is right on the spot.
	target.body->SetVelocity(way * (FORCE / (squared ? squared : 1)));
	drone &thrown = As<drone>(target);
	thrown.spiral_out_of_control(globbing || thrown.shape != "triangle");
}

void cactus::explode()
{
	// States up to 6 give a smaller blast with as many chunks as the state: state 3 has scale .5,
	// offset 0 and 3 chunks; state 6 has .8, 9 and 6.
	const bool small = state <= thrown_state;
	const Vec at = prop->WorldLocation();
	Audio::PlaySound("cactus-blow", prop);
	Blasts::NewExplosion({.at = at + Vec(0, small ? 12 - 3 * (7 - state) : 12),
		.scale = small ? .2 + state / 10. : Chance::Real(.8, 1.2),
		.image = "cactus-explode.png",
		.frames = 4});
	for(int i = 1; i <= (small ? state : 8); ++i)
	{
		Thing &piece = Blasts::NewChunk(at + Vec(i, i / 2.), "cactus-chunks.png", i % 5 + 1);
		const double aside = 1.5 * Chance::Sign() * Chance::Whole(32, 64);
		const double along = 1.5 * Chance::Sign() * Chance::Whole(4, 8);
		piece.body->SetVelocity({aside, along});
		Engine::AddZ(piece, Chance::Real(2, 4), 1.75);
		piece.height->velocity = Chance::Real(3, 6);
	}
	Remove();
}
