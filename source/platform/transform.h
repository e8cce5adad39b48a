#pragma once

#include "platform/vec.h"

// Where the points of one space lie in another: turned, sized, mirrored and moved.
struct Transform
{
	Vec across{1, 0}, up{0, 1}, origin; // where the unit steps and the point (0, 0) come to lie

	Vec operator*(Vec p) const { return Turned(p) + origin; }
	Vec Turned(Vec p) const // for a way instead of a place
	{
		return {across.x * p.x + up.x * p.y, across.y * p.x + up.y * p.y};
	}
	Transform operator*(const Transform &first) const
	{
		return {Turned(first.across), Turned(first.up), *this * first.origin};
	}
	// The way back; of something without extent it leads nowhere.
	Transform Inverse() const
	{
		const double size = across.x * up.y - across.y * up.x, k = size == 0 ? 0 : 1 / size;
		Transform back{Vec(up.y, -across.y) * k, Vec(-up.x, across.x) * k, {}};
		back.origin = back.Turned(origin) * -1;
		return back;
	}
	// The upright rectangle that holds the turned one.
	Rect Around(const Rect &box) const
	{
		const Vec centre = *this * box.Centre(), half{box.Width() / 2, box.Height() / 2};
		const Vec reach{std::abs(across.x) * half.x + std::abs(up.x) * half.y,
			std::abs(across.y) * half.x + std::abs(up.y) * half.y};
		return {centre.x - reach.x, centre.y - reach.y, centre.x + reach.x, centre.y + reach.y};
	}
};
