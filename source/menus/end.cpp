#include "menus/end.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/map.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "heart/tillwick.h"
#include "menus/levels.h"
#include "platform/chance.h"

result_screen End;

static Layer layer(Game::menu_viewport);
static PropRef cross, check, granny, tillwick_whew, veil;

// One part of what somebody does: its frames, how long each shows, in steps, and what may come next.
struct Act
{
	int first, last, steps;
	std::vector<int> next;
};
static const std::vector<Act> whew{{1, 6, 10, {0, 0, 1}}, {7, 13, 12, {0, 2}}, {14, 17, 40, {1}}};
static const std::vector<Act> sobs{{11, 12, 9, {0, 0, 0, 0, 1}}, {1, 6, 9, {0}}};
static int act = 0, frame = 0, until_next = 0;

static PropRef Show(const std::string &image, Vec at, double priority, double scale = 1)
{
	const PropRef prop = std::make_shared<Prop>();
	if(!image.empty())
		Resources::HUDTexture(prop, image);
	prop->location = at;
	prop->scale = {scale, scale};
	prop->priority = priority;
	layer.Insert(prop);
	return prop;
}

void result_screen::FirstRun()
{
	constexpr double THREEFOLD = 3, BUTTON = 64;
	const Vec right{150, -62}, left{-150, -62};
	layers = {&layer};
	::Show("end-back.png", {}, 1)->colour = {.75, .75, .75, .75};
	::Show("end-frame.png", {}, 2);
	cross = ::Show("fail-red-x.png", {-140, 50}, 4);
	check = ::Show("win-green-check.png", {-140, 50}, 4);
	granny = ::Show("story-granny-cry.png", {-10, -43}, 1.5, THREEFOLD);
	tillwick_whew = ::Show("tillwick-whew.png", {-10, -49}, 1.5, THREEFOLD);
	granny->clip = Rect::Around({43, 41}); // the neighbours on their sheets keep out
	tillwick_whew->clip = Rect::Around({35, 37});
	for(const std::string name : {"retry", "next", "shack"})
	{
		const Vec at = name == "shack" ? left : right;
		const std::string image = (name == "next" ? "play" : name) + "-square";
		MenuButton button{name, ::Show("", at, 5), ::Show("", at, 5), {}};
		button.plain->deck = Resources::buttons[image];
		button.hover->deck = Resources::buttons[image + "-press"];
		const double half = BUTTON / 2;
		button.place = {at.x - half, at.y - half, at.x + half, at.y + half};
		buttons.push_back(button);
	}
	Arrange({{"shack", "retry"}});
	veil = ::Show("", {}, 1000, 100);
	veil->deck = Resources::backs["black"];
}

// On after a win. After a loss again, or first to the shed.
void result_screen::Enter()
{
	won = Engine::won;
	first_button = won ? "next" : "retry";
	const bool first_time = *Engine::level < 3 && !Campaign::IsPassed(*Engine::level); // there is nothing to choose yet
	const bool shed = !won && (!first_time || Engine::difficulty == Game::HARD);
	for(MenuButton &each : buttons)
		each.there = each.name == first_button || (each.name == "shack" && shed);
	cross->visible = granny->visible = !won;
	check->visible = tillwick_whew->visible = won;
	act = frame = until_next = 0;
	veil->visible = HUD::visible = false;
	if(won)
		Audio::PlayMenuSound("level-win-" + std::to_string(Chance::Whole(1, 3)));
	else
		Audio::PlaySound("granny-sniff", nullptr, .4);
}

void result_screen::Step()
{
	if(--until_next > 0)
		return;
	const std::vector<Act> &acts = won ? whew : sobs;
	if(acts[act].first + frame > acts[act].last)
	{
		const std::vector<int> &next = acts[act].next;
		act = next[Chance::Whole(0, int(next.size()) - 1)];
		frame = 0;
	}
	(won ? tillwick_whew : granny)->frame = acts[act].first + frame++;
	until_next = acts[act].steps;
}

static void StartLevel(int level, bool again)
{
	Menus::Hide();
	Engine::NewGame(level, again);
	HUD::Flash(.75, {0, 0, 0, 1});
}

// It gets dark over the lost level. Whoever has gone to another screen meanwhile stays there.
static void Reload()
{
	constexpr double DUSK = .75;
	if(std::exchange(veil->visible, true))
		return;
	veil->colour = {0, 0, 0, 0};
	Shell::menus->Tint(veil, {0, 0, 0, 1}, DUSK)->OnEnd(End, [] {
		veil->visible = false;
		if(Menus::active && Menus::current == "end")
			StartLevel(*Engine::level, true);
	});
}

// Where the level allows it he comes back to life on the spot, at a price.
void result_screen::Retry()
{
	constexpr int TIME_TO_RISE = 512; // ticks
	if(Tillwick.alive || Engine::difficulty == Game::HARD || Record.level_reset_on_retry())
		return Reload();
	Director::DeathPenalty();
	Director::lose_menu_timer = Engine::step + TIME_TO_RISE;
	HUD::visible = true;
	Tillwick.Respawn(1);
	Menus::Hide();
}

bool result_screen::DoAction(const std::string &button)
{
	if(button == "retry")
		Retry();
	else if(button == "shack")
	{
		Engine::Pause();
		Menus::Show(button);
	}
	else if(won && *Engine::level > 1)
	{
		Engine::Pause(false, true);
		Menus::Show("chalk");
	}
	else
		GoOn();
	return true;
}

void result_screen::GoOn()
{
	if(*Engine::level < Campaign::LastLevel())
		Levels.ShowPassed(*Engine::level);
	else if(*Engine::level == Campaign::LastLevel())
		StartLevel(Campaign::BonusLevel(), false);
	else
		Menus::Show("about");
}

void result_screen::Back(int)
{
	if(won && *Engine::level == Campaign::LastLevel())
		GoOn();
	else
		Menus::Show("main");
}
