/*
 * Turns keyboard and stick events into flags that stay set from press to release, plus a few
 * commands that run once per press. A diagonal key sets its own flag and those of its two
 * directions, so straight keys, diagonals and sticks all write to the same four directions. That
 * is why a new walking key first clears what a key of the other kind has set.
 */
#include "heart/tillwick.h"

#include "engine/director.h"
#include "engine/engine.h"
#include "engine/hud.h"
#include "engine/keys.h"

// What keys and sticks make the player do.

void tillwick::OnKeyboardEvent(int code, bool down)
{
	if(!alive)
		return;

	struct Way
	{
		// The capital letter walks the same way as the small one, but turns `slow` on: 'A' sets
		// left and slow.
		int key, arrow, slow_key;
		bool TillwickLevel::*held;
	};
	static constexpr Way ways[]{{'a', Key::left, 'A', &TillwickLevel::left}, {'w', Key::up, 'W', &TillwickLevel::up},
		{'d', Key::right, 'D', &TillwickLevel::right}, {'s', Key::down, 'S', &TillwickLevel::down}};
	for(const Way &way : ways)
		if(code == way.key || code == way.arrow || code == way.slow_key)
		{
			// Must come before the flag is set, as both may touch the same direction: with
			// up_right held, 'w' clears up and right, then sets up again.
			if(down)
				ClearDiagonals();
			this->*way.held = down;
			slow = code == way.slow_key;
			return;
		}

	struct Diagonal
	{
		int key;
		// The diagonal's own flag comes first, since the release below tests it; its two
		// directions follow.
		bool TillwickLevel::*held[3];
	};
	static constexpr Diagonal diagonals[]{
		{Key::up_right, {&TillwickLevel::up_right, &TillwickLevel::up, &TillwickLevel::right}},
		{Key::down_right, {&TillwickLevel::down_right, &TillwickLevel::down, &TillwickLevel::right}},
		{Key::up_left, {&TillwickLevel::up_left, &TillwickLevel::up, &TillwickLevel::left}},
		{Key::down_left, {&TillwickLevel::down_left, &TillwickLevel::down, &TillwickLevel::left}},
	};
	for(const Diagonal &diagonal : diagonals)
		if(code == diagonal.key)
		{
			if(down)
				ClearWays();
			else if(!(this->*diagonal.held[0])) // another key took over
				return;
			for(auto held : diagonal.held)
				this->*held = down;
			return;
		}

	switch(code)
	{
		case Key::enter: keyboard_action = down; return;
		case ' ':
		case 'j': jump_action = down; return;
		case 'e':
			eat_action = down;
			EatPace();
			return;
		case 't': key_aim_up = down; return;
		case 'f': key_aim_left = down; return;
		case 'g': key_aim_down = down; return;
		case 'h': key_aim_right = down; return;
	}
	// The keys above need their release too; those below act once, on the press.
	if(!down)
		return;
	switch(code)
	{
		case 'm': EquipNext(); break;
		case 'n': EquipPrev(); break;
		case 'r':
			if(!Director::TellingStory())
				QuickDisguise();
			break;
		case 'o': HUD::NextWatchObjectAll(); break;
		case '0': EquipMouthItem(); break;
	}
	if(code >= '1' && code <= '9')
		EquipPlace(code - '0');
}

// A stick has its own walking speed. When one of its axes is centred, the speed of the keys applies again, until the
// other one, if still pushed, reports the next time.
void tillwick::OnJoystickAxisEvent(const std::string &axis, int value)
{
	constexpr double STICK_SPEED = 135;
	if(axis == "MOVE_X" || axis == "MOVE_Y")
	{
		moveSpeed = value ? STICK_SPEED : defaultSpeed;
		// A pushed stick ends slow walking, while a centred one leaves `slow` as it was.
		slow &= !value;
		(axis == "MOVE_X" ? left : up) = value < 0;
		(axis == "MOVE_X" ? right : down) = value > 0;
	}
	else if(axis == "AIM_X")
		key_aim_left = value<0, key_aim_right = value> 0;
	else if(axis == "AIM_Y")
		key_aim_up = value<0, key_aim_down = value> 0;
}

void tillwick::ClearWays()
{
	left = right = up = down = false;
	up_left = up_right = down_left = down_right = false;
}

// Lets go of a held diagonal, and of both its directions, when a straight key is pressed.
void tillwick::ClearDiagonals()
{
	if(up_left)
		up_left = up = left = false;
	if(down_left)
		down_left = down = left = false;
	if(up_right)
		up_right = up = right = false;
	if(down_right)
		down_right = down = right = false;
}

void tillwick::ClearInput()
{
	LeaveOff();
	ClearWays();
	ClearActionInput();
	// ClearActionInput leaves these two alone, so they are cleared here, even while `fires_on` is
	// set.
	walking = jump_action = false;
	if(active_item_name.empty())
		heavy = false;
	Engine::keys.clear();
}

void tillwick::ClearActionInput()
{
	x_dir_lock = action_count = throw_timer = auto_aim_xdir = 0;
	// The counters are zero by now, but held actions and aim survive while this is set.
	if(fires_on)
		return;
	HUD::EndAction();
	acting = mouse_action = mouse_clicked = keyboard_action = autoaim = auto_acting = eat_action = false;
	key_aim_up = key_aim_down = key_aim_left = key_aim_right = false;
}
