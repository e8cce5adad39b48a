#include "platform/paths.h"

#include <algorithm>
#include <cmath>
#include <queue>

void CodeGrid::Resize(int new_width, int new_height, int fill)
{
	width = new_width;
	height = new_height;
	codes.assign(std::size_t(width) * height, fill);
}

static bool Enter(const CodeGrid &grid, Spot at, Spot step) { return grid[{at.x + step.x, at.y + step.y}]; }

static bool EnterPast(const CodeGrid &grid, Spot at, Spot step)
{
	return Enter(grid, at, step) && (grid[{at.x + step.x, at.y}] || grid[{at.x, at.y + step.y}]);
}

const Moves STRAIGHT{{{0, -1}, {1, 0}, {0, 1}, {-1, 0}}, Enter};
const Moves DIAGONAL{{{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}}, EnterPast};

// The nearest first by way and beeline together (A*). Of equally good places the one found first is looked at first, so
// that the same grid always gives the same way.
std::vector<Spot> FindRoute(const CodeGrid &grid, Spot from, Spot to, const Moves &moves)
{
	if(!grid[from] || !grid[to])
		return {};

	struct Place
	{
		double way = -1;
		Spot before;
		bool done = false;
	};
	struct Candidate
	{
		double total;
		int order;
		Spot at;
		bool operator<(const Candidate &other) const
		{
			return total != other.total ? total > other.total : order > other.order;
		}
	};
	std::vector<Place> places(std::size_t(grid.Width()) * grid.Height());
	auto place = [&](Spot at) -> Place & { return places[(at.y - 1) * grid.Width() + at.x - 1]; };
	std::priority_queue<Candidate> open;
	int order = 0;
	auto offer = [&](Spot at, double way, Spot before) {
		Place &here = place(at);
		if(here.done || (here.way >= 0 && here.way <= way))
			return;
		here.way = way;
		here.before = before;
		open.push({way + std::hypot(to.x - at.x, to.y - at.y), order++, at});
	};

	std::vector<double> lengths;
	for(Spot step : moves.steps)
		lengths.push_back(std::hypot(step.x, step.y));

	offer(from, 0, from);
	while(!open.empty())
	{
		const Spot at = open.top().at;
		open.pop();
		Place &here = place(at);
		if(here.done)
			continue;
		here.done = true;
		if(at == to)
			break;
		for(std::size_t i = 0; i < moves.steps.size(); ++i)
		{
			const Spot step = moves.steps[i], next{at.x + step.x, at.y + step.y};
			if(grid.Holds(next) && moves.allowed(grid, at, step))
				offer(next, here.way + lengths[i], at);
		}
	}

	std::vector<Spot> route;
	if(!place(to).done)
		return route;
	for(Spot at = to; at != from; at = place(at).before)
		route.push_back(at);
	route.push_back(from);
	std::reverse(route.begin(), route.end());
	return route;
}
