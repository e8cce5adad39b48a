#pragma once

#include "platform/font.h"
#include "platform/prop.h"

enum class Align { left, centre, right, top = left, bottom = right };

// Text in a box. It is a prop, so it can be attached, coloured, animated and hidden like any other. Clicks go through
// it to whatever is behind.
struct Text : Prop
{
	std::string words; // UTF-8; a line break starts a new line
	FontRef font;
	double size = 16, dpi = 36; // a letter's height is size × dpi / 72 units
	Rect box;                   // lines are wrapped at its width and aligned in it; they may stick out above and below
	Align across = Align::left, up = Align::top;
	double spacing = 0;       // added between lines
	std::optional<int> shown; // only the first characters are visible; the layout doesn't change

	Text() { solid = false; }
	Text(
		std::string words, FontRef font, double size, Rect box, Align across = Align::centre, Align up = Align::centre);

	int Length() const; // in characters
	int Lines() const { return int(Written().size()); }
	double Height() const; // of a letter, in units
	Rect Bounds() const override { return box; }

	struct Letter
	{
		FontRef font;
		unsigned glyph;
		Vec at; // from the left end of the line
		int character;
	};
	struct Line
	{
		double left = 0, width = 0, foot = 0; // in the text's own space; letters stand on `foot`
		std::vector<Letter> letters;
	};
	const std::vector<Line> &Written() const; // from the top; laid out again only after a change

	mutable double drawn_at = 0; // pixels in the last frame; for the drawing code

private:
	struct Plan
	{
		std::string words;
		FontRef font;
		double size = 0, spacing = 0;
		Rect box;
		Align across{}, up{};
		std::size_t spare = 0;
		bool operator==(const Plan &) const = default;
	};
	mutable Plan plan; // what `lines` were laid out for
	mutable std::vector<Line> lines;
};
using TextRef = std::shared_ptr<Text>;
