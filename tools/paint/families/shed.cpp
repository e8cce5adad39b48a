// The tool shed where one packs for a level, the chalkboard, and the result screen.

#include "../album.h"
#include "../land.h"
#include "../panel.h"
#include "../people.h"

#include <algorithm>

namespace {
	// The planks' own tone, halfway between bark and timber. The wall boards and the strips along
	// the shed's foot are lightened or dimmed from it, so a change here shifts them together.
	constexpr Color PLANK = Mix(BARK, TIMBER, .5);

	// The silhouette of a thing in one colour, a little larger: the light round something selected, or its shadow on
	// the wall.
	void Silhouette(Pen &pen, const Draw &draw, Color color, double wider)
	{
		cairo_push_group(pen.cairo);
		draw();
		cairo_pattern_t *shape = cairo_pop_group(pen.cairo);
		// Twenty steps of PI / 10 make one full turn, so the stencil is stamped every 18 degrees,
		// at the full and at half the distance. The inner ring fills in thin parts, which would
		// otherwise show a gap between the outer stamps.
		for(int i = 0; i < 20; i++)
			for(double out : {wider, wider * .5})
			{
				// Save and restore keep each shift to its own stamp. Without them the translations
				// would add up and the copies would wander off.
				cairo_save(pen.cairo);
				const Point way = Turn({out, 0}, i * PI / 10);
				cairo_translate(pen.cairo, way.x, way.y);
				cairo_set_source_rgb(pen.cairo, color.r, color.g, color.b);
				cairo_mask(pen.cairo, shape);
				cairo_restore(pen.cairo);
			}
		// The popped group belongs to this function and has to be released here. The current path
		// is not part of what cairo saves and restores, so anything the drawing left behind is
		// cleared before the caller starts a new shape.
		cairo_pattern_destroy(shape);
		cairo_new_path(pen.cairo);
	}

	void DrawShedWall(Pen &pen)
	{
		// This dark ground shows as the seams: boards stand 38 apart but are only 37 wide.
		// Seventeen of them run from -2 to 643 and so cover the width of 640.
		pen.Rect({-5, -365}, {645, 5}, 0).Flat(Inked(PLANK, .5));
		for(int board = 0; board < 17; board++)
		{
			const double x = board * 38. - 2;
			// The remainder is taken on integers before the division, which gives the blends 0,
			// .5, 1, .25, .75 and then starts over. Neighbouring boards therefore differ in tone
			// without any random numbers, and the picture comes out the same on each run.
			const Color wood = Mix(Lit(PLANK, .1), Dim(PLANK, .16), board * 7 % 5 / 4.);
			pen.Rect({x, -362}, {x + 37, 2}, 1).Flat(wood);
			for(int grain = 0; grain < 4; grain++)
				pen.Stroke({{x + 7 + grain * 8, -340. + grain * 60}, {x + 9 + grain * 8, -250. + grain * 40},
							   {x + 7 + grain * 8, -170. + grain * 30}},
					Dim(wood, .14), 1.1);
			pen.Dot({x + 18, -12}, 1.6, 1.6, Inked(wood, .5)).Dot({x + 18, -200}, 1.6, 1.6, Inked(wood, .5));
		}
		pen.Rect({-4, -22}, {644, 4}, 1).Flat(Dim(PLANK, .3)).Rect({-4, -18}, {644, 4}, 1).Flat(Lit(PLANK, .06));
		// A window with an evening sky.
		pen.Figure([&] { pen.Rect({408, -132}, {468, -46}, 3).Fill(Lit(TIMBER, .1), 2); }, INK_WALL, 1);
		// Sky, sun and treetops are drawn inside the pane, because the trees reach below its lower
		// edge and would otherwise run over the frame. The glazing bars follow afterwards so that
		// they lie on top of the view.
		pen.Rect({413, -127}, {463, -51}, 1.6).Flat(Mix(ORANGE, PETAL, .5)).Inside([&] {
			pen.Rect({410, -90}, {466, -40}, 0)
				.Flat(Mix(Mix(LILAC, ORANGE, .4), GLASS, .3))
				.Dot({448, -94}, 8, 8, Lit(YELLOW, .5));
			pen.Dot({420, -130}, 26, 22, Mix(LEAF, DUSK, .3)).Dot({456, -134}, 24, 19, Mix(LEAF_DARK, DUSK, .3));
		});
		pen.Stroke({{438, -127}, {438, -51}}, Lit(TIMBER, .1), 3).Stroke({{413, -88}, {463, -88}}, Lit(TIMBER, .1), 3);
		// Pegs for the tools, and a shelf for the cat.
		for(double x : {66., 146., 245., 308., 378.})
			pen.Figure([&] { pen.Rect({x - 3, -58}, {x + 3, -49}, 1.4).Fill(Lit(TIMBER, .3), .8); }, INK_WALL, .8);
		// The top of this shelf, at -198, carries the cat, whose body ends at -199 in DrawCat. The
		// two are separate pictures with no shared constant, so move them together.
		pen.Figure(
			[&] {
				pen.Rect({540, -206}, {636, -198}, 1.6).Fill(Lit(TIMBER, .14), 1.4);
				for(double x : {552., 622.})
					pen.Shape({{x, -205}, {x + 6, -205}, {x + 3, -218}}, 1).Fill(TIMBER, .8);
			},
			INK_WALL, 1);
	}

	// Drawn in the coordinates of the whole shed, like the other parts of this screen, so that it
	// meets the shelf on the wall. The left whiskers reach x 561, just right of the 560 where
	// PaintShed places the layer.
	void DrawCat(Pen &pen)
	{
		const Color fur = Mix(ORANGE, STRAW, .3);
		pen.Figure(
			[&] {
				// The tail comes first so that the body covers its root; the head comes last and
				// covers the neck and the feet of the ears.
				pen.Curve({{606, -192}, {614, -184}, {611, -172}, {604, -170}}).Line(fur, 5.4);
				pen.Blob({{568, -198}, {570, -182}, {584, -174}, {604, -178}, {612, -190}, {608, -199}}).Fill(fur, 3);
				pen.Shape({{564, -176}, {565, -162}, {575, -169}}, 1.4)
					.Fill(fur, 1)
					.Shape({{580, -168}, {591, -161}, {592, -176}}, 1.4)
					.Fill(fur, 1);
				pen.Oval({578, -180}, 14, 12).Fill(fur, 2.4);
			},
			INK, 1);
		for(double x : {596., 603.})
			pen.Stroke({{x, -176}, {x + 2, -184}}, Dim(fur, .25), 2);
		pen.Curve({{569, -179}, {572, -181.4}, {575, -179}})
			.Line(INK, 1.1)
			.Curve({{581, -179}, {584, -181.4}, {587, -179}})
			.Line(INK, 1.1);
		pen.Shape({{576.6, -183}, {579.6, -183}, {578, -185}}, .5)
			.Flat(ROSE)
			.Stroke({{578, -185}, {575.6, -187}}, INK, .7)
			.Stroke({{578, -185}, {580.6, -187}}, INK, .7);
		for(double side : {-1., 1.})
			for(double y : {-183., -186.})
				pen.Stroke({{578 + side * 6, y}, {578 + side * 17, y + 1.4}}, Fade(WHITE, .8), .6);
	}

	void DrawBench(Pen &pen)
	{
		pen.Rect({-4, -364}, {644, -226}, 1).Flat(Dim(TIMBER, .14));
		for(int board = 0; board < 4; board++)
		{
			const double y = -262. - board * 34;
			// The blends are 0, 1, 2/3 and 1/3 for the four boards, from the top down, so the
			// strongest contrast lies between the first two.
			const Color wood = Mix(Lit(TIMBER, .2), TIMBER, board * 3 % 4 / 3.);
			pen.Rect({-4, y}, {644, y + 33}, 1.4).Flat(wood);
			// Each grain line is 140 long, as far as the next one is moved along, so they run on
			// across the bench. The remainder keeps their heights between 7 and 25 above the
			// board's lower edge, within its height of 33.
			for(int grain = 0; grain < 5; grain++)
				pen.Stroke({{grain * 140. - 30, y + 8 + grain * 5 % 18}, {grain * 140. + 40, y + 10 + grain * 5 % 18},
							   {grain * 140. + 110, y + 7 + grain * 5 % 18}},
					Dim(wood, .1), 1.2);
		}
		pen.Rect({-4, -231}, {644, -226}, 1).Flat(Lit(TIMBER, .5));
	}

	// The seed box with its two rows of places.
	constexpr Color BOX = Lit(EARTH, .1);
	// Part 0 is the back, 1 the dividers, and any other value the front with its labels. They are
	// separate pictures so that bags can stand between back and front. The labels follow the order
	// of the lower row in PaintWares: apple, orange, bud, blossom, one every 54 units.
	void DrawSeedBox(Pen &pen, int part)
	{
		if(part == 0)
			pen.Figure([&] { pen.Rect({24, -272}, {246, -220}, 2).Fill(Dim(BOX, .25), 2); }, INK_WALL, 1);
		else if(part == 1)
			for(double x : {24., 80., 134., 188., 242.})
				pen.Figure([&] { pen.Rect({x - 2, -302}, {x + 2, -250}, 1).Fill(BOX, .8); }, INK_WALL, .8);
		else
		{
			pen.Figure([&] { pen.Rect({22, -332}, {248, -284}, 3).Fill(BOX, 2.4); }, INK_WALL, 1.1);
			for(int i = 0; i < 4; i++)
				pen.Rect({34. + i * 54, -318}, {72. + i * 54, -296}, 2).Flat(Lit(TIN, .2)).Line(INK_WALL, .7);
			DrawApple(pen, {53, -308}, 1.5);
			DrawOrange(pen, {107, -308}, 1.6);
			pen.Figure(
				[&] {
					pen.Oval({161, -307}, 6.4, 6.4)
						.Fill(Mix(LEAF, LEAF_LIGHT, .5), 1.4)
						.Dot({161, -307}, 2.6, 2.6, Lit(YELLOW, .5));
				},
				INK_LEAF, .7);
			pen.Figure(
				[&] {
					for(int petal = 0; petal < 5; petal++)
						pen.Dot(Point{215, -307} + Turn({4.4, 0}, petal * 1.257), 3.4, 3.2, Lit(YELLOW, .2));
					pen.Dot({215, -307}, 2.6, 2.6, ORANGE);
				},
				INK, .6);
		}
	}

	// A linen bag with seeds looking out.
	void DrawBag(Pen &pen, Point at, Color ribbon, const Draw &seeds)
	{
		// The seeds are drawn first, in coordinates relative to the bag, and the linen then covers
		// their lower part. The rim dips to about 8 in the middle, so seeds must reach above that
		// to be seen, as those of Pips do at heights from 10 to 15.
		pen.At(at, 0, {1, 1}, [&] {
			seeds();
			pen.Figure(
				[&] {
					pen.Blob({{-15, -21}, {-18, -6}, {-13, 6}, {-14, 12}, {0, 8}, {14, 12}, {13, 6}, {18, -6},
								 {15, -21}, {0, -23}})
						.Fill(Mix(TIN, EARTH, .25), 3);
				},
				INK, .9);
			pen.Curve({{-13, 5}, {0, 2.4}, {13, 5}}).Line(ribbon, 3);
			pen.Dot({0, -9}, 8, 8, Lit(TIN, .3)).Line(Dim(EARTH, .2), .6);
		});
	}
	void Pips(Pen &pen, Color color)
	{
		// The first entry names the tuple type because the loop takes the type of the whole list
		// from it; the bare braces after it could not be deduced alone. The values are x, y and
		// turn.
		for(const auto &[x, y, turn] :
			{std::tuple{-8., 13., .4}, {0., 15., 0.}, {8., 12.4, -.5}, {-3., 10., .9}, {4., 10., -.9}})
			pen.At({x, y}, turn, {1, 1}, [&] {
				pen.Figure(
					[&] {
						pen.Blob({{0, 4.6}, {3, 0}, {0, -4}, {-3, 0}}).Fill(color, 1).Shine(.6, .35);
					},
					INK, .6);
			});
	}

	// One thing to take along. The name is the stem of its file names. Position x, y counts
	// downwards from the top left of the screen, while draw works in screen coordinates whose y
	// goes negative downwards. The apple bag, placed at 35, 238, is thus drawn around 58, -265: 23
	// to the right of that corner and 27 below it.
	struct Ware
	{
		const char *name;
		double x, y;
		std::function<void(Pen &)> draw;
	};

	// The bed spans x + 4 to x + 76, so x is its left side and not its middle. The kind only
	// matters for a planted bed, where it makes the tree's value .12, .17 or .22; the empty beds
	// look alike.
	void DrawPatch(Pen &pen, double x, bool planted, int kind)
	{
		pen.Shadow({x + 42, -303}, 40, 18);
		pen.Figure(
			[&] {
				pen.Blob({{x + 4, -298}, {x + 14, -284}, {x + 40, -279}, {x + 66, -284}, {x + 76, -298}, {x + 64, -314},
							 {x + 38, -319}, {x + 12, -313}})
					.Fill(planted ? Mix(EARTH, EARTH_WET, .6) : EARTH, 3);
			},
			INK_WALL, 1);
		// Each furrow further back starts 3 units later and ends 3 units earlier, which follows
		// the rounded outline and keeps the lines on the bed.
		for(int furrow = 0; furrow < 4; furrow++)
			pen.Curve({{x + 13. + furrow * 3, -289. - furrow * 7}, {x + 40, -286. - furrow * 7},
						  {x + 68. - furrow * 3, -290. - furrow * 7}})
				.Line(Dim(planted ? EARTH_WET : EARTH, .2), 2);
		if(planted)
			pen.At({x + 40, -300}, 0, {1.15, 1.15}, [&] { DrawFruitTree(pen, {}, .12 + kind * .05); });
	}

	void DrawPlaySign(Pen &pen, bool lit, bool hover, bool pressed)
	{
		// Everything on the sign hangs from this point, so pressing moves outline, rim and symbol
		// down by 3 together.
		const Point middle{560, -284. - (pressed ? 3 : 0)};
		// Builds the outline anew on each call, since it is needed twice: as a wide yellow line
		// for the halo and then for the board itself. The halo has to come first, so that the
		// board hides its inner half.
		const auto sign = [&]() -> Pen & {
			return pen.Shape({middle + Point{-50, 25}, middle + Point{28, 25}, middle + Point{54, 0},
								 middle + Point{28, -25}, middle + Point{-50, -25}},
				7);
		};
		if(hover)
			sign().Line(Lit(YELLOW, .1), 9);
		pen.Figure(
			[&] {
				// Hovering brightens the green only while the sign is lit. A sign that is not lit
				// keeps its dull fill and shows the hover by its halo alone.
				sign().Fill(lit ? Mix(LEAF, LEAF_LIGHT, hover ? .6 : .3) : Mix(STEEL, TIMBER, .4), 3);
				pen.Shape({middle + Point{-44, 19}, middle + Point{25, 19}, middle + Point{45, 0},
							  middle + Point{25, -19}, middle + Point{-44, -19}},
					   5)
					.Line(Fade(WHITE, .35), 1.6);
			},
			INK, 1.2);
		// The same symbol in dark, one unit to the right and two lower, gives the white one a
		// shadow. The order matters, or the shadow would lie over the symbol.
		DrawSign(pen, Sign::play, middle + Point{-4, -2}, 21, Fade(INK, .4));
		DrawSign(pen, Sign::play, middle + Point{-5, 0}, 21, lit ? WHITE : Fade(WHITE, .5));
	}

	// Kinds 0 and 1 share the sketch of a fruit tree and differ only in the colour and size of the
	// fruit. Any other kind gives the twig with buds and the crossed-out beetle-like figure.
	void DrawSketch(Pen &pen, int kind)
	{
		pen.At({525, -85}, .04, {1, 1}, [&] {
			pen.Rect({-50, -42}, {52, 38}, 1).Flat(Fade(SHADOW, .35));
			pen.Figure(
				[&] {
					pen.Shape({{-51, -39}, {50, -41}, {51, 40}, {-50, 41}}, 1).Fill(Mix(WHITE, STRAW, .16), 1.4);
				},
				INK_WALL, .7);
			pen.Dot({0, 37}, 2.6, 2.6, RED).Line(INK, .6);
			const Color lead = Mix(DARK_TIN, WHITE, .2);
			const auto line = [&](const std::vector<Point> &way, double wide = 1.5) { pen.Stroke(way, lead, wide); };
			if(kind < 2)
			{
				line({{-3, -30}, {-2, -10}, {-6, -2}}), line({{5, -30}, {4, -10}, {8, -2}}),
					line({{-16, -31}, {20, -30}});
				pen.Cloud({0, 12}, 30, 18, 9).Line(lead, 1.5);
				for(int fruit = 0; fruit < 6; fruit++)
				{
					const Point at = Scatter(fruit, {-21, 2}, {21, 24});
					kind ? pen.Dot(at, 3.4, 3.4, Mix(ORANGE, WHITE, .2)).Line(lead, .9)
						 : pen.Dot(at, 3.2, 3.2, Mix(APPLE, WHITE, .2)).Line(lead, .9);
				}
				line({{30, 4}, {40, 10}, {37, 3}}), line({{40, 10}, {33, 11}});
			}
			else
			{
				line({{-34, -30}, {-24, -14}, {-34, -2}, {-18, 10}, {-24, 22}}, 2);
				for(Point bud : {Point{-30, -17}, Point{-26, 0}, Point{-20, 14}})
					pen.Dot(bud, 6, 6, Mix(LEAF_LIGHT, WHITE, .2)).Line(lead, 1.4);
				pen.Oval({18, -14}, 13, 11).Line(lead, 1.6).Oval({12, -12}, 5, 5).Line(lead, 1.2);
				line({{10, -15}, {14, -9}}), line({{14, -15}, {10, -9}}), line({{4, 6}, {32, 0}}),
					line({{20, 3}, {19, -3}}), line({{26, 14}, {32, 22}}), line({{14, 14}, {12, 22}});
			}
			for(double y : {-34., -36.4})
				line({{-40, y}, {-22, y + .6}}, .7);
		});
	}

	// The chalkboard.
	void DrawBoardWall(Pen &pen)
	{
		pen.Rect({-5, -365}, {645, 5}, 0).Flat(Mix(STONE, BARK, .45));
		for(int row = 0; row < 13; row++)
			for(int i = -1; i < 13; i++)
			{
				const double x = i * 54. + row % 2 * 27, y = -row * 29.;
				pen.Rect({x + 1, y - 28}, {x + 53, y - 1}, 3)
					.Flat(Mix(
						Mix(TILE_RED, BARK, .55), (row * 3 + i * 5) % 4 ? DUSK : LIGHT, .12 + (row + i + 9) % 3 * .04));
			}
		pen.Rect({104, -292}, {548, -28}, 6).Flat(Fade(SHADOW, .5));
		pen.Figure([&] { pen.Rect({98, -286}, {542, -20}, 5).Fill(Lit(TIMBER, .1), 4); }, INK, 1.2);
		// The second fill is a translucent shadow over the green, which makes the board dark. The
		// smears are 70 units wide to each side and are placed close to the edge, so they have to
		// be drawn inside the board to stay off the frame.
		pen.Rect({110, -274}, {530, -32}, 2).Flat(INK_LEAF).Flat(Fade(SHADOW, .6)).Line(INK, 1.4).Inside([&] {
			for(int smear = 0; smear < 12; smear++)
				pen.Oval(Scatter(smear, {120, -270}, {520, -40}), 70, 12, .2).Flat(Fade(WHITE, .02));
		});
		pen.Figure(
			[&] {
				pen.Rect({190, -293}, {450, -284}, 2).Fill(Lit(TIMBER, .3), 1.4);
				for(const auto &[x, color] : {std::pair{230., WHITE}, {262., YELLOW}, {402., PETAL}})
					pen.Limb({{x, -282}, {x + 15, -282}}, {4}).Fill(color, .8);
			},
			INK, .9);
	}
	void DrawCrates(Pen &pen)
	{
		struct Crate
		{
			double x, y, size;
		};
		// The outer crates come first and the two lower ones after them, so that the nearer ones
		// overlap the others. Position is the crate's foot before the shift of 20 downwards that
		// each use of y applies.
		for(const Crate &each : {Crate{40, -352, 74}, {598, -350, 82}, {118, -378, 60}, {520, -382, 66}})
			pen.Figure(
				[&] {
					const double s = each.size;
					DrawBox(pen, {{each.x, each.y - 20}, s * .62, s * .62, s * .66}, Lit(TIMBER, .3), 1);
					// The left wall starts at the crate's left corner, .62 of its size to the side
					// of the front corner and half as much, .31, higher. For size 74 this is 45.88
					// to the left and 22.94 up. Change these factors together with the box, or the
					// slats slip off its faces.
					pen.OnLeftWall({each.x - s * .62, each.y - 20 + s * .31}, [&] {
						pen.Rect({3, 3}, {s * .62 - 3, s * .66 - 3}, 1).Line(Dim(TIMBER, .1), 3);
						pen.Limb({{5, 5}, {s * .62 - 5, s * .66 - 5}}, {5}).Flat(Lit(TIMBER, .4));
					});
					pen.OnRightWall({each.x, each.y - 20}, [&] {
						pen.Rect({3, 3}, {s * .62 - 3, s * .66 - 3}, 1).Line(Dim(TIMBER, .3), 3);
						pen.Limb({{5, 5}, {s * .62 - 5, s * .66 - 5}}, {5}).Flat(Dim(Lit(TIMBER, .3), .16));
					});
				},
				INK, 1.2);
		// Drawn after the crates, as they lie on top of the two outer ones. Their places are fixed
		// numbers and do not follow when a crate is moved.
		for(Point apple : {Point{28, -292}, Point{50, -290}, Point{39, -282}, Point{594, -280}, Point{612, -283}})
			DrawApple(pen, apple, 2.6);
	}
	void DrawBigGranny(Pen &pen, bool right)
	{
		// For the right side the whole drawing is mirrored about the middle of the 640 wide
		// screen: x becomes 640 - x, so granny's place at 48 turns into 592 and she looks the
		// other way.
		pen.At(right ? Point{640, 0} : Point{0, 0}, 0, {right ? -1. : 1, 1}, [&] {
			pen.At({48, -418}, 0, {6.2, 6.2}, [&] {
				pen.Figure(
					[&] {
						DrawPerson(pen, GRANNY,
							{.near_hand = {.5, -.5}, .far_hand = {.7, -.4}, .face = {.smile = 1, .look = {.8, .4}}});
					},
					INK, .12);
			});
		});
	}
	void DrawLampLight(Pen &pen)
	{
		// The cone and the glow are laid down before the lamp, so that they light the board
		// without washing out the metal.
		pen.Shape({{296, -26}, {344, -26}, {600, -380}, {40, -380}}, 8).Flat(Fade(LIGHT, .05));
		pen.Glow({320, -40}, 190, 80, Fade(LIGHT, .34));
		pen.Figure(
			[&] {
				pen.Limb({{320, 6}, {320, -12}}, {3.4}).Fill(DARK_TIN, .8);
				pen.Shape({{308, -10}, {332, -10}, {350, -29}, {290, -29}}, 4)
					.Fill(Mix(LEAF, DARK_TIN, .3), 3)
					.Shine(1.4, .3);
				pen.Oval({320, -30}, 12, 5).Fill(Lit(YELLOW, .6), .6);
			},
			INK, 1.1);
	}
	// Tillwick from behind, his arm going up to the board.
	void DrawBehind(Pen &pen, int frame)
	{
		// Frames 0 to 4 bring him up from below: sink falls from 46 by 11.5 a frame to 0, while
		// bob adds 5 on frames 1 and 3 for his steps. From frame 4 on both are 0 and he stands
		// still.
		const double step = std::min(frame, 12) / 12., sink = (1 - std::min(1., frame / 4.)) * 46,
					 bob = frame <= 4 ? std::abs(std::sin(frame * PI / 2)) * 5 : 0;
		// The arm rests up to frame 6, is halfway at 9 and fully up at 12. Then the hand writes: 9
		// to the left on frame 13, 9 to the right from 14 on, with a little height added, so it
		// moves between 65, 205.3 and 83, 210.7.
		const double raised = std::clamp((frame - 6) / 6., 0., 1.), write = frame >= 13 ? (frame == 13 ? -9. : 9.) : 0;
		pen.At({-14, -124 - sink + bob}, 0, {1, 1}, [&] {
			const Point shoulder{44, 118}, elbow = Between({74, 84}, {86, 150}, raised),
										   hand = Between({70, 52}, {74 + write, 208 + write * .3}, raised);
			pen.Figure(
				[&] {
					pen.Limb({{-44, 118}, {-66, 78}, {-60, 44}}, {34, 32, 30}).Fill(ORANGE, 6);
					pen.Oval({-60, 38}, 16, 15).Fill(SKIN, 4);
				},
				INK, 3);
			pen.Figure(
				[&] {
					pen.Blob({{-54, 120}, {-24, 138}, {26, 138}, {56, 118}, {56, 60}, {58, -20}, {-58, -20}, {-56, 60}})
						.Fill(ORANGE, 9)
						.Inside([&] {
							pen.Blob({{-70, 42}, {0, 50}, {70, 42}, {70, -40}, {-70, -40}})
								.Fill(DENIM, 0)
								.Line(Inked(DENIM, .5), 3);
							pen.Stroke({{-24, 46}, {0, 78}, {36, 140}}, Inked(DENIM, .22), 13)
								.Stroke({{24, 46}, {0, 78}, {-36, 140}}, Inked(DENIM, .22), 13);
							for(double x : {-30., 30.})
								pen.Rect({x - 16, 0}, {x + 16, 30}, 4).Flat(Lit(DENIM, .16)).Line(Inked(DENIM, .4), 2);
						})
						.Shade(9);
				},
				INK, 3);
			pen.Figure(
				[&] {
					pen.Oval({0, 140}, 17, 13).Fill(SKIN, 3);
					for(double side : {-1., 1.})
						pen.Oval({side * 45, 172}, 9, 11).Fill(SKIN, 2.4);
					pen.Oval({0, 178}, 45, 41).Fill(HAIR_BROWN, 8);
					// Fifteen curls at .419 radians make almost exactly one turn, so they close
					// into a ring round the head. A different count needs a different angle.
					for(int curl = 0; curl < 15; curl++)
						pen.Oval(Point{0, 180} + Point{std::cos(curl * .419) * 40, std::sin(curl * .419) * 36}, 12, 11)
							.Fill(HAIR_BROWN, 3);
				},
				INK, 3);
			for(int strand = 0; strand < 6; strand++)
				pen.Curve({{-24. + strand * 9, 206}, {-28. + strand * 11, 184}, {-22. + strand * 9, 160}})
					.Line(Lit(HAIR_BROWN, .2), 2.4);
			pen.Figure(
				[&] {
					// The chalk appears from frame 7, the first on which the arm has left its
					// rest; at frame 6 step is exactly .5 and fails the test. It is drawn before
					// the hand, which then covers its lower end, and the sleeve comes last to
					// cover the elbow.
					if(step > .5)
						pen.Limb({hand + Point{2, 10}, hand + Point{-3, 25}}, {8}).Fill(WHITE, 1.6);
					pen.Limb({elbow, hand}, {25, 23}).Fill(SKIN, 5);
					pen.Oval(hand + Point{0, 6}, 16, 15).Fill(SKIN, 4);
					pen.Limb({shoulder, elbow}, {36, 32}).Fill(ORANGE, 6);
				},
				INK, 3);
		});
	}

	// The background of the result screen: a plain warm cloth with a hem of patches, which sets off whoever stands in
	// front.
	void DrawCloth(Pen &pen)
	{
		static const Color PATCHES[]{
			Mix(LEAF, TIN, .35), Mix(ORANGE, TIN, .3), Mix(BLUE, TIN, .5), Mix(ROSE, TIN, .25)};
		const Color cloth = Mix(STRAW, TIN, .55);
		// Twelve patches of 36.5 give 438, exactly the width of the cloth from -219 to 219. Change
		// the length and the count in the loop together.
		constexpr double HEM = 24, LONG = 36.5;
		pen.Rect({-219, -114}, {219, 114}, 4).Flat(cloth).Inside([&] {
			pen.Glow({0, 20}, 210, 120, Fade(LIGHT, .8));
			for(int i = 0; i < 12; i++)
				for(const double y : {-114., 114. - HEM})
				{
					const Point low{-219 + i * LONG, y};
					// The upper row starts one colour further on, so no patch has the same colour
					// as the one at the other end of its column.
					const Color patch = PATCHES[(i + (y > 0)) % 4];
					pen.Rect(low, low + Point{LONG, HEM}, .6).Flat(patch);
					for(int stitch = 0; stitch < 4; stitch++)
						pen.Stroke({low + Point{4. + stitch * 8, y > 0 ? 2.6 : HEM - 2.6},
									   low + Point{8.6 + stitch * 8, y > 0 ? 2.6 : HEM - 2.6}},
							Fade(WHITE, .85), 1.2);
				}
		});
	}

	// How far Tillwick has come, with the choice to go on from there for a heart, or to begin again.
	void DrawTrail(Pen &pen, bool back)
	{
		for(int step = 0; step < 7; step++)
			pen.Dot({-84. + step * 15, -24. + step % 2 * 5}, 4.4, 2.8, Mix(EARTH, STRAW, .35));
		pen.At({36, -12}, 0, {2.1, 2.1}, [&] {
			pen.Figure(
				[&] { DrawHead(pen, TILLWICK, back ? Face{.lids = .3, .brows = -1, .smile = -.8} : Face{.smile = 1}); },
				INK, .5);
		});
		pen.Figure(
			[&] {
				// Also joins the bar and both triangles, so that the one fill at the end colours
				// all three.
				if(back)
					pen.Rect({-88, 4}, {-81, 36}, 2)
						.Also()
						.Shape({{-79, 20}, {-51, 36}, {-51, 4}}, 2)
						.Also()
						.Shape({{-52, 20}, {-24, 36}, {-24, 4}}, 2)
						.Flat(ORANGE);
				else
					pen.Curve({{66, -14}, {92, -14}})
						.Line(LEAF, 9)
						.Shape({{90, -2}, {106, -14}, {90, -26}}, 2)
						.Flat(LEAF);
			},
			INK, 1.2);
		if(!back)
			DrawHeart(pen, {36, 28}, 11);
	}

	void DrawCrying(Pen &pen, int frame)
	{
		// Up to frame 10 she sobs: lean and nod swing together by at most .05, once every six
		// frames, and the breath alternates between 0 and 1. From frame 11 she holds still with a
		// full breath, a closed mouth and her hand moved from .32 to .1.
		const bool sniff = frame >= 11;
		const double sob = sniff ? 0 : std::sin(frame * PI / 3) * .05;
		Pose pose{.lean = .06 + sob,
			.breath = sniff ? 1. : frame % 2 * 1.,
			.near_hand = {.66, sniff ? .1 : .32},
			.far_hand = {.4, -.5},
			.nod = .14 + sob,
			.face = {.lids = 1, .brows = -1, .smile = -.9, .mouth = sniff ? 0 : .4, .marks = TEARS}};
		pen.At({-2, -33}, 0, {1.16, 1.16}, [&] {
			// She is drawn in two passes so that the white cloth lies between body and arm. Its
			// place comes from the anchors of the same pose, so the pose must not change between
			// these calls, or cloth and hand would part.
			DrawPerson(pen, GRANNY, pose, LEGS | BODY | HEAD);
			const Point hand = AnchorsOf(GRANNY, pose).hand;
			pen.Figure(
				[&] {
					pen.Shape({hand + Point{-2, 3}, hand + Point{4.4, 4.4}, hand + Point{5, -2}, hand + Point{2, -5},
								  hand + Point{-1, -2}},
						   1.2)
						.Fill(WHITE, .8);
				},
				INK, .5);
			DrawPerson(pen, GRANNY, pose, ARM);
		});
	}
	void DrawWhew(Pen &pen, int frame)
	{
		// The base pose for frames 0 to 6, with the mouth opening at frame 4. The later stages
		// build on it: frames 7 to 13 replace the near hand and the face but keep lean and breath,
		// while from 14 on the whole pose is replaced.
		Pose pose{.lean = .1,
			.breath = .5 + .5 * std::sin(frame * PI / 3),
			.near_hand = {.4, -.7},
			.far_hand = {.5, -.7},
			.face = {.lids = .8, .brows = -.15, .smile = 1, .mouth = frame > 3 ? .4 : 0, .marks = SWEAT}};
		if(frame >= 7 && frame <= 13) // runs a hand through his hair
		{
			// Half a sine wave over six frames: the hand goes from -.6 at frame 7 to -.2 at frame
			// 10 and is back at frame 13. Setting the face anew also removes the sweat and closes
			// the mouth.
			pose.near_hand = {-.6 + std::sin((frame - 7) * PI / 6) * .4, 1.16};
			pose.face = {.lids = .8, .brows = -.15, .smile = 1};
		}
		if(frame >= 14)
			pose = {.hip = {0, frame % 2 ? 1.2 : 0}, // both arms in the air
				.near_hand = {-.6, .96},
				.far_hand = {.8, .9},
				.face = {.brows = -.15, .smile = 1, .marks = frame == 17 ? WINK : 0}};
		pen.At({-2, -32}, 0, {1.14, 1.14}, [&] { DrawPerson(pen, TILLWICK, pose); });
	}

	void DrawBrush(Pen &pen, const std::vector<std::vector<Point>> &strokes, Color color)
	{
		pen.Figure(
			[&] {
				// The three widths belong to the three points that each stroke of the cross and
				// the tick has: a medium start, a broad middle and a narrow end.
				for(const std::vector<Point> &stroke : strokes)
					pen.Limb(stroke, {12, 17, 9}).Fill(color, 3);
			},
			Inked(color, .5), 1.4);
		for(const std::vector<Point> &stroke : strokes)
			for(double off : {-3., 1., 4.})
			{
				// A copy is shifted, as the caller's strokes are used again for the next hair.
				// Three pale lines at uneven distances look like the marks of bristles.
				std::vector<Point> hair = stroke;
				for(Point &point : hair)
					point = point + Point{off, off * .6};
				pen.Curve(hair).Line(Fade(WHITE, .25), .9);
			}
	}
}

// The shed, with its lamp, its cat and the boxes for seeds.
static void PaintShed(Album &album)
{
	album.Into("shack-menu");
	album.Layer("wall.png", 0, 0, DrawShedWall);
	album.Layer("lantern-light.png", 0, 0, [](Pen &pen) {
		pen.Glow({330, -60}, 330, 230, Fade(Lit(YELLOW, .3), .34));
		pen.Figure(
			[&] {
				pen.Limb({{330, 4}, {330, -9}}, {2}).Fill(DARK_TIN, .5);
				pen.Rect({322, -34}, {338, -12}, 4).Fill(Lit(YELLOW, .45), 1);
				pen.Rect({319, -14}, {341, -9}, 1.4)
					.Fill(DARK_TIN, .8)
					.Rect({319, -38}, {341, -33}, 1.4)
					.Fill(DARK_TIN, .8);
			},
			INK, .9);
	});
	album.Layer("cat.png", 560, 150, DrawCat);
	album.Layer("table.png", 0, 200, DrawBench);
	album.Layer("box-back.png", 20, 215, [](Pen &pen) { DrawSeedBox(pen, 0); });
	album.Layer("box-middle.png", 20, 245, [](Pen &pen) { DrawSeedBox(pen, 1); });
	album.Layer("box-front.png", 20, 265, [](Pen &pen) { DrawSeedBox(pen, 2); });
}

// Things that Tillwick can take along: first seeds, then tools. A selected one has a white border.
static void PaintWares(Album &album)
{
	album.Into("shack-menu");
	// Returns a drawing function that outlives this call, so it has to hold ribbon, seeds and
	// place by value. The inner function may refer to them, because DrawBag calls it before
	// returning.
	const auto bag = [](Color ribbon, std::function<void(Pen &)> seeds, Point at) {
		return [=](Pen &pen) { DrawBag(pen, at, ribbon, [&] { seeds(pen); }); };
	};
	const auto buds = [](Pen &pen) {
		for(Point bud : {Point{-7, 13}, Point{7, 13}, Point{0, 16}})
			pen.Figure(
				[&] { pen.Oval(bud, 6, 6).Fill(Mix(LEAF, LEAF_LIGHT, .5), 1.4).Dot(bud, 2.4, 2.4, Lit(YELLOW, .5)); },
				INK_LEAF, .7);
	};
	const std::vector<Ware> wares{
		{"apple", 35, 238, bag(RED, [](Pen &pen) { Pips(pen, Mix(BARK, INK, .15)); }, {58, -265})},
		{"orange", 89, 238, bag(ORANGE, [](Pen &pen) { Pips(pen, Mix(STRAW, WHITE, .35)); }, {112, -265})},
		{"growth", 143, 238, bag(LEAF, buds, {166, -265})},
		{"nectar", 197, 238, bag(YELLOW, [](Pen &pen) { Pips(pen, YELLOW); }, {220, -265})},
		{"cactus2", 35, 215,
			[](Pen &pen) {
				pen.Figure(
					[&] {
						pen.Oval({58, -240}, 17, 17).Fill(LEAF, 4);
						for(int i = 0; i < 14; i++)
							pen.Limb({Point{58, -240} + Turn({16, 0}, i * .449),
										 Point{58, -240} + Turn({21, 0}, i * .449)},
								   {2, .7})
								.Fill(WHITE, .3);
					},
					INK_LEAF, .9);
			}},
		{"fungus", 89, 215,
			[](Pen &pen) {
				pen.Figure(
					[&] {
						pen.Limb({{112, -262}, {112, -242}}, {14, 11}).Fill(TIN, 2);
						pen.Blob({{92, -244}, {98, -226}, {112, -220}, {126, -226}, {132, -244}, {112, -247}})
							.Fill(APPLE, 3)
							.Inside([&] {
								for(Point spot : {Point{102, -234}, Point{116, -228}, Point{124, -239}})
									pen.Dot(spot, 4, 3.4, WHITE);
							});
					},
					INK, .9);
			}},
		{"bark", 143, 215,
			[](Pen &pen) {
				pen.Figure(
					[&] {
						pen.Shape({{147, -258}, {184, -252}, {186, -230}, {170, -222}, {149, -228}}, 3)
							.Fill(BARK, 3)
							.Inside([&] {
								for(double x : {154., 163., 172., 180.})
									pen.Curve({{x, -260}, {x + 3, -240}, {x, -220}}).Line(Inked(BARK, .35), 1.6);
							});
					},
					INK, .9);
			}},
		{"vine", 197, 215,
			[](Pen &pen) {
				pen.Figure(
					[&] {
						for(double ring : {17., 13., 9.})
							pen.Oval({220, -240}, ring, ring * .86)
								.Line(ring > 14 ? LEAF : Mix(LEAF, LEAF_LIGHT, .5), 4);
						for(Point leaf : {Point{205, -230}, Point{234, -232}, Point{224, -256}})
							pen.Oval(leaf, 5, 3, leaf.x).Fill(LEAF_LIGHT, .8);
					},
					INK_LEAF, .8);
			}},
		{"pot", 30, 52,
			[](Pen &pen) {
				pen.At({65, -87}, 0, {1, 1}, [&] {
					pen.Figure(
						[&] {
							pen.Shape({{-18, -31}, {18, -31}, {25, 14}, {-25, 14}}, 4).Fill(TILE_RED, 5);
							pen.Limb({{-25, 18}, {25, 18}}, {12}).Fill(Lit(TILE_RED, .16), 2.4);
							pen.Curve({{-6, 24}, {0, 32}, {6, 24}}).Line(EARTH, 3);
						},
						INK, 1.1);
				});
			}},
		{"can", 110, 52,
			[](Pen &pen) {
				pen.At({142, -89}, 0, {1, 1}, [&] {
					const Color tin = Mix(LEAF, TIN, .25);
					pen.Figure(
						[&] {
							pen.Curve({{-16, -2}, {-28, 4}, {-26, 18}, {-15, 14}}).Line(Dim(tin, .2), 5);
							pen.Limb({{9, -13}, {22, 3}, {29, 14}}, {9, 6, 6}).Fill(tin, 2);
							pen.Limb({{25, 18}, {33, 11}}, {7}).Fill(Lit(tin, .3), 1.4);
						},
						INK, 1.1);
					pen.Figure(
						[&] {
							pen.Shape({{-16, -25}, {13, -25}, {15, 11}, {-18, 11}}, 4).Fill(tin, 4).Inside([&] {
								pen.Stroke({{-20, -16}, {20, -16}}, Lit(tin, .4), 2.6);
							});
							pen.Oval({-1.4, 11}, 16.4, 5.6).Flat(Inked(tin, .6)).Line(Lit(tin, .35), 2);
							pen.Curve({{-15, 12}, {-1, 30}, {12, 12}}).Line(Dim(tin, .15), 4);
						},
						INK, 1.1);
				});
			}},
		{"hoe", 200, 52,
			[](Pen &pen) {
				pen.At({220, -146}, PI * .35, {3.7, -3.7}, [&] { DrawHoe(pen, HOE_LENGTH, .27); });
			}},
		{"shovel", 290, 52,
			[](Pen &pen) {
				pen.At({308, -150}, PI / 2, {3.7, 3.7}, [&] { DrawShovel(pen, HOE_LENGTH, .3); });
			}},
		{"axe", 350, 52,
			[](Pen &pen) {
				pen.At({370, -148}, PI / 2, {3.6, -3.6}, [&] {
					pen.At({}, 0, {1, -1}, [&] { DrawAxe(pen, HOE_LENGTH, .3); });
				});
			}},
	};
	for(const Ware &each : wares)
	{
		// The second cactus keeps its own name for the plain picture and the shadow, but its
		// selected picture is called cactus-select.png.
		const std::string name = each.name, chosen = name == "cactus2" ? "cactus" : name;
		album.Layer(name + ".png", each.x, each.y, each.draw);
		// Placed 4 units further up and left than the ware, which leaves room for the border of
		// 2.4. The picture holds a solid white shape without the ware, so the border shows only
		// where the ware does not cover it.
		album.Layer(chosen + "-select.png", each.x - 4, each.y - 4, [=](Pen &pen) {
			Silhouette(
				pen, [&] { each.draw(pen); }, {1, 1, 1}, 2.4);
		});
		// Shadows are made only for those names that the album has; the other wares get none.
		if(album.Has(name + "-shadow.png"))
			album.Layer(name + "-shadow.png", each.x + 8, each.y + 8, [=](Pen &pen) {
				// The silhouette consists of forty overlapping stamps. It is therefore drawn
				// opaque into a group and made translucent once, at .4; translucent stamps would
				// add up to an uneven shadow. The shift by 8 right and down matches the shift of
				// the layer's position.
				cairo_push_group(pen.cairo);
				pen.At({8, -8}, 0, {1, 1}, [&] {
					Silhouette(
						pen, [&] { each.draw(pen); }, DUSK, .6);
				});
				cairo_pop_group_to_source(pen.cairo);
				cairo_paint_with_alpha(pen.cairo, .4);
			});
	}
}

// The beds for the difficulties, the sign at the exit, sketches, and the abacus that counts what fits into the bag.
static void PaintSigns(Album &album)
{
	album.Into("shack-menu");
	struct Patch
	{
		const char *name;
		double x;
	};
	// Counts the beds along with the loop. The drawing function copies the value when it is made,
	// so the increment at the end does not reach the pictures of the bed before.
	int kind = 0;
	for(const Patch &each : {Patch{"patch-1", 250}, {"patch-2", 330}, {"patch-3", 409}})
	{
		for(const bool planted : {false, true})
			album.Layer(std::string(each.name) + (planted ? "-select.png" : ".png"), each.x, 255,
				[=](Pen &pen) { DrawPatch(pen, each.x, planted, kind); });
		kind++;
	}
	struct Play
	{
		const char *name;
		bool lit, hover, pressed;
	};
	// Here the names ending in press are the hover state, while those with down are the pressed
	// one. A sign that is not lit has no pressed picture.
	for(const Play &each : {Play{"play", true, false, false}, {"play-press", true, true, false},
			{"play-dark", false, false, false}, {"play-dark-press", false, true, false},
			{"play-down", true, false, true}, {"play-down-bright", true, true, true}})
		album.Layer(std::string(each.name) + ".png", 500, 250,
			[=](Pen &pen) { DrawPlaySign(pen, each.lit, each.hover, each.pressed); });
	album.Layer("apple-sketch.png", 470, 40, [](Pen &pen) { DrawSketch(pen, 0); });
	album.Layer("orange-sketch.png", 470, 40, [](Pen &pen) { DrawSketch(pen, 1); });
	album.Layer("growth-sketch.png", 470, 40, [](Pen &pen) { DrawSketch(pen, 2); });
	album.Layer("abacus-frame.png", 444, 173, [](Pen &pen) {
		pen.Figure(
			[&] {
				pen.Rect({448, -254}, {454, -178}, 2)
					.Fill(TIMBER, 1)
					.Rect({522, -254}, {528, -178}, 2)
					.Fill(TIMBER, 1)
					.Rect({446, -182}, {530, -175}, 2.4)
					.Fill(Lit(TIMBER, .2), 1.2)
					.Rect({446, -256}, {530, -249}, 2.4)
					.Fill(TIMBER, 1.2);
			},
			INK, .9);
		// The wires' heights are repeated in the beads below: blue on -203, orange on -230. Both
		// beads sit 6 to the right of and 8 below their layer's corner, so a wire, its bead and
		// that layer's y have to move together.
		for(double y : {-203., -230.})
			pen.Stroke({{453, y}, {523, y}}, INK, 2.4).Stroke({{453, y + .3}, {523, y + .3}}, Lit(STEEL, .4), 1.2);
	});
	const auto bead = [](Pen &pen, Point at, Color color) {
		pen.Figure([&] { pen.Oval(at, 4.4, 6.4).Fill(color, 1.4).Shine(.9, .5); }, INK, .7);
	};
	album.Layer("abacus-seed.png", 454, 195, [=](Pen &pen) { bead(pen, {460, -203}, Mix(BLUE, TIN, .15)); });
	album.Layer("abacus-tool.png", 454, 222, [=](Pen &pen) { bead(pen, {460, -230}, ORANGE); });
}

// The board with granny's lesson.
static void PaintBoard(Album &album)
{
	album.Into("chalk-menu");
	album.Layer("chalk-board.png", 0, 0, DrawBoardWall);
	album.Layer("chalkboard-crates.png", 0, 0, DrawCrates);
	album.Layer("chalkboard-granny.png", 0, 0, [](Pen &pen) { DrawBigGranny(pen, false); });
	album.Layer("chalkboard-granny-flip.png", 0, 0, [](Pen &pen) { DrawBigGranny(pen, true); });
	album.Layer("chalkboard-lamp.png", 0, 0, DrawLampLight);
	// A sheet calls its drawing function with a frame number, from which DrawBehind works out the
	// whole pose; no state is carried from one frame to the next.
	album.Sheet("chalkboard-tillwick.png", {0, 0}, DrawBehind);
}

// The result screen.
static void PaintResult(Album &album)
{
	album.Into("third");
	album.Picture("time.png", {0, 0}, [](Pen &pen) {
		pen.Figure(
			[&] {
				pen.Oval({0, 11.6}, 2.4, 2.4).Line(STRAW, 1.6);
				pen.Limb({{0, 8}, {0, 10}}, {3.4}).Fill(STRAW, .6);
				pen.Oval({0, -1.6}, 11.4, 11.4).Fill(STRAW, 2).Shine(1.2, .5);
				pen.Oval({0, -1.6}, 8.8, 8.8).Fill(WHITE, .8);
			},
			INK, .8);
		pen.Stroke({{0, 4}, {0, -1.6}, {4, -3.6}}, INK, 1.4);
	});
	// From here the pictures are drawn around their own middle instead of in screen coordinates.
	// The cloth ends at 219 and 114, the middle line of the frame's rails, so the frame hides its
	// edge; resize both together.
	album.Picture("end-back.png", {0, 0}, DrawCloth);
	album.Picture("end-frame.png", {0, 0}, [](Pen &pen) {
		pen.Figure(
			[&] {
				const Color wood = Lit(TIMBER, .1);
				pen.Rect({-226, -121}, {226, -107}, 4)
					.Fill(wood, 2.4)
					.Rect({-226, 107}, {226, 121}, 4)
					.Fill(Lit(wood, .14), 2.4);
				pen.Rect({-226, -121}, {-212, 121}, 4)
					.Fill(Lit(wood, .08), 2.4)
					.Rect({212, -121}, {226, 121}, 4)
					.Fill(Dim(wood, .08), 2.4);
				for(Point corner : {Point{-219, -114}, Point{219, -114}, Point{-219, 114}, Point{219, 114}})
					pen.Oval(corner, 5, 5).Fill(STRAW, 1.2).Shine(.8, .5);
			},
			INK, 1);
	});
	album.Picture("fail-red-x.png", {0, 0}, [](Pen &pen) {
		DrawBrush(pen, {{{-32, 34}, {0, 2}, {34, -36}}, {{33, 35}, {2, 0}, {-34, -34}}}, RED);
	});
	album.Picture("win-green-check.png", {0, 0}, [](Pen &pen) {
		// The second stroke starts a unit away from where the first ends, so that the two overlap
		// at the foot of the tick without a gap.
		DrawBrush(pen, {{{-35, 4}, {-22, -12}, {-12, -30}}, {{-13, -31}, {8, 6}, {37, 36}}}, LEAF);
	});
	album.Picture("begin-again.png", {0, 0}, [](Pen &pen) { DrawTrail(pen, true); });
	album.Picture("go-on.png", {0, 0}, [](Pen &pen) { DrawTrail(pen, false); });
	album.Sheet("story-granny-cry.png", {0, 0}, DrawCrying);
	album.Sheet("tillwick-whew.png", {0, 0}, DrawWhew);
}

// Each of the five steps chooses its folder before it adds pictures, so none relies on the folder
// that the step before it left set.
void PaintFamily(Album &album)
{
	PaintShed(album);
	PaintWares(album);
	PaintSigns(album);
	PaintBoard(album);
	PaintResult(album);
}
