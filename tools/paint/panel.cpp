/*
 * Draws framed boxes, round buttons, icons and words with a pen that the caller hands in. A button
 * puts DrawSign on top of its own ovals, and a word goes through Letter, which turns an entry of
 * GLYPHS into one shape that is then coloured. The icons are drawn around {0, 0} in parts of their
 * size, and pen.At brings them into place. What is drawn later lies on top, so glows, rims and
 * shadows come first. The only data shared between calls is the constant table of glyphs.
 */
#include "panel.h"

#include <map>
#include <string>

void DrawPanel(Pen &pen, Point middle, Point half, Color rim, Color paper)
{
	// The border is what the inner rectangle leaves free, 2 units on each side. Its last number
	// shrinks by the same 2, from 5 to 3.
	const Point in{2, 2};
	pen.Figure([&] {
		pen.Rect(middle - half, middle + half, 5).Flat(rim).Shade(1.4);
		pen.Rect(middle - half + in, middle + half - in, 3).Flat(paper).Shine(1.2, .8);
	});
}

void DrawBoard(Pen &pen, Point middle, Point half, Color wood)
{
	pen.Figure([&] {
		// The cap of 5 holds from a half height of 10 on; a flat board with half.y = 6 gets 3.
		pen.Rect(middle - half, middle + half, std::min(5., half.y * .5)).Fill(wood, 1.6).Inside([&] {
			// The grain starts 9 above the lower edge and stops 4 short of the upper one. With
			// half.y = 30 around 0 the lines lie at -21, -10, 1, 12 and 23. A board with half.y of
			// 6.5 or less gets none.
			for(double y = middle.y - half.y + 9; y < middle.y + half.y - 4; y += 11)
				pen.Stroke({{middle.x - half.x, y}, {middle.x, y + .8}, {middle.x + half.x, y}}, Dim(wood, .16), .7);
			pen.Stroke({middle + Point{-half.x + 2, half.y - 1.6}, middle + Point{half.x - 2, half.y - 1.6}},
				Lit(wood, .45), 1);
		});
	});
}

void DrawSign(Pen &pen, Sign sign, Point middle, double size, Color color)
{
	// One unit is `size` from here on, so the points below stay roughly between -1 and 1. The
	// switch has no default: a new sign draws nothing until it gets a case.
	pen.At(middle, 0, {size, size}, [&] {
		switch(sign)
		{
			case Sign::play: pen.Shape({{-.5, -.72}, {.8, 0}, {-.5, .72}}, .2).Flat(color); break;
			case Sign::pause:
				pen.Rect({-.55, -.65}, {-.15, .65}, .1).Flat(color).Rect({.15, -.65}, {.55, .65}, .1).Flat(color);
				break;
			case Sign::again: {
				std::vector<Point> ring;
				// Thirteen points, .42 radians apart, run from .5 to 5.54. That leaves about 1.24
				// radians of the circle open, and the arrow head sits at the first point.
				for(int i = 0; i <= 12; i++)
					ring.push_back(Turn({.56, 0}, .5 + i * .42));
				pen.Curve(ring).Line(color, .26).Shape({{.34, .1}, {.98, .34}, {.5, .74}}, .06).Flat(color);
				break;
			}
			case Sign::cog:
				for(int tooth = 0; tooth < 8; tooth++)
					pen.Limb({Turn({.4, 0}, tooth * PI / 4), Turn({.76, 0}, tooth * PI / 4)}, {.34, .26}).Flat(color);
				// The ring runs at .42, just beyond the inner ends of the teeth at .4, and so
				// joins them into one wheel with an open middle.
				pen.Oval({}, .42, .42).Line(color, .34);
				break;
			case Sign::info: pen.Dot({0, .56}, .17, .17, color).Limb({{0, .16}, {0, -.6}}, {.3}).Flat(color); break;
			case Sign::cross:
				pen.Limb({{-.48, -.48}, {.48, .48}}, {.3})
					.Flat(color)
					.Limb({{-.48, .48}, {.48, -.48}}, {.3})
					.Flat(color);
				break;
			case Sign::back:
				pen.Shape(
					   {{-.82, 0}, {-.02, .68}, {-.02, .26}, {.76, .26}, {.76, -.26}, {-.02, -.26}, {-.02, -.68}}, .12)
					.Flat(color);
				break;
			// These are the points of `back` with each x negated, so a change to one belongs in
			// the other too.
			case Sign::arrow:
				pen.Shape({{.82, 0}, {.02, .68}, {.02, .26}, {-.76, .26}, {-.76, -.26}, {.02, -.26}, {.02, -.68}}, .12)
					.Flat(color);
				break;
			case Sign::tick:
				pen.Limb({{-.6, 0}, {-.18, -.46}}, {.3}).Flat(color).Limb({{-.18, -.46}, {.64, .54}}, {.3}).Flat(color);
				break;
			case Sign::can:
				pen.Shape({{-.5, .2}, {.24, .2}, {.3, -.68}, {-.56, -.68}}, .08)
					.Flat(color)
					.Limb({{.14, -.4}, {.74, .4}}, {.24, .16})
					.Flat(color)
					.Limb({{.56, .5}, {.92, .28}}, {.18})
					.Flat(color);
				pen.Curve({{-.42, .16}, {-.13, .78}, {.16, .16}}).Line(color, .15);
				break;
		}
	});
}

void DrawButton(Pen &pen, Sign sign, Point middle, double size, Color color, int state)
{
	// With size 20 a pressed face sinks by 1.8, from 1.2 above the middle to .6 below it. It stays
	// above the centre of the dark base, 1.6 below, so an edge can still be seen.
	const double sunk = state == 2 ? size * .09 : 0;
	if(state == 1)
		pen.Glow(middle, size * 1.14, size * 1.14, Fade(YELLOW, .95));
	pen.Figure(
		[&] {
			pen.Oval(middle - Point{0, size * .08}, size * .88, size * .86).Flat(Dim(color, .35));
			pen.Oval(middle + Point{0, size * .06 - sunk}, size * .88, size * .84)
				.Fill(state == 1     ? Lit(color, .28)
						: state == 2 ? Dim(color, .12)
									 : color,
					size * .1);
			pen.Oval(middle + Point{0, size * .06 - sunk}, size * .74, size * .7).Line(Fade(WHITE, .35), size * .05);
		},
		INK, std::min(.9, size * .05));
	// A dark copy of the sign goes first, a little to the right and .08 of the size lower, as a
	// shadow. Both copies subtract `sunk`, otherwise the sign would stay behind when the face
	// moves.
	DrawSign(pen, sign, middle + Point{size * .04, -size * .02 - sunk}, size * .56, Fade(INK, .35));
	DrawSign(pen, sign, middle + Point{0, size * .06 - sunk}, size * .56);
}

void DrawHeart(Pen &pen, Point middle, double size)
{
	pen.At(middle, 0, {size, size}, [&] {
		pen.Figure(
			[&] {
				pen.Blob({{0, -1}, {.9, -.1}, {1, .56}, {.52, .9}, {0, .5}, {-.52, .9}, {-1, .56}, {-.9, -.1}})
					.Fill(RED, .16)
					.Shine(.12);
			},
			INK, .12);
	});
}

void DrawShoeIcon(Pen &pen, Point middle, double size)
{
	pen.At(middle, 0, {size, size}, [&] {
		pen.Figure(
			[&] {
				pen.Blob({{-.7, .8}, {.1, .8}, {.2, .1}, {.9, -.1}, {1, -.6}, {.2, -.7}, {-.8, -.7}, {-.8, 0}})
					.Fill(TIMBER, .2);
				// The sole comes after the shoe because it covers its lower edge.
				pen.Limb({{-.74, -.62}, {.94, -.6}}, {.22}).Flat(Dim(TIMBER, .4));
			},
			INK, .12);
	});
}

namespace {
	struct Glyph
	{
		// Measured between the middles of the outer strokes, in heights of the letter. The
		// thickness of the strokes is not included, so whoever lays out letters must add it.
		double width;
		// Strokes that share an end point form a corner: both strokes of L start at {0, 0}. As one
		// long stroke the corner would come out soft.
		std::vector<std::vector<Point>> strokes;
	};
	// On a square from 0 to 1, as wide as said. A stroke of two points is straight, a longer one soft.
	const std::map<char, Glyph> GLYPHS{
		{'A', {.82, {{{0, 0}, {.41, 1}}, {{.41, 1}, {.82, 0}}, {{.1, .23}, {.72, .23}}}}},
		{'C', {.78, {{{.74, .82}, {.46, 1}, {.08, .78}, {0, .5}, {.08, .2}, {.46, 0}, {.76, .18}}}}},
		{'E', {.62, {{{0, 0}, {0, 1}}, {{0, 1}, {.6, 1}}, {{0, .5}, {.5, .5}}, {{0, 0}, {.62, 0}}}}},
		{'I', {.1, {{{.05, 0}, {.05, 1}}}}},
		{'K', {.76, {{{0, 0}, {0, 1}}, {{.04, .46}, {.7, 1}}, {{.2, .58}, {.76, 0}}}}},
		{'L', {.6, {{{0, 0}, {0, 1}}, {{0, 0}, {.6, 0}}}}},
		{'S',
			{.66,
				{{{.62, .84}, {.36, 1}, {.06, .88}, {.08, .62}, {.36, .5}, {.6, .38}, {.62, .12}, {.34, 0},
					{.02, .14}}}}},
		{'T', {.8, {{{0, 1}, {.8, 1}}, {{.4, 0}, {.4, 1}}}}},
		{'V', {.82, {{{0, 1}, {.41, 0}}, {{.41, 0}, {.82, 1}}}}},
		{'W', {1.16, {{{0, 1}, {.28, 0}}, {{.28, 0}, {.58, .8}}, {{.58, .8}, {.88, 0}}, {{.88, 0}, {1.16, 1}}}}},
		{'0', {.64, {{{.32, 1}, {.04, .76}, {.04, .24}, {.32, 0}, {.6, .24}, {.6, .76}, {.32, 1}}}}},
		{'1', {.34, {{{0, .78}, {.26, 1}}, {{.26, 1}, {.26, 0}}}}},
		{'2', {.6, {{{.02, .78}, {.2, 1}, {.52, .9}, {.5, .6}, {.24, .28}, {0, 0}}, {{0, 0}, {.6, 0}}}}},
		{'3',
			{.6,
				{{{.02, .88}, {.3, 1}, {.54, .82}, {.44, .56}, {.22, .53}},
					{{.22, .53}, {.5, .5}, {.6, .26}, {.34, 0}, {0, .12}}}}},
		{'4', {.68, {{{.46, 1}, {0, .3}}, {{0, .3}, {.68, .3}}, {{.5, .62}, {.5, 0}}}}},
		{'5',
			{.6,
				{{{.54, 1}, {.08, 1}}, {{.08, 1}, {.04, .56}},
					{{.04, .56}, {.3, .66}, {.58, .46}, {.54, .12}, {.26, 0}, {0, .12}}}}},
		{'6',
			{.62,
				{{{.5, .98}, {.18, .74}, {.03, .34}, {.16, .03}, {.44, .02}, {.6, .26}, {.46, .54}, {.18, .5},
					{.05, .3}}}}},
		{'7', {.6, {{{0, 1}, {.6, 1}}, {{.6, 1}, {.2, 0}}}}},
		{'8',
			{.62,
				{{{.31, .54}, {.06, .74}, {.2, 1}, {.42, 1}, {.56, .74}, {.31, .54}},
					{{.31, .54}, {.02, .3}, {.16, 0}, {.46, 0}, {.6, .3}, {.31, .54}}}}},
		{'9',
			{.62,
				{{{.12, .02}, {.44, .26}, {.59, .66}, {.46, .97}, {.18, .98}, {.02, .74}, {.16, .46}, {.44, .5},
					{.57, .7}}}}},
		{'-', {.42, {{{0, .48}, {.42, .48}}}}},
		{'/', {.5, {{{0, -.04}, {.5, 1.04}}}}},
		{'x', {.5, {{{0, .1}, {.5, .64}}, {{0, .64}, {.5, .1}}}}},
		{'?', {.56, {{{0, .8}, {.2, 1}, {.52, .9}, {.5, .62}, {.28, .46}, {.28, .3}}, {{.28, .03}, {.28, 0}}}}},
	};
}

// `at` throws std::out_of_range for a character without a glyph. Of the small letters only x has
// one, and a space has none.
double WidthOf(char letter, double high) { return GLYPHS.at(letter).width * high; }

// Leaves the strokes uncoloured and returns the pen, so the caller can colour the whole letter
// with one call.
Pen &Letter(Pen &pen, char letter, Point low, double high, double thick)
{
	bool first = true;
	// The stroke is a copy, since its points are overwritten below and the table must stay as it
	// is.
	for(std::vector<Point> stroke : GLYPHS.at(letter).strokes)
	{
		// Points are moved inwards by half the thickness, so that the round ends stay within the
		// height. With high 20 and thick 4, a y of 0 lands 2 above `low` and a y of 1 lands 18
		// above it.
		for(Point &point : stroke)
			point = low + Point{thick / 2 + point.x * (high - thick), thick / 2 + point.y * (high - thick)};
		(first ? pen : pen.Also()).Limb(stroke, {thick});
		// From the second stroke on, Also adds to the shape that the first one began.
		first = false;
	}
	return pen;
}

// Goes over the word twice: first to measure it, then to draw it from the left edge that centres
// it. Both loops must advance by the same amounts.
void DrawWord(Pen &pen, const char *word, Point middle, double high, double thick, Color color)
{
	const double gap = thick * 1.7;
	// Each letter adds a gap behind it, and starting at -gap takes the last one back. For "11"
	// with high 20 and thick 4, a letter takes 5.44 + 4 + 6.8 = 16.24, so the word is 32.48 - 6.8
	// = 25.68 wide.
	double width = -gap;
	for(const char *letter = word; *letter; letter++)
		width += *letter == ' ' ? high * .5 : WidthOf(*letter, high - thick) + thick + gap;
	double x = middle.x - width / 2;
	for(const char *letter = word; *letter; letter++)
	{
		// A space must not reach Letter, where the lookup would throw. It moves on by half the
		// height and adds no gap of its own.
		if(*letter == ' ')
		{
			x += high * .5;
			continue;
		}
		Letter(pen, *letter, {x, middle.y - high / 2}, high, thick).Flat(color);
		x += WidthOf(*letter, high - thick) + thick + gap;
	}
}
