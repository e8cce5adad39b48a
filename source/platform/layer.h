#pragma once

#include "platform/prop.h"

// The part of the window in which layers are seen. Its middle is the point (0, 0) of what it shows. It is changed in
// place when the window is.
struct Viewport
{
	double left = 0, top = 0, width = 640, height = 360; // in pixels of the window, from its upper left
	Vec units{640, 360};                                 // how much is seen
	bool operator==(const Viewport &) const = default;
};

// Who stands in front: the lower priority (the world), the higher (panels), or who came later. So are ties settled.
enum class Order { lower, higher, later };

// Props that are drawn together. Layers are emptied and used again, never replaced.
class Layer
{
public:
	const Viewport *viewport = nullptr; // none: nothing is drawn
	Order order = Order::higher;

	// The camera is a prop: what stands at its location is in the middle, its scale is the number of units shown for
	// each of the viewport's, and it may turn. With a parallax of less than 1 the layer follows it only so far.
	PropRef camera;
	Vec parallax{1, 1};

	// Its location, scale, rotation, colour and visibility apply to all that the layer holds, so a screen slides in by
	// an ease of its layers' bases.
	const PropRef base = std::make_shared<Prop>();

	std::vector<Vec> shown; // who has to be seen, also behind what opens

	Layer() = default;
	Layer(const Viewport &viewport, Order order = Order::higher) : viewport(&viewport), order(order) {}
	Layer(const Layer &) = delete;
	~Layer() { Clear(); }

	void Insert(const PropRef &prop); // takes it off its former layer
	void Remove(const PropRef &prop); // not there, or null: nothing
	void Clear();                     // the props go on living
	bool Empty() const { return !count; }

	Transform ToViewport() const;    // from the layer's units to the viewport's
	Vec FromWindow(Vec pixel) const; // what stands at a pixel of the window
	Vec ToWindow(Vec point) const;
	Rect View() const; // what is seen of the layer, in its own units

	// The foremost prop whose picture or bounds hold the point. What is hidden, shows nothing or isn't solid is not hit.
	PropRef Pick(Vec point) const;

	// For whoever draws: all that it holds, in the order of insertion.
	template<class Each> void ForAll(Each each) const
	{
		for(const PropRef &prop : props)
			if(prop)
				each(*prop);
	}

private:
	std::vector<PropRef> props; // with gaps
	std::size_t count = 0;
};
