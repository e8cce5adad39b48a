/*
 * Plays the fight against the saucer by holding keys, as a player would. Each call of an entry
 * point makes one move, from a single tick to a whole meal, and then returns, so the caller has to
 * repeat it. One entry point chooses the move by the phase of the saucer, the other by the hint
 * that the game shows. Most moves end in Dance(), which weighs nine directions and passes the
 * tick. When it is quiet enough to come near is worked out from the lasers in flight, and these
 * notes must be brought up to date before they are read.
 */
#include "fight.h"

#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/paths.h"
#include "engine/map/water.h"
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
#include "player.h"

#include <fmt/core.h>

using Phase = circle_boss::Phase;

using Game::HARD;
// Stands for no limit: the widest reach of a search and, negated, a value that any real one beats.
static constexpr double FAR_AWAY = 1e9;
static constexpr double NOOK = -310; // above this line there is no room to run

// Null when there is no saucer. It is looked up afresh each time, because it can come and go
// between two ticks.
static circle_boss *Boss() { return dynamic_cast<circle_boss *>(Things::FindFirst("circle-boss")); }
static bool Is(Phase phase) { return Boss() && Boss()->phase == phase; }

// What the bot remembers of the fight.
static Vec way;
// The start values lie so far back that no burst seems to be going on and no quiet time is left.
static int last_shot = -1000, quiet_until = 0;

// The saucer has a rhythm: it has to cool and charge after each burst, and needs a while after it was damaged.
static void NoteShots()
{
	// A laser's death timer minus its life gives the step when it was fired: 628 means 500.
	constexpr int LIFE = 128, BURST = 4;
	constexpr int CRACKED = 112, OPENED = 525;
	static Phase before{};
	const circle_boss *boss = Boss();
	// A last shot that lies in the future means that the step counter has started again, so the
	// notes belong to an older game.
	if(!boss || last_shot > Engine::step) // another fight
		last_shot = -1000, quiet_until = 0;
	if(!boss)
		return;
	for(laser &each : Things::All<laser>())
		if(each.kind == "circle-boss" && each.body)
			last_shot = std::max(last_shot, each.death_timer.value_or(0) - LIFE);
	const bool easy = Engine::difficulty == Game::EASY;
	// The exchange stores the phase and tells at once whether it has changed. On entering glass or
	// clear, the saucer is quiet for 112 or 525 ticks. Otherwise the time is counted from the
	// latest shot during a burst: in glass on easy, a shot at step 500 means quiet until 608, and
	// 592 on the harder levels.
	if(std::exchange(before, boss->phase) != boss->phase && (Is(Phase::glass) || Is(Phase::clear)))
		quiet_until = Engine::step + (Is(Phase::glass) ? CRACKED : OPENED);
	else if(Engine::step <= last_shot + BURST)
		quiet_until = last_shot
			+ (Is(Phase::glass)        ? easy ? 108 : 92
					: Is(Phase::clear) ? easy ? 68 : 60
					: easy             ? 92
									   : 60);
}

// For how many ticks the saucer isn't going to fire.
static int Quiet()
{
	constexpr int BURST = 4;
	// During a burst the answer is 0, even though the end of the quiet time is known already. With
	// a shot at 500 and quiet until 608, step 504 gives 0 and step 505 gives 103. In the full
	// phase the bot never counts on a pause.
	return Is(Phase::full) || Engine::step <= last_shot + BURST ? 0 : std::max(0, quiet_until - Engine::step);
}

// Dodging

// Goes on for a tick in the best of nine directions. That depends on what a place is `worth`, and on shots, symbols and
// the hull of the saucer, which are to be dodged.
static void Dance(Player &player, const std::function<double(Vec)> &worth)
{
	// Comes first, because the notes tell below whether a burst is going on.
	NoteShots();
	constexpr int AHEAD = 16, BURST = 6;
	constexpr double TOUCH = 25, HULL = 90, SIGN = 34;
	// Standing still is the first entry, and a later one has to be strictly better, so the bot
	// rests when nothing is gained by moving.
	static const Vec ways[]{{0, 0}, {1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {-1, 1}, {1, -1}, {-1, -1}};
	struct Flying
	{
		Vec at, way;
		double reach, harm;
	};
	std::vector<Flying> flying;
	const double sign_harm = Engine::difficulty == HARD ? 600 : 100;
	// Speeds are divided by 30 to get the way per tick, which is the unit of the forecast below.
	// Things without a body are skipped.
	for(Thing &each : Things::objects)
		if(each.body && each.kind == "circle-boss" && each.type == "laser")
			flying.push_back({each.body->Centre() - Vec(0, 3), each.body->Velocity() * (1 / 30.), TOUCH, 60});
		else if(each.body && each.category == "symbol")
			flying.push_back({each.body->Centre(), each.body->Velocity() * (1 / 30.), SIGN, sign_harm});
	const circle_boss *boss = Boss();
	const Vec here = player.Here(), hull = boss ? boss->body->Centre() : Vec();
	const bool fires = boss && Engine::step < last_shot + BURST;

	// Looks at four points up to 44 units along the way, so that the bot doesn't run into a dead
	// end. Soil and the cell under its feet are allowed whatever they are, or it could get stuck
	// there. The line of the nook forbids only going further up, so the way out stays open.
	const auto free = [&](Vec step) {
		for(double far : {10., 20., 32., 44.})
		{
			const Vec at = here + step * (far / std::max(step.Length(), 1.));
			const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
			if(!Harvest::soil_tiles.contains(tile) && tile != Map::PhysicsIsoToStaggerGrid(here)
				&& (!Map::InBoundaries(at) || (at.y > NOOK && at.y > here.y) || !Map::WanderTile(tile)
					|| Map::WaterTile(tile)))
				return false;
		}
		return true;
	};
	Vec best;
	double most = -FAR_AWAY;
	for(const Vec each : ways)
	{
		// Units per tick: walking up or down is half as fast as sideways. A diagonal has both
		// parts in full.
		const Vec pace{each.x * 4.17, each.y * 2.08};
		if(each != Vec() && !free(pace))
			continue;
		// The small bonus for the last direction stops the bot from wavering between two that are
		// about equally good.
		double value = worth(here + pace * AHEAD) + (each == way ? 4 : 0);
		for(const Flying &thing : flying)
			for(int t = 1; t <= AHEAD; ++t)
				if((thing.at + thing.way * t - here - pace * t).Length() < thing.reach)
				{
					// An early hit weighs more than a late one: a laser costs about 86 in the next
					// tick and 30 after sixteen. The break charges each thing once.
					value -= thing.harm * (1.5 - double(t) / AHEAD);
					break;
				}
		for(int soon = 0; fires && soon < 12; soon += 3) // the next shots will be aimed at where the bot is then
		{
			// Such a shot is followed for 30 ticks at 12.5 units each. The lower bound on the
			// length avoids a division by zero when the bot is right at the hull.
			const Vec line = here + pace * soon - hull, flight = line * (12.5 / std::max(1., line.Length()));
			for(int t = soon + 1; t <= soon + 30; ++t)
				if((hull + flight * (t - soon) - here - pace * t).Length() < TOUCH)
				{
					value -= 30;
					break;
				}
		}
		// Looks at every fourth tick and charges .8 for each unit inside the hull's circle, so a
		// place 50 units from its centre costs 32.
		for(int t = 4; boss && t <= AHEAD; t += 4)
			value -= std::max(0., HULL - (hull - here - pace * t).Length()) * .8;
		if(value > most)
			most = value, best = each;
	}
	way = best;
	// Each of the four keys is set anew, so that none stays down from the last direction. The tick
	// passes in here, and callers that loop must not add one of their own.
	player.Hold("left", best.x < 0);
	player.Hold("right", best.x > 0);
	player.Hold("down", best.y < 0);
	player.Hold("up", best.y > 0);
	player.Tick();
}

// Keeps a distance from the saucer, but stays near the middle of the field.
static void KeepAway(Player &player, circle_boss &boss, double distance)
{
	// The distance counts five times as much as the middle: being 20 units too near is as bad as
	// being 100 units off the centre.
	const Vec hull = boss.body->Centre(), middle{1400, -540};
	Dance(
		player, [&](Vec at) { return -std::abs((at - hull).Length() - distance) * .5 - (at - middle).Length() * .1; });
}

// Runs to a place, dodging on the way.
static void Approach(Player &player, Vec goal)
{
	constexpr double CLOSE = 30;
	// Dance() judges places sixteen ticks ahead, up to 67 units sideways, which is too coarse to
	// hit a goal near by. So the last bit is walked straight, without dodging.
	if((goal - player.Here()).Length() < CLOSE)
		player.Steer(goal), player.Tick();
	else
		Dance(player, [&](Vec at) { return -(at - goal).Length() * 1.3; });
}

// Eats while running, until it is enough.
static void Munch(Player &player, const std::string &kind, const std::function<bool()> &enough)
{
	constexpr int PATIENCE = 500;
	if(!player.Choose(kind))
		return;
	// Asks for the saucer at each turn, as it may vanish during the meal. Without one, time simply
	// passes.
	const auto runs = [&] { Boss() ? KeepAway(player, *Boss(), kind == "apple" ? 250 : 130) : player.Tick(); };
	player.Hold("e", true);
	for(int i = 0; i < PATIENCE && player.Has(kind) && !enough(); ++i)
		runs();
	player.Hold("e", false);
	// The last bite goes on after the key is released; this waits for its end, but for 60 turns at
	// most.
	for(int i = 0; i < 60 && Tillwick.eating; ++i)
		runs();
	player.Say(fmt::format("has eaten {}: health {:.0f}, {} puffs", kind, Tillwick.health, player.Has("smoke")));
}

// Where to get one by walking there: at a plant, on the ground, or at a stump.
static std::optional<Vec> Source(const std::string &kind, double reach = FAR_AWAY)
{
	constexpr int RIPE = 16, BUDS = 4;
	constexpr double WAITS = 60; // the time that a stump takes, as a distance
	std::optional<Vec> nearest;
	// `reach` shrinks to the distance of each place that is accepted, so a later one has to be
	// nearer. With its dislike of 60, a stump 100 units away loses to a plant at 150. Places up in
	// the nook don't count.
	const auto consider = [&](const Body &body, double dislike = 0) {
		const double far = (body.Centre() - Player::Here()).Length() + dislike;
		if(far < reach && body.Centre().y < NOOK)
			nearest = body.Centre(), reach = far;
	};
	for(Thing &each : Things::objects)
	{
		const growth *plant = dynamic_cast<growth *>(&each);
		const stump *wood = dynamic_cast<stump *>(&each);
		if(!each.body)
			continue;
		// Things that still have a height are in the air and can't be picked up yet. A growth
		// plant needs more than 4 buds to be worth the walk.
		if((each.type == kind && each.active && !each.height)
			|| (plant && kind == "growth-seed" && plant->buds() > BUDS && plant->can_pick()))
			consider(*each.body);
		else if(wood && wood->seed_kind == kind)
			consider(*each.body, WAITS);
	}
	// Only trees with a ripe fruit count, as smaller fruit doesn't fall when the tree is touched.
	for(const auto &[tile, tree] : Harvest::plant_tiles)
		if(tree->kind == kind
			&& std::ranges::any_of(tree->growlist, [](const auto &each) { return each.size >= RIPE; }))
			consider(*tree->body);
	return nearest;
}

static bool Gather(Player &player, const std::string &kind, int amount)
{
	constexpr int PATIENCE = 300, A_DASH = 45;
	player.Choose("");
	// The limit is checked between dashes, so the last dash may run past it.
	const int until = player.ticks + PATIENCE;
	while(player.Has(kind) < amount && player.ticks < until && Boss())
	{
		const auto at = Source(kind);
		if(!at)
			KeepAway(player, *Boss(), 220);
		else if(Tillwick.stump) // the stump's gift is on its way
			Dance(player, [&](Vec place) { return -std::max(0., (place - *at).Length() - 30) * 10; });
		else
		{
			const int had = player.Has(kind);
			// Keeps to one place for up to 45 turns instead of searching again each tick, which
			// could send the bot to and fro between two sources. The dash ends early when the
			// amount changes or a stump is at work.
			for(int i = 0; i < A_DASH && player.Has(kind) == had && !Tillwick.stump; ++i)
				Approach(player, *at);
		}
	}
	player.Stand();
	return player.Has(kind) >= amount;
}

// The fight

// In the corner before the field the bot grows what it needs: growth seeds to sow and to eat for smoke, and apples.
static void Prepare(Player &player)
{
	// Does one step per call and returns. Progress is read from the game itself (what is planted,
	// what he carries), so it can go on after any interruption.
	constexpr double NEAR = 200;
	constexpr int SEEDS = 4;
	const int APPLES = Engine::difficulty == HARD ? 12 : 6;
	// Indexed by the difficulty, which therefore has to run from 1 to 3.
	static constexpr int PUFFS[]{100, 175, 275};
	const Vec corner = Map::GridToIsoStaggerPoint({21, 43}), field = Map::GridToIsoStaggerPoint({19, 38});
	player.careful = true;
	if((player.Here() - corner).Length() > NEAR)
		return void(player.WalkTo(corner, 20, 1800));
	// `bears` tells whether an apple tree can still give anything: it is growing, has fruit to
	// come or has some hanging. If not, waiting for more apples would never end.
	const bool planted =
				   std::ranges::any_of(Harvest::plant_tiles, [](auto &each) { return each.second->kind == "apple"; }),
			   bears = std::ranges::any_of(Harvest::plant_tiles, [](auto &each) {
				   const PlantTile &tree = *each.second;
				   return tree.kind == "apple" && (!tree.expired || tree.fruits || !tree.growlist.empty());
			   });
	// Sows one kind per call, growth before apples, and only what isn't growing yet.
	if(const auto soil = Harvest::NearestOpenSoilTile(corner, NEAR))
		for(const auto &[seed, grows] :
			{std::pair("growth-seed", bool(Things::FindFirst("growth"))), {"apple-seed", planted}})
			if(!grows && player.Has(seed))
				return void(player.Sow(seed, Map::PhysicsIsoToStaggerGrid(soil->at)));
	const int puffs = PUFFS[Engine::difficulty - 1];
	// A seed counts as 25 puffs. With a goal of 100 puffs and 4 spare seeds, 8 seeds without any
	// smoke are enough, and so are 100 puffs with 4 seeds. Eating thus doesn't undo the result.
	const bool seeds = player.Has("smoke") + 25 * player.Has("growth-seed") >= puffs + 25 * SEEDS;
	const bool apples = player.Has("apple") >= APPLES || !bears;
	for(const auto &[kind, enough] : {std::pair("growth-seed", seeds), {"apple", apples}})
		if(!enough && Source(kind, NEAR)) // the saucer comes as soon as somebody is on the field
		{
			const int had = player.Has(kind);
			player.Choose("");
			player.WalkUntil([&] { return player.Has(kind) > had; }, [&] { return Source(kind, NEAR); }, 90);
			return;
		}
	// Nothing is ripe at the moment, so he waits a little and looks again.
	if(!seeds || !apples)
		return player.Tick(5);
	if(player.Has("smoke") < puffs)
		return void(player.Eat("growth-seed"));
	player.careful = false;
	player.Say(fmt::format("is ready: {} seeds, {} puffs, {} apples", player.Has("growth-seed"), player.Has("smoke"),
		player.Has("apple")));
	player.WalkTo(field, 6, 600);
}

// Runs so that the saucer follows over the plant.
static void Lure(Player &player, circle_boss &boss, Vec plant)
{
	constexpr double BEHIND = 250;
	const Vec hull = boss.body->Centre(), line = plant - hull, unit = line * (1 / std::max(1., line.Length()));
	// The bot wants to be on the line from the saucer through the plant, 100 units beyond it and
	// at least 250 from the hull: a plant at 200 gives 300, one at 100 gives 250.
	const double far = std::max(BEHIND, line.Length() + 100);
	Dance(player, [&](Vec at) {
		const Vec next = at - hull;
		// The first part measures the way along that line, the second how far the place lies to
		// the side of it, where 40 units are free.
		return -std::abs(next.x * unit.x + next.y * unit.y - far) * .4
			- std::max(0., std::abs(unit.x * next.y - unit.y * next.x) - 40) * .6;
	});
}

static void SowThere(Player &player, circle_boss &boss, Vec soil)
{
	constexpr double THROWS = 110, BESIDE = 60;
	if(!player.Choose("growth-seed"))
		return KeepAway(player, boss, 220);
	if(boss.phase == Phase::intro) // it can't shoot while it is landing
		return void(player.Sow("growth-seed", Map::PhysicsIsoToStaggerGrid(soil)));
	// Throws only from within 110 units, and meanwhile stays about 60 from the soil, so that he is
	// in range but still dodges.
	if((player.Here() - soil).Length() < THROWS)
		player.Act(soil);
	else
		player.LetGo();
	Dance(player, [&](Vec at) { return -std::abs((at - soil).Length() - BESIDE) * .8; });
}

// Catches the saucer with growth.
static void Plant(Player &player, circle_boss &boss)
{
	constexpr double FIELD = -620; // the lower edge of the field
	const Vec hull = boss.body->Centre();
	std::optional<Vec> plant;
	// Of the plants on the field, takes the one nearest to the saucer. Those in the corner below
	// don't count.
	for(growth &each : Things::All<growth>())
		if(const Vec at = each.body->Centre();
			at.y > FIELD && (!plant || (at - hull).Length() < (*plant - hull).Length()))
			plant = at;
	if(plant)
		return Lure(player, boss, *plant);
	if(!player.Has("growth-seed") && !Gather(player, "growth-seed", 1))
		return;
	// The search starts at y = -540 or higher, so that it finds soil on the field even when the
	// bot stands below it. If the nearest is still off the field, he keeps away.
	const auto soil = Harvest::NearestOpenSoilTile({player.Here().x, std::max(player.Here().y, FIELD + 80)});
	soil && soil->at.y >= FIELD ? SowThere(player, boss, soil->at) : KeepAway(player, boss, 220);
}

// Strikes the saucer from behind while its gun cools.
static void Strike(Player &player, circle_boss &boss)
{
	constexpr double TOUCHES = 66, ASIDE = 40, ROUND = 75, BEHIND = 24, WAITS = 150;
	constexpr int LEAVES = 14;
	const Vec hull = boss.body->Centre(), from = player.Here() - hull;
	// Checks three points beside the hull, 40, 70 and 100 units out, as he needs room to get round
	// it.
	const auto free = [&](double side) {
		for(double far : {ASIDE, ASIDE + 30, ASIDE + 60})
			if(!Map::WanderTile(Map::PhysicsIsoToStaggerGrid(hull + Vec(side * far, BEHIND))))
				return false;
		return true;
	};
	double side = from.x < 0 ? -1 : 1;
	if(!free(side) && free(-side))
		side = -side;
	const Vec spot = hull + Vec(side * ASIDE, BEHIND);
	// Both directions are walked at once, so the slower one counts: 84 units aside and 21 up take
	// 20 ticks, not 30.
	const double way_there =
		std::max(std::abs(spot.x - player.Here().x) / 4.2, std::abs(spot.y - player.Here().y) / 2.1);
	// Fourteen quiet ticks are kept for getting away. From outside his reach the walk comes on
	// top: with 20 ticks to go, he starts only if 34 are left.
	if(Quiet() < LEAVES || (from.Length() > TOUCHES && Quiet() < LEAVES + way_there))
	{
		player.Hold("enter", false);
		return Dance(player, [&](Vec at) {
			return -std::abs((at - hull).Length() - WAITS) * .4 - std::abs((at - hull).y - BEHIND) * .2;
		});
	}
	player.Choose(player.Has("hoe") ? "hoe" : player.Has("axe") ? "axe" : "shovel");
	// Swings only when near and above the hull's centre, which is behind the saucer.
	player.Hold("enter", from.Length() < TOUCHES && from.y > 0);
	// Walks round the hull.
	player.Steer(from.y < 0 && std::abs(from.x) < ROUND ? hull + Vec(side * ROUND, BEHIND) : spot);
	player.Tick();
}

// Breathes smoke at the saucer from near by. The bot stands still for that, since smoke drifts along with whoever
// breathes it out.
static void Breathe(Player &player, circle_boss &boss)
{
	constexpr double REACH = 88, TOO_NEAR = 60; // from farther away most of the smoke misses
	constexpr int STARTS = 16, FLIES = 12;
	// The tick when the key was last let go. If no smoke has come 16 ticks later, it is released
	// and pressed again.
	static int begun = 0;
	if(!player.Has("smoke"))
	{
		// Without smoke he eats seeds until he has 100 puffs or the phase is over, and looks for
		// seeds first if he has none.
		if(player.Has("growth-seed") || Gather(player, "growth-seed", 6))
			Munch(player, "growth-seed", [&] { return !Is(Phase::clear) || player.Has("smoke") >= 100; });
		return;
	}
	const Vec hull = boss.body->Centre();
	const double far = (hull - player.Here()).Length();
	if(!player.Choose("smoke"))
		return;
	if(far > REACH || (player.ticks > begun + STARTS && Tillwick.arms_state != "smoke"))
		player.LetGo(), begun = player.ticks;
	else
		player.Act(hull);
	// Between 60 and 88 units he stands still while it is quiet. From farther away he walks
	// straight up if more than 12 quiet ticks are left. In other cases he dodges at about 78
	// units, which also brings him back when he is too near.
	if(Quiet() && far < REACH && far > TOO_NEAR)
		player.Stand(), player.Tick();
	else if(Quiet() > FLIES && far > TOO_NEAR)
		player.Steer(hull), player.Tick();
	else
		Dance(player, [&](Vec at) { return -std::abs((at - hull).Length() - (REACH - 10)) * .8; });
	// The phase may have changed during the tick, and then the key must not stay down.
	if(!Is(Phase::clear))
		player.LetGo();
}

// Runs up to the saucer between two bursts and throws an apple.
static void Feed(Player &player, circle_boss &boss)
{
	constexpr double REACH = 82, WAITS = 130; // farther away, the apple falls short
	constexpr int THROWS = 24;
	if(!player.Has("apple") && !Gather(player, "apple", 1))
		return;
	const Vec hull = boss.body->Centre();
	const double far = (hull - player.Here()).Length();
	// A throw takes 24 ticks, and each 3 units beyond reach add one: from 112 units, more than 34
	// quiet ticks are needed.
	const bool now = Quiet() > THROWS + std::max(0., far - REACH) / 3;
	if(now && far <= REACH)
		return void(player.ThrowAt(boss, "apple"));
	player.Choose("apple");
	if(now)
		player.Steer(hull), player.Tick();
	else
		Dance(player, [&](Vec at) { return -std::abs((at - hull).Length() - WAITS) * 1.3; });
}

void Saucer(Player &player)
{
	constexpr double HURT = 2600, WELL = 4500;
	NoteShots();
	circle_boss *boss = Boss();
	if(!boss)
		return Prepare(player);
	player.careful = false;
	// The comparison relies on the order of the phases. He stops eating with one apple left, which
	// the apple phase needs. If none can be gathered, he fights on hurt.
	if(Tillwick.health < HURT && boss->phase < Phase::convert
		&& (player.Has("apple") > 1 || Gather(player, "apple", 4)))
		return Munch(player, "apple", [&] { return Tillwick.health > WELL || player.Has("apple") < 2; });
	switch(boss->phase)
	{
		// Sowing starts while the saucer is still landing, so that a plant is there early.
		case Phase::intro:
		case Phase::full: return Plant(player, *boss);
		case Phase::glass: return Strike(player, *boss);
		case Phase::clear: return Breathe(player, *boss);
		case Phase::apple: return Feed(player, *boss);
		case Phase::stuck: return KeepAway(player, *boss, 110);
		default: player.Stand(), player.Tick();
	}
}

void FollowAdvice(Player &player)
{
	// For use during a fight, since the moves below take the saucer by reference.
	constexpr double HURT = 2000, WELL = 3500, HIS_OWN = 5, ON_IT = 24;
	constexpr int A_BELLYFUL = 70;
	NoteShots();
	circle_boss *boss = Boss();
	player.careful = false;
	// Gives the place of the hint if it shows this picture, and nothing otherwise, so the result
	// also serves as a yes or no.
	const auto shows = [](const std::string &picture) {
		return Director::hint.icon == picture ? Director::hint.at : std::nullopt;
	};
	const auto seed = shows("growth-seed"), apple = shows("apple");
	const auto soil = seed ? Harvest::NearestOpenSoilTile(*seed, ON_IT) : std::nullopt;
	// A seed shown right at his own place means that he should eat it; one shown on open soil
	// means that he should sow it. Eating is asked first below.
	const bool eats = seed && (*seed - player.Here()).Length() < HIS_OWN && player.Has("growth-seed");
	if(Tillwick.health < HURT && boss->phase < Phase::apple && player.Has("apple") > 1)
		return Munch(player, "apple", [&] { return Tillwick.health > WELL || player.Has("apple") < 2; });
	if(shows("growth-plant-icon.png"))
		Plant(player, *boss);
	else if(eats)
		Munch(player, "growth-seed", [&] { return !Is(Phase::clear) || player.Has("smoke") >= A_BELLYFUL; });
	else if(soil && player.Has("growth-seed"))
		SowThere(player, *boss, soil->at);
	else if(shows("hoe") || shows("axe") || shows("shovel"))
		Strike(player, *boss);
	else if(shows("smoke3.png"))
		Breathe(player, *boss);
	else if(apple && player.Has("apple"))
		Feed(player, *boss);
	else if(const auto at = seed ? seed : apple)
	{
		// The hint shows something that he doesn't have yet, so he goes there to get it.
		player.Choose("");
		Approach(player, *at);
	}
	else
		KeepAway(player, *boss, 220);
}
