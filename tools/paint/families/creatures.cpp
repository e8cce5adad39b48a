// Creatures, from the bee to the bear.

#include "../album.h"
#include "../land.h"
#include "../people.h"

namespace {
	// A dark eye with a light in it.
	void DrawEye(Pen &pen, Point at, double size, bool shut = false)
	{
		if(shut)
			pen.Stroke({at + Point{-size, .2}, at + Point{0, -size * .5}, at + Point{size, .2}}, INK, size * .6);
		else
			pen.Dot(at, size * .85, size, INK).Dot(at + Point{-size * .25, size * .35}, size * .3, size * .33, WHITE);
	}

	// A leg of one that walks on many: `phase` from 0 to 1 lifts and swings it.
	Point StepOf(double phase, double stride, double lift)
	{
		phase -= std::floor(phase);
		return phase < .6 ? Point{stride * (1 - phase / .3), 0}
						  : Point{stride * ((phase - .6) / .2 - 1), lift * std::sin((phase - .6) / .4 * PI)};
	}

	void DrawLadybug(Pen &pen, int frame)
	{
		const double time = (frame - 1) / 4.;
		pen.Figure(
			[&] {
				for(int leg = 0; leg < 3; leg++)
					for(const bool far : {true, false})
					{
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

	void DrawTurtle(Pen &pen, int frame)
	{
		const double time = (frame - 1) / 4., bob = frame % 2 * .5;
		const Color skin = Mix(LEAF_LIGHT, TIN, .25), shell = Mix(BARK, LEAF, .35);
		const auto leg = [&](double x, double phase, bool far) {
			const Point step = StepOf(phase, 1.8, 1.2);
			pen.Figure(
				[&] {
					pen.Limb({{x, -2}, {x + step.x, -7.4 + step.y}}, {4, 4.2}).Fill(far ? Dim(skin, .2) : skin, .8);
				},
				INK, .5);
		};
		leg(-5, time, true);
		leg(6, time + .5, true);
		pen.Figure([&] {
			pen.Limb({{6, -2}, {10, 1 + bob}, {12, 2.4 + bob}}, {4.4, 5, 5.6}).Fill(skin, 1);
			pen.Limb({{-8, -3.4}, {-12, -4.6}}, {2, .6}).Fill(skin, .4);
		});
		DrawEye(pen, {12.8, 3.4 + bob}, 1);
		pen.Stroke({{12.4, .9 + bob}, {13.6, .8 + bob}, {14.4, 1.6 + bob}}, INK, .5);
		leg(-6.6, time + .5, false);
		leg(4.4, time, false);
		pen.Figure([&] {
			pen.Blob({{-10, -3.4}, {-9, 3}, {-4, 7.6}, {2, 7.4}, {7, 3}, {8, -3.4}, {0, -4.6}})
				.Fill(shell, 1.8)
				.Inside([&] {
					for(Point plate : {Point{-5.4, 2.4}, Point{.6, 3.8}, Point{-2.4, -1.4}, Point{4.4, 0}})
						pen.Shape({plate + Point{-2.4, 0}, plate + Point{-1.2, 2.1}, plate + Point{1.2, 2.1},
									  plate + Point{2.4, 0}, plate + Point{1.2, -2.1}, plate + Point{-1.2, -2.1}},
							   .6)
							.Flat(Lit(shell, .25))
							.Line(Inked(shell, .35), .4);
				});
			pen.Limb({{-10, -3.6}, {0, -4.8}, {8, -3.6}}, {1.8}).Fill(Lit(shell, .4), .4);
		});
	}

	// A small grey bird flying to the right.
	void DrawBird(Pen &pen, int frame)
	{
		const double wing = std::array{1., .1, -.7, .1}[frame - 1];
		const Color coat = Mix(STEEL, TIN, .3);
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

	// An eagle from the side; it glides in the third frame.
	void DrawEagle(Pen &pen, int frame)
	{
		const double wing = std::array{1., .35, -.1, -.75}[frame - 1];
		const Color coat = Mix(BARK, INK, .12);
		const auto wing_of = [&](Color color, Point at, double size) {
			pen.Figure(
				[&] {
					pen.Blob(
						   {at + Point{2, 0}, at + Point{.6, wing * 5 * size}, at + Point{-3, wing * 9 * size + 1},
							   at + Point{-7.4, wing * 10 * size}, at + Point{-5, wing * 4 * size}, at + Point{-3, 0}})
						.Fill(color, 1);
					for(double feather : {.45, .7})
						pen.Stroke(
							{at + Point{-4.4, wing * 9 * size * feather}, at + Point{-1.6, wing * 7 * size * feather}},
							Inked(color, .4), .4);
				},
				INK, .5);
		};
		wing_of(Dim(coat, .2), {2, 1}, .9);
		pen.Figure(
			[&] {
				pen.Shape({{-5, .6}, {-11, 1.6}, {-11, -1.4}, {-5, -1.4}}, .6).Fill(WHITE, .6);
				pen.Oval({0, 0}, 6, 2.9, .08).Fill(coat, 1.2);
				pen.Oval({6.2, 1.4}, 2.9, 2.5).Fill(WHITE, .8);
				pen.Blob({{8.4, 2.2}, {10.8, 1.4}, {10.6, -.6}, {8.6, .6}}).Fill(YELLOW, .3);
			},
			INK, .55);
		pen.Dot({7, 2}, .6, .7, INK).Stroke({{6, 3}, {8, 2.6}}, INK, .55);
		wing_of(coat, {0, .6}, 1);
	}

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
			const double bite = eats ? frame % 2 * .5 : 0, x = 2;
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
				head({1.6, 7.4 - bite}, frame == 2 ? .5 : eats ? -.14 : 0, eats && frame % 3 == 0);
				if(eats)
					pen.Figure([&] { pen.Oval({5.6, 3.6 - bite * .4}, 1.7, 1.9).Fill(TIMBER, .5); }, INK, .45);
				pen.Figure(
					[&] {
						pen.Limb({{1, 2.6}, {eats ? 4.8 : 3.6, eats ? 2.6 : 0}}, {1.9, 1.7}).Fill(fur, .4);
					},
					INK, .45);
			});
			return;
		}
		// A leap: gathers, stretches, lands.
		const double way = (frame - 11) / 7., high = std::sin(way * PI) * 2.6, stretch = .3 + .7 * std::sin(way * PI);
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
		for(double side : {-1., 1.})
			pen.Oval({1 + side * 2.6, 4.2}, 2, 4.2, side * (-.5 - frame * .14))
				.Flat(Fade(WHITE, .62))
				.Line(Fade(INK, .6), .45);
		pen.Figure(
			[&] {
				pen.Oval({0, -1}, 5.4, 4.2, .2).Fill(YELLOW, 1.3).Inside([&] {
					for(double x : {-2.6, .8, 4.2})
						pen.Limb({{x - .6, -6}, {x + .6, 5}}, {1.6}).Flat(INK);
				});
				pen.Oval({-5, -.6}, 2.5, 2.5).Fill(HAIR_BLACK, .5);
			},
			INK, .6);
		pen.Dot({-6, 0}, .8, 1, WHITE).Stroke({{5.4, -1.6}, {7, -2}}, INK, .8);
	}

	// The bears share one body; the cub is the same with a larger head.
	struct Bear
	{
		double size, head;
		Color fur;
		double line;
	};
	constexpr Bear MOTHER{1, 1, Mix(BARK, INK, .16), .8}, CUB{.36, 1.5, Mix(BARK, STRAW, .2), 1.7};

	// One line round a part of a bear, as thick for a small one as for a large one.
	void Furry(Pen &pen, const Bear &bear, const Draw &draw) { pen.Figure(draw, INK, bear.line); }

	void DrawBearHead(Pen &pen, const Bear &bear, Point at, double turn, double mouth, bool cross, bool shut = false)
	{
		pen.At(at, turn, {bear.head, bear.head}, [&] {
			const Color muzzle = Lit(bear.fur, .45);
			Furry(pen, bear, [&] {
				for(double x : {-7., 4.})
					pen.Oval({x, 8}, 3.6, 3.6).Fill(bear.fur, 1).Dot({x + .3, 7.6}, 1.8, 1.8, Mix(bear.fur, ROSE, .5));
				pen.Blob({{-10, 0}, {-8, 7}, {0, 10}, {8, 7}, {11, 1}, {8, -7}, {-2, -9}, {-9, -6}})
					.Fill(bear.fur, 2.2);
				pen.Oval({8.4, -3}, 6.4, 4.8).Fill(muzzle, 1.2);
			});
			if(mouth > 0)
			{
				pen.Blob({{3.6, -5}, {12, -5.4}, {11, -6.4 - mouth * 5}, {5, -6 - mouth * 5}})
					.Flat(Inked(RED, .6))
					.Line(INK, .7)
					.Inside([&] {
						pen.Dot({8, -7.4 - mouth * 4}, 3, 1.9, BLUSH);
					});
				for(double x : {5., 10.6})
					pen.Shape({{x - .9, -5}, {x + .9, -5.2}, {x, -7.6}}, .2).Flat(WHITE);
			}
			else
				pen.Stroke({{5.6, -5.8}, {9, -6.8}, {12, -5.6}}, INK, .8);
			pen.Dot({13, -.4}, 2.1, 1.6, INK).Dot({12.4, .2}, .6, .4, Fade(WHITE, .7));
			for(double x : {1.2, 7.4})
				DrawEye(pen, {x, 2.4}, 1.4, shut);
			if(cross)
				pen.Stroke({{-1.4, 6}, {2.8, 4.2}}, INK, 1.2).Stroke({{10, 5.6}, {6.4, 4.2}}, INK, 1.2);
		});
	}
	void DrawPaw(Pen &pen, const Bear &bear, const std::vector<Point> &way, double wide, bool far)
	{
		Furry(pen, bear, [&] {
			pen.Limb(way, {wide, wide * .8, wide * .86}).Fill(far ? Dim(bear.fur, .2) : bear.fur, 1.6);
			const Point paw = way.back();
			for(double x : {-.3, 0., .3})
				pen.Stroke(
					{paw + Point{x * wide + wide * .1, -wide * .2}, paw + Point{x * wide + wide * .14, -wide * .44}},
					INK, .6);
		});
	}
	// Walks on all fours, `time` from 0 to 1.
	void DrawBearWalk(Pen &pen, const Bear &bear, double time, double lift = 3, double mouth = 0, bool cross = false)
	{
		const double bob = std::sin(time * 4 * PI) * .9;
		const auto leg = [&](double x, double phase, bool far) {
			const Point step = StepOf(phase, 6, lift);
			DrawPaw(pen, bear, {{x, 18}, {x + step.x * .4, 9}, {x + step.x, 4 + step.y + far}}, 10, far);
		};
		leg(-15, time, true);
		leg(16, time + .5, true);
		Furry(pen, bear, [&] {
			pen.Oval({-26, 24 + bob}, 3.4, 3.4).Fill(bear.fur, 1);
			pen.Blob(
				   {{-25, 16 + bob}, {-22, 30 + bob}, {-8, 34 + bob}, {8, 33}, {22, 29}, {24, 17}, {8, 11}, {-12, 11}})
				.Fill(bear.fur, 4);
		});
		leg(-12, time + .5, false);
		leg(19, time, false);
		DrawBearHead(pen, bear, {29, 30 - bob}, -.1, mouth, cross);
	}
	// Sits; looks and paws differ.
	void DrawBearSit(Pen &pen, const Bear &bear, double turn, const std::vector<Point> &paw, double mouth, bool shut,
		const Draw &held = {})
	{
		Furry(pen, bear, [&] {
			pen.Limb({{4, 7}, {17, 4}}, {12, 9}).Fill(Dim(bear.fur, .2), 1.6);
			pen.Blob({{-16, 2}, {-15, 16}, {-9, 31}, {3, 34}, {11, 24}, {13, 8}, {8, 0}}).Fill(bear.fur, 4);
			pen.Oval({5, 15}, 6, 10).Flat(Fade(Lit(bear.fur, .5), .55));
			pen.Limb({{-4, 5}, {12, 2.4}}, {13, 9}).Fill(bear.fur, 1.8);
			pen.Oval({16, 4.4}, 3.4, 4.8).Fill(Mix(bear.fur, ROSE, .4), .7);
		});
		if(held)
			held();
		DrawBearHead(pen, bear, {3, 42}, turn, mouth, false, shut);
		DrawPaw(pen, bear, paw, 8.4, false);
	}
	// Stands on its hind legs; `rise` from 0 (on all fours) to 1.
	void DrawBearStand(Pen &pen, const Bear &bear, const std::vector<Point> &strike, double mouth)
	{
		DrawPaw(pen, bear, {{8, 12}, {12, 6}, {13, 3}}, 12, true);
		DrawPaw(pen, bear, {{12, 46}, {22, 42}, {26, 32}}, 9, true);
		Furry(pen, bear, [&] {
			pen.Blob({{-15, 14}, {-15, 34}, {-10, 52}, {4, 58}, {14, 48}, {15, 26}, {12, 10}, {-6, 8}})
				.Fill(bear.fur, 4.4);
			pen.Oval({6, 30}, 7, 14).Flat(Fade(Lit(bear.fur, .5), .55));
		});
		DrawPaw(pen, bear, {{-7, 14}, {-6, 6}, {-3, 3}}, 13, false);
		DrawBearHead(pen, bear, {7, 66}, 0, mouth, true);
		DrawPaw(pen, bear, strike, 10, false);
	}
	void DrawBear(Pen &pen, int frame)
	{
		const Bear &bear = MOTHER;
		const std::vector<Point> hanging{{-6, 50}, {-4, 38}, {4, 30}};
		if(frame <= 8)
		{
			const double rise = std::min(frame, 7) / 7.;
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
			DrawBearStand(pen, bear, STRIKES[std::min(frame - 10, 3)], frame == 13 ? .3 : 1);
			if(frame == 11 || frame == 12)
				for(int line = 0; line < 3; line++)
					pen.Curve({{20. + line * 5, 76}, {34. + line * 4, 58}, {30. + line * 4, 38}})
						.Line(Fade(WHITE, .7), 1.2);
		}
		else if(frame <= 20)
		{
			const double side = frame % 2 ? 1 : -1;
			DrawPaw(pen, bear, {{8, 12}, {12, 6}, {13, 3}}, 12, true);
			Furry(pen, bear, [&] {
				pen.Blob({{-15, 14}, {-15, 34}, {-10, 52}, {4, 58}, {14, 48}, {15, 26}, {12, 10}, {-6, 8}})
					.Fill(bear.fur, 4.4);
			});
			DrawPaw(pen, bear, {{-7, 14}, {-6, 6}, {-3, 3}}, 13, false);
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
			DrawBearSit(pen, bear,
				frame == 28       ? .22
					: frame == 31 ? -.16
								  : 0,
				PAWS[frame - 27], 0, frame == 29 || frame == 30);
		}
	}
	void DrawCub(Pen &pen, int frame)
	{
		pen.At({frame > 6 && frame < 15 ? -2. : 0., 0}, 0, {CUB.size, CUB.size}, [&] {
			if(frame <= 6)
				DrawBearSit(pen, CUB, frame % 2 * -.08, {{-5, 28}, {8, 26}, {18, 30. + frame % 2 * 3}},
					frame % 2 ? .5 : 0, frame % 3 == 2, [&] {
						DrawApple(pen, {21, 33. + frame % 2 * 3}, 2.3);
					});
			else if(frame <= 14)
				DrawBearWalk(pen, CUB, (frame - 7) / 8., 5);
			else
				DrawBearSit(pen, CUB, std::array{0., .2, .2, -.14, 0.}[frame - 15], {{-5, 28}, {2, 18}, {10, 14}}, 0,
					frame == 18);
		});
	}
}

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
	for(const Butterfly &each : {Butterfly{"yellow", YELLOW}, {"cyan", GLASS}, {"blue", BLUE}, {"pink", PETAL},
			{"green", LEAF_LIGHT}, {"orange", ORANGE}, {"red", RED}})
		album.Sheet(std::string("butterfly3-") + each.name + ".png", {0, 0},
			[each](Pen &pen, int frame) { DrawButterfly(pen, frame, each.color); });
	album.Picture("butterfly-dead.png", {0, 0}, [](Pen &pen) {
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
	album.Sheet("bee-hind.png", {0, 0}, DrawBee);
	album.Picture("lizard.png", {0, 0}, [](Pen &pen) {
		pen.Figure([&] {
			for(Point foot : {Point{-4, 3.6}, Point{-3, -4}, Point{3.6, 3.6}, Point{4, -4}})
				pen.Limb({{foot.x * .8, 0}, foot}, {1.6, 1.3}).Fill(LEAF, .3);
			pen.Limb({{-7, .6}, {-2, 0}, {3, -.4}, {7, 1.6}, {11, -.6}}, {4.6, 5, 4, 2, .6}).Fill(LEAF, 1.2);
		});
		DrawEye(pen, {-7.2, 1.4}, .8);
	});
	album.Picture("scorpion.png", {0, 0}, [](Pen &pen) {
		const Color shell = Mix(BARK, ORANGE, .3);
		pen.Figure([&] {
			for(double x : {-2., 0., 2., 4.})
				pen.Limb({{x, -3}, {x + 1, -6.4}}, {1, .8}).Fill(shell, .2);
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
