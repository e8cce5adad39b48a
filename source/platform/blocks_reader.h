#pragma once

#include "platform/blocks.h"
#include "platform/image.h"

#include <fstream>

// Reads a file of blocks piece by piece, so that even the largest atlas never stands in memory whole.
class BlocksReader
{
public:
	explicit BlocksReader(const std::string &path);
	explicit operator bool() const { return head.levels; }
	const std::string &Error() const { return error; } // empty, too, when there is no such file

	// Level 0 is the finest.
	int Levels() const { return int(head.levels); }
	int Width(int level) const { return std::max(1, int(head.width >> level)); }
	int Height(int level) const { return std::max(1, int(head.height >> level)); }

	const std::vector<BlocksPiece> &Pieces() const { return pieces; }
	std::vector<std::uint8_t> Blocks(std::size_t piece);
	Image Whole(int level);
	// One pixel larger on every side, where the rim is repeated.
	Image Part(int level, int x, int y, int width, int height);

private:
	std::vector<std::uint8_t> Cut(int level, int left, int top, int wide, int high);

	std::ifstream file;
	BlocksHead head;
	std::vector<BlocksPiece> pieces;
	std::vector<std::size_t> places; // of the pieces in the file, and its end
	std::string error;
};
