#pragma once

#include "engine/map/places.h"
#include "engine/thing.h"

#include <string>

struct MapCell;

// A bush or flower for the eye. It sways, and rustles when somebody brushes past.
struct tree : Thing
{
	bool hoe_block = true; // nobody can make soil beneath it
	bool axeable = false, hoeable = false;

	// `sort` "bush", "big-bush" or "flower", with its tile of the map.
	tree(const std::string &sort, int tile, Vec at);
	void step() override;
	void visual_pause_step() override;
	void fling() override; // off it flies
	void inactivate() override;
	void wipe() override;

	void Rustle(Body &by);

private:
	struct Look;
	void Show(bool seen);
	void Sway();

	bool rotates = true, visible = false;
	Vec size; // its scale at rest, round which it breathes
	ActionRef sway, grow;
	int bounce = 0, bounce_side = 0; // swings to come after a rustle, and the side of the last
	double bounce_angle = 0, bounce_seconds = 0;
	int rustle_timer = 0;
	bool exploded = false;
	double turn_speed = 0, lift_speed = 0;
};

// With fewer effects a bush or flower stays a tile of the map.
void Static_Tree(MapCell &cell);
