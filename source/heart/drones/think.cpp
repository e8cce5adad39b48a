/*
 * Once a turn, ai() takes a drone from senses to plan: it notes what it sees in `targets`, picks
 * the goal with the highest value, and has Ponder() turn that goal into a plan. The goal outlives
 * the turn, and FollowUp() reads the former one to decide what comes next after a target is lost.
 * Plans that fly go through Fly(), which fills in the way, pace and patience. `travel`,
 * `plan_success` and `plan_fail` tell the next turn how that flight went. The order of steps
 * matters, since `visual`, `goal` and `plan` still hold the last turn's values until they are
 * replaced.
 */
#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/areas.h"
#include "engine/map/paths.h"
#include "engine/util.h"
#include "heart/creature.h"
#include "heart/drones/kinds.h"
#include "heart/tillwick.h"
#include "junk/decoy.h"
#include "junk/pot.h"
#include "platform/chance.h"

#include <numbers>

static constexpr double DEGREE = std::numbers::pi / 180;

// The null test matters because an entry whose thing has gone is null too, and would otherwise
// match. See() and Forget() add and erase entries, so look a target up again after them rather
// than keep the pointer.
drone::Target *drone::Known(const Thing *thing)
{
	for(Target &each : targets)
		if(thing && each.thing == thing)
			return &each;
	return nullptr;
}

// A drone's turn to think: it looks about, chooses a goal, and plans how to reach it.
void drone::ai()
{
	if(dead || !Charged())
		return;
	// Sight has to be earned anew each turn: only See() sets these flags again. The drone's own
	// `visual` keeps the last turn's answer until the search for Tillwick is over, because that
	// search compares the two.
	for(Target &each : targets)
		each.visual = false;
	LookForTillwick();
	const Target *player = Known(&Tillwick);
	visual = player && player->visual;
	if(!short_circuit)
		LookForInterests();
	Forget();

	damaged = electrical_damage > 0 || acid_damage > 0;
	if(damaged)
		Spark();
	// Must come before `goal` is replaced, as FollowUp() works from the goal of the last turn.
	const Choice choice = Choose();
	const Goal before = std::exchange(goal, choice.goal);
	// A choice without a target, such as a patrol, leaves the old one in place.
	if(choice.target)
		current_target = choice.target;
	if(goal != before)
	{
		// Ponder() leaves a plan alone if it already suits the goal, so a new goal has to start
		// with none.
		plan = Plan::none;
		waypoints.clear();
		travel = attack = stuck = false;
		travel_timeout = stuck_count = 0;
	}
	Ponder(before);

	const Target *enemy = Known(current_target.get());
	const bool attacked = std::exchange(attack, enemy && enemy->visual);
	// The first shot waits according to how surprised the drone is: 24 ticks after patrol or
	// random flight, 16 after looking round. From other goals it sets no new wait.
	if(attack && !attacked)
	{
		if(before == Goal::patrol || before == Goal::random)
			shoot_timer = Engine::step + 24;
		else if(before == Goal::twirl)
			shoot_timer = Engine::step + 16;
	}
	if(!damaged && Chance::OneIn(32))
		Audio::PlaySound(shape + "-chirp-" + std::to_string(Chance::Whole(1, 3)), prop, .5);
}

// Asks for energy in time. False: the battery is empty.
bool drone::Charged()
{
	constexpr double HUNGRY = 500, STARVING = 100;
	if(battery <= 0)
	{
		if(powered)
			power_down();
		else if(Engine::Passed(ask_timer))
			Drones::RequestPower(*this);
		return false;
	}
	// Off patrol it doesn't ask here; Ponder() asks once, as a chase or hunt begins.
	if(goal != Goal::patrol)
		return true;
	bool asked = false;
	const int at = int(waypoint);
	// The stretch beside the charger may run past the end of the loop. From 10 to 2, the points 11
	// and 1 both lie in it, but 5 doesn't.
	const bool beside = recharge_waypath && waypath_index == recharge_waypath
		&& (recharge_waypoint <= recharge_waypoint_end ? at >= recharge_waypoint && at <= recharge_waypoint_end
													   : at >= recharge_waypoint || at <= recharge_waypoint_end);
	if(plan == Plan::loop && beside && battery < HUNGRY)
	{
		asked = Drones::RequestPower(*this, waypoint_charger_id);
		if(!asked)
			recharge_waypath = 0;
	}
	if(!asked && battery <= STARVING)
		Drones::RequestPower(*this);
	return true;
}

// On patrol a drone sees what lies ahead, otherwise everything but what lies behind it.
void drone::LookForTillwick()
{
	constexpr double FIELD = 30 * DEGREE;
	if(!Tillwick.alive || Tillwick.lifting || Game::invisible || short_circuit || spiral || arena_dest)
		return;
	const double scale = std::clamp(Camera::ZoomFactor(), .5, 1.25);
	// Zoom changes the reach by a factor from .5 to 1.25, but never below the minimum. Scan()
	// draws its fan of light with the same distance.
	sight_distance = std::max((Drones::sight_distance + own.sight) * scale, Drones::sight_distance_min);
	const Vec from = body->Centre(), there = Tillwick.body->Centre();
	const auto seen =
		Map::VisionCast(aim, from, there, sight_distance, goal == Goal::patrol ? std::optional(FIELD) : std::nullopt);
	const Vec heading{Tillwick.move_normal_x, Tillwick.move_normal_y};
	Target *known = Known(&Tillwick);
	if(!seen || !seen->clear)
	{
		// True just on the turn when sight is lost. A smart drone notes which way the player was
		// heading then, and Track() searches in that direction.
		if(known && visual && smart)
			known->direction = heading;
		return;
	}
	Audio::PlaySound(shape + "-alert", prop, .5);
	Tillwick.Mood("scared", visual ? 16 : 32);
	if(electrical_damage <= 0)
		Drones::Alert(there, this, Tillwick);
	See(Tillwick, seen->distance, Tillwick.walking ? heading : Vec());
	Director::SkipScene();
	Director::interesting_facts.insert("seen");
}

// Things that are neither creatures nor decoys, such as pots, never count as dead.
static bool Dead(const Thing &thing)
{
	const creature *animal = dynamic_cast<const creature *>(&thing);
	const decoy *cut_out = dynamic_cast<const decoy *>(&thing);
	return (animal && animal->dead) || (cut_out && cut_out->dead);
}

// Takes the first interest in the list that is in clear view, not the nearest. Pots with neither
// plant nor seed are passed over, and a pot that is seen raises no alert among other drones.
void drone::LookForInterests()
{
	constexpr double RANGE = 200, FIELD = 40 * DEGREE;
	const double range = RANGE * std::max(Camera::ZoomFactor(), 1.);
	for(Thing &each : Drones::interests)
	{
		const decoy *cut_out = dynamic_cast<decoy *>(&each);
		const pot *soil = dynamic_cast<pot *>(&each);
		if(!each.active || !each.body || Dead(each) || (cut_out && cut_out->low)
			|| (soil && !soil->plant && soil->seed_kind.empty()))
			continue;
		const Vec there = each.body->Centre();
		const auto seen = Map::VisionCast(
			aim, body->Centre(), there, range, goal == Goal::patrol ? std::optional(FIELD) : std::nullopt);
		if(!seen || !seen->clear)
			continue;
		See(each, seen->distance, {});
		if(!soil)
			Drones::Alert(there, this, each);
		return;
	}
}

// Puts what the drone sees among its targets, or brings its entry up to date.
void drone::See(Thing &thing, double distance, Vec heading)
{
	Target *known = Known(&thing);
	if(!known)
		known = &targets.emplace_back(Target{.thing = &thing});
	known->visual = true;
	known->distance = distance;
	known->at = thing.body->Centre();
	// Seeing something turns the drone towards it, so a later look in the same turn already starts
	// from the new aim.
	aim = known->aim = util::unit(known->at - body->Centre());
	known->direction = heading;
	// A decoy in view outbids the player in view, 1100 to 1000. Other things, at 950, come below
	// both but above the chase after a lost target.
	known->value = &thing == &Tillwick ? 1000 : thing.type == "decoy" ? 1100 : 950;
}

// Drops targets that are gone or dead.
void drone::Forget()
{
	std::erase_if(targets, [](const Target &each) {
		return !each.thing || (each.thing == &Tillwick ? !Tillwick.alive : Dead(*each.thing));
	});
	if(!Known(current_target.get()))
		current_target = nullptr;
}

// The goal with the highest value. Of two with the same value, the later one counts.
drone::Choice drone::Choose()
{
	// Patrol is always on offer, so the map is never empty. Random flight is worth ten times
	// `stuck_count`: at 70 it has 700 and wins over patrol, at 50 it ties, and patrol, entered
	// later, replaces it.
	constexpr double PATROL = 500, SHORTED = 2500, ARENA = 5000;
	std::map<double, Choice> choices;
	if(stuck_count > 0)
		choices[stuck_count * 10] = {Goal::random};
	choices[PATROL] = {Goal::patrol};
	if(Shorted())
		choices[SHORTED] = {Goal::shorted};

	for(Target &each : targets)
	{
		// An alert is worth one less than a sighting and lasts a single turn. Clearing the plan
		// makes a drone that is already investigating find a way to the new place.
		if(each.visual)
			choices[each.value] = {Goal::pursuit, each.thing.get()};
		else if(each.alert)
		{
			plan = Plan::none;
			choices[each.value - 1] = {Goal::investigate, each.thing.get()};
		}
		each.alert = false;
	}
	FollowUp(choices);
	if(arena_dest)
		choices[ARENA] = {Goal::arena};
	return choices.rbegin()->second;
}

// Out of sight is not out of mind: the drone follows its target, searches for it, looks round, and only then returns to
// its patrol.
void drone::FollowUp(std::map<double, Choice> &choices)
{
	// After a pursuit come track, hunt, twirl and patrol. Where no way is found, `travel` stays
	// false, and so the next turn moves on to the next step instead of waiting.
	constexpr double LOOK = 600, LOST = 800, CHASE = 900;
	const Target *known = Known(current_target.get());
	Thing *target = known ? known->thing.get() : nullptr;
	if(goal == Goal::pursuit && !(known && known->visual))
	{
		choices[LOST] = {Goal::twirl};
		if(target)
			choices[CHASE] = {Goal::track, target};
	}
	else if(goal == Goal::track && target)
		choices[CHASE] = {travel ? Goal::track : Goal::hunt, target};
	else if(goal == Goal::hunt && target)
		choices[travel ? CHASE : LOOK] = {travel ? Goal::hunt : Goal::twirl, target};
	else if(goal == Goal::twirl && Engine::step <= plan_done_time)
		choices[LOOK] = {Goal::twirl};
	else if(goal == Goal::investigate && target && (travel || plan_success))
	{
		const bool gives_up = plan_success && Engine::difficulty == Game::EASY && Chance::Whole(1, 3) > 1;
		// For the player this comes to 950, the same as a pot in view. As this entry is made
		// later, the drone goes on investigating.
		choices[known->value - 50] = {!plan_success ? Goal::investigate : gives_up ? Goal::twirl : Goal::hunt, target};
	}
}

// Makes the plan that the goal asks for, unless it is under way already.
void drone::Ponder(Goal before)
{
	constexpr double LOW_FOR_A_CHASE = 1000;
	const bool is_new = goal != before,
			   chases = goal == Goal::pursuit || goal == Goal::track || goal == Goal::investigate;
	if(is_new && before == Goal::patrol && (chases || goal == Goal::hunt) && battery < LOW_FOR_A_CHASE)
		Drones::RequestPower(*this);
	if(is_new && lights && (chases || goal == Goal::patrol || goal == Goal::twirl || goal == Goal::random))
		lights->visible = chases;

	const Target *known = Known(current_target.get());
	const Vec at = body->Centre();
	switch(goal)
	{
		case Goal::pursuit: return Pursue();
		case Goal::track: return Track(before == Goal::pursuit);
		case Goal::investigate:
			if(plan == Plan::investigate || !known)
				return;
			if(const auto way = Map::FindPath(at, known->at); way && way->size() > 2)
				Fly(Plan::investigate, *way, 1, own.pace.investigate * Drones::pace.investigate);
			return;
		case Goal::hunt:
			if(plan == Plan::hunt)
				return;
			// Set before the search for a way, so that a failed search isn't repeated every turn.
			plan = Plan::hunt;
			if(const auto way = Map::GetAreaSearchPath(at); way && !way->empty())
				Fly(Plan::hunt, *way, 0, own.pace.hunt * Drones::pace.hunt);
			return;
		case Goal::twirl:
			if(plan == Plan::twirl)
				return;
			plan = Plan::twirl;
			// Eight steps make a full turn: with `twirl` at 4, the drone looks round for 32 ticks.
			// The index starts one before the current frame, and 1 wraps to 8.
			plan_increment_timer = Engine::step + own.twirl;
			plan_done_time = Engine::step + 8 * own.twirl;
			angle_index = prop->frame == 1 ? 8 : prop->frame - 1;
			return;
		case Goal::patrol:
			if(Patrol())
				return;
			// This bypasses the reset in ai(), which has already run. Wander() sets `stuck_count`,
			// and that keeps the goal random on the following turns.
			goal = Goal::random;
			[[fallthrough]];
		case Goal::random: return Wander();
		case Goal::arena: plan = Plan::arena; return;
		case Goal::shorted:
		case Goal::none: return;
	}
}

// Sets out along a way.
void drone::Fly(Plan how, Route way, std::size_t first, double pace)
{
	plan = how;
	waypoints = std::move(way);
	waypoint = first;
	speed = pace;
	travel = true;
	plan_success = plan_fail = false;
	travel_timeout = Engine::step + PATIENCE;
}

// Follows a target in view. Near it the drone stays where it is.
void drone::Pursue()
{
	// Runs every turn without asking whether a plan exists, so the way keeps up with moving prey.
	// Within 48 units, or with a way of one or two points, the drone halts and aims; if there is
	// no way at all, the former plan stands.
	constexpr double NEAR = 48;
	const Target *prey = Known(current_target.get());
	if(!prey)
		return;
	if(!Audio::IsMusicPlaying())
		Audio::PlaySound("chase", prop);
	const auto way = prey->distance > NEAR ? Map::FindPath(body->Centre(), prey->at) : std::nullopt;
	if(way && way->size() > 2)
		return Fly(Plan::follow, *way, 1, own.pace.pursuit * Drones::pace.pursuit);
	if(prey->distance > NEAR && (!way || way->empty()))
		return;
	plan = Plan::station;
	travel = false;
	aim = prey->aim;
}

// Flies to where the target must have got to by now: the cleverer the shape, the farther ahead.
void drone::Track(bool from_pursuit)
{
	const Target *prey = Known(current_target.get());
	if(plan == Plan::track || !prey)
		return;
	const Tile there = own.clearance ? Map::FindTileClearance(prey->at, prey->direction.value_or(Vec()), own.clearance)
									 : Map::PhysicsIsoToStaggerGrid(prey->at);
	const Route way = Map::FindPathGrid(Map::PhysicsIsoToStaggerGrid(body->Centre()), there);
	// The truth value serves as an index: 1 skips the first point when the drone comes straight
	// from a pursuit, 0 keeps it.
	if(!way.empty())
		Fly(Plan::track, way, from_pursuit && way.size() > 1, own.pace.pursuit * Drones::pace.pursuit);
}

// Flies round its patrol. False: the drone has none, or can't get there.
bool drone::Patrol()
{
	constexpr double ON_IT = 6;
	if(travel && !(plan == Plan::rejoin && (plan_success || plan_fail)))
		return true;
	const auto nearest = waypath_index ? Map::AssignClosestWaypath(*waypath_index, body->Centre()) : std::nullopt;
	if(!nearest)
		return false;
	const double pace = own.pace.patrol * Drones::pace.patrol;
	// The exchange stands first so that `stuck` is cleared whatever the distance. A drone that was
	// stuck looks for a way back even when it is right beside its path.
	if(!std::exchange(stuck, false) && nearest->distance <= ON_IT)
	{
		Fly(Plan::loop, {}, nearest->index, pace);
		return true;
	}
	const auto way = Map::FindRejoinPath(*waypath_index, Map::PhysicsIsoToStaggerGrid(body->Centre()));
	if(!way || way->empty())
		return false;
	Fly(Plan::rejoin, *way, way->size() > 2, pace);
	return true;
}

// Flies in any direction for a while.
void drone::Wander()
{
	constexpr int A_WHILE = 70;
	if(plan == Plan::random)
		return;
	plan = Plan::random;
	aim = move = util::random_normal_45();
	speed = own.pace.patrol * Drones::pace.patrol;
	travel = false;
	stuck_count = A_WHILE;
}
