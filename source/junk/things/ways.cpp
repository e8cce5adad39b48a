#include "engine/engine.h"
#include "engine/map/cells.h"
#include "engine/util.h"
#include "heart/creature.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "junk/things.h"

// How creatures follow the player, go where he sends them, hop and eat.
namespace Things {
	constexpr double LOST = 250; // further away they follow no more
	constexpr double REACHED = 3;
	constexpr double TOO_FAR = 196;  // creatures don't go to a waypoint further away
	constexpr int TRAVEL_TIME = 128; // ticks from one waypoint to the next, at most

	// The creature looks where it goes.
	static void Head(creature &creature, Vec way, double speed)
	{
		creature.body->SetVelocity(way * speed);
		if(way.x != 0)
			creature.prop->scale.x = std::abs(creature.prop->scale.x) * (way.x < 0 ? -1 : 1);
	}

	void FollowEffect(Thing &follower)
	{
		if(Effects::Stream *stream = follower.effect.get())
		{
			stream->prop->priority = follower.prop->priority + 1;
			stream->prop2->priority = follower.prop->priority + 1;
			stream->prop3->priority = follower.prop->priority + 2;
		}
	}

	bool Follow(creature &follower, double speed)
	{
		FollowEffect(follower);
		const Vec at = follower.body->Centre(), player{Tillwick.x, Tillwick.y};
		if((at - player).Length() > LOST)
		{
			Tillwick.RemoveFollower(follower);
			return Tillwick.walking;
		}
		// The further back in the line, the older the place on the player's trail.
		const int length = int(Tillwick.trail.size()), place = std::max(1, length - follower.follow_order);
		const Vec way = (place <= length ? Tillwick.trail[place - 1] : player) - at;
		if(way.Length() <= REACHED)
		{
			follower.body->SetVelocity({});
			return Tillwick.walking;
		}
		const Vec pace = Tillwick.body->Velocity();
		const double player_speed = std::abs(pace.x) + std::abs(pace.y);
		const double most = speed * 10;
		Head(follower, util::unit(way), player_speed > 0 ? std::min(most, player_speed) : most);
		if(follower.type == "bee") // bees fly backwards when they follow
			follower.prop->scale.x = -follower.prop->scale.x;
		return true;
	}

	static void Stop(creature &creature)
	{
		creature.waypoints.clear();
		creature.body->SetVelocity({});
	}

	void Path(creature &creature, double speed)
	{
		if(creature.waypoints.empty())
			return;
		const Vec way = Map::StaggerGridToIsoPoint(creature.waypoints.front()) - creature.body->Centre();
		if(way.Length() < REACHED)
		{
			creature.waypoints.erase(creature.waypoints.begin());
			creature.travel_timeout = Engine::step + TRAVEL_TIME;
			if(creature.waypoints.empty())
			{
				Jump(creature, 4);
				Stop(creature);
			}
		}
		else if(way.Length() > TOO_FAR || Engine::Passed(creature.travel_timeout))
			Stop(creature);
		else
			Head(creature, util::unit(way), speed * 10);
	}

	void Jump(creature &creature, double speed)
	{
		constexpr int REST = 16;
		if(Engine::step <= creature.next_jump)
			return;
		if(!creature.height)
			Engine::AddZ(creature, 0, 100);
		if(creature.height->z > 0)
			return;
		creature.height->z = .01;
		creature.height->velocity = speed;
		creature.next_jump = Engine::step + REST;
	}

	void CreatureEat(Thing &eater, Thing &food)
	{
		if(!food.body)
			return;
		creature &animal = As<creature>(eater);
		GiveItem(animal, food.type);
		food.Remove();
		animal.eating = true;
		animal.target = nullptr;
		animal.ponder = 1;
	}
}
