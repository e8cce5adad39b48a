#pragma once

#include "engine/thing.h"

#include <optional>
#include <string>

struct repeater;
struct vendor;

// What repeaters emit and townsfolk collect: "circle", "square" or "triangle", which is its type.
struct symbol : Thing
{
	bool dead = false, fading = false, sheeple_intake = false, tillwick_intake = false;
	Link<::repeater> repeater; // whence it came
	Link<::vendor> vendor;     // whither it flies

	void scale_up(double from, double to, double seconds);
	void remove_physics(bool keep_place);
	void world_to_vendor(Vec to, double seconds);
	void explode();
	void fade() override;
};

// A chain of glowing shards.
struct soul : Thing
{
	double energy = 750;
	Link<::repeater> repeater;

	void build_physics(Vec at, int facing);
	void scale(double factor);
	void reverse_indexes();
	void follow();
	void animate_to_drone(Thing &drone);
};

namespace Symbols {
	symbol *New(const std::string &kind, Vec at, bool with_body = true); // null at the kind's cap

	struct SoulPlan
	{
		Vec at;
		double extra_priority = 0;
		BodyRef follow{};          // its shards start out on this body
		Link<::repeater> intake{}; // and fly into this one
		std::string sheet = "soul-shards2.png";
	};
	soul *NewSoul(const SoulPlan &plan);
	void NewKarma(Vec at, double height);

	// A glowing sign in a menu.
	PropRef AnimProp(const std::string &kind, double scale, Layer &layer, const ActionRef &root);
}
