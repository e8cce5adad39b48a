#pragma once
#include <cstdint>
#include <string>

// The tiles that can be used in drawings: the five tilesets, the layers that they belong to, and their names.

constexpr uint32_t MIRRORED = 1u << 31;

struct Tileset
{
	char letter;
	const char *name;
	int first; // the number of its first tile in the compiled maps
	int count;
};

inline constexpr Tileset TILESETS[] = {
	{'g', "ground", 1, 465},
	{'s', "structures", 466, 465},
	{'t', "things", 931, 192},
	{'T', "tall", 1123, 31},
	{'B', "big", 1154, 15},
};

// The tiles of the set "things" that stand for the numbers 1, 2, 3 …
constexpr int FIRST_NUMBER = 25, LAST_NUMBER = 53;

const Tileset &TilesetOf(uint32_t tile);

// The number of a tile within its tileset.
int Local(uint32_t tile);

// The number of a structure; 0 for a tile of another tileset.
int Structure(uint32_t tile);

// The tile that stands for a number.
uint32_t NumberTile(int number);

// Reads a tile as it is written in the drawings: by its name, as a number, or by the letter of its tileset and its
// number there. A "~" at the end mirrors it. "0" is no tile.
uint32_t ReadTile(std::string word);

// Reads a file of further names, with lines such as "toilet s142".
void ReadTileNames(const std::string &path);

// The letters of the tilesets that can be used on a layer.
std::string LettersOf(const std::string &layer);
bool TakesMirrored(const std::string &layer);
