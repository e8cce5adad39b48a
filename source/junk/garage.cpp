/*
 * Stores energy and spends it on drones. fluctuate() changes the store, and step() runs Door(),
 * whose states go from closed through waiting and opening to closing, with introducing in between
 * if a drone came out. door_timer paces them, and the leaf's frame tells how far the door is open.
 * When explode is set, step() clears parts of the picture away and the garage flies up instead.
 */
#include "junk/garage.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/paths.h"
#include "engine/map/shapes.h"
#include "heart/drones.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "junk/things.h"
#include "platform/chance.h"

#include <cmath>

static constexpr double FULL = 10000;
static constexpr int DOOR_OPEN = 14; // the door's last frame

static void Garage_Collision(Fixture &, Fixture &other, Contact &)
{
	if(other.body->thing.get() == &Tillwick && Record.garage_story.Given())
		Director::AddStory(Record.garage_story());
}

// The drones that it lets out: those that the level names for garages, or else those on patrol.
static TextList Shapes()
{
	for(const auto *setting : {&Record.segment_garage_drones, &Record.segment_drone_patrollers})
	{
		TextList known = (*setting)();
		// Shapes without a colour are dropped, since ChooseShape() looks the colour up with at(),
		// which throws if there is none. If that empties the first list, the second gets its turn.
		std::erase_if(known, [](const std::string &shape) { return !Drones::colors.contains(shape); });
		if(!known.empty())
			return known;
	}
	return {"circle"};
}

static int MostDrones()
{
	const bool weak = Game::mobile && Effects::Plain() && Record.max_drones_mobile_lowfx.Given();
	return weak ? Record.max_drones_mobile_lowfx() : Record.max_drones();
}

garage::garage(const std::string &size, int facing, Vec at)
	: most_drones(MostDrones()),
	  factor(Record.garage_chargeup_factor()),
	  shapes(Shapes())
{
	never_inactive = true;
	const bool mini = size == "garage-mini";
	const double side = mini ? 64 : 96;
	Stand("garage", facing, at, Garage_Collision, Map::IsoRect(side, side), {0, mini ? -16. : 64.});
	kind = mini ? "mini" : "full";
	for(Tile each : {Tile{1, 1}, Tile{-1, 1}, Tile{0, 2}})
		Map::SetPathTile(map_tile + each, Map::completely_blocked);
	Map::Matrix(Map::PhysicsIsoToGrid(at)).charger = this;
	if(Record.garages_start_full())
		energy = FULL;

	prop = Picture(mini ? "garage-mini.png" : "garage-machine.png", {0, mini ? 18. : 0.});
	Map::CalculateIsometricPriorityXYProp(*prop, body->Location());
	priority = prop->priority;
	// With plain effects light stays null, which is why step() tests it before it calls Light().
	if(!Effects::Plain())
	{
		light = Picture("garage-pulse.png", {-18, 40}, 1);
		light_until = Engine::step + 128;
	}
	panel = Picture("garage-mini-panel.png", {-12, -11}, 1);
	panel->frame = 0;
	warning = Picture("garage-mini-warning.png", {-26, -1}, 1);
	warning->visible = false;
	hole = Picture("garage-mini-hole.png", {34, -10}, -2);
	leaf = Picture("garage-lift.png", {25, -13}, 1);
	ChooseShape();
}

void garage::ChooseShape()
{
	// Both ends can be drawn, so the last index is size() - 1. The list has at least one entry,
	// because Shapes() falls back on the circle.
	shape = shapes[Chance::Whole(0, int(shapes.size()) - 1)];
	panel->colour = warning->colour = Drones::colors.at(shape);
}

void garage::wipe()
{
	ShowWarning(false);
	appliance::wipe();
}

void garage::fluctuate(double amount)
{
	if(exploded)
		return;
	if(amount > 0)
	{
		// Gains are scaled and rounded up: 3 at a factor of .5 gives 2. Losses are taken as they
		// are.
		amount = std::ceil(amount * factor);
		light_until = Engine::step + 128;
	}
	// A loss leaves at least 1; the store drops to 0 when the door has closed after a run.
	energy = std::clamp(energy + amount, 1., FULL);
}

void garage::step()
{
	constexpr int PANEL_FRAMES = 6;
	if(exploded)
		return Fly();
	if(light && Engine::Passed(light_timer))
		Light();
	Door();
	// One frame for each 1000, up to 6. The last frame is reached at 6000, which is also what
	// Door() asks for.
	panel->frame = std::clamp(int(energy / 1000), 0, PANEL_FRAMES);
	if(!explode)
		return;
	for(const PropRef &each : {light, panel, warning, hole})
		Engine::sprite_layer.Remove(each);
	ShowWarning(false);
	FlyUp();
}

// A light flickers at two places in turn while energy arrives.
void garage::Light()
{
	constexpr int FRAMES = 8;
	// 128 ticks after the last gain the light goes out, and it starts again when fluctuate() moves
	// light_until on.
	if(Engine::step >= light_until)
	{
		light->frame = 0;
		return;
	}
	light_timer = Engine::step + Chance::Whole(0, 2);
	if(++light->frame < FRAMES)
		return;
	light->frame = 0;
	light_timer = Engine::step + Chance::Whole(12, 24);
	light_aside = !light_aside;
	light->location = light_aside ? Vec(19, 24) : Vec(-18, 40);
}

void garage::ShowWarning(bool seen)
{
	// The old tint is cancelled first, so two never work on the warning at once. It may stop at a
	// faded colour, hence the full colour is set again below.
	if(alarm)
		std::exchange(alarm, nullptr)->Cancel();
	warning->visible = seen;
	if(!seen || Effects::Plain())
		return;
	warning->colour = Drones::colors.at(shape);
	alarm = Engine::animations->Tint(warning, {0, 0, 0, 0}, .2, Ease::smooth, Repeat::ping_pong);
}

void garage::Door()
{
	constexpr double ENOUGH = 6000;
	// Energy alone isn't enough: there must also be fewer drones than most_drones. The number
	// isn't checked again before the drone comes out.
	if(state == closed && energy >= ENOUGH && Drones::objects.Size() < most_drones)
	{
		state = waiting;
		door_timer = Engine::step + 96;
		ShowWarning(true);
		Audio::PlaySound("triangle-alert", prop);
	}
	else if(state == waiting && Engine::Passed(door_timer))
	{
		state = opening;
		Audio::PlaySound("rev", prop);
	}
	else if(state == opening && Engine::Passed(door_timer))
	{
		door_timer = Engine::step + 2;
		// The leaf moves one frame at a time, with 2 ticks set between them, until it reaches
		// frame 14.
		if(++leaf->frame < DOOR_OPEN)
			return;
		// If no drone came, it closes at once; the 40 ticks matter just to introducing.
		state = IntroduceDrone() ? introducing : closing;
		door_timer = Engine::step + 40;
	}
	else if(state == introducing && Engine::Passed(door_timer))
		state = closing;
	else if(state == closing)
	{
		ShowWarning(false);
		// Closing has no timer, so the leaf goes back one frame in every tick.
		if(leaf->frame > 1)
		{
			--leaf->frame;
			return;
		}
		state = closed;
		// This also drops what arrived while the door was moving, and it happens even if no drone
		// came out.
		energy = 0;
		ChooseShape();
	}
}

// A drone comes out of the hole and flies to a place in front of the garage. False: there can't be another one, or the
// level is won.
bool garage::IntroduceDrone()
{
	if(Engine::won)
		return false;
	const Vec at = prop->WorldLocation();
	drone *made = As<drone>(Things::New("drone-" + shape, -orientation, at + Vec(-10 * orientation, -20)));
	if(!made)
		return false;
	// The goal and priority are set before ai() and step(), which run right here. Facing 1, the
	// drone starts at (-10, -20) from the picture and heads for (40, -50); facing -1, x is
	// mirrored.
	made->arena_dest = at + Vec(40 * orientation, -50);
	made->arena_priority = hole->priority;
	made->ai();
	made->step();
	Drones::AssignRandomWaypath(shape, *made);
	return true;
}
