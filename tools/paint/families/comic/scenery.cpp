// Who and what appears on more than one page of the comic book.

#include "animals.h"
#include "comic.h"
#include "things.h"

#include <algorithm>

namespace {
	// Taking the person by value matters: the caller's template, such as GUY or GIRL, keeps its
	// own colours, and whatever is not one of these three colours comes through unchanged.
	Person Dressed(Person person, Color top, Color bottom, Color curls)
	{
		person.top = top;
		person.bottom = bottom;
		person.curls = curls;
		return person;
	}
}
const Person FARMER = Dressed(GUY, Mix(LEAF, TIN, .2), BARK, HAIR_BROWN),
			 WOMAN = Dressed(GIRL, Mix(ORANGE, STRAW, .4), WHITE, HAIR_BROWN),
			 NEIGHBOUR = Dressed(GIRL, Mix(BLUE, TIN, .3), WHITE, HAIR_BLACK),
			 BOY = Dressed(TOT, Mix(RED, TIN, .3), DENIM, HAIR_BROWN), OLD = Dressed(GUY, LILAC, DARK_TIN, HAIR_GREY);
// Built in a lambda that runs at once, so that the copy of TILLWICK can be altered in two places
// and still end up const.
const Person STAR = [] {
	Person star = TILLWICK;
	star.shoes = WHITE;
	star.bottom = Lit(DENIM, .35);
	return star;
}();

// The panel.

void Panel::Air(Color low, Color high) const { pen.Air(0, HIGH, {{0, low}, {1, high}}); }

// The ridge waves around the horizon rather than lying on it: for 84 its points are at 76, 89, 79,
// 91 and 78. The blob starts and ends 30 outside the panel and 20 below it, so that its rounded
// ends stay out of sight.
void Panel::Hills(double horizon, Color color) const
{
	pen.Blob({{-30, -20}, {-30, horizon - 8}, {wide * .2, horizon + 5}, {wide * .5, horizon - 5},
				 {wide * .78, horizon + 7}, {wide + 30, horizon - 6}, {wide + 30, -20}})
		.Flat(color);
}

// Each ray is a wedge that fills .44 of its share of the circle and leaves the rest open. With a
// count of 12 the share is 30 degrees, so a ray is 13.2 degrees wide and the gap after it 16.8.
void Panel::Rays(Point middle, double reach, int count, Color color) const
{
	const double turn = 2 * PI / count;
	for(int ray = 0; ray < count; ray++)
		pen.Shape({middle, middle + Turn({reach, 0}, ray * turn), middle + Turn({reach, 0}, (ray + .44) * turn)}, .1)
			.Flat(color);
}

// The lowest stars may be at 70, beneath the ridge of the far hills, so stars have to be drawn
// before the hills that hide them, as Garden does.
void Panel::Stars(int count) const
{
	for(int star = 0; star < count; star++)
		pen.Dot(Scatter(star, {4, 70}, {wide - 4, 150}), .9, .9, Fade(WHITE, .8));
}

// The pose is a copy because the face is written into it, and whatever face the caller's pose held
// is ignored. The shadow comes first so that the feet stand on it. Facing left is a negative
// horizontal scale around `at`, so the place itself does not move.
void Panel::Someone(const Person &person, Point at, double size, Pose pose, const Face &face, bool left) const
{
	pose.face = face;
	pen.Shadow(at, 11 * size, 3.6 * size, .7);
	pen.At(at, 0, {left ? -size : size, size}, [&] { DrawPerson(pen, person, pose); });
}

// Uses the same placing and mirroring as Someone, so `draw` can work in the person's own units,
// but casts no shadow.
void Panel::Thing(Point at, double size, const Draw &draw, bool left) const
{
	pen.At(at, 0, {left ? -size : size, size}, draw);
}

// Goes on after Someone and must be given the same person, place, size, pose and side, or the hat
// leaves the head. `larger` scales the hat around its own origin on the head, so a bigger hat does
// not shift.
void Panel::Hat(const Person &person, Point at, double size, const Pose &pose, bool left, double larger) const
{
	// The anchor is in the person's own units, neither scaled nor mirrored. The outer At below
	// does both, so multiplying by size here would apply it twice.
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

void Panel::Boy(Point at, double size, const Pose &pose, const Face &face, bool left) const
{
	Someone(BOY, at, size, pose, face, left);
	Hat(BOY, at, size, pose, left, 1.3);
}

// Spreads people evenly, each in the middle of an equal share: five on a width of 200 stand at 20,
// 60, 100, 140 and 180. Those standing still get every second one raised by 3 and a different idle
// moment each, while walkers keep to one line and one step.
void Panel::Crowd(double y, double size, int count, const Face &face, bool step) const
{
	static const Person *const PEOPLE[]{&GUY, &GIRL, &OFFICE_MAN, &GUY, &GIRL};
	for(int i = 0; i < count; i++)
		Someone(*PEOPLE[i % 5], {(i + .5) * wide / count, y + i % 2 * 3 * !step}, size,
			step ? Walk(.1, PLOD) : Idle(i * .3), face);
}

Pen &Panel::Rim() const
{
	std::vector<Point> rim;
	// A side leaves out its end point, since the next side starts there. Four sides of six give 24
	// points without a doubled corner.
	const auto side = [&](Point from, Point to) {
		for(int i = 0; i < 6; i++)
			rim.push_back(
				Between(from, to, i / 6.) + Point{std::sin(i * 2.3 + from.x) * .7, std::cos(i * 1.9 + from.y) * .7});
	};
	side({1.8, 1.8}, {wide - 1.8, 1.8});
	side({wide - 1.8, 1.8}, {wide - 1.8, HIGH - 1.8});
	side({wide - 1.8, HIGH - 1.8}, {1.8, HIGH - 1.8});
	side({1.8, HIGH - 1.8}, {1.8, 1.8});
	return pen.Shape(rim, 1);
}

// The line comes after the scene so that nothing in the scene covers it. The rim is made anew for
// it, because the scene has been drawing with the same pen in between.
void Panel::Paint(const Scene &scene) const
{
	Rim().Show([&] { scene(*this); });
	Rim().Line(INK, 2.8);
}

void Panel::PaintOver(const Scene &scene) const
{
	Rim().Show([&] { scene(*this); });
	// With DEST_OUT the stroke takes away what is already there, so the rim becomes transparent
	// where Paint would leave ink. Only the opacity of INK counts here, not its colour.
	cairo_set_operator(pen.cairo, CAIRO_OPERATOR_DEST_OUT);
	Rim().Line(INK, 2.8);
	// The operator stays set on the shared cairo context, so without this line whatever is drawn
	// next would erase as well.
	cairo_set_operator(pen.cairo, CAIRO_OPERATOR_OVER);
}

// The scene is only painted later, so the lambda captures by value; references to the parameters
// would be dangling by then.
Scene Light(Point at, double rx, double ry, Color color)
{
	return [=](const Panel &panel) { panel.pen.Glow(at, rx, ry, color); };
}

Scene Lights(const std::vector<Point> &places, double size, Color color)
{
	// The whole list of places is copied into the scene, so the caller's vector may be gone when
	// it is painted.
	return [=](const Panel &panel) {
		for(Point at : places)
			panel.pen.Glow(at, size, size, color);
	};
}

// Turns a drawing that needs only a pen into a Scene. The drawing gets no panel and so cannot
// adapt to its width.
Scene Solid(const std::function<void(Pen &)> &draw)
{
	return [=](const Panel &panel) { draw(panel.pen); };
}

// Scenery.

void Wall(const Panel &panel, Color color, double floor)
{
	panel.pen.Rect({-5, -5}, {panel.wide + 5, HIGH + 5}, 0).Flat(color);
	for(double x = 8; x < panel.wide; x += 22)
		panel.pen.Rect({x, floor}, {x + 3, HIGH}, 0).Flat(Lit(color, .16));
	// The floor is laid after the stripes, and the skirting board last, from 1.6 below the edge to
	// 2 above it, so that it covers the seam where wall and floor meet.
	panel.Ground(floor, Dim(TIMBER, .05));
	panel.pen.Rect({-5, floor - 1.6}, {panel.wide + 5, floor + 2}, 0).Flat(Dim(TIMBER, .3));
}

void Picket(Pen &pen, Point at, double size, double turn)
{
	pen.At(at, turn, {size, size}, [&] {
		pen.Figure(
			[&] {
				pen.Shape({{-4, 0}, {4, 0}, {4, 19}, {0, 24}, {-4, 19}}, 1).Fill(Lit(TIMBER, .35), 1.2);
			},
			INK_WALL, .7);
	});
}

// Pickets stand every 13, and those within 15 of the gap are left out. A gap at 100 drops the ones
// at 95 and 108 and keeps 82 and 121. A gap far outside the panel leaves the fence whole.
void Fence(const Panel &panel, double y, double gap)
{
	for(double x = 4; x < panel.wide; x += 13)
		if(std::abs(x - gap) > 15)
			Picket(panel.pen, {x, y}, 1);
}

// The origin is the middle of the doorstep, and y grows upward: the walls reach 42 and the roof
// 68, before scaling. Garden relies on these measures when it lays snow or night over the house.
void House(Pen &pen, Point at, double size)
{
	pen.At(at, 0, {size, size}, [&] {
		pen.Figure(
			[&] {
				pen.Rect({-28, 0}, {28, 42}, 1).Fill(PLASTER, 3);
				pen.Shape({{-36, 40}, {0, 68}, {36, 40}}, 2).Fill(TILE_RED, 3);
				pen.Rect({-18, 12}, {-6, 26}, 1).Fill(GLASS, 1);
			},
			INK_WALL, .9);
		pen.Figure(
			[&] {
				pen.Rect({4, 0}, {19, 29}, 2).Fill(Mix(LEAF, TIN, .2), 1.4).Dot({7.4, 13}, 1.2, 1.2, STRAW);
			},
			INK_WALL, .7);
	});
}

// Paints from back to front: sky, stars, far hills, near hills, house, fence, ground. What belongs
// to one hour is slipped in right after the thing it changes, so moving a step changes what covers
// what.
void Garden(const Panel &panel, Hour hour, double house, double gap)
{
	struct Mood
	{
		Color low, high, far, near;
	};
	const Mood moods[]{{Mix(STRAW, WHITE, .5), Mix(GLASS, STRAW, .25), Mix(LEAF, STRAW, .35), Mix(GRASS, STRAW, .2)},
		{Mix(PETAL, WHITE, .5), Mix(GLASS, WHITE, .3), Mix(LEAF, PETAL, .35), Mix(GRASS, WHITE, .1)},
		{Mix(ORANGE, WHITE, .6), Mix(GLASS, STRAW, .45), Mix(ORANGE, LEAF, .45), Mix(GRASS, ORANGE, .25)},
		{Mix(NIGHT, LILAC, .4), NIGHT, Mix(LEAF_DARK, NIGHT, .6), Mix(LEAF_DARK, NIGHT, .4)},
		{Mix(GLASS, WHITE, .6), Mix(BLUE, GLASS, .6), Mix(GLASS, WHITE, .5), Mix(WHITE, GLASS, .12)}};
	// The hour is used directly as an index, so the rows above must stand in the order of Hour's
	// values, and a new hour needs a row of its own.
	const Mood &mood = moods[int(hour)];
	panel.Air(mood.low, mood.high);
	if(hour == Hour::night)
		panel.Stars(26);
	panel.Hills(84, mood.far);
	panel.Hills(58, mood.near);
	House(panel.pen, {house, 50}, .95);
	// The numbers follow from the house standing at 50 with a scale of .95: its eaves are at 50 +
	// 40 * .95 = 88 and its ridge is at 114.6, just under the snow's peak of 116.
	if(hour == Hour::snow)
		panel.pen.Shape({{house - 35, 88}, {house, 116}, {house + 35, 88}, {house + 20, 94}, {house - 12, 92}}, 3)
			.Flat(WHITE);
	// A dark veil slightly larger than the house, and then the window painted again on top so that
	// it glows. The window spans 61.4 to 74.7 in the panel, which the lit 62 to 74 fits; both
	// shapes have to move along with the house.
	if(hour == Hour::night)
		panel.pen.Shape({{house - 36, 48}, {house - 36, 88}, {house, 118}, {house + 36, 88}, {house + 36, 48}}, 1)
			.Flat(Fade(NIGHT, .62))
			.Rect({house - 17, 62}, {house - 6, 74}, 1)
			.Flat(Lit(YELLOW, .3));
	Fence(panel, 44, gap);
	// The pickets run from 44 to 68, so this band darkens the full fence.
	if(hour == Hour::night)
		panel.pen.Rect({-5, 44}, {panel.wide + 5, 69}, 0).Flat(Fade(NIGHT, .45));
	// Laid last and 2 above the feet of the pickets, so that the fence stands in the grass.
	panel.Ground(46, mood.near);
}

// The window is measured from the right edge and the stove from the left, so a wider panel only
// gains bare wall between them. The candle changes nothing but the colours outside the window.
void Kitchen(const Panel &panel, bool candle)
{
	Pen &pen = panel.pen;
	Wall(panel, Mix(STRAW, TIN, .45), 30);
	pen.Figure([&] { pen.Rect({panel.wide - 56, 72}, {panel.wide - 16, 122}, 2).Fill(TIMBER, 2); }, INK_WALL, .9);
	pen.Rect({panel.wide - 52, 76}, {panel.wide - 20, 118}, 1)
		.Flat(candle ? Mix(EVENING, LILAC, .5) : Mix(GLASS, WHITE, .2))
		.Inside([&] {
			pen.Dot({panel.wide - 40, 72}, 20, 14, candle ? Mix(LEAF_DARK, LILAC, .4) : GRASS_DARK);
		})
		.Stroke({{panel.wide - 36, 76}, {panel.wide - 36, 118}}, TIMBER, 2);
	pen.Figure(
		[&] {
			pen.Rect({6, 20}, {50, 56}, 3).Fill(DARK_TIN, 3);
			pen.Rect({14, 26}, {40, 44}, 3).Fill(Mix(ORANGE, RED, .4), 0);
			pen.Rect({3, 54}, {53, 59}, 1).Fill(Lit(DARK_TIN, .2), 1);
		},
		INK_WALL, .9);
	pen.Stroke({{14, 35}, {40, 35}}, DARK_TIN, 2).Stroke({{27, 26}, {27, 44}}, DARK_TIN, 2);
	// 59 is the top of the stove plate drawn above, so the pot stands on it.
	SoupPot(pen, {28, 59}, 1.5);
}

Point Roof(const Panel &panel, double y, double high, int tower)
{
	return {(tower + .06) * panel.wide / 9.2, y + high * (.55 + (tower * 7 + 3) % 10 * .05)};
}

// Ten towers on 9.2 shares, the first starting at -.4, so that the row runs off both edges. The
// tops come from Roof, so anything placed with Roof stands on its tower.
void Towers(const Panel &panel, double y, double high, Color light)
{
	for(int tower = 0; tower < 10; tower++)
	{
		const double wide = panel.wide / 9.2, x = (tower - .4) * wide, top = Roof(panel, y, high, tower).y;
		const Color wall = Mix(TOWN, NIGHT, .45 + tower % 3 * .1);
		panel.pen.Rect({x, y - 60}, {x + wide * .92, top}, .6).Flat(wall);
		panel.pen.Rect({x + wide * .62, y - 60}, {x + wide * .92, top}, .6).Flat(Inked(wall, .2));
		// Two columns of seven windows: the remainder picks the column, the whole-number half
		// picks the row. Every fourth one stays dark, and the tower number shifts which; in tower
		// 0 these are lamps 0, 4, 8 and 12.
		for(int lamp = 0; lamp < 14; lamp++)
			if((lamp * 5 + tower * 3) % 4)
				panel.pen
					.Rect({x + 3 + lamp % 2 * wide * .3, top - 8 - lamp / 2 * 8.},
						{x + 6.4 + lamp % 2 * wide * .3, top - 4.6 - lamp / 2 * 8.}, .2)
					.Flat(light);
	}
}

// `step` raises the top of the platform above the stage floor. `cone` is the strength of the
// light: it scales the opacity of the beam, and at 0 the lamp's opening turns dark too. The beam
// ends 4 below the platform's top, so the platform is painted after it.
void Stage(const Panel &panel, double x, double step, double cone)
{
	Pen &pen = panel.pen;
	panel.Air(Mix(NIGHT, BLUE, .2), Mix(NIGHT, INK, .35));
	panel.Ground(STAGE_FLOOR + 6, Mix(TOWN, NIGHT, .5));
	pen.Shape({{x - 9, 140}, {x + 9, 140}, {x + 46, STAGE_FLOOR + step - 4}, {x - 46, STAGE_FLOOR + step - 4}}, 3)
		.Flat(Fade(Mix(GLASS, WHITE, .4), .3 * cone));
	pen.Figure(
		[&] {
			pen.Shape({{x - 13, 137}, {x + 13, 137}, {x + 7, 150}, {x - 7, 150}}, 2).Fill(STEEL, 2);
		},
		INK, .9);
	pen.Dot({x, 137}, 11, 2.4, cone > 0 ? WHITE : DARK_TIN);
	pen.Figure(
		[&] {
			pen.Rect({x - 32, STAGE_FLOOR - 4}, {x + 32, STAGE_FLOOR + step}, 2).Fill(Mix(BLUE, NIGHT, .3), 4);
			pen.Rect({x - 34, STAGE_FLOOR + step - 5}, {x + 34, STAGE_FLOOR + step + 1}, 1.6).Fill(WHITE, .8);
		},
		INK, 1);
}

// What everybody in a box sees: green hills, and one tree with a bent top.
void View(const Panel &panel, double from, double to, double low, double high)
{
	Pen &pen = panel.pen;
	const double wide = to - from, tall = high - low;
	pen.Rect({from, low}, {to, high}, 2).Flat(Mix(GLASS, WHITE, .35)).Inside([&] {
		pen.Dot({from + wide * .3, low + tall * .1}, wide * .5, tall * .4, GRASS_LIGHT)
			.Dot({from + wide * .8, low}, wide * .5, tall * .42, GRASS);
		// Places across use the width, but the tree's own measures use only the height, so a wide
		// window moves the tree without stretching it.
		const Point foot{from + wide * .68, low + tall * .32};
		pen.Limb({foot, foot + Point{0, tall * .26}, foot + Point{tall * .09, tall * .4}}, {tall * .05, tall * .035})
			.Flat(BARK);
		pen.Cloud(foot + Point{tall * .12, tall * .42}, tall * .15, tall * .13, 7).Flat(LEAF);
	});
}

// One layer of a landscape that repeats every ROLLS. Layer 0 is the sky and fills everything; the
// others leave their upper part empty so that the layers behind show through.
void RollingView(Pen &pen, int layer)
{
	if(layer == 0)
	{
		pen.Rect({-2, -2}, {ROLLS + 2, 152}, 0).Flat(Mix(GLASS, WHITE, .35)).Dot({36, 122}, 12, 12, Lit(YELLOW, .5));
		return;
	}
	// Each layer is drawn three times, one period apart, so that whatever sticks out over one edge
	// comes in at the other and the joint does not show.
	for(double x : {-ROLLS, 0., ROLLS})
		if(layer == 1)
			pen.Dot({x + 30, 30}, 62, 50, Mix(GRASS_LIGHT, GLASS, .45))
				.Dot({x + 108, 26}, 58, 42, Mix(GRASS_LIGHT, GLASS, .45));
		else if(layer == 2)
		{
			pen.Dot({x + 10, 16}, 60, 42, GRASS_LIGHT).Dot({x + 90, 18}, 70, 34, GRASS_LIGHT);
			// Twelve pickets on exactly one period keep their spacing across the joint.
			for(int picket = 0; picket < 12; picket++)
				Picket(pen, {x + 6.6 + picket * ROLLS / 12, 46}, .62);
		}
		else
		{
			const Point foot{x + 116, 44};
			pen.Limb({foot, foot + Point{0, 38}, foot + Point{13, 58}}, {8, 6}).Flat(BARK);
			pen.Cloud(foot + Point{17, 62}, 22, 19, 7).Flat(LEAF);
			// The grass reaches 50 and comes after the tree, whose foot at 44 it hides.
			pen.Rect({x - 1, -2}, {x + ROLLS + 1, 50}, 0).Flat(GRASS);
		}
}

void GlassBox(const Panel &panel, double from, double to, double light)
{
	Pen &pen = panel.pen;
	pen.Rect({from, 20}, {to, 140}, 3).Flat(Mix(NIGHT, BLUE, .3));
	View(panel, from + 8, to - 8, 36, 132);
	// The darkness is what is missing from full light: .25 of light lays a cover of .75 over the
	// view. The belt and the frame are drawn afterwards and keep their brightness.
	if(light < 1)
		pen.Rect({from + 8, 36}, {to - 8, 132}, 2).Flat(Fade(Mix(NIGHT, INK, .3), 1 - light));
	pen.Rect({from, 14}, {to, 34}, 3).Flat(Mix(DARK_TIN, NIGHT, .2));
	pen.Rect({from + 4, 24}, {to - 4, 33}, 4).Flat(STEEL).Inside([&] {
		for(double x = from; x < to; x += 9)
			pen.Stroke({{x, 22}, {x + 4, 35}}, Inked(STEEL, .35), 1.4);
	});
	pen.Rect({from + 2, 15}, {to - 2, 139}, 5).Line(Mix(BLUE, TIN, .2), 6).Line(Mix(BLUE, WHITE, .55), 1.4);
}

void Gate(Pen &pen, Point at, double size, bool open)
{
	pen.At(at, 0, {size, size}, [&] {
		pen.Figure(
			[&] {
				for(double x : {-24., 24.})
					pen.Rect({x - 3.4, 0}, {x + 3.4, 44}, 1)
						.Fill(TIMBER, 1.4)
						.Rect({x - 4.6, 43}, {x + 4.6, 47}, 1)
						.Fill(Lit(TIMBER, .3), 1);
			},
			INK_WALL, .8);
		// Leaves only the inner lambda, after the posts: an open gate is two posts without boards.
		if(open)
			return;
		pen.Figure(
			[&] {
				for(int board = 0; board < 5; board++)
					pen.Rect({-19. + board * 7.8, 4}, {-13. + board * 7.8, 38}, 1).Fill(Lit(TIMBER, .3), 1);
				for(double y : {10., 28.})
					pen.Rect({-20, y}, {20, y + 4}, .6).Fill(Lit(TIMBER, .1), .8);
			},
			INK_WALL, .8);
	});
}

// Things.

void DrawSheet(Pen &pen, Point at, double size, const Draw &shown)
{
	// `shown` draws in the sheet's units around its middle, on paper from -10 to 10 across and -12
	// to 13 upward. It is not cut off at the edge, so it has to stay within these.
	pen.At(at, 0, {size, size}, [&] {
		pen.Rect({-9.4, -12.6}, {10, 12}, .6).Flat(Fade(SHADOW, .3));
		pen.Figure([&] { pen.Rect({-10, -12}, {10, 13}, .6).Flat(WHITE); }, INK_WALL, .7);
		shown();
	});
}

// The bar's ends are at .73 * 1.41, about 1.03 of the radius, so they lie under the ring, which is
// drawn over them.
void CrossOut(Pen &pen, Point middle, double size)
{
	pen.Stroke({middle + Point{-.73, .73} * size, middle + Point{.73, -.73} * size}, RED, size * .243)
		.Oval(middle, size, size)
		.Line(RED, size * .243);
}

// Kind 0 is the crossed-out orange, and from 1 on the kinds are the symbols, shifted by one: kind
// 1 is the symbol with value 0.
void Poster(Pen &pen, Point at, double size, int kind)
{
	DrawSheet(pen, at, size, [&] {
		if(kind == 0)
		{
			DrawOrange(pen, {0, 1}, 1.5);
			CrossOut(pen, {0, 1}, 7.4);
		}
		else
			DrawSymbol(pen, Symbol(kind - 1), {0, 1}, 5.4, 0);
	});
}

// A machine with a slot, and what comes out of it.
void Prints(const Panel &panel, Color color, const Draw &shown)
{
	const double x = panel.wide / 2;
	Wall(panel, Mix(color, DARK_TIN, .55), 24);
	panel.pen.Figure(
		[&] {
			panel.pen.Rect({x - 50, 86}, {x + 50, 148}, 6).Fill(Mix(color, TIN, .2), 4);
			panel.pen.Rect({x - 36, 92}, {x + 36, 100}, 3).Fill(INK, 0);
		},
		INK, 1.2);
	for(double side : {-18., 18.})
		panel.pen.Dot({x + side, 124}, 10, 11, WHITE).Line(INK, 1.2).Dot({x + side, 120}, 4.4, 5.4, INK);
	// The top of the sheet is at 58 + 13 * 2.9 = 95.7, inside the slot from 92 to 100, so the
	// paper seems to hang out of it. It must come after the machine.
	DrawSheet(panel.pen, {x, 58}, 2.9, shown);
}

// The fruit is drawn before the basket, whose front then hides the lower halves.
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

// `at` is the underside of the seat, not the floor: the legs go down 8 from there and, in one
// piece, up 12 as the posts of the back.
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

void Steam(Pen &pen, Point at, double size)
{
	for(int steam = -1; steam < 2; steam++)
		pen.Curve({at + Point{steam * 5. - 2, 2} * size, at + Point{steam * 5. + 1, 10} * size,
					  at + Point{steam * 5. - 4, 18} * size, at + Point{steam * 5., 26} * size})
			.Line(Fade(WHITE, .8), 2.2 * size);
}

void SoupPot(Pen &pen, Point at, double size)
{
	pen.At(at, 0, {size, size}, [&] {
		pen.Figure([&] {
			pen.Blob({{-8, 0}, {-9.6, 6}, {-9, 13}, {9, 13}, {9.6, 6}, {8, 0}}).Fill(DARK_TIN, 2);
			pen.Oval({0, 13}, 9.4, 2.4).Fill(Mix(ORANGE, STRAW, .5), .6).Line(Lit(DARK_TIN, .3), .9);
		});
	});
	// Drawn outside the At above, so the height of the rim has to be scaled by hand.
	Steam(pen, at + Point{0, 14 * size}, size * .8);
}

void Bowl(Pen &pen, Point at, double size)
{
	pen.At(at, 0, {size, size}, [&] {
		pen.Figure([&] {
			pen.Blob({{-7, 4}, {-5, -1}, {0, -2}, {5, -1}, {7, 4}}).Fill(Mix(BLUE, WHITE, .6), 1);
			pen.Oval({0, 4}, 7, 1.9).Fill(Mix(ORANGE, STRAW, .5), .4);
		});
	});
}

// A round body with its middle at the origin. The legs go first so that the ball covers their
// upper ends, and the head goes last so that it sits in front.
void DrawBall(Pen &pen, const Face &face)
{
	pen.At({0, -31}, 0, {1, 1}, [&] {
		DrawPerson(pen, TILLWICK, {.near_foot = {-5, 0, -.5}, .far_foot = {5, 1, -.5}}, LEGS);
	});
	for(double side : {-1., 1.})
		pen.Figure([&] {
			pen.Limb({{side * 19, 7}, {side * 27, 10}}, {6, 4}).Fill(ORANGE, 1).Dot({side * 29, 11}, 3, 3, SKIN);
		});
	pen.Figure([&] {
		pen.Oval({}, 24, 22).Flat(ORANGE).Inside([&] {
			pen.Rect({-30, -30}, {30, -3}, 2).Flat(DENIM).Rect({-9, -8}, {9, 9}, 3).Flat(DENIM);
			pen.Rect({-5, -4}, {5, 4}, 1.4).Line(Lit(DENIM, .4), .7);
			for(double side : {-1., 1.})
				pen.Stroke({{side * 7, 8}, {side * 11, 24}}, DENIM, 3).Dot({side * 7, 7}, 1.2, 1.2, STRAW);
		});
		// The oval is drawn again because shade and shine must lie over the clothes as well, not
		// just over the orange.
		pen.Oval({}, 24, 22).Shade(5).Shine(3, .3);
	});
	pen.At({0, 25}, 0, {1, 1}, [&] { DrawHead(pen, TILLWICK, face); });
}

void DrawBed(Pen &pen, int flowers)
{
	pen.Figure(
		[&] {
			pen.Rect({-42, -12}, {-37, 22}, 1.6).Fill(TIMBER, 1).Rect({37, -12}, {42, 10}, 1.6).Fill(TIMBER, 1);
		},
		INK_WALL, .7);
	pen.Figure([&] {
		pen.Blob({{-38, -10}, {-37, 4}, {-20, 8}, {0, 6}, {20, 8}, {37, 3}, {38, -10}}).Fill(EARTH_WET, 2);
	});
	// The first three flowers stand at -30, -21 and -12 and lean one way; the next start at 14 and
	// lean the other, which leaves the middle free. Six fit: a seventh would be at 41, past the
	// earth that ends at 38.
	for(int flower = 0; flower < flowers; flower++)
		pen.At({flower < 3 ? -30. + flower * 9 : -13. + flower * 9, 7}, flower < 3 ? .3 : -.3, {1, 1},
			[&] { DrawFlowers(pen, flower, 1); });
}

void Puff(Pen &pen, Point at, double size, Color color)
{
	pen.Figure([&] { pen.Cloud(at, size * 1.25, size, 8).Fill(color, size * .25); }, Dim(color, .3), .7);
}

// The tail starts on the oval's middle line and is drawn first, so the oval hides its base. Both
// are the same white inside one Figure, so they read as a single shape. `half` is half the width
// and height.
void Bubble(Pen &pen, Point middle, Point half, Point mouth)
{
	pen.Figure(
		[&] {
			pen.Shape({middle + Point{-half.x * .3, 0}, middle + Point{half.x * .3, 0}, mouth}, 1).Flat(WHITE);
			pen.Oval(middle, half.x, half.y).Flat(WHITE);
		},
		INK, 1);
}

void Thought(Pen &pen, Point middle, Point half, Point head)
{
	pen.Figure(
		[&] {
			// Three dots from the head toward the lower part of the cloud, growing on the way:
			// their half widths are 2, 3.4 and 4.6.
			for(double way : {0., .28, .52})
				pen.Dot(Between(head, middle - Point{0, half.y * .6}, way), 2 + way * 5, 1.8 + way * 4, WHITE);
			pen.Cloud(middle, half.x, half.y, 11).Flat(WHITE);
		},
		INK, 1);
}

void Drop(Pen &pen, Point at, double size, Color color)
{
	pen.Figure(
		[&] {
			pen.Blob({at + Point{0, 1.5} * size, at + Point{.8, -.3} * size, at + Point{0, -1} * size,
						 at + Point{-.8, -.3} * size})
				.Fill(color, size * .2);
		},
		INK, .6);
}

void Boot(Pen &pen, Point at, double size, Color color, double turn)
{
	pen.At(at, turn, {size, size}, [&] {
		pen.Figure([&] {
			pen.Blob({{-3, 9}, {2.4, 9}, {2.4, 4}, {4.6, 3}, {6.6, 1.6}, {6, 0}, {.5, 0}, {-3, 0}, {-3.2, 4}})
				.Fill(color, 1)
				.Inside([&] {
					// The sole: a strip wider than the boot, cut to its outline by Inside, of
					// which the part below 1 shows.
					pen.Rect({-5, 1}, {8, -2}, 0).Flat(Dim(color, .45));
				});
			pen.Oval({-.3, 9}, 2.9, .9).Flat(Inked(color, .7));
		});
	});
}

void Cardboard(Pen &pen)
{
	const Color card = Mix(EARTH, STRAW, .45);
	pen.Figure([&] { pen.Limb({{8, 0}, {1, 30}}, {2}).Fill(card, .6); }, INK_WALL, .5);
	// Two nested outlines, a white margin close around the figure and a thin darker edge outside
	// it, make it look cut out of card. The prop was drawn before and so stands behind.
	pen.Figure(
		[&] {
			pen.Figure(
				[&] {
					DrawPerson(
						pen, STAR, {.near_hand = {.5, -.5}, .far_hand = {.8, .3}, .face = {.smile = 1, .mouth = .5}});
				},
				WHITE, 1.3);
		},
		Dim(card, .15), .8);
}

// Steps of 3 through five people give 0, 3, 1, 4, 2, so nobody repeats within five. The heights
// vary in the same way, by 0, 2, 4, 1 and 3 times 1.4.
void Hoes(const Panel &panel, double y, double size, int count)
{
	static const Person *const PEOPLE[]{&GUY, &GIRL, &OFFICE_MAN, &GIRL, &GUY};
	for(int i = 0; i < count; i++)
	{
		const Pose pose{.near_hand = {-.2, .95}};
		const Person &person = *PEOPLE[i * 3 % 5];
		const Point at{(i + .5) * panel.wide / count, y + i * 7 % 5 * 1.4 * size};
		// The hoe is placed in panel units, so the hand's anchor is scaled here. This holds only
		// because these people are not mirrored.
		const Point hand = at + AnchorsOf(person, pose).hand * size;
		panel.pen.At(hand, PI / 2 + (i * 5 % 7 - 3) * .05, {size, size}, [&] {
			DrawHoe(panel.pen);
			panel.pen.Figure(
				[&] {
					for(double side : {-1., 1.})
						panel.pen.Shape({{15, 0}, {18, side * 5}, {12, side * 5}}, .6).Fill(BLUE, .6);
				},
				INK, .4);
		});
		panel.Someone(person, at, size, pose, BEHIND);
	}
}

void Lamp(const Panel &panel, double x)
{
	panel.pen.Shape({{x - 12, 146}, {x + 10, 146}, {x + 36, 50}, {x - 36, 50}}, 3).Flat(Fade(LIGHT, .35));
	panel.pen.Figure(
		[&] {
			panel.pen.Shape({{x - 14, 150}, {x + 12, 150}, {x + 20, 138}, {x - 22, 138}}, 3).Fill(STEEL, 2);
		},
		INK, .9);
}

// The hat is drawn through Thing with the same place, size and side as the boy, so the hand's
// anchor fits without conversion, mirrored or not. Its two shapes are those of Panel::Hat, and a
// change to one belongs in the other.
void BareHeaded(const Panel &panel, Point at, double size, const Face &face, bool left)
{
	const Pose pose{.near_hand = {.98, .15}};
	panel.Someone(BOY, at, size, pose, face, left);
	const Point hand = AnchorsOf(BOY, pose).hand;
	panel.Thing(
		at, size,
		[&] {
			panel.pen.At(hand + Point{4, -2}, -1.1, {1, 1}, [&] {
				panel.pen.Figure([&] {
					panel.pen.Oval({0, 3.6}, 11, 2.6, -.06).Fill(STRAW, .8);
					panel.pen.Shape({{-6.2, 3}, {-4.8, 8.6}, {4.8, 8.6}, {6.2, 3}, {0, 1.8}}, 1.8).Fill(STRAW, 1);
				});
			});
		},
		left);
}

void Symbols(Pen &pen, Symbol symbol, int count, Point low, Point high, double size)
{
	for(int i = 0; i < count; i++)
		DrawSymbol(pen, symbol, Scatter(i, low, high), size, .2);
}

void Sparkle(Pen &pen, Point at, double size)
{
	pen.Glow(at, size * 1.3, size * 1.3, Fade(WHITE, .7));
	// Points at full size alternate with points at .2 in both directions, which makes a star with
	// four thin arms.
	pen.Shape({at + Point{0, 1} * size, at + Point{.2, .2} * size, at + Point{1, 0} * size, at + Point{.2, -.2} * size,
				  at + Point{0, -1} * size, at + Point{-.2, -.2} * size, at + Point{-1, 0} * size,
				  at + Point{-.2, .2} * size},
		   .2)
		.Flat(WHITE);
}

// The shape of what `draw` draws, in one colour; `without` is cut out of it.
void Silhouette(Pen &pen, Color color, const Draw &draw, const Draw &without)
{
	// The drawing goes into a group of its own, off the page, because only its opacity is wanted.
	// Each push needs its pop, or all later drawing would land in the group.
	cairo_push_group(pen.cairo);
	draw();
	cairo_pattern_t *shape = cairo_pop_group(pen.cairo);
	// A second group holds the coloured shape, so that cutting out `without` below erases from the
	// shape alone and not from the page underneath.
	cairo_push_group(pen.cairo);
	cairo_set_source_rgba(pen.cairo, color.r, color.g, color.b, color.a);
	cairo_mask(pen.cairo, shape);
	// cairo_pop_group hands over ownership of the pattern, so it has to be released here.
	cairo_pattern_destroy(shape);
	if(without)
	{
		cairo_push_group(pen.cairo);
		without();
		cairo_pop_group_to_source(pen.cairo);
		cairo_set_operator(pen.cairo, CAIRO_OPERATOR_DEST_OUT);
		cairo_paint(pen.cairo);
		cairo_set_operator(pen.cairo, CAIRO_OPERATOR_OVER);
	}
	cairo_pop_group_to_source(pen.cairo);
	cairo_paint(pen.cairo);
	// Cairo does not save the path along with a group, so remains of what `draw` or `without`
	// built could otherwise join the next shape.
	cairo_new_path(pen.cairo);
}

void Drone(const Panel &panel, Point at, double size, int facing, Symbol symbol)
{
	panel.Thing(at, size, [&] { DrawDrone(panel.pen, symbol, facing); });
}

void SquareOne(const Panel &panel, Point at, double size)
{
	panel.Thing(at, size, [&] { DrawCubeFace(panel.pen); });
}

// The foot of a tower; where a stone is missing, there is mud.
void Paving(const Panel &panel, double mud, double wide, double light)
{
	panel.Air(Mix(EVENING, TOWN, .4), Mix(TOWN, LILAC, .5));
	panel.pen.Rect({-5, 40}, {panel.wide + 5, HIGH + 5}, 0).Flat(Mix(Mix(TOWN, LILAC, .35), WHITE, light * .3));
	// The remainder of x + y by 3 varies how bright the windows are without chance: at 10 and 84
	// it is 1, which gives .5, and at 44 and 84 it is 2, which gives .65.
	for(double x = 10; x < panel.wide; x += 34)
		for(double y : {84., 116.})
			panel.pen.Rect({x, y}, {x + 16, y + 18}, 1).Flat(Fade(Lit(YELLOW, .3), .35 + std::fmod(x + y, 3) * .15));
	panel.Ground(46, Mix(Mix(CEMENT, TOWN, .4), LILAC, .2));
	for(double y : {14., 30.})
		panel.pen.Stroke({{-5, y}, {panel.wide + 5, y}}, Fade(DARK_TIN, .35), 1.2);
	for(double x = 6; x < panel.wide; x += 40)
		panel.pen.Stroke({{x, 46}, {x - 14, -4}}, Fade(DARK_TIN, .35), 1.2);
	// Drawn after the joints, so that the mud interrupts them where the stone is gone.
	panel.pen
		.Blob({{mud - wide, 12}, {mud - wide * .7, 32}, {mud, 35}, {mud + wide * .8, 31}, {mud + wide, 11}, {mud, 2}})
		.Fill(Mix(EARTH_WET, ORANGE, .22), 3);
}

void Sprout(Pen &pen, Point at, double size)
{
	pen.Figure(
		[&] {
			pen.Limb({at, at + Point{1, 8} * size, at + Point{0, 15} * size}, {1.6 * size, size}).Fill(LEAF, .4);
			for(double side : {-1., 1.})
				pen.Blob({at + Point{.6, 8} * size, at + Point{side * 4, 12} * size, at + Point{side * 7, 10} * size,
							 at + Point{side * 4, 7} * size})
					.Fill(LEAF_LIGHT, .6);
			pen.Oval(at + Point{0, 17} * size, 2.4 * size, 2.8 * size).Fill(Lit(LEAF_LIGHT, .3), .6);
		},
		INK_LEAF, .7);
}
// It turns around a point on the handle, 3 from its end, so `at` is where a hand would hold it.
void Ladle(Pen &pen, Point at, double size, double turn)
{
	pen.At(at, turn, {size, size}, [&] {
		pen.Figure(
			[&] {
				pen.Limb({{-3, 0}, {12, 0}}, {1.5}).Fill(STEEL, .5);
				pen.Blob({{11, 1}, {12, -3}, {15.4, -3.6}, {17.4, 1}}).Fill(Lit(STEEL, .3), .8);
			},
			INK, .6);
	});
}

void Notebook(Pen &pen, Point at, double size)
{
	pen.At(at, 0, {size, size}, [&] {
		pen.Figure([&] { pen.Rect({-5, -6}, {5, 6}, .6).Flat(WHITE).Rect({-5, 4.4}, {5, 6}, .4).Flat(ROSE); }, INK, .6);
		for(double y : {-3., -.6, 1.8})
			pen.Stroke({{-3, y}, {3, y}}, Fade(DARK_TIN, .5), .6);
	});
}

void Suitcase(Pen &pen, Point at, double size)
{
	pen.At(at, 0, {size, size}, [&] {
		// The same curve twice, with the thin one on top, leaves .6 of ink on either side. The
		// case drawn next hides the ends of the handle, which start 1 below its top.
		pen.Curve({{-3.4, 12}, {-2.6, 15.4}, {2.6, 15.4}, {3.4, 12}}).Line(INK, 2.4).Line(BARK, 1.2);
		pen.Figure([&] {
			pen.Rect({-11, 0}, {11, 13}, 1.6).Fill(Mix(TIMBER, STRAW, .25), 1.6);
			for(double x : {-6., 6.})
				pen.Rect({x - 1, 0}, {x + 1, 13}, .1).Flat(BARK);
		});
	});
}

// The seed of an orange that glowed.
void Seed(Pen &pen, Point at, double size)
{
	pen.Glow(at, size * 5, size * 5, Fade(Lit(ORANGE, .3), .8));
	pen.Figure(
		[&] {
			pen.Blob({at + Point{0, 1.7} * size, at + Point{1.1, -.2} * size, at + Point{0, -1.2} * size,
						 at + Point{-1.1, -.2} * size})
				.Fill(Lit(ORANGE, .35), size * .3);
		},
		INK, .6);
}
