#pragma once

// What the director asks of its scenes.
namespace Director {
	void StartScenes(); // a level begins
	void SceneStep();
}
