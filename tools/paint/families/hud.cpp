// What lies on the screen during a level: slots, bars, guides, the story box, bubbles and cursors.

#include "../album.h"
#include "../bosses.h"
#include "../land.h"
#include "../machines.h"
#include "../panel.h"
#include "../people.h"

#include <algorithm>

namespace {
	// The outer edge stays at 14.6 and wide moves only the inner field: 1 leaves it reaching 12.8
	// each way, 2 only 11.8, so the rim grows inward from 1.8 to 2.8 and the slot keeps its size
	// when it is selected.
	void DrawSlot(Pen &pen, Color rim, double wide = 1)
	{
		pen.Figure([&] {
			pen.Rect({-14.6, -14.6}, {14.6, 14.6}, 4.4).Flat(rim).Shade(1.3);
			pen.Rect({-12.8 + wide - 1, -12.8 + wide - 1}, {13.8 - wide, 13.8 - wide}, 3).Flat(TIN).Shine(1.2, .8);
		});
	}

	// The story box: paper between two edges, smooth or drawn by an excited hand.
	void DrawStory(Pen &pen, int part, bool wiggly)
	{
		// What joins another piece runs on beyond the rim.
		const double right = part == 0 ? 24 : part == 1 ? 80 : 8, left = part == 0 ? -6.6 : part == 1 ? -80 : -24;
		// Builds the closed outline clockwise: top from left to right, right side down, bottom
		// back to the left, left side up. Only the outer ends, the left of part 0 and the right of
		// part 2, move in with the inset. Ends that join a neighbour stay where they are, so the
		// edges run through the seam instead of closing across it.
		const auto edge = [&](double inset) {
			std::vector<Point> outline;
			const double side = 28.6 - inset, from = left + (part == 0 ? inset : 0),
						 to = right - (part == 2 ? inset + 1.4 : 0);
			// Every eighth unit alternates between 1.7 inside and .6 outside the straight edge.
			// The middle part counts from 128 instead of 136 to shift its phase by one step, so
			// that all joining ends fall on an outward crest: 24 gives 160 / 8 = 20, -80 gives 48
			// / 8 = 6, and -24 gives 112 / 8 = 14, all even.
			const auto wave = [&](double x, double sign) {
				return wiggly ? sign * (side + (int(std::lround((x + (part == 1 ? 128 : 136)) / 8)) % 2 ? -1.7 : .6))
							  : sign * side;
			};
			// Starts at the first multiple of 8 inside the piece, so the wave keeps its rhythm
			// whatever the inset is. From -6.6 that is 0.
			for(double x = std::ceil(from / 8) * 8; x <= to; x += 8)
				outline.push_back({x, wave(x, 1)});
			if(part != 2)
				outline.push_back({to, wave(to, 1)});
			else
				for(double y = 20; y >= -20; y -= 8)
					outline.push_back({to + (wiggly ? (int(y / 8) % 2 ? 1. : -1.) : 0), y});
			for(double x = std::floor(to / 8) * 8; x >= from; x -= 8)
				outline.push_back({x, wave(x, -1)});
			// The closed left side goes upward, because the bottom edge has just ended at the
			// left. A joining side needs just its lower corner, as the outline closes by itself to
			// the first point on top.
			if(part == 0)
				for(double y = -20; y <= 20; y += 8)
					outline.push_back({from + (wiggly ? (int(y / 8) % 2 ? 1. : -1.) : 0), y});
			else
				outline.push_back({from, wave(from, -1)});
			return outline;
		};
		// Three outlines, one over the other: each later one covers the middle of the one before.
		// What stays visible is 1 of ink, then 2.2 of timber, then the paper.
		pen.Shape(edge(0), wiggly ? 3.4 : 4)
			.Flat(INK)
			.Shape(edge(1), wiggly ? 3.2 : 3.6)
			.Flat(TIMBER)
			.Shape(edge(3.2), wiggly ? 3 : 3)
			.Flat(Lit(TIN, .15));
	}

	// A bust, looking to the right, as large as its frame allows.
	void DrawBust(Pen &pen, const Person &person, const Face &face, const Pose &pose = {}, double size = 1.42)
	{
		// The face given here replaces whatever face the pose carries; the rest of the pose stays
		// as it is.
		Pose shown = pose;
		shown.face = face;
		// The head is looked up for this very pose and taken relative to the anchor of the build,
		// because a tall person has it elsewhere than a small one.
		const Point head = AnchorsOf(person, shown).head - person.build.anchor;
		// The shift takes back the scaled place of the head and adds {-1, 5}, so that every head
		// lands on that point, whatever the person or the size. With size 1.42 and a head at {2,
		// 30} the origin goes to {-3.84, -37.6}, and 30 * 1.42 = 42.6 brings the head back up to
		// 5.
		pen.At({-head.x * size - 1, 5 - head.y * size}, 0, {size, size},
			[&] { DrawPerson(pen, person, shown, BODY | HEAD | HELD | ARM); });
	}
	// Draws the bust with a blank face and lays glowing eyes over it. The {-1, 5} and the 1.42
	// repeat the head point and the default size in DrawBust; change them there and here together,
	// or the eyes leave the head.
	void DrawHeld(Pen &pen, const Person &person, Color color)
	{
		DrawBust(pen, person, {.blank = true});
		pen.At({-1, 5}, 0, {1.42 * person.build.head, 1.42 * person.build.head}, [&] { DrawGlowEyes(pen, color); });
	}

	// One portrait for each frame. There is no default, so a frame without a case stays empty. The
	// order of the cases is the order on the sheet, so a new face must not push the others along.
	void DrawPortrait(Pen &pen, int frame)
	{
		// Four stages of a speaking mouth, shared by several people. GUY uses all four; where
		// cases are grouped, the frame picks the stage: frame 12 takes talk[2], frame 25 takes
		// talk[1].
		const Face talk[]{{.smile = .2, .mouth = .3}, {.smile = .6, .mouth = .8}, {.smile = -.2, .mouth = .55},
			{.smile = .8, .mouth = 1.1}};
		switch(frame)
		{
			case 1: DrawBust(pen, GUY, talk[0]); break;
			case 2: DrawBust(pen, GUY, {.brows = 1, .smile = -.8}); break;
			case 3: DrawBust(pen, GUY, talk[1]); break;
			case 4: DrawBust(pen, GUY, {.lids = .3, .brows = .6, .smile = -1}); break;
			case 5: DrawBust(pen, GUY, talk[2]); break;
			case 6: DrawBust(pen, GUY, talk[3]); break;
			case 7: DrawHeld(pen, GUY, RED); break;
			case 8: DrawHeld(pen, GUY, BLUE); break;
			case 9:
				DrawBust(
					pen, GRANNY, {.smile = .8}, {.near_hand = {.6, .3}, .held = Held::page, .handle = .1, .reach = .9});
				break;
			case 10:
			case 11:
			case 12: DrawBust(pen, GRANNY, talk[frame - 10]); break;
			case 13: DrawBust(pen, TILLWICK, {.lids = .2, .brows = -1, .smile = -.9}); break;
			case 14:
				DrawBust(pen, TILLWICK, {.lids = .3, .brows = -1, .smile = -.2, .mouth = .8, .marks = TEARS});
				break;
			case 15:
				DrawBust(pen, TILLWICK, {.lids = -.7, .brows = -1, .marks = WAVY | SWEAT},
					{.near_hand = {.5, .4}, .far_hand = {.6, .4}});
				break;
			case 16: DrawBust(pen, TILLWICK, {.brows = -.8, .smile = -.4, .look = {.8, 1}, .marks = SWEAT}); break;
			case 17:
				DrawBust(pen, TILLWICK, {.lids = .35, .brows = .5, .smile = 1, .look = {1.2, 0}, .aside = .6});
				break;
			case 18: DrawBust(pen, TILLWICK, {.brows = 1, .marks = TEETH}); break;
			case 19: DrawBust(pen, TILLWICK, talk[1]); break;
			case 20: DrawBust(pen, TILLWICK, {.lids = .4, .smile = 0, .look = {.4, 1.6}}); break;
			case 21: DrawHeld(pen, TILLWICK, RED); break;
			case 22: DrawBust(pen, GIRL, {.brows = 1, .smile = -.8}); break;
			case 23: DrawBust(pen, GIRL, {.lids = -.3, .brows = -1, .smile = -.6}); break;
			case 24:
			case 25: DrawBust(pen, GIRL, talk[frame - 24]); break;
			case 26: DrawHeld(pen, GIRL, RED); break;
			case 27: {
				// Drawn from back to front: legs and neck first, then the shell, which hides where
				// they begin, and last the head over the upper end of the neck.
				const Color skin = Mix(LEAF_LIGHT, TIN, .25), shell = Mix(BARK, LEAF, .35);
				// All of it: it stands behind no ribbon.
				pen.At({.8, 0}, 0, {.94, .94}, [&] {
					pen.Figure([&] {
						for(double x : {-11., 2.})
							pen.Limb({{x, -10}, {x + .6, -14}}, {5.4, 6}).Fill(Dim(skin, .1), 1);
					});
					pen.Figure([&] { pen.Limb({{3, -9}, {8, -3}, {9, 6}}, {8, 7.4, 8}).Fill(skin, 1.6); });
					pen.Figure([&] {
						pen.Blob({{-18, -12}, {-16, -2}, {-7, 5}, {2, 1}, {6, -12}}).Fill(shell, 2.6).Inside([&] {
							for(Point plate : {Point{-11.4, -4}, Point{-4, .4}, Point{-3.6, -7.6}})
								pen.Oval(plate, 3.5, 3.1).Flat(Lit(shell, .25)).Line(Inked(shell, .35), .6);
						});
						pen.Limb({{-17.4, -11.8}, {6, -11.8}}, {3.4}).Fill(Lit(shell, .2), .8);
					});
					pen.Figure([&] { pen.Oval({10, 9}, 8.4, 8).Fill(skin, 2); });
					for(double x : {8.8, 14.4})
						pen.Dot({x, 11}, 1.9, 2.5, INK).Dot({x - .6, 11.9}, .7, .8, WHITE);
					pen.Curve({{9, 5.2}, {12.6, 3.8}, {16, 5.6}}).Line(INK, .9);
				});
				break;
			}
			case 28: DrawBust(pen, TOT, {.smile = 1, .mouth = .6}, {.near_hand = {-.3, .9}}, 1.5); break;
			case 29:
				// The drones go from the upper left to the lower right, at x -10, -.4 and 9.2, so
				// that a later one overlaps the one before. They carry circle, square and triangle
				// in this order.
				for(int i = 0; i < 3; i++)
					pen.At({-10. + i * 9.6, 5. - i * 5}, 0, {.62, .62}, [&] {
						DrawDrone(pen, i == 1 ? Symbol::square : i ? Symbol::triangle : Symbol::circle, 7);
					});
				break;
			case 30: pen.At({0, 0}, 0, {.43, .43}, [&] { pen.Figure([&] { DrawCubeFace(pen); }, INK, 1.2); }); break;
		}
	}

	// A pressed key loses 1.8 at the top, and its cap starts at .6 instead of 2.4 above the
	// bottom. So the cap keeps its height and moves down by 1.8, while the darker front under it
	// shrinks.
	void DrawKey(Pen &pen, Point low, Point high, Color color, bool pressed)
	{
		const Point sunk{0, pressed ? 1.8 : 0.};
		pen.Figure(
			[&] {
				pen.Rect(low, high - sunk, 2).Flat(Dim(color, .35));
				pen.Rect(low + Point{0, pressed ? .6 : 2.4}, high - sunk, 2).Fill(color, .6);
			},
			INK, .6);
	}

	// An arrow for paths, flat on its tile.
	void DrawGroundArrow(Pen &pen, double turn, bool head)
	{
		// Turned inside the floor plane, so the turn is counted along the tile and not on the
		// screen. With a head it is a solid yellow arrow whose shaft reaches 2 into the head to
		// leave no gap; without one it is a faint white chevron.
		pen.OnFloor({}, [&] {
			pen.At({}, turn, {1, 1}, [&] {
				if(head)
					pen.Rect({-16, -2.6}, {-2, 2.6}, .1)
						.Flat(YELLOW)
						.Shape({{-4, -8}, {9, 0}, {-4, 8}}, 1.4)
						.Flat(YELLOW)
						.Line(Inked(YELLOW, .35), .8);
				else
					pen.Shape({{-3, -6.4}, {7, 0}, {-3, 6.4}, {0, 0}}, 1).Flat(Fade(WHITE, .55));
			});
		});
	}
	void DrawGroundPath(Pen &pen, const std::vector<Point> &way)
	{
		pen.OnFloor({}, [&] { pen.Limb(way, {5.2}).Flat(YELLOW); });
	}

	// Speech and thought.
	Pen &BubbleShape(Pen &pen, Point middle, double wide, double tall, bool tail)
	{
		pen.Rect(middle - Point{wide, tall}, middle + Point{wide, tall}, 4.6);
		if(tail)
			pen.Also().Shape({middle + Point{-wide * .5, -tall + 1}, middle + Point{-wide * .72, -tall - 5.4},
								 middle + Point{wide * .02, -tall + 1}},
				.8);
		return pen;
	}

	// The size is a radius that the dark backing nearly fills. When pressed, the face sinks by .06
	// of it, about 2 for a size of 34, and turns orange. The icon comes last, over the face, and
	// does not move with it.
	void DrawTouchButton(Pen &pen, double size, const Draw &icon, bool pressed)
	{
		pen.Dot({0, -size * .05}, size * .95, size * .95, Fade(INK, .4))
			.Oval({0, pressed ? -size * .04 : size * .02}, size * .88, size * .88)
			.Flat(Fade(pressed ? ORANGE : TIN, .86))
			.Line(Fade(INK, .8), 1.2);
		icon();
	}
	void DrawPad(Pen &pen, bool aims, int pressed, bool solid)
	{
		// Pressed towards one of nine places, three by three; but the fourth is right, and the sixth left.
		const int column = (pressed - 1) % 3 - 1, row = 1 - (pressed - 1) / 3;
		// Only the middle row, where row is 0, has its sides swapped. So 1 leans to {-10, 10}, 4
		// to {10, 0}, 5 stays in the centre and 6 leans to {-10, 0}.
		const Point lean{(row ? column : -column) * 10., row * 10.};
		// This thins the base only. The knob is painted in full colour on both kinds of pad.
		const double alpha = solid ? 1 : .72;
		pen.Dot({0, -2}, 46, 46, Fade(Inked(TIMBER, .5), alpha))
			.Dot({}, 45, 45, Fade(Lit(TIMBER, .1), alpha))
			.Dot({}, 39, 39, Fade(TIN, alpha));
		for(int way = 0; way < 4; way++)
		{
			const double turn = way * PI / 2;
			// Measures how far the knob leans towards this arrow. A diagonal lights two: {-10, 10}
			// gives 10 for up and for left, and -10 for the others. In the centre all give 0 and
			// none is lit.
			const bool lit = lean.x * std::cos(turn) + lean.y * std::sin(turn) > 5;
			pen.Shape({Turn({36, 0}, turn), Turn({25, 8}, turn), Turn({25, -8}, turn)}, 2)
				.Flat(Fade(lit ? ORANGE : Dim(TIN, .28), solid ? 1 : .9));
		}
		pen.Dot(lean + Point{1, -2.4}, 17, 17, Fade(INK, .35))
			.Oval(lean, 16, 16)
			.Fill(aims ? Mix(RED, TIN, .2) : Mix(BLUE, TIN, .25), 2.6)
			.Line(Inked(TIMBER, .5), 1.2);
		if(aims)
			pen.Oval(lean, 8, 8)
				.Line(WHITE, 1.8)
				.Stroke({lean - Point{11, 0}, lean + Point{11, 0}}, WHITE, 1.4)
				.Stroke({lean - Point{0, 11}, lean + Point{0, 11}}, WHITE, 1.4);
	}

	// The suit of an office, down to the waist.
	void DrawSuit(Pen &pen, Point at, double size, bool buttoned = true)
	{
		pen.At(at, 0, {size, size}, [&] {
			pen.Figure([&] {
				// Shirt and tie are kept inside the jacket, so the shirt may start at 9, above the
				// collar at 8, and leave no gap there.
				pen.Shape({{-3, 8}, {3, 8}, {8, 5}, {9, -8}, {-9, -8}, {-8, 5}}, 1.4).Fill(SUIT, 1.2).Inside([&] {
					pen.Shape({{-3, 9}, {3, 9}, {0, 0}}, .2)
						.Flat(WHITE)
						.Shape({{-.9, 7}, {.9, 7}, {1.2, 1}, {0, -1}, {-1.2, 1}}, .1)
						.Flat(RED);
					if(buttoned)
						pen.Stroke({{0, 0}, {0, -9}}, INK, .5);
				});
			});
		});
	}

	// An open mouth, and below it dungarees with a pocket for each meal.
	void DrawStomach(Pen &pen, bool one)
	{
		// The head comes first, because the dungarees cover its lowest edge.
		pen.Figure([&] {
			pen.Oval({2, 30}, 17.6, 17).Fill(SKIN, 2.4);
			for(Point curl : {Point{-13, 39}, Point{-8, 44}, Point{-1, 46}, Point{6, 46}, Point{12, 43}, Point{15, 38}})
				pen.Oval(curl, 4.6, 3.2).Fill(HAIR_BROWN, 1);
		});
		for(double x : {-4., 10.})
			pen.Curve({{x - 3, 38}, {x, 40.4}, {x + 3, 38}}).Line(INK, 1.3);
		pen.Dot({-10, 31}, 3, 2, Fade(BLUSH, .6)).Dot({15.4, 31}, 2.4, 2, Fade(BLUSH, .6));
		// Tongue and teeth reach beyond the mouth on purpose and are cut off at its rim: the teeth
		// go up to 37, the mouth only to 35.6.
		pen.Oval({3, 26.6}, 10.4, 9).Flat(Inked(RED, .62)).Line(INK, 1).Inside([&] {
			pen.Dot({3, 17.6}, 7, 5, BLUSH).Rect({-4, 32}, {10, 37}, 1.4).Flat(WHITE);
		});
		pen.Figure([&] {
			pen.Shape({{-20, 14}, {20, 14}, {21, -48}, {-21, -48}}, 6).Fill(DENIM, 2.4);
			for(double x : {-15., 16.})
				pen.Rect({x - 3, 9}, {x + 3, 17}, 1).Fill(Inked(DENIM, .2), .6).Dot({x, 11.6}, 1.4, 1.4, STRAW);
		});
		// An open pocket is light and has a dark strip beside it; a shut one has the colour of the
		// cloth and a row of six stitches. The strip has fixed x values that fit a pocket at x 3,
		// so a pocket moved sideways needs them changed as well.
		const auto pocket = [&](Point at, bool open) {
			pen.Rect(at - Point{12.6, 12.6}, at + Point{11.4, 12.6}, 4)
				.Flat(open ? Lit(TIN, .1) : Lit(DENIM, .14))
				.Line(Inked(DENIM, .5), .9);
			if(open)
				pen.Rect({15.2, at.y - 13.6}, {19.8, at.y + 11}, 1).Flat(Inked(BOOT, .7)).Line(Inked(DENIM, .5), .5);
			else
				for(int stitch = 0; stitch < 6; stitch++)
					pen.Stroke(
						{at + Point{-10. + stitch * 3.7, 8}, at + Point{-8. + stitch * 3.7, 8}}, Lit(ORANGE, .3), 1.1);
		};
		pocket({3, -6}, true);
		// The upper pocket is open in both pictures; only the lower one depends on the flag.
		pocket({3, -34}, !one);
	}

	// The buttons of a controller, then keys and the mouse, each at rest and pressed.
	void DrawGuideButton(Pen &pen, int frame)
	{
		static const Color BUTTONS[]{TIN, YELLOW, BLUE, RED, LEAF};
		if(frame <= 10)
		{
			const bool pressed = frame > 5;
			const Color color = BUTTONS[(frame - 1) % 5];
			pen.Figure(
				[&] {
					pen.Oval({0, -.8}, 6.4, 6).Flat(Dim(color, .35));
					pen.Oval({0, pressed ? -.7 : .7}, 6.4, 5.8).Fill(color, .9).Shine(.7, .5);
				},
				INK, .6);
		}
		else if(frame >= 21)
		{
			const bool pressed = frame >= 26;
			switch((frame - 21) % 5)
			{
				// Takes the first and the last of each five, so frames 21 and 25 show the same
				// plain key, as do 26 and 30.
				default: DrawKey(pen, {-6.6, -6.6}, {6.6, 7}, TIN, pressed); break;
				case 1:
					DrawKey(pen, {-6.8, -6}, {6.6, 6}, TIN, pressed);
					pen.Stroke({{4, 3.4}, {4, 0}, {-3, 0}}, INK, 1.1)
						.Shape({{-5, .2}, {-2, 2.4}, {-2, -2}}, .2)
						.Flat(INK);
					break;
				case 2:
					DrawKey(pen, {-6.8, -4}, {6.6, 3.6}, TIN, pressed);
					pen.Stroke({{-4, -.4}, {-4, -1}, {4, -1}, {4, -.4}}, INK, .9);
					break;
				case 3:
					pen.Figure(
						[&] {
							pen.Rect({-4.8, -6.8}, {4.8, 6.8}, 4.6)
								.Fill(TIN, 1)
								.Inside([&] {
									// Larger than the corner it colours and trimmed by the body of
									// the mouse. The mouse does not sink like a key, so this
									// colour alone tells whether it is pressed.
									pen.Rect({-6, 1}, {0, 8}, .1).Flat(pressed ? RED : ORANGE);
								})
								.Stroke({{0, 1}, {0, 6.8}}, INK, .5)
								.Stroke({{-4.8, 1}, {4.8, 1}}, INK, .5);
						},
						INK, .6);
					break;
			}
		}
	}

	// What somebody thinks of or asks for.
	void DrawDialogIcon(Pen &pen, int frame)
	{
		const auto small = [&](Point at, double size, const Draw &draw) { pen.At(at, 0, {size, size}, draw); };
		// A poster as it hangs on the walls, with what it forbids.
		const auto no = [&](const Draw &food) {
			// The food stands at {9, 7.6}, the middle of both the ring and the slash. The wider
			// white stroke below the red one leaves .6 free on either side, so the slash stands
			// out even from red food.
			pen.OnRightWall({-9, -13}, [&] {
				pen.Rect({1, -1}, {19, 15}, .4).Flat(Fade(SHADOW, .4));
				pen.Rect({0, 0}, {18, 16}, .4).Flat(WHITE).Line(INK, .9);
				for(double x : {2., 16.})
					pen.Dot({x, 14.4}, .8, .8, STEEL);
				pen.At({9, 7.6}, 0, {1, 1}, food);
				pen.Stroke({{4.6, 12}, {13.4, 3.2}}, WHITE, 3)
					.Stroke({{4.6, 12}, {13.4, 3.2}}, RED, 1.8)
					.Oval({9, 7.6}, 6.6, 6.6)
					.Line(RED, 1.8);
			});
		};
		switch(frame)
		{
			case 1: small({0, -7.8}, .58, [&] { DrawRepeater(pen, DARK_TIN); }); break;
			case 2: small({0, -7.8}, .58, [&] { DrawRepeater(pen, ORANGE); }); break;
			case 3: small({0, -7.8}, .58, [&] { DrawRepeater(pen, BLUE); }); break;
			case 4:
			case 5:
			case 6: {
				const Fridge &fridge = frame == 4 ? YELLOW_FRIDGE : frame == 5 ? GREY_FRIDGE : BLUE_FRIDGE;
				// The sideways shift has the same .47 as the scale, so that it equals the fridge's
				// own moved.x at this size. Change both together.
				small(Point{fridge.block.moved.x * -.47, -8.6}, .47, [&] { DrawShutFridge(pen, fridge); });
				break;
			}
			case 9:
			case 10:
			case 11:
				DrawSymbol(pen, std::array{Symbol::circle, Symbol::square, Symbol::triangle}[frame - 9],
					{0, frame == 11 ? -1. : 0}, 9.6, 0);
				break;
			case 12: small({0, -10}, .34, [&] { DrawVendor(pen, Symbol::circle); }); break;
			case 13: small({0, -7.8}, .58, [&] { DrawRepeater(pen, RED); }); break;
			case 15: small({0, -.6}, 1.75, [&] { DrawHead(pen, TILLWICK, {}); }); break;
			case 16: DrawHeart(pen, {0, 0}, 12); break;
			case 19: no([&] { DrawApple(pen, {0, -.4}, 1.16); }); break;
			case 20: no([&] { DrawOrange(pen, {0, 0}, 1.16); }); break;
			case 21: DrawApple(pen, {0, -1}, 1.8); break;
			case 22: DrawOrange(pen, {0, -1}, 2); break;
			case 23:
				pen.Figure([&] {
					pen.Rect({2, -2}, {9, 13}, 1.6).Fill(WHITE, 1.4);
					pen.Blob({{-10, 2}, {-7, -7}, {-3, -12}, {5, -12}, {7, -2}, {7, 2}}).Fill(WHITE, 2);
					pen.Oval({-2, 2}, 9.4, 3.6)
						.Fill(Lit(WHITE, .3), .8)
						.Oval({-2, 2}, 6.4, 2)
						.Flat(Mix(GLASS, BLUE, .15));
				});
				break;
			case 24: DrawSuit(pen, {0, 0}, 1.05, false); break;
			case 31:
				no([&] {
					pen.Figure(
						[&] {
							pen.Oval({}, 5, 5).Fill(Mix(LEAF, LEAF_LIGHT, .4), 1.4).Inside([&] {
								pen.Glow({}, 4.4, 4.4, Fade(Lit(YELLOW, .5), 1));
							});
						},
						INK_LEAF, .7);
				});
				break;
		}
	}

	// The dial, a slice larger in every frame, then the alarm that rings.
	void DrawClock(Pen &pen, int frame)
	{
		if(frame <= 64)
		{
			std::vector<Point> slice{{0, 0}};
			for(int i = 0; i <= frame; i++)
				slice.push_back(Turn({0, 10}, -i * 2 * PI / 64));
			frame == 64 ? pen.Oval({}, 10, 10).Flat({1, 1, 1}) : pen.Shape(slice, .01).Flat({1, 1, 1});
			return;
		}
		// The alarm leans to one side in frame 65 and to the other in any later one; shown in turn
		// they make it shake.
		pen.At({}, frame == 65 ? .16 : -.16, {1, 1}, [&] {
			pen.Figure(
				[&] {
					for(double side : {-1., 1.})
						pen.Oval({side * 7, 10}, 3.9, 3)
							.Fill(STRAW, .8)
							.Limb({{side * 7, -9}, {side * 9.4, -12.4}}, {2.4})
							.Fill(STEEL, .5);
					pen.Limb({{0, 10}, {0, 13}}, {2}).Flat(STEEL);
				},
				INK, .6);
			// The red ring lies on a wider one of ink, and .75 of the ink shows on each side of
			// it.
			pen.Oval({}, 11.4, 11.4)
				.Line(INK, 4.2)
				.Line(TILE_RED, 2.7)
				.Oval({-.2, .2}, 11.8, 11.8)
				.Line(Fade(WHITE, .4), .5);
		});
	}

	// Arrows and paths that lie on the ground.
	void DrawGroundSign(Pen &pen, int frame)
	{
		// On the floor x runs to the lower right and y to the lower left.
		static const double TURNS[]{PI / 2, 0, PI, -PI / 2};
		// How far a path runs from the middle of its tile. All ends use it, so that straight
		// pieces and bends meet at the same points. A bend passes 3 off the centre, towards its
		// two ends, which cuts the corner.
		constexpr double E = 16.6;
		if(frame <= 8)
			DrawGroundArrow(pen, TURNS[(frame - 1) % 4], frame > 4);
		else if(frame == 9)
			DrawGroundPath(pen, {{0, E}, {0, -E}});
		else if(frame == 10)
			DrawGroundPath(pen, {{E, 0}, {3, -3}, {0, -E}});
		else if(frame == 11)
			DrawGroundPath(pen, {{-E, 0}, {-3, -3}, {0, -E}});
		else if(frame == 12)
			DrawGroundPath(pen, {{-E, 0}, {-3, 3}, {0, E}});
		else if(frame == 13)
			DrawGroundPath(pen, {{E, 0}, {3, 3}, {0, E}});
		else if(frame == 14)
			DrawGroundPath(pen, {{-E, 0}, {E, 0}});
		else
			pen.OnFloor({}, [&] { pen.Oval({}, 8.4, 8.4).Line(Inked(YELLOW, .35), 5).Line(YELLOW, 3.6); });
	}
}

// The item bar, the stomach, and the bars for health and stamina.
static void PaintItems(Album &album)
{
	album.Into("third");
	album.Picture("hud-item.png", {0, 0}, [](Pen &pen) { DrawSlot(pen, TIMBER); });
	album.Picture("hud-item-select.png", {0, 0}, [](Pen &pen) { DrawSlot(pen, ORANGE, 2); });
	album.Picture("hud-item-eat.png", {0, 0}, [](Pen &pen) {
		DrawSlot(pen, Mix(LEAF, TIMBER, .25));
		pen.Figure(
			[&] {
				pen.Oval({10, 10}, 3.4, 3.4)
					.Also()
					.Oval({12.4, 6}, 2.4, 2.4)
					.Also()
					.Oval({6, 12.4}, 2.4, 2.4)
					.Fill(LEAF_LIGHT, .5);
			},
			INK, .4);
	});
	for(const bool right : {false, true})
		album.Picture(right ? "hud-item-right.png" : "hud-item-left.png", {0, 0}, [right](Pen &pen) {
			// Mirrors the left arrow into the right one: every x is multiplied by the side, so
			// both keep the same form.
			const double side = right ? 1 : -1;
			pen.Figure([&] {
				pen.Blob({{-side * 5, 10}, {side * 1, 9}, {side * 4.6, 3}, {side * 4.6, -3}, {side * 1, -9},
							 {-side * 5, -10}})
					.Fill(TIMBER, 1);
				pen.Oval({side * .6, 0}, 1.8, 1.8).Fill(STRAW, .5);
			});
		});
	album.Picture("home.png", {0, 0}, [](Pen &pen) { DrawButton(pen, Sign::cog, {0, .4}, 13.2, ORANGE, 0); });
	album.Picture("hud-stats-grey.png", {0, 0}, [](Pen &pen) {
		DrawPanel(pen, {3, 2.6}, {70, 14});
		// The wells stay empty here. Both end before x 58, which leaves the right end to the heart
		// and the shoe.
		constexpr Color well = Hex(0);
		pen.Rect({-65, .2}, {58, 15}, 2).Flat(Dim(TIN, .2)).Rect({-64.4, .6}, {57.4, 14.4}, 1.4).Flat(well);
		pen.Rect({-64, -8.8}, {55, -1.2}, 2).Flat(Dim(TIN, .2)).Rect({-63.4, -8.4}, {54.4, -1.6}, 1.4).Flat(well);
		DrawHeart(pen, {64.8, 7.6}, 5.4);
		DrawShoeIcon(pen, {63.4, -4.6}, 5.2);
	});
	for(const bool one : {false, true})
		for(const bool mobile : {false, true})
		{
			// The folder set by Into holds for all pictures after it, so it is chosen anew on each
			// pass. The mobile picture has the same drawing under another name and in another
			// folder.
			album.Into(mobile ? "boss" : "third");
			album.Picture(std::string("hud-stomach") + (one ? "-one" : "") + (mobile ? "-mobile" : "") + ".png", {0, 0},
				[one](Pen &pen) { DrawStomach(pen, one); });
		}
	// The loop ends with the mobile picture, so the folder is still "boss" here and has to be set
	// back.
	album.Into("third");
	album.Picture("hud-suit-full.png", {0, 0}, [](Pen &pen) {
		DrawPanel(pen, {}, {16.6, 16.6});
		DrawSuit(pen, {0, 1}, 1.2);
	});
}

// The guide to keys and buttons, the clock and the arrows.
static void PaintGuide(Album &album)
{
	album.Into("third");
	album.Picture("hud-guide.png", {0, 0}, [](Pen &pen) {
		DrawBoard(pen, {}, {30.6, 44.6});
		// Four rows, each 18 high and 20 apart, with a gap of 2 between them.
		for(double y : {28., 8., -12., -32.})
			pen.Rect({-27, y - 9}, {27, y + 9}, 3).Flat(Fade(TIN, .26));
	});
	album.Picture("hud-guide-gamepad.png", {0, 0}, [](Pen &pen) {
		DrawBoard(pen, {}, {37.6, 38.6});
		for(Point at : {Point{-20, -6}, Point{20, -6}, Point{0, 14}, Point{0, -26}})
			pen.Dot(at, 10.4, 10.4, Fade(TIN, .3));
	});
	album.Sheet("gamepad-buttons.png", {0, 0}, DrawGuideButton);
	album.Picture("hint-arrow.png", {0, 0}, [](Pen &pen) {
		pen.Figure(
			[&] {
				pen.Shape({{-10.4, 0}, {-1, 8.4}, {-1, 3.8}, {10, 3.8}, {10, -3.8}, {-1, -3.8}, {-1, -8.4}}, 1.6)
					.Fill({1, .78, .4}, 1);
			},
			INK, .8);
	});
	album.Picture("tab-watch.png", {0, 0}, [](Pen &pen) {
		pen.Figure([&] {
			pen.Rect({-22, -18.4}, {14.4, 18.4}, 6).Fill(TIMBER, 1.4);
			// Starts at the same left edge as the timber below it, so the rim shows on three sides
			// and the tab is open to the left.
			pen.Rect({-22, -16}, {12, 16}, 4.4).Flat(TIN).Shine(1, .8);
		});
	});
	album.Sheet("clock.png", {0, 0}, DrawClock);
	album.Sheet("arrows.png", {0, 0}, DrawGroundSign);
}

// The faces in the story box, and its boards.
static void PaintStories(Album &album)
{
	album.Into("third");
	for(const bool wiggly : {false, true})
		for(int part = 0; part < 3; part++)
			album.Picture(
				std::string("story-") + std::array{"left", "middle", "right"}[part] + (wiggly ? "2" : "") + ".png",
				{0, 0}, [=](Pen &pen) { DrawStory(pen, part, wiggly); });
	album.Picture("story-ribbon.png", {0, 0}, [](Pen &pen) {
		pen.Figure(
			[&] {
				// The tails begin at 12, under the band that is drawn after them and reaches to
				// 16, so no gap shows.
				for(double side : {-1., 1.})
					pen.Shape({{side * 12, 1.4}, {side * 20.4, 1.4}, {side * 17.4, -1.4}, {side * 20.4, -4},
								  {side * 12, -4}},
						   .4)
						.Fill(Dim(TILE_RED, .15), .5);
				pen.Rect({-16, -2.4}, {16, 4}, 1).Fill(TILE_RED, .6);
			},
			INK, .4);
	});
	album.Picture("story-skip.png", {0, 0}, [](Pen &pen) {
		for(double x : {-4.4, .6})
			pen.Shape({{x, 4}, {x + 4.4, 0}, {x, -4}}, .8).Flat({1, 1, 1});
	});
	album.Sheet("story-portraits.png", {0, 0}, DrawPortrait);
}

// What townsfolk say and think, and the bars above them.
static void PaintBubbles(Album &album)
{
	album.Into("third");
	album.Picture("speech-bubble-4.png", {0, 0}, [](Pen &pen) {
		pen.Figure([&] { BubbleShape(pen, {0, 3.4}, 13.4, 10.2, true).Flat(WHITE); }, INK, .8);
	});
	album.Picture("thought-bubble-1.png", {0, 0}, [](Pen &pen) {
		pen.Figure(
			[&] {
				// Eight lobes, an eighth of a turn apart on a flat ellipse, make the cloud, and
				// the disc after them fills the hole in the middle. All lie in one figure, so that
				// the ink follows the cloud and not each lobe.
				for(int lobe = 0; lobe < 8; lobe++)
					pen.Dot(Point{0, 6.4} + Point{9.4 * std::cos(lobe * PI / 4), 6.8 * std::sin(lobe * PI / 4)}, 4.1,
						3.9, WHITE);
				pen.Dot({0, 6.4}, 10, 7.6, WHITE);
				pen.Dot({-7.4, -9.4}, 2.6, 2.2, WHITE).Dot({-10.6, -14}, 1.7, 1.5, WHITE);
			},
			INK, .8);
	});
	// Each pair holds the number in the file name and half the width, before .6 is taken off each
	// side: number 1 gives a box 40.8 wide, number 4 one of 104.8.
	for(const auto &[number, half] : {std::pair{1, 21.}, {3, 37.}, {4, 53.}})
		album.Picture("dialog-bubble-totals-" + std::to_string(number) + ".png", {0, 0}, [half = half](Pen &pen) {
			const Point middle{half < 30 ? 2.5 : 4.5, 3.5}; // of what stands in it
			pen.Figure([&] { BubbleShape(pen, middle, half - .6, 15.6, false).Flat(WHITE); }, INK, .8);
		});
	album.Picture("black-line-16x1.png", {0, 0}, [](Pen &pen) { pen.Rect({-8, -.5}, {8, .5}, .01).Flat(INK); });
	album.Sheet("dialog-icons.png", {0, 0}, DrawDialogIcon);
	album.Sheet("status-bars.png", {0, 0}, [](Pen &pen, int frame) {
		static const Color COLORS[]{RED, LEAF, BLUE, YELLOW, GLASS, LILAC, PETAL, ORANGE, TIMBER, WHITE};
		// Ten colours for each level: frame 78 is level 7 in the eighth colour, ORANGE. Frames 1
		// to 10 are level 0 and show only the empty bar.
		const int level = (frame - 1) / 10;
		pen.Rect({-23.4, -2.9}, {23.4, 2.9}, 2.6).Flat(INK).Rect({-22.4, -1.9}, {22.4, 1.9}, 1.8).Flat(Inked(BOOT, .6));
		if(level)
			pen.Rect({-22.4, -1.9}, {22.4, 1.9}, 1.8).Inside([&] {
				pen.Rect({-23, -2}, {-22.4 + 44.8 * level / 15., 2}, .3).Flat(COLORS[(frame - 1) % 10]);
				pen.Rect({-23, .5}, {-22.4 + 44.8 * level / 15., 1.3}, .2).Flat(Fade(WHITE, .5));
			});
	});
}

// Cursors point to the upper left.
static void PaintCursors(Album &album)
{
	album.Into("third");
	album.Picture("tesk-c2.png", {0, 0}, [](Pen &pen) {
		// The tip at {-7, 7} is the point that aims; the carrot below has its own at nearly the
		// same place.
		pen.Figure([&] { pen.Shape({{-7, 7}, {6, 1.6}, {.6, -.6}, {-1.6, -6}}, .7).Fill(WHITE, .8); }, INK, .7);
	});
	// The white rim tells it from all that lies in the grass.
	album.Picture("tesk-c4.png", {0, 0}, [](Pen &pen) {
		pen.Figure(
			[&] {
				// The inner figure gives the ink outline, the outer one the white rim around
				// leaves and root together. The leaves come first, so that the root covers their
				// stems.
				pen.Figure(
					[&] {
						for(Point leaf : {Point{5.2, -1.8}, Point{1.6, -5.2}, Point{4.8, -4.8}})
							pen.Limb({{2, -2}, leaf}, {2, 1.1}).Fill(LEAF, .3);
						pen.Shape({{-6.4, 6.4}, {4.4, 1.4}, {-1.4, -4.4}}, 1.4).Fill(ORANGE, .9);
					},
					INK, .6);
			},
			WHITE, .9);
		pen.Stroke({{-2.6, 3.4}, {-1.4, 4.4}}, Dim(ORANGE, .3), .5)
			.Stroke({{-2.6, .4}, {-.8, 1.6}}, Dim(ORANGE, .3), .5);
	});
}

// Buttons and pads for touch.
static void PaintTouch(Album &album)
{
	const auto eat = [](Pen &pen) { DrawApple(pen, {0, -1}, 2.6); };
	const auto fist = [](Pen &pen, double size) {
		pen.At({}, 0, {size, size}, [&] {
			pen.Figure(
				[&] {
					pen.Rect({-7, -7}, {7, 4}, 3).Fill(SKIN, 1.2);
					for(double x : {-5., -1.6, 1.8, 5.})
						pen.Oval({x, 4.6}, 2.2, 3.2).Fill(SKIN, .7);
					pen.Limb({{-7, -2}, {1, -3}}, {3.6}).Fill(SKIN, .8);
				},
				INK, .7);
		});
	};
	for(const bool pressed : {false, true})
	{
		// Set on each pass, because the pass before ended in "boss". After the loop the folder
		// stays "boss", and all the pads and slots further down are put there without another
		// call.
		album.Into("third");
		album.Picture(pressed ? "action-2.png" : "action-1.png", {0, 0}, [=](Pen &pen) {
			DrawTouchButton(
				pen, 34, [&] { fist(pen, 2); }, pressed);
		});
		album.Into("boss");
		album.Picture(pressed ? "jump-2.png" : "jump-1.png", {0, 0}, [=](Pen &pen) {
			DrawTouchButton(
				pen, 26,
				[&] {
					// The sign is turned by a quarter to make an arrow for jumping.
					pen.At({}, PI / 2, {1, 1}, [&] { DrawSign(pen, Sign::arrow, {}, 15, LEAF); });
				},
				pressed);
		});
		album.Picture(pressed ? "eat-press.png" : "eat.png", {0, 0}, [=](Pen &pen) {
			DrawTouchButton(
				pen, 20, [&] { eat(pen); }, pressed);
		});
	}
	for(const bool aims : {false, true})
	{
		const std::string pad = aims ? "spad" : "dpad";
		// Both sheets hold the same nine positions; the second one has a base that lets nothing
		// shine through.
		album.Sheet(pad + "-3d.png", {0, 0}, [=](Pen &pen, int frame) { DrawPad(pen, aims, frame, false); });
		album.Sheet(pad + "-3d-nt.png", {0, 0}, [=](Pen &pen, int frame) { DrawPad(pen, aims, frame, true); });
		for(const bool open : {false, true})
			album.Picture(pad + (open ? "-unlocked.png" : "-locked.png"), {0, 0}, [=](Pen &pen) {
				DrawTouchButton(
					pen, 11,
					[&] {
						if(aims && open) // each shows what a press brings: the fist, or a stick to aim with
							fist(pen, .7);
						else if(aims)
						{
							pen.Oval({}, 4.2, 4.2).Line(RED, 1.4).Dot({}, 1.2, 1.2, RED);
							for(const Point way : {Point{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
								pen.Curve({way * 4.2, way * 6.6}).Line(RED, 1.4);
						}
						else
							pen.Curve(
								   {{-2.4, 0}, {-2.2, 4.4}, {0, 5.6}, {2.2, 4.4}, {open ? 2.6 : 2.4, open ? 3. : 0.}})
								.Line(INK, 1.4)
								.Rect({-4, -4.6}, {4, 1.2}, 1)
								.Flat(STRAW)
								.Line(INK, .7);
					},
					false);
			});
	}
	album.Picture("suit-mobile.png", {0, 0}, [](Pen &pen) {
		DrawTouchButton(
			pen, 17,
			[&] {
				DrawSuit(pen, {0, 1}, 1.05);
			},
			false);
	});
	album.Picture("touch-32x32e2.png", {0, 0}, [](Pen &pen) {
		// The same outline as DrawSlot, but with a field that lets the level shine through; the
		// picture after it is the solid one.
		pen.Rect({-14.6, -14.6}, {14.6, 14.6}, 4.4).Flat(Fade(TIN, .6)).Line(Fade(TIMBER, .9), 2);
	});
	album.Picture("touch-32x32e-nt.png", {0, 0}, [](Pen &pen) { DrawSlot(pen, TIMBER); });
	album.Picture("touch-32x32e2-eat.png", {0, 0}, [](Pen &pen) {
		pen.Rect({-14.6, -14.6}, {14.6, 14.6}, 4.4).Flat(Fade(TIN, .6)).Line(Fade(LEAF, .95), 2.4);
	});
	album.Picture("inventory2-select.png", {0, 0}, [](Pen &pen) {
		pen.Rect({-14.4, -14.4}, {14.4, 14.4}, 4.4).Flat(Fade(WHITE, .5)).Line(ORANGE, 2.6);
	});
	album.Picture("inventory-select-nt.png", {0, 0}, [](Pen &pen) { DrawSlot(pen, ORANGE, 2); });
}

// The one function here that other files can call. Each step sets its own folder before its first
// picture, so none depends on the folder the one before has left.
void PaintFamily(Album &album)
{
	PaintItems(album);
	PaintGuide(album);
	PaintStories(album);
	PaintBubbles(album);
	PaintCursors(album);
	PaintTouch(album);
}
