#pragma once

// The screen: panels, bars, buttons, signs and letters. Units are those of the screen, which is 360 high.

#include "pen.h"

// A cream panel with a coloured border.
void DrawPanel(Pen &pen, Point middle, Point half, Color rim = TIMBER, Color paper = TIN);
// A wooden board, for things to read and to press.
void DrawBoard(Pen &pen, Point middle, Point half, Color wood = Lit(TIMBER, .1));

// Signs. `size` is roughly the distance from the middle to the edge.
enum class Sign { play, again, cog, info, cross, back, tick, pause, can, arrow };
void DrawSign(Pen &pen, Sign sign, Point middle, double size, Color color = WHITE);
// A round button with a sign. `state`: 0 normal, 1 selected, 2 pressed.
void DrawButton(Pen &pen, Sign sign, Point middle, double size, Color color, int state);

void DrawHeart(Pen &pen, Point middle, double size);
void DrawShoeIcon(Pen &pen, Point middle, double size);

// Makes the shape of letters and digits with round strokes, with the lower left corner at `low`. WidthOf is their
// width.
double WidthOf(char letter, double high);
Pen &Letter(Pen &pen, char letter, Point low, double high, double thick);
void DrawWord(Pen &pen, const char *word, Point middle, double high, double thick, Color color);
