#pragma once

#include "platform/prop.h"

namespace Engine {
	// Fades the colour of a thing for as long as Tillwick is behind it, if it is called every tick. It stands at `at` and
	// hides what is above that, `size` wide and high.
	void FadeBeforeHim(Prop &colour, Vec at, Vec size);
}
