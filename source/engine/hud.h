#pragma once

#include "engine/thing.h"

#include <string>
#include <vector>

struct InventoryItem;
struct StomachSlot;
struct MouthItem;

// What lies over the level on the screen: the item bar, the stomach, tabs, touch pads, the story box, flashes.
namespace HUD {
	inline bool visible = false;  // the level shows the HUD
	inline bool put_away = false; // by the player, until Escape, a scene, a level or a retry gives it back
	bool Shown();                 // whether it is on the screen: a scene may hide it as well
	inline bool touchControls = false;
	extern PropRef flash, wash; // a flash or a wash over the whole screen; null: none

	// The touch pads, as Tillwick reads them.
	struct Pad
	{
		bool active = false;
		double normal_x = 0, normal_y = 0, strength = 0, scale = 1;
	};
	inline Pad dpad, spad;                                 // to move, and to aim
	inline int action_idx = -1, eat_idx = -1;              // the finger on the button; -1: none
	inline bool finger_action = false, finger_aim = false; // a finger is on the world; it isn't on Tillwick
	inline Vec finger_location;                            // in the world
	inline bool item_action = false;                       // a slot of the item bar has been held for a while
	inline bool item_ate = false;                          // Tillwick has taken a bite meanwhile

	void Init();
	void NewGame();
	void AddItems(); // fills the item bar with all that Tillwick has
	void Show();
	void Step();
	void Pause();
	void Resume();
	void Wipe();
	void OnResize();
	void OnLanguageChange();
	void GetRenderTables(std::vector<Layer *> &list);

	// Presses, with the finger that made them. True: the press was used.
	constexpr int MOUSE = 1;             // the mouse counts as this finger
	bool Press(Vec at, int finger);      // on the HUD
	bool PressWorld(Vec at, int finger); // on the world beside the HUD
	bool Release(Vec at, int finger);
	void Move(Vec at, int finger);
	void Aim(); // lets Tillwick aim at the pointer, unless that is on him
	void TurnCursor();
	void CursorScale(double scale);
	void ClearInput();
	void EndAction(); // the finger that acts must be lifted before it does more
	void ResetPads();

	// The item bar. A new item may fly in from a picture in the world.
	void AddItem(InventoryItem &item, bool is_new = false, const PropRef &from = nullptr);
	void RemoveItem(const std::string &kind);
	void ChooseItem(const InventoryItem *item); // null: none
	void LimitItems();                          // greys what cannot be used now
	void UpdateCan();                           // shows how full the watering can is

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
	void NextWatchObjectAll(); // the camera watches the next of all townsfolk and drones

	void ShowSuit(); // once Tillwick has one
	void BuildButtonUI();
}
