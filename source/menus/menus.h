#pragma once

#include "platform/prop.h"

#include <optional>
#include <string>
#include <vector>

namespace Input {
	enum class Touch;
}
struct Viewport;

namespace Game {
	// Of the menus' panels: as large as in the pictures' own, but nothing is cut off in a narrow window.
	extern Viewport panel_viewport;
}

// One screen: the main menu, the map of levels, the comic ...
struct Screen : Linkable
{
	bool visible = false, animating = false; // on the screen; sliding in or out
	bool no_back_button = false;
	bool built = false; // its pictures are there

	virtual void FirstRun() {} // builds its pictures, once
	virtual void Show() {}
	virtual void Hide(const std::string & /*next*/) {}
	virtual void Step() {}
	virtual void Back(int /*code*/) {}
	virtual bool DoAction(const std::string & /*tag*/) { return false; }
	virtual void OnKeyboardEvent(int /*code*/, bool /*pressed*/) {}
	virtual void OnPointerMoveEvent(double /*x*/, double /*y*/) {} // in the window's pixels
	virtual void OnMouseLeftEvent(bool /*pressed*/) {}
	virtual void OnMouseWheel(int /*direction*/) {}
	virtual void OnResize() {}
	virtual void OnLanguageChange() {}
	virtual void GetRenderTables(std::vector<Layer *> &) {}
};

// Shows one screen at a time, over the level or instead of it.
namespace Menus {
	inline bool active = false;            // a screen is shown
	extern std::string current, last_menu; // its name, and that of the one before
	inline bool finger = false;            // the pointer that moves or presses is one
	inline Vec offscreen;                  // so far off a hidden screen waits, across and up

	void Init(); // reads and applies the player's settings
	inline constexpr int LARGE_SCREENS = 4;
	void Preload(int screen); // 1 to LARGE_SCREENS: nobody has to wait when it is opened
	void Step();              // once a simulation step

	bool Show(const std::string &name);  // false while a screen is sliding
	void Queue(const std::string &name); // shows it as soon as that is possible
	bool Hide();
	void TellLoading(); // small machines need a while for a level
	void Back(int code = 0);

	void LoadSettings();
	void SaveSettings();
	bool HaveSettings();   // from an earlier run
	void SettingsChange(); // shows them anew
	void UpdateLanguage();
	bool NoTransition();
	bool AllowMouseLayerBuild();

	// What a level wants to know of the screens, or wants of them.
	struct Luggage
	{
		std::optional<int> level; // that it was packed for
		std::vector<std::string> seeds, tools;
	};
	Luggage Packed();   // in the shed
	bool ShowsResult(); // over the level
	bool ShowsLoss();   // that may yet turn into a win
	bool HidesWorld();  // all of it
	void ReadComic(int page);
	void ShowPassed(int level);

	void GetRenderTables(std::vector<Layer *> &list);
	void OnResize();
	void OnKeyboardEvent(int code, bool pressed);
	bool OnJoystickButtonEvent(int code, bool pressed); // did a screen take it?
	void OnJoystickAxisEvent(const std::string &axis, int value);
	void OnPointerMoveEvent(double x, double y);
	void OnMouseLeftEvent(bool pressed);
	void OnMouseWheel(int direction);
	void OnTouchEvent(Input::Touch kind, int index, double x, double y);
	bool TestBackPress(bool pressed, double x, double y, bool in_world = false); // was the round button hit?
}
