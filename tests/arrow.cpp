#include "engine/director.h"
#include "engine/map/cells.h"
#include "fight.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/fridge.h"
#include "junk/harvest.h"
#include "junk/posters.h"
#include "junk/things.h"
#include "player.h"

#include <fmt/core.h>

#include <algorithm>

// How the bot plays when it only knows what the hint arrow shows: a picture and a place.

// Is this the place that the arrow shows?
static bool Shown(Vec at) { return (at - *Director::hint.at).Length() < 6; }

static bool EndDrone(Player &player)
{
	constexpr double BREATHES = 60;
	constexpr int A_WHILE = 90;
	for(drone &each : Drones::objects)
		if(each.body && Shown(each.body->Centre()))
		{
			const Link<Thing> prey(&each);
			if(player.WalkTo(each, BREATHES, A_WHILE) && prey)
				player.Smoke(each, [&] { return !prey; });
			return true;
		}
	return false;
}

// Brings something to a person, or breathes smoke at a brainwashed one.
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

// Without food, only looks what the fridge wants.
static bool VisitFridge(Player &player, const std::string &food)
{
	constexpr double BEFORE_IT = 5;
	constexpr int A_WHILE = 90;
	for(const MapCell &each : Map::matrix)
		if(each.fridge && Shown(each.fridge->body->Centre()))
		{
			if(!food.empty())
				player.FillFridge(*each.fridge, food) || (player.Tick(5), true);
			else if(player.WalkTo(Map::GridToIsoStaggerPoint(each.at), BEFORE_IT, A_WHILE))
				player.Stand(), player.Tick(5);
			return true;
		}
	return false;
}

// The arrow points at the crown of a tree, not at its foot.
static std::optional<Tile> TreeShown()
{
	for(const auto &[tile, tree] : Harvest::plant_tiles)
		if(Shown(Map::StaggerGridToIsoPoint(tile) + Vec(0, 4 * tree->state)))
			return tile;
	return {};
}

// Throws fruit onto the soil, where it rots and its seeds take root. Squirrels steal some, so it throws several.
static void ThrowOnSoil(Player &player, const std::string &food, Tile soil)
{
	constexpr double ASIDE = 60;
	constexpr int A_WHILE = 90, TOGETHER = 3, THROWS = 120, ROTS = 200;
	const Vec at = Map::StaggerGridToIsoPoint(soil);
	if(!player.WalkTo(at, ASIDE, A_WHILE) || !player.Choose(food))
		return;
	const int left = std::max(0, player.Has(food) - TOGETHER);
	player.Act(at);
	player.Until([&] { return player.Has(food) <= left; }, THROWS);
	player.LetGo();
	player.Until([&] { return !Harvest::FreeSoil(soil); }, ROTS);
}

// Fells the tree that is shown, or another dead one that can be reached.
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

// Eats growth in time, to have smoke when a drone comes.
static bool Arm(Player &player)
{
	constexpr double COMES = 450;
	for(drone &each : Drones::objects)
		if(each.powered && each.body && (each.body->Centre() - Player::Here()).Length() < COMES)
			return !player.Has("smoke") && player.Eat("growth-seed");
	return false;
}

void FollowArrow(Player &player)
{
	constexpr double NEAR = 60;
	constexpr int A_WHILE = 90;
	if(Arm(player))
		return;
	if(Things::bosses.Size())
		return FollowAdvice(player);
	if(!Director::hint)
		return player.StandAside();
	const std::optional<Tile> crown = TreeShown();
	const Vec at = crown ? Map::StaggerGridToIsoPoint(*crown) : *Director::hint.at;
	const std::string item = Director::hint.icon;
	player.Say(fmt::format("is shown {} at {:.0f},{:.0f}", item, at.x, at.y));
	if(Tillwick.heavy && item != "hive") // Tillwick ran into a hive, and has no hand free
		return player.PutDown() ? void() : player.StandAside();
	if(MeetPerson(player, item) || EndDrone(player) || VisitFridge(player, item))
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
	else if(Director::hint.subject == "eat")
		player.Eat(item);
	else if(had && soil && !tree && !(growth && Shown(growth.at)))
		Harvest::plants.contains(item) ? ThrowOnSoil(player, item, tile) : (void)player.Sow(item, tile);
	else if(std::ranges::any_of(Things::OfKind("stump"), [](Thing *each) { return Shown(each->body->Centre()); }))
		player.Fetch(item, A_WHILE);
	else
	{
		player.Choose("");
		player.WalkUntil([&] { return player.Has(item) > had; }, [&] { return std::optional(at); }, A_WHILE);
	}
}
