// Buttons and panels of all menus, the table of the main menu, and the splash.

#include "../album.h"
#include "../land.h"
#include "../machines.h"
#include "../panel.h"
#include "../people.h"

#include <algorithm>

namespace {
	// Draws a thing as it looks under the pointer: brighter, with a rim of light.
	void Highlight(Pen &pen, bool lit, const Draw &draw)
	{
		// Unlit, draw runs once straight onto the picture. Lit, it runs twice, once for the rim
		// and once for the sheen, so whatever is passed in must give the same drawing on a second
		// run.
		if(!lit)
		{
			draw();
			return;
		}
		pen.Figure(draw, Fade(YELLOW, .95), 2.4);
		// The second run goes to an off-screen group of which only the coverage is used:
		// cairo_mask lays LIGHT at 26% where the thing has paint and leaves the table around it
		// alone. Painting a plain rectangle here would brighten the surroundings too.
		cairo_push_group(pen.cairo);
		draw();
		cairo_pattern_t *shape = cairo_pop_group(pen.cairo);
		cairo_set_source_rgba(pen.cairo, LIGHT.r, LIGHT.g, LIGHT.b, .26);
		cairo_mask(pen.cairo, shape);
		// cairo_pop_group hands its pattern over to the caller, so it has to be released here.
		cairo_pattern_destroy(shape);
		// The current path is not part of what cairo saves and restores with a group, so a path
		// left over from draw would otherwise join the next shape.
		cairo_new_path(pen.cairo);
	}

	// Takes half the width and half the height, measured from the origin.
	void DrawPlate(Pen &pen, Point half, bool lit)
	{
		if(lit)
			pen.Figure([&] { pen.Rect(half * -1., half, half.y * .5).Flat(YELLOW); }, Fade(YELLOW, .6), 1);
		// The board gets 1.4 less than half on both axes, {45.6, 11.6} for a plate of {47, 13}.
		// The yellow rectangle behind it keeps the full size and so shows as a rim when lit.
		DrawBoard(pen, {}, half - Point{1.4, 1.4}, lit ? Mix(TIMBER, ORANGE, .6) : Lit(TIMBER, .1));
	}

	void DrawSquareButton(Pen &pen, Sign sign, Color color, bool lit)
	{
		// This lies under the button and reaches 31 where the button ends at 28, which leaves a
		// rim of about 3 units.
		if(lit)
			pen.Rect({-31, -31}, {31, 31}, 11).Flat(Fade(YELLOW, .9));
		pen.Figure(
			[&] {
				// The dark shape reaches down to -28.6 while the coloured face on top of it begins
				// at -23. The strip of about 5.6 units left showing at the bottom reads as the
				// thickness of the button.
				pen.Rect({-28, -28.6}, {28, 28}, 10).Flat(Dim(color, .35));
				pen.Rect({-28, -23}, {28, 28}, 10).Fill(lit ? Lit(color, .25) : color, 2.6);
				pen.Rect({-24, -19}, {24, 24}, 7).Line(Fade(WHITE, .35), 1.6);
			},
			INK, 1);
		// The first sign is a faint copy, 1 to the right and 1.6 lower than the real one. It has
		// to come first so that it ends up as the shadow.
		DrawSign(pen, sign, {1, 1.4}, 19, Fade(INK, .35));
		DrawSign(pen, sign, {0, 3}, 19);
	}

	// A page of comics from above.
	void DrawSmallPage(Pen &pen, bool lit, bool missing)
	{
		if(lit)
			pen.Rect({-29.4, -39.4}, {29.4, 39.4}, 3).Flat(Fade(YELLOW, .95));
		pen.Figure(
			[&] {
				pen.Rect({-26, -36}, {26, 36}, 1).Fill(WHITE, 1);
				struct Panel
				{
					Point low, high;
					Color color;
				};
				// The frames are the same for both kinds of page. A missing page only swaps each
				// colour for one dull grey, so the two pictures line up when one takes the place
				// of the other.
				for(const Panel &each : {Panel{{-22.6, 12}, {-1, 32.6}, GLASS}, {{2, 12}, {22.6, 32.6}, ORANGE},
						{{-22.6, -12}, {6, 9}, LEAF_LIGHT}, {{9, -12}, {22.6, 9}, PETAL},
						{{-22.6, -32.6}, {22.6, -15}, LILAC}})
					pen.Rect(each.low, each.high, .6).Fill(missing ? Dim(TIN, .45) : each.color, 0).Line(INK, .9);
				if(missing)
				{
					Letter(pen, '?', {-11, -21}, 42, 8).Flat(WHITE).Line(INK, 1.8);
					// This leaves only the lambda. Figure still gets to finish its outline, so a
					// missing page has the same edge as a found one.
					return;
				}
				pen.At({-12, 20}, 0, {1, 1}, [&] { DrawHead(pen, TILLWICK, {}); });
				pen.At({12, 21}, 0, {.6, .6}, [&] { DrawDrone(pen, Symbol::circle, 1); });
				DrawApple(pen, {-9, -2}, 1.7);
				pen.At({15, -2}, 0, {.9, .9}, [&] { DrawHead(pen, GRANNY, {.smile = 1}); });
				// The middle head has x equal to 0, which counts as false and picks GIRL; -14 and
				// 14 pick GUY. Only the left one, with x below 0, has half-closed lids and no
				// smile.
				for(double x : {-14., 0., 14.})
					pen.At({x, -25}, 0, {.9, .9},
						[&] { DrawHead(pen, x ? GUY : GIRL, {.lids = x < 0 ? .5 : 0, .smile = x < 0 ? 0. : 1}); });
			},
			INK, .9);
	}

	// The main menu is a table seen from above with a child's treasures on it.
	constexpr Point GLOBE{55, -53};
	void DrawTable(Pen &pen)
	{
		pen.Rect({-125, -285}, {525, 85}, 0).Flat(Dim(TIMBER, .12));
		for(int board = 0; board < 8; board++)
		{
			// Boards start 46 apart but are 44.6 high, so 1.4 of the dark ground shows between
			// them as a gap. The last one starts at -280 + 7 * 46 = 42 and ends at 86.6, just past
			// the ground's upper edge at 85.
			const double y = -280 + board * 46;
			// The remainder is taken in whole numbers before the division by 3., so the shade
			// steps through 0, 1/3, 2/3 and 1 and then starts over. Board 5 gives 25 % 4 = 1 and
			// thus 1/3.
			const Color wood = Mix(Lit(TIMBER, .16), Dim(TIMBER, .06), board * 5 % 4 / 3.);
			pen.Rect({-125, y}, {525, y + 44.6}, 1.5).Flat(wood).Inside([&] {
				for(int grain = 0; grain < 7; grain++)
				{
					// Remainders stand in for chance here, so each run paints the same wood. The
					// offset g - y stays between 6 and 37, which keeps the grain within the 44.6
					// of its board.
					const double x = -110 + grain * 97 + board * 31 % 60, g = y + 6 + grain * 13 % 34;
					pen.Stroke({{x - 60, g}, {x, g + 2.4}, {x + 60, g - .6}}, Dim(wood, .1), 1.1);
				}
				// One knot for each board. Multiplying by 131 spreads them out: board 4 gives 524
				// - 90 = 434, and board 5 wraps round to 55 - 90 = -35.
				pen.Oval({board * 131 % 600 - 90., y + 24}, 8, 4)
					.Line(Dim(wood, .14), 1.2)
					.Oval({board * 131 % 600 - 90., y + 24}, 3.6, 1.8)
					.Line(Dim(wood, .14), 1);
				pen.Rect({-125, y + 42}, {525, y + 44.6}, 0).Flat(Fade(LIGHT, .3));
			});
		}
		pen.Glow({120, 0}, 420, 260, Fade(LIGHT, .3));
	}

	// Numbers 1 to 3 have a branch of their own. Any other number falls through to the last one,
	// the dark land with three towers, which PaintTable reaches with 4.
	void DrawIslandLand(Pen &pen, int island)
	{
		// The origin is in the middle; the width is 70.
		const Color top = island == 1 ? GRASS : island == 2 ? CEMENT : island == 3 ? SAND : Mix(GRASS_DARK, LILAC, .3);
		pen.Figure(
			[&] {
				pen.Blob({{-32, -4}, {-20, -14}, {-6, -22}, {6, -19}, {22, -13}, {32, -3}, {0, 4}})
					.Fill(Mix(EARTH, BARK, .5), 3);
				// Painted after the earth, so that the flat top covers its upper edge and only the
				// hanging lower part stays in view.
				pen.Oval({0, -2}, 33, 9).Fill(top, 1.4);
			},
			INK, .8);
		// The kind of tree comes from its place: x = -20 gives 70 % 4 = 2, and x = 18 gives 108 %
		// 4 = 0. Adding 90 keeps the number positive, since % in C++ keeps the sign of its left
		// side. Moving a tree can therefore change its kind.
		const auto tree = [&](Point at, double size) {
			pen.At(at, 0, {size, size}, [&] { DrawTree(pen, int(at.x + 90) % 4); });
		};
		if(island == 1)
		{
			tree({-20, -1}, .2);
			tree({-10, 2}, .22);
			tree({18, 1}, .24);
			pen.Figure(
				[&] {
					pen.Rect({-3, -3}, {7, 5}, .6).Fill(PLASTER, 1);
					pen.Shape({{-5, 4}, {2, 11}, {9, 4}}, .6).Fill(TILE_RED, .8);
				},
				INK, .6);
		}
		else if(island == 2)
			for(int tower = 0; tower < 6; tower++)
				pen.Figure(
					[&] {
						// The heights jump about without chance: the remainders 0, 7, 1, 8, 2, 9
						// give towers of 10, 17, 11, 18, 12 and 19.
						const double x = -22 + tower * 9, high = 10 + tower * 7 % 13;
						pen.Rect({x - 3.4, -4}, {x + 3.4, high}, .6).Fill(Mix(STEEL, BLUE, .2), 1);
						// Stopping 3 short of the roof leaves room for a window of 1.7. A tower of
						// 18 gets windows at 0, 4, 8 and 12, the last one ending at 13.7.
						for(double y = 0; y < high - 3; y += 4)
							pen.Rect({x - 2, y}, {x + 2, y + 1.7}, .1).Flat(YELLOW);
					},
					INK, .6);
		else if(island == 3)
		{
			pen.Figure(
				[&] {
					pen.Blob({{-26, -2}, {-12, 7}, {2, 2}, {14, 9}, {26, -2}, {0, -6}}).Fill(Lit(SAND, .2), 2);
				},
				INK, .5);
			pen.Figure(
				[&] {
					pen.Limb({{4, 2}, {4, 17}}, {4})
						.Fill(LEAF, 1)
						.Limb({{4, 9}, {10, 10}, {10, 14}}, {2.6})
						.Fill(LEAF, .6);
				},
				INK_LEAF, .6);
		}
		else
			pen.Figure(
				[&] {
					pen.Rect({-15, -3}, {15, 10}, .6).Fill(Mix(LILAC, INK, .2), 1.4);
					for(double x : {-15., 0., 15.})
					{
						pen.Rect({x - 4, -3}, {x + 4, 13}, .6).Fill(Mix(LILAC, INK, .1), 1);
						pen.Shape({{x - 6, 12}, {x, 22}, {x + 6, 12}}, .6).Fill(Mix(BARK, INK, .3), .8);
						pen.Rect({x - 1.4, 3}, {x + 1.4, 7}, .2).Flat(YELLOW);
					}
				},
				INK, .7);
	}

	// Drawn in the coordinates of the whole table, not around an origin of its own. DrawScribble
	// uses the same ones, so moving the map means moving the scribble as well.
	void DrawMap(Pen &pen)
	{
		const Color paper = Mix(STRAW, WHITE, .5);
		pen.Figure(
			[&] {
				pen.Shape({{156, -26}, {264, -30}, {266, -84}, {158, -82}}, 2).Fill(paper, 1.6);
				for(double x : {156., 264.})
					pen.Limb({{x, x > 200 ? -28. : -25.}, {x + 1, -85}}, {7}).Fill(Dim(paper, .1), 1.2);
			},
			INK, .9);
		// This outline is a little smaller than the sheet and holds the land and the river back
		// from the rolled ends.
		pen.Shape({{162, -32}, {260, -35}, {261, -80}, {163, -78}}, 1).Inside([&] {
			pen.Blob({{170, -50}, {186, -38}, {210, -42}, {232, -37}, {252, -52}, {238, -72}, {206, -70}, {182, -76}})
				.Flat(Mix(GRASS, paper, .35))
				.Line(Mix(LEAF, paper, .3), .9);
			pen.Curve({{196, -40}, {203, -54}, {196, -64}, {206, -74}}).Line(Mix(WATER, paper, .2), 3);
			for(Point tree : {Point{182, -50}, Point{187, -54}, Point{226, -45}, Point{233, -50}, Point{228, -64}})
				pen.Dot(tree, 2.6, 2.6, LEAF);
			pen.Stroke({{242, -58}, {247, -53}}, RED, 1.4).Stroke({{242, -53}, {247, -58}}, RED, 1.4);
		});
	}
	// A step adds three points to the line. Step 21, the last that PaintTable asks for, has 63 /
	// 63 = 1 and so the full way.
	void DrawScribble(Pen &pen, int step)
	{
		std::vector<Point> line;
		for(int i = 0; i <= step * 3; i++)
		{
			const double way = i / 63.;
			// The place of a point depends on i and not on step, so earlier dashes stay put from
			// one picture to the next. At way = 1 the point is about {244, -54.8}, right on the
			// red cross of DrawMap.
			line.push_back({168 + way * 76, -60 + std::sin(way * 9) * 9 + std::sin(way * 23) * 3 + way * 4});
		}
		// Points are used in pairs, and the stretch between two pairs stays empty as a gap. Step 1
		// has 4 points and gives 2 dashes; step 2 has 7 and gives 3, with the last point left
		// over. Comparing i + 1 with the size keeps line[i + 1] within the vector.
		for(size_t i = 0; i + 1 < line.size(); i += 2)
			pen.Limb({line[i], line[i + 1]}, {1.7}).Flat(Mix(DARK_TIN, RED, .3));
	}

	// With glow at 0 this draws the whole book. From 1 to 6 it draws only the light over that one
	// panel, to be laid on top of the book.
	void DrawBook(Pen &pen, int glow)
	{
		struct Panel
		{
			Point low, high;
			Color color;
		};
		// Both ways of drawing read this table, which is why a glow fits its panel exactly. The
		// order is also the numbering of the glow pictures: the first three panels are on the left
		// page, the others on the right.
		static const Panel PANELS[]{{{149, -140}, {172, -119}, GLASS}, {{175, -140}, {199, -119}, ORANGE},
			{{149, -168}, {199, -143}, LEAF_LIGHT}, {{211, -140}, {234, -119}, PETAL},
			{{237, -140}, {262, -119}, STRAW}, {{211, -168}, {262, -143}, LILAC}};
		if(glow)
		{
			// glow counts from 1 and the table from 0. There is no check, so glow must not exceed
			// the six entries.
			const Panel &panel = PANELS[glow - 1];
			pen.Glow(Between(panel.low, panel.high, .5), 24, 20, Fade(WHITE, .9));
			pen.Rect(panel.low, panel.high, 1).Flat(Fade(WHITE, .5));
			return;
		}
		pen.Figure(
			[&] {
				pen.Rect({143, -174}, {267, -113}, 3).Fill(TILE_RED, 1.4);
				// One formula makes both pages. Side 0 puts the outer edge at 205 - 59 = 146, side
				// 1 at 146 + 118 = 264, and both share the fold at 205.
				for(double side : {0., 1.})
					pen.Blob({{205, -171}, {205, -116}, {205 - 30 + side * 60, -113.6}, {205 - 59 + side * 118, -115.6},
								 {205 - 59 + side * 118, -171}, {205 - 30 + side * 60, -170}})
						.Fill(WHITE, 1);
				for(const Panel &each : PANELS)
					pen.Rect(each.low, each.high, .8).Fill(each.color, 0).Line(INK, .8);
				pen.At({160, -131}, 0, {.9, .9}, [&] { DrawHead(pen, TILLWICK, {.smile = 1}); });
				pen.At({187, -130}, 0, {.66, .66}, [&] { DrawDrone(pen, Symbol::circle, 1); });
				for(double x : {159., 174., 189.})
					pen.At({x, -157}, 0, {.85, .85}, [&] {
						DrawHead(pen, x < 170 ? GUY : x < 180 ? GIRL : GUY, DULL);
					});
				DrawApple(pen, {222, -130}, 1.8);
				pen.At({249, -131}, 0, {.9, .9}, [&] { DrawHead(pen, GRANNY, {.smile = 1}); });
				DrawSymbol(pen, Symbol::circle, {225, -156}, 5, .2);
				DrawSymbol(pen, Symbol::square, {243, -156}, 5, .2);
				// The fold comes last, over the place where the two pages meet.
				pen.Stroke({{205, -172}, {205, -115}}, Dim(TIN, .3), 1);
			},
			INK, .9);
	}

	// With windows_only set, just the glow and the lit panes are drawn, as a layer to go over the
	// dark shed.
	void DrawShed(Pen &pen, bool windows_only)
	{
		const auto window = [&](Point low, Point high) {
			pen.Rect(low, high, 1).Flat(windows_only ? Lit(YELLOW, .35) : Mix(GLASS, DARK_TIN, .3)).Line(INK, .9);
			pen.Stroke({{(low.x + high.x) / 2, low.y}, {(low.x + high.x) / 2, high.y}}, INK, .9);
		};
		if(windows_only)
		{
			// The halos come before the panes, so that the frames and bars stay sharp on top of
			// them.
			pen.Glow({328, -88}, 22, 20, Fade(YELLOW, .8));
			pen.Glow({378, -86}, 18, 18, Fade(YELLOW, .8));
			// The wall starts elsewhere than in the full drawing, but the sums agree: -72 - 12 =
			// -84 here and -100 + 16 = -84 below. On the right wall both come to -105. Whoever
			// moves a window has to change both places.
			pen.OnLeftWall({304, -72}, [&] { window({17, -12}, {31, 4}); });
			pen.OnRightWall({352, -97}, [&] { window({18, -8}, {32, 6}); });
			return;
		}
		pen.Figure(
			[&] {
				DrawBox(pen, {{352, -124}, 48, 46, 40}, Mix(TIMBER, ORANGE, .15), 1);
				pen.OnLeftWall({304, -100}, [&] {
					// Six lines split the wall into seven boards. The left wall is 48 wide, which
					// makes about 6.9 for a board; the right one is 46 wide and uses 6.6.
					for(int board = 1; board < 7; board++)
						pen.Stroke({{board * 6.9, 0}, {board * 6.9, 40}}, Inked(TIMBER, .3), .8);
					pen.Rect({3, 0}, {14, 25}, 1).Fill(Mix(LEAF, TIN, .2), 1).Line(INK, .8).Dot({12, 12}, 1, 1, STRAW);
					window({17, 16}, {31, 32});
				});
				pen.OnRightWall({352, -124}, [&] {
					for(int board = 1; board < 7; board++)
						pen.Stroke({{board * 6.6, 0}, {board * 6.6, 40}}, Inked(TIMBER, .4), .8);
					window({18, 19}, {32, 33});
				});
				// The roof, whose ridge runs up to the right.
				pen.Shape({{298, -62}, {325, -38}, {372, -14.4}, {402, -62}, {398, -66}, {352, -89}}, 2)
					.Fill(TILE_RED, 3);
				// A lighter slope over the left part of the roof just painted. What remains
				// uncovered on the right becomes the shaded slope.
				pen.Shape({{298, -62}, {325, -38}, {372, -14.4}, {350, -88}}, 2).Fill(Lit(TILE_RED, .16), 1.4);
				for(int row = 1; row < 4; row++)
					pen.Stroke({Between({325, -38}, {298, -62}, row / 4.) + Point{1, -1},
								   Between({372, -14.4}, {350, -86}, row / 4.)},
						Dim(TILE_RED, .2), 1);
			},
			INK, 1);
	}

	// The flag other changes only the colours. The shape and the place of the letters are the same
	// in both logos.
	void DrawTitle(Pen &pen, Point middle, bool other)
	{
		// Slanted letters, each a little different.
		const char *words = "VASK KA TILLWICK";
		const double high = 30, thick = 7.4;
		double width = 0;
		// The width of a letter is measured without the stroke, so thick is added back, with 3
		// more as space to the next letter. A blank simply counts as 9.
		const auto step = [&](char letter) { return letter == ' ' ? 9. : WidthOf(letter, high - thick) + thick + 3; };
		for(const char *letter = words; *letter; letter++)
			width += step(*letter);
		// The words are measured first and then scaled, so the line comes out 264 wide before the
		// slant whatever letters it has.
		const double size = 264 / width;
		cairo_save(pen.cairo);
		// The fields of a cairo matrix go xx, yx, xy, yy, x0, y0. So x grows into y by a tenth,
		// which makes the line climb to the right, and y pulls x back by .16, which leans the
		// letters.
		cairo_matrix_t slant{size, size * .1, -.16 * size, size, middle.x, middle.y};
		cairo_transform(pen.cairo, &slant);
		double x = -width / 2;
		int index = 0;
		pen.Figure(
			[&] {
				// The lambda itself moves x and index on, so it gives the right picture only on
				// its first run. Index counts the blanks too: the T is number 8, and index < 8
				// therefore covers exactly the first two words.
				for(const char *letter = words; *letter; letter++, index++)
				{
					if(*letter != ' ')
						Letter(pen, *letter, {x, -high / 2 + (index % 2 ? 1.8 : -1.8)}, high, thick)
							.Fill(index < 8 ? (other ? LEAF_LIGHT : TIN)
									: other ? YELLOW
											: Lit(ORANGE, .2),
								1.6)
							.Shine(1, .5);
					// Outside the if, because a blank draws nothing but still has to take up its 9
					// units.
					x += step(*letter);
				}
			},
			INK, 2.2);
		// Still under the slanting matrix, so the sprout leans along with the letters. Its foot at
		// 16 is just above their top, which lies around high / 2 = 15.
		pen.Figure(
			[&] {
				for(double side : {-1., 1.})
					pen.Blob({{44, 16}, {44 + side * 5, 22}, {44 + side * 11, 21}, {44 + side * 6, 16}})
						.Fill(side < 0 ? LEAF_LIGHT : LEAF, .8);
			},
			INK_LEAF, .9);
		cairo_restore(pen.cairo);
		// cairo_restore brings back the matrix but leaves the path as it is, so it is cleared by
		// hand.
		cairo_new_path(pen.cairo);
	}

	// A letter of the title. Something grows on some of them.
	void DrawBigLetter(Pen &pen, char letter, int place)
	{
		const double high = 104, thick = 22, width = WidthOf(letter, high - thick) + thick;
		// The sine differs from letter to letter but keeps the turn within .05 either way. The
		// first letter has place 0 and stands straight.
		pen.At({0, -2}, std::sin(place * 2.1) * .05, {1, 1}, [&] {
			pen.Figure(
				[&] {
					Letter(pen, letter, {-width / 2, -high / 2}, high, thick)
						.Fill(TIN, 5)
						.Inside([&] {
							// Seeds move on by 3 for each letter, so neighbours share half of
							// them: place 0 uses 0 to 5, place 1 uses 3 to 8.
							for(int spot = 0; spot < 6; spot++)
								pen.Dot(Scatter(spot + place * 3, {-width / 2, -high / 2}, {width / 2, high / 2}), 3,
									2.4, Fade(Dim(TIN, .2), .5));
							// The green starts below the foot of the letter at -52 and rises 9, 12
							// or 15 above it, by place % 3. It is drawn wider than the letter and
							// relies on Inside to cut it to shape.
							pen.Rect({-90, -60}, {90, -high / 2 + 9. + place % 3 * 3}, 2).Flat(Fade(GRASS_DARK, .85));
						})
						.Shine(2.4, .7);
				},
				BOOT, 4);
			// Among the 14 letters of the splash this picks places 2, 6 and 10, which are the S,
			// the T and the W.
			if(place % 4 == 2)
				pen.Figure(
					[&] {
						pen.Limb({{0, high / 2 - 3}, {1, high / 2 + 7}}, {2.6}).Fill(LEAF, .6);
						for(double side : {-1., 1.})
							pen.Blob({{1, high / 2 + 5}, {side * 6, high / 2 + 11}, {side * 13, high / 2 + 9},
										 {side * 7, high / 2 + 3}})
								.Fill(side < 0 ? LEAF_LIGHT : LEAF, 1);
					},
					INK_LEAF, 1.2);
		});
	}

	// The background of the title: a morning in the valley, wide enough for any window. The middle of the sky is left
	// free for the letters.
	constexpr Point MEADOW{430, 180}; // half its size
	// Painted from far to near: sky, clouds, hills, houses, bushes, grass, path, and then whatever
	// stands on it. Later shapes hide the feet of earlier ones, so the order of the steps matters.
	void DrawMeadow(Pen &pen)
	{
		const Color haze = Mix(GLASS, WHITE, .62);
		pen.Air(MEADOW.y, -30, {{0, Mix(GLASS, BLUE, .42)}, {.55, Mix(GLASS, BLUE, .1)}, {1, haze}});
		pen.Glow({-300, 130}, 330, 240, Fade(LIGHT, .85));
		for(const auto &[at, size] : {std::pair{Point{-205, 150}, 1.}, {{235, 158}, 1.25}, {{60, 42}, .7},
				{{-330, 66}, .9}, {{350, 74}, .8}, {{-110, 58}, .5}})
			pen.Cloud(at, 46 * size, 13 * size, 9)
				.Flat(Fade(WHITE, .8))
				.Cloud(at + Point{10 * size, -5 * size}, 34 * size, 8 * size, 7)
				.Flat(Fade(WHITE, .6));

		// Makes one row of hills and fills it down to the lower edge. The two sines weigh .3 and
		// .2 around .5, so the factor stays between 0 and 1 and the line between low and high.
		// Only round can lift a point above high.
		const auto range = [&](double low, double high, int seed, double step, double round, Color color) {
			std::vector<Point> line{{-MEADOW.x - 20, -MEADOW.y}};
			// The line runs 20 past both sides, so that the bends at its ends fall outside the
			// picture. A point is lifted by round when x / step, cut to a whole number, is odd:
			// with a step of 34, x = -450 gives -13 and is lifted, while -416 gives -12 and is
			// not.
			for(double x = -MEADOW.x - 20; x <= MEADOW.x + 20; x += step)
				line.push_back({x,
					low + (high - low) * (.5 + .3 * std::sin(x * .011 + seed) + .2 * std::sin(x * .029 + seed * 2))
						+ (int(x / step) & 1 ? round : 0)});
			line.push_back({MEADOW.x + 20, -MEADOW.y});
			pen.Blob(line).Flat(color);
		};
		// The farthest row goes first and each next one lies lower, with high falling from 52 to
		// 26, 4 and -22, so the tops of the rows behind stay visible.
		range(-6, 52, 3, 34, 16, Mix(haze, LILAC, .36));
		range(-22, 26, 5, 27, 9, Mix(Mix(GLASS, LILAC, .5), haze, .2));
		range(-44, 4, 1, 22, 0, Mix(LEAF, GLASS, .5));
		range(-58, -22, 4, 20, 0, Mix(LEAF, GLASS, .26));
		// The village, and the wood's edge.
		for(const auto &[x, size] :
			{std::pair{-262., 1.}, {-236., .8}, {-214., .9}, {178., .9}, {203., 1.05}, {226., .8}})
			pen.At({x, -44}, 0, {size, size}, [&] {
				pen.Rect({-9, -6}, {9, 11}, .6)
					.Flat(Mix(PLASTER, haze, .2))
					.Shape({{-12, 10}, {0, 21}, {12, 10}}, .8)
					.Flat(Mix(TILE_RED, haze, .2))
					.Rect({-4, 0}, {0, 5}, .3)
					.Flat(Mix(STRAW, WHITE, .2));
			});
		// 62 bushes 14 apart run from -430 to 424, the whole width. Even the smallest is given 7 *
		// 1.5 = 10.5 as its width, so they close up into an edge without gaps.
		for(int bush = 0; bush < 62; bush++)
		{
			const double x = -MEADOW.x + bush * 14, size = 7 + bush * 5 % 8;
			DrawCrown(pen, {x, -58 + bush % 3 * 2.}, size * 1.5, size, {Mix(LEAF, GLASS, .1), LEAF_LIGHT, LEAF_DARK});
		}

		// The meadow comes after the bushes and covers their lower parts. It reaches 460 to the
		// sides and 230 down, beyond the half size of MEADOW, so its rounded corners are out of
		// view.
		pen.Blob({{-460, -62}, {-250, -58}, {-60, -64}, {140, -57}, {330, -62}, {460, -58}, {460, -230}, {-460, -230}})
			.Flat(GRASS);
		pen.Glow({-160, -90}, 300, 50, Fade(GRASS_LIGHT, .9));
		pen.Glow({250, -170}, 260, 60, Fade(GRASS_DARK, .8));
		// The widths grow from 9 at the far end to 46 at the near one, which makes the path come
		// towards the viewer.
		pen.Limb({{30, -58}, {52, -84}, {10, -116}, {64, -150}, {40, -190}}, {9, 15, 22, 34, 46}).Flat(SAND);
		for(int stone = 0; stone < 26; stone++)
			pen.Dot(Scatter(stone, {18, -178}, {62, -70}), 1.6, .9, Dim(SAND, .12));
		for(int tuft = 0; tuft < 150; tuft++)
		{
			const Point at = Scatter(tuft, {-MEADOW.x, -178}, {MEADOW.x, -70});
			// Lower on the picture means nearer and so larger: y = -70 gives about .43, and y =
			// -178 about 1.97.
			const double near = (-at.y - 40) / 70;
			// Leaves out what would fall between x = 4 and x = 72, where the path runs. Of the
			// rest, each number that divides by 5 becomes a daisy, the others become grass.
			if(std::abs(at.x - 38) > 34)
				tuft % 5 ? DrawTuft(pen, at, near, BLADE) : DrawDaisy(pen, at, tuft % 2 ? WHITE : PETAL);
		}
		// The shadow is drawn first and grows with the same size as the thing, so the two keep
		// fitting when size is changed.
		const auto stand = [&](Point at, double size, const Draw &draw) {
			pen.Shadow(at, 16 * size, 5 * size, .8);
			pen.At(at, 0, {size, size}, draw);
		};
		stand({-352, -74}, 1.5, [&] { DrawTree(pen, 1); });
		stand({372, -70}, 1.4, [&] { DrawTree(pen, 2); });
		stand({-290, -104}, 2, [&] { DrawFruitTree(pen, {}, 1); });
		for(const Point apple :
			{Point{-318, -34}, Point{-296, -22}, Point{-272, -36}, Point{-286, -50}, Point{-262, -56}})
			DrawApple(pen, apple, 1.7);
		stand({296, -112}, 2.1, [&] { DrawTree(pen, 0); });
		stand({-176, -140}, 1.5, [&] { DrawBush(pen, true); });
		stand({352, -158}, 1.6, [&] { DrawBush(pen, true); });
		stand({-392, -150}, 1.5, [&] { DrawRock(pen); });
		// Number 3 alone becomes a fern, since only there is the distance from 3 equal to 0. The
		// others pass their own number on to DrawFlowers.
		for(int flower = 0; flower < 7; flower++)
			pen.At(Scatter(flower + 3, {-300, -172}, {300, -126}), 0, {1.5, 1.5},
				[&] { std::abs(flower - 3) > 0 ? DrawFlowers(pen, flower % 7) : DrawFern(pen); });
		stand({206, -140}, 1.9, [&] {
			// A scale of -1 mirrors the figure from left to right. The hands and the look below
			// are given as they are before the mirroring.
			pen.At({}, 0, {-1, 1}, [&] {
				DrawPerson(pen, TILLWICK,
					{.near_hand = {.6, .6},
						.far_hand = {.3, -.8},
						.face = {.brows = -.4, .smile = 1, .mouth = .4, .look = {.4, .6}}});
			});
		});
	}

	void DrawPatch(Pen &pen, Color color, bool dots)
	{
		pen.Figure(
			[&] {
				pen.Shape({{-29, -27}, {27, -30}, {30, 25}, {-25, 29}}, 4).Fill(color, 3).Inside([&] {
					// Both patterns run past the edge of the cloth and are cut off by Inside. In
					// odd rows j % 2 is 1 or, below zero, -1. A shift of 5 to either side comes to
					// the same staggering, because the dots are 10 apart.
					for(int i = -3; i <= 3; i++)
						if(dots)
							for(int j = -3; j <= 3; j++)
								pen.Dot({i * 10. + j % 2 * 5, j * 9.}, 2, 2, Lit(color, .5));
						else
							pen.Stroke({{i * 10., -40}, {i * 10. + 4, 40}}, Lit(color, .35), 2)
								.Stroke({{-40, i * 10.}, {40, i * 10. - 4}}, Dim(color, .14), 2);
				});
			},
			INK, 1);
		// A stitch takes .055 of an edge and the next one starts .1 later. The last runs from .93
		// to .985, so no stitch goes past a corner.
		for(int stitch = 0; stitch < 10; stitch++)
		{
			const double way = stitch / 10. + .03;
			pen.Stroke({Between({-24, -23}, {23, -25}, way), Between({-24, -23}, {23, -25}, way + .055)}, WHITE, 1.3)
				.Stroke({Between({-21, 24}, {25, 21}, way), Between({-21, 24}, {25, 21}, way + .055)}, WHITE, 1.3)
				.Stroke({Between({-24, -23}, {-21, 24}, way), Between({-24, -23}, {-21, 24}, way + .055)}, WHITE, 1.3)
				.Stroke({Between({23, -25}, {25, 21}, way), Between({23, -25}, {25, 21}, way + .055)}, WHITE, 1.3);
		}
	}

	void DrawHelp(Pen &pen, bool touch)
	{
		DrawPanel(pen, {}, {180, 113}, TIMBER, Inked(LEAF_DARK, .5)); // a blackboard
		pen.At({-146, -94}, 0, {2, 2}, [&] {
			DrawPerson(pen, TILLWICK, {.far_hand = {.85, .5}, .face = {.smile = 1}});
		});
		if(touch)
		{
			pen.Figure([&] {
				pen.Rect({-62, 18}, {164, 100}, 12).Fill(DARK_TIN, 3);
				pen.Rect({-46, 25}, {148, 93}, 3).Flat(GRASS);
			});
			for(const auto &[at, color] : {std::pair{Point{-22, 46}, BLUE}, {Point{124, 46}, RED}})
				pen.Dot(at, 17, 17, Fade(TIN, .85)).Dot(at, 8, 8, color);
			// The touch version ends here with a single device. The two drawn below would land on
			// the same part of the board.
			return;
		}
		// A keyboard and a controller.
		pen.Figure([&] { pen.Rect({-66, 30}, {58, 96}, 6).Fill(DARK_TIN, 2); });
		// Row 0 is at the bottom and holds one long bar in place of nine keys. Row 3 is at the
		// top, since y grows upwards.
		for(int row = 0; row < 4; row++)
			for(int key = 0; key < (row ? 9 : 1); key++)
			{
				const Point low = row ? Point{-61. + key * 12.8 + row % 2 * 2, 36. + row * 14} : Point{-36, 36};
				// The orange keys are one in the top row, the three around and below it in row 2,
				// and the long bar.
				const bool used = (row == 3 && key == 1) || (row == 2 && key < 3) || row == 0;
				pen.Rect(low, low + Point{row ? 11. : 64., 12}, 2).Fill(used ? ORANGE : TIN, .9).Line(INK, .6);
			}
		pen.Figure([&] {
			pen.Blob({{74, 62}, {84, 88}, {104, 86}, {132, 86}, {152, 88}, {162, 62}, {164, 38}, {152, 34}, {138, 54},
						 {98, 54}, {84, 34}, {72, 38}})
				.Fill(Mix(STEEL, TIN, .35), 3);
			for(const auto &[at, color] : {std::pair{Point{142, 78}, YELLOW}, {Point{134, 71}, BLUE},
					{Point{150, 71}, RED}, {Point{142, 64}, LEAF}})
				pen.Oval(at, 3.9, 3.9).Fill(color, .7).Line(INK, .5);
			pen.Oval({92, 72}, 8, 8).Fill(DARK_TIN, 1.4).Oval({126, 58}, 6, 6).Fill(DARK_TIN, 1.2);
		});
	}

	void DrawDigits(Pen &pen, const char *glyphs, double box, Color color, Color ink)
	{
		// A glyph's place in the string alone decides its box, so adding one in the middle moves
		// all later ones by a box. In the string with the 'a', the digit 6 sits in box 7, with its
		// middle at 7.5 * 13 = 97.5.
		for(int i = 0; glyphs[i]; i++)
		{
			const double middle = (i + .5) * box;
			const auto draw = [&] {
				// Here 'i' stands for a loop lying on its side: the curve passes through its
				// middle at the start, halfway and at the end.
				if(glyphs[i] == 'i')
					pen.Curve({{middle, -8}, {middle + 3, -5.4}, {middle + 5, -8}, {middle + 3, -10.6}, {middle, -8},
								  {middle - 3, -5.4}, {middle - 5, -8}, {middle - 3, -10.6}, {middle, -8}})
						.Line(color, 2);
				else if(glyphs[i] == 'a')
					pen.Oval({middle, -9}, 3, 3.4)
						.Line(color, 2)
						.Stroke({{middle + 3, -5.4}, {middle + 3, -12.6}}, color, 2);
				else
				{
					const double width = WidthOf(glyphs[i], 10) + 2.2;
					Letter(pen, glyphs[i], {middle - width / 2, -14}, 12.2, 2.2).Flat(color);
				}
			};
			// An ink with no opacity means no outline at all; the glyph is then drawn directly and
			// keeps its bare colour.
			ink.a > 0 ? pen.Figure(draw, ink, 1.6) : draw();
		}
	}
}

// Buttons and panels.
static void PaintButtons(Album &album)
{
	album.Into("art/menu");
	for(const bool lit : {false, true})
	{
		// Each pass makes one state of every button. The lit state is called press for some and
		// hover for others, while the plain state has the same ending in both cases.
		const std::string press = lit ? "-press.png" : ".png", hover = lit ? "-hover.png" : ".png";
		album.Picture("levels-button" + press, {0, 0}, [=](Pen &pen) {
			DrawPlate(pen, {47, 13}, lit);
			DrawWord(pen, "LEVELS", {0, -.6}, 13, 3, WHITE);
		});
		album.Picture("settings-button" + press, {0, 0}, [=](Pen &pen) {
			DrawPlate(pen, {47, 13}, lit);
			DrawSign(pen, Sign::cog, {0, -.4}, 9.4);
		});
		struct Round
		{
			const char *name;
			Sign sign;
			double size;
			Color color;
		};
		// The lambdas take copies, because each and lit last only for their pass of the loop.
		for(const Round &each :
			{Round{"play-button", Sign::play, 15.6, LEAF}, {"quit-button", Sign::cross, 15.6, TILE_RED},
				{"help-button", Sign::info, 15.6, Mix(BLUE, TIN, .2)}, {"retry-button", Sign::again, 11.8, ORANGE}})
			album.Picture(each.name + press, {0, 0},
				[=](Pen &pen) { DrawButton(pen, each.sign, {}, each.size, each.color, lit); });
		album.Picture("back-button" + press, {0, 0}, [=](Pen &pen) {
			DrawPlate(pen, {23.4, 11.4}, lit);
			DrawSign(pen, Sign::back, {0, -.2}, 9);
		});
		album.Picture("text-button-back" + press, {0, 0}, [=](Pen &pen) { DrawPlate(pen, {79.4, 15.4}, lit); });
		album.Picture("slider-button-back" + press, {0, 0}, [=](Pen &pen) {
			pen.Figure(
				[&] {
					pen.Rect({-77, -4.6}, {77, 4.6}, 4.4).Flat(lit ? ORANGE : TIMBER).Shade(1);
					pen.Rect({-75, -2.6}, {75, 2.6}, 2.6).Flat(Inked(BOOT, .6));
				},
				INK, .7);
		});
		album.Picture("slider-knob" + press, {0, 0}, [=](Pen &pen) {
			pen.Figure(
				[&] {
					pen.Rect({-6, -10}, {6, 10}, 4.4).Fill(lit ? Lit(YELLOW, .2) : STRAW, 1.2).Shine(.9, .5);
					for(double x : {-2., 2.})
						pen.Stroke({{x, -4}, {x, 4}}, Inked(STRAW, .4), .9);
				},
				INK, .8);
		});
		struct Square
		{
			const char *name;
			Sign sign;
			Color color;
		};
		for(const Square &each : {Square{"retry-square", Sign::again, ORANGE},
				{"shack-square", Sign::can, Mix(BLUE, TIN, .2)}, {"play-square", Sign::play, LEAF}})
			album.Picture(
				each.name + hover, {0, 0}, [=](Pen &pen) { DrawSquareButton(pen, each.sign, each.color, lit); });
		album.Picture(lit ? "page-select.png" : "page.png", {0, 0}, [=](Pen &pen) { DrawSmallPage(pen, lit, false); });
		album.Picture(lit ? "page-missing-select.png" : "page-missing.png", {0, 0},
			[=](Pen &pen) { DrawSmallPage(pen, lit, true); });
		// From here on lit is no longer about the pointer: for the checkbox it means ticked, and
		// for the help picture it means the touch version.
		album.Picture(lit ? "checkbox-yes.png" : "checkbox-no.png", {0, 0}, [=](Pen &pen) {
			DrawPanel(pen, {}, {10.6, 10.6});
			if(lit)
				pen.Figure([&] { DrawSign(pen, Sign::tick, {.6, .8}, 10, LEAF); }, INK, .6);
		});
		album.Picture(lit ? "help-overlay-mobile.png" : "help-overlay-desktop.png", {0, 0},
			[=](Pen &pen) { DrawHelp(pen, lit); });
	}
	album.Picture("back-corner-button.png", {0, 0}, [](Pen &pen) { DrawButton(pen, Sign::back, {}, 15.6, ORANGE, 0); });
	// Reaches 12 beyond the paper of DrawSmallPage on all sides: 38 against 26, and 48 against 36.
	album.Picture("page-glow.png", {0, 0}, [](Pen &pen) {
		pen.Rect({-38, -48}, {38, 48}, 8).Flat(YELLOW).Line(WHITE, 6);
	});
	const Color wood = Lit(TIMBER, .06);
	album.Picture("menu-top-brown.png", {0, 0}, [=](Pen &pen) {
		// Show cuts the panel off at -7 although it is drawn down to -30. The lower corners and
		// their outline are lost, and the piece ends in an open edge that the middle can continue.
		// The bottom piece does the same the other way up.
		pen.Rect({-100, -7}, {100, 7}, .01).Show([&] {
			pen.Figure([&] {
				pen.Rect({-98.6, -30}, {98.6, 5.6}, 6).Fill(wood, 0);
				pen.Rect({-97, 2}, {97, 4.4}, 1).Flat(Lit(wood, .4));
			});
		});
	});
	album.Picture("menu-middle-brown.png", {0, 0}, [=](Pen &pen) {
		// The ink is .7 to .9 wider than the wood but equally high. It shows as an outline at the
		// sides only, with none across the joints above and below.
		pen.Rect({-99.3, -46.4}, {99.5, 46.4}, .01)
			.Flat(INK)
			.Rect({-98.6, -46.4}, {98.6, 46.4}, .01)
			.Flat(wood)
			.Inside([&] {
				for(int board = 0; board < 4; board++)
					pen.Stroke({{-100, -46. + board * 23}, {0, -45.4 + board * 23}, {100, -46. + board * 23}},
						Dim(wood, .18), .8);
			});
		pen.Rect({-94, -46.4}, {94, 46.4}, .01).Flat(Fade(TIN, .16));
	});
	album.Picture("menu-bottom-brown.png", {0, 0}, [=](Pen &pen) {
		pen.Rect({-100, -7}, {100, 7}, .01).Show([&] {
			pen.Figure([&] {
				pen.Rect({-98.6, -5.4}, {98.6, 30}, 6).Fill(wood, 0);
				pen.Rect({-97, -4.6}, {97, -1.6}, 1).Flat(Dim(wood, .25));
			});
		});
	});
	album.Picture("maker-logo-128x49.png", {0, 0}, [](Pen &pen) {
		pen.Figure(
			[&] {
				pen.Limb({{-44, -16}, {-44, 2}}, {4}).Fill(LEAF, 1);
				for(double side : {-1., 1.})
					pen.Blob({{-44, 0}, {-44 + side * 8, 12}, {-44 + side * 18, 11}, {-44 + side * 10, -1}})
						.Fill(side < 0 ? LEAF_LIGHT : LEAF, 1.4);
			},
			INK_LEAF, 1);
		pen.Figure([&] { DrawWord(pen, "TILLWICK", {13, 0}, 12, 3, TIN); }, INK, 1.2);
	});
	album.Picture("steam-icon.png", {0, 0}, [](Pen &pen) {
		pen.Figure(
			[&] {
				for(double side : {-1., 1.})
					pen.Curve({{side * 5, 7}, {side * 10, 6}, {side * 8, 0}, {side * 3, -1}}).Line(YELLOW, 1.7);
				pen.Blob({{-6, 8.6}, {6, 8.6}, {5, 0}, {1.6, -3.4}, {-1.6, -3.4}, {-5, 0}}).Fill(YELLOW, 1.2).Shine(.9);
				pen.Rect({-1, -7}, {1, -2}, .2).Fill(YELLOW, .3).Rect({-5, -9.6}, {5, -6.4}, 1).Fill(TIMBER, .6);
			},
			INK, .7);
	});
}

// The table of the main menu.
static void PaintTable(Album &album)
{
	album.Into("main-menu");
	album.Layer("table.png", -120, -80, DrawTable);
	// A dotted path from the globe to the map, the book and the shed.
	album.Layer("path.png", 100, 60, [](Pen &pen) {
		// Each dash fills .2 to .8 of its share of the way, leaving gaps of .4. The sine is 0 at
		// both ends and 1 halfway, so the ends stay put while the middle hangs lower by sag; with
		// a sag of 0 the way is straight.
		const auto way = [&](Point from, Point to, int steps, double sag) {
			const auto at = [&](double part) { return Between(from, to, part) - Point{0, sag * std::sin(part * PI)}; };
			for(int step = 0; step < steps; step++)
				pen.Limb({at((step + .2) / steps), at((step + .5) / steps), at((step + .8) / steps)}, {3, 2.8})
					.Flat(Fade(WHITE, .72));
		};
		way({100, -108}, {152, -76}, 6, 14);
		way({208, -86}, {208, -112}, 2, 0);
		way({268, -78}, {318, -100}, 6, 18);
	});
	album.Layer("shadows.png", -20, 0, [](Pen &pen) {
		pen.Shadow({64, -112}, 64, 20);
		pen.Shadow({215, -58}, 68, 36);
		pen.Shadow({211, -147}, 72, 38);
		pen.Shadow({364, -104}, 74, 34);
	});
	album.Layer("shadows-items.png", -20, 0, [](Pen &pen) {
		// These are the middles of the round buttons further down, their x plus 26, so the two
		// lists have to change together.
		for(double x : {106., 172., 238., 304.})
			pen.Shadow({x + 3, -226}, 29, 27);
	});
	album.Layer("globe-base.png", 0, 86, [](Pen &pen) {
		pen.Figure(
			[&] {
				pen.Shape({{12, -122}, {98, -122}, {88, -94}, {22, -94}}, 5).Fill(TIMBER, 3);
				pen.Rect({17, -104}, {93, -96}, 3).Fill(Lit(TIMBER, .2), 1.4);
				pen.Rect({36, -117}, {74, -108}, 2).Fill(YELLOW, 1);
			},
			INK, 1);
	});
	album.Layer("globe-back.png", 2, 0, [](Pen &pen) {
		pen.Dot(GLOBE, 51, 51, Mix(BLUE, INK, .55));
		pen.Oval(GLOBE, 51, 51).Inside([&] {
			pen.Glow(GLOBE + Point{0, -30}, 60, 50, Fade(Mix(BLUE, LILAC, .5), .8));
			for(int star = 0; star < 34; star++)
				pen.Dot(Scatter(star, {6, -102}, {104, -4}), .5 + star % 3 * .3, .5 + star % 3 * .3, Fade(WHITE, .85));
		});
	});
	album.Layer("globe-glass.png", 2, 0, [](Pen &pen) {
		pen.Curve({GLOBE + Point{-38, 6}, GLOBE + Point{-33, 24}, GLOBE + Point{-16, 38}}).Line(Fade(WHITE, .75), 6);
		pen.Dot(GLOBE + Point{-5, 41}, 3.6, 2.4, Fade(WHITE, .75));
		pen.Curve({GLOBE + Point{40, -12}, GLOBE + Point{34, -28}, GLOBE + Point{18, -40}}).Line(Fade(WHITE, .3), 4);
	});
	for(int ring = 1; ring <= 8; ring++)
		album.Layer("globe-glow-" + std::to_string(ring) + ".png", 2, 0, [ring](Pen &pen) {
			// Cuts the ball at height y: half the width is the root of 48² - y². Ring 1 has y =
			// -31 and a half width of about 36.6, ring 4 has y = -4 and about 47.8. The max keeps
			// the root from a negative number should a ring be added beyond the ball.
			const double y = -40 + ring * 9., wide = std::sqrt(std::max(0., 48 * 48 - y * y));
			pen.Oval(GLOBE + Point{0, y}, wide, wide * .2)
				.Line(Fade(YELLOW, .4), 7)
				.Line(Fade(Lit(YELLOW, .6), .9), 2.4);
		});
	for(int island = 1; island <= 4; island++)
		album.Layer("globe-island-" + std::to_string(island) + ".png", 20, 30, [island](Pen &pen) {
			pen.At({55, -57}, 0, {.98, .98}, [&] { DrawIslandLand(pen, island); });
		});
	for(const bool lit : {false, true})
	{
		album.Layer(lit ? "ball-hover.png" : "globe-sides.png", -4, -6, [lit](Pen &pen) {
			if(lit)
				pen.Oval(GLOBE, 54, 54).Line(Fade(YELLOW, .7), 7);
			pen.Oval(GLOBE, 52, 52).Line(INK, 4.4).Line(lit ? YELLOW : Mix(GLASS, WHITE, .3), 2.4);
		});
		// The rim of light spreads outwards, so the lit pictures of the map and the book begin 4
		// further left and up. The shed does without: its leftmost point, 298 * .94 + 24, is about
		// 304, well inside 290.
		const double rim = lit ? 4 : 0;
		album.Layer(lit ? "map-hover.png" : "map.png", 150 - rim, 20 - rim,
			[lit](Pen &pen) { Highlight(pen, lit, [&] { DrawMap(pen); }); });
		album.Layer(lit ? "comic-hover.png" : "comics.png", 140 - rim, 110 - rim,
			[lit](Pen &pen) { Highlight(pen, lit, [&] { DrawBook(pen, 0); }); });
		album.Layer(lit ? "shack-hover.png" : "shack.png", 290, 20, [lit](Pen &pen) {
			Highlight(pen, lit, [&] { pen.At({24, -12}, 0, {.94, .9}, [&] { DrawShed(pen, false); }); });
		});
	}
	// DrawScribble divides by 63, which is 21 steps of three points. Another number of steps needs
	// another divisor there.
	for(int step = 1; step <= 21; step++)
		album.Layer(
			"map-scribble-" + std::to_string(step) + ".png", 155, 25, [step](Pen &pen) { DrawScribble(pen, step); });
	for(int panel = 1; panel <= 6; panel++)
		album.Layer(
			"comic-glow-" + std::to_string(panel) + ".png", 140, 110, [panel](Pen &pen) { DrawBook(pen, panel); });
	// Uses the same shift and scale as the shed itself; otherwise the lit windows would slide off
	// the dark ones.
	album.Layer("shack-lights.png", 290, 20, [](Pen &pen) {
		pen.At({24, -12}, 0, {.94, .9}, [&] { DrawShed(pen, true); });
	});
	struct Round
	{
		const char *name;
		Sign sign;
		double x;
		Color color;
	};
	// Play and retry share the x of 80 and so take the same spot on the table.
	for(const Round &each : {Round{"play", Sign::play, 80, LEAF}, {"settings", Sign::cog, 146, ORANGE},
			{"info", Sign::info, 212, Mix(BLUE, TIN, .2)}, {"quit", Sign::cross, 278, TILE_RED},
			{"retry", Sign::again, 80, LEAF}})
		for(int state = 0; state < 3; state++)
			album.Layer(
				std::string(each.name) + std::array{"", "-hover", "-in"}[state] + ".png", each.x, 196, [=](Pen &pen) {
					constexpr double SIZE = 24;
					const Point middle{each.x + 26, -222};
					// Only the hover state has this ring. The "-in" state differs through the 2 it
					// hands to DrawButton instead.
					if(state == 1)
						pen.Oval(middle, 25.6, 25.4).Flat(INK).Oval(middle, 24.8, 24.6).Flat(YELLOW);
					DrawButton(pen, each.sign, middle, SIZE, state == 1 ? Lit(each.color, .12) : each.color,
						state == 2 ? 2 : 0);
				});
	album.Layer("vkt-iso-logo.png", 60, -70, [](Pen &pen) { DrawTitle(pen, {200, 38}, false); });
	album.Layer("kt-iso-logo.png", 60, -70, [](Pen &pen) { DrawTitle(pen, {200, 38}, true); });
}

// The splash.
static void PaintSplash(Album &album)
{
	album.Into("splash");
	const char *title = "VASKKATILLWICK";
	// The number in front keeps the names apart where a letter comes twice: the two Ks in a row
	// become 4-K.png and 5-K.png.
	for(int place = 0; title[place]; place++)
		album.Picture(std::to_string(place + 1) + '-' + title[place] + ".png", {0, 0},
			[=](Pen &pen) { DrawBigLetter(pen, title[place], place); });
	album.Picture("loading-bg.png", {0, 0}, [](Pen &pen) {
		pen.Figure([&] { pen.Rect({-125, -13}, {125, 13}, 12).Fill(TIMBER, 2); }, INK, 1.2);
		pen.Rect({-119, -7.4}, {119, 7.4}, 7).Flat(Inked(BOOT, .65));
	});
	album.Picture("loading-fg.png", {0, 0}, [](Pen &pen) {
		// The same rectangle as the groove in loading-bg.png, so the two pictures fit over each
		// other when they share a middle.
		pen.Rect({-119, -7.4}, {119, 7.4}, 7).Line(INK, 1.4);
		pen.Limb({{-112, 4}, {112, 4}}, {2}).Flat(Fade(WHITE, .35));
	});
	album.Picture("meadow.png", {0, 0}, DrawMeadow);
	album.Picture("patch-1.png", {0, 0}, [](Pen &pen) { DrawPatch(pen, Mix(LEAF, LEAF_LIGHT, .3), true); });
	album.Picture("patch-2.png", {0, 0}, [](Pen &pen) { DrawPatch(pen, TIMBER, false); });
}

// Digits, each in a box of the same width.
static void PaintDigits(Album &album)
{
	album.Into("fonts");
	album.Flat("bitmap-font.png", [](Pen &pen, Point) { DrawDigits(pen, "012345a6789-/i", 13, WHITE, INK); });
	album.Flat("bitmap-font-simple.png", [](Pen &pen, Point) {
		DrawDigits(pen, "0123456789-/", 12, WHITE, {0, 0, 0, 0});
	});
	album.Flat("bitmap-font-black.png", [](Pen &pen, Point) {
		DrawDigits(pen, "0123456789-/", 12, INK, {0, 0, 0, 0});
	});
}

// Each of the four sets its own folder before its first picture, so none depends on the folder
// left by the one before.
void PaintFamily(Album &album)
{
	PaintButtons(album);
	PaintTable(album);
	PaintSplash(album);
	PaintDigits(album);
}
