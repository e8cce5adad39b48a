#include "land.h"

#include <algorithm>

namespace {
	constexpr double BLEED = .35; // tiles overlap by this much, so that no seam shows
}

Pen &Diamond(Pen &pen) { return pen.Shape({{-34, 0}, {0, 17}, {34, 0}, {0, -17}}, .01); }

// The four places on the edges that neighbouring tiles share, mirrored or not. What is drawn there continues in the
// neighbours and hides where a tile ends.
void OnEdges(double way, const std::function<void(Point)> &draw)
{
	draw({-32 + 32 * way, 16 * way});
	draw({32 * way, -16 + 16 * way});
	draw({32 - 32 * way, 16 * way});
	draw({-32 * way, -16 + 16 * way});
}

Point AnywhereOn(Pen &pen, double reach)
{
	const double u = pen.Chance(-16, 16) * reach, v = pen.Chance(-16, 16) * reach;
	return {u - v, -(u + v) / 2};
}

void DrawTuft(Pen &pen, Point at, double size, Color color)
{
	for(int blade = -1; blade <= 1; blade++)
	{
		const double tip = blade * 1.7 * size, tall = (2.9 - std::abs(blade) * .9) * size;
		const Point foot = at + Point{blade * .6 * size, 0}, half{.4, 0};
		pen.Shape({foot - half, foot + half, at + Point{tip, tall}}, .1).Flat(color);
	}
}

// Draws a daisy as small as it looks from above.
void DrawDaisy(Pen &pen, Point at, Color petal_color)
{
	for(int petal = 0; petal < 5; petal++)
		pen.Dot(at + Point{1.1 * std::cos(petal * 1.257), .8 * std::sin(petal * 1.257)}, .85, .65, petal_color);
	pen.Dot(at, .65, .55, YELLOW);
}

// Draws a meadow that is calm enough to be seen a thousand times.
void DrawGrass(Pen &pen, int tufts, int daisies, const Meadow &meadow)
{
	Diamond(pen).Flat(meadow.plain).Inside([&] {
		OnEdges(.36, [&](Point at) { pen.Dot(at, 13, 2.6, Fade(meadow.dark, .14)); });
		for(int i = 0; i < 5; i++)
		{
			const Point at = AnywhereOn(pen, .55);
			const double wide = pen.Chance(5, 9);
			pen.Cloud(at, wide, wide * .33, 6).Flat(Fade(i % 2 ? meadow.light : meadow.dark, .32));
		}
		for(int i = 0; i < 6; i++)
			DrawTuft(pen, AnywhereOn(pen), .4 + i * .04, Fade(meadow.blade, .6));
		for(int i = 0; i < tufts; i++)
		{
			const Point at = AnywhereOn(pen, .7);
			DrawTuft(pen, at + Point{.5, -.3}, 1.05, meadow.dark);
			DrawTuft(pen, at, 1, meadow.blade);
		}
		for(int i = 0; i < daisies; i++)
			DrawDaisy(pen, AnywhereOn(pen, .6));
	});
}

// Draws a bed with four furrows. The ground around it stays visible at the edges.
void DrawSoil(Pen &pen, double wet)
{
	const Color earth = Mix(EARTH, EARTH_WET, wet), ridge = Lit(earth, .26 - wet * .12), groove = Dim(earth, .3);
	pen.OnFloor({}, [&] {
		const auto bed = [&](double size) -> Pen & { return pen.Rect({-size, -size}, {size, size}, 3.4); };
		bed(15.5).Flat(Fade(groove, .5));
		bed(14.7).Flat(groove).Inside([&] {
			for(int furrow = 0; furrow < 4; furrow++)
			{
				const double x = -10.8 + furrow * 7.2;
				std::vector<Point> spine;
				for(int step = 0; step <= 6; step++)
					spine.push_back({x + pen.Chance(-.35, .35), -13.4 + step * 4.47});
				pen.Limb(spine, {4.6, 5.3, 4.9, 5.3, 4.6}).Flat(earth);
				for(Point &point : spine)
					point.x -= .75;
				pen.Limb(spine, {2.2, 2.7, 2.3, 2.8, 2.2}).Flat(ridge);
				for(double size : {.45, .6, .85})
					pen.Dot(
						{x + pen.Chance(-2, 2.4), pen.Chance(-13, 13)}, size, .6, size > .5 ? Lit(ridge, .2) : groove);
				if(wet > .5)
					pen.Stroke({{x - 1.2, -6}, {x - 1.3, -2}}, Fade(WATER_LIGHT, wet * 1.2 - .6), .6)
						.Stroke({{x - 1.1, 5}, {x - 1.2, 7}}, Fade(WATER_LIGHT, wet * 1.2 - .6), .6);
			}
			if(wet < .2)
				for(int crack = 0; crack < 5; crack++)
				{
					const Point at{pen.Chance(-11, 11), pen.Chance(-11, 11)};
					pen.Stroke({at, at + Point{1.6, 1.2}, at + Point{1.8, 3}}, Fade(groove, .8 - wet * 4), .45);
				}
		});
	});
}

// Draws trodden earth with pebbles. The ground around it stays visible at the corners, which gives a path a soft edge.
void DrawPath(Pen &pen)
{
	pen.OnFloor({}, [&] {
		// The earth continues in the next tile of the path, so that only the path as a whole has an edge.
		const auto trodden = [&](double round) -> Pen & { return pen.Rect({-17.4, -17.4}, {17.4, 17.4}, round); };
		trodden(8).Flat(Fade(Dim(SAND, .3), .45));
		trodden(9.4).Flat(SAND).Inside([&] {
			for(int i = 0; i < 6; i++)
				pen.Cloud({pen.Chance(-10, 10), pen.Chance(-10, 10)}, 3 + i * .5, 4, 6)
					.Flat(Fade(i % 2 ? Lit(SAND, .6) : Mix(SAND, EARTH, .5), .4));
		});
	});
	for(int i = 0; i < 9; i++)
	{
		const Point at = AnywhereOn(pen, .7);
		const double size = pen.Chance(.7, 2);
		pen.Dot(at + Point{.25, -.4}, size, size * .6, Dim(SAND, .25)).Dot(at, size, size * .55, Lit(STONE, .45));
	}
	for(double way : {.2, .76})
		OnEdges(way, [&](Point at) { DrawTuft(pen, at, .9 - way * .3, Mix(BLADE, SAND, .2)); });
}

// Draws deep water with short waves that come and go.
void DrawWater(Pen &pen, double time, Color water, Color light)
{
	Diamond(pen).Flat(water).Inside([&] {
		OnEdges(.3, [&](Point at) { pen.Dot(at, 15, 2.2, Fade(Dim(water, .3), .13)); });
		pen.Dot({std::sin(time * 2 * PI) * 3, -1}, 14, 2.4, Fade(light, .12));
		for(int wave = 0; wave < 3; wave++)
		{
			const double phase = time + wave / 3., strength = .5 - .5 * std::cos(phase * 2 * PI);
			const double x = -9. + wave * 9 + std::sin(phase * 2 * PI) * 2, y = -4. + (wave * 5) % 9;
			const Color crest = Fade(light, .25 + .5 * strength);
			pen.Stroke({{x - 5, y}, {x - 2.4, y + .9}, {x, y}, {x + 2.6, y + .8}, {x + 5, y}}, crest, .7);
		}
	});
}

// Draws the shore of a water tile with earth and pebbles, which fit every kind of land.
void DrawBank(Pen &pen, int banks)
{
	const Color shore = Mix(SAND, EARTH, .45), wet = Dim(shore, .42);
	// Draws stones and clods along an edge, from 0 to 32.
	const auto clods = [&](double from, double to, double y, double size) {
		for(double x = from; x <= to; x += 3.2)
		{
			const double r = size * pen.Chance(.8, 1.25);
			pen.Dot({x, y}, 2.3, r, pen.Chance(0, 1) < .24 ? Lit(STONE, .25) : Lit(shore, pen.Chance(0, .3)));
		}
	};
	// An upper bank continues behind the top corner of the tile, unless it meets another bank there or the land ends.
	const bool corner = (banks & TIP) || ((banks & UPPER_LEFT) && (banks & UPPER_RIGHT));
	const auto far = [&](bool left) {
		const double from = left || corner ? -BLEED : -12, to = !left || corner ? 32 + BLEED : 44;
		// The earth below an upper edge, drawn as seen from the front.
		const Color earth = left ? Dim(EARTH, .3) : Lit(EARTH, .08);
		const Draw face = [&] {
			pen.Rect({from, .4}, {to, -5.2}, .01).Flat(earth);
			for(int i = 0; i < 7; i++)
				pen.Dot(
					{pen.Chance(2, 30), pen.Chance(-4, -2.4)}, .8 + i * .15, .8, Mix(earth, i % 2 ? STONE : DUSK, .35));
			pen.Rect({from, -4.5}, {to, -5.5}, .01).Flat(Dim(earth, .45));
			std::vector<Point> foam;
			for(int i = -3; i <= 11; i++)
				if(i * 4 >= from - 1 && i * 4 <= to + 1)
					foam.push_back({i * 4., -6.3 - std::abs(i % 2) * .7});
			pen.Stroke(foam, Fade(WHITE, .6), .75);
			clods(0, 32, .2, 1.1);
		};
		const double side = 32 + BLEED;
		pen.Shape({{-side, 0}, {0, -16 - BLEED}, {side, 0}, {side, 30}, {-side, 30}}, .01).Show([&] {
			left ? pen.OnRightWall({-32, 0}, face) : pen.OnLeftWall({0, 16}, face);
		});
	};
	if(banks & UPPER_LEFT)
		far(true);
	if(banks & UPPER_RIGHT)
		far(false);
	// Where land touches only the top corner, the banks of both neighbours end there.
	if(banks & TOP)
		pen.Shape({{0, 16.6}, {-5.4, 13.6}, {0, 10.6}, {5.4, 13.6}}, .01)
			.Flat(Dim(EARTH, .1))
			.Stroke({{-6, 13}, {0, 9.9}, {6, 13}}, Fade(WHITE, .6), .75)
			.Dot({0, 16.2}, 3, 1.3, shore);
	const Draw lip = [&] {
		for(int i = 0; i < 9; i++)
			pen.Dot({i * 4., 1.7}, 2.7, pen.Chance(1.2, 1.8), Fade(DUSK, .22));
		pen.Rect({-BLEED, -1}, {32 + BLEED, .9}, .01).Flat(wet);
		clods(0, 32, .2, 1.15);
	};
	if(banks & LOWER_LEFT)
		pen.OnLeftWall({-32, 0}, lip);
	if(banks & LOWER_RIGHT)
		pen.OnRightWall({0, -16}, lip);
}

void DrawCement(Pen &pen, int cracks)
{
	Diamond(pen).Flat(CEMENT);
	pen.OnFloor({}, [&] {
		pen.Rect({-15.4, -15.4}, {15.4, 15.4}, 1).Flat(Lit(CEMENT, .25));
		for(int i = 0; i < 14; i++)
			pen.Dot({pen.Chance(-14, 14), pen.Chance(-14, 14)}, .5, .5, Dim(CEMENT, .16));
		for(int i = 0; i < cracks; i++)
		{
			const Point at{pen.Chance(-8, 4), pen.Chance(-8, 4)};
			pen.Stroke({at, at + Point{3, 1}, at + Point{4, 4}, at + Point{8, 5.5}}, Dim(CEMENT, .4), .5);
		}
	});
}

// Draws floor boards that run up to the right.
void DrawPlanks(Pen &pen, Color color)
{
	pen.OnFloor({}, [&] {
		for(int plank = 0; plank < 4; plank++)
		{
			const double x = -16 + plank * 8, joint = plank % 2 ? 5 : -7;
			const Color board = Mix(Lit(color, .34), color, plank % 3 * .18);
			pen.Rect({x - BLEED, -16 - BLEED}, {x + 8 + BLEED, 16 + BLEED}, .01).Flat(board);
			pen.Stroke({{x, -16}, {x, 16}}, Dim(board, .32), .5)
				.Stroke({{x, joint}, {x + 8, joint}}, Dim(board, .3), .5);
			pen.Stroke({{x + 3, joint + 3}, {x + 3.4, joint + 8}}, Dim(board, .12), .5);
		}
		// The joints at the edges are complete in each tile, so it doesn't matter which tile is drawn last.
		const Color joint = Dim(Lit(color, .34), .32);
		pen.Rect({-16 - BLEED, -16 - BLEED}, {-15.8, 16 + BLEED}, .01).Flat(joint);
		pen.Rect({15.8, -16 - BLEED}, {16 + BLEED, 16 + BLEED}, .01).Flat(joint);
	});
}

namespace {
	constexpr double THICK = 7;

	// Draws a strip of a wall's face that continues in the next wall.
	Pen &Band(Pen &pen, double low, double high) { return pen.Rect({-BLEED, low}, {32 + BLEED, high}, .01); }

	// Builds a wall. If `ends` is set, its front end is free and shows how thick the wall is.
	void BuildWall(Pen &pen, Edge edge, const WallStyle &style, const Draw &more, bool ends)
	{
		const bool lit = edge == Edge::left;
		const double side = lit ? 1 : -1;
		const Point out{-32 * side, 0}, front{0, -16}, in{THICK * side, THICK / 2}, up{0, style.height};
		// The wall darkens the ground in front of it. The picture ends right below the front corner.
		for(double way : {1.3, .7})
			pen.Slab(out, front - out, {0, -way}).Flat(Fade(SHADOW, .3));
		const Color roof = lit ? style.coping : Dim(style.coping, .1);
		if(ends)
		{
			const Draw end = [&] { style.face(pen, !lit); };
			pen.Slab(front, in, up).Show([&] { lit ? pen.OnRightWall(front, end) : pen.OnLeftWall({-32, 0}, end); });
			pen.Slab(front + up, in, {0, -2.6}).Flat(Dim(roof, .12)).Line(Mix(roof, INK_WALL, .55), .35);
		}
		const Draw face = [&] {
			style.face(pen, lit);
			if(more)
				more();
		};
		// The wall ends sharply in front, since another one may begin at this corner.
		pen.Rect({lit ? -40. : 0., -40}, {lit ? 0. : 40., 90}, .001).Show([&] {
			lit ? pen.OnLeftWall(out, face) : pen.OnRightWall(front, face);
		});
		// At the back the coping is a little longer, so that two walls meet there without a gap.
		const Point over{0, -2.8}, bleed{BLEED * side, -BLEED / 2};
		pen.Shape({front + up + over + bleed, front + up + bleed, front + in + up + bleed, out + in + up,
					  out + Point{0, THICK} + up, out + up, out + up + over},
			   .01)
			.Show([&] {
				const Color top = style.tiled ? roof : Lit(roof, .3);
				pen.Slab(out + up + Point{0, THICK}, front - out, {0, -THICK}).Flat(top);
				pen.Slab(out + up, front - out, in).Flat(top);
				if(!style.tiled)
					pen.Slab(out + up, front - out, {0, -3}).Flat(Dim(roof, .12));
				for(int tile = -2; tile < (style.tiled ? 8 : -2); tile++)
				{
					const Point at = Between(out, front, (tile + .5) / 8) + up;
					pen.Limb({at + in, at + Point{0, -.9}}, {3, 3.5})
						.Flat(tile % 2 ? roof : Lit(roof, .13))
						.Line(Mix(roof, INK_WALL, .55), .35);
				}
			});
	}
}

void DrawWindow(Pen &pen)
{
	pen.Rect({8.6, 13.6}, {23.4, 32.4}, 2).Flat(Lit(TIMBER, .15)).Line(INK_WALL, DETAIL_LINE);
	pen.Rect({10.6, 15.4}, {21.4, 30.6}, 1)
		.Flat(GLASS)
		.Inside([&] {
			pen.Shape({{8, 22}, {17, 34}, {8, 34}}, .1)
				.Flat(Fade(WHITE, .6))
				.Shape({{9, 12}, {22, 29}, {22, 25}, {12, 12}}, .1)
				.Flat(Fade(WHITE, .4));
			pen.Rect({9, 32}, {23, 28.8}, .1).Flat(Fade(DUSK, .22));
		})
		.Line(INK_WALL, .4);
	pen.Stroke({{16, 15.6}, {16, 30.4}}, Lit(TIMBER, .15), 1.2)
		.Stroke({{10.8, 23.4}, {21.2, 23.4}}, Lit(TIMBER, .15), 1.2);
	pen.Rect({7.4, 10.4}, {24.6, 14}, 1).Flat(TILE_RED).Shade(.9).Line(INK_WALL, DETAIL_LINE);
	for(int i = 0; i < 7; i++)
		pen.Dot({9 + i * 2.35, 14.6 + (i % 2) * .7}, 1.7, 1.5, i % 2 ? LEAF : LEAF_DARK);
	for(int i = 0; i < 4; i++)
		pen.Dot({10 + i * 4., 15.8 + (i % 2)}, 1.1, 1.1, i % 2 ? PETAL : RED)
			.Dot({10 + i * 4., 15.8 + (i % 2)}, .4, .4, STRAW);
}

// The wall of all cottages: cream plaster with a few bare bricks over a row of stones.
const WallStyle PLASTERED{[](Pen &pen, bool lit) {
	const Color plaster = lit ? PLASTER : Dim(PLASTER, .17);
	Band(pen, 0, WALL_HEIGHT).Flat(plaster);
	for(Point brick : {Point{3, 9}, Point{7.6, 12}, Point{24, 31}, Point{27.4, 28}})
		pen.Rect(brick, brick + Point{4.2, 2.3}).Flat(Mix(plaster, TILE_RED, .35));
	Band(pen, 0, 2.2).Flat(Mix(STONE, plaster, .2));
	for(int stone = 0; stone < 5; stone++)
		pen.Rect({stone * 6.4 + .3, .2}, {stone * 6.4 + 6.1, 5.2 + stone % 2}, 1.6)
			.Flat(Mix(STONE, stone % 2 ? LIGHT : DUSK, .14))
			.Shade(.7, .2);
	Band(pen, WALL_HEIGHT - 3.4, WALL_HEIGHT).Flat(Fade(DUSK, .16));
	pen.Stroke({{-BLEED, .1}, {32 + BLEED, .1}}, Mix(INK_WALL, plaster, .2), SCENERY_LINE);
}};

// Draws a wall with a free end, in case it is the last one.
void DrawWall(Pen &pen, Edge edge, const WallStyle &style, const Draw &more)
{
	BuildWall(pen, edge, style, more, true);
}

void DrawCorner(Pen &pen, const WallStyle &style, const Draw &left, const Draw &right)
{
	BuildWall(pen, Edge::left, style, left, false);
	BuildWall(pen, Edge::right, style, right, false);
}

void DrawDoor(Pen &pen, Edge edge, const DoorStyle &style)
{
	const Color wood = edge == Edge::left ? Lit(style.wood, .12) : Dim(style.wood, .12);
	const Draw leaf = [&] {
		pen.Rect({.8, 0}, {31.2, style.height}, 2).Flat(Mix(wood, INK_WALL, .35)).Line(INK_WALL, SCENERY_LINE);
		pen.Rect({3, .4}, {29, style.height - 2.4}, 1.4)
			.Flat(wood)
			.Inside([&] { style.panel(pen, wood); })
			.Line(INK_WALL, .4);
		// Both pictures have the hinge at their right end.
		pen.Dot({6, style.height * .42}, 1.2, 1.3, STRAW).Line(INK_WALL, .4);
	};
	const double side = edge == Edge::left ? 1 : -1;
	const Point out{-32 * side, 0}, front{0, -16}, in{3 * side, 1.5}, up{0, style.height};
	pen.Slab(front, in, up).Flat(Dim(style.wood, .3));
	pen.Slab(front + up, in, out - front).Flat(Lit(style.wood, .35)).Line(INK_WALL, .4);
	edge == Edge::left ? pen.OnLeftWall(out, leaf) : pen.OnRightWall(front, leaf);
}

// Draws a box with a lit left side, a shaded right side and a bright top.
void DrawBox(Pen &pen, const Box &box, Color color, double round)
{
	const Point up{0, box.height}, left{-box.left, box.left / 2}, right{box.right, box.right / 2}, at = box.corner;
	pen.Shape({at, at + right, at + right + up, at + right + left + up, at + left + up, at + left}, round)
		.Flat(Dim(color, .22))
		.Inside([&] { pen.Slab(at, left, up).Fill(color, 0).Slab(at + up, left, right).Flat(Lit(color, .5)); });
}

void DrawBlock(Pen &pen, const Block &block, Color color, const Draw &front, const Draw &side, const Draw &top)
{
	const Point corner = block.Corner();
	if(block.shadow > 0)
		pen.Shadow(
			block.moved + Point{4, -1}, (block.wide + block.deep) * .66, (block.wide + block.deep) * .33, block.shadow);
	pen.Figure(
		[&] {
			DrawBox(pen, {corner, block.wide, block.deep, block.high}, color, block.round);
			if(front)
				pen.OnLeftWall(corner + Point{-block.wide, block.wide / 2}, front);
			if(side)
				pen.OnRightWall(corner, side);
			if(top)
				pen.OnFloor(
					corner + Point{(block.deep - block.wide) / 2, (block.wide + block.deep) / 4 + block.high}, top);
		},
		INK_WALL, SCENERY_LINE);
}

// Draws a crown of round masses, from the shaded ones at the lower right to the sunlit ones at the upper left.
void DrawCrown(Pen &pen, Point middle, double rx, double ry, const Foliage &foliage)
{
	struct Mass
	{
		double x, y, size, light;
	};
	static const Mass MASSES[]{{.46, -.34, .56, 0}, {-.5, -.36, .54, .25}, {.42, .24, .6, .3}, {-.06, -.4, .54, .35},
		{-.36, .26, .62, .75}, {.1, .5, .52, .9}, {-.02, .04, .5, .8}};
	const Color deep = Mix(foliage.leaf, foliage.dark, .85);
	pen.Dot(middle, rx * .6, ry * .6, deep);
	for(const Mass &mass : MASSES)
	{
		const Point at = middle + Point{mass.x * rx, mass.y * ry};
		const double wide = mass.size * rx, tall = mass.size * ry;
		const Color body = Mix(deep, foliage.leaf, .25 + mass.light * .75);
		pen.Cloud(at, wide, tall, 8).Flat(body).Shade(tall * .3, .26, INK_LEAF).Inside([&] {
			pen.Cloud(at + Point{-wide * .2, tall * .3}, wide * .62, tall * .5, 7)
				.Flat(Mix(body, foliage.light, .28 + mass.light * .3));
			for(int i = 0; i < 3; i++)
			{
				const Point tip = at + Point{wide * pen.Chance(-.5, .5), tall * pen.Chance(-.45, .25)};
				pen.Stroke({tip + Point{-1.2, .5}, tip, tip + Point{1.2, .5}}, Fade(foliage.dark, .45), .5);
			}
		});
	}
}

void DrawTrunk(Pen &pen, double height, double wide, double sway, Color bark)
{
	pen.Limb({{0, wide * .1}, {-sway * .4, height * .4}, {sway, height}}, {wide * 1.25, wide * .9, wide * .8});
	pen.Also().Limb({{-wide * .95, -wide * .18}, {-wide * .2, wide * .7}}, {wide * .4, wide * .8});
	pen.Also().Limb({{wide * 1.05, -wide * .1}, {wide * .2, wide * .8}}, {wide * .4, wide * .8});
	pen.Also().Limb({{wide * .2, -wide * .42}, {0, wide * .6}}, {wide * .5, wide * .8});
	pen.Fill(bark, wide * .35).Inside([&] {
		for(int i = 0; i < 3; i++)
			pen.Stroke({{-wide * .3 + i * wide * .26, height * (.1 + i * .2)},
						   {-wide * .34 + i * wide * .26 - sway * .3, height * (.3 + i * .2)}},
				Mix(bark, INK_LEAF, .4), .6);
	});
}

void DrawTree(Pen &pen, const Tree &tree)
{
	pen.Shadow({5, -1.5}, tree.rx * .95, tree.rx * .42);
	pen.Figure(
		[&] { DrawTrunk(pen, tree.trunk, tree.wide, tree.sway, tree.bark); }, Mix(INK_LEAF, BARK, .25), SCENERY_LINE);
	const Point middle{tree.sway, tree.trunk + tree.ry * .72};
	pen.Figure([&] { DrawCrown(pen, middle, tree.rx, tree.ry, tree.foliage); }, INK_LEAF, SCENERY_LINE);
}

void DrawTree(Pen &pen, int shape)
{
	static const Tree SHAPES[]{{40, 7, 1.5, 27, 25}, {48, 6, -2, 22, 30, {Mix(LEAF, LEAF_DARK, .35)}},
		{36, 7.5, 1, 28.5, 21, {Mix(LEAF, LEAF_LIGHT, .3)}}, {54, 6.4, 2.4, 24, 24, {Mix(LEAF, WATER, .12)}}};
	DrawTree(pen, SHAPES[shape % 4]);
}

void DrawApple(Pen &pen, Point middle, double size)
{
	pen.At(middle, 0, {size, size}, [&] {
		pen.Figure([&] { pen.Oval({-1, 0}, 2.7, 3.1).Also().Oval({1, 0}, 2.7, 3.1).Fill(APPLE, 1); }, INK, .6);
		pen.Dot({-1.5, 1.1}, .75, .95, Fade(WHITE, .85)).Stroke({{0, 2.4}, {.5, 4.4}}, INK, .8);
		pen.Blob({{.6, 3.6}, {2.6, 5}, {3.6, 4.2}, {2, 3}}).Flat(LEAF_LIGHT).Line(INK_LEAF, .35);
	});
}

void DrawOrange(Pen &pen, Point middle, double size)
{
	pen.At(middle, 0, {size, size}, [&] {
		pen.Figure([&] { pen.Oval({}, 3.4, 3.3).Fill(ORANGE, 1); }, INK, .6);
		pen.Dot({-1.1, 1.2}, .8, .7, Fade(WHITE, .8)).Dot({.2, 3}, .6, .4, LEAF_DARK);
		pen.Blob({{.4, 3}, {2.4, 4.6}, {3.4, 3.6}}).Flat(LEAF).Line(INK_LEAF, .3);
	});
}

// Draws a fruit tree at any age.
void DrawFruitTree(Pen &pen, const FruitTree &tree, double age, double withered)
{
	const double young = std::min(age, .3) / .3, grown = std::clamp((age - .25) / .75, 0., 1.);
	pen.Shadow({1 + grown * 3, 1 + grown}, 4 + 22 * age * tree.wide, 2 + 4.4 * age);
	const Foliage &fresh = tree.foliage;
	const Foliage leaves{Mix(fresh.leaf, Mix(STRAW, ORANGE, .35), withered), Mix(fresh.light, Lit(STRAW, .3), withered),
		Mix(fresh.dark, BARK, withered)};
	if(age < .25)
	{
		// Every now and then it gets another shoot with a pair of leaves.
		const double tall = 4 + 11 * young;
		pen.Figure(
			[&] {
				pen.Limb({{0, 0}, {-.5, tall * .5}, {.3, tall}}, {1.7, 1.2}).Flat(leaves.leaf);
				for(int pair = 0; pair < 1 + int(young * 3.4); pair++)
					for(int side : {-1, 1})
					{
						const Point at{0, tall - pair * 3.1};
						const double size = .9 + pair * .2;
						pen.Blob({at, at + Point{side * 2.2 * size, 2.4 * size},
									 at + Point{side * 5. * size, 2.2 * size}, at + Point{side * 3.2 * size, .1}})
							.Fill(side < 0 ? leaves.light : Mix(leaves.leaf, leaves.light, .5), .5);
					}
			},
			INK_LEAF, SCENERY_LINE);
		return;
	}
	const double trunk = 10 + 18 * grown, wide = 2 + 5 * grown;
	const Color bark = Mix(BARK, STONE, withered > .9 ? .5 : 0);
	static constexpr double BRANCHES[]{-.95, -.4, .15, .7, 1.15}, BRANCH = 24;
	const Point fork{1, trunk - 3};
	if(withered <= .55)
		pen.Figure([&] { DrawTrunk(pen, trunk, wide, 1, bark); }, Mix(INK_LEAF, BARK, .25), SCENERY_LINE);
	else
		pen.Figure(
			[&] {
				for(double turn : BRANCHES)
				{
					const Point elbow = fork + Turn({0, 10}, turn * .7);
					pen.Limb({fork, elbow, fork + Turn({0, BRANCH}, turn)}, {3.2, 2.2, .9})
						.Fill(bark, .5)
						.Limb({elbow, elbow + Turn({0, 8}, turn + .7)}, {1.8, .7})
						.Fill(bark, .4);
				}
				DrawTrunk(pen, trunk, wide, 1, bark);
			},
			Mix(INK_LEAF, BARK, .35), SCENERY_LINE);
	// The leaves fall a few at a time, those at the ends of the branches last.
	const double left = std::clamp((1 - withered) * 2.2, 0., 1.);
	const Point middle{.5, trunk + 4 + 9.6 * grown};
	if(left == 1)
		pen.Figure(
			[&] { DrawCrown(pen, middle, (6 + 19 * grown) * tree.wide, (5.4 + 14.6 * grown) * tree.high, leaves); },
			INK_LEAF, SCENERY_LINE);
	else
		for(int i = 0; i < int(left * 16); i++)
			pen.Figure(
				[&] {
					const double along = BRANCH * (1 - i / 5 * .22), turn = BRANCHES[i % 5] + (i / 5 % 2 ? .12 : -.08);
					const Point at = fork + Turn({0, along}, turn);
					pen.Oval(at, 3.6, 2.7)
						.Also()
						.Oval(at + Point{3, 1}, 2.4, 2)
						.Fill(i % 2 ? leaves.leaf : leaves.light, .8);
				},
				INK_LEAF, .5);
}

// Draws a bush that blocks the way.
void DrawBush(Pen &pen, bool flowers)
{
	pen.Shadow({3, 0}, 17, 7);
	pen.Figure(
		[&] {
			pen.Dot({0, 6}, 11, 6, Mix(LEAF, LEAF_DARK, .7));
			DrawCrown(pen, {0, 10.5}, 13.5, 11.5, {Mix(LEAF, LEAF_LIGHT, .15)});
		},
		INK_LEAF, SCENERY_LINE);
	for(int i = 0; i < (flowers ? 6 : 0); i++)
	{
		const Point at{-8. + i % 3 * 7 + i / 3 * 2, 7. + i / 3 * 7 + i % 2 * 2};
		for(int petal = 0; petal < 5; petal++)
			pen.Dot(at + Turn({1.2, 0}, petal * 1.257), .95, .95, PETAL);
		pen.Dot(at, .7, .7, STRAW);
	}
}

// Draws a fern that one can walk through.
void DrawFern(Pen &pen)
{
	pen.Shadow({1, -.5}, 11, 4.5, .8);
	pen.Figure(
		[&] {
			for(double turn : {1.25, -1.2, .75, -.7, .2, -.25})
			{
				const Point tip = Turn({0, 15 - std::abs(turn) * 2}, turn) + Point{0, -std::abs(turn) * 1.5};
				pen.Limb({{0, 0}, tip * .55 + Point{0, 2.4}, tip}, {1.6, 4.4, .7})
					.Fill(turn > 0 ? Mix(LEAF, LEAF_LIGHT, .5) : LEAF, .8);
				pen.Stroke({{0, .5}, tip * .55 + Point{0, 2.4}, tip * .9}, Mix(LEAF, INK_LEAF, .35), .4);
			}
		},
		INK_LEAF, .5);
}

void DrawRock(Pen &pen, double size)
{
	pen.At({}, 0, {size, size}, [&] {
		pen.Shadow({3, -1.5}, 17, 7);
		pen.Figure(
			[&] {
				pen.Shape({{-12, 0}, {-11, 6.4}, {-6.4, 11.4}, {1.6, 12.6}, {8, 9}, {12.2, 3}, {10.8, -2.6}, {2, -4.8},
							  {-8, -3.6}},
					   2.6)
					.Flat(Dim(STONE, .2))
					.Inside([&] {
						pen.Shape({{-14, -2}, {-13, 7}, {-6.4, 13}, {3, 14}, {4.6, 7.4}, {-1.6, 4}, {-5, -5}}, 2)
							.Flat(STONE);
						pen.Shape({{-13, 6}, {-6.4, 13}, {2, 14}, {10, 9}, {4.6, 7.4}, {-4, 7}, {-10, 4}}, 2)
							.Flat(Lit(STONE, .55));
						pen.Stroke({{3, 2}, {5.4, 0}, {5, -2.4}}, Mix(STONE, INK_WALL, .5), .5);
						for(Point moss : {Point{-9.6, -1.8}, Point{-5.4, -3.2}, Point{-1, -3.8}, Point{6.6, 9.6}})
							pen.Dot(moss, 2.9, 1.7, Mix(GRASS_DARK, LEAF, .4));
					});
			},
			INK_WALL, SCENERY_LINE);
	});
}

void DrawStump(Pen &pen)
{
	pen.Shadow({3, -1.5}, 19, 7.5);
	pen.Figure(
		[&] {
			pen.Blob({{-9, 14}, {-8.8, 6}, {-11, .6}, {-14.6, -2.4}, {-8.6, -2.6}, {-3.6, -4.4}, {0, -3.4}, {4, -5.2},
						 {8, -2.4}, {14, -2.2}, {10.4, 1.4}, {8.8, 6}, {9, 14}})
				.Fill(BARK, 2)
				.Inside([&] {
					for(double x : {-6., -2., 3., 6.})
						pen.Stroke({{x, 8 + x * .2}, {x * 1.1, 3}, {x * 1.3, 0}}, Mix(BARK, INK_WALL, .6), .6);
				});
			pen.Dot({0, 14}, 9.2, 5, Mix(STRAW, WHITE, .45)).Line(Mix(BARK, INK_WALL, .4), .7);
			for(double ring : {.68, .36})
				pen.Oval({-.4, 14.1}, 9 * ring, 5 * ring).Line(Mix(STRAW, BARK, .6), .5);
		},
		INK_WALL, SCENERY_LINE);
}

// Draws up to seven flowers of one kind.
void DrawFlowers(Pen &pen, int kind, int count)
{
	// In pale colours, so that fruit among them is easy to see.
	static const Color PETALS[]{
		ROSE, Mix(BLUE, WHITE, .15), Mix(YELLOW, WHITE, .5), WHITE, PETAL, LILAC, Mix(ORANGE, WHITE, .65)};
	const Color petal = PETALS[kind % 7];
	pen.Shadow({.5, 1}, 3.5 + count, 2 + count * .4, .6);
	static const Point PLACES[]{{0, 0}, {-5, 1.4}, {4.6, 2}, {-2, 4}, {2.2, -1.6}, {6.4, -1}, {-6.6, -1.4}};
	for(int i = std::min(count, 7); i-- > 0;)
	{
		const Point foot = PLACES[i], head = foot + Point{foot.x * .18, 7. - i % 3};
		pen.Stroke({foot, Between(foot, head, .5) + Point{.4, 0}, head}, Mix(LEAF, INK_LEAF, .2), .75);
		pen.Blob({foot + Point{0, 1}, foot + Point{-2.6, 2.6}, foot + Point{-1.4, 3.6}})
			.Flat(LEAF)
			.Blob({foot + Point{0, .6}, foot + Point{2.6, 2}, foot + Point{1.6, 3.2}})
			.Flat(LEAF_LIGHT);
		pen.Figure(
			[&] {
				for(int leaf = 0; leaf < 5; leaf++)
					pen.Dot(head + Turn({1.35, 0}, leaf * 1.257 + .3), 1.25, 1.1,
						leaf == 3 || leaf == 4 ? Dim(petal, .14) : petal);
				pen.Dot(head, .85, .75, kind == 2 ? BARK : STRAW);
			},
			Inked(petal, .6), .32);
	}
}
