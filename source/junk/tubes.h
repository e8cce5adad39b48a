#pragma once

#include "engine/map/places.h"
#include "engine/thing.h"

#include <map>
#include <set>
#include <string>
#include <vector>

// A course of map cells over which energy runs in packets, from a machine to the one that is linked to its last cell.
struct Tubes
{
	struct Piece
	{
		Cell at;
		const std::vector<int> *frames = nullptr; // overlay tiles; none: it is not drawn
		bool flip = false;                        // the packet runs against the drawing
		double energy = 0;
		int tile_index = 0, step = 0;
	};
	static const std::map<std::string, std::vector<int>> shapes; // four frames of each piece
	static const std::set<int> tiles;                            // all of these frames

	std::vector<Piece> pieces; // the first is the machine's own cell
	bool show_first = false;

	void Build(Cell from);
	bool Inject(double energy); // false: the last packet has not left yet
	void Animate(Thing &machine);

private:
	bool active = false;
};

// A tube that brings energy from nowhere.
struct pipes : Thing
{
	double energy_buildup = 0;

	explicit pipes(Vec at);
	void step() override;

private:
	Tubes tubes;
};
