/*
 * Runs the live bushes, big bushes and flowers, and draws the still ones that take their place as
 * map tiles. The constructor picks a row of looks by sort and builds the body and the picture from
 * it. After that step drives everything: it shows or hides the picture by the view and then sways
 * it, while a touch comes in through Bush_Collision to Rustle, which shares the action `sway` with
 * Sway. Once fling has set `exploded`, the body is gone and step merely moves the picture until
 * death_timer passes.
 */
#include "junk/tree.h"

#include "engine/engine.h"
#include "engine/level/see_through.h"
#include "engine/map.h"
#include "engine/map/damage.h"
#include "engine/map/paths.h"
#include "junk/effects.h"
#include "junk/things.h"
#include "platform/chance.h"

#include <optional>

// What bushes, big bushes and flowers differ in.
struct tree::Look
{
	Things::Sheet sheet;
	Vec pivot, offset;
	double radius;
	Filter filter;
	double lift, priority;
	bool blocks; // views and throws
};

// A bush lets everybody through.
static void Bush_Collision(Fixture &own, Fixture &other, Contact &contact)
{
	contact.enabled = false;
	As<tree>(*own.body->thing).Rustle(*other.body);
}

// A bush is wider than deep, and has no dent in which the player could get caught.
static std::vector<Shape> BlockingBush(double down)
{
	// Five circles in a row: radius 15 in the middle, 12.5 at 6.5 to each side and 10 at 13. They
	// reach 13 + 10 = 23 sideways, but 15 up and down.
	std::vector<Shape> shapes{{.radius = 15, .centre = {0, -down}}};
	for(int side : {-1, 1})
	{
		shapes.push_back({.radius = 12.5, .centre = {6.5 * side, -down}});
		shapes.push_back({.radius = 10, .centre = {13 * side, down ? -down : .5}});
	}
	for(Shape &each : shapes)
		each.filter = {full_cylinder, filter_mask_full};
	return shapes;
}

tree::tree(const std::string &sort, int tile, Vec at)
{
	using Things::Sheet;
	static const std::map<std::string, Look> looks{
		{"bush", {Sheet::structure, {}, {0, 2}, 15, {low_plant, filter_mask_bush}, 8, -8, false}},
		{"big-bush", {Sheet::big, {0, -48}, {0, -7}, 15, {low_plant, filter_mask_bush}, 8, -4, true}},
		{"flower",
			{Sheet::structure, {0, -23}, {0, -12}, 1, {filter_helper_low_cylinders, filter_mask_bush}, 5, 0, false}},
	};
	const Look &look = looks.at(sort);
	const bool solid = sort == "bush" && Map::gids::block_bush[tile];
	type = "tree";
	kind = sort;
	rotates = sort != "bush";
	hoeable = sort == "flower";
	axeable = !hoeable;
	orientation = Chance::Sign();

	// The lift comes after the limit, so a bush at the top edge stands at y_top - 4 + 8. Body and
	// drawing order both use this lifted place.
	at.y = std::min(at.y, Map::boundaries.y_top - 4) + look.lift;
	std::vector<Shape> shapes{{.radius = look.radius, .centre = {0, -look.radius / 2}, .filter = look.filter}};
	// 7.5 is half of radius 15, so the row lies where the single circle would. A solid bush gets
	// no on_touch, since Bush_Collision would switch the contact off and let everybody walk
	// through.
	if(solid)
		shapes = BlockingBush(7.5);
	else if(look.sheet == Sheet::structure)
		shapes[0].on_touch = Bush_Collision;
	BodyPlan plan{.kind = BodyKind::fixed, .place = at, .tag = "tree", .shapes = shapes};
	body = Map::physics.Make(plan);
	body->thing = this;
	if(axeable)
		body->marks |= AXEABLE;
	if(solid || look.blocks)
	{
		body->sightBody = Map::sight.Make(plan);
		body->haltBody = Map::halt.Make(plan);
	}

	prop = std::make_shared<Prop>();
	Things::ShowTile(prop, look.sheet, tile);
	if(look.sheet != Sheet::structure)
		size = Vec{Chance::Real(.75, 1.25), Chance::Real(.75, 1.25)};
	else
		size = Vec{Chance::Real(1, 1.125), sort == "bush" ? Chance::Real(1, 1.125) : 1.};
	// A negative width mirrors the picture. Sway multiplies this size, so -1.1 breathes to -.99
	// and stays mirrored.
	size.x *= orientation;
	prop->scale = size;
	prop->pivot = look.pivot;
	prop->place_body = body;
	prop->location = look.offset;
	Map::CalculateIsometricPriorityXY(*this, at, look.priority);
	if(solid)
		Map::SetPathTile(map_tile, Map::completely_blocked);
	Things::lists["tree"].Insert(this);
}

// Acts on a change alone, so the picture goes into the layer once. Hiding also cancels the running
// actions.
void tree::Show(bool seen)
{
	if(seen == visible)
		return;
	visible = seen;
	if(seen)
		Engine::sprite_layer.Insert(prop);
	else
	{
		Engine::sprite_layer.Remove(prop);
		inactivate();
	}
}

void tree::step()
{
	// This must come first: fling has set body to null, and the rest of step reads it.
	if(exploded)
	{
		prop->location.y += lift_speed;
		prop->rotation += turn_speed;
		if(Engine::Passed(death_timer))
			Remove();
		return;
	}
	Show(Things::InView(prop->WorldLocation()));
	if(!visible)
		return;
	if(Effects::Rich())
		Sway();
	if(kind == "big-bush")
		Engine::FadeBeforeHim(*prop, body->Centre(), {76, 44});
}

void tree::visual_pause_step()
{
	if(Things::InView(prop->WorldLocation()))
		Show(true);
}

// Now and then it leans another way, and breathes. After a rustle it swings back twice.
void tree::Sway()
{
	constexpr int REST = 32;
	if(rotates && (!sway || !sway->Running()))
	{
		// Example: a rustle to 10 degrees in .6 seconds on side 1 is followed by -4 degrees in 1.8
		// seconds, then by a turn to 0 in 5, cut from 5.4. The last swing aims at 0 so that it
		// ends upright.
		if(bounce)
		{
			--bounce;
			bounce_side = -bounce_side;
			bounce_angle /= 2.5;
			bounce_seconds *= 3;
			const double angle = bounce ? std::clamp(bounce_angle * bounce_side, -12., 12.) : 0;
			sway = Engine::animations->TurnShort(prop, angle, std::min(bounce_seconds, 5.), Ease::ease_in);
		}
		else if(Chance::OneIn(REST))
		{
			const int angle = Chance::Whole(-6, 6), seconds = Chance::Whole(2, 10);
			sway = Engine::animations->TurnShort(prop, angle, seconds, Ease::ease_out);
		}
	}
	if((!grow || !grow->Running()) && Chance::OneIn(REST))
	{
		// Taken from the size at rest, not the present scale, so that breaths don't add up.
		const Vec breath{Chance::Real(.9, 1.1), Chance::Real(.9, 1.1)};
		grow = Engine::animations->Scale(prop, size * breath, Chance::Whole(2, 10));
	}
}

void tree::Rustle(Body &by)
{
	constexpr int GAP = 12;
	if(!rotates || !visible || Engine::step < rustle_timer)
		return;
	rustle_timer = Engine::step + GAP;
	if(by.Centre() == body->Centre())
		return;
	const Vec speed = by.Velocity();
	bounce_side = by.Centre().x < body->Centre().x ? -1 : 1;
	// Speed (100, 50) gives 7.5 to 12 degrees. Larger angles are cut to 24 below.
	bounce_angle = Chance::Real(.05, .08) * std::abs(speed.x + speed.y);
	bounce_seconds = Chance::Real(.5, .7);
	bounce = 2;
	// Two turns of one picture would pull against each other.
	if(sway)
		sway->Cancel();
	sway = Engine::animations->TurnShort(
		prop, std::clamp(bounce_angle * bounce_side, -24., 24.), bounce_seconds, Ease::ease_in);
}

void tree::fling()
{
	if(std::exchange(exploded, true))
		return;
	if(hoe_block) // a flower that leans over the cell leaves what stands there
	{
		const Tile tile = map_tile;
		MapCell &cell = Map::Matrix(tile);
		cell.structure = 0;
		cell.tall = cell.big = 0;
		Map::SetStructureTile(tile, 0);
		Map::SetTallTile(tile, 0);
		Map::SetBigTile(tile, 0);
		Map::SetPathTile(tile, Map::empty_space);
	}
	turn_speed = Chance::Sign() * Chance::Real(1, 16);
	lift_speed = Chance::Real(10, 18);
	death_timer = Engine::step + 128;
	hoe_block = axeable = hoeable = false;
	wipe();
	// The picture takes its place from the body, so it must keep it before the body is destroyed.
	// With body null, a later wipe leaves the map alone.
	prop->KeepPlace();
	std::exchange(body, nullptr)->Destroy();
}

void tree::inactivate()
{
	for(ActionRef *each : {&sway, &grow})
		if(*each)
			std::exchange(*each, nullptr)->Cancel();
}

void tree::wipe()
{
	inactivate();
	if(body) // else it has flown off
		Map::RemoveStaticBody(body);
}

void Static_Tree(MapCell &cell)
{
	const Tile tile = Map::GridToIsoStaggerTile(cell.at);
	int shown = cell.bush;
	if(!shown)
	{
		shown = cell.flower;
		// A flower 2 past flower_bunch_start is shown as flower_bunch_offset + 2.
		if(shown >= Map::flower_bunch_start && shown <= Map::flower_bunch_end)
			shown += Map::flower_bunch_offset - Map::flower_bunch_start;
	}
	cell.structure = shown;
	Map::SetStructureTile(tile, shown, cell.orientation);
	if(!Map::gids::block_bush[cell.bush])
		return;
	BodyPlan plan{
		.kind = BodyKind::fixed, .place = Map::StaggerGridToIsoPoint(tile), .tag = "wall", .shapes = BlockingBush(0)};
	const BodyRef body = Map::physics.Make(plan);
	body->marks |= AXEABLE;
	body->sightBody = Map::sight.Make(plan);
	body->haltBody = Map::halt.Make(plan);
	Map::TrackStaticBody(body, tile);
	Map::SetPathTile(tile, Map::completely_blocked);
}
