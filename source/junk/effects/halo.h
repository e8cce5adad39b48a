#pragma once

#include "junk/effects.h"

namespace Effects {
	struct Halo
	{
		Link<Stream> light;
		Link<Sparkle> bubbles;
	};
	// A halo round somebody who has been freed, which rises with him: in the colour of his key card, or in any. It is empty
	// if there are too many.
	Halo HaloNew(const PropRef &who, Vec at, const std::string &keycard = "");
}
