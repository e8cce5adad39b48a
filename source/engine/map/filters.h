#pragma once

#include <cstdint>

// Categories of shapes, and masks of what they touch. Two shapes touch only when each one's mask has the other's category.
enum : std::uint16_t {
	full_cylinder = 1,    // Tillwick, townsfolk, creatures, low drones
	low_cylinder = 2,     // small loose things: seeds, fruit, pots; logs
	high_cylinder = 4,    // butterflies, bees, birds, high drones, hives
	full_block = 8,       // walls, cubes, doors, machines, the edge of the map
	low_block = 16,       // low walls, low cubes, stumps
	high_laser = 32,      // in flight
	low_laser = 64,       // dropped low
	high_smoke = 128,     // smoke, souls
	high_particle = 256,  // symbols, fluff
	overhead_flyer = 512, // the eagle
	full_plant = 1024,    // crops, trees
	low_plant = 2048,     // bushes, flowers
	jumper = 4096,        // Tillwick in a jump
	low_creature = 8192,
	pass_thru = 16384, // small round obstacles, hangers

	// Categories that go together.
	filter_helper_all_cylinders =
		full_cylinder | low_cylinder | high_cylinder | full_plant | low_plant | jumper | low_creature,
	filter_helper_all_blocks = full_block | low_block,
	filter_helper_all_projectiles = high_laser | low_laser | high_smoke | high_particle,
	filter_helper_all_world = filter_helper_all_cylinders | filter_helper_all_blocks | filter_helper_all_projectiles,

	filter_helper_low_cylinders = full_cylinder | low_cylinder | low_plant | low_creature | pass_thru,
	filter_helper_low_blocks = full_block | low_block,
	filter_helper_low_projectiles = low_laser,
	filter_helper_low_world = filter_helper_low_cylinders | filter_helper_low_blocks | filter_helper_low_projectiles,
	filter_helper_low_world_nojump = filter_helper_low_world | jumper,

	filter_helper_high_cylinders = full_cylinder | high_cylinder | full_plant | jumper,
	filter_helper_high_blocks = full_block,
	filter_helper_high_projectiles = high_laser | high_smoke | high_particle,
	filter_helper_high_world =
		filter_helper_high_cylinders | filter_helper_high_blocks | filter_helper_high_projectiles,

	filter_helper_full_cylinders = full_cylinder | full_plant | jumper,
	filter_helper_full_blocks = full_block,
	filter_helper_full_world = filter_helper_full_cylinders | filter_helper_full_blocks,

	// Masks: what each sort of body touches.
	filter_mask_none = 0,
	filter_mask_any = 0xFFFF,
	filter_mask_full = filter_helper_all_world,
	filter_mask_player = filter_helper_all_world & ~low_plant,
	filter_mask_crawler = (filter_helper_low_world | high_smoke) & ~low_plant,
	filter_mask_hover = filter_helper_high_world,
	filter_mask_lasers = filter_helper_high_world & ~(high_smoke | high_particle),
	filter_mask_trees = filter_helper_all_world & ~low_creature,
	filter_mask_bush = filter_helper_low_world,
	filter_mask_hanging = filter_helper_full_world,
	filter_mask_flyer = filter_helper_all_blocks,
	filter_mask_walls = filter_helper_all_world,
	filter_mask_low = filter_helper_low_world,
	filter_mask_lasers_low = (filter_helper_low_world & ~low_creature) | jumper,
	filter_mask_jump = filter_helper_high_world | low_block,
	filter_mask_boundary = filter_helper_all_world,
	filter_mask_tillwick = filter_mask_player | pass_thru,
	filter_mask_tillwick_jump = filter_mask_jump | pass_thru,
};

// Smoke and souls. With the fewest effects, puffs pass through each other: set anew for every level.
inline std::uint16_t filter_mask_smoke = (filter_helper_high_world & ~high_laser) | low_creature;

// Marks of a body.
enum : unsigned {
	OPENS_DOORS = 1,
	CLOSES_DOORS = 2,
	LOW = 4, // who flies or jumps may pass
	LOG = 8,
	CIRCLE = 16,
	ROCK = 32,
	AXEABLE = 64,
	WATER_SOURCE = 128, // fills the watering can
	PIPE = 256,         // lets crates through
};
