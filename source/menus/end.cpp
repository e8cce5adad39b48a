#include "menus/end.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "heart/tillwick.h"
#include "menus/levels.h"
#include "platform/chance.h"

result_screen End;

static Layer layer(Game::panel_viewport), night(Game::viewport);
static PropRef cross, check, granny, tillwick_whew, ahead;

// One part of what somebody does: its frames, how long each shows, in steps, how many rounds of them, and what may follow.
struct Act
{
	const char *name;
	int first, last, steps, least, most;
	std::vector<int> next;
	bool twitches = false; // shows its frame or the one after it, by chance
};
static const std::vector<Act> whew{
	{"breath", 1, 6, 10, 3, 5, {1}}, {"wipe", 7, 13, 12, 1, 1, {0, 2}}, {"smile", 14, 17, 14, 1, 1, {1}}};
static const std::vector<Act> sobs{{"sniff", 11, 11, 9, 6, 18, {1}, true}, {"cry", 1, 6, 9, 1, 1, {0}}};
static int act = 0, frame = 0, rounds = 0, until_next = 0;

static void Begin(const std::vector<Act> &acts, int which)
{
	act = which;
	frame = 0;
	rounds = Chance::Whole(acts[which].least, acts[which].most);
}

void result_screen::FirstRun()
{
	constexpr double THREEFOLD = 3, BUTTON = 64;
	const Vec right{150, -62}, left{-150, -62};
	layers = {&layer};
	Darken(night);
	Resources::Picture(layer, "end-back.png", {.priority = 1})->colour = {.75, .75, .75, .75};
	Resources::Picture(layer, "end-frame.png", {.priority = 2});
	cross = Resources::Picture(layer, "fail-red-x.png", {.at = {-140, 50}, .priority = 4});
	check = Resources::Picture(layer, "win-green-check.png", {.at = {-140, 50}, .priority = 4});
	ahead = Resources::Picture(layer, "", {.at = {60, 44}, .priority = 4});
	granny = Resources::Picture(
		layer, "story-granny-cry.png", {.at = {-10, -45}, .priority = 1.5, .scale = {THREEFOLD, THREEFOLD}});
	tillwick_whew = Resources::Picture(
		layer, "tillwick-whew.png", {.at = {-10, -51}, .priority = 1.5, .scale = {THREEFOLD, THREEFOLD}});
	granny->clip = Rect::Around({43, 41}); // their neighbours on the sheets stay hidden
	tillwick_whew->clip = Rect::Around({35, 37});
	for(const std::string name : {"retry", "next", "shack"})
	{
		const Vec at = name == "shack" ? left : right;
		const std::string image = (name == "next" ? "play" : name) + "-square";
		const Resources::Hanging there{.at = at, .priority = 5};
		MenuButton button{name, Resources::Picture(layer, "", there), Resources::Picture(layer, "", there), {}};
		button.plain->deck = Resources::buttons[image];
		button.hover->deck = Resources::buttons[image + "-press"];
		button.place = Rect::Around({BUTTON, BUTTON}, at);
		buttons.push_back(button);
	}
}

// Whether the player comes back to life on the spot, at a price. Else the level begins anew.
static bool MayRise()
{
	return !Tillwick.alive && !Director::irreversible_loss && Engine::difficulty < Game::HARD
		&& !Record.level_reset_on_retry();
}

// A win leads on. A loss leads to another try, or first to the shed.
void result_screen::Enter()
{
	won = Engine::won;
	HUD::visible = false;
	first_button = won ? "next" : "retry";
	const bool first_time = *Engine::level < 3 && !Campaign::IsPassed(*Engine::level); // there is nothing to choose yet
	const bool shed = !won && (!first_time || Engine::difficulty >= Game::HARD);
	for(MenuButton &each : buttons)
		each.there = each.name == first_button || (each.name == "shack" && shed);
	Row(shed ? std::vector<std::string>{"retry", "shack"} : std::vector{first_button});
	Resources::SpriteTexture(ahead, MayRise() ? "go-on.png" : "begin-again.png");
	cross->visible = ahead->visible = granny->visible = !won;
	check->visible = tillwick_whew->visible = won;
	until_next = 0;
	dark = false;
	if(!won)
	{
		Begin(sobs, 0);
		rounds = Chance::Whole(8, 16);
		Audio::PlaySound("granny-sniff", nullptr, Chance::Real(.3, .5));
		return;
	}
	const auto wanted = std::ranges::find(whew, Record.end_win_state(), &Act::name);
	Begin(whew, wanted != whew.end() ? int(wanted - whew.begin()) : Chance::OneIn(3));
	if(wanted != whew.end())
		rounds = 1;
	Audio::PlayMenuSound("level-win-" + std::to_string(Chance::Whole(1, 3)));
	if(*Engine::level < Campaign::LastLevel())
		return;
	Audio::dont_stop_music = true;
	Engine::Pause();
	Audio::dont_stop_music = false;
}

void result_screen::Step()
{
	constexpr int BEAMS = 16, WINKS = 17; // frames of Tillwick's smile that he holds
	if(--until_next > 0)
		return;
	const std::vector<Act> &acts = won ? whew : sobs;
	if(acts[act].first + frame > acts[act].last)
	{
		frame = 0;
		if(--rounds <= 0)
		{
			const std::vector<int> &next = acts[act].next;
			Begin(acts, next[Chance::Whole(0, int(next.size()) - 1)]);
			if(!won && act == 1 && Chance::OneIn(2))
				Audio::PlaySound("granny-sniff", nullptr, Chance::Real(.2, .75));
		}
	}
	const int shown = acts[act].first + (acts[act].twitches ? Chance::Whole(0, 1) : frame);
	++frame;
	(won ? tillwick_whew : granny)->frame = shown;
	until_next = won && shown == BEAMS ? Chance::Whole(128, 256)
		: won && shown == WINKS        ? Chance::Whole(32, 96)
									   : acts[act].steps;
}

// An arcade game is played for lives. After the last one comes the title again.
static void NewRound()
{
	Engine::Wipe();
	Tillwick.lives = 3;
	Menus::Show("splash");
}

void result_screen::Retry()
{
	constexpr int TIME_TO_RISE = 512; // ticks
	if(Game::arcade && !Tillwick.alive && Tillwick.lives < 0)
		return NewRound();
	if(!MayRise())
		return StartAgain();
	HUD::Show();
	Director::DeathPenalty();
	Director::lose_menu_timer = Engine::step + TIME_TO_RISE;
	night.base->colour = {0, 0, 0, 0};
	Tillwick.Respawn(1);
	Menus::Hide();
	Engine::Resume();
}

// It gets dark at once, but slowly after the player has come back to life on the spot.
ActionRef result_screen::GetDark()
{
	constexpr double DUSK = .75;
	dark = true;
	return Shell::menus->Tint(night.base, {}, DUSK);
}

// A player who has gone to another screen meanwhile stays there.
void result_screen::StartAgain()
{
	if(dark)
		return;
	GetDark()->OnEnd(*this, [this] {
		dark = Menus::active && Menus::current == "end" && Menus::Hide();
		if(dark)
			Engine::NewGame(*Engine::level, true);
	});
}

void result_screen::GetRenderTables(std::vector<Layer *> &list)
{
	SlidingScreen::GetRenderTables(list);
	night.base->location = layer.base->location;
	if(dark)
		list.push_back(&night);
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

void result_screen::Hide(const std::string &next)
{
	side = Game::desktop ? Edge::left : next == "main" ? Edge::above : Edge::below;
	SlidingScreen::Hide(next);
}

void result_screen::GoOn()
{
	if(Game::arcade && Record.boss_level())
		return NewRound();
	if(*Engine::level < Campaign::LastLevel())
		Levels.ShowPassed(*Engine::level);
	else if(*Engine::level == Campaign::LastLevel())
	{
		if(!Menus::Hide())
			return;
		GetDark();
		Engine::NewGame(Campaign::BonusLevel());
	}
	else
		Menus::Show("about");
}

// The keys to eat and to read on may still be held down from the level, so they don't lead away.
void result_screen::Back(int code)
{
	if(code == 'e' || code == 'r')
		return;
	if(won && *Engine::level == Campaign::LastLevel())
		GoOn();
	else
		Menus::Show("main");
}
