/*
 * Checks a file of blocks when it is opened, works out where each compressed piece lies, and loads
 * pieces as they are needed. Whole and Part get their pixels from Unpack, which asks Blocks for
 * each piece it touches; Blocks calls Read only when its cache has no copy. The cache, the
 * decompressor and the strip buffer are static and shared by all readers without a lock, so
 * reading must stay on one thread.
 */
#include "platform/blocks_reader.h"

#include <zstd.h>

#include <algorithm>
#include <array>

// Files that claim more than this are broken.
static constexpr std::uint32_t MOST_SIDE = 16384, MOST_LEVELS = 15;

BlocksReader::BlocksReader(const std::string &path) : file(path, std::ios::binary)
{
	if(!file)
		return;
	// Read into a copy first: head keeps 0 levels, and the reader counts as false, until every
	// check has passed.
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
	// The head takes 24 bytes, so three pieces of 100, 50 and 70 bytes give 36, 136, 186 and 256;
	// a file shorter than 256 is then refused.
	places = {sizeof found + sizes.size() * sizeof sizes[0]};
	for(const std::uint32_t size : sizes)
		places.push_back(places.back() + size);
	file.seekg(0, std::ios::end);
	if(!file || std::size_t(file.tellg()) < places.back())
		error = "its end is missing";
	else
		head = found;
	static int count = 0;
	id = ++count;
}

// A damaged piece becomes transparent. The buffers are kept, since allocating them each time can take ten times as long
// as the unpacking itself.
void BlocksReader::Read(std::size_t which, std::vector<std::uint8_t> &blocks)
{
	static ZSTD_DCtx *const unpacker = ZSTD_createDCtx();
	static std::vector<char> packed;
	const BlocksPiece &piece = pieces[which];
	blocks.resize(BytesOf(piece.width, piece.height));
	packed.resize(places[which + 1] - places[which]);
	file.seekg(std::streamoff(places[which]));
	file.read(packed.data(), std::streamsize(packed.size()));
	// A zstd error code is a huge number, so this comparison catches failures as well as a wrong
	// length.
	if(ZSTD_decompressDCtx(unpacker, blocks.data(), blocks.size(), packed.data(), packed.size()) != blocks.size())
	{
		error = "a piece of it is damaged";
		std::fill(blocks.begin(), blocks.end(), 0);
	}
}

// Keeps the pieces that were read last, since neighbours in an atlas are often drawn together.
const std::vector<std::uint8_t> &BlocksReader::Blocks(std::size_t piece)
{
	struct Kept
	{
		int reader = 0;
		std::size_t piece = 0;
		std::vector<std::uint8_t> blocks;
	};
	static std::array<Kept, 8> kept;
	static std::size_t next = 0;
	for(const Kept &each : kept)
		if(each.reader == id && each.piece == piece)
			return each.blocks;
	// Slots are reused in turn, even if they were hit lately. The eighth load after this one
	// overwrites the returned blocks.
	Kept &oldest = kept[next++ % kept.size()];
	oldest.reader = id;
	oldest.piece = piece;
	Read(piece, oldest.blocks);
	return oldest.blocks;
}

// Puts a rectangle together from all pieces that it touches.
void BlocksReader::Unpack(int level, int left, int top, int wide, int high, std::uint8_t *to, std::size_t stride)
{
	for(std::size_t i = 0; i < pieces.size(); ++i)
	{
		const BlocksPiece &piece = pieces[i];
		const int x = int(piece.x), y = int(piece.y);
		// For a request from 500 to 600, a piece at x 512 is cut to 512 to 600 and lands 12
		// pixels, or 48 bytes, into the row.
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

void BlocksReader::Part(
	int level, int x, int y, int width, int height, const std::function<void(int, const Image &)> &take)
{
	static Image strip(512, 256);
	strip.width = width + 2;
	const std::size_t row = std::size_t(strip.width) * 4;
	// Leaves two rows free for the borders.
	const int most = int(strip.pixels.size() / row) - 2;
	for(int top = 0; top < height; top += most)
	{
		const int count = std::min(most, height - top);
		const bool first = !top, last = top + count == height;
		std::uint8_t *const begin = &strip.pixels[first ? row : 0], *const end = begin + row * std::size_t(count);
		Unpack(level, x, y + top, width, count, begin + 4, row);
		for(std::uint8_t *each = begin; each < end; each += row)
		{
			std::copy_n(each + 4, 4, each);
			std::copy_n(each + row - 8, 4, each + row - 4);
		}
		// The side columns are already filled, so copying whole rows fills the corners too.
		if(first)
			std::copy_n(begin, row, begin - row);
		if(last)
			std::copy_n(end - row, row, end);
		strip.height = count + first + last;
		// The strip is overwritten in the next round, so `take` must use it before returning. The
		// upper border shifts later strips down by one row.
		take(first ? 0 : top + 1, strip);
	}
}
