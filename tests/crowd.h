#pragma once

#include "engine/thing.h"

// Simple machines and shots, among real drones, that fill a level, for tests and measurements.
namespace Crowd {
	void Place(); // six repeaters, two hives, four drones, a dozen doors

	// Sprays symbols, and turns the energy of souls into energy shots.
	struct repeater : Thing
	{
		double energy_buildup = 0;
		int next_symbol = 8;
		explicit repeater(Vec at);
		void step() override;
	};

	// Flies, glows and bursts.
	struct symbol : Thing
	{
		// What its maker decides.
		struct Plan
		{
			Vec at;
			std::string kind = "circle";
		};

		bool dead = false;

		explicit symbol(const Plan &plan);
		void step() override;
		void wipe() override;
		void fade() override;
		void scale_up(double from, double to, double seconds);
		void explode();

	private:
		ActionRef glow_anim, scaling, moving;
	};

	// A chain of shards that is thrown, feeds a repeater or recharges a drone.
	struct soul : Thing
	{
		struct Plan
		{
			Vec at;
			BodyRef carrier = nullptr;              // shards start out on it
			Link<Crowd::repeater> intake = nullptr; // and fly into this
			bool follow = false;
		};

		explicit soul(const Plan &plan);
		void shoot(Vec speed);
		void animate_to_drone(Thing &drone, double energy);
		void step() override;
		void wipe() override;

	private:
		void follow();
		void chase();
		void fly_in(int shard);
		void arrive(int shard);
		void remove_props();

		std::vector<PropRef> props; // the first is `prop`, the head
		std::vector<ActionRef> anims;
		Link<repeater> intake;
		Link<Thing> target;
		double energy = 0;
		int burst_index = 0;
		bool following = false, chasing = false;
	};

	// Circles the point where it was born, for a while.
	struct bee : Thing
	{
		Vec hive_origin;
		explicit bee(Vec at);
		void step() override;
	};
}
