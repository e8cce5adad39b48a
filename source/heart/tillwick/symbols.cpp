/*
 * Counts the player's symbols and derives from the largest heap whether he is held, paralyzed or
 * zombified, and how his eyes glow. The flags still hold the result of the previous call until
 * they are overwritten, which is how the steps for a change of state run once and not on every
 * call. ClearSymbols ends the whole state at once.
 */
#include "heart/tillwick.h"

#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "junk/effects.h"
#include "junk/stump.h"

#include <climits>

static constexpr Game::ByDifficulty TOO_MANY{INT_MAX, 32, 1}; // with so many symbols the player can no longer move

// Circles, squares and triangles take hold of the player's mind: as long as he has any, he can use nothing else.
void tillwick::SymbolBrainwash()
{
	constexpr int ZOMBIE = 16;
	constexpr int FREED = 2, HELD = 16, SOULFUL = 50, NO_HEAD = 0; // frames of his head
	std::string strongest;
	int most = 0;
	// Only a larger heap replaces the strongest, so a tie goes to the earlier name: 5 triangles
	// and 5 squares give "triangle".
	for(const char *kind : {"triangle", "square", "circle"})
		if(const InventoryItem *item = Item(kind); item && item->amount > most)
			strongest = kind, most = item->amount;
	const bool held = most > 0;
	std::string glow = held ? strongest : "";
	bool shines = held, attacks = false;

	if(held)
	{
		if(const InventoryItem *active = ActiveItem(); active && active->category == "symbol")
			glow = active_item_name;
		else
			EquipItem(strongest);
		if(heavy)
			HeavyDone(true);
		attacks = acting && symbol_allow;
		head_prop->frame = HELD;
	}

	const int too_many = TOO_MANY[Engine::difficulty];
	// The old value limits the block below to the call in which the limit is reached: with a limit
	// of 32, going from 31 to 32 enters it, from 32 to 33 does not.
	const bool was_paralyzed = std::exchange(paralyzed, most >= too_many);
	if(paralyzed && !was_paralyzed)
	{
		Engine::retry_clues.insert(too_many > 1 ? "signs" : "one-sign");
		if(!Director::told_stories.contains("paralyzed-one"))
			Director::StopStories(); // advice that comes too late
		// The level is lost right here only if the story cannot be added.
		if(!Director::AddStory("paralyzed-one"))
		{
			Director::irreversible_loss = true;
			Director::Lose();
		}
	}

	if(brainwashed && !held)
	{
		head_prop->frame = FREED;
		moods["okay"] = 700;
		if(WearingAnything("clothes"))
			DeEquipItem();
		LimitItems(WearingAnything("clothes") ? "suit" : "");
	}
	else if(held && !brainwashed)
	{
		if(stump)
			stump->undeliver();
		stump = nullptr;
		LimitItems("symbols");
	}
	// Only now, as both branches above compare `held` with the old value.
	brainwashed = held;
	zombified = most >= ZOMBIE;

	if(!held && active_item_name == "soul")
	{
		glow = "soul";
		// The soul is dark only while he acts with a count of zero; with a count above zero it
		// shines and attacks.
		shines = !acting || action_count;
		attacks = acting && action_count;
		head_prop->frame = acting ? NO_HEAD : SOULFUL;
		head_prop->visible = true;
	}
	Effects::GlowEyes(*this, glow, shines, attacks);
}

void tillwick::ClearSymbols()
{
	constexpr int IMMUNE = 16; // ticks
	for(const char *kind : {"circle", "square", "triangle"})
		if(InventoryItem *item = Item(kind))
		{
			item->amount = 0;
			CheckEmptyItem(kind);
		}
	// With `brainwashed` already false, the next SymbolBrainwash skips its freeing branch, so the
	// mood and the clothes stay as they are.
	brainwashed = paralyzed = zombified = false;
	LimitItems();
	next_brainwash = Engine::step + IMMUNE;
	if(active_item_name == "soul")
		Effects::GlowEyes(*this, "soul", true);
	else
		Effects::DisableGlowEyes(*this);
}
