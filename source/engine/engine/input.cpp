/*
 * Gives the engine's hooks for window, difficulty, keys, joystick, pointer and touch empty bodies:
 * a call is accepted, its values are dropped, and nothing changes, in play or in a pause.
 */
#include "engine/engine.h"

namespace Engine {
	void OnResize() {}
	void OnDifficultyChange(int, int) {}
	void OnKeyboardEvent(int, bool) {}
	void OnKeyboardEventPaused(int, bool) {}
	void OnJoystickAxisEvent(const std::string &, int, double) {}
	void OnPointerMoveEvent(double, double) {}
	void OnPointerMoveEventPaused(double, double) {}
	void OnMouseLeftEvent(bool) {}
	void OnMouseLeftEventPaused(bool) {}
	void OnMouseRightEvent(bool) {}
	void OnMouseMiddleEvent(bool) {}
	void OnMouseWheel(int) {}
	void OnTouchEvent(Input::Touch, int, double, double, int) {}
	void OnTouchEventPaused(Input::Touch, int, double, double, int) {}
}
