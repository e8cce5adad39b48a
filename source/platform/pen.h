#pragma once

#include "platform/vec.h"

#include <vector>

// Draws plain shapes for props that are drawn by code (see `Prop::draw`), in the prop's own space.
class Pen
{
public:
	Colour colour;    // multiplied by that of the prop
	double width = 1; // of lines, in units

	virtual void Fan(const std::vector<Vec> &points) = 0; // filled: triangles from the first point on
	void Box(Rect box);                                   // filled
	void Disc(Vec centre, double radius);                 // filled
	void Line(Vec from, Vec to);
	void Lines(const std::vector<Vec> &points, bool closed = false);
	void Ring(Vec centre, double radius);

protected:
	~Pen() = default;
};
