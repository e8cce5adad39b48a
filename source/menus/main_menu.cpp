#include "menus/main_menu.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/loading.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "engine/words.h"
#include "junk/effects.h"
#include "menus/cutframe.h"
#include "menus/end.h"
#include "menus/levels.h"
#include "menus/quadrants.h"
#include "menus/settings.h"
#include "menus/shack.h"
#include "menus/table_lights.h"
#include "platform/chance.h"
#include "platform/text.h"

#include <algorithm>

main_menu Main;

static constexpr Vec BOARDS{640, 360};

static Layer backdrop(Game::viewport), wood(Game::viewport), scenery(Game::panel_viewport), pick(Game::panel_viewport);
static Resources::SpritePack pack;
static PropRef table, window, island, logo; // `window`: the boards grow with it
static TextRef title, episode;              // in place of the logo in other languages

static bool IsRound(const std::string &button) { return util::in_table(button, {"play", "settings", "info", "quit"}); }

static bool StartsAgain() { return Settings.NewDifficulty() || Effects::require_restart; }

static void ShowRound(const MenuButton &button, bool pressed = false)
{
	const std::string name = button.name == "play" && StartsAgain() ? "retry" : button.name;
	pack.Show(button.plain, name + (pressed ? "-in.png" : ".png"));
	pack.Show(button.hover, name + (pressed ? "-in.png" : "-hover.png"));
}

static TextRef WriteTitle(const char *key, Vec at, double size)
{
	const TextRef text =
		std::make_shared<Text>(Words::Translate(key), Resources::fonts["amiga"], size, Rect::Around({400, 40}));
	text->location = at;
	text->priority = 10'000;
	scenery.Insert(text);
	return text;
}

void main_menu::FirstRun()
{
	const auto show = [](Layer &layer, const char *frame, double priority) {
		return ShowFrame(layer, pack, frame, priority, table);
	};
	Engine::LoadResources();
	pack = Resources::LoadSpriteLibs("art/menu/main-menu");
	table = std::make_shared<Prop>();
	table->location = {-200, 100};
	layers = {&wood, &scenery, &pick};
	window = std::make_shared<Prop>();
	const PropRef boards = std::make_shared<Prop>(*table);
	boards->parent = window;
	ShowFrame(wood, pack, "table.png", 100, boards);
	show(backdrop, "table.png", 100)->colour = {.5, .5, .5, 1};
	const std::pair<const char *, double> still[] = {{"path.png", 110}, {"shadows.png", 150},
		{"shadows-items.png", 150}, {"globe-base.png", 200}, {"globe-back.png", 210}, {"globe-glass.png", 280}};
	for(const auto &[frame, priority] : still)
		show(scenery, frame, priority);
	island = show(scenery, "globe-island-1.png", 240);
	island->location.y -= 2;
	Shell::menus->MoveBy(island, {0, 6}, 5, Ease::soft_smooth, Repeat::ping_pong);
	logo = show(scenery, "vkt-iso-logo.png", 12000);
	title = WriteTitle("VKT", Game::mobile ? Vec(4, 94) : Vec(0, 142), Game::mobile ? 24 : 60);
	episode = WriteTitle("S1", Game::mobile ? Vec(4, 84) : Vec(0, 116), Game::mobile ? 15 : 34);
	if(Game::mobile) // the table fills more of a small screen
	{
		scenery.camera = pick.camera = std::make_shared<Prop>();
		pick.camera->location = {0, -24};
		pick.camera->scale = {.7, .7};
	}
	TableLights::Build(pack, scenery, pick, table);
	Shell::menus->Each(*this, [this] {
		if(visible)
			TableLights::Step();
	});

	struct Plan
	{
		const char *name, *plain, *hover;
		double priority;
		Vec size, offset;
		const char *hover_sound, *click_sound;
	};
	static const Plan plans[] = {
		{"quadrants", "globe-sides.png", "ball-hover.png", 270, {100, 80}, {0, 14}, "worldmap2", "globe-select"},
		{"levels", "map.png", "map-hover.png", 200, {80, 40}, {-20, 0}, "map-scribble", "map-scribble"},
		{"comic", "comics.png", "comic-hover.png", 200, {100, 50}, {}, "page-flip", "page-flip"},
		{"shack", "shack.png", "shack-hover.png", 220, {90, 80}, {}, "shack", "shack"},
		{"play", "play.png", "play-hover.png", 500, {52, 52}, {}, "button-hover", "button-press"},
		{"settings", "settings.png", "settings-hover.png", 500, {52, 52}, {}, "button-hover", "button-press"},
		{"info", "info.png", "info-hover.png", 500, {52, 52}, {}, "button-hover", "button-press"},
		{"quit", "quit.png", "quit-hover.png", 500, {52, 52}, {}, "button-hover", "quit-main"}};
	for(const Plan &each : plans)
	{
		const PropRef plain = show(pick, each.plain, each.priority), hover = show(pick, each.hover, each.priority);
		const Vec at = plain->ToWorld(plain->Bounds().Centre()) + each.offset;
		buttons.push_back({each.name, plain, hover, Rect::Around(each.size, at), each.hover_sound, each.click_sound});
		buttons.back().grow = 1; // its other look is larger already
		if(IsRound(each.name))
			buttons.back().circles = {Vec()};
	}
	first_button = home = "play";
	no_back_button = true;
	side = Edge::left;
	ways = {{"quadrants", {"levels", "quit", "play", "comic"}}, {"levels", {"comic", "quadrants", "info", "shack"}},
		{"comic", {"shack", "levels", "quadrants", "settings"}}, {"shack", {"play", "comic", "levels", "quit"}},
		{"play", {"settings", "shack", "comic", "quadrants"}}, {"settings", {"info", "play", "comic", "quadrants"}},
		{"info", {"quit", "settings", "shack", "levels"}}, {"quit", {"quadrants", "info", "shack", "levels"}}};
}

// Only what leads somewhere can be pressed.
void main_menu::Enter()
{
	const int reached = Campaign::HighestUnlockedLevel();
	const bool shed = (reached >= 3 && Levels.have_selected) || Engine::level > 3 || Shack.has_shown;
	for(MenuButton &each : buttons)
	{
		Enable(each,
			util::in_table(each.name, {"quadrants", "settings", "info"}) || (each.name == "play" && Engine::Stands())
				|| (each.name == "quit" && !Game::ios) || (each.name == "levels" && reached > 1)
				|| (each.name == "shack" && shed)
				|| (each.name == "comic" && (!Campaign::comics.empty() || Game::expose_pages)));
		if(IsRound(each.name))
			ShowRound(each);
	}
	if(!Find(first_button)->enabled) // until there is a level to go on with, the globe leads into the game
		first_button = "quadrants";
	pack.Show(logo, Chance::OneIn(2) ? "vkt-iso-logo.png" : "kt-iso-logo.png");
	pack.Show(island, "globe-island-" + std::to_string(std::max(1, Quadrants.current_quadrant)) + ".png");
	OnLanguageChange();
	static bool before = false;
	if(!std::exchange(before, true) && !Engine::Stands() && !Game::first_run)
		Audio::PlayMenuMusic("hehehe");
}

// The first time the table grows out of nothing. Where that would stutter, it is simply there behind the title.
void main_menu::Show()
{
	constexpr int PAUSE = 5, LONG_PAUSE = 41;
	static bool before = false;
	const bool slow = Game::mobile && !Game::phone && Menus::last_menu == "splash";
	pause = slow ? LONG_PAUSE : PAUSE;
	if(slow)
		next_slide = 0;
	SlidingScreen::Show();
	TableLights::Point(chosen, false); // nobody points at anything yet
	if(std::exchange(before, true) || slow || Menus::NoTransition())
		return;
	for(Layer *each : layers)
		each->base->scale = {0, 0};
	Shell::menus->After(pause * Action::STEP)->OnEnd(*this, [this] {
		for(Layer *each : layers)
			Shell::menus->Scale(each->base, {1, 1}, SlideTime());
	});
}

void main_menu::Hide(const std::string &next)
{
	side = util::in_table(next, {"settings", "info"}) ? Edge::below : Edge::left;
	if(next == "none") // anywhere but to the right
		side = {Chance::Whole(-1, 0), Chance::Whole(-1, 1)};
	if(side == Vec())
		side = Edge::left;
	SlidingScreen::Hide(next);
}

void main_menu::OnLanguageChange()
{
	const bool english = util::in_table(Game::language, {"English", "None"});
	logo->visible = Engine::Stands() && english && Game::desktop;
	title->visible = episode->visible = !english;
	title->font = episode->font = Resources::fonts["amiga"];
	title->words = Words::Translate("VKT");
	episode->words = Words::Translate("S1");
	title->scale = episode->scale = {1, 1};
	Resources::PaintWord(title, "VKT", .2);
	Resources::PaintWord(episode, "S1", .2);
}

// With a pointer the table lies there as it is, until something on it is found. Otherwise it shows what a key would press.
void main_menu::OnArrival()
{
	if(Game::cursorVisible || Game::mobile)
		Leave();
	else
		TableLights::Point(chosen, true);
}

// On phones and tablets only these are heard when they are chosen, and none as the table comes.
void main_menu::OnLight(const MenuButton &button, bool lit)
{
	static const std::map<std::string, const char *> sounds{
		{"comic", "page-flip"}, {"quadrants", "globe-select"}, {"levels", "scribble-3"}, {"shack", "shack"}};
	TableLights::Point(button.name, lit);
	if(const auto sound = sounds.find(button.name); lit && visible && Game::mobile && sound != sounds.end())
		Audio::PlayMenuSound(sound->second);
}

// The table's boards fill a window of any form.
static void Fill(const PropRef &picture)
{
	const double scale = std::max(Game::worldWidth / BOARDS.x, Game::worldHeight / BOARDS.y);
	picture->scale = {scale, scale};
}

void main_menu::GetRenderTables(std::vector<Layer *> &list)
{
	Fill(window);
	SlidingScreen::GetRenderTables(list);
}

Layer *main_menu::Backdrop()
{
	Fill(backdrop.base);
	return &backdrop;
}

// Leads back to the level, which goes on, or starts again when the settings ask for it. A level that was won leads on,
// unless its result is still to be shown. After the bonus level there is only the announcement of the next episode.
void main_menu::Back(int)
{
	if(!Engine::Stands())
		return;
	if(Engine::level == Campaign::BonusLevel() && Cutframe.shown_at == Engine::step)
	{
		Menus::Show("cutframe");
		return;
	}
	if(StartsAgain())
	{
		constexpr int SEEN = 6; // steps, so that the notice is seen before everything stands still
		Menus::TellLoading();
		animating = true;
		Shell::menus->After(Game::mobile ? SEEN * Action::STEP : 0)->OnEnd(*this, [this] { StartAgain(); });
	}
	else if(Engine::won && !Director::result_due)
		End.GoOn();
	else if(Menus::Hide())
		Engine::Resume();
}

void main_menu::StartAgain()
{
	animating = false;
	if(!Menus::Hide()) // another screen is still on its way out
		return Back(0);
	Effects::require_restart = false;
	Director::ClearToldStories();
	if(Settings.NewDifficulty())
		Director::ClearCheckPoint();
	Engine::NewGame(*Engine::level, true);
}

// The table flies off without a sound, all else gets dark, and nothing more can be done.
void main_menu::Quit()
{
	constexpr double TIME = 1;
	const Vec away{.7 * Game::screenWidth, .8 * Game::screenHeight};
	animating = true;
	if(Game::mouseProp)
		Game::mouseProp->visible = false;
	Find("quit")->click_sound.clear();
	for(Layer *each : Game::GetRenderTables())
		if(std::ranges::find(layers, each) == layers.end())
			Shell::menus->Tint(each->base, {0, 0, 0, 0}, Chance::Whole(6, 10) / 10.);
	for(Layer *each : layers)
	{
		Shell::menus->Scale(each->base, {0, 0}, TIME);
		Shell::menus->Move(each->base, away, TIME);
	}
	Shell::menus->After(TIME)->OnEnd(*this, [] {
		log("QUIT");
		Game::Exit();
	});
}

bool main_menu::DoAction(const std::string &button)
{
	constexpr int PAUSE = 2; // steps
	if(button == "quit" && Find(button)->enabled)
		Quit();
	else
		Soon(PAUSE, [this, button] { Open(button); });
	return true;
}

void main_menu::Open(const std::string &name)
{
	const MenuButton &button = *Find(name);
	if(!button.enabled)
	{
		if(name == "play")
			Audio::PlayMenuSound("injure");
		return;
	}
	if(IsRound(name))
		ShowRound(button, true);
	if(name == "play")
		Back(0);
	else if(name == "shack")
	{
		Shack.SetLevel(Engine::level.value_or(Campaign::HighestUnlockedLevel()));
		Menus::Show(name);
	}
	else
		Menus::Show(name == "comic" ? "pages" : name);
}
