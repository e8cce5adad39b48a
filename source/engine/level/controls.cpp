#include "engine/camera.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/keys.h"
#include "engine/log.h"
#include "heart/tillwick.h"
#include "menus/menus.h"

// What the player does in a level: to whom it goes.
namespace Engine {
	constexpr double WHEEL_ZOOM = 15;

	void OnResize()
	{
		if(!primed)
			return;
		HUD::OnResize();
		Director::OnResize();
	}

	void OnDifficultyChange(int from, int to)
	{
		if(primed)
			Director::OnDifficultyChange(from, to);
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
			case CTRL_R:
			case RELOAD:
				NewGame(level.value_or(1), true);
				Menus::Hide();
				break;
		}
	}

	void OnKeyboardEvent(int code, bool pressed)
	{
		keys[code] = pressed;
		if(allow_play_input)
			Tillwick.OnKeyboardEvent(code, pressed);
		ZoomKey(code, pressed);
		Director::OnKeyboardEvent(code, pressed);
		if(!pressed)
			return;
		if(code == Key::backspace)
		{
			HUD::visible = !HUD::visible;
			HUD::allow_invisible = true;
		}
		if(!Game::release)
			DeveloperKey(code);
	}

	void OnKeyboardEventPaused(int code, bool pressed)
	{
		if(ZoomKey(code, pressed))
			Camera::ResumePaused();
		if(!Game::release && !Game::arcade && pressed && code == Key::backspace)
			HUD::visible = !HUD::visible;
	}

	void OnJoystickAxisEvent(const std::string &axis, int, int value)
	{
		using Camera::Zooming;
		if(!active)
			return;
		Tillwick.OnJoystickAxisEvent(axis, value);
		if(axis == "ZOOM_IN")
			HoldZoom(Zooming::in, Zooming::out, value == 1);
		if(axis == "ZOOM_OUT")
			HoldZoom(Zooming::out, Zooming::in, value == 1);
	}

	static void Point(double to_x, double to_y)
	{
		x = to_x;
		y = to_y;
		old_pointer_x = std::exchange(pointer_x, hud_layer.FromWindow({x, y}).x);
		old_pointer_y = std::exchange(pointer_y, hud_layer.FromWindow({x, y}).y);
		old_game_x = std::exchange(game_x, sprite_layer.FromWindow({x, y}).x);
		old_game_y = std::exchange(game_y, sprite_layer.FromWindow({x, y}).y);
	}

	void OnPointerMoveEvent(double to_x, double to_y)
	{
		Point(to_x, to_y);
		HUD::OnPointerMoveEvent(to_x, to_y);
	}

	void OnPointerMoveEventPaused(double to_x, double to_y)
	{
		Point(to_x, to_y);
		HUD::OnPointerMoveEventPaused(to_x, to_y);
	}

	void OnMouseLeftEvent(bool pressed)
	{
		if(HUD::visible || (HUD::allow_invisible && !Director::scene))
			HUD::OnMouseLeftEvent(pressed);
		else if(Director::scene)
			Director::OnMouseLeftEvent(pressed);
	}

	void OnMouseLeftEventPaused(bool pressed) { HUD::OnMouseLeftEventPaused(pressed); }
	void OnMouseRightEvent(bool pressed) { HUD::OnMouseRightEvent(pressed); }
	void OnMouseMiddleEvent(bool) {}

	// Away from the player is closer to the world.
	void OnMouseWheel(int direction)
	{
		if(active)
			direction > 0 ? Camera::ZoomIn(WHEEL_ZOOM) : Camera::ZoomOut(WHEEL_ZOOM);
	}

	void OnTouchEvent(Input::Touch kind, int index, double to_x, double to_y, int taps)
	{
		Point(to_x, to_y);
		if(HUD::visible || Director::TellingStory())
			HUD::OnTouchEvent(kind, index, pointer_x, pointer_y, taps);
		else if(Director::scene)
			Director::OnTouchEvent(kind, index, pointer_x, pointer_y, taps);
	}

	void OnTouchEventPaused(Input::Touch kind, int index, double to_x, double to_y, int taps)
	{
		Point(to_x, to_y);
		if(HUD::visible)
			HUD::OnTouchEventPaused(kind, index, pointer_x, pointer_y, taps);
	}
}
