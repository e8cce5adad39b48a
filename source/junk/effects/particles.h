#pragma once

#include "junk/effects.h"

// What the files of the effects share. Everybody else includes junk/effects.h.
namespace Effects {
	void StepBursts();
	void WipeBursts();
	void StepSparkles();
	void WipeSparkles();
	void ForgetGlowEyes();
}
