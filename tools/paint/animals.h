#pragma once

// Animals that appear in more than one family of pictures.

#include "pen.h"

void DrawEye(Pen &pen, Point at, double size, bool shut = false); // dark, with a reflection
// A foot of an animal with many legs. `phase` runs from 0 to 1 while the foot is lifted and swung forward.
Point StepOf(double phase, double stride, double lift);

void DrawTurtle(Pen &pen, int frame); // facing right, centred on the origin; frames 1 to 4
void DrawEagle(Pen &pen, int frame);  // seen from the side; in frame 3 of 4 it glides

// Bears share one body; a cub has a larger head. They stand on the origin.
struct Bear
{
	double size, head;
	Color fur;
	double line;
};
constexpr Bear MOTHER{1, 1, Mix(BARK, INK, .16), .8}, CUB{.36, 1.5, Mix(BARK, STRAW, .2), 1.7};
// Draws a part of a bear with an outline, which is equally thick for bears of all sizes.
void Furry(Pen &pen, const Bear &bear, const Draw &draw);
void DrawBearHead(Pen &pen, const Bear &bear, Point at, double turn, double mouth, bool cross, bool shut = false);
void DrawPaw(Pen &pen, const Bear &bear, const std::vector<Point> &way, double wide, bool far);
void DrawBearWalk(Pen &pen, const Bear &bear, double time, double lift = 3, double mouth = 0, bool cross = false);
void DrawBearSit(Pen &pen, const Bear &bear, double turn, const std::vector<Point> &paw, double mouth, bool shut,
	const Draw &held = {});
void DrawBearStand(Pen &pen, const Bear &bear, const std::vector<Point> &strike, double mouth);
