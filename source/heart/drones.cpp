/*
 * Keeps the level-wide tables about drones: colours by shape, counts, and the patrol numbers known
 * for each shape, which AddWaypathIndex gathers and NewGame empties.
 */
#include "heart/drones.h"

namespace Drones {
	const std::map<std::string, Colour> colors{
		{"circle", {1, .25, .25, 1}}, {"square", {0, 1, 1, 1}}, {"triangle", {1, 1, .25, 1}}};

	LiveSet<drone, std::unique_ptr<drone>> objects;
	std::map<std::string, int> shapes_count;
	std::map<std::string, std::vector<int>> waypaths;
	LiveSet<Thing> interests;

	void Init() {}
	void NewGame()
	{
		shapes_count.clear();
		waypaths.clear();
		objects_count = 0;
		truview = true;
	}
	void Wipe() {}

	drone *New(const std::string &, Vec) { return nullptr; }
	drone *GetShape(const std::string &, int) { return nullptr; }
	bool AnyAble() { return false; }
	void AllDead() {}
	void ExplodeOne() {}
	bool Alert(Vec, drone *, Thing &, const std::set<int> &) { return false; }
	void AddWaypathIndex(const std::string &shape, drone &drone)
	{
		if(!drone.waypath_index)
			return;
		// Looked up after the check, because this creates an empty list for a shape not yet known.
		std::vector<int> &known = waypaths[shape];
		// Adding 3, 5 and 3 leaves 3 and 5.
		if(std::find(known.begin(), known.end(), *drone.waypath_index) == known.end())
			known.push_back(*drone.waypath_index);
	}
	void AssignRandomWaypath(const std::string &, drone &) {}
	void ChargeDistance(drone &) {}
	void DrainAllChargers() {}
	void DrainALotOfEnergy() {}
	void ShowPredictionPaths(Vec) {}
	void RemovePredictionPaths() {}
}

void SquareBrain::Spawn(Vec, int) {}

void drone::spiral_out_of_control(int, bool) {}
// The qualified name is needed: a plain Remove() would call itself without end.
void drone::Remove() { Thing::Remove(); }
