#include "menus/shack.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/loading.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "engine/words.h"
#include "menus/levels.h"
#include "menus/settings.h"
#include "platform/chance.h"
#include "platform/text.h"

shack Shack;
const std::array<shack::Seed, 8> shack::seeds{
	{{"apple-seed", "apple"}, {"orange-seed", "orange"}, {"growth-seed", "growth"}, {"nectar-seed", "nectar"},
		{"cactus-seed", "cactus"}, {"shroom", "shroom"}, {"bark", "bark"}, {"vine-seed", "vine"}}};
const std::array<std::string, 5> shack::tools{"pot", "can", "hoe", "shovel", "axe"};

void shack::SetLevel(int which)
{
	level = which;
	difficulty = Game::difficulty;
	SetMaxes();
	PackWhatMustGo();
}

static Layer black(Game::viewport), shed(Game::menu_viewport);
static Resources::SpritePack pack;
static PropRef picture, light, pressed, arrow, put_here;
static TextRef caption, caption_shadow, difficulty_label, difficulty_shadow;
static std::map<std::string, PropRef> sketches, shadows;
static std::vector<PropRef> beads[2]; // of the seeds and of the tools

constexpr const char *SEED_PICTURES[][2] = {{"apple", "apple"}, {"orange", "orange"}, {"growth", "growth"},
	{"nectar", "nectar"}, {"cactus2", "cactus"}, {"fungus", "fungus"}, {"bark", "bark"}, {"vine", "vine"}};

static PropRef Put(const std::string &frame, double priority)
{
	return SlidingScreen::ShowFrame(shed, pack, frame + ".png", priority, picture);
}

static TextRef Write(double size, Vec at, Colour colour, double priority)
{
	const TextRef text = std::make_shared<Text>("", Resources::fonts["amiga"], size, Rect::Around({500, 40}));
	text->location = at;
	text->colour = colour;
	text->priority = priority;
	shed.Insert(text);
	return text;
}

void shack::FirstRun()
{
	Engine::LoadResources();
	pack = Resources::LoadSpriteLibs("art/menu/shack-menu");
	picture = std::make_shared<Prop>();
	picture->location = {-320, 180};
	layers = {&black, &shed};
	Darken(black);

	const std::pair<const char *, double> still[] = {{"wall", 100}, {"cat", 500}, {"table", 600}, {"basket-back", 610},
		{"box-back", 700}, {"box-middle", 900}, {"box-front", 1100}, {"basket-front", 1100}, {"abacus-frame", 1200}};
	for(const auto &[frame, priority] : still)
		Put(frame, priority);
	light = Put("lantern-light", 400);
	pressed = Put("play-down-bright", 1300);

	const auto add = [&](const std::string &name, const std::string &plain, const std::string &hover, double priority,
						 double above, Vec size, const char *hover_sound, const char *click_sound) {
		MenuButton button{name, Put(plain, priority), Put(hover, priority + above), {}, hover_sound, click_sound};
		button.place = Rect::Around(size, button.plain->ToWorld(button.plain->Bounds().Centre()));
		button.both = true;
		button.grow = 1;
		const PropRef hook = std::make_shared<Prop>(); // takes it to the basket
		hook->parent = picture;
		hook->bounds = button.place;
		button.plain->parent = button.hover->parent = hook;
		buttons.push_back(button);
	};
	for(int i = 0; i < int(seeds.size()); ++i)
	{
		const auto &[plain, look] = SEED_PICTURES[i];
		add("seed-" + std::to_string(i + 1), plain, std::string(look) + "-select", i < 4 ? 1000 : 800, -50, {44, 44},
			"seed2", "seed3");
	}
	const Vec sizes[] = {{70, 70}, {64, 64}, {56, 112}, {32, 130}, {50, 120}};
	for(int i = 0; i < int(tools.size()); ++i)
	{
		add("tool-" + std::to_string(i + 1), tools[i], tools[i] + "-select", 700, -50, sizes[i], "enuk1", "clunk1");
		shadows[tools[i]] = Put(tools[i] + "-shadow", 200);
	}
	for(int i = Game::EASY; i <= Game::DIFFICULTIES; ++i)
	{
		const std::string name = "patch-" + std::to_string(i);
		add(name, name, name + "-select", 1230 - 10 * i, 1, {80, 70}, "", "eyap1");
	}
	add("play", "play", "play-press", 1100, 50, {120, 70}, "enuk1", "select4");

	for(const char *plant : {"apple", "orange", "growth"})
		sketches[plant] = Put(std::string(plant) + "-sketch", 800);
	for(const int i : {0, 1})
		for(int count = i ? 5 : 8; count; --count)
			beads[i].push_back(Put(i ? "abacus-tool" : "abacus-seed", 1210));

	caption_shadow = Write(20, {-139, 163}, {0, 0, 0, 1}, 2000);
	caption = Write(20, {-140, 164}, {}, 2001);
	difficulty_shadow = Write(28, {}, {0, 0, 0, 1}, 2000);
	difficulty_label = Write(28, {}, {}, 2001);

	arrow = Resources::Picture(shed, "tesk-c4.png", {.priority = 2002, .scale = {1.5, 1.5}});
	arrow->rotation = 180;
	arrow->visible = false;
	Shell::menus->Scale(arrow, {2, 2}, 1, Ease::soft_smooth, Repeat::ping_pong);

	// It leads to the basket while there is still room.
	put_here = Resources::Picture(shed, "hint-arrow.png", {.at = {10, -14}, .priority = 1150, .scale = {1.5, 1.5}});
	put_here->rotation = 90;
	put_here->colour = {1, 1, 0, 1};
	Shell::menus->MoveBy(put_here, {0, -12}, .5, Ease::soft_smooth, Repeat::ping_pong);
}

// What this level wants him to take along.
void shack::SetMaxes()
{
	const Table &record = Campaign::LevelData(*level);
	seed_shelf.most = std::clamp(Record.seeds_allowed.Of(record, difficulty), 0, int(seeds.size()));
	tool_shelf.most = std::clamp(Record.tools_allowed.Of(record, difficulty), 0, int(tools.size()));
}

// Shows what there is to take.
void shack::Offer()
{
	const std::set<std::string> list = Campaign::ItemsBefore(*level);
	for(int i = 0; i < int(tools.size()); ++i)
	{
		Find("tool-" + std::to_string(i + 1))->there = list.contains(tools[i]);
		shadows[tools[i]]->visible = list.contains(tools[i]);
	}
	for(int i = 0; i < int(seeds.size()); ++i)
		Find("seed-" + std::to_string(i + 1))->there = list.contains(seeds[i].item);
	Find("patch-1")->there = Game::allow_easy; // else it is full, and no more than a picture
}

// Where there is nothing to choose, all is packed already.
void shack::PackWhatMustGo()
{
	const std::set<std::string> offered = Campaign::ItemsBefore(*level);
	const auto pack = [&](const auto &things, auto item, auto &selects, int most) {
		const auto there = [&](const std::string &each) { return offered.contains(each); };
		std::ranges::transform(things, selects.begin(), there, item);
		if(std::ranges::count(selects, true) != most)
			selects = {};
	};
	pack(seeds, &Seed::item, seed_selects, seed_shelf.most);
	pack(tools, std::identity(), tool_selects, tool_shelf.most);
}

// What is packed lies in the basket, and is taken out there. All else is where it belongs.
void shack::Stow(bool packed)
{
	constexpr double FLIGHT = .4, LEFT = 279, WIDE = 102;
	const auto stow = [&](const char *kind, const auto &selects, int in_row, double top, double seen, double small) {
		const double apart = WIDE / (in_row - 1);
		for(int i = 0; i < int(selects.size()); ++i)
		{
			MenuButton &button = *Find(kind + std::to_string(i + 1));
			const PropRef &hook = button.plain->parent;
			button.place = hook->bounds;
			Vec way;
			double scale = 1;
			if(packed && selects[i])
			{
				const Vec at{LEFT + apart * (i % in_row), top};
				const Rect whole = button.plain->Bounds();
				scale = small;
				way = at - (button.plain->location + Vec(whole.Centre().x, whole.top)) * scale;
				button.place = Rect::Around({apart, seen}, picture->ToWorld(at - Vec(0, seen / 2)));
			}
			Shell::menus->Move(hook, way, packed ? FLIGHT : 0);
			Shell::menus->Scale(hook, {scale, scale}, packed ? FLIGHT : 0);
		}
	};
	stow("seed-", seed_selects, 4, -217, 30, .75);
	stow("tool-", tool_selects, 5, -194, 23, .62);
	Arrange();
}

// The first thing for which there is still room.
std::string shack::NextToPack()
{
	const auto next = [&](const char *kind, const auto &selects, const Shelf &shelf) {
		for(int i = 0; i < int(selects.size()) && shelf.taken < shelf.most; ++i)
			if(const std::string name = kind + std::to_string(i + 1); !selects[i] && Find(name)->there)
				return name;
		return std::string();
	};
	const std::string seed = next("seed-", seed_selects, seed_shelf);
	return seed.empty() ? next("tool-", tool_selects, tool_shelf) : seed;
}

void shack::Enter()
{
	has_shown = true;
	if(!level)
		SetLevel(std::max(1, int(Game::ArgNumber("target").value_or(Engine::level.value_or(1)))));
	else if(Menus::last_menu == "end" && (level != Engine::level || difficulty != Game::difficulty))
		SetLevel(*Engine::level);
	seed_shelf.history.clear();
	tool_shelf.history.clear();
	until_play = until_flicker = 0;
	pressed->visible = false;

	Offer();
	arrow->visible = false;
	side = Edge::below;

	const std::string name = Levels.LevelName(*level);
	caption->words = Words::Translate("LEVEL") + " " + std::to_string(*level) + (name.empty() ? "" : ": " + name);
	caption_shadow->words = caption->words;
	caption->visible = caption_shadow->visible = Game::story && !Resources::words_as_images;
	difficulty_label->visible = difficulty_shadow->visible = false;
	UpdateItems();
	Stow(false);
	first_button = NextToPack().empty() ? "play" : NextToPack();
	Audio::PlayMenuMusic("hehehe");
}

// He sees how what must go is packed.
void shack::OnArrival()
{
	Stow(true);
	SlidingScreen::OnArrival();
}

// The levels lie above it, as the map does from where one comes.
void shack::Hide(const std::string &next)
{
	side = next == "levels" ? Edge::below : Edge::above;
	slower = next == "levels" ? 1 : 1.5;
	SlidingScreen::Hide(next);
}

void shack::Back(int) { Menus::Show(Menus::last_menu == "main" ? "main" : "levels"); }

// Picked beads gather at the right, free ones at the left.
static void ShowBeads(const std::vector<PropRef> &rod, int most, int taken)
{
	constexpr double WIDTH = 8, LENGTH = 128;
	static const double start = rod.front()->location.x;
	for(int i = 0; i < int(rod.size()); ++i)
	{
		rod[i]->visible = i < most;
		rod[i]->location.x = start + (i < taken ? LENGTH - WIDTH * (i + 1) : WIDTH * (i - taken));
	}
}

void shack::UpdateItems()
{
	const auto mark = [&](const char *kind, const auto &selects, Colour colour, Shelf &shelf) {
		shelf.taken = int(std::ranges::count(selects, true));
		for(int i = 0; i < int(selects.size()); ++i)
			Find(kind + std::to_string(i + 1))->hover->colour = selects[i] ? colour : Colour();
	};
	mark("seed-", seed_selects, {0, .47, .86, 1}, seed_shelf);
	mark("tool-", tool_selects, {.86, .47, 0, 1}, tool_shelf);
	ShowBeads(beads[0], seed_shelf.most, seed_shelf.taken);
	ShowBeads(beads[1], tool_shelf.most, tool_shelf.taken);

	const bool full = seed_shelf.taken == seed_shelf.most && tool_shelf.taken == tool_shelf.most;
	put_here->visible = !full;
	may_play = full || (difficulty > Game::EASY && Record.shack_allow_none.Of(Campaign::LevelData(*level)));
	MenuButton &play = *Find("play");
	pack.Show(play.plain, may_play ? "play.png" : "play-dark.png");
	pack.Show(play.hover, may_play ? "play-press.png" : "play-dark-press.png");
	play.click_sound = may_play ? "select4" : "injure";
	Choose(std::exchange(chosen, ""), true);
}

// A patch is full up to the difficulty. The first one always is where there is no easy one.
void shack::ShowPatches(int upto)
{
	for(int i = Game::EASY; i <= Game::DIFFICULTIES; ++i)
	{
		const MenuButton &patch = *Find("patch-" + std::to_string(i));
		patch.hover->visible = i <= upto || !patch.there;
		patch.plain->visible = !patch.hover->visible;
	}
}

void shack::OnChoose()
{
	constexpr double BESIDE = 24;
	const MenuButton *button = Find(chosen);
	arrow->visible = Menus::by_keys && button;
	if(button)
		arrow->location = button->place.Centre() + Vec(-BESIDE, BESIDE);
	ShowPatches(chosen.starts_with("patch-") ? chosen.back() - '0' : difficulty);
	const int seed = chosen.starts_with("seed-") ? chosen.back() - '1' : -1;
	for(const auto &[plant, sketch] : sketches)
		sketch->visible = seed >= 0 && seeds[seed].plant == plant;
}

void shack::OnPointerMoveEvent(double x, double y)
{
	arrow->visible = false;
	SlidingScreen::OnPointerMoveEvent(x, y);
}

// One too many: the oldest goes back.
void shack::Pick(Shelf &shelf, bool *selects, int index)
{
	if(!selects[index] && shelf.taken >= shelf.most)
	{
		const auto oldest = std::ranges::find_if(shelf.history, [&](int each) { return selects[each]; });
		if(oldest == shelf.history.end())
			return;
		selects[*oldest] = false;
	}
	selects[index] = !selects[index];
	if(selects[index])
		util::add_queue(shelf.history, index, shelf.most);
	Stow(true);
	UpdateItems();
}

bool shack::DoAction(const std::string &button)
{
	constexpr int PAUSE = 5;
	if(until_play)
		return false;
	const int index = button.back() - '1';
	if(button == "play")
	{
		if(!may_play)
		{
			put_here->scale = {3, 3};
			Shell::menus->Scale(put_here, {1.5, 1.5}, .5, Ease::bounce);
			return false;
		}
		until_play = PAUSE;
		pressed->visible = true;
		Menus::TellLoading();
	}
	else if(button.starts_with("seed-"))
		Pick(seed_shelf, seed_selects.data(), index);
	else if(button.starts_with("tool-"))
		Pick(tool_shelf, tool_selects.data(), index);
	else
	{
		const int seeds_before = seed_shelf.most, tools_before = tool_shelf.most;
		difficulty = index + 1;
		SetMaxes();
		if(seed_shelf.most != seeds_before || tool_shelf.most != tools_before)
			PackWhatMustGo();
		Stow(true);
		UpdateItems();
		constexpr Game::ByDifficulty PLACES{290., 370., 440.};
		difficulty_label->location = {PLACES[difficulty] - 320, 180 - 329};
		difficulty_shadow->location = difficulty_label->location + Vec(1, -1);
		for(const TextRef &text : {difficulty_shadow, difficulty_label})
		{
			text->words = settings_screen::DifficultyString(difficulty);
			text->visible = !Resources::words_as_images;
			text->colour = text == difficulty_label ? Colour{1, .85, .3, 1} : Colour{0, 0, 0, 1};
			Shell::menus->Tint(text, {0, 0, 0, 0}, 2, Ease::ease_out);
		}
	}
	return true;
}

void shack::Play()
{
	if(!Menus::Hide())
		return;
	Game::ChooseDifficulty(difficulty);
	Menus::SaveSettings();
	Director::ClearToldStories();
	Director::ClearCheckPoint();
	Engine::NewGame(*level);
}

// The lantern flickers.
void shack::Step()
{
	constexpr double DIM = .75;
	if(until_play && --until_play == 0)
		return Play();
	if(--until_flicker > 0)
		return;
	light->visible = !light->visible;
	until_flicker = light->visible ? Chance::Whole(32, 256) : Chance::Whole(2, 16);
	for(const auto &[tool, shadow] : shadows)
		shadow->colour = light->visible ? Colour() : Colour{DIM, DIM, DIM, DIM};
}
