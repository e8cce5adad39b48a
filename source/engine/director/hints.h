#pragma once

#include "platform/vec.h"

#include <functional>

// What the director asks of its hints.
namespace Director {
	void StartHints(); // a level begins or ends
	void StartArrow();
	void BuildHints(int difficulty);
	void HintStep();
	bool ApplesExist(); // with him, on a tree, or lying about

	// Where he leaves the view on the way there: round walls, and past what would hurt him if there is another way.
	Vec WayOut(Vec to, const std::function<bool(Vec)> &in_view);
}
