#include "heart/tillwick.h"

#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/util.h"
#include "junk/harvest.h"
#include "menus/menus.h"
#include "platform/table.h"

// What the player has when a level begins.

// Gives the items of a table, whose rows are a name and an amount. `single`: one of each. `only_new`: not what the
// player has already.
void tillwick::GiveRows(const Table &rows, bool single, bool only_new)
{
	for(const Table &row : rows.List())
	{
		const std::string kind = row[1].Text();
		const bool can = kind == "can";
		const int amount = single || can ? 1 : row[2].Whole(1);
		if(!kind.empty() && !(only_new && Item(kind)))
			AddItem(kind, amount, can ? Harvest::MAX_WATER_CAN_HOLD : 0);
	}
}

// What the player packed for this level, and what the level adds.
void tillwick::ShackItems()
{
	const bool hard = Engine::difficulty >= Game::HARD;
	if(const Menus::Luggage &packed = Menus::Packed(); packed.level && packed.level == Engine::level)
	{
		for(const std::string &seed : packed.seeds)
			AddItem(seed, hard ? 1 : 5);
		for(const std::string &tool : packed.tools)
		{
			AddItem(tool);
			active_item_name = tool;
		}
	}
	GiveRows(Record.shack_items(), hard, true);
	GiveRows(Record.forced_items(), hard, false);
	// A developer who starts the level directly has all that he could have packed.
	if(!Game::release && Game::ArgNumber("level") == Engine::level)
		for(const std::string &kind : Campaign::ItemsBefore(*Engine::level))
			if(!Item(kind))
				AddItem(kind, hard ? 1 : 5);
}

void tillwick::LevelItems()
{
	if(!Game::HasArg("danger"))
		GiveRows(Record.items(), false, false);
}

// A load among the items is in the player's arms from the first moment.
void tillwick::CarryHeavyItems()
{
	std::vector<std::string> loads;
	for(const auto &[kind, item] : items)
		if(item.heavy)
			loads.push_back(kind);
	for(const std::string &kind : loads)
	{
		HeavyPickup(nullptr, kind, true);
		active_item_name.clear();
	}
}

void tillwick::CheckpointItems()
{
	if(!Director::checkpoint)
		return;
	for(const auto &[kind, remembered] : Director::checkpoint->items)
		(Item(kind) ? *Item(kind) : AddItem(kind)).amount = remembered.amount;
	// The mouth's item comes back together with the plant that made it.
	for(const auto &[slot, eaten] : Director::checkpoint->stomach)
		if(const InventoryItem *made = Item(eaten.generates))
		{
			stomach[slot] = eaten;
			mouth_item = {made->name, made->amount};
		}
}

void tillwick::AddHats()
{
	AddBling("hats", 3);
	AddBling("hats", 5, 8);
	AddBling("hats", 11);
	AddBling("hats", 13, 16);
	AddBling("hats", 24, 28);
}

// For developers: arguments that give sets of items, and `equip`, which puts items into the player's hands.
static void GiveWhatArgumentsSay()
{
	static constexpr std::pair<const char *, const char *> SETS[] = {{"danger", "apple,decoy,smoke"},
		{"fridge", "package,apple,orange"}, {"q1", "apple-seed,orange-seed,growth-seed,hoe,shovel,axe,can"},
		{"stomach", "smoke,spit,vomit"}, {"grow", "growth-seed,hoe,can"},
		{"farm", "apple-seed,orange-seed,hoe,shovel,can"}, {"evil", "axe,decoy,ladybug"},
		{"fun", "bird,ladybug,turtle,decoy"}};
	const auto give = [](const std::string &kinds) {
		for(const std::string &kind : util::explode(kinds, ","))
			if(ItemKinds().contains(kind) && !Tillwick.Item(kind))
				Tillwick.AddItem(kind, 10, kind == "can" ? Harvest::MAX_WATER_CAN_HOLD : 0);
	};
	const auto asked = std::ranges::find_if(SETS, [](const auto &set) { return Game::HasArg(set.first); });
	if(asked != std::end(SETS))
		give(asked->second);
	else if(Game::HasArg("test"))
		Tillwick.GiveAllItems();
	const std::string held = Game::Arg("equip").value_or("");
	give(held);
	for(const std::string &kind : util::explode(held, ","))
		if(Tillwick.Item(kind))
			Tillwick.active_item_name = kind;
}

// What the player holds at first, which way he faces, and what the level allows him to wear.
void tillwick::Prototype()
{
	if(const std::string kind = Record.equip(); Item(kind))
		active_item_name = kind;
	GiveWhatArgumentsSay();
	x_dir = Record.orientation();
	if(!Record.disguises() || Record.no_disguises())
		return;
	AddBling("face", 1, 11);
	AddBling("bling", 1, 12);
	AddHats();
	if(Record.clothes() && !Record.no_clothes())
	{
		AddBling("clothes", 1);
		AddBling("jewelry", 1);
		AddBling("tie", 1, 8);
	}
}

void tillwick::GiveAllItems()
{
	for(const char *kind : {"apple-seed", "orange-seed", "growth-seed", "apple", "orange", "package", "hoe", "shovel",
			"axe", "can", "decoy", "bird", "ladybug", "turtle"})
		NewItem(kind, 10);
	if(InventoryItem *can = Item("can"))
		can->contains = Harvest::MAX_WATER_CAN_HOLD;
}
