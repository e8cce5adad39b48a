// Granny's comic book: four pages, the light over them, the gallery; and the face in the dark that ends the story.

#include "../album.h"
#include "../bosses.h"
#include "../land.h"
#include "../machines.h"
#include "../panel.h"
#include "../people.h"

#include <algorithm>
#include <cstring>

namespace {
	constexpr double HIGH = 154;
	constexpr Color NIGHT = Mix(Mix(BLUE, DUSK, .4), INK, .5), GREY_SKY = Mix(STONE, GLASS, .3),
					EVENING = Mix(ORANGE, ROSE, .4), PAPER = Mix(WHITE, STRAW, .2);
	constexpr Face HAPPY{.smile = 1}, LAUGH{.smile = 1, .mouth = .8}, WONDER{.lids = -.7, .brows = -.6, .mouth = .7},
		SAD{.lids = .3, .brows = -1, .smile = -.8};

	// The people of long ago: as those of today, but awake, in hats and bright clothes.
	Person Dressed(Person person, Color top, Color bottom, Color curls)
	{
		person.top = top;
		person.bottom = bottom;
		person.curls = curls;
		return person;
	}
	const Person FARMER = Dressed(GUY, Mix(LEAF, TIN, .2), BARK, HAIR_BROWN),
				 WOMAN = Dressed(GIRL, Mix(ORANGE, STRAW, .4), WHITE, HAIR_BROWN),
				 NEIGHBOUR = Dressed(GIRL, Mix(BLUE, TIN, .3), WHITE, HAIR_BLACK),
				 BOY = Dressed(TOT, Mix(RED, TIN, .3), DENIM, HAIR_BROWN),
				 OLD = Dressed(GUY, LILAC, DARK_TIN, HAIR_GREY);

	// A panel is drawn from its lower left corner.
	struct Panel
	{
		Pen &pen;
		double wide;

		void Air(Color low, Color high) const
		{
			cairo_pattern_t *air = cairo_pattern_create_linear(0, 0, 0, HIGH);
			cairo_pattern_add_color_stop_rgb(air, 0, low.r, low.g, low.b);
			cairo_pattern_add_color_stop_rgb(air, 1, high.r, high.g, high.b);
			cairo_set_source(pen.cairo, air);
			cairo_paint(pen.cairo);
			cairo_pattern_destroy(air);
		}
		void Hills(double horizon, Color color) const
		{
			pen.Blob({{-30, -20}, {-30, horizon - 8}, {wide * .2, horizon + 5}, {wide * .5, horizon - 5},
						 {wide * .78, horizon + 7}, {wide + 30, horizon - 6}, {wide + 30, -20}})
				.Flat(color);
		}
		void Someone(const Person &person, Point at, double size, Pose pose, const Face &face, bool left = false) const
		{
			pose.face = face;
			pen.Shadow(at, 11 * size, 3.6 * size, .7);
			pen.At(at, 0, {left ? -size : size, size}, [&] { DrawPerson(pen, person, pose); });
		}
		void Thing(Point at, double size, const Draw &draw, bool left = false) const
		{
			pen.At(at, 0, {left ? -size : size, size}, draw);
		}
		void Hat(
			const Person &person, Point at, double size, const Pose &pose, bool left = false, double larger = 1) const
		{
			const Point head = AnchorsOf(person, pose).head - person.build.anchor;
			pen.At(at, 0, {left ? -size : size, size}, [&] {
				pen.At(head, 0, {larger, larger}, [&] {
					pen.Figure([&] {
						pen.Oval({0, 3.6}, 11, 2.6, -.06).Fill(STRAW, .8);
						pen.Shape({{-6.2, 3}, {-4.8, 8.6}, {4.8, 8.6}, {6.2, 3}, {0, 1.8}}, 1.8).Fill(STRAW, 1);
					});
				});
			});
		}
		// The rim of the panel, as drawn by an old hand.
		void Frame() const
		{
			std::vector<Point> rim;
			const auto side = [&](Point from, Point to) {
				for(int i = 0; i < 6; i++)
					rim.push_back(Between(from, to, i / 6.)
						+ Point{std::sin(i * 2.3 + from.x) * .7, std::cos(i * 1.9 + from.y) * .7});
			};
			side({1.8, 1.8}, {wide - 1.8, 1.8});
			side({wide - 1.8, 1.8}, {wide - 1.8, HIGH - 1.8});
			side({wide - 1.8, HIGH - 1.8}, {1.8, HIGH - 1.8});
			side({1.8, HIGH - 1.8}, {1.8, 1.8});
			pen.Shape(rim, 1).Line(INK, 2.8);
		}
	};
	using Scene = void (*)(const Panel &);

	void Wall(const Panel &panel, Color color, double floor)
	{
		panel.pen.Rect({-5, -5}, {panel.wide + 5, HIGH + 5}, 0).Flat(color);
		for(double x = 8; x < panel.wide; x += 22)
			panel.pen.Rect({x, floor}, {x + 3, HIGH}, 0).Flat(Lit(color, .16));
		panel.pen.Rect({-5, -5}, {panel.wide + 5, floor}, 0)
			.Flat(Dim(TIMBER, .05))
			.Rect({-5, floor - 1.6}, {panel.wide + 5, floor + 2}, 0)
			.Flat(Dim(TIMBER, .3));
	}
	void Poster(Pen &pen, Point at, double size, int kind)
	{
		pen.At(at, 0, {size, size}, [&] {
			pen.Rect({-9.4, -12.6}, {10, 12}, .6).Flat(Fade(SHADOW, .3));
			pen.Figure([&] { pen.Rect({-10, -12}, {10, 13}, .6).Flat(WHITE); }, INK_WALL, .7);
			if(kind == 0)
			{
				DrawOrange(pen, {0, 1}, 1.5);
				pen.Stroke({{-5.4, 6.4}, {5.4, -4.4}}, RED, 1.8).Oval({0, 1}, 7.4, 7.4).Line(RED, 1.8);
			}
			else
				DrawSymbol(pen,
					kind == 1       ? Symbol::circle
						: kind == 2 ? Symbol::square
									: Symbol::triangle,
					{0, 1}, 5.4, 0);
		});
	}
	void Crowd(const Panel &panel, double y, double size, int count, const Face &face, bool step, bool back = false)
	{
		static const Person *const PEOPLE[]{&GUY, &GIRL, &OFFICE_MAN, &GUY, &GIRL};
		for(int i = 0; i < count; i++)
		{
			Face shown = face;
			if(back)
				shown.marks = AWAY;
			panel.Someone(*PEOPLE[i % 5], {(i + .5) * panel.wide / count, y + i % 2 * 3 * !step}, size,
				step ? Walk(.1, PLOD) : Idle(i * .3), shown);
		}
	}
	void Kitchen(const Panel &panel, int posters)
	{
		Wall(panel, Mix(STRAW, TIN, .45), 34);
		for(int i = 0; i < posters; i++)
			Poster(panel.pen, {18. + i % 5 * 40 + i / 5 * 16, 126. - i / 5 * 33}, 1.25, 1 + i % 3);
	}
	void Box(Pen &pen, Point at, double size)
	{
		pen.At(at, 0, {size, size}, [&] {
			pen.Figure([&] {
				DrawBox(pen, {{0, -8}, 11, 11, 10}, Mix(EARTH, STRAW, .45), .8);
				pen.Stroke({{-5.5, 4.8}, {5.5, 7.4}}, RED, 1.7);
			});
		});
	}

	// A full day.
	void Morning(const Panel &panel)
	{
		panel.Air(Mix(GREY_SKY, WHITE, .4), GREY_SKY);
		panel.Hills(70, Mix(LEAF, STONE, .55));
		for(int house = 0; house < 4; house++)
		{
			const double x = 40. + house * 72;
			panel.pen.Figure(
				[&] {
					panel.pen.Rect({x - 22, 50}, {x + 22, 86}, 1).Fill(Mix(PLASTER, STONE, .4), 3);
					panel.pen.Shape({{x - 28, 84}, {x, 110}, {x + 28, 84}}, 2).Fill(Mix(TILE_RED, STONE, .4), 3);
				},
				INK_WALL, .9);
			panel.pen.Rect({x - 8, 50}, {x + 4, 72}, 1)
				.Flat(Inked(BARK, .4))
				.Shape({{x + 4, 50}, {x + 13, 46}, {x + 13, 68}, {x + 4, 72}}, 1)
				.Flat(Mix(LEAF, TIN, .3))
				.Line(INK_WALL, .7);
		}
		panel.pen.Rect({-5, -5}, {panel.wide + 5, 50}, 0)
			.Flat(Mix(GRASS, STONE, .4))
			.Rect({-5, 4}, {panel.wide + 5, 24}, 0)
			.Flat(Mix(SAND, STONE, .3));
		Crowd(panel, 10, 1.5, 7, DULL, true);
	}
	void TakesCircle(const Panel &panel)
	{
		panel.Air(Mix(GREY_SKY, WHITE, .4), GREY_SKY);
		panel.Hills(46, Mix(GRASS, STONE, .25));
		panel.Thing({84, 22}, 1.8, [&] { DrawRepeater(panel.pen, RED); });
		panel.Someone(GIRL, {30, 12}, 2, {.near_hand = {.9, .3}}, {.lids = .4, .smile = .8});
		DrawSymbol(panel.pen, Symbol::circle, {58, 70}, 8, 1);
	}
	void AtVendor(const Panel &panel, int step)
	{
		panel.Air(Mix(GREY_SKY, WHITE, .4), GREY_SKY);
		panel.Hills(42, Mix(GRASS, STONE, .25));
		if(step <= 1)
		{
			panel.Thing(
				{146, 26}, 1.7, [&] { DrawVendor(panel.pen, Symbol::circle, step == 1); }, true);
			panel.Someone(GUY, {74, 12}, 2.1, {.near_hand = {.9, step ? -.5 : .2}}, DULL);
			step ? Box(panel.pen, {112, 22}, 1.5) : DrawSymbol(panel.pen, Symbol::circle, {103, 62}, 6, 1);
		}
		else if(step <= 3)
		{
			for(int i = 0; i < (step == 2 ? 0 : 4); i++)
				Poster(panel.pen, {26. + i * 50, 104}, 1.6, 1 + i % 3);
			panel.Someone(GUY, {90, 12}, 2.1, Walk(step * .3, PLOD), DULL);
			Box(panel.pen, {119, 52}, 1.6);
		}
		else
		{
			panel.pen.Figure(
				[&] {
					panel.pen.Rect({110, 24}, {200, 128}, 2).Fill(Mix(PLASTER, STONE, .2), 3);
					panel.pen.Rect({134, 24}, {168, 96}, 2).Fill(Mix(LEAF, TIN, .2), 2).Dot({140, 56}, 2, 2, STRAW);
				},
				INK_WALL, 1);
			panel.Someone(GUY, {78, 12}, 2.1, Walk(.6, PLOD), DULL);
			Box(panel.pen, {107, 52}, 1.6);
		}
	}
	void Reads(const Panel &panel)
	{
		Kitchen(panel, 12);
		panel.Someone(GUY, {70, 8}, 2.3, {.near_hand = {.7, -.3}}, {.lids = .5, .mouth = .3, .look = {.4, 1.4}});
		Box(panel.pen, {103, 44}, 1.8);
	}
	void BoxInBox(const Panel &panel)
	{
		Wall(panel, Mix(STRAW, TIN, .45), 44);
		panel.pen.At({67, 52}, 0, {4.2, 4.2}, [&] {
			panel.pen.Figure(
				[&] {
					DrawBox(panel.pen, {{0, -10}, 11, 11, 10}, Mix(EARTH, STRAW, .45), .8);
					panel.pen.Shape({{-10.4, 5.4}, {0, .4}, {10.4, 5.4}, {0, 10.4}}, .4).Flat(Inked(EARTH, .6));
				},
				INK, .3);
			panel.pen.Figure([&] { DrawBox(panel.pen, {{0, 1}, 6, 6, 5}, STONE, .6); }, INK, .3);
			for(double side : {-1., 1.})
				panel.pen.Figure(
					[&] {
						panel.pen.Shape({{side * 10.6, 5.4}, {side * 5.3, 2.8}, {side * 9.6, .4}, {side * 14.6, 3}}, .3)
							.Fill(Lit(EARTH, .3), .6);
					},
					INK, .3);
		});
	}
	void EatsBlank(const Panel &panel)
	{
		Kitchen(panel, 4);
		panel.pen.At({66, -32}, 0, {3.6, 3.6}, [&] {
			DrawPerson(panel.pen, GUY, {.near_hand = {.62, .34}, .face = {.lids = .6, .marks = PUFFED}});
		});
		panel.pen.Figure([&] { panel.pen.Rect({88, 44}, {102, 58}, 3).Fill(STONE, 2); }, INK, 1.4);
	}
	void Asleep(const Panel &panel)
	{
		Wall(panel, Mix(NIGHT, LILAC, .3), 34);
		panel.pen.Figure([&] { panel.pen.Rect({14, 62}, {70, 134}, 2).Fill(TIMBER, 2); }, INK, 1);
		panel.pen.Rect({18, 66}, {66, 130}, 1).Flat(NIGHT).Inside([&] {
			panel.pen.Dot({57, 120}, 6, 6, PAPER);
			panel.pen.At({40, 60}, 0, {1, 1}, [&] { DrawFruitTree(panel.pen, {}, 1); });
			for(int apple = 0; apple < 8; apple++)
				DrawApple(panel.pen, Scatter(apple, {22, 88}, {60, 116}), .9);
		});
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({100, 30}, {146, 76}, 4).Fill(DARK_TIN, 3);
				panel.pen.Rect({105, 36}, {141, 71}, 2).Fill(Lit(GLASS, .4), 0);
			},
			INK, 1);
		panel.Someone(GUY, {78, 8}, 1.9, {.hip = {0, -2}, .lean = .26, .near_hand = {.2, -.9}, .nod = .3},
			{.lids = 1, .mouth = .4});
		panel.pen.Curve({{96, 92}, {103, 92}, {96, 84}, {103, 84}})
			.Line(WHITE, 1.6)
			.Curve({{107, 106}, {116, 106}, {107, 96}, {116, 96}})
			.Line(WHITE, 1.9);
	}

	// Something orange.
	void Fence(const Panel &panel, double y, double gap)
	{
		for(double x = 4; x < panel.wide; x += 13)
			if(std::abs(x - gap) > 15)
				panel.pen.Figure(
					[&] {
						panel.pen.Shape({{x - 4, y}, {x + 4, y}, {x + 4, y + 19}, {x, y + 24}, {x - 4, y + 19}}, 1)
							.Fill(Lit(TIMBER, .35), 1.2);
					},
					INK_WALL, .7);
	}
	void Valley(const Panel &panel)
	{
		panel.Air(Mix(STRAW, WHITE, .5), Mix(GLASS, STRAW, .25));
		panel.Hills(84, Mix(LEAF, STRAW, .35));
		panel.Hills(58, Mix(GRASS, STRAW, .2));
		for(double x : {26., 250.})
			panel.Thing({x, 56}, .9, [&] { DrawFruitTree(panel.pen, {}, 1); });
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({124, 50}, {180, 92}, 1).Fill(PLASTER, 3);
				panel.pen.Shape({{116, 90}, {152, 118}, {188, 90}}, 2).Fill(TILE_RED, 3);
				panel.pen.Rect({134, 62}, {146, 76}, 1).Fill(GLASS, 1);
			},
			INK_WALL, .9);
		panel.pen.Figure(
			[&] {
				panel.pen.Blob({{196, 58}, {195, 70}, {213, 70}, {212, 58}, {204, 55}}).Fill(DARK_TIN, 2);
			},
			INK, .8);
		for(int steam = 0; steam < 3; steam++)
			panel.pen
				.Curve({{199. + steam * 5, 74}, {202. + steam * 5, 82}, {197. + steam * 5, 90}, {201. + steam * 5, 98}})
				.Line(Fade(WHITE, .8), 2.2);
		Fence(panel, 34, 120);
		panel.Someone(FARMER, {58, 8}, 1.5, Idle(0), HAPPY);
		panel.Someone(WOMAN, {112, 14}, 1.5, {.near_hand = {-.3, .9}}, LAUGH);
		panel.Someone(OLD, {204, 10}, 1.5, Idle(.5), HAPPY, true);
		panel.Someone(BOY, {238, 6}, 1.5, Walk(.2), LAUGH, true);
	}
	void Basket(Pen &pen, Point at, double size, Color fruit)
	{
		pen.At(at, 0, {size, size}, [&] {
			pen.Figure([&] {
				for(Point each : {Point{-5, 3}, Point{0, 5}, Point{5, 3}})
					pen.Oval(each, 3.2, 3).Fill(fruit, .8);
				pen.Blob({{-10, 3}, {-7, -5}, {7, -5}, {10, 3}, {0, 1}}).Fill(Mix(STRAW, EARTH, .4), 1.4);
			});
			pen.Stroke({{-8, -1}, {8, -1}}, Dim(EARTH, .2), .8);
		});
	}
	void Plums(const Panel &panel)
	{
		panel.Air(Mix(STRAW, WHITE, .5), Mix(GLASS, STRAW, .25));
		panel.Hills(62, Mix(GRASS, STRAW, .2));
		panel.Someone(WOMAN, {42, 12}, 2.1, {.near_hand = {.9, .1}}, HAPPY);
		panel.Someone(NEIGHBOUR, {126, 12}, 2.1, {.near_hand = {.9, -.1}}, LAUGH, true);
		Basket(panel.pen, {70, 70}, 1.5, LILAC);
		Basket(panel.pen, {101, 56}, 1.5, LILAC);
		Fence(panel, 4, 400);
	}
	void Bites(const Panel &panel)
	{
		panel.Air(Mix(ORANGE, WHITE, .55), Mix(STRAW, WHITE, .3));
		for(int ray = 0; ray < 14; ray++)
			panel.pen
				.Shape({{83, 78}, Point{83, 78} + Turn({150, 0}, ray * .449),
						   Point{83, 78} + Turn({150, 0}, ray * .449 + .2)},
					.1)
				.Flat(Fade(YELLOW, .4));
		const Pose pose{.near_hand = {.7, .3}};
		panel.Someone(BOY, {76, -34}, 4.8, pose, {.lids = -1, .brows = -.8, .marks = PUFFED});
		panel.Hat(BOY, {76, -34}, 4.8, pose, false, 1.3);
		DrawOrange(panel.pen, {118, 58}, 4.4);
		panel.pen.Dot({107, 66}, 5, 5, Mix(ORANGE, WHITE, .55));
	}
	void Thinks(const Panel &panel)
	{
		panel.Air(Mix(STRAW, WHITE, .5), Mix(GLASS, STRAW, .25));
		panel.Hills(52, Mix(GRASS, STRAW, .2));
		panel.Someone(FARMER, {26, 24}, 1.7, {.near_hand = {.6, .3}}, {.brows = .4, .smile = -.2, .look = {.6, -1}});
		panel.Someone(WOMAN, {60, 32}, 1.7, {.near_hand = {.6, .3}}, {.brows = .4, .look = {.4, -1}});
		panel.Someone(
			OLD, {150, 24}, 1.7, {.near_hand = {.6, .3}}, {.brows = .4, .smile = -.2, .look = {.6, -1}}, true);
		panel.pen.Figure([&] { panel.pen.Oval({96, 16}, 20, 7).Fill(TIMBER, 2); }, INK_WALL, .8);
		DrawOrange(panel.pen, {96, 27}, 2.7);
		panel.Someone(GRANNY, {122, 6}, 1.5, {.near_hand = {.7, -.2}}, {.smile = .5, .look = {.4, -.6}}, true);
		panel.pen.Figure([&] { panel.pen.Rect({100, 32}, {112, 46}, 1).Flat(WHITE); }, INK, .7);
	}
	void Glows(const Panel &panel)
	{
		panel.Air(Mix(EVENING, STRAW, .3), Mix(LILAC, BLUE, .4));
		panel.Hills(56, Mix(LEAF, LILAC, .3));
		panel.pen.Rect({-5, -5}, {panel.wide + 5, 36}, 0).Flat(Mix(EARTH, EARTH_WET, .5));
		for(double y : {6., 16., 26.})
			panel.pen.Stroke({{0, y}, {60, y + 2}, {130, y - 1}}, Dim(EARTH_WET, .2), 2);
		const Pose pose{.near_hand = {.6, -.5}, .far_hand = {.8, -.3}};
		panel.Someone(BOY, {62, 16}, 2.5, pose, {.lids = -.4, .smile = .6, .look = {0, -1}});
		panel.Hat(BOY, {62, 16}, 2.5, pose, false, 1.3);
	}
	void FirstDrone(const Panel &panel)
	{
		panel.Air(Mix(NIGHT, LILAC, .4), NIGHT);
		for(int star = 0; star < 22; star++)
			panel.pen.Dot(Scatter(star, {4, 70}, {150, 150}), .9, .9, Fade(WHITE, .8));
		panel.Thing({84, 84}, 2.5, [&] { DrawDrone(panel.pen, Symbol::circle, 1); });
		panel.Hills(66, Mix(LEAF_DARK, NIGHT, .55));
		panel.Hills(34, Mix(LEAF_DARK, NIGHT, .35));
		Fence(panel, -4, 400);
	}
	void LampFalls(const Panel &panel)
	{
		panel.Air(Mix(NIGHT, LILAC, .3), NIGHT);
		panel.Hills(38, Mix(LEAF_DARK, NIGHT, .3));
		panel.pen.Shape({{74, 150}, {86, 150}, {146, 6}, {12, 6}}, 4).Flat(Fade(LIGHT, .26));
		panel.Someone(
			FARMER, {38, 12}, 1.8, {.near_hand = {.6, -.4}}, {.brows = -.7, .smile = -.5, .look = {.8, -1.2}});
		panel.Someone(WOMAN, {84, 8}, 1.8, {.near_hand = {.6, -.4}}, {.brows = -.7, .smile = -.5, .look = {.8, -1.2}});
		panel.Someone(NEIGHBOUR, {124, 12}, 1.8, {.near_hand = {.6, -.4}},
			{.brows = -.7, .smile = -.5, .look = {.8, -1.2}}, true);
		Basket(panel.pen, {57, 38}, 1.1, LILAC);
		Basket(panel.pen, {104, 38}, 1.1, ORANGE);
	}

	// It has no price.
	void Chair(Pen &pen, Point at, double size)
	{
		pen.At(at, 0, {size, size}, [&] {
			pen.Figure(
				[&] {
					for(double x : {-5., 5.})
						pen.Limb({{x, -8}, {x, 12}}, {2}).Fill(TIMBER, .6);
					pen.Rect({-6, 0}, {6, 3}, .6).Fill(Lit(TIMBER, .2), .6);
					for(double y : {6., 10.})
						pen.Rect({-5, y}, {5, y + 2}, .4).Fill(Lit(TIMBER, .2), .4);
				},
				INK_WALL, .8);
		});
	}
	void Arrives(const Panel &panel)
	{
		panel.Air(Mix(EVENING, WHITE, .4), Mix(GLASS, BLUE, .35));
		panel.Hills(52, Mix(GRASS, STRAW, .1));
		panel.Thing({160, 40}, .95, [&] { DrawRepeater(panel.pen, RED); });
		panel.Thing({82, 104}, .92, [&] { DrawSaucer(panel.pen); });
		panel.Someone(FARMER, {48, 10}, 1.7, {.lean = -.1, .near_hand = {.8, -.1}}, HAPPY);
		Chair(panel.pen, {74, 42}, 1.4);
	}
	void Offers(const Panel &panel)
	{
		panel.Air(Mix(EVENING, WHITE, .4), Mix(GLASS, BLUE, .35));
		panel.Hills(44, Mix(GRASS, STRAW, .1));
		panel.Thing({128, 108}, .96, [&] { DrawSaucer(panel.pen); });
		for(Point at : {Point{92, 62}, Point{112, 50}, Point{132, 62}})
			DrawSymbol(panel.pen, Symbol::circle, at, 7, 1);
		panel.Someone(FARMER, {42, 10}, 2, {.near_hand = {.6, .46}}, {.smile = -.1, .look = {1, 0}, .marks = WINK});
		DrawSymbol(panel.pen, Symbol::circle, {60, 69}, 6, .4);
	}
	void Rains(const Panel &panel)
	{
		panel.Air(Mix(EVENING, WHITE, .3), Mix(GLASS, BLUE, .35));
		panel.Hills(44, Mix(GRASS, STRAW, .1));
		panel.Thing({118, 134}, .8, [&] { DrawSaucer(panel.pen); });
		for(int circle = 0; circle < 16; circle++)
			DrawSymbol(panel.pen, Symbol::circle, Scatter(circle, {8, 52}, {224, 124}), 4.4, .7);
		panel.Someone(FARMER, {40, 10}, 1.7, {.near_hand = {-.2, .9}, .far_hand = {.6, .8}},
			{.lids = -.3, .smile = -.2, .look = {1, 0}});
		panel.Someone(WOMAN, {96, 6}, 1.7, {.near_hand = {.5, .5}}, {.brows = -.5, .smile = -.2, .look = {1, .4}});
		panel.Someone(
			NEIGHBOUR, {146, 8}, 1.7, {.near_hand = {.5, .5}}, {.brows = -.5, .smile = -.2, .look = {1, .4}}, true);
		panel.Someone(
			OLD, {194, 10}, 1.7, {.near_hand = {-.2, .9}, .far_hand = {.6, .8}}, {.lids = -.3, .look = {1, 0}}, true);
		for(double x : {113., 129.})
			panel.pen.Figure(
				[&] {
					panel.pen.Shape({{x - 8, 52}, {x + 8, 52}, {x + 6, 38}, {x - 6, 38}}, 1.4)
						.Fill(Mix(STEEL, TIN, .4), 1.4);
				},
				INK, .8);
	}
	void GivesOrange(const Panel &panel)
	{
		panel.Air(Mix(ORANGE, WHITE, .5), Mix(GLASS, STRAW, .3));
		panel.Hills(34, Mix(GRASS, STRAW, .1));
		panel.Thing({150, 116}, 1, [&] { DrawSaucer(panel.pen); });
		const Pose pose{.near_hand = {.64, .84}, .far_hand = {.5, .9}, .nod = -.14};
		panel.Someone(BOY, {66, 8}, 2.9, pose, LAUGH);
		panel.Hat(BOY, {66, 8}, 2.9, pose, false, 1.3);
		DrawOrange(panel.pen, {84, 92}, 2.8);
	}
	void Examines(const Panel &panel)
	{
		Wall(panel, Mix(DARK_TIN, BLUE, .2), 30);
		panel.Thing({60, 18}, 2.1, [&] { DrawRepeater(panel.pen, RED); });
		panel.pen.Shape({{128, 146}, {150, 146}, {176, 50}, {104, 50}}, 3).Flat(Fade(LIGHT, .35));
		panel.pen.Figure(
			[&] {
				panel.pen.Shape({{126, 150}, {152, 150}, {160, 138}, {118, 138}}, 3).Fill(STEEL, 2);
			},
			INK, .9);
		panel.pen.Figure(
			[&] {
				panel.pen.Limb({{96, 62}, {118, 58}, {130, 70}}, {7, 6, 5}).Fill(STEEL, 1.4);
				for(double side : {-1., 1.})
					panel.pen.Limb({{130, 70}, {140 + side * 12, 74}, {140 + side * 9, 88}}, {4, 3}).Fill(STEEL, .8);
			},
			INK, .9);
		DrawOrange(panel.pen, {140, 88}, 2.9);
	}
	void Flares(const Panel &panel)
	{
		panel.Air(Mix(RED, ORANGE, .3), Mix(RED, INK, .35));
		for(int ray = 0; ray < 16; ray++)
			panel.pen
				.Shape({{140, 100}, Point{140, 100} + Turn({240, 0}, ray * .393),
						   Point{140, 100} + Turn({240, 0}, ray * .393 + .17)},
					.1)
				.Flat(Fade(YELLOW, .22));
		panel.Hills(40, Mix(LEAF_DARK, RED, .4));
		panel.Thing({142, 104}, 1.05, [&] { DrawSaucer(panel.pen); });
		panel.Someone(FARMER, {42, 10}, 1.9, {.near_hand = {.98, -.1}}, {.smile = .5});
		Chair(panel.pen, {94, 24}, 1.7);
	}

	// Everybody knows.
	void MetalHand(Pen &pen, Point at)
	{
		pen.At(at, 0, {1, 1}, [&] {
			pen.Figure(
				[&] {
					pen.Limb({{0, 58}, {0, 28}}, {24, 27}).Fill(STEEL, 5);
					pen.Rect({-20, 14}, {20, 33}, 7).Fill(Lit(STEEL, .15), 4);
				},
				INK, 1.3);
			DrawOrange(pen, {0, -6}, 6);
			for(Point juice : {Point{-24, -25}, Point{22, -27}, Point{0, -35}, Point{-31, -10}, Point{31, -9}})
				pen.Figure(
					[&] {
						pen.Blob(
							   {juice + Point{0, 6}, juice + Point{3, -1}, juice + Point{0, -4}, juice + Point{-3, -1}})
							.Fill(Lit(ORANGE, .2), .8);
					},
					INK, .7);
			for(double x : {-16., -5.5, 5.5, 16.})
				pen.Figure(
					[&] {
						pen.Limb({{x, 18}, {x * 1.5, 4}, {x * 1.1, -12}}, {9, 8.4, 7}).Fill(STEEL, 2);
						pen.Dot({x * 1.42, 5}, 1.7, 1.7, Inked(STEEL, .4));
					},
					INK, 1.1);
		});
	}
	void Crush(const Panel &panel)
	{
		panel.Air(Mix(RED, INK, .35), Mix(RED, INK, .7));
		for(int ray = 0; ray < 14; ray++)
			panel.pen
				.Shape({{92, 76}, Point{92, 76} + Turn({200, 0}, ray * .449),
						   Point{92, 76} + Turn({200, 0}, ray * .449 + .2)},
					.1)
				.Flat(Fade(RED, .3));
		MetalHand(panel.pen, {92, 82});
	}
	void Prints(const Panel &panel)
	{
		Wall(panel, Mix(RED, DARK_TIN, .55), 24);
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({18, 86}, {118, 148}, 6).Fill(Mix(RED, TIN, .2), 4);
				panel.pen.Rect({32, 92}, {104, 100}, 3).Fill(INK, 0);
			},
			INK, 1.2);
		for(double x : {50., 86.})
			panel.pen.Dot({x, 124}, 10, 11, WHITE).Line(INK, 1.2).Dot({x, 120}, 4.4, 5.4, INK);
		Poster(panel.pen, {68, 58}, 2.9, 0);
		panel.pen.Dot({84, 28}, 7, 5, Fade(ORANGE, .9));
	}
	void OnePoster(const Panel &panel)
	{
		Wall(panel, Mix(STRAW, TIN, .45), 40);
		Poster(panel.pen, {92, 118}, 1.7, 0);
		panel.Someone(FARMER, {34, 20}, 1.9, {.near_hand = {.6, .2}}, LAUGH);
		panel.Someone(WOMAN, {146, 20}, 1.9, {.near_hand = {.6, .2}}, LAUGH, true);
		panel.pen.Figure([&] { panel.pen.Rect({40, 12}, {142, 36}, 3).Fill(TIMBER, 3); }, INK_WALL, 1);
		panel.Someone(BOY, {92, 32}, 1.9, {.near_hand = {.6, .3}}, LAUGH);
		panel.pen.Figure([&] { panel.pen.Rect({38, 32}, {144, 40}, 3).Fill(Lit(TIMBER, .25), 2); }, INK_WALL, 1);
		for(double x : {58., 74., 122.})
			DrawOrange(panel.pen, {x, 45}, 1.7);
	}
	void TenPosters(const Panel &panel)
	{
		Wall(panel, Mix(STRAW, TIN, .45), 40);
		for(int i = 0; i < 12; i++)
			Poster(panel.pen, {16. + i % 4 * 27, 134. - i / 4 * 32}, 1.15, 0);
		panel.Someone(FARMER, {32, 12}, 1.9, {.near_hand = {-.7, -.5}},
			{.lids = .2, .brows = -.6, .smile = -.5, .look = {.4, 1}});
		panel.Someone(WOMAN, {82, 12}, 1.9, Idle(0), {.lids = .3, .brows = -.5, .smile = -.5, .look = {.4, 1}}, true);
		DrawOrange(panel.pen, {15, 44}, 1.6);
	}
	void Square(const Panel &panel)
	{
		panel.Air(Mix(GREY_SKY, WHITE, .4), GREY_SKY);
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({-5, 46}, {panel.wide + 5, 122}, 0).Fill(Mix(PLASTER, STONE, .4), 4);
			},
			INK_WALL, 1);
		for(int i = 0; i < 26; i++)
			Poster(panel.pen, {12. + i % 13 * 22.4, 104. - i / 13 * 34}, 1, 0);
		panel.pen.Rect({-5, -5}, {panel.wide + 5, 46}, 0).Flat(Mix(SAND, STONE, .4));
		Crowd(panel, 14, 1.5, 9, {}, false, true);
		panel.Someone(FARMER, {70, -2}, 1.8, Idle(0), {.lids = .1, .brows = -.5, .smile = -.3, .look = {2.4, 0}});
		panel.Someone(
			WOMAN, {196, -2}, 1.8, Idle(.4), {.lids = .1, .brows = -.5, .smile = -.3, .look = {2.4, 0}}, true);
	}
	void Carry(const Panel &panel)
	{
		panel.Air(Mix(GREY_SKY, WHITE, .3), GREY_SKY);
		panel.pen.Rect({-5, -5}, {panel.wide + 5, 60}, 0).Flat(Mix(SAND, STONE, .4));
		for(int i = 0; i < 6; i++)
			Poster(panel.pen, {14. + i * 27, 110}, 1.15, 0);
		Crowd(panel, 10, 1.6, 4, DULL, true);
		panel.pen.Figure([&] { panel.pen.Limb({{4, 76}, {100, 78}}, {9, 7}).Fill(BARK, 2); }, INK_WALL, .9);
		panel.pen.Figure([&] { DrawCrown(panel.pen, {126, 80}, 33, 21); }, INK_LEAF, .9);
		for(int fruit = 0; fruit < 6; fruit++)
			DrawOrange(panel.pen, Scatter(fruit, {104, 68}, {148, 94}), 1.2);
	}
	void Alone(const Panel &panel)
	{
		panel.Air(Mix(EVENING, LILAC, .4), Mix(LILAC, BLUE, .5));
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({-5, 40}, {panel.wide + 5, 130}, 0).Fill(Mix(PLASTER, LILAC, .4), 4);
			},
			INK_WALL, 1);
		for(int i = 0; i < 14; i++)
			Poster(panel.pen, {13. + i % 7 * 24, 108. - i / 7 * 38}, 1.05, 0);
		panel.pen.Rect({-5, -5}, {panel.wide + 5, 40}, 0).Flat(Mix(SAND, LILAC, .3));
		panel.Someone(GRANNY, {80, 12}, 1.8, {.near_hand = {.6, .3}}, {.brows = -.4, .smile = -.2, .look = {.4, 1}});
	}

	struct Drawn
	{
		const char *page;
		int panel;
		Scene scene;
	};
	const Drawn PANELS[]{{"sheeple-life", 1, Morning}, {"sheeple-life", 2, TakesCircle},
		{"sheeple-life", 3, [](const Panel &panel) { AtVendor(panel, 0); }}, {"sheeple-life", 4, Reads},
		{"sheeple-life", 5, BoxInBox}, {"sheeple-life", 6, EatsBlank}, {"sheeple-life", 7, Asleep},
		{"interesting-discovery", 1, Valley}, {"interesting-discovery", 2, Plums}, {"interesting-discovery", 3, Bites},
		{"interesting-discovery", 4, Thinks}, {"interesting-discovery", 5, Glows},
		{"interesting-discovery", 6, FirstDrone}, {"interesting-discovery", 7, LampFalls},
		{"offer-rejected", 1, Arrives}, {"offer-rejected", 2, Offers}, {"offer-rejected", 3, Rains},
		{"offer-rejected", 4, GivesOrange}, {"offer-rejected", 5, Examines}, {"offer-rejected", 6, Flares},
		{"orange-crush", 1, Crush}, {"orange-crush", 2, Prints}, {"orange-crush", 3, OnePoster},
		{"orange-crush", 4, TenPosters}, {"orange-crush", 5, Square}, {"orange-crush", 6, Carry},
		{"orange-crush", 7, Alone}};
	constexpr double WIDTHS[]{301, 113, 206, 173, 134, 155, 153, 289, 166, 166, 181, 127, 155, 153, 195, 194, 232, 208,
		187, 227, 183, 136, 181, 112, 292, 161, 168};

	// The teaser's face fills the dark.
	void DrawDarkFace(Pen &pen, int flicker)
	{
		pen.Rect({-165, -95}, {165, 95}, 0).Flat(Mix(NIGHT, INK, .6));
		pen.Glow({0, 0}, 190, 120, Fade(BLUE, .34 + flicker % 3 * .07));
		pen.At({0, -62}, 0, {3.2, 3.2}, [&] { DrawCube(pen); });
		pen.Rect({-165, -95}, {165, 95}, 0).Flat(Fade(Mix(NIGHT, INK, .7), .42 - flicker % 3 * .08));
		for(int line = 0; line < 12; line++)
			pen.Rect({-165, -88. + line * 15 + flicker * 2 % 7}, {165, -86.4 + line * 15 + flicker * 2 % 7}, 0)
				.Flat(Fade(GLASS, .07 + (line + flicker) % 4 * .03));
		pen.Glow({0, 0}, 320, 200, Fade(INK, 0));
	}
}

void PaintFamily(Album &album)
{
	album.Into("comic-all");
	const auto panel = [](Pen &pen, double wide, Scene scene) {
		const Panel drawn{pen, wide};
		scene(drawn);
		drawn.Frame();
	};
	for(size_t i = 0; i < std::size(PANELS); i++)
		album.Flat(std::string(PANELS[i].page) + "/panel" + std::to_string(PANELS[i].panel) + ".png",
			[=](Pen &pen, Point size) {
				pen.At({0, -HIGH}, 0, {1, 1}, [&] { panel(pen, size.x, PANELS[i].scene); });
			});
	// A page, small: its panels in two rows.
	for(const char *page : {"sheeple-life", "interesting-discovery", "offer-rejected", "orange-crush"})
		album.Flat(std::string("thumbs/") + page + ".png", [=](Pen &pen, Point) {
			pen.Rect({0, -80}, {160, 0}, 2).Flat(PAPER);
			double x = 4, y = -38.4;
			for(size_t i = 0; i < std::size(PANELS); i++)
			{
				if(std::strcmp(PANELS[i].page, page))
					continue;
				constexpr double SMALL = .232;
				if(x + WIDTHS[i] * SMALL > 158)
				{
					x = 4;
					y = -76.6;
				}
				cairo_save(pen.cairo);
				cairo_new_path(pen.cairo);
				cairo_rectangle(pen.cairo, x, y, WIDTHS[i] * SMALL, HIGH * SMALL);
				cairo_clip(pen.cairo);
				pen.At({x, y}, 0, {SMALL, SMALL}, [&] { panel(pen, WIDTHS[i], PANELS[i].scene); });
				cairo_restore(pen.cairo);
				x += WIDTHS[i] * SMALL + 1.6;
			}
		});
	album.Into("comics");
	album.Picture("comic-back.png", {0, 0}, [](Pen &pen) {
		for(int board = 0; board < 9; board++)
		{
			const Color wood = Mix(Lit(TIMBER, .1), Dim(TIMBER, .1), board * 5 % 4 / 3.);
			pen.Rect({-322, -202. + board * 46}, {322, -157. + board * 46}, 1.4).Flat(wood);
		}
		pen.Rect({-306, -174}, {314, 164}, 2).Flat(Fade(SHADOW, .6)).Rect({-312, -168}, {312, 170}, 2).Flat(PAPER);
		for(int spot = 0; spot < 24; spot++)
			pen.Cloud(Scatter(spot, {-300, -160}, {300, 160}), 40, 16, 8).Flat(Fade(STRAW, .05));
	});

	// Light over the panels, drawn where it falls.
	album.Into("comic-effects-A");
	const auto glow = [&](const std::string &name, double x, double y, double wide, std::function<void(Pen &)> draw) {
		album.Layer(name + ".png", x, y,
			[=](Pen &pen) {
				pen.At({0, -HIGH}, 0, {1, 1}, [&] { draw(pen); });
			},
			{wide, HIGH});
	};
	for(int step = 1; step <= 4; step++)
		album.Flat("sheeple-life/panel" + std::to_string(step + 2) + ".png", [=](Pen &pen, Point size) {
			pen.At({0, -HIGH}, 0, {1, 1}, [&] {
				const Panel drawn{pen, size.x};
				AtVendor(drawn, step);
				drawn.Frame();
			});
		});
	glow("sheeple-life/panel10-glow", 0, 16, 153, [](Pen &pen) {
		pen.Glow({123, 54}, 62, 56, Fade(GLASS, .9));
		pen.Rect({105, 36}, {141, 71}, 2).Flat(Fade(WHITE, .5));
	});
	album.Sheet("interesting-discovery/boy-glow.png", {-64, -77}, [](Pen &pen, int frame) {
		const double grown = std::min(1., frame / 12.), pulse = .8 + .2 * std::sin(frame * .9);
		pen.Glow({62, 44}, 62 * grown, 70 * grown, Fade(Lit(YELLOW, .3), .75 * pulse));
		for(int ray = 0; ray < 9; ray++)
		{
			const double x = 14 + ray * 12, high = grown * (22 + (ray * 7 + frame * 3) % 17);
			pen.Limb({{x, 14}, {x + std::sin(frame * .6 + ray) * 3, 14 + high}}, {5, .8})
				.Flat(Fade(Lit(YELLOW, .5), .55));
		}
	});
	glow("interesting-discovery/panel6-glow", 0, 16, 156, [](Pen &pen) {
		pen.Glow({67, 80}, 46, 44, Fade(Lit(RED, .3), 1));
		pen.Glow({67, 80}, 15, 15, Fade(WHITE, 1));
	});
	glow("interesting-discovery/panel7-glow", 0, 0, 153, [](Pen &pen) {
		pen.Shape({{74, 150}, {86, 150}, {148, 18}, {8, 18}}, 5).Flat(Fade(LIGHT, .6));
		pen.Glow({80, 138}, 50, 26, Fade(WHITE, .9));
	});
	const auto saucer_light = [](Point at, double size) {
		return [=](Pen &pen) {
			pen.Glow(at, 58 * size, 44 * size, Fade(Lit(RED, .25), .9));
			for(int lamp = 0; lamp < 9; lamp++)
			{
				const double turn = PI + (lamp + .5) * PI / 9;
				pen.Glow(at + Point{std::cos(turn) * 54, -4 + std::sin(turn) * 18} * size, 10 * size, 9 * size,
					Fade(YELLOW, 1));
			}
		};
	};
	const auto circles = [](std::vector<Point> places, double size) {
		return [=](Pen &pen) {
			for(Point at : places)
				pen.Glow(at, size * 2.6, size * 2.6, Fade(Lit(RED, .4), .9));
		};
	};
	glow("offer-rejected/panel1-bossglow", 22, 5, 195, saucer_light({82, 104}, .92));
	glow("offer-rejected/panel1-machineglow", 114, 64, 195, [](Pen &pen) {
		pen.Glow({150, 56}, 38, 38, Fade(Lit(RED, .3), .9));
	});
	glow("offer-rejected/panel2-bossglow", 68, 1, 194, saucer_light({128, 108}, .96));
	glow("offer-rejected/panel2-symbolsglow", 52, 56, 194, circles({{92, 62}, {112, 50}, {132, 62}}, 9));
	glow("offer-rejected/panel3-bossglow", 58, 0, 232, saucer_light({118, 134}, .8));
	std::vector<Point> rain;
	for(int circle = 0; circle < 16; circle++)
		rain.push_back(Scatter(circle, {8, 52}, {224, 124}));
	glow("offer-rejected/panel3-symbolsglow", 16, 16, 232, circles(rain, 6));
	glow("offer-rejected/panel5-machineglow", 66, 0, 187, [](Pen &pen) {
		pen.Glow({140, 92}, 46, 54, Fade(LIGHT, .9));
		pen.Glow({139, 140}, 26, 18, Fade(WHITE, .9));
	});
	glow("offer-rejected/panel6-bossglow", 62, 0, 227, [=](Pen &pen) {
		saucer_light({142, 104}, 1.05)(pen);
		pen.Glow({142, 100}, 78, 58, Fade(RED, .8));
	});
	glow("orange-crush/panel1-hand", 32, 12, 183, [](Pen &pen) { MetalHand(pen, {92, 82}); });
	glow("orange-crush/panel1-bossglow", 32, 28, 183, [](Pen &pen) {
		pen.Glow({92, 80}, 59, 44, Fade(Lit(RED, .2), .9));
	});
	glow("orange-crush/panel7-questionmark", 70, 6, 168, [](Pen &pen) {
		pen.Glow({90, 123}, 19, 24, Fade(YELLOW, .8));
		Letter(pen, '?', {81, 106}, 34, 6.4).Flat(WHITE);
	});

	// The gallery: a time line with a place for each page.
	album.Into("third");
	album.Picture("question-mark.png", {0, 0}, [](Pen &pen) {
		pen.Figure([&] { pen.Rect({-48, -28}, {48, 28}, 2).Fill(PAPER, 2); }, INK_WALL, .8);
		Letter(pen, '?', {-12, -20}, 40, 7).Flat(Mix(TIMBER, PAPER, .3));
	});
	const auto rail = [](Pen &pen, double from, double to) {
		pen.Rect({from, -3}, {to, 3}, .01)
			.Flat(INK)
			.Rect({from, -2}, {to, 2}, .01)
			.Flat(Lit(TIMBER, .2))
			.Rect({from, .6}, {to, 1.4}, .01)
			.Flat(Lit(TIMBER, .6));
	};
	for(const bool right : {false, true})
		album.Picture(right ? "right-cap.png" : "left-cap.png", {0, 0}, [=](Pen &pen) {
			rail(pen, right ? -7 : -1, right ? 1 : 7);
			pen.Figure([&] { pen.Oval({right ? 0. : -.4, 0}, 4.4, 6.6).Fill(STRAW, 1.4).Shine(.9, .5); }, INK, .8);
		});
	for(int kind = 1; kind <= 3; kind++)
		album.Picture("middle-" + std::to_string(kind) + ".png", {0, 0}, [=](Pen &pen) {
			rail(pen, -16, 16);
			if(kind == 2)
				pen.Figure([&] { pen.Oval({0, 0}, 4, 4).Fill(ORANGE, 1); }, INK, .7);
			if(kind == 3)
				for(double side : {-1., 1.})
					pen.Figure(
						[&] {
							pen.Blob({{0, 2}, {side * 4, 7}, {side * 8, 6}, {side * 4, 2}})
								.Fill(side < 0 ? LEAF_LIGHT : LEAF, .7);
						},
						INK_LEAF, .6);
		});
	album.Picture("divider-big.png", {0, 0}, [](Pen &pen) {
		pen.Figure([&] { pen.Limb({{0, -15}, {0, 15}}, {3.4}).Fill(TILE_RED, .9); }, INK, .7);
	});

	// The teaser.
	album.Into("cutframes-all");
	for(int flicker = 1; flicker <= 6; flicker++)
		album.Picture("square-boss-cutframe-" + std::to_string(flicker) + ".png", {0, 0},
			[=](Pen &pen) { DrawDarkFace(pen, flicker == 6 ? 3 : flicker); });
	for(int step = 1; step <= 6; step++)
		album.Flat("square-boss-haha-" + std::to_string(step) + ".png", [](Pen &pen, Point size) {
			const Point middle{size.x / 2, -size.y / 2}, half{size.x / 2 - .8, size.y / 2 - .6};
			pen.Rect(middle - half, middle + half, std::min(4., half.y)).Flat(Mix(GLASS, WHITE, .35));
			if(size.y > 8)
			{
				pen.Rect(middle - half + Point{3, 2.4}, middle + half - Point{3, 2.4}, 2)
					.Flat(Mix(BLUE, INK, .6))
					.Inside([&] {
						for(double x = 0; x < size.x; x += 9)
							pen.Shape({{x, -1}, {x + 9, -1}, {x + 4.5, -size.y * .46}}, .4)
								.Flat(WHITE)
								.Shape({{x + 4, -size.y + 1}, {x + 13, -size.y + 1}, {x + 8.5, -size.y * .56}}, .4)
								.Flat(WHITE);
					});
			}
		});
	for(const bool right : {false, true})
		album.Flat(right ? "eye-right.png" : "eye-left.png", [right](Pen &pen, Point) {
			pen.At({right ? 52. : 0, 0}, 0, {right ? -1. : 1, 1}, [&] {
				pen.Glow({26, -15}, 26, 14, Fade(GLASS, .6));
				pen.Shape({{3, -3}, {49, -12}, {47, -26}, {8, -25}}, 4).Flat(Mix(GLASS, WHITE, .35)).Inside([&] {
					pen.Rect({22, -24}, {37, -9}, 3)
						.Flat(Mix(BLUE, INK, .4))
						.Rect({26.4, -20.6}, {33.4, -13}, 1.4)
						.Flat(INK)
						.Rect({24, -13.6}, {28, -10.4}, .8)
						.Flat(WHITE);
				});
			});
		});
}
