/*
 * Puts single machines on a test map and drives them by their own methods and by ticks of the
 * game. Many checks come in pairs, just before and just after something is due, so a change of
 * timing shows as well as a change of result. Each test gets a Kitchen of its own, with a new game
 * and one cell where the machine usually goes. As turns a Thing into the type whose fields the
 * test reads.
 */
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/map.h"
#include "engine/map/cells.h"
#include "heart/drones.h"
#include "heart/tillwick.h"
#include "junk/beam.h"
#include "junk/charger.h"
#include "junk/effects.h"
#include "junk/fridge.h"
#include "junk/garage.h"
#include "junk/harvest.h"
#include "junk/machine.h"
#include "junk/pod.h"
#include "junk/posters.h"
#include "junk/repeater.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "junk/vendor.h"
#include "play.h"

#include <gtest/gtest.h>

struct Kitchen : testing::Test
{
	// Has to stay the first member: members are set up in this order, and the places below are
	// worked out from the map it loads.
	Play game{"field"};
	const Cell cell{5, 32};
	const Tile tile = Map::GridToIsoStaggerTile(cell);
	const Vec here = Map::GridToIsoStaggerPoint(cell);
};

// Food lies in the fridge in rows, and every other row is shorter.
TEST_F(Kitchen, FridgeStacksWhatItWants)
{
	struct
	{
		int tile, orientation;
		const char *food;
		int number;
		// Where the last piece lies, measured from the cell. The fifth apple begins the second row
		// and the eighth the third, so the rows have four and three.
		Vec place;
	} cases[] = {{126, -1, "apple", 1, {-8, 4}}, {126, -1, "apple", 5, {-7, 8}}, {126, -1, "apple", 8, {-8, 12}},
		{139, 1, "orange", 6, {-2, -3}}};
	for(const auto &each : cases)
	{
		Map::SetMatrixStructure(tile, each.tile);
		fridge &cold = As<fridge>(*Things::New("fridge", each.orientation, here));
		EXPECT_FALSE(cold.ThrowInventory(each.food, Tillwick.prop)) << "it is shut";
		cold.OpenUp(true);
		for(int i = 0; i < each.number; ++i)
			ASSERT_TRUE(cold.ThrowInventory(each.food, Tillwick.prop));
		const PropRef last = cold.TopInventoryItem()->prop;
		// Asks the fridge to shut before each of fifteen ticks, and looks at the food after that.
		for(int i = 0; i < 15; ++i, game.Ticks(1))
			cold.OpenUp(false);
		EXPECT_NEAR(last->location.x, here.x + each.place.x, 1e-6) << each.number;
		EXPECT_NEAR(last->location.y, here.y + each.place.y, 1e-6) << each.number;
		// The two calls together must lower the total by one.
		const int wanted = cold.TotalWantItems();
		cold.RemoveTopInventory(true);
		cold.RemoveTopInventory();
		EXPECT_EQ(cold.TotalWantItems(), wanted - 1);
		// Clears the cell for the next case.
		cold.Remove();
	}
}

TEST_F(Kitchen, VendorPaysForSixteen)
{
	vendor &machine = As<vendor>(*Things::New("vendor", 1, here));
	// One too few, so nothing may come however long it waits. With the sixteenth, the package
	// comes on the tenth tick, not before.
	machine.symbols = 15;
	game.Ticks(50);
	EXPECT_FALSE(Things::FindFirst("package"));
	++machine.symbols;
	game.Ticks(9);
	EXPECT_FALSE(Things::FindFirst("package"));
	game.Ticks(1);
	EXPECT_TRUE(Things::FindFirst("package"));

	// A vending machine accepts symbols of its own shape, whatever the level of effects. Other symbols burst on it.
	for(const int effects : {3, 1})
	{
		Effects::level = effects;
		// Starts from 0, so the circle makes it 1 and the square must leave it at 1.
		machine.symbols = 0;
		for(const char *shape : {"circle", "square"})
		{
			const Link<symbol> coin = &Symbols::New(shape, here - Vec(0, 30));
			// The symbol starts below the machine and flies up into it.
			coin->body->SetVelocity({0, 120});
			game.Ticks(40);
			EXPECT_EQ(machine.symbols, 1) << shape << " at level " << effects;
		}
	}
}

// All energy that a repeater has gathered runs through a tube, cell by cell, to the machine at its end.
TEST_F(Kitchen, EnergyRunsThroughTubes)
{
	// The end of the tube: it adds up the energy it gets and remembers when the last of it came.
	struct taker : Thing
	{
		double energy = 0;
		int when = 0;
		void fluctuate(double amount) override
		{
			energy += amount;
			when = Engine::step;
		}
	};
	taker &end = Things::Make<taker>();
	// Three cells in a diagonal row, numbered 1 to 3 along the tube. The last one leads to the
	// taker.
	for(int i = 0; i < 3; ++i)
	{
		MapCell &each = *Map::OffsetMatrix(cell, {i, -i});
		each.tubes[7] = i + 1;
		each.overlay = 290;
		if(i == 2)
			each.charger = &end;
	}
	repeater &source = As<repeater>(*Things::New("repeater", 1, here));
	source.energy_buildup = 500;
	game.Ticks(1);
	// Taken after the first tick, in which the repeater gives away all it has. The energy arrives
	// 20 ticks later, and in one piece.
	const int start = Engine::step;
	EXPECT_EQ(source.energy_buildup, 0);
	ASSERT_TRUE(game.Until([&] { return end.energy > 0; }, 40));
	EXPECT_EQ(end.energy, 500);
	EXPECT_EQ(end.when, start + 20);
}

// Twenty pulls without a pause tear a poster down. If it is left alone, it pastes itself up again.
TEST_F(Kitchen, PostersAreTornAndHeal)
{
	MapCell &front = Map::Matrix(cell);
	front.poster = 1;
	front.poster_tile = 118;
	front.poster_view = true;
	front.poster_kind = "apple";
	front.poster_type = "tile";
	Posters::AddMatrix(front);
	EXPECT_FALSE(Posters::Tear(front, 1)) << "he looks away";
	// Ten pulls are half of what is needed: the poster is damaged but still up.
	for(int tick = 0; tick < 10; ++tick, game.Ticks(1))
		EXPECT_TRUE(Posters::Tear(front, -1));
	EXPECT_GT(front.poster, 1);
	game.Ticks(100);
	EXPECT_EQ(front.poster, 1);
	int ticks = 0;
	// It takes the full twenty again, so the earlier ten no longer count. The limit of 40 ends the
	// loop if the poster never comes down.
	for(; front.poster_view && ticks < 40; ++ticks, game.Ticks(1))
		Posters::Tear(front, -1);
	EXPECT_EQ(ticks, 20);
	EXPECT_EQ(Posters::counts["apple"], 0);
	EXPECT_TRUE(Things::FindFirst("trash"));
}

// The least that can ask for power: a thing with a place and no body.
struct thirsty : Thing
{
	thirsty(Vec at)
	{
		prop = std::make_shared<Prop>();
		prop->location = at;
	}
};

// A battery has the energy for five shots. Tubes charge it again.
TEST_F(Kitchen, BatteryRunsOut)
{
	charger &battery = As<charger>(*Things::New("charger-battery", 1, here));
	thirsty &drone = Things::Make<thirsty>(here + Vec(200, 50));
	// Seven requests, but five souls: the last two get nothing, and an energy of 1 is left.
	for(int shot = 0; shot < 7; ++shot)
		battery.request_power(drone);
	EXPECT_EQ(battery.energy, 1);
	EXPECT_EQ(Things::OfKind("soul").size(), 5u);
	// More than it can hold, so it stops at 10000.
	battery.fluctuate(20000);
	EXPECT_EQ(battery.energy, 10000);
	Director::AddStatistic("sheeple", "guy"); // the only one has risen
	// With nobody left to raise, the request costs no energy.
	battery.request_power(drone);
	EXPECT_EQ(battery.energy, 10000);
	game.Ticks(100);
	battery.explode = true;
	game.Ticks(1);
	// One tick after the explosion it no longer counts as a charger; 130 ticks later the thing
	// itself has to be gone.
	EXPECT_FALSE(Things::FindClosestCharger(here));
	game.Ticks(130);
	EXPECT_FALSE(Things::FindFirst("charger"));
}

// A machine that was blown up still blocks views and shots, but one can walk there.
TEST_F(Kitchen, BlownUpMachinesStillHide)
{
	// Looks from 60 units left of the place to 60 units right of it, straight through the machine.
	const auto free = [](auto cast, Vec at) { return cast(at - Vec(60, 0), at + Vec(60, 0)); };
	for(const auto &[kind, at] : {std::pair("repeater", here), {"charger-battery", here + Vec(0, -96)}})
	{
		// The way is free before the machine stands there, so what blocks it later is the machine.
		EXPECT_TRUE(free(Map::CanSee, at) && free(Map::CanThrow, at)) << kind;
		As<appliance>(Things::New(kind, 1, at))->explode = true;
		game.Ticks(2);
		// Nothing to hit means that one can walk through.
		EXPECT_FALSE(Map::physics.FirstHit(at - Vec(60, 0), at + Vec(60, 0))) << kind;
		EXPECT_FALSE(free(Map::CanSee, at) || free(Map::CanThrow, at)) << kind;
	}
}

// The factory explodes when its last charger is switched off.
TEST_F(Kitchen, LastSwitchStopsTheFactory)
{
	charger *both[] = {As<charger>(Things::New("charger-protect", 1, here)),
		As<charger>(Things::New("charger-protect", 1, here + Vec(128, 0)))};
	garage &full = As<garage>(*Things::New("garage-mini", 1, here + Vec(192, -96)));
	machine &arm = As<machine>(*Things::New("machine-arm", 1, here + Vec(0, -64)));
	full.energy = 5000;
	game.Ticks(1);
	// One charger is still on, so the arm must survive this.
	both[0]->flip_switch();
	EXPECT_FALSE(arm.explode);
	both[1]->flip_switch();
	// The second switch blows up the arm and also empties the garage.
	EXPECT_TRUE(arm.explode);
	EXPECT_EQ(full.energy, 0);
	game.Ticks(40);
	both[0]->flip_switch();
	EXPECT_FALSE(both[0]->switched_on) << "only on hard";
}

// The garage sends a drone to its place; then it has no energy left.
TEST_F(Kitchen, GarageLetsADroneOut)
{
	garage &shed = As<garage>(*Things::New("garage", 1, here));
	// One less than a drone costs, so 200 ticks pass without one.
	shed.fluctuate(5999);
	game.Ticks(200);
	EXPECT_EQ(shed.energy, 5999);
	shed.fluctuate(1);
	// No drone after 96 ticks, but one after 144.
	game.Ticks(96);
	EXPECT_EQ(Drones::objects.Size(), 0) << "first it warns";
	game.Ticks(48);
	drone *made = Drones::GetShape("circle", 1);
	ASSERT_TRUE(made);
	// It has a destination while it walks to its place, and none once it is there.
	EXPECT_TRUE(made->arena_dest);
	EXPECT_TRUE(game.Until([&] { return !made->arena_dest; }, 60));
	EXPECT_TRUE(game.Until([&] { return shed.energy == 0; }, 60));
	shed.fluctuate(6000);
	game.Ticks(50);
	// Set 50 ticks after the garage is full again, which is still within the 96 ticks of warning,
	// so the drone that was due must not come.
	Engine::won = true;
	game.Ticks(120);
	EXPECT_EQ(Drones::objects.Size(), 1) << "none follows once the level is won";
}

TEST_F(Kitchen, PodBreaksAndGives)
{
	pod &glass = As<pod>(*Things::New("pod", 1, here));
	InfoObject note;
	note.type = "orange-seed";
	glass.info(note);
	game.Ticks(1);
	// Two strikes in each tick. The pod has to be whole at the start of the fortieth round and
	// broken after it.
	for(int hit = 0; hit < 40; ++hit, game.Ticks(1))
	{
		EXPECT_FALSE(glass.shattered);
		glass.harm(1, "hoe");
		glass.harm(1, "hoe");
	}
	EXPECT_TRUE(glass.shattered);
	// He may have no such seeds yet, and then this is null and counts as 0.
	const InventoryItem *before = Tillwick.Item("orange-seed");
	const int had = before ? before->amount : 0;
	glass.plant_liberation();
	EXPECT_FALSE(glass.delivered) << "the glass still flies";
	game.Ticks(17);
	// Asked twice, it still gives one seed.
	glass.plant_liberation();
	glass.plant_liberation();
	ASSERT_TRUE(Tillwick.Item("orange-seed"));
	EXPECT_EQ(Tillwick.Item("orange-seed")->amount, had + 1);
}

// The beam first destroys the plant, then the soil.
TEST_F(Kitchen, BeamPavesTheLand)
{
	const Tile bed = Harvest::soil_tiles.begin()->first;
	Harvest::AddPlantTile(bed, "apple");
	Things::Make<beam>(bed);
	// Nothing has happened after 63 ticks. After 65 the plant is gone, and after 129 the soil and
	// the beam as well.
	game.Ticks(63);
	EXPECT_TRUE(Harvest::soil_tiles.contains(bed));
	EXPECT_FALSE(Things::FindFirst("explosion"));
	game.Ticks(2);
	EXPECT_TRUE(Things::FindFirst("explosion")) << "a plant went";
	game.Ticks(64);
	EXPECT_FALSE(Harvest::soil_tiles.contains(bed));
	EXPECT_FALSE(Things::FindFirst("beam"));
	// Any of the cement tiles will do, since a count above 0 is true.
	EXPECT_TRUE(
		std::count(std::begin(Map::cement_ground_tile), std::end(Map::cement_ground_tile), Map::GroundTile(bed)));
}
