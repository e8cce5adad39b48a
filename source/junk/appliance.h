#pragma once

#include "engine/map/places.h"
#include "engine/thing.h"

#include <string>
#include <vector>

// Stands on a tile of its own, which nobody passes.
struct appliance : Thing
{
	bool explode = false;  // with its next step
	bool exploded = false; // it flies off

	bool harm(double amount, const std::string &cause) override; // only bosses break it
	void wipe() override;

protected:
	void Stand(const std::string &type, int orientation, Vec at, ContactHandler on_touch = nullptr);
	void Stand(const std::string &type, int orientation, Vec at, ContactHandler on_touch, std::vector<Vec> outline,
		Vec offset = {});                                                 // larger than its tile, and beside it
	PropRef Picture(const std::string &image, Vec at, double before = 0); // hangs on its own one, if there is one
	Tile Place() const { return {map_w, map_h}; }
	int NextFrame(int frames, int ticks); // shows its frames in turn; the tick of the next one
	double priority = 0;                  // of whatever is drawn on its tile

	void FlyUp();
	void Fly(); // one tick of it, until it is gone

private:
	std::vector<PropRef> parts;
	double spin = 0, lift = 0;
};
