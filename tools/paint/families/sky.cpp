// The strips behind the upper edge of the land: sky, mountains, hills and clouds. All are 510 wide and 126 high, and
// join at the ends.

#include "../album.h"
#include "../land.h"

#include <algorithm>

namespace {
	// The fixed spacings below are cut to this width, so that the rhythm goes on across the seam:
	// 40 tufts of 12.75, 24 bushes of 21.25, 60 pickets of 8.5 and 34 teeth of 15 each make 510.
	// Change it and those counts and steps must follow.
	constexpr double WIDE = 510, HIGH = 126;
	constexpr Color HAZE = Mix(GLASS, WHITE, .55), BLUE_AIR = Mix(GLASS, BLUE, .32);

	// Fills the strip with a gradient from bottom to top.
	void DrawAir(Pen &pen, const std::vector<std::pair<double, Color>> &colors) { pen.Air(0, HIGH, colors); }

	// Draws something three times, so that whatever leaves at one end comes in at the other.
	void Round(Pen &pen, const Draw &draw)
	{
		// A streak from 410 to 590 loses its last 80; the copy moved by -510 puts them at the left
		// end. As `draw` runs three times, random values are taken before the call and captured,
		// or the copies could differ.
		for(double turn : {-WIDE, 0., WIDE})
			pen.At({turn, 0}, 0, {1, 1}, draw);
	}

	// The skies of the later levels are veils over the plain one, which the game colours from blue to cyan and back.
	// They differ in brightness, in their long clouds and in the stars.
	struct Sky
	{
		// Serves as the tile number and also as the last argument of Album::Tile.
		int number;
		// From 0 to 1. More light means a bluer, paler and thinner veil.
		double light;
		double cover; // density of the long clouds
		int stars = 0;
	};
	// These have static storage, so PaintFamily may capture references to the entries. Only number
	// 48, the darkest, has stars.
	constexpr Sky SKIES[]{
		{29, .95, .4}, {41, .7, .8}, {42, .9, .5}, {33, 1, .2}, {46, .85, .6}, {47, .65, .6}, {48, .2, .3, 46}};
	void DrawSky(Pen &pen, const Sky &sky)
	{
		const Color high = Mix(DARK_TIN, BLUE, .7 * sky.light), low = Mix(high, WHITE, .3 + sky.light * .6);
		// The darker the sky, the more it hides of the plain one: light 1 gives .38, light .2
		// gives .876. The lower stop takes only .7 of that.
		const double veil = 1 - .62 * sky.light;
		DrawAir(pen, {{.2, Fade(low, veil * .7)}, {1, Fade(high, veil)}});
		for(int i = 0; i < sky.stars; i++)
		{
			// Every fifth star is large and every third is bright, so numbers 0, 15, 30 and 45 are
			// both.
			const double size = i % 5 ? .45 : .8;
			// The margin of 4 keeps each star whole without Round. The braces make x be drawn
			// before the height, which keeps the sequence of random values fixed.
			pen.Dot({pen.Chance(4, WIDE - 4), pen.Chance(74, 122)}, size, size, Fade(WHITE, i % 3 ? .6 : .9));
		}
		for(int i = 0; i < 9; i++)
		{
			// The streaks lie 9 apart, from 40 up to 112. Place, length and thickness are all
			// settled here, before Round draws the three copies.
			const Point at{pen.Chance(0, WIDE), 40. + i * 9};
			const double half = pen.Chance(40, 90), thick = pen.Chance(2, 4.6);
			Round(pen, [&] {
				pen.Limb({at - Point{half, 0}, at + Point{-half * .2, thick * .3}, at + Point{half, thick * .2}},
					   {.6, thick, .6})
					.Flat(Fade(WHITE, sky.cover * .3 * (i % 2 ? .55 : 1)));
			});
		}
	}

	// The height of a mountain range. It is a sum of waves that repeat after the width of the strip; `end` lets it sink
	// to one side.
	double Height(double x, double low, double high, int seed, double end)
	{
		double y = 0;
		// The factor of x is a whole number of turns per strip, 1 to 4 for an even seed and 2 to 5
		// for an odd one, so both ends have the same height. A fraction would leave a step at the
		// seam.
		for(int wave = 1; wave <= 4; wave++)
			y += std::sin(x / WIDE * 2 * PI * (wave + seed % 2) + seed * 1.7 * wave) / (wave + .4);
		// Only the sign of `end` counts. Above 0 the range sinks towards the right, below 0
		// towards the left, and 0 leaves it level. The clamp holds the slope steady for points
		// beyond the strip.
		const double along = std::clamp(x / WIDE, 0., 1.), way = end > 0 ? 1 - along : end < 0 ? along : 1;
		// The factor 1.25 keeps the full height over the first fifth. For `end` 1 at x = 306,
		// `way` is .4 and this is .5, which the curve in the next line turns into half the height.
		const double left = end == 0 ? 1 : std::clamp(way * 1.25, 0., 1.);
		// The waves add up to at most about 1.65, so the bracket runs from about -.06 to 1.06. The
		// result can therefore pass `low` and `high` slightly.
		return (low + (high - low) * (.5 + y * .34)) * left * left * (3 - 2 * left);
	}
	// The outline of a range. It continues beyond both ends, so that the next strip joins smoothly. An even number of
	// steps fits into a strip.
	std::vector<Point> Range(double low, double high, int seed, double end, int steps, bool sharp)
	{
		const double step = WIDE / steps;
		// The first and last points lie below the strip, so the closing edge of the outline is out
		// of sight.
		std::vector<Point> line{{-4 * step, -10}};
		// With `sharp` the odd points are raised. An even `steps` gives point i and point i +
		// steps the same parity, so peaks meet at the seam. The remainder of a negative odd number
		// is -1, which also counts as true.
		for(int i = -4; i <= steps + 4; i++)
			line.push_back({i * step, Height(i * step, low, high, seed, end) + (sharp && i % 2 ? high * .1 : 0)});
		line.push_back({WIDE + 4 * step, -10});
		return line;
	}

	void DrawMountains(Pen &pen, double end)
	{
		const Color far = Mix(HAZE, LILAC, .4), near = Mix(Mix(GLASS, LILAC, .6), DUSK, .08);
		pen.Shape(Range(46, 96, 3, end, 16, true), 5).Flat(far).Inside([&] {
			// The same 16 steps, heights and seed as in the Range call above put the caps on the
			// points of the outline; change them together. Peaks 0 and 16 are both drawn, so a cap
			// cut by one end goes on at the other.
			for(int peak = 0; peak <= 16; peak++)
			{
				const double x = peak * WIDE / 16;
				const double y = Height(x, 46, 96, 3, end);
				// Lower points stay bare, and so does the side on which the range sinks.
				if(y > 62)
					pen.Shape(
						   {{x - 13, y - 9}, {x, y + 14}, {x + 13, y - 9}, {x + 6, y - 5}, {x, y - 11}, {x - 6, y - 5}},
						   1.6)
						.Flat(Fade(WHITE, .85));
			}
		});
		pen.Shape(Range(24, 62, 5, end, 30, true), 6).Flat(near).Inside([&] {
			pen.Rect({-5, -5}, {WIDE + 5, 16}, 1).Flat(Fade(HAZE, .35));
		});
	}

	void DrawHills(Pen &pen, double end, bool roofs)
	{
		const Color back = Mix(LEAF, GLASS, .45), front = Mix(LEAF, GLASS, .22);
		pen.Blob(Range(30, 62, 2, end, 30, false)).Flat(back);
		const auto trees = [&](double low, double high, int seed, Color color, double size) {
			// A multiple of 3 lets the three tree heights follow each other unbroken over the
			// seam. Size 7 gives 56, cut to 54; size 8.4 gives 46, cut to 42.
			const int count = int(WIDE / (size * 1.3)) / 6 * 6;
			// All dark crowns come first and the lit sides after them, or the next dark crown
			// would cover the light on its neighbour.
			for(const bool sun : {false, true})
				for(int tree = -1; tree <= count + 1; tree++)
				{
					// Adding `count` keeps the remainder from being negative: tree -1 gets the
					// kind of the last tree, which is the one it repeats.
					const int kind = (tree + count) % count;
					const double x = tree * WIDE / count, y = Height(x, low, high, seed, end),
								 tall = size * (.8 + kind * 5 % 3 * .14);
					// Where the hill has sunk there are no trees, so the sloping end runs out
					// bare.
					if(y <= 10)
						continue;
					if(sun)
						pen.Oval({x - size * .2, y + tall * .25}, size * .56, tall * .5).Flat(Lit(color, .1));
					else
						pen.Oval({x, y}, size, tall).Flat(color);
				}
		};
		// Must have the heights and seed of the Range just drawn, or the trees leave the ridge.
		// The back row is finished before the front hill covers its foot.
		trees(30, 62, 2, back, 7);
		pen.Blob(Range(12, 42, 4, end, 30, false)).Flat(front);
		trees(12, 42, 4, front, 8.4);
		for(int house = 0; house < (roofs ? 9 : 0); house++)
		{
			// The houses stand from 26 to 482, and with their roofs 9 to each side they stay
			// inside the strip. They are sunk by 3, so that no gap shows on a slope.
			const double x = 26 + house * 57, y = Height(x, 12, 42, 4, end) - 3;
			if(y < 8)
				continue;
			pen.Rect({x - 7, y}, {x + 7, y + 11}, .4)
				.Flat(Mix(PLASTER, HAZE, .3))
				.Shape({{x - 9, y + 10}, {x, y + 18}, {x + 9, y + 10}}, .6)
				.Flat(Mix(TILE_RED, HAZE, .3))
				.Rect({x - 3, y + 3}, {x, y + 7}, .2)
				.Flat(Mix(STRAW, HAZE, .2));
			for(double side : {-7., 0., 7.}) // it stands among trees
				pen.Oval({x + side, y - 2}, 6, 4.6 + (house + int(side)) % 2).Flat(side < 0 ? Lit(front, .16) : front);
		}
	}

	void DrawTowers(Pen &pen)
	{
		const Color far = Mix(HAZE, LILAC, .3), near = Mix(GLASS, LILAC, .5);
		for(int i = 0; i < 26; i++)
		{
			// Each one must be complete in its strip, since there may be nothing beside it.
			const double tall = 34 + i * 37 % 58, wide = 8 + i * 5 % 7, x = std::clamp(i * 20.4, wide, WIDE - wide);
			pen.Rect({x - wide, -4}, {x + wide, tall}, 1).Flat(i % 2 ? far : near);
			// Only the near towers, those with even numbers, have windows. The count keeps them
			// below the roof: a height of 34 gives three, and the highest ends at 25.4.
			for(int window = 0; window < int(tall / 9) && i % 2 == 0; window++)
				pen.Rect({x - wide * .6, 5. + window * 9}, {x + wide * .6, 7.4 + window * 9}, .2)
					.Flat(Fade(WHITE, .35));
			if(i % 4 == 0)
				pen.Stroke({{x, tall}, {x, tall + 10}}, near, 1.2).Dot({x, tall + 10}, 1.4, 1.4, Mix(RED, HAZE, .4));
		}
	}

	constexpr double FOOT = 59; // the upper edge of the land; below it the strip must stay empty

	// What stands at the upper edge of the land: a hedge, the fence of a garden or a field, or the town wall.
	void DrawGrassRim(Pen &pen)
	{
		for(int tuft = 0; tuft < 40; tuft++)
			DrawTuft(pen, {6 + tuft * 12.75, FOOT + tuft * 7 % 4}, 1.5, BLADE);
	}
	// `ends`: draws only the last bushes on both sides, where something else follows.
	void DrawHedge(Pen &pen, double size = 1, bool ends = false)
	{
		// With `ends` six bushes are left, three at each side, counting both rows.
		constexpr double LAST = 30;
		if(!ends)
			pen.Rect({-4, FOOT}, {WIDE + 4, FOOT + 7}, 3).Flat(Dim(LEAF, .25));
		for(int row = 0; row < 2; row++)
			for(int bush = 0; bush < 24; bush++)
			{
				// The second row is lower, shifted by 10 and drawn later, so it stands in front
				// and fills the gaps of the first.
				const double x = 8 + bush * 21.25 + row * 10, high = ((row ? 7.5 : 10) + bush * (5 + row) % 7) * size;
				if(ends && x > LAST && x < WIDE - LAST)
					continue;
				Round(pen, [&] {
					pen.Figure(
						[&] {
							DrawCrown(pen, {x, FOOT + high * .9}, std::max(high * 1.4, 11.), high,
								{Mix(bush % 3 ? LEAF : Mix(LEAF, LEAF_LIGHT, .4), GLASS, row ? 0 : .16)});
						},
						INK_LEAF, .5);
				});
			}
	}
	void DrawRails(Pen &pen, std::initializer_list<double> heights, Color wood)
	{
		// Rails reach 4 beyond both ends, which puts their own ends outside the strip.
		for(double y : heights)
			pen.Rect({-4, FOOT + y}, {WIDE + 4, FOOT + y + 2.4}, .01)
				.Flat(wood)
				.Stroke({{-4, FOOT + y}, {WIDE + 4, FOOT + y}}, Mix(wood, INK_WALL, .6), .5);
	}
	void DrawGardenFence(Pen &pen)
	{
		DrawHedge(pen, .8);
		const Color white = Mix(WHITE, STONE, .15);
		DrawRails(pen, {3, 9.4}, Dim(white, .12));
		for(int picket = 0; picket < 60; picket++)
		{
			// The first picket is half a step in, so the distance across the seam is 8.5 as well.
			const double x = 4.25 + picket * 8.5;
			pen.Figure(
				[&] {
					pen.Shape({{x - 2.1, FOOT - 1}, {x - 2.1, FOOT + 13}, {x, FOOT + 15.6}, {x + 2.1, FOOT + 13},
								  {x + 2.1, FOOT - 1}},
						   .4)
						.Fill(white, .6);
				},
				INK_WALL, .4);
		}
		DrawGrassRim(pen);
	}
	void DrawField(Pen &pen)
	{
		const Color ripe = Mix(STRAW, EARTH, .25);
		pen.Rect({-4, FOOT}, {WIDE + 4, FOOT + 20}, 1).Flat(Dim(ripe, .2));
		for(int stalk = 0; stalk < 204; stalk++)
		{
			const double x = 1 + stalk * 2.5, tall = 20 + stalk * 7 % 6, lean = stalk * 5 % 7 * .4 - 1;
			const Color color = stalk % 3 ? ripe : Lit(STRAW, .25);
			// The first stalk leans from 1 to 0, and its ear then reaches past the left end.
			Round(pen, [&] {
				pen.Limb({{x, FOOT}, {x + lean, FOOT + tall}}, {1.3, .7}).Flat(Dim(color, .08));
				pen.Oval({x + lean, FOOT + tall + 1.6}, 1.2, 2.7, -lean * .1).Flat(color);
			});
		}
		for(int flower = 0; flower < 11; flower++)
		{
			const Point at{24. + flower * 45 + flower * 17 % 13, FOOT + 31. + flower * 5 % 7};
			pen.Figure(
				[&] {
					pen.Limb({{at.x + 1, FOOT}, at}, {1.4}).Flat(LEAF);
					pen.Oval(at + Point{3, -13}, 3.4, 1.4, .5)
						.Flat(LEAF)
						.Oval(at + Point{-2.6, -17}, 3.2, 1.4, -.5)
						.Flat(LEAF);
					// Eleven steps of .571 make one full turn. The dark middle is drawn afterwards
					// and covers the inner ends of the petals.
					for(int petal = 0; petal < 11; petal++)
						pen.Oval(at + Turn({4, 0}, petal * .571), 2.1, 1.3, petal * .571)
							.Flat(petal % 2 ? STRAW : YELLOW);
				},
				INK_LEAF, .45);
			pen.Dot(at, 2.7, 2.6, Dim(BARK, .15)).Dot(at + Point{-.5, .6}, 1.3, 1.2, BARK);
		}
		DrawRails(pen, {3, 9}, TIMBER);
		for(int post = 0; post < 12; post++)
		{
			const double x = 20 + post * 42.5;
			pen.Figure([&] { pen.Rect({x - 2.4, FOOT - 1}, {x + 2.4, FOOT + 15}, 1).Fill(TIMBER, .8); }, INK_WALL, .45);
		}
		DrawGrassRim(pen);
	}
	void DrawTownWall(Pen &pen, bool towers)
	{
		const Color wall = Mix(PLASTER, STONE, .35);
		pen.Rect({-4, FOOT}, {WIDE + 4, FOOT + 27}, .1).Flat(wall);
		// Three rows of 24, each shifted by 9. The third stops at 22 stones, since its last would
		// start at 506.75 and be cut by the end.
		for(int stone = 0; stone < 70; stone++)
		{
			const Point at{stone % 24 * 21.25 + stone / 24 * 9, FOOT + 3 + stone / 24 * 8};
			pen.Rect(at, at + Point{9, 5}, 1).Flat(Mix(wall, stone % 3 ? DUSK : LIGHT, .1));
		}
		for(int tooth = 0; tooth < 34; tooth++)
			pen.Rect({tooth * 15., FOOT + 26}, {tooth * 15. + 8, FOOT + 33}, .8).Flat(Lit(wall, .15));
		// The roofs end at FOOT + 66 = 125, just below the upper edge of the strip.
		if(towers)
			for(double x : {128., 382.})
			{
				pen.Rect({x - 15, FOOT}, {x + 15, FOOT + 44}, 1).Fill(wall, 5);
				pen.Shape({{x - 19, FOOT + 42}, {x, FOOT + 66}, {x + 19, FOOT + 42}}, 2).Fill(TILE_RED, 4);
				pen.Rect({x - 4, FOOT + 24}, {x + 4, FOOT + 35}, 3.4).Flat(Inked(wall, .5));
			}
		DrawHedge(pen, 1, true);
		DrawGrassRim(pen);
	}

	// A group of clouds: flat below, heaped above, lit from the upper left.
	void DrawCloud(Pen &pen, Point at, double size, double soft = 0)
	{
		// Place and radius of each heap, in units of `size`. They reach about 2.1 sizes to each
		// side, and as Round isn't used, callers must leave that much room.
		static const std::array<std::array<double, 3>, 6> HEAPS{
			{{-1.5, .1, .6}, {1.5, .05, .56}, {-.8, .42, .84}, {.75, .36, .78}, {0, .62, .96}, {0, .1, .7}}};
		const Color white = Mix(WHITE, HAZE, soft), shade = Mix(Mix(WHITE, LILAC, .28), HAZE, .2 + soft);
		pen.Limb({at - Point{size * 1.9, -size * .06}, at + Point{size * 1.9, size * .06}}, {size * .6}).Flat(shade);
		// All shaded heaps come before all white ones. The white ones are smaller and moved up and
		// left, so a rim of shade remains below, and no shade falls on a neighbour's light.
		for(const auto &[x, y, r] : HEAPS)
			pen.Oval(at + Point{x * size, y * size}, r * size, r * size * .86).Flat(shade);
		for(const auto &[x, y, r] : HEAPS)
			pen.Oval(at + Point{x * size - size * .07, y * size + size * .13}, r * size * .9, r * size * .76)
				.Flat(white);
	}
}

void PaintFamily(Album &album)
{
	const auto strip = [&](int number, std::function<void(Pen &)> paint) {
		album.Tile(BACKDROP, number, std::move(paint), unsigned(number));
	};
	strip(17, [](Pen &pen) {
		DrawAir(pen, {{0, Mix(HAZE, LIGHT, .35)}, {.4, Mix(HAZE, BLUE_AIR, .35)}, {1, BLUE_AIR}});
	});
	// The reference outlives the loop, since it leads to an entry of SKIES and not to a copy.
	for(const Sky &sky : SKIES)
		strip(sky.number, [&sky](Pen &pen) { DrawSky(pen, sky); });
	strip(37, [](Pen &pen) {
		DrawAir(pen, {{0, {1, 1, 1, .2}}, {.35, {1, 1, 1, .17}}, {.75, {1, 1, 1, .08}}, {1, {1, 1, 1, 0}}});
	});
	strip(32, [](Pen &pen) { DrawMountains(pen, 0); });
	strip(36, [](Pen &pen) { DrawMountains(pen, 1); });
	strip(18, DrawTowers);
	strip(19, [](Pen &pen) { DrawHills(pen, 0, false); });
	// The third argument of these calls adds the houses. The second lets the hills end on the
	// right with 1, and on the left with -1.
	strip(35, [](Pen &pen) { DrawHills(pen, 1, false); });
	strip(31, [](Pen &pen) { DrawHills(pen, 0, true); });
	strip(34, [](Pen &pen) { DrawHills(pen, -1, true); });
	strip(20, [](Pen &pen) {
		DrawHedge(pen);
		DrawGrassRim(pen);
	});
	strip(30, DrawGardenFence);
	strip(45, DrawField);
	strip(38, [](Pen &pen) { DrawTownWall(pen, true); });
	strip(40, [](Pen &pen) { DrawTownWall(pen, false); });
	for(int i = 0; i < 4; i++)
	{
		// `i` is captured by value, as the painter must keep the number of its own turn. The
		// remainders vary place and size but keep clouds whole: the last one of i = 3 is at 453
		// with size 24 and ends near 503.
		strip(21 + i, [i](Pen &pen) {
			for(int cloud = 0; cloud < 3; cloud++)
				DrawCloud(pen, {74. + cloud * 170 + i * 13 % 40, 30. + (cloud * 29 + i * 17) % 44},
					17. + (cloud * 7 + i * 5) % 11);
		});
		strip(25 + i, [i](Pen &pen) {
			for(int cloud = 0; cloud < 5; cloud++)
				DrawCloud(pen, {50. + cloud * 98 + i * 11 % 30, 24. + (cloud * 37 + i * 23) % 70},
					8. + (cloud * 5 + i * 3) % 6, .25);
		});
	}
	strip(39, [](Pen &pen) { DrawCloud(pen, {150, 52}, 25); });
	strip(44, [](Pen &pen) {
		DrawCloud(pen, {350, 38}, 21);
		DrawCloud(pen, {410, 66}, 11);
	});
	strip(43, [](Pen &pen) {
		// The three streaks overlap, and each lies a little higher than the one to its left, so
		// they read as one rising band.
		for(double x : {180., 230., 290.})
			pen.Limb({{x - 60, 50 + x * .04}, {x, 53 + x * .04}, {x + 60, 50 + x * .04}}, {2, 9, 2})
				.Flat(Fade(WHITE, .8));
	});
}
