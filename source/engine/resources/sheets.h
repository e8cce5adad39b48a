#pragma once

#include "engine/resources.h"

namespace Resources {
	// Called in this order while the game loads. False: there is more to do, call again.
	void LoadGameFonts();
	inline constexpr int SHEET_PARTS = 7;
	bool LoadSheets(int part); // 1 to SHEET_PARTS
	void AnimationPoints();
	void CreateAnimations();
	void Init();
}
