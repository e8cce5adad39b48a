/*
 * Turns the words used in drawings into tile numbers, and says which tilesets and mirrored tiles a
 * layer takes. Numbers run on from one tileset to the next, and bit 31 marks a mirrored tile.
 * ReadTile looks words up in a shared table, filled from the game's data on first use and extended
 * by ReadTileNames, so a file of names must be read before the words that need it.
 */
#include "tiles.h"

#include "junk/things/tiles.h"

#include <algorithm>
#include <fmt/format.h>
#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>

const Tileset &TilesetOf(uint32_t tile)
{
	const int number = int(tile & 0xFFFFFF);
	const Tileset *found = TILESETS;
	// The sets are in ascending order, so the last one that starts at or below the number wins:
	// 489 passes 1 and 466 but not 931, which makes it a structure.
	for(const Tileset &each : TILESETS)
		if(number >= each.first)
			found = &each;
	return *found;
}

int Local(uint32_t tile) { return tile ? int(tile & 0xFFFFFF) - TilesetOf(tile).first + 1 : 0; }
int Structure(uint32_t tile) { return TilesetOf(tile).letter == 's' ? Local(tile) : 0; }
// FIRST_NUMBER counts from 1 too, hence the 2: number 1 gives 931 + 25 + 1 - 2 = 955, or t25.
uint32_t NumberTile(int number) { return uint32_t(TILESETS[2].first + FIRST_NUMBER + number - 2); }

// Reads the letter of a tileset and a number, such as "s24". Returns 0 for anything else.
static uint32_t Numbered(const std::string &word)
{
	const auto set = std::find_if(
		std::begin(TILESETS), std::end(TILESETS), [&](const Tileset &each) { return each.letter == word[0]; });
	if(set == std::end(TILESETS) || word.size() < 2 || word.find_first_not_of("0123456789", 1) != std::string::npos)
		return 0;
	const int number = std::stoi(word.substr(1));
	// A known letter with a number out of range throws instead of returning 0: s24 is 466 + 24 - 1
	// = 489, but s466 is an error.
	if(number < 1 || number > set->count)
		throw std::runtime_error(fmt::format("'{}': {} has tiles 1 to {}", word, set->name, set->count));
	return uint32_t(set->first + number - 1);
}

// Names that come from the game: things, townsfolk, symbols, doors and posters.
static std::map<std::string, uint32_t> GameNames()
{
	std::map<std::string, uint32_t> names;
	const auto add = [&](const std::string &name, char letter, int number) {
		names[name] = Numbered(letter + std::to_string(number));
	};
	for(const auto &[kind, tile] : Things::indexes)
		add(kind, 't', tile);
	for(const auto &[tile, kind] : Things::people)
		add(kind, 't', tile);
	for(const auto &[shape, tile] : Things::symbolsr)
		add(shape, 't', tile);
	for(const auto &[kind, tiles] : Doors::kinds)
	{
		add(kind + "-door-left", 's', tiles.bottom);
		add(kind + "-door", 's', tiles.top);
	}
	for(const Posters::Kind &each : Posters::kinds)
		add(each.name, 's', each.tile);
	return names;
}

static std::map<std::string, uint32_t> &Names()
{
	static std::map<std::string, uint32_t> names = GameNames();
	return names;
}

void ReadTileNames(const std::string &path)
{
	std::ifstream file(path);
	int number = 0;
	for(std::string line; std::getline(file, line);)
	{
		++number;
		std::istringstream words(line.substr(0, line.find('#')));
		std::string name, tile;
		if(!(words >> name))
			continue;
		words >> tile;
		if(tile.empty() || !Numbered(tile))
			throw std::runtime_error(fmt::format("{}:{}: a name and a tile, such as toilet s142", path, number));
		// emplace keeps the existing entry, so a name that the game or an earlier line has taken
		// is an error.
		if(!Names().emplace(name, Numbered(tile)).second)
			throw std::runtime_error(fmt::format("{}:{}: '{}' is another tile already", path, number, name));
	}
	if(!number)
		throw std::runtime_error(path + ": no names of tiles");
}

uint32_t ReadTile(std::string word)
{
	if(word == "0")
		return 0;
	const std::string whole = word;
	uint32_t mirror = 0;
	if(word.ends_with('~'))
	{
		mirror = MIRRORED;
		word.pop_back();
	}
	if(const auto named = Names().find(word); named != Names().end())
		return named->second | mirror;
	// One or two digits mean a number tile, from 1 to 53 - 25 + 1 = 29. Others, such as 30, fall
	// through and throw, since no tileset has a digit as its letter.
	if(!word.empty() && word.size() < 3 && word.find_first_not_of("0123456789") == std::string::npos)
		if(const int number = std::stoi(word); number >= 1 && number <= LAST_NUMBER - FIRST_NUMBER + 1)
			return NumberTile(number) | mirror;
	if(const uint32_t tile = word.empty() ? 0 : Numbered(word))
		return tile | mirror;
	throw std::runtime_error(fmt::format("'{}' is no tile such as toilet, g103 or s24~", whole));
}

std::string LettersOf(const std::string &layer)
{
	if(layer == "Ground" || layer == "Overlay" || layer == "Prefab" || layer == "Passthru" || layer == "NoTube")
		return "g";
	if(layer.starts_with("Structures"))
		return "sTB";
	if(layer.starts_with("Decorations") || layer == "Factories")
		return "s";
	return "t";
}

bool TakesMirrored(const std::string &layer)
{
	return LettersOf(layer) != "t" || layer.starts_with("Things") || layer.starts_with("Sheeple-")
		|| layer.starts_with("Activate-");
}
