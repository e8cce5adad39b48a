// Pages 1 to 4: a day in the town, and what came before it.

#include "comic.h"
#include "panel.h"

#include <algorithm>

namespace {
	// Hangs posters in rows of five, the second row 33 lower and pushed 16 to the right so that
	// the rows are staggered. Poster 7, for example, has column 2 and row 1 and hangs at {114,
	// 93}. The last argument cycles through 1, 2 and 3 and never becomes 0, the value that page 4
	// uses for its posters.
	void Home(const Panel &panel, int posters)
	{
		Wall(panel, Mix(STRAW, TIN, .45), 34);
		for(int i = 0; i < posters; i++)
			Poster(panel.pen, {18. + i % 5 * 40 + i / 5 * 16, 126. - i / 5 * 33}, 1.25, 1 + i % 3);
	}
	void Box(Pen &pen, Point at, double size)
	{
		// The box is drawn around its own origin, so that the figure holding it needs only a point
		// and a scale.
		pen.At(at, 0, {size, size}, [&] {
			pen.Figure([&] {
				DrawBox(pen, {{0, -8}, 11, 11, 10}, Mix(EARTH, STRAW, .45), .8);
				pen.Stroke({{-5.5, 4.8}, {5.5, 7.4}}, RED, 1.7);
			});
		});
	}

	// Page 1: A full day.
	void Morning(const Panel &panel)
	{
		panel.Air(Mix(GREY_SKY, WHITE, .4), GREY_SKY);
		panel.Hills(70, Mix(LEAF, STONE, .55));
		for(int house = 0; house < 4; house++)
		{
			const double x = 40. + house * 72;
			panel.pen.Figure(
				[&] {
					panel.pen.Rect({x - 22, 50}, {x + 22, 86}, 1).Fill(Mix(PLASTER, STONE, .4), 3);
					panel.pen.Shape({{x - 28, 84}, {x, 110}, {x + 28, 84}}, 2).Fill(Mix(TILE_RED, STONE, .4), 3);
				},
				INK_WALL, .9);
			// The dark opening and the open door leaf share the edge at x + 4. The leaf's outer
			// edge sits 4 lower, which makes it seem to swing towards the viewer.
			panel.pen.Rect({x - 8, 50}, {x + 4, 72}, 1)
				.Flat(Inked(BARK, .4))
				.Shape({{x + 4, 50}, {x + 13, 46}, {x + 13, 68}, {x + 4, 72}}, 1)
				.Flat(Mix(LEAF, TIN, .3))
				.Line(INK_WALL, .7);
		}
		// The y axis points up, and the walls start at 50. The ground comes after the houses and
		// ends at that same height, so it trims their outlines at the foot. It runs 5 past both
		// sides to keep its edges out of view.
		panel.pen.Rect({-5, -5}, {panel.wide + 5, 50}, 0)
			.Flat(Mix(GRASS, STONE, .4))
			.Rect({-5, 4}, {panel.wide + 5, 24}, 0)
			.Flat(Mix(SAND, STONE, .3));
		panel.Crowd(10, 1.5, 7, DULL, true);
	}
	void TakesCircle(const Panel &panel)
	{
		panel.Air(Mix(GREY_SKY, WHITE, .4), GREY_SKY);
		panel.Hills(46, Mix(GRASS, STONE, .25));
		panel.Thing({84, 22}, 1.8, [&] { DrawRepeater(panel.pen, RED); });
		panel.Someone(GIRL, {30, 12}, 2, {.near_hand = {.9, .3}}, {.lids = .4, .smile = .8});
		DrawSymbol(panel.pen, Symbol::circle, {58, 70}, 8, 1);
	}
	// Paints one moment of the trip to the machine. Step 0 is the panel itself, and steps 1 to 4
	// become the pictures that ValleyPages lays over it. Each step therefore paints its own sky
	// and hills instead of relying on what lies below. Steps 0 and 1 show the machine, 2 and 3 the
	// walk, and any higher step the front door.
	void AtVendor(const Panel &panel, int step)
	{
		panel.Air(Mix(GREY_SKY, WHITE, .4), GREY_SKY);
		panel.Hills(42, Mix(GRASS, STONE, .25));
		if(step <= 1)
		{
			panel.Thing(
				{150, 26}, 1.5, [&] { DrawVendor(panel.pen, Symbol::circle, step == 1); }, true);
			panel.Someone(GUY, {74, 12}, 2.1, {.near_hand = {.9, step ? -.5 : .2}}, DULL);
			// At step 0 he still holds up his circle; at step 1 the box has taken its place. Both
			// branches return nothing, which is what lets the conditional stand as a statement.
			step ? Box(panel.pen, {112, 22}, 1.5) : DrawSymbol(panel.pen, Symbol::circle, {103, 62}, 6, 1);
		}
		else if(step <= 3)
		{
			// The only differences between steps 2 and 3 are these posters, none and then four at
			// x 26, 76, 126 and 176, and the phase of the walk, .6 and then .9.
			for(int i = 0; i < (step == 2 ? 0 : 4); i++)
				Poster(panel.pen, {26. + i * 50, 104}, 1.6, 1 + i % 3);
			panel.Someone(GUY, {90, 12}, 2.1, Walk(step * .3, PLOD), DULL);
			// The box is not attached to the man. It is placed 29 to the right of his position and
			// 40 above it, here and again at the door, where {78, 12} gives {107, 52}. Moving or
			// resizing him means moving the box as well.
			Box(panel.pen, {119, 52}, 1.6);
		}
		else
		{
			panel.pen.Figure(
				[&] {
					panel.pen.Rect({110, 24}, {200, 128}, 2).Fill(Mix(PLASTER, STONE, .2), 3);
					panel.pen.Rect({134, 24}, {168, 96}, 2).Fill(Mix(LEAF, TIN, .2), 2).Dot({140, 56}, 2, 2, STRAW);
				},
				INK_WALL, 1);
			panel.Someone(GUY, {78, 12}, 2.1, Walk(.6, PLOD), DULL);
			Box(panel.pen, {107, 52}, 1.6);
		}
	}
	void Reads(const Panel &panel)
	{
		Home(panel, 12);
		panel.Someone(GUY, {70, 8}, 2.3, {.near_hand = {.7, -.3}}, {.lids = .5, .mouth = .3, .look = {.4, 1.4}});
		Box(panel.pen, {103, 44}, 1.8);
	}
	void BoxInBox(const Panel &panel)
	{
		Wall(panel, Mix(STRAW, TIN, .45), 44);
		panel.pen.At({67, 52}, 0, {4.2, 4.2}, [&] {
			panel.pen.Figure(
				[&] {
					DrawBox(panel.pen, {{0, -10}, 11, 11, 10}, Mix(EARTH, STRAW, .45), .8);
					// This dark diamond is the open top of the outer box. It has to come after
					// that box and before the small one, which would otherwise be covered by it.
					panel.pen.Shape({{-10.4, 5.4}, {0, .4}, {10.4, 5.4}, {0, 10.4}}, .4).Flat(Inked(EARTH, .6));
				},
				INK, .3);
			panel.pen.Figure([&] { DrawBox(panel.pen, {{0, 1}, 6, 6, 5}, STONE, .6); }, INK, .3);
			// Multiplying each x by the side mirrors one set of points into a left and a right
			// flap. They come last so that they fold over the rim.
			for(double side : {-1., 1.})
				panel.pen.Figure(
					[&] {
						panel.pen.Shape({{side * 10.6, 5.4}, {side * 5.3, 2.8}, {side * 9.6, .4}, {side * 14.6, 3}}, .3)
							.Fill(Lit(EARTH, .3), .6);
					},
					INK, .3);
		});
	}
	void EatsBlank(const Panel &panel)
	{
		Home(panel, 4);
		// The origin lies 32 below the panel's zero line and the scale is 3.6, so the man is cut
		// off at the bottom and the picture becomes a close-up of his face and hand.
		panel.pen.At({66, -32}, 0, {3.6, 3.6}, [&] {
			DrawPerson(panel.pen, GUY, {.near_hand = {.62, .34}, .face = {.lids = .6, .marks = PUFFED}});
		});
		panel.pen.Figure([&] { panel.pen.Rect({88, 44}, {102, 58}, 3).Fill(STONE, 2); }, INK, 1.4);
	}
	void Asleep(const Panel &panel)
	{
		Wall(panel, Mix(NIGHT, LILAC, .3), 34);
		panel.pen.Figure([&] { panel.pen.Rect({14, 62}, {70, 134}, 2).Fill(TIMBER, 2); }, INK, 1);
		panel.pen.Rect({18, 66}, {66, 130}, 1).Flat(NIGHT).Inside([&] {
			panel.pen.Dot({57, 120}, 6, 6, PAPER);
			panel.pen.At({40, 60}, 0, {1, 1}, [&] { DrawFruitTree(panel.pen, {}, 1); });
			for(int apple = 0; apple < 8; apple++)
				DrawApple(panel.pen, Scatter(apple, {22, 88}, {60, 116}), .9);
		});
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({100, 30}, {146, 76}, 4).Fill(DARK_TIN, 3);
				// The overlay for this panel in ValleyPages brightens exactly this rectangle, so
				// the corners must change in both places.
				panel.pen.Rect({105, 36}, {141, 71}, 2).Fill(Lit(GLASS, .4), 0);
			},
			INK, 1);
		panel.Someone(GUY, {78, 8}, 1.9, {.hip = {0, -2}, .lean = .26, .near_hand = {.2, -.9}, .nod = .3},
			{.lids = 1, .mouth = .4});
		// Each Z is a single curve through its four corners. The second is 10 high against 8 for
		// the first and sits further up, so they seem to grow as they rise.
		panel.pen.Curve({{96, 92}, {103, 92}, {96, 84}, {103, 84}})
			.Line(WHITE, 1.6)
			.Curve({{107, 106}, {116, 106}, {107, 96}, {116, 96}})
			.Line(WHITE, 1.9);
	}

	// Page 2: Something orange.

	void Valley(const Panel &panel)
	{
		panel.Air(Mix(STRAW, WHITE, .5), Mix(GLASS, STRAW, .25));
		panel.Hills(84, Mix(LEAF, STRAW, .35));
		panel.Hills(58, Mix(GRASS, STRAW, .2));
		for(double x : {26., 250.})
			panel.Thing({x, 56}, .9, [&] { DrawFruitTree(panel.pen, {}, 1); });
		House(panel.pen, {152, 50}, 1);
		SoupPot(panel.pen, {226, 56}, 1);
		Fence(panel, 34, 120);
		panel.Someone(FARMER, {58, 8}, 1.5, Idle(0), HAPPY);
		panel.Someone(WOMAN, {112, 14}, 1.5, {.near_hand = {-.3, .9}}, LAUGH);
		panel.Someone(OLD, {204, 10}, 1.5, Idle(.5), HAPPY, true);
		panel.Someone(BOY, {238, 6}, 1.5, Walk(.2), LAUGH, true);
	}

	void Plums(const Panel &panel)
	{
		panel.Air(Mix(STRAW, WHITE, .5), Mix(GLASS, STRAW, .25));
		panel.Hills(62, Mix(GRASS, STRAW, .2));
		panel.Someone(WOMAN, {42, 12}, 2.1, {.near_hand = {.9, .1}}, HAPPY);
		// The last argument mirrors a figure: both poses reach towards positive x, yet her basket
		// is 25 to the left of her position while the woman's is 28 to the right of hers.
		panel.Someone(NEIGHBOUR, {126, 12}, 2.1, {.near_hand = {.9, -.1}}, LAUGH, true);
		Basket(panel.pen, {70, 70}, 1.5, LILAC);
		Basket(panel.pen, {101, 56}, 1.5, LILAC);
		// Drawn last, the fence stands in front of both neighbours. In Valley it is drawn before
		// the people and stays behind them.
		Fence(panel, 4, 400);
	}
	void Bites(const Panel &panel)
	{
		panel.Air(Mix(ORANGE, WHITE, .55), Mix(STRAW, WHITE, .3));
		panel.Rays({83, 78}, 150, 14, Fade(YELLOW, .4));
		// The hat is a separate drawing, so it gets the same position, size and pose as the boy.
		// Sharing one constant keeps it on his head when the pose changes.
		const Pose pose{.near_hand = {.7, .3}};
		panel.Someone(BOY, {76, -34}, 4.8, pose, {.lids = -1, .brows = -.8, .marks = PUFFED});
		panel.Hat(BOY, {76, -34}, 4.8, pose, false, 1.3);
		DrawOrange(panel.pen, {118, 58}, 4.4);
		// The bite is no hole but a dot painted over the orange in the first of the two sky
		// colours. If that colour changes, this one has to change with it.
		panel.pen.Dot({107, 66}, 5, 5, Mix(ORANGE, WHITE, .55));
	}
	void Thinks(const Panel &panel)
	{
		panel.Air(Mix(STRAW, WHITE, .5), Mix(GLASS, STRAW, .25));
		panel.Hills(52, Mix(GRASS, STRAW, .2));
		panel.Someone(FARMER, {26, 24}, 1.7, {.near_hand = {.6, .3}}, {.brows = .4, .smile = -.2, .look = {.6, -1}});
		panel.Someone(WOMAN, {60, 32}, 1.7, {.near_hand = {.6, .3}}, {.brows = .4, .look = {.4, -1}});
		panel.Someone(
			OLD, {150, 24}, 1.7, {.near_hand = {.6, .3}}, {.brows = .4, .smile = -.2, .look = {.6, -1}}, true);
		// The table goes over the three people standing behind it, and then come the orange on top
		// and the old woman in front. Another order would put someone on the wrong side of the
		// table.
		panel.pen.Figure([&] { panel.pen.Oval({96, 16}, 20, 7).Fill(TIMBER, 2); }, INK_WALL, .8);
		DrawOrange(panel.pen, {96, 27}, 2.7);
		panel.Someone(GRANNY, {122, 6}, 1.5, {.near_hand = {.7, -.2}}, {.smile = .5, .look = {.4, -.6}}, true);
		panel.pen.Figure([&] { panel.pen.Rect({100, 32}, {112, 46}, 1).Flat(WHITE); }, INK, .7);
	}
	void Glows(const Panel &panel)
	{
		panel.Air(Mix(EVENING, STRAW, .3), Mix(LILAC, BLUE, .4));
		panel.Hills(56, Mix(LEAF, LILAC, .3));
		panel.pen.Rect({-5, -5}, {panel.wide + 5, 36}, 0).Flat(Mix(EARTH, EARTH_WET, .5));
		for(double y : {6., 16., 26.})
			panel.pen.Stroke({{0, y}, {60, y + 2}, {130, y - 1}}, Dim(EARTH_WET, .2), 2);
		const Pose pose{.near_hand = {.6, -.5}, .far_hand = {.8, -.3}};
		panel.Someone(BOY, {62, 16}, 2.5, pose, {.lids = -.4, .smile = .6, .look = {0, -1}});
		panel.Hat(BOY, {62, 16}, 2.5, pose, false, 1.3);
	}
	void FirstDrone(const Panel &panel)
	{
		panel.Air(Mix(NIGHT, LILAC, .4), NIGHT);
		for(int star = 0; star < 22; star++)
			panel.pen.Dot(Scatter(star, {4, 70}, {150, 150}), .9, .9, Fade(WHITE, .8));
		panel.Thing({84, 84}, 2.5, [&] { DrawDrone(panel.pen, Symbol::circle, 1); });
		// The hills follow the stars and the drone, nearest range last, so whatever reaches down
		// to a ridge disappears behind it.
		panel.Hills(66, Mix(LEAF_DARK, NIGHT, .55));
		panel.Hills(34, Mix(LEAF_DARK, NIGHT, .35));
		Fence(panel, -4, 400);
	}
	void LampFalls(const Panel &panel)
	{
		panel.Air(Mix(NIGHT, LILAC, .3), NIGHT);
		panel.Hills(38, Mix(LEAF_DARK, NIGHT, .3));
		// The beam widens from 12 units at the top to 134 at the bottom. It is painted before the
		// people, so they stand in the light without being tinted by it.
		panel.pen.Shape({{74, 150}, {86, 150}, {146, 6}, {12, 6}}, 4).Flat(Fade(LIGHT, .26));
		panel.Someone(
			FARMER, {38, 12}, 1.8, {.near_hand = {.6, -.4}}, {.brows = -.7, .smile = -.5, .look = {.8, -1.2}});
		panel.Someone(WOMAN, {84, 8}, 1.8, {.near_hand = {.6, -.4}}, {.brows = -.7, .smile = -.5, .look = {.8, -1.2}});
		panel.Someone(NEIGHBOUR, {124, 12}, 1.8, {.near_hand = {.6, -.4}},
			{.brows = -.7, .smile = -.5, .look = {.8, -1.2}}, true);
		Basket(panel.pen, {57, 38}, 1.1, LILAC);
		Basket(panel.pen, {104, 38}, 1.1, ORANGE);
	}

	// Page 3: It has no price.

	void Arrives(const Panel &panel)
	{
		panel.Air(Mix(EVENING, WHITE, .4), Mix(GLASS, BLUE, .35));
		panel.Hills(52, Mix(GRASS, STRAW, .1));
		panel.Thing({160, 40}, .95, [&] { DrawRepeater(panel.pen, RED); });
		panel.Thing({82, 104}, .92, [&] { DrawSaucer(panel.pen); });
		panel.Someone(FARMER, {48, 10}, 1.7, {.lean = -.1, .near_hand = {.8, -.1}}, HAPPY);
		Chair(panel.pen, {74, 42}, 1.4);
	}
	void Offers(const Panel &panel)
	{
		panel.Air(Mix(EVENING, WHITE, .4), Mix(GLASS, BLUE, .35));
		panel.Hills(44, Mix(GRASS, STRAW, .1));
		panel.Thing({128, 108}, .96, [&] { DrawSaucer(panel.pen); });
		for(Point at : {Point{92, 62}, Point{112, 50}, Point{132, 62}})
			DrawSymbol(panel.pen, Symbol::circle, at, 7, 1);
		panel.Someone(FARMER, {42, 10}, 2, {.near_hand = {.6, .46}}, {.smile = -.1, .look = {1, 0}, .marks = WINK});
		DrawSymbol(panel.pen, Symbol::circle, {60, 69}, 6, .4);
	}
	void Rains(const Panel &panel)
	{
		panel.Air(Mix(EVENING, WHITE, .3), Mix(GLASS, BLUE, .35));
		panel.Hills(44, Mix(GRASS, STRAW, .1));
		panel.Thing({118, 134}, .8, [&] { DrawSaucer(panel.pen); });
		// ValleyPages computes these sixteen points again for the glow overlay. The count and both
		// corners must stay the same there, or the lights will miss their circles.
		for(int circle = 0; circle < 16; circle++)
			DrawSymbol(panel.pen, Symbol::circle, Scatter(circle, {8, 52}, {224, 124}), 4.4, .7);
		panel.Someone(FARMER, {40, 10}, 1.7, {.near_hand = {-.2, .9}, .far_hand = {.6, .8}},
			{.lids = -.3, .smile = -.2, .look = {1, 0}});
		panel.Someone(WOMAN, {96, 6}, 1.7, {.near_hand = {.5, .5}}, {.brows = -.5, .smile = -.2, .look = {1, .4}});
		panel.Someone(
			NEIGHBOUR, {146, 8}, 1.7, {.near_hand = {.5, .5}}, {.brows = -.5, .smile = -.2, .look = {1, .4}}, true);
		panel.Someone(
			OLD, {194, 10}, 1.7, {.near_hand = {-.2, .9}, .far_hand = {.6, .8}}, {.lids = -.3, .look = {1, 0}}, true);
		// Each vessel is 16 wide at the rim, so the two meet at x 121, halfway between the woman
		// at 96 and the neighbour at 146.
		for(double x : {113., 129.})
			panel.pen.Figure(
				[&] {
					panel.pen.Shape({{x - 8, 52}, {x + 8, 52}, {x + 6, 38}, {x - 6, 38}}, 1.4)
						.Fill(Mix(STEEL, TIN, .4), 1.4);
				},
				INK, .8);
	}
	void GivesOrange(const Panel &panel)
	{
		panel.Air(Mix(ORANGE, WHITE, .5), Mix(GLASS, STRAW, .3));
		panel.Hills(34, Mix(GRASS, STRAW, .1));
		panel.Thing({150, 116}, 1, [&] { DrawSaucer(panel.pen); });
		const Pose pose{.near_hand = {.64, .84}, .far_hand = {.5, .9}, .nod = -.14};
		panel.Someone(BOY, {66, 8}, 2.9, pose, LAUGH);
		panel.Hat(BOY, {66, 8}, 2.9, pose, false, 1.3);
		// The orange comes after the boy and his hat so that it lies over his raised hands.
		DrawOrange(panel.pen, {84, 92}, 2.8);
	}
	void Examines(const Panel &panel)
	{
		Wall(panel, Mix(DARK_TIN, BLUE, .2), 30);
		panel.Thing({60, 18}, 2.1, [&] { DrawRepeater(panel.pen, RED); });
		panel.pen.Shape({{128, 146}, {150, 146}, {176, 50}, {104, 50}}, 3).Flat(Fade(LIGHT, .35));
		panel.pen.Figure(
			[&] {
				panel.pen.Shape({{126, 150}, {152, 150}, {160, 138}, {118, 138}}, 3).Fill(STEEL, 2);
			},
			INK, .9);
		panel.pen.Figure(
			[&] {
				panel.pen.Limb({{96, 62}, {118, 58}, {130, 70}}, {7, 6, 5}).Fill(STEEL, 1.4);
				// Both fingers start at the wrist, {130, 70}, and spread to x 128 and 152 before
				// closing in to 131 and 149 at the height of the orange's centre. The orange is
				// painted after them and covers their tips.
				for(double side : {-1., 1.})
					panel.pen.Limb({{130, 70}, {140 + side * 12, 74}, {140 + side * 9, 88}}, {4, 3}).Fill(STEEL, .8);
			},
			INK, .9);
		DrawOrange(panel.pen, {140, 88}, 2.9);
	}
	void Flares(const Panel &panel)
	{
		panel.Air(Mix(RED, ORANGE, .3), Mix(RED, INK, .35));
		panel.Rays({140, 100}, 240, 16, Fade(YELLOW, .22));
		panel.Hills(40, Mix(LEAF_DARK, RED, .4));
		panel.Thing({142, 104}, 1.05, [&] { DrawSaucer(panel.pen); });
		panel.Someone(FARMER, {42, 10}, 1.9, {.near_hand = {.98, -.1}}, {.smile = .5});
		Chair(panel.pen, {94, 24}, 1.7);
	}

	// Page 4: Everybody knows.
	void MetalHand(Pen &pen, Point at)
	{
		// The hand reaches down from above, with the crushed orange just below the origin. The
		// order is arm, palm, orange, juice and then fingers, because the fingers must close over
		// the fruit.
		pen.At(at, 0, {1, 1}, [&] {
			pen.Figure(
				[&] {
					pen.Limb({{0, 58}, {0, 28}}, {24, 27}).Fill(STEEL, 5);
					pen.Rect({-20, 14}, {20, 33}, 7).Fill(Lit(STEEL, .15), 4);
				},
				INK, 1.3);
			DrawOrange(pen, {0, -6}, 6);
			for(Point juice : {Point{-24, -25}, Point{22, -27}, Point{0, -35}, Point{-31, -10}, Point{31, -9}})
				pen.Figure(
					[&] {
						pen.Blob(
							   {juice + Point{0, 6}, juice + Point{3, -1}, juice + Point{0, -4}, juice + Point{-3, -1}})
							.Fill(Lit(ORANGE, .2), .8);
					},
					INK, .7);
			for(double x : {-16., -5.5, 5.5, 16.})
				pen.Figure(
					[&] {
						// The factors bend every finger outwards at the middle joint and back in
						// at the tip: the one at -16 goes to -24 and then -17.6. Inner fingers
						// bend less because their x is smaller. The joint dot uses 1.42 to sit
						// just inside the bend.
						pen.Limb({{x, 18}, {x * 1.5, 4}, {x * 1.1, -12}}, {9, 8.4, 7}).Fill(STEEL, 2);
						pen.Dot({x * 1.42, 5}, 1.7, 1.7, Inked(STEEL, .4));
					},
					INK, 1.1);
		});
	}
	void Crush(const Panel &panel)
	{
		panel.Air(Mix(RED, INK, .35), Mix(RED, INK, .7));
		panel.Rays({92, 76}, 200, 14, Fade(RED, .3));
		MetalHand(panel.pen, {92, 82});
	}

	void OnePoster(const Panel &panel)
	{
		Wall(panel, Mix(STRAW, TIN, .45), 40);
		Poster(panel.pen, {92, 118}, 1.7, 0);
		panel.Someone(FARMER, {34, 20}, 1.9, {.near_hand = {.6, .2}}, LAUGH);
		panel.Someone(WOMAN, {146, 20}, 1.9, {.near_hand = {.6, .2}}, LAUGH, true);
		// The table is painted in two parts with the boy in between. The front covers the legs of
		// the two adults, and the board drawn after him hides his lowest 8 units, so he appears to
		// be behind the table.
		panel.pen.Figure([&] { panel.pen.Rect({40, 12}, {142, 36}, 3).Fill(TIMBER, 3); }, INK_WALL, 1);
		panel.Someone(BOY, {92, 32}, 1.9, {.near_hand = {.6, .3}}, LAUGH);
		panel.pen.Figure([&] { panel.pen.Rect({38, 32}, {144, 40}, 3).Fill(Lit(TIMBER, .25), 2); }, INK_WALL, 1);
		for(double x : {58., 74., 122.})
			DrawOrange(panel.pen, {x, 45}, 1.7);
	}
	void TenPosters(const Panel &panel)
	{
		Wall(panel, Mix(STRAW, TIN, .45), 40);
		// Four columns and three rows make twelve posters. The last, i = 11, has column 3 and row
		// 2 and hangs at {97, 70}.
		for(int i = 0; i < 12; i++)
			Poster(panel.pen, {16. + i % 4 * 27, 134. - i / 4 * 32}, 1.15, 0);
		panel.Someone(FARMER, {32, 12}, 1.9, {.near_hand = {-.7, -.5}},
			{.lids = .2, .brows = -.6, .smile = -.5, .look = {.4, 1}});
		panel.Someone(WOMAN, {82, 12}, 1.9, Idle(0), {.lids = .3, .brows = -.5, .smile = -.5, .look = {.4, 1}}, true);
		DrawOrange(panel.pen, {15, 44}, 1.6);
	}
	void Square(const Panel &panel)
	{
		panel.Air(Mix(GREY_SKY, WHITE, .4), GREY_SKY);
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({-5, 46}, {panel.wide + 5, 122}, 0).Fill(Mix(PLASTER, STONE, .4), 4);
			},
			INK_WALL, 1);
		for(int i = 0; i < 26; i++)
			Poster(panel.pen, {12. + i % 13 * 22.4, 104. - i / 13 * 34}, 1, 0);
		// The wall starts at 46 and the ground ends there, so this fill has to follow the wall to
		// cover its lower outline. The crowd and then the two neighbours come after it, from back
		// to front.
		panel.pen.Rect({-5, -5}, {panel.wide + 5, 46}, 0).Flat(Mix(SAND, STONE, .4));
		panel.Crowd(14, 1.5, 9, BEHIND, false);
		panel.Someone(FARMER, {70, -2}, 1.8, Idle(0), {.lids = .1, .brows = -.5, .smile = -.3, .look = {2.4, 0}});
		panel.Someone(
			WOMAN, {196, -2}, 1.8, Idle(.4), {.lids = .1, .brows = -.5, .smile = -.3, .look = {2.4, 0}}, true);
	}
	void CarryTrees(const Panel &panel)
	{
		panel.Air(Mix(GREY_SKY, WHITE, .3), GREY_SKY);
		panel.pen.Rect({-5, -5}, {panel.wide + 5, 60}, 0).Flat(Mix(SAND, STONE, .4));
		for(int i = 0; i < 6; i++)
			Poster(panel.pen, {14. + i * 27, 110}, 1.15, 0);
		panel.Crowd(10, 1.6, 4, DULL, true);
		// Painted after the crowd, the trunk lies across the people who carry it. The crown then
		// covers the trunk's right end.
		panel.pen.Figure([&] { panel.pen.Limb({{4, 76}, {100, 78}}, {9, 7}).Fill(BARK, 2); }, INK_WALL, .9);
		panel.pen.Figure([&] { DrawCrown(panel.pen, {126, 80}, 33, 21); }, INK_LEAF, .9);
		// The fruit stays within 22 units sideways and 14 upwards of the crown's middle, well
		// under the 33 and 21 given to DrawCrown, so no orange floats beside the tree.
		for(int fruit = 0; fruit < 6; fruit++)
			DrawOrange(panel.pen, Scatter(fruit, {104, 68}, {148, 94}), 1.2);
	}
	void Alone(const Panel &panel)
	{
		panel.Air(Mix(EVENING, LILAC, .4), Mix(LILAC, BLUE, .5));
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({-5, 40}, {panel.wide + 5, 130}, 0).Fill(Mix(PLASTER, LILAC, .4), 4);
			},
			INK_WALL, 1);
		for(int i = 0; i < 14; i++)
			Poster(panel.pen, {13. + i % 7 * 24, 108. - i / 7 * 38}, 1.05, 0);
		panel.pen.Rect({-5, -5}, {panel.wide + 5, 40}, 0).Flat(Mix(SAND, LILAC, .3));
		panel.Someone(GRANNY, {80, 12}, 1.8, {.near_hand = {.6, .3}}, {.brows = -.4, .smile = -.2, .look = {.4, 1}});
	}
}

// Builds the pages from a name, the panels in reading order and the overlays. An overlay names its
// panel by position, counted from 1, then its picture and its painter. The steps at the vendor are
// appended at the end to the first page, and each painter copies its step number because it is
// called after the loop has moved on.
std::vector<Page> ValleyPages()
{
	// Makes the light for a saucer and returns it as a painter. Position and size must repeat
	// those of the saucer in the panel below. The inner function copies them, since the arguments
	// are gone by the time it runs.
	const auto saucer_light = [](Point at, double size) {
		return [=](const Panel &panel) {
			panel.pen.Glow(at, 58 * size, 44 * size, Fade(Lit(RED, .25), .9));
			for(int lamp = 0; lamp < 9; lamp++)
			{
				// Nine lamps follow the lower half of an ellipse. The half step keeps them off its
				// ends: lamp 0 sits at 190 degrees, lamp 4 points straight down at 270 and lamp 8
				// ends at 350. For size 1, lamp 4 lies 22 below the centre.
				const double turn = PI + (lamp + .5) * PI / 9;
				panel.pen.Glow(at + Point{std::cos(turn) * 54, -4 + std::sin(turn) * 18} * size, 10 * size, 9 * size,
					Fade(YELLOW, 1));
			}
		};
	};
	// These are the points of the circles in Rains, found with the same Scatter arguments, so each
	// light falls on its own circle.
	std::vector<Point> rain;
	for(int circle = 0; circle < 16; circle++)
		rain.push_back(Scatter(circle, {8, 52}, {224, 124}));
	std::vector<Page> pages{
		{"sheeple-life",
			{{301, Morning}, {113, TakesCircle}, {206, [](const Panel &panel) { AtVendor(panel, 0); }}, {173, Reads},
				{134, BoxInBox}, {155, EatsBlank}, {153, Asleep}},
			{{7, "panel10-glow",
				[](const Panel &panel) {
					// The glow is centred on the screen that Asleep paints. The panel is the
					// seventh in the list although the picture's name says 10, so neither number
					// can be worked out from the other on this page.
					panel.pen.Glow({123, 54}, 62, 56, Fade(GLASS, .9));
					panel.pen.Rect({105, 36}, {141, 71}, 2).Flat(Fade(WHITE, .5));
				}}}},
		{"interesting-discovery",
			{{289, Valley}, {166, Plums}, {166, Bites}, {181, Thinks}, {127, Glows}, {155, FirstDrone},
				{153, LampFalls}},
			{{6, "panel6-glow",
				 [](const Panel &panel) {
					 panel.pen.Glow({67, 80}, 46, 44, Fade(Lit(RED, .3), 1));
					 panel.pen.Glow({67, 80}, 15, 15, Fade(WHITE, 1));
				 }},
				{7, "panel7-glow",
					[](const Panel &panel) {
						// This beam starts from the same top edge as the one in LampFalls but ends
						// higher, at 18, and is a little wider there, from 8 to 148 instead of 12
						// to 146.
						panel.pen.Shape({{74, 150}, {86, 150}, {148, 18}, {8, 18}}, 5).Flat(Fade(LIGHT, .6));
						panel.pen.Glow({80, 138}, 50, 26, Fade(WHITE, .9));
					}}}},
		{"offer-rejected",
			{{195, Arrives}, {194, Offers}, {232, Rains}, {208, GivesOrange}, {187, Examines}, {227, Flares}},
			{{1, "panel1-bossglow", saucer_light({82, 104}, .92)},
				{1, "panel1-machineglow", Light({150, 56}, 38, 38, Fade(Lit(RED, .3), .9))},
				{2, "panel2-bossglow", saucer_light({128, 108}, .96)},
				{2, "panel2-symbolsglow", Lights({{92, 62}, {112, 50}, {132, 62}}, 23.4, Fade(Lit(RED, .4), .9))},
				{3, "panel3-bossglow", saucer_light({118, 134}, .8)},
				{3, "panel3-symbolsglow", Lights(rain, 15.6, Fade(Lit(RED, .4), .9))},
				{5, "panel5-machineglow",
					[](const Panel &panel) {
						panel.pen.Glow({140, 92}, 46, 54, Fade(LIGHT, .9));
						panel.pen.Glow({139, 140}, 26, 18, Fade(WHITE, .9));
					}},
				{6, "panel6-bossglow",
					[=](const Panel &panel) {
						// The first pair of brackets makes the painter and the second runs it at
						// once, so that the red flare can be added over the usual lamps.
						saucer_light({142, 104}, 1.05)(panel);
						panel.pen.Glow({142, 100}, 78, 58, Fade(RED, .8));
					}}}},
		{"orange-crush",
			{{183, Crush},
				{136,
					[](const Panel &panel) {
						Prints(panel, RED, [&] {
							DrawOrange(panel.pen, {0, 1}, 1.5);
							CrossOut(panel.pen, {0, 1}, 7.4);
						});
						panel.pen.Dot({84, 28}, 7, 5, Fade(ORANGE, .9));
					}},
				{181, OnePoster}, {112, TenPosters}, {292, Square}, {161, CarryTrees}, {168, Alone}},
			{{1, "panel1-hand",
				 [](const Panel &panel) {
					 // The hand must stay at the same point as in Crush, because this picture
					 // repeats it over the panel.
					 MetalHand(panel.pen, {92, 82});
				 }},
				{1, "panel1-bossglow", Light({92, 80}, 59, 44, Fade(Lit(RED, .2), .9))},
				{7, "panel7-questionmark", [](const Panel &panel) {
					 panel.pen.Glow({90, 123}, 19, 24, Fade(YELLOW, .8));
					 // The sign starts at 106 and is 34 high, so its middle falls at 123, the
					 // centre of the glow behind it.
					 Letter(panel.pen, '?', {81, 106}, 34, 6.4).Flat(WHITE);
				 }}}}};
	// He carries his circle to the machine and his box home, in pictures that fade over each other.
	for(int step = 1; step <= 4; step++)
		pages[0].over.push_back(
			{3, "panel" + std::to_string(step + 2), [=](const Panel &panel) { AtVendor(panel, step); }});
	return pages;
}
