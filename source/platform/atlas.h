#pragma once

// The picture files of the game, as `tools/paint` writes them.
//
// The game asks for every picture by the name of a PNG ("art/menu/page.png"). In its place there usually is a file of
// compressed blocks ("art/menu/page.bc7", see `blocks.h`) with PIXELS_A_UNIT pixels a unit and smaller copies. Where
// there really is a PNG (a flag, a translated text), it has one pixel a unit. Colours are premultiplied.
//
// An atlas is a picture with a table beside it ("art/sheets/boss-tiles.tbl"), in which each frame has the fields of
// AtlasFrame:
//
//	{ texture = 'boss-tiles.png', width = 2048, height = 1024,
//	  frames = { { name = 'eat.png', spriteColorRect = { x = 0, y = 0, width = 44, height = 44 }, … }, … },
//	  mirrors = { [8] = 43 }, variants = { [7] = { 7, 17, 18 } }, banks = { 49, 50, … } }
//
// The last three say what the game draws in place of some ground and structure tiles, by number:
//	mirrors   instead of a mirrored tile, since the light on a mirrored wall would come from the wrong side
//	variants  any of these, to enliven open ground; for soil, its stages on the way to the next tile
//	banks     28 tiles that are laid over water, see DrawBanks. The first sixteen are numbered by the edges that touch
//	          land: add 1 for the upper right edge, 2 for the lower right, 4 for the lower left and 8 for the upper left
//
// A sheet is a single frame divided into cells, which are counted from 1, row by row. Only sheets have `columns`, `rows`
// and `place`, which says where a cell is drawn relative to its prop: { left, bottom, right, top }.
//
// Tiles are in fixed areas, in cells that leave one unit free on each side:
//	ground-sky-tiles     465 ground tiles in cells of 66 by 34 from the top, 31 a row; backdrops 512 by 128 from row 0
//	structure-hud-tiles  465 structure tiles in cells of 66 by 66 from the top, 31 a row; 32 tall ones, 64 by 128, from
//	                     row 1024; 16 big ones, 128 by 128, from row 1152
// Each tile stands on a diamond of the ground. From the tile's top left corner, the middle of that diamond is at
// (32, 16) for ground tiles, (32, 48) for structures, (32, 112) for tall and (64, 112) for big ones.
//
// Anchor points ("art/points/anim-points.tbl") say where a figure's head and hands are, in each cell of a sheet:
//	{ ['tillwick-karate.png'] = { { head = { 1, 15 }, hand = { 9, 2 } }, … }, … }
//
// Pictures of digits ("art/fonts/bitmap-font.png") have their glyphs side by side in boxes of equal width, 16 units high.

#include <string>

// The resolution of the files of blocks. All sizes and places in the tables are in units.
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
	Rect bounds; // of the painted part, from the frame's top left corner; in a sheet for all cells together
	int columns = 1, rows = 1;
};
