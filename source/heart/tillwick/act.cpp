#include "heart/tillwick.h"

#include "engine/map.h"

// What the action button does with the item in his hands.

// A record that is gone leaves the hands empty.
InventoryItem *tillwick::HeldForAction()
{
	InventoryItem *item = ActiveItem();
	if(!item)
		active_item_name.clear();
	return item;
}

void tillwick::UseTool()
{
	const Vec at = body->Centre();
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
		Action({x, y}, Vec{x, y} + aim_normal);
	else if(item->category == "seed")
		ThrowHorizontal(1);
	else if(item->category != "symbol")
		ThrowHorizontal(500);
	CheckEmptyItem(active_item_name);
}

// Keys and pads: he throws straight ahead, or where the aim keys point.
void tillwick::ArcadeAction()
{
	constexpr double FAR = 400;
	mouse_aim = false;
	const InventoryItem *item = HeldForAction();
	if(!item)
		return;
	if(item->tool)
		UseTool();
	else if(item->category == "seed")
		ThrowHorizontal(1);
	else if(key_aim_action)
	{
		const int across = key_aim_right ? 1 : key_aim_left ? -1 : 0, up = key_aim_down ? -1 : key_aim_up ? 1 : 0;
		if(across)
			x_dir = across;
		aim_normal = {across, up * .5};
		autoaim = false;
		Throw({x, y}, Vec{x, y} + aim_normal * FAR);
		autoaim = true;
	}
	else
		ThrowHorizontal(500);
	CheckEmptyItem(active_item_name);
}

// Pointer, finger and aim stick. What can't be thrown again and again goes once a press.
void tillwick::PointedAction(Vec to)
{
	const InventoryItem *item = ActiveItem();
	if(!item || !(item->rapidfire || action_first))
		return;
	Action(body->Centre(), to);
	CheckEmptyItem(active_item_name);
}

void tillwick::Action(Vec from, Vec to)
{
	constexpr double AHEAD = 100;
	if(mouse_aim)
		autoaim = false;
	if(autoaim)
		to = from + Vec{AHEAD * x_dir, 0};
	const InventoryItem *item = ActiveItem();
	if(eating || !item)
		return;
	if(item->shoots)
		Throw(from, to);
	else if(item->tool)
		UseTool();
}

void tillwick::ThrowHorizontal(double distance)
{
	const Vec from = body->Centre();
	Throw(from, from + Vec{distance * x_dir, 0});
}

// The button is let go.
void tillwick::ActionStop()
{
	if(active_item_name == "hoe")
		item1_prop->visible = true;
	else if(active_item_name == "can")
		PourStop();
}
