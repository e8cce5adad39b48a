/*
 * Moves birds and butterflies, and the part of a bee's flight that they share. While alive they
 * follow a leader or wander at intervals, and an animation bobs the picture above the body. When
 * health runs out, harm() ends the animation and hands the picture's height over to a simulated
 * fall; step() keeps that going and removes the body later.
 */
#include "heart/flyer.h"

#include "engine/engine.h"
#include "engine/map/cells.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "junk/things.h"
#include "platform/chance.h"

static constexpr double FLIGHT = 24; // height of the pictures above the body

flyer::flyer(const std::string &name, int facing, Vec at)
{
	static const char *const colours[] = {"yellow", "cyan", "blue", "pink", "green", "orange", "red"};
	hovers = true;
	looks_left = name == "butterfly";
	const std::string image = name == "butterfly" ? std::string("butterfly3-") + util::random_set(colours) + ".png"
		: name == "bee"                           ? "bee-hind.png"
												  : "bird-gray.png";
	Make(name, facing, at,
		{.image = image,
			.radius = name == "bee" ? 2. : 4.,
			.health = 10,
			.filter = {high_cylinder, filter_mask_hover},
			.offset = {0, FLIGHT}});
	prop->scale.x = 1; // not mirrored at first
	// Makes the first step set off at once, unless the animal is led.
	ponder = WANDER - 1;
	Things::AddShadow(*this, name == "bee" ? "shadow-tiny.png" : "shadow-small.png");
	// A bee is neither counted nor set bobbing here, as activate() knows only the pictures of
	// birds and butterflies.
	if(name == "bee")
		return;
	if(name == "butterfly")
		Things::Count(*this, name);
	flyer::activate();
}

// Bobs up and down, each animal at its own pace.
void flyer::Bob(double to, double least, double most, Ease ease)
{
	// One bob at a time, so activate() may be called repeatedly.
	if(Effects::Plain() || bob)
		return;
	const double seconds = Chance::Real(least, most);
	bob = Engine::animations->Move(prop, {0, to}, seconds, ease, Repeat::ping_pong);
	bob->SetTime(Chance::Real(0, seconds));
}

void flyer::activate()
{
	if(dead)
		return;
	const bool bird = type == "bird";
	Play(bird ? "bird-run" : "butterfly3");
	if(bird)
		Bob(18, .2, .4, Ease::soft_ease_out);
	else
		Bob(18, .5, .7, Ease::soft_smooth);
}

void flyer::inactivate()
{
	creature::inactivate();
	wipe();
}

void flyer::wipe()
{
	Play(nullptr);
	if(bob)
		std::exchange(bob, nullptr)->Cancel();
}

void flyer::step()
{
	// The fall and the drawing order below still run for the dead, until the timer has passed.
	if(dead && Engine::Passed(death_timer))
		return Remove();
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	if(dead)
		return;
	++ponder;
	if(Led(10, 10) || ponder != WANDER)
		return;
	Wander(Chance::Real(0, 300), true);
	// A random start varies the wait before the next flight.
	ponder = Chance::Whole(1, 16);
}

bool flyer::harm(double amount, const std::string &)
{
	health -= amount;
	// Only the blow that kills gets past this; later ones change nothing but `health`.
	if(health > 0 || std::exchange(dead, true))
		return false;
	// The bobbing must end before the location is reset below, or it would go on moving the
	// picture.
	wipe();
	if(follow_order)
		Tillwick.RemoveFollower(*this);
	death_timer = Engine::step + 128;
	if(type == "butterfly")
	{
		Resources::SpriteTexture(prop, "butterfly-dead.png");
		prop->frame = 1;
	}
	prop->location = {};
	Engine::AddZ(*this, 18, 2);
	height->velocity = 2.5;
	Stop();
	body->SetFilter({low_cylinder, filter_mask_crawler});
	return false;
}
