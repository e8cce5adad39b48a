/*
 * Writes the score of a level on a board, line by line, and then lets the player go on. Enter
 * resets the counters and calls BuildLines, which turns Director::scores into sorted lines with
 * their signs and empty texts. Step then calls Write, which takes the line at `current` through
 * the stages begin, count and end, while MoveTillwick animates him. When `current` passes the last
 * line, he climbs down and, with Steam present, steam_note times the note about the submission.
 */
#include "menus/chalkboard.h"

#include "engine/audio.h"
#include "engine/dialog.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/keys.h"
#include "engine/loading.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/steam.h"
#include "engine/util.h"
#include "engine/words.h"
#include "heart/sheeple.h"
#include "menus/end.h"
#include "menus/levels.h"
#include "platform/chance.h"

#include <algorithm>
#include <fmt/core.h>

chalkboard Chalkboard;

static constexpr Colour CHALK{.6, .6, .6, 1};
constexpr double FONT = 192, GLYPH = 30; // size of its letters; where a line's sign stands

static Layer black(Game::viewport), board(Game::menu_viewport);
static Resources::SpritePack pack;
static PropRef crates, lamp, granny, granny_flipped, tillwick, steam_icon;
static TextRef header, total, steam_text;

static PropRef Put(const std::string &frame, double priority)
{
	const PropRef prop = std::make_shared<Prop>();
	pack.Show(prop, frame);
	prop->priority = priority;
	board.Insert(prop);
	return prop;
}

static TextRef Chalk(Vec at, double size, Align across, double priority = 100)
{
	constexpr double WIDTH = 600, HEIGHT = 30;
	// `at` is the edge the words cling to: aligned right, the box runs from -600 to 0, so they end
	// at `at`.
	const double left = across == Align::left ? 0 : across == Align::right ? -WIDTH : -WIDTH / 2;
	const TextRef text = std::make_shared<Text>(
		"", Resources::fonts["amiga"], FONT * size, Rect{left, -HEIGHT / 2, left + WIDTH, HEIGHT / 2}, across);
	text->dpi = 72; // so a line is just as wide as its column
	text->location = at;
	text->colour = CHALK;
	text->priority = priority;
	board.Insert(text);
	return text;
}

void chalkboard::FirstRun()
{
	const Vec next{270, -140};
	constexpr double BUTTON = 64, FRONT = 200'000;
	Engine::LoadResources();
	// The pack must be there before the first Put, which takes its pictures from it.
	pack = Resources::LoadSpriteLibs("art/menu/chalk-menu");
	layers = {&black, &board};
	Darken(black);

	Put("chalk-board.png", 1);
	crates = Put("chalkboard-crates.png", 100'000);
	granny = Put("chalkboard-granny.png", 1000);
	granny_flipped = Put("chalkboard-granny-flip.png", 1000);
	lamp = Put("chalkboard-lamp.png", 1000);
	tillwick = Resources::Picture(board, "chalkboard-tillwick.png", {.priority = 10'000});
	header = Chalk({0, 112}, .1, Align::centre);
	total = Chalk({}, .125, Align::left);

	steam_icon = Resources::TextureToProp("art/menu/steam-icon.png", &board, FRONT);
	steam_icon->scale = {2, 2};
	steam_icon->location = {-290, -150};
	steam_text = Chalk({-265, -150}, .1, Align::left, FRONT);

	MenuButton button{"next", Put("", FRONT), Put("", FRONT), {}};
	button.plain->deck = Resources::buttons["play-square"];
	button.hover->deck = Resources::buttons["play-square-press"];
	button.plain->location = button.hover->location = next;
	button.place = Rect::Around({BUTTON, BUTTON}, next);
	buttons = {button};
	no_back_button = true;
}

// On harder difficulties a lamp and Granny stand beside the board.
void chalkboard::Enter()
{
	const bool flipped = Chance::OneIn(2);
	// One toss decides for both: it picks which of the two pictures of Granny shows and which way
	// the lamp faces.
	granny->visible = Engine::difficulty >= Game::HARD && !flipped;
	granny_flipped->visible = Engine::difficulty >= Game::HARD && flipped;
	lamp->visible = Engine::difficulty > Game::EASY;
	lamp->scale.x = flipped ? -1 : 1;
	crates->scale.x = Chance::Sign();

	first_button.clear();
	side = Edge::right;
	const std::string name = Levels.LevelName(*Engine::level);
	for(const TextRef &each : {header, total, steam_text})
		each->font = Resources::fonts["amiga"];
	header->words = fmt::format(" {} {}{}", Words::Translate("LEVEL"), *Engine::level, name.empty() ? "" : ": " + name);
	step = next_write = next_chalk = draw_timer = scribble = 0;
	current = 0;
	stage = Stage::begin;
	steam_note.reset();
	steam_icon->visible = steam_text->visible = false;
	BuildLines();
	total->words = "0";
	tillwick->frame = 1;
	// This comes after BuildLines, since the number of lines decides: above 8 they no longer fit
	// one column, and he starts further left.
	tillwick->location = {lines.size() > 8 ? -180. : -120., -60};
	if(Steam::Present())
	{
		const int score = Director::total_score.value_or(0);
		log(fmt::format("Submitting Steam Leaderboard score:\t{}\t{}", *Engine::level, score));
		Steam::SubmitScore(fmt::format("Level {} - Best Score", *Engine::level), score);
	}
	Audio::PlayMenuMusic("envoy-intro");
}

// It comes from the right and leaves to the left.
void chalkboard::Hide(const std::string &next)
{
	side = Edge::left;
	SlidingScreen::Hide(next);
}

// The sign before a line: a face, a drone, or what the line is about.
static PropRef Glyph(const std::string &key, const Director::ScoreRow &row)
{
	struct Look
	{
		const char *picture;
		int frame;
		double scale;
	};
	static const std::map<std::string, Look> looks{{"time", {"time.png", 1, .4}},
		{"difficulty", {"ratings.png", 8, .15}}, {"boss-circle", {"circle-boss-glyphs.png", 1, .5}},
		{"tillwick-death", {"dialog-icons.png", Dialog::Icon("tillwick"), .4}},
		{"drones-circle", {"drone-circle-red.png", 8, .4}}, {"drones-square", {"drone-square-blue.png", 8, .4}},
		{"drones-triangle", {"drone-triangle-yellow.png", 8, .4}}};
	constexpr int SOMEBODY = 26;

	const PropRef prop = std::make_shared<Prop>();
	prop->priority = 100;
	if(row.category == "sheeple")
	{
		// A kind with no heads of its own gets face 26.
		const auto *faces = util::find_in(Sheeple::heads, row.kind);
		Resources::SpriteTexture(prop, "sheeple-faces.png");
		prop->frame = faces ? util::random_set(*faces) : SOMEBODY;
		prop->scale = {.6, .6};
	}
	else if(util::in_table(row.category, {"symbol", "item"}))
	{
		Resources::ItemTexture(prop, row.kind);
		prop->scale = {.8, .8};
	}
	else if(row.category == "poster")
	{
		const int forbidden = Dialog::Icon("yuck-" + row.kind);
		Resources::SpriteTexture(prop, "dialog-icons.png");
		// Icon number 0 counts as none, so a poster without a forbidding icon shows the plain one.
		prop->frame = forbidden ? forbidden : Dialog::Icon(row.kind);
		prop->scale = {.4, .4};
	}
	else if(const auto look = looks.find(key); look != looks.end())
	{
		// Looked up by key, not category, since the drones differ by shape. A row that fits none
		// of these cases gets a prop without a picture.
		const auto &[picture, frame, scale] = look->second;
		prop->frame = frame;
		prop->scale = {scale, scale};
		Resources::SpriteTexture(prop, picture);
	}
	return prop;
}

// First how hard it was and who was fed, last what cost points.
void chalkboard::BuildLines()
{
	static const std::map<std::string, int> groups{{"difficulty", 1}, {"sheeple", 2}, {"drones", 3}, {"poster", 4},
		{"item", 5}, {"symbol", 7}, {"time", 8}, {"tillwick", 9}};
	constexpr int OTHERS = 6;
	for(const Line &each : lines)
	{
		board.Remove(each.glyph);
		board.Remove(each.text);
		board.Remove(each.sum);
	}
	lines.clear();
	for(const auto &[key, row] : Director::scores)
		lines.push_back({row, Glyph(key, row), nullptr, nullptr});
	const auto group = [](const Line &line) { return util::value_or(groups, line.row.category, OTHERS); };
	// Stable, so rows of one group keep the order of Director::scores. Categories without a group
	// of their own stand between items and symbols.
	std::ranges::stable_sort(lines, {}, group);

	// In columns. The more lines, the longer they are.
	const int count = int(lines.size()), high = count > 14 ? 10 : 8;
	const bool one = count <= high;
	const double left = one ? -80 : -170;
	for(int i = 0; i < count; ++i)
	{
		const Vec at{left + 170 * (i / high), 70 - 12 * (i % high)};
		lines[i].text = Chalk(at + Vec(106, 0), .06, Align::right);
		lines[i].sum = Chalk(at + Vec(150, 0), .06, Align::right);
		lines[i].glyph->location = at + Vec(GLYPH, 0);
	}
	total->location = one ? Vec{108, -14} : Vec{85, -62}; // beside Tillwick, or where he leaves from
}

// Adds what is written so far, not the final sums, so the total moves along with the lines.
int chalkboard::Total() const
{
	int sum = 0;
	for(const Line &each : lines)
		sum += each.total;
	return sum;
}

void chalkboard::Step()
{
	++step;
	if(Steam::Present())
		Steam::RunCallbacks();
	if(step > next_write && current < lines.size())
		Write();
	MoveTillwick();
	if(steam_note)
		ShowSteamInfo();
}

void chalkboard::Write()
{
	constexpr int FIRST = 122, PAUSE = 10, NOTE_AFTER = 384;
	// The least gap; the stages below lengthen it. As Step wants more than next_write, Write runs
	// on every other step at most.
	next_write = step + 1;
	if(step < FIRST)
		return;
	Line &line = lines[current];
	// Takes back the offset that BuildLines gave the sign, which leads to the start of the line.
	const Vec at = line.glyph->location - Vec(GLYPH, 0);
	if(stage == Stage::begin)
	{
		board.Insert(line.glyph);
		stage = Stage::count;
		next_write = step + PAUSE;
		Scribble(at);
	}
	else if(stage == Stage::count)
	{
		// Small counts go slowly and large ones fast: up to 30 there is a stroke every 9 steps, up
		// to 49 every 5, from 50 on every 2.
		next_write = step + (line.row.count >= 50 ? 1 : line.row.count > 30 ? 4 : 8);
		if(CountOn(line))
			stage = Stage::end;
		total->words = std::to_string(Total());
		Scribble(at);
	}
	else
	{
		stage = Stage::begin;
		scribble = 0;
		if(++current < lines.size())
			return;
		// From -128 it takes 136 steps to reach 8, so he rests a while before he climbs.
		draw_timer = -128;
		if(!Steam::Present())
			return;
		if(Engine::difficulty >= Game::HARD)
		{
			log(fmt::format("Submitting Steam Leaderboard time:\t{}", *Engine::level));
			Steam::SubmitScore(
				fmt::format("Level {} - Fastest Time (Hard)", *Engine::level), Director::total_time.value_or(0));
		}
		// Negative, so the note waits 384 steps before ShowSteamInfo shows it.
		steam_note = -NOTE_AFTER;
	}
}

// Large numbers go in leaps. True: the whole row is written.
bool chalkboard::CountOn(Line &line)
{
	static constexpr std::pair<int, int> leaps[] = {{1000, 14}, {500, 6}, {200, 4}, {100, 2}, {0, 1}};
	const auto &[category, kind, count, points, sum] = line.row;
	const bool bonus = points < 0 && count == 0; // what would have cost points never happened
	// A count of 250 goes up by 4, so after 62 calls it is 248, and the 63rd passes 250 and is cut
	// back. The last entry catches counts from 0 up, so a count mustn't be negative.
	line.count += std::ranges::find_if(leaps, [&](const auto &each) { return count >= each.first; })->second;
	const bool all = line.count >= count;
	if(all)
		line.count = count;
	// The finished line takes its sum from the row; until then it is reckoned from the points.
	line.total = all || bonus ? sum : points * line.count;

	const std::string amount = category == "time" ? util::seconds_to_string(line.count) : std::to_string(line.count);
	line.text->words = bonus ? Words::Translate("BONUS") + " =" : fmt::format("{} x {} =", amount, std::abs(points));
	line.sum->words = (bonus && sum > 0 ? "+" : "") + std::to_string(line.total);
	return all;
}

// Tillwick walks along the line as he writes it.
void chalkboard::Scribble(Vec at)
{
	constexpr int LONGEST = 12, PACE = 8, ARM = 118;
	// Twelve calls take him 96 along the line, where he stays until Write sets scribble back to 0.
	scribble = std::min(scribble + 1, LONGEST);
	tillwick->location = at + Vec(PACE * scribble, -ARM);
	if(step <= next_chalk)
		return;
	Audio::PlayMenuSound(Chance::OneIn(2) ? "chalk1" : "chalk2");
	next_chalk = step + Chance::Whole(14, 36);
}

// When all is written, Tillwick climbs down.
void chalkboard::MoveTillwick()
{
	constexpr int FRAME = 8, LAST_FRAME = 14, RUNG = 3;
	const bool writes = current < lines.size();
	// A bool counts as 1: he moves every 9 steps while he writes and every 8 on his way down.
	if(++draw_timer < FRAME + writes)
		return;
	draw_timer = 0;
	// While he writes, the frames run up to 14 and then swing between 13 and 14.
	if(!writes)
		tillwick->location.y -= RUNG;
	else if(++tillwick->frame > LAST_FRAME)
		tillwick->frame = LAST_FRAME - 1;
}

// The note of the store comes a while after the last line, stays and fades.
void chalkboard::ShowSteamInfo()
{
	constexpr int WHOLE = 384, FADE = 128;
	const int shown = ++*steam_note;
	if(shown < 0)
		return;
	// Whole until 384, then down to 0 over 128: at 448 it is .5.
	const double left = std::clamp(double(WHOLE + FADE - shown) / FADE, 0., 1.);
	const bool english = Game::language == "English";
	// In other languages the icon appears without the text; it doesn't fade, since its colour
	// follows `left` only in English.
	steam_icon->visible = left > 0 || !english;
	steam_text->visible = left > 0 && english;
	steam_text->words = Engine::difficulty >= Game::HARD ? "SCORE AND TIME SUBMITTED TO\nSTEAM LEADERBOARDS"
														 : "SCORE SUBMITTED TO\nSTEAM LEADERBOARDS";
	steam_text->colour = {.75 * left, .75 * left, .75 * left, left};
	if(english)
		steam_icon->colour = {left, left, left, left};
}

bool chalkboard::DoAction(const std::string &)
{
	End.GoOn();
	return true;
}

void chalkboard::Back(int) { End.GoOn(); }

// Any key that presses a button leads on, whether the button is chosen or not.
void chalkboard::OnKeyboardEvent(int code, bool pressed)
{
	if(pressed && Key::Confirms(code))
		End.GoOn();
}
