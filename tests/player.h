#pragma once

#include "engine/map/places.h"
#include "platform/link.h"
#include "platform/vec.h"

#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

class Play;
struct MapCell;
struct Thing;
struct drone;
namespace Harvest {
	struct SoilTile;
}

// Plays as a person would: it looks at the game's state to decide what to do, and acts by keys and pointer alone.
//
//   Player player(2, seed, difficulty);
//   player.Live([&] { player.Fetch("apple-seed") && player.Sow("apple-seed"); }, 900); // over and over, for 30 seconds
//
// Every deed runs the game while it lasts, and answers whether it succeeded. What matters more than the deed (he is seen,
// dies, wins) is thrown out of it as `Disturbed`; Live sees to that, and lets him decide anew.
class Player
{
public:
	struct Disturbed
	{
	};

	Player(int level, int seed = 5, int difficulty = 2, const std::set<std::string> &taken = {});
	Player(); // the program as it stands: its menus, or a level that was started there
	virtual ~Player();

	bool careful = true; // keeps out of sight of drones, and away from what hurts
	bool talks = false;  // tells what happens, with its second
	std::function<void()> each_tick;

	// Time, in ticks: 30 a second.
	int ticks = 0, deaths = 0;
	void Tick(int count = 1);
	bool Until(const std::function<bool()> &done, int patience);
	// What `next` decides, again and again, until the level is won. After a death he tries again. False: out of patience.
	bool Live(const std::function<void()> &next, int patience);
	void Say(const std::string &line) const;

	// Hands. Whoever plays by touch has others.
	virtual void Hold(const std::string &key, bool pressed); // named as in play.h
	virtual void LetGo();                                    // of everything
	virtual void Steer(Vec toward);                          // walks straight there
	virtual void Act(std::optional<Vec> at = {});            // begins to use what he holds, there or before him
	virtual bool Choose(const std::string &kind);            // into his hands; "" empties them
	virtual bool Eat(const std::string &kind);
	virtual void TurnPage(bool pressed); // of a story
	void Press(const std::string &key, int count = 1);
	void Stand(); // he goes no farther

	// Walking, round what is in the way. What is solid he walks against.
	static Vec Here();
	bool WalkTo(Vec goal, double near = 6, int patience = 900);
	bool WalkTo(Thing &thing, double near = 6, int patience = 900); // follows it
	bool WalkUntil(const std::function<bool()> &done, const std::function<std::optional<Vec>()> &where, int patience);
	void StandAside();        // he has nothing to do, and is in nobody's way
	double Far(Vec to) const; // by the way that he would go, in tiles; infinite: he can't get there
	// Who would see or hit him there, in so many quarters of a second: nobody, or SEEN and more.
	static constexpr double SEEN = 10;
	double Danger(Vec at, int soon = 0) const;
	bool Fight();                 // with smoke, against a drone that has seen him
	void Hide();                  // until nobody looks for him here
	std::string Medicine() const; // what he had better eat now, if anything

	// Items.
	static int Has(const std::string &kind);                  // 1000: they never run out
	bool Fetch(const std::string &kind, int patience = 1800); // one more: from the ground, from a plant or a stump
	bool ThrowAt(Thing &target, const std::string &kind);
	bool Smoke(Thing &target, const std::function<bool()> &done); // breathes at it; needs growth seeds
	bool Lift(const std::string &kind);                           // a hive or a pot, with both hands
	bool PutDown();
	bool Sober(); // takes the symbols in his head to a vending machine

	// The farm.
	bool Sow(const std::string &seed, std::optional<Tile> soil = {}); // without a place: the nearest that is fit
	bool Hoe(Tile ground);
	bool FillCan();
	bool WaterSoil(Tile soil);
	bool Fell(Tile tree);
	// Growth where drones come out of a garage and fly on ends them. One step towards so many. True: nothing is to do.
	bool SetTraps(int amount);
	// One step towards so many: fetches seeds, sows, waters, fells, picks or waits. True: he has them.
	bool Grow(const std::string &food, int amount, int plants = 4);

	// The house.
	bool TearPoster(const std::function<bool(const MapCell &)> &fits); // the nearest that he can reach; false: none
	bool FillFridge(Thing &fridge, const std::string &food = "");      // "": with all that it wants

	// Menus.
	static std::string Screen();                                // the one that is shown; "" while a level is played
	bool Wait(const std::function<bool()> &done, int patience); // whatever happens; `Until` is for levels
	bool Await(const std::string &screen, int patience = 600);  // until it has slid in
	void Type(const std::string &key);
	bool PressButton(const std::string &name); // of the screen that is shown, with the pointer
	void Click(Vec pixel);
	void PutAway(); // whatever has slid over the level
	bool Retry();   // after a death, through the result screen

	// What he looks for.
	Thing *Nearest(const std::function<bool(Thing &)> &fits) const;
	std::optional<Tile> Soil(const std::function<bool(Tile, const Harvest::SoilTile &)> &fits) const;

protected:
	struct Ways;
	// Somebody who would see him, or something that would hit him, with its place and look for each coming third of a second.
	struct Foe
	{
		std::vector<Vec> at, aim;
		double sight;
		bool all_round = false, hunts = false; // it has seen him
		double aside = .75;                    // the cosine of a little more than what it sees
	};
	static constexpr double NEVER = std::numeric_limits<double>::infinity();
	// While he sees to what disturbed him, only the end of the game disturbs him.
	struct Coping
	{
		bool &copes, before = std::exchange(copes, true);
		explicit Coping(Player &player) : copes(player.copes) {}
		~Coping() { copes = before; }
	};
	void Pass();
	static bool Sees(const Foe &foe, Vec at, int soon);
	const std::vector<Foe> &Foes() const;
	static Foe Coming(const drone &each);
	void AddSigns() const;
	bool Hunted() const;
	drone *Prey() const;
	void Avoid(Ways &ways) const;
	Ways FindWays(Vec goal) const;
	Tile NextTile(const Ways &ways, double fear) const;
	static std::optional<Vec> Beside(const Ways &ways);
	Vec Refuge() const;
	static std::function<std::optional<Vec>()> Place(const Link<Thing> &thing); // as long as it is there
	bool StandBeside(Vec goal, const std::vector<Vec> &offsets);
	bool Work(const std::string &tool, Tile at, const std::vector<Vec> &from, const std::function<bool()> &done,
		int strokes = 20);
	bool Take(Thing &thing, const std::string &kind, const std::function<bool()> &there);
	bool Pick(const std::string &kind);
	bool CutWay(const std::string &kind);
	std::optional<Tile> Bank() const;
	bool ThrowAway(const std::string &food);
	bool CutFree();

	std::unique_ptr<Play> game;
	std::set<std::string> held;
	bool button = false, walks = false, copes = false, hides = false, lifts = false;
	// What he has tried in vain, and until when he leaves it alone.
	std::map<Tile, int> bumped, vain_soil;
	std::set<Tile> trapped; // soil for growth alone
	int next_trap = 0;
	int trap_seeds = 0; // until when he waits for them
	std::map<Cell, int> vain_posters;
	std::map<const Thing *, int> hopeless;
	std::map<std::string, int> vain_fruit;      // that he has thrown away for its seeds
	std::map<const Thing *, std::string> gives; // what he has seen on each stump
	template<class What, class Same> bool Vain(const std::map<What, int> &tried, Same what) const
	{
		const auto found = tried.find(what);
		return found != tried.end() && found->second > ticks;
	}
	// What he knows of the ways and of those whom he fears, as long as it holds.
	mutable std::shared_ptr<Ways> around;
	mutable Tile around_from;
	mutable int around_at = 0, looked = -1;
	mutable std::vector<Foe> foes;
};

// One deed: what the arrow of the hints shows, and no more.
void FollowArrow(Player &player);
// Plays the level that he is in until it is won, as somebody who has understood it. False: out of patience.
bool Win(Player &player, int patience = 30 * 60 * 30);
std::set<std::string> Packing(int level, int difficulty); // what he takes along for that
