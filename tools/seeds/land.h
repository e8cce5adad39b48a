#pragma once

#include <string>
#include <vector>

// Looks over the land of a level as a player would: is there one start, and does a way lead from it to everything that
// the level asks for?
namespace Land {
	// Builds the land that the seed makes, and no more than that.
	void Build(int level, int difficulty, int seed);

	// What is wrong with the land that was built last, a line each.
	std::vector<std::string> Faults();

	std::string Start(); // the cell where Tillwick starts: "3,6"

	// Equal for equal land.
	std::size_t Mark();
}
