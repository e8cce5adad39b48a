/*
 * Gives each animal its own behaviour on top of what creature shares. step runs the per-tick
 * routine, while the ai of squirrel and cub picks food, sets the speed and leaves step to time the
 * dash. Contact handlers turn touches into followers, meals or a direction to flee. These meet in
 * ponder, a tick counter that is compared with limits such as WANDER and DASH and set back when
 * something new begins.
 */
#include "heart/creatures.h"

#include "engine/audio.h"
#include "engine/dialog.h"
#include "engine/engine.h"
#include "engine/events.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "junk/harvest.h"
#include "junk/items.h"
#include "junk/seed.h"
#include "junk/things.h"
#include "platform/chance.h"
#include "platform/table.h"

static constexpr Filter GROUND{low_creature_category, filter_mask_crawler}, HOVER{high_cylinder, filter_mask_hover};
static constexpr int WANDER = 48;        // ticks between pushes
static constexpr double FAST = 10;       // from that speed it walks
static constexpr int DASH = 42;          // ticks
static constexpr double MEAL_TURN = -12; // degrees that the food turns while it is eaten

// Smoke that the player blew wins them over.
static void Breathe(creature &self, const Thing &cloud)
{
	if(const smoke *blown = dynamic_cast<const smoke *>(&cloud);
		blown && blown->converts && !self.no_smoke_convert && tillwick::IsFollower(self.type))
		Tillwick.AddFollower(self);
}

static void Creature_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	if(other.body->tag != "smoke" || !other.body->thing)
		return;
	contact.enabled = false;
	Breathe(static_cast<creature &>(*own.body->thing), *other.body->thing);
}

// The eaters take what they touch, and run from him.
static void CreatureEater_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	creature &self = static_cast<creature &>(*own.body->thing);
	Thing *thing = other.body->thing.get();
	// Trees and things higher than 4 do not stop an eater; it passes through or beneath them.
	if(other.body->tag == "tree_static" || (thing && thing->height && thing->height->z > 4))
		contact.enabled = false;
	else if(other.body->tag == "smoke" && thing)
	{
		contact.enabled = false;
		Breathe(self, *thing);
	}
	else if(thing == &Tillwick)
	{
		// 47 becomes 48 at the next count, so a squirrel with nothing else to do roams at once; a
		// cub still waits for CUB_WANDER.
		self.ponder = WANDER - 1;
		// Points away from the player; Roam uses it up in one flight.
		self.run_n = util::unit(own.body->Centre() - other.body->Centre());
	}
	else if(thing && (thing->category == "fruit" || thing->category == "seed") && self.item.empty())
	{
		Events::Queue({.name = "eat", .origin = &self, .subject = thing});
		// Eating and winning over are separate: food that fails one of these tests is still queued
		// as a meal, but makes no follower.
		if(thing->first_air && self.convert_item(*thing) && tillwick::IsFollower(self.type))
			Tillwick.AddFollower(self);
	}
}

crawler::crawler(const std::string &name, int facing, Vec at)
{
	low = true;
	looks_left = name != "ladybug";
	walk = name == "ladybug" ? "ladybug-run" : name == "mouse" ? "mouse" : nullptr;
	Make(name, facing, at,
		{.image = name + (name == "ladybug" || name == "turtle" ? "-tiles.png" : ".png"),
			.radius = 2,
			.filter = GROUND,
			.on_touch = Creature_Collision});
	ponder = Chance::Whole(1, 40);
}

void crawler::step()
{
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	Things::WaterCut(*this, cut, 16);
	if(!Led(pace, pace) && ++ponder >= WANDER)
	{
		Wander(Chance::Real(1, push), false);
		ponder = 0;
	}
	Play(walk, Fast(type == "turtle" ? 1 : FAST));
}

turtle::turtle(int facing, Vec at) : crawler("turtle", facing, at)
{
	// The crawler constructor has already run, so these values replace the general ones.
	health = 1000;
	pace = 2;
	push = Level_Data["turtles_dont_move"].True() ? 0 : 20;
	walk = "turtle-run";
	looks_left = false;
	no_smoke_convert = resists_rapids = true;
	body->SetDamping(5);
	// Make faced the picture while looks_left was still true; the changed flag only shows after
	// facing again.
	Face(-orientation);
	Harvest::waterables.Insert(this);
}

void turtle::wipe() { Harvest::waterables.Remove(this); }

void turtle::add_water(double amount)
{
	constexpr double ENOUGH = 128;
	// Water adds up over calls: 50, 50 and 28 reach 128, and the last one wins the turtle over.
	// Smoke cannot, because of no_smoke_convert.
	water_drink += amount;
	if(water_drink >= ENOUGH)
		Tillwick.AddFollower(*this);
}

static constexpr double FLIGHT = 24; // height of their pictures

flyer::flyer(const std::string &name, int facing, Vec at)
{
	static const char *const colours[] = {"yellow", "cyan", "blue", "pink", "green", "orange", "red"};
	hovers = true;
	looks_left = name == "butterfly";
	const std::string image = name == "butterfly" ? std::string("butterfly3-") + util::random_set(colours) + ".png"
		: name == "bee"                           ? "bee-hind.png"
												  : "bird-gray.png";
	Make(name, facing, at,
		{.image = image, .health = 10, .filter = HOVER, .on_touch = Creature_Collision, .offset = {0, FLIGHT}});
	// One short of the limit, so that the first step already pushes a free flyer.
	ponder = WANDER - 1;
	Things::AddShadow(*this, name == "bee" ? "shadow-tiny.png" : "shadow-small.png");
	// A bee sets its own scale, count and animation after this constructor, so the butterfly's
	// must not start here.
	if(name == "bee")
		return;
	if(name == "butterfly")
		Things::Count(*this, name);
	flyer::activate();
}

// Up and down, each at its own time.
void flyer::Bob(double to, double least, double most, Ease ease)
{
	// Activation can come again while the motion runs; a second one would move the same picture
	// twice.
	if(Effects::level == 3 || bob)
		return;
	const double seconds = Chance::Real(least, most);
	bob = Engine::animations->Move(prop, {0, to}, seconds, ease, Repeat::ping_pong);
	// A random start within the cycle keeps flyers made together from bobbing in step.
	bob->SetTime(Chance::Real(0, seconds));
}

void flyer::activate()
{
	if(dead)
		return;
	const bool bird = type == "bird";
	Play(bird ? "bird-run" : "butterfly3", true);
	if(bird)
		Bob(18, .2, .4, Ease::soft_ease_out);
	else
		Bob(18, .5, .7, Ease::soft_smooth);
}

void flyer::inactivate()
{
	creature::inactivate();
	wipe();
}

void flyer::wipe()
{
	Play(nullptr, false);
	// Clearing bob matters as much as cancelling it: Bob refuses to start while it is set, so a
	// reactivated flyer would hang still.
	if(bob)
		std::exchange(bob, nullptr)->Cancel();
}

void flyer::step()
{
	if(dead && Engine::Passed(death_timer))
		return Remove();
	// Runs for a dead flyer too, so that it can fall; what follows the next return is for the
	// living only.
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	if(dead)
		return;
	++ponder;
	if(Led(10, 10) || ponder < WANDER)
		return;
	Wander(Chance::Real(0, 300), true);
	// Starting from 1 to 16, the next push is due 47 to 32 ticks later.
	ponder = Chance::Whole(1, 16);
}

bool flyer::harm(double amount, const std::string &)
{
	health -= amount;
	// The exchange is reached only once health is used up, and it gives true on later hits, so the
	// death below happens once.
	if(health > 0 || std::exchange(dead, true))
		return false;
	wipe();
	if(follow_order)
		Tillwick.RemoveFollower(*this);
	death_timer = Engine::step + 128;
	if(type == "butterfly")
		Resources::SpriteTexture(prop, "butterfly-dead.png");
	// The picture gives up its flying offset, as height carries the fall from here on.
	prop->location = {};
	Engine::AddZ(*this, 18, 2);
	height->velocity = 2.5;
	Stop();
	body->SetFilter({low_cylinder, filter_mask_crawler});
	return false;
}

bee::bee(int facing, Vec at) : flyer("bee", facing, at)
{
	health = 20;
	hive_origin = at;
	looks_left = true;
	ponder = 0;
	prop->scale = {.5, .5};
	prop->location = {0, 32};
	Things::Count(*this, "bee");
	// The flyer constructor returned early for a bee, so the animation starts here, once scale and
	// place are set.
	activate();
}

void bee::activate()
{
	Play("bee", true);
	Bob(24, .2, 1, Ease::soft_smooth);
}

void bee::step()
{
	constexpr double HOME = 64, HASTE = 128;
	constexpr int REST = 32;
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	++ponder;
	if(Led(10, 10) || ponder < REST)
		return;
	ponder = Chance::Whole(1, 16);
	// While the player holds a hive, he is the home; afterwards the bee keeps to the last place
	// where it saw him with it.
	if(Tillwick.active_item_name == "hive")
		hive_origin = Tillwick.body->Centre();
	const Vec home = hive_origin - body->Centre();
	const double far = home.Length();
	if(far > HOME)
	{
		// 300 units off gives a speed of 300, while 70 units off still gives 128, so stragglers
		// return faster.
		body->SetVelocity(util::unit(home) * std::max(far, HASTE));
		return Face(home.x);
	}
	Vec way{Chance::Real(-1, 1), Chance::Real(-1, 1) / 2};
	// A short move leans homewards along one axis, picked evenly: with home.x at -20, way.x
	// becomes -1. An exact 0 keeps the random value.
	if(Chance::OneIn(2))
		way.x = home.x ? util::sign(home.x) : way.x;
	else
		way.y = home.y ? util::sign(home.y) : way.y;
	body->SetVelocity(way * Chance::Real(0, 50));
	Face(way.x);
}

// Skips the flyer's version, so a bee is queued for removal at once instead of falling and lying
// dead.
bool bee::harm(double amount, const std::string &cause) { return creature::harm(amount, cause); }

static constexpr int SQUIRREL_MEAL = 96;

squirrel::squirrel(int facing, Vec at)
{
	low = true;
	Make("squirrel", facing, at,
		{.image = "squirrel-deck.png",
			.filter = GROUND,
			.on_touch = CreatureEater_Collision,
			.offset = {-12 * facing, 5}});
	ponder = Chance::Whole(1, 40);
	Things::AddItem(*this);
	Play("squirrel-scout", true);
	Engine::AddThinker(*this);
}

// A meal turns in its paws. True: it is still eating.
static bool Chew(creature &eater, int meal)
{
	if(!eater.eating)
		return false;
	eater.body->SetVelocity({});
	// The food turns in 8 ticks of every 12, which makes 96 degrees a cycle, and rests in the
	// other 4.
	if(eater.ponder % 12 >= 4)
		eater.item_prop->rotation += MEAL_TURN;
	eater.item_prop->priority = eater.prop->priority - 1;
	if(eater.ponder < meal)
		return true;
	eater.eating = false;
	eater.ponder = 0;
	Things::HideItem(eater);
	Audio::PlaySound("creature-eat", eater.prop);
	// Still true in the tick that ends the meal, so the caller starts nothing else before the next
	// one.
	return true;
}

void squirrel::step()
{
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	Things::WaterCut(*this, {36, 20}, 16, nullptr, "squirrel-deck.png");
	++ponder;
	if(health_status && health_status->visible)
		Dialog::UpdateStatusBar(*health_status, health, 500);
	if(Chew(*this, SQUIRREL_MEAL))
	{
		Things::FollowEffect(*this);
		return Play("squirrel-eat", true);
	}
	// The speed was set in ai; this only lets the dash run for its 42 ticks. It is tested before
	// Led, so a new order waits until the dash is over.
	if(target)
	{
		Play("squirrel-run", true);
		if(ponder >= DASH)
		{
			ponder = 0;
			target = nullptr;
		}
	}
	else if(Led(10, 15))
		Play(moving ? "squirrel-run" : "squirrel-scout", true);
	else if(ponder >= WANDER)
		Roam();
}

// It runs or stands up and looks about, never anything between.
void squirrel::Roam()
{
	constexpr double SLOWEST = 100;
	double speed = Chance::Real(0, 300);
	ponder = Chance::Whole(1, 16);
	// Wander has already set a velocity; it is replaced below, since fleeing and standing still
	// need other values.
	Vec way = Wander(speed, true);
	if(run_n != Vec())
	{
		way = std::exchange(run_n, {});
		// The speed of a flight is at least 150: a drawn 40 is raised to 100, then multiplied by
		// 1.5.
		speed = std::max(speed, SLOWEST) * 1.5;
	}
	// Only the sideways part counts: a speed of 300 with a way.x of .2 gives 60, so it stands up
	// instead.
	const bool runs = std::abs(way.x * speed) >= SLOWEST;
	body->SetVelocity(runs ? way * speed * Vec(1, .5) : Vec());
	Face(way.x);
	Play(runs ? "squirrel-run" : "squirrel-scout", true);
	const int aside = way.x < 0 ? 1 : -1;
	prop->location = {(runs ? 12 : 5) * aside, 5};
}

void squirrel::ai()
{
	constexpr double SPEED = 250;
	if(eating || follow_order || !waypoints.empty())
		return;
	const Vec from = body->Centre();
	double nearest = 0;
	Thing *food = nullptr;
	for(Thing &each : Things::objects)
	{
		if(!each.body || (each.category != "fruit" && each.category != "seed"))
			continue;
		if(const seed *sprout = dynamic_cast<seed *>(&each); sprout && sprout->sprouting)
			continue;
		const double distance = util::VectorDistance(from, each.body->Centre());
		// Food outside the jungle ground does not count, and of two equally near the one found
		// first stays.
		if(Things::jungle_ground.Holds(each.body->Centre()) && (!food || distance < nearest))
		{
			food = &each;
			nearest = distance;
		}
	}
	if(!food)
		return;
	const Vec way = util::unit(food->body->Centre() - from);
	body->SetVelocity(way * SPEED);
	target = food;
	ponder = 0;
	Face(way.x);
	prop->location = {way.x < 0 ? 12 : -12, 5};
}

bool squirrel::harm(double amount, const std::string &cause)
{
	// The bar is made at the first hit; from then on step keeps it up to date while it is visible.
	if(!health_status)
		health_status = Dialog::CreateStatusBar(*this, "health", 256, {12, 16});
	return creature::harm(amount, cause);
}

bool squirrel::convert_item(const Thing &food) const { return food.type == "apple-seed" || food.type == "orange-seed"; }

void squirrel::wipe()
{
	Play(nullptr, false);
	Dialog::RemoveStatusBar(health_status.get());
}

static void Eagle_Collision(Fixture &, Fixture &, Contact &contact) { contact.enabled = false; }

eagle::eagle(int facing, Vec at) : altitude(50 + Chance::Whole(1, 50)), climbs(Chance::OneIn(2))
{
	hovers = dry = true;
	Make("eagle", facing, at,
		{.image = "bird-flying.png",
			.radius = 2,
			.filter = {overhead_flyer, filter_mask_flyer},
			.on_touch = Eagle_Collision,
			.offset = {0, 64}});
	prop->frame = 3;
	Things::AddShadow(*this, "shadow-medium.png");
	Things::AddItem(*this);
}

void eagle::step()
{
	constexpr double HIGH = 96, LOW = 64, INSIDE = 16;
	++ponder;
	const Vec at = body->Centre();
	const Map::Boundaries &edge = Map::boundaries;
	// The picture is drawn altitude above the body, so below the map the body has to be that much
	// farther out: at altitude 80, more than 80 under the edge.
	const bool outside = at.y < edge.y_bottom - altitude || at.y > edge.y_top + Map::background_image_y
		|| at.x < edge.x_left || at.x > edge.x_right;
	const std::vector<Table> &drops = Level_Data["drops"].List();
	if(item.empty() && outside && !drops.empty())
		Things::GiveItem(*this, util::random_set(drops).Text(), Vec(0, -8));
	else if(!item.empty() && at.x > edge.x_left + INSIDE && at.x < edge.x_right - INSIDE && at.y < edge.y_top - INSIDE
		&& at.y > edge.y_bottom + INSIDE && Chance::OneIn(48))
	{
		// The chance is one in 48 each tick, so a load lasts about 48 ticks over the inner map on
		// average.
		Things::DropItem(*this, altitude, {0, -8});
		Things::HideItem(*this);
		Audio::PlaySound("eagle-drop", prop);
	}

	// Climbing the 32 units from LOW to HIGH takes about 80 ticks and sinking back about 160.
	altitude += climbs ? .4 : -.2;
	if(altitude > HIGH)
		climbs = false;
	else if(altitude < LOW)
		climbs = true;
	Play("eagle-flying", climbs);
	if(!climbs)
		prop->frame = 3;
	prop->location = {0, altitude};

	if(ponder >= next_turn)
	{
		ponder = 0;
		next_turn = Chance::Whole(48, 128);
		Vec way{Chance::Real(-1, 1), Chance::Real(-1, 1) / 2};
		const Things::Zone &sky = Things::jungle_sky;
		// Beyond the sky zone the random part gives way to a full 1 or -1 back towards it.
		way.x = at.x < sky.left ? 1 : at.x > sky.right ? -1 : way.x;
		way.y = at.y < sky.bottom ? 1 : at.y > sky.top ? -1 : way.y;
		body->SetVelocity(way * (climbs ? Chance::Real(1, 50) : Chance::Real(50, 100)));
		Face(way.x);
	}
	prop->priority = -1000;
	item_prop->priority = -1001;
}

static constexpr int CUB_MEAL = 64, CUB_WANDER = 128;

cub::cub(int facing, Vec at)
{
	low = true;
	Make("cub", facing, at,
		{.image = "bear-cub-sheet.png",
			.radius = 5,
			.health = 1000,
			.filter = GROUND,
			.on_touch = CreatureEater_Collision,
			.offset = {0, 4},
			.density = 2,
			.damping = 2});
	ponder = Chance::Whole(1, 40);
	Things::AddItem(*this);
	Engine::AddThinker(*this);
}

void cub::step()
{
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	Things::WaterCut(*this, {24, 24}, 16, nullptr, "bear-cub-sheet.png");
	++ponder;
	if(Chew(*this, CUB_MEAL))
		return Play("cub-eat", true);
	if(target)
	{
		if(ponder >= DASH)
		{
			ponder = 0;
			target = nullptr;
		}
	}
	else if(!Led(5, 5) && ponder >= CUB_WANDER)
	{
		Wander(Chance::Real(5, 30), true);
		// Leaves 80 to 127 ticks before the next push.
		ponder = Chance::Whole(1, 48);
	}
	Play(Fast(2) ? "cub-walk" : "cub-sit", true);
}

void cub::ai()
{
	constexpr double SCENT = 640;
	if(eating || follow_order || !waypoints.empty())
		return;
	const Vec from = body->Centre();
	const Things::Found food = Things::FindClosest("apple", from);
	Thing *goal = food && Things::jungle_ground.Holds(food.at) ? food.thing : nullptr;
	const double his = util::VectorDistance(from, Tillwick.body->Centre());
	// Fruit in his hand draws the cub only within 640 and only if he is nearer than the apple
	// found; at equal distance the apple wins.
	if((Tillwick.active_item_name == "apple" || Tillwick.active_item_name == "orange") && his < SCENT
		&& (!goal || his < food.distance))
		goal = &Tillwick;
	if(!goal || !Map::sightWorldRayCast(from, goal->body->Centre()))
		return;
	// With a boss about, the sign turns and the cub runs from its goal. Face gets the same vector,
	// so the picture turns away too.
	const double speed = (water ? 125 : 50) * (Things::counts["bosses"] ? -1 : 1);
	const Vec way = util::unit(goal->body->Centre() - from) * speed;
	body->SetVelocity(way);
	Face(way.x);
	target = goal;
	ponder = 0;
}
