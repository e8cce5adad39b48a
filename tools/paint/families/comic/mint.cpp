// Pages 10 to 12: what mint can do.

#include "animals.h"
#include "comic.h"
#include "things.h"

#include <algorithm>

namespace {
	// The last argument of Mix is the share of the second colour, so this is slightly more white
	// than leaf green. The clouds, the breath and the air after the bang are built on it.
	constexpr Color MINT = Mix(LEAF_LIGHT, WHITE, .55);

	// Page 10: A stupid idea.

	void SomebodyWakes(const Panel &panel)
	{
		Paving(panel, 62, 56, 1);
		// The remainder of x by 3 varies the size without a second list: 26 gives 2.5, 34 gives 2
		// and 42 gives 1.5.
		for(double x : {26., 34., 42.})
			Sprout(panel.pen, {x, 18}, 1.5 + std::fmod(x, 3) * .5);
		panel.Someone(
			TILLWICK, {74, 10}, 2, {.lean = .08, .near_hand = {.3, -.5}}, {.lids = .1, .smile = 0, .mouth = .35});
		panel.Someone(OFFICE_MAN, {186, 10}, 2, {.near_hand = {.62, 0}, .far_hand = {.85, .05}, .nod = .1},
			{.lids = -.9, .smile = .2, .mouth = .4, .look = {.8, -1}}, true);
	}
	// Each number is a single puff in a layer of its own. The squared term makes the steps longer
	// as the cloud travels: number 1 is at {101.4, 76} with size 5.4, and number 6 at {170.4, 91}
	// with size 17.4.
	Scene Cloud(int number)
	{
		return Solid([=](Pen &pen) {
			Puff(pen, {90. + number * 11 + number * number * .4, 73. + number * 3}, 3. + number * 2.4, MINT);
		});
	}
	void AsksGranny(const Panel &panel)
	{
		Garden(panel, Hour::morning, 24, 108);
		panel.Someone(TILLWICK, {56, 8}, 2, {.near_hand = {.97, .05}}, {.lids = -.2, .brows = -.5, .smile = .8});
		for(double x : {75., 84.})
			DrawBud(panel.pen, {x, 53}, 4, .6);
		panel.Someone(GRANNY, {168, 8}, 2, {.near_hand = {-.3, .3}}, {.brows = .5, .smile = -.3}, true);
		Ladle(panel.pen, {178, 54}, 1.7, 1.2);
		// The bubble stays empty here. Its content comes from NotTwo as a separate layer around
		// the same centre, {140, 124}, so both have to move together.
		Bubble(panel.pen, {140, 124}, {44, 22}, {160, 88});
	}
	void NotTwo(Pen &pen)
	{
		for(double x : {131., 149.})
			DrawBud(pen, {x, 124}, 7, .3);
		CrossOut(pen, {140, 124}, 17);
	}
	void DroneLiesDown(const Panel &panel)
	{
		Garden(panel, Hour::day, 28);
		// The inner turn of about 84 degrees lays the drone on its side around its own origin,
		// while Thing sets where it lies and how big it is.
		panel.Thing({138, 22}, 1.6, [&] {
			panel.pen.At({}, -PI / 2 + .1, {1, 1}, [&] { DrawDrone(panel.pen, Symbol::circle, 0, false); });
		});
		panel.pen.Curve({{150, 48}, {158, 48}, {150, 58}, {158, 58}})
			.Line(WHITE, 1.8)
			.Curve({{160, 66}, {170, 66}, {160, 78}, {170, 78}})
			.Line(WHITE, 2.2);
		panel.Someone(TILLWICK, {46, 8}, 2, {.lean = .42, .near_hand = {-.4, -.6}, .far_hand = {-.2, -.8}, .nod = .1},
			{.lids = .9, .smile = 0, .mouth = .4});
	}
	// A layer over DroneLiesDown. The shape starts narrow near {87, 69}, beside the head, and
	// widens towards the drone. Its colours are faded so that the drone stays visible through it.
	void Breath(const Panel &panel)
	{
		panel.pen.Shape({{84, 72}, {90, 66}, {172, 6}, {166, 58}}, 8).Flat(Fade(MINT, .6));
		panel.pen.Glow({132, 36}, 46, 36, Fade(LEAF_LIGHT, .6));
	}
	void HasAnIdea(const Panel &panel)
	{
		panel.Air(Mix(EVENING, STRAW, .4), Mix(LILAC, BLUE, .35));
		Towers(panel, 30, 34, Fade(Lit(YELLOW, .3), .9));
		// The faded band goes over the feet of the towers like haze. It has to come after them and
		// before the hills, which should stay clear.
		panel.pen.Rect({-5, -5}, {panel.wide + 5, 70}, 0).Flat(Fade(Mix(LILAC, EVENING, .5), .4));
		panel.Hills(30, Mix(LEAF, LILAC, .4));
		panel.Someone(
			TILLWICK, {46, 24}, 1.5, {.hip = {0, -8}, .near_hand = {-.6, -.6}, .far_hand = {.6, -.6}}, BEHIND);
		Fence(panel, 6);
	}
	// Centre of the thought cloud. The cloud and what appears inside it are placed relative to
	// this point in Idea, so moving it moves them together.
	constexpr Point THOUGHT{108, 116};
	Scene Idea(int step)
	{
		return Solid([=](Pen &pen) {
			// Draws one small glass box around the given point. It captures by reference, which is
			// enough because it is used and gone within the same painting call.
			const auto box = [&](Point at, double size) {
				pen.At(at, 0, {size, size}, [&] {
					pen.Figure([&] { DrawBox(pen, {{0, -8}, 11, 11, 10}, Mix(GLASS, WHITE, .3), .8); }, INK, .7);
				});
			};
			// Step 1 leads up to the cloud with three growing dots, and step 2 is the cloud. Steps
			// 3 to 5 draw just their content and need that cloud below them. In the last step, i *
			// 5 % 7 < 4 picks 4 of every 7 places for a bud, so the 21 places get 12 buds and 9
			// boxes in a mix that does not look like a row.
			if(step == 1)
				for(int i = 0; i < 3; i++)
					pen.Dot({58. + i * 9, 82. + i * 6}, 3. + i, 2.6 + i, WHITE).Line(INK, 1);
			else if(step == 2)
				pen.Figure([&] { pen.Cloud(THOUGHT, 54, 27, 12).Flat(WHITE); }, INK, 1);
			else if(step == 3)
				box(THOUGHT + Point{-14, -2}, 1.1);
			else if(step == 4)
				DrawBud(pen, THOUGHT + Point{12, 0}, 8, .3);
			else
				for(int i = 0; i < 21; i++)
					if(const Point at = Scatter(i, THOUGHT + Point{-56, -22}, THOUGHT + Point{56, 24}); i * 5 % 7 < 4)
						DrawBud(pen, at, 5, .2);
					else
						box(at, .6);
		});
	}
	void EatsAll(const Panel &panel)
	{
		Garden(panel, Hour::day, 36);
		panel.Ground(48, Mix(EARTH, EARTH_WET, .35));
		// The rows run from back to front, from y 42 down to 6, so nearer plants overlap those
		// behind. Each row starts 4 further to the right, which keeps the plants from standing in
		// straight columns.
		for(int row = 0; row < 4; row++)
			for(double x = 6. + row * 4; x < panel.wide; x += 17)
				panel.pen.Figure(
					[&] {
						const Point at{x, 42. - row * 12};
						panel.pen.Limb({at, at + Point{0, 6}}, {2}).Fill(LEAF, .4);
						for(double side : {-1., 1.})
							panel.pen.Blob({at + Point{0, 2}, at + Point{side * 4, 5}, at + Point{side * 6, 2}})
								.Fill(LEAF, .4);
					},
					INK_LEAF, .5);
		panel.Someone(GRANNY, {50, 44}, 1.1, {.near_hand = {.7, -.3}, .far_hand = {.9, -.3}}, {.smile = -.3});
		SoupPot(panel.pen, {66, 56}, .9);
		panel.Someone(TILLWICK, {124, 6}, 2.1, {.near_hand = {.7, .5}, .far_hand = {.9, -.2}},
			{.lids = -.4, .smile = .8, .marks = PUFFED});
		for(int i = 0; i < 9; i++)
			DrawBud(panel.pen, Scatter(i, {88, 60}, {206, 146}), 4.4, .5);
	}
	// A layer over EatsAll that adds four faded arms around one shoulder point, so that the arms
	// seem to be in several places at once. The shoulder is in panel coordinates and must be
	// adjusted if the figure in EatsAll moves.
	void Blur(const Panel &panel)
	{
		const Point shoulder{116, 58};
		for(double turn : {-.5, .35, 2.4, 3.5})
		{
			const Point hand = shoulder + Turn({32, 0}, turn);
			panel.pen.Limb({shoulder, hand}, {8, 6}).Flat(Fade(ORANGE, .55)).Dot(hand, 4.4, 4.4, Fade(SKIN, .8));
			// Each arm gets four short arcs at growing distance, from radius 30 to 42. The middle
			// point lies 2 further out than the ends, which makes the arc bulge. They trail from
			// .1 to .55 radians beside the arm.
			for(int streak = 1; streak < 5; streak++)
				panel.pen
					.Curve({shoulder + Turn({26. + streak * 4, 0}, turn + .1),
						shoulder + Turn({28. + streak * 4, 0}, turn + .3),
						shoulder + Turn({26. + streak * 4, 0}, turn + .55)})
					.Line(Fade(WHITE, .55), 1.2);
		}
	}
	void UnderTheCeiling(const Panel &panel)
	{
		Kitchen(panel);
		panel.Thing({124, 111}, 1.05, [&] { DrawBall(panel.pen, {.lids = -.2, .smile = 1}); });
		// The ceiling beam is painted after the ball and covers whatever reaches above y 146, so
		// the ball looks pressed against it.
		panel.pen.Rect({-5, 146}, {panel.wide + 5, 160}, 0).Flat(Dim(TIMBER, .15));
		panel.Someone(
			GRANNY, {74, 8}, 1.7, {.near_hand = {-.3, .2}, .nod = -.3}, {.lids = -.2, .smile = -.1, .look = {.6, 1.4}});
		Ladle(panel.pen, {66, 46}, 1.6, 1.8);
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({124, 12}, {129, 36}, 1)
					.Fill(TIMBER, 1)
					.Rect({168, 12}, {173, 36}, 1)
					.Fill(TIMBER, 1)
					.Rect({116, 35}, {180, 42}, 2)
					.Fill(Lit(TIMBER, .2), 1.6);
			},
			INK_WALL, .9);
		Bowl(panel.pen, {134, 45}, 1.3);
		Bowl(panel.pen, {162, 45}, 1.3);
		Chair(panel.pen, {200, 22}, 2);
	}

	// Page 11: Deep breath.

	// The sky gets darker from panel to panel.
	void Sky(const Panel &panel, int number)
	{
		// Runs from 0 in panel 1 to 1 in panel 6, so panel 4 gets .6 of the evening colours. The
		// 5. forces a fractional division; with whole numbers the sky would stay at 0 until panel
		// 6. LookUp and Bang set their own backgrounds.
		const double late = (number - 1) / 5.;
		panel.Air(Mix(Mix(GLASS, WHITE, .4), Mix(EVENING, LILAC, .5), late), Mix(Mix(BLUE, GLASS, .5), NIGHT, late));
	}
	void Ball(const Panel &panel, Point at, double size, double turn,
		const Face &face = {.lids = -.3, .smile = .7, .marks = PUFFED})
	{
		// Thing sets the place and size, and the inner At tilts the ball around its own origin.
		// Tilting therefore does not shift it away from the rope.
		panel.Thing(at, size, [&] { panel.pen.At({}, turn, {1, 1}, [&] { DrawBall(panel.pen, face); }); });
	}
	// The curve passes through the middle of the two ends, pushed aside by {5, 2}. From {108, 84}
	// to {112, 66} that is {115, 77}. The straw line on top of the wider ink line leaves an
	// outline of .6 on each side.
	void Rope(Pen &pen, Point from, Point to)
	{
		pen.Curve({from, Between(from, to, .5) + Point{5, 2}, to}).Line(INK, 2.6).Line(STRAW, 1.4);
	}
	void Floats(const Panel &panel)
	{
		Sky(panel, 1);
		panel.Hills(50, Mix(LEAF, STRAW, .35));
		House(panel.pen, {34, 30}, .8);
		panel.Ground(34, Mix(GRASS, STRAW, .2));
		Fence(panel, 10, 112);
		Rope(panel.pen, {108, 84}, {112, 66});
		// The piece of fence hangs crooked: the three pickets stand at x 98, 111 and 124, the
		// middle one 3 higher, with turns of .12, 0 and -.12. The ball follows later and covers
		// the upper end of the rope.
		for(int i = 0; i < 3; i++)
			Picket(panel.pen, {98. + i * 13, 42. + i % 2 * 3}, 1, (i - 1) * -.12);
		panel.pen.Limb({{92, 58}, {132, 60}}, {2.6}).Flat(Lit(TIMBER, .2)).Line(INK_WALL, .7);
		Ball(panel, {110, 108}, .9, -.08);
		panel.Someone(GRANNY, {62, 4}, 1.6, {.near_hand = {.8, .2}, .nod = -.2},
			{.lids = -.3, .smile = -.1, .mouth = .3, .look = {.6, 1.4}});
		Picket(panel.pen, {80, 20}, 1, -.1);
	}
	void InTheClouds(const Panel &panel)
	{
		Sky(panel, 2);
		// The first entry names std::pair so that the compiler can deduce the type of the list,
		// and the other entries convert to it. Each size gives the width by 1.6 and the height by
		// .8, so 22 becomes 35.2 by 17.6.
		for(const auto &[at, size] :
			{std::pair{Point{20, 26}, 22.}, {Point{116, 12}, 26.}, {Point{104, 128}, 16.}, {Point{60, -4}, 24.}})
			panel.pen.Cloud(at, size * 1.6, size * .8, 9).Flat(WHITE);
		Rope(panel.pen, {58, 62}, {48, 44});
		panel.pen.Limb({{30, 41}, {64, 41}}, {2.6}).Flat(Lit(TIMBER, .2)).Line(INK_WALL, .7);
		for(int i = 0; i < 3; i++)
			Picket(panel.pen, {34. + i * 13, 24}, .9, (i - 1) * -.2);
		Ball(panel, {52, 88}, .86, .26);
		panel.Thing(
			{106, 88}, 1.8, [&] { DrawEagle(panel.pen, 1); }, true);
	}
	void LookUp(const Panel &panel)
	{
		panel.Wash(Mix(TOWN, NIGHT, .5));
		for(int box = 0; box < 4; box++)
		{
			// Whole-number division and remainder place the boxes in a grid of two by two, counted
			// from the lower left. Box 3 starts at {81, 79}. The steps of 73 and 71 leave a gap of
			// 5 between boxes.
			const double x = 8. + box % 2 * 73, y = 8. + box / 2 * 71;
			panel.pen.Rect({x, y}, {x + 68, y + 66}, 4)
				.Flat(Mix(GLASS, WHITE, .2))
				.Rect({x + 6, y + 6}, {x + 62, y + 22}, 3)
				.Flat(STEEL);
			const Face face{.lids = -.6, .smile = .2, .mouth = .7, .look = {.4, 1.6}};
			const Point at{x + 32, y + 12};
			// Box 1 belongs to the boy, who needs another pose and a separately placed hat. The
			// second entry of the list below is never read and just keeps the other people at
			// their box numbers.
			if(box == 1)
			{
				const Pose waves{.near_hand = {-.2, .95}, .nod = -.35};
				panel.Someone(BOY, at, 1.5, waves, {.smile = 1, .mouth = .8, .look = {.4, 1.6}});
				panel.Hat(BOY, at + Point{-12, 14}, 1.1, waves, false, 1.2);
			}
			else
				panel.Someone(*std::array{&GIRL, &GUY, &GUY, &OFFICE_MAN}[size_t(box)], at, 1.1, {.nod = -.35}, face);
			// The frame comes after the person so that its edge lies in front. The light line, 1
			// wide, runs along the middle of the one that is 4 wide and gives it a shine.
			panel.pen.Rect({x, y}, {x + 68, y + 66}, 4).Line(Mix(BLUE, TIN, .2), 4).Line(Mix(BLUE, WHITE, .55), 1);
		}
		// A faded shadow over all four boxes, centred near the gap where they meet. It must come
		// last to darken the people and the frames alike.
		panel.pen.Oval({80, 76}, 56, 48).Flat(Fade(DUSK, .34));
	}
	void BiggerSquare(const Panel &panel)
	{
		Sky(panel, 4);
		Towers(panel, -30, 52, Fade(Lit(YELLOW, .3), .8));
		panel.pen.Figure([&] { panel.pen.Rect({-8, -8}, {62, 46}, 1).Fill(Mix(TOWN, NIGHT, .4), 3); }, INK, 1);
		panel.pen.Figure([&] { panel.pen.Limb({{44, 66}, {70, 40}, {96, 34}}, {7, 6, 6}).Fill(STEEL, 1.4); }, INK, .9);
		SquareOne(panel, {32, 78}, .74);
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({72, 18}, {148, 34}, 2).Fill(BLUE, 3).Rect({69, 30}, {151, 38}, 2).Fill(WHITE, 1);
			},
			INK, 1);
		// The look of -2 to the left and slightly down points the eyes at SquareOne, which stands
		// at {32, 78}.
		Ball(panel, {110, 98}, .8, 0, {.lids = 0, .brows = -.3, .smile = .2, .look = {-2, -.6}, .marks = PUFFED});
	}
	void ShakesHisHead(const Panel &panel)
	{
		Sky(panel, 5);
		const Face face{.lids = -.9, .brows = -.5, .smile = -.2, .marks = PUFFED};
		for(double side : {-1., 1.})
		{
			// The head is painted into a cairo group first and then laid down as one picture at
			// .34 opacity. Painting its parts faded one by one would let them shine through each
			// other. Each push needs its pop, which also brings back the drawing state from
			// before.
			cairo_push_group(panel.pen.cairo);
			panel.Thing({104 + side * 30, 70}, 5, [&] { DrawHead(panel.pen, TILLWICK, face, side); });
			cairo_pop_group_to_source(panel.pen.cairo);
			cairo_paint_with_alpha(panel.pen.cairo, .34);
		}
		// The solid head goes between the two faded ones at x 74 and 134 and is painted after
		// them, so it covers the parts that overlap.
		panel.Thing({104, 70}, 5, [&] { DrawHead(panel.pen, TILLWICK, face); });
		for(double side : {-1., 1.})
			for(int puff = 0; puff < 4; puff++)
				Puff(panel.pen, {104 + side * (52 + puff * 13), 66. + puff * 9}, 5. + puff * 3, MINT);
	}
	void StayInYourBoxes(const Panel &panel)
	{
		Sky(panel, 6);
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({-8, -8}, {panel.wide + 8, 76}, 0).Fill(Mix(TOWN, NIGHT, .3), 3);
			},
			INK_WALL, 1);
		panel.Thing(
			{52, 94}, 1.5, [&] { DrawRepeater(panel.pen, BLUE); }, true);
		// The red lamp is centred at {40, 139}, the same point as the first glow of the layer
		// "panel6-glow" in MintPages. Moving the lamp means moving that light.
		panel.pen.Figure(
			[&] {
				panel.pen.Oval({40, 139}, 8, 8).Fill(RED, 2).Rect({30, 129}, {50, 134}, 1.4).Fill(DARK_TIN, 1);
			},
			INK, 1);
		for(int box = 0; box < 3; box++)
		{
			const double x = 12. + box * 62;
			panel.Someone(*std::array{&GIRL, &GUY, &OFFICE_MAN}[size_t(box)], {x + 26, 18}, 1.15,
				{.lean = .2, .near_foot = {-3, 4}, .near_hand = {.9, .2}, .nod = -.1}, {.lids = -.2, .smile = .5},
				box == 2);
			// The box front is half transparent and painted over the person, who therefore seems
			// to sit behind glass. The lid starts at the upper right corner, {x + 50, 34}, and is
			// turned open by 1.1 radians around it.
			panel.pen.Rect({x, 6}, {x + 50, 34}, 3).Flat(Fade(GLASS, .5)).Line(Mix(BLUE, WHITE, .4), 2.4);
			panel.pen.At({x + 50, 34}, 1.1, {1, 1}, [&] {
				panel.pen.Rect({0, 0}, {28, 5}, 2).Flat(Mix(GLASS, WHITE, .4)).Line(Mix(BLUE, WHITE, .2), 1.4);
			});
		}
		panel.pen.Figure([&] { panel.pen.Rect({144, 33}, {162, 41}, 3).Fill(ROSE, 1.4); }, INK, .8);
	}
	void Bang(const Panel &panel)
	{
		const Point middle{106, 80};
		panel.Air(MINT, MINT);
		// A step of 2.4 radians is close to the golden angle, so the 26 puffs spread around the
		// ellipse without falling on the same spots. The remainders vary them further: sizes run
		// from 15 to 23, and the share of white is .2, .36 or .52.
		for(int puff = 0; puff < 26; puff++)
		{
			const double turn = puff * 2.4;
			Puff(panel.pen, middle + Point{std::cos(turn) * 112, std::sin(turn) * 78}, 15. + puff * 5 % 9,
				Mix(LEAF_LIGHT, WHITE, .2 + puff % 3 * .16));
		}
		panel.Rays(middle, 160, 22, Fade(WHITE, .75));
		panel.pen.Glow(middle, 92, 70, WHITE);
		panel.pen.Glow(middle, 60, 46, WHITE);
		Boot(panel.pen, {46, 110}, 2.5, BOOT, .7);
		Boot(panel.pen, {158, 118}, 2.5, BOOT, -.9);
		// Three parallel streaks trail behind each flying boot. They go 34 percent of the way to
		// the middle, so the central one from {62, 104} ends near {77, 96}.
		for(Point from : {Point{62, 104}, Point{152, 108}})
			for(double aside : {-6., 0., 6.})
				panel.pen.Stroke(
					{from + Point{aside, 0}, Between(from, middle, .34) + Point{aside, 0}}, Fade(DUSK, .3), 1.4);
		panel.pen.At({34, 32}, .7, {.5, .5}, [&] { DrawCubeFace(panel.pen); });
	}

	// Page 12: Vask ka Tillwick.

	void OneByOne(const Panel &panel)
	{
		panel.Air(Mix(MINT, STRAW, .3), Mix(GLASS, WHITE, .5));
		Towers(panel, 56, 70, Fade(WHITE, .3));
		// The mint wash covers the towers while nothing else stands on the ground yet. The people
		// and the open boxes follow it and stay clear of the haze.
		panel.Wash(Fade(MINT, .5));
		panel.Ground(48, Mix(CEMENT, MINT, .4));
		for(double x : {30., 176.})
		{
			panel.pen.Rect({x - 26, 40}, {x + 26, 66}, 3).Flat(Fade(GLASS, .6)).Line(Mix(BLUE, WHITE, .4), 2.2);
			panel.pen.At({x + 26, 66}, 1.2, {1, 1}, [&] {
				panel.pen.Rect({0, 0}, {30, 5}, 2).Flat(Mix(GLASS, WHITE, .4)).Line(Mix(BLUE, WHITE, .2), 1.4);
			});
		}
		panel.Someone(GIRL, {34, 12}, 1.3, {.lean = -.1, .near_hand = {-.5, .9}, .far_hand = {.6, .9}},
			{.lids = .9, .smile = .9, .mouth = .6});
		panel.Someone(GUY, {88, 8}, 1.3, {.near_hand = {.95, -.2}}, HAPPY);
		panel.Someone(OFFICE_MAN, {118, 8}, 1.3, {.near_hand = {.95, -.2}}, LAUGH, true);
		panel.Thing({158, 20}, 1.1, [&] {
			panel.pen.At({}, .1, {1, 1}, [&] { DrawDrone(panel.pen, Symbol::square, 0, false); });
		});
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({140, 0}, {178, 9}, 1.6).Fill(BLUE, 1.6).Rect({138, 7}, {180, 11}, 1).Fill(WHITE, .6);
			},
			INK, .8);
		// The cardboard is shown in two pieces. The lower part stays flat up to y 31, and the part
		// above 28 is drawn again, moved down by 28 and folded over by -1.7 radians around {4,
		// 29}. The small overlap keeps the fold closed.
		panel.pen.At({206, 8}, -.12, {1.35, 1}, [&] {
			panel.pen.Rect({-40, -2}, {40, 31}, 0).Show([&] { Cardboard(panel.pen); });
			panel.pen.At({4, 29}, -1.7, {1, 1}, [&] {
				panel.pen.Rect({-40, 0}, {40, 40}, 0).Show([&] {
					panel.pen.At({0, -28}, 0, {1, 1}, [&] { Cardboard(panel.pen); });
				});
			});
		});
	}
	void OnlyBoots(const Panel &panel)
	{
		panel.Air(Mix(MINT, WHITE, .3), Mix(GLASS, STRAW, .2));
		panel.Hills(74, Mix(LEAF, MINT, .4));
		panel.Ground(62, Mix(GRASS, MINT, .2));
		// One pose and one face serve all the mourners, so the group bows alike. The two on the
		// right are turned to the left, and both sides face the empty boots in the middle.
		const Pose bowed{.near_hand = {.55, -.15}, .far_hand = {.8, -.1}, .nod = .45};
		const Face sad{.lids = .7, .brows = -.7, .smile = -.5};
		panel.Someone(FARMER, {28, 42}, 1.5, bowed, sad);
		panel.Someone(OFFICE_MAN, {68, 50}, 1.5, bowed, sad);
		panel.Someone(WOMAN, {126, 50}, 1.5, bowed, sad, true);
		panel.Someone(GRANNY, {168, 42}, 1.6, bowed, sad, true);
		BareHeaded(panel, {32, 8}, 1.6, sad);
		for(double x : {82., 108.})
		{
			Boot(panel.pen, {x, 16}, 2.3, BOOT);
			panel.pen.Curve({{x, 40}, {x + 5, 50}, {x - 4, 60}, {x + 3, 74}}).Line(Fade(WHITE, .85), 2.6);
		}
	}
	// Built from back to front: the face, the boot, its dark opening, the light and seed inside,
	// and at last the hand over the edge. The boot runs down to y -20 so that its lower outline
	// stays out of the picture.
	void SeedInTheBoot(const Panel &panel)
	{
		Pen &pen = panel.pen;
		panel.Air(Mix(BARK, INK, .5), Mix(NIGHT, INK, .3));
		panel.Thing({20, 120}, 4.2, [&] { DrawHead(pen, GRANNY, {.lids = -.5, .smile = .6, .look = {1, -1.4}}); });
		pen.Figure(
			[&] {
				pen.Blob({{48, -20}, {40, 40}, {50, 92}, {104, 102}, {164, 90}, {168, 40}, {160, -20}}).Fill(BOOT, 8);
			},
			INK, 1.6);
		pen.Figure([&] { pen.Oval({106, 88}, 56, 21).Fill(Mix(BOOT, INK, .6), 0).Line(Lit(BOOT, .3), 5); }, INK, 1.2);
		// Inside keeps the drawing within the opening. The glow is 70 by 44 and the oval just 54
		// by 19, so without this limit the light would spill over the rim.
		pen.Oval({106, 88}, 54, 19).Inside([&] {
			pen.Glow({110, 78}, 70, 44, Fade(Lit(ORANGE, .2), 1));
			Seed(pen, {110, 82}, 7);
		});
		pen.Figure(
			[&] {
				pen.Limb({{8, 60}, {36, 72}}, {20, 16}).Fill(GRANNY.top, 3);
				for(double y : {68., 75., 82.})
					pen.Limb({{38, y}, {62, y + 4}}, {8, 7}).Fill(SKIN, 1.6);
			},
			INK, 1.2);
		pen.Glow({50, 106}, 44, 34, Fade(Lit(ORANGE, .3), .4));
	}
	void EverybodyHelps(const Panel &panel)
	{
		Pen &pen = panel.pen;
		Garden(panel, Hour::day, 128);
		pen.Blob({{-20, -20}, {-20, 66}, {14, 60}, {24, 40}, {16, 20}, {26, -20}}).Fill(WATER, 3).Inside([&] {
			for(double y : {8., 24., 42.})
				pen.Stroke({{-4, y}, {8, y + 3}, {18, y}}, WATER_LIGHT, 2);
		});
		// Draws an upright can at the given point, with one size for both directions, so that the
		// many cans below differ just in place and size.
		const auto can = [&](Point at, double size) { pen.At(at, 0, {size, size}, [&] { DrawCan(pen, 1, false); }); };
		panel.Someone(NEIGHBOUR, {34, 44}, 1.2, {.near_hand = {.9, -.2}}, HAPPY);
		panel.Someone(OLD, {62, 46}, 1.2, {.near_hand = {.9, 0}}, {.lids = .5, .smile = 1});
		panel.Someone(GUY, {90, 44}, 1.2, {.near_hand = {.9, -.3}}, {.lids = .9, .mouth = .9});
		panel.Someone(OFFICE_MAN, {118, 46}, 1.2, {.near_hand = {.9, .1}}, {.lids = -.4, .smile = .6});
		panel.Someone(GIRL, {146, 44}, 1.2, {.near_hand = {.9, -.2}}, {.smile = .9, .marks = WINK});
		// The vessels are placed between neighbours in the back row, who stand 28 apart: the can
		// at x 50 lies between NEIGHBOUR at 34 and OLD at 62. They come after the people so that
		// they appear in their hands.
		can({50, 66}, .7);
		Bowl(pen, {78, 68}, 1);
		can({134, 70}, .7);
		panel.Thing({28, 6}, .6, [&] {
			DrawBearSit(pen, MOTHER, 0, {{-5, 28}, {8, 30}, {18, 30}}, .4, false);
			SoupPot(pen, {22, 26}, 1.6);
		});
		panel.Thing({68, 18}, 1.5, [&] { DrawTurtle(pen, 2); });
		pen.Figure([&] { pen.Rect({62, 29}, {71, 37}, 2).Fill(WHITE, 1); }, INK, .7);
		panel.Someone(WOMAN, {98, 6}, 1.4, {.near_hand = {.9, 0}}, LAUGH);
		panel.Someone(FARMER, {128, 4}, 1.4, {.near_hand = {.9, -.1}}, {.brows = .2, .smile = 1, .mouth = .3});
		can({114, 34}, .9);
		BareHeaded(panel, {150, 6}, 1.4, HAPPY);
		Drone(panel, {176, 104}, .9, 7, Symbol::circle);
		can({176, 88}, .8);
		Chair(pen, {234, 60}, 2);
		// The hull is tilted by .12, but the stroke is drawn outside that turn and stays level.
		// Both still share the place and the small size that Thing sets.
		panel.Thing({234, 88}, .42, [&] {
			pen.At({}, .12, {1, 1}, [&] { DrawSaucerHull(pen, false); });
			pen.Stroke({{-40, 4}, {-28, -4}, {-18, 2}}, INK, 2.4);
		});
		can({204, 72}, 1);
		// The drops run from {208, 56} down to {217, 35}, from the can to the bed. The bed is
		// painted after them and covers any that reach it.
		for(int drop = 0; drop < 4; drop++)
			Drop(pen, {208. + drop * 3, 56. - drop * 7}, 1.8, WATER_LIGHT);
		panel.Thing({214, 18}, .95, [&] { DrawBed(pen); });
		panel.Someone(GRANNY, {182, 0}, 1.2, {.near_hand = {.6, 0}}, {.smile = .9, .look = {.4, -1}});
		Notebook(pen, {194, 22}, 1);
	}
	void Waits(const Panel &panel)
	{
		Pen &pen = panel.pen;
		Garden(panel, Hour::night, 60);
		// Gives all sleepers the same posture: hips lowered by 10.5, legs stretched forward and
		// head bowed. Place, size and direction are left to each call. The calls go from back to
		// front, so the two at y 20 overlap those behind.
		const auto sleeper = [&](const Person &person, Point at, double size, bool left) {
			panel.Someone(person, at, size,
				{.hip = {0, -10.5},
					.lean = .2,
					.near_foot = {12, 0, 1.1},
					.far_foot = {14, 0, 1.1},
					.near_hand = {.4, -.7},
					.nod = .4},
				ASLEEP, left);
		};
		panel.Thing({158, 30}, .95, [&] { DrawBearSit(pen, MOTHER, .2, {{-5, 28}, {2, 18}, {10, 14}}, 0, true); });
		sleeper(FARMER, {124, 34}, 1.3, false);
		sleeper(OFFICE_MAN, {186, 32}, 1.3, true);
		sleeper(WOMAN, {140, 20}, 1.3, false);
		sleeper(BOY, {172, 20}, 1.5, true);
		// The wash dims the garden and the sleepers. The bed, GRANNY and the fire follow it and
		// stay bright, so keep them below this line.
		panel.Wash(Fade(NIGHT, .3));
		// Of the head, just the strip between y 0 and 10 is shown. The bed is drawn after it in
		// the same coordinates, so the head seems to be growing out of the soil.
		panel.Thing({146, 16}, .95, [&] {
			pen.At({2, 9}, .1, {.9, .9}, [&] {
				pen.Rect({-10, 0}, {10, 10}, 0).Show([&] { DrawHead(pen, TILLWICK, {.blank = true}); });
			});
			DrawBed(pen, 6);
		});
		Chair(pen, {74, 24}, 2);
		panel.Someone(GRANNY, {76, 8}, 1.8, {.hip = {0, -3}, .near_foot = {5}, .far_foot = {7}, .near_hand = {.5, -.3}},
			{.lids = -.1, .smile = .5, .look = {1, -.6}});
		// The blanket covers her from y 10 to 46 and hides the seat. It must come after both the
		// chair and the figure.
		pen.Figure(
			[&] {
				pen.Blob({{60, 10}, {61, 36}, {70, 46}, {84, 43}, {93, 28}, {94, 10}}).Fill(Mix(ROSE, DUSK, .25), 3);
			},
			INK, 1);
		// Comparing x with 28 is exact here, because x takes its values straight from the list and
		// is never calculated. It makes the middle flame yellow.
		for(double x : {20., 28., 36.})
			pen.Blob({{x - 6, 8}, {x - 3, 18}, {x, 25}, {x + 4, 16}, {x + 6, 8}}).Flat(x == 28 ? YELLOW : ORANGE);
		SoupPot(pen, {28, 26}, 1.3);
		pen.Glow({28, 24}, 84, 62, Fade(Lit(ORANGE, .2), .4));
	}
	void ThereIsEnough(const Panel &panel)
	{
		Pen &pen = panel.pen;
		panel.Air(Mix(STRAW, WHITE, .5), Mix(GLASS, STRAW, .25));
		panel.Hills(84, Mix(LEAF, STRAW, .35));
		panel.Hills(58, Mix(GRASS, STRAW, .2));
		panel.Thing({150, 58}, .9, [&] { DrawFruitTree(pen, {}, 1); });
		Fence(panel, 38, 34);
		SquareOne(panel, {86, 30}, .56);
		// The order here builds a table out of SquareOne: the blue front covers its lower part,
		// the white cloth with the jagged hem goes over that, and the bowl is set on top at the
		// end.
		pen.Rect({66, 18}, {106, 36}, 1).Flat(Mix(BLUE, DARK_TIN, .2));
		for(double x : {76., 96.})
			pen.Stroke({{x - 5, 28}, {x, 26}, {x + 5, 28}}, WHITE, 1.4);
		pen.Figure(
			[&] {
				pen.Shape({{58, 48}, {86, 58}, {114, 48}, {112, 38}, {104, 42}, {94, 34}, {86, 40}, {76, 34}, {68, 42},
							  {60, 38}},
					   1.4)
					.Fill(WHITE, 2);
			},
			INK, .9);
		Bowl(pen, {78, 51}, 1);
		panel.Someone(TILLWICK, {34, 8}, 1.9, Walk(.1), HAPPY);
		pen.Figure([&] { pen.Blob({{40, 88}, {46, 95}, {54, 92}, {47, 87}}).Fill(LEAF_LIGHT, .8); }, INK_LEAF, .6);
		panel.Someone(GRANNY, {142, 8}, 1.9, {.near_hand = {.95, -.3}}, {.smile = 1, .mouth = 1}, true);
		Bowl(pen, {122, 44}, 1.5);
		Steam(pen, {120, 53}, .6);
	}
}

std::vector<Page> MintPages()
{
	// Pages 10 to 12 in order. A layer names its panel with a number counted from 1. NotTwo takes
	// a Pen and needs Solid around it, while Breath and Blur already take a Panel and go in as
	// they are.
	std::vector<Page> pages{
		{"a-stupid-idea",
			{{225, SomebodyWakes}, {217, AsksGranny}, {179, DroneLiesDown}, {181, HasAnIdea}, {217, EatsAll},
				{222, UnderTheCeiling}},
			{{2, "panel2-no1", Solid(NotTwo)}, {3, "panel3-breath", Breath}, {5, "panel5-blur", Blur}}},
		{"tillwick-explodes",
			{{174, Floats}, {134, InTheClouds}, {157, LookUp}, {151, BiggerSquare}, {211, ShakesHisHead},
				{197, StayInYourBoxes}, {213, Bang}},
			{{1, "panel1-glow", Light({110, 106}, 40, 38, Fade(LEAF_LIGHT, .8))},
				{5, "panel5-glow", Light({104, 20}, 100, 60, Fade(MINT, .9))},
				{6, "panel6-glow",
					[](const Panel &panel) {
						panel.pen.Glow({40, 139}, 30, 24, Fade(RED, .9));
						panel.pen.Glow({72, 124}, 34, 28, Fade(Lit(RED, .2), .7));
					}}}},
		{"granny-restores",
			{{236, OneByOne}, {194, OnlyBoots}, {189, SeedInTheBoot}, {259, EverybodyHelps}, {198, Waits},
				{166, ThereIsEnough}}}};
	// Layer names come from the step number, as in "panel1-cloud1" to "panel1-cloud6", and the
	// series below adds a dash, as in "panel4-idea-1". Idea treats any step above 4 as the final
	// picture, so raising its count would just repeat that one.
	for(int step = 1; step <= 6; step++)
		pages[0].over.push_back({1, "panel1-cloud" + std::to_string(step), Cloud(step)});
	for(int step = 1; step <= 5; step++)
		pages[0].over.push_back({4, "panel4-idea-" + std::to_string(step), Idea(step)});
	return pages;
}
