/*
 * What squirrels and cubs share: finding food, running to it, taking it on touch and chewing it.
 * Grab() reacts to contacts, while Dash() and Chew() each handle one tick and measure time with
 * `ponder`, which the caller has to count up.
 */
#include "heart/eater.h"

#include "engine/audio.h"
#include "engine/events.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "junk/seed.h"
#include "junk/things.h"

void eater::Grab(Fixture &own, Fixture &other, Contact &contact)
{
	eater &self = As<eater>(*own.body->thing);
	Thing *thing = other.body->thing.get();
	// Comes first, so that food more than 4 above the ground is passed under, not eaten.
	if(other.body->tag == "tree_static" || (thing && thing->height && thing->height->z > 4))
		contact.enabled = false;
	else if(other.body->tag == "smoke" && thing)
	{
		contact.enabled = false;
		self.Breathe(*thing);
	}
	else if(thing == &Tillwick)
	{
		// One short of WANDER, so the next count reaches it; `run_n` points away from Tillwick.
		self.ponder = WANDER - 1;
		self.run_n = util::unit(own.body->Centre() - other.body->Centre());
	}
	else if(food *meal = dynamic_cast<food *>(thing); meal && self.item.empty())
	{
		Events::Call(self, *meal, [&self, meal] { Things::CreatureEat(self, *meal); });
		if(meal->converts && self.convert_item(*meal))
			Tillwick.AddFollower(self);
	}
}

// Only food on the jungle's ground counts.
Thing *eater::Food(bool seeds) const
{
	// Null if nothing suits. Of two equally near, the first in the list stays.
	Thing *nearest = nullptr;
	double best = 0;
	for(Thing &each : Things::objects)
	{
		const seed *sown = dynamic_cast<seed *>(&each);
		if(!each.body || !(each.category == "fruit" || (seeds && sown && !sown->sprouting)))
			continue;
		const double distance = (body->Centre() - each.body->Centre()).Length();
		if(Things::jungle_ground.Holds(each.body->Centre()) && (!nearest || distance < best))
		{
			nearest = &each;
			best = distance;
		}
	}
	return nearest;
}

bool eater::Dash()
{
	constexpr int LONGEST = 42;
	if(!target)
		return false;
	// Giving up still counts as a tick of running; the next call returns false.
	if(ponder >= LONGEST)
	{
		ponder = 0;
		target = nullptr;
	}
	return true;
}

// The food turns in the animal's paws.
bool eater::Chew(int meal)
{
	constexpr double TURN = -12; // degrees
	if(!eating)
		return false;
	body->SetVelocity({});
	// Turns on 8 of every 12 ticks, 96 degrees in all, then rests for 4.
	if(ponder % 12 >= 4)
		item_prop->rotation += TURN;
	item_prop->priority = prop->priority + 1;
	if(ponder < meal)
		return true;
	eating = false;
	ponder = 0;
	Things::HideItem(*this);
	Audio::PlaySound("creature-eat", prop);
	return true;
}
