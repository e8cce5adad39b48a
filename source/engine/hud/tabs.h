#pragma once

#include "engine/thing.h"

#include <string>

// Small tabs at the edges of the screen: who is in the level at the left, keycards and the next wave at the right.
namespace HUD {
	// One for each kind of townsfolk, drones and critical posters, with their number. Pressed, it shows one of them.
	void BuildWatcherTabs();
	void ReBuildWatcherTabs(); // adds those of kinds that have come since
	void PositionWatcherTabs(double down = 0);
	void PickWatchTab(const PropRef &hit);
	void TransferWatcherTabsToDirector(); // a scene hides the HUD, but not them
	void TransferWatcherTabsToHUD();

	// The wave that comes next, and the time until then. `symbol`: what its townsfolk have on their minds; empty: nothing.
	void BuildSwarmHUD();
	void ShowNextWave(const std::string &category, const std::string &kind, const std::string &symbol, int members,
		int wave, int waves);
	void UpdateSwarmClock(int remaining, int interval); // ticks
	void WipeSwarmTab();
}
