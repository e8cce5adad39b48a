#pragma once

// Pictures in the compressed form that graphics cards read directly: blocks of 4 by 4 pixels in 16 bytes each, called
// COMPRESSED_RGBA_BPTC_UNORM in OpenGL and BC7 elsewhere. Alpha is premultiplied: blend with ONE, ONE_MINUS_SRC_ALPHA.
// For cards that can't read blocks, and for software renderers, which are slow at it, UnpackBlocks makes plain pixels.

#include <array>
#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

// A file of blocks begins with this. Its levels are copies of the picture, each half as wide and tall as the one
// before, rounded down. Sizes are in pixels; if they aren't multiples of 4, the last blocks stick out at the right and
// at the bottom.
struct BlocksHead
{
	std::array<char, 4> mark{'B', 'C', '7', '2'};
	uint32_t width = 0, height = 0, levels = 0;
	uint64_t source = 0; // a checksum of the pixels: an unchanged picture isn't packed again

	bool operator==(const BlocksHead &) const = default;
};

// Each level is cut into pieces that are compressed one by one, so that a corner can be read without the rest. The head
// of the file is followed by the size of each piece in bytes, as 32-bit numbers, and then by the pieces.
struct BlocksPiece
{
	uint32_t level, x, y, width, height;
};
std::vector<BlocksPiece> PiecesOf(const BlocksHead &head);

constexpr size_t BytesOf(uint32_t width, uint32_t height) { return size_t((width + 3) / 4) * ((height + 3) / 4) * 16; }

// Packs the pixels of a Cairo surface (blue, green, red, alpha) and its smaller copies, and writes the file.
void SaveBlocks(const std::string &file, const uint8_t *pixels, size_t stride, const BlocksHead &head);

// Some of the pixels of a piece, counted from its upper left.
struct BlocksCut
{
	uint32_t left, top, width, height;
};

// Unpacks a part of a piece as red, green, blue and alpha. `wide` is the width of the whole piece in pixels, `stride`
// the number of bytes from one row of the result to the next. Reads only the two kinds of blocks that SaveBlocks
// writes.
void UnpackBlocks(const uint8_t *blocks, uint32_t wide, const BlocksCut &cut, uint8_t *to, size_t stride);
