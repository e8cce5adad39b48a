/*
 * Answers which things there are and which is nearest, and passes messages and commands on to
 * them. Searches by kind start at OfKind, which gathers plain pointers that the finders narrow
 * down by distance, state or the tile in front. The pointers own nothing: a removed thing lives on
 * only until Bury in registry.cpp clears it away, so results are for use at once.
 */
#include "engine/engine.h"
#include "engine/log.h"
#include "engine/map/paths.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "junk/charger.h"
#include "junk/things/making.h"
#include "junk/vendor.h"

// Finds things. Of several that are equally good, the first made counts.
namespace Things {
	// Kinds of one family answer for each other: whoever asks for apples gets oranges, too.
	std::vector<Thing *> OfKind(const std::string &kind)
	{
		std::vector<Thing *> all;
		// A kind with a list of its own is answered from that list alone, even from an empty one.
		// Families count only in the search through `objects`.
		if(const auto list = lists.find(kind); list != lists.end())
			for(Thing &each : list->second)
				all.push_back(&each);
		else
			for(const std::string &family = Family(kind); Thing & each : objects)
				if(each.type == kind || each.family == family)
					all.push_back(&each);
		return all;
	}

	static Found Closest(const std::vector<Thing *> &among, Vec to)
	{
		Found found;
		for(Thing *each : among)
		{
			// Remove sets `body` to null, and without a body there is no place to measure from.
			if(!each->body)
				continue;
			const Vec at = each->body->Centre();
			const double distance = (at - to).Length();
			// Strictly nearer: of distances 40, 25 and 25 the second thing wins and the third
			// changes nothing.
			if(!found || distance < found.distance)
				found = {each, at, distance};
		}
		return found;
	}

	Found FindClosest(const std::string &kind, Vec to) { return Closest(OfKind(kind), to); }

	Found FindClosestCharger(Vec to)
	{
		std::vector<Thing *> on = OfKind("charger");
		// Chargers that are off go before the search, or a near one would hide a working one
		// further away. The cast counts on OfKind giving nothing but chargers here.
		std::erase_if(on, [](Thing *each) { return !As<charger>(each)->switched_on; });
		return Closest(on, to);
	}

	const Marker *FindClosestMarker(const std::vector<Marker> &markers, Vec to)
	{
		const auto nearer = [&](const Marker &a, const Marker &b) {
			return (a.at - to).Length() < (b.at - to).Length();
		};
		const auto found = std::min_element(markers.begin(), markers.end(), nearer);
		// An empty vector gives null. Otherwise the pointer leads into the caller's vector and
		// lasts only while that stays unchanged.
		return found == markers.end() ? nullptr : &*found;
	}

	Thing *FindFirst(const std::string &kind)
	{
		const std::vector<Thing *> all = OfKind(kind);
		return all.empty() ? nullptr : all.front();
	}

	Aim FindVendorRaycast(const std::string &shape, Vec from, double range)
	{
		for(Thing *each : OfKind("vendor"))
		{
			const vendor &machine = As<vendor>(*each);
			const Vec at = machine.body->Centre();
			const double distance = (from - at).Length();
			// The first machine that passes is taken, not the nearest. One exactly at `from` is
			// skipped, as it gives no direction to aim in.
			if(machine.shape != shape || machine.explode || distance == 0 || distance > range)
				continue;
			if(Map::FirstBetween({Tillwick.x, Tillwick.y}, at) == "vendor")
				return {true, util::unit(at - from), at.x < from.x ? -1 : 1};
		}
		return {};
	}

	// Tries the furthest step first and comes closer until a tile is not blocked. With orientation
	// -1 and two steps it looks at (-64, -32) from the centre, then at (-32, -16). The thing needs
	// a body; zero steps give an empty Front.
	Front ObjectFront(Thing &thing, int steps)
	{
		const Vec centre = thing.body->Centre();
		for(; steps > 0; --steps)
		{
			const Vec at = centre + Vec(32 * thing.orientation, -16) * steps;
			if(Map::PathTile(Map::PhysicsIsoToStaggerGrid(at)) != Map::completely_blocked)
				return {&thing, at, centre, thing.orientation};
		}
		return {};
	}

	Front FindClosestFront(const std::string &kind, Vec to, int steps)
	{
		const Found found = FindClosest(kind, to);
		const Front front = found ? ObjectFront(*found.thing, steps) : Front();
		// Only the nearest thing is tried, never the next one. The log tells a blocked front from
		// a kind that is not there at all, which stays silent.
		if(found && !front)
			log("Things:FindClosestFront found no travelable tile " + kind);
		return front;
	}

	Front ClosestFrontSubmap(const std::string &kind, Vec to, int steps, Submap house)
	{
		const Cell from = Map::PhysicsIsoToGrid(to);
		Thing *nearest = nullptr;
		double best = 0;
		for(Thing *each : OfKind(kind))
		{
			const Cell cell = Map::StaggerTileToGrid(each->map_tile);
			if(cell.w < house.left || cell.w > house.left + house.width || cell.h < house.top
				|| cell.h > house.top + house.height)
				continue;
			const double distance = (Vec{from.w, from.h} - Vec{cell.w, cell.h}).Length();
			if(!nearest || distance < best)
			{
				nearest = each;
				best = distance;
			}
		}
		// Only a house without such a thing sends the search over the whole map. If the nearest
		// one inside is blocked, the empty Front is the answer.
		return nearest ? ObjectFront(*nearest, steps) : FindClosestFront(kind, to, steps);
	}

	void Notify(const std::string &category, const std::string &message)
	{
		for(Thing &each : objects)
			if(category.empty() || each.category == category)
				each.notify(message);
	}

	void PassCommandToAll(const std::string &type, const std::string &command, Vec at)
	{
		for(Thing &each : objects)
			if(each.type == type)
				each.pass_command(command, at);
	}

	void RemoveOffscreen(const std::string &type)
	{
		// Takes away one thing per call at most, the first that fits. With the screen's left edge
		// at 1000, its centre must lie left of 936.
		for(Thing &each : objects)
			if(each.type == type && each.body && each.body->Centre().x < Engine::visible_world_left_x - 64
				&& !util::in_table(&each, Tillwick.followers))
				return each.Remove();
	}
}
