#pragma once
#include <cstdint>
#include <set>
#include <string>

// What the drawings must know about tiles: the five tilesets, the layers that take them, and what a structure is.

struct Tileset
{
	char letter;
	const char *name;
	int first; // the number of its first tile in a document
	int count;
};

inline constexpr Tileset TILESETS[] = {
	{'g', "ground", 1, 465},
	{'s', "structures", 466, 465},
	{'t', "things", 931, 192},
	{'T', "tall", 1123, 31},
	{'B', "big", 1154, 15},
};

inline const Tileset &TilesetOf(uint32_t tile)
{
	int number = int(tile & 0xFFFFFF);
	const Tileset *found = TILESETS;
	for(const Tileset &each : TILESETS)
		if(number >= each.first)
			found = &each;
	return *found;
}

// The number of a tile within its tileset.
inline int Local(uint32_t tile) { return tile ? int(tile & 0xFFFFFF) - TilesetOf(tile).first + 1 : 0; }

// The letters of the tilesets that a layer is drawn with.
inline std::string LettersOf(const std::string &layer)
{
	if(layer == "Ground" || layer == "Overlay" || layer == "Prefab" || layer == "Passthru" || layer == "NoTube")
		return "g";
	if(layer.starts_with("Structures"))
		return "sTB";
	if(layer.starts_with("Decorations") || layer == "Factories")
		return "s";
	return "t";
}

inline bool TakesMirrored(const std::string &layer)
{
	return LettersOf(layer) != "t" || layer.starts_with("Things") || layer.starts_with("Sheeple-")
		|| layer.starts_with("Activate-");
}

namespace Tiles {

	inline const std::set<int> left_walls = {8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26,
		27, 311, 312, 313, 314, 315, 316, 357, 358, 359, 388, 389, 406, 407, 408, 411, 423, 425};
	inline const std::set<int> right_walls = {86, 87, 90, 110, 111, 113, 338, 380, 381, 382, 383, 384, 390, 395, 398};
	inline const std::set<int> joint_walls = {53, 59, 70, 71, 72, 73, 74, 75, 76, 77, 78, 79, 80, 81, 82, 83, 84, 85,
		88, 101, 115, 342, 343, 344, 345, 346, 347, 396, 399, 404, 424, 426};

	// A door's two tiles: one stands on the lower right edge, the other on the lower left.
	inline const std::set<int> right_doors = {
		63, 64, 65, 66, 67, 68, 69, 28, 29, 401, 428, 317, 318, 319, 320, 321, 322, 410, 405};
	inline const std::set<int> left_doors = {
		94, 95, 96, 97, 98, 99, 100, 89, 60, 400, 427, 348, 349, 350, 351, 352, 353, 409};

	inline const std::set<int> posters = {116, 117, 118, 124, 154, 155, 62, 31, 93, 156, 157, 158};

	// Fridges and stumps read settings.
	inline const std::set<int> informed = {126, 127, 139, 225, 237, 264, 288};

	// Structures that fill their cell, so that nobody can stand there.
	inline const std::set<int> furniture = {1, 2, 3, 4, 5, 6, 30, 32, 33, 34, 35, 36, 37, 38, 40, 52, 61, 128, 131, 133,
		134, 135, 136, 137, 138, 140, 171, 201, 329, 330, 331, 332, 335, 336, 337, 339, 340, 341, 362, 363, 365, 366,
		367, 368, 369, 370, 373, 374, 375, 385, 393, 412, 414, 415, 416, 417, 419, 420, 54, 55, 56, 57, 58, 129, 144,
		145, 146, 161, 162, 163, 164, 165, 166, 167, 169, 170, 175, 176, 177, 178, 179, 180, 181, 182, 183, 200, 326,
		327, 328, 360, 361, 431, 432, 433, 434, 126, 127, 139, 125, 130, 132, 168, 141, 142, 394};

} // namespace Tiles
