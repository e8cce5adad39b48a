#include "engine/hud.h"
#include "engine/hud/internal.h"
#include "engine/map/cells.h"
#include "engine/map/paths.h"
#include "engine/resources.h"
#include "heart/creature.h"
#include "heart/tillwick.h"
#include "junk/things.h"

#include <algorithm>
#include <array>

// The player can send an animal away that follows Tillwick: he presses on it and draws a path of arrows from tile to tile.
namespace HUD {
	constexpr std::size_t MOST_ARROWS = 49;
	constexpr int MARKER_FRAME = 15, TRAVEL_TIME = 64;
	constexpr double TAP = .5;

	// The four ways from a tile to the next: "down-right", "up-right", "down-left", "up-left".
	struct Way
	{
		Tile step;
		int option, head;          // frames
		std::array<int, 4> before; // its frame once the next arrow goes the first, second … way; 0: unchanged
	};
	static const std::array<Way, 4> ways{{{{1, 1}, 2, 6, {14, 11, 12, 0}}, {{1, -1}, 4, 8, {13, 9, 0, 12}},
		{{-1, 1}, 1, 5, {10, 0, 9, 11}}, {{-1, -1}, 3, 7, {0, 10, 13, 14}}}};

	struct Arrow
	{
		PropRef prop;
		Tile at;
		std::size_t way;
	};

	static Link<Thing> follower;
	static Tile start, head; // where the animal stands, and where its path ends
	static double since = 0; // when it was pressed
	static PropRef marker;
	static std::array<PropRef, 4> options; // null: not offered
	static std::vector<Arrow> path;

	static PropRef Picture(Layer &layer, int frame, Tile at)
	{
		return Resources::Picture(layer, "arrows.png",
			{.at = Map::StaggerGridToIsoPoint(at),
				.frame = frame,
				.priority = Map::CalculateStructureTilePriority(at)});
	}

	static void HideOptions()
	{
		for(PropRef &each : options)
			Engine::sprite_layer.Remove(std::exchange(each, nullptr));
	}

	static auto ArrowOn(Tile at) { return std::ranges::find(path, at, &Arrow::at); }

	static void Offer(Tile around)
	{
		HideOptions();
		head = around;
		if(path.size() >= MOST_ARROWS)
			return;
		for(std::size_t i = 0; i < ways.size(); ++i)
			if(const Tile at = around + ways[i].step;
				Map::CanPathNextTile(ways[i].step, around) && ArrowOn(at) == path.end() && at != start)
				options[i] = Picture(Engine::sprite_layer, ways[i].option, at);
	}

	static void Cut(std::size_t length)
	{
		for(; path.size() > length; path.pop_back())
			Engine::sprite_layer.Remove(path.back().prop);
	}

	static void Add(std::size_t way, Tile at)
	{
		if(!path.empty())
			if(const int frame = ways[path.back().way].before[way])
				path.back().prop->frame = frame;
		path.push_back({Picture(Engine::sprite_layer, ways[way].head, at), at, way});
	}

	void ForgetFollower()
	{
		HideOptions();
		Cut(0);
		Engine::map_layer.Remove(std::exchange(marker, nullptr));
		follower = nullptr;
	}

	static bool Near(const PropRef &prop, double reach)
	{
		if(!prop)
			return false;
		const Vec away = prop->WorldLocation() - Engine::pointer_in_world;
		return std::abs(away.x) <= reach && std::abs(away.y) <= reach;
	}

	bool PickFollower()
	{
		constexpr double BODY = 12, SHADOW = 6, MARKER_PRIORITY = 200;
		if(follower)
			return false;
		for(const Link<Thing> &each : Tillwick.followers)
			if(each && (Near(each->prop, BODY) || Near(each->shadow, SHADOW)))
			{
				follower = each;
				start = each->map_tile;
				since = Engine::time;
				marker = Picture(Engine::map_layer, MARKER_FRAME, start);
				marker->priority = MARKER_PRIORITY;
				Offer(start);
				return true;
			}
		return false;
	}

	// Going back over the last arrow removes it, going back to the start removes all of them.
	void LeadFollower()
	{
		const Tile pointer = Map::PhysicsIsoToStaggerGrid(Engine::pointer_in_world);
		if(!follower || follower->map_tile != start)
			return ForgetFollower();
		if(pointer == head)
			return;
		if(pointer == start)
		{
			Cut(0);
			return Offer(start);
		}
		if(path.size() > 1 && path[path.size() - 2].at == pointer)
		{
			const std::size_t way = path[path.size() - 2].way;
			Cut(path.size() - 2);
			Add(way, pointer);
			return Offer(pointer);
		}
		for(std::size_t i = 0; i < ways.size(); ++i)
			if(options[i] && pointer == head + ways[i].step)
			{
				Add(i, pointer);
				return Offer(pointer);
			}
	}

	// The animal goes the way that was drawn. After a mere tap it stays with Tillwick.
	void ReleaseFollower()
	{
		creature *sent = dynamic_cast<creature *>(follower.get());
		if(sent && !path.empty() && Engine::time - since > TAP)
		{
			Tillwick.RemoveFollower(*sent);
			sent->waypoints.clear();
			for(const Arrow &each : path)
				sent->waypoints.push_back(each.at);
			sent->travel_timeout = Engine::step + TRAVEL_TIME;
		}
		ForgetFollower();
	}

	void StepFollower()
	{
		constexpr double HOP = 3;
		if(!marker)
			return;
		if(!follower || follower->map_tile != start)
			return ForgetFollower();
		if(creature *held = dynamic_cast<creature *>(follower.get()))
			Things::Jump(*held, HOP);
		for(const Arrow &each : path)
			Engine::SeeThrough(each.prop->location, 1, true);
	}
}
