#pragma once

#include "platform/vec.h"

#include <functional>
#include <map>
#include <string>

// What the player does. The window reports it by calling these functions, and so do tests: Input::Key('w', true).
namespace Input {
	enum class Button { left, middle, right };
	enum class Touch { down, move, up };

	// Codes of keys that type nothing. The code of a letter is the lower-case letter, whatever Shift says, or 1 to 26
	// with Ctrl. All other keys have the code of the character that they type without Shift, such as '='. Only while
	// Window::TakeText is on, Shift counts: then it may be '+'.
	enum : int {
		BACKSPACE = 8,
		ENTER = 13,
		ESCAPE = 27,
		DELETE_KEY = 127,
		F1 = 257, // up to F12 = 268
		ARROW_LEFT = 293,
		ARROW_UP,
		ARROW_RIGHT,
		ARROW_DOWN,
		KEYPAD_UP_RIGHT = 360,
		KEYPAD_DOWN_RIGHT,
		KEYPAD_UP_LEFT,
		KEYPAD_DOWN_LEFT,
		KEYPAD_MIDDLE = 366
	};

	// Where the game receives the input. Places are in drawable pixels from the upper left corner of the window.
	struct Listeners
	{
		std::function<void(int code, bool pressed)> key; // a release has the same code as its press
		std::function<void(Vec place)> pointer;
		std::function<void(Button, bool pressed)> button;
		std::function<void(int steps)> wheel; // 1: away from the player, -1: towards the player
		std::function<void(Touch, int id, Vec place)> touch;
		std::function<void(int button, bool pressed)> pad_button; // 0 to 14
		std::function<void(int axis, int value)> pad_axis;        // 0 to 5, -32768 to 32767
		std::function<void()> back;                               // the back button of a phone
		std::function<void(Vec size)> resize;
	};
	inline Listeners listeners;

	void Key(int code, bool pressed);
	void Pointer(Vec place);
	void MouseButton(Button button, bool pressed);
	void Wheel(int steps);
	void TouchScreen(Touch kind, int id, Vec place);
	void PadButton(int button, bool pressed);
	void PadAxis(int axis, int value);
	void Back();
	void Resize(Vec size);

	inline Vec pointer;                // its last place
	inline std::map<int, Vec> fingers; // on the screen now, by id
	inline bool shift = false;         // held now
	bool Held(int code);
	void ReleaseAll(); // for when the window loses the keyboard: releases everything that is held
	void ReleasePad(); // for when a controller is unplugged: releases its buttons
}
