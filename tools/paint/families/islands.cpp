// The islands of the menu, which float in the night, and the stars that can be earned.

#include "../album.h"
#include "../land.h"

#include <algorithm>
#include <array>

namespace {
	// Takes the colour out of a drawing: 0 leaves it alone, 1 makes it grey and dark.
	void Asleep(Pen &pen, double amount, const Draw &draw)
	{
		// What draw paints goes to an off-screen group first, so that the finished drawing can be
		// changed pixel by pixel. What already lies on the sheet keeps its colours.
		cairo_push_group(pen.cairo);
		draw();
		cairo_pattern_t *drawn = cairo_pop_group(pen.cairo);
		cairo_surface_t *surface = nullptr;
		cairo_pattern_get_surface(drawn, &surface);
		// Cairo may still hold back drawing, so it has to be flushed before the bytes are read,
		// and told with mark_dirty after they were written.
		cairo_surface_flush(surface);
		const int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
		for(int y = 0; y < height; y++)
		{
			// A row can be longer in memory than width * 4 bytes, so its start is found with the
			// stride and not by running on from the row above.
			unsigned char *pixel =
				cairo_image_surface_get_data(surface) + size_t(y) * cairo_image_surface_get_stride(surface);
			for(int x = 0; x < width; x++, pixel += 4)
			{
				// The three weights add up to 1, so grey never exceeds the brightest channel.
				const double grey = pixel[0] * .2 + pixel[1] * .55 + pixel[2] * .25;
				const std::array<double, 3> night{.62, .5, .56};
				// Cairo's colours are already multiplied with alpha. The lift of .06 is therefore
				// taken from pixel[3]: an empty pixel stays empty, and no channel rises above its
				// alpha. The alpha itself is left alone. At amount 1, opaque white becomes 173,
				// 142 and 158, the first from 255 * .62 + 15.3.
				for(int channel = 0; channel < 3; channel++)
					pixel[channel] =
						uint8_t(std::lerp(double(pixel[channel]), grey * night[channel] + pixel[3] * .06, amount));
			}
		}
		cairo_surface_mark_dirty(surface);
		cairo_set_source(pen.cairo, drawn);
		cairo_paint(pen.cairo);
		// The context holds its own reference to the source, so ours can go. The surface belongs
		// to the pattern and is not destroyed separately.
		cairo_pattern_destroy(drawn);
		// A path is not among the things that a group restores. What draw left of it would join
		// the next shape.
		cairo_new_path(pen.cairo);
	}

	// Draws the rock below an island. The top of the island is an oval round the origin.
	void DrawRocks(Pen &pen, double rx, double ry, double deep, Color top, Color rock)
	{
		pen.Figure(
			[&] {
				std::vector<Point> outline;
				for(int i = 0; i <= 12; i++)
				{
					// x runs from the right end to the left, while shape follows a half circle: 0
					// at both ends, 1 in the middle. The max keeps a rounding error from putting a
					// negative number under the root.
					const double way = i / 12., x = std::lerp(rx, -rx, way),
								 shape = std::sqrt(std::max(0., 1 - std::pow(way * 2 - 1, 2)));
					// Odd points hang to the full depth and even ones to .78 of it, which makes
					// the rock jagged. With deep at 112, point 5 lies at about -116 and point 6 at
					// about -87.
					outline.push_back({x, -shape * deep * (i % 2 ? 1 : .78) - (i % 3) * 3});
				}
				// This closing point lies within the oval of the top, which is painted later and
				// hides the upper edge of the rock.
				outline.push_back({0, ry * .5});
				pen.Shape(outline, 6).Fill(rock, 7).Inside([&] {
					for(int crack = 0; crack < 13; crack++)
					{
						const Point at = Scatter(crack, {-rx * .9, -deep}, {rx * .9, -ry});
						pen.Shape({at, at + Point{9, -4}, at + Point{6, -17}, at + Point{-3, -12}}, 2)
							.Flat(Fade(crack % 2 ? LIGHT : DUSK, .16));
					}
				});
				pen.Oval({0, 0}, rx, ry).Fill(top, 3);
			},
			INK, 1.2);
		for(int hang = 0; hang < int(rx / 5); hang++)
		{
			// The angles cover the lower half of the oval, as y points up, and begin and end half
			// a step from its tips. With rx at 134 there are 26 steps. A radius below 5 gives
			// none, and then nothing is divided by zero either.
			const double turn = PI + (hang + .5) * PI / int(rx / 5);
			pen.Oval({std::cos(turn) * rx * .985, std::sin(turn) * ry * .985}, 5, 4.4 + hang % 3)
				.Flat(Dim(top, hang % 2 * .08));
		}
	}

	struct Thing
	{
		// Place and scale on the island. For a tree, x also decides how early it rises.
		double x, y, size;
		int kind; // 0 to 3: a tree; 10 to 12: a house
	};
	void DrawForest(Pen &pen, int frame)
	{
		// The island wakes up from frame 3 to 11: trees rise, lights go on, and a ring opens for the circle.
		const double awake = std::clamp((frame - 3) / 8., 0., 1.);
		// The ring at the end stands within this shift too, so it moves together with the ground.
		pen.At({0, 22}, 0, {1, 1}, [&] {
			// The drawing is quite grey up to frame 3, half grey at frame 7 and in full colour
			// from frame 11.
			Asleep(pen, 1 - awake, [&] {
				DrawRocks(pen, 134, 47, 112, GRASS, Mix(EARTH, BARK, .45));
				// The ground is a little smaller than the top of the rock, 134 by 47, so that a
				// rim of grass stays free of spots, water and path.
				pen.Oval({0, 0}, 130, 44).Inside([&] {
					for(int spot = 0; spot < 16; spot++)
						pen.Oval(Scatter(spot, {-120, -40}, {120, 40}), 18, 6)
							.Flat(Fade(spot % 2 ? GRASS_LIGHT : GRASS_DARK, .45));
					pen.Curve({{-34, 46}, {-26, 24}, {-6, 2}, {20, -9}, {58, -12}, {86, -21}, {103, -36}})
						.Line(WATER, 11)
						.Line(WATER_LIGHT, 2);
					pen.Curve({{-104, -8}, {-80, 10}, {-20, -6}, {20, 8}, {58, -8}, {100, 4}})
						.Line(Mix(SAND, GRASS_DARK, .2), 6)
						.Line(SAND, 4);
				});
				static const Thing THINGS[]{{-96, 14, .34, 0}, {-70, 26, .36, 1}, {-10, 33, .38, 2}, {24, 34, .36, 0},
					{52, 28, .36, 3}, {84, 20, .34, 1}, {106, 6, .3, 0}, {-112, 0, .3, 2}, {-92, 0, .4, 10},
					{-14, 12, .38, 11}, {30, 16, .4, 10}, {66, 8, .38, 12}, {-26, -14, .34, 0}, {6, -20, .36, 1},
					{44, -22, .38, 11}, {58, -30, .34, 3}, {-8, -33, .34, 2}, {30, -36, .32, 0}, {-104, -14, .32, 3}};
				// Things are painted in the order of the list, and later ones cover earlier ones.
				// It goes roughly from the far rim to the near one, so a new thing belongs behind
				// those that it should cover.
				for(const Thing &each : THINGS)
				{
					// Trees rise from left to right. The one at x -96 has its full height at frame
					// 8, the one at 106 at frame 10. Before that they keep at least .12 of it, so
					// the sleeping island is not bare.
					const double risen = std::clamp(awake * 1.7 - (each.x + 120) / 480, .12, 1.);
					// Just the height of a tree grows. Its width, and the whole size of a house,
					// stay as they are.
					pen.At({each.x, each.y}, 0, {each.size, each.size * (each.kind < 10 ? risen : 1)}, [&] {
						if(each.kind < 10)
						{
							DrawTree(pen, each.kind);
							return;
						}
						pen.Figure(
							[&] {
								DrawBox(pen, {{3, -14}, 34, 30, 26}, PLASTER, 1);
								pen.Shape({{-35, 26}, {-14, 46}, {22, 60}, {37, 24}, {3, 6}}, 2)
									.Fill(each.kind == 10     ? TILE_RED
											: each.kind == 11 ? Mix(BLUE, TIN, .3)
															  : BARK,
										3);
								// The wall starts at the left corner of the box: 34 to the left of
								// its front corner and half as much up. Windows light up when
								// awake passes .5; frame 7 gives exactly .5 and is still dark,
								// frame 8 is lit.
								pen.OnLeftWall({-31, 3}, [&] {
									for(double x : {5., 20.})
										pen.Rect({x, 8}, {x + 9, 18}, 1)
											.Flat(awake > .5 ? Lit(YELLOW, .3) : GLASS)
											.Line(INK, 1.4);
								});
							},
							INK, 2);
					});
				}
			});
			if(awake > .6)
			{
				// The ring is painted outside of Asleep, so it is red while the land is still
				// partly grey. It starts at frame 8 with open at .0625 and is complete at frame
				// 11.
				const double open = (awake - .6) / .4;
				pen.Glow({96, -8}, 34 * open, 17 * open, Fade(RED, .8));
				pen.Oval({96, -8}, 20 * open, 9 * open).Line(RED, 4).Line(Lit(RED, .6), 1.4);
			}
		});
	}

	// The towers rise until frame 9; from then on their lights flicker.
	void DrawTowers(Pen &pen, int frame)
	{
		// This is 0 at frame 1 and stays 1 from frame 9 on. There is no lower limit, so frames
		// have to count from 1.
		const double awake = std::min(frame - 1, 8) / 8.;
		Asleep(pen, .55 * (1 - awake), [&] {
			DrawRocks(pen, 136, 42, 86, CEMENT, Mix(STEEL, DUSK, .3));
			for(int row = 0; row < 3; row++)
				for(int i = 0; i < 9 - row; i++)
				{
					// Rows go from back to front, each one 20 lower and one tower shorter. The
					// first tower measures 28 * .66, about 18, at frame 1 and 28 * 1.22, about 34,
					// when it is awake. The .06 makes neighbours tremble in turn, and the
					// comparison switches that off at full height.
					const double x = -98 + i * 25 + row * 11, y = 22 - row * 20,
								 high = (28 + (i * 37 + row * 23) % 46)
						* (.72 + awake * .5 - (i + frame) % 2 * .06 * (awake < 1));
					pen.Figure(
						[&] {
							DrawBox(pen, {{x, y - 10}, 12, 12, high}, Mix(STEEL, i % 2 ? BLUE : LILAC, .25), 1);
							// A tower gets more windows as it rises, since w stops below its
							// height. Every third one in a column is dim. The whole-number
							// division frame / 10 moves that pattern once in ten frames.
							pen.OnLeftWall({x - 12, y - 4}, [&] {
								for(double w = 5; w < high - 4; w += 8)
									pen.Rect({2, w}, {10, w + 4}, .4)
										.Flat(Fade(Lit(YELLOW, .2), (i + int(w) + frame / 10) % 3 ? .9 : .3));
							});
						},
						INK, .9);
				}
		});
	}
	// Pyramids rise out of the sand until frame 6; from frame 7 to 16 a wind blows round them.
	void DrawDunes(Pen &pen, int frame)
	{
		const double risen = std::clamp((frame - 1) / 5., 0., 1.);
		Asleep(pen, .5 * (1 - risen), [&] {
			DrawRocks(pen, 148, 40, 74, Lit(SAND, .1), Mix(EARTH, TILE_RED, .3));
			for(const auto &[x, y, size] : {std::tuple{66., 6., 50.}, {-41., 2., 34.}, {-93., 6., 27.}})
				if(risen > 0)
					pen.Rect({x - 70, y - 8}, {x + 70, y + 90}, 0).Show([&] {
						// A pyramid keeps its shape and is pushed up from below, while the frame
						// round it ends at y - 8. At risen 0 its top would lie at y - 12, still
						// hidden. The first one has its top at 59 when it is done, and its foot at
						// -6.
						const double top = y - 12 + size * 1.3 * risen, foot = top - size * 1.3;
						pen.Figure(
							[&] {
								pen.Shape({{x - size, foot}, {x + size, foot}, {x, top}}, .6)
									.Fill(Mix(SAND, YELLOW, .3), 0);
							},
							INK, 1);
						pen.Shape({{x + size * .3, foot}, {x + size, foot}, {x, top}}, .1).Flat(Fade(DUSK, .25));
						pen.Glow({x, top - 3}, 16, 14, Fade(YELLOW, .8 * risen));
					});
			// The dunes come after the pyramids, so that they can cover their feet.
			for(const auto &[x, y, w] :
				{std::tuple{-70., 12., 44.}, {14., 18., 56.}, {84., 8., 40.}, {-20., -8., 50.}, {60., -14., 46.}})
				pen.Figure(
					[&] {
						pen.Blob(
							   {{x - w, y - 4}, {x - w * .3, y + 15}, {x + w * .2, y + 6}, {x + w, y - 4}, {x, y - 9}})
							.Fill(Lit(SAND, .25), 5);
					},
					Dim(SAND, .4), .7);
			for(double x : {-106., -44., 40., 112.})
				pen.At({x, -6}, 0, {.8, .8}, [&] {
					pen.Figure(
						[&] {
							pen.Limb({{0, 0}, {0, 27}}, {8, 7})
								.Fill(LEAF, 2)
								.Limb({{0, 12}, {9, 13}, {9, 21}}, {4.6})
								.Fill(LEAF, 1);
						},
						INK_LEAF, 1);
				});
		});
		// The wind is painted outside of Asleep. Leaving early also keeps frame - 7 below from
		// being negative.
		if(frame < 7)
			return;
		for(int gust = 0; gust < 9; gust++)
		{
			// A gust crosses in ten frames and then starts again, so frame 16 leads smoothly into
			// frame 7. The .37 sets the gusts apart.
			const double way = std::fmod((frame - 7) / 10. + gust * .37, 1);
			const Point at{-120 + way * 240, -24. + gust * 29 % 60};
			// The sine is 0 at both ends of the way, so nobody sees a gust jump back to the left.
			pen.Curve({at, at + Point{12, 4}, at + Point{24, 1}, at + Point{36, 4}})
				.Line(Fade(Lit(SAND, .5), .7 * std::sin(way * PI)), 1.8);
		}
	}
	void DrawMansion(Pen &pen, int frame)
	{
		// With windows set this draws just the lit windows and their glow; otherwise walls, roofs
		// and dark windows. Both use the same places, so the lights fit on the house when one
		// picture lies over the other.
		const auto house = [&](bool windows) {
			for(const auto &[x, wide, high] : {std::tuple{-46., 17., 46.}, {46., 17., 46.}, {0., 36., 36.}})
			{
				if(!windows)
					pen.Figure(
						[&] {
							pen.Rect({x - wide, -8}, {x + wide, high}, 1).Fill(Mix(LILAC, INK, .3), 4);
							pen.Shape({{x - wide - 4, high - 1}, {x, high + 27}, {x + wide + 4, high - 1}}, 2)
								.Fill(Mix(BARK, INK, .4), 4);
						},
						INK, 1);
				// A wing with a half width of 17 gets two columns of windows, the middle part with
				// 36 gets six.
				for(double w = x - wide + 5; w < x + wide - 7; w += 11)
					for(double y : {6., 22.})
						windows ? pen.Glow({w + 3, y + 4}, 10, 11, Fade(YELLOW, .7)),
							pen.Rect({w, y}, {w + 6, y + 9}, 2).Flat(Lit(YELLOW, .3))
								: pen.Rect({w, y}, {w + 6, y + 9}, 2).Flat(Inked(LILAC, .75));
			}
		};
		// Frame 5 holds the lights alone and frame 6 the house alone, both without the island and
		// in full colour.
		if(frame == 5 || frame == 6)
			house(frame == 5);
		else
			Asleep(pen, .45, [&] {
				DrawRocks(pen, 150, 40, 76, Mix(GRASS_DARK, LILAC, .35), Mix(BARK, DUSK, .4));
				for(double x : {-116., -86., 88., 118.})
					pen.At({x, 4}, 0, {.42, .42}, [&] {
						DrawTree(pen,
							{44, 7, 2, 24, 28,
								{Mix(LEAF_DARK, DUSK, .4), Mix(LEAF, DUSK, .3), Mix(LEAF_DARK, DUSK, .6)}});
					});
				house(false);
			});
	}

	// Without glow this is a whole background. With it, there are just the brighter and smaller
	// clouds, at the same places, to be laid over the other picture.
	void DrawNight(Pen &pen, bool glow)
	{
		if(!glow)
			pen.Air(-180, 180, {{0, Mix(Mix(LILAC, BLUE, .4), INK, .55)}, {1, Mix(Mix(BLUE, DUSK, .5), INK, .62)}});
		for(int cloud = 0; cloud < 11; cloud++)
		{
			const Point at = Scatter(cloud, {-600, -130}, {600, 130});
			// Copies one picture width to the left and right bring back at one side what a cloud
			// loses at the other, so that the night joins itself.
			for(double turn : {-1280., 0., 1280.})
				pen.Glow(at + Point{turn, 0}, glow ? 120 + cloud % 3 * 40 : 220. + cloud % 4 * 40, glow ? 42. : 80,
					Fade(cloud % 3 ? Mix(BLUE, LILAC, .5) : Mix(ROSE, LILAC, .4), glow ? .42 : .26));
		}
		if(!glow)
			for(int star = 0; star < 260; star++)
				pen.Dot(Scatter(star, {-640, -180}, {640, 180}), .5 + star % 5 * .16, .5 + star % 5 * .16,
					Fade(WHITE, .35 + star % 4 * .16));
	}

	// A star that can be earned looks like an apple cut in half.
	void DrawStar(Pen &pen, Color color, bool earned, double size = 1)
	{
		std::vector<Point> star;
		// Corners lie 30 and 15 from the middle in turn, 36 degrees apart, the first straight up.
		// All are moved down by 2, and so are the seeds below.
		for(int i = 0; i < 10; i++)
			star.push_back(Turn({0, (i % 2 ? 15. : 30.) * size}, i * PI / 5) + Point{0, -2});
		if(!earned)
		{
			// The order matters: the light line, 3.4 wide, lies on the dark one of 7 and leaves a
			// dark rim beside it.
			pen.Shape(star, 6).Line(INK, 7).Flat(Fade(Mix(INK, DUSK, .4), .62)).Line(Lit(TIN, .2), 3.4);
			return;
		}
		pen.Figure([&] { pen.Shape(star, 6).Fill(color, 4).Shine(2.4, .6); }, INK, 2);
		// Each seed is turned by the same angle as its place, so that its tip points outwards.
		for(int seed = 0; seed < 5; seed++)
			pen.At(Turn({0, 7.6 * size}, seed * 2 * PI / 5) + Point{0, -2}, seed * 2 * PI / 5, {1, 1}, [&] {
				pen.Blob({{0, 3}, {1.7, -1}, {0, -2.6}, {-1.7, -1}}).Flat(Inked(color, .5));
			});
	}
	void DrawLock(Pen &pen, bool open)
	{
		pen.Figure(
			[&] {
				// The body is painted afterwards and reaches up to 5. It hides both ends of the
				// closed shackle, while the right end of the open one stays above it at 15.
				pen.Curve(open ? std::vector<Point>{{-9, 4}, {-10, 19}, {-2, 26}, {7, 23}, {10, 15}}
							   : std::vector<Point>{{-9, 2}, {-9, 14}, {0, 22}, {9, 14}, {9, 2}})
					.Line(STEEL, 5.4);
				pen.Rect({-16, -20}, {16, 5}, 5).Fill(STRAW, 3).Shine(1.8, .5);
			},
			INK, 1.7);
		pen.Dot({0, -5}, 3.4, 3.4, INK).Limb({{0, -6}, {0, -13}}, {3}).Flat(INK);
	}
}

// The other families define this function too, so a program can be linked with just one of them.
void PaintFamily(Album &album)
{
	album.Into("sections");
	album.Sheet("forest-island.png", {0, 0}, DrawForest);
	album.Sheet("forest-island-waterfall.png", {0, 0}, [](Pen &pen, int frame) {
		// A round of the water takes five frames.
		const double time = frame / 5.;
		// The waterfall leaves the edge in a curve, and vanishes in the night strand by strand.
		cairo_push_group(pen.cairo);
		for(int strand = 0; strand < 7; strand++)
		{
			// Strands end at four different depths, from -33 to -18, and begin on a curve that is
			// highest in the middle.
			const double x = -9. + strand * 3, top = 33 - x * x * .03, low = -33. + strand * 5 % 4 * 5;
			pen.Limb({{x * .8, top}, {x * 1.1, 10}, {x * 1.3, low}}, {4.6, 4.6, 2.4}).Flat(WATER);
			for(int piece = -1; piece < 4; piece++)
			{
				// The pieces of a strand lie 20 apart and sink by 20 in a round. Each then stands
				// where the next one began, so the loop has no jump. Pieces beyond the ends of the
				// strand are left out below.
				const double y = 34 - (piece + std::fmod(time + strand * .37, 1)) * 20;
				if(y < top - 2 && y - 9 > low)
					pen.Limb({{x * 1.05, y}, {x * 1.15, y - 9}}, {1.6, .9})
						.Flat(Fade(strand % 2 ? WHITE : WATER_LIGHT, .85));
			}
		}
		cairo_pop_group_to_source(pen.cairo);
		// The mask uses just the alpha: the water is whole from y 0 upwards and gone at -34. The
		// puffs come after it and are not faded.
		cairo_pattern_t *fading = cairo_pattern_create_linear(0, 0, 0, -34);
		cairo_pattern_add_color_stop_rgba(fading, 0, 0, 0, 0, 1);
		cairo_pattern_add_color_stop_rgba(fading, 1, 0, 0, 0, 0);
		cairo_mask(pen.cairo, fading);
		cairo_pattern_destroy(fading);
		cairo_new_path(pen.cairo);
		for(int puff = 0; puff < 5; puff++)
			pen.Glow({-12. + puff * 6, -20 + std::sin((time + puff * .3) * 2 * PI) * 2}, 9, 6, Fade(WHITE, .3));
	});
	album.Picture("forest-island-shadow.png", {0, 0}, [](Pen &pen) {
		// Seven smaller and smaller layers of .2 lie on each other. The rim gets .2 and the middle
		// 1 - .8^7, about .79, which gives a soft edge without a blur.
		for(int ring = 0; ring < 7; ring++)
			pen.Blob({{-138. + ring * 3, 22}, {-60, 68. - ring * 3}, {60, 68. - ring * 3}, {138. - ring * 3, 22},
						 {80, -60. + ring * 3}, {0, -98. + ring * 3}, {-80, -60. + ring * 3}})
				.Flat({1, 1, 1, .2});
	});
	album.Sheet("skyscraper-island.png", {0, -2}, DrawTowers);
	album.Sheet("desert-island.png", {0, 18}, DrawDunes);
	album.Sheet("mansion-island.png", {0, 4}, DrawMansion);
	album.Picture("quadrant-space-clear.png", {0, 0}, [](Pen &pen) { DrawNight(pen, false); });
	album.Picture("quadrant-space-glow.png", {0, 0}, [](Pen &pen) { DrawNight(pen, true); });

	album.Into("third");
	album.Sheet("ratings.png", {0, 0}, [](Pen &pen, int frame) {
		// Frames without a case, such as 2 and 6, stay empty.
		switch(frame)
		{
			case 1: DrawStar(pen, Mix(LILAC, WHITE, .2), true); break;
			case 3: DrawStar(pen, ORANGE, true); break;
			case 5: DrawStar(pen, Mix(BLUE, WHITE, .3), true); break;
			case 8: DrawStar(pen, YELLOW, true); break;
			case 4:
			case 7:
			case 9:
			case 12: DrawStar(pen, WHITE, false); break;
			case 10: DrawLock(pen, false); break;
			case 11:
				// Ten steps of .628 make a full turn. The lock is a little smaller and tilted, so
				// that it fits between the rays.
				for(int ray = 0; ray < 10; ray++)
					pen.Limb({Turn({25, 0}, ray * .628), Turn({33, 0}, ray * .628)}, {3.4, 1}).Flat(RED);
				pen.At({0, 0}, .14, {.9, .9}, [&] { DrawLock(pen, false); });
				break;
			case 13: DrawLock(pen, true); break;
			case 14:
			case 15:
				pen.Glow({}, 34, 34, Fade(frame == 14 ? YELLOW : GLASS, .95));
				for(int ray = 0; ray < 8; ray++)
					pen.Limb({Turn({6, 0}, ray * .785 + .3), Turn({32, 0}, ray * .785 + .3)}, {6, .6})
						.Flat(Fade(WHITE, .6));
				break;
		}
	});
}
