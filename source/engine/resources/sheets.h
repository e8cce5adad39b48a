#pragma once

#include "engine/resources.h"

namespace Resources {
	// A picture that holds many frames of one size, side by side and below each other.
	struct Sheet
	{
		Vec size;
		Rect place; // of each frame, round the prop
	};
	const Sheet *FindSheet(std::string_view name); // null: it is one picture

	// Loading, in this order; each false: there is more of it to do, call again.
	void LoadGameFonts();
	bool LoadSheets(int number); // 1 to 7
	void AnimationPoints();
	void CreateAnimations();
	void Init();
}
