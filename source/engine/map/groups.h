#pragma once

#include <initializer_list>
#include <vector>

// The tiles of a kind: gids::left_wall[8] is true. A number counts within its sheet, which is that of the structures
// unless said otherwise. If a tile is in several groups, the order in which the caller asks decides.
class TileGroup
{
public:
	TileGroup(std::initializer_list<int> tiles);

	bool operator[](int tile) const { return tile > 0 && tile < int(has.size()) && has[tile]; }
	const std::vector<int> &Tiles() const { return tiles; } // to choose from

private:
	std::vector<int> tiles;
	std::vector<bool> has;
};

namespace Map::gids {
	// Structures.
	extern TileGroup left_wall, right_wall, joint_wall, right_wall_low, cube, cube_low, laser, bush, block_bush,
		jump_rock, low_rock, fridge, hanger, repeater, trash_unclose, trash_open, trash_closed, stump, circled, toilet,
		log, upper_circle, upper_circle_large, right_circle, low_circle, tall_circle, upper_triangle, water_source,
		pipe, no_truview, special_damage, diggable_structure, shovelable_structure, destroyable_structure,
		axeable_walls, axeable_doors, flower, wild_grass;

	// Tall ones.
	extern TileGroup tall_tree_static, tall_static, tall_vendor;

	// Big ones.
	extern TileGroup big_rock, big_bush, big_tree_static, big_static;

	// Ground.
	extern TileGroup diggable, shovelable_ground, unearth_rocks, beds;
}
