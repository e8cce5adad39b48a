#pragma once

#include "engine/map/paths.h"
#include "engine/thing.h"

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

struct DroneKind;

// A flying guard: it patrols, looks for the player and for whatever else interests it, and shoots at what it sees. Its
// code is in the folder drones/: think.cpp chooses what to do, fly.cpp does it, and signs.cpp shows it to the player.
struct drone : Thing
{
	std::string shape; // "circle", "square" or "triangle"
	double battery;
	bool powered = true, dead = false, swarm = false;

	// Damage wears off a little every tick; too much of one kind destroys the drone.
	double electrical_damage = 0, structural_damage = 0, acid_damage = 0;

	// The waypath that it patrols, and the stretch of it that lies beside a charger.
	std::optional<int> waypath_index;
	int recharge_waypath = 0, recharge_waypoint = 0, recharge_waypoint_end = 0, waypoint_charger_id = 0;

	// Where a drone that was just let out of a garage flies first, in a straight line.
	std::optional<Vec> arena_dest;
	double arena_priority = 0;

	enum class Goal {
		none,
		patrol,
		pursuit,     // follows what it sees
		investigate, // flies where others have seen something
		track,       // flies where a target that it has lost must be by now
		hunt,        // searches the area there
		twirl,       // looks round
		random,      // flies anywhere: it is stuck, or has no patrol
		shorted,     // lies still until a short circuit is over
		arena        // comes out of its garage
	};
	// How it goes about that. On patrol it flies its loop, or first rejoins it; in pursuit it follows, or stands near its
	// target.
	enum class Plan { none, loop, rejoin, follow, station, track, investigate, hunt, twirl, random, arena };
	Goal goal{};
	Plan plan{};
	bool visual = false; // it sees the player
	bool travel = false, attack = false;
	Vec aim{1, 0}, move; // where it looks and flies
	int request_power_timer = 0;

	// Something that the drone has seen, or that others told it of.
	struct Target
	{
		Link<Thing> thing{};
		bool visual = false, alert = false; // seen now; told of since it last thought
		Vec at{};
		double distance = 0;
		Vec aim{};                      // direction to it
		std::optional<Vec> direction{}; // in which it was moving
		double value = 0;               // the target with the highest value wins
	};
	std::vector<Target> targets;
	Target *Known(const Thing *thing);

	drone(const DroneKind &kind, Vec at);
	void step() override;
	void ai() override;
	void wipe() override;
	void Remove() override;

	void power_down();
	bool power_up(double amount) override;
	void glob_damage(double amount) override;
	void cactus_damage(double amount) override;
	void spiral_out_of_control(bool death);
	void erase_memory();

	void enable_scanner();
	void wipe_scanner();
	void ShowPredictionPath(int number);
	void RemovePredictionPath();

	std::string get_id_name() const override;
	std::string debug_string() const override;
	void debug_draw(Pen &pen) override;

private:
	static void Touch(Fixture &own, Fixture &touched, Contact &contact);
	struct Choice
	{
		Goal goal;
		Thing *target = nullptr;
	};

	// Thinking.
	bool Charged();
	void LookForTillwick();
	void LookForInterests();
	void See(Thing &thing, double distance, Vec heading);
	void Forget();
	Choice Choose();
	void FollowUp(std::map<double, Choice> &choices);
	void Ponder(Goal before);
	void Pursue();
	bool Patrol();
	void Track(bool from_pursuit);
	void Wander();
	void Fly(Plan plan, Route way, std::size_t first, double speed);
	void Land(bool success);

	// Flight.
	void Drift();
	void Twirl();
	void EnterArena();
	void Travel();
	std::size_t PointCount() const;
	Vec Point(std::size_t number) const; // of the way that it flies
	void Avoid();
	void Shoot();
	void Face();
	void Flames();
	void Hover();
	void Rise();
	void Settle();
	void Lift(bool airborne);

	// Damage.
	bool Doomed();
	bool Shorted();
	void Spark();
	void Explode();

	// Signs.
	void Scan();
	void Warn();

	const DroneKind &own;
	bool smart; // it remembers where the player was going
	Link<Thing> current_target;

	Route waypoints;
	std::size_t waypoint = 0; // its next point: in them, or in the loop of its patrol
	double speed = 0;
	int travel_timeout = 0, avoid_timer = 0;
	int stuck_count = 0;                // ticks since it last got anywhere; after too many it flies off at random
	std::optional<int> uncollide_timer; // until then other drones let it through
	Vec avoidance;
	bool stuck = false, plan_success = false, plan_fail = false;
	int plan_increment_timer = 0, plan_done_time = 0, angle_index = 1;

	int shoot_timer, shoot_count = 0;
	int ask_timer = 0;  // its battery is empty: from then on it asks for energy
	int wake_timer = 0; // it has energy again: from then on it flies

	bool damaged = false, short_circuit = false, acid_blockage = false;
	bool spiral = false, spiral_death = false, by_growth = false;
	int spiral_countdown = 0, spark_timer = 0;

	PropRef flames, lights, sign; // `sign`: the symbol on a drone that shoots symbols
	ActionRef hover, warning_blinks;
	int flames_timer = 0;
	double flames_alpha, flames_delta = -.01;

	PropRef warning, scanner;
	std::vector<Vec> fan; // what the scanner covers
	double scan_alpha = .25, sight_distance = 80;
	std::vector<PropRef> arrows, arrow_shadows;
	int arrow_lit = 0, next_arrow = 0;
};

namespace Drones {
	// For the run.
	extern const std::map<std::string, Colour> colors; // by shape
	inline std::string circle_override = "circle", square_override = "square", triangle_override = "triangle";

	// For one level.
	extern LiveSet<drone, std::unique_ptr<drone>> objects;
	extern std::map<std::string, int> shapes_count;
	extern std::map<std::string, std::vector<int>> waypaths; // numbers of the patrols for a shape
	extern LiveSet<Thing> interests;                         // what drones look out for, besides the player
	inline bool truview = true;                              // walls in front of drones turn transparent
	inline double laser_speed = 374;                         // of the round boss's shots
	struct Pace
	{
		double pursuit = 1, investigate = 1, hunt = 1, patrol = 1;
	};
	inline Pace pace; // factors on the speeds of each kind
	inline double sight_distance = 175, sight_distance_min = 60;

	void Init();
	void NewGame();
	void Wipe();

	drone *New(const std::string &shape, Vec at);          // null: the level is full
	drone *GetShape(const std::string &shape, int number); // from 1, in their order
	bool AnyAble();                                        // is one of them powered and alive?
	void AllDead();                                        // all drones explode in their next tick
	void ExplodeOne();
	void StandDown(); // puts out their scanners for good, since a boss comes

	// Tells other drones of a target. `from` saw it; null: a townsperson did. They hear of it as far as the level's
	// drone_alert_radius reaches, or by the `groups` of their patrols. True: it was news to somebody.
	bool Alert(Vec at, drone *from, Thing &target, const std::set<int> &groups = {});

	// The patrols of a shape, one of which is given to each drone that is built later.
	void AddWaypathIndex(const std::string &shape, drone &drone);
	void AssignRandomWaypath(const std::string &shape, drone &drone);

	// Energy. FindCharger notes the charger beside a drone's patrol; RequestPower asks the nearest one to send some.
	// False: the nearest is not the one with that number.
	void FindCharger(drone &drone);
	bool RequestPower(drone &drone, std::optional<int> charger_id = {});
	void DrainAllChargers();
	void DrainALotOfEnergy();
	void DrainAllEnergy();

	// Arrows that show where drones will fly.
	void ShowPredictionPaths(Vec near);
	void RemovePredictionPaths();
}
