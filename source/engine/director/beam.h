#pragma once

namespace Director {
	void StartBeam(); // a level begins
	void BeamStep();
}
