/*
 * Moves symbols and souls through the air, and a short-lived sparkle. A symbol with a body flies
 * by physics until its collision callback bursts it; without one, timed animations carry it to a
 * vendor, where Arrive counts it. It is removed in step, on the `dead` flag or the death timer
 * that other methods set. A soul is a row of shards led by `prop`, which flies freely, is drawn
 * into a repeater, or chases a drone and bursts there.
 */
#include "junk/symbols.h"

#include "engine/engine.h"
#include "engine/events.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "junk/doors.h"
#include "junk/effects.h"
#include "junk/repeater.h"
#include "junk/things.h"
#include "junk/vendor.h"
#include "platform/chance.h"

#include <set>

static constexpr int SYMBOL_LIFE = 96, BURST_LIFE = 45;

// A symbol flies through the things named here, and bursts on all others.
static void Symbol_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	symbol &self = As<symbol>(*own.body->thing);
	Thing *thing = other.body->thing.get();
	static const std::set<std::string> passed{"repeater", "sheeple", "growth", "laser", "drone", "boundary"};
	static const std::set<int> office_furniture{329, 331, 332};
	const std::string &tag = other.body->tag;
	const vendor *payee = dynamic_cast<const vendor *>(thing);
	// Some doors swing open before a repeater, and stay open as long as something lies in the doorway.
	const door *leaf = dynamic_cast<const door *>(thing);
	const bool past = leaf && self.repeater && leaf->state != door::State::closed;
	// Some exceptions hang on the symbol itself: a vendor lets in its own shape, and smoke lets in
	// triangles. While pickup_timer runs, a contact that is neither let through nor a wall stays
	// enabled, so the symbol bounces instead of bursting.
	if((thing && (thing->category == "symbol" || thing->category == "boss")) || passed.contains(tag)
		|| (payee && payee->shape == self.type) || past || (tag == "smoke" && self.type == "triangle")
		|| other.body->Is(LOW | LOG) || (tag == "wall" && office_furniture.contains(other.body->tile)))
		contact.enabled = false;
	else if(tag == "wall" || !self.pickup_timer || Engine::Passed(self.pickup_timer))
		self.explode();
}

symbol::symbol(const std::string &name, Vec at, bool with_body)
{
	type = kind = name;
	category = "symbol";
	never_inactive = true;
	death_timer = Engine::step + SYMBOL_LIFE;
	prop = Resources::Picture(Engine::sprite_layer, name, {.at = at});
	prop->tag = "symbol";
	prop->rotation = Chance::Whole(0, 359);
	if(const Curve *glow = Resources::Animation("symbol-glow"))
		glow_anim = Engine::animations->Animate(prop, *glow);
	if(!with_body)
		return;
	Things::Count(*this, type);
	body = Map::physics.Make({.place = at,
		.tag = type,
		.shapes = {{.radius = 5, .filter = {high_particle, filter_mask_any}, .on_touch = Symbol_Collision}},
		.mass = 1});
	body->category = "symbol";
	body->thing = this;
	prop->place_body = body;
	// The body now carries the picture, so the world place given to it above would be added a
	// second time.
	prop->location = {};
	Map::CalculateIsometricPriority(*this);
	Things::AddShadow(*this, "shadow-medium.png");
}

void symbol::step()
{
	constexpr double REST = 5;
	// A flight has to fit into what is left of death_timer, which Fly does not extend. Otherwise
	// the symbol goes here before Arrive has counted it.
	if(dead || Engine::Passed(death_timer))
		return Remove();
	if(!body)
	{
		if(Engine::Passed(ding_timer))
			Arrive();
		return;
	}
	if(Engine::Passed(extra_priority_timer))
	{
		extra_priority = 0;
		extra_priority_timer.reset();
	}
	Map::CalculateIsometricPriority(*this);
	Map::ExtraIsometricPriority(*this);
	if(!extra_priority)
		--prop->priority;
	const Vec speed = body->Velocity();
	if(std::abs(speed.x) + std::abs(speed.y) < REST)
		Things::RemoveShadow(*this);
}

void symbol::Calm()
{
	// The glow is left out, so it goes on through flights and bursts until wipe.
	for(ActionRef *each : {&scaling, &moving, &turning})
		if(*each)
			std::exchange(*each, nullptr)->Cancel();
}

void symbol::wipe()
{
	Calm();
	if(glow_anim)
		glow_anim->Cancel();
}

void symbol::scale_up(double from, double to, double seconds)
{
	prop->scale = {from, from};
	scaling = Engine::animations->Scale(prop, {to, to}, seconds);
}

void symbol::remove_physics()
{
	// The order matters: AddShadow hung the shadow on the body, and KeepPlace needs the body to
	// turn the picture's offset into a world place. There must be a body when this is called.
	Things::RemoveShadow(*this);
	prop->KeepPlace();
	std::exchange(body, nullptr)->Destroy();
}

void symbol::Fly(Vec to, double seconds, Ease ease)
{
	Calm();
	scaling = Engine::animations->Scale(prop, {1, 1}, seconds);
	moving = Engine::animations->Move(prop, to, seconds, ease);
	turning = Engine::animations->Turn(prop, 180, seconds);
	// Rounded up, so that the symbol does not count before its motion is over: 22.5 ticks become
	// 23.
	ding_timer = Engine::step + int(std::ceil(seconds * Engine::TICKS_A_SECOND));
}

void symbol::animate_to_vendor(Vec to, double seconds)
{
	prop->scale = {.5, .5};
	prop->rotation = 0;
	Fly(to, seconds, Ease::smooth);
}

// Starts from the size and angle the symbol has, so one caught in flight does not jump.
// animate_to_vendor sets both first.
void symbol::world_to_vendor(Vec to, double seconds) { Fly(to, seconds, Ease::linear); }

// The symbol has reached its vendor, and counts. Of several that come together only the first flashes.
void symbol::Arrive()
{
	ding_timer.reset();
	// Must come before explode, which does nothing while `moving` runs.
	Calm();
	::vendor *machine = vendor.get();
	vendor = nullptr;
	if(!machine)
	{
		dead = true;
		return;
	}
	++machine->symbols;
	if(Engine::Passed(machine->ding_time))
	{
		machine->ding();
		explode();
	}
	else
		dead = true;
}

// The symbol swells and fades, touching nobody.
void symbol::explode()
{
	// `moving` is also the fade below, so a second hit during a burst changes nothing. Nor does a
	// hit on a symbol that is gliding to its vendor.
	if(dead || !prop || (moving && moving->Running()))
		return;
	if(Effects::Plain())
	{
		dead = true;
		return;
	}
	if(body)
	{
		body->SetFilter({0, 0});
		body->SetVelocity({});
	}
	Things::RemoveShadow(*this);
	scaling = Engine::animations->Scale(prop, {2.5, 2.5}, 1, Ease::linear);
	moving = Engine::animations->Tint(prop, {0, 0, 0, 0}, 1.5, Ease::linear);
	death_timer = Engine::step + BURST_LIFE;
}

static constexpr int SHARDS = 5, FEW_SHARDS = 2, BURST_FRAMES = 14;
static constexpr double SOUL_ENERGY = 250; // for a repeater

// Only walls stop a soul; at the edge of the world it ends.
static void Soul_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	static const std::set<std::string> passed{
		"spit", "tillwick", "butterfly", "laser", "smoke", "drone", "soul", "boundary"};
	if(passed.contains(other.body->tag) || other.body->category == "symbol")
		contact.enabled = false;
	// The end is queued, since a body must not be destroyed while the physics is still reporting
	// contacts.
	if(other.body->tag == "boundary")
		Events::QueueRemove(*own.body->thing);
}

soul::soul(const Plan &plan) : intake(plan.intake), priority(plan.extra_priority)
{
	type = kind = "soul";
	never_inactive = true;
	cycles = plan.sheet != "soul-shards2.png";
	const int count = Effects::Plain() ? FEW_SHARDS : SHARDS;
	for(int i = 1; i <= count; ++i)
	{
		const PropRef &shard = props.emplace_back(std::make_shared<Prop>());
		shard->tag = "soul";
		Resources::SpriteTexture(shard, plan.sheet);
		// On a flickering sheet five shards start at 1, 6, 11, 16 and 21, as each has five frames
		// of its own. On the other sheet they get 1 to 5, or 4 and 5 when effects are plain.
		shard->frame = cycles ? 5 * (i - 1) + 1 : Effects::Plain() ? i + 3 : i;
		if(cycles && !Effects::Plain())
			shard->colour = {.85, .85, .85, .85};
		shard->location = plan.at;
		shard->place_body = plan.follow;
		if(plan.intake)
		{
			shard->scale = {0, 0};
			anims.push_back(Engine::animations->Scale(shard, {1, 1}, .25 + .025 * i));
			anims.back()->OnEnd(*this, [this, i] { FlyIn(i); });
		}
		else
		{
			shard->scale = Vec{Chance::Sign(), Chance::Sign()};
			if(i > 1)
			{
				shard->parent = props[i - 2];
				shard->place_body = nullptr;
				shard->location = {};
			}
		}
		Engine::sprite_layer.Insert(shard);
	}
	prop = props.front();
	Map::CalculateIsometricPriorityXY(*this, prop->WorldLocation(), priority);
	for(const PropRef &each : props)
		each->priority = prop->priority;
}

void soul::build_physics(Vec at)
{
	body = Map::physics.Make({.place = at,
		.tag = "soul",
		.shapes = {{.radius = 4, .density = 1, .filter = {high_smoke, filter_mask_smoke}, .on_begin = Soul_Collision}},
		.mass = 1,
		.damping = .1});
	body->thing = this;
	prop->place_body = body;
	prop->location = {0, 16};
}

void soul::scale(double factor)
{
	for(const PropRef &each : props)
		each->scale = each->scale * factor;
}

void soul::reverse_indexes()
{
	for(std::size_t i = 0; i < props.size(); ++i)
		props[i]->frame = SHARDS - int(i);
}

void soul::follow()
{
	following = true;
	// Cut loose from its parent, a shard has a world place as its location, which is what step
	// writes there.
	for(std::size_t i = 1; i < props.size(); ++i)
		props[i]->KeepPlace();
}

void soul::animate_to_drone(Thing &drone)
{
	target = &drone;
	follow();
}

// A shard that has grown flies to the repeater.
void soul::FlyIn(int shard)
{
	if(!intake || !intake->body)
		return Remove();
	const PropRef &each = props[shard - 1];
	each->KeepPlace();
	anims.push_back(Engine::animations->Move(each, intake->body->Centre() + Vec(0, 32), .75, Ease::soft_ease_out));
	anims.back()->OnEnd(*this, [this, shard] {
		// Later shards wait less. Growth, flight and wait add up to .375 + .75 + .1 = 1.225
		// seconds for shard 5, and to .275 + .75 + .5 = 1.525 for shard 1. So shard 1 comes last
		// and may end the soul in Arrive.
		anims.push_back(Engine::animations->After(.1 * (SHARDS + 1 - shard)));
		anims.back()->OnEnd(*this, [this, shard] { Arrive(shard); });
	});
}

// The first shard is the last to go, and pays for all.
void soul::Arrive(int shard)
{
	Engine::sprite_layer.Remove(props[shard - 1]);
	if(shard > 1)
		return;
	if(intake)
		intake->energy_buildup += SOUL_ENERGY;
	Remove();
}

void soul::step()
{
	if(Engine::Passed(death_timer))
		return Remove();
	if(burst_index)
	{
		// A frame lasts two steps: burst_index starts at 1, so 2 and 3 give frame 1, and 28 and 29
		// give frame 14. At 30 the soul goes, ahead of the 32 steps set in Chase.
		prop->frame = ++burst_index / 2;
		if(prop->frame > BURST_FRAMES)
			Remove();
		return;
	}
	if(following)
		for(std::size_t i = props.size() - 1; i > 0; --i)
			props[i]->location = props[i - 1]->WorldLocation();
	if(target.Lost())
		return Remove();
	if(cycles)
		for(std::size_t i = 0; i < props.size(); ++i)
			if(Chance::OneIn(2))
				props[i]->frame = 5 * int(i) + Chance::Whole(1, 5);
	if(target)
		return Chase();
	for(const PropRef &each : props)
		Map::CalculateIsometricPriorityXYProp(*each, body ? body->Centre() : each->WorldLocation(), priority);
}

// Takes the soul a stride nearer to its drone. There it bursts, if the drone takes the energy.
void soul::Chase()
{
	constexpr double STRIDE = 7.5;
	// The head's location is used as a world place, so the head must hang on no body or parent
	// during the chase.
	const Vec way = target->prop->WorldLocation() - prop->location;
	for(const PropRef &each : props)
		Map::CalculateIsometricPriorityXYProp(*each, each->WorldLocation(), priority);
	if(way.Length() > STRIDE)
	{
		prop->location += way * (STRIDE / way.Length());
		return;
	}
	const Link<Thing> fed = std::exchange(target, nullptr);
	if(!fed->power_up(energy))
		return Remove();
	DropShards();
	// DropShards has emptied the list and taken the head off its layer. The head goes back on the
	// list so that wipe finds it.
	props = {prop};
	Engine::sprite_layer.Insert(prop);
	Resources::SpriteTexture(prop, "recharge-burst.png");
	prop->frame = 1;
	prop->scale = {1, 1};
	const double strength = Effects::Plain() ? 1 : .9;
	prop->colour = {strength, strength, strength, strength};
	prop->parent = fed->prop;
	prop->location = {};
	prop->priority = fed->prop->priority - 1;
	following = false;
	burst_index = 1;
	death_timer = Engine::step + 32;
}

void soul::DropShards()
{
	for(const ActionRef &each : anims)
		each->Cancel();
	anims.clear();
	for(const PropRef &each : props)
		Engine::sprite_layer.Remove(each);
	props.clear();
}

void soul::wipe() { DropShards(); }

struct karma : Thing
{
	int age = 0;

	karma(Vec at, double height)
	{
		type = kind = "karma";
		prop =
			Resources::Picture(Engine::sprite_layer, "soul-shards2.png", {.at = at + Vec(0, height), .frame = SHARDS});
		prop->tag = type;
		Map::CalculateIsometricPriorityXY(*this, at, 5);
		death_timer = Engine::step + 64;
	}
	void step() override
	{
		if(Engine::Passed(death_timer))
			return Remove();
		// Falls from 64/65 at age 1 to 1/65 at age 64, so the sparkle does not reach zero in its
		// lifetime. The frame goes down with it, from 5 to 1.
		const double left = 1 - ++age / 65.;
		prop->colour = {left, left, left, left};
		prop->frame = std::max(1, int(std::ceil(SHARDS * left)));
		prop->location.y += age / 25.;
	}
};

namespace Symbols {
	symbol &New(const std::string &kind, Vec at, bool with_body) { return Things::Make<symbol>(kind, at, with_body); }
	soul &NewSoul(const soul::Plan &plan) { return Things::Make<soul>(plan); }
	void NewKarma(Vec at, double height) { Things::Make<karma>(at, height); }
}
