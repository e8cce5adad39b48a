#pragma once

#include "platform/vec.h"

#include <functional>
#include <set>
#include <string>

// A level played without hands, and without a window unless somebody wants to see it:
//   Play game(1, seed); game.Hold("right", 30); game.Ticks(10);
// All input goes the way it would from a keyboard, a pad, a finger or the pointer.
class Play
{
public:
	// `taken`: what he packed in the shed, such as {"apple-seed", "can", "axe"}.
	explicit Play(int level = 1, int seed = 5, int difficulty = 2, const std::set<std::string> &taken = {});
	explicit Play(const std::string &map, int seed = 5, int difficulty = 2); // one map alone, such as "field"
	~Play();

	// There is one program, so what follows needs no level: it works in the menus, too.
	static void Ticks(int count);                                         // 30 a second
	static void Steps(int count);                                         // simulation steps, two a tick
	static bool Until(const std::function<bool()> &done, int most_ticks); // false: it did not happen

	// A key is its letter, or "left", "up", "right", "down", "space", "enter", "escape", "backspace".
	static void Key(const std::string &key, bool pressed);
	// Several together: "right+space". `each_tick`: what is to be done after every one of them.
	static void Hold(const std::string &keys, int ticks, const std::function<void()> &each_tick = {});
	static void Press(const std::string &key) { Hold(key, 1); }

	static void Point(Vec pixel);
	static void PointAt(Vec world);
	static void Mouse(bool pressed); // the left button

private:
	void Start(int level, int seed, int difficulty, const std::set<std::string> &taken = {});
};

// The program as a test needs it: no sound, everything loaded. `window`: drawn into a picture of that size. `saved`: the
// folder in which it finds and keeps what the player has reached; else it has one of its own. Only the first call counts.
void StartProgram(Vec window = {}, const std::string &saved = "");
