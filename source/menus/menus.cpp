#include "menus/menus.h"

#include "engine/audio.h"
#include "engine/campaign/progress.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "menus/chalkboard.h"
#include "menus/comic.h"
#include "menus/credits.h"
#include "menus/cutframe.h"
#include "menus/end.h"
#include "menus/info.h"
#include "menus/languages.h"
#include "menus/levels.h"
#include "menus/main_menu.h"
#include "menus/quadrants.h"
#include "menus/settings.h"
#include "menus/shack.h"
#include "menus/splash.h"
#include "menus/tunes.h"
#include "platform/input.h"
#include "platform/pen.h"

namespace Menus {
	std::string current, last_menu;

	// Those that there are. The others are asked for in vain.
	static const std::map<std::string, Screen *> screens{{"splash", &Splash}, {"main", &Main}, {"end", &End},
		{"settings", &Settings}, {"info", &Info}, {"help", &Help}, {"about", &About}, {"credits", &Credits},
		{"backers", &Backers}, {"error", &Error}, {"tunes", &Tunes}, {"levels", &Levels}, {"shack", &Shack},
		{"languages", &Languages}, {"pages", &Pages}, {"comic", &Comic}, {"cutframe", &Cutframe},
		{"chalk", &Chalkboard}, {"quadrants", &Quadrants}};

	static Layer black_layer(Game::viewport); // dims the level behind a menu
	static Layer corner(Game::viewport);      // has the round button that leads back
	static PropRef back_button;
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

	static double BackRadius() { return Game::phone ? 57.6 : 32; }

	static void PlaceBackButton()
	{
		const double radius = BackRadius();
		back_loc_x = -Game::worldWidth2 + radius / 2;
		back_loc_y = Game::worldHeight2 - radius / 2;
		if(!back_button)
			corner.Insert(back_button = std::make_shared<Prop>());
		back_button->deck = Resources::buttons["back-corner-button"];
		back_button->scale = {radius / 32, radius / 32};
		back_button->location = {back_loc_x, back_loc_y};
	}

	void Init()
	{
		LoadSettings();
		Campaign::LoadProgress();
	}
	void PreloadMenus() { Main.Build(); }
	void PreloadMenus(int slice)
	{
		if(slice == 1)
			PreloadMenus();
	}

	void Create(const std::string &) {}
	void Remove(const std::string &) {}

	bool Show(const std::string &name)
	{
		const auto wanted = screens.find(name);
		if(wanted == screens.end() || Animating())
			return false;
		if(active && current == name)
			return true;
		if(!Engine::primed && name != "splash")
			Main.Build(); // its table lies under all others
		if(Screen *old = Current())
			old->Hide(name);
		last_menu = std::exchange(current, name);
		active = true;
		PlaceBackButton();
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
		else if(active && Main.built && current != "splash")
			list.push_back(Main.Backdrop());
		for(const auto &[name, screen] : screens)
			if(screen->visible)
				screen->GetRenderTables(list);
		if(active && !screens.at(current)->no_back_button)
			list.push_back(&corner);
	}

	void SettingsChange()
	{
		if(Current() == &Settings)
			Settings.Change();
	}

	void UpdateLanguage()
	{
		for(const auto &[name, screen] : screens)
			if(screen->built)
				screen->OnLanguageChange();
	}

	bool NoTransition() { return false; }
	bool AllowMouseLayerBuild() { return Engine::primed || current != "splash"; }

	void OnResize()
	{
		PlaceBackButton();
		for(const auto &[name, screen] : screens)
			screen->OnResize();
	}

	// Input.

	static bool LeadsBack(int code) { return util::in_table(code, {27, 283, int('e'), int('r')}); }

	void OnKeyboardEvent(int code, bool pressed)
	{
		by_keys = true;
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
		by_keys = false;
		if(Screen *screen = Current())
			screen->OnPointerMoveEvent(x, y);
	}

	bool TestBackPress(bool pressed, double x, double y, bool in_world)
	{
		Screen *screen = Current();
		if(!pressed || !screen || screen->no_back_button)
			return false;
		const Vec corner_at{-Game::worldWidth2, Game::worldHeight2},
			at = in_world ? Vec(x, y) : corner.FromWindow({x, y});
		if((at - corner_at).Length() > BackRadius())
			return false;
		Audio::PlayMenuSound("back", .5);
		screen->Back(0);
		return true;
	}

	void OnMouseLeftEvent(bool pressed)
	{
		if(TestBackPress(pressed, Input::pointer.x, Input::pointer.y))
			return;
		if(Screen *screen = Current())
			screen->OnMouseLeftEvent(pressed);
	}

	void OnTouchEvent(Input::Touch kind, int, double x, double y, int)
	{
		finger = true;
		Input::pointer = {x, y};
		OnPointerMoveEvent(x, y);
		if(kind != Input::Touch::move)
			OnMouseLeftEvent(kind == Input::Touch::down);
		finger = false;
	}

	// The stick walks over the buttons as the keys do, again and again while it is held.
	struct Stick
	{
		const char *axis;
		int less, more; // keys
		int held = 0, wait = 0;
	};
	static Stick sticks[] = {{"MOVE_X", 'a', 'd'}, {"MOVE_Y", 'w', 's'}};

	void OnJoystickAxisEvent(const std::string &axis, int, int value)
	{
		for(Stick &stick : sticks)
			if(axis == stick.axis && value != stick.held)
			{
				stick.held = value;
				stick.wait = 0;
			}
	}

	static void StepSticks()
	{
		constexpr int REPEAT = 16; // steps
		for(Stick &stick : sticks)
			if(stick.held && --stick.wait < 0)
			{
				stick.wait = REPEAT;
				OnKeyboardEvent(stick.held > 0 ? stick.more : stick.less, true);
			}
	}

	void Step()
	{
		StepSticks();
		if(Screen *screen = Current())
			screen->Step();
	}

	void OnMouseRightEvent(bool) {}
	void OnMouseMiddleEvent(bool) {}

	void OnMouseWheel(int direction)
	{
		if(Screen *screen = Current())
			screen->OnMouseWheel(direction);
	}
}
