/*
 * Passes input on to the game's listeners and remembers what is held. The state changes before the
 * listener is called, so a listener that asks Held already gets the new answer.
 */
#include "platform/input.h"

#include <set>

namespace Input {
	static std::set<int> held, held_buttons;
	static std::set<Button> held_mouse;

	// Calls a listener if there is one.
	template<class Listener, class... What> static void Tell(const Listener &listener, What... what)
	{
		// Calling an empty std::function would throw.
		if(listener)
			listener(what...);
	}

	void Key(int code, bool pressed)
	{
		// Both branches are cast to void because insert and erase return different types. A
		// repeated press changes nothing in the set but is still reported.
		pressed ? (void)held.insert(code) : (void)held.erase(code);
		Tell(listeners.key, code, pressed);
	}

	void Pointer(Vec place)
	{
		pointer = place;
		Tell(listeners.pointer, place);
	}

	void MouseButton(Button button, bool pressed)
	{
		pressed ? (void)held_mouse.insert(button) : (void)held_mouse.erase(button);
		Tell(listeners.button, button, pressed);
	}

	void Wheel(int steps) { Tell(listeners.wheel, steps); }

	void TouchScreen(Touch kind, int id, Vec place)
	{
		if(kind == Touch::up)
			fingers.erase(id);
		else
			fingers[id] = place;
		Tell(listeners.touch, kind, id, place);
	}

	void PadButton(int button, bool pressed)
	{
		pressed ? (void)held_buttons.insert(button) : (void)held_buttons.erase(button);
		Tell(listeners.pad_button, button, pressed);
	}

	void PadAxis(int axis, int value) { Tell(listeners.pad_axis, axis, value); }
	void Back() { Tell(listeners.back); }
	void Resize(Vec size) { Tell(listeners.resize, size); }

	bool Held(int code) { return held.contains(code); }

	void ReleasePad()
	{
		// PadButton erases the button before it tells the listener, so the loop ends. Starting
		// from begin() each time allows listeners to change the set meanwhile.
		while(!held_buttons.empty())
			PadButton(*held_buttons.begin(), false);
	}

	void ReleaseAll()
	{
		fingers.clear();
		while(!held.empty())
			Key(*held.begin(), false);
		ReleasePad();
		while(!held_mouse.empty())
			MouseButton(*held_mouse.begin(), false);
	}
}
