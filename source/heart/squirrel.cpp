/*
 * Drives a small animal that eats, dashes, follows or roams. Each step tries these in that order,
 * and the first that applies rules out the rest. The counter `ponder` rises by one a step and sets
 * off a roam when it equals WANDER. Going after food puts it back to zero, so that a roam doesn't
 * soon replace the velocity set towards the food.
 */
#include "heart/squirrel.h"

#include "engine/dialog.h"
#include "engine/engine.h"
#include "engine/map/cells.h"
#include "engine/util.h"
#include "heart/items.h"
#include "junk/things.h"
#include "platform/chance.h"

static constexpr int SQUIRREL_MEAL = 96;
static constexpr double HEALTHY = 500;

squirrel::squirrel(int facing, Vec at)
{
	low = true;
	Make("squirrel", facing, at,
		{.image = "squirrel-deck.png",
			.health = HEALTHY,
			.filter = GROUND,
			.on_touch = Grab,
			.offset = {-12 * facing, 5},
			.shadow = 34,
			.feet = -4});
	// A random start keeps squirrels made together from roaming in the same step.
	ponder = Chance::Whole(1, 40);
	Things::AddItem(*this);
	Play("squirrel-scout");
	Engine::AddThinker(*this);
}

void squirrel::step()
{
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	Things::Float(*this, {1.5, 13});
	if(shadow)
		shadow->location.x = prop->location.x;
	++ponder;
	if(health_status && health_status->visible)
		Dialog::UpdateStatusBar(*health_status, health, HEALTHY);
	if(Chew(SQUIRREL_MEAL))
	{
		Things::FollowEffect(*this);
		return Play("squirrel-eat");
	}
	if(Dash())
		Play("squirrel-run");
	else if(Led(10, 15))
		Play(moving ? "squirrel-run" : "squirrel-scout");
	else if(ponder == WANDER)
		Roam();
}

// A squirrel runs, or sits up and looks about; it never walks.
void squirrel::Roam()
{
	constexpr double SLOWEST = 100;
	double speed = Chance::Real(0, 300);
	ponder = Chance::Whole(1, 16);
	Vec way = Wander(speed, true);
	if(run_n != Vec())
	{
		// Taking `run_n` clears it, so it steers one roam only.
		way = std::exchange(run_n, {});
		// A speed of 40 is first raised to 100 and becomes 150; 300 becomes 450.
		speed = std::max(speed, SLOWEST) * 1.5;
	}
	// Only the sideways part counts: speed 180 with way.x 0.5 gives 90, so the squirrel stays put.
	const bool runs = std::abs(way.x * speed) >= SLOWEST;
	body->SetVelocity(runs ? way * speed * Vec(1, .5) : Vec());
	Face(way.x);
	Play(runs ? "squirrel-run" : "squirrel-scout");
	const int aside = way.x < 0 ? 1 : -1;
	prop->location = {(runs ? 12 : 5) * aside, 5};
}

void squirrel::ai()
{
	constexpr double SPEED = 250;
	if(eating || follow_order || !waypoints.empty())
		return;
	Thing *food = Food(true);
	if(!food)
		return;
	const Vec way = util::unit(food->body->Centre() - body->Centre());
	body->SetVelocity(way * SPEED);
	target = food;
	ponder = 0;
	Face(way.x);
	prop->location = {way.x < 0 ? 12 : -12, 5};
}

bool squirrel::harm(double amount, const std::string &cause)
{
	constexpr int BAR_TIME = 256;
	// The first hit creates the bar; later ones show it again.
	if(health_status)
		Dialog::ShowStatusBar(*health_status, BAR_TIME);
	else
		health_status = Dialog::CreateStatusBar(*this, "health", BAR_TIME, {12, 16});
	return creature::harm(amount, cause);
}

bool squirrel::convert_item(const Thing &food) const { return IsFoodSeed(food.type); }

void squirrel::wipe()
{
	Play(nullptr);
	Dialog::RemoveStatusBar(health_status.get());
}
