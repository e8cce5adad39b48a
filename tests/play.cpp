/*
 * Runs the real game inside a test process. StartProgram loads everything once; both constructors
 * then go through Start, which clears what an earlier level left behind and begins a new one, and
 * the destructor wipes it again. Game time moves when Steps runs, also through Ticks, Until and
 * Hold, so a test sets its input first and then lets ticks pass. The state is global, so two Play
 * objects must not overlap.
 */
#include "play.h"

#include "engine/audio.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/keys.h"
#include "engine/loading.h"
#include "engine/map.h"
#include "engine/shell.h"
#include "engine/words.h"
#include "junk/things.h"
#include "menus/menus.h"
#include "menus/shack.h"
#include "platform/chance.h"
#include "platform/input.h"
#include "platform/render.h"
#include "platform/window.h"

#include <fmt/core.h>

#include <cstdlib>
#include <filesystem>
#include <map>
#include <stdexcept>

#ifndef GAME_FOLDER
#define GAME_FOLDER "."
#endif

void StartProgram(Vec window, const std::string &saved)
{
	static bool started = false;
	// Start calls this without arguments, so a tool that wants a window or its own folder must
	// call it before it creates a Play.
	if(std::exchange(started, true))
		return;
	setenv("SDL_VIDEODRIVER", "offscreen", 0);
	setenv("SDL_AUDIODRIVER", "dummy", 0);
	// A relative `saved` counts from this folder, since its directories are created after the
	// change.
	std::filesystem::current_path(GAME_FOLDER);

	Game::Configure({"nosound", "nomusic", "desktop"});
	Game::fullscreen = false;
	const bool seen = window.x > 0;
	const Vec size = seen ? window : Vec(1280, 720);
	Game::screenWidth = int(size.x);
	Game::screenHeight = int(size.y);
	Game::ResizeViewports();
	if(seen && (!Window::Open("look", size) || !Render::Start()))
		throw std::runtime_error("nothing can be drawn here");

	// Static, so the folder lasts until the program exits. The destructor takes an error code
	// because an exception that left it would end the program.
	static const struct Saved
	{
		std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("tillwick-{}", getpid());
		Saved() { std::filesystem::remove_all(folder); } // left by an earlier program with the same process id
		~Saved()
		{
			std::error_code ignored;
			std::filesystem::remove_all(folder, ignored);
		}
	} own;
	Game::documentDirectory = (saved.empty() ? own.folder.string() : saved) + "/";
	std::filesystem::create_directories(Game::documentDirectory);
	Game::error_log = Game::documentDirectory + "error.log";

	Engine::Init();
	Keys::default_keymap();
	Audio::Init();
	Menus::Init();
	Engine::LoadResources();
	Shell::ArrangeCallbacks();
}

Play::Play(int level, int seed, int difficulty, const std::set<std::string> &taken)
{
	Map::single_map.clear();
	Start(level, seed, difficulty, taken);
}

Play::Play(const std::string &map, int seed, int difficulty)
{
	Map::single_map = map;
	Start(1, seed, difficulty);
}

void Play::Start(int level, int seed, int difficulty, const std::set<std::string> &taken)
{
	StartProgram();
	Input::ReleaseAll();
	Game::difficulty = difficulty;
	// As in a program that has just started: this is no retry, and no story has been told.
	Engine::level.reset();
	Director::told_stories.clear();
	Game::hints = true;
	Shack.SetLevel(level);
	// Assigns false as well as true, so nothing stays packed from an earlier level. Names in
	// neither list are passed over.
	for(std::size_t i = 0; i < Shack.seeds.size(); ++i)
		Shack.seed_selects[i] = taken.contains(Shack.seeds[i].item);
	for(std::size_t i = 0; i < Shack.tools.size(); ++i)
		Shack.tool_selects[i] = taken.contains(Shack.tools[i]);
	// Seeded right before the level begins, so random numbers drawn earlier don't change it.
	Chance::Seed(std::uint32_t(seed));
	Engine::NewGame(level);
}

Play::~Play()
{
	Input::ReleaseAll();
	Engine::Wipe();
	if(Menus::active)
	{
		// The result screen of a won level may still be sliding in, and takes its time to leave.
		constexpr int SLIDE = 60;
		for(int i = 0; i < SLIDE && !Menus::Hide(); ++i)
			Steps(1);
		// With the loop above this makes at most 120 steps, two seconds of game time.
		Steps(SLIDE);
	}
	Map::single_map.clear();
	Things::Bury();
}

void Play::Steps(int count)
{
	while(count--)
		Shell::Step();
}

void Play::Ticks(int count) { Steps(2 * count); }

bool Play::Until(const std::function<bool()> &done, int most_ticks)
{
	// `done` is asked before each tick and once more at the end, even after it was true, so it
	// should change nothing.
	for(; most_ticks && !done(); --most_ticks)
		Ticks(1);
	return done();
}

void Play::Key(const std::string &key, bool pressed)
{
	static const std::map<std::string, int> names = {{"left", Input::ARROW_LEFT}, {"up", Input::ARROW_UP},
		{"right", Input::ARROW_RIGHT}, {"down", Input::ARROW_DOWN}, {"space", ' '}, {"enter", Input::ENTER},
		{"escape", Input::ESCAPE}, {"backspace", Input::BACKSPACE}};
	const auto found = names.find(key);
	if(found == names.end() && key.size() != 1)
		throw std::invalid_argument("no such key: " + key);
	Input::Key(found == names.end() ? key[0] : found->second, pressed);
}

void Play::Hold(const std::string &keys, int ticks, const std::function<void()> &each_tick)
{
	auto all = [&](bool pressed) {
		for(std::size_t at = 0; at < keys.size();)
		{
			// With "right+space" the first `+` is at 5, which gives "right"; from 6 on there is
			// none, so the size, 11, ends "space".
			const std::size_t end = std::min(keys.find('+', at + 1), keys.size());
			Key(keys.substr(at, end - at), pressed);
			at = end + 1;
		}
	};
	all(true);
	for(; ticks; --ticks)
	{
		Ticks(1);
		if(each_tick)
			each_tick();
	}
	all(false);
}

void Play::Point(Vec pixel) { Input::Pointer(pixel); }
void Play::PointAt(Vec world) { Point(Engine::sprite_layer.ToWindow(world)); }

void Play::Mouse(bool pressed) { Input::MouseButton(Input::Button::left, pressed); }
