#pragma once

#include "junk/harvest.h"

// Between the files of the farm.
namespace Harvest {
	int Planted(const SoilTile &soil); // how much of a cell is taken
	void CheckMaxSoils();              // after the hoe has made some
}
