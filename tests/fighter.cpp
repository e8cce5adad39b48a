/*
 * Plays against the saucer by holding keys, tick by tick. Wins() keeps calling Decide(), which
 * looks up the boss, prepares while there is none, and otherwise picks an action by the boss's
 * phase. Most movement in the fight goes through Dance(), which rates nine ways to go and holds
 * the keys of the best for one tick, so he dodges even while he eats or gathers. The hook in
 * each_tick keeps last_shot, from which Dance() foresees bolts and Strike() finds its pause.
 */
#include "fighter.h"

#include "engine/director.h"
#include "engine/engine.h"
#include "engine/map.h"
#include "heart/circle_boss.h"
#include "heart/tillwick.h"
#include "junk/fruit.h"
#include "junk/harvest.h"
#include "junk/plants.h"
#include "junk/projectiles.h"
#include "junk/seed.h"
#include "junk/stump.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "junk/vendor.h"

#include <fmt/core.h>

using Phase = circle_boss::Phase;

static constexpr int HARD = 3;

static circle_boss *Saucer() { return dynamic_cast<circle_boss *>(Things::FindFirst("circle-boss")); }
static bool Is(Phase phase) { return Saucer() && Saucer()->phase == phase; }

static std::set<std::string> Bag(int difficulty)
{
	if(difficulty == HARD)
		return {"growth-seed", "apple-seed", "hoe", "can"};
	return {"growth-seed", "apple-seed", "orange-seed", "hoe", "axe", "can"};
}

Fighter::Fighter(int seed, int difficulty) : Player(10, seed, difficulty, Bag(difficulty))
{
	// A bolt counts as just fired while its death_timer is more than 124 steps ahead. Older ones
	// still in flight leave last_shot as it is.
	each_tick = [this] {
		for(laser &each : Things::All<laser>())
			if(each.body && each.kind == "circle-boss" && each.death_timer && *each.death_timer > Engine::step + 124)
				last_shot = Engine::step;
	};
}

// Dodging

void Fighter::Dance(const std::function<double(Vec)> &worth)
{
	constexpr int AHEAD = 16, BURST = 6;
	constexpr double TOUCH = 25, HULL = 90, SIGN = 34;
	static const Vec ways[]{{0, 0}, {1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {-1, 1}, {1, -1}, {-1, -1}};
	struct Flying
	{
		Vec at, way;
		double reach, harm;
	};
	std::vector<Flying> flying;
	const double sign_harm = Engine::difficulty == HARD ? 600 : 100;
	for(Thing &each : Things::objects)
		if(each.body && each.kind == "circle-boss" && each.type == "laser")
			flying.push_back({each.body->Centre() - Vec(0, 3), each.body->Velocity() * (1 / 30.), TOUCH, 60});
		else if(each.body && each.category == "symbol")
			flying.push_back({each.body->Centre(), each.body->Velocity() * (1 / 30.), SIGN, sign_harm});
	const circle_boss *boss = Saucer();
	const Vec here = Here(), hull = boss ? boss->body->Centre() : Vec();
	const bool fires = boss && Engine::step < last_shot + BURST;

	// Probes four points up to 44 ahead. Soil and the tile he stands on never bar him; any other
	// tile must be in bounds, open to wandering and dry.
	const auto free = [&](Vec step) {
		for(double far : {10., 20., 32., 44.})
		{
			const Vec at = here + step * (far / std::max(step.Length(), 1.));
			const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
			if(!Harvest::soil_tiles.contains(tile) && tile != Map::PhysicsIsoToStaggerGrid(here)
				&& (!Map::InBoundaries(at) || !Map::WanderTile(tile) || Map::WaterTile(tile)))
				return false;
		}
		return true;
	};
	Vec best;
	double most = -NEVER;
	for(const Vec each : ways)
	{
		const Vec pace{each.x * 4.17, each.y * 2.08};
		if(each != Vec() && !free(pace))
			continue;
		// Keeping the way of the last tick earns 4, which stops him from wavering between two that
		// are almost equal.
		double value = worth(here + pace * AHEAD) + (each == way ? 4 : 0);
		for(const Flying &thing : flying)
			for(int t = 1; t <= AHEAD; ++t)
				if((thing.at + thing.way * t - here - pace * t).Length() < thing.reach)
				{
					// An early hit costs more: a bolt's 60 becomes 86.25 at t = 1 but 30 at t =
					// 16. Only the first touch of each thing counts.
					value -= thing.harm * (1.5 - double(t) / AHEAD);
					break;
				}
		// While a burst lasts, bolts leaving the hull 0, 3, 6 and 9 ticks from now are followed
		// for 30 ticks each.
		for(int soon = 0; fires && soon < 12; soon += 3) // those to come are aimed at where he is by then
		{
			const Vec line = here + pace * soon - hull, flight = line * (12.5 / std::max(1., line.Length()));
			for(int t = soon + 1; t <= soon + 30; ++t)
				if((hull + flight * (t - soon) - here - pace * t).Length() < TOUCH)
				{
					value -= 30;
					break;
				}
		}
		// The hull is taken as standing still. Being 40 from its centre at one of the four samples
		// costs (90 - 40) * .8 = 40.
		for(int t = 4; boss && t <= AHEAD; t += 4)
			value -= std::max(0., HULL - (hull - here - pace * t).Length()) * .8;
		if(value > most)
			most = value, best = each;
	}
	way = best;
	Hold("left", best.x < 0);
	Hold("right", best.x > 0);
	Hold("down", best.y < 0);
	Hold("up", best.y > 0);
	Tick();
}

// He stays in the middle of the field if he can.
void Fighter::KeepAway(circle_boss &boss, double distance)
{
	const Vec hull = boss.body->Centre(), middle{1400, -540};
	Dance([&](Vec at) {
		// Being 50 off the wanted distance costs 25, as much as being 250 from the middle.
		return -std::abs((at - hull).Length() - distance) * .5 - (at - middle).Length() * .1;
	});
}

bool Fighter::Dash(Vec goal, double near, int patience)
{
	// Dance() rates places 16 ticks on, about 67 to the side, so it can't settle on a near goal.
	// The last 26 are steered straight, without dodging.
	constexpr double CLOSE = 26;
	for(; patience > 0 && (goal - Here()).Length() > near; --patience)
		if((goal - Here()).Length() < CLOSE)
			Steer(goal), Tick();
		else
			Dance([&](Vec at) { return -(at - goal).Length() * 1.3; });
	return (goal - Here()).Length() <= near;
}

// One after the other, while he runs.
void Fighter::Munch(const std::string &kind, const std::function<bool()> &enough)
{
	constexpr int PATIENCE = 500;
	if(!Choose(kind))
		return;
	Hold("e", true);
	for(int i = 0; i < PATIENCE && Has(kind) && !enough(); ++i)
		Saucer() ? KeepAway(*Saucer(), 250) : Tick();
	Hold("e", false);
	// The bite in progress gets up to 60 ticks to end before anything else is begun.
	for(int i = 0; i < 60 && Tillwick.eating; ++i)
		Saucer() ? KeepAway(*Saucer(), 250) : Tick();
	Say(fmt::format("has eaten {}: health {:.0f}, {} puffs", kind, Tillwick.health, Has("smoke")));
}

// From plants, from the ground, or from a stump: all by running into it.
bool Fighter::Gather(const std::string &kind, int amount)
{
	constexpr int PATIENCE = 300, A_DASH = 45;
	Choose("");
	const int until = ticks + PATIENCE;
	while(Has(kind) < amount && ticks < until && Saucer())
	{
		std::optional<Vec> at;
		double best = NEVER;
		// dislike counts as extra distance: a stump, with 60, must be that much nearer than a
		// loose seed to be chosen.
		const auto consider = [&](Vec place, double dislike = 0) {
			const double far = (place - Here()).Length() + dislike;
			if(far < best)
				at = place, best = far;
		};
		for(Thing &each : Things::objects)
		{
			const growth *plant = dynamic_cast<growth *>(&each);
			const stump *wood = dynamic_cast<stump *>(&each);
			if(!each.body)
				continue;
			if((each.type == kind && each.active && !each.height)
				|| (plant && kind == "growth-seed" && plant->buds() > 4 && plant->can_pick()))
				consider(each.body->Centre());
			else if(wood && wood->seed_kind == kind)
				consider(each.body->Centre(), 60);
		}
		for(const auto &[tile, tree] : Harvest::plant_tiles)
			if(tree->kind == kind && std::ranges::any_of(tree->growlist, [](const auto &each) { return each.size >= 16; }))
				consider(tree->body->Centre());
		if(!at)
			KeepAway(*Saucer(), 220);
		else if(Tillwick.stump) // it is on its way to him
			Dance([&](Vec place) { return -std::max(0., (place - *at).Length() - 30) * 10; });
		else
		{
			// A dash ends early when the count changes or Tillwick.stump is set, and the best
			// source is then looked for anew.
			const int had = Has(kind);
			for(int i = 0; i < A_DASH && Has(kind) == had && !Tillwick.stump; ++i)
				(*at - Here()).Length() < 30 ? (Steer(*at), Tick())
											 : Dance([&](Vec place) { return -(place - *at).Length() * 1.3; });
		}
	}
	Stand();
	return Has(kind) >= amount;
}

// The fight

// In the corner before the field: seeds from the stump, and from the plants on its wet soil.
void Fighter::Prepare()
{
	const bool hard = Engine::difficulty == HARD;
	const Vec corner = Map::GridToIsoStaggerPoint({21, 43}), field = Map::GridToIsoStaggerPoint({19, 38});
	const int puffs = hard ? 275 : 0, seeds = hard ? 12 : 3;
	careful = true;
	if((Here() - corner).Length() > 200)
		return void(WalkTo(corner, 20, 1800));
	const bool sown = Things::FindFirst("growth") != nullptr;
	if(!sown && Has("growth-seed"))
		return void(Sow("growth-seed"));
	// A seed stands for 25 puffs. On hard that asks for 275 + 25 * 12 = 575, met by 23 seeds
	// without any smoke; the next test then has him eat seeds until there are 275 puffs.
	if(Has("smoke") + 25 * Has("growth-seed") < puffs + 25 * seeds)
		return void(Fetch("growth-seed", 300));
	if(Has("smoke") < puffs)
		return void(Eat("growth-seed"));
	careful = false;
	Say(fmt::format("is ready: {} seeds, {} puffs", Has("growth-seed"), Has("smoke")));
	WalkTo(field, 30, 600);
}

// It has to come over a plant.
void Fighter::Plant(circle_boss &boss)
{
	constexpr double BEHIND = 250;
	const Vec hull = boss.body->Centre();
	const Things::Found plant = Things::FindClosest("growth", hull);
	const Vec line = plant.at - hull;
	if(plant && line.Length() < 700)
	{
		// The plant is to lie between him and the hull: for a plant 80 away he stays 250 from the
		// hull, for one 300 away 400.
		const double far = std::max(BEHIND, line.Length() + 100);
		const Vec unit = line * (1 / std::max(1., line.Length()));
		return Dance([&](Vec at) {
			const Vec next = at - hull;
			return -std::abs(next.x * unit.x + next.y * unit.y - far) * .4
				- std::max(0., std::abs(unit.x * next.y - unit.y * next.x) - 40) * .6;
		});
	}
	if(!Has("growth-seed") && !Gather("growth-seed", 1))
		return;
	const auto soil = Harvest::NearestOpenSoilTile(Here());
	if(!soil || !Choose("growth-seed"))
		return KeepAway(boss, 220);
	if(!Dash(soil->at, 7, 150))
		return;
	Stand();
	const int had = Has("growth-seed");
	Act();
	// A changed count shows that the seed is sown. After 30 ticks he lets go in any case.
	for(int i = 0; i < 30 && Has("growth-seed") == had; ++i)
		Tick();
	LetGo();
}

// From behind, as long as its gun cools.
void Fighter::Strike(circle_boss &boss)
{
	const int pause = Engine::difficulty == 1 ? 80 : 64;
	// With the last shot at step 1000, he may strike from 1005 to 1063, or to 1079 on difficulty
	// 1. Before the first shot last_shot is -1000, so he keeps away.
	const bool quiet = Engine::step > last_shot + 4 && Engine::step < last_shot + pause;
	if(!quiet)
		return KeepAway(boss, 170);
	Choose(Has("hoe") ? "hoe" : Has("axe") ? "axe" : "shovel");
	const Vec hull = boss.body->Centre();
	Vec goal = hull;
	// Behind means above the hull, as larger y is up. Until he is 8 above its centre he heads for
	// the nearest of three points there, and only then straight at it.
	if(Here().y < hull.y + 8)
	{
		double best = NEVER;
		for(const Vec each : {Vec(0, 50), Vec(-48, 24), Vec(48, 24)})
			if(const double far = (hull + each - Here()).Length(); far < best)
				best = far, goal = hull + each;
	}
	Hold("enter", (hull - Here()).Length() < 75);
	Steer(goal);
	Tick();
	// The phase is asked again after the tick, since it may have ended meanwhile and the key must
	// not stay down into the next one.
	if(!Is(Phase::glass) || (hull - Here()).Length() >= 75)
		Hold("enter", false);
}

void Fighter::Breathe(circle_boss &boss)
{
	constexpr double REACH = 110;
	if(!Has("smoke"))
	{
		// Eating growth seeds gives the smoke. One seed in the bag is enough to begin; without any
		// he tries for 6.
		if(Has("growth-seed") || Gather("growth-seed", 6))
			Munch("growth-seed", [] { return !Is(Phase::clear); });
		return;
	}
	if(!Choose("smoke"))
		return KeepAway(boss, 220);
	// KeepAway() lets a tick pass, so Is() looks the boss up again before the next aim.
	while(Is(Phase::clear) && Has("smoke"))
	{
		Act(boss.body->Centre());
		KeepAway(boss, REACH - 15);
	}
	LetGo();
}

void Fighter::Feed(circle_boss &boss)
{
	if(!Has("apple") && !Gather("apple", 1))
		return;
	if((boss.body->Centre() - Here()).Length() > 110)
		return Dance([&](Vec at) { return -(at - boss.body->Centre()).Length() * 1.3; });
	ThrowAt(boss, "apple");
}

void Fighter::Decide()
{
	constexpr double HURT = 2600, WELL = 4500;
	circle_boss *boss = Saucer();
	if(!boss)
		return Prepare();
	careful = false;
	// Below 2600 health, apples come before the phase's own action, until health is above 4500. If
	// he can't get any, the fight goes on. Phases from convert on are left out, which relies on
	// the order of the enumerators.
	if(Tillwick.health < HURT && boss->phase < Phase::convert && (Has("apple") || Gather("apple", 4)))
		return Munch("apple", [] { return Tillwick.health > WELL; });
	switch(boss->phase)
	{
		case Phase::intro:
		case Phase::full: return Plant(*boss);
		case Phase::glass: return Strike(*boss);
		case Phase::clear: return Breathe(*boss);
		case Phase::apple: return Feed(*boss);
		case Phase::stuck: return KeepAway(*boss, 200);
		default: Stand(), Tick();
	}
}

bool Fighter::Wins(int patience)
{
	int come = 0; // how often it has
	// The constructor's hook is kept and called first, or last_shot would stand still during the
	// fight.
	const auto before = std::exchange(each_tick, nullptr);
	Phase phase{};
	each_tick = [&] {
		before();
		const circle_boss *boss = Saucer();
		if(!boss || boss->phase == phase)
			return;
		phase = boss->phase;
		come += phase == Phase::full;
		Say(fmt::format("phase {}, health {:.0f}", int(phase), Tillwick.health));
	};
	const int until = ticks + patience;
	// Losing or dying ends the attempt only once the boss has entered its full phase.
	while(ticks < until && !Engine::won && !(come && (Engine::lost || !Tillwick.alive)))
		Live([&] { Decide(); }, 1);
	// The lambda refers to locals of this call, so it must be gone before they are.
	each_tick = before;
	return Engine::won;
}
