/*
 * Holds state that the Director shares with the rest of the game, and gives its calls simple
 * bodies. Only AddStatistic and ClearCheckPoint change anything; the others do nothing, or answer
 * false or an empty string. So a caller that asks about stories, machines or activations is told
 * that there is nothing going on.
 */
#include "engine/director.h"

#include "heart/tillwick.h"

namespace Director {
	std::shared_ptr<Checkpoint> checkpoint;
	std::set<std::string> clues, interesting_facts, session, told_stories;
	std::vector<std::string> stories;
	std::string story_face;
	std::optional<Hint_Position> hint_position;
	PropRef hint_prop, subject_prop;
	std::map<std::string, ScoreRow> scores;
	std::map<std::string, std::map<std::string, int>> statistics;

	void PositionHintProp(const PropRef &, Vec, double, bool) {}
	void HideHints() {}
	void OnHintsChange() {}
	void AddStatistic(const std::string &category, const std::string &kind, int amount)
	{
		// Missing entries are created at 0 on the way, so no kind has to be registered first:
		// adding 1 and then 3 to a new kind leaves 4. Nothing here resets the sums.
		statistics[category][kind] += amount;
	}

	void Init() {}
	void BuildBackgrounds() {}
	void NewGame(bool) {}
	void HUDBuild() {}
	void PostHUD() {}
	void InsertBackgroundProps() {}
	void IntroStory() {}
	void Step() {}
	void VisualStep() {}
	void Wipe() {}

	void OnResize() {}
	void OnDifficultyChange(int, int) {}
	void OnKeyboardEvent(int, bool) {}
	void OnMouseLeftEvent(bool) {}
	void OnTouchEvent(Input::Touch, int, double, double, int) {}

	void Win() {}
	void Lose() {}
	void DeathPenalty() {}
	void OnAlert() {}
	void CheckPoint(int) {}
	// Lets go of this reference only; the checkpoint itself lives on while somebody else holds
	// one. Without a checkpoint this does nothing.
	void ClearCheckPoint() { checkpoint = nullptr; }
	// False means that no place was activated, whatever the number.
	bool Activate(int) { return false; }

	// False means that the language has no stories, which fits the answers of the calls below.
	bool LoadStories() { return false; }
	bool AddStory(const std::string &) { return false; }
	bool AddRandomStory(const std::string &, Thing &, int, bool) { return false; }
	std::string CurrentStory() { return ""; }
	bool TellingStory() { return false; }
	bool StoryShown() { return false; }
	bool StoryLocked() { return false; }
	void StopStories() {}
	void ClearToldStories() {}

	void LetterBox(double) {}
	void Ascension(Thing &, double, double, double) {}
	void DramaticStump(Thing &) {}
	void StopWatching() {}
	void AchievementPossible(const std::string &) {}
	void AchievementsDeath() {}

	bool AnyChargersOn() { return false; }
	void AllGaragesOff() {}
	bool CheckBeamMachines() { return false; }
	bool DestroyMachine() { return false; }
	void CementTile(int, int) {}
	void CementStructures(int, int, bool, bool) {}
	void BeamCement() {}
}
