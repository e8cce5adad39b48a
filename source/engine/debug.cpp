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

#include <set>

namespace Debug {
	static std::set<std::string> displays;
	static std::vector<PropRef> texts;
	static PropRef overlay;

	static constexpr Colour RED{1, 0, 0, 1}, GREEN{0, 1, 0, 1}, BLUE{0, 0, 1, 1}, CYAN{0, 1, 1, 1};

	template<class Each> static void ForAllTiles(Each each)
	{
		for(int h = 1; h <= Map::tiles_height; ++h)
			for(int w = 1; w <= Map::tiles_width; ++w)
				each(Map::GridToIsoStaggerTile({w, h}));
	}

	static void DrawGrid(Pen &pen, int (*code)(Tile))
	{
		static const std::map<int, Colour> COLOURS = {{Map::completely_blocked, RED}, {Map::left_thin_wall, GREEN},
			{Map::right_thin_wall, BLUE}, {Map::dual_thin_wall, CYAN}};
		ForAllTiles([&](Tile tile) {
			const int here = code(tile);
			if(here == Map::empty_space)
				return;
			pen.colour = util::value_or(COLOURS, here, RED);
			pen.Disc(Map::StaggerGridToIsoPoint(tile), 2.5);
		});
	}

	// From where the player is back to where he was, fading.
	static void DrawTrail(Pen &pen)
	{
		const std::vector<Vec> &trail = Tillwick.trail;
		Vec last = Tillwick.body->Centre();
		for(std::size_t k = 1; k <= trail.size(); ++k)
		{
			const Vec at = trail[trail.size() - k];
			pen.colour = {0, 1 - double(k) / double(trail.size()), 0, 1};
			pen.Line(last, at);
			pen.Disc(at, 2);
			last = at;
		}
	}

	static void Draw(Pen &pen)
	{
		if(displays.contains("path"))
			DrawGrid(pen, Map::PathTile);
		if(displays.contains("wander"))
			DrawGrid(pen, Map::WanderTile);
		for(const auto &[name, world] :
			{std::pair("physics", &Map::physics), {"sight", &Map::sight}, {"halt", &Map::halt}})
			if(displays.contains(name))
			{
				pen.colour = CYAN;
				world->Draw(pen);
			}
		if(displays.contains("trail"))
			DrawTrail(pen);
	}

	static void WipeTexts()
	{
		for(const PropRef &text : texts)
			Engine::dialog_layer.Remove(text);
		texts.clear();
	}

	static void LabelAreas()
	{
		ForAllTiles([](Tile tile) {
			const int area = Map::AreaTile(tile);
			if(!area)
				return;
			texts.push_back(
				std::make_shared<Text>(std::to_string(area), Resources::fonts["ubuntu"], 24, Rect{-80, -20, 80, 20}));
			texts.back()->location = Map::StaggerGridToIsoPoint(tile);
			Engine::dialog_layer.Insert(texts.back());
		});
	}

	void NewGame()
	{
		if(Game::release && !Game::debug)
			return;
		Wipe();
		overlay = std::make_shared<Prop>();
		overlay->draw = Draw;
		overlay->bounds = {0, -Map::y_across, Map::x_across, Map::y_across};
		Engine::status_layer.Insert(overlay);
		displays.clear();
		for(const std::string &each : util::explode(Game::Arg("debug").value_or(""), ","))
			Flip(each);
	}

	void Wipe()
	{
		WipeTexts();
		Engine::status_layer.Remove(overlay);
		overlay = nullptr;
	}

	void Flip(const std::string &display)
	{
		if(!displays.erase(display))
			displays.insert(display);
		if(display == "area")
			displays.contains(display) ? LabelAreas() : WipeTexts();
	}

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
		if(way == Vec())
			return;
		prop.location += way;
		log("- move prop:\t" + util::number_text(prop.location.x) + "\t" + util::number_text(prop.location.y));
	}
}
