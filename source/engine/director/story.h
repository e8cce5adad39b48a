#pragma once

// What the director, the engine's input and the story box ask of the stories.
namespace Director {
	void StartStories();      // a level begins
	void StoryStep();         // a tick of the one that is told
	void StoryForwardPress(); // the player has read the page
}
