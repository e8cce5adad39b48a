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
	// The view of the menus' panels: the whole window, but never less than 640 units wide, so that nothing is cut off.
	extern Viewport panel_viewport;
}

// The base of all screens: the main menu, the map of levels, the comic book ... Their names stand in menus.cpp.
struct Screen : Linkable
{
	bool visible = false, animating = false; // on the screen; sliding in or out
	bool no_back_button = false;
	bool built = false; // its pictures are there

	virtual void FirstRun() {} // builds its pictures, once
	virtual void Show() {}
	virtual void Hide(const std::string & /*next*/) {} // next: the screen that comes; "none": the level is seen
	virtual void Step() {}
	virtual void Back(int /*code*/) {}                                   // by this key; 0: by the round button
	virtual bool DoAction(const std::string & /*tag*/) { return false; } // this button was pressed
	virtual void OnKeyboardEvent(int /*code*/, bool /*pressed*/) {}
	virtual void OnPointerMoveEvent(double /*x*/, double /*y*/) {} // in the window's pixels
	virtual void OnMouseLeftEvent(bool /*pressed*/) {}
	virtual void OnMouseWheel(int /*direction*/) {}
	virtual void OnResize() {}
	virtual void OnLanguageChange() {}
	virtual void GetRenderTables(std::vector<Layer *> &) {} // adds its layers, from back to front
};

// Shows one screen at a time, over the level or instead of it.
namespace Menus {
	inline bool active = false;            // a screen is shown
	extern std::string current, last_menu; // its name, and that of the one before
	inline bool finger = false;            // the current pointer event comes from a finger
	inline Vec offscreen;                  // how far away hidden screens wait, across and up

	void Init(); // reads and applies the player's settings
	inline constexpr int LARGE_SCREENS = 4;
	void Preload(int screen); // builds a large screen, 1 to LARGE_SCREENS, so that it opens at once
	void Step();              // once a simulation step

	bool Show(const std::string &name);  // false while a screen is sliding
	void Queue(const std::string &name); // shows it as soon as that is possible
	bool Hide();
	void TellLoading(); // shows that a level is loading, which takes small machines a while
	void Back(int code = 0);

	void LoadSettings();
	void SaveSettings();
	bool HaveSettings();   // from an earlier run
	void SettingsChange(); // the settings screen shows them anew
	void UpdateLanguage();
	bool NoTransition();
	bool AllowMouseLayerBuild();

	// What a level wants to know of the screens, or wants of them.
	struct Luggage
	{
		std::optional<int> level; // that it was packed for
		std::vector<std::string> seeds, tools;
	};
	void TakeLuggage(); // what lies ready in the shed goes along into a level
	const Luggage &Packed();
	bool ShowsResult(); // over the level
	bool ShowsLoss();   // that may yet turn into a win
	bool HidesWorld();  // nothing of the level can be seen
	void ReadComic(int page);
	void ShowPassed(int level);

	void GetRenderTables(std::vector<Layer *> &list);
	void OnResize();
	void OnKeyboardEvent(int code, bool pressed);
	bool OnJoystickButtonEvent(int code, bool pressed);           // did a screen take it?
	void OnJoystickAxisEvent(const std::string &axis, int value); // also while no screen is shown
	void OnPointerMoveEvent(double x, double y);
	void OnMouseLeftEvent(bool pressed);
	void OnMouseWheel(int direction);
	void OnTouchEvent(Input::Touch kind, int index, double x, double y);
	bool TestBackPress(bool pressed, double x, double y, bool in_world = false); // was the round button hit?
}
