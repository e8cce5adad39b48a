/*
 * Draws an island's map from its document and keeps a marker for each level on it. Build empties
 * the layers, makes a grid for each plane, fills the grids with tiles and turns the cells of the
 * "markers" layer into numbers, signs and figures. ShowProgress, Shine and Under work on the
 * markers, grids and props that Build leaves behind, so it has to run first. What moves on the map
 * runs under one root action, which is replaced with each island.
 */
#include "menus/level_map.h"

#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/game.h"
#include "engine/map/building.h"
#include "engine/resources.h"
#include "heart/sheeple.h"
#include "platform/chance.h"

#include <algorithm>

namespace LevelMap {
	// About .949, so a cell of 32 is seen some 30.4 units wide.
	constexpr double CELL = 32, SCALE = 360. / 512 * 1.35; // of a cell as it was drawn, and as it is seen
	// Lower priorities lie in front here. The planes go down to -130000, so the signs stand before
	// all of them.
	constexpr double FOREMOST = -1e6;                      // priority of signs
	constexpr int LANDS = 4;                               // each has stars of its own

	std::map<int, Marker> markers;
	Viewport pane;
	Layer land(pane, Order::lower);
	PropRef camera = std::make_shared<Prop>();
	double left_end, right_end;
	ActionRef moves = Action::Root();

	static Layer far_back(pane, Order::lower), back(pane, Order::lower), near_back(pane, Order::lower),
		front(pane, Order::lower);
	static std::map<std::string, GridRef> grids;
	static PropRef highlight, ground;
	static ActionRef pulse;

	// The layers of an island's document, from back to front.
	struct Plane
	{
		std::string name;
		Layer &layer;
		bool backs, endless; // drawn on the sheet of far things; repeated to both sides
	};
	// The order counts, as AddPlanes puts each plane 10000 in front of the one before. The names
	// are those of the layers in the document, by which Build finds the plane for a cell.
	static const Plane planes[] = {{"sky", far_back, true, true}, {"mountains", back, true, true},
		{"hills-far", near_back, true, true}, {"hills-close", land, true, false}, {"grass", land, true, false},
		{"river", land, true, false}, {"paths", land, false, false}, {"deco", land, false, false},
		{"trees", land, false, false}, {"select", land, false, false}, {"select2", land, false, false},
		{"houses", land, false, false}, {"front", front, true, true}};

	// The figures that a level's record may name.
	static const std::map<std::string, const char *> sheets{{"granny", "sheeple-granny-idle.png"},
		{"guy", "sheeple-guy-idle.png"}, {"girl", "sheeple-girl-idle.png"}, {"drone", "drone-circle-red.png"},
		{"blue drone", "drone-square-blue.png"}, {"yellow drone", "drone-triangle-yellow.png"},
		{"garage", "garage-machine-mini-glyph.png"}, {"saucer", "circle-static.png"}};

	PropRef Put(Layer &layer, Vec at, double priority, double scale)
	{
		const PropRef prop = std::make_shared<Prop>();
		prop->location = at;
		prop->scale = {scale, scale};
		prop->priority = priority;
		layer.Insert(prop);
		return prop;
	}

	static DeckRef Tiles(const char *file, int columns, int rows)
	{
		// Each tile has a border of 2 pixels on every side, so tiles lie 132 apart: the first
		// starts at 2, the second at 134.
		constexpr double SIZE = 128, PADDING = 2, PITCH = SIZE + 2 * PADDING;
		return CellDeck(LoadTexture(file),
			{{SIZE, SIZE}, columns, rows, {PITCH, PITCH}, {PADDING, PADDING}, Rect::Around({SIZE, SIZE})});
	}

	// What stands on the map for a level. Levels that are still to come have places already.
	static const Table &PlaceOf(int level)
	{
		static const std::map<int, Table> later = [] {
			const int first = Campaign::BonusLevel();
			static const Vec numbers[]{
				{0, 26}, {0, 26}, {0, 34}, {0, 24}, {0, 26}, {0, -12}, {0, -16}, {0, -2}, {0, 32}, {-4, 10}};
			std::map<int, Table> places;
			// Ten levels from the first bonus level on get a shift for their number.
			for(int i = 0; i < int(std::size(numbers)); ++i)
				places[first + i]["number"] = Table(std::vector<Table>{numbers[i].x, numbers[i].y});
			// A group of figures is a count and a name, here one of each kind.
			for(const char *each : {"girl", "drone", "blue drone", "yellow drone"})
				places[first + 7].Add(std::vector<Table>{1, each});
			return places;
		}();
		const Table &own = Record.map_place.Of(Campaign::LevelData(level));
		const auto found = later.find(level);
		// A level's own record wins; these places only stand in while it has none. They are
		// static, so the reference stays good.
		return own.Exists() || found == later.end() ? own : found->second;
	}
	static Vec Pair(const Table &table) { return {table[1].Number(), table[2].Number()}; }

	static Figure MakeFigure(const std::string &who, Vec at, bool mirrored)
	{
		constexpr double SIZE = .25, SAUCER = .2;
		// Pairs of a time and a frame: the next frame comes every half second, and the last pair
		// lets frame 9 stand as long as the others.
		static const Curve hover{
			{{0, 1}, {.5, 2}, {1, 3}, {1.5, 4}, {2, 5}, {2.5, 6}, {3, 7}, {3.5, 8}, {4, 9}, {4.5, 9}}};
		const auto sheet = sheets.find(who);
		if(sheet == sheets.end())
			return {};
		// The height is part of the priority, so a figure further down the map stands before those
		// above it.
		Figure figure{sheet->second, Put(land, at, FOREMOST + 100 + at.y, who == "saucer" ? SAUCER : SIZE), {}, at, {}};
		Resources::SpriteTexture(figure.prop, figure.sheet);
		if(mirrored)
			figure.prop->scale.x = -figure.prop->scale.x;
		// Taken after the mirroring, so the kept scale has the sign that turns the figure round.
		figure.scale = figure.prop->scale;
		if(who.ends_with("drone"))
			moves->Animate(figure.prop, hover)->SetTime(Chance::Real(0, 2));
		else if(who == "guy" || who == "girl" || who == "granny")
			moves->Animate(figure.prop, Sheeple::idle_guy_curve)->SetTime(Chance::Real(0, 2));
		if(who != "guy" && who != "girl")
			return figure;
		figure.face = Put(land, {}, figure.prop->priority - .1);
		// The face belongs to the body and so is moved, scaled and mirrored with it. Its priority
		// is slightly lower, which puts it in front.
		figure.face->parent = figure.prop;
		Resources::SpriteTexture(figure.face, "sheeple-faces.png");
		figure.face->frame = Sheeple::heads.at("house-" + who).front();
		return figure;
	}

	void ShowFaces()
	{
		for(const auto &[level, marker] : markers)
			for(const Figure &each : marker.figures)
				if(const auto *points = each.face ? Resources::Anchor(each.sheet, each.prop->frame) : nullptr)
					each.face->location = points->head.value_or(Vec());
	}

	// Those who live there, side by side or, where they are many, in rows.
	static void AddFigures(Marker &marker, const Table &place, Vec at)
	{
		constexpr double BELOW = -70;
		constexpr int ROW = 4, CROWD = 99;
		const bool rows = place["rows"].True();
		int i = 0;
		for(const Table &group : place.List())
		{
			// A group is a count, a name and a shift to the side and upwards.
			const Vec moved(group[3].Number(), group[4].Number());
			for(int each = std::min(group[1].Whole(), CROWD); each > 0; --each)
			{
				// The count goes on from group to group, so that these don't stand on each other.
				// A figure with an unknown name still takes up its place.
				++i;
				// In rows, the first four stand at 24, 36, 48 and 12, all at -8; the fifth begins
				// the next row at 24 and -16. Otherwise each stands 12 to the right of the last.
				const Vec step = rows ? Vec(12 * (i % ROW + 1), -8 * ((i + ROW - 1) / ROW)) : Vec(12 * i, 0);
				// In rows all are mirrored, side by side only every other one.
				const Figure figure =
					MakeFigure(group[2].Text(), at + step + moved + Vec(10, BELOW), rows || i % 2 == 0);
				if(figure.prop)
					marker.figures.push_back(figure);
			}
		}
	}

	// The glow of a page grows and fades, again and again.
	static void Pulse(const PropRef &glow, double size)
	{
		static Linkable self;
		glow->scale = Vec(.75, .75) * size;
		glow->colour = {};
		moves->Scale(glow, Vec(1.25, 1.25) * size, 2, Ease::soft_smooth);
		// The fading takes a second longer than the growing, so it is the one to start the next
		// round.
		moves->Tint(glow, {0, 0, 0, 0}, 3, Ease::soft_smooth)->OnEnd(self, [glow, size] { Pulse(glow, size); });
	}

	// A level's number, its stars and its lock, and those who live there.
	static void AddMarker(int level, int column, int row, double height, int quadrant)
	{
		constexpr int SHINES[LANDS] = {14, 15, 15, 15}, FIRST_PLACE = 61; // frames; a tile
		const Table &place = PlaceOf(level);
		const Vec at{left_end + column * CELL * SCALE - 88, row * CELL * SCALE - height / 2 + 32};

		Marker &marker = markers[level];
		marker.column = column;
		marker.row = row;
		marker.x = at.x + 40;
		marker.number =
			std::make_shared<Text>(std::to_string(level), Resources::fonts["bitmap"], 16, Rect::Around({80, 30}));
		marker.number->location = at + Pair(place["number"]) + (Game::small ? Vec(-30, -8) : Vec());
		const double letters = Game::small ? 1.25 : .75;
		marker.number->scale = {letters, letters};
		marker.number->priority = FOREMOST;
		land.Insert(marker.number);
		moves->MoveBy(marker.number, {0, 4}, Chance::Whole(2, 4), Ease::soft_smooth, Repeat::ping_pong)
			->SetTime(Chance::Real(0, 2));

		const auto sign = [&](double x, double scale) {
			const PropRef prop = Put(land, {x, 0}, FOREMOST, scale);
			Resources::SpriteTexture(prop, "ratings.png");
			prop->place_prop = marker.number;
			return prop;
		};
		for(int i = 0; i < Game::DIFFICULTIES; ++i)
		{
			marker.stars[i] = sign(StarX(i), Sign());
			// The shine lies just before its star and belongs to it. It starts out hidden.
			marker.shines[i] = Put(land, {}, FOREMOST - 1);
			Resources::SpriteTexture(marker.shines[i], "ratings.png");
			marker.shines[i]->frame = SHINES[quadrant - 1];
			marker.shines[i]->parent = marker.stars[i];
			marker.shines[i]->visible = false;
		}
		marker.lock = sign(-80 * Sign(), Sign() * 1.5);
		marker.lock->colour = {.75, .75, .75, 1};
		// A level without a page leaves both props null, which ShowProgress checks before it
		// touches them.
		if(Campaign::PageOf(level))
		{
			const double size = .8 * Sign();
			const auto page = [&](double priority, double scale) {
				const PropRef prop = Put(land, {StarX(Game::DIFFICULTIES) + 10 * Sign(), 0}, priority, scale);
				prop->place_prop = marker.number;
				return prop;
			};
			marker.page = page(FOREMOST, size);
			marker.glow = page(FOREMOST + 1, size);
			marker.glow->deck = Resources::buttons["page-glow"];
			Pulse(marker.glow, size);
		}
		// Pictures count from 1, and 0 means none: picture 3 is tile 63. The grid must be there
		// already, so Build calls AddPlanes before any marker is made.
		if(const int picture = place["picture"].Whole())
			grids["houses"]->Set(column, row, {FIRST_PLACE + picture - 1, false});
		AddFigures(marker, place, at + Pair(place["people"]));
	}

	static void AddPlanes(const MapDocument &document, int quadrant)
	{
		constexpr double FRONT[LANDS] = {.5, .5, .75, 1}; // how light it is
		const DeckRef tiles = Tiles("maps/map-tiles.png", 15, 9), backs = Tiles("maps/map-backs.png", 14, 6);
		double priority = 0;
		for(const Plane &plane : planes)
		{
			const GridRef grid = grids[plane.name] =
				std::make_shared<Grid>(document.width, document.height, Vec(CELL, CELL));
			grid->endless = plane.endless;
			for(int row = 1; row <= document.height; ++row)
				grid->row_priorities.push_back(row);
			const PropRef prop =
				Put(plane.layer, {left_end - 48, -document.height * CELL / 2}, priority -= 10000, SCALE);
			prop->grid = grid;
			prop->deck = plane.backs ? backs : tiles;
			// The "select" plane is never seen. It only stores the tiles that can light up, from
			// which Shine copies those of one level into "select2".
			prop->visible = plane.name != "select" && !(Game::ios && plane.name == "mountains");
			if(plane.name == "select2")
				highlight = prop;
			if(plane.name == "front")
				prop->colour = {FRONT[quadrant - 1], FRONT[quadrant - 1], FRONT[quadrant - 1], 1};
			// This ends up as the last plane. All planes share one place and scale, so any of them
			// lets Under turn a point into a cell.
			ground = prop;
		}
	}

	void Build(int quadrant)
	{
		// The old actions go before the props they move are cleared from the layers, and the
		// pulse, which was one of them, is forgotten too.
		moves->Destroy();
		moves = Action::Root();
		pulse = nullptr;
		markers.clear();
		// Below 1 a layer shifts less than the land when the camera moves and so seems far away;
		// above 1 it shifts more and seems near.
		const std::pair<Layer *, double> depths[] = {
			{&far_back, .4}, {&back, .6}, {&near_back, .8}, {&land, 1}, {&front, 1.25}};
		for(const auto &[layer, parallax] : depths)
		{
			layer->Clear();
			layer->camera = camera;
			layer->parallax = {parallax, 1};
		}
		const MapDocument document = Map::ReadDocument("maps/quadrant-" + std::to_string(quadrant) + ".tbl");
		const double width = document.width * CELL, height = document.height * CELL;
		// Set before the planes and markers are made, as both count their places from it.
		left_end = -width / 2 + 16;
		right_end = width / 2 - 168;
		AddPlanes(document, quadrant);

		// A document numbers the tiles of all its sheets in one row. So 150 on a plane of far
		// things is tile 6, and 225 among the markers is level 1.
		constexpr int TILES = 0, BACKS = 144, MARKERS = 224; // the first number of each sheet, less one
		for(const MapDocument::Layer &layer : document.layers)
			for(std::size_t i = 0; i < layer.cells.size(); ++i)
			{
				// Cells run from the top row down, while the grid counts from the bottom, both
				// from 1. In a document 100 wide and 12 high, cell 250 is column 51 of row 10.
				const int column = int(i) % document.width + 1, row = document.height - int(i) / document.width;
				const std::uint32_t value = layer.cells[i];
				// The mirror flag shares the value with the number and has to be taken out first.
				// A number of 0 is an empty cell.
				const int number = int(value & ~Map::MIRRORED);
				const auto plane = std::ranges::find(planes, layer.name, &Plane::name);
				if(!number)
					continue;
				if(layer.name == "markers")
					AddMarker(number - MARKERS, column, row, height, quadrant);
				else if(plane != std::end(planes))
					grids[layer.name]->Set(
						column, row, {number - (plane->backs ? BACKS : TILES), bool(value & Map::MIRRORED)});
			}
	}

	void ShowProgress(int quadrant)
	{
		constexpr int EARNED[LANDS] = {8, 5, 3, 1}, EMPTY[LANDS] = {9, 7, 4, 12}, CLOSED = 10, OPEN = 13;
		for(auto &[level, marker] : markers)
		{
			const Campaign::LevelLock &lock = Campaign::locks[level];
			// With a rating of 2 the first two stars are shown as earned and the rest as empty, in
			// the frames of this land.
			for(int i = 0; i < Game::DIFFICULTIES; ++i)
				marker.stars[i]->frame = (i < lock.rating ? EARNED : EMPTY)[quadrant - 1];
			marker.lock->frame = lock.unlocked ? OPEN : CLOSED;
			// A level that is open but not yet passed keeps an open lock; once passed, it has
			// none.
			marker.lock->visible = !lock.passed;
			if(!marker.page)
				continue;
			const bool found = Campaign::comics.contains(Campaign::PageOf(level));
			marker.page->deck = Resources::buttons[found ? "page" : "page-missing"];
			marker.glow->visible = found;
		}
	}

	void Shine(int level, Colour colour)
	{
		// The radius is in cells: 3 searches 7 by 7 cells around the marker, 5 searches 11 by 11.
		const int radius = level == 20 ? 5 : 3; // the last one is the largest
		GridRef &shine = grids["select2"];
		// The old level's tiles go out and its pulse ends before anything new is lit, so two
		// pulses never tint the same prop. Level 0 stops there and leaves nothing lit.
		shine->Fill(0);
		if(pulse)
			pulse->Cancel();
		if(!level)
			return;
		// The level must be on the island that was built last, as at() throws for others.
		const Marker &marker = markers.at(level);
		for(int column = marker.column - radius; column <= marker.column + radius; ++column)
			for(int row = marker.row - radius; row <= marker.row + radius; ++row)
				if(const Grid::Tile tile = grids["select"]->Get(column, row); tile.number)
					shine->Set(column, row, tile);
		highlight->colour = colour;
		pulse = moves->Tint(highlight, {1, 1, 1, 0}, 2, Ease::soft_smooth, Repeat::ping_pong);
	}

	int Under(Vec pixel)
	{
		const Vec at = ground->FromWorld(land.FromWindow(pixel));
		// floor, unlike a plain cast, keeps points left of the map out of column 1: 70 is column
		// 3, and -5 is column 0.
		const int column = int(std::floor(at.x / CELL)) + 1, row = int(std::floor(at.y / CELL)) + 1;
		for(const auto &[level, marker] : markers)
			if(std::abs(marker.column - column) <= 1 && std::abs(marker.row - row) <= 3)
				return level;
		return 0;
	}

	void MovePane(Vec by)
	{
		// The pane starts from the menu's viewport each time, so the shift is the whole distance
		// and calls don't add up.
		pane = Game::menu_viewport;
		// From units to pixels: in a viewport 1280 pixels and 640 units wide, 10 units are 20
		// pixels. The top is lowered by the shift because pixels count downwards.
		pane.left += by.x * Game::viewport.width / Game::viewport.units.x;
		pane.top -= by.y * Game::viewport.height / Game::viewport.units.y;
	}

	void GetRenderTables(std::vector<Layer *> &list)
	{
		// From back to front, in the same order as the planes.
		list.insert(list.end(), {&far_back, &back, &near_back, &land, &front});
	}
}
