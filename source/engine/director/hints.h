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

	// How he gets to a place out of view: round walls, and not past what would hurt him if there is another way.
	struct Sign
	{
		Vec at;     // where the way leaves the view, or before that turns out of his sight
		Vec onward; // it leads so
	};
	Sign LeadTo(Vec to, const std::function<bool(Vec)> &in_view);
	void ForgetWay(); // the land is another one
}
