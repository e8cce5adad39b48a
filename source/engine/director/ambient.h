#pragma once

namespace Director {
	void StartAmbience(); // a level begins
	void AmbienceStep();
}
