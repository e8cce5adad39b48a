#pragma once

// Reads pictures, fonts and sounds and builds the menus, once in a run.
namespace Engine {
	inline bool resourced = false; // everything is loaded
	inline double loaded = 0;      // how much is loaded, from 0 to 1
	inline int hold_loading = 0;   // number of movements that must not stutter; loading waits for them

	void LoadResources();     // at once; later calls do nothing
	void ResourcesThreaded(); // in slices, one a simulation step
	void StepLoading();

	// For the first run: chooses the options that suit this machine, judged by how long it took to load.
	void ChooseForFirstRun(double seconds);
}
