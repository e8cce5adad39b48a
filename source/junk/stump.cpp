/*
 * Holds an item over a stump, hands it to the player and fills the stump again. A delivery is a
 * chain of timed motions: initiate_delivery calls Move, whose end leads to Float, then Settle,
 * then Give. step looks after refill, glow and sparks, and breaks the chain off through undeliver
 * when the player strays or dies. `state` tells the methods which part is under way, and `anim`
 * holds the item's one current motion, so a new motion first cancels the old.
 */
#include "junk/stump.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/log.h"
#include "engine/map.h"
#include "engine/map/paths.h"
#include "engine/map/shapes.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "platform/chance.h"

#include <map>

static constexpr int REFILL_TIME = 256;
static constexpr double BOB_TIME = 1; // seconds, each way
static constexpr double REACH = 50;   // how near the player must stay while the gift is on its way
static constexpr int GLOW_FRAMES = 8, SPARK_FRAMES = 5;

stump::stump(Vec at)
{
	struct Look
	{
		double across, top;
		const char *kind;
	};
	static const std::map<int, Look> looks{{225, {0, 40, "orange"}}, {237, {-2, 44, "growth-seed"}},
		{264, {2, 36, "apple"}}, {288, {-2, 44, "orange-seed"}}};
	const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
	// A tile without a structure asks for 0, which has no row, so it gets the look of 237, as do
	// other tiles not listed.
	const Look look = util::value_or(looks, Map::MatrixStructure(tile).value_or(0), looks.at(237));

	type = kind = "stump";
	respawn_kind = seed_kind = Record.stump_kind.Or(look.kind);
	top = {look.across, look.top};
	bottom = top - Vec(0, 4);
	body = Map::physics.Make({.kind = BodyKind::fixed,
		.place = at,
		.tag = "stump",
		.shapes = {{.outline = Map::whole_diamond, .filter = {low_block, filter_helper_low_world_nojump}}}});
	body->thing = this;
	Map::SetPathTile(tile, Map::completely_blocked);

	prop = std::make_shared<Prop>();
	prop->place_body = body;
	Map::CalculateIsometricPriorityXY(*this, at, -16);
	map_tile = tile;
	// The glows below and add_seed reckon from this number, so it has to be set before them.
	seed_priority = prop->priority;
	auto glow = [&](const std::string &image, double height, double priority) {
		return Resources::Picture(image, {.at = {0, height}, .body = body, .priority = seed_priority + priority});
	};
	front = glow("stump-front.png", 39, -2);
	back = glow("stump-back.png", 38, 2);
	front->colour = {.2, .2, .2, .2};
	// At 4 and 5 seconds a sweep the two drift apart instead of pulsing as one. They run on while
	// the stump is empty, for Dim merely takes the pictures off the layer.
	for(const auto &[each, seconds] : {std::pair(front, 4), std::pair(back, 5)})
		pulses.push_back(
			Engine::animations->Tint(each, {.5, .5, .5, .5}, seconds, Ease::soft_smooth, Repeat::ping_pong));
	add_seed(seed_kind);
	anim->SetTime(BOB_TIME); // already up
}

void stump::wipe()
{
	for(ActionRef &each : pulses)
		each->Cancel();
	if(anim)
		anim->Cancel();
	for(Spark &each : sparks)
		Engine::sprite_layer.Remove(each.prop);
	Dim();
}

void stump::Dim()
{
	Engine::sprite_layer.Remove(front);
	Engine::sprite_layer.Remove(back);
}

void stump::Show(const std::string &kind_name)
{
	// `kind_name` may refer to one of these two strings, as in add_seed(respawn_kind). Assigning a
	// string to itself does no harm.
	seed_kind = respawn_kind = kind_name;
	Resources::SpriteTexture(prop, kind_name);
	if(kind_name.ends_with("-seed"))
		prop->frame = 1;
}

void stump::add_seed(const std::string &kind_name)
{
	Show(kind_name);
	prop->priority = seed_priority;
	for(const PropRef &each : {prop, front, back})
		Engine::sprite_layer.Insert(each);
	state = State::await;
	Bob();
}

void stump::Bob()
{
	if(anim)
		anim->Cancel();
	prop->location = bottom;
	anim = Engine::animations->Move(prop, top, BOB_TIME, Ease::soft_smooth, Repeat::ping_pong);
}

// One part of the gift's way to the player. If it is stopped early, the next part starts from there.
void stump::Move(Vec to, double seconds, Ease ease, void (stump::*then)())
{
	if(anim)
		anim->Cancel();
	anim = Engine::animations->Move(prop, to, seconds, ease);
	anim->OnEnd(*this, [this, then] { (this->*then)(); });
}

// The item rises, floats to the player, settles by his side, and is his.
bool stump::initiate_delivery()
{
	if(Delivering())
		return false;
	state = State::arise;
	caught = false;
	Move({0, 48}, 1.25, Ease::smooth, &stump::Float);
	return true;
}

void stump::Float()
{
	state = State::move;
	// Worked out once, as an offset from the body like the item's own place. A player who walks on
	// is not followed.
	const Vec player = Vec(Tillwick.x, Tillwick.y) - body->Location();
	Move(player + Vec(2 * Tillwick.x_dir, 48), .75, Ease::linear, &stump::Settle);
}

void stump::Settle()
{
	state = State::wait;
	// With x_dir 1 and a full flight, the item goes from 2 beside the player and 48 up to -6 and
	// 38.
	Move(prop->location - Vec(8 * Tillwick.x_dir, 10), .75, Ease::linear, &stump::Give);
}

void stump::Give()
{
	anim = nullptr;
	const std::string gift = std::exchange(seed_kind, "");
	Tillwick.stump = nullptr;
	Tillwick.NewItem(gift, Engine::difficulty >= Game::HARD ? 1 : 5, nullptr, prop);
	// The picture may have flown off to the item bar.
	Engine::sprite_layer.Remove(prop);
	// NewItem was handed the old picture, so the next item needs one of its own.
	prop = std::make_shared<Prop>();
	prop->place_body = body;
	Tillwick.Mood("happy", 128);
	Director::AddStory(gift);
	Audio::PlaySoundLoc("pickup-" + std::to_string(Chance::Whole(1, 7)), body->Location());
	Audio::PlaySoundLoc("stump-yay", body->Location());
	state = State::empty;
	respawn_check_timer = Engine::step + REFILL_TIME;
	Dim();
}

void stump::undeliver()
{
	if(!Delivering())
		return;
	state = State::await;
	Tillwick.stump = nullptr;
	Tillwick.ReEquipCheck();
	// Move cancels the part under way, so Give is not reached. The state is await already, hence a
	// new delivery may begin during these two seconds. Bob starts at `bottom`, where this motion
	// ends, so nothing jumps.
	Move(bottom, 2, Ease::smooth, &stump::Bob);
}

void stump::info(const InfoObject &note)
{
	const auto found = note.properties.find("event");
	if(found == note.properties.end())
		return Show(note.type);
	event = found->second;
	respawn_kind = note.type;
	seed_kind.clear();
	// Keeps step from refilling and makes Gives answer with the cleared seed_kind, until
	// pass_event turns it on again.
	respawns = false;
	state = State::empty;
	anim->Cancel();
	Engine::sprite_layer.Remove(prop);
	Dim();
}

void stump::pass_event(const std::string &name)
{
	if(name != "sheeple-free" || name != event)
		return;
	log("sheeple have been freed");
	// Forgotten, so that the same event coming again does nothing.
	event.clear();
	respawns = true;
	add_seed(respawn_kind);
	Director::DramaticStump(*this);
}

void stump::step()
{
	// Comes before the test for empty, so that sparks already in the air live out their time.
	// Sparks makes no new ones in that state.
	Sparks();
	if(state == State::empty)
	{
		if(respawns && Engine::Passed(respawn_check_timer))
			add_seed(respawn_kind);
		return;
	}
	Glow(front, front_time, 3);
	Glow(back, back_time, 4);
	if(!Delivering())
		return;
	if((body->Centre() - Tillwick.body->Centre()).Length() > REACH || !Tillwick.alive)
		undeliver();
	else if(state != State::arise && !caught && Tillwick.height && Tillwick.height->z > 0)
	{
		// The player has jumped and caught the gift: this part of its way is over.
		caught = true;
		// Stopping leads to the next part, which puts another action or null into `anim`. This
		// copy keeps hold of the stopped one meanwhile.
		const ActionRef under_way = anim;
		under_way->Stop();
	}
}

void stump::Glow(const PropRef &prop, int &next, int pause)
{
	if(!Engine::Passed(next))
		return;
	next = Engine::step + pause;
	// Frames run from 1 to 8: after 7 comes 7 % 8 + 1 = 8, and after 8 comes 1 again.
	prop->frame = prop->frame % GLOW_FRAMES + 1;
	if(Chance::OneIn(2))
		prop->scale = {Chance::Sign(), 1};
}

void stump::Sparks()
{
	for(Spark &each : sparks)
		if(Engine::Passed(each.next_move))
		{
			each.prop->location += Vec{Chance::Whole(-3, 3), Chance::Whole(1, 4)};
			each.next_move = Engine::step + Chance::Whole(1, 6);
			++each.prop->frame;
		}
	std::erase_if(sparks, [](const Spark &each) {
		if(!Engine::Passed(each.death_time) && each.prop->frame <= SPARK_FRAMES)
			return false;
		Engine::sprite_layer.Remove(each.prop);
		return true;
	});
	if(state == State::empty || !Engine::Passed(next_spark))
		return;
	next_spark = Engine::step + (Delivering() ? Chance::Whole(5, 7) : Chance::Whole(12, 32));
	const Vec aside{Chance::Whole(-6, 6), Chance::Whole(2, 6)};
	Spark spark{Resources::Picture(Engine::sprite_layer, "stump-spark.png",
					{.at = prop->location + aside, .body = body, .priority = prop->priority - 2}),
		0, 0};
	spark.death_time = Engine::step + Chance::Whole(64, 96);
	spark.next_move = Engine::step + Chance::Whole(1, 6);
	sparks.push_back(std::move(spark));
}
