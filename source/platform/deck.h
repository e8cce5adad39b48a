#pragma once

#include "platform/texture.h"

#include <array>
#include <map>
#include <optional>

struct Shader;

// One picture of a deck.
struct Frame
{
	std::array<Vec, 4>
		corners; // in the texture, from 0 to 1 and downward: upper left, upper right, lower right, lower left
	Rect place;  // where it is drawn round the prop's location

	Frame() = default;
	Frame(Rect texture, Rect place); // an upright part of the texture, its edges from 0 to 1 counted downward
};

// The frames that a prop shows by number. Without a window, too, everything about them is known.
struct Deck
{
	TextureRef texture;
	std::vector<Frame> frames;  // the first is number 1
	std::map<int, int> mirrors; // tiles that have a picture of their own for being turned round
	std::shared_ptr<Shader> shader;

	const Frame *Find(int number) const; // null: there is none, and nothing is drawn
	Vec Size(int number = 1) const;
};
using DeckRef = std::shared_ptr<Deck>;

// How a sheet is cut into cells, numbered row by row from the upper left.
struct Cells
{
	Vec size;
	int columns = 0, rows = 0;   // 0: as many as fit
	Vec pitch{};                 // from one cell to the next; 0: its size
	Vec start{};                 // of the first cell, from the upper left
	std::optional<Rect> place{}; // of each cell round the prop; none: centred
};

DeckRef PictureDeck(const TextureRef &texture); // the whole, centred
DeckRef CellDeck(const TextureRef &texture, const Cells &cells);
