#pragma once

#include "platform/vec.h"

#include <cstdint>
#include <string>
#include <vector>

// A picture in memory: red, green, blue and premultiplied alpha in a byte each, rows from the top.
struct Image
{
	int width = 0, height = 0;
	std::vector<std::uint8_t> pixels;

	Image() = default;
	Image(int width, int height, Colour fill = {0, 0, 0, 0});

	explicit operator bool() const { return width > 0; }
	Colour At(int x, int y) const; // (0, 0) is the upper left pixel; outside, all is transparent
};

// Reads a picture at one pixel a unit. If the file is missing or broken, the image is empty and one line on the
// standard output says why.
Image ReadImage(const std::string &path);
bool WriteImage(const Image &image, const std::string &path); // a PNG

// The compressed file that takes the place of a PNG, see atlas.h.
std::string BlocksFile(const std::string &path);
