#pragma once

// Waves of townsfolk and drones, in the levels that have them.
namespace Director {
	void StartSwarm(); // a level begins
	void ShowSwarm();  // on its tab, once there is a HUD
	void SwarmStep();
	bool SwarmOver(); // all waves have come, and none of them is left
}
