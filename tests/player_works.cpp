/*
 * Gives the bot its errands: taking, throwing, sowing, watering, felling, trapping, tearing
 * posters and filling fridges, all built from walking, choosing an item and acting. An errand runs
 * the game itself while it waits, usually under a limit in ticks, so things may vanish in the
 * middle; a Link is kept to notice that. Targets that failed go into hopeless, vain_soil,
 * vain_fruit or vain_posters with the tick until which they are passed over. Fetch draws on Take,
 * Pick, CutWay and ThrowAway, and Grow and SetTraps draw on Fetch and the garden work. Those two
 * do one step at a call, and false from them means to call again.
 */
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map.h"
#include "engine/map/areas.h"
#include "engine/map/groups.h"
#include "engine/map/paths.h"
#include "engine/map/water.h"
#include "heart/drones.h"
#include "heart/tillwick.h"
#include "junk/fridge.h"
#include "junk/fruit.h"
#include "junk/harvest.h"
#include "junk/plants.h"
#include "junk/seed.h"
#include "junk/stump.h"
#include "junk/things.h"
#include "junk/vendor.h"
#include "player.h"

#include <fmt/core.h>

// What the bot does with its hands.

static constexpr int MANY = 1000; // stands for an item that never runs out

// Items

int Player::Has(const std::string &kind)
{
	const InventoryItem *item = Tillwick.Item(kind);
	// A negative amount becomes 1000 and a missing item 0, so callers can simply compare counts. A
	// count of MANY doesn't fall with use, though, so waiting for it to fall needs a second sign.
	return !item ? 0 : item->amount < 0 ? MANY : item->amount;
}

// The nearest by the length of the way. What couldn't be reached lately is left out.
Thing *Player::Nearest(const std::function<bool(Thing &)> &fits) const
{
	Thing *nearest = nullptr;
	// The comparison below is strict, so a thing with no way to it, whose distance is NEVER, is
	// not chosen and the result may be null.
	double best = NEVER;
	for(Thing &each : Things::objects)
	{
		// The condition is asked before the hopeless ones are dropped, so one that also takes
		// notes, as in Fetch, sees those too.
		if(!each.body || !fits(each))
			continue;
		if(Vain(hopeless, &each))
			continue;
		if(const double far = Far(each.body->Centre()); far < best)
			nearest = &each, best = far;
	}
	return nearest;
}

// Walks against a thing until there is one more of the kind.
bool Player::Take(Thing &thing, const std::string &kind, const std::function<bool()> &there)
{
	constexpr int PATIENCE = 600, GIVES_UP = 300;
	Say("takes " + kind);
	// Success is a gain in the bag and not the thing's vanishing, since something else may have
	// taken it.
	const int before = Has(kind);
	const Link<Thing> link(&thing);
	const auto place = Place(link);
	WalkUntil([&] { return Has(kind) > before || !there(); }, place, PATIENCE);
	// A failure at tick 1000 keeps Nearest off this thing until about tick 1300, so that the bot
	// turns to another one.
	if(Has(kind) <= before)
		hopeless[&thing] = ticks + GIVES_UP;
	return Has(kind) > before;
}

// Is it on the ground, ready to be taken?
static bool Lies(const Thing &each, const std::string &kind)
{
	// Anything with a height is still in the air and doesn't count yet.
	if(each.type != kind || !each.active || each.height)
		return false;
	const fruit *food = dynamic_cast<const fruit *>(&each);
	const seed *grain = dynamic_cast<const seed *>(&each);
	// The casts give null for other types, so a tool passes here on its type, activity and height
	// alone.
	return !(food && food->decaying) && !(grain && grain->sprouting);
}

static int Ripe(const PlantTile &tree)
{
	constexpr int RIPE = 16;
	// Sizes 10, 16 and 20 give 2; callers use the count as a yes or no as well.
	return int(std::ranges::count_if(tree.growlist, [](const auto &each) { return each.size >= RIPE; }));
}

static bool Full(const Thing &each)
{
	constexpr int LEAVES = 2; // buds that stay on the plant
	const growth *plant = dynamic_cast<const growth *>(&each);
	// Three buds are the least that will do, so picking never starts on a plant that is down to
	// its two leaves.
	return plant && plant->body && plant->buds() > LEAVES && plant->can_pick();
}

// Does anything grow there? Plants can be linked to their soil without being in `plant_tiles`.
static bool Planted(Tile at)
{
	const auto soil = Harvest::soil_tiles.find(at);
	// A link whose plant is gone turns false, so soil that merely keeps an empty link still counts
	// as free.
	return Harvest::plant_tiles.contains(at)
		|| (soil != Harvest::soil_tiles.end()
			&& std::ranges::any_of(soil->second.links, [](const Link<Thing> &each) { return bool(each); }));
}

// Throws fruit away to get its seeds, on free soil so that they grow at once. Squirrels steal some, so it throws
// several.
bool Player::ThrowAway(const std::string &food)
{
	constexpr int TOGETHER = 3, THROWS = 120, ROTS = 900, GIVES_UP = 1800;
	constexpr double NEAR = 40;
	// With 5 in the bag it throws until 2 are left, and with 2 until none are.
	const int left = std::max(0, Has(food) - TOGETHER);
	const auto soil = Soil([](Tile at, const Harvest::SoilTile &) { return !Planted(at); });
	// Without free soil the fruit is thrown from where the bot stands, and only a seed on the
	// ground can then count as success.
	const Vec ground = soil ? Map::StaggerGridToIsoPoint(*soil) : Here();
	if((soil && !WalkTo(ground, NEAR)) || !Choose(food))
		return false;
	Say(fmt::format("throws away {} at {:.0f},{:.0f}", food, ground.x, ground.y));
	Act();
	Until([&] { return Has(food) <= left; }, THROWS);
	LetGo();
	// Going through Nearest means that a seed which can't be reached doesn't count.
	const auto seeds = [&] { return Nearest([&](Thing &each) { return Lies(each, food + "-seed"); }) != nullptr; };
	// Only fruit within 120 of the spot is waited for; the same kind lying elsewhere would hold
	// the bot up for the full 900 ticks.
	const auto lies = [&] {
		return std::ranges::any_of(Things::OfKind(food),
			[&](Thing *each) { return each->body && (each->body->Centre() - ground).Length() < 3 * NEAR; });
	};
	const auto grows = [&] { return seeds() || (soil && Planted(*soil)); };
	Until([&] { return !lies() || grows(); }, ROTS);
	// Fetch and Grow both look at this, so the same food isn't wasted again for the next 1800
	// ticks.
	if(!grows())
		vain_fruit[food] = ticks + GIVES_UP;
	return grows();
}

// Fells a tree when the bot is shut in by its own trees.
bool Player::CutFree()
{
	constexpr int WAY = 90, STROKES = 200;
	constexpr double NEAR = 34, FAR = 160;
	const PlantTile *nearest = nullptr;
	// Distance is measured straight and not by Far, because a bot that is shut in may have no way
	// to the tree. Trees 160 or more away are not considered.
	double best = FAR;
	for(const auto &[tile, tree] : Harvest::plant_tiles)
		if(const double far = (tree->body->Centre() - Here()).Length(); far < best)
			nearest = tree.get(), best = far;
	if(!nearest || !Choose("axe"))
		return false;
	Say("cuts himself free");
	// Position and tile are copied now, since the tree is gone once it has been felled.
	const Vec at = nearest->body->Centre();
	const Tile tile = nearest->tile;
	// The condition steers each time it is asked, straight at the tree and without a path.
	Until([&] { return Steer(at), (Here() - at).Length() < NEAR; }, WAY);
	Stand();
	Act(at);
	const bool felled = Until([&] { return !Harvest::plant_tiles.contains(tile); }, STROKES);
	LetGo();
	return felled;
}

// Cuts a way through the hedge round a stump that gives this kind.
bool Player::CutWay(const std::string &kind)
{
	constexpr int THICK = 3;
	if(!Has("axe"))
		return false;
	std::optional<Tile> hedge;
	double best = NEVER;
	for(stump &each : Things::All<stump>())
		for(int x = -THICK; x <= THICK && each.seed_kind == kind; ++x)
			for(int y = -THICK; y <= THICK; ++y)
			{
				// The step x, y becomes x - y, x + y, which turns the square to lie along the
				// staggered grid: 1, 0 gives 1, 1 and 0, 1 gives -1, 1. The two parts always add
				// up to an even number, so no step falls between tiles.
				const Tile at = Map::PhysicsIsoToStaggerGrid(each.body->Centre()) + Tile{x - y, x + y};
				// Only blocked tiles are wanted, and of those the one with the shortest way to it.
				if(const double far = Far(Map::StaggerGridToIsoPoint(at)); !Map::WanderTile(at) && far < best)
					hedge = at, best = far;
			}
	if(hedge)
		Say(fmt::format("cuts the hedge at {},{} far {}", hedge->x, hedge->y, best));
	return hedge && Work("axe", *hedge, {{34, -4}, {32, -16}, {32, 16}}, [&] { return Map::WanderTile(*hedge) != 0; });
}

// From the ground, from a plant that bears it, or from a stump that gives it.
bool Player::Fetch(const std::string &kind, int patience)
{
	// The patience becomes a fixed tick here, and nested calls get only what is left of it.
	const int until = ticks + patience, had = Has(kind);
	// The tick at the end of each round lets time pass even when nothing could be done, so the
	// loop reaches its end.
	for(; ticks < until && Has(kind) <= had; Tick())
	{
		if(Thing *lying = Nearest([&](Thing &each) { return Lies(each, kind); }))
		{
			const Link<Thing> link(lying);
			Take(*lying, kind, [&] { return link && Lies(*link, kind); });
			continue;
		}
		// True means that a tree was found, not that fruit came, so the count is looked at again
		// before anything else is tried.
		if(Pick(kind))
			continue;
		// A stump may show no kind for the moment, so the last one it showed is remembered in
		// gives and still matches.
		Thing *giver = Nearest([&](Thing &each) {
			const stump *wood = dynamic_cast<stump *>(&each);
			if(wood && !wood->seed_kind.empty())
				gives[wood] = wood->seed_kind;
			return wood && gives[wood] == kind; // if not now, then soon
		});
		if(!giver)
		{
			// From "apple-seed" this makes "apple", while "apple" stays whole. Food equal to the
			// kind means that no seed is wanted, and then no fruit is thrown away.
			const std::string food = kind.substr(0, kind.find("-seed"));
			const bool fruit = food != kind && food != "growth" && (Has(food) || Fetch(food, until - ticks));
			// Cutting a way is tried first because it costs no fruit. Either success only makes
			// the kind reachable, so it still has to be fetched.
			return (CutWay(kind) || (fruit && !Vain(vain_fruit, food) && ThrowAway(food)))
				&& Fetch(kind, until - ticks);
		}
		const Vec at = giver->body->Centre();
		// The walk ends when the stump has hold of him or he of it, as Tillwick.stump tells; only
		// then is he pressed against it, for at most 200 ticks.
		if(WalkUntil([&] { return bool(Tillwick.stump); }, [&] { return std::optional(at); }, until - ticks))
			for(int i = 0; i < 200 && Tillwick.stump && Has(kind) <= had; ++i)
				Steer(at), Tick(); // a river may carry the bot away
		Stand();
	}
	return Has(kind) > had;
}

// Takes one from a tree or a growth plant, by walking against it with empty hands.
bool Player::Pick(const std::string &kind)
{
	PlantTile *best = nullptr;
	double nearest = NEVER;
	// A tree of another kind or without ripe fruit gets NEVER and so can't win.
	for(const auto &[tile, tree] : Harvest::plant_tiles)
		if(const double far = tree->kind == kind && Ripe(*tree) ? Far(tree->body->Centre()) : NEVER; far < nearest)
			best = tree.get(), nearest = far;
	if(best)
	{
		const Link<Thing> link(best);
		Choose(""); // takes a moment, in which the tree may vanish
		if(link)
			Take(*best, kind, [&] { return link && Ripe(As<PlantTile>(*link)) > 0; });
		return true;
	}
	// Only growth plants are left to look at, and they give nothing but this seed.
	if(kind != "growth-seed")
		return false;
	Thing *plant = Nearest(Full);
	if(!plant)
		return false;
	const Link<Thing> link(plant);
	Choose("");
	return link && Take(*plant, kind, [&] { return link && Full(*link); });
}

bool Player::ThrowAt(Thing &target, const std::string &kind)
{
	constexpr int PATIENCE = 60;
	if(!Choose(kind))
		return false;
	const int before = Has(kind);
	const Link<Thing> link(&target);
	const auto place = Place(link);
	// The target's place is asked anew each time, so the aim follows it as it moves. Since MANY
	// doesn't fall, a running reload timer shows the throw instead. A target that vanishes ends
	// the wait with true as well.
	const bool thrown = Until(
		[&] {
			if(place())
				Act(place());
			return !place() || Has(kind) < before || (before == MANY && Tillwick.reload_timer > 0);
		},
		PATIENCE);
	LetGo();
	Tick();
	return thrown;
}

bool Player::Smoke(Thing &target, const std::function<bool()> &done)
{
	constexpr int PATIENCE = 240;
	constexpr double REACH = 80;
	const Link<Thing> link(&target);
	const auto place = Place(link);
	// Without smoke he first eats a growth seed, and choosing the smoke afterwards tells whether
	// that gave him any.
	if(!Has("smoke") && !(Has("growth-seed") && Eat("growth-seed")))
		return false;
	if(!Choose("smoke"))
		return false;
	// Symbols would take the place of the smoke in his hands.
	for(int i = 0; i < PATIENCE && place() && !done() && Tillwick.active_item_name == "smoke"; ++i)
	{
		Act(place());
		(*place() - Here()).Length() > REACH ? Steer(*place()) : Stand();
		Tick();
	}
	LetGo();
	// A target that is gone counts as dealt with.
	return !place() || done();
}

bool Player::Lift(const std::string &kind)
{
	constexpr int PATIENCE = 900, LIFTS = 60;
	Choose("");
	Thing *lying = Nearest([&](Thing &each) { return each.type == kind; });
	if(!lying)
		return false;
	const Link<Thing> link(lying);
	// The flag is meant for this walk alone and must be cleared on the way out, whether or not
	// something was lifted.
	lifts = true;
	WalkUntil([] { return Tillwick.heavy; }, Place(link), PATIENCE);
	lifts = false;
	// Having hold of it is not enough: the state must reach "walk" before he can carry it off.
	return Until([] { return Tillwick.heavy_state == "walk"; }, LIFTS);
}

bool Player::PutDown()
{
	constexpr int LOWERS = 60;
	if(!Tillwick.heavy)
		return false;
	Press("enter", 2);
	return Until([] { return !Tillwick.heavy; }, LOWERS);
}

bool Player::Sober()
{
	const Coping coping(*this);
	if(Engine::difficulty == Game::HARD && Hunted()) // with a few more symbols the level is lost
		Hide();
	constexpr double REACH = 78;
	constexpr int PATIENCE = 1800, SHY = 240;
	Say(fmt::format("gives {} symbols away", Has("circle")));
	for(const char *kind : {"circle", "square", "triangle"})
	{
		if(!Has(kind))
			continue;
		// A machine takes only the symbol of its own shape, so each kind may mean another walk.
		Thing *machine = Nearest([&](Thing &each) {
			const vendor *seller = dynamic_cast<vendor *>(&each);
			return seller && seller->shape == kind && !seller->explode;
		});
		if(!machine || !Choose(kind))
			return false;
		const Vec at = machine->body->Centre();
		const int begun = ticks;
		// Danger holds him back for 240 ticks at most: begun at tick 1000, he goes ahead from 1241
		// whoever may see him.
		auto free = [&] { return Danger(Here()) < SEEN || ticks > begun + SHY; };
		if(!WalkUntil([&] { return Things::FindVendorRaycast(kind, Here(), REACH).found && free(); },
			   [&] { return std::optional(at); }, PATIENCE))
			return false;
		Act();
		Until([&] { return !Has(kind); }, 90);
		LetGo();
	}
	return !Tillwick.brainwashed;
}

// The farm

// The nearest soil that fits. Soil beside water counts as nearer, since it never dries.
std::optional<Tile> Player::Soil(const std::function<bool(Tile, const Harvest::SoilTile &)> &fits) const
{
	// Soil by the water at a distance of 110 counts as 90 and so beats dry soil at 100.
	constexpr double WET = 20;
	std::optional<Tile> nearest;
	double best = NEVER;
	for(const auto &[at, soil] : Harvest::soil_tiles)
		if(const double far = !Vain(vain_soil, at) && !trapped.contains(at) && fits(at, soil)
				? Far(Map::StaggerGridToIsoPoint(at)) - (soil.auto_water ? WET : 0)
				: NEVER;
			far < best)
			nearest = at, best = far;
	return nearest;
}

bool Player::Sow(const std::string &seed, std::optional<Tile> soil)
{
	constexpr double ON_IT = 7;
	constexpr int THROWS = 40, SPROUTS = 120, GIVES_UP = 900;
	// Soil given by the caller is taken as it is; only soil chosen here is checked for being free
	// and plantable.
	if(!soil)
		soil = Soil([](Tile at, const Harvest::SoilTile &) { return !Planted(at) && Harvest::CanPlantCell(at); });
	if(!soil || !Has(seed))
		return false;
	const Vec at = Map::StaggerGridToIsoPoint(*soil);
	if(!Choose(seed) || !WalkTo(at, ON_IT))
		return false;
	Say("sows " + seed);
	const int before = Has(seed);
	// The timer must have run out first, or the wait after the throw would take an earlier reload
	// for this one.
	Until([] { return !Tillwick.reload_timer; }, THROWS);
	Act();
	Until([&] { return Has(seed) < before || Tillwick.reload_timer > 0; }, THROWS);
	LetGo();
	if(!Until([&] { return Planted(*soil); }, SPROUTS))
		vain_soil[*soil] = ticks + GIVES_UP;
	return Planted(*soil);
}

// Uses a tool on a tile from beside it, until `done`.
bool Player::Work(
	const std::string &tool, Tile at, const std::vector<Vec> &from, const std::function<bool()> &done, int strokes)
{
	constexpr int A_STROKE = 30;
	const Vec place = Map::StaggerGridToIsoPoint(at);
	if(!StandBeside(place, from) || !Choose(tool))
		return false;
	for(int i = 0; i < strokes && !done(); ++i)
	{
		// One stroke is a press, a wait of up to 30 ticks and a release. The tick after it keeps
		// two strokes apart.
		Act(place);
		Until(done, A_STROKE);
		LetGo();
		Tick();
	}
	return done();
}

bool Player::Hoe(Tile ground)
{
	constexpr int STROKES = 4;
	return Work(
		"hoe", ground, {{32, 0}, {32, -8}, {32, 8}}, [&] { return Harvest::soil_tiles.contains(ground); }, STROKES);
}

bool Player::Fell(Tile tree)
{
	constexpr int GIVES_UP = 300;
	Say("fells a tree");
	if(Work("axe", tree, {{34, -4}, {32, -16}, {32, 16}, {32, 8}, {0, 22}, {20, 20}},
		   [&] { return !Harvest::plant_tiles.contains(tree); }))
		return true;
	// The tile stays in vain_soil for 300 ticks, so Grow passes over this spent tree and gets on
	// with other work.
	vain_soil[tree] = ticks + GIVES_UP;
	return false;
}

static double Water() { return Tillwick.Item("can") ? Tillwick.Item("can")->contains : 0; }

// Water falls a little ahead of him and lower down, hence the places to stand.
bool Player::WaterSoil(Tile soil)
{
	constexpr int NEARLY = 12, GIVES_UP = 900;
	const auto before = Water();
	Say(fmt::format("waters {},{} ({}) from a can of {}", soil.x, soil.y, Harvest::soil_tiles[soil].water, Water()));
	// Strokes end when the soil is within 12 of full, when the can is empty or lost, or when the
	// soil itself is gone.
	Work("can", soil, {{32, -16}, {22, -8}}, [&] {
		const auto found = Harvest::soil_tiles.find(soil);
		const auto tree = Harvest::plant_tiles.find(soil);
		return found == Harvest::soil_tiles.end() || found->second.water >= Harvest::WATER_MAX - NEARLY || Water() <= 0
			|| (tree != Harvest::plant_tiles.end() && tree->second->expired); // a grown tree needs no water
	});
	if(Water() >= before) // the place can't be reached
		vain_soil[soil] = ticks + GIVES_UP;
	return Harvest::soil_tiles.contains(soil) && Harvest::soil_tiles.at(soil).water > 0;
}

bool Player::FillCan()
{
	constexpr int PATIENCE = 1200;
	Say(fmt::format("fills the can of {}", Water()));
	if(!Choose("can"))
		return false;
	std::optional<Vec> nearest;
	double best = NEVER;
	auto consider = [&](Vec at) {
		if(const double far = Far(at); far < best)
			nearest = at, best = far;
	};
	for(const auto &[address, water] : Map::water)
		if(!water.rapid)
			consider(Map::StaggerGridToIsoPoint(Map::CellCoords(address)));
	for(const MapCell &each : Map::matrix) // such as sinks
		if(Map::gids::water_source[each.structure.value_or(0)])
			consider(Map::GridToIsoStaggerPoint(each.at));
	// The walk aims at the water itself and ends when the can is full, not on arrival.
	return nearest
		&& WalkUntil([] { return Water() >= Harvest::MAX_WATER_CAN_HOLD; }, [&] { return nearest; }, PATIENCE);
}

// Finds a tree with fruit beside the one to be felled: the axe would shake it off.
static const PlantTile *Shaken(Tile spent)
{
	constexpr double NEXT_TO_IT = 45;
	const Vec from = Map::StaggerGridToIsoPoint(spent);
	// Grow asks this only about trees without fruit, so the spent tree can't be its own answer.
	for(const auto &[at, tree] : Harvest::plant_tiles)
		if(!tree->growlist.empty() && (Map::StaggerGridToIsoPoint(at) - from).Length() < NEXT_TO_IT)
			return tree.get();
	return nullptr;
}

static bool Diggable(Tile at)
{
	return Map::gids::shovelable_ground[Map::GroundTile(at)] && !Map::MatrixStructure(at).value_or(0)
		&& Map::WanderTile(at) && !Map::WaterTile(at) && !Map::OverlayTile(at) && !Harvest::soil_tiles.contains(at)
		&& !Harvest::AnyHoeBlockObjects(at);
}

// Finds ground beside water that can become soil, since that never dries.
std::optional<Tile> Player::Bank() const
{
	constexpr int MOST = 14; // cells of soil
	constexpr double BESIDE = 180;
	std::optional<Tile> nearest;
	double best = NEVER;
	// With 14 cells of soil one more may still be dug; with 15 no more.
	if(!Has("hoe") || Harvest::soil_tiles.size() > MOST)
		return {};
	// The search goes out from soil that already lies by water, so it finds nothing until there is
	// such a bed outside the traps.
	for(const auto &[soil, each] : Harvest::soil_tiles)
		for(int y = -10; each.auto_water && !trapped.contains(soil) && y <= 10; ++y)
			for(int x = -5; x <= 5; ++x)
			{
				const Tile at = soil + Tile{x, y};
				const Vec place = Map::StaggerGridToIsoPoint(at);
				const auto wet = [&](Tile step) { return Map::WaterTile(at + step) != nullptr; };
				// Steps with an odd sum, such as 1, 0, fall between tiles. Water must touch one of
				// the four corners' neighbours.
				if((x + y) % 2 || Vain(vain_soil, at) || (place - Map::StaggerGridToIsoPoint(soil)).Length() > BESIDE
					|| !Diggable(at) || !(wet({1, 1}) || wet({1, -1}) || wet({-1, 1}) || wet({-1, -1})))
					continue;
				if(const double far = Far(place); far < best)
					nearest = at, best = far;
			}
	return nearest;
}

bool Player::Grow(const std::string &food, int amount, int most)
{
	constexpr int DAMP = 64, DRY = 16, LITTLE = 200, GIVES_UP = 1800;
	if(Has(food) >= amount)
		return true;
	// "growth-seed" is grown for its own sake, so plant is "growth" and seed is the same
	// "growth-seed"; "apple" needs "apple-seed".
	const std::string plant = food == "growth-seed" ? "growth" : food, seed = plant + "-seed";
	int plants = 0, coming = Has(food); // fruit in the bag and on the trees
	std::optional<Tile> spent, dry;
	const PlantTile *shaken = nullptr;
	const bool can = Has("can") || Things::FindFirst("can");
	for(const auto &[at, tree] : Harvest::plant_tiles)
	{
		const int fruits = tree->fruits + int(tree->growlist.size());
		// Expired with no fruit left means that the tree only takes up soil. It is felled unless
		// fruit beside it would be shaken off.
		if(tree->expired && !fruits && !Vain(vain_soil, at))
		{
			const PlantTile *beside = Shaken(at);
			if(!beside)
				spent = at;
			else
				shaken = beside;
		}
		const bool thirsty = !tree->expired && Harvest::soil_tiles[at].water < DRY;
		if(thirsty && !Vain(vain_soil, at))
			dry = at;
		// A thirsty tree that can't be watered isn't counted, so another may be planted. With 2 in
		// the bag and 3 on a tree, coming is 5.
		if(tree->kind == plant && fruits && (can || !thirsty))
			++plants, coming += fruits;
	}
	// Growth plants are counted from the things themselves and add to plants, but not to coming.
	for(growth &each : Things::All<growth>())
		plants += plant == "growth" && each.body;

	// Soil that dries must be wetter than 64 and a can at hand, or the plant would not be kept
	// alive.
	const auto free = Soil([&](Tile at, const Harvest::SoilTile &soil) {
		return !Planted(at) && (soil.auto_water || (can && soil.water > DAMP)) && Harvest::CanPlantCell(at, plant);
	});
	const bool more = coming < amount && plants < most && (Has(seed) || !Vain(vain_fruit, food));
	// Sowing brings no food yet, so the result is false even when it works.
	if(free && more)
		return (Has(seed) || Fetch(seed)) && Sow(seed, free) && false;
	const bool ripe = std::ranges::any_of(
		Harvest::plant_tiles, [&](const auto &each) { return each.second->kind == food && Ripe(*each.second); });
	if(ripe || Nearest([&](Thing &each) { return Lies(each, food) || (plant == "growth" && Full(each)); }))
		return Fetch(food, 300) && Has(food) >= amount;
	const auto bank = more ? Bank() : std::nullopt;
	// With nothing thirsty and no bank to dig, bare soil is watered so that a later call finds it
	// damp enough to sow.
	if(!dry && !bank && more)
		dry = Soil([](Tile at, const Harvest::SoilTile &soil) {
			return !Planted(at) && !soil.auto_water && soil.water <= DAMP;
		});
	// The first job that can be done wins: water, dig, fell, pick. A can with less than 200 is
	// filled first, and if that fails no soil is watered in this call.
	if(dry && (Has("can") || Fetch("can")))
		(Water() >= LITTLE || FillCan()) && WaterSoil(*dry);
	else if(bank)
	{
		Say("digs beside the water");
		if(!Hoe(*bank))
			vain_soil[*bank] = ticks + GIVES_UP;
	}
	else if(spent && (Has("axe") || Fetch("axe")))
		Fell(*spent);
	else if(shaken && Ripe(*shaken))
		Pick(shaken->kind);
	else if(const auto full =
				std::ranges::find_if(Harvest::plant_tiles, [](const auto &each) { return Ripe(*each.second); });
			more && full != Harvest::plant_tiles.end()) // its soil is needed
		Pick(full->second->kind);
	else if(Nearest([&](Thing &each) { return each.type == "stump" && gives[&each] == food; }))
		Fetch(food, 300);
	else
		Tick(10);
	return false;
}

bool Player::SetTraps(int amount)
{
	constexpr double ON_IT = 14, APART = 80;
	constexpr int GIVES_UP = 1800, REST = 900;
	const Thing *garage = Things::FindFirst("garage");
	// True here means that there is nothing to do now, so the caller can go on to other work.
	if(!garage || !Has("hoe") || Map::waypaths.empty() || ticks < next_trap || Drones::AnyAble())
		return true;
	const std::vector<Vec> &line = Map::waypaths.begin()->second.total;
	std::vector<Vec> traps;
	bool garden = false; // whether growth also grows elsewhere, to give seeds
	// A growth within 14 of a point on the path is a trap; any other is the garden that gives the
	// seeds.
	for(growth &each : Things::All<growth>())
		if(std::ranges::any_of(line, [&](Vec at) { return (at - each.body->Centre()).Length() < ON_IT; }))
			traps.push_back(each.body->Centre());
		else
			garden = true;
	if(int(traps.size()) >= amount)
		return true;
	if(!garden || !Has("growth-seed"))
	{
		const bool given =
			std::ranges::any_of(Things::OfKind("stump"), [&](Thing *each) { return gives[each] == "growth-seed"; });
		if(!garden && !given && !Has("growth-seed"))
			return true;
		// The time limit is set once and kept over later calls: begun at tick 5000, the wait for
		// seeds ends after 5900.
		if(!trap_seeds)
			trap_seeds = ticks + REST;
		if(ticks > trap_seeds) // no seeds come, and people are hungry
		{
			next_trap = ticks + 4 * REST;
			trap_seeds = 0;
			return true;
		}
		// Grow counts the traps as plants too, so with 3 traps a limit of 4 leaves room for one
		// plant in the garden.
		if(!Grow("growth-seed", 2 * amount, 1 + int(traps.size())))
			return false;
	}
	trap_seeds = 0;
	const auto far = [&](Vec at) { return (at - garage->body->Centre()).Length(); };
	const std::size_t first = std::ranges::min_element(line, {}, far) - line.begin();
	for(std::size_t i = 0; i < line.size(); ++i)
	{
		// Starts at the point nearest the garage and wraps round: from 7 of 10 points it goes 7,
		// 8, 9, 0 and on.
		const Vec place = line[(first + i) % line.size()];
		const Tile at = Map::PhysicsIsoToStaggerGrid(place);
		const bool soil = Harvest::soil_tiles.contains(at);
		if(Vain(vain_soil, at) || !(soil ? Harvest::CanPlantCell(at, "growth") : Diggable(at)) || Far(place) == NEVER
			|| std::ranges::any_of(traps, [&](Vec each) { return (each - place).Length() < APART; }))
			continue;
		Say("sets a trap");
		// Soil and Bank leave trapped tiles out, so no food is sown there. The mark stays even if
		// the sowing fails.
		trapped.insert(at);
		next_trap = ticks + REST; // otherwise the bot would do nothing else
		// With an amount of 3, the second trap lets the next call go on at once, while the third
		// brings a rest of 900 ticks.
		if((soil || Hoe(at)) && Sow("growth-seed", at))
			next_trap = int(traps.size()) + 1 < amount ? 0 : ticks + REST;
		else
			vain_soil[at] = ticks + GIVES_UP;
		return false;
	}
	return true;
}

// The house

bool Player::TearPoster(const std::function<bool(const MapCell &)> &fits)
{
	constexpr int PATIENCE = 700, TEARS = 60, GIVES_UP = 600;
	constexpr double BEFORE_IT = 8;
	const MapCell *nearest = nullptr;
	double best = NEVER;
	for(const MapCell &each : Map::matrix)
		if(each.poster && fits(each) && !Vain(vain_posters, each.at))
			if(const double far = Far(Map::GridToIsoStaggerPoint(each.at)); far < best)
				nearest = &each, best = far;
	if(!nearest)
		return false;
	const Cell cell = nearest->at;
	Say(fmt::format("tears the {} poster at {},{}", nearest->poster_kind, cell.w, cell.h));
	const char *to_wall = nearest->poster_orientation > 0 ? "left" : "right";
	const Vec at = Map::GridToIsoStaggerPoint(cell);
	// In a cell that can be walked on he must also come within 8 of its point; in a blocked one,
	// being in the cell is enough.
	auto before_it = [&] {
		return Tillwick.matrix && Tillwick.matrix->at == cell
			&& (!Map::WanderTile(Map::GridToIsoStaggerTile(cell)) || (Here() - at).Length() < BEFORE_IT);
	};
	if(WalkUntil(
		   before_it, [&] { return std::optional(at); }, PATIENCE))
	{
		Choose("");
		Hold(to_wall, true); // only turns towards it
		Tick();
		Hold(to_wall, false);
		Until([&] { return !Map::Matrix(cell).poster; }, TEARS);
	}
	if(Map::Matrix(cell).poster)
		vain_posters[cell] = ticks + GIVES_UP;
	// True tells that a poster was tried, even if it still hangs; false that none fitted.
	return true;
}

bool Player::FillFridge(Thing &thing, const std::string &food)
{
	constexpr int PATIENCE = 900;
	constexpr double BEFORE_IT = 12;
	Say("fills a fridge");
	const Link<Thing> link(&thing);
	fridge &cold = As<fridge>(thing);
	const auto front = std::ranges::find_if(Map::matrix, [&](const MapCell &each) { return each.fridge == &thing; });
	if(front == Map::matrix.end())
		return false;
	const Vec before_it = Map::GridToIsoStaggerPoint(front->at);
	// The reference cold is good only as long as the link holds, so the link is asked before it
	// wherever time has passed.
	while(link && cold.TotalWantLeftItems() > 0)
	{
		std::string kind;
		// Takes the first kind that the fridge still lacks and the bot has; an empty food allows
		// any kind.
		for(const auto &[each, wish] : cold.info_sets)
			if(kind.empty() && wish.want > wish.have && Has(each) && (food.empty() || each == food))
				kind = each;
		if(kind.empty() || ((Here() - before_it).Length() > BEFORE_IT && !WalkTo(before_it, 5, PATIENCE))
			|| !Choose(kind))
			return false;
		const int left = cold.TotalWantLeftItems();
		Act();
		Until([&] { return !link || !Has(kind) || !cold.WantInventory(kind); }, 40);
		LetGo();
		// A round that puts nothing in would repeat without end, so it gives up.
		if(link && cold.TotalWantLeftItems() == left)
			return false;
	}
	return bool(link);
}
