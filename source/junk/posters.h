#pragma once

#include "engine/map/places.h"
#include "engine/thing.h"

#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

struct MapCell;

// Posters on the walls tell townsfolk what to refuse, and the player tears them down. The state of a poster stands in the
// fields `poster…` of the map cell in front of it. All kinds are listed in junk/things/tiles.cpp.
namespace Posters {
	constexpr int width = 36, height = 44; // of the player's photo in pixels, without its margin

	// Of the current level.
	extern std::map<std::string, int> counts; // how many still hang, by what they tell

	void NewGame();
	void Step();
	void Wipe();

	void AddMatrix(MapCell &cell);                            // adds the poster that the map has here
	Thing *New(int orientation, Vec at);                      // a poster with the player's picture
	bool Tear(MapCell &cell, std::optional<int> facing = {}); // one tick of tearing; false: there is nothing to tear
	void ClearMatrix(MapCell &cell);                          // takes it down
	void MarkSheepleHouse(MapCell &cell, int house);
	// Easier games have fewer posters: takes some of a house's posters down, and off the list.
	void ThinOut(std::vector<Cell> &household);
	bool ResetForLevel();             // puts them back after a death. False: none was gone
	Vec PlaceOf(const MapCell &cell); // on its wall
	// The nearest poster of a kind among those that a household sees. Nothing: none of them hangs any more.
	std::optional<Vec> Nearest(
		Vec to, const std::string &kind, const std::vector<std::pair<std::string, Cell>> &household);
}
