#pragma once

#include "menus/menus.h"

// Adds up the score.
struct chalkboard : Screen
{
};
extern chalkboard Chalkboard;
