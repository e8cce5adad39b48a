#include "engine/director.h"
#include "engine/map/cells.h"
#include "engine/resources.h"
#include "fight.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/fridge.h"
#include "junk/harvest.h"
#include "junk/things.h"
#include "player.h"

#include <fmt/core.h>

#include <algorithm>

// Somebody who knows only what the arrow shows him: a picture, and a place.

std::optional<Vec> ArrowShows(const std::string &picture)
{
	return Director::hint.icon == picture ? Director::hint.at : std::nullopt;
}

void FollowArrow(Player &player)
{
	constexpr double ON_IT = 6, NEAR = 60, HEAD = 40, BREATHES = 150;
	constexpr int A_WHILE = 90;
	if(Things::bosses.Size())
		return FollowAdvice(player);
	if(!Director::hint.at)
		return player.Tick(5);
	const Vec at = *Director::hint.at;
	const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
	const auto there = [&](Vec each) { return (each - at).Length() < ON_IT; };
	if(ArrowShows("dialog-icons.png"))
	{
		player.TearPoster([&](const MapCell &cell) {
			return there(Map::GridToIsoStaggerPoint(cell.at) - Vec(16 * cell.poster_orientation, 0));
		});
		return;
	}
	const std::string item = Director::hint.icon;
	const int had = player.Has(item);
	const bool soil = Harvest::soil_tiles.contains(tile);
	const auto found = Harvest::plant_tiles.find(tile);
	const PlantTile *tree = found == Harvest::plant_tiles.end() ? nullptr : found->second.get();
	const Things::Found growth = Things::FindClosest("growth", at);
	const bool bears = tree || (growth && there(growth.at));
	player.Say(fmt::format("is shown {} at {:.0f},{:.0f} has {} here {:.0f},{:.0f}", item, at.x, at.y, player.Has(item), player.Here().x, player.Here().y));
	for(sheeple &each : Sheeple::objects)
		if(there(each.body->Centre()))
		{
			const Link<Thing> person(&each);
			const bool smoke = item == "smoke3.png";
			if(player.WalkTo(each, smoke ? BREATHES : item.empty() ? ON_IT : NEAR, A_WHILE) && person && !item.empty())
				smoke ? player.Smoke(each, [&] { return !person || !each.brainwashed; }) : player.ThrowAt(each, item);
			return;
		}
	for(fridge &each : Things::All<fridge>())
		if(there(each.body->Centre()))
		{
			if(!player.FillFridge(each))
				player.Tick(5);
			return;
		}
	if(item == "hive")
	{
		if(!Tillwick.heavy)
			player.Lift(item);
		else if(player.WalkTo(at, NEAR, A_WHILE))
			player.PutDown();
	}
	else if(item == "can" && had)
		soil ? player.WaterSoil(tile) : player.FillCan();
	else if(item == "axe" && had && tree)
	{
		// That one, or another dead one that he gets at.
		std::vector<Tile> dead{tile};
		for(const auto &[each, other] : Harvest::plant_tiles)
			if(other->expired && !other->fruits && other->growlist.empty())
				dead.push_back(each);
		player.WalkTo(at, NEAR, A_WHILE);
		std::ranges::any_of(dead, [&](Tile each) { return player.Fell(each); });
	}
	else if(had && there(player.Here()) && Director::hint.height > HEAD)
		player.Eat(item);
	else if(had && soil && !bears)
		player.Sow(item, tile);
	else if(std::ranges::any_of(Things::OfKind("stump"), [&](const Thing *each) { return there(each->body->Centre()); }))
		player.Fetch(item, A_WHILE);
	else
	{
		player.Choose("");
		const Vec goal = tree ? tree->body->Centre() : at;
		player.WalkUntil([&] { return player.Has(item) > had; }, [&] { return std::optional(goal); }, A_WHILE);
	}
}
