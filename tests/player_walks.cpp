#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map.h"
#include "engine/map/areas.h"
#include "engine/map/paths.h"
#include "engine/map/steps.h"
#include "engine/map/water.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/harvest.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "player.h"

#include <fmt/core.h>

#include <cmath>
#include <queue>

// How the bot finds its way, and whom it avoids.

// How many moments the bot looks ahead, and how many ticks apart they are: as many as it needs from tile to tile.
static constexpr int AHEAD = 12, STRIDE = 8;

static constexpr double CARE = 520; // farther away, nothing matters

const std::vector<Player::Foe> &Player::Foes() const
{
	if(std::exchange(looked, Engine::step) == Engine::step)
		return foes;
	foes.clear();
	if(!careful)
		return foes;
	for(drone &each : Drones::objects)
		if(each.powered && !each.dead && each.body && (each.body->Centre() - Here()).Length() <= CARE)
			foes.push_back(Coming(each));
	// With a few more symbols, on hard with a single one, the level is lost.
	if((Engine::difficulty >= Game::HARD || Tillwick.brainwashed) && Tillwick.orange <= 0)
		AddSigns();
	return foes;
}

// Where a drone is going to be: on its round, or after the bot.
Player::Foe Player::Coming(const drone &each)
{
	constexpr double SLOWEST = 40, HUNTER = 120, MARGIN = 14, SHORTED = 64;
	Foe foe{{}, {}, Drones::sight_distance * std::clamp(Camera::ZoomFactor(), .5, 1.25) + MARGIN};
	Vec at = each.body->Centre(), aim = each.aim;
	const auto found = Map::waypaths.find(each.waypath_index.value_or(0));
	const bool rounds =
		each.goal == drone::Goal::patrol && found != Map::waypaths.end() && !found->second.total.empty();
	foe.all_round = each.goal != drone::Goal::patrol;
	foe.hunts = each.visual && each.electrical_damage < SHORTED;
	const std::vector<Vec> *round = rounds ? &found->second.total : nullptr;
	std::size_t next = 0;
	if(round) // finds the nearest point ahead
	{
		double best = NEVER;
		for(std::size_t i = 0; i < round->size(); ++i)
			if(const Vec way = (*round)[i] - at;
				way.x * aim.x + way.y * aim.y > .6 * way.Length() && way.Length() < best)
				best = way.Length(), next = i;
	}
	const double pace = (foe.all_round ? HUNTER : std::max(each.body->Velocity().Length(), SLOWEST)) * STRIDE / 30;
	for(int soon = 0; soon <= AHEAD; ++soon)
	{
		foe.at.push_back(at);
		foe.aim.push_back(aim);
		double left = pace;
		for(int guard = 0; round && left > 0 && guard < 9; ++guard)
		{
			const Vec way = (*round)[next] - at;
			const double length = way.Length(), step = std::min(left, length);
			if(length > 1)
				aim = way * (1 / length);
			at += aim * step;
			left -= step;
			if(length <= step)
				at = (*round)[next], next = (next + 1) % round->size();
		}
		if(const Vec way = Here() - at; foe.all_round && way.Length() > 40)
			aim = way * (1 / way.Length()), at += aim * pace;
	}
	return foe;
}

// Adds the people who throw symbols, the symbols themselves, and on hard the repeaters that send them out.
void Player::AddSigns() const
{
	const bool hard = Engine::difficulty == Game::HARD;
	constexpr double BEAM[]{.2, .6, 1};
	const double their_sight = hard ? 185 : 110; // below hard the bot has to pass them on the way to the machine
	const auto near = [](const Thing &each, double reach) {
		return each.body && (each.body->Centre() - Here()).Length() < reach;
	};
	const auto add = [&](Vec at, Vec speed, Vec aim, double sight) -> Foe & {
		Foe &foe = foes.emplace_back(Foe{{}, {}, sight});
		for(int soon = 0; soon <= AHEAD; ++soon)
			foe.at.push_back(at + speed * (soon * STRIDE / 30.)), foe.aim.push_back(aim);
		return foe;
	};
	for(sheeple &each : Sheeple::objects)
		if(near(each, CARE) && each.brainwashed && !each.tot && (!each.swarm || hard))
		{
			const Vec speed = each.body->Velocity();
			Foe &foe = add(each.body->Centre(), speed, each.facing_normal, their_sight);
			foe.aside = speed == Vec{} ? .5 : .7;
			foe.hunts = !each.swarm && Sees(foe, Here(), 0); // crowds have to be met
		}
	for(symbol &each : Things::All<symbol>())
		if(near(each, CARE / 2) && !(hard && each.repeater)) // those don't get beyond the beam below
			add(each.body->Centre(), each.body->Velocity(), {}, 0);
	for(const Thing *each : Things::OfKind("repeater"))
		if(hard && near(*each, CARE / 2))
			for(const double far : BEAM) // there is always a symbol on its way
				add(each->body->Centre() + Vec{64. * each->orientation, -32} * far, {}, {}, 0);
}

bool Player::Hunted() const
{
	return std::ranges::any_of(Foes(), [](const Foe &each) { return each.hunts; });
}

// Would it notice somebody at that place?
bool Player::Sees(const Foe &foe, Vec at, int soon)
{
	const Vec way = at - foe.at[soon];
	const double distance = std::max(way.Length(), 1.);
	return distance <= foe.sight
		&& (foe.all_round || way.x * foe.aim[soon].x + way.y * foe.aim[soon].y > foe.aside * distance)
		&& Map::CanSee(foe.at[soon], at);
}

double Player::Danger(Vec at, int soon) const
{
	constexpr double TOUCH = 24;
	double danger = 0;
	for(const Foe &each : Foes())
	{
		const double distance = (at - each.at[soon]).Length();
		if(util::LineSegmentDistanceSquared(each.at[std::max(soon - 1, 0)], each.at[soon], at) < TOUCH * TOUCH)
			danger += SEEN;
		if(Sees(each, at, soon))
			danger += SEEN * (1.5 - .5 * distance / each.sight);
	}
	return danger;
}

// An orange against symbols, an apple against wounds, and growth to breathe smoke at drones.
std::string Player::Medicine() const
{
	constexpr double BEAMS = 170, FLIES = 70, COMES = 450, SHOOTS = 150;
	constexpr int SEEDS = 3;
	const bool hard = Engine::difficulty == Game::HARD; // a single symbol is enough to lose
	const double HURT = hard ? 4000 : 3000, THROWS = hard ? 240 : 150;
	const double LITTLE = hard ? 10 : 0; // a meal that is nearly digested may be gone before the next bite
	auto eaten = [&](const std::string &food) {
		return std::ranges::any_of(Tillwick.stomach, [&](const auto &each) {
			return each.second.name == food && (each.second.amount > 1 || each.second.bar > LITTLE);
		});
	};
	if(Tillwick.eating || Tillwick.brainwashed || Tillwick.heavy || !Engine::PlayInputAllowed())
		return "";
	auto near = [](const Thing &each, double reach) {
		return each.body && (each.body->Centre() - Here()).Length() < reach;
	};
	for(drone &each : Drones::objects)
		if(each.visual && each.powered && near(each, SHOOTS)) // no time for a meal
			return "";
	const auto signs = [&] {
		for(Thing &each : Things::objects)
			if((each.type == "repeater" && near(each, BEAMS)) || (each.category == "symbol" && near(each, FLIES)))
				return true;
		for(sheeple &each : Sheeple::objects)
			if(each.brainwashed && near(each, THROWS))
				return true;
		return false;
	};
	if(Has("orange") && signs()) // any other food might push the orange out of the stomach
		return eaten("orange") ? "" : "orange";
	const int hers = Sheeple::Granny() || Record.boss_level() ? 1 : 0;
	if(Tillwick.health < HURT && Has("apple") > hers && !eaten("apple"))
		return "apple";
	if(Has("growth-seed") > SEEDS && !Has("smoke"))
		for(drone &each : Drones::objects)
			if(each.powered && near(each, COMES))
				return "growth-seed";
	return "";
}

// The nearest drone that has seen the bot, if there is smoke to breathe at it.
drone *Player::Prey() const
{
	constexpr double REACH = 170;
	drone *prey = nullptr;
	double nearest = Has("smoke") || Has("growth-seed") ? REACH : 0;
	for(drone &each : Drones::objects)
		if(const double far = each.body ? (each.body->Centre() - Here()).Length() : NEVER;
			each.visual && each.powered && !each.dead && far < nearest)
			prey = &each, nearest = far;
	return prey;
}

bool Player::Fight()
{
	const Coping coping(*this);
	drone *prey = Prey();
	if(!prey)
		return false;
	try
	{
		Say("fights a drone");
		return Smoke(*prey, [&] { return prey->dead || !prey->powered; });
	}
	catch(Disturbed)
	{
		LetGo();
		return false;
	}
}

// The best hiding place nearby: far from all who hunt the bot, or out of their sight.
Vec Player::Refuge() const
{
	constexpr double SAFE = 280, HIDDEN = 160, A_STEP = 6;
	constexpr int FAR = 22;
	const Tile here = Map::PhysicsIsoToStaggerGrid(Here());
	Vec best = Here();
	double most = -NEVER;
	for(int y = -FAR; y <= FAR; ++y)
		for(int x = -FAR; x <= FAR; ++x)
		{
			const Vec at = Map::StaggerGridToIsoPoint(here + Tile{x, y});
			const double steps = (x + y) % 2 ? NEVER : Far(at);
			if(steps > FAR)
				continue;
			double worth = -A_STEP * steps;
			for(const Foe &each : Foes())
				if(each.hunts)
					worth += std::min((each.at[0] - at).Length(), SAFE) + (Map::CanSee(each.at[0], at) ? 0 : HIDDEN);
			if(worth > most)
				most = worth, best = at;
		}
	return best;
}

// Waits until nobody will look here for a while. Runs from those who hunt the bot.
void Player::Hide()
{
	constexpr int PATIENCE = 600, SAFE = AHEAD - 2, AGAIN = 12, A_WHILE = 60;
	std::string from;
	for(const Foe &each : Foes())
		if(const double far = (each.at[0] - Here()).Length(); each.hunts || far < each.sight)
			from += fmt::format(" {}{:.0f}", each.hunts ? "hunter " : "", far);
	Say(fmt::format("hides at {:.0f},{:.0f} from{}", Here().x, Here().y, from));
	const Vec here = Here();
	Vec refuge = here;
	int chosen = ticks - A_WHILE - 1;
	const Coping coping(*this);
	hides = true;
	try
	{
		WalkUntil(
			[&] {
				if(Prey()) // running is useless, since it is as fast
					return true;
				for(int soon = 0; soon <= SAFE; ++soon)
					if(Danger(here, soon) >= SEEN || Danger(Here(), soon) >= SEEN)
						return false;
				return true;
			},
			[&] {
				if(Hunted() && ticks > chosen + AGAIN)
					refuge = Refuge(), chosen = ticks;
				return std::optional(ticks > chosen + A_WHILE ? here : refuge);
			},
			PATIENCE);
	}
	catch(Disturbed)
	{}
	hides = false;
}

// Walking

Vec Player::Here() { return Tillwick.body ? Tillwick.body->Centre() : Vec(); }

static constexpr Tile STEPS[]{{1, -1}, {1, 1}, {-1, 1}, {-1, -1}, {2, 0}, {-2, 0}, {0, -2}, {0, 2}};
static double Length(Tile step) { return step.x && step.y ? 1 : 1.95; }

// The way to a goal from every tile of the map. `left` is its length in tiles, where places that the bot dislikes count
// as longer.
struct Player::Ways
{
	int width = 0, height = 0;
	std::vector<double> left, dislike;
	std::vector<Tile> next;         // towards the goal
	Map::Codes<Tile> ground, leaps; // where the bot can walk, and where it can get by jumping

	bool Holds(Tile at) const { return at.x >= 1 && at.x <= width && at.y >= 1 && at.y <= height; }
	std::size_t Index(Tile at) const { return std::size_t(at.y - 1) * width + at.x - 1; }
	double operator[](Tile at) const { return Holds(at) ? left[Index(at)] : NEVER; }
	Tile Next(Tile at) const { return (*this)[at] == NEVER ? at : next[Index(at)]; }
	void Dislike(Vec at, double radius, double amount)
	{
		const Tile middle = Map::PhysicsIsoToStaggerGrid(at);
		const int across = int(radius / 32) + 1, down = int(radius / 16) + 1;
		for(int y = -down; y <= down; ++y)
			for(int x = -across; x <= across; ++x)
				if(const Tile tile = middle + Tile{x, y};
					Holds(tile) && (Map::StaggerGridToIsoPoint(tile) - at).Length() < radius)
					dislike[Index(tile)] += amount;
	}
};

// Marks the places that the bot doesn't like to walk through.
void Player::Avoid(Ways &ways) const
{
	constexpr double WADES = .5, DEADLY = 200, SLOW = 8, TRUNK = 2;
	for(const auto &[at, tree] : Harvest::plant_tiles)
		ways.dislike[ways.Index(at)] += TRUNK;
	for(const auto &[address, water] : Map::water)
		if(const Tile at = Map::CellCoords(address); ways.Holds(at))
			ways.dislike[ways.Index(at)] += water.rapid ? DEADLY : WADES;
	for(const auto &[address, harm] : Map::interactives)
		if(const Tile at = Map::CellCoords(address); ways.Holds(at))
			ways.dislike[ways.Index(at)] += DEADLY;
	for(const auto &[at, until] : bumped)
		if(until > ticks && ways.Holds(at))
			ways.dislike[ways.Index(at)] += DEADLY;
	if(!careful)
		return;
	for(Thing &each : Things::objects)
	{
		if(!each.body)
			continue;
		const Vec at = each.body->Centre();
		if((each.type == "bear" || each.type == "cub") && Tillwick.active_item_name != "hive")
			ways.Dislike(at, 90, SLOW);
		else if(each.type == "hive" && !lifts)
			ways.Dislike(at, 40, 2 * SLOW);
		else if(each.type == "repeater") // its symbols come out there
			ways.Dislike(at + Vec{32. * each.orientation, -16} * 2, 64, Engine::difficulty == Game::HARD ? SLOW : 1);
	}
}

// Works backwards from the goal until all tiles are reached that lead there.
Player::Ways Player::FindWays(Vec goal) const
{
	constexpr double LEAP = 5, ITS_OWN = 22;
	Ways ways;
	ways.ground = Map::wanderGrid;
	ways.leaps = Map::pathGrid;
	for(const auto &[at, soil] : Harvest::soil_tiles) // the grid closes soil for others, but the bot may walk on it
		for(auto *grid : {&ways.ground, &ways.leaps})
			grid->Set(at, Map::empty_space);
	ways.width = ways.ground.Width();
	ways.height = ways.ground.Height();
	ways.left.assign(std::size_t(ways.width) * ways.height, NEVER);
	ways.dislike.assign(ways.left.size(), 0);
	ways.next.resize(ways.left.size());
	Avoid(ways);

	using Node = std::pair<double, Tile>;
	std::priority_queue<Node, std::vector<Node>, std::greater<>> open;
	auto reach = [&](Tile at, double cost, Tile next) {
		if(cost >= ways[at])
			return;
		open.push({ways.left[ways.Index(at)] = cost, at});
		ways.next[ways.Index(at)] = next;
	};
	const Tile end = Map::PhysicsIsoToStaggerGrid(goal);
	if(ways.Holds(end))
		reach(end, 0, end);
	while(!open.empty())
	{
		const auto [cost, at] = open.top();
		open.pop();
		if(cost > ways[at])
			continue;
		const bool solid = !ways.ground[at];
		if(solid && at != end && !ways.leaps[at])
			continue; // the bot can be standing there, but nobody can walk through
		for(const Tile step : STEPS)
		{
			const Tile from = at - step;
			if(!ways.Holds(from))
				continue;
			double way = Length(step);
			if(solid && at == end) // walking against it works, unless there is a wall between
			{
				const auto hit = Map::physics.FirstHit(Map::StaggerGridToIsoPoint(from), goal);
				if(hit && (hit->body->Centre() - goal).Length() > ITS_OWN)
					continue;
			}
			else if(!Map::CanStep(ways.ground, step, from))
			{
				if(!Map::CanStep(ways.leaps, step, from))
					continue;
				way += LEAP;
			}
			reach(from, cost + way + ways.dislike[ways.Index(from)], at);
		}
	}
	return ways;
}

// Finds the ways from the present place to everywhere at once.
double Player::Far(Vec to) const
{
	constexpr int OLD = 20;
	const Tile here = Map::PhysicsIsoToStaggerGrid(Here());
	if(!around || around_from != here || ticks > around_at + OLD)
	{
		around = std::make_shared<Ways>(FindWays(Map::StaggerGridToIsoPoint(here)));
		around_from = here;
		around_at = ticks;
	}
	const Tile end = Map::PhysicsIsoToStaggerGrid(to);
	if(around->ground[end])
		return (*around)[end];
	double nearest = NEVER;
	for(const Tile step : STEPS)
		if(around->ground[end + step])
			nearest = std::min(nearest, (*around)[end + step] + Length(step));
	return nearest;
}

// Chooses the next tile. It foresees where everybody is going to be, so it may also decide to wait.
Tile Player::NextTile(const Ways &ways, double fear) const
{
	constexpr int REACH = AHEAD + 1, SIZE = 2 * REACH + 1;
	constexpr double WAIT = .02, LOST = 500, FIELD = .05;
	const Tile start = Map::PhysicsIsoToStaggerGrid(Here());
	if(Foes().empty())
		return ways.Next(start);

	struct Node
	{
		double cost = NEVER;
		Tile first;
	};
	auto index = [&](Tile at) { return std::size_t(at.y - start.y + REACH) * SIZE + at.x - start.x + REACH; };
	std::vector<Node> now(SIZE * SIZE), next;
	now[index(start)] = {0, start};
	static constexpr Tile MOVES[]{{0, 0}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
	for(int soon = 1; soon <= AHEAD; ++soon)
	{
		next.assign(now.size(), {});
		std::vector<double> risk(now.size(), -1);
		for(int y = -soon + 1; y < soon; ++y)
			for(int x = -soon + 1; x < soon; ++x)
			{
				const Tile at = start + Tile{x, y};
				const Node &node = now[index(at)];
				if(node.cost == NEVER)
					continue;
				for(const Tile step : MOVES)
				{
					const Tile to = at + step;
					if(step != Tile{} && !Map::CanStep(ways.ground, step, at) && to != ways.Next(at))
						continue;
					double &danger = risk[index(to)];
					if(danger < 0)
						danger = Danger(Map::StaggerGridToIsoPoint(to), soon);
					const double left = ways[to],
								 cost = node.cost + fear * danger + (step == Tile{} ? WAIT : 0)
						+ (left == NEVER ? 2 : FIELD * left);
					if(Node &reached = next[index(to)]; cost < reached.cost)
						reached = {cost, soon == 1 ? to : node.first};
				}
			}
		now.swap(next);
	}
	Node best{NEVER, start};
	for(int y = -AHEAD; y <= AHEAD; ++y)
		for(int x = -AHEAD; x <= AHEAD; ++x)
		{
			const Tile at = start + Tile{x, y};
			const Node &node = now[index(at)];
			const double cost = node.cost + std::min(ways[at], LOST);
			if(cost < best.cost)
				best = {cost, node.first};
		}
	return best.first;
}

// The nearest place beside something solid that the bot leans on.
std::optional<Vec> Player::Beside(const Ways &ways)
{
	constexpr double A_STEP = 36;
	std::optional<Vec> nearest;
	double best = A_STEP;
	for(const Tile step : STEPS)
	{
		const Tile tile = Map::PhysicsIsoToStaggerGrid(Here()) + step;
		const Vec at = Map::StaggerGridToIsoPoint(tile);
		if(const double far = (at - Here()).Length(); ways[tile] < NEVER && far < best)
			nearest = at, best = far;
	}
	return nearest;
}

// Walks to wherever `where` says at the moment, until `done`. When it gets stuck, it first jumps, and then tries
// another way.
bool Player::WalkUntil(
	const std::function<bool()> &done, const std::function<std::optional<Vec>()> &where, int patience)
{
	constexpr double ON_IT = 5, MOVED = 24, CREEPS = 3, FEAR = 3, PATIENT = 150, COURAGE = 15;
	constexpr int REPLAN = 30, LOOK = 6, PERSISTS = 5, A_WHILE = 900, A_LEAP = 15, IN_VAIN = 300;
	struct Walking
	{
		bool &walks, before = std::exchange(walks, true);
		~Walking() { walks = before; }
	} walking{walks};
	Ways ways;
	std::optional<Vec> planned;
	Tile next;
	int planned_at = 0, chosen_at = 0, stuck = 0, lost = 0;
	Vec before = Here();
	double waited = 0, nearest = NEVER; // the bot becomes less careful the longer it gets no nearer
	for(const int until = ticks + patience; ticks < until;)
	{
		if(done())
			return Stand(), true;
		const std::optional<Vec> goal = where();
		if(!goal)
			return Stand(), false;
		if(!planned || (*goal - *planned).Length() > MOVED || ticks > planned_at + REPLAN)
		{
			ways = FindWays(*goal);
			planned = goal;
			planned_at = ticks;
			chosen_at = 0;
		}
		const Tile here = Map::PhysicsIsoToStaggerGrid(Here()), end = Map::PhysicsIsoToStaggerGrid(*goal);
		if(ways[here] == NEVER) // leans on something solid, or stands among trees: tries to get out with jumps
		{
			if(++lost > PERSISTS)
				return Stand(), false;
			const std::optional<Vec> open = Beside(ways);
			for(int i = 0; i < (open ? 12 : 45) && !done(); ++i)
			{
				Steer(open.value_or(*goal));
				Hold("space", !open && i % 15 < 2);
				Tick();
			}
			Hold("space", false);
			planned = {};
			continue;
		}
		if(!chosen_at || ticks >= chosen_at + STRIDE || (Map::StaggerGridToIsoPoint(next) - Here()).Length() < ON_IT)
		{
			next =
				hides && Hunted() ? ways.Next(here) : NextTile(ways, hides ? FEAR : FEAR * std::exp(-waited / PATIENT));
			chosen_at = ticks;
		}
		const Vec step = next == end ? *goal : Map::StaggerGridToIsoPoint(next);
		const bool waits = next == here && next != end;
		const bool nearer = ways[here] < nearest;
		waited = nearer ? std::max(waited - COURAGE, 0.) : waited + 1;
		if(nearer)
			nearest = ways[here];
		Steer(step);
		Hold("space", !waits && next != end && !ways.ground[next] && ticks % A_LEAP < 2);
		Tick();
		if(ticks % LOOK)
			continue;
		if(waited <= IN_VAIN && (waits || (Here() - before).Length() > CREEPS || held.empty()))
			stuck = 0;
		else if(++stuck == 2)
			Press("space");
		else if(stuck > 3 || (waited > IN_VAIN && Danger(Here()) < SEEN))
		{
			if(next != end)
				bumped[next] = ticks + A_WHILE;
			if(!Map::WanderTile(Map::PhysicsIsoToStaggerGrid(Here())))
				CutFree();
			planned = {};
			stuck = 0;
			waited = 0;
			nearest = NEVER;
		}
		before = Here();
	}
	Hold("space", false);
	Stand();
	return done();
}

bool Player::WalkTo(Vec goal, double near, int patience)
{
	constexpr double TOUCHES = 30;
	const double reach = Map::WanderTile(Map::PhysicsIsoToStaggerGrid(goal)) ? near : std::max(near, TOUCHES);
	return WalkUntil([&] { return (goal - Here()).Length() < reach; }, [&] { return std::optional(goal); }, patience);
}

std::function<std::optional<Vec>()> Player::Place(const Link<Thing> &thing)
{
	return [&thing]() -> std::optional<Vec> {
		if(!thing || !thing->body)
			return {};
		return thing->body->Centre();
	};
}

bool Player::WalkTo(Thing &thing, double near, int patience)
{
	const Link<Thing> link(&thing);
	const auto place = Place(link);
	return WalkUntil([&] { return place() && (*place() - Here()).Length() < near; }, place, patience);
}

// Waits where no machine is near, since nobody comes by there.
void Player::StandAside()
{
	constexpr double ALONE = 500, NEARLY = 60;
	constexpr int A_WHILE = 30;
	std::optional<Vec> away;
	double best = 0;
	for(const MapCell &each : Map::matrix)
	{
		const Vec at = Map::GridToIsoStaggerPoint(each.at);
		const double way = each.at.w % 3 || each.at.h % 4 ? NEVER : Far(at);
		if(way == NEVER)
			continue;
		double alone = ALONE;
		for(const char *kind : {"fridge", "vendor", "repeater"})
			for(const Thing *machine : Things::OfKind(kind))
				if(machine->body)
					alone = std::min(alone, (machine->body->Centre() - at).Length());
		if(const double worth = alone - way; worth > best)
			best = worth, away = at;
	}
	if(away && (*away - Here()).Length() > NEARLY)
		WalkTo(*away, NEARLY / 2, A_WHILE);
	Tick(10);
}

// Goes to the side of something, to the nearest of several places on the left and on the right.
bool Player::StandBeside(Vec goal, const std::vector<Vec> &offsets)
{
	for(const Vec &offset : offsets)
	{
		const Vec left = goal - offset, right = goal + offset * Vec{1, -1};
		for(const Vec spot : Far(left) < Far(right) ? std::array{left, right} : std::array{right, left})
			if(Map::WanderTile(Map::PhysicsIsoToStaggerGrid(spot)) && Far(spot) < NEVER && WalkTo(spot, 4))
				return true;
	}
	return false;
}
