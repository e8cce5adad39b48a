#pragma once

#include "platform/vec.h"

#include <string>

// The box in which stories are told: who speaks stands at its left, it is as wide as the words need.
namespace HUD {
	// Empty. `with_skip`: with what turns the page; `low`: at the lower edge, or else where there is room.
	void ShowStoryBox(bool with_skip, bool low);
	void MoveStoryBox(bool low); // while it shows
	void HideStoryBox();         // it slides away
	void RemoveStoryBox();       // it is gone at once
	bool OnStoryBox(Vec at);     // does it cover that place?

	void ResizeStoryBox(int panels); // 1 to 4
	void DecorateStoryBox(bool straight);
	void ShowSpeaker(const std::string &name); // puts the speaker's portrait where it belongs
	void ShowPortrait(int frame);
	void WriteStory(const std::string &page, int shown); // its first characters
	void StepStoryBox();
}
