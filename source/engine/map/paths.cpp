/*
 * Finds ways over the staggered grid and tells what can be seen or hit. The route finders all end
 * in Search, which gives FindRoute a grid and a rule for single steps; for drones and walkers that
 * rule is CanStep, on pathGrid or wanderGrid. Sight and throws leave the grids aside and cast rays
 * through the sight and halt worlds. The tests for a blocked tile rely on completely_blocked being
 * 0.
 */
#include "engine/map/paths.h"

#include "engine/map.h"
#include "engine/map/steps.h"

#include <algorithm>
#include <limits>

namespace Map {
	Codes<Tile> pathGrid, wanderGrid;

	int PathTile(Tile at) { return pathGrid[at]; }
	int WanderTile(Tile at) { return wanderGrid[at]; }
	void SetWanderTile(Tile at, int code) { wanderGrid.Set(at, code); }

	void SetPathTile(Tile at, int code)
	{
		pathGrid.Set(at, code);
		wanderGrid.Set(at, code);
	}

	// A wall on the left and one on the right close both edges; what is closed stays so.
	void CumulatePathTile(Tile at, int code, bool wander_only)
	{
		// The walkers' grid alone decides, for both grids. A left wall (2) that meets a right one
		// (3) becomes dual (4); with wander_only, pathGrid keeps its code.
		const int before = wanderGrid[at];
		if(before == completely_blocked)
			return;
		if((before == left_thin_wall && code == right_thin_wall)
			|| (before == right_thin_wall && code == left_thin_wall))
			code = dual_thin_wall;
		wanderGrid.Set(at, code);
		if(!wander_only)
			pathGrid.Set(at, code);
	}

	// Walls stand on the lower edges of a tile: going down one crosses those of the tile that one leaves, going up those of
	// the tile that one enters. Sideways, up and down lead over a corner, past the tiles on both sides of it.
	static bool CanStep(const CodeGrid &grid, Spot at, Spot step)
	{
		auto code = [&](int x, int y) { return grid[{at.x + x, at.y + y}]; };
		auto open = [](int code) { return code != completely_blocked; };
		const int here = code(0, 0);
		// Only the walls of the tile that is left matter here: those of the tile below stand on
		// its far edges.
		auto down_right = [&] { return open(code(1, 1)) && here != right_thin_wall && here != dual_thin_wall; };
		auto down_left = [&] { return open(code(-1, 1)) && here != left_thin_wall && here != dual_thin_wall; };
		auto free_of_left = [](int code) { return code == empty_space || code == right_thin_wall; };
		auto free_of_right = [](int code) { return code == empty_space || code == left_thin_wall; };

		if(step == Spot{1, -1})
			return free_of_left(code(1, -1));
		if(step == Spot{-1, -1})
			return free_of_right(code(-1, -1));
		if(step == Spot{1, 1})
			return down_right();
		if(step == Spot{-1, 1})
			return down_left();
		// The corner on the right is the lowest point of the tile above it, where both lower edges
		// of that tile end, so it must be quite empty. The tile below touches the corner with its
		// top, away from its walls, and need only be open.
		if(step == Spot{2, 0})
			return code(1, -1) == empty_space && down_right() && free_of_left(code(2, 0));
		if(step == Spot{-2, 0})
			return code(-1, -1) == empty_space && down_left() && free_of_right(code(-2, 0));
		if(step == Spot{0, -2})
			return free_of_left(code(1, -1)) && free_of_right(code(-1, -1)) && code(0, -2) == empty_space;
		if(step == Spot{0, 2})
		{
			// Four lower edges meet in the corner below: both of this tile, the left one of the
			// right neighbour and the right one of the left neighbour. A wall on any of them stops
			// the step.
			const int right = code(1, 1), left = code(-1, 1);
			return down_left() && down_right() && open(code(0, 2)) && right != left_thin_wall && right != dual_thin_wall
				&& left != right_thin_wall && left != dual_thin_wall;
		}
		return false;
	}

	static const Moves WALK{{{1, -1}, {1, 1}, {-1, 1}, {-1, -1}, {2, 0}, {-2, 0}, {0, -2}, {0, 2}}, CanStep};

	bool CanStep(const Codes<Tile> &grid, Tile step, Tile from)
	{
		return CanStep(static_cast<const CodeGrid &>(grid), Spot{from.x, from.y}, Spot{step.x, step.y});
	}
	bool CanPathNextTile(Tile step, Tile from) { return CanStep(pathGrid, step, from); }

	struct Direction
	{
		const char *name;
		Tile step;
	};
	constexpr Direction directions[] = {
		{"up-left", {-1, -1}}, {"up-right", {1, -1}}, {"down-left", {-1, 1}}, {"down-right", {1, 1}}};

	Tile StaggerDirectionCoords(const std::string &direction)
	{
		for(const Direction &each : directions)
			if(each.name == direction)
				return each.step;
		return {};
	}

	Tile FindTileClearance(Vec from, Vec direction, int tiles)
	{
		Tile reached = PhysicsIsoToStaggerGrid(from);
		// Each probe goes half a tile further, hence twice the count: 3 tiles in direction (1, 0)
		// take 6 probes of 32, up to 192 away. A jump to a tile that is no neighbour fails in
		// CanStep and ends the walk.
		for(int i = 1; i <= 2 * tiles; ++i)
		{
			const Vec probe = from + direction * Vec(tilePixelWidthHalf * i, tilePixelHeightHalf * i);
			const Tile next = PhysicsIsoToStaggerGrid(probe);
			if(next == reached)
				continue;
			if(!CanPathNextTile(next - reached, reached))
				return reached;
			reached = next;
		}
		return reached;
	}

	static Route Search(const CodeGrid &grid, const Moves &moves, Tile from, Tile to, const CodeGrid *dread = nullptr)
	{
		Route route;
		for(Spot at : FindRoute(grid, {from.x, from.y}, {to.x, to.y}, moves, dread))
			route.push_back(CellAddress({at.x, at.y}));
		return route;
	}

	// Nobody can stand on a corner between tiles, so a way to or from a corner uses the tile beside it.
	static Tile OnTile(Tile at) { return StaggerTileToGrid(at) == Cell{} ? Tile{at.x - 1, at.y} : at; }

	// Opens a blocked tile while it lasts.
	class Opened
	{
	public:
		// A tile with a thin wall is not blocked and keeps its code, as only what was opened here
		// is closed again.
		Opened(Codes<Tile> &grid, Tile at) : grid(grid), at(at), blocked(!grid[at])
		{
			if(blocked)
				grid.Set(at, empty_space);
		}
		~Opened()
		{
			if(blocked)
				grid.Set(at, completely_blocked);
		}
		Opened(const Opened &) = delete;

	private:
		Codes<Tile> &grid;
		Tile at;
		bool blocked;
	};

	std::optional<Route> FindPath(Vec from, Vec to)
	{
		const Tile goal = PhysicsIsoToStaggerGrid(to);
		// Nothing means a blocked goal, without a search; an empty route means an open goal that
		// no way leads to.
		if(!pathGrid[goal])
			return {};
		return FindPathGrid(PhysicsIsoToStaggerGrid(from), goal);
	}

	Route FindPathGrid(Tile from, Tile to) { return Search(pathGrid, WALK, OnTile(from), OnTile(to)); }
	Route FindWanderGrid(Tile from, Tile to) { return Search(wanderGrid, WALK, OnTile(from), OnTile(to)); }

	// Whoever leans on something solid stands on a blocked tile, whose middle is inside that. This is the nearest open
	// tile to which he can step back.
	static Tile OpenBeside(Vec from)
	{
		static constexpr Tile AROUND[]{{1, 1}, {1, -1}, {-1, 1}, {-1, -1}, {2, 0}, {-2, 0}, {0, 2}, {0, -2}};
		const Tile here = PhysicsIsoToStaggerGrid(from);
		Tile nearest = here;
		double best = std::numeric_limits<double>::infinity();
		for(Tile step : AROUND)
		{
			const Vec at = StaggerGridToIsoPoint(here + step);
			// The ray comes last, for tiles that are open and nearer than the best. From (150,
			// -60) on tile (4, 4), the middle of (5, 3) is about 16 away and that of (5, 5) about
			// 22, so (5, 3) wins if both are free. With none free, the blocked tile itself is
			// returned.
			if(const double far = (at - from).Length(); far < best && wanderGrid[here + step] && CanThrow(from, at))
				nearest = here + step, best = far;
		}
		return nearest;
	}

	Route FindWanderPath(Vec from, Vec to)
	{
		const Tile here = PhysicsIsoToStaggerGrid(from), start = wanderGrid[here] ? here : OpenBeside(from);
		// Still needed when OpenBeside found nothing. The tile closes again only after the route
		// is made.
		const Opened squeezed(wanderGrid, start);
		return FindWanderGrid(start, PhysicsIsoToStaggerGrid(to));
	}

	Route GridFinderPath(Codes<Tile> &grid, const Moves &moves, Tile from, Tile to, const CodeGrid *dread)
	{
		// If both ends are the same blocked tile, the first object opens it and the second finds
		// it open, so it is closed just once.
		const Opened start(grid, from), end(grid, to);
		return Search(grid, moves, from, to, dread);
	}

	bool CanSee(Vec from, Vec to) { return from != to && !sight.FirstHit(from, to); }
	bool CanThrow(Vec from, Vec to) { return from != to && !halt.FirstHit(from, to); }

	std::optional<std::string> FirstBetween(Vec from, Vec to)
	{
		const std::optional<RayHit> hit = sight.FirstHit(from, to);
		return hit ? std::optional(hit->body->tag) : std::nullopt;
	}

	std::optional<Vision> VisionCast(Vec facing, Vec from, Vec to, double range, std::optional<double> max_angle)
	{
		const Vec way = to - from;
		const double distance = way.Length(), along = facing.x * way.x + facing.y * way.y;
		if(facing == Vec() || distance == 0 || distance > range || along < 0)
			return {};
		// Right only for a facing of length 1. Facing (1, 0), a target at (30, 40) is 50 away with
		// 30 along, so the angle is acos(0.6), about 0.93. Rounding may lift the quotient above 1,
		// where acos gives NaN, which would pass the comparison; hence the min.
		if(max_angle && std::acos(std::min(along / distance, 1.)) > *max_angle)
			return {};
		return Vision{CanSee(from, to), distance};
	}
}
