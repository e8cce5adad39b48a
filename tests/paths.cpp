/*
 * Checks the route finder on maps drawn as text. Draw turns the rows into a grid, asks for a route
 * and writes its cells into one string, so an expectation shows the whole path.
 */
#include "platform/paths.h"

#include <gtest/gtest.h>

#include <string>

// Cells marked '#' can't be entered. The route leads from 'a' to 'b'.
static std::string Draw(std::vector<std::string> rows, const Moves &moves)
{
	CodeGrid grid;
	grid.Resize(int(rows[0].size()), int(rows.size()), 1);
	Spot from, to;
	for(int y = 1; y <= grid.Height(); ++y)
		for(int x = 1; x <= grid.Width(); ++x)
		{
			const char mark = rows[y - 1][x - 1];
			if(mark == '#')
				grid.Set({x, y}, 0);
			if(mark == 'a')
				from = {x, y};
			if(mark == 'b')
				to = {x, y};
		}
	const std::vector<Spot> route = FindRoute(grid, from, to, moves);
	if(!route.empty())
	{
		EXPECT_TRUE(route.front() == from && route.back() == to);
	}
	// Column and row are written without a separator: "31 " is column 3 in row 1. Maps have to
	// stay below ten cells each way.
	std::string drawn;
	for(Spot at : route)
		drawn += std::to_string(at.x) + std::to_string(at.y) + " ";
	return drawn;
}

TEST(Paths, ShortestWay)
{
	EXPECT_EQ(Draw({"a.b"}, STRAIGHT), "11 21 31 ");
	EXPECT_EQ(Draw({"a#b", "..."}, STRAIGHT), "11 12 22 32 31 ");
	EXPECT_EQ(Draw({"a#b", "..."}, DIAGONAL), "11 22 31 ");
	EXPECT_EQ(Draw({"a#", "#b"}, DIAGONAL), "") << "not between two that are closed";
	EXPECT_EQ(Draw({"a.", "#b"}, DIAGONAL), "11 22 ");
	EXPECT_EQ(Draw({"a#b"}, DIAGONAL), "");
	EXPECT_EQ(Draw({"b.."}, STRAIGHT), "") << "it begins nowhere";
}
