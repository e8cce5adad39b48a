/*
 * Turns presses, moves and releases of numbered fingers into shared input state: directions to
 * walk and aim, a jump flag, held buttons and a point in the world. A control stores the index of
 * the finger that holds it, or NONE, so several can be held at once. BuildPads makes the props and
 * ResetPads places them; a press takes a control, moves steer it, a release frees it. Letting go
 * of jump or action is completed in StepPads, which also turns the gathered movement of two
 * fingers into one zoom.
 */
#include "engine/hud/pads.h"

#include "engine/camera.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/internal.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "platform/input.h"

namespace HUD {
	constexpr int NONE = -1, REST = 5; // no finger; the frame of a pad that nobody presses
	constexpr double CORNER = 32;      // a press this near to a corner hits the small button there
	constexpr Colour CLEAR{0, 0, 0, 0};

	// Where the walking pad lies and how far it reaches, by device.
	struct Reach
	{
		// An offset from the lower left corner of the screen.
		Vec home;
		// A press within `capture` steers, one within `block` is merely swallowed, and up to
		// `dead` from the middle he stands still.
		double scale, capture, dead, block;
	};
	static Reach Device()
	{
		// The phone is asked for first, since a phone can count as mobile too.
		return Game::phone ? Reach{{90, 80}, 1.4, 120, 20, 150}
			: Game::mobile ? Reach{{84, 74}, 1.2, 120, 20, 150}
						   : Reach{{64, 59}, 1, 60, 10, 70};
	}

	// For the run.
	static bool dpad_locked = true, spad_switched = false;

	// Null before BuildPads and after WipePads. The lock and switch buttons exist on mobile
	// devices only, so they need a test of their own.
	static PropRef dpad_prop, spad_prop, lock_button, switch_button, action_button, jump_button, eat_button;
	static int dpad_idx = NONE, spad_idx = NONE, jump_idx = NONE, finger_idx = NONE;
	// The button was let go. Its press counts until the next tick, so that no short tap is missed.
	static bool jump_ends = false, action_ends = false;
	// The first finger down takes slot 0. Zooming begins once slot 1 is taken as well.
	static struct
	{
		int index = NONE;
		Vec at, before; // now, and when the view was last zoomed
	} pinch[2];
	static bool pinch_moved = false;
	static bool forgot = false; // the HUD has forgotten what was held

	// The origin is the middle of the screen and y points up, so Corner(-1, -1) is the lower left.
	static Vec Corner(int x, int y) { return {x * Game::worldWidth2, y * Game::worldHeight2}; }

	// Shows the pad pressed in a direction, and returns which of the eight that is.
	static Vec SetPadIndex(Prop &pad, Vec way)
	{
		struct Part
		{
			// The smallest y of a unit vector that belongs to this row. The rows go from up to
			// down, so the first match counts.
			double least;
			int right, left;
			Vec step;
		};
		// For example, (.6, -.8) fails .95, .2 and -.2 but reaches -.95: frame 9, step {1, -1}.
		// Its mirror image (-.6, -.8) gives frame 7 and {-1, -1}. No unit vector has a y below -1,
		// so the last row catches the rest.
		static const Part parts[] = {
			{.95, 2, 2, {0, 1}}, {.2, 3, 1, {1, 1}}, {-.2, 4, 6, {1, 0}}, {-.95, 9, 7, {1, -1}}, {-2, 8, 8, {0, -1}}};
		pad.frame = REST;
		if(way == Vec())
			return {};
		for(const Part &each : parts)
			if(way.y >= each.least)
			{
				pad.frame = way.x < 0 ? each.left : each.right;
				return {way.x < 0 ? -each.step.x : each.step.x, each.step.y};
			}
		return {};
	}

	// Tillwick walks in eight directions, which are flattened like the map.
	static void Steer(Vec at)
	{
		const Vec way = at - dpad_prop->location;
		dpad.active = way.Length() > Device().dead;
		dpad.strength = way.Length();
		// Inside the dead zone a zero vector goes in, which brings back the resting frame and a
		// zero step.
		const Vec step = SetPadIndex(*dpad_prop, dpad.active ? util::unit(way) : Vec());
		dpad.normal_x = step.x;
		dpad.normal_y = step.y / 2;
	}

	// Nearer than `dead` the aim stops, and between `dead` and `reach` it starts. Farther out
	// `active` stays as it was, so a thumb that slides off the pad goes on aiming.
	static void AimPad(Vec at, double dead, double reach)
	{
		const Vec way = at - spad_prop->location;
		if(way.Length() < dead)
			spad.active = false;
		else if(way.Length() < reach)
			spad.active = true;
		const Vec unit = util::unit(way);
		SetPadIndex(*spad_prop, spad.active ? unit : Vec());
		spad.normal_x = unit.x;
		spad.normal_y = unit.y;
	}

	static void HidePad()
	{
		if(Effects::Plain())
			dpad_prop->colour = CLEAR;
		else
			Engine::animations->Tint(dpad_prop, CLEAR, .5);
	}

	static void ShowPad()
	{
		Engine::animations->Tint(dpad_prop, {}, 0);
		dpad_prop->colour = {};
	}

	static void UpdateButtons()
	{
		spad_prop->visible = spad_switched;
		if(lock_button)
			Resources::SpriteTexture(lock_button, dpad_locked ? "dpad-locked.png" : "dpad-unlocked.png");
		if(switch_button)
			Resources::SpriteTexture(switch_button, spad_switched ? "spad-unlocked.png" : "spad-locked.png");
	}

	void BuildPads()
	{
		// The props stay null, which the functions below take to mean that there are no pads.
		if(!touchControls)
			return;
		constexpr Colour SOFT{.8, .8, .8, .8};
		Resources::LoadBossSheet(); // it has the pictures of the pads
		const bool plain = Effects::Plain();
		auto pad = [&](const std::string &name, double scale) {
			const PropRef prop = Resources::Picture(
				Engine::hud_layer, name + (plain ? "-nt.png" : ".png"), {.frame = REST, .scale = {scale, scale}});
			return prop;
		};
		auto button = [&](const std::string &image) {
			const PropRef prop = Resources::Picture(Engine::hud_layer, image);
			prop->tag = "button";
			return prop;
		};
		dpad_prop = pad("dpad-3d", Device().scale);
		spad_prop = pad("spad-3d", .95);
		action_button = button("action-1.png");
		jump_button = button("jump-1.png");
		eat_button = button("eat.png");
		if(!plain)
			action_button->colour = jump_button->colour = SOFT;
		if(Game::phone)
			eat_button->scale = {1.25, 1.25};
		if(Game::mobile)
		{
			lock_button = Resources::Picture(Engine::hud_layer, "dpad-locked.png");
			switch_button = Resources::Picture(Engine::hud_layer, "spad-locked.png");
		}
		// Nothing has its place yet; this gives it one and clears what was held.
		ResetPads();
	}

	void WipePads()
	{
		dpad_prop = spad_prop = lock_button = switch_button = action_button = jump_button = eat_button = nullptr;
	}

	// Works without props too. Setting `forgot` lets TakeUpThumb look for a thumb that still lies
	// on the screen.
	void ReleasePads()
	{
		EndAction();
		dpad = spad = {};
		// The line above cleared the scale as well, so it is put back.
		dpad.scale = Device().scale;
		eat_idx = dpad_idx = jump_idx = NONE;
		pinch_moved = jump_ends = false;
		pinch[0] = pinch[1] = {};
		forgot = true;
	}

	// Frees the action button, the aiming pad and the finger on the world at once, without waiting
	// for StepPads. Walking, jumping and eating go on.
	void EndAction()
	{
		action_idx = spad_idx = finger_idx = NONE;
		spad.active = finger_action = finger_aim = action_ends = false;
		if(spad_prop)
			spad_prop->frame = REST;
	}

	void ResetPads()
	{
		if(!dpad_prop)
			return;
		ReleasePads();
		dpad_prop->frame = spad_prop->frame = REST;
		dpad_prop->location = Corner(-1, -1) + Device().home;
		dpad_prop->colour = dpad_locked ? Colour() : CLEAR;
		// Both share one place: StepPads hides the button while the aiming pad is switched on.
		action_button->location = spad_prop->location = Corner(1, -1) + Vec{-64, 100};
		jump_button->location = Corner(1, -1) + Vec{-130, 40};
		eat_button->location = Corner(1, -1) + Vec{-134, 92};
		if(lock_button)
		{
			lock_button->location = Corner(-1, -1) + Vec{15, 16};
			switch_button->location = Corner(1, -1) + Vec{-16, 16};
		}
		Resources::SpriteTexture(action_button, "action-1.png");
		Resources::SpriteTexture(jump_button, "jump-1.png");
		Resources::SpriteTexture(eat_button, "eat.png");
		UpdateButtons();
	}

	static bool PressWalkPad(Vec at, int index)
	{
		constexpr double FLOATING = 120, EDGE = 54;
		// Must come before the pad itself: on a tablet the corner is about 112 from the pad's
		// home, within its capture of 120, so the lock could otherwise never be hit.
		if(lock_button && util::testCircleHit(at, Corner(-1, -1), CORNER))
		{
			dpad_locked = !dpad_locked;
			dpad_locked ? ShowPad() : HidePad();
			UpdateButtons();
			return true;
		}
		const Reach reach = Device();
		if(!dpad_locked)
		{
			if(!util::testCircleHit(at, Corner(-1, -1) + reach.home, FLOATING))
				return false;
			// Keeps the pad from hanging over the edge: on a tablet its middle stays at least
			// floor(54 * 1.2) = 64 from both sides.
			const Vec least = Corner(-1, -1) + Vec{1, 1} * std::floor(EDGE * reach.scale);
			dpad_prop->location = {std::max(at.x, least.x), std::max(at.y, least.y)};
			ShowPad();
			// No Steer here: the pad has just come to the finger, and he walks once the finger
			// moves.
			dpad_idx = index;
			return true;
		}
		const double distance = (at - dpad_prop->location).Length();
		// On a tablet a press 130 away is not captured, but as 130 is within 150 it still counts
		// as used.
		if(distance <= reach.capture)
		{
			dpad_idx = index;
			Steer(at);
		}
		return distance <= reach.block; // a near miss doesn't reach the world behind the pad
	}

	static bool PressAimPad(Vec at, int index)
	{
		constexpr double CAPTURE = 55, DEAD = 25;
		if(switch_button && util::testCircleHit(at, Corner(1, -1), CORNER))
		{
			spad_switched = !spad_switched;
			UpdateButtons();
			return true;
		}
		if(!spad_switched || !util::testCircleHit(at, spad_prop->location, CAPTURE))
			return false;
		spad_idx = index;
		// With a reach just above CAPTURE, a press that hits the pad at least 25 from its middle
		// aims at once.
		AimPad(at, DEAD, CAPTURE + 1);
		return true;
	}

	// A pad that is held isn't asked again, so the lock in the corner can't be switched while a
	// thumb walks.
	bool PressPad(Vec at, int index)
	{
		return dpad_prop
			&& ((dpad_idx == NONE && PressWalkPad(at, index)) || (spad_idx == NONE && PressAimPad(at, index)));
	}

	bool ReleasePad(int index)
	{
		if(!dpad_prop || (index != dpad_idx && index != spad_idx))
			return false;
		// Only `active` is cleared. The last direction stays behind and means nothing without it.
		const bool walks = index == dpad_idx;
		(walks ? dpad_idx : spad_idx) = NONE;
		(walks ? dpad : spad).active = false;
		(walks ? dpad_prop : spad_prop)->frame = REST;
		if(walks && !dpad_locked)
			HidePad();
		return true;
	}

	void MovePad(Vec at, int index)
	{
		// A drag aims from 15 on, where a fresh press needs 25.
		constexpr double DEAD = 15, REACH = 40;
		if(index == dpad_idx)
			Steer(at);
		else if(index == spad_idx)
			AimPad(at, DEAD, REACH);
		else if(index == finger_idx)
			Finger(true, at, index);
	}

	void TakeUpThumb(std::set<int> busy)
	{
		// `forgot` is tested last, so that it is used up only when the HUD is shown and play input
		// is allowed. Until then the thumb keeps its chance.
		if(!dpad_prop || !Shown() || !Engine::PlayInputAllowed() || !std::exchange(forgot, false))
			return;
		busy.insert({spad_idx, action_idx, eat_idx, jump_idx, finger_idx, pinch[0].index, pinch[1].index});
		for(const auto &[finger, pixel] : Input::fingers)
		{
			const Vec at = Engine::hud_layer.FromWindow(pixel);
			// A finger resting in the corner is left out, or PressWalkPad would toggle the lock.
			if(dpad_idx == NONE && !busy.contains(finger) && !util::testCircleHit(at, Corner(-1, -1), CORNER))
				PressWalkPad(at, finger);
		}
	}

	void PressButton(const Prop &hit, int index)
	{
		if(&hit == action_button.get())
		{
			// If the last finger let go but StepPads hasn't run yet, the new one takes over and
			// the pending end is dropped; otherwise that end would release the new press.
			if(action_idx == NONE || std::exchange(action_ends, false))
				action_idx = index;
			Resources::SpriteTexture(action_button, "action-2.png");
		}
		else if(&hit == jump_button.get())
		{
			Tillwick.jump_action = true;
			jump_idx = index;
			Resources::SpriteTexture(jump_button, "jump-2.png");
		}
		else
		{
			// Whatever is neither of the two buttons above is taken for the eating button.
			Tillwick.EatPace();
			if(eat_idx == NONE)
				eat_idx = index;
			Resources::SpriteTexture(eat_button, "eat-press.png");
		}
	}

	void LetGo(int index)
	{
		if(!dpad_prop)
			return;
		if(index == action_idx)
			action_ends = true;
		if(index == eat_idx)
		{
			eat_idx = NONE;
			Tillwick.EatPace();
		}
		if(index == jump_idx)
		{
			jump_idx = NONE;
			jump_ends = true;
			Resources::SpriteTexture(jump_button, "jump-1.png");
		}
		// Another finger's release leaves the picture alone while the action button is still held.
		if(action_idx == NONE || action_ends)
			Resources::SpriteTexture(action_button, "action-1.png");
		if(eat_idx == NONE)
			Resources::SpriteTexture(eat_button, "eat.png");
	}

	bool TouchingTillwick(Vec at)
	{
		constexpr Vec BODY{20, 42};
		return util::InsideRect(at, Vec{Tillwick.x - Tillwick.x_dir, Tillwick.y + 15}, BODY.x, BODY.y);
	}

	static void PointFinger(Vec at)
	{
		finger_location = at;
		finger_aim = !TouchingTillwick(at);
	}

	// On wide tablets, a finger on the world makes Tillwick act towards it, or where he stands if it is on him.
	void Finger(bool pressed, Vec at, int index)
	{
		// The barred circle around the lower right corner grows with the rows of items: up to 7
		// items give 256, 8 give 256 + 32 = 288, 15 give 320.
		constexpr double WIDE = 1.5, DEAD = 256, DEAD_ROW = 32;
		constexpr int ROW = 7;
		if(!Game::mobile || Game::phone || Game::screenRatio < WIDE || !Tillwick.prop)
			return;
		if(!pressed)
		{
			if(index == finger_idx)
			{
				finger_idx = NONE;
				finger_action = finger_aim = false;
			}
			return;
		}
		// A press that just misses a button or an item isn't meant for the world behind them.
		const bool among_buttons = util::testCircleHit(at, Corner(1, -1), DEAD + DEAD_ROW * ((ItemCount() - 1) / ROW));
		// The finger that already points may cross the buttons; only a new one is turned away
		// there.
		if(finger_idx != index && (finger_idx != NONE || among_buttons))
			return;
		finger_idx = index;
		finger_action = true;
		// `at` is a place on the HUD, but Tillwick aims at places in the world.
		PointFinger(Engine::pointer_in_world);
	}

	bool Pinch(bool pressed, Vec at, int index)
	{
		if(Game::mouseInput)
			return false;
		if(!pressed)
		{
			// Lifting either finger ends the zoom for both. The one left behind has to be pressed
			// anew to count.
			const bool held = index == pinch[0].index || index == pinch[1].index;
			if(held)
				pinch[0] = pinch[1] = {};
			return held;
		}
		if(pinch[1].index != NONE)
			return false;
		const bool second = pinch[0].index != NONE;
		pinch[second] = {index, at, at};
		if(second)
		{
			// The first finger may have wandered before the second came down. Without this the
			// view would jump by that distance.
			pinch[0].before = pinch[0].at;
			if(finger_idx != NONE)
				Tillwick.ClearActionInput(); // the first finger didn't mean to throw anything
			finger_idx = NONE;
			finger_action = finger_aim = false;
		}
		return second;
	}

	// A lone finger's place is recorded, but the move is reported as unused so that it can serve
	// something else.
	bool MovePinch(Vec at, int index)
	{
		const bool zooms = pinch[1].index != NONE;
		for(auto &finger : pinch)
			if(finger.index == index)
			{
				finger.at = at;
				pinch_moved = zooms;
				return zooms;
			}
		return false;
	}

	void StepPads()
	{
		// Fingers that spread from 100 to 120 apart give 1.5 * (100 - 120) = -30, or +30 when
		// inverted.
		const double zoom = Game::pinch_invert ? -1.5 : 1.5;
		if(std::exchange(jump_ends, false))
			Tillwick.jump_action = false;
		if(std::exchange(action_ends, false))
			action_idx = NONE;
		if(eat_button)
		{
			eat_button->visible =
				!Tillwick.eat_item_name.empty() && Tillwick.eat_item_name == Tillwick.active_item_name;
			action_button->visible = !spad_switched && ItemCount();
		}
		// The view moves on beneath a finger that lies still.
		if(const auto finger = Input::fingers.find(finger_idx); finger != Input::fingers.end())
			PointFinger(Engine::sprite_layer.FromWindow(finger->second));
		if(!std::exchange(pinch_moved, false))
			return;
		const double before = (pinch[0].before - pinch[1].before).Length();
		Camera::Zoom(zoom * (before - (pinch[0].at - pinch[1].at).Length()));
		Camera::zoom_user = Camera::zoom;
		// The next step then counts only new movement.
		for(auto &finger : pinch)
			finger.before = finger.at;
	}
}
