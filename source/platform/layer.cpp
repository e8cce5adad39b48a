/*
 * Keeps props in the order of insertion and converts between window pixels and the layer's units.
 * Each prop knows its layer and its slot in `props`, so Remove needs no search; both must be kept
 * in step with the list. FromWindow, ToWindow and View all build on ToViewport.
 */
#include "platform/layer.h"

#include <algorithm>

void Layer::Insert(const PropRef &prop)
{
	if(!prop || prop->layer == this)
		return;
	if(prop->layer)
		prop->layer->Remove(prop);
	prop->layer = this;
	prop->slot = props.size();
	props.push_back(prop);
	++count;
}

void Layer::Remove(const PropRef &prop)
{
	if(!prop || prop->layer != this)
		return;
	// Leaves a null in the slot and keeps the prop alive to the end, even if `prop` refers to that
	// very slot.
	const PropRef keep = std::move(props[prop->slot]);
	keep->layer = nullptr;
	--count;
	// Gaps are cheap as long as they don't outnumber the props.
	if(props.size() < 2 * count + 16)
		return;
	// With 10 props left this happens at 36 slots. The order stays, but the slots must be numbered
	// anew.
	std::erase(props, nullptr);
	for(std::size_t i = 0; i < props.size(); ++i)
		props[i]->slot = i;
}

void Layer::Clear()
{
	for(const PropRef &each : props)
		if(each)
			each->layer = nullptr;
	props.clear();
	count = 0;
}

Transform Layer::ToViewport() const
{
	if(!camera)
		return base->Space();
	Transform eye = camera->Space();
	// With parallax .5, a camera at 100 counts as being at 50. Its scale and rotation apply in
	// full.
	eye.origin = eye.origin * parallax;
	return base->Space() * eye.Inverse();
}

Vec Layer::FromWindow(Vec pixel) const
{
	if(!viewport)
		return pixel;
	const Viewport &v = *viewport;
	// Window y runs down and layer y up: in a default viewport, pixel (0, 0) becomes (-320, 180).
	const Vec point{((pixel.x - v.left) / v.width - .5) * v.units.x, (.5 - (pixel.y - v.top) / v.height) * v.units.y};
	return ToViewport().Inverse() * point;
}

Vec Layer::ToWindow(Vec point) const
{
	if(!viewport)
		return point;
	const Viewport &v = *viewport;
	const Vec at = ToViewport() * point;
	return {v.left + (at.x / v.units.x + .5) * v.width, v.top + (.5 - at.y / v.units.y) * v.height};
}

Rect Layer::View() const { return viewport ? ToViewport().Inverse().Around(Rect::Around(viewport->units)) : Rect{}; }

PropRef Layer::Pick(Vec point) const
{
	PropRef found;
	// Props come in the order of insertion, so on equal priority the later one replaces the one
	// found.
	auto in_front = [&](const Prop &prop) {
		return !found || order == Order::later || prop.priority == found->priority
			|| (order == Order::lower) == (prop.priority < found->priority);
	};
	if(base->visible)
		for(const PropRef &prop : props)
			if(prop && prop->solid && in_front(*prop) && prop->WorldVisible())
			{
				// `bounds` replace the picture's rectangle for the hit, but a prop without a
				// picture still can't be picked.
				const Rect shown = prop->Bounds(), place = prop->bounds.Empty() ? shown : prop->bounds;
				if(!shown.Empty() && place.Holds(prop->FromWorld(point)))
					found = prop;
			}
	return found;
}
