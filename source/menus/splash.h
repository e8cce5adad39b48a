#pragma once

#include "menus/menus.h"

// The first thing that is seen: the title falls into place, and a bar shows how far the loading has come.
struct splash : Screen
{
	int free_letters = 0; // of the title, still flying: loading waits for them

	void Show() override;
	void Hide(const std::string &next) override;
	void Step() override;
	void OnKeyboardEvent(int code, bool pressed) override;
	void OnMouseLeftEvent(bool pressed) override;
	void GetRenderTables(std::vector<Layer *> &list) override;

	void UpdateLoading(double part);
	void HideLoadingMessage();
};
extern splash Splash;
