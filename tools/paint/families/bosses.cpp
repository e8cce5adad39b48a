// The two bosses, and everything that belongs to their fights.

#include "../bosses.h"
#include "../album.h"
#include "../machines.h"
#include "../people.h"

#include <algorithm>

namespace {
	constexpr Color SCREEN_NOISE = Mix(GLASS, WHITE, .4);

	// The piece picks its outline with piece - 1, so the pieces count from 1 to 3; another number
	// would read outside PLATES.
	void DrawMetal(Pen &pen, int piece)
	{
		static const std::vector<std::vector<Point>> PLATES{
			{{-20, -8}, {-8, -13}, {2, -6}, {16, -10}, {20, 4}, {6, 12}, {-4, 8}, {-16, 12}},
			{{-18, -4}, {-4, -14}, {14, -12}, {19, 2}, {10, 14}, {2, 6}, {-10, 13}},
			{{-20, 2}, {-12, -12}, {0, -8}, {12, -14}, {20, -2}, {12, 12}, {-6, 13}}};
		pen.Figure(
			[&] {
				pen.Shape(PLATES[piece - 1], 1.4)
					.Fill(Mix(RED, TIN, .08), 3)
					.Inside([&] {
						// The band shifts with the piece: its ends lie at -5 and -3 on piece 1,
						// and at -3 and -1 on piece 3, while its middle stays at -1.
						pen.Curve({{-20, -6. + piece}, {0, -1.}, {22, -4. + piece}}).Line(TIN, 4);
					})
					.Shine(1.4, .4);
				for(Point bolt : {Point{-11, 5}, Point{8, 6}, Point{10, -7}})
					pen.Dot(bolt, 1.4, 1.4, STEEL).Line(INK, .35);
			},
			INK, .9);
	}

	// A flat ring of air that spins round the saucer.
	void DrawRing(Pen &pen, double rx, double ry, double time, double strength)
	{
		for(int gust = 0; gust < 5; gust++)
		{
			std::vector<Point> way;
			// Seven points, .14 apart, make a gust .84 radians long. The gusts start 1.26 radians
			// apart, so a gap of about .42 stays between them and the ring reads as moving air.
			for(int i = 0; i <= 6; i++)
			{
				const double turn = (gust / 5. + time / 5) * 2 * PI + i * .14;
				way.push_back({std::cos(turn) * rx, std::sin(turn) * ry});
			}
			pen.Limb(way, {.4, 3, .4}).Flat(Fade(WHITE, strength));
		}
	}

	// Nine rings sink from top and widen on the way. Halfway down the vacuum's whirl (52 deep, 30
	// wide), a ring lies 26 below the top, with radii 23 and 6.2.
	void DrawWhirl(Pen &pen, Point top, double deep, double wide, double time)
	{
		for(int turn = 0; turn < 9; turn++)
		{
			// When time grows by 1, a ring takes the depth of the next one, and fmod sends the
			// lowest back to the top. The strength follows a sine over the way, so that jump
			// happens where the rings are faint: .2 at the top, .65 in the middle.
			const double way = std::fmod(turn / 9. + time / 9, 1);
			pen.At({top.x + std::sin(way * 5 + time) * 2, top.y - way * deep}, 0, {1, 1}, [&] {
				DrawRing(
					pen, 8 + way * wide, 2.6 + way * wide * .24, time * 1.4 + turn * .7, .2 + .45 * std::sin(way * PI));
			});
		}
	}

	void DrawGrannyDrawnUp(Pen &pen, int frame)
	{
		// Frame 1 gives way 0 and frame 10 gives 1. The cosine serves as the horizontal scale;
		// where it is negative she is mirrored, which looks like turning round.
		const double way = (frame - 1) / 9., spin = std::cos(way * 9);
		// The squared way makes her rise slowly at first: halfway she has gone from -27 to just
		// -18, not to -9. The extra .3 keeps her from becoming a line when she is seen edge on: in
		// frame 9 spin is -.146, and the width would be -.054, but becomes .246.
		pen.At({std::sin(way * 8) * 3, std::lerp(-27., 9, way * way)}, std::sin(way * 7) * .5,
			{spin * (.92 - way * .62) + (std::abs(spin) < .25 ? .3 : 0), .95 - way * .6}, [&] {
				DrawPerson(pen, GRANNY,
					{.near_foot = {-3, 2, -.5},
						.far_foot = {4, 3, -.3},
						.near_hand = {-.7, .7},
						.far_hand = {.7, .7},
						.face = {.lids = -.6, .brows = -1, .mouth = 1.2}});
			});
	}

	void DrawTube(Pen &pen, int frame)
	{
		// The glass rises over four frames and then stays: its top is at -8.75 in frame 1, at .5
		// in frame 2, and at 19 from frame 4 on.
		const double high = frame >= 4 ? 1 : frame / 4.;
		pen.Figure([&] { pen.Oval({0, -18.6}, 19, 5).Fill(STEEL, 1.4); }, INK, .8);
		const double top = -18 + 37 * high;
		pen.Shape({{-17, -18}, {17, -18}, {17, top}, {-17, top}}, 3)
			.Also()
			.Oval({0, top}, 17, 4.4)
			.Flat(Fade(GLASS, .34))
			.Line(Fade(INK, .8), .8)
			.Line(Fade(WHITE, .6), .4);
		pen.Stroke({{-13, -13}, {-13, top - 3}}, Fade(WHITE, .7), 1.8).Oval({0, top}, 17, 4.4).Line(Fade(WHITE, .8), 1);
		// Bubbles wait until the tube is closed. They repeat after five frames, and the step of
		// .38 spreads their heights. Their middles stay below 17, so with a radius of 1.6 they
		// don't reach the top at 19.
		for(int bubble = 0; bubble < (frame >= 4 ? 6 : 0); bubble++)
		{
			const double way = std::fmod(bubble * .38 + (frame - 4) / 5., 1);
			pen.Oval({-10. + bubble * 4, -16 + way * 33}, 1.6, 1.6).Line(Fade(WHITE, .8), .5);
		}
	}

	void DrawJet(Pen &pen, int frame)
	{
		// The flame hangs down from y 25 and is 39 long in odd frames, 44 in even ones. Sway moves
		// just the tips, not the root.
		const double sway = (frame - 2) * 2.4, tall = 44 - frame % 2 * 5;
		pen.Glow({0, 6}, 14, 20, Fade(RED, .6));
		// From the widest to the narrowest, as each flame is painted over the one before. Part
		// shortens the flame and its sway alike: in frame 3 the red tip is at (2.4, -14), the
		// white one at about (.8, 12.5).
		for(const auto &[wide, part, color] :
			{std::tuple{11., 1., RED}, {8., .78, ORANGE}, {5., .54, YELLOW}, {2.6, .32, WHITE}})
			pen.Blob({{-wide, 23}, {0, 25}, {wide, 23}, {wide * .7, 25 - tall * part * .5},
						 {sway * part, 25 - tall * part}, {-wide * .7, 25 - tall * part * .5}})
				.Flat(Fade(color, .92));
	}

	// The ball of the red gun grows, then flickers. The shot flashes to the left.
	void DrawGunLight(Pen &pen, int frame)
	{
		const Point muzzle{14, 0};
		if(frame <= 8)
		{
			// The size goes from 3.4 to 13.6 in frames 1 to 4, then switches between 15.6 in odd
			// frames and 14 in even ones.
			const double size = frame <= 4 ? frame * 3.4 : 14 + frame % 2 * 1.6;
			pen.Glow(muzzle, size * 2.1, size * 2.1, Fade(RED, .8));
			pen.Dot(muzzle, size, size, RED)
				.Dot(muzzle, size * .72, size * .72, Lit(RED, .5))
				.Dot(muzzle + Point{-size * .1, size * .1}, size * .42, size * .42, WHITE);
			// Six steps of 1.05 radians make nearly a full circle. The frame turns the whole
			// wreath by .4.
			for(int ray = 0; ray < 6; ray++)
				pen.Limb({muzzle + Turn({size * 1.1, 0}, ray * 1.05 + frame * .4),
							 muzzle + Turn({size * 1.5, 0}, ray * 1.05 + frame * .4)},
					   {1.6, .4})
					.Flat(Lit(RED, .6));
			return;
		}
		// What is left of the shot: 1 in frame 9, .25 in frame 12, nothing in frame 13. It drives
		// both length and strength, so the tip draws back from x -46 to -11.5 while the light
		// fades.
		const double left = (13 - frame) / 4.;
		pen.Glow({-6, 0}, 42, 30, Fade(RED, left * .8));
		pen.Shape({{20, 3 + left * 6}, {2, 5 + left * 12}, {-46 * left, 2}, {-46 * left, -2}, {2, -5 - left * 12},
					  {20, -3 - left * 6}},
			   2)
			.Flat(Fade(Lit(RED, .3), left));
		pen.Blob({{20, 5 * left}, {-32 * left, 0}, {20, -5 * left}}).Flat(Fade(WHITE, left));
	}

	void DrawPoof(Pen &pen, int frame)
	{
		// Two frames of a dense cloud come first, then the ring of puffs opens from .39 in frame 3
		// to its full 52 by 24 in frame 10. Meanwhile the puffs shrink from about 8.9 to 3.4, rise
		// a little, and fade to .33.
		const double out = frame <= 2 ? .3 + frame * .05 : .3 + (frame - 2) / 8. * .7;
		for(int puff = 0; puff < 12; puff++)
		{
			const double turn = puff * PI / 6 + frame * .06,
						 size = frame <= 2 ? 6 + (puff + frame) % 3 : 9 * (1.15 - out) + 2;
			pen.Oval(
				   {std::cos(turn) * 52 * out, std::sin(turn) * 24 * out + (frame > 2 ? out * 6 : 0)}, size, size * .66)
				.Flat(Fade(Mix(SAND, WHITE, puff % 2 * .4 + .2), frame <= 2 ? .7 : .95 - out * .62));
		}
	}

	// A star for three frames, then nine rays that fly outwards and get thinner. Way runs from 0
	// in frame 1 to 1 in frame 8, where the glow is gone.
	void DrawStrike(Pen &pen, int frame)
	{
		const double way = (frame - 1) / 7.;
		pen.Glow({}, 21, 19, Fade(YELLOW, 1 - way));
		if(frame <= 3)
		{
			std::vector<Point> star;
			// Odd points lie on the inner radius of 7, even ones on the outer. Every fourth point
			// is 12 percent longer, so long and short tips alternate: 17.9 and 16 in frame 1.
			for(int i = 0; i < 16; i++)
				star.push_back(Turn({(i % 2 ? 7. : 14. + frame * 2) * (i % 4 ? 1 : 1.12), 0}, i * PI / 8 + frame * .2));
			pen.Shape(star, .6).Flat(frame == 1 ? WHITE : YELLOW).Line(ORANGE, 1);
			pen.Dot({}, 6, 6, WHITE);
		}
		else
			for(int ray = 0; ray < 9; ray++)
				pen.Limb({Turn({5 + way * 9, 0}, ray * .698), Turn({9 + way * 10, 0}, ray * .698)},
					   {2.8 * (1.2 - way), .4})
					.Flat(Fade(ray % 2 ? WHITE : YELLOW, 1.1 - way));
		// The ring starts while the star is still there and goes on into the rays, which hides the
		// change from one to the other.
		if(frame >= 3 && frame <= 6)
			pen.Oval({}, 6 + way * 13, 6 + way * 12).Line(Fade(WHITE, 1 - way), 1.7);
	}

	// Static on one of the cube's screens.
	void DrawNoise(Pen &pen, bool right, int kind)
	{
		// Kind seeds the pattern, so a frame comes out the same each time it is painted.
		OnScreen(pen, right, [&] {
			pen.Rect({5.8, 6.2}, {34.2, 35.2}, 2).Flat(Fade(SCREEN_NOISE, .3));
			for(int line = 0; line < 9; line++)
			{
				// The nine strips start at nine different heights, because 7 and 27 have no common
				// factor. To the right a strip ends at 34 at most (20 for x, 14 for the width),
				// just inside the screen's edge at 34.2.
				const double y = 8 + (line * 7 + kind * 5) % 27, x = 7 + (line * 11 + kind * 7) % 14;
				pen.Rect({x, y}, {x + 6 + (line * 5 + kind) % 9, y + 1.7}, .2).Flat(Fade(WHITE, .5 + line % 3 * .2));
			}
		});
	}

	void DrawOpenCube(Pen &pen)
	{
		DrawCube(pen);
		// The opening has the same corners as the glass in frame 19 of DrawBossFrame. Change both
		// together, or the pane no longer fits the hole.
		pen.Shape({{-36, 4}, {0, -14}, {36, 4}, {36, 36}, {0, 18}, {-36, 36}}, 2)
			.Flat(Inked(DARK_TIN, .4))
			.Line(INK, .8)
			.Inside([&] {
				for(int wire = 0; wire < 7; wire++)
					pen.Curve({{-34. + wire * 11, 36}, {-30. + wire * 10, 20}, {-26. + wire * 9, 12},
								  {-30. + wire * 10, -8}})
						.Line(std::array{RED, YELLOW, LEAF_LIGHT, GLASS}[wire % 4], 1.2);
				pen.Figure([&] {
					pen.Blob({{-11, -10}, {-12, 12}, {-7, 24}, {5, 24}, {10, 12}, {10, -10}})
						.Fill(Mix(LILAC, INK, .2), 2.4);
				});
			});
	}

	// A hose comes out of the roof, bends over its edge, reaches the captive's head, and then pumps.
	void DrawFeed(Pen &pen, int frame)
	{
		// The hose starts down in frame 34 and arrives in frame 44, its end sinking from 46 to 28.
		// Its sway shrinks along with the way that is left.
		const double way = frame >= 46 ? 1 : std::clamp((frame - 34) / 10., 0., 1.), low = std::lerp(46., 28, way);
		const double sway = std::sin(frame * .9) * 2 * (1 - way);
		pen.Figure(
			[&] {
				pen.Oval({-17, 42}, 7, 3.6).Fill(ORANGE, .9);
				pen.Limb({{-17, 43}, {-15.6, 51}, {-9, 55.4}, {-2, 52}, {sway, low}}, {7, 7, 7, 7, 7})
					.Fill(Mix(GLASS, STEEL, .4), 1.8);
				// The ribs are counted from the lower end, so more of them appear as the hose gets
				// longer: one at the start, five when it is down.
				for(double y = low + 4; y < 51; y += 4)
					pen.Stroke({{sway - 3.6, y}, {sway + 3.2, y}}, Dim(STEEL, .2), .9);
				pen.Shape({{sway - 7, low - 4}, {sway + 7, low - 4}, {sway + 5, low + 3}, {sway - 5, low + 3}}, 1.4)
					.Fill(ORANGE, .9);
			},
			INK, .7);
		if(frame >= 46)
			for(int pulse = 0; pulse < 2; pulse++)
			{
				// Two pulses, 9 apart, climb by 3 a frame and begin again after 18. They can be
				// drawn at x 0 because the sway is 0 by then.
				const double y = low + 5 + std::fmod(pulse * 9 + (frame - 46) * 3., 18);
				pen.Glow({0, y}, 7, 5, Fade(BLUE, .9));
				pen.Dot({0, y}, 2.6, 2.2, Lit(BLUE, .6));
			}
	}

	// The frame number chooses a whole cube or just a part in its place on the cube. The order of
	// the tests matters: "up to 17" means 8 to 17 because the earlier ones are already taken, with
	// the left screen's static up to 12 and the right one's from 13. Frame 20 matches nothing and
	// stays empty. The mouth in frames 27 to 33 closes from .87 to .08.
	void DrawBossFrame(Pen &pen, int frame)
	{
		const auto left = [&](const Draw &draw) { OnScreen(pen, false, draw); };
		const auto right = [&](const Draw &draw) { OnScreen(pen, true, draw); };
		// Five looks for the left eye, used in frames 22 to 26 and, turned to the opposite side,
		// from 51 on. The second use has no upper bound of its own, so the sheet may not go past
		// frame 55 without more entries here.
		static const Point TWITCH[]{{-3.6, .6}, {-4.6, -1}, {-2.6, 1.4}, {-4.2, 1.6}, {-3, -1.6}};
		if(frame == 1)
			DrawCube(pen);
		else if(frame == 2)
			left([&] { DrawScreenEye(pen, {4, 0}); });
		else if(frame == 3)
			right([&] { DrawScreenEye(pen, {0, 0}); });
		else if(frame == 4)
			left([&] { DrawScreenEye(pen, {-4, 0}); });
		else if(frame == 5)
			left([&] { DrawScreenMouth(pen, 1); });
		else if(frame == 6)
			right([&] { pen.At({40, 0}, 0, {-1, 1}, [&] { DrawScreenMouth(pen, 1); }); });
		else if(frame == 7)
			right([&] { DrawScreenEye(pen, {-4, 0}); });
		else if(frame <= 17)
			DrawNoise(pen, frame >= 13, frame);
		else if(frame == 18)
			DrawOpenCube(pen);
		else if(frame == 19)
			pen.Shape({{-36, 4}, {0, -14}, {36, 4}, {36, 36}, {0, 18}, {-36, 36}}, 2)
				.Flat(Fade(GLASS, .26))
				.Line(Fade(WHITE, .7), .9)
				.Inside([&] {
					pen.Slab({-34, 2}, {9, -4}, {16, 40})
						.Flat(Fade(WHITE, .4))
						.Slab({-20, -6}, {4, -2}, {16, 40})
						.Flat(Fade(WHITE, .3));
				});
		else if(frame == 21)
			pen.At({0, -8}, 0, {1, 1}, [&] {
				DrawPerson(pen, OFFICE_MAN, {.near_hand = {.5, -.6}, .far_hand = {.6, -.6}}, BODY | ARM);
			});
		else if(frame >= 22 && frame <= 26)
			left([&] { DrawScreenEye(pen, TWITCH[frame - 22], frame % 2 ? 1 : .8); });
		else if(frame >= 27 && frame <= 33)
			left([&] { DrawScreenMouth(pen, (33.6 - frame) / 7.6); });
		else if(frame >= 34 && frame <= 49)
			DrawFeed(pen, frame);
		else if(frame == 50)
		{
			DrawCube(pen);
			for(const bool side : {false, true})
				OnScreen(pen, side, [&] {
					pen.Rect({3.6, 4}, {36.4, 37.4}, 3).Flat(Mix(BLUE, TIN, side ? .0 : .16)).Line(INK, .7);
					for(int stripe = 0; stripe < 4; stripe++)
						pen.Slab({4. + stripe * 9, 4}, {4, 0}, {0, 6}).Flat(YELLOW);
				});
		}
		else if(frame >= 51)
			left([&] { DrawScreenEye(pen, TWITCH[frame - 51] * -1., frame % 2 ? 1 : .8); });
	}

	void DrawBlast(Pen &pen, int frame)
	{
		// The sprite turns about the mouth of the left gun.
		const Point muzzle{13, 9};
		// The charge grows to 1 in frame 7, peaks at 1.3 in frame 8, then falls from .875 to 0 in
		// frame 16.
		const double charge = frame <= 7 ? frame / 7. : frame == 8 ? 1.3 : (16 - frame) / 8.;
		// The peak also gets a larger factor, so the size jumps from 21 in frame 7 to about 41 in
		// frame 8 and drops back to 19.
		const double size = 6 + charge * (frame == 8 ? 27 : 15);
		// Without the limit the glow would reach 74 in frame 8. Strengths are limited to a charge
		// of 1 for the same reason.
		const double reach = std::min(50., size * 1.8);
		pen.Glow(muzzle, reach, reach * .9, Fade(BLUE, .3 + .6 * std::min(1., charge)));
		if(frame <= 7)
		{
			SymbolShape(pen, Symbol::square, muzzle, size * .7).Line(Lit(BLUE, .5), 2.4);
			for(int ray = 0; ray < 8; ray++)
			{
				// Measured against the square, the rays close in: they start at 2.16 times its
				// size in frame 1 and at 1.3 times in frame 7.
				const double out = size * (2.3 - charge);
				pen.Limb({muzzle + Turn({out, 0}, ray * .785 + .2), muzzle + Turn({out * 1.3, 0}, ray * .785 + .2)},
					   {1.8, .4})
					.Flat(Fade(WHITE, .8));
			}
			return;
		}
		std::vector<Point> star;
		for(int i = 0; i < 14; i++)
			star.push_back(muzzle + Turn({size * (i % 2 ? .6 : 1.2), 0}, i * PI / 7 + .1));
		pen.Shape(star, 1).Flat(Fade(Lit(BLUE, .4), std::min(1., charge)));
		pen.Dot(muzzle, size * .5, size * .5, Fade(WHITE, std::min(1., charge)));
	}

	// A wave of light, as wide as a tile, that flies to the lower left and leaves sparks behind.
	void DrawWave(Pen &pen, int frame)
	{
		const Point middle{-18, -10}, along{26, -13}, ahead{-8, -4};
		const double swell = 1 + .12 * (frame % 2);
		// A blade runs along the wave from end to end and is bowed forward by ahead in its middle.
		// The length scales its span alone, not the bow, so blades of different length share the
		// same front.
		const auto blade = [&](double length, double width, Color color) {
			const Point end = along * length;
			pen.Limb({middle - end, middle - end * .5 + ahead * .75, middle + ahead, middle + end * .5 + ahead * .75,
						 middle + end},
				   {.4, width * .8, width, width * .8, .4})
				.Flat(color);
		};
		pen.Glow(middle - ahead * .5, 38, 26, Fade(BLUE, .75));
		for(int ray = 0; ray < 5; ray++)
		{
			const Point from = middle + along * (ray * .4 - .8) + ahead * .4;
			// The remainder gives the five sparks five different lengths, from 2.2 to 4 times
			// ahead, and deals them out anew when the frame changes. Minus ahead makes them trail
			// behind.
			const double out = 2.2 + (ray * 7 + frame * 3) % 5 * .45;
			pen.Limb({from, from - ahead * out}, {3.4, .3}).Flat(Fade(Lit(BLUE, .45), .8));
		}
		// Wide and dark first, narrow and white last, so that the core stays visible. The core
		// doesn't swell with the others.
		blade(1.1, 13 * swell, BLUE);
		blade(1, 8.4 * swell, Lit(BLUE, .5));
		blade(.86, 4.2, WHITE);
	}
}

// The comic's painter defines the same function, so the two can't be linked into one program.
void PaintFamily(Album &album)
{
	album.Into("boss");
	album.Sheet("circle-boss-main.png", {0, 0}, [](Pen &pen, int frame) {
		// The saucer's parts lie on separate frames, to be stacked in the order that bosses.h asks
		// for. The frames between them stay empty.
		if(frame == 3)
			DrawSaucerHull(pen);
		if(frame == 4)
			DrawSaucerInside(pen);
		if(frame == 5 || frame == 7 || frame == 9)
			DrawSaucerDome(pen, frame == 5 ? Dome::cracked : frame == 7 ? Dome::closed : Dome::wrecked);
	});
	album.Sheet("circle-cracks.png", {0, 0}, [](Pen &pen, int frame) {
		static const std::vector<std::vector<Point>> CRACKS{{{10, 10}, {6, 2}, {14, -4}, {8, -12}},
			{{-22, 12}, {-26, 4}, {-18, -2}, {-24, -12}}, {{38, 8}, {32, 0}, {40, -6}}, {{14, -4}, {24, -2}, {30, -10}},
			{{-18, -2}, {-6, -4}, {-2, -12}, {4, -9}}, {{-46, 4}, {-40, -2}, {-44, -9}}, {{-6, 12}, {-9, 5}, {-3, 0}}};
		// From frame 3 on, an extra crack is added: 1, 2, 4, 5, 6, and then all 7, where the limit
		// guards the end of the list. The fourth and fifth cracks branch off the first and second,
		// so they have to come later in the list.
		for(int crack = 0; crack < std::min(frame + frame / 3, 7); crack++)
			for(size_t i = 0; i + 1 < CRACKS[crack].size(); i++)
				pen.Limb({CRACKS[crack][i], CRACKS[crack][i + 1]}, {2, 1.1}).Flat(WHITE);
	});
	album.Sheet("circle-granny.png", {0, 0}, DrawGrannyDrawnUp);
	album.Sheet("circle-sheeple-inside.png", {0, 0}, DrawTube);
	album.Sheet("circle-red-jet.png", {0, 0}, DrawJet);
	album.Sheet("circle-red-laser.png", {0, 0}, DrawGunLight);
	album.Sheet("circle-vacuum.png", {0, 0}, [](Pen &pen, int frame) {
		// The whirl comes first, so that the nozzle covers its upper end.
		DrawWhirl(pen, {10, 2}, 52, 30, frame);
		pen.Figure(
			[&] {
				pen.Limb({{-2, 26}, {8, 20}, {10, 12}}, {13, 12}).Fill(STEEL, 2.4);
				for(double y : {22., 17.})
					pen.Stroke({{2, y + 2}, {15, y - 1}}, Inked(STEEL, .4), 1);
				pen.Shape({{-6, 0}, {26, 0}, {17, 13}, {3, 13}}, 2.4).Fill(Mix(RED, TIN, .08), 2.4);
				pen.Oval({10, .4}, 16, 4).Flat(Inked(DARK_TIN, .6)).Line(TIN, 1.2);
			},
			INK, .9);
	});
	album.Sheet("circle-metal-pieces.png", {0, 0}, DrawMetal);
	album.Sheet("turbulence-stream.png", {0, 0}, [](Pen &pen, int frame) { DrawRing(pen, 20, 9, frame, .62); });
	album.Sheet("turbulence-poof.png", {0, 0}, DrawPoof);
	album.Picture("circle-static.png", {0, 0}, [](Pen &pen) { DrawSaucer(pen); });
	album.Picture("circle-glass-pieces.png", {0, 0}, [](Pen &pen) {
		for(int piece = 0; piece < 14; piece++)
		{
			const Point at = Scatter(piece, {-24, -14}, {24, 2 - piece % 3 * 3.});
			// The corners are 2, 2 and about 2.28 radians apart at unequal distances, which gives
			// uneven splinters that still surround their middle.
			pen.Shape({at + Turn({5, 0}, piece), at + Turn({6, 0}, piece + 2), at + Turn({4, 0}, piece + 4)}, .3)
				.Flat(Fade(GLASS, .8))
				.Line(WHITE, .5);
		}
	});

	// The cube stands on its origin and is 41 high, so this sheet is moved by about half of that.
	// The other sheets here need no offset.
	album.Sheet("square-boss.png", {0, -20}, DrawBossFrame);
	album.Sheet("sq-laser-blast.png", {0, 0}, DrawBlast);
	album.Sheet("sq-laser-full.png", {0, 0}, DrawWave);
	album.Sheet("sq-laser-dust.png", {0, 0}, [](Pen &pen, int frame) {
		for(int puff = 0; puff < 10; puff++)
		{
			// Puffs come in pairs, left and right, 7 further out for each pair, and stop at 47.
			// Height and strength shrink with the frame: the height would be 0 in frame 8, so the
			// sheet has to end before that.
			const double side = puff % 2 ? 1 : -1, out = 10 + puff / 2 * 7 + frame * 3.4;
			pen.Cloud({side * std::min(out, 47.), -12 + puff % 3 * 4. + frame * 1.6}, 11. - frame * 1.2, 8. - frame, 8)
				.Fill(Fade(Mix(SAND, WHITE, .3), 1 - frame * .14), 1.6);
		}
	});

	album.Into("third");
	album.Sheet("hoe-strike.png", {0, 0}, DrawStrike);
	album.Sheet("circle-boss-glyphs.png", {0, 0}, [](Pen &pen, int frame) {
		pen.At({0, -1.4}, 0, {.245, .245}, [&] {
			// Four states: closed, cracked, without a dome, and wrecked. The last one has neither
			// the inside nor the hull's cross.
			if(frame <= 3)
				DrawSaucerInside(pen);
			if(frame != 3)
				DrawSaucerDome(pen, frame == 1 ? Dome::closed : frame == 2 ? Dome::cracked : Dome::wrecked);
			pen.Figure([&] { DrawSaucerHull(pen, frame != 4); }, INK, 1.8);
		});
	});
	// The frame is ignored, so all frames of this sheet show the same face.
	album.Sheet("square-boss-glyphs.png", {0, 0}, [](Pen &pen, int) {
		pen.At({}, 0, {.328, .328}, [&] { pen.Figure([&] { DrawCubeFace(pen); }, INK, 1.6); });
	});
}
