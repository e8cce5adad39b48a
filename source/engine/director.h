#pragma once

#include "engine/thing.h"

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

struct InventoryItem;
struct StomachSlot;
namespace Harvest {
	struct Memory;
}

// Leads the player through a level: winning and losing, scenes, stories, hints, the score, and the sky behind the land.
namespace Director {
	// What a retry starts with once the checkpoint has been reached.
	struct Checkpoint
	{
		std::map<std::string, InventoryItem> items;
		std::map<int, StomachSlot> stomach;
		std::shared_ptr<Harvest::Memory> farm;
	};
	extern std::shared_ptr<Checkpoint> checkpoint; // null until it is reached

	// For one level.
	inline bool background_visible = false; // the view reaches the top of the map
	inline bool scene = false;              // black bars frame the view
	inline bool hides_hud = false;          // the bars have taken the place of the HUD
	inline bool hints = false;
	inline bool no_starting_drones = false;
	inline bool irreversible_loss = false;
	inline bool win_no_drones = false;
	inline bool result_due = false;                 // the level is won, and its result may not have been shown yet
	inline std::optional<int> lose_menu_timer;      // the tick after which a loss shows the result screen
	extern std::set<std::string> clues;             // what the player has learned, for the hints
	extern std::set<std::string> interesting_facts; // what the player has done, for the achievements
	extern std::vector<std::string> stories;        // waiting to be told; the first one is being told
	extern std::string story_face;                  // the portrait on the page that is shown

	// What the hint arrow points at. Without a place there is no hint.
	struct Hint
	{
		std::string subject{}; // when it changes, the arrow glides to the new place
		std::optional<Vec> at{};
		double height = 16; // of what stands there: the arrow hovers above it
		std::string icon{}; // empty: none
		int frame = 1;
		double scale = .75; // of the icon
		explicit operator bool() const { return at.has_value(); }
	};
	extern Hint hint;
	extern PropRef hint_prop, subject_prop;
	void ShowHint(const Hint &next);
	void HideHints();
	void OnHintsChange();

	// For the run.
	extern std::set<std::string> told_stories;

	// The score of the level just won.
	struct ScoreRow
	{
		std::string category, kind;
		int count = 0, points = 0, total = 0;
	};
	extern std::map<std::string, ScoreRow> scores;
	extern std::map<std::string, std::map<std::string, int>> statistics;
	inline std::optional<int> total_score, total_time;
	void AddStatistic(const std::string &category, const std::string &kind, int amount = 1);

	void Init();
	void BuildBackgrounds();
	void NewGame();
	void HUDBuild();
	void InsertBackgroundProps();
	void IntroStory();
	void Step();
	void StepBackgrounds();
	void VisualStep(); // after each move of the camera
	void Wipe();

	void OnResize();
	void OnDifficultyChange();
	void OnKeyboardEvent(int code, bool pressed);

	void Win();
	void Lose();
	void DeathPenalty();

	void ClearCheckPoint();
	bool Activate(int activation); // Tillwick has stepped on that place of the map; each acts once

	// Stories. Each is told once.
	bool LoadStories();                                  // in the current language; false: it has none
	bool AddStory(const std::string &id);                // queues it; returns whether it will be told
	enum class Pause { after_anybody, after_him, none }; // after whose last random story the next one waits
	bool AddRandomStory(const std::string &prefix, Thing &subject, Pause = Pause::after_anybody); // prefix-1 or -2
	std::string CurrentStory();                                                                   // empty: none
	bool TellingStory();
	bool StoryShown();  // the story box is visible, or still sliding out
	bool StoryLocked(); // the player can't act until all stories are told, or until UnlockStory
	void UnlockStory();
	void StopStories();
	void ClearToldStories();

	// Scenes. None begins while another one runs, or when the level is over.
	void Ascension(Thing &target);
	void DramaticStump(Thing &stump);
	void SkipScene(); // ends a wait of the scene: the player has seen enough, or has to act
	void LetterBox(); // only black bars, until the level is left
	bool HoldsHim();  // a scene or a story keeps the player from moving Tillwick

	void AchievementPossible(const std::string &name); // unlocked if the level has it
	void AchievementsDeath();

	// Machines.
	bool AnyChargersOn(); // of the kind "protect"; without any, garages stop and a story says so
	void AllGaragesOff();
	bool CheckBeamMachines();         // stops the beam when nothing feeds it any more; returns whether it stopped
	bool DestroyMachine();            // blows up one more; false if none is left
	void CementTile(Tile tile);       // paves the ground
	void CementStructures(Tile tile); // blows up what stands there
}
