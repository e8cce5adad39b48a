#include "heart/tillwick.h"

#include "engine/camera.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/util.h"
#include "junk/fruit.h"
#include "junk/things.h"

// How he walks: where to, how fast, and past what stands in his way.

// Left wins over right and down over up. His aim turns to a new direction within a few ticks, his feet at once.
Vec tillwick::Walk()
{
	constexpr double FULL_STICK = 30;
	const bool go_right = right || up_right || down_right, go_left = left || up_left || down_left;
	const bool go_up = up || up_left || up_right, go_down = down || down_left || down_right;
	walking = go_right || go_left || go_up || go_down || HUD::dpad.active;
	if(!walking)
		return {};
	if(HUD::dpad.active)
	{
		move_normal_x = HUD::dpad.normal_x;
		move_normal_y = HUD::dpad.normal_y;
		aim_normal = {move_normal_x, move_normal_y};
		x_dir = move_normal_x >= 0 ? 1 : -1;
		return aim_normal * moveSpeed * std::min(HUD::dpad.strength * HUD::dpad.scale / FULL_STICK, 1.);
	}

	const int across = go_left ? -1 : go_right, rise = go_down ? -1 : go_up;
	if(across)
		move_normal_x = x_dir = across;
	if(rise)
		move_normal_y = rise;
	aim_normal = util::unit({move_normal_x, move_normal_y});
	move_normal_x = aim_normal.x;
	move_normal_y = aim_normal.y;
	return Vec{across, rise * .5} * moveSpeed * (slow ? .5 : 1);
}

// The camera runs ahead of him a little.
void tillwick::LookAhead()
{
	constexpr double STEP = 4, FAR = 48;
	const double ahead = camera_transform->location.x;
	if(ahead * x_dir >= FAR)
		return;
	camera_transform->location = {ahead + STEP * x_dir, 0};
	Camera::SetDamper(.95);
	Camera::damper_target = 0;
	Camera::damper_rate = 0;
	Camera::damper_accel = .001;
	Camera::out = true;
}

// Fruit that he would walk by at arm's length draws him aside, or he would have to run right over it.
Vec tillwick::Veer(Vec speed) const
{
	constexpr double AHEAD = 32, ARM = 16;
	const Vec way = util::unit(speed);
	if(speed == Vec() || !HandsFree() || brainwashed || WearingAnything("clothes"))
		return speed;
	for(const fruit &each : Things::All<fruit>())
	{
		const Vec to = each.prop->WorldLocation() - Vec{x, y};
		const double ahead = way.x * to.x + way.y * to.y, aside = std::abs(way.x * to.y - way.y * to.x);
		if(!each.height && !each.decaying && ahead > aside && ahead < AHEAD && aside < ARM)
			return util::unit(to) * speed.Length();
	}
	return speed;
}

// All that makes him slower or faster than his legs.
Vec tillwick::Pace(Vec speed)
{
	constexpr double IN_AIR = 1.5, LOAD_IN_WATER = 1.25, BOOST_TICKS = 32;
	if(const InventoryItem *item = ActiveItem())
	{
		if(item->heavy)
		{
			const Vec most = Engine::difficulty >= Game::HARD ? Vec{50, 35} : Vec{60, 45};
			speed = {std::clamp(speed.x, -most.x, most.x), std::clamp(speed.y, -most.y, most.y)};
			if(heavy_state == "pickup")
				speed = {};
			if(water)
				speed = speed * LOAD_IN_WATER;
			if(item->name == "hive")
				HiveDamage();
		}
		if(acting)
			speed = speed * item->action_speed;
	}
	if(height && height->z > 0)
		speed = speed * IN_AIR;
	if(std::exchange(sliding, false))
		speed = {slide_vx, slide_vy};
	speed = speed * Game::speed_boost.value_or(1);
	if(apple_boost)
		speed = speed * (1 + apple_boost / BOOST_TICKS * (height ? .2 : .5));
	return speed;
}

// What is round leads him past, also when he runs against its very middle or in between two of them. If something stands on
// the one side, then on the other; where there is no way, or where he wants something, he stays.
Vec tillwick::SlipPast(Vec speed)
{
	constexpr double TURNED = .2, STUCK = .3;
	constexpr int LOOSE = 6, PATIENCE = 45;
	const auto part = [](Vec a, Vec b) { return a.x * b.x + a.y * b.y; };
	const auto across = [](Vec way) { return Vec{-way.y, way.x}; };
	const Vec here{x, y}, way = util::unit(speed);
	if(std::exchange(wants, false) || stump)
	{
		detour.reset();
		return speed;
	}
	if(detour && ((way - detour->way).Length() > TURNED || Engine::step > detour->touched + LOOSE))
		detour.reset();
	if(detour && (here - Vec{last_x, last_y}).Length() < STUCK)
		detour->side = -detour->side;
	if(!against.empty())
	{
		if(!detour)
		{
			detour = {.way = way, .begun = Engine::step};
			for(Vec each : against)
				detour->middle += each * (1. / double(against.size()));
			detour->side = part(way, across(here - detour->middle)) < 0 ? -1 : 1;
		}
		detour->touched = Engine::step;
	}
	if(detour && part(way, here - detour->middle) >= 0)
		detour.reset(); // he is past it
	if(!detour || Engine::step > detour->begun + PATIENCE)
		return speed;

	const auto round = [&](Vec middle) { return across(util::unit(here - middle)) * detour->side; };
	Vec aside = round(detour->middle);
	for(Vec each : against)
		if(part(aside, here - each) < 0)
			aside = round(each);
	return aside * speed.Length();
}
