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
	const int left = x / 4 * 4, top = y / 4 * 4, wide = (x + width + 3) / 4 * 4 - left,
			  high = (y + height + 3) / 4 * 4 - top;
	std::vector<std::uint8_t> blocks(BytesOf(wide, high));
	const std::size_t line = BytesOf(wide, 4);
	for(int i = 0; i < high / 4; ++i)
	{
		file.seekg(std::streamoff(from.place + BytesOf(from.width, top + i * 4) + BytesOf(left, 4)));
		file.read(reinterpret_cast<char *>(&blocks[i * line]), std::streamsize(line));
	}
	const std::vector<std::uint8_t> pixels = UnpackBlocks(blocks.data(), wide, high);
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
