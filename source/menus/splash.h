#pragma once

#include "menus/menus.h"

// The title screen: the words fall into place, and stay until the player has had enough of them. Each letter bursts when it
// is touched. Meanwhile the game loads its pictures and sounds.
struct splash : Screen
{
	void Show() override;
	void OnKeyboardEvent(int code, bool pressed) override;
	void OnPointerMoveEvent(double x, double y) override;
	void OnMouseLeftEvent(bool pressed) override;
	void GetRenderTables(std::vector<Layer *> &list) override;

private:
	void Animate();
	void Fall(int word);
	void Land(int word);
	void Crash(int word); // its letters begin to stir
	void Twitch(const PropRef &letter, double seconds);
	bool Burst(const PropRef &letter);
	bool BurstByHand(const PropRef &letter);
	bool Touch(Vec pixel); // did it hit a letter?
	void Leave();

	bool pressed = false, leaving = false;
	int until_leave = 0; // steps; they count from the first burst on
};
extern splash Splash;
