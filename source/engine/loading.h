#pragma once

// Reads pictures, fonts and sounds and builds the menus, once in a run.
namespace Engine {
	inline bool resourced = false; // all is there
	inline double loaded = 0;      // so much of it, up to 1, while it is loaded in slices
	inline int hold_loading = 0;   // so many things move that must not stutter: the next slice waits for them

	void LoadResources();     // at once; later calls do nothing
	void ResourcesThreaded(); // in slices, one a simulation step
	void StepLoading();

	// Nobody has played here before: the options that suit this machine, judged by how long it took to load.
	void ChooseForFirstRun(double seconds);
}
