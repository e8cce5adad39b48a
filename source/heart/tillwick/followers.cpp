/*
 * Keeps the line of creatures that walk behind the player, and draws the marks his steps leave on
 * ground and water. Joining appends to `followers`, and a creature's `follow_order` mirrors its
 * place there, with 0 for one outside the line. Trail records the points the line walks along,
 * asks for footprints and closes gaps in the line.
 */
#include "heart/tillwick.h"

#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/map/cells.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "junk/effects.h"
#include "junk/harvest.h"
#include "platform/chance.h"

bool tillwick::IsFollower(const std::string &kind)
{
	static const std::set<std::string> kinds{
		"cub", "squirrel", "bird", "turtle", "butterfly", "bee", "bear", "ladybug"};
	return kinds.contains(kind);
}

// `follow_order` is a follower's place in the list, from 1.
void tillwick::AddFollower(Thing &creature)
{
	constexpr std::size_t MOST = 20;
	if(followers.size() >= MOST || creature.follow_order)
		return;
	followers.push_back(&creature);
	creature.follow_order = int(followers.size());
	Drones::interests.Insert(&creature);
	if(Effects::Plain())
		return;

	// The new follower stands in green light.
	creature.effect = Effects::StreamNew({}, {.25, 1, .25}, 64, creature.prop->priority + 1);
	Effects::Stream &stream = *creature.effect;
	stream.parent = creature.prop;
	stream.yoffset = 4;
	stream.xmult = .5;
	for(const PropRef &part : {stream.prop, stream.prop2, stream.prop3})
		part->place_prop = creature.prop;
	stream.prop2->colour_prop = stream.prop3->colour_prop = stream.prop;
	Engine::animations->Tint(stream.prop, {0, 1, 0, .5}, 2, Ease::smooth, Repeat::ping_pong);
	stream.prop3->scale = {1, 1};
	Engine::animations->Scale(stream.prop3, {2, 2}, 2, Ease::smooth, Repeat::ping_pong);
	Effects::StreamStep(stream);
	if(creature.body)
		creature.body->marks |= OPENS_DOORS;
}

// Followers that have died or left the line make room for those behind them.
static void CloseUp(std::vector<Link<Thing>> &followers)
{
	// A link is empty once its creature is gone, and an order of 0 marks one that has left. If the
	// second of three goes, the third becomes number 2.
	std::erase_if(followers, [](const Link<Thing> &each) { return !each || !each->follow_order; });
	int order = 0;
	for(const Link<Thing> &each : followers)
		each->follow_order = ++order;
}

void tillwick::RemoveFollower(Thing &creature)
{
	// The zero must come first: CloseUp finds the leaver by it and would otherwise just number him
	// again.
	creature.follow_order = 0;
	CloseUp(followers);
}

// Keeps a short memory of where the player was; his followers walk along it.
void tillwick::Trail()
{
	const Vec at = body->Centre();
	const bool moved =
		!trail.empty() && (std::abs(at.x - trail.back().x) >= 16 || std::abs(at.y - trail.back().y) >= 12);
	// The limit grows with the line: 2 followers give 5 points, 10 give 12. The first point is
	// stored without counting as a move.
	if(trail.empty() || moved)
		util::add_queue(trail, at, std::max(5, int(followers.size()) + 2));
	if(moved || landed)
		Footprint();

	CloseUp(followers);
}

// Jump calls this before it lifts the player, since nothing is drawn above the ground.
void tillwick::Footprint()
{
	if(Effects::Plain() || water || (height && height->z > 0))
		return;
	const Vec at = body->Centre();
	oddfoot = !oddfoot;
	Effects::FootprintNew({.at = at + Vec{0, oddfoot ? -3 : -2},
		.colour = {.35, .35, .35, .35},
		.life = 128,
		.fade_seconds = 2,
		.priority = 5,
		.scale = {.4, .1}});
	if(Harvest::soil_tiles.contains(Map::PhysicsIsoToStaggerGrid(at)))
		Effects::SplashNew({.at = at + Vec{0, -3},
			.spread = {2, 0},
			.colour = Effects::EARTH,
			.count = Chance::Whole(1, 6),
			.priority = Map::IsoGridPriority(at),
			.speed = 1.5,
			.stop = 0});
}

// Water splashes while the player wades, and when he lands in it.
void tillwick::Splash()
{
	if(!(walking && !height) && !landed)
		return;
	if(!Engine::Passed(splash_timer))
		return;
	splash_timer = Engine::step + Chance::Whole(2, 4);
	const Vec speed = body->Velocity();
	// Speeds of 20 and 10 give 1.2; from a sum of 50 on it stays at 2, so a landing is always
	// stronger.
	double strength = std::min((std::abs(speed.x) + std::abs(speed.y)) / 25, 2.);
	int count = Chance::Whole(4, 12);
	if(landed)
	{
		count += Chance::Whole(12, 24);
		strength = 3.6;
	}
	if(!Effects::Plain())
		Effects::SplashNew({.at = body->Centre() + Vec{0, -5},
			.spread = {6, 0},
			.colour = Effects::WATER,
			.count = count,
			.priority = prop->priority,
			.speed = strength});
	Audio::PlaySound(Chance::OneIn(2) ? "watersplash3" : "watersplash4");
}
