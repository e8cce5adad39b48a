/*
 * Lets the player pack seeds and tools for a level, choose the difficulty and start. SetLevel
 * fixes the limits and then what is packed beforehand, in this order, as the second is checked
 * against the first. Enter shows what is on offer and works out the key paths. Presses go through
 * DoAction, which waits a few steps before Do or Play acts on them. After a change UpdateItems
 * derives counts, pictures and may_play from the two arrays of picks. The difficulty stays the
 * screen's own until Play hands it to Game.
 */
#include "menus/shack.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/debug.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/keys.h"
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
// The index ties things together: entry i belongs to seed_selects[i], to SEED_PICTURES[i] and to
// the button seed-(i + 1), so another order here needs the same order there. The tools work alike,
// with their sizes in FirstRun.
const std::array<shack::Seed, 8> shack::seeds{
	{{"apple-seed", "apple"}, {"orange-seed", "orange"}, {"growth-seed", "growth"}, {"nectar-seed", "nectar"},
		{"cactus-seed", "cactus"}, {"shroom", "shroom"}, {"bark", "bark"}, {"vine-seed", "vine"}}};
const std::array<std::string, 5> shack::tools{"pot", "can", "hoe", "shovel", "axe"};

void shack::SetLevel(int which)
{
	level = which;
	difficulty = Game::difficulty;
	SetMaxes();
	Empty();
}

// Unpacks everything but what the level itself packs. On hard it packs something on touch screens only.
void shack::Empty()
{
	const Table &record = Campaign::LevelData(*level);
	const bool helps = difficulty < Game::HARD || Game::mobile;
	for(std::size_t i = 0; i < seeds.size(); ++i)
		seed_selects[i] = helps && util::in_table(seeds[i].item, Record.auto_seeds.Of(record));
	for(std::size_t i = 0; i < tools.size(); ++i)
		tool_selects[i] = helps && util::in_table(tools[i], Record.auto_tools.Of(record));
	// If not all of it may go along, the player chooses.
	if(std::ranges::count(seed_selects, true) > seed_shelf.most)
		seed_selects = {};
	if(std::ranges::count(tool_selects, true) > tool_shelf.most)
		tool_selects = {};
	// What is packed beforehand isn't entered in the history. When a shelf is full of such things
	// alone, Pick finds nothing to give back and leaves the picks as they are.
	seed_shelf.history.clear();
	tool_shelf.history.clear();
}

static Layer black(Game::viewport), shed(Game::menu_viewport);
static Resources::SpritePack pack;
static PropRef picture, light, pressed, arrow, take_this;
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
	// Put places the frames relative to this empty prop, so it must exist before the first of
	// them. It marks the top left corner of a picture of 640 by 360 around the origin.
	picture->location = {-320, 180};
	layers = {&black, &shed};
	Darken(black);

	const std::pair<const char *, double> still[] = {{"wall", 100}, {"cat", 500}, {"table", 600}, {"box-back", 700},
		{"box-middle", 900}, {"box-front", 1100}, {"abacus-frame", 1200}};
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
		buttons.push_back(button);
	};
	for(int i = 0; i < int(seeds.size()); ++i)
	{
		const auto &[plain, look] = SEED_PICTURES[i];
		// The first four seeds lie at 1000, between the middle and the front of the box, the
		// others at 800, between its back and its middle. The highlights are 50 lower and stay
		// within the same gap.
		add("seed-" + std::to_string(i + 1), plain, std::string(look) + "-select", i < 4 ? 1000 : 800, -50, {44, 44},
			"seed2", "seed3");
		buttons.back().circles = {Vec()};
	}
	const Vec sizes[] = {{70, 70}, {64, 64}, {48, 112}, {32, 130}, {50, 120}};
	for(int i = 0; i < int(tools.size()); ++i)
	{
		add("tool-" + std::to_string(i + 1), tools[i], tools[i] + "-select", 300, -50, sizes[i], "enuk1", "clunk1");
		if(tools[i] == "can")
			buttons.back().circles = {Vec()};
		if(tools[i] == "hoe") // it leans
			buttons.back().circles = {Vec(), {16, 32}, {-16, -32}};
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
	// As many beads as there are seeds and tools. SetMaxes clamps to the same numbers, so a rod
	// can't run short. ShowBeads spreads them out later.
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

	take_this = Resources::Picture(shed, "hint-arrow.png", {.priority = 1150, .scale = {1.5, 1.5}});
	take_this->rotation = 90;
	take_this->colour = {1, 1, 0, 1};
	at_once = true;
}

void shack::OnLanguageChange()
{
	for(const TextRef &each : {caption, caption_shadow, difficulty_label, difficulty_shadow})
		each->font = Resources::fonts["amiga"];
}

// How much this level wants the player to take along.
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

// Where the arrow keys lead: from each button to the first of the buttons named that is there.
void shack::LeadKeys()
{
	// Names in order of preference, parted by blanks. The lists of seeds and tools end in a blank
	// so that more can be added behind them; patch doesn't, so it comes last.
	const std::string patch = "patch-1 patch-2", seeds = "seed-3 seed-2 seed-1 ", play = seeds + "play",
					  tools = "tool-1 tool-2 tool-3 tool-4 tool-5 ", tool = tools + "seed-1 " + patch,
					  above_2 = tools + seeds, above_3 = "tool-3 tool-2 tool-4 tool-1 tool-5 " + seeds,
					  above_play = "tool-4 tool-5 tool-3 tool-2 tool-1 " + seeds;
	const std::array<std::string, 5> table[]{// from there to the right, to the left, up and down
		{"seed-1", "seed-2 " + tools + patch, "tool-5 tool-4 tool-3 tool-2 tool-1 seed-3 seed-2 play", tool, patch},
		{"seed-2", "seed-3 " + tool, "seed-1", tool, patch}, {"seed-3", "seed-4 " + tool, "seed-2", tool, patch},
		{"seed-4", "", "seed-3", tool, patch},
		{"tool-1", "tool-2 tool-3 tool-4 tool-5 seed-1 " + patch, play, "patch-2", "patch-2"},
		{"tool-2", "tool-3 tool-4 tool-5 seed-1 " + patch, "tool-1 " + play, "patch-3", "patch-3"},
		{"tool-3", "tool-4 tool-5 seed-1 " + patch, "tool-2 tool-1 " + play, "patch-3", "patch-3"},
		{"tool-4", "tool-5 seed-1 " + patch, "tool-3 tool-2 tool-1 " + play, "play", "play"},
		{"tool-5", patch, "tool-4 tool-3 tool-2 tool-1 " + play, "play", "play"},
		{"patch-1", "patch-2", play, seeds, seeds}, {"patch-2", "patch-3", "patch-1 " + play, above_2, above_2},
		{"patch-3", "play", "patch-2", above_3, above_3},
		{"play", "seed-1 " + patch, "patch-3", above_play, above_play}};
	// Needs Offer to have run, which decides what is there. Going right from tool-1 with tool-2
	// missing and tool-3 on offer gives tool-3. Where no name fits, as on the right of seed-4, the
	// button leads to itself.
	const auto first = [this](const std::string &from, const std::string &names) {
		for(const std::string &name : util::explode(names, " "))
			if(const MenuButton *button = Find(name); button && button->there)
				return name;
		return from;
	};
	for(const auto &[from, right, left, up, down] : table)
		ways[from] = {first(from, right), first(from, left), first(from, up), first(from, down)};
}

void shack::Enter()
{
	has_shown = true;
	// Without a level so far, the argument decides, then the engine's level, then 1; anything
	// below 1 becomes 1. After the end of a level the packing starts afresh if the level or the
	// difficulty differs, otherwise the earlier picks stay.
	if(!level)
		SetLevel(std::max(1, int(Game::ArgNumber("target").value_or(Engine::level.value_or(1)))));
	else if(Menus::last_menu == "end" && (level != Engine::level || difficulty != Game::difficulty))
		SetLevel(*Engine::level);
	seed_shelf.history.clear();
	tool_shelf.history.clear();
	until_flicker = 0;
	pressed->visible = false;

	Offer();
	LeadKeys();
	key_button = Find("seed-1")->there ? "seed-1" : "play";
	// The button pressed last may not be on offer in this level.
	const MenuButton *last = Find(last_button);
	first_button = last && last->there ? last_button : key_button;
	side = Edge::below;

	const std::string name = Levels.LevelName(*level);
	caption->words = Words::Translate("LEVEL") + " " + std::to_string(*level) + (name.empty() ? "" : ": " + name);
	caption_shadow->words = caption->words;
	caption->visible = caption_shadow->visible = Game::story && !Resources::words_as_images;
	difficulty_label->visible = difficulty_shadow->visible = false;
	UpdateItems();
	PointAt(Game::joystick ? key_button : "");
	Audio::PlayMenuMusic("hehehe");
}

// The map of the levels lies above the shed: on the way there it sinks out of view. All other screens lie below.
void shack::Hide(const std::string &next)
{
	side = next == "levels" ? Edge::below : Edge::above;
	if(next != "levels")
		next_slide = .75;
	SlidingScreen::Hide(next);
}

void shack::Back(int) { Menus::Show(Menus::last_menu == "main" ? "main" : "levels"); }

// Picked beads gather at the right, free ones at the left.
static void ShowBeads(const std::vector<PropRef> &rod, int most, int taken)
{
	constexpr double WIDTH = 8, LENGTH = 64;
	// Read once, before the loop has moved the front bead; reading it again would make the rod
	// wander. The first call is for the seeds, and the tools use the same start.
	static const double start = rod.front()->location.x;
	for(int i = 0; i < int(rod.size()); ++i)
	{
		rod[i]->visible = i < most;
		// With most 3 and taken 1, bead 0 goes to start + 56, beads 1 and 2 to start and start +
		// 8. Eight beads fill the length of 64 exactly.
		rod[i]->location.x = start + (i < taken ? LENGTH - WIDTH * (i + 1) : WIDTH * (i - taken));
	}
}

void shack::UpdateItems()
{
	// The counts must be fresh before the rest of UpdateItems runs: the beads, may_play and the
	// arrow all rely on them.
	const auto mark = [&](const char *kind, const auto &selects, Colour colour, Shelf &shelf) {
		shelf.taken = int(std::ranges::count(selects, true));
		for(int i = 0; i < int(selects.size()); ++i)
		{
			MenuButton &button = *Find(kind + std::to_string(i + 1));
			button.picked = selects[i];
			// A picked thing has its highlight tinted. For others it is transparent except on the
			// desktop, so that elsewhere a visible highlight means a picked thing.
			button.hover->colour = selects[i] ? colour : Game::desktop ? Colour() : Colour{0, 0, 0, 0};
		}
	};
	mark("seed-", seed_selects, {0, .47, .86, 1}, seed_shelf);
	mark("tool-", tool_selects, {.86, .47, 0, 1}, tool_shelf);
	ShowBeads(beads[0], seed_shelf.most, seed_shelf.taken);
	ShowBeads(beads[1], tool_shelf.most, tool_shelf.taken);

	// A limit of 0 is met by an empty shelf. With 4 seeds and 2 tools allowed, 4 and 1 aren't
	// enough on easy; above easy they are if the level has shack_allow_none.
	const bool full = seed_shelf.taken == seed_shelf.most && tool_shelf.taken == tool_shelf.most;
	may_play = full || (difficulty > Game::EASY && Record.shack_allow_none.Of(Campaign::LevelData(*level)));
	MenuButton &play = *Find("play");
	pack.Show(play.plain, may_play ? "play.png" : "play-dark.png");
	pack.Show(play.hover, may_play ? "play-press.png" : "play-dark-press.png");
	play.click_sound = may_play ? "select4" : "injure";
	WarnOfEmptyHands();
	ShowChoice();
	OnChoose();
}

// An arrow over the first thing that the player could still take, when he may leave without it.
void shack::WarnOfEmptyHands()
{
	constexpr double ABOVE = 20;
	// Gives the first button on offer that isn't picked, or null when the shelf has no room or
	// nothing is left. Seeds are asked before tools.
	const auto left = [this](const char *kind, const auto &selects, const Shelf &shelf) -> const MenuButton * {
		for(int i = 0; i < int(selects.size()) && shelf.taken < shelf.most; ++i)
			if(const MenuButton *button = Find(kind + std::to_string(i + 1)); button->there && !selects[i])
				return button;
		return nullptr;
	};
	const MenuButton *seed = left("seed-", seed_selects, seed_shelf),
					 *one = seed ? seed : left("tool-", tool_selects, tool_shelf);
	take_this->visible = may_play && one;
	if(one)
		take_this->location = {one->place.Centre().x, one->place.top + ABOVE};
}

// Patches are shown full up to the difficulty. Where there is no easy one, the first is always full.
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
	// A highlighted patch previews its own difficulty. Names end in one digit: patch-2 gives 2,
	// and seed-3 gives index 2. -1 stands for no seed and hides all sketches.
	ShowPatches(lit && chosen.starts_with("patch-") ? chosen.back() - '0' : difficulty);
	const int seed = lit && chosen.starts_with("seed-") ? chosen.back() - '1' : -1;
	for(const auto &[plant, sketch] : sketches)
		sketch->visible = seed >= 0 && seeds[seed].plant == plant;
}

// Moves the arrow that shows where the keys are. Without a button it is hidden.
void shack::PointAt(const std::string &name)
{
	constexpr double BESIDE = 24;
	const MenuButton *button = Find(name);
	arrow->visible = button;
	if(button)
		arrow->location = button->place.Centre() + Vec(-BESIDE, BESIDE);
}

void shack::OnKeyboardEvent(int code, bool pressed)
{
	const bool walks = pressed && Key::Way(code) != Vec();
	// The mouse may have chosen another button meanwhile. Choosing key_button again makes the step
	// of the base class start where the arrow keys last were; afterwards chosen is where it led.
	if(walks)
		Choose(key_button, true);
	SlidingScreen::OnKeyboardEvent(code, pressed);
	if(pressed && !Game::release)
		Debug::MoveProp(*difficulty_label, code);
	if(walks)
		PointAt(key_button = chosen);
}

void shack::OnPointerMoveEvent(double x, double y)
{
	arrow->visible = false;
	SlidingScreen::OnPointerMoveEvent(x, y);
}

// If it is one too many, the one picked first goes back.
void shack::Pick(Shelf &shelf, bool *selects, int index)
{
	if(!selects[index] && shelf.taken >= shelf.most)
	{
		// Putting a thing back doesn't take it out of the history, so this looks for the oldest
		// one still picked. With room for 2, and 0 and 1 picked in that order, picking 2 returns
		// 0. With a limit of 0 there is none, and the press changes nothing.
		const auto oldest = std::ranges::find_if(shelf.history, [&](int each) { return selects[each]; });
		if(oldest == shelf.history.end())
			return;
		selects[*oldest] = false;
	}
	selects[index] = !selects[index];
	if(selects[index])
		util::add_queue(shelf.history, index, shelf.most);
	UpdateItems();
}

bool shack::DoAction(const std::string &button)
{
	constexpr int PAUSE = 2, PAUSE_TO_PLAY = 5; // steps
	last_button = button;
	if(button != "play")
	{
		// The lambda runs after this call has returned, so it holds its own copy of the name.
		Soon(PAUSE, [this, button] { Do(button); });
		return true;
	}
	Audio::PlayMenuSound(Find(button)->click_sound);
	if(may_play)
	{
		// The pressed picture and the notice come first; the pause gives them time to be seen
		// before Play hides the screen.
		pressed->visible = true;
		Menus::TellLoading();
		Soon(PAUSE_TO_PLAY, [this] { Play(); });
	}
	return may_play;
}

void shack::Do(const std::string &button)
{
	Audio::PlayMenuSound(Find(button)->click_sound);
	const int index = button.back() - '1';
	if(button.starts_with("seed-"))
		Pick(seed_shelf, seed_selects.data(), index);
	else if(button.starts_with("tool-"))
		Pick(tool_shelf, tool_selects.data(), index);
	else
		ChangeDifficulty(index + 1);
}

// If the new difficulty allows another number of things, the player chooses anew.
void shack::ChangeDifficulty(int to)
{
	constexpr Game::ByDifficulty PLACES{290., 370., 440.};
	// Kept because SetMaxes overwrites them. If the shelves weren't emptied, old picks could
	// exceed a smaller limit. Equal limits leave the picks alone.
	const int seeds_before = seed_shelf.most, tools_before = tool_shelf.most;
	difficulty = to;
	SetMaxes();
	if(seed_shelf.most != seeds_before || tool_shelf.most != tools_before)
		Empty();
	UpdateItems();
	// PLACES counts from the left edge of the picture, the label from its middle: 290 becomes -30,
	// and 180 - 329 gives a height of -149.
	difficulty_label->location = {PLACES[difficulty] - 320, 180 - 329};
	difficulty_shadow->location = difficulty_label->location + Vec(1, -1);
	for(const TextRef &text : {difficulty_shadow, difficulty_label})
	{
		text->words = settings_screen::DifficultyString(difficulty);
		text->visible = !Resources::words_as_images;
		// Tint fades the text away, so each change makes it opaque again; otherwise a second one
		// would start from the faded colour.
		text->colour = text == difficulty_label ? Colour{.706, .588, 0, 1} : Colour{0, 0, 0, 1};
		Shell::menus->Tint(text, {0, 0, 0, 0}, 2, Ease::ease_out);
	}
}

void shack::Play()
{
	if(!Menus::Hide())
		return;
	// SaveSettings writes Game::difficulty and a level keeps the one it was started with, so this
	// comes before both.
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
	if(--until_flicker > 0)
		return;
	light->visible = !light->visible;
	// Counted in steps: long spells of light and short dark ones. Enter sets the counter to 0, so
	// the first step already switches the lantern.
	until_flicker = light->visible ? Chance::Whole(32, 256) : Chance::Whole(2, 16);
	for(const auto &[tool, shadow] : shadows)
		shadow->colour = light->visible ? Colour() : Colour{DIM, DIM, DIM, DIM};
}
