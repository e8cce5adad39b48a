/*
 * Builds and moves the picture of a townsperson, a rig of separate props for body, head, arms and
 * things in hand. Init fills the shared table of frame curves and has to run before anybody is
 * animated. After that `set_kind` fixes the traits, `init` makes the physical body and the rig,
 * and Animate picks picture and curve for a movement. VisualStep then puts the parts where the
 * current frame needs them, in every step until `wipe` stops it. Faces, thought bubbles, the line
 * of sight and the debugging output work on the same rig.
 */
#include "engine/dialog.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "junk/fridge.h"
#include "junk/repeater.h"
#include "platform/chance.h"
#include "platform/pen.h"

#include <fmt/format.h>

// How townsfolk look. Bodies are painted without a face, which is a picture of its own; those held by a symbol have
// none.
namespace Sheeple {
	// Keys are put together in `expression` as "house-", the body and the wanted face, so a new
	// face needs an entry under just that form to be shown. Where a list has several frames, Face
	// draws one by chance.
	const std::map<std::string, std::vector<int>> heads{{"house-girl", {1, 2}}, {"house-guy", {25}},
		{"office-girl", {1, 13}}, {"office-guy", {6, 7, 8, 9, 10, 11}}, {"house-girl-yum", {2, 14}},
		{"house-guy-yum", {4, 16}}, {"house-girl-yuck", {3, 15}}, {"house-guy-yuck", {5, 12}},
		{"house-girl-ascend", {17}}, {"house-guy-ascend", {19}}, {"house-girl-bye", {18}}, {"house-guy-bye", {20}},
		{"house-girl-mad", {29}}, {"house-guy-mad", {30}}, {"house-girl-circle", {60}}, {"house-guy-circle", {27}},
		{"house-girl-brainwashed", {1}}, {"house-guy-brainwashed", {25}}, {"house-girl-wow", {36}},
		{"house-guy-wow", {37, 38}}, {"house-girl-hates", {29, 54}}, {"house-guy-hates", {23, 30, 45}},
		{"house-girl-sucker", {14, 33, 34, 53, 55, 57, 59}}, {"house-guy-sucker", {42, 43, 44, 46, 48, 52}},
		{"house-girl-free", {35, 56}}, {"house-guy-free", {39, 40, 49, 50, 51}}, {"office-vessa", {61}},
		{"office-gorrik", {63}}, {"tot", {22}}, {"granny", {21}}, {"house-guy-square", {31}},
		{"house-guy-smile", {4, 16}}};
	// Init copies this curve into the table as "guy-idle", so a change made here later shows after
	// the next Init.
	Curve idle_guy_curve = Curve::Row(1, 4, .3);
}

namespace {
	// Where the parts sit, by body.
	struct Build
	{
		// Offsets of the parts in the rig. To some of them VisualStep adds the anchor that the
		// current frame has for head or hand.
		Vec head, arm, item, hand, eyes, symbol;
		// The entry "" must exist for each body, since VisualStep fetches it with at() as the
		// fallback. A girl who eats has no entry for "eat" and so gets {0, -4}.
		std::map<std::string, Vec> body; // by movement; "" for all others
		Vec fridge_arm;
		std::vector<int> food_frames; // of eating, in which the food is to be seen
	};
	const std::vector<int> girl_food{4, 5, 6, 7, 12, 13, 14, 15};
	const std::map<std::string, Build> builds{{"girl",
												  {{0, 18}, {0, 18}, {3, 12}, {18, -2}, {1.5, -3}, {2, 12},
													  {{"", {0, -4}}, {"idle", {0, 18}}, {"walk", {0, 18}},
														  {"toss", {0, 18}}, {"fridge", {3, 19}}, {"ascend", {0, 16}}},
													  {3, 1}, girl_food}},
		{"guy",
			{{0, 16}, {0, 16}, {3, 11}, {14, -4}, {1.5, -3}, {2, 12},
				{{"", {0, 16}}, {"toss", {2, 16}}, {"fridge", {3, 20}}, {"ascend", {0, 18}}}, {4, 4}, {2, 3, 4, 5, 6}}},
		{"granny",
			{{2, 27}, {0, 18}, {3, 12}, {18, -2}, {1.5, -3}, {2, 12},
				{{"", {0, -4}}, {"idle", {0, 18}}, {"walk", {0, 18}}, {"dishes", {10, 20}}, {"pencil", {18, 26}},
					{"note", {7, 18}}},
				{3, 1}, girl_food}},
		{"tot",
			{{0, 23}, {0, 18}, {3, 12}, {18, -2}, {3, -2}, {2, 12},
				{{"", {0, -4}}, {"idle", {0, 18}}, {"walk", {0, 18}}}, {3, 1}, girl_food}}};

	// Prolongs an animation with `count` of these frames by chance, each shown for `least` to `most` seconds.
	Curve Busy(Curve begun, int count, std::initializer_list<int> frames, double least, double most)
	{
		// The row starts at 0, so the time of its second key is the spacing of its frames, and the
		// first extra frame comes one such step after the row's end. The curve passed in needs at
		// least two keys.
		double time = begun.Length() + begun.keys[1].time;
		for(int i = 0; i < count; ++i)
		{
			begun.keys.push_back({time, util::random_set(frames)});
			time += Chance::Real(least, most);
		}
		return begun;
	}

	// Empty until Init has run; Movement would then throw for "toss" and "toilet", and find
	// nothing for the rest.
	std::map<std::string, Curve> curves; // by body and movement

	// Null if there is no such picture, by which Animate knows that a movement has no separate
	// arm.
	DeckRef Sheet(const std::string &name) { return util::value_or(Resources::quadTiles, name, nullptr); }
}

void Sheeple::Init()
{
	// The chance in Busy is rolled here, once for each Init, and not for each showing: a looping
	// "granny-pencil" repeats the same run of frames.
	curves = {{"girl-idle", Curve::Row(1, 7, .2)}, {"girl-walk", Curve::Row(1, 8, .15)},
		{"girl-eat", Curve::Row(1, 17, .15)}, {"girl-ascend", Curve::Row(1, 8, .2)}, {"guy-idle", idle_guy_curve},
		{"guy-walk", Curve::Row(1, 8, .15)}, {"guy-eat", Curve::Row(1, 11, .15)}, {"guy-ascend", Curve::Row(1, 8, .2)},
		{"office-idle", Curve::Row(1, 4, .25)}, {"toss", Curve::Row(6, 1, .075)},
		{"tot-idle", {{{0, 6}, {.25, 7}, {.5, 8}, {.75, 9}, {1, 5}}}},
		{"toilet", {{{0, 1}, {.4, 4}, {.8, 1}, {1.2, 4}, {1.6, 1}, {2, 2}, {3.5, 3}, {5, 1}}}},
		{"granny-idle", Curve::Row(1, 7, .2)}, {"granny-walk", Curve::Row(1, 8, .3)},
		{"granny-pencil", Busy(Curve::Row(9, 1, .2), 9, {1, 2, 3, 4, 8, 9}, .1, .4)},
		{"granny-dishes", Busy(Curve::Row(1, 5, .2), 5, {6, 7, 8, 9}, .1, .4)},
		{"granny-note", Busy(Curve::Row(5, 1, .3), 12, {1, 2}, .3, .3)}};
}

void sheeple::set_kind(const std::string &name, bool in_swarm)
{
	struct Row
	{
		const char *set;
		bool house = false, office = false;
		// The one further trait that sets this kind apart, as a pointer to the member that is to
		// become true.
		bool sheeple::*more = nullptr;
	};
	// An empty body is left for `init` to draw by chance. An unknown kind makes at() throw.
	static const std::map<std::string, Row> kinds{{"house", {"", true}}, {"guy", {"guy", true}},
		{"girl", {"girl", true}}, {"oguy", {"guy", false, true}}, {"ogirl", {"girl", false, true}},
		{"pguy", {"guy", false, true, &sheeple::toilet}}, {"vguy", {"", false, true, &sheeple::swarm}},
		{"vgirl", {"", false, true, &sheeple::swarm}}, {"bguy", {"", false, true, &sheeple::teller}},
		{"bgirl", {"", false, true, &sheeple::teller}}, {"granny", {"granny", false, false, &sheeple::granny}},
		{"tot1", {"tot", false, false, &sheeple::tot}}, {"cry1", {"tot", false, false, &sheeple::cry}}};
	kind = name;
	const Row &row = kinds.at(name);
	set = row.set;
	house = row.house;
	office = row.office;
	if(row.more)
		this->*row.more = true;
	// A crying child counts as a child everywhere else, so what tests `tot` need not test `cry`
	// too.
	tot |= cry;
	// Whoever goes to the toilet starts out in his suit; Image looks at both flags to tell when it
	// is off.
	suit = toilet;
	loves = granny || tot;
	if(in_swarm)
	{
		// `office` is kept, so a "vguy" in the swarm still wears his suit, while a "guy" loses his
		// house and walks with the rest.
		swarm = true;
		house = teller = false;
	}
}

void Sheeple_Collision(Fixture &own, Fixture &other, Contact &contact);

void sheeple::init(Vec at, int facing)
{
	type = "sheeple";
	category = "sheeple";
	// If `set_kind` was not called, the defaults of the class already describe somebody who lives
	// in a house.
	if(kind.empty())
		kind = "house";
	// The body must be settled before BuildRig, which looks up its measures by this name.
	if(set.empty())
		set = Chance::OneIn(2) ? "guy" : "girl";
	if(Game::fake)
		symbols["square"] = 40;
	orientation = facing;
	never_inactive = own_fall_death = true;
	origin = at;
	// The swarm walks to the left, so it faces that way whatever direction was asked for.
	facing_normal = {swarm ? -1 : facing, 0};

	Shape feet{.radius = 7,
		.centre = {0, 4},
		.density = 1,
		.filter = {full_cylinder, filter_mask_player},
		.on_touch = Sheeple_Collision};
	if(granny)
		feet.radius = 8, feet.centre = {};
	if(swarm)
		feet.radius = 12, feet.centre = {0, 6};
	body = Map::physics.Make({.place = at, .tag = type, .shapes = {feet}});
	body->marks = OPENS_DOORS | CLOSES_DOORS;
	body->thing = this;

	BuildRig();
	Things::AddShadow(*this, "shadow-big.png");
	Map::CalculateIsometricPriority(*this);
	if(office && !toilet && Chance::OneIn(2))
		hold("briefcase");
	// For office people, granny and children the plain face changes nothing, so what BuildRig
	// chose stays.
	expression(swarm && !office ? "sucker" : "");
	// Animate has to come first: VisualStep returns at once while no movement is set.
	Animate("idle");
	VisualStep();
	SetPriorities(prop->priority);
}

std::vector<PropRef> sheeple::Parts() const
{
	// Some of these may be null, such as the hair or the food, so callers test each one.
	// `los_prop` is left out because it lies in another layer and is removed separately.
	return {body_prop, head_prop, eyes_prop, hair_prop, arm1_prop, arm2_prop, hand_prop, item1_prop, item2_prop,
		keycard_prop, keycard_glow_prop, food[0], food[1]};
}

void sheeple::BuildRig()
{
	// Eyes and hair hang on the head and the second item on the hand, so they follow their parent
	// without being placed anew for each frame.
	auto part = [](const PropRef &parent, const std::string &picture = "", int frame = 1) {
		return Resources::Picture(picture, {.parent = parent, .frame = frame});
	};
	const Build &build = builds.at(set);
	prop = part(nullptr);
	prop->location = {};
	prop->place_body = body;
	prop->scale.x = x_dir();
	body_prop = part(prop);
	arm1_prop = part(prop);
	// Frame 0 is the blank head. It also makes `expression` skip its waiting time, so the first
	// face is not held back.
	head_prop = part(prop, "sheeple-faces.png", 0);
	eyes_prop = part(head_prop, "sheeple-eyes-white.png");
	eyes_prop->location = {3.5, -1.5};
	eyes_prop->visible = false;
	item1_prop = part(prop);
	hand_prop = part(prop, "sheeple-hold-hand.png");
	item2_prop = part(hand_prop);
	item1_prop->visible = item2_prop->visible = hand_prop->visible = false;

	// Tellers are left out because Image gives them the banker's picture before it looks at
	// `blue`.
	if(office && !toilet && !teller)
		blue = !no_blue && Chance::OneIn(8);
	if(office && !toilet)
	{
		constexpr int SPECIAL = 8; // one in so many
		bool &seen = set == "guy" ? Sheeple::gorrik : Sheeple::vessa;
		// While the rare face is in use no chance is rolled, so no second person gets it until the
		// flag is cleared elsewhere.
		const bool special = !seen && Chance::OneIn(SPECIAL);
		seen |= special;
		Face(special ? set == "guy" ? "office-gorrik" : "office-vessa" : "office-" + set);
		// Three in four of the office girls with an ordinary face get a hairpiece over it, one of
		// four shapes, coloured by chance.
		if(set == "girl" && !special && !Chance::OneIn(4))
		{
			hair_prop = part(head_prop, "girl-white-hair.png", Chance::Whole(1, 4));
			hair_prop->location = {0, 1};
			hair_prop->colour = util::random_rgb_color_clamp(.5, .95);
		}
	}
	if(toilet)
		Face("house-guy-free"); // he keeps this face when he takes off his suit
	// The colour must be set before `init` for the card to be made here, and must be a key of the
	// table, or at() throws.
	if(!keycard.empty())
	{
		keycard_prop = part(prop, "keycards-held.png", Things::keycards_indexes.at(keycard));
		keycard_glow_prop = part(keycard_prop, "keycards-held.png", 8);
		Engine::animations->Tint(keycard_glow_prop, {0, 0, 0, 0}, .5, Ease::bounce, Repeat::ping_pong);
	}
	// The root `prop` is not among the parts: it has no picture, and serves to carry their place
	// and mirroring.
	for(const PropRef &each : Parts())
		if(each)
			Engine::sprite_layer.Insert(each);

	const bool child = set == "tot";
	Effects::GlowEyesInit(*this,
		{.offset = build.eyes,
			.offset_mouth = {set == "guy" ? 1 : 1.5, -3},
			.offset_symbol = build.symbol,
			.white = child ? 3 : 11,
			.white_attack = child ? 7 : 15,
			.frames = {child ? 2 : 10, child ? 1 : 9, child ? 4 : 12, child ? 20 : 17},
			.attack = {child ? 6 : 14, child ? 5 : 13, child ? 8 : 18, child ? 22 : 16},
			.head = head_prop});
	// The callback holds `this`, which is why `wipe` cancels it before the parts go.
	rig_follows = Shell::frames->Each(*this, [this] { VisualStep(); });
}

void sheeple::wipe()
{
	// The fridge is let go only if he is the one eating there; otherwise he would free it while
	// somebody else is still at it.
	if(fridge *cold = As<fridge>(kitchen.thing.get()); cold && cold->sheeple_eating.get() == this)
		cold->sheeple_eating = nullptr;
	WipeBubble();
	for(const ActionRef &each : {anim, rig_follows})
		if(each)
			each->Cancel();
	for(const PropRef &each : Parts())
		if(each)
			Engine::sprite_layer.Remove(each);
	if(los_prop)
		Engine::dialog_layer.Remove(los_prop);
	Effects::ReleaseStream(effect);
	Effects::ReleaseSparkle(sparkle);
	Effects::WipeGlowEyes(*this);
}

// The picture of a movement; the near arm has one of its own, with "-arm".
std::string sheeple::Image(const std::string &movement) const
{
	static const std::map<std::string, const char *> granny_images{{"walk", "sheeple-granny-walk"},
		{"dishes", "sheeple-granny-kitchen"}, {"pencil", "sheeple-granny-pencil"}, {"note", "sheeple-granny-note"}};
	// Granny and children are settled before the movement is looked at, so a movement without a
	// picture of its own falls back to standing.
	if(granny)
		return util::value_or(granny_images, movement, "sheeple-granny-idle");
	if(tot)
		return "sheeple-tot-idle";
	const std::string own = "sheeple-" + set + "-";
	if(movement == "ascend")
		return own + "bye";
	if(movement == "toss")
		return own + "still";
	if(movement == "fridge")
		return own + "fridge-eat";
	if(movement == "toilet")
		return "sheeple-guy-toilet";
	// Reached after rising, tossing, the fridge and the toilet, which use the plain body even for
	// office people. Without his suit the toilet-goer falls through to "sheeple-guy-" and the
	// movement. A suit has pictures for walking and standing alone, so eating in one shows the
	// standing picture.
	if(office && (!toilet || suit))
	{
		if(movement == "walk")
			return "sheeple-guy-suit-walk";
		return teller ? "sheeple-banker-idle" : blue ? "sheeple-guy-bluesuit-idle" : "sheeple-guy-suit-idle";
	}
	return own + movement;
}

std::string sheeple::ArmImage(const std::string &movement) const
{
	// Unlike Image, this returns the name with its ending.
	const std::string own = "sheeple-" + set;
	return movement == "toss"  ? own + "-toss-package-arm.png"
		: movement == "fridge" ? own + "-fridge-eat-arm1.png"
							   : Image(movement) + "-arm.png";
}

const Curve *sheeple::Movement(const std::string &movement) const
{
	if(movement == "toss" || movement == "toilet")
		return &curves.at(movement);
	// Null if there is no curve, as for "fridge" or "tot-walk": Animate then leaves the body at
	// frame 1. An office girl who stands uses "office-idle", but walks by "girl-walk".
	const std::string who = office && movement == "idle" ? "office" : set;
	return util::find_in(curves, who + "-" + movement);
}

void sheeple::Animate(const std::string &movement)
{
	animation = movement;
	// The old action is stopped before the frames are reset, or it could go on changing them under
	// the new picture. It is also cleared, since a movement without a curve starts no other.
	if(anim)
		std::exchange(anim, nullptr)->Cancel();
	const std::string image = Image(movement) + ".png";
	body_prop->frame = arm1_prop->frame = 1;
	Resources::SpriteTexture(body_prop, image);
	arm1_prop->deck = Sheet(ArmImage(movement));
	arm1_prop->visible = bool(arm1_prop->deck);
	head_prop->visible = movement != "fridge" && movement != "ascend" && movement != "toilet";
	const Curve *curve = Movement(movement);
	if(!curve)
		return;
	if(movement == "toss") // only the arm moves
		anim = Engine::animations->Animate(arm1_prop, *curve, Repeat::once);
	else
		anim = Engine::animations->Animate(body_prop, *curve, Repeat::loop, arm1_prop->deck ? arm1_prop : nullptr);
	// Begins at a chance moment, so that people standing together do not move in step.
	if(movement == "idle")
		anim->SetTime(Chance::Real());
}

// Runs in every simulation step, after the animations: puts head and hands where the frame that is shown has them.
void sheeple::VisualStep()
{
	if(!prop || animation.empty())
		return;
	const Build &build = builds.at(set);
	const std::string image = Image(animation) + ".png";
	// In a toss the body stands still, so the anchors are taken from the moving arm and its frame.
	// A picture without anchors leaves the parts at their basic offsets.
	const auto *points = animation == "toss" ? Resources::Anchor(ArmImage(animation), arm1_prop->frame)
											 : Resources::Anchor(image, body_prop->frame);
	const Vec head = points && points->head ? *points->head : Vec{};
	const Vec hand = points && points->hand ? *points->hand : Vec{};

	body_prop->location = util::value_or(build.body, animation, build.body.at(""));
	// The shadow's offset takes the sign of the direction, to match the mirrored rig.
	if(shadow)
		shadow->location.x = body_prop->location.x * x_dir();
	arm1_prop->location = build.arm + (animation == "fridge" ? build.fridge_arm : Vec());
	head_prop->location = build.head + head;
	// A briefcase hangs lower than other things: for a guy whose hand has no anchor, {3, 11}
	// becomes {0, 4}.
	item1_prop->location = hand + build.item + (holding == "briefcase" ? Vec(-3, -7) : Vec());
	hand_prop->location = build.hand + head;
	item2_prop->location = {-6, 4};
	if(arm2_prop)
		arm2_prop->location = Vec(4, 3) + head;
	if(keycard_prop)
		keycard_prop->location = head + Vec(-2, -8);

	if(animation == "eat" && !holding.empty())
	{
		// The step from a frame with food to one without counts as a bite: for a guy, from 6 to 7.
		// The old `food_shown` must be read before it is replaced, and `|=` keeps the flag up
		// until it is cleared elsewhere.
		const bool shown = util::in_table(body_prop->frame, build.food_frames);
		chip_crumbs |= food_shown && !shown;
		item1_prop->visible = food_shown = shown;
	}
}

void sheeple::SetPriorities(double priority)
{
	// Offsets from the body, in units of Map::PART, so the parts keep their order whatever
	// priority he has. The near arm gets the priority less three units, the head less one.
	const std::pair<PropRef, int> parts[]{{body_prop, 0}, {head_prop, -1}, {eyes_prop, -1}, {hair_prop, -2},
		{arm1_prop, -3}, {arm2_prop, 1}, {item1_prop, -2}, {item2_prop, -1}, {hand_prop, -2}, {keycard_prop, -2},
		{keycard_glow_prop, -1}, {food[0], -1}, {food[1], -2}};
	for(const auto &[part, before] : parts)
		if(part)
			part->priority = priority + before * Map::PART;
	Effects::GlowEyesPriority(*this);
	if(effect)
		Effects::StreamPriority(*effect, priority + 1);
}

// One of a list of faces.
void sheeple::Face(const std::string &list) { head_prop->frame = util::random_set(Sheeple::heads.at(list)); }

// Shows a face, such as "yum" or "mad"; empty: the plain one. Those held by a symbol show none, and office people keep
// their own when they leave.
void sheeple::expression(const std::string &wanted)
{
	const bool blank = house && brainwashed;
	// The same face asked for again is kept until its time is up, then drawn anew from its list
	// and held for 12 to 64 steps. A blank head does not wait, so a person whom the symbols
	// release has his face back at once.
	if(wanted == face && !blank && head_prop->frame)
	{
		if(Engine::step < face_until)
			return;
		face_until = Engine::step + Chance::Whole(12, 64);
	}
	face = wanted;
	const std::string list = "house-" + set + (wanted.empty() ? "" : "-" + wanted);
	// Those without a house keep their face when plain, rising or leaving, but still borrow a
	// house face for the rest: an office guy who is "mad" gets "house-guy-mad". Children and
	// granny have no such lists, and stay as they are.
	const bool own = !house && (wanted.empty() || wanted == "ascend" || wanted == "bye");
	if(blank)
		head_prop->frame = 0;
	else if(wanted == "yum")
		head_prop->frame = Sheeple::heads.at(list).front();
	else if(!own && Sheeple::heads.contains(list))
		Face(list);
}

// An ordinary face: of somebody who believes posters, or is free of them.
void sheeple::RegularExpression()
{
	expression(know_any_posters() ? "sucker" : "free");
	expression_timer = Engine::step + Chance::Whole(32, 128);
}

// The face that he makes at the player.
void sheeple::TillwickExpression() { expression(Drones::objects.Size() ? "hates" : "wow"); }

// Shows a thought bubble, in place of the one before. Null: it is shown already.
DialogBubble *sheeple::Bubble(const std::string &name, int ticks, const std::string &variant, Vec offset)
{
	// The bubble that is up keeps its own time; the new `ticks` are not applied. Callers have to
	// expect null.
	if(bubble && bubble->name == name)
		return nullptr;
	WipeBubble();
	std::string picture = variant;
	// A variant that was passed in wins. Otherwise the bubble shows the kind of machine that he
	// knows, and if he knows none the picture stays empty.
	if(picture.empty() && name == "repeater")
		if(const auto *known = As<repeater>(tap.thing.get()))
			picture = known->set;
	if(picture.empty() && name == "fridge")
		if(const auto *known = As<fridge>(kitchen.thing.get()))
			picture = known->fridge_kind;
	bubble = Dialog::New(name, body, ticks, Vec(24, 48) + offset, picture);
	return bubble.get();
}

void sheeple::WipeBubble() { Dialog::Remove(bubble.get()); }

// Draws a dotted line from the townsperson's eyes to the player, who can tell by it that he is seen.
void sheeple::ShowSight()
{
	// The prop is made once and then used again; while it is in a layer there is nothing to do.
	if(Effects::Plain() || (los_prop && los_prop->layer))
		return;
	if(!los_prop)
	{
		los_prop = std::make_shared<Prop>();
		los_prop->place_prop = prop;
		los_prop->bounds = Rect::Around({1280, 1280});
		los_prop->draw = [this](Pen &pen) {
			constexpr double STEP = 5;
			const Vec start{8 * x_dir(), 29};
			const Vec end =
				Tillwick.head_prop->WorldLocation() - head_prop->WorldLocation() + Vec(3 * Tillwick.x_dir, 22);
			const int steps = int(end.Length() / STEP);
			// Every second step gets a dot, and both ends stay free. With `end` 100 long there are
			// 20 steps and 8 dots, at 2 to 16. Below a length of 25 none is drawn, which also
			// keeps a count of zero out of the division.
			for(int i = 2; i <= steps - 3; i += 2)
			{
				const Vec at = start + (end - start) * (double(i) / steps);
				pen.colour = {0, 0, 0, 1};
				// The black box reaches one unit further on each side than the dot drawn over it,
				// and so gives it an outline.
				pen.Box({at.x - 1, at.y - 1, at.x + 4, at.y + 2});
				pen.colour = {};
				pen.Box({at.x, at.y, at.x + 3, at.y + 1});
			}
		};
	}
	Engine::dialog_layer.Insert(los_prop);
}

int sheeple::head_showcase_index() const
{
	// The order matters: an office worker in the swarm shows his own face and not the swarm's.
	return office ? head_prop->frame : swarm ? 26 : granny ? 21 : tot ? 22 : set == "guy" ? 4 : 1;
}

std::string sheeple::get_id_name() const { return "Sheeple " + std::to_string(body ? body->id : 0); }

std::string sheeple::debug_string() const
{
	// Indexed by the value of Problem, so the names must stay in the order of that enum and grow
	// with it.
	static const char *const problems[] = {"none", "hungry", "eat", "poor", "forgot", "attack", "point", "office",
		"swarm", "ascend", "toilet", "sink", "pencil", "fireplace", "wait", "give-note"};
	std::string text = std::string("problem ") + problems[int(problem)];
	// With no problem there is no solution in force to name, so the lookup is skipped.
	if(problem != Problem::none)
		text +=
			fmt::format("\nsolution {}\nplan {} of {}", solutions.at(problem)[solution].name, task + 1, plan.size());
	text += fmt::format("\nfood {}, holds {}", belly, holding.empty() ? "nothing" : holding);
	for(const auto &[symbol, number] : symbols)
		if(number)
			text += fmt::format(", {} {}", symbol, number);
	text += "\nknows";
	for(const auto &[known, name] : {std::pair(&kitchen, "fridge"), {&shop, "vendor"}, {&tap, "repeater"}})
		if(known->thing)
			text += std::string(" ") + name;
	return text;
}

// Draws where the townsperson looks (red), goes (cyan) and steps aside (yellow), and what is left of his way (white).
void sheeple::debug_draw(Pen &pen)
{
	constexpr double LENGTH = 32, ASIDE = 16, POINT = 5;
	pen.colour = {1, 1, 1, 1};
	Vec before;
	for(std::size_t i = way_point; i < way.size(); ++i)
	{
		// Points are drawn relative to his centre, so the first line starts at himself.
		const Vec next = Map::StaggerGridToIsoPoint(Map::CellCoords(way[i])) - body->Centre();
		pen.Line(before, next);
		pen.Ring(next, POINT);
		before = next;
	}
	pen.colour = {1, 0, 0, 1};
	pen.Line({}, facing_normal * LENGTH);
	pen.colour = {0, 1, 1, 1};
	pen.Line({}, move_normal * LENGTH);
	pen.colour = {1, 1, 0, 1};
	pen.Line({}, avoidance * ASIDE);
}
