// Tiles inside buildings: furniture, blocks of cement, crates, and machines.

#include "../album.h"
#include "../land.h"
#include "../machines.h"
#include "../things.h"

namespace {
	// Doors and drawers with a knob each.
	void DrawDrawer(Pen &pen, Point low, Point high, Color color, int knobs = 1)
	{
		pen.Rect(low, high, .7).Fill(Lit(color, .1), .5).Line(Mix(color, INK_WALL, .6), .4);
		// Knobs divide the width evenly: one sits in the middle, two sit at a third and two
		// thirds. The 1. keeps the division in floating point; with whole numbers each fraction
		// would drop to 0.
		for(int i = 0; i < knobs; i++)
			pen.Dot({std::lerp(low.x, high.x, (i + 1.) / (knobs + 1)), (low.y + high.y) / 2}, .9, .9, STRAW)
				.Line(INK_WALL, .3);
	}
	// Doors come in pairs, the left one with its knob at the right and the other way round, so the
	// knobs meet. Doors from 1.6 to 13.2 and from 13.8 to 25.4 have them at 12.2 and 14.8.
	void DrawCupboardDoor(Pen &pen, Point low, Point high, Color color, bool knob_right)
	{
		pen.Rect(low, high, .7).Fill(Lit(color, .1), .6).Line(Mix(color, INK_WALL, .6), .4);
		// The inner panel is inset by 1.5 at each side and 2 at top and bottom, so a door has to
		// be wider than 3 and higher than 4.
		pen.Rect(low + Point{1.5, 2}, high - Point{1.5, 2}, .6).Line(Mix(color, INK_WALL, .3), .4);
		pen.Dot({knob_right ? high.x - 1 : low.x + 1, (low.y + high.y) / 2}, .8, .8, STRAW).Line(INK_WALL, .3);
	}
	// Fills a shelf from left to right with books whose width, height and color follow from their
	// index alone, so a picture comes out the same each time. The seed is the first index; it must
	// not be negative, since it also picks from BACKS.
	void DrawBooks(Pen &pen, double left, double right, double y, double high, int seed)
	{
		static const Color BACKS[]{TILE_RED, Mix(BLUE, TIN, .2), LEAF, STRAW, LILAC, ORANGE, TIN};
		double x = left;
		// Stops when 1.3 or less is left, which would make a sliver of a book. The last book drawn
		// is cut off at the right end.
		for(int i = seed; x < right - 1.3; i++)
		{
			// Widths run through 1.5, 2.55, 2.2 and 1.85, heights through .72, .8, .88 and .96 of
			// the shelf. Book 1 on a shelf of 7 is 2.55 wide and 5.6 high. Nothing reaches the
			// full height, so a gap stays above.
			const double wide = 1.5 + i * 7 % 4 * .35, tall = high * (.72 + i * 5 % 4 * .08);
			pen.Rect({x, y}, {std::min(right, x + wide), y + tall}, .2).Flat(BACKS[i * 3 % 7]).Line(INK_WALL, .25);
			pen.Stroke({{x + .3, y + tall * .75}, {x + wide - .3, y + tall * .75}}, Fade(WHITE, .7), .4);
			x += wide;
		}
	}

	// Blocks of cement fill their tile and join each other, so they have no outline.
	void DrawCementBlock(
		Pen &pen, double high, Color color, const Draw &front = {}, const Draw &side = {}, bool flat = false)
	{
		// Kept as a lambda so that the same block can be painted directly or handed to Show for
		// the flat variant at the end.
		const auto whole = [&] {
			// Two bands of shadow along the lower edges. At the near corner they lie one below the
			// other, from -17.2 to -18.4 and from -16.6 to -17.2; at the far left and right both
			// start at 0 and overlap.
			for(double way : {1.2, .6})
				pen.Shape({{-32, 0}, {0, -16 - way}, {32, 0}, {32, -way}, {0, -16 - way * 2}, {-32, -way}}, .1)
					.Flat(Fade(SHADOW, .25));
			// The faces reach .3 past the tile's half width of 32, so neighboring blocks overlap a
			// little and no gap shows between them.
			pen.Slab({-32.3, 0}, {32.3, -16.2}, {0, high})
				.Flat(color)
				.Slab({0, -16.2}, {32.3, 16.2}, {0, high})
				.Flat(Dim(color, .24));
			pen.Shape({{-32.3, high}, {0, high - 16.2}, {32.3, high}, {0, high + 16.2}}, .05).Flat(Lit(color, .5));
			pen.OnLeftWall({-32, 0}, [&] {
				pen.Rect({1, 1.6}, {31, high - 1.4}, .8).Line(Dim(color, .14), .5);
				// Specks are scattered by remainders, so they are the same in each block. For a
				// height of 32, speck 4 lies at x 3 + 17 and y 4 + 3. The height must be at least
				// 8, or the remainder would be taken by zero.
				for(int i = 0; i < 9; i++)
					pen.Dot({3. + i * 11 % 27, 4. + i * 7 % int(high - 7)}, .6, .5, Dim(color, .2));
				// Runs after the wall and its specks, so it paints over them. It draws in wall
				// coordinates: x from 0 to 32 along the wall, y from 0 up to the block's height.
				if(front)
					front();
			});
			pen.OnRightWall({0, -16}, [&] {
				pen.Rect({1, 1.6}, {31, high - 1.4}, .8).Line(Dim(color, .4), .5);
				if(side)
					side();
			});
			// The bright rim comes after both walls because it covers the edge where they meet the
			// top.
			pen.Stroke({{-32, high}, {0, high - 16}}, Lit(color, .8), .7);
			pen.Stroke({{0, high - 16}, {32, high}}, Lit(color, .8), .7);
			pen.OnFloor({0, high}, [&] { pen.Rect({-14.6, -14.6}, {14.6, 14.6}, 1).Line(Lit(color, .3), .5); });
		};
		// The rectangle ends at the block's height, while the top face goes from 16.2 below that
		// to 16.2 above it, so the far half of the top lies outside.
		if(flat)
			pen.Rect({-33, -20}, {33, high}, .01).Show(whole);
		else
			whole();
	}
	// Expects to run inside a wall of DrawCementBlock, with the height of that block: the band
	// hangs from the top, from 8 below it to 1 below it.
	void DrawStripes(Pen &pen, double high)
	{
		// Bars are 4 wide and repeat every 8, so both colors get equal room. Counting from -1 adds
		// a bar that starts at -8 and leans over to -2 through 2 at the top; without it the band's
		// upper left corner would stay plain. Inside trims what sticks out.
		pen.Rect({-.4, high - 8}, {32.4, high - 1}, .1).Flat(YELLOW).Inside([&] {
			for(int i = -1; i < 5; i++)
				pen.Slab({i * 8., high - 8}, {4, 0}, {6, 7}).Flat(INK);
		});
	}

	void DrawTable(Pen &pen, double wide, double deep, double high, Color wood, bool cloth)
	{
		pen.Shadow({3, 0}, (wide + deep) * .62, (wide + deep) * .3);
		pen.Figure(
			[&] {
				const double x = (wide + deep) / 2 - 2, y = (wide + deep) / 4;
				// Feet for the left, right and near corners; the far one would be behind the
				// others. They end at 2 below the table's height, inside the 3 thick top that is
				// painted over them next.
				for(Point foot : {Point{-x + (deep - wide) / 2, (wide - deep) / 4},
						Point{x + (deep - wide) / 2, (deep - wide) / 4}, Point{(wide - deep) / 2, -y + 1}})
					pen.Limb({foot, foot + Point{0, high - 2}}, {2.2, 2.8}).Fill(wood, .6);
				// This block serves only to find the corner. The box itself starts at the height
				// less 3, so that its upper face is exactly at the given height: 15 to 18 for a
				// height of 18.
				const Block top{wide, deep, 3};
				DrawBox(pen, {top.Corner() + Point{0, high - 3}, wide, deep, 3}, wood, 1);
				if(cloth)
					pen.OnFloor({0, high}, [&] {
						pen.Rect({-wide * .34, -deep / 2 - 3}, {wide * .34, deep / 2}, .4).Flat(WHITE);
						for(double side : {-1., 1.})
							pen.Stroke({{side * wide * .27, -deep / 2}, {side * wide * .27, deep / 2}},
								Mix(WHITE, ROSE, .7), .8);
					});
			},
			INK_WALL, SCENERY_LINE);
		if(cloth)
		{
			// Going back from the near corner by the width, and up by half of it, gives the start
			// of the left face. The hanging cloth spans .16 to .84 of the width, which is the same
			// .34 either side of the middle as the cloth on top.
			pen.OnLeftWall(Block{wide, deep, high}.Corner() + Point{-wide, wide / 2}, [&] {
				pen.Shape({{wide * .16, high}, {wide * .84, high}, {wide * .84, high - 5}, {wide * .5, high - 7},
							  {wide * .16, high - 5}},
					   .4)
					.Flat(Dim(WHITE, .06))
					.Line(Dim(WHITE, .25), .35);
			});
			// Soup, since fruit on a table would look as if it could be taken.
			const Point bowl{0, high + 2};
			pen.Figure([&] { pen.Oval(bowl, 5.8, 3).Fill(Mix(BLUE, TIN, .5), .8); }, INK_WALL, .5);
			pen.Oval(bowl + Point{0, .5}, 4.4, 1.9).Flat(Mix(STRAW, ORANGE, .3));
			pen.Stroke({bowl + Point{1.4, .8}, bowl + Point{6.6, 4.6}}, STEEL, 1);
		}
	}

	// Draws one half of a bed. With end set it is the half with an upright board, otherwise the
	// half with the sheet and the pillow.
	void DrawBed(Pen &pen, bool end)
	{
		const Color frame = TIMBER, blanket = Mix(ROSE, TILE_RED, .25);
		// The three drawings go to the left face, the right face and the top. Side faces count
		// from their lower left corner, here 28 by 9 and 22 by 9; the top counts from its middle,
		// here from -14, -11 to 14, 11.
		DrawBlock(
			pen, {28, 22, 9}, frame,
			[&] {
				pen.Rect({0, 3}, {28, 9}, .5).Flat(blanket).Stroke({{1, 4.2}, {27, 4.2}}, WHITE, .8);
			},
			[&] {
				pen.Rect({0, 3}, {22, 9}, .5).Flat(Dim(blanket, .2)).Stroke({{1, 4.2}, {21, 4.2}}, Dim(WHITE, .2), .8);
			},
			[&] {
				pen.Rect({-14, -11}, {14, 11}, 1).Flat(Lit(blanket, .14));
				// Patches of 7 by 7.33 fill the top of 28 by 22 as a checkerboard; only those with
				// an odd sum are painted, the blanket shows through in the others.
				for(int x = 0; x < 4; x++)
					for(int y = 0; y < 3; y++)
						if((x + y) % 2)
							pen.Rect({-14. + x * 7, -11 + y * 7.33}, {-7. + x * 7, -3.67 + y * 7.33}, .4)
								.Flat(Mix(blanket, STRAW, .4));
				// Comes after the patches, because the sheet has to hide the first row of them and
				// part of the second.
				if(!end)
				{
					pen.Rect({-14, -11}, {14, -2}, 1).Flat(WHITE);
					pen.Rect({-10, -10}, {10, -4}, 2.4).Flat(Mix(GLASS, WHITE, .6)).Line(Dim(TIN, .25), .5);
				}
			});
		// The board is moved to the front edge of the bed: half of 22 - 3 is 9.5 back along the
		// depth, which is about 9.6 left and 4.6 down on the picture. It stands before the
		// mattress and so is painted after it.
		if(end)
			DrawBlock(pen, {28, 3, 17, {-9.6, -4.6}, 1, 0}, frame, [&] {
				pen.Rect({2, 4}, {26, 14}, 1).Line(Mix(frame, INK_WALL, .5), .5);
			});
	}

	// The pot's foot is at the given point. Any kind but 0 has longer and narrower leaves, 19 by 3
	// instead of 15 by 5.
	void DrawPottedPlant(Pen &pen, Point at, double size, int kind = 0)
	{
		pen.Shadow(at + Point{1.4, 0}, 8 * size, 3.8 * size);
		// From here on all is drawn at size 1 around the origin and scaled as a whole. The shadow
		// above is outside of this, which is why it multiplies by the size itself.
		pen.At(at, 0, {size, size}, [&] {
			pen.Figure(
				[&] {
					pen.Shape({{-4, 0}, {4, 0}, {5.4, 7.4}, {-5.4, 7.4}}, 1).Fill(TILE_RED, 1.2);
					pen.Rect({-6, 6.4}, {6, 9}, .8).Fill(Lit(TILE_RED, .14), .6);
				},
				INK_WALL, SCENERY_LINE);
			pen.Figure(
				[&] {
					// The order matters: the leaves that lean furthest come first and the upright
					// one last, in front of them.
					for(double turn : {1.1, -1.05, .55, -.5, 0.})
					{
						// The tip is an upright leaf turned about the pot's rim. The point on the
						// way there is lifted by 2, so the leaf bends over instead of standing
						// straight.
						const Point tip = Point{0, 9} + Turn({0, kind ? 19. : 15.}, turn);
						pen.Limb({{0, 8}, Between({0, 9}, tip, .6) + Point{0, 2}, tip}, {1.2, kind ? 3. : 5., .8})
							.Fill(turn > 0 ? Mix(LEAF, LEAF_LIGHT, .5) : LEAF, .8);
					}
				},
				INK_LEAF, .5);
		});
	}

	// The optional top is drawn in the barrel's own moved and scaled space, where the lid's middle
	// is at 0, 16. A caller must not add the barrel's place again.
	void DrawBarrel(Pen &pen, Point at, double size, Color color, const Draw &top = {})
	{
		pen.Shadow(at + Point{2, 0}, 10 * size, 5 * size);
		pen.At(at, 0, {size, size}, [&] {
			pen.Figure(
				[&] {
					pen.Blob({{-7, 0}, {-8, 8}, {-7, 16}, {7, 16}, {8, 8}, {7, 0}, {0, -3}})
						.Fill(color, 1.8)
						.Inside([&] {
							// The hoops reach from -9 to 9 although the barrel is at most 8 wide
							// to each side. Inside cuts them off at its outline, so they seem to
							// go around.
							for(double y : {2., 11.})
								pen.Curve({{-9, y + 1}, {0, y - 2}, {9, y + 1}}).Line(Lit(STEEL, .2), 1.6);
							for(double x : {-4., 0., 4.})
								pen.Stroke({{x, -4}, {x, 17}}, Inked(color, .25), .4);
						});
					pen.Oval({0, 16}, 7.2, 3.2).Flat(Dim(color, .25)).Line(Inked(color, .4), .5);
					if(top)
						top();
				},
				INK_WALL, SCENERY_LINE);
		});
	}
	// Unlike the barrel, this adds the place to each point instead of moving the pen. The legs
	// lean inward: a foot at 5 meets the seat at 3.
	void DrawStool(Pen &pen, Point at, Color seat)
	{
		pen.Shadow(at + Point{1.4, 0}, 8, 4);
		pen.Figure(
			[&] {
				for(Point foot : {Point{-5, .6}, Point{5, .6}, Point{0, -2}})
					pen.Limb({at + foot, at + Point{foot.x * .6, 10}}, {1.8}).Fill(TIMBER, .5);
				// Two ovals 1.6 apart are joined into one shape and filled together, which gives
				// the seat its thickness. The lighter oval after it is the upper surface.
				pen.Oval(at + Point{0, 10}, 6.6, 3.4).Also().Oval(at + Point{0, 11.6}, 6.6, 3.4).Fill(seat, 1);
				pen.Oval(at + Point{0, 11.8}, 6.2, 3.1).Flat(Lit(seat, .3));
			},
			INK_WALL, SCENERY_LINE);
	}

	void DrawTin(Pen &pen, int state)
	{
		// A trash can: open, shut, open and full, knocked over.
		const Color tin = Mix(STEEL, TIN, .35);
		// The can stands upright at the origin whatever its state; the two callers below place it,
		// either lying down or stretched to fill its tile.
		const auto can = [&] {
			pen.Figure(
				[&] {
					pen.Shape({{-7, 0}, {7, 0}, {8.4, 18}, {-8.4, 18}}, 1.6)
						.Also()
						.Oval({0, .4}, 7, 3)
						.Fill(tin, 1.8)
						.Inside([&] {
							for(double x : {-5., -1.7, 1.7, 5.})
								pen.Stroke({{x * .9, -3}, {x * 1.1, 18}}, Dim(tin, .2), .8);
						})
						.Shine(1.2, .35);
					pen.Oval({0, 18}, 8.4, 3.6).Flat(Inked(tin, .7)).Line(Lit(tin, .4), .9);
					if(state == 2)
					{
						pen.Cloud({0, 20}, 7, 3.6, 7).Fill(Mix(LEAF, BARK, .5), .8);
						pen.Oval({-3, 22}, 2.2, 2).Fill(APPLE, .5).Rect({1, 20}, {6, 25}, .6).Fill(TIN, .6);
					}
					// The lid is painted over the dark opening, which is drawn in each state, and
					// so closes it.
					if(state == 1)
					{
						pen.Oval({0, 18.4}, 9, 4).Also().Oval({0, 20}, 8.6, 3.8).Fill(Lit(tin, .1), 1).Shine(1, .4);
						pen.Curve({{-2, 22}, {0, 24.6}, {2, 22}}).Line(Inked(tin, .5), 1.2);
					}
				},
				INK, SCENERY_LINE);
		};
		if(state == 3)
		{
			pen.Shadow({2, -1}, 18, 7);
			pen.At({9, 5}, 1.35, {1, 1}, can);
			// Six bits of litter at fixed spots. The third index, for example, gives x -14 + 0 and
			// y -3 + 7. They come after the can and lie in front of it.
			for(int i = 0; i < 6; i++)
				pen.Figure(
					[&, i] {
						pen.Oval({-14. + i * 3 % 9, -3. + i * 5 % 8}, 1.8, 1.5)
							.Fill(std::array{APPLE, TIN, LEAF}[i % 3], .4);
					},
					INK_WALL, .4);
			// Without this, an upright can would be painted over the one that lies down.
			return;
		}
		pen.Shadow({2, 0}, 19, 9);
		pen.At({0, -2}, 0, {1.7, 1.2}, can);
	}

	// A head on a plinth, shaped by the symbol. Whatever is neither circle nor square gets the
	// triangle.
	void DrawStatue(Pen &pen, Symbol symbol)
	{
		DrawBlock(pen, {22, 22, 12}, STONE, [&] {
			pen.Rect({4, 3}, {18, 9}, .6).Flat(Lit(STONE, .3)).Line(Dim(STONE, .3), .4);
		});
		const Point middle{0, 25};
		pen.Figure(
			[&] {
				pen.Limb({{0, 10}, {0, 16}}, {7, 5}).Fill(STONE, 1);
				if(symbol == Symbol::circle)
					pen.Oval(middle, 10, 9.4);
				else if(symbol == Symbol::square)
					pen.Rect(middle - Point{9.4, 8.4}, middle + Point{9.4, 8.4}, 3);
				else
					pen.Shape({middle + Point{0, -9.6}, middle + Point{12, 5}, middle + Point{7, 8},
								  middle + Point{-7, 8}, middle + Point{-12, 5}},
						3);
				// Fills the shape that the chosen branch has left on the pen. Each branch
				// therefore only outlines the head and must not fill it.
				pen.Fill(STONE, 2.4);
				pen.Oval(middle + Point{-3.4, 0}, 4.6, 5)
					.Flat(Dim(STONE, .2))
					.Line(Inked(STONE, .4), .5)
					.Oval(middle + Point{-3.8, -.2}, 2.2, 2.6)
					.Flat(Dim(STONE, .45));
				pen.Dot(middle + Point{5, 7}, 3, 1.5, Mix(GRASS_DARK, LEAF, .4));
			},
			INK_WALL, SCENERY_LINE);
	}

	// A crate is a little lower than wide: a size of 20 makes it 18 high. The second point moves
	// it within its tile, so that two can share one.
	void DrawCrate(Pen &pen, double size, Point moved = {}, bool open = false, Color wood = Lit(TIMBER, .3))
	{
		const auto face = [&](Color color) {
			// The color is captured by value because this drawing runs after the call that made it
			// has returned, when a reference to the parameter would be dangling. The pen outlives
			// it and can be a reference.
			return [=, &pen] {
				pen.Rect({1, 1}, {size - 1, size * .9 - 1}, .4).Flat(Dim(color, .2));
				// Three boards share the height less 4.4, and each ends .4 short of the next. At
				// size 20 the first goes from 2.4 to 6.53 and the second starts at 6.93; the dark
				// ground shows in between.
				for(int i = 0; i < 3; i++)
					pen.Rect({2.4, 2.4 + i * (size * .9 - 4.4) / 3}, {size - 2.4, 2 + (i + 1) * (size * .9 - 4.4) / 3},
						   .2)
						.Flat(color);
				// The brace comes before the frame, which covers its two ends.
				pen.Limb({{2.6, 2.8}, {size - 2.6, size * .9 - 2.8}}, {2})
					.Flat(Lit(color, .2))
					.Line(Inked(color, .3), .35);
				pen.Rect({.8, .8}, {size - .8, size * .9 - .8}, .4)
					.Line(Lit(color, .2), 1.7)
					.Rect({1.8, 1.8}, {size - 1.8, size * .9 - 1.8}, .4)
					.Line(Inked(color, .3), .3);
			};
		};
		// The right face gets darker wood, since the boards cover that whole face and have to
		// bring their own shade. The top is either a dark hole within a rim of 2, or closed with
		// seams at each quarter of its depth.
		DrawBlock(pen, {size, size, size * .9, moved}, wood, face(wood), face(Dim(wood, .22)), [&] {
			if(open)
				pen.Rect({-size / 2 + 2, -size / 2 + 2}, {size / 2 - 2, size / 2 - 2}, .4).Flat(Inked(wood, .6));
			else
				for(int i = 1; i < 4; i++)
					pen.Stroke({{-size / 2, -size / 2 + i * size / 4}, {size / 2, -size / 2 + i * size / 4}},
						Dim(wood, .2), .5);
		});
	}
}

// Paints a structure by its number.
using Tile = std::function<void(int number, std::function<void(Pen &)> paint)>;

// Blocks of cement, bare and with something on them.
static void PaintCement(const Tile &tile)
{
	// Two heights occur among these blocks, 32 and 16. A drawing on a wall has to fit the height
	// of its own block.
	tile(2, [](Pen &pen) { DrawCementBlock(pen, 40 - 8, CEMENT); });
	tile(32, [](Pen &pen) { DrawCementBlock(pen, 40 - 8, CEMENT, {}, {}, true); });
	tile(1, [](Pen &pen) {
		DrawCementBlock(pen, 32, CEMENT, [&] {
			pen.Stroke({{8, 26}, {12, 20}, {10, 14}, {15, 9}}, Dim(CEMENT, .4), .7)
				.Dot({24, 20}, 2, 1.6, Dim(CEMENT, .25));
		});
	});
	tile(4, [](Pen &pen) {
		DrawCementBlock(pen, 32, CEMENT, [&] {
			pen.Rect({9, 10}, {23, 22}, 1).Flat(DARK_TIN).Line(INK_WALL, .5);
			for(double x : {12., 16., 20.})
				pen.Stroke({{x, 10.6}, {x, 21.4}}, STEEL, 1.2);
		});
	});
	tile(33, [](Pen &pen) { DrawCementBlock(pen, 16, CEMENT); });
	tile(38, [](Pen &pen) { DrawCementBlock(pen, 16, CEMENT, {}, {}, true); });
	tile(3, [](Pen &pen) {
		DrawCementBlock(pen, 16, CEMENT, [&] { pen.Stroke({{18, 14}, {20, 9}, {17, 5}}, Dim(CEMENT, .4), .7); });
	});
	// The height is given to the block and again to the stripes, and the two must agree. For 32
	// the band goes from 24 to 31, for 16 from 8 to 15.
	tile(5, [](Pen &pen) {
		DrawCementBlock(
			pen, 32, CEMENT, [&] { DrawStripes(pen, 32); }, [&] { DrawStripes(pen, 32); });
	});
	tile(6, [](Pen &pen) {
		DrawCementBlock(
			pen, 16, CEMENT, [&] { DrawStripes(pen, 16); }, [&] { DrawStripes(pen, 16); });
	});
	tile(34, [](Pen &pen) { DrawCementBlock(pen, 16, Mix(CEMENT, TILE_RED, .65)); });
	// Anything that sticks out of a block looks as if it could be taken, so these are sunk into it.
	const auto lid = [](Pen &pen, double size, Color color) {
		// Draws around the origin, so it has to run on a floor moved to the block's top. The inner
		// oval is 1 smaller and shifted by .5, which leaves a rim of .5 on one side and 1.5 on the
		// other, like the shaded wall of a hollow.
		pen.Oval({}, size, size).Flat(Dim(CEMENT, .3)).Oval({.5, .5}, size - 1, size - 1).Flat(color);
	};
	// The lid is captured by copy, so the painter still works if it is run after this function has
	// returned.
	tile(35, [lid](Pen &pen) {
		DrawCementBlock(pen, 16, CEMENT);
		pen.OnFloor({0, 16}, [&] {
			lid(pen, 8, Mix(CEMENT, YELLOW, .5));
			for(double x : {-3., 0., 3.})
				pen.Stroke({{x, -7}, {x, 7}}, Dim(CEMENT, .3), 1);
		});
	});
	// Both numbers get the same picture; they are listed as each other's mirror in PaintFamily.
	for(int number : {36, 172})
		tile(number, [lid](Pen &pen) {
			DrawCementBlock(pen, 16, CEMENT);
			pen.OnFloor({0, 16}, [&] {
				lid(pen, 10, Dim(CEMENT, .1));
				for(double x : {-5., 5.})
					for(double y : {-5., 0., 5.})
						pen.Dot({x, y}, 2, .9, Dim(CEMENT, .45));
			});
		});
	// A pair of mirrored tiles. The sign turns both the slant of the row of pipes and the side to
	// which they bend.
	for(const auto &[number, turned] : {std::pair{37, 1.}, {173, -1.}})
		tile(number, [turned](Pen &pen) {
			DrawCementBlock(pen, 16, Mix(CEMENT, TILE_RED, .65));
			for(double x : {-8., 1., 10.})
				pen.Figure(
					[&] {
						// The feet follow a slant of .2. The pipe at -8 starts at 11.4 and ends at
						// x -2 when the sign is 1, and starts at 14.6 and ends at x -14 when it is
						// -1.
						pen.Limb({{x, 13 + x * .2 * turned}, {x, 27}, {x + 6 * turned, 31}}, {4.4})
							.Fill(Lit(STEEL, .2), 1.2);
					},
					INK_WALL, SCENERY_LINE);
		});
}

// The screens are dark here; what they show is a picture of its own.
static void PaintRepeaters(const Tile &tile)
{
	const auto stand = [](Pen &pen, Point at, Color trim) {
		DrawBlock(pen, {28, 28, 2, {0, -2}, 1, 0}, Dim(CEMENT, .2));
		pen.At(at, 0, {1, 1}, [&] { DrawRepeater(pen, trim); });
	};
	tile(125, [=](Pen &pen) { stand(pen, {6.5, 4.75}, BLUE); });
	tile(130, [=](Pen &pen) { stand(pen, {-.5, 4.75}, ORANGE); });
	tile(132, [=](Pen &pen) { stand(pen, {2.5, 3.75}, DARK_TIN); });
	tile(168, [](Pen &pen) {
		DrawTable(pen, 26, 20, 18, Lit(TIMBER, .1), false);
		// The same repeater at about a third of its size, painted after the table so that it
		// stands on top.
		pen.At({3.6, 25}, 0, {.36, .36}, [&] { DrawRepeater(pen, RED); });
	});
}

// Fridges, asleep and open.
static void PaintFridges(const Tile &tile, Album &album)
{
	tile(126, [](Pen &pen) { DrawShutFridge(pen, YELLOW_FRIDGE); });
	tile(127, [](Pen &pen) { DrawShutFridge(pen, GREY_FRIDGE); });
	tile(139, [](Pen &pen) { DrawShutFridge(pen, BLUE_FRIDGE); });
	// Each open fridge has two tiles that differ only in the flicker. The numbers of a pair need
	// not be neighbors: the blue one has 143 and 112.
	for(int flicker : {0, 1})
	{
		tile(flicker ? 109 : 108, [=](Pen &pen) { DrawOpenFridge(pen, YELLOW_FRIDGE, flicker); });
		tile(flicker ? 112 : 143, [=](Pen &pen) { DrawOpenFridge(pen, BLUE_FRIDGE, flicker); });
		// Only the gray fridge has its door in the tile itself, painted after the fridge and so
		// over it.
		tile(flicker ? 106 : 105, [=](Pen &pen) {
			DrawOpenFridge(pen, GREY_FRIDGE, flicker);
			DrawFridgeDoor(pen, GREY_FRIDGE);
		});
	}
	// The origin is the place of the fridge. Each part is moved to where the game attaches it.
	album.Into("structure");
	// There are door pictures for yellow and blue only, as the tiles of the gray fridge already
	// contain theirs. The point given with each picture is its shift.
	album.Picture("yellow-fridge-door.png", {32, -15}, [](Pen &pen) { DrawFridgeDoor(pen, YELLOW_FRIDGE); });
	album.Picture("blue-fridge-door.png", {37, -14}, [](Pen &pen) { DrawFridgeDoor(pen, BLUE_FRIDGE); });
	album.Picture("yellow-fridge-top.png", {-3, -17}, [](Pen &pen) { DrawFridgeFrame(pen, YELLOW_FRIDGE); });
	album.Picture("blue-fridge-top.png", {-2, -12}, [](Pen &pen) { DrawFridgeFrame(pen, BLUE_FRIDGE); });
	album.Picture("gray-fridge-top.png", {-7, -26}, [](Pen &pen) { DrawFridgeFrame(pen, GREY_FRIDGE); });
}

// Toilets and basins.
static void PaintBath(const Tile &tile)
{
	for(const auto &[number, color] : {std::pair{141, Mix(TIN, EARTH, .3)}, {142, WHITE}, {394, Lit(STEEL, .4)}})
		tile(number, [color = color](Pen &pen) {
			// The tank is moved right and up, to the back of the tile, and painted first so that
			// the bowl can overlap it.
			DrawBlock(pen, {15, 6, 24, {6, 4}, 1.4}, color, [&] {
				pen.Limb({{11, 20}, {13, 20}}, {1.3}).Flat(STEEL).Line(INK_WALL, .3);
			});
			pen.Figure(
				[&] {
					pen.Blob({{-9, 1}, {-6, -6}, {2, -7}, {7, -2}, {6, 5}, {-6, 6}}).Fill(color, 1.8);
					pen.Oval({-2, 8.4}, 10.6, 6, -.12)
						.Fill(color, 1)
						.Oval({-2, 9.4}, 10, 5.4, -.12)
						.Flat(Lit(color, .3))
						.Line(Dim(color, .25), .5);
					pen.Oval({-2, 9.4}, 6.4, 3.2, -.12)
						.Flat(Mix(GLASS, DUSK, .25))
						.Oval({-2.4, 8.8}, 5, 2.2, -.12)
						.Flat(Mix(GLASS, WHITE, .3));
				},
				INK_WALL, SCENERY_LINE);
		});
	// Takes the middle of the basin on the picture, so the callers pass the height of their block
	// as y, 17 or 16. It has to come after the block, whose top would hide it.
	const auto sink = [](Pen &pen, Point at) {
		pen.Oval(at, 8, 4)
			.Flat(Dim(STEEL, .1))
			.Line(INK_WALL, .5)
			.Oval(at + Point{0, -.6}, 6.6, 3)
			.Flat(Mix(GLASS, WHITE, .3));
		pen.Figure(
			[&] {
				pen.Limb({at + Point{7, 3.4}, at + Point{7, 9}, at + Point{2, 9.6}, at + Point{1, 6.6}}, {1.6})
					.Fill(Lit(STEEL, .4), .5);
			},
			INK_WALL, .5);
	};
	tile(144, [=](Pen &pen) {
		DrawBlock(pen, {28, 22, 17}, Mix(GLASS, TIN, .6), [&] {
			DrawCupboardDoor(pen, {2, 2}, {13.6, 14}, Mix(GLASS, TIN, .6), true);
			DrawCupboardDoor(pen, {14.4, 2}, {26, 14}, Mix(GLASS, TIN, .6), false);
		});
		sink(pen, {-1, 17});
	});
	tile(178, [=](Pen &pen) {
		DrawBlock(pen, {23, 20, 16, {}, 3}, WHITE, [&] {
			pen.Limb({{4, 11}, {19, 11}}, {1.2}).Flat(STEEL).Line(INK_WALL, .3);
			pen.Rect({6.4, 2.4}, {15, 11.6}, 1).Flat(Mix(GLASS, BLUE, .25)).Line(INK_WALL, .4);
			pen.Stroke({{6.8, 4.8}, {14.6, 4.8}}, WHITE, .9);
		});
		sink(pen, {-.6, 16});
	});
}

// Things that take up only a corner of their tile.
static void PaintSmallThings(const Tile &tile)
{
	tile(215, [](Pen &pen) {
		DrawBarrel(pen, {12, 0}, 1, TIMBER, [&] {
			pen.Oval({0, 15.6}, 5.8, 2.3).Flat(WATER).Stroke({{-3, 15.8}, {0, 16.3}, {2, 15.8}}, WATER_LIGHT, .6);
		});
	});
	tile(217, [](Pen &pen) {
		DrawStool(pen, {12, 0}, TIMBER);
		// The stool was shifted by 12, and these points repeat that shift, hence the middle at x
		// 12. The foot at 13 lies within the seat, which spans 8.7 to 14.9.
		pen.Figure(
			[&] {
				pen.Shape({{6, 13}, {18, 13}, {20, 18.4}, {4, 18.4}}, 1.6).Fill(WHITE, 1);
				pen.Oval({12, 18.4}, 8, 3).Flat(WATER_LIGHT).Line(Mix(BLUE, WHITE, .3), .8);
			},
			INK_WALL, SCENERY_LINE);
	});
	tile(203, [](Pen &pen) { DrawStool(pen, {12, 0}, TILE_RED); });
	tile(204, [](Pen &pen) {
		pen.Shadow({13, 0}, 9, 4.4);
		pen.Figure(
			[&] {
				pen.Shape({{7, 0}, {17, 0}, {18.6, 13}, {5.4, 13}}, 1.4).Fill(Mix(LEAF, STEEL, .5), 1.4);
				pen.Oval({12, 13}, 6.6, 2.8).Flat(Inked(STEEL, .6)).Line(Lit(STEEL, .3), .7);
				pen.Oval({11, 14}, 2.6, 2).Fill(WHITE, .5);
			},
			INK_WALL, SCENERY_LINE);
	});
	tile(216, [](Pen &pen) { DrawPottedPlant(pen, {12, -1}, 1); });
	tile(213, [](Pen &pen) { DrawStool(pen, {0, 6}, Mix(BLUE, TIN, .3)); });
	tile(214, [](Pen &pen) { DrawPottedPlant(pen, {0, 6}, 1, 1); });
	tile(240, [](Pen &pen) {
		pen.Shadow({4, -2}, 27, 12);
		pen.Figure(
			[&] {
				pen.Limb({{-14, -3}, {-2, 3}}, {13, 15}).Fill(STONE, 2.4);
				// Each finger starts 3.4 lower than the one before and is painted over it, so they
				// overlap from back to front. The first starts at 3, 8 and the last at 7.2, -2.2.
				for(int finger = 0; finger < 4; finger++)
					pen.Limb({{3. + finger * 1.4, 8. - finger * 3.4}, {13. + finger, 12. - finger * 3.4},
								 {19., 6.4 - finger * 3.4}},
						   {5.4, 5, 4.4})
						.Fill(STONE, 1.4);
				pen.Limb({{-1, 8}, {3, 17}, {8, 20}}, {6, 5.4, 4.6}).Fill(STONE, 1.6);
				pen.Stroke({{-11, 2}, {-8, -2}, {-10, -6}}, Inked(STONE, .4), .6);
				for(Point moss : {Point{-9, -8}, Point{-3, -5}, Point{2, 10}})
					pen.Dot(moss, 3.4, 1.8, Mix(GRASS_DARK, LEAF, .4));
			},
			INK_WALL, SCENERY_LINE);
	});
	tile(195, [](Pen &pen) {
		pen.Shadow({2, 2}, 28, 10);
		// The lower shelf comes first, since the legs of the upper one stand on it: they reach
		// from 14 to 24, those below from 0 to 10.
		for(double y : {10., 24.})
		{
			pen.Figure(
				[&] {
					for(Point foot : {Point{-27, .6}, Point{27, .6}, Point{0, -6}})
						pen.Limb({foot + Point{0, y - 10}, foot + Point{0, y}}, {2.6}).Fill(TIMBER, .5);
					// Only leaves the outline on the pen. What follows the call decides whether it
					// is joined, filled or flat.
					const auto board = [&](double up) {
						pen.Shape({{-29, up}, {0, up - 7.4}, {29, up}, {0, up + 14}}, .6);
					};
					// Joined with a copy 2 lower, this makes the edge of the board. The same
					// outline is then drawn once more in a lighter color as its upper surface.
					board(y);
					pen.Also();
					board(y - 2);
					pen.Fill(TIMBER, 1);
					board(y);
					pen.Flat(Lit(TIMBER, .35));
				},
				INK_WALL, SCENERY_LINE);
			// Three goods on each board, 11 apart, the middle one 2 higher. Adding the board's
			// height to the index shifts the colors: the board at 10 begins with glass, the one at
			// 24 with the apple color.
			for(int i = 0; i < 3; i++)
				pen.Figure(
					[&] {
						const Point at{-11. + i * 11, y + i % 2 * 2};
						pen.Rect(at + Point{-2, 0}, at + Point{2, 5.4}, 1)
							.Fill(std::array{APPLE, GLASS, STRAW}[(i + int(y)) % 3], .7);
					},
					INK_WALL, .45);
		}
	});
}

// Things that block the view.
static void PaintHighFurniture(const Tile &tile)
{
	struct Tall
	{
		int number;
		Color color;
		int kind; // 0 doors, 1 books, 2 jars; of metal: 3 boxes, 4 fewer boxes, 5 nothing, 6 cartons, 7 tools
	};
	for(const Tall &each : {Tall{52, Lit(TIMBER, .12), 0}, {128, Dim(TIMBER, .08), 0}, {201, TIMBER, 1},
			{131, Lit(BARK, .1), 1}, {136, Lit(TIMBER, .3), 2}, {140, Mix(LEAF, TIN, .4), 0}, {30, STEEL, 3},
			{61, STEEL, 4}, {339, STEEL, 5}, {340, STEEL, 6}, {341, STEEL, 7}})
		tile(each.number, [each](Pen &pen) {
			const Color color = each.color;
			const bool metal = each.kind >= 3;
			DrawBlock(
				pen, {27, 22, 36}, color,
				[&] {
					// Cupboards with doors end here, so the open back and the shelves below are
					// never painted for them.
					if(each.kind == 0)
					{
						DrawCupboardDoor(pen, {1.6, 9}, {13.2, 35}, color, true);
						DrawCupboardDoor(pen, {13.8, 9}, {25.4, 35}, color, false);
						DrawDrawer(pen, {1.6, 1.6}, {25.4, 8}, color, 2);
						return;
					}
					pen.Rect({1.6, 1.6}, {25.4, 35.4}, .4).Flat(metal ? Inked(color, .5) : Inked(color, .35));
					for(int row = 0; row < 4; row++)
					{
						// Shelves are 8.4 apart, at 2, 10.4, 18.8 and 27.2. Goods have to stay
						// below the next shelf, or below 35.4 in the top row.
						const double y = 2 + row * 8.4;
						// Kind 5 matches none of these cases and keeps its shelves empty. Kind 4
						// has boxes only in rows 1 and 3. Where the row enters a seed or a color
						// index, it keeps the rows from looking alike.
						if(each.kind == 1)
							DrawBooks(pen, 2.2, 24.8, y, 7, row * 3);
						else if(each.kind == 2)
							for(int jar = 0; jar < 4; jar++)
								pen.Rect({3.2 + jar * 5.6, y}, {7. + jar * 5.6, y + 4.6 + (jar + row) % 2}, .9)
									.Flat(std::array{APPLE, STRAW, GLASS, LILAC}[(jar + row) % 4])
									.Line(INK_WALL, .3);
						else if(each.kind == 6)
							pen.Rect({3, y}, {12, y + 6}, .3)
								.Flat(Lit(EARTH, .2))
								.Line(INK_WALL, .35)
								.Rect({14, y}, {23, y + 5}, .3)
								.Flat(EARTH)
								.Line(INK_WALL, .35);
						else if(each.kind == 7)
							pen.Limb({{4, y + 1.2}, {12, y + 1.2}}, {1.6})
								.Flat(TIMBER)
								.Rect({12, y}, {15, y + 3.4}, .4)
								.Flat(Lit(STEEL, .5))
								.Rect({17, y}, {24, y + 4.6}, .5)
								.Flat(RED)
								.Line(INK_WALL, .3);
						else if(each.kind == 3 || (each.kind == 4 && row % 2))
							for(int box = 0; box < 3; box++)
								pen.Rect({3. + box * 7.2, y}, {9.4 + box * 7.2, y + 4 + (box + row) % 3}, .4)
									.Flat(std::array{ORANGE, TIN, BLUE, LEAF}[(box + row) % 4])
									.Line(INK_WALL, .35);
						// The board takes up the unit below the goods, so that they stand on it
						// rather than in it.
						pen.Rect({1.4, y - 1}, {25.6, y}, .1).Flat(Lit(color, .3));
					}
				},
				{}, each.kind == 5 ? Draw([&] {}) : Draw{});
		});
	tile(40, [](Pen &pen) {
		DrawBlock(pen, {25, 25, 2}, STONE);
		pen.Figure(
			[&] {
				// The pipe starts at 30, below the top of the body at 34, and comes first, so the
				// body hides its lower end.
				pen.Limb({{6, 30}, {6, 46}}, {4}).Fill(STEEL, 1);
				pen.Shape({{-11, 0}, {11, 0}, {11, 34}, {-11, 34}}, 4)
					.Also()
					.Oval({0, .6}, 11, 4.4)
					.Also()
					.Oval({0, 34}, 11, 4)
					.Fill(Mix(TILE_RED, TIN, .2), 2.6)
					.Shine(1.4, .3);
				// The glow is wider than the opening and is cut off at its edges by Inside.
				pen.Rect({-7, 5}, {3, 13}, 1.4).Flat(Inked(TILE_RED, .6)).Inside([&] {
					pen.Glow({-2, 6}, 7, 7, Fade(ORANGE, 1));
				});
				pen.Oval({-2, 23}, 4.4, 4.4).Flat(WHITE).Line(INK, .5).Stroke({{-2, 23}, {0, 25.4}}, RED, .9);
			},
			INK_WALL, SCENERY_LINE);
	});
	tile(133, [](Pen &pen) {
		DrawTable(pen, 22, 21, 20, TIMBER, false);
		// Painted before the lamp, so the light is behind the shade and does not wash it out.
		pen.Glow({0, 33}, 18, 15, Fade(YELLOW, .5));
		pen.Figure(
			[&] {
				pen.Limb({{0, 21}, {0, 30}}, {3, 1.6}).Fill(Mix(BLUE, TIN, .4), .6);
				pen.Shape({{-7.4, 29}, {7.4, 29}, {4.6, 39}, {-4.6, 39}}, 1).Fill(Lit(STRAW, .5), 1);
			},
			INK_WALL, SCENERY_LINE);
	});
	tile(134, [](Pen &pen) {
		DrawBlock(pen, {21, 20, 5}, Dim(TIMBER, .1));
		// Moved up by 5, the height of the base, to stand on it. It has to come second for the
		// same reason.
		DrawBlock(pen, {13, 11, 37, {0, 5}, 2, 0}, Dim(TIMBER, .1), [&] {
			pen.Rect({2, 4}, {10, 24}, .8)
				.Flat(Inked(BARK, .6))
				.Line(INK_WALL, .4)
				.Stroke({{6, 23}, {7, 12}}, STRAW, .7)
				.Dot({7, 11}, 1.9, 1.9, STRAW);
			pen.Dot({6, 33}, 4.4, 4.4, WHITE).Line(INK_WALL, .5).Stroke({{6, 36}, {6, 33}, {8.4, 32}}, INK, .7);
		});
	});
	struct Chest
	{
		int number;
		Color color;
		int rows;
	};
	for(const Chest &each : {Chest{135, TIMBER, 3}, {386, Lit(TIMBER, .25), 3}, {387, Mix(BLUE, TIN, .45), 3},
			{393, Dim(TIMBER, .12), 4}, {419, WHITE, 3}, {420, Mix(LEAF, TIN, .35), 4}})
		tile(each.number, [each](Pen &pen) {
			// Four rows need a higher chest, but its drawers are still the flatter ones: 6.75 from
			// one to the next against 7.33 for three rows.
			const double high = each.rows == 4 ? 30 : 25;
			DrawBlock(pen, {27, 22, high}, each.color, [&] {
				// The height less 3 is shared among the rows, with .8 between two drawers. In a
				// chest of 25, the first goes from 2 to 8.53 and the next starts at 9.33.
				for(int row = 0; row < each.rows; row++)
					DrawDrawer(pen, {1.6, 2 + row * (high - 3) / each.rows},
						{25.4, 1.2 + (row + 1) * (high - 3) / each.rows}, each.color, 2);
			});
			if(each.rows == 3)
				pen.Figure(
					[&] {
						pen.Limb({{-2, high}, {-2, high + 5}}, {3.4, 2.4}).Fill(GLASS, .6);
						// The number doubles as a condition: the middle flower has a turn of 0,
						// which counts as false and makes it yellow.
						for(double turn : {-.5, 0., .5})
							pen.Dot(Point{-2, high + 5} + Turn({0, 5}, turn), 1.6, 1.6, turn ? PETAL : YELLOW);
					},
					INK_WALL, .5);
		});
	tile(137, [](Pen &pen) { DrawBed(pen, true); });
	tile(138, [](Pen &pen) {
		DrawBlock(
			pen, {24, 20, 24, {}, 2}, HAIR_BLACK,
			[&] {
				pen.Rect({3, 3}, {21, 14}, 1)
					.Flat(Lit(HAIR_BLACK, .14))
					.Line(INK, .5)
					.Rect({6, 5}, {18, 11}, 1)
					.Flat(Inked(ORANGE, .3))
					.Inside([&] {
						pen.Glow({12, 5}, 9, 6, Fade(YELLOW, .9));
					});
				for(double x : {5., 10., 15., 20.})
					pen.Dot({x, 18.6}, 1.2, 1.2, TILE_RED).Line(INK, .3);
			},
			{},
			[&] {
				for(Point ring : {Point{-5, -4}, Point{6, 4}})
					pen.Oval(ring, 4, 4).Line(Lit(HAIR_BLACK, .4), 1);
			});
		pen.Figure(
			[&] {
				pen.Shape({{-9, 26}, {-1, 26}, {-.4, 32}, {-9.6, 32}}, 1.4).Fill(Mix(BLUE, TIN, .3), 1);
				pen.Limb({{-1, 30}, {4, 31}}, {1.4}).Flat(INK);
			},
			INK_WALL, SCENERY_LINE);
	});
}

// Things that can be jumped over.
static void PaintLowFurniture(const Tile &tile)
{
	tile(56, [](Pen &pen) { DrawBed(pen, false); });
	tile(146, [](Pen &pen) { DrawTable(pen, 27, 22, 16, TIMBER, true); });
	tile(176, [](Pen &pen) { DrawTable(pen, 27, 22, 16, Lit(TIMBER, .1), false); });
	struct Counter
	{
		int number, kind; // 0 laid, 1 bare, 2 a corner, 3 with hotplates
	};
	for(const Counter &each : {Counter{177, 0}, {175, 1}, {145, 2}, {179, 3}})
		tile(each.number, [each](Pen &pen) {
			const Color color = Mix(STRAW, TIN, .6);
			// A corner is as deep as it is wide, 30 instead of 20, so that a counter can go on
			// around it. Only there does the right face get a drawer.
			DrawBlock(
				pen, {30, each.kind == 2 ? 30. : 20., 17}, color,
				[&] {
					DrawCupboardDoor(pen, {2, 2}, {14.6, 13.4}, color, true);
					DrawCupboardDoor(pen, {15.4, 2}, {28, 13.4}, color, false);
				},
				[&] {
					if(each.kind == 2)
						DrawDrawer(pen, {2, 6}, {28, 13.4}, Dim(color, .2), 1);
				},
				[&] {
					// Half of the block's depth, since the top is drawn from its middle. It has to
					// change along with the depth given above.
					const double deep = each.kind == 2 ? 15 : 10;
					pen.Rect({-15, -deep}, {15, deep}, .6).Flat(Lit(TIMBER, .4));
					if(each.kind == 3)
						for(Point ring : {Point{-7, -3}, Point{5, -3}, Point{-7, 5}, Point{5, 5}})
							pen.Dot(ring, 3.2, 3.2, DARK_TIN).Oval(ring, 1.8, 1.8).Line(ORANGE, .7);
				});
			if(each.kind == 0)
			{
				pen.Figure(
					[&] {
						pen.Oval({-4, 18.6}, 5, 2.4).Fill(WHITE, .5);
						pen.Blob({{-7.4, 19}, {-6, 22.6}, {-1.6, 22.4}, {-.4, 19}}).Fill(EARTH, .8);
					},
					INK_WALL, .5);
				pen.Figure(
					[&] {
						pen.Shape({{5, 19}, {10, 19}, {9.4, 26}, {5.6, 26}}, 1).Fill(GLASS, .8);
					},
					INK_WALL, .5);
			}
		});
	tile(182, [](Pen &pen) {
		DrawBlock(
			pen, {28, 20, 9}, TIMBER,
			[&] {
				pen.Rect({5, 0}, {23, 6}, .4).Flat(Inked(BARK, .6));
			},
			{},
			[&] {
				for(double y : {-3.4, 3.4})
					pen.Stroke({{-14, y}, {14, y}}, Dim(TIMBER, .2), .5);
			});
	});
	tile(183, [](Pen &pen) { DrawCrate(pen, 20); });
	// Two halves of a couch that differ only in the end at which the arm is. The back is painted
	// first, then the seat before it, then the arm.
	for(const bool right : {false, true})
		tile(right ? 432 : 431, [right](Pen &pen) {
			const Color cloth = Mix(TILE_RED, ROSE, .35);
			DrawBlock(pen, {31, 6, 22, {8, 5}, 2}, cloth);
			DrawBlock(
				pen, {31, 18, 11, {0, -1}, 2, 0}, cloth,
				[&] {
					pen.Rect({.8, 1.6}, {30, 9.4}, 1.6).Line(Dim(cloth, .25), .6);
				},
				{},
				[&] {
					pen.Rect({-14.6, -8}, {14.6, 8}, 3).Flat(Lit(cloth, .25)).Line(Dim(cloth, .14), .5);
				});
			DrawBlock(pen, {5, 20, 16, right ? Point{13, -7.4} : Point{-14, 5.6}, 2, 0}, cloth);
		});
	struct Low
	{
		int number;
		double wide, deep, high;
		Color color;
		int kind; // 0 chair, 1 desk, 2 trunk, 3 drawers
	};
	// The drawings below use fixed coordinates, so entries of one kind share one size: chairs 15
	// by 14 by 10, desks 28 by 16 by 17, trunks 24 by 15 by 13, drawers 20 by 20 by 14. Another
	// size would need its front adapted.
	for(const Low &each : {Low{54, 15, 14, 10, TIMBER, 0}, {55, 15, 14, 10, TILE_RED, 0}, {57, 28, 16, 17, TIMBER, 1},
			{58, 28, 16, 17, Lit(STEEL, .3), 1}, {129, 24, 15, 13, BARK, 2}, {161, 15, 14, 10, LEAF, 0},
			{162, 15, 14, 10, BLUE, 0}, {163, 28, 16, 17, Lit(TIMBER, .3), 1}, {164, 24, 15, 13, Mix(BLUE, TIN, .4), 2},
			{165, 24, 15, 13, TILE_RED, 2}, {166, 20, 20, 14, TIMBER, 3}, {167, 20, 20, 14, WHITE, 3},
			{169, 15, 14, 10, STRAW, 0}, {170, 28, 16, 17, WHITE, 1}, {200, 24, 15, 13, Mix(LEAF, TIN, .3), 2},
			{360, 15, 14, 10, DARK_TIN, 0}, {361, 28, 16, 17, DARK_TIN, 1}, {433, 15, 14, 10, ROSE, 0},
			{434, 20, 20, 14, Mix(LILAC, TIN, .3), 3}})
		tile(each.number, [each](Pen &pen) {
			const Color color = each.color;
			// A chair is made of two blocks of its own and must leave before the single block for
			// the other kinds is painted.
			if(each.kind == 0)
			{
				// A chair with its back to the upper right.
				DrawBlock(pen, {each.wide, 3, 24, {6, 4}}, color, [&] {
					for(double x : {4., 7.5, 11.})
						pen.Stroke({{x, 13}, {x, 22}}, Inked(color, .3), 1);
				});
				// The seat comes after the back and covers its lower part; the bars start at 13,
				// above the seat's 10. The dark opening leaves 2 at each side as legs and 3 above
				// as the seat.
				DrawBlock(pen, {each.wide, each.deep, each.high, {}, 1, 0}, color, [&] {
					pen.Rect({2, -1}, {13, 7}, .4).Flat(Inked(BARK, .6));
				});
				return;
			}
			DrawBlock(pen, {each.wide, each.deep, each.high}, color, [&] {
				if(each.kind == 1)
				{
					pen.Rect({9, 0}, {27, 13}, .4).Flat(Inked(color, .65));
					// Drawers of 4 in steps of 4.6, from 1.4 up to 14.6. They end at x 8, just
					// left of the dark space for the knees that starts at 9.
					for(int row = 0; row < 3; row++)
						DrawDrawer(pen, {1.4, 1.4 + row * 4.6}, {8, 5.4 + row * 4.6}, color);
				}
				else if(each.kind == 2)
				{
					pen.Stroke({{0, 8}, {24, 8}}, Inked(color, .5), .6);
					for(double x : {5., 19.})
						pen.Rect({x - 1, 0}, {x + 1, 13}, .1).Flat(Lit(STEEL, .2));
					pen.Rect({10, 5.6}, {14, 10}, .8).Flat(STRAW).Line(INK_WALL, .4);
				}
				else
					DrawDrawer(pen, {2, 3}, {18, 11}, color, 2);
			});
		});
}

// Barriers, sandbags and crates.
static void PaintYard(const Tile &tile)
{
	tile(180, [](Pen &pen) {
		pen.Shadow({2, 0}, 22, 8);
		pen.Figure(
			[&] {
				// The posts follow the slope of the left wall, half a unit down for each to the
				// right. Their feet are at 6 for x -14 and at -8 for x 14, so the board between
				// them lies in the same plane.
				for(double x : {-14., 14.})
					pen.Limb({{x, -x * .5 - 1}, {x, -x * .5 + 20}}, {3}).Fill(STEEL, .8);
				pen.OnLeftWall({-20, 10}, [&] {
					pen.Rect({0, 8}, {40, 18}, 1).Flat(WHITE).Inside([&] {
						for(int i = -1; i < 6; i++)
							pen.Slab({i * 9., 8}, {4.5, 0}, {5, 10}).Flat(RED);
					});
				});
			},
			INK_WALL, SCENERY_LINE);
	});
	tile(181, [](Pen &pen) {
		pen.Shadow({3, -1}, 26, 11);
		// Rows of four, three and two bags. A row starts 5 further right than the one below, about
		// half of the 9.6 between bags, so each bag lies over a joint. Bag 0 of row 1 is at -9, 9.
		for(int row = 0; row < 3; row++)
			for(int bag = 0; bag < 4 - row; bag++)
				pen.Figure(
					[&] {
						pen.Oval({-14. + row * 5 + bag * 9.6, 6. + row * 5 - bag * 4.6 - row * 2}, 6.4, 3.9, -.3)
							.Fill(Dim(SAND, .06), 1.2);
					},
					INK_WALL, SCENERY_LINE);
	});
	tile(326, [](Pen &pen) { DrawCrate(pen, 15); });
	// The crate further up and left is behind the other and has to be painted first.
	tile(327, [](Pen &pen) {
		DrawCrate(pen, 14, {-6, 3});
		DrawCrate(pen, 14, {6, -2});
	});
	tile(328, [](Pen &pen) { DrawCrate(pen, 16, {}, true); });
	tile(414, [](Pen &pen) { DrawCrate(pen, 29); });
	tile(415, [](Pen &pen) { DrawCrate(pen, 29, {}, false, Mix(BLUE, TIN, .45)); });
	tile(416, [](Pen &pen) { DrawCrate(pen, 29, {}, false, Mix(TILE_RED, TIN, .3)); });
}

// Desks, cabinets, and what hums between them.
static void PaintOffice(const Tile &tile)
{
	tile(329, [](Pen &pen) {
		DrawBlock(
			pen, {24, 18, 22, {}, 2}, Lit(TIN, .2),
			[&] {
				DrawDrawer(pen, {2, 2}, {22, 8}, TIN);
				DrawDrawer(pen, {2, 9}, {22, 15}, TIN);
				pen.Rect({14, 17}, {22, 20.4}, .4).Flat(DARK_TIN).Dot({16, 18.7}, .7, .7, LEAF_LIGHT);
			},
			{},
			[&] {
				pen.Rect({-10, -7}, {6, 7}, .8).Flat(Mix(GLASS, DARK_TIN, .3));
				pen.Rect({-4, -5}, {4, 5}, .2).Flat(WHITE);
			});
	});
	tile(330, [](Pen &pen) {
		DrawBlock(pen, {20, 20, 20, {}, 2}, WHITE, [&] {
			pen.Dot({7, 14}, 1.4, 1.4, BLUE)
				.Dot({13, 14}, 1.4, 1.4, RED)
				.Rect({5, 6}, {15, 9.4}, .4)
				.Flat(Dim(TIN, .3));
		});
		pen.Figure(
			[&] {
				pen.Shape({{-6, 21}, {6, 21}, {8, 37}, {-8, 37}}, 4).Fill(Mix(GLASS, BLUE, .2), 1.6).Shine(1.2);
				pen.Stroke({{-7, 31}, {0, 30}, {7, 31}}, WHITE, .7);
			},
			INK_WALL, SCENERY_LINE);
	});
	for(const bool screen : {false, true})
		tile(screen ? 366 : 365, [screen](Pen &pen) {
			const Color wood = Lit(TIMBER, .3);
			DrawBlock(pen, {29, 20, 16}, wood, [&] {
				pen.Rect({9, 0}, {28, 12.6}, .4).Flat(Inked(wood, .6));
				for(int row = 0; row < 2; row++)
					DrawDrawer(pen, {1.4, 1.4 + row * 6.4}, {8.4, 7 + row * 6.4}, wood);
			});
			// The screen is moved up by 17, just above the desk's height of 16. Without a screen,
			// a sheet of paper lies there instead.
			if(screen)
				DrawBlock(pen, {15, 5, 13, {0, 17}, 1.4, 0}, DARK_TIN, [&] {
					pen.Rect({1.4, 1.8}, {13.6, 11.4}, .8)
						.Flat(Mix(GLASS, WHITE, .2))
						.Stroke({{3, 9}, {9, 9}}, BLUE, .8)
						.Stroke({{3, 6.6}, {11, 6.6}}, BLUE, .8);
				});
			else
				pen.Figure(
					[&] {
						pen.Shape({{-8, 18}, {0, 14.4}, {7, 18}, {-1, 21.6}}, .4).Fill(WHITE, .3);
					},
					INK_WALL, .45);
		});
	struct Cabinet
	{
		int number;
		Color color;
		bool glass, open;
	};
	for(const Cabinet &each : {Cabinet{367, Mix(STEEL, TIN, .4), false, false}, {331, STEEL, false, false},
			{332, Mix(LEAF, STEEL, .5), false, false}, {362, STEEL, false, true}, {363, Lit(STEEL, .2), true, false}})
		tile(each.number, [each](Pen &pen) {
			DrawBlock(pen, {22, 21, 33}, each.color, [&] {
				if(each.glass)
				{
					pen.Rect({2, 2}, {20, 31}, .8).Flat(Mix(GLASS, DARK_TIN, .2)).Line(INK_WALL, .5);
					// Rows are 9.4 apart and books at most .96 of 7.4 high, so they stay clear of
					// the row above.
					for(int row = 0; row < 3; row++)
						DrawBooks(pen, 3, 19, 3 + row * 9.4, 7.4, row * 2);
					// The reflection comes after the books, as it is on the glass before them.
					pen.Shape({{3, 12}, {12, 31}, {5, 31}, {3, 26}}, .1).Flat(Fade(WHITE, .45));
				}
				else
					for(int row = 0; row < 4; row++)
						DrawDrawer(pen, {1.6, 1.8 + row * 7.8}, {20.4, 8.6 + row * 7.8}, each.color);
			});
			// The open drawer is a block of its own, moved to the left and painted over the closed
			// front. The four closed drawers are drawn in either case.
			if(each.open)
				DrawBlock(
					pen, {20, 9, 6, {-7.6, 15.4}, .6, 0}, Lit(each.color, .15),
					[&] {
						pen.Dot({10, 3}, .9, .9, STRAW);
					},
					{},
					[&] {
						// For negative odd numbers the remainder is -1, which still counts as
						// true, so the two colors alternate across zero as well.
						for(int i = -3; i < 4; i++)
							pen.Rect({-9, i * 1.2}, {9, i * 1.2 + .8}, .1).Flat(i % 2 ? WHITE : Mix(STRAW, WHITE, .4));
					});
		});
}

// Blocks of machinery, with what their front shows.
static void PaintMachines(const Tile &tile)
{
	struct Machine
	{
		int number, kind; // 0 fan, 1 hatch, 2 lamps, 3 coil, 4 dial, 5 vents, 6 no machine but a bale of straw
	};
	for(const Machine &each : {Machine{335, 0}, {336, 1}, {337, 2}, {368, 3}, {369, 4}, {370, 5}, {417, 6}})
		tile(each.number, [each](Pen &pen) {
			// The bale shares the block with the machines and differs by its color and by the
			// default case below.
			const Color hull = each.kind == 6 ? STRAW : Mix(STEEL, TIN, .4);
			DrawBlock(pen, {27, 25, 26, {}, 2}, hull, [&] {
				switch(each.kind)
				{
					case 0:
						pen.Dot({13.5, 13}, 9, 9, DARK_TIN).Line(INK, .5);
						// Four blades at a distance of 4 from the hub, a quarter turn apart; blade
						// 2 is at 9.5, 13. Each is tilted .5 more than its direction, which gives
						// the fan its twist.
						for(int i = 0; i < 4; i++)
							pen.Oval(Point{13.5, 13} + Turn({4, 0}, i * PI / 2), 3.6, 2, i * PI / 2 + .5)
								.Flat(Lit(STEEL, .3));
						break;
					case 1: pen.Rect({4, 4}, {23, 22}, 4).Flat(Mix(ORANGE, TIN, .2)).Line(INK, .5); break;
					case 2:
						pen.Rect({3, 4}, {24, 22}, 1).Flat(DARK_TIN).Line(INK, .5);
						// Three by three lamps, with the remainder as column and the quotient as
						// row. Lamp 5 is in column 2 and row 1, at 19, 13. The color goes by
						// column.
						for(int i = 0; i < 9; i++)
							pen.Dot(
								{7. + i % 3 * 6, 8. + i / 3 * 5}, 1.4, 1.4, std::array{RED, YELLOW, LEAF_LIGHT}[i % 3]);
						break;
					case 3:
						for(int i = 0; i < 5; i++)
							pen.Limb({{5, 5. + i * 4}, {22, 6. + i * 4}}, {2.8})
								.Flat(ORANGE)
								.Line(Inked(ORANGE, .5), .4);
						break;
					case 4:
						pen.Oval({13, 14}, 6, 6).Flat(WHITE).Line(INK, .6).Stroke({{13, 14}, {16, 18}}, RED, 1);
						break;
					case 5:
						for(double y : {6., 10., 14., 18.})
							pen.Limb({{4, y}, {23, y}}, {2}).Flat(Inked(hull, .6));
						break;
					default:
						// Thirty stalks spread by remainders: stalk 4 starts at 4, 22. The steps
						// of x repeat after 25 and those of y after 23, so no two of them
						// coincide.
						for(int i = 0; i < 30; i++)
							pen.Stroke({{i * 7 % 25 + 1., i * 5 % 23 + 2.}, {i * 7 % 25 + 3.4, i * 5 % 23 + 2.6}},
								i % 2 ? Dim(STRAW, .25) : Lit(STRAW, .5), .6);
						for(double x : {7., 19.})
							pen.Stroke({{x, 0}, {x, 26}}, BARK, 1);
						break;
				}
			});
		});
}

// Signs, lamps, statues and other sights.
static void PaintStreet(const Tile &tile)
{
	tile(354, [](Pen &pen) {
		pen.Shadow({1, 0}, 13, 5);
		pen.Figure(
			[&] {
				// The feet drop by half a unit for each unit to the right, at 4.5 and -4.5, to
				// stay in the plane of the sign on the left wall.
				for(double x : {-9., 9.})
					pen.Limb({{x, -x * .5}, {x, -x * .5 + 24}}, {2}).Fill(STEEL, .6);
				pen.OnLeftWall({-14, 7}, [&] {
					pen.Rect({0, 14}, {28, 30}, 1)
						.Flat(YELLOW)
						.Line(INK, .8)
						.Dot({9, 22}, 3, 3, RED)
						.Rect({15, 19}, {21, 25}, .5)
						.Flat(BLUE);
				});
			},
			INK_WALL, SCENERY_LINE);
	});
	tile(355, [](Pen &pen) {
		pen.Shadow({1, 0}, 8, 4);
		pen.Glow({0, 26}, 16, 14, Fade(ORANGE, .7));
		pen.Figure(
			[&] {
				pen.Limb({{0, 0}, {0, 20}}, {3.4}).Fill(STEEL, .8);
				pen.Rect({-4.4, 19}, {4.4, 22}, .6).Fill(DARK_TIN, .5);
				pen.Oval({0, 25}, 4, 4.4).Fill(ORANGE, 1).Shine(.8);
			},
			INK_WALL, SCENERY_LINE);
	});
	tile(356, [](Pen &pen) {
		pen.Shadow({2, -1}, 14, 6);
		pen.Figure(
			[&] {
				pen.Blob({{-8, 2}, {-7, 10}, {0, 13}, {7, 10}, {8, 3}, {4, 0}, {5, -4}, {-4, -4}, {-4, 0}})
					.Fill(Lit(TIN, .1), 1.6);
				for(double side : {-1., 1.})
					pen.Limb({{side * 6, 11}, {side * 13, 14}, {side * 15, 19}}, {3, 2, .8}).Fill(TIN, .7);
				pen.Dot({-3.4, 5}, 2, 2.4, Inked(BARK, .5)).Dot({3.4, 5}, 2, 2.4, Inked(BARK, .5));
			},
			INK_WALL, SCENERY_LINE);
	});
	tile(373, [](Pen &pen) { DrawStatue(pen, Symbol::circle); });
	tile(374, [](Pen &pen) { DrawStatue(pen, Symbol::square); });
	tile(375, [](Pen &pen) { DrawStatue(pen, Symbol::triangle); });
	tile(378, [](Pen &pen) {
		DrawBlock(
			pen, {30, 30, 24, {}, 3}, LEAF,
			[&] {
				// The leaves are in four rows, at 2, 7, 12 and 17, because 5 divides 20, while x
				// runs over the whole width. Leaf 3 is at 23, 17. The right face has fewer and
				// darker ones.
				for(int i = 0; i < 22; i++)
					pen.Oval({2. + i * 7 % 27, 2. + i * 5 % 20}, 1.7, 1.2)
						.Flat(i % 2 ? LEAF_DARK : Mix(LEAF, LEAF_LIGHT, .5));
			},
			[&] {
				for(int i = 0; i < 18; i++)
					pen.Oval({2. + i * 7 % 27, 2. + i * 5 % 20}, 1.7, 1.2).Flat(i % 2 ? LEAF_DARK : Dim(LEAF, .1));
			});
	});
	tile(385, [](Pen &pen) {
		DrawBlock(pen, {28, 26, 30, {0, 1}, 2}, Mix(STEEL, TIN, .3), [&] {
			pen.Dot({14, 14}, 12, 12, ORANGE)
				.Line(INK, .6)
				.Dot({14, 14}, 9.6, 9.6, Inked(DARK_TIN, .6))
				.Line(INK, .5)
				.Inside([&] {
					pen.Dot({16, 11}, 9, 9, Inked(DARK_TIN, .85));
				});
			// Eight bolts in a circle of 10.8, midway between the door's outer edge at 12 and its
			// glass at 9.6.
			for(int i = 0; i < 8; i++)
				pen.Dot(Point{14, 14} + Turn({10.8, 0}, i * PI / 4), .8, .8, Lit(STEEL, .5));
		});
	});
	tile(412, [](Pen &pen) {
		const Color wood = TIMBER;
		DrawBlock(pen, {29, 20, 17}, wood, [&] {
			pen.Rect({9, 0}, {28, 13.4}, .4).Flat(Inked(wood, .6));
			for(int row = 0; row < 2; row++)
				DrawDrawer(pen, {1.4, 1.4 + row * 6.6}, {8.4, 7.2 + row * 6.6}, wood);
		});
		static const Color PANELS[]{GLASS, ORANGE, ROSE, LEAF_LIGHT, LILAC};
		// The pages lie at fixed spots along the desk. Page 4 has a remainder of 3, which puts it
		// at x -6 and y 17.6 + .6. The last term follows x, so pages further right lie a little
		// lower.
		for(int page = 0; page < 8; page++)
			pen.OnFloor({-9. + page * 5 % 17, 17.6 + page % 4 * 1.4 - (page * 5 % 17 - 9) * .1}, [&] {
				// Turned inside of OnFloor, so each page rotates in the plane of the desk and not
				// in that of the picture.
				pen.At({}, page * .7, {1, 1}, [&] {
					pen.Figure(
						[&] {
							pen.Rect({-4, -5}, {4, 5}, .3).Flat(WHITE);
							// Two by two panels, column by remainder and row by quotient. Panel 3
							// goes from .2, .2 to 3.2, 4.2. The page number shifts the colors, so
							// neighboring pages differ.
							for(int i = 0; i < 4; i++)
								pen.Rect({-3.2 + i % 2 * 3.4, -4.2 + i / 2 * 4.4},
									   {-.2 + i % 2 * 3.4, -.2 + i / 2 * 4.4}, .2)
									.Flat(PANELS[(page + i) % 5]);
						},
						INK_WALL, .4);
				});
			});
		pen.Figure(
			[&] {
				pen.Shape({{7, 19}, {11, 19}, {11.6, 24}, {6.4, 24}}, .8).Fill(Mix(BLUE, TIN, .3), .6);
				for(double turn : {-.3, .1, .5})
					pen.Limb({{9, 23}, Point{9, 23} + Turn({0, 7}, turn)}, {1.1}).Flat(turn > .2 ? RED : YELLOW);
			},
			INK_WALL, .5);
	});
	tile(422, [](Pen &pen) {
		// A plain wall without depth, along the whole left edge of the tile. Its ledge reaches .4
		// past both ends, so that it runs on into a neighbor.
		pen.OnLeftWall({-32, 0}, [&] {
			pen.Rect({0, 0}, {32, 21}, .4)
				.Flat(Mix(LEAF, TIN, .5))
				.Line(INK_WALL, .5)
				.Rect({2, 2}, {30, 17}, .8)
				.Flat(Mix(LEAF, TIN, .62));
			pen.Rect({-.4, 19}, {32.4, 22}, .3).Flat(Lit(TIMBER, .2)).Line(INK_WALL, .4);
		});
	});
}

// Cans, heaps, and an old market stand.
static void PaintGarbage(const Tile &tile)
{
	tile(104, [](Pen &pen) {
		pen.Shadow({3, -1}, 25, 11);
		pen.Figure(
			[&] {
				// The two lower bags come first, then the one on top of them. Each has its knot
				// painted with it, so a later bag can cover the knot of an earlier one.
				for(Point bag : {Point{-9, 5}, Point{8, 4}, Point{0, 10}})
				{
					pen.Blob({bag + Point{-9, -6}, bag + Point{-8, 3}, bag + Point{0, 7}, bag + Point{8, 3},
								 bag + Point{9, -6}})
						.Fill(Mix(DARK_TIN, LEAF, .2), 2)
						.Shine(1, .25);
					pen.Shape({bag + Point{-2, 6}, bag + Point{0, 10}, bag + Point{2, 6}}, .4).Fill(DARK_TIN, .4);
				}
			},
			INK, SCENERY_LINE);
		// One bit of litter for each of the five colors. The index is used as it is, so the count
		// must not exceed the colors.
		for(int i = 0; i < 5; i++)
			pen.Figure(
				[&] {
					pen.Oval({-16. + i * 8, -4. + i % 2 * 2}, 1.9, 1.5)
						.Fill(std::array{APPLE, TIN, GLASS, STRAW, ORANGE}[i], .4);
				},
				INK_WALL, .4);
	});
	tile(171, [](Pen &pen) {
		DrawBlock(
			pen, {30, 22, 22, {}, 1.4}, Mix(LEAF, STEEL, .35),
			[&] {
				for(double x : {5., 12., 19., 26.})
					pen.Stroke({{x, 2}, {x, 18}}, Inked(LEAF, .3), 1.2);
			},
			{},
			[&] {
				pen.Rect({-15, -11}, {15, 11}, 1).Flat(Dim(LEAF, .25)).Stroke({{-15, 0}, {15, 0}}, Lit(LEAF, .3), .8);
			});
	});
	// Numbers 196 to 199 are the four states of DrawTin in order.
	for(int state = 0; state < 4; state++)
		tile(196 + state, [state](Pen &pen) { DrawTin(pen, state); });
	tile(202, [](Pen &pen) {
		pen.Shadow({2, 0}, 14, 6);
		pen.Figure(
			[&] {
				pen.Limb({{0, 0}, {0, 38}}, {2.4}).Fill(TIMBER, .6);
				for(double side : {-1., 1.})
					pen.Limb({{0, 2}, {side * 8, -1 - side}}, {2.2})
						.Fill(TIMBER, .5)
						.Limb({{0, 33}, {side * 7, 36}}, {1.8})
						.Fill(TIMBER, .5);
				pen.Oval({0, 39}, 2.2, 2.2).Fill(STRAW, .5);
				pen.Shape({{-9, 35}, {-4, 34}, {-3, 17}, {-11, 17}}, 1.4).Fill(Mix(BLUE, TIN, .2), 1);
				pen.Blob({{3, 37}, {8, 34}, {12, 36}, {7, 40}}).Fill(STRAW, .7);
			},
			INK_WALL, SCENERY_LINE);
	});
}

// High cabinets, vending machines and the tower; the tank and the wagon.
static void PaintTallAndBig(Album &album)
{
	// These go to the album directly and not through the tile function, since TALL counts on its
	// own: its numbers 1 to 5 are also used by structures.
	for(int i = 0; i < 5; i++)
		album.Tile(TALL, i + 1, [i](Pen &pen) {
			const Color color = std::array{TIMBER, Mix(LEAF, TIN, .35), WHITE, STEEL, Dim(BARK, .05)}[i];
			DrawBlock(pen, {27, 22, 61, {}, 1.4}, color, [&] {
				// Cabinets 1 and 3 are open, with five rows 12 apart; the others have doors above
				// two drawers.
				if(i % 2)
					for(int row = 0; row < 5; row++)
					{
						pen.Rect({1.8, 2 + row * 12.}, {25.2, 12.6 + row * 12}, .4).Flat(Inked(color, .4));
						// A conditional works as a statement here since both functions return
						// nothing. One cabinet gets books, seeded by row, and the other gets
						// boxes, for which a drawer with its knob will do.
						i == 1 ? DrawBooks(pen, 2.2, 24.8, 2.4 + row * 12, 9.4, row)
							   : DrawDrawer(pen, {3, 2.4 + row * 12}, {24, 10 + row * 12.}, EARTH);
					}
				else
				{
					DrawCupboardDoor(pen, {1.6, 18}, {13.2, 60}, color, true);
					DrawCupboardDoor(pen, {13.8, 18}, {25.4, 60}, color, false);
					DrawDrawer(pen, {1.6, 2}, {25.4, 9.4}, color, 2);
					DrawDrawer(pen, {1.6, 10}, {25.4, 17.4}, color, 2);
				}
			});
		});
	struct Vendor
	{
		int first;
		Symbol symbol;
	};
	// Three numbers in a row for each symbol, such as 8, 9 and 10. The first is off, the second
	// on, and the third is on with a parcel before it.
	for(const Vendor &each : {Vendor{8, Symbol::circle}, {12, Symbol::square}, {23, Symbol::triangle}})
		for(int state = 0; state < 3; state++)
			album.Tile(TALL, each.first + state, [=](Pen &pen) {
				DrawVendor(pen, each.symbol, state > 0);
				if(state == 2)
					pen.At({16, 2}, 0, {1, 1}, [&] { DrawParcel(pen, 9, Parcel::shut); });
			});
	album.Tile(TALL, 30, [](Pen &pen) {
		DrawBlock(pen, {24, 24, 56, {}, 2}, Mix(STEEL, TIN, .3), [&] {
			for(int i = 0; i < 4; i++)
				pen.Rect({4, 5. + i * 13}, {20, 14. + i * 13}, 1)
					.Flat(i % 2 ? DARK_TIN : ORANGE)
					.Line(INK, .5)
					.Dot({8, 9.5 + i * 13}, 1.6, 1.6, i % 2 ? RED : YELLOW);
		});
		pen.Glow({0, 92}, 17, 15, Fade(RED, .6));
		pen.Figure(
			[&] {
				pen.Limb({{0, 62}, {0, 88}}, {4, 2}).Fill(STEEL, 1);
				pen.Oval({0, 91}, 4.4, 4.4).Fill(RED, 1).Shine(.8);
			},
			INK_WALL, SCENERY_LINE);
	});
	album.Tile(BIG, 14, [](Pen &pen) {
		pen.Shadow({6, -2}, 38, 13);
		pen.Figure(
			[&] {
				// The outer legs stand at the back, with feet at 3 and 5; the inner two are
				// nearer, at -6. They lean inward, so a foot at -22 meets the tank at -17.6. The
				// tank is painted later and hides their upper ends.
				for(double x : {-22., -4., 14., 22.})
					pen.Limb({{x, x > 20 ? 5. : x < -20 ? 3. : -6.}, {x * .8, 46}}, {3.4}).Fill(BARK, 1);
				pen.Limb({{-20, 16}, {14, 34}}, {2}).Fill(BARK, .6).Limb({{14, 14}, {-20, 34}}, {2}).Fill(BARK, .6);
				pen.Shape({{-28, 44}, {28, 44}, {28, 82}, {-28, 82}}, 3)
					.Also()
					.Oval({0, 45}, 28, 9)
					.Fill(Lit(TIMBER, .1), 4)
					.Inside([&] {
						// Both the planks and the hoops are longer than the tank and are trimmed
						// to its outline, including the round bottom.
						for(double x = -24; x < 28; x += 6)
							pen.Stroke({{x, 34}, {x, 82}}, Inked(TIMBER, .25), .6);
						for(double y : {48., 70.})
							pen.Curve({{-30, y + 3}, {0, y - 6}, {30, y + 3}}).Line(STEEL, 2.4);
					});
				// Comes last because the roof has to cover the upper edge of the tank.
				pen.Shape({{-31, 82}, {0, 72}, {31, 82}, {0, 106}}, 2).Fill(TILE_RED, 3);
			},
			INK_WALL, SCENERY_LINE);
	});
	album.Tile(BIG, 15, [](Pen &pen) {
		pen.Shadow({5, -2}, 46, 18);
		const auto wheel = [&](Point at, double size) {
			pen.Figure(
				[&] {
					pen.Oval(at, size * .8, size).Line(BARK, 2.6).Oval(at, size * .2, size * .24).Fill(BARK, .6);
					// Each stroke goes through the hub from rim to rim, so four of them, an eighth
					// of a turn apart, make eight spokes. They are shorter across than upward, as
					// the wheel is seen at an angle.
					for(int i = 0; i < 4; i++)
						pen.Stroke({at - Point{std::cos(i * .785) * size * .7, std::sin(i * .785) * size * .9},
									   at + Point{std::cos(i * .785) * size * .7, std::sin(i * .785) * size * .9}},
							BARK, 1.4);
				},
				INK_WALL, SCENERY_LINE);
		};
		// The wheel on the far side is painted before the body, which hides part of it.
		wheel({26, 13}, 10);
		pen.Figure(
			[&] {
				DrawBox(pen, {{6, 2}, 34, 24, 20}, Lit(TIMBER, .1), 1);
				// The left face starts where the near corner, 6, 2, goes back by the width of 34
				// and up by half of that: at -28, 19. Moving or resizing the box means working
				// this out again. The right face starts at the corner itself.
				pen.OnLeftWall({-28, 19}, [&] {
					for(double y : {6., 12.})
						pen.Stroke({{0, y}, {34, y}}, Inked(TIMBER, .3), .8);
					for(double x : {2., 17., 32.})
						pen.Rect({x - 1.4, 0}, {x + 1.4, 21}, .3).Flat(BARK);
				});
				pen.OnRightWall({6, 2}, [&] {
					for(double y : {6., 12.})
						pen.Stroke({{0, y}, {24, y}}, Inked(TIMBER, .4), .8);
				});
				pen.Cloud({0, 42}, 33, 15, 11).Fill(STRAW, 4);
				// Loose straws over the heap. Straw 2 starts at -7, 46 and rises by 1; others are
				// level or fall, by the remainder of three. No two start at the same x, as there
				// are fewer than 59.
				for(int i = 0; i < 46; i++)
				{
					const Point at{-29. + i * 11 % 59, 32. + i * 7 % 21};
					pen.Stroke({at, at + Point{4, i % 3 - 1.}}, i % 2 ? Dim(STRAW, .22) : Lit(STRAW, .55), .7);
				}
			},
			INK_WALL, SCENERY_LINE);
		// The two near wheels come after the body and its straw and stand before them.
		wheel({-19, 12}, 11);
		wheel({0, 2}, 11);
		pen.Figure([&] { pen.Limb({{-29, 14}, {-44, 2}}, {2.6}).Fill(BARK, .6); }, INK_WALL, SCENERY_LINE);
	});
}

// The entry to this family: it paints each group in turn into the album. The other functions are
// local to the family and are reached from here.
void PaintFamily(Album &album)
{
	// Most groups see only this function and so cannot put a tile anywhere but among the
	// structures. It refers to the album and is used only during this call.
	const Tile tile = [&](int number, std::function<void(Pen &)> paint) {
		album.Tile(STRUCTURE, number, std::move(paint), unsigned(number));
	};
	// The fifteen blocks painted here are exactly those paired below. Most are their own mirror;
	// 36 and 172, and 37 and 173, stand for each other. A new block that has to keep its light
	// needs an entry too.
	PaintCement(tile);
	// When mirrored, they keep the light on the same side.
	for(const auto &[number, other] : std::vector<std::pair<int, int>>{{1, 1}, {2, 2}, {3, 3}, {4, 4}, {5, 5}, {6, 6},
			{32, 32}, {33, 33}, {34, 34}, {35, 35}, {38, 38}, {36, 172}, {37, 173}})
		album.Mirror(number, other);
	PaintRepeaters(tile);
	PaintFridges(tile, album);
	PaintBath(tile);
	PaintSmallThings(tile);
	PaintHighFurniture(tile);
	PaintLowFurniture(tile);
	PaintYard(tile);
	PaintOffice(tile);
	PaintMachines(tile);
	PaintStreet(tile);
	PaintGarbage(tile);
	// Takes the album itself, because its tiles are of the TALL and BIG sorts.
	PaintTallAndBig(album);
}
