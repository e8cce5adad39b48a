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

// A bot that plays Tillwick as a person would. It reads the state of the game to decide what to do, but acts only by
// keys and mouse.
//
//   Player player(2, seed, difficulty);
//   player.Live([&] { player.Fetch("apple-seed") && player.Sow("apple-seed"); }, 900); // for up to 30 seconds
//
// Most functions run the game until they are done, and return whether they succeeded. If something more important
// happens (the bot is seen, dies or wins), they throw `Disturbed`. Live catches that, reacts, and lets the bot decide
// anew.
class Player
{
public:
	struct Disturbed
	{
	};

	Player(int level, int seed = 5, int difficulty = 2, const std::set<std::string> &taken = {});
	Player(); // for a program that is running already, in a menu or in a level
	virtual ~Player();

	bool careful = true; // keeps out of sight of drones, and away from dangers
	bool talks = false;  // prints what the bot does, and when
	std::function<void()> each_tick;

	// Time, in ticks. There are 30 in a second.
	int ticks = 0, deaths = 0;
	void Tick(int count = 1);
	bool Until(const std::function<bool()> &done, int patience);
	// Calls `next` again and again until the level is won, and starts over after each death. False if `patience` runs
	// out first.
	bool Live(const std::function<void()> &next, int patience);
	void Say(const std::string &line) const;

	// Input by keyboard and mouse. A subclass can use other devices.
	virtual void Hold(const std::string &key, bool pressed); // keys are named as in play.h
	virtual void LetGo();                                    // releases everything
	virtual void Steer(Vec toward);                          // walks straight towards a place
	virtual void Act(std::optional<Vec> at = {}); // starts to use the item in hand, at a place or straight ahead
	virtual bool Choose(const std::string &kind); // takes an item into the hand; "" puts it away
	virtual bool Eat(const std::string &kind);
	virtual void TurnPage(bool pressed); // of a story
	void Press(const std::string &key, int count = 1);
	void Stand(); // stops walking

	// Walking, with a way round obstacles. To reach something solid, the bot walks against it.
	static Vec Here();
	bool WalkTo(Vec goal, double near = 6, int patience = 900);
	bool WalkTo(Thing &thing, double near = 6, int patience = 900); // follows it
	bool WalkUntil(const std::function<bool()> &done, const std::function<std::optional<Vec>()> &where, int patience);
	void StandAside();        // waits where it is in nobody's way
	double Far(Vec to) const; // length of the way there, in tiles; infinite if there is none
	// How dangerous a place will be in `soon` quarters of a second. From SEEN on, something would see or hit the bot
	// there.
	static constexpr double SEEN = 10;
	double Danger(Vec at, int soon = 0) const;
	bool Fight();                 // breathes smoke at a drone that has seen the bot
	void Hide();                  // until nobody is looking for the bot
	std::string Medicine() const; // what the bot should eat now; "": nothing

	// Items.
	static int Has(const std::string &kind); // 1000 if the item never runs out
	// Gets one more: from the ground, from a plant or from a stump.
	bool Fetch(const std::string &kind, int patience = 1800);
	bool ThrowAt(Thing &target, const std::string &kind);
	bool Smoke(Thing &target, const std::function<bool()> &done); // breathes smoke at something; needs growth seeds
	bool Lift(const std::string &kind);                           // a hive or a pot
	bool PutDown();
	bool Sober(); // takes the symbols in Tillwick's mind to a vending machine

	// The farm.
	bool Sow(const std::string &seed, std::optional<Tile> soil = {}); // without `soil`: on the nearest that is free
	bool Hoe(Tile ground);
	bool FillCan();
	bool WaterSoil(Tile soil);
	bool Fell(Tile tree);
	// Plants growth where drones from a garage fly by, which destroys them. Does one step towards that number of
	// plants; true if there is nothing to do.
	bool SetTraps(int amount);
	// Does one step towards that many fruits: fetches seeds, sows, waters, fells, picks or waits. True if there are
	// enough.
	bool Grow(const std::string &food, int amount, int plants = 4);

	// The house.
	bool TearPoster(const std::function<bool(const MapCell &)> &fits); // the nearest; false: none can be reached
	bool FillFridge(Thing &fridge, const std::string &food = "");      // "": with everything that the fridge wants

	// Menus.
	static std::string Screen();                                // the one that is shown; "" while a level is played
	bool Wait(const std::function<bool()> &done, int patience); // like `Until`, but also works in menus
	bool Await(const std::string &screen, int patience = 600);  // until the screen has slid in
	void Type(const std::string &key);
	bool PressButton(const std::string &name); // clicks a button of the screen that is shown
	void Click(Vec pixel);
	void PutAway(); // closes any screen over the level
	bool Retry();   // after a death, through the result screen

	// Searching.
	Thing *Nearest(const std::function<bool(Thing &)> &fits) const;
	std::optional<Tile> Soil(const std::function<bool(Tile, const Harvest::SoilTile &)> &fits) const;

protected:
	struct Ways;
	// Somebody who could see the bot, or something that could hit it. `at` and `aim` are its place and direction now
	// and in each of the coming quarters of a second.
	struct Foe
	{
		std::vector<Vec> at, aim;
		double sight;
		bool all_round = false, hunts = false; // `hunts`: has seen the bot
		double aside = .75;                    // cosine of the angle in which it sees, and a little more
	};
	static constexpr double NEVER = std::numeric_limits<double>::infinity();
	// While the bot copes with a disturbance, only the end of the game can disturb it.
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
	static std::function<std::optional<Vec>()> Place(const Link<Thing> &thing); // as long as the thing exists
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
	// What the bot has tried in vain, and until which tick it leaves that alone.
	std::map<Tile, int> bumped, vain_soil;
	std::set<Tile> trapped; // soil that is reserved for growth
	int next_trap = 0;
	int trap_seeds = 0; // until when the bot waits for seeds
	std::map<Cell, int> vain_posters;
	std::map<const Thing *, int> hopeless;
	std::map<std::string, int> vain_fruit;      // fruit that was thrown away for its seeds
	std::map<const Thing *, std::string> gives; // what each stump was seen to give
	template<class What, class Same> bool Vain(const std::map<What, int> &tried, Same what) const
	{
		const auto found = tried.find(what);
		return found != tried.end() && found->second > ticks;
	}
	// Kept between calls, as long as it is valid.
	mutable std::shared_ptr<Ways> around;
	mutable Tile around_from;
	mutable int around_at = 0, looked = -1;
	mutable std::vector<Foe> foes;
};

// Does one thing: what the hint arrow shows, and nothing else.
void FollowArrow(Player &player);
// Plays the present level until it is won, like somebody who has understood it. False if `patience` runs out first.
bool Win(Player &player, int patience = 30 * 60 * 30);
std::set<std::string> Packing(int level, int difficulty); // what to pack for a level
