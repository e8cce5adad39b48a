#include "heart/tillwick.h"

#include "engine/map/cells.h"

// What the action button does with the item in the player's hands.

// The item to use; null while the player eats. The name of an item that is gone is cleared.
InventoryItem *tillwick::HeldForAction()
{
	InventoryItem *item = ActiveItem();
	if(!item)
		active_item_name.clear();
	return eating ? nullptr : item;
}

static constexpr double AT_HIS_FEET = 8, FAR = 500;
static constexpr Vec ARM{32, -2};

void tillwick::UseTool(Vec to)
{
	++throw_timer;
	if(active_item_name == "hoe")
		Hoe(to);
	else if(active_item_name == "shovel")
		Shovel(to);
	else if(active_item_name == "axe")
		Axe(to);
	else
		Pour(to);
}

// A press without a direction: the player eats food, and lays seeds before his feet.
void tillwick::CenterAction()
{
	const InventoryItem *item = HeldForAction();
	if(!item)
		return;
	if(item->edible)
	{
		if(matrix->fridge)
			ThrowHorizontal(1);
		else if(!auto_acting)
			Eat();
	}
	else if(item->tool)
		UseTool(Ahead(ARM));
	else if(item->name == "smoke")
		Throw({x, y}, Vec{x, y} + aim_normal);
	else if(item->category == "seed")
		ThrowHorizontal(AT_HIS_FEET);
	else if(item->category != "symbol")
		ThrowHorizontal(FAR);
	CheckEmptyItem(active_item_name);
}

// Uses the item straight ahead. Seeds fall before the player's feet, if there is no soil near.
void tillwick::ArcadeAction()
{
	const InventoryItem *item = HeldForAction();
	if(!item)
		return;
	if(item->tool)
		UseTool(Ahead(ARM));
	else
		ThrowHorizontal(item->category == "seed" ? AT_HIS_FEET : FAR);
	CheckEmptyItem(active_item_name);
}

// Uses the item towards a place. By pointer or finger, an item without rapid fire is used once a press.
void tillwick::PointedAction(Vec to)
{
	const InventoryItem *item = HeldForAction();
	if(!item || !(item->rapidfire || action_first || wish.aim == Wish::along))
		return;
	if(item->tool)
		UseTool(to);
	else
		Throw(body->Centre(), to);
	CheckEmptyItem(active_item_name);
}

void tillwick::ThrowHorizontal(double distance) { Throw(body->Centre(), Ahead({distance, 0})); }

// Whatever the player is doing ends here and leaves nothing behind: no food at his mouth, no raised arm, no water that
// runs on. Menus, stories, falls and death all come this way.
void tillwick::LeaveOff()
{
	const bool busy = acting || eating || reload_timer;
	EatStop();
	acting = auto_acting = fires_on = mouse_clicked = false;
	action_first = true;
	action_count = throw_timer = reload_timer = 0;
	wish = {};
	if(busy)
		ShowHeld();
}
