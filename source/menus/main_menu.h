#pragma once

#include "menus/sliding_screen.h"

// A table with all that the game has: the globe, the map, the comic book, the shed. It opens over a paused level as well.
struct main_menu : SlidingScreen
{
	void FirstRun() override;
	void Step() override;
	void Back(int code) override; // the level goes on
	Layer *Backdrop();            // the bare table, for screens that open before any level
	bool DoAction(const std::string &button) override;

protected:
	void Enter() override;
};
extern main_menu Main;
