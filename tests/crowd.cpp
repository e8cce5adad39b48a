/*
 * Keeps a level busy with energy that goes round: repeaters throw out symbols and draw souls from
 * Tillwick, each soul that arrives raises its repeater's energy_buildup, and the repeater spends
 * that on a soul that chases a drone. What a soul does depends on its Plan and on whether shoot()
 * or animate_to_drone() is called afterwards. Chasing, following and bursting advance in step(),
 * while the flight into a repeater runs through animation callbacks. Lifetimes are step numbers
 * that are compared with Engine::step.
 */
#include "crowd.h"

#include "engine/engine.h"
#include "engine/events.h"
#include "engine/map.h"
#include "heart/drones.h"
#include "heart/tillwick.h"
#include "junk/doors.h"
#include "junk/things.h"
#include "platform/chance.h"

#include <set>

namespace Crowd {
	static const char *const KINDS[] = {"circle", "square", "triangle"};

	void Place()
	{
		for(int i = 0; i < 6; ++i)
			Things::Make<repeater>(Vec(120 + i * 200, 90 + i * 30));
		Things::New("hive", 1, {500, 300});
		Things::New("hive", 1, {900, 420});
		for(int i = 0; i < 4; ++i)
			Drones::New(KINDS[i % 3], Vec(200 + i * 250, 500));
		// Two rows of six: i = 7 gives kind 63, direction 1, at {4, 12}.
		for(int i = 0; i < 12; ++i)
			Doors::New(i % 2 ? 63 : 400, i % 3 ? 1 : -1, {2 + i % 6 * 2, 4 + i / 6 * 8});
	}

	repeater::repeater(Vec at)
	{
		type = "repeater";
		prop = std::make_shared<Prop>();
		body = Map::physics.Make({.kind = BodyKind::fixed,
			.place = at,
			.tag = "repeater",
			.shapes = {{.outline = {{-16, 0}, {0, -8}, {16, 0}, {0, 8}}, .filter = {full_block, filter_mask_any}}}});
		prop->place_body = body;
		Engine::sprite_layer.Insert(prop);
	}

	// Sprays symbols, takes souls from the player, and sends the energy of two to a drone.
	void repeater::step()
	{
		if(Engine::Passed(next_symbol))
		{
			next_symbol = Engine::step + Chance::Whole(8, 16);
			symbol &made = Things::Make<symbol>(symbol::Plan{.at = body->Centre(), .kind = KINDS[Chance::Whole(0, 2)]});
			made.prop->location = {0, 16};
			// Replaces the 96 steps that the constructor granted.
			made.death_timer = Engine::step + 52;
			made.body->Push(Vec{Chance::Real(-200, 200), Chance::Real(-200, 200)});
			made.scale_up(.5, 1, .25);
		}
		// This tests the shared step count, not a timer of its own, so all repeaters draw their
		// souls in the same step.
		if(Engine::step % 50 == 0)
			Things::Make<soul>(
				soul::Plan{.at = Tillwick.prop->WorldLocation(), .carrier = Tillwick.body, .intake = this});
		// Each soul pays 250, so two are needed. The buildup is spent even if there is no drone to
		// receive it.
		if(energy_buildup >= 500)
		{
			energy_buildup = 0;
			// Leaves after the first drone, so only that one is ever served.
			for(drone &each : Drones::objects)
			{
				Things::Make<soul>(soul::Plan{.at = body->Centre()}).animate_to_drone(each, 750);
				break;
			}
		}
	}

	static const Curve glow{{{0, 1}, {.2, 2}, {.4, 3}, {.6, 4}, {.8, 3}, {1, 2}, {1.2, 1}}};

	// A symbol flies through what cannot use it and bursts on the rest.
	static void Symbol_Collision(Fixture &own, Fixture &other, Contact &contact)
	{
		symbol &self = static_cast<symbol &>(*own.body->thing);
		const std::string &tag = other.body->tag;
		const Thing *thing = other.body->thing.get();
		// Symbols know each other by category, because their tag is their kind, such as "circle".
		if((thing && thing->category == "symbol") || tag == "repeater" || tag == "drone" || tag == "boundary"
			|| other.body->Is(LOW | LOG))
		{
			contact.enabled = false;
			return;
		}
		// A pickup_timer of zero means that there is no delay before it may burst.
		if(!self.pickup_timer || Engine::Passed(self.pickup_timer))
			self.explode();
	}

	symbol::symbol(const Plan &plan)
	{
		type = plan.kind;
		category = "symbol";
		never_inactive = true;
		death_timer = Engine::step + 96;
		prop = std::make_shared<Prop>();
		prop->tag = "symbol";
		prop->rotation = Chance::Whole(0, 359);
		Engine::sprite_layer.Insert(prop);
		glow_anim = Engine::animations->Animate(prop, glow);
		Things::Count(*this, type);
		body = Map::physics.Make({.place = plan.at,
			.tag = type,
			.shapes = {{.radius = 5, .filter = {high_particle, filter_mask_any}, .on_touch = Symbol_Collision}},
			.mass = 1});
		// Soul_Collision looks for the category on the body, Symbol_Collision on the thing, so
		// both must carry it.
		body->category = "symbol";
		prop->place_body = body;
		Things::AddShadow(*this);
	}

	void symbol::step()
	{
		if(dead || Engine::Passed(death_timer))
			return Remove();
		Map::CalculateIsometricPriority(*this);
		const Vec speed = body->Velocity();
		if(std::abs(speed.x) + std::abs(speed.y) < 5)
			Things::RemoveShadow(*this);
	}

	// Only marks it; the next step() removes it.
	void symbol::fade() { dead = true; }

	void symbol::scale_up(double from, double to, double seconds)
	{
		prop->scale = {from, from};
		scaling = Engine::animations->Scale(prop, {to, to}, seconds);
	}

	// Bursts: swells and fades, touching nothing.
	void symbol::explode()
	{
		// A running tint means that it is bursting already, so further contacts don't start the
		// burst again.
		if(dead || !prop || (moving && moving->Running()))
			return;
		body->SetFilter({0, 0});
		body->SetVelocity({});
		Things::RemoveShadow(*this);
		scaling = Engine::animations->Scale(prop, {2.5, 2.5}, 1, Ease::linear);
		moving = Engine::animations->Tint(prop, {0, 0, 0, 0}, 1.5, Ease::linear);
		death_timer = Engine::step + 45;
	}

	void symbol::wipe()
	{
		// Each reference is emptied before its action is cancelled, so a second call finds nothing
		// left to cancel.
		for(ActionRef *each : {&glow_anim, &scaling, &moving})
			if(*each)
				std::exchange(*each, nullptr)->Cancel();
	}

	static constexpr int SHARDS = 5;
	static constexpr double STRIDE = 7.5;

	// Only walls stop it; at the edge of the world it ends.
	static void Soul_Collision(Fixture &own, Fixture &other, Contact &contact)
	{
		static const std::set<std::string> passed{"tillwick", "drone", "soul", "boundary"};
		if(passed.contains(other.body->tag) || other.body->category == "symbol")
			contact.enabled = false;
		// The contact is still being handled here, so the removal is queued instead of done at
		// once.
		if(other.body->tag == "boundary")
			Events::QueueRemove(*own.body->thing);
	}

	// The shards are laid out in one of three ways: all on the carrier's body, or each hung on the
	// one before so that they move with the head, or, when following, all loose so that follow()
	// can place them.
	soul::soul(const Plan &plan) : intake(plan.intake), following(plan.follow)
	{
		type = "soul";
		never_inactive = true;
		extra_priority = -64;
		for(int i = 1; i <= SHARDS; ++i)
		{
			PropRef shard = std::make_shared<Prop>();
			shard->frame = i;
			shard->tag = "soul";
			shard->location = plan.at;
			if(plan.carrier)
			{
				shard->place_body = plan.carrier;
				shard->location = plan.at - plan.carrier->Location();
			}
			else if(i > 1 && !following)
			{
				shard->parent = props.back();
				shard->location = {};
			}
			Engine::sprite_layer.Insert(shard);
			props.push_back(shard);
			if(intake)
			{
				shard->scale = {0, 0};
				// Shard 1 grows in .275 seconds, shard 5 in .375.
				anims.push_back(Engine::animations->Scale(shard, {1, 1}, .25 + .025 * i));
				anims.back()->OnEnd(*this, [this, i] { fly_in(i); });
			}
		}
		prop = props.front();
	}

	// Throws it: from now on it has a body, and not long to live.
	void soul::shoot(Vec speed)
	{
		body = Map::physics.Make({.place = prop->WorldLocation(),
			.tag = "soul",
			.shapes =
				{{.radius = 4, .density = 1, .filter = {high_smoke, filter_mask_smoke}, .on_begin = Soul_Collision}},
			.mass = 1,
			.damping = .1});
		// Soul_Collision finds the soul through this link.
		body->thing = this;
		prop->place_body = body;
		prop->location = {0, 16};
		body->Push(speed);
		death_timer = Engine::step + 32;
	}

	// Sends it after a drone, to recharge it.
	void soul::animate_to_drone(Thing &drone, double amount)
	{
		target = &drone;
		energy = amount;
		chasing = following = true;
		// chase() and follow() treat the location of a shard as a place in the world, so the
		// shards must first come loose from whatever carries them.
		for(PropRef &each : props)
			each->KeepPlace();
	}

	// A shard has grown: off to the repeater.
	void soul::fly_in(int shard)
	{
		// Shards count from 1, props from 0.
		PropRef &each = props[shard - 1];
		each->KeepPlace();
		if(!intake || !intake->body)
			return Remove();
		anims.push_back(Engine::animations->Move(each, intake->body->Centre() + Vec(0, 32), .75, Ease::soft_ease_out));
		anims.back()->OnEnd(*this, [this, shard] {
			// The wait reverses the order of departure. Shard 1 arrives after .275 + .75 + .5 =
			// 1.525 seconds, shard 5 after .375 + .75 + .1 = 1.225, so shard 1 is the last.
			anims.push_back(Engine::animations->After(.1 * (6 - shard)));
			anims.back()->OnEnd(*this, [this, shard] { arrive(shard); });
		});
	}

	// The last shard to arrive pays for all.
	void soul::arrive(int shard)
	{
		Engine::sprite_layer.Remove(props[shard - 1]);
		if(shard != 1)
			return;
		if(intake)
			intake->energy_buildup += 250;
		Remove();
	}

	void soul::step()
	{
		if(Engine::Passed(death_timer))
			return Remove();
		if(chasing)
			chase();
		// chase() may have ended in Remove(), after which the shards must not be touched.
		if(nilled)
			return;
		if(burst_index)
		{
			// From the second frame on, each one lasts two steps: an index of 3 or 4 gives frame
			// 2, 5 or 6 gives frame 3.
			prop->frame = (++burst_index + 1) / 2;
			if(burst_index > 28)
				Remove();
			return;
		}
		if(following)
			follow();
		for(PropRef &each : props)
			each->priority = each->WorldLocation().y + extra_priority;
	}

	// Each shard takes the place that the one before it had.
	void soul::follow()
	{
		// Goes from the tail to the head, so that each shard reads its neighbour's place before
		// that is overwritten. There must be at least one shard, since size() - 1 is unsigned and
		// would wrap.
		for(std::size_t i = props.size() - 1; i > 0; --i)
			props[i]->location = props[i - 1]->WorldLocation();
	}

	// A stride nearer; there, it bursts over the drone if that one takes the energy.
	void soul::chase()
	{
		if(!target)
			return Remove();
		const Vec way = target->prop->WorldLocation() - prop->location;
		if(way.Length() > STRIDE)
		{
			// With 30 left to go, the factor is .25 and the head moves 7.5. The check above also
			// rules out a division by zero.
			prop->location += way * (STRIDE / way.Length());
			return;
		}
		chasing = false;
		if(!target->power_up(energy))
			return Remove();
		// Only the head stays for the burst: remove_props() takes every shard off the layer, then
		// the head returns alone and hangs on the drone, to move along with it.
		PropRef head = prop;
		remove_props();
		props = {prop = head};
		Engine::sprite_layer.Insert(prop);
		prop->parent = target->prop;
		prop->location = {};
		// Outlasts the burst, which removes the soul itself after 28 steps.
		death_timer = Engine::step + 32;
		burst_index = 1;
		following = false;
	}

	void soul::remove_props()
	{
		// Cancelled before the shards go, because the callbacks index into props.
		for(ActionRef &each : anims)
			each->Cancel();
		anims.clear();
		for(PropRef &each : props)
			Engine::sprite_layer.Remove(each);
		props.clear();
	}

	void soul::wipe() { remove_props(); }

	bee::bee(Vec at) : hive_origin(at)
	{
		type = "bee";
		prop = std::make_shared<Prop>();
		prop->location = at;
		Engine::sprite_layer.Insert(prop);
		death_timer = Engine::step + Chance::Whole(60, 600);
		Things::Count(*this, "bee");
	}

	void bee::step()
	{
		if(Engine::Passed(death_timer))
			return Remove();
		// The pull is a twentieth of the distance. At 40 away on one axis it is 2, as much as the
		// largest random push, so the bee never gets farther than that on either axis.
		prop->location += Vec{Chance::Real(-2, 2), Chance::Real(-2, 2)} + (hive_origin - prop->location) * .05;
	}
}
