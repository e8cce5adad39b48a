/*
 * Fires shots in the level "field" and checks what they do to Tillwick, machines and fruit. The
 * fixture puts Tillwick on a known spot, and the tests place shots and targets relative to it, let
 * a number of ticks pass and look at the outcome. A Link turns false once its shot is gone, which
 * is how the tests see its end.
 */
#include "junk/projectiles.h"
#include "engine/engine.h"
#include "engine/map/cells.h"
#include "heart/tillwick.h"
#include "junk/harvest.h"
#include "junk/machine.h"
#include "junk/things.h"
#include "play.h"

#include <gtest/gtest.h>

struct Range : testing::Test
{
	// Members are initialised in this order, so the level has started before the point is worked
	// out.
	Play game{"field"};
	const Vec here = Map::GridToIsoStaggerPoint({5, 32});

	Range()
	{
		Tillwick.Warp(here);
		game.Ticks(2);
	}
};

TEST_F(Range, BoltHurtsWhomItHits)
{
	const double health = Tillwick.health;
	const Link<laser> bolt = Projectiles::Spawn({.kind = "red", .from = here + Vec(150, 0), .target = here});
	ASSERT_TRUE(bolt);
	game.Ticks(4);
	// Four ticks take the bolt 88 units, from 150 to 62 away, so it hasn't hit yet.
	EXPECT_NEAR(bolt->body->Centre().x, here.x + 150 - 8 * 11, .1);
	game.Ticks(8);
	EXPECT_EQ(Tillwick.health, health - 100);
	EXPECT_TRUE(bolt) << "it fades";
	game.Ticks(14);
	EXPECT_FALSE(bolt);
	EXPECT_EQ(Things::counts["laser"], 0);
	// With start and target the same there is no direction to fly in, and no bolt comes.
	EXPECT_FALSE(Projectiles::Spawn({.kind = "red", .from = here, .target = here}));
}

// A shot that is fired low soon drops to the ground without hurting anybody.
TEST_F(Range, BoltSinks)
{
	const Link<laser> bolt =
		Projectiles::Spawn({.kind = "blue", .from = here + Vec(-50, 0), .target = here - Vec(500, 0), .height = 1});
	// Slowed down, it barely moves away, so it is the sinking that has to end it.
	bolt->body->SetVelocity({-1, 0});
	EXPECT_TRUE(game.Until([&] { return !bolt; }, 60));
}

TEST_F(Range, BlastPassesUnderAJump)
{
	for(const bool jumps : {false, true})
	{
		Tillwick.Warp(here);
		game.Ticks(1);
		const double health = Tillwick.health;
		Projectiles::SpawnRectangle({.from = here + Vec(80, 40), .speed = 300, .category = "boss"}, 1);
		// The lift comes before the tick, so he is off the ground from the blast's first tick on,
		// and is lifted again whenever he lands.
		for(int tick = 0; tick < 20; ++tick, game.Ticks(1))
			if(jumps && !Tillwick.height)
				Engine::AddZ(Tillwick, 30);
		EXPECT_EQ(Tillwick.health < health, !jumps);
	}
}

// On hard, one shot of the round boss destroys a machine, from wherever it comes.
TEST_F(Range, BossBreaksMachines)
{
	const Vec at = here + Vec(96, 0);
	// Shots move in steps longer than one unit. Twelve starts one unit apart shift where those
	// steps fall, so a hit can't depend on luck.
	for(int distance = 60; distance < 72; ++distance)
	{
		machine &arm = As<machine>(*Things::New("machine-arm", 1, at));
		Projectiles::Spawn({.kind = "circle-boss", .from = at + Vec(distance, 0), .target = at, .category = "boss"})
			->damage = 250;
		game.Ticks(10);
		EXPECT_TRUE(arm.exploded) << distance;
		arm.Remove();
	}
}

// What a shot does to things on the farm.
TEST_F(Range, BoltsRuinTheHarvest)
{
	Things::New("apple", 1, here + Vec(60, 0));
	game.Ticks(1);
	Projectiles::Spawn({.kind = "yellow", .from = here + Vec(100, 0), .target = here + Vec(60, 0), .height = 5});
	game.Ticks(10);
	EXPECT_FALSE(Things::FindFirst("apple"));
}
