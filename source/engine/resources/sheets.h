#pragma once

#include "engine/resources.h"

namespace Resources {
	// Loading, in this order; each false: there is more of it to do, call again.
	void LoadGameFonts();
	bool LoadSheets(int number); // 1 to 7
	void AnimationPoints();
	void CreateAnimations();
	void Init();
}
