/*
 * Lets the player pick a level on the island map with pointer or keys, and starts it or leads to
 * the shed. Input doesn't move the camera: Select and Scroll set `wanted`, and Step glides there,
 * while Enter jumps. A choice likewise waits in `next_choose` until Step hands it to StartLevel.
 * `selected` must be 0 or a key of LevelMap::markers, so SetQuadrant clears it before another
 * island is built. ShowPassed leaves a level in `passed`; Enter has it celebrated, and Step moves
 * on to the next level afterwards.
 */
#include "menus/levels.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/keys.h"
#include "engine/loading.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "junk/effects.h"
#include "menus/celebration.h"
#include "menus/level_map.h"
#include "menus/shack.h"
#include "platform/files.h"
#include "platform/input.h"
#include "platform/text.h"

#include <numeric>

using LevelMap::camera, LevelMap::markers;

levels Levels;

// The four islands.

static constexpr int ISLANDS = 4, LATER_LEVELS[ISLANDS - 1]{6, 4, 5}; // of the islands after the first

// Numbers run on from island to island. If the campaign's last level were 20, the islands would
// end at 20, 26, 30 and 35. The quadrant must be 1 to 4, since it bounds the range taken from the
// table.
int levels::LastLevel(int quadrant) const
{
	return std::accumulate(LATER_LEVELS, LATER_LEVELS + quadrant - 1, Campaign::LastLevel());
}
int levels::FirstLevel(int quadrant) const { return quadrant > 1 ? LastLevel(quadrant - 1) + 1 : 1; }

// 0: a level beyond them all.
int levels::QuadrantForLevel(int level) const
{
	for(int quadrant = 1; quadrant <= ISLANDS; ++quadrant)
		if(level >= 1 && level <= LastLevel(quadrant))
			return quadrant;
	return 0;
}

int levels::QuadrantRating(int quadrant) const
{
	const int first = FirstLevel(quadrant), last = LastLevel(quadrant);
	int sum = 0;
	for(const auto &[level, lock] : Campaign::locks)
		if(level >= first && level <= last)
			sum += lock.rating;
	// Levels without an entry in the locks add nothing but still count: a sum of 11 over six
	// levels gives 1.
	return sum / (last - first + 1);
}

// Names.

static std::map<std::string, std::string> LoadLevelNames()
{
	std::map<std::string, std::string> names;
	const std::string path = "lang/comics/Levels - " + Game::language + ".txt";
	log("Loading level names:\t" + path);
	const auto lines = Files::ReadLines(path);
	if(!lines)
		log("No level names found for this language:\t" + Game::language);
	// A line is split at its first equals sign, so a name may contain more of them. A later line
	// with the same key replaces the earlier one, and a missing file simply leaves no names.
	for(const std::string &line : lines.value_or(std::vector<std::string>{}))
		if(const std::size_t sign = line.find('='); sign != line.npos && !line.starts_with("---"))
			names[line.substr(0, sign)] = util::friendly_one_line_string(line.substr(sign + 1));
	return names;
}

std::string levels::LevelName(int level)
{
	static std::map<std::string, std::string> names; // by key
	static std::string language;
	// The new language is noted even when its file is missing, so the file isn't tried again at
	// every call.
	if(std::exchange(language, Game::language) != Game::language)
		names = LoadLevelNames();
	return util::value_or(names, Campaign::LevelKey(level), "");
}

// The screen.

static Layer black(Game::viewport), names(LevelMap::pane);
static TextRef title, title_shadow;
static double wanted; // where the camera goes

void levels::FirstRun()
{
	Engine::LoadResources();
	Resources::LoadBossSheet();
	Darken(black);
	LevelMap::Build(current_quadrant);
	for(const bool shadow : {true, false})
	{
		TextRef &text = shadow ? title_shadow : title;
		text = std::make_shared<Text>("", Resources::fonts["amiga"], 24, Rect::Around({500, 60}));
		text->colour = shadow ? Colour{0, 0, 0, 1} : Colour{.8, .8, .8, 1};
		text->location = shadow ? Vec(33, 23) : Vec(32, 24);
		names.Insert(text);
	}
	names.camera = camera;
	// Only the black layer is listed as sliding; the map's pane is made to follow it in the action
	// below.
	layers = {&black};
	side = Edge::right;
	LevelMap::MovePane(side * Menus::offscreen);
	Shell::menus->Each(
		*this,
		[this] {
			if(!visible)
				return;
			LevelMap::MovePane(black.base->location);
			LevelMap::moves->Advance();
			LevelMap::ShowFaces();
		},
		true);
}

void levels::OnLanguageChange()
{
	title->font = title_shadow->font = Resources::fonts["amiga"];
	// The level is the same as before, so without `true` HighlightLevel would return early and
	// keep the old words.
	HighlightLevel(selected, true);
}

void levels::SetQuadrant(int quadrant)
{
	constexpr int PAINTED = 2; // the last one of which there is a map
	if(quadrant == current_quadrant || quadrant < 1 || quadrant > PAINTED)
		return;
	current_quadrant = quadrant;
	selected = last_marker = 0;
	// Before the first run it is enough to remember the island, as FirstRun builds it.
	if(!built)
		return;
	Celebration::End();
	LevelMap::Build(quadrant);
}

void levels::GetRenderTables(std::vector<Layer *> &list)
{
	list.push_back(&black);
	LevelMap::GetRenderTables(list);
	list.push_back(&names);
}

// Keeps the camera within the land. A wide window may show more than there is of a small valley.
static double Bound(double x)
{
	const double half = Game::menuWidth / 2;
	// The lower limit comes first here, unlike in std::clamp. For land from 0 to 1000 and a menu
	// 640 wide, the camera stays between 320 and 680.
	return util::clamp(LevelMap::left_end + half, x, LevelMap::right_end - half);
}

void levels::Enter()
{
	Celebration::End();
	LevelMap::ShowProgress(current_quadrant);
	next_choose = 0;
	use_pointer = false;
	held.reset();
	if(!passed)
		passed = int(Game::ArgNumber("automate").value_or(0));
	const bool here = Engine::Stands() && markers.contains(*Engine::level);
	// A level to be celebrated comes first, then the one being played if it is on this island,
	// then the highest unlocked. If the result isn't on the map, the island's first level is
	// taken.
	const int level = passed ? passed : here ? *Engine::level : Campaign::HighestUnlockedLevel();
	Select(markers.contains(level) ? level : FirstLevel(current_quadrant));
	camera->location = {wanted, 0};
	if(passed)
		Celebration::Begin(passed);
	if(Game::ArgNumber("scene") == 1)
		Celebration::CarryOff();
	Audio::PlayMenuMusic("hehehe");
}

// A level goes on until the map covers it.
void levels::OnArrival()
{
	if(Engine::Running())
		Engine::Pause();
}

// The shed and the level itself lie below the map.
void levels::Hide(const std::string &next)
{
	Celebration::End();
	passed = 0;
	Resources::MouseCursorRot(0);
	side = next == "shack" || next == "none" ? Edge::above : Edge::right;
	if(next == "none")
		next_slide = .75;
	SlidingScreen::Hide(next);
}

void levels::Back(int) { Menus::Show(Menus::last_menu == "main" ? "main" : "quadrants"); }

void levels::ShowPassed(int level)
{
	passed = level;
	// A level beyond all islands gives 0, which SetQuadrant ignores, as it does islands without a
	// map.
	SetQuadrant(QuadrantForLevel(level));
	Menus::Queue("levels");
}

// The level's place shines: green when it can be played, blue when it is won, red when it is locked.
void levels::HighlightLevel(int level, bool anew)
{
	if(!built || (level == selected && !anew))
		return;
	selected = level;
	title->visible = title_shadow->visible = level && Game::story;
	LevelMap::Shine(level,
		Campaign::IsPassed(level)         ? Colour{0, 0, 1, 0}
			: Campaign::IsUnlocked(level) ? Colour{0, 1, 0, 0}
										  : Colour{1, 0, 0, 0});
	// Level 0 has no marker, and markers.at would throw; the title is hidden by now anyway.
	if(!level)
		return;
	title->words = title_shadow->words = LevelName(level);
	title->place_prop = title_shadow->place_prop = markers.at(level).number;
}

void levels::Select(int level)
{
	HighlightLevel(markers.contains(level) ? level : 0, true);
	if(selected)
		wanted = Bound(markers.at(level).x);
}

void levels::Scroll(double by) { wanted = Bound(wanted + by); }

void levels::OnPointerMoveEvent(double x, double y)
{
	constexpr double FINGER = 2.25;
	const double now = LevelMap::land.FromWindow({x, y}).x - camera->location.x;
	if(held)
	{
		// The map follows the pointer: from 100 to 80 the camera's goal moves by 20, or by 45
		// under a finger.
		Scroll((*held - now) * (Menus::finger ? FINGER : 1));
		pulled = true;
		held = now;
	}
	use_pointer = !Menus::finger;
	// Remembered before the highlight changes, so that the keys can go on from here once the
	// pointer is over empty land. Locked levels further on are cut back to the highest unlocked
	// one.
	if(selected)
		last_marker = std::min(selected, Campaign::HighestUnlockedLevel());
	HighlightLevel(LevelMap::Under({x, y}));
}

// A press and release on a level choose it, unless the map was pulled along.
void levels::OnMouseLeftEvent(bool pressed)
{
	if(pressed)
	{
		held = LevelMap::land.FromWindow(Input::pointer).x - camera->location.x;
		pulled = false;
		pressed_level = LevelMap::Under(Input::pointer);
		return;
	}
	// What counts is the level under the press, not under the release. A release without a press
	// since Enter does nothing, because `held` is empty.
	if(held && pressed_level && !pulled)
		Choose(pressed_level);
	held.reset();
}

void levels::OnKeyboardEvent(int code, bool pressed)
{
	if(!pressed)
		return;
	use_pointer = false;
	// 'n' and 'm' don't choose here, whatever Key::Confirms says of them; they go on to
	// Key::Sideways.
	if(Key::Confirms(code) && code != 'n' && code != 'm')
	{
		if(selected)
			Choose(selected);
	}
	else if(const int way = Key::Sideways(code))
		Browse(way);
}

// The keys go on from the level that was looked at last. Past the last level there is nothing to see until it is won.
void levels::Browse(int way)
{
	const int first = FirstLevel(current_quadrant), last = LastLevel(current_quadrant);
	const int next = selected ? selected + way : last_marker ? last_marker : first;
	// A key pressed during the celebration keeps Step from selecting the next level by itself when
	// it is over.
	passed = 0;
	if(next > last && !Campaign::IsPassed(last))
		return HighlightLevel(0);
	if(selected && next >= first && next <= last)
		Audio::PlayMenuSound("button-hover");
	Select(std::clamp(next, first, last));
}

// Whether the level is reached by way of the shed: only where there is something to choose.
static bool ToTheShed(int level)
{
	return Game::shack && (!Record.no_shack.Of(Campaign::LevelData(level)) || Campaign::IsPassed(level));
}

void levels::Choose(int level)
{
	constexpr int PAUSE = 4; // steps
	if(next_choose)
		return;
	if(!Campaign::IsUnlocked(level))
		return Refuse(level);
	Audio::PlayMenuSound("level-select");
	have_selected = true;
	// Also bars further choices until Step has counted the pause down and cleared it.
	next_choose = level;
	next_choose_time = PAUSE;
	if(!ToTheShed(level) && Game::phone && Effects::Plain())
		Menus::TellLoading();
}

void levels::Refuse(int level)
{
	constexpr int CLOSED = 10, REFUSING = 11; // frames
	constexpr double LARGER = 1.75;
	const double large = 1.5 * LevelMap::Sign();
	Audio::PlayMenuSound("injure");
	const PropRef &lock = markers.at(level).lock;
	// The frame doubles as a flag: while the lock is still swelling, another try is heard but
	// starts no second action. On a screen that isn't small it grows from .375 to about .656 and
	// then snaps back.
	if(lock->frame == REFUSING)
		return;
	lock->frame = REFUSING;
	LevelMap::moves->Scale(lock, Vec(large, large) * LARGER, .5, Ease::ease_in)->OnEnd(*this, [lock, large] {
		lock->frame = CLOSED;
		lock->scale = {large, large};
	});
}

void levels::StartLevel(int level)
{
	if(ToTheShed(level))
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

void levels::Step()
{
	constexpr double EDGE = 64, PACE = 5, LAG = .975;
	// Cleared before StartLevel runs, so that a level can be chosen again later, even if
	// Menus::Hide refuses.
	if(next_choose && --next_choose_time <= 0)
		return StartLevel(std::exchange(next_choose, 0));

	// The pointer at the edge pushes the map along, and points there.
	int way = 0;
	if(use_pointer && Game::cursorVisible && !held)
	{
		const double x = LevelMap::land.FromWindow(Input::pointer).x - camera->location.x;
		// With a menu 640 wide, x above 256 gives 1, below -256 gives -1, and between them 0.
		way = (x > Game::menuWidth / 2 - EDGE) - (x < EDGE - Game::menuWidth / 2);
		Scroll(way * PACE);
	}
	Resources::MouseCursorRot(way ? way > 0 ? 225 : 45 : 135);
	// Each step leaves 97.5% of the distance: 100 units become 97.5, then about 95.
	camera->location.x = Bound(wanted + (camera->location.x - wanted) * LAG); // the window may have grown

	Celebration::Step();
	// `passed` is cleared in any case, but the next level is selected only if it is unlocked, on
	// this island, and the pointer isn't in use.
	if(passed && Celebration::Over())
		if(const int next = std::exchange(passed, 0) + 1;
			!use_pointer && Campaign::IsUnlocked(next) && markers.contains(next))
			Select(next);
}
