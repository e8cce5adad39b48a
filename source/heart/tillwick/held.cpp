#include "heart/tillwick.h"

#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/cells.h"
#include "junk/blasts.h"
#include "junk/cloud.h"
#include "junk/globs.h"
#include "junk/harvest.h"
#include "junk/repeater.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "platform/chance.h"

// What some items do by themselves while the player holds them.

// Smoke comes out of the player's mouth.
void tillwick::Puff()
{
	constexpr double SMALL = .45; // a bigger one would hide his face
	if(!Engine::Passed(puff_timer))
		return;
	puff_timer = Engine::step + Chance::Whole(8, 16);
	Blasts::NewPuff({x + Chance::Whole(-4, 4), y}, 30, 0, SMALL);
}

// With smoke in the belly the player burps now and then. `weight`: how long his face shows it; 0: by chance.
void tillwick::Burp(int weight, bool forced)
{
	constexpr int WAIT = 128, AHEAD = 40;
	if((!forced && !Engine::Passed(burp_timer)) || active_item_name != "smoke")
		return;
	if(throw_timer || eating || Director::TellingStory())
	{
		burp_timer = Engine::step + WAIT;
		return;
	}
	if(!Chance::OneIn(16))
		return;
	const std::string arms = arms_state;
	burping = true;
	throw_timer = 11;
	reload_timer = 0;
	ThrowHorizontal(AHEAD);
	throw_timer = action_count = 0;
	arms_state = arms;
	const bool hard = Engine::difficulty >= Game::HARD;
	burp_timer = Engine::step + (hard ? Chance::Whole(24, 64) : Chance::Whole(64, 128));
	Mood("burp", weight ? weight : Chance::Whole(6, 10));
	burping = false;
	CheckEmptyItem(active_item_name);
}

// With spit in his mouth the player drools.
void tillwick::Drool()
{
	if(arms_state == "blow")
		return;
	Mood("yellow", 1);
	if(!Engine::Passed(drool_timer))
		return;
	drool_timer = Engine::step + Chance::Whole(16, 32);
	const Vec mouth{x + x_dir * Chance::Whole(1, 2), y - Chance::Whole(10, 12)};
	const double up = head_offset.y + 19;
	Things::Make<spit>(Chance::Sign()).drip(mouth + Vec{0, up}, prop->priority - 16, up);
}

// After a cactus, crumbs fall out of the player's mouth.
void tillwick::Chunks()
{
	if(arms_state == "vomit")
		return;
	Mood("vomit", 1);
	if(!Engine::Passed(drool_timer))
		return;
	drool_timer = Engine::step + Chance::Whole(4, 24);
	Crumbs(Chance::Whole(1, 5), "cactus");
}

// The player raises his hands, and a cloud goes to every patch of soil.
void tillwick::RainDance()
{
	constexpr int LASTS = 384;
	if(!raining)
	{
		for(const auto &[tile, soil] : Harvest::soil_tiles)
			Things::Make<cloud>(Vec{std::floor(x) - x_dir, std::floor(y)}, std::floor(height ? height->z : 0) + 38)
				.rise_to(Map::StaggerGridToIsoPoint(tile), Chance::Whole(80, 90));
		raining = Engine::step + LASTS;
		DepleteItem("cloud");
	}
	if(Engine::Passed(raining))
	{
		raining.reset();
		ShowItem();
		return;
	}
	arms_state = legs_state = "risehands";
	HideItem();
}

// On hard, the bees of the hive that the player carries sting. A hat with a veil keeps them off.
void tillwick::HiveDamage()
{
	constexpr int PAUSE = 32;
	constexpr double WET = 250; // harm added in water
	if(Engine::difficulty < Game::HARD || (heavy_state != "walk" && heavy_state != "throw") || BeeHat())
		return;
	if(!bee_ouch)
		bee_ouch = Engine::step + PAUSE;
	if(!Engine::Passed(bee_ouch))
		return;
	harm(Record.hive_damage() + (water ? WET : 0), "bee", {.shake = false});
	if(health <= 0)
		Engine::retry_clues.insert("hive");
	bee_ouch = Engine::step + PAUSE;
}

// A bit of the player's soul flies into a repeater.
void tillwick::SoulSuck(repeater &taker)
{
	Symbols::NewSoul({.at = {2 * x_dir, 19}, .extra_priority = -64, .follow = body, .intake = &taker});
}
