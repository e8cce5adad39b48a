// Tillwick: the layers of his rig, his faces, his actions and his clothes.

#include "../album.h"
#include "../people.h"

#include <algorithm>

namespace {
	// His rig hangs on a point 20 above the ground, which is in the middle of most cells.
	constexpr Point ROOT{0, -20};
	// Everything but the legs, which come from a sheet of their own. Poses drawn with this must
	// keep the hip where those legs expect it.
	constexpr int UPPER = BODY | HEAD | HELD | ARM;

	// Callers pass frame - 1 and one less than the number of frames, so the first frame gives 0
	// and the last gives 1. The division is done in double, or it would be cut to 0.
	double Part(int frame, int frames) { return frame / double(frames); }
	// Keeps only the fraction, so 1 becomes 0 and 1.2 becomes .2. The last frame of a cycle
	// therefore repeats the first.
	Pose At(Pose (*cycle)(double), double time) { return cycle(time - std::floor(time)); }

	// The moments of the cycles that the game shows as frames. The walk is played backwards.
	Pose IdlePose(int frame)
	{
		Pose pose = At(Idle, Part(frame - 1, 6));
		pose.hip = {-.5, -.3};
		pose.lean = -.03;
		pose.near_foot = {-3};
		pose.far_foot = {4.4, 0, .1};
		// The hands rise and sink with the breath as Idle gave it. The breath itself is enlarged
		// only after both hands are set; enlarging it earlier would swing them 1.8 times as far.
		pose.near_hand = {.02, -.95 + pose.breath * .05};
		pose.far_hand = {.3, -.9 + pose.breath * .05};
		pose.breath *= 1.8;
		return pose;
	}
	Pose WalkPose(int frame)
	{
		// The lambda is needed because Walk has a second parameter, which a pointer to a function
		// of one double can't leave out. Frame 1 gives time 1, which At turns into 0; frame 2
		// gives 6/7, and so on down.
		return At([](double time) { return Walk(time); }, 1 - Part(frame - 1, 7));
	}
	// The shift of .2 only chooses the moment at which the cycle begins: frame 13 gives 1.2 and so
	// shows the same as frame 1.
	Pose RunPose(int frame) { return At(Run, .2 + Part(frame - 1, 12)); }

	// Moves both hands to a place, relative to the ground point.
	Pose Reach(Pose pose, Point near, Point far)
	{
		// Hands are given relative to the shoulder, in lengths of the arm. With the hand at zero
		// its anchor is the shoulder itself. Hip and lean must be final before this call, as they
		// move the shoulder.
		pose.near_hand = {};
		const Point shoulder = AnchorsOf(TILLWICK, pose).hand;
		// The far shoulder lies at a fixed offset from the near one on the trunk, so the offset
		// turns with the lean.
		const Point other = shoulder + Turn({TILLWICK.build.shoulders * 1.24, .8}, -pose.lean);
		// Turns a distance on the sheet into arm lengths. It isn't limited here: a place further
		// away than the arm is long gives a value above 1.
		pose.near_hand = (near - shoulder) * (1 / TILLWICK.build.arm);
		pose.far_hand = (far - other) * (1 / TILLWICK.build.arm);
		return pose;
	}

	// Anchors are relative to the ground point, and adding ROOT makes them relative to the point
	// on which the rig hangs.
	Point HeadOf(const Pose &pose) { return AnchorsOf(TILLWICK, pose).head + ROOT; }
	Point HandOf(const Pose &pose) { return AnchorsOf(TILLWICK, pose).hand + ROOT; }
	const Point STANDING_HEAD = HeadOf(Idle(0));

	// Some sheets are attached to the head. In these the ground is where they meet the legs of somebody standing.
	Point Hung(Point from_head) { return ROOT - STANDING_HEAD - from_head; }

	// The game attaches items 8 below the anchor, so the anchor is above the hand.
	constexpr Point GRIP{2, 4};

	// Draws him in a pose, whole or in part.
	Painter Figure(std::function<Pose(int)> pose, int layers, const Person &person = TILLWICK)
	{
		// The pose function is copied, but the person is held by reference and must outlive the
		// painter. The people passed in this file are declared outside its functions; a temporary
		// would leave the painter with a dangling reference.
		return [=, &person](Pen &pen, int frame) { DrawPerson(pen, person, pose(frame), layers); };
	}

	// Faces 1 to 58. Those without an entry show the first face.
	Face FaceOf(int frame)
	{
		// Fields that an entry leaves out keep the defaults of Face, and several marks are joined
		// with |. The map is built once, at the first call.
		static const std::map<int, Face> FACES{{2, {.brows = -.3, .smile = -.2, .look = {1, .6}, .aside = 1.3}},
			{3, {.lids = .1, .brows = 1, .smile = -.7}}, {4, {.brows = 1, .marks = TEETH}},
			{5, {.lids = .2, .brows = -1, .smile = -.9}}, {6, {.brows = -.6, .marks = PRESSED | WAVY}},
			{7, {.brows = -.2, .smile = 0, .look = {.6, 2}, .aside = .6}}, {8, {.brows = -.2, .smile = 1, .mouth = .9}},
			{9, {.lids = -.7, .brows = -.4, .smile = -.3, .mouth = .9}}, {10, {.lids = 1}},
			{12, {.lids = -.6, .brows = -1, .marks = WAVY | SWEAT}}, {13, {.lids = .3, .smile = .2, .look = {.4, -2}}},
			{14, {.lids = .5}}, {15, {.brows = 1, .smile = -.5, .look = {.4, 2}}}, {16, {.marks = HOLLOW}},
			{23, {.lids = .3, .brows = -1, .smile = -.2, .mouth = .8, .marks = TEARS}}, {24, {.smile = 1}},
			{25, {.smile = .4, .mouth = .5, .look = {.8, -.6}}}, {26, {.lids = -.3, .smile = .6, .mouth = 1.4}},
			{27, {.lids = .3, .mouth = .4}}, {28, {.lids = .6, .smile = .6, .marks = PUFFED}},
			{29, {.lids = 1, .smile = .9}}, {30, {.lids = .4, .smile = .5, .marks = PUFFED, .aside = -.7}},
			{32, {.lids = .4, .smile = .5, .marks = PUFFED, .aside = .7}},
			{34, {.lids = -.8, .brows = -.7, .smile = 0}}, {35, {.lids = 1, .brows = -.5, .smile = -.2, .mouth = .4}},
			{36, {.lids = .7, .brows = -.3, .smile = .1, .marks = PUFFED}},
			{37, {.lids = .4, .brows = .2, .smile = .1}}, {38, {.lids = .1, .smile = .8}},
			{41, {.lids = .3, .smile = .3, .marks = DROOL}},
			{42, {.lids = .1, .smile = .6, .mouth = .8, .marks = DROOL}}, {45, {.smile = .2, .mouth = .35}},
			{46, {.smile = .7, .mouth = .9}}, {47, {.lids = .15, .brows = .9, .smile = .35}},
			{49, {.lids = 1, .brows = -.9}}, {50, {.lids = 1, .brows = -.2, .smile = .7}},
			{51, {.smile = 1, .marks = WINK}}, {54, {.lids = .45, .brows = -.7, .smile = -.4}},
			{55, {.smile = .1, .look = {-2, -1.6}}}, {56, {.smile = .1, .look = {1.6, -1.6}}},
			{57, {.lids = .4, .brows = -.8, .smile = -.4, .marks = SICK | PUFFED}},
			{58, {.lids = .5, .brows = -1, .smile = -.3, .mouth = 1.2, .marks = SICK}}};
		// A search, since the square brackets of a map would insert missing frames and can't be
		// used on a constant one. Frame 11, for example, has no entry and gets Face{}.
		const auto face = FACES.find(frame);
		return face == FACES.end() ? Face{} : face->second;
	}

	// Poses of somebody on the ground: the legs in front, the trunk bent back from the hip.
	const Pose ASLEEP{.hip = {12.8, -8.9},
		.lean = -1.5,
		.near_foot = {22.8, .4, 1.35},
		.far_foot = {24.4, 1.2, 1.3},
		.near_hand = {.86, .18},
		.far_hand = {.8, .3},
		.nod = -.72,
		.face = {.lids = 1, .smile = .4}};
	// WakeUp blends between this pose and ASLEEP. The trunk comes up from 1.5 radians back to .1,
	// while the feet stay in front of the hip in both.
	const Pose SITTING{.hip = {4, -8.6},
		.lean = -.1,
		.near_foot = {14.4, .2, 1},
		.far_foot = {16, .6, 1},
		.near_hand = {.4, -.8},
		.far_hand = {.7, -.6},
		.face = {.lids = .6, .smile = 0}};

	Pose WithFace(Pose pose, const Face &face)
	{
		// The face is replaced as a whole. Nothing of the old one is kept, not even in fields that
		// the new one leaves out.
		pose.face = face;
		return pose;
	}

	// Waking up: he rises in frames 1 to 47, and looks round in 48 to 56.
	Pose WakeUp(int frame)
	{
		Pose breath = ASLEEP;
		// One breath: .5, 1, .5 and 0 in frames 1 to 4, then still. The near hand, which is moved
		// in the next line, rises with it.
		breath.breath = frame < 5 ? .5 - .5 * std::cos(frame * PI / 2) : 0;
		breath.near_hand.y += breath.breath * .06;
		if(frame <= 5)
			return breath;
		if(frame == 6)
			return WithFace(ASLEEP, {.lids = .9, .marks = WINK});
		// Propped up on the way from lying to sitting. Frames 7 to 13 move towards this pose in
		// eighths, and frame 14 shows it unchanged.
		Pose elbow = MixPose(ASLEEP, SITTING, .42);
		elbow.near_hand = {-.3, -.86};
		elbow.face = {.lids = .7, .brows = -.3, .smile = -.2};
		Pose rub = SITTING;
		rub.near_hand = {.62, .42};
		rub.nod = .1;
		rub.face = {.lids = 1, .smile = -.2};
		Pose yawn = SITTING;
		yawn.near_hand = {-.5, .82};
		yawn.far_hand = {.5, .9};
		yawn.lean = -.22;
		yawn.nod = -.2;
		yawn.face = {.lids = 1, .brows = -.6, .smile = .2, .mouth = 1.6};
		// Frame 7 gives 1/8 and frame 13 gives 7/8, so neither end is shown twice.
		if(frame <= 13)
			return MixPose(ASLEEP, elbow, Part(frame - 6, 8));
		if(frame <= 16)
			return frame == 14 ? elbow : frame == 15 ? rub : yawn;
		const Pose kneel{.hip = {2, -6},
			.lean = .35,
			.near_foot = {-7, 0, -.9},
			.far_foot = {7},
			.near_hand = {.9, -.4},
			.far_hand = {.86, -.5},
			.nod = .1,
			.face = {.lids = .5, .smile = 0}};
		const Pose push{.hip = {.6, -3},
			.lean = .42,
			.near_foot = {-5, 0, -.4},
			.far_foot = {5},
			.near_hand = {.6, -.8},
			.far_hand = {.6, -.8},
			.face = {.lids = .5, .brows = .2, .smile = .1}};
		const Pose stand{.face = {.lids = .4, .smile = .2}};
		// Frame 17 gives .05 and frame 36 gives 1. The two entries for `kneel` hold it from .32 to
		// .5, which is frames 23 to 26, before he pushes himself up.
		if(frame <= 36)
			return Play({{0, SITTING}, {.32, kneel}, {.5, kneel}, {.72, push}, {1, stand}}, Part(frame - 16, 20));
		Pose sway = stand;
		// He sways back in odd frames and forward in even ones, from 37 to 41.
		sway.lean = frame % 2 ? -.06 : .07;
		sway.face.lids = .5;
		if(frame <= 41)
			return sway;
		Pose scratch = stand;
		scratch.near_hand = {-.3, .96};
		scratch.nod = .08;
		scratch.face = {.lids = .3, .smile = -.1, .look = {.6, .8}, .aside = .6};
		// After the scratch, five equal steps lead back to the default pose, which frame 47
		// reaches.
		if(frame <= 47)
			return frame == 42 ? scratch : MixPose(scratch, Pose{}, Part(frame - 42, 5));
		// One entry for each of the frames 48 to 56. A larger frame would read beyond the table.
		static const Point LOOKS[]{
			{-2, 0}, {-1.8, 1.6}, {0, 0}, {1.6, 0}, {2.4, .2}, {0, 0}, {.4, -1.8}, {0, 0}, {-2, 0}};
		const Point look = LOOKS[frame - 48];
		Pose about = Idle(Part(frame - 48, 8));
		// One direction drives everything: the eyes take it in full, and head, lean and nod follow
		// with a share. Looking to -2 gives a turn of -.9 and a lean of -.03.
		about.turn = look.x * .45;
		about.lean = look.x * .015;
		about.nod = -look.y * .05;
		about.face = {.smile = .5, .look = look};
		return about;
	}

	// Picking up a load, carrying it and putting it down. The load itself is a separate thing. These functions say
	// where its middle is, relative to the ground point, and his hands close round it.
	const Pose CARRYING{.hip = {-.6, -.6},
		.lean = -.14,
		.near_foot = {-3.6},
		.far_foot = {4.2},
		.near_hand = {.78, -.34},
		.far_hand = {.96, -.3},
		.face = {.brows = .3, .smile = -.1}};
	// Links load and hands in both directions: Carried adds it to the hand to find the load, while
	// PickUp and PutDown take it from the load to find the hand.
	const Point HUGGED{8, -2}; // from the near hand to the middle of the load
	Pose HeavyWalk(int frame)
	{
		// Legs and trunk come from the walk, and the arms and the face are then taken over from
		// CARRYING. Time runs forward here, unlike in WalkPose.
		Pose pose = Walk(Part(frame - 1, 7), {3.8, 1.6, .8, 0, -.14, .64});
		pose.near_hand = CARRYING.near_hand;
		pose.far_hand = CARRYING.far_hand;
		// Two bobs in one cycle of the walk. As Carried uses this hand, the load bobs along.
		pose.near_hand.y += .05 * std::cos(Part(frame - 1, 7) * 4 * PI);
		pose.face = CARRYING.face;
		return pose;
	}
	Point Carried(int frame) { return AnchorsOf(TILLWICK, HeavyWalk(frame)).hand + HUGGED; }
	Point Lifted(int frame) // 7 to 4: on the ground; 1: in his arms
	{
		const Point ground{14.5, 7};
		// Frame 3 is two thirds of the way to the ground and frame 2 one third. Frame 1 meets
		// Carried(1), so the load doesn't jump when the walk takes over.
		return frame > 3 ? ground : Between(Carried(1), ground, Part(frame - 1, 3));
	}
	Pose PickUp(int frame)
	{
		// Has no hands, since Reach sets them from the place of the load.
		const Pose down{.hip = {-1.4, -6.4},
			.lean = .62,
			.near_foot = {-4.4, 0, -.3},
			.far_foot = {5},
			.nod = -.2,
			.face = {.brows = .2}};
		const Face strains{.brows = 1, .marks = TEETH | SWEAT};
		// Read from 7 down to 1: bending halfway, then further, fully down in 5 and 4, and rising
		// towards CARRYING in thirds.
		Pose pose = frame > 5 ? MixPose(Pose{}, down, frame == 7 ? .5 : .85)
			: frame > 3       ? down
							  : MixPose(CARRYING, down, Part(frame - 1, 3));
		// A tug backwards, which tells frame 4 from frame 5. It must come before Reach, so that
		// the hands stay on the load while the hip moves.
		if(frame == 4)
			pose.hip.x -= .8;
		if(frame > 1 && frame < 5)
			pose.face = strains;
		const Point load = Lifted(frame);
		// Frame 1 keeps the arms of CARRYING. In the others the hands are fitted to the load, so
		// load and hands can't drift apart.
		return frame == 1 ? CARRYING : Reach(pose, load - HUGGED, load + Point{6, 2});
	}
	// The load leaves his arms after frame 1 and lies at the same place from frame 3 on.
	Point Lowered(int frame) { return frame == 1 ? Carried(1) : frame == 2 ? Point{20, 13} : Point{25, 7}; }
	Pose PutDown(int frame)
	{
		const Pose bent{.hip = {1, -5},
			.lean = .8,
			.near_foot = {-5, 0, -.4},
			.far_foot = {7},
			.nod = -.2,
			.face = {.brows = .5, .smile = -.1}};
		const Point load = Lowered(frame);
		// Frames 2 and 3 fit the hands to the load. In frame 4 he has let go, so that pose has
		// hands of its own.
		switch(frame)
		{
			case 1: return CARRYING;
			case 2: return Reach(MixPose(CARRYING, bent, .6), load - HUGGED, load + Point{4, 2});
			case 3: return Reach(bent, load - HUGGED, load + Point{2, 5});
			default: return {.near_hand = {.5, -.5}, .far_hand = {.9, -.2}, .face = {.smile = 1, .mouth = .5}};
		}
	}

	// Throwing: the arm is far back in frame 6, over the shoulder in 3, forward in 2, and stretched out in 1.
	Pose ThrowPose(int frame)
	{
		const Pose back{.lean = -.08, .near_hand = {-.96, .1}, .far_hand = {.84, -.05}},
			over{.near_hand = {-.4, .92}, .far_hand = {.66, -.4}},
			forward{.lean = .06, .near_hand = {.66, .66}, .far_hand = {.1, -.8}},
			out{.lean = .1, .near_hand = {1, .04}, .far_hand = {-.3, -.8}};
		switch(frame)
		{
			// Frames 5 and 4 lie a third and two thirds of the way between the poses of 6 and 3.
			// The last two are poses of their own, as the arm is fastest there.
			case 6: return back;
			case 5: return MixPose(back, over, .33);
			case 4: return MixPose(back, over, .66);
			case 3: return over;
			case 2: return forward;
			default: return out;
		}
	}
	Pose SeedPose(int frame)
	{
		// The table has one place for each frame. Its length must match the number of frames given
		// to `hung` in PaintDeeds: four here, five for eating and three for watering.
		static const Point HANDS[]{{.5, -.66}, {-.14, -.86}, {.5, -.72}, {.94, -.2}};
		return {.near_hand = HANDS[frame - 1], .far_hand = {.5, -.7}};
	}
	Pose EatPose(int frame)
	{
		static const Point HANDS[]{{.62, -.5}, {.72, -.18}, {.74, .16}, {.7, .36}, {.6, .42}};
		return {.near_hand = HANDS[frame - 1]};
	}
	Pose WaterPose(int frame)
	{
		static const Point HANDS[]{{.36, -.78}, {.74, -.5}, {.96, -.16}};
		return {.near_hand = HANDS[frame - 1]};
	}
	Pose PosterPose(int frame)
	{
		const double way = Part(frame - 1, 5);
		// The far hand goes from in front of him in frame 1 to above the head in frame 6.
		return {.lean = .05, .far_hand = Between({.96, -.1}, {.62, .96}, way)};
	}

	// Working with tools. The hips don't move, since the legs are a separate layer.
	Pose HoePose(int frame)
	{
		// The raised hoe and the blow are the two ends of the movement. A positive `handle`
		// belongs to the tool held high, a negative one to the tool in the ground.
		const Pose raised{.hip = {0, -2.6},
			.lean = .06,
			.near_hand = {.72, .1},
			.far_hand = {1, .2},
			.nod = .02,
			.face = {.brows = .5, .smile = .1},
			.held = Held::hoe,
			.handle = 1.32,
			.reach = .62};
		Pose strike{.hip = {0, -2},
			.lean = .42,
			.near_hand = {.86, -.42},
			.nod = .02,
			.face = {.brows = .8, .smile = .2},
			.held = Held::hoe,
			.handle = -1,
			.reach = 1.1};
		// He draws the hoe towards himself in thirds: the trunk straightens from .42 to .16 while
		// the hand comes back. Frame 4 is the blow before any of this.
		if(frame >= 5 && frame <= 7)
		{
			const double drawn = Part(frame - 4, 3);
			strike.lean = std::lerp(.42, .16, drawn);
			strike.near_hand = Between({.86, -.42}, {.5, -.56}, drawn);
		}
		if(frame == 3 || frame == 9 || frame == 10 || frame <= 2)
			return frame == 3 ? MixPose(raised,
					   Pose{.hip = {0, -2.6},
						   .lean = -.02,
						   .near_hand = {.6, .2},
						   .face = raised.face,
						   .held = Held::hoe,
						   .handle = 1.5,
						   .reach = .6},
					   1)
							  : raised;
		// Only frames 4 to 8 get here. Frame 8 is already more than halfway back to the raised
		// hoe.
		return frame == 8 ? MixPose(strike, raised, .6) : strike;
	}
	Pose ShovelPose(int frame)
	{
		// Each of the following poses starts as a copy of the one before and changes a few fields.
		// A change here therefore reaches all of them, as with the shovel itself and its `reach`.
		const Pose set{.lean = .1,
			.near_hand = {.8, -.36},
			.face = {.brows = .3},
			.held = Held::shovel,
			.handle = -1.2,
			.reach = 1};
		Pose dig = set;
		dig.lean = .3;
		dig.near_hand = {.6, -.42};
		dig.handle = -1.02;
		dig.face = {.brows = .9, .marks = TEETH};
		Pose lift = dig;
		lift.lean = .08;
		lift.near_hand = {.5, -.5};
		lift.handle = -.1;
		Pose toss = lift;
		toss.lean = -.12;
		toss.near_hand = {.3, -.16};
		toss.handle = 1.25;
		toss.face = {.brows = .3, .smile = .8};
		// Frame 5 lies between the poses of 4 and 3. From there the numbers fall through the lift
		// in 2 to the throw in 1.
		return frame == 4 ? set : frame == 5 ? MixPose(set, dig, .5) : frame == 3 ? dig : frame == 2 ? lift : toss;
	}
	Pose AxePose(int frame)
	{
		const Pose behind{.lean = -.06,
			.near_hand = {-.76, .16},
			.face = {.brows = .6},
			.held = Held::axe,
			.handle = 2.9,
			.reach = .8};
		const Pose round{
			.lean = .02, .near_hand = {.2, -.1}, .face = {.brows = .8}, .held = Held::axe, .handle = .7, .reach = .5};
		const Pose front{
			.lean = .14, .near_hand = {.8, -.1}, .face = {.brows = 1}, .held = Held::axe, .handle = .12, .reach = .8};
		const Pose hit{.lean = .24,
			.near_hand = {1, -.14},
			.face = {.brows = 1, .marks = TEETH},
			.held = Held::axe,
			.handle = -.04,
			.reach = .9};
		// The axe comes round from behind him: `handle` falls from 2.9 over .7 and .12 to just
		// below 0 at the hit.
		return frame == 1 ? behind : frame == 2 ? round : frame == 3 ? front : hit;
	}

	// Draws small clouds of dust at his feet.
	void DrawDust(Pen &pen, Point at, double size)
	{
		// Offsets and radii both grow with `size`, so the three puffs keep their overlap.
		for(Point puff : {Point{-1.6, 0}, Point{1.7, .3}, Point{0, 1.3}})
			pen.Dot(at + puff * size, 2 * size, 1.6 * size, Fade(Lit(SAND, .3), .8));
	}

	// Death: he staggers, sinks and falls on his back, and a small soul leaves him. The sheet faces left.
	void DrawDeath(Pen &pen, int frame)
	{
		const Pose hurt{.hip = {-1, 0},
			.lean = -.2,
			.near_foot = {-6, 0, -.2},
			.far_foot = {3, 2, .3},
			.near_hand = {-.5, .5},
			.far_hand = {.9, .4},
			.face = {.marks = PRESSED | WAVY}};
		const Pose knees{.hip = {-2, -5.6},
			.lean = -.12,
			.near_foot = {-7, 0, -.9},
			.far_foot = {2, 0, .1},
			.near_hand = {.2, -.9},
			.far_hand = {.6, -.7},
			.nod = .1,
			.face = {.lids = .6, .brows = -1, .marks = WAVY}};
		// The sleeping pose moved back by 14.8: the hip from 12.8 to -2, the feet from 22.8 to 8
		// and from 24.4 to 9.6. Hip and feet must be moved together, or the legs would change
		// their length.
		Pose flat = ASLEEP;
		flat.hip = {-2, -8.9};
		flat.near_foot.x = 8;
		flat.far_foot.x = 9.6;
		flat.near_hand = {-.2, -.4};
		flat.far_hand = {.9, .1};
		flat.face = {.brows = -.4, .smile = -.2, .marks = PRESSED};
		// Poses entered twice are held. Frame 4 falls into the time of `hurt`, frame 9 into that
		// of `knees`, and frames 13 to 15 lie still.
		const Pose pose = Play({{0, Pose{.face = {.lids = -.6, .mouth = .7}}}, {.2, hurt}, {.27, hurt}, {.55, knees},
								   {.62, knees}, {.85, flat}, {1, flat}},
			Part(frame - 1, 14));
		// Mirrors the figure together with its dust, so the poses above are written facing right
		// like the others.
		pen.At({}, 0, {-1, 1}, [&] {
			DrawPerson(pen, TILLWICK, pose);
			// The dust comes as he hits the ground and shrinks from 1.7 over 1.3 to .9.
			if(frame >= 11 && frame <= 13)
				for(double x : {-18., -6., 7.})
					DrawDust(pen, {x, 1}, 1.7 - (frame - 11) * .4);
		});
		// Outside the mirrored part, so the place of the soul is given as it appears on the sheet.
		if(frame == 15)
		{
			const Point soul{6, 22};
			pen.Glow(soul, 13, 15, Fade(WATER_LIGHT, .9));
			pen.Blob({soul + Point{-3.4, 0}, soul + Point{-2.6, 4.4}, soul + Point{1, 5.6}, soul + Point{3.6, 3},
						 soul + Point{3, -2}, soul + Point{4.6, -7}, soul + Point{0, -4.4}})
				.Flat(Fade(WHITE, .92));
			pen.Dot(soul + Point{-1, 1.6}, .6, .9, Mix(DUSK, WATER, .3))
				.Dot(soul + Point{1.4, 1.6}, .6, .9, Mix(DUSK, WATER, .3));
		}
	}

	// Death by a beam: he goes stiff and topples like a board.
	void DrawTopple(Pen &pen, int frame)
	{
		const Pose stiff{.near_foot = {-2},
			.far_foot = {2},
			.near_hand = {-.3, .94},
			.far_hand = {.96, .2},
			.face = {.lids = -.9, .brows = -.8, .marks = TEETH}};
		// One turn for each of the nine frames: a wobble up to frame 5, then the fall, which ends
		// at 1.52 radians, nearly flat. The pose never bends, as the whole drawing is turned about
		// his feet.
		static const double TURNS[]{0, .04, -.05, .03, -.12, -.45, -.95, -1.42, -1.52};
		// The last two frames are also moved up and to the side, since the turned figure would
		// otherwise lie with half its thickness below the ground.
		pen.At({frame > 7 ? 1.6 : 0., frame > 7 ? 4. : 0.}, TURNS[frame - 1], {.87, .87}, [&] {
			DrawPerson(pen, TILLWICK, frame == 1 ? WithFace(stiff, {.lids = -1, .mouth = 1}) : stiff);
			// The red light grows from .45 in frame 1 to .75 in frame 4. It is drawn over him and
			// turns with him.
			if(frame <= 4)
				pen.Glow({0, 22}, 15, 20, Fade(RED, .35 + .1 * frame));
		});
		// The smoke isn't turned. It rises by 3 in frame 9, and each puff is fainter than the one
		// before.
		if(frame >= 8)
			for(int puff = 0; puff < 4; puff++)
				pen.Cloud({8. + puff * 6, 12. + puff % 2 * 5 + (frame - 8) * 3}, 3.4, 2.6, 6)
					.Flat(Fade(DARK_TIN, .4 - puff * .06));
	}

	// Draws a ball of light and fire with spikes round it.
	void DrawBurst(Pen &pen, double size, Color core, Color rim, int spikes)
	{
		std::vector<Point> star;
		// Outer and inner points take turns, at half the angle between two spikes, which gives one
		// full turn. Only the outer ones vary in length, so the spikes stay apart.
		for(int i = 0; i < spikes * 2; i++)
			star.push_back(Turn({size * (i % 2 ? .62 : pen.Chance(.9, 1.1)), 0}, i * PI / spikes));
		pen.Shape(star, 1).Flat(rim);
		// The core is the same star at .72 of its size. New random lengths would make it cross the
		// rim.
		for(Point &point : star)
			point = point * .72;
		pen.Shape(star, 1).Flat(core);
	}
	void DrawExploding(Pen &pen, int frame)
	{
		const Point middle{0, 20};
		// In frame 2 he swells sideways by 1.22, just before the burst takes his place.
		if(frame <= 2)
			pen.At({}, 0, {frame == 2 ? 1.22 : 1, 1}, [&] {
				DrawPerson(pen, TILLWICK,
					{.near_hand = {-.8, .3},
						.far_hand = {.9, .3},
						.face = {.lids = -1, .mouth = 1, .marks = frame == 2 ? PUFFED : 0}});
			});
		// The origin moves to the middle of his body, so flashes and smoke spread evenly round
		// him.
		pen.At(middle, 0, {1, 1}, [&] {
			if(frame == 3)
				pen.Glow({}, 32, 34, Fade(YELLOW, .8)), DrawBurst(pen, 25, WHITE, STRAW, 9);
			if(frame == 4)
				pen.Glow({}, 32, 36, Fade(ORANGE, .8)), DrawBurst(pen, 30, STRAW, ORANGE, 11);
			// Eleven clouds on a ring. In frame 6 only six small ones are left, further out and
			// half transparent.
			if(frame == 5)
				for(int i = 0; i < 11; i++)
				{
					const Point at = Turn({21, 0}, i * .571);
					pen.Cloud(at, 8.5, 7.5, 7).Flat(Mix(STONE, i % 2 ? WHITE : DUSK, .25)).Shade(2, .2);
				}
			if(frame == 6)
				for(int i = 0; i < 6; i++)
					pen.Cloud(Turn({24, 0}, i * 1.05 + .3), 4, 3, 6).Flat(Fade(STONE, .55));
		});
	}

	// Draws him caught in the beam, and the lights of it.
	void DrawLift(Pen &pen, int frame)
	{
		const Pose floating{.hip = {0, 4},
			.near_foot = {-3, 3, -.9},
			.far_foot = {3, 5, -.8},
			.near_hand = {-.66, -.6},
			.far_hand = {.7, -.5},
			.nod = -.2,
			.face = {.lids = -.5, .brows = -.6, .mouth = .5}};
		// Frames 1 to 5 show the light alone, without him. It grows throughout, but is brightest
		// in frame 3 and then fades.
		if(frame <= 5)
		{
			const double size = std::array{20., 30., 38., 40., 42.}[frame - 1],
						 strength = std::array{.7, .8, .95, .5, .25}[frame - 1];
			pen.Glow({}, size * 1.1, size * 1.06, Fade(WATER_LIGHT, strength * .6));
			pen.Oval({}, size * .92, size * .9).Flat(Fade(WHITE, strength * .3)).Line(Fade(WHITE, strength), 2);
			pen.Stroke({{-size * .6, size * .35}, {-size * .38, size * .62}, {-size * .1, size * .72}},
				Fade(WHITE, strength), 2.4);
			// Ten short rays, .628 apart, close the circle just outside the ring.
			if(frame == 5)
				for(int i = 0; i < 10; i++)
					pen.Stroke({Turn({38, 0}, i * .628), Turn({45, 0}, i * .628)}, Fade(WHITE, .9), 1.4);
			return;
		}
		if(frame <= 7)
		{
			pen.Glow({}, 30, 38, Fade(WATER_LIGHT, frame == 7 ? 1 : .4));
			// This sheet has its origin in the middle, so his ground point is moved 21 down to
			// bring him there.
			pen.At({0, -21}, 0, {1, 1}, [&] {
				// Frame 7 draws him three times: with a broad white edge, then as usual, and at
				// last as a stencil for the white veil.
				if(frame == 7)
					pen.Figure([&] { DrawPerson(pen, TILLWICK, floating); }, WHITE, 1.6);
				DrawPerson(pen, TILLWICK, floating);
				if(frame == 7)
				{
					// The group catches the drawing in a surface of its own. As a mask it lets
					// white through only where he is, so the light around him isn't covered. The
					// popped pattern belongs to this function, which must destroy it.
					cairo_push_group(pen.cairo);
					DrawPerson(pen, TILLWICK, floating);
					cairo_pattern_t *shape = cairo_pop_group(pen.cairo);
					cairo_set_source_rgba(pen.cairo, 1, 1, 1, .72);
					cairo_mask(pen.cairo, shape);
					cairo_pattern_destroy(shape);
				}
			});
			return;
		}
		// A shard of light with its rays.
		const int rays = 3 + frame - 8;
		pen.Glow({}, 40, 40, Fade(WATER_LIGHT, .5));
		for(int ray = 0; ray < rays; ray++)
		{
			// The rays are spread evenly, and the whole star starts at another angle in each
			// frame, so it seems to flicker. They are 42 and 30 long in turn.
			const double turn = ray * 2 * PI / rays + frame;
			pen.Shape({Turn({3, 3}, turn), Turn({42. - ray % 2 * 12, 0}, turn), Turn({3, -3}, turn)}, .2)
				.Flat(Fade(WHITE, .55));
		}
		pen.Shape({{-6, 0}, {-1, 11}, {5, 3}, {2, -10}}, 1).Flat(WHITE);
	}

	// Hats. The origin is the middle of the head.
	void DrawHat(Pen &pen, int hat)
	{
		// The helpers for brim, crown and cap return the pen, so that a caller can add to the
		// shape, as with the shine on hat 4 or the stripes on hat 25.
		const auto brim = [&](Color color, double wide, double high = 3.6) -> Pen & {
			return pen.Oval({0, high}, wide, 2.5, -.06).Fill(color, .8);
		};
		const auto crown = [&](Color color, double wide, double tall, double top) -> Pen & {
			// The crown starts at height 3, with half widths of `wide` below and `top` above. The
			// last point dips to 1.8, so its lower edge bows over the brim.
			return pen.Shape({{-wide, 3}, {-top, 3 + tall}, {top, 3 + tall}, {wide, 3}, {0, 1.8}}, 1.8)
				.Fill(color, 1.1);
		};
		const auto band = [&](Color color, double wide) {
			pen.Stroke({{-wide, 4.6}, {0, 3.4}, {wide, 4.4}}, color, 1.8);
		};
		const auto cap = [&](Color color) -> Pen & {
			return pen.Blob({{-7, 1.6}, {-7, 5}, {-3, 9}, {3, 9}, {7, 5.2}, {7, 1.8}, {0, 3}}).Fill(color, 1.2);
		};
		// Calls pen.Figure itself, so the cases for wigs use it directly. The other helpers rely
		// on the Figure call around them.
		const auto wig = [&](Color color) {
			pen.Figure([&] {
				for(Point curl : {Point{-6.4, -3}, Point{-7.2, .6}, Point{-6.4, 4}, Point{-3.4, 7}, Point{0, 8},
						Point{3.6, 7}, Point{6.2, 4.4}, Point{-4.6, 2.6}, Point{0, 5}, Point{3.4, 4.6}})
					pen.Oval(curl, 2.9, 2.7).Fill(color, .8);
			});
		};
		// The frame of the sheet is the number of the hat, and a number without a case draws
		// nothing. Within a case the later parts cover the earlier ones, which is why brims come
		// first and bands last.
		switch(hat)
		{
			case 1:
				pen.Figure([&] {
					brim(STRAW, 11.5);
					crown(STRAW, 6.4, 5, 5);
					band(TILE_RED, 6.2);
				});
				break;
			case 2:
				pen.Figure([&] {
					cap(BLUE);
					pen.Blob({{3, 3}, {7, 3.6}, {11.6, 2}, {7, 1}}).Fill(Dim(BLUE, .2), .5);
				});
				break;
			case 3:
				pen.Figure([&] {
					brim(DARK_TIN, 9.4);
					crown(DARK_TIN, 5.6, 9.6, 6);
					band(RED, 5.8);
				});
				break;
			case 4:
				pen.Figure([&] {
					cap(STRAW).Shine(1);
					pen.Stroke({{-7.4, 2.4}, {0, 3}, {8.6, 2}}, Dim(STRAW, .2), 1.6)
						.Oval({3, 6}, 1.8, 1.8)
						.Fill(WHITE, .5);
				});
				break;
			case 5:
				pen.Figure([&] {
					brim(HAIR_BLACK, 9);
					pen.Blob({{-6, 3}, {-5.6, 8}, {0, 10}, {5.6, 8}, {6, 3}, {0, 2}})
						.Fill(HAIR_BLACK, 1.2)
						.Shine(.8, .3);
					band(Lit(HAIR_BLACK, .3), 5.8);
				});
				break;
			case 6:
				pen.Figure([&] {
					pen.Blob({{-9, 4}, {-7, 7.6}, {0, 9.4}, {7, 7}, {7.6, 3.4}, {0, 3}}).Fill(Mix(RED, INK, .2), 1.3);
					pen.Limb({{0, 9}, {.6, 11}}, {1.2}).Flat(INK);
				});
				break;
			case 7:
				pen.Figure([&] {
					pen.Blob({{-12, 5.6}, {-7, 2.4}, {0, 1.6}, {7, 2.4}, {12, 5.8}, {6, 4.6}, {-6, 4.6}})
						.Fill(BARK, .8);
					pen.Blob({{-6, 3}, {-5, 9.4}, {-2, 9.4}, {0, 8}, {2, 9.6}, {5, 9.2}, {6, 3}}).Fill(BARK, 1.1);
					band(STRAW, 5.9);
				});
				break;
			case 8:
				pen.Figure([&] {
					cap(LILAC);
					pen.Limb({{-7, 2.4}, {0, 2.8}, {7, 2.4}}, {3}).Fill(Lit(LILAC, .4), .6);
					pen.Oval({0, 10}, 2.4, 2.3).Fill(WHITE, .8);
				});
				break;
			case 9:
				pen.Figure([&] {
					for(Point puff : {Point{-4.6, 9}, Point{4.6, 9}, Point{0, 10.6}})
						pen.Oval(puff, 4, 3.4).Fill(WHITE, .9);
					pen.Rect({-5.8, 2.4}, {5.8, 8}, .8).Fill(WHITE, .8);
				});
				break;
			case 10:
				pen.Figure([&] {
					pen.Shape({{-6.4, 2.6}, {-7.4, 9.6}, {-3.6, 6.4}, {0, 11}, {3.6, 6.4}, {7.4, 9.6}, {6.4, 2.6}}, .5)
						.Fill(YELLOW, 1)
						.Shine(.7);
					pen.Dot({0, 4.6}, 1.2, 1.2, RED).Dot({-4, 4.6}, .9, .9, BLUE).Dot({4, 4.6}, .9, .9, BLUE);
				});
				break;
			case 11:
				pen.Figure([&] {
					pen.Shape({{-5.6, 2.6}, {-4.4, 9.8}, {4.4, 9.8}, {5.6, 2.6}}, .8).Fill(TILE_RED, 1.1);
					pen.Stroke({{0, 9.8}, {4.6, 9}, {5.6, 5.4}}, INK, .6).Dot({5.7, 4.8}, .9, 1.3, STRAW);
				});
				break;
			case 12:
				pen.Figure([&] {
					pen.Shape({{-8.4, 1.4}, {-5.4, 9.4}, {5.4, 9.4}, {8.4, 1.4}}, 1)
						.Fill(Mix(STEEL, TIN, .4), 1.2)
						.Shine(.8);
					pen.Stroke({{-7.6, 3.4}, {7.6, 3.4}}, Inked(STEEL, .3), .6);
				});
				break;
			case 13:
				pen.Figure([&] {
					pen.Oval({0, 7}, 7.4, 2.6).Fill(WHITE, .7);
					pen.Limb({{-6.4, 4}, {0, 3.2}, {6.4, 4}}, {3.4}).Fill(Mix(BLUE, INK, .25), .6);
					pen.Oval({3, 4.4}, 1.1, 1.1).Flat(STRAW);
				});
				break;
			case 14:
				pen.Figure([&] {
					pen.Shape({{-5.6, 3}, {0, 14.6}, {5.6, 3}}, .8).Fill(PETAL, 1).Inside([&] {
						for(double y : {4.6, 8., 11.4})
							pen.Stroke({{-7, y}, {7, y + 2}}, YELLOW, 1.1);
					});
					pen.Oval({0, 14.6}, 1.8, 1.7).Fill(WHITE, .5);
				});
				break;
			case 15:
				pen.Figure([&] {
					brim(Mix(BLUE, DUSK, .4), 10.4);
					pen.Shape({{-6, 3}, {-2.4, 12}, {-5.6, 15}, {2, 13.4}, {6, 3}}, 1.6).Fill(Mix(BLUE, DUSK, .4), 1.2);
					pen.Dot({0, 7}, 1.2, 1.2, YELLOW).Dot({-1.6, 11}, .7, .7, YELLOW);
				});
				break;
			case 16:
				pen.Figure([&] {
					cap(WHITE);
					pen.Limb({{-6.6, 4}, {0, 2.8}, {6.6, 6}}, {3.4}).Fill(WHITE, .8);
					pen.Limb({{-6, 6.6}, {1, 5.6}, {5, 8.6}}, {3}).Fill(WHITE, .8);
					pen.Oval({1, 5}, 1.2, 1.5).Fill(RED, .4);
				});
				break;
			case 17: wig(RED); break;
			case 18: wig(BLUE); break;
			case 19: wig(LEAF); break;
			case 20: wig(WHITE); break;
			case 21:
			case 22:
			// Three hats with a net, which differ only in colour.
			case 23: {
				const Color color = hat == 21 ? STRAW : hat == 22 ? WHITE : LEAF_LIGHT;
				// The net is drawn before the hat, so that the brim covers its upper edge. It is
				// transparent, and the face shows through.
				pen.Shape({{-8.6, 3}, {8.6, 3}, {7.4, -9}, {-7.4, -9}}, 1.6)
					.Flat(Fade(WHITE, .3))
					.Line(Fade(INK, .5), .35);
				for(double x : {-5., -1.6, 1.8, 5.2})
					pen.Stroke({{x, 2}, {x * .9, -8.6}}, Fade(INK, .25), .3);
				pen.Figure([&] {
					brim(color, 11);
					crown(color, 6, 5, 4.6);
					band(INK, 5.9);
				});
				break;
			}
			case 24:
				pen.Figure([&] {
					pen.Blob({{-7.6, 5}, {-8, 8}, {0, 10.4}, {8, 8}, {7, 4.6}, {0, 4}}).Fill(Mix(BLUE, INK, .4), 1);
					pen.Limb({{-6.4, 3.4}, {0, 2.8}, {6.4, 3.2}}, {2.6}).Flat(INK);
					pen.Blob({{1, 2}, {6, 3}, {9.4, 1}, {6, .4}}).Fill(INK, .3);
					pen.Oval({1.4, 6.6}, 1.5, 1.6).Fill(YELLOW, .4);
				});
				break;
			case 25:
				pen.Figure([&] {
					cap(TILE_RED).Inside([&] {
						for(double y : {5., 7.4})
							pen.Stroke({{-9, y}, {9, y}}, WHITE, 1);
					});
					pen.Limb({{-7, 2.4}, {0, 2.8}, {7, 2.4}}, {3}).Fill(WHITE, .6);
					pen.Oval({0, 10.4}, 2.9, 2.8).Fill(WHITE, .8);
				});
				break;
			case 26:
				pen.Figure([&] {
					pen.Blob({{-9.6, 4}, {-6, 6.4}, {-4, 9.6}, {0, 10.4}, {4, 9.6}, {6, 6.4}, {9.6, 4}, {0, 2}})
						.Fill(HAIR_BLACK, 1);
					pen.Dot({0, 6.6}, 1.7, 1.6, WHITE)
						.Dot({-.6, 6.7}, .45, .5, INK)
						.Dot({.6, 6.7}, .45, .5, INK)
						.Stroke({{-2.4, 4.2}, {2.4, 5}}, WHITE, .7)
						.Stroke({{-2.4, 5}, {2.4, 4.2}}, WHITE, .7);
				});
				break;
			case 27:
				pen.Figure([&] {
					cap(RED).Inside([&] {
						pen.Shape({{-2.6, 0}, {0, 11}, {2.6, 0}}, .2).Flat(YELLOW);
						pen.Shape({{5, 0}, {2, 11}, {9, 6}}, .2).Flat(BLUE);
					});
					pen.Limb({{0, 9}, {0, 12}}, {1.1}).Flat(STEEL);
					pen.Limb({{-6, 12.6}, {0, 12}, {6, 12.8}}, {2, 1, 2}).Fill(YELLOW, .4);
				});
				break;
			case 28:
				pen.Figure([&] {
					pen.Limb({{-6.8, 3.6}, {0, 2.6}, {6.8, 3.8}}, {2}).Fill(LEAF, .5);
					// Six flowers from -6.4 to 6.4, every other one higher by 1. Three colours
					// take turns, so each appears twice.
					for(int i = 0; i < 6; i++)
						pen.Oval({-6.4 + i * 2.56, 3.8 + i % 2}, 1.6, 1.5)
							.Fill(std::array{PETAL, WHITE, STRAW}[i % 3], .3)
							.Dot({-6.4 + i * 2.56, 3.8 + i % 2}, .5, .5, ORANGE);
				});
				break;
		}
	}

	// Things worn at the side of the head, whose middle is the origin.
	void DrawBling(Pen &pen, int thing)
	{
		// The two kinds of ring hang from this point, so moving it moves both. The other things
		// have places of their own.
		const Point ear{-4.4, -3.2};
		pen.Figure(
			[&] {
				switch(thing)
				{
					case 1: pen.Oval(ear, 1, 1.2).Line(YELLOW, .7); break;
					case 2:
						pen.Blob({{-5, 1}, {-6.6, 5}, {-5.6, 7}, {-4, 4}})
							.Fill(GLASS, .5)
							.Stroke({{-5, 1}, {-5.6, 6}}, WHITE, .35);
						break;
					case 3:
						// Five petals, 1.257 apart, make a full turn. The yellow middle follows
						// and covers where they meet.
						for(int petal = 0; petal < 5; petal++)
							pen.Dot(Point{-4.6, 2.4} + Turn({1.4, 0}, petal * 1.257), 1.2, 1.2, PETAL);
						pen.Dot({-4.6, 2.4}, .9, .9, STRAW);
						break;
					case 4:
						pen.Curve({{-4.6, -1}, {-5, 4.6}, {0, 7}})
							.Line(DARK_TIN, 1.2)
							.Oval({-4.4, -1.3}, 2, 2.4)
							.Fill(RED, .6);
						break;
					case 5:
						pen.Limb({{-6, 0}, {-.6, 1.6}}, {1.1})
							.Flat(STRAW)
							.Limb({{-.6, 1.6}, {.4, 1.9}}, {1.1, .3})
							.Flat(INK);
						break;
					case 6: pen.Oval(ear + Point{0, -.8}, 1.7, 2).Line(YELLOW, .9); break;
					case 7: pen.Limb({{-4.4, -6.4}, {0, -7}, {4, -6}}, {2.4}).Fill(TILE_RED, .6); break;
					case 8:
						pen.Shape({{-4.6, 3.4}, {-7, 5.4}, {-7, 1.6}}, .5)
							.Fill(ROSE, .4)
							.Shape({{-4.6, 3.4}, {-2.2, 5.4}, {-2.2, 1.6}}, .5)
							.Fill(ROSE, .4)
							.Dot({-4.6, 3.4}, .8, .8, Dim(ROSE, .3));
						break;
					case 9: pen.Curve({{-4, -5.4}, {0, -7.4}, {4, -5.4}}).Line(YELLOW, .9); break;
					case 10:
						pen.Stroke({{-1.6, -6.8}, {.4, -8.8}, {2.4, -6.8}}, RED, .8)
							.Oval({.4, -9.6}, 1.4, 1.3)
							.Fill(YELLOW, .4);
						break;
					case 11:
						pen.Shape({{-4.6, 5.6}, {-3.9, 4}, {-2.4, 3.8}, {-3.5, 2.6}, {-3.2, 1}, {-4.6, 1.9}, {-6, 1},
									  {-5.7, 2.6}, {-6.8, 3.8}, {-5.3, 4}},
							   .2)
							.Fill(YELLOW, .4);
						break;
					case 12: pen.Oval({-4.6, 3}, 2, 2).Fill(BLUE, .5).Dot({-4.6, 3}, 1, 1, WHITE); break;
				}
			},
			INK, .4);
	}

	// Things worn in the face.
	void DrawFacePiece(Pen &pen, int thing)
	{
		// Glasses, moustaches, patch and mask are placed by these points. They have to stay in
		// step with the face on which they are laid.
		const Point near{.6, -.5}, far{4.6, -.5}, mouth{2.6, -4.1};
		const auto glasses = [&](Color glass, Color rim, double size) {
			// The side piece and the bridge come first, so that the lenses lie over their ends.
			pen.Stroke({near + Point{-1.6, .3}, {-4, .2}}, rim, .5)
				.Stroke({near + Point{1.4, .4}, far + Point{-1.4, .4}}, rim, .5);
			// The eyes are 4 apart and a lens of size 1 is 3.8 wide, so a gap remains. At 1.15 the
			// lenses overlap, which suits the goggles of thing 11.
			for(Point eye : {near, far})
				pen.Oval(eye, 1.9 * size, 1.9 * size).Flat(glass).Line(rim, .6);
		};
		const auto moustache = [&](double size) {
			pen.Figure(
				[&] {
					// Two halves mirrored by `side`. A larger size makes them wider and also lifts
					// the tips, from .5 to .7 above the mouth point between the two sizes used.
					for(double side : {-1., 1.})
						pen.Blob({mouth + Point{0, 1.2}, mouth + Point{side * 1.6 * size, 1.5},
									 mouth + Point{side * 3.4 * size, .2 + size * .4},
									 mouth + Point{side * 1.4 * size, -.1}})
							.Fill(HAIR_BROWN, .4);
				},
				INK, .3);
		};
		switch(thing)
		{
			case 1: glasses(Fade(WHITE, .35), Inked(STEEL, .5), 1); break;
			case 2:
				glasses(DARK_TIN, INK, 1.05);
				pen.Stroke({near + Point{-.8, .9}, near + Point{.2, 1.1}}, Fade(WHITE, .7), .4);
				break;
			case 3:
				pen.Oval(far, 2, 2.1)
					.Flat(Fade(WHITE, .35))
					.Line(YELLOW, .7)
					.Stroke({far + Point{1.2, -1.6}, {5.4, -5.6}}, YELLOW, .35);
				break;
			case 4: moustache(.75); break;
			case 5: moustache(1.25); break;
			case 6:
				pen.Figure(
					[&] {
						pen.Blob({{-4.2, -2}, {-1.6, -3.4}, {.6, -2.7}, {2.6, -2.4}, {4.8, -2.8}, {5.8, -2.2},
									 {4.4, -6}, {1, -8}, {-3, -6}})
							.Fill(HAIR_BROWN, .8);
					},
					INK, .4);
				pen.Stroke({{1.6, -4.2}, {2.8, -4.6}, {4, -4.1}}, BLUSH, .7);
				break;
			case 7:
				pen.Figure(
					[&] {
						pen.Blob({{2.4, -.6}, {4, -.8}, {6.4, -2.4}, {5, -3.6}, {2.4, -3}})
							.Fill(Mix(SKIN, BLUSH, .4), .5);
					},
					INK, .4);
				break;
			case 8: pen.Stroke({{-4.6, 2.6}, {5.8, -1.8}}, INK, .5).Oval(near, 1.9, 1.9).Flat(INK); break;
			case 9:
				// The mask is a solid shape without holes. The eyes are painted again on top of
				// it, first the whites and then the pupils.
				pen.Blob({{-3.6, .8}, {-1, 2}, {2.6, 1.2}, {6.2, 1.8}, {6.4, -1.2}, {4.4, -2.3}, {2.6, -1.4},
							 {.4, -2.4}, {-2.4, -1.6}})
					.Flat(INK)
					.Dot(near, 1.1, 1.2, WHITE)
					.Dot(far, 1, 1.2, WHITE)
					.Dot(near, .6, .8, INK)
					.Dot(far, .6, .8, INK);
				break;
			case 10:
				pen.Figure([&] { pen.Oval({3.4, -2.2}, 1.8, 1.7).Fill(RED, .5); }, INK, .35);
				pen.Dot({2.9, -1.6}, .5, .4, WHITE);
				break;
			case 11:
				// The strap comes first, so the glasses cover its middle.
				pen.Limb({{-5, .6}, {6, .2}}, {1.2}).Flat(BARK);
				glasses(Fade(GLASS, .8), BARK, 1.15);
				break;
		}
	}

	void DrawTie(Pen &pen, int tie)
	{
		// One colour for each tie, from 1 to 8. The fifth and the sixth belong to the bows.
		static const Color COLORS[]{RED, BLUE, ORANGE, LILAC, RED, HAIR_BLACK, LEAF, YELLOW};
		const Color color = COLORS[tie - 1];
		const Point knot{1.4, 4.2};
		pen.Figure(
			[&] {
				// Bows are finished here. The return leaves only the lambda, so Figure still
				// completes its work.
				if(tie == 5 || tie == 6)
				{
					for(double side : {-1., 1.})
						pen.Shape({knot, knot + Point{side * 3.6, 2}, knot + Point{side * 3.6, -2}}, .8)
							.Fill(color, .5);
					pen.Oval(knot, 1, 1.2).Fill(Dim(color, .2), .3);
					return;
				}
				pen.Shape({knot + Point{-.9, -.6}, knot + Point{.9, -.6}, knot + Point{1.9, -7.6},
							  knot + Point{.3, -9.6}, knot + Point{-1.5, -7.6}},
					   .5)
					.Fill(color, .6)
					.Inside([&] {
						// The number of the tie is part of the loop condition, so stripes appear
						// on tie 3 and dots on tie 4, and the others stay plain.
						for(int i = 0; i < 5 && tie == 3; i++)
							pen.Stroke({knot + Point{-3, -2. - i * 2}, knot + Point{3, -.4 - i * 2}}, WHITE, .6);
						for(int i = 0; i < 5 && tie == 4; i++)
							pen.Dot(knot + Point{i % 2 ? .7 : -.5, -2. - i * 1.4}, .4, .4, WHITE);
					});
				// Drawn after the long part, so the knot covers its upper end.
				pen.Shape(
					   {knot + Point{-1.3, .9}, knot + Point{1.3, .9}, knot + Point{.8, -1}, knot + Point{-.8, -1}}, .4)
					.Fill(Dim(color, .1), .3);
			},
			INK, .45);
	}

	// Draws a suit on its hanger.
	void DrawHungSuit(Pen &pen)
	{
		pen.Stroke({{0, 9}, {0, 11.6}, {1.6, 12.4}, {2.2, 11}}, Inked(STEEL, .3), .8);
		pen.Figure([&] {
			// The trousers come before the jacket, whose hem at -4.4 hides their upper end at -2.
			pen.Shape({{-3.8, -2}, {3.8, -2}, {4.2, -13}, {.7, -13}, {0, -5}, {-.7, -13}, {-4.2, -13}}, .6)
				.Fill(Dim(SUIT, .1), .8);
			pen.Shape({{-2, 9.4}, {2, 9.4}, {7.6, 6}, {8.6, -2.6}, {6, -3}, {5.4, 2}, {5.2, -4.4}, {-5.2, -4.4},
						  {-5.4, 2}, {-6, -3}, {-8.6, -2.6}, {-7.6, 6}},
				   1)
				.Fill(SUIT, 1)
				.Inside([&] {
					// Shirt and tie are set into the jacket, which leaves its edge in front of
					// them.
					pen.Shape({{-2, 10}, {2, 10}, {0, 3.4}}, .2)
						.Flat(WHITE)
						.Shape({{-.6, 8.4}, {.6, 8.4}, {.8, 5}, {0, 4}, {-.8, 5}}, .1)
						.Flat(RED);
					pen.Stroke({{0, 3.4}, {0, -5}}, Inked(SUIT, .5), .4);
					for(double y : {1.4, -1.4})
						pen.Dot({-.9, y}, .4, .4, INK);
				});
		});
	}

	// He swings the hoe up faster and faster, leaps, and drives it into the ground.
	void DrawHoeStrike(Pen &pen, int frame)
	{
		// The lambda is called at once, and `pose` is its result, not a function. It keeps the
		// five key poses local to this choice.
		const auto pose = [](int frame) -> Pose {
			const Face grim{.brows = 1, .marks = TEETH};
			const Pose low{.hip = {-.6, -3.6},
				.lean = .3,
				.near_foot = {-6},
				.far_foot = {6},
				.near_hand = {.6, -.7},
				.face = {.lids = .3, .brows = .9, .smile = -.3},
				.held = Held::hoe,
				.handle = -1,
				.reach = .72};
			const Pose high{.hip = {0, -1},
				.lean = -.16,
				.near_foot = {-6},
				.far_foot = {6},
				.near_hand = {.36, .8},
				.face = grim,
				.held = Held::hoe,
				.handle = 2.2,
				.reach = .66};
			const Pose leap{.hip = {0, 5},
				.lean = -.2,
				.near_foot = {-6, 5, -.8},
				.far_foot = {5, 8, -.2},
				.near_hand = {.1, .9},
				.face = grim,
				.held = Held::hoe,
				.handle = 2.5,
				.reach = .7};
			const Pose down{.hip = {2, 1},
				.lean = .4,
				.near_foot = {-7, 2, -.7},
				.far_foot = {7, 1},
				.near_hand = {.96, .1},
				.face = grim,
				.held = Held::hoe,
				.handle = -.2,
				.reach = .8};
			const Pose driven{.hip = {0, -6},
				.lean = .5,
				.near_foot = {-8, 0, -.9},
				.far_foot = {6},
				.near_hand = {.8, -.5},
				.nod = .1,
				.face = {.lids = 1, .brows = 1, .marks = TEETH},
				.held = Held::hoe,
				.handle = -1,
				.reach = .6};
			// The swing takes frames 1 to 8 in sevenths. Leap, blow and landing have one frame
			// each, and any frame from 11 on shows the landing.
			return frame <= 8 ? Play({{0, low}, {1, high}}, Part(frame - 1, 7))
				: frame == 9  ? leap
				: frame == 10 ? down
							  : driven;
		}(frame);
		// The ground is lowered by 6 more in the leap, whose hip is 5 higher, so he stays at about
		// the same height on the sheet. The landing has a place of its own.
		pen.At(frame == 11 ? Point{3, -16} : Point{0, frame == 9 ? -14. : -8.}, 0, {.84, .84}, [&] {
			// The light grows by .2 with each frame, up to full strength in frame 10. It is drawn
			// first and so lies behind him.
			if(frame >= 6 && frame <= 10)
				pen.Glow(AnchorsOf(TILLWICK, pose).hand + Point{4, 6}, 16, 16, Fade(YELLOW, .2 * (frame - 5)));
			DrawPerson(pen, TILLWICK, pose);
		});
	}

	// What an explosion leaves of him: head, stuffing, arms and legs.
	void DrawLimb(Pen &pen, int frame)
	{
		// The first frame is the head, with the wide eyes of face 9.
		if(frame == 1)
			pen.At({}, .3, {.9, .9}, [&] { DrawHead(pen, TILLWICK, FaceOf(9)); });
		else if(frame <= 4)
		{
			// Six straws stick out all round. Adding the frame turns them, so the three pieces
			// don't look alike.
			for(int straw = 0; straw < 6; straw++)
				pen.Stroke({{0, 0}, Turn({6.4, 0}, straw * 1.05 + frame)}, STRAW, .8);
			pen.Figure([&] {
				// The table has three colours, for frames 2 to 4.
				pen.Blob({{-4, -1}, {-2, 3.4}, {2.6, 3}, {4, -.6}, {1, -3.6}})
					.Fill(std::array{ORANGE, DENIM, BARK}[frame - 2], 1);
			});
		}
		else if(frame <= 6)
			pen.At(frame == 5 ? Point{-5, -18.4} : Point{0, -18.4}, 0, {1, 1},
				[&] { DrawPerson(pen, TILLWICK, {}, frame == 5 ? FAR_ARM : ARM); });
		else
			pen.Figure([&] {
				// The two legs differ only in the side to which the knee bends.
				const double knee = frame == 7 ? 1 : -1;
				pen.Limb({{-.6, -6.4}, {3.6, -6.8}}, {4.4, 3.6}).Fill(BOOT, .8);
				pen.Limb({{0, 5.6}, {knee, 0}, {0, -4.6}}, {5.4, 4.8, 4.2}).Fill(DENIM, 1);
			});
	}

	// He finds a page of the comic book, and reads it.
	void DrawWithPage(Pen &pen, int frame)
	{
		static const Pose FIND[]{{.hip = {-3, -4},
									 .lean = .5,
									 .near_hand = {.3, -.9},
									 .far_hand = {.5, -.8},
									 .face = {.lids = -.4, .mouth = .5},
									 .held = Held::page,
									 .handle = -.3},
			{.near_hand = {.5, .5},
				.far_hand = {.6, .5},
				.nod = -.1,
				.face = {.smile = 1, .look = {.6, 1.2}},
				.held = Held::page,
				.handle = .15},
			{.near_hand = {.5, .56},
				.far_hand = {.6, .5},
				.nod = -.1,
				.face = {.smile = 1, .mouth = .4, .look = {.6, 1.2}},
				.held = Held::page,
				.reach = .35},
			{.near_hand = {.46, .62},
				.far_hand = {.6, .6},
				.nod = -.14,
				.face = {.lids = 1, .smile = 1, .mouth = .9},
				.held = Held::page,
				.handle = -.12}};
		// The remainder keeps the index inside the table for later frames too; from frame 5 on
		// this pose is replaced at once.
		Pose pose = FIND[(frame - 1) % 4];
		// While he reads, the eyes move over the page by .8 a frame, from -.9 in frame 5 to 1.5 in
		// frame 8, where the smile widens.
		if(frame > 4)
			pose = {.near_hand = {.66, -.3},
				.far_hand = {.72, -.3},
				.nod = .12,
				.face = {.smile = frame == 8 ? 1. : .4, .look = {-.9 + (frame - 5) * .8, -1}},
				.held = Held::page,
				.reach = .92};
		DrawPerson(pen, TILLWICK, pose);
	}
}

// The three gaits, in both clothes, and where head and hand are.
static void PaintGaits(Album &album)
{
	// A gait with its number of frames. The number is one more than the divisor in its pose
	// function, because the last frame repeats the first.
	struct Gait
	{
		const char *name;
		Pose (*pose)(int);
		int frames;
	};
	for(const Gait &gait : {Gait{"idle", IdlePose, 7}, {"walk", WalkPose, 8}, {"run", RunPose, 13}})
		for(const bool suit : {false, true})
		{
			// Set again for every variant, since the calls that follow don't name a destination
			// themselves.
			album.Into(suit ? "third" : "structure");
			const std::string name = std::string(suit ? "tillwick-suit-" : "tillwick-") + gait.name;
			const Person &person = suit ? TILLWICK_SUITED : TILLWICK;
			// Trunk, legs and near arm are three sheets made from one pose function and one
			// origin, so they fit together frame by frame.
			album.Sheet(name + "-body.png", ROOT, Figure(gait.pose, BODY, person));
			album.Sheet(name + "-legs.png", ROOT, Figure(gait.pose, LEGS, person));
			album.Sheet(name + "-arm1.png", ROOT, Figure(gait.pose, ARM, person));
			// Head and hand are computed from the pose that was drawn. A change to a pose moves
			// them along, and nothing has to be entered by hand.
			for(int frame = 1; frame <= gait.frames; frame++)
				album.Anchor(name + "-body.png", frame, HeadOf(gait.pose(frame)), HandOf(gait.pose(frame)) + GRIP);
		}
	album.Into("structure");
	album.Sheet("tillwick-head.png", {0, -.3}, [](Pen &pen, int frame) {
		pen.At({}, 0, {.93, .93}, [&] { DrawHead(pen, TILLWICK, FaceOf(frame)); });
	});
	album.Sheet("tillwick-arm.png", {0, -20}, [](Pen &pen, int) { DrawPerson(pen, TILLWICK, {}, FAR_ARM); });
	album.Sheet("tillwick-body-single.png", Hung({1, -14}), [](Pen &pen, int) { DrawPerson(pen, TILLWICK, {}, BODY); });
	// Frame 1 has his usual trousers, any other frame those of the suit.
	album.Sheet("tillwick-legs.png", {1.6, -4.4},
		[](Pen &pen, int frame) { DrawPerson(pen, frame == 1 ? TILLWICK : TILLWICK_SUITED, {}, LEGS); });
	album.Picture("tillwick-stand-32x48.png", {0, -21.6}, [](Pen &pen) { DrawPerson(pen, TILLWICK, {}); });
}

// Things attached to the head. Items in his hand hang below it, relative to the head.
static void PaintDeeds(Album &album)
{
	album.Into("structure");
	// Takes plain function pointers, so a pose given as a lambda must not capture anything. `held`
	// is the offset of an item from the hand.
	const auto hung = [&](const std::string &name, Point from_head, Pose (*pose)(int), int layers, int frames,
						  Point held = {}) {
		album.Sheet(name, Hung(from_head), Figure(pose, layers));
		// The height of `held` also decides whether anchors are written at all: at 0 the loop
		// doesn't run. An item that needs anchors must have another height.
		for(int frame = 1; frame <= (held.y ? frames : 0); frame++)
			album.Anchor(name, frame, STANDING_HEAD, HandOf(pose(frame)) - STANDING_HEAD + held);
	};
	hung("tillwick-eat-arm.png", {1, -14}, EatPose, ARM, 5, {1.4, 21});
	hung("tillwick-throw-body.png", {3, -16}, ThrowPose, BODY | ARM, 6, {1, 21});
	hung("tillwick-seed-body.png", {1, -15}, SeedPose, BODY | ARM, 4, {1, 20});
	hung("tillwick-water-arm.png", {1, -14}, WaterPose, ARM, 3, {-9, 26.2});
	album.Into("third");
	hung("tillwick-hoe2.png", {15, -15}, HoePose, UPPER, 10);
	// Follows its sheet directly, while "third" is still set, and so isn't among the names in
	// PaintGlow.
	album.Glow("glow-tillwick-hoe2.png", "tillwick-hoe2.png");
	album.Into("structure");
	hung("tillwick-shovel.png", {6, -13}, ShovelPose, UPPER, 5);
	hung("tillwick-axe.png", {-1, -15}, AxePose, UPPER, 4);
	hung(
		"tillwick-smoke-body+head.png", {-1, -14},
		[](int frame) -> Pose {
			return frame == 2
				? Pose{.lean = -.16, .near_hand = {.3, -.8}, .nod = -.1, .face = {.lids = .8, .marks = PUFFED}}
				: Pose{.lean = .22,
					.near_hand = {-.3, -.8},
					.far_hand = {-.2, -.85},
					.nod = .02,
					.face = {.lids = .3, .brows = .6, .smile = -.4, .mouth = .45}};
		},
		UPPER, 2);
	hung(
		"tillwick-calm.png", {-1, -14},
		[](int frame) -> Pose {
			return {.breath = frame == 2 ? 1. : 0.,
				.near_hand = {.62, -.24},
				.far_hand = {.2, -.36},
				.face = {.lids = 1, .smile = frame == 2 ? .3 : .9}};
		},
		UPPER, 2);
	hung(
		"tillwick-vomit.png", {-1, -14},
		[](int frame) -> Pose {
			return frame == 1 ? Pose{.lean = .1,
					   .near_hand = {.5, -.5},
					   .far_hand = {.3, -.6},
					   .face = {.lids = .5, .brows = -1, .marks = SICK | PUFFED}}
							  : Pose{.lean = frame == 2 ? .4 : .34,
								  .near_hand = {.3, -.7},
								  .far_hand = {.3, -.7},
								  .face = {.lids = .8, .brows = -.6, .mouth = frame == 2 ? 1.8 : 1.2, .marks = SICK}};
		},
		UPPER, 3);
	hung(
		"tillwick-blow.png", {1, -8},
		[](int frame) -> Pose {
			// In frames 1 to 3 he leans further and further back with full cheeks. In frame 4 he
			// swings forward and blows, and by frame 6 he is almost upright.
			static const double LEANS[]{-.08, -.12, -.26, .2, .24, .06};
			Face face{.lids = frame < 4 ? .6 : .2,
				.brows = .6,
				.smile = -.4,
				.mouth = frame > 3 ? .5 : 0,
				.marks = frame < 4 ? PUFFED : 0};
			return {.lean = LEANS[frame - 1], .face = face};
		},
		BODY | HEAD | ARM, 6);
	for(const char *suit : {"", "suit-"})
	{
		album.Into(*suit ? "third" : "structure");
		const std::string name = std::string("tillwick-poster-") + suit + "body.png";
		album.Sheet(name, ROOT + Point{-4, 3}, Figure(PosterPose, BODY, *suit ? TILLWICK_SUITED : TILLWICK));
		// Six frames, as PosterPose divides its movement into five steps.
		for(int frame = 1; frame <= 6; frame++)
			album.Anchor(name, frame, HeadOf(PosterPose(frame)), HandOf(PosterPose(frame)) + GRIP);
	}
}

// Whole figures.
static void PaintWhole(Album &album)
{
	album.Into("structure");
	// `at` moves the figure on its sheet: it is taken from the origin, so a positive value has the
	// opposite sign there.
	const auto whole = [&](const std::string &name, Point at, Pose (*pose)(int), int layers = WHOLE) {
		album.Sheet(name, ROOT - at, Figure(pose, layers));
	};
	// A single pose for all frames. Only the near arm, on a sheet of its own, is changed.
	const Pose KICK{.lean = -.24,
		.near_foot = {-2.4},
		.far_foot = {12.4, 9.6, .9},
		.near_hand = {.72, .1},
		.far_hand = {.5, -.3},
		.face = {.brows = 1, .marks = TEETH}};
	album.Sheet("tillwick-karate.png", ROOT + Point{-2, 1},
		[=](Pen &pen, int) { DrawPerson(pen, TILLWICK, KICK, LEGS | BODY); });
	album.Sheet("tillwick-karate-arm.png", ROOT + Point{-2, 1}, [=](Pen &pen, int frame) {
		Pose pose = KICK;
		// The two remainders together repeat after six frames, which makes the trembling look
		// irregular. The pose is copied first, so the changes don't add up.
		pose.near_hand = pose.near_hand + Point{frame % 2 ? .05 : -.04, frame % 3 * .03};
		DrawPerson(pen, TILLWICK, pose, ARM);
	});
	// All frames get the anchors of the unchanged pose, so head and item don't tremble with the
	// arm.
	for(int frame = 1; frame <= 8; frame++)
		album.Anchor("tillwick-karate.png", frame, HeadOf(KICK), HandOf(KICK) + GRIP);
	// One action with a load: the pose, the function that says where the load is, and the number
	// of frames for which anchors are written.
	struct Heavy
	{
		const char *sheet;
		Pose (*pose)(int);
		// Must be the function from which the pose takes its hands, or the load would float beside
		// them.
		Point (*load)(int);
		Point hung; // where the game attaches a pot, relative to the anchor
		int frames;
		// Whether the head is drawn on the full sheet. The walk leaves it out.
		bool head;
	};
	for(const auto &[sheet, pose, load, hung, frames, head] : {Heavy{"pickup", PickUp, Lifted, {-3, -14}, 7, true},
			{"walk", HeavyWalk, Carried, {6, -6}, 8, false}, {"throw", PutDown, Lowered, {10, -6}, 4, true}})
	{
		const std::string name = std::string("tillwick-heavy-") + sheet;
		whole(name + "-full.png", {}, pose, LEGS | BODY | (head ? HEAD : 0));
		whole(name + "-arm.png", {}, pose, ARM);
		// The offset that the game will add is taken away beforehand. For frame 7 of the pickup
		// the load at (14.5, 7) gives (17.5, 1), and adding (-3, -14) leads back to the load.
		for(int frame = 1; frame <= frames; frame++)
			album.Anchor(name + "-full.png", frame, HeadOf(pose(frame)), load(frame) + ROOT - hung);
	}
	whole("tillwick-rise-hands.png", {2, -1}, [](int) -> Pose {
		return {.lean = -.05,
			.near_hand = {-.5, .9},
			.far_hand = {.66, .86},
			.nod = -.16,
			.face = {.smile = 1, .mouth = .8, .look = {.2, 1.4}}};
	});
	album.Sheet("tillwick-comic.png", ROOT - Point{0, 8}, DrawWithPage);
	album.Sheet("tillwick-fall.png", ROOT + Point{0, 1}, [](Pen &pen, int frame) {
		// Three places for the near hand, so the sheet may have at most three frames.
		static const Point HANDS[]{{-.3, .95}, {-.8, .6}, {-.5, .85}};
		pen.At({0, 2}, 0, {.82, .82}, [&] {
			DrawPerson(pen, TILLWICK,
				{.hip = {0, 2},
					.near_foot = {-4.4, 4. + frame % 2 * 3, -.7},
					.far_foot = {4.4, 7. - frame % 2 * 3, -.5},
					.near_hand = HANDS[frame - 1],
					.far_hand = {.9, .3 + frame * .2},
					.nod = -.12,
					.face = {.lids = -1, .brows = -1, .mouth = 1.3}});
		});
	});
	album.Sheet("tillwick-wakeup.png", ROOT - Point{9, -3}, [](Pen &pen, int frame) {
		pen.At({}, 0, {.97, .97}, [&] { DrawPerson(pen, TILLWICK, WakeUp(frame)); });
	});
	album.Into("third");
	album.Sheet("tillwick-hoestrike.png", {0, 0}, DrawHoeStrike);
}

// Ways to die.
static void PaintDeaths(Album &album)
{
	album.Into("third");
	album.Sheet("tillwick-soldier.png", {-17, -15}, DrawTopple);
	album.Sheet("tillwick-explode.png", ROOT, DrawExploding);
	album.Into("structure");
	album.Sheet("tillwick-rip.png", {-5, -18}, DrawDeath);
	album.Sheet("tillwick-limbs.png", {0, 0}, DrawLimb);
	album.Into("boss");
	album.Sheet("tillwick-lift.png", {0, 0}, DrawLift);
}

// His wardrobe.
static void PaintWardrobe(Album &album)
{
	album.Into("structure");
	album.Sheet("tillwick-hat.png", {0, -4}, DrawHat);
	album.Sheet("tillwick-clothes.png", {0, 0}, [](Pen &pen, int) { DrawHungSuit(pen); });
	album.Sheet("tillwick-bling.png", {-1, 0}, DrawBling);
	album.Sheet("tillwick-face.png", {0, 2}, DrawFacePiece);
	album.Sheet("tillwick-ties.png", {0, 0}, DrawTie);
	const auto beads = [](Pen &pen, bool round) {
		// The ring has 12 beads, 30 degrees apart, and as 12 is a multiple of 3 its colours go on
		// without a break. The string has 7, and sags from -4.4 at its ends to -6.4 in the middle.
		for(int i = 0; i < (round ? 12 : 7); i++)
		{
			const Point at = round ? Turn({5, 0}, i * PI / 6) : Point{-5.4 + i * 1.8, -4.4 - 2 * std::sin(i * PI / 6)};
			pen.Figure([&] { pen.Oval(at, 1.2, 1.2).Fill(std::array{RED, YELLOW, BLUE}[i % 3], .4); }, INK, .35);
		}
	};
	// Both painters copy `beads`, which is gone when this function returns.
	album.Sheet("tillwick-jewelry.png", {0, 0}, [=](Pen &pen, int) { beads(pen, false); });
	album.Sheet("tillwick-jewelry-glyphs.png", {0, 0}, [=](Pen &pen, int) { beads(pen, true); });
}

// The light behind him.
static void PaintGlow(Album &album)
{
	album.Into("structure");
	// Each name stands for a sheet painted above into "structure". The glow takes the same name
	// with "glow-" in front, so a renamed sheet must be renamed here as well.
	for(const char *name : {"idle-body", "walk-body", "walk-legs", "run-body", "run-legs", "head", "hat", "body-single",
			"throw-body", "seed-body", "poster-body", "shovel", "axe", "legs", "smoke-body+head", "calm", "vomit",
			"blow", "karate", "heavy-pickup-full", "heavy-walk-full", "heavy-throw-full"})
		album.Glow(std::string("glow-tillwick-") + name + ".png", std::string("tillwick-") + name + ".png");
	// Kept out of the list because it alone is given an offset.
	album.Glow("glow-tillwick-idle-legs.png", "tillwick-idle-legs.png", {0, 1});
}

void PaintFamily(Album &album)
{
	PaintGaits(album);
	PaintDeeds(album);
	PaintWhole(album);
	PaintDeaths(album);
	PaintWardrobe(album);
	// Comes last, since the glows refer by name to sheets from the gaits, the deeds, the whole
	// figures and the wardrobe.
	PaintGlow(album);
}
