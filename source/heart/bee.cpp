/*
 * Lets a bee flutter about a centre that it returns to when it strays. step() counts up to a
 * decision and then picks a new velocity, which lasts until the next one. While the player carries
 * a hive, each decision moves the centre to him, and it stays where it was last put.
 */
#include "heart/bee.h"

#include "engine/engine.h"
#include "engine/map/cells.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "junk/things.h"
#include "platform/chance.h"

bee::bee(int facing, Vec at) : flyer("bee", facing, at)
{
	health = 20;
	hive_origin = at;
	looks_left = true;
	ponder = 0;
	prop->scale = {.5, .5};
	prop->location = {0, 32};
	Things::Count(*this, "bee");
	activate();
}

void bee::activate()
{
	Play("bee");
	Bob(24, .2, 1, Ease::soft_smooth);
}

void bee::step()
{
	constexpr double HOME = 64, HASTE = 128;
	constexpr int REST = 32;
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	++ponder;
	if(Led(10, 10) || ponder < REST)
		return;
	// The next decision follows 16 to 31 steps later.
	ponder = Chance::Whole(1, 16);
	if(Tillwick.active_item_name == "hive")
		hive_origin = Tillwick.body->Centre();
	const Vec home = hive_origin - body->Centre();
	const double far = home.Length();
	if(far > HOME)
	{
		body->SetVelocity(util::unit(home) * std::max(far, HASTE));
		return Face(home.x);
	}
	Vec way{Chance::Real(-1, 1), Chance::Real(-1, 1) / 2};
	// One axis, picked at random, heads for the centre, which keeps the wandering loose but close.
	if(Chance::OneIn(2))
		way.x = home.x ? util::sign(home.x) : way.x;
	else
		way.y = home.y ? util::sign(home.y) : way.y;
	body->SetVelocity(way * Chance::Real(0, 50));
	Face(way.x);
}

// Other flyers fall to the ground and lie there; a bee is simply gone.
bool bee::harm(double amount, const std::string &cause) { return creature::harm(amount, cause); }
