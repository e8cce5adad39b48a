#include "engine/camera.h"
#include "engine/debug.h"
#include "engine/director.h"
#include "engine/director/scenes.h"
#include "engine/director/story.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/story_box.h"
#include "engine/keys.h"
#include "engine/log.h"
#include "heart/tillwick.h"
#include "menus/menus.h"
#include "platform/input.h"

// Passes the player's input in a level on to Tillwick, the camera, the HUD and the director.
namespace Engine {
	constexpr double WHEEL_ZOOM = 15;

	void OnResize()
	{
		if(!Stands())
			return;
		HUD::OnResize();
		Camera::OnResize();
		Director::OnResize();
	}

	void OnDifficultyChange()
	{
		if(Stands())
			Director::OnDifficultyChange();
	}

	// Zooms while a key is held. Letting go of one key does not stop the other.
	static void HoldZoom(Camera::Zooming way, Camera::Zooming other, bool held)
	{
		if(held)
			Camera::zooming = way;
		else if(Camera::zooming != other)
			Camera::zooming = {};
	}

	static bool ZoomKey(int code, bool pressed)
	{
		using Camera::Zooming;
		if(code == '-' || code == '_')
			HoldZoom(Zooming::out, Zooming::in, pressed);
		else if(code == '=' || code == '+')
			HoldZoom(Zooming::in, Zooming::out, pressed);
		else
			return false;
		return true;
	}

	static void Cheat(const char *name, bool &on)
	{
		on = !on;
		log(std::string(name) + "=" + (on ? "true" : "false"));
	}

	constexpr int CTRL_P = 16;

	static void DeveloperKey(int code)
	{
		constexpr int CTRL_R = 18, RELOAD = 318;
		constexpr double FAST = 2.5;
		switch(code)
		{
			case 'b': Game::speed_boost = Game::speed_boost == FAST ? 1 : FAST; break;
			case 't': Cheat("intangible", Game::intangible); break;
			case 'i': Cheat("invincible", Game::invincible); break;
			case 'v': Cheat("invisible", Game::invisible); break;
			case 'x': Tillwick.Die(); break;
			case CTRL_P: Debug::FlipBodies(); break;
			case CTRL_R:
			case RELOAD:
				NewGame(level.value_or(1), true);
				Menus::Hide();
				break;
		}
	}

	// After a win the player can still move Tillwick, behind the result.
	bool PlayInputAllowed()
	{
		return (play || (won && Tillwick.alive)) && !Director::HoldsHim() && !Tillwick.Engrossed();
	}

	void OnKeyboardEvent(int code, bool pressed)
	{
		keys[code] = pressed;
		if(!pressed || PlayInputAllowed())
			Tillwick.OnKeyboardEvent(code, pressed);
		ZoomKey(code, pressed);
		Director::OnKeyboardEvent(code, pressed);
		if(!pressed)
			return;
		if(code == Key::backspace)
			HUD::put_away = !HUD::put_away;
		if(!Game::release)
			DeveloperKey(code);
	}

	void OnKeyboardEventPaused(int code, bool pressed)
	{
		if(ZoomKey(code, pressed))
			Camera::ResumePaused();
		if(Game::release || Game::arcade || !pressed)
			return;
		if(code == CTRL_P)
			Debug::FlipBodies();
		if(code == Key::backspace)
			HUD::put_away = !HUD::put_away;
	}

	// While the level is paused, a trigger can only be let go.
	void OnJoystickAxisEvent(const std::string &axis, int value)
	{
		using Camera::Zooming;
		if(Running())
			Tillwick.OnJoystickAxisEvent(axis, value);
		else if(value == 1)
			return;
		if(axis == "ZOOM_IN")
			HoldZoom(Zooming::in, Zooming::out, value == 1);
		if(axis == "ZOOM_OUT")
			HoldZoom(Zooming::out, Zooming::in, value == 1);
	}

	void Point(Vec pixel)
	{
		pointer = pixel;
		pointer_on_hud = hud_layer.FromWindow(pointer);
		pointer_in_world = sprite_layer.FromWindow(pointer);
	}

	void OnPointerMoveEvent()
	{
		HUD::Move(pointer_on_hud, HUD::MOUSE);
		HUD::Aim();
		HUD::TurnCursor();
	}

	// Passes a press on: during a scene to the director, otherwise to the HUD, then to the story box, then to the
	// world. True: the press was used.
	static bool Press(Vec at, int finger)
	{
		if(Director::scene ? Director::Press(at) : HUD::Press(at, finger))
			return true;
		if(HUD::OnStoryBox(at))
		{
			Director::StoryForwardPress();
			return true;
		}
		return !Director::scene && HUD::PressWorld(at, finger);
	}

	void OnMouseLeftEvent(bool pressed)
	{
		const Vec at = pointer_on_hud;
		HUD::CursorScale(pressed ? 1.25 : 1);
		const bool taken = pressed ? Press(at, HUD::MOUSE) : HUD::Release(at, HUD::MOUSE);
		if(!Running())
			return; // it opened the menu
		Tillwick.mouse_action = pressed && !taken && !Director::scene && PlayInputAllowed();
		Tillwick.mouse_clicked |= Tillwick.mouse_action;
		HUD::Aim();
	}

	void OnTouchEvent(Input::Touch kind, int finger)
	{
		const Vec at = pointer_on_hud;
		if(kind == Input::Touch::move)
			HUD::Move(at, finger);
		else if(kind == Input::Touch::up)
		{
			Director::Release(finger);
			HUD::Release(at, finger);
		}
		else if(!Press(at, finger) && Director::scene)
			Director::PressView(at, finger);
	}

	// The level is paused without a menu. On touch devices, a touch of the world lets it go on.
	void OnPressPaused(bool pressed)
	{
		if(pressed)
			HUD::Press(pointer_on_hud, HUD::MOUSE);
		else if(HUD::touchControls)
			Resume();
	}

	// Turned away from the player, the wheel zooms in.
	void OnMouseWheel(int direction)
	{
		if(Running())
			direction > 0 ? Camera::ZoomIn(WHEEL_ZOOM) : Camera::ZoomOut(WHEEL_ZOOM);
	}
}
