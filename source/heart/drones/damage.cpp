/*
 * Turns contacts, acid and shocks into damage on a drone and decides what that damage does to it.
 * Touch and the damage methods leave the drone in place and just change its fields. Doomed, which
 * step calls early in each tick, reads them and tells whether the drone explodes now; step then
 * calls Explode, which ends with the drone's removal. Structural, electrical and acid damage are
 * counted apart, since the shapes withstand different kinds.
 */
#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/events.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/drones/kinds.h"
#include "heart/tillwick.h"
#include "junk/blasts.h"
#include "junk/doors.h"
#include "junk/effects.h"
#include "junk/plants.h"
#include "platform/chance.h"

static constexpr double MOST = 128; // touches never add up to more damage than this
static constexpr double DEADLY = 64;

// Clearing contact.enabled lets the two bodies pass through each other, yet the effects of the
// touch still count. A doomed drone is only marked dead here, and Doomed acts on the mark in its
// next call.
void drone::Touch(Fixture &own_fixture, Fixture &touched, Contact &contact)
{
	constexpr int STUCK = 32;
	drone &self = As<drone>(*own_fixture.body->thing);
	const Body &other = *touched.body;
	Thing *thing = other.thing.get();
	if(self.arena_dest)
	{
		contact.enabled = false;
		return;
	}
	if(self.spiral)
		--self.spiral_countdown;
	if(const door *way = dynamic_cast<door *>(thing))
	{
		// A door that needs no keycard, or one whose card the player holds, doesn't stop a drone.
		if(way->keycard.empty() || Tillwick.keycards.contains(way->keycard))
			contact.enabled = false;
		return;
	}
	if(!thing)
		return;

	if(other.tag == "bee")
	{
		// A powered step wears off one point of each, so the damage grows only if bees touch more
		// often than every other tick.
		self.electrical_damage = std::min(self.electrical_damage + 2, MOST);
		self.structural_damage = std::min(self.structural_damage + 2, MOST);
	}
	else if(other.tag == "drone")
	{
		if(self.powered && !As<drone>(thing)->powered)
			contact.enabled = false;
		if(self.uncollide_timer)
			contact.enabled = false;
		else if(self.stuck_count > STUCK)
		{
			// stuck_count grows in each powered tick and falls to zero at a waypoint, so more than
			// 32 means a long time without progress. In tick 1000 the timer becomes 1032, and
			// until step clears it this drone passes through others.
			self.uncollide_timer = Engine::step + STUCK;
			contact.enabled = false;
		}
	}
	else if(other.tag == "smoke")
	{
		contact.enabled = false;
		if(self.powered)
			self.electrical_damage = std::min(self.electrical_damage + 1, MOST);
	}
	else if(other.tag == "soul")
	{
		contact.enabled = false;
		self.dead = true;
		Events::QueueRemove(*thing);
	}
	else if(growth *sprout = dynamic_cast<growth *>(thing))
	{
		sprout->spurt_death = self.dead = self.by_growth = true;
	}
	else if(other.tag == "sheeple" || thing->category == "symbol" || thing->category == "plant")
		contact.enabled = false;
}

// Acid has no upper limit here. The blockage holds fire in the next full step even when the acid
// is gone by then: 2 points wear off before Shoot is reached.
void drone::glob_damage(double amount)
{
	acid_damage += amount;
	acid_blockage = true;
}

void drone::cactus_damage(double) { electrical_damage = std::min(electrical_damage + Chance::Whole(1, 2), MOST); }

// A second call neither restarts the countdown nor repeats the sound, but it can still make the
// whirl a deadly one.
void drone::spiral_out_of_control(bool death)
{
	constexpr int WHIRLS = 16; // ticks
	if(!std::exchange(spiral, true))
	{
		Audio::PlaySound("drone-spiral", prop, .5);
		spiral_countdown = WHIRLS;
	}
	spiral_death |= death;
}

// True: the drone explodes in this tick. One that is out of control first whirls about smoking.
bool drone::Doomed()
{
	constexpr double CIRCLE_BURNS = 128, WHIRLED = 150;
	// Triangles withstand acid, and only circles burst from electrical damage. The |= keeps a mark
	// set elsewhere, such as by AllDead.
	dead |= structural_damage >= DEADLY || (acid_damage >= DEADLY && shape != "triangle")
		|| (electrical_damage >= CIRCLE_BURNS && shape == "circle");
	if(dead || !spiral)
		return dead;
	attack = travel = false;
	Blasts::NewPuff(body->Centre() + Vec(Chance::Whole(-6, 6), -24), 24, 40);
	// A countdown from 16 ends with the sixteenth call. Touch counts down as well, so bumping into
	// things shortens the whirl.
	if(--spiral_countdown > 0)
	{
		electrical_damage = std::max(electrical_damage, WHIRLED);
		erase_memory();
	}
	else if(spiral_death)
		dead = true;
	else
		spiral = false;
	plan = Plan::none;
	return dead;
}

// Much damage causes a short circuit: the drone sinks and forgets everything, until enough of the damage has worn off.
bool drone::Shorted()
{
	constexpr double MUCH = 64;
	const bool shorted = (electrical_damage > MUCH && shape != "triangle") || acid_damage > MUCH;
	// Only a change goes further, so the drone sinks or rises once instead of starting the
	// movement anew in each call.
	if(std::exchange(short_circuit, shorted) == shorted)
		return shorted;
	if(shorted)
	{
		erase_memory();
		Settle();
	}
	else
		Rise();
	// Low things don't stop it as it lies there. Afterwards they do, until it has run out of energy and got some again.
	Lift(shorted);
	return shorted;
}

void drone::Spark()
{
	if(!Engine::Passed(spark_timer))
		return;
	spark_timer = Engine::step + Chance::Whole(4, 8);
	Blasts::NewSpark(
		*this, Vec{Chance::Whole(-4, 4), Chance::Whole(4, 8)}, short_circuit ? 64 : 16, short_circuit ? 8 : 4);
	Audio::PlaySound("drone-hit-" + std::to_string(Chance::Whole(1, 5)), prop);
}

// Throws off a piece that tumbles away.
static junk *Throw(Vec at, const junk::Plan &plan, const std::string &image, double speed, int up)
{
	junk *piece = Blasts::NewJunk(at, Chance::Sign(), plan);
	if(!piece)
		return nullptr;
	Resources::SpriteTexture(piece->prop, image);
	piece->body->SetVelocity(util::random_normal_45() * speed);
	Engine::AddZ(*piece, up, 1.75);
	return piece;
}

// The drone bursts: two halves fall and smoulder, and small parts fly everywhere.
void drone::Explode()
{
	const Vec at = body->Centre();
	if(by_growth)
		Director::AchievementPossible("OVERGROWTH");
	// With plain effects i starts at 2, which leaves one explosion instead of three.
	for(int i = Effects::Plain() ? 2 : 0; i < 3; ++i)
	{
		const Vec aside{Chance::Whole(-32, 32), 28 + Chance::Whole(-16, 16)};
		Blasts::NewExplosion({.at = at + aside, .scale = Chance::Real(.8, 1.25)});
	}
	Engine::ExplosiveForce(at, 128, 5);
	Camera::ShakeOnScreen(at, {}, 5);

	const bool fancy = !Effects::Plain();
	for(int half = 1; half <= 2; ++half)
	{
		const int life = 256 + Chance::Whole(64, 128), up = Chance::Whole(16, 24);
		// Triangles throw piece 1 and then 2, other shapes 2 and then 1. Only the second half gets
		// sparks, so this order decides which picture has them.
		junk *piece = Throw(at, {.size = 8, .death_timer = life, .shadow = true, .mass = 20},
			"drone-" + shape + "-piece" + std::to_string(shape == "triangle" ? half : 3 - half) + ".png",
			Chance::Whole(0, 10), up);
		if(!piece)
			continue;
		piece->height->velocity = Chance::Whole(3, 6);
		piece->explodes = true;
		piece->body->marks |= OPENS_DOORS;
		if(fancy)
			piece->puffs = {1, 6};
		if(fancy && half == 2)
			piece->sparks = {12, 32};
	}
	for(int part = 1; fancy && part <= 12; ++part)
	{
		const int speed = Chance::Whole(10, 1500), up = Chance::Whole(8, 32);
		junk *piece = Throw(at, {.size = 2}, "drone-parts.png", speed, up);
		if(!piece)
			continue;
		piece->prop->frame = part;
		piece->height->stick = Chance::Real(1.3, 2);
		piece->height->velocity = Chance::Whole(1, 8);
	}
	Audio::PlaySound(shape + "-explode", prop, .8, true);
	// Has to come last, because the lines above still use the drone's body, shape and picture.
	Remove();
}
