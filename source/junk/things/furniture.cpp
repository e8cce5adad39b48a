#include "junk/things/furniture.h"

#include "engine/engine.h"
#include "engine/map.h"
#include "engine/map/damage.h"
#include "engine/map/paths.h"
#include "engine/resources.h"
#include "heart/tillwick.h"
#include "junk/things.h"

static constexpr int PILE = 21; // fruits, in rows of 1 to 6

table::table(int facing, Vec at)
{
	type = kind = "table";
	orientation = facing;
	const BodyPlan plan{.kind = BodyKind::fixed,
		.place = at,
		.tag = "table",
		.shapes = {{.outline = Map::IsoRect(32, 32), .filter = {full_block, filter_mask_walls}}}};
	body = Map::physics.Make(plan);
	body->thing = this;
	body->haltBody = Map::halt.Make(plan);
	const Tile tile = Map::PhysicsIsoToStaggerGrid(at);
	map_w = tile.x;
	map_h = tile.y;
	Map::SetPathTile(tile, Map::completely_blocked);
}

void table::wipe()
{
	for(Entry &each : items)
		Engine::sprite_layer.Remove(each.prop);
	Map::RemoveStaticBody(body);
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

// Row by row, the pile as a whole in the middle.
void table::Sort()
{
	const int count = int(items.size());
	int level = 1;
	while(level * (level + 1) / 2 < count)
		++level;
	const Vec centre = body->Centre();
	const double priority = Map::CalculateStructureTilePriority({map_w, map_h});
	int row = 1, place = 0;
	for(Entry &each : items)
	{
		if(++place > row)
		{
			++row;
			place = 1;
		}
		each.prop->location =
			centre + Vec((6 - 6 * row + 3 * place + 2 * level) * orientation, 20 + 4 * place - 3 * row + level);
		each.prop->priority = priority + place - 2 * row - 1;
	}
}

void container::Build(Vec at, const Shape &shape)
{
	const BodyPlan plan{.kind = BodyKind::fixed, .place = at, .tag = type, .shapes = {shape}};
	body = Map::physics.Make(plan);
	body->thing = this;
	body->haltBody = Map::halt.Make(plan);
}

void container::wipe() { Map::RemoveStaticBody(body); }

void container::Put(const std::string &kind, int piece)
{
	if(item_prop)
		return;
	bling_kind = kind;
	bling_index = piece;
	item_prop = Resources::Picture(
		Engine::sprite_layer, tillwick::GetBlingShowDeck(kind), {.at = {-3, 18}, .priority = prop->priority});
	item_prop->frame = item_prop->deck ? std::min(piece, int(item_prop->deck->frames.size())) : piece;
	item_prop->place_prop = prop;
}

dresser::dresser(int facing, Vec at, int piece)
{
	type = kind = "dresser";
	orientation = facing;
	const Vec aside{-4 * orientation, 2};
	Build(at + aside,
		{.outline = orientation == 1 ? Map::IsoRect(22.4, 32) : Map::IsoRect(32, 22.4),
			.filter = {full_block, filter_mask_walls}});
	prop = Resources::Picture(
		Engine::sprite_layer, "dresser", {.at = aside * -1, .body = body, .scale = {orientation, 1}});
	Map::CalculateIsometricPriority(*this);
	Map::SetPathTile(Map::PhysicsIsoToStaggerGrid(at), Map::completely_blocked);
	if(piece)
		Put("bling", piece);
}

// The map draws it. Nobody ever hung anything on it.
hanger::hanger(int facing, Vec at)
{
	type = kind = "hanger";
	orientation = facing;
	Build(at + Vec(10 * orientation, 5), {.radius = 5, .filter = {pass_thru, filter_mask_walls}});
}

namespace Things {
	void TableAdd(Thing &fruit, Thing &pile)
	{
		if(As<table>(pile).Add(fruit.type))
			fruit.Remove();
	}
}
