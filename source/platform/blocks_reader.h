#pragma once

#include "platform/blocks.h"
#include "platform/image.h"

#include <fstream>

// Reads a file of blocks piece by piece, so that even the largest atlas never stands in memory whole.
class BlocksReader
{
public:
	explicit BlocksReader(const std::string &path);
	explicit operator bool() const { return !levels.empty(); }
	const std::string &Error() const { return error; } // empty, too, when there is no such file

	// Level 0 is the finest.
	int Levels() const { return int(levels.size()); }
	int Width(int level) const { return int(levels[level].width); }
	int Height(int level) const { return int(levels[level].height); }

	// Some rows of pixels; the first is a multiple of 4.
	std::vector<std::uint8_t> Packed(int level, int row, int rows);
	std::vector<std::uint8_t> Unpacked(int level, int row, int rows); // red, green, blue, alpha
	// One pixel larger on every side, where the rim is repeated.
	Image Part(int level, int x, int y, int width, int height);

private:
	struct Level
	{
		std::uint32_t width, height;
		std::size_t place;
	};
	std::ifstream file;
	std::vector<Level> levels;
	std::string error;
};
