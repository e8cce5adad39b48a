#pragma once

#include <string>
#include <vector>

// Generates the land of a level and checks that it can be played: that there is a start, and a way from there to
// everything that the level needs.
namespace Land {
	// Generates the land for a seed, but doesn't start the level.
	void Build(int level, int difficulty, int seed);

	// What is wrong with the land that was built last, one fault a line.
	std::vector<std::string> Faults();

	std::string Start(); // the cell where Tillwick starts: "3,6"

	// A checksum: equal lands have equal marks.
	std::size_t Mark();
}
