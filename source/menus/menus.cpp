#include "menus/menus.h"

#include "engine/engine.h"
#include "engine/game.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "menus/end.h"
#include "menus/levels.h"
#include "menus/main_menu.h"
#include "menus/splash.h"
#include "platform/input.h"
#include "platform/pen.h"

namespace Menus {
	std::string current, last_menu;

	// Those that there are. The others are asked for in vain.
	static const std::map<std::string, Screen *> screens{{"splash", &Splash}, {"main", &Main}, {"end", &End}};

	static Layer black_layer(Game::viewport); // dims the level behind a menu
	static Linkable self;

	static Screen *Current()
	{
		const auto found = screens.find(current);
		return active && found != screens.end() && !found->second->animating ? found->second : nullptr;
	}

	static bool Animating()
	{
		for(const auto &[name, screen] : screens)
			if(screen->animating)
				return true;
		return false;
	}

	void Init() { Levels.Init(); }
	void PreloadMenus() {}
	void PreloadMenus(int) {}
	void Create(const std::string &) {}
	void Remove(const std::string &) {}

	bool Show(const std::string &name)
	{
		const auto wanted = screens.find(name);
		if(wanted == screens.end() || Animating())
			return false;
		if(active && current == name)
			return true;
		if(Screen *old = Current())
			old->Hide(name);
		last_menu = std::exchange(current, name);
		active = true;
		wanted->second->Show();
		Resources::MouseCursor("tesk-c2.png", "menu");
		return true;
	}

	void Queue(const std::string &name)
	{
		constexpr double AGAIN = .25;
		if(!Show(name) && Animating())
			Shell::menus->After(AGAIN)->OnEnd(self, [name] { Queue(name); });
	}

	bool Hide()
	{
		if(Animating())
			return false;
		if(Screen *screen = Current())
			screen->Hide("none");
		active = false;
		return true;
	}

	void Back(int code)
	{
		if(Screen *screen = Current())
			screen->Back(code);
	}

	void Step()
	{
		if(Screen *screen = Current())
			screen->Step();
	}

	void FadeBlack()
	{
		black_layer.Clear();
		const PropRef sheet = std::make_shared<Prop>();
		sheet->bounds = Rect::Around({Game::worldWidth, Game::worldHeight});
		sheet->draw = [](Pen &pen) {
			pen.colour = {0, 0, 0, 1};
			pen.Box(Rect::Around({Game::worldWidth, Game::worldHeight}));
		};
		sheet->colour = {0, 0, 0, 0};
		black_layer.Insert(sheet);
		Shell::menus->Tint(sheet, {.8, .8, .8, .8}, .75, Ease::ease_in);
	}

	void GetRenderTables(std::vector<Layer *> &list)
	{
		if(active && Engine::primed && current != "end")
			list.push_back(&black_layer);
		for(const auto &[name, screen] : screens)
			if(screen->visible)
				screen->GetRenderTables(list);
	}

	void SaveSettings() {}
	void SettingsChange() {}
	void UpdateLanguage() {}
	bool NoTransition() { return false; }
	bool AllowMouseLayerBuild() { return Engine::primed || current != "splash"; }

	void OnResize()
	{
		for(const auto &[name, screen] : screens)
			screen->OnResize();
	}

	// Input.

	static bool LeadsBack(int code) { return util::in_table(code, {27, 283, int('e'), int('r')}); }

	void OnKeyboardEvent(int code, bool pressed)
	{
		if(pressed && LeadsBack(code))
			Back(code);
		if(Screen *screen = Current())
			screen->OnKeyboardEvent(code, pressed);
	}

	bool OnJoystickButtonEvent(int code, bool pressed)
	{
		OnKeyboardEvent(code, pressed);
		return LeadsBack(code);
	}

	void OnPointerMoveEvent(double x, double y)
	{
		if(Screen *screen = Current())
			screen->OnPointerMoveEvent(x, y);
	}

	void OnMouseLeftEvent(bool pressed)
	{
		if(Screen *screen = Current())
			screen->OnMouseLeftEvent(pressed);
	}

	void OnTouchEvent(Input::Touch kind, int, double x, double y, int)
	{
		OnPointerMoveEvent(x, y);
		if(kind != Input::Touch::move)
			OnMouseLeftEvent(kind == Input::Touch::down);
	}

	// The stick walks over the buttons as the keys do.
	void OnJoystickAxisEvent(const std::string &axis, int, int value)
	{
		if(value && axis == "MOVE_X")
			OnKeyboardEvent(value > 0 ? 'd' : 'a', true);
		if(value && axis == "MOVE_Y")
			OnKeyboardEvent(value > 0 ? 's' : 'w', true);
	}

	void OnMouseRightEvent(bool) {}
	void OnMouseMiddleEvent(bool) {}
	void OnMouseWheel(int) {}
	bool TestBackPress(bool, double, double, bool) { return false; }
}
