#pragma once

#include "junk/effects.h"

namespace Effects {
	// Light round somebody who is free, and up with him. It swells between two colours.
	Link<Stream> Halo(const PropRef &who, Colour light, double priority);
}
