#include "platform/pages.h"

#include <algorithm>

TextureRef Pages::New(int width, int height)
{
	begun += std::int64_t(width) * height;
	return kept ? std::make_shared<Texture>(Image(width, height)) : std::make_shared<Texture>(width, height);
}

Pages::Place Pages::Add(const Image &picture)
{
	// What would fill most of a texture gets one of its own.
	if(std::max(picture.width, picture.height) > side / 2)
	{
		const TextureRef own = New(picture.width, picture.height);
		own->Change(0, 0, picture);
		return {own, {0, 1, 1, 0}};
	}
	const int wide = picture.width + 1, high = picture.height + 1; // a clear line between neighbours
	if(x + wide > side)
	{
		x = 0;
		y = next_y;
	}
	if(!texture || y + high > side)
	{
		texture = New(side, side);
		x = y = next_y = 0;
	}
	texture->Change(x, y, picture);
	const double whole = side;
	const Rect part{x / whole, (y + picture.height) / whole, (x + picture.width) / whole, y / whole};
	x += wide;
	next_y = std::max(next_y, y + high);
	return {texture, part};
}
