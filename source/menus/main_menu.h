#pragma once

#include "menus/sliding_screen.h"

// The main menu: a table with a globe, a map, a comic book and a shed that lead to other screens. It opens over a paused
// level as well.
struct main_menu : SlidingScreen
{
	void FirstRun() override;
	void Show() override;
	void Hide(const std::string &next) override;
	void Back(int code) override; // the level goes on
	bool DoAction(const std::string &button) override;
	void OnLanguageChange() override;
	void GetRenderTables(std::vector<Layer *> &list) override;
	Layer *Backdrop(); // the bare table, for screens that open before any level

protected:
	void Enter() override;
	void OnArrival() override;
	void OnLight(const MenuButton &button, bool lit) override;

private:
	void Open(const std::string &button);
	void StartAgain(); // the level
	void Quit();
};
extern main_menu Main;
