#pragma once

#include "engine/thing.h"
#include "junk/things.h"
#include "platform/actions.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

struct DialogBubble;
struct fridge;
struct repeater;
struct symbol;
struct vendor;
namespace Effects {
	struct Sparkle;
}

// A townsperson. He wants food and symbols, believes the posters, and rises into the sky once he has eaten well. His
// code is in the folder sheeple/: mind.cpp chooses a problem and its solution, steps.cpp and fridge.cpp carry it out.
struct sheeple : Thing
{
	// Fixed by his kind: see set_kind.
	std::string set;                     // the body: "guy", "girl", "granny" or "tot"
	bool house = true, office = false;   // lives in a house, works in an office, or neither
	bool teller = false, granny = false; // works at a counter; there is one granny
	bool tot = false, cry = false;       // a child; one that cries
	bool swarm = false;                  // walks to the left with many others
	bool toilet = false, suit = false;   // goes to the toilet, and takes off his suit for it
	bool loves = false;                  // is no enemy of the player
	bool blue = false, no_blue = false;  // wears the rare blue suit; must not wear it

	// His mind. `top_symbol` is the strongest of the symbols that hold it; empty: he is free.
	std::map<std::string, int> symbols;
	std::string top_symbol;
	int top_symbol_amount = 0;
	bool brainwashed = false, converted = false, ascended = false;
	bool attack = false, sees = false; // the player
	Link<sheeple> heathen;             // whom he preaches to

	std::string holding; // "package", "openbox", "briefcase" or a fruit; empty: nothing
	std::string keycard; // its colour
	int belly = 0;       // falls by one a tick
	double vomit = 0;    // the player's vomit on him; wears off
	Vec facing_normal{1, 0};
	PropRef body_prop, head_prop;

	// The house or office that he shares with others.
	struct Home
	{
		int group = 0; // its number
		Things::Submap place;
		std::vector<std::pair<std::string, Cell>> posters;
		std::vector<Things::Marker> toilets, hangers, bowls, sinks;
		std::optional<Things::Marker> pencil, fridge, vendor, repeater;
	};
	std::shared_ptr<const Home> home;
	std::map<std::string, int> posters_know; // posters that hang there, by kind; he refuses the food on them

	void set_kind(const std::string &kind, bool in_swarm = false); // before `init`
	void init(Vec at, int orientation = 1);
	void find_house_machines();
	void refresh_posters();
	bool know_any_posters() const;
	bool eats_from(const Thing &fridge) const { return kitchen.thing.get() == &fridge; }

	int x_dir() const { return facing_normal.x < 0 ? -1 : 1; }
	bool wants_plant(const std::string &fruit) const;
	bool catches(const std::string &fruit) const; // thrown at him
	bool is_holding_package() const { return holding == "package" || holding == "openbox"; }
	std::string get_watch_kind() const; // "swarm", "granny", "house", "office" or "tot"
	int head_showcase_index() const;    // frame in "sheeple-faces.png"

	void step() override;
	void ai() override;
	void wipe() override;
	void Remove() override;
	void pickup(Thing &package);
	void subtract_symbol();
	void vomit_effect(double amount) override;
	bool on_fall_death() override;
	std::string get_id_name() const override;
	std::string debug_string() const override;
	void debug_draw(Pen &pen) override;

	void convert(); // frees him for good
	void ascend();
	void hold(const std::string &item);
	void clear_hold();
	void bump_tillwick(); // turns to the player
	void expression(const std::string &wanted = "");

private:
	friend void Sheeple_Collision(Fixture &, Fixture &, Contact &);

	// A problem has solutions, carried out one after the other. Each is a plan, a row of tasks. The task in force is
	// called on every tick, and says whether it goes on.
	enum class Outcome { goes_on, done, failed };
	using Task = Outcome (sheeple::*)();
	// What troubles him most. Of two that weigh the same, the first counts.
	enum class Problem {
		none,
		hungry, // buys food
		eat,    // has some, and takes it to the kitchen
		poor,   // waits for symbols, since food costs them
		forgot, // smoke has cleared his mind: he tries the fridge
		attack, // spits symbols at the player
		point,  // stares at the player
		office, // preaches to others
		swarm,
		ascend,
		toilet,
		sink,
		pencil,
		fireplace,
		wait,
		give_note,
	};
	struct Solution
	{
		const char *name;
		std::vector<Task> plan;
		const char *bubble = nullptr; // the thought bubble that he shows meanwhile
		int bubble_ticks = 96;
	};
	static const std::map<Problem, std::vector<Solution>> solutions;
	struct Machine
	{
		Link<Thing> thing;
		Vec front, centre;
		int orientation = 1; // direction that he faces at it
	};

	// Thinking.
	void Tally();
	void Avoid();
	void Look(bool attacked);
	void React(double distance);
	void GrannyReacts(double distance);
	void Sound(int interval);
	void EndProblem();
	void Drop();
	void Evaluate();
	std::map<Problem, double> Weigh();
	void Begin();
	Problem GrannyErrand();
	void LeaveFridge();

	// Tasks.
	Outcome PathTo(Vec goal);
	bool Know(Machine &machine, const std::string &kind, int steps = 1);
	bool Pushed() const;
	void Face(Vec way);
	void Face(int way) { Face(Vec(way, 0)); }
	bool Timer(int ticks); // have so many ticks passed since the task first asked?
	Outcome path_fridge(), path_vendor(), path_repeater(), path_origin(), path_hanger(), path_toilet(), travel();
	Outcome pay_machine(), wait_until_rich(), wait();
	Outcome hang_suit(), sit_on_toilet(), take_a_dump(), wear_suit();
	Outcome check_fridge(), toss_fridge(), eat_fridge(), stare_fridge(), toss_package(), open_package(), eat_package();
	Outcome track_and_attack(), track_and_point(), find_heathen(), keep_the_faith(), walk_in_swarm(), rise();
	Outcome path_sink(), path_pencil(), path_fireplace(), drift_nw(), wash_dishes(), draw_comic(), wait_fireplace(),
		give_note();
	fridge *FridgeHere();
	Vec EatingHand(int hand, int frame) const; // where the hand is in that frame
	void TakeFood(fridge &cold, int hand, int arrives);
	void Swallow(int hand);
	void SwarmWalk();
	void Plan(std::vector<Task> rest); // replaces what follows the task in force
	void CarryOut();                   // the plan, for one tick
	void TakeApple();

	// Symbols and crumbs.
	void TakeIn(symbol &sign);
	void Catch(Thing &fruit);
	std::optional<Vec> Spit(Vec at); // throws a symbol and returns its direction; nothing: he couldn't
	void Pay();
	void SoulSuck();
	void ClearSymbols();
	void Crumbs(int count, const std::string &kind);
	void DropKeycard();

	// Looks.
	void BuildRig();
	std::vector<PropRef> Parts() const;
	std::string Image(const std::string &movement) const;
	std::string ArmImage(const std::string &movement) const;
	const Curve *Movement(const std::string &movement) const;
	void Animate(const std::string &movement);
	void VisualStep();
	void SetPriorities(double priority);
	void Face(const std::string &list);
	void RegularExpression();
	void TillwickExpression();
	DialogBubble *Bubble(const std::string &name, int ticks = 96, const std::string &variant = "", Vec offset = {});
	void WipeBubble();
	void ShowSight();

	PropRef eyes_prop, hair_prop, arm1_prop, arm2_prop, hand_prop, item1_prop, item2_prop, keycard_prop,
		keycard_glow_prop, los_prop;
	ActionRef anim, rig_follows;
	std::string animation, wish; // the movement that is shown, and the one that this tick wants
	std::string face;
	int face_until = 0, expression_timer = 0;
	Link<DialogBubble> bubble;
	Link<Effects::Sparkle> sparkle;
	bool was_water = false, food_shown = false, chip_crumbs = false;

	Problem problem{};
	std::size_t solution = 0, task = 0; // in force
	std::vector<Task> plan;
	Task last_task = nullptr;
	int next_evaluation = 0, plan_wait = 0, office_timer = 0;
	int count = 0;            // ticks of the task, or what it counts
	std::optional<int> timer; // of the task
	Vec origin, wait_point, move_normal, avoidance;
	std::vector<CellAddr> way;
	std::size_t way_point = 0;

	Machine kitchen, shop, tap; // fridge, vendor and repeater
	Things::Marker place;       // the hanger, bowl or sink in use
	std::optional<Vec> last_sink;
	Link<Thing> hung_suit;
	double pee = -10; // above 0 he has to go
	int spew_tally = 0, throw_timer = 0, spew_delay = 0;
	bool had_a_look = false; // has stared at the player, and goes about his day again
	bool spewing = false;
	int next_cry = 0, poster_thought_timer = 0;

	Link<::repeater> soul_repeater; // takes a bit of his soul for the symbol that it gave him
	int soul_timer = 0, ding_timer = 0, forgetfulness = 0;
	bool do_convert = false; // he becomes free when he thinks next
	bool cactus = false;     // vomit has freed him, and crumbs of cactus fall off
	int crumb_timer = 0;
	bool last_scene = false, funny_ascend = false;

	std::optional<int> want; // food still to eat
	std::string toss_kind;
	int toss_timer = 0, arm_timer = 0, fridge_rounds = 0, fridge_timer = 0;
	PropRef food[2]; // in his left and right hand
	std::string food_kind[2];
	ActionRef glides[2]; // move the food out of the fridge into his hands

	Problem granny_problem{};
	std::optional<int> granny_sees_timer, granny_bored_timer;
	int mumble_timer = 0;
	bool got_apple = false; // in this tick
};

// The townsfolk of a level.
namespace Sheeple {
	extern const std::map<std::string, std::vector<int>> heads; // frames in "sheeple-faces.png"
	extern Curve idle_guy_curve;

	// For one level.
	extern LiveSet<sheeple, std::unique_ptr<sheeple>> objects;
	extern std::map<std::string, int> kinds_count; // by what `get_watch_kind` says
	inline int tots_count = 0;
	inline bool granny_apple = false;          // Granny was given one
	inline bool bear_house = false;            // a bear has broken into Granny's cottage
	inline bool gorrik = false, vessa = false; // these two rare faces are in use
	inline Vec granny_story_info;              // where the boss comes for Granny

	void Init();
	void NewGame();
	void Sprinkle(); // puts everybody where he lives
	void Wipe();

	sheeple *New(Vec at); // null: the level is full
	sheeple *NewSwarm(Vec at, const std::string &kind, const std::string &symbol = "");
	sheeple *Get(int number); // from 1, in their order
	sheeple *Granny();        // null: not in this level
	bool Converted();         // nobody is left
	bool AllRise();           // everybody who is left is free
	bool PosterHouseClear(int house);
	void CircleBossKidnap(Vec at);
	bool CircleBossPreKidnap(Vec at); // true: the boss waits until its story has been told
}
