#pragma once

#include "engine/thing.h"

#include <string>

// Stands about with a plant in it, and is carried.
struct pot : Thing
{
	Link<Thing> plant;
	std::string seed_kind;
	PropRef seed_prop, transform; // what grows in it hangs on the latter
	int soil_water = 0, sprout_counter = 0, sprout_time = 0;
	bool sprout_force = false;

	Vec get_location() const;
	bool take_or_pickup() const; // false: a touch picks the plant
	bool test_seed(const std::string &kind) const;
	bool add_seed_kind(const std::string &kind);
	void remove_seed();
	void add_plant(Thing &plant);
	void remove_plant();
	bool deplete_soil(int amount);
	void build_physics(Vec at);
	void remove_physics();
};

// A cut-out of the player that others fall for.
struct decoy : Thing
{
	double max_health = 0;
	bool dead = false;
	void grow();
};

// What a vendor pays with; it bursts.
struct package : Thing
{
	std::optional<int> vendor_timer, explode_timer;
	bool exploded = false;
};

// Wreckage and flying bits.
struct junk : Thing
{
	struct Plan
	{
		double size = 10;
		std::optional<int> death_timer{};
		bool shadow = false, no_rotate = false, rotation_lock = false;
	};
	bool lifts = false; // left by a boss: touching it ends the level
	bool explodes = false, sparks = false, puffs = false;
};

// A cloud breathed out, or left by something that is gone.
struct smoke : Thing
{
	bool converts = false; // creatures follow the player who breathed it
	void scale_up(double from, double to, double seconds);
};

struct crate : Thing
{
	bool dead = false;
	void explode();
};

// Lying in the world until the player takes it: a tool, a card, a page, a piece of an outfit.
struct equipment : Thing
{
	int contains = 0; // water in a can
	void step() override;
};
struct keycard : Thing
{
};
struct comic : Thing
{
	int page = 1;
};
struct bling : Thing
{
	std::string bling_kind;
	int bling_index = 1;
};

namespace Items {
	junk *NewJunk(Vec at, int orientation, const junk::Plan &plan); // null at its cap

	// Pictures of things that break. They touch nobody.
	enum class Sheet { structure, tall, big };
	void NewDebris(Vec at, int tile, int orientation, Sheet sheet = Sheet::structure); // flies up and turns
	void NewPage(Vec at);
	void NewPuff(Vec at, double height = 0); // none at the cap
	void NewChunk(Vec at, const std::string &image, int frame);
	struct Explosion
	{
		Vec at;
		double scale = 1;
		std::string image = "explo.png";
		int frames = 7;
		bool repels = false, harmful = false, beam = false;
		double radius = 128, force = 5;
	};
	void NewExplosion(const Explosion &plan);
	crate *NewCrate(Vec at, int orientation, int tile);
}
