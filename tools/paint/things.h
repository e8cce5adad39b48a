#pragma once

// Small things that appear in more than one family of pictures.

#include "pen.h"

void DrawCan(Pen &pen, double full, bool tipped);           // a watering can, its spout to the right
void DrawBud(Pen &pen, Point at, double size, double glow); // of the growth plant
