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

// Whatever goes wrong in there ends in the error log. In development the game then goes on.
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

// False: the player closed the window.
static bool TakeInput()
{
	bool stay = true;
	Guarded([&] { stay = Window::TakeInput(); });
	return stay;
}

// Simulation steps come at their own pace, frames as fast as the display shows them.
static void Run()
{
	static constexpr int MOST_STEPS = 5; // time that was lost is not caught up with
	static constexpr double NEARLY = 0.2;
	using Clock = std::chrono::steady_clock;
	Clock::time_point last = Clock::now();
	double due = 0;
	while(TakeInput())
	{
		const Clock::time_point now = Clock::now();
		const double passed = std::chrono::duration<double>(now - std::exchange(last, now)).count();
		// A display of the same pace shows every step once, although clocks tremble.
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
	if(Menus::active && Menus::current == "settings") // what he was changing is kept
		Guarded(Menus::SaveSettings);
	Game::Exit();
}

int main(int count, char **words)
{
	std::setvbuf(stdout, nullptr, _IONBF, 0);
	Trace::CatchCrashes([](const std::string &what) { onGameError(what, Trace::Here()); });
	if(char *folder = SDL_GetBasePath())
	{
		std::error_code stays;
		std::filesystem::current_path(folder, stays);
		SDL_free(folder);
	}
	Guarded([=] { Game::Start({words + 1, words + count}); });
	Run();
}
