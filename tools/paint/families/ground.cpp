// The ground: meadows, earth, water, floors, belts and tubes.

#include "../album.h"
#include "../land.h"

#include <array>

namespace {
	// The edges of a tile, as sides and as places on the floor.
	enum Edges { NORTH_WEST = 1, NORTH_EAST = 2, SOUTH_EAST = 4, SOUTH_WEST = 8 };

	// The colours stand in the order plain, light, dark, blade, the same order in which MixMeadow
	// takes them apart and puts them together.
	constexpr Meadow DRY{Hex(0xd3c272), Hex(0xe2d388), Hex(0xbfae60), Hex(0xa8924c)};
	// The light tone takes the smallest share of LEAF (.18) and the dark one the largest of the
	// three grass tones (.45), so the contrast between patches survives the tinting.
	constexpr Meadow LUSH{
		Mix(GRASS, LEAF, .3), Mix(GRASS_LIGHT, LEAF, .18), Mix(GRASS_DARK, LEAF, .45), Mix(LEAF, LEAF_DARK, .4)};
	// As with LUSH, the dark tone gets more of the tint than the light one. The shares of BARK lie
	// closer together here, from .22 to .36.
	constexpr Meadow FOREST{
		Mix(GRASS, BARK, .3), Mix(GRASS_LIGHT, BARK, .22), Mix(GRASS_DARK, BARK, .36), Mix(LEAF, BARK, .3)};

	// Blends colour by colour with one share for all four. An empty first argument stands for the
	// default Meadow, which is how most of the tints below are made. It has to stay constexpr,
	// because the constant tables call it.
	constexpr Meadow MixMeadow(const Meadow &a, const Meadow &b, double way)
	{
		return {Mix(a.plain, b.plain, way), Mix(a.light, b.light, way), Mix(a.dark, b.dark, way),
			Mix(a.blade, b.blade, way)};
	}
	// The green of the first level in a different light.
	constexpr Meadow Towards(Color color, double way) { return MixMeadow({}, {color, color, color, color}, way); }

	// The open ground of a level: its plain tile, some companions that are used in between, and what grows and lies
	// there.
	struct Country
	{
		// The plain tile, which is also the number under which the turns of this country are
		// listed.
		int tile;
		// The place in this array is the kind that DrawCountry gets: 0 bare, 1 tufts, 2 flowers, 3
		// litter, 4 high grass. Reordering the numbers therefore changes which picture a tile
		// shows.
		std::array<int, 5> companions;
		// Also supplies the colours of the tufts in the high grass and of the shadows under the
		// litter.
		Meadow meadow;
		Color flower;       // the smallest ones, which are scattered
		Color litter;       // dropped by the wind or the trees
		// A factor on the tufts of kind 4 only. The ripe fields have 1.7, so their tufts are drawn
		// with 1.1 * 1.7 = 1.87.
		double blades = 1;  // height of the grass
		// Puts lights in the places where kinds 2 and 3 would otherwise have daisies and litter.
		// The high grass of kind 4 stays as it is.
		bool glows = false; // there are glow-worms in it
	};
	constexpr Meadow DEW = Towards(Mix(WHITE, WATER_LIGHT, .35), .3);
	// Towards with a way of 1 gives a meadow of one single colour. LUSH takes .24 of it, so the
	// night lies evenly over all four tones.
	constexpr Meadow NIGHTFALL = MixMeadow(LUSH, Towards(Mix(BLUE, DUSK, .1), 1), .24);
	// Rows that stop after the litter keep the defaults, blades of 1 and no glow. The painters in
	// PaintMeadows hold references to these rows, so the table must outlive them, as it does at
	// namespace scope.
	constexpr Country COUNTRIES[]{
		{56, {49, 50, 51, 52, 53}, Towards(WATER_LIGHT, .2), WHITE, Lit(STONE, .35)},             // a mountain valley
		{303, {54, 55, 57, 59, 60}, LUSH, PETAL, LEAF_LIGHT},                                     // a garden
		{86, {61, 62, 63, 72, 73}, Towards(STRAW, .26), Lit(ORANGE, .25), Lit(YELLOW, .3)},       // a warm morning
		{118, {74, 75, 77, 78, 80}, MixMeadow({}, DRY, .92), Lit(RED, .25), Lit(STRAW, .4), 1.7}, // ripe fields
		{319, {81, 82, 83, 84, 85}, DEW, Mix(PETAL, ROSE, .3), PETAL},                            // clover in the dew
		{288, {87, 88, 90, 91, 92}, Towards(Mix(ORANGE, EARTH, .5), .3), Lit(STRAW, .3), Mix(ORANGE, TILE_RED, .4)},
		{350, {93, 94, 95, 96, 97}, NIGHTFALL, Lit(LILAC, .5), Mix(LILAC, WHITE, .6), 1, true},
	};

	// Draws a companion of the plain tile, with tufts, small flowers, litter, higher grass, or just other patches.
	void DrawCountry(Pen &pen, const Country &country, int kind)
	{
		// The comparison turns into an int here: kind 1 passes 3, kinds 2 and 3 pass 1, and kinds
		// 0 and 4 pass 0.
		DrawGrass(pen, kind == 1 ? 3 : kind > 0 && kind < 4, 0, country.meadow);
		// Kinds 0 and 1 get a count of 0 and skip the loop, since DrawGrass has already drawn all
		// they need.
		const int count = kind == 2 ? 3 : kind == 3 ? 6 : kind == 4 ? 5 : 0;
		for(int i = 0; i < count; i++)
		{
			const Point at = AnywhereOn(pen, .55);
			// This test must come before those for flowers and litter, or a glowing country would
			// get them instead of its lights. Kind 4 falls through to the tufts.
			if(kind < 4 && country.glows)
			{
				pen.Glow(at, 7, 5, Fade(YELLOW, .7));
				pen.Dot(at, 1, .85, Lit(YELLOW, .7));
			}
			else if(kind == 2)
				DrawDaisy(pen, at, country.flower);
			else if(kind == 3)
				pen.Oval(at + Point{.3, -.4}, 1.3, .6, i * .9)
					.Flat(Fade(country.meadow.blade, .6))
					.Oval(at, 1.3, .65, i * .9)
					.Flat(i % 3 ? country.litter : Dim(country.litter, .14));
			else
				DrawTuft(pen, at, 1.1 * country.blades, i % 2 ? country.meadow.blade : country.meadow.dark);
		}
	}

	// Draws bare earth or sand with soft patches and a few grains.
	void DrawEarth(Pen &pen, Color earth, int stones = 3, Color stone = STONE)
	{
		// Everything after the base colour is drawn inside the diamond, so that wide patches near
		// the rim do not spill over the tile.
		Diamond(pen).Flat(earth).Inside([&] {
			OnEdges(.42, [&](Point at) { pen.Dot(at, 12, 2.4, Fade(Dim(earth, .25), .12)); });
			for(int i = 0; i < 5; i++)
			{
				const Point at = AnywhereOn(pen, .55);
				// Patches are a third as high as wide, which makes them lie flat on the ground:
				// one that is 9 wide is 2.97 high.
				const double wide = pen.Chance(5, 9);
				pen.Cloud(at, wide, wide * .33, 6).Flat(Fade(i % 2 ? Lit(earth, .5) : Dim(earth, .16), .3));
			}
			for(int i = 0; i < 10; i++)
			{
				const Point at = AnywhereOn(pen);
				pen.Dot(at, .5, .35, Fade(Dim(earth, .35), .5));
			}
			for(int i = 0; i < stones; i++)
			{
				const Point at = AnywhereOn(pen, .7);
				const double size = pen.Chance(.8, 1.8);
				// The darker dot goes first and a little to the lower right, so that the stone on
				// top of it leaves only a thin shadow showing.
				pen.Dot(at + Point{.25, -.4}, size, size * .6, Dim(earth, .3))
					.Dot(at, size, size * .55, Lit(stone, .35));
			}
		});
	}

	// Covers half of a tile with another ground, with a ragged edge.
	void DrawInto(Pen &pen, Color other, double amount)
	{
		pen.OnFloor({}, [&] {
			// The floor runs from -16 to 16, so the rim starts at one side and moves across: .35
			// puts it at 4.8, .65 at -4.8. The callers stay between .2 and .8. At .8 the rim is at
			// -9.6, and the farthest loose spot ends at -9.6 - 5 - 1.3 = -15.9, just within the
			// tile.
			const double rim = 16 - 32 * amount;
			// Two corners one unit beyond the floor close the far side. The loop then comes back
			// from y = 17 to -17 in eight steps of 4.25, swinging 1.6 to either side of the rim,
			// plus up to 1 by chance.
			std::vector<Point> outline{{17, -17}, {17, 17}};
			for(int i = 0; i <= 8; i++)
				outline.push_back({rim + (i % 2 ? 1.6 : -1.6) + pen.Chance(-1, 1), 17 - i * 4.25});
			pen.Shape(outline, 1.4).Flat(other);
			for(int i = 0; i < 4; i++)
			{
				// Loose spots lie on the side that is not covered. The edge itself reaches at most
				// 2.6 beyond the rim, so some spots touch it and others stand alone.
				const double y = pen.Chance(-13, 13), off = pen.Chance(2.5, 5);
				pen.Dot({rim - off, y}, 1.3, 1.1, other);
			}
		});
	}

	// Draws boards that run up to the right, in any colour and light.
	void DrawBoards(Pen &pen, Color color, double shade = 0) { DrawPlanks(pen, Dim(color, shade)); }

	// Draws a floor of square tiles with joints between them.
	void DrawTiled(Pen &pen, Color one, Color two, int each = 4, double joint = .45)
	{
		// The whole tile gets the colour of the joints first. The squares are laid on top and
		// leave the joints open.
		const Color grout = Dim(Mix(one, two, .5), .28);
		Diamond(pen).Flat(grout);
		pen.OnFloor({}, [&] {
			// The decimal point matters: five squares a side are 6.4 wide each, while whole
			// numbers would give 6 and leave a strip uncovered.
			const double size = 32. / each;
			for(int x = 0; x < each; x++)
				for(int y = 0; y < each; y++)
				{
					// Each square is inset by half a joint on every side. With four a side, the
					// first runs from -15.775 to -8.225 and the next starts at -7.775, a joint of
					// .45. At the rim of the tile half a joint remains, and the neighbour adds the
					// other half.
					const Point low{-16 + x * size + joint / 2, -16 + y * size + joint / 2},
						in{size - joint, size - joint};
					const Color tile = (x + y) % 2 ? one : two;
					pen.Rect(low, low + in, .5).Flat(tile);
					// A pale line along the two far sides, north-west and north-east, gives each
					// square a lit edge.
					pen.Stroke({low + Point{.7, in.y - .8}, low + Point{.7, .7}, low + Point{in.x - .8, .7}},
						Fade(WHITE, .35), .45);
				}
		});
	}

	// Draws a carpet with a quiet pattern.
	void DrawCarpet(Pen &pen, Color color)
	{
		Diamond(pen).Flat(color);
		pen.OnFloor({}, [&] {
			for(int x = 0; x < 4; x++)
				for(int y = 0; y < 4; y++)
				{
					// The centres are 8 apart and the outer ones 4 from the rim, so the pattern
					// keeps its spacing across neighbouring tiles. The numbers need their decimal
					// point, because a Point in braces does not accept a computed int.
					const Point at{-12. + x * 8, -12. + y * 8};
					pen.Rect(at - Point{1.2, 1.2}, at + Point{1.2, 1.2}, .4)
						.Flat((x + y) % 2 ? Lit(color, .16) : Dim(color, .12));
				}
		});
	}

	// Draws a smooth floor with a few specks: lino, concrete, steel plates.
	void DrawSmooth(Pen &pen, Color color, bool seams = false)
	{
		Diamond(pen).Flat(color);
		pen.OnFloor({}, [&] {
			for(int i = 0; i < 12; i++)
			{
				const double x = pen.Chance(-14, 14), y = pen.Chance(-14, 14);
				pen.Dot({x, y}, .9, .5, i % 2 ? Lit(color, .3) : Dim(color, .12));
			}
			// This leaves only the inner function. The floor and its specks are already drawn, so
			// a plain floor ends here and a plate goes on to get its seam and bolts.
			if(!seams)
				return;
			pen.Rect({-15.6, -15.6}, {15.6, 15.6}, .6).Line(Dim(color, .22), .6);
			// Light falls on the two far edges, just inside the seam, in the same way as on the
			// squares of DrawTiled.
			pen.Stroke({{-15, 15}, {-15, -15}}, Fade(WHITE, .28), .5)
				.Stroke({{-15, -15}, {15, -15}}, Fade(WHITE, .28), .5);
			// Each bolt is a dark dot with a smaller light one shifted towards the far corner,
			// which makes it look raised.
			for(Point bolt : {Point{-13, -13}, Point{13, -13}, Point{13, 13}, Point{-13, 13}})
				pen.Dot(bolt, .9, .9, Dim(color, .3)).Dot(bolt + Point{-.2, -.2}, .5, .5, Lit(color, .4));
		});
	}

	// Draws large flat stones with moss between them.
	void DrawFlags(Pen &pen, Color joint = Mix(GRASS_DARK, STONE, .45), Color stone = STONE)
	{
		// Built at the first call and only read afterwards, so all tiles with flagstones share the
		// same layout. The outer corners stop at 15.6, which leaves a narrow joint between the
		// stones of neighbouring tiles.
		static const std::vector<std::vector<Point>> STONES{
			{{-15.6, -15.6}, {-3, -15.6}, {-2, -5}, {-8, -1.6}, {-15.6, -3}},
			{{-2, -15.6}, {15.6, -15.6}, {15.6, -8}, {8, -3}, {-1, -5.2}}, {{15.6, -7}, {15.6, 6}, {6, 7}, {8.6, -2}},
			{{-15.6, -2}, {-8, -.6}, {-1.6, -4}, {7.4, -2}, {5, 6.6}, {-6, 8}, {-15.6, 5}},
			{{-15.6, 6}, {-6.4, 9}, {-5, 15.6}, {-15.6, 15.6}},
			{{-5.4, 9}, {5, 7.6}, {15.6, 7}, {15.6, 15.6}, {-4, 15.6}}};
		Diamond(pen).Flat(joint);
		pen.OnFloor({}, [&] {
			for(size_t i = 0; i < STONES.size(); i++)
			{
				// Three shades take turns, with shares of 0, .3 and .6 of the darker colour, so
				// that stones side by side can be told apart.
				const Color color = Mix(Lit(stone, .28), Dim(stone, .06), i % 3 * .3);
				pen.Shape(STONES[i], 1.8)
					.Flat(color)
					.Inside([&] {
						// The spot may fall anywhere on the tile but is drawn only inside the
						// current stone. Some stones therefore get a piece of it and others none.
						const Point at{pen.Chance(-12, 12), pen.Chance(-12, 12)};
						pen.Dot(at, 3.4, 2, Fade(WHITE, .16));
					})
					.Line(Dim(stone, .16), .35);
			}
		});
	}

	// Draws the kerb of a floor along some edges.
	void DrawKerb(Pen &pen, int edges, Color color)
	{
		// A dark slab with a lighter one on top that ends .9 earlier at the high x and y sides.
		// The strip left over is the shaded near side and gives the kerb its height.
		const auto bar = [&](Point low, Point high) {
			pen.Rect(low, high, .3)
				.Flat(Dim(color, .25))
				.Rect(low + Point{0, 0}, high - Point{.9, .9}, .3)
				.Flat(Lit(color, .2));
		};
		// The far bars come before the near ones, so at a corner where two bars overlap the nearer
		// one lies on top.
		pen.OnFloor({}, [&] {
			if(edges & NORTH_WEST)
				bar({-16.4, -16.4}, {-12.6, 16.4});
			if(edges & NORTH_EAST)
				bar({-16.4, -16.4}, {16.4, -12.6});
			if(edges & SOUTH_EAST)
				bar({12.6, -16.4}, {16.4, 16.4});
			if(edges & SOUTH_WEST)
				bar({-16.4, 12.6}, {16.4, 16.4});
		});
	}
	// Goes clockwise from the north corner, with corners and sides in turn. PaintCement uses it
	// with the place of a tile in its list, so a list of kerbs must have eight numbers in this
	// same order.
	constexpr int RIM[]{NORTH_WEST | NORTH_EAST, NORTH_EAST, NORTH_EAST | SOUTH_EAST, SOUTH_EAST,
		SOUTH_EAST | SOUTH_WEST, SOUTH_WEST, SOUTH_WEST | NORTH_WEST, NORTH_WEST};

	// Draws a small stone that lies on any ground.
	void DrawPebble(Pen &pen, Point at, double size)
	{
		// The stone is drawn in its own units, 7.6 wide, and scaled as a whole, shadow included: a
		// size of .5 makes it 3.8 wide.
		pen.At(at, 0, {size, size}, [&] {
			pen.Dot({.8, -.6}, 4.6, 2.4, Fade(SHADOW, .3));
			pen.Figure(
				[&] {
					pen.Blob({{-3.8, 0}, {-3, 2.6}, {0, 3.6}, {3, 2.4}, {3.8, 0}, {2, -1.6}, {-2, -1.5}})
						.Fill(STONE, 1.3);
					pen.Dot({-1, 2}, 1.5, .8, Lit(STONE, .6));
				},
				INK_WALL, .45);
		});
	}

	// Draws a rug on a floor; part −1 is its lower left half, 1 its upper right one, 0 all of it.
	void DrawRug(Pen &pen, Color color, bool round, int part = 0)
	{
		pen.OnFloor({}, [&] {
			if(round)
			{
				// Shadow, border and middle are full discs, one over the other, so their order
				// matters. A round rug ignores the part.
				pen.Dot({.6, .8}, 14.2, 14.2, Fade(SHADOW, .3)).Dot({}, 14, 14, Dim(color, .2)).Dot({}, 13, 13, color);
				for(double ring : {10.4, 6.4})
					pen.Oval({}, ring, ring).Line(Lit(color, .5), 1.4);
				pen.Dot({}, 3, 3, Lit(color, .5));
				return;
			}
			// A finished end stops at 13, while a cut one runs on to 17, beyond the floor's 16, so
			// that the halves on two tiles meet without a gap. Part 1 goes from -13 to 17, part −1
			// from -17 to 13.
			const double from = part == 1 ? -13 : part ? -17 : -13, to = part == 1 ? 17 : 13;
			pen.Rect({-11 + .6, from + .8}, {11.6, to + .8}, .6).Flat(Fade(SHADOW, .3));
			pen.Rect({-11, from}, {11, to}, .6).Flat(color).Inside([&] {
				for(double x : {-8.6, 8.6})
					pen.Stroke({{x, from + 2.4}, {x, to - 2.4}}, Lit(color, .55), 1);
				// Whole rugs get four diamonds, at -8, -2.5, 3 and 8.5. The longer halves have
				// room for five.
				for(double y = from + 5; y < to - 2; y += 5.5)
					pen.Shape({{-4, y}, {0, y + 2.4}, {4, y}, {0, y - 2.4}}, .6).Flat(Lit(color, .35));
			});
			// Only finished ends have a fringe. The test lets both ends through for part 0, only
			// the one at -13 for part 1, and only the one at 13 for part −1. Each end gets nine
			// threads.
			for(double x = -10; x <= 10; x += 2.5)
				for(double y : {from, to})
					if((y < 0) == (part != -1) || (y > 0 && part != 1))
						pen.Stroke({{x, y}, {x, y + (y < 0 ? -1.7 : 1.7)}}, Lit(color, .6), .7);
		});
	}

	// Draws a belt that runs to the lower left. Each step moves its slats by a quarter of their distance.
	void DrawBelt(Pen &pen, int step, bool right)
	{
		// The belt is described once, running along y towards the lower left, and is either drawn
		// as it is or turned as a whole.
		const Draw belt = [&] {
			pen.Rect({-13, -16.4}, {13, 16.4}, .1).Flat(Dim(STEEL, .15));
			pen.Rect({-11, -16.4}, {11, 16.4}, .1).Flat(DARK_TIN).Inside([&] {
				// More slats than fit on the tile, because those outside move in or still show
				// their arrow. At step 3 the slat -3 lies at -18, beyond the rim, but its arrow
				// reaches from -15 to -12.6.
				for(int slat = -3; slat <= 3; slat++)
				{
					// Slats are 8 apart and a step moves them by 2, so a fifth step would look
					// like the first and the four pictures repeat without a jump. As 8 divides the
					// 32 of a tile, slats also line up with those of the next one.
					const double y = slat * 8. + step * 2.;
					pen.Stroke({{-10.6, y}, {10.6, y}}, Inked(DARK_TIN, .5), .8)
						.Stroke({{-10.6, y + .9}, {10.6, y + .9}}, Lit(DARK_TIN, .25), .5);
					pen.Shape({{-2.6, y + 3}, {0, y + 5.4}, {2.6, y + 3}, {0, y + 4}}, .1)
						.Flat(Mix(DARK_TIN, ORANGE, .75));
				}
			});
			for(double x : {-12.2, 11.8})
				pen.Stroke({{x, -16.4}, {x, 16.4}}, Lit(STEEL, .5), .7);
		};
		pen.OnFloor({}, [&] {
			// A quarter turn about the middle of the floor. Slats and arrows turn along with the
			// belt, so the steps need no change.
			if(right)
				pen.At({}, -PI / 2, {1, 1}, belt);
			else
				belt();
		});
	}

	// Draws a glass tube for energy, with a light at one of three places.
	void DrawTube(Pen &pen, Point from, Point to, int light)
	{
		// For opposite ends the sum is zero and the tube goes straight through the centre. For a
		// bend the middle is drawn towards the side between its ends: (-16, -8) and (-16, 8) give
		// (-5.76, 0). The ends reach 5 percent beyond the rim, to close the joint with the next
		// tube.
		const Point middle{(from.x + to.x) * .18, (from.y + to.y) * .18}, out_from = from * 1.05, out_to = to * 1.05;
		const std::vector<Point> way{out_from, Between(from, middle, .55), middle, Between(to, middle, .55), out_to};
		std::vector<Point> low = way, high = way;
		// The same course is shifted to the lower right for the shadow and slightly up for the
		// gloss, so both follow every bend.
		for(Point &point : low)
			point = point + Point{.8, -1.8};
		for(Point &point : high)
			point = point + Point{-.3, 1.1};
		pen.Limb(low, {7}).Flat(Fade(SHADOW, .25));
		// From wide to narrow: each layer covers the middle of the one before and leaves a rim of
		// it. The gloss and the rings come last, above the light.
		pen.Limb(way, {7.4}).Flat(Dim(STEEL, .35)).Limb(way, {6}).Flat(Mix(GLASS, DARK_TIN, .45));
		pen.Limb(way, {3}).Flat(Mix(GLASS, DARK_TIN, .62));
		if(light)
		{
			// Places 1, 2 and 3 become 1/6, 1/2 and 5/6 of the way, the middles of three equal
			// parts. From the last place to the first one in the next tube it is again a third, so
			// the light keeps an even pace. Place 0 means no light.
			const double t = light / 3. - 1 / 6.;
			// The way is taken as two straight halves. At 1/6 the light is a third of the way to
			// the middle, at 5/6 two thirds of the way from there to the end.
			const Point at = t < .5 ? Between(from, middle, t * 2) : Between(middle, to, t * 2 - 1);
			// Drawn only within the glass, because the glow is wider than the tube and would shine
			// on the ground beside it.
			pen.Limb(way, {6}).Inside([&] {
				pen.Glow(at, 13, 10, Fade(ORANGE, 1));
				pen.Dot(at, 4.4, 2.6, Lit(YELLOW, .55));
			});
		}
		pen.Curve(high).Line(Fade(WHITE, .55), .8);
		for(Point ring : {from * .86, to * .86})
		{
			// A line from the centre to the end is brought to length 4, turned by a right angle
			// and shortened to 3.68, so the ring is about as wide as the tube. An end must not lie
			// at the centre, where the length is zero.
			const Point across = Turn(ring * (4 / Length(ring)), PI / 2) * .92;
			pen.Limb({ring - across, ring + across}, {2.2}).Flat(STEEL).Line(Dim(STEEL, .4), .35);
		}
	}

	// Draws a lily leaf or a reed in a pond.
	void DrawLily(Pen &pen, Point at)
	{
		pen.Dot(at + Point{.6, -.6}, 5, 2.3, Fade(DUSK, .25))
			.Dot(at, 4.8, 2.2, LEAF)
			.Dot(at + Point{-.8, .4}, 3, 1.2, Mix(LEAF, LEAF_LIGHT, .6));
		// The notch is painted over the leaf in the colour of water and not cut out, so a lily
		// belongs on water only.
		pen.Shape({at, at + Point{5.4, .9}, at + Point{5.4, -1}}, .1).Flat(WATER);
		// Six steps of 1.05 radians make almost exactly a full circle.
		for(int petal = 0; petal < 6; petal++)
			pen.Dot(at + Point{-1 + 1.3 * std::cos(petal * 1.05), 1.2 + .8 * std::sin(petal * 1.05)}, .9, .7,
				petal % 2 ? PETAL : Lit(PETAL, .5));
		pen.Dot(at + Point{-1, 1.3}, .6, .5, STRAW);
	}
	void DrawReed(Pen &pen, Point at)
	{
		for(int i = -1; i <= 1; i++)
			pen.Stroke({at + Point{i * 1.4, 0}, at + Point{i * 2., 6. - std::abs(i)}}, i ? LEAF : LEAF_DARK, .8);
		// The head starts at 5.4, below the top of the middle stem at 6, so no gap shows between
		// them.
		pen.Limb({at + Point{0, 5.4}, at + Point{0, 8.4}}, {1.5}).Flat(BARK);
	}
}

// Names the tiles that the game can use in place of another one, to enliven the ground.
static void TakeTurns(Album &album, int number, std::initializer_list<int> others)
{
	// Writes one fact for each entry, in the order of the list and with its repetitions. The
	// callers rely on that: a number is repeated to give it a larger share.
	for(int other : others)
		album.Fact("variant ground " + std::to_string(number) + ' ' + std::to_string(other));
}

// Meadows. The plain tile has quiet companions that are used in between.
static void PaintMeadows(Album &album)
{
	album.Tiles(GROUND, {7}, [](Pen &pen, int) { DrawGrass(pen, 0); });
	album.Tiles(GROUND, {6}, [](Pen &pen, int) { DrawGrass(pen, 3); });
	album.Tiles(GROUND, {8}, [](Pen &pen, int) { DrawGrass(pen, 1, 2); });
	// The painter gets the place in the list and not the tile number: 17 comes as 0 and 24 as 7.
	// The cases below depend on that order.
	album.Tiles(GROUND, {17, 18, 19, 20, 21, 22, 23, 24}, [](Pen &pen, int i) {
		DrawGrass(pen, i < 3 ? 1 + i % 2 : i == 3 ? 1 : 0, i == 5 ? 2 : 0);
		if(i == 3)
			for(int leaf = 0; leaf < 9; leaf++)
			{
				const Point at = AnywhereOn(pen, .35);
				// Three dots around one point make a leaf of clover.
				for(Point part : {Point{-.6, 0}, Point{.6, 0}, Point{0, .6}})
					pen.Dot(at + part, .65, .5, leaf % 2 ? LEAF : Mix(LEAF, LEAF_LIGHT, .6));
			}
		if(i == 4)
			for(double size : {1.5, 1.1, .8})
			{
				const Point at = AnywhereOn(pen, .5);
				pen.Dot(at + Point{.25, -.4}, size, size * .6, GRASS_DARK).Dot(at, size, size * .6, Lit(STONE, .35));
			}
		if(i == 6)
			for(int flower = 0; flower < 3; flower++)
				DrawDaisy(pen, AnywhereOn(pen, .5), flower % 2 ? Lit(YELLOW, .3) : PETAL);
	});
	// The plain tile is used most, otherwise the pattern would be noticed.
	TakeTurns(album, 7, {7, 7, 17, 7, 7, 18, 7, 7, 7, 21, 7, 7, 19, 7, 7, 7, 7, 20, 7, 7, 7, 22, 7, 7, 7, 23, 7, 7});
	// Tile 8 appears once among its eight entries. The others come from the plain tile 7 and its
	// companions.
	TakeTurns(album, 8, {8, 7, 17, 7, 7, 18, 21, 7});
	for(const Country &country : COUNTRIES)
	{
		// The reference stays valid after this loop because the countries are in a constant table
		// and not in a local variable.
		album.Tiles(GROUND, {country.tile}, [&country](Pen &pen, int) { DrawCountry(pen, country, 0); });
		// The names follow the kinds of DrawCountry and only serve to make the list of turns
		// readable.
		const auto &[bare, tufts, flowers, litter, high] = country.companions;
		// Kind 0 is the same call as for the plain tile. The bare companion thus differs only in
		// where its patches fall.
		for(int kind = 0; kind < 5; kind++)
			album.Tiles(GROUND, {country.companions[size_t(kind)]},
				[&country, kind](Pen &pen, int) { DrawCountry(pen, country, kind); });
		const int plain = country.tile;
		// Of 24 entries, 11 are plain and 7 bare, while tufts and litter have 2 each and flowers
		// and high grass 1 each. Striking tiles must stay rare, or their repetition would show.
		TakeTurns(album, plain,
			{plain, bare, plain, tufts, bare, plain, flowers, plain, bare, plain, litter, plain, bare, high, plain,
				bare, tufts, plain, plain, bare, litter, plain, bare, plain});
	}
	album.Tiles(GROUND, {1, 2, 3, 4, 5}, [](Pen &pen, int i) {
		DrawGrass(pen, i == 2 ? 6 : 1);
		if(i == 0)
			for(double size : {.5, .35, .3})
				DrawPebble(pen, AnywhereOn(pen, .5), size);
		if(i == 1)
			for(int leaf = 0; leaf < 26; leaf++)
			{
				const Point at = AnywhereOn(pen, .6);
				for(Point part : {Point{-.7, 0}, Point{.7, 0}, Point{0, .7}})
					pen.Dot(at + part, .75, .6, leaf % 2 ? LEAF : Mix(LEAF, LEAF_LIGHT, .6));
			}
		if(i == 3)
			for(int spot = 0; spot < 3; spot++)
			{
				const Point at = AnywhereOn(pen, .45);
				pen.Cloud(at, 6, 2.6, 7).Flat(Mix(EARTH, GRASS, .3)).Cloud(at, 4, 1.6, 6).Flat(EARTH);
			}
		if(i == 4)
		{
			pen.Dot({1, -2}, 10, 4, Fade(SHADOW, .3));
			pen.Blob({{-9, -2}, {-5, 3.4}, {0, 5.6}, {5, 3}, {9, -2}, {0, -4}}).Fill(Mix(EARTH, EARTH_WET, .55), 2);
			// The clods lie in three rows at the foot of the mound, at heights of -3.4, -2.7 and
			// -2.
			for(int clod = 0; clod < 7; clod++)
				pen.Dot({pen.Chance(-8, 8), -3.4 + clod % 3 * .7}, 1.1, .8, Mix(EARTH, EARTH_WET, .4));
		}
	});
	album.Tiles(GROUND, {32, 33, 34, 35, 36, 37, 38}, [](Pen &pen, int i) {
		// The first four tiles pass 5, 9, 13 and 17 and have no flowers. The other three pass 6
		// and get five daisies in a colour of their own.
		DrawGrass(pen, i < 4 ? 5 + i * 4 : 6);
		for(int flower = 0; flower < (i < 4 ? 0 : 5); flower++)
			DrawDaisy(pen, AnywhereOn(pen, .6), i == 4 ? Lit(RED, .2) : i == 5 ? Lit(BLUE, .3) : YELLOW);
	});
}

// Dry, lush and wooded ground.
static void PaintWoods(Album &album)
{
	album.Tiles(GROUND, {39}, [](Pen &pen, int) {
		DrawGrass(pen, 0, 0, MixMeadow({}, {SAND, SAND, EARTH, BLADE}, .35));
	});
	// The shares of DRY are .2, .6 and 1, so the last of the three has the full dry colours.
	album.Tiles(GROUND, {58, 89, 120}, [](Pen &pen, int i) { DrawGrass(pen, 3, 0, MixMeadow({}, DRY, .2 + i * .4)); });
	album.Tiles(GROUND, {334, 335}, [](Pen &pen, int i) {
		DrawGrass(pen, 2, 0, LUSH);
		for(int spot = 0; spot < 9; spot++)
		{
			const Point at = AnywhereOn(pen, .6);
			i == 0 ? pen.Cloud(at, 4, 1.6, 6).Flat(Fade(LEAF_LIGHT, .4))
				   : pen.Oval(at, 1.4, .7, spot).Flat(spot % 2 ? LEAF_LIGHT : LEAF);
		}
	});
	// The litter grows from 8 to 11 and 14 leaves. Every third leaf, starting with the first, is
	// straw and the rest are brownish orange.
	album.Tiles(GROUND, {257, 258, 289}, [](Pen &pen, int i) {
		DrawGrass(pen, 2, 0, MixMeadow({}, FOREST, .5));
		for(int leaf = 0; leaf < 8 + i * 3; leaf++)
			pen.Oval(AnywhereOn(pen, .7), 1.6, .8, leaf * .7).Flat(leaf % 3 ? Mix(ORANGE, BARK, .3) : STRAW);
	});
	// The shares of FOREST rise from a third to five sixths. The full colours are left to tile 366
	// below.
	album.Tiles(GROUND, {320, 351, 364, 365},
		[](Pen &pen, int i) { DrawGrass(pen, 3, 0, MixMeadow({}, FOREST, (i + 2) / 6.)); });
	album.Tiles(GROUND, {366}, [](Pen &pen, int) {
		DrawGrass(pen, 1, 0, FOREST);
		for(int leaf = 0; leaf < 14; leaf++)
		{
			// The twig points in a new direction each time. Its height is halved below, since the
			// floor is seen at a slant and is half as high as it is wide.
			const Point at = AnywhereOn(pen, .75), way = Turn({1.7, 0}, leaf * .9);
			if(leaf % 2)
				pen.Stroke({at, at + Point{way.x, way.y * .5}}, Dim(BARK, .2), .4);
			else
				pen.Oval(at, 1.5, .7, leaf * .7).Flat(Mix(ORANGE, BARK, .35));
		}
	});
	album.Tiles(GROUND, {164, 165}, [](Pen &pen, int i) {
		DrawEarth(pen, Mix(EARTH, EARTH_WET, .4));
		for(int spot = 0; spot < 5 + i * 3; spot++)
			pen.Cloud(AnywhereOn(pen, .6), 4, 1.6, 6).Flat(Mix(GRASS_DARK, LEAF, .4));
	});
}

// Earth, sand, soil and paths.
static void PaintEarth(Album &album)
{
	album.Tiles(GROUND, {376, 98, 99, 100}, [](Pen &pen, int i) {
		const Color earth = Lit(EARTH, .2);
		// The plain tile 376 comes first and has no stones. Stones, cracks and dry blades are kept
		// for its companions 98, 99 and 100.
		DrawEarth(pen, earth, std::array{0, 3, 1, 0}[size_t(i)]);
		if(i == 2)
			for(int crack = 0; crack < 3; crack++)
			{
				const Point at = AnywhereOn(pen, .4);
				pen.Stroke({at, at + Point{3, .9}, at + Point{4, 2}, at + Point{7, 2.4}}, Fade(Dim(earth, .4), .6), .5);
			}
		if(i == 3)
			for(int blade = 0; blade < 3; blade++)
				DrawTuft(pen, AnywhereOn(pen, .5), 1.1, Mix(STRAW, EARTH, .5));
	});
	// Twelve of the 17 entries are the plain tile. The tile with the blades, 100, comes only once.
	TakeTurns(album, 376, {376, 376, 98, 376, 376, 99, 376, 376, 376, 100, 376, 98, 376, 376, 99, 376, 376});
	album.Tiles(GROUND, {196}, [](Pen &pen, int) { DrawEarth(pen, Mix(SAND, EARTH, .35), 5); });
	album.Tiles(GROUND, {136}, [](Pen &pen, int) { DrawEarth(pen, Mix(STONE, BOOT, .4), 16, Mix(STONE, BOOT, .2)); });
	album.Tiles(GROUND, {298, 299, 300, 301, 302, 333}, [](Pen &pen, int i) {
		// Stones repeat after three tiles and waves after four, so all six tiles have a different
		// pair of counts.
		DrawEarth(pen, Lit(SAND, .12), i % 3);
		for(int wave = 0; wave < i % 4; wave++)
		{
			const Point at = AnywhereOn(pen, .5);
			pen.Stroke({at - Point{6, 0}, at + Point{-2, 1}, at + Point{2, .4}, at + Point{6, 1.2}},
				Fade(Dim(SAND, .3), .5), .7);
		}
	});
	album.Tiles(GROUND, {25, 27}, [](Pen &pen, int i) {
		DrawGrass(pen, 2);
		DrawInto(pen, Lit(SAND, .12), i ? .65 : .35);
	});
	// The earth covers from .2 to .8 of the tile in steps of .1. DrawInto explains why it should
	// not go further.
	album.Tiles(GROUND, {381, 382, 396, 412, 413, 443, 444}, [](Pen &pen, int i) {
		DrawGrass(pen, 2);
		DrawInto(pen, Lit(EARTH, .2), .2 + i * .1);
	});
	// Soil also has pictures for the moments between its tiles, so that every drop of water shows.
	constexpr int SOIL = 187, QUALITIES = 8;
	// Adding the quality to each of these gives the ranges 187 to 194, 304 to 311 and 336 to 343.
	// The three stages of one quality are thus far apart in number but follow each other in
	// moisture.
	constexpr std::array STAGES{SOIL, 304, 336}; // the ones of the first quality
	for(int i = 0; i < QUALITIES * int(STAGES.size()); i++)
	{
		// The counter runs through the three stages of a quality before it goes on to the next, so
		// it rises with the moisture. For 4 the quality is 1 and the stage the second: tile 305,
		// drawn with 4/23. The first tile gets 0 and the last, 343, gets 1.
		const int quality = i / int(STAGES.size()), number = STAGES[size_t(i) % STAGES.size()] + quality;
		album.Tile(
			GROUND, number, [=](Pen &pen) { DrawSoil(pen, i / (QUALITIES * STAGES.size() - 1.)); }, SOIL);
		// All three stages are listed under the number of their quality, the first one being that
		// tile itself: 188 gets 188, 305 and 337.
		TakeTurns(album, SOIL + quality, {number});
	}
	album.Tiles(GROUND, {195}, [](Pen &pen, int) {
		DrawSoil(pen, .3);
		for(int i = 0; i < 14; i++)
		{
			const Point at = AnywhereOn(pen, .7);
			pen.Cloud(at, 3, 1.2, 6).Flat(Mix(GRASS_DARK, LEAF, .4));
			DrawTuft(pen, at, 1, LEAF);
		}
	});
	album.Tiles(GROUND, {226}, [](Pen &pen, int) { DrawPath(pen); });
	album.Tiles(GROUND, {227}, [](Pen &pen, int) {
		DrawGrass(pen, 2);
		DrawInto(pen, SAND, .5);
	});
	album.Tiles(GROUND, {225}, [](Pen &pen, int) { DrawFlags(pen, SAND, Lit(STONE, .2)); });
}

// Water and its banks.
static void PaintWater(Album &album)
{
	// A set of n pictures passes i/n, so the last one stays a step below 1 and leaves room for the
	// step back to 0. The other sets of moving water do the same.
	album.Tiles(GROUND, {205, 206, 207, 208, 209, 210, 211, 212}, [](Pen &pen, int i) { DrawWater(pen, i / 8.); });
	album.Tiles(GROUND, {64, 65, 66, 67}, [](Pen &pen, int i) { DrawWater(pen, i / 4., Mix(WATER, BLUE, .3)); });
	album.Tiles(GROUND, {143, 144, 145, 146, 147, 148, 149, 150},
		[](Pen &pen, int i) { DrawWater(pen, i / 8., Mix(WATER, WATER_LIGHT, .6), WHITE); });
	album.Tiles(GROUND, {360, 361, 362, 363}, [](Pen &pen, int i) { DrawWater(pen, i / 4., Mix(WATER, LEAF, .5)); });
	album.Tiles(GROUND, {329, 330, 331, 332}, [](Pen &pen, int i) {
		DrawWater(pen, i / 4., Mix(WATER, WATER_LIGHT, .35), WHITE);
		Diamond(pen).Inside([&] {
			for(int foam = 0; foam < 6; foam++)
			{
				// Each picture moves the foam by 8 within a width of 32, so after four pictures it
				// is back where it began. The height depends on the piece alone and stays between
				// -6 and 6.
				const double x = -15. + (foam * 11 + i * 8) % 32, y = -6. + foam * 5 % 13;
				pen.Cloud({x, y}, 4.5, 1.1, 7).Flat(Fade(WHITE, .75));
			}
		});
	});
	// The list starts with 69 so that the open water is case 0, followed by the lilies of 68 and
	// the reeds of 70. All three use the same fixed moment of the water.
	album.Tiles(GROUND, {69, 68, 70}, [](Pen &pen, int i) {
		DrawWater(pen, .2, Mix(WATER, LEAF_DARK, .18));
		if(i == 1)
			DrawLily(pen, {-7, -1}), DrawLily(pen, {8, 3});
		if(i == 2)
			DrawReed(pen, {-6, 0}), DrawReed(pen, {7, -4}), DrawLily(pen, {4, 6});
	});
	// The first sixteen banks are numbered by the sides where land is. Four more have land only at the top corner, and
	// eight have a single upper bank whose land ends there.
	constexpr std::array BANKS{169, 170, 171, 172, 173, 174, 175, 176, 177, 178, 179, 180, 181, 182, 183, 184, 185, 186,
		202, 203, 232, 233, 234, 235, 236, 237, 238, 239};
	for(int i = 0; i < int(BANKS.size()); i++)
	{
		// From the seventeenth bank on, four combinations of the lower sides, 0, 2, 4 and 6,
		// repeat. The last eight add an upper side to them, first the right one (1), then the left
		// one (8). For i = 26, tile 238, that is 4 + 8 = 12: land at the lower left and upper
		// left.
		const int lower = (i - 16) % 4 * 2, sides = i < 16 ? i : i < 20 ? lower : lower + (i < 24 ? 1 : 8);
		album.Tile(GROUND, BANKS[i], [i, sides](Pen &pen) {
			// The bits of the bank numbers are translated one by one into the flags of DrawBank.
			// They are not those of Edges: 1 is the upper right side here but NORTH_WEST there.
			DrawBank(pen,
				(sides & 1 ? UPPER_RIGHT : 0) | (sides & 2 ? LOWER_RIGHT : 0) | (sides & 4 ? LOWER_LEFT : 0)
					| (sides & 8 ? UPPER_LEFT : 0)
					| (i < 16        ? 0
							: i < 20 ? TOP
									 : TIP));
		});
		album.Fact("bank " + std::to_string(BANKS[i]));
	}
}

// Floors of houses and sheds.
static void PaintFloors(Album &album)
{
	album.Tiles(GROUND, {103, 134, 76}, [](Pen &pen, int i) {
		// Tile 134 has the boards of 103 in a darker light. Tile 76 has greyer wood and pale
		// spots.
		DrawBoards(pen, i == 2 ? Mix(TIMBER, STONE, .25) : Lit(TIMBER, .22), i == 1 ? .34 : 0);
		for(int spot = 0; spot < (i == 2 ? 5 : 0); spot++)
			pen.Oval(AnywhereOn(pen, .7), 3, 1, .4).Flat(Fade(WHITE, .22));
	});
	album.Tiles(GROUND, {197, 201}, [](Pen &pen, int i) { DrawBoards(pen, TIMBER, i * .18); });
	album.Tiles(GROUND, {198}, [](Pen &pen, int) { DrawBoards(pen, Mix(TIMBER, ROSE, .55)); });
	album.Tiles(GROUND, {325}, [](Pen &pen, int) { DrawBoards(pen, Mix(LILAC, TIMBER, .25)); });
	album.Tiles(GROUND, {199}, [](Pen &pen, int) { DrawTiled(pen, Mix(LEAF_LIGHT, TIN, .45), Mix(LEAF, TIN, .5)); });
	album.Tiles(GROUND, {200}, [](Pen &pen, int) { DrawTiled(pen, Lit(STONE, .3), Lit(STONE, .1)); });
	album.Tiles(GROUND, {261}, [](Pen &pen, int) { DrawTiled(pen, TILE_RED, Lit(TILE_RED, .18)); });
	album.Tiles(GROUND, {262}, [](Pen &pen, int) { DrawTiled(pen, PLASTER, Dim(PLASTER, .07)); });
	album.Tiles(GROUND, {102}, [](Pen &pen, int) { DrawTiled(pen, WHITE, Mix(GLASS, BLUE, .25), 5); });
	album.Tiles(GROUND, {104, 105, 107}, [](Pen &pen, int i) {
		DrawTiled(pen, TIN, Mix(TILE_RED, ROSE, .35));
		// Two translucent stains overlap, which makes the middle darker than the rim.
		if(i == 1)
			pen.Cloud({3, -1}, 8, 3.4, 7)
				.Flat(Fade(Inked(BARK, .3), .35))
				.Cloud({1, 0}, 4, 1.6, 6)
				.Flat(Fade(Inked(BARK, .3), .25));
		if(i == 2)
			pen.OnFloor({}, [&] {
				// The hole from 0 to 8 is exactly one square of the four by four grid, so it looks
				// as if a single tile had broken. Its shards are drawn on top.
				pen.Shape({{0, 0}, {8, 0}, {8, 8}, {0, 8}}, .2).Flat(Dim(EARTH, .3));
				pen.Shape({{.6, 1}, {5, .8}, {2.2, 4.4}}, .3)
					.Flat(TIN)
					.Shape({{6, 2.4}, {7.4, 6.6}, {3, 7}}, .3)
					.Flat(Lit(TIN, .3));
			});
	});
	album.Tiles(GROUND, {374}, [](Pen &pen, int) { DrawTiled(pen, WHITE, Mix(STRAW, WHITE, .25)); });
	album.Tiles(
		GROUND, {135, 231}, [](Pen &pen, int i) { DrawCarpet(pen, i ? Mix(BARK, ROSE, .15) : Mix(LILAC, INK, .35)); });
	album.Tiles(GROUND, {228}, [](Pen &pen, int) { DrawSmooth(pen, Dim(CEMENT, .08)); });
	album.Tiles(GROUND, {229}, [](Pen &pen, int) {
		Diamond(pen).Flat(Dim(TIMBER, .1));
		pen.OnFloor({}, [&] {
			for(int x = 0; x < 4; x++)
				for(int y = 0; y < 4; y++)
					for(int strip = 0; strip < 3; strip++)
					{
						// Blocks of 8 by 8 hold three strips each, and every other block is
						// turned, which gives the parquet its weave. Strips keep .15 free on each
						// side, so gaps of .3 remain between them.
						const Point low{-16. + x * 8, -16. + y * 8};
						const double from = strip * 8 / 3. + .15, to = (strip + 1) * 8 / 3. - .15;
						// The remainder picks one of four shades, from 0 to .51, in a scattered
						// but fixed order, so that the floor does not depend on chance.
						const Color wood = Mix(Lit(TIMBER, .4), TIMBER, (x * 3 + y * 5 + strip * 2) % 4 * .17);
						(x + y) % 2 ? pen.Rect(low + Point{from, .15}, low + Point{to, 7.85}, .2).Flat(wood)
									: pen.Rect(low + Point{.15, from}, low + Point{7.85, to}, .2).Flat(wood);
					}
		});
	});
	album.Tiles(GROUND, {230, 435},
		[](Pen &pen, int i) { DrawSmooth(pen, i ? Mix(Mix(LEAF, BLUE, .6), TIN, .6) : Mix(BLUE, TIN, .6)); });
	album.Tiles(GROUND, {71}, [](Pen &pen, int) {
		DrawBoards(pen, TIMBER);
		pen.OnFloor({}, [&] {
			pen.Rect({-9, -12}, {9, 12}, 1).Flat(Mix(BARK, STRAW, .3)).Line(Dim(BARK, .3), .6);
			for(double y = -10; y <= 10; y += 2)
				pen.Stroke({{-8, y}, {8, y}}, Mix(BARK, STRAW, .55), .6);
		});
	});
}

// Things that lie on floors.
static void PaintRugs(Album &album)
{
	// Unlike the floors, none of the pictures in this function fills the diamond first. They hold
	// only the things themselves, for use on top of some ground.
	album.Tiles(GROUND, {268, 269}, [](Pen &pen, int i) { DrawRug(pen, i ? Mix(BLUE, TIN, .25) : ROSE, i == 0); });
	// The two halves of one long rug: 424 is the lower left one, 425 the upper right one.
	album.Tiles(GROUND, {424, 425}, [](Pen &pen, int i) { DrawRug(pen, Mix(TILE_RED, ROSE, .3), false, i ? 1 : -1); });
	album.Tiles(GROUND, {270}, [](Pen &pen, int) {
		pen.OnFloor({}, [&] {
			// The tripled angles, .6, -1.5 and 2.7, are 2.1 radians apart, which spreads the three
			// sheets evenly around the middle. The single angle turns the sheet itself.
			for(double turn : {.2, -.5, .9})
				pen.At(Turn({6, 0}, turn * 3), turn, {1, 1}, [&] {
					pen.Rect({-4.4, -5.4}, {5, 6.4}, .3)
						.Flat(Fade(SHADOW, .3))
						.Rect({-5, -6}, {4.4, 5.8}, .3)
						.Flat(WHITE)
						.Line(Dim(TIN, .3), .35);
					for(double y : {-3., -.6, 1.8})
						pen.Stroke({{-3.4, y}, {2.6, y}}, Fade(BLUE, .5), .5);
				});
			pen.Limb({{-10, 6}, {-4, 11}}, {1.5}).Flat(ORANGE).Limb({{8, -11}, {12, -5}}, {1.5}).Flat(LEAF);
		});
	});
	album.Tiles(GROUND, {391}, [](Pen &pen, int) {
		pen.Blob({{-9, 1.5}, {-2, 4}, {5, 2.8}, {13, 4.6}, {16, 1}, {9, -2.4}, {4, -6}, {-5, -4}})
			.Flat(Mix(WHITE, GLASS, .12))
			.Shade(.7, .2);
		pen.Figure(
			[&] {
				pen.Limb({{-16.5, 3.6}, {-10, 1}}, {4.6, 6.4}).Fill(Lit(BLUE, .3), 1);
				pen.Oval({-8.4, .4}, 1.5, 3.1, -.38).Flat(WHITE);
			},
			INK_WALL, .6);
	});
	album.Tiles(GROUND, {452}, [](Pen &pen, int) {
		for(int i = 0; i < 16; i++)
			pen.Dot(AnywhereOn(pen, .45), .5 + i % 3 * .3, .4 + i % 3 * .2, i % 2 ? STRAW : Dim(STRAW, .25));
	});
	album.Tiles(GROUND, {29, 31}, [](Pen &pen, int i) {
		pen.Cloud({0, -1}, 10, 4, 8).Flat(Mix(EARTH, EARTH_WET, .5));
		DrawPebble(pen, {0, -2}, i ? 1.5 : 2);
	});
	album.Tiles(GROUND, {30, 48, 79, 110}, [](Pen &pen, int i) {
		// One to four pebbles, each .12 smaller than the one before. The remainder moves them up
		// and down, to -2, 3, 1 and -1, so that they do not form a line.
		for(int stone = 0; stone <= i; stone++)
			DrawPebble(pen, Point{-9. + stone * 6, -2. + stone * 5 % 7}, .9 - stone * .12);
	});
}

// Cement, flagstones and the plates of the bases.
static void PaintCement(Album &album)
{
	album.Tiles(GROUND, {168}, [](Pen &pen, int) { DrawFlags(pen); });
	album.Tiles(GROUND, {9, 10, 11, 12, 13, 14, 15, 16}, [](Pen &pen, int i) {
		DrawFlags(pen);
		// These eight tiles and the orange ones below share the order of RIM.
		DrawKerb(pen, RIM[i], STONE);
	});
	album.Tiles(GROUND, {166}, [](Pen &pen, int) { DrawCement(pen, 0); });
	album.Tiles(GROUND, {40, 41, 42, 43, 44, 45, 46, 47}, [](Pen &pen, int i) {
		DrawCement(pen, 0);
		DrawKerb(pen, RIM[i], ORANGE);
	});
	// The variants are 1, 2, 3 and again 1, as 0 is the plain cement of tile 166.
	album.Tiles(GROUND, {407, 408, 438, 442}, [](Pen &pen, int i) { DrawCement(pen, 1 + i % 3); });
	album.Tiles(GROUND, {411}, [](Pen &pen, int) { DrawSmooth(pen, Mix(CEMENT, TILE_RED, .6), true); });
	album.Tiles(GROUND, {220, 221, 222, 223, 224}, [](Pen &pen, int i) {
		DrawCement(pen, i == 3 ? 2 : 0);
		pen.OnFloor({}, [&] {
			const Color paint = Mix(YELLOW, CEMENT, .2);
			// Case 2 is the corner: it takes this bar and the next, but both start at -1.6 instead
			// of the rim, so they meet in a clean square at the centre.
			if(i == 0 || i == 2)
				pen.Rect({i ? -1.6 : -16.4, -1.6}, {16.4, 1.6}, .1).Flat(paint);
			if(i == 1 || i == 2)
				pen.Rect({-1.6, i == 2 ? -1.6 : -16.4}, {1.6, 16.4}, .1).Flat(paint);
			if(i == 3)
				pen.Cloud({3, 2}, 8, 6, 7).Flat(Fade(Inked(CEMENT, .4), .25));
			if(i == 4)
				pen.Rect({11, -16.4}, {13.4, 16.4}, .1).Flat(paint);
			// The chips come after the paint, so that they also wear down the lines. The stained
			// tile has none.
			for(int chip = 0; chip < (i == 3 ? 0 : 8); chip++)
				pen.Dot({pen.Chance(-15, 15), pen.Chance(-15, 15)}, 1, .8, Lit(CEMENT, .25));
		});
	});
	album.Tiles(GROUND, {404, 405, 406, 436, 437}, [](Pen &pen, int i) {
		// Cases 2 and 3 add nothing below and remain plain plates, one of each colour.
		DrawSmooth(pen, i < 3 ? Mix(STEEL, CEMENT, .55) : Mix(STEEL, TIN, .35), true);
		pen.OnFloor({}, [&] {
			if(i == 0)
			{
				pen.Rect({-9, -9}, {9, 9}, 2).Flat(Dim(STEEL, .15)).Line(Inked(STEEL, .4), .6);
				pen.Rect({-3.4, 4}, {3.4, 6.4}, 1).Flat(ORANGE).Line(Inked(STEEL, .4), .4);
			}
			if(i == 1)
				for(int bar = -3; bar <= 3; bar++)
					pen.Stroke({{bar * 3.4, -11}, {bar * 3.4, 11}}, Inked(STEEL, .55), 1.5);
			if(i == 4)
			{
				pen.Dot({}, 6, 6, Dim(STEEL, .2)).Line(Inked(STEEL, .4), .5);
				// The outer bars run from -3 to 3 and the middle one from -4 to 4, to follow the
				// round shape of the grate.
				for(int bar = -1; bar <= 1; bar++)
					pen.Stroke(
						{{-4. + std::abs(bar), bar * 2.6}, {4. - std::abs(bar), bar * 2.6}}, Inked(STEEL, .7), 1.2);
			}
		});
	});
	album.Tiles(GROUND, {410}, [](Pen &pen, int) {
		Diamond(pen).Flat(Inked(DARK_TIN, .35));
		pen.OnFloor({}, [&] {
			// The bars are 4 apart and the outer ones 2 from the rim, so the grid goes on evenly
			// into the next tile.
			for(int bar = 0; bar < 8; bar++)
				pen.Stroke({{-14. + bar * 4, -16.4}, {-14. + bar * 4, 16.4}}, DARK_TIN, 1.5)
					.Stroke({{-16.4, -14. + bar * 4}, {16.4, -14. + bar * 4}}, Lit(DARK_TIN, .1), .8);
		});
	});
}

// Belts and tubes.
static void PaintBelts(Album &album)
{
	// The place in the list is the step of the belt, so the four numbers must stay in the order of
	// movement.
	album.Tiles(GROUND, {242, 243, 244, 245}, [](Pen &pen, int i) { DrawBelt(pen, i, false); });
	album.Tiles(GROUND, {273, 274, 275, 276}, [](Pen &pen, int i) { DrawBelt(pen, i, true); });
	// The middles of the four sides in the picture itself, where a tile is twice as wide as high.
	// Tubes are drawn there directly and not through OnFloor.
	constexpr Point UP_LEFT{-16, 8}, UP_RIGHT{16, 8}, DOWN_LEFT{-16, -8}, DOWN_RIGHT{16, -8};
	struct Tube
	{
		// The number of the unlit tube. The three numbers after it show the light on its way from
		// one end to the other, so swapping the ends would reverse the flow.
		int first;
		Point from, to;
	};
	// The painters copy the ends, unlike those of the countries, because this list is gone after
	// the loop.
	for(const Tube &tube : {Tube{290, DOWN_LEFT, UP_RIGHT}, {321, DOWN_RIGHT, UP_LEFT}, {352, DOWN_LEFT, UP_LEFT},
			{383, DOWN_LEFT, DOWN_RIGHT}, {414, UP_LEFT, UP_RIGHT}, {445, UP_RIGHT, DOWN_RIGHT}})
		for(int light = 0; light < 4; light++)
			album.Tile(GROUND, tube.first + light, [=](Pen &pen) { DrawTube(pen, tube.from, tube.to, light); });
}

// The one function here that other files can call. It hands the same album to each group in turn.
void PaintFamily(Album &album)
{
	PaintMeadows(album);
	PaintWoods(album);
	PaintEarth(album);
	PaintWater(album);
	PaintFloors(album);
	PaintRugs(album);
	PaintCement(album);
	PaintBelts(album);
}
