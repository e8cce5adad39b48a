/*
 * Turns the two pose words into the layered picture of the player. Graphics builds the parts once
 * and hangs them on `prop`, so it has to run before the other methods here. Animate compares
 * arms_state and legs_state with the words shown last and, on a change, takes sheets and curves
 * from the tables below. VisualStep then reads the frame that the curves have reached, looks up
 * the anchor points of head and hand for it, and moves head, clothes and item there. The glow is a
 * second set of parts that copies sheets and frames from the first, and the counters of the fruit
 * colour it and put it out.
 */
#include "heart/tillwick.h"

#include "engine/engine.h"
#include "engine/game.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "junk/effects.h"
#include "junk/nectar.h"
#include "junk/posters.h"
#include "platform/image.h"
#include "platform/render.h"

// The player is drawn in layers: the legs below, body and front arm above them, then the head and what he wears. Two
// words name the poses: legs_state that of the lower layer, arms_state that of the upper one.
namespace {
	const Curve walk = Curve::Row(8, 1, .1), run = Curve::Row(1, 13, .075), idle = Curve::Row(1, 7, .2),
				tear = Curve::Row(6, 1, .075);
	const Curve hoeing = Curve::Row(2, 10, .1);
	// Each key is a time in seconds and a frame. A curve that loops by hand-written keys ends on
	// the frame it began with, here 4 at 0 and again at 1.2, so that the motion closes without a
	// jump.
	const Curve shovelling{{{0, 4}, {.15, 5}, {.3, 3}, {.45, 2}, {.6, 1}, {.9, 2}, {1.05, 5}, {1.2, 4}}};
	const Curve chopping{{{0, 1}, {.15, 2}, {.3, 3}, {.45, 4}, {.6, 1}}};
	const Curve sowing{{{0, 2}, {.15, 3}, {.3, 4}, {.45, 2}}};
	const Curve throwing{{{0, 6}, {.05, 3}, {.15, 2}, {.2, 1}}};
	const Curve chewing{{{0, 2}, {.125, 3}, {.25, 4}, {.375, 5}, {.5, 4}, {.625, 3}, {.75, 2}, {.875, 1}}};
	const Curve pouring{{{0, 1}, {.15, 2}, {.3, 3}, {2.5, 2}, {2.6, 1}}};
	const Curve smoking{{{0, 2}, {.25, 1}}}, sick{{{0, 1}, {.5, 2}}}, calm{{{0, 2}, {.75, 1}}};
	const Curve spitting{{{0, 1}, {.1, 2}, {.2, 3}, {.4, 4}, {.5, 5}, {.55, 6}}};
	const Curve picking_up{{{0, 7}, {.05, 6}, {.1, 5}, {.15, 4}, {.5, 3}, {.85, 2}, {1.25, 1}}};
	const Curve carrying = Curve::Row(1, 8, .2);
	const Curve putting_down{{{0, 1}, {.1875, 2}, {.375, 3}, {.75, 4}}};
	// These hold a single frame for a second. Since they are still curves, the pose has a running
	// animation, and VisualStep can tell a real leap from a jump that froze an earlier pose.
	const Curve one_frame{{{0, 1}, {1, 1}}}, leaping{{{0, 2}, {1, 2}}};
	const Curve tumbling{{{0, 1}, {.05, 2}, {.1, 3}, {.15, 2}}};
	const Curve finding_page{{{0, 1}, {.2, 2}, {.4, 3}, {.6, 4}, {.8, 1}}};
	const Curve reading{{{0, 5}, {.3, 6}, {.6, 7}, {.9, 8}, {1.2, 5}}};

	// What the upper layer shows in a pose.
	struct Arms
	{
		std::string body{}, suit_body{}; // empty: no picture, but an empty suit_body means the same as `body`
		const Curve *body_curve = nullptr;
		std::string arm{}, suit_arm{};
		const Curve *arm_curve = nullptr;
		bool once = false;     // stops on the last frame
		bool snaps = false;    // its place is measured from the head
		bool headless = false; // the picture has a head of its own
		Vec body_at{}, arm_at{};
	};

	const Arms whole_figure{.headless = true}; // the legs show all of him

	// A word that is missing here gets an empty Arms: no body, no arm, but a visible head. A body
	// without a curve, as in "eat" and "can", stays on frame 1 while the arm moves.
	const std::map<std::string, Arms> arms_poses{{"run",
													 {"tillwick-run-body.png", "tillwick-suit-run-body.png", &run,
														 "tillwick-run-arm1.png", "tillwick-suit-run-arm1.png", &run}},
		{"jump",
			{"tillwick-run-body.png", "tillwick-suit-run-body.png", &leaping, "tillwick-run-arm1.png",
				"tillwick-suit-run-arm1.png", &leaping}},
		{"idle",
			{"tillwick-idle-body.png", "tillwick-suit-idle-body.png", &idle, "tillwick-idle-arm1.png",
				"tillwick-suit-idle-arm1.png", &idle}},
		{"walk",
			{"tillwick-walk-body.png", "tillwick-suit-walk-body.png", &walk, "tillwick-walk-arm1.png",
				"tillwick-suit-walk-arm1.png", &walk}},
		{"poster",
			{.body = "tillwick-poster-body.png",
				.suit_body = "tillwick-poster-suit-body.png",
				.body_curve = &tear,
				.arm = "tillwick-idle-arm1.png",
				.suit_arm = "tillwick-suit-idle-arm1.png",
				.body_at = {4, -3}}},
		{"karate", {.arm = "tillwick-karate-arm.png", .arm_curve = &walk, .arm_at = {2, -1}}},
		{"heavy-pickup",
			{.arm = "tillwick-heavy-pickup-arm.png", .arm_curve = &picking_up, .once = true, .headless = true}},
		{"heavy-walk", {.arm = "tillwick-heavy-walk-arm.png", .arm_curve = &carrying}},
		{"heavy-throw",
			{.arm = "tillwick-heavy-throw-arm.png", .arm_curve = &putting_down, .once = true, .headless = true}},
		{"hoe", {.body = "tillwick-hoe2.png", .body_curve = &hoeing, .snaps = true, .headless = true}},
		{"shovel", {.body = "tillwick-shovel.png", .body_curve = &shovelling, .snaps = true, .headless = true}},
		{"axe", {.body = "tillwick-axe.png", .body_curve = &chopping, .snaps = true, .headless = true}},
		{"seed", {.body = "tillwick-seed-body.png", .body_curve = &sowing, .once = true, .snaps = true}},
		{"throw", {.body = "tillwick-throw-body.png", .body_curve = &throwing, .once = true, .snaps = true}},
		{"eat",
			{.body = "tillwick-body-single.png",
				.arm = "tillwick-eat-arm.png",
				.arm_curve = &chewing,
				.once = true,
				.snaps = true}},
		{"can",
			{.body = "tillwick-body-single.png",
				.arm = "tillwick-water-arm.png",
				.arm_curve = &pouring,
				.snaps = true}},
		{"smoke",
			{.body = "tillwick-smoke-body+head.png",
				.body_curve = &smoking,
				.once = true,
				.snaps = true,
				.headless = true}},
		{"blow", {.body = "tillwick-blow.png", .body_curve = &spitting, .once = true, .snaps = true, .headless = true}},
		{"calm", {.body = "tillwick-calm.png", .body_curve = &calm, .once = true, .snaps = true, .headless = true}},
		{"vomit", {.body = "tillwick-vomit.png", .body_curve = &sick, .once = true, .snaps = true, .headless = true}},
		{"risehands", whole_figure}, {"lift", whole_figure}, {"fall", whole_figure}, {"comic", whole_figure},
		{"comic-gain", whole_figure}, {"wakeup", whole_figure}, {"examine", whole_figure}};

	// What the lower layer shows.
	struct Legs
	{
		std::string image{}, suit_image{};
		const Curve *curve = nullptr;
		Vec at{};
		int frame = 1; // without a curve
		bool once = false;
	};

	// Poses of the upper layer such as "hoe" or "eat" have no row here, so legs_state keeps a word
	// of its own beside them. "lift" has no curve because Rise sets the frame of the legs itself,
	// and a running animation would overwrite it.
	const std::map<std::string, Legs> legs_poses{{"run", {"tillwick-run-legs.png", "tillwick-suit-run-legs.png", &run}},
		{"jump", {"tillwick-run-legs.png", "tillwick-suit-run-legs.png", &leaping}},
		{"idle", {"tillwick-idle-legs.png", "tillwick-suit-idle-legs.png", &idle}},
		{"walk", {"tillwick-walk-legs.png", "tillwick-suit-walk-legs.png", &walk}},
		{"heavy-pickup", {.image = "tillwick-heavy-pickup-full.png", .curve = &picking_up, .once = true}},
		{"heavy-walk", {.image = "tillwick-heavy-walk-full.png", .curve = &carrying}},
		{"heavy-throw", {.image = "tillwick-heavy-throw-full.png", .curve = &putting_down, .once = true}},
		{"karate", {.image = "tillwick-karate.png", .curve = &one_frame, .at = {2, -1}}},
		{"risehands", {.image = "tillwick-rise-hands.png", .curve = &one_frame, .at = {2, -1}}},
		{"lift", {.image = "tillwick-lift.png", .at = {2, -1}, .frame = 6}},
		{"still", {.image = "tillwick-legs.png", .at = {-2, -16}}},
		{"comic", {.image = "tillwick-comic.png", .curve = &reading, .at = {0, 8}}},
		{"comic-gain", {.image = "tillwick-comic.png", .curve = &finding_page, .at = {0, 8}}},
		{"fall", {.image = "tillwick-fall.png", .curve = &tumbling, .at = {8, -1}}},
		{"wakeup", {.image = "tillwick-wakeup.png", .curve = &tillwick::wakeupcurve, .at = {9, -3}, .once = true}},
		{"examine", {.image = "tillwick-wakeup.png", .curve = &tillwick::examinecurve, .at = {9, -3}}}};

	// Where things go, by pose: first by arms_state, then by legs_state, or for "all".
	using Places = std::map<std::string, std::map<std::string, Vec>>;

	// With the hoe and running legs the body goes to {12, -15} from the head; with idle legs there
	// is no row of that name, so "all" gives {15, -15}.
	const Places body_offsets{// from the head to a body that snaps to it
		{"hoe", {{"all", {15, -15}}, {"run", {12, -15}}}}, {"shovel", {{"all", {6, -12}}, {"idle", {6, -13}}}},
		{"axe", {{"all", {-1, -15}}, {"run", {-2, -15}}}}, {"seed", {{"all", {1, -15}}}}, {"can", {{"all", {1, -14}}}},
		{"smoke", {{"all", {-1, -14}}}}, {"vomit", {{"all", {-1, -14}}}}, {"calm", {{"all", {-1, -14}}}},
		{"throw", {{"all", {3, -15}}, {"idle", {3, -16}}}}, {"eat", {{"all", {1, -14}}}}, {"blow", {{"all", {1, -8}}}}};

	// Most tools have no "all" here. A hoe in the hand during "throw" finds its item but not the
	// pose, and so gets the {0, -8} that VisualStep passes as the fallback.
	const Places item_offsets{// from the hand to the item in it, by that item and then by arms_state
		{"hoe", {{"idle", {-3, -9}}, {"walk", {-3, -9}}, {"run", {-3, -9}}, {"jump", {-3, -9}}}},
		{"shovel", {{"idle", {2, -6}}, {"walk", {2, -6}}, {"run", {2, -6}}, {"jump", {2, -6}}, {"karate", {-3, -14}}}},
		{"axe", {{"idle", {2, -9}}, {"walk", {2, -9}}, {"run", {2, -9}}, {"jump", {2, -9}}, {"karate", {2, -9}}}},
		{"can", {{"all", {-7, -10}}, {"can", {4, -32}}}},
		{"hive", {{"heavy-pickup", {2, -13}}, {"heavy-walk", {11, -5}}, {"heavy-throw", {13, -5}}}},
		{"pot", {{"heavy-pickup", {-3, -14}}, {"heavy-walk", {6, -6}}, {"heavy-throw", {10, -6}}}},
		{"flower", {{"eat", {0, -14}}, {"idle", {1, -8}}, {"run", {1, -8}}, {"poster", {1, -8}}}}};

	// Added to the item's place only while the body snaps to the head, on top of item_offsets.
	const std::map<std::string, Vec> snap_offsets{{"seed", {0, -12}}, {"throw", {0, -12}}, {"eat", {0, -12}}};

	Vec Place(const Places &places, const std::string &first, const std::string &second, Vec otherwise)
	{
		const auto row = places.find(first);
		if(row == places.end())
			return otherwise;
		// The exact word has to be tried before "all", or the special cases in the tables would
		// have no effect.
		for(const std::string &key : {second, std::string("all")})
			if(const auto found = row->second.find(key); found != row->second.end())
				return found->second;
		return otherwise;
	}

	DeckRef Sheet(const std::string &name) { return util::value_or(Resources::quadTiles, name, nullptr); }

	// The shine of a picture; the suit shines like the dungarees.
	DeckRef Glow(std::string name)
	{
		// The 5 is the length of "suit-". So "tillwick-suit-run-body.png" becomes
		// "tillwick-run-body.png", and the sheet looked up is "glow-tillwick-run-body.png".
		if(const std::size_t suit = name.find("suit-"); suit != std::string::npos)
			name.erase(suit, 5);
		return Sheet("glow-" + name);
	}

	void Halt(const ActionRef &animation)
	{
		// A pose without a curve leaves a null animation behind, so null is normal here.
		if(animation)
			animation->Cancel();
	}

	// In a jump the player keeps the pose in which he took off. Only a pose whose picture has a head or a tool of its
	// own gives way to that of a jump, or he would have two of them.
	bool Freezes(const std::string &word, const std::optional<std::string> &before)
	{
		// Legs are looked up in arms_poses too, because only that table knows `headless`. From
		// "run" to "jump" freezes; from "hoe" or "heavy-walk" it depends on that flag: the hoe
		// gives way, the walk with a load freezes. With no earlier word the jump freezes as well,
		// so clearing shown_arms or shown_legs in mid-jump doesn't change the picture.
		return word == "jump" && !(before && util::value_or(arms_poses, *before, {}).headless);
	}
}

const Curve tillwick::deathcurve = Curve::Row(1, 15, .15);

// The player lies for a while, opens an eye, yawns and gets up; afterwards he looks about.
const Curve tillwick::wakeupcurve = [] {
	Curve made{{{0, 1}, {.4, 2}, {.8, 3}, {1.2, 4}, {1.6, 5}}};
	// Adds frames .15 seconds apart. The calls have to stay in order of time, since keys are only
	// appended: frames 6 to 14 run from 3.25 to 4.45, then 14 stands until 15 comes at 6.35.
	auto row = [&](int first, int last, double start) {
		for(int i = first; i <= last; ++i)
			made.keys.push_back({start + (i - first) * .15, i});
	};
	row(6, 14, 3.25);
	made.keys.insert(made.keys.end(), {{6.35, 15}, {8.25, 16}});
	row(17, 37, 10.15);
	made.keys.insert(made.keys.end(), {{13.15, 38}, {13.15, 39}, {13.15, 40}, {13.3, 41}, {13.45, 42}});
	row(43, 47, 14.6);
	return made;
}();
// Goes on in the same sheet where wakeupcurve stops: that ends with frame 47, this begins with 48.
// Waking plays once, looking about repeats.
const Curve tillwick::examinecurve = Curve::Row(48, 56, .3);

void tillwick::Graphics()
{
	const bool shadows = !Effects::Plain();
	auto part = [](const PropRef &parent, Vec at = {}, const std::string &sheet = "", int frame = 1) {
		PropRef made = std::make_shared<Prop>();
		made->parent = parent;
		made->location = at;
		made->frame = frame;
		made->deck = Sheet(sheet);
		return made;
	};
	transform = part(nullptr);
	camera_transform = part(nullptr);
	prop = part(nullptr, {0, DRY});
	// The visible parts are children of `prop`, and `prop` takes its place from `transform`.
	// Moving or turning `prop` therefore moves the whole figure, while the locations of the parts
	// stay relative to it.
	prop->place_prop = transform;
	arm1_prop = part(prop);
	body_prop = part(prop);
	legs_prop = part(prop);
	arm2_prop = part(prop, {5, -1}, "tillwick-arm.png"); // seen in snapshots only
	arm2_prop->scale = {-1, 1};
	tie_prop = part(prop, {-1, 0}, GetBlingShowDeck("tie"));
	head_prop = part(prop, {}, "tillwick-head.png");
	face_prop = part(prop, {0, 14}, GetBlingShowDeck("face"));
	jewelry_prop = part(prop, {0, 13}, "tillwick-jewelry.png");
	bling_prop = part(prop, {0, 13}, GetBlingShowDeck("bling"), 0);
	hat_prop = part(prop, {0, 20}, GetBlingShowDeck("hats"), 0);
	item1_prop = part(prop);
	item2_prop = part(item1_prop);
	// Clothes and items begin hidden, because Animate doesn't decide whether they are seen; it
	// switches only head, body and front arm.
	for(const PropRef &each : {item1_prop, item2_prop, face_prop, jewelry_prop, bling_prop, hat_prop, tie_prop})
		each->visible = false;
	for(const PropRef &each : {arm1_prop, body_prop, legs_prop, tie_prop, head_prop, face_prop, jewelry_prop,
			bling_prop, hat_prop, item1_prop, item2_prop})
		Engine::sprite_layer.Insert(each);

	glow_body_prop = part(body_prop);
	glow_legs_prop = part(legs_prop);
	glow_head_prop = part(head_prop, {}, "glow-tillwick-head.png");
	glow_hat_prop = part(hat_prop, {}, "glow-tillwick-hat.png");
	// The other glowing parts take their colour from the body's, so the fruit and the soul need to
	// set only that one. The glowing parts aren't in the layer yet: GlowOn puts them in and
	// GlowOff takes them out.
	for(const PropRef &each : {glow_legs_prop, glow_head_prop, glow_hat_prop})
		each->colour_prop = glow_body_prop;

	shadow = part(nullptr, {0, -1});
	// The shadow exists even with plain effects and merely gets no texture and no layer, so code
	// that sets its visibility needn't ask.
	if(shadows)
	{
		Resources::ShadowTexture(shadow, "shadow-big.png");
		Engine::shadow_layer.Insert(shadow);
	}

	Effects::GlowEyesInit(*this,
		{.offset = {2, -1},
			.offset_mouth = {2, 0},
			.offset_symbol = Vec(1, 14),
			.white = 3,
			.white_attack = 7,
			.frames = {2, 1, 4, 20, 25},
			.attack = {6, 5, 8, 22, 26},
			.head = head_prop});
}

std::vector<PropRef> tillwick::Parts() const
{
	// The second arm is left out, as it is in no layer of the game. A new visible part has to be
	// added here too, or HideProps would miss it.
	return {arm1_prop, body_prop, legs_prop, tie_prop, head_prop, face_prop, jewelry_prop, bling_prop, hat_prop,
		item1_prop, item2_prop};
}

std::vector<PropRef> tillwick::GlowParts() const
{
	return {glow_head_prop, glow_hat_prop, glow_body_prop, glow_legs_prop};
}

// Legs behind the body, head and hands before it, the hat in front of all.
void tillwick::SetPropPriorities(double priority)
{
	using Map::PART;
	// A lower number is nearer the viewer. Seen from `priority`, the hat is three PARTs in front,
	// while the legs are one behind and the glow two behind, so that it shows only round the
	// edges.
	body_prop->priority = priority;
	legs_prop->priority = arm2_prop->priority = priority + PART;
	for(const PropRef &each : {tie_prop, head_prop, item1_prop, item2_prop})
		each->priority = priority - PART;
	for(const PropRef &each : {arm1_prop, face_prop, bling_prop, jewelry_prop})
		each->priority = priority - 2 * PART;
	hat_prop->priority = priority - 3 * PART;
	if(glowing)
		for(const PropRef &each : GlowParts())
			each->priority = priority + 2 * PART;
	// The flower and the load are things of their own and not children of `prop`, so they have to
	// be told their place between body and arm.
	if(held_flower)
		held_flower->set_priority(priority - PART);
	if(carried)
		carried->set_priority(priority - PART);
}

// The pose that the player's arms change to; nothing: they keep theirs.
static std::optional<Arms> NewArms(tillwick &player)
{
	if(player.arms_state == player.shown_arms)
		return {};
	// This has to be asked before shown_arms is overwritten, since it depends on the pose that is
	// being left.
	const bool freezes = Freezes(player.arms_state, player.shown_arms);
	player.shown_arms = player.arms_state;
	if(freezes)
	{
		Halt(player.body_anim);
		Halt(player.arm1_anim);
		// The frozen body keeps its last place. If it still snapped, VisualStep would look up
		// offsets for "jump", find none and put the body right on the head.
		player.body_snaps = false;
		return {};
	}
	Arms arms = util::value_or(arms_poses, player.arms_state, {});
	if(player.WearingAnything("clothes"))
	{
		// A pose without a picture for the suit, such as "heavy-walk", shows the plain one.
		arms.body = arms.suit_body.empty() ? arms.body : arms.suit_body;
		arms.arm = arms.suit_arm.empty() ? arms.arm : arms.suit_arm;
	}
	player.body_snaps = arms.snaps;
	player.head_prop->visible = !arms.headless;
	player.body_prop->visible = true;
	player.body_prop->location = arms.body_at;
	player.arm1_prop->location = arms.arm_at;
	return arms;
}

// The same for his legs.
static std::optional<Legs> NewLegs(tillwick &player)
{
	if(player.legs_state == player.shown_legs)
		return {};
	const bool freezes = Freezes(player.legs_state, player.shown_legs);
	player.shown_legs = player.legs_state;
	if(freezes)
	{
		Halt(player.legs_anim);
		return {};
	}
	Legs legs = util::value_or(legs_poses, player.legs_state, {});
	player.legs_prop->location = legs.at;
	if(player.WearingAnything("clothes"))
	{
		legs.image = legs.suit_image.empty() ? legs.image : legs.suit_image;
		legs.frame = player.legs_state == "still" ? 2 : legs.frame;
	}
	return legs;
}

static ActionRef Move(const tillwick &player, const PropRef &part, const Curve *curve, bool once)
{
	if(!curve)
		return nullptr;
	ActionRef made = Engine::animations->Animate(part, *curve, once ? Repeat::once : Repeat::loop);
	// The curves are told apart by address, not by content, so the tables must point to these very
	// constants. Once the player is practised with loads, speed 2 brings the 1.25 seconds of
	// picking up down to .625.
	if(curve == &chewing)
		made->SetSpeed(player.eat_speed);
	else if((curve == &picking_up || curve == &putting_down) && player.heavy_practised)
		made->SetSpeed(2);
	return made;
}

// Chooses pictures and animations, if arms_state or legs_state has changed.
void tillwick::Animate()
{
	if(!scripted.empty() && StaticAnimation_Step())
		return;
	// Forgetting the shown word makes NewArms choose the pose again although arms_state is the
	// same. The flag is cleared at once, so this happens for one call only.
	if(std::exchange(arms_reset, false))
		shown_arms.reset();
	const std::optional<Arms> arms = NewArms(*this);
	// Both answers are needed before anything is rewound. When the player stops hoeing and
	// arms_state goes back to "idle" while legs_state was "idle" all along, only the arms are new;
	// the running legs are then set to time 0 to match them.
	const std::optional<Legs> legs = NewLegs(*this);

	// Arms and legs that do the same do it in step.
	if(bool(arms) != bool(legs) && arms_state == legs_state)
		for(const ActionRef &each : arms ? std::vector{legs_anim} : std::vector{body_anim, arm1_anim})
			if(each)
				each->SetTime(0);

	if(arms)
	{
		Halt(body_anim);
		Halt(arm1_anim);
		body_prop->deck = Sheet(arms->body);
		arm1_prop->deck = Sheet(arms->arm);
		arm1_prop->visible = !arms->arm.empty();
		body_prop->frame = arm1_prop->frame = 1;
		body_anim = Move(*this, body_prop, arms->body_curve, arms->once);
		arm1_anim = Move(*this, arm1_prop, arms->arm_curve, arms->once);
		// The name is kept because a glow may begin in the middle of a pose, when `arms` is empty
		// and the glowing sheet still has to be found.
		body_image = arms->body;
	}
	if(legs)
	{
		Halt(legs_anim);
		legs_prop->deck = Sheet(legs->image);
		legs_prop->frame = legs->frame;
		legs_anim = Move(*this, legs_prop, legs->curve, legs->once);
		legs_image = legs->image;
		glow_legs_prop->location = {0, legs_state == "idle" ? -1 : 0};
	}
	if(glowing)
	{
		glow_body_prop->deck = Glow(body_image);
		glow_legs_prop->deck = Glow(legs_image);
	}

	// With a load the player lifts his feet only to walk.
	if(legs_state == "heavy-walk" && legs_anim)
		v > 0 ? legs_anim->Start() : legs_anim->Pause();
}

// Once a step, after the animations: puts head, clothes and item where the frame that is shown has them.
void tillwick::VisualStep()
{
	if(!alive || !scripted.empty())
		return;

	static const std::map<std::string, std::string> bodies{{"idle", "tillwick-idle-body.png"},
		{"run", "tillwick-run-body.png"}, {"jump", "tillwick-run-body.png"}, {"walk", "tillwick-walk-body.png"},
		{"karate", "tillwick-karate.png"}, {"heavy-pickup", "tillwick-heavy-pickup-full.png"},
		{"heavy-walk", "tillwick-heavy-walk-full.png"}, {"heavy-throw", "tillwick-heavy-throw-full.png"}};
	std::optional<Vec> head, hand;
	// In a frozen jump the legs still show a frame of the earlier pose, and the anchors of the
	// running body wouldn't fit it. The head then stays at the last known offset.
	const bool frozen = legs_state == "jump" && !(legs_anim && legs_anim->Running());
	if(const auto body = bodies.find(legs_state); frozen)
		head = head_offset;
	else if(body != bodies.end())
	{
		if(const auto *points = Resources::Anchor(body->second, legs_prop->frame))
		{
			head = points->head;
			// The karate hand comes from the table of hands below, and only if the arms do karate
			// as well.
			if(legs_state != "karate")
				hand = points->hand;
		}
		// The load needs both layers in the same pose. The item offsets below use the new word at
		// once, the pictures at the next Animate.
		if(legs_state.starts_with("heavy"))
			arms_state = legs_state;
	}
	else if(legs_state == "still")
	{
		if(const auto *points = Resources::Anchor("tillwick-idle-body.png", 1))
			hand = points->hand;
	}

	struct Hand
	{
		std::string sheet;
		PropRef tillwick::*part;
	};
	// Some arm poses move the hand by themselves, so its place is read from the part that draws it
	// and replaces the one found by the legs. In "eat" the frame of the arm counts, in "throw"
	// that of the body.
	static const std::map<std::string, Hand> hands{{"throw", {"tillwick-throw-body.png", &tillwick::body_prop}},
		{"karate", {"tillwick-karate.png", &tillwick::legs_prop}},
		{"eat", {"tillwick-eat-arm.png", &tillwick::arm1_prop}},
		{"seed", {"tillwick-seed-body.png", &tillwick::body_prop}},
		{"can", {"tillwick-water-arm.png", &tillwick::arm1_prop}}};
	if(const auto found = hands.find(arms_state); found != hands.end())
	{
		if(const auto *points = Resources::Anchor(found->second.sheet, (this->*found->second.part)->frame))
			hand = points->hand;
	}
	else if(arms_state == "poster")
		if(const auto *points = Resources::Anchor("tillwick-poster-body.png", 1))
			head = points->head;

	if(head)
	{
		// Remembered for a frozen jump, and Drool also measures the height of the mouth from it.
		head_offset = *head;
		head_prop->location = *head;
		hat_prop->location = *head + Vec{0, 4};
		bling_prop->location = *head + Vec{1, 0};
		face_prop->location = *head + Vec{0, -2};
		tie_prop->location = *head + Vec{0, -12};
		jewelry_prop->location = *head + Vec{0, -1};
		if(body_snaps)
			body_prop->location = arm1_prop->location = *head + Place(body_offsets, arms_state, legs_state, {});
	}
	if(hand)
	{
		Vec at = *hand + Place(item_offsets, InHands(), arms_state, {0, -8});
		// In a snapping pose the hand is measured from the body picture, which itself hangs on the
		// head. For "throw" with a hand at {5, 10}, a head at {2, 30} and an item without offsets
		// of its own: 5 + 2 across, and 10 - 8 - 12 + 30 up, which gives {7, 20}.
		if(body_snaps)
		{
			if(const auto snap = snap_offsets.find(arms_state); snap != snap_offsets.end())
				at += snap->second;
			if(head)
				at += *head;
		}
		constexpr int UPRIGHT = 8; // frames of the can; in the others it is tipped, and hangs on the same hand
		if(InHands() == "can" && item1_prop->frame > UPRIGHT)
			at.x -= 5;
		item1_prop->location = at;
	}
	if(glowing)
	{
		// The glowing parts have no animations of their own, so they would stand still if the
		// frames weren't copied in each step.
		glow_body_prop->frame = body_prop->frame;
		glow_legs_prop->frame = legs_prop->frame;
		glow_head_prop->frame = head_prop->frame;
		glow_hat_prop->frame = hat_prop->frame;
		glow_head_prop->visible = head_prop->visible;
	}
}

void tillwick::HideItem()
{
	item1_prop->visible = false;
	if(held_flower)
		held_flower->show(false);
}

void tillwick::ShowItem()
{
	item1_prop->visible = true;
	// The flower in the hand is a separate thing; HoldFlower comes first so that there is one to
	// show.
	if(active_item_name == "flower")
		HoldFlower();
	if(held_flower)
		held_flower->show(true);
}

void tillwick::ScaleItem(double size)
{
	item1_prop->scale = {size, size};
	if(held_flower)
		held_flower->scale({size, size});
}

void tillwick::HideProps()
{
	// The next change of pose shows the body again, and head and arm if the pose has them. Legs,
	// shadow and clothes stay hidden until something else shows them.
	for(const PropRef &each : Parts())
		each->visible = false;
	shadow->visible = false;
}

// Saves a picture of the player for the posters.
void tillwick::Snapshot()
{
	Render::Buffer photo(Posters::width, Posters::height + 8);
	Layer layer(photo.viewport, Order::lower);
	for(const PropRef &each : {body_prop, legs_prop, arm1_prop, arm2_prop, tie_prop, head_prop, face_prop, jewelry_prop,
			bling_prop, hat_prop})
	{
		if(!each->visible)
			continue;
		// The copies have no parent, so the figure stands at the origin of the photo wherever the
		// player is in the level, and the originals stay untouched in their own layers.
		const PropRef copy = std::make_shared<Prop>();
		copy->deck = each->deck;
		copy->frame = each->frame;
		copy->location = each->location;
		copy->scale = each->scale;
		copy->priority = each->priority;
		layer.Insert(copy);
	}
	photo.Draw({&layer});
	const std::string path = util::findUniqueFile(Game::documentDirectory, "snap", ".png");
	if(WriteImage(photo.Read(), path))
		log("snapshot saved to " + path);
}

void tillwick::StopAllAnims()
{
	// The pose words stay as they are, so Animate doesn't start these again until a word changes
	// or is forgotten.
	for(const ActionRef &each : {body_anim, arm1_anim, legs_anim, death_anim, water_anim})
		Halt(each);
}

// Fruit and the soul make the player glow.

void tillwick::GlowOn(bool keep_time)
{
	if(std::exchange(glowing, true))
		return;
	for(const PropRef &each : GlowParts())
		Engine::sprite_layer.Insert(each);
	glow_legs_prop->visible = true;
	// Without `keep_time` the arms begin their pose anew at the next Animate; with it they aren't
	// reset here.
	arms_reset |= !keep_time;
	shown_legs.reset();
	// SetPropPriorities passes over the glowing parts while `glowing` is false, so their
	// priorities are out of date and can be set only after the flag.
	SetPropPriorities(prop->priority);
}

void tillwick::GlowOff()
{
	// While the player is using the soul, the end of a fruit only changes the colour, and the glow
	// goes on.
	if(active_item_name == "soul" && acting)
	{
		glow_body_prop->colour = SOUL_GLOW;
		return;
	}
	glowing = false;
	for(const PropRef &each : GlowParts())
		Engine::sprite_layer.Remove(each);
}

// The glow swells, once a level.
void tillwick::GlowBurst(double size)
{
	if(std::exchange(glow_has_burst, true))
		return;
	for(const PropRef &each : GlowParts())
	{
		// The parts jump to the larger size and then shrink back. Size 1 starts at 1.5 by 1.25 and
		// takes half a second; size 2 starts at 3 by 2.5 and takes a whole one.
		each->scale = {1.5 * size, 1.25 * size};
		Engine::animations->Scale(each, {1, 1}, .5 * size, Ease::ease_in);
	}
}

void tillwick::AppleGlow(int amount)
{
	// The limit of 50 is also the divisor in AppleLogic, which keeps the colour at 1 or below; 40
	// and 20 more make 50, not 60.
	apple = std::min(apple + amount, 50);
	GlowOn();
}

void tillwick::OrangeGlow(int amount)
{
	orange = std::min(orange + amount, 500);
	GlowOn();
	GlowBurst();
}

// While an orange works, the player sees where the drones will fly.
void tillwick::OrangeLogic(int change)
{
	// The change is added with its sign, so a negative one uses the orange up. At 0 or below, the
	// paths and the glow go together.
	orange += change;
	glow_body_prop->colour = {1, 72. / 255, 0, .5};
	if(orange > 0)
		return Drones::ShowPredictionPaths({x, y});
	Drones::RemovePredictionPaths();
	GlowOff();
}

void tillwick::AppleLogic()
{
	--apple;
	// The orange's colour comes first: while it works, an apple counts down unseen and its end
	// doesn't put out the glow. Otherwise red and opacity fade with the counter, so 25 drops to 24
	// and gives .48.
	if(orange <= 0)
	{
		glow_body_prop->colour = {apple / 50., 0, 0, apple / 50.};
		if(apple <= 0)
			GlowOff();
	}
	apple_boost = std::max(apple_boost - 1, 0);
}
