#pragma once

#include "platform/vec.h"

#include <memory>
#include <vector>

// Pictures of one deck side by side: the ground, the walls, a band of clouds. Row 1 is at the bottom, column 1 at the
// left; the lower left corner stands at the location of the prop that shows it. A picture lies round the middle of its
// cell and may be larger.
class Grid
{
public:
	struct Tile
	{
		int number = 0; // in the deck; 0: nothing there
		bool flipped = false;
		float seen = 1; // 0: see-through
		bool operator==(const Tile &) const = default;
	};

	Vec cell;
	bool endless = false; // repeated to the left and right for ever
	bool opens = false;   // what is see-through is so only round those whom the layer has to show

	// Among the sprites: every row is drawn at its own priority (plus that of the prop). Empty: all as one picture.
	std::vector<double> row_priorities;

	Grid(int columns, int rows, Vec cell) : cell(cell), columns(columns), rows(rows), tiles(columns * rows) {}

	int Columns() const { return columns; }
	int Rows() const { return rows; }
	Tile Get(int column, int row) const { return Holds(column, row) ? tiles[Index(column, row)] : Tile{}; }
	void Set(int column, int row, Tile tile) // outside: nothing
	{
		if(Holds(column, row))
			tiles[Index(column, row)] = tile;
	}
	void Set(int column, int row, int number) { Set(column, row, Tile{number}); }
	void Flip(int column, int row) // turns round what is there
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
