#pragma once

// The two that rule the land: the saucer of the circle and the cubes of the square.

#include "pen.h"

// The saucer faces left; the origin is its middle. Its parts lie over each other: the inside, who sits there, dome, hull.
enum class Dome { closed, cracked, wrecked };
void DrawSaucerInside(Pen &pen);
void DrawSaucerHull(Pen &pen, bool cross = true);
void DrawSaucerDome(Pen &pen, Dome dome);
void DrawSaucer(Pen &pen); // all of it

// A cube stands on its ground point, 80 wide and 41 high. What its two screens show is drawn from the front, 40 by 41.
constexpr double CUBE_HEIGHT = 41;
void DrawCube(Pen &pen);
void OnScreen(Pen &pen, bool right, const Draw &draw);
void DrawScreenEye(Pen &pen, Point look, double open = 1);
void DrawScreenMouth(Pen &pen, double open); // 1 wide open to 0 a line
void DrawCubeFace(Pen &pen);                 // a cube with eyes and grin, round its middle, as a portrait
