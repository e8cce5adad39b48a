#include "things.h"

void DrawCan(Pen &pen, double full, bool tipped)
{
	pen.At({tipped ? -1. : 0., tipped ? 1. : 0.}, tipped ? -.7 : 0, {1, 1}, [&] {
		const Color tin = Mix(LEAF, TIN, .25);
		pen.Figure([&] { pen.Curve({{-5.6, -2}, {-10, 0}, {-9, 5.6}, {-5, 5}}).Line(Dim(tin, .2), 1.7); }, INK, .5);
		pen.Figure(
			[&] {
				pen.Limb({{3, -4}, {7, 1}, {9.6, 5}}, {2.6, 1.8, 1.8}).Fill(tin, .6);
				pen.Limb({{8, 6.4}, {11, 4}}, {2}).Fill(Lit(tin, .3), .4);
			},
			INK, .5);
		pen.Figure([&] {
			pen.Shape({{-5.4, -7.6}, {4.6, -7.6}, {5.2, 3.6}, {-6, 3.6}}, 1.4).Fill(tin, 1.4).Inside([&] {
				pen.Stroke({{-7, -4.8}, {7, -4.8}}, Lit(tin, .4), .9);
			});
			pen.Oval({-.4, 3.6}, 5.6, 2.1)
				.Flat(Inked(tin, .6))
				.Inside([&] {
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
	pen.Glow(at, size * 2.1, size * 2.1, Fade(LEAF_LIGHT, .5 * glow));
	pen.Figure(
		[&] {
			pen.Oval(at, size, size).Fill(Mix(LEAF, LEAF_LIGHT, .4), size * .3).Inside([&] {
				pen.Glow(at, size * .9, size * .9, Fade(Lit(YELLOW, .5), 1));
				for(double side : {-1., 1.})
					pen.Curve({at + Point{side * size * .9, size * .8}, at + Point{side * size * .36, 0},
								  at + Point{side * size * .9, -size * .8}})
						.Line(LEAF_DARK, .5);
			});
		},
		INK_LEAF, .5);
}
