// Walls, fences, doors and posters: everything that stands on the edge of a tile.

#include "../album.h"
#include "../land.h"
#include "../machines.h"

namespace {
	// Wall faces are drawn in front view, 32 units wide with heights measured up from the floor.
	// Bands start at -.35 and end at 32.35, so two neighbouring tiles overlap by .7 and no seam
	// shows between them.
	constexpr double END = 32.35, START = -.35; // faces overlap their neighbours a little

	// Returns the pen holding the strip it has just outlined, so the caller must chain Flat or
	// Stroke to get any paint from it.
	Pen &Band(Pen &pen, double low, double high) { return pen.Rect({START, low}, {END, high}, .01); }
	// A wall is painted twice from one style, once per edge, and the lit flag tells the two apart.
	// A colour that skips this call looks the same on both edges.
	Color Sunlit(Color color, bool lit) { return lit ? color : Dim(color, .17); }
	// The face painters call this last, because their bands start at height 0 and would paint over
	// the line.
	void Foot(Pen &pen, Color color) { pen.Stroke({{START, .1}, {END, .1}}, Mix(INK_WALL, color, .2), SCENERY_LINE); }

	// Faces of walls, seen from the front.
	void DrawBricks(Pen &pen, Color brick, double high = 40)
	{
		// This first coat stays visible as the mortar between the bricks. The bricks run past both
		// ends of the wall, which is why they are drawn inside the band.
		Band(pen, 0, high).Flat(Lit(brick, .3)).Inside([&] {
			// At the usual height of 40 this gives ten courses of 4 units. Another height need not
			// be a multiple of 4, since the top course is held by the band.
			for(int row = 0; row * 4. < high; row++)
				for(int i = -1; i < 4; i++)
				{
					// Odd rows shift by half a brick. Row 1 with i = -1 starts at x = -4 and fills
					// the left end; on even rows the same i lies wholly outside the wall.
					const double x = i * 8. + row % 2 * 4;
					// The bricks vary by arithmetic, not by chance, so the picture comes out the
					// same on each run. Row 0, brick 1 gives 5 % 4 = 1, so it turns to DUSK, by
					// .05 + 10 % 3 * .05 = .1. The + 8 keeps the second remainder from going
					// negative when i is -1.
					pen.Rect({x + .25, row * 4 + .25}, {x + 7.75, row * 4 + 3.75}, .4)
						.Flat(Mix(brick, (row * 3 + i * 5) % 4 ? DUSK : LIGHT, .05 + (row + i * 2 + 8) % 3 * .05));
				}
		});
		// A translucent strip, laid over the finished bricks so that they show through it as a
		// shadow under the top edge.
		Band(pen, high - 3.4, high).Flat(Fade(DUSK, .16));
		Foot(pen, brick);
	}
	// Draws upright boards, each `wide` units across; 6.4 gives five to a tile. Doors use it too,
	// with a lower height. With rough set, the boards get uneven tops, a gap at the floor and
	// nails.
	void DrawVertical(Pen &pen, Color wood, double wide, double high = 40, bool rough = false)
	{
		// The dark coat shows through the .6 gaps between boards, and above and below them when
		// they are rough.
		Band(pen, 0, high).Flat(Dim(wood, .3));
		for(int i = 0; i * wide < 32; i++)
		{
			// Rough boards lose 0, .9 or 1.8 units at the top in turn: board 1 gives 7 % 3 = 1, so
			// .9, and board 2 gives 14 % 3 = 2, so 1.8.
			const double x = i * wide, cut = rough ? (i * 7) % 3 * .9 : 0;
			pen.Rect({x + .3, rough ? .6 : 0}, {x + wide - .3, high - cut}, .3)
				.Flat(Mix(Lit(wood, .16), wood, i * 5 % 3 * .4));
			// One line of grain per board. Its ends move in steps of 3 and of 2 boards, so the
			// same grain returns only after six boards.
			pen.Stroke(
				{{x + wide * .4, high * .2 + i % 3 * 4}, {x + wide * .46, high * .56 + i % 2 * 5}}, Dim(wood, .16), .5);
			// The nail rows follow the height: 5 and 34 on a wall of 40, 5 and 30 on a door of 36.
			if(rough)
				for(double y : {5., high - 6})
					pen.Dot({x + wide / 2, y}, .55, .55, Inked(wood, .6));
		}
		Band(pen, high - 3.4, high).Flat(Fade(DUSK, .14));
		Foot(pen, wood);
	}
	// Takes no colour, unlike the other faces, so lit has to be applied here to the plaster, the
	// tiles and the border one by one.
	void DrawTilesOnWall(Pen &pen, bool lit)
	{
		Band(pen, 0, 40).Flat(Sunlit(Lit(PLASTER, .4), lit));
		const Color tile = Sunlit(Mix(GLASS, WHITE, .35), lit);
		// This darker coat remains as the grout. Four rows of 5.5 fill 22 of its 24 units, and the
		// border drawn later covers the rest.
		Band(pen, 0, 24).Flat(Dim(tile, .2));
		// The remainder test picks 4 of the 24 tiles for a bluer tone: (0,2), (2,3), (3,0) and
		// (5,1), no two of them in the same row or column.
		for(int x = 0; x < 6; x++)
			for(int y = 0; y < 4; y++)
				pen.Rect({x * 5.333 + .25, y * 5.5 + .3}, {x * 5.333 + 5.08, y * 5.5 + 5.2}, .5)
					.Flat((x * 3 + y) % 7 == 2 ? Mix(tile, BLUE, .3) : tile)
					.Stroke({{x * 5.333 + 1, y * 5.5 + 4.5}, {x * 5.333 + 3, y * 5.5 + 4.5}}, Fade(WHITE, .6), .5);
		Band(pen, 22.4, 24.2).Flat(Sunlit(Mix(BLUE, TIN, .4), lit));
		Band(pen, 36.6, 40).Flat(Fade(DUSK, .16));
		Foot(pen, tile);
	}
	// Paints from back to front: the upper colour over the full height, then the panelling over
	// its lower part, then the rail across the joint between them. Changing the order would leave
	// the joint open.
	void DrawPanels(Pen &pen, Color above, Color panel)
	{
		Band(pen, 0, 40).Flat(above);
		for(int stripe = 0; stripe < 8; stripe++)
			pen.Rect({stripe * 4. + .8, 19}, {stripe * 4. + 1.7, 40}, .1).Flat(Lit(above, .2));
		Band(pen, 0, 18).Flat(panel);
		for(int i = 0; i < 2; i++)
			pen.Rect({i * 16. + 2.4, 4}, {i * 16. + 13.6, 15}, .8).Flat(Lit(panel, .14)).Line(Dim(panel, .25), .5);
		// The rail spans 17 to 19. It hides the top of the panelling at 18 and meets the stripes,
		// which begin at 19.
		Band(pen, 17, 19).Flat(Lit(panel, .34)).Stroke({{START, 17}, {END, 17}}, Dim(panel, .3), .4);
		Band(pen, 0, 2.4).Flat(Dim(panel, .2));
		Band(pen, 36.6, 40).Flat(Fade(DUSK, .16));
		Foot(pen, panel);
	}
	void DrawMetal(Pen &pen, Color metal)
	{
		Band(pen, 0, 40).Flat(metal);
		for(int i = 0; i < 2; i++)
		{
			pen.Rect({i * 16. + .5, 3}, {i * 16. + 15.5, 36}, .8).Flat(Lit(metal, .16)).Line(Dim(metal, .25), .5);
			// Bolt positions are given for the left sheet, and i * 16 moves them onto the right
			// one. They sit 1.5 units in from the sides of a sheet that runs from .5 to 15.5.
			for(Point bolt : {Point{2, 5}, Point{14, 5}, Point{2, 34}, Point{14, 34}})
				pen.Dot(bolt + Point{i * 16., 0}, .6, .6, Dim(metal, .35));
		}
		Band(pen, 0, 3).Flat(Dim(metal, .3));
		Band(pen, 36.6, 40).Flat(Fade(DUSK, .16));
		Foot(pen, metal);
	}
	void DrawPartition(Pen &pen, Color cloth)
	{
		Band(pen, 0, 40).Flat(Lit(STEEL, .35));
		pen.Rect({1.4, 3}, {30.6, 38}, 1).Flat(cloth).Line(Dim(cloth, .3), .5).Inside([&] {
			for(int i = 0; i < 30; i++)
				pen.Dot({2 + i * 7 % 28 + .3, 4 + i * 11 % 33 + .2}, .4, .4, Lit(cloth, .25));
		});
		Foot(pen, STEEL);
	}

	// Each style holds a function that paints the face for a given lit flag. The painters
	// registered further down keep references to these objects, so they must live as long as the
	// album uses them; a style made inside a function has to be static.
	const WallStyle BRICK{
		[](Pen &pen, bool lit) { DrawBricks(pen, Sunlit(Mix(TILE_RED, BARK, .35), lit)); }, Lit(STONE, .1), false};
	const WallStyle BOARDS{
		[](Pen &pen, bool lit) { DrawVertical(pen, Sunlit(Lit(TIMBER, .3), lit), 6.4); }, BARK, false};
	const WallStyle SHED{
		[](Pen &pen, bool lit) { DrawVertical(pen, Sunlit(Mix(BARK, STONE, .35), lit), 5.333, 40, true); },
		Mix(BARK, DUSK, .12), false};
	const WallStyle BATHROOM{[](Pen &pen, bool lit) { DrawTilesOnWall(pen, lit); }, Mix(BLUE, TIN, .5), false};
	const WallStyle GREEN{
		[](Pen &pen, bool lit) { DrawPanels(pen, Sunlit(Mix(LEAF, TIN, .66), lit), Sunlit(Mix(LEAF, TIN, .25), lit)); },
		Mix(LEAF, BARK, .4), false};
	const WallStyle MANSION{
		[](Pen &pen, bool lit) { DrawPanels(pen, Sunlit(Mix(LILAC, INK, .12), lit), Sunlit(Mix(BARK, INK, .3), lit)); },
		Mix(BARK, INK, .4), false};
	const WallStyle HALL{
		[](Pen &pen, bool lit) { DrawPanels(pen, Sunlit(Lit(STONE, .4), lit), Sunlit(STONE, lit)); }, STONE, false};
	const WallStyle FACTORY{
		[](Pen &pen, bool lit) { DrawMetal(pen, Sunlit(Mix(STEEL, TIN, .25), lit)); }, ORANGE, false};
	const WallStyle OFFICE{
		[](Pen &pen, bool lit) { DrawPartition(pen, Sunlit(Mix(BLUE, TIN, .55), lit)); }, STEEL, false};

	// Things on walls, seen from the front.
	void DrawPlainWindow(Pen &pen, Color frame, double low = 14, double high = 32, bool curtains = false)
	{
		// The frame keeps its width and only the heights vary. Callers choose low to clear what
		// the wall has below: 25.6 stands over the tile border that ends at 24.2, and 20 over the
		// panel rail that ends at 19.
		pen.Rect({8.6, low}, {23.4, high}, 1.2).Flat(frame).Line(INK_WALL, DETAIL_LINE);
		pen.Rect({10.4, low + 1.8}, {21.6, high - 1.8}, .6)
			.Flat(GLASS)
			.Inside([&] {
				pen.Shape({{8, low + 8}, {17, high}, {8, high}}, .1).Flat(Fade(WHITE, .55));
				// Both curtains come from one outline: side is -1 or 1 and multiplies each
				// distance from the middle line x = 16.
				if(curtains)
					for(double side : {-1., 1.})
					{
						// Drawn aside and tied in the middle.
						pen.Blob({{16 + side * 7, high}, {16 + side * 1.4, high}, {16 + side * 2, high - 5},
									 {16 + side * 4.4, low + 7}, {16 + side * 3.6, low + 1}, {16 + side * 7, low}})
							.Fill(Mix(ROSE, WHITE, .3), .5);
						pen.Stroke({{16 + side * 3.4, low + 7.6}, {16 + side * 7, low + 7}}, STRAW, .9)
							.Stroke({{16 + side * 4, high}, {16 + side * 5, low + 9}}, Dim(ROSE, .12), .4);
					}
			})
			.Line(INK_WALL, .4);
		// The middle bar is left out behind curtains. It is drawn after the glass so that the
		// shine does not run over it.
		if(!curtains)
			pen.Stroke({{16, low + 1.8}, {16, high - 1.8}}, frame, 1);
	}
	void DrawFrame(Pen &pen, Point low, Point high, Color color)
	{
		// The shadow is the same rectangle moved right and down. It must come first, so that only
		// the strip beyond the frame stays visible.
		pen.Rect(low + Point{.6, -.9}, high + Point{.6, -.9}, .4).Flat(Fade(SHADOW, .3));
		pen.Rect(low, high, .5).Flat(color).Line(INK_WALL, .5);
	}
	void DrawLamp(Pen &pen)
	{
		// The glow goes down first, so the stand and the shade stay crisp on top of it.
		pen.Glow({16, 27}, 13, 13, Fade(YELLOW, .6));
		pen.Limb({{16, 20}, {16, 24}}, {1.4}).Flat(Inked(STRAW, .3));
		pen.Shape({{12.6, 24}, {19.4, 24}, {18, 30}, {14, 30}}, .8).Fill(Lit(STRAW, .5), .8).Line(INK_WALL, .5);
	}
	void DrawPipe(Pen &pen)
	{
		for(double x : {10., 20.})
		{
			// The test on x only tells the two pipes apart: the one at 10 is orange, the one at 20
			// is steel.
			pen.Limb({{x, 2}, {x, 34}}, {4}).Fill(x < 15 ? ORANGE : Lit(STEEL, .2), 1).Line(INK_WALL, .45);
			pen.Limb({{x - 2, 12}, {x + 2, 12}}, {2.4}).Flat(STEEL).Line(INK_WALL, .35);
		}
	}
	void DrawFan(Pen &pen)
	{
		pen.Dot({16, 20}, 9, 9, DARK_TIN).Line(INK_WALL, .7);
		// The blades sit a quarter turn apart on a circle of radius 4. Each is tilted .4 radians
		// further than its arm (.9 against .5), which makes the fan look as if it turns.
		for(int blade = 0; blade < 4; blade++)
			pen.Oval(Point{16, 20} + Turn({4, 0}, blade * PI / 2 + .5), 3.8, 2, blade * PI / 2 + .9)
				.Flat(Lit(STEEL, .3));
		pen.Dot({16, 20}, 1.8, 1.8, ORANGE).Line(INK_WALL, .4);
	}
	void DrawSign(Pen &pen)
	{
		pen.Shape({{8, 13}, {24, 13}, {16, 28}}, 1.6).Flat(YELLOW).Line(INK, .9);
		pen.Limb({{16, 23.4}, {16, 18.4}}, {1.9, 1.2}).Flat(INK).Dot({16, 15.8}, 1, 1, INK);
	}
	void DrawBoard(Pen &pen)
	{
		DrawFrame(pen, {5, 14}, {27, 32}, TIMBER);
		pen.Rect({6.4, 15.4}, {25.6, 30.6}, .3).Flat(Lit(EARTH, .25));
		pen.Rect({8, 22}, {13, 29}, .2)
			.Flat(WHITE)
			.Rect({15, 18}, {21, 24}, .2)
			.Flat(Mix(YELLOW, WHITE, .4))
			.Rect({18, 25}, {24, 29.6}, .2)
			.Flat(Mix(ROSE, WHITE, .4));
		for(Point pin : {Point{10.5, 28.4}, Point{18, 23.4}, Point{21, 29}})
			pen.Dot(pin, .7, .7, RED);
	}
	void DrawShelf(Pen &pen)
	{
		pen.Rect({5, 20}, {27, 22}, .3).Flat(TIMBER).Line(INK_WALL, .45);
		// The colours come from an array of four, so a fifth jar would read past its end. Odd jars
		// are one unit taller, and the lid has to use the same jar % 2 to stay on top.
		for(int jar = 0; jar < 4; jar++)
			pen.Rect({6.6 + jar * 5, 22}, {10 + jar * 5., 27. + jar % 2}, .8)
				.Flat(std::array{APPLE, STRAW, LEAF, LILAC}[jar])
				.Line(INK_WALL, .4)
				.Rect({6.4 + jar * 5, 26. + jar % 2}, {10.2 + jar * 5, 27.6 + jar % 2}, .3)
				.Flat(WHITE);
	}
	void DrawFireplace(Pen &pen)
	{
		// Works like the brick wall: courses of 3.7 with odd rows shifted by 2.5. The bricks
		// overshoot the chimney on both sides and at the top, and Inside trims them.
		pen.Rect({4, 0}, {28, 25}, .6).Flat(Mix(TILE_RED, BARK, .3)).Line(INK_WALL, .6).Inside([&] {
			for(int row = 0; row < 7; row++)
				for(int i = 0; i < 6; i++)
					pen.Rect({2.4 + i * 5. + row % 2 * 2.5, row * 3.7 + .2},
						   {7. + i * 5 + row % 2 * 2.5, row * 3.7 + 3.4}, .4)
						.Flat(Mix(TILE_RED, (row + i) % 3 ? BARK : LIGHT, .3));
		});
		pen.Rect({2.6, 24}, {29.4, 27.4}, .5).Flat(TIMBER).Line(INK_WALL, .5);
		// The fire is painted inside the opening from back to front: glow, orange flame, yellow
		// core. The logs follow outside this block so that they lie in front of the flames.
		pen.Blob({{8, 0}, {8, 12}, {16, 17}, {24, 12}, {24, 0}}).Flat(Inked(BARK, .75)).Line(INK_WALL, .6).Inside([&] {
			pen.Glow({16, 4}, 13, 13, Fade(ORANGE, .95));
			pen.Blob({{11, 2}, {11.6, 7}, {14, 6}, {16, 12}, {18, 7}, {20.4, 8}, {21, 2}}).Flat(ORANGE);
			pen.Blob({{13, 2}, {14, 6}, {16, 8.6}, {18, 5}, {19, 2}}).Flat(YELLOW);
		});
		pen.Limb({{10, 2}, {22, 3}}, {2.6}).Fill(BARK, .6).Limb({{11, 3}, {21, 1.6}}, {2.4}).Fill(Lit(BARK, .1), .6);
		pen.Rect({7, 27.4}, {11, 32}, .6).Flat(GLASS).Line(INK_WALL, .4).Dot({9, 33.6}, 2, 1.8, RED);
		pen.Oval({22, 30}, 2.8, 2.8).Flat(TIN).Line(INK_WALL, .5).Stroke({{22, 31.6}, {22, 30}, {23.4, 30}}, INK, .5);
	}
	void DrawIvy(Pen &pen)
	{
		for(int leaf = 0; leaf < 26; leaf++)
		{
			// The stem sways with the sine while leaf % 4 spreads the leaves sideways, which keeps
			// x between 2 and 17.4. Leaves climb 1.35 at a time, up to 33.75, and later ones
			// overlap those below.
			const double y = leaf * 1.35, x = 7 + 5 * std::sin(leaf * .9) + leaf % 4 * 1.8;
			// The leaf number also serves as the angle in radians, so neighbouring leaves point in
			// clearly different directions without a random source.
			pen.Oval({x, y + 1}, 2.3, 1.9, leaf)
				.Flat(leaf % 3 ? LEAF : Mix(LEAF, LEAF_LIGHT, .6))
				.Line(Fade(INK_LEAF, .5), .3);
		}
	}
	void DrawHole(Pen &pen)
	{
		pen.Oval({17, 20}, 1.9, 2.7).Flat(Inked(BARK, .8)).Oval({17, 20}, 2.9, 3.9).Line(Dim(BARK, .3), .5);
	}

	// Fences: posts and rails, open between them.
	void DrawFence(Pen &pen, Edge edge, double high, Color wood, int rails, bool pickets)
	{
		// The fence is drawn once in front view, and the edge only decides onto which wall this
		// drawing is projected at the end.
		const Draw face = [&] {
			const auto ink = Mix(INK_WALL, wood, .2);
			for(int rail = 0; rail < rails; rail++)
			{
				// Spreads the rails over the height with a little more room at the foot. For a
				// height of 21 and two rails they lie at about 6.4 and 15.5; a single rail on a
				// height of 11 lies at about 5.9.
				const double y = high * (rail + .7) / (rails + .3);
				pen.Rect({-.4, y - 1.2}, {32.4, y + 1.2}, .1).Flat(wood).Line(ink, .4);
				// A second, slightly longer bar without an outline covers the ink at both ends of
				// the first. Rails of neighbouring tiles then join without a line between them.
				pen.Rect({-.8, y - 1}, {32.8, y + 1}, .1)
					.Flat(wood)
					.Stroke({{-.4, y + .6}, {32.4, y + .6}}, Lit(wood, .4), .5);
			}
			if(pickets)
				for(int i = 0; i < 5; i++)
				{
					// Five pickets at a spacing of 6.4 fill exactly 32 units. The last stands at
					// 28.8 and the first of the next tile at 35.2, so the rhythm carries on across
					// tiles.
					const double x = 3.2 + i * 6.4;
					pen.Shape({{x - 2, 0}, {x + 2, 0}, {x + 2, high - 2}, {x, high}, {x - 2, high - 2}}, .4)
						.Fill(wood, .7)
						.Line(ink, .5);
				}
			else
				for(double x : {5., 27.})
					pen.Limb({{x, 0}, {x, high + 1}}, {3.4})
						.Fill(wood, .9)
						.Line(ink, .5)
						.Dot({x, high + 1.6}, 1.6, .8, Lit(wood, .45));
		};
		// Two translucent strips of different width share the same edge. Where they overlap, close
		// to the foot, the shadow is darker, which gives it a soft border. They must be painted
		// before the fence.
		for(double way : {2.2, 1.1})
			pen.Slab(edge == Edge::left ? Point{-32, 0} : Point{0, -16},
				   edge == Edge::left ? Point{32, -16} : Point{32, 16}, {0, -way})
				.Flat(Fade(SHADOW, .2));
		edge == Edge::left ? pen.OnLeftWall({-32, 0}, face) : pen.OnRightWall({0, -16}, face);
	}

	// Leaves of doors.
	const auto BOARDED = [](Pen &pen, Color wood) {
		// The seams fall at 9.5, 16 and 22.5 and stop at 36, the height the doors use, not the 40
		// of a wall.
		for(int board = 1; board < 4; board++)
			pen.Stroke({{3 + board * 6.5, 0}, {3 + board * 6.5, 36}}, Mix(wood, INK_WALL, .45), .5);
		pen.Rect({2, 6}, {30, 9}, .1).Flat(Lit(wood, .18)).Line(Mix(wood, INK_WALL, .4), .35);
	};
	void DrawPane(Pen &pen, Point low, Point high)
	{
		pen.Rect(low, high, 1).Flat(GLASS).Line(INK_WALL, .8).Inside([&] {
			// The shine is placed from the corners of the pane, so it fits panes of different
			// sizes. It starts one unit outside the glass, and Inside cuts it off.
			pen.Shape({{low.x - 1, low.y + 3}, {low.x + 6, high.y + 1}, {low.x - 1, high.y + 1}}, .1)
				.Flat(Fade(WHITE, .6));
		});
	}
	void DrawLeafPanels(Pen &pen, Color wood, int rows)
	{
		// Shares 32 units of height among the rows and leaves 2.4 between them. Two rows reach
		// from 3.4 to 17 and from 19.4 to 33; a single row runs from 3.4 to 33.
		for(int row = 0; row < rows; row++)
			for(double x : {6., 17.})
				pen.Rect({x, 3.4 + row * 32. / rows}, {x + 9, 1. + (row + 1) * 32. / rows}, .8)
					.Flat(Lit(wood, .14))
					.Line(Mix(wood, INK_WALL, .45), .45);
	}

	struct Door
	{
		// Tile numbers of the same door on the lower right and the lower left edge.
		int right, left;
		DoorStyle style;
	};
	// PaintDoors hands out references to these entries, so the list must not change after that. An
	// entry whose panel function is empty is painted as a piece of picket fence instead of a door.
	const std::vector<Door> DOORS{
		{66, 97,
			{TIMBER,
				[](Pen &pen, Color wood) {
					BOARDED(pen, wood);
					DrawPane(pen, {10, 20}, {22, 31});
					pen.Stroke({{16, 20}, {16, 31}}, INK_WALL, .7);
				}}},
		{67, 98,
			{TIN,
				[](Pen &pen, Color) {
					// Panes of 7.6 at a step of 9.6 leave 2 units of the door between them.
					for(double y : {5., 14.6, 24.2})
						DrawPane(pen, {7, y}, {25, y + 7.6});
				}}},
		{63, 94, {Mix(LEAF, TIN, .2), [](Pen &pen, Color wood) { DrawLeafPanels(pen, wood, 2); }}},
		{69, 100,
			{Mix(BARK, STONE, .35),
				[](Pen &pen, Color wood) {
					DrawVertical(pen, wood, 5.333, 36, true);
					pen.Limb({{4, 5}, {28, 31}}, {3}).Flat(Lit(wood, .2)).Line(Inked(wood, .4), .4);
				}}},
		{28, 89,
			{Mix(STEEL, TIN, .55),
				[](Pen &pen, Color) {
					DrawPane(pen, {9, 19}, {23, 32});
					pen.Rect({11, 10}, {21, 15}, .5)
						.Flat(WHITE)
						.Line(INK_WALL, .4)
						.Stroke({{14.4, 11}, {14.4, 14}}, INK, .8)
						.Oval({17.6, 12.5}, 1.2, 1.5)
						.Line(INK, .7);
				}}},
		{29, 60,
			{Lit(STEEL, .3),
				[](Pen &pen, Color) {
					DrawPane(pen, {5, 2}, {27, 34});
					pen.Stroke({{16, 2}, {16, 34}}, Lit(STEEL, .3), 1);
				}}},
		{64, 95,
			{STEEL,
				[](Pen &pen, Color wood) {
					DrawLeafPanels(pen, wood, 1);
					pen.Glow({16, 28}, 7, 7, Fade(RED, .7));
					pen.Dot({16, 28}, 2.2, 2.2, RED).Line(INK, .5).Dot({15.4, 28.8}, .6, .6, WHITE);
				}}},
		{65, 96,
			{Dim(STEEL, .1),
				[](Pen &pen, Color wood) {
					DrawLeafPanels(pen, wood, 2);
					for(double y : {6., 14., 22., 30.})
						pen.Limb({{23, y}, {28, y}}, {2.2}).Flat(Lit(STEEL, .4)).Line(INK, .4);
				}}},
		{68, 99,
			{WHITE,
				[](Pen &pen, Color wood) {
					DrawPane(pen, {7, 18}, {15, 32});
					DrawPane(pen, {17, 18}, {25, 32});
					pen.Rect({7, 4}, {25, 14}, .8).Flat(Dim(wood, .05)).Line(Dim(wood, .25), .5);
				}}},
		{428, 427,
			{Lit(EARTH, .15),
				[](Pen &pen, Color wood) {
					BOARDED(pen, wood);
					for(Point knot : {Point{7, 22}, Point{20, 16}, Point{26, 28}})
						pen.Oval(knot, .9, 1.6).Line(Dim(wood, .25), .5);
				}}},
		{317, 348,
			{STEEL,
				[](Pen &pen, Color) {
					DrawPane(pen, {7, 16}, {25, 32});
				}}},
		{318, 349, {Lit(TIN, .4), [](Pen &pen, Color wood) { DrawLeafPanels(pen, wood, 1); }}},
		{319, 350,
			{Dim(STEEL, .12),
				[](Pen &pen, Color) {
					pen.Oval({17, 19}, 5.6, 5.6).Line(Lit(STEEL, .45), 1.6);
					// Each stroke crosses the whole wheel, so three of them, about 60 degrees
					// apart, make six spokes.
					for(int i = 0; i < 3; i++)
						pen.Stroke({Point{17, 19} - Turn({5, 0}, i * 1.05), Point{17, 19} + Turn({5, 0}, i * 1.05)},
							Lit(STEEL, .45), .9);
					pen.Dot({17, 19}, 1.6, 1.6, RED);
				}}},
		{320, 351,
			{DARK_TIN,
				[](Pen &pen, Color) {
					pen.Glow({16, 24}, 10, 8, Fade(RED, .8));
					pen.Limb({{9, 24}, {23, 24}}, {3})
						.Flat(RED)
						.Line(INK, .5)
						.Limb({{10, 24.4}, {22, 24.4}}, {.8})
						.Flat(Lit(RED, .7));
				}}},
		{321, 352,
			{YELLOW,
				[](Pen &pen, Color) {
					// Stripes are 4.5 wide at a step of 9, so yellow and black take equal shares.
					// They lean 14 units to the right over the height, so the first has its foot
					// at -13 to arrive at x = 1 at the top.
					for(int i = -1; i < 6; i++)
						pen.Slab({i * 9. - 4, 0}, {4.5, 0}, {14, 36}).Flat(INK);
				}}},
		{322, 353,
			{Mix(STEEL, BARK, .25),
				[](Pen &pen, Color wood) {
					// The lighter oval is smaller and moved right and down, which leaves a dark
					// rim at the upper left and makes the dent look hollow.
					for(Point dent : {Point{10, 10}, Point{21, 19}, Point{12, 27}})
						pen.Oval(dent, 4, 3.4)
							.Flat(Dim(wood, .16))
							.Oval(dent + Point{.8, -.8}, 2.8, 2.2)
							.Flat(Lit(wood, .12));
				}}},
		{410, 409,
			{Mix(BARK, INK, .2),
				[](Pen &pen, Color wood) {
					BOARDED(pen, wood);
					for(double y : {12., 28.})
					{
						pen.Limb({{4, y}, {24, y}}, {2, 1}).Flat(DARK_TIN);
						pen.Dot({8, y}, .6, .6, STEEL).Dot({15, y}, .6, .6, STEEL);
					}
				}}},
		{401, 400, {TIMBER, {}, 22}},
	};

	// Things on the wall behind: on one that rises to the right, or on one that falls.
	void OnWall(Pen &pen, Edge edge, const Draw &draw)
	{
		// Either wall begins at its left end: the left edge at the left corner of the tile, the
		// right edge at the bottom corner. DrawFence uses the same two origins, so both must
		// change together.
		edge == Edge::left ? pen.OnLeftWall({-32, 0}, draw) : pen.OnRightWall({0, -16}, draw);
	}

	void DrawPosterSheet(Pen &pen, Color paper = WHITE)
	{
		pen.Rect({6.8, 9}, {26.4, 33}, .4).Flat(Fade(SHADOW, .3));
		// The torn posters repeat these corners and the position of the left pin in their own
		// outlines. Moving the sheet means moving them as well.
		pen.Rect({6, 10}, {26, 34}, .4).Flat(paper).Line(INK_WALL, .5);
		for(double x : {7.6, 24.4})
			pen.Dot({x, 32.6}, .7, .7, STEEL);
	}
	void DrawForbidden(Pen &pen, Point middle, double size)
	{
		// The bar goes first so that the ring covers its ends. A share of .7 in both directions is
		// close to the cosine of 45 degrees, so the ends lie almost exactly on the ring.
		pen.Stroke({middle + Point{-size * .7, size * .7}, middle + Point{size * .7, -size * .7}}, RED, size * .24);
		pen.Oval(middle, size, size).Line(RED, size * .24);
	}
	void DrawBuds(Pen &pen, Point middle, double size)
	{
		// The sprig is drawn around its own origin and then moved and scaled, so the numbers
		// inside are offsets from the middle.
		pen.At(middle, 0, {size, size}, [&] {
			pen.Stroke({{-4, -5}, {-1, -1}, {-2.6, 2}, {2.4, 5}}, LEAF_DARK, 1.4);
			for(Point bud : {Point{-4, -4}, Point{1, 0}, Point{2.4, 5}})
				pen.Figure([&] { pen.Oval(bud, 2.6, 2.6).Fill(LEAF_LIGHT, .8).Dot(bud, 1, 1, Lit(YELLOW, .5)); },
					INK_LEAF, .4);
		});
	}
	void DrawTick(Pen &pen, Point at)
	{
		pen.Stroke({at + Point{-3, 0}, at + Point{-1, -2.4}, at + Point{3.4, 3.2}}, LEAF, 1.7);
	}
	void DrawSymbolPoster(Pen &pen, Symbol symbol, bool tick)
	{
		DrawPosterSheet(pen, Mix(ColorOf(symbol), WHITE, .82));
		DrawSymbol(pen, symbol, {16, 23.6}, 5.6, 0);
		if(tick)
			DrawTick(pen, {20, 14.4});
		else
			for(double y : {15.4, 12.8})
				pen.Stroke({{10, y}, {y < 13 ? 18. : 22., y}}, Fade(INK, .5), .9);
	}

	// A free number for a wall that is shown mirrored: no map uses it.
	int NextFree()
	{
		// One run of PaintFamily takes 45 of these 68 numbers: 37 for walls and 8 for fences. The
		// list is read without a check on its end, so keep it longer than the number of wall and
		// fence calls together.
		static const int FREE[]{435, 436, 437, 438, 439, 440, 441, 442, 443, 444, 445, 446, 447, 448, 449, 450, 451,
			452, 453, 454, 455, 456, 457, 458, 459, 460, 461, 462, 463, 464, 465, 190, 191, 192, 193, 194, 206, 207,
			208, 209, 210, 211, 212, 243, 244, 245, 246, 247, 248, 255, 256, 43, 44, 45, 46, 47, 48, 50, 51, 119, 120,
			121, 147, 148, 149, 172, 173, 174};
		// Kept between calls and not reset, so numbers are given out in the order of the calls:
		// tile 8 comes first and gets 435. Adding a wall shifts the numbers of those after it.
		static int next = 0;
		return FREE[next++];
	}

	// Paints what hangs on a wall.
	void Hang(Album &album, int tile, Edge edge, const std::function<void(Pen &)> &draw)
	{
		// The drawing is copied into the painter, so callers may pass a temporary function. The
		// inner one may capture by reference, as it is used within the same call.
		album.Tile(STRUCTURE, tile, [=](Pen &pen) { OnWall(pen, edge, [&] { draw(pen); }); });
	}
}

// Walls on the lower left edge, each with the picture that the game uses when it is mirrored.
static void PaintWalls(Album &album)
{
	// An empty `more` must become an empty Draw. Wrapped in a lambda it would look like a real
	// drawing, and calling it would throw.
	const auto wall = [&](int tile, const WallStyle &style, std::function<void(Pen &)> more = {}) {
		const int other = NextFree();
		for(const auto &[number, edge] : {std::pair{tile, Edge::left}, std::pair{other, Edge::right}})
			album.Tile(STRUCTURE, number,
				[=, &style](Pen &pen) { DrawWall(pen, edge, style, more ? Draw([&] { more(pen); }) : Draw{}); });
		// Registered in both directions, so that mirroring twice leads back to the first tile.
		album.Mirror(tile, other);
		album.Mirror(other, tile);
	};
	wall(8, PLASTERED);
	wall(20, BOARDS);
	wall(17, BRICK);
	wall(24, PLASTERED, DrawWindow);
	wall(25, PLASTERED, [](Pen &pen) { DrawPlainWindow(pen, WHITE, 13, 32, true); });
	wall(13, PLASTERED, [](Pen &pen) {
		// The rail uses the same overshoot as the wall faces, so it runs on into the neighbouring
		// tiles.
		pen.Rect({-.35, 25}, {32.35, 26.6}, .1).Flat(TIMBER).Stroke({{-.3, 25}, {32.3, 25}}, INK_WALL, .3);
	});
	// Shared by tile 9 and by tile 113, its counterpart on the other edge, so that both show the
	// same gap.
	const auto gap = [](Pen &pen) { pen.Shape({{12, 0}, {12, 26}, {20, 28}, {21, 0}}, 1).Flat(Inked(PLASTER, .6)); };
	wall(9, PLASTERED, gap);
	wall(10, PLASTERED, DrawShelf);
	wall(11, PLASTERED, [](Pen &pen) {
		pen.Blob({{9, 14}, {9, 27}, {16, 31}, {23, 27}, {23, 14}})
			.Flat(Dim(PLASTER, .4))
			.Line(INK_WALL, .4)
			.Rect({13, 15}, {19, 22}, 1)
			.Flat(TILE_RED)
			.Line(INK_WALL, .4);
	});
	wall(16, PLASTERED, [](Pen &pen) {
		// The side crack starts at {17, 31}, a corner of the main one. Moving that corner means
		// moving both.
		pen.Stroke({{20, 38}, {17, 31}, {19, 26}, {14, 19}, {15, 13}}, Mix(INK_WALL, PLASTER, .4), .7)
			.Stroke({{17, 31}, {12, 28}}, Mix(INK_WALL, PLASTER, .4), .5);
	});
	wall(423, PLASTERED, DrawFireplace);
	wall(12, GREEN);
	wall(14, GREEN, [](Pen &pen) { DrawPlainWindow(pen, Mix(LEAF, BARK, .4), 20, 35); });
	wall(15, BATHROOM);
	wall(22, BATHROOM, [](Pen &pen) { DrawPlainWindow(pen, WHITE, 25.6, 35.4); });
	wall(18, BRICK, [](Pen &pen) {
		pen.Rect({10, 20}, {22, 29}, .6).Flat(DARK_TIN).Line(INK_WALL, .5);
		for(double y : {22., 24.5, 27.})
			pen.Stroke({{11, y}, {21, y}}, STEEL, .9);
	});
	wall(19, BRICK, DrawIvy);
	wall(21, BOARDS, [](Pen &pen) { DrawPlainWindow(pen, BARK); });
	wall(23, BOARDS, [](Pen &pen) { pen.Stroke({{16, 27}, {16, 23}, {18, 22}, {18.6, 24}}, DARK_TIN, 1); });
	wall(26, SHED, DrawHole);
	wall(27, SHED);
	wall(425, HALL, [](Pen &pen) {
		pen.Blob({{7, 0}, {7, 22}, {16, 31}, {25, 22}, {25, 0}}).Flat(Dim(STONE, .35)).Line(INK_WALL, .6);
	});
	wall(406, HALL, [](Pen &pen) { DrawPlainWindow(pen, BARK, 18, 34); });
	wall(407, HALL);
	wall(408, HALL, DrawBoard);
	wall(411, HALL, DrawLamp);
	wall(311, FACTORY);
	wall(312, FACTORY, [](Pen &pen) { DrawPlainWindow(pen, ORANGE, 18, 32); });
	wall(313, FACTORY, DrawPipe);
	wall(314, FACTORY, DrawFan);
	wall(315, FACTORY, DrawSign);
	wall(316, FACTORY, [](Pen &pen) {
		// Three rows of seven holes: i % 7 is the column and i / 7 the row. Hole 9 lies in column
		// 2 of row 1, at x = 11.8 and y = 20. The white dot sits slightly up and left as a glint.
		for(int i = 0; i < 21; i++)
			pen.Dot({3. + i % 7 * 4.4, 10. + i / 7 * 10}, .8, .8, Dim(STEEL, .3))
				.Dot({2.8 + i % 7 * 4.4, 10.2 + i / 7 * 10}, .4, .4, WHITE);
	});
	wall(357, OFFICE);
	wall(358, OFFICE, [](Pen &pen) {
		pen.Rect({3.4, 18}, {28.6, 36}, .8)
			.Flat(Mix(GLASS, WHITE, .3))
			.Line(INK_WALL, .4)
			.Shape({{5, 20}, {14, 35}, {9, 35}, {5, 28}}, .1)
			.Flat(Fade(WHITE, .6));
	});
	wall(359, OFFICE, DrawBoard);
	wall(388, MANSION);
	wall(389, MANSION, DrawLamp);

	// The same walls for the other edge, under numbers of their own.
	const auto right = [&](int tile, int left, const WallStyle &style, std::function<void(Pen &)> more = {}) {
		album.Tile(STRUCTURE, tile,
			[=, &style](Pen &pen) { DrawWall(pen, Edge::right, style, more ? Draw([&] { more(pen); }) : Draw{}); });
		album.Mirror(tile, left);
	};
	right(338, 24, PLASTERED, DrawWindow);
	right(86, 8, PLASTERED);
	right(87, 20, BOARDS);
	right(90, 17, BRICK);
	right(110, 311, FACTORY);
	right(111, 357, OFFICE);
	right(113, 9, PLASTERED, gap);
}

// Garden walls and fences on the lower right edge. Mirrored, they stand on the left one.
static void PaintFences(Album &album)
{
	// The given number is the right edge here, the reverse of the walls above. Both pictures use
	// the same drawing and differ only in the edge passed to it.
	const auto fence = [&](int tile, const std::function<void(Pen &, Edge)> &draw) {
		const int other = NextFree();
		album.Tile(STRUCTURE, tile, [=](Pen &pen) { draw(pen, Edge::right); });
		album.Tile(STRUCTURE, other, [=](Pen &pen) { draw(pen, Edge::left); });
		album.Mirror(tile, other);
		album.Mirror(other, tile);
	};
	// Static because the painters below use it without capturing it, after this function may have
	// returned. The last value, 20, is the height, and matches four courses of 5.
	static const WallStyle GARDEN{[](Pen &pen, bool lit) {
									  Band(pen, 0, 20).Flat(Sunlit(Dim(STONE, .1), lit));
									  for(int row = 0; row < 4; row++)
										  for(int i = -1; i < 4; i++)
											  pen.Rect({i * 8. + row % 2 * 4 + .3, row * 5 + .3},
													 {i * 8. + row % 2 * 4 + 7.7, row * 5 + 4.7}, 1.6)
												  .Flat(Sunlit(Mix(STONE, (row + i) % 3 ? LIGHT : DUSK, .16), lit));
									  Foot(pen, STONE);
								  },
		Lit(STONE, .2), false, 20};
	// Makes tiles 380 to 384 from one wall: 0 is plain, 1 has ivy, 2 a dark plate, 3 moss, and 4
	// both ivy and moss.
	for(int i = 0; i < 5; i++)
		fence(380 + i, [i](Pen &pen, Edge edge) {
			DrawWall(pen, edge, GARDEN,
				i ? Draw([&] {
					if(i == 1 || i == 4)
						for(int leaf = 0; leaf < 14; leaf++)
							pen.Oval({4 + leaf * 1.8, 18. - leaf * 5 % 11}, 2, 1.6, leaf)
								.Flat(leaf % 3 ? LEAF : LEAF_LIGHT);
					if(i == 2)
						pen.Rect({10, 5}, {22, 15}, 1).Flat(Dim(STONE, .4)).Line(INK_WALL, .4);
					if(i >= 3)
						for(int moss = 0; moss < 6; moss++)
							pen.Dot({3. + moss * 5, 1.4 + moss % 2}, 3, 1.6, Mix(GRASS_DARK, LEAF, .4));
				})
				  : Draw{});
		});
	fence(390, [](Pen &pen, Edge edge) { DrawFence(pen, edge, 11, Lit(TIMBER, .3), 1, true); });
	// The gate among the doors repeats this height, rail count and the pickets in a slightly
	// darker wood. Change them together.
	fence(395, [](Pen &pen, Edge edge) { DrawFence(pen, edge, 21, Lit(TIMBER, .3), 2, true); });
	fence(398, [](Pen &pen, Edge edge) { DrawFence(pen, edge, 19, Lit(BARK, .2), 2, false); });
}

// Corner pieces: both lower edges, which meet at the bottom corner. Mirrored they are the same.
static void PaintJoints(Album &album)
{
	const auto joint = [&](int tile, const WallStyle &left, std::function<void(Pen &)> on_left = {},
						   std::function<void(Pen &)> on_right = {}) {
		// The two drawings are copied, but the style is kept by reference, so it must outlive the
		// painter. An empty function again becomes an empty Draw, which leaves that side bare.
		album.Tile(STRUCTURE, tile, [=, &left](Pen &pen) {
			DrawCorner(pen, left, on_left ? Draw([&] { on_left(pen); }) : Draw{},
				on_right ? Draw([&] { on_right(pen); }) : Draw{});
		});
		album.Mirror(tile, tile);
	};
	joint(70, PLASTERED);
	joint(74, GREEN);
	joint(82, BOARDS);
	joint(84, BATHROOM);
	joint(88, SHED);
	const std::function<void(Pen &)> curtained = [](Pen &pen) { DrawPlainWindow(pen, WHITE, 13, 32, true); };
	// `nothing` is an empty function on purpose: it marks a side that carries no decoration.
	const std::function<void(Pen &)> nothing, window_on = DrawWindow, lamp = DrawLamp, shelf = DrawShelf, ivy = DrawIvy,
											  board = DrawBoard;
	struct Joint
	{
		int tile;
		// Refers straight to the lasting style object. The painters therefore stay valid when the
		// temporary list of the loop below is gone.
		const WallStyle &style;
		std::function<void(Pen &)> left, right;
	};
	for(const Joint &each : {Joint{53, PLASTERED, window_on, nothing}, {59, PLASTERED, nothing, window_on},
			{71, PLASTERED, window_on, window_on}, {72, PLASTERED, lamp, nothing}, {73, PLASTERED, nothing, lamp},
			{75, PLASTERED, shelf, nothing}, {76, PLASTERED, nothing, shelf}, {77, BRICK, nothing, nothing},
			{78, BRICK, ivy, nothing}, {79, BRICK, nothing, ivy}, {80, PLASTERED, ivy, nothing},
			{81, PLASTERED, nothing, ivy}, {83, PLASTERED, curtained, nothing}, {85, PLASTERED, nothing, curtained},
			{101, HALL, nothing, nothing}, {115, HALL, board, nothing}, {396, MANSION, nothing, nothing},
			{424, HALL, lamp, nothing}, {426, HALL, nothing, lamp}, {404, MANSION, lamp, lamp},
			{342, OFFICE, nothing, nothing}, {343, FACTORY, nothing, nothing}, {344, FACTORY, DrawPipe, nothing},
			{345, FACTORY, nothing, [](Pen &pen) { DrawPlainWindow(pen, ORANGE, 18, 32); }},
			{346, FACTORY, DrawSign, nothing}, {347, FACTORY, DrawFan, DrawFan}})
		joint(each.tile, each.style, each.left, each.right);
	album.Tile(STRUCTURE, 399, [](Pen &pen) {
		// The same values as fence 398, so that the corner continues its rails on both sides.
		DrawFence(pen, Edge::left, 19, Lit(BARK, .2), 2, false);
		DrawFence(pen, Edge::right, 19, Lit(BARK, .2), 2, false);
	});
	album.Mirror(399, 399);
}

// Doors.
static void PaintDoors(Album &album)
{
	for(const Door &door : DOORS)
		for(const bool left : {false, true})
			album.Tile(STRUCTURE, left ? door.left : door.right, [=, &door](Pen &pen) {
				// No panel function means a gate, so the entry's own colour and height are not
				// used and fence values take their place.
				if(door.style.panel)
					DrawDoor(pen, left ? Edge::left : Edge::right, door.style);
				else
					DrawFence(pen, left ? Edge::left : Edge::right, 21, Lit(TIMBER, .12), 2, true);
			});
	album.Tile(STRUCTURE, 405, [](Pen &pen) {
		// This door has a number for the right edge only, so it is painted here and not through
		// the table, which needs a pair.
		DrawDoor(pen, Edge::right, {Mix(BARK, INK, .3), [](Pen &pen, Color wood) {
										DrawLeafPanels(pen, wood, 3);
										pen.Dot({26, 16}, 1.6, 1.6, YELLOW).Line(INK, .4);
									}});
	});
	album.Into("third");
	album.Picture("door-post.png", {0, -20}, [](Pen &pen) {
		pen.Shape({{-1.5, .4}, {.4, -.7}, {1.5, 0}, {1.5, 38.5}, {-1.5, 38.5}}, .3)
			.Fill(TIMBER, .8)
			.Line(INK_WALL, SCENERY_LINE);
	});
}

// Posters, whole and torn.
static void PaintPosters(Album &album)
{
	Hang(album, 116, Edge::right, [](Pen &pen) {
		DrawPosterSheet(pen);
		DrawBuds(pen, {16, 22}, .9);
		// The ban goes on last, over the picture. The three posters use the same middle and size,
		// and the torn ones repeat that ring.
		DrawForbidden(pen, {16, 22}, 8);
	});
	Hang(album, 117, Edge::right, [](Pen &pen) {
		DrawPosterSheet(pen);
		DrawOrange(pen, {16, 22}, 1.4);
		DrawForbidden(pen, {16, 22}, 8);
	});
	Hang(album, 118, Edge::right, [](Pen &pen) {
		DrawPosterSheet(pen);
		DrawApple(pen, {16, 21.6}, 1.4);
		DrawForbidden(pen, {16, 22}, 8);
	});
	struct Kind
	{
		Symbol symbol;
		// Tile numbers for the three versions of a symbol: with a tick, with lines of writing, and
		// the latter seen reversed.
		int tick, plain, turned;
	};
	for(const Kind &kind :
		{Kind{Symbol::circle, 62, 124, 156}, {Symbol::square, 31, 155, 157}, {Symbol::triangle, 93, 154, 158}})
	{
		Hang(album, kind.tick, Edge::right, [=](Pen &pen) { DrawSymbolPoster(pen, kind.symbol, true); });
		Hang(album, kind.plain, Edge::right, [=](Pen &pen) { DrawSymbolPoster(pen, kind.symbol, false); });
		Hang(album, kind.turned, Edge::right, [=](Pen &pen) {
			// Flips the poster about the middle of the wall: x becomes 32 - x. The sheet from 6 to
			// 26 lands on itself, while the short line from 10 to 18 moves to 14 to 22.
			pen.At({32, 0}, 0, {-1, 1}, [&] { DrawSymbolPoster(pen, kind.symbol, false); });
		});
	}
	// All posters are torn in the same way: the paper folds up from below. They also share the red ring.
	const auto torn = [&](int tile, const std::vector<Point> &left, const std::vector<Point> &back) {
		Hang(album, tile, Edge::right, [=](Pen &pen) {
			// The ring has the middle, size and nearly the width of the one on the whole posters.
			// Drawn inside the remaining paper, it ends at the tear.
			pen.Shape(left, .3).Flat(WHITE).Line(INK_WALL, .5).Inside([&] { pen.Oval({16, 22}, 8, 8).Line(RED, 1.9); });
			pen.Shape(back, 1).Fill(Dim(WHITE, .1), 1.4).Line(INK_WALL, .5).Dot({7.6, 32.6}, .7, .7, STEEL);
		});
	};
	torn(91, {{6, 34}, {26, 34}, {26, 20}, {14, 10}, {6, 10}}, {{26, 20}, {18.6, 18.6}, {14, 10}});
	torn(92, {{6, 34}, {26, 34}, {26, 29}, {6, 13}}, {{26, 29}, {12.4, 26}, {3.4, 12.4}, {6, 13}});
	torn(122, {{6, 34}, {26, 34}, {6, 17}}, {{26, 34}, {13, 29.6}, {3, 16}, {6, 17}});
	torn(123, {{6, 34}, {17, 34}, {6, 21}}, {{17, 34}, {10, 29}, {3.4, 19.6}, {6, 21}});
}

// Other things that hang on a wall.
static void PaintHung(Album &album)
{
	Hang(album, 42, Edge::right, [](Pen &pen) {
		DrawFrame(pen, {9, 14}, {23, 31}, WHITE);
		pen.Rect({9, 26}, {23, 31}, .3).Flat(TILE_RED);
		// Twelve days in three rows of four, counted from the bottom left. Day 6 is red: the third
		// in the middle row.
		for(int i = 0; i < 12; i++)
			pen.Rect({10.4 + i % 4 * 3, 15.4 + i / 4 * 3.3}, {12.4 + i % 4 * 3, 17.4 + i / 4 * 3.3}, .2)
				.Flat(i == 6 ? RED : Dim(TIN, .2));
	});
	Hang(album, 49, Edge::right, [](Pen &pen) {
		pen.Dot({16.6, 25}, 6.4, 6.4, Fade(SHADOW, .3))
			.Dot({16, 26}, 6.4, 6.4, TIMBER)
			.Line(INK_WALL, .5)
			.Dot({16, 26}, 4.9, 4.9, WHITE)
			.Stroke({{16, 29.4}, {16, 26}, {18.6, 25}}, INK, .8);
	});
	Hang(album, 107, Edge::right, [](Pen &pen) {
		// The same curve is lined twice, 3 wide in ink and then 2 wide in steel, which leaves an
		// outline of half a unit on either side.
		pen.Curve({{12.4, 30}, {11.6, 25}, {16, 21}, {20.4, 25}, {19.6, 30}}).Line(INK_WALL, 3).Line(STEEL, 2);
	});
	Hang(album, 185, Edge::left, DrawShelf);
	Hang(album, 186, Edge::left, [](Pen &pen) {
		pen.Oval({16, 23}, 7, 9.6)
			.Flat(STRAW)
			.Line(INK_WALL, .5)
			.Oval({16, 23}, 5.4, 8)
			.Flat(Mix(GLASS, WHITE, .35))
			.Inside([&] {
				pen.Shape({{9, 22}, {19, 34}, {13, 34}, {9, 28}}, .1).Flat(Fade(WHITE, .7));
			});
	});
	Hang(album, 364, Edge::right, [](Pen &pen) {
		pen.Stroke({{8, 24}, {24, 24}}, STEEL, 1.2);
		pen.Rect({10, 12}, {21, 24.6}, .8).Fill(ROSE, .8).Line(INK_WALL, .4).Stroke({{10, 15}, {21, 15}}, WHITE, 1.1);
	});
	Hang(album, 403, Edge::left, [](Pen &pen) {
		pen.Rect({5, 18}, {27, 31}, .5)
			.Flat(TIMBER)
			.Line(INK_WALL, .5)
			.Rect({6.4, 19.4}, {25.6, 29.8}, .3)
			.Flat(Dim(TIMBER, .3));
		for(double x : {10., 16., 22.})
			pen.Dot({x, 24.4}, 3.2, 4.2, WHITE)
				.Line(INK_WALL, .4)
				.Oval({x, 24.4}, 2, 2.8)
				.Line(Mix(BLUE, WHITE, .4), .5);
	});
}

// Pictures in their frames.
static void PaintPictures(Album &album)
{
	const auto picture = [&](int tile, Edge edge, std::function<void(Pen &)> draw) {
		Hang(album, tile, edge, [=](Pen &pen) {
			DrawFrame(pen, {7, 16}, {25, 32}, Lit(TIMBER, .15));
			// The glass colour is the ground of the picture and stays visible where a drawing does
			// not cover it, as behind the trees of tile 151. Backgrounds that start at {8, 17} are
			// larger than the opening, so no edge of it shows.
			pen.Rect({8.8, 17.8}, {23.2, 30.2}, .2).Flat(GLASS).Line(INK_WALL, .3).Inside([&] { draw(pen); });
		});
	};
	picture(150, Edge::right, [](Pen &pen) {
		pen.Rect({8, 17}, {24, 31}, 0).Flat(Mix(STRAW, WHITE, .4));
		pen.Dot({13, 18.4}, 3, 2.6, LILAC)
			.Dot({13, 22.6}, 2.5, 2.6, SKIN)
			.Dot({13, 24.6}, 2.5, 1.2, HAIR_GREY)
			.Dot({12.2, 26.2}, 1.2, 1.1, HAIR_GREY);
		pen.Dot({19, 18}, 2.6, 2.2, ORANGE).Dot({19, 21.6}, 2.3, 2.3, SKIN).Dot({19, 23.4}, 2.5, 1.3, HAIR_BROWN);
		for(Point eye : {Point{12.4, 22.4}, Point{14, 22.4}, Point{18.5, 21.4}, Point{20, 21.4}})
			pen.Dot(eye, .35, .5, INK);
	});
	picture(151, Edge::left, [](Pen &pen) {
		pen.Dot({12, 17}, 9, 5, LEAF).Dot({21, 16}, 8, 6, LEAF_LIGHT).Dot({19, 27}, 1.7, 1.7, YELLOW);
	});
	picture(152, Edge::left, [](Pen &pen) {
		pen.Rect({8, 17}, {24, 31}, 0).Flat(Mix(ROSE, WHITE, .5));
		DrawApple(pen, {16, 23}, 1.1);
	});
	picture(153, Edge::right, [](Pen &pen) {
		pen.Rect({8, 17}, {24, 20.6}, 0).Flat(LEAF_LIGHT);
		for(double x : {13., 18.6})
			pen.Rect({x, 19}, {x + 1.1, 22.4}, .1).Flat(WHITE);
		// The patches are drawn inside the body so that they end at its outline.
		pen.Oval({16, 23.4}, 4.2, 2.5).Flat(WHITE).Inside([&] {
			pen.Dot({14.6, 24}, 1.5, 1.2, HAIR_BLACK).Dot({18, 22.6}, 1.3, 1, HAIR_BLACK);
		});
		pen.Dot({20.6, 25}, 1.6, 1.5, WHITE).Dot({21.4, 24.4}, 1, .8, PETAL).Dot({20.6, 25.4}, .3, .3, INK);
	});
}

// A laser fence: red beams between two posts.
static void PaintLasers(Album &album)
{
	for(const auto &[tile, edge] : {std::pair{159, Edge::left}, {160, Edge::right}})
		Hang(album, tile, edge, [](Pen &pen) {
			// Each beam is three strokes on one line, from wide and faint to thin and nearly
			// white, which makes it seem to glow.
			for(double y : {6., 13., 20.})
			{
				pen.Limb({{1, y}, {31, y}}, {5})
					.Flat(Fade(RED, .16))
					.Limb({{1, y}, {31, y}}, {2.6})
					.Flat(Fade(RED, .5));
				pen.Limb({{1, y}, {31, y}}, {.9}).Flat(Lit(RED, .75));
			}
			// The posts are painted after the beams, which start at 1 and end at 31, behind posts
			// that cover .2 to 4.2 and 27.8 to 31.8.
			for(double x : {2.2, 29.8})
				pen.Figure(
					[&] {
						pen.Rect({x - 2, 0}, {x + 2, 25}, 1).Fill(STEEL, .9);
						pen.Oval({x, 26}, 2, 1.8).Fill(RED, .5);
					},
					INK, .5);
		});
}

void PaintFamily(Album &album)
{
	// Walls come before fences because both draw on the list of free numbers. In this order the
	// first fence, 380, gets 207; swapping the calls would give out different numbers.
	PaintWalls(album);
	PaintFences(album);
	PaintJoints(album);
	PaintDoors(album);
	PaintPosters(album);
	PaintHung(album);
	PaintPictures(album);
	PaintLasers(album);
}
