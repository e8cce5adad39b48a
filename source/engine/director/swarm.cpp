#include "engine/director/swarm.h"

#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud/tabs.h"
#include "engine/map/cells.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "platform/chance.h"

// In some levels townsfolk and drones come in waves, from the right.
namespace Director {
	static struct
	{
		int wave = 0, waves = 0; // launched, and in all
		double multiplier = 1;   // of every wave's size
		int gap = 0, next = 0;   // ticks between waves, and the tick after which the next comes
		int waited = 0;          // ticks from the last wave to the next
		int pool = 0;            // the pool that makes up the next wave, from 1
		std::set<int> used;      // pools that have come: each comes once before any is repeated
	} swarm;

	// The ticks of a countdown in whole seconds, the one that shows 0 included.
	static int Ticks(double seconds) { return (int(std::ceil(seconds)) + 1) * Engine::TICKS_A_SECOND - 1; }

	static int NextPool(bool first)
	{
		constexpr int TRIES = 33;
		const int count = int(Record.swarm_pools().List().size());
		int chosen = 0;
		for(int i = 0; i < TRIES && (!chosen || swarm.used.contains(chosen)); ++i)
			chosen = Chance::Whole(1, count);
		if(const int among = Record.swarm_first_pools(); first && among)
			chosen = Chance::Whole(1, among);
		swarm.used.insert(chosen);
		if(int(swarm.used.size()) >= count)
			swarm.used.clear();
		return chosen;
	}

	void StartSwarm()
	{
		swarm = {};
		if(!Record.swarm())
			return;
		swarm.waves = Record.swarm_waves();
		swarm.multiplier = Record.swarm_multiplier();
		swarm.gap = Ticks(Record.swarm_time_apart());
		swarm.waited = Ticks(Game::HasArg("swarm-fast") ? 0 : Record.swarm_first_time());
		swarm.next = Engine::step + swarm.waited;
		swarm.pool = NextPool(true);
	}

	static int Members(const Table &pool) { return int(std::ceil(pool[4].Number() * swarm.multiplier)); }

	static void Announce()
	{
		const Table &pool = Record.swarm_pools()[swarm.pool];
		HUD::ShowNextWave(pool[1].Text(), pool[2].Text(), pool[3].Text(), Members(pool), swarm.wave + 1, swarm.waves);
	}

	void ShowSwarm()
	{
		if(swarm.wave >= swarm.waves)
			return;
		HUD::BuildSwarmHUD();
		Announce();
	}

	// Columns of four, beyond the edge of the map.
	static Vec Place(int member)
	{
		constexpr int ROWS = 4, APART = 32, FROM_EDGE = 24;
		const int column = (member + ROWS - 1) / ROWS, row = member % ROWS;
		const auto &edge = Map::boundaries;
		const Vec at{edge.x_right + APART * column + Chance::Whole(-4, 4),
			edge.y_top - APART * (row + 1) + (column % 2 ? 0 : 16) + Chance::Whole(-2, 2)};
		return {at.x, std::clamp(at.y, edge.y_bottom + FROM_EDGE, edge.y_top - FROM_EDGE)};
	}

	static void Launch()
	{
		const Table &pool = Record.swarm_pools()[swarm.pool];
		const std::string kind = pool[1].Text(), shape = pool[2].Text();
		const int members = Members(pool);
		for(int i = 1; i <= members; ++i)
		{
			const Vec at = Place(i);
			if(kind == "drone")
			{
				drone *made = Drones::New(shape, {std::min(at.x - 128, Map::boundaries.x_right - 32), at.y});
				if(!made)
					continue;
				Drones::AssignRandomWaypath(shape, *made);
				made->swarm = true;
			}
			else if(kind == "sheeple")
			{
				const std::string who = shape == "mix" ? util::random_set<std::string>({"girl", "guy"})
					: shape == "omix"                  ? util::random_set<std::string>({"ogirl", "oguy"})
													   : shape;
				Sheeple::NewSwarm(at, who, pool[3].Text());
			}
			HUD::ReBuildWatcherTabs();
		}
		swarm.waited = swarm.gap;
		swarm.next = Engine::step + swarm.gap;
		swarm.pool = NextPool(false);
		++swarm.wave < swarm.waves ? Announce() : HUD::WipeSwarmTab();
	}

	void SwarmStep()
	{
		if(swarm.wave >= swarm.waves)
			return;
		if(Engine::Passed(swarm.next))
			Launch();
		HUD::UpdateSwarmClock(swarm.next - Engine::step, swarm.waited);
	}

	bool SwarmOver()
	{
		return swarm.wave >= swarm.waves && Sheeple::objects.Size() <= Sheeple::tots_count && !Drones::objects.Size();
	}
}
