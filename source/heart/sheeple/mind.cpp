/*
 * Decides, turn by turn, what occupies a townsperson. ai() counts his symbols, lets Look() test
 * whether he sees the player, has EndProblem() drop what is settled, and then, if he is idle, has
 * Evaluate() take the heaviest entry of Weigh() and Begin() turn it into a plan. Sight reaches the
 * plan through `attack`, which Look() raises and EndProblem() and Weigh() read later in the same
 * turn. Granny chooses through GrannyReacts() and GrannyErrand(), and the last two functions bring
 * in the boss that comes for her.
 */
#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/paths.h"
#include "engine/util.h"
#include "heart/circle_boss.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "platform/chance.h"
#include "platform/table.h"

#include <numbers>

// Each problem with its solutions, in the order in which they are tried.
const std::map<sheeple::Problem, std::vector<sheeple::Solution>> sheeple::solutions{
	{Problem::hungry,
		{{"find_vendor", {&sheeple::path_vendor, &sheeple::travel}, "vendor"},
			{"pay_machine", {&sheeple::pay_machine}, "package", 48}}},
	{Problem::poor,
		{{"find_repeater", {&sheeple::path_repeater, &sheeple::travel}, "repeater"},
			{"wait_until_rich", {&sheeple::wait_until_rich}, "repeater"}}},
	{Problem::eat,
		{{"find_kitchen", {&sheeple::path_fridge, &sheeple::travel}, "fridge"},
			{"check_fridge", {&sheeple::check_fridge}, "fridge"}}},
	{Problem::forgot,
		{{"find_kitchen", {&sheeple::path_fridge, &sheeple::travel}, "fridge"},
			{"check_fridge", {&sheeple::check_fridge}, "fridge"}}},
	{Problem::attack, {{"spew_symbols", {&sheeple::track_and_attack}}}},
	{Problem::point, {{"point", {&sheeple::track_and_point}}}},
	{Problem::office, {{"business_time", {&sheeple::find_heathen, &sheeple::keep_the_faith}}}},
	{Problem::swarm, {{"swarm", {&sheeple::walk_in_swarm}}}},
	{Problem::ascend, {{"ascend", {&sheeple::rise}}}},
	{Problem::toilet,
		{{"toilet",
			{&sheeple::path_hanger, &sheeple::travel, &sheeple::hang_suit, &sheeple::path_toilet, &sheeple::travel,
				&sheeple::sit_on_toilet, &sheeple::take_a_dump, &sheeple::path_hanger, &sheeple::travel,
				&sheeple::wear_suit, &sheeple::path_origin, &sheeple::travel},
			"toilet"}}},
	{Problem::sink,
		{{"find_sink", {&sheeple::path_sink, &sheeple::travel, &sheeple::drift_nw, &sheeple::wash_dishes}}}},
	{Problem::pencil,
		{{"find_pencil", {&sheeple::path_pencil, &sheeple::travel, &sheeple::drift_nw, &sheeple::draw_comic}}}},
	{Problem::fireplace, {{"find_fireplace", {&sheeple::path_fireplace, &sheeple::travel, &sheeple::wait_fireplace}}}},
	{Problem::wait, {{"wait", {&sheeple::wait}}}},
	{Problem::give_note, {{"give-note", {&sheeple::give_note}}}},
};

static constexpr int DISGUISED = 5; // the DisguiseVariance from which nobody recognises the player

// Gives up the current problem.
void sheeple::Drop()
{
	// After pointing, the flag survives, and Look() then leaves the player alone as long as the
	// townsperson isn't brainwashed. The test has to come before `problem` is cleared.
	if(problem != Problem::none && problem != Problem::point)
		had_a_look = false; // something else has occupied him since
	problem = Problem::none;
	plan.clear();
	// Begin() uses `solution` as an index into the next problem's list, which may be shorter, so
	// it must go back to zero.
	task = solution = 0;
	count = 0;
	timer = {};
}

// A townsperson's turn to think: what does he see, what troubles him most, and what does he do about it?
void sheeple::ai()
{
	if(!body)
		return;
	refresh_posters();
	Tally();
	Avoid();
	// Lowered each turn and raised again by Look() only if he still minds the player. The old
	// value tells Look() whether the sighting is new.
	const bool attacked = std::exchange(attack, false);
	sees = false;
	if(Tillwick.alive && !converted && !forgetfulness)
		Look(attacked);
	if(!sees && los_prop)
		Engine::dialog_layer.Remove(los_prop);
	// Must follow Look(): an attack or a pointing ends when the flag wasn't raised again this
	// turn.
	EndProblem();
	if(std::exchange(do_convert, false))
	{
		convert();
		Drop();
	}
	// Tots look and react, but never take up a problem.
	if(tot)
		return;
	if(problem == Problem::none)
	{
		constexpr int BETWEEN = 24;
		if(!Engine::Passed(next_evaluation))
			return;
		next_evaluation = Engine::step + BETWEEN;
		Evaluate();
	}
	// Also catches a problem set without Evaluate(), as GrannyReacts() does with the note.
	if(problem != Problem::none && plan.empty())
		Begin();
}

// Finds the symbol that holds his mind. Circles win over squares, squares over triangles.
void sheeple::Tally()
{
	constexpr int MOST = 48;
	top_symbol.clear();
	top_symbol_amount = 0;
	// Later kinds overwrite earlier ones, which gives circles the last word. The amount is the
	// largest of the three, whichever kind wins: 10 triangles and 2 circles give "circle" with 10.
	for(const char *kind : {"triangle", "square", "circle"})
	{
		int &held = symbols[kind];
		if(held > 0)
			top_symbol = kind;
		top_symbol_amount = std::max(top_symbol_amount, held);
		// Capped after the amount is read, so somebody who starts with 64 symbols counts as 64 for
		// one turn and as 48 from the next.
		held = std::min(held, MOST);
	}
	if(std::exchange(brainwashed, !top_symbol.empty()) != brainwashed)
		expression();
}

// Works out a step aside for anybody who stands in the townsperson's way.
void sheeple::Avoid()
{
	constexpr double PLAYER = 12, OTHERS = 16;
	avoidance = {};
	const Vec here = body->Centre();
	auto aside = [&](Vec other, double near) {
		const Vec way = other - here;
		// Only those ahead count, and the step is at a right angle to them: walking along (1, 0)
		// with somebody at (10, 0) adds (0, -1). He is among the thinkers himself, but at distance
		// zero the product is 0 and he is passed over.
		if(way.Length() < near && way.x * move_normal.x + way.y * move_normal.y > 0)
			avoidance += util::unit({way.y, -way.x});
	};
	aside({Tillwick.x, Tillwick.y}, PLAYER);
	if(!swarm)
		for(Thing &each : Engine::thinkers)
			if(each.body)
				aside(each.body->Centre(), OTHERS);
}

static constexpr int THINKS = 128, CRIES = 24; // ticks
static constexpr double CLOSE = 32;            // near enough to speak to

// Does the townsperson see the player, and does he mind?
void sheeple::Look(bool attacked)
{
	constexpr double RANGE = 175, NEAR = 64, DEGREE = std::numbers::pi / 180;
	constexpr int RAISE = 8;
	const Vec here = body->Centre(), player = Tillwick.body->Centre();
	std::optional<double> angle;
	// Granny gets no angle at all; the others see a wider angle while idle than while moving.
	if(!granny)
		angle = (animation == "idle" ? 55 : 40) * DEGREE;
	const auto view = Map::VisionCast(facing_normal, here, player, RANGE, angle);
	if(!view)
		return;
	if(view->distance < NEAR && brainwashed && !Tillwick.walking)
		Tillwick.Mood(player.y < here.y ? "mad-up" : "mad-down", RAISE, 24);
	const bool disguised = Tillwick.DisguiseVariance() >= DISGUISED;
	// Reasons to notice nothing: a blocked view, a swarm without symbols, an invisible player, a
	// meal at the fridge, or a disguise, which doesn't fool those in an office.
	if(!view->clear || (swarm && top_symbol_amount <= 0) || Game::invisible || (disguised && !office)
		|| (!plan.empty() && plan[task] == &sheeple::eat_fridge))
		return;
	sees = true;
	React(view->distance);

	const bool hostile = !disguised && !loves && !Tillwick.zombified;
	if(hostile)
	{
		if(!swarm)
		{
			TillwickExpression();
			std::set<int> groups;
			// Swarm members are made without a home, so the pointer may be null; the groups then
			// stay empty.
			if(home)
				for(const Table &each : Record.sheeple_alerts()[home->group].List())
					groups.insert(each.Whole());
			if(Drones::Alert(player, nullptr, Tillwick, groups))
			{
				Tillwick.Mood("surprise", 4);
				if(Record.sheeple_story() == "alert")
					Director::AddStory((brainwashed ? "sheeple-drone-circle-" : "sheeple-drone-") + set);
			}
			Sound(CRIES);
			ShowSight();
		}
		Director::interesting_facts.insert("seen");
	}

	// From here on he would act on what he saw. A full pair of hands, the toilet or an earlier
	// look keeps him at what he was doing, though he has already reacted and raised the alarm.
	if((disguised && !brainwashed) || (teller && !hostile) || is_holding_package() || toilet
		|| (had_a_look && !brainwashed))
		return;
	facing_normal = util::unit(player - here);
	prop->scale.x = x_dir();
	attack = true;
	// Only a new sighting breaks off the current problem. Doing it each turn would restart the
	// attack for as long as the player stays in view.
	if(!attacked)
	{
		spew_delay = Engine::step + 8;
		Drop();
	}
}

// Shows what the townsperson thinks of the player.
void sheeple::React(double distance)
{
	constexpr double NEAR = 64;
	const bool disguised = Tillwick.DisguiseVariance() >= DISGUISED;
	const bool washed_story = Record.sheeple_story() == "brainwashed";
	// This branch returns without a sound, and Look() makes the cry for hostile townsfolk outside
	// swarms. Where React() does cry first, that later call finds next_cry still ahead and stays
	// silent.
	if(!disguised && !loves && (brainwashed || Drones::objects.Size()))
	{
		if(!office)
		{
			Bubble(Record.dialog_alert(), THINKS);
			if(washed_story && distance < NEAR)
				Director::AddRandomStory((Tillwick.zombified ? "sheeple-comrade-" : "sheeple-symbol-") + set, *this);
		}
		else if(Drones::objects.Size())
			Bubble("tillwick", THINKS);
		return;
	}
	int pause = CRIES;
	if(cry)
		Bubble("squirrel", THINKS);
	else if(granny)
	{
		if(Things::bosses.Size())
			return;
		GrannyReacts(distance);
	}
	else if(!disguised && !office)
	{
		TillwickExpression();
		Bubble(tot && Director::CurrentStory() == "swarm-2" ? "tillwick" : "love", THINKS);
		pause = THINKS;
		if(washed_story && distance < CLOSE)
			Director::AddRandomStory("sheeple-normal-" + set, *this);
	}
	Sound(pause);
}

// A cry of surprise, at most once in `interval` ticks.
void sheeple::Sound(int interval)
{
	if(!Engine::Passed(next_cry))
		return;
	// Set before the choice of sound, so the interval also runs for those who have none, such as a
	// grown townsperson whose set isn't "guy".
	next_cry = Engine::step + interval;
	if(granny)
		Audio::PlayTalkSound("granny", prop, 1, 1, Audio::counts["granny-talk"]);
	else if(tot)
		Audio::PlaySound("sheeple-alert", prop);
	else if(set == "guy")
		Audio::PlayTalkSound("sheeple-guy", nullptr, .5, 1, Audio::counts["sheeple-guy-talk"]);
}

static constexpr int RICH = 32; // symbols that are enough for now

// Gives up a problem that is solved.
void sheeple::EndProblem()
{
	constexpr int FED = 512, CALM = 64;
	switch(problem)
	{
		case Problem::poor:
			if(top_symbol_amount >= RICH)
				Drop();
			break;
		case Problem::hungry:
			// Being fed isn't enough while plan_wait lies ahead. At 512 the hunger weight is still
			// 256, so he may soon be hungry again.
			if(plan_wait <= Engine::step && belly >= FED)
				Drop();
			break;
		case Problem::office:
			if(Engine::Passed(office_timer))
				Drop();
			break;
		case Problem::attack:
		case Problem::point:
			if(!attack)
			{
				Drop();
				// Longer than the usual 24 ticks between evaluations, so he stays idle for a while
				// after losing sight of the player.
				next_evaluation = Engine::step + CALM;
			}
			break;
		default: break;
	}
}

// How much each problem troubles the townsperson. Asked only while nothing occupies him: what has to interrupt him
// calls Drop().
std::map<sheeple::Problem, double> sheeple::Weigh()
{
	constexpr int FULL = 768;
	std::map<Problem, double> weights;
	if(converted)
	{
		// Returned alone, so nothing can compete with the ascent.
		attack = false;
		return {{Problem::ascend, 2048}};
	}
	if(house)
	{
		// Both fall as his needs are met and may go below zero, where Evaluate() ignores them. A
		// belly of 500 weighs 268 and 20 symbols weigh 384, so he goes for symbols first.
		weights[Problem::hungry] = FULL - belly;
		weights[Problem::poor] = (RICH - top_symbol_amount) * 32;
		if(!holding.empty())
			weights[Problem::eat] = 1024;
		if(forgetfulness)
			weights[Problem::forgot] = 1152;
	}
	else if(granny)
	{
		if(const Problem errand = GrannyErrand(); errand != Problem::none)
			weights[errand] = 2000;
	}
	else if(swarm)
		weights[Problem::swarm] = 1024;
	else if(top_symbol_amount >= 1)
		weights[Problem::office] = 1024;
	else
	{
		heathen = nullptr;
		if(toilet)
		{
			// Grows by one each time he is asked. A negative value is thus a waiting time: at 0 he
			// already thinks of the toilet, and at 1 it can win.
			weights[Problem::toilet] = ++pee;
			if(pee > -1)
				Bubble("toilet");
		}
	}
	// 1536 outweighs everything a brainwashed townsperson can have on his mind except the ascent.
	// Pointing, at 1088, still beats a held package at 1024.
	if(attack && !granny && brainwashed && top_symbol_amount > 0)
		weights[Problem::attack] = 1536;
	else if(attack && !granny)
		weights[Problem::point] = 1088;
	return weights;
}

// Takes up the problem that troubles him most.
void sheeple::Evaluate()
{
	// Starting from zero keeps out weights of zero or less. On a tie the problem that comes first
	// in the map stays.
	double most = 0;
	for(const auto &[each, weight] : Weigh())
		if(weight > most)
			problem = each, most = weight;
	if(problem == Problem::none)
		return;
	if(house)
		expression();
	solution = 0;
	if(problem == Problem::office)
	{
		office_timer = Engine::step + 64;
		heathen = nullptr;
	}
}

// The next solution becomes a plan.
void sheeple::Begin()
{
	const Solution &next = solutions.at(problem)[solution];
	plan = next.plan;
	task = 0;
	count = 0;
	timer = {};
	wait_point = body->Centre();
	plan_wait = 0;
	// Without a suit there is nothing to hang up or fetch, so both trips to the hanger fall away.
	if(problem == Problem::toilet && !suit)
		plan = {&sheeple::path_toilet, &sheeple::travel, &sheeple::sit_on_toilet, &sheeple::take_a_dump,
			&sheeple::path_origin, &sheeple::travel};
	if(next.bubble)
		Bubble(next.bubble, next.bubble_ticks);
	spew_tally = 0;
}

// Granny

// With stories switched off Granny can't ask for an apple, and only thinks of it.
static bool GrannyHasAsked() { return !Game::story || Director::told_stories.contains("granny-cottage"); }

// Granny tells the player what she wants, when he comes close.
void sheeple::GrannyReacts(double distance)
{
	// While bored she ignores the player, unless the kidnapping story has reached her note.
	if(granny_bored_timer)
	{
		if(Director::CurrentStory() == "granny-kidnap" && Director::story_face == "granny-note"
			&& problem != Problem::give_note)
		{
			// Drop() clears `problem`, so it has to come before the new one is set. With the plan
			// empty, ai() begins the note in the same turn.
			Drop();
			granny_problem = problem = Problem::give_note;
		}
		return;
	}
	granny_problem = Problem::wait;
	const bool asked = GrannyHasAsked();
	if(holding != "apple" && Director::stories.empty())
	{
		Bubble(asked ? "apple-think" : "love-think", THINKS);
		if(asked && Director::hints)
			Director::clues.insert("apple");
	}
	if(distance >= CLOSE)
		return;
	if(!asked)
	{
		granny_problem = Problem::give_note;
		Director::AddStory("granny-cottage");
	}
	static const std::map<std::string, const char *> remarks{
		{"apple-seed", "granny-seed"}, {"apple", "granny-apple"}, {"hive", "granny-hive"}};
	if(const auto remark = remarks.find(Tillwick.active_item_name); remark != remarks.end())
		Director::AddStory(remark->second);
}

// What Granny does next. She mumbles whenever she decides.
sheeple::Problem sheeple::GrannyErrand()
{
	// The tests stand in order of urgency, and the first that applies decides. granny_problem
	// keeps the last choice for the next call.
	constexpr int LOOKS = 96, BORED = 256;
	if(!Tillwick.alive)
		return Problem::wait;
	if(!holding.empty())
	{
		bump_tillwick();
		return Problem::give_note;
	}
	if(!Director::TellingStory() && Engine::Passed(mumble_timer))
	{
		Audio::PlayTalkSound("granny", prop, 1, 1, Audio::counts["granny-talk"]);
		mumble_timer = Engine::step + Chance::Whole(32, 64);
	}
	if(Director::TellingStory() && Director::story_face == "granny-note")
		return granny_problem = Problem::give_note;
	if(granny_bored_timer)
	{
		// Treats the player as unseen until the boredom is over, so she goes back to her chores
		// with him in the room.
		sees = false;
		if(Engine::Passed(granny_bored_timer))
			granny_bored_timer = {};
	}
	if(sees)
	{
		// A look that starts at tick 1000 turns into boredom at 1096 at the earliest, and that
		// lasts for at least 256 ticks more.
		if(!granny_sees_timer && !Director::TellingStory() && GrannyHasAsked())
			granny_sees_timer = Engine::step + LOOKS;
		if(Engine::Passed(granny_sees_timer))
		{
			granny_sees_timer = {};
			granny_bored_timer = Engine::step + BORED;
		}
		return Problem::wait;
	}
	if(Sheeple::bear_house)
		return Problem::none;
	// With the apple in the player's hands, drawing is never chosen straight after drawing; the
	// fireplace follows it.
	if(Tillwick.items.contains("apple"))
		return granny_problem =
				   granny_problem != Problem::pencil && Chance::OneIn(2) ? Problem::pencil : Problem::fireplace;
	return granny_problem = Chance::OneIn(3) ? Problem::pencil : Problem::sink;
}

void sheeple::bump_tillwick()
{
	if(!body)
		return;
	facing_normal = {body->Centre().x < Tillwick.x ? 1 : -1, 0};
	prop->scale.x = x_dir();
}

// The boss comes for Granny: after its story, or at once if that was told already.
bool Sheeple::CircleBossPreKidnap(Vec at)
{
	if(!Director::told_stories.contains("granny-kidnap") && Director::AddStory("granny-kidnap"))
	{
		// Kept for when the story is over; true tells the caller that the boss is yet to come.
		granny_story_info = at;
		return true;
	}
	CircleBossKidnap(at);
	return false;
}

// The boss appears above and to the right of Granny, where the player can see it coming.
void Sheeple::CircleBossKidnap(Vec at)
{
	if(Things::bosses.Size())
		return;
	// Kept inside the map: from cell (10, 12) the boss would land at (18, -4), and the lower bound
	// makes that (18, 4).
	const Cell from{std::min(int(at.x) + 8, Map::tiles_width - 2), std::max(int(at.y) - 16, 4)};
	Things::Make<circle_boss>(Map::GridToIsoStaggerPoint(from), true);
}
