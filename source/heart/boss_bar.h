#pragma once

#include "platform/prop.h"

#include <string>

// How healthy a boss is, at the top of the screen. Of several bosses each has a row.
struct BossBar
{
	PropRef bar, face;

	void Build(const std::string &faces, int row); // from 1; the second time nothing happens
	void Update(int colour, double part, int expression = 1);
	void Remove();
};
