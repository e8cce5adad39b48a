#include "engine/engine.h"
#include "engine/level/own.h"
#include "engine/map.h"
#include "engine/util.h"

#include <memory>

namespace Engine {
	constexpr double WALL_LEFT = .3, BLOCK_LEFT = .7; // of its colour, when it is faded

	// Stands in for a tile of the map while somebody is behind it. It belongs to this file and is freed when the tile is
	// back.
	struct See_Through : Linkable
	{
		Tile at;
		bool tall = false;
		bool returning = false;
		double seconds = 1; // that its fading takes
		int asked_for = 0;  // the last tick in which somebody was behind it
		PropRef prop;
		ActionRef fade;
	};
	static LiveSet<See_Through, std::unique_ptr<See_Through>> views;

	See_Through *FindTRUViewHelp(int x, int y)
	{
		for(See_Through &each : views)
			if(each.at == Tile{x, y})
				return &each;
		return nullptr;
	}

	static void DrawTile(const See_Through &view, bool shown)
	{
		const MapCell &cell = Map::Matrix(view.at);
		if(view.tall)
			Map::SetTallTile(view.at, shown ? cell.tall + Map::tall_sheet_first - 1 : 0, cell.orientation);
		else
			Map::SetStructureTile(view.at, shown ? cell.structure.value_or(0) : 0, cell.orientation);
	}

	// The same picture in the same place as the map's own.
	static PropRef Picture(Tile at, int tile, bool tall)
	{
		constexpr double RISE = 16, TALL_RISE = 48; // of its middle above that of the tile
		const Vec cell{Map::tilePixelWidthHalf, Map::tilePixelHeightHalf};
		PropRef prop = std::make_shared<Prop>();
		prop->deck = tall ? Map::tallTiles : Map::structureTiles;
		prop->grid = std::make_shared<Grid>(1, 1, cell);
		prop->grid->Set(1, 1, {tall ? tile + Map::tall_sheet_first - 1 : tile, Map::Matrix(at).orientation == -1});
		prop->location = Map::StaggerGridToIsoPoint(at) + Vec{0, tall ? TALL_RISE : RISE} - cell * .5;
		prop->priority = Map::CalculateStructureTilePriority(at);
		prop->colour_prop = Map::light;
		return prop;
	}

	static void Drop(See_Through &view)
	{
		if(view.fade)
			view.fade->Cancel();
		sprite_layer.Remove(view.prop);
		views.Remove(&view);
	}

	void ReleaseTRUViewHelp(See_Through *view)
	{
		DrawTile(*view, true);
		Drop(*view);
	}

	static void Fade(See_Through &view, double to, double seconds, Ease ease)
	{
		if(view.fade)
			view.fade->Cancel();
		view.fade = animations->Tint(view.prop, {to, to, to, to}, seconds, ease);
	}

	static bool IsWall(int structure)
	{
		using namespace Map::gids;
		return left_wall[structure] || right_wall[structure] || joint_wall[structure];
	}

	static void FadeOut(See_Through &view, double seconds)
	{
		const bool wall = IsWall(Map::Matrix(view.at).structure.value_or(0));
		view.returning = false;
		view.seconds = seconds;
		view.asked_for = step;
		Fade(view, wall ? WALL_LEFT : BLOCK_LEFT, seconds, Ease::ease_in);
	}

	static void See(Tile at, int tile, bool tall, double seconds)
	{
		if(See_Through *view = FindTRUViewHelp(at.x, at.y))
		{
			if(view->returning)
				FadeOut(*view, seconds);
			view->asked_for = step;
			return;
		}
		const MapCell &cell = Map::Matrix(at);
		if(!tall && (cell.structure2 || Map::gids::transparent[tile] || Map::gids::no_truview[tile]))
			return;

		auto made = std::make_unique<See_Through>();
		See_Through &view = *made;
		view.at = at;
		view.tall = tall;
		view.prop = Picture(at, tile, tall);
		views.Insert(std::move(made));
		DrawTile(view, false);
		sprite_layer.Insert(view.prop);
		FadeOut(view, seconds);
	}

	void TransparentReplacementUnblocking(Vec point, double seconds, bool tall, bool along)
	{
		using namespace Map::gids;
		constexpr int LEFT_PART = 40, RIGHT_PART = 24; // of a tile, where its neighbour hides as well
		const Tile at = Map::PhysicsIsoToStaggerGrid(point), left = at + Tile{-1, 1}, right = at + Tile{1, 1};
		const int px = util::remainder(int(std::floor(point.x)) - (at.y % 2 ? 0 : 32), 64);
		const bool on_left = px <= LEFT_PART, on_right = px >= RIGHT_PART;

		auto tile = [](Tile where) { return Map::MatrixStructure(where).value_or(0); };
		auto see = [&](Tile where, const TileGroup &wall) {
			if(const int number = tile(where); wall[number] || joint_wall[number])
				See(where, number, false, seconds);
		};
		const int own = tile(at);
		if(IsWall(own))
			See(at, own, false, seconds);
		if(left_wall[own])
		{
			if(along || on_right)
				see(right, left_wall);
			see(left, right_wall);
		}
		else if(right_wall[own])
		{
			if(along || on_left)
				see(left, right_wall);
			see(right, left_wall);
		}
		else if(joint_wall[own])
		{
			if(on_right)
				see(right, left_wall);
			if(on_left)
				see(left, right_wall);
		}
		if(!tall)
			return;

		auto see_block = [&](Tile where) {
			const auto block = Map::MatrixStructureTall(where);
			if(block && (block->tall ? tall_static[block->tile] : cube[block->tile] || cube_low[block->tile]))
				See(where, block->tile, block->tall, seconds);
		};
		see_block(at + Tile{0, 2});
		if(on_left)
			see_block(left);
		if(on_right)
			see_block(right);
		// A crown hangs over the rows behind its trunk.
		for(int below = Map::tilePixelHeightHalf; below <= Map::tilePixelHeightDouble;
			below += Map::tilePixelHeightHalf)
		{
			const Tile trunk = Map::PhysicsIsoToStaggerGrid(point - Vec(0, below));
			const auto tree = Map::MatrixStructureTall(trunk);
			if(tree && tree->tall && tall_tree_static[tree->tile])
				See(trunk, tree->tile, true, seconds);
		}
	}

	// What nobody has asked for since the last tick comes back, and then the map has its tile again.
	void StepSeeThrough()
	{
		for(See_Through &each : views)
			if(!each.returning && each.asked_for < step)
			{
				each.returning = true;
				Fade(each, 1, std::min(3 * each.seconds, 1.), Ease::ease_out);
				each.fade->OnEnd(each, [&each] { ReleaseTRUViewHelp(&each); });
			}
	}

	void WipeSeeThrough()
	{
		for(See_Through &each : views)
			Drop(each);
	}
}
