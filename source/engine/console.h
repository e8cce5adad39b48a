#pragma once

#include "engine/thing.h"

#include <string>
#include <vector>

// The developer's console over the running level: log lines, a command line, labels on all thinkers, and watches that
// show what a thinker is up to. Unless Game::console is set, nothing here does anything.
namespace Console {
	inline bool visible = false;
	inline bool control = true; // typed keys go to the console

	void Init();
	void NewGame();
	void SecondStep(); // carries out the arguments watch, follow and console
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
