#pragma once

#include "platform/vec.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

// What the keys and the controller's buttons do. Inside the game a key is a whole number: the character of a printable
// key (letters in lower case), or one of these.
namespace Key {
	enum {
		backspace = 8,
		enter = 13,
		escape = 27,
		space = 32,
		F1 = 257,
		F2,
		F3,
		F4,
		F5,
		F6,
		F7,
		F8,
		F9,
		F10,
		F11,
		F12,
		other_escape = 283, // counts as Escape, though window.cpp never sends it
		left = 356,
		up,
		right,
		down,
		up_right,
		down_right,
		up_left,
		down_left,
		centre = 366
	};

	// What a key means in a menu.
	bool Confirms(int code);
	bool LeadsBack(int code);
	Vec Way(int code);      // up, down, left or right; {0, 0}: it leads nowhere
	int Sideways(int code); // the same along a row, where n and m lead as well: -1, 0 or 1
}

namespace Game {
	extern const std::map<std::string, int, std::less<>> keymap; // action ("eat") to key
	extern std::string joystick_brand;                           // "none": controllers are ignored
}

namespace Keys {
	void default_keymap();
	void load_keymap(); // the player's own, from controls.txt in the save directory

	// static_key turns the keyboard's code into the game's; routed_key applies the player's changes to that.
	int static_key(int code);
	int routed_key(int code);
	std::optional<int> button_key(int button);
	std::string axis_name(int axis); // "MOVE_X" ...; empty: not in use
	inline constexpr int axis_dead_zone = 8000;

	// Labels of keys and buttons, for the help and the HUD.
	std::string key_label(int code);
	std::string key_route_label(int code);
	std::string key_action_label(int code);
	std::string key_value_for_label(std::string_view label);   // "ENTER - action"
	std::string key_value_for_action(std::string_view action); // "SPACEBAR" for "jump"
	std::string display_joystick_code(std::string_view name);  // "JOY_BUTTON_2": "X - action"
	std::optional<std::string> get_joystick_remap_label(std::string_view action);
}
