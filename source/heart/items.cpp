/*
 * Holds the table of all item kinds and answers questions about them by name. Each entry joins two
 * parts: how an item is used, often taken from a shared constant, and its own picture, limits and
 * effects. The remaining functions build on the table or on the naming rule that a seed is called
 * after its plant.
 */
#include "heart/items.h"

#include "engine/game.h"
#include "engine/util.h"

namespace {
	// Shared by hoe, can, axe and shovel. Fields that a constant doesn't name keep the defaults of
	// ItemUse, so a change to those defaults reaches the tools as well.
	const ItemUse TOOL{.max = 1,
		.fire_time = 4,
		.taken_by_touch = true,
		.tool = true,
		.rapidfire = true,
		.autoequip = true,
		.display_count = false};
	const ItemUse SYMBOL{.group = "mind",
		.category = "symbol",
		.sound = "mind_control_2",
		.fire_time = 5,
		.rapidfire = true,
		.autoequip = true,
		.limited = true,
		.clears_bling = false};
	// For seeds that are only sown. The growth seed can also be eaten, so it has its own settings
	// and sits in the group "fruits", though its category is still "seed".
	const ItemUse SEED{.group = "seeds",
		.category = "seed",
		.fire_time = 12,
		.taken_by_touch = true,
		.rapidfire = true,
		.auto_hold = true,
		.autoequip_empty = true};
	const ItemUse FRUIT{.group = "fruits",
		.category = "fruit",
		.fire_time = 12,
		.taken_by_touch = true,
		.rapidfire = true,
		.auto_hold = true,
		.autoequip_empty = true,
		.edible = true,
		.digest_auto = true};
	// Fruit with one setting changed. The lambda allows a copy to be altered and the result still
	// to be const; FRUIT has to stand above it, since constants in one file are initialised in
	// order.
	const ItemUse FAVOURITE = [] {
		ItemUse use = FRUIT;
		use.autoequip_first = true;
		return use;
	}();
	const ItemUse ANIMAL{.group = "followers", .limited = true};
	// For the hive and the pot. They share the group "mind" with the symbols, so ItemGroup() ranks
	// them alike.
	const ItemUse LOAD{.group = "mind",
		.max = 1,
		.taken_by_touch = true,
		.rapidfire = true,
		.autoequip = true,
		.display_count = false,
		.from_animation = false,
		.heavy = true,
		.limited = true,
		.clears_bling = false};
}

// The table is built on the first call and never changes, so references into it hold until the
// program ends. It copies the constants above, so the first call belongs after they are
// initialised. The transparent comparison lets a string_view be looked up without making a string.
const std::map<std::string, ItemKind, std::less<>> &ItemKinds()
{
	// Names must be unique, because a map built from a list keeps the first of two equal keys and
	// silently drops the other. `generates` and `origin` point at each other by name: the flower
	// makes spit, and spit names the flower. Smoke comes from both the growth seed and growth, but
	// names only the seed. Rename such entries together.
	static const std::map<std::string, ItemKind, std::less<>> kinds{
		// Tools.
		{"hoe", {TOOL, {.picture = "hoe-16x32.png", .size = .75, .offset = {0, 1}, .rank = 1, .held_at = 90}}},
		{"can", {TOOL, {.picture = "water-in-can.png", .size = .75, .offset = {1, 0}, .rank = 2}}},
		{"axe", {TOOL, {.picture = "axe.png", .size = .75, .rank = 3, .held_at = -90}}},
		{"shovel", {TOOL, {.picture = "shovel.png", .size = .75, .rank = 4, .held_at = 90}}},
		{"decoy",
			{{.fire_time = 12, .taken_by_touch = true, .auto_hold = true, .autoequip = true, .limited = true},
				{.picture = "decoy.png", .size = .6, .held_scale = .4}}},
		{"cloud", {{}, {.picture = "cloud.png", .held_scale = .2}}},
		{"laser", {{.sound = "laser-fire", .fire_time = 3, .rapidfire = true}, {.picture = "laser.png"}}},

		// Food.
		{"apple",
			{FAVOURITE,
				{.picture = "apple-12x16.png",
					.size = 1.2,
					.offset = {0, 2},
					.rank = 1,
					.max_taken = 77,
					.max_eaten = 10,
					.digest_step = 3,
					.heals = 500,
					.feeds_people = true,
					.crumbs = {{{.5, 0, 0}, {1, 0, 0}}}}}},
		{"orange",
			{FRUIT,
				{.picture = "orange-12x12.png",
					.size = 1.2,
					.rank = 2,
					.max_taken = 88,
					.max_eaten = 10,
					.digest_step = 12,
					.feeds_people = true,
					.crumbs = {{{.8, .6, .3}, {1, .8, .5}}}}}},
		{"growth-seed",
			{{.group = "fruits",
				 .category = "seed",
				 .sound = "throw",
				 .fire_time = 12,
				 .taken_by_touch = true,
				 .rapidfire = true,
				 .auto_hold = true,
				 .autoequip_empty = true,
				 .edible = true},
				{.picture = "growth-bud.png",
					.frame = 1,
					.rank = 3,
					.max_taken = 88,
					.max_eaten = 25,
					.digest_step = 4,
					.generates = "smoke",
					.crumbs = {{{0, .3, 0}, {.1, .6, .1}}}}}},
		{"flower",
			{{.group = "fruits",
				 .category = "plant",
				 .fire_time = 12,
				 .taken_by_touch = true,
				 .rapidfire = true,
				 .auto_hold = true,
				 .autoequip_empty = true,
				 .edible = true},
				{.picture = "nectar-petals.png",
					.frame = 10,
					.rank = 4,
					.max_taken = 99,
					.digest_step = 4,
					.generates = "spit"}}},
		{"cactus",
			{{.group = "fruits",
				 .category = "fruit",
				 .fire_time = 12,
				 .taken_by_touch = true,
				 .rapidfire = true,
				 .autoequip_empty = true,
				 .edible = true},
				{.picture = "cactus.png",
					.frame = 6,
					.offset = {1, 1},
					.max_taken = 55,
					.digest_step = 4,
					.generates = "vomit",
					.crumbs = {{{.3, .7, .1}, {.5, 1, .3}}}}}},
		{"growth",
			{{.group = "fruits",
				 .sound = "throw",
				 .fire_time = 2,
				 .taken_by_touch = true,
				 .rapidfire = true,
				 .auto_hold = true,
				 .edible = true},
				{.picture = "green-plant-24x24.png", .generates = "smoke"}}},
		{"package",
			{{.group = "fruits",
				 .fire_time = 12,
				 .taken_by_touch = true,
				 .rapidfire = true,
				 .auto_hold = true,
				 .autoequip = true,
				 .edible = true,
				 .digest_auto = true},
				{.picture = "package.png",
					.offset = {0, 3},
					.digest_step = 3,
					.crumbs = {{{.78125, .7421875, .6640625}, {.80078125, .76171875, .68359375}}}}}},

		// What food makes in the mouth.
		{"smoke",
			{{.group = "mouth",
				 .sound = "blow-1",
				 .max = 555,
				 .fire_time = 2,
				 .action_speed = .75,
				 .rapidfire = true,
				 .auto_hold = true,
				 .stomach = true},
				{.picture = "smoke3.png", .size = .75, .origin = "growth-seed"}}},
		{"spit",
			{{.group = "mouth",
				 .sound = "throw",
				 .max = 444,
				 .fire_time = 4,
				 .rapidfire = true,
				 .auto_hold = true,
				 .stomach = true},
				{.picture = "spit-icon.png", .origin = "flower"}}},
		{"vomit",
			{{.group = "mouth",
				 .sound = "throw",
				 .max = 222,
				 .fire_time = 3,
				 .lock_xdir_time = 12,
				 .rapidfire = true,
				 .stomach = true},
				{.picture = "vomit.png", .origin = "cactus"}}},
		{"soul",
			{{.group = "mouth",
				 .sound = "throw",
				 .fire_time = 2,
				 .lock_xdir_time = 8,
				 .rapidfire = true,
				 .stomach = true},
				{.picture = "soul-shards1.png", .frame = 2, .max_taken = 333}}},

		// Seeds.
		{"apple-seed",
			{SEED, {.picture = "seed-apple-tiles.png", .frame = 1, .size = 1.5, .rank = 1, .max_taken = 99}}},
		{"orange-seed", {SEED, {.picture = "seed-orange.png", .frame = 1, .size = 1.5, .rank = 2, .max_taken = 99}}},
		{"nectar-seed", {SEED, {.picture = "seed-nectar.png", .frame = 1, .size = 1.5, .offset = {-1, 3}, .rank = 3}}},
		{"cactus-seed", {SEED, {.picture = "seed-cactus.png", .frame = 1, .size = 2, .rank = 4}}},
		{"vine-seed", {SEED, {.picture = "seed-orange.png", .size = 1.5}}},
		{"wheat-seed", {SEED, {.picture = "seed-apple-tiles.png", .size = 1.5}}},

		// Symbols, which take hold of a mind.
		{"circle", {SYMBOL, {.picture = "symbol-circle-red.png", .size = 1.5, .rank = 1}}},
		{"square", {SYMBOL, {.picture = "symbol-square-blue.png", .size = 1.5, .rank = 2}}},
		{"triangle", {SYMBOL, {.picture = "symbol-triangle-yellow.png", .size = 1.5, .rank = 3}}},
		{"bars", {SYMBOL, {.picture = "symbol-bars-yellow.png"}}},

		// What the player carries with both arms, and animals that follow him.
		{"hive", {LOAD, {.picture = "beehive.png", .size = .75, .offset = {0, 1}}}},
		{"pot", {LOAD, {.picture = "pot-tiles-2.png", .frame = 6, .size = .75, .offset = {0, 1}}}},
		{"bird", {ANIMAL, {.picture = "bird-gray.png"}}},
		{"ladybug", {ANIMAL, {.picture = "ladybug-tiles.png"}}},
		{"turtle", {ANIMAL, {.picture = "turtle-tiles.png"}}},

		{"hands", {{.group = "hands", .display_count = false}, {.picture = "hand-right.png", .size = 2, .rank = 1}}},
	};
	return kinds;
}

// An unknown kind isn't an error: it gets an entry with default values, so callers can read any
// field without a test. To learn whether a kind exists, search ItemKinds() instead.
const ItemKind &ItemQualities(std::string_view kind)
{
	// Static because a reference to it is returned.
	static const ItemKind plain;
	const auto found = ItemKinds().find(kind);
	return found == ItemKinds().end() ? plain : found->second;
}

static constexpr std::string_view SEED_ENDING = "-seed";

// Cuts the five characters of the ending: "apple-seed" gives "apple". A name without the ending
// comes back whole, so "apple" stays "apple".
std::string SpeciesOf(std::string_view seed)
{
	return std::string(seed.substr(0, seed.size() - (seed.ends_with(SEED_ENDING) ? SEED_ENDING.size() : 0)));
}

// The plant decides, not the seed's own entry. "apple-seed" leads to "apple", which feeds people,
// so the answer is true. "apple" itself fails on the ending. "vine-seed" leads to "vine", which
// has no entry, so the default value counts.
bool IsFoodSeed(std::string_view kind)
{
	return kind.ends_with(SEED_ENDING) && ItemQualities(SpeciesOf(kind)).feeds_people;
}

// Gives a group's place in the order, from 1 to 6, or 0 for a group that neither list has, such as
// "followers". Both lists must name the same groups, or one would turn up with keys and be 0 on a
// touch screen.
int ItemGroup(const std::string &group)
{
	static const std::map<std::string, int> keys{
		{"mind", 1}, {"hands", 2}, {"tools", 3}, {"fruits", 4}, {"seeds", 5}, {"mouth", 6}};
	static const std::map<std::string, int> fingers{
		{"mind", 1}, {"mouth", 2}, {"fruits", 3}, {"tools", 4}, {"seeds", 5}, {"hands", 6}};
	// Chosen on each call, so a change of `pretendTouch` counts at once. "mouth" is 6 with keys
	// but 2 with fingers, while "mind" and "seeds" keep their places.
	const auto &ranks = Game::mobile || Game::pretendTouch ? fingers : keys;
	return util::value_or(ranks, group, 0);
}
