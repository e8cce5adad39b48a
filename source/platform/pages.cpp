#include "platform/pages.h"

#include <algorithm>

Pages::Place Pages::Add(Image picture)
{
	// What would fill most of a texture gets one of its own.
	if(std::max(picture.width, picture.height) > side / 2)
	{
		begun += std::int64_t(picture.width) * picture.height;
		return {std::make_shared<Texture>(std::move(picture)), {0, 1, 1, 0}};
	}
	const int wide = picture.width + 1, high = picture.height + 1; // a clear line between neighbours
	if(x + wide > side)
	{
		x = 0;
		y = next_y;
	}
	if(!texture || y + high > side)
	{
		texture = std::make_shared<Texture>(Image(side, side));
		x = y = next_y = 0;
		begun += std::int64_t(side) * side;
	}
	texture->Change(x, y, picture);
	const double whole = side;
	const Rect part{x / whole, (y + picture.height) / whole, (x + picture.width) / whole, y / whole};
	x += wide;
	next_y = std::max(next_y, y + high);
	return {texture, part};
}
