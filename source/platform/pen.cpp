/*
 * Reduces every shape to `Fan`, which the derived class supplies: boxes and discs directly, rings
 * and chains of lines by way of `Line`.
 */
#include "platform/pen.h"

#include <algorithm>
#include <numbers>

void Pen::Box(Rect box)
{
	Fan({{box.left, box.bottom}, {box.right, box.bottom}, {box.right, box.top}, {box.left, box.top}});
}

static std::vector<Vec> Round(Vec centre, double radius)
{
	// A radius of 4 gives 8 + 6 * 2 = 20 corners.
	const int corners = std::clamp(int(8 + 6 * std::sqrt(radius)), 16, 160); // enough to look round
	std::vector<Vec> points;
	for(int i = 0; i < corners; ++i)
	{
		const double turn = 2 * std::numbers::pi * i / corners;
		points.push_back(centre + Vec(std::cos(turn), std::sin(turn)) * radius);
	}
	return points;
}

void Pen::Disc(Vec centre, double radius) { Fan(Round(centre, radius)); }
void Pen::Ring(Vec centre, double radius) { Lines(Round(centre, radius), true); }

void Pen::Line(Vec from, Vec to)
{
	const Vec way = to - from;
	const double length = way.Length();
	// Without a direction there is no side, and the division below would fail.
	if(length == 0)
		return;
	// Half the width, at right angles to the line: from (0, 0) to (10, 0) with width 2, it is (0,
	// 1).
	const Vec side = Vec(-way.y, way.x) * (width / 2 / length);
	Fan({from + side, from - side, to - side, to + side});
}

void Pen::Lines(const std::vector<Vec> &points, bool closed)
{
	for(std::size_t i = 1; i < points.size(); ++i)
		Line(points[i - 1], points[i]);
	// Two points would only get the same line twice.
	if(closed && points.size() > 2)
		Line(points.back(), points.front());
}
