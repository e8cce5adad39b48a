#include "heart/tillwick.h"

#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/hud.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "heart/drones.h"
#include "junk/effects.h"
#include "junk/things.h"
#include "platform/chance.h"

// A column of light gathers on the player, he rises in a storm of shards, and the level is won.
void tillwick::Lift()
{
	constexpr int GATHERING = 48, WAITING = 48;
	constexpr double HEALING = 100;
	if(lift_state == LiftState::timer)
	{
		if(!Engine::Passed(lift_timer))
			return;
		lift_state = LiftState::none;
	}
	Things::ClearWater(*this, legs_prop);
	camera_transform->location = {};
	arms_state = legs_state = "lift";
	if(lift_state == LiftState::none)
	{
		lift_state = LiftState::stream;
		lift_timer = Engine::step + GATHERING;
		lift_destroyer.reset();
		ClearInput();
		Director::hints = false;
		HeavyDone(true);
		DeEquipItem();
		prop->location = {0, DRY};
		shadow->visible = true;
		Resources::LoadBossSheet(); // its sheet holds the player's picture as well
		Camera::RemoveAnchors();
		Audio::PlayMusic(Record.boss_win_song());
		Camera::camera_zoom_in_offy = 36;
		Camera::camera_zoom_offy_fit = 26;
	}

	// With all effects on, what is left of the machines blows up.
	if(Effects::Rich() && Engine::Passed(lift_destroyer))
	{
		if(!Director::DestroyMachine())
			Drones::ExplodeOne();
		lift_destroyer = Engine::step + 1;
	}

	const bool over = Engine::Passed(lift_timer);
	switch(lift_state)
	{
		case LiftState::stream:
			GatherLight();
			if(over)
			{
				lift_state = LiftState::wait;
				lift_timer = Engine::step + WAITING;
			}
			break;
		case LiftState::wait:
			if(legs_prop->location.y < 32)
				legs_prop->location.y += .1;
			Camera::ZoomTo(140);
			if(Chance::OneIn(4))
				Camera::Shake(1);
			lift_destroyer = Engine::step + 2;
			if(over)
				lift_state = LiftState::start;
			break;
		case LiftState::start:
			StartRising();
			lift_state = LiftState::rise;
			break;
		case LiftState::rise:
			if(over && Rise())
				lift_state = LiftState::white;
			break;
		case LiftState::white:
			Director::ClearToldStories();
			Director::Win();
			if(HUD::wash) // the colour goes on behind the result
				Shell::menus->Tint(HUD::wash, {0, 0, 1, 1}, 25, Ease::linear);
			lift_state = LiftState::done;
			break;
		default: break;
	}
	health = std::max(health, std::min(health + HEALING, starting_health));
	if(lift_stream)
		Effects::StreamPriority(*lift_stream, prop->priority + 3);
}

// One more beam in each tick makes the light stronger and stronger.
void tillwick::GatherLight()
{
	lift_stream = Effects::StreamNew({}, {.5, .75, 1}, 8192, prop->priority + 3, false);
	Effects::Stream &stream = *lift_stream;
	for(const PropRef &part : {stream.prop, stream.prop2, stream.prop3})
		part->place_body = body;
	stream.prop2->colour_prop = stream.prop3->colour_prop = stream.prop;
	stream.parent = prop;
	stream.yoffset = -2;
	stream.yoffset3 = 16;
	stream.xmult = 1;
	Engine::animations->Tint(stream.prop, {.5, .5, 1, .5}, 2, Ease::smooth, Repeat::ping_pong);
	if(Chance::OneIn(8))
		Camera::Shake(1);
}

void tillwick::StartRising()
{
	auto light = [&](int frame) {
		return Resources::Picture(Engine::sprite_layer, "tillwick-lift.png",
			{.parent = legs_prop, .frame = frame, .priority = prop->priority - 1});
	};
	lift_bubble = light(0);
	lift_shard = light(8);
	lift_timer = Engine::step + 1;
}

// One jolt upwards; they come faster and faster. True: the player is high enough.
bool tillwick::Rise()
{
	constexpr int HIGH = 220, BUBBLE_CYCLE = 9, BUBBLE_FRAMES = 5;
	++lift_count;
	lift_timer = Engine::step + lift_pause;
	if(legs_prop->location.y < 40)
		++legs_prop->location.y;

	lift_bubble_index = lift_bubble_index % BUBBLE_CYCLE + 1;
	lift_bubble->frame = lift_bubble_index <= BUBBLE_FRAMES ? lift_bubble_index : 0;
	legs_prop->frame = lift_bubble_index == 2 || lift_bubble_index == 3 ? 7 : 6;
	if(lift_bubble_index == BUBBLE_FRAMES + 1)
	{
		HUD::Flash(.9);
		HUD::Wash(std::min(lift_count / 200., 1.));
	}

	const double size = lift_count * .03 + 1;
	lift_shard->frame = Chance::Whole(8, 12);
	lift_shard->rotation = Chance::Whole(1, 360);
	lift_shard->scale = Vec{Chance::Sign(), Chance::Sign()} * size;
	lift_bubble->scale = {size, size};
	Camera::Shake(lift_count * 1.5);

	struct Stage
	{
		int above, pause, zoom_in, zoom_out;
		double rotation;
	};
	static constexpr Stage stages[]{{96, 0, -5, 4, 45}, {64, 1, -2, 1, 15}, {24, 2, -1, 1, 5}, {0, 3, 0, 0, 0}};
	for(const Stage &stage : stages)
		if(lift_count > stage.above)
		{
			if(stage.rotation > 0)
			{
				Camera::shake_rotate = true;
				Camera::shake_rotate_factor = stage.rotation;
				Camera::Zoom(Chance::Whole(stage.zoom_in, stage.zoom_out));
			}
			lift_pause = stage.pause;
			break;
		}
	return lift_count > HIGH;
}

// The player goes over the edge of a cliff.
void tillwick::Fall()
{
	if(falling)
		return;
	own_fall_death = true;
	LetGo();
	Camera::SetCameraParent(prop);
	Things::ClearWater(*this, legs_prop);
}

// One tick of that fall.
void tillwick::Falling()
{
	constexpr double TIPS = 12; // degrees that he turns in a tick, at most
	ClearInput();
	HeavyDone(true);
	const Vec speed = body->Velocity();
	body->SetVelocity(speed * .95);
	if(!height || height->z < 0)
	{
		arms_state = legs_state = "fall";
		Animate();
	}
	prop->rotation -= std::min(speed.x / 5, TIPS);
	SetPropPriorities(-1000); // in front of everything
}
