#pragma once

#include "platform/vec.h"

#include <cstdint>
#include <memory>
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
	Image Bled(int margin) const;  // larger on every side, where the outermost pixels are repeated
};

// An empty image: the file is missing or broken. One line on the standard output then names it and says why.
Image ReadImage(const std::string &path);
bool WriteImage(const Image &image, const std::string &path);

// What decks draw from: a picture, or an atlas of them. Size and pixels are known without a window; it goes to the
// graphics card when it is first drawn, or piece by piece before that.
class Texture
{
public:
	int width = 0, height = 0; // in units
	bool repeat = false;       // begins anew beyond its edges
	bool smooth = true;        // false: enlarged pixels keep their edges

	Texture(Image image);
	Texture(const Texture &) = delete;
	~Texture();

	Colour At(int x, int y) const; // the colour of a unit, counted like an image's pixels
	bool Prepare();                // takes the next piece to the graphics card; true when there is nothing left to do

	struct Store; // on the disk, in memory, on the graphics card
	std::unique_ptr<Store> store;

private:
	friend std::shared_ptr<Texture> LoadTexture(const std::string &path);
	Texture();
};
using TextureRef = std::shared_ptr<Texture>;

// Of a PNG, or of the packed atlas that lies beside its name. Null as ReadImage.
TextureRef LoadTexture(const std::string &path);
