#pragma once

#include "platform/prop.h"

// The part of the window in which layers are drawn. The point (0, 0) is in its middle. When the window changes,
// viewports are changed in place, since layers point to them.
struct Viewport
{
	double left = 0, top = 0, width = 640, height = 360; // in pixels from the upper left of the window
	Vec units{640, 360};                                 // how many units fit into it
	bool operator==(const Viewport &) const = default;
};

// Which prop is in front: the one with the lower priority (in the world) or the higher one (in menus), or the one that
// was inserted later. The later one is also in front if two priorities are equal.
enum class Order { lower, higher, later };

// Props that are drawn together. Layers are emptied and used again, never replaced.
class Layer
{
public:
	const Viewport *viewport = nullptr; // none: the layer isn't drawn
	Order order = Order::higher;

	// The camera is a prop. Its location is in the middle of the view, its scale is the number of units shown for each
	// unit of the viewport, and it can be rotated. With a parallax below 1 the layer follows the camera only partly.
	PropRef camera;
	Vec parallax{1, 1};

	// Its location, scale, rotation, colour and visibility apply to the whole layer. Screens slide in by animating it.
	const PropRef base = std::make_shared<Prop>();

	std::vector<Vec> shown; // places that must not be hidden: grids with `opens` are transparent there

	Layer() = default;
	Layer(const Viewport &viewport, Order order = Order::higher) : viewport(&viewport), order(order) {}
	Layer(const Layer &) = delete;
	~Layer() { Clear(); }

	void Insert(const PropRef &prop); // takes the prop out of its former layer
	void Remove(const PropRef &prop); // ignores null and props of other layers
	void Clear();                     // the props themselves live on
	bool Empty() const { return !count; }

	Transform ToViewport() const;    // from the layer's units to the viewport's
	Vec FromWindow(Vec pixel) const; // the point of the layer that is drawn at a pixel of the window
	Vec ToWindow(Vec point) const;
	Rect View() const; // the visible part of the layer, in its own units

	// The front prop at a point, by its picture or its `bounds`. Invisible, empty and non-solid props don't count.
	PropRef Pick(Vec point) const;

	// Calls `each` for all props, in the order of insertion.
	template<class Each> void ForAll(Each each) const
	{
		for(const PropRef &prop : props)
			if(prop)
				each(*prop);
	}

private:
	std::vector<PropRef> props; // removed ones leave gaps
	std::size_t count = 0;
};
