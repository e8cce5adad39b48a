#pragma once

#include <string>

struct Prop;
class World;

// Shows a developer what the level does not. While `debug` of Game is set, the argument debug=path,wander,area,trail draws
// what these grids of the map hold, and where the player went; areas in the first level alone.
namespace Debug {
	void NewGame();
	void Wipe();

	void ShowBodies(const World &world); // Map::physics, Map::sight or Map::halt
	void FlipBodies();                   // those that move and touch, or none

	void DebugMap(); // prints what the map measures

	// While a screen is laid out: f, h, t and g move a picture of it by a unit, and it says where it is then.
	void MoveProp(Prop &prop, int key);
}
