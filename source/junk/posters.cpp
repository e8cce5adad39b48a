#include "junk/posters.h"

#include "engine/map/places.h"

namespace Posters {
	const std::map<int, std::string> kinds{{1, "tillwick"}, {116, "growth-seed"}, {117, "orange"}, {118, "apple"},
		{124, "circle"}, {62, "circle"}, {156, "circle"}, {155, "square"}, {31, "square"}, {157, "square"},
		{154, "triangle"}, {93, "triangle"}, {158, "triangle"}};
	const std::set<std::string> critical{"apple", "orange", "growth-seed"};

	std::map<std::string, int> counts;

	void Init() {}
	void NewGame() { counts.clear(); }
	void Step() {}
	void Wipe() {}

	void AddMatrix(MapCell &, const std::string &, Cell) {}
	Thing *New(const std::string &, int, Vec) { return nullptr; }
	bool Tear(MapCell &, std::optional<int>) { return false; }
	void ClearMatrix(MapCell &) {}
	void MarkSheepleHouse(MapCell &, int) {}
	void ResetForLevel() {}
	std::optional<Vec> Nearest(Vec) { return {}; }
}
