#pragma once

#include "platform/texture.h"

// Small pictures side by side on large textures: letters, and what has been unpacked. They are put there row by row; a
// full texture is left to whoever still draws from it.
class Pages
{
public:
	explicit Pages(int side) : side(side) {}

	struct Place
	{
		TextureRef texture;
		Rect part; // from 0 to 1, downward
	};
	Place Add(Image picture);
	std::int64_t Begun() const { return begun; } // pixels of all textures so far

private:
	const int side;
	std::int64_t begun = 0;
	TextureRef texture;
	int x = 0, y = 0, next_y = 0;
};
