/*
 * Moves a drone through one tick and lets it shoot. step first deals with a drone that is doomed
 * or without power, then wears off damage, then carries out the plan: Travel or a plan's own
 * method sets the velocity, Avoid bends the way for the next tick, Shoot fires, and the pictures
 * follow. How a plan ended is reported through plan_success, plan_fail and stuck. stuck_count
 * climbs in each powered tick and has to be reset where a drone makes progress or stays put on
 * purpose, or else Touch lets it pass through other drones.
 */
#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/map/areas.h"
#include "engine/util.h"
#include "heart/creature.h"
#include "heart/drones/kinds.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "junk/projectiles.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "platform/chance.h"

#include <numbers>

void drone::step()
{
	constexpr double CLOSE = 80;
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	if(sign)
		sign->priority = prop->priority;
	if(lights)
		lights->priority = prop->priority - 1;
	// Comes before the check for power, so a drone lying dark can explode too. Explode removes the
	// drone, hence the return.
	if(Doomed())
		return Explode();
	if(!powered)
		return Drift();
	if(Engine::thinker != this && (Tillwick.body->Centre() - body->Centre()).Length() < CLOSE)
		ai(); // close to the player it doesn't wait for its turn

	++stuck_count;
	--battery;
	// Reached only with power, so a dark drone keeps its damage. Acid wears off three times as
	// fast as the rest.
	electrical_damage = std::max(electrical_damage - 1, 0.);
	structural_damage = std::max(structural_damage - 1, 0.);
	acid_damage = std::max(acid_damage - 3, 0.);
	if(Engine::Passed(uncollide_timer))
		uncollide_timer.reset();
	if(!powered || !Engine::Passed(wake_timer)) // it may just have noticed that its battery is empty
		return;

	if(Target *prey = Known(current_target.get()); prey && (plan == Plan::follow || plan == Plan::station))
	{
		// Only Tillwick's place is brought up to date here; for other targets the noted one stays.
		if(prey->thing == &Tillwick)
		{
			prey->at = Tillwick.body->Centre();
			aim = util::unit(prey->at - body->Centre());
		}
		if(plan == Plan::station)
			stuck_count = 0;
	}
	else if(plan == Plan::twirl)
		Twirl();
	else if(plan == Plan::arena)
		EnterArena();

	if(travel)
		Travel();
	if(!travel && !spiral && plan == Plan::random)
	{
		body->SetVelocity(aim * speed);
		// With the increment above this makes one less per tick, so random flight leads away from
		// counting as stuck.
		stuck_count -= 2;
	}
	else if(!travel && !spiral && !arena_dest)
		body->SetVelocity({});
	// Asked again because Travel may have landed, which clears the move that Avoid takes its
	// direction from.
	if(travel)
		Avoid();
	if(attack)
		Shoot();
	Face();
	Flames();
	Warn();
	Scan();
	if(Effects::Rich() && Drones::truview)
		Engine::SeeThrough(body->Centre(), .1, false, true);
	// Cleared last, so that a glob which hit between two steps still blocks the shot in the
	// second.
	acid_blockage = false;
}

// Without power a drone lies where it is, or floats away on the water.
void drone::Drift()
{
	Things::Float(*this, {-5, 11});
	if(!water)
		body->SetVelocity({});
}

void drone::Twirl()
{
	static constexpr double ANGLES[] = {206, 180, 154, 90, 26, 0, 334, 270}; // of its pictures 2 to 8, and of the first
	stuck_count = 0;
	if(Engine::Passed(plan_increment_timer))
	{
		plan_increment_timer = Engine::step + own.twirl;
		// Runs from 1 to 8 and then starts over. A circle turns every 7 ticks, so a full round
		// takes 56.
		angle_index = angle_index % 8 + 1;
		const double angle = ANGLES[angle_index - 1] * std::numbers::pi / 180;
		aim = {std::cos(angle), std::sin(angle)};
	}
	plan_success |= Engine::Passed(plan_done_time);
}

// Flies out of the garage, drawn behind whatever stands in front of it.
void drone::EnterArena()
{
	constexpr double THERE = 5;
	if(!arena_dest)
		return;
	const Vec way = *arena_dest - body->Centre();
	move = util::unit(way);
	if(move != Vec())
		aim = move;
	body->SetVelocity(move * own.pace.patrol * Drones::pace.patrol);
	// step works out the priority anew in each tick, so it has to be replaced each time.
	prop->priority = arena_priority;
	if(lights)
		lights->priority = arena_priority - 1;
	travel = attack = false;
	avoid_timer = 0;
	if(way.Length() > THERE)
		return;
	plan_success = true;
	// With this empty, Touch lets the drone collide again, and step brings it to a halt in the
	// same tick.
	arena_dest.reset();
}

// A loop follows the map's path itself, other plans the drone's own waypoints. A path the map
// doesn't have counts as 0 points, and Travel then gives up.
std::size_t drone::PointCount() const
{
	if(plan != Plan::loop)
		return waypoints.size();
	const auto loop = Map::waypaths.find(waypath_index.value_or(0));
	return loop == Map::waypaths.end() ? 0 : loop->second.total.size();
}

// The number has to be below PointCount, which Travel checks first.
Vec drone::Point(std::size_t number) const
{
	return plan == Plan::loop ? Map::waypaths.at(*waypath_index).total[number]
							  : Map::StaggerGridToIsoPoint(Map::CellCoords(waypoints[number]));
}

// The way is over: the drone got there, or gave up.
void drone::Land(bool success)
{
	travel = false;
	(success ? plan_success : plan_fail) = true;
	move = {};
}

// Flies on to the next point of its way.
void drone::Travel()
{
	constexpr double ARRIVED = 6, LOST = 196;
	if(waypoint >= PointCount())
		return Land(false);
	const Vec way = Point(waypoint) - body->Centre();
	const double distance = way.Length();
	if(distance < ARRIVED)
	{
		stuck_count = 0;
		// Each stretch gets its own time limit, counted from the point just reached, so a long way
		// doesn't time out as a whole.
		travel_timeout = Engine::step + PATIENCE;
		if(++waypoint < PointCount())
			return;
		if(plan != Plan::loop)
			return Land(true);
		waypoint = 0;
		return;
	}
	const bool avoids = avoidance != Vec();
	// So far from the next point the drone has lost its way. After a swerve it first gets PATIENCE
	// more ticks to come back.
	if(distance > LOST && (!avoids || Engine::Passed(avoid_timer + PATIENCE)))
		return Land(false);

	move = util::unit(way);
	// In pursuit the aim stays on the target, so the drone can fly one way and look another.
	if(goal != Goal::pursuit)
		aim = move;
	if(Engine::Passed(avoid_timer))
		avoidance = {};
	// A move of (1, 0) and an avoidance of (0, 1) give (1, .5), about 27 degrees aside and 12
	// percent faster.
	body->SetVelocity((move + avoidance * .5) * speed);
	// A timeout of 0, as erase_memory leaves it, means no limit.
	if(travel_timeout && Engine::Passed(travel_timeout))
	{
		stuck = true;
		Land(false);
	}
}

// Passes on one side whatever stands in the drone's way or comes toward it.
void drone::Avoid()
{
	constexpr double AHEAD = 32, WIDTH_SQUARED = 128;
	constexpr int ASIDE = 12;
	if(!Engine::Passed(avoid_timer) || uncollide_timer)
		return;
	const Vec from = body->Centre();
	for(Thing &each : Engine::thinkers)
	{
		if(&each == this || !each.body)
			continue;
		const Vec there = each.body->Centre(), way = there - from;
		// Only what lies ahead counts, and only within about 11 units, the root of 128, of the
		// next 32 units of the way.
		if(way.x * move.x + way.y * move.y <= 0
			|| util::LineSegmentDistanceSquared(from, from + move * AHEAD, there) >= WIDTH_SQUARED)
			continue;
		const drone *other = dynamic_cast<drone *>(&each);
		// A drone that is itself flying off in that direction is no obstacle.
		if(other && other->travel && other->move.x * way.x + other->move.y * way.y >= 0)
			continue;
		avoidance = {-move.y, move.x};
		avoid_timer = Engine::step + ASIDE;
		// The obstacle may be standing on the next point, so that one is left out if another
		// follows.
		if(waypoint + 1 < PointCount())
			++waypoint;
		return;
	}
}

// Shoots in bursts. One shot in three aims at where the target is going to be.
void drone::Shoot()
{
	constexpr double STUNNED = 8, MUZZLE = 10, LOW_SHOT = 5;
	const Target *prey = Known(current_target.get());
	if(!prey || !prey->thing->body || !Engine::Passed(shoot_timer) || electrical_damage >= STUNNED || acid_blockage
		|| acid_damage > 0 || (Record.boss_level() && Things::bosses.Size()) || (sign && Tillwick.zombified))
		return;
	const Vec from = body->Centre();
	Vec at = prey->at;
	const Vec direct = at - from;
	if(Chance::OneIn(3))
	{
		const double distance = direct.Length() ? direct.Length() : 1;
		// Looks ahead by a tenth to a fiftieth of the distance: at 200 that makes 4 to 20 times
		// the velocity.
		const Vec ahead = at + prey->thing->body->Velocity() * (distance / Chance::Whole(10, 50));
		// Neither past the map's left or upper edge nor behind the drone.
		if(ahead.x * at.x > 0 && ahead.y * at.y > 0 && (ahead.x - from.x) * direct.x >= 0)
			at = ahead;
	}
	at += Vec{Chance::Whole(-1, 1), Chance::Whole(-1, 1)};
	const Vec way = util::unit(at - from), muzzle = from + way * MUZZLE;
	const creature *animal = dynamic_cast<creature *>(prey->thing.get());
	const double above = animal && animal->low ? LOW_SHOT : prop->location.y - 3;

	if(sign)
	{
		constexpr double SPEED = 220, COST = 8;
		// Set before the check for room, so a drone that finds none waits 5 to 7 ticks before it
		// tries again.
		shoot_timer = Engine::step + Chance::Whole(5, 7);
		if(Things::Full(shape))
			return;
		symbol &shot = Symbols::New(shape, muzzle);
		shot.body->SetBullet(true);
		shot.body->SetVelocity(way * SPEED);
		shot.prop->location = {0, above};
		battery -= COST;
	}
	else
	{
		shoot_timer = Engine::step + Chance::Whole(own.reload_least, own.reload_most);
		// With a burst of 12 the thirteenth shot takes the count past it. That shot is still
		// fired, and the long pause follows.
		if(++shoot_count > own.burst)
		{
			shoot_count = 0;
			shoot_timer = Engine::step + own.pause;
		}
		laser *shot = Projectiles::Spawn({.kind = own.colour,
			.origin = body.get(),
			.from = muzzle,
			.target = muzzle + way,
			.height = above,
			.speed = own.laser_speed});
		// Without a laser the battery is spared, but the timer and the count have already moved
		// on.
		if(!shot)
			return;
		shot->damage = own.laser_damage;
		battery -= own.laser_cost;
	}
	Audio::PlaySound("LaserShoot71", prop, .25, true, true);
}
