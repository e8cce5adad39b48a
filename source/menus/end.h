#pragma once

#include "menus/menus.h"

// What comes after a level: won or lost, and what now.
struct result_screen : Screen
{
	bool won = false;
};
extern result_screen End;
