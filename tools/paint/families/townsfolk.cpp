// The townsfolk: girls, guys, office workers, granny and the tots.

#include "../album.h"
#include "../land.h"
#include "../people.h"

#include <algorithm>

namespace {
	// Height of the middle of their cells above the ground.
	constexpr Point GIRL_GROUND{0, -18}, GUY_GROUND{0, -16};

	// Everything but the near arm, which gets a sheet of its own wherever the game has to put
	// something between body and arm. Figure compares against exactly this value to decide whether
	// the face is left out.
	constexpr int PLAIN = LEGS | BODY | HEAD;
	// The cast keeps this from being an integer division, which would give 0 for every frame but
	// the last. Callers pass frame - 1, so with 7 as the divisor frame 1 gives 0, frame 4 gives
	// 3/7 and frame 8 gives 1.
	double Part(int frame, int frames) { return frame / double(frames); }

	// The heads of office workers are separate pictures, so their bodies end below the head.
	const Person OFFICE_BODY = [] {
		Person person = OFFICE_MAN;
		person.hair = Hair::bald;
		person.curls = SKIN;
		return person;
	}();
	// Copied from OFFICE_BODY, so it has to stay below it: constants of one file that are built at
	// run time are filled in the order they are written.
	const Person OFFICE_BLUE = [] {
		Person person = OFFICE_BODY;
		person.top = person.bottom = Mix(BLUE, DARK_TIN, .3);
		return person;
	}();
	const Person TELLER = [] {
		Person person = OFFICE_BODY;
		person.top = Mix(LEAF, DARK_TIN, .3);
		person.bottom = DARK_TIN;
		return person;
	}();

	// Bodies have no face, since the game draws one over them.
	Pose Blank(Pose pose)
	{
		// The pose comes in by value, so the caller's own pose keeps its face.
		pose.face.blank = true;
		return pose;
	}
	Painter Figure(std::function<Pose(int)> pose, int layers, const Person &person)
	{
		// The pose function and the layers are copied into the painter, but the person is held by
		// reference and has to outlive it. The callers pass constants for that reason; a local
		// Person would dangle. The face is blanked just for PLAIN, so WHOLE and ARM draw the pose
		// as it comes.
		return [=, &person](Pen &pen, int frame) {
			DrawPerson(pen, person, layers == PLAIN ? Blank(pose(frame)) : pose(frame), layers);
		};
	}
	// Frames 1 to 8 run from 0 to 1, both ends included. The two below do the same with 7 and 4
	// frames, so a sheet with another number of frames needs another divisor.
	Pose Plodding(int frame) { return Walk(Part(frame - 1, 7), PLOD); }
	Pose Standing(int frame) { return Idle(Part(frame - 1, 6)); }
	Pose StandingShort(int frame) { return Idle(Part(frame - 1, 3)); }

	// One hand holds a box and the other eats from it. The food is at the mouth from frame `first` to `last` of a cycle
	// of eight or ten.
	Pose Eating(int frame, int turn, int first, int last, Point box)
	{
		// Wraps the frame into steps 1 to `turn`. With a turn of 8, frames 9 and 17 are both step
		// 1 again, so a sheet may hold several helpings and end where it began.
		const int step = (frame - 1) % turn + 1;
		const Pose down{.near_hand = {.5, -.6}, .far_hand = box},
			up{.near_hand = {.62, .34}, .far_hand = box, .nod = .05};
		// The steps just before `first` and just after `last` get a half mix, so that the hand
		// doesn't jump. For the girl (4 to 7 of 8) steps 1 and 2 are down, 3 and 8 half way, and 4
		// to 7 up.
		Pose pose = step >= first && step <= last   ? up
			: step == first - 1 || step == last + 1 ? MixPose(down, up, .5)
													: down;
		// A small dip on odd steps after the first bite keeps the hand moving while the food is at
		// the mouth. For the girl these are steps 5 and 7. The test has no upper end, so the guy
		// also dips on steps 7 and 9, after his hand has left the mouth.
		pose.near_hand.y += step > first && step % 2 ? -.05 : 0;
		return pose;
	}
	Pose GirlEating(int frame) { return Eating(frame, 8, 4, 7, {1.2, -.62}); }
	Pose GuyEating(int frame) { return Eating(frame, 10, 2, 6, {.88, -.62}); }

	// Throws something over his shoulder. The game plays this sheet backwards.
	Pose Tossing(int frame)
	{
		// Listed in the order of the throw as it is seen, from in front of him up over the head
		// and behind. Because the sheet runs backwards, frame 1 takes the last entry and frame 6
		// the first. Frames outside 1 to 6 would read past the table.
		static const Point HANDS[]{{.7, -.5}, {.94, -.1}, {.9, .4}, {.3, .9}, {-.5, .8}, {-.9, .2}};
		return {.near_hand = HANDS[6 - frame]};
	}

	// Eats out of a fridge, with both hands in turn.
	Pose Fridge(int frame)
	{
		const Face chew{.lids = .5, .smile = .6, .marks = PUFFED}, open{.lids = 0, .smile = .5, .mouth = 1.2};
		const Point in{.9, -.1}, out{.7, -.3}, mouth{.56, .36}, down{.4, -.7};
		// The starting point for each frame: bent a little, both hands down, chewing. The cases
		// below change just what differs, so a hand they don't mention hangs down.
		Pose pose{.lean = .22, .near_hand = down, .far_hand = down, .face = chew};
		// The hands take turns: while one brings food to the mouth, the other is back in the
		// fridge. The far hand carries food in frames 3, 4, 5 and 9, and PaintPeople names the
		// same frames when it places the second hand, so the two have to change together.
		switch(frame)
		{
			case 1:
				pose.lean = .42;
				pose.near_hand = pose.far_hand = in;
				pose.face = open;
				break;
			case 2:
				pose.lean = .3;
				pose.near_hand = out;
				pose.far_hand = in;
				break;
			case 3:
				pose.far_hand = out;
				pose.near_hand = in;
				break;
			case 4:
				pose.far_hand = Between(out, mouth, .6);
				pose.near_hand = in;
				pose.face = open;
				break;
			case 5:
				pose.far_hand = mouth;
				pose.near_hand = in;
				pose.face = open;
				break;
			case 6: pose.near_hand = out; break;
			case 7:
				pose.near_hand = Between(out, mouth, .6);
				pose.far_hand = in;
				pose.face = open;
				break;
			case 8:
				pose.near_hand = mouth;
				pose.far_hand = in;
				pose.face = open;
				break;
			case 9: pose.far_hand = out; break;
		}
		return pose;
	}

	// Waves good-bye while rising, feet hanging.
	Pose Bye(int frame)
	{
		// Two full swings over frames 1 to 8, starting and ending at 0. The near hand goes .34 to
		// either side of -.5 and the head nods along with it.
		const double wave = std::sin(Part(frame - 1, 7) * 4 * PI);
		return {.hip = {0, 1},
			.near_foot = {-2.6, .6, -.6},
			.far_foot = {2.6, 1.6, -.5},
			.near_hand = {-.5 + wave * .34, .86},
			.far_hand = {.5, -.7},
			.nod = wave * .06,
			.face = {.lids = frame == 4 ? 1. : 0, .smile = 1, .mouth = .5}};
	}

	struct Look
	{
		const Person *person;
		Face face;
	};

	// Draws a whole head where the game attaches it.
	void DrawLook(Pen &pen, const Person &person, const Face &face)
	{
		// The head is scaled to the size it has on this person's body and shifted by the reverse
		// of the anchor, so heads of different builds can share one attachment point.
		pen.At(
			person.build.anchor * -1., 0, {person.build.head, person.build.head}, [&] { DrawHead(pen, person, face); });
	}

	// Works on its own copy, so the person it starts from stays as it was.
	Person With(Person person, Hair hair, Color curls)
	{
		person.hair = hair;
		person.curls = curls;
		return person;
	}

	void DrawFace(Pen &pen, int frame)
	{
		// These variants and the expressions below are static, so they are built on the first call
		// and reused for the frames after it.
		static const Person FRINGE = With(GIRL, Hair::fringe, GIRL.curls);
		static const Person GLASSES_GUY = With(OFFICE_MAN, Hair::parted, HAIR_BROWN),
							MOUSTACHED = With(OFFICE_MAN, Hair::slick, HAIR_BLACK),
							BALD = With(OFFICE_MAN, Hair::bald, HAIR_GREY),
							YOUNG = With(OFFICE_MAN, Hair::tousled, HAIR_GINGER),
							OLD = With(OFFICE_MAN, Hair::parted, HAIR_GREY),
							BEARDED = With(OFFICE_MAN, Hair::parted, HAIR_BROWN),
							BOSS = With(OFFICE_MAN, Hair::slick, HAIR_GREY),
							GLAMOUR_GIRL = With(GIRL, Hair::bob, Mix(STRAW, ORANGE, .3));
		static const Face YUM{.lids = .5, .smile = 1, .marks = PUFFED},
			FULL{.lids = .25, .smile = .6, .marks = PUFFED, .aside = .4},
			YUCK{.lids = .5, .brows = -.8, .marks = WAVY | SICK}, BLEH{.brows = -.7, .smile = -.6, .marks = TONGUE},
			BLISS{.lids = 1, .brows = -.3, .smile = 1, .mouth = .4}, WAVE{.smile = 1, .mouth = .7},
			CROSS{.lids = .15, .brows = 1, .smile = -.8}, SHOUT{.brows = 1, .smile = -.3, .mouth = 1.2},
			WOW{.lids = -.8, .brows = -.7, .mouth = .9}, WOW2{.lids = -.6, .brows = -.5, .smile = .6, .mouth = 1.1},
			FREE{.smile = 1}, FREE2{.smile = 1, .mouth = .6}, FREE3{.smile = .8, .look = {.8, .6}},
			FREE4{.smile = 1, .marks = WINK}, FREE5{.lids = -.2, .brows = -.2, .smile = .9, .mouth = .3};
		// Six dull expressions.
		const auto dull = [](int kind) {
			static const Face KINDS[]{{.lids = .55, .smile = -.15}, {.lids = .7, .smile = 0, .mouth = .3},
				{.lids = .5, .brows = -.2, .smile = .1, .look = {.6, 0}}, {.lids = .62, .smile = -.3, .marks = DROOL},
				{.lids = .5, .brows = .2, .smile = -.1, .look = {-.6, 0}}, {.lids = .78, .smile = 0}};
			// The remainder has to match the number of entries above. The frames use kinds 0 to 5,
			// spread over the switch: for the girl they are frames 1, 33, 34, 53, 55 and 57.
			return KINDS[kind % 6];
		};
		// The frame numbers are the order of the faces in the sheet, so a face can't be moved
		// without changing what the game shows. Numbers without a case, such as 28, 32 and 41,
		// draw nothing.
		switch(frame)
		{
			case 1: DrawLook(pen, GIRL, dull(0)); break;
			case 2: DrawLook(pen, GIRL, YUM); break;
			case 3: DrawLook(pen, GIRL, YUCK); break;
			case 4: DrawLook(pen, GUY, YUM); break;
			case 5: DrawLook(pen, GUY, YUCK); break;
			case 6: DrawLook(pen, GLASSES_GUY, {.lids = .4, .smile = -.2, .marks = GLASSES}); break;
			case 7: DrawLook(pen, MOUSTACHED, {.lids = .5, .smile = -.1, .marks = MOUSTACHE}); break;
			case 8: DrawLook(pen, BALD, dull(2)); break;
			case 9: DrawLook(pen, YOUNG, dull(0)); break;
			case 10: DrawLook(pen, OLD, {.lids = .6, .brows = -.4, .smile = -.4, .marks = GLASSES}); break;
			case 11: DrawLook(pen, BEARDED, {.lids = .45, .marks = BEARD}); break;
			case 12: DrawLook(pen, GUY, BLEH); break;
			case 13: DrawLook(pen, FRINGE, dull(0)); break;
			case 14: DrawLook(pen, GIRL, FULL); break;
			case 15: DrawLook(pen, GIRL, BLEH); break;
			case 16: DrawLook(pen, GUY, FULL); break;
			case 17: DrawLook(pen, GIRL, BLISS); break;
			case 18: DrawLook(pen, GIRL, WAVE); break;
			case 19: DrawLook(pen, GUY, BLISS); break;
			case 20: DrawLook(pen, GUY, WAVE); break;
			case 21: DrawLook(pen, GRANNY, {.smile = .8}); break;
			case 22:
			case 24:
				DrawLook(pen, TOT, {.smile = 1});
				// Frames 22 and 24 are the same tot, with a paper hat in the first. The hat is
				// given in the coordinates of the picture, as DrawLook has already put the head in
				// its place, so DrawPaperHat with its body coordinates isn't used here.
				if(frame == 22)
					pen.Figure([&] {
						pen.Shape({{-8, 3}, {0, 11.4}, {8.4, 3}, {0, 4.6}}, .6)
							.Fill(WHITE, .8)
							.Stroke({{0, 11}, {.4, 4.8}}, Dim(TIN, .25), .5);
					});
				break;
			case 23: DrawLook(pen, GUY, CROSS); break;
			case 25: DrawLook(pen, GUY, dull(0)); break;
			case 26:
				// Half a girl and half a guy in one face. The two rectangles share the edge at
				// 1.4, so there is neither gap nor overlap, and the guy is raised by 1.8 to line
				// up with her.
				pen.Rect({-16, -12}, {1.4, 12}, 0).Show([&] { DrawLook(pen, GIRL, FREE); });
				pen.Rect({1.4, -12}, {16, 12}, 0).Show([&] {
					pen.At({0, 1.8}, 0, {1, 1}, [&] { DrawLook(pen, GUY, FREE); });
				});
				break;
			case 27:
			// A head without features, here and for the girl in frame 60.
			case 31: DrawLook(pen, GUY, {.blank = true}); break;
			case 29: DrawLook(pen, GIRL, CROSS); break;
			case 30: DrawLook(pen, GUY, SHOUT); break;
			case 33: DrawLook(pen, GIRL, dull(1)); break;
			case 34: DrawLook(pen, GIRL, dull(2)); break;
			case 35: DrawLook(pen, GIRL, FREE); break;
			case 36: DrawLook(pen, GIRL, WOW); break;
			case 37: DrawLook(pen, GUY, WOW); break;
			case 38: DrawLook(pen, GUY, WOW2); break;
			case 39: DrawLook(pen, GUY, FREE); break;
			case 40: DrawLook(pen, GUY, FREE2); break;
			case 42:
			case 43:
			// Gives kinds 1, 2 and 3.
			case 44: DrawLook(pen, GUY, dull(frame - 41)); break;
			case 45: DrawLook(pen, GUY, {.brows = 1, .marks = TEETH}); break;
			case 46: DrawLook(pen, GUY, dull(4)); break;
			case 48: DrawLook(pen, GUY, dull(5)); break;
			case 49: DrawLook(pen, GUY, FREE3); break;
			case 50: DrawLook(pen, GUY, FREE4); break;
			case 51: DrawLook(pen, GUY, FREE5); break;
			case 52: DrawLook(pen, GUY, dull(0)); break;
			case 53: DrawLook(pen, GIRL, dull(3)); break;
			case 54: DrawLook(pen, GIRL, SHOUT); break;
			case 55: DrawLook(pen, GIRL, dull(4)); break;
			case 56: DrawLook(pen, GIRL, FREE2); break;
			case 57: DrawLook(pen, GIRL, dull(5)); break;
			case 59: DrawLook(pen, FRINGE, dull(1)); break;
			case 60: DrawLook(pen, GIRL, {.blank = true}); break;
			case 61: DrawLook(pen, GLAMOUR_GIRL, {.lids = .25, .smile = .7, .marks = GLAMOUR}); break;
			case 63: DrawLook(pen, BOSS, {.lids = .3, .brows = 1, .smile = -1, .marks = MOUSTACHE}); break;
		}
	}

	// Hair by itself. It is white, since the game gives it a colour.
	void DrawWhiteHair(Pen &pen, int style)
	{
		// Scaled like the girl's own head, so the hair fits it.
		pen.At({0, -2.9}, 0, {GIRL.build.head, GIRL.build.head}, [&] {
			pen.Figure(
				[&] {
					// The knots of style 2 and the bun of style 4 come before the main shape,
					// which covers their inner edges; the curls of style 3 come after it and lie
					// on top. Any other style is the main shape alone.
					if(style == 2)
						for(int knot = 0; knot < 3; knot++)
							pen.Oval({-7.6, 1.4 - knot * 1.7}, 1.7, 1.4).Fill(WHITE, .5);
					if(style == 4)
						pen.Oval({-1.6, 7}, 3, 2.2).Fill(WHITE, .7);
					pen.Blob({{-7, -2}, {-6.5, 4.2}, {-2, 7.2}, {3.4, 6.6}, {6.6, 3}, {6.7, .8}, {4.4, 2.3}, {.6, 2.5},
								 {-2.6, 2.2}, {-4.2, -1}, {-4.8, -3.4}})
						.Fill(WHITE, 1);
					if(style == 3)
						for(Point curl :
							{Point{-6, 0}, Point{-6.4, 3.4}, Point{-3.6, 6}, Point{0, 7}, Point{3.6, 6}, Point{6, 3.4}})
							pen.Oval(curl, 2, 1.9).Fill(WHITE, .6);
				},
				STONE, .5);
		});
	}

	// Granny at work, seen from behind.
	void DrawAtSink(Pen &pen, int frame)
	{
		// One trip round a circle in five frames, for the scrubbing hand. From frame 6 on the hand
		// is replaced by one that goes up on odd frames and down on even ones.
		const double turn = frame * 2 * PI / 5;
		Pose pose{.lean = .06,
			.near_hand = {.66 + .12 * std::cos(turn), -.3 + .1 * std::sin(turn)},
			.far_hand = {.8, -.24},
			.face = {.marks = AWAY}};
		if(frame > 5)
			pose.near_hand = {.62, -.16 + frame % 2 * .16};
		// Taken once the pose is final, since the thing she holds is placed from it. Body, held
		// thing and near arm are then drawn in that order, so the hand closes over what it holds.
		// The two painters below work the same way.
		const Point hand = AnchorsOf(GRANNY, pose).hand;
		DrawPerson(pen, GRANNY, pose, LEGS | BODY | HEAD);
		pen.Figure(
			[&] {
				pen.Oval(hand + Point{2.4, 1}, frame > 5 ? 3.6 : 3, frame > 5 ? 3.8 : 1.6).Fill(WHITE, .6);
			},
			INK, .5);
		if(frame > 5)
			pen.Oval(hand + Point{2.4, 1}, 2.2, 2.4).Line(Mix(BLUE, WHITE, .4), .6);
		else
			for(int bubble = 0; bubble < 3; bubble++)
				pen.Oval(hand + Point{1. + bubble * 2, 3. + (bubble + frame) % 3}, .9, .9).Line(Fade(WHITE, .9), .4);
		DrawPerson(pen, GRANNY, pose, ARM);
	}
	void DrawDrawing(Pen &pen, int frame)
	{
		// The hand drifts back by .04 a frame while it goes up and down by .06, which makes the
		// strokes of the pencil.
		const Pose pose{.lean = .2,
			.near_hand = {1.2 - frame * .04, .22 + frame % 2 * .06},
			.far_hand = {1.2, .1},
			.nod = .1,
			.face = {.marks = AWAY}};
		const Point hand = AnchorsOf(GRANNY, pose).hand;
		DrawPerson(pen, GRANNY, pose, LEGS | BODY | HEAD);
		pen.Figure(
			[&] {
				pen.Limb({hand + Point{1, 2.6}, hand + Point{2.4, -2.4}}, {1.2, .9}).Fill(YELLOW, .3);
			},
			INK, .4);
		DrawPerson(pen, GRANNY, pose, ARM);
	}
	void DrawHandingOver(Pen &pen, int frame)
	{
		// The point is copied out of the temporary array, so it stays valid after this line. There
		// are five places, for frames 1 to 5: the note is held out in the first two, with a lean
		// and an open mouth, and then the hand sinks.
		const Point hand = std::array<Point, 5>{{{.98, .02}, {.98, -.04}, {.9, -.2}, {.66, -.5}, {.4, -.7}}}[frame - 1];
		const Pose pose{.lean = frame < 3 ? .1 : 0.,
			.near_hand = hand,
			.far_hand = {.3, -.6},
			.face = {.smile = 1, .mouth = frame < 3 ? .4 : 0}};
		const Point at = AnchorsOf(GRANNY, pose).hand;
		DrawPerson(pen, GRANNY, pose, LEGS | BODY | HEAD);
		pen.At(at + Point{2.6, 1.4}, .1, {1, 1}, [&] {
			pen.Figure([&] { pen.Rect({-2.4, -3}, {2.6, 3.4}, .3).Flat(WHITE); }, INK, .5);
			for(double y : {1.6, .2, -1.2})
				pen.Stroke({{-1.4, y}, {1.6, y}}, BLUE, .45);
		});
		DrawPerson(pen, GRANNY, pose, ARM);
	}

	void DrawPaperHat(Pen &pen, Point head)
	{
		// All points are relative to `head`, so the hat follows the tot as it bobs.
		pen.Figure([&] {
			pen.Shape(
				   {head + Point{-7.4, 3.4}, head + Point{0, 11.6}, head + Point{7.8, 3.4}, head + Point{0, 4.8}}, .6)
				.Fill(WHITE, .8)
				.Stroke({head + Point{0, 11}, head + Point{.4, 5}}, Dim(TIN, .25), .5);
		});
	}
	Pose TotSitting(int frame)
	{
		// Two bobs of four frames with frame 5 between them. Frames 1 to 4 and 6 to 9 both give 0,
		// .25, .5 and .75, so the hip goes 0, -.5, -1, -.5. Frame 5 holds still while both hands
		// go up to put on the hat.
		const double bob = frame == 5 ? 0 : (frame > 5 ? frame - 6 : frame - 1) / 4.;
		Pose pose{.hip = {0, -.5 + .5 * std::cos(bob * 2 * PI)},
			.lean = .1 * std::sin(bob * 2 * PI),
			.near_hand = {-.3 + .2 * std::sin(bob * 2 * PI), -.8},
			.far_hand = {.4, -.8},
			.face = {.smile = 1, .mouth = frame % 3 ? 0 : .5}};
		if(frame == 5)
			pose.near_hand = {.1, 1}, pose.far_hand = {.4, 1};
		return pose;
	}
	// Shared with PaintGranny, which has to scale the place of the eyes by the same amount. The
	// shift of .7 in DrawTot is repeated there too.
	constexpr Point TOT_SIZE{.92, .9};
	void DrawTot(Pen &pen, int frame)
	{
		const Pose pose = TotSitting(frame);
		pen.At({0, .7}, 0, TOT_SIZE, [&] {
			// Measured before scaling, which is right here because the hat is drawn inside the
			// same scaled block.
			const Point head = AnchorsOf(TOT, pose).head;
			DrawPerson(pen, TOT, pose, frame == 5 ? LEGS | BODY | HEAD : WHOLE);
			if(frame >= 6)
				DrawPaperHat(pen, head + Point{0, -2.6});
			// The near arm was left out above so that it can go over the hat while the hand sets
			// it down. From frame 6 on the hat simply sits on the finished figure.
			if(frame == 5)
				DrawPaperHat(pen, head + Point{1, -1}), DrawPerson(pen, TOT, pose, ARM);
		});
	}

	void DrawOnToilet(Pen &pen, int frame)
	{
		// One face for each of the four frames, in order; a fifth frame needs a fifth entry.
		static const Face FACES[]{{.lids = .4, .smile = 0}, {.brows = 1, .marks = PRESSED | TEETH | SWEAT},
			{.lids = 1, .smile = 1}, {.lids = .3, .smile = .2, .look = {.6, -.8}}};
		const Pose pose{.hip = {-2, 1.6},
			.lean = frame == 2 ? .26 : .04,
			.near_foot = {6},
			.far_foot = {7.6},
			.near_hand = frame == 4 ? Point{.7, -.1}
				: frame == 2        ? Point{.5, -.5}
									: Point{.3, -.8},
			.far_hand = frame == 4 ? Point{.8, -.1} : Point{.4, -.7},
			.face = FACES[frame - 1]};
		// The arm waits until the end, so that in frame 4 the hand lies over the paper it holds.
		DrawPerson(pen, GUY, pose, LEGS | BODY | HEAD);
		if(frame == 4)
			pen.Figure(
				[&] {
					const Point hand = AnchorsOf(GUY, pose).hand;
					pen.Shape(
						   {hand + Point{0, -3}, hand + Point{5.4, -2.4}, hand + Point{5.4, 5}, hand + Point{0, 4.4}},
						   .3)
						.Flat(WHITE);
					for(double y : {2.6, 1., -.6})
						pen.Stroke({hand + Point{1, y}, hand + Point{4.4, y + .4}}, DARK_TIN, .45);
				},
				INK, .5);
		DrawPerson(pen, GUY, pose, ARM);
	}

	void DrawGreySuit(Pen &pen)
	{
		// The hook goes first, so its foot at 9 disappears behind the collar at 10. The trousers
		// come next and reach up to -2, under the hem of the jacket at -4.4, so no gap shows at
		// the waist.
		pen.Stroke({{0, 9}, {0, 12.6}, {1.6, 13.6}, {2.4, 12}}, Inked(STEEL, .3), .8);
		pen.Figure([&] {
			pen.Shape({{-3.8, -2}, {3.8, -2}, {4.2, -14.4}, {.7, -14.4}, {0, -5}, {-.7, -14.4}, {-4.2, -14.4}}, .6)
				.Fill(Dim(SUIT, .1), .8);
			pen.Shape({{-2, 10}, {2, 10}, {7.2, 6.6}, {8.2, -2.6}, {5.8, -3}, {5.2, 2}, {5, -4.4}, {-5, -4.4},
						  {-5.2, 2}, {-5.8, -3}, {-8.2, -2.6}, {-7.2, 6.6}},
				   1)
				.Fill(SUIT, 1)
				.Inside([&] {
					pen.Shape({{-2, 11}, {2, 11}, {0, 3.4}}, .2)
						.Flat(WHITE)
						.Shape({{-.6, 9}, {.6, 9}, {.8, 5}, {0, 4}, {-.8, 5}}, .1)
						.Flat(RED);
				});
		});
	}
}

// People of the town, and what makes up their bodies.
static void PaintPeople(Album &album)
{
	album.Into("third");
	// Standing, walking and eating: a body without face and near arm, the arm by itself, and the places of head and
	// hand.
	struct Sheet
	{
		const char *name;
		// Null when there is no separate arm; the body is then drawn with its arms on.
		const char *arm;
		// Has to stay a reference to the constant. Figure holds on to it, and the rows of this
		// table are gone after the loop.
		const Person &person;
		// Two offsets, as the eating girl's body has another one than her arm.
		Point ground, arm_ground;
		Pose (*pose)(int);
		// How many frames get anchors. The eating sheets count one more than whole cycles: 17 is
		// two of 8 and the first step again, 11 is one of 10 and the first step.
		int frames;
		// Taken off the head anchor. It is kept apart from `ground`, since the eating girl is
		// drawn with {0, 4} but anchored like her other sheets.
		Point place;
	};
	// The first row names its type so that the compiler can work out what the list holds; the
	// others can then be bare braces.
	for(const Sheet &each : {Sheet{"girl-idle", "girl-idle-arm", GIRL, GIRL_GROUND, GIRL_GROUND, Standing, 7, {0, 18}},
			{"girl-walk", "girl-walk-arm", GIRL, GIRL_GROUND, GIRL_GROUND, Plodding, 8, {0, 18}},
			{"girl-eat", "girl-eat-arm", GIRL, {0, 4}, GIRL_GROUND, GirlEating, 17, {0, 18}},
			{"guy-idle", "guy-idle-arm", GUY, GUY_GROUND, GUY_GROUND, StandingShort, 4, {0, 16}},
			{"guy-walk", "guy-walk-arm", GUY, GUY_GROUND, GUY_GROUND, Plodding, 8, {0, 16}},
			{"guy-eat", "guy-eat-arm", GUY, GUY_GROUND, GUY_GROUND, GuyEating, 11, {0, 16}},
			{"guy-suit-walk", "guy-suit-walk-arm", OFFICE_BODY, GUY_GROUND, GUY_GROUND, Plodding, 8, {0, 16}},
			{"guy-suit-idle", nullptr, OFFICE_BODY, GUY_GROUND, {}, StandingShort, 4, {0, 16}},
			{"guy-bluesuit-idle", nullptr, OFFICE_BLUE, GUY_GROUND, {}, StandingShort, 4, {0, 16}}})
	{
		const std::string name = std::string("sheeple-") + each.name + ".png";
		// The face is blanked here as well, because Figure leaves it in for WHOLE and the office
		// workers without an arm sheet use that.
		album.Sheet(name, each.ground,
			Figure(
				[pose = each.pose](int frame) { return Blank(pose(frame)); }, each.arm ? PLAIN : WHOLE, each.person));
		if(each.arm)
			album.Sheet(
				std::string("sheeple-") + each.arm + ".png", each.arm_ground, Figure(each.pose, ARM, each.person));
		for(int frame = 1; frame <= each.frames; frame++)
		{
			// Asks for the same pose that the painter draws, so head and hand stay on the body in
			// each frame. Changing a pose function moves both together.
			const Anchors anchors = AnchorsOf(each.person, each.pose(frame));
			// The height of 18 also serves to tell the girl from the others, and her hand is set
			// one lower. In sum the hand moves by {-1.4, -11} for her and {-1.4, -10} for the
			// guys.
			album.Anchor(name, frame, anchors.head - each.place,
				anchors.hand + Point{1.6, 1} - Point{3, each.place.y == 18 ? 12. : 11.});
		}
	}
	for(const bool girl : {true, false})
	{
		// Refers to the constant itself, not to a copy, so the painters below can capture it by
		// reference and outlast this turn of the loop.
		const Person &person = girl ? GIRL : GUY;
		const std::string name = std::string("sheeple-") + (girl ? "girl" : "guy");
		const Point ground = girl ? GIRL_GROUND : GUY_GROUND;
		// Calls DrawPerson directly because Figure would blank the face for PLAIN, and here the
		// chewing and the open mouth belong to the picture.
		album.Sheet(name + "-fridge-eat.png", girl ? Point{-3, -19} : Point{-3, -20},
			[&person](Pen &pen, int frame) { DrawPerson(pen, person, Fridge(frame), PLAIN); });
		album.Sheet(name + "-fridge-eat-arm1.png", girl ? Point{-3, -19} : Point{-4, -20}, Figure(Fridge, ARM, person));
		for(int frame = 1; frame <= 9; frame++)
		{
			const Pose pose = Fridge(frame);
			Pose other = pose;
			// Anchors hold a single hand, so the far one is found by swapping the hands and asking
			// again.
			std::swap(other.near_hand, other.far_hand);
			const Anchors anchors = AnchorsOf(person, pose), far = AnchorsOf(person, other);
			const Point hand2 = far.hand + Point{2.6, 1} - Point{3, 11};
			// The frames in which Fridge has food in the far hand. In the others the anchor gets a
			// null pointer instead of a second place.
			const bool second = frame == 3 || frame == 4 || frame == 5 || frame == 9;
			album.Anchor(name + "-fridge-eat.png", frame, anchors.head + ground,
				anchors.hand + Point{1.6, 1} - Point{3, 12}, second ? &hand2 : nullptr);
		}
		album.Sheet(name + "-toss-package-arm.png", ground, Figure(Tossing, ARM, person));
		for(int frame = 1; frame <= 6; frame++)
		{
			const Anchors anchors = AnchorsOf(person, Tossing(frame));
			album.Anchor(name + "-toss-package-arm.png", frame, anchors.head + ground,
				anchors.hand + Point{1.6, 1} - Point{3, girl ? 12. : 11.});
		}
		album.Picture(name + "-still.png", girl ? ground : Point{-2, -16},
			[&person](Pen &pen) { DrawPerson(pen, person, Blank(Idle(0)), PLAIN); });
		album.Sheet(name + "-bye.png", girl ? Point{0, -17} : Point{0, -18}, [&person](Pen &pen, int frame) {
			pen.At({}, 0, {.9, .9}, [&] { DrawPerson(pen, person, Bye(frame)); });
		});
	}
	// Not a row of the table above, since the counter has to be drawn over the body.
	album.Sheet("sheeple-banker-idle.png", GUY_GROUND, [](Pen &pen, int frame) {
		DrawPerson(pen, TELLER, Blank(StandingShort(frame)));
		pen.Figure(
			[&] {
				pen.Rect({-13, -5}, {13, 12}, 1).Fill(TIMBER, 1.4);
				pen.Rect({-13, 10.6}, {13, 13.6}, .6).Fill(Lit(TIMBER, .3), .5);
			},
			INK_WALL, .6);
	});
	for(int frame = 1; frame <= 4; frame++)
	{
		const Anchors anchors = AnchorsOf(TELLER, StandingShort(frame));
		album.Anchor(
			"sheeple-banker-idle.png", frame, anchors.head + GUY_GROUND, anchors.hand + Point{1.6, 1} - Point{3, 11});
	}
	album.Sheet("sheeple-guy-toilet.png", {6, -14}, DrawOnToilet); // on the bowl of the map
	album.Sheet("sheeple-arm-toss-food.png", {-4, -19}, [](Pen &pen, int frame) {
		// The first and last places are the same, so the arm ends where it started. One entry for
		// each of five frames.
		static const Point HANDS[]{{.9, -.2}, {-.7, .6}, {-.1, .96}, {.7, .3}, {.9, -.2}};
		DrawPerson(pen, GUY, {.far_hand = HANDS[frame - 1]}, FAR_ARM);
	});
	album.Sheet("sheeple-faces.png", {0, 0}, DrawFace);
	album.Picture("sheeple-eyes-white.png", {0, 0}, [](Pen &pen) {
		for(double x : {-2.85, 1.6}) // where the faces have theirs
			pen.Dot({x, -.9}, 1.3, 1.85, WHITE).Line(Inked(SKIN, .5), .35);
	});
	album.Picture("sheeple-hold-hand.png", {0, 0}, [](Pen &pen) {
		pen.Figure([&] { pen.Oval({0, 0}, 2.6, 2.3).Fill(SKIN, .6); }, INK, .6);
		for(double x : {-.9, .2, 1.3})
			pen.Stroke({{x, .2}, {x + .2, 1.4}}, Inked(SKIN, .5), .35);
	});
	album.Sheet("girl-white-hair.png", {0, 0}, DrawWhiteHair);
	album.Picture("suit-grey.png", {0, 0}, DrawGreySuit);
}

// Granny.
static void PaintGranny(Album &album)
{
	album.Into("third");
	// Drawn with WHOLE, so unlike the girls and guys she keeps her face and both arms in one
	// picture.
	album.Sheet("sheeple-granny-idle.png", GIRL_GROUND, Figure(Standing, WHOLE, GRANNY));
	album.Sheet("sheeple-granny-walk.png", GIRL_GROUND,
		Figure([](int frame) { return Walk(Part(frame - 1, 7), SHUFFLE); }, WHOLE, GRANNY));
	album.Sheet("sheeple-granny-kitchen.png", GIRL_GROUND, DrawAtSink);
	album.Sheet("sheeple-granny-pencil.png", {-6, -25}, DrawDrawing); // at the near side of her desk, bent over it
	album.Sheet("sheeple-granny-note.png", GIRL_GROUND - Point{7, 0}, DrawHandingOver);
	album.Sheet("sheeple-granny-help.png", GIRL_GROUND, [](Pen &pen, int frame) {
		// The arms go up one after the other: the near one in frame 1, both in frame 2, just the
		// far one in frame 3. In frame 4 both reach forward. The mouth opens wide on odd frames.
		const Point up{.3, .95}, down{.5, -.6};
		DrawPerson(pen, GRANNY,
			{.near_hand = frame == 4 ? Point{.8, .3}
					: frame <= 2     ? Point{-.4, .9}
									 : down,
				.far_hand = frame == 4 ? Point{.9, .4}
					: frame >= 2       ? up
									   : down,
				.nod = -.06,
				.face = {.lids = -.6, .brows = -1, .mouth = frame % 2 ? 1.1 : .5}});
	});
	album.Sheet("sheeple-tot-idle.png", GIRL_GROUND, DrawTot);
	// Nine frames, matching the two bobs and the pause of TotSitting.
	for(int frame = 1; frame <= 9; frame++)
	{
		// Space for glowing eyes, 3 to the side and 2 below.
		const Point eyes = AnchorsOf(TOT, TotSitting(frame)).head + Point{2.6, -.5};
		// Repeats by hand what DrawTot does to the figure, scaling first and then raising by .7,
		// since the anchor is given outside the scaled block. A head at height 10 has its eyes at
		// 9.5, and they end up at 9.5 * .9 + .7 + 2 - 23 = -11.75.
		album.Anchor("sheeple-tot-idle.png", frame, {eyes.x * TOT_SIZE.x - 3, eyes.y * TOT_SIZE.y + .7 + 2 - 23}, {});
	}
}

void PaintFamily(Album &album)
{
	PaintPeople(album);
	PaintGranny(album);
}
