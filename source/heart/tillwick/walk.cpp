#include "heart/tillwick.h"

#include "engine/camera.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/map/cells.h"
#include "engine/util.h"

// How the player walks: where to, and how fast.

// The speed that the input asks for. Left wins over right and down over up. The player's aim turns to a new direction
// within a few ticks, his feet at once.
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

// A player who walks up to a poster turns to it. One who runs against it stops until it is off, since its slanting wall
// would lead him on.
Vec tillwick::StopAtPoster(Vec way)
{
	if(way.x == 0 && way.y > 0 && matrix->poster)
		x_dir = -matrix->poster_orientation;
	const int side = std::exchange(tearing, 0);
	return side && side * way.x + 2 * way.y > 0 ? Vec() : way;
}

// The camera runs ahead of the player a little.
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

// Brings the player up to the side of the map and no farther, or half of him would be out of the picture.
static double UpToSide(double x, double speed)
{
	constexpr double NEAR = 12;
	const double left = std::min(Map::boundaries.x_left + NEAR - x, 0.);
	const double right = std::max(Map::boundaries.x_right - NEAR - x, 0.);
	return std::clamp(speed, left * Engine::TICKS_A_SECOND, right * Engine::TICKS_A_SECOND);
}

// All that makes the player slower or faster than his legs, and the sides of the map, which stop him.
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
	speed.x = UpToSide(x, speed.x);
	return speed;
}
