#pragma once

#include "heart/eater.h"

// Seeks fruit, and him when he holds some. Its mother is near.
struct cub : eater
{
	cub(int orientation, Vec at);
	void step() override;
	void ai() override;
};
