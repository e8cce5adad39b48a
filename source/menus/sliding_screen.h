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
	bool enabled = true;
	bool there = true;            // seen at all
	double grow = 1.05;           // when it is chosen
	bool both = false;            // its first look stays under the other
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
	std::map<std::string, Neighbours> ways; // for the keys
	std::string chosen;                     // the button that a key presses; empty: none
	bool lit = false;                       // it shows its other look; not once the pointer has left it
	std::string first_button;               // chosen when the screen opens: the one that was pressed last
	enum class Edge { above, below, left, right };
	Edge side = Edge::above; // where it waits out of sight. It comes back from where it went
	double slower = 1;       // than others, the next time it slides

	MenuButton *Find(const std::string &button);
	void Choose(const std::string &button, bool silent = false);
	void Leave(); // the pointer is on none
	void Enable(MenuButton &button, bool enabled);
	MenuButton *Under(Vec pixel);
	// How the keys walk over the entries: as they stand in rows. An empty name is a gap.
	void Arrange(const std::vector<std::vector<std::string>> &rows);
	void Arrange();            // the same by where they stand: to the nearest, and from the last to the other side
	virtual void Enter() {}    // each time before it slides in
	virtual void OnArrival();  // it stands
	virtual void OnChoose() {} // another button is chosen, or none is lit any more
	virtual void OnLight(const MenuButton &, bool /*lit*/) {} // one has changed its look

private:
	Vec Beyond() const; // the way to its side
	void Park(bool in_view);
	void Slide(bool in, std::function<void()> done);
	void ShowChoice();
	void Light(MenuButton &button, bool on);
	void Press(MenuButton &button);

	ActionRef slide;
	bool touched = false; // a finger went down on a button
};
