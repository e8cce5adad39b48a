#pragma once

#include "engine/thing.h"

#include <string>
#include <vector>

// The developer's console over the running level: log lines, a command line, names on all thinkers, and panels that show
// what somebody is up to. It exists while `console` of Game is set; otherwise nothing here does anything.
namespace Console {
	inline bool visible = false;
	inline bool control = true; // typed keys go to the console

	void Init();
	void NewGame();
	void SecondStep(); // what the command line asks of it
	void Step();
	void Wipe();
	void GetRenderTables(std::vector<Layer *> &list);

	void Flip();
	void Show(bool pause = true);
	void Hide();
	void Control(bool take);
	void Write(const std::string &line);

	void OnKeyboardEvent(int code, bool pressed);
	void OnMoveEvent(double x, double y);
	void OnMouseLeftEvent(bool pressed);
	void OnPressEvent(double x, double y, bool pressed);
}
