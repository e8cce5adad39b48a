#pragma once

// Pictures as blocks, which GPUs read as they are: 4 by 4 pixels in 16 bytes, GL's COMPRESSED_RGBA_BPTC_UNORM. Alpha is
// premultiplied throughout: blend with ONE, ONE_MINUS_SRC_ALPHA. Where a GPU knows no blocks (or only pretends to, as
// software renderers do), unpack the levels from the second on.

#include <array>
#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

// A file of blocks starts with this. Its levels are each half as wide and tall as the one before, rounded down. Sizes are
// pixels; those that are no multiple of 4 have blocks that stick out at the right and bottom.
struct BlocksHead
{
	std::array<char, 4> mark{'B', 'C', '7', '2'};
	uint32_t width = 0, height = 0, levels = 0;
	uint64_t source = 0; // tells whether the picture has changed since

	bool operator==(const BlocksHead &) const = default;
};

// Most of a picture is clear or repeated. So each level is cut into pieces, and each of them is compressed by itself:
// whoever needs a corner need not read the rest. After the head stand the bytes that each piece takes, as 32 bits, then
// the pieces.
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

// Writes them as red, green, blue and alpha; the next row begins `stride` bytes behind the last. `wide`: the pixels of a
// whole row. Knows only what SaveBlocks writes.
void UnpackBlocks(const uint8_t *blocks, uint32_t wide, const BlocksCut &cut, uint8_t *to, size_t stride);
