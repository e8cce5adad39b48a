#pragma once

#include <compare>
#include <functional>

// Where something stands on the map. The map is a staggered grid of diamonds, 64 wide and 32 high, and there are five ways
// to name a place of it:
//
//   Cell        column and row as a map is drawn: w from 1 to W, h from 1 at the top to H. Every cell is a diamond.
//   Tile        the same diamond by its place on the plane: x = 2w, in odd rows 2w - 1; y = h. Neighbours along an edge
//               differ by one in x and in y. Where x and y differ in parity there is no diamond but a corner of four.
//   Vec         a point of the world: the middle of a tile is (32x, -16y).
//   CellAddr    one number for a tile: the key of water, belts, wind, and what routes are made of.
//   GroundCell  another number for a tile: the key of soil, plants and spawn points.
//
// They are types of their own, so that none can be taken for another; `engine/map/cells.h` turns one into the other.
struct Cell
{
	int w = 0, h = 0;
	auto operator<=>(const Cell &) const = default;
};

struct Tile
{
	int x = 0, y = 0;
	auto operator<=>(const Tile &) const = default;
	Tile operator+(Tile o) const { return {x + o.x, y + o.y}; }
	Tile operator-(Tile o) const { return {x - o.x, y - o.y}; }
};

enum class CellAddr : int { none };
enum class GroundCell : int { none };
