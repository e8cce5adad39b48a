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
void BlocksReader::Read(std::size_t number, std::vector<std::uint8_t> &blocks)
{
	const BlocksPiece &piece = pieces[number];
	blocks.resize(BytesOf(piece.width, piece.height));
	std::vector<char> packed(places[number + 1] - places[number]);
	file.seekg(std::streamoff(places[number]));
	file.read(packed.data(), std::streamsize(packed.size()));
	if(ZSTD_decompress(blocks.data(), blocks.size(), packed.data(), packed.size()) != blocks.size())
	{
		error = "a piece of it is damaged";
		std::fill(blocks.begin(), blocks.end(), 0);
	}
}

const std::vector<std::uint8_t> &BlocksReader::Blocks(std::size_t number)
{
	static constexpr std::size_t MOST = 32;
	if(const auto found = kept.find(number); found != kept.end())
		return found->second;
	if(kept.size() == MOST)
		kept.clear();
	std::vector<std::uint8_t> &blocks = kept[number];
	Read(number, blocks);
	return blocks;
}

// Out of all pieces that it touches.
void BlocksReader::Unpack(int level, int left, int top, int wide, int high, std::uint8_t *to, std::size_t stride)
{
	for(std::size_t i = 0; i < pieces.size(); ++i)
	{
		const BlocksPiece &piece = pieces[i];
		const int x = int(piece.x), y = int(piece.y);
		const int from = std::max(left, x), end = std::min(left + wide, x + int(piece.width));
		const int first = std::max(top, y), last = std::min(top + high, y + int(piece.height));
		if(int(piece.level) == level && from < end && first < last)
			UnpackBlocks(Blocks(i).data(), piece.width,
				{std::uint32_t(from - x), std::uint32_t(first - y), std::uint32_t(end - from),
					std::uint32_t(last - first)},
				to + std::size_t(first - top) * stride + std::size_t(from - left) * 4, stride);
	}
}

Image BlocksReader::Whole(int level)
{
	Image image(Width(level), Height(level));
	Unpack(level, 0, 0, image.width, image.height, image.pixels.data(), std::size_t(image.width) * 4);
	return image;
}

void BlocksReader::Part(int level, int x, int y, int width, int height, Image &image)
{
	image.width = width + 2;
	image.height = height + 2;
	const std::size_t row = std::size_t(image.width) * 4;
	image.pixels.resize(row * std::size_t(image.height));
	std::uint8_t *const first = &image.pixels[row], *const last = first + row * std::size_t(height - 1);
	Unpack(level, x, y, width, height, first + 4, row);
	for(std::uint8_t *each = first; each <= last; each += row)
	{
		std::copy_n(each + 4, 4, each);
		std::copy_n(each + row - 8, 4, each + row - 4);
	}
	std::copy_n(first, row, first - row);
	std::copy_n(last, row, last + row);
}
