/*
 * Connects the game to the system through SDL: one window with its OpenGL context, the input, and
 * facts about the machine. `window` and `picture` are set by Open and are null again after Close.
 * SDL itself starts when something first calls Started, so the machine can be asked before there
 * is a window. TakeInput empties the event queue, and the Take functions translate each event into
 * calls of Input. They remember pressed keys, fingers and sticks between calls, so that a release
 * matches its press.
 */
#include "platform/window.h"

#include "platform/files.h"
#include "platform/input.h"
#include "platform/sound.h"

#include <SDL.h>

#include <array>
#include <cstdio>
#include <map>
#include <utility>

#ifndef _WIN32
#include <sys/utsname.h>
#endif

static SDL_Window *window = nullptr;
static SDL_GLContext picture = nullptr;

// Starts SDL at the first call. Without a display it still reports controllers and time.
static bool Started()
{
	static const bool video = [] {
		// The hints come before SDL_Init, so that they hold from the start. Without the two about
		// touch and mouse, one tap could arrive both as a finger and as a click.
		SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
		SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
		SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
		SDL_SetHint(SDL_HINT_VIDEO_MINIMIZE_ON_FOCUS_LOSS, "0");
		SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1"); // otherwise the button would leave the game
		SDL_SetMainReady();
		// Started separately from video, so that controllers work even if video fails.
		SDL_Init(SDL_INIT_GAMECONTROLLER | SDL_INIT_EVENTS);
		return SDL_Init(SDL_INIT_VIDEO) == 0;
	}();
	return video;
}

// True if nobody sees what is drawn. Tests ask for that; otherwise it means that there is no display.
static bool Unseen()
{
	// The driver is null as long as video hasn't started.
	const char *driver = SDL_GetCurrentVideoDriver();
	return !driver || std::string(driver) == "offscreen" || std::string(driver) == "dummy";
}

namespace Window {
	bool Open(const std::string &title, Vec size)
	{
		if(window)
			return true;
		// An unseen driver is accepted only if the environment variable asks for one.
		if(Started() && (!Unseen() || SDL_getenv("SDL_VIDEODRIVER")))
		{
			// SDL reads these when it creates the window and the context, so they must be set
			// before.
			SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
			SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
			SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
			SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
			window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(size.x),
				int(size.y), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
			picture = window ? SDL_GL_CreateContext(window) : nullptr;
		}
		if(!picture)
		{
			// The error is printed first, since the calls in Close could replace it. Close then
			// removes a window that got no context.
			std::printf("No window: %s\n", SDL_GetError());
			Close();
			return false;
		}
		// This needs a current context, which SDL_GL_CreateContext has just provided.
		SetVerticalSync(true);
		TakeText(false);
		return true;
	}

	void Close()
	{
		// The context goes before its window. Both pointers become null, so a second Close does
		// nothing and Open can start afresh.
		if(picture)
			SDL_GL_DeleteContext(std::exchange(picture, nullptr));
		if(window)
			SDL_DestroyWindow(std::exchange(window, nullptr));
	}

	// In pixels of the picture, which can be more than the window's own size on dense displays.
	// (0, 0) without a window.
	Vec Size()
	{
		int width = 0, height = 0;
		if(window)
			SDL_GL_GetDrawableSize(window, &width, &height);
		return {width, height};
	}

	void FullScreen(std::optional<Vec> size)
	{
		if(!window)
			return;
		// With a size, the display switches to the closest mode that it has. Without one, or if
		// the switch fails, the window covers the desktop at its present resolution. A display
		// index below 0 means an error, and the first display is taken.
		SDL_DisplayMode wanted{}, nearest;
		if(size)
		{
			wanted.w = int(size->x);
			wanted.h = int(size->y);
			if(SDL_GetClosestDisplayMode(std::max(0, SDL_GetWindowDisplayIndex(window)), &wanted, &nearest))
				SDL_SetWindowDisplayMode(window, &nearest);
		}
		if(!size || SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN) != 0)
			SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN_DESKTOP);
	}

	// A window as large as the display would have its title bar out of view.
	static void LeaveRoomForFrame()
	{
		static constexpr double PART = .75; // of the display
		SDL_Rect display;
		int width, height;
		SDL_GetWindowSize(window, &width, &height);
		// On a display of 1920 × 1080, a window 1920 wide becomes 1440 × 810, while one 1280 wide
		// stays as it is.
		if(SDL_GetDisplayBounds(std::max(0, SDL_GetWindowDisplayIndex(window)), &display) != 0 || width < display.w)
			return;
		SDL_SetWindowSize(window, int(display.w * PART), int(display.h * PART));
		SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
	}

	void LeaveFullScreen()
	{
		if(!window)
			return;
		// This comes first, because LeaveRoomForFrame has to measure and change the window outside
		// full screen.
		SDL_SetWindowFullscreen(window, 0);
		LeaveRoomForFrame();
	}

	void SetVerticalSync(bool on)
	{
		// -1 shows late frames at once, but not every driver knows it.
		if(picture && SDL_GL_SetSwapInterval(on ? -1 : 0) != 0)
			SDL_GL_SetSwapInterval(on);
	}

	void TakeText(bool take) { take ? SDL_StartTextInput() : SDL_StopTextInput(); }

	void Tell(const std::string &title, const std::string &words)
	{
		// The box waits for an answer, which nobody could give on an unseen display. `window` may
		// be null; the box then has no parent.
		if(!Unseen())
			SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), words.c_str(), window);
	}

	void ShowSystemCursor(bool show) { SDL_ShowCursor(show ? SDL_ENABLE : SDL_DISABLE); }

	void ShowPicture()
	{
		if(window)
			SDL_GL_SwapWindow(window);
	}

	// Takes keys that have no letter or digit of their own. F3 becomes F1 + 2, and plain ASCII
	// such as Escape or Space passes unchanged. Anything else gives 0, which TakeKey ignores.
	static int CodeOfSpecial(SDL_Keycode key)
	{
		using namespace Input;
		static const std::map<SDL_Keycode, int> codes = {{SDLK_RETURN, ENTER}, {SDLK_KP_ENTER, ENTER},
			{SDLK_LEFT, ARROW_LEFT}, {SDLK_UP, ARROW_UP}, {SDLK_RIGHT, ARROW_RIGHT}, {SDLK_DOWN, ARROW_DOWN},
			{SDLK_KP_4, ARROW_LEFT}, {SDLK_KP_8, ARROW_UP}, {SDLK_KP_6, ARROW_RIGHT}, {SDLK_KP_2, ARROW_DOWN},
			{SDLK_KP_9, KEYPAD_UP_RIGHT}, {SDLK_KP_3, KEYPAD_DOWN_RIGHT}, {SDLK_KP_7, KEYPAD_UP_LEFT},
			{SDLK_KP_1, KEYPAD_DOWN_LEFT}, {SDLK_KP_5, KEYPAD_MIDDLE}, {SDLK_KP_PLUS, '+'}, {SDLK_KP_MINUS, '-'}};
		if(auto found = codes.find(key); found != codes.end())
			return found->second;
		if(key >= SDLK_F1 && key <= SDLK_F12)
			return F1 + int(key - SDLK_F1);
		return key < 128 ? key : 0;
	}

	// The Latin letter of a key, or 0. On keyboards of other alphabets it is the letter at the same place of a Latin
	// keyboard.
	static int LetterOf(const SDL_Keysym &key)
	{
		if(key.sym >= 'a' && key.sym <= 'z')
			return key.sym;
		// Codes above Delete are either characters of other alphabets or, with the mask, keys
		// without a character, such as arrows. A Cyrillic ф on the key where a Latin keyboard has
		// A gives 'a'.
		const bool foreign = key.sym > SDLK_DELETE && !(key.sym & SDLK_SCANCODE_MASK);
		return foreign && key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z
			? 'a' + key.scancode - SDL_SCANCODE_A
			: 0;
	}

	// The code of a key, as input.h explains it. Number keys always give their digit, even where that takes Shift.
	// While text is taken, what the remaining keys type is in the text event that follows their own.
	static int CodeOf(const SDL_Keysym &key)
	{
		// Ctrl turns a letter into its ASCII control code: Ctrl+C is 'c' - 'a' + 1 = 3.
		if(const int letter = LetterOf(key))
			return key.mod & KMOD_CTRL ? letter - 'a' + 1 : letter;
		// SDL numbers these keys 1 to 9 and then 0, so the last one gives (9 + 1) % 10 = 0.
		if(key.scancode >= SDL_SCANCODE_1 && key.scancode <= SDL_SCANCODE_0)
			return '0' + (key.scancode - SDL_SCANCODE_1 + 1) % 10;
		SDL_Event next;
		const bool types = key.sym >= ' ' && key.sym < SDLK_DELETE;
		// Only looks at the event and leaves it in the queue. It counts if it holds a single
		// visible ASCII character; otherwise the key's own symbol decides.
		if(types && SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_TEXTINPUT, SDL_TEXTINPUT) == 1)
			if(const char typed = next.text.text[0]; typed > ' ' && typed < 127 && !next.text.text[1])
				return std::tolower(typed);
		return CodeOfSpecial(key.sym);
	}

	static void TakeKey(const SDL_KeyboardEvent &event)
	{
		// The code that each key gave when it went down. Its release must give the same one, even
		// if Ctrl has changed: after Ctrl+C, letting go of Ctrl first would otherwise release 'c'
		// instead of 3.
		static std::map<SDL_Scancode, int> pressed;
		Input::shift = event.keysym.mod & KMOD_SHIFT;
		const SDL_Scancode place = event.keysym.scancode;
		if(event.repeat)
			return;
		if(event.keysym.sym == SDLK_AC_BACK)
		{
			if(event.type == SDL_KEYDOWN)
				Input::Back();
		}
		else if(event.type == SDL_KEYDOWN)
		{
			// A key without a code isn't remembered, so its release is ignored too.
			if(const int code = CodeOf(event.keysym))
				Input::Key(pressed[place] = code, true);
		}
		else if(auto found = pressed.find(place); found != pressed.end())
		{
			const int code = found->second;
			pressed.erase(found);
			// Two keys can share a code, such as Enter and the keypad's Enter, so a release is
			// passed on only while Input still counts the code as held.
			if(Input::Held(code))
				Input::Key(code, false);
		}
	}

	// The mouse is reported in the window's units, the picture is measured in pixels. If the
	// window is 800 wide and the picture 1600, x = 100 becomes 200.
	static Vec PixelsOfPoint(Vec place)
	{
		int width = 1, height = 1;
		SDL_GetWindowSize(window, &width, &height);
		return place * Vec(Size().x / std::max(1, width), Size().y / std::max(1, height));
	}

	static void TakeTouch(const SDL_TouchFingerEvent &event, Input::Touch kind)
	{
		static std::map<SDL_FingerID, int> ids;
		// A finger gets the lowest free number, from 1 on.
		if(kind == Input::Touch::down)
		{
			int id = 1;
			// The map isn't sorted by number, so the search starts over whenever `id` is taken.
			// With 2 and 1 in use, it meets 1, tries 2 from the beginning, meets that, and ends
			// with 3.
			for(auto each = ids.begin(); each != ids.end();)
				each = each->second == id ? (++id, ids.begin()) : std::next(each);
			ids[event.fingerId] = id;
		}
		auto found = ids.find(event.fingerId);
		// A finger whose start wasn't seen has no number and is ignored.
		if(found == ids.end())
			return;
		const int id = found->second;
		if(kind == Input::Touch::up)
			ids.erase(found);
		// SDL gives a finger's place as a fraction of the window, so the size turns it into
		// pixels.
		Input::TouchScreen(kind, id, Vec(event.x, event.y) * Size());
	}

	static std::map<SDL_JoystickID, std::array<int, SDL_CONTROLLER_AXIS_MAX>> axes; // as each controller reported them

	// Several controllers act as one. Of their sticks the one that is pushed farthest counts, since the others tremble. A
	// stick that is held at its end reports nothing, so all are told each time.
	static void TellAxes()
	{
		for(int axis = 0; axis < SDL_CONTROLLER_AXIS_MAX; ++axis)
		{
			// Stays 0 without controllers, so an axis returns to the middle when the last one is
			// unplugged. The sign is kept: of -20000 and 300, -20000 is told.
			int farthest = 0;
			for(const auto &[pad, values] : axes)
				if(std::abs(values[axis]) > std::abs(farthest))
					farthest = values[axis];
			Input::PadAxis(axis, farthest);
		}
	}

	static void TakePad(const SDL_Event &event)
	{
		switch(event.type)
		{
			// Here `which` is the index of the device; in the other events it is the instance
			// number, which is also the key of `axes`. A controller must be opened before it
			// reports anything.
			case SDL_CONTROLLERDEVICEADDED: SDL_GameControllerOpen(event.cdevice.which); break;
			case SDL_CONTROLLERDEVICEREMOVED:
				SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which));
				Input::ReleasePad();
				// Otherwise a stick that was pushed when the controller was unplugged would go on
				// counting in TellAxes.
				axes.erase(event.cdevice.which);
				break;
			case SDL_CONTROLLERBUTTONDOWN:
			case SDL_CONTROLLERBUTTONUP:
				if(event.cbutton.button < 15)
					Input::PadButton(event.cbutton.button, event.type == SDL_CONTROLLERBUTTONDOWN);
				break;
			case SDL_CONTROLLERAXISMOTION: axes[event.caxis.which][event.caxis.axis] = event.caxis.value; break;
		}
	}

	bool TakeInput()
	{
		bool stay = true;
		SDL_Event event;
		while(SDL_PollEvent(&event))
			switch(event.type)
			{
				// The loop goes on, so that the events behind this one are still handled.
				case SDL_QUIT: stay = false; break;
				case SDL_KEYDOWN:
				case SDL_KEYUP: TakeKey(event.key); break;
				case SDL_MOUSEMOTION: Input::Pointer(PixelsOfPoint({event.motion.x, event.motion.y})); break;
				case SDL_MOUSEBUTTONDOWN:
				case SDL_MOUSEBUTTONUP:
					// SDL counts left, middle and right from 1, Input::Button from 0. Further
					// buttons are ignored.
					if(event.button.button >= SDL_BUTTON_LEFT && event.button.button <= SDL_BUTTON_RIGHT)
						Input::MouseButton(
							Input::Button(event.button.button - SDL_BUTTON_LEFT), event.type == SDL_MOUSEBUTTONDOWN);
					break;
				case SDL_MOUSEWHEEL:
					// Only the direction counts, not the distance. Sideways scrolling has y = 0
					// and is left out.
					if(event.wheel.y)
						Input::Wheel(event.wheel.y > 0 ? 1 : -1);
					break;
				case SDL_FINGERDOWN: TakeTouch(event.tfinger, Input::Touch::down); break;
				case SDL_FINGERMOTION: TakeTouch(event.tfinger, Input::Touch::move); break;
				case SDL_FINGERUP: TakeTouch(event.tfinger, Input::Touch::up); break;
				case SDL_WINDOWEVENT:
					// Once the focus is lost, releases may go to another program, and keys would
					// seem to be held for ever.
					if(event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
						Input::Resize(Size());
					else if(event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
						Input::ReleaseAll();
					break;
				case SDL_AUDIODEVICEADDED:
				case SDL_AUDIODEVICEREMOVED: Mixer::FindDevice(); break;
				default: TakePad(event);
			}
		TellAxes();
		return stay;
	}
}

namespace Machine {
	std::string System() { return SDL_GetPlatform(); }

	std::string SystemVersion()
	{
#ifndef _WIN32
		// The release of the kernel, which on Linux isn't the version of the distribution.
		utsname system;
		if(uname(&system) >= 0)
			return system.release;
#endif
		return "";
	}

	// Reads what the manufacturer has written down about the machine.
	static std::string Label(const char *what)
	{
		// Linux shows these labels as files. If one can't be read or is empty, the answer is "".
		const auto lines = Files::ReadLines(std::string("/sys/class/dmi/id/") + what);
		return lines && !lines->empty() ? lines->front() : "";
	}
	std::string Maker() { return Label("sys_vendor"); }
	std::string Model() { return Label("product_name"); }

	std::optional<Vec> Resolution()
	{
		SDL_DisplayMode mode;
		if(!Started() || SDL_GetDesktopDisplayMode(0, &mode) != 0 || mode.w <= 0 || mode.h <= 0)
			return {};
		return Vec(mode.w, mode.h);
	}

	std::optional<double> Density()
	{
		// SDL's first value is the density along the diagonal, in dots per inch.
		float density = 0;
		if(!Started() || SDL_GetDisplayDPI(0, &density, nullptr, nullptr) != 0)
			return {};
		return density;
	}

	std::optional<std::string> DocumentFolder()
	{
		// SDL also creates the folder if necessary. The text belongs to the caller, so it is
		// copied and then freed.
		char *path = SDL_GetPrefPath(nullptr, "Tillwick");
		if(!path)
			return {};
		std::string folder = path;
		SDL_free(path);
		return folder;
	}

	bool IsDebugBuild()
	{
#ifdef DEBUG_BUILD
		return true;
#else
		return false;
#endif
	}

	bool HasPointer() { return Started() && System() != "Android" && System() != "iOS"; }
	bool HasWheel() { return HasPointer(); }
	bool HasTouch() { return Started() && SDL_GetNumTouchDevices() > 0; }

	bool HasPad()
	{
		// The result doesn't matter here, since controllers are found without a display too.
		Started();
		for(int i = 0; i < SDL_NumJoysticks(); ++i)
			if(SDL_IsGameController(i))
				return true;
		return false;
	}
}
