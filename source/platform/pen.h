#pragma once

#include "platform/vec.h"

#include <vector>

// Draws plain shapes for a prop that is drawn by code, in the prop's own space.
class Pen
{
public:
	Colour colour;    // times that of the prop
	double width = 1; // of lines, in units

	virtual void Fan(const std::vector<Vec> &points) = 0; // filled, from the first point to each two that follow
	void Box(Rect box);                                   // filled
	void Disc(Vec centre, double radius);                 // filled
	void Line(Vec from, Vec to);
	void Lines(const std::vector<Vec> &points, bool closed = false);
	void Ring(Vec centre, double radius);

protected:
	~Pen() = default;
};
