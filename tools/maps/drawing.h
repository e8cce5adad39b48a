#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

// A map while it is being put together from the lines of its drawing. data/maps/README.md explains the language.

// Column and row of a cell, from 1. Even rows are half a cell further to the right.
struct Place
{
	int w = 0;
	int h = 0;
};

struct DrawnLayer
{
	std::string name;
	std::vector<uint32_t> cells;
};

// Settings for the thing on a cell: what a fridge wants, or what a stump gives.
struct DrawnInfo
{
	Place place;
	std::string type;
	std::map<std::string, std::string> properties;
};

struct Drawing
{
	std::string name;
	int width = 0;
	int height = 0;
	std::vector<DrawnLayer> layers;
	std::vector<DrawnInfo> infos;
	// The room that each cell belongs to; 0: none.
	std::vector<int> rooms;

	bool Holds(Place place) const { return place.w >= 1 && place.w <= width && place.h >= 1 && place.h <= height; }
	int Index(Place place) const { return (place.h - 1) * width + place.w - 1; }
	std::vector<uint32_t> &Layer(const std::string &layer_name);
	// The tile on a cell of a layer; 0 if the layer or the cell doesn't exist.
	uint32_t At(const std::string &layer_name, Place place) const;
	int Room(Place place) const { return Holds(place) ? rooms[Index(place)] : 0; }
};

// The cell reached by steps along the two diagonals: `right` cells down to the right, `left` cells down to the left.
Place Diagonal(Place from, int right, int left);

// The eight cells that share an edge or a corner with a cell.
std::vector<Place> Touching(Place place);

// Reads the drawing `name` from `folder`. If something is wrong, throws the file, the line and the reason.
Drawing ReadDrawing(const std::string &folder, const std::string &name);
