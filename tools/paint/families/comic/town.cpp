// Pages 5 to 9: Tillwick is famous.

#include "comic.h"

#include <algorithm>

namespace {
	// Light that falls from a lamp.
	void Cone(Pen &pen, Point lamp, Point at, double wide, Color color)
	{
		// Turning the beam's direction by a quarter and scaling it gives a sideways step exactly
		// wide long. The lamp and the target must differ, because their distance is the divisor.
		const Point way = at - lamp, aside = Turn(way, PI / 2) * (wide / Length(way));
		// The far end is twice wide across and the lamp end 12 percent of that: a wide of 24 gives
		// 48 at the target and 5.76 at the lamp. The glow comes afterwards so that it covers the
		// narrow end.
		pen.Shape({lamp - aside * .12, lamp + aside * .12, at + aside, at - aside}, 2).Flat(Fade(color, .45));
		pen.Glow(lamp, 12, 12, Fade(Lit(color, .4), .9));
	}
	Scene Flashes(const std::vector<Point> &places, double size)
	{
		// The list is copied into the scene, so callers can pass a temporary one, as TownPages
		// does.
		return [=](const Panel &panel) {
			for(Point at : places)
				Sparkle(panel.pen, at, size);
		};
	}
	// The white of a whole panel.
	const Scene WHITENED = [](const Panel &panel) {
		// The right edge follows the panel's width, so one scene serves panels 321 wide on page 5
		// and on page 7. A margin of 2 stays free around it.
		panel.pen.Rect({2, 2}, {panel.wide - 2, HIGH - 2}, 1).Flat(WHITE);
	};

	// Page 5: Everybody loves Tillwick.

	const Pose DAZZLED{.near_hand = {.68, .66}, .far_hand = {.95, -.2}};
	// The overlay panel1-flashes repeats these places, 6 nearer the middle and 1 lower: {36, 66}
	// becomes {42, 65} and {272, 66} becomes {266, 65}. Move a drone and its flash together.
	constexpr Point DRONES[]{{36, 66}, {82, 106}, {228, 108}, {272, 66}};
	void Photographed(const Panel &panel)
	{
		panel.Air(Mix(GLASS, WHITE, .5), Mix(TOWN, WHITE, .3));
		SquareOne(panel, {284, 131}, .62);
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({-8, 18}, {panel.wide + 8, 118}, 0).Fill(Lit(Mix(PLASTER, STONE, .2), .2), 3);
				panel.pen.Rect({-8, 112}, {panel.wide + 8, 120}, 0).Fill(Mix(TOWN, WHITE, .4), 1);
			},
			INK_WALL, .9);
		panel.Ground(20, Mix(CEMENT, TOWN, .25));
		panel.Thing({186, 12}, 2.2, [&] { panel.pen.At({0, 6}, PI / 2, {1, 1}, [&] { DrawHoe(panel.pen); }); });
		// The two shadow overlays of this panel repeat the person, place, size and pose, so a
		// change here must be made in TownPages too or the shadows no longer fit him.
		panel.Someone(TILLWICK, {160, 10}, 2.2, DAZZLED, {.lids = 1, .smile = -.2, .mouth = .3});
		for(int i = 0; i < 4; i++)
			Drone(panel, DRONES[i], 1.3, i < 2 ? 6 : 2);
	}
	Scene ShadowOf(const Person &person, Point at, double size, const Pose &pose, double aside)
	{
		// The person is held by reference while the rest is copied. Whoever is passed must outlive
		// the scene, which the long-lived TILLWICK and STAR do; a local Person would leave it
		// dangling.
		return [=, &person](const Panel &panel) {
			const auto figure = [&](Point place, double larger) {
				panel.pen.At(place, 0, {larger, larger}, [&] { DrawPerson(panel.pen, person, pose); });
			};
			// The same figure is handed over twice: once as the shadow, moved by aside, raised by
			// 4 and a fifth larger, and once at its own place and size. For TILLWICK the sizes are
			// 2.64 and 2.2.
			Silhouette(
				panel.pen, Fade(Mix(LILAC, DUSK, .6), .6),
				[&] {
					panel.pen.Rect({3, 19}, {panel.wide - 3, HIGH - 3}, 0).Show([&] {
						figure(at + Point{aside, 4}, size * 1.2);
					});
				},
				[&] { figure(at, size); });
		};
	}
	void Scrubbed(const Panel &panel)
	{
		Wall(panel, Mix(TOWN, WHITE, .55), 30);
		panel.Ground(32, Mix(CEMENT, TOWN, .2));
		panel.pen.Blob({{-20, -20}, {-20, 22}, {30, 27}, {70, 20}, {96, 8}, {70, -20}})
			.Fill(Mix(EARTH_WET, EARTH, .3), 3);
		const Pose pose{.near_foot = {-5}, .far_foot = {6}, .near_hand = {-.85, -.3}, .far_hand = {.95, .1}};
		// The remainders scatter the foam without chance: heights run 20, 35, 30, 25 and sizes 8,
		// 12, 10, so the pattern of both repeats after twelve puffs. This row is painted before
		// STAR and lies behind him; the four puffs after him lie in front.
		for(int i = 0; i < 14; i++)
			Puff(panel.pen, {38. + i * 8.6, 20. + i * 7 % 4 * 5}, 8. + i * 5 % 3 * 2, WHITE);
		panel.Someone(STAR, {94, 14}, 2.6, pose, {.lids = -.3, .smile = 1, .marks = TEETH});
		for(double x : {46., 58., 138., 150.})
			Puff(panel.pen, {x, 12 + x / 20}, 9, WHITE);
		for(int side : {0, 1})
		{
			// The second drone mirrors the first but hangs 12 higher. Both reach 28 inwards, which
			// puts the brushes at {56, 72} and {132, 84}, on either side of STAR at 94.
			const Point at{side ? 160. : 28., side ? 98. : 86.}, brush = at + Point{side ? -28. : 28., -14};
			panel.pen.Figure([&] { panel.pen.Limb({at + Point{0, -14}, brush}, {3}).Fill(STEEL, .8); }, INK, .8);
			panel.pen.Figure(
				[&] {
					panel.pen.Rect(brush - Point{5, 8}, brush + Point{5, 8}, 2).Fill(TIMBER, 1.4);
					// The bristles sit on the side that faces STAR: 60 to 65 for the left brush,
					// 123 to 128 for the right one.
					panel.pen.Rect(brush + Point{side ? -9. : 4., -7}, brush + Point{side ? -4. : 9., 7}, .6)
						.Fill(STRAW, 1);
				},
				INK, .8);
			Drone(panel, at, 1.3, side ? 2 : 6);
		}
	}
	void Signs(const Panel &panel)
	{
		Wall(panel, Mix(TOWN, WHITE, .35), 20);
		// He is painted before the desk, whose boards then hide him below 52. Drawn later, he
		// would stand in front of it.
		panel.Someone(TILLWICK, {62, 18}, 2, {.near_hand = {.8, -.35}},
			{.lids = -.3, .brows = -.8, .smile = -.1, .look = {1, -1}});
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({-10, 8}, {panel.wide + 10, 46}, 1).Fill(Mix(TIMBER, TOWN, .2), 4);
			},
			INK_WALL, 1);
		panel.pen.Figure(
			[&] {
				panel.pen.Rect({-10, 42}, {panel.wide + 10, 52}, 1).Fill(Lit(TIMBER, .2), 2);
			},
			INK_WALL, 1);
		panel.pen.Figure(
			[&] {
				panel.pen.Shape({{88, 51}, {156, 51}, {176, -10}, {112, -10}, {103, 43}}, 1).Fill(WHITE, 1.4);
			},
			INK, .8);
		// The left ends move 3 a line and the right ends 2.2, to follow the slanting sheet. The
		// first line runs from 112 to 154 at height 40, the seventh from 130 to 167.2 at height
		// -2.
		for(int line = 0; line < 7; line++)
			panel.pen.Stroke(
				{{112. + line * 3, 40. - line * 7}, {154. + line * 2.2, 40. - line * 7}}, Fade(DARK_TIN, .5), 1.2);
		panel.pen.Figure([&] { panel.pen.Limb({{76, 52}, {87, 72}}, {2.6}).Fill(YELLOW, .6); }, INK, .7);
		panel.pen.Figure(
			[&] {
				// This arm stops at the wrist, {160, 92}. The hand is the overlay panel4-hand,
				// drawn by TappingHand from {162, 95}, so the two places must stay close or a gap
				// opens.
				panel.pen.Limb({{214, 150}, {184, 112}, {160, 92}}, {13, 11, 10}).Fill(STEEL, 3);
			},
			INK, 1.1);
		panel.pen.Dot({184, 112}, 3, 3, Inked(STEEL, .4));
	}
	void TappingHand(Pen &pen)
	{
		pen.Figure(
			[&] {
				// The palm comes first, so that the three bent fingers and the long tapping one
				// are painted over it. The long finger ends at {140, 56}, just above the sheet's
				// upper edge.
				pen.Limb({{162, 95}, {152, 84}}, {13, 15}).Fill(Lit(STEEL, .15), 2.6);
				for(Point knuckle : {Point{150, 72}, Point{156, 71}, Point{161, 74}})
					pen.Limb({{154, 82}, knuckle}, {6, 5.4}).Fill(STEEL, 1.2);
				pen.Limb({{149, 82}, {141, 70}, {140, 56}}, {6, 5, 4}).Fill(STEEL, 1.2);
			},
			INK, 1);
	}
	void FirstStep(const Panel &panel)
	{
		Stage(panel, 84, 9);
		panel.Someone(STAR, {44, 10}, 2, {.near_foot = {-3}, .far_foot = {7, 5.4}, .near_hand = {.7, -.3}},
			{.smile = .7, .look = {.6, -1}});
		// The overlay panel5-bossglow puts its two lights 22 to either side of this middle and 12
		// below it, at {134, 52} and {178, 52}. They have to move along with it.
		SquareOne(panel, {156, 64}, 1.06);
		panel.pen.Figure([&] { panel.pen.Limb({{142, 30}, {118, 22}}, {7, 9}).Fill(STEEL, 1.6); }, INK, .9);
	}
	void Loved(const Panel &panel)
	{
		Stage(panel, 106, 30);
		// The middle 106 and the rise 30 are the values given to Stage, and they keep him standing
		// on its floor. The three cones of this panel's overlays are aimed around the same middle.
		panel.Someone(STAR, {106, STAGE_FLOOR + 30}, 1.1, {.near_hand = {-.5, .9}, .far_hand = {.6, .9}}, LAUGH);
		// The index picks from an array of pointers, so no Person is copied; the star in front
		// follows the chosen pointer. The feet lie far below the panel's lower edge, so just the
		// upper bodies show in front of the stage.
		for(int i = 0; i < 6; i++)
			panel.Someone(*std::array{&GUY, &GIRL, &OFFICE_MAN}[size_t(i) % 3], {14. + i * 31, -34. + i % 2 * 5}, 1.6,
				{}, BEHIND);
		panel.Someone(
			GRANNY, {194, -16}, 1.6, {.near_hand = {.6, .3}}, {.brows = -.4, .smile = -.2, .look = {.4, 1}}, true);
	}

	// Page 6: One missing.

	// His room: a letter box, a window, a table that has stopped wobbling.
	void Room(const Panel &panel, double dark, bool watched)
	{
		Pen &pen = panel.pen;
		// Measuring from the panel's width lets one room serve three panels. At 228 wide the
		// window's middle is 114 and table is 194. The lights in TownPages are written as plain
		// numbers for these widths, so a new width needs new lights.
		const double table = panel.wide - 34, window = panel.wide * .5;
		Wall(panel, Mix(Mix(STRAW, TOWN, .6), NIGHT, dark * .7), 34);
		pen.Figure([&] { pen.Rect({window - 31, 70}, {window + 31, 136}, 2).Fill(TIMBER, 2); }, INK_WALL, 1);
		// What follows is drawn inside the pane, so that the large figure or the green hill does
		// not spill over the frame and the wall.
		pen.Rect({window - 27, 74}, {window + 27, 132}, 1).Flat(Mix(Mix(GLASS, WHITE, .3), NIGHT, dark)).Inside([&] {
			if(watched)
				SquareOne(panel, {window, 100}, .66);
			else
				pen.Dot({window, 72}, 34, 16, GRASS_DARK);
		});
		pen.Figure(
			[&] {
				pen.Rect({8, 34}, {46, 124}, 2).Fill(Mix(Mix(LEAF, TIN, .3), NIGHT, dark * .5), 2);
				pen.Rect({17, 80}, {37, 87}, 2).Fill(STEEL, .8).Rect({19, 82}, {35, 84.6}, 1).Flat(INK);
			},
			INK_WALL, 1);
		// The right leg ends at 26, the left one at 18. This square under the right leg fills the
		// difference and is why the table stands firm. The blue lights at {156, 20} and {200, 20}
		// belong to it, in the panels 175 and 219 wide.
		DrawSymbol(pen, Symbol::square, {table + 15, 20}, 5, .2);
		pen.Figure(
			[&] {
				pen.Rect({table - 18, 18}, {table - 13, 56}, 1)
					.Fill(TIMBER, 1)
					.Rect({table + 12, 26}, {table + 17, 56}, 1)
					.Fill(TIMBER, 1);
				pen.Rect({table - 24, 54}, {table + 23, 61}, 1.6).Fill(Lit(TIMBER, .2), 1.6);
			},
			INK_WALL, .9);
	}
	void Heap(Pen &pen)
	{
		// Circles come after squares and so lie on top where they overlap.
		Symbols(pen, Symbol::square, 11, {10, 12}, {62, 34}, 6);
		Symbols(pen, Symbol::circle, 5, {12, 16}, {56, 36}, 5);
	}
	void Presents(const Panel &panel)
	{
		Room(panel, 0, false);
		Heap(panel.pen);
		panel.Someone(TILLWICK, {104, 10}, 2, {.lean = .12, .near_hand = {.7, -.4}, .far_hand = {.9, -.32}}, HAPPY);
	}
	void Watched(const Panel &panel)
	{
		// Between Presents, Watched and Counts the darkness goes from 0 to .45 to .85, and from
		// this panel on the window is filled by the watcher.
		Room(panel, .45, true);
		Heap(panel.pen);
		panel.Someone(
			TILLWICK, {164, 10}, 2, {.near_hand = {.62, .3}}, {.brows = -.3, .smile = -.2, .look = {.8, -1}}, true);
	}
	void Counts(const Panel &panel)
	{
		Room(panel, .85, true);
		// The wash darkens what is already painted. The symbols and Tillwick come after it and
		// keep their full colours; moving it down would dim them as well.
		panel.Wash(Fade(NIGHT, .3));
		// Whole-number division makes rows of three from the bottom up: twelve squares in four
		// rows, the last at {60, 53}, and nine circles in three, the last at {164, 40}. The middle
		// of the circles is where panel3-redglow sits.
		for(int i = 0; i < 12; i++)
		{
			DrawSymbol(panel.pen, Symbol::square, {30. + i % 3 * 15, 14. + i / 3 * 13}, 5.6, .2);
			if(i < 9)
				DrawSymbol(panel.pen, Symbol::circle, {136. + i % 3 * 14, 14. + i / 3 * 13}, 5.4, .2);
		}
		panel.Someone(TILLWICK, {98, 8}, 1.9,
			{.hip = {0, -7}, .near_foot = {-8, 0, -1.2}, .far_foot = {3}, .near_hand = {.6, .1}, .far_hand = {.7, .2}},
			{.lids = .2, .smile = -.3, .look = {.4, -1}, .marks = HOLLOW});
	}
	// Two lanes wind from the hills to his step; the way runs from 0 to 1.
	Point Lane(bool blue, double way)
	{
		// The bend is zero at both ends and halfway, and its swing shrinks to 40 percent towards
		// the step. At a quarter of the way it is .85, which takes the left lane to about {54.2,
		// 98.5}.
		const double bend = std::sin(way * 2 * PI) * (1 - way * .6);
		// The blue lane starts at {236, 118} and ends at {178, 34}; the other goes from {8, 120}
		// to {118, 34}. Subtracting the bend makes the blue one swing the opposite way.
		return blue ? Point{236 - way * 58 - bend * 12, 118 - way * 84}
					: Point{8 + way * 110 + bend * 22, 120 - way * 86};
	}
	void Sent(const Panel &panel)
	{
		panel.Air(Mix(EVENING, LILAC, .5), Mix(LILAC, BLUE, .5));
		SquareOne(panel, {128, 132}, .5);
		panel.Hills(122, Mix(Mix(LEAF, TOWN, .5), LILAC, .3));
		panel.Hills(86, Mix(Mix(GRASS, TOWN, .4), LILAC, .25));
		for(const bool blue : {false, true})
		{
			std::vector<Point> road;
			// Dividing by 12. keeps the fractions; with a whole 12 the points before the last
			// would fall together at the lane's start. Thirteen points give twelve pieces of road.
			for(int i = 0; i <= 12; i++)
				road.push_back(Lane(blue, i / 12.) + Point{0, -2});
			panel.pen.Limb(road, {7, 15}).Flat(Mix(SAND, LILAC, .4));
			const int people = blue ? 8 : 11;
			// People are painted from the hills down, so nearer ones overlap those behind them.
			// The .3 keeps the last one short of the step: of eleven, he stands at 10.3 / 11,
			// about .94. Sizes grow from .5 to a little under .75.
			for(int i = 0; i < people; i++)
				panel.Someone(*std::array{&GIRL, &GUY, &OFFICE_MAN}[size_t(i) % 3],
					Lane(blue, (i + .3) / people) + Point{0, -4}, .5 + .25 * i / people,
					{.near_hand = {-.9, .1}, .far_hand = {.9, .1}}, DULL, blue);
		}
		panel.pen.Figure([&] { panel.pen.Rect({120, 6}, {180, 18}, 2).Fill(Mix(TOWN, WHITE, .4), 2); }, INK_WALL, .8);
		// The circles lie at the end of the left lane and the squares at the end of the blue one.
		// Their glows in TownPages are centred 2 to the left of these heaps, for the reason given
		// at Links.
		Symbols(panel.pen, Symbol::circle, 7, {104, 10}, {132, 28}, 4.6);
		Symbols(panel.pen, Symbol::square, 7, {170, 10}, {196, 28}, 4.6);
		panel.Someone(STAR, {150, 16}, 1.4, {.near_hand = {-.95, 0}, .far_hand = {.98, 0}},
			{.lids = -.4, .smile = .7, .mouth = .3});
	}
	// The game moves all light of this panel two to the right.
	std::vector<Point> Links(bool blue)
	{
		std::vector<Point> links;
		// There are two lights for each person that Sent puts on the lane. TownPages loops to 22
		// and 16 as plain numbers and indexes this list with them, so a smaller count here would
		// make it read past the end.
		const int count = blue ? 16 : 22;
		// The -2 cancels the shift to the right, and the 9 lifts the lights above the lane. The
		// half step centres them: the first of 22 sits at .5 / 22 and the last at 21.5 / 22, so
		// none lies on an end.
		for(int i = 0; i < count; i++)
			links.push_back(Lane(blue, (i + .5) / count) + Point{-2, 9});
		return links;
	}
	void LooksForThePrice(const Panel &panel)
	{
		Wall(panel, Mix(DARK_TIN, BLUE, .2), 30);
		Lamp(panel, 104);
		BareHeaded(panel, {44, 12}, 2.2, {.lids = -.4, .smile = .6, .look = {1, .6}});
		panel.Someone(STAR, {148, 8}, 2.2, {.lean = .12, .near_hand = {.98, .34}, .nod = -.2},
			{.lids = .2, .brows = .4, .smile = -.3, .look = {1, .8}}, true);
		// The orange is painted last and lies over the hands. The first light of panel5-glow uses
		// the same point.
		DrawOrange(panel.pen, {116, 84}, 2.6);
	}
	void EyesGoBlue(const Panel &panel)
	{
		panel.Air(Mix(BLUE, GLASS, .3), Mix(BLUE, INK, .45));
		panel.Rays({112, 84}, 240, 16, Fade(GLASS, .24));
		// The head is drawn with a blank face, and the glowing eyes go on top. The white lights of
		// panel6-glow are set for this place and size, at {111.6, 85} and {135.6, 85}.
		panel.Thing({108, 88}, 6, [&] {
			DrawHead(panel.pen, TILLWICK, {.blank = true});
			DrawGlowEyes(panel.pen, BLUE);
		});
		panel.Boy({34, -12}, 2, {.near_hand = {.98, .7}}, BEHIND);
	}

	// Page 7: Do ka Tillwick.

	Point Bulb(bool right, int number)
	{
		// The angle rises from the horizontal, so number 1 is the lowest bulb: .2935 puts the left
		// one near {19.4, 53.8}. Number 10 reaches about 1.26, short of the top, where the round
		// picture begins.
		const double turn = .24 + (number - .5) * .107;
		return {96 + (right ? 1 : -1) * 80 * std::cos(turn), 26 + 96 * std::sin(turn)};
	}
	void Note(Pen &pen, Point at, double size, Color color)
	{
		pen.Oval(at, 2.6 * size, 2 * size, .3).Flat(color);
		// The stem and the flag are offsets from the middle of the note's head, scaled with it, so
		// a note keeps its shape at other sizes.
		pen.Curve({at + Point{2.2, 0} * size, at + Point{2.2, 10} * size, at + Point{6, 7} * size})
			.Line(color, 1.1 * size);
	}
	void Singing(const Panel &panel)
	{
		panel.Air(Mix(TOWN, WHITE, .3), Mix(TOWN, NIGHT, .5));
		Towers(panel, 40, 70, Fade(YELLOW, .35));
		panel.Ground(30, Mix(CEMENT, TOWN, .4));
		std::vector<Point> arch;
		// Seventeen points make half an oval from {16, 20} over {96, 122} to {176, 20}. Bulb has
		// its own middle and height, 26 and 96, which reach the same 122; change both curves
		// together.
		for(int i = 0; i <= 16; i++)
			arch.push_back(Point{96, 20} + Point{-80 * std::cos(i * PI / 16), 102 * std::sin(i * PI / 16)});
		panel.pen.Figure([&] { panel.pen.Limb(arch, {13}).Fill(Mix(BLUE, TOWN, .4), 2.6); }, INK, 1);
		// The unlit bulbs are ten on the left and nine on the right. The chain overlays in
		// TownPages light them through the same Bulb function and must keep to the same counts.
		for(int i = 1; i <= 10; i++)
			for(const bool right : {false, true})
				if(!right || i < 10)
					panel.pen.Dot(Bulb(right, i), 3.4, 3.4, Mix(STONE, TOWN, .3)).Line(INK, .7);
		panel.pen.Figure(
			[&] {
				panel.pen.Oval({96, 121}, 25, 25).Fill(WHITE, 2).Oval({96, 121}, 21, 21).Fill(Mix(BLUE, WHITE, .45), 0);
			},
			INK, 1);
		panel.Thing({95, 120}, 2.1, [&] { DrawHead(panel.pen, STAR, HAPPY); });
		for(int i = 0; i < 6; i++)
			panel.Someone(*std::array{&GIRL, &GUY, &OFFICE_MAN}[size_t(i) % 3], {18. + i * 31, 8}, 1.2, Walk(.1, PLOD),
				{.lids = .3, .mouth = 1});
		for(int i = 0; i < 5; i++)
			Note(panel.pen, {34. + i * 30, 66. + i * 7 % 4 * 6}, 1, WHITE);
	}
	void TownAtNight(const Panel &panel)
	{
		panel.Air(Mix(NIGHT, BLUE, .35), Mix(NIGHT, INK, .4));
		panel.Stars(30);
		// The beams of this panel find their roofs by passing the same 24 and 58 to Roof. Other
		// numbers here would leave them starting beside the towers.
		Towers(panel, 24, 58, Fade(Lit(YELLOW, .3), .9));
		panel.Ground(22, Mix(NIGHT, TOWN, .3));
		for(int i = 0; i < 11; i++)
			panel.Someone(*std::array{&GUY, &GIRL, &OFFICE_MAN}[size_t(i) % 3], {12. + i * 21.4, 2. + i % 2 * 4}, .9,
				{.near_hand = {-.5, .9}, .far_hand = {.6, .9}}, BEHIND);
	}
	// These are the middles of the four goods, and their stands are measured from them. Three of
	// the glows read this table, but panel3-glow1 is written out as {42, 68} and must be moved by
	// hand.
	constexpr Point GOODS[]{{42, 78}, {78, 90}, {114, 82}, {152, 84}};
	void ShopWindow(const Panel &panel)
	{
		Pen &pen = panel.pen;
		panel.pen.Rect({-5, -5}, {panel.wide + 5, HIGH + 5}, 0).Flat(Mix(TOWN, WHITE, .25));
		pen.Figure([&] { pen.Rect({14, 34}, {176, 126}, 3).Fill(Mix(TIMBER, TOWN, .4), 2); }, INK_WALL, 1);
		pen.Rect({20, 40}, {170, 122}, 2).Flat(Mix(NIGHT, BLUE, .5));
		// A stand ends 17 below the middle of its goods, so the four tops lie at 61, 73, 65 and
		// 67. The stands are drawn before the goods, and each is a little lighter than the one
		// before.
		for(int step = 0; step < 4; step++)
			pen.Rect({GOODS[step].x - 18, 40}, {GOODS[step].x + 18, GOODS[step].y - 17}, 1)
				.Flat(Mix(TOWN, WHITE, .3 + step * .1));
		Boot(pen, GOODS[0] + Point{-8, -17}, 1.5, WHITE);
		Boot(pen, GOODS[0] + Point{4, -18}, 1.5, WHITE);
		pen.At(GOODS[1] + Point{0, -12}, PI / 2 - .1, {1.5, 1.5}, [&] { DrawHoe(pen); });
		pen.Figure([&] {
			for(double side : {-1., 1.})
				pen.Shape({GOODS[1], GOODS[1] + Point{side * 8, 5}, GOODS[1] + Point{side * 8, -5}}, 1).Fill(RED, 1);
		});
		pen.Figure([&] {
			const Point at = GOODS[2];
			pen.Shape({at + Point{-8, -16}, at + Point{8, -16}, at + Point{8, 2}, at + Point{15, -2}, at + Point{17, 5},
						  at + Point{6, 13}, at + Point{-6, 13}, at + Point{-17, 5}, at + Point{-15, -2},
						  at + Point{-8, 2}},
				   1.6)
				.Fill(ORANGE, 2.4);
		});
		pen.Figure([&] {
			const Point at = GOODS[3];
			pen.Rect(at + Point{-15, -17}, at + Point{15, 14}, 5).Fill(Mix(GLASS, WHITE, .5), 2);
			pen.Rect(at + Point{-13, -15}, at + Point{13, 5}, 4).Fill(EARTH_WET, 2);
			pen.Rect(at + Point{-13, 13}, at + Point{13, 20}, 1.6).Fill(STRAW, 1);
		});
		// The nine stripes cover 5 to 185, wider than the window on both sides. They start at 118
		// and are painted late, which hides the upper edge of the frame.
		for(int stripe = 0; stripe < 9; stripe++)
			pen.Rect({5. + stripe * 20, 118}, {25. + stripe * 20, 144}, 3)
				.Flat(stripe % 2 ? WHITE : BLUE)
				.Line(INK, .8);
		panel.Ground(26, Mix(CEMENT, TOWN, .3));
		panel.Someone(GIRL, {62, -8}, 1.7, {.near_hand = {.5, .6}, .far_hand = {.7, .6}}, BEHIND);
		panel.Someone(GUY, {128, -6}, 1.7, {.near_hand = {.3, .7}, .far_hand = {.6, .7}}, BEHIND);
	}
	const Pose GREETS{.near_hand = {-.45, .9}};
	void Show(const Panel &panel)
	{
		Stage(panel, 160, 44);
		// Six columns are an even number, so the odd-even test gives each column one kind of
		// symbol in its four rows. The right wall is counted from the right edge with the kinds
		// swapped.
		for(int i = 0; i < 24; i++)
		{
			DrawSymbol(panel.pen, i % 2 ? Symbol::square : Symbol::circle, {12. + i % 6 * 15, 82. + i / 6 * 17}, 5, .1);
			DrawSymbol(panel.pen, i % 2 ? Symbol::circle : Symbol::square,
				{panel.wide - 12 - i % 6 * 15, 82. + i / 6 * 17}, 5, .1);
		}
		// The shadow overlays of page 7 write this place as a plain {160, 60}. If the stage's
		// floor, the rise, the size or the pose changes, they have to follow.
		panel.Someone(STAR, {160, STAGE_FLOOR + 44}, 1.7, GREETS, HAPPY);
		panel.Ground(8, Mix(CEMENT, TOWN, .4));
		// The back row comes first. The next one is lower and larger, and overlaps it.
		Hoes(panel, -6, 1.15, 14);
		Hoes(panel, -26, 1.3, 11);
		panel.Thing({13, 5}, 1, [&] { DrawTuft(panel.pen, {}, 9, LEAF_LIGHT); });
	}
	const Scene SYMBOL_WALL[]{
		[](const Panel &panel) {
			// The places repeat those in Show. Squares glow blue and circles red, so the colour
			// test is turned round in the second scene, just as the kinds of symbol are there.
			for(int i = 0; i < 24; i++)
				panel.pen.Glow({12. + i % 6 * 15, 82. + i / 6 * 17}, 9, 9, Fade(Lit(i % 2 ? BLUE : RED, .35), .9));
		},
		[](const Panel &panel) {
			for(int i = 0; i < 24; i++)
				panel.pen.Glow(
					{panel.wide - 12 - i % 6 * 15, 82. + i / 6 * 17}, 9, 9, Fade(Lit(i % 2 ? RED : BLUE, .35), .9));
		}};
	// The six squares of panel5-symbolglow belong to these singers and hang 50 to 56 above the
	// points. The last two singers are the lowest and are painted in front of the others.
	constexpr Point SINGERS[]{{24, 40}, {62, 58}, {120, 60}, {154, 42}, {12, 2}, {160, 0}};
	void OneDoesNotSing(const Panel &panel)
	{
		panel.Air(Mix(TOWN, NIGHT, .3), Mix(NIGHT, BLUE, .3));
		Hoes(panel, 58, 1.5, 7);
		for(int i = 0; i < 6; i++)
			panel.Someone(*std::array{&GUY, &GIRL, &OFFICE_MAN}[size_t(i) % 3], SINGERS[i] + Point{0, -44}, 2,
				{.near_hand = {-.2, .9}}, {.lids = .3, .mouth = 1}, i % 2);
		// The wash comes between the singers and the boy: they fade into the background and he
		// keeps his clear colours.
		panel.Wash(Fade(Mix(TOWN, BLUE, .3), .5));
		const Pose pose{.near_hand = {.95, .1}};
		panel.Boy({84, 2}, 3, pose, {.lids = -.9, .smile = .4, .marks = PUFFED});
		for(Point peel : {Point{0, 0}, Point{4, -6}, Point{-1, -11}})
			panel.pen.Dot(Point{101, 34} + peel, 4, 2.6, ORANGE).Line(INK, .7);
	}
	void Boxed(const Panel &panel)
	{
		panel.Air(Mix(TOWN, WHITE, .4), Mix(TOWN, BLUE, .3));
		Towers(panel, 40, 60, Fade(YELLOW, .3));
		panel.Ground(28, Mix(CEMENT, TOWN, .4));
		panel.Boy({42, 14}, 1.7, {.near_hand = {.6, .3}}, {.lids = -.3, .smile = .2, .look = {0, 1}, .marks = PUFFED});
		// The pane is half clear and painted after the boy, so he shows through it. OFFICE_MAN
		// follows later and therefore stands outside the box.
		panel.pen.Rect({14, 44}, {72, 104}, 3).Flat(Fade(GLASS, .35)).Line(Mix(BLUE, WHITE, .4), 2.6);
		panel.pen.Stroke({{22, 96}, {34, 60}}, Fade(WHITE, .7), 3);
		DrawSymbol(panel.pen, Symbol::square, {43, 106}, 6, .2);
		// The cords go from the box's upper edge at 104 to just under the drones. The test on x
		// tells left from right to choose the drone's last argument.
		for(double x : {16., 72.})
		{
			panel.pen.Stroke({{x, 104}, {x, 114}}, INK, 1.6);
			Drone(panel, {x, 124}, 1, x < 40 ? 7 : 1);
		}
		panel.Someone(OFFICE_MAN, {106, 10}, 1.7, {.lean = .4, .near_hand = {.95, -.3}, .nod = .3},
			{.lids = .5, .smile = .6}, true);
		panel.pen.Figure([&] { panel.pen.Rect({70, 30}, {96, 41}, 5).Fill(Mix(BLUE, WHITE, .3), 2); }, INK, .8);
	}

	// Page 8: A lovely view.

	constexpr double PIPE = 22; // where the pipe's middle runs

	void Pipe(Pen &pen, const std::vector<Point> &corners)
	{
		// The colours form the outer loop, so the whole outline is laid before any steel. The
		// other way round, the ink of a later piece would cut across the steel at a corner. The
		// widths 10 and 8 leave 1 of ink on either side. Fewer than two corners draw nothing.
		for(const auto &[color, wide] :
			{std::pair{INK, 10.}, std::pair{Mix(STEEL, GLASS, .35), 8.}, std::pair{Mix(STEEL, GLASS, .65), 2.6}})
			for(size_t i = 1; i < corners.size(); i++)
				pen.Stroke({corners[i - 1], corners[i]}, color, wide);
	}
	Scene Tube(Point from, Point to)
	{
		// Both ends are copied into the scene, so it can be kept after the loop that made it. The
		// light is 5 wide and fits within the 8 of steel.
		return [=](const Panel &panel) {
			const Point middle = Between(from, to, .5);
			panel.pen.Glow(middle, 13, 13, Fade(Lit(YELLOW, .2), .9));
			panel.pen.Limb({from, to}, {5}).Flat(Lit(YELLOW, .6));
		};
	}
	void InTheBox(const Panel &panel)
	{
		panel.Air(Mix(NIGHT, TOWN, .3), Mix(NIGHT, INK, .3));
		GlassBox(panel, 10, 187);
		panel.Boy({98, 28}, 2.2, Walk(.1), BEHIND);
	}
	void SameTree(const Panel &panel)
	{
		panel.Air(Mix(NIGHT, TOWN, .3), Mix(NIGHT, INK, .3));
		GlassBox(panel, 6, 211);
		// Four strokes and the one laid across them make a tally of five.
		for(int stroke = 0; stroke < 4; stroke++)
			panel.pen.Stroke({{24. + stroke * 6, 92}, {23. + stroke * 6, 112}}, INK, 2);
		panel.pen.Stroke({{19, 95}, {47, 109}}, INK, 2);
		panel.Boy({112, 28}, 2.4, Walk(.1), {.smile = -.2, .look = {-1, .3}});
	}
	void Tower(const Panel &panel)
	{
		panel.Air(Mix(NIGHT, BLUE, .3), Mix(NIGHT, INK, .3));
		panel.Stars(20);
		panel.pen.Rect({4, -5}, {204, 152}, 2).Flat(Mix(TOWN, NIGHT, .5));
		// The twenty cells fill four columns and five rows from the bottom left. Cell 9 is in the
		// second column of the third row, at {57.4, 63.4}; that one holds the boy.
		for(int cell = 0; cell < 20; cell++)
		{
			const double x = 9.4 + cell % 4 * 48, y = 5.4 + cell / 4 * 29;
			panel.pen.Rect({x, y}, {x + 46, y + 27}, 2).Flat(Mix(BLUE, TIN, .2));
			View(panel, x + 2, x + 44, y + 5, y + 25);
			panel.pen.Rect({x + 2, y + 2}, {x + 44, y + 6}, 1).Flat(STEEL);
			const Person &person = *std::array{&GUY, &GIRL, &OFFICE_MAN}[size_t(cell) % 3];
			if(cell == 9)
				panel.Boy({x + 20, y + 6}, .62, Walk(.1), {});
			else
				panel.Thing({x + 20, y + 6}, .5, [&] {
					// A different starting point in the step for each cell keeps the walkers out
					// of time with one another. The face travels inside the pose, so it is set
					// before drawing.
					Pose pose = Walk(cell * .13);
					pose.face = DULL;
					DrawPerson(panel.pen, person, pose);
				});
		}
	}
	void StepsMakeLight(const Panel &panel)
	{
		Pen &pen = panel.pen;
		panel.Air(Mix(NIGHT, TOWN, .35), Mix(BLUE, NIGHT, .35));
		View(panel, -10, panel.wide + 10, 84, 170);
		// The pipe is painted before the wheel, which hides its upper end. It leaves through the
		// right edge at the height PIPE, where the next panel takes it up.
		Pipe(pen, {{104, 40}, {104, PIPE}, {236, PIPE}});
		pen.Figure([&] { pen.Rect({-10, 68}, {240, 86}, 3).Fill(STEEL, 3); }, INK, 1);
		for(double x = -6; x < 240; x += 17)
			pen.Stroke({{x, 68}, {x + 7, 86}}, Inked(STEEL, .35), 2);
		pen.Figure(
			[&] {
				pen.Oval({104, 50}, 24, 20).Fill(DARK_TIN, 4).Oval({104, 50}, 12, 10).Fill(Mix(STRAW, STEEL, .5), 2);
			},
			INK, 1.2);
		// A copy of BOY gets the other build, so BOY himself stays unchanged in the other panels.
		Person near = BOY;
		near.build = TILLWICK.build;
		pen.At({104, 85}, 0, {3.5, 3.5}, [&] { DrawPerson(pen, near, Walk(.02)); });
	}
	// Behind her lie pictures that roll past.
	void NextBox(const Panel &panel)
	{
		Pen &pen = panel.pen;
		// Nothing is filled above 46 except the thin frame and the girl. That leaves room for the
		// four layers of RollingView, which TownPages paints before calling this; a background
		// here would hide them.
		pen.Rect({-5, -5}, {panel.wide + 5, 46}, 0).Flat(Mix(DARK_TIN, NIGHT, .3));
		pen.Rect({2, 36}, {panel.wide - 2, 46}, 2).Flat(STEEL).Inside([&] {
			for(double x = 0; x < panel.wide; x += 9)
				pen.Stroke({{x, 34}, {x + 4, 48}}, Inked(STEEL, .35), 1.4);
		});
		Pipe(pen, {{-5, PIPE}, {panel.wide + 5, PIPE}});
		pen.Rect({3, 34}, {panel.wide - 3, HIGH - 4}, 5).Line(Mix(BLUE, TIN, .2), 5).Line(Mix(BLUE, WHITE, .55), 1.2);
		panel.Someone(GIRL, {78, 42}, 2.2, Walk(.1), {.lids = .5, .smile = .3});
	}
	void UnderTheLamp(const Panel &panel)
	{
		Pen &pen = panel.pen;
		panel.Air(Mix(NIGHT, INK, .35), Mix(NIGHT, INK, .6));
		panel.Ground(16, Mix(NIGHT, TOWN, .2));
		pen.Shape({{122, 122}, {142, 122}, {180, 24}, {84, 24}}, 3).Flat(Fade(Mix(GLASS, WHITE, .5), .4));
		pen.Figure(
			[&] {
				pen.Rect({102, 10}, {162, 30}, 2)
					.Fill(Mix(BLUE, NIGHT, .3), 3)
					.Rect({100, 26}, {164, 32}, 1.6)
					.Fill(WHITE, .8);
			},
			INK, 1);
		panel.Someone(
			STAR, {132, 31}, 1.6, {.near_hand = {.3, -.05}, .far_hand = {.6, -.1}}, {.lids = .4, .smile = .8});
		// The tube lights of panel 6 follow these corners: along to 48, up to 132, across to the
		// lamp. The lampshade is painted afterwards and covers the last bend down.
		Pipe(pen, {{-5, PIPE}, {48, PIPE}, {48, 132}, {132, 132}, {132, 126}});
		pen.Figure([&] { pen.Shape({{118, 119}, {146, 119}, {139, 131}, {125, 131}}, 2).Fill(STEEL, 2); }, INK, .9);
		pen.Dot({132, 119}, 12, 2.6, WHITE);
	}

	// Page 9: A high square.

	void HasEverySquare(const Panel &panel)
	{
		Stage(panel, 109, 34);
		panel.Someone(STAR, {109, STAGE_FLOOR + 34}, 1.75,
			{.near_hand = {.3, -.05}, .far_hand = {.62, -.1}, .nod = -.16}, {.blank = true});
		// The eyes are found by scaling the head's anchor by STAR's own 1.75 and adding his place.
		// The nod and the 1.75 must match the figure above, or the eyes slide off his face.
		panel.Thing(Point{109, STAGE_FLOOR + 34} + AnchorsOf(STAR, {.nod = -.16}).head * 1.75, 1.7,
			[&] { DrawGlowEyes(panel.pen, BLUE); });
		for(double x : {30., 48., 172., 190.})
			panel.Someone(x < 100 ? GIRL : GUY, {x, 10}, .9, {.near_hand = {.5, .8}}, BEHIND, x > 100);
	}
	Scene Halo(int gap)
	{
		return [=](const Panel &panel) {
			for(int place = 0; place < 10; place++)
				if(place != gap - 1)
					DrawSymbol(panel.pen, Symbol::square,
						Point{110, 106} + Point{46 * std::cos(place * PI / 5), 17 * std::sin(place * PI / 5)}, 4.6, 1);
		};
	}
	void SitsDown(const Panel &panel)
	{
		panel.Air(Mix(NIGHT, INK, .35), Mix(NIGHT, INK, .6));
		panel.Ground(16, Mix(NIGHT, TOWN, .2));
		panel.Someone(STAR, {182, 16}, 1.7, {.near_hand = {.3, -.05}, .far_hand = {.6, -.1}},
			{.lids = -.3, .smile = -.3, .look = {0, 1}});
		// STAR and the ground sink into the dark here. The pipe, the lamp and the boy's box come
		// later and stay bright.
		panel.Wash(Fade(NIGHT, .6));
		Pipe(panel.pen, {{76, PIPE}, {140, PIPE}, {140, 138}, {182, 138}, {182, 130}});
		panel.pen.Figure(
			[&] {
				panel.pen.Shape({{168, 121}, {196, 121}, {189, 133}, {175, 133}}, 2).Fill(STEEL, 2);
			},
			INK, .9);
		GlassBox(panel, 6, 104, .35);
		panel.Someone(BOY, {52, 34}, 1.9,
			{.hip = {0, -9},
				.near_foot = {10, 0, .4},
				.far_foot = {12, 0, .4},
				.near_hand = {.85, -.1},
				.far_hand = {.95, -.1}},
			{.lids = .2, .smile = .9, .look = {1, -1}});
		DrawOrange(panel.pen, {70, 56}, 1.7);
		panel.Thing({24, 35}, 1.7, [&] {
			panel.pen.Figure([&] {
				panel.pen.Oval({0, 1.6}, 9, 2.2).Fill(STRAW, .8);
				panel.pen.Shape({{-5.2, 2}, {-4, 7}, {4, 7}, {5.2, 2}}, 1.8).Fill(STRAW, 1);
			});
		});
	}
	constexpr Point LANDED{112, 24};
	void Falls(const Panel &panel)
	{
		Pen &pen = panel.pen;
		panel.Air(Mix(NIGHT, INK, .55), Mix(NIGHT, INK, .75));
		panel.Ground(20, Mix(NIGHT, INK, .3));
		pen.Figure([&] { pen.Rect({14, 12}, {66, 170}, 2).Fill(Mix(BLUE, NIGHT, .55), 6); }, INK, 1);
		for(double y : {40., 76., 112., 146.})
			pen.Stroke({{18, y}, {62, y}}, Fade(BLUE, .4), 1.4);
		// The legs point upwards, and the boots are turned by half a circle, plus a small angle of
		// their own. The squares come last, to bury the lower ends of the legs.
		for(const double x : {100., 120.})
		{
			pen.Figure([&] { pen.Limb({{x + 3, 18}, {x, 46}}, {13, 11}).Fill(STAR.bottom, 2); }, INK, 1.2);
			Boot(pen, {x + 5, 66}, 2.5, WHITE, PI + (x > 110 ? .3 : -.1));
		}
		Symbols(pen, Symbol::square, 12, {84, 10}, {146, 28}, 6);
	}
	void CardboardDoes(const Panel &panel)
	{
		Stage(panel, 104, 34);
		panel.Thing({108, STAGE_FLOOR + 34}, 1.7, [&] {
			panel.pen.At({}, -.09, {1, 1}, [&] { Cardboard(panel.pen); });
		});
		Hoes(panel, -10, 1.3, 9);
		Hoes(panel, -36, 1.5, 7);
	}
	const Pose SITS{.hip = {0, -10.5}, .near_foot = {12, 0, 1.1}, .far_foot = {14, 0, 1.1}, .near_hand = {.75, .05}};
	// EARTHY starts from MUDDY and so must be set up after it, which the order within this
	// declaration ensures. He keeps the stained trousers, and his shoes go from partly to wholly
	// BOOT.
	const Person MUDDY =
					 [] {
						 Person muddy = STAR;
						 muddy.shoes = Mix(WHITE, BOOT, .6);
						 muddy.bottom = Mix(STAR.bottom, EARTH_WET, .25);
						 return muddy;
					 }(),
				 EARTHY = [] {
					 Person earthy = MUDDY;
					 earthy.shoes = BOOT;
					 return earthy;
				 }();
	void InTheMud(const Panel &panel)
	{
		Paving(panel, 104, 58, 0);
		panel.Crowd(40, 1.4, 6, {.lids = .5, .smile = -.1}, true);
		panel.Wash(Fade(Mix(TOWN, LILAC, .4), .3));
		panel.pen.Blob({{46, 12}, {62, 32}, {104, 35}, {150, 31}, {162, 11}, {104, 2}})
			.Fill(Mix(EARTH_WET, ORANGE, .25), 3);
		panel.Someone(MUDDY, {92, 14}, 2, SITS, {.lids = -.2, .brows = -.6, .smile = -.1, .look = {1, -.6}});
		// The hand is found from the same place, pose and size 2 that drew him. Change one of them
		// and the lump of mud no longer lies in his hand.
		const Point hand = Point{92, 14} + AnchorsOf(MUDDY, SITS).hand * 2;
		panel.pen.Dot(hand + Point{1, 1}, 4.6, 4.2, EARTH_WET).Line(INK, 1);
	}
	void Cries(const Panel &panel)
	{
		Paving(panel, 110, 92, .5);
		panel.pen.Shape({{-5, 150}, {-5, 60}, {170, -5}, {250, -5}}, 1).Flat(Fade(Mix(ORANGE, YELLOW, .5), .22));
		panel.Someone(EARTHY, {70, 8}, 2.7,
			{.hip = {0, -10.5}, .near_foot = {13, 0, 1.1}, .far_foot = {17, 1, 1.1}, .near_hand = {.5, -.6}, .nod = .2},
			{.lids = .2, .brows = -1, .smile = -.8, .look = {.8, -1}});
		Sprout(panel.pen, {140, 14}, 1.3);
	}
}

// A page holds its name, its panels as width and scene, and its overlays as panel number, name and
// scene. Panel numbers count from 1 in the order of the list, so inserting a panel means
// renumbering the overlays behind it. The long numbered series are added after the fixed ones.
std::vector<Page> TownPages()
{
	std::vector<Page> pages{
		{"tillwick-celebrity",
			{{321, Photographed}, {186, Scrubbed},
				{118,
					[](const Panel &panel) {
						Prints(panel, BLUE, [&] {
							panel.pen.At({0, 0}, 0, {1.15, 1.15}, [&] { DrawHead(panel.pen, TILLWICK, HAPPY); });
						});
					}},
				{207, Signs}, {207, FirstStep}, {212, Loved}},
			{{1, "panel1-flashes", Flashes({{42, 65}, {88, 105}, {222, 107}, {266, 65}}, 20)},
				{1, "panel1-shadow-left", ShadowOf(TILLWICK, {160, 10}, 2.2, DAZZLED, -44)},
				{1, "panel1-shadow-right", ShadowOf(TILLWICK, {160, 10}, 2.2, DAZZLED, 44)},
				{1, "panel1-white", WHITENED},
				{2, "panel2-sparkles",
					Flashes({{78, 26}, {92, 20}, {112, 24}, {124, 32}, {88, 66}, {104, 66}, {106, 95}, {98, 92}}, 8)},
				{4, "panel4-hand", Solid(TappingHand)},
				{5, "panel5-bossglow", Lights({{134, 52}, {178, 52}}, 34, Fade(Lit(BLUE, .35), .9))},
				{5, "panel5-symbolglow",
					[](const Panel &panel) {
						panel.pen.Glow({84, 22}, 50, 14, Fade(GLASS, .9));
						panel.pen.Rect({50, 20}, {118, 26}, 2).Flat(WHITE);
					}},
				{6, "panel6-blue-glow1",
					[](const Panel &panel) {
						Cone(panel.pen, {8, 144}, {110, 60}, 24, BLUE);
					}},
				{6, "panel6-red-glow1",
					[](const Panel &panel) {
						Cone(panel.pen, {204, 144}, {102, 60}, 24, RED);
					}},
				{6, "panel6-yellow-glow1",
					[](const Panel &panel) {
						Cone(panel.pen, {106, 138}, {106, 48}, 24, YELLOW);
					}}}},
		{"tillwick-turns",
			{{175, Presents}, {228, Watched}, {219, Counts}, {238, Sent}, {192, LooksForThePrice}, {193, EyesGoBlue}},
			{{1, "panel1-symbols", Lights({{22, 20}, {40, 28}, {56, 18}, {156, 20}}, 18, Fade(Lit(BLUE, .35), .9))},
				{2, "panel2-bossglow",
					[](const Panel &panel) {
						// The upper edge lies at the bottom of the window that Room places at 114,
						// and the light widens from there towards the heap on the floor.
						panel.pen.Shape({{88, 76}, {140, 76}, {112, 6}, {6, 6}}, 3).Flat(Fade(Lit(BLUE, .3), .35));
						panel.pen.Glow({114, 102}, 44, 44, Fade(GLASS, .8));
					}},
				{3, "panel3-bossglow", Light({110, 102}, 46, 46, Fade(GLASS, .8))},
				{3, "panel3-blueglow", Lights({{32, 22}, {46, 44}, {58, 22}, {200, 20}}, 20, Fade(Lit(BLUE, .35), .9))},
				{3, "panel3-redglow", Light({150, 28}, 34, 30, Fade(Lit(RED, .3), .8))},
				{4, "panel4-bossglow", Light({126, 132}, 44, 22, Fade(GLASS, .9))},
				{4, "panel4-redglow", Light({116, 19}, 26, 18, Fade(Lit(RED, .3), .9))},
				{4, "panel4-blueglow", Light({181, 19}, 26, 18, Fade(Lit(BLUE, .35), .9))},
				{4, "panel4-symbolsred", Lights(Links(false), 5, Fade(Lit(RED, .3), .8))},
				{4, "panel4-symbolsblue", Lights(Links(true), 5, Fade(Lit(BLUE, .35), .8))},
				{5, "panel5-glow",
					[](const Panel &panel) {
						panel.pen.Glow({116, 84}, 34, 40, Fade(LIGHT, .9));
						panel.pen.Glow({103, 140}, 26, 14, Fade(WHITE, .9));
					}},
				{6, "panel6-glow",
					[](const Panel &panel) {
						panel.pen.Glow({118, 76}, 74, 60, Fade(Lit(BLUE, .3), .7));
						for(Point eye : {Point{111.6, 85}, Point{135.6, 85}})
							panel.pen.Glow(eye, 22, 22, Fade(WHITE, .9));
					}}}},
		{"do-ka-tillwick",
			{{193, Singing}, {238, TownAtNight}, {190, ShopWindow}, {321, Show}, {174, OneDoesNotSing}, {126, Boxed}},
			{{3, "panel3-glow1", Light({42, 68}, 28, 22, Fade(WHITE, .9))},
				{3, "panel3-glow2", Light(GOODS[1], 24, 34, Fade(GLASS, .9))},
				{3, "panel3-glow3", Light(GOODS[2], 28, 26, Fade(Lit(ORANGE, .4), .9))},
				{3, "panel3-glow4", Light(GOODS[3], 34, 34, Fade(YELLOW, 1))},
				{4, "panel4-flashes",
					[](const Panel &panel) {
						for(int star = 0; star < 16; star++)
							Sparkle(panel.pen, Scatter(star, {8, 12}, {313, 62}), 6. + star % 3 * 3);
					}},
				{4, "panel4-shadow-left", ShadowOf(STAR, {160, 60}, 1.7, GREETS, -58)},
				{4, "panel4-shadow-right", ShadowOf(STAR, {160, 60}, 1.7, GREETS, 58)}, {4, "panel4-white", WHITENED},
				{4, "panel4-symbols-left", SYMBOL_WALL[0]}, {4, "panel4-symbols-right", SYMBOL_WALL[1]},
				{5, "panel5-symbolglow",
					[](const Panel &panel) {
						for(Point at : {Point{26, 90}, Point{62, 114}, Point{118, 112}, Point{152, 92}, Point{14, 54},
								Point{160, 52}})
							DrawSymbol(panel.pen, Symbol::square, at, 7, 1);
					}},
				{6, "panel6-symbolglow", Light({43, 106}, 24, 20, Fade(Lit(BLUE, .4), 1))}}},
		{"sheeple-matrix",
			{{197, InTheBox}, {217, SameTree}, {208, Tower}, {230, StepsMakeLight},
				{161, NextBox,
					[](const Panel &panel) {
						// The layers go in from 0 to 3 and the box last, so its frame and the girl
						// stand in front of the view.
						for(int layer = 0; layer < 4; layer++)
							RollingView(panel.pen, layer);
						NextBox(panel);
					}},
				{233, UnderTheLamp}},
			{{4, "panel4-glow",
				 [](const Panel &panel) {
					 panel.pen.Glow({104, 50}, 34, 30, Fade(YELLOW, .9));
					 panel.pen.Glow({104, 50}, 14, 12, Fade(WHITE, .9));
				 }},
				{4, "tube-1", Tube({218, PIPE}, {228, PIPE})}}},
		{"karma-for-tillwick",
			{{219, HasEverySquare}, {220, SitsDown}, {182, Falls}, {208, CardboardDoes}, {205, InTheMud}, {208, Cries}},
			{{1, "panel1-glow",
				 [](const Panel &panel) {
					 panel.pen.Shape({{100, 140}, {118, 140}, {155, 46}, {63, 46}}, 3)
						 .Flat(Fade(Mix(GLASS, WHITE, .5), .5));
					 panel.pen.Glow({109, 138}, 30, 12, Fade(WHITE, 1));
				 }},
				{2, "panel2-glow",
					[](const Panel &panel) {
						panel.pen.Shape({{172, 122}, {192, 122}, {214, 14}, {150, 14}}, 3)
							.Flat(Fade(Mix(YELLOW, WHITE, .6), .6));
						panel.pen.Glow({182, 122}, 26, 14, Fade(WHITE, 1));
					}},
				{3, "panel3-smash1", [](const Panel &panel) {
					 panel.pen.Figure([&] {
						 std::vector<Point> star;
						 // Twenty-two points go once round the circle. Odd ones lie 15 from the
						 // middle; even ones take turns at 26 and 34, which makes eleven uneven
						 // spikes. Where the star closes, two short ones meet.
						 for(int i = 0; i < 22; i++)
							 star.push_back(LANDED + Turn({i % 2 ? 15. : 26. + i % 4 * 4, 0}, i * PI / 11));
						 panel.pen.Shape(star, .6).Fill(YELLOW, 2);
					 });
					 panel.pen.Dot(LANDED, 10, 9, WHITE);
				 }}}}};

	const auto add = [&](int page, int panel, const std::string &name, int number, const Scene &scene) {
		// Page 5 has index 0. The page is not checked, so it must be from 5 to 9, and the list
		// must already hold its five pages.
		pages[size_t(page - 5)].over.push_back({panel, name + std::to_string(number), scene});
	};
	for(int i = 0; i < 22; i++)
		add(6, 4, "panel4-red-", i + 1, Light(Links(false)[size_t(i)], 9, 9, Fade(Lit(RED, .3), 1)));
	for(int i = 0; i < 16; i++)
		add(6, 4, "panel4-blue-", i + 1, Light(Links(true)[size_t(i)], 9, 9, Fade(Lit(BLUE, .4), 1)));
	for(const bool right : {false, true})
		for(int i = 1; i <= (right ? 9 : 10); i++)
			add(7, 1, right ? "chain2-" : "chain1-", i, [=](const Panel &panel) {
				panel.pen.Glow(Bulb(right, i), 13, 13, Fade(YELLOW, 1));
				panel.pen.Dot(Bulb(right, i), 3.6, 3.6, WHITE);
			});
	for(int i = 0; i < 5; i++)
		add(7, 2, "panel2-beam", i + 1, [=](const Panel &panel) {
			// The comparison adds 1 for the first three beams, so the roofs chosen are 1, 3, 5, 6
			// and 8. Roof needs the panel and is therefore asked while drawing.
			const Point roof = Roof(panel, 24, 58, i * 2 + (i < 3));
			// A beam is 96 long. The angles for the five are .12, .41, -.2, .09 and -.52, so
			// neighbours lean differently.
			Cone(panel.pen, roof, roof + Turn({0, 96}, (2 - i) * .16 + (i % 2 ? .25 : -.2)), 15, Mix(GLASS, WHITE, .5));
		});
	// The lights in the pipe are counted the way they run.
	for(int i = 0; i < 13; i++)
		add(8, 5, "tube-", i + 2, Tube({i * 12.3 + 1.4, PIPE}, {i * 12.3 + 11.4, PIPE}));
	// The numbers go on across the panels: 1 is in panel 4, 2 to 14 in panel 5, and here 15 to 18
	// along the floor, 19 to 27 upwards and 28 to 34 across. Adding a light to one stretch shifts
	// the start of those behind it.
	for(int i = 0; i < 4; i++)
		add(8, 6, "tube-", i + 15, Tube({i * 12. + 1, PIPE}, {i * 12. + 11, PIPE}));
	for(int i = 0; i < 9; i++)
		add(8, 6, "tube-", i + 19, Tube({48, PIPE + i * 12.2 + 1}, {48, PIPE + i * 12.2 + 11}));
	for(int i = 0; i < 7; i++)
		add(8, 6, "tube-", i + 28, Tube({48 + i * 12. + 1, 132}, {48 + i * 12. + 11, 132}));
	for(int gap = 1; gap <= 10; gap++)
		add(9, 1, "panel1-symbols-", gap, Halo(gap));
	// A tear runs from his eye to the sprout.
	constexpr Point TEAR[]{{86, 71}, {89, 63}, {94, 56}, {114, 49}, {136, 44}};
	// Five drops follow the path one at a time. The sixth scene is the splash: three small drops
	// at 131, 140 and 149, the middle one 4 higher, around the sprout that Cries plants at 140.
	for(int i = 0; i < 6; i++)
		add(9, 6, "panel6-tears", i + 1, Solid([=](Pen &pen) {
			if(i < 5)
				Drop(pen, TEAR[i], 4, GLASS);
			else
				for(double side : {-1., 0., 1.})
					Drop(pen, Point{140 + side * 9, 42 - std::abs(side) * 4}, 2.4, GLASS);
		}));
	return pages;
}
