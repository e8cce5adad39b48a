/*
 * Litter and tumbleweeds that the wind drives over the map. Each step settles how the thing lies
 * and is drawn, then calls Blow, which both share and which does the pushing. Blow takes its
 * rhythm from `ponder`, a counter that starts at random so that things made together don't move in
 * time.
 */
#include "junk/trash.h"

#include "engine/engine.h"
#include "engine/map/water.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "junk/effects.h"
#include "junk/things.h"
#include "platform/chance.h"

// Litter blows through bins.
static void Trash_Collision(Fixture &, Fixture &other, Contact &contact)
{
	if(other.body->tag == "trashcan")
		contact.enabled = false;
}

trash::trash(int facing, Vec at, const std::string &image, int frame)
{
	type = kind = "trash";
	category = "floatsam";
	orientation = facing;
	ponder = Chance::Whole(1, 40);
	const std::uint16_t touches = !Effects::Plain() ? filter_mask_low : filter_helper_all_blocks | full_cylinder;
	Build({.place = at,
			  .tag = type,
			  .shapes = {{.radius = 5, .density = .02, .filter = {low_cylinder, touches}, .on_touch = Trash_Collision}},
			  .damping = 1},
		image);
	prop->tag = type;
	// Frame 0 stands for a random one of 1 to 15, so it can't be asked for itself.
	if(Resources::quadTiles.contains(image)) // else it is one picture
		prop->frame = frame ? frame : Chance::Whole(1, 15);
	death_timer = Engine::step + 2048;
	Things::AddShadow(*this, "shadow-small.png");
	Engine::AddZ(*this, 0, 2);
	// Counts towards the limit for "trash" that Things::Full checks; Remove gives the place back.
	Things::Count(*this, type);
}

void trash::step()
{
	if(Engine::Passed(death_timer))
		return Remove();
	if(height)
		Engine::ZDimension(*this);
	Map::CalculateIsometricPriority(*this);
	Things::Float(*this, {-1, 6});
	extra_priority = int(util::move_value_closer(extra_priority, 0, 1));
	if(shadow)
		shadow->visible = height && height->z > 0;
	// Litter needs wind above 2 to be shoved, and does not roll in water.
	Blow(2, !water);
}

// Litter turns as it rolls, is shoved about, and now and then blown to the left, in a storm through the air.
void trash::Blow(double shoved_from, bool rolls)
{
	const double wind = Map::wind_strength;
	// In these cells even the counter stands still.
	if(Map::wind.contains(map_cell))
		return;
	++ponder;
	const Vec velocity = body->Velocity();
	const double speed = std::abs(velocity.x) + std::abs(velocity.y);
	const bool in_air = height && height->z > 0;
	// On every fourth count. At speed 20 the turn is 2 to 20.
	if(ponder % 4 == 1 && !in_air && speed > 10 && rolls)
		prop->rotation += Chance::Whole(1, 10) * speed / 10;
	if(ponder % 12 == 1 && wind > shoved_from)
	{
		// Both parts may be 0, and then this shove does nothing.
		const Vec way{Chance::Whole(-1, 1), Chance::Whole(-1, 1)};
		body->Push(way * Chance::Whole(20, 50));
		if(wind > 3 && in_air)
			height->acceleration = std::min(.9, height->acceleration + Chance::Real(-.5, .5));
	}
	if(ponder < 48)
		return;
	// Starting again at 1 to 16 puts 32 to 47 steps between gusts. It comes before the check for
	// wind, so the counter starts over in a calm, too.
	ponder = Chance::Whole(1, 16);
	if(wind <= 0)
		return;
	const double force = 40 * wind;
	body->Push({-force, Chance::Whole(-1, 1) * force});
	// Only wind above 3.75 lifts things: 3 gives a force of 120 and ends here, 4 gives 160 and
	// goes on.
	if(in_air || force <= 150)
		return;
	Engine::AddZ(*this, 0, Chance::Real(1.5, 2.5));
	height->acceleration = std::min(force / 75, .9);
}

tumbleweed::tumbleweed(const std::string &size, int facing, Vec at)
{
	type = kind = "tumbleweed";
	category = "floatsam";
	orientation = facing;
	ponder = Chance::Whole(1, 40);
	// Any other size counts as small. The name also picks the picture, so it must match a file.
	const double radius = size == "tumbleweed-big" ? 15 : size == "tumbleweed-med" ? 8 : 5;
	Build({.place = at,
			  .tag = type,
			  .shapes = {{.radius = radius, .density = .02, .filter = {low_cylinder, filter_mask_low}}},
			  .mass = 1,
			  .damping = 1},
		size + ".png");
	prop->tag = type;
	Engine::AddZ(*this, 0, 2);
}

void tumbleweed::step()
{
	Things::Lie(*this, {-1, 6});
	extra_priority = int(util::move_value_closer(extra_priority, 0, 1));
	// Tumbleweeds move more easily than litter: wind above 1 shoves them, and they roll
	// everywhere.
	Blow(1, true);
}
