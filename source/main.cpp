#include "engine/game.h"
#include "engine/log.h"
#include "engine/shell.h"
#include "menus/menus.h"
#include "platform/trace.h"
#include "platform/window.h"

#include <SDL.h>
#include <chrono>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <thread>

// Runs one part of the frame. An exception in it is logged; a release then quits, in development the game goes on.
template<class Work> static void Guarded(Work work)
{
	try
	{
		work();
	}
	catch(const std::exception &error)
	{
		onGameError(error.what(), Trace::OfLastThrow());
	}
}

// False once the player has closed the window.
static bool TakeInput()
{
	bool stay = true;
	Guarded([&] { stay = Window::TakeInput(); });
	return stay;
}

// The main loop: runs all simulation steps that are due, then draws a frame.
static void Run()
{
	static constexpr int MOST_STEPS = 5;  // per frame; time lost beyond that is dropped, not caught up with
	static constexpr double NEARLY = 0.2; // of a step
	using Clock = std::chrono::steady_clock;
	Clock::time_point last = Clock::now();
	double due = 0;
	while(TakeInput())
	{
		const Clock::time_point now = Clock::now();
		const double passed = std::chrono::duration<double>(now - std::exchange(last, now)).count();
		// A display with the pace of the simulation shows each step exactly once, although the measured times vary.
		const bool even = std::abs(passed - Shell::pace) < NEARLY * Shell::pace;
		due = std::min(due + (even ? 1 : passed / Shell::pace), double(MOST_STEPS));
		if(due < 1)
		{
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
			continue;
		}
		for(; due >= 1; --due)
			Guarded(Shell::Step);
		Guarded(Shell::Draw);
		Window::ShowPicture();
	}
	if(Menus::active && Menus::current == "settings") // or the changes there would be lost
		Guarded(Menus::SaveSettings);
	Game::Exit();
}

int main(int count, char **arguments)
{
	std::setvbuf(stdout, nullptr, _IONBF, 0);
	Trace::CatchCrashes([](const std::string &what) { onGameError(what, Trace::Here()); });
	if(char *folder = SDL_GetBasePath()) // where the game's files are, beside the program
	{
		std::error_code ignored;
		std::filesystem::current_path(folder, ignored);
		SDL_free(folder);
	}
	Guarded([=] { Game::Start({arguments + 1, arguments + count}); });
	Run();
}
