// Creatures, from the bee to the bear.

#include "../album.h"
#include "../animals.h"
#include "../land.h"
#include "../people.h"

namespace {
	// Frames count from 1, so the four times are 0, .25, .5 and .75, and the walk runs on smoothly
	// from the last frame to the first.
	void DrawLadybug(Pen &pen, int frame)
	{
		const double time = (frame - 1) / 4.;
		pen.Figure(
			[&] {
				for(int leg = 0; leg < 3; leg++)
					for(const bool far : {true, false})
					{
						// The legs of one side follow each other by a third of a cycle, and the
						// far side is half a cycle away, so opposite legs alternate. The phase can
						// pass 1, as with .75 + .66 + .5 = 1.91, which relies on StepOf repeating
						// its cycle. Far legs are painted first, and the body later hides all the
						// hips.
						const Point step = StepOf(time + leg * .33 + far * .5, 1.6, 1.6);
						const Point hip{-5. + leg * 4.6, -2.4},
							foot{-6. + leg * 5.4 + step.x, -7.2 + step.y + far * 1.2};
						pen.Limb({hip, {(hip.x + foot.x) / 2 - .4, -3.6}, foot}, {1.2, 1}).Flat(INK);
					}
			},
			INK, .2);
		pen.Figure([&] {
			pen.Oval({7.4, -1.6}, 3.5, 3.6).Fill(HAIR_BLACK, .8);
			pen.Curve({{8, 1.4}, {9, 4}, {10.4, 4.4}})
				.Line(INK, .7)
				.Curve({{6.6, 1.6}, {6.8, 4.6}, {8, 5.6}})
				.Line(INK, .7);
			pen.Blob({{-9.6, -3}, {-8.4, 2.6}, {-3, 6}, {3, 5}, {6.6, 1}, {6.8, -3.4}, {-2, -4.2}})
				.Fill(Mix(RED, APPLE, .4), 1.7)
				.Inside([&] {
					pen.Stroke({{-9, -2.4}, {-2, .6}, {7, -1.4}}, INK, .6);
					for(Point spot : {Point{-5.6, 2.4}, Point{0, 3.6}, Point{4, 1.4}, Point{-4, -2.4}, Point{2, -1.8}})
						pen.Dot(spot, 1.5, 1.3, INK);
				})
				.Shine(.9, .5);
		});
		pen.Dot({8.4, -1}, 1.3, 1.6, WHITE).Dot({8.8, -1.2}, .7, 1, INK);
		pen.Stroke({{7.6, -3.6}, {8.6, -4}, {9.6, -3.4}}, WHITE, .4);
	}

	// A small grey bird flying to the right.
	void DrawBird(Pen &pen, int frame)
	{
		// One wing height for each of the four frames: up, level, down and level again. The table
		// has no entry for any other frame number.
		const double wing = std::array{1., .1, -.7, .1}[frame - 1];
		const Color coat = Mix(STEEL, TIN, .3);
		// The wing height stretches the wing vertically around its root. At 1 the tip is 7 above
		// the root; at -.7 it is about 3.9 below. The dimmed far wing is drawn before the body and
		// the near one after it, which puts the bird between them.
		const auto wing_of = [&](Color color, Point at) {
			pen.Figure(
				[&] {
					pen.Blob({at, at + Point{-2.6, wing * 5}, at + Point{-5.4, wing * 6.4 + .6},
								 at + Point{-4.6, wing * 2}})
						.Fill(color, .6);
				},
				INK, .45);
		};
		wing_of(Dim(coat, .2), {1.4, 1});
		pen.Figure(
			[&] {
				pen.Shape({{-4, -.4}, {-8, 1.2}, {-7.6, -1.4}}, .4).Fill(Dim(coat, .15), .4);
				pen.Oval({-.6, -.4}, 4.4, 2.9, .1).Also().Oval({3.6, 1.4}, 2.5, 2.4).Fill(coat, 1);
				pen.Shape({{5.6, 2}, {8, 1.2}, {5.6, .4}}, .2).Fill(ORANGE, .2);
			},
			INK, .5);
		pen.Dot({0, -1.8}, 2.6, 1.1, Lit(coat, .5));
		DrawEye(pen, {4.3, 1.9}, .75);
		wing_of(coat, {.4, .6});
	}

	// Frames 1 to 10 show the squirrel sitting, and it eats from frame 4 on. Later frames are the
	// leap. Both parts share the head, which is placed and turned separately so that it can nod
	// without the body.
	void DrawSquirrel(Pen &pen, int frame)
	{
		const Color fur = Mix(HAIR_GINGER, BARK, .25), light = Lit(fur, .55);
		const auto head = [&](Point at, double turn, bool shut) {
			pen.At(at, turn, {1, 1}, [&] {
				pen.Figure(
					[&] {
						pen.Shape({{-2.4, 1.6}, {-1.9, 5}, {.2, 2.4}}, .5).Fill(fur, .4);
						pen.Oval({}, 3.6, 3.1).Also().Oval({2.6, -.8}, 2.1, 1.6).Fill(fur, .9);
					},
					INK, .5);
				pen.Dot({2.4, -1.3}, 1.6, 1, light).Dot({4.4, -.3}, .6, .5, INK);
				DrawEye(pen, {1.2, .6}, .85, shut);
			});
		};
		if(frame <= 10)
		{
			const bool eats = frame > 3;
			// While eating, odd frames have a bite of .5 and even frames none. The head sinks by
			// that amount as the paw rises by it, so the two meet at the food.
			const double bite = eats ? frame % 2 * .5 : 0, x = eats ? 7 : 2; // over the food that the game adds
			pen.At({x, -4}, 0, {.97, .97}, [&] {
				pen.Figure([&] {
					pen.Limb({{-4, -3}, {-9, 0}, {-8.6, 7}, {-4.6, 10.4}}, {4, 6.6, 7, 4}).Fill(fur, 1.4).Inside([&] {
						pen.Curve({{-5, -2}, {-8, 1}, {-7.6, 7}, {-5, 9}}).Line(light, 1.4);
					});
				});
				pen.Figure([&] {
					pen.Blob({{-4.6, -4}, {-4.6, 2}, {-1, 5.6}, {2.4, 4}, {2.6, -1}, {4.6, -4}}).Fill(fur, 1.4);
					pen.Dot({1, 0}, 1.7, 3.2, light);
				});
				// The head tilts in frame 2 only, as a look around before the meal. The eyes close
				// in frames 6 and 9.
				head({1.6, 7.4 - bite}, frame == 2 ? .5 : eats ? -.14 : 0, eats && frame % 3 == 0);
				pen.Figure(
					[&] {
						pen.Limb({{1, 2.6}, {eats ? 5.4 : 3.6, eats ? .8 + bite : 0}}, {1.9, 1.7}).Fill(fur, .4);
					},
					INK, .45);
			});
			return;
		}
		// A leap: the animal crouches, stretches and lands.
		const double way = (frame - 11) / 7., high = std::sin(way * PI) * 2.6, stretch = .3 + .7 * std::sin(way * PI);
		// The leap runs from 0 at frame 11 to 1 at frame 18. Its height follows half a sine wave,
		// so it starts and ends at the same level, and the stretch grows from .3 to 1 and back.
		// The turn goes from .25 to -.25: nose up at take-off, level at the top, nose down for the
		// landing.
		pen.At({.8, high - 1.2}, (way - .5) * -.5, {.96, .96}, [&] {
			pen.Figure([&] {
				pen.Limb({{-6 - stretch, 0}, {-10 - stretch * 2, 3}, {-15 - stretch, 2.6}}, {3.6, 6, 3.4})
					.Fill(fur, 1.2);
			});
			pen.Figure([&] {
				pen.Limb({{-4, -1}, {-5 - stretch * 6, -5 + stretch * 3}}, {3, 1.8})
					.Fill(Dim(fur, .15), .5)
					.Limb({{5, -1}, {6 + stretch * 6, -4 + stretch * 2}}, {2.6, 1.7})
					.Fill(Dim(fur, .15), .5);
				pen.Limb({{-5 - stretch, 0}, {0, 1.4}, {5 + stretch, .6}}, {6.4, 5.6, 5}).Fill(fur, 1.2);
				pen.Limb({{-3, -1}, {-3 - stretch * 6, -6 + stretch * 3}}, {3, 1.9})
					.Fill(fur, .5)
					.Limb({{6, -1}, {8 + stretch * 5, -5 + stretch * 2}}, {2.6, 1.8})
					.Fill(fur, .5);
			});
			head({9 + stretch, 3}, 0, false);
		});
	}

	// A butterfly facing left: wings open, half shut, shut.
	void DrawButterfly(Pen &pen, int frame, Color color)
	{
		// Shutting the wings only flattens them: the factor scales their height and leaves their
		// length alone. There are entries for three frames.
		const double open = std::array{1., .6, .22}[frame - 1];
		pen.Figure(
			[&] {
				for(double side : {1., -1.})
					pen.At({}, side * .5, {1, 1}, [&] {
						pen.Blob({{0, 0}, {-1.4, side * 3.6 * open}, {.6, side * 4.4 * open}, {2, side * 2 * open}})
							.Fill(color, .6);
						pen.Blob({{.6, 0}, {2, side * 2.4 * open}, {3.4, side * 1.8 * open}, {2.6, 0}})
							.Fill(Lit(color, .35), .4);
					});
			},
			INK, .35);
		pen.Limb({{-1.6, .2}, {2, 0}}, {.9, .7})
			.Flat(INK)
			.Stroke({{-1.6, .2}, {-3.2, 1.2}}, INK, .25)
			.Stroke({{-1.6, .2}, {-3.4, -.2}}, INK, .25);
	}

	void DrawMouse(Pen &pen, int frame)
	{
		const double time = (frame - 1) / 4., bob = std::sin(time * 4 * PI) * .6;
		const Color fur = Mix(STONE, BARK, .12);
		pen.Curve({{6, -4}, {9, -2}, {11, -4.4 + bob}}).Line(INK, 1.5).Line(PETAL, .8);
		for(int leg = 0; leg < 4; leg++)
		{
			// The stride is negative because the mouse faces left, while the ladybug's is
			// positive. Legs start .27 of a cycle apart, with legs 0 and 1 in front and 2 and 3
			// behind. In each pair the darker one is drawn first and so looks further away.
			const Point step = StepOf(time + leg * .27, -1.8, 1.4);
			const double x = leg < 2 ? -3.4 : 4;
			pen.Figure(
				[&] {
					pen.Limb({{x, -5}, {x + step.x, -8.4 + step.y}}, {1.8, 1.6})
						.Fill(leg % 2 ? PETAL : Dim(PETAL, .2), .3);
				},
				INK, .4);
		}
		pen.Figure([&] {
			// This ear belongs to the far side and is partly covered by the body. The near ear has
			// to follow the body.
			pen.Oval({-4.2, 1.4 + bob}, 2.4, 2.5).Fill(PETAL, .5).Line(fur, 1.1);
			pen.Blob({{-9.4, -4.6 + bob}, {-6, -.4 + bob}, {-1, 1.6 + bob}, {5, -.6}, {7, -5}, {0, -7}, {-6, -6.6}})
				.Fill(fur, 1.4);
			pen.Oval({-1.6, 1.8 + bob}, 2.3, 2.6).Fill(PETAL, .5).Line(fur, 1.1);
		});
		pen.Dot({-9.4, -4.4 + bob}, .9, .8, ROSE);
		DrawEye(pen, {-6.4, -2.6 + bob}, .95);
		pen.Stroke({{-8, -4.8 + bob}, {-5.6, -5.6 + bob}}, Fade(INK, .5), .25)
			.Stroke({{-8, -4.6 + bob}, {-5.4, -4.6 + bob}}, Fade(INK, .5), .25);
	}

	// A bee seen from behind left, shown at half its size.
	void DrawBee(Pen &pen, int frame)
	{
		// The wings come first so that the body covers their roots. They swing further out with
		// the frame number, from .64 in frame 1 to .78 in frame 2.
		for(double side : {-1., 1.})
			pen.Oval({1 + side * 2.6, 4.2}, 2, 4.2, side * (-.5 - frame * .14))
				.Flat(Fade(WHITE, .62))
				.Line(Fade(INK, .6), .45);
		pen.Figure(
			[&] {
				pen.Oval({0, -1}, 5.4, 4.2, .2).Fill(YELLOW, 1.3).Inside([&] {
					// The stripes are longer than the body is high, and Inside trims them to its
					// outline.
					for(double x : {-2.6, .8, 4.2})
						pen.Limb({{x - .6, -6}, {x + .6, 5}}, {1.6}).Flat(INK);
				});
				pen.Oval({-5, -.6}, 2.5, 2.5).Fill(HAIR_BLACK, .5);
			},
			INK, .6);
		pen.Dot({-6, 0}, .8, 1, WHITE).Stroke({{5.4, -1.6}, {7, -2}}, INK, .8);
	}

	// One sheet holds several actions: rising to stand up to frame 8, dropping down at 9, striking
	// from 10 to 16, shaking a victim from 17 to 20, walking from 21 to 26 and sitting from 27 to
	// 31. The walk counts its phase down from 1 to about .17, against the direction used for the
	// cub. Frames above 31 have no entry in the last table.
	void DrawBear(Pen &pen, int frame)
	{
		const Bear &bear = MOTHER;
		const std::vector<Point> hanging{{-6, 50}, {-4, 38}, {4, 30}};
		if(frame <= 8)
		{
			const double rise = std::min(frame, 7) / 7.;
			// For three frames the bear is still the walking figure, tipped back further each
			// time, up to about .39 in frame 3. From frame 4 the standing figure takes over, at
			// first leaning and squashed to .86 of its height so that the change does not jump.
			if(frame <= 3)
				pen.At({-6, 0}, rise * .9, {1, 1}, [&] { DrawBearWalk(pen, bear, .1, 2, rise, true); });
			else
				pen.At({0, 0},
					frame == 4       ? -.25
						: frame == 5 ? -.1
									 : 0,
					{1,
						frame == 4       ? .86
							: frame == 5 ? .95
										 : 1},
					[&] {
						DrawBearStand(pen, bear,
							frame == 6 ? std::vector<Point>{{-6, 50}, {-14, 60}, {-10, 72}} : hanging,
							frame >= 6 ? 1 : .5);
					});
		}
		else if(frame == 9)
			pen.At({-4, 5}, .05, {1, 1}, [&] { DrawBearWalk(pen, bear, .3, 9, 1, true); });
		else if(frame <= 16)
		{
			static const std::vector<std::vector<Point>> STRIKES{{{-6, 50}, {6, 66}, {10, 78}},
				{{-6, 50}, {12, 54}, {30, 56}}, {{-6, 50}, {10, 42}, {24, 26}}, {{-6, 50}, {-18, 58}, {-22, 72}}};
			// Frames 10, 11 and 12 raise the paw, thrust it forward and bring it down. Frames 13
			// to 16 all use the fourth entry, the paw drawn back, because the index is capped at
			// 3.
			DrawBearStand(pen, bear, STRIKES[std::min(frame - 10, 3)], frame == 13 ? .3 : 1);
			if(frame == 11 || frame == 12)
				for(int line = 0; line < 3; line++)
					pen.Curve({{20. + line * 5, 76}, {34. + line * 4, 58}, {30. + line * 4, 38}})
						.Line(Fade(WHITE, .7), 1.2);
		}
		else if(frame <= 20)
		{
			const double side = frame % 2 ? 1 : -1;
			// The parts are painted from back to front: far leg, body, near leg, victim, head and
			// the near forepaw. The head and the paw overlap the victim, so he looks held.
			DrawPaw(pen, bear, {{8, 12}, {12, 6}, {13, 3}}, 12, true);
			Furry(pen, bear, [&] {
				pen.Blob({{-15, 14}, {-15, 34}, {-10, 52}, {4, 58}, {14, 48}, {15, 26}, {12, 10}, {-6, 8}})
					.Fill(bear.fur, 4.4);
			});
			DrawPaw(pen, bear, {{-7, 14}, {-6, 6}, {-3, 3}}, 13, false);
			// He swings 5 to each side while the head swings 3 the same way, so he is flung about
			// more than the bear moves. Odd frames go right and even frames left.
			pen.At({16 + side * 5, 44}, side * .5 - .1, {.8, .8}, [&] {
				DrawPerson(
					pen, TILLWICK, {.near_foot = {-6 - side * 2, 2, -.6}, .far_foot = {5, 5 + side * 2, -.4}}, LEGS);
			});
			DrawBearHead(pen, bear, {7 + side * 3, 66}, side * .26 - .2, .3, true);
			DrawPaw(pen, bear, hanging, 10, false);
		}
		else if(frame <= 26)
			DrawBearWalk(pen, bear, 1 - (frame - 21) / 6.);
		else
		{
			static const std::vector<std::vector<Point>> PAWS{{{-5, 28}, {2, 18}, {10, 14}},
				{{-5, 28}, {2, 18}, {10, 14}}, {{-5, 28}, {8, 34}, {10, 44}}, {{-5, 28}, {10, 34}, {8, 47}},
				{{-5, 28}, {2, 18}, {10, 14}}};
			// The table starts at frame 27. In frames 29 and 30 the paw is lifted, and the body
			// leans one way just before that and the other way just after.
			DrawBearSit(pen, bear,
				frame == 28       ? .22
					: frame == 31 ? -.16
								  : 0,
				PAWS[frame - 27], 0, frame == 29 || frame == 30);
		}
	}
	void DrawCub(Pen &pen, int frame)
	{
		// When sitting down to eat, the cub leans over the food that the game puts between its paws.
		const double aside = frame <= 6 ? 5 : frame < 15 ? -2 : 0;
		// Frames 1 to 6 show the cub eating, 7 to 14 one full walking cycle in eighths, and 15 to
		// 19 sitting, with five tilts for those five frames. While it eats, the paw is at 16 in
		// odd frames and at 13 in even ones.
		pen.At({aside, 0}, 0, {CUB.size, CUB.size}, [&] {
			if(frame <= 6)
				DrawBearSit(pen, CUB, .2 - frame % 2 * .12, {{-5, 28}, {6, 18}, {17, 13. + frame % 2 * 3}},
					frame % 2 ? .5 : 0, frame % 3 == 2);
			else if(frame <= 14)
				DrawBearWalk(pen, CUB, (frame - 7) / 8., 5);
			else
				DrawBearSit(pen, CUB, std::array{0., .2, .2, -.14, 0.}[frame - 15], {{-5, 28}, {2, 18}, {10, 14}}, 0,
					frame == 18);
		});
	}
}

// Pairs each picture of the set with its painter. A sheet's painter is given a frame number, while
// a single picture's painter receives just the pen. Small wrappers fit a drawing to its tile
// without touching the drawing itself.
void PaintFamily(Album &album)
{
	album.Into("third");
	album.Sheet("ladybug-tiles.png", {0, 0}, DrawLadybug);
	album.Sheet("turtle-tiles.png", {0, .4}, [](Pen &pen, int frame) {
		pen.At({}, 0, {.95, .93}, [&] { DrawTurtle(pen, frame); });
	});
	album.Sheet("bird-gray.png", {0, 0}, DrawBird);
	album.Sheet("bird-flying.png", {0, 0}, DrawEagle);
	album.Sheet("squirrel-deck.png", {0, 0}, DrawSquirrel);
	struct Butterfly
	{
		const char *name;
		Color color;
	};
	// The first entry names its type so that the type of the whole list can be worked out. Each
	// painter copies its entry and does not depend on the list, which ends with the loop.
	for(const Butterfly &each : {Butterfly{"yellow", YELLOW}, {"cyan", GLASS}, {"blue", BLUE}, {"pink", PETAL},
			{"green", LEAF_LIGHT}, {"orange", ORANGE}, {"red", RED}})
		album.Sheet(std::string("butterfly3-") + each.name + ".png", {0, 0},
			[each](Pen &pen, int frame) { DrawButterfly(pen, frame, each.color); });
	// The frame number is ignored, so the dead butterfly looks the same in every frame.
	album.Sheet("butterfly-dead.png", {0, 0}, [](Pen &pen, int) {
		pen.Figure(
			[&] {
				for(double side : {-1., 1.})
					pen.Blob({{0, 0}, {side * 4, 3}, {side * 7.6, -.6}, {side * 5, -3.4}})
						.Fill(Mix(GLASS, STONE, .3), 1)
						.Blob({{0, -1}, {side * 2.6, -3}, {side * 4.6, -6}, {side * 1, -4}})
						.Fill(Lit(GLASS, .3), .7);
			},
			INK, .6);
		pen.Limb({{0, 4}, {0, -4}}, {1.8, 1.3})
			.Flat(INK)
			.Stroke({{0, 4}, {-1.6, 7}}, INK, .5)
			.Stroke({{0, 4}, {1.8, 6.8}}, INK, .5);
	});
	album.Sheet("mouse.png", {0, 0}, DrawMouse);
	album.Sheet("bee-hind.png", {0, 0}, [](Pen &pen, int frame) {
		pen.At({.2, -.2}, 0, {.84, .84}, [&] { DrawBee(pen, frame); });
	});
	album.Picture("lizard.png", {0, 0}, [](Pen &pen) {
		pen.Figure([&] {
			// Each leg starts on the midline at .8 of the foot's x, for example from -3.2 to -4.
			// The body is painted afterwards and covers these starting points.
			for(Point foot : {Point{-4, 3.6}, Point{-3, -4}, Point{3.6, 3.6}, Point{4, -4}})
				pen.Limb({{foot.x * .8, 0}, foot}, {1.6, 1.3}).Fill(LEAF, .3);
			pen.Limb({{-7, .6}, {-2, 0}, {3, -.4}, {6.4, 1.6}, {9.8, -.6}}, {4.6, 5, 4, 2, .6}).Fill(LEAF, 1.2);
		});
		DrawEye(pen, {-7.2, 1.4}, .8);
	});
	album.Picture("scorpion.png", {0, 0}, [](Pen &pen) {
		const Color shell = Mix(BARK, ORANGE, .3);
		pen.Figure([&] {
			for(double x : {-2., 0., 2., 4.})
				pen.Limb({{x, -3}, {x + 1, -6.4}}, {1, .8}).Fill(shell, .2);
			// The tail narrows from 4 to 1 as it rises behind the body and curls forward over it.
			// The body follows and hides its root.
			pen.Limb({{4, -2}, {9, 0}, {9, 5}, {4, 6}}, {4, 3, 2.4, 1}).Fill(shell, 1);
			pen.Oval({0, -2}, 5.4, 3).Fill(shell, 1.2);
			for(double y : {0., -3.6})
				pen.Limb({{-4, -2}, {-7, y}, {-9, y + .6}}, {1.6, 1.4, 3}).Fill(shell, .6);
		});
		DrawEye(pen, {-3.6, -1}, .7);
	});
	album.Sheet("bear-sheet.png", {0, -40}, DrawBear);
	album.Sheet("bear-cub-sheet.png", {0, -11}, DrawCub);
}
