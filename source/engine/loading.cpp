#include "engine/loading.h"

#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/console.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/log.h"
#include "engine/resources/sheets.h"
#include "engine/util.h"
#include "junk/effects.h"
#include "menus/menus.h"
#include "menus/splash.h"

#include <chrono>

namespace Engine {
	// A piece of work that takes less than a tenth of a second. False: it wants to be called again.
	struct Slice
	{
		std::function<bool()> work;
		bool menus = false; // of no use to a level that starts at once
	};

	static Slice Whole(std::function<void()> work, bool menus = false)
	{
		return {[work = std::move(work)] {
					work();
					return true;
				},
			menus};
	}

	static const std::vector<Slice> &Slices()
	{
		static const std::vector<Slice> slices = [] {
			std::vector<Slice> all = {Whole(Camera::Init), Whole(Resources::Init), Whole(Resources::LoadGameFonts)};
			for(int number = 1; number <= 7; ++number)
				all.push_back({[=] { return Resources::LoadSheets(number); }});
			all.push_back(Whole(Resources::AnimationPoints));
			all.push_back(Whole(Resources::CreateAnimations));
			if(Game::desktop)
				all.push_back(Whole(Game::BuildMouseLayer, true));
			for(int number = 1; number <= 7; ++number)
				all.push_back(Whole([=] { Menus::PreloadMenus(number); }, true));
			all.push_back(Whole(InitModules));
			for(const char *group : {"main", "quadrants", "levels"})
				all.push_back(Whole([=] { Audio::PreloadSoundGroup(group); }));
			all.push_back(Whole(Console::Init));
			all.push_back(Whole([] { Splash.HideLoadingMessage(); }, true));
			return all;
		}();
		return slices;
	}

	static std::size_t next = 0; // the slice whose turn it is
	static std::chrono::steady_clock::time_point load_start;

	static void Loaded()
	{
		resourced = true;
		resourcing = false;
		if(const int missing = Audio::MissingFiles())
			log(std::to_string(missing) + " sounds and songs are missing and stay silent");
	}

	void LoadResources()
	{
		if(resourced || resourcing)
			return;
		resourcing = true;
		for(const Slice &slice : Slices())
			while(!slice.menus && !slice.work())
				;
		Loaded();
	}

	void ResourcesThreaded()
	{
		if(resourced || resourcing)
			return;
		resourcing = true;
		next = 0;
		load_start = std::chrono::steady_clock::now();
	}

	void ChooseForFirstRun(double seconds)
	{
		static constexpr double FAST = 2, SLOW = 6;
		Game::hints = true;
		Game::difficulty = Game::phone || Game::ios ? 1 : 2;
		if(seconds <= FAST && Game::desktop)
			Effects::level = 1;
		if(seconds > FAST)
			Effects::level = 2;
		if(seconds >= SLOW)
			Effects::level = 3;
		if(seconds >= SLOW && Game::mobile)
			Game::difficulty = 1;
		if(!Game::allow_easy)
			Game::difficulty = std::max(2, Game::difficulty);
	}

	void StepLoading()
	{
		if(!resourcing || resourced || Splash.free_letters > 0)
			return;
		const std::vector<Slice> &slices = Slices();
		Splash.UpdateLoading(double(next + 1) / double(slices.size()));
		if(!slices[next].work() || ++next < slices.size())
			return;
		Loaded();
		const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - load_start).count();
		log("Time to load:\t" + util::number_text(util::round(seconds, 1)));
		if(Game::first_run)
			ChooseForFirstRun(seconds);
	}
}
