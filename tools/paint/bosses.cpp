/*
 * Draws two bosses, a saucer and a cube, in parts that can be drawn alone or together. The saucer
 * is layered: the inside first, then the see-through glass over it, then the hull round the
 * opening; the three share one origin, so their outlines meet. The cube carries a screen on each
 * of its two front faces. OnScreen puts drawing into the plane of such a face, and the eye and the
 * mouth use its coordinates, so they are to be called from within it.
 */
#include "bosses.h"

#include "machines.h"

#include <algorithm>

namespace {
	constexpr Color HULL = Mix(RED, TIN, .08), RIM = TIN, SCREEN = Mix(DARK_TIN, BLUE, .28),
					SCREEN_LIGHT = Mix(GLASS, WHITE, .35);

	// Both ends are included, so there are steps + 1 points. Angles are in radians; with from
	// greater than to, the points run backwards.
	std::vector<Point> Arc(Point middle, double rx, double ry, double from, double to, int steps = 14)
	{
		std::vector<Point> arc;
		for(int i = 0; i <= steps; i++)
		{
			const double turn = std::lerp(from, to, i / double(steps));
			arc.push_back(middle + Point{std::cos(turn) * rx, std::sin(turn) * ry});
		}
		return arc;
	}
}

void DrawSaucerInside(Pen &pen)
{
	pen.Figure(
		[&] {
			pen.Oval({0, 8}, 44, 12).Fill(Inked(DARK_TIN, .3), 3).Inside([&] {
				for(int light = 0; light < 9; light++)
					pen.Dot(
						{-36. + light * 9, 15.4 - std::abs(light - 4) * .9}, 1.5, 1.3, light % 2 ? YELLOW : LEAF_LIGHT);
			});
			// The seat.
			pen.Blob({{-12, 2}, {-14, 18}, {-9, 30}, {3, 31}, {9, 20}, {10, 2}}).Fill(Mix(LILAC, INK, .25), 3);
			pen.Blob({{-8, 6}, {-9, 18}, {-5, 26}, {1, 26}, {5, 18}, {6, 6}}).Flat(Mix(LILAC, WHITE, .14));
		},
		INK, .9);
}

void DrawSaucerHull(Pen &pen, bool cross)
{
	pen.Figure(
		[&] {
			// The keel below, the disc, and the deck's rim in front of the opening.
			pen.Blob({{-26, -16}, {-18, -30}, {0, -35}, {18, -30}, {26, -16}}).Fill(STEEL, 3);
			// The disc is a crescent: its front edge from left to right through {0, -26}, then the
			// edge of the opening back from right to left through {0, -6}. If the second arc
			// weren't reversed, the outline would cross itself.
			std::vector<Point> disc = Arc({0, -6}, 57, 20, PI, 2 * PI);
			for(Point point : Arc({0, 6}, 45, 12, 2 * PI, PI))
				disc.push_back(point);
			pen.Shape(disc, 2)
				.Fill(HULL, 5)
				.Inside([&] {
					pen.Curve(Arc({0, -4}, 57, 19, PI, 2 * PI)).Line(RIM, 5).Line(Lit(RIM, .5), 1.6);
					pen.Curve(Arc({0, 0}, 52, 14, PI, 2 * PI)).Line(Inked(HULL, .35), .7);
					for(int lamp = 0; lamp < 9; lamp++)
					{
						const double turn = PI + (lamp + .5) * PI / 9;
						const Point at{std::cos(turn) * 56, -4 + std::sin(turn) * 19};
						pen.Dot(at, 2.4, 2, lamp % 2 ? YELLOW : ORANGE)
							.Line(INK, .4)
							.Dot(at + Point{-.6, .6}, .7, .5, WHITE);
					}
				})
				.Shine(1.6, .3);
		},
		INK, 1);
	// Its face looks to the left: two portholes under one brow, and a grille that grins.
	for(const auto &[x, y, size] : {std::tuple{-33., -4., .84}, {-15., -7.4, 1.}})
	{
		pen.Dot({x, y}, 6.6 * size, 7 * size, RIM).Line(INK, .7);
		pen.Dot({x, y}, 5.2 * size, 5.6 * size, WHITE)
			.Inside([&, x = x, y = y, size = size] {
				pen.Dot({x - 1.6, y - .6}, 3 * size, 3.6 * size, Inked(RED, .3))
					.Dot({x - 1.8, y - .7}, 1.6 * size, 2 * size, INK)
					.Dot({x - 2.8, y + 1}, 1, 1.1, WHITE);
				// The lower edges of the lids slope down towards the space between the eyes: the
				// left one falls from 5 to 1.4, the right one rises from 1.4 to 5.
				if(cross)
					pen.Shape({{x - 9, y + (x < -20 ? 5 : 1.4)}, {x + 9, y + (x < -20 ? 1.4 : 5)}, {x + 9, y + 12},
								  {x - 9, y + 12}},
						   .4)
						.Flat(Dim(HULL, .12))
						.Line(INK, .9);
			})
			.Line(INK, .6);
	}
	pen.Blob({{-37, -15.4}, {-24, -17.6}, {-8, -18.4}, {-12, -22.4}, {-24, -22}, {-33, -19.6}})
		.Flat(Inked(HULL, .7))
		.Line(INK, .7)
		.Inside([&] {
			for(int tooth = 0; tooth < 6; tooth++)
				pen.Rect({-35. + tooth * 4.8, -20.4 - tooth * .5}, {-31. + tooth * 4.8, -14}, .8).Flat(WHITE);
		});
}

void DrawSaucerDome(Pen &pen, Dome dome)
{
	if(dome == Dome::wrecked)
	{
		pen.Figure(
			[&] {
				pen.Shape({{-44, 8}, {-42, 17}, {-36, 12}, {-31, 23}, {-25, 11}, {-12, 4}, {4, 2}, {18, 4}, {26, 12},
							  {31, 26}, {36, 14}, {42, 20}, {44, 9}, {20, -2}, {-20, -2}},
					   .6)
					.Flat(Fade(GLASS, .75));
			},
			INK, .8);
		return;
	}
	std::vector<Point> glass = Arc({0, 9}, 44, 39, 0, PI, 18);
	for(Point point : Arc({0, 9}, 44, 11, PI, 2 * PI))
		glass.push_back(point);
	pen.Blob(glass).Flat(Fade(GLASS, .34)).Line(INK, 1.3).Line(Fade(WHITE, .5), .5).Inside([&] {
		pen.Curve({{-36, 14}, {-33, 28}, {-20, 40}}).Line(Fade(WHITE, .85), 3.4);
		pen.Dot({-11, 43}, 2.6, 1.7, Fade(WHITE, .85));
		pen.Curve({{36, 16}, {33, 28}, {24, 37}}).Line(Fade(WHITE, .35), 2);
	});
	pen.Oval({44, 10}, 3.2, 3.2).Flat(STEEL).Line(INK, .7);
	if(dome != Dome::cracked)
		return;
	// A piece has come off its far side, and shows where the next blow belongs.
	constexpr Point HOLE{2, 35};
	// The last crack starts at a bend of the first instead of the hole, so moving that point means
	// changing both.
	for(const std::vector<Point> &crack : {std::vector<Point>{HOLE, {-14, 31}, {-19, 20}, {-32, 14}},
			{HOLE, {-2, 24}, {5, 15}, {-1, 3}}, {HOLE, {17, 30}, {22, 20}, {36, 14}}, {{-19, 20}, {-13, 9}}})
		for(size_t i = 0; i + 1 < crack.size(); i++)
			pen.Limb({crack[i], crack[i + 1]}, {1.5, .9}).Flat(WHITE);
	std::vector<Point> rim;
	// Radii of 10.5 and 6 alternate every 30 degrees, which gives a star with six points, turned
	// by .2 radians.
	for(int i = 0; i < 12; i++)
		rim.push_back(HOLE + Turn({i % 2 ? 6. : 10.5, 0}, i * PI / 6 + .2));
	pen.Shape(rim, .3).Flat(Inked(GLASS, .75)).Line(WHITE, 1.3);
}

void DrawSaucer(Pen &pen)
{
	DrawSaucerInside(pen);
	DrawSaucerDome(pen, Dome::closed);
	DrawSaucerHull(pen);
}

void OnScreen(Pen &pen, bool right, const Draw &draw)
{
	// The origins are the lower left corners of the two faces in DrawCube, so x runs from 0 to 40
	// on either.
	right ? pen.OnRightWall({0, -20}, draw) : pen.OnLeftWall({-40, 0}, draw);
}

void DrawCube(Pen &pen)
{
	const Color hull = Mix(BLUE, TIN, .1);
	pen.Figure(
		[&] {
			const Point up{0, CUBE_HEIGHT};
			// The whole outline gets the dark colour of the right face; the slabs then cover the
			// left face and the top, and the right one has no shape of its own.
			pen.Shape({{-40, 0}, {0, -20}, {40, 0}, Point{40, 0} + up, Point{0, 20} + up, Point{-40, 0} + up}, 2.4)
				.Flat(Dim(hull, .24))
				.Inside([&] {
					pen.Slab({-40, 0}, {40, -20}, up)
						.Fill(hull, 0)
						.Slab(Point{-40, 0} + up, {40, -20}, {40, 20})
						.Flat(Lit(hull, .42));
					pen.Stroke({Point{-40, 0} + up, Point{0, -20} + up}, Lit(hull, .7), 1.2)
						.Stroke({Point{0, -20} + up, Point{40, 0} + up}, Lit(hull, .7), 1.2)
						.Stroke({{0, -20}, Point{0, -20} + up}, Lit(hull, .35), 1);
					pen.OnFloor(up, [&] {
						pen.Rect({-14, -14}, {14, 14}, 2).Flat(Lit(hull, .25)).Line(Dim(hull, .2), .7);
						SymbolShape(pen, Symbol::square, {}, 6).Line(WHITE, 2);
					});
				});
		},
		INK, .72);
	for(const bool right : {false, true})
		OnScreen(pen, right, [&] {
			pen.Rect({3.6, 4}, {36.4, 37.4}, 3).Flat(right ? Dim(TIN, .22) : TIN).Line(INK, .7);
			pen.Rect({5.8, 6.2}, {34.2, 35.2}, 2).Flat(right ? Dim(SCREEN, .25) : SCREEN).Line(INK, .5).Inside([&] {
				pen.Shape({{5, 22}, {20, 36}, {5, 36}}, .1).Flat(Fade(WHITE, .12));
			});
			for(Point bolt : {Point{2, 2.4}, Point{38, 2.4}, Point{2, 39}, Point{38, 39}})
				pen.Dot(bolt, .9, .9, Lit(STEEL, .4));
		});
}

void DrawScreenEye(Pen &pen, Point look, double open)
{
	const Point middle{20, 20.6};
	pen.Glow(middle, 15, 15, Fade(GLASS, .55));
	pen.Rect(middle - Point{9.6, 8.6 * open}, middle + Point{9.6, 8.6 * open}, 3.4).Flat(SCREEN_LIGHT).Inside([&] {
		pen.Rect(middle + look - Point{4.4, 4.6}, middle + look + Point{4.4, 4.6}, 1.6)
			.Flat(Mix(BLUE, INK, .3))
			.Rect(middle + look - Point{2, 2.2}, middle + look + Point{2, 2.2}, .8)
			.Flat(INK);
		pen.Rect(middle + look + Point{-3.4, 1.4}, middle + look + Point{-1.2, 3.6}, .4).Flat(WHITE);
	});
	// The left end of the brow is fixed while the right end falls as the eye closes, from 9.6
	// above the middle to 6.7 at .7.
	pen.Limb({middle + Point{-11, 13}, middle + Point{10.6, 9.6 * open}}, {3.2}).Flat(SCREEN_LIGHT);
}

void DrawScreenMouth(Pen &pen, double open)
{
	const double half = .9 + open * 8.4;
	const Point middle{20, 19};
	pen.Glow(middle, 17, 12, Fade(GLASS, .45));
	pen.Shape({middle + Point{-13, half * .7}, middle + Point{13, half}, middle + Point{13, -half * .8},
				  middle + Point{-11, -half}},
		   2)
		.Flat(SCREEN_LIGHT)
		.Inside([&] {
			// Up to about .2, half is less than the inset of 2.6, and the dark rectangle would
			// turn inside out; the mouth is just a bar then.
			if(open < .2)
				return;
			pen.Rect(middle - Point{10.4, half - 2.6}, middle + Point{11, half - 2.6}, 1.4).Flat(Mix(BLUE, INK, .55));
			// The lower teeth are shifted by 2, about half a tooth, so that they point between the
			// upper ones.
			for(int tooth = 0; tooth < 6; tooth++)
			{
				const double x = middle.x - 11 + tooth * 4.2;
				pen.Shape({{x, middle.y + half}, {x + 4.2, middle.y + half}, {x + 2.1, middle.y + half * .2}}, .3)
					.Flat(WHITE)
					.Shape({{x + 2, middle.y - half}, {x + 6.2, middle.y - half}, {x + 4.1, middle.y - half * .3}}, .3)
					.Flat(WHITE);
			}
		});
}

void DrawCubeFace(Pen &pen)
{
	pen.At({0, -20.5}, 0, {1, 1}, [&] {
		DrawCube(pen);
		for(const bool right : {false, true})
			OnScreen(pen, right, [&] {
				// Both eyes look 2 towards the edge that the faces share, which is at x = 40 on
				// the left one and x = 0 on the right one.
				pen.At({0, 8}, 0, {1, .86}, [&] { DrawScreenEye(pen, {right ? -2. : 2., 0}, .7); });
				pen.At({0, -7}, 0, {1, .9}, [&] { DrawScreenMouth(pen, .3); });
			});
	});
}
