/*
 * Runs the factory's machines, pipes, seed pods and beams, which all measure time against the tick
 * counter Engine::step. Harm is gathered first and acted on later: harm() adds damage, and step()
 * blows up the machine or shatters the pod. A pod gives its seed only after that, when
 * plant_liberation() finds it shattered and its pickup time past. A beam goes by its age, cements
 * structures and then its tile, and removes itself.
 */
#include "engine/audio.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "junk/items.h"
#include "junk/machines.h"
#include "junk/things.h"
#include "platform/chance.h"

// Shows its frames in turn, and rests a little on the first. The tick of the next one.
static int NextFrame(Prop &prop, int frames, int ticks)
{
	// Frames count from 1. With 4 frames, frame 4 becomes 5, fails this test and goes back to 1,
	// which stays up to 4 ticks longer than the others.
	if(++prop.frame <= frames)
		return Engine::step + ticks;
	prop.frame = 1;
	return Engine::step + ticks + Chance::Whole(0, 4);
}

struct MachineKind
{
	double raise;
	int frames, ticks; // of each frame
};
static const std::map<std::string, MachineKind> machine_kinds{{"machine-arm", {20, 12, 4}},
	{"machine-parts1", {12, 4, 7}}, {"machine-parts2", {12, 5, 5}}, {"machine-press", {12, 5, 5}},
	{"machine-spark", {22, 5, 3}}};

machine::machine(const std::string &name, int facing, Vec at)
{
	Stand("machine", facing, at);
	category = "machine";
	kind = name;
	++priority;
	// A kind without a row in machine_kinds makes at() throw, here and in step(), so a new machine
	// needs its row as well as its picture.
	const MachineKind &look = machine_kinds.at(kind);
	prop = Picture(kind + ".png", {0, look.raise});
	frame_timer = Engine::step + Chance::Whole(1, look.ticks);
}

// Out of view it rests, and even its end waits.
void machine::step()
{
	if(!Things::InView(prop->WorldLocation()))
		return;
	const MachineKind &look = machine_kinds.at(kind);
	if(Engine::Passed(frame_timer))
		frame_timer = NextFrame(*prop, look.frames, look.ticks);
	if(exploded)
		Fly();
	else if(explode)
		FlyUp();
}

bool machine::harm(double amount, const std::string &cause)
{
	constexpr double STRENGTH = 300;
	// Other causes add nothing. Reaching the strength just sets explode, and step() acts on it
	// once the machine is in view.
	if(cause == "boss")
		damage += amount;
	explode |= !exploded && damage >= STRENGTH;
	return false;
}

pipes::pipes(Vec at)
{
	type = kind = "pipes";
	never_inactive = true;
	tubes.show_first = true;
	tubes.Build(Map::PhysicsIsoToGrid(at));
}

void pipes::step()
{
	constexpr double PACKET = 200;
	energy_buildup += Chance::Whole(0, 10);
	// The buildup grows by about 5 a tick, so a packet takes some 40 ticks. If Inject() refuses
	// it, the energy is kept and offered again in the next tick.
	if(energy_buildup >= PACKET && tubes.Inject(energy_buildup))
		energy_buildup = 0;
	tubes.Animate(*this);
}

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
	// Without a seed kind item stays null, and plant_liberation() later opens the lid but hands
	// out nothing.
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
		frame_timer = NextFrame(*prop, POD_FRAMES, POD_TICKS);
	if(!shattered && damage >= STRENGTH)
		Shatter();
}

bool pod::harm(double, const std::string &)
{
	constexpr int CRACK = 10;
	if(shattered || !Engine::Passed(harm_time))
		return false;
	harm_time = Engine::step;
	damage += CRACK;
	// Every counted hit adds 10, whatever the amount. At damage 10 the glass shows frame 8, at 110
	// frame 9, at 210 frame 10 and at 310 frame 11; the limit keeps it from reaching the lid's
	// frame 12.
	glass->frame = std::min(GLASS + damage / 101 + 1, LID - 1);
	Audio::PlaySound("destroy-1", prop, .5);
	return false;
}

// Twenty shards fly off, but none at the player's feet.
void pod::Shatter()
{
	constexpr int SHARDS = 20;
	constexpr double TOO_NEAR = 12;
	shattered = true;
	pickup_time = Engine::step + 16;
	Engine::sprite_layer.Remove(glass);
	for(int shard = 1; shard <= SHARDS; ++shard)
	{
		// The same pair of signs places the shard and drives it, so it flies away from the pod
		// along one of four diagonals.
		const Vec way(Chance::Sign(), Chance::Sign());
		const Vec at = body->Centre() + way * Vec(Chance::Whole(20, 24), Chance::Whole(16, 20));
		if(util::VectorDistance(at, {Tillwick.x, Tillwick.y}) < TOO_NEAR)
			continue;
		// If no piece can be made, the rest are given up. The pod is already marked as shattered
		// by then, so its seed can still be taken.
		junk *piece = Items::NewJunk(at, Chance::Sign(), {.size = 4, .death_timer = 1024 + Chance::Whole(64, 128)});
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
	if(delivered || !shattered || !Engine::Passed(pickup_time))
		return;
	// From here on step() returns at once, which keeps the picture on the frame set below and
	// stops a second delivery.
	delivered = true;
	prop->frame = 1;
	Engine::animations->Move(lid, {0, -37}, 2.5);
	if(!item)
		return;
	Tillwick.NewItem(seed_kind, 1, nullptr, item);
	Engine::sprite_layer.Remove(item);
	Audio::PlaySound("pickup-" + std::to_string(Chance::Whole(1, 7)), prop);
	Audio::PlaySound("stump-yay", prop);
	Tillwick.Mood("happy", 128);
}

beam::beam(Tile at) : born(Engine::step)
{
	never_inactive = true;
	type = kind = "beam";
	map_w = at.x;
	map_h = at.y;
	const Vec point = Map::StaggerGridToIsoPoint(at);
	prop = std::make_shared<Prop>();
	Resources::GroundTexture(prop, "white-ground.png");
	prop->location = {point.x, 0};
	prop->colour = {0, 0, 0, 0};
	Map::CalculateIsometricPriorityXYProp(*prop, point);
	// The calculated priority serves just the stream, which lies one before it; the tile itself
	// then gets -9.
	const double before = prop->priority - 1;
	prop->priority = -9;
	Engine::map_layer.Insert(prop);
	Engine::animations->Move(prop, point, 1);

	effect = Effects::StreamNew({}, {1, .1, .1}, {}, before, false);
	effect->parent = prop;
	effect->xmult = 1.5;
	for(const PropRef &part : {effect->prop, effect->prop2, effect->prop3})
		part->place_prop = prop;
	effect->prop2->colour_prop = effect->prop;
	if(Effects::level < 3)
		Engine::animations->Tint(effect->prop, {.75, .25, .25, .5}, 5, Ease::soft_smooth, Repeat::ping_pong);
	Things::lists["beam"].Insert(this);
}

void beam::step()
{
	constexpr int GLOW = 24, STRIKE = 64, END = 128;
	// Glow and strike are tested for one exact age, so a tick without step() at that age would
	// skip them. The end is tested with >= and can't be missed.
	const int age = Engine::step - born;
	if(age == GLOW && Effects::level < 3)
		Engine::animations->Tint(prop, {1, .1, .1, 1}, 1);
	else if(age == STRIKE)
		Director::CementStructures(map_w, map_h, false, true);
	else if(age >= END)
	{
		Director::CementTile(map_w, map_h);
		Remove();
	}
}

void beam::wipe()
{
	Engine::map_layer.Remove(prop);
	Effects::ReleaseStream(effect);
}
