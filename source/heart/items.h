#pragma once

#include "platform/vec.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

// What all items of one kind have in common. Each kind has its row in items.cpp.

// How the player takes, holds and uses it: mostly alike within a family, such as tools or seeds.
struct ItemUse
{
	std::string group = "tools"; // where on the item bar: see ItemGroup
	std::string category{};      // "symbol", "fruit", "seed", "plant" or none
	std::string sound = "sfx27"; // of a throw
	int max = 0;                 // the most that can be carried; 0: any number
	int fire_time = 0;           // ticks from one throw to the next wind-up
	int lock_xdir_time = 16;     // ticks that the player keeps facing his target
	double action_speed = 1;     // factor on the player's walking speed while he uses it
	bool taken_by_touch = false; // picked up by walking over it
	bool tool = false;           // swung or poured, not thrown
	bool rapidfire = false;      // goes on while the button is held
	bool auto_hold = false;      // a throw that was begun is finished, though the button is let go
	// Taken into the hands: always, if they are empty, if it is the first of its kind.
	bool autoequip = false, autoequip_empty = false, autoequip_first = false;
	bool display_count = true;                // the item bar shows how many
	bool from_animation = true;               // flies into the item bar when taken
	bool edible = false, digest_auto = false; // `digest_auto`: digests by itself
	bool stomach = false;                     // made in the mouth, by food
	bool heavy = false;                       // carried with both hands
	bool limited = false;                     // runs out on easy as well
	bool clears_bling = true;                 // taking it into the hands takes off all clothes
};

// Crumbs have a colour between these two.
struct CrumbColours
{
	Colour darkest, lightest;
};

// What belongs to one kind alone.
struct ItemTraits
{
	std::string picture{};              // a file of the atlases
	int frame = 0;                      // the frame that shows it best; 0: any
	double size = 1;                    // on the item bar
	Vec offset{};                       // from the middle of its slot
	int rank = 100;                     // in its group on the item bar
	double held_scale = 1, held_at = 0; // in the player's hands: size, and rotation in degrees
	int max_taken = 0;                  // with so many the player picks up no more; 0: only `max` counts
	int max_eaten = 0;                  // most pieces in the stomach; 0: any number
	int digest_step = 0;                // ticks in which the stomach's bar falls by 1
	double heals = 0;                   // health gained by a bite
	std::string generates{};            // eaten, it makes this in the mouth
	std::string origin{};               // in the mouth: the food that makes it
	bool feeds_people = false;          // townsfolk eat it; thrown, it is aimed only at those who want it
	std::optional<CrumbColours> crumbs{};
};

struct ItemKind : ItemUse, ItemTraits
{
};

const std::map<std::string, ItemKind, std::less<>> &ItemKinds();
const ItemKind &ItemQualities(std::string_view kind); // a plain one, if there is no such item
std::string SpeciesOf(std::string_view seed);         // "apple" of "apple-seed"; of anything else, itself
bool IsFoodSeed(std::string_view kind);               // does food for townsfolk grow from it?
int ItemGroup(const std::string &group);              // rank of the group on the item bar
