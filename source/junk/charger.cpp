/*
 * Keeps a store of energy, hands it to drones as shots and passes the surplus into tubes.
 * fluctuate sets the store, and with it the light and the indicator; request_power draws on it
 * through fluctuate, while Feed takes its packets directly. step runs this until `explode` is set,
 * then leaves the rest to the flight of the base class.
 */
#include "junk/charger.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/paths.h"
#include "engine/map/shapes.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "junk/effects.h"
#include "junk/machine.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "platform/chance.h"

#include <cmath>

// What each kind gives to a drone, and what that costs the charger. `raise` lifts its picture.
struct ChargerKind
{
	const char *image;
	double raise, charge, cost;
};
static const std::map<std::string, ChargerKind> charger_kinds{{"battery", {"battery-machine.png", 22, 750, 1000}},
	{"collect", {"charge-machine-tiles.png", 0, 1000, 0}}, {"protect", {"protect-machine.png", 22, 1500, 0}}};

static constexpr double FULL = 10000;

charger::charger(const std::string &name, int facing, Vec at) : id(Engine::GlobalID())
{
	constexpr int CIRCLE_MARKER = 110, FULL_FRAME = 6;
	never_inactive = true;
	// Takes the part after the hyphen; without one, find gives npos, npos + 1 is 0 and the whole
	// name stays. The result must be a key of charger_kinds, or `at` throws below.
	const std::string made = name.substr(name.find('-') + 1);
	const bool large = made == "collect";
	Stand("charger", facing, at, nullptr, large ? Map::IsoRect(64, 64, {0, -16}) : Map::whole_diamond);
	category = "charger";
	// Stand has set `kind` to "charger", so the real one goes in after it; `type` stays, as the
	// list goes by it.
	kind = made;
	red = Map::markerGrid[Map::PhysicsIsoToGrid(at)] == CIRCLE_MARKER;

	const Cell cell = Map::PhysicsIsoToGrid(at);
	Map::Matrix(cell).charger = this;
	if(large)
	{
		// Stand blocked one tile; a large charger blocks three more. Beside its own cell, those of
		// three neighbours that exist point to it as well.
		for(Tile each : {Tile{1, 1}, Tile{-1, 1}, Tile{0, 2}})
			Map::SetPathTile(map_tile + each, Map::completely_blocked);
		for(Tile each : {Tile{-1, 1}, Tile{1, -1}, Tile{0, 2}})
			if(MapCell *beside = Map::OffsetMatrix(cell, each))
				beside->charger = this;
	}

	const ChargerKind &look = charger_kinds.at(kind);
	prop = Picture(large && red ? "charge-machine-tiles-red.png" : look.image, {0, look.raise});
	Map::CalculateIsometricPriority(*this);
	priority = prop->priority;
	if(large)
		prop->frame = FULL_FRAME;
	if(kind == "battery")
	{
		indicator = Picture(look.image, {}, 1);
		indicator->colour = {.733, .894, .898, 1};
		Engine::animations->Tint(indicator, {.682, .941, .949, 1}, .5, Ease::soft_smooth, Repeat::ping_pong);
	}
	factor = Record.battery_chargeup_factor();
	cost = Record.charger_recharge_cost.Or(look.cost);
	if(Record.chargers_start_full())
		energy = FULL;
	tubes.Build(cell);
	tube_timer = Chance::Whole(1, 32);
	blink_timer = Chance::Whole(0, 4);
	blink_frame = Chance::Whole(2, 10);
	// An amount of 0 leaves a battery's energy as it is, but fills the endless kinds, and shows
	// indicator and light from the start.
	fluctuate(0);
}

void charger::wipe()
{
	ShowStream(false);
	appliance::wipe();
}

// A beam of light stands over a charger that has much to give.
void charger::ShowStream(bool seen)
{
	const bool small = kind == "battery";
	if(!seen || kind == "protect" || (small && Effects::Plain()))
		return Effects::ReleaseStream(effect);
	// fluctuate comes here at each change, so a stream that already stands is left alone.
	if(effect)
		return;
	const Colour light = red ? Colour{1, .5, .5} : Colour{.647, .808, .796};
	Colour dark = red ? Colour{.75, .25, .25} : Colour{.561, .722, .71};
	dark.a = Effects::Plain() ? 1 : .5;
	effect = Effects::StreamNew({small ? 0. : -4. * orientation, 0}, light, {}, priority - 1, false);
	effect->parent = prop;
	effect->xmult = .5;
	effect->yoffset = small ? 23 : 27;
	for(const PropRef &part : {effect->prop, effect->prop2, effect->prop3})
		part->place_prop = prop;
	effect->prop2->colour_prop = effect->prop;
	Engine::animations->Tint(effect->prop, dark, 2, Ease::soft_smooth, Repeat::ping_pong);
	Effects::StreamStep(*effect);
}

void charger::fluctuate(double amount)
{
	constexpr double BRIGHT = 8000, A_FRAME = 2000;
	if(exploded)
		return;
	// The factor counts for gains alone: with 1.5, 75 becomes 113, as 112.5 is rounded up. A
	// battery keeps at least 1, even after drain_all_energy.
	if(amount > 0)
		amount = std::ceil(amount * factor);
	energy = Endless() ? FULL : std::clamp(energy + amount, 1., FULL);
	if(indicator)
	{
		// At 5000 the frame is 3; up to 2000 the result is 1, shown as 0.
		const int frame = int(std::ceil(energy / A_FRAME));
		indicator->frame = frame >= 2 ? frame : 0;
	}
	ShowStream(energy >= BRIGHT);
}

void charger::request_power(Thing &drone)
{
	if(!switched_on || disabled || exploded || Engine::won || energy < cost || Sheeple::AllRise())
		return;
	fluctuate(-cost);
	soul &shot = Symbols::NewSoul({.at = body->Centre() + Vec(0, 18), .sheet = "charge-shot.png"});
	shot.energy = charger_kinds.at(kind).charge;
	shot.animate_to_drone(drone);
}

void charger::step()
{
	if(exploded)
		return Fly();
	if(kind == "protect" && switched_on && Engine::Passed(blink_timer))
		Blink();
	Feed();
	if(!explode)
		return;
	ShowStream(false);
	FlyUp();
	if(kind == "collect")
		Director::CheckBeamMachines();
}

// A light runs over the machine, and rests.
void charger::Blink()
{
	constexpr int FIRST = 2, LAST = 5, ROUND = 12;
	// Of the eleven counts in a round, 2 to 5 move the light and 6 to 12 hold picture 2.
	if(blink_frame > ROUND)
		blink_frame = FIRST;
	prop->frame = blink_frame <= LAST ? blink_frame : FIRST;
	blink_timer = Engine::step + 2;
	++blink_frame;
}

// The energy that it can spare flows on through its tube.
void charger::Feed()
{
	constexpr double PACKET = 250, SPARE = 8250;
	// A battery sends above 8250, so after a packet of 250 it still has over 8000 and keeps its
	// light. Inject is asked last because a success has to be paid for, by energy or by a pause.
	if(switched_on && energy > SPARE && (!Endless() || Engine::Passed(tube_timer)) && tubes.Inject(PACKET))
	{
		if(Endless())
			tube_timer = Engine::step + Chance::Whole(16, 48);
		else
			energy -= PACKET;
	}
	tubes.Animate(*this);
}

// It switches once for each touch, however long the player leans against it.
void charger::touch_switch()
{
	constexpr int LETS_GO = 4;
	// exchange notes this touch and yields the last one. With the last at step 100, a touch at 104
	// counts as leaning and one at 105 as new.
	if(Engine::step > std::exchange(touched, Engine::step) + LETS_GO)
		flip_switch();
}

// Only on hard can a charger be switched on again.
void charger::flip_switch()
{
	if(kind != "protect" || exploded || !Engine::Passed(switch_time))
		return;
	if(switched_on)
		return SwitchOff();
	if(Engine::difficulty < Game::HARD || Engine::won)
		return;
	switched_on = true;
	prop->frame = 2;
	switch_time = Engine::step + 64;
	Audio::PlaySound("charger-powerup");
}

// When the last charger is switched off, the drones lose their power and the machines of the factory blow up.
void charger::SwitchOff()
{
	// Cleared before Director is asked, so that this charger doesn't count as on.
	switched_on = false;
	prop->frame = 1;
	switch_time = Engine::step + 32;
	Audio::PlaySound("charger-powerdown", nullptr, 1, false, true);
	if(Director::AnyChargersOn())
		return;
	Drones::DrainALotOfEnergy();
	Things::RemoveAllKind("soul");
	for(machine &each : Things::All<machine>())
		each.explode = true;
}
