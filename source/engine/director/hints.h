#pragma once

// What the director asks of its hints.
namespace Director {
	void StartHints(); // a level begins or ends
	void StartArrow();
	void BuildHints(int difficulty);
	void HintStep();
	bool ApplesExist(); // with him or Granny, on a tree, lying about, or in the air
}
