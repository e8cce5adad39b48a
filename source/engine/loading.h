#pragma once

// Reads pictures, fonts and sounds and builds the menus, once in a run.
namespace Engine {
	inline bool resourced = false;  // all is there
	inline bool resourcing = false; // it is being loaded
	inline double load_seconds = 0; // how long it took in slices

	void LoadResources();     // at once, for a level that starts without any menu; later calls do nothing
	void ResourcesThreaded(); // in slices, one a simulation step, while the splash shows how far it is
	void StepLoading();
}
