#include "engine/director.h"
#include "engine/map/cells.h"
#include "fight.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/fridge.h"
#include "junk/harvest.h"
#include "junk/posters.h"
#include "junk/things.h"
#include "player.h"

#include <fmt/core.h>

#include <algorithm>

// Somebody who knows only what the arrow shows him: a picture, and a place.

static bool Shown(Vec at) { return (at - *Director::hint.at).Length() < 6; }

// To whom he brings something, or breathes at.
static bool MeetPerson(Player &player, const std::string &item)
{
	constexpr double BREATHES = 150, THROWS = 60, TOUCHES = 6;
	constexpr int A_WHILE = 90;
	for(sheeple &each : Sheeple::objects)
		if(Shown(each.body->Centre()))
		{
			const Link<Thing> person(&each);
			const bool smoke = item == "smoke3.png";
			if(player.WalkTo(each, smoke ? BREATHES : item.empty() ? TOUCHES : THROWS, A_WHILE) && person)
				smoke ? player.Smoke(each, [&] { return !person || !each.brainwashed; }) : player.ThrowAt(each, item);
			return true;
		}
	return false;
}

static bool FillFridge(Player &player)
{
	for(fridge &each : Things::All<fridge>())
		if(Shown(each.body->Centre()))
			return player.FillFridge(each) || (player.Tick(5), true);
	return false;
}

// That one, or another dead one that he gets at.
static void FellTree(Player &player, Tile shown)
{
	constexpr double NEAR = 60;
	constexpr int A_WHILE = 90;
	std::vector<Tile> dead{shown};
	for(const auto &[tile, tree] : Harvest::plant_tiles)
		if(tree->expired && !tree->fruits && tree->growlist.empty())
			dead.push_back(tile);
	player.WalkTo(Map::StaggerGridToIsoPoint(shown), NEAR, A_WHILE);
	std::ranges::any_of(dead, [&](Tile each) { return player.Fell(each); });
}

void FollowArrow(Player &player)
{
	constexpr double NEAR = 60;
	constexpr int A_WHILE = 90;
	if(Things::bosses.Size())
		return FollowAdvice(player);
	if(!Director::hint)
		return player.Tick(5);
	const Vec at = *Director::hint.at;
	const std::string item = Director::hint.icon;
	player.Say(fmt::format("is shown {} at {:.0f},{:.0f}", item, at.x, at.y));
	if(MeetPerson(player, item) || FillFridge(player))
		return;

	const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
	const bool soil = Harvest::soil_tiles.contains(tile), tree = Harvest::plant_tiles.contains(tile);
	const Things::Found growth = Things::FindClosest("growth", at);
	const int had = player.Has(item);
	if(item == "dialog-icons.png")
		player.TearPoster([&](const MapCell &cell) { return Shown(Posters::PlaceOf(cell)); });
	else if(item == "hive" && !Tillwick.heavy)
		player.Lift(item);
	else if(item == "hive")
		player.WalkTo(at, NEAR, A_WHILE) && player.PutDown();
	else if(item == "can" && had)
		soil ? player.WaterSoil(tile) : player.FillCan();
	else if(item == "axe" && had)
		FellTree(player, tile);
	else if(item == "hoe" && had)
		player.Hoe(tile);
	else if(Director::hint.to_eat)
		player.Eat(item);
	else if(had && soil && !tree && !(growth && Shown(growth.at)))
		player.Sow(item, tile);
	else if(std::ranges::any_of(Things::OfKind("stump"), [](Thing *each) { return Shown(each->body->Centre()); }))
		player.Fetch(item, A_WHILE);
	else
	{
		player.Choose("");
		player.WalkUntil([&] { return player.Has(item) > had; }, [&] { return std::optional(at); }, A_WHILE);
	}
}
