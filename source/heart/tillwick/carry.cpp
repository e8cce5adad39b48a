#include "heart/tillwick.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/hud.h"
#include "engine/map/paths.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "junk/bling.h"
#include "junk/cactus.h"
#include "junk/fruit.h"
#include "junk/nectar.h"
#include "junk/plants.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "platform/chance.h"

static void PickupSound() { Audio::PlaySound("pickup-" + std::to_string(Chance::Whole(1, 7))); }

// The player touched something. The same thing may come several times in a tick: taken once, it is gone.
void tillwick::Pickup(Thing &thing)
{
	const bool sign = thing.category == "symbol";
	if(!(HandsFree() || (sign && orange <= 0)) || !thing.prop)
		return;
	if(Bites() && (thing.type == "comic" || ItemQualities(thing.type).heavy))
		return; // that takes both hands
	if(arms_state == "hoe" && !sign)
		return Hockey(thing);
	if(::bling *piece = dynamic_cast<::bling *>(&thing))
		return PickBling(*piece);
	if(thing.type == "keycard")
		return PickKeycard(thing);
	if(WearingAnything("clothes"))
	{
		if(thing.type == "comic")
			ClearAllBling();
		else if(!sign)
			return Hockey(thing);
	}
	if(brainwashed && !sign && thing.type != "package")
		return Hockey(thing);

	const std::string kind = thing.type;
	if(kind.empty())
		return;
	TellOfNewKind(kind);
	if(kind == "hive")
		HeavyPickup(&thing, kind);
	else if(kind == "pot")
	{
		if(active_item_name.empty() || active_item_name == "hands")
			HeavyPickup(&thing, kind);
	}
	else if(kind == "growth")
		GrowthPick(thing);
	else if(kind == "nectar")
		PickFlower(thing);
	else if(kind == "cactus")
		PickCactus(thing);
	else if(sign)
		PickSymbol(thing);
	else if(kind == "comic")
		PickupComic(thing);
	else if(const fruit *food = dynamic_cast<fruit *>(&thing))
	{
		if(food->decaying || !NewItem(kind, 1, &thing))
			return;
		PickupSound();
		if(kind == "apple" && !Director::told_stories.contains("granny-cottage"))
			Director::AchievementPossible("GREEN_THUMB");
	}
	else if(NewItem(kind, 1, &thing))
		PickupSound();
}

// The level that introduces a kind tells its story: once, and not again after a retry.
void tillwick::TellOfNewKind(const std::string &kind)
{
	const bool is_new = util::in_table(kind, Record.progression_items());
	if((is_new || util::in_table(kind, Record.pickup_stories())) && Engine::retry_clues.insert(kind).second)
	{
		// The player must learn at once why his hands don't obey, unless he is just hearing how to get rid of circles.
		if(kind == "circle" && !Director::CurrentStory().starts_with("spat-at"))
			Director::StopStories();
		Director::AddStory(kind);
	}
}

void tillwick::PickSymbol(Thing &thing)
{
	const std::string kind = thing.type;
	if(orange > 0)
	{
		if(symbol *sign = dynamic_cast<symbol *>(&thing))
			sign->explode();
		Director::AchievementPossible("VITAMIN_C");
		return;
	}
	if(!Engine::Passed(next_brainwash))
		return;
	NewItem(kind, 1, &thing);
	Audio::PlaySound("mind_control_1", nullptr, .25);
	Director::AddStatistic("symbol", kind);
}

void tillwick::PickBling(::bling &piece)
{
	const std::string kind = piece.bling_kind;
	const int index = piece.bling_index;
	AddBling(kind, index);
	Director::AddStory("bling-" + kind);
	if(kind == "clothes")
	{
		AddBling("face", 1, 11);
		AddBling("bling", 5, 9);
		AddHats();
	}
	HUD::ShowSuit();
	RandomAllBling();
	DeEquipCheck();
	piece.Remove();
}

void tillwick::PickKeycard(Thing &keycard)
{
	keycards.insert(keycard.kind);
	HUD::AnimateKeycardPickup(keycard.kind, keycard);
	keycard.Remove();
	Audio::PlaySound("keycard-pickup");
}

// A bud of a growth plant is a seed. It flies into the item bar as it hung there.
void tillwick::GrowthPick(Thing &thing)
{
	constexpr int REACHING = 6;
	growth *plant = dynamic_cast<growth *>(&thing);
	const InventoryItem *seeds = Item("growth-seed");
	if(!plant || !PlantPick() || (seeds && seeds->amount >= seeds->max_taken) || !plant->can_pick())
		return;
	const PropRef bud = plant->pick_prop();
	const PropRef flying =
		Resources::Picture("growth-bud.png", {.at = bud->WorldLocation(), .frame = bud->frame, .scale = bud->scale});
	flying->rotation = bud->rotation;
	const bool is_new = !seeds;
	HUD::AddItem(AddItem("growth-seed"), is_new, flying);
	if(!acting && active_item_name.empty())
		EquipItem("growth-seed");
	PickupSound();
	plant->pick();
	pick_plant_timer = Engine::step + REACHING;
}

void tillwick::PickFlower(Thing &thing)
{
	nectar *plant = dynamic_cast<nectar *>(&thing);
	const InventoryItem *flowers = Item("flower");
	const bool full = flowers && flowers->amount >= flowers->max_taken;
	if(!plant || !plant->flower || plant->dead || full || (acting && !active_item_name.empty()))
		return;
	plant->pick();
	NewItem("flower", 1, plant);
	PickupSound();
}

void tillwick::PickCactus(Thing &thing)
{
	const cactus *plant = dynamic_cast<cactus *>(&thing);
	if(plant && plant->pickable() && active_item_name != "hoe" && NewItem("cactus", 1, &thing))
		PickupSound();
}

bool tillwick::PlantPick() const { return !eating && !brainwashed && !(acting && !active_item_name.empty()); }

// Pushes away what the player doesn't take, like a puck.
void tillwick::Hockey(Thing &thing)
{
	constexpr double STRENGTH = 8000;
	if(thing.body)
		thing.body->Push(util::unit(thing.body->Centre() - body->Centre()) * STRENGTH);
}

// Hives and pots are lifted with both hands, carried slowly and set down again: "pickup", "walk", "throw", "done". With
// practice, which lasts for the level, that goes faster. Without a `thing`, the load is among the player's items
// already.
void tillwick::HeavyPickup(Thing *thing, std::string kind, bool skip_lift)
{
	if(heavy || WearingAnything("clothes") || (thing && !Engine::Passed(thing->pickup_timer.value_or(-1))))
		return;
	bee_ouch.reset();
	eat_item_name.clear();
	if(kind == "hive")
		ClearNonBeeBling();
	else
		ClearAllBling();
	if(active_item_name != kind) // NewItem calls this function again, with the load chosen already
		last_item_name = active_item_name;

	if(thing)
	{
		carried = thing;
		NewItem(kind, 1, nullptr, thing->prop);
		carried_offset = thing->prop->location;
		thing->remove_physics();
		thing->prop->location = {};
		thing->prop->parent = item1_prop;
		Things::ClearWater(*thing);
	}
	item1_prop->deck = nullptr;
	item1_prop->frame = 0;
	item1_prop->rotation = 0;
	heavy = true;
	heavy_name = kind;
	if(skip_lift)
	{
		if(!thing)
			ShowInHands(kind);
		HeavyWalk();
	}
	else
	{
		heavy_state = "pickup";
		heavy_timer = Engine::animations->After(heavy_practised ? .625 : 1.25)->OnEnd(*this, [this] { HeavyWalk(); });
		PickupSound();
	}
	LimitItems("heavy");
	EquipItem(kind);
}

void tillwick::HeavyWalk()
{
	heavy_state = "walk";
	throw_timer = 0;
}

void tillwick::HeavyThrow()
{
	if(heavy_state != "walk")
		return;
	heavy_state = "throw";
	heavy_timer = Engine::animations->After(heavy_practised ? .75 : 1.125)->OnEnd(*this, [this] { HeavyDone(); });
}

// Puts the load down in front of the player. Where there is no room he goes on carrying it or, if it must be `at_once`,
// drops it where he stands.
void tillwick::HeavyDone(bool at_once)
{
	constexpr double AHEAD = 24;
	if(!heavy)
		return;
	if(heavy_timer)
		heavy_timer->Cancel();
	Vec place{x + AHEAD * x_dir, y};
	if(falling || !Map::CanThrow({x, y}, place))
	{
		if(!at_once)
			return HeavyWalk();
		place = {x, y};
	}

	const std::string kind = heavy_name;
	if(InventoryItem *item = Item(kind))
	{
		item->amount = 0;
		CheckEmptyItem(kind);
	}
	heavy = false;
	heavy_state = "done";
	heavy_practised = true;
	if(Thing *thing = carried.get())
	{
		thing->prop->KeepPlace();
		thing->build_physics(place);
		thing->prop->location = carried_offset;
		thing->pickup_timer = Engine::step + 48;
	}
	else
		Things::New(kind, x_dir, place);
	item1_prop->visible = false;
	item1_prop->frame = 0;
	heavy_name.clear();
	carried = nullptr;
	LimitItems();
	EquipItem();
	ReEquipCheck(); // what he held before
}

// Without a suit the player kicks doors open.
void tillwick::on_door_open(Thing &)
{
	constexpr int KICK = 9;
	if(!WearingAnything("clothes"))
		karate_timer = KICK;
}
