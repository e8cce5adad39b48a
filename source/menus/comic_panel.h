#pragma once

#include "platform/text.h"

#include <functional>
#include <utility>
#include <vector>

// Something that moves over a panel: a glow, a trembling hand.
struct PanelEffect
{
	std::vector<PropRef> props;
	int speed = 0; // so many steps pass between two updates
	std::function<void(PanelEffect &)> update{};
	bool withheld = false; // `update` shows the pictures itself
	ActionRef film{};      // starts when the panel comes in
	int due = speed;

	// Called by an update: the next one comes after so many steps, and so do those after it.
	void Rest(int steps) { due += steps - std::exchange(speed, steps); }
};

// A panel of the page that is being read.
struct ComicPanel
{
	int number = 0;
	bool upper = false; // in the upper row
	PropRef prop;
	Vec size, home, front; // its place on the page, and where it stands while it is read
	TextRef caption, shadow;
	Vec below, later; // places of the caption: while the panel is in front, and on the page
	bool visible = false, read = false, fallen = false, landed = false;
	std::vector<ActionRef> fall;
	std::vector<PanelEffect> effects;

	bool Written() const { return !caption || *caption->shown >= caption->Length(); }
	void Write(int letters) { caption->shown = shadow->shown = letters; }
	void Raise(double by)
	{
		prop->priority += by;
		for(PanelEffect &effect : effects)
			for(const PropRef &each : effect.props)
				each->priority += by;
	}
};
