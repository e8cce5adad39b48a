#pragma once

#include "platform/font.h"
#include "platform/prop.h"

enum class Align { left, centre, right, top = left, bottom = right };

// Words in a box. Everything else about it is a prop: it hangs on others, is coloured, eased, hidden and picked.
struct Text : Prop
{
	std::string words; // UTF-8; a line break starts a new line
	FontRef font;
	double size = 16, dpi = 36; // a letter's height is size × dpi / 72 units
	Rect box;                   // lines are broken at its width and placed in it; they may stand out above and below
	Align across = Align::left, up = Align::top;
	double spacing = 0;       // added between lines
	std::optional<int> shown; // only so many characters are seen; the lines stay as they are

	Text() = default;
	Text(
		std::string words, FontRef font, double size, Rect box, Align across = Align::centre, Align up = Align::centre);

	int Length() const; // in characters
	int Lines() const;
	Rect Written() const; // what the lines take up, in its own space
	Rect Bounds() const override;
};
using TextRef = std::shared_ptr<Text>;
