// Machines, garages, drones and what belongs to them.

#include "../machines.h"
#include "../album.h"
#include "../land.h"
#include "../things.h"

#include <algorithm>

namespace {
	// CLEAR is plain white. It paints the sprites that carry only light or a bare sign, such as
	// the battery bars, the garage panel and the drone arrows, while HULL is the metal shared by
	// most housings here.
	constexpr Color HULL = Mix(STEEL, TIN, .45), CLEAR{1, 1, 1};

	// Frames 4, 6 and 8 show a symbol in its colour: red circle, blue square, yellow triangle. The
	// other frames up to 8 show three lines of text on a GLASS glow. Any even frame above 8 would
	// fall through to the triangle, but on the GLASS glow, so a longer sheet needs new cases in
	// both conditional chains.
	void DrawScreen(Pen &pen, int frame)
	{
		// A slanted picture that fits the dark screen of a repeater facing the lower left.
		pen.OnLeftWall({-8.5, 4.25}, [&] {
			// The screen is drawn between y 10.2 and 19.8, so lowering it by 15 puts its middle on
			// the base line of the wall.
			pen.At({0, -15}, 0, {1, 1}, [&] {
				const Color glow = frame == 4 ? RED : frame == 6 ? BLUE : frame == 8 ? YELLOW : GLASS;
				pen.Glow({8.5, 15}, 12, 12, Fade(glow, .5));
				pen.Rect({3.2, 10.2}, {13.8, 19.8}, 1.6).Flat(Mix(glow, WHITE, frame % 2 ? .3 : .72));
				if(frame >= 4 && frame % 2 == 0)
					SymbolShape(pen,
						frame == 4       ? Symbol::circle
							: frame == 6 ? Symbol::square
										 : Symbol::triangle,
						{8.5, frame == 8 ? 14.4 : 15}, 3)
						.Line(glow, 1.9);
				else
					for(double y : {12.4, 14.8, 17.2})
						pen.Stroke({{5, y}, {12, y}}, Fade(WHITE, .7), .7);
			});
		});
	}

	// The basin that collects energy, smaller than on the sheet of the kit, and in any colour.
	void DrawBasin(Pen &pen, double charge, Color metal)
	{
		pen.At({-4, -13}, 0, {1, 1}, [&] { // the coil stands in the column of light
			// The metal only chooses between the two ways of painting; its exact shade is not
			// used. A colour whose blue exceeds six tenths of its red counts as neutral and leaves
			// the drawing as it is. Any other gets the same RED tint, so passing a green or an
			// orange would not give a green or orange basin.
			if(metal.b > metal.r * .6)
				DrawCharger(pen, charge);
			else
			{
				DrawCharger(pen, charge);
				// In red, the same drawing is tinted where it is painted.
				cairo_save(pen.cairo);
				// ATOP paints only where something is already drawn, so the oversized rectangle
				// tints the basin and leaves the transparent surroundings empty. The save and
				// restore around it keep the operator from leaking into later drawing.
				cairo_set_operator(pen.cairo, CAIRO_OPERATOR_ATOP);
				pen.Rect({-60, -60}, {60, 90}, 0).Flat(Fade(RED, .45));
				cairo_restore(pen.cairo);
			}
		});
	}

	// Frame 1 is the mast at rest. Frame 2 adds the glow of the ring and lights lamp 6 alone. From
	// frame 3 on, every third lamp is lit and the pattern moves by one each frame: 0, 3, 6, then
	// 1, 4, 7, then 2, 5, 8 in frame 5. A sixth frame would glow with no lamp lit.
	void DrawMast(Pen &pen, int frame)
	{
		const Point ring{0, 39};
		pen.Shadow({3, 0}, 26, 10);
		pen.Figure([&] {
			DrawBox(pen, {{2, -10}, 22, 18, 12}, HULL, 2);
			pen.OnLeftWall({-20, 1}, [&] {
				pen.Dot({7, 6}, 2.4, 2.4, WHITE)
					.Line(INK, .5)
					.Dot({15, 6}, 2.4, 2.4, WHITE)
					.Line(INK, .5)
					.Dot({7.6, 5.8}, 1, 1.2, INK)
					.Dot({15.6, 5.8}, 1, 1.2, INK);
				pen.Curve({{9, 2.6}, {11, 1.8}, {13, 2.6}}).Line(INK, .6);
			});
			pen.Limb({{0, 5}, {0, 26}}, {6, 4}).Fill(STEEL, 1.2);
		});
		if(frame >= 2)
			pen.Glow(ring, 32, 20, Fade(ORANGE, .55));
		pen.Figure([&] {
			pen.Oval(ring, 24, 13).Line(TIN, 6.4).Line(Lit(ORANGE, .1), 2.4);
			// The lowest point of the ring is at 39 - 13 = 26. This collar from 25 to 29 is drawn
			// after the ring, so that it covers the place where ring and mast meet.
			pen.Limb({{0, 25}, {0, 29}}, {9, 6}).Fill(STEEL, .8);
		});
		for(int lamp = 0; lamp < 9; lamp++)
		{
			const double turn = lamp * 2 * PI / 9;
			// The radii 24 and 13 must equal those of the oval above, or the lamps leave the ring.
			// Lamp 6 stands at 240 degrees, which is the front left at about {-12, 27.7}.
			const Point at = ring + Point{std::cos(turn) * 24, std::sin(turn) * 13};
			const bool lit = frame == 2 ? lamp == 6 : frame > 2 && lamp % 3 == frame - 3;
			if(lit)
				pen.Glow(at, 8, 7, Fade(YELLOW, 1));
			pen.Dot(at, 2, 1.8, lit ? Lit(YELLOW, .6) : Inked(ORANGE, .4)).Line(INK, .4);
		}
	}

	// A battery: its charge is shown by bars of light, with a bolt running down.
	void DrawBattery(Pen &pen, int frame)
	{
		// LOW is the foot of the lowest bar and BAR the step from one bar to the next, gap
		// included. Frame 2 ends at 16.2 with one bar, and frame 5 at 40.8 with four, just below
		// the end of the glass at 42. A fifth bar would stick out.
		constexpr double LOW = 8, BAR = 8.2;
		// The bolt is kept as a function because it is used both on the housing of frame 1 and
		// with the bars of the later frames. Sharing the coordinates makes the two coincide when
		// the sprites are laid over each other.
		const auto bolt = [&] {
			pen.Shape({{2.6, 36}, {-5, 22.6}, {-.6, 22.6}, {-2.6, 12}, {5, 26.4}, {.6, 26.4}}, .4)
				.Flat(YELLOW)
				.Line(INK, .8);
		};
		// Frames after the first hold only the light, without housing or shadow, and so return
		// early. Their coordinates must stay in step with the glass drawn below.
		if(frame > 1)
		{
			const double top = LOW + (frame - 1) * BAR;
			pen.Glow({0, (LOW + top) / 2}, 15, (top - LOW) * .8 + 6, Fade(CLEAR, .5));
			// The loop stops one unit short of the top because y is summed up in steps of 8.2.
			// Without that margin a rounding error could let y fall just below the top and add a
			// bar too many.
			for(double y = LOW; y < top - 1; y += BAR)
				pen.Rect({-8, y}, {8, y + BAR - 1.6}, 1.4).Flat(CLEAR);
			pen.Rect({-9, LOW}, {9, top}, .1).Show(bolt);
			return;
		}
		pen.Shadow({3, -1}, 21, 8);
		pen.Figure([&] {
			DrawBox(pen, {{0, -10.6}, 21, 21, 8}, HULL, 2);
			pen.Rect({-9, 6}, {9, 42}, 2).Flat(Fade(Mix(GLASS, INK, .5), .7));
			pen.Rect({-11, 41}, {11, 49}, 3).Fill(HULL, 1.4).Limb({{0, 49}, {0, 52}}, {5}).Fill(ORANGE, .8);
		});
		bolt();
		pen.OnLeftWall({-21, 0}, [&] {
			for(double x : {7., 14.})
				pen.Stroke({{x - 2, 4.6}, {x, 3.4}, {x + 2, 4.6}}, INK, .8);
		});
	}

	// The garage is a low hall with a hatch at the lower right. Lamps, panel and hole are separate sprites, so they
	// must be at the same place in both garages. So must the hatch and the two dark gauges on the roof, in which
	// arriving energy flickers.
	void DrawGarage(Pen &pen, double size)
	{
		const Color hull = Mix(RED, TIN, .42);
		pen.Shadow({4, -6}, 61 * size, 27 * size);
		pen.Figure(
			[&] {
				// Walls, roof, windows and stripes grow with the size. What has to meet a separate
				// sprite is either given in fixed numbers or corrected for the size further down,
				// so multiplying those by the size as well would pull the sprites apart.
				DrawBox(pen, {{2 * size, -27 * size}, 54 * size, 56 * size, 32 * size}, hull, 5);
				const Point roof{3 * size, 32 * size};
				pen.Shape({roof + Point{-46 * size, 0}, roof + Point{0, -22 * size}, roof + Point{46 * size, 1 * size},
							  roof + Point{34 * size, 15 * size}, roof + Point{0, 27 * size},
							  roof + Point{-34 * size, 14 * size}},
					   8)
					.Fill(Lit(hull, .3), 3);
				SymbolShape(pen, Symbol::circle, {-4, 33 * size}, 9).Line(WHITE, 3);
			},
			INK, .9);
		pen.OnLeftWall({-52 * size, 0}, [&] {
			pen.Rect({36.4 * size, 19 * size}, {43.6 * size, 32 * size}, 1.4).Flat(Inked(hull, .5)).Line(INK, .6);
			for(double x : {5., 20.})
				pen.Rect({x * size, 10 * size}, {(x + 12) * size, 20 * size}, 2)
					.Flat(DARK_TIN)
					.Line(INK, .7)
					.Shape({{(x + 1) * size, 13 * size}, {(x + 7) * size, 19 * size}, {(x + 1) * size, 19 * size}}, .2)
					.Flat(Fade(WHITE, .3));
			pen.Rect({0, 0}, {54 * size, 5 * size}, .2).Flat(Inked(hull, .4));
			for(int i = 0; i < 6; i++)
				pen.Slab({i * 9. * size, 0}, {4.5 * size, 0}, {3 * size, 5 * size}).Flat(YELLOW);
		});
		pen.OnRightWall({2 * size, -27 * size}, [&] {
			// These two offsets cancel the growth of the wall, so that the hatch stays put.
			// Sideways, 2 * size + in is 10 for every size: 2 + 8 for the small garage, 2.88 +
			// 7.12 for the large one. In height, on a wall that rises by half its width, low makes
			// up for the lower corner: -27 + 4 + 1 and -38.88 + 3.56 + 13.32 both give -22. Change
			// the corner of the wall and both formulas must follow.
			const double in = 10 - 2 * size, low = 1 + 28 * (size - 1);
			pen.Rect({in - 1, low + 28}, {in + 32, low + 31}, 1).Flat(YELLOW).Line(INK, .6);
			// The hatch is an opening, through which one sees what comes out.
			cairo_save(pen.cairo);
			// CLEAR removes what is already painted and leaves transparent pixels, so the INK
			// given to the fill does not matter. The operator has to be restored before the
			// outline, or the line would be erased too.
			cairo_set_operator(pen.cairo, CAIRO_OPERATOR_CLEAR);
			pen.Rect({in, low}, {in + 31, low + 28.5}, 1.4).Flat(INK);
			cairo_restore(pen.cairo);
			pen.Line(INK, .9);
		});
		// The gauges stand at fixed places that do not depend on the size, because the flickering
		// energy is a sprite of its own.
		for(Point gauge : {Point{-18, 58}, Point{19, 42}})
		{
			pen.Figure([&] { pen.Limb({gauge + Point{0, -13}, gauge + Point{0, -6}}, {5}).Fill(STEEL, .8); }, INK, .7);
			pen.Figure([&] { pen.Rect(gauge + Point{-10, -6.4}, gauge + Point{10, 6.4}, 3).Fill(HULL, 1); }, INK, .7);
			pen.Rect(gauge + Point{-8.4, -4.8}, gauge + Point{8.4, 4.8}, 2).Flat(Inked(DARK_TIN, .5)).Line(INK, .4);
		}
	}

	void DrawGarageDoor(Pen &pen, int frame)
	{
		constexpr double TOP = 26.5, HIGH = TOP + 2.6; // down to the ground
		// The door hangs from TOP and its lower edge rises. Frame 1 is closed at the full 29.1,
		// frame 8 is about 15 high, and frame 14 leaves a strip of 3 under the lintel. The slats
		// are spaced by a sixth of the current height, so they draw together as the door opens.
		const double open = (frame - 1) / 13., high = (HIGH - 3) * (1 - open) + 3;
		pen.OnRightWall({-15, -24}, [&] {
			pen.Rect({0, TOP - high}, {31, TOP}, .8).Flat(Lit(STEEL, .25)).Line(INK, .7).Inside([&] {
				for(int slat = 0; slat < 7; slat++)
					pen.Stroke(
						{{0, TOP - high + slat * high / 6.}, {31, TOP - high + slat * high / 6.}}, Dim(STEEL, .2), .9);
				SymbolShape(pen, Symbol::circle, {15.5, TOP - high * .52}, 6).Line(Fade(RED, .9), 2.2);
			});
		});
	}

	// The way is how far the arm is lowered and the turn how far it is swung, both from 0 to 1.
	// Frames 1 to 4 lower it, 5 and 6 hold it down, 7 to 10 lift and swing it at once, and 11 and
	// 12 swing it back empty. Frame 8, for example, has both at one half. Frame 12 ends with both
	// at 0, from where frame 1 begins to lower it again.
	void DrawArm(Pen &pen, int frame)
	{
		// The arm with shoulder, elbow and claw lowers itself, grips, lifts, turns and comes back.
		const double way = frame <= 4 ? frame / 4. : frame <= 6 ? 1 : frame <= 10 ? 1 - (frame - 6) / 4. : 0;
		const double turn = frame > 6 ? (frame <= 10 ? (frame - 6) / 4. : 1 - (frame - 10) / 2.) : 0;
		// Each joint is computed from the one before, so the order of the three matters. The
		// forearm also stretches from 12 to 22 as the arm is lowered, which lets the claw reach
		// down without a steep bend at the elbow.
		const Point shoulder{-2, 14}, elbow = shoulder + Turn({0, 22}, .5 - turn * .9 - way * .3),
									  claw = elbow + Turn({0, -12 - way * 10}, .5 + turn * .3);
		pen.Shadow({3, 0}, 19, 8);
		pen.Figure([&] {
			DrawBox(pen, {{0, -10.5}, 21, 21, 8}, HULL, 2);
			pen.Oval({-1, 7}, 10, 4.6).Fill(ORANGE, 1);
		});
		pen.Figure([&] {
			pen.Limb({{-2, 6}, shoulder, elbow}, {8, 6.4, 5.4}).Fill(ORANGE, 1.4);
			pen.Oval(elbow, 4, 4).Fill(STEEL, .9);
			pen.Limb({elbow, claw}, {4.6, 3.6}).Fill(ORANGE, 1);
		});
		// The claw is closed in the same frames, 5 to 10, in which the crate is drawn below. Both
		// conditions have to be changed together, or the crate hangs in an open claw.
		const double grip = frame >= 5 && frame <= 10 ? .2 : .75;
		pen.Figure([&] {
			for(double side : {-1., 1.})
				pen.Limb({claw, claw + Point{side * (2 + 4 * grip), -3}, claw + Point{side * (1 + 3 * grip), -7}},
					   {2.6, 2.2, 1.4})
					.Fill(STEEL, .6);
		});
		if(frame >= 5 && frame <= 10)
			pen.Figure(
				[&] {
					pen.Rect(claw + Point{-3.4, -11.6}, claw + Point{3.4, -4.8}, 1).Fill(STRAW, .8);
				},
				INK, .6);
	}

	// The teeth are drawn first, from .7 to 1.1 of the size, so that the disc of .86 hides their
	// roots. With eight teeth and four holes the wheel looks the same after each quarter turn,
	// which is what a looping animation can rely on.
	void DrawWheel(Pen &pen, Point at, double size, double turn, Color color)
	{
		pen.Figure(
			[&] {
				for(int tooth = 0; tooth < 8; tooth++)
					pen.Limb({at + Turn({size * .7, 0}, turn + tooth * PI / 4),
								 at + Turn({size * 1.1, 0}, turn + tooth * PI / 4)},
						   {size * .36, size * .28})
						.Flat(color);
				pen.Oval(at, size * .86, size * .86).Fill(color, size * .16);
				pen.Oval(at, size * .32, size * .32).Flat(Inked(color, .55));
				for(int hole = 0; hole < 4; hole++)
					pen.Dot(
						at + Turn({size * .56, 0}, turn + hole * PI / 2), size * .12, size * .12, Inked(color, .45));
			},
			INK, .6);
	}

	void DrawPress(Pen &pen, int frame)
	{
		// The table has one entry for each of five frames and is read without a check, so the
		// frame must be from 1 to 5. At the lowest point, y is 31 - 16 = 15 and the plate reaches
		// down to 14. The block is therefore drawn flattened to 15 in frame 3, while in frames 2
		// and 4 the plate ends at 22, clear of its full height of 20.
		const double down = std::array{0., .5, 1., .5, 0.}[frame - 1], y = 31 - down * 16;
		pen.Shadow({4, -6}, 32, 12);
		pen.Figure([&] { DrawBox(pen, {{2, -17}, 29, 27, 12}, HULL, 2); });
		pen.Figure([&] {
			for(double x : {-25., 25.})
				pen.Limb({{x, 2}, {x, 40}}, {5}).Fill(STEEL, 1);
		});
		pen.Figure([&] { pen.Rect({-12, 12}, {12, frame == 3 ? 15. : 20.}, 1.4).Fill(STRAW, 1); }, INK, .6);
		pen.Figure([&] {
			pen.Limb({{0, 37}, {0, y + 5}}, {8}).Fill(Lit(STEEL, .4), 1.2);
			pen.Rect({-19, y - 1}, {19, y + 6}, 2).Fill(ORANGE, 1.4);
			pen.Rect({-29, 37}, {29, 42}, 2).Fill(HULL, 1.4);
		});
		if(frame == 3)
			for(double side : {-1., 1.})
				for(int puff = 0; puff < 3; puff++)
					pen.Oval({side * (19 + puff * 5.), 14. + puff * 3}, 5. - puff, 4. - puff * .8)
						.Flat(Fade(WHITE, .8 - puff * .2));
	}

	// The sheet holds three layers of one machine: the foot with its running lamps in frames 1 to
	// 6, the glass, whole and then breaking, in 7 to 11, and the lid after that. They share one
	// origin, so that they fit when stacked.
	void DrawPod(Pen &pen, int frame)
	{
		const auto glass = [&](int cracks) {
			pen.Rect({-15, 6}, {15, 48}, 13).Flat(Fade(GLASS, .32)).Line(Fade(INK, .75), .9).Line(Fade(WHITE, .6), .4);
			pen.Curve({{-11, 14}, {-11.4, 32}, {-8, 42}}).Line(Fade(WHITE, .85), 2);
			// The order matters, because a frame shows the first few cracks of the list. Each
			// crack after the first starts at a point of an earlier one, so the broken pattern
			// stays connected at every stage.
			static const std::vector<std::vector<Point>> CRACKS{{{4, 40}, {0, 32}, {6, 26}},
				{{0, 32}, {-8, 28}, {-10, 20}}, {{6, 26}, {2, 18}, {8, 12}}, {{6, 26}, {12, 24}}, {{2, 18}, {-5, 14}},
				{{-8, 28}, {-13, 32}}, {{4, 40}, {10, 44}}};
			for(int crack = 0; crack < cracks; crack++)
				for(size_t i = 0; i + 1 < CRACKS[crack].size(); i++)
					pen.Limb({CRACKS[crack][i], CRACKS[crack][i + 1]}, {1.2, .7}).Flat(WHITE);
		};
		if(frame <= 6)
		{
			pen.Shadow({3, 0}, 22, 7);
			for(double x : {-11., 11.}) // the lid slides on them
				pen.Figure([&] { pen.Limb({{x, 8}, {x, 48}}, {2.2}).Fill(STEEL, .5); }, INK, .6);
			pen.Figure([&] {
				pen.Shape({{-22, 0}, {22, 0}, {18, 9}, {-18, 9}}, 2).Also().Oval({0, 0}, 22, 7.6).Fill(HULL, 2);
				pen.Oval({0, 9}, 16, 4.6).Fill(DARK_TIN, 1);
			});
			for(int lamp = 0; lamp < 7; lamp++)
			{
				// The cosine lets the row of lamps follow the curved front of the foot: the middle
				// one sits at y -2, the outer ones at about 1.75.
				const Point at{-17.4 + lamp * 5.8, 3.4 - std::cos((lamp - 3) * .42) * 5.4};
				// Two neighbouring lamps are lit, moving to the right: 0 and 1 in frame 1, 5 and 6
				// in frame 6.
				const bool lit = lamp == frame || lamp == frame - 1;
				if(lit)
					pen.Glow(at, 5, 5, Fade(YELLOW, .9));
				pen.Dot(at, 1.4, 1.3, lit ? Lit(YELLOW, .6) : Inked(ORANGE, .35));
			}
		}
		else if(frame <= 11)
			glass(frame == 7 ? 0 : (frame - 7) * 2 - 1);
		else
			pen.Figure([&] {
				pen.Shape({{-15, 47}, {15, 47}, {10, 55}, {-10, 55}}, 2.4).Fill(HULL, 1.6);
				pen.Oval({0, 56}, 3, 2).Fill(ORANGE, .6);
			});
	}

	void DrawFountain(Pen &pen, int phase)
	{
		// The five phases divide one cycle evenly, from 0 to .8. A sixth would be the first again,
		// so the last phase leads back to the start.
		const double time = (phase - 1) / 5.;
		pen.Shadow({3, -28}, 50, 19);
		const auto basin = [&](Point at, double rx, double ry, double high) {
			pen.Figure(
				[&] {
					pen.Oval(at, rx, ry)
						.Also()
						.Rect(at + Point{-rx, 0}, at + Point{rx, high}, .01)
						.Also()
						.Oval(at + Point{0, high}, rx, ry)
						.Fill(STONE, 4);
					pen.Oval(at + Point{0, high}, rx, ry).Flat(Lit(STONE, .45));
				},
				INK_WALL, .7);
			pen.Oval(at + Point{0, high - .6}, rx * .86, ry * .82)
				.Flat(WATER)
				.Inside([&] {
					for(int ring = 0; ring < 4; ring++)
					{
						// The four ripples are a quarter of the cycle apart. Each grows from the
						// middle to the rim, fading on the way, and the remainder sends it back to
						// the middle: ring 3 is at .95 in phase 2 and at .15 in phase 3.
						const double out = std::fmod(ring / 4. + time, 1);
						pen.Oval(at + Point{0, high}, rx * out, ry * out).Line(Fade(WATER_LIGHT, .9 - out * .7), .9);
					}
				})
				.Line(Dim(STONE, .3), .5);
		};
		basin({0, -30}, 45, 18, 11);
		pen.Figure([&] { pen.Limb({{0, -20}, {0, 6}}, {13, 8}).Fill(STONE, 2.4); }, INK_WALL, .7);
		// The upper basin is drawn after the column, whose end at y 6 it has to cover.
		basin({0, 4}, 20, 7.4, 6);
		for(int side = -2; side <= 2; side++)
			for(int drop = 0; drop < 5; drop++)
			{
				const double way = std::fmod(drop / 5. + time + side * .13 + 1, 1), x = side * (9 + 12 * way),
							 y = 12 + std::sin(way * PI) * (side ? 9 : 18) - way * way * 34;
				pen.Limb({{x, y + 3.4}, {x + side * .4, y}}, {1.6, 2.6}).Flat(Fade(Mix(WATER_LIGHT, WHITE, .5), .9));
			}
		pen.Limb({{0, 10}, {0, 28 + std::sin(time * 2 * PI) * 2}}, {5, 2}).Flat(Fade(Mix(WATER_LIGHT, WHITE, .5), .85));
		pen.Glow({0, 30}, 7, 6, Fade(WHITE, .8));
	}

	// The sheet is made of blocks of eight: the hull in frames 1 to 16, where the last argument of
	// DrawDrone differs between the two blocks, then the lights alone in 17 to 24. Frames 25 to 32
	// match no branch and stay empty. Flames follow from 33, one block for the circle, two for the
	// square and three for the triangle.
	void DrawDroneFrame(Pen &pen, Symbol symbol, int frame)
	{
		const int facing = (frame - 1) % 8;
		const double size = symbol == Symbol::square ? .98 : .96;
		if(frame <= 16)
			pen.At({0, symbol == Symbol::square ? -1. : -1.6}, 0, {size, size},
				[&] { DrawDrone(pen, symbol, facing, frame <= 8); });
		else if(frame <= 24)
		{
			// The lights alone.
			const double turn = -PI / 2 - facing * PI / 4;
			// The eye runs around a flat ellipse, beginning at the front for facing 0 and moving
			// an eighth of a turn each time. Only facing 4 has a sine above .8; there the eye is
			// behind the hull, so its glow is left out. The lamp at the back is drawn for every
			// facing.
			const Point eye{std::cos(turn) * 6.6, -2.2 + std::sin(turn) * 1.2};
			if(std::sin(turn) < .8)
				pen.Glow(eye, 11, 11, Fade(Mix(ColorOf(symbol), WHITE, .45), .95)), pen.Glow(eye, 5, 5, Fade(WHITE, 1));
			pen.Glow({0, -12}, 6, 4, Fade(YELLOW, .8));
		}
		else if(frame >= 33)
		{
			const int group = (frame - 33) / 8, flicker = (frame - 33) % 8;
			const auto flame = [&](Point at, double lean) {
				// The product and remainder are whole numbers, giving 0, 5, 3, 1, 6, 4, 2, 0 over
				// the eight frames. The flame thus jumps between heights of 6.5 and 10.1 instead
				// of growing steadily, and comes out the same on every run.
				const double tall = 6.5 + flicker * 5 % 7 * .6;
				pen.Glow(at + Point{0, -1}, 5.4, 6, Fade(ORANGE, .7));
				pen.Blob({at + Point{-2.3, 1.6}, at + Point{2.3, 1.6}, at + Point{1.6 + lean * .5, -tall * .4},
							 at + Point{lean, -tall}, at + Point{-1.6 + lean * .5, -tall * .4}})
					.Flat(ORANGE);
				pen.Blob({at + Point{-1.2, 1.4}, at + Point{1.2, 1.4}, at + Point{lean * .6, -tall * .55}})
					.Flat(Lit(YELLOW, .5));
			};
			// The first two are drawn over the hull, so they begin at its lower edge.
			if(symbol == Symbol::circle && group == 0)
				flame({0, -3.4}, 0);
			if(symbol == Symbol::square && group < 2)
				for(double side : {-1., 1.})
					flame({side * (group ? 8 : 6.), group ? -1.6 : -1.6 + side * .6}, 0);
			if(symbol == Symbol::triangle)
				flame({0, 2}, std::array{-2.6, 0., 2.6}[group]);
		}
	}

	void DrawWreck(Pen &pen, Symbol symbol, bool eye)
	{
		const Color hull = Mix(ColorOf(symbol), TIN, .1);
		// The return type is spelled out because a plain lambda would return the pen by value. The
		// calls chained after it have to work on this very pen.
		const auto half = [&]() -> Pen & {
			switch(symbol)
			{
				case Symbol::circle:
					return pen.Blob({{-9, 2}, {-7, 8}, {2, 9}, {9, 4}, {6, 0}, {4, -3}, {0, -1}, {-3, -6}, {-6, -3}});
				case Symbol::square:
					return pen.Shape({{-9, 8}, {8, 9}, {10, 0}, {5, -3}, {1, 1}, {-3, -6}, {-10, -4}}, 2);
				default: return pen.Shape({{-10, 6}, {9, 8}, {11, 3}, {5, -2}, {2, 1}, {-2, -8}, {-6, -2}}, 2);
			}
		};
		pen.At({}, eye ? 2.6 : -.3, {eye ? .92 : .96, .92}, [&] {
			pen.Figure([&] {
				half().Fill(hull, 1.8).Inside([&] { pen.Stroke({{-12, 3}, {12, 5}}, TIN, 2.2); });
				if(eye)
				{
					pen.Oval({0, 3}, 5.4, 5.2).Fill(TIN, .6).Oval({0, 3}, 4, 3.9).Flat(DARK_TIN);
					pen.Stroke({{-2, 5}, {2, 1}}, STEEL, .9).Stroke({{-2, 1}, {2, 5}}, STEEL, .9);
				}
			});
			for(double x : {-4., 0., 3.})
				pen.Curve({{x, -1}, {x + 1.6, -4}, {x - .6, -6}}).Line(eye ? GLASS : ORANGE, .9);
		});
	}
}

// Machines, and what moves in them.
static void PaintMachines(Album &album)
{
	// The folder chosen here holds for the pictures that follow, so it has to be set before the
	// first of them.
	album.Into("third");
	album.Sheet("repeater-programming.png", {0, 0}, DrawScreen);
	album.Sheet("charge-machine-tiles.png", {0, 0}, [](Pen &pen, int frame) { DrawBasin(pen, (frame - 1) / 5., TIN); });
	album.Sheet(
		"charge-machine-tiles-red.png", {0, 0}, [](Pen &pen, int frame) { DrawBasin(pen, (frame - 1) / 5., RED); });
	album.Sheet("protect-machine.png", {0, -22}, DrawMast);
	album.Sheet("battery-machine.png", {0, -22}, DrawBattery);
	album.Picture("garage-machine.png", {0, -18}, [](Pen &pen) { DrawGarage(pen, 1.44); });
	album.Picture("garage-mini.png", {0, -18}, [](Pen &pen) { DrawGarage(pen, 1); });
	album.Picture("garage-machine-mini-glyph.png", {0, -9}, [](Pen &pen) {
		pen.At({}, 0, {.5, .5}, [&] {
			DrawGarage(pen, 1);
			// The door is drawn for a sprite of its own, with its wall beginning at x -15. Moving
			// it by 25 brings that to 10, the left edge of the hatch.
			pen.At({25, 5}, 0, {1, 1}, [&] { DrawGarageDoor(pen, 1); });
		});
	});
	album.Sheet("garage-lift.png", {0, -1}, DrawGarageDoor);
	album.Sheet("garage-mini-panel.png", {0, 0}, [](Pen &pen, int frame) {
		// The bars are 1.3 high and 1.8 apart, and frame n shows the lowest n of them.
		for(int part = 0; part < frame; part++)
			pen.Rect({-1.4, -5.4 + part * 1.8}, {1.4, -4.1 + part * 1.8}, .3).Flat(CLEAR);
	});
	album.Picture("garage-mini-warning.png", {0, 0}, [](Pen &pen) {
		pen.Glow({}, 5.8, 5.8, Fade(CLEAR, .8));
		pen.Dot({}, 2.8, 2.8, CLEAR);
	});
	album.Picture("garage-mini-hole.png", {0, 0}, [](Pen &pen) {
		// Slightly larger than the opening in the wall in front of it.
		pen.OnRightWall({-25, -31}, [&] {
			pen.Rect({0, 0}, {33, 32}, 2).Flat(Inked(DARK_TIN, .75)).Inside([&] {
				pen.Glow({16, 0}, 18, 15, Fade(ORANGE, .35));
			});
		});
	});
	album.Sheet("garage-pulse.png", {0, 0}, [](Pen &pen, int frame) {
		const Point at{-6.4 + frame * 1.6, std::sin(frame * .9) * 1.2};
		pen.Stroke({{-7, 0}, {-3, 1.2}, {2, -1}, {7, .4}}, Fade(YELLOW, .6), 1);
		pen.Glow(at, 4.6, 4.6, Fade(YELLOW, 1));
		pen.Dot(at, 1.4, 1.4, WHITE);
	});
	album.Sheet("machine-arm.png", {0, -20}, DrawArm);
	album.Sheet("machine-parts1.png", {0, -12}, [](Pen &pen, int frame) {
		pen.Shadow({4, -5}, 30, 12);
		pen.Figure([&] {
			DrawBox(pen, {{2, -16}, 29, 26, 32}, HULL, 3);
			pen.OnLeftWall({-27, -1.5}, [&] {
				pen.Rect({2.4, 3}, {26.6, 29}, 2).Flat(Inked(DARK_TIN, .4)).Line(INK, .6);
			});
		});
		const double turn = frame * PI / 16;
		DrawWheel(pen, {-18, 15}, 7.4, turn, ORANGE);
		// The second wheel turns the other way. Both have eight teeth, so equal angles keep them
		// in mesh in spite of their different sizes; the .3 shifts its teeth against those of the
		// first.
		DrawWheel(pen, {-7.4, 4}, 6, -turn + .3, Lit(STEEL, .3));
		pen.Dot({14, 12}, 2, 2, frame % 2 ? RED : YELLOW).Line(INK, .5);
	});
	album.Sheet("machine-parts2.png", {0, -12}, [](Pen &pen, int frame) {
		const double time = frame / 5. * 2 * PI;
		pen.Shadow({3, 0}, 20, 8);
		pen.Figure([&] { DrawBox(pen, {{0, -9}, 20, 18, 10}, HULL, 2); });
		for(int piston = 0; piston < 3; piston++)
		{
			// The pistons run about a third of a cycle apart, and the middle one sits 2 lower. Its
			// y goes from 6 to 16, that of the others from 8 to 18, so the heads, which begin at y
			// + 6, stay above the cylinders that end at 9.
			const double x = -10 + piston * 9.4, y = 8 + piston % 2 * -2. + 5 + 5 * std::sin(time + piston * 2.1);
			pen.Figure(
				[&] {
					pen.Limb({{x, 4}, {x, y + 7}}, {3}).Fill(Lit(STEEL, .5), .6);
					pen.Rect({x - 4.4, y + 6}, {x + 4.4, y + 9.4}, 1).Fill(DARK_TIN, .9);
					pen.Rect({x - 3.4, 1}, {x + 3.4, 9}, 1).Fill(STEEL, .9);
				},
				INK, .6);
		}
	});
	album.Sheet("machine-press.png", {0, -12}, DrawPress);
	album.Sheet("machine-spark.png", {0, -22}, [](Pen &pen, int frame) {
		pen.Shadow({3, 0}, 18, 7);
		pen.Figure([&] {
			DrawBox(pen, {{0, -10.4}, 20.6, 20.6, 8}, HULL, 2);
			for(double x : {-9., 9.})
				pen.Limb({{x * .6, 4}, {x, 26}, {x, 42}}, {4.4, 3})
					.Fill(STEEL, .9)
					.Oval({x, 44}, 4.4, 4.4)
					.Fill(ORANGE, 1)
					.Shine(.8);
		});
		std::vector<Point> arc;
		// The remainder is 0 for the first and last point, which pins the arc to the height of the
		// two knobs. The points between are thrown up or down by at most 5, using a sine of the
		// frame rather than chance, so each run paints the same sparks.
		for(int i = 0; i <= 6; i++)
			arc.push_back({-5. + i * 10 / 6., 44 + (i % 6 ? std::sin(frame * 2.3 + i * 2.9) * 5 : 0)});
		pen.Glow({0, 44}, 14, 12, Fade(GLASS, .7));
		for(size_t i = 1; i < arc.size(); i++)
			pen.Limb({arc[i - 1], arc[i]}, {1.5}).Flat(WHITE);
	});
	album.Sheet("machine-pod.png", {0, -25}, DrawPod);
}

// Things on doors and walls that rise to the right.
static void PaintHung(Album &album)
{
	album.Into("third");
	// The frame, counted from 1, picks the card colour, so the sheet may not have more frames than
	// there are CARDS.
	album.Sheet("keyholes.png", {0, 0}, [](Pen &pen, int frame) {
		pen.OnRightWall({-5, -6.6}, [&] {
			pen.Rect({0, 0}, {10, 8.4}, 1.4)
				.Flat(CARDS[frame - 1])
				.Line(INK, .7)
				.Rect({1.4, 4.4}, {8.6, 6.4}, .4)
				.Flat(Inked(CARDS[frame - 1], .7));
			pen.Dot({5, 2.4}, 1, 1, Lit(YELLOW, .4));
		});
	});
	album.Picture("keyhole-blur.png", {0, 0}, [](Pen &pen) { pen.Glow({}, 11.6, 10.6, Fade(CLEAR, 1)); });
	album.Picture("poster.png", {0, 0}, [](Pen &pen) {
		pen.OnRightWall({-10, -14}, [&] {
			pen.Rect({.6, -.8}, {20.6, 18.4}, .4)
				.Flat(Fade(SHADOW, .3))
				.Rect({0, 0}, {20, 19}, .4)
				.Flat(WHITE)
				.Line(INK_WALL, .5);
			for(double x : {1.6, 18.4})
				pen.Dot({x, 17.6}, .7, .7, STEEL);
		});
	});
	album.Picture("poster-dont.png", {0, 0}, [](Pen &pen) {
		// The same corner as for the poster makes the sign lie exactly over it, with its ring
		// around {10, 9.5}, the middle of the sheet of 20 by 19.
		pen.OnRightWall({-10, -14}, [&] {
			pen.Stroke({{4.6, 14.8}, {15.4, 4.2}}, RED, 1.9).Oval({10, 9.5}, 7.6, 7.6).Line(RED, 1.9);
		});
	});
	album.Picture("poster-crumple.png", {0, 0}, [](Pen &pen) {
		pen.Figure(
			[&] {
				pen.Blob({{-4.4, -1}, {-3, 3.4}, {1, 4.4}, {4.4, 1.4}, {3, -3.4}, {-2, -4}}).Fill(WHITE, 1.1);
			},
			INK_WALL, .5);
		pen.Stroke({{-2, 1}, {0, 2.4}, {1, -1}, {2.6, .4}}, Dim(TIN, .3), .5).Stroke({{-2, -2}, {0, -1}}, RED, .7);
	});
	album.Sheet("glass-pieces.png", {0, 0}, [](Pen &pen, int frame) {
		std::vector<Point> piece;
		// Pieces have three to five corners: four in frame 1, five in frame 2, three in frame 3,
		// and so on.
		const int corners = 3 + frame % 3;
		for(int i = 0; i < corners; i++)
			piece.push_back(Turn({5. + (frame * 7 + i * 5) % 5, 0}, frame * .8 + i * 2 * PI / corners));
		pen.Shape(piece, .3).Flat(Fade(Mix(GLASS, WHITE, .3), .8)).Line(WHITE, .6).Inside([&] {
			pen.Slab({-9, -6. + frame % 5}, {4, 0}, {12, 12}).Flat(Fade(WHITE, .6));
		});
	});
}

// Drones.
static void PaintDrones(Album &album)
{
	album.Into("third");
	album.Sheet(
		"drone-circle-red.png", {0, 0}, [](Pen &pen, int frame) { DrawDroneFrame(pen, Symbol::circle, frame); });
	album.Sheet(
		"drone-square-blue.png", {0, 0}, [](Pen &pen, int frame) { DrawDroneFrame(pen, Symbol::square, frame); });
	album.Sheet(
		"drone-triangle-yellow.png", {0, 0}, [](Pen &pen, int frame) { DrawDroneFrame(pen, Symbol::triangle, frame); });
	for(const auto &[name, symbol] :
		{std::pair{"circle", Symbol::circle}, {"square", Symbol::square}, {"triangle", Symbol::triangle}})
		for(const bool eye : {false, true})
			album.Picture(std::string("drone-") + name + (eye ? "-piece2.png" : "-piece1.png"), {0, 0},
				[=, symbol = symbol](Pen &pen) { DrawWreck(pen, symbol, eye); });
	album.Sheet("drone-arrows.png", {0, 0}, [](Pen &pen, int frame) {
		// The order of directions in the sheet, as seen from above: down-left, down-right, right, up, down, up-left,
		// up-right, left.
		static const double TURNS[]{-PI * 3 / 4, -PI / 4, 0, PI / 2, -PI / 2, PI * 3 / 4, PI / 4, PI};
		// The flattening has to be outside and the turn inside. The arrow is then turned as if
		// seen from above and only afterwards laid on the ground; the other way round, an arrow
		// already flattened would be turned and would look upright.
		pen.At({}, 0, {1, .5}, [&] {
			pen.At({}, TURNS[frame - 1], {1, 1}, [&] {
				pen.Shape({{20, 0}, {3, 14}, {3, 6}, {-17, 6}, {-17, -6}, {3, -6}, {3, -14}}, 3).Flat(Fade(CLEAR, .9));
			});
		});
	});
	// In spite of its name, the picture is painted in plain white.
	album.Picture("red-warning.png", {0, 0}, [](Pen &pen) {
		pen.Shape({{9, 0}, {-5, 8}, {-2, 0}, {-5, -8}}, 1.6).Flat(CLEAR);
	});
}

// Machines in rooms and on squares.
static void PaintRooms(Album &album)
{
	album.Into("structure");
	album.Picture("dresser.png", {0, -14}, [](Pen &pen) {
		pen.Shadow({5, -1}, 26, 11);
		pen.Figure(
			[&] {
				DrawBox(pen, {{6, -11}, 28, 16, 26}, TIMBER, 1);
				pen.OnLeftWall({-22, 3}, [&] {
					for(int row = 0; row < 3; row++)
					{
						// Drawers are 7 high and repeat every 8, which leaves a gap of 1 between
						// them.
						pen.Rect({1.6, 2 + row * 8.}, {26.4, 9 + row * 8.}, .7)
							.Fill(Lit(TIMBER, .1), .5)
							.Line(Mix(TIMBER, INK_WALL, .6), .4);
						for(double x : {9., 19.})
							pen.Dot({x, 5.6 + row * 8.}, 1, 1, STRAW).Line(INK_WALL, .3);
					}
				});
			},
			INK_WALL, .6);
	});

	album.Into("scenery");
	// The phase is captured by value, so each picture keeps its own number whenever its function
	// is run. It counts from 1, as DrawFountain expects.
	for(int phase = 1; phase <= 5; phase++)
		album.Picture(
			"fountain-" + std::to_string(phase) + ".png", {0, 0}, [phase](Pen &pen) { DrawFountain(pen, phase); });
}

// Each of the four sets its folder before its first picture, so none depends on the folder left by
// the one before.
void PaintFamily(Album &album)
{
	PaintMachines(album);
	PaintHung(album);
	PaintDrones(album);
	PaintRooms(album);
}
