#pragma once

#include "junk/things.h"

// A piece of something that broke. It tumbles, and may smoulder and blow up in the end.
struct junk : Thing
{
	struct Plan
	{
		double size = 10;
		std::optional<int> death_timer{}; // ticks to live
		bool shadow = false, no_rotate = false;
		double density = .02, mass = 1, damping = 1;
	};
	struct Gap
	{
		int least = 0, most = 4; // ticks
	};
	bool lifts = false; // the wreck of a beaten boss: it stays, and when the player touches it the level ends
	bool explodes = false;
	std::optional<Gap> sparks{}, puffs{};

	junk(int orientation, Vec at, const Plan &plan);
	void step() override;

private:
	void Blow();

	int spark_timer = 0, puff_timer = 0;
};

// Explosions, and what is left of things.
namespace Blasts {
	junk *NewJunk(Vec at, int orientation, const junk::Plan &plan); // null at its cap

	// Pictures of things that break. They touch nobody. Debris flies up and turns; puffs and sparks have a cap.
	void NewDebris(Vec at, int tile, int orientation, Things::Sheet sheet = Things::Sheet::structure);
	void NewPuff(Vec at, double height = 24, int age = 0, double size = 1); // a small one is thinner, too
	void NewSpark(Vec at);
	void NewSpark(Thing &on, Vec aside, int life, int pause); // moves along with `on`
	Thing &NewChunk(Vec at, const std::string &image, int frame);
	struct Explosion
	{
		Vec at;
		double scale = 1;
		std::string image = "explo.png";
		int frames = 7;
		bool repels = false, harmful = false, beam = false;
		double radius = 128, force = 5;
	};
	void NewExplosion(const Explosion &plan); // none at the cap
}
