#pragma once

#include "platform/vec.h"

#include <memory>
#include <vector>

// Tiles from one deck, side by side: the ground, the walls, a band of clouds. Row 1 is at the bottom, column 1 at the
// left; the lower left corner is at the location of the prop that shows the grid. Each picture is centred on its cell
// and may be larger.
class Grid
{
public:
	struct Tile
	{
		int number = 0; // frame of the deck; 0: empty
		bool flipped = false;
		float seen = 1; // opacity
		bool operator==(const Tile &) const = default;
	};

	Vec cell;
	bool endless = false; // repeated to the left and right
	bool opens = false;   // faded tiles are transparent only near the places in the layer's `shown`

	// If set, the rows are drawn among the sprites, each at its own priority (plus that of the prop). If empty, the
	// grid is drawn as one picture.
	std::vector<double> row_priorities;

	Grid(int columns, int rows, Vec cell) : cell(cell), columns(columns), rows(rows), tiles(columns * rows) {}

	int Columns() const { return columns; }
	int Rows() const { return rows; }
	Tile Get(int column, int row) const { return Holds(column, row) ? tiles[Index(column, row)] : Tile{}; }
	void Set(int column, int row, Tile tile) // ignored outside the grid
	{
		if(Holds(column, row))
			tiles[Index(column, row)] = tile;
	}
	void Set(int column, int row, int number) { Set(column, row, Tile{number}); }
	void Flip(int column, int row) // mirrors the tile
	{
		if(Holds(column, row))
			tiles[Index(column, row)].flipped = true;
	}
	void Fill(int number) { tiles.assign(tiles.size(), Tile{number}); }

private:
	bool Holds(int column, int row) const { return column >= 1 && column <= columns && row >= 1 && row <= rows; }
	std::size_t Index(int column, int row) const { return std::size_t(row - 1) * columns + column - 1; }

	int columns, rows;
	std::vector<Tile> tiles;
};
using GridRef = std::shared_ptr<Grid>;
