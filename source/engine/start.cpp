/*
 * Brings the program from its arguments to its first screen. Start drives the rest: Configure
 * settles the machine and the screen size, the window opens with that size, the folders are
 * checked, and then engine, language, keys, store, audio and menus follow. The variables of Game
 * carry results from one step to the next, which is why the steps cannot be swapped freely. GiveUp
 * and Exit end the process, so nothing after them runs.
 */
#include "engine/game.h"

#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/keys.h"
#include "engine/loading.h"
#include "engine/log.h"
#include "engine/saved.h"
#include "engine/shell.h"
#include "engine/steam.h"
#include "engine/util.h"
#include "engine/words.h"
#include "junk/effects.h"
#include "menus/menus.h"
#include "platform/chance.h"
#include "platform/files.h"
#include "platform/render.h"
#include "platform/store.h"
#include "platform/window.h"

#include <ctime>

// The start of the program. The order of its parts matters.
namespace Game {
	// Which machine this is, unless an argument says otherwise.
	static void FindMachine()
	{
		const std::string system = Machine::System();
		ios = system == "iOS";
		android = system == "Android";
		mobile = ios || android;
		apple = ios || system == "Mac OS X";
		platformVersion = apple ? 1.7 : 1.5;
	}

	// Tells phones from tablets by the size of their screens.
	static void MeasureScreen()
	{
		static constexpr double PHONE = 6.5, SMALL = 4.5; // inches across
		// Without a density only the width in pixels counts, with a positive one the size in
		// inches, and with zero or less both flags stay as they were. 1920 by 1080 at 400 dots is
		// 5.5 inches: a phone, but not small.
		const auto density = Machine::Density();
		if(!density)
			phone = screenWidth < 1024;
		else if(*density > 0)
		{
			const double dots = *density < 25 || *density > 1000 ? 150 : *density; // an inch; 150: a likely value
			const double diagonal = std::hypot(screenWidth, screenHeight) / dots;
			log("DEVICE DIMENSIONS:\t" + util::number_text(screenWidth / dots) + "\tx\t"
				+ util::number_text(screenHeight / dots) + "\tdiagonal\t" + util::number_text(diagonal));
			log("SCREEN RESOLUTION:\t" + std::to_string(screenWidth) + "\tx\t" + std::to_string(screenHeight));
			phone = diagonal < PHONE;
			small = diagonal < SMALL;
		}
	}

	static void ApplyMachineArguments()
	{
		// Flags joined with |= can be switched on by an argument but never off. Mobile needs the
		// final phone, and desktop the final mobile, so keep this order.
		small |= HasArg("small");
		phone |= HasArg("phone");
		mobile |= HasArg("mobile") || phone;
		pretendTouch |= HasArg("mobile") || HasArg("phone");
		ios |= HasArg("ios");
		android |= HasArg("android");
		apple |= ios || HasArg("osx");
		platformVersion = ArgNumber("platform-version").value_or(platformVersion);
		desktop = !mobile;
		no_touch |= desktop && !HasArg("touch");
		for(const char *engine : {"builtin", "fmod"})
			if(HasArg(engine))
				audio_engine = engine;
		const bool chosen = HasArg("difficulty") || HasArg("diff") || HasArg("mode");
		if(phone && !chosen)
			difficulty = EASY;
		allow_easy = mobile;
		front_load |= HasArg("front");
		pad_guide |= HasArg("gamepad");
		// Without an argument, desktops get 1, Android phones 3 and other mobile machines 2. An
		// argument is cut to a whole number and held between 1 and 3, so 7 gives 3.
		const int suits = desktop ? 1 : phone && android ? 3 : 2;
		Effects::level = std::clamp(int(ArgNumber("effects").value_or(suits)), 1, 3);
	}

	static void FindSaveDirectory()
	{
		documentDirectory = Machine::DocumentFolder().value_or("user/");
		if(!Files::IsFolder(documentDirectory))
		{
			log("Missing " + documentDirectory + ", creating...");
			if(!Files::MakeFolder(documentDirectory))
				TellNothingIsSaved();
		}
		error_log = documentDirectory + "error.log";
		if(desktop)
			log("Error log: " + error_log);
	}

	// Ends the program, but tells the player why.
	static void GiveUp(const std::string &why)
	{
		log(why);
		// Needs the path that FindSaveDirectory sets, so CheckMachine has to run after it.
		Files::Append(error_log, why + "\n\n");
		Window::Tell(gameName, why);
		Exit(1);
	}

	static void CheckMachine()
	{
		for(const char *folder : {"art", "fonts", "lang", "maps", "shaders"})
			if(!Files::IsFolder(folder))
				GiveUp("The folder \"" + std::string(folder)
					+ "\" is missing beside the program: it needs all of its files.");
		if(!Render::Ready())
			GiveUp("This game needs a display and graphics with OpenGL 3.3. A newer driver may help.");
	}

	void Configure(const std::vector<std::string> &arguments)
	{
		FindMachine();
		ReadOverrides("machine.tbl");
		ParseCommandLineArguments(arguments);
		console = !release && !arcade && !Machine::HasTouch();
		if(!npot_uv_scroll)
			log("NOTICE: No OpenGL ES support for NPOT UV scrolling textures!");
		if(const auto size = Machine::Resolution())
			screenWidth = int(size->x), screenHeight = int(size->y);
		// Needs the resolution from above, and must precede ApplyMachineArguments, which derives
		// mobile and the difficulty from the phone flag.
		if(mobile)
			MeasureScreen();
		ApplyMachineArguments();
		ResizeViewports();
	}

	static void LoadLanguage()
	{
		const std::string wanted = Arg("language").value_or(language);
		translation = wanted == "English" ? Words::DefaultTranslation() : Words::LoadTranslation(wanted);
	}

	static void FirstScreen()
	{
		if(autoPlay)
		{
			Engine::LoadResources();
			Engine::NewGame(autoPlayLevel);
			return;
		}
		std::string first = skipSplash ? "main" : "splash";
		// The menu argument wins over menu_start, and that over main or splash. A name that
		// Menus::Show refuses ends at the splash screen.
		first = Arg("menu").value_or(menu_start.empty() ? first : menu_start);
		menu_start.clear();
		if(Menus::Show(first))
			return;
		log("There is no screen \"" + first + "\"");
		Menus::Show("splash");
	}

	void Start(const std::vector<std::string> &arguments)
	{
		const std::string line(55, '-');
		log(line + "\nVASK KA TILLWICK!\n" + line + "\nAre you Tillwick, or aren't ya?\n");
		if(Machine::IsDebugBuild())
			log("Debug Build");
		Configure(arguments);

		// A window that fails to open does not end the program here; CheckMachine asks
		// Render::Ready later, when the error log has its path.
		if(Window::Open(gameName, Vec(screenWidth, screenHeight)))
		{
			Window::ShowSystemCursor(false);
			Window::SetVerticalSync(vsync);
			Render::Start();
		}
		Chance::Seed(std::uint32_t(std::time(nullptr)));
		FindSaveDirectory();
		CheckMachine();
		if(desktop && release)
			fullscreen = true;

		Engine::Init();
		LoadLanguage();
		Keys::default_keymap();
		Keys::load_keymap();
		if(HasArg("fps30"))
			Shell::FPS30();
		if(const auto folder = Arg("store")) // stands in for a store during development
			store = OpenLocalStore(*folder);
		// Present looks at the store pointer, so the store must be set before this. LoadLanguage
		// must be done too, or it would replace the translation that Steam::Start picks.
		if(Steam::Present())
		{
			log("Steam Detected");
			Steam::Start();
		}
		Audio::Init();
		Menus::Init();
		if(release)
			args.clear();

		if(front_load)
			Engine::LoadResources();
		FirstScreen();
		Engine::ResourcesThreaded(); // while the title falls into place
		// Connected late, so that no key or touch reaches the menus and the engine before they are
		// set up.
		Shell::ArrangeCallbacks();
		if(desktop)
			FullScreenCheck();
	}

	void Exit(int code)
	{
		log("EXIT");
		Window::Close(); // the display gets its own size back
		// Ends at once, without destructors or atexit handlers, so the window has to be closed by
		// hand first.
		std::_Exit(code);
	}
}
