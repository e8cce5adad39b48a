#pragma once

#include "junk/harvest.h"

// What the files of the farm share. Everybody else includes junk/harvest.h.
namespace Harvest {
	int Planted(const SoilTile &soil); // how much of the cell its plants use up
	void CheckMaxSoils();              // after the hoe has made some
}
