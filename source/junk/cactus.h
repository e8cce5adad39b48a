#pragma once

#include "junk/plants.h"

// A cactus. Touched while it is young, it bursts; half grown it can be picked; grown up it stings, throws its seeds and at
// last blows up. When the player throws one, it sticks to drones. Cacti exist only with `Game::all_episodes`.
struct cactus : object_plant
{
	static constexpr int thrown_state = 6;

	explicit cactus(Vec at, bool thrown = false, ::pot *pot = nullptr);
	void step() override;
	void wipe() override;
	bool harm(double amount, const std::string &cause) override;
	void add_water(double amount) override { been_watered += int(amount); }
	void set_priority(double priority) override { prop->priority = priority; }

	bool pickable() const { return state == 4 || state == 5; }
	bool spikey() const { return state >= 7; }

	bool do_explode = false;             // it blows up on the next step
	std::optional<int> can_explode_time; // from then on a touch sets it off
	int next_spike = 0;                  // until then it doesn't sting again

private:
	void build_physics(Vec at, bool thrown);
	void Ripen();
	void ThrowSeed();
	void FeelDrones();
	void glob(Thing &target); // it clings to the target
	void blow_up_or_not(Thing &target);
	void explode();

	Link<Thing> glob_target;
	bool globbing = false;
	int seeds = 0;
	std::optional<int> seed_timer;
	int explode_timer;         // when it blows up by itself
	int explode_countdown = 4; // how often it must feel a drone before it does so earlier
};
