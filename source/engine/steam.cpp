#include "engine/steam.h"

namespace Steam {
	std::string language;
	std::set<std::string> unlocks;

	bool Present() { return false; }
	void Start() {}
	void RunCallbacks() {}
	bool CloudSave(const std::string &, const std::string &) { return false; }
	std::optional<std::string> CloudLoad(const std::string &) { return {}; }
	void UnlockAchievement(const std::string &) {}
	void SubmitScore(const std::string &, int) {}
}
