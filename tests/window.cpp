/*
 * Feeds made-up SDL events into the real event queue and checks what the game's input listeners
 * get to hear of them. The fixture swaps in listeners that write each report into one string; a
 * test pushes events, and Heard() has the window work them off and hands over the text so far.
 * Since the listeners are global, the fixture puts the former ones back at the end. The expected
 * strings fix the order of the reports as well as their content.
 */
#include "platform/window.h"
#include "platform/input.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <string>

// Records everything that the devices report, as text.
struct Devices : testing::Test
{
	std::string heard;
	// Copied before the constructor's body runs, which replaces the listeners.
	const Input::Listeners before = Input::listeners;

	Devices()
	{
		Machine::HasPointer(); // starts SDL
		// Works off what is already queued while the former listeners are in place, so that it
		// doesn't get into the record.
		Window::TakeInput();
		using std::to_string;
		Input::listeners = {};
		Input::listeners.key = [&](int code, bool down) { heard += (down ? " +" : " -") + to_string(code); };
		Input::listeners.back = [&] { heard += " back"; };
		Input::listeners.pad_button = [&](int button, bool down) {
			heard += (down ? " pad+" : " pad-") + to_string(button);
		};
		Input::listeners.pad_axis = [&](int axis, int value) {
			// A stick at rest leaves no trace in the text, so PadVanishes can compare exact
			// strings.
			if(value)
				heard += " axis" + to_string(axis) + "=" + to_string(value);
		};
		Input::listeners.button = [&](Input::Button, bool down) { heard += down ? " mouse+" : " mouse-"; };
		Input::listeners.touch = [&](Input::Touch kind, int id, Vec) {
			heard += " touch" + to_string(int(kind)) + "#" + to_string(id);
		};
	}
	~Devices()
	{
		// Must come before the listeners are put back, so that releases of what a test left held
		// still go to this fixture. The lambdas refer to it and mustn't outlive it.
		Input::ReleaseAll();
		Input::listeners = before;
	}

	// Queues a key event and, if there is text, a separate text event after it, as SDL does for
	// real typing. Without a place, the place is looked up from the key in the current layout.
	void Key(SDL_Keycode key, bool down, const std::string &typed = "", int held = 0, bool again = false,
		SDL_Scancode place = SDL_SCANCODE_UNKNOWN)
	{
		SDL_Event event{};
		event.type = down ? SDL_KEYDOWN : SDL_KEYUP;
		event.key.keysym.sym = key;
		event.key.keysym.scancode = place ? place : SDL_GetScancodeFromKey(key);
		event.key.keysym.mod = Uint16(held);
		event.key.repeat = again;
		SDL_PushEvent(&event);
		if(typed.empty())
			return;
		event = {};
		event.type = SDL_TEXTINPUT;
		// copy() adds no final zero; the cleared event supplies it, as the last byte is left
		// alone.
		typed.copy(event.text.text, sizeof event.text.text - 1);
		SDL_PushEvent(&event);
	}

	std::string Heard()
	{
		Window::TakeInput();
		return std::exchange(heard, "");
	}
};

// The code follows the typed character where Shift makes another sign: the slash key with "?"
// gives 63, not 47. Letters ignore case, so "W" stays 119, and Ctrl+F gives 6, the place of F in
// the alphabet.
TEST_F(Devices, KeysHaveTheirCodes)
{
	struct
	{
		SDL_Keycode key;
		const char *typed;
		int held;
		std::string code;
	} const cases[] = {
		{SDLK_w, "w", 0, "119"},
		{SDLK_w, "W", KMOD_LSHIFT, "119"},
		{SDLK_w, "W", KMOD_CAPS, "119"},
		{SDLK_f, "", KMOD_LCTRL, "6"},
		{SDLK_SLASH, "?", KMOD_LSHIFT, "63"},
		{SDLK_EQUALS, "+", KMOD_LSHIFT, "43"},
		{SDLK_SPACE, " ", 0, "32"},
		{SDLK_LEFT, "", 0, "293"},
		{SDLK_KP_9, "9", KMOD_NUM, "360"},
		{SDLK_F11, "", 0, "267"},
		{SDLK_RETURN, "", 0, "13"},
		{SDLK_BACKSPACE, "", 0, "8"},
	};
	for(const auto &each : cases)
	{
		Key(each.key, true, each.typed, each.held);
		Key(each.key, true, each.typed, each.held, true); // holding the key for long repeats it
		// Sent without text or modifiers, yet the release must carry the code of the press: 63
		// again for "?".
		Key(each.key, false);                             // Shift may have been released already
		EXPECT_EQ(Heard(), " +" + each.code + " -" + each.code);
	}
}

// Letters and digits have the same codes on every keyboard, with and without Shift.
TEST_F(Devices, EveryKeyboardHasTheLatinKeys)
{
	// SDL's key codes for letters are their Unicode numbers. A letter that isn't Latin takes its
	// code from its place on the keyboard, thus 97 at A; at the semicolon there is no Latin
	// letter, so nothing is heard.
	constexpr SDL_Keycode RUSSIAN_F = 0x444, RUSSIAN_ZH = 0x436, GREEK_ALPHA = 0x3b1;
	struct
	{
		SDL_Keycode key;
		SDL_Scancode place;
		const char *typed;
		int held;
		std::string heard;
	} const cases[] = {
		{RUSSIAN_F, SDL_SCANCODE_A, "ф", 0, " +97 -97"}, {RUSSIAN_F, SDL_SCANCODE_A, "", KMOD_LCTRL, " +1 -1"},
		{RUSSIAN_ZH, SDL_SCANCODE_SEMICOLON, "ж", 0, ""}, {GREEK_ALPHA, SDL_SCANCODE_A, "α", 0, " +97 -97"},
		{SDLK_q, SDL_SCANCODE_A, "q", 0, " +113 -113"}, // a French keyboard
		{SDLK_1, SDL_SCANCODE_1, "!", KMOD_LSHIFT, " +49 -49"}, {SDLK_AMPERSAND, SDL_SCANCODE_1, "&", 0, " +49 -49"},
		{SDLK_RIGHTPAREN, SDL_SCANCODE_0, "", 0, " +48 -48"},
		{SDLK_AC_BACK, SDL_SCANCODE_AC_BACK, "", 0, " back"}, // the back button of a phone
	};
	for(const auto &each : cases)
	{
		Key(each.key, true, each.typed, each.held, false, each.place);
		Key(each.key, false, "", 0, false, each.place);
		EXPECT_EQ(Heard(), each.heard) << "key " << each.key;
	}
}

TEST_F(Devices, NothingStaysHeldWhenTheWindowIsLeft)
{
	Key(SDLK_d, true, "d");
	SDL_Event event{};
	event.type = SDL_MOUSEBUTTONDOWN;
	event.button.button = SDL_BUTTON_LEFT;
	SDL_PushEvent(&event);
	event = {};
	event.type = SDL_WINDOWEVENT;
	event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
	SDL_PushEvent(&event);
	// This late release must add nothing, since losing the focus has already let go of the key.
	Key(SDLK_d, false);
	EXPECT_EQ(Heard(), " +100 mouse+ -100 mouse-");
}

TEST_F(Devices, FingersAreNumberedFromOne)
{
	// Finger 700 gets number 1 and 900 gets 2. Lifting 700 frees number 1, which 800 then takes,
	// while 900 keeps its 2. Finger 555 never came down, so its motion is ignored.
	for(auto [type, finger] : {std::pair(SDL_FINGERDOWN, 700), {SDL_FINGERDOWN, 900}, {SDL_FINGERUP, 700},
			{SDL_FINGERDOWN, 800}, {SDL_FINGERMOTION, 900}, {SDL_FINGERMOTION, 555}})
	{
		SDL_Event event{};
		event.type = type;
		event.tfinger.fingerId = finger;
		event.tfinger.timestamp = Uint32(finger * 10);
		SDL_PushEvent(&event);
	}
	EXPECT_EQ(Heard(), " touch0#1 touch0#2 touch2#1 touch0#1 touch1#2");
}

// The controller is unplugged while a button and a stick are held. Another one lies on the table, and its stick trembles.
TEST_F(Devices, PadVanishes)
{
	SDL_Joystick *sticks[2];
	for(SDL_Joystick *&stick : sticks)
	{
		const int number = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, 15, 0);
		ASSERT_GE(number, 0) << SDL_GetError();
		Heard();
		stick = SDL_JoystickOpen(number);
	}
	const auto unplug = [&](int which) {
		// Detaching needs a device index, which can shift as devices come and go, so the device is
		// found again by its lasting id. The id has to be read before the stick is closed.
		const SDL_JoystickID id = SDL_JoystickInstanceID(sticks[which]);
		SDL_JoystickClose(sticks[which]);
		for(int i = 0; i < SDL_NumJoysticks(); ++i)
			if(SDL_JoystickGetDeviceInstanceID(i) == id)
				SDL_JoystickDetachVirtual(i);
		return Heard() + Heard();
	};
	Key(SDLK_d, true, "d");
	// Virtual values only take effect when SDL next updates its joysticks, here within Heard().
	SDL_JoystickSetVirtualButton(sticks[0], 2, 1);
	SDL_JoystickSetVirtualAxis(sticks[0], 0, 20000);
	std::string all;
	for(const Sint16 noise : {900, 300, 600})
	{
		SDL_JoystickSetVirtualAxis(sticks[1], 0, noise);
		all += Heard();
	}
	EXPECT_NE(all.find("pad+2"), all.npos) << all;
	EXPECT_NE(all.find("axis0=20000"), all.npos) << all;
	EXPECT_EQ(all.find("axis0=300"), all.npos) << all;
	// A held stick is reported at each taking of input, even without a new event, but a held
	// button is not.
	EXPECT_EQ(Heard(), " axis0=20000") << "it is still held";
	all = unplug(0);
	EXPECT_NE(all.find("pad-2"), all.npos) << all;
	EXPECT_EQ(all.find("-100"), all.npos) << "the keyboard is still there:" << all;
	EXPECT_EQ(all.find("axis0=20000"), all.npos) << all;
	// Leaves no virtual controller behind for the tests that follow.
	unplug(1);
}
