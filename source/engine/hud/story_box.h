#pragma once

#include <string>

// The box in which stories are told: who speaks stands at its left, it is as wide as the words need.
namespace HUD {
	void PlaceStoryBox(bool low);      // from now on: at the lower edge, or where there is room
	void ShowStoryBox(bool with_skip); // empty; `with_skip`: the key that turns the page stands in it
	void HideStoryBox();               // it slides away
	void RemoveStoryBox();             // it is gone at once

	void ResizeStoryBox(int panels); // 1 to 4
	void DecorateStoryBox(bool straight);
	void ShowSpeaker(const std::string &name); // puts his portrait where it belongs
	void ShowPortrait(int frame);
	void WriteStory(const std::string &page, int shown); // its first characters
	void StepStoryBox();
}
