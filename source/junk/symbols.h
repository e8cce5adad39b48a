#pragma once

#include "engine/thing.h"

#include <optional>
#include <string>
#include <vector>

struct repeater;
struct vendor;

// A symbol, which repeaters emit and townsfolk collect. Its `type` is "circle", "square" or "triangle".
struct symbol : Thing
{
	bool dead = false;      // gone with its next step
	bool fading = false;    // smoke has wiped it
	bool picked_up = false; // by a townsperson
	// Whether a townsperson, or the player, gives its repeater a soul for taking it.
	bool sheeple_intake = false, tillwick_intake = false;
	Link<::repeater> repeater; // where it came from
	Link<::vendor> vendor;     // where it flies to
	std::optional<int> extra_priority_timer;

	symbol(const std::string &kind, Vec at, bool with_body);
	void step() override;
	void wipe() override;
	void remove_physics() override;

	void scale_up(double from, double to, double seconds);
	void animate_to_vendor(Vec to, double seconds); // somebody pays with it
	void world_to_vendor(Vec to, double seconds);   // the machine catches it in flight
	void explode();

private:
	void Fly(Vec to, double seconds, Ease ease);
	void Arrive();
	void Calm();

	ActionRef glow_anim, scaling, moving, turning;
	std::optional<int> ding_timer;
};

// A soul, a chain of glowing shards. The player throws it, or it flies to a repeater or a drone.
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
	bool following = false;
	bool cycles = false; // its shards flicker, each through pictures of its own
};

namespace Symbols {
	symbol &New(const std::string &kind, Vec at, bool with_body = true);

	soul &NewSoul(const soul::Plan &plan);
	void NewKarma(Vec at, double height); // a sparkle that rises over the player's head
}
