#pragma once

#include "platform/vec.h"

#include <functional>
#include <set>
#include <string>

// Runs a level for a test or a tool, without a window unless somebody wants to look:
//   Play game(1, seed); game.Hold("right", 30); game.Ticks(10);
// All input takes the same way as that of a real keyboard, controller, finger or mouse.
class Play
{
public:
	// `taken`: what Tillwick has packed in the shed, such as {"apple-seed", "can", "axe"}.
	explicit Play(int level = 1, int seed = 5, int difficulty = 2, const std::set<std::string> &taken = {});
	explicit Play(const std::string &map, int seed = 5, int difficulty = 2); // a single map, such as "field"
	~Play();

	// There is only one program, so the rest is static. It works in the menus, too.
	static void Ticks(int count);                                         // 30 a second
	static void Steps(int count);                                         // simulation steps, two in a tick
	static bool Until(const std::function<bool()> &done, int most_ticks); // false if it doesn't happen

	// A key is its letter, or "left", "up", "right", "down", "space", "enter", "escape", "backspace".
	static void Key(const std::string &key, bool pressed);
	// Several keys at once are written "right+space". `each_tick` is called after each tick.
	static void Hold(const std::string &keys, int ticks, const std::function<void()> &each_tick = {});
	static void Press(const std::string &key) { Hold(key, 1); }

	static void Point(Vec pixel);
	static void PointAt(Vec world);
	static void Mouse(bool pressed); // the left button

private:
	void Start(int level, int seed, int difficulty, const std::set<std::string> &taken = {});
};

// Starts the program for a test: without sound, and with everything loaded. If `window` is given, everything is drawn
// into a hidden window of that size. `saved` is the folder for saved files; without it the program uses a temporary
// one. Only the first call counts.
void StartProgram(Vec window = {}, const std::string &saved = "");
