#pragma once

#include "engine/thing.h"

#include <optional>
#include <string>

// A bolt of a drone or boss.
struct laser : Thing
{
	double damage = 100;
	bool destructive = false; // it breaks walls, trees and doors
};

namespace Projectiles {
	void Init();
	void NewGame();
	void Wipe();

	struct Shot
	{
		std::string kind; // colour, or "circle-boss"
		Link<Body> origin;
		Vec from, target;
		double height = 16, speed = 660;
		std::string category{}; // "boss", say
	};
	laser *Spawn(const Shot &shot);                         // null at the cap, and without a direction
	laser *SpawnRectangle(const Shot &shot, int direction); // the square boss's blast flies level, whatever the target
}
