// What grows and lies on the land as tiles: trees, bushes, flowers, rocks, logs and stumps.

#include "../album.h"
#include "../land.h"

#include <algorithm>

namespace {
	constexpr Foliage DARK{Mix(LEAF, LEAF_DARK, .7), Mix(LEAF, LEAF_LIGHT, .2), Mix(LEAF_DARK, DUSK, .3)};
	constexpr Foliage GOLDEN{Hex(0xe9b347), Hex(0xf9dc7c), Hex(0xbf7a38)},
		BROWN{Mix(LEAF, BARK, .55), Mix(LEAF_LIGHT, ORANGE, .4), Mix(LEAF_DARK, BARK, .5)};
	constexpr Foliage BLOSSOM{Mix(PETAL, ROSE, .25), Lit(PETAL, .55), Mix(ROSE, DUSK, .25)},
		JUNGLE{Mix(LEAF, WATER, .2), LEAF_LIGHT, Mix(LEAF_DARK, WATER, .2)};

	// Draws bare branches that fork; the first ones still hold `crowns` of their leaves.
	void DrawBare(Pen &pen, double height, double lean, double spread, int crowns, bool split = false)
	{
		// The first figure fills this with one tip for each of the four turns and the loop at the
		// end reads it by index, so the branches must be drawn before the crowns, and `crowns` may
		// be 4 at most.
		std::vector<Point> tips;
		const Color bark = Mix(BARK, STONE, .45);
		pen.Shadow({4, -1}, 17, 7);
		pen.Figure(
			[&] {
				// The fork sits a little under the end of the trunk and the branches start another
				// 5 lower, so the trunk, drawn after them, hides their thick ends. With a height
				// of 86 the trunk ends at 49.9, the fork is at 47.3 and the branches start at
				// 42.3.
				const Point top{lean, height * .55};
				// The order counts: the crowns go to the first tips, so a tree with two of them
				// carries one on the widest branch of either side.
				for(double turn : {-.75, .6, -.25, .25})
				{
					// The fixed .25 bends the inner branches outwards while the wide ones
					// straighten up. With a spread of .95, the turn .25 goes from .24 to .38, and
					// -.75 goes from -.71 to -.64.
					const Point elbow = top + Turn({0, height * .2}, turn * spread),
								tip = elbow + Turn({0, height * .24}, turn * spread * .55 + (turn > 0 ? .25 : -.25));
					tips.push_back(tip);
					pen.Limb({top - Point{0, 5}, elbow, tip}, {4.4, 2.8, 1}).Fill(bark, .7);
					pen.Limb({elbow, elbow + Turn({0, height * .16}, turn * spread * 2.2)}, {2.2, .8}).Fill(bark, .5);
				}
				DrawTrunk(pen, height * .58, split ? 8.5 : 6.5, lean, bark);
				if(split)
					pen.Blob(
						   {{lean - 2, height * .58}, {lean + 1, height * .62}, {1.6, height * .28}, {0, height * .26}})
						.Flat(Inked(bark, .5));
			},
			Mix(INK_LEAF, BARK, .35), SCENERY_LINE);
		constexpr Foliage LAST_LEAVES{
			Mix(GOLDEN.leaf, LEAF, .4), Mix(GOLDEN.light, LEAF_LIGHT, .4), Mix(GOLDEN.dark, LEAF_DARK, .35)};
		for(int i = 0; i < crowns; i++)
			pen.Figure(
				[&] {
					const Point tip = tips[size_t(i)];
					// The clamp holds the middle of a crown within 18.5 of the tile's middle. A
					// height of 86 with a spread of .95 carries the first tip about 23.6 sideways
					// from the fork, so its crown is pulled back along the branch.
					DrawCrown(pen, {std::clamp(tip.x, -18.5, 18.5), tip.y - 1}, 10.6 - i * .6, 9 - i * .5, LAST_LEAVES);
				},
				INK_LEAF, .5);
	}

	// Draws a rock of any outline, its top bright, its right side dark.
	struct Stone
	{
		// The full width, and the height above the place given to DrawStone; the outlines also dip
		// by .3 to .36 of the height below that place.
		double wide, high;
		int kind; // one of three outlines; 3 is the first again
	};
	void DrawStone(Pen &pen, Point at, const Stone &rock, Color color = STONE, bool moss = true)
	{
		const double w = rock.wide / 2, h = rock.high;
		pen.Shadow(at + Point{w * .22, -w * .1}, w * 1.3, w * .58);
		// Rocks under 12 wide, which is a `w` below 6, get a thinner outline; one of exactly 12
		// still has SCENERY_LINE.
		pen.Figure(
			[&] {
				// The points run from the left end over the top to the right and back along the
				// bottom, x in half widths and y in heights, so one outline serves rocks of any
				// size.
				static const std::vector<std::vector<Point>> OUTLINES{
					{{-1, 0}, {-.94, .52}, {-.52, .92}, {.12, 1}, {.66, .74}, {1, .24}, {.88, -.2}, {.16, -.36},
						{-.66, -.28}},
					{{-1, .1}, {-.8, .7}, {-.2, .96}, {.5, .9}, {.94, .5}, {1, 0}, {.5, -.3}, {-.4, -.34}},
					{{-1, 0}, {-.6, .5}, {-.16, 1}, {.16, .96}, {.56, .44}, {1, .1}, {.7, -.22}, {-.2, -.3}}};
				// A copy, because the points are scaled in place. The remainder lets callers count
				// on past 2, as the tiers and pebbles below do: kind 10 takes outline 1. A
				// negative kind would index outside the list.
				std::vector<Point> outline = OUTLINES[rock.kind % 3], top;
				for(Point &point : outline)
					point = at + Point{point.x * w, point.y * h};
				// The whole rock starts in its shadow colour, and the lighter faces go over it.
				// Their points lie as far as 1.2 half widths out, so they rely on Inside() to keep
				// them within the rock.
				pen.Shape(outline, w * .22).Flat(Dim(color, .2)).Inside([&] {
					pen.Shape(
						   {at + Point{-w * 1.2, -h}, at + Point{-w * 1.2, h}, at + Point{-w * .2, h * 1.2},
							   at + Point{w * .34, h * .6}, at + Point{-w * .1, h * .3}, at + Point{-w * .36, -h * .5}},
						   2)
						.Flat(color);
					pen.Shape({at + Point{-w * 1.1, h * .5}, at + Point{-w * .5, h * 1.1}, at + Point{w * .3, h * 1.2},
								  at + Point{w * .9, h * .72}, at + Point{w * .36, h * .58},
								  at + Point{-w * .36, h * .56}},
						   2)
						.Flat(Lit(color, .5));
					pen.Stroke({at + Point{w * .3, h * .24}, at + Point{w * .46, 0}, at + Point{w * .4, -h * .2}},
						Mix(color, INK_WALL, .45), .5);
					// Four cushions along the foot, at -.8, -.4, 0 and .4 of the half width, which
					// leaves the dark right end bare. The added .6 keeps them from vanishing on
					// low rocks.
					for(int i = 0; i < (moss ? 4 : 0); i++)
						pen.Dot(at + Point{w * (-.8 + i * .4), -h * .2 + i % 2}, w * .24, h * .14 + .6,
							Mix(GRASS_DARK, LEAF, .4));
				});
			},
			INK_WALL, w < 6 ? .45 : SCENERY_LINE);
	}

	void DrawLog(Pen &pen, bool mossy)
	{
		pen.Shadow({2, -3}, 27, 8);
		pen.Figure(
			[&] {
				pen.Limb({{-20, 4}, {0, 4.6}, {19, 4}}, {12, 12.6, 12}).Fill(BARK, 2.6).Inside([&] {
					for(int i = 0; i < 8; i++)
						pen.Stroke({{-20. + i * 5, 8. - i * 3 % 9}, {-14. + i * 5, 8.3 - i * 3 % 9}},
							Mix(BARK, INK_WALL, .5), .6);
					for(int i = 0; i < (mossy ? 7 : 0); i++)
						pen.Dot({-17. + i * 5.6, 9.4 - i % 2}, 4, 2.4, i % 2 ? Mix(GRASS_DARK, LEAF, .4) : GRASS_DARK);
				});
				pen.Limb({{3, 9}, {6, 14}}, {3, 2.4}).Fill(BARK, .7);
				pen.Oval({20.4, 4}, 4, 6)
					.Flat(Mix(STRAW, WHITE, .45))
					.Line(Mix(BARK, INK_WALL, .4), .7)
					.Oval({20.6, 4}, 2.2, 3.4)
					.Line(Mix(STRAW, BARK, .6), .5);
			},
			INK_WALL, SCENERY_LINE);
	}

	// Stumps whose top is free for what they give.
	void DrawOldStump(Pen &pen, double wide, double high, bool mossy, bool hollow)
	{
		pen.Shadow({3, -1.5}, 30, 13);
		pen.Figure(
			[&] {
				const double w = wide;
				// The roots go first so that the body covers where they meet. Their tips are fixed
				// and don't follow `wide`: they reach out to 28, while the foot of the body ends
				// at 12.2 for a `wide` of 7.6 and at 18.4 for 11.5.
				for(Point tip :
					{Point{-17, 7}, Point{17, 6.6}, Point{-28, -.6}, Point{27, -1.4}, Point{-11, -10}, Point{9, -11}})
					pen.Limb({{tip.x * .2, 2}, tip * .6 + Point{0, 2}, tip}, {9, 6, 2.2}).Fill(BARK, 1.4);
				pen.Blob({{-w, high}, {-w * .96, high * .45}, {-w * 1.2, .6}, {-w * 1.6, -2.4}, {-w * .9, -2.6},
							 {-w * .4, -4.4}, {0, -3.4}, {w * .45, -5.2}, {w * .9, -2.4}, {w * 1.55, -2.2},
							 {w * 1.14, 1.4}, {w * .96, high * .45}, {w, high}})
					.Fill(BARK, 2.2)
					.Inside([&] {
						for(double x : {-.66, -.2, .34, .7})
							pen.Stroke({{x * w, high * .7}, {x * w * 1.1, high * .24}, {x * w * 1.3, 0}},
								Mix(BARK, INK_WALL, .6), .6);
						for(int i = 0; i < (mossy ? 7 : 0); i++)
							pen.Dot({-w * 1.2 + i * w * .4, i % 2 ? 0. : high * .9}, w * .3, 2.2,
								i % 3 ? Mix(GRASS_DARK, LEAF, .4) : GRASS_DARK);
					});
				// The cut top goes over the bark and is a touch wider than the body, so it hides
				// the body's upper edge. The hole or the rings come after it and leave its rim
				// free.
				pen.Dot({0, high}, w * 1.02, w * .55, Mix(STRAW, WHITE, .45)).Line(Mix(BARK, INK_WALL, .4), .7);
				if(hollow)
					pen.Dot({0, high - .3}, w * .7, w * .36, Inked(BARK, .6)).Line(Mix(BARK, STRAW, .4), .6);
				else
					for(double ring : {.68, .36})
						pen.Oval({-.4, high + .1}, w * ring, w * .55 * ring).Line(Mix(STRAW, BARK, .6), .5);
			},
			INK_WALL, SCENERY_LINE);
	}

	void DrawTallGrass(Pen &pen, Color color, int blades, double high)
	{
		pen.Shadow({1, 0}, 8, 3.4, .7);
		pen.Figure(
			[&] {
				for(int i = 0; i < blades; i++)
				{
					// Dividing by 2. and not 2 centres even counts too: six blades fan out round
					// 2.5. Outer blades are shorter, and odd ones shorter again: of 11 blades with
					// `high` 14, the first leans -1.2 and is 8.96 tall, the fifth is 12.99 and the
					// middle one 11.76.
					const double lean = (i - (blades - 1) / 2.) * .24,
								 tall = high * (1 - std::abs(lean) * .3) * (i % 2 ? .84 : 1);
					pen.Limb({{lean * 4, 0}, Point{lean * 4, 0} + Turn({0, tall * .6}, -lean * .6),
								 Point{lean * 4, 0} + Turn({0, tall}, -lean)},
						   {1.9, 1.6, .4})
						.Fill(i % 3 ? color : Lit(color, .3), .4);
				}
			},
			Mix(INK_LEAF, color, .15), .45);
	}

	void DrawBroadLeaf(Pen &pen, int leaves, double size, Color color)
	{
		pen.Shadow({1, -.5}, 11 * size, 4.6 * size, .8);
		pen.Figure(
			[&] {
				for(int i = 0; i < leaves; i++)
				{
					// Whole division of i by 2 gives mirrored pairs, 1.25 and -1.25, then .83 and
					// -.83, from the lowest up, so that later leaves lie over earlier ones. An odd
					// count ends with an unpaired leaf, at .41 for five and almost upright at -.01
					// for seven.
					const double turn = (i % 2 ? -1 : 1) * (1.25 - i / 2 * .42);
					const Point tip = Turn({0, 15 * size}, turn) + Point{0, 1};
					pen.Limb({{0, 0}, tip * .5 + Point{0, 1.6}, tip}, {1.4, 6.6 * size, .9})
						.Fill(turn > 0 ? Mix(color, LEAF_LIGHT, .45) : color, 1);
					pen.Stroke({{0, .5}, tip * .5 + Point{0, 1.6}, tip * .9}, Mix(color, INK_LEAF, .35), .4);
				}
			},
			INK_LEAF, .5);
	}

	// A bunch as in a garden: two kinds of flowers over a cushion of leaves.
	void DrawBouquet(Pen &pen, int one, int two, int count, bool bed)
	{
		if(bed)
		{
			pen.Shadow({1, -1}, 21, 8, .7);
			pen.Figure([&] { pen.Oval({0, 0}, 17, 6.4).Fill(Mix(EARTH, EARTH_WET, .5), 1.6); }, INK_WALL, .45);
			// Nine stones edge the front half of the bed. Turn() walks a circle of 16.4 from the
			// left end through the bottom to the right, and the added y flattens it: the fifth
			// stone lands at -16.4 + 9.98, about -6.4, the lower edge of the earth.
			for(int i = 0; i < 9; i++)
				pen.Figure(
					[&] {
						pen.Oval(Turn({16.4, 0}, PI + i * PI / 8) * 1. + Point{0, 10.4 * std::sin(i * PI / 8) * .96},
							   2.2, 1.5)
							.Fill(Lit(STONE, .2), .5);
					},
					INK_WALL, .35);
		}
		pen.At({bed ? -6. : -2.4, bed ? 1. : 1.6}, 0, {1, 1}, [&] { DrawFlowers(pen, one, count); });
		pen.At({bed ? 6. : 3.4, bed ? 0. : -1.}, 0, {1, 1}, [&] { DrawFlowers(pen, two, count); });
	}
	void DrawLilies(Pen &pen, Color petal)
	{
		pen.Shadow({.5, 0}, 8, 3.4, .7);
		for(const auto &[x, y] : {std::pair{-4., 12.}, {4., 10.}, {0., 15.}})
		{
			// x and y are captured as x = x and y = y because lambdas could not capture structured
			// bindings before C++20.
			pen.Figure(
				[&, x = x, y = y] {
					pen.Limb({{x * .3, 0}, {x * .8, y * .6}, {x, y}}, {1.1, 1}).Flat(LEAF);
					pen.Blob({{x * .3, 0}, {x * .3 - 4, 5}, {x * .3 - 3, 8}, {x * .3 - .6, 3}}).Fill(LEAF, .4);
					for(double turn : {-1., 1., -.45, .45, 0.})
						pen.Limb({{x, y - 1}, Point{x, y} + Turn({0, 3.4}, turn),
									 Point{x, y} + Turn({0, 5.4}, turn * 1.2)},
							   {1.4, 2.4, .6})
							.Fill(petal, .4);
					pen.Dot({x, y + 1.4}, .7, 1.1, ORANGE);
				},
				INK_LEAF, .4);
		}
	}

	// A plant of the desert: 0 saguaro, 1 prickly pear, 2 agave, 3 yucca.
	void DrawCactusPlant(Pen &pen, int kind)
	{
		const Color green = Mix(LEAF, WATER, .15);
		pen.Shadow({3, 0}, 12, 5);
		pen.Figure(
			[&] {
				if(kind == 0)
				{
					pen.Limb({{0, 0}, {0, 32}}, {9, 8})
						.Fill(green, 2)
						.Limb({{-2, 12}, {-11, 13}, {-11, 23}}, {5, 5.4, 5})
						.Fill(green, 1.4)
						.Limb({{2, 17}, {10, 18}, {10, 27}}, {5, 5, 4.6})
						.Fill(green, 1.4);
					pen.Oval({0, 33.4}, 2.4, 1.7).Fill(PETAL, .4);
				}
				if(kind == 1)
					for(Point ball : {Point{-6, 5}, Point{6, 5}, Point{0, 10}})
						pen.Oval(ball, 6.4, 6.4).Fill(green, 1.6).Dot(ball + Point{0, 6}, 1.6, 1.2, ROSE);
				if(kind >= 2)
					for(int i = 0; i < 7; i++)
						pen.Limb({{0, 0}, Turn({0, kind == 2 ? 12. : 18.}, (i - 3) * .42)}, {4.6, .7})
							.Fill(kind == 2 ? Mix(green, GLASS, .35) : Mix(LEAF_LIGHT, STRAW, .4), .8);
			},
			INK_LEAF, SCENERY_LINE);
		// Remainders spread the spines, the same way on every run. For i = 3, 15 % 11 puts x at
		// -1, and y is 24 on the saguaro, from 21 % 28, but 4 on the prickly pear, from 21 % 10.
		// Agave and yucca have none.
		if(kind < 2)
			for(int i = 0; i < 14; i++)
				pen.Stroke({{-5. + i * 5 % 11, 3. + i * 7 % (kind ? 10 : 28)},
							   {-4.2 + i * 5 % 11, 3.8 + i * 7 % (kind ? 10 : 28)}},
					Lit(TIN, .3), .45);
	}
}

// Trees. The woods of the first level: four green ones and a dark one.
static void PaintTrees(Album &album)
{
	// The painter receives the position in the list, not the tile's number: for 19 here `i` is 2.
	// The lists need not be sorted, but where a table is indexed by `i`, list and table must keep
	// the same order and length.
	album.Tiles(TALL, {11, 16, 19, 20}, [](Pen &pen, int i) { DrawTree(pen, i); });
	album.Tiles(TALL, {22, 18, 21, 15}, [](Pen &pen, int i) {
		static const Tree TREES[]{{42, 7, 1, 24, 29, DARK}, {52, 6.4, -2, 22, 26, DARK}, {40, 7, 2, 26, 24, BROWN},
			{44, 7, -1, 26, 25, GOLDEN}};
		DrawTree(pen, TREES[i]);
	});
	album.Tiles(TALL, {6}, [](Pen &pen, int) {
		pen.Shadow({5, -1}, 20, 8);
		pen.Figure([&] { DrawTrunk(pen, 74, 5.6, 6, Mix(BARK, SAND, .3)); }, Mix(INK_LEAF, BARK, .25), SCENERY_LINE);
		pen.Figure(
			[&] {
				for(double turn : {1.9, -1.9, 1.35, -1.35, .8, -.8, .2})
				{
					// The middle point is measured from 5 above the end of the trunk, so each
					// frond arches before it falls. The 6 and 74 repeat the lean and height of the
					// trunk drawn above and have to change with them.
					const Point tip = Point{6, 74} + Turn({0, 26}, turn),
								middle = Point{6, 79} + Turn({0, 13}, turn * .8);
					pen.Limb({{6, 74}, middle, tip}, {2, 8, 1})
						.Fill(turn > 0 ? Mix(JUNGLE.leaf, LEAF_LIGHT, .4) : JUNGLE.leaf, 1.2)
						.Stroke({{6, 74}, middle, Between(middle, tip, .8)}, JUNGLE.dark, .5);
				}
			},
			INK_LEAF, SCENERY_LINE);
	});
	album.Tiles(TALL, {7, 17}, [](Pen &pen, int i) { DrawBare(pen, i ? 78 : 86, i ? -3 : 2, .95, 4); });
	album.Tiles(TALL, {26, 27, 28, 29}, [](Pen &pen, int i) {
		DrawBare(
			pen, std::array{84, 66, 80, 76}[i], std::array{1, 0, 7, -3}[i], i == 1 ? .7 : .95, i == 3 ? 2 : 0, i == 1);
	});
}

// What takes more than a tile: old trees, thickets and rocks.
static void PaintBig(Album &album)
{
	album.Tiles(BIG, {1, 2, 8, 7}, [](Pen &pen, int i) {
		static const Tree TREES[]{{46, 10, 3, 50, 30, JUNGLE}, {36, 9, -2, 46, 33, BLOSSOM},
			{44, 8.4, 3, 42, 30, {Lit(PETAL, .3), WHITE, ROSE}}, {38, 9.4, 0, 48, 32, GOLDEN}};
		DrawTree(pen, TREES[i]);
		// Both blossoming trees drop petals. Since 5 and 12 share no factor, the twelve petals
		// take twelve different heights from -6 to 5, while Chance() picks the x.
		if(i == 1 || i == 2)
			for(int petal = 0; petal < 12; petal++)
				pen.Dot({pen.Chance(-34, 34), -6. + petal * 5 % 12}, 1, .6, Lit(PETAL, .4));
	});
	album.Tiles(BIG, {3, 4, 5}, [](Pen &pen, int i) {
		pen.Shadow({5, 0}, 42, 17);
		pen.Figure(
			[&] {
				pen.Dot({0, 12}, 27, 12, DARK.leaf);
				DrawCrown(pen, {0, 22}, 33, 25, i == 2 ? DARK : Foliage{});
			},
			INK_LEAF, SCENERY_LINE);
		for(int flower = 0; flower < (i == 1 ? 15 : 0); flower++)
		{
			const Point at = Scatter(flower, {-25, 8}, {25, 38});
			// 1.257 is a fifth of a full turn in radians, so five petals close the ring.
			for(int petal = 0; petal < 5; petal++)
				pen.Dot(at + Turn({1.6, 0}, petal * 1.257), 1.3, 1.3, flower % 3 ? WHITE : PETAL);
			pen.Dot(at, .9, .9, STRAW);
		}
	});
	album.Tiles(BIG, {6}, [](Pen &pen, int) {
		DrawStone(pen, {0, 5}, {56, 38, 0});
		DrawStone(pen, {18, -4}, {16, 10, 1});
	});
	album.Tiles(BIG, {9, 10, 11}, [](Pen &pen, int i) {
		// Tiers rise by 17 but are 26 high, so each covers the top of the one below. The widths go
		// 70, 58, 46, and layer + i starts each tile on another outline.
		for(int layer = 0; layer < 3; layer++)
			DrawStone(pen, {layer * 3. - 3, 4. + layer * 17}, {70. - layer * 12, 26, layer + i},
				Mix(EARTH, TILE_RED, .3 + layer * .06), false);
	});
	album.Tiles(BIG, {12, 13}, [](Pen &pen, int i) {
		DrawStone(pen, {0, 5}, {i ? 48. : 64., i ? 62. : 40., i ? 2 : 1}, Mix(EARTH, TILE_RED, .3), false);
	});
}

// Bushes and what grows below them.
static void PaintBushes(Album &album)
{
	album.Tiles(STRUCTURE, {249, 254, 257, 272}, [](Pen &pen, int i) {
		static const Foliage LEAVES[]{{Mix(LEAF, LEAF_LIGHT, .15)},
			{Mix(LEAF_LIGHT, STRAW, .35), Lit(LEAF_LIGHT, .5), LEAF}, {Mix(LEAF, LEAF_DARK, .25)},
			{Mix(LEAF, LEAF_LIGHT, .1)}};
		pen.Shadow({3, -3}, 26, 9);
		pen.Figure(
			[&] {
				pen.Dot({0, 2}, 17, 6.5, Mix(LEAVES[i].leaf, LEAF_DARK, .7));
				DrawCrown(pen, {0, 8}, 21, 13.5, LEAVES[i]);
			},
			INK_LEAF, SCENERY_LINE);
		for(int each = 0; each < (i >= 2 ? 8 : 0); each++)
		{
			const Point at = Scatter(each, {-15, 0}, {15, 17});
			// The comma makes the berry and its highlight one statement, so this `if` governs
			// both. The highlight stays outside the figure and gets no ink.
			if(i == 2)
				pen.Figure([&] { pen.Oval(at, 1.4, 1.4).Fill(RED, .4); }, INK, .35),
					pen.Dot(at + Point{-.4, .4}, .4, .4, WHITE);
			else
			{
				for(int petal = 0; petal < 5; petal++)
					pen.Dot(at + Turn({1.2, 0}, petal * 1.257), .95, .95, PETAL);
				pen.Dot(at, .7, .7, STRAW);
			}
		}
	});
	album.Tiles(STRUCTURE, {250, 252, 271}, [](Pen &pen, int i) {
		pen.At({}, 0, {i == 1 ? .9 : 1., std::array{1., .66, 1.45}[i]}, [&] { DrawFern(pen); });
	});
	album.Tiles(STRUCTURE, {251, 293},
		[](Pen &pen, int i) { DrawBroadLeaf(pen, i ? 7 : 5, i ? 1.15 : 1, i ? Mix(LEAF, WATER, .15) : LEAF); });
	album.Tiles(STRUCTURE, {253}, [](Pen &pen, int) { DrawTallGrass(pen, Mix(LEAF, LEAF_LIGHT, .5), 11, 14); });
	album.Tiles(STRUCTURE, {189}, [](Pen &pen, int) { pen.At({}, 0, {.8, .7}, [&] { DrawBush(pen); }); });
	album.Tiles(STRUCTURE, {268}, [](Pen &pen, int) {
		for(Point at : {Point{-9, 3}, Point{9, 2}, Point{0, -4}})
			pen.At(at, 0, {.7, .7}, [&] { DrawFern(pen); });
	});
	album.Tiles(STRUCTURE, {273}, [](Pen &pen, int) {
		pen.Figure(
			[&] {
				for(int i = 0; i < 19; i++) // a wall may stand on the right half of its tile
					pen.Oval(Scatter(i, {-25, -7}, {-2, 7}), 2.9, 1.9, i)
						.Fill(i % 3 ? LEAF : Mix(LEAF, LEAF_LIGHT, .6), .4);
			},
			INK_LEAF, .45);
	});
	album.Tiles(STRUCTURE, {302, 303, 304, 305}, [](Pen &pen, int i) { DrawCactusPlant(pen, i); });
	album.Tiles(STRUCTURE, {205}, [](Pen &pen, int) {
		DrawBroadLeaf(pen, 5, .5, Mix(LEAF, LEAF_LIGHT, .3));
		pen.Stroke({{0, 0}, {1, 9}}, LEAF, .8).Dot({1, 10}, 1.6, 1.4, YELLOW);
	});
	album.Tiles(STRUCTURE, {229, 230, 292, 306, 307}, [](Pen &pen, int i) {
		DrawTallGrass(
			pen, i < 3 ? Mix(STRAW, GRASS_DARK, .3 + i * .1) : Mix(LEAF_LIGHT, STRAW, .3), 5 + i, 8. + i * 1.4);
	});
	album.Tiles(STRUCTURE, {231}, [](Pen &pen, int) {
		pen.Shadow({2, 0}, 14, 6);
		pen.Figure(
			[&] {
				for(int i = 0; i < 9; i++)
				{
					const Point elbow = Turn({0, 9}, (i - 4) * .34), tip = elbow + Turn({0, 7}, (i - 4) * .5);
					pen.Limb({{0, 0}, elbow, tip}, {2, 1.3, .6})
						.Fill(Mix(BARK, STRAW, .35), .3)
						.Limb({elbow, elbow + Turn({0, 5}, (i - 4) * .2 + .6)}, {1.1, .5})
						.Fill(Mix(BARK, STRAW, .35), .3);
				}
			},
			INK_WALL, .45);
	});
}

// Flowers: the seven kinds, alone and in bunches, then small gardens of them.
static void PaintFlowers(Album &album)
{
	album.Tiles(STRUCTURE, {218, 219, 220, 221, 222, 223, 224}, [](Pen &pen, int i) { DrawFlowers(pen, i, 1); });
	album.Tiles(STRUCTURE, {281, 282, 283, 284, 285, 286, 287}, [](Pen &pen, int i) { DrawFlowers(pen, i, 4); });
	// The kind numbers run on beyond the seven, up to 9 and 29 for the last tile, so mapping them
	// to a flower is left to DrawFlowers.
	album.Tiles(STRUCTURE, {266, 267, 269, 270, 274, 278, 279, 294, 295, 300},
		[](Pen &pen, int i) { DrawBouquet(pen, i, i * 3 + 2, 2 + i % 3, false); });
	album.Tiles(STRUCTURE, {275, 298}, [](Pen &pen, int i) { DrawLilies(pen, i ? Lit(ORANGE, .25) : WHITE); });
	album.Tiles(STRUCTURE, {296, 297, 299}, [](Pen &pen, int i) { DrawBouquet(pen, i * 2, i + 3, 4, true); });
	album.Tiles(STRUCTURE, {187}, [](Pen &pen, int) {
		pen.OnFloor({}, [&] { pen.Rect({-14, -14}, {14, 14}, 1).Flat(Mix(EARTH, EARTH_WET, .5)).Line(TIMBER, 1.6); });
		for(int row = 0; row < 3; row++)
			for(int i = 0; i < 3; i++)
			{
				// A step in `i` goes right and down and one in `row` left and down, 8.4 by 4.2, so
				// the plants form a diamond from (0, 7.4) at the back to (0, -9.4) in front.
				const Point at{(i - row) * 8.4, (2 - i - row) * 4.2 - 1};
				pen.Figure(
					[&] {
						if(row == 0)
							pen.Cloud(at + Point{0, 2}, 4, 3.2, 7).Fill(Mix(LEAF, LEAF_LIGHT, .6), .8);
						else if(row == 1)
							for(double turn : {-.5, 0., .5})
								pen.Limb({at, at + Turn({0, 6}, turn)}, {1.4, 1}).Fill(LEAF, .3);
						else
							pen.Oval(at + Point{0, 2}, 3, 2.6)
								.Fill(ORANGE, .8)
								.Limb({at + Point{0, 4}, at + Point{.6, 5.6}}, {1})
								.Flat(LEAF);
					},
					INK_LEAF, .45);
			}
	});
}

// Stones, logs and stumps. Each picture is where its body stops Tillwick; some bodies are lower than others.
static void PaintStones(Album &album)
{
	album.Tiles(STRUCTURE, {102, 103}, [](Pen &pen, int i) { DrawStone(pen, {}, {34, i ? 40. : 33., 1}); });
	album.Tiles(STRUCTURE, {235, 236}, [](Pen &pen, int i) {
		DrawStone(pen, {0, i ? -3. : 1.}, {i ? 27. : 23., i ? 12. : 15., i});
	});
	album.Tiles(STRUCTURE, {226, 227, 228}, [](Pen &pen, int i) {
		DrawStone(pen, {0, 1}, {24. + i * 2, 12. + i * 5, i}, Mix(EARTH, TILE_RED, .3), false);
	});
	album.Tiles(STRUCTURE, {238, 239, 260, 289}, [](Pen &pen, int i) {
		static const Stone ROCKS[]{{22, 12, 0}, {19, 11, 1}, {28, 12, 1}, {25, 10, 0}};
		DrawStone(pen, {0, i < 2 ? -3. : 1.}, ROCKS[i]);
	});
	album.Tiles(STRUCTURE, {277}, [](Pen &pen, int) { DrawStone(pen, {0, 1}, {20, 17, 2}); });
	album.Tiles(STRUCTURE, {261}, [](Pen &pen, int) {
		DrawStone(pen, {-5, 2}, {14, 12, 0});
		DrawStone(pen, {6, 0}, {12, 11, 1});
	});
	album.Tiles(STRUCTURE, {262}, [](Pen &pen, int) {
		DrawStone(pen, {-6, 3}, {16, 9, 1});
		DrawStone(pen, {7, -1}, {13, 8, 0});
	});
	album.Tiles(STRUCTURE, {233, 234, 242, 259, 265, 276, 290, 291}, [](Pen &pen, int i) {
		// The remainder gives 1 to 4 pebbles, and the division makes the second four tiles 2 wider
		// and mossy. A lone pebble stays at x 0; more begin at -7 and go right by 6.4, with y at
		// -2, 3, 1, -1. All are under 12 wide and get the thin outline.
		for(int stone = 0; stone <= i % 4; stone++)
			DrawStone(pen, {-7. * (i % 4 > 0) + stone * 6.4, stone * 5 % 7 - 2.},
				{9. - stone * 1.2 + i / 4 * 2, 4.6 - stone * .5, stone + i}, STONE, i / 4);
	});
	album.Tiles(STRUCTURE, {258, 263}, [](Pen &pen, int i) { DrawLog(pen, i); });
	album.Tiles(STRUCTURE, {225, 237, 264, 288}, [](Pen &pen, int i) {
		DrawOldStump(pen, std::array{11.5, 7.6, 9.6, 9.4}[i], std::array{12, 20, 13, 14}[i], i == 2, i == 3);
	});
}

// plants.cpp defines a function of the same name and signature, so one program can link only one
// of the two. The helpers are static or in an unnamed namespace and stay private to their family.
void PaintFamily(Album &album)
{
	PaintTrees(album);
	PaintBig(album);
	PaintBushes(album);
	PaintFlowers(album);
	PaintStones(album);
}
