#pragma once

#include "platform/image.h"

#include <array>
#include <memory>

class BlocksReader;

// What decks draw from: a picture, or an atlas of them. Its size and its pixels are known without a window; it goes to
// the graphics card when it is first drawn, or piece by piece before that.
class Texture;
using TextureRef = std::shared_ptr<Texture>;

class Texture
{
public:
	const int width, height; // in units
	bool repeat = false;     // begins anew beyond its edges
	bool smooth = true;      // false: enlarged pixels keep their edges

	explicit Texture(Image image);
	Texture(std::string blocks, int width, int height); // see LoadTexture
	Texture(int width, int height);                     // what it shows lies on the graphics card alone; see Change
	Texture(const Texture &) = delete;
	~Texture();

	Colour At(int x, int y) const; // the colour of a unit, counted like an image's pixels

	bool Prepare();  // takes the next pieces to the graphics card; true when there is nothing left to do
	unsigned Name(); // the whole of it there, for whoever draws
	// Goes on preparing what was loaded, for about so many seconds: nobody has to wait when it is seen.
	static void PrepareAhead(double seconds);
	// For whoever draws a part of it at so many pixels a unit. Where the card can't read blocks, only what is seen is
	// unpacked, as finely as that asks for, and lies on another texture; the corners follow it there. Null: draw from
	// this one. Of pictures that touch, nothing of the neighbours is seen.
	struct Unpacked
	{
		TextureRef texture;
		Vec start, size; // new corners = start + old ones × size
		Rect painted;    // what is not clear of it, in the new texture; slow cards need not look at the rest
	};
	const Unpacked *Seen(std::array<Vec, 4> &corners, double pixels, bool touching);
	void Change(int x, int y, const Image &part); // of one that is not packed

private:
	bool UnpacksParts() const;
	void Begin();
	bool Piece();

	mutable Image image; // of a packed picture: read when somebody asks for its colours
	std::string blocks;  // its file

	std::unique_ptr<BlocksReader> reader;
	int number = 0; // of a packed picture

	unsigned name = 0; // on the graphics card
	int window = 0;    // which one has it
	std::size_t next_piece = 0;
	bool whole = false;
};

// Whoever asks for one that is in use gets the same. Null: the file is missing or broken. One line on the standard output
// then names it and says why.
TextureRef LoadTexture(const std::string &path);
