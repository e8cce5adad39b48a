#include "heart/circle_boss.h"

#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/events.h"
#include "engine/hud.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/things.h"
#include "menus/levels.h"
#include "platform/chance.h"

// Walls and doors give way to its hull, and it passes over all else.
static void CircleBoss_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	contact.enabled = false;
	const std::string &tag = other.body->tag;
	if(tag == "wall" || tag == "door")
		Events::Queue({.name = "damage_" + tag, .info = "bear", .origin = own.body->thing, .solid = other.body});
}

PropRef circle_boss::Part(const char *sheet, int frame, Vec at, int behind)
{
	PropRef made = std::make_shared<Prop>();
	made->parent = prop;
	made->frame = frame;
	Resources::SpriteTexture(made, sheet);
	made->location = at;
	Engine::sprite_layer.Insert(made);
	pieces.push_back({made, behind});
	return made;
}

circle_boss::circle_boss(Vec at)
{
	constexpr const char *MAIN = "circle-boss-main.png";
	const Vec hinge{44, 10};
	type = kind = "circle-boss";
	category = "boss";
	health = 10000;
	never_inactive = hovers = dont_auto_aim = true;
	Resources::LoadBossSheet();
	body = Map::physics.Make({.place = at,
		.tag = "boss",
		.shapes = {{.radius = 44,
			.density = 1,
			.filter = {full_cylinder, filter_mask_full},
			.on_touch = CircleBoss_Collision}},
		.damping = 10});
	body->category = "boss";
	body->thing = this;

	prop = Part(MAIN, 3, {-4, hover}, 0);
	prop->tag = "boss";
	prop->place_body = body;
	Part(MAIN, 4, {}, 11);
	dome = Part(MAIN, 7, hinge, -1);
	dome->pivot = hinge;
	granny = Part("circle-granny.png", 0, {-36, -27}, -5);
	tube = Part("circle-sheeple-inside.png", 0, {-1, 20}, 8);
	rider = Part("sheeple-granny-help.png", 0, {0, 14}, 10);
	jet = Part("circle-red-jet.png", 1, {0, -40}, 12);
	vacuum = Part("circle-vacuum.png", 0, {-26, -10}, -4);
	vacuum->scale.x = -1;
	Things::AddShadow(*this, "shadow-large.png", true);
	shadow->scale = {4, 4};
	dust = Part("turbulence-poof.png", 1, {}, 20);
	dust->parent = nullptr;
	dust->place_body = body;

	Things::bosses.Insert(this);
	Things::Count(*this, "bosses");
	Director::LetterBox(1);
	Camera::ForceZoom(100);
	Camera::AddAnchor(*this, shadow, Vec{}, Vec{128, 224});
	Enter(Phase::intro);
}

void circle_boss::wipe()
{
	for(const Piece &each : pieces)
		Engine::sprite_layer.Remove(each.prop);
	Camera::RemoveAnchor(*this);
}

void circle_boss::Enter(Phase next)
{
	phase = next;
	index = 0;
	switch(next)
	{
		case Phase::intro:
			Audio::StopMusic();
			Audio::PlaySound("long-explode", nullptr, .5);
			break;
		case Phase::kidnap:
			jet->scale = {1, .5};
			timer = Engine::step + 48;
			break;
		case Phase::capture: {
			constexpr int BOOKCASE = 412; // her pages fly about
			timer = Engine::step + 42;
			vacuum->frame = 1;
			Map::DamageStructureTiles(BOOKCASE);
			Camera::RemoveAnchor(*this);
			Camera::SetCameraParent(shadow);
			break;
		}
		case Phase::abduct:
			timer = Engine::step + 192;
			close_timer = Engine::step + 160;
			vacuum->frame = granny->frame = 0;
			rider->frame = tube->frame = 1;
			Engine::animations->Turn(dome, -60, .5);
			HUD::Flash(2.5);
			Audio::PlaySound("crazy-3", nullptr, .4);
			break;
		case Phase::liftoff:
			jet->scale = {1, 1};
			Things::PassCommandToAll("page", "blow", prop->WorldLocation());
			Audio::PlaySound("long-explode", nullptr, .5);
			break;
		case Phase::escape:
			Director::total_score = Director::total_time = {};
			Engine::won = true;
			Engine::play = false;
			Levels.LevelPassed(*Engine::level);
			Menus::Queue("levels");
			break;
	}
}

// To the one whom it wants.
void circle_boss::Fly()
{
	constexpr double NEAR = 60, SLOWEST = 100, FASTEST = 120;
	Tillwick.Mood("scared", 1);
	const sheeple *wanted = Sheeple::Get(1);
	if(!wanted)
		return;
	const Vec left = wanted->body->Centre() + Vec(0, 24) - body->Centre();
	prop->scale.x = left.x < 0 ? 1 : -1;
	if(Engine::Passed(timer))
		body->SetVelocity(util::unit(left) * util::clamp(SLOWEST, left.Length() / 4, FASTEST));
	if(left.Length() < NEAR)
		Enter(Phase::capture);
}

// Only her apple stays.
void circle_boss::DrawUp()
{
	constexpr int FRAMES = 10;
	Tillwick.Mood("scared", 2);
	body->SetVelocity({});
	vacuum->frame = vacuum->frame % 5 + 1;
	if(!Engine::Passed(timer))
		return;
	timer = Engine::step + 6;
	if(++index == 1)
		if(sheeple *taken = Sheeple::Get(1))
		{
			if(Thing *apple = Things::New("apple", 1, taken->body->Centre()))
			{
				apple->first_air = true;
				Engine::AddZ(*apple, 18);
			}
			taken->Remove();
		}
	granny->frame = index;
	if(index > FRAMES)
		Enter(Phase::abduct);
}

// Flames and dust.
void circle_boss::Turbulence()
{
	if(Chance::OneIn(3))
		jet->frame = jet->frame % 3 + 1;
	if(!Engine::Passed(frame_timer))
		return;
	frame_timer = Engine::step + 2;
	const bool near_ground = phase == Phase::intro || phase == Phase::liftoff;
	dust->frame = near_ground ? dust->frame % 10 + 1 : 0;
}

void circle_boss::step()
{
	constexpr double LOW = 50, GONE = 250;
	constexpr int SHAKE = 15;
	Audio::PlaySound("rumble-2", prop, .5);
	Turbulence();
	switch(phase)
	{
		case Phase::intro:
			hover = std::max(hover - (hover > LOW ? 3 : 1), 0.);
			Camera::Shake(SHAKE);
			if(!hover)
				Enter(Phase::kidnap);
			break;
		case Phase::kidnap: Fly(); break;
		case Phase::capture: DrawUp(); break;
		case Phase::abduct:
			Tillwick.Mood("scared", 1);
			body->SetVelocity({});
			if(Engine::step % 8 == 0)
			{
				tube->frame = tube->frame >= 8 ? 4 : tube->frame + 1;
				rider->frame = std::min(rider->frame + 1, 4);
			}
			if(Engine::step == close_timer)
				Engine::animations->Turn(dome, 0, .5);
			if(Engine::Passed(timer))
				Enter(Phase::liftoff);
			break;
		case Phase::liftoff:
			Tillwick.Mood("angry", 10);
			Camera::Shake(SHAKE);
			hover += hover < LOW ? 1 : 2;
			if(hover > GONE)
				Enter(Phase::escape);
			break;
		case Phase::escape: break;
	}
	prop->location = {-4, hover};
	Map::CalculateIsometricPriorityXY(*this, body->Centre(), -32);
	for(const Piece &each : pieces)
		if(each.prop != prop)
			each.prop->priority = prop->priority + each.behind;
}
