#pragma once

#include "platform/actions.h"
#include "platform/layer.h"

// Something that the camera keeps in view: a rectangle round a place, or the place alone.
struct Anchor
{
	PropRef place;
	Rect rect{};
};
using AnchorRef = std::shared_ptr<Anchor>;

// Leads a camera so that all anchors are in view, as near as that allows. On each step the camera goes a part of the way.
class Fitter : public Linkable
{
public:
	const Viewport &viewport;
	const PropRef camera;
	double nearest = 0;         // the smallest scale
	double damper = 0;          // how much of the way is left after a step: 0 is there at once, 1 never moves
	std::optional<Rect> bounds; // the view never shows what lies beyond; larger than they are, it comes nearer
	std::vector<AnchorRef> anchors;
	std::function<void()> on_step; // told after each step of the camera

	Fitter(const Viewport &viewport, PropRef camera) : viewport(viewport), camera(std::move(camera)) {}

	void Start(Action &root); // steps after all that runs under `root`, and only while that runs
	void Stop();
	void Step();
	void Snap(); // goes there at once

	Vec Target() const;
	double TargetScale() const;
	double Distance() const; // how far location and scale still are from there; 0 when they are
	double Scale() const { return camera->scale.x; }

private:
	ActionRef run;
};
