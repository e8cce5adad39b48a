#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

// What the tiles of a map place. Numbers count within their tileset.
namespace Things {
	extern const std::map<int, std::string> matches; // things tileset: the kind that a tile places
	extern const std::map<std::string, int> indexes; // and a tile for the kind
	extern const std::map<int, std::string> people;  // the same for townsfolk, on layers of their own
	extern const std::set<int> inversions;           // these always face -1
	extern const std::map<int, std::string> symbols; // markers that choose a shape
	extern const std::map<std::string, int> symbolsr;
	extern const std::map<int, std::string> keycards;         // colours on the keycard layer
	extern const std::map<std::string, int> keycards_indexes; // their frames
	extern const std::set<int> machines_noarm;                // tiles of machines without an arm
}

namespace Doors {
	// A kind's two structure tiles: hung at the upper end of the edge, and at the lower one.
	struct Tiles
	{
		int top, bottom;
	};
	extern const std::map<std::string, Tiles> kinds;
	extern const std::map<int, std::string> gids; // the kind that a structure tile belongs to
}

namespace Posters {
	// One row for each tile that can be torn off a wall. Drawings, maps, townsfolk and HUD know it from there. Free icons
	// are the empty ones of dialog-icons in build/album/hud.png.
	struct Kind
	{
		int tile;         // a structure; for a new one, take the last of FREE in tools/paint/families/walls.cpp
		std::string name; // in the drawings of maps
		std::string told; // the food that it forbids, or the symbol that it praises
		int icon = 0;     // that food crossed out, in dialog-icons.png
	};
	extern const std::vector<Kind> kinds;
	const Kind *OfTile(int tile); // nothing: it is no poster
}
