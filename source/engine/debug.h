#pragma once

#include "engine/map/places.h"
#include "platform/prop.h"

#include <map>
#include <string>

// Shows a developer what the level does not: grids, bodies, marked places. Drawn over it while `debug` of Game is set.
namespace Debug {
	void NewGame();
	void Wipe();

	// On, or off again: "path", "wander" and "area" (what the grids hold), "trail" (of the player), "physics", "sight" and
	// "halt" (the three worlds of bodies). The argument debug=path,trail starts with some.
	void Flip(const std::string &display);

	// To be called from anywhere while looking for a fault.
	void TestWorldPixel(Vec at, Colour colour = {0, 1, 0, 1}, double scale = 8);
	void TestTile(Tile tile, Colour colour = {0, 1, 0, 1}, double scale = 8);
	void Text(Vec at, const std::string &text, Colour colour = {}, double scale = 1);
	void ClearDebug();                        // the marks; texts stay
	void DebugMap();                          // prints what the map measures
	void DebugCanPath(Tile from);             // marks the neighbours that one can step to
	void TestPathTo(const std::string &kind); // marks the player's way to the nearest of a kind

	// Keys f, h, t and g push a picture by one unit while a screen is laid out, and print where it is.
	void MoveProp(const PropRef &prop, int key, bool pressed);
	void MovePiv(const PropRef &prop, int key);
	void DebugDownKeys(const PropRef &prop, const std::map<int, bool> &keys); // the same for keys that are held
}
