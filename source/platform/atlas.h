#pragma once

// What the pictures of the game look like on the disk: the manual of all files that `tools/paint` makes.
//
// A picture is asked for under the name of a PNG ("art/menu/page.png", "art/sheets/boss-tiles.png") and lies as a
// file of blocks in its place ("art/menu/page.bc7"), at PIXELS_A_UNIT pixels a unit, with its smaller copies. The form
// of these files, and how to read one where blocks cannot be used, stands in `blocks.h`. A PNG without such a file (a
// flag, a translated text) has one pixel a unit. Colours are premultiplied.
//
// An atlas is a picture with a table beside it ("art/sheets/boss-tiles.tbl") whose fields are those of `Atlas`:
//
//	{ texture = 'boss-tiles.png', width = 2048, height = 1024,
//	  frames = { { name = 'eat.png', spriteColorRect = { x = 0, y = 0, width = 44, height = 44 }, … }, … },
//	  mirrors = { [8] = 43 }, variants = { [7] = { 7, 17, 18 } }, banks = { 49, 50, … } }
//
// A sheet is one frame whose cells touch; cells are counted from 1, left to right, then down. It alone has `columns`,
// `rows` and `place`, where a cell is shown round its prop: { left, bottom, right, top }.
//
// Tiles lie in fixed areas, whose cells are one unit wider and taller on every side than a tile is drawn:
//	ground-sky-tiles     465 ground tiles in cells of 66 by 34 from the top, 31 a row; backdrops 512 by 128 from row 0
//	structure-hud-tiles  465 structure tiles in cells of 66 by 66 from the top, 31 a row; 32 tall ones, 64 by 128, from
//	                     row 1024; 16 big ones, 128 by 128, from row 1152
// The middle of the diamond that a tile stands on lies, from the tile's top left corner, at (32, 16) on the ground, at
// (32, 48) of a structure, (32, 112) of a tall and (64, 112) of a big one.
//
// Anchor points ("art/points/anim-points.tbl") are lists by sheet name with a record for each cell:
//	{ ['tillwick-karate.png'] = { { head = { 1, 15 }, hand = { 9, 2 } }, … }, … }
//
// The pages of digits ("art/fonts/bitmap-font.png") hold their glyphs side by side in boxes of one width, 16 units high.

#include <map>
#include <string>
#include <vector>

// How finely the files of blocks are painted. All sizes and places in the tables are units.
constexpr int PIXELS_A_UNIT = 4;

// A picture packed into an atlas.
struct AtlasFrame
{
	struct Size
	{
		int width = 0, height = 0;
	};
	struct Rect
	{
		int x = 0, y = 0, width = 0, height = 0;
	}; // y runs down
	struct Corners
	{
		double u0 = 0, v0 = 0, u1 = 0, v1 = 0;
	};

	std::string name;     // with ".png", and with its folder where it has one
	Rect spriteColorRect; // where it lies in its source or, for menus, on the screen
	Corners uvRect;       // where it lies in the image, as fractions of it
	Size spriteSourceSize;
	bool spriteTrimmed = false; // a clear border was cut away
	bool textureRotated = false;
	Rect bounds; // what is painted of it, from its own top left corner, all cells of a sheet together
	int columns = 1, rows = 1;
};

struct Atlas
{
	std::string texture;
	int width = 0, height = 0;
	std::vector<AtlasFrame> frames;

	// Of ground and structure tiles, by number.
	std::map<int, int> mirrors;               // what to draw, unmirrored, where a tile is asked for mirrored:
											  // a wall that is turned round would be lit from the wrong side
	std::map<int, std::vector<int>> variants; // tiles that may stand for this one by turns, to enliven open ground; of
											  // soil: its stages on the way to the next tile
	std::vector<int> banks;                   // 28 ground tiles to lay over water, see DrawBanks. The first sixteen
											  // by the sides where land lies: add 1 for the upper right edge, 2 for
											  // the lower right, 4 for the lower left, 8 for the upper left
};
