#pragma once

// What lies on the glass: panels, bars, buttons, signs and letters. Units are those of the screen, 360 high.

#include "pen.h"

// A cream panel with a coloured rim.
void DrawPanel(Pen &pen, Point middle, Point half, Color rim = TIMBER, Color paper = TIN);
// A wooden board, for what one reads and presses.
void DrawBoard(Pen &pen, Point middle, Point half, Color wood = Lit(TIMBER, .1));

// Signs, about `size` from the middle to the rim.
enum class Sign { play, again, cog, info, cross, back, tick, pause, can, arrow };
void DrawSign(Pen &pen, Sign sign, Point middle, double size, Color color = WHITE);
// A round button with a sign; `state` 0 rests, 1 is lit, 2 is pressed.
void DrawButton(Pen &pen, Sign sign, Point middle, double size, Color color, int state);

void DrawHeart(Pen &pen, Point middle, double size);
void DrawShoeIcon(Pen &pen, Point middle, double size);

// Letters and digits of round strokes: makes the shape of one, its lower left corner at `low`. WidthOf tells how wide it is.
double WidthOf(char letter, double high);
Pen &Letter(Pen &pen, char letter, Point low, double high, double thick);
void DrawWord(Pen &pen, const char *word, Point middle, double high, double thick, Color color);
