#include "heart/tillwick.h"

#include "engine/map/cells.h"

// What the action button does with the item in his hands.

// A record that is gone leaves the hands empty.
InventoryItem *tillwick::HeldForAction()
{
	InventoryItem *item = ActiveItem();
	if(!item)
		active_item_name.clear();
	return item;
}

static constexpr double AT_HIS_FEET = 8;

void tillwick::UseTool()
{
	const Vec at = body->Centre();
	++throw_timer;
	if(active_item_name == "hoe")
		Hoe(at);
	else if(active_item_name == "shovel")
		Shovel(at);
	else if(active_item_name == "axe")
		Axe(at);
	else
		Pour(at);
}

// Pressed on the spot, without a direction: he eats food, and lays seeds before his feet.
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
		UseTool();
	else if(item->name == "smoke")
		Throw({x, y}, Vec{x, y} + aim_normal);
	else if(item->category == "seed")
		ThrowHorizontal(AT_HIS_FEET);
	else if(item->category != "symbol")
		ThrowHorizontal(500);
	CheckEmptyItem(active_item_name);
}

// Straight ahead. Seeds fall before his feet, if there is no soil near.
void tillwick::ArcadeAction()
{
	const InventoryItem *item = HeldForAction();
	if(!item)
		return;
	if(item->tool)
		UseTool();
	else
		ThrowHorizontal(item->category == "seed" ? AT_HIS_FEET : 500);
	CheckEmptyItem(active_item_name);
}

// What can't be thrown again and again goes once a press.
void tillwick::PointedAction(Vec to)
{
	const InventoryItem *item = HeldForAction();
	if(!item || eating || !(item->rapidfire || action_first))
		return;
	if(item->tool)
		UseTool();
	else
		Throw(body->Centre(), to);
	CheckEmptyItem(active_item_name);
}

void tillwick::ThrowHorizontal(double distance)
{
	const Vec from = body->Centre();
	Throw(from, from + Vec{distance * x_dir, 0});
}

// Whatever he is doing ends here and leaves nothing behind: no food at his mouth, no raised arm, no water that runs on.
// Menus, stories, falls and death all come this way.
void tillwick::LeaveOff()
{
	const bool busy = acting || eating || reload_timer;
	EatStop();
	acting = auto_acting = fires_on = mouse_clicked = false;
	action_first = true;
	action_count = throw_timer = reload_timer = 0;
	wish = {};
	shovel_load.clear();
	if(busy)
		ShowHeld();
}
