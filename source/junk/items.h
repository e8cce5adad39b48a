#pragma once

#include "engine/thing.h"

#include <optional>
#include <string>

struct StatusBar;

// Soil that can be carried about, for one seed or plant.
struct pot : Thing
{
	std::string seed_kind; // none: no seed is in it
	PropRef seed_prop;
	int sprout_counter = 0;
	Link<Thing> plant;
	PropRef transform; // what grows in it hangs on this
	int soil_water = 512;

	explicit pot(Vec at);
	void step() override;
	void wipe() override;
	bool harm(double amount, const std::string &cause) override;
	void add_water(double amount) override;
	void take_in(Thing &seed) override;
	void set_priority(double priority) override { prop->priority = priority; }

	Vec get_location() const;
	bool take_or_pickup() const; // false: a touch picks the plant
	bool test_seed(const Thing &seed) const;
	bool add_seed_kind(const std::string &kind); // false: there is one
	void remove_seed();
	void add_plant(Thing &plant);
	void remove_plant();
	bool deplete_soil(int amount); // false: it is dry
	void build_physics(Vec at) override;
	void remove_physics() override;

private:
	void update_soil();
};

// What lies about, slides, and bobs in water.
struct loose : Thing
{
protected:
	// Its picture hangs on the body.
	void Build(const BodyPlan &plan, const std::string &image, Vec offset = {}); // none named: it gets one later
	void Lie(Vec half_size, double cut);                                         // one tick of it
};

// A cut-out of the player that others fall for.
struct decoy : loose
{
	double max_health;
	bool low = true; // folded up: nobody sees it
	bool dead = false;

	decoy(int orientation, Vec at);
	void grow(); // unfolds it
	void step() override;
	void wipe() override;
	bool harm(double amount, const std::string &cause) override;

private:
	Link<StatusBar> health_status;
	ActionRef anim;
};

// What a vendor pays with. Left alone, it bursts into chips.
struct package : loose
{
	int vendor_timer = 0; // until then it touches nobody
	std::optional<int> explode_timer;
	bool explode = false, exploded = false;

	package(int orientation, Vec at);
	void step() override;

private:
	void chips_explode();
	int expire_time;
};

// A piece of something that broke. It tumbles, and may smoulder and blow up in the end.
struct junk : Thing
{
	struct Plan
	{
		double size = 10;
		std::optional<int> death_timer{}; // ticks to live
		bool shadow = false, no_rotate = false, rotation_lock = false;
		double density = .02, mass = 1, damping = 1;
	};
	struct Gap
	{
		int least = 0, most = 4; // ticks
	};
	bool lifts = false; // left by a boss: it stays, and touching it ends the level
	bool explodes = false;
	std::optional<Gap> sparks{}, puffs{};

	junk(int orientation, Vec at, const Plan &plan);
	void step() override;

private:
	void Blow();

	int spark_timer = 0, puff_timer = 0;
};

// A cloud breathed out. It wipes circles and squares from the air.
struct smoke : Thing
{
	bool converts = false; // creatures follow the player who breathed it
	bool dead = false;
	int strength = 224; // falls by one a tick

	explicit smoke(Vec at);
	void step() override;
	void wipe() override;
	void scale_up(double from, double to, double seconds);

private:
	void Sparkle();

	int degrade_timer;
	bool degraded = false;
	PropRef sparkle_prop;
	int next_sparkle = 0, next_sparkle_hide = 0;
};

// A flake that bursts out of whoever is hit.
struct fluff : Thing
{
	fluff(int orientation, Vec at);
	void step() override;
};

// Rides on belts until it bursts.
struct crate : loose
{
	bool dead = false;

	crate(int orientation, Vec at, int tile);
	void step() override;
	bool harm(double amount, const std::string &cause) override; // of a "pipe": crushed without a blast
	void explode();
};

// Lying there until the player takes it: a tool, a card that opens doors, a page, a piece of an outfit.
struct equipment : loose
{
	int contains = 0; // water in a can

	equipment(const std::string &kind, int orientation, Vec at);
	void step() override { Lie({16, 16}, 12); }
};

// Its kind is its colour.
struct keycard : loose
{
	keycard(const std::string &colour, int orientation, Vec at);
	void step() override;
	void wipe() override;

private:
	PropRef glow_prop;
};

struct comic : loose
{
	int page = 1;

	comic(int orientation, Vec at);
	void step() override;
	void wipe() override;

private:
	PropRef glow_prop;
};

struct bling : loose
{
	std::string bling_kind;
	int bling_index;

	bling(const std::string &kind, int piece, Vec at);
};

// Litter and tumbleweed: the wind drives them.
struct trash : loose
{
	trash(int orientation, Vec at, const std::string &image = "trash-tile.png", int frame = 0); // 0: any
	void step() override;

protected:
	trash() = default;
	void Blow(double shoved_from); // one tick of wind; from that strength it shoves

	int ponder = 0;
};
struct tumbleweed : trash
{
	tumbleweed(const std::string &size, int orientation, Vec at);
	void step() override;
};

namespace Items {
	// A tile of the map as a picture of its own.
	enum class Sheet { structure, tall, big };
	void ShowTile(const PropRef &prop, Sheet sheet, int tile);

	junk *NewJunk(Vec at, int orientation, const junk::Plan &plan); // null at its cap

	// Pictures of things that break. They touch nobody.
	void NewDebris(Vec at, int tile, int orientation, Sheet sheet = Sheet::structure); // flies up and turns
	void NewPage(Vec at);
	void NewPuff(Vec at, double height = 24, int age = 0); // none at the cap
	void NewSpark(Vec at);                                 // none at the cap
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
	crate *NewCrate(Vec at, int orientation, int tile);
}
