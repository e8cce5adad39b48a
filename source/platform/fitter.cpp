/*
 * Steers a camera prop so that the rectangle round all anchors fills the view. TargetScale turns
 * that rectangle into a scale, Target centres a view of this size and pushes it inside the bounds,
 * and Step goes a share of the way there. Without anchors the camera is its own target and stays
 * put.
 */
#include "platform/fitter.h"

#include <algorithm>

namespace {
	// A camera that is closer to its target than this has arrived.
	constexpr double CLOSE = 1e-3;

	// The rectangle that contains all anchors.
	Rect Framed(const std::vector<AnchorRef> &anchors)
	{
		// Starts inside out, so that the first anchor replaces all four sides. Callers rule out an
		// empty list before.
		Rect all{1e300, 1e300, -1e300, -1e300};
		for(const AnchorRef &each : anchors)
		{
			const Vec at = each->place->WorldLocation();
			all = {std::min(all.left, at.x + each->rect.left), std::min(all.bottom, at.y + each->rect.bottom),
				std::max(all.right, at.x + each->rect.right), std::max(all.top, at.y + each->rect.top)};
		}
		return all;
	}

	// Moves the middle of a view so that the view stays within limits.
	double Within(double middle, double size, double low, double high)
	{
		return std::max(low + size / 2, std::min(middle, high - size / 2));
	}
}

double Fitter::TargetScale() const
{
	if(anchors.empty())
		return camera->scale.x;
	const Rect all = Framed(anchors);
	const Vec units = viewport.units;
	// 1280 units across a viewport of 640 need scale 2. The bounds are applied last, so they win
	// over `nearest`.
	const double scale = std::max({all.Width() / units.x, all.Height() / units.y, nearest});
	return bounds ? std::min({scale, bounds->Width() / units.x, bounds->Height() / units.y}) : scale;
}

Vec Fitter::Target() const
{
	if(anchors.empty())
		return camera->location;
	const Vec middle = Framed(anchors).Centre(), size = viewport.units * TargetScale();
	if(!bounds)
		return middle;
	return {
		Within(middle.x, size.x, bounds->left, bounds->right), Within(middle.y, size.y, bounds->bottom, bounds->top)};
}

double Fitter::Distance() const
{
	return (Target() - camera->location).Length() + std::abs(TargetScale() - camera->scale.x);
}

void Fitter::Snap()
{
	const double scale = TargetScale();
	camera->location = Target();
	camera->scale = {scale, scale};
}

void Fitter::Step()
{
	const Vec target = Target();
	// With damper .9, scale 1 and target 2, the next scale is 2 - 1 * .9 = 1.1.
	const double scale = TargetScale() + (camera->scale.x - TargetScale()) * damper;
	camera->location = target + (camera->location - target) * damper;
	camera->scale = {scale, scale};
	// Each step only shrinks the distance by a factor, so the last bit is jumped. Damper 1 must
	// not move the camera at all.
	if(damper < 1 && Distance() < CLOSE)
		Snap();
	if(on_step)
		on_step();
}

void Fitter::Start(Action &root)
{
	Stop();
	run = root.Each(
		*this, [this] { Step(); }, true);
}

void Fitter::Stop()
{
	if(run)
		run->Cancel();
	run = nullptr;
}
