#include "engine/game.h"
#include "engine/log.h"
#include "engine/shell.h"
#include "menus/menus.h"
#include "platform/trace.h"
#include "platform/window.h"

#include <SDL.h>
#include <chrono>
#include <csignal>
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
	using Clock = std::chrono::steady_clock;
	Clock::time_point last = Clock::now();
	while(TakeInput())
	{
		const Clock::time_point now = Clock::now();
		const std::chrono::duration<double> passed = now - std::exchange(last, now);
		int steps = Shell::Due(passed.count());
		if(!steps)
		{
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
			continue;
		}
		for(; steps; --steps)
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
#ifdef SIGPIPE
	std::signal(SIGPIPE, SIG_IGN); // the game goes on when whoever reads its log has ended
#endif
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
