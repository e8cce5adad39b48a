/*
 * Runs a bear that charges at a player who comes too near, and strolls home when left in peace.
 * ai() measures the threat and leads the mood from calm over rising to rushing; `attacks` tells
 * step() to keep its hands off the movement meanwhile. A touch sets `grab_tillwick` in the
 * collision handler, the next step() kills the player and sets `shake_tillwick`, and from then on
 * each step shakes him. Both flags hold until the "respawn" message clears them.
 */
#include "heart/bear.h"

#include "engine/audio.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/events.h"
#include "engine/game.h"
#include "engine/map/damage.h"
#include "engine/map/water.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/hive.h"
#include "junk/smoke.h"
#include "junk/stump.h"
#include "junk/things.h"
#include "platform/chance.h"

static constexpr double NEAR = 64, FAR = 200; // from the player
static constexpr double HALF = 16;            // from the bear's middle to either end of its body
static constexpr double ONE_BLOW = 500;       // breaks any wall
static constexpr int IN_FRONT = 32;           // ticks that the bear is drawn in front of others

// The bear runs through everything but the player.
static void Bear_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	bear &self = As<bear>(*own.body->thing);
	const std::string &tag = other.body->tag;
	Thing *thing = other.body->thing.get();
	if(thing == &Tillwick)
	{
		if(self.follow_order || Tillwick.active_item_name == "hive" || Game::invincible || Tillwick.respawn
			|| Tillwick.falling)
			return;
		// The touch only leaves a mark; step() does the killing.
		self.grab_tillwick = true;
		Engine::retry_clues.insert("bear");
		const std::string story = Director::CurrentStory();
		if(story == "granny-cottage" || story == "granny-kidnap")
			Director::interesting_facts.insert("da_bear");
	}
	else if(tag == "stump")
	{
		// step() adds 1 to this each time until it is 0 again, which makes the 32 ticks.
		self.extra_priority = -IN_FRONT;
		contact.enabled = false;
	}
	else if(tag == "boundary" || tag == "cub" || other.body->marks & (ROCK | CIRCLE | LOG))
		contact.enabled = false;
	else if(tag == "tree" && thing)
	{
		Events::Call(self, *thing, [thing] { thing->fling(); });
		contact.enabled = false;
	}
	else if(tag == "wall" || tag == "tree_static" || tag == "door")
	{
		Sheeple::bear_house |= tag == "door";
		Map::Batter(*other.body, ONE_BLOW, true);
		contact.enabled = false;
	}
	else if(const smoke *blown = dynamic_cast<smoke *>(thing); blown && blown->converts)
		Tillwick.AddFollower(self);
}

bear::bear(int facing, Vec at) : origin(at), home_facing(-facing)
{
	never_inactive = true;
	const Filter filter{full_cylinder, filter_mask_player & ~full_plant};
	Make("bear", facing, at,
		{.image = "bear-sheet.png",
			.radius = 12,
			.health = 5000,
			.filter = filter,
			.on_touch = Bear_Collision,
			.offset = {0, 40},
			.mass = 0,
			.density = 10,
			.damping = 2,
			.centre = {HALF, 0},
			.friction = 10,
			.shadow = 80});
	// The second of two circles. With centres 16 to either side and a radius of 12, the body is 56
	// units long and 24 wide.
	body->AddShape({.radius = 12,
		.centre = {-HALF, 0},
		.density = 10,
		.friction = 10,
		.filter = filter,
		.on_touch = Bear_Collision});
	ponder = Chance::Whole(1, 40);
	Engine::AddThinker(*this);
}

void bear::wipe()
{
	// The end of the rise calls back into this bear, so it must not come after the bear is gone.
	if(rise)
		rise->Cancel();
	Play(nullptr);
}

// The bear keeps quiet while a boss is about.
void bear::Roar() const
{
	if(!Things::bosses.Size())
		Audio::PlaySound("bear-attack", prop, .5);
}

void bear::Calm() { mood = Mood::calm; }

// How near the player is to the cubs, the stumps or the bear itself; nothing: he smells of honey.
std::optional<double> bear::Threat()
{
	constexpr double AT_CUB = 16;
	const Vec player = Tillwick.body->Centre();
	double threat = (body->Centre() - player).Length();
	for(Thing &each : Things::objects)
	{
		if(!each.body)
			continue;
		const double distance = (each.body->Centre() - player).Length();
		// Honey outweighs everything, even a cub found earlier in the loop: ai() then calms the
		// bear and so undoes the rushing mood set below.
		if(dynamic_cast<hive *>(&each) && distance < SMELLS_HONEY)
			return {};
		const stump *giver = dynamic_cast<stump *>(&each);
		const bool young = each.type == "cub";
		// Skips what is no nearer than the nearest so far. Cubs count on every difficulty, stumps
		// only above EASY and while they have a seed kind.
		if(distance >= threat || (!young && !(giver && !giver->seed_kind.empty() && Engine::difficulty > Game::EASY)))
			continue;
		threat = distance;
		if(young)
		{
			mood = Mood::rushing;
			forever_pursuit |= Engine::difficulty >= Game::HARD && distance < AT_CUB;
		}
	}
	// NEAR just passes the test in ai(), so after forever_pursuit is set, distance no longer ends
	// the chase; a hive still does.
	return forever_pursuit ? NEAR : threat;
}

// Attacks a player who comes too near.
void bear::ai()
{
	// Cleared first, so that each early return below hands the bear back to step().
	attacks = false;
	if(grab_tillwick || shake_tillwick)
		return;
	if(follow_order || Tillwick.active_item_name == "hive" || Game::invisible)
		return Calm();
	const std::optional<double> threat = Threat();
	if(!threat || *threat > NEAR)
		return Calm();
	if(Tillwick.respawn || Tillwick.falling)
		return;

	// If the bear itself is what the player is nearest to, the threat equals their distance and
	// `way` has length 1. At 60 from the bear but 20 from a cub it has length 3, hence three times
	// the speed. The least divisor of 1 avoids dividing by zero.
	const Vec here = body->Centre(), player = Tillwick.body->Centre();
	// Longer than 1 if the player is nearer to a cub than to the bear, which then runs faster.
	Vec way = (player - here) * (1 / std::max(*threat, 1.));
	const bool boss = Things::bosses.Size();
	if(boss)
	{
		// With a boss about, the bear flees from the player instead, and an endless pursuit is
		// over.
		way = way * -1;
		forever_pursuit = false;
	}
	else if((here - player).Length() > FAR)
		mood = Mood::rushing;
	attacks = true;
	if(mood == Mood::rushing)
	{
		// Starts the count to QUIET anew, so the bear goes home only some time after its last
		// charge.
		ponder = 0;
		Roar();
		if(!boss)
			Tillwick.Mood("surprise", 32);
		Play("bear-attack");
		body->SetVelocity(way * (2 * Tillwick.moveSpeed));
		extra_priority = -IN_FRONT;
	}
	else if(mood == Mood::calm)
	{
		mood = Mood::rising;
		ponder = 0;
		Roar();
		Play(nullptr);
		if(const Curve *up = Resources::Animation("bear-rise"))
		{
			rise = Engine::animations->Animate(prop, *up, Repeat::once);
			rise->OnEnd(*this, [this] {
				constexpr int POUNCES = 9; // the frame until its next turn to think
				// The bear may have calmed down while it rose; then the end of the animation must
				// not set it off.
				if(mood != Mood::rising)
					return;
				mood = Mood::rushing;
				prop->frame = POUNCES;
			});
		}
		else
			mood = Mood::rushing;
	}
	Face(way.x);
}

void bear::step()
{
	constexpr double HOMESICK = 64, STROLL = 30;
	constexpr int QUIET = 256;
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	extra_priority = std::min(0, extra_priority + 1);
	water = !height && Map::WaterTile(map_tile);
	Things::Wade(*this, {-34, 17});
	Things::WaterSplashBig(*this, 16, 8);
	++ponder;
	// Stands before the grab, so the step that kills doesn't shake yet.
	if(shake_tillwick)
	{
		Tillwick.harm(100, "bear", {.shake = false, .fluff = 0, .silent = true});
		if(!Chance::OneIn(8))
			return;
		const Vec bit{prop->scale.x * Chance::Whole(28, 44), Chance::Whole(-2, 2)};
		if(Thing *flake = Things::New("fluff", 1, body->Centre() + bit))
			flake->height->z = Chance::Whole(16, 24);
		return;
	}
	if(grab_tillwick)
	{
		shake_tillwick = true;
		Play("bear-shake");
		Stop();
		Tillwick.Die("bear");
		if(Director::clues.contains("apple"))
			Engine::retry_clues.insert("bear");
		return;
	}
	if(follow_order)
	{
		Led(10, 10);
		return Play(Fast(2) ? "bear-walk" : "bear-sit");
	}
	// In a chase, the velocity and animation that ai() set stay in force.
	if(mood != Mood::calm || attacks)
		return;
	// As ponder starts between 1 and 40, a bear left alone gets here after 216 to 255 steps, and
	// bears made together don't set off together. Farther than 64 from its origin it walks back,
	// otherwise it stops and takes its home facing.
	if(ponder >= QUIET)
	{
		const Vec home = origin - body->Centre();
		const bool away = home.Length() > HOMESICK;
		body->SetVelocity(away ? util::unit(home) * STROLL : Vec());
		Face(away ? home.x : home_facing);
	}
	Play(Fast(2) ? "bear-walk" : "bear-sit");
}

void bear::notify(const std::string &message)
{
	if(message != "respawn")
		return;
	grab_tillwick = shake_tillwick = attacks = false;
	Calm();
	Play("bear-sit");
}
