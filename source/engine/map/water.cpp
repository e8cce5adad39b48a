/*
 * Keeps the water, belts, wind and crate factories of a level and runs them. AddWaterTile and
 * AddBelt store cells under their address; Step then moves pictures, wind and factories by the
 * tick in Engine::step, while WaterFlow pushes a single thing according to the cell that it is on.
 * ResetWater has to come before ReadFactorySettings, as it switches the factories on whatever the
 * record says.
 */
#include "engine/map/water.h"

#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/map.h"
#include "engine/map/internal.h"
#include "engine/map/paths.h"
#include "engine/map/steps.h"
#include "engine/util.h"
#include "junk/crate.h"
#include "junk/effects.h"
#include "junk/things.h"
#include "platform/chance.h"

namespace Map {
	std::map<CellAddr, Water> water, belts;
	std::map<CellAddr, int> interactives;
	std::set<CellAddr> wind;
	std::vector<Factory> factories;

	static int wind_timer = 0, wind_stop_timer = 0; // the ticks after which the wind rises, and calms down
	static int factory_timer = 0, factory_speed, factory_restart;
	static std::size_t current_factory = 0;

	struct Tiles
	{
		int first, last;
		bool Hold(int tile) const { return tile >= first && tile <= last; }
		int Any() const { return Chance::Whole(first, last); }
	};
	static const std::map<std::string, Tiles> waterTiles{
		{"blue", {64, 67}}, {"light", {329, 332}}, {"patch", {360, 363}}, {"sky", {143, 150}}, {"deep", {205, 212}}};

	int AnyWaterTile(const std::string &style)
	{
		return util::value_or(waterTiles, style, waterTiles.at("deep")).Any();
	}

	void ResetWater()
	{
		water.clear();
		belts.clear();
		interactives.clear();
		wind.clear();
		factories.clear();
		wind_strength = wind_timer = wind_stop_timer = 0;
		wind_direction = 1;
		factory_on = true;
		factory_timer = 0;
		// Goes back together with the list, or the index could point past the end of a shorter
		// one.
		current_factory = 0;
	}

	void ReadFactorySettings()
	{
		factory_speed = Record.factory_speed();
		factory_restart = Record.factory_restart();
		factory_on = !Record.factory_off();
	}

	static Water Flow(Tile at, const std::string &direction)
	{
		Water flow;
		flow.direction = direction;
		flow.stagger = at;
		flow.point = StaggerGridToIsoPoint(at);
		// An unknown or empty direction gives no step and leaves the water still. Otherwise point
		// moves on to the next tile: from (4, 4), "down-right" leads to (5, 5), whose middle (160,
		// -80) is what Carry pushes towards.
		if(const Tile step = StaggerDirectionCoords(direction); step != Tile{})
		{
			flow.next = at + step;
			flow.prev = at - step;
			flow.point = StaggerGridToIsoPoint(*flow.next);
		}
		return flow;
	}

	// The water's style follows from the ground that is there; dry ground becomes deep water.
	void AddWaterTile(Tile at, const std::string &direction)
	{
		const CellAddr address = CellAddress(at);
		if(address == CellAddr::none)
			return;
		Water cell = Flow(at, direction);
		cell.style = "deep";
		cell.current = GroundTile(at);
		for(const auto &[style, tiles] : waterTiles)
			if(tiles.Hold(cell.current))
				cell.style = style;
		cell.rapid = cell.style == "light";
		cell.fast = cell.rapid || cell.style == "sky";
		// True only for dry ground, since a picture that is already water has chosen its own style
		// above.
		if(!waterTiles.at(cell.style).Hold(cell.current))
		{
			cell.current = waterTiles.at(cell.style).Any();
			SetGroundTile(at, cell.current);
		}
		water[address] = std::move(cell);
		DrawBanks(at);
	}

	void AddBelt(Tile at, const std::string &direction)
	{
		Water belt = Flow(at, direction);
		belt.style = "dark";
		belts[CellAddress(at)] = std::move(belt);
	}

	const Water *WaterTile(Tile at) { return util::find_in(water, CellAddress(at)); }

	double WaterDepth(Vec at)
	{
		constexpr double SLOPE = .4; // of half a cell
		const Tile tile = PhysicsIsoToStaggerGrid(at);
		if(!WaterTile(tile))
			return 0;
		const Vec off = at - StaggerGridToIsoPoint(tile);
		double depth = 1;
		// Towards each side without water the depth falls from the middle to the edge. With the
		// upper right dry, a point 16 right and 4 up of the middle has 1 - .5 - .25 = .25, divided
		// by .4 a depth of .625. The sign of up turns because rows count downwards.
		for(const auto &[right, up] : {std::pair(1, 1), {1, -1}, {-1, 1}, {-1, -1}})
			if(!WaterTile(tile + Tile{right, -up}))
				depth = std::min(depth, (1 - off.x * right / 32 - off.y * up / 16) / SLOPE);
		return std::max(0., depth);
	}

	bool HasWaterTile(Cell cell) { return WaterTile(GridToIsoStaggerTile(cell)); }

	// Prefers water at the same height to the very nearest, unless that is much nearer.
	std::optional<Vec> NearestWaterTile(Vec from)
	{
		constexpr double FAR = 200;
		std::optional<Vec> level, nearest;
		auto height = [&](Vec point) { return std::abs(point.y - from.y); };
		for(const auto &[address, cell] : water)
		{
			if(!level || height(cell.point) < height(*level))
				level = cell.point;
			if(!nearest || (cell.point - from).Length() < (*nearest - from).Length())
				nearest = cell.point;
		}
		if(!level)
			return {};
		const double to_level = (*level - from).Length();
		// With level water 300 away, other water wins at 140 but not at 160. Level water within
		// 200 is always taken.
		return 2 * (*nearest - from).Length() < to_level && to_level > FAR ? nearest : level;
	}

	// Can Tillwick step up to what stands there? Some sinks are shut in between cupboards.
	static bool InReach(Tile at)
	{
		// Tested outwards from the sink, because CanStep does not ask whether the tile that is
		// left is blocked, and a solid sink stands on such a tile.
		for(const Tile way : {Tile{-1, -1}, Tile{1, -1}, Tile{-1, 1}, Tile{1, 1}})
			if(CanStep(wanderGrid, way, at))
				return true;
		return false;
	}

	std::optional<Vec> WhereCansFill(Vec from)
	{
		constexpr double AGAINST_IT = 14; // a sink gives water to whoever touches it
		std::optional<Vec> nearest;
		const auto offer = [&](Vec at) {
			if(!nearest || (at - from).Length() < (*nearest - from).Length())
				nearest = at;
		};
		for(const auto &[address, cell] : water)
			if(!cell.rapid) // rapids carry Tillwick away
				offer(StaggerGridToIsoPoint(cell.stagger));
		for(const MapCell &cell : matrix)
			if(cell.structure && gids::water_source[*cell.structure] && InReach(GridToIsoStaggerTile(cell.at)))
			{
				const Vec at = GridToIsoStaggerPoint(cell.at);
				// Moves the goal from the middle of the sink towards the asker: a sink at (100, 0)
				// seen from (200, 0) gives (114, 0).
				offer(at + util::unit(from - at) * AGAINST_IT);
			}
		return nearest;
	}

	// Every cell hands its picture on to the next; where a river begins new ones come in.
	void Rivers()
	{
		// All pictures are read before one is set. In a single pass a picture could run through
		// several cells at once.
		for(const auto &[address, cell] : water)
			if(cell.next)
				if(const auto next = water.find(CellAddress(*cell.next)); next != water.end())
					next->second.slosh = GroundTile(cell.stagger);
		for(auto &[address, cell] : water)
		{
			const Tiles tiles = waterTiles.at(cell.style);
			if(cell.slosh)
				SetGroundTile(cell.stagger, *cell.slosh);
			else if(cell.next && cell.style == "blue")
				SetGroundTile(cell.stagger, Chance::OneIn(4) ? tiles.Any() : tiles.first);
			else if(cell.next)
			{
				// Drawing the picture that is already there moves on by one, so that the source is
				// seen to change: in "sky", 145 becomes 146 and 150 starts over at 143.
				const int tile = tiles.Any();
				const bool again = tile == GroundTile(cell.stagger);
				SetGroundTile(cell.stagger, !again ? tile : tile < tiles.last ? tile + 1 : tiles.first);
			}
			cell.slosh.reset();
		}
	}

	// Gives water without a direction its own picture back, also where a river has sloshed into
	// it.
	void StillWaterUpdate()
	{
		for(const auto &[address, cell] : water)
			if(!cell.next)
				SetGroundTile(cell.stagger, cell.current);
	}

	// The pictures of a belt turn in the way that it runs.
	static void RunBelts()
	{
		constexpr Tiles falling{242, 245}, rising{273, 276}; // belts along the / diagonal, and along the other one
		for(const auto &[address, belt] : belts)
		{
			const bool back = belt.direction == "up-left" || belt.direction == "up-right";
			const Tiles tiles = belt.direction == "down-left" || belt.direction == "up-right" ? falling : rising;
			// Running past an end starts over at the other: 245 + 1 becomes 242, and backwards 242
			// - 1 becomes 245. An overlay of another kind is brought into the range in the same
			// way.
			int tile = OverlayTile(belt.stagger) + (back ? -1 : 1);
			if(!tiles.Hold(tile))
				tile = back && tile < tiles.first ? tiles.last : tiles.first;
			SetOverlayTile(belt.stagger, tile);
		}
	}

	static void Carry(Thing &thing, const Water &flow, double strength)
	{
		// The mass in the push makes heavy and light things gather speed alike; drag sets them
		// apart. Still water does not push, but takes the height from whatever is not falling,
		// too.
		if(flow.next)
			thing.body->Push(
				util::unit(flow.point - thing.body->Centre()) * (thing.body->Mass() * strength * thing.drag));
		if(!thing.falling)
			Engine::RemoveZ(thing);
	}

	void WaterFlow(Thing &thing)
	{
		constexpr double STRENGTH = 10, FAST = 3, RAPID = 5, PIPE_HARM = 100;
		thing.water = thing.belt = false;
		// Whatever is dry or above the ground is not touched by currents or markers. Being dry
		// ends outside the radius around dry_center, and the water takes hold from the next call
		// on.
		if(thing.dry || (thing.height && thing.height->z > 0))
		{
			const auto &place = thing.dry_center;
			if(!place)
				return;
			const Vec away = thing.body->Centre() - place->at;
			if(away.x * away.x + away.y * away.y > place->radius_squared)
				thing.dry = false;
			return;
		}

		const CellAddr at = thing.map_cell;
		if(const auto cell = water.find(at); cell != water.end())
		{
			// Gives 10 in calm water, 30 in fast and 50 in rapid. Testing fast is enough, as rapid
			// water is always fast.
			const bool calm = thing.resists_rapids || !cell->second.fast;
			Carry(thing, cell->second, STRENGTH * (calm ? 1 : cell->second.rapid ? RAPID : FAST));
			thing.water = true;
		}
		if(const auto cell = belts.find(at); cell != belts.end())
		{
			Carry(thing, cell->second, STRENGTH);
			thing.belt = true;
		}
		if(const auto cell = interactives.find(at); cell != interactives.end())
		{
			if(cell->second == harm_marker)
				thing.harm(PIPE_HARM, "pipe");
			if(cell->second == die_marker)
				thing.Die();
		}
	}

	// Calm spells, and gusts whose strength wanders.
	static void Blow()
	{
		// Calm lasts until wind_timer, the gust until wind_stop_timer. With draws of 100 and 64 at
		// step 1000, strength changes by up to 1 a call from 1101 to 1164, and at 1165 all is
		// drawn anew.
		constexpr double STRONGEST = 5;
		if(Engine::step <= wind_timer)
			return;
		wind_strength = std::clamp(wind_strength + Chance::Real(-1, 1), 0., STRONGEST);
		if(Engine::step <= wind_stop_timer)
			return;
		wind_strength = 0;
		wind_direction = Chance::Whole(1, 2);
		wind_timer = Engine::step + Chance::Whole(12, 512);
		wind_stop_timer = wind_timer + Chance::Whole(64, 256);
	}

	// One factory after the other drops a crate, then all of them rest.
	static void RunFactories()
	{
		constexpr int CRATE_LIFE = 512;
		if(!factory_on || Engine::step <= factory_timer || factories.empty())
			return;
		// The last factory replaces this pause with the long one. Three factories with a speed of
		// 30 and a restart of 200 drop at 100, 131 and 162, then again at 363.
		factory_timer = Engine::step + factory_speed;
		const Factory &factory = factories[current_factory++];
		const Vec at = StaggerGridToIsoPoint(factory.at) + Vec(4 * factory.orientation, 8);
		Things::Make<crate>(factory.orientation, at, factory.tile).death_timer = Engine::step + CRATE_LIFE;
		if(current_factory == factories.size())
		{
			current_factory = 0;
			factory_timer = Engine::step + factory_restart;
		}
	}

	void Step()
	{
		constexpr int RIVER_TICKS = 8;
		// Stops only the pictures of rivers; belts, wind and factories go on, and WaterFlow still
		// pushes.
		const bool still = Effects::Plain() && Record.water_animation_off_mobile_lowfx();
		if(Engine::step % RIVER_TICKS == 1 && !still)
			Rivers();
		if(Engine::step % 2 == 1)
			RunBelts();
		Blow();
		RunFactories();
	}
}
