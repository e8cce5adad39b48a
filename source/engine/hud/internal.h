#pragma once

#include "engine/engine.h"
#include "platform/text.h"

// What the parts of the HUD ask only of each other.
namespace HUD {
	TextRef Count(Vec at, double scale, const PropRef &parent); // a small number beside something
	void Write(Text &count, int amount);                        // a negative amount is endless

	void BuildItems();
	void PlaceItems();
	void StepItems();
	void WipeItems();
	std::optional<Vec> ItemPlace(const std::string &kind); // on the screen; nothing: no such slot
	PropRef ItemSlot(const std::string &kind);             // null: no such slot
	double BarHeight();
	int ItemCount();
	bool PressItem(const Prop &slot); // returns whether its item can be used
	void ReleaseItem();

	void BuildStats();
	void PlaceStats();
	void WipeStats();
	double StomachWidth(); // how much of the edge it covers

	void StepTabs();
	void PlaceTabs();
	void WipeTabs();
	double RightTabsWidth(); // of the keycards or the next wave, at the upper right

	bool ShowsPad(); // whether the HUD shows a controller's buttons instead of keys
	// Writes the label of the key or button for an action, and returns the frame of its picture. `other_button` is the
	// frame for buttons without a picture of their own.
	int WriteKey(Text &label, const std::string &action, int other_button);
	void BuildSuit();
	void StepGuide();
	void PlaceGuide();
	void WipeGuide();
	double GuideWidth(); // with the suit, at the lower left

	// An animal that the player sends away.
	bool PickFollower(); // is one under the pointer?
	void LeadFollower(); // draws its path on to where the pointer is
	void ReleaseFollower();
	void ForgetFollower();
	void StepFollower();

	void WipeStoryBox();

	extern Linkable self; // owns the HUD's action listeners
}
