// Light, smoke, sparks and what else is in the air.

#include "../album.h"
#include "../land.h"
#include "../machines.h"
#include "../people.h"

#include <algorithm>

namespace {
	// Both colours are used only by the table in DrawGlowingFace: PIPE for frames 16, 17, 20 and
	// 22, SOUL for frames 25 and 26.
	constexpr Color SOUL = Mix(WATER_LIGHT, WHITE, .35), PIPE = Mix(LEAF_LIGHT, YELLOW, .2);

	// A symbol as it flies, from dim to bright.
	void DrawFlying(Pen &pen, Symbol symbol, int frame)
	{
		// Frame 1 gives a glow of .25 and frame 4 a full 1, so the halo's strength goes from .475
		// to .85 while the ink in the outer line falls from .09 to 0. Past frame 4 the share of
		// ink would turn negative.
		const double glow = frame / 4.;
		const Color color = ColorOf(symbol);
		const Point middle{0, symbol == Symbol::triangle ? -.6 : 0};
		pen.Glow({}, 7.9, 7.9, Fade(color, .35 + .5 * glow));
		SymbolShape(pen, symbol, middle, 4.6)
			.Line(Mix(color, INK, .12 * (1 - glow)), 2.9)
			.Line(Mix(color, WHITE, .2 + .55 * glow), 1.1);
	}

	// Glowing eyes and mouths, which are shown at half their size. Eyes like rings see nothing but symbols.
	void DrawGlowingEyes(Pen &pen, Color color, bool white, Point middle, double apart)
	{
		for(double side : {-1., 1.})
		{
			// The distance is measured between the middles of the eyes, so each eye takes half of
			// it: 8.9 puts them at 4.45 to either side.
			const Point eye = middle + Point{side * apart / 2, 0};
			// White eyes are nothing but a soft glow. The continue leaves out the eyeball, ring
			// and pupil that coloured eyes get.
			if(white)
			{
				pen.Glow(eye, 5, 6, Fade(color, .6));
				continue;
			}
			pen.Glow(eye, 7.5, 8.5, Fade(color, .75));
			pen.Oval(eye, 3.7, 4.9).Flat(WHITE).Line(Inked(color, .45), 1.1);
			pen.Oval(eye, 2, 2.9).Line(color, 1.2).Dot(eye, .8, 1.1, color);
		}
	}
	void DrawGlowingMouth(Pen &pen, Color color, bool white, Point mouth, double wide)
	{
		// The glow reaches almost twice as far as the mouth is wide. A white mouth ends here, as
		// white eyes do, and a coloured one gets a solid oval with a paler core.
		pen.Glow(mouth, wide * 1.9, 7.5, Fade(color, white ? .7 : .9));
		if(!white)
			pen.Oval(mouth, wide, 2.2).Flat(color).Oval(mouth, wide * .6, 1).Flat(Mix(color, WHITE, .8));
	}

	// Puffs of smoke: round masses, lit from the upper left.
	void DrawPuff(Pen &pen, double wide, double tall, Color color, double alpha, int kind)
	{
		// Each puff is a list of lobes: x, y and size, as shares of the width and height asked
		// for. The kind wraps round after three, so the fog's frame 3 has the lobes of kind 0. It
		// must not be negative, since it is an index.
		static const std::vector<std::vector<std::array<double, 3>>> PUFFS{
			{{-.42, -.1, .5}, {.36, -.2, .52}, {0, .25, .58}},
			{{-.5, -.2, .44}, {0, -.26, .5}, {.5, -.1, .42}, {-.2, .3, .46}, {.26, .26, .44}},
			{{-.3, 0, .6}, {.4, .06, .52}, {.02, -.3, .46}}};
		// The lobes overlap. They are drawn opaque into a group, which is then painted once with
		// the transparency; fading each lobe by itself would show the overlaps as denser patches.
		// The push and the pop must stay paired.
		cairo_push_group(pen.cairo);
		for(const auto &[x, y, size] : PUFFS[kind % 3])
			pen.Cloud({x * wide, y * tall}, size * wide, size * tall, 8).Fill(color, tall * .16);
		cairo_pop_group_to_source(pen.cairo);
		cairo_paint_with_alpha(pen.cairo, alpha);
		// Painting does not use up cairo's current path, and the path outlives the group, so it is
		// emptied here lest the next shape be joined to what a lobe left behind.
		cairo_new_path(pen.cairo);
	}

	// The frame picks the stage: a flash at 1, a ball of fire at 2 and 3, a ring of smoke from 4
	// on. All measures are shares of the size, so both explosions share this code. Frames may go
	// up to 7, where the tables for the ring end.
	void DrawExplosion(Pen &pen, int frame, double size, bool debris)
	{
		if(frame == 1)
			pen.Glow({}, size, size, Fade(YELLOW, 1)), pen.Dot({}, size * .42, size * .42, WHITE);
		if(frame == 2 || frame == 3)
		{
			// Later shapes cover earlier ones, so the glow comes first, then at frame 3 the smoke
			// that looks out from behind the fire. That smoke sits at .56 of the size, just where
			// the ring of frame 4 takes over.
			pen.Glow({}, size * 1.02, size * 1.02, Fade(ORANGE, .7));
			if(frame == 3)
				for(int i = 0; i < 9; i++)
					pen.Cloud(Turn({size * .56, 0}, i * .7), size * .24, size * .22, 7)
						.Fill(Mix(STONE, DUSK, .3), size * .06);
			// Each hotter layer is smaller and moved a little further to the upper left, so the
			// red rim is broadest at the lower right.
			pen.Cloud({}, size * .62, size * .6, 10)
				.Flat(RED)
				.Cloud({-size * .03, size * .04}, size * .52, size * .5, 9)
				.Flat(ORANGE)
				.Cloud({-size * .05, size * .07}, size * .38, size * .36, 8)
				.Flat(YELLOW)
				.Cloud({-size * .06, size * .1}, size * .2, size * .2, 7)
				.Flat(WHITE);
		}
		if(frame >= 4)
		{
			// The ring widens while its puffs shrink. With a size of 46, frame 5 puts puffs of
			// radius 8.7 at 30.4 from the middle.
			const double out = size * std::array{.56, .66, .72, .78}[frame - 4],
						 puff = size * std::array{.27, .19, .12, .06}[frame - 4];
			// Nine steps of .698 make a full turn. Adding the frame to the angle turns the ring by
			// one radian per frame, so that the puffs do not merely slide outwards.
			for(int i = 0; i < (frame == 4 ? 10 : 9); i++)
				pen.Cloud(Turn({out, 0}, i * .698 + frame), puff, puff * .9, 8)
					.Fill(Fade(Mix(STONE, i % 2 ? WHITE : DUSK, .2), frame > 5 ? .6 : 1), puff * .24);
			if(frame == 4)
				pen.Glow({}, size * .5, size * .5, Fade(ORANGE, .6));
		}
		// The count is 0 unless debris is wanted and the frame is from 2 to 6, which skips the
		// whole loop. Eight steps of .785 spread the chips all round.
		for(int i = 0; i < (debris && frame > 1 && frame < 7 ? 8 : 0); i++)
		{
			// The chips move out by a tenth of the size per frame: with 56, from 28 at frame 2 to
			// 50.4 at frame 6. Each also tumbles by .6 radians a frame, starting from an angle of
			// its own.
			const Point at = Turn({size * (.3 + frame * .1), 0}, i * .785 + .3);
			pen.Figure(
				[&] {
					pen.At(at, i + frame * .6, {1, 1}, [&] {
						pen.Shape({{-3, -2}, {3, -1.4}, {2, 2.4}, {-2, 2}}, .5).Fill(i % 2 ? STEEL : TIN, .7);
					});
				},
				INK, .5);
		}
	}

	// A jagged flash from one place to another.
	void DrawArc(Pen &pen, Point from, Point to, int seed, Color color = GLASS)
	{
		// The two places must differ, because their distance is a divisor below.
		std::vector<Point> way;
		for(int i = 0; i <= 6; i++)
		{
			// The remainder is 0 for the first and the last point, so the flash begins and ends
			// exactly where it was told to. The points between stray by up to 14 percent of the
			// length, 2.8 for a flash of 20. The same seed gives the same zigzag again.
			const double off = i % 6 ? std::sin(seed * 2.7 + i * 4.1) * Length(to - from) * .14 : 0;
			// Dividing by the length turns the way from end to end into a step as long as the
			// offset, and the quarter turn sets it across the flash.
			way.push_back(Between(from, to, i / 6.) + Turn((to - from) * (off / Length(to - from)), PI / 2));
		}
		// The pale halo is finished along the whole way before the white core begins. In a single
		// loop, the halo of each piece would cover the end of the core before it.
		for(size_t i = 1; i < way.size(); i++)
			pen.Limb({way[i - 1], way[i]}, {3}).Flat(Fade(color, .35));
		for(size_t i = 1; i < way.size(); i++)
			pen.Limb({way[i - 1], way[i]}, {1.1}).Flat(WHITE);
	}

	// Parts count from 0, and the caller takes 1 off its frame for that. There are six shapes;
	// from part 6 on they come again at other angles, and the plate and the wire also in another
	// colour. Part 8 is the plate of case 2, now red and turned by 7.2 radians.
	void DrawPart(Pen &pen, int part)
	{
		pen.At({}, part * .9, {1, 1}, [&] {
			pen.Figure(
				[&] {
					switch(part % 6)
					{
						case 0:
							pen.Shape({{-3.4, -3.4}, {3.4, -3.4}, {4.6, 0}, {3.4, 3.4}, {-3.4, 3.4}, {-4.6, 0}}, .5)
								.Fill(STEEL, .8)
								.Oval({}, 1.6, 1.6)
								.Flat(DARK_TIN);
							break;
						case 1:
							pen.Limb({{-5.4, -1}, {0, 0}, {5.4, -1}}, {2.6, 1.2, 2.6})
								.Fill(Lit(STEEL, .4), .5)
								.Oval({}, 1.2, 1.2)
								.Flat(RED);
							break;
						case 2:
							pen.Shape({{-5, -3}, {4, -4}, {5, 2}, {0, 4}, {-4, 2.4}}, .8)
								.Fill(part < 6 ? TIN : RED, .9)
								.Dot({-3, -1.6}, .6, .6, STEEL)
								.Dot({3, -2.4}, .6, .6, STEEL);
							break;
						case 3:
							pen.Oval({}, 4.4, 4.4)
								.Fill(TIN, .7)
								.Oval({}, 2.9, 2.9)
								.Flat(Mix(GLASS, BLUE, .3))
								.Dot({-.9, 1}, .9, .9, WHITE);
							break;
						case 4:
							pen.Limb({{-4.4, 0}, {3, 0}}, {1.9})
								.Fill(STEEL, .4)
								.Rect({2, -2.4}, {4.6, 2.4}, .6)
								.Fill(Lit(STEEL, .3), .4);
							break;
						default:
							pen.Curve({{-5, 2}, {-2, -3}, {1, 3}, {4.6, -2}}).Line(part < 6 ? RED : BLUE, 1.4);
							break;
					}
				},
				INK, .5);
		});
	}

	// The piece is the sheet's frame as it comes, counted from 1. Whatever is not among the cases
	// gets the rose scrap of the default. The turn of 1.1 radians per piece lays each one at its
	// own angle.
	void DrawLitter(Pen &pen, int piece)
	{
		pen.At({}, piece * 1.1, {1, 1}, [&] {
			pen.Figure(
				[&] {
					switch(piece)
					{
						case 1: pen.Blob({{-4, -2}, {-2, 3.4}, {2, 3}, {4, -1}, {0, -3.4}}).Fill(WHITE, .8); break;
						case 2:
							pen.Rect({-2.6, -4.4}, {2.6, 4.4}, 1)
								.Fill(RED, .8)
								.Rect({-2.6, -1}, {2.6, 1}, .1)
								.Flat(WHITE);
							break;
						case 3:
							pen.Blob({{-1, 5}, {1, 5}, {1.6, 1}, {2.4, -5}, {-2.4, -5}, {-1.6, 1}}).Fill(LEAF, .8);
							break;
						case 4:
							pen.Limb({{-1, 3.6}, {-.4, 0}, {-1, -3.6}}, {4.6, 1.8, 4.6})
								.Fill(Mix(WHITE, STRAW, .3), .6);
							break;
						case 5: pen.Blob({{-5, 0}, {0, 2.6}, {5, 0}, {0, -.4}}).Fill(YELLOW, .6); break;
						case 6:
							pen.Rect({-4, -3}, {4, 3}, .5)
								.Fill(Mix(EARTH, STRAW, .4), .8)
								.Stroke({{-4, 0}, {4, 0}}, RED, .9);
							break;
						case 7:
							pen.Limb({{-5, 0}, {5, 0}}, {1, .9})
								.Fill(WHITE, .2)
								.Shape({{5, 0}, {7, 2}, {7, -2}}, .3)
								.Fill(WHITE, .2)
								.Oval({-5, 0}, 1.8, 1.4)
								.Fill(WHITE, .3);
							break;
						case 8:
							pen.Oval({}, 4.4, 2).Also().Rect({-4.4, 0}, {4.4, 3}, .2).Fill(Lit(STEEL, .2), .7);
							break;
						case 9:
							pen.Shape({{-4, -3}, {4, -3.4}, {3, 3}, {-2, 4}}, .4)
								.Fill(GLASS, .6)
								.Stroke({{-2, -1}, {2, -1}}, BLUE, .6);
							break;
						case 10: pen.Oval({}, 3.8, 3.8).Fill(ORANGE, .8).Dot({}, 2.4, 2.4, Lit(ORANGE, .5)); break;
						case 11: pen.Limb({{-5, -2}, {0, 0}, {5, -1}}, {2.6, 2.2}).Fill(BARK, .5); break;
						case 12:
							pen.Shape({{-3, -4}, {3, -4}, {3.8, 4}, {-3.8, 4}}, .6)
								.Fill(WHITE, .7)
								.Rect({-3.4, -1}, {3.4, 2}, .1)
								.Flat(LEAF);
							break;
						case 13: pen.Cloud({}, 4, 3.4, 6).Fill(Mix(LEAF, BARK, .4), .8); break;
						case 14: pen.Oval({}, 4.6, 3).Line(DARK_TIN, 2); break;
						default: pen.Shape({{-4, -1}, {0, 4}, {4, -1}, {0, -3}}, .6).Fill(ROSE, .7); break;
					}
				},
				INK, .5);
		});
	}

	void DrawFeather(Pen &pen, int frame)
	{
		pen.At({}, frame * 1.05, {1, 1}, [&] {
			pen.Figure(
				[&] {
					// The middle of the feather bends up on odd frames and down on even ones, on
					// top of the steady turn.
					pen.Limb({{-4.6, -.6}, {0, frame % 2 ? 1 : -1.}, {4.4, .4}}, {.8, 3.2, .8}).Fill(WHITE, .5);
				},
				Mix(INK, STONE, .5), .35);
			// The shaft passes through the same middle point as the vane above. If one bend is
			// changed, the other must follow, or the shaft leaves the feather.
			pen.Curve({{-5.2, -.8}, {0, frame % 2 ? 1 : -1.}, {3.4, .3}}).Line(Dim(TIN, .25), .35);
		});
	}

	// The time is a share of one cycle, and all that moves here comes back to its start when the
	// time has grown by 1. That is what lets the last picture run on into the first; new motion
	// has to keep to it.
	void DrawFall(Pen &pen, double time)
	{
		// The lip runs up to the right; the water falls from it in strands.
		const std::vector<Point> lip{{-63, 11}, {-40, 25}, {-13, 42}, {14, 57}, {44, 72}, {63, 81}};
		constexpr double FOOT = -92;
		// The river comes over the meadow to the lip. A flat stone lies there, on which one stays dry.
		const Point source{26, 96}, run{-27, -47};
		pen.Shape({{-66, 10}, {-52, 36}, {-40, 54}, {-22, 68}, {36, 90}, {64, 78}, {0, 46}}, 6)
			.Flat(Mix(GRASS, GRASS_DARK, .6));
		pen.Shape({{-63, 10}, {-48, 34}, {-36, 52}, {-28, 72}, {38, 104}, {40, 89}, {66, 76}, {0, 46}}, 3)
			.Flat(Mix(WATER, WATER_LIGHT, .35))
			.Inside([&] {
				for(int streak = 0; streak < 18; streak++)
				{
					// Nine lanes, 11 units apart, hold two streaks each. Steps of .382 in the
					// phase keep neighbours from moving in line.
					const double way = std::fmod(time + streak * .382, 1), side = (streak % 9 - 4) * 11.;
					// The last term spreads the lanes as they near the lip. Streak 0 starts at
					// -18, 74 and ends at -53, 27, which is 8 further left than the run alone
					// would bring it.
					const Point at =
						source + Point{side, side * .5} + run * way - Point{(4 - streak % 9) * way * 2., 0};
					// The streak is faintest at both ends of its way, so its jump from the lip
					// back to the source hardly shows.
					pen.Limb({at, at + run * .16}, {1.6, .7}).Flat(Fade(WHITE, .5 * std::sin(way * PI) + .1));
				}
			});
		// The lip goes from left to right, so the foot is added from right to left. In the other
		// order the outline would cross itself.
		std::vector<Point> sheet = lip;
		sheet.push_back({60, FOOT + 14});
		sheet.push_back({20, FOOT + 4});
		sheet.push_back({-24, FOOT});
		sheet.push_back({-60, FOOT + 8});
		pen.Shape(sheet, 3).Flat(Mix(WATER, WATER_LIGHT, .25)).Inside([&] {
			for(int strand = 0; strand < 26; strand++)
			{
				// The top is a straight line close to the lip: 12 at the left end and 82 at the
				// right, where the lip has 11 and 81. If the lip moves, this slope has to move
				// with it.
				const double x = -62 + strand * 5, top = 12 + (x + 62) * .56, wide = 1.6 + strand * 7 % 5 * .7;
				const Color light = strand % 3 ? WATER_LIGHT : WHITE;
				for(int piece = -1; piece < 4; piece++)
				{
					// Pieces of a strand are .36 apart, and one cycle moves them by just .36, so
					// each ends where the next one began. Starting at piece -1 keeps the top
					// filled as the others sink. The share may be below 0 or above 1; lerp then
					// goes on past lip or foot.
					const double way = piece * .36 + std::fmod(strand * .618, .36) + std::fmod(time, 1) * .36;
					const double from = std::lerp(top, FOOT, way), to = std::lerp(top, FOOT, way + .22);
					pen.Limb({{x, from}, {x, to}}, {wide, wide * .7}).Flat(Fade(light, strand % 2 ? .42 : .62));
				}
			}
			for(size_t i = 0; i + 1 < lip.size(); i++)
				pen.Limb({lip[i], lip[i + 1]}, {5}).Flat(Fade(WHITE, .6));
		});
		pen.Figure(
			[&] {
				// The lower, darker oval stays visible as a rim under the lighter one and gives
				// the stone its thickness. The stone is drawn after the water, which would
				// otherwise cover it.
				pen.Oval({2, 56}, 19, 12).Flat(Dim(STONE, .2)).Oval({2, 60}, 19, 12).Flat(Lit(STONE, .2));
				pen.Oval({-3, 63}, 10, 4).Flat(Fade(WHITE, .25));
			},
			INK_WALL, .6);
		for(int puff = 0; puff < 11; puff++)
		{
			// Each puff of spray swells and shrinks between 4.6 and 9.4 once per cycle, out of
			// step with its neighbours.
			const double x = -60 + puff * 12, size = 7 + 2.4 * std::sin((time + puff * .37) * 2 * PI);
			pen.Cloud({x, FOOT + 5 - std::abs(x) * .02}, size * 1.2, size * .8, 8).Flat(Fade(WHITE, .78));
		}
	}

	void DrawCliff(Pen &pen)
	{
		// The points must go from left to right, because the pillars look up their height by x.
		// The highest one, at x = 78, is also about where the rock turns from sun to shade.
		const std::vector<Point> edge{{-425, -149}, {-151, -13}, {-111, -2}, {-41, 41}, {-17, 47}, {-14, 58}, {16, 71},
			{43, 81}, {78, 93}, {271, -3}, {272, -87}, {414, -149}};
		std::vector<Point> all = edge;
		pen.Shape(all, .5).Flat(Mix(WATER, DUSK, .12)).Inside([&] {
			for(int wave = 0; wave < 60; wave++)
			{
				const Point at = Scatter(wave, {-400, -134}, {400, -60});
				pen.Stroke({at - Point{9, 0}, at + Point{-4, 1.4}, at, at + Point{5, 1.2}, at + Point{10, 0}},
					Fade(WATER_LIGHT, .4), 1);
			}
			// The rock stands in pillars, left faces in the sun, right ones in shade: dark ones down to the water, and
			// before them shorter ones that catch the light.
			constexpr double POOL = -76;
			for(int layer = 0; layer < 2; layer++)
				for(double x = -430; x < 430; x += 15)
				{
					// This value stays for pillars beyond the ends of the edge, at x = -430 and
					// 425. It puts them wholly below the outline, whose lowest points are at -149.
					double y = -200;
					// Finds the stretch of the edge above this x and takes the height on it. The
					// last condition keeps an upright stretch from dividing by zero.
					for(size_t i = 0; i + 1 < edge.size(); i++)
						if(x >= edge[i].x && x <= edge[i + 1].x && edge[i + 1].x > edge[i].x)
							y = std::lerp(edge[i].y, edge[i + 1].y, (x - edge[i].x) / (edge[i + 1].x - edge[i].x));
					const bool left = x < 80;
					// A pillar reaches down to the pool, or at least 30 below the edge where the
					// edge itself is low, less up to 6 for an uneven foot. The 9000 keeps the
					// number positive, since a remainder of a negative one would be negative.
					const double foot = std::min(POOL, y - 30) + int(x * 3 + 9000) % 4 * 2, tall = y - foot;
					// The front pillars cover from 42 to 78 percent of the height. At x = -40 the
					// edge is at 41.25 and the foot at -76, so the front pillar ends at about -8
					// and the dark one shows below it.
					const double low = layer ? y - tall * (.42 + int(x * 7 + 9000) % 5 * .09) : foot;
					const Color rock = Mix(layer ? Lit(STONE, .06) : Dim(STONE, .22), left ? EARTH : DUSK,
						left ? .3 : .12 + .1 * (1 - layer));
					pen.Shape({{x - 9, y + 8}, {x + 9, y + 8}, {x + 8, low + 6}, {x, low}, {x - 8, low + 8}}, 3)
						.Flat(Mix(rock, int(x / 15) % 2 ? LIGHT : DUSK, .08))
						.Shade(2.4, .22);
					if(layer && int(x / 15) % 3 == 0)
						pen.Stroke({{x - 2, y - 12}, {x + 1, y - 24}, {x - 2, y - 36}}, Fade(INK_WALL, .4), .9);
					if(!layer)
						pen.Oval({x, foot + 1}, 10, 2.6).Flat(Fade(WHITE, .55));
				}
			// Grass hangs over the edge.
			for(size_t i = 0; i + 1 < edge.size(); i++)
			{
				const double length = Length(edge[i + 1] - edge[i]);
				// Tufts follow the length of the edge, not x, so steep stretches are covered as
				// closely as level ones. A stretch of no length gets none, and nothing is divided
				// by zero.
				for(double way = 0; way < length; way += 6)
				{
					const Point at = Between(edge[i], edge[i + 1], way / length);
					pen.Oval(at + Point{0, 1}, 6, 4.6 + int(way) % 4).Flat(int(way) % 3 ? GRASS : GRASS_DARK);
				}
			}
			// The near shore.
			for(double x = -215; x < 272; x += 7)
				pen.Oval({x, -135. + int(x + 425) % 3}, 7, 6 + int(x + 425) % 4).Flat(Mix(WATER, DUSK, .35));
			// The grass lies 3 lower than the row before it and is drawn over it, so a dark rim of
			// that row remains along the water.
			for(double x = -425; x < 425; x += 7)
				pen.Oval({x, -138. + int(x + 425) % 3}, 7, 6 + int(x + 425) % 4)
					.Flat(int(x + 425) % 3 ? GRASS : GRASS_LIGHT);
		});
	}

	// A shadow, multiplied into the ground: strongest in the middle, with no rim.
	void DrawShade(Pen &pen, Point middle, double rx, double ry)
	{
		constexpr Color SHADE{.58, .54, .66};
		// The shade is made as a circle of radius 1 and stretched to the ellipse, so the colour
		// stops need no measures. Neither radius may be 0, as cairo cannot undo such a scale. The
		// restore at the end takes the stretching back.
		cairo_save(pen.cairo);
		cairo_translate(pen.cairo, middle.x, middle.y);
		cairo_scale(pen.cairo, rx, ry);
		cairo_pattern_t *shade = cairo_pattern_create_radial(0, 0, 0, 0, 0, 1);
		for(int stop = 0; stop <= 10; stop++)
		{
			// The eleven stops follow a smooth curve that is level at both ends: .86 in the
			// middle, .43 halfway and 0 at the rim. Two stops alone would fall off in a straight
			// line and show a peak and an edge.
			const double way = stop / 10.;
			cairo_pattern_add_color_stop_rgba(
				shade, way, SHADE.r, SHADE.g, SHADE.b, .86 * (1 - way * way * (3 - 2 * way)));
		}
		cairo_set_source(pen.cairo, shade);
		cairo_arc(pen.cairo, 0, 0, 1, 0, 2 * PI);
		cairo_fill(pen.cairo);
		// The context holds its own reference to the pattern, so this gives up only the one from
		// its creation.
		cairo_pattern_destroy(shade);
		cairo_restore(pen.cairo);
	}

	// The ring on the water round whatever stands in it, for a width of 32 units.
	void DrawRipple(Pen &pen)
	{
		pen.Glow({0, -1}, 21, 8, Fade(Dim(WATER, .35), .7));
		pen.Oval({}, 17.2, 6).Line(Fade(WHITE, .85), 1.1);
		for(double side : {-1., 1.})
			pen.Stroke(
				{{side * 10, -8}, {side * 18, -5.4}, {side * 21.6, -.6}, {side * 19, 4}}, Fade(WATER_LIGHT, .8), .8);
	}

	void DrawTurtlePond(Pen &pen, int frame)
	{
		pen.Figure(
			[&] {
				pen.Blob({{-46, -2}, {-34, 14}, {-6, 19}, {26, 17}, {46, 4}, {40, -12}, {8, -20}, {-28, -16}})
					.Flat(Mix(EARTH, GRASS_DARK, .4));
			},
			Mix(GRASS_DARK, LEAF, .5), .8);
		// The water has the outline of the bank, drawn in by about 4 units, and so leaves a rim of
		// earth all round.
		pen.Blob({{-42, -3}, {-32, 10}, {-6, 15}, {25, 13}, {42, 2}, {37, -11}, {8, -18}, {-26, -14}})
			.Flat(WATER)
			.Inside([&] {
				// Rings are 6 apart and grow by 2 a frame, so after three frames each is about as
				// large as the next one was.
				for(int ring = 0; ring < 3; ring++)
					for(Point middle : {Point{-16, 0}, Point{18, -5}})
						pen.Oval(middle, 9. + ring * 6 + frame * 2, 4. + ring * 2.6 + frame * .9)
							.Line(Fade(WATER_LIGHT, .7 - ring * .2), .8);
				// A thin band below the upper bank, as its shade on the water.
				pen.Blob({{-42, -3}, {-32, 10}, {-6, 15}, {25, 13}, {42, 2}, {25, 10}, {-6, 12}, {-32, 7}})
					.Flat(Fade(DUSK, .2));
			});
		// Place and scale of the three turtles. They bob by half a unit on every other frame,
		// while the pads stay still.
		for(const auto &[x, y, size] : {std::tuple{-16., 1., 1.}, {18., -4., .8}, {4., 8., .6}})
			pen.At({x, y + (frame % 2) * .5}, 0, {size, size}, [&] {
				pen.Figure(
					[&] {
						pen.Oval({7, 2}, 3.4, 3).Fill(Mix(LEAF_LIGHT, TIN, .25), .7);
						pen.Blob({{-7, 0}, {-5, 5}, {0, 6.6}, {5, 4.6}, {7, 0}, {0, -1.6}})
							.Fill(Mix(BARK, LEAF, .35), 1.4);
					},
					INK, .6);
				pen.Dot({8.2, 2.8}, .7, .8, INK);
			});
		for(Point pad : {Point{-32, -6}, Point{34, 5}, Point{2, -12}})
			pen.Oval(pad, 5, 2.2).Flat(LEAF).Line(INK_LEAF, .45);
	}

	void DrawGoatTree(Pen &pen, int frame)
	{
		pen.Shadow({3, 1.6}, 20, 5);
		pen.Figure(
			[&] {
				pen.At({0, 2.4}, 0, {1, .84}, [&] { DrawTrunk(pen, 13, 5, 1); });
				pen.Limb({{1, 10}, {-13, 15}, {-22, 15}}, {3.4, 1.4})
					.Fill(BARK, .6)
					.Limb({{1, 10}, {14, 16}, {23, 17}}, {3.4, 1.4})
					.Fill(BARK, .6);
			},
			INK_WALL, SCENERY_LINE);
		for(Point leaf : {Point{-21, 17}, Point{22, 19}, Point{-12, 12}, Point{14, 12}})
			pen.Figure([&] { pen.Cloud(leaf, 5, 3.4, 8).Fill(LEAF, 1); }, INK_LEAF, .5);
		// The goat is in the air from frame 6 to 9, at 1.4, 2.3, 2.3 and 1.4, and down again at
		// 10. It also stands 3 further right from frame 7 to 9.
		const double hop = frame >= 6 && frame <= 9 ? std::sin((frame - 5) / 5. * PI) * 2.4 : 0,
					 x = frame >= 7 && frame < 10 ? 3 : 0;
		pen.At({x, 15 + hop}, 0, {1, 1}, [&] {
			pen.Figure(
				[&] {
					// In the air the feet spread by .3 of their distance from the middle, so the
					// one at 5 goes to 6.5. Every height of the hop is above 1, so this holds for
					// all four frames.
					for(double leg : {-5., -3., 3., 5.})
						pen.Limb({{leg, 4}, {leg + (hop > 1 ? leg * .3 : 0), -.6}}, {1.6, 1.2}).Fill(WHITE, .3);
					pen.Oval({0, 6}, 7, 3.9).Fill(WHITE, 1.2);
					pen.Limb({{5, 8}, {8, 11}}, {3.4, 3}).Fill(WHITE, .6);
					pen.Oval({9.4, 12. - frame % 2 * .4}, 3.2, 2.4, -.3).Fill(WHITE, .7);
					pen.Limb({{8, 14}, {6, 17}, {4, 17}}, {1.3, .8}).Fill(STRAW, .3);
				},
				INK, .55);
			pen.Dot({9.8, 12.8}, .6, .7, INK)
				.Stroke({{10.6, 11.}, {12, 11.}}, INK, .45)
				.Limb({{10.6, 10}, {10.2, 8}}, {1, .4})
				.Flat(Lit(STONE, .4));
		});
	}

	// Glowing eyes and mouths, for Tillwick and for townsfolk.
	void DrawGlowingFace(Pen &pen, int frame)
	{
		// The mouth flag chooses a mouth instead of eyes, white the soft glow without a solid
		// shape, and town the placing. The rows below fill these in order, so the members must not
		// be rearranged.
		struct Look
		{
			Color color;
			bool mouth, white, town;
		};
		static const std::map<int, Look> LOOKS{{1, {BLUE, false, false, false}}, {2, {RED, false, false, false}},
			{3, {WHITE, false, true, false}}, {4, {YELLOW, false, false, false}}, {5, {BLUE, true, false, false}},
			{6, {RED, true, false, false}}, {7, {WHITE, true, true, false}}, {8, {YELLOW, true, false, false}},
			{9, {BLUE, false, false, true}}, {10, {RED, false, false, true}}, {11, {WHITE, false, true, true}},
			{12, {YELLOW, false, false, true}}, {13, {BLUE, true, false, true}}, {14, {RED, true, false, true}},
			{15, {WHITE, true, true, true}}, {16, {PIPE, true, false, true}}, {17, {PIPE, false, false, true}},
			{18, {YELLOW, true, false, true}}, {20, {PIPE, false, false, false}}, {22, {PIPE, true, false, false}},
			{25, {SOUL, false, false, false}}, {26, {SOUL, true, false, false}}};
		// Frames without a row, such as 19 or 21, stay empty. A frame shows eyes or a mouth, not
		// both: frame 15 is a soft white mouth, 4.6 wide, at the place for townsfolk.
		if(const auto look = LOOKS.find(frame); look != LOOKS.end())
		{
			const auto &[color, mouth, white, town] = look->second;
			// Townsfolk have their eyes wider apart, and further forward in their faces.
			if(mouth)
				DrawGlowingMouth(pen, color, white, town ? Point{2.5, -5.4} : Point{0, -7.2}, town ? 4.6 : 4);
			else
				DrawGlowingEyes(pen, color, white, town ? Point{2.75, 1.2} : Point{}, town ? 8.9 : 7.8);
		}
	}
}

// Symbols, smoke and sparks.
static void PaintAir(Album &album)
{
	// The name given here holds for the sheets and pictures after it, until the next call of Into.
	album.Into("structure");
	album.Sheet("symbol-circle-red.png", {0, 0}, [](Pen &pen, int frame) { DrawFlying(pen, Symbol::circle, frame); });
	album.Sheet("symbol-square-blue.png", {0, 0}, [](Pen &pen, int frame) { DrawFlying(pen, Symbol::square, frame); });
	album.Sheet(
		"symbol-triangle-yellow.png", {0, 0}, [](Pen &pen, int frame) { DrawFlying(pen, Symbol::triangle, frame); });
	album.Picture("black.png", {0, 0}, [](Pen &pen) { pen.Rect({-9, -9}, {9, 9}, .01).Flat({0, 0, 0}); });

	album.Into("third");
	album.Sheet("glow-eyes.png", {0, 0}, DrawGlowingFace);
	// The pictures are numbered from 3. Those with the ending are opaque, the others let .26 of
	// the ground through. The lambda copies the loop variables, so each picture keeps its own.
	for(int puff = 0; puff < 3; puff++)
		for(const bool solid : {false, true})
			album.Picture("smoke" + std::to_string(3 + puff) + (solid ? "-nt" : "") + ".png", {0, 0}, [=](Pen &pen) {
				DrawPuff(pen, 13.5, 9.8, Mix(LEAF_LIGHT, LEAF, .25 + puff * .12), solid ? 1 : .74, puff);
			});
	const auto spark = [](Pen &pen, double size, int points, Color color) {
		pen.Glow({}, 2.9, 2.9, Fade(color, .8));
		if(points)
			for(int i = 0; i < points; i++)
				pen.Limb({{0, 0}, Turn({size, 0}, i * 2 * PI / points + .5)}, {1, .2}).Flat(WHITE);
		pen.Dot({}, size * .36, size * .36, WHITE);
	};
	// The first two frames are a mere dot. Rays start at frame 3 with four of them, 2 units long,
	// and each frame adds one.
	album.Sheet("white-spark.png", {0, 0},
		[=](Pen &pen, int frame) { spark(pen, .9 + frame * .38, frame < 3 ? 0 : frame + 1, WHITE); });
	// The size falls by .45 a frame and is still .3 at frame 6; one more would make it negative.
	album.Sheet(
		"stump-spark.png", {0, 0}, [=](Pen &pen, int frame) { spark(pen, 3 - frame * .45, 4, Lit(YELLOW, .4)); });
	// The fog spreads as it thins out, from .7 at frame 1 to .1 at frame 4, and changes its lobes
	// with each frame.
	album.Sheet("fog.png", {0, 0}, [](Pen &pen, int frame) {
		DrawPuff(pen, 8.5 + frame * .6, 8 + frame * .6, Mix(STONE, WHITE, .4), .9 - frame * .2, frame);
	});
	album.Sheet("fluff.png", {0, 0}, DrawFeather);
	album.Sheet("explo.png", {0, 0}, [](Pen &pen, int frame) { DrawExplosion(pen, frame, 46, false); });
	album.Sheet("explosion-big.png", {0, 0}, [](Pen &pen, int frame) { DrawExplosion(pen, frame, 56, true); });
	album.Sheet("sparks.png", {0, 0}, [](Pen &pen, int frame) {
		// The two ends run round the rim at different speeds, .208 and .3 radians a frame, so the
		// arc turns and also changes its bend through the middle.
		const Point from = Turn({0, 11}, frame * .52 * .4 - 1), to = Turn({0, -11}, frame * .3 - .9);
		DrawArc(pen, from * .9, to * .9, frame);
		if(frame % 2)
			DrawArc(pen, {0, 0}, Turn({8, 0}, frame), frame + 5);
		pen.Glow(to * .9, 3, 3, Fade(GLASS, .9));
	});
}

// What lies about or is blown along.
static void PaintBlown(Album &album)
{
	album.Into("third");
	album.Sheet("drone-parts.png", {0, 0}, [](Pen &pen, int frame) { DrawPart(pen, frame - 1); });
	album.Sheet("trash-tile.png", {0, 0}, DrawLitter);
	album.Sheet("comic-wind.png", {0, 0}, [](Pen &pen, int frame) {
		// One entry for each of six frames, counted from 1. Unequal scales make the flat page seem
		// to tip in the wind: at frame 3 it is a quarter as high and seen almost from its edge.
		static const Point SCALES[]{{.86, .86}, {.9, .6}, {1, .25}, {.9, .7}, {.4, 1}, {.75, .95}};
		pen.At({}, (frame - 1) * .5 - .6, SCALES[frame - 1], [&] { DrawPage(pen); });
	});
	const auto weed = [](Pen &pen, double size) {
		pen.Figure(
			[&] {
				// Ovals of different size and tilt, all near the middle, make the tangle. The
				// fixed .3 in the line keeps twigs of the small weed from getting too thin: .7 at
				// size 5, against 1.5 at 14.6.
				for(int i = 0; i < 13; i++)
					pen.Oval(Scatter(i, {-size * .2, -size * .2}, {size * .2, size * .2}), size * (.5 + i % 4 * .1),
						   size * (.66 - i % 3 * .14), i * .7)
						.Line(i % 2 ? Mix(BARK, STRAW, .4) : Mix(BARK, STRAW, .7), size * .085 + .3);
			},
			INK_WALL, .4);
	};
	album.Picture("tumbleweed-big.png", {0, 0}, [=](Pen &pen) { weed(pen, 14.6); });
	album.Picture("tumbleweed-med.png", {0, 0}, [=](Pen &pen) { weed(pen, 7.8); });
	album.Picture("tumbleweed-small.png", {0, 0}, [=](Pen &pen) { weed(pen, 5); });
	album.Sheet("turtle-pond.png", {0, 0}, DrawTurtlePond);
	album.Sheet("goat-tree.png", {0, -17}, DrawGoatTree);
}

// Shots, bubbles and columns of light.
static void PaintLight(Album &album)
{
	album.Into("third");
	album.Sheet("charge-shot.png", {0, 0}, [](Pen &pen, int frame) {
		// Five frames of flicker for each size, and every size is .15 smaller than the first one's
		// scale allows before it. Frame 8 is shard 1 with flicker 2, at .85 of the full size.
		const int shard = (frame - 1) / 5, flicker = (frame - 1) % 5;
		const double size = 1 - shard * .15;
		pen.Glow({}, 8 * size, 8 * size, Fade(YELLOW, .9));
		for(int spark = 0; spark < 5; spark++) // to all sides: it flies any way
		{
			std::vector<Point> bolt{{2, 0}, {4.4, 1.4}, {5, -1}, {7.4, .2}};
			for(Point &each : bolt)
				each = Turn({each.x * size, each.y * size}, spark * PI * .4 + flicker * .9);
			pen.Stroke(bolt, Mix(YELLOW, WHITE, .3), 1.1 * size);
		}
		pen.Dot({}, 3.6 * size, 3.6 * size, Mix(YELLOW, WHITE, .7));
	});
	album.Sheet("recharge-burst.png", {0, 0}, [](Pen &pen, int frame) {
		// Up to frame 8 the rings climb, from -14.6 to 9.2, with two fainter ones trailing below.
		// After that comes the burst, which has its own middle at a height of 6.
		if(frame <= 8)
		{
			const double y = -18 + frame * 3.4;
			pen.Glow({0, y}, 17, 12, Fade(YELLOW, .8));
			for(int ring = 0; ring < 3; ring++)
				pen.Oval({0, y - ring * 4}, 13 - ring * 1.5, 4).Line(Fade(ring ? YELLOW : WHITE, 1 - ring * .3), 1.6);
			return;
		}
		// Goes from a sixth at frame 9 to 1 at frame 14. Meanwhile the rays move out, get shorter
		// and thin down to .3.
		const double out = (frame - 8) / 6.;
		pen.Glow({0, 6}, 17, 16, Fade(YELLOW, 1 - out * .8));
		for(int ray = 0; ray < 10; ray++)
			pen.Limb({Point{0, 6} + Turn({5 + out * 8, 0}, ray * .628),
						 Point{0, 6} + Turn({9 + out * 6.6, 0}, ray * .628)},
				   {2.4 * (1 - out) + .3, .5})
				.Flat(Fade(WHITE, 1 - out * .6));
	});
	for(int size : {22, 18, 14})
		for(const bool shine : {false, true})
		{
			const std::string number = std::to_string(size);
			album.Picture("bubble-" + number + "x" + number + (shine ? "-int" : "") + ".png", {0, 0}, [=](Pen &pen) {
				// The 1.2 leaves room for the line inside the picture, so size 22 has a radius of
				// 9.8. The skin and the highlights are separate pictures with the same radius,
				// which keeps them lined up.
				const double r = size / 2. - 1.2;
				if(shine)
					pen.Curve({{-r * .62, r * .1}, {-r * .46, r * .48}, {-r * .06, r * .64}})
						.Line(Fade(WHITE, .95), r * .17)
						.Dot({r * .42, -r * .46}, r * .13, r * .11, Fade(WHITE, .8));
				else
					pen.Oval({}, r, r)
						.Flat(Fade(WHITE, .08))
						.Line(Fade(WHITE, .6), .7)
						.Oval({}, r * .9, r * .9)
						.Line(Fade(WHITE, .16), r * .14);
			});
		}
	// A column of light. It is stretched to the top of the view. Slow machines show it in its full colour, so theirs is
	// thinner, or it would hide the room behind it.
	constexpr double LIGHT = .72, THIN = .42, WIDE = 15.8, ENDLESS = 1e5;
	// With so vast a height the glow does not fade noticeably up or down, only to the sides. The
	// column therefore looks the same when stretched. The foot has the same width, so that the two
	// meet without a step.
	const auto column = [](Pen &pen, double light) { pen.Glow({}, WIDE, ENDLESS, Fade(WHITE, light)); };
	const auto foot = [](Pen &pen, double light) { pen.Glow({0, 8}, WIDE, WIDE, Fade(WHITE, light)); };
	album.Picture("stream1.png", {0, 0}, [=](Pen &pen) { column(pen, LIGHT); });
	album.Picture("stream1-nt.png", {0, 0}, [=](Pen &pen) { column(pen, THIN); });
	album.Picture("stream1-bottom.png", {0, 0}, [=](Pen &pen) { foot(pen, LIGHT); });
	album.Picture("stream1-bottom-nt.png", {0, 0}, [=](Pen &pen) { foot(pen, THIN); });
	album.Picture("dome1.png", {0, 0}, [](Pen &pen) {
		pen.Glow({0, -3}, 23.5, 12.5, Fade(WHITE, .8));
		pen.Blob({{-20, -8}, {-16, 5}, {0, 12.4}, {16, 5}, {20, -8}, {0, -13}})
			.Flat(Fade(WHITE, .22))
			.Line(Fade(WHITE, .7), .9);
		pen.Curve({{-13, -2}, {-10, 4}, {-4, 8}}).Line(Fade(WHITE, .8), 1.4);
	});
	const auto bolt = [](Pen &pen, int frame, double size, Color color) {
		// Frame 1 is the shot in flight, lying level with its thick end to the right. All other
		// frames are the hit.
		if(frame == 1)
		{
			pen.Glow({}, size, size * .46, Fade(color, 1));
			pen.Limb({{-size * .74, 0}, {size * .66, 0}}, {size * .2, size * .36})
				.Flat(color)
				.Limb({{-size * .5, 0}, {size * .62, 0}}, {size * .08, size * .17})
				.Flat(Mix(color, WHITE, .85));
			return;
		}
		// Frames 2 and 3 both give 0, a plain bright flash. Then the ring opens: at frame 5 it has
		// half the size as its radius. At frame 8 the spread is 1 and the lines are still above
		// zero in width; they would vanish soon after.
		const int hit = std::max(0, frame - 3);
		const double out = hit / 5.;
		pen.Glow({}, size * (1 - out * .3), size * (1 - out * .3), Fade(color, 1 - out * .7));
		if(hit == 0)
			pen.Dot({}, size * .42, size * .42, Mix(color, WHITE, .8));
		else
		{
			pen.Oval({}, size * (.3 + out * .5), size * (.3 + out * .5))
				.Line(Fade(Mix(color, WHITE, .4), 1 - out * .7), size * .12 * (1.2 - out));
			for(int ray = 0; ray < 8; ray++)
				pen.Limb({Turn({size * (.3 + out * .35), 0}, ray * .785 + .3),
							 Turn({size * (.5 + out * .42), 0}, ray * .785 + .3)},
					   {size * .1 * (1.3 - out), .3})
					.Flat(Fade(WHITE, 1 - out * .5));
		}
	};
	album.Sheet("laser-red.png", {0, 0}, [=](Pen &pen, int frame) { bolt(pen, frame, 12.4, RED); });
	// The red laser belongs to the folder set before, the blue and yellow ones to this, so the
	// order of these lines matters.
	album.Into("structure");
	album.Sheet("laser-blue.png", {0, 0}, [=](Pen &pen, int frame) { bolt(pen, frame, 7.5, BLUE); });
	album.Sheet("laser-yellow.png", {0, 0}, [=](Pen &pen, int frame) { bolt(pen, frame, 7.5, YELLOW); });
}

// The cloud, its rain, and the light of the stump.
static void PaintWeather(Album &album)
{
	album.Into("third");
	album.Sheet("cloud.png", {0, 0}, [](Pen &pen, int) {
		const Color grey = Mix(STONE, BLUE, .16);
		pen.Figure(
			[&] {
				// The dark base comes first, and the lighter puffs cover all but its lower parts.
				// The face follows after the whole figure, since the puffs would hide it. The
				// frame is not used: the cloud looks the same in each.
				pen.Blob({{-34, -12}, {-30, -2}, {0, 2}, {31, -2}, {35, -12}, {0, -17}}).Fill(Dim(grey, .2), 2);
				for(const auto &[x, y, r] :
					{std::tuple{-23., -5., 11.}, {23., -5., 11.}, {-10., 4., 14.}, {10., 3., 13.}, {0., -6., 13.}})
					pen.Oval({x, y}, r, r * .84).Fill(Lit(grey, .25), r * .3);
			},
			Mix(DUSK, grey, .35), .7);
		pen.Stroke({{-9, -3}, {-7, -4.2}, {-5, -3}}, INK, 1)
			.Stroke({{5, -3}, {7, -4.2}, {9, -3}}, INK, 1)
			.Oval({0, -7.6}, 1.6, 1.3)
			.Flat(INK);
	});
	album.Sheet("rain.png", {0, 0}, [](Pen &pen, int frame) {
		const Color drop = Mix(WATER, WATER_LIGHT, .5);
		// Frame 1 is the falling drop, pointed above and thick below. Later frames are the splash:
		// two droplets 1.4 from the middle at frame 2 and 2.4 at frame 3, over a widening ring.
		if(frame == 1)
			pen.Limb({{0, 3}, {0, -1.6}}, {.5, 1.7}).Flat(drop);
		else
			for(double side : {-1., 1.})
				pen.Dot({side * (frame - .6), frame == 3 ? 1.2 : -.6}, .85 - frame * .1, .85 - frame * .1, drop)
					.Oval({0, -2}, frame * .9, frame * .36)
					.Line(Fade(drop, .9 - frame * .15), .5);
	});
	for(const bool back : {false, true})
		album.Sheet(back ? "stump-back.png" : "stump-front.png", {0, 0}, [=](Pen &pen, int frame) {
			// Eight frames make one round, so a ninth would equal the first.
			const double time = (frame - 1) / 8.;
			if(back)
				pen.Glow({0, -2}, 31, 24, Fade(WHITE, .75));
			for(int veil = 0; veil < (back ? 5 : 7); veil++)
			{
				// Each veil climbs 30 units and starts again below, with its own phase. In front,
				// veil 2 has gone .74 of its way at frame 1 and reaches from -.8 to 20.2. The top
				// is capped at 23.
				const double x = -21 + veil * (back ? 10.5 : 7), way = std::fmod(time + veil * .37, 1),
							 y = -23 + way * 30, tall = 13 + veil % 3 * 4;
				// Veils are invisible at both ends of their way, which hides the jump back down.
				const double alpha = std::sin(way * PI) * (back ? .36 : .5);
				pen.Limb({{x, y}, {x + std::sin((way + veil) * 5) * 2, y + tall * .5}, {x, std::min(23., y + tall)}},
					   {1.4, back ? 7. : 3.4, .6})
					.Flat(Fade(WHITE, alpha));
			}
		});
}

// The waterfall and the shadows lie with the ground.
static void PaintGround(Album &album)
{
	album.Into("ground");
	album.Picture("waterfall-full.png", {0, 0}, DrawCliff);
	// Five steps of a fifth; the sixth would be the first again. The phase is copied into the
	// lambda, since each picture needs its own.
	for(int phase = 0; phase < 5; phase++)
		album.Picture("waterfall_000" + std::to_string(phase) + "_" + std::to_string(phase + 1) + ".png", {0, 0},
			[phase](Pen &pen) { DrawFall(pen, phase / 5.); });
	for(const char *name : {"tiny", "small", "medium", "large", "big", "tillwick"})
		album.Flat(std::string("shadow-") + name + ".png", [](Pen &pen, Point size) {
			// The origin is the upper left corner here and y grows upwards, so the middle has a
			// negative y. The radius of .48 leaves a narrow empty margin, and the shade ends
			// before the border.
			DrawShade(pen, {size.x / 2, -size.y / 2}, size.x * .48, size.y * .48);
		});
	album.Picture("shadow-laser.png", {0, 0}, [](Pen &pen) { DrawShade(pen, {}, 7.4, 2.6); });
	album.Picture("ripple.png", {0, 0}, DrawRipple);
	album.Picture("white-ground.png", {0, 0}, [](Pen &pen) {
		pen.Shape({{-32, 0}, {0, 16}, {32, 0}, {0, -16}}, .01).Flat({1, 1, 1});
	});
}

// Each painter names its folder before it adds anything, so none depends on what the one before
// left set, and their order is free. They hand the album a file name and a function that draws the
// picture for a given frame.
void PaintFamily(Album &album)
{
	PaintAir(album);
	PaintBlown(album);
	PaintLight(album);
	PaintWeather(album);
	PaintGround(album);
}
