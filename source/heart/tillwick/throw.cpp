#include "heart/tillwick.h"

#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/map/paths.h"
#include "engine/util.h"
#include "junk/cactus.h"
#include "junk/decoy.h"
#include "junk/food.h"
#include "junk/fridge.h"
#include "junk/globs.h"
#include "junk/nectar.h"
#include "junk/package.h"
#include "junk/smoke.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "platform/chance.h"

#include <numbers>

// What the functions for each kind of item are told of a throw.
struct tillwick::Throwing
{
	Vec from;
	Vec way;  // to the target
	Vec unit; // the same, of length 1
	InventoryItem &item;
};

// How the thing flies.
struct tillwick::Flight
{
	Vec way;
	Vec drift;  // the player's own speed, which is added
	bool aimed; // at a target that the player found by himself
};

namespace {
	// Units from the player to where a thrown thing begins.
	constexpr double HAND = 8;

	// The player's own speed must not work against his aim.
	Vec WithoutOpposing(Vec drift, Vec aim) { return drift.x * aim.x < 0 ? Vec{0, drift.y} : drift; }
}

// The angle, in degrees, at which something that flies this way is drawn.
static double Slope(Vec way)
{
	constexpr double DEGREES = 180 / std::numbers::pi;
	return way.x != 0 ? std::atan(way.y / way.x) * DEGREES : way.y > 0 ? 270 : 90;
}

void tillwick::Throw(Vec from, Vec to)
{
	InventoryItem *item = ActiveItem();
	if(!item)
		return;
	if(fridge *open = dynamic_cast<fridge *>(matrix->fridge.get()); open && open->WantOpenInventory(item->name))
		return ThrowIntoFridge(*open, *item);

	const Vec way = to - from;
	const Throwing toss{from, way, way == Vec() ? Vec{x_dir, -1} : util::unit(way), *item};
	if(item->category == "symbol")
		HandOverSymbol(toss);
	else if(item->name == "cactus")
		ThrowCactus(toss);
	else if(item->category == "fruit")
		ThrowFruit(toss);
	else if(item->name == "flower")
		ThrowFlower(toss);
	else if(item->name == "spit")
		SpitOut(toss);
	else if(item->name == "vomit")
		VomitOut(toss);
	else if(item->category == "seed")
		ThrowSeed(toss);
	else if(item->group == "followers")
		SetFree(toss);
	else if(item->name == "package")
		ThrowPackage(toss);
	else if(item->name == "decoy")
		PlaceDecoy(toss);
	else if(item->name == "cloud")
		RainDance();
	else if(item->heavy)
		HeavyThrow();
	else if(item->name == "smoke")
		BlowSmoke(toss);
	else if(item->name == "soul")
		SendSoul(toss);
}

// The player swings his arm while the button is held. True when the hand opens: on the tenth tick, later after each
// reload.
bool tillwick::WindUp(const InventoryItem &item)
{
	constexpr int SWING = 10;
	if(!reload_timer && (!throw_timer || throw_timer > SWING))
	{
		arms_reset = true;
		throw_timer = 0;
		ShowItem();
	}
	++throw_timer;
	if(reload_timer || throw_timer < SWING)
		return false;
	HideItem();
	throw_timer = 0;
	++action_count;
	reload_timer = item.fire_time;
	return true;
}

// Uses up one of an item, with its sound. An amount of -1 never runs out.
void tillwick::Spend(InventoryItem &item)
{
	Audio::PlaySound(item.sound);
	if(item.amount > 0)
		--item.amount;
}

// A thrown thing starts at the player's own height, and can't be caught at once. Animals that eat it follow him.
void tillwick::LetFly(Thing &thing, double above, double stick, int untouchable)
{
	Engine::AddZ(thing, above + (height ? height->z : 0), stick);
	thing.pickup_timer = Engine::step + untouchable;
	if(food *gift = dynamic_cast<food *>(&thing))
		gift->converts = true;
}

// The time, in seconds, until something in the air comes down.
static double InAir(const Thing &thing)
{
	constexpr double TICK = 1. / Engine::TICKS_A_SECOND;
	Thing alike;
	alike.prop = std::make_shared<Prop>();
	alike.height = thing.height;
	int ticks = 0;
	while(Engine::ZDimension(alike))
		++ticks;
	return ticks * TICK;
}

// Throws something in an arc: it clears what is low and what grows, comes down at `to` and stays there.
void tillwick::Toss(Thing &thing, Vec to, double above, int untouchable)
{
	constexpr double RISE = 2, RISE_BY_DISTANCE = 1. / 64, NO_BOUNCE = 100;
	const Vec way = to - thing.body->Centre();
	LetFly(thing, above, NO_BOUNCE, untouchable);
	thing.height->velocity = RISE + way.Length() * RISE_BY_DISTANCE;
	const double time = InAir(thing);
	thing.body->SetFilter({high_cylinder, filter_mask_hover & ~full_plant});
	const double damping = thing.body->Damping();
	thing.body->SetDamping(0);
	thing.body->SetVelocity(way * (1 / time));
	Engine::animations->After(time)->OnEnd(thing, [&thing, damping] {
		if(!thing.body)
			return;
		thing.body->SetVelocity({});
		thing.body->SetDamping(damping);
		thing.body->SetFilter({low_cylinder, filter_mask_low});
	});
}

void tillwick::ThrowIntoFridge(fridge &open, InventoryItem &item)
{
	constexpr int NEXT = 4, SWUNG = 6; // ticks: one throw follows the other quickly
	x_dir = -open.orientation;
	prop->scale = {x_dir, 1};
	arms_state = "throw";
	if(!WindUp(item) || !open.ThrowInventory(item.name, item1_prop))
		return;
	Spend(item);
	reload_timer = NEXT;
	throw_timer = SWUNG;
}

// Symbols can only be thrown into a vending machine of their shape.
void tillwick::HandOverSymbol(const Throwing &toss)
{
	constexpr double REACH = 80, SPEED = 120;
	const Things::Aim aim = Things::FindVendorRaycast(toss.item.name, toss.from, REACH);
	symbol_allow = aim.found;
	if(!aim.found)
		return;
	x_dir = aim.facing;
	if(reload_timer)
		return;
	reload_timer = toss.item.fire_time;
	symbol &thrown = Symbols::New(toss.item.name, toss.from);
	thrown.body->Push(aim.direction * SPEED);
	thrown.prop->location = {0, 26};
	thrown.pickup_timer = Engine::step + 8;
	thrown.scale_up(.5, 1, .25);
	const bool counted = toss.item.amount > 0;
	Spend(toss.item);
	if(counted)
		SymbolBrainwash();
}

// The flight along `way`, or towards a target that the player finds by himself, and then `length` long.
tillwick::Flight tillwick::TakeAim(Vec way, double length, bool with_townsfolk, bool without_drones)
{
	const Vec drift = body->Velocity();
	const auto target = autoaim ? AutoAim(with_townsfolk, without_drones) : std::nullopt;
	if(!target)
		return {way, drift, false};
	way = *target * length;
	return {way, WithoutOpposing(drift, way), true};
}

// Where a fruit leaves the player's hand, and whether nothing stands in the way up to `room` times HAND.
std::pair<Vec, bool> tillwick::FruitStart(const Throwing &toss, double room)
{
	const bool free = Map::CanThrow(toss.from, toss.from + toss.unit * HAND * room);
	Vec start = toss.from;
	if(free)
		start += toss.unit * HAND;
	if(toss.unit.y < 0)
		start += toss.unit * (HAND / 2);
	return {start, free};
}

// Throws fruit at a target; if there is none, onto soil or into a pot close by.
void tillwick::FlyFruit(Thing &fruit, Vec aim, double strength, bool at_townsfolk, int untouchable)
{
	constexpr double REACH = 80, BY_DISTANCE = 150, DRIFT = 100, HEIGHT = 24;
	auto [way, drift, aimed] = TakeAim(aim, 1, at_townsfolk);
	if(const auto soil = autoaim && !aimed ? AutoAimSoil() : std::nullopt; soil && soil->distance < REACH)
	{
		autoaim_step = true;
		way = util::unit(soil->at - Vec{x, y});
		x_dir = way.x < 0 ? -1 : 1;
		strength = BY_DISTANCE * soil->distance;
		drift = WithoutOpposing(drift, way);
	}
	fruit.first_air = true;
	fruit.body->Push(way * strength + drift * DRIFT);
	LetFly(fruit, HEIGHT, 1.25, untouchable);
}

void tillwick::ThrowFruit(const Throwing &toss)
{
	arms_state = "throw";
	if(!WindUp(toss.item))
		return;
	Thing *fruit = Things::New(toss.item.name, x_dir, FruitStart(toss, 2.5).first);
	if(!fruit || !fruit->body)
		return;
	Spend(toss.item);
	FlyFruit(*fruit, toss.unit, 8000, true, 16);
}

// A cactus is heavier than fruit. Right before a wall it hardly flies.
void tillwick::ThrowCactus(const Throwing &toss)
{
	constexpr double STRENGTH = 1.5e6;
	arms_state = "throw";
	if(!WindUp(toss.item))
		return;
	const auto [start, free] = FruitStart(toss, 5);
	cactus &thrown = Things::Make<cactus>(start, true);
	thrown.been_watered = 2000;
	thrown.extra_priority = -4;
	Spend(toss.item);
	FlyFruit(thrown, free ? toss.unit : Vec{toss.unit.x, -.5}, free ? STRENGTH : STRENGTH / 4, false, 32);
}

// Where a seed or flower leaves the player's hand, and where it should come down. He turns to soil that he found by
// himself.
std::pair<Vec, Vec> tillwick::HandToGround(const Throwing &toss)
{
	Vec to = PotAt(toss.from + toss.way);
	if(const auto soil = autoaim ? AutoAimSoil() : std::nullopt)
	{
		autoaim_step = true;
		to = soil->at;
		x_dir = to.x < toss.from.x ? -1 : 1;
	}
	const Vec way = to - toss.from;
	const Vec start = toss.from + (way.Length() < HAND ? way : util::unit(way) * HAND);
	return {start, to};
}

void tillwick::ThrowSeed(const Throwing &toss)
{
	arms_state = "seed";
	Mood("down", 1);
	const auto [start, to] = HandToGround(toss);
	if(!WindUp(toss.item))
		return;
	// With a wall before the player the seed falls behind him.
	const bool free = start == toss.from || Map::CanThrow(toss.from, start);
	Thing *seed = Things::New(toss.item.name, x_dir, free ? start : toss.from * 2 - start);
	if(!seed)
		return;
	Toss(*seed, free ? to : seed->body->Centre(), 8, 48);
	Spend(toss.item);
	Things::AddShadow(*seed, "shadow-tiny.png");
}

void tillwick::ThrowFlower(const Throwing &toss)
{
	arms_state = "seed";
	Mood("down", 1);
	const auto [start, to] = HandToGround(toss);
	if(!WindUp(toss.item))
		return;
	LeaveFlower();
	flower &thrown = Things::Make<flower>();
	thrown.build_physics(start);
	thrown.wilts = thrown.converts = true;
	thrown.degrade_timer = Engine::step + Chance::Whole(1, 6);
	thrown.prop->rotation = 90 * Chance::Whole(0, 4);
	Toss(thrown, to, 9, 16);
	Spend(toss.item);
}

// An animal that the player carried runs, and soon follows him.
void tillwick::SetFree(const Throwing &toss)
{
	arms_state = "throw";
	Thing *animal = Things::New(toss.item.name, x_dir, toss.from + toss.unit * HAND);
	if(!animal)
		return;
	if(animal->body)
		animal->body->Push(toss.way * 2 + body->Velocity());
	LetFly(*animal, 8, 1.5, 16);
	Spend(toss.item);
	AddFollower(*animal);
}

void tillwick::ThrowPackage(const Throwing &toss)
{
	arms_state = "seed";
	if(!WindUp(toss.item))
		return;
	const bool free = Map::CanThrow(toss.from, toss.from + toss.unit * 20);
	package *thrown = As<package>(Things::New("package", x_dir, free ? toss.from + toss.unit * HAND : toss.from));
	if(!thrown)
		return;
	thrown->body->Push(toss.way * 2 + body->Velocity());
	thrown->pickup_timer = Engine::step + 16;
	thrown->explode_timer = Engine::step + Chance::Whole(64, 192);
	Spend(toss.item);
}

void tillwick::PlaceDecoy(const Throwing &toss)
{
	if(!action_first)
		return;
	reload_timer = toss.item.fire_time;
	if(!Map::CanThrow(toss.from, toss.from + toss.unit * 48))
		return;
	decoy *placed = As<decoy>(Things::New("decoy", x_dir, toss.from + toss.unit * 20));
	if(!placed)
		return;
	placed->grow();
	placed->pickup_timer = Engine::step + 16;
	if(toss.item.amount > 0)
		--toss.item.amount;
	arms_state = "throw";
}

// Blown smoke wins animals over, burped smoke doesn't.
void tillwick::BlowSmoke(const Throwing &toss)
{
	constexpr int BREATH = 10, SOUND_PAUSE = 16;
	constexpr double SPEED = 80;
	arms_state = "smoke";
	auto [aim, drift, aimed] = TakeAim(toss.unit, 1, true);
	if(throw_timer++ <= BREATH || reload_timer)
		return;
	++action_count;
	reload_timer = toss.item.fire_time;
	smoke *puff = As<smoke>(Things::New("smoke", x_dir, toss.from + Vec{HAND * x_dir, 0}));
	if(!puff)
		return;
	aim.y += Chance::Real(-.5, .5);
	const Vec jitter{Chance::Whole(-24, 24), Chance::Whole(-24, 24)};
	puff->body->Push(aim * SPEED + drift + jitter);
	puff->prop->location = {(burping ? -6 : 2) * x_dir, head_offset.y + 12};
	puff->converts = !burping;
	if(burping)
		puff->scale_up(.25, Chance::Real(.8, 1), .25);
	else
	{
		puff->scale_up(.25, 1, .25);
		if(Engine::Reached(sound_time))
		{
			Audio::PlaySound("blow-2");
			sound_time = Engine::step + SOUND_PAUSE;
		}
	}
	if(toss.item.amount >= 0)
		DigestPlant("growth-seed");
}

void tillwick::SendSoul(const Throwing &toss)
{
	constexpr int CALM = 22;
	constexpr double STRENGTH = 135;
	arms_state = "calm";
	HideItem();
	if(action_count)
	{
		GlowOn(true);
		glow_body_prop->colour = SOUL_GLOW;
	}
	if(throw_timer++ <= CALM || reload_timer)
		return;
	if(!action_count++)
		GlowBurst(1.5);
	reload_timer = toss.item.fire_time;
	const auto [way, drift, aimed] = TakeAim(toss.way, 100, false);
	soul &sent = Symbols::NewSoul({.at = toss.from, .extra_priority = -128});
	sent.build_physics(toss.from + Vec{6 * x_dir, 0});
	sent.scale(2);
	sent.reverse_indexes();
	sent.follow();
	sent.body->Push(way * STRENGTH + drift);
	sent.body->marks |= OPENS_DOORS;
	sent.death_timer = Engine::step + 32;
	sent.prop->location = {2 * x_dir, head_offset.y + 15 + (height ? height->z : 0)};
	Spend(toss.item);
}

// Spits what a flower has turned into.
void tillwick::SpitOut(const Throwing &toss)
{
	constexpr int BREATH = 15, FIRST = 5, LAST = 6; // the last frames of the player's face while he spits
	arms_state = "blow";
	if(throw_timer++ <= BREATH || reload_timer)
		return;
	const double speed = Chance::Real(3.25, 3.75);
	++action_count;
	reload_timer = toss.item.fire_time;
	spit &thrown = Things::Make<spit>(x_dir);
	thrown.build_physics(toss.from + Vec{15 * x_dir, head_offset.y - 11}, 24);
	const auto [way, drift, aimed] = TakeAim(toss.way, 75, true);
	thrown.body->SetVelocity(way * speed + drift);
	thrown.rotate(Slope(toss.unit));
	Spend(toss.item);
	body_prop->frame = body_prop->frame >= LAST ? FIRST : body_prop->frame + 1;
	if(toss.item.amount >= 0)
		DigestPlant("flower");
}

// Vomits what a cactus has turned into.
void tillwick::VomitOut(const Throwing &toss)
{
	constexpr int RETCH = 15;
	arms_state = "vomit";
	if(throw_timer++ <= RETCH || reload_timer)
		return;
	double speed = Chance::Real(2.25, 2.75);
	reload_timer = toss.item.fire_time;
	vomit &thrown = Things::Make<vomit>(x_dir);
	auto [way, drift, aimed] = TakeAim(toss.way, 1, true, true);
	if(aimed)
		speed = 200;
	way = {std::clamp(way.x, -50., 50.), std::clamp(way.y, -25., 25.)};
	thrown.build_physics(toss.from + Vec{9 * x_dir, head_offset.y - 12}, 24 + (height ? height->z : 0));
	thrown.body->SetVelocity(way * speed + drift);
	thrown.add_particle_splat({(way.x + drift.x / 2) / 25, (way.y + drift.y / 2) / 20});
	if(toss.unit.x != 0)
		thrown.rotate(Slope(toss.unit));
	if(toss.item.amount > 0)
		--toss.item.amount;
	if(Chance::OneIn(3))
		body_prop->frame = Chance::Whole(2, 3);
	if(toss.item.amount >= 0)
		DigestPlant("cactus");
}
