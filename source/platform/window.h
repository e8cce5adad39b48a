#pragma once

#include "platform/vec.h"

#include <optional>
#include <string>

// The one window, and what the machine says about itself. All of it can be asked without a window too.
namespace Window {
	// Opens it with a picture to draw into; false with one line when the machine has none to give.
	bool Open(const std::string &title, Vec size);
	void Close();
	Vec Size(); // in drawable pixels

	// The display's own size, or another one that the picture is brought to.
	void FullScreen(std::optional<Vec> size = {});
	void LeaveFullScreen();
	void SetVerticalSync(bool on);
	void ShowSystemCursor(bool show);
	void TakeText(bool take); // only while somebody writes: some keyboards swallow letters then, phones show theirs
	// Says it in a box of its own and waits until it is read.
	void Tell(const std::string &title, const std::string &words);

	// Hands all that came in since the last call to Input. False: the player closed the window.
	bool TakeInput();
	void ShowPicture(); // what was drawn since the last call
}

namespace Machine {
	std::string System();                        // "Linux", "Windows", "Mac OS X", "Android", "iOS"
	std::string SystemVersion();                 // "6.1.0"; empty: it doesn't say
	std::string Maker();                         // of the device; empty: it doesn't say
	std::string Model();                         // the same
	std::optional<Vec> Resolution();             // of the display
	std::optional<double> Density();             // its dots per inch
	std::optional<std::string> DocumentFolder(); // where this game may keep its files; ends in a separator
	bool IsDebugBuild();

	bool HasPointer();
	bool HasTouch();
	bool HasWheel();
	bool HasPad();
}
