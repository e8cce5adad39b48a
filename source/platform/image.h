#pragma once

#include "platform/vec.h"

#include <cstdint>
#include <string>
#include <vector>

// A picture in memory: premultiplied, four bytes a pixel, rows from the top.
struct Image
{
	int width = 0, height = 0;
	std::vector<std::uint8_t> pixels;

	Image() = default;
	Image(int width, int height, Colour fill = {0, 0, 0, 0});

	explicit operator bool() const { return width > 0; }
	Colour At(int x, int y) const; // counted from 0 at the upper left; outside it is clear
};

// At one pixel a unit. An empty image: the file is missing or broken. One line on the standard output then names it and
// says why.
Image ReadImage(const std::string &path);
bool WriteImage(const Image &image, const std::string &path); // a PNG

// A painted picture lies as a file of blocks under the name of its PNG.
std::string BlocksFile(const std::string &path);
