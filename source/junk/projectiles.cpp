/*
 * Fires the shots of drones and bosses and settles what they strike. Spawn and SpawnRectangle make
 * a laser, whose contacts either let it pass or record a target with Hit. The next step calls
 * Resolve, which gives up the body, starts the burst and harms the target; twelve ticks later the
 * laser is removed. `hit` and `spent` mark these stages, and once `spent` is set there is no body
 * to use.
 */
#include "junk/projectiles.h"

#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/events.h"
#include "engine/map.h"
#include "engine/map/damage.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/tillwick.h"
#include "junk/crate.h"
#include "junk/effects.h"
#include "junk/harvest.h"
#include "junk/plants.h"
#include "junk/things.h"
#include "junk/things/furniture.h"
#include "platform/chance.h"

#include <cmath>
#include <numbers>
#include <set>

static constexpr int LIFE = 128;

static bool Among(const std::string &tag, const std::set<std::string> &tags) { return tags.contains(tag); }

// A boss's shot tears a drone apart.
static void Wreck(Thing *thing)
{
	// Null and things other than drones fail the cast and stay as they are.
	if(drone *one = dynamic_cast<drone *>(thing))
		one->structural_damage = 1000;
}

static void Laser_Collision(Fixture &own, Fixture &touched, Contact &contact)
{
	static const std::set<std::string> passed{"laser", "sheeple", "boss", "circle-boss", "square-boss"};
	static const std::set<std::string> machines{"machine", "charger", "repeater", "garage"};
	laser &self = As<laser>(*own.body->thing);
	const Body &other = *touched.body;
	Thing *thing = other.thing.get();
	const bool boss = self.harm_kind == "boss";
	const growth *sprout = dynamic_cast<growth *>(thing);
	// An id of zero never counts as the shooter's, so bodies without one don't match a shot that
	// has no origin. Drones let each other's bolts through, but not a boss's.
	if((other.id && other.id == own.body->origin_id) || Among(other.tag, passed) || (other.tag == "drone" && !boss)
		|| (sprout && !sprout->can_pick()))
	{
		contact.enabled = false;
		return;
	}
	if(other.tag == "drone")
		Wreck(thing);
	// Machines shrug off a drone's bolt: it ends there with a null target. A boss's bolt goes
	// through Shove instead.
	if(Among(other.tag, machines))
		return boss && thing ? self.Shove(*thing) : self.Hit(nullptr);
	if(self.destructive)
	{
		// This comes on top of the ordinary harm, since Hit still follows below.
		if(other.tag == "wall" || other.tag == "tree_static" || other.tag == "door")
			Map::Batter(*touched.body);
		else if(other.tag == "tree" && thing)
			Events::Call(*thing, [thing] { thing->fling(); });
	}
	self.Hit(thing);
}

// The square boss's blast misses a player who jumps. Its middle stops at walls; its edges pass over them and blow up
// crates.
static void Blast(Fixture &own, Fixture &touched, Contact &contact, const std::set<std::string> &passed)
{
	const Body &other = *touched.body;
	Thing *thing = other.thing.get();
	if((thing && thing->category == "boss") || Among(other.tag, passed) || (thing == &Tillwick && Tillwick.height))
	{
		contact.enabled = false;
		return;
	}
	Wreck(thing);
	As<laser>(*own.body->thing).Hit(thing);
}
static void LaserSquare_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	Blast(own, other, contact, {"vendor", "repeater", "spit", "laser", "crate"});
}
static void LaserSquareEdge_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	// The crate is dealt with here because Blast lists crates among what it passes, so the shot
	// flies on.
	if(crate *box = dynamic_cast<crate *>(other.body->thing.get()))
		Events::Call(*box, [box] { box->explode(); });
	Blast(own, other, contact, {"vendor", "repeater", "spit", "laser", "crate", "wall"});
}

// The constructors must set `kind` first, because the bullet flag depends on it. The shapes need
// just their geometry and callback; density and filter are filled in here for each.
void laser::Make(const Projectiles::Shot &shot, std::vector<Shape> shapes, Vec velocity)
{
	type = "laser";
	category = shot.category;
	for(Shape &each : shapes)
	{
		each.density = 1;
		each.filter = {high_laser, filter_mask_lasers};
	}
	body = Map::physics.Make({.place = shot.from,
		.tag = type,
		.shapes = std::move(shapes),
		.bullet = kind != "square-boss" && !Effects::Plain()});
	body->thing = this;
	if(shot.origin)
		body->origin_id = shot.origin->id;
	body->SetVelocity(velocity);
	prop = std::make_shared<Prop>();
	prop->place_body = body;
	death_timer = Engine::step + LIFE;
	pickup_timer = Engine::step + 32; // until then it doesn't push the player
	Things::Count(*this, type);
}

laser::laser(const Projectiles::Shot &shot, Vec way) : z_height(shot.height)
{
	kind = shot.kind;
	const bool boss = kind == "circle-boss";
	Make(shot, {{.radius = boss ? 16. : 2., .centre = {0, -3}, .on_touch = Laser_Collision}}, way * shot.speed);
	prop->location = {0, z_height};
	if(boss)
	{
		harm_kind = "boss";
		Resources::SpriteTexture(prop, "circle-red-laser.png");
		prop->pivot = {16, 0};
	}
	else
	{
		Resources::SpriteTexture(prop, "laser-" + kind + ".png");
		// The arctangent stays between -90 and 90 degrees, so opposite directions share an angle:
		// {.6, .8} and {-.6, -.8} both give about 53. A vertical shot would divide by zero and
		// gets 90 outright.
		prop->rotation = (way.x ? std::atan(way.y / way.x) : std::numbers::pi / 2) * 180 / std::numbers::pi;
		// Bolts sink at a speed of their own. A boss's keeps 0, which step takes as flying level.
		z_diff = -Chance::Real();
	}
	Engine::sprite_layer.Insert(prop);
	Things::AddShadow(*this, boss ? "shadow-large.png" : "shadow-laser.png");
	if(shadow)
		shadow->rotation = prop->rotation;
	Map::CalculateIsometricPriority(*this);
}

laser::laser(const Projectiles::Shot &shot, int facing)
{
	kind = "square-boss";
	harm_kind = "boss";
	orientation = facing;
	// The circles lie in a row across the path. With facing 1 and a speed of 660 the shot moves by
	// {-660, -330}, while its edges sit at {-12, 6} and {12, -6}, along the other diagonal.
	Make(shot,
		{{.radius = 8, .on_touch = LaserSquare_Collision},
			{.radius = 8, .centre = {-12. * facing, 6}, .on_touch = LaserSquareEdge_Collision},
			{.radius = 8, .centre = {12. * facing, -6}, .on_touch = LaserSquareEdge_Collision}},
		{-facing * shot.speed, -shot.speed / 2});
	Resources::SpriteTexture(prop, "sq-laser-full.png");
	prop->frame = Chance::Whole(1, 3);
	prop->scale = {facing, 1};
	prop->location = {18. * facing, 16};
	Engine::sprite_layer.Insert(prop);
	Map::CalculateIsometricPriority(*this);
}

// Null ends the shot without harming anything. Another contact before the next step replaces the
// target, so Resolve harms one thing at most.
void laser::Hit(Thing *thing)
{
	hit = true;
	target = thing;
}

void laser::Shove(Thing &machine)
{
	constexpr double BLOW = 50;
	// Several machines may be touched before the step; those after the first take nothing. The
	// first takes this blow, and `damage` as well when Resolve finds it still has a body.
	if(std::exchange(inert, true))
		return; // the first machine stays its target
	Events::Call(machine, [&machine] { machine.harm(BLOW, "boss"); });
	Hit(&machine);
}

void laser::step()
{
	constexpr int FRAMES = 8;
	// Checked before the timer, so a hit in the last tick of flight still counts.
	if(hit && !spent)
		return Resolve();
	if(Engine::Passed(death_timer))
		return Remove();
	// A bursting shot merely waits for its timer; the code below needs the body.
	if(spent)
		return;
	Map::CalculateIsometricPriority(*this);
	if(z_diff)
		Sink();
	if(harm_kind == "boss" && Engine::Passed(frame_timer))
	{
		frame_timer = Engine::step + 1;
		prop->frame = prop->frame % FRAMES + 1;
	}
}

// Close to the ground a sinking bolt hits low things, too. On the ground it ends.
void laser::Sink()
{
	// Falling by .5 a tick from 16, a bolt drops below this height on tick 23, at 4.5, and reaches
	// the ground on tick 32. The filter changes once, on the crossing.
	constexpr double LOW_HEIGHT = 5;
	const bool high = z_height >= LOW_HEIGHT;
	z_height += z_diff;
	if(high && z_height < LOW_HEIGHT)
		body->SetFilter({low_laser, filter_mask_lasers_low});
	if(z_height <= 0)
		return Resolve();
	prop->location = {0, z_height};
}

void laser::Resolve()
{
	static const Curve curve{{{0, 2}, {.05, 4}, {.15, 5}, {.2, 6}, {.25, 7}, {.3, 8}, {.35, 2}}};
	spent = true;
	death_timer = Engine::step + 12;
	Map::CalculateIsometricPriority(*this);
	prop->priority -= 2;
	// As the body is about to go, the picture must hold its own place for the burst.
	prop->KeepPlace();
	std::exchange(body, nullptr)->Destroy();
	Things::RemoveShadow(*this);
	Engine::animations->Animate(prop, curve, Repeat::ping_pong);
	Audio::PlaySound("laser-hit", prop, .5);
	// The target may have vanished or lost its body since the contact, and Harm reads the body's
	// tag.
	if(target && target->body)
		Harm(*target);
}

void laser::Harm(Thing &thing)
{
	const std::string &tag = thing.body->tag;
	if(&thing == &Tillwick)
	{
		Tillwick.harm_cause = harm_kind;
		Tillwick.harm(damage, harm_kind);
	}
	else if(tag == "apple")
		thing.Remove();
	else if(table *laid = dynamic_cast<table *>(&thing))
		laid->Harm();
	else if(PlantTile *plant = dynamic_cast<PlantTile *>(&thing))
		Harvest::HarmPlant(*plant);
	else
		thing.harm(damage, category.empty() ? kind : category);
}

namespace Projectiles {
	laser *Spawn(const Shot &shot)
	{
		const Vec way = util::unit(shot.target - shot.from);
		// A target at the muzzle gives no direction. Bosses skip the limit, so their callers get
		// null in that one case.
		if(way == Vec() || (shot.category != "boss" && Things::Full("laser")))
			return nullptr;
		return &Things::Make<laser>(shot, way);
	}

	laser &SpawnRectangle(const Shot &shot, int facing) { return Things::Make<laser>(shot, facing); }
}
