/*
 * Takes a package from closed to burst to gone. Step bursts it when `explode` is set or
 * explode_timer runs out, and removes it at expire_time, which the burst puts off.
 */
#include "junk/package.h"

#include "engine/engine.h"
#include "junk/blasts.h"
#include "platform/chance.h"

static constexpr int HUSK_LIFE = 256; // ticks that the empty package lies there

// The chips fly off through the package that they come from.
static void Package_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	const package &self = As<package>(*own.body->thing);
	const Thing *chip = other.body->thing.get();
	if(Engine::step <= self.vendor_timer
		|| (chip && other.body->tag == "chunk" && chip->height && chip->height->velocity > 0))
		contact.enabled = false;
}

package::package(int facing, Vec at) : expire_time(Engine::step + 1024)
{
	type = kind = "package";
	orientation = facing;
	Build({.place = at,
			  .tag = type,
			  .shapes = {{.radius = 7, .density = 1, .filter = SMALL, .on_touch = Package_Collision}},
			  .mass = 5,
			  .damping = 1},
		"package.png");
}

void package::step()
{
	Things::Lie(*this, {-4, 10});
	// A package that starts behind others comes forward by 2 a tick until it reaches 0.
	extra_priority = std::min(0, extra_priority + 2);
	if(explode || Engine::Passed(explode_timer))
		chips_explode();
	if(Engine::Passed(expire_time))
		Remove();
}

void package::chips_explode()
{
	explode_timer.reset();
	// `explode` stays set, so step calls this again every tick; the flag keeps it to one burst.
	if(std::exchange(exploded, true))
		return;
	prop->frame = 2;
	for(int i = 0; i < 7; ++i)
	{
		Thing &chip = Blasts::NewChunk(body->Centre(), "package.png", 4);
		const int aside = 2 * Chance::Sign() * Chance::Whole(16, 32);
		chip.body->SetVelocity({aside, 2 * Chance::Sign() * Chance::Whole(4, 8)});
		Engine::AddZ(chip, Chance::Real(1, 2), 2);
		chip.height->velocity = Chance::Real(2, 4);
		chip.extra_priority = -4;
	}
	// Replaces the 1024 ticks from construction: a package that bursts at age 1000 lies there
	// until 1256.
	expire_time = Engine::step + HUSK_LIFE;
}
