#include "menus/splash.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/keys.h"
#include "engine/loading.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "engine/words.h"
#include "platform/chance.h"
#include "platform/input.h"
#include "platform/layer.h"
#include "platform/pen.h"
#include "platform/text.h"

#include <numbers>

splash Splash;

static Layer land(Game::viewport), patch_layer(Game::panel_viewport), front(Game::panel_viewport),
	letter_layer(Game::panel_viewport);
static Resources::SpritePack pack;
static ActionRef stage; // all that moves here runs under it, and ends with it

// Each word flies in from far away, and shakes itself and those before it when it lands.
struct Word
{
	const char *key; // of its translation
	std::vector<const char *> letters;
	Vec at, from;
	double larger, starts; // how much larger it comes in, and after how many seconds
	std::vector<double> shakes;
	Vec translation; // of the translated word: to the left, to the right and below
};
static const Word words[] = {{"VASK", {"1-V", "2-A", "3-S", "4-K"}, {-78, 96}, {-2500, 2500}, 50, .6, {.5}, {-210, 96}},
	{"KA", {"5-K", "6-A"}, {130, 96}, {3000, 3500}, 50, .8, {.5, .75}, {210, 96}},
	{"TILLWICK", {"7-T", "8-I", "9-L", "10-L", "11-W", "12-I", "13-C", "14-K"}, {0, 14}, {0, 1500}, 25, 1.1,
		{1, 1.25, 1.5}, {0, -34}}};
constexpr int WORDS = 3, SHAKE = 32; // steps of a whole shake

struct LetterSeen
{
	PropRef prop;
	int word;
	Vec rest;
	bool burst = false;
	ActionRef turn = {}, swell = {};
};
static std::vector<LetterSeen> letters;
static PropRef wholes[WORDS];
static int shaking[WORDS]; // steps that are left
constexpr double LETTER = .62, GAP = 3;

// Scraps of cloth that fall at both sides.
struct Patch
{
	PropRef prop;
	double size, turn;
};
static std::vector<Patch> patches;

static PropRef bar;
static TextRef message, message_shadow, notice;
static bool loads = false; // it tells how far loading is
constexpr Colour NOTICE{.9, .88, .84, .9};

static TextRef Write(Layer &layer, const std::string &line, Vec at, double size, Align across = Align::centre)
{
	constexpr double WIDE = 400;
	const double left = across == Align::left ? 0 : across == Align::right ? -WIDE : -WIDE / 2;
	const Rect box{left, -20, left + WIDE, 20};
	const TextRef text = std::make_shared<Text>(line, Resources::fonts["amiga"], size, box, across);
	text->location = at;
	text->priority = 10;
	layer.Insert(text);
	return text;
}

// A dark twin behind white words: they can be read on whatever lies beneath.
static TextRef WriteShadow(const TextRef &text)
{
	const TextRef shadow = Write(front, text->words, {1, -1}, text->size, text->across);
	shadow->parent = shadow->colour_prop = shadow->visible_prop = text;
	shadow->colour = {.2, .12, .2, 1};
	shadow->priority = text->priority - 1;
	return shadow;
}

// Building.

// The meadow fills a window of any form.
static void FitLand()
{
	constexpr Vec PAINTED{860, 360};
	const double scale = std::max(Game::worldWidth / PAINTED.x, Game::worldHeight / PAINTED.y);
	land.base->scale = {scale, scale};
}

static void AddLand()
{
	const PropRef meadow = std::make_shared<Prop>();
	pack.Show(meadow, "meadow.png");
	land.Insert(meadow);
	FitLand();
}

static void AddPatches()
{
	const Vec half = Game::panel_viewport.units * .5;
	for(int i = 0; i < (Game::mobile ? 88 : 256); ++i)
	{
		Patch patch{
			std::make_shared<Prop>(), Chance::Whole(1, 16) * (Game::mobile ? .05 : .025), Chance::Real(-.2, .2)};
		pack.Show(patch.prop, Chance::OneIn(2) ? "patch-1.png" : "patch-2.png");
		const double x = Chance::Whole(int(-half.x), int(half.x)), across = Chance::Sign();
		patch.prop->location = {x, Chance::Whole(int(half.y / 4), int(3 * half.y))};
		patch.prop->scale = Vec(across, Chance::Sign()) * patch.size;
		patch.prop->priority = patch.size;
		patch.prop->colour = {0, 0, 0, 0};
		if(Chance::OneIn(6)) // it breathes
		{
			const Vec size = patch.prop->scale * Chance::Real(.8, 1.25);
			stage->Scale(
				patch.prop, size, Chance::Real(4, 8), Resources::RandomAnimationTypeUnflat(), Repeat::ping_pong);
		}
		patch_layer.Insert(patch.prop);
		patches.push_back(patch);
	}
}

// Developers may ask for a single word.
static bool LeftOut(int word)
{
	static constexpr const char *ARGUMENTS[WORDS] = {"vask", "ka", "tillwick"};
	return std::ranges::any_of(ARGUMENTS, Game::HasArg) && !Game::HasArg(ARGUMENTS[word]);
}

// Letters are spaced by what is painted of each, and the word is centred on its place.
static void AddWord(int number)
{
	const Word &word = words[number];
	const PropRef whole = wholes[number] = std::make_shared<Prop>();
	whole->visible = false;
	if(LeftOut(number))
		return;
	double length = 0;
	const std::size_t first = letters.size();
	for(const std::string name : word.letters)
	{
		const auto frame = pack.frames.find(name + ".png");
		if(frame == pack.frames.end())
			continue;
		const PropRef letter = std::make_shared<Prop>();
		pack.Show(letter, name + ".png");
		const AtlasFrame::Rect &painted = frame->second.bounds;
		const double left = painted.x - frame->second.spriteSourceSize.width / 2.;
		letter->location = {length - left * LETTER, letters.size() % 2 ? -3 : 3};
		length += painted.width * LETTER + GAP;
		letter->parent = letter->visible_prop = whole;
		letter->scale = {LETTER, LETTER};
		letter->priority = double(word.letters.size() + first - letters.size());
		letter_layer.Insert(letter);
		const double red = Chance::Real(.6, 1), green = Chance::Real(.6, 1), blue = Chance::Real(.6, 1);
		stage->Tint(letter, {red, green, blue, 1}, Chance::Real(2, 6), {}, Repeat::ping_pong);
		letters.push_back({letter, number, {}});
	}
	for(std::size_t i = first; i < letters.size(); ++i)
	{
		letters[i].prop->location.x -= (length - GAP) / 2;
		letters[i].rest = letters[i].prop->location;
	}
}

static void DrawBar(Pen &pen)
{
	constexpr double LONG = 238, HIGH = 12;
	if(Engine::loaded <= 0)
		return;
	const double left = (HIGH - LONG) / 2, right = left + (LONG - HIGH) * Engine::loaded;
	pen.colour = {.98, .76, .24, 1};
	pen.Disc({left, 0}, HIGH / 2);
	pen.Disc({right, 0}, HIGH / 2);
	pen.Box({left, -HIGH / 2, right, HIGH / 2});
}

// The bar stands left of the English words, and under all others.
static void AddMessage()
{
	const bool english = Game::language == "English";
	const Vec at = english ? Vec(16, -112) : Vec(0, -104), beside = english ? Vec(-96, 0) : Vec(0, -17);
	bar = std::make_shared<Prop>();
	pack.Show(bar, "loading-bg.png");
	bar->location = at + beside;
	bar->scale = {.5, .5};
	const PropRef filled = std::make_shared<Prop>(), glass = std::make_shared<Prop>();
	filled->bounds = Rect::Around({256, 32});
	filled->draw = DrawBar;
	pack.Show(glass, "loading-fg.png");
	double priority = 7;
	for(const PropRef &each : {bar, filled, glass})
	{
		if(each != bar)
			each->parent = each->colour_prop = each->visible_prop = bar;
		each->priority = priority++;
		front.Insert(each);
	}
	message = Write(front, "", at, 26, english ? Align::left : Align::centre);
	message->colour_prop = message->visible_prop = bar;
	message_shadow = WriteShadow(message);
}

void splash::Show()
{
	constexpr int A_DAY = 86'400; // seconds
	no_back_button = true;
	visible = animating = true; // nobody can do anything until the title stands
	pressed = leaving = false;
	until_leave = 0;
	for(Layer *each : {&land, &patch_layer, &front, &letter_layer})
	{
		each->Clear();
		each->base->colour = {};
	}
	letters.clear();
	patches.clear();
	if(stage)
		stage->Destroy(); // the screen was just leaving
	stage = Shell::menus->After(A_DAY);
	pack = Resources::LoadSpriteLibs("art/splash/splash-medium");
	AddLand();
	AddPatches();
	for(int word = 0; word < WORDS; ++word)
	{
		AddWord(word);
		shaking[word] = 0;
		stage->After(words[word].starts)->OnEnd(*this, [this, word] { Fall(word); });
	}
	AddMessage();
	loads = bar->visible = !Engine::resourced;
	notice = Write(front, "© 2027\nThe makers of Vask Ka Tillwick", {0, -150}, 16);
	notice->colour = {0, 0, 0, 0};
	WriteShadow(notice);
	stage->Each(*this, [this] { Animate(); });
	Audio::PlayMainMenuSong();
	Engine::ResourcesThreaded();
}

void splash::GetRenderTables(std::vector<Layer *> &list)
{
	list.insert(list.end(), {&land, &patch_layer, &front, &letter_layer});
}

// The title.

void splash::Fall(int word)
{
	constexpr double FLIGHT = .5;
	const PropRef &whole = wholes[word];
	whole->visible = true;
	if(word)
		Crash(word - 1);
	whole->location = words[word].from;
	whole->scale = {words[word].larger, words[word].larger};
	stage->Move(whole, words[word].at, FLIGHT);
	stage->Scale(whole, {1, 1}, FLIGHT)->OnEnd(*this, [this, word] { Land(word); });
}

static void Translate(int word)
{
	const bool one_line = Resources::alternate_language_oneline;
	const char *key = one_line ? "VKT" : words[word].key;
	const std::string said = Words::Translate(key);
	if(util::in_table(Game::language, {"English", "None"}) || (one_line && word < 2) || said == key
		|| said.starts_with("TILLWICK"))
		return;
	const Vec at = words[word].translation;
	const TextRef text = Write(front, said, at, 28, at.x < 0 ? Align::right : at.x > 0 ? Align::left : Align::centre);
	Resources::PaintWord(text, key, .2);
	stage->Tint(text, {.62, .3, .62, 1}, 2 + word, Ease::linear, Repeat::ping_pong);
	stage->Scale(text, text->scale * 1.1, 3 + word, Resources::RandomAnimationTypeUnflat(), Repeat::ping_pong);
}

void splash::Crash(int word)
{
	Audio::PlayMenuSound("word-crash");
	for(const LetterSeen &each : letters)
		if(each.word == word)
			Twitch(each.prop, 1.5);
}

void splash::Land(int word)
{
	constexpr int LONG = 10'496; // steps
	for(std::size_t each = 0; each < words[word].shakes.size(); ++each)
		shaking[each] = int(SHAKE * words[word].shakes[each]);
	Translate(word);
	if(word < WORDS - 1)
		return;
	Crash(word);
	animating = false;
	until_leave = LONG;
	if(!Game::mobile) // on small screens the notice waits for the place of the loading bar
		stage->Tint(notice, NOTICE, .75);
}

// A letter never stands quite still, but calms down.
void splash::Twitch(const PropRef &letter, double seconds)
{
	const auto found = std::ranges::find(letters, letter, &LetterSeen::prop);
	const Ease ease = Resources::RandomAnimationType(), other = Resources::RandomAnimationType();
	for(const ActionRef &old : {found->turn, found->swell})
		if(old)
			old->Cancel();
	if(found->burst)
		return;
	const double size = LETTER * Chance::Real(1, 1.05);
	found->turn = stage->Turn(letter, Chance::Whole(-9, 6), seconds, ease, Repeat::ping_pong);
	found->swell = stage->Scale(letter, {size, size}, seconds, other, Repeat::ping_pong);
	stage->After(2 * seconds)->OnEnd(*this, [this, letter, next = std::max(.5, seconds + Chance::Real(-.1, .1)) * 1.5] {
		Twitch(letter, next);
	});
}

static void Shake(int word)
{
	if(shaking[word] <= 0)
		return;
	const double strength = .75 * shaking[word]-- / SHAKE;
	const auto by = [&](Vec reach) {
		const double x = Chance::Real(-reach.x, reach.x);
		return Vec(x, Chance::Real(-reach.y, reach.y)) * strength;
	};
	wholes[word]->location = words[word].at + (shaking[word] ? by({5, 10 / 3.}) : Vec());
	for(const LetterSeen &each : letters)
		if(each.word == word && !each.burst)
			each.prop->location = each.rest + (shaking[word] ? by({6.25, 3.125}) : Vec());
}

// Patches can be seen at the sides alone, so the title stands free.
static void Drop(const Patch &patch)
{
	constexpr double RIM = 12;
	constexpr Vec FREE{160, 90};
	const Vec half = Game::panel_viewport.units * .5;
	Vec &at = patch.prop->location;
	at.y -= patch.size / 2;
	if(at.y < -half.y - RIM)
		at.y = half.y + RIM;
	patch.prop->rotation += patch.turn;
	const double beside =
		std::max((std::abs(at.x) - FREE.x) / (half.x - FREE.x), (std::abs(at.y) - FREE.y) / (half.y - FREE.y));
	const double seen = std::clamp(1.5 * patch.size * beside, 0., .8);
	patch.prop->colour = {seen, seen, seen, seen};
}

// Tells how far loading is. Once all is there, the bar fades away.
static void TellLoading()
{
	constexpr double FADES = 1.5;
	message->words = message_shadow->words =
		Words::Translate("LOADING") + " " + std::to_string(int(100 * Engine::loaded)) + "%";
	loads = !Engine::resourced;
	if(loads)
		return;
	stage->Tint(bar, {0, 0, 0, 0}, FADES);
	if(Game::mobile)
		stage->Tint(notice, NOTICE, 3);
}

void splash::Animate()
{
	FitLand();
	if(loads)
		TellLoading();
	if(leaving)
		return;
	for(int word = 0; word < WORDS; ++word)
		Shake(word);
	for(const Patch &each : patches)
		Drop(each);
	const auto burst = std::ranges::count(letters, true, &LetterSeen::burst);
	if(burst == std::ssize(letters) || (burst && until_leave && !--until_leave))
		Leave();
}

// Bursting.

// The picture ends up two to five times `larger`, and `farther` times as far away as hidden screens wait.
static void FlyAway(const PropRef &prop, double larger, double farther)
{
	constexpr double SECONDS = 1.25, RADIAN = std::numbers::pi / 180;
	const double way = Chance::Whole(1, 359) * RADIAN, size = larger * Chance::Whole(2, 5);
	stage->Tint(prop, {0, 0, 0, 0}, SECONDS);
	stage->Move(prop, Vec(std::cos(way), std::sin(way)) * Menus::offscreen * farther, SECONDS);
	stage->TurnBy(prop, Chance::Whole(120, 720), SECONDS);
	stage->Scale(prop, {size, size}, SECONDS);
}

bool splash::Burst(const PropRef &prop)
{
	constexpr double YOUNG = .5; // seconds
	const auto found = std::ranges::find(letters, prop, &LetterSeen::prop);
	if(found == letters.end() || found->burst)
		return false;
	found->burst = true;
	Twitch(prop, 0); // no more
	FlyAway(prop, 2.25, 2.5);
	++Engine::hold_loading;
	Shell::menus->After(YOUNG)->OnEnd(*this, [] { --Engine::hold_loading; });
	return true;
}

// The first one that the player bursts sweeps the makers' names away. After each, the title goes on by itself, though not
// at once: there may be more to burst.
bool splash::BurstByHand(const PropRef &letter)
{
	constexpr int WAIT = 256; // steps
	until_leave = WAIT;
	if(!Burst(letter))
		return false;
	Audio::PlayMenuSound("word-crash");
	if(std::ranges::count(letters, true, &LetterSeen::burst) == 1)
		stage->Move(notice, {0, -2 * Game::menuHeight}, 1);
	return true;
}

bool splash::Touch(Vec pixel)
{
	const PropRef hit = letter_layer.Pick(letter_layer.FromWindow(pixel));
	if(!hit || std::ranges::find(letters, hit, &LetterSeen::prop) == letters.end())
		return false;
	BurstByHand(hit);
	return true;
}

// In development one may want to be in a level at once.
static void GoOn()
{
	if(!Game::skipMain)
		Menus::Show(Game::arcade ? "quadrants" : "main");
	else if(Menus::Hide())
		Engine::NewGame(Game::random_level ? Chance::Whole(1, Campaign::LastLevel())
										   : Game::firstPlayLevel.value_or(Campaign::HighestPassedLevel()));
}

// Everything bursts, and the table comes out of it.
void splash::Leave()
{
	if(leaving || !Engine::resourced)
		return;
	leaving = true;
	Audio::PlayMenuSound("logo-crash", .5);
	for(const LetterSeen &each : letters)
		Burst(each.prop);
	for(const Patch &each : patches)
		FlyAway(each.prop, 20, 20);
	stage->Move(notice, {0, -2 * Game::menuHeight}, 1);
	stage->After(.5)->OnEnd(*this, GoOn);
	for(Layer *each : {&land, &patch_layer, &front, &letter_layer})
		stage->Tint(each->base, {0, 0, 0, 0}, each == &letter_layer ? 1 : 1.5);
	stage->After(1.5)->OnEnd(*this, [this] {
		visible = false;
		for(Layer *each : {&land, &patch_layer, &front, &letter_layer})
			each->Clear();
		stage->Destroy();
	});
}

// Four key presses clear the title. The keys for walking don't count, since the player may try them already.
void splash::OnKeyboardEvent(int code, bool down)
{
	static constexpr std::size_t GROUPS[][2]{
		{2, 4}, {0, 2}, {4, 6}, {6, 14}}; // first letter, and the one after the last
	if(!Engine::resourced)
		return;
	if(code == Key::escape || code == Key::other_escape)
		return Leave();
	if(!down || Key::Way(code) != Vec())
		return;
	for(const auto &[first, end] : GROUPS)
	{
		bool last = false;
		for(std::size_t i = first; i < std::min(end, letters.size()); ++i)
			last = BurstByHand(letters[i].prop);
		if(last)
			return;
	}
}

void splash::OnMouseLeftEvent(bool down)
{
	pressed = down;
	if(down && !Touch(Input::pointer))
		Leave();
}

void splash::OnPointerMoveEvent(double x, double y)
{
	Resources::MouseCursor("tesk-c4.png", "menu");
	if(pressed)
		Touch({x, y});
}
