/*
 * Walks the cells of the level and turns their numbers into fixed bodies and path codes.
 * Structures go through AddStructure, which tries the blocks along tile edges before the circles;
 * tall and big pieces go through AddLarge. The body in `physics` is made first and then holds its
 * twins in `sight` and `halt`; low blocks get none in `sight`. ThinWall looks at a neighbouring
 * cell, so the matrix must be filled, and `boundaries` set, before CreatePhysicsWorldIsoStaggered
 * runs.
 */
#include "engine/map.h"
#include "engine/map/damage.h"
#include "engine/map/internal.h"
#include "engine/map/paths.h"
#include "engine/map/shapes.h"
#include "junk/effects.h"

// Makes bodies from the level's tiles: one in the world where things move, and twins in those that block views and throws.
namespace Map {
	// The first two points are the inner edge. ThinWall relies on which of them is the lower:
	// point 1 here, point 0 on the right. That end meets the next strip: the tile to the lower
	// right is shifted by {32, -16}, which brings its {-25, 3.5} to {7, -12.5}.
	const std::vector<Vec> left_thick_wall{{-25, 3.5}, {7, -12.5}, bottom_iso, left_iso};
	const std::vector<Vec> right_thick_wall{{-7, -12.5}, {25, 3.5}, right_iso, bottom_iso};
	const std::vector<Vec> whole_diamond{left_iso, bottom_iso, right_iso, top_iso};

	constexpr Vec joint_top{0, -9}; // where two strips meet

	// The rectangle as it would lie on the ground.
	std::vector<Vec> IsoRect(double width, double height, Vec offset)
	{
		// Stands the rectangle on its corner and flattens it. For 32 by 32 without offset the
		// corners are {-32, 0}, {0, -16}, {32, 0} and {0, 16}, the size of one tile.
		auto corner = [&](double a, double b) { return offset + Vec{a + b, (b - a) / 2}; };
		const double a = width / 2, b = height / 2;
		return {corner(-a, -b), corner(a, -b), corner(a, b), corner(-a, b)};
	}

	// The mark if it applies.
	static unsigned If(bool applies, unsigned mark) { return applies ? mark : 0; }

	static BodyRef MakeStatic(World &world, Vec place, const std::string &tag, std::vector<Shape> shapes)
	{
		return world.Make({.kind = BodyKind::fixed, .place = place, .tag = tag, .shapes = std::move(shapes)});
	}

	static void AddBoundary()
	{
		// Bound by position, so this depends on the order of the fields in Boundaries.
		const auto &[left, right, top, bottom] = boundaries;
		const Shape edge{.outline = {{left, top}, {right, top}, {right, bottom}, {left, bottom}},
			.friction = .3,
			.filter = {full_block, filter_mask_boundary}};
		for(World *world : {&physics, &halt})
			MakeStatic(*world, {}, "boundary", {edge});
	}

	// Walls and blocks: they follow the edges of their tile.
	struct Block
	{
		std::vector<Vec> outline;
		int code; // for the grids of paths.h
		Filter filter{full_block, filter_mask_walls};
		bool low = false, walkers_only = false;
	};

	// The strip along one edge. Where no wall goes on from it, it ends at the joint.
	static Block ThinWall(const MapCell &cell, bool left)
	{
		// A left strip runs down to the right and goes on in the tile at {1, 1}, a right one in
		// that at {-1, 1}. At the border of the map there is none, and the strip ends.
		const MapCell *next = OffsetMatrix(cell.at, {left ? 1 : -1, 1});
		const int beside = next ? next->structure.value_or(0) : 0;
		const bool goes_on =
			next && ((left ? next->left_wall : next->right_wall) || gids::joint_wall[beside] || gids::cube[beside]);
		Block wall{left ? left_thick_wall : right_thick_wall, left ? left_thin_wall : right_thin_wall};
		// The joint lies on the same inner line, which falls by half a unit per unit: from {-25,
		// 3.5} it comes to -9 at x 0. The strip gets shorter but keeps its slope.
		if(!goes_on)
			wall.outline[left ? 1 : 0] = joint_top;
		return wall;
	}

	static std::optional<Block> FindBlock(const MapCell &cell, int tile, int orientation)
	{
		constexpr Filter low{low_block, filter_helper_low_world_nojump};
		if(gids::left_wall[tile] || gids::right_wall[tile])
		{
			// Mirroring swaps the sides: a left wall with orientation -1 and a right one with 1
			// both give false, the right strip.
			Block wall = ThinWall(cell, gids::left_wall[tile] == (orientation == 1));
			if(gids::right_wall_low[tile])
			{
				wall.filter = {low_block, filter_mask_low};
				wall.low = wall.walkers_only = true;
			}
			return wall;
		}
		if(gids::joint_wall[tile])
			return Block{
				{left_thick_wall[0], joint_top, right_thick_wall[1], right_iso, bottom_iso, left_iso}, dual_thin_wall};
		if(gids::cube_low[tile])
			return Block{whole_diamond, completely_blocked, low, true};
		if(gids::upper_triangle[tile])
			return Block{{left_iso, {0, -8}, right_iso, top_iso}, completely_blocked, low, true, true};
		if(gids::cube[tile])
			return Block{whole_diamond, completely_blocked};
		return {};
	}

	static void AddBlock(const MapCell &cell, const Block &block, int tile)
	{
		const Tile at = GridToIsoStaggerTile(cell.at);
		const Vec place = StaggerGridToIsoPoint(at);
		Shape shape{.outline = block.outline, .filter = block.filter};
		shape.solid = block.code == completely_blocked && !block.low;
		const BodyRef body = MakeStatic(physics, place, "wall", {shape});
		shape.solid = false; // rays meet its far side, too
		body->tile = tile;
		body->marks = If(block.low, LOW) | If(gids::axeable_walls[tile], AXEABLE)
			| If(gids::water_source[tile], WATER_SOURCE) | If(gids::pipe[tile], PIPE);
		if(!block.low)
			body->sightBody = MakeStatic(sight, place, "wall", {shape});
		body->haltBody = MakeStatic(halt, place, "wall", {shape});
		if(gids::special_damage[tile])
			TrackStaticBody(body, at);
		// Of the blocks for walkers only, the upper triangle goes this way; low thin walls keep
		// the code of their edge.
		if(block.walkers_only && block.code == completely_blocked)
			SetWanderTile(at, completely_blocked);
		else
			CumulatePathTile(at, block.code, block.walkers_only);
	}

	// Rocks, logs, basins, cans: one or more circles.
	struct Round
	{
		const TileGroup &group;
		Vec offset; // of the body from the tile; mirrored with it
		Vec circle; // from the body
		double radius;
		Filter filter;
		unsigned marks = 0;
		// Picks the path code: walkers goes to SetWanderTile, everybody to CumulatePathTile,
		// nobody to neither. Rows that leave it out block everybody.
		enum { nobody, walkers, everybody } blocks = everybody;
	};
	// AddStructure takes the first row whose group has the tile. AddRound recognises some rows by
	// the address of their group, so they must name the `gids` object itself, not a copy.
	static const Round rounds[] = {
		{gids::upper_circle, {0, 6}, {}, 9, {pass_thru, filter_mask_low}, LOW, Round::walkers},
		{gids::upper_circle_large, {0, 6}, {}, 12, {pass_thru, filter_mask_low}, LOW, Round::walkers},
		{gids::right_circle, {8, 0}, {}, 11, {pass_thru, filter_mask_low}, LOW, Round::walkers},
		{gids::low_circle, {}, {}, 10, {pass_thru, filter_mask_low}, CIRCLE | LOW, Round::nobody},
		{gids::tall_circle, {}, {0, 4}, 18, {full_cylinder, filter_mask_walls}, CIRCLE},
		{gids::log, {}, {0, 4}, 12, {low_cylinder, filter_mask_jump}, LOG | LOW},
		{gids::jump_rock, {}, {0, 4}, 11, {low_cylinder, filter_mask_jump}, ROCK | LOW},
		{gids::circled, {}, {0, 4}, 18, {full_block, filter_mask_walls}},
		{gids::toilet, {}, {}, 15, {full_block, filter_mask_walls}},
		{gids::trash_open, {}, {0, 4}, 18, {full_block, filter_mask_walls}},
	};

	// Nobody jumps over the edge of the map.
	static bool NearEdge(Cell at)
	{
		// Rows are only 16 units apart, columns 64, so a margin takes more rows: with a height of
		// 100 they are 1 to 3 and 96 to 100.
		return at.w <= 1 || at.w >= tiles_width - 1 || at.h <= 3 || at.h >= tiles_height - 4;
	}

	static void AddRound(const MapCell &cell, const Round &round, int tile, int orientation)
	{
		constexpr double LOG_HALF = 18; // its ends from the middle
		const Tile at = GridToIsoStaggerTile(cell.at);
		// With orientation -1 an offset of {8, 0} becomes {-8, 0}. The circle's own centre isn't
		// mirrored; its x is 0 in each row of the table.
		const Vec place = StaggerGridToIsoPoint(at) + round.offset * Vec(orientation, 1);
		Shape shape{.radius = round.radius, .centre = round.circle, .filter = round.filter};
		if(round.filter.mask == filter_mask_jump && NearEdge(cell.at))
			shape.filter = {full_cylinder, filter_mask_boundary};

		const bool can = &round.group == &gids::trash_open;
		const BodyRef body = MakeStatic(physics, place,
			!can                            ? "wall"
				: gids::trash_unclose[tile] ? ""
											: "trashcan",
			{shape});
		body->tile = tile;
		body->marks = round.marks | If(gids::water_source[tile], WATER_SOURCE);
		// A log is three circles of radius 12 at -18, 0 and 18, so it reaches from -30 to 30
		// without a gap. The added ones keep the y and the filter chosen above, also near the
		// edge.
		if(&round.group == &gids::log)
			for(double x : {-LOG_HALF, LOG_HALF})
			{
				shape.centre.x = x;
				body->AddShape(shape);
			}
		if(&round.group == &gids::tall_circle)
		{
			body->sightBody = MakeStatic(sight, place, "", {shape});
			body->haltBody = MakeStatic(halt, place, "", {shape});
		}
		if(!can)
			TrackStaticBody(body, at);
		if(round.blocks == Round::walkers)
			SetWanderTile(at, completely_blocked);
		if(round.blocks == Round::everybody)
			CumulatePathTile(at, completely_blocked);
	}

	static void AddStructure(const MapCell &cell, int tile, int orientation)
	{
		if(const std::optional<Block> block = FindBlock(cell, tile, orientation))
			return AddBlock(cell, *block, tile);
		for(const Round &round : rounds)
			if(round.group[tile])
				return AddRound(cell, round, tile, orientation);
	}

	static BodyRef AddTracked(const MapCell &cell, const std::string &tag, std::vector<Shape> shapes)
	{
		const Tile at = GridToIsoStaggerTile(cell.at);
		const BodyRef body = MakeStatic(physics, StaggerGridToIsoPoint(at), tag, std::move(shapes));
		TrackStaticBody(body, at);
		return body;
	}

	static void AddTwins(const BodyRef &body, const std::string &tag, const Shape &shape, bool stops_throws = true)
	{
		body->sightBody = MakeStatic(sight, body->Location(), tag, {shape});
		if(stops_throws)
			body->haltBody = MakeStatic(halt, body->Location(), tag, {shape});
	}

	// Cabinets and other large pieces fill their tile.
	static void AddSolid(const MapCell &cell)
	{
		const Shape diamond{.outline = whole_diamond, .filter = {full_block, filter_mask_walls}};
		AddTwins(AddTracked(cell, "wall", {diamond}), "wall", diamond);
		CumulatePathTile(GridToIsoStaggerTile(cell.at), completely_blocked);
	}

	// Of a tree only the trunk is in the way.
	static void AddTrunk(const MapCell &cell, bool stops_throws)
	{
		// Unlike the solid pieces, a trunk adds no path code for its tile.
		const Shape trunk{.radius = 10};
		const BodyRef body = AddTracked(cell, "tree_static", {trunk});
		body->marks = AXEABLE;
		AddTwins(body, "tree_static", trunk, stops_throws);
	}

	// A rock that is round all over: Tillwick would get stuck in a dent between its circles.
	static void AddBigRock(const MapCell &cell)
	{
		std::vector<Shape> shapes;
		// Pairs of x and radius: the outermost circles end at 16 + 9, so the rock reaches from -25
		// to 25. The twins are a single circle of the middle one's radius.
		for(const auto &[x, radius] : {std::pair{0., 16.}, {8, 12.5}, {-8, 12.5}, {16, 9}, {-16, 9}})
			shapes.push_back({.radius = radius, .centre = {x, 4}, .filter = {full_block, filter_mask_walls}});
		const BodyRef body = AddTracked(cell, "wall", std::move(shapes));
		body->marks = ROCK;
		AddTwins(body, "tree_static", {.radius = 16});
		CumulatePathTile(GridToIsoStaggerTile(cell.at), completely_blocked);
	}

	static void AddLarge(const MapCell &cell)
	{
		const Tile at = GridToIsoStaggerTile(cell.at);
		// Tall and big are looked at separately, so a cell can get bodies for both. Only solid
		// pieces get their picture here.
		if(gids::tall_static[cell.tall])
		{
			SetTallTile(at, tall_frames + cell.tall, cell.orientation);
			AddSolid(cell);
		}
		else if(gids::tall_tree_static[cell.tall] && !Effects::Plain())
			AddTrunk(cell, false);
		if(gids::big_static[cell.big])
		{
			SetBigTile(at, big_frames + cell.big, cell.orientation);
			AddSolid(cell);
		}
		else if(gids::big_tree_static[cell.big])
			AddTrunk(cell, true);
		else if(gids::big_rock[cell.big])
			AddBigRock(cell);
	}

	void CreatePhysicsWorldIsoStaggered()
	{
		AddBoundary();
		for(int w = 1; w <= tiles_width; ++w)
			for(int h = 1; h <= tiles_height; ++h)
			{
				const MapCell &cell = Matrix(Cell{w, h});
				const Tile at = GridToIsoStaggerTile(cell.at);
				AddStructure(cell, cell.structure.value_or(0), cell.orientation);
				AddLarge(cell);
				AddStructure(cell, cell.structure2, cell.orientation2);
				// Each of two thin walls on a tile has added the code of its own edge; this adds
				// the code for the pair.
				const bool thin = gids::left_wall[cell.structure2] || gids::right_wall[cell.structure2];
				if(thin && cell.left_wall && cell.right_wall)
					CumulatePathTile(at, dual_thin_wall);
				// Comes after the cell's own codes, so that none of them follows it. Rows 1, 2 and
				// the last are closed whatever stands there.
				if(h <= 2 || h == tiles_height)
					SetPathTile(at, completely_blocked);
			}
	}
}
