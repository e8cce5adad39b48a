/*
 * Translates keys, controller buttons and axes into the game's own codes and action names, and
 * back into labels. A keyboard code passes through static_key and then routed_key; a button goes
 * straight to a code in button_key. Remap fills four static tables with the player's changes, and
 * both the translations and the labels look there before they fall back on the fixed tables.
 * load_keymap only adds to those tables, so default_keymap has to come first for a fresh start.
 */
#include "engine/keys.h"

#include "engine/game.h"
#include "engine/log.h"
#include "engine/util.h"
#include "platform/files.h"
#include "platform/input.h"

using Names = std::map<std::string, int, std::less<>>;

namespace Game {
	// Actions, and the key codes that they stand for. The released game has no use for those from clothes to naked.
	const Names keymap = {{"none", 0}, {"action", Key::enter}, {"jump", 'j'}, {"disguise", 'r'}, {"eat", 'e'},
		{"zoom_in", '+'}, {"zoom_out", '-'}, {"equip_prev", 'n'}, {"equip_next", 'm'}, {"menu", Key::escape},
		{"move_up", 'w'}, {"move_down", 's'}, {"move_left", 'a'}, {"move_right", 'd'}, {"move_upright", Key::up_right},
		{"move_downright", Key::down_right}, {"move_upleft", Key::up_left}, {"move_downleft", Key::down_left},
		{"equip_1", '1'}, {"equip_2", '2'}, {"equip_3", '3'}, {"equip_4", '4'}, {"equip_5", '5'}, {"equip_6", '6'},
		{"equip_7", '7'}, {"equip_8", '8'}, {"equip_9", '9'}, {"equip_none", '0'}, {"action_up", 't'},
		{"action_down", 'g'}, {"action_left", 'f'}, {"action_right", 'h'}, {"clothes", 'z'}, {"hat", 'x'},
		{"glasses", 'c'}, {"jewelry", 'v'}, {"beard", 'b'}, {"tie", 'y'}, {"naked", 'u'}, {"screenshot", 'p'},
		{"spy", 'o'}, {"stop_spying", 'l'}, {"drop", Key::backspace}, {"fullscreen", Key::F11}};
	std::string joystick_brand = "logitech";
}

namespace Key {
	// By default the controller's A delivers j, which confirms, and B delivers e, which leads
	// back. For n and m both this and Sideways have an answer, so a menu that uses both must
	// choose which to ask first.
	bool Confirms(int code)
	{
		return util::in_table(code, {int(enter), int(space), int('j'), int('k'), int('n'), int('m')});
	}

	bool LeadsBack(int code) { return util::in_table(code, {int(escape), int(other_escape), int('e'), int('r')}); }

	// Diagonals count as plain up or down: up_left gives {0, 1}. Up is positive.
	Vec Way(int code)
	{
		switch(code)
		{
			case right:
			case 'd':
			case 'D': return {1, 0};
			case left:
			case 'a':
			case 'A': return {-1, 0};
			case up:
			case up_left:
			case up_right:
			case 'w':
			case 'W': return {0, 1};
			case down:
			case down_left:
			case down_right:
			case 's':
			case 'S': return {0, -1};
			default: return {};
		}
	}
	// Way gives 0 for m and n, so the sum stays within -1 and 1: d and m give 1, a and n give -1.
	int Sideways(int code) { return int(Way(code).x) + (code == 'm') - (code == 'n'); }
}

namespace Keys {
	// Keys with names. If two have the same code, the first one labels it.
	static constexpr std::pair<const char *, int> NAMED[] = {{"SPACEBAR", Key::space}, {"ENTER", Key::enter},
		{"UP", Key::up}, {"DOWN", Key::down}, {"LEFT", Key::left}, {"RIGHT", Key::right}, {"NUM_1", Key::down_left},
		{"NUM_2", Key::down}, {"NUM_3", Key::down_right}, {"NUM_4", Key::left}, {"NUM_5", Key::centre},
		{"NUM_6", Key::right}, {"NUM_7", Key::up_left}, {"NUM_8", Key::up}, {"NUM_9", Key::up_right}, {"MINUS", '-'},
		{"PLUS", '='}, {"F1", Key::F1}, {"F2", Key::F2}, {"F3", Key::F3}, {"F4", Key::F4}, {"F5", Key::F5},
		{"F6", Key::F6}, {"F7", Key::F7}, {"F8", Key::F8}, {"F9", Key::F9}, {"F10", Key::F10}, {"F11", Key::F11},
		{"F12", Key::F12}, {"BACKSPACE", Key::backspace}, {"ESCAPE", Key::escape}};

	// What a key does by default, where that isn't the action of its own code.
	static const std::map<std::string, std::string, std::less<>> DEFAULTS = {{"UP", "move_up"}, {"NUM_8", "move_up"},
		{"DOWN", "move_down"}, {"NUM_2", "move_down"}, {"LEFT", "move_left"}, {"NUM_4", "move_left"},
		{"RIGHT", "move_right"}, {"NUM_6", "move_right"}, {"NUM_7", "move_upleft"}, {"NUM_9", "move_upright"},
		{"NUM_1", "move_downleft"}, {"NUM_3", "move_downright"}, {"SPACEBAR", "jump"}, {"NUM_5", "jump"},
		{"ENTER", "action"}, {"BACKSPACE", "drop"}, {"MINUS", "zoom_out"}, {"PLUS", "zoom_in"}, {"F11", "fullscreen"}};
	// In capitals, as a label is written. DefaultAction takes other letters to have no default, so
	// any action given to them counts as a change.
	static constexpr std::string_view PLAIN = "WSADJERNMTGFHP0123456789"; // these do the action of their own code

	static constexpr int BUTTONS = 15, AXES = 6;
	struct Button
	{
		const char *name, *label;
		int code;
	};
	// The row is the button's number: JOY_BUTTON_9 is LTOP. ButtonLabel shows the second text
	// while the button has its default action, and the first once the player has changed it.
	static constexpr Button BUTTON[BUTTONS] = {{"A", "A", 'j'}, {"B", "B", 'e'}, {"X", "X", Key::enter},
		{"Y", "Y", 'r'}, {"BACK", "BACK", Key::escape}, {"GUIDE", "GUIDE", Key::escape},
		{"START", "START", Key::escape}, {"LEFTSTICK", "LSTICK", Key::escape}, {"RIGHTSTICK", "RSTICK", Key::escape},
		{"LTOP", "LB", 'm'}, {"RTOP", "RB", 'n'}, {"DPAD_UP", "DPAD UP", 'w'}, {"DPAD_DOWN", "DPAD DOWN", 's'},
		{"DPAD_LEFT", "DPAD LEFT", 'a'}, {"DPAD_RIGHT", "DPAD RIGHT", 'd'}};
	static constexpr const char *AXIS[AXES] = {"MOVE_X", "MOVE_Y", "AIM_X", "AIM_Y", "ZOOM_IN", "ZOOM_OUT"};

	// What the player has changed.
	static std::map<int, int> keyroute, keyrouterev; // pressed to delivered, and back for labels
	// Holds the action's name as it was written, even an unknown one; button_key looks it up at
	// each press.
	static std::map<int, std::string> joynum;        // button to action
	static std::map<int, std::string> axismap;

	void default_keymap()
	{
		// Replaces the whole table, so all earlier changes are gone and just this one route is
		// left.
		keyroute = {{Input::KEYPAD_MIDDLE, 'j'}};
		keyrouterev.clear();
		joynum.clear();
		axismap.clear();
		Game::joystick_brand = Game::Arg("joystick").value_or(Game::joystick_brand);
	}

	static std::optional<int> ActionKey(std::string_view action)
	{
		const auto found = Game::keymap.find(action);
		// Empty means an unknown action. The action "none" is known and gives 0, which is not the
		// same.
		return found == Game::keymap.end() ? std::nullopt : std::optional(found->second);
	}

	static std::optional<int> LabelKey(std::string_view label)
	{
		// A single letter or digit is its own code, in either case: "Q" and "q" both give 'q'.
		// Other single characters are refused; the minus key has to be called MINUS.
		if(label.size() == 1)
		{
			const char letter = label[0] >= 'A' && label[0] <= 'Z' ? char(label[0] + 'a' - 'A') : label[0];
			const bool known = (letter >= 'a' && letter <= 'z') || (letter >= '0' && letter <= '9');
			return known ? std::optional<int>(letter) : std::nullopt;
		}
		for(const auto &[name, code] : NAMED)
			if(label == name)
				return code;
		return {};
	}

	static std::string DefaultAction(std::string_view label)
	{
		if(const auto found = DEFAULTS.find(label); found != DEFAULTS.end())
			return found->second;
		// The test for one character is needed because find also matches an empty text or a run
		// such as "WS". LabelKey knows every character in PLAIN, so its result can be used
		// unchecked.
		return label.size() == 1 && PLAIN.find(label) != PLAIN.npos ? key_action_label(*LabelKey(label)) : "";
	}

	// "JOY_BUTTON_9" is 9.
	static std::optional<int> Numbered(std::string_view label, std::string_view start, int count)
	{
		if(!label.starts_with(start))
			return {};
		// Compares with the written form of each number, so "JOY_BUTTON_09" and, with 15 buttons,
		// "JOY_BUTTON_15" match nothing. Whatever is returned can serve as an index.
		for(int number = 0; number < count; ++number)
			if(label.substr(start.size()) == std::to_string(number))
				return number;
		return {};
	}

	static void Remap(const std::string &label, const std::string &action)
	{
		const auto pressed = LabelKey(label), code = ActionKey(action);
		// Lines that merely repeat the default are passed over, as are unknown keys and actions.
		// "W" with move_up changes nothing.
		if(pressed && code && DefaultAction(label) != action)
		{
			log("new keyroute\t" + std::to_string(*pressed) + "\t" + key_action_label(*pressed) + "\t"
				+ std::to_string(*code) + "\t" + action);
			// "Q" with eat makes q deliver e, and the label for eat becomes Q. The e key has no
			// entry of its own and still eats. If two keys get the same action, the later one
			// provides the label.
			keyroute[*pressed] = *code;
			if(*pressed < 200) // arrows and function keys don't become labels
				keyrouterev[*code] = *pressed;
		}
		// The key part above ignores controller labels, as LabelKey does not know them.
		if(const auto button = Numbered(label, "JOY_BUTTON_", BUTTONS))
			joynum[*button] = action;
		if(const auto axis = Numbered(label, "JOY_AXIS_", AXES))
			axismap[*axis] = action;
	}

	void load_keymap()
	{
		// Without the file, the tables stay as they are.
		const std::string path = Game::documentDirectory + "controls.txt";
		const auto lines = Files::ReadLines(path);
		if(!lines)
		{
			if(Game::desktop)
				log("Missing keymap file:\t" + path);
			return;
		}
		std::map<std::string, std::string> changes;
		// Takes lines of the form label,action. Those that start with - or # are skipped, and if a
		// label comes twice the last line counts.
		for(const std::string &line : *lines)
			if(const std::vector<std::string> pieces = util::explode(line, ",");
				pieces.size() == 2 && pieces[0][0] != '-' && pieces[0][0] != '#')
				changes[pieces[0]] = pieces[1];
		// Runs in the order of the labels, not of the file.
		for(const auto &[label, action] : changes)
			Remap(label, action);
	}

	int static_key(int code)
	{
		// 284 and 269 count as Escape and Enter, though window.cpp never sends them.
		static const std::map<int, int> KEYS = {{284, Key::escape}, {269, Key::enter}, {Input::ARROW_UP, Key::up},
			{Input::ARROW_DOWN, Key::down}, {Input::ARROW_LEFT, Key::left}, {Input::ARROW_RIGHT, Key::right}};
		// Other codes pass unchanged.
		return util::value_or(KEYS, code, code);
	}

	// Looks once and does not follow chains, so two keys can be swapped: with e to r and r to e,
	// each delivers the other.
	int routed_key(int code) { return util::value_or(keyroute, code, code); }

	std::optional<int> button_key(int button)
	{
		// A changed button never falls back on its default: if its action is unknown, the result
		// is empty.
		if(const auto found = joynum.find(button); found != joynum.end())
			return ActionKey(found->second);
		return button >= 0 && button < BUTTONS ? std::optional(BUTTON[button].code) : std::nullopt;
	}

	std::string axis_name(int axis)
	{
		// The player's text is returned as it stands, without a check against AXIS.
		if(const auto found = axismap.find(axis); found != axismap.end())
			return found->second;
		return axis >= 0 && axis < AXES ? AXIS[axis] : "";
	}

	std::string key_label(int code)
	{
		for(const auto &[name, each] : NAMED)
			if(code == each)
				return name;
		// Codes without a name are taken as characters: 'j' becomes "J".
		return util::upper_case(std::string(1, char(code)));
	}

	// The key that has to be pressed for this code.
	static int Pressed(int code) { return util::value_or(keyrouterev, code, code); }

	// After "Q" was given to eat, the code 'e' yields "Q"; without a change it yields "E".
	std::string key_route_label(int code) { return key_label(Pressed(code)); }

	std::string key_action_label(int code)
	{
		// No two actions in keymap share a code, so the order of the search doesn't matter. Arrow
		// codes belong to no action there and give an empty text.
		for(const auto &[action, each] : Game::keymap)
			if(code == each)
				return action;
		return "";
	}

	std::string key_value_for_label(std::string_view label)
	{
		const int code = LabelKey(label).value_or(0);
		// No action has the code of the space bar, so its default has to be named here, as long as
		// no route replaces it.
		const bool jumps = code == Key::space && !keyroute.contains(code);
		return std::string(label) + " - " + (jumps ? "jump" : key_action_label(Pressed(code)));
	}

	std::string key_value_for_action(std::string_view action)
	{
		// The code for jump is j, but the space bar is preferred as its label until it gets a
		// route of its own.
		if(action == "jump" && !keyroute.contains(Key::space))
			return "SPACEBAR";
		const auto code = ActionKey(action);
		return code ? key_route_label(*code) : "";
	}

	static std::string ButtonLabel(int button)
	{
		return joynum.contains(button) ? BUTTON[button].name : BUTTON[button].label;
	}

	std::string display_joystick_code(std::string_view name)
	{
		const auto button = Numbered(name, "JOY_BUTTON_", BUTTONS);
		if(!button)
			return " - ";
		// JOY_BUTTON_9 gives "LB - equip_next" by default, and "LTOP - eat" once it was changed to
		// eat.
		const auto code = button_key(*button);
		return ButtonLabel(*button) + " - " + (code ? key_action_label(*code) : "");
	}

	std::optional<std::string> get_joystick_remap_label(std::string_view action)
	{
		// The player's own choices come first. If several buttons fit, the lowest number wins.
		for(const auto &[button, each] : joynum)
			if(each == action)
				return ButtonLabel(button);
		// Four more buttons share Escape with BACK, so "menu" yields BACK by default. An unknown
		// action has no code, which equals no button's, and the result is empty.
		for(int button = 0; button < BUTTONS; ++button)
			if(BUTTON[button].code == ActionKey(action))
				return ButtonLabel(button);
		return {};
	}
}
