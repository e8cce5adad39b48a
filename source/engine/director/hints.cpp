#include "engine/director/hints.h"

#include "engine/campaign.h"
#include "engine/dialog.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/areas.h"
#include "engine/map/water.h"
#include "heart/bear.h"
#include "heart/circle_boss.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/charger.h"
#include "junk/fridge.h"
#include "junk/fruit.h"
#include "junk/harvest.h"
#include "junk/plants.h"
#include "junk/posters.h"
#include "junk/seed.h"
#include "junk/stump.h"
#include "junk/things.h"
#include "junk/vendor.h"

#include <algorithm>
#include <functional>
#include <limits>

// What the player had better do next, and what with: the deeds of somebody who knows the trade, in his order. A function
// gives the first of its deeds that there is to do, or nothing. Of several places it is the nearest to `from`.
namespace Director {
	constexpr double GROUND = 16, PLANT = 24, PERSON = 45, MACHINE = 48, OVER_HIM = 52, NEVER = 1e9;
	constexpr const char *MINT = "growth-seed"; // eaten, it gives breath that machines can't stand
	constexpr const char *BREATH = "smoke3.png";

	// For one level.
	static std::optional<int> granny_timer; // from then on she has asked long enough
	static Link<fridge> hungry;             // whose people he feeds
	static std::string supply;              // the food that he grows
	static bool loaded = false;             // he has enough of it

	static int Has(const std::string &item)
	{
		const InventoryItem *found = Tillwick.Item(item);
		return !found ? 0 : found->amount < 0 ? std::numeric_limits<int>::max() / 2 : found->amount;
	}

	static Vec Here() { return Tillwick.body->Centre(); }
	static double Far(const Thing &thing, Vec from) { return (thing.body->Centre() - from).Length(); }

	static std::optional<Vec> PlaceOf(const Thing *thing)
	{
		return thing && thing->body ? std::optional(thing->body->Centre()) : std::nullopt;
	}

	static std::optional<Vec> PlaceOf(const std::optional<Harvest::Place> &place)
	{
		return place ? std::optional(place->at) : std::nullopt;
	}

	// Of things of a kind, by what `far` says of each. NEVER: it doesn't count.
	template<class T> static T *Nearest(const std::string &kind, const std::function<double(const T &)> &far)
	{
		T *nearest = nullptr;
		double least = NEVER;
		for(Thing *each : Things::OfKind(kind))
			if(T &thing = As<T>(*each); thing.body)
				if(const double way = far(thing); way < least)
					nearest = &thing, least = way;
		return nearest;
	}

	// The farm

	static Thing *Lying(const std::string &item, Vec from)
	{
		return Nearest<food>(item, [&](const food &each) {
			const fruit *soft = dynamic_cast<const fruit *>(&each);
			const seed *grain = dynamic_cast<const seed *>(&each);
			const bool gone = each.height || (soft && (soft->decaying || soft->grow)) || (grain && grain->sprouting);
			return each.type == item && !gone ? Far(each, from) : NEVER;
		});
	}

	bool ApplesExist() { return Tillwick.Item("apple") || Harvest::HaveApples() || Lying("apple", {}); }

	// From the ground, from a plant, even if he has to wait there, or from a stump.
	static Hint Fetch(const std::string &item, Vec from)
	{
		constexpr int FULL = 6;
		if(const Thing *lying = Lying(item, from))
			return {item, PlaceOf(lying)};
		if(const auto tree = Harvest::NearestFruitTree(item, from))
			return {
				item, tree->at, GROUND + 4 * Harvest::plant_tiles.at(Map::PhysicsIsoToStaggerGrid(tree->at))->state};
		if(const Thing *plant = item != MINT ? nullptr : Nearest<growth>("growth", [&](const growth &each) {
			   return Far(each, from) + (each.buds() < FULL ? NEVER / 2 : 0);
		   }))
			return {item, PlaceOf(plant), PLANT};
		const auto far = [&](const stump &each) { return each.Gives() == item ? Far(each, from) : NEVER; };
		return {item, PlaceOf(Nearest<stump>("stump", far)), MACHINE};
	}

	// Soil beside water, which never dries, is worth some steps.
	static Hint Sow(const std::string &seed, Vec from)
	{
		constexpr double SOME_STEPS = 700;
		const auto soil = Harvest::NearestOpenSoilTile(from), wet = Harvest::NearestOpenSoilTile(from, {}, true);
		const bool there = wet && wet->distance < soil->distance + SOME_STEPS;
		return {seed, PlaceOf(there ? wet : soil), GROUND, seed == MINT ? 1 : 3};
	}

	static Hint UseTool(const std::string &tool, const std::optional<Harvest::Place> &place, int frame)
	{
		if(Tillwick.Item(tool))
			return {tool, PlaceOf(place), GROUND, frame};
		const Thing *lying = Things::FindFirst(tool);
		return {tool, PlaceOf(lying), GROUND, lying && lying->prop ? lying->prop->frame : 1};
	}

	// Where something grows, or he has to sow. Once he pours he goes on until it is soaked, and he fills an empty can first.
	static Hint Water(bool to_sow, Vec from)
	{
		constexpr int DRY = 32, SOAKED = Harvest::WATER_MAX - Harvest::WATER_CAN;
		const auto soil = Harvest::NearestWaterSoilTile(from, {}, hint.icon == "can" ? SOAKED : DRY, to_sow);
		if(!soil)
			return {};
		const InventoryItem *can = Tillwick.Item("can");
		const std::optional<Vec> source = can && can->contains <= 0 ? Map::WhereCansFill(from) : std::nullopt;
		return source ? Hint{"can", source} : UseTool("can", soil, 16);
	}

	// First he sows enough; then he waters and picks.
	static Hint Grow(const std::string &food, int wanted, Vec from)
	{
		constexpr int BUDS = 8; // of a growth plant, and they come again
		const std::string plant = SpeciesOf(food), seed = plant + "-seed";
		int coming = Has(food);
		if(coming >= wanted)
			return {};
		for(const Thing *each : Things::OfKind(plant))
			coming += food == MINT ? BUDS : each->type == food;
		for(const auto &[at, tree] : Harvest::plant_tiles)
			if(tree->kind == plant)
				coming += tree->fruits + int(tree->growlist.size());
		const bool more = coming < wanted, soil = Harvest::NearestOpenSoilTile(from).has_value();
		if(more && soil)
			if(const Hint next = Has(seed) ? Sow(seed, from) : Fetch(seed, from))
				return next;
		if(const Hint next = Water(more && !soil, from))
			return next;
		if(const Hint next = Fetch(food, from))
			return next;
		// No soil is free: dead trees are felled, others picked until they are dead, and without any he digs beside water.
		if(const auto dead = Harvest::NearestSpentTree(from))
			return UseTool("axe", dead, 1);
		for(const char *other : {"apple", "orange"})
			if(Harvest::NearestFruitTree(other, from))
				return Fetch(other, from);
		return Has("hoe") ? Hint{"hoe", PlaceOf(Harvest::NearestBank(from))} : Hint{};
	}

	static Hint Eat(const std::string &food) { return {food, Here(), OVER_HIM, 1, true}; }

	// Apples heal; while an orange works no sign gets hold of him; and drones had better meet him with some breath.
	static Hint Eat()
	{
		constexpr double HURT = 3000, SIGNS = 170, DRONES = 400;
		constexpr int SPARE = 3;
		const auto eats = [](const std::string &food) {
			return Has(food) > 1
				&& std::ranges::none_of(Tillwick.stomach, [&](const auto &slot) { return slot.second.name == food; });
		};
		if(Tillwick.health < HURT && eats("apple"))
			return Eat("apple");
		if(Has(MINT) > SPARE && !Has("smoke"))
			for(const drone &each : Drones::objects)
				if(each.powered && !each.dead && Far(each, Here()) < DRONES)
					return Eat(MINT);
		const Things::Found repeater = Things::FindClosest("repeater", Here());
		bool signs = repeater && repeater.distance < SIGNS;
		for(const sheeple &each : Sheeple::objects)
			signs |= each.brainwashed && Far(each, Here()) < SIGNS;
		return signs && eats("orange") ? Eat("orange") : Hint{};
	}

	// Growth grabs machines, and he has breath before he needs it.
	static Hint GrowMints(int puffs, Vec from)
	{
		constexpr int SEEDS = 6;
		if(Has("smoke") < puffs && Has(MINT) > 1 && Things::FindFirst("growth"))
			return Eat(MINT);
		if(const Hint next = Grow(MINT, SEEDS, from))
			return next;
		return Sow(MINT, from);
	}

	// Granny wants an apple, and a bear guards the stump with the seeds. Only bees keep it away, and they sting who carries
	// them until their hive is soaked. On easy the bear doesn't mind.
	static Hint HelpGranny(Vec from)
	{
		constexpr int ASKING = 36;
		const Hint granny{"", PlaceOf(Sheeple::Get(1)), PERSON};
		const std::optional<Vec> stump = PlaceOf(Things::FindFirst("stump")), hive = PlaceOf(Things::FindFirst("hive"));
		if(Things::bosses.Size() || (Tillwick.wakeup && !told_stories.contains("tillwick-wakes-up")))
			return {};
		if(!told_stories.contains("granny-cottage") && !Engine::retries)
			return granny;
		if(Tillwick.active_item_name == "apple")
			return {"apple", granny.at, PERSON};
		if(ApplesExist())
			return Fetch("apple", from);
		if(Has("apple-seed"))
			return Sow("apple-seed", from);
		if(Tillwick.heavy && !clues.contains("hive-water"))
		{
			if(Engine::retry_clues.contains("hive"))
				return {"hive", Map::NearestWaterTile(from)};
			clues.insert("heavy");
			return {"hive", stump ? std::optional(*stump + Vec{-35, -65}) : std::nullopt};
		}
		if(clues.contains("apple") && !granny_timer)
			granny_timer = Engine::step + ASKING;
		if(!Tillwick.heavy && !Engine::retry_clues.contains("bear") && !clues.contains("heavy")
			&& !Engine::Passed(granny_timer))
			return granny;
		const bool bear = hive && stump && (*hive - *stump).Length() >= bear::SMELLS_HONEY;
		if(bear && !Tillwick.heavy && Engine::difficulty > Game::EASY)
			return {"hive", hive};
		return {"apple-seed", stump, MACHINE};
	}

	// A poster that its people see keeps them from what is in their fridge: they throw it out.
	static Hint TearPoster(const std::string &food, const fridge &box, Vec from)
	{
		Hint nearest{"dialog-icons.png", {}, 58, Dialog::Icon("yuck-" + food)};
		for(const sheeple &each : Sheeple::objects)
			if(each.home && !each.converted && each.eats_from(box))
				for(const auto &[kind, cell] : each.home->posters)
				{
					const MapCell &wall = Map::Matrix(cell);
					const Vec at = Posters::PlaceOf(wall);
					if(wall.poster && kind == food
						&& (!nearest || (at - from).Length() < (*nearest.at - from).Length()))
						nearest.at = at;
				}
		return nearest;
	}

	static int Wants(const fridge &box, const std::string &food)
	{
		const auto wish = box.info_sets.find(food);
		return wish == box.info_sets.end() || !box.InUse() ? 0 : wish->second.want - wish->second.have;
	}

	// The nearest that wants such food. Between two the arrow doesn't waver.
	static fridge *Hungry(const std::string &food, Vec from)
	{
		constexpr double MUCH_NEARER = 4; // times
		return Nearest<fridge>("fridge", [&](const fridge &each) {
			return !Wants(each, food) ? NEVER : Far(each, from) / (hungry == &each ? MUCH_NEARER : 1);
		});
	}

	// He grows one food after the other, for everybody who wants it: first what he can begin with nearby. Then he tears the
	// posters against it, and only then fills the fridges.
	static Hint FeedPeople(Vec from)
	{
		constexpr int MINTS = 6, PLENTY = 99;
		const int for_himself = Map::waypaths.empty() ? 0 : 12; // where drones fly
		std::map<std::string, int> wanted;
		for(Thing *each : Things::OfKind("fridge"))
			for(const fridge &box = As<fridge>(*each); const auto &[food, wish] : box.info_sets)
			{
				if(const Hint next = wish.have ? TearPoster(food, box, from) : Hint{})
					return next;
				if(const int more = Wants(box, food))
					wanted[food] += more;
			}
		if(wanted.empty()) // as long as they see him they don't eat: back to his garden
			return Grow(supply, PLENTY, from);
		if(!loaded && Has(MINT) && !wanted.contains(MINT)) // breath against drones
			if(const Hint next = Grow(MINT, MINTS, from))
				return next;
		const auto grow = [&](const std::string &food) { return Grow(food, wanted[food] + for_himself, from); };
		loaded = loaded && Has(supply) && wanted.contains(supply);
		if(!wanted.contains(supply))
			supply = std::ranges::min_element(wanted, {}, [&](const auto &each) {
				const Hint first = grow(each.first);
				return first ? (*first.at - from).Length() : 0;
			})->first;
		if(const Hint next = loaded ? Hint{} : grow(supply))
			return next;
		loaded = Has(supply);
		hungry = Hungry(supply, from);
		if(const Hint next = TearPoster(supply, *hungry, from))
			return next;
		return {supply, loaded ? PlaceOf(hungry.get()) : std::nullopt, MACHINE};
	}

	// Of a crowd, who has come farthest towards where nobody may get: at least so far, 1 being all of the way.
	static Hint MeetWalker(double so_far, Vec from)
	{
		constexpr int TO_THROW = 8;
		const double line = Map::boundaries.x_right + (Map::boundaries.x_left - Map::boundaries.x_right) * so_far;
		const bool all = Record.swarm_condition() == "repeater";
		const sheeple *first = nullptr;
		for(const sheeple &each : Sheeple::objects)
			if(each.swarm && each.body && !each.converted && (all || each.brainwashed)
				&& each.body->Centre().x < (first ? first->body->Centre().x : line))
				first = &each;
		if(!first)
			return {};
		if(first->brainwashed)
			return Has("smoke") ? Hint{BREATH, PlaceOf(first), PERSON} : GrowMints(1, from);
		const char *food = first->wants_plant("apple") ? "apple" : "orange";
		return Has(food) ? Hint{food, PlaceOf(first), PERSON} : Grow(food, TO_THROW, from);
	}

	// He sows while there is time, and goes to meet them.
	static Hint MeetCrowd(Vec from)
	{
		constexpr double GETS_THROUGH = .7, COMES = .05;
		constexpr int PUFFS = 50;
		if(const Hint next = MeetWalker(GETS_THROUGH, from))
			return next;
		if(Record.swarm_condition() == "tot") // they don't look at fruit
		{
			if(const Hint next = GrowMints(PUFFS, from))
				return next;
		}
		else
			for(const char *seed : {"apple-seed", "orange-seed"})
				if(const Hint next = Sow(seed, from); next && Has(seed))
					return next;
		if(const Hint next = MeetWalker(COMES, from))
			return next;
		for(const drone &each : Drones::objects)
			if(!each.dead && Has("smoke"))
				return {BREATH, PlaceOf(&each), PERSON};
		return {};
	}

	// Nobody goes into the maze without mints. There the switch comes first: without it drones fall by themselves.
	static Hint SwitchOff(Vec from)
	{
		constexpr int ENOUGH = 8;
		loaded = Has(MINT) && (loaded || Has(MINT) >= ENOUGH);
		if(!loaded)
			if(const Hint next = Grow(MINT, ENOUGH, from))
				return next;
		return {"protect-machine.png", PlaceOf(Things::FindClosestCharger(from).thing), MACHINE};
	}

	// The saucer: growth holds it, a tool cracks it, breath clears Granny's head, and then she gets an apple.
	static Hint FreeGranny(const circle_boss *saucer, Vec from)
	{
		using Phase = circle_boss::Phase;
		constexpr int PUFFS = 150, FEW = 10, A_BELLYFUL = 75;
		constexpr Vec BEHIND{0, 48}; // there it can be struck
		if(!saucer)
			return GrowMints(PUFFS, from);
		const Vec hull = saucer->body->Centre();
		switch(saucer->phase)
		{
			case Phase::full: // it has to come over a plant
				if(const Things::Found plant = Things::FindClosest("growth", from))
					return {"circle-boss-glyphs.png", plant.at, PLANT};
				return Has(MINT) ? Sow(MINT, from) : Fetch(MINT, from);
			case Phase::glass:
				for(const char *tool : {"hoe", "axe", "shovel"})
					if(Has(tool))
						return {tool, hull + BEHIND, 8};
				return {"hoe", PlaceOf(Things::FindFirst("hoe"))};
			case Phase::clear:
				if(Has("smoke") >= (hint.icon == MINT ? A_BELLYFUL : FEW))
					return {BREATH, hull, OVER_HIM};
				return Has(MINT) ? Eat(MINT) : Fetch(MINT, from);
			case Phase::apple: return Has("apple") ? Hint{"apple", hull, OVER_HIM} : Fetch("apple", from);
			default: return {};
		}
	}

	// With signs on his mind he can do nothing else. Who gave them to him shops at such machines, too.
	static Hint PaySigns(Vec from)
	{
		constexpr double BESET = 200, DETOUR = 600;
		const Thing *machine = Nearest<vendor>("vendor", [&](const vendor &each) {
			double far = Far(each, from);
			for(const sheeple &person : Sheeple::objects)
				far += person.brainwashed && Far(each, person.body->Centre()) < BESET ? DETOUR : 0;
			return far;
		});
		return {"circle", PlaceOf(machine), 60};
	}

	static Hint Next(Vec from)
	{
		const std::string program = Record.hints();
		if(program == "granny")
			return HelpGranny(from);
		if(Engine::won || Engine::lost)
			return {};
		if(Tillwick.brainwashed)
			return PaySigns(from);
		for(const Thing &boss : Things::bosses)
			return FreeGranny(dynamic_cast<const circle_boss *>(&boss), from);
		if(const Hint next = Eat())
			return next;
		return program == "fridge" ? FeedPeople(from)
			: program == "swarm"   ? MeetCrowd(from)
			: program == "switch"  ? SwitchOff(from)
								   : FreeGranny(nullptr, from);
	}

	void HintStep()
	{
		constexpr double TURNS_AWAY = 200;
		static double closest = 0; // that he has come to what is shown
		if(!hints || !stories.empty() || Tillwick.lifting || !Tillwick.scripted.empty())
			return HideHints();
		const auto far = [] { return hint ? (*hint.at - Here()).Length() : 0; };
		Hint next = Next(Here());
		// What is shown stays the nearest until he turns away from it.
		closest = std::min(closest, far());
		if(hint && next.icon == hint.icon && far() < closest + TURNS_AWAY)
			if(const Hint same = Next(*hint.at); same.icon == next.icon)
				next = same;
		const bool other = next.at != hint.at;
		ShowHint(next);
		if(other)
			closest = far();
	}

	void StartHints()
	{
		granny_timer = {};
		hungry = nullptr;
		supply.clear();
		loaded = false;
		StartArrow();
	}
}
