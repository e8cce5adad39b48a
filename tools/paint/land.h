#pragma once

// The countryside: ground tiles, walls and doors, plants and stones.

#include "pen.h"

// Ground tiles. The origin is in the middle of their diamond. They have no outline, and fit together on all sides, even
// mirrored.
Pen &Diamond(Pen &pen); // makes the shape of a tile, a little larger, so that no seam shows
void OnEdges(double way, const std::function<void(Point)> &draw); // draws at the places that neighbours share
Point AnywhereOn(Pen &pen, double reach = .8);                    // a random place, away from the edges
void DrawTuft(Pen &pen, Point at, double size, Color color);      // three blades of grass
void DrawDaisy(Pen &pen, Point at, Color petal = WHITE);

// The colours of a meadow.
struct Meadow
{
	Color plain = GRASS, light = GRASS_LIGHT, dark = GRASS_DARK, blade = BLADE;
};
void DrawGrass(Pen &pen, int tufts = 2, int daisies = 0, const Meadow &meadow = {});
void DrawSoil(Pen &pen, double wet); // from 0, dry, to 1, soaked
void DrawPath(Pen &pen);
void DrawWater(Pen &pen, double time, Color water = WATER, Color light = WATER_LIGHT); // 0 to 1, repeats
void DrawCement(Pen &pen, int cracks = 1);
void DrawPlanks(Pen &pen, Color color = TIMBER);

// The edges of a water tile that touch land. At the upper ones the earth below the land is visible. TOP: land touches
// only the top corner. TIP: the land at a single upper edge ends at that corner.
enum Bank { UPPER_LEFT = 1, UPPER_RIGHT = 2, LOWER_LEFT = 4, LOWER_RIGHT = 8, TOP = 16, TIP = 32 };
void DrawBank(Pen &pen, int banks);

// Walls and doors stand on one of the lower edges of their tile. Walls in a row join without seams or posts.
enum class Edge { left, right };
constexpr double WALL_HEIGHT = 40;

// A kind of wall. `face` draws it as seen from the front, 32 wide; `lit` says whether the sun is on it.
struct WallStyle
{
	std::function<void(Pen &, bool lit)> face;
	Color coping = TILE_RED;
	bool tiled = true; // the coping has roof tiles, otherwise it is smooth
	double height = WALL_HEIGHT;
};
extern const WallStyle PLASTERED;
void DrawWindow(Pen &pen); // with a flower box; part of a wall's face

// `more` draws things on the face, also as seen from the front.
void DrawWall(Pen &pen, Edge edge, const WallStyle &style = PLASTERED, const Draw &more = {});
// Draws walls on both edges, which meet in front.
void DrawCorner(Pen &pen, const WallStyle &style = PLASTERED, const Draw &left = {}, const Draw &right = {});

// The leaf of a door with its frame. An open door stands on the other edge of the tile.
struct DoorStyle
{
	Color wood = TIMBER;
	std::function<void(Pen &, Color wood)> panel; // draws on the leaf, which fills {3, .4} to {29, 35.6}
	double height = 38;
};
void DrawDoor(Pen &pen, Edge edge, const DoorStyle &style);

// A box on the floor, such as a crate. `left` and `right` are the lengths of its lower edges from the front corner.
struct Box
{
	Point corner;
	double left, right, height;
};
void DrawBox(Pen &pen, const Box &box, Color color, double round = 1);

// A box in the middle of its tile, with three visible faces to draw on: the front looks to the lower left and is `wide`
// by `high`, the side looks to the lower right and is `deep` by `high`, and the top is seen from above.
struct Block
{
	double wide, deep, high;
	Point moved{};
	double round = 1;
	double shadow = 1;
	Point Corner() const { return moved + Point{(wide - deep) / 2, -(wide + deep) / 4}; }
};
void DrawBlock(
	Pen &pen, const Block &block, Color color, const Draw &front = {}, const Draw &side = {}, const Draw &top = {});

// Plants and stones stand on the origin.
struct Foliage
{
	Color leaf = LEAF, light = LEAF_LIGHT, dark = LEAF_DARK;
};
void DrawCrown(Pen &pen, Point middle, double rx, double ry, const Foliage &foliage = {}); // leaves without an outline
void DrawTrunk(Pen &pen, double height, double wide, double sway, Color bark = BARK);
struct Tree
{
	double trunk, wide, sway, rx, ry;
	Foliage foliage{};
	Color bark = BARK;
};
void DrawTree(Pen &pen, const Tree &tree);
void DrawTree(Pen &pen, int shape = 0); // four shapes of green forest trees
struct FruitTree
{
	Foliage foliage{Mix(LEAF, LEAF_LIGHT, .3)};
	double wide = 1, high = 1;
};
void DrawFruitTree(Pen &pen, const FruitTree &tree, double age, double withered = 0); // both from 0 to 1
void DrawBush(Pen &pen, bool flowers = false);
void DrawFern(Pen &pen);
void DrawRock(Pen &pen, double size = 1);
void DrawStump(Pen &pen);
void DrawFlowers(Pen &pen, int kind, int count = 3); // 0 to 6: poppy, blue, yellow, white, pink, violet, orange
void DrawApple(Pen &pen, Point middle, double size = 1);
void DrawOrange(Pen &pen, Point middle, double size = 1);
