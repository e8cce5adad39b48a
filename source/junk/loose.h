#pragma once

#include "engine/map/filters.h"
#include "engine/thing.h"

#include <string>

// What lies about, slides, and bobs in water.
struct loose : Thing
{
protected:
	static constexpr Filter SMALL{low_cylinder, filter_mask_low};

	// Its picture hangs on the body.
	void Build(const BodyPlan &plan, const std::string &image, Vec offset = {}); // none named: it gets one later
	PropRef Glow(const std::string &image, Vec offset = {});                     // pulses over it
};
