#pragma once

#include "platform/vec.h"

struct Thing;

// What the director, the engine's input and the tabs ask of the scenes.
namespace Director {
	void DayInTheLifeOf(Thing &target); // the camera stays with it until the player has seen enough
	void StartScenes();                 // a level begins
	void SceneStep();
	void ZoomAfterScene(double zoom); // the zoom once no scene runs, which may be now

	// A press during a scene, on what the scene shows. Returns whether something was there.
	bool Press(Vec at);
	void PressView(Vec at, int finger); // a press anywhere else
	void Release(int finger);
}
