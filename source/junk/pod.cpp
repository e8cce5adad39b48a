/*
 * Keeps a seed under glass until the player has broken it. Info puts the seed's picture in, harm
 * adds up damage, step breaks the glass once there is enough of it, and plant_liberation hands the
 * seed over. `shattered` and then `delivered` open the way from one part to the next.
 */
#include "junk/pod.h"

#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/map/cells.h"
#include "engine/resources.h"
#include "heart/tillwick.h"
#include "junk/blasts.h"
#include "platform/chance.h"

static constexpr int POD_FRAMES = 6, POD_TICKS = 8, GLASS = 7, LID = 12;

pod::pod(int facing, Vec at) : frame_timer(Engine::step + Chance::Whole(1, POD_TICKS))
{
	Stand("pod", facing, at);
	++priority;
	prop = Picture("machine-pod.png", {0, 25});
	glass = Picture("machine-pod.png", {}, 2);
	glass->frame = GLASS;
	lid = Picture("machine-pod.png", {}, 2);
	lid->frame = LID;
}

void pod::info(const InfoObject &note)
{
	seed_kind = note.type;
	// A pod without a seed can be broken and opened like the others, but has no picture to show.
	if(seed_kind.empty())
		return;
	item = Picture(seed_kind, {0, 8}, 1);
	Resources::ItemTexture(item, seed_kind);
	const double lowest = seed_kind == "cactus" ? -6 : -10;
	Engine::animations->Move(item, {0, lowest}, 3, Ease::soft_smooth, Repeat::ping_pong);
}

void pod::step()
{
	constexpr int STRENGTH = 400;
	if(delivered)
		return;
	if(Engine::Passed(frame_timer))
		frame_timer = NextFrame(POD_FRAMES, POD_TICKS);
	if(!shattered && damage >= STRENGTH)
		Shatter();
}

bool pod::harm(double, const std::string &)
{
	constexpr int CRACK = 10, A_PICTURE = 101; // damage by a blow, and from one picture of the glass to the next
	if(shattered || !Engine::Passed(harm_time))
		return false;
	harm_time = Engine::step;
	damage += CRACK;
	// The first blow shows frame 8, the 11th with 110 damage frame 9, the 21st frame 10, and from
	// the 31st on it is 11. The limit keeps the glass off the frame of the lid. At 10 a blow, 40
	// blows reach the 400 that break it.
	glass->frame = std::min(GLASS + damage / A_PICTURE + 1, LID - 1);
	Audio::PlaySound("destroy-1", prop, .5);
	return false;
}

// Shards fly off, but none appears at the player's feet.
void pod::Shatter()
{
	constexpr int SHARDS = 20;
	constexpr double TOO_NEAR = 12;
	shattered = true;
	pickup_time = Engine::step + 16;
	Engine::sprite_layer.Remove(glass);
	for(int shard = 1; shard <= SHARDS; ++shard)
	{
		const Vec way(Chance::Sign(), Chance::Sign());
		const Vec at = body->Centre() + way * Vec(Chance::Whole(20, 24), Chance::Whole(16, 20));
		// The shard is left out and not moved elsewhere, so its frame is missing from the heap.
		if((at - Vec{Tillwick.x, Tillwick.y}).Length() < TOO_NEAR)
			continue;
		junk *piece = Blasts::NewJunk(at, Chance::Sign(), {.size = 4, .death_timer = 1024 + Chance::Whole(64, 128)});
		// If no piece is to be had, the remaining shards are given up; the glass is gone by then
		// anyway.
		if(!piece)
			return;
		Resources::SpriteTexture(piece->prop, "glass-pieces.png");
		piece->prop->frame = shard;
		piece->body->SetVelocity(way * Chance::Whole(10, 50));
		piece->extra_priority = -16;
		Engine::AddZ(*piece, Chance::Real(4, 12), 1.75);
		piece->height->velocity = Chance::Real(2, 8);
	}
}

void pod::plant_liberation()
{
	// The wait of 16 ticks after the break keeps the blow that broke the glass from taking the
	// seed as well.
	if(delivered || !shattered || !Engine::Passed(pickup_time))
		return;
	delivered = true;
	prop->frame = 1;
	Engine::animations->Move(lid, {0, -37}, 2.5);
	// An empty pod merely lifts its lid.
	if(!item)
		return;
	Tillwick.NewItem(seed_kind, 1, nullptr, item);
	Engine::sprite_layer.Remove(item);
	Audio::PlaySound("pickup-" + std::to_string(Chance::Whole(1, 7)), prop);
	Audio::PlaySound("stump-yay", prop);
	Tillwick.Mood("happy", 128);
}
