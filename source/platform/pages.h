#pragma once

#include "platform/texture.h"

// Places small pictures, such as letters, side by side on large textures. When one is full, a new one begins; the old
// one exists as long as somebody draws from it.
class Pages
{
public:
	// `kept`: the pixels also stay in memory, in case the window is replaced.
	Pages(int side, bool kept) : side(side), kept(kept) {}

	struct Place
	{
		TextureRef texture;
		Rect part; // from 0 to 1, y down
		int x, y;  // of the first pixel
	};
	Place Add(const Image &picture);
	Place Room(int width, int height);           // for a picture that is filled in later
	void Forget() { texture.reset(); }           // the next picture begins a new texture
	std::int64_t Begun() const { return begun; } // pixels of all textures so far

private:
	TextureRef New(int width, int height);

	const int side;
	const bool kept;
	std::int64_t begun = 0;
	TextureRef texture;
	int x = 0, y = 0, next_y = 0;
};
