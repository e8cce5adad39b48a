#include "menus/splash.h"

#include "engine/audio.h"
#include "engine/game.h"
#include "engine/loading.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "platform/layer.h"
#include "platform/pen.h"

#include <cmath>
#include <numbers>

splash Splash;

static Layer land(Game::viewport), layer(Game::menu_viewport);
static PropRef bar;
static double loaded = 0;
static int steps = 0; // since it was shown

// Each word falls in one piece.
struct Word
{
	std::vector<const char *> letters;
	Vec at;
	double delay;
};
static const Word words[] = {{{"1-V.png", "2-A.png", "3-S.png", "4-K.png"}, {-78, 88}, .1},
	{{"5-K.png", "6-A.png"}, {130, 88}, .4},
	{{"7-T.png", "8-I.png", "9-L.png", "10-L.png", "11-W.png", "12-I.png", "13-C.png", "14-K.png"}, {0, 6}, .8}};
constexpr double LETTER = .62, GAP = 3, FALL = .5;
constexpr int TITLE_STANDS = 100, LEAVE = 240; // steps

static void DrawBar(Pen &pen)
{
	constexpr double LENGTH = 240, HEIGHT = 10;
	pen.colour = {.36, .2, .18, 1};
	pen.Box(Rect::Around({LENGTH + 6, HEIGHT + 6}));
	pen.colour = {.98, .78, .3, 1};
	pen.Box({-LENGTH / 2, -HEIGHT / 2, -LENGTH / 2 + LENGTH * loaded, HEIGHT / 2});
}

// A hill: the upper part of a large circle.
static void DrawHill(Pen &pen, Vec top, double radius, Colour colour)
{
	constexpr int POINTS = 48;
	std::vector<Vec> outline;
	for(int i = 0; i <= POINTS; ++i)
	{
		const double angle = std::numbers::pi * i / POINTS;
		outline.push_back(top + Vec{-std::cos(angle), std::sin(angle) - 1} * radius);
	}
	pen.colour = colour;
	pen.Fan(outline);
}

static void DrawMeadow(Pen &pen)
{
	pen.colour = {.56, .76, .88, 1};
	pen.Box(Rect::Around({4 * Game::menuWidth, 4 * Game::menuHeight}));
	DrawHill(pen, {-230, -50}, 500, {.49, .73, .58, 1});
	DrawHill(pen, {290, -66}, 560, {.49, .73, .58, 1});
	DrawHill(pen, {30, -100}, 1600, {.65, .79, .4, 1});
}

static PropRef Drawn(Layer &on, void (*draw)(Pen &), Vec at)
{
	const PropRef prop = std::make_shared<Prop>();
	prop->bounds = Rect::Around({4 * Game::menuWidth, 4 * Game::menuHeight});
	prop->draw = draw;
	prop->location = at;
	on.Insert(prop);
	return prop;
}

void splash::Show()
{
	no_back_button = true;
	for(Layer *each : {&land, &layer})
	{
		each->Clear();
		each->base->colour = {};
	}
	Drawn(land, DrawMeadow, {});
	const Resources::SpritePack pack = Resources::LoadSpriteLibs("art/splash/splash-medium");
	for(const Word &word : words)
	{
		const PropRef whole = std::make_shared<Prop>();
		whole->location = {word.at.x, word.at.y + Game::menuHeight};
		// Side by side by what is painted of each, the word's middle at its place.
		double length = 0;
		std::vector<PropRef> letters;
		for(const char *name : word.letters)
		{
			const PropRef letter = std::make_shared<Prop>();
			pack.Show(letter, name);
			const auto frame = pack.frames.find(name);
			if(frame == pack.frames.end())
				continue;
			const AtlasFrame::Rect &painted = frame->second.bounds;
			const double left = painted.x - frame->second.spriteSourceSize.width / 2.;
			letter->location = {length - left * LETTER, letters.size() % 2 ? -3 : 3};
			length += painted.width * LETTER + GAP;
			letter->parent = whole;
			letter->scale = {LETTER, LETTER};
			letter->priority = double(word.letters.size() - letters.size());
			letters.push_back(letter);
			layer.Insert(letter);
		}
		for(const PropRef &each : letters)
			each->location.x -= (length - GAP) / 2;
		Shell::menus->After(word.delay)->OnEnd(*this, [this, whole, to = word.at] {
			Shell::menus->Move(whole, to, FALL, Ease::bounce)->OnEnd(*this, [] {
				Audio::PlayMenuSound("word-crash", .5);
			});
		});
	}
	loaded = 0;
	steps = 0;
	bar = Drawn(layer, DrawBar, {0, -130});
	bar->visible = !Engine::resourced;
	visible = true;
	Audio::PlayMainMenuSong();
}

void splash::Hide(const std::string &)
{
	Shell::menus->Tint(land.base, {0, 0, 0, 0}, .5);
	Shell::menus->Tint(layer.base, {0, 0, 0, 0}, .5)->OnEnd(*this, [this] {
		visible = false;
		land.Clear();
		layer.Clear();
	});
}

// The title comes first, then the work.
void splash::Step()
{
	if(++steps == TITLE_STANDS)
		Engine::ResourcesThreaded();
	if(Engine::resourced && steps > LEAVE)
		Menus::Show("main");
}

void splash::OnKeyboardEvent(int, bool pressed)
{
	if(pressed && Engine::resourced)
		steps = LEAVE;
}
void splash::OnMouseLeftEvent(bool pressed) { OnKeyboardEvent(0, pressed); }

void splash::GetRenderTables(std::vector<Layer *> &list) { list.insert(list.end(), {&land, &layer}); }

void splash::UpdateLoading(double part) { loaded = part; }

void splash::HideLoadingMessage()
{
	if(bar)
		Shell::menus->Tint(bar, {0, 0, 0, 0}, .5);
}
