#include "engine/level/see_through.h"

#include "engine/engine.h"
#include "engine/level/internal.h"
#include "engine/map.h"
#include "engine/map/pictures.h"
#include "heart/tillwick.h"
#include "junk/things/tiles.h"

#include <algorithm>
#include <map>
#include <span>

namespace Engine {
	using Map::Picture;

	// How opaque walls, blocks and trees stay when they hide somebody: even two or three trees don't hide Tillwick.
	constexpr double OF_WALL = .3, OF_BLOCK = .7, OF_TREE = .22;

	// A picture of the map that somebody is behind, or was.
	struct Faded
	{
		double seen = 1, least = 1; // how opaque it is now, and in the end
		double seconds = 1;         // for all of its fading
		int asked_for = 0;          // the last tick in which somebody was behind it
	};
	static std::map<std::pair<Tile, Picture>, Faded> faded;
	static std::vector<Vec> asking; // the middles of those who have to be seen in this tick

	// What the tiles of a group hide, measured from their middle. Mirrored tiles hide the other side.
	struct Cover
	{
		Picture which;
		const TileGroup &group;
		Rect hides;
		double least = OF_TREE;
	};
	constexpr Rect LEFT_EDGE{-32, 0, 0, 44}, RIGHT_EDGE{0, 0, 32, 44}, BOTH_EDGES{-32, 0, 32, 44},
		BLOCK{-28, 0, 28, 46}, HIGH{-28, 0, 28, 64};
	static const Cover walls[]{{Picture::structure, Map::gids::left_wall, LEFT_EDGE, OF_WALL},
		{Picture::structure, Map::gids::right_wall, RIGHT_EDGE, OF_WALL},
		{Picture::structure, Map::gids::joint_wall, BOTH_EDGES, OF_WALL}};
	static const Cover tall_ones[]{{Picture::structure, Map::gids::cube, BLOCK, OF_BLOCK},
		{Picture::structure, Map::gids::fridge, BLOCK}, {Picture::structure, Map::gids::repeater, BLOCK},
		{Picture::structure, Map::gids::upper_triangle, {-24, 8, 24, 44}}, // a shelf on a wall
		{Picture::tall, Map::gids::tall_static, HIGH, OF_BLOCK}, {Picture::tall, Map::gids::tall_vendor, HIGH},
		{Picture::tall, Map::gids::tall_tree_static, Map::CROWN},
		{Picture::big, Map::gids::big_tree_static, Map::GREAT_CROWN},
		{Picture::big, Map::gids::big_bush, Map::GREAT_BUSH},
		{Picture::big, Map::gids::big_rock, Map::GREAT_ROCK}}; // a small rock may lie behind it, in Tillwick's way

	// How opaque a picture of the tile may stay. 1: it hides nothing of the body.
	static double LeastSeen(std::span<const Cover> covers, Tile at, Picture which, const Rect &body)
	{
		const auto [frame, flipped, seen] = Map::PictureAt(which, at);
		const int tile = frame
			- (which == Picture::tall       ? Map::tall_frames
					: which == Picture::big ? Map::big_frames
											: 0);
		const bool structure = which <= Picture::second;
		if(tile <= 0 || (structure && Map::gids::no_truview[tile]))
			return 1;
		const Vec middle = Map::StaggerGridToIsoPoint(at);
		auto meets = [&](const Rect &hides) {
			return body.Meets({middle.x + (flipped ? -hides.right : hides.left), middle.y + hides.bottom,
				middle.x + (flipped ? -hides.left : hides.right), middle.y + hides.top});
		};
		if(structure && Doors::gids.contains(tile))
			return meets(BOTH_EDGES) ? OF_WALL : 1;
		const auto found = std::ranges::find_if(covers, [&](const Cover &each) {
			return each.which == (structure ? Picture::structure : which) && each.group[tile] && meets(each.hides);
		});
		return found == covers.end() ? 1 : found->least;
	}

	// What has to be seen of somebody who stands there.
	static Rect Body(Vec feet, double half_width = 6)
	{
		return {feet.x - half_width, feet.y + 6, feet.x + half_width, feet.y + 42};
	}

	// One tick of a fading that takes so many seconds.
	static double Fading(double seen, bool hides, double seconds, double least)
	{
		const double change = (1 - least) / TICKS_A_SECOND / seconds;
		return hides ? std::max(least, seen - change) : std::min(1., seen + change);
	}

	void FadeBeforeHim(Prop &colour, Vec at, Vec size)
	{
		constexpr double ALONE = .35; // it may stay more opaque than trees, which stand one behind the other
		const Vec he = Tillwick.body->Centre();
		const bool hides = he.y > at.y && Body(he).Meets({at.x - size.x / 2, at.y, at.x + size.x / 2, at.y + size.y});
		const double seen = Fading(colour.colour.a, hides, 1, ALONE);
		colour.colour = {seen, seen, seen, seen};
	}

	void SeeThrough(Vec point, double seconds, bool tall, bool along)
	{
		constexpr double HALF_ALONG = 16;
		constexpr int ASIDE = 3, WALL_ROWS = 3, ROWS = 7;
		const double priority = Map::IsoGridPriority(point);
		const Rect body = along ? Body(point, HALF_ALONG) : Body(point);
		const Tile own = Map::PhysicsIsoToStaggerGrid(point);
		asking.push_back(body.Centre());
		auto see = [&](Tile at, Picture which, double least) {
			Faded &each = faded[{at, which}];
			each.least = least;
			each.seconds = seconds;
			each.asked_for = step;
		};
		for(int down = 0; down <= (tall ? ROWS : WALL_ROWS); ++down)
			for(int aside = -ASIDE + (down + 1) % 2; aside <= ASIDE; aside += 2)
			{
				const Tile at = own + Tile{aside, down};
				if(Map::CalculateStructureTilePriority(at) > priority)
					continue; // the picture stands behind the point
				for(Picture which : {Picture::structure, Picture::second, Picture::tall, Picture::big})
				{
					const double of_wall = LeastSeen(walls, at, which, body);
					if(of_wall < 1)
						see(at, which, of_wall);
					else if(const double least = tall ? LeastSeen(tall_ones, at, which, body) : 1; least < 1)
						see(at, which, least);
					if(of_wall < 1 && tall) // and what hangs on it
						see(at, Picture::decoration, of_wall);
				}
			}
	}

	// Pictures that nobody is behind any more come back.
	void StepSeeThrough()
	{
		sprite_layer.shown = std::exchange(asking, {});
		for(auto each = faded.begin(); each != faded.end();)
		{
			auto &[seen, least, seconds, asked_for] = each->second;
			const bool hides = asked_for >= step - 1;
			seen = Fading(seen, hides, hides ? seconds : std::min(3 * seconds, 1.), least);
			// A picture fades quickly at first, and comes back quickly in the end.
			const double whole = (seen - least) / (1 - least);
			Map::FadePicture(each->first.second, each->first.first, least + (1 - least) * whole * whole * whole);
			each = seen < 1 ? std::next(each) : faded.erase(each);
		}
	}

	void WipeSeeThrough()
	{
		faded.clear();
		asking.clear();
		sprite_layer.shown.clear();
	}
}
