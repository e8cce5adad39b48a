#pragma once

#include "platform/vec.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

// What all items of one kind have in common. Each has its row in items.cpp, and nothing else needs to know it.

// How he takes, holds and uses it: mostly alike within a family, such as tools or seeds.
struct ItemUse
{
	std::string group = "tools"; // where on the item bar: see ItemGroup
	std::string category{};      // "symbol", "fruit", "seed", "plant" or none
	std::string sound = "sfx27"; // of a throw
	int max = 0;                 // the most that can be carried; 0: any number
	int fire_time = 0;           // ticks from one throw to the next wind-up
	int lock_xdir_time = 16;     // ticks that he keeps facing what he aimed at
	double action_speed = 1;     // his walking speed while he uses it
	bool taken_by_touch = false; // he need only walk over it. Other things stand in his way, or have their own ways
	bool tool = false;           // swung or poured where he stands
	bool rapidfire = false;      // goes on while the button is held
	bool auto_hold = false;      // a throw that was begun is finished, though the button is let go
	bool autoequip = false, autoequip_empty = false, autoequip_first = false; // taken: always, into empty hands, if new
	bool display_count = true;                                                // the item bar shows how many
	bool from_animation = true;                                               // flies into the item bar when taken
	bool edible = false, digest_auto = false;
	bool stomach = false; // lives in the mouth
	bool heavy = false;   // carried with both hands
	bool limited = false; // counted on easy, too
	bool clears_bling = true;
};

// Crumbs have a colour between these two.
struct CrumbColours
{
	Colour darkest, lightest;
};

// What is its own.
struct ItemTraits
{
	std::string picture{};              // a file of the atlases
	int frame = 0;                      // that shows it best, if that is a sheet of many; 0: any
	double size = 1;                    // on the item bar
	Vec offset{};                       // from the middle of its slot
	int rank = 100;                     // in its group on the item bar
	double held_scale = 1, held_at = 0; // in his hands: size, and how it is turned, in degrees
	int max_taken = 0;                  // so many carried, he takes no more; 0: see `max`
	int max_eaten = 0;                  // the most that his stomach counts; 0: any number
	int digest_step = 0;                // ticks
	double heals = 0;                   // at the bite
	std::string generates{};            // eaten, it makes this in the mouth
	std::string origin{};               // in the mouth: the food that makes it
	bool feeds_people = false;          // townsfolk eat it; it is thrown at a swarm that wants it, and at nobody else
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
