/*
 * Builds a drone, takes it apart again and moves it between flying with power and lying dark on
 * the ground. The field powered is what the rest hangs on: power_down and power_up switch it and
 * then go through Settle or Rise, Lift and Face, so that height, collision filter and picture
 * change together. The field hover holds the current height animation, which Rise and Settle
 * cancel before they start their own.
 */
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "heart/drones/kinds.h"
#include "heart/sheeple.h"
#include "junk/effects.h"
#include "junk/things.h"
#include "platform/chance.h"

// The order matters: flames, lights and sign hang on prop, and Face at the end works on these
// pictures, so they have to exist by then.
drone::drone(const DroneKind &kind, Vec at) : own(kind)
{
	type = "drone";
	category = "drones";
	this->kind = shape = kind.shape;
	never_inactive = hovers = true;
	smart = Engine::difficulty > Game::EASY || shape == "triangle";
	// The random surplus keeps drones made together from running out together. power_up cuts it
	// off, as it leaves no more than FULL_BATTERY.
	battery = FULL_BATTERY + Chance::Whole(1, 1500);

	body = Map::physics.Make(
		{.place = at, .tag = type, .shapes = {{.radius = 7, .density = 1, .filter = AIRBORNE, .on_touch = Touch}}});
	body->thing = this;
	body->marks = OPENS_DOORS | CLOSES_DOORS;
	body->id = shoot_timer = Engine::GlobalID();

	prop = Resources::Picture(Engine::sprite_layer, kind.image, {.at = {0, HOVER_HEIGHT}, .body = body});
	prop->tag = type;
	Map::CalculateIsometricPriority(*this);
	flames = Resources::Picture(Engine::sprite_layer, kind.image, {.at = {0, -8}, .parent = prop});
	flames_alpha = Chance::Real();
	if(Effects::Rich() && !Record.drones_no_light_effects())
	{
		lights = Resources::Picture(Engine::sprite_layer, kind.image, {.parent = prop});
		lights->visible = false;
		lights->colour = {.1, .1, .1, .1};
		Engine::animations->Tint(lights, {.4, .4, .4, .4}, .2, Ease::linear, Repeat::ping_pong);
	}
	Things::AddShadow(*this, "shadow-large.png");
	if(Engine::difficulty < Game::HARD && !Record.drone_hide_warnings())
	{
		warning = Resources::Picture("red-warning.png");
		warning->solid = false; // presses go to what lies behind it
		warning->colour = Drones::colors.at(shape);
	}
	// Only a drone made on a symbol marker gets a sign. Shoot goes by it too: a drone with a sign
	// throws symbols instead of firing lasers.
	if(Things::symbols.contains(Map::markerGrid[Map::PhysicsIsoToGrid(at)]))
	{
		sign = Resources::Picture(Engine::sprite_layer, shape, {.at = {2, 24}, .parent = prop});
		if(const Curve *glow = Resources::Animation("symbol-glow"))
			Engine::animations->Animate(sign, *glow);
	}
	enable_scanner();
	Face();
	Hover();
}

// hover is emptied as it is cancelled, so a second call doesn't cancel the same animation again.
void drone::wipe()
{
	wipe_scanner();
	RemovePredictionPath();
	for(const PropRef &part : {flames, lights, sign})
		Engine::sprite_layer.Remove(part);
	Engine::hud_layer.Remove(warning);
	if(hover)
		std::exchange(hover, nullptr)->Cancel();
}

// The check makes a repeated call do nothing, so the drone is counted once. From the moment it
// leaves the set, held owns it and keeps it alive through Thing::Remove, until Retire takes it
// over.
void drone::Remove()
{
	if(!Drones::objects.Contains(this))
		return;
	Director::AddStatistic("drones", shape);
	--Drones::shapes_count[shape];
	std::unique_ptr<drone> held = Drones::objects.Remove(this);
	Thing::Remove();
	Things::Retire(std::move(held));
}

// Bobs up and down, each drone at its own pace.
void drone::Hover()
{
	constexpr double LOWEST = 17.5;
	if(Effects::Plain())
		return;
	const double seconds = Chance::Real(.8, 1);
	hover = Engine::animations->Move(prop, {0, LOWEST}, seconds, Ease::soft_smooth, Repeat::ping_pong);
	// Starting at a random point of the movement keeps drones made together from bobbing in step.
	hover->SetTime(Chance::Real(0, seconds));
}

// Hover starts the bobbing only when the way up has ended, so the two movements don't pull at the
// same picture at once.
void drone::Rise()
{
	flames->visible = true;
	if(hover)
		hover->Cancel();
	hover = Engine::animations->Move(prop, {0, HOVER_HEIGHT}, .25, Ease::soft_smooth);
	hover->OnEnd(*this, [this] { Hover(); });
}

// No bobbing follows, so the drone stays down until Rise.
void drone::Settle()
{
	flames->visible = false;
	if(hover)
		hover->Cancel();
	hover = Engine::animations->Move(prop, {0, SETTLE_HEIGHT}, .4, Ease::soft_smooth);
}

// An airborne drone passes over low things, and nothing slows it down.
void drone::Lift(bool airborne)
{
	body->SetFilter(airborne ? AIRBORNE : GROUNDED);
	body->SetDamping(airborne ? 0 : 2);
}

// The battery is empty: the drone settles on the ground and forgets everything.
void drone::power_down()
{
	constexpr int PAUSE = 50;
	// Without this check a repeated call would push ask_timer back each time.
	if(!std::exchange(powered, false))
		return;
	battery = 0;
	erase_memory();
	Settle();
	Lift(false);
	for(const PropRef &part : {lights, sign})
		if(part)
			part->visible = false;
	Engine::hud_layer.Remove(warning);
	// Needs powered to be false already, since Face chooses the dark pictures by it.
	Face();
	ask_timer = Engine::step + PAUSE;
	RemovePredictionPath();
}

// Returns false if the drone can't be woken, and true even if it was running already and just got
// charged. An amount of 0 stands for STANDARD_CHARGE.
bool drone::power_up(double amount)
{
	constexpr int WAKING = 24;
	if(dead || nilled || Sheeple::AllRise())
		return false;
	battery = std::min(battery + (amount ? amount : STANDARD_CHARGE), FULL_BATTERY);
	if(!std::exchange(powered, true))
	{
		Rise();
		Lift(true);
		// Until these 24 ticks have passed, step stops before it steers or shoots.
		wake_timer = Engine::step + WAKING;
		// Damage doesn't wear off without power, so the old electrical damage would otherwise come
		// back with the drone. Structural and acid damage stay.
		electrical_damage = 0;
		Things::ClearWater(*this);
		Face();
	}
	if(sign)
		sign->visible = true;
	enable_scanner();
	return true;
}

// Battery, damage and waypath_index are kept, so the drone still knows which path it belongs to.
void drone::erase_memory()
{
	targets.clear();
	goal = Goal::none;
	plan = Plan::none;
	travel = attack = visual = stuck = plan_success = plan_fail = false;
	current_target = nullptr;
	travel_timeout = stuck_count = 0;
	uncollide_timer.reset();
	Engine::shadow_layer.Remove(scanner);
	fan.clear();
}

// Shows the one of eight pictures that comes closest to where the drone looks.
void drone::Face()
{
	constexpr double STEEP = .8, FLAT = .1;
	constexpr int DARK = 8, GLOW = 16; // added to a frame: the same without power, and its lights
	const bool right = aim.x >= 0;
	// The pictures go round from 1, looking up, by way of 3, left, and 5, down, to 7, right. An
	// aim of (.7, .7) gives 6, which is shown as 14 without power and has its lights at 22.
	int frame = aim.y >= STEEP ? 5
		: aim.y >= FLAT        ? (right ? 6 : 4)
		: aim.y >= -FLAT       ? (right ? 7 : 3)
		: aim.y >= -STEEP      ? (right ? 8 : 2)
							   : 1;
	// Without an aim the drone keeps its heading. The shown frame may be a dark one, so 14 is
	// first brought back to 6.
	if(aim == Vec())
		frame = (prop->frame - 1) % DARK + 1;
	const int shown = powered ? frame : frame + DARK;
	if(std::exchange(prop->frame, shown) != shown && shape != "circle")
		flames_timer = 0; // the flames lean with the hull
	if(lights)
		lights->frame = frame + GLOW;
	if(shape == "triangle")
		flames->location = {frame == 3 ? -5. : frame == 7 ? 5. : 0., -8};
}

// Lets the flames beneath the drone flicker.
void drone::Flames()
{
	constexpr int FIRST = 33, FRAMES = 8;
	const int facing = prop->frame;
	flames->priority = prop->priority + (shape == "triangle" ? 1 : -1);
	if(Engine::Passed(flames_timer))
	{
		flames_timer = Engine::step + Chance::Whole(1, 3);
		int row = 0;
		if(shape == "square")
			row = facing % 2;
		else if(shape == "triangle")
			row = facing == 1 || facing == 5 ? 1 : facing == 4 || facing >= 7 ? 2 : 0;
		// A triangle with frame 8 takes row 2 and so one of the pictures 49 to 56.
		flames->frame = FIRST + row * FRAMES + Chance::Whole(0, FRAMES - 1);
	}
	if(!Effects::Rich())
		return;
	// Once it has touched a limit, the brightness climbs by .02 a call up to 1 and sinks half as
	// fast down to .5.
	flames_alpha += flames_delta;
	if(flames_alpha <= .5)
		flames_delta = .02;
	else if(flames_alpha >= 1)
		flames_delta = -.01;
	flames->colour = {flames_alpha, flames_alpha, flames_alpha, flames_alpha};
}
