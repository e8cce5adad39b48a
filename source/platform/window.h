#pragma once

#include "platform/vec.h"

#include <optional>
#include <string>

// The window of the game, and what is known about the machine. All of this can also be called without a window.
namespace Window {
	// Opens the window, with OpenGL to draw into it. False if the machine can't; one line then says why.
	bool Open(const std::string &title, Vec size);
	void Close();
	Vec Size(); // in drawable pixels

	// Uses the resolution of the display, or the closest one to `size`.
	void FullScreen(std::optional<Vec> size = {});
	void LeaveFullScreen();
	void SetVerticalSync(bool on);
	void ShowSystemCursor(bool show);
	// Only while the player types a text: otherwise some keyboards swallow letters, and phones show theirs.
	void TakeText(bool take);
	// Shows a message box and waits until it is closed.
	void Tell(const std::string &title, const std::string &words);

	// Reports everything that has happened since the last call to Input. False if the player has closed the window.
	bool TakeInput();
	void ShowPicture(); // shows what was drawn since the last call
}

namespace Machine {
	std::string System();                        // "Linux", "Windows", "Mac OS X", "Android", "iOS"
	std::string SystemVersion();                 // such as "6.1.0"; empty if unknown
	std::string Maker();                         // of the machine; empty if unknown
	std::string Model();                         // empty if unknown
	std::optional<Vec> Resolution();             // of the display
	std::optional<double> Density();             // its dots per inch
	std::optional<std::string> DocumentFolder(); // where the game can keep its files; ends in a separator
	bool IsDebugBuild();

	bool HasPointer();
	bool HasTouch();
	bool HasWheel();
	bool HasPad();
}
