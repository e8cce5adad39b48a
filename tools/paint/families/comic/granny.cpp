// Pages 13 to 15: how Granny came to live outside the town, and what she put to bed there.

#include "animals.h"
#include "comic.h"
#include "things.h"

#include <algorithm>

namespace {
	// This pose is shared by everyone who sits at a meal in WithoutLamps and by the sitter in
	// TwoBowls. Y grows upward, so the negative hip value lowers the body, while both feet move
	// forward of it.
	const Pose SEATED{.hip = {0, -3}, .near_foot = {5}, .far_foot = {7}, .near_hand = {.5, -.3}};

	// Page 13: Not a tree.

	void OneSeed(const Panel &panel)
	{
		Pen &pen = panel.pen;
		Kitchen(panel, true);
		// The wash comes before the figure, the table and the seed, so the kitchen behind them
		// darkens and they keep their full colours. Moving it further down would dim them too.
		panel.Wash(Fade(NIGHT, .55));
		panel.Someone(GRANNY, {78, 2}, 2.3, {.near_hand = {.96, .05}}, {.lids = -.2, .smile = .5, .look = {1, -.8}});
		pen.Figure(
			[&] {
				// The table top is painted second and overlaps the front from y 22 to 26, so no
				// gap shows between them. Both run to x 200, past the 186 given as this panel's
				// width in GrannyPages, which keeps their right edge out of the picture.
				pen.Rect({58, -6}, {200, 26}, 3)
					.Fill(Mix(TIMBER, NIGHT, .3), 3)
					.Rect({54, 22}, {200, 31}, 2)
					.Fill(Mix(Lit(TIMBER, .2), NIGHT, .2), 2);
			},
			INK_WALL, 1);
		Notebook(pen, {140, 40}, 1.7);
		for(Point peel : {Point{112, 33}, Point{121, 32}, Point{116, 37}})
			pen.Dot(peel, 5, 2.8, ORANGE).Line(INK, .7);
		// The layer "panel1-glow" in GrannyPages is centred on this same point, {104, 62}. Move
		// both together or the light will no longer sit on the seed.
		Seed(pen, {104, 62}, 2.6);
	}
	void TucksIn(const Panel &panel)
	{
		Garden(panel, Hour::autumn, 36);
		panel.Someone(GRANNY, {126, 22}, 1.9,
			{.hip = {0, -6}, .lean = .3, .near_foot = {-6, 0, -1}, .near_hand = {.8, -.45}, .far_hand = {.98, -.3}},
			{.lids = .2, .smile = .8, .look = {.6, -1}});
		panel.Thing({140, 26}, 1.7, [&] { DrawBed(panel.pen); });
		// The wet earth is painted after the bed and centred on its x of 140, so it lies as a heap
		// on top of it.
		panel.pen.Figure(
			[&] {
				panel.pen.Blob({{128, 36}, {140, 45}, {152, 36}}).Fill(EARTH_WET, 2);
			},
			Inked(EARTH_WET, .4), .6);
	}
	void SitsOnIt(const Panel &panel)
	{
		Pen &pen = panel.pen;
		Garden(panel, Hour::night, 30);
		panel.Thing({104, 22}, 1.6, [&] { DrawBed(pen); });
		pen.Glow({106, 32}, 44, 16, Fade(Lit(ORANGE, .2), .9));
		panel.Someone(GRANNY, {104, 24}, 1.9,
			{.hip = {0, -6}, .near_foot = {4}, .far_foot = {7}, .near_hand = {.6, 0}, .far_hand = {.8, .05}},
			{.lids = .2, .smile = .3, .look = {-1.4, .4}}, true);
		// The denim shape is painted after the figure and covers her from y 25 to 54, which hides
		// the lower body and the middle of the bed. The rose box and its two rods must follow it
		// to stay in front.
		pen.Figure(
			[&] {
				pen.Blob({{76, 28}, {84, 48}, {104, 54}, {124, 48}, {132, 28}, {104, 25}}).Fill(DENIM, 3);
			},
			INK, 1);
		pen.Figure([&] { pen.Rect({76, 46}, {92, 62}, 2).Fill(ROSE, 1.4); }, INK, .8);
		// Each rod is stroked twice along the same line, first in ink 2 wide and then in steel 1
		// wide. That leaves half a unit of ink on either side as an outline. The ends come out at
		// x 74 and 98.
		for(double side : {-1., 1.})
			pen.Stroke({{86, 58}, {88 + side * 12, 74}}, INK, 2).Stroke({{86, 58}, {88 + side * 12, 74}}, STEEL, 1);
		panel.Thing({102, 146}, 1.5, [&] { DrawSaucer(pen); });
	}
	void GreenInTheSnow(const Panel &panel)
	{
		Pen &pen = panel.pen;
		Garden(panel, Hour::snow, 34);
		for(int flake = 0; flake < 40; flake++)
			pen.Dot(Scatter(flake, {4, 50}, {218, 150}), 1.4, 1.4, WHITE);
		// The green patch follows the snowflakes so that it covers those that fall within it, and
		// it precedes the bed and the bears so that they stand on it.
		pen.Oval({124, 22}, 78, 16).Flat(Mix(GRASS, STRAW, .2));
		panel.Thing({118, 30}, 1.4, [&] { DrawBed(pen); });
		panel.Thing(
			{190, 8}, .9,
			[&] {
				DrawBearSit(pen, MOTHER, .3, {{-5, 28}, {2, 18}, {10, 14}}, 0, true);
			},
			true);
		panel.Thing({66, 6}, .5, [&] { DrawBearSit(pen, CUB, .3, {{-5, 28}, {2, 18}, {10, 14}}, 0, true); });
	}
	// Water falls from the can; its drops move on by a sixth of their distance.
	void Waters(const Panel &panel)
	{
		Pen &pen = panel.pen;
		Garden(panel, Hour::day, 24);
		pen.Figure(
			[&] {
				// The rails lean 6 units to the left between y 24 and 118. The rungs copy that
				// lean by moving .9 to the left for every 12 they rise, so a change to one slope
				// needs a matching change to the other.
				for(double x : {132., 148.})
					pen.Limb({{x, 24}, {x - 6, 118}}, {3}).Fill(TIMBER, .8);
				for(int rung = 0; rung < 7; rung++)
					pen.Limb({{131. - rung * .9, 36. + rung * 12}, {147. - rung * .9, 36. + rung * 12}}, {2.4})
						.Fill(Lit(TIMBER, .2), .6);
			},
			INK_WALL, .8);
		panel.Thing({112, 20}, 1.25, [&] { DrawBed(pen); });
		panel.Someone(GRANNY, {40, 8}, 1.9, {.near_hand = {.9, 0}}, {.smile = .7, .look = {1, -.6}});
		pen.At({66, 52}, -.5, {1.5, 1.5}, [&] { DrawCan(pen, .7, false); });
		Basket(pen, {154, 16}, 1.3, Mix(STRAW, EARTH, .4));
	}
	Scene Stream(int phase)
	{
		// The scene runs after Stream has returned, so the phase is captured by copy. A reference
		// to the parameter would dangle.
		return Solid([=](Pen &pen) {
			for(int drop = 0; drop < 6; drop++)
			{
				// This is the share of the path a drop has covered, from 0 up to 35/36 for the
				// last drop in phase 6. A seventh phase would put each drop where the next one
				// stood in phase 1, so the six layers loop without a jump. Dividing by 6. matters,
				// because whole-number division would give 0 in all six phases.
				const double way = (drop + (phase - 1) / 6.) / 6;
				// The squared term bends the path downward. At way 0 the drop is at {84, 50}, at
				// .5 it is at {97, 46}, and at 1 it would reach {110, 25}, close to the bed that
				// Waters puts at {112, 20}.
				Drop(pen, {84 + way * 26, 50 + way * 9 - way * way * 34}, 1.9, WATER_LIGHT);
			}
		});
	}
	constexpr Point CURLS{112, 50};
	// The base picture of panel 6 is just this sky. Behind, Snores and EarthBefore are separate
	// layers over it, and GrannyPages also joins all four, in that order, into one complete scene.
	void MorningSky(const Panel &panel) { panel.Air(Mix(PETAL, STRAW, .5), Mix(GLASS, WHITE, .3)); }
	void Behind(const Panel &panel)
	{
		Pen &pen = panel.pen;
		panel.Hills(86, Mix(LEAF, PETAL, .35));
		panel.Hills(66, Mix(GRASS, WHITE, .1));
		pen.Figure(
			[&] {
				for(double x : {184., 200.})
					pen.Limb({{x, 30}, {x - 6, 136}}, {3}).Fill(TIMBER, .8);
				// The values start as 183. and 48. because braces do not allow an int variable to
				// narrow to a double. The decimal point makes each sum a double before it reaches
				// the Point.
				for(int rung = 0; rung < 7; rung++)
					pen.Limb({{183. - rung, 48. + rung * 13}, {199. - rung, 48. + rung * 13}}, {2.4})
						.Fill(Lit(TIMBER, .2), .6);
			},
			INK_WALL, .8);
		Fence(panel, 44);
	}
	void Snores(const Panel &panel)
	{
		Pen &pen = panel.pen;
		panel.Thing(CURLS, 6, [&] { DrawHead(pen, TILLWICK, {.lids = 1, .smile = 0, .mouth = .2}); });
		pen.Figure(
			[&] {
				pen.Blob({{126, 88}, {140, 102}, {156, 96}, {142, 86}}).Fill(LEAF_LIGHT, 1.6);
			},
			INK_LEAF, .8);
	}
	// This layer goes in front of the head from Snores, so the soil hides whatever part of it lies
	// below the ground line. The blob reaches from x -20 to 250 on a panel 224 wide, which keeps
	// its rounded ends out of sight.
	void EarthBefore(const Panel &panel)
	{
		Pen &pen = panel.pen;
		pen.Figure(
			[&] {
				pen.Blob({{-20, -20}, {-20, 30}, {40, 38}, {112, 34}, {180, 39}, {250, 30}, {250, -20}})
					.Fill(EARTH_WET, 5);
			},
			Inked(EARTH_WET, .5), 1);
		// Flowers 0 to 2 stand at x 18, 33 and 48 and tilt by -.35. Flowers 3 to 5 stand at 178,
		// 192 and 206 and tilt the other way. The gap between them leaves room for the head at x
		// 112.
		for(int flower = 0; flower < 6; flower++)
			pen.At({flower < 3 ? 18. + flower * 15 : 136. + flower * 14, 30}, flower < 3 ? -.35 : .35, {1.9, 1.9},
				[&] { DrawFlowers(pen, flower, 1); });
	}

	// Page 14: The mistake.

	const Face READS{.brows = -.3, .smile = .2, .look = {.6, 1}};
	void WhoIsEverybody(const Panel &panel)
	{
		panel.Air(Mix(EVENING, LILAC, .4), Mix(LILAC, BLUE, .5));
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({-5, 40}, {panel.wide + 5, 126}, 0).Fill(Mix(PLASTER, LILAC, .4), 4);
			},
			INK_WALL, 1);
		// Whole-number division and remainder turn the index into a grid of two rows of six.
		// Poster 7, for example, has column 1 and row 1 and lands at {40, 68}.
		for(int i = 0; i < 12; i++)
			Poster(panel.pen, {14. + i % 6 * 26, 106. - i / 6 * 38}, 1.05, 0);
		panel.Ground(40, Mix(SAND, LILAC, .3));
		panel.Thing({112, 46}, 2, [&] { DrawRepeater(panel.pen, RED); });
		panel.Someone(GRANNY, {40, 8}, 1.7, {.near_hand = {.7, 0}, .nod = -.2}, READS);
		Notebook(panel.pen, {55, 40}, 1.3);
	}
	void ThinksAboutIt(const Panel &panel)
	{
		panel.Air(Mix(EVENING, LILAC, .6), Mix(LILAC, NIGHT, .5));
		panel.Ground(24, Mix(SAND, LILAC, .5));
		// The inner At turns the repeater by .06 radians around its own origin, after Thing has
		// set its place and size. The sparks and the thought bubble are separate layers with panel
		// coordinates, so they do not follow if it is moved.
		panel.Thing({96, 50}, 2.7, [&] { panel.pen.At({}, .06, {1, 1}, [&] { DrawRepeater(panel.pen, RED); }); });
	}
	Scene Spark(int number)
	{
		// There is one place for each number from 1 to 4, which is the count GrannyPages passes to
		// add. A higher count needs more places first, as the lookup has no range check. Being
		// static, the table needs no capture in the lambda.
		static constexpr Point PLACES[]{{118, 90}, {78, 62}, {58, 100}, {96, 20}};
		return Solid([=](Pen &pen) {
			const Point at = PLACES[number - 1];
			pen.Glow(at, 20, 20, Fade(YELLOW, .9));
			// Seven rays at .9 radians apart add up to 6.3, just about a full circle. The middle
			// point of each is turned .3 further than its ends, which gives the ray its kink.
			for(int ray = 0; ray < 7; ray++)
				pen.Stroke(
					{at + Turn({4, 0}, ray * .9), at + Turn({9, 0}, ray * .9 + .3), at + Turn({14, 0}, ray * .9)},
					WHITE, 1.6);
		});
	}
	Scene Ponders(int number)
	{
		// Number 1 draws the empty thought, and numbers 2 to 4 add one dot each at x 34, 44 and
		// 54, centred on the bubble. The dots bring no background, so they need the first layer
		// below them.
		return Solid([=](Pen &pen) {
			if(number == 1)
				Thought(pen, {44, 132}, {36, 16}, {66, 106});
			else
				pen.Dot({14. + number * 10, 132}, 3.6, 3.6, DARK_TIN);
		});
	}
	void WithoutLamps(const Panel &panel)
	{
		Pen &pen = panel.pen;
		Garden(panel, Hour::night, 150, 230);
		House(pen, {250, 60}, .7);
		// This shape follows the outline of the house and darkens it on its own. The wash further
		// down then dims it a second time, so it ends up darker than the diners.
		pen.Shape({{224, 58}, {224, 88}, {250, 109}, {276, 88}, {276, 58}}, 1).Flat(Fade(NIGHT, .7));
		panel.Thing({26, 62}, 1.2, [&] { DrawRepeater(pen, RED); });
		// Paints one diner from back to front as chair, person and bowl. The x offsets change sign
		// with the direction: NEIGHBOUR at {108, 24} faces left, so the chair goes to {111, 34}
		// and the bowl to {99, 48}.
		const auto eats = [&](const Person &person, Point at, bool left, const Face &face) {
			Chair(pen, at + Point{left ? 3. : -3., 10}, 1.3);
			panel.Someone(person, at, 1.3, SEATED, face, left);
			Bowl(pen, at + Point{left ? -9. : 9., 24}, .9);
		};
		eats(FARMER, {72, 26}, false, LAUGH);
		eats(NEIGHBOUR, {108, 24}, true, HAPPY);
		eats(OLD, {146, 10}, false, {.lids = .6, .smile = 1});
		eats(GRANNY, {60, 6}, false, {.smile = .9, .look = {1, .4}});
		panel.Boy({102, 4}, 1.3, {.near_hand = {.7, .2}}, {.smile = .6, .marks = PUFFED});
		eats(GIRL, {262, 10}, true, LAUGH);
		panel.Someone(GUY, {290, 26}, 1.3, {.near_hand = {.6, .3}}, HAPPY, true);
		// This is where the light divides. Whatever is painted above this line falls into the
		// dark, while the fire, the pot and the woman come later and stay bright. The glow at the
		// end is laid over both.
		panel.Wash(Fade(NIGHT, .42));
		for(double x : {206., 214., 222.})
			pen.Blob({{x - 6, 8}, {x - 3, 18}, {x, 25}, {x + 4, 16}, {x + 6, 8}}).Flat(x == 214 ? YELLOW : ORANGE);
		SoupPot(pen, {214, 26}, 1.4);
		panel.Someone(WOMAN, {184, 10}, 1.5, {.near_hand = {-.5, .9}, .far_hand = {.9, -.1}}, {.smile = 1, .mouth = 1});
		Ladle(pen, {173, 54}, 1.4, 1.9);
		pen.Glow({212, 24}, 130, 74, Fade(Lit(ORANGE, .2), .42));
	}
	void HasSomethingToSay(const Panel &panel)
	{
		panel.Air(Mix(GREY_SKY, WHITE, .4), GREY_SKY);
		panel.Hills(44, Mix(GRASS, STONE, .4));
		panel.Thing(
			{40, 34}, 1.9, [&] { DrawRepeater(panel.pen, RED); }, true);
	}
	// Takes a Pen and no Panel, so GrannyPages wraps it in Solid to use it as a layer. The bubble
	// and the crossing-out share the centre {82, 118} and must move together.
	void Says(Pen &pen)
	{
		Bubble(pen, {82, 118}, {32, 26}, {64, 84});
		CrossOut(pen, {82, 118}, 15);
	}
	void ItWasMe(const Panel &panel)
	{
		const double x = panel.wide / 2;
		Wall(panel, Mix(RED, DARK_TIN, .55), 6);
		panel.pen.Figure([&] { panel.pen.Rect({16, 8}, {panel.wide - 16, 146}, 2).Flat(WHITE); }, INK_WALL, 1.4);
		panel.Thing({x, 76}, 4.4, [&] { DrawHead(panel.pen, GRANNY, HAPPY); });
		CrossOut(panel.pen, {x, 78}, 46);
	}
	void BuildAGate(const Panel &panel)
	{
		panel.Air(Mix(STRAW, WHITE, .4), Mix(GLASS, STRAW, .3));
		panel.pen.Dot({16, 92}, 13, 13, Lit(YELLOW, .4));
		panel.Hills(72, Mix(GRASS, STRAW, .25));
		panel.Someone(NEIGHBOUR, {146, 34}, 1.3, Idle(0), {.lids = .4, .brows = -.6, .smile = -.4}, true);
		Suitcase(panel.pen, {132, 32}, 1);
		panel.Someone(GUY, {46, 30}, 1.5, {.near_hand = {.9, .1}}, {.lids = .3, .brows = -.4, .smile = -.3});
		// The gate stands between two groups. NEIGHBOUR and GUY are painted before it and appear
		// behind it, while FARMER and GRANNY follow and appear in front.
		Gate(panel.pen, {84, 26}, 1.25, false);
		panel.Someone(FARMER, {118, 14}, 1.5, {.near_hand = {.6, .6}}, {.brows = -.5, .smile = -.3}, true);
		panel.pen.Figure(
			[&] {
				panel.pen.Limb({{104, 56}, {98, 70}}, {2.2})
					.Fill(TIMBER, .6)
					.Rect({92, 68}, {104, 75}, 1.4)
					.Fill(STEEL, 1);
			},
			INK, .8);
		panel.Someone(GRANNY, {72, 2}, 1.5, {.near_hand = {.9, .45}, .nod = -.15}, {.smile = .7, .look = {1, .8}});
		for(double x : {85., 88., 91.})
			panel.pen.Stroke({{x, 36}, {x + 1, 43}}, INK, 1.5);
	}
	void WalksRound(const Panel &panel)
	{
		panel.Air(Mix(EVENING, STRAW, .5), Mix(LILAC, GLASS, .5));
		panel.pen.Dot({20, 90}, 15, 15, Lit(ORANGE, .5));
		panel.Hills(72, Mix(GRASS, ORANGE, .2));
		panel.Someone(FARMER, {24, 48}, 1.3, Idle(0), BEHIND);
		panel.Someone(WOMAN, {50, 50}, 1.3, Idle(.3), BEHIND);
		panel.Someone(GUY, {76, 47}, 1.3, Idle(.6), BEHIND);
		Gate(panel.pen, {66, 26}, 1.5, false);
		panel.Someone(
			GRANNY, {120, 6}, 1.9, {.lean = .3, .near_hand = {-.3, -.8}, .nod = .15}, {.smile = .9, .look = {1, -.6}});
		Suitcase(panel.pen, {108, 6}, 1.4);
		BareHeaded(panel, {168, 6}, 2, HAPPY, true);
		// The first Point repeats the position given to BareHeaded, and the second is the offset
		// from there to the orange. If the figure moves, change both.
		DrawOrange(panel.pen, Point{168, 6} + Point{-1, 57}, 2.4);
	}

	// Page 15: A second bowl.

	void Cried(const Panel &panel)
	{
		panel.Air(Mix(EVENING, STRAW, .3), Mix(LILAC, BLUE, .35));
		panel.Hills(62, Mix(GRASS, LILAC, .3));
		Gate(panel.pen, {116, 62}, .4, false);
		// The road widens from 8 at the small gate to 60 at the lower edge, which makes the gate
		// look far away.
		panel.pen.Limb({{116, 60}, {96, 36}, {60, -10}}, {8, 26, 60}).Flat(Mix(SAND, LILAC, .25));
		Suitcase(panel.pen, {58, 10}, 2.1);
		panel.Someone(GRANNY, {60, 12}, 2.3,
			{.hip = {0, 0}, .near_foot = {7, 3}, .far_foot = {9, 3}, .near_hand = {.7, -.5}, .nod = .2},
			{.lids = .3, .brows = -1, .smile = -.6, .look = {.6, -1}});
		DrawOrange(panel.pen, {82, 42}, 2.2);
	}
	Scene Tear(int number)
	{
		// The first four places let the tear fall from y 80 to 56. Number 5 takes the last place
		// and splits it into two smaller drops at {78, 48} and {88, 48}, just above the orange
		// that Cried puts at {82, 42}.
		static constexpr Point PLACES[]{{74, 80}, {77, 73}, {76, 66}, {80, 56}, {83, 47}};
		return Solid([=](Pen &pen) {
			if(number < 5)
				Drop(pen, PLACES[number - 1], 3.4, GLASS);
			else
				for(double side : {-1., 1.})
					Drop(pen, PLACES[4] + Point{side * 5, 1}, 2, GLASS);
		});
	}
	// Height of the path, shared by LongWay, which paints the sand there, and Walks, which sets
	// the feet 3 below it. Changing it here keeps her on the road.
	constexpr double PATH = 22;
	void LongWay(const Panel &panel)
	{
		panel.Air(Mix(STRAW, WHITE, .4), Mix(GLASS, STRAW, .2));
		panel.Hills(96, Mix(LEAF, STRAW, .4));
		panel.Hills(62, Mix(GRASS, STRAW, .15));
		for(int tuft = 0; tuft < 14; tuft++)
			DrawTuft(panel.pen, Scatter(tuft, {6, 40}, {294, 56}), 4, BLADE);
		panel.pen.Limb({{-10, PATH}, {150, PATH + 2}, {310, PATH}}, {20}).Flat(SAND);
	}
	// Five phases of a step; the game leads her on.
	Scene Walks(int phase)
	{
		return [=](const Panel &panel) {
			const Point at{70, PATH - 3};
			// The five phases give 0, .2, .4, .6 and .8 of a step. The value 1 is left out, since
			// it would be the end of the step and not a further phase of it.
			Pose pose = Walk((phase - 1) / 5.);
			pose.far_hand = {.7, -.2};
			pose.face = {.smile = .3, .look = {1, 0}};
			// The figure is drawn in two passes so that the arm comes after the suitcase and lies
			// over it. The orange and the suitcase take their places from AnchorsOf with the same
			// pose, so they follow the head and hand in each phase. The pose must therefore be
			// complete before this call.
			panel.Thing(at, 1.7, [&] {
				DrawPerson(panel.pen, GRANNY, pose, LEGS | BODY | HEAD);
				DrawOrange(panel.pen, AnchorsOf(GRANNY, pose).head + Point{10, -12}, 1);
				Suitcase(panel.pen, AnchorsOf(GRANNY, pose).hand + Point{0, -15}, .8);
				DrawPerson(panel.pen, GRANNY, pose, ARM);
			});
		};
	}
	// This layer has no background of its own, so the walker shows between the trunks as she
	// passes behind them. The complete scene in GrannyPages keeps that order with LongWay,
	// Walks(1) and then Wood.
	void Wood(const Panel &panel)
	{
		Pen &pen = panel.pen;
		const auto trunk = [&](double x) {
			pen.Figure(
				[&] {
					pen.Limb({{x, 8}, {x + 1, 80}, {x - 1, 170}}, {8, 6.4, 5.6}).Fill(BARK, 1.6);
				},
				INK_WALL, .9);
		};
		for(double x : {98., 130., 166., 202.})
			trunk(x);
		// The posters and the white scrap with the jagged edge use the x values of the trunks, 98,
		// 130 and 166. A trunk that moves must take its paper along.
		Poster(pen, {98, 72}, .9, 0);
		Poster(pen, {130, 66}, .9, 0);
		pen.Figure(
			[&] {
				pen.Shape({{158, 76}, {174, 76}, {172, 68}, {168, 70}, {165, 64}, {160, 67}}, .4).Flat(WHITE);
			},
			INK_WALL, .7);
		pen.At({206, 82}, 0, {1.3, 1.3}, [&] {
			pen.Figure(
				[&] {
					pen.Oval({0, 0}, 4.4, 3.4)
						.Also()
						.Oval({3.4, 3.4}, 2.8, 2.6)
						.Fill(BLUE, 1)
						.Shape({{-3, 0}, {-9, 2}, {-8, -2}}, .4)
						.Fill(Dim(BLUE, .2), .4)
						.Shape({{5.8, 4}, {8.4, 3.2}, {5.8, 2.4}}, .2)
						.Fill(ORANGE, .2);
				},
				INK, .6);
			DrawEye(pen, {4, 4}, .8);
		});
		for(const double x : {45., 255.})
			pen.At({x, 2}, 0, {1, 1}, [&] {
				pen.Figure([&] { pen.Cloud({0, 38}, 33, 40, 11).Fill(Mix(LEAF_DARK, LEAF, .4), 6); }, INK_LEAF, 1);
				for(int leaf = 0; leaf < 9; leaf++)
					pen.Dot(Scatter(leaf, {-24, 14}, {22, 68}), 3.4, 2.4, Mix(LEAF, LEAF_LIGHT, .4));
			});
	}
	void AfterTheTurtle(const Panel &panel)
	{
		Pen &pen = panel.pen;
		panel.Air(Mix(STRAW, WHITE, .4), Mix(GLASS, STRAW, .2));
		panel.Hills(70, Mix(GRASS, STRAW, .15));
		pen.Limb({{-10, 8}, {90, 16}, {150, 48}, {164, 72}}, {46, 36, 16, 4}).Flat(SAND);
		Pose waits{.near_foot = {-3}, .far_foot = {8, 7, .4}, .near_hand = {-.2, -.9}};
		panel.Someone(GRANNY, {44, 10}, 1.8, waits, {.lids = .2, .smile = .3, .look = {1, -1}});
		Suitcase(pen, {30, 12}, 1.3);
		panel.Thing({126, 30}, 2.4, [&] { DrawTurtle(pen, 1); });
	}
	// Builds up one line of signs across five layers: the empty bubble, three dots at x 104, 114
	// and 124, and an arrow pointing right. Numbers 2 to 5 rely on the bubble from number 1 being
	// below them.
	Scene TurtleSays(int number)
	{
		return Solid([=](Pen &pen) {
			if(number == 1)
				Bubble(pen, {126, 110}, {44, 18}, {152, 54});
			else if(number < 5)
				pen.Dot({84. + number * 10, 110}, 3.2, 3.2, DARK_TIN);
			else
				pen.Figure(
					[&] {
						pen.Shape(
							   {{138, 113}, {146, 113}, {146, 119}, {157, 110}, {146, 101}, {146, 107}, {138, 107}}, .6)
							.Fill(ORANGE, 1);
					},
					INK, .8);
		});
	}
	void CannotRead(const Panel &panel)
	{
		Pen &pen = panel.pen;
		panel.Air(Mix(EVENING, STRAW, .5), Mix(GLASS, STRAW, .4));
		for(int tree = 0; tree < 8; tree++)
			panel.Thing({10. + tree * 32, 62. + tree % 2 * 6}, 1.1, [&] { DrawTree(pen, tree % 4); });
		panel.Ground(66, Mix(GRASS, STRAW, .2));
		panel.Thing({108, 30}, 1.6, [&] { DrawStump(pen); });
		panel.Someone(
			GRANNY, {42, 8}, 1.8, {.lean = .15, .near_hand = {.5, -.75}}, {.lids = -.2, .smile = .5, .look = {1, 0}});
		Suitcase(pen, {62, 6}, 1.3);
		// The sheet is painted between the bear and a separately drawn paw, so the paw appears to
		// hold it. The turn by PI puts it upside down.
		panel.Thing(
			{166, 10}, 1.5,
			[&] {
				DrawBearSit(pen, MOTHER, -.1, {{-5, 28}, {10, 30}, {20, 32}}, 0, true);
				pen.At({25, 36}, PI, {1.1, 1.1}, [&] { Poster(pen, {}, 1, 0); });
				DrawPaw(pen, MOTHER, {{-5, 28}, {6, 24}, {16, 28}}, 8, false);
			},
			true);
		panel.Thing(
			{216, 8}, .55,
			[&] {
				DrawBearSit(pen, CUB, 0, {{-5, 28}, {2, 18}, {10, 14}}, 0, false);
			},
			true);
		pen.At({215, 43}, .2, {1, .62}, [&] { Poster(pen, {}, 1, 0); });
	}
	void ALotOfSoup(const Panel &panel)
	{
		Pen &pen = panel.pen;
		Wall(panel, Mix(Lit(TIMBER, .45), STRAW, .3), 26);
		pen.Figure([&] { pen.Rect({126, 84}, {168, 134}, 2).Fill(TIMBER, 2); }, INK_WALL, .9);
		pen.Rect({130, 88}, {164, 130}, 1).Flat(Mix(GLASS, WHITE, .2)).Stroke({{147, 88}, {147, 130}}, TIMBER, 2);
		DrawOrange(pen, {138, 94}, 1.7);
		// The top of the stool is at y 16, the same height at which the figure is placed next.
		// Changing one without the other leaves her floating or sunk in.
		pen.Figure(
			[&] {
				pen.Rect({26, 10}, {58, 16}, 1.6)
					.Fill(Lit(TIMBER, .2), 1)
					.Limb({{31, 10}, {28, 0}}, {3})
					.Fill(TIMBER, .6)
					.Limb({{53, 10}, {56, 0}}, {3})
					.Fill(TIMBER, .6);
			},
			INK_WALL, .8);
		panel.Someone(GRANNY, {42, 16}, 1.6, {.lean = .1, .near_hand = {.8, .3}, .far_hand = {.95, .35}},
			{.lids = -.2, .smile = .8, .look = {1, 0}});
		SoupPot(pen, {98, 6}, 4.3);
		Ladle(pen, {68, 68}, 2, -.2);
		for(double x : {66., 118., 130.})
			pen.Figure(
				[&] {
					pen.Limb({{x, 60}, {x + 1, 44 - std::fmod(x, 9)}}, {7, 5}).Fill(Mix(ORANGE, STRAW, .5), 1);
				},
				INK, .8);
	}
	void TwoBowls(const Panel &panel)
	{
		Pen &pen = panel.pen;
		Wall(panel, Mix(STRAW, TIN, .45), 30);
		pen.Figure(
			[&] {
				pen.Rect({152, 30}, {188, 122}, 2).Fill(Mix(LEAF, TIN, .2), 2).Dot({158, 74}, 2, 2, STRAW);
			},
			INK_WALL, 1);
		panel.Someone(GRANNY, {38, 10}, 2, SEATED, {.lids = .1, .smile = .2, .look = {1.4, .2}});
		Chair(pen, {142, 30}, 2.2);
		// The wash dims the wall, the figure and the empty chair. The table, both bowls and the
		// candle come after it and keep their colours, and the glow around the flame goes on last.
		panel.Wash(Fade(NIGHT, .5));
		pen.Figure(
			[&] {
				pen.Rect({62, 8}, {67, 36}, 1)
					.Fill(TIMBER, 1)
					.Rect({116, 8}, {121, 36}, 1)
					.Fill(TIMBER, 1)
					.Rect({54, 34}, {128, 42}, 2)
					.Fill(Lit(TIMBER, .2), 1.6);
			},
			INK_WALL, .9);
		Bowl(pen, {70, 45}, 1.4);
		Bowl(pen, {112, 45}, 1.4);
		Steam(pen, {112, 52}, .8);
		pen.Figure([&] { pen.Rect({88, 42}, {94, 58}, 1).Fill(WHITE, 1); }, INK, .7);
		pen.Blob({{88, 60}, {91, 70}, {94, 60}, {91, 57}}).Flat(YELLOW);
		pen.Glow({91, 62}, 92, 74, Fade(Lit(ORANGE, .4), .6));
	}
}

std::vector<Page> GrannyPages()
{
	// Joins several scenes into one that paints them in the given order, back to front. The list
	// is captured by copy because the caller passes a temporary that is gone by the time the scene
	// is painted.
	const auto whole = [](const std::vector<Scene> &scenes) {
		return [=](const Panel &panel) {
			for(const Scene &scene : scenes)
				scene(panel);
		};
	};
	// Each page holds a name, its panels and its layers. A panel gives its width and its scene,
	// plus a complete scene where the base alone shows too little. A layer names its panel by a
	// number that starts at 1.
	std::vector<Page> pages{
		{"secret-origin",
			{{186, OneSeed}, {232, TucksIn}, {203, SitsOnIt}, {222, GreenInTheSnow}, {171, Waters},
				{224, MorningSky, whole({MorningSky, Behind, Snores, EarthBefore})}},
			{{1, "panel1-glow", Light({104, 62}, 54, 48, Fade(Lit(ORANGE, .2), .9))},
				{3, "panel3-glow",
					[](const Panel &panel) {
						panel.pen.Shape({{70, 108}, {134, 108}, {150, 40}, {54, 40}}, 4).Flat(Fade(LIGHT, .5));
					}},
				{4, "panel4-glow", Light({122, 34}, 100, 40, Fade(Lit(ORANGE, .4), .7))},
				{5, "panel5-glow", Light({112, 28}, 40, 18, Fade(Lit(ORANGE, .2), .9))}, {6, "panel6-back", Behind},
				{6, "panel6-elite", Snores}, {6, "panel6-front", EarthBefore}}},
		{"granny-banished",
			{{159, WhoIsEverybody}, {151, ThinksAboutIt}, {309, WithoutLamps}, {122, HasSomethingToSay}, {139, ItWasMe},
				{160, BuildAGate}, {192, WalksRound}},
			{{1, "panel1-glow", Lights({{92, 92}, {104, 60}}, 34, Fade(Lit(RED, .2), .9))},
				{4, "panel4-bubble", Solid(Says)},
				{5, "panel5-streaks",
					[](const Panel &panel) {
						// The 22 wedges are PI / 11 apart and so fill the whole circle. Each
						// covers .4 of its step from radius 48 outward, just clear of the cross of
						// size 46 in ItWasMe, and {69, 78} is that panel's middle.
						for(int streak = 0; streak < 22; streak++)
						{
							const auto at = [&](double out, double turn) {
								return Point{69, 78} + Turn({out, 0}, (streak + turn) * PI / 11);
							};
							panel.pen.Shape({at(48, .2), at(130, 0), at(130, .4)}, .1)
								.Flat(streak % 2 ? WHITE : Lit(YELLOW, .3));
						}
					}}}},
		{"granny-journey",
			{{140, Cried}, {300, LongWay, whole({LongWay, Walks(1), Wood})}, {179, AfterTheTurtle}, {242, CannotRead},
				{179, ALotOfSoup}, {198, TwoBowls}},
			{{2, "panel2-wood", Wood}}}};
	// Adds a numbered series of layers. Pages count from 0 but panels and series numbers from 1,
	// so the first call below adds "panel5-stream-1" to "panel5-stream-6" to the first page. Each
	// factory is called here, while the scene it returns is painted later. The count must stay
	// within the numbers the factory handles.
	const auto add = [&](size_t page, int panel, const std::string &name, int count, Scene (*scene)(int)) {
		for(int i = 1; i <= count; i++)
			pages[page].over.push_back({panel, name + std::to_string(i), scene(i)});
	};
	add(0, 5, "panel5-stream-", 6, Stream);
	add(1, 2, "panel2-sparks", 4, Spark);
	add(1, 2, "panel2-bubble", 4, Ponders);
	add(2, 1, "panel1-tear", 5, Tear);
	add(2, 2, "panel2-walk", 5, Walks);
	add(2, 3, "panel3-bubble", 5, TurtleSays);
	return pages;
}
