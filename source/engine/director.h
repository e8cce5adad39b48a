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

// Leads through the level: who wins and loses, scenes, stories, hints, the score, the sky behind the land.
namespace Director {
	// What a retry of the level starts with.
	struct Checkpoint
	{
		std::map<std::string, InventoryItem> items;
		std::map<int, StomachSlot> stomach;
		std::shared_ptr<Harvest::Memory> farm;
	};
	extern std::shared_ptr<Checkpoint> checkpoint; // null: not reached

	// For one level.
	inline bool background_visible = false; // the view reaches the top of the map
	inline bool scene = false;              // black bars frame the view
	inline bool hides_hud = false;          // and are in place of the HUD
	inline bool hints = false;
	inline bool no_starting_drones = false;
	inline bool irreversible_loss = false;
	inline bool win_no_drones = false;
	inline bool result_due = false;                 // it is won, and its result may be still to come
	inline std::optional<int> lose_menu_timer;      // the tick after which a loss shows the result screen
	extern std::set<std::string> clues;             // for the hints
	extern std::set<std::string> interesting_facts; // for the achievements
	extern std::vector<std::string> stories;        // that wait to be told; the first one is shown
	extern std::string story_face;                  // the portrait on the page that is shown

	// What the arrow of the hints shows. Without a place there is nothing to show.
	struct Hint
	{
		std::string subject{}; // to another one the arrow glides
		std::optional<Vec> at{};
		double height = 16; // of what stands there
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
	bool Activate(int activation); // the player stepped on it; it happens once

	// Stories. Each is told once.
	bool LoadStories();
	bool AddStory(const std::string &id);                // after the others. Is it going to be told?
	enum class Pause { after_anybody, after_him, none }; // that a random story keeps
	bool AddRandomStory(const std::string &prefix, Thing &subject, Pause = Pause::after_anybody); // one of its two
	std::string CurrentStory();                                                                   // empty: none
	bool TellingStory();
	bool StoryShown();  // its box is to be seen, or still sliding out
	bool StoryLocked(); // nobody may play meanwhile
	void StopStories();
	void ClearToldStories();

	// Scenes. None begins while another one runs, or when the level is over.
	void Ascension(Thing &target);
	void DramaticStump(Thing &stump);
	void SkipScene(); // on from where it only waits: he has seen enough, or is needed
	void LetterBox(); // only black bars, until the level is left
	bool HoldsHim();  // a scene or a story keeps the player's keys from him

	void AchievementPossible(const std::string &name); // unlocked if the level has it
	void AchievementsDeath();

	// Machines.
	bool AnyChargersOn();
	void AllGaragesOff();
	bool CheckBeamMachines();
	bool DestroyMachine(); // one more; false: all are gone
	void CementTile(int w, int h);
	void CementStructures(int w, int h, bool quiet, bool harmful);
}
