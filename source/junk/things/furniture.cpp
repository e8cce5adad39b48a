/*
 * Builds fixed furniture and keeps the pile of fruit on a table. The constructors go through
 * Build, which makes one body for the physics and a second for Map::halt from the same plan. Add
 * and Harm change the pile at its end, then call Sort, which lays out the whole pile anew from its
 * count.
 */
#include "junk/things/furniture.h"

#include "engine/engine.h"
#include "engine/map.h"
#include "engine/map/damage.h"
#include "engine/map/paths.h"
#include "engine/map/shapes.h"
#include "engine/resources.h"
#include "heart/tillwick.h"
#include "junk/things.h"

static constexpr int PILE = 21; // fruits, in rows of 1 to 6

void furniture::Build(const std::string &name, int facing, Vec at, const Shape &shape)
{
	type = kind = name;
	orientation = facing;
	const BodyPlan plan{.kind = BodyKind::fixed, .place = at, .tag = type, .shapes = {shape}};
	body = Map::physics.Make(plan);
	body->thing = this;
	body->haltBody = Map::halt.Make(plan);
}

void furniture::wipe() { Map::RemoveStaticBody(body); }

table::table(int facing, Vec at)
{
	Build("table", facing, at, {.outline = Map::IsoRect(32, 32), .filter = {full_block, filter_mask_walls}});
	const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
	map_tile = tile;
	Map::SetPathTile(tile, Map::completely_blocked);
}

void table::wipe()
{
	for(Entry &each : items)
		Engine::sprite_layer.Remove(each.prop);
	// This override replaces the base method, which still has to take the body out.
	furniture::wipe();
}

bool table::Add(const std::string &kind)
{
	if(items.size() == PILE)
		return false;
	items.push_back({kind, Resources::Picture(Engine::sprite_layer, kind)});
	Sort();
	return true;
}

std::string table::Harm()
{
	if(items.empty())
		return "";
	const Entry top = items.back();
	Engine::sprite_layer.Remove(top.prop);
	items.pop_back();
	Sort();
	return top.kind;
}

// Stacks the fruit row by row, the pile as a whole in the middle of the table.
void table::Sort()
{
	const int count = int(items.size());
	int level = 1;
	// Finds the fewest rows that hold the count: 4 fruits need 3 rows, since two rows hold 3 and
	// three hold 6.
	while(level * (level + 1) / 2 < count)
		++level;
	const Vec centre = body->Centre();
	const double priority = Map::CalculateStructureTilePriority(map_tile);
	int row = 1, place = 0;
	for(Entry &each : items)
	{
		if(++place > row)
		{
			++row;
			place = 1;
		}
		// A single fruit lies at (5, 22) from the centre. Three make the level 2 and lie at (7,
		// 23), (1, 20) and (4, 24). Orientation -1 mirrors the first number.
		each.prop->location =
			centre + Vec((6 - 6 * row + 3 * place + 2 * level) * orientation, 20 + 4 * place - 3 * row + level);
		each.prop->priority = priority + place - 2 * row - 1;
	}
}

dresser::dresser(int facing, Vec at, int piece)
{
	const Vec aside{-4 * facing, 2};
	Build("dresser", facing, at + aside,
		{.outline = facing == 1 ? Map::IsoRect(22.4, 32) : Map::IsoRect(32, 22.4),
			.filter = {full_block, filter_mask_walls}});
	// The body was shifted by `aside` and the picture is shifted back, so it still stands at `at`:
	// facing 1 gives (-4, 2) and (4, -2). Build has to come first, as it sets the body and
	// orientation used here.
	prop = Resources::Picture(
		Engine::sprite_layer, "dresser", {.at = aside * -1, .body = body, .scale = {orientation, 1}});
	Map::CalculateIsometricPriority(*this);
	Map::SetPathTile(Map::PhysicsIsoToStaggerGrid(at), Map::completely_blocked);
	if(!piece)
		return;
	item_prop = Resources::Picture(
		Engine::sprite_layer, tillwick::GetBlingShowDeck("bling"), {.at = {-3, 18}, .priority = prop->priority});
	// A piece number beyond the deck shows the last frame.
	item_prop->frame = item_prop->deck ? std::min(piece, int(item_prop->deck->frames.size())) : piece;
	item_prop->place_prop = prop;
}

// A hanger needs no picture, since the map draws it.
hanger::hanger(int facing, Vec at)
{
	Build("hanger", facing, at + Vec(10 * facing, 5), {.radius = 5, .filter = {pass_thru, filter_mask_walls}});
}

namespace Things {
	void TableAdd(Thing &fruit, Thing &pile)
	{
		// A full table leaves the fruit where it is.
		if(As<table>(pile).Add(fruit.type))
			fruit.Remove();
	}
}
