/*
 * Reads pictures into premultiplied RGBA and writes them as PNG. ReadImage tries the compressed
 * file first and goes on to the PNG only if that one neither opens nor reports an error. Failed
 * reads end in Refuse, which prints the reason and returns an empty image that tests as false.
 */
#include "platform/image.h"

#include "platform/atlas.h"
#include "platform/blocks_reader.h"
#include "platform/files.h"

#include <fmt/core.h>
#include <png.h>

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace {
	// Larger pictures are refused before any memory is allocated for them.
	constexpr std::int64_t MOST_PIXELS = 1 << 24;

	std::uint8_t Byte(double part) { return std::uint8_t(std::lround(std::clamp(part, 0., 1.) * 255)); }

	Image Refuse(const std::string &path, const std::string &why)
	{
		std::printf("%s is no picture: %s\n", path.c_str(), why.c_str());
		return {};
	}

	Image ReadPNG(const std::string &path, const std::string &data)
	{
		png_image png{};
		png.version = PNG_IMAGE_VERSION;
		// Frees the library's memory, whichever way the function ends.
		const struct Guard
		{
			png_image &png;
			~Guard() { png_image_free(&png); }
		} guard{png};
		if(!png_image_begin_read_from_memory(&png, data.data(), data.size()))
			return Refuse(path, png.message);
		// Widened to 64 bits before multiplying, so huge sizes can't wrap round and pass. 4096 by
		// 4096 is just allowed.
		if(std::int64_t(png.width) * png.height > MOST_PIXELS)
			return Refuse(path, fmt::format("{} by {} pixels are too many", png.width, png.height));
		png.format = PNG_FORMAT_RGBA;
		Image image(int(png.width), int(png.height));
		if(!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr))
			return Refuse(path, png.message);
		// PNG has straight alpha, so colours are multiplied here. Adding 127 rounds to the
		// nearest: 200 at alpha 128 becomes 25727 / 255 = 100. Opaque pixels stay as they are.
		for(std::size_t i = 0; i < image.pixels.size(); i += 4)
			for(std::size_t channel = i; channel < i + 3; ++channel)
				image.pixels[channel] = std::uint8_t((image.pixels[channel] * image.pixels[i + 3] + 127) / 255);
		return image;
	}
}

Image::Image(int width, int height, Colour fill) : width(width), height(height), pixels(std::size_t(width) * height * 4)
{
	// The vector starts zeroed, so a transparent fill needs no loop.
	const std::uint8_t one[] = {Byte(fill.r), Byte(fill.g), Byte(fill.b), Byte(fill.a)};
	if(fill != Colour{0, 0, 0, 0})
		for(std::size_t i = 0; i < pixels.size(); ++i)
			pixels[i] = one[i % 4];
}

Colour Image::At(int x, int y) const
{
	if(x < 0 || y < 0 || x >= width || y >= height)
		return {0, 0, 0, 0};
	const std::uint8_t *pixel = &pixels[(std::size_t(y) * width + x) * 4];
	return {pixel[0] / 255., pixel[1] / 255., pixel[2] / 255., pixel[3] / 255.};
}

// "a.png" becomes "a.bc7"; a path with another ending comes back unchanged.
std::string BlocksFile(const std::string &path)
{
	return path.ends_with(".png") ? path.substr(0, path.size() - 4) + ".bc7" : path;
}

Image ReadImage(const std::string &path)
{
	BlocksReader blocks(BlocksFile(path));
	if(blocks)
	{
		// The level with one pixel a unit, or the last one if there are fewer.
		Image image = blocks.Whole(std::min(int(std::log2(PIXELS_A_UNIT)), blocks.Levels() - 1));
		// Asked again because unpacking can fail even after the file was opened.
		if(blocks.Error().empty())
			return image;
	}
	// A broken compressed file is reported, not hidden by falling back to the PNG.
	if(!blocks.Error().empty())
		return Refuse(BlocksFile(path), blocks.Error());
	const std::optional<std::string> data = Files::Read(path);
	return data ? ReadPNG(path, *data) : Refuse(path, "it can't be read");
}

bool WriteImage(const Image &image, const std::string &path)
{
	if(!image)
		return false;
	// Divides the alpha out again, in a copy. Alpha 0 is skipped, since it can't be divided by,
	// and the limit of 255 catches colours brighter than their alpha. Rounding loses a little: 200
	// at alpha 128 was stored as 100 and returns as 25564 / 128 = 199.
	std::vector<std::uint8_t> straight = image.pixels;
	for(std::size_t i = 0; i < straight.size(); i += 4)
		if(const int alpha = straight[i + 3]; alpha > 0)
			for(std::size_t channel = i; channel < i + 3; ++channel)
				straight[channel] = std::uint8_t(std::min(255, (straight[channel] * 255 + alpha / 2) / alpha));
	png_image png{};
	png.version = PNG_IMAGE_VERSION;
	png.width = png_uint_32(image.width);
	png.height = png_uint_32(image.height);
	png.format = PNG_FORMAT_RGBA;
	return png_image_write_to_file(&png, path.c_str(), 0, straight.data(), 0, nullptr);
}
