/*
 * Answers the HUD's calls while drawing nothing: most bodies are empty, and the rest keep a few
 * shared flags and hand the mouse on to Tillwick. Pointer moves and left presses both end in Aim,
 * which compares the pointer with where he stands.
 */
#include "engine/hud.h"

#include "engine/engine.h"
#include "heart/tillwick.h"

namespace HUD {
	PropRef flash, wash;
	std::map<int, Stomach_Icon> stomach_stuff;

	void Init() {}
	void NewGame() {}
	void AddItems() {}
	void Show() { visible = true; }
	void Step() {}
	void Pause() {}
	void Resume() {}
	void Wipe() {}
	void OnResize() {}
	void OnLanguageChange() {}
	void GetRenderTables(std::vector<Layer *> &) {}

	// Forgets which finger holds either button; -1 means none. The other finger flags stay as they
	// are.
	void ClearInput() { action_idx = eat_idx = -1; }
	void ResetPads() {}

	// With the pointer on him he acts where he stands, else towards it.
	static void Aim()
	{
		constexpr double ON_HIM = 20;
		// Without a prop there is no place to measure from, so mouse_aim keeps its last value.
		if(!Tillwick.prop)
			return;
		const Vec away = Vec{Engine::game_x, Engine::game_y} - Tillwick.prop->WorldLocation();
		// The zone around him is a square: 19 off on both axes still counts as on him, 20 on
		// either one does not.
		Tillwick.mouse_aim = std::abs(away.x) >= ON_HIM || std::abs(away.y) >= ON_HIM;
	}
	void OnPointerMoveEvent(double, double) { Aim(); }
	void OnPointerMoveEventPaused(double, double) {}
	void OnMouseLeftEvent(bool pressed)
	{
		// Runs on release too, so mouse_action drops again. Aim follows because he may have walked
		// since the pointer last moved.
		Tillwick.mouse_action = pressed;
		Aim();
	}
	void OnMouseLeftEventPaused(bool) {}
	void OnMouseRightEvent(bool) {}
	void OnTouchEvent(Input::Touch, int, double, double, int) {}
	void OnTouchEventPaused(Input::Touch, int, double, double, int) {}

	void AddItem(InventoryItem &, bool, const PropRef &, Vec) {}
	void RemoveItem(const std::string &) {}
	void ChooseItem(const InventoryItem *) {}
	void LimitItems() {}
	void UpdateItem(const std::string &) {}
	void AddToStomach(const StomachSlot &, int, bool, bool) {}
	void UpdateStomach(int, int) {}
	void RemoveFromStomach(int) {}
	void PushStomachDown(int) {}
	void SetMouthItem(const MouthItem &) {}
	void RemoveMouthItem() {}

	void Flash(double, Colour, Ease) {}
	void Wash(double, Colour) {}
	void AnimateKeycardPickup(const std::string &, Thing &) {}
	void OnPosterRemove(const std::string &) {}
	void OnPosterReset() {}
	void NextWatchObjectAll() {}

	void OpenBling() {}
	void CloseBling() {}
	bool IsBlingOpenAllTheWay() { return false; }
	void BlingPush(const PropRef &, const std::string &, int) {}
	void TossBlingKind(const std::string &, int) {}
	void OnPickupBling(const std::string &, int) {}
	void InfinitelyCyclicalBlingRungUpdates() {}
	void BuildMouseHUD() {}
	void BuildButtonUI() {}
	void PostDebugText(Vec, const std::string &) {}
}
