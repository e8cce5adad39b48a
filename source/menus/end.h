#pragma once

#include "menus/sliding_screen.h"

// The result of a level, which goes on behind it. After a win Tillwick gets his breath back; after a loss Granny cries.
struct result_screen : SlidingScreen
{
	bool won = false; // it shows a win

	void FirstRun() override;
	void Hide(const std::string &next) override;
	void Step() override;
	void Back(int code) override;
	bool DoAction(const std::string &button) override;
	void GetRenderTables(std::vector<Layer *> &list) override;
	void GoOn(); // leaves a level that was won, for the map or the very last level

protected:
	void Enter() override;

private:
	void Retry();
	ActionRef GetDark();
	void StartAgain();

	bool dark = false; // a level is about to begin
};
extern result_screen End;
