#pragma once

#include "platform/vec.h"

struct Thing;

// What the director, the engine's input and the tabs ask of the scenes.
namespace Director {
	void DayInTheLifeOf(Thing &target); // the camera stays with it until the player has seen enough
	void StartScenes();                 // a level begins
	void SceneStep();
	void ZoomAfterScene(double zoom); // what he sees once no scene runs, which may be now

	// A press while a scene runs, on what it shows: was something there?
	bool Press(Vec at);
	void PressView(Vec at, int finger); // and beside all that
	void Release(int finger);
}
