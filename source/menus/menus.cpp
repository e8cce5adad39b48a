#include "menus/menus.h"

#include "engine/audio.h"
#include "engine/campaign/progress.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/keys.h"
#include "engine/loading.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/words.h"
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
#include "platform/text.h"

namespace Menus {
	std::string current, last_menu;

	// All screens by name. Asking for any other does nothing.
	static const std::map<std::string, Screen *> screens{{"splash", &Splash}, {"main", &Main}, {"end", &End},
		{"settings", &Settings}, {"info", &Info}, {"help", &Help}, {"about", &About}, {"credits", &Credits},
		{"backers", &Backers}, {"error", &Error}, {"tunes", &Tunes}, {"levels", &Levels}, {"shack", &Shack},
		{"languages", &Languages}, {"pages", &Pages}, {"comic", &Comic}, {"cutframe", &Cutframe},
		{"chalk", &Chalkboard}, {"quadrants", &Quadrants}};

	static Layer night(Game::viewport);       // dims the level behind a menu
	static Layer corner(Game::viewport);      // has the round button that leads back
	static Layer notice(Game::menu_viewport); // tells that a level is loading
	static PropRef back_button;
	static Linkable self;

	// Where the pointer was when a button, a finger or a key was pressed, in pixels. No hand lies quite still, nor does a
	// mouse on a table: until the pointer has gone farther than they tremble, it counts as lying here.
	static std::optional<Vec> still;

	static void LetGo();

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
		if(!back_button)
			corner.Insert(back_button = std::make_shared<Prop>());
		back_button->deck = Resources::buttons["back-corner-button"];
		back_button->scale = {radius / 32, radius / 32};
		back_button->location = Vec{-Game::worldWidth2, Game::worldHeight2} + Vec{radius, -radius} * .5;
	}

	void Init()
	{
		offscreen = {std::max(3 * Game::worldWidth, 2. * Game::screenWidth), 4 * Game::worldHeight};
		LoadSettings();
		Campaign::LoadProgress();
	}

	void Preload(int screen)
	{
		static constexpr SlidingScreen *LARGE[LARGE_SCREENS] = {&Main, &Shack, &Quadrants, &Levels};
		LARGE[screen - 1]->Build();
	}

	// Darkens the level behind a screen, or lights it again.
	static void Dim(bool dark)
	{
		const double depth = dark && !Game::apple ? .8 : 0;
		if(night.Empty())
		{
			SlidingScreen::Darken(night);
			night.base->colour = {0, 0, 0, 0};
		}
		Shell::menus->Tint(night.base, {depth, depth, depth, depth}, dark ? .75 : 0, Ease::ease_in);
	}

	bool Show(const std::string &name)
	{
		const auto wanted = screens.find(name);
		if(wanted == screens.end() || Animating())
			return false;
		if(active && current == name)
			return true;
		if(!Engine::Stands() && name != "splash")
			Main.Build(); // its table lies under all others
		if(Screen *old = Current())
			old->Hide(name);
		last_menu = current;
		current = name;
		active = true;
		Dim(name != "end");
		LetGo();
		notice.Clear();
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
		notice.Clear();
		active = false;
		Dim(false);
		return true;
	}

	void TellLoading()
	{
		if(!Game::mobile)
			return;
		for(const bool shadow : {true, false})
		{
			const TextRef text = std::make_shared<Text>(
				Words::Translate("LOADING") + "...", Resources::fonts["amiga"], 48, Rect::Around({500, 40}));
			text->location = shadow ? Vec(1.5, -121.5) : Vec(0, -120);
			text->colour = shadow ? Colour{0, 0, 0, 1} : Colour();
			notice.Insert(text);
		}
	}

	void Back(int code)
	{
		if(Screen *screen = Current())
			screen->Back(code);
	}

	// A screen that leaves lies under the one that comes.
	void GetRenderTables(std::vector<Layer *> &list)
	{
		if(Engine::Stands() && night.base->colour.a > 0)
			list.push_back(&night);
		else if(!Engine::Stands() && active && Main.built && current != "splash")
			list.push_back(Main.Backdrop());
		for(const bool last : {false, true})
			for(const auto &[name, screen] : screens)
				if(screen->visible && (name == current) == last)
					screen->GetRenderTables(list);
		if(active && !screens.at(current)->no_back_button)
			list.push_back(&corner);
		list.push_back(&notice);
	}

	static Luggage packed;
	const Luggage &Packed() { return packed; }

	void TakeLuggage()
	{
		packed = {Shack.level, {}, {}};
		for(std::size_t i = 0; i < Shack.seeds.size(); ++i)
			if(Shack.seed_selects[i])
				packed.seeds.push_back(Shack.seeds[i].item);
		for(std::size_t i = 0; i < Shack.tools.size(); ++i)
			if(Shack.tool_selects[i])
				packed.tools.push_back(Shack.tools[i]);
	}

	bool ShowsResult() { return End.visible; }
	bool ShowsLoss() { return active && current == "end" && !End.won; }

	bool HidesWorld()
	{
		if(!active || (current == "comic" && Comic.back_menu == "game"))
			return false;
		static const std::pair<const char *, const char *> OPAQUE[] = {{"levels", "quadrants"}, {"quadrants", "levels"},
			{"pages", "comic"}, {"levels", "comic"}, {"levels", "shack"}, {"levels", "chalk"}, {"shack", "levels"}};
		for(const auto &[now, before] : OPAQUE)
			if(current == now && last_menu == before)
				return true;
		return (Levels.visible && !Levels.animating) || (Quadrants.visible && !Quadrants.animating)
			|| current == "comic";
	}

	void ReadComic(int page)
	{
		Comic.back_menu = "game";
		Comic.page = page;
		Queue("comic");
	}

	void ShowPassed(int level) { Levels.ShowPassed(level); }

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

	bool NoTransition() { return Settings.no_menu_transitions; }
	bool AllowMouseLayerBuild() { return !Game::HasArg("nohud") && (Engine::resourced || current != "splash"); }

	void OnResize()
	{
		offscreen = {std::max(4 * Game::worldWidth, 3. * Game::screenWidth), 4 * Game::worldHeight};
		PlaceBackButton();
		for(const auto &[name, screen] : screens)
			screen->OnResize();
	}

	// Input.

	static bool LiesStill(Vec pixel)
	{
		constexpr double TREMBLES = 6; // units
		if(still && (notice.FromWindow(pixel) - notice.FromWindow(*still)).Length() > TREMBLES)
			still.reset();
		return still.has_value();
	}

	void OnKeyboardEvent(int code, bool pressed)
	{
		if(pressed && Key::LeadsBack(code))
			Back(code);
		if(Screen *screen = Current())
			screen->OnKeyboardEvent(code, pressed);
		if(pressed)
			still = Input::pointer;
	}

	// The buttons for eating and for the disguise lead back, and do nothing else.
	bool OnJoystickButtonEvent(int code, bool pressed)
	{
		if(code != 'e' && code != 'r')
			OnKeyboardEvent(code, pressed);
		else if(pressed)
			Back(code);
		return Key::LeadsBack(code);
	}

	void OnPointerMoveEvent(double x, double y)
	{
		if(Screen *screen = LiesStill({x, y}) ? nullptr : Current())
			screen->OnPointerMoveEvent(x, y);
	}

	// Over a running level the round button opens the main menu.
	bool TestBackPress(bool pressed, double x, double y, bool in_world)
	{
		Screen *screen = Current();
		if(!pressed || (active && (!screen || screen->no_back_button)))
			return false;
		const Vec corner_at{-Game::worldWidth2, Game::worldHeight2},
			at = in_world ? Vec(x, y) : corner.FromWindow({x, y});
		if((at - corner_at).Length() > BackRadius())
			return false;
		Audio::PlayMenuSound("back", .5);
		if(screen)
			screen->Back(0);
		else if(Show("main"))
			Engine::Pause();
		return true;
	}

	void OnMouseLeftEvent(bool pressed)
	{
		if(TestBackPress(pressed, Input::pointer.x, Input::pointer.y))
			return;
		const Vec at = Input::pointer;
		if(pressed)
			still = at;
		else
			Input::pointer = std::exchange(still, {}).value_or(at);
		if(Screen *screen = Current())
			screen->OnMouseLeftEvent(pressed);
		Input::pointer = at;
	}

	static std::optional<int> last_finger; // that came down on this screen; others don't count

	void OnTouchEvent(Input::Touch kind, int index, double x, double y)
	{
		if(kind == Input::Touch::down && Current())
			last_finger = index;
		const bool mouse = Game::pretendTouch && kind == Input::Touch::move; // it also moves without being pressed
		if(last_finger != index && !mouse)
			return;
		if(kind == Input::Touch::up)
			last_finger.reset();
		finger = true;
		if(kind == Input::Touch::down)
			still.reset();
		Input::pointer = {x, y};
		OnPointerMoveEvent(x, y);
		if(kind != Input::Touch::move)
			OnMouseLeftEvent(kind == Input::Touch::down);
		finger = false;
	}

	// The stick walks over the buttons as the keys do, again and again while it is held.
	static struct
	{
		int across = 0, down = 0; // how it is held: -1, 0 or 1
		int key = 0, wait = 0;    // the key that it presses, and in how many steps
		bool spent = false;       // it was held before the screen came
	} stick;

	void OnJoystickAxisEvent(const std::string &axis, int value)
	{
		if(axis == "MOVE_X")
			stick.across = value;
		else if(axis == "MOVE_Y")
			stick.down = value;
	}

	// What was held before a screen came doesn't count there until it is let go.
	static void LetGo()
	{
		last_finger.reset();
		still.reset();
		stick.spent = true;
	}

	// Nobody pushes a stick quite straight. So the direction that came first counts until it is let go, and another only
	// once it has lasted a little.
	static void StepStick()
	{
		constexpr int REPEAT = 16, TURN = 2; // steps
		const int across = stick.across > 0 ? 'd' : stick.across < 0 ? 'a' : 0;
		const int upright = stick.down > 0 ? 's' : stick.down < 0 ? 'w' : 0;
		if(!across && !upright)
			stick.spent = false;
		if(!stick.key || (stick.key != across && stick.key != upright))
		{
			stick.wait = stick.key ? TURN : 0;
			stick.key = across ? across : upright;
		}
		if(stick.key && !stick.spent && --stick.wait < 0)
		{
			stick.wait = REPEAT;
			OnKeyboardEvent(stick.key, true);
		}
	}

	void Step()
	{
		StepStick();
		if(active)
			screens.at(current)->Step();
	}

	void OnMouseWheel(int direction)
	{
		if(Screen *screen = Current())
			screen->OnMouseWheel(direction);
	}
}
