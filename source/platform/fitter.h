#pragma once

#include "platform/actions.h"
#include "platform/layer.h"

// Something that a Fitter keeps in view: the location of a prop, or a rectangle round it.
struct Anchor
{
	PropRef place;
	Rect rect{};
};
using AnchorRef = std::shared_ptr<Anchor>;

// Moves a camera so that all anchors are in view, as large as possible. Each step goes a part of the remaining way.
class Fitter : public Linkable
{
public:
	const Viewport &viewport;
	const PropRef camera;
	double nearest = 0;         // the smallest scale: how near the camera may come
	double damper = 0;          // share of the way that is left after a step: 0 arrives at once, 1 never moves
	std::optional<Rect> bounds; // the view stays within these; if it is too large for them, the camera comes nearer
	std::vector<AnchorRef> anchors;
	std::function<void()> on_step; // called after each step

	Fitter(const Viewport &viewport, PropRef camera) : viewport(viewport), camera(std::move(camera)) {}

	void Start(Action &root); // steps after everything else under `root`, and only while `root` runs
	void Stop();
	void Step();
	void Snap(); // moves the camera to its target at once

	Vec Target() const;
	double TargetScale() const;
	double Distance() const; // how far location and scale are from their targets; 0 on arrival
	double Scale() const { return camera->scale.x; }

private:
	ActionRef run;
};
