/*
 * Draws what is normally unseen in a level: blocked tiles, Tillwick's trail, area numbers and the
 * bodies of a physics world. NewGame puts one overlay into the status layer, and its Draw decides
 * anew at each drawing what to show. The argument "debug" selects the tile grids, trail and areas,
 * while the bodies depend on a pointer that ShowBodies and FlipBodies set. Wipe takes the overlay
 * away again.
 */
#include "engine/debug.h"

#include "engine/engine.h"
#include "engine/game.h"
#include "engine/log.h"
#include "engine/map.h"
#include "engine/map/paths.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "platform/pen.h"
#include "platform/text.h"

namespace Debug {
	static PropRef overlay;
	static const World *shown = nullptr; // the world whose bodies are drawn

	static bool Asked(const char *display)
	{
		// With debug=path,trail both of these are asked for, as long as Game::debug is on;
		// switching that off hides them at the next drawing.
		return Game::debug && util::in_table(display, util::explode(Game::Arg("debug").value_or(""), ","));
	}

	static constexpr Colour RED{1, 0, 0, 1}, GREEN{0, 1, 0, 1}, BLUE{0, 0, 1, 1}, CYAN{0, 1, 1, 1};

	template<class Each> static void ForAllTiles(Each each)
	{
		// Tiles count from 1 up to and including the size of the map.
		for(int h = 1; h <= Map::tiles_height; ++h)
			for(int w = 1; w <= Map::tiles_width; ++w)
				each(Map::GridToIsoStaggerTile({w, h}));
	}

	static void DrawGrid(Pen &pen, int (*code)(Tile))
	{
		static constexpr Vec MARK{5, 5};
		static const std::map<int, Colour> COLOURS = {{Map::completely_blocked, RED}, {Map::left_thin_wall, GREEN},
			{Map::right_thin_wall, BLUE}, {Map::dual_thin_wall, CYAN}};
		ForAllTiles([&](Tile tile) {
			const int here = code(tile);
			if(here == Map::empty_space)
				return;
			// A code without a colour of its own is drawn red, like a blocked tile.
			pen.colour = util::value_or(COLOURS, here, RED);
			pen.Box(Rect::Around(MARK, Map::StaggerGridToIsoPoint(tile)));
		});
	}

	// Draws the way that Tillwick has come, fading towards its start.
	static void DrawTrail(Pen &pen)
	{
		const std::vector<Vec> &trail = Tillwick.trail;
		Vec last = Tillwick.body->Centre();
		for(std::size_t k = 1; k <= trail.size(); ++k)
		{
			// Goes from the newest point to the oldest. With four points the green is 0.75, 0.5,
			// 0.25 and 0, so the start of the trail is black.
			const Vec at = trail[trail.size() - k];
			pen.colour = {0, 1 - double(k) / double(trail.size()), 0, 1};
			pen.Line(last, at);
			pen.Disc(at, 2);
			last = at;
		}
	}

	static void Draw(Pen &pen)
	{
		if(Asked("path"))
			DrawGrid(pen, Map::PathTile);
		if(Asked("wander"))
			DrawGrid(pen, Map::WanderTile);
		if(Asked("trail"))
			DrawTrail(pen);
		pen.colour = CYAN;
		if(shown)
			shown->Draw(pen);
	}

	static void LabelAreas()
	{
		ForAllTiles([](Tile tile) {
			const int area = Map::AreaTile(tile);
			if(!area)
				return;
			const TextRef text =
				std::make_shared<Text>(std::to_string(area), Resources::fonts["ubuntu"], 32, Rect::Around({80, 40}));
			text->location = Map::StaggerGridToIsoPoint(tile);
			Engine::dialog_layer.Insert(text);
		});
	}

	void NewGame()
	{
		// In a release the overlay exists only if debug was on when the level began.
		if(Game::release && !Game::debug)
			return;
		overlay = std::make_shared<Prop>();
		overlay->draw = Draw;
		overlay->bounds = {0, -Map::y_across, Map::x_across, Map::y_across};
		Engine::status_layer.Insert(overlay);
		static bool labelled = false;
		if(Asked("area") && !std::exchange(labelled, true))
			LabelAreas();
	}

	void Wipe()
	{
		Engine::status_layer.Remove(overlay);
		overlay = nullptr;
	}

	// Keeps just the address, so the world must outlive its display.
	void ShowBodies(const World &world) { shown = &world; }
	// Whatever world is shown, this turns it off first: after "sight", one flip hides those bodies
	// and the next shows Map::physics.
	void FlipBodies() { shown = shown ? nullptr : &Map::physics; }

	void DebugMap()
	{
		for(const auto &[name, value] : {std::pair<const char *, double>{"tiles_width", Map::tiles_width},
				{"tiles_height", Map::tiles_height}, {"x_across", Map::x_across}, {"y_across", Map::y_across},
				{"left", Map::boundaries.x_left}, {"right", Map::boundaries.x_right}, {"top", Map::boundaries.y_top},
				{"bottom", Map::boundaries.y_bottom}})
			log(std::string(name) + " = " + util::number_text(value));
	}

	void MoveProp(Prop &prop, int key)
	{
		const Vec way{double(key == 'h') - (key == 'f'), double(key == 't') - (key == 'g')};
		// Keys other than these four, or a step of zero, leave before the log line.
		if(way == Vec())
			return;
		prop.location += way;
		log("- move prop:\t" + util::number_text(prop.location.x) + "\t" + util::number_text(prop.location.y));
	}
}
