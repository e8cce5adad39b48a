/*
 * Builds the rows of tiles behind and above the land, puts them into the layers and moves the
 * clouds. BuildBackgrounds makes the props for a level, and has to run before
 * InsertBackgroundProps, which hands them to layers of different parallax. After that
 * StepBackgrounds shows or hides the sky as the view moves, and lets the clouds drift. Props that
 * a level or the plain effects do without are null.
 */
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "junk/effects.h"

#include <vector>

// What lies above the upper edge of the land: sky, hills and clouds, which pass the slower the farther they are.
namespace Director {
	constexpr Vec TILE{510, 126};
	constexpr int EDGE_TILES = 7, CLOUD_TILES = 16;
	constexpr double TOP = -50; // the sky shows while the view reaches above this

	static PropRef sky, horizon, edge, mountains, hills;
	static PropRef air; // a plain sky behind a coloured one, whose colours would be too pure without it
	static PropRef close_clouds, closest_clouds, far_clouds, farther_clouds;
	static DeckRef tiles;
	static double cloud_speed = 2; // the wind goes on from level to level

	static PropRef Strip(const NumberList &row, Vec at, double priority)
	{
		PropRef prop = std::make_shared<Prop>();
		prop->deck = tiles;
		prop->grid = std::make_shared<Grid>(int(row.size()), 1, TILE);
		// The grid counts its columns from 1, the row from 0.
		for(int i = 0; i < int(row.size()); ++i)
			prop->grid->Set(i + 1, 1, row[i]);
		prop->location = at - Vec{0, Map::boundaries.y_top};
		prop->priority = priority;
		return prop;
	}

	static PropRef Ridge(NumberList row, Vec at, double priority)
	{
		// Each ridge is exactly seven tiles long: a longer row is cut, a shorter one filled up
		// with 0. The row is a copy, so the level's own list stays as it is.
		row.resize(EDGE_TILES);
		PropRef prop = Strip(row, at, priority);
		prop->colour_prop = Map::light;
		return prop;
	}

	static PropRef Clouds(const NumberList &kinds, double y, double priority, double scale = 1, double light = 1)
	{
		std::vector<int> row(CLOUD_TILES);
		for(int &each : row)
			each = util::random_set(kinds);
		PropRef prop = Strip(row, {0, y}, priority);
		// The drift never wraps the location round, so the grid has to go on without end.
		prop->grid->endless = true;
		prop->scale = {scale, scale};
		prop->colour = {light, light, light, 1};
		prop->colour_prop = Map::light;
		return prop;
	}

	void BuildBackgrounds()
	{
		constexpr int PLAIN_SKY = 17;
		// Made once and kept for later levels. Cells of 510 × 126 lie 512 × 128 apart and start at
		// 1, which leaves a border of one pixel around each; the second column starts at x = 513.
		if(!tiles && Resources::ground.texture)
			tiles = CellDeck(Resources::ground.texture,
				{.size = TILE, .columns = 4, .rows = 16, .pitch = TILE + Vec{2, 2}, .start = {1, 1}});
		const bool rich = !Effects::Plain();
		// The sky is as wide as the edge of the land has tiles; without an edge it has none.
		const std::size_t width = Record.edge.Given() ? Record.edge().size() : 0;
		const auto first = [](const NumberList &row) { return row.empty() ? 0 : row.front(); };
		const int sky_tile = first(Record.sky()), horizon_tile = first(Record.horizon());
		sky = Strip(std::vector(width, sky_tile), {0, -62}, 100);
		// Clears what the level before may have left, as does the line for the horizon.
		air = nullptr;
		if(sky_tile != PLAIN_SKY)
		{
			air = Strip(std::vector(width, PLAIN_SKY), {0, -62}, 99);
			sky->colour = {0, 0, 1, 1};
			Engine::animations->Tint(sky, {0, 1, 1, 1}, 60, Ease::soft_smooth, Repeat::ping_pong);
		}
		horizon = nullptr;
		if(rich && horizon_tile > 0)
		{
			horizon = Strip(std::vector(width, horizon_tile), {0, -62}, 101);
			horizon->colour = {0, 1, 1, 0};
			Engine::animations->Tint(horizon, {1, 0, 1, 0}, 150, Ease::soft_smooth, Repeat::ping_pong);
			// Takes half as long as the tint, so the horizon shrinks and grows back while its
			// colour goes one way.
			Engine::animations->Scale(horizon, {1, .25}, 75, Ease::soft_smooth, Repeat::ping_pong);
		}
		edge = Ridge(Record.edge(), {-256, -125}, 0);
		mountains = Ridge(Record.mountains(), {-768, -64}, 10);
		hills = Ridge(Record.hills(), {-256, -62}, 0);

		const std::vector<int> near = Record.closeClouds();
		const std::vector<int> far = Record.farClouds();
		close_clouds = Clouds(near, -48, 5);
		// With plain effects only close_clouds remain.
		closest_clouds = rich ? Clouds(near, -56, 8, 1.25) : nullptr;
		far_clouds = rich ? Clouds(far, -32, 20, .5, .9) : nullptr;
		farther_clouds = rich ? Clouds(far, -48, 0, 1, .95) : nullptr;
	}

	static void ShowSky(bool show)
	{
		// Noted even if the level has no backgrounds; otherwise StepBackgrounds would see a
		// difference at every step.
		background_visible = show;
		for(const PropRef &each : {air, sky, horizon})
			if(show && !Record.no_backgrounds())
				Engine::map_layer.Insert(each);
			else
				Engine::map_layer.Remove(each);
	}

	void InsertBackgroundProps()
	{
		if(Record.no_backgrounds())
			return;
		using namespace Engine;
		ShowSky(true);
		// Only the sideways movement is slowed, and the farther layer more; vertically the layers
		// keep up with the land.
		parallax_layer_a.parallax = {.5, 1};
		parallax_layer_b.parallax = {.75, 1};
		front_parallax_layer.parallax = {.9, 1};
		edge_layer.Insert(edge);
		for(const PropRef &each : {mountains, far_clouds, farther_clouds})
			parallax_layer_a.Insert(each);
		for(const PropRef &each : {hills, close_clouds})
			parallax_layer_b.Insert(each);
		front_parallax_layer.Insert(closest_clouds);
	}

	void StepBackgrounds()
	{
		// The sky is inserted or removed only when the view crosses this height. Hills and clouds
		// stay in their layers.
		const bool wanted = Engine::visible_world_top_y > TOP;
		if(wanted != background_visible)
			ShowSky(wanted);
		if(!wanted)
			return;
		// Changes in about one step of four. Gusts lean towards faster, by 1 on average, and the
		// clamp ends that at 10; below 0 the clouds drift to the right.
		if(Chance::OneIn(4))
			cloud_speed = std::clamp(cloud_speed + Chance::Real(-3, 5), -5., 10.);
		const std::pair<const PropRef &, double> drifts[] = {
			{close_clouds, .2}, {closest_clouds, .15}, {far_clouds, .02}, {farther_clouds, .05}};
		// At the starting speed of 2 the close clouds move 2 × .25 × .2 = .1 to the left in a
		// step, the far ones a tenth of that.
		for(const auto &[clouds, speed] : drifts)
			if(clouds)
				clouds->location.x -= cloud_speed * .25 * speed;
	}
}
