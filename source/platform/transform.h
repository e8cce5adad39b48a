#pragma once

#include "platform/vec.h"

// Converts points from one space to another: rotates, scales, mirrors and moves them.
struct Transform
{
	Vec across{1, 0}, up{0, 1}, origin; // where the steps (1, 0) and (0, 1) lead, and where (0, 0) is

	Vec operator*(Vec p) const { return Turned(p) + origin; }
	Vec Turned(Vec p) const // for directions: doesn't move them
	{
		return {across.x * p.x + up.x * p.y, across.y * p.x + up.y * p.y};
	}
	Transform operator*(const Transform &first) const
	{
		return {Turned(first.across), Turned(first.up), *this * first.origin};
	}
	// The conversion back. If the scale is 0 there is none, and everything ends at (0, 0).
	Transform Inverse() const
	{
		const double size = across.x * up.y - across.y * up.x, k = size == 0 ? 0 : 1 / size;
		Transform back{Vec(up.y, -across.y) * k, Vec(-up.x, across.x) * k, {}};
		back.origin = back.Turned(origin) * -1;
		return back;
	}
	// The upright rectangle that contains a rotated one.
	Rect Around(const Rect &box) const
	{
		const Vec centre = *this * box.Centre(), half{box.Width() / 2, box.Height() / 2};
		const Vec reach{std::abs(across.x) * half.x + std::abs(up.x) * half.y,
			std::abs(across.y) * half.x + std::abs(up.y) * half.y};
		return {centre.x - reach.x, centre.y - reach.y, centre.x + reach.x, centre.y + reach.y};
	}
};
