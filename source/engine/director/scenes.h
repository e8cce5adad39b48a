#pragma once

struct Thing;

// What the director asks of its scenes.
namespace Director {
	void DayInTheLifeOf(Thing &target); // the camera stays with it until the player has seen enough
	void StartScenes();                 // a level begins
	void SceneStep();
}
