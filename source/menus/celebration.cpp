/*
 * Plays the scene on the map after a win and puts everything back. Begin first calls End, then
 * hangs the stars' fall under the action `falling`; Step counts `step` up and from it drives the
 * bursting and shining of the stars and the flight of the saucer. Stars and saucer run side by
 * side, each with its own state, `shining` and `flight`, which Over reads. The stars and figures
 * belong to the markers of the map, so End must restore them.
 */
#include "menus/celebration.h"

#include "engine/audio.h"
#include "engine/campaign/progress.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "menus/level_map.h"
#include "platform/chance.h"

#include <algorithm>

using namespace LevelMap;

namespace Celebration {
	// A piece that a star throws off, moving in the star's own units.
	struct Confetti
	{
		PropRef prop;
		Vec speed, pull;
		int age = 0;
	};

	static Linkable self;
	static int won = 0, rating = 0; // the level; 0: nothing is celebrated
	static int step = 0;
	static bool shining = false;
	// For each star: the step after which it throws again, how many pieces it has thrown, and
	// where its flash stands.
	static int next_piece[Game::DIFFICULTIES], pieces[Game::DIFFICULTIES], shine_time[Game::DIFFICULTIES];
	static std::vector<Confetti> confetti;
	static ActionRef falling; // what is still falling runs under it

	// The stars fall one after the other, each that was earned with a run of notes of its own.
	static void Drop(int i, const PropRef &star)
	{
		constexpr double APART = .25, FALL = 1, NOTES[] = {.9, 1, 1.1, 1.1, 1.1};
		const double high = 900 * Sign(), large = 50 * Sign();
		const Vec home{StarX(i), 0};
		star->location = home + Vec(0, high);
		star->scale = {large, large};
		star->colour = {0, 0, 0, 0};
		// Star 2 starts at .75 and lands at 1.75; its notes run from 1.65 on, with keys 11 to 15.
		// A star that wasn't earned falls without notes.
		const double start = (i + 1) * APART;
		falling->After(start)->OnEnd(self, [star, home] {
			falling->Move(star, home, FALL);
			falling->Scale(star, {Sign(), Sign()}, FALL);
			falling->Tint(star, {}, FALL);
		});
		for(int note = 0; i < rating && note < int(std::size(NOTES)); ++note)
			falling->After(start + NOTES[note])->OnEnd(self, [key = 5 + 3 * i + note] {
				Audio::PlayMenuSound("tree-grow-" + std::to_string(key));
			});
	}

	static void Throw(const PropRef &star)
	{
		const PropRef piece = Put(land, {}, star->priority + .5);
		piece->deck = star->deck;
		piece->frame = star->frame;
		piece->parent = star;
		const double across = Chance::Whole(-15, 15);
		confetti.push_back({piece, {across, 0}, {0, double(Chance::Whole(5, 7))}});
		// Under `falling`, so End stops it as well.
		falling->Turn(piece, Chance::Whole(-360, 360), 1);
	}

	static void MoveConfetti()
	{
		constexpr double FALLS = .98, GROWS = .11, FADES = .025;
		for(Confetti &each : confetti)
		{
			// The pull starts at 5 to 7 and loses .98 a move, so a piece shoots up and then drops
			// ever faster. It grows past 1 from age 10 and is dark at 40, since 40 * .025 = 1.
			each.prop->location += each.speed;
			each.speed += each.pull;
			each.pull.y -= FALLS;
			++each.age;
			const double size = std::max(1., each.age * GROWS), light = 1 - each.age * FADES;
			each.prop->scale = {size, size};
			each.prop->colour = {light, light, light, light};
			if(light <= 0)
				land.Remove(each.prop);
		}
		// Done after the loop, since erasing within it would break the iteration.
		std::erase_if(confetti, [](const Confetti &each) { return !each.prop->layer; });
	}

	// The stars flash one after the other, again and again.
	static void Flash(int i, const PropRef &shine)
	{
		constexpr int ROUND = 150;
		int &time = shine_time[i];
		time = time >= ROUND ? 0 : time + 1;
		// At 75 of 150 the flash has scale .75 and light 1.25: it fades as it spreads.
		const double way = double(time) / ROUND, light = (1 - way) * 2.5;
		shine->visible = true;
		shine->scale = Vec(1.5, 1.5) * way;
		shine->colour = {light, light, light, light};
	}

	static void StepStars()
	{
		constexpr int LANDED = 80, APART = 25;
		const Marker &marker = markers.at(won);
		// With a rating of 3 a star throws up to 32 pieces. The first to reach that ends the
		// bursting for all.
		const int most = 8 * rating + 8;
		for(int i = 0; i < rating; ++i)
			if(shining)
				Flash(i, marker.shines[i]);
			else if(step > LANDED && step > next_piece[i])
			{
				next_piece[i] = step + Chance::Whole(4, 8);
				Throw(marker.stars[i]);
				if(++pieces[i] < most)
					continue;
				shining = true;
				// Star 0 gets the longest head start, each next one 25 steps less.
				for(int star = 0; star < Game::DIFFICULTIES; ++star)
					shine_time[star] = APART * (Game::DIFFICULTIES - 1 - star);
				break;
			}
		if(step % 2 == 0)
			MoveConfetti();
	}

	// Granny is carried off.

	enum class Flight { none, waits, up, across, down };
	static Flight flight = Flight::none;
	static Figure *saucer = nullptr;
	static PropRef jet; // the flame under the saucer

	static Figure *FindFigure(const std::string &sheet)
	{
		for(auto &[level, marker] : markers)
			for(Figure &each : marker.figures)
				if(each.sheet == sheet)
					return &each;
		return nullptr;
	}

	void CarryOff()
	{
		constexpr double FOREMOST = -2e6, BELOW = -40;
		const Figure *granny = FindFigure("sheeple-granny-idle.png");
		// The pointer leads into `markers`, so it holds only as long as the figures there stay
		// put.
		saucer = FindFigure("circle-static.png");
		if(!granny || !saucer)
			return;
		granny->prop->visible = false;
		saucer->prop->location = granny->home;
		saucer->prop->priority = FOREMOST;
		jet = Put(land, {0, BELOW}, FOREMOST - 1);
		Resources::SpriteTexture(jet, "circle-red-jet.png");
		jet->parent = saucer->prop;
		jet->scale = {1.75, 1};
		jet->visible = false;
		log("you'll never get granny back, and you know it");
		flight = Flight::waits;
	}

	static void StepSaucer()
	{
		constexpr int WAITS = 64, JET_FRAMES = 3;
		constexpr double HIGH = 162, NEAR = 170;
		if(Chance::OneIn(8))
		{
			jet->frame = jet->frame % JET_FRAMES + 1;
			// Frame and flame change at random, in one step of 8 on average, so the jet lights up
			// a moment after take-off.
			jet->visible = flight != Flight::waits;
		}
		Vec &at = saucer->prop->location;
		const Vec home = saucer->home;
		// It waits 64 steps, rises above 162, crosses until it is less than 170 from home, then
		// sinks one down for one across.
		switch(flight)
		{
			case Flight::waits:
				if(step < WAITS)
					return;
				Audio::PlayMenuSound("up-and-away", .5);
				flight = Flight::up;
				break;
			case Flight::up:
				at += {.5, 1};
				if(at.y > HIGH)
					flight = Flight::across;
				break;
			case Flight::across:
				at.x += 1.5;
				if(home.x - at.x < NEAR)
					flight = Flight::down;
				break;
			case Flight::down:
				at += {1, -1};
				if(at.y < home.y)
					flight = Flight::none;
				break;
			default: break;
		}
		// Keeps it from passing its home while it sinks.
		at.x = std::min(at.x, home.x);
		if(flight != Flight::none)
			return;
		saucer->prop->scale.x = -saucer->scale.x; // it looks back over the land
		land.Remove(jet);
	}

	void Begin(int level)
	{
		End();
		if(!markers.contains(level))
			return;
		won = level;
		rating = Campaign::locks[level].rating;
		// It loops and does nothing itself; the timers and moves under it all end with one
		// Destroy.
		falling = moves->After(1, Repeat::loop);
		for(int i = 0; i < Game::DIFFICULTIES; ++i)
			Drop(i, markers.at(level).stars[i]);
		if(level == 1)
			CarryOff();
	}

	void Step()
	{
		++step;
		if(won)
			StepStars();
		if(flight != Flight::none)
			StepSaucer();
	}

	// Everything is back in its place. Granny stays away.
	void End()
	{
		// This comes first, or a waiting fall could still move the stars that are set back below.
		if(falling)
			falling->Destroy();
		falling = nullptr;
		for(const Confetti &each : confetti)
			land.Remove(each.prop);
		confetti.clear();
		land.Remove(jet);
		flight = Flight::none;
		for(const auto &[level, marker] : markers)
		{
			for(int i = 0; i < Game::DIFFICULTIES; ++i)
			{
				marker.shines[i]->visible = false;
				marker.stars[i]->location = {StarX(i), 0};
				marker.stars[i]->scale = {Sign(), Sign()};
				marker.stars[i]->colour = {};
			}
			for(const Figure &each : marker.figures)
			{
				each.prop->location = each.home;
				each.prop->scale = each.scale;
			}
		}
		won = step = 0;
		shining = false;
		std::ranges::fill(next_piece, 0);
		std::ranges::fill(pieces, 0);
	}

	bool Over()
	{
		constexpr int UNSEEN = 450; // by then the saucer has left the window
		return (!won || shining) && (flight == Flight::none || step > UNSEEN);
	}
}
