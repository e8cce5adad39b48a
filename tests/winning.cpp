#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map.h"
#include "engine/map/areas.h"
#include "engine/map/water.h"
#include "fight.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/charger.h"
#include "junk/fridge.h"
#include "junk/harvest.h"
#include "junk/plants.h"
#include "junk/things.h"
#include "player.h"

// How the bot wins each kind of level. Each of these functions chooses the next thing to do and does it.

using Game::HARD;

// Brings a hive to the stump, since the bear that guards it fears bees. On hard the bees sting whoever carries them, so
// the hive floats there on the river.
static void BringHive(Player &player, Vec stump)
{
	constexpr double SMELLS = 110, WAITS = 95, PASSES = 185, AHEAD = 24, BESIDE = 70, STUNG = 500;
	if(!player.Lift("hive"))
		return;
	if(Engine::difficulty < HARD)
	{
		player.WalkTo(stump + Vec{SMELLS, 0}, 16, 3000);
		player.PutDown();
		return;
	}
	const auto wet = [](Vec at) { return Map::WaterTile(Map::PhysicsIsoToStaggerGrid(at)) != nullptr; };
	player.WalkUntil(
		[&] {
			return !Tillwick.water && wet(player.Here() + Vec{AHEAD * Tillwick.x_dir, 0});
		},
		[&] { return Map::NearestWaterTile(player.Here()); }, 400);
	player.PutDown();
	player.WalkTo(player.Here() + Vec{-40. * Tillwick.x_dir, 0}, 12, 60);
	player.Tick(90); // lets the hive float ahead
	// Waits for it at the side of the stump where the river is.
	const Vec river = Map::NearestWaterTile(stump).value_or(stump + Vec{1, 0}) - stump;
	player.WalkTo(stump + river * (WAITS / river.Length()), 24, 1500);
	player.Until(
		[&] {
			const Thing *hive = Things::FindFirst("hive");
			return !hive || !hive->body || (hive->body->Centre() - stump).Length() < PASSES;
		},
		1200);
	// Takes the hive out of the river; otherwise it would float on, and the bear would come back.
	if(!player.Lift("hive"))
		return;
	player.WalkUntil([&] { return (player.Here() - stump).Length() < BESIDE || Tillwick.health < STUNG; },
		[&] { return std::optional(stump); }, 150);
	player.PutDown();
}

// Brings Granny an apple.
static void Cottage(Player &player)
{
	// Deaths so far when it last brought the hive; before the first one it doesn't know the bear.
	static int brought = 0;
	sheeple *granny = Sheeple::Granny();
	const Thing *stump = Things::FindFirst("stump");
	if(!granny || Director::TellingStory() || !Engine::PlayInputAllowed() || granny->holding == "apple")
		return player.Tick();
	if(!Director::told_stories.contains("granny-cottage"))
		player.WalkTo(*granny, 24, 2400);
	else if(player.Has("apple") && granny->holding != "apple")
	{
		player.Choose(""); // cubs come for food in the hand, and their mother comes after them
		if(player.WalkTo(*granny, 50, 2400))
			player.ThrowAt(*granny, "apple");
	}
	else if(!player.Has("apple-seed") && Harvest::plant_tiles.empty() && player.deaths > brought)
	{
		brought = player.deaths;
		BringHive(player, stump->body->Centre());
	}
	else
		player.Grow("apple", 2, Engine::difficulty == HARD ? 1 : 2); // the bear waits at the stump, so seeds are dear
}

// Are there neither seeds nor trees that will bear fruit?
static bool Spent(Player &player, const std::string &kind)
{
	return !player.Has(kind + "-seed") && std::ranges::none_of(Harvest::plant_tiles, [&](const auto &each) {
		const PlantTile &tree = *each.second;
		return tree.kind == kind && (!tree.expired || tree.fruits || !tree.growlist.empty());
	});
}

// Grows some fruit for the bot itself, if there are seeds. True while it is busy with that.
static bool Provide(Player &player, const std::string &kind)
{
	constexpr int LITTLE = 3, PLENTY = 10;
	static std::set<std::string> short_of;
	if(player.Has(kind) < LITTLE)
		short_of.insert(kind);
	if(player.Has(kind) >= PLENTY || Spent(player, kind))
		short_of.erase(kind);
	return short_of.contains(kind) && !player.Grow(kind, PLENTY, 1);
}

// Do drones fly by near this place?
static bool OnLine(Vec at)
{
	constexpr double ON_IT = 24;
	return !Map::waypaths.empty() && std::ranges::any_of(Map::waypaths.begin()->second.total, [&](Vec each) {
		return (each - at).Length() < ON_IT;
	});
}

// Carries a hive to where drones fly by: the bees destroy them. On hard the bees also sting whoever carries them, so
// the bot rests and eats apples. True if there is nothing to do.
static bool Bees(Player &player)
{
	constexpr int APPLES = 6, STINGS = 1500, WELL = 4000, PATIENCE = 1800, GIVES_UP = 900;
	constexpr double NEAR = 200, UNREACHED = 1e6;
	static int again = 0;
	const Thing *hive = Things::FindFirst("hive");
	if(Tillwick.heavy && !Drones::AnyAble())
		player.PutDown();
	if(!hive || !Drones::AnyAble() || Things::FindFirst("garage") || Map::waypaths.empty())
		return true;
	const std::vector<Vec> &line = Map::waypaths.begin()->second.total;
	if(!Tillwick.heavy)
	{
		if(!hive->body || OnLine(hive->body->Centre()) || player.ticks < again
			|| player.Far(hive->body->Centre()) > UNREACHED)
			return true;
		const bool near = (hive->body->Centre() - player.Here()).Length() < NEAR;
		if(Engine::difficulty == HARD && (!near || Tillwick.health < WELL))
		{
			if(!player.Has("apple") || (!near && player.Has("apple") < APPLES))
				return player.Grow("apple", APPLES, 1) && false;
			if(Tillwick.health < WELL)
				return player.Eat("apple") && false;
		}
		if(!player.Lift("hive"))
		{
			again = player.ticks + GIVES_UP;
			return false;
		}
		player.Say("carries the hive");
	}
	const Vec goal = *std::ranges::min_element(line, {}, [&](Vec each) { return player.Far(each); });
	player.WalkUntil([&] { return OnLine(player.Here()) || (Engine::difficulty == HARD && Tillwick.health < STINGS); },
		[&] { return std::optional(goal); }, PATIENCE);
	player.PutDown();
	return false;
}

// Fills every fridge, tears down the posters that speak against the food, and then leaves the people alone.
static void Houses(Player &player)
{
	constexpr int COATS = 8, TO_SOW = 3, SOME = 12, TRAPS = 3; // oranges for the bot itself, apples for their seeds
	static std::set<std::string> stocked;
	if(!player.SetTraps(TRAPS) || !Bees(player))
		return;
	for(sheeple &person : Sheeple::objects)
	{
		if(person.converted || !person.home)
			continue;
		const Things::Front kitchen =
			Things::ClosestFrontSubmap("fridge", person.body->Centre(), 1, person.home->place);
		fridge *own = As<fridge>(kitchen.thing);
		if(!own || !own->TotalWantLeftItems())
			continue;
		// On hard the bot always needs oranges for itself, since a single symbol is enough to lose.
		for(const std::string each : {"apple", "orange"})
			if((!own->info_sets.contains(each) || (each == "orange" && Engine::difficulty == HARD))
				&& Provide(player, each))
				return;
		for(const auto &[kind, wish] : own->info_sets)
		{
			const int wanted = wish.want - wish.have;
			if(!player.Has(kind))
				stocked.erase(kind);
			if(wanted && !stocked.contains(kind))
			{
				if(player.Grow(kind, wanted + (kind == "orange" ? COATS : TO_SOW))
					|| (player.Has(kind) > SOME && Spent(player, kind)))
					stocked.insert(kind);
				return;
			}
		}
		const auto matters = [&](const MapCell &cell) {
			return own->info_sets.contains(cell.poster_kind)
				&& std::ranges::any_of(person.home->posters, [&](const auto &each) { return each.second == cell.at; });
		};
		if(!player.TearPoster(matters) && !player.FillFridge(*own))
			player.Tick(10);
		return;
	}
	player.StandAside();
}

// Throws food to the free people and breathes smoke at the brainwashed ones, first to those who have come farthest.
// Meanwhile it looks after its garden.
static void Swarm(Player &player)
{
	constexpr double EDGE = 30, NEAR = 60, BREATHES = 150;
	constexpr int FEW = 8, MANY = 24, TRAPS = 8, SOON = 600;
	const auto cure = [&](const sheeple &each) -> std::string {
		const char *food = each.brainwashed ? "smoke" : each.wants_plant("apple") ? "apple" : "orange";
		return player.Has(food) || (each.brainwashed && player.Has("growth-seed")) ? food : "";
	};
	// On hard it comes from behind, beginning with the last of them, since a single symbol is enough to lose.
	const bool behind = Engine::difficulty == HARD && Sheeple::tots_count && Tillwick.orange <= 0;
	Thing *next = nullptr;
	for(sheeple &each : Sheeple::objects)
		if(const double x = each.body->Centre().x; !each.converted && x < Map::boundaries.x_right - EDGE
			&& (each.brainwashed || !each.tot) && !cure(each).empty()
			&& (!next || (x < next->body->Centre().x) != behind))
			next = &each;
	if(next)
	{
		const Link<Thing> link(next);
		sheeple &person = As<sheeple>(*next);
		const std::string food = cure(person);
		if(food == "smoke" && !player.Has("smoke"))
			return void(player.Eat("growth-seed")); // before they come into view
		if(player.WalkTo(*next, food == "smoke" ? BREATHES : NEAR, 300) && link)
			food == "smoke" ? player.Smoke(*next, [&] { return !link || !person.brainwashed; })
							: player.ThrowAt(*next, food);
		return;
	}
	const bool smoke = Sheeple::tots_count > 0;
	for(drone &each : Drones::objects)
		if(!each.dead && player.Has("growth-seed") > 1)
		{
			const Link<Thing> link(&each);
			if(player.WalkTo(each, NEAR, 300))
				player.Smoke(each, [&] { return !link || each.dead; });
			return;
		}

	// Growth destroys the drones that fly over it, and gives more seeds meanwhile.
	const auto snare = player.Soil([](Tile at, const Harvest::SoilTile &soil) {
		return soil.auto_water && OnLine(Map::StaggerGridToIsoPoint(at)) && Harvest::CanPlantCell(at, "growth");
	});
	if(smoke && snare && (player.Has("growth-seed") || player.Fetch("growth-seed", SOON)))
		return void(player.Sow("growth-seed", snare));
	const auto plants = [](const std::string &kind) {
		return std::ranges::count_if(Harvest::plant_tiles, [&](const auto &each) { return each.second->kind == kind; })
			+ (kind == "growth" ? std::ssize(Things::OfKind(kind)) : 0);
	};
	std::vector<std::string> kinds{"orange", smoke ? "growth" : "apple"};
	if(plants(kinds[1]) < plants(kinds[0]))
		std::swap(kinds[0], kinds[1]);
	for(const std::string &each : kinds)
		if(player.Has(each + "-seed") && (each != "growth" || plants(each) < TRAPS) && player.Sow(each + "-seed"))
			return;
	for(const auto &[at, tree] : Harvest::plant_tiles)
		if(tree->expired && !tree->fruits && tree->growlist.empty() && player.Has("axe"))
			return void(player.Fell(at));
	for(const int pocket : {FEW, MANY}) // more if nobody comes
		for(const char *each : {"growth-seed", "orange", "apple"})
			if((std::string(each) != "growth-seed" || smoke) && player.Has(each) < pocket
				&& !player.Grow(each, pocket, 9))
				return;
	player.Tick(10);
}

// The switch is in the middle of a maze. Before going in, the bot takes what the last garden gives: growth and apples.
static void Maze(Player &player)
{
	constexpr int LITTLE = 2, BREATH = 12, MEALS = 6;
	static bool packed = false;
	if(player.Has("growth-seed") < LITTLE)
		packed = !player.Has("growth-seed") && Things::OfKind("growth").empty();
	packed = packed || (player.Grow("growth-seed", BREATH, 3) && player.Grow("apple", MEALS, 1));
	if(!packed)
		return;
	for(charger &each : Things::All<charger>())
		if(each.switched_on)
			return void(player.WalkTo(each, 10, 300));
	player.Tick(10);
}

bool Win(Player &player, int patience)
{
	auto decide = Swarm;
	if(Sheeple::Granny())
		decide = Cottage;
	else if(Record.boss_level())
		decide = Saucer;
	else if(Things::FindFirst("fridge"))
		decide = Houses;
	else if(!Sheeple::objects.Size() && Drones::objects.Size())
		decide = Maze;
	return player.Live([&] { decide(player); }, patience);
}

std::set<std::string> Packing(int level, int difficulty)
{
	// The most important things first. On hard the last ones don't fit into the bag.
	static const std::map<int, std::vector<std::string>> bags{{3, {"apple-seed", "can", "axe"}},
		{4, {"apple-seed", "axe", "can"}}, {5, {"apple-seed", "orange-seed", "axe", "can"}},
		{6, {"orange-seed", "apple-seed", "axe", "hoe", "can"}},
		{7, {"apple-seed", "orange-seed", "growth-seed", "axe", "hoe", "can"}},
		{8, {"growth-seed", "orange-seed", "apple-seed", "axe", "hoe", "can"}},
		{9, {"growth-seed", "apple-seed", "orange-seed", "axe", "hoe"}},
		{10, {"growth-seed", "apple-seed", "orange-seed", "hoe", "axe", "can"}}};
	const auto bag = bags.find(level);
	if(bag == bags.end())
		return {};
	std::vector<std::string> all = bag->second;
	if(difficulty == HARD && (level == 4 || level >= 6) && level != 9)
		all.pop_back();
	if(difficulty == HARD && level >= 8)
		all.erase(all.begin() + 2);
	return {all.begin(), all.end()};
}
