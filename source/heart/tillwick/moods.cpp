#include "heart/tillwick.h"

#include "engine/engine.h"
#include "engine/util.h"
#include "junk/effects.h"
#include "platform/chance.h"

namespace {
	// Frames of the head for each mood. One is drawn at random, so those that stand there more than once show more
	// often.
	const std::map<std::string, std::vector<int>> expressions{{"normal", {1, 10, 14, 49, 51}}, {"happy", {24, 8}},
		{"sad", {5}}, {"hmm", {2, 7}}, {"mad", {4, 13}}, {"mad-up", {15}}, {"mad-down", {13}}, {"angry", {3}},
		{"blank", {4}}, {"ouch", {6}}, {"surprise", {9}}, {"scared", {12}}, {"cry", {5, 6, 23}}, {"down", {13, 55, 56}},
		{"empty", {54}}, {"poster", {3, 7, 15}}, {"burp", {27, 26}},
		{"karate", {2, 3, 3, 3, 3, 3, 3, 3, 3, 3, 4, 15, 37, 38, 47}}, {"vomit", {57, 58}}, {"yellow", {1, 41, 42}},
		{"talking", {1, 45, 46}}, {"wake", {1}}};

	// How often a face twitches while it lasts, and whether it begins with the first of its frames.
	struct Twitch
	{
		int one_in;
		bool first = true;
	};
	const std::map<std::string, Twitch> twitches{{"down", {16}}, {"mad", {12}}, {"mad-up", {12}}, {"mad-down", {12}},
		{"happy", {16}}, {"vomit", {8}}, {"yellow", {3}}, {"cry", {5, false}}};

	// Free of the last symbol, the player shakes it off: tick and frame.
	const std::map<int, int> relief{
		{1, 2}, {15, 34}, {30, 36}, {45, 37}, {55, 38}, {70, 35}, {85, 36}, {100, 35}, {120, 36}, {140, 1}};
}

void tillwick::Mood(const std::string &mood, int amount, int cap)
{
	int &weight = moods[mood];
	weight = std::min({weight + amount, 256, cap});
}

void tillwick::Expression(const std::string &mood)
{
	if(!mood.empty())
		expression = mood;
	if(const auto found = expressions.find(expression); found != expressions.end())
		head_prop->frame = util::random_set(found->second);
}

bool tillwick::Scared() const
{
	auto weight = [&](const char *mood) { return util::value_or(moods, mood, 0); };
	return weight("scared") > 0 || weight("surprise") > 1;
}

// The strongest mood shows on the player's face; all of them fade.
void tillwick::WeighMoods()
{
	std::string strongest = "normal";
	int most = 0;
	for(auto &[mood, weight] : moods)
	{
		if(weight > most)
			strongest = mood, most = weight;
		if(weight > 0)
			--weight;
	}

	constexpr int BLINKS[]{10, 14, 49, 51};
	const bool changed = strongest != expression;
	int &face = head_prop->frame;
	if(changed)
	{
		if(util::in_table(face, BLINKS))
			face = 1; // some moods have no face of their own, and his eyes must not stay closed
		Expression(strongest);
		expression_timer = 0;
	}
	if(expression == "normal")
	{
		constexpr int BLINK = 5;
		if(changed)
			face = 1;
		if(face != 1)
		{
			if(Engine::Passed(blink_timer))
				face = 1;
		}
		else if(Chance::OneIn(64))
		{
			face = util::random_set(BLINKS);
			blink_timer = Engine::step + BLINK;
		}
	}
	else if(expression == "okay")
	{
		moods["okay"] = 100;
		if(const auto found = relief.find(++expression_timer); found != relief.end())
			face = found->second;
		if(expression_timer == relief.rbegin()->first)
			moods.erase("okay");
	}
	else if(expression == "empty")
		face = 54;
	else if(expression == "poster")
		face = 7;
	else if(const auto twitch = twitches.find(expression); twitch != twitches.end())
	{
		if(expression == "cry")
			Tears();
		if(changed && twitch->second.first)
			face = expressions.at(expression).front();
		if(Chance::OneIn(twitch->second.one_in))
			Expression();
	}
}

void tillwick::Tears()
{
	if(!Engine::Passed(cry_timer))
		return;
	Effects::TearNew({.at = prop->WorldLocation() + Vec{x_dir, 0},
		.spread = {2, 2},
		.height = 12,
		.colour = {.25, .25, 1},
		.count = Chance::Whole(1, 5),
		.priority = prop->priority});
	cry_timer = Engine::step + Chance::Whole(4, 16);
	if(Chance::OneIn(5))
		Expression("cry");
}
