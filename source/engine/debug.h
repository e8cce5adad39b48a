#pragma once

#include <string>

struct Prop;
class World;

// Shows developers what a level hides. With Game::debug, the argument debug=path,wander,area,trail draws these grids of
// the map and the way that Tillwick has come. Areas are labelled only in the first level that is played.
namespace Debug {
	void NewGame();
	void Wipe();

	void ShowBodies(const World &world); // Map::physics, Map::sight or Map::halt
	void FlipBodies();                   // the bodies of Map::physics, or none

	void DebugMap(); // logs the measures of the map

	// For laying out a screen: the keys f, h, t and g move a picture by a unit, and its new place is logged.
	void MoveProp(Prop &prop, int key);
}
