#pragma once

#include "junk/effects.h"

namespace Effects {
	struct Halo
	{
		Link<Stream> light;
		Link<Sparkle> bubbles;
	};
	// Round somebody who is free, and up with him: in the colour of his keycard, or in any. None, if there are too many.
	Halo HaloNew(const PropRef &who, Vec at, const std::string &keycard = "");
}
