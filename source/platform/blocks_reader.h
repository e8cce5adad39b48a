#pragma once

#include "platform/blocks.h"
#include "platform/image.h"

#include <fstream>
#include <functional>

// Reads a file of blocks piece by piece, so that even the largest atlas is never in memory as a whole.
class BlocksReader
{
public:
	explicit BlocksReader(const std::string &path);
	explicit operator bool() const { return head.levels; }
	const std::string &Error() const { return error; } // also empty if there is no such file

	// Level 0 is the largest.
	int Levels() const { return int(head.levels); }
	int Width(int level) const { return std::max(1, int(head.width >> level)); }
	int Height(int level) const { return std::max(1, int(head.height >> level)); }

	const std::vector<BlocksPiece> &Pieces() const { return pieces; }
	void Read(std::size_t piece, std::vector<std::uint8_t> &blocks);
	Image Whole(int level);
	// Unpacks a rectangle with a border of one pixel that repeats its edge. It comes in strips: `take` gets the row at
	// which a strip begins, and its pixels.
	void Part(int level, int x, int y, int width, int height, const std::function<void(int, const Image &)> &take);

private:
	const std::vector<std::uint8_t> &Blocks(std::size_t piece);
	void Unpack(int level, int left, int top, int wide, int high, std::uint8_t *to, std::size_t stride);

	std::ifstream file;
	BlocksHead head;
	std::vector<BlocksPiece> pieces;
	std::vector<std::size_t> places; // where each piece begins in the file, and where the last one ends
	std::string error;
	int id = 0; // tells readers apart in their common cache
};
