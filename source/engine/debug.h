#pragma once

#include <string>

// Shows a developer what the level does not: grids, bodies, ways. Drawn over it while `debug` of Game is set.
namespace Debug {
	void NewGame();
	void Wipe();

	// On, or off again: "path", "wander" and "area" (what the grids hold), "trail" (of the player), "physics", "sight" and
	// "halt" (the three worlds of bodies). The argument debug=path,trail starts with some.
	void Flip(const std::string &display);

	void DebugMap(); // prints what the map measures
}
