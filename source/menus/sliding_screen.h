#pragma once

#include "engine/resources.h"
#include "menus/menus.h"
#include "platform/actions.h"
#include "platform/layer.h"

#include <functional>
#include <map>

// A picture that can be pressed. Under the pointer, or chosen by keys, it shows its other look.
struct MenuButton
{
	std::string name;
	PropRef plain, hover;
	Rect place; // where the pointer hits it, in the screen's units
	std::string hover_sound = "button-hover", click_sound = "button-press";
	bool enabled = true;
	bool there = true;   // seen at all
	double grow = 1.05;  // when it is chosen
	bool both = false;   // its first look stays under the other
	bool picked = false; // it keeps its other look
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
	std::string chosen;                     // the button that shows its other look; empty: none
	std::string first_button;

	MenuButton *Find(const std::string &button);
	void Choose(const std::string &button, bool silent = false);
	void Enable(MenuButton &button, bool enabled);
	MenuButton *Under(Vec pixel);
	// How the keys walk over the entries: as they stand in rows. An empty name is a gap.
	void Arrange(const std::vector<std::vector<std::string>> &rows);
	static int Sideways(int code); // is it a key to the right (1) or to the left (-1)?
	virtual void Enter() {}        // each time before it slides in
	virtual void OnChoose() {}     // another button is chosen
	virtual Vec Aside() const;     // where it waits out of sight

private:
	void Slide(Vec to, std::function<void()> done);
	void Press(MenuButton &button);

	ActionRef slide;
};
