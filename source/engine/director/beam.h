#pragma once

// The beam that paves the land when the player takes too long.
namespace Director {
	void StartBeam(); // a level begins
	void BeamStep();
}
