#include "platform/blocks_reader.h"

#include <algorithm>

// No picture is larger than this, and none has more levels than halvings lead to.
static constexpr std::uint32_t MOST_SIDE = 16384, MOST_LEVELS = 15;

BlocksReader::BlocksReader(const std::string &path) : file(path, std::ios::binary)
{
	if(!file)
		return;
	BlocksHead head;
	file.read(reinterpret_cast<char *>(&head), sizeof head);
	if(!file || head.mark != BlocksHead{}.mark)
		error = "it does not begin like a file of blocks";
	else if(!head.width || !head.height || head.width > MOST_SIDE || head.height > MOST_SIDE)
		error = "its size is impossible";
	else if(!head.levels || head.levels > MOST_LEVELS)
		error = "its number of levels is impossible";
	if(!error.empty())
		return;

	std::size_t end = sizeof head;
	std::vector<Level> found;
	for(std::uint32_t i = 0; i < head.levels; ++i)
	{
		found.push_back({std::max(1u, head.width >> i), std::max(1u, head.height >> i), end});
		end += BytesOf(found.back().width, found.back().height);
	}
	file.seekg(0, std::ios::end);
	if(std::size_t(file.tellg()) < end)
		error = "its end is missing";
	else
		levels = std::move(found);
}

std::vector<std::uint8_t> BlocksReader::Packed(int level, int row, int rows)
{
	const Level &from = levels[level];
	std::vector<std::uint8_t> blocks(BytesOf(from.width, rows));
	file.seekg(std::streamoff(from.place + BytesOf(from.width, row)));
	file.read(reinterpret_cast<char *>(blocks.data()), std::streamsize(blocks.size()));
	return blocks;
}

std::vector<std::uint8_t> BlocksReader::Unpacked(int level, int row, int rows)
{
	return UnpackBlocks(Packed(level, row, rows).data(), levels[level].width, rows);
}

Image BlocksReader::Part(int level, int x, int y, int width, int height)
{
	const Level &from = levels[level];
	const std::size_t row = BytesOf(width, 4);
	std::vector<std::uint8_t> blocks(BytesOf(width, height));
	for(std::size_t at = 0; at < blocks.size(); at += row, y += 4)
	{
		file.seekg(std::streamoff(from.place + BytesOf(from.width, y) + BytesOf(x, 4)));
		file.read(reinterpret_cast<char *>(&blocks[at]), std::streamsize(row));
	}
	Image image;
	image.width = width;
	image.height = height;
	image.pixels = UnpackBlocks(blocks.data(), width, height);
	return image;
}
