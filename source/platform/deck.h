#pragma once

#include "platform/texture.h"

#include <array>
#include <map>
#include <optional>

struct Shader;

// One picture of a deck.
struct Frame
{
	// Upper left, upper right, lower right and lower left in the texture, from 0 to 1 with y down.
	std::array<Vec, 4> corners;
	Rect place; // where it is drawn, relative to the prop's location

	Frame() = default;
	Frame(Rect texture, Rect place); // an upright part of the texture, its edges from 0 to 1 with y down
};

// The pictures that a prop can show, by number, and the texture that they are drawn from. Everything here is also known
// without a window.
struct Deck
{
	TextureRef texture;
	std::vector<Frame> frames;  // the first is number 1
	std::map<int, int> mirrors; // tiles that have a separate picture for when they are mirrored
	std::shared_ptr<Shader> shader;

	const Frame *Find(int number) const; // null: there is no such frame, and nothing is drawn
	Vec Size(int number = 1) const;
};
using DeckRef = std::shared_ptr<Deck>;

// How to cut a sheet into cells, which are numbered row by row from the upper left.
struct Cells
{
	Vec size;
	int columns = 0, rows = 0;   // 0: as many as fit
	Vec pitch{};                 // from one cell to the next; 0: the size of a cell
	Vec start{};                 // upper left corner of the first cell
	std::optional<Rect> place{}; // where a cell is drawn, relative to the prop's location; none: centred
};

DeckRef PictureDeck(const TextureRef &texture); // the whole texture as one frame, centred
DeckRef CellDeck(const TextureRef &texture, const Cells &cells);
