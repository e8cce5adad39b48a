#pragma once

#include "engine/map/places.h"
#include "engine/thing.h"

#include <string>
#include <vector>

// The base of machines and fridges. Each stands on a tile of its own, and blocks it.
struct appliance : Thing
{
	bool explode = false;  // it blows up with its next step
	bool exploded = false; // it has blown up, and flies off

	bool harm(double amount, const std::string &cause) override; // only bosses break it
	void wipe() override;

protected:
	// Gives it a body and blocks its tile.
	void Stand(const std::string &type, int orientation, Vec at, ContactHandler on_touch = nullptr);
	void Stand(const std::string &type, int orientation, Vec at, ContactHandler on_touch, std::vector<Vec> outline,
		Vec offset = {}); // for a body larger than its tile, or beside it
	// The first picture is to become `prop`; the others hang on it.
	PropRef Picture(const std::string &image, Vec at, double before = 0);
	int NextFrame(int frames, int ticks); // shows the next frame; answers when the one after it is due
	double priority = 0;                  // of whatever is drawn on its tile

	void FlyUp();
	void Fly(); // one tick of its flight

private:
	std::vector<PropRef> parts;
	double spin = 0, lift = 0;
};
