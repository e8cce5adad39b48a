#pragma once

#include "platform/prop.h"

#include <string>

// The bar at the top of the screen that shows a boss's health. Each boss has its own row.
struct BossBar
{
	PropRef bar, face;

	void Build(const std::string &faces, int row); // rows count from 1 at the top; a second call does nothing
	// `colour`: one of Dialog's status colours; `part`: how much is left, 0 to 1; `expression`: a frame of the face.
	void Update(int colour, double part, int expression = 1);
	void Remove();
};
