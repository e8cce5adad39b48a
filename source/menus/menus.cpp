#include "menus/menus.h"

namespace Menus {
	std::string current, last_menu;

	void Init() {}
	void PreloadMenus() {}
	void PreloadMenus(int) {}
	void Step() {}
	void Create(const std::string &) {}
	void Remove(const std::string &) {}
	bool Show(const std::string &) { return false; }
	void Queue(const std::string &) {}
	bool Hide() { return false; }
	void Back(int) {}
	void FadeBlack() {}
	void SaveSettings() {}
	void SettingsChange() {}
	void UpdateLanguage() {}
	bool NoTransition() { return false; }
	bool AllowMouseLayerBuild() { return true; }
	void GetRenderTables(std::vector<Layer *> &) {}
	void OnResize() {}
	void OnKeyboardEvent(int, bool) {}
	bool OnJoystickButtonEvent(int, bool) { return false; }
	void OnJoystickAxisEvent(const std::string &, int, double) {}
	void OnPointerMoveEvent(double, double) {}
	void OnMouseLeftEvent(bool) {}
	void OnMouseRightEvent(bool) {}
	void OnMouseMiddleEvent(bool) {}
	void OnMouseWheel(int) {}
	void OnTouchEvent(Input::Touch, int, double, double, int) {}
	bool TestBackPress(bool, double, double, bool) { return false; }
}
