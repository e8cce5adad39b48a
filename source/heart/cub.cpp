/*
 * Steers a cub that eats, obeys, dashes or wanders, in that order. ai chooses a goal and sets the
 * speed towards or away from it, and step times what was begun with ponder, which ai puts back to
 * 0.
 */
#include "heart/cub.h"

#include "engine/director.h"
#include "engine/engine.h"
#include "engine/map/paths.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "junk/things.h"
#include "platform/chance.h"

static constexpr int CUB_MEAL = 64, CUB_WANDER = 128;

cub::cub(int facing, Vec at)
{
	low = true;
	Make("cub", facing, at,
		{.image = "bear-cub-sheet.png",
			.radius = 5,
			.health = 1000,
			.filter = GROUND,
			.on_touch = Grab,
			.offset = {0, 4},
			.mass = 0,
			.density = 2,
			.damping = 2,
			.shadow = 40,
			.feet = -7});
	ponder = Chance::Whole(1, 40);
	Things::AddItem(*this);
	Engine::AddThinker(*this);
}

void cub::step()
{
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	Things::Float(*this, {-5, 13});
	++ponder;
	if(Chew(CUB_MEAL))
		return Play("cub-eat");
	if(!Led(5, 5) && !Dash() && ponder == CUB_WANDER)
	{
		Wander(Chance::Real(5, 30), true);
		ponder = Chance::Whole(1, 48);
	}
	Play(Fast(2) ? "cub-walk" : "cub-sit");
}

void cub::ai()
{
	constexpr double SCENT = 640;
	const Vec from = body->Centre();
	// Stands before the early return, so the story can also come up while the cub eats or follows.
	if(Things::InView(from, {}) && !Tillwick.wakeup)
		Director::AddStory("small-bear");
	if(eating || follow_order || !waypoints.empty())
		return;
	Thing *goal = Food(false);
	const double his = (from - Tillwick.body->Centre()).Length();
	// Held fruit wins only when strictly nearer than the food found: at 200 against 200 the cub
	// keeps to the food.
	if((Tillwick.active_item_name == "apple" || Tillwick.active_item_name == "orange") && his < SCENT
		&& (!goal || his < (from - goal->body->Centre()).Length()))
		goal = &Tillwick;
	if(!goal || !Map::CanSee(from, goal->body->Centre()))
		return;
	const double speed = (water ? 125 : 50) * (Things::bosses.Size() ? -1 : 1);
	const Vec way = util::unit(goal->body->Centre() - from) * speed;
	body->SetVelocity(way);
	Face(way.x);
	target = goal;
	ponder = 0;
}
