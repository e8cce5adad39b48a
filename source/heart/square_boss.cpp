/*
 * Makes one cube of a boss that is assembled from several, each led by a shared brain. A cube on
 * level 0 starts with a captive and goes through the waking states in WakeUp(), while others are
 * ready at once. Go() hands it a list of places, and step() works through them with Shift() or a
 * wait, then places the picture, updates both screens and advances the guns. The height in raised
 * ties it together: it decides who can pass beneath, what the screens show and whether a gun may
 * start. Damage only lowers health; step() does the dying.
 */
#include "heart/square_boss.h"

#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/events.h"
#include "engine/map.h"
#include "engine/map/shapes.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/blasts.h"
#include "junk/effects.h"
#include "junk/projectiles.h"
#include "junk/things.h"
#include "platform/chance.h"

// Frames of "square-boss.png".
enum {
	CUBE = 1,
	LEFT_MOUTH = 5,
	RIGHT_MOUTH = 6,
	WIRED = 18,
	GLASS = 19,
	PERSON = 21,
	// The tube's pictures run on without a gap: the 13th step of connecting shows 46, which is
	// also the first picture of pumping.
	TUBE = 33,
	PUMPING = 45,
	LID = 50
};

static constexpr double LEVEL = 40, SIZE = 40;
static constexpr double MIDDLE = 20; // of a cube's picture, above the body
static constexpr int MOVE = 30;      // ticks

// Height is read from the picture, which step() sets to MIDDLE plus raised. Rising by 2 a tick, a
// cube lets others pass from the fifth tick on, at 10.
static constexpr double PASSABLE = 8; // a cube that is raised higher lets everybody pass beneath
static double Raised(const Fixture &cube) { return cube.body->thing->prop->location.y - MIDDLE; }

static void SquareBoss_Collision(Fixture &own, Fixture &, Contact &contact)
{
	contact.enabled = Raised(own) <= PASSABLE;
}

static void SquareBoss_SquishDetector(Fixture &own, Fixture &other, Contact &)
{
	// Called when something begins to touch one of the inner circles, so it is already under the
	// cube and not just leaning on its side.
	constexpr double DEADLY = 10000;
	Thing *thing = other.body->thing.get();
	if(!thing || thing->category == "boss" || dynamic_cast<laser *>(thing))
		return;
	// Removal has to wait until the physics step is over, and the player is hurt through a call of
	// his own for the same reason.
	if(thing != &Tillwick)
		Events::QueueRemove(*thing);
	else if(Raised(own) < PASSABLE)
		Tillwick.HarmInPhysics(DEADLY, "boss");
}

PropRef square_boss::Part(const char *sheet, int frame, Vec at, int behind)
{
	// The parent is whatever prop is at the moment. For the cube's own picture it is still empty,
	// so that one becomes the root and all later parts hang on it. It must therefore be made
	// first.
	pieces.push_back(
		{Resources::Picture(Engine::sprite_layer, sheet, {.at = at, .parent = prop, .frame = frame}), behind});
	return pieces.back().prop;
}

square_boss::square_boss(square_brain &leader, Vec at, Place first, int facing)
	: sides{{.way = -1}, {.way = 1}},
	  brain(&leader),
	  place(first),
	  raised(first.level == 2 ? LEVEL : 0)
{
	constexpr const char *SHEET = "square-boss.png";
	constexpr Colour DIM{.8, .8, .8, .8};
	type = kind = "square-boss";
	category = "boss";
	health = HEALTHY;
	orientation = facing;
	never_inactive = hovers = true;
	const Filter filter{full_cylinder, filter_mask_player};
	// Three circles, a large one in the middle and two small ones at the left and right corners,
	// lie inside the solid outline.
	const auto sensor = [&](double radius, double x) {
		return Shape{.radius = radius,
			.centre = {x, 0},
			.filter = filter,
			.sensor = true,
			.on_begin = SquareBoss_SquishDetector};
	};
	body = Map::physics.Make({.kind = BodyKind::driven,
		.place = at,
		.tag = "square-boss",
		.shapes = {{.outline = Map::IsoRect(SIZE, SIZE), .filter = filter, .on_touch = SquareBoss_Collision},
			sensor(17, 0), sensor(8, 20), sensor(8, -20)},
		.damping = 10});
	body->category = "boss";
	body->thing = this;

	prop = Part(SHEET, CUBE, {0, MIDDLE + raised}, 0);
	prop->tag = "square-boss";
	prop->place_body = body;
	person = Part(SHEET, PERSON, {}, 0);
	face = Part("sheeple-faces.png", util::random_set(Sheeple::heads.at("office-guy")), {1, 0}, 0);
	face->scale.x = -1;
	tube = Part(SHEET, TUBE + 1, {}, -1);
	glass = Part(SHEET, GLASS, {}, -2);
	for(Side &side : sides)
	{
		side.screen = Part(SHEET, 0, {}, -1);
		side.video = Part(SHEET, 0, {}, -2);
		side.blast = Part("sq-laser-blast.png", 0, {}, -3);
		side.blast->pivot = {13, 9};
		side.blast->scale.x = -side.way;
		side.video->colour = side.blast->colour = DIM;
	}
	lid = Part(SHEET, LID, {}, -3);
	dust = Part("sq-laser-dust.png", 0, {3, -18}, -4);
	Things::AddShadow(*this, "shadow-large.png");
	if(shadow)
		shadow->scale = {4, 4};
	Things::bosses.Insert(this);
	Engine::AddThinker(*this);
	// Comes last because Enter() switches parts on and off, and they must all exist. Only a cube
	// on level 0 has to be woken.
	Enter(first.level ? State::still : State::hookup);
}

void square_boss::wipe()
{
	Effects::WipeGlowEyes(*this);
	for(const Piece &each : pieces)
		Engine::sprite_layer.Remove(each.prop);
	Camera::RemoveAnchor(*this);
}

// A tenth of the damage counts, rounded up: 25 costs 3, and even 1 costs 1. The cube isn't removed
// here but in its next step().
bool square_boss::harm(double amount, const std::string &)
{
	constexpr double ARMOUR = 10;
	health -= std::ceil(amount / ARMOUR);
	return false;
}

// Used for the waking states; Go(), Next() and step() set state directly and leave the parts as
// they are.
void square_boss::Enter(State next)
{
	state = next;
	entered = Engine::step;
	timer = frame = 0;
	// Relies on the order of State: hookup, drain and enclose come before poof, and the screens
	// and videos appear from turn_on and twitch onwards. A new state has to be put in the right
	// place.
	const bool wired = state <= State::enclose;
	prop->frame = wired ? WIRED : CUBE;
	prop->scale.x = wired ? orientation : 1;
	for(const PropRef &each : {glass, tube, person, face})
		each->visible = wired;
	lid->visible = state == State::enclose;
	dust->visible = state == State::poof;
	for(Side &side : sides)
	{
		side.screen->visible = state >= State::turn_on;
		side.video->visible = state >= State::twitch;
	}
	if(state == State::hookup)
	{
		Effects::GlowEyesInit(
			*this, {.offset = {}, .offset_mouth = {1, -3}, .white = 11, .frames = {10, 9, 12, 17}, .head = face});
		Effects::GlowEyes(*this, "square", true);
	}
	else if(state == State::enclose)
		lid->location.y = Chance::Whole(400, 800);
	else if(state == State::poof)
		Effects::WipeGlowEyes(*this);
}

// One tick of waking up: a tube drains the captive, a lid comes down on him, the screens flicker.
void square_boss::WakeUp()
{
	constexpr int CONNECTED = 12, PUMPS = 4, CLEARED = 5, FLICKERS = 40;
	// Read once before the branches, because wait() moves the timer on.
	const bool due = Engine::Passed(timer);
	const auto wait = [this](int least, int most) {
		timer = Engine::step + Chance::Whole(least, most);
		++frame;
	};
	// The cube waits here until it has been in view once, so the player doesn't miss the start.
	if(state == State::hookup && seen && due)
	{
		wait(5, 6);
		tube->frame = TUBE + frame;
		if(frame > CONNECTED)
			Enter(State::drain);
	}
	else if((state == State::drain || state == State::enclose) && due)
	{
		// Pumping repeats four pictures: frame 5 goes back to 1. There is no way from drain to
		// enclose in here; it takes a call of Enter().
		wait(3, 5);
		frame = frame > PUMPS ? 1 : frame;
		tube->frame = PUMPING + frame;
	}
	else if(state == State::poof && due)
	{
		wait(2, 5);
		dust->frame = frame;
		if(frame > CLEARED)
			Enter(State::turn_on);
	}
	else if(state == State::turn_on && due)
	{
		wait(3, 5);
		// A flicker can leave a screen off, but entering twitch switches both on again.
		const PropRef &screen = sides[Chance::Whole(0, 1)].screen;
		screen->visible = !screen->visible;
	}
	else if(state == State::twitch && due)
	{
		wait(3, 5);
		video = Video::random;
	}
	if(state == State::enclose)
	{
		constexpr double SINKS = 8;
		// From a height of 400 to 800 the lid needs 50 to 100 ticks. The lower bound makes it land
		// on exactly 0, which the next test depends on.
		lid->location.y = std::max(lid->location.y - SINKS, 0.);
		if(!lid->location.y)
		{
			Enter(State::poof);
			Camera::Shake(2.5);
			Audio::PlaySound("cactus-blow", prop);
		}
	}
	// Both states last 40 ticks, counted from entered, which Enter() sets anew each time.
	if((state == State::turn_on || state == State::twitch) && Engine::Passed(entered + FLICKERS))
		Enter(state == State::turn_on ? State::twitch : State::awake);
}

// The list must not be empty, as the next step() reads places[0].
void square_boss::Go(std::vector<Place> all)
{
	places = std::move(all);
	state = State::prepare;
	video = Video::random;
	laugh = 0;
}

// Called only when places[0] has been reached, so there is something to erase.
void square_boss::Next()
{
	places.erase(places.begin());
	state = places.empty() ? State::still : State::prepare;
}

// One tick of the way to the next place: the cube rises or sinks, and glides there within a second. True: it is there.
bool square_boss::Shift()
{
	constexpr double CLIMBS = 2, NEAR = 1;
	// The timer was set 30 ticks ahead in prepare. Once it has passed, height and position jump to
	// the goal, so no cube falls behind.
	const bool late = Engine::Passed(timer);
	const double top = places[0].level == 2 ? LEVEL : 0;
	raised = late ? top : util::move_value_closer(raised, top, CLIMBS);
	// Worked out anew each tick, because it hangs on the brain's origin.
	const Vec goal = brain->origin + places[0].Offset(), to_goal = goal - body->Location();
	// The distance is taken as the speed, which means arriving after one second. At least 1 is
	// stored, since 0 stands for "not yet set".
	if(!speed)
		speed = std::max(to_goal.Length(), 1.);
	if(late || to_goal.Length() < NEAR)
	{
		body->Move(goal);
		body->SetVelocity({});
		// A cube that gets there before it has its height stays put and goes on climbing; 40 at 2
		// a tick takes 20 ticks.
		return raised == top;
	}
	body->SetVelocity(util::unit(to_goal) * speed);
	return false;
}

void square_boss::step()
{
	// Without its brain a cube has no goal to move to, so it goes.
	if(!brain)
		return Remove();
	const Vec at = body->Centre();
	seen |= Things::InView(at, {32, 32});
	switch(state)
	{
		case State::prepare:
			timer = Engine::step + MOVE;
			speed = 0;
			// If the next place is the present one, the cube waits out the 30 ticks and may shoot
			// meanwhile.
			state = places[0] == place ? State::wait : State::shift;
			break;
		case State::turret: Guns(); break;
		case State::wait:
			Guns();
			if(Engine::Passed(timer))
				Next();
			break;
		case State::shift:
			if(Shift())
			{
				place = places[0];
				Next();
			}
			break;
		case State::still:
		case State::awake: break;
		default: WakeUp();
	}
	// Set after the moves of this tick, and the collision handlers read the height from here.
	prop->location = {0, MIDDLE + std::floor(raised)};
	Map::CalculateIsometricPriority(*this);
	prop->priority -= raised;
	// The parts follow the cube's new priority, each by its own offset. The cube itself is left
	// out, or it would be shifted against its own parts.
	for(const Piece &each : pieces)
		if(each.prop != prop)
			each.prop->priority = prop->priority + each.behind;
	for(Side &side : sides)
	{
		Show(side);
		if(Chance::OneIn(2))
			side.screen->frame = side.way < 0 ? Chance::Whole(8, 12) : Chance::Whole(13, 17);
		// Happens in every state, so a burst that has begun runs on even where Guns() isn't
		// called.
		if(side.firing)
			Fire(side);
	}
	if(health > 0)
		return;
	Blasts::NewExplosion({.at = at, .image = "explosion-big.png", .repels = true});
	Remove();
}

// What the screen of one side shows: static, or its part of the face.
void square_boss::Show(Side &side)
{
	// A frame listed twice comes up twice as often: 4 has two chances in seven on the left, one in
	// six on the right.
	static const std::vector<int> outer{22, 23, 24, 25, 26, 4, 4}, outer_right{22, 23, 24, 25, 26, 4},
		inner{51, 52, 53, 54, 55, 2, 2};
	// Indexed by laugh, which has to stay within 0 to 9. With 0 the plain mouth is shown instead.
	static constexpr int laughs[]{0, 5, 27, 28, 29, 30, 31, 32, 33, 0};
	const bool left = side.way < 0;
	Prop &shown = *side.video;
	// Each side has its own timer of 0 to 3 ticks, so the two eyes don't move together.
	const auto eye = [&](const std::vector<int> &frames, bool mirrored) {
		if(!Engine::Passed(side.eye_timer))
			return;
		side.eye_timer = Engine::step + Chance::Whole(0, 3);
		shown.frame = util::random_set(frames);
		shown.scale.x = mirrored ? -1 : 1;
		if(Chance::OneIn(4))
			shown.location = Vec{Chance::Whole(-1, 2), Chance::Whole(-3, 1)};
	};
	const auto still = [&](int frame, bool mirrored = false) {
		shown.frame = frame;
		shown.scale.x = mirrored ? -1 : 1;
		shown.location = {};
	};
	switch(video)
	{
		case Video::random:
			// On average every twelfth tick brings a new picture. On the ground one choice in
			// three is a mouth, and since Guns() waits for a mouth, this also sets how often a
			// cube shoots. The casts give the list a single type.
			if(Chance::OneIn(12))
				still(raised > 0 ? (left ? util::random_set(std::vector{0, 0, 4, 22, 23, 24, 25, 26})
										 : util::random_set(std::vector{0, 0, 3}))
								 : util::random_set(std::vector{0, 0, left ? int(LEFT_MOUTH) : int(RIGHT_MOUTH)}));
			break;
		case Video::none: still(0); break;
		case Video::eyes: eye(left ? outer : outer_right, left); break;
		case Video::left_eye_left: left ? eye(outer, false) : still(0); break;
		case Video::left_eye_right: left ? eye(inner, false) : still(0); break;
		case Video::right_eye_left: left ? still(0) : eye(inner, true); break;
		case Video::right_eye_right: left ? still(0) : eye(outer_right, true); break;
		default:
			// A one-sided smile leaves the other screen blank.
			if(video == (left ? Video::smile_right : Video::smile_left))
				still(0);
			else if(laugh)
				still(laughs[laugh], !left);
			else
				still(left ? LEFT_MOUTH : RIGHT_MOUTH);
	}
}

// A gun fires while its screen shows a mouth, and only from the ground.
void square_boss::Guns()
{
	for(Side &side : sides)
		if(raised > 0)
			Stop(side);
		else if(!side.firing && Engine::Passed(side.timer)
			&& side.video->frame == (side.way < 0 ? LEFT_MOUTH : RIGHT_MOUTH))
		{
			side.firing = true;
			side.frame = side.timer = 0;
			// Half of the bursts are single shots, marked by -1.
			side.rapid = Chance::OneIn(2) ? Chance::Whole(3, 8) : -1;
		}
}

void square_boss::Fire(Side &side)
{
	// Pictures up to the shot follow each other every tick, later ones every second tick.
	constexpr int FIRES = 8, AGAIN = 10, LAST = 15;
	if(!Engine::Passed(side.timer))
		return;
	side.timer = Engine::step + (side.frame < FIRES ? 1 : 2);
	side.blast->frame = ++side.frame;
	if(side.frame == FIRES)
		Shoot(side.way);
	// Going back to 7 makes the next picture 8, which shoots again. It repeats until rapid is -1,
	// so a value of 3 gives four repeats and five shots in all, and 8 gives ten.
	if(side.frame == AGAIN && side.rapid >= 0)
	{
		--side.rapid;
		side.frame = FIRES - 1;
	}
	if(side.frame > LAST)
		Stop(side);
}

void square_boss::Stop(Side &side)
{
	// Guns() calls this in every tick while the cube is raised. Without the test the pause of 8 to
	// 16 ticks would start over each time.
	if(!std::exchange(side.firing, false))
		return;
	side.blast->frame = side.frame = 0;
	side.timer = Engine::step + Chance::Whole(8, 16);
}

void square_boss::Shoot(int way)
{
	constexpr double SPEED = 200, DAMAGE = 250, TEASES = 10;
	const Vec muzzle = body->Centre() + Vec(16 * way, 0);
	laser &bolt = Projectiles::SpawnRectangle({.kind = "square-boss",
												  .origin = body.get(),
												  .from = muzzle,
												  .target = {Tillwick.x, Tillwick.y},
												  .height = 0,
												  .speed = SPEED,
												  .category = "boss"},
		-way);
	// Where the level has the boss kidnap, a hit does 10 instead of 250.
	bolt.damage = Record.square_boss_kidnap() ? TEASES : DAMAGE;
	Audio::PlaySound("boss-shoot-" + std::to_string(Chance::Whole(1, 3)), prop, .5);
	Camera::ShakeOnScreen(muzzle, {32, 32}, 25);
}
