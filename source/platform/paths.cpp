/*
 * Keeps a grid of codes and searches it for the shortest route between two cells. The search asks
 * the rule in `Moves` about each step, and that rule reads the grid, where cells outside count as
 * 0 and so can't be entered. Cells are counted from 1, but the search numbers them from 0, row by
 * row.
 */
#include "platform/paths.h"

#include <algorithm>
#include <cmath>
#include <utility>

void CodeGrid::Resize(int new_width, int new_height, int fill)
{
	width = new_width;
	height = new_height;
	// Old codes are lost, even if the size stays the same.
	codes.assign(std::size_t(width) * height, fill);
}

static bool Enter(const CodeGrid &grid, Spot at, Spot step) { return grid[{at.x + step.x, at.y + step.y}]; }

// For a straight step, one of the two neighbours is the target itself, so only diagonal steps are
// restricted.
static bool EnterPast(const CodeGrid &grid, Spot at, Spot step)
{
	return Enter(grid, at, step) && (grid[{at.x + step.x, at.y}] || grid[{at.x, at.y + step.y}]);
}

const Moves STRAIGHT{{{0, -1}, {1, 0}, {0, 1}, {-1, 0}}, Enter};
const Moves DIAGONAL{{{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}}, EnterPast};

// A*: always continues from the cell with the shortest estimate, which is the way so far plus the straight line to the
// goal. Among equals it takes the one found last, which is the closest to the goal. So the same grid always gives the
// same route.
std::vector<Spot> FindRoute(const CodeGrid &grid, Spot from, Spot to, const Moves &moves, const CodeGrid *dread)
{
	if(!grid[from] || !grid[to])
		return {};

	struct Place
	{
		float way = INFINITY;
		int before = -1;
		bool done = false;
	};
	struct Candidate
	{
		float total;
		int order, place;
		bool operator<(const Candidate &other) const
		{
			// Reversed, because the heap functions put the largest element on top.
			return total != other.total ? total > other.total : order < other.order;
		}
	};
	const int width = grid.Width();
	// With a width of 5, (3, 2) becomes 7, and 7 becomes (3, 2) again.
	auto place_of = [&](Spot at) { return (at.y - 1) * width + at.x - 1; };
	auto spot_of = [&](int place) { return Spot{place % width + 1, place / width + 1}; };
	std::vector<Place> places(std::size_t(width) * grid.Height());
	std::vector<Candidate> open;
	open.reserve(places.size());
	int order = 0;
	auto offer = [&](Spot at, float way, int before) {
		Place &here = places[place_of(at)];
		here.way = way;
		here.before = before;
		const float x = float(to.x - at.x), y = float(to.y - at.y);
		open.push_back({way + std::sqrt(x * x + y * y), order++, place_of(at)});
		std::push_heap(open.begin(), open.end());
	};

	std::vector<float> lengths;
	for(Spot step : moves.steps)
		lengths.push_back(float(std::hypot(step.x, step.y)));

	offer(from, 0, -1);
	const int goal = place_of(to);
	while(!open.empty() && !places[goal].done)
	{
		std::pop_heap(open.begin(), open.end());
		const int nearest = open.back().place;
		open.pop_back();
		// A cell is offered again whenever a shorter way to it turns up. The best offer comes out
		// first, and the outdated ones are dropped here.
		if(std::exchange(places[nearest].done, true))
			continue;
		const Spot at = spot_of(nearest);
		for(std::size_t i = 0; i < moves.steps.size(); ++i)
		{
			const Spot step = moves.steps[i], next{at.x + step.x, at.y + step.y};
			// A diagonal step onto a cell of dread 2 costs 1.41 * 3, about 4.24. Codes must not be
			// negative, or the straight line could overestimate the rest.
			const float way = places[nearest].way + lengths[i] * float(1 + (dread ? (*dread)[next] : 0));
			// `Holds` must come first, since `place_of` is only valid inside the grid.
			if(grid.Holds(next) && way < places[place_of(next)].way && moves.allowed(grid, at, step))
				offer(next, way, nearest);
		}
	}

	std::vector<Spot> route;
	if(!places[goal].done)
		return route;
	// The start has -1 before it, which ends the loop.
	for(int place = goal; place >= 0; place = places[place].before)
		route.push_back(spot_of(place));
	std::reverse(route.begin(), route.end());
	return route;
}
