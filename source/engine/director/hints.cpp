#include "engine/director/hints.h"

#include "engine/campaign.h"
#include "engine/dialog.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/map/areas.h"
#include "engine/map/cells.h"
#include "engine/map/water.h"
#include "heart/bear.h"
#include "heart/circle_boss.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/fridge.h"
#include "junk/fruit.h"
#include "junk/harvest.h"
#include "junk/plants.h"
#include "junk/posters.h"
#include "junk/repeater.h"
#include "junk/seed.h"
#include "junk/stump.h"
#include "junk/things.h"

#include <algorithm>
#include <functional>
#include <limits>

// Chooses what the hint arrow points at. The level's record names a program, which decides anew in every tick.
namespace Director {
	// How high things are: the arrow hovers above that.
	constexpr double GROUND = 16, STUMP = 18, PLANT = 24, PERSON = 45, FRIDGE = 48, SAUCER = 52, POSTER = 58,
					 VENDOR = 60;
	constexpr const char *MINT = "growth-seed";

	// For one level.
	static std::optional<int> granny_timer; // the tick after which Granny has asked long enough
	static bool brings = false; // Tillwick brings enough for a fridge, even if he eats some of it on his way

	static int Has(const std::string &item)
	{
		const InventoryItem *found = Tillwick.Item(item);
		return !found ? 0 : found->amount < 0 ? std::numeric_limits<int>::max() : found->amount;
	}

	static std::optional<Vec> PlaceOf(const Thing *thing)
	{
		return thing && thing->body ? std::optional(thing->body->Centre()) : std::nullopt;
	}

	static std::optional<Vec> PlaceOf(const std::optional<Harvest::Place> &place)
	{
		return place ? std::optional(place->at) : std::nullopt;
	}

	// The nearest thing of a kind. `far` tells how far away each is, or NEVER if it doesn't count.
	constexpr double NEVER = std::numeric_limits<double>::infinity();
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

	static double Far(const Thing &thing, Vec from) { return (thing.body->Centre() - from).Length(); }

	// The farm

	// The nearest item of a kind that lies about and can be picked up.
	static Thing *Lying(const std::string &item, Vec from)
	{
		return Nearest<food>(item, [&](const food &each) {
			const fruit *soft = dynamic_cast<const fruit *>(&each);
			const seed *grain = dynamic_cast<const seed *>(&each);
			const bool gone = each.height || (soft && (soft->decaying || soft->swallowed)) || (grain && grain->Sown());
			return each.type == item && !gone ? Far(each, from) : NEVER;
		});
	}

	bool ApplesExist()
	{
		return Tillwick.Item("apple") || Sheeple::granny_apple || Harvest::HaveApples() || Things::FindFirst("apple");
	}

	// Where to get a food: on the ground, from a tree, or from a bush. `hanging`: the tree must be ready to shake.
	static Hint Gather(const std::string &food, Vec from, bool hanging = false)
	{
		constexpr int FULL = 6;
		if(const Thing *lying = Lying(food, from))
			return {"apple", PlaceOf(lying), PERSON, food};
		if(const auto tree = Harvest::NearestFruitTree(food, from, hanging))
			return {"tree", tree->at, GROUND, food};
		const auto far = [&](const growth &each) { return each.buds() < FULL ? NEVER : Far(each, from); };
		return {"tree", food == MINT ? PlaceOf(Nearest<growth>("growth", far)) : std::nullopt, PLANT, food};
	}

	// From the ground or from a stump. Some stumps give fruit instead, which has seeds as well.
	static Hint TakeSeeds(const std::string &seed, Vec from)
	{
		if(const Thing *lying = Lying(seed, from))
			return {"seed", PlaceOf(lying), GROUND, seed};
		const stump *giver = Nearest<stump>("stump",
			[&](const stump &each) { return SpeciesOf(each.Gives()) == SpeciesOf(seed) ? Far(each, from) : NEVER; });
		return {"stump", PlaceOf(giver), STUMP, giver ? giver->Gives() : seed};
	}

	static Hint Fetch(const std::string &item, Vec from)
	{
		const Hint ripe = Gather(item, from);
		return ripe ? ripe : TakeSeeds(item, from);
	}

	static Hint UseTool(const std::string &tool, const std::optional<Harvest::Place> &place, int frame)
	{
		if(Tillwick.Item(tool))
			return {tool, PlaceOf(place), GROUND, tool, frame};
		const Thing *lying = Things::FindFirst(tool);
		return {tool, PlaceOf(lying), 12, tool, lying && lying->prop ? lying->prop->frame : 1};
	}

	// An empty watering can is filled at least half before it is used.
	static Hint Water(const std::optional<Harvest::Place> &soil, Vec from)
	{
		const InventoryItem *can = Tillwick.Item("can");
		if(can && can->contains < (hint.subject == "fill" ? Harvest::MAX_WATER_CAN_HOLD / 2 : 1))
			return {"fill", Map::WhereCansFill(from), GROUND, "can"};
		return UseTool("can", soil, 16);
	}

	// Where to sow. Soil that is too dry is watered first, since nothing takes root there.
	static Hint Sow(const std::string &seed, Vec from)
	{
		if(const auto soil = Harvest::NearestOpenSoilTile(from))
			return {"grow", soil->at, GROUND, seed, Tillwick.active_item_name == seed && IsFoodSeed(seed) ? 3 : 1};
		return Water(Harvest::NearestWaterSoilTile(from), from);
	}

	static Hint Grow(const std::string &food, Vec from)
	{
		constexpr int DRY = 32;
		const std::string seed = SpeciesOf(food) + "-seed";
		if(const Hint ripe = Gather(food, from, true))
			return ripe;
		if(const auto spent = Harvest::NearestSpentTree(food, from); spent && !Harvest::NearestFruitTree(food, from))
			if(const Hint fell = UseTool("axe", spent, 1))
				return fell;
		if(const auto dry = Harvest::NearestWaterSoilTile(from, DRY, false))
			if(const Hint water = Water(dry, from))
				return water;
		if(!Has(seed) && !Has(food))
			return TakeSeeds(seed, from);
		if(const Hint sow = Sow(Has(seed) && Tillwick.active_item_name != food ? seed : food, from))
			return sow;
		// If all soil is taken, trees of other kinds have to go.
		for(const char *other : {"apple", "orange"})
			if(const Hint ripe = Gather(other, from, true))
				return ripe;
			else if(const auto spent = Harvest::NearestSpentTree(other, from))
				return UseTool("axe", spent, 1);
		// If there is no soil at all, the hoe makes some beside water, where it never dries.
		return Has("hoe") ? Hint{"hoe", PlaceOf(Harvest::NearestBank(from)), GROUND, "hoe"} : Hint{};
	}

	// The programs

	// The first level: Granny wants an apple, and a bear guards the stump with the seeds. Only bees keep the bear away,
	// and they sting whoever carries their hive, until it has been in water.
	static Hint HelpGranny(Vec from)
	{
		constexpr int ASKING = 36;
		const std::optional<Vec> she = PlaceOf(Sheeple::Get(1)), hive = PlaceOf(Things::FindFirst("hive"));
		const Hint granny{"granny", she, PERSON};
		const Hint stump{"stump", PlaceOf(Things::FindFirst("stump")), STUMP, "apple-seed"};
		if(Things::bosses.Size())
			return {};
		if(ApplesExist())
			return Has("apple") ? Hint{"deliver", she, PERSON, "apple"} : Gather("apple", from);
		if(Tillwick.Item("apple-seed"))
			return Sow("apple-seed", from);
		if(Tillwick.heavy)
		{
			if(clues.contains("hive-water") || !stump)
				return stump;
			if(Engine::retry_clues.contains("hive"))
				return {"water", Map::NearestWaterTile(from), GROUND, "hive"};
			clues.insert("heavy");
			const Vec seed = Things::FindFirst("stump")->prop->WorldLocation(); // it floats above the stump
			return {"hive-stump", seed + Vec{-35, -65}, STUMP, "hive"};
		}
		// While the hive isn't beside the stump, the bear lets nobody take seeds.
		const bool far_off = hive && stump && (*hive - *stump.at).Length() >= bear::SMELLS_HONEY;
		const Hint seeds = far_off ? Hint{"hive", hive, STUMP, "hive"} : stump;
		if((Engine::retry_clues.contains("bear") && far_off) || clues.contains("heavy"))
			return seeds;
		if(clues.contains("apple") && !granny_timer)
			granny_timer = Engine::step + ASKING;
		if(Engine::Passed(granny_timer))
			return seeds;
		return Engine::won || Engine::lost ? Hint{} : granny;
	}

	// With signs on his mind Tillwick can do nothing but pay them to a vendor.
	static Hint PaySigns(Vec from)
	{
		return {"vendor", PlaceOf(Things::FindClosest("vendor", from).thing), VENDOR, "circle"};
	}

	// Beside a repeater, signs would stop Tillwick again and again. After he has eaten an orange they don't stick.
	static Hint FetchCoat(Vec poster, Vec from)
	{
		constexpr double LOUD = 60;
		const auto far = [&](const repeater &each) { return Far(each, poster) < LOUD ? Far(each, poster) : NEVER; };
		if(Tillwick.orange > 0 || Has("orange") || !Nearest<repeater>("repeater", far))
			return {};
		return Has("orange-seed") || Fetch("orange", from) ? Grow("orange", from) : Hint{};
	}

	// Townsfolk who see a poster against a food throw it out of their fridge, so the poster has to go first.
	static Hint TearPoster(const std::string &food, const fridge &box, Vec from)
	{
		for(const sheeple &each : Sheeple::objects)
			if(each.home && !each.converted && each.eats_from(box))
				if(const auto nearest = Posters::Nearest(from, food, each.home->posters))
				{
					const Hint coat = FetchCoat(*nearest, from);
					return coat ? coat
								: Hint{"poster", nearest, POSTER, "dialog-icons.png", Dialog::Icon("yuck-" + food)};
				}
		return {};
	}

	// Tillwick finds out what a fridge wants, grows it and brings it. When his food was thrown out once, or in levels
	// where he knows better, he first tears the posters down.
	static Hint FillFridge(Vec from, bool knows_better)
	{
		const fridge *hungry = Nearest<fridge>(
			"fridge", [&](const fridge &each) { return each.TotalWantLeftItems() > 0 ? Far(each, from) : NEVER; });
		if(!hungry)
			return {};
		const std::string food = hungry->FirstWantKind();
		const fridge::Wish &wish = hungry->info_sets.at(food);
		brings = Has(food) >= (wish.want - wish.have) / (brings ? 2. : 1.);
		if((brings && knows_better) || clues.contains("yuck"))
			if(const Hint poster = TearPoster(food, *hungry, from))
				return poster;
		clues.erase("yuck");
		if(brings || !(knows_better || clues.contains("fridge")))
			return {"fridge", PlaceOf(hungry), FRIDGE, brings ? food : ""};
		return Grow(food, from);
	}

	// Breath clears heads. Tillwick gets it by eating mints.
	static Hint BreatheAt(Vec at, double height, Vec from)
	{
		return Has("smoke") ? Hint{"breath", at, height, "smoke3.png"}
			: Has(MINT)     ? Hint{"eat", from, SAUCER, MINT}
							: Fetch(MINT, from);
	}

	// Mints are sown before Tillwick wakes the saucer: their growth will hold it.
	static Hint SowMints(Vec from) { return Has(MINT) ? Sow(MINT, from) : TakeSeeds(MINT, from); }

	// Clearing Granny's head takes six mints. As soon as some grow, Tillwick eats those that he needn't sow: later
	// there is no time for it.
	static Hint EatMints(Vec from)
	{
		constexpr int BREATHS = 150, TO_SOW = 5;
		const bool lacks = Things::FindFirst("growth") && Has("smoke") < BREATHS;
		if(lacks && Has(MINT) > TO_SOW)
			return {"eat", from, SAUCER, MINT};
		const Hint ripe = lacks ? Gather(MINT, from) : Hint{};
		return ripe ? ripe : SowMints(from);
	}

	// Growth holds the saucer, a tool cracks its glass, breath clears Granny's head, and then she gets an apple.
	static Hint FightSaucer(const circle_boss &saucer, Vec from)
	{
		using Phase = circle_boss::Phase;
		const Vec hull = saucer.body->Centre();
		switch(saucer.phase)
		{
			case Phase::full:
				return Things::FindFirst("growth") ? Hint{"growth", hull, SAUCER, "growth-plant-icon.png", 1, .5}
												   : SowMints(from);
			case Phase::glass:
				for(const char *tool : {"hoe", "axe", "shovel"})
					if(Has(tool))
						return {"tool", hull, SAUCER, tool};
				return UseTool("hoe", {}, 1);
			case Phase::clear: return BreatheAt(hull, SAUCER, from);
			case Phase::apple:
				return Has("apple") ? Hint{"deliver", hull, SAUCER, "apple", 1, 1.25} : Fetch("apple", from);
			default: return {};
		}
	}

	// Points at whoever of the crowd has come farthest. Fruit stops them, or breath if they have signs on their minds.
	static Hint MeetWalker(Vec from)
	{
		constexpr double INSIDE = 150;
		const bool all = Record.swarm_condition() == "repeater";
		const sheeple *first = nullptr;
		for(const sheeple &each : Sheeple::objects)
			if(each.swarm && each.body && !each.converted && (all || each.brainwashed)
				&& each.body->Centre().x < (first ? first->body->Centre().x : Map::boundaries.x_right - INSIDE))
				first = &each;
		if(!first)
			return {};
		const Vec at = first->body->Centre();
		const char *food = first->wants_plant("apple") ? "apple" : "orange";
		return first->brainwashed ? BreatheAt(at, PERSON, from)
			: Has(food)           ? Hint{"deliver", at, PERSON, food}
								  : Grow(food, from);
	}

	// Drones that came with a crowd stay when it is gone, and the level can't be won before they are destroyed.
	static Hint MeetDrone(Vec from)
	{
		const drone *nearest = nullptr;
		for(const drone &each : Drones::objects)
			if(each.body && !each.dead && (!nearest || Far(each, from) < Far(*nearest, from)))
				nearest = &each;
		return nearest ? BreatheAt(nearest->body->Centre(), PERSON, from) : Hint{};
	}

	// Of the seeds that Tillwick has, the kind with the fewest plants: otherwise one kind would take all the soil.
	static std::string ScarceSeed()
	{
		std::string scarce;
		std::ptrdiff_t fewest = std::numeric_limits<int>::max();
		for(const char *seed : {"apple-seed", "orange-seed", MINT})
		{
			const std::string species = SpeciesOf(seed);
			const std::ptrdiff_t plants = Harvest::plants.at(species).tile ? std::ranges::count_if(Harvest::plant_tiles,
											  [&](const auto &each) { return each.second->kind == species; })
																		   : std::ssize(Things::OfKind(species));
			if(Has(seed) && plants < fewest)
				scarce = seed, fewest = plants;
		}
		return scarce;
	}

	// Tillwick goes to meet the crowd, and sows while there is time.
	static Hint MeetCrowd(Vec from)
	{
		if(const Hint walker = MeetWalker(from))
			return walker;
		const std::string seed = ScarceSeed();
		return !seed.empty() && Harvest::NearestOpenSoilTile(from) ? Sow(seed, from) : MeetDrone(from);
	}

	static Hint SwitchOff(Vec from)
	{
		return {"switch", PlaceOf(Things::FindClosestCharger(from).thing), FRIDGE, "protect-machine.png"};
	}

	static Hint Next(Vec from)
	{
		const std::string program = Record.hints();
		if(program == "granny")
			return Tillwick.wakeup && !told_stories.contains("tillwick-wakes-up") ? Hint{} : HelpGranny(from);
		if(Engine::won || Engine::lost)
			return {};
		if(Tillwick.brainwashed)
			return PaySigns(from);
		for(const Thing &boss : Things::bosses)
			if(const circle_boss *saucer = dynamic_cast<const circle_boss *>(&boss))
				return FightSaucer(*saucer, from);
		return program == "circle-boss" ? EatMints(from)
			: program == "swarm"        ? MeetCrowd(from)
			: program == "switch"       ? SwitchOff(from)
										: FillFridge(from, program == "houses");
	}

	void HintStep()
	{
		if(!hints || !stories.empty() || Tillwick.lifting || !Tillwick.scripted.empty())
			return HideHints();
		ShowHint(Next(Tillwick.body->Centre()));
	}

	void ResetHints()
	{
		granny_timer = {};
		brings = false;
		StartArrow();
	}
}
