/*
 * Owns the things of a level from their making to their end. New checks the limit of a kind,
 * builds the thing by its plan or hands the kind to another module, and Manage puts what a plan
 * built into `objects`. Thing::Remove undoes all this and moves the thing to `retired`, where it
 * stays in memory until Bury. Count and Remove keep `counts` in balance, and Full compares that
 * with `maxes`.
 */
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/log.h"
#include "engine/map/cells.h"
#include "engine/util.h"
#include "heart/circle_boss.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/square_boss.h"
#include "junk/effects.h"
#include "junk/posters.h"
#include "junk/things/making.h"

// Makes things, counts them and sees to their end.
namespace Things {
	LiveSet<Thing, std::unique_ptr<Thing>> objects;
	std::map<std::string, int> counts, maxes;
	std::map<std::string, LiveSet<Thing>> lists;
	LiveSet<Thing> bosses;

	// Things that are removed but not yet destroyed. One may be removed in the middle of its own
	// step, so its memory must outlast the call.
	static std::vector<std::unique_ptr<Thing>> retired;

	void Init()
	{
		// In a release the switches keep the values they have, whatever the arguments say.
		if(Game::release)
			return;
		no_sheeple = Game::HasArg("nosheeple");
		no_drones = Game::HasArg("nodrones");
		no_bears = Game::HasArg("nobears");
		no_propaganda = Game::HasArg("nopropaganda");
	}

	// How many there may be of each kind that comes into a level by itself.
	static void SetMaxes()
	{
		maxes = {{"fluff", 48}, {"laser", 32}, {"circle", 64}, {"square", 64}, {"triangle", 64}, {"bee", 64},
			{"trash", 64}, {"butterfly", 64}, {"junk", 128}, {"spark", 24}, {"smoke", 128}, {"puff", 24}};
		// Overwrites the kinds it names and leaves the others. A kind without a limit gets one
		// this way, as "explosion" does with 6.
		auto replace = [](const std::map<std::string, int> &by) {
			for(const auto &[kind, most] : by)
				maxes[kind] = most;
		};
		if(Effects::Plain())
			replace({{"fluff", 8}, {"laser", 12}, {"circle", 16}, {"square", 24}, {"triangle", 24}, {"bee", 12},
				{"trash", 24}, {"butterfly", 6}, {"junk", 24}, {"spark", 12}, {"smoke", 64}, {"puff", 6},
				{"explosion", 6}, {"drones", 16}, {"sheeple", 24}});
		if(Game::laptop)
			replace({{"fluff", 16}, {"laser", 24}, {"butterfly", 32}, {"junk", 48}, {"spark", 16}, {"puff", 8}});
	}

	void NewGame()
	{
		// The old level's things must be gone by now: one that is removed after this would still
		// take its count off, and leave it below zero.
		counts.clear();
		SetMaxes();
		const Map::Zone zone = Map::jungle_zone;
		const Map::Boundaries &edge = Map::boundaries;
		jungle_ground = {zone.left, zone.right, edge.y_top, edge.y_bottom};
		jungle_sky = {zone.left - 64, zone.right + 64, edge.y_top + Map::background_image_y + 64, edge.y_bottom};
	}

	void Wipe()
	{
		RemoveAll();
		lists.clear();
	}

	bool Full(const std::string &kind)
	{
		const int *most = util::find_in(maxes, kind);
		// A kind without an entry in `maxes` is never full. With a limit of 24, the 24th thing
		// still comes in and the 25th does not.
		return most && counts[kind] >= *most;
	}

	// Townsfolk, drones, posters and bosses are made by their own modules.
	static Thing *NewElsewhere(const std::string &kind, int orientation, Vec at)
	{
		if(kind == "sheeple")
			return no_sheeple ? nullptr : Sheeple::New(at);
		if(kind.starts_with("poster"))
			return Posters::New(orientation, at);
		if(kind == "circle-boss")
			return &Make<circle_boss>(at, false);
		if(kind == "square-boss")
			return Game::HasArg("noboss") ? nullptr : &SquareBrain::Spawn(at, orientation);
		// From here on come only drones and unknown names, so this one check covers all four kinds
		// of drone.
		if(no_drones)
			return nullptr;
		if(kind == "drone")
			return Drones::New("", at);
		if(kind == "drone-circle")
			return Drones::New(Drones::circle_override, at);
		if(kind == "drone-square")
			return Drones::New(Drones::square_override, at);
		if(kind == "drone-triangle")
			return Drones::New(Drones::triangle_override, at);
		if(!indexes.contains(kind)) // some names of the map's tiles stand for no thing
			log("Nobody knows how to make \"" + kind
				+ "\": source/junk/things/kinds.cpp, or for items source/heart/items.cpp");
		return nullptr;
	}

	// Null means that the kind is full, switched off or unknown, or that its maker declined, so
	// callers must check. The pointer is only lent.
	Thing *New(const std::string &kind, int orientation, Vec at, int counter)
	{
		if(Full(kind))
			return nullptr;
		const Kind *plan = KindOf(kind);
		if(!plan)
			return NewElsewhere(kind, orientation, at);
		std::unique_ptr<Thing> made = plan->make({kind, orientation, at, counter});
		if(!made)
			return nullptr;
		// Taken before the move, which leaves `made` empty.
		Thing *thing = made.get();
		Manage(std::move(made));
		return thing;
	}

	void Manage(std::unique_ptr<Thing> thing)
	{
		// Family and the body's link back are set before the thing joins `objects`, so whoever
		// finds it there finds it complete. OfKind compares this stored family.
		thing->family = Family(thing->type);
		if(thing->body)
			thing->body->thing = thing.get();
		Engine::AddObject(*thing);
		objects.Insert(std::move(thing));
	}

	void Count(Thing &thing, const std::string &key)
	{
		// The key is kept because Remove takes the count off under the same one. A second call for
		// the same thing would raise two counts, of which only the last comes down again.
		thing.counted = key;
		++counts[key];
	}

	void RemoveAll()
	{
		for(Thing &each : objects)
			each.Remove();
	}

	void RemoveAllKind(const std::string &type)
	{
		for(Thing &each : objects)
			if(each.type == type)
				each.Remove();
	}

	bool RemoveAllKindOnIsoTile(const std::string &type, Tile at)
	{
		bool any = false;
		for(Thing &each : objects)
			if(each.type == type && each.map_tile == at)
			{
				each.Remove();
				any = true;
			}
		return any;
	}

	void Retire(std::unique_ptr<Thing> removed) { retired.push_back(std::move(removed)); }
	void Bury() { retired.clear(); }
}

// The end of every thing. All links to it are cut first, so that no action that `wipe` stops can call it any more.
void Thing::Remove()
{
	// Set before anything else, so that a second call, even one from within `wipe` or the body's
	// end, does nothing. Otherwise the count would drop twice.
	if(std::exchange(removed, true))
		return;
	Engine::sprite_layer.Remove(std::exchange(item_prop, nullptr));
	Engine::RemoveObject(*this);
	Engine::RemoveThinker(*this);
	for(auto &[name, list] : Things::lists)
		list.Remove(this);
	Things::bosses.Remove(this);
	Drones::interests.Remove(this);
	Things::RemoveShadow(*this);
	Engine::shadow_layer.Remove(std::exchange(ripple, nullptr));
	wipe();
	// The member is null before Destroy runs, so nothing that it sets off can reach the dying body
	// through this thing.
	if(body)
		std::exchange(body, nullptr)->Destroy();
	Engine::sprite_layer.Remove(std::exchange(prop, nullptr));
	if(!counted.empty())
		--Things::counts[counted];
	// Must stay last: it takes the thing out of `objects`, and only `retired` then keeps `this`
	// alive for the callers that are still at work on it.
	Things::Retire(Things::objects.Remove(this));
}
