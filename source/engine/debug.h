#pragma once

#include <string>

struct Prop;

// Shows a developer what the level does not: grids, bodies, ways. Drawn over it while `debug` of Game is set.
namespace Debug {
	void NewGame();
	void Wipe();

	// On, or off again: "path", "wander" and "area" (what the grids hold), "trail" (of the player), "physics", "sight" and
	// "halt" (the three worlds of bodies). The argument debug=path,trail starts with some.
	void Flip(const std::string &display);

	void DebugMap(); // prints what the map measures

	// While a screen is laid out: f, h, t and g move a picture of it by a unit, and it says where it is then.
	void MoveProp(Prop &prop, int key);
}
