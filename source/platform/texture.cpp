#include "platform/texture.h"

#include "platform/atlas.h"
#include "platform/blocks_reader.h"
#include "platform/graphics.h"
#include "platform/pages.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <bit>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <deque>
#include <limits>
#include <map>

// The level with one pixel a unit. On smaller ones the neighbours in an atlas would shine through.
static constexpr int COARSEST = std::bit_width(unsigned(PIXELS_A_UNIT)) - 1;

// The parts that were unpacked, by the number of the texture and their place on it. After that many pixels they are all
// dropped, and what is still seen is unpacked again.
static constexpr std::int64_t MOST_UNPACKED = 1 << 26;
static std::map<std::pair<int, std::uint64_t>, Texture::Unpacked> unpacked;
static Pages pages(1024, false);
static std::int64_t begun = 0;  // pages.Begun() when they were last dropped
static int unpacked_window = 0; // the window that they belong to

static std::deque<std::weak_ptr<Texture>> coming; // what PrepareAhead has to do

Texture::Texture(Image picture) : width(picture.width), height(picture.height), image(std::move(picture)) {}

Texture::Texture(std::string file, int width, int height) : width(width), height(height), blocks(std::move(file))
{
	static int count = 0;
	number = ++count;
}

Texture::Texture(int width, int height) : width(width), height(height) {}

Texture::~Texture()
{
	if(name && window == Graphics::window)
		glDeleteTextures(1, &name);
}

Colour Texture::At(int x, int y) const
{
	if(!image)
		image = ReadImage(blocks);
	return image.At(x, y);
}

// Creates the texture in the current window. What an earlier window had is lost.
void Texture::Begin()
{
	window = Graphics::window;
	next_piece = 0;
	whole = false;
	glGenTextures(1, &name);
	glBindTexture(GL_TEXTURE_2D, name);
	const int wrap = repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, blocks.empty() ? GL_LINEAR : GL_LINEAR_MIPMAP_LINEAR);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0);
}

// Sends a plain picture, or the next piece of a compressed one. True when there is nothing left to send.
bool Texture::Piece()
{
	if(blocks.empty())
	{
		glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
			image ? image.pixels.data() : nullptr);
		return true;
	}
	if(!reader)
		reader = std::make_unique<BlocksReader>(blocks);
	if(!*reader)
		return true;
	const int last = std::min(reader->Levels() - 1, COARSEST);
	int first = 0;
	while(first < last && std::max(reader->Width(first), reader->Height(first)) > Graphics::largest)
		++first;

	const unsigned packed = GL_COMPRESSED_RGBA_BPTC_UNORM;
	// Makes room for all levels at once: if they come one by one, some drivers copy everything each time.
	if(!next_piece)
	{
		glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, last - first);
		for(int level = first; level <= last; ++level)
			glTexImage2D(GL_TEXTURE_2D, level - first, Graphics::reads_blocks ? packed : GL_RGBA8, reader->Width(level),
				reader->Height(level), 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
	}
	const std::vector<BlocksPiece> &pieces = reader->Pieces();
	while(int(pieces[next_piece].level) < first)
		++next_piece;
	static std::vector<std::uint8_t> data;
	reader->Read(next_piece, data);
	const auto [level, x, y, wide, high] = pieces[next_piece];
	if(Graphics::reads_blocks)
		glCompressedTexSubImage2D(GL_TEXTURE_2D, int(level) - first, int(x), int(y), int(wide), int(high), packed,
			int(data.size()), data.data());
	else
	{
		std::vector<std::uint8_t> pixels(std::size_t(wide) * high * 4);
		UnpackBlocks(data.data(), wide, {0, 0, wide, high}, pixels.data(), std::size_t(wide) * 4);
		glTexSubImage2D(GL_TEXTURE_2D, int(level) - first, int(x), int(y), int(wide), int(high), GL_RGBA,
			GL_UNSIGNED_BYTE, pixels.data());
	}
	if(++next_piece < pieces.size() && int(pieces[next_piece].level) <= last)
		return false;
	if(!reader->Error().empty())
		std::printf("%s is damaged: %s\n", blocks.c_str(), reader->Error().c_str());
	reader.reset();
	return true;
}

// The smallest rectangle, in pixels, that contains everything that isn't transparent.
struct Painted
{
	int left = std::numeric_limits<int>::max(), top = left, right = 0, bottom = 0;

	// Looks at some more rows.
	void Add(int first, const Image &rows)
	{
		const std::uint8_t *row = rows.pixels.data();
		const auto clear = [&](int x) {
			std::uint32_t pixel;
			std::memcpy(&pixel, row + std::size_t(x) * 4, 4);
			return !pixel;
		};
		for(int y = first; y < first + rows.height; ++y, row += std::size_t(rows.width) * 4)
		{
			int begin = 0, end = rows.width;
			while(begin < end && clear(begin))
				++begin;
			if(begin == end)
				continue;
			while(end > right && clear(end - 1))
				--end;
			left = std::min(left, begin);
			right = std::max(right, end);
			top = std::min(top, y);
			bottom = y + 1;
		}
	}
};

const Texture::Unpacked *Texture::Seen(std::array<Vec, 4> &corners, double pixels, bool touching)
{
	if(!UnpacksParts())
	{
		// Stays half a pixel away from the neighbours, in the level that is used.
		if(touching && !blocks.empty())
		{
			const int level = std::clamp(int(std::ceil(std::log2(PIXELS_A_UNIT / pixels) - .5)), 0, COARSEST);
			const double half = .5 * (1 << level) / PIXELS_A_UNIT;
			const Vec middle = (corners[0] + corners[2]) * .5;
			for(Vec &corner : corners)
				corner += {std::copysign(half / width, middle.x - corner.x),
					std::copysign(half / height, middle.y - corner.y)};
		}
		return nullptr;
	}
	if(pages.Begun() - begun > MOST_UNPACKED || unpacked_window != Graphics::window)
	{
		unpacked_window = Graphics::window;
		pages.Forget();
		begun = pages.Begun();
		unpacked.clear();
	}
	if(!reader)
		reader = std::make_unique<BlocksReader>(blocks);
	if(!*reader)
		return nullptr;

	// The corners are rounded numbers, which miss whole units by less than this.
	constexpr double CLOSE = .01;
	const auto [left, right] = std::minmax(corners[0].x, corners[2].x);
	const auto [top, bottom] = std::minmax(corners[0].y, corners[2].y);
	const int x = int(left * width + CLOSE), y = int(top * height + CLOSE);
	const int wide = int(std::ceil(right * width - CLOSE)) - x, high = int(std::ceil(bottom * height - CLOSE)) - y;
	const std::uint64_t area =
		std::uint64_t(x) << 50 | std::uint64_t(y) << 36 | std::uint64_t(wide) << 22 | std::uint64_t(high) << 8;
	const int coarsest = std::min(COARSEST, reader->Levels() - 1);
	// A level may be enlarged by a tenth before the next finer one is used.
	int level = std::min(pixels > 2.2 ? 0 : pixels > 1.1 ? 1 : COARSEST, coarsest);
	// If too much has to be unpacked at once, some of it is blurred for a few frames, so that the game doesn't stop.
	if(Graphics::spare < 0 && !unpacked.contains({number, area | unsigned(level)}))
		level = coarsest;
	const auto [place, is_new] = unpacked.try_emplace({number, area | unsigned(level)});
	Unpacked &found = place->second;
	if(is_new)
	{
		// The border repeats the edge, so that no neighbour is blended in.
		const int scale = PIXELS_A_UNIT >> level, columns = wide * scale + 2, rows = high * scale + 2;
		const Pages::Place there = pages.Room(columns, rows);
		Painted painted;
		reader->Part(level, x * scale, y * scale, wide * scale, high * scale, [&](int row, const Image &strip) {
			there.texture->Change(there.x, there.y + row, strip);
			painted.Add(row, strip);
		});
		Graphics::spare -= columns * rows;
		const Vec from(there.part.left, there.part.top);
		const Vec pixel{there.part.Width() / columns, -there.part.Height() / rows};
		found.texture = there.texture;
		found.size = pixel * Vec(width, height) * scale;
		found.start = from + pixel - pixel * Vec(x, y) * scale;
		// One pixel more on each side, for smooth edges.
		found.painted = {from.x + (painted.left - 1) * pixel.x, from.y + (painted.bottom + 1) * pixel.y,
			from.x + (painted.right + 1) * pixel.x, from.y + (painted.top - 1) * pixel.y};
	}
	for(Vec &corner : corners)
		corner = found.start + corner * found.size;
	return &found;
}

// Parts can't repeat, so a repeating texture is sent as a whole.
bool Texture::UnpacksParts() const { return Graphics::window && !Graphics::reads_blocks && !blocks.empty() && !repeat; }

bool Texture::Prepare()
{
	if(!Graphics::window || UnpacksParts())
		return true;
	if(window != Graphics::window)
		Begin();
	if(!whole)
	{
		glBindTexture(GL_TEXTURE_2D, name);
		whole = Piece();
	}
	return whole;
}

unsigned Texture::Name()
{
	while(!Prepare())
		;
	return name;
}

void Texture::PrepareAhead(double seconds)
{
	using Clock = std::chrono::steady_clock;
	const Clock::time_point end =
		Clock::now() + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
	while(!coming.empty() && Clock::now() < end)
		if(const TextureRef next = coming.front().lock(); !next || next->Prepare())
			coming.pop_front();
}

void Texture::Change(int x, int y, const Image &part)
{
	for(int row = 0; image && row < part.height; ++row)
		std::copy_n(&part.pixels[std::size_t(row) * part.width * 4], part.width * 4,
			&image.pixels[(std::size_t(y + row) * width + x) * 4]);
	if(image && (!whole || window != Graphics::window))
		return; // it will be sent when it is drawn
	glBindTexture(GL_TEXTURE_2D, Name());
	glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE, part.pixels.data());
}

TextureRef LoadTexture(const std::string &path)
{
	static std::map<std::string, std::weak_ptr<Texture>> in_use;
	const std::string file = BlocksFile(path);
	std::weak_ptr<Texture> &known = in_use[file];
	if(const TextureRef same = known.lock())
		return same;
	if(const BlocksReader blocks(file); blocks)
	{
		const auto made =
			std::make_shared<Texture>(file, blocks.Width(0) / PIXELS_A_UNIT, blocks.Height(0) / PIXELS_A_UNIT);
		coming.push_back(made);
		known = made;
		return made;
	}
	Image image = ReadImage(path);
	return image ? std::make_shared<Texture>(std::move(image)) : nullptr;
}
