#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct Prop;
struct Vec;
struct Viewport;
class Layer;

// What this run of the program is: its version, the machine it runs on, the player's options and switches for
// development. What the file machine.tbl beside the program may set is listed in game.cpp.
namespace Game {
	// The game itself.
	inline constexpr const char *gameName = "Vask Ka Tillwick";
	inline constexpr double version_num = 1.77;
	inline constexpr int episode = 1;
	extern const std::string version, build_stamp, build_time;
	extern const std::string mobile_version; // the line of the info screen: version, build and episode
	extern std::string url;                  // where crash reports go; empty: nowhere
	extern std::string documentDirectory;    // settings, progress, screenshots; ends in a slash
	extern std::string error_log;            // a file in it

	// The machine.
	inline bool mobile = false, phone = false, small = false; // a tablet or phone; a phone; a tiny one
	inline bool desktop = true, apple = false, ios = false, android = false;
	inline bool joystick = false;                       // a controller is there and wanted
	inline bool mouseInput = false;                     // a pointer is there
	inline bool no_touch = false, pretendTouch = false; // no touch pads; the pointer stands in for a finger
	inline bool npot_uv_scroll = true;                  // textures of any size can scroll
	inline double platformVersion = 1.5;                // 1.7 on Apple systems, where digits aren't put on whole pixels
	inline bool cabinet = false;                        // in an arcade: takes no arguments, no pointer and no touch
	inline bool arcade = false;                         // played as in an arcade: for lives, with slower drones
	inline bool laptop = false;                         // fewer things in a level

	// The window, in pixels, and what it shows, in units. worldWidth2 and worldHeight2 are halves.
	inline int screenWidth = 1216, screenHeight = 640;
	inline double screenRatio = 1.9;
	inline double worldWidth = 684, worldHeight = 360, worldWidth2 = 342, worldHeight2 = 180;
	inline double menuWidth = 684, menuHeight = 360; // never narrower than 640
	inline bool fullscreen = true, vsync = true;
	extern Viewport viewport, menu_viewport; // of the world and of the menus; they change in place
	inline bool buffer_render = false;       // drawn small and shown at twice the size
	inline bool cursorVisible = false;       // the game's own cursor, while the pointer is in use
	extern std::shared_ptr<Prop> mouseProp;  // that cursor; none before the first move of the pointer

	// The player's options.
	inline constexpr int EASY = 1, MEDIUM = 2, HARD = 3, DIFFICULTIES = HARD; // a harder one would follow
	inline int difficulty = MEDIUM;
	inline bool hints = true, story = true, shack = true;
	inline bool allow_easy = false;
	inline bool first_run = false;     // nothing was ever saved
	extern std::string language;       // "English", or the name of a language file
	extern std::string menu_start;     // the first screen, when it is not the splash
	extern std::string audio_engine;   // "builtin" or "fmod"
	extern std::string mobile_content; // put before the names of the folders of sounds and songs

	void ChooseDifficulty(int wanted); // hard switches hints off; leaving it brings back the player's choice

	// A value for each difficulty, the easiest first. Where one is forgotten, the game doesn't compile.
	template<class Value> struct ByDifficulty
	{
		template<class... Each> constexpr ByDifficulty(Each... each) : all{Value(std::move(each))...}
		{
			static_assert(sizeof...(Each) == DIFFICULTIES, "here is a value for each difficulty, in their order");
		}
		constexpr const Value &operator[](int difficulty) const { return all[difficulty - EASY]; }

	private:
		Value all[DIFFICULTIES];
	};
	template<class First, class... Each> ByDifficulty(First, Each...) -> ByDifficulty<First>;

	// The names that settings and files use.
	inline constexpr ByDifficulty difficulty_names{"easy", "medium", "hard"};

	// For development.
	inline bool release = true; // no console, no developer keys, and most arguments are dropped after the start
	inline bool debug = false, console = false;
	inline bool invincible = false, invisible = false, intangible = false; // what Tillwick is
	inline std::optional<double> speed_boost;                              // times Tillwick's speed
	inline bool no_shake = false;                                          // of the camera
	inline bool fake = false;                                              // all townsfolk have squares on their minds
	inline bool all_episodes = false;                                      // plants and items of later episodes exist
	inline bool front_load = false;                                        // loads everything before the first screen
	inline bool skipSplash = false;                                        // starts without the title
	inline bool autoPlay = false;                                          // starts in level autoPlayLevel
	inline int autoPlayLevel = 1, autoUnlockLevel = 1;                     // all levels up to the latter are unlocked
	inline bool skipMain = false;                                          // after the title comes a level:
	inline bool random_level = false;                                      // any of them, or else
	inline std::optional<int> firstPlayLevel;                              // this one, or else the highest that was won
	inline std::optional<int> expose_pages; // comic pages up to this one can be read, found or not
	inline bool reload_level_data = false;  // maps/level-data.tbl is read anew for each level
	inline bool pinch_invert = false;       // two fingers zoom the other way
	inline bool dont_submit_scores = false, dont_quit_on_bug = false, no_remote_debug = false;

	// What stood on the command line: key=value; a bare key has the value "true". Emptied after the start of a release.
	extern std::map<std::string, std::string, std::less<>> args;
	inline bool pad_guide = false; // the guide always shows a controller's buttons
	bool HasArg(std::string_view key);
	std::optional<std::string> Arg(std::string_view key);
	std::optional<double> ArgNumber(std::string_view key); // a text that is no number counts as absent

	void ParseCommandLineArguments(const std::vector<std::string> &arguments);

	// Once, before anything else of the game. Leaves the first screen or the first level on the screen.
	void Start(const std::vector<std::string> &arguments);
	void Exit(int code = 0); // at once; nothing is saved on the way

	// What Start does first, and all that a test needs: this machine, machine.tbl and the arguments.
	void Configure(const std::vector<std::string> &arguments);
	void ReadOverrides(const std::string &path);

	void ResizeViewports(); // after screenWidth and screenHeight have changed

	// What is drawn, in its order: worked out anew for every frame, so nobody has to announce a change.
	std::vector<Layer *> GetRenderTables();

	void BuildMouseLayer();
	void PlaceCursor(Vec pixel);
	void SetMouseMode(std::string_view mode); // "menu" or "game", where the HUD turns the cursor

	void FullScreenFlip(bool native); // native: at the size of the display
	void FullScreenCheck();
	void Snapshot(); // the next frame becomes a PNG in the save directory
}
