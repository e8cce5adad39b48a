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
	void GetRenderTables(std::vector<Layer *> &list) override;
	void GoOn(); // from a level that was won: to the map, or to the last one of all

protected:
	void Enter() override;

private:
	void Retry();
	ActionRef GetDark();
	void StartAgain();

	bool dark = false; // a level is about to begin
};
extern result_screen End;
