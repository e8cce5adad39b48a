#pragma once

// What the director's other files ask of the hints.
namespace Director {
	void ResetHints(); // a level begins or ends
	void StartArrow();
	void BuildHints(int difficulty);
	void HintStep();
	bool ApplesExist(); // with Tillwick or Granny, on a tree, lying about, or in the air
}
