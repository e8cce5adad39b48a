/*
 * Runs a timed hazard and keeps the helpers that change tiles and machines. StartBeam fills the
 * shared `hazard` state when a level begins, and Director::Step calls BeamStep in every tick. Once
 * the timers have passed, BeamStep lets FindCement choose a tile, makes a beam there and may sound
 * a warning. CheckBeamMachines can end all this by clearing `hazard.on`.
 */
#include "engine/director/beam.h"

#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/damage.h"
#include "engine/map/paths.h"
#include "junk/beam.h"
#include "junk/blasts.h"
#include "junk/charger.h"
#include "junk/effects.h"
#include "junk/garage.h"
#include "junk/harvest.h"
#include "junk/things.h"
#include "platform/chance.h"

// If the player takes too long, a beam paves the land tile after tile, for as long as a machine feeds it.
namespace Director {
	static struct
	{
		// `sounded` is set by the first warning, and from then on tiles out of view are paved
		// without one.
		bool on = true, sounded = false;
		int timeout = 0, timer = 0, batch_timer = 0, next_sound = 0;
		int batch = 0, pause = 256; // tiles in a batch, and ticks until the next batch
		int count = 0;              // tiles paved in this batch
		// Where the next search starts. Empty until a tile is found or the record gives a start,
		// and again when nothing is left to pave.
		std::optional<Tile> last{};
	} hazard;

	void StartBeam()
	{
		constexpr double TICKS_A_MINUTE = 60 * Engine::TICKS_A_SECOND;
		constexpr int BATCH[] = {8, 5, 2}; // by effects level
		// Either assignment replaces the whole struct, so timers, count and `last` from the level
		// before are gone. With this argument the timeout stays 0, and the pause is no longer than
		// the gap between two tiles.
		if(Game::HasArg("beammeup"))
			hazard = {.batch = 256, .pause = 4};
		else
			hazard = {.on = !Record.beam_off(),
				.timeout = int(Record.beam_timeout() * TICKS_A_MINUTE),
				.batch = BATCH[Effects::level - 1]};
		if(const Table &start = Record.beam_start(); start.Exists())
			hazard.last = Tile{start[1].Whole(1), start[2].Whole(1)};
	}

	// The nearest tile that can be paved or, if there are some right beside, one of those at random.
	static std::optional<Tile> FindCement(Tile from)
	{
		// In tile coordinates: a diagonal neighbour is about 1.41 away and counts, a tile two
		// columns off is exactly 2 away and doesn't.
		constexpr double BESIDE = 2;
		std::vector<Tile> beside;
		std::optional<Tile> nearest;
		double least = 0;
		const std::vector<Thing *> beams = Things::OfKind("beam");
		for(int w = 1; w <= Map::tiles_width; ++w)
			for(int h = 2; h <= Map::tiles_height; ++h)
			{
				const Tile tile = Map::GridToIsoStaggerTile({w, h});
				const auto lit = [&](const Thing *each) { return each->map_tile == tile; };
				// A tile that already has a beam is passed over, so no second one is put there.
				if(!Harvest::CementableGround(tile) || std::any_of(beams.begin(), beams.end(), lit))
					continue;
				const double distance = std::hypot(tile.x - from.x, tile.y - from.y);
				if(distance < BESIDE)
					beside.push_back(tile);
				if(!nearest || distance < least)
				{
					nearest = tile;
					least = distance;
				}
			}
		return beside.empty() ? nearest : beside[Chance::Whole(0, int(beside.size()) - 1)];
	}

	static void Warn(Vec at)
	{
		constexpr int PAUSE = 2048;
		const bool seen = Things::InView(at, {});
		if(!Engine::Passed(hazard.next_sound) || (!seen && hazard.sounded))
			return;
		// Only a warning in view starts the pause. If the first one was out of view, the next tile
		// in view can sound at once.
		if(seen)
			hazard.next_sound = Engine::step + PAUSE;
		hazard.sounded = true;
		Audio::PlaySound("trouble");
	}

	void BeamStep()
	{
		if(!hazard.on || Engine::won || !Engine::Passed(hazard.timeout) || !Engine::Passed(hazard.batch_timer)
			|| !Engine::Passed(hazard.timer))
			return;
		if(Record.story() != "beam") // that story has announced the beam
			AddStory("beam-arrival");
		// Without a last tile the search starts halfway down the left edge.
		hazard.last = FindCement(hazard.last.value_or(Tile{1, Map::tiles_height / 2}));
		if(hazard.last)
		{
			Things::Make<beam>(*hazard.last);
			Warn(Map::StaggerGridToIsoPoint(*hazard.last));
		}
		hazard.timer = Engine::step + 4;
		// Counts even when no tile was found. With a batch of 8, the eighth step resets the count
		// and starts the long pause.
		if(++hazard.count < hazard.batch)
			return;
		hazard.count = 0;
		hazard.batch_timer = Engine::step + hazard.pause;
		if(hazard.last)
			hazard.last->x = 1; // the next batch starts at the left edge
	}

	// Blows up what stands on the tile.
	void CementStructures(Tile tile)
	{
		constexpr double EVERYTHING = 1000, SHAKE = 100;
		const Vec at = Map::StaggerGridToIsoPoint(tile);
		for(const BodyRef &body : Map::StaticBodyList(tile))
		{
			Map::DamageWall(body, EVERYTHING);
			// Whatever survives the damage is taken off the map and destroyed outright.
			if(!body->Alive())
				continue;
			Map::RemoveStaticBody(body);
			body->Destroy();
		}
		bool struck = Things::RemoveAllKindOnIsoTile("tree", tile);
		if(Map::DoCementDestroy(Map::MatrixStructure(tile)))
		{
			Map::SetMatrixStructure(tile, 0);
			Map::SetStructureTile(tile, 0);
			struck = true;
		}
		// With `|=` the axe falls even if something was struck before; `||` would skip it.
		struck |= Harvest::Axe(at, 10000, true);
		if(!struck)
			return;
		Blasts::NewExplosion({.at = at, .repels = true, .harmful = true, .beam = true});
		Camera::ShakeOnScreen(at, {32, 32}, SHAKE);
		// Reached only if something was struck: a blocked tile where nothing was hit stays
		// blocked.
		if(Map::PathTile(tile) == Map::completely_blocked || Map::WanderTile(tile) == Map::completely_blocked)
			Map::SetPathTile(tile, Map::empty_space);
	}

	void CementTile(Tile tile)
	{
		Map::SetGroundTile(
			tile, Map::cement_ground_tile[Chance::Whole(0, std::size(Map::cement_ground_tile) - 1)], Chance::Sign());
		if(!Tubes::tiles.contains(Map::Matrix(tile).overlay))
			Map::SetOverlayTile(tile, 0);
		Harvest::RemoveSoilTile(tile);
	}

	// Whether the last machine that keeps the beam going is gone.
	bool CheckBeamMachines()
	{
		// Worked out anew from the chargers: a single unexploded one of kind "collect" keeps the
		// beam on.
		hazard.on = false;
		for(charger &each : Things::All<charger>())
			hazard.on |= each.kind == "collect" && !each.exploded;
		if(!hazard.on)
			AddStory("beam-off");
		return !hazard.on;
	}

	void AllGaragesOff()
	{
		for(garage &each : Things::All<garage>())
			each.energy = 0;
	}

	// More than a question: when no "protect" charger is running, it also drains the garages and
	// adds the shutdown story. Solved asks it only when no drone is able any more.
	bool AnyChargersOn()
	{
		for(charger &each : Things::All<charger>())
			if(each.kind == "protect" && each.switched_on && !each.exploded)
				return true;
		AllGaragesOff();
		AddStory("charger-shutdown");
		return false;
	}

	// Sets off one machine per call, chargers first, and returns false when none is left. Those
	// already told to explode are skipped, so repeated calls work through them all.
	bool DestroyMachine()
	{
		for(const char *type : {"charger", "garage", "repeater", "vendor", "machine"})
			for(Thing *each : Things::OfKind(type))
				if(appliance *one = dynamic_cast<appliance *>(each); one && !one->explode && !one->exploded)
					return one->explode = true;
		return false;
	}
}
