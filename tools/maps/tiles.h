#pragma once
#include <cstdint>
#include <string>

// What the drawings must know about tiles: the five tilesets, the layers that take them, and what a tile is called.

constexpr uint32_t MIRRORED = 1u << 31;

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

// The things that stand for 1, 2, 3 … up to the last one.
constexpr int FIRST_NUMBER = 25, LAST_NUMBER = 53;

const Tileset &TilesetOf(uint32_t tile);

// The number of a tile within its tileset.
int Local(uint32_t tile);

// The number of a structure; 0 for a tile of another tileset.
int Structure(uint32_t tile);

// The tile that stands for a number.
uint32_t NumberTile(int number);

// A tile as the drawings write it: its name, a number, or its tileset's letter and its number there; "~" when mirrored.
// 0 empties a cell.
uint32_t ReadTile(std::string word);

// Learns the names in a file of lines such as "toilet s142".
void ReadTileNames(const std::string &path);

// The letters of the tilesets that a layer is drawn with.
std::string LettersOf(const std::string &layer);
bool TakesMirrored(const std::string &layer);
