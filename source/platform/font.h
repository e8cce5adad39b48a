#pragma once

#include "platform/texture.h"

#include <optional>
#include <string_view>

class Font;
using FontRef = std::shared_ptr<Font>;

// A character as it is drawn: its part of a texture, and where to put it relative to the pen.
struct Glyph
{
	TextureRef page;
	Rect part;  // from 0 to 1, y down
	Rect place; // empty if there is nothing to see
};

// A typeface. All lengths are fractions of the size of a text.
class Font
{
public:
	double line = 1.2;     // from one line to the next
	double capital = .7;   // the height of a capital letter
	bool by_points = true; // sizes count points; false: units

	virtual ~Font() = default;
	virtual bool Has(char32_t character) const = 0;

	// The glyphs of some characters side by side, kerned. They run from left to right, even if the text is read the
	// other way.
	struct Letter
	{
		unsigned glyph;
		Vec at;
		std::size_t character; // its index in the text
	};
	struct Run
	{
		std::vector<Letter> letters;
		double width = 0;
	};
	virtual Run Shape(std::u32string_view characters, bool right_to_left) const = 0;

	virtual const Glyph &Draw(unsigned glyph, double pixels) = 0; // sharp enough for that size
};

// Returns null if the file is missing or broken, and prints one line that says why. The caller keeps its old font.
FontRef LoadFont(const std::string &path);
// Loads a picture of coloured glyphs in boxes of equal width, in the order of `characters`. At size 16 a box is 16
// units high.
FontRef LoadBitmapFont(const std::string &path, const std::string &characters);

// Fonts for characters that others lack, tried in this order.
extern std::vector<FontRef> spare_fonts;

// Decodes UTF-8. Malformed characters become replacement characters.
std::u32string Characters(std::string_view text);
