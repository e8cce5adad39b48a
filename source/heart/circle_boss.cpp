/*
 * Builds the saucer from one body and many sprites, and runs its life as a row of phases. The
 * constructor chooses between kidnap and fight; after that, step() settles the damage of the tick,
 * moves the current phase on, and lays out the sprites last, so that they show what the phase has
 * just changed. Enter() does the work that a phase needs once, and the step functions do the work
 * of every tick and call Enter() when the phase is over. Timers hold absolute tick numbers, made
 * by adding to Engine::step. The kidnap is played out here, while the fight shares the same frame
 * of Enter(), step() and Arrange().
 */
#include "heart/circle_boss.h"

#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/campaign/progress.h"
#include "engine/dialog.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/log.h"
#include "engine/map.h"
#include "engine/map/damage.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "junk/things.h"
#include "menus/menus.h"
#include "platform/chance.h"

PropRef circle_boss::Part(const char *sheet, int frame, Vec at, int behind)
{
	// What is made here stays in `pieces`, from which Arrange() sets the drawing order and wipe()
	// clears the layer. The hull is made first, before `prop` is set, and the parts after it take
	// it as their parent.
	pieces.push_back(
		{Resources::Picture(Engine::sprite_layer, sheet, {.at = at, .parent = prop, .frame = frame}), behind});
	return pieces.back().prop;
}

circle_boss::circle_boss(Vec at, bool kidnap) : kidnaps(kidnap), hover(kidnap ? 250 : 500)
{
	constexpr const char *MAIN = "circle-boss-main.png";
	const Vec hinge{44, 10}, beneath{0, -40};
	type = kind = "circle-boss";
	category = "boss";
	health = HEALTHY;
	never_inactive = hovers = dont_auto_aim = true;
	Resources::LoadBossSheet();
	Drones::StandDown();
	Map::RemoveStructureTiles(Map::gids::laser);
	body = Map::physics.Make({.place = at,
		.tag = "boss",
		.shapes = {{.radius = 44, .density = 1, .filter = {full_cylinder, filter_mask_full}, .on_touch = Touch}},
		.damping = 10});
	body->category = "boss";
	// Touch() gets from the body back to the saucer through this link.
	body->thing = this;

	prop = Part(MAIN, 3, {-4, hover}, 0);
	prop->tag = "boss";
	prop->place_body = body;
	Part(MAIN, 4, {}, 11);
	dome = Part(MAIN, 7, hinge, -1);
	dome->pivot = hinge;
	cracks = Part("circle-cracks.png", 0, {8, 10}, -2);
	cracks->scale.x = -1;
	granny = Part("circle-granny.png", 0, {-36, -27}, -5);
	tube = Part("circle-sheeple-inside.png", 0, {-1, 20}, 8);
	rider = Part("sheeple-granny-help.png", kidnap ? 0 : 1, {0, 14}, 10);
	jet = Part("circle-red-jet.png", 1, beneath, 12);
	vacuum = Part("circle-vacuum.png", 0, {-26, -10}, -4);
	vacuum->scale.x = -1;
	gun = Part("circle-red-laser.png", 0, {}, -3);
	gun->pivot = {12, 0};
	// The gun isn't a child of the hull but takes place and scale from it, so Arrange() has to set
	// its offset for the side that the hull faces.
	gun->parent = nullptr;
	gun->place_prop = gun->scale_prop = prop;
	flash = Part("hoe-strike.png", 0, {}, -8);
	Things::AddShadow(*this, "shadow-large.png", true);
	shadow->scale = {4, 4};
	shadow->location = beneath;
	dust = Part("turbulence-poof.png", 1, beneath, -1);
	gusts = Part("turbulence-poof.png", 1, beneath, 20);
	// These follow the body, which stays on the ground, and not the hull, whose picture is lifted
	// by `hover`.
	for(const PropRef &each : {dust, gusts})
	{
		each->parent = nullptr;
		each->place_body = body;
	}
	constexpr double STREAM = 6; // from one stream of air to the next above it
	// Enough streams to fill the height it starts from: 250 / 6 is 41.7, which makes 42 streams,
	// and 500 gives 84. Their first pictures are staggered from 1 to 5.
	for(int i = 0; i < hover / STREAM; ++i)
	{
		streams.push_back(Part("turbulence-stream.png", i % 5 + 1, beneath + Vec(0, STREAM * i), 14));
		streams.back()->parent = nullptr;
		streams.back()->place_body = body;
	}

	Things::bosses.Insert(this);
	Things::Count(*this, "bosses");
	number = Things::counts["bosses"];
	if(kidnap)
		Director::LetterBox();
	else
	{
		Engine::AddThinker(*this);
		Help();
		Fortify();
	}
	Camera::ForceZoom(100);
	Anchor();
	// Comes last, since entering a phase already uses the jet, the health bar's number and the
	// camera anchor set up above.
	Begin();
}

std::optional<circle_boss::Phase> circle_boss::PhaseOf(const char *argument)
{
	static constexpr const char *NAMES[]{"intro", "kidnap", "capture", "abduct", "liftoff", "escape", "full", "stuck",
		"glass", "hoe-strike", "clear", "apple", "convert", "ascend", "explode", "garbage"};
	// The names must stand in the order of the enum, because the place found is cast to a Phase:
	// "glass" is at index 8, as is Phase::glass. A word that isn't in the list gives no phase.
	const auto found = std::ranges::find(NAMES, Game::Arg(argument).value_or(""));
	return found == std::end(NAMES) ? std::nullopt : std::optional(Phase(found - NAMES));
}

// The saucer comes from above. If a developer asked for a later phase, it has landed already and taken the damage of
// those before.
void circle_boss::Begin()
{
	goal = PhaseOf("auto");
	const Phase first = PhaseOf("boss").value_or(Phase::intro), landed = kidnaps ? Phase::kidnap : Phase::full;
	Enter(Phase::intro);
	// Only a phase of this saucer's own script, from its landing on, is jumped to. In a fight,
	// asking for `apple` enters `full`, `clear` and then `apple`; asking for `glass` enters `full`
	// and then `glass`.
	if(first < landed || (first >= Phase::full) == kidnaps)
		return;
	hover = 0;
	for(const Phase each : {landed, Phase::clear})
		if(each < first)
			Enter(each);
	Enter(first);
}

// The saucer can't break the blocks round its own base.
void circle_boss::Fortify()
{
	constexpr int BLOCK = 2, VENT = 4;
	// Minus infinity stays what it is when a finite amount is added, so no sum of blows wears
	// these blocks down.
	for(MapCell &cell : Map::matrix)
		if(cell.structure == BLOCK || cell.structure == VENT)
			cell.damage = -std::numeric_limits<double>::infinity();
}

// Granny waves for help until she is drawn in.
void circle_boss::Help()
{
	// The last two points are equal, so the wave rests on picture 4 before it starts over. The
	// action is kept in `acting` for Tube() and wipe() to cancel.
	static const Curve waves{{{0, 1}, {.1, 2}, {.25, 3}, {.4, 4}, {.6, 4}}};
	acting = Engine::animations->Animate(rider, waves, Repeat::loop);
}

void circle_boss::Anchor()
{
	Camera::AddAnchor(*this, shadow, Vec{}, Vec{128, Engine::difficulty < Game::HARD ? 288 : 224});
}

void circle_boss::wipe()
{
	for(const Piece &each : pieces)
		Engine::sprite_layer.Remove(each.prop);
	// Seeds in flight are kept in `drawn` and not in `pieces`, so they need a loop of their own if
	// the saucer goes before they arrive.
	for(const PropRef &each : drawn)
		Engine::sprite_layer.Remove(each);
	if(acting)
		acting->Cancel();
	Audio::UnloopSound("long-explode");
	Effects::WipeGlowEyes(*this);
	bar.Remove();
	Director::hints = false;
	Director::HideHints();
	Camera::RemoveAnchor(*this);
}

void circle_boss::Arm(int rate, int reload, int burst, int first)
{
	// `rate`, `reload` and `first` are all in ticks, but only `first` becomes a point in time
	// here. Gun() adds the other two to the current tick as it goes.
	fire_rate = rate + Effects::Plain();
	fire_reload = reload;
	fire_burst = burst;
	shoot_timer = Engine::step + first;
}

void circle_boss::Disarm()
{
	// Only the cycle goes back to its start. `shooting` is left alone, so the gun charges anew
	// once shoot_timer has passed.
	firing = Firing::idle;
	gun->frame = 0;
}

void circle_boss::Enter(Phase next)
{
	phase = next;
	// Must come before the set-up of the phase, which puts it to 1 for the capture. The explosions
	// at the end count from this 0.
	index = 0;
	if(next == Phase::intro)
	{
		Camera::shake_rotate = !kidnaps;
		Camera::shake_rotate_factor = 1;
		if(!kidnaps)
		{
			HUD::Flash(6);
			Director::AddStory("circle-returns");
		}
		Audio::StopMusic();
		Director::HideHints();
		Audio::PlaySound("long-explode", nullptr, .5);
		Audio::LoopSound("long-explode");
	}
	else if(next == Phase::kidnap || next == Phase::full)
	{
		// The saucer has landed.
		Audio::UnloopSound("long-explode");
		Camera::shake_rotate = false;
		jet->scale = {1, .5};
		// For 48 ticks after landing, neither Fly() nor Chase() gives it any speed.
		move_timer = Engine::step + 48;
		bar.Build("circle-boss-glyphs.png", number);
	}
	kidnaps ? EnterKidnap() : EnterFight();
}

void circle_boss::EnterKidnap()
{
	switch(phase)
	{
		case Phase::kidnap:
			// Gun() clears `shooting` after the first burst of a kidnapper, so these 20 shots are
			// all it fires. They break walls, but their damage is set to 0.
			destructive = true;
			Arm(3, 96, 20, 16);
			break;
		case Phase::capture: {
			constexpr int BOOKCASE = 412; // Granny's bookcase: its pages fly about
			shooting = false;
			Disarm();
			// DrawUp() takes 1 as the sign that Granny still stands on the ground. The 42 ticks
			// are the time until she is taken.
			index = 1;
			timer = Engine::step + 42;
			vacuum->frame = 1;
			Map::DamageStructureTiles(BOOKCASE);
			Camera::RemoveAnchor(*this);
			Camera::SetCameraParent(shadow);
			Camera::AddAnchor(Tillwick, Tillwick.prop, Vec{}, Vec{128, 128});
			break;
		}
		case Phase::abduct:
			timer = Engine::step + 192;
			// The dome starts to close 32 ticks before the saucer lifts off.
			close_timer = Engine::step + 160;
			vacuum->frame = granny->frame = 0;
			suck_index = 1;
			suck_timer = Engine::step + 32;
			Help();
			Engine::animations->Turn(dome, -90, 1, Ease::linear);
			HUD::Flash(2.5);
			Audio::PlaySound("crazy-3", nullptr, .4);
			break;
		case Phase::liftoff:
			jet->scale = {1, 1};
			Camera::shake_rotate = true;
			Audio::StopMusic();
			Things::PassCommandToAll("page", "blow", prop->WorldLocation());
			Audio::PlaySound("long-explode", nullptr, .5);
			break;
		case Phase::escape:
			Camera::shake_rotate = false;
			Director::total_score = Director::total_time = {};
			Engine::won = true;
			Engine::play = false;
			Campaign::LevelPassed(*Engine::level);
			Menus::ShowPassed(*Engine::level);
			break;
		default: break;
	}
}

// Flies to Granny, whom it has come for.
void circle_boss::Fly()
{
	constexpr double NEAR = 60, SLOWEST = 100, FASTEST = 120;
	Tillwick.Mood("scared", 1);
	const sheeple *wanted = Sheeple::Granny();
	if(!wanted)
		return;
	// If she is gone, the function has returned above and the saucer keeps whatever speed it had.
	const Vec left = wanted->body->Centre() + Vec(0, 24) - body->Centre();
	prop->scale.x = left.x < 0 ? 1 : -1;
	// A quarter of the distance, held between 100 and 120: from 440 away it flies at 110, from 800
	// at 120, and from anywhere nearer than 400 at 100.
	if(Engine::Passed(move_timer))
		body->SetVelocity(util::unit(left) * std::clamp(left.Length() / 4, SLOWEST, FASTEST));
	if(left.Length() < NEAR)
		Enter(Phase::capture);
}

// Takes Granny in. Only her apple stays.
void circle_boss::DrawUp()
{
	constexpr int FRAMES = 10;
	Tillwick.Mood("scared", 2);
	body->SetVelocity({});
	Vacuum();
	if(!Engine::Passed(timer))
		return;
	timer = Engine::step + 6;
	// True at the first change of picture only, as `index` moves on below. The apple is made
	// before she is removed, because it takes its place from her body.
	if(index == 1)
		if(sheeple *taken = Sheeple::Granny())
		{
			if(Thing *apple = Things::New("apple", 1, taken->body->Centre()))
			{
				apple->first_air = true;
				Engine::AddZ(*apple, 18);
			}
			taken->Remove();
		}
	// Goes from 1 to 11, one step each time the timer passes. The step to 11 ends the phase, and
	// Enter() then sets the picture to 0.
	granny->frame = ++index;
	if(index > FRAMES)
		Enter(Phase::abduct);
}

void circle_boss::Vacuum()
{
	if(Engine::Passed(suck_timer))
	{
		suck_timer = Engine::step + 2;
		// Runs through 1 to 5 and round again, as 5 % 5 + 1 is 1. Picture 0 is set elsewhere, to
		// turn the vacuum off.
		vacuum->frame = vacuum->frame % 5 + 1;
	}
}

// Granny is drawn deeper and deeper into the saucer.
void circle_boss::Tube()
{
	constexpr int INSIDE = 4, LAST = 8;
	if(!Engine::Passed(suck_timer))
		return;
	suck_timer = Engine::step + 8;
	// The first pass climbs from 1 to 8, and from then on it circles from 4 to 8.
	suck_index = suck_index >= LAST ? INSIDE : suck_index + 1;
	// Picture 4 comes round again and again, but the exchange lets her be possessed only once,
	// even if a later phase sets suck_index back to 1.
	if(suck_index == INSIDE && !std::exchange(possessed, true))
	{
		static const Curve idle = Curve::Row(1, 7, .2);
		log("stop struggling, granny");
		// The waving must end first, or two looping animations would both set the rider's picture.
		acting->Cancel();
		Resources::SpriteTexture(rider, "sheeple-granny-idle.png");
		acting = Engine::animations->Animate(rider, idle, Repeat::loop);
		Effects::GlowEyesInit(*this,
			{.offset = {3, 9},
				.offset_mouth = {3, 9},
				.white = 11,
				.white_attack = 15,
				.frames = {10, 9, 12, 17},
				.attack = {14, 13, 18, 16},
				.head = rider});
		Effects::GlowEyes(*this, "circle", true);
	}
	tube->frame = suck_index;
}

// Flames, dust, and streams of air beneath the saucer.
void circle_boss::Turbulence()
{
	constexpr double RISES = 24; // height at which each further stream shows
	const bool in_air = phase == Phase::intro || phase == Phase::liftoff || phase == Phase::escape;
	if(phase < Phase::convert && Chance::OneIn(3))
		jet->frame = jet->frame % 3 + 1;
	// At a height of 100, streams 0 to 5 show, since the sixth needs 24 * 4 = 96 and the next 120.
	// The index becomes a double before 1 is taken off, because an unsigned 0 would wrap round.
	for(std::size_t i = 0; i < streams.size(); ++i)
		streams[i]->visible = in_air && hover >= RISES * (double(i) - 1);
	if(!Engine::Passed(frame_timer))
		return;
	frame_timer = Engine::step + 2;
	gusts->frame = in_air ? gusts->frame % 10 + 1 : 0;
	// In the air the dust flickers between pictures 1 and 2. After that it runs on to 10, wraps to
	// 0 and stays there, as 0 fails the second test.
	if(in_air)
		dust->frame = dust->frame % 2 + 1;
	else if(dust->frame)
		dust->frame = (dust->frame + 1) % 11; // the dust settles
	// In the intro the pictures run forward, 3 to 4. Otherwise they run backward: (3 + 3) % 5 + 1
	// is 2, and 1 goes to 5.
	for(const PropRef &each : streams)
		each->frame = phase == Phase::intro ? each->frame % 5 + 1 : (each->frame + 3) % 5 + 1;
}

void circle_boss::StepKidnap()
{
	constexpr double GONE = 250;
	switch(phase)
	{
		case Phase::kidnap:
			if(shooting)
				Gun();
			Fly();
			break;
		case Phase::capture: DrawUp(); break;
		case Phase::abduct:
			Tillwick.Mood("scared", 1);
			body->SetVelocity({});
			Tube();
			// Tested for equality, so that the turn starts in one tick only and not again in each
			// tick after it.
			if(Engine::step == close_timer)
				Engine::animations->Turn(dome, 0, .5)->OnEnd(*this, [this] { Audio::PlaySound("cactus-blow", prop); });
			if(Engine::Passed(timer))
				Enter(Phase::liftoff);
			break;
		case Phase::liftoff:
			Tillwick.Mood("angry", 10);
			Camera::Shake(15);
			// From the ground this takes 50 ticks to reach 50, and 101 more to pass 250.
			hover += hover < 50 ? 1 : 2;
			if(hover > GONE)
				Enter(Phase::escape);
			break;
		default: break;
	}
}

void circle_boss::step()
{
	constexpr double LOW = 50;
	// `dead` is set while a phase is being entered, and removal waits for the next tick so that
	// the code under way can finish with the object.
	if(dead)
		return Remove();
	// The saucer spares the vending machines, so they don't count.
	const auto none = [](const char *kind) { return Things::OfKind(kind).empty(); };
	if(!Drones::objects.Size() && none("machine") && none("charger") && none("repeater"))
		Director::AchievementPossible("OBLIVION");
	if(phase < Phase::convert)
		Audio::PlaySound("rumble-2", prop, .5);
	if(goal && phase < *goal)
		in_damage += Game::ArgNumber("injure").value_or(25);
	// Contacts and harm() only add to the sum, and phases change here, once a tick. The sum is
	// emptied in the intro too, so blows before the landing are lost, not saved up.
	if(const double amount = std::exchange(in_damage, 0); amount && phase != Phase::intro)
		Suffer(amount);
	// Tremble() may set it again below, so a shake lasts for one tick.
	jitter = {};
	Turbulence();
	if(phase == Phase::intro)
	{
		if(!Drones::objects.Size())
			Tillwick.ClearInput(); // nothing else threatens the player: he can only watch
		Camera::Shake(15);
		// From 500 it sinks to 50 in 150 ticks and to the ground in 50 more. The lower bound of 0
		// makes the test below exact.
		hover = std::max(hover - (hover > LOW ? 3 : 1), 0.);
		if(!hover)
			Enter(kidnaps ? Phase::kidnap : Phase::full);
	}
	else
		kidnaps ? StepKidnap() : StepFight();
	Arrange();
}

// The dome can only be struck from behind, so the saucer turns transparent while the player is there.
void circle_boss::Open()
{
	constexpr Vec REACH{64, 90};
	const Vec player = Vec(Tillwick.x, Tillwick.y) - body->Centre();
	const bool hides = phase == Phase::glass && player.y > 0 && player.y < REACH.y && std::abs(player.x) < REACH.x;
	const double strength = hides ? .5 : 1;
	// The cracks are left out because Crack() gives them a colour of their own.
	for(const Piece &each : pieces)
		if(each.prop != cracks)
			each.prop->colour = {strength, strength, strength, strength};
}

void circle_boss::Arrange()
{
	prop->location = Vec(-4, hover) + jitter;
	gun->location = Vec(-20 * prop->scale.x, -12); // on the side that the saucer faces
	Map::CalculateIsometricPriorityXY(*this, body->Centre(), -32);
	// Once the dome is open, smoke and light are drawn in front of Granny and all else, but behind the hull.
	const int depth = phase >= Phase::clear ? 64 : 0;
	// With the hull at priority p, the tube is at p + 8, and from `clear` on at p + 72. The gun
	// stays at p - 3 throughout.
	for(const Piece &each : pieces)
		if(each.prop != prop)
			each.prop->priority = prop->priority + each.behind + (each.prop == gun ? 0 : depth);
	Open();
	if(possessed)
		Effects::GlowEyesPriority(*this);
	// `abduct` has to be asked about first, since it also lies before `glass` and would otherwise
	// get face 1.
	const int face = phase == Phase::abduct ? 2
		: phase < Phase::glass              ? 1
		: phase < Phase::clear              ? 2
		: phase < Phase::explode            ? 3
											: 4;
	bar.Update(Dialog::red_status, health / HEALTHY, face);
}
