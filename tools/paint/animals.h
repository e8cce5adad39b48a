#pragma once

// Animals that appear in more than one family of pictures.

#include "pen.h"

void DrawEye(Pen &pen, Point at, double size, bool shut = false); // dark, with a light in it
Point StepOf(
	double phase, double stride, double lift); // of a leg of one that walks on many: 0 to 1 lifts and swings it

void DrawTurtle(Pen &pen, int frame); // round its middle, to the right; frames 1 to 4
void DrawEagle(Pen &pen, int frame);  // from the side; it glides in the third of four

// The bears share one body; the cub is the same with a larger head. They stand on the origin.
struct Bear
{
	double size, head;
	Color fur;
	double line;
};
constexpr Bear MOTHER{1, 1, Mix(BARK, INK, .16), .8}, CUB{.36, 1.5, Mix(BARK, STRAW, .2), 1.7};
void Furry(Pen &pen, const Bear &bear,
	const Draw &draw); // one line round a part, as thick for a small bear as for a large one
void DrawBearHead(Pen &pen, const Bear &bear, Point at, double turn, double mouth, bool cross, bool shut = false);
void DrawPaw(Pen &pen, const Bear &bear, const std::vector<Point> &way, double wide, bool far);
void DrawBearWalk(Pen &pen, const Bear &bear, double time, double lift = 3, double mouth = 0, bool cross = false);
void DrawBearSit(Pen &pen, const Bear &bear, double turn, const std::vector<Point> &paw, double mouth, bool shut,
	const Draw &held = {});
void DrawBearStand(Pen &pen, const Bear &bear, const std::vector<Point> &strike, double mouth);
