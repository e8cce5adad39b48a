#pragma once

#include "platform/font.h"
#include "platform/prop.h"

enum class Align { left, centre, right, top = left, bottom = right };

// Words in a box. Everything else about it is a prop: it hangs on others, is coloured, eased and hidden. A press goes
// through it to what it stands on.
struct Text : Prop
{
	std::string words; // UTF-8; a line break starts a new line
	FontRef font;
	double size = 16, dpi = 36; // a letter's height is size × dpi / 72 units
	Rect box;                   // lines are broken at its width and placed in it; they may stand out above and below
	Align across = Align::left, up = Align::top;
	double spacing = 0;       // added between lines
	std::optional<int> shown; // only so many characters are seen; the lines stay as they are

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
		Vec at; // from the line's left end and foot
		int character;
	};
	struct Line
	{
		double left = 0, width = 0, foot = 0; // where its letters stand, in its own space
		std::vector<Letter> letters;
	};
	const std::vector<Line> &Written() const; // from the top; put down anew only when something has changed

	mutable double drawn_at = 0; // size in pixels in the last frame; kept by the drawing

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
	mutable Plan plan; // that the lines were written by
	mutable std::vector<Line> lines;
};
using TextRef = std::shared_ptr<Text>;
