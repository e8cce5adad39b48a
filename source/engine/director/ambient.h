#pragma once

// Litter and butterflies, which make a level livelier.
namespace Director {
	void StartAmbience(); // a level begins
	void AmbienceStep();
}
