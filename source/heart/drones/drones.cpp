/*
 * Keeps the set of living drones and acts on it as a whole: makes them, alerts them, drains them,
 * marks them for death and helps them find a charger. New puts a drone into objects, which owns
 * it, and drone::Remove takes it out; both keep shapes_count in line with the set. NewGame reads
 * the record into sight and speed values that the drones share, so it has to run before they fly.
 * AllDead and ExplodeOne only set marks, which a drone acts on in its own step.
 */
#include "heart/drones.h"

#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/areas.h"
#include "engine/util.h"
#include "heart/drones/kinds.h"
#include "heart/tillwick.h"
#include "junk/charger.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "platform/chance.h"
#include "platform/table.h"

// New falls back on the first row for an unknown shape, so the order matters. Reload times, pause
// and twirl are in ticks. Costs come out of the battery, which also loses 1 in each powered tick:
// 12 lasers of a circle take 144.
static const DroneKind kinds[] = {
	{.shape = "circle",
		.image = "drone-circle-red.png",
		.colour = "red",
		.laser_damage = 300,
		.laser_speed = 440,
		.laser_cost = 12,
		.reload_least = 3,
		.reload_most = 4,
		.burst = 12,
		.pause = 32,
		.twirl = 7,
		.pace = {.pursuit = 120, .investigate = 120, .hunt = 85, .patrol = 70},
		.sight = 0,
		.clearance = 0},
	{.shape = "square",
		.image = "drone-square-blue.png",
		.colour = "blue",
		.laser_damage = 250,
		.laser_speed = 660,
		.laser_cost = 10,
		.reload_least = 1,
		.reload_most = 3,
		.burst = 24,
		.pause = 90,
		.twirl = 8,
		.pace = {.pursuit = 90, .investigate = 90, .hunt = 100, .patrol = 60},
		.sight = 15,
		.clearance = 1},
	{.shape = "triangle",
		.image = "drone-triangle-yellow.png",
		.colour = "yellow",
		.laser_damage = 400,
		.laser_speed = 660,
		.laser_cost = 8,
		.reload_least = 2,
		.reload_most = 8,
		.burst = 16,
		.pause = 64,
		.twirl = 4,
		.pace = {.pursuit = 150, .investigate = 150, .hunt = 125, .patrol = 80},
		.sight = 25,
		.clearance = 2},
};

// Is a soul on its way to bring this drone energy?
static bool IsFed(const drone &hungry)
{
	for(soul &each : Things::All<soul>())
		if(each.FliesTo(hungry))
			return true;
	return false;
}

namespace Drones {
	// Each shape in kinds needs an entry here, because the drone's constructor looks up its
	// warning colour with at, which throws if there is none. Init also uses the keys as the list
	// of valid shapes.
	const std::map<std::string, Colour> colors{
		{"circle", {1, .25, .25, 1}}, {"square", {0, 1, 1, 1}}, {"triangle", {1, 1, .25, 1}}};

	LiveSet<drone, std::unique_ptr<drone>> objects;
	std::map<std::string, int> shapes_count;
	// For each shape the numbers of the paths its drones may be given, without duplicates.
	std::map<std::string, std::vector<int>> waypaths;
	LiveSet<Thing> interests;

	void Init()
	{
		// One valid shape replaces all three; an unknown one is ignored.
		if(const auto forced = Game::Arg("drones"); forced && colors.contains(*forced))
			circle_override = square_override = triangle_override = *forced;
	}

	void NewGame()
	{
		shapes_count.clear();
		waypaths.clear();
		truview = !Record.drones_notruview();
		sight_distance = Record.drone_sight_radius_max();
		sight_distance_min = Record.drone_sight_radius_min();
		laser_speed = Record.drone_laser_speed();

		// The first match wins, so a phone gets .85 even if mobile holds as well. The value counts
		// only where the record gives no factor of its own.
		const double machine = Game::cabinet || Game::arcade ? .75 : Game::phone ? .85 : Game::mobile ? .9 : 1;
		const double factor = Record.drone_speed_factor.Or(machine);
		const double investigate = Record.drone_investigate_speed();
		const double hunt = Record.drone_hunt_speed();
		const double patrol = Record.drone_patrol_speed();
		// Pursuit runs at the bare factor, and the others are multiplied with it: a factor of .85
		// and a hunt value of .8 give .68. These values scale a kind's own pace, as in EnterArena.
		pace = {factor, factor * investigate, factor * hunt, factor * patrol};
	}

	void Wipe()
	{
		for(drone &each : objects)
			each.Remove();
		// Comes after the loop because Remove lowers the count of its shape: in a map emptied
		// beforehand it would make new entries of -1.
		shapes_count.clear();
		waypaths.clear();
		for(Thing &each : interests)
			interests.Remove(&each);
	}

	// Returns null when the limit for drones is reached. The pointer gives no ownership, which
	// stays with objects.
	drone *New(const std::string &shape, Vec at)
	{
		if(const int *most = util::find_in(Things::maxes, "drones"); most && objects.Size() >= *most)
			return nullptr;
		const DroneKind *kind = &kinds[0];
		for(const DroneKind &each : kinds)
			if(each.shape == shape)
				kind = &each;
		auto made = std::make_unique<drone>(*kind, at);
		drone &thing = *made;
		objects.Insert(std::move(made));
		// Counts the shape the drone really has, since an unknown name has become a circle.
		++shapes_count[thing.shape];
		Engine::AddObject(thing);
		Engine::AddThinker(thing);
		return &thing;
	}

	// The number starts at 1, and only drones of this shape count it down, so 2 gives the second
	// one. Null means there are fewer.
	drone *GetShape(const std::string &shape, int number)
	{
		for(drone &each : objects)
			if(each.shape == shape && !--number)
				return &each;
		return nullptr;
	}

	bool AnyAble()
	{
		for(drone &each : objects)
			if(each.powered && !each.dead)
				return true;
		return false;
	}

	// Nothing explodes yet: that happens in each drone's next step, when Doomed sees the mark.
	void AllDead()
	{
		for(drone &each : objects)
			each.dead = true;
	}

	// Passes over drones already marked, so three calls in one tick take three different drones.
	void ExplodeOne()
	{
		for(drone &each : objects)
			if(!std::exchange(each.dead, true))
				return;
	}

	void StandDown()
	{
		for(drone &each : objects)
			each.wipe_scanner();
	}

	// Does this drone hear an alert? The level may say which patrols listen to each other.
	static bool Hears(drone &each, Vec at, const drone *from, const Thing &target, const std::set<int> &groups)
	{
		// Named groups decide alone: neither the distance nor what the drone sees counts then.
		if(!groups.empty())
			return each.waypath_index && groups.contains(*each.waypath_index);
		// Two drones without a path pass as one group, because their empty indexes are equal.
		if(Record.drones_alert_group_only() && (!from || each.waypath_index != from->waypath_index))
			return Record.drones_alert_triangles() && each.shape == "triangle";
		// A drone that already sees something is drawn away only by Tillwick.
		return (&target == &Tillwick || !each.visual)
			&& (each.body->Centre() - at).Length() <= Record.drone_alert_radius();
	}

	// Returns true only if at least one drone got a target it didn't know yet. Groups passed in
	// come first; without them the record's groups for the sender's path apply, and if there are
	// none either, Hears goes by its other rules.
	bool Alert(Vec at, drone *from, Thing &target, const std::set<int> &groups)
	{
		if(Record.drones_dont_alert_each_other())
			return false;
		std::set<int> listeners = groups;
		if(listeners.empty() && from && from->waypath_index)
			for(const Table &each : Record.alert_groups()[*from->waypath_index].List())
				listeners.insert(each.Whole());

		// The target's value, never higher than for a drone that sees it itself: see drone::See.
		static const std::map<std::string, double> values{
			{"decoy", 1099}, {"plant", 949}, {"fruit", 949}, {"bird", 949}};
		const double value = &target == &Tillwick ? 999 : util::value_or(values, target.type, 950);
		bool heard = false, news = false;
		for(drone &each : objects)
		{
			if(&each == from || !Hears(each, at, from, target, listeners))
				continue;
			heard = true;
			if(drone::Target *known = each.Known(&target))
			{
				// A drone that sees the target itself knows better where it is, so only the others
				// take over the reported place.
				known->alert = true;
				if(!known->visual)
					known->at = at;
				continue;
			}
			each.targets.push_back({.thing = &target, .alert = true, .at = at, .value = value});
			news = true;
		}
		if(heard)
			Director::SkipScene(); // the player has to act
		return news;
	}

	// Leaving out duplicates keeps a path shared by many drones from being drawn more often in
	// AssignRandomWaypath.
	void AddWaypathIndex(const std::string &shape, drone &drone)
	{
		if(!drone.waypath_index)
			return;
		std::vector<int> &known = waypaths[shape];
		if(std::find(known.begin(), known.end(), *drone.waypath_index) == known.end())
			known.push_back(*drone.waypath_index);
	}

	// If no path is known for the shape, the drone keeps what it has.
	void AssignRandomWaypath(const std::string &shape, drone &drone)
	{
		if(const auto known = waypaths.find(shape); known != waypaths.end() && !known->second.empty())
			drone.waypath_index = util::random_set(known->second);
	}

	void FindCharger(drone &drone)
	{
		if(!drone.waypath_index)
			return;
		const auto nearest = Map::FindClosestThingAlongPath("charger", *drone.waypath_index);
		const charger *source = nearest ? dynamic_cast<charger *>(nearest->thing.get()) : nullptr;
		if(!source)
			return;
		const int points = int(Map::waypaths.at(*drone.waypath_index).total.size());
		drone.recharge_waypath = *drone.waypath_index;
		// The points before and after the charger, wrapped around the path: index 0 of 10 points
		// gives 9 and 1. Adding points first keeps the remainder from becoming negative.
		drone.recharge_waypoint = (nearest->index + points - 1) % points;
		drone.recharge_waypoint_end = (nearest->index + 1) % points;
		drone.waypoint_charger_id = source->id;
	}

	// False means only that the closest charger isn't the expected one, and then no timer is set.
	// True also covers a drone that is still waiting, or one that found no charger at all.
	bool RequestPower(drone &drone, std::optional<int> charger_id)
	{
		constexpr int NOBODY = 128, LONGEST = 1000; // ticks until the drone asks again
		if(drone.request_power_timer > Engine::step)
			return true;
		const Things::Found found = Things::FindClosestCharger(drone.body->Centre());
		if(!found)
		{
			drone.request_power_timer = Engine::step + NOBODY;
			return true;
		}
		if(charger_id && As<charger>(found.thing)->id != *charger_id)
			return false;
		// One soul on its way is enough, so no other is asked for, but the timer starts again
		// either way.
		if(!IsFed(drone))
			found.thing->request_power(drone);
		// A distance of 1000 gives 200 ticks. Below 640 it stays at 128, and from 5000 on at 1000.
		drone.request_power_timer = Engine::step + std::clamp(int(found.distance / 5), NOBODY, LONGEST);
		return true;
	}

	void DrainAllChargers()
	{
		for(charger &each : Things::All<charger>())
			each.drain_all_energy();
	}

	// Batteries at 128 or less are left alone; the others end up between 128 and 192.
	void DrainALotOfEnergy()
	{
		constexpr int LITTLE = 128;
		for(drone &each : objects)
			if(each.battery > LITTLE)
				each.battery = Chance::Whole(LITTLE, 192);
	}

	void DrainAllEnergy()
	{
		// The 1 that may be left is used up by the drone's next powered step.
		for(drone &each : objects)
			each.battery = std::min(each.battery, 1.);
	}

	void ShowPredictionPaths(Vec near)
	{
		constexpr double REACH = 330;
		int number = 0;
		for(drone &each : objects)
		{
			// Drones passed over here keep a path that is already shown. Only travelling ones out
			// of reach lose theirs, and the numbers count just those within reach.
			if(!each.powered || each.dead || !each.travel)
				continue;
			if((each.body->Centre() - near).Length() <= REACH)
				each.ShowPredictionPath(++number);
			else
				each.RemovePredictionPath();
		}
	}

	void RemovePredictionPaths()
	{
		for(drone &each : objects)
			each.RemovePredictionPath();
	}
}
