#pragma once

#include "engine/thing.h"

#include <optional>
#include <string>
#include <vector>

struct repeater;
struct vendor;

// What repeaters emit and townsfolk collect: "circle", "square" or "triangle", which is its type.
struct symbol : Thing
{
	bool dead = false;                                    // gone with its next step
	bool fading = false;                                  // smoke has wiped it
	bool picked_up = false;                               // by a townsperson
	bool sheeple_intake = false, tillwick_intake = false; // who takes it gives a soul to its repeater
	Link<::repeater> repeater;                            // whence it came
	Link<::vendor> vendor;                                // whither it flies
	std::optional<int> extra_priority_timer;

	symbol(const std::string &kind, Vec at, bool with_body);
	void step() override;
	void wipe() override;
	void remove_physics() override;

	void scale_up(double from, double to, double seconds);
	void animate_to_vendor(Vec to, double seconds); // a payment
	void world_to_vendor(Vec to, double seconds);   // caught
	void explode();

private:
	void Fly(Vec to, double seconds, Ease ease);
	void Arrive();
	void Calm();

	ActionRef glow_anim, scaling, moving, turning;
	std::optional<int> ding_timer;
};

// A chain of glowing shards: thrown, or on its way to a repeater, a drone, or where a drone is to be.
struct soul : Thing
{
	struct Plan
	{
		Vec at;
		double extra_priority = -64;
		BodyRef follow{};          // its shards start out on this body, at `at` from it
		Link<::repeater> intake{}; // and fly into this one
		std::string sheet = "soul-shards2.png";
	};
	double energy = 750; // for a drone

	explicit soul(const Plan &plan);
	void step() override;
	void wipe() override;

	void build_physics(Vec at) override;
	void scale(double factor);
	void reverse_indexes();
	void follow(); // each shard takes the place that the one before it had
	void animate_to_drone(Thing &drone);
	bool FliesTo(const Thing &drone) const { return target == &drone; }

private:
	void FlyIn(int shard);
	void Arrive(int shard);
	void Chase();
	void DropShards();

	std::vector<PropRef> props; // the first is `prop`
	std::vector<ActionRef> anims;
	Link<::repeater> intake;
	Link<Thing> target;
	double priority;
	int burst_index = 0;
	bool following = false, cycles = false;
};

namespace Symbols {
	symbol *New(const std::string &kind, Vec at, bool with_body = true);

	using SoulPlan = soul::Plan;
	soul *NewSoul(const SoulPlan &plan);
	void NewKarma(Vec at, double height); // a sparkle over his head
}
