#pragma once

#include "platform/image.h"

#include <array>
#include <memory>

class BlocksReader;

// A picture for decks to draw from, often an atlas of many pictures. Its size and colours are known without a window.
// It is sent to the graphics card when it is first drawn, or piece by piece before that.
class Texture;
using TextureRef = std::shared_ptr<Texture>;

class Texture
{
public:
	const int width, height; // in units
	bool repeat = false;     // is repeated beyond its edges
	bool smooth = true;      // false: enlarged pixels have sharp edges

	explicit Texture(Image image);
	Texture(std::string blocks, int width, int height); // see LoadTexture
	Texture(int width, int height);                     // exists only on the graphics card; fill it with Change
	Texture(const Texture &) = delete;
	~Texture();

	Colour At(int x, int y) const; // of one unit; (0, 0) is the upper left

	bool Prepare();  // sends the next piece to the graphics card; true when all is there
	unsigned Name(); // its OpenGL name; sends everything that is still missing
	// Sends textures that were loaded but not drawn yet, for about that many seconds, so that no frame has to wait.
	static void PrepareAhead(double seconds);
	// Call this before drawing a part of the texture at `pixels` pixels a unit. If the card can't read blocks, only the
	// visible parts are unpacked, onto another texture and no finer than necessary; `corners` are converted to it.
	// Null: draw from this one. `touching`: the part has neighbours in the atlas that must not shine through.
	struct Unpacked
	{
		TextureRef texture;
		Vec start, size; // new corner = start + old corner × size
		Rect painted;    // the part that isn't transparent, in the new texture; slow cards needn't look at the rest
	};
	const Unpacked *Seen(std::array<Vec, 4> &corners, double pixels, bool touching);
	void Change(int x, int y, const Image &part); // not for compressed textures

private:
	bool UnpacksParts() const;
	void Begin();
	bool Piece();

	mutable Image image; // read from the file of blocks only when somebody asks for a colour
	std::string blocks;  // file of a compressed texture

	std::unique_ptr<BlocksReader> reader;
	int number = 0; // identifies a compressed texture

	unsigned name = 0; // in OpenGL
	int window = 0;    // the window that it was sent to
	std::size_t next_piece = 0;
	bool whole = false;
};

// Loads a texture, or returns it if it is in use already. Null if the file is missing or broken; one line on the
// standard output then says why.
TextureRef LoadTexture(const std::string &path);
