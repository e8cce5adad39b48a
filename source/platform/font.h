#pragma once

#include "platform/texture.h"

#include <optional>
#include <string_view>

class Font;
using FontRef = std::shared_ptr<Font>;

// A letter as it is drawn: its part of a texture, and where that lies from the pen.
struct Glyph
{
	TextureRef page;
	Rect part;  // from 0 to 1, downward
	Rect place; // empty: nothing is seen of it
};

// A face that texts are written in. All lengths are parts of its size.
class Font
{
public:
	double line = 1.2;     // from one line to the next
	double capital = .7;   // the height of a capital letter
	bool by_points = true; // its size counts points; else units

	virtual ~Font() = default;
	virtual bool Has(char32_t character) const = 0;

	// Letters side by side, kerned, from the left to the right of the page even when they are read the other way.
	struct Letter
	{
		unsigned glyph;
		Vec at;
		std::size_t character; // counted in what was given
	};
	struct Run
	{
		std::vector<Letter> letters;
		double width = 0;
	};
	virtual Run Shape(std::u32string_view characters, bool right_to_left) const = 0;

	virtual const Glyph &Draw(unsigned glyph, double pixels) = 0; // finely enough for that size
};

// Null: the file is missing or broken. One line says which and why, and the caller keeps the font that it had.
FontRef LoadFont(const std::string &path);
// A page of coloured glyphs in boxes of one width, in the order of `characters`. At size 16 its boxes are 16 units high.
FontRef LoadBitmapFont(const std::string &path, const std::string &characters);

// Faces that lend what a font lacks, asked in their order.
extern std::vector<FontRef> spare_fonts;

// The characters of a text in UTF-8; what is malformed becomes a replacement character.
std::u32string Characters(std::string_view text);
