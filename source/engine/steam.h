#pragma once

#include <optional>
#include <string>

// The store that the game may run under: its language, cloud copies, achievements and scores. All of this may be called
// without a store as well.
namespace Steam {
	extern std::string language; // what the store is set to, as the game names languages; empty: no store

	bool Present();
	void Start();
	void RunCallbacks(); // once a step, by the screens that show scores

	bool CloudSave(const std::string &file, const std::string &text);
	std::optional<std::string> CloudLoad(const std::string &file);

	void UnlockAchievement(const std::string &name); // once a run, and not while cheating
	void SubmitScore(const std::string &board, int score);
}
