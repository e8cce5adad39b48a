#pragma once

#include "engine/map/places.h"
#include "engine/thing.h"

#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

struct MapCell;

// Posters on the walls tell townsfolk what to refuse. The player tears them down. A poster's state stands in the fields
// `poster…` of the map cell before it. Which there are, junk/things/tiles.cpp tells.
namespace Posters {
	constexpr int width = 36, height = 44; // of a picture

	// For one level.
	extern std::map<std::string, int> counts; // of those still up, by what they tell

	void NewGame();
	void Step();
	void Wipe();

	void AddMatrix(MapCell &cell);                            // the map has one here
	Thing *New(int orientation, Vec at);                      // a picture of the player
	bool Tear(MapCell &cell, std::optional<int> facing = {}); // one tick of it; does it give way?
	void ClearMatrix(MapCell &cell);                          // takes it down for good
	void MarkSheepleHouse(MapCell &cell, int house);
	bool ResetForLevel();             // puts them back after a death. False: none was gone
	int LeftOut();                    // in each house, to make it easier
	Vec PlaceOf(const MapCell &cell); // on its wall
	// Of those that a household sees, by what they tell. Nothing: none of that kind hangs there any more.
	std::optional<Vec> Nearest(
		Vec to, const std::string &kind, const std::vector<std::pair<std::string, Cell>> &household);
}
