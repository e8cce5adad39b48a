#pragma once

#include "engine/thing.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

// Hovers on patrol and shoots at what it sees.
struct drone : Thing
{
	std::string shape; // "circle", "square" or "triangle"
	double energy = 0, structural_damage = 0;
	bool powered = true, dead = false, swarm = false;

	// Its patrol, and the stretch of it beside a charger.
	std::optional<int> waypath_index;
	int recharge_waypath = 0, recharge_waypoint = 0, recharge_waypoint_end = 0, waypoint_charger_id = 0;

	// Let out of a garage: it first flies straight to here.
	std::optional<Vec> arena_dest;
	double arena_priority = 0;

	void spiral_out_of_control(int ticks, bool death);
	void Remove() override;
};

namespace Drones {
	// For the run.
	extern const std::map<std::string, Colour> colors; // by shape
	inline std::string circle_override = "circle", square_override = "square", triangle_override = "triangle";

	// For one level.
	extern LiveSet<drone, std::unique_ptr<drone>> objects;
	extern std::map<std::string, int> shapes_count;
	extern std::map<std::string, std::vector<int>> waypaths; // patrols for a shape
	extern LiveSet<Thing> interests;                         // what they look out for
	inline int objects_count = 0;
	inline bool truview = true; // walls before them turn transparent

	void Init();
	void NewGame();
	void Wipe();

	drone *New(const std::string &shape, Vec at);          // null at the cap
	drone *GetShape(const std::string &shape, int number); // from 1, in their order
	bool AnyAble();                                        // powered and alive
	void AllDead();
	void ExplodeOne();

	// One saw something: the others come.
	bool Alert(Vec at, drone *from, Thing &target, const std::set<int> &groups = {});

	void AddWaypathIndex(const std::string &shape, drone &drone);
	void AssignRandomWaypath(const std::string &shape, drone &drone);
	void ChargeDistance(drone &drone);

	void DrainAllChargers();
	void DrainALotOfEnergy();

	// Arrows that tell where they will fly.
	void ShowPredictionPaths(Vec near);
	void RemovePredictionPaths();
}

namespace SquareBrain {
	void Spawn(Vec at, int orientation); // the square boss and his cubes
}
