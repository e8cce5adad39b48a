#include "platform/texture.h"

#include "platform/atlas.h"
#include "platform/blocks_reader.h"
#include "platform/graphics.h"

#include <epoxy/gl.h>
#include <fmt/core.h>

#include <algorithm>

// A piece takes a few milliseconds: so many pixels.
static constexpr int PIECE = 1 << 21;

// Where textures can't stay packed, large ones do without their finest level.
static constexpr std::int64_t LARGE = 1 << 22;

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
	int first = !Graphics::reads_blocks && std::int64_t(reader.Width(0)) * reader.Height(0) > LARGE;
	while(first < reader.Levels() - 1 && std::max(reader.Width(first), reader.Height(first)) > Graphics::largest)
		++first;

	const int from = std::min(first + next_level, reader.Levels() - 1), wide = reader.Width(from),
			  high = reader.Height(from);
	const int rows = std::min(high - next_row, std::max(PIECE / wide, 4) / 4 * 4);
	const unsigned packed = GL_COMPRESSED_RGBA_BPTC_UNORM;
	// Room for all levels at once: a driver that hears of them one by one copies everything each time.
	const int levels = reader.Levels() - first;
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
	return from == reader.Levels() - 1;
}

bool Texture::Prepare()
{
	if(!Graphics::window)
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
