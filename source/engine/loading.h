#pragma once

// Reads pictures, fonts and sounds and builds the menus, once in a run.
namespace Engine {
	inline bool resourced = false; // all is there

	void LoadResources();     // at once, for a level that starts without any menu; later calls do nothing
	void ResourcesThreaded(); // in slices, one a simulation step, while the splash shows how far it is
	void StepLoading();

	// Nobody has played here before: the options that suit this machine, judged by how long it took to load.
	void ChooseForFirstRun(double seconds);
}
