#pragma once

#include "engine/thing.h"
#include "platform/actions.h"

#include <map>
#include <string>
#include <vector>

// A townsperson.
struct sheeple : Thing
{
	std::string set; // "guy", "girl", "granny" …
	bool brainwashed = false, teller = false, tot = false, swarm = false;
	int top_symbol_amount = 0;

	int x_dir() const { return orientation; }
	bool wants_plant(const std::string &kind) const;
	std::string get_watch_kind() const; // "swarm", "granny", "house", "office" or "tot"
	int head_showcase_index() const;    // frame in "sheeple-faces.png"
	void Remove() override;
};

// The townsfolk of a level.
namespace Sheeple {
	extern const std::map<int, std::string> nums;               // things tile: kind
	extern const std::map<std::string, std::vector<int>> heads; // frames in "sheeple-faces.png"
	extern Curve idle_guy_curve;

	// For one level.
	extern LiveSet<sheeple, std::unique_ptr<sheeple>> objects;
	extern std::map<std::string, int> kinds_count; // by what `get_watch_kind` says
	extern LiveSet<Thing> interests; // what they look at
	inline int objects_count = 0, tots_count = 0;
	inline Vec granny_story_info; // where the boss comes for her

	void Init();
	void NewGame();
	void Sprinkle(); // everybody to his house
	void Wipe();

	sheeple *New(Vec at); // null at the cap
	sheeple *NewSwarm(Vec at, int orientation, const std::string &kind, const std::string &symbol = "");
	sheeple *Get(int number); // from 1, in their order
	sheeple *GetKind(const std::string &set);
	bool Converted(); // nobody left
	bool PosterHouseClear(int house);
	void CircleBossKidnap(Vec at);
}
