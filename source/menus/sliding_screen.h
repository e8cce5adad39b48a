#pragma once

#include "engine/resources.h"
#include "menus/menus.h"
#include "platform/actions.h"
#include "platform/layer.h"

#include <functional>
#include <map>
#include <optional>

// A picture that can be pressed. Under the pointer, or chosen by keys, it shows its other picture, `hover`.
struct MenuButton
{
	std::string name;
	PropRef plain, hover;
	Rect place; // where the pointer hits it, in the screen's units
	std::string hover_sound = "button-hover", click_sound = "button-press";
	// Circles as wide as `place`, by their centres from its middle. If there are any, the button is hit only within them.
	std::vector<Vec> circles = {};
	bool enabled = true;
	bool there = true;            // seen at all
	double grow = 1.05;           // how much larger it is while it is chosen
	bool both = false;            // `plain` is still seen under `hover`
	bool picked = false;          // `hover` is seen though it isn't chosen
	std::optional<Vec> size = {}; // its scale at rest; known as soon as it has been chosen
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

	static void Darken(Layer &layer); // puts a black sheet behind the layer's pictures
	static PropRef ShowFrame(Layer &layer, const Resources::SpritePack &pack, const std::string &frame, double priority,
		const PropRef &whole);

protected:
	struct Neighbours
	{
		std::string right, left, up, down;
	};

	std::vector<Layer *> layers; // from back to front; the buttons are in the last one
	std::vector<MenuButton> buttons;
	std::map<std::string, Neighbours> ways; // where the arrow keys lead, unless there is a grid
	std::string chosen;                     // the button that a key presses; empty: none
	bool lit = false;                       // `chosen` shows its other picture; not once the pointer has left it
	std::string first_button;               // chosen when the screen opens: the one that was pressed last
	std::string home;                       // where diagonal keys lead, such as those in the corners of the keypad
	bool at_once = false;                   // a finger presses like the mouse: as soon as it comes down
	struct Edge
	{
		static constexpr Vec above{0, 1}, below{0, -1}, left{-1, 0}, right{1, 0};
	};
	Vec side = Edge::above;             // where it waits out of sight, and comes back from
	int pause = 0;                      // steps before it comes in
	static double SlideTime();          // of most screens, in seconds
	std::optional<double> next_slide{}; // how many seconds the next slide takes

	MenuButton *Find(const std::string &button);
	void Choose(const std::string &button, bool silent = false);
	void Leave(); // the pointer is on no button any more
	void Enable(MenuButton &button, bool enabled);
	MenuButton *Under(Vec pixel);
	void ShowChoice(); // after the looks of buttons have changed
	// How the keys walk over the buttons: up and down a list, along a row, or over a grid, where an empty name is a gap.
	void List(const std::vector<std::string> &names);
	void Row(const std::vector<std::string> &names);
	void Grid(std::vector<std::vector<std::string>> rows, bool reads_on = false); // from a row's end to the next row
	std::string Next(const std::string &from, Vec way) const; // empty: the key doesn't lead anywhere
	void Soon(int steps, std::function<void()> deed);         // does it after so many steps. Of several the last counts
	virtual void Enter() {}                                   // each time before it slides in
	virtual void OnArrival() {}                               // it has slid in
	virtual void OnChoose() {}                                // another button is chosen, or none is lit any more
	virtual void OnLight(const MenuButton &, bool /*lit*/) {} // a button has changed its picture

private:
	struct Cell
	{
		int row, column;
	};
	Cell CellOf(const std::string &button) const;
	Cell Beside(Cell from, Vec way) const;

	void Park(bool in_view); // at once, without sliding
	void Slide(bool in, std::function<void()> done);
	void Light(MenuButton &button, bool on);
	void Obey(const std::string &button); // it was pressed

	std::vector<std::vector<std::string>> grid;
	bool reads_on = false;
	int column = 0; // of the grid, where the keys are: a button may fill more than one
	ActionRef slide, due;
	bool touched = false; // a finger went down on a button
};
