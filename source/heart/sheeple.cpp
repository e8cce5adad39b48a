/*
 * Answers for the townsfolk of a level without making any: the functions that create or look up a
 * townsperson return null, and the remaining queries give fixed replies. NewGame clears the
 * counters, and as long as `objects_count` is zero Converted reports that nobody is left.
 */
#include "heart/sheeple.h"

namespace Sheeple {
	const std::map<int, std::string> nums{{2, "house"}, {113, "guy"}, {114, "girl"}, {115, "oguy"}, {116, "ogirl"},
		{118, "granny"}, {119, "vguy"}, {120, "vgirl"}, {143, "bguy"}, {144, "bgirl"}, {153, "tot1"}, {154, "pguy"},
		{157, "cry1"}};
	const std::map<std::string, std::vector<int>> heads{
		{"house-guy", {25}}, {"house-girl", {1, 2}}, {"office-girl", {1, 13}}, {"office-guy", {6, 7, 8, 9, 10, 11}}};
	Curve idle_guy_curve;

	LiveSet<sheeple, std::unique_ptr<sheeple>> objects;
	std::map<std::string, int> kinds_count;
	LiveSet<Thing> interests;

	void Init() {}
	void NewGame()
	{
		kinds_count.clear();
		objects_count = tots_count = 0;
		granny_story_info = {};
	}
	void Sprinkle() {}
	void Wipe() {}

	// Null is the answer for any place, so a caller must test the pointer before using it.
	sheeple *New(Vec) { return nullptr; }
	sheeple *NewSwarm(Vec, int, const std::string &, const std::string &) { return nullptr; }
	sheeple *Get(int) { return nullptr; }
	sheeple *GetKind(const std::string &) { return nullptr; }
	bool Converted() { return objects_count == 0; }
	bool PosterHouseClear(int) { return false; }
	void CircleBossKidnap(Vec) {}
}

bool sheeple::wants_plant(const std::string &) const { return false; }
std::string sheeple::get_watch_kind() const { return "house"; }
int sheeple::head_showcase_index() const { return 1; }
void sheeple::Remove() { Thing::Remove(); }
