#pragma once

#include "platform/texture.h"

// Small pictures side by side on large textures: letters, and what has been unpacked. They are put there row by row; a
// full texture is left to whoever still draws from it.
class Pages
{
public:
	// `kept`: also in memory, for another window.
	Pages(int side, bool kept) : side(side), kept(kept) {}

	struct Place
	{
		TextureRef texture;
		Rect part; // from 0 to 1, downward
		int x, y;  // its first pixel
	};
	Place Add(const Image &picture);
	Place Room(int width, int height);           // for one that comes by and by
	void Forget() { texture.reset(); }           // begins a new one
	std::int64_t Begun() const { return begun; } // pixels of all textures so far

private:
	TextureRef New(int width, int height);

	const int side;
	const bool kept;
	std::int64_t begun = 0;
	TextureRef texture;
	int x = 0, y = 0, next_y = 0;
};
