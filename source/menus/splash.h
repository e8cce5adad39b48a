#pragma once

#include "menus/menus.h"

// The first thing that is seen: the title, and how far the loading has come.
struct splash : Screen
{
	int free_letters = 0; // of the title, still flying: loading waits for them

	void UpdateLoading(double part);
	void HideLoadingMessage();
};
extern splash Splash;
