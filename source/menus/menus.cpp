#include "menus/menus.h"

#include "engine/engine.h"
#include "engine/game.h"
#include "engine/loading.h"
#include "menus/levels.h"
#include "menus/splash.h"
#include "platform/input.h"
#include "platform/layer.h"
#include "platform/pen.h"

// Until there are screens: the splash is a bar that fills, and leads into the farthest level; the main menu is a pause;
// the result of a level leads on at once.
namespace Menus {
	std::string current, last_menu;

	static Layer layer(Game::menu_viewport);
	static double loaded = 0; // of the splash's bar

	static void Draw(std::function<void(Pen &)> picture)
	{
		const PropRef prop = std::make_shared<Prop>();
		prop->bounds = Rect::Around({4 * Game::menuWidth, 4 * Game::menuHeight});
		prop->draw = std::move(picture);
		layer.Insert(prop);
	}

	static void DrawBar(Pen &pen)
	{
		constexpr double WIDTH = 240, HEIGHT = 10;
		pen.colour = {.3, .25, .15, 1};
		pen.Box(Rect::Around({WIDTH + 4, HEIGHT + 4}));
		pen.colour = {.95, .8, .3, 1};
		pen.Box({-WIDTH / 2, -HEIGHT / 2, -WIDTH / 2 + WIDTH * loaded, HEIGHT / 2});
	}

	static void DrawPause(Pen &pen)
	{
		pen.colour = {0, 0, 0, .5};
		pen.Box(Rect::Around({4 * Game::menuWidth, 4 * Game::menuHeight}));
		pen.colour = {.9, .9, .9, .9};
		pen.Box({-24, -30, -8, 30});
		pen.Box({8, -30, 24, 30});
	}

	void Init() { Levels.Init(); }
	void PreloadMenus() {}
	void PreloadMenus(int) {}
	void Create(const std::string &) {}
	void Remove(const std::string &) {}

	bool Show(const std::string &name)
	{
		if(name == "end")
		{
			const bool on = Engine::won && *Engine::level < Game::lastLevel;
			Engine::NewGame(*Engine::level + on, !Engine::won);
			return true;
		}
		const bool pause = name == "main" && Engine::primed;
		if(!pause && name != "splash" && name != "main")
			return false;
		if(!pause)
			Engine::ResourcesThreaded();
		layer.Clear();
		Draw(pause ? DrawPause : DrawBar);
		last_menu = std::exchange(current, pause ? "main" : "splash");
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
		if(active && current == "main" && Hide())
			Engine::Resume();
	}

	void Step()
	{
		if(current == "splash" && Engine::resourced && Hide())
			Engine::NewGame(Levels.HighestUnlockedLevel());
	}

	void FadeBlack() {}
	void SaveSettings() {}
	void SettingsChange() {}
	void UpdateLanguage() {}
	bool NoTransition() { return false; }
	bool AllowMouseLayerBuild() { return Engine::resourced; }

	void GetRenderTables(std::vector<Layer *> &list)
	{
		if(active)
			list.push_back(&layer);
	}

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

	void OnMouseLeftEvent(bool pressed)
	{
		if(!pressed)
			Back();
	}
	void OnTouchEvent(Input::Touch kind, int, double, double, int) { OnMouseLeftEvent(kind != Input::Touch::up); }

	void OnJoystickAxisEvent(const std::string &, int, int) {}
	void OnPointerMoveEvent(double, double) {}
	void OnMouseRightEvent(bool) {}
	void OnMouseMiddleEvent(bool) {}
	void OnMouseWheel(int) {}
	bool TestBackPress(bool, double, double, bool) { return false; }
}

void splash::UpdateLoading(double part) { Menus::loaded = part; }
