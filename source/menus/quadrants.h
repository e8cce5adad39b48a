#pragma once

#include "menus/sliding_screen.h"

#include <optional>

// The map of the islands: four on a ring that turns. The one in front leads to its map of levels.
struct quadrants : SlidingScreen
{
	int current_quadrant = 1;   // in front; 0: the ring turns
	bool allow_choice = true;   // on a first run only when the first island has woken up
	bool have_selected = false; // an island was chosen in this run

	void SwitchToDefaultQuadrant();
	void SetQuadrant(int quadrant);

	void FirstRun() override;
	void Hide(const std::string &next) override;
	void Step() override;
	void Back(int code) override;
	void OnResize() override;
	void OnKeyboardEvent(int code, bool pressed) override;
	void OnPointerMoveEvent(double x, double y) override;
	void OnMouseLeftEvent(bool pressed) override;

protected:
	void Enter() override;

private:
	bool MayChoose() const;
	void Refuse(int quadrant);
	void Turn(int way); // 1: to the next island
	void KeepTurning(); // one step of the turn
	void Select();
	void GainFocus(int quadrant);
	void WakeForest();
	void WakeTowers();
	void WakeDesert();
	void Awake(); // the island in front can be chosen from now on

	double theta = 0;            // of the ring, in degrees
	int way = 0, target = 0;     // where it turns: the direction, and the island
	bool may_look_round = false; // at islands that are still locked
	bool held = false, swiped = false;
	double press_x = 0; // of a finger, in pixels; it turns the ring by swiping
	int step = 0;       // since the ring came to rest
};
extern quadrants Quadrants;
