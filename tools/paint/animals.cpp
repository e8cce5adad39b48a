/*
 * Draws the turtle, the eagle and the bears from shapes in fixed coordinates, facing right. Parts
 * go from back to front, with far limbs first and darker, so changing the order of calls changes
 * what covers what. Walking legs take their feet from StepOf, and diagonal pairs share a phase
 * while the other pair is half a cycle off. The size of a Bear isn't read here, so scaling a whole
 * bear is left to the caller.
 */
#include "animals.h"

#include <array>

void DrawEye(Pen &pen, Point at, double size, bool shut)
{
	if(shut)
		pen.Stroke({at + Point{-size, .2}, at + Point{0, -size * .5}, at + Point{size, .2}}, INK, size * .6);
	else
		pen.Dot(at, size * .85, size, INK).Dot(at + Point{-size * .25, size * .35}, size * .3, size * .33, WHITE);
}

Point StepOf(double phase, double stride, double lift)
{
	// Dropping the whole part lets callers add .5 to the time or pass 1 and more.
	phase -= std::floor(phase);
	// For the first .6 of the cycle the foot stays down and slides from stride to -stride; in the
	// remaining .4 it swings back to the front along half a sine. At .3 it is at {0, 0}, at .8 at
	// {0, lift}, and the two parts meet without a jump.
	return phase < .6 ? Point{stride * (1 - phase / .3), 0}
					  : Point{stride * ((phase - .6) / .2 - 1), lift * std::sin((phase - .6) / .4 * PI)};
}

void DrawTurtle(Pen &pen, int frame)
{
	// Frames 1 to 4 give times 0, .25, .5 and .75, and the head rises by .5 in the odd ones.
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
	// The shell comes last and covers the tops of all four legs.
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

void DrawEagle(Pen &pen, int frame)
{
	// Frames must be 1 to 4, as they index the array. The value scales the heights of the wing:
	// the near tip is 10 above the shoulder in frame 1 and 7.5 below it in frame 4.
	const double wing = std::array{1., .35, -.1, -.75}[frame - 1];
	const Color coat = Mix(BARK, INK, .12);
	const auto wing_of = [&](Color color, Point at, double size) {
		pen.Figure(
			[&] {
				pen.Blob({at + Point{2, 0}, at + Point{.6, wing * 5 * size}, at + Point{-3, wing * 9 * size + 1},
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

// A cub's line is 1.7 against .8, which makes up for much of the shrinking to .36.
void Furry(Pen &pen, const Bear &bear, const Draw &draw) { pen.Figure(draw, INK, bear.line); }

void DrawBearHead(Pen &pen, const Bear &bear, Point at, double turn, double mouth, bool cross, bool shut)
{
	pen.At(at, turn, {bear.head, bear.head}, [&] {
		const Color muzzle = Lit(bear.fur, .45);
		Furry(pen, bear, [&] {
			for(double x : {-7., 4.})
				pen.Oval({x, 8}, 3.6, 3.6).Fill(bear.fur, 1).Dot({x + .3, 7.6}, 1.8, 1.8, Mix(bear.fur, ROSE, .5));
			pen.Blob({{-10, 0}, {-8, 7}, {0, 10}, {8, 7}, {11, 1}, {8, -7}, {-2, -9}, {-9, -6}}).Fill(bear.fur, 2.2);
			pen.Oval({8.4, -3}, 6.4, 4.8).Fill(muzzle, 1.2);
		});
		// A mouth of 0 is closed; above that the lower lip drops by 5 for each unit, from -6.4 to
		// -11.4 at 1.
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
		// The claws hang on the last point, so the way must not be empty. With a width of 10 the
		// first runs from {-2, -2} to {-1.6, -4.4} relative to it.
		const Point paw = way.back();
		for(double x : {-.3, 0., .3})
			pen.Stroke({paw + Point{x * wide + wide * .1, -wide * .2}, paw + Point{x * wide + wide * .14, -wide * .44}},
				INK, .6);
	});
}

// `time` runs from 0 to 1.
void DrawBearWalk(Pen &pen, const Bear &bear, double time, double lift, double mouth, bool cross)
{
	// Two bobs in one cycle, one for each pair of legs.
	const double bob = std::sin(time * 4 * PI) * .9;
	const auto leg = [&](double x, double phase, bool far) {
		const Point step = StepOf(phase, 6, lift);
		// As a number, far adds 1, which sets the far feet a little higher than the near ones.
		DrawPaw(pen, bear, {{x, 18}, {x + step.x * .4, 9}, {x + step.x, 4 + step.y + far}}, 10, far);
	};
	leg(-15, time, true);
	leg(16, time + .5, true);
	Furry(pen, bear, [&] {
		pen.Oval({-26, 24 + bob}, 3.4, 3.4).Fill(bear.fur, 1);
		pen.Blob({{-25, 16 + bob}, {-22, 30 + bob}, {-8, 34 + bob}, {8, 33}, {22, 29}, {24, 17}, {8, 11}, {-12, 11}})
			.Fill(bear.fur, 4);
	});
	leg(-12, time + .5, false);
	leg(19, time, false);
	DrawBearHead(pen, bear, {29, 30 - bob}, -.1, mouth, cross);
}

void DrawBearSit(
	Pen &pen, const Bear &bear, double turn, const std::vector<Point> &paw, double mouth, bool shut, const Draw &held)
{
	Furry(pen, bear, [&] {
		pen.Limb({{4, 7}, {17, 4}}, {12, 9}).Fill(Dim(bear.fur, .2), 1.6);
		pen.Blob({{-16, 2}, {-15, 16}, {-9, 31}, {3, 34}, {11, 24}, {13, 8}, {8, 0}}).Fill(bear.fur, 4);
		pen.Oval({5, 15}, 6, 10).Flat(Fade(Lit(bear.fur, .5), .55));
		pen.Limb({{-4, 5}, {12, 2.4}}, {13, 9}).Fill(bear.fur, 1.8);
		pen.Oval({16, 4.4}, 3.4, 4.8).Fill(Mix(bear.fur, ROSE, .4), .7);
	});
	// What the bear holds lies over the body but under the head and the paw. It may be empty.
	if(held)
		held();
	DrawBearHead(pen, bear, {3, 42}, turn, mouth, false, shut);
	DrawPaw(pen, bear, paw, 8.4, false);
}

void DrawBearStand(Pen &pen, const Bear &bear, const std::vector<Point> &strike, double mouth)
{
	DrawPaw(pen, bear, {{8, 12}, {12, 6}, {13, 3}}, 12, true);
	DrawPaw(pen, bear, {{12, 46}, {22, 42}, {26, 32}}, 9, true);
	Furry(pen, bear, [&] {
		pen.Blob({{-15, 14}, {-15, 34}, {-10, 52}, {4, 58}, {14, 48}, {15, 26}, {12, 10}, {-6, 8}}).Fill(bear.fur, 4.4);
		pen.Oval({6, 30}, 7, 14).Flat(Fade(Lit(bear.fur, .5), .55));
	});
	DrawPaw(pen, bear, {{-7, 14}, {-6, 6}, {-3, 3}}, 13, false);
	DrawBearHead(pen, bear, {7, 66}, 0, mouth, true);
	// The striking paw comes last, in front of the head.
	DrawPaw(pen, bear, strike, 10, false);
}
