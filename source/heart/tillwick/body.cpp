#include "heart/tillwick.h"

#include "engine/engine.h"
#include "engine/events.h"
#include "engine/game.h"
#include "engine/map.h"
#include "junk/blasts.h"
#include "junk/bling.h"
#include "junk/charger.h"
#include "junk/decoy.h"
#include "junk/package.h"
#include "junk/pod.h"
#include "junk/pot.h"
#include "junk/seed.h"
#include "junk/stump.h"

// The player picks these up by touch as well, though they are no items.
static const std::set<std::string> taken{"keycard", "nectar", "comic"};

static void Take(Thing &thing)
{
	Events::Call(thing, [&thing] { Tillwick.Pickup(thing); });
}

// The player holds out his hands for what the stump gives.
void tillwick::StumpTouch(::stump &giver)
{
	const bool free = alive && !heavy && !eating && !brainwashed && !stump;
	if(!free || giver.state != ::stump::State::await || !giver.initiate_delivery())
		return;
	ClearAllBling();
	stump = &giver;
	last_item_name = active_item_name;
	DeEquipItem();
}

// A ripe plant is picked before its pot can be lifted.
static void TouchPot(pot &pot)
{
	if(!pot.take_or_pickup())
		Take(*pot.plant);
	else if(Tillwick.active_item_name.empty() && !Tillwick.acting)
		Take(pot);
}

// Tools break the glass of a pod; then the player can have its seed.
static void TouchPod(pod &pod)
{
	static const std::set<std::string> tools{"hoe", "shovel", "axe"};
	if(pod.delivered)
		return;
	if(pod.shattered)
		Events::Call(pod, [&pod] { pod.plant_liberation(); });
	else if(tools.contains(Tillwick.arms_state))
		pod.harm(1, Tillwick.arms_state);
}

// Called in every physics step of a touch. The world may not change then: what changes it is queued.
static void Tillwick_Collision(Fixture &, Fixture &touched, Contact &contact)
{
	constexpr double REACH = 8;
	tillwick &player = Tillwick;
	if(Game::intangible)
		contact.enabled = false;
	if(!player.alive)
	{
		if(player.falling || player.harm_cause == "boss")
			contact.enabled = false;
		return;
	}
	const Body &other = *touched.body;
	if(other.Is(WATER_SOURCE) && player.active_item_name == "can")
		player.water_source = true;
	if(other.tag == "tree_static" && player.height)
		contact.enabled = false;
	if(other.tag == "door" || other.tag == "tree_static" || !other.thing)
		return;

	Thing &thing = *other.thing;
	const bool sign = thing.category == "symbol";
	const double reach = REACH + (player.height ? player.height->z : 0);
	if((thing.pickup_timer && !Engine::Reached(thing.pickup_timer))
		|| (!sign && thing.height && thing.height->z >= reach))
	{
		contact.enabled = false;
		return;
	}
	if(sign)
	{
		contact.enabled = false;
		Take(thing);
	}
	else if(pot *touched_pot = dynamic_cast<pot *>(&thing))
		TouchPot(*touched_pot);
	else if(const seed *sown = dynamic_cast<seed *>(&thing);
			sown && sown->sprouting && (sown->kind == "apple" || sown->kind == "orange"))
		return; // the player pushes it along
	else if(ItemQualities(other.tag).taken_by_touch || taken.contains(other.tag) || dynamic_cast<::bling *>(&thing))
	{
		const decoy *cut_out = dynamic_cast<decoy *>(&thing);
		const package *parcel = dynamic_cast<package *>(&thing);
		if(!(cut_out && cut_out->dead) && !(parcel && parcel->exploded))
			Take(thing);
	}
	else if(other.tag == "drone")
		Events::Call(player, [&player] { player.LoseClothes(); });
	else if(stump *giver = dynamic_cast<stump *>(&thing))
		Events::Call(*giver, [&player, giver] { player.StumpTouch(*giver); });
	else if(pod *glass = dynamic_cast<pod *>(&thing))
		TouchPod(*glass);
	else if(const junk *wreck = dynamic_cast<junk *>(&thing))
		player.lifting |= wreck->lifts;
	else if(charger *machine = dynamic_cast<charger *>(&thing))
	{
		if(machine->kind == "protect")
			Events::Call(*machine, [machine] { machine->touch_switch(); });
	}
}

void tillwick::Physics()
{
	const Shape round{
		.radius = 5, .density = 1, .filter = {full_cylinder, filter_mask_player}, .on_touch = Tillwick_Collision};
	body = Map::physics.Make({.tag = "tillwick", .shapes = {round}, .bullet = true});
	body->thing = this;
	body->marks = OPENS_DOORS | CLOSES_DOORS;
	transform->place_body = camera_transform->place_body = shadow->place_body = body;
}

// In a jump the player clears what is low.
void tillwick::FilterBody()
{
	constexpr double HIGH = 5;
	if(height && height->z > HIGH)
		body->SetFilter({jumper, filter_mask_tillwick_jump});
	else
		body->SetFilter({full_cylinder, filter_mask_tillwick});
}

void tillwick::Warp(Vec to)
{
	body->Move(to);
	x = last_x = to.x;
	y = last_y = to.y;
}
