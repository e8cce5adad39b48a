#include "heart/tillwick.h"

#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/util.h"
#include "junk/equipment.h"
#include "junk/symbols.h"

InventoryItem *tillwick::Item(const std::string &kind) { return util::find_in(items, kind); }

// Takes as many as there is room for.
bool tillwick::NewItem(const std::string &kind, int amount, Thing *from, const PropRef &flying)
{
	const symbol *sign = dynamic_cast<symbol *>(from);
	if(sign && sign->tillwick_intake)
	{
		if(sign->repeater)
			SoulSuck(*sign->repeater);
		harm(128, "soul", {.shake = false, .fluff = 0});
		if(health <= 0)
			Die("boss");
	}

	const InventoryItem *carried = Item(kind);
	if(carried)
	{
		if(carried->max && carried->amount + amount > carried->max)
			amount = carried->max - carried->amount;
		if(amount <= 0 || (carried->max_taken && carried->amount >= carried->max_taken))
			return false;
	}
	const equipment *tool = dynamic_cast<equipment *>(from);
	InventoryItem &item = AddItem(kind, amount, tool ? tool->contains : 0);
	const PropRef picture = !item.from_animation ? nullptr : from ? from->prop : flying;
	HUD::AddItem(item, !carried, picture);
	if(!from && !flying)
		return true;

	if(item.category == "symbol")
	{
		LimitItems("symbols");
		EquipItem(kind);
	}
	else if(item.autoequip && kind != active_item_name)
	{
		if(!acting || item.heavy)
			EquipItem(kind);
	}
	else if((item.autoequip_empty && active_item_name.empty()) || (item.autoequip_first && !carried) || item.heavy)
		EquipItem(kind);
	if(from)
		from->Remove();
	return true;
}

// On easy most items never run out.
InventoryItem &tillwick::AddItem(const std::string &kind, int amount, double contains)
{
	constexpr int MOST_SYMBOLS_ON_EASY = 16;
	auto [found, is_new] = items.try_emplace(kind);
	InventoryItem &item = found->second;
	if(is_new)
	{
		static_cast<ItemKind &>(item) = ItemQualities(kind);
		item.name = kind;
		item.contains = contains;
		if(item.category == "symbol" && Engine::difficulty == Game::EASY)
			item.max = MOST_SYMBOLS_ON_EASY;
	}
	if(item.amount < 0 || (Engine::difficulty == Game::EASY && !item.limited))
		item.amount = -1;
	else
	{
		item.amount += amount;
		if(item.max)
			item.amount = std::min(item.amount, item.max);
		if(item.max_taken && !is_new)
			item.amount = std::min(item.amount, item.max_taken);
	}
	return item;
}

void tillwick::DepleteItem(std::string kind, int amount)
{
	InventoryItem *item = Item(kind);
	if(!item || item->amount < 0)
		return;
	item->amount = std::max(item->amount - amount, 0);
	CheckEmptyItem(kind);
}

void tillwick::CheckEmptyItem(std::string kind)
{
	const InventoryItem *item = Item(kind);
	if(!item || item->amount)
		return;
	const bool was_symbol = item->category == "symbol";
	HUD::RemoveItem(kind);
	EmptyItem(kind);

	// What the mouth made ran out: the food that makes more of it comes into the hands.
	const std::string food = kind == "smoke" ? "growth-seed" : kind == "spit" ? "flower" : "";
	if(Item(food))
	{
		EquipItem(food);
		ClearActionInput();
	}
	if(was_symbol)
	{
		SymbolBrainwash();
		ReEquipCheck();
	}
}

void tillwick::EmptyItem(std::string kind)
{
	if(active_item_name == kind)
	{
		VisualUnequip();
		active_item_name.clear();
	}
	items.erase(kind);
	if(eat_item_name == kind)
		eat_item_name.clear();
	LimitItems(brainwashed ? "symbols" : "");
}

void tillwick::EquipItem(std::string kind)
{
	if((heavy && kind != heavy_name) || (stump && !kind.empty()))
		return; // his hands are full
	const InventoryItem *item = Item(kind), *laid_aside = ActiveItem();
	if(item && item->category == "symbol" && laid_aside && laid_aside->category != "symbol")
		last_item_name = active_item_name; // he takes it up again when he has paid
	DeEquipItem();
	if(!item)
		return;
	active_item_name = kind;
	if(item->edible)
		eat_item_name = kind;
	if(item->stomach && Item(item->origin))
		eat_item_name = item->origin;
	if(item->clears_bling)
		ClearAllBling();
	VisualEquip(kind);
	if(item->category != "symbol") // the button stays held while he pays: symbols may come faster than he can press it
		ClearActionInput();
	HUD::ChooseItem(item);
}

bool tillwick::DeEquipItem()
{
	if(heavy || active_item_name.empty())
		return false;
	VisualUnequip();
	active_item_name.clear();
	HUD::ChooseItem(nullptr);
	return true;
}

// What a disguise or a brainwash doesn't allow leaves the hands.
void tillwick::DeEquipCheck()
{
	const InventoryItem *item = ActiveItem();
	if(brainwashed ? !item || item->category != "symbol" : WearingAnything("clothes"))
		DeEquipItem();
}

// Takes up again what the player laid aside, as soon as neither symbols nor a suit keep him from it.
void tillwick::ReEquipCheck()
{
	if(brainwashed || WearingAnything("clothes"))
		return;
	const std::string last = std::exchange(last_item_name, "");
	if(active_item_name.empty() && Item(last))
		EquipItem(last);
}

// Which items may be chosen now: only "symbols", only "heavy" ones, in a "suit" nothing but symbols, or all.
void tillwick::LimitItems(const std::string &mode)
{
	for(auto &[kind, item] : items)
		if(mode == "symbols")
			item.available = item.category == "symbol";
		else if(mode == "heavy")
			item.available = item.heavy;
		else if(mode == "suit")
			item.available &= item.category == "symbol";
		else
			item.available = true;
	HUD::LimitItems();
}

void tillwick::EquipItemGenerates(const std::string &food)
{
	if(const InventoryItem *item = Item(food); item && Item(item->generates))
		EquipItem(item->generates);
}

// Steps to the next or the previous place of the item bar; past its ends the hands are empty.
void tillwick::EquipNext()
{
	if(!EquipPlace(ActiveItem() ? ActiveItem()->hud_index + 1 : 1))
		EquipItem();
}
void tillwick::EquipPrev()
{
	if(!EquipPlace(ActiveItem() ? ActiveItem()->hud_index - 1 : int(items.size())))
		EquipItem();
}

// Takes up the item at a place of the item bar; for most items the player undresses first. False: there is none, or he
// may not use it now.
bool tillwick::EquipPlace(int place)
{
	for(const auto &[kind, item] : items)
		if(item.hud_index == place)
		{
			if(item.clears_bling && !heavy)
				ClearAllBling();
			if(item.available)
				return EquipItem(kind), true;
		}
	return false;
}

void tillwick::EquipMouthItem()
{
	if(const InventoryItem *made = mouth_item ? Item(mouth_item->name) : nullptr)
		EquipPlace(made->hud_index);
	else if(mouth_item)
		EquipItem();
}
