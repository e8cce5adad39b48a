#pragma once

namespace Director {
	void StartSwarm(); // a level begins
	void SwarmStep();
	bool SwarmOver(); // all waves have come, and none of them is left
}
