#pragma once

#include "junk/plants.h"

#include <array>

// A flower, five petals round a middle: on a nectar plant, in the player's hands, or thrown. It exists only with
// `Game::all_episodes`.
struct flower : Thing
{
	bool wilts = false;    // when it ends, its petals fall
	bool converts = false; // the player threw it; no animal minds that
	int degrade_timer;
	int rotate_dir = 1;

	explicit flower(Vec at = {}, std::optional<Colour> colour = {});
	void step() override; // of a thrown one
	void wipe() override;
	void build_physics(Vec at) override;
	void set_priority(double priority) override;

	void rotate(int interval = 64); // a quarter turn now and then
	void wilt(Vec at);
	void show(bool seen);
	void scale(Vec size) { prop->scale = size * .75; }

private:
	std::array<PropRef, 5> petals;
	std::array<ActionRef, 5> pulses;
	int rotate_timer;
};

// A petal that falls, swaying, and lies there for a while.
struct petal : Thing
{
	petal(Vec at, bool shifted = false, bool shadowed = false);
	petal(Vec at, int frame, double rotation);
	void step() override;
	void wipe() override;

private:
	ActionRef pulse;
	Vec start;
	double shadow_aside = 0;
	int fallen = 0, depth, petal_timer = 0;
};

// The nectar plant, a stalk that opens a flower. Picked or harmed, it leaves seeds.
struct nectar : object_plant
{
	std::unique_ptr<::flower> flower; // once it is open

	explicit nectar(Vec at, ::pot *pot = nullptr);
	void step() override;
	void wipe() override;
	bool harm(double amount, const std::string &cause) override;
	void degrade() override { Burst(false); }
	void pick() { Burst(true); }
	void set_priority(double priority) override;

private:
	void Burst(bool picked);

	PropRef flower_prop; // while it opens
	int flower_state = 0, flower_timer = 0;
	std::optional<Colour> colour;
};
