#pragma once

// The countryside: ground tiles, walls and doors, and all that grows or lies there.

#include "pen.h"

// Ground tiles, round the middle of their diamond. They have no line and join on all sides, mirrored too.
Pen &Diamond(Pen &pen); // the shape of one, a little larger, so that no seam shows
void OnEdges(double way, const std::function<void(Point)> &draw); // draws at the places that are one to all tiles
Point AnywhereOn(Pen &pen, double reach = .8);                    // a place on the tile by chance, away from the rim
void DrawTuft(Pen &pen, Point at, double size, Color color);      // three blades of grass
void DrawDaisy(Pen &pen, Point at, Color petal = WHITE);

// What grows on a meadow and in which colours.
struct Meadow
{
	Color plain = GRASS, light = GRASS_LIGHT, dark = GRASS_DARK, blade = BLADE;
};
void DrawGrass(Pen &pen, int tufts = 2, int daisies = 0, const Meadow &meadow = {});
void DrawSoil(Pen &pen, double wet); // 0 parched to 1 soaked
void DrawPath(Pen &pen);
void DrawWater(Pen &pen, double time, Color water = WATER, Color light = WATER_LIGHT); // 0 to 1, a loop
void DrawCement(Pen &pen, int cracks = 1);
void DrawPlanks(Pen &pen, Color color = TIMBER);

// The edges of a water tile that touch land. Of the far ones one sees the earth; TOP: land touches only the top corner;
// TIP: the land of the one far edge ends there.
enum Bank { UPPER_LEFT = 1, UPPER_RIGHT = 2, LOWER_LEFT = 4, LOWER_RIGHT = 8, TOP = 16, TIP = 32 };
void DrawBank(Pen &pen, int banks);

// Walls and doors stand on a lower edge of their tile, 40 high. A row of them has no seams and no posts.
enum class Edge { left, right };
constexpr double WALL_HEIGHT = 40;

// A kind of wall: how its face looks from the front, 32 wide (`lit` says whether the sun falls on it), and its coping.
struct WallStyle
{
	std::function<void(Pen &, bool lit)> face;
	Color coping = TILE_RED;
	bool tiled = true; // the coping has roof tiles; else it is smooth
	double height = WALL_HEIGHT;
};
extern const WallStyle PLASTERED;
void DrawWindow(Pen &pen); // with a flower box, on a face

// What hangs or stands on the face is drawn by `more`, in the same way.
void DrawWall(Pen &pen, Edge edge, const WallStyle &style = PLASTERED, const Draw &more = {});
void DrawCorner(Pen &pen, const WallStyle &style = PLASTERED, const Draw &left = {},
	const Draw &right = {}); // both edges, meeting in front

// A door leaf with its frame, open or shut: an open one stands on the other edge. The handle is away from the hinge.
struct DoorStyle
{
	Color wood = TIMBER;
	std::function<void(Pen &, Color wood)> panel; // on the leaf, which fills {3, .4} to {29, 35.6}
	double height = 38;
};
void DrawDoor(Pen &pen, Edge edge, const DoorStyle &style);

// A box on the floor with its faces ready to be drawn on: furniture, crates, machines. `left` and `right` are the
// lengths of its lower edges, counted from the front corner.
struct Box
{
	Point corner;
	double left, right, height;
};
void DrawBox(Pen &pen, const Box &box, Color color, double round = 1);

// A box on the floor in the middle of its tile, with its three visible faces to draw on. The front looks to the lower
// left and is `wide` by `high`, the side to the lower right and is `deep` by `high`; the top is seen from above.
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

// Plants and stones, from the ground point.
struct Foliage
{
	Color leaf = LEAF, light = LEAF_LIGHT, dark = LEAF_DARK;
};
void DrawCrown(Pen &pen, Point middle, double rx, double ry, const Foliage &foliage = {}); // leaves without ink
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
