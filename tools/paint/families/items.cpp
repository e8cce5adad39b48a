// Things that can be carried: tools, pots, parcels and other finds.

#include "../album.h"
#include "../land.h"
#include "../people.h"
#include "../things.h"

namespace {
	// Draws a tool upright, head up, although its function draws it along x.
	void Upright(Pen &pen, Point foot, bool mirrored, double size, const Draw &tool)
	{
		// After the quarter turn, the tool's own y lies across the picture. A negative scale there
		// swaps left and right, while the head stays up.
		pen.At(foot, PI / 2, {size, mirrored ? -size : size}, tool);
	}

	// wet goes from 0 for dry earth to 1 for soaked earth, and changes nothing but the colour of
	// the soil.
	void DrawPot(Pen &pen, double wet)
	{
		pen.Figure([&] {
			pen.Shape({{-6, -11}, {6, -11}, {8.4, 5}, {-8.4, 5}}, 1.6)
				.Also()
				.Oval({0, -10.6}, 6, 1.8)
				.Fill(TILE_RED, 2);
			pen.Limb({{-9, 6}, {9, 6}}, {4.4}).Fill(Lit(TILE_RED, .16), 1);
			// The soil lies on the light oval of the rim and is 1.6 narrower at each side, which
			// is what one sees of the rim.
			pen.Oval({0, 7.4}, 9, 3).Flat(Lit(TILE_RED, .3)).Oval({0, 7.2}, 7.4, 2.2).Flat(Mix(EARTH, EARTH_WET, wet));
			for(int clod = 0; clod < 5; clod++)
				pen.Dot(Scatter(clod, {-5.6, 6}, {5.6, 8.4}), .9, .6, Lit(Mix(EARTH, EARTH_WET, wet), .25));
		});
		pen.Stroke({{-4, -4}, {-2.4, -2.6}, {-.8, -4}}, Inked(TILE_RED, .4), .6)
			.Stroke({{1, -4}, {2.6, -2.6}, {4.2, -4}}, Inked(TILE_RED, .4), .6);
	}

	void DrawHive(Pen &pen)
	{
		const Color straw = Mix(STRAW, EARTH, .25);
		pen.Shadow({2, -16}, 17, 5);
		pen.Figure([&] {
			for(int ring = 0; ring < 6; ring++)
			{
				// Rings are stacked from the bottom up, 5.6 apart but 7 thick, so that each
				// overlaps the one below. The list of widths needs one entry for each round of the
				// loop.
				const double y = -13 + ring * 5.6, wide = std::array{13.4, 15., 14.4, 12., 8.4, 4.}[ring];
				pen.Limb({{-wide + 3, y}, {0, y - 1.4}, {wide - 3, y}}, {7})
					.Fill(ring % 2 ? straw : Lit(straw, .16), 1.4)
					.Inside([&] {
						for(double x = -wide; x < wide; x += 3.2)
							pen.Stroke({{x, y - 4}, {x + 2, y + 3}}, Dim(straw, .16), .6);
					});
			}
		});
		pen.Oval({-2, -9}, 4, 4.6).Flat(Inked(BARK, .75)).Line(Inked(straw, .5), .7);
		pen.Dot({-1, -13.4}, 5, 1.6, Lit(straw, .3)).Line(Inked(straw, .4), .4);
	}

	// The cardboard Tillwick is a flat print, with fewer colours, a white border and a brown edge.
	void DrawCutout(Pen &pen, int decay = 0)
	{
		const Color card = Mix(EARTH, STRAW, .45);
		// The whole figure, which is painted once when the card is intact, and once for each strip
		// when it falls apart.
		const auto figure = [&] {
			pen.Figure(
				[&] {
					// Two figures within each other give two borders: white next to the print, and
					// the brown edge of the card round that.
					pen.Figure(
						[&] {
							DrawPerson(pen, TILLWICK,
								{.near_hand = {.5, -.5}, .far_hand = {.8, .3}, .face = {.smile = 1, .mouth = .5}});
						},
						WHITE, 1.3);
				},
				Dim(card, .15), .8);
			pen.Figure([&] { pen.Limb({{-3, 0}, {5, 0}}, {2.6}).Fill(card, .6); }, INK_WALL, .4);
		};
		if(!decay)
		{
			figure();
			return;
		}
		// The cardboard falls apart in strips that sink.
		for(int strip = 0; strip < 9; strip++)
		{
			// Each strip has its own delay and then takes 6 steps of decay to fall. Strip 6 is the
			// first to go, after 3.7: at decay 7 it has fallen by (7 - 3 - .7) / 6, which is .55.
			// Up to decay 3 no strip moves.
			const double fallen = std::clamp((decay - 3 - strip % 3 * 1.6 - (8 - strip) * .35) / 6., 0., 1.),
						 low = strip * 5.2 - 2;
			// Odd strips drift to the right and even ones to the left. A fallen strip keeps .28 of
			// its height above the ground and sinks by another .24, so before its turn it lies at
			// .04: the top one comes down from 39.6 to about 1.6.
			const Point away{(strip % 2 ? 1 : -1) * fallen * 9., -low * fallen * .24};
			if(decay >= 13 && strip % (decay - 11) == 0)
				continue;
			pen.At(away, fallen * (strip % 2 ? .5 : -.4), {1, 1 - fallen * .72}, [&] {
				// The strip is a ragged window on the whole figure. Since the figure is painted
				// anew inside the moved pen, its slice moves, turns and shrinks with the window.
				pen.Shape({{-20, low}, {-7, low + 1.4}, {0, low - .6}, {8, low + 1.2}, {22, low}, {22, low + 5.4},
							  {7, low + 6.6}, {-2, low + 4.8}, {-20, low + 5.4}},
					   .1)
					.Show(figure);
			});
		}
		for(int hole = 0; hole < std::min(decay, 6); hole++)
		{
			// CLEAR takes away what is there and leaves it transparent, so the colour of the fill
			// doesn't matter. Without the restore, whatever is drawn next would erase too.
			cairo_save(pen.cairo);
			cairo_set_operator(pen.cairo, CAIRO_OPERATOR_CLEAR);
			// There is one hole more at each step up to six, and the holes keep growing: .8 + 6 *
			// .25 gives 2.3 at decay 6.
			pen.Cloud(Scatter(hole, {-7, 6}, {7, 38}), .8 + decay * .25, .8 + decay * .25, 6).Flat(WHITE);
			cairo_restore(pen.cairo);
		}
	}

	void DrawHungSuit(Pen &pen)
	{
		pen.Figure([&] {
			// The trousers come first, because the jacket reaches down to -5.4 and covers their
			// upper end at -4.
			pen.Shape({{-4, -4}, {4, -4}, {4.4, -14}, {.8, -14}, {0, -7}, {-.8, -14}, {-4.4, -14}}, .6)
				.Fill(Dim(SUIT, .1), .8);
			pen.Shape({{-2, 8.4}, {2, 8.4}, {7.4, 5}, {8.2, -4}, {5.8, -4.4}, {5.2, 1}, {5, -5.4}, {-5, -5.4},
						  {-5.2, 1}, {-5.8, -4.4}, {-8.2, -4}, {-7.4, 5}},
				   1)
				.Fill(SUIT, 1)
				.Inside([&] {
					pen.Shape({{-2, 9}, {2, 9}, {0, 2.4}}, .2)
						.Flat(WHITE)
						.Shape({{-.6, 7.4}, {.6, 7.4}, {.8, 4}, {0, 3}, {-.8, 4}}, .1)
						.Flat(RED)
						.Stroke({{0, 2.4}, {0, -6}}, Inked(SUIT, .5), .4);
				});
		});
	}

	void DrawCard(Pen &pen, Color color, double size)
	{
		// The tilt and the size are set here, so that the held card and the larger one of the
		// display share one drawing.
		pen.At({}, .16, {size, size}, [&] {
			pen.Figure(
				[&] {
					pen.Rect({-4.4, -3}, {4.4, 3}, .9).Fill(color, .7);
					pen.Rect({-4.4, .6}, {4.4, 1.8}, .1)
						.Flat(Inked(color, .5))
						.Rect({-3.4, -2}, {-.8, -.4}, .2)
						.Flat(WHITE);
				},
				INK, .5);
		});
	}

	// Shards of pale light, brightest in the middle.
	void DrawShard(Pen &pen, double size)
	{
		pen.Glow({}, size * 1.5, size * 1.5, Fade(WATER_LIGHT, .9));
		pen.Blob({{0, size * .85}, {size * .42, 0}, {0, -size * .85}, {-size * .42, 0}})
			.Flat(Mix(WATER_LIGHT, WHITE, .35));
		// The white core is painted last, a little to the upper left of the middle. All measures
		// depend on size, so a shard keeps its shape when it shrinks.
		pen.Glow({-size * .06, size * .08}, size * .42, size * .8, WHITE);
	}
}

// Tools, and other things that Tillwick finds and carries.
static void PaintTools(Album &album)
{
	album.Into("structure");
	// The handle is beside the middle, so that the rotated tool fits his hand.
	album.Picture("hoe-16x32.png", {0, 0}, [](Pen &pen) {
		// The inner flip swaps the two sides of the hoe before it is set upright; its length is
		// not touched.
		Upright(pen, {4.6, -9.6}, false, .92, [&] { pen.At({}, 0, {1, -1}, [&] { DrawHoe(pen); }); });
	});
	album.Picture("shovel.png", {0, 0}, [](Pen &pen) {
		Upright(pen, {0, -8.2}, false, .85, [&] { DrawShovel(pen); });
	});
	album.Picture("axe.png", {0, 0}, [](Pen &pen) { Upright(pen, {-3.4, -8.8}, false, .9, [&] { DrawAxe(pen); }); });
	album.Sheet("water-in-can.png", {0, 0}, [](Pen &pen, int frame) {
		// The sheet holds two rows of eight. The level goes from 0 at frame 1 to 1 at frame 8, and
		// starts again with 0 at frame 9, where the last argument becomes true.
		pen.At({-.6, 0}, 0, {.92, .92}, [&] { DrawCan(pen, (frame - 1) % 8 / 7., frame > 8); });
	});
	album.Sheet("water-drizzle-4x12x12.png", {0, 0}, [](Pen &pen, int frame) {
		for(int drop = 0; drop < 5; drop++)
		{
			// A drop falls from 5 to -5 in four frames, and then the loop begins again. Drop 1 has
			// way .68 at frame 1 and so lies at -1.8. The .43 keeps the drops from falling in a
			// line.
			const double way = std::fmod(drop * .43 + frame * .25, 1);
			const Point at{-3.6 + drop * 1.8, 5 - way * 10};
			pen.Limb({at + Point{0, 1.2}, at}, {.6, 1.5})
				.Flat(Mix(WATER, WATER_LIGHT, .4))
				.Dot(at + Point{-.2, .2}, .3, .3, WHITE);
		}
	});
	album.Sheet("pot-tiles-2.png", {0, 0}, [](Pen &pen, int frame) {
		// Frame 1 is dry, frame 8 is soaked.
		pen.At({}, 0, {.88, .94}, [&] { DrawPot(pen, (frame - 1) / 7.); });
	});
	// The picture is no wider than the space in which Tillwick touches the hive.
	album.Picture("beehive.png", {0, 0}, [](Pen &pen) { pen.At({0, 1.2}, 0, {.76, .76}, [&] { DrawHive(pen); }); });
	album.Picture("decoy.png", {0, 0}, [](Pen &pen) {
		const Color card = Mix(EARTH, STRAW, .45);
		pen.Figure([&] {
			// The farthest fold is painted first. Each one behind the front lies 1 further right
			// and 2 higher, so that a darker edge of it shows.
			for(int fold = 2; fold >= 0; fold--)
				pen.Rect({-13. + fold, -14. + fold * 2}, {13. + fold, 12. + fold * 2}, 1)
					.Fill(fold ? Dim(card, .12) : card, 1.2);
		});
		pen.At({0, 0}, 0, {1.3, 1.3}, [&] { DrawHead(pen, TILLWICK, {.smile = 1}); });
		pen.Stroke({{-13, -8}, {13, -8}}, RED, 1.4).Stroke({{7, -14}, {7, 12}}, RED, 1.4);
		pen.Figure(
			[&] {
				// Both loops of the bow start near x 7, where the two ribbons cross.
				for(double side : {-1., 1.})
					pen.Oval({7 + side * 2.6, -6.6}, 2.6, 1.6, side * .4).Line(RED, 1.2);
			},
			INK, .35);
	});
	album.Picture("cutout.png", {0, -24}, [](Pen &pen) {
		// The prop is painted before the cardboard, so that it stands behind it.
		pen.Figure([&] { pen.Limb({{-4, 20}, {-13, 1}}, {2.4}).Fill(TIMBER, .6); }, INK_WALL, .5);
		DrawCutout(pen);
	});
	album.Picture("comic.png", {0, 0}, [](Pen &pen) { pen.At({}, 0, {1.35, 1.4}, [&] { DrawPage(pen); }); });
	album.Picture("comic-glow.png", {0, 0}, [](Pen &pen) { pen.Glow({}, 12, 15, Fade(YELLOW, .9)); });
	album.Picture("suit.png", {0, 2}, [](Pen &pen) { pen.At({}, 0, {.94, .88}, [&] { DrawHungSuit(pen); }); });
	album.Picture("vomit.png", {0, 0}, [](Pen &pen) {
		pen.Figure(
			[&] {
				pen.Cloud({}, 6, 4.6, 7).Fill(Mix(LEAF_LIGHT, YELLOW, .3), 1).Shine(.6);
				pen.Oval({5, 5}, 1.1, 1.1).Fill(LEAF_LIGHT, .3);
			},
			INK_LEAF, .5);
	});
	album.Picture("spit-icon.png", {0, 0}, [](Pen &pen) {
		pen.Figure(
			[&] {
				pen.Blob({{0, 6.4}, {3.8, -1}, {0, -5.6}, {-3.8, -1}}).Fill(YELLOW, 1.2).Shine(.8);
			},
			INK, .6);
	});
	album.Picture("hand-right.png", {0, 0}, [](Pen &pen) {
		pen.Figure(
			[&] {
				// Fingers near the middle are longest: 4.1 for the one at .8, and about 3.2 for
				// the one at -2.4. The palm comes later and covers their lower ends.
				for(double x : {-2.4, -.8, .8, 2.3})
					pen.Limb({{x * .8, 0}, {x * 1.15, 4.3 - std::abs(x - .3) * .4}}, {1.8, 1.7}).Fill(SKIN, .4);
				pen.Limb({{-2, -2}, {-4.4, .8}}, {2, 1.7}).Fill(SKIN, .4);
				pen.Blob({{-2.9, 1}, {2.9, 1}, {2.8, -3.4}, {0, -4.8}, {-2.6, -3.4}}).Fill(SKIN, .7);
			},
			INK, .5);
	});
	// The number of the frame is not used, so each frame looks the same.
	album.Sheet("laser.png", {0, 0}, [](Pen &pen, int) {
		pen.Glow({}, 8, 4, Fade(RED, .9));
		pen.Limb({{-5, 0}, {5, 0}}, {2.6, 3.2}).Flat(RED).Limb({{-4, 0}, {5, 0}}, {1, 1.4}).Flat(Lit(WHITE, .4));
	});
}

// Parcels, cards and shards.
static void PaintParcels(Album &album)
{
	// PaintTools leaves the album at another name, so it has to be set again before the first
	// sheet here.
	album.Into("third");
	// The number of the frame is the decay. Frame 1 is therefore still upright, but has its first
	// hole.
	album.Sheet("tillwick-disintegrate.png", {0, -21}, [](Pen &pen, int frame) { DrawCutout(pen, frame); });
	// The frame is turned straight into a Parcel, so the frames of the sheet have to follow the
	// values of that enum. The open parcel is drawn smaller than the others.
	album.Sheet("package.png", {0, 0},
		[](Pen &pen, int frame) { DrawParcel(pen, Parcel(frame) == Parcel::open ? 6.4 : 10, Parcel(frame)); });
	album.Sheet("briefcase.png", {0, 0}, [](Pen &pen, int) {
		pen.Figure(
			[&] {
				pen.Curve({{-2.4, 3}, {-2, 6}, {2, 6}, {2.4, 3}}).Line(BARK, 1.2);
				pen.Rect({-6.6, -5.4}, {6.6, 3.6}, 1.2).Fill(BARK, 1);
				pen.Stroke({{-6.6, .4}, {6.6, .4}}, Inked(BARK, .5), .6).Rect({-1, -.6}, {1, 1.4}, .2).Flat(STRAW);
			},
			INK, .55);
	});
	album.Sheet("keycards-held.png", {0, 0}, [](Pen &pen, int frame) {
		// CARDS is counted from 0 and frames from 1. The frames after the four cards hold a white
		// glow.
		if(frame <= 4)
			DrawCard(pen, CARDS[frame - 1], 1);
		else
			pen.Glow({}, 6, 5.4, Fade(WHITE, 1));
	});
	// There is no check here: the sheet must not have more frames than CARDS has colours.
	album.Sheet("keycards-hud.png", {0, 0}, [](Pen &pen, int frame) { DrawCard(pen, CARDS[frame - 1], 1.4); });
	// The second frame is the large one of the pulse.
	album.Sheet("soul-shards1.png", {0, 0}, [](Pen &pen, int frame) { DrawShard(pen, frame == 2 ? 10 : 6); });
	album.Sheet("soul-shards2.png", {0, 0}, [](Pen &pen, int frame) {
		// The shard lies on its side and shrinks from 7.5 at frame 1 by 1.5 each time. It would be
		// gone at frame 6.
		pen.At({}, PI / 2, {1, 1}, [&] { DrawShard(pen, 9. - frame * 1.5); });
	});
}

void PaintFamily(Album &album)
{
	PaintTools(album);
	PaintParcels(album);
}
