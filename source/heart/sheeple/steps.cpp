/*
 * Runs a townsperson's plan one tick at a time and picks the animation that fits. step() calls
 * CarryOut(), which runs the task at plan[task]; the task answers goes_on, done or failed, and so
 * decides whether it runs again, hands over to the next or ends in Drop(). Tasks pass data on
 * through shared members: the path_ tasks fill way for travel(), while place and plan_wait serve
 * later tasks. What a task writes into wish, spewing or move_normal holds for one tick, so a task
 * that goes on must write it again each time.
 */
#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/paths.h"
#include "engine/map/water.h"
#include "engine/steam.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/bling.h"
#include "junk/effects.h"
#include "junk/harvest.h"
#include "junk/plants.h"
#include "junk/vendor.h"
#include "platform/chance.h"

// One tick: the townsperson does what his plan says, and shows it.
void sheeple::step()
{
	constexpr double CLOSE = 80, WALKS = 5, BEFORE_BOWL = 16;
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	// Taken before the tasks run; SetPriorities() at the end starts from this value, less 16 while
	// he sits on the toilet.
	const double priority = prop->priority;

	const bool near = (body->Centre() - Vec{Tillwick.x, Tillwick.y}).Length() <= CLOSE;
	if(Engine::thinker != this && (attack || near || (swarm && (plan.empty() || (do_convert && !converted)))))
		ai(); // whoever has to act at once doesn't wait for his turn

	// The flag is set during a collision, when the world may not change, so the apple is dealt
	// with here. The exchange clears it even if his hands are full.
	if(std::exchange(got_apple, false) && holding.empty())
		TakeApple();

	belly = std::max(belly - 1, 0);
	forgetfulness = std::max(forgetfulness - 1, 0);
	move_normal = {};
	const bool held = brainwashed && !top_symbol.empty();
	eyes_prop->visible = held && !tot;
	// spewing is read and cleared before the tasks run, so what a task sets now shows one tick
	// later.
	Effects::GlowEyes(*this, top_symbol, held, std::exchange(spewing, false));

	wish = "idle";
	// True as soon as the task due now differs from the one that ran last, also when ai() has just
	// changed the plan. The fridge tasks are tidied up here because CarryOut() overwrites
	// last_task.
	const bool leaves = plan.empty() || plan[task] != last_task;
	if(leaves && last_task == &sheeple::eat_fridge)
		LeaveFridge();
	if(leaves && last_task == &sheeple::toss_fridge)
		Engine::sprite_layer.Remove(arm2_prop);
	CarryOut();
	// A task may have removed him; nothing below may touch his body or props then.
	if(nilled)
		return;

	Map::WaterFlow(*this);
	Things::Wade(*this, {7, 10}, body_prop);
	// Stores the new state and compares it with the old one in a single step. Entering or leaving
	// water also forces a fresh Animate() below, even if the wish is the same.
	const bool changed = std::exchange(was_water, water) != water;
	if(changed && water && tot)
		Steam::UnlockAchievement("TOT_DUNK");
	if(soul_repeater && Engine::Passed(soul_timer))
		SoulSuck();

	// A resting picture is set to whole pixels. This must not happen once he has ascended, because
	// an animation then moves prop->location and would be overwritten.
	const Vec speed = body->Velocity();
	if(speed == Vec{} && !ascended && !height)
		prop->location = util::to_pixel(body->Location());
	// From here on a later condition beats an earlier one: walking replaces the task's wish, an
	// open box replaces walking, and funny_ascend beats them all. A task that wants its own wish
	// shown therefore has to stand still.
	if(std::abs(speed.x) + std::abs(speed.y) > WALKS && !tot)
		wish = "walk";
	if(swarm && blue)
		wish = "idle";
	if(holding == "openbox")
		wish = "eat";
	if(funny_ascend)
		wish = "ascend";
	if(wish != animation || changed)
		Animate(wish);
	vomit = std::max(vomit - (vomit >= 5 ? 5 : 0), 0.);
	if(Effects::Rich())
		Engine::SeeThrough(body->Centre(), .2, false, true);
	SetPriorities(priority - (animation == "toilet" ? BEFORE_BOWL : 0));
}

// Granny has got her apple, and the saucer comes for her.
void sheeple::TakeApple()
{
	Steam::UnlockAchievement("GRANNY");
	const Cell cell = Map::StaggerTileToGrid(map_tile);
	hold("apple");
	if(Sheeple::CircleBossPreKidnap({cell.w, cell.h}))
		bump_tillwick();
	Camera::ZoomTo(60);
}

// Calls the task in force. After the last task of a plan comes the next solution; after the last solution the problem
// is solved. A task may remove the townsperson.
void sheeple::CarryOut()
{
	// With no plan he stands still until a new one is filled in.
	if(plan.empty())
		return body->SetVelocity({});
	last_task = plan[task];
	const Outcome outcome = (this->*last_task)();
	// nilled is asked first because a task can remove him and still return done, as rise() does.
	if(nilled || outcome == Outcome::goes_on)
		return;
	if(outcome == Outcome::failed)
		return Drop();
	// The next task relies on these: count and timer start from nothing, and wait_point is where
	// he stood when this task ended, which Pushed() measures from.
	count = 0;
	timer = {};
	wait_point = body->Centre();
	if(++task < plan.size())
		return;
	// An empty plan with a raised solution number asks for the next solution's tasks. With two
	// solutions, solution goes from 0 to 1 and he carries on; at 2 the problem is dropped.
	plan.clear();
	task = 0;
	if(++solution >= solutions.at(problem).size())
		Drop();
}

// The vector need not have length 1: travel() passes a unit vector plus half the avoidance. Spit()
// uses the stored facing to place a symbol in front of him.
void sheeple::Face(Vec way)
{
	facing_normal = way;
	prop->scale.x = x_dir();
}

// The first call of a task starts the clock and later calls only ask whether it has run out, so
// ticks counts in the first call alone. CarryOut() clears the clock when a task is done.
bool sheeple::Timer(int ticks)
{
	if(!timer)
		timer = Engine::step + ticks;
	return Engine::Passed(timer);
}

// Has somebody pushed the townsperson from where he waits?
bool sheeple::Pushed() const
{
	// Each axis is tested by itself, so he may shift by up to 5 sideways and 5 up or down at once.
	constexpr double FAR = 5;
	const Vec moved = body->Centre() - wait_point;
	return std::abs(moved.x) > FAR || std::abs(moved.y) > FAR;
}

// Replaces everything after the running task. That one stays in the list, so task keeps its
// meaning and the first of the new tasks follows when it returns done.
void sheeple::Plan(std::vector<Task> rest)
{
	plan.resize(task + 1);
	plan.insert(plan.end(), rest.begin(), rest.end());
}

// Ways

// Finds the way that `travel` will walk.
sheeple::Outcome sheeple::PathTo(Vec goal)
{
	// Always returns done, even if no way is found: travel() then sees an empty way, is done at
	// once, and the following task runs where he stands.
	body->SetVelocity({});
	way = Map::FindWanderPath(body->Centre(), goal);
	if(way.empty()) // the player's trees shut him in: he squeezes through between them
	{
		// The codes of the plant tiles are noted before they are cleared, and put back right after
		// the search, so the map is open for this one search only.
		std::vector<std::pair<Tile, int>> trees;
		for(const auto &[tile, tree] : Harvest::plant_tiles)
			trees.emplace_back(tile, Map::WanderTile(tile));
		for(const auto &[tile, code] : trees)
			Map::SetWanderTile(tile, Map::empty_space);
		way = Map::FindWanderPath(body->Centre(), goal);
		for(const auto &[tile, code] : trees)
			Map::SetWanderTile(tile, code);
	}
	way_point = 0;
	return Outcome::done;
}

// Does the townsperson know a machine of this kind? If not, he learns of the nearest one.
bool sheeple::Know(Machine &machine, const std::string &kind, int steps)
{
	// A machine that is still there is kept, even if another is nearer by now. The orientation is
	// turned round because he has to look towards the machine's front.
	if(!machine.thing)
		if(const Things::Front found = Things::FindClosestFront(kind, body->Centre(), steps))
			machine = {found.thing, found.at, found.centre, -found.orientation};
	if(machine.thing)
		Bubble(kind);
	return bool(machine.thing);
}

sheeple::Outcome sheeple::path_fridge()
{
	RegularExpression();
	if(!Know(kitchen, "fridge"))
		return Outcome::failed;
	return PathTo(kitchen.front);
}

sheeple::Outcome sheeple::path_vendor() { return Know(shop, "vendor") ? PathTo(shop.front) : Outcome::failed; }

sheeple::Outcome sheeple::path_repeater()
{
	RegularExpression();
	return Know(tap, "repeater", 2) ? PathTo(tap.front) : Outcome::failed;
}

sheeple::Outcome sheeple::path_origin() { return PathTo(origin); }

sheeple::Outcome sheeple::path_hanger()
{
	// The marker goes into place because hang_suit() puts the clothes beside it. path_toilet()
	// leaves place alone.
	const auto *found = home ? Things::FindClosestMarker(home->hangers, body->Centre()) : nullptr;
	if(!found)
		return Outcome::failed;
	place = *found;
	return PathTo(place.at);
}

sheeple::Outcome sheeple::path_toilet()
{
	const auto *found = home ? Things::FindClosestMarker(home->toilets, body->Centre()) : nullptr;
	return found ? PathTo(found->at) : Outcome::failed;
}

// Walks along `way`, from tile to tile.
sheeple::Outcome sheeple::travel()
{
	// count holds the ticks since the last point was reached, not those of the whole way, so a
	// long way doesn't use up his patience.
	constexpr double THERE = 10, LOST = 96, SPEED = 70, GRANNY_SPEED = 35;
	constexpr int PATIENCE = 258;
	if(Engine::Passed(expression_timer))
		RegularExpression();
	// His velocity is left as it is; the task that follows has to stop him.
	if(way_point >= way.size())
		return Outcome::done;
	const Tile tile = Map::CellCoords(way[way_point]);
	const Vec to_next = Map::StaggerGridToIsoPoint(tile) - body->Centre();
	++count;
	if(to_next.Length() < THERE)
	{
		++way_point;
		count = 0;
		return Outcome::goes_on;
	}
	// Either he was pushed more than 96 away from the next point, or something has kept him from
	// it for 258 ticks.
	if(to_next.Length() > LOST || count >= PATIENCE)
		return Outcome::failed;
	// Avoidance can make this longer or shorter than 1, and his speed changes with it.
	move_normal = util::unit(to_next) + avoidance * .5;
	Face(move_normal);
	body->SetVelocity(move_normal * (granny ? GRANNY_SPEED : SPEED));
	return Outcome::goes_on;
}

// Machines

// The townsperson pays with symbol after symbol, and the vendor hands out a package.
sheeple::Outcome sheeple::pay_machine()
{
	constexpr int PRICE = 16, OPENS_AT = 12, BETWEEN = 4, MEAL = 768;
	body->SetVelocity({});
	vendor *seller = As<vendor>(shop.thing.get());
	if(!seller || top_symbol_amount < 1 || top_symbol.empty())
		return Outcome::failed;
	Face(shop.orientation);
	// Set before the timer is asked, so that it also holds in the ticks between two symbols.
	spewing = true;
	if(!Engine::Passed(throw_timer))
		return Outcome::goes_on;
	throw_timer = Engine::step + BETWEEN;
	int &held = symbols[top_symbol];
	--held;
	Pay();
	seller->wait = true;
	seller->wait_expire = Engine::step + 64;
	if(++spew_tally == OPENS_AT)
		seller->open_panel();
	// The sale ends after 16 symbols or when he has none left, whichever comes first. From 20
	// held, with the tally starting at 0, 16 are paid and ClearSymbols() discards the other 4.
	if(held > 0 && spew_tally < PRICE)
		return Outcome::goes_on;
	// wait() reads plan_wait, so it is set along with the new plan, which ends after the wait. The
	// meal then lasts 768 ticks, as belly drops by one a tick.
	plan_wait = Engine::step + 32;
	Plan({&sheeple::wait});
	ClearSymbols();
	seller->deliver_package();
	belly = MEAL;
	return Outcome::done;
}

sheeple::Outcome sheeple::wait()
{
	body->SetVelocity({});
	if(Pushed())
		return Outcome::failed;
	return Engine::Passed(plan_wait) ? Outcome::done : Outcome::goes_on;
}

// Gives up if the repeater is gone, if somebody pushes him away, or after 512 ticks.
sheeple::Outcome sheeple::wait_until_rich()
{
	constexpr int PATIENCE = 512, RICH = 128;
	body->SetVelocity({});
	if(!tap.thing || Pushed() || ++count >= PATIENCE)
		return Outcome::failed;
	// Face() isn't used: he looks straight at the repeater's centre, but his picture is mirrored
	// by the repeater's orientation.
	facing_normal = move_normal = util::unit(tap.centre - body->Centre());
	prop->scale.x = tap.orientation;
	return top_symbol_amount >= RICH ? Outcome::done : Outcome::goes_on;
}

// The toilet

sheeple::Outcome sheeple::hang_suit()
{
	constexpr int SUIT = 1;
	if(suit)
	{
		const Vec at{std::floor(place.at.x - 15 * place.orientation), std::floor(place.at.y + 8)};
		hung_suit = &Things::Make<bling>("clothes", SUIT, at);
	}
	suit = false;
	// An empty name never equals the wish, so step() calls Animate() again and the change of
	// clothes shows.
	animation.clear();
	return Outcome::done;
}

sheeple::Outcome sheeple::sit_on_toilet()
{
	constexpr int LONG = 300;
	const auto *bowl = home ? Things::FindClosestMarker(home->bowls, body->Centre()) : nullptr;
	if(!bowl)
		return Outcome::failed;
	// place keeps the spot where he stood, for take_a_dump() to put him back. It is noted before
	// the move; wait_point won't do, since CarryOut() overwrites it with his seat.
	wait_point = body->Centre();
	place = {wait_point, bowl->orientation};
	// Without a filter he collides with nothing, so he can be placed on the bowl.
	body->SetFilter({0, 0});
	body->SetVelocity({});
	body->Move({bowl->at.x - 2 * bowl->orientation, bowl->at.y + 2});
	Face(Vec(bowl->orientation, -.5));
	plan_wait = Engine::step + LONG;
	wish = "toilet";
	return Outcome::done;
}

sheeple::Outcome sheeple::take_a_dump()
{
	constexpr double NEEDS = 160;
	body->SetVelocity({});
	if(!Engine::Passed(plan_wait))
	{
		wish = "toilet";
		return Outcome::goes_on;
	}
	body->SetFilter({full_cylinder, filter_mask_player});
	body->Move(place.at);
	// The more townsfolk there are, the sooner he has to go again: 8 of them give -20, a single
	// one -160. The lower bound of 1 keeps the division valid.
	pee = -std::ceil(NEEDS / std::max(Sheeple::objects.Size(), 1));
	return Outcome::done;
}

// Puts the suit on again, if it still hangs there.
sheeple::Outcome sheeple::wear_suit()
{
	constexpr int LONG = 60;
	body->SetVelocity({});
	if(!Timer(LONG))
		return Outcome::goes_on;
	// hung_suit is empty if the clothes have been taken away; he then only shows a bubble and goes
	// on without a suit.
	if(hung_suit)
	{
		suit = true;
		hung_suit->Remove();
		animation.clear();
	}
	else
		Bubble("suit");
	return Outcome::done;
}

// The player

sheeple::Outcome sheeple::track_and_attack()
{
	constexpr double NEAR = 48, SPEED = 30;
	constexpr int BETWEEN = 10;
	if(top_symbol_amount < 1)
		return Outcome::failed;
	const Vec player = Tillwick.body->Centre(), to_player = player - body->Centre();
	spewing = true;
	// The timer restarts only after a successful throw, so a refused one is tried again in the
	// next tick.
	if(Engine::Passed(throw_timer))
		if(const auto thrown = Spit(player))
		{
			throw_timer = Engine::step + BETWEEN;
			Face(*thrown);
			Director::AddStory(Engine::difficulty < Game::HARD ? "spat-at" : "spat-at-hard");
		}
	if(swarm)
		SwarmWalk();
	else
		body->SetVelocity(house && to_player.Length() > NEAR ? util::unit(to_player) * SPEED : Vec{});
	return Outcome::goes_on;
}

sheeple::Outcome sheeple::track_and_point()
{
	constexpr double NEAR = 48, FASTEST = 70, SLOWEST = 10;
	constexpr int LOOKS = 96;
	// Failing is the normal end here: had_a_look notes that he has looked, and the problem is
	// dropped.
	if(Timer(LOOKS))
	{
		had_a_look = true;
		return Outcome::failed;
	}
	const Vec to_player = Vec(Tillwick.x, Tillwick.y) - body->Centre();
	// Outside a house the speed stays 0. Inside, he slows down as he comes nearer: 70 from a
	// distance of 164 on, 38 at 100, and a stop at 48.
	double speed = 0;
	if(house)
	{
		TillwickExpression();
		if(to_player.Length() > NEAR)
			speed = std::min(FASTEST, (to_player.Length() - NEAR / 2) / 2);
	}
	body->SetVelocity(util::unit(to_player) * (speed < SLOWEST ? 0 : speed));
	return Outcome::goes_on;
}

// Office people preach to those who believe in something else.

sheeple::Outcome sheeple::find_heathen()
{
	constexpr double RANGE = 500;
	body->SetVelocity({});
	if(!Engine::Passed(plan_wait))
		return Outcome::goes_on;
	heathen = nullptr;
	const Vec here = body->Centre();
	// The second round is reached only if the first has found nobody in clear view. It drops the
	// toilet rule and takes those with another symbol.
	for(const bool unbelievers : {false, true})
	{
		std::vector<sheeple *> found;
		for(sheeple &each : Sheeple::objects)
		{
			// Leaves out whoever is already preaching to him, so that two don't pick each other.
			if(&each == this || each.heathen.get() == this)
				continue;
			const bool needs_to_go = each.pee > -10 && each.problem != Problem::office;
			if(unbelievers ? each.top_symbol == top_symbol : !teller && each.toilet && (needs_to_go || !each.suit))
				continue;
			const Vec there = each.body->Centre();
			const auto view = Map::VisionCast(util::unit(there - here), here, there, RANGE);
			if(view && view->clear)
				found.push_back(&each);
		}
		if(found.empty())
			continue;
		heathen = util::random_set(found);
		// Lets keep_the_faith() throw at once.
		throw_timer = 0;
		return Outcome::done;
	}
	plan_wait = Engine::step + 24;
	return Outcome::goes_on;
}

sheeple::Outcome sheeple::keep_the_faith()
{
	constexpr int BELIEVES = 6, BETWEEN = 3;
	body->SetVelocity({});
	if(top_symbol_amount < 1)
		return Outcome::failed;
	if(!heathen || !heathen->body || !Engine::Passed(throw_timer))
		return Outcome::goes_on;
	// A teller never counts as convinced, so with one as the target this goes on until his own
	// symbols run out.
	if(heathen->top_symbol == top_symbol && heathen->top_symbol_amount >= BELIEVES && !heathen->teller)
		return Outcome::done;
	spewing = true;
	if(const auto thrown = Spit(heathen->body->Centre()))
	{
		throw_timer = Engine::step + BETWEEN;
		Face(*thrown);
	}
	return Outcome::goes_on;
}

// The swarm

// Drifts to the left, and back onto the map if the townsperson has left it above or below.
void sheeple::SwarmWalk()
{
	const double y = body->Centre().y;
	const double back = y > Map::boundaries.y_top ? -10 : y < Map::boundaries.y_bottom ? 10 : 0;
	body->SetVelocity({Chance::Real(-25, -15), back});
}

// Those who are free just walk off the map. Those whom a symbol holds spit at children on their way; the level is lost
// if one of them gets off the map while there are any.
sheeple::Outcome sheeple::walk_in_swarm()
{
	constexpr double NEAR = 128;
	Face(-1);
	if(!brainwashed)
	{
		constexpr double GONE = 64; // beyond the map nobody can feed him any more
		constexpr double EDGE = 96; // machines stand along the map's edge
		SwarmWalk();
		// With a speed of -20 to the left, the downward speed becomes at least 60.
		if(const Vec speed = body->Velocity(); body->Centre().x < Map::boundaries.x_left + EDGE)
			body->SetVelocity({speed.x, std::min(speed.y, 3 * speed.x)}); // steeply, or he hangs between two of them
		if(body->Centre().x < Map::boundaries.x_left - GONE)
			Remove();
		return Outcome::goes_on;
	}
	if(Sheeple::tots_count)
	{
		// Spit() refuses for 4 ticks after a throw, so at most one child is hit per pass of this
		// loop.
		for(sheeple &each : Sheeple::objects)
			if(each.tot && !each.brainwashed && !top_symbol.empty()
				&& (each.body->Centre() - body->Centre()).Length() < NEAR)
			{
				spewing = true;
				if(const auto thrown = Spit(each.body->Centre()))
				{
					throw_timer = Engine::step + 3;
					Face(*thrown);
				}
			}
		body->SetVelocity({Chance::Real(-25, -15), 0});
		if(body->Centre().x < Map::boundaries.x_left)
			Director::Lose();
	}
	else if(Record.swarm_condition() != "repeater")
		SwarmWalk();
	return Outcome::goes_on;
}

// Granny's day

sheeple::Outcome sheeple::path_sink()
{
	// The sink used last is left out, so she moves to another one. If it is the only one, the task
	// fails.
	std::vector<Things::Marker> others;
	if(home)
		for(const Things::Marker &each : home->sinks)
			if(last_sink != each.at)
				others.push_back(each);
	if(others.empty())
		return Outcome::failed;
	place = util::random_set(others);
	last_sink = place.at;
	return PathTo(place.at);
}

sheeple::Outcome sheeple::path_pencil()
{
	if(!home || !home->pencil)
		return Outcome::failed;
	place = *home->pencil;
	return PathTo(place.at);
}

// Granny's desk stands beside the fireplace.
sheeple::Outcome sheeple::path_fireplace() { return path_pencil(); }

// A few steps up to the sink or desk.
sheeple::Outcome sheeple::drift_nw()
{
	if(Timer(24))
		return Outcome::done;
	Face(1);
	body->SetVelocity({16, 8});
	return Outcome::goes_on;
}

sheeple::Outcome sheeple::wash_dishes()
{
	body->SetVelocity({});
	if(Timer(128))
		return Outcome::done;
	// Repeated in every tick, so a push can't move her from the spot. The offset lies in the
	// direction in which drift_nw() walks.
	body->Move(place.at + Vec(8, 4));
	Face(place.orientation);
	wish = "dishes";
	return Outcome::goes_on;
}

sheeple::Outcome sheeple::draw_comic()
{
	body->SetVelocity({});
	Audio::PlayTalkSound("scribble", prop, 1, 1, Audio::counts["scribble"], 8, 14);
	if(Timer(256))
		return Outcome::done;
	body->Move(place.at + Vec(8, 4));
	Face(place.orientation);
	wish = "pencil";
	return Outcome::goes_on;
}

sheeple::Outcome sheeple::wait_fireplace()
{
	body->SetVelocity({});
	// Only in the first tick, before Timer() starts the clock.
	if(!timer)
		Face(-1);
	return Timer(192) ? Outcome::done : Outcome::goes_on;
}

sheeple::Outcome sheeple::give_note()
{
	body->SetVelocity({});
	// She stands there until all stories have been told.
	if(Director::stories.empty())
	{
		granny_problem = Problem::none;
		return Outcome::done;
	}
	wish = Director::story_face == "granny-note" ? "note" : "idle";
	return Outcome::goes_on;
}

// A free townsperson rises, waves, and is gone.
sheeple::Outcome sheeple::rise()
{
	// These are compared with count for equality, so count must start at 0 and grow by exactly one
	// a tick.
	enum { DRY = 56, UNTOUCHABLE = 64, WAVES = 80, TURNS = 82, CARD = 96, CRUMBS = 120, GONE = 192 }; // ticks
	body->SetVelocity({});
	Tillwick.Mood("happy", 4);
	ascend();
	++count;
	expression(count < WAVES ? "ascend" : "bye");
	funny_ascend |= count == TURNS && last_scene && (set == "guy" || set == "girl");
	if(cactus && count < CRUMBS && Engine::Passed(crumb_timer))
	{
		Crumbs(Chance::Whole(2, 6), "cactus");
		crumb_timer = Engine::step + Chance::Whole(6, 10);
	}
	if(count == DRY && water)
		dry = true;
	if(count == UNTOUCHABLE)
		body->SetFilter({0, 0});
	if(count == CARD && keycard_prop)
		DropKeycard();
	if(count < GONE)
		return Outcome::goes_on;
	// He is still in the list himself, so 1 means that he is the last. This has to be asked before
	// Remove().
	if(Sheeple::objects.Size() == 1)
	{
		Engine::PassEventToObjects("sheeple-free");
		if(!Record.swarm() && Engine::difficulty < Game::HARD)
		{
			Drones::DrainAllEnergy();
			Drones::DrainAllChargers();
		}
	}
	Remove();
	return Outcome::done;
}
