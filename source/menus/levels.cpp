#include "menus/levels.h"

#include "engine/campaign/progress.h"

levels Levels;
const std::set<int> levels::no_shack{1, 2, 11};

static constexpr int last_levels[] = {10, 16, 20, 25}; // of the four islands

// 0: a level beyond them all.
int levels::QuadrantForLevel(int level) const
{
	for(int quadrant = 1; quadrant <= 4; ++quadrant)
		if(level >= 1 && level <= last_levels[quadrant - 1])
			return quadrant;
	return 0;
}

int levels::QuadrantRating(int quadrant) const
{
	const int before = quadrant > 1 ? last_levels[quadrant - 2] : 0, last = last_levels[quadrant - 1];
	int sum = 0;
	for(const auto &[level, lock] : Campaign::locks)
		if(level > before && level <= last)
			sum += lock.rating;
	return sum / (last - before);
}
