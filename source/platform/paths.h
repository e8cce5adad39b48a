#pragma once

#include <compare>
#include <vector>

// A cell of a grid, counted from (1, 1).
struct Spot
{
	int x = 0, y = 0;
	auto operator<=>(const Spot &) const = default;
};

// A rectangle of numbers. Outside, everything reads as 0 and nothing can be set.
class CodeGrid
{
public:
	void Resize(int new_width, int new_height, int fill = 0);
	int Width() const { return width; }
	int Height() const { return height; }
	bool Holds(Spot at) const { return at.x >= 1 && at.x <= width && at.y >= 1 && at.y <= height; }
	int operator[](Spot at) const { return Holds(at) ? codes[Index(at)] : 0; }
	void Set(Spot at, int code)
	{
		if(Holds(at))
			codes[Index(at)] = code;
	}

private:
	int Index(Spot at) const { return (at.y - 1) * width + at.x - 1; }

	int width = 0, height = 0;
	std::vector<int> codes;
};

// How somebody can move on a grid: the possible steps, which cost as much as they are long, and where each is allowed.
struct Moves
{
	std::vector<Spot> steps;
	bool (*allowed)(const CodeGrid &grid, Spot at, Spot step);
};

// Both may enter any cell whose code isn't 0. DIAGONAL may also step diagonally, but not between two cells that are 0.
extern const Moves STRAIGHT, DIAGONAL;

// Finds the shortest route, both ends included. It is empty if there is none, or if one of the ends is outside or 0.
// `dread` makes cells unattractive: a step onto a cell of code n counts as 1 + n steps.
std::vector<Spot> FindRoute(
	const CodeGrid &grid, Spot from, Spot to, const Moves &moves, const CodeGrid *dread = nullptr);
