/*
 * Supplies what the animals share. Make builds body, picture and shadow and must run before the
 * movement and picture methods, which use them without a check. Touch hands smoke to Breathe,
 * which can turn the animal into a follower, while inactivate takes it out of the followers again.
 */
#include "heart/creature.h"

#include "engine/engine.h"
#include "engine/events.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "junk/smoke.h"
#include "junk/things.h"
#include "platform/chance.h"

void creature::Breathe(const Thing &cloud)
{
	if(const smoke *blown = dynamic_cast<const smoke *>(&cloud);
		blown && blown->converts && !no_smoke_convert && tillwick::IsFollower(type))
		Tillwick.AddFollower(*this);
}

void creature::Touch(Fixture &own, Fixture &other, Contact &contact)
{
	if(other.body->tag != "smoke" || !other.body->thing)
		return;
	// Without this the puff would push the animal like a solid thing.
	contact.enabled = false;
	As<creature>(*own.body->thing).Breathe(*other.body->thing);
}

void creature::Make(const std::string &name, int facing, Vec at, const Build &build)
{
	type = kind = name;
	category = "creature";
	orientation = facing;
	health = build.health;
	body = Map::physics.Make({.place = at,
		.tag = type,
		.shapes = {{.radius = build.radius,
			.centre = build.centre,
			.density = build.density,
			.friction = build.friction,
			.filter = build.filter,
			.on_touch = build.on_touch}},
		.mass = build.mass,
		.damping = build.damping});
	// Touch finds the creature through this pointer.
	body->thing = this;
	prop = Resources::Picture(Engine::sprite_layer, build.image, {.at = build.offset, .body = body});
	prop->tag = type;
	if(build.shadow > 0)
		Things::AddShadow(*this, "shadow-big.png");
	if(shadow)
	{
		shadow->location = {build.offset.x, build.feet};
		shadow->scale = Vec(1, 1) * (build.shadow / 32);
	}
	Map::CalculateIsometricPriority(*this);
	Face(-orientation);
}

void creature::Face(double way)
{
	// A picture painted looking right (looks_left false) is mirrored for -1 and shown as painted
	// for 1; 0 counts as right.
	const bool mirrored = (way < 0) != looks_left;
	prop->scale.x = std::abs(prop->scale.x) * (mirrored ? -1 : 1);
}

void creature::Play(const char *animation)
{
	// Compares pointers, not text, so a step may ask for the same animation every tick without
	// restarting it.
	if(animation == playing)
		return;
	playing = animation;
	if(anim)
		std::exchange(anim, nullptr)->Cancel();
	if(const Curve *curve = animation ? Resources::Animation(animation) : nullptr)
		anim = Engine::animations->Animate(prop, *curve);
}

void creature::Stop() { body->SetVelocity({}); }

bool creature::Fast(double least) const
{
	const Vec speed = body->Velocity();
	return std::abs(speed.x) > least || std::abs(speed.y) > least;
}

bool creature::Led(double speed, double path_speed)
{
	moving = false;
	// An order to follow comes before drawn waypoints. The result is true even while Follow
	// reports no movement, so a waiting follower does not wander off.
	if(follow_order)
		moving = Things::Follow(*this, speed);
	else if(!waypoints.empty())
	{
		Things::Path(*this, path_speed);
		moving = true;
	}
	else
		return false;
	return true;
}

Vec creature::Wander(double speed, bool bounded)
{
	Vec way{Chance::Real(-1, 1), Chance::Real(-1, 1) / 2};
	const double x = body->Centre().x;
	// Past an edge the sideways part is forced inwards at full strength; the vertical part stays
	// random.
	if(bounded && x < Things::jungle_ground.left)
		way.x = 1;
	else if(bounded && x > Things::jungle_ground.right)
		way.x = -1;
	body->SetVelocity(way * speed);
	Face(way.x);
	return way;
}

std::string creature::get_id_name() const
{
	static const std::map<std::string, std::string> names{
		{"eagle", "Eagle"}, {"squirrel", "Squirrel"}, {"butterfly", "Butterfly"}};
	return util::value_or(names, type, type);
}

bool creature::harm(double amount, const std::string &)
{
	health -= amount;
	if(health <= 0)
		Events::QueueRemove(*this);
	return false;
}

void creature::inactivate()
{
	if(follow_order)
		Tillwick.RemoveFollower(*this);
}
