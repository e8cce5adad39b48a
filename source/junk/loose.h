#pragma once

#include "engine/map/filters.h"
#include "engine/thing.h"

#include <string>

// The base of small things that lie about, slide when they are pushed, and bob in water.
struct loose : Thing
{
protected:
	static constexpr Filter SMALL{low_cylinder, filter_mask_low};

	// Its picture hangs on the body.
	void Build(const BodyPlan &plan, const std::string &image, Vec offset = {}); // empty: its picture is chosen later
	PropRef Glow(const std::string &image, Vec offset = {}); // a light over it, for the caller to animate
};
