#pragma once

#include "engine/thing.h"

#include <optional>
#include <string>

namespace Projectiles {
	// A shot that is to be fired.
	struct Shot
	{
		std::string kind{};  // colour, or "circle-boss"
		Link<Body> origin{}; // who fires it, and isn't hit by it
		Vec from{}, target{};
		double height = 16, speed = 660;
		std::string category{}; // "boss", say
	};
}

// A bolt of a drone or boss. It ends at the first thing that it hits.
struct laser : Thing
{
	double damage = 100;
	bool destructive = false; // it breaks walls, trees and doors

	laser(const Projectiles::Shot &shot, Vec way);    // a bolt
	laser(const Projectiles::Shot &shot, int facing); // the square boss's blast
	void step() override;
	void Hit(Thing *target);    // harms it with the next tick
	void Shove(Thing &machine); // a boss's bolt damages one machine at once

	std::string harm_kind = "laser"; // "boss" when a boss has fired it

private:
	void Make(const Projectiles::Shot &shot, std::vector<Shape> shapes, Vec velocity);
	void Sink();
	void Resolve();
	void Harm(Thing &target);

	bool hit = false, spent = false, inert = false; // it has struck; it is bursting; it has damaged its machine
	Link<Thing> target;
	int frame_timer = 0;
	double z_height = 0, z_diff = 0;
};

namespace Projectiles {

	laser *Spawn(const Shot &shot); // null: it has no direction, or there are too many already; bosses may always shoot
	laser &SpawnRectangle(const Shot &shot, int facing); // flies level along the grid, whatever the target
}
