#include "platform/blocks_reader.h"

#include <zstd.h>

#include <algorithm>

// No picture is larger than this, and none has more levels than halvings lead to.
static constexpr std::uint32_t MOST_SIDE = 16384, MOST_LEVELS = 15;

BlocksReader::BlocksReader(const std::string &path) : file(path, std::ios::binary)
{
	if(!file)
		return;
	BlocksHead found;
	file.read(reinterpret_cast<char *>(&found), sizeof found);
	if(!file || found.mark != head.mark)
		error = "it does not begin like a file of blocks";
	else if(!found.width || !found.height || found.width > MOST_SIDE || found.height > MOST_SIDE)
		error = "its size is impossible";
	else if(!found.levels || found.levels > MOST_LEVELS)
		error = "its number of levels is impossible";
	if(!error.empty())
		return;

	pieces = PiecesOf(found);
	std::vector<std::uint32_t> sizes(pieces.size());
	file.read(reinterpret_cast<char *>(sizes.data()), std::streamsize(sizes.size() * sizeof sizes[0]));
	places = {sizeof found + sizes.size() * sizeof sizes[0]};
	for(const std::uint32_t size : sizes)
		places.push_back(places.back() + size);
	file.seekg(0, std::ios::end);
	if(!file || std::size_t(file.tellg()) < places.back())
		error = "its end is missing";
	else
		head = found;
}

// A piece that is damaged stays clear.
std::vector<std::uint8_t> BlocksReader::Blocks(std::size_t number)
{
	const BlocksPiece &piece = pieces[number];
	std::vector<std::uint8_t> blocks(BytesOf(piece.width, piece.height));
	std::vector<char> packed(places[number + 1] - places[number]);
	file.seekg(std::streamoff(places[number]));
	file.read(packed.data(), std::streamsize(packed.size()));
	if(ZSTD_decompress(blocks.data(), blocks.size(), packed.data(), packed.size()) != blocks.size())
	{
		error = "a piece of it is damaged";
		std::fill(blocks.begin(), blocks.end(), 0);
	}
	return blocks;
}

// The blocks of an area, out of all pieces that it touches. It begins and ends between blocks.
std::vector<std::uint8_t> BlocksReader::Cut(int level, int left, int top, int wide, int high)
{
	std::vector<std::uint8_t> area(BytesOf(wide, high));
	for(std::size_t i = 0; i < pieces.size(); ++i)
	{
		const BlocksPiece &piece = pieces[i];
		const int x = int(piece.x), y = int(piece.y);
		const int from = std::max(left, x), to = std::min(left + wide, x + int(piece.width + 3) / 4 * 4);
		const int first = std::max(top, y), end = std::min(top + high, y + int(piece.height));
		if(int(piece.level) != level || from >= to || first >= end)
			continue;
		const std::vector<std::uint8_t> blocks = Blocks(i);
		for(int row = first; row < end; row += 4)
			std::copy_n(&blocks[BytesOf(piece.width, row - y) + BytesOf(from - x, 4)], BytesOf(to - from, 4),
				&area[BytesOf(wide, row - top) + BytesOf(from - left, 4)]);
	}
	return area;
}

Image BlocksReader::Whole(int level)
{
	Image image;
	image.width = Width(level);
	image.height = Height(level);
	image.pixels = UnpackBlocks(Cut(level, 0, 0, image.width, image.height).data(), image.width, image.height);
	return image;
}

Image BlocksReader::Part(int level, int x, int y, int width, int height)
{
	const int left = x / 4 * 4, top = y / 4 * 4, wide = (x + width + 3) / 4 * 4 - left,
			  high = (y + height + 3) / 4 * 4 - top;
	const std::vector<std::uint8_t> pixels = UnpackBlocks(Cut(level, left, top, wide, high).data(), wide, high);
	Image image(width + 2, height + 2);
	for(int i = 0; i < image.height; ++i)
	{
		const std::uint8_t *from_row =
			&pixels[(std::size_t(y - top + std::clamp(i - 1, 0, height - 1)) * wide + x - left) * 4];
		std::uint8_t *to_row = &image.pixels[std::size_t(i) * image.width * 4];
		std::copy_n(from_row, 4, to_row);
		std::copy_n(from_row, width * 4, to_row + 4);
		std::copy_n(from_row + (width - 1) * 4, 4, to_row + (width + 1) * 4);
	}
	return image;
}
