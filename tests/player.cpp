/*
 * Plays a level through keys and mouse, deciding from the state of the game. Live repeats the
 * caller's step; inside it time passes through Tick, which throws Disturbed when the level ends or
 * danger shows, and Live then releases the input, fights or hides, and starts another round. Pass
 * is the plain tick beneath, which doesn't look for trouble, so code for menus waits with Wait and
 * Pass instead of Until and Tick. `held` and `button` record what is pressed, so LetGo can release
 * it after an exception.
 */
#include "player.h"

#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/cells.h"
#include "engine/shell.h"
#include "heart/tillwick.h"
#include "menus/chalkboard.h"
#include "menus/end.h"
#include "menus/info.h"
#include "menus/levels.h"
#include "menus/main_menu.h"
#include "menus/quadrants.h"
#include "menus/shack.h"
#include "platform/input.h"
#include "play.h"

#include <fmt/core.h>

Player::Player(int level, int seed, int difficulty, const std::set<std::string> &taken)
	: game(std::make_unique<Play>(level, seed, difficulty, taken))
{}
Player::Player() = default;
// A subclass with other devices has to release them in its own destructor, since its LetGo can't
// be reached from here.
Player::~Player() { Player::LetGo(); }

// Time

static bool Over() { return !Engine::Stands() || Engine::won || Engine::lost || !Tillwick.alive || Menus::active; }

// Runs a single tick, whatever happens in it. Stories are skipped.
void Player::Pass()
{
	constexpr int PAGE = 12;
	// Stored, since the two steps may end the story and the key must still come up.
	const bool skips = !Over() && Director::TellingStory() && ticks % PAGE == 0;
	if(skips)
		TurnPage(true);
	Shell::Step();
	Shell::Step();
	if(skips)
		TurnPage(false);
	++ticks;
	if(each_tick)
		each_tick();
}

void Player::Tick(int count)
{
	constexpr int LOOKS = 4, AHEAD = 6;
	while(count--)
	{
		Pass();
		if(Over() || (Tillwick.brainwashed && !copes))
			throw Disturbed();
		if(!careful || copes || Tillwick.heavy || ticks % LOOKS) // bees protect whoever carries a hive
			continue;
		if(!Medicine().empty())
			throw Disturbed();
		if(Hunted())
			throw Disturbed();
		// WalkUntil weighs dangers itself when it picks a tile, so a walk isn't broken off for one
		// that lies ahead.
		if(walks)
			continue;
		// Looks 0, 2 and 4 moments ahead; at 8 ticks each, the last is about a second away.
		for(int soon = 0; soon < AHEAD; soon += 2)
			if(Danger(Here(), soon) >= SEEN)
				throw Disturbed();
	}
}

bool Player::Until(const std::function<bool()> &done, int patience)
{
	for(; patience > 0 && !done(); --patience)
		Tick();
	return done();
}

bool Player::Live(const std::function<void()> &next, int patience)
{
	constexpr int IDLE = 6;
	for(const int until = ticks + patience; ticks < until && !Engine::won;)
		try
		{
			// One round does the most urgent thing. `next` gets its turn if the bot has no symbols
			// in its mind and the start can be reached, or if the attempt to mend that, by Sober,
			// CutFree or the walk to the start, fails.
			const int before = ticks;
			if(Engine::lost || !Tillwick.alive)
			{
				Say(Tillwick.alive ? "loses" : "dies of " + Tillwick.harm_cause);
				++deaths;
				if(!Retry())
					return false;
				if(Engine::difficulty == Game::HARD) // the land is another one
					trapped.clear(), vain_soil.clear(), vain_posters.clear(), gives.clear();
			}
			else if(Menus::active) // a page of the comic book
				PutAway();
			else if(const std::string food = Medicine(); !food.empty())
			{
				// Without this, Tick could throw over the very medicine that Eat is about to take.
				const Coping coping(*this);
				Eat(food);
			}
			else if(Tillwick.brainwashed
					? !Sober()
					: Far(Map::starting_coords) < NEVER || (!CutFree() && !WalkTo(Map::starting_coords, 60, 300)))
				next();
			// A round that let no time pass could otherwise repeat for ever, since `ticks` limits
			// the loop.
			if(ticks == before)
				Tick(IDLE); // there was nothing to do
		}
		catch(Disturbed)
		{
			LetGo();
			lifts = false;
			if(!Over() && !Tillwick.brainwashed && Medicine() != "orange" && !Fight())
				Hide();
		}
	LetGo();
	return Engine::won;
}

void Player::Say(const std::string &line) const
{
	if(talks)
		fmt::print("{:7.1f}  {}\n", ticks / 30., line);
}

// Hands

void Player::Hold(const std::string &key, bool pressed)
{
	// Sends real changes only: a second Hold("left", true) finds the key in the set and does
	// nothing.
	if(pressed ? held.insert(key).second : held.erase(key) > 0)
		Play::Key(key, pressed);
}

void Player::TurnPage(bool pressed) { Play::Key("r", pressed); }

void Player::LetGo()
{
	// Works on a copy, since Hold erases from `held` during the loop.
	for(const std::string &each : std::set(held))
		Hold(each, false);
	if(std::exchange(button, false))
		Input::MouseButton(Input::Button::left, false);
}

void Player::Press(const std::string &key, int count)
{
	// If Tick throws, the key stays in `held` until LetGo.
	Hold(key, true);
	Tick(count);
	Hold(key, false);
	Tick();
}

// Keys know only eight directions.
void Player::Steer(Vec toward)
{
	constexpr double ACROSS = 2.5, UP = 1.5;
	const Vec left = toward - Here();
	// The game has taken control away: keys have to be pressed again.
	if(!Engine::PlayInputAllowed()
		|| (!held.empty() && !Tillwick.left && !Tillwick.right && !Tillwick.up && !Tillwick.down))
		return Stand();
	Hold("left", left.x < -ACROSS);
	Hold("right", left.x > ACROSS);
	Hold("down", left.y < -UP);
	Hold("up", left.y > UP);
}

void Player::Stand()
{
	for(const char *each : {"left", "right", "up", "down"})
		Hold(each, false);
}

void Player::Act(std::optional<Vec> at)
{
	constexpr double LEFT = 130, RIM = 70, NEAR = 30;
	if(!at)
		return Hold("enter", true);
	// Points towards it, but not at what the HUD shows at the edges.
	const Rect free{LEFT, RIM, Game::screenWidth - RIM, Game::screenHeight - RIM};
	const Vec here = Engine::sprite_layer.ToWindow(Here());
	// Shortening keeps the direction: if 400 of 1000 pixels are free, nine rounds leave 387. The
	// limit NEAR ends the loop even if the bot itself is outside the free area.
	Vec way = Engine::sprite_layer.ToWindow(*at) - here;
	while(!free.Holds(here + way) && way.Length() > NEAR)
		way = way * .9;
	Input::Pointer(here + way);
	if(!std::exchange(button, true))
		Input::MouseButton(Input::Button::left, true);
}

bool Player::Choose(const std::string &kind)
{
	constexpr int TRIES = 12;
	for(int tries = 0; tries < TRIES && Tillwick.active_item_name != kind; ++tries)
	{
		const InventoryItem *item = Tillwick.Item(kind);
		if(!kind.empty() && !item)
			return false;
		// The number key gets the first three tries, "m" the others. Without a slot from 1 to 9,
		// "m" is used from the start.
		const bool has_key = item && item->hud_index >= 1 && item->hud_index <= 9 && tries < 3;
		Press(has_key ? std::to_string(item->hud_index) : "m");
	}
	return Tillwick.active_item_name == kind;
}

bool Player::Eat(const std::string &kind)
{
	constexpr int A_MEAL = 60;
	if(!Choose(kind))
		return false;
	const int before = Has(kind);
	Press("e", 2);
	return Until([&] { return Has(kind) < before && !Tillwick.eating; }, A_MEAL);
}

// Menus

namespace {
	// The buttons of a screen are private, but a person sees them.
	struct Seen : SlidingScreen
	{
		// A derived class may name a protected member this way, and the resulting pointer works on
		// any SlidingScreen.
		static const auto &Buttons(const SlidingScreen &screen) { return screen.*(&Seen::buttons); }
		static const auto &Layers(const SlidingScreen &screen) { return screen.*(&Seen::layers); }
	};
}

static SlidingScreen *Shown()
{
	static const std::map<std::string, SlidingScreen *> screens{{"main", &Main}, {"end", &End}, {"chalk", &Chalkboard},
		{"shack", &Shack}, {"levels", &Levels}, {"info", &Info}, {"quadrants", &Quadrants}};
	const auto found = screens.find(Player::Screen());
	return found == screens.end() ? nullptr : found->second;
}

std::string Player::Screen() { return Menus::active ? Menus::current : ""; }

bool Player::Wait(const std::function<bool()> &done, int patience)
{
	for(; patience > 0 && !done(); --patience)
		Pass();
	return done();
}

bool Player::Await(const std::string &screen, int patience)
{
	return Wait([&] { return Screen() == screen && !(Shown() && Shown()->animating); }, patience);
}

void Player::Type(const std::string &key)
{
	Play::Key(key, true);
	Pass();
	Play::Key(key, false);
	Pass();
}

void Player::Click(Vec pixel)
{
	Input::Pointer(pixel);
	Pass();
	Input::MouseButton(Input::Button::left, true);
	Pass();
	Input::MouseButton(Input::Button::left, false);
	Pass();
}

bool Player::PressButton(const std::string &name)
{
	const SlidingScreen *screen = Shown();
	// Fails if another screen has taken over, so `screen` still fits when its buttons are read.
	if(!screen || !Await(Screen(), 90))
		return false;
	for(const MenuButton &each : Seen::Buttons(*screen))
		if(each.name == name && each.there && each.enabled)
		{
			Say("presses " + name);
			Click(Seen::Layers(*screen).back()->ToWindow(each.place.Centre()));
			return true;
		}
	return false;
}

void Player::PutAway()
{
	constexpr int BETWEEN = 30;
	Say("puts away " + Screen());
	// Leaves the result screen to Retry.
	for(int i = 0; i < 60 && Menus::active && Screen() != "end"; ++i)
	{
		Type("escape");
		Wait([] { return !Menus::active; }, BETWEEN);
	}
}

bool Player::Retry()
{
	constexpr int PATIENCE = 900;
	LetGo();
	if(!Await("end", PATIENCE) || !PressButton("retry"))
		return false;
	// Uses Wait, since Tick would throw as long as Over is true.
	return Wait([] { return !Over() && Engine::PlayInputAllowed(); }, PATIENCE);
}
