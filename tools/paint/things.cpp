/*
 * Draws a watering can, a bud and a parcel around the origin or a given point, each from figures
 * laid over one another. The parts at the back come first and details are kept inside the shape
 * they belong to. What varies is passed in, such as how full the can is or the state of the
 * parcel, and nothing is remembered between calls.
 */
#include "things.h"

#include "land.h"

void DrawCan(Pen &pen, double full, bool tipped)
{
	// Tipping turns the can by .7 radians, about 40 degrees, and shifts it by one unit to the left
	// and up.
	pen.At({tipped ? -1. : 0., tipped ? 1. : 0.}, tipped ? -.7 : 0, {1, 1}, [&] {
		const Color tin = Mix(LEAF, TIN, .25);
		pen.Figure([&] { pen.Curve({{-5.6, -2}, {-10, 0}, {-9, 5.6}, {-5, 5}}).Line(Dim(tin, .2), 1.7); }, INK, .5);
		pen.Figure(
			[&] {
				pen.Limb({{3, -4}, {7, 1}, {9.6, 5}}, {2.6, 1.8, 1.8}).Fill(tin, .6);
				pen.Limb({{8, 6.4}, {11, 4}}, {2}).Fill(Lit(tin, .3), .4);
			},
			INK, .5);
		// The body comes after the handle and the spout, because it covers the end of the spout at
		// {3, -4}.
		pen.Figure([&] {
			pen.Shape({{-5.4, -7.6}, {4.6, -7.6}, {5.2, 3.6}, {-6, 3.6}}, 1.4).Fill(tin, 1.4).Inside([&] {
				pen.Stroke({{-7, -4.8}, {7, -4.8}}, Lit(tin, .4), .9);
				// The window shows how full the can is, even when it is drawn small.
				constexpr double FLOOR = -6.4, HIGH = 7.6;
				// The water reaches FLOOR + HIGH * full: -2.6 at one half, and 1.2, the top of the
				// window, at 1. Its rectangle is wider than the window on purpose, as Inside cuts
				// it off.
				pen.Rect({-3.6, FLOOR}, {2.8, FLOOR + HIGH}, 1).Flat(Inked(tin, .65)).Inside([&] {
					if(full > 0)
						pen.Rect({-4, FLOOR - 1}, {3, FLOOR + HIGH * full}, 0).Flat(Mix(WATER, WATER_LIGHT, .35));
				});
			});
			pen.Oval({-.4, 3.6}, 5.6, 2.1)
				.Flat(Inked(tin, .6))
				.Inside([&] {
					// The surface rises with `full` from 1.6 to 3.6, the middle of the opening.
					// The rim is drawn afterwards, so it lies over the water.
					if(full > 0)
						pen.Dot({-.4, 1.6 + full * 2}, 5.4, 2, WATER)
							.Stroke({{-3, 2.4 + full * 1.6}, {0, 2.8 + full * 1.6}, {2, 2.4 + full * 1.6}}, WATER_LIGHT,
								.5);
				})
				.Line(Lit(tin, .35), .7);
			pen.Curve({{-5, 3.8}, {-.4, 9.6}, {4.4, 3.8}}).Line(Dim(tin, .15), 1.4);
		});
	});
}

void DrawBud(Pen &pen, Point at, double size, double glow)
{
	// `glow` changes only this outer light; the yellow one inside the bud keeps its strength.
	pen.Glow(at, size * 2.1, size * 2.1, Fade(LEAF_LIGHT, .5 * glow));
	pen.Figure(
		[&] {
			pen.Oval(at, size, size).Fill(Mix(LEAF, LEAF_LIGHT, .4), size * .3).Inside([&] {
				pen.Glow(at, size * .9, size * .9, Fade(Lit(YELLOW, .5), 1));
				// The ends of both curves lie outside the circle, about 1.2 sizes from its middle,
				// so the lines run right up to the rim.
				for(double side : {-1., 1.})
					pen.Curve({at + Point{side * size * .9, size * .8}, at + Point{side * size * .36, 0},
								  at + Point{side * size * .9, -size * .8}})
						.Line(LEAF_DARK, .5);
			});
		},
		INK_LEAF, .5);
}

void DrawParcel(Pen &pen, double size, Parcel state)
{
	// Burst parcels and chips have fixed measures and return early. `size` counts only for shut
	// and open ones.
	if(state == Parcel::burst)
	{
		pen.Figure([&] {
			pen.Shape({{-9, -6}, {-3, -9}, {1, -5}, {8, -7}, {9, 0}, {4, 4}, {5, 8}, {-2, 5}, {-8, 7}, {-6, 0}}, .8)
				.Fill(CARDBOARD, 1.2);
			pen.Stroke({{-5, -4}, {0, 1}, {6, -3}}, Dim(CARDBOARD, .25), .6);
		});
		return;
	}
	if(state == Parcel::chip)
	{
		const Color crisp{1, .84, .55};
		pen.Figure(
			[&] {
				pen.Blob({{-2.9, -.9}, {-1.4, 1.7}, {1.6, 1.9}, {3, .2}, {1.4, -1.6}})
					.Fill(crisp, .7)
					.Stroke({{-1.6, -.2}, {.2, .7}, {1.8, .3}}, Dim(crisp, .2), .5);
			},
			INK, .5);
		return;
	}
	pen.Figure([&] {
		const Point corner{0, -size * .9};
		DrawBox(pen, {corner, size, size, size * .9}, CARDBOARD, .8);
		// With size 10 the corner is at y = -9 and this point at y = 5. The opening and the tape
		// are both placed around it.
		const Point top = corner + Point{0, size * 1.4};
		if(state == Parcel::open)
			pen.Shape({top - Point{size * .84, 0}, top - Point{0, size * .42}, top + Point{size * .84, 0},
						  top + Point{0, size * .42}},
				   .4)
				.Flat(Inked(CARDBOARD, .6));
		else
			pen.Stroke({top - Point{size * .5, size * .25}, top + Point{size * .5, size * .25}}, RED, 1.8)
				.Stroke({top - Point{size * .5, size * .25}, top - Point{size * .5, size * .62}}, RED, 1.8);
		pen.OnRightWall(corner, [&] {
			pen.Rect({size * .3, size * .24}, {size * .8, size * .62}, .3)
				.Flat(WHITE)
				.Dot({size * .55, size * .43}, 1.1, 1.1, RED);
		});
	});
	if(state == Parcel::open)
		for(double side : {-1., 1.})
			pen.Figure(
				[&] {
					// `side` mirrors the flap. With size 10 the right one starts on the line from
					// {.2, 5.1} to {9.8, .3}, and its outer edge lies 3 further out and 2 higher
					// at any size.
					const Point edge{side * size * .5, size * .27};
					pen.Shape(
						   {edge + Point{-size * .48, size * .24 * side}, edge + Point{size * .48, -size * .24 * side},
							   edge + Point{size * .48 + side * 3, -size * .24 * side + 2},
							   edge + Point{-size * .48 + side * 3, size * .24 * side + 2}},
						   .4)
						.Fill(Lit(CARDBOARD, .2), .5);
				},
				INK, .5);
}
