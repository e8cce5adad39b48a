#pragma once

#include "engine/thing.h"

#include <string>
#include <vector>

struct InventoryItem;
struct StomachSlot;
struct MouthItem;

// What lies over the level on the screen: the item bar, the stomach, tabs, touch pads, the story box, flashes.
namespace HUD {
	inline bool visible = false;  // the level shows it
	inline bool put_away = false; // the player doesn't want to see it
	bool Shown();                 // neither of them, nor a scene or the result, stands in its way
	inline bool touchControls = false;
	extern PropRef flash, wash; // a flash or a wash over the whole screen; null: none

	// The touch pads, as the player reads them.
	struct Pad
	{
		bool active = false;
		double normal_x = 0, normal_y = 0, strength = 0, scale = 1;
	};
	inline Pad dpad, spad;                                 // to move, and to aim
	inline int action_idx = -1, eat_idx = -1;              // the touch that holds the button; -1: none
	inline bool finger_action = false, finger_aim = false; // a finger in the field, and not on the player
	inline Vec finger_location;                            // in the world
	inline bool item_action = false;                       // a slot of the item bar has been held for a while
	inline bool item_ate = false;                          // and he has had a bite since

	void Init();
	void NewGame();
	void AddItems(); // buttons, and all that the player has
	void Show();
	void Step();
	void Pause();
	void Resume();
	void Wipe();
	void OnResize();
	void OnLanguageChange();
	void GetRenderTables(std::vector<Layer *> &list);

	// Presses, each with the finger that it belongs to. True: they are used up.
	constexpr int MOUSE = 1;             // counts as a finger
	bool Press(Vec at, int finger);      // on what is shown
	bool PressWorld(Vec at, int finger); // beside all that
	bool Release(Vec at, int finger);
	void Move(Vec at, int finger);
	void Aim(); // at the pointer, or at nothing when that is on him
	void TurnCursor();
	void CursorScale(double scale);
	void ClearInput();
	void ResetPads();

	// The item bar. A new item may fly in from a picture in the world.
	void AddItem(InventoryItem &item, bool is_new = false, const PropRef &from = nullptr, Vec at = {});
	void RemoveItem(const std::string &kind);
	void ChooseItem(const InventoryItem *item); // null: none
	void LimitItems();                          // greys what cannot be used now
	void UpdateCan();                           // how full it is

	// The stomach: slots 1 and 2, and 3 for the mouth.
	void AddToStomach(const StomachSlot &slot, int number, bool there_already);
	void UpdateStomach(int slot, int count);
	void RemoveFromStomach(int slot);
	void PushStomachDown();
	void SetMouthItem(const MouthItem &item);
	void RemoveMouthItem();

	// Over the whole screen.
	void Flash(double seconds, Colour colour = {}, Ease ease = Ease::ease_in); // fades away
	void Wash(double strength, Colour colour = {});                            // stays

	// Tabs.
	void AnimateKeycardPickup(const std::string &colour, Thing &keycard);
	void OnPosterRemove(const std::string &kind);
	void OnPosterReset();
	void NextWatchObjectAll();

	void ShowSuit(); // once he has one
	void BuildButtonUI();
}
