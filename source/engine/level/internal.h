#pragma once

// What the engine's own files ask only of each other.
namespace Engine {
	void ResetLayers(); // empties them
	void SeeWorld();    // works out the visible world, and where in it the pointer is

	void WipeObjects();
	void WipeStripes();

	void StepSeeThrough(); // fades what hides somebody, and lets the rest come back
	void WipeSeeThrough();
}
