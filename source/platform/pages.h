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
	int Begun() const { return begun; } // textures so far

private:
	const int side;
	int begun = 0;
	TextureRef texture;
	int x = 0, y = 0, next_y = 0;
};
