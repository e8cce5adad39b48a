#include "platform/image.h"

struct Texture::Store
{
};

Image::Image(int width, int height, Colour) : width(width), height(height) {}
Colour Image::At(int, int) const { return {0, 0, 0, 0}; }
Image Image::Bled(int) const { return *this; }
Image ReadImage(const std::string &) { return {}; }
bool WriteImage(const Image &, const std::string &) { return false; }

Texture::Texture() = default;
Texture::Texture(Image image) : width(image.width), height(image.height) {}
Texture::~Texture() = default;
Colour Texture::At(int, int) const { return {0, 0, 0, 0}; }
bool Texture::Prepare() { return true; }
TextureRef LoadTexture(const std::string &) { return nullptr; }
