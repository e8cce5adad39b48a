#include "heart/tillwick.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/log.h"
#include "junk/effects.h"
#include "junk/nectar.h"
#include "junk/things.h"
#include "platform/chance.h"

namespace {
	constexpr int BITE = 16, SWALLOWED = 42; // frames of a meal
	constexpr int FULL_BAR = 23;

	// How often one plant can be breathed or spat out.
	int Shots(const std::string &made)
	{
		if(made == "vomit")
			return 222;
		return Engine::difficulty == Game::EASY ? 150 : 25;
	}

	// What happens in one frame of a meal: the face chews, and the food grows smaller. The faster the player eats, the
	// more frames he skips: as many as eat_repeat exceeds `slack` by, but not past `skip_to`.
	struct Chew
	{
		int frame;
		int face = 0;
		double size = 0;
		int skip_to = 0, slack = 0;
		int crumbs = 0, more_or_less = 0;
	};
	const Chew meal[]{{.frame = 1, .face = 25}, {.frame = 2, .face = 26},
		{.frame = 4, .face = 26, .skip_to = 5, .slack = 2}, {.frame = 6, .face = 27, .skip_to = 7, .slack = 1},
		{.frame = 8, .face = 27, .skip_to = 9, .slack = 1}, {.frame = 10, .face = 28, .skip_to = 12, .slack = 1},
		{.frame = 11, .skip_to = 12, .slack = 1}, {.frame = 12, .skip_to = 13, .slack = 3},
		{.frame = 13, .size = .9, .skip_to = 14, .slack = 4}, {.frame = 14, .size = .8}, {.frame = 15, .size = .7},
		{.frame = BITE, .face = 29, .size = 1, .crumbs = 16, .more_or_less = 4}, {.frame = 22, .face = 30},
		{.frame = 26, .face = 32, .crumbs = 8, .more_or_less = 2}, {.frame = 30, .face = 30}, {.frame = 34, .face = 32},
		{.frame = 38, .face = 30, .crumbs = 4, .more_or_less = 1}};
}

bool tillwick::EatButton() const
{
	const auto key = Engine::keys.find('e');
	return (key != Engine::keys.end() && key->second) || HUD::item_action || HUD::eat_idx != -1;
}

void tillwick::EatPace()
{
	eat_repeat = 1;
	eat_speed = 1;
	if(shown_arms == "eat" && arm1_anim)
		arm1_anim->SetSpeed(eat_speed);
}

bool tillwick::EatEquip()
{
	const InventoryItem *food = Item(eat_item_name);
	return !brainwashed && food && food->edible;
}

void tillwick::Eat()
{
	if(eating || heavy || brainwashed || stump)
		return;
	const InventoryItem *food = Item(eat_item_name);
	if(!food || !food->edible)
	{
		Audio::PlaySound("injure");
		return;
	}
	if(active_item_name != eat_item_name)
	{
		if(!active_item_name.empty() && active_item_name == food->generates)
			VisualEquip(food->name); // what the food has made in the mouth stays chosen
		else
			EquipItem(eat_item_name);
	}
	reload_timer = throw_timer = 0;
	ShowItem();
	eat_repeat = std::max(eat_repeat, 1);
	eating = true;
	eat_frame = 0;
	digest_item_name = eat_item_name;
	arms_state = "eat";
	arms_reset = true;
	arms_eat_switch = false;
}

// Until the food is bitten off it stays in the player's hands, whatever he takes meanwhile.
bool tillwick::Bites() const { return eating && eat_frame < BITE; }
const std::string &tillwick::InHands() const { return Bites() ? digest_item_name : active_item_name; }

// One tick of a meal.
void tillwick::EatLogic()
{
	++eat_frame;
	moods["eat"] = 1000;
	if(eat_frame <= BITE)
		arms_state = "eat";
	else
	{
		eat_frame += eat_repeat - 1;
		if(!arms_eat_switch && legs_state == "idle" && !item1_prop->visible)
		{
			arms_eat_switch = true;
			arms_state = "eat";
		}
	}

	for(const Chew &chew : meal)
		if(eat_frame == chew.frame)
		{
			if(chew.face)
				head_prop->frame = chew.face;
			if(chew.size > 0)
				ScaleItem(chew.size);
			if(chew.frame == BITE)
			{
				if(!EatComplete())
					return;
				if(active_item_name == digest_item_name)
					HideItem();
				else
				{
					ShowHeld();
					arms_state = legs_state;
				}
			}
			if(chew.crumbs)
				Crumbs(chew.crumbs + Chance::Whole(-chew.more_or_less, chew.more_or_less), digest_item_name);
			if(chew.skip_to)
				eat_frame = std::min(eat_frame + std::max(eat_repeat - chew.slack, 0), chew.skip_to);
		}
	if(eat_frame >= SWALLOWED)
		EatEnd();
}

// The meal is over, or something came between: the player's hands show again what he has chosen.
void tillwick::EatStop()
{
	if(!std::exchange(eating, false))
		return;
	fires_on = false;
	head_prop->frame = 1;
	expression = "normal";
	moods["eat"] = 0;
	if(arms_state == "eat")
		arms_state = legs_state;
	ShowHeld();
}

void tillwick::EatEnd()
{
	EatStop();
	if(digest_item_name == "growth-seed")
		Burp(16, true);
	else if(digest_item_name == "package")
		Mood("vomit", 32, 96);
	else if(digest_item_name != "cactus")
		Mood("happy", 64, 128);
	// The longer the button is held, the faster he eats.
	if(EatButton())
	{
		++eat_repeat;
		eat_speed = std::clamp(eat_repeat * .75, 1., 2.);
	}
}

// The bite: the food goes into the stomach, and does the player good. False: there was none any more.
bool tillwick::EatComplete()
{
	const std::string food = digest_item_name;
	if(!Item(food))
	{
		log("Missing EatComplete item!");
		eat_item_name.clear();
		EatStop();
		return false;
	}
	const ItemKind kind = *Item(food);
	const bool makes = !kind.generates.empty();
	const bool took_other = active_item_name != food && active_item_name != kind.generates;
	HUD::item_ate = !took_other;

	const int slot = MakeRoom(food, makes);
	const bool there_already = stomach.contains(slot);
	StomachSlot &eaten = stomach[slot];
	if(!there_already)
	{
		eaten = {.name = food,
			.generates = kind.generates,
			.digest_step = kind.digest_step,
			.digest_time = Engine::step + kind.digest_step,
			.digest_auto = kind.digest_auto};
		if(makes)
			eaten.full = eaten.remaining = Shots(kind.generates);
		if(Record.eat_story() == food)
			Director::AddStory(food + "-eat");
	}
	if(!kind.max_eaten || eaten.amount < kind.max_eaten)
		++eaten.amount;
	Audio::PlaySound("eat1", nullptr, 1, true, true);
	DepleteItem(food);
	health = std::max(health, std::min(health + kind.heals, starting_health));

	if(food == "apple")
	{
		AppleGlow(50);
		apple_boost = 32;
	}
	else if(food == "orange")
	{
		HUD::Flash(2.5, {.7, .7 * 94 / 255, 0, .7});
		ClearSymbols();
		OrangeGlow(25);
	}
	else if(makes)
		FillMouth(eaten, !took_other && (!EatButton() || fires_on));
	if(makes && !there_already)
	{
		HUD::RemoveMouthItem();
		mouth_item = {kind.generates, eaten.full * eaten.amount};
		HUD::SetMouthItem(*mouth_item);
	}
	HUD::AddToStomach(eaten, slot, there_already);
	return true;
}

// What makes something in the mouth lies in slot 1, and pushes fruit on to slot 2. Fruit takes a free slot, or the second.
int tillwick::MakeRoom(const std::string &food, bool makes)
{
	auto drop = [&](int slot) {
		if(stomach.erase(slot))
			HUD::RemoveFromStomach(slot);
	};
	for(const auto &[slot, held] : stomach)
		if(held.name == food)
			return slot;
	if(!makes)
	{
		if(stomach.size() == 2)
			drop(2);
		return stomach.contains(1) ? 2 : 1;
	}
	if(stomach.contains(1))
	{
		if(!stomach[1].generates.empty())
			drop(1);
		else
		{
			drop(2);
			HUD::PushStomachDown();
			auto fruit = stomach.extract(1);
			fruit.key() = 2;
			stomach.insert(std::move(fruit));
		}
	}
	return 1;
}

// How many shots a slot holds. They all show as one number.
void tillwick::CountShots(const StomachSlot &slot)
{
	InventoryItem *made = Item(slot.generates);
	if(!made)
		return;
	made->amount = std::min((slot.amount - 1) * slot.full + slot.remaining, made->max);
	constexpr int MOUTH = 3;
	HUD::UpdateStomach(MOUTH, made->amount);
}

// Puts what the food makes into the mouth. `uses_it`: the player takes it up at once.
void tillwick::FillMouth(const StomachSlot &slot, bool uses_it)
{
	const std::string made = slot.generates;
	ClearStomach(made);
	if(!Item(made))
		HUD::AddItem(AddItem(made), true);
	if(uses_it)
		EquipItem(made);
	CountShots(slot);
}

// The player has only one thing in the mouth at a time.
void tillwick::ClearStomach(const std::string &keep)
{
	std::vector<std::string> others;
	for(const auto &[kind, item] : items)
		if(item.stomach && kind != keep)
			others.push_back(kind);
	for(const std::string &kind : others)
	{
		const bool in_hand = kind == active_item_name;
		HUD::RemoveItem(kind);
		EmptyItem(kind);
		if(in_hand)
			ClearActionInput();
	}
}

// One tick of digestion: fruit goes by itself and does good as it goes.
void tillwick::Digest()
{
	constexpr double DOES_GOOD = 25;
	for(int number : {1, 2})
	{
		const auto found = stomach.find(number);
		if(found == stomach.end() || !found->second.digest_auto || !Engine::Passed(found->second.digest_time))
			continue;
		StomachSlot &slot = found->second;
		slot.digest_time = Engine::step + slot.digest_step;
		if(slot.name == "orange")
		{
			orange = slot.digest_step + 5;
			GlowOn(); // a death has put it out
		}
		else if(health < starting_health)
			health = std::min(health + DOES_GOOD, starting_health);
		else if(slot.name == "apple")
			Director::AchievementPossible("APPLE_HEART");
		if(--slot.bar <= 0)
		{
			slot.bar = FULL_BAR;
			UseUp(number);
		}
	}
}

// One of a slot's food is gone. False: it was the last.
bool tillwick::UseUp(int number)
{
	StomachSlot &slot = stomach.at(number);
	--slot.amount;
	HUD::UpdateStomach(number, slot.amount);
	if(slot.amount > 0)
		return true;
	HUD::RemoveFromStomach(number);
	stomach.erase(number);
	return false;
}

// One shot of what a plant made is used up. On easy they never end.
void tillwick::DigestPlant(const std::string &food)
{
	if(Engine::difficulty == Game::EASY)
		return;
	const auto found = std::ranges::find(stomach, food, [](const auto &each) { return each.second.name; });
	if(found == stomach.end())
		return;
	const int number = found->first;
	StomachSlot &slot = found->second;
	--slot.remaining;
	CountShots(slot);
	slot.bar = double(FULL_BAR) * slot.remaining / slot.full;
	if(slot.remaining > 0)
		return;
	slot.remaining = slot.full;
	if(UseUp(number))
		return;
	HUD::RemoveMouthItem();
	mouth_item = MouthItem();
	// With the button held, the player eats the next one. The last one he keeps, to sow it.
	const InventoryItem *more = Item(food);
	if(!acting || !more || more->amount == 1 || !EatEquip())
		return;
	Eat();
	fires_on = eating;
}

void tillwick::Crumbs(int count, const std::string &food)
{
	if(Effects::Plain())
		return;
	if(food == "flower")
		Things::Make<petal>(Vec{x, y + 27}, true, true);
	const std::optional<CrumbColours> &colours = ItemQualities(food).crumbs;
	if(!colours)
		return;
	Effects::EatNew({.at = prop->WorldLocation(),
		.spread = {4, 2},
		.height = 9.5,
		.colour = colours->darkest,
		.count = count,
		.priority = prop->priority,
		.lightest = colours->lightest});
}
