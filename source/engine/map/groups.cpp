/*
 * Fills the groups of tile numbers by which the map code tells walls, plants, rocks and ground
 * apart. Each group keeps its numbers twice: as the list it was given, to choose from, and as a
 * row of flags, so that a lookup need not search. The groups are built at program start, in no
 * fixed order relative to the globals of other source files, so no global elsewhere may read them
 * while it is being set up.
 */
#include "engine/map/groups.h"

#include <algorithm>

// Numbers should be 1 or more: a 0 would get a flag, but the lookup refuses it.
TileGroup::TileGroup(std::initializer_list<int> tiles) : tiles(tiles)
{
	for(int tile : tiles)
	{
		// The row only grows, up to the highest number: {258, 263} ends with 264 flags, of which
		// 258 and 263 are set, while 264 is already out of range and so false.
		has.resize(std::max(int(has.size()), tile + 1));
		has[std::size_t(tile)] = true;
	}
}

namespace Map::gids {
	// 404 is also in right_wall, so code that asks for a side gets yes from both.
	TileGroup left_wall{8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26, 27, 311, 312, 313,
		314, 315, 316, 357, 358, 359, 388, 389, 404, 406, 407, 408, 410, 411, 423, 425};
	TileGroup right_wall{86, 87, 90, 110, 111, 113, 338, 380, 381, 382, 383, 384, 390, 395, 398, 404};
	TileGroup joint_wall{53, 59, 70, 71, 72, 73, 74, 75, 76, 77, 78, 79, 80, 81, 82, 83, 84, 85, 88, 101, 115, 116, 342,
		343, 344, 345, 346, 347, 396, 399, 424, 426};
	TileGroup right_wall_low{390};
	TileGroup cube{1, 2, 3, 4, 5, 6, 30, 32, 33, 34, 35, 36, 37, 38, 40, 52, 61, 128, 131, 133, 134, 135, 136, 137, 138,
		140, 171, 201, 329, 330, 331, 332, 335, 336, 337, 339, 340, 341, 362, 363, 365, 366, 367, 368, 369, 370, 373,
		374, 375, 385, 393, 412, 414, 415, 416, 417, 419, 420, 424};
	TileGroup cube_low{54, 55, 56, 57, 58, 129, 144, 145, 146, 156, 157, 161, 162, 163, 164, 165, 166, 167, 169, 170,
		175, 176, 177, 178, 179, 180, 181, 182, 183, 200, 326, 327, 328, 360, 361, 431, 432, 433, 434};
	TileGroup laser{159, 160};
	TileGroup bush{249, 250, 251, 252, 253, 254, 257, 271, 272, 293};
	// All four are in bush as well.
	TileGroup block_bush{249, 254, 257, 272};
	TileGroup jump_rock{226, 227, 228, 235, 236, 238, 239, 260, 261, 262, 277, 289};
	TileGroup low_rock{233, 234, 242, 259, 262, 265, 276, 289, 290, 291};
	TileGroup big_rock{6};
	// The three tall groups share no number: together they cover 1 to 30 once each.
	TileGroup tall_tree_static{6, 7, 11, 15, 16, 17, 18, 19, 20, 21, 22, 26, 27, 28, 29};
	TileGroup big_bush{3, 4, 5};
	TileGroup big_tree_static{1, 2, 7, 8};
	TileGroup big_static{9, 10, 11, 12, 13, 14, 15};
	TileGroup tall_static{1, 2, 3, 4, 5, 30};
	TileGroup fridge{126, 127, 139};
	TileGroup tall_vendor{8, 9, 10, 12, 13, 14, 23, 24, 25};
	TileGroup hanger{202};
	TileGroup repeater{125, 130, 132, 158, 168};
	TileGroup trash_unclose{199};
	TileGroup trash_open{196, 198, 199};
	TileGroup trash_closed{197};
	TileGroup stump{225, 237, 264, 288};
	TileGroup circled{116, 169, 197, 220, 221, 222, 219, 223, 236, 238, 239};
	TileGroup toilet{141, 142, 394};
	TileGroup log{258, 263};
	TileGroup upper_circle{213, 214};
	TileGroup upper_circle_large{240};
	TileGroup right_circle{203, 204, 215, 216, 217};
	TileGroup low_circle{219, 222, 236, 238, 239};
	TileGroup tall_circle{102, 103};
	TileGroup upper_triangle{195};
	TileGroup water_source{141, 142, 144, 178, 215, 217, 394};
	TileGroup pipe{385};
	TileGroup no_truview{56, 146, 365, 366, 367, 370, 385, 390, 395, 396, 113};
	TileGroup special_damage{412};
	// Differs from shovelable_ground in two numbers: 226 is only here, 335 only there.
	TileGroup diggable{1, 2, 3, 4, 5, 6, 7, 8, 25, 27, 32, 33, 34, 35, 36, 37, 38, 39, 56, 58, 86, 89, 118, 120, 164,
		165, 187, 188, 189, 190, 191, 192, 193, 194, 195, 196, 226, 227, 257, 258, 288, 289, 298, 299, 300, 301, 302,
		303, 319, 320, 333, 334, 350, 351, 364, 365, 366, 376, 381, 382, 396, 412, 413, 443, 444};
	TileGroup shovelable_ground{1, 2, 3, 4, 5, 6, 7, 8, 25, 27, 32, 33, 34, 35, 36, 37, 38, 39, 56, 58, 86, 89, 118,
		120, 164, 165, 187, 188, 189, 190, 191, 192, 193, 194, 195, 196, 227, 257, 258, 288, 289, 298, 299, 300, 301,
		302, 303, 319, 320, 333, 334, 335, 350, 351, 364, 365, 366, 376, 381, 382, 396, 412, 413, 443, 444};
	TileGroup diggable_structure{229, 230, 292, 306, 307};
	TileGroup shovelable_structure{229, 230, 292, 306, 307};
	TileGroup destroyable_structure{231};
	TileGroup axeable_walls{26, 27, 88};
	TileGroup axeable_doors{69, 100};
	TileGroup unearth_rocks{29, 31};
	TileGroup beds{
		187, 188, 189, 190, 191, 192, 193, 194, 195, 226}; // soil and paths: they lie on the ground that was there
	TileGroup flower{218, 219, 220, 221, 222, 223, 224, 266, 267, 269, 270, 274, 275, 278, 279, 281, 282, 283, 284, 285,
		286, 287, 294, 295, 296, 297, 298, 299, 300};
	// Shares no number with flower, but takes in all of diggable_structure and part of bush.
	TileGroup wild_grass{205, 229, 230, 250, 252, 253, 268, 271, 292, 306, 307};
}
