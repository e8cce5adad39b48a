#include "engine/loading.h"

#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/console.h"
#include "engine/director.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/log.h"
#include "engine/resources/sheets.h"
#include "engine/shell.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "junk/effects.h"
#include "junk/harvest.h"
#include "junk/things.h"
#include "menus/menus.h"
#include "platform/files.h"
#include "platform/render.h"
#include "platform/texture.h"

#include <fmt/core.h>

#include <chrono>
#include <ctime>

namespace Engine {
	// A piece of work that takes less than a tenth of a second. False: it isn't finished and must be called again.
	using Slice = std::function<bool()>;

	static Slice Whole(std::function<void()> work)
	{
		return [work = std::move(work)] {
			work();
			return true;
		};
	}

	// Puts a picture on the graphics card before the screen that shows it opens.
	static void LoadAhead(const char *picture)
	{
		static std::vector<TextureRef> pictures;
		if(const std::string path = std::string(picture) + ".png"; Files::Exists(BlocksFile(path)))
			pictures.push_back(LoadTexture(path));
	}

	static const std::vector<Slice> &Slices()
	{
		static const std::vector<Slice> slices = [] {
			std::vector<Slice> all = {Whole(Camera::Init), Whole(Resources::Init), Whole(Resources::LoadGameFonts)};
			for(int part = 1; part <= Resources::SHEET_PARTS; ++part)
				all.push_back([=] { return Resources::LoadSheets(part); });
			all.push_back(Whole(Resources::AnimationPoints));
			all.push_back(Whole(Resources::CreateAnimations));
			all.push_back(Whole([] {
				if(Game::desktop)
					Game::BuildMouseLayer();
			}));
			for(int screen = 1; screen <= Menus::LARGE_SCREENS; ++screen)
				all.push_back(Whole([=] { Menus::Preload(screen); }));
			for(const char *picture : {"art/sheets/scenery-tiles", "art/menu/chalk-menu", "art/cutframes/cutframes-all",
					"art/comics/comic-back"})
				all.push_back(Whole([=] { LoadAhead(picture); }));
			for(const auto &module :
				{HUD::Init, Director::Init, Sheeple::Init, Drones::Init, Things::Init, Harvest::Init})
				all.push_back(Whole(module));
			for(const char *group : {"main", "quadrants", "levels"})
				all.push_back(Whole([=] { Audio::PreloadSoundGroup(group); }));
			all.push_back(Whole(Console::Init));
			return all;
		}();
		return slices;
	}

	using Clock = std::chrono::steady_clock;
	static double Since(Clock::time_point start) { return std::chrono::duration<double>(Clock::now() - start).count(); }

	static std::size_t next = 0; // the slice whose turn it is
	static double worked = 0;    // seconds
	static std::time_t load_start = 0;

	static bool resourcing = false; // loading has begun

	static void Loaded()
	{
		resourced = true;
		resourcing = false;
	}

	void LoadResources()
	{
		if(resourced || resourcing)
			return;
		resourcing = true;
		for(const Slice &slice : Slices())
			while(!slice())
				;
		Loaded();
	}

	void ResourcesThreaded()
	{
		if(resourced || resourcing)
			return;
		resourcing = true;
		next = 0;
		worked = 0;
		load_start = std::time(nullptr);
	}

	void ChooseForFirstRun(double seconds)
	{
		static constexpr double FAST = 2, SLOW = 6;
		Game::hints = true;
		Game::difficulty = Game::phone || Game::ios ? Game::EASY : Game::MEDIUM;
		if(seconds <= FAST && Game::desktop)
			Effects::level = 1;
		if(seconds > FAST)
			Effects::level = 2;
		if(seconds >= SLOW)
			Effects::level = 3;
		if(seconds >= SLOW && Game::mobile)
			Game::difficulty = Game::EASY;
		if(!Game::allow_easy)
			Game::difficulty = std::max(Game::MEDIUM, Game::difficulty);
	}

	// The speed of the graphics card, in seconds that compare with the time to load. A level with all effects paints
	// over each frame about LAYERS times. If that takes as long as a step, it counts like fast loading; if it takes
	// three times as long, like slow loading.
	static double SecondsToDraw()
	{
		static constexpr int LAYERS = 10;
		static constexpr double IN_TIME = 2;
		return IN_TIME * Render::TimeToFill(LAYERS) / Shell::pace;
	}

	// The title keeps moving meanwhile, so a step loads only for as long as it has time to spare.
	void StepLoading()
	{
		static constexpr double SPARE = .01, AHEAD = .003;
		if(resourced)
			return Texture::PrepareAhead(AHEAD);
		if(!resourcing || hold_loading)
			return;
		const std::vector<Slice> &slices = Slices();
		const Clock::time_point start = Clock::now();
		loaded = double(next + 1) / double(slices.size());
		bool done = false;
		while(!done && Since(start) < SPARE)
			done = slices[next]();
		next += done;
		worked += Since(start);
		if(next < slices.size())
			return;
		Loaded();
		const std::time_t end = std::time(nullptr);
		log(fmt::format("Time to load:\t{}\t{}\t{}", end - load_start, end, load_start));
		if(Game::first_run && !Menus::HaveSettings())
		{
			ChooseForFirstRun(std::max(worked, SecondsToDraw()));
			Menus::SaveSettings();
		}
	}
}
