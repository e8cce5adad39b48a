#include "engine/director/ambient.h"

#include "engine/engine.h"
#include "engine/map/cells.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "junk/things.h"

// Litter blows through the town, butterflies come over the fields.
namespace Director {
	static int spawn_timer = 0; // the tick after which something new may appear

	void StartAmbience() { spawn_timer = 0; }

	// A random place where such things come from; none if the map has no such place.
	static std::optional<Tile> Source(const std::string &kind)
	{
		const auto found = Map::spawns.find(kind);
		if(found == Map::spawns.end() || found->second.empty())
			return {};
		return Map::GroundCoords(util::random_set(found->second));
	}

	// Makes the thing, or removes one that has been left behind if there are too many of its kind.
	static Thing *Come(const std::string &kind, Vec at, int pause)
	{
		Thing *made = Things::New(kind, 1, at);
		if(made)
			spawn_timer = Engine::step + pause;
		else
			Things::RemoveOffscreen(kind);
		return made;
	}

	// Trash flies out of open bins, to the left unless the bin faces right.
	static void Litter()
	{
		constexpr int ONE_IN = 12, PAUSE = 8, RIGHT_BIN = 115;
		const std::optional<Tile> from = Source("city");
		if(!from || !Chance::OneIn(ONE_IN))
			return;
		Thing *litter = Come("trash", Map::StaggerGridToIsoPoint(*from), PAUSE);
		if(!litter)
			return;
		const double across = Chance::Real(-250, -150), up = Chance::Real(-50, 50);
		litter->body->Push({Map::StructureTile(*from) == RIGHT_BIN ? -across : across, up});
		litter->extra_priority = -16;
		Engine::AddZ(*litter, Chance::Whole(20, 24), 2);
	}

	static void Butterfly(const std::string &zone, double begins, int pause)
	{
		constexpr double BEYOND = 64; // the edge of the view
		if(Tillwick.x <= begins)
			return;
		const std::optional<Tile> from = Source(zone);
		if(!from)
			return;
		const Vec at = Map::StaggerGridToIsoPoint(*from);
		if(at.x - BEYOND > Engine::visible_world_right_x)
			Come("butterfly", at, pause);
	}

	void AmbienceStep()
	{
		if(Effects::Plain() || !Engine::Passed(spawn_timer))
			return;
		Litter();
		Butterfly("harvest", Map::harvest_zone.left, 0);
		Butterfly("jungle", Map::jungle_zone.left, 64);
	}
}
