#include "menus/main_menu.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/loading.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "junk/effects.h"
#include "menus/cutframe.h"
#include "menus/levels.h"
#include "menus/shack.h"

#include <algorithm>

main_menu Main;

static constexpr Vec BOARDS{640, 360};

static Layer backdrop(Game::viewport), wood(Game::viewport), scenery(Game::menu_viewport), pick(Game::menu_viewport);
static Resources::SpritePack pack;
static PropRef logo, table;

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
	show(wood, "table.png", 100);
	show(backdrop, "table.png", 100)->colour = {.5, .5, .5, 1};
	const std::pair<const char *, double> still[] = {{"path.png", 110}, {"shadows.png", 150},
		{"shadows-items.png", 150}, {"globe-base.png", 200}, {"globe-back.png", 210}, {"globe-glass.png", 280}};
	for(const auto &[frame, priority] : still)
		show(scenery, frame, priority);
	const PropRef island = show(scenery, "globe-island-1.png", 240);
	island->location.y -= 2;
	Shell::menus->MoveBy(island, {0, 6}, 5, Ease::soft_smooth, Repeat::ping_pong);
	logo = show(scenery, "vkt-iso-logo.png", 12000);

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
		const Vec at = plain->ToWorld(plain->Bounds().Centre()) + each.offset, half = each.size * .5;
		buttons.push_back({each.name, plain, hover, {at.x - half.x, at.y - half.y, at.x + half.x, at.y + half.y},
			each.hover_sound, each.click_sound});
		buttons.back().grow = 1; // its other look is larger already
	}
	first_button = "play";
	no_back_button = true;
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
		Enable(each,
			util::in_table(each.name, {"quadrants", "play", "settings", "info", "quit"})
				|| (each.name == "levels" && reached > 1) || (each.name == "shack" && shed)
				|| (each.name == "comic" && (!Campaign::comics.empty() || Game::expose_pages)));
	if(!Engine::primed)
		Audio::PlayMenuMusic("hehehe");
}

// The table's boards fill a window of any form.
static void Fill(Layer &boards)
{
	const double scale = std::max(Game::worldWidth / BOARDS.x, Game::worldHeight / BOARDS.y);
	boards.base->scale = {scale, scale};
}

void main_menu::Step() { Fill(wood); }

Layer *main_menu::Backdrop()
{
	Fill(backdrop);
	return &backdrop;
}

// The level goes on, or starts again when the settings ask for it.
void main_menu::Back(int)
{
	if(!Engine::paused || !Menus::Hide())
		return;
	const bool difficulty = Game::difficulty != Engine::difficulty;
	if(!difficulty && !Effects::require_restart)
		return Engine::Resume();
	Effects::require_restart = false;
	Director::ClearToldStories();
	if(difficulty)
		Director::ClearCheckPoint();
	Engine::NewGame(*Engine::level, true);
}

bool main_menu::DoAction(const std::string &button)
{
	if(button == "quit")
		Game::Exit();
	else if(button == "play" && Engine::level == Campaign::BonusLevel() && Cutframe.shown_at == Engine::step)
		Menus::Show("cutframe"); // there is no more to play
	else if(button == "play" && Engine::paused)
		Back(0);
	else if(button == "play")
		Levels.StartLevel(Campaign::HighestUnlockedLevel());
	else if(button == "shack")
	{
		Shack.SetLevel(Engine::level.value_or(Campaign::HighestUnlockedLevel()));
		Menus::Show(button);
	}
	else
		Menus::Show(button == "comic" ? "pages" : button);
	return true;
}
