// The painted map on which one chooses a level: its tiles, and what lies where.

#include "../album.h"
#include "../land.h"
#include "../machines.h"
#include "../people.h"

#include <algorithm>
#include <array>
#include <span>

namespace {
	// A step is a tile with its padding at both sides: 128 + 2 * 2.
	constexpr double TILE = 128, STEP = 132, PAD = 2;

	// Tiles of the backs: a row for each distance, whose first four pieces make one picture that joins itself.
	constexpr int BACK_COLUMNS = 14, SKY = 1, MOUNTAINS = 15, FAR = 29, NEAR = 43, GRASS_EDGE = 57, GRASS_FILL = 62,
				  RIVER = 71, FRONT = 75;
	// Tiles of the land.
	constexpr int LAND_COLUMNS = 15, PATH = 1, TREES = 16, BUSHES = 31, HOUSES = 46, PLACES = 61, HIGHLIGHTS = 76,
				  SMALL = 91;
	// A sky with number 1 becomes 145 that way, well above 114, the last tile that DrawLand
	// paints.
	constexpr int FIRST_BACK = 144; // what is added to the number of a back in the document

	constexpr Color HAZE = Mix(GLASS, WHITE, .55);

	// Draws a tile of a sheet round its middle; the padding shows what goes on there.
	void OnTile(Pen &pen, int columns, int number, const Draw &draw)
	{
		// Tiles count from 1, row by row. In a sheet of 14 columns, number 15 is the first of the
		// second row.
		const int column = (number - 1) % columns, row = (number - 1) / columns;
		// Rows go down while y points up, hence the minus: the middle of number 15 is 66, -198.
		// The half is 66 with its padding, so the windows of neighbours meet without a gap or an
		// overlap.
		const Point middle{PAD + column * STEP + TILE / 2, -(PAD + row * STEP + TILE / 2)},
			half{TILE / 2 + PAD, TILE / 2 + PAD};
		// A clip can be widened again just by restoring. The old path is dropped first, because it
		// would become part of the clip.
		cairo_save(pen.cairo);
		cairo_new_path(pen.cairo);
		cairo_rectangle(pen.cairo, middle.x - half.x, middle.y - half.y, half.x * 2, half.y * 2);
		cairo_clip(pen.cairo);
		pen.At(middle, 0, {1, 1}, draw);
		cairo_restore(pen.cairo);
		cairo_new_path(pen.cairo);
	}
	// Draws four tiles as one picture, 512 wide, that joins itself: x from 0, y from −64 to 64. A fifth, which ends a row,
	// begins half a tile earlier than the first.
	void OnFour(Pen &pen, int first, const std::vector<Draw> &layers)
	{
		// The origin is the middle of a tile, so -64 - piece * 128 puts the start of the piece at
		// its left edge. The fifth isn't shifted and shows -64 to 64: the end of the picture, then
		// its beginning.
		for(int piece = 0; piece <= 4; piece++)
			OnTile(pen, BACK_COLUMNS, first + piece, [&] {
				// Copies 512 to either side fill in what sticks out at the ends. The layers are
				// the outer loop, so that no copy of a lower layer covers a higher one.
				for(const Draw &draw : layers)
					for(double turn : {-512., 0., 512.})
						pen.At({(piece < 4 ? -TILE / 2 - piece * TILE : 0) + turn, 0}, 0, {1, 1}, draw);
			});
	}
	// It sinks softly beyond both ends, so that nothing of it stands out above the next copy.
	std::vector<Point> Ridge(double low, double high, int seed, double step)
	{
		constexpr double BEYOND = 32;
		// The line starts and ends at -90, below the tile, so the filled shape has no visible
		// lower edge.
		std::vector<Point> line{{-4 * BEYOND, -90}};
		for(double x = -3 * BEYOND; x <= 512 + 3 * BEYOND; x += step)
		{
			double y = 0;
			// Each wave fits a whole number of times into 512, so the heights at 0 and 512 agree.
			// The three together stay within 1.51, which keeps the ridge between about -.04 and
			// 1.04 of the way from low to high.
			for(int wave = 1; wave <= 3; wave++)
				y += std::sin(x / 512 * 2 * PI * (wave + seed % 2) + seed * wave * 1.3) / (wave + .3);
			// The sinking begins 32 beyond each end and grows with the square. At x -96, out is 64
			// and the ridge lies 82 lower.
			const double out = std::max({0., -BEYOND - x, x - 512 - BEYOND});
			line.push_back({x, low + (high - low) * (.5 + y * .36) - out * out * .02});
		}
		line.push_back({512 + 4 * BEYOND, -90});
		return line;
	}

	void DrawHouse(Pen &pen, double size, Color wall, Color roof, int windows = 2)
	{
		pen.At({}, 0, {size, size}, [&] {
			pen.Shadow({5, -3}, 44, 18);
			pen.Figure(
				[&] {
					DrawBox(pen, {{3, -16}, 30, 26, 24}, wall, 1);
					// The wall starts at the left corner of the box, which is 30 to the left of
					// its front corner and half as much higher. Whoever changes the box has to
					// change this point as well.
					pen.OnLeftWall({-27, -1}, [&] {
						pen.Rect({3, 0}, {11, 15}, 1).Flat(TIMBER).Line(INK_WALL, .7).Dot({9.6, 7}, .9, .9, STRAW);
						for(int i = 0; i < windows; i++)
							pen.Rect({14. + i * 8, 8}, {20. + i * 8, 16}, .8).Flat(GLASS).Line(INK_WALL, .7);
					});
					pen.OnRightWall({3, -16}, [&] {
						pen.Rect({9, 8}, {17, 16}, .8).Flat(Dim(GLASS, .15)).Line(INK_WALL, .7);
					});
					pen.Shape({{-31, 21}, {-16, 39}, {17, 53}, {33, 21}, {30, 18}, {3, 4}}, 2).Fill(roof, 2.4);
					// The lighter half lies on top of the whole roof, so that the right side is
					// left in shade.
					pen.Shape({{-31, 21}, {-16, 39}, {17, 53}, {4, 5}}, 2).Fill(Lit(roof, .16), 1);
					pen.Rect({18, 36}, {23, 51}, .8).Fill(Mix(TILE_RED, BARK, .4), .9);
				},
				INK_WALL, 1);
		});
	}
	void Put(Pen &pen, Point at, double size, const Draw &draw) { pen.At(at, 0, {size, size}, draw); }

	// Draws a green hill with a face of rock, where a river falls into a pool.
	void DrawFalls(Pen &pen)
	{
		pen.Shadow({5, -32}, 58, 17);
		pen.Figure(
			[&] {
				pen.Blob({{-54, -26}, {-52, 6}, {-30, 24}, {0, 29}, {32, 23}, {52, 4}, {56, -26}, {0, -36}})
					.Fill(Mix(STONE, SAND, .3), 5)
					.Inside([&] {
						for(const auto &[x, y] :
							{std::pair{-47., -8.}, {-34., -22.}, {-27., 0.}, {26., -4.}, {38., -20.}, {45., 2.}})
							pen.Blob({{x - 8, y}, {x - 3, y + 7}, {x + 7, y + 5}, {x + 8, y - 5}, {x - 4, y - 7}})
								.Fill(Lit(STONE, .3), 2);
					});
				pen.Blob({{-54, 2}, {-47, 19}, {-27, 33}, {0, 37}, {29, 32}, {48, 18}, {54, 0}, {42, 9}, {30, 7},
							 {18, 17}, {0, 15}, {-18, 18}, {-29, 7}, {-41, 10}})
					.Fill(GRASS_DARK, 2);
			},
			INK_WALL, 1);
		pen.Oval({0, -33}, 39, 13).Fill(WATER, 1.5).Line(Mix(SAND, EARTH, .4), 1.6);
		// The river is painted after rock, grass and pool, and runs over them all. The foam then
		// hides its straight end at -32.
		pen.Blob({{-9, 36}, {9, 36}, {12, 14}, {17, -32}, {-17, -32}, {-12, 14}}).Flat(WATER).Inside([&] {
			for(double x : {-10., -4., 3., 9.})
				pen.Limb({{x * .7, 34}, {x, 12}, {x * 1.4, -32}}, {1.4, 2, 2.6}).Flat(Fade(WHITE, .65));
		});
		for(double x : {-17., -8., 1., 10., 18.})
			pen.Dot({x, -32 - std::abs(x) * .08}, 6.4, 4.2, Fade(WHITE, .92));
		for(double side : {-1., 1.})
			Put(pen, {side * 34, 22}, .5, [&] { DrawBush(pen, side > 0); });
	}

	// The ten places, each with the one thing by which one remembers the level.
	void DrawPlace(Pen &pen, int level)
	{
		// A level without a case would leave its tile empty, so a new spot needs a new picture
		// here.
		switch(level)
		{
			case 1:
				Put(pen, {0, -12}, 1, [&] { DrawHouse(pen, 1, PLASTER, TILE_RED); });
				Put(pen, {42, -18}, .5, [&] { DrawFlowers(pen, 0, 6); });
				Put(pen, {-40, -10}, .5, [&] { DrawTree(pen, 0); });
				break;
			case 2: DrawFalls(pen); break;
			case 3:
				Put(pen, {-10, -16}, .92, [&] { DrawHouse(pen, 1, PLASTER, Mix(BLUE, TIN, .3)); });
				Put(pen, {38, 34}, 1.5, [&] { DrawDrone(pen, Symbol::circle, 1); });
				break;
			case 4:
				// The nearest tree comes last and covers the others. The oranges are strewn over
				// each crown as soon as it is painted.
				for(const auto &[x, y] : {std::pair{-28., 2.}, {26., 4.}, {0., -26.}})
				{
					Put(pen, {x, y}, .72, [&] { DrawFruitTree(pen, {{Mix(LEAF, LEAF_DARK, .45)}}, 1); });
					for(int fruit = 0; fruit < 5; fruit++)
						DrawOrange(pen, Point{x, y + 29} + Scatter(fruit, {-14, -9}, {14, 9}), .95);
				}
				break;
			case 5:
				Put(pen, {-20, 4}, .6, [&] { DrawHouse(pen, 1, PLASTER, TILE_RED); });
				Put(pen, {26, -2}, .8, [&] { DrawVendor(pen, Symbol::circle); });
				break;
			case 6:
				Put(pen, {0, -14}, 1, [&] {
					pen.Shadow({5, -3}, 50, 20);
					pen.Figure(
						[&] {
							DrawBox(pen, {{2, -18}, 36, 34, 22}, Mix(RED, TIN, .42), 4);
							pen.Shape({{-32, 21}, {2, 5}, {34, 21}, {24, 32}, {2, 39}, {-22, 31}}, 6)
								.Fill(Mix(RED, TIN, .6), 2);
						},
						INK, 1);
					pen.OnRightWall({2, -18}, [&] {
						pen.Rect({8, 0}, {28, 18}, 1.4).Flat(Inked(DARK_TIN, .5)).Line(INK, .9);
					});
					SymbolShape(pen, Symbol::circle, {2, 25}, 7).Line(WHITE, 2.6);
				});
				for(Point bud : {Point{-42, -22}, Point{-35, -14}, Point{-43, -6}})
					pen.Figure(
						[&] {
							pen.Oval(bud, 6, 6)
								.Fill(Mix(LEAF, LEAF_LIGHT, .5), 1.4)
								.Dot(bud, 2.4, 2.4, Lit(YELLOW, .5));
						},
						INK_LEAF, .8);
				break;
			case 7:
				Put(pen, {-28, 10}, .62, [&] { DrawHouse(pen, 1, PLASTER, TILE_RED); });
				Put(pen, {26, 8}, .62, [&] { DrawHouse(pen, 1, Mix(PLASTER, GLASS, .3), Mix(BLUE, TIN, .3)); });
				Put(pen, {0, -28}, .68, [&] { DrawHouse(pen, 1, Mix(PLASTER, LEAF_LIGHT, .25), Mix(LEAF, BARK, .3)); });
				break;
			case 8:
				Put(pen, {-22, 6}, .62, [&] { DrawHouse(pen, 1, Mix(PLASTER, ROSE, .3), Mix(LILAC, TIN, .1)); });
				Put(pen, {24, 4}, 1, [&] { DrawRepeater(pen, RED); });
				break;
			case 9:
				pen.Figure(
					[&] {
						// The far row comes first. Row 1 is full and the other two lack their
						// middle box, which makes seven boxes, 17 or 24 high.
						for(int row = 2; row >= 0; row--)
							for(int i = 0; i < 3; i++)
								if((row + i) % 2 == 0 || row == 1)
									DrawBox(pen,
										{{(i - row) * 21., -34. + (i + row) * 10.5}, 19, 19, 17. + (row + i) % 2 * 7},
										(row + i) % 3 == 1 ? Mix(CEMENT, ORANGE, .5) : CEMENT, 1);
					},
					INK_WALL, 1);
				Put(pen, {26, 42}, 1, [&] { DrawDrone(pen, Symbol::circle, 1); });
				break;
			case 10:
				pen.Figure(
					[&] {
						pen.Oval({0, -30}, 56, 18).Fill(CEMENT, 3);
						pen.Oval({0, -29}, 44, 13).Line(ORANGE, 3);
					},
					INK_WALL, 1);

				break;
		}
	}

	// Where the levels lie, in cells of the map from its upper left corner, and how the path winds between them. A new one
	// comes last, about eight columns on; the record of each level says with `map_place` which of the pictures stands there.
	struct Spot
	{
		int column, row;
	};
	// Columns have to rise from one spot to the next, because LayOut walks from left to right and
	// divides by the difference.
	constexpr Spot SPOTS[]{
		{6, 12}, {14, 9}, {21, 12}, {29, 10}, {36, 12}, {43, 9}, {51, 12}, {58, 9}, {66, 12}, {74, 9}};
	constexpr int WHOLE = 16; // columns of a picture of the backs, which joins itself
	// The width is rounded up to whole pictures. The last spot gives 74 + 6, which is 80 and fits
	// already; a spot at 82 would need 88 and get 96.
	constexpr int COLUMNS = (std::end(SPOTS)[-1].column + 6 + WHOLE - 1) / WHOLE * WHOLE, ROWS = 16;
	// The second land holds what the teaser promises; nobody gets there yet.
	constexpr Spot LATER[]{{6, 8}, {11, 12}, {16, 8}, {21, 12}, {27, 6}};

	class Document
	{
	public:
		Document(Album &album, std::string name, int columns, int rows)
			: album(album),
			  name(std::move(name)),
			  columns(columns),
			  rows(rows)
		{
			// The parameter has been moved from and may be empty, so the member is used. The size
			// is recorded once, before any cell.
			album.Fact("map " + this->name + ' ' + std::to_string(columns) + ' ' + std::to_string(rows));
		}
		void Put(const char *layer, int column, int row, int value)
		{
			// Cells count from 1. Whatever lies outside is dropped silently, so callers may run
			// over the edge.
			if(column < 1 || column > columns || row < 1 || row > rows)
				return;
			album.Fact("cell " + name + ' ' + layer + ' ' + std::to_string(column) + ' ' + std::to_string(row) + ' '
				+ std::to_string(value));
		}
		void Panorama(const char *layer, int row, int first)
		{
			// A piece is four cells wide and its number is put at the second of them. With 80
			// columns the last one stands at 78 and is the fourth of a picture.
			for(int column = 2, piece = 0; column <= columns; column += 4, piece++)
				Put(layer, column, row, FIRST_BACK + first + piece % 4);
			// The last piece ends within the last column.
			if(columns % 4 == 0)
				Put(layer, columns, row, FIRST_BACK + first + 4);
		}

	private:
		// Copies of a document write to the same album, which has to outlive them.
		Album &album;
		std::string name;
		int columns, rows;
	};

	// Lays out a land: sky and hills, grass, a path from place to place, woods where nothing else stands.
	void LayOut(Document map, std::span<const Spot> spots, int first_level, int columns)
	{
		// The loop goes 2 beyond the edge and the min pulls the last tile back onto it: 78 and
		// then 80 for 80 columns. For 31 it ends at 30.
		for(int column = 2; column <= columns + 2; column += 4)
		{
			map.Put("sky", std::min(column, columns), 2, FIRST_BACK + SKY);
			map.Put("sky", std::min(column, columns), 6, FIRST_BACK + SKY + 1);
			for(int row : {11, 15})
				map.Put("grass", std::min(column, columns), row, FIRST_BACK + GRASS_FILL + (column / 4 + row) % 4);
		}
		map.Panorama("mountains", 4, MOUNTAINS);
		map.Panorama("hills-far", 5, FAR);
		map.Panorama("hills-close", 6, NEAR);
		map.Panorama("grass", 7, GRASS_EDGE);
		map.Panorama("front", 15, FRONT);
		// Rows count 1.4 times, so the space round a spot is wider than high: a limit of 3.4 means
		// 3.4 cells sideways and about 2.4 up or down. Without spots the answer is 99.
		const auto near_spot = [&](double column, double row) {
			double nearest = 99;
			for(int i = 0; i < int(spots.size()); i++)
				nearest = std::min(nearest, std::hypot(column - spots[i].column, (row - spots[i].row) * 1.4));
			return nearest;
		};
		// The path is a row of trodden spots, a cell apart.
		std::vector<std::pair<int, int>> trodden;
		for(int i = 0; i + 1 < int(spots.size()); i++)
			for(int column = spots[i].column; column <= spots[i + 1].column; column++)
			{
				// The soft step is flat at both ends, so the path leaves and reaches a place
				// level. Between the first two spots, column 10 has way .5 and row 11.5, which is
				// rounded to 12.
				const double way = double(column - spots[i].column) / (spots[i + 1].column - spots[i].column),
							 soft = way * way * (3 - 2 * way);
				// The path runs one row below the spots.
				const int row = int(std::lround(std::lerp(spots[i].row + 1., spots[i + 1].row + 1., soft)));
				// Where the path is steep, cells are added in the same column until there is no
				// gap: from row 6 to row 9 come 7 and 8.
				if(!trodden.empty())
					for(int between = trodden.back().second; std::abs(row - between) > 1;
						between += row > between ? 1 : -1)
						trodden.push_back({column, between + (row > between ? 1 : -1)});
				trodden.push_back({column, row});
			}
		for(const auto &[column, row] : trodden)
			map.Put("paths", column, row, PATH + (column + row) % 4);
		for(int i = 0; i < int(spots.size()); i++)
		{
			// The first land uses the pictures of DrawPlace in the order of its spots. Another one
			// gets the towers, of which there are five, so it can't have more spots than that.
			map.Put("houses", spots[i].column, spots[i].row, first_level == 1 ? PLACES + i : HOUSES + 5 + i);
			map.Put("select", spots[i].column, spots[i].row + 1, HIGHLIGHTS + i % 4);
			// The numbers go on from land to land: the first begins with 225, the second, with
			// first_level 11, at 235.
			map.Put("markers", spots[i].column, spots[i].row, 224 + first_level + i);
		}
		// Woods above, flowers and bushes below; the path and the places stay free.
		std::vector<Point> trees;
		for(int i = 0; i < columns * 5; i++)
		{
			// The upper limit lies below the next whole number, so that cutting off the fraction
			// gives columns 1 to the last and rows 7 to 16.
			const Point at = Scatter(i, {1, 7.4}, {columns + .9, 16.4});
			const int column = int(at.x), row = int(at.y);
			// A cell is free if it is far from each spot, not in the field of 7 by 5 cells over a
			// place, and not next to the path, not even across a corner.
			const bool free = near_spot(column, row) > 3.4
				&& std::none_of(spots.begin(), spots.end(),
					[&](const Spot &spot) {
						// the name and the stars of a place are written above it
						return std::abs(column - spot.column) <= 3 && row <= spot.row && row > spot.row - 5;
					})
				&& std::none_of(trodden.begin(), trodden.end(), [&](const auto &each) {
					   return std::abs(each.first - column) <= 1 && std::abs(each.second - row) <= 1;
				   });
			if(!free)
				continue;
			// Of six numbers, two try a tree, two a small thing and one a bush; the sixth leaves
			// its cell bare.
			if(i % 3 == 0)
			{
				// A tree is four cells high; none stands on the head of another.
				const auto covers = [&](Point tree) {
					return std::abs(tree.x - column) < 2 && std::abs(tree.y - row) < 4;
				};
				if(std::any_of(trees.begin(), trees.end(), covers))
					continue;
				// Just trees that really stand are remembered. One that was turned down doesn't
				// keep others away.
				trees.push_back({double(column), double(row)});
				map.Put("trees", column, row, TREES + i / 3 % 10);
			}
			else if(i % 3 == 1)
				map.Put("deco", column, row, SMALL + i * 7 % 24);
			else if(i % 2)
				map.Put("trees", column, row, BUSHES + i % 8);
		}
	}

	// The sky and the land that lies far away.
	void DrawBacks(Pen &pen, Point)
	{
		const auto air = [&](int number, Color low, Color high) {
			OnTile(pen, BACK_COLUMNS, number, [&] { pen.Air(-64, 64, {{0, low}, {1, high}}); });
		};
		// The upper tile begins with the colour with which the lower one ends, so no seam shows
		// between them.
		const Color middle = Mix(HAZE, Mix(GLASS, BLUE, .3), .5);
		air(SKY, middle, Mix(GLASS, BLUE, .42));
		air(SKY + 1, Mix(HAZE, LIGHT, .4), middle);
		// The second ridge has the same waves as the first, 14 lower, which leaves an even band of
		// paler colour above it.
		OnFour(pen, MOUNTAINS,
			{[&] { pen.Shape(Ridge(0, 56, 3, 32), 7).Flat(Mix(HAZE, LILAC, .45)); },
				[&] { pen.Shape(Ridge(-14, 42, 3, 32), 7).Flat(Mix(HAZE, LILAC, .62)); },
				[&] { pen.Shape(Ridge(-34, 16, 4, 32), 7).Flat(Mix(Mix(GLASS, LILAC, .55), DUSK, .06)); }});
		const auto hills = [&](int first, double low, double high, int seed, Color color, double tree) {
			const std::vector<Point> ridge = Ridge(low, high, seed, 16);
			OnFour(pen, first,
				{[&] { pen.Blob(ridge).Flat(color); },
					[&] {
						// First come all the dark crowns and then all the light ones, so that no
						// crown covers the light on its neighbour. Crowns are made just for 0 to
						// 512; the copies in OnFour supply the rest.
						for(const bool sun : {false, true})
							for(size_t i = 0; i < ridge.size(); i++)
								if(ridge[i].x >= 0 && ridge[i].x < 512)
								{
									const double wide = tree * (1 + i * 5 % 3 * .16),
												 high = tree * (1 + i * 7 % 4 * .12);
									if(sun)
										pen.Oval(ridge[i] + Point{-wide * .2, high * .2}, wide * .6, high * .54)
											.Flat(Lit(color, .1));
									else
										pen.Oval(ridge[i] + Point{0, -1}, wide, high).Flat(color);
								}
					}});
		};
		// The nearer hills hold less of the colour of the air, and their trees are larger.
		hills(FAR, -12, 34, 2, Mix(LEAF, GLASS, .45), 10);
		hills(NEAR, -24, 18, 5, Mix(LEAF, GLASS, .2), 13);
		// The meadow's far edge lies in the upper half of its tiles.
		OnFour(pen, GRASS_EDGE,
			{[&] { pen.Blob(Ridge(12, 30, 6, 32)).Flat(GRASS); },
				[&] {
					for(int tuft = 0; tuft < 26; tuft++)
						DrawTuft(pen, Scatter(tuft, {0, -60}, {512, 12}), 2, BLADE);
				}});
		for(int kind = 0; kind < 4; kind++)
			OnTile(pen, BACK_COLUMNS, GRASS_FILL + kind, [&] {
				// The square reaches beyond the 66 that the tile shows, padding included, so no
				// edge stays open.
				pen.Rect({-70, -70}, {70, 70}, 0).Flat(GRASS);
				for(int spot = 0; spot < 3; spot++)
					pen.Cloud(Scatter(spot + kind * 5, {-34, -40}, {34, 40}), 23, 8, 8)
						.Flat(Fade(spot % 2 ? GRASS_LIGHT : GRASS_DARK, .4));
				for(int tuft = 0; tuft < 5; tuft++)
					DrawTuft(pen, Scatter(tuft + kind * 9, {-54, -58}, {54, 54}), 2.2, BLADE);
			});
		for(int piece = 0; piece < 4; piece++)
			OnTile(pen, BACK_COLUMNS, RIVER + piece, [&] {
				pen.Cloud({0, 0}, 50, 26, 9).Flat(WATER);
				pen.Stroke({{-20, 4}, {-8, 7}, {4, 4}, {16, 7}}, WATER_LIGHT, 2);
			});
		OnFour(pen, FRONT, {[&] {
			for(int bush = 0; bush < 9; bush++)
			{
				// The last bush is at 484 with a half width of 36, so it goes over the end at 512
				// and is completed by the copy at the start.
				const double x = 28 + bush * 57, size = 20. + bush * 7 % 13;
				pen.Figure(
					[&] {
						DrawCrown(pen, {x, 9. + bush * 5 % 4 * 3}, size * 1.5, size,
							{bush % 2 ? Mix(LEAF, LEAF_DARK, .5) : LEAF});
					},
					INK_LEAF, 1);
			}
		}});
	}

	// Paths, trees, houses and the places of the levels.
	void DrawLand(Pen &pen, Point)
	{
		const auto tile = [&](int number, const Draw &draw) { OnTile(pen, LAND_COLUMNS, number, draw); };
		for(int i = 0; i < 4; i++)
			tile(PATH + i, [&] {
				// The patch is 68 wide while a cell is 32, so that neighbouring spots melt into
				// one path.
				pen.Cloud({0, 0}, 34, 23, 9).Flat(Mix(SAND, GRASS_DARK, .35)).Cloud({0, 1}, 31, 20, 8).Flat(SAND);
				for(int stone = 0; stone < 3; stone++)
					pen.Oval(Scatter(stone + i * 3, {-16, -7}, {16, 7}), 2.6, 1.5).Flat(Lit(STONE, .4));
			});
		for(int i = 0; i < 10; i++)
			tile(TREES + i, [&] {
				static const Foliage GOLD{Hex(0xe9b347), Hex(0xf9dc7c), Hex(0xbf7a38)};
				Put(pen, {0, -44}, .78, [&] {
					if(i < 6)
						DrawTree(pen, i);
					else if(i == 6)
						DrawTree(pen, {40, 7, 1, 26, 25, GOLD});
					else if(i == 7)
						DrawTree(
							pen, {34, 7, 1, 27, 23, {Mix(PETAL, ROSE, .25), Lit(PETAL, .55), Mix(ROSE, DUSK, .25)}});
					else
						DrawTree(pen, {44, 7, i % 2 ? -2. : 2., 24, 28, {Mix(LEAF, LEAF_DARK, .7), LEAF, LEAF_DARK}});
				});
			});
		for(int i = 0; i < 8; i++)
			tile(BUSHES + i, [&] {
				if(i < 4)
					Put(pen, {0, -12}, 1 + i * .12, [&] { DrawBush(pen, i % 2); });
				else if(i < 6)
					Put(pen, {0, -10}, 1.1 + i % 2 * .2, [&] { DrawFern(pen); });
				else
					Put(pen, {0, -8}, 1 + i % 2 * .3, [&] { i == 6 ? DrawRock(pen) : DrawStump(pen); });
			});
		// Walls and roofs belong together by their place in the two lists, and the loop below
		// needs five of each.
		static const Color WALLS[]{
			PLASTER, Mix(PLASTER, GLASS, .3), Mix(PLASTER, ROSE, .3), TIN, Mix(PLASTER, LEAF_LIGHT, .3)},
			ROOFS[]{TILE_RED, Mix(BLUE, TIN, .3), Mix(LILAC, TIN, .1), BARK, Mix(LEAF, BARK, .3)};
		for(int i = 0; i < 5; i++)
			tile(HOUSES + i, [&] { Put(pen, {0, -14}, .9, [&] { DrawHouse(pen, 1, WALLS[i], ROOFS[i]); }); });
		// Towers of the land that comes later.
		for(int i = 0; i < 5; i++)
			tile(HOUSES + 5 + i, [&] {
				// i shifts the heights, so the groups differ: 46, 57 and 68 for the first, 57, 68
				// and 52 for the second. The windows end at 44.6, below the lowest tower.
				for(int tower = 0; tower < 3; tower++)
					pen.Figure(
						[&] {
							DrawBox(pen,
								{{-26. + tower * 25, -30. + tower % 2 * 9}, 15, 13, 46. + (tower + i) * 11 % 27},
								tower % 2 ? Mix(STEEL, BLUE, .25) : Mix(STEEL, LILAC, .3), 1);
							pen.OnLeftWall({-41. + tower * 25, -22.5 + tower % 2 * 9}, [&] {
								for(double y = 6; y < 40; y += 9)
									pen.Rect({2.4, y}, {12.6, y + 4.6}, .6).Flat(Lit(YELLOW, .2));
							});
						},
						INK, 1);
			});
		// There is a picture for each entry of SPOTS. Fifteen fit before the numbers of the
		// highlights begin.
		for(int level = 1; level <= int(std::size(SPOTS)); level++)
			tile(PLACES + level - 1, [&] { DrawPlace(pen, level); });
		for(int i = 0; i < 4; i++)
			tile(HIGHLIGHTS + i, [&] { pen.Glow({0, -4}, 62, 34, Fade(WHITE, .7)); });
		for(int i = 0; i < 24; i++)
			tile(SMALL + i, [&] {
				// 14 tiles of flowers, 4 of rocks and 6 of grass; LayOut picks from all 24.
				if(i < 14)
					Put(pen, {0, -8}, 1.3, [&] { DrawFlowers(pen, i, 3 + i % 4); });
				else if(i < 18)
					Put(pen, {0, -4}, .4 + i % 3 * .14, [&] { DrawRock(pen); });
				else
					for(int tuft = 0; tuft < 4; tuft++)
						DrawTuft(pen, Scatter(tuft + i, {-20, -9}, {20, 9}), 3, tuft % 2 ? BLADE : GRASS_DARK);
			});
	}
}

void PaintFamily(Album &album)
{
	album.Into("maps");
	album.Flat("maps/map-backs.png", DrawBacks);
	album.Flat("maps/map-tiles.png", DrawLand);
	LayOut({album, "quadrant-1", COLUMNS, ROWS}, SPOTS, 1, COLUMNS);
	// The levels go on counting after those of the first land. The width stands here twice, for
	// the document and for the layout, and both have to agree.
	LayOut({album, "quadrant-2", 31, ROWS}, LATER, int(std::size(SPOTS)) + 1, 31);
}
