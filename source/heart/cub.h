#pragma once

#include "heart/eater.h"

// A bear cub. It runs to fruit, and to the player while he holds some. Its mother is near.
struct cub : eater
{
	cub(int orientation, Vec at);
	void step() override;
	void ai() override;
};
