/*
 * Holds the tables that turn tile numbers of a map into kinds of things, doors and posters, and
 * back. Most are written out by hand; `indexes` and `gids` are worked out from them when the
 * program starts. Within this file, tables are filled from top to bottom, so a derived one must
 * stand below its sources. Other files have no such order to count on, so their own globals must
 * not read these while starting up.
 */
#include "junk/things/tiles.h"

#include <algorithm>

namespace Things {
	// PlaceMarked in placement.cpp looks up each marked cell here and makes the kind it finds.
	// Tile 1 is the exception: it makes nothing, but moves the player's start.
	const std::map<int, std::string> matches{{1, "tillwick"}, {2, "sheeple"}, {3, "vendor"}, {4, "vendor"},
		{5, "repeater"}, {6, "repeater"}, {7, "table"}, {8, "table"}, {9, "drone"}, {17, "tree"}, {18, "bird"},
		{21, "turtle"}, {22, "hoe"}, {23, "pot"}, {24, "can"}, {81, "dresser"}, {82, "dresser"}, {83, "hanger"},
		{84, "hanger"}, {85, "butterfly"}, {89, "bear"}, {90, "cub"}, {91, "squirrel"}, {92, "eagle"}, {93, "hive"},
		{95, "ladybug"}, {96, "mouse"}, {97, "poster"}, {98, "poster"}, {99, "poster"}, {100, "poster"},
		{101, "charger-collect"}, {102, "drone-circle"}, {103, "drone-square"}, {104, "drone-triangle"}, {105, "decoy"},
		{107, "waterfall"}, {108, "fountain"}, {121, "circle-boss"}, {122, "machine-parts1"}, {123, "machine-press"},
		{124, "machine-spark"}, {125, "machine-arm"}, {126, "machine-parts2"}, {127, "square-boss"},
		{128, "triangle-boss"}, {129, "clothes"}, {130, "hats"}, {131, "tie"}, {132, "jewelry"}, {133, "face"},
		{134, "bling"}, {135, "square-cube"}, {136, "final-boss"}, {137, "tumbleweed-big"}, {138, "tumbleweed-med"},
		{139, "tumbleweed-small"}, {140, "lizard"}, {141, "scorpion"}, {142, "arena"}, {145, "keycard-grey"},
		{146, "keycard-red"}, {147, "keycard-green"}, {148, "keycard-blue"}, {152, "shovel"}, {155, "isle"},
		{156, "pod"}, {158, "comic"}, {159, "charger-battery"}, {160, "axe"}, {161, "pipes"}, {162, "garage"},
		{163, "garage-mini"}, {164, "turtle-pond"}, {165, "goat-tree"}, {167, "charger-protect"}};
	const std::map<int, std::string> people{{2, "house"}, {113, "guy"}, {114, "girl"}, {115, "oguy"}, {116, "ogirl"},
		{118, "granny"}, {119, "vguy"}, {120, "vgirl"}, {143, "bguy"}, {144, "bgirl"}, {153, "tot1"}, {154, "pguy"},
		{157, "cry1"}};
	// Many are one half of a pair, such as 3 and 4 for vendors: PlaceMarked lets tile 3 face as
	// the map says, and tile 4 always -1.
	const std::set<int> inversions{4, 6, 7, 22, 24, 82, 84, 98, 100};
	const std::map<int, std::string> symbols{{110, "circle"}, {111, "square"}, {112, "triangle"}};
	// The reverse of `symbols`, written by hand: a new symbol needs a row in both.
	const std::map<std::string, int> symbolsr{{"circle", 110}, {"square", 111}, {"triangle", 112}};
	// The same numbers stand in `matches`, where they place the card itself. PlaceThings reads
	// these colours from the keycard layer and gives them to the door in that cell.
	const std::map<int, std::string> keycards{{145, "grey"}, {146, "red"}, {147, "green"}, {148, "blue"}};
	const std::map<std::string, int> keycards_indexes{{"grey", 1}, {"red", 2}, {"green", 3}, {"blue", 4}};
	const std::set<int> machines_noarm{122, 123, 126};

	// Of several tiles of a kind, the first that lets a thing face as it is told.
	static std::map<std::string, int> Indexes()
	{
		std::map<std::string, int> all;
		// Tiles come in rising order, and an inverted one gives way to the next of its kind. For
		// "table", 7 is inverted, so 8 replaces it; for "vendor", 3 stays and 4 is ignored. "hoe"
		// has only 22, so it keeps that.
		for(const auto &[tile, kind] : matches)
			if(!all.contains(kind) || inversions.contains(all.at(kind)))
				all[kind] = tile;
		return all;
	}
	const std::map<std::string, int> indexes = Indexes();
}

namespace Doors {
	// A tile must belong to one kind only, or the later name in the alphabet would take it over in
	// `gids`. Both tiles of one kind may be the same, as for "mansion".
	const std::map<std::string, Tiles> kinds{{"green", {63, 94}}, {"metal-one", {64, 95}}, {"metal-four", {65, 96}},
		{"wood-window", {66, 97}}, {"three-windows", {67, 98}}, {"white-windows", {68, 99}}, {"shack", {69, 100}},
		{"office", {28, 89}}, {"glass", {29, 60}}, {"fence", {401, 400}}, {"wood-pine", {428, 427}},
		{"factory-glass", {317, 348}}, {"factory-white", {318, 349}}, {"factory-handle", {319, 350}},
		{"factory-laser", {320, 351}}, {"factory-caution", {321, 352}}, {"factory-beaten", {322, 353}},
		{"church-old", {410, 409}}, {"mansion", {405, 405}}};

	static std::map<int, std::string> Gids()
	{
		std::map<int, std::string> all;
		// Both tiles lead to the same name: 63 and 94 each give "green". PlaceThings hangs a door
		// wherever a cell's structure is a key here.
		for(const auto &[kind, tiles] : kinds)
			all[tiles.top] = all[tiles.bottom] = kind;
		return all;
	}
	const std::map<int, std::string> gids = Gids();
}

namespace Posters {
	// Rows without a fourth value have icon 0.
	const std::vector<Kind> kinds{{116, "no-plants", "growth-seed", 31}, {117, "no-oranges", "orange", 20},
		{118, "no-apples", "apple", 19}, {62, "circle-allowed", "circle"}, {31, "square-allowed", "square"},
		{93, "triangle-allowed", "triangle"}, {124, "circle-poster", "circle"}, {155, "square-poster", "square"},
		{154, "triangle-poster", "triangle"}, {156, "circle-poster-left", "circle"},
		{157, "square-poster-left", "square"}, {158, "triangle-poster-left", "triangle"}};

	const Kind *OfTile(int tile)
	{
		// Goes through the rows in order, so of two with the same tile the first would count. The
		// pointer stays good, as the table never changes.
		const auto found = std::ranges::find(kinds, tile, &Kind::tile);
		return found == kinds.end() ? nullptr : &*found;
	}
}
