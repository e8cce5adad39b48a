#pragma once

#include <compare>
#include <vector>

// A place of a grid; (1, 1) is the first.
struct Spot
{
	int x = 0, y = 0;
	auto operator<=>(const Spot &) const = default;
};

// A rectangle of small numbers. Outside it everything reads 0 and nothing is kept.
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

// How one gets about on a grid: the steps that there are, each as dear as it is long, and which of them may be taken.
struct Moves
{
	std::vector<Spot> steps;
	bool (*allowed)(const CodeGrid &grid, Spot at, Spot step);
};

// Onto every place whose code is not 0; a diagonal step not between two that are.
extern const Moves STRAIGHT, DIAGONAL;

// The shortest way, both ends included; empty if there is none, if one end lies outside or if one starts on a 0.
// `dread`: by how many times each place makes the way longer.
std::vector<Spot> FindRoute(
	const CodeGrid &grid, Spot from, Spot to, const Moves &moves, const CodeGrid *dread = nullptr);
