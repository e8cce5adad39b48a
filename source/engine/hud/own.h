#pragma once

#include "engine/engine.h"
#include "platform/text.h"

// What the parts of the HUD ask only of each other.
namespace HUD {
	TextRef Count(Vec at, double scale, const PropRef &parent); // a small number beside something
	void Write(Text &count, int amount);                        // negative: without end

	void BuildItems();
	void PlaceItems();
	void StepItems();
	void WipeItems();
	std::optional<Vec> ItemPlace(const std::string &kind); // on the screen; nothing: no such slot
	PropRef ItemSlot(const std::string &kind);             // null: no such slot
	double BarHeight();
	int ItemCount();
	bool PressItem(const Prop &slot); // can he use it?
	void ReleaseItem();

	void BuildStats();
	void PlaceStats();
	void WipeStats();
	double StomachWidth(); // what it takes of the edge

	void StepTabs();
	void PlaceTabs();
	void WipeTabs();
	double RightTabsWidth(); // of the keycards or the next wave, at the upper right

	bool ShowsPad(); // a controller's buttons, and not keys
	// Writes on the key or button for an action what stands there. Its frame; `other_button`: if it has none of its own.
	int WriteKey(Text &label, const std::string &action, int other_button);
	void BuildSuit();
	void StepGuide();
	void PlaceGuide();
	void WipeGuide();
	double GuideWidth(); // with the suit, at the lower left

	// An animal that he sends away.
	bool PickFollower(); // is one under the pointer?
	void LeadFollower(); // to where the pointer is now
	void ReleaseFollower();
	void ForgetFollower();
	void StepFollower();

	void WipeStoryBox();

	extern Linkable self; // whoever listens for the HUD
}
