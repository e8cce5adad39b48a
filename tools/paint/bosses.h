#pragma once

// The two bosses: the saucer of the circle, and the cubes of the square.

#include "pen.h"

// The saucer faces left, and the origin is in its middle. Draw its parts in this order: the inside, whoever sits there,
// the dome, the hull.
enum class Dome { closed, cracked, wrecked };
void DrawSaucerInside(Pen &pen);
void DrawSaucerHull(Pen &pen, bool cross = true);
void DrawSaucerDome(Pen &pen, Dome dome);
void DrawSaucer(Pen &pen); // all parts together

// A cube stands on the origin, 80 wide and 41 high. Its two screens are drawn as seen from the front, 40 by 41.
constexpr double CUBE_HEIGHT = 41;
void DrawCube(Pen &pen);
void OnScreen(Pen &pen, bool right, const Draw &draw);
void DrawScreenEye(Pen &pen, Point look, double open = 1);
void DrawScreenMouth(Pen &pen, double open); // from 0, a line, to 1, wide open
void DrawCubeFace(Pen &pen);                 // a cube with eyes and a grin, as a portrait
