#pragma once

#include "engine/resources.h"
#include "menus/menus.h"
#include "platform/actions.h"
#include "platform/layer.h"

#include <functional>
#include <map>
#include <optional>

// A picture that can be pressed. Under the pointer, or chosen by keys, it shows its other look.
struct MenuButton
{
	std::string name;
	PropRef plain, hover;
	Rect place; // where the pointer hits it, in the screen's units
	std::string hover_sound = "button-hover", click_sound = "button-press";
	std::vector<Vec> circles = {}; // hit only within these, as wide as its place. Their centres, from its middle
	bool enabled = true;
	bool there = true;            // seen at all
	double grow = 1.05;           // when it is chosen
	bool both = false;            // its first look stays under the other
	bool picked = false;          // and the other stays as well
	std::optional<Vec> size = {}; // at rest; known as soon as it has been chosen
};

// A screen that slides in and out, with buttons that the pointer presses and keys walk over.
struct SlidingScreen : Screen
{
	void Build(); // its pictures, unless they are there
	void Show() override;
	void Hide(const std::string &next) override;
	void OnKeyboardEvent(int code, bool pressed) override;
	void OnPointerMoveEvent(double x, double y) override;
	void OnMouseLeftEvent(bool pressed) override;
	void OnResize() override;
	void GetRenderTables(std::vector<Layer *> &list) override;

	static void Darken(Layer &layer); // all over the window
	static PropRef ShowFrame(Layer &layer, const Resources::SpritePack &pack, const std::string &frame, double priority,
		const PropRef &whole);

protected:
	struct Neighbours
	{
		std::string right, left, up, down;
	};

	std::vector<Layer *> layers; // from back to front; the buttons are in the last one
	std::vector<MenuButton> buttons;
	std::map<std::string, Neighbours> ways; // for the keys, unless there is a grid
	std::string chosen;                     // the button that a key presses; empty: none
	bool lit = false;                       // it shows its other look; not once the pointer has left it
	std::string first_button;               // chosen when the screen opens: the one that was pressed last
	std::string home;                       // where keys lead that are no plain way
	bool at_once = false;                   // a finger presses like the mouse: as soon as it comes down
	struct Edge
	{
		static constexpr Vec above{0, 1}, below{0, -1}, left{-1, 0}, right{1, 0};
	};
	Vec side = Edge::above;             // where it waits out of sight. It comes back from where it went
	int pause = 0;                      // steps before it comes in
	static double SlideTime();          // as most take, in seconds
	std::optional<double> next_slide{}; // takes so long

	MenuButton *Find(const std::string &button);
	void Choose(const std::string &button, bool silent = false);
	void Leave(); // the pointer is on none
	void Enable(MenuButton &button, bool enabled);
	MenuButton *Under(Vec pixel);
	void ShowChoice(); // after the looks of buttons have changed
	// How the keys walk over the buttons: up and down a list, along a row, or over a grid, where an empty name is a gap.
	void List(const std::vector<std::string> &names);
	void Row(const std::vector<std::string> &names);
	void Grid(std::vector<std::vector<std::string>> rows, bool reads_on = false); // from a row's end to the next row
	std::string Next(const std::string &from, Vec way) const; // empty: the key doesn't lead anywhere
	void Soon(int steps, std::function<void()> deed);         // after a press. Of several the last counts
	virtual void Enter() {}                                   // each time before it slides in
	virtual void OnArrival() {}                               // it stands
	virtual void OnChoose() {}                                // another button is chosen, or none is lit any more
	virtual void OnLight(const MenuButton &, bool /*lit*/) {} // one has changed its look

private:
	struct Cell
	{
		int row, column;
	};
	Cell CellOf(const std::string &button) const;
	Cell Beside(Cell from, Vec way) const;

	void Park(bool in_view);
	void Slide(bool in, std::function<void()> done);
	void Light(MenuButton &button, bool on);
	void Obey(const std::string &button);

	std::vector<std::vector<std::string>> grid;
	bool reads_on = false;
	int column = 0; // of the grid, where the keys are: a button may fill more than one
	ActionRef slide, due;
	bool touched = false; // a finger went down on a button
};
