/*
 * An eagle circles over the map, picks up a random item from the level's drops while it is outside
 * the edges, and lets it fall once it is well inside. Each step also moves it between climbing and
 * gliding and, now and then, gives it a new direction. The body stays at ground position, and only
 * the picture is raised by `altitude`.
 */
#include "heart/eagle.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/log.h"
#include "engine/map/cells.h"
#include "engine/util.h"
#include "junk/things.h"
#include "platform/chance.h"

// Switching off each contact lets the eagle pass through whatever it meets.
static void Eagle_Collision(Fixture &, Fixture &, Contact &contact) { contact.enabled = false; }

eagle::eagle(int facing, Vec at) : altitude(50 + Chance::Whole(1, 50)), climbs(Chance::OneIn(2))
{
	hovers = dry = true;
	Make("eagle", facing, at,
		{.image = "bird-flying.png",
			.radius = 2,
			.filter = {overhead_flyer, filter_mask_flyer},
			.on_touch = Eagle_Collision,
			.offset = {0, 64}});
	prop->frame = 3;
	// One short of `next_turn`, so the first step already picks a direction.
	ponder = 1;
	Things::AddShadow(*this, "shadow-medium.png");
	Things::AddItem(*this);
}

static void WarnOnce()
{
	static bool warned = false;
	if(!std::exchange(warned, true))
		log("WARNING: Missing data drops for level eagles.");
}

void eagle::step()
{
	constexpr double HIGH = 96, LOW = 64, INSIDE = 16;
	++ponder;
	const Vec at = body->Centre();
	const Map::Boundaries &edge = Map::boundaries;
	// The picture hangs `altitude` above the body, so at 80 the body must be 80 below the bottom
	// edge before the bird counts as outside.
	const bool outside = at.y < edge.y_bottom - altitude || at.y > edge.y_top + Map::background_image_y
		|| at.x < edge.x_left || at.x > edge.x_right;
	const TextList drops = Record.drops();
	if(item.empty() && outside && drops.empty())
		WarnOnce();
	else if(item.empty() && outside)
		Things::GiveItem(*this, util::random_set(drops), Vec(0, -8));
	else if(!item.empty() && at.x > edge.x_left + INSIDE && at.x < edge.x_right - INSIDE && at.y < edge.y_top - INSIDE
		&& at.y > edge.y_bottom + INSIDE && Chance::OneIn(48))
	{
		Things::DropItem(*this, altitude, {0, -8});
		Things::HideItem(*this);
		Audio::PlaySound("eagle-drop", prop);
	}

	// Climbing from 64 to 96 takes about 80 steps, gliding back about 160. The exchange stops the
	// wings once, at the top.
	altitude += climbs ? .4 : -.2;
	if(altitude > HIGH && std::exchange(climbs, false))
	{
		Play(nullptr);
		prop->frame = 3;
	}
	else if(altitude < LOW)
	{
		climbs = true;
		Play("eagle-flying");
	}
	prop->location = {0, altitude};

	if(ponder >= next_turn)
	{
		ponder = 0;
		next_turn = Chance::Whole(48, 128);
		Vec way{Chance::Real(-1, 1), Chance::Real(-1, 1) / 2};
		const Things::Zone &sky = Things::jungle_sky;
		// Beyond the sky's bounds, chance gives way to a push back inside.
		way.x = at.x < sky.left ? 1 : at.x > sky.right ? -1 : way.x;
		way.y = at.y < sky.bottom ? 1 : at.y > sky.top ? -1 : way.y;
		body->SetVelocity(way * (climbs ? Chance::Real(1, 50) : Chance::Real(50, 100)));
		Face(way.x);
	}
	prop->priority = -1000; // in front of everything
	item_prop->priority = -1001;
}
