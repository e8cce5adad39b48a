#pragma once

#include "junk/effects.h"

// Between the files of the effects.
namespace Effects {
	void StepBursts();
	void WipeBursts();
	void StepSparkles();
	void WipeSparkles();
	void ForgetGlowEyes();
}
