#pragma once

#include "engine/thing.h"

#include <map>
#include <string>
#include <vector>

struct InventoryItem;
struct StomachSlot;
struct MouthItem;
namespace Input {
	enum class Touch;
}

// What lies over the level on the screen: the item bar, the stomach, tabs, touch pads, the story box, flashes.
namespace HUD {
	inline bool visible = false;
	inline bool allow_invisible = false; // takes clicks though it is hidden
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
	inline Vec finger_normal, finger_location;             // from him to it, and where it is in the world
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

	void ClearInput();
	void ResetPads();
	void OnPointerMoveEvent(double x, double y);
	void OnPointerMoveEventPaused(double x, double y);
	void OnMouseLeftEvent(bool pressed);
	void OnMouseLeftEventPaused(bool pressed);
	void OnMouseRightEvent(bool pressed);
	void OnTouchEvent(Input::Touch kind, int index, double x, double y, int taps);
	void OnTouchEventPaused(Input::Touch kind, int index, double x, double y, int taps);

	// The item bar. A new item may fly in from a picture in the world.
	void AddItem(InventoryItem &item, bool is_new = false, const PropRef &from = nullptr, Vec at = {});
	void RemoveItem(const std::string &kind);
	void ChooseItem(const InventoryItem *item); // null: none
	void LimitItems();                          // greys what cannot be used now
	void UpdateItem(const std::string &kind);   // "can": how full it is

	// The stomach: slots 1 and 2, and 3 for the mouth.
	void AddToStomach(const StomachSlot &slot, int number, bool there_already, bool mouth = false);
	void UpdateStomach(int slot, int count);
	void RemoveFromStomach(int slot);
	void PushStomachDown(int slot);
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

	// The rings of clothes are switched off: they never open.
	inline constexpr bool use_bling_interface = false;
	inline bool bling_open = false;
	void OpenBling();
	void CloseBling();
	bool IsBlingOpenAllTheWay();
	void BlingPush(const PropRef &prop, const std::string &kind, int index);
	void TossBlingKind(const std::string &kind, int index);
	void OnPickupBling(const std::string &kind, int index);
	void InfinitelyCyclicalBlingRungUpdates();

	void BuildMouseHUD();
	void BuildButtonUI();
	void PostDebugText(Vec at, const std::string &text);
}
