#include "engine/console.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/keys.h"
#include "engine/loading.h"
#include "engine/log.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "menus/menus.h"
#include "platform/input.h"
#include "platform/window.h"

#include <ctime>
#include <set>

// Passes the player's input on to the console, the open menu or the level.
namespace Shell {
	bool OpenMenu()
	{
		if(!Engine::Stands() || Menus::active || !Menus::Show("main"))
			return false;
		Engine::Pause();
		return true;
	}

	static bool IsMenuKey(int code) { return code == Key::escape || code == Key::other_escape; }

	bool OnBackButtonPressed()
	{
		static std::time_t last = 0;
		const std::time_t now = std::time(nullptr);
		if(now <= last)
			return true;
		last = now;
		if(Menus::active)
			Menus::Back();
		else
			OpenMenu();
		return true;
	}

	// The console's own keys, and those that pause and step the level. True: nobody else may handle the key.
	static bool ConsoleKey(int code, bool pressed)
	{
		if(!Game::console)
			return false;
		if(pressed && (code == '`' || code == '~'))
		{
			Console::Flip();
			return true;
		}
		if(pressed && Engine::Stands())
			switch(code)
			{
				case '\\': Engine::Flip(); break;
				case '[': Engine::Pause(); break;
				case ']': Engine::Resume(); break;
				case '\'': Engine::Advance(); break;
			}
		if(Console::visible && Console::control)
		{
			Console::OnKeyboardEvent(code, pressed);
			return true;
		}
		if(Console::visible && pressed && code == '/')
		{
			Console::Control(true);
			Engine::Pause();
		}
		return false;
	}

	// Keys that the window and the program answer to.
	static void ProgramKey(int code)
	{
		static constexpr int CTRL_F = 6, CTRL_G = 7, CTRL_V = 22;
		if(code == 'p')
			Game::Snapshot();
		if(!Game::desktop)
			return;
		if(code == CTRL_F || code == Key::F11 || code == CTRL_G || code == Key::F10)
		{
			Game::FullScreenFlip(code == CTRL_G || code == Key::F10);
			Menus::SettingsChange();
		}
		if(code == CTRL_V || code == Key::F9)
			Window::SetVerticalSync(Game::vsync = !Game::vsync);
	}

	// With Shift the keys for walking become capitals, and Tillwick walks slowly. A key is released as it was pressed,
	// whatever Shift does meanwhile.
	static bool IsCapital(int code, bool pressed, bool shift)
	{
		static std::set<int> capitals;
		if(!pressed)
			return capitals.erase(code);
		return shift && capitals.insert(code).second;
	}
	static int Capital(int code) { return util::in_table(code, {'w', 'a', 's', 'd'}) ? code - 'a' + 'A' : code; }

	static void LevelKey(int code, bool pressed)
	{
		if(Engine::Running())
			Engine::OnKeyboardEvent(code, pressed);
		else if(Engine::Paused())
			Engine::OnKeyboardEventPaused(code, pressed);
	}

	void OnKeyboardEvent(int code, bool pressed, bool shift)
	{
		if(ConsoleKey(code, pressed))
			return;
		// One press opens a menu or acts in an open one, never both.
		const bool menu = Menus::active, main_menu = menu && Menus::current == "main";
		bool done = false;
		if(pressed && code == 'o') // stands in for the back button of a phone
			done = OnBackButtonPressed();
		if(pressed && code == 'q' && !Game::release)
		{
			log("QUIT");
			Game::Exit();
		}

		const int key = Keys::static_key(code), routed = Keys::routed_key(key);
		const bool capital = IsCapital(code, pressed, shift);
		LevelKey(capital ? Capital(routed) : routed, pressed);
		if(pressed)
			ProgramKey(routed);
		if(pressed && IsMenuKey(routed) && !done)
		{
			if(Engine::Stands() && main_menu)
			{
				Menus::Back();
				done = true;
			}
			else if(!menu && OpenMenu())
				HUD::put_away = false;
		}
		if(menu && !done)
			Menus::OnKeyboardEvent(capital ? Capital(key) : key, pressed);
	}

	// The first move of the pointer shows the game's own cursor, as soon as the screen allows it.
	static bool TakePointer()
	{
		if(Game::cursorVisible)
			return true;
		if(!Menus::AllowMouseLayerBuild())
			return false;
		Engine::LoadResources();
		Game::BuildMouseLayer();
		Game::cursorVisible = true;
		HUD::BuildButtonUI();
		return true;
	}

	void OnPointerMoveEvent(double x, double y)
	{
		if(!TakePointer())
			return;
		Game::PlaceCursor({x, y});
		if(Console::visible && Console::control)
			Console::OnMoveEvent(x, y);
		if(Game::pretendTouch)
			return OnTouchEvent(Input::Touch::move, 1, x, y);
		Engine::Point({x, y});
		if(Menus::active)
			Menus::OnPointerMoveEvent(x, y);
		else if(Engine::Running())
			Engine::OnPointerMoveEvent();
	}

	void OnMouseLeftEvent(bool pressed)
	{
		if(Console::visible && Console::control)
			Console::OnMouseLeftEvent(pressed);
		if(Menus::active)
			Menus::OnMouseLeftEvent(pressed);
		else if(Engine::Running())
			Engine::OnMouseLeftEvent(pressed);
		else if(Engine::Paused())
			Engine::OnPressPaused(pressed);
	}

	void OnMouseWheel(int delta)
	{
		if(Menus::active)
			Menus::OnMouseWheel(delta);
		else
			Engine::OnMouseWheel(delta);
	}

	void OnTouchEvent(Input::Touch kind, int id, double x, double y)
	{
		const bool moves = kind == Input::Touch::move, down = kind == Input::Touch::down;
		Engine::Point({x, y});
		if(Console::visible && Console::control)
		{
			if(!moves)
				Console::OnPressEvent(x, y, down);
		}
		else if(Menus::active)
			Menus::OnTouchEvent(kind, id, x, y);
		else if(Engine::Running())
			Engine::OnTouchEvent(kind, id);
		else if(Engine::Paused() && !moves)
			Engine::OnPressPaused(down);
	}

	void OnJoystickButton(int button, bool pressed)
	{
		Game::joystick = true;
		if(Game::cursorVisible)
		{
			Game::cursorVisible = false;
			if(Engine::Stands())
				HUD::BuildButtonUI();
		}
		const auto code = Keys::button_key(button);
		if(!code)
			return;
		const bool menu = Menus::active, main_menu = menu && Menus::current == "main";
		if(menu && Menus::OnJoystickButtonEvent(*code, pressed))
			return;
		LevelKey(*code, pressed);
		if(!pressed || !IsMenuKey(*code))
			return;
		if(!menu)
			OpenMenu();
		else if(Engine::Stands() && main_menu && Menus::Hide())
			Engine::Resume();
	}

	// A stick reports again and again, as it trembles. At rest it must not stop Tillwick while a key makes him walk. Held
	// while control is given back, or while something new comes into his hands, it lets him walk on, but not throw on.
	void OnJoystickAxis(int axis, int raw)
	{
		static std::map<int, int> pushed;
		const int value = (raw > Keys::axis_dead_zone) - (raw < -Keys::axis_dead_zone);
		if(std::exchange(pushed[axis], value) != value || (value && Keys::axis_name(axis).starts_with("MOVE")))
			OnJoystickAxisEvent(axis, value);
	}

	void OnJoystickAxisEvent(int axis, int value)
	{
		const std::string name = Keys::axis_name(axis);
		if(name.empty())
			return;
		Engine::OnJoystickAxisEvent(name, value);
		Menus::OnJoystickAxisEvent(name, value);
	}

	void OnScreenResize(int width, int height)
	{
		Game::screenWidth = width;
		Game::screenHeight = height;
		Game::ResizeViewports();
		Menus::OnResize();
		Engine::OnResize();
	}

	void ArrangeCallbacks()
	{
		Input::Listeners &tell = Input::listeners;
		tell.key = [](int code, bool pressed) { OnKeyboardEvent(code, pressed, Input::shift); };
		tell.back = OnBackButtonPressed;
		tell.resize = [](Vec size) { OnScreenResize(int(size.x), int(size.y)); };
		if(!Game::cabinet)
		{
			Game::mouseInput = Machine::HasPointer();
			tell.pointer = [](Vec at) {
				const double scale = Game::buffer_render ? 0.5 : 1; // the picture is enlarged
				OnPointerMoveEvent(at.x * scale, at.y * scale);
			};
			tell.button = [](Input::Button button, bool pressed) {
				if(button == Input::Button::left)
					OnMouseLeftEvent(pressed);
			};
			tell.wheel = OnMouseWheel;
			tell.touch = [](Input::Touch kind, int id, Vec at) { OnTouchEvent(kind, id, at.x, at.y); };
			if(Machine::HasTouch())
				log("- touch detected");
			if(Machine::HasWheel())
				log("- mouse wheel detected");
		}
		const bool wanted = Game::joystick_brand != "none";
		if(Machine::HasPad())
			log(wanted ? "- joystick detected" : "- joystick detected\n- joystick manually disabled");
		Game::joystick = wanted && Machine::HasPad();
		if(wanted)
		{
			tell.pad_button = OnJoystickButton;
			tell.pad_axis = OnJoystickAxis;
		}
	}
}
