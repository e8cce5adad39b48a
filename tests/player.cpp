#include "player.h"

#include "engine/camera.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map.h"
#include "engine/shell.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/fruit.h"
#include "junk/harvest.h"
#include "junk/machines.h"
#include "junk/plants.h"
#include "junk/seed.h"
#include "junk/stump.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "menus/chalkboard.h"
#include "menus/end.h"
#include "menus/info.h"
#include "menus/levels.h"
#include "menus/main_menu.h"
#include "menus/quadrants.h"
#include "menus/shack.h"
#include "platform/input.h"
#include "play.h"

#include <fmt/core.h>

#include <limits>
#include <queue>

static constexpr double NEVER = std::numeric_limits<double>::infinity();
static constexpr int MANY = 1000; // of an item that never runs out

Player::Player(int level, int seed, int difficulty, const std::set<std::string> &taken)
{
	Shack.SetLevel(level);
	for(std::size_t i = 0; i < Shack.seeds.size(); ++i)
		Shack.seed_selects[i] = taken.contains(Shack.seeds[i].item);
	for(std::size_t i = 0; i < Shack.tools.size(); ++i)
		Shack.tool_selects[i] = taken.contains(Shack.tools[i]);
	game = std::make_unique<Play>(level, seed, difficulty);
}

Player::Player() = default;
Player::~Player() { Player::LetGo(); }

// Somebody who would see him, or something that would hit him, with its place and look for each coming third of a second.
struct Player::Foe
{
	std::vector<Vec> at, aim;
	double sight;
	bool all_round = false, hunts = false; // it has seen him
};

// Time

static bool Over() { return !Engine::in_place || Engine::won || Engine::lost || !Tillwick.alive || Menus::active; }

// One tick, whatever happens in it. Stories are skipped.
void Player::Pass()
{
	constexpr int PAGE = 12;
	const bool skips = !Over() && Director::TellingStory() && ticks % PAGE == 0;
	if(skips)
		Play::Key("r", true);
	Shell::Step();
	Shell::Step();
	if(skips)
		Play::Key("r", false);
	++ticks;
	if(each_tick)
		each_tick();
}

void Player::Tick(int count)
{
	constexpr int LOOKS = 4, AHEAD = 6;
	while(count--)
	{
		Pass();
		if(Over() || (Tillwick.brainwashed && !copes))
			throw Disturbed();
		if(!careful || copes || ticks % LOOKS)
			continue;
		if(!Medicine().empty())
			throw Disturbed();
		if(std::ranges::any_of(Foes(), [](const Foe &each) { return each.hunts; }))
			throw Disturbed();
		if(walks)
			continue;
		for(int soon = 0; soon < AHEAD; soon += 2)
			if(Danger(Here(), soon) >= SEEN)
				throw Disturbed();
	}
}

bool Player::Until(const std::function<bool()> &done, int patience)
{
	for(; patience > 0 && !done(); --patience)
		Tick();
	return done();
}

// While he sees to what disturbed him, only the end of the game disturbs him.
struct Player::Coping
{
	bool &copes, before = std::exchange(copes, true);
	explicit Coping(Player &player) : copes(player.copes) {}
	~Coping() { copes = before; }
};

bool Player::Live(const std::function<void()> &next, int patience)
{
	constexpr int IDLE = 6;
	for(const int until = ticks + patience; ticks < until && !Engine::won;)
		try
		{
			const int before = ticks;
			if(Engine::lost || !Tillwick.alive)
			{
				Say("dies of " + Tillwick.harm_cause);
				++deaths;
				if(!Retry())
					return false;
			}
			else if(Menus::active) // a page of the comic
				PutAway();
			else if(const std::string food = Medicine(); !food.empty())
			{
				const Coping coping(*this);
				Eat(food);
			}
			else if(!Tillwick.brainwashed || !Sober())
				next();
			if(ticks == before)
				Tick(IDLE); // nothing could be done
		}
		catch(Disturbed)
		{
			LetGo();
			lifts = false;
			if(!Over() && !Tillwick.brainwashed && !Fight())
				Hide();
		}
	LetGo();
	return Engine::won;
}

void Player::Say(const std::string &line) const
{
	if(talks)
		fmt::print("{:7.1f}  {}\n", ticks / 30., line);
}

// Hands

void Player::Hold(const std::string &key, bool pressed)
{
	if(pressed ? held.insert(key).second : held.erase(key) > 0)
		Play::Key(key, pressed);
}

void Player::LetGo()
{
	for(const std::string &each : std::set(held))
		Hold(each, false);
	if(std::exchange(button, false))
		Input::MouseButton(Input::Button::left, false);
}

void Player::Press(const std::string &key, int count)
{
	Hold(key, true);
	Tick(count);
	Hold(key, false);
	Tick();
}

// Keys know eight directions.
void Player::Steer(Vec toward)
{
	constexpr double ACROSS = 2.5, UP = 1.5;
	const Vec left = toward - Here();
	// Control was taken from him: what is held has to be pressed anew.
	if(!Engine::allow_play_input
		|| (!held.empty() && !Tillwick.left && !Tillwick.right && !Tillwick.up && !Tillwick.down))
		return Stand();
	Hold("left", left.x < -ACROSS);
	Hold("right", left.x > ACROSS);
	Hold("down", left.y < -UP);
	Hold("up", left.y > UP);
}

void Player::Stand()
{
	for(const char *each : {"left", "right", "up", "down"})
		Hold(each, false);
}

void Player::Act(std::optional<Vec> at)
{
	constexpr double RIM = 8;
	if(!at)
		return Hold("enter", true);
	const Vec pixel = Engine::sprite_layer.ToWindow(*at);
	Input::Pointer({std::clamp(pixel.x, RIM, Game::screenWidth - RIM), std::clamp(pixel.y, RIM, Game::screenHeight - RIM)});
	if(!std::exchange(button, true))
		Input::MouseButton(Input::Button::left, true);
}

bool Player::Choose(const std::string &kind)
{
	constexpr int TRIES = 12;
	for(int tries = 0; tries < TRIES && Tillwick.active_item_name != kind; ++tries)
	{
		const InventoryItem *item = Tillwick.Item(kind);
		if(!kind.empty() && !item)
			return false;
		const bool has_key = item && item->hud_index >= 1 && item->hud_index <= 9 && tries < 3;
		Press(has_key ? std::to_string(item->hud_index) : "m");
	}
	return Tillwick.active_item_name == kind;
}

bool Player::Eat(const std::string &kind)
{
	constexpr int A_MEAL = 60;
	if(!Choose(kind))
		return false;
	const int before = Has(kind);
	Press("e", 2);
	return Until([&] { return Has(kind) < before && !Tillwick.eating; }, A_MEAL);
}

// Dangers

static constexpr int AHEAD = 12, STRIDE = 8; // thirds of a second, nearly: as long as he needs from tile to tile

// A drone on its round goes on along it; one that hunts comes after him.
const std::vector<Player::Foe> &Player::Foes() const
{
	constexpr double CARE = 520, BODY = 24, THEIR_EYES = 175, SLOWEST = 40, HUNTER = 120, MARGIN = 14;
	if(std::exchange(looked, Engine::step) == Engine::step)
		return foes;
	foes.clear();
	if(!careful)
		return foes;
	const double scale = std::clamp(Camera::ZoomOutFactorFlat(), .5, 1.25);
	for(drone &each : Drones::objects)
	{
		if(!each.powered || each.dead || !each.body || (each.body->Centre() - Here()).Length() > CARE)
			continue;
		Foe foe{{}, {}, Drones::sight_distance * scale + MARGIN};
		Vec at = each.body->Centre(), aim = each.aim;
		const auto found = Map::waypaths.find(each.waypath_index.value_or(0));
		const bool rounds = each.goal == drone::Goal::patrol && found != Map::waypaths.end() && !found->second.total.empty();
		foe.all_round = each.goal != drone::Goal::patrol;
		foe.hunts = each.visual;
		const std::vector<Vec> *round = rounds ? &found->second.total : nullptr;
		std::size_t next = 0;
		if(round) // the nearest point ahead
		{
			double best = NEVER;
			for(std::size_t i = 0; i < round->size(); ++i)
				if(const Vec way = (*round)[i] - at; way.x * aim.x + way.y * aim.y > .6 * way.Length() && way.Length() < best)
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
		foes.push_back(std::move(foe));
	}
	auto add = [&](Vec at, Vec speed, double sight, Vec aim) {
		Foe &foe = foes.emplace_back(Foe{{}, {}, sight});
		for(int soon = 0; soon <= AHEAD; ++soon)
			foe.at.push_back(at + speed * (soon * STRIDE / 30.)), foe.aim.push_back(aim);
	};
	if((Engine::difficulty < 3 && !Tillwick.brainwashed) || Tillwick.orange > 0)
		return foes;
	// On hard one symbol is the end.
	for(sheeple &each : Sheeple::objects)
		if(each.body && each.brainwashed && (each.body->Centre() - Here()).Length() < CARE / 2)
			add(each.body->Centre(), {}, THEIR_EYES, each.facing_normal);
	for(symbol &each : Things::All<symbol>())
		if(each.body && (each.body->Centre() - Here()).Length() < CARE / 4)
			add(each.body->Centre(), each.body->Velocity(), BODY, {});
	return foes;
}

double Player::Danger(Vec at, int soon) const
{
	constexpr double TOUCH = 22, ASIDE = .75; // the cosine of a little more than what they see
	double danger = 0;
	for(const Foe &each : Foes())
	{
		const Vec from = each.at[soon], way = at - from;
		const double distance = std::max(way.Length(), 1.);
		if(distance > each.sight)
			continue;
		if(distance < TOUCH)
			danger += SEEN;
		const double along = (way.x * each.aim[soon].x + way.y * each.aim[soon].y) / distance;
		if(each.all_round || along > ASIDE)
			danger += Map::sightWorldRayCast(from, at) ? SEEN * (1.5 - .5 * distance / each.sight) : .2;
	}
	return danger;
}

// An orange where symbols fly, an apple when he is hurt.
std::string Player::Medicine() const
{
	constexpr double HURT = 3000, BEAMS = 170, THROWS = 150, FLIES = 70;
	auto eaten = [](const std::string &food) {
		return std::ranges::any_of(Tillwick.stomach, [&](const auto &each) { return each.second.name == food; });
	};
	if(Tillwick.eating || Tillwick.brainwashed || Tillwick.heavy || !Engine::allow_play_input)
		return "";
	if(Tillwick.health < HURT && Has("apple") && !eaten("apple"))
		return "apple";
	if(!Has("orange") || eaten("orange"))
		return "";
	auto near = [](const Thing &each, double reach) { return each.body && (each.body->Centre() - Here()).Length() < reach; };
	for(Thing &each : Things::objects)
		if((each.type == "repeater" && near(each, BEAMS)) || (each.category == "symbol" && near(each, FLIES)))
			return "orange";
	for(sheeple &each : Sheeple::objects)
		if(each.brainwashed && near(each, THROWS))
			return "orange";
	return "";
}

bool Player::Fight()
{
	constexpr double REACH = 170, SHORTED = 100;
	const Coping coping(*this);
	if(getenv("NOFIGHT") || (getenv("READY") && !Has("smoke"))) return false;
	drone *prey = nullptr;
	double nearest = REACH;
	for(drone &each : Drones::objects)
		if(const double far = each.body ? (each.body->Centre() - Here()).Length() : NEVER;
			each.visual && each.powered && !each.dead && far < nearest)
			prey = &each, nearest = far;
	if(!prey || !(Has("smoke") || Has("growth-seed")))
		return false;
	try
	{
		Say("fights a drone");
		return Smoke(*prey, [&] { return prey->dead || !prey->powered || prey->electrical_damage > SHORTED; });
	}
	catch(Disturbed)
	{
		LetGo();
		return false;
	}
}

// Until nobody will look for him here for a while. From those who hunt him he runs.
void Player::Hide()
{
	constexpr int PATIENCE = 600, SAFE = AHEAD - 2;
	Say("hides");
	const Vec here = Here();
	const Coping coping(*this);
	hides = true;
	try
	{
		WalkUntil(
			[&] {
				for(int soon = 0; soon <= SAFE; ++soon)
					if(Danger(here, soon) >= SEEN || Danger(Here(), soon) >= SEEN)
						return false;
				return true;
			},
			[&] { return std::optional(here); }, PATIENCE);
	}
	catch(Disturbed)
	{
	}
	hides = false;
}

// Walking

Vec Player::Here() { return Tillwick.body ? Tillwick.body->Centre() : Vec(); }

static constexpr Tile STEPS[]{{1, -1}, {1, 1}, {-1, 1}, {-1, -1}, {2, 0}, {-2, 0}, {0, -2}, {0, 2}};
static double Length(Tile step) { return step.x && step.y ? 1 : 1.95; }

// How far it still is from each tile of the map, in tiles. What he dislikes counts as a longer way.
struct Player::Ways
{
	int width = 0, height = 0;
	std::vector<double> left, dislike;
	std::vector<Tile> next;        // on the way to the goal
	Map::Codes<Tile> ground, leaps; // where he can walk, and where he gets with a jump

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

void Player::Avoid(Ways &ways) const
{
	constexpr double WADES = .5, DEADLY = 200, SLOW = 8;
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
		else if(each.type == "repeater") // its symbols float away before it
			ways.Dislike(at + Vec{32. * each.orientation, -16} * 2, 64, Engine::difficulty == 3 ? SLOW : 1);
	}
}

Player::Ways Player::FindWays(Vec goal) const
{
	constexpr double LEAP = 5, ITS_OWN = 22;
	Ways ways;
	ways.ground = Map::wanderGrid;
	ways.leaps = Map::pathGrid;
	for(const auto &[at, soil] : Harvest::soil_tiles) // others keep off it
		if(!Harvest::plant_tiles.contains(at))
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
			continue; // he may stand there by chance, but nobody passes
		for(const Tile step : STEPS)
		{
			const Tile from = at - step;
			if(!ways.Holds(from))
				continue;
			double way = Length(step);
			if(solid && at == end) // he walks against it, if there is no wall between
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

// The ways from where he stands to everywhere.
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

// The next tile of the best way, with an eye on where everybody will be when he gets there. He may also stand and wait.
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
					const double left = ways[to], cost = node.cost + fear * danger + (step == Tile{} ? WAIT : 0)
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
	double waited = 0, nearest = NEVER; // he grows impatient where he gets no nearer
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
		if(ways[here] == NEVER) // straight on with leaps, as one does among trees, and then another look
		{
			if(++lost > PERSISTS)
				return Stand(), false;
			for(int i = 0; i < 45 && !done(); ++i)
			{
				Steer(*goal);
				Hold("space", i % 15 < 2);
				Tick();
			}
			Hold("space", false);
			planned = {};
			continue;
		}
		if(!chosen_at || ticks >= chosen_at + STRIDE || (Map::StaggerGridToIsoPoint(next) - Here()).Length() < ON_IT)
		{
			next = NextTile(ways, hides ? FEAR : FEAR * std::exp(-waited / PATIENT));
			chosen_at = ticks;
		}
		if(getenv("WALK") && ticks > atoi(getenv("WALK")) && ticks % 8 == 0) fmt::print("   {} here {:.0f},{:.0f} tile {},{} ({}) next {},{} ({}) end {},{} ({}) left {:.1f} {:.1f} stuck {} held {} foes {} waited {:.0f} danger {:.0f} {:.0f}\n", ticks, Here().x, Here().y, here.x, here.y, Map::WanderTile(here), next.x, next.y, Map::WanderTile(next), end.x, end.y, Map::WanderTile(end), ways[here], ways[next], stuck, held.size(), Foes().size(), waited, Danger(Here()), Danger(Map::StaggerGridToIsoPoint(next), 1));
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
	return WalkUntil(
		[&] { return (goal - Here()).Length() < reach; }, [&] { return std::optional(goal); }, patience);
}

static std::function<std::optional<Vec>()> Place(const Link<Thing> &thing)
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

// Works on something from the side, from the nearest of several places on either side.
bool Player::StandBeside(Vec goal, const std::vector<Vec> &offsets)
{
	for(const Vec &offset : offsets)
	{
		const Vec left = goal - offset, right = goal + offset * Vec{1, -1};
		for(const Vec spot : Far(left) < Far(right) ? std::array{left, right} : std::array{right, left})
			if(Map::WanderTile(Map::PhysicsIsoToStaggerGrid(spot)) && Far(spot) < NEVER)
				return WalkTo(spot, 4);
	}
	return false;
}

// Items

int Player::Has(const std::string &kind)
{
	const InventoryItem *item = Tillwick.Item(kind);
	return !item ? 0 : item->amount < 0 ? MANY : item->amount;
}

// The nearest by the way that he would go. What he couldn't get lately is left out.
Thing *Player::Nearest(const std::function<bool(Thing &)> &fits) const
{
	Thing *nearest = nullptr;
	double best = NEVER;
	for(Thing &each : Things::objects)
	{
		if(!each.body || !fits(each))
			continue;
		if(Vain(hopeless, &each))
			continue;
		if(const double far = Far(each.body->Centre()); far < best)
			nearest = &each, best = far;
	}
	return nearest;
}

// Walks against it until he has one more of the kind.
bool Player::Take(Thing &thing, const std::string &kind, const std::function<bool()> &there)
{
	constexpr int PATIENCE = 600, GIVES_UP = 300;
	Say("takes " + kind);
	const int before = Has(kind);
	const Link<Thing> link(&thing);
	const auto place = Place(link);
	WalkUntil([&] { return Has(kind) > before || !there(); }, place, PATIENCE);
	if(Has(kind) <= before)
		hopeless[&thing] = ticks + GIVES_UP;
	return Has(kind) > before;
}

// Whether it lies there and he could take it.
static bool Lies(const Thing &each, const std::string &kind)
{
	if(each.type != kind || !each.active || each.height)
		return false;
	const fruit *food = dynamic_cast<const fruit *>(&each);
	const seed *grain = dynamic_cast<const seed *>(&each);
	return !(food && food->decaying) && !(grain && grain->sprouting);
}

static int Ripe(const PlantTile &tree)
{
	constexpr int RIPE = 16;
	return int(std::ranges::count_if(tree.growlist, [](const auto &each) { return each.size >= RIPE; }));
}

static bool Full(const Thing &each)
{
	constexpr int LEAVES = 2; // buds that grow again
	const growth *plant = dynamic_cast<const growth *>(&each);
	return plant && plant->body && plant->buds() > LEAVES && plant->can_pick();
}

// Fruit that lies about leaves its seeds.
bool Player::ThrowAway(const std::string &seed)
{
	constexpr int THROWS = 40, ROTS = 900;
	const std::string food = seed.substr(0, seed.find("-seed"));
	const int before = Has(food);
	if(!before || food == "growth" || !Choose(food))
		return false;
	Act(Here() + Vec(60, 0));
	Until([&] { return Has(food) < before; }, THROWS);
	LetGo();
	return Until([&] { return Nearest([&](Thing &each) { return Lies(each, seed); }) != nullptr; }, ROTS);
}

// Through the hedge round a stump that gives it.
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
				const Tile at = Map::PhysicsIsoToStaggerGrid(each.body->Centre()) + Tile{x - y, x + y};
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
	const int until = ticks + patience, had = Has(kind);
	for(; ticks < until && Has(kind) <= had; Tick())
	{
		if(Thing *lying = Nearest([&](Thing &each) { return Lies(each, kind); }))
		{
			const Link<Thing> link(lying);
			Take(*lying, kind, [&] { return link && Lies(*link, kind); });
			continue;
		}
		if(Pick(kind))
			continue;
		Thing *giver = Nearest([&](Thing &each) {
			const stump *wood = dynamic_cast<stump *>(&each);
			return wood && wood->seed_kind == kind;
		});
		if(!giver)
			return (ThrowAway(kind) || CutWay(kind)) && Fetch(kind, until - ticks);
		const Vec at = giver->body->Centre();
		if(WalkUntil([&] { return bool(Tillwick.stump); }, [&] { return std::optional(at); }, until - ticks))
			for(int i = 0; i < 200 && Tillwick.stump && Has(kind) <= had; ++i)
				Steer(at), Tick(); // a river may carry him off
		Stand();
	}
	return Has(kind) > had;
}

// One from a tree or a growth plant, by walking against it with empty hands.
bool Player::Pick(const std::string &kind)
{
	PlantTile *best = nullptr;
	double nearest = NEVER;
	for(const auto &[tile, tree] : Harvest::plant_tiles)
		if(const double far = tree->kind == kind && Ripe(*tree) ? Far(tree->body->Centre()) : NEVER; far < nearest)
			best = tree.get(), nearest = far;
	if(best)
	{
		Choose("");
		const Link<Thing> link(best);
		Take(*best, kind, [&] { return link && Ripe(static_cast<PlantTile &>(*link)) > 0; });
		return true;
	}
	if(kind != "growth-seed")
		return false;
	Thing *plant = Nearest(Full);
	if(!plant)
		return false;
	Choose("");
	const Link<Thing> link(plant);
	return Take(*plant, kind, [&] { return link && Full(*link); });
}

bool Player::ThrowAt(Thing &target, const std::string &kind)
{
	constexpr int PATIENCE = 60;
	if(!Choose(kind))
		return false;
	const int before = Has(kind);
	const Link<Thing> link(&target);
	const auto place = Place(link);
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
	if(!Has("smoke") && !(Has("growth-seed") && Eat("growth-seed")))
		return false;
	if(!Choose("smoke"))
		return false;
	for(int i = 0; i < PATIENCE && place() && !done() && Has("smoke"); ++i)
	{
		Act(place());
		(*place() - Here()).Length() > REACH ? Steer(*place()) : Stand();
		Tick();
	}
	LetGo();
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
	lifts = true;
	WalkUntil([] { return Tillwick.heavy; }, Place(link), PATIENCE);
	lifts = false;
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
	constexpr double REACH = 78;
	constexpr int PATIENCE = 1800, SHY = 240;
	Say("gives symbols away");
	for(const char *kind : {"circle", "square", "triangle"})
	{
		if(!Has(kind))
			continue;
		Thing *machine = Nearest([&](Thing &each) {
			const vendor *seller = dynamic_cast<vendor *>(&each);
			return seller && seller->shape == kind && !seller->explode;
		});
		if(!machine || !Choose(kind))
			return false;
		const Vec at = machine->body->Centre();
		const int begun = ticks;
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

static bool Planted(const Harvest::SoilTile &soil)
{
	return std::ranges::any_of(soil.links, [](const Link<Thing> &each) { return bool(each); });
}

// The nearest soil that fits. Soil beside water counts as nearer: it never dries.
std::optional<Tile> Player::Soil(const std::function<bool(Tile, const Harvest::SoilTile &)> &fits) const
{
	constexpr double WET = 20;
	std::optional<Tile> nearest;
	double best = NEVER;
	for(const auto &[at, soil] : Harvest::soil_tiles)
		if(const double far = !Vain(vain_soil, at) && fits(at, soil) ? Far(Map::StaggerGridToIsoPoint(at)) - (soil.auto_water ? WET : 0) : NEVER;
			far < best)
			nearest = at, best = far;
	return nearest;
}

bool Player::Sow(const std::string &seed, std::optional<Tile> soil)
{
	constexpr double ON_IT = 7;
	constexpr int THROWS = 40, SPROUTS = 120, GIVES_UP = 900;
	if(!soil)
		soil = Soil([](Tile at, const Harvest::SoilTile &soil) { return !Planted(soil) && Harvest::CanPlantCell(at); });
	if(!soil || !Has(seed))
		return false;
	const Vec at = Map::StaggerGridToIsoPoint(*soil);
	if(!Choose(seed) || !WalkTo(at, ON_IT))
		return false;
	Say("sows " + seed);
	const int before = Has(seed);
	Until([] { return !Tillwick.reload_timer; }, THROWS);
	Act();
	Until([&] { return Has(seed) < before || Tillwick.reload_timer > 0; }, THROWS);
	LetGo();
	auto grows = [&] { return Harvest::soil_tiles.contains(*soil) && Planted(Harvest::soil_tiles.at(*soil)); };
	if(!Until(grows, SPROUTS))
		vain_soil[*soil] = ticks + GIVES_UP;
	return grows();
}

// Uses a tool on a tile from beside it until it is done.
bool Player::Work(const std::string &tool, Tile at, const std::vector<Vec> &from, const std::function<bool()> &done)
{
	constexpr int STROKES = 20, A_STROKE = 30;
	const Vec place = Map::StaggerGridToIsoPoint(at);
	if(!StandBeside(place, from) || !Choose(tool))
		return false;
	for(int i = 0; i < STROKES && !done(); ++i)
	{
		Act(place);
		Until(done, A_STROKE);
		LetGo();
		Tick();
	}
	return done();
}

bool Player::Hoe(Tile ground)
{
	return Work("hoe", ground, {{32, 0}, {32, -8}, {32, 8}}, [&] { return Harvest::soil_tiles.contains(ground); });
}

bool Player::Fell(Tile tree)
{
	Say("fells a tree");
	return Work("axe", tree, {{34, -4}, {32, -16}, {32, 16}}, [&] { return !Harvest::plant_tiles.contains(tree); });
}

static double Water() { return Tillwick.Item("can") ? Tillwick.Item("can")->contains : 0; }

// It falls before him and below.
bool Player::WaterSoil(Tile soil)
{
	constexpr int NEARLY = 12;
	Say(fmt::format("waters {},{} ({}) from a can of {}", soil.x, soil.y, Harvest::soil_tiles[soil].water, Water()));
	Work("can", soil, {{32, -16}, {22, -8}}, [&] {
		const auto found = Harvest::soil_tiles.find(soil);
		return found == Harvest::soil_tiles.end() || found->second.water >= Harvest::WATER_MAX - NEARLY || Water() <= 0;
	});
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
	for(const MapCell &each : Map::matrix) // sinks and the like
		if(Map::gids::water_source[each.structure.value_or(0)])
			consider(Map::GridToIsoStaggerPoint(each.at));
	return nearest
		&& WalkUntil([] { return Water() >= Harvest::MAX_WATER_CAN_HOLD; }, [&] { return nearest; }, PATIENCE);
}

bool Player::Grow(const std::string &food, int amount, int most)
{
	constexpr int DAMP = 64, DRY = 16, LITTLE = 200;
	if(Has(food) >= amount)
		return true;
	const std::string plant = food == "growth-seed" ? "growth" : food, seed = plant + "-seed";
	int plants = 0, coming = Has(food); // what he has, and what will hang there
	std::optional<Tile> spent, dry;
	for(const auto &[at, tree] : Harvest::plant_tiles)
	{
		const int fruits = tree->fruits + int(tree->growlist.size());
		if(tree->expired && !fruits)
			spent = at;
		else if(!tree->expired && Harvest::soil_tiles[at].water < DRY)
			dry = at;
		if(tree->kind == plant && fruits)
			++plants, coming += fruits;
	}
	for(growth &each : Things::All<growth>())
		plants += plant == "growth" && each.body;

	const auto free = Soil([&](Tile at, const Harvest::SoilTile &soil) {
		return !Planted(soil) && (soil.auto_water || soil.water > DAMP) && Harvest::CanPlantCell(at, plant);
	});
	const bool more = coming < amount && plants < most;
	if(free && more)
		return (Has(seed) || Fetch(seed)) && Sow(seed, free) && false;
	const bool ripe = std::ranges::any_of(Harvest::plant_tiles,
		[&](const auto &each) { return each.second->kind == food && Ripe(*each.second); });
	if(ripe || Nearest([&](Thing &each) { return Lies(each, food) || (plant == "growth" && Full(each)); }))
		return Fetch(food, 300) && Has(food) >= amount;
	if(!dry && more)
		dry = Soil([](Tile, const Harvest::SoilTile &soil) { return !Planted(soil) && !soil.auto_water && soil.water <= DAMP; });
	if(dry && (Has("can") || Fetch("can")))
		(Water() >= LITTLE || FillCan()) && WaterSoil(*dry);
	else if(spent && (Has("axe") || Fetch("axe")))
		Fell(*spent);
	else
		Tick(10);
	return false;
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
	const char *to_wall = nearest->poster_orientation > 0 ? "left" : "right";
	const Vec at = Map::GridToIsoStaggerPoint(cell);
	auto before_it = [&] {
		return Tillwick.matrix && Tillwick.matrix->at == cell
			&& (!Map::WanderTile(Map::GridToIsoStaggerTile(cell)) || (Here() - at).Length() < BEFORE_IT);
	};
	if(WalkUntil(before_it, [&] { return std::optional(at); }, PATIENCE))
	{
		Choose("");
		Hold(to_wall, true);
		Tick(2);
		Hold(to_wall, false);
		Until([&] { return !Map::Matrix(cell).poster; }, TEARS);
	}
	if(Map::Matrix(cell).poster)
		vain_posters[cell] = ticks + GIVES_UP;
	return true;
}

bool Player::FillFridge(Thing &thing)
{
	constexpr int PATIENCE = 900;
	constexpr double BEFORE_IT = 12;
	Say("fills a fridge");
	const Link<Thing> link(&thing);
	fridge &cold = static_cast<fridge &>(thing);
	const auto front = std::ranges::find_if(Map::matrix, [&](const MapCell &each) { return each.fridge == &thing; });
	if(front == Map::matrix.end())
		return false;
	const Vec before_it = Map::GridToIsoStaggerPoint(front->at);
	while(link && cold.TotalWantLeftItems() > 0)
	{
		const std::string kind = cold.FirstWantKind();
		if(!Has(kind) || ((Here() - before_it).Length() > BEFORE_IT && !WalkTo(before_it, 5, PATIENCE)) || !Choose(kind))
			return false;
		const int left = cold.TotalWantLeftItems();
		Act();
		Until([&] { return !link || !Has(kind) || cold.FirstWantKind() != kind; }, 40);
		LetGo();
		if(link && cold.TotalWantLeftItems() == left)
			return false;
	}
	return bool(link);
}

// Menus

// A screen's buttons are its own affair, but he sees them.
struct Seen : SlidingScreen
{
	static const auto &Buttons(const SlidingScreen &screen) { return screen.*(&Seen::buttons); }
	static const auto &Layers(const SlidingScreen &screen) { return screen.*(&Seen::layers); }
};

static SlidingScreen *Shown()
{
	static const std::map<std::string, SlidingScreen *> screens{{"main", &Main}, {"end", &End}, {"chalk", &Chalkboard},
		{"shack", &Shack}, {"levels", &Levels}, {"info", &Info}, {"quadrants", &Quadrants}};
	const auto found = screens.find(Player::Screen());
	return found == screens.end() ? nullptr : found->second;
}

std::string Player::Screen() { return Menus::active ? Menus::current : ""; }

bool Player::Wait(const std::function<bool()> &done, int patience)
{
	for(; patience > 0 && !done(); --patience)
		Pass();
	return done();
}

bool Player::Await(const std::string &screen, int patience)
{
	return Wait([&] { return Screen() == screen && !(Shown() && Shown()->animating); }, patience);
}

void Player::Type(const std::string &key)
{
	Play::Key(key, true);
	Pass();
	Play::Key(key, false);
	Pass();
}

void Player::Click(Vec pixel)
{
	Input::Pointer(pixel);
	Pass();
	Input::MouseButton(Input::Button::left, true);
	Pass();
	Input::MouseButton(Input::Button::left, false);
	Pass();
}

bool Player::PressButton(const std::string &name)
{
	const SlidingScreen *screen = Shown();
	if(!screen || !Await(Screen(), 90))
		return false;
	for(const MenuButton &each : Seen::Buttons(*screen))
		if(each.name == name && each.there && each.enabled)
		{
			Say("presses " + name);
			Click(Seen::Layers(*screen).back()->ToWindow(each.place.Centre()));
			return true;
		}
	return false;
}

// Whatever has slid over the level.
void Player::PutAway()
{
	constexpr int BETWEEN = 30;
	Say("puts away " + Screen());
	for(int i = 0; i < 60 && Menus::active && Screen() != "end"; ++i)
	{
		Type("escape");
		Wait([] { return !Menus::active; }, BETWEEN);
	}
}

bool Player::Retry()
{
	constexpr int PATIENCE = 900;
	LetGo();
	if(!Await("end", PATIENCE) || !PressButton("retry"))
		return false;
	return Wait([] { return !Over() && Engine::allow_play_input; }, PATIENCE);
}
