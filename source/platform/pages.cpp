#include "platform/pages.h"

#include <algorithm>

TextureRef Pages::New(int width, int height)
{
	begun += std::int64_t(width) * height;
	return kept ? std::make_shared<Texture>(Image(width, height)) : std::make_shared<Texture>(width, height);
}

Pages::Place Pages::Add(const Image &picture)
{
	const Place place = Room(picture.width, picture.height);
	place.texture->Change(place.x, place.y, picture);
	return place;
}

Pages::Place Pages::Room(int width, int height)
{
	// A picture that would fill most of a page gets a texture of its own.
	if(std::max(width, height) > side / 2)
		return {New(width, height), {0, 1, 1, 0}, 0, 0};
	if(x + width > side)
	{
		x = 0;
		y = next_y;
	}
	if(!texture || y + height > side)
	{
		texture = New(side, side);
		x = y = next_y = 0;
	}
	const double whole = side;
	const Place place{texture, {x / whole, (y + height) / whole, (x + width) / whole, y / whole}, x, y};
	x += width + 1; // leaves a transparent line between neighbours
	next_y = std::max(next_y, y + height + 1);
	return place;
}
