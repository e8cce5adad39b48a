/*
 * Lets the player choose among fifteen comic pages and open those that have been found in the
 * comic screen. FirstRun builds the page buttons in three rows, a large preview, a time line and
 * scraps of paper; Enter then renews what may have changed since, the captions and which pages
 * count as found. Choosing a button updates preview, title and time line, while pressing it hands
 * the page number to Comic and shows that screen. Step only moves the scraps.
 */
#include "engine/audio.h"
#include "engine/campaign/progress.h"
#include "engine/engine.h"
#include "engine/loading.h"
#include "engine/resources.h"
#include "menus/comic.h"
#include "platform/chance.h"

comic_pages Pages;

static constexpr int PAGES = 15;
// The pages in the order in which their story happened.
static constexpr int story_order[PAGES]{2, 1, 3, 4, 14, 15, 13, 5, 6, 7, 8, 9, 10, 11, 12};
static constexpr Vec PREVIEW{185, 62};
static constexpr double TIME_LINE = -147;
static constexpr Colour HALF{.5, .5, .5, 1};

// Button names are "page" and a number, so "page12" gives 12. The empty name, with nothing chosen,
// gives 0.
static int PageOf(const std::string &button) { return button.empty() ? 0 : std::stoi(button.substr(4)); }

static bool Found(int page)
{
	return (page <= Campaign::COMIC_PAGES && Campaign::comics.contains(page)) || page <= Game::expose_pages.value_or(0);
}

void comic_pages::FirstRun()
{
	constexpr double ACROSS = 70, DOWN = 90, UPPERMOST = 112, WIDE = 60, HIGH = 80, NUMBER = 41, SMALLER = .8;
	constexpr int SCRAPS = 32;
	Engine::LoadResources();
	layers = {&night, &behind, &layer};
	Darken(night);

	std::vector<std::vector<std::string>> rows;
	int page = 0;
	// These lengths must add up to PAGES. The columns start at x = -245, so the two upper rows
	// reach no further than -35 and leave the right side free for the preview.
	for(const int length : {3, 4, 8})
	{
		const double y = UPPERMOST - DOWN * double(rows.size());
		rows.emplace_back();
		for(int column = 0; column < length; ++column)
		{
			const std::string name = "page" + std::to_string(++page);
			const Vec at{(column - 3.5) * ACROSS, y};
			const double turn = Chance::Whole(-5, 40) + (Chance::OneIn(2) ? 180 : 0);
			buttons.push_back({name, Place(nullptr, at, 1), Place(nullptr, at, 2), Rect::Around({WIDE, HIGH}, at),
				"page-flip", "page-flip"});
			buttons.back().plain->scale = {SMALLER, SMALLER};
			buttons.back().plain->rotation = buttons.back().hover->rotation = turn;
			const TextRef number =
				std::make_shared<Text>(std::to_string(page), Resources::fonts["bitmap"], 16, Rect::Around({WIDE, 20}));
			number->location = at - Vec(0, NUMBER);
			number->priority = 3;
			layer.Insert(number);
			rows.back().push_back(name);
		}
	}
	Grid(rows, true);

	preview = Place(nullptr, PREVIEW, 20);
	title = WriteLines("", PREVIEW + Vec(0, 85), 24, {300, 40}, Align::centre, "amiga");
	AddTimeLine();

	const Vec half = Vec(Game::menuWidth, Game::menuHeight) * .5;
	for(int i = 0; i < SCRAPS; ++i)
	{
		Scrap scrap{std::make_shared<Prop>(), Chance::Whole(0, 6), Chance::Whole(6, 12), Chance::Sign(), {0, 8}};
		Resources::SpriteTexture(scrap.prop, "comic-wind.png");
		const double grey = Chance::Whole(2, 6) * .15, x = Chance::Real(half.x / 3, half.x * 2 / 3);
		scrap.prop->colour = {grey, grey, grey, 1};
		scrap.prop->location = {x, Chance::Real(half.y / 3, half.y)};
		Turn(scrap);
		behind.Insert(scrap.prop);
		scraps.push_back(scrap);
	}
}

// Each page has its place in the story.
void comic_pages::AddTimeLine()
{
	constexpr double APART = 31;
	const auto add = [this](const std::string &picture, double place, double priority) {
		// Place 8 is the middle, so place 1 comes to x = -217 and place 15 to 217. Fractional
		// places such as 4.5 put a divider between two pages.
		const PropRef prop = Place(nullptr, {(place - (PAGES + 1) / 2.) * APART, TIME_LINE}, priority);
		Resources::SpriteTexture(prop, picture);
		prop->colour = HALF;
		return prop;
	};
	for(int place = 1; place <= PAGES; ++place)
	{
		const int page = story_order[place - 1];
		// The key is the page, not its place in the story, as OnChoose looks it up by page: page
		// 14 lights up the fifth part.
		const PropRef &part = places[page] = add("middle-" + std::to_string(Chance::Whole(1, 3)) + ".png", place, 5);
		const TextRef number =
			std::make_shared<Text>(std::to_string(page), Resources::fonts["bitmap"], 16, Rect::Around({APART, 20}));
		number->location = part->location - Vec(0, 16);
		number->colour_prop = part;
		number->priority = 6;
		layer.Insert(number);
	}
	add("left-cap.png", .4, 7);
	add("right-cap.png", PAGES + .6, 7);
	for(const int after : {0, 4, 7, 11, 15})
		add("divider-big.png", after + .5, 8);
}

void comic_pages::Enter()
{
	Comic.LoadCaptions();
	// The pictures are chosen on entering, not in FirstRun, because pages can be found between two
	// visits.
	for(MenuButton &each : buttons)
	{
		const bool found = Found(PageOf(each.name));
		each.plain->deck = Resources::buttons[found ? "page" : "page-missing"];
		each.hover->deck = Resources::buttons[found ? "page-press" : "page-missing-select"];
	}
	first_button = last_button;
}

void comic_pages::Hide(const std::string &next)
{
	side = next == "main" ? Edge::above : Edge::below;
	Form::Hide(next);
}

void comic_pages::OnChoose()
{
	constexpr double LARGER = 1.25;
	const int page = PageOf(chosen);
	if(!page)
		return;
	const bool found = Found(page), named = found && Comic.titles.contains(page);
	preview->rotation = Chance::Whole(-10, 10);
	preview->scale = {LARGER, LARGER};
	if(!found)
		Resources::SpriteTexture(preview, "question-mark.png");
	else
		Comic.ShowThumb(preview, page);
	title->words =
		Game::story && Comic.have_captions ? std::to_string(page) + " - " + (named ? Comic.titles[page] : "???") : "";
	for(const auto &[each, place] : places)
		place->colour = each == page ? Colour() : HALF;
}

void comic_pages::Back(int) { Menus::Show("main"); }

bool comic_pages::DoAction(const std::string &button)
{
	constexpr int PAUSE = 2; // steps
	last_button = button;
	// The number is taken now, but Found is asked only after the pause. A missing page gives just
	// a sound. back_menu has to be set too: after ReadComic it can still be "game", and
	// Menus::HidesWorld would then count the level as visible.
	Soon(PAUSE, [page = PageOf(button)] {
		if(!Found(page))
			return Audio::PlayMenuSound("injure");
		Comic.page = page;
		Comic.back_menu = "pages";
		Menus::Show("comic");
	});
	return true;
}

// Scraps of paper in the wind: they sink in curves, and now and then a gust lifts them.

void comic_pages::Turn(Scrap &scrap)
{
	scrap.prop->frame = Chance::Whole(1, 6);
	const double across = Chance::Sign();
	scrap.prop->scale = {across, Chance::Sign()};
}

void comic_pages::Blow(Scrap &scrap)
{
	constexpr double RIM = 12;
	const Vec half = Vec(Game::menuWidth, Game::menuHeight) * .5;
	Vec &at = scrap.prop->location, &way = scrap.way;
	scrap.rest = Chance::Whole(6, 12);
	// way.y counts downwards. After a gust of 8 it is cut to 3 and then drops by 1 a move, so
	// eight moves go down by 8, 3, 2, 1 and 0 and up by 1, 2 and 3, while the sideways pace grows
	// from 0 over 2 and 4 to 6.
	at += {way.x, -way.y};
	way = {std::clamp(way.x + 2 * scrap.side, -6., 6.), std::clamp(way.y - 1, -10., 3.)};
	if(at.y < -half.y - RIM)
		at.y = half.y + RIM;
	if(--scrap.moves > 0)
		return;
	scrap.moves = Chance::Whole(4, 8);
	way = {0, Chance::Whole(4, 12)};
	scrap.side = at.x > half.x ? -1 : at.x < -half.x ? 1 : Chance::Sign();
	Turn(scrap);
}

void comic_pages::Step()
{
	for(Scrap &each : scraps)
		if(--each.rest <= 0)
			Blow(each);
}
