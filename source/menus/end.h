#pragma once

#include "menus/sliding_screen.h"

// What comes after a level: Tillwick gets his breath back, or the granny cries. The level goes on behind it.
struct result_screen : SlidingScreen
{
	bool won = false; // what it was shown for

	void FirstRun() override;
	void Hide(const std::string &next) override;
	void Step() override;
	void Back(int code) override;
	bool DoAction(const std::string &button) override;
	void OnKeyboardEvent(int code, bool pressed) override;
	void GoOn(); // from a level that was won: to the map, or to the last one of all

protected:
	void Enter() override;
	void OnArrival() override;

private:
	void Retry();

	int until_keys = 0; // steps
};
extern result_screen End;
