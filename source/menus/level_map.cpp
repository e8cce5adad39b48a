#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/loading.h"
#include "engine/map/building.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "heart/sheeple.h"
#include "menus/levels.h"
#include "menus/shack.h"
#include "platform/chance.h"
#include "platform/files.h"
#include "platform/input.h"
#include "platform/text.h"

// The painted map on which the player chooses a level.

constexpr double CELL = 32, SCALE = 360. / 512 * 1.35; // of a cell as it was drawn, and as it is seen

static Layer black(Game::viewport), far_back(Game::menu_viewport, Order::lower),
	back(Game::menu_viewport, Order::lower), near_back(Game::menu_viewport, Order::lower),
	land(Game::menu_viewport, Order::lower), front(Game::menu_viewport, Order::lower);

// The layers of a quadrant's document, from back to front.
struct Plane
{
	const char *name;
	Layer &layer;
	bool backs, endless; // drawn on the sheet of far things; repeated to both sides
};
static const Plane planes[] = {{"sky", far_back, true, true}, {"mountains", back, true, true},
	{"hills-far", near_back, true, true}, {"hills-close", land, true, false}, {"grass", land, true, false},
	{"river", land, true, false}, {"paths", land, false, false}, {"deco", land, false, false},
	{"trees", land, false, false}, {"select", land, false, false}, {"select2", land, false, false},
	{"houses", land, false, false}, {"front", front, true, true}};

// Where a level's number stands from its place on the map, and who lives there.
struct Inhabitants
{
	Vec label, offset;
	std::vector<std::pair<int, const char *>> figures;
};
static const char *const granny = "sheeple-granny-idle.png", *const guy = "sheeple-guy-idle.png",
						 *const girl = "sheeple-girl-idle.png", *const drone = "drone-circle-red.png",
						 *const garage = "garage-machine-mini-glyph.png";
static const std::map<int, Inhabitants> inhabitants{{1, {{0, 6}, {-1, 14}, {{1, granny}}}},
	{2, {{4, 0}, {3, 8}, {{1, guy}}}}, {3, {{8, 10}, {22, -10}, {{2, guy}, {1, drone}}}},
	{4, {{-10, 36}, {0, 20}, {{2, girl}, {1, drone}}}}, {5, {{0, -10}, {-12, 40}, {{5, girl}, {5, guy}}}},
	{6, {{-15, 5}, {-16, -45}, {{1, guy}, {1, girl}, {1, guy}, {1, girl}, {1, garage}}}},
	{7,
		{{-5, 10}, {-40, -45},
			{{1, guy}, {1, girl}, {1, guy}, {1, girl}, {1, guy}, {1, girl}, {1, guy}, {1, girl}, {1, guy},
				{1, garage}}}},
	{8, {{0, -8}, {-12, 40}, {{5, girl}, {5, guy}, {6, drone}}}}, {9, {{-10, 6}, {-50, 8}, {{9, drone}}}},
	{10, {{0, 10}, {-30, 4}, {{5, drone}}}}};

constexpr double SMALL = .25; // how large signs are beside a number
static constexpr double STARS[] = {80, 150, 220};

struct Marker
{
	int column = 0, row = 0;
	PropRef stars[3], lock;
	PropRef page, glow; // of the comic book, where there is one
	double x = 0;       // where the camera looks for it
	PropRef number;
};
static const std::map<int, int> pages{{2, 1}, {4, 2}, {7, 3}, {9, 4}}; // of the comic book, by level
static std::map<int, Marker> markers;
static std::map<std::string, GridRef> grids;
static PropRef camera, highlight, ground;
static TextRef title, title_shadow;
static ActionRef pulse;
static double left_end, right_end, wanted;

static PropRef Put(Layer &layer, Vec at, double priority, double scale = 1)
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
	constexpr double SIZE = 128, PADDING = 2, PITCH = SIZE + 2 * PADDING;
	return CellDeck(LoadTexture(file),
		{{SIZE, SIZE}, columns, rows, {PITCH, PITCH}, {PADDING, PADDING}, Rect::Around({SIZE, SIZE})});
}

// A level's number, its stars and its lock, and those who live there.
static void AddMarker(int level, int column, int row, double height)
{
	constexpr double FRONT = -1e6, FIGURE = .5, FOOT = -92;
	static const Inhabitants nobody;
	const auto found = inhabitants.find(level);
	const Inhabitants &here = found == inhabitants.end() ? nobody : found->second;
	const Vec at{left_end + column * CELL * SCALE - 88, row * CELL * SCALE - height / 2 + 32};

	Marker &marker = markers[level];
	marker.column = column;
	marker.row = row;
	marker.x = at.x + 40;
	const TextRef number =
		std::make_shared<Text>(std::to_string(level), Resources::fonts["bitmap"], 16, Rect::Around({80, 30}));
	number->location = at + here.label;
	number->scale = {.75, .75};
	number->priority = FRONT;
	land.Insert(number);
	marker.number = number;
	Shell::menus->MoveBy(number, {0, 4}, Chance::Whole(2, 4), Ease::soft_smooth, Repeat::ping_pong)
		->SetTime(Chance::Real(0, 2));
	const auto rating = [&](double x, double scale) {
		const PropRef prop = Put(land, {x * SMALL, 0}, FRONT, scale);
		Resources::HUDTexture(prop, "ratings.png");
		prop->place_prop = number;
		return prop;
	};
	for(int i = 0; i < 3; ++i)
		marker.stars[i] = rating(STARS[i], SMALL);
	marker.lock = rating(-80, SMALL * 1.5);
	marker.lock->colour = {.75, .75, .75, 1};
	if(pages.contains(level))
	{
		const double size = .8 * SMALL;
		marker.glow = Put(land, {300 * SMALL, 0}, FRONT + 1, size);
		marker.glow->deck = Resources::buttons["page-glow"];
		Shell::menus->Tint(marker.glow, {.2, .2, .2, .2}, 1.5, Ease::soft_smooth, Repeat::ping_pong);
		marker.page = Put(land, {300 * SMALL, 0}, FRONT, size);
		marker.page->place_prop = marker.glow->place_prop = number;
	}

	int i = 0;
	for(const auto &[count, picture] : here.figures)
		for(int each = 0; each < count; ++each)
		{
			++i;
			const bool rows = level == 5 || level == 8;
			Vec place = at + here.offset + Vec(12 * i + 10, FOOT);
			if(rows)
				place = at + here.offset + Vec(14 * (i % 4 + 1) + 10, FOOT - 8 * ((i + 3) / 4));
			const PropRef figure = Put(land, place, FRONT + 100 + place.y, FIGURE);
			Resources::SpriteTexture(figure, picture);
			if(rows || i % 2 == 0)
				figure->scale.x = -figure->scale.x;
			static const Curve hover{
				{{0, 1}, {.5, 2}, {1, 3}, {1.5, 4}, {2, 5}, {2.5, 6}, {3, 7}, {3.5, 8}, {4, 9}, {4.5, 9}}};
			if(picture == drone)
				Shell::menus->Animate(figure, hover)->SetTime(Chance::Real(0, 2));
			else if(!Sheeple::idle_guy_curve.keys.empty() && (picture == guy || picture == girl || picture == granny))
				Shell::menus->Animate(figure, Sheeple::idle_guy_curve)->SetTime(Chance::Real(0, 2));
		}
}

static void LoadLevelMap(int quadrant)
{
	const MapDocument document = Map::ReadTMX("maps/quadrant-" + std::to_string(quadrant) + ".tbl");
	const double width = document.width * CELL, height = document.height * CELL;
	const DeckRef tiles = Tiles("maps/map-tiles.png", 15, 9), backs = Tiles("maps/map-backs.png", 14, 6);
	left_end = -width / 2 + 16;
	right_end = width / 2 - 168;

	constexpr int TILES = 0, BACKS = 144, MARKERS = 224; // the first number of each sheet, less one
	double priority = 0;
	for(const Plane &plane : planes)
	{
		const GridRef grid = grids[plane.name] =
			std::make_shared<Grid>(document.width, document.height, Vec(CELL, CELL));
		grid->endless = plane.endless;
		for(int row = 1; row <= document.height; ++row)
			grid->row_priorities.push_back(row);
		const PropRef prop = Put(plane.layer, {left_end - 48, -height / 2}, priority -= 10000, SCALE);
		prop->grid = grid;
		prop->deck = plane.backs ? backs : tiles;
		prop->visible = std::string(plane.name) != "select";
		if(std::string(plane.name) == "select2")
			highlight = prop;
		if(std::string(plane.name) == "front")
			prop->colour = {.5, .5, .5, 1};
		ground = prop;
	}
	for(const MapDocument::Layer &layer : document.layers)
		for(std::size_t i = 0; i < layer.cells.size(); ++i)
		{
			const int column = int(i) % document.width + 1, row = document.height - int(i) / document.width;
			const std::uint32_t value = layer.cells[i];
			const int number = int(value & ~Map::MIRRORED);
			if(!number)
				continue;
			if(layer.name == "markers")
				AddMarker(number - MARKERS, column, row, height);
			else if(const auto grid = grids.find(layer.name); grid != grids.end())
			{
				const auto plane =
					std::ranges::find_if(planes, [&](const Plane &each) { return layer.name == each.name; });
				grid->second->Set(column, row, {number - (plane->backs ? BACKS : TILES), bool(value & Map::MIRRORED)});
			}
		}
}

void levels::FirstRun()
{
	Engine::LoadResources();
	layers = {&black, &far_back, &back, &near_back, &land, &front};
	camera = std::make_shared<Prop>();
	const std::pair<Layer *, double> depths[] = {
		{&far_back, .4}, {&back, .6}, {&near_back, .8}, {&land, 1}, {&front, 1.25}};
	for(const auto &[layer, parallax] : depths)
	{
		layer->camera = camera;
		layer->parallax = {parallax, 1};
	}
	Put(black, {}, 0, 100)->deck = Resources::backs["black"];
	LoadLevelMap(current_quadrant);
	LoadLevelNames();
	for(const bool shadow : {true, false})
	{
		TextRef &text = shadow ? title_shadow : title;
		text = std::make_shared<Text>("", Resources::fonts["amiga"], 19, Rect::Around({500, 60}));
		text->colour = shadow ? Colour{0, 0, 0, 1} : Colour{.9, .9, .9, 1};
		text->priority = shadow ? -2e6 : -3e6;
		land.Insert(text);
	}
}

void levels::LoadLevelNames()
{
	level_names.clear();
	const auto lines = Files::ReadLines("lang/comics/Levels - " + Game::language + ".txt");
	for(const std::string &line : lines.value_or(std::vector<std::string>{}))
		if(const std::size_t sign = line.find('='); sign != line.npos && !line.starts_with("---"))
			level_names[line.substr(0, sign)] = line.substr(sign + 1);
}

std::string levels::LevelName(int level)
{
	if(level_names.empty())
		LoadLevelNames();
	return level_names[Campaign::LevelKey(level)];
}

void levels::OnLanguageChange() { LoadLevelNames(); }

void levels::UpdateLevelMap()
{
	constexpr int EARNED[] = {8, 5, 3, 1}, EMPTY[] = {9, 7, 4, 12}, CLOSED = 10, OPEN = 13;
	for(auto &[level, marker] : markers)
	{
		const Campaign::LevelLock &lock = Campaign::locks[level];
		for(int i = 0; i < 3; ++i)
			marker.stars[i]->frame = (i < lock.rating ? EARNED : EMPTY)[current_quadrant - 1];
		marker.lock->frame = lock.unlocked ? OPEN : CLOSED;
		marker.lock->visible = !lock.passed;
		if(!marker.page)
			continue;
		const bool found = Campaign::comics.contains(pages.at(level));
		marker.page->deck = Resources::buttons[found ? "page" : "page-missing"];
		marker.glow->visible = found;
	}
}

static void LookAt(int level)
{
	const double half = Game::menuWidth / 2;
	wanted = util::clamp(left_end + half, markers.at(level).x, right_end - half);
}

void levels::Enter()
{
	const bool here = Engine::primed && markers.contains(*Engine::level);
	UpdateLevelMap();
	next_choose = 0;
	Select(here ? *Engine::level : Campaign::HighestUnlockedLevel());
	camera->location = {wanted, -24}; // the meadow is in the middle
	Audio::PlayMenuMusic("hehehe");
}

Vec levels::Aside() const { return {Game::menuWidth, 0}; }

void levels::Back(int) { Menus::Show("main"); }

// One star after the other, each that was earned with a run of notes of its own.
void levels::AutomationEvent(const std::string &event, int level)
{
	constexpr double APART = .25, FALL = 1, HIGH = 225, LARGE = 12, NOTES[] = {.9, 1, 1.1, 1.1, 1.1};
	if(event != "passed" || !built || !markers.contains(level))
		return;
	const int rating = Campaign::locks[level].rating;
	for(int i = 0; i < 3; ++i)
	{
		const PropRef star = markers.at(level).stars[i];
		const Vec home{STARS[i] * SMALL, 0};
		star->location = home + Vec(0, HIGH);
		star->scale = {LARGE, LARGE};
		star->colour = {0, 0, 0, 0};
		const double start = (i + 1) * APART;
		Shell::menus->After(start)->OnEnd(*this, [star, home] {
			Shell::menus->Move(star, home, FALL);
			Shell::menus->Scale(star, {SMALL, SMALL}, FALL);
			Shell::menus->Tint(star, {}, FALL);
		});
		for(int note = 0; i < rating && note < int(std::size(NOTES)); ++note)
			Shell::menus->After(start + NOTES[note])->OnEnd(*this, [key = 5 + 3 * i + note] {
				Audio::PlayMenuSound("tree-grow-" + std::to_string(key));
			});
	}
}

void levels::SetQuadrant(int) {} // there is one map so far

// Its place shines: green when it can be played, blue when it is won, red when it is locked.
void levels::HighlightLevel(int level)
{
	constexpr int RADIUS = 3;
	if(level == selected)
		return;
	selected = level;
	GridRef &shine = grids["select2"];
	shine->Fill(0);
	title->visible = title_shadow->visible = level && Game::story;
	if(!level)
		return;
	const Marker &marker = markers.at(level);
	for(int column = marker.column - RADIUS; column <= marker.column + RADIUS; ++column)
		for(int row = marker.row - RADIUS; row <= marker.row + RADIUS; ++row)
			if(const Grid::Tile tile = grids["select"]->Get(column, row); tile.number)
				shine->Set(column, row, tile);
	if(pulse)
		pulse->Cancel();
	highlight->colour = Campaign::IsPassed(level) ? Colour{0, 0, 1, 1}
		: Campaign::IsUnlocked(level)             ? Colour{0, 1, 0, 1}
										: Colour{1, 0, 0, 1};
	pulse = Shell::menus->Tint(highlight, {}, 2, Ease::soft_smooth, Repeat::ping_pong);
	title->words = title_shadow->words = LevelName(level);
	title->place_prop = title_shadow->place_prop = marker.number;
	title->location = {20, 24};
	title_shadow->location = {21, 23};
}

void levels::Select(int level)
{
	if(!built || !markers.contains(level))
		return;
	HighlightLevel(level);
	LookAt(level);
}

int levels::Under(Vec pixel) const
{
	const Vec at = ground->FromWorld(land.FromWindow(pixel));
	const int column = int(std::floor(at.x / CELL)) + 1, row = int(std::floor(at.y / CELL)) + 1;
	for(const auto &[level, marker] : markers)
		if(std::abs(marker.column - column) <= 1 && std::abs(marker.row - row) <= 3)
			return level;
	return 0;
}

void levels::OnPointerMoveEvent(double x, double y)
{
	const double half = Game::menuWidth / 2, now = land.FromWindow({x, y}).x - camera->location.x;
	if(held)
	{
		const double moved = *held - now;
		wanted = util::clamp(left_end + half, wanted + moved, right_end - half);
		dragged += std::abs(moved);
		held = now;
	}
	use_pointer = true;
	HighlightLevel(Under({x, y}));
}

// A press and release on the same place choose it, unless the map was pulled along.
void levels::OnMouseLeftEvent(bool pressed)
{
	constexpr double STILL = 8;
	const int level = Under(Input::pointer);
	if(pressed)
	{
		held = land.FromWindow(Input::pointer).x - camera->location.x;
		dragged = 0;
		pressed_level = level;
		return;
	}
	if(held && level && level == pressed_level && dragged < STILL)
		Choose(level);
	held.reset();
}

void levels::OnKeyboardEvent(int code, bool pressed)
{
	if(!pressed)
		return;
	use_pointer = false;
	if(util::in_table(code, {13, 32, 106, 107}))
	{
		if(selected)
			Choose(selected);
		return;
	}
	const int way = Sideways(code) + (code == 109) - (code == 110), next = (selected ? selected : 1) + way;
	if(way && markers.contains(next))
	{
		Audio::PlayMenuSound("button-hover", .5);
		Select(next);
	}
}

void levels::Choose(int level)
{
	constexpr int PAUSE = 4, REFUSING = 11; // steps; the lock's frame
	if(next_choose)
		return;
	if(!Campaign::IsUnlocked(level))
	{
		Audio::PlayMenuSound("injure", .5);
		markers.at(level).lock->frame = REFUSING;
		Shell::menus->After(.75)->OnEnd(*this, [this] { UpdateLevelMap(); });
		return;
	}
	Audio::PlayMenuSound("level-select", .5);
	have_selected = true;
	next_choose = level;
	next_choose_time = PAUSE;
}

void levels::StartLevel(int level)
{
	if(Game::shack && (!no_shack.contains(level) || Campaign::IsPassed(level)))
	{
		Shack.SetLevel(level);
		Menus::Show("shack");
	}
	else if(Menus::Hide())
	{
		Director::ClearToldStories();
		Engine::NewGame(level);
	}
}

// The pointer at the edge pushes the map along.
void levels::Step()
{
	constexpr double EDGE = 64, PACE = 5, LAG = .95;
	if(next_choose && --next_choose_time <= 0)
		return StartLevel(std::exchange(next_choose, 0));
	if(use_pointer && Game::cursorVisible && !held)
	{
		const int way = (Input::pointer.x > Game::screenWidth - EDGE) - (Input::pointer.x < EDGE);
		const double half = Game::menuWidth / 2;
		wanted = util::clamp(left_end + half, wanted + way * PACE, right_end - half);
	}
	camera->location.x = wanted + (camera->location.x - wanted) * LAG;
}
