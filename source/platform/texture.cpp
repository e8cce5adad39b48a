#include "platform/texture.h"

#include "platform/atlas.h"
#include "platform/blocks_reader.h"
#include "platform/graphics.h"
#include "platform/pages.h"

#include <epoxy/gl.h>
#include <fmt/core.h>

#include <algorithm>
#include <bit>
#include <cmath>

// A piece takes a few milliseconds: so many pixels.
static constexpr int PIECE = 1 << 21;

// So many textures of unpacked parts, of 16 MB each, are kept; then all begins anew with what is still seen.
static constexpr int MOST_PAGES = 16;
static Pages pages(2048);
static int epoch = 0, begun = 0;

Texture::Texture(Image picture) : width(picture.width), height(picture.height), image(std::move(picture)) {}

Texture::Texture(std::string file, int width, int height) : width(width), height(height), blocks(std::move(file)) {}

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

// What an earlier window had is gone with it.
void Texture::Begin()
{
	window = Graphics::window;
	next_level = next_row = 0;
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

// Sends some rows of a level. True when the last row of the last level has gone.
bool Texture::Piece()
{
	if(blocks.empty())
	{
		glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
		return true;
	}
	BlocksReader reader(blocks);
	if(!reader)
		return true;
	// Levels of less than a pixel a unit would let neighbours shine through.
	const int last = std::min(reader.Levels() - 1, int(std::bit_width(unsigned(PIXELS_A_UNIT))) - 1);
	int first = 0;
	while(first < last && std::max(reader.Width(first), reader.Height(first)) > Graphics::largest)
		++first;

	const int from = first + next_level, wide = reader.Width(from), high = reader.Height(from);
	const int rows = std::min(high - next_row, std::max(PIECE / wide, 4) / 4 * 4);
	const unsigned packed = GL_COMPRESSED_RGBA_BPTC_UNORM;
	// Room for all levels at once: a driver that hears of them one by one copies everything each time.
	const int levels = last - first + 1;
	if(!next_row && !next_level)
	{
		glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, levels - 1);
		for(int level = 0; level < levels; ++level)
			glTexImage2D(GL_TEXTURE_2D, level, Graphics::reads_blocks ? packed : GL_RGBA8, reader.Width(first + level),
				reader.Height(first + level), 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
	}
	if(Graphics::reads_blocks)
	{
		const std::vector<std::uint8_t> data = reader.Packed(from, next_row, rows);
		glCompressedTexSubImage2D(
			GL_TEXTURE_2D, next_level, 0, next_row, wide, rows, packed, int(data.size()), data.data());
	}
	else
		glTexSubImage2D(GL_TEXTURE_2D, next_level, 0, next_row, wide, rows, GL_RGBA, GL_UNSIGNED_BYTE,
			reader.Unpacked(from, next_row, rows).data());
	next_row += rows;
	if(next_row < high)
		return false;
	next_row = 0;
	++next_level;
	return from == last;
}

const TextureRef *Texture::Seen(std::array<Vec, 4> &corners, double pixels)
{
	if(!UnpacksParts())
		return nullptr;
	if(pages.Begun() - begun > MOST_PAGES)
	{
		begun = pages.Begun();
		++epoch;
	}
	if(epoch != ::epoch)
	{
		epoch = ::epoch;
		unpacked.clear();
	}
	if(!reader)
		reader = std::make_unique<BlocksReader>(blocks);
	if(!*reader)
		return nullptr;

	// One unit more on every side, for the blending of neighbouring pixels.
	const auto [left, right] = std::minmax(corners[0].x, corners[2].x);
	const auto [top, bottom] = std::minmax(corners[0].y, corners[2].y);
	const int level = std::min(pixels > 2.2 ? 0 : pixels > 1.1 ? 1 : 2, reader->Levels() - 1), step = 1 << level;
	const auto from = [&](double part, int size) { return std::max(0, int(part * size + .01) - 1) / step * step; };
	const auto to = [&](double part, int size) { return (int(std::ceil(part * size - .01)) + step) / step * step; };
	const int x = from(left, width), y = from(top, height), wide = to(right, width) - x, high = to(bottom, height) - y;
	const std::uint64_t key = std::uint64_t(x) << 50 | std::uint64_t(y) << 36 | std::uint64_t(wide) << 22
		| std::uint64_t(high) << 8 | unsigned(level);
	const auto [place, is_new] = unpacked.try_emplace(key);
	Unpacked &found = place->second;
	if(is_new)
	{
		const int scale = PIXELS_A_UNIT >> level, px = x * scale, py = y * scale;
		const Image part = reader->Part(level, px, py, std::min(wide * scale, reader->Width(level) - px),
			std::min(high * scale, reader->Height(level) - py));
		const Pages::Place there = pages.Add(part);
		const Rect &on = there.part;
		found.texture = there.texture;
		found.size = {
			on.Width() * reader->Width(level) / part.width, -on.Height() * reader->Height(level) / part.height};
		found.start = {on.left - px / double(reader->Width(level)) * found.size.x,
			on.top - py / double(reader->Height(level)) * found.size.y};
	}
	for(Vec &corner : corners)
		corner = found.start + corner * found.size;
	return &found.texture;
}

// A repeating one must be whole.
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

void Texture::Change(int x, int y, const Image &part)
{
	for(int row = 0; row < part.height; ++row)
		std::copy_n(&part.pixels[std::size_t(row) * part.width * 4], part.width * 4,
			&image.pixels[(std::size_t(y + row) * width + x) * 4]);
	if(!whole || window != Graphics::window)
		return;
	glBindTexture(GL_TEXTURE_2D, name);
	glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE, part.pixels.data());
}

TextureRef LoadTexture(const std::string &path)
{
	const std::string file = BlocksFile(path);
	if(const BlocksReader blocks(file); blocks)
		return std::make_shared<Texture>(file, blocks.Width(0) / PIXELS_A_UNIT, blocks.Height(0) / PIXELS_A_UNIT);
	Image image = ReadImage(path);
	return image ? std::make_shared<Texture>(std::move(image)) : nullptr;
}
