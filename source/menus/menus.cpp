#include "menus/menus.h"

#include "engine/engine.h"

namespace Menus {
	std::string current, last_menu;

	void Init() {}
	void PreloadMenus() {}
	void PreloadMenus(int) {}
	void Step() {}
	void Create(const std::string &) {}
	void Remove(const std::string &) {}

	// Until there are screens: the main menu is a pause, and the result of a level leads on at once.
	bool Show(const std::string &name)
	{
		if(name == "end")
			Engine::NewGame(*Engine::level + (Engine::won ? 1 : 0), !Engine::won);
		if(name != "main")
			return name == "end";
		last_menu = std::exchange(current, name);
		return active = true;
	}
	void Queue(const std::string &name) { Show(name); }
	bool Hide()
	{
		active = false;
		return true;
	}
	void Back(int)
	{
		if(active && Hide())
			Engine::Resume();
	}
	void FadeBlack() {}
	void SaveSettings() {}
	void SettingsChange() {}
	void UpdateLanguage() {}
	bool NoTransition() { return false; }
	bool AllowMouseLayerBuild() { return true; }
	void GetRenderTables(std::vector<Layer *> &) {}
	void OnResize() {}
	static bool LeadsBack(int code) { return code == 27 || code == 283 || code == 'e' || code == 'r'; }
	void OnKeyboardEvent(int code, bool pressed)
	{
		if(pressed && LeadsBack(code))
			Back(code);
	}
	bool OnJoystickButtonEvent(int code, bool pressed)
	{
		OnKeyboardEvent(code, pressed);
		return LeadsBack(code);
	}
	void OnJoystickAxisEvent(const std::string &, int, int) {}
	void OnPointerMoveEvent(double, double) {}
	void OnMouseLeftEvent(bool) {}
	void OnMouseRightEvent(bool) {}
	void OnMouseMiddleEvent(bool) {}
	void OnMouseWheel(int) {}
	void OnTouchEvent(Input::Touch, int, double, double, int) {}
	bool TestBackPress(bool, double, double, bool) { return false; }
}
