/*
 * Puts a comic page on the map as a body with a pulsing glow, and lays the page down afresh at
 * each step.
 */
#include "junk/comic.h"

#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/engine.h"
#include "engine/map/cells.h"
#include "junk/things.h"

// A marker on the map tells which page it is; without one, the level's record does.
comic::comic(int facing, Vec at)
{
	type = kind = "comic";
	orientation = facing;
	const Cell cell = Map::PhysicsIsoToGrid(at);
	page = Record.level_comic_page();
	if(const int marker = Map::markerGrid[cell])
		page = marker - Map::number_markers_start + 1;
	// A marker equal to number_markers_start gives page 1. A number outside 1 to COMIC_PAGES, from
	// either source, becomes 1.
	if(page < 1 || page > Campaign::COMIC_PAGES)
		page = 1;
	Build({.place = at + Vec(0, Record.comic_off_y()),
			  .tag = type,
			  .shapes = {{.radius = 8, .density = 10, .friction = 5, .filter = SMALL}},
			  .mass = 2500,
			  .damping = .5},
		"comic.png");
	prop->rotation = -90;
	glow_prop = Glow("comic-glow.png", {1, -1});
	Engine::animations->Scale(glow_prop, {1.4, 1.4}, 1.5, Ease::soft_smooth, Repeat::ping_pong);
}

void comic::step()
{
	Things::Lie(*this, {-6, 9});
	// Comes after Lie, so the glow follows the priority the page has by then.
	glow_prop->priority = prop->priority + 1;
}

void comic::wipe() { Engine::sprite_layer.Remove(glow_prop); }
