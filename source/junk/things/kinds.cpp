/*
 * Ties the name of a thing to the function that makes it and to the family it belongs to. A maker
 * picks from the Plan what its constructor needs, so many rows can share the three templates,
 * while the special cases have functions of their own. KindOf looks in the table first and then
 * goes by the item's qualities; Family builds on its answer. The rows are constant and static, so
 * pointers to them stay good for the whole run.
 */
#include "engine/game.h"
#include "engine/util.h"
#include "heart/bear.h"
#include "heart/bee.h"
#include "heart/crawler.h"
#include "heart/cub.h"
#include "heart/eagle.h"
#include "heart/flyer.h"
#include "heart/items.h"
#include "heart/squirrel.h"
#include "heart/turtle.h"
#include "junk/bling.h"
#include "junk/cactus.h"
#include "junk/charger.h"
#include "junk/comic.h"
#include "junk/decoy.h"
#include "junk/equipment.h"
#include "junk/fluff.h"
#include "junk/fridge.h"
#include "junk/fruit.h"
#include "junk/garage.h"
#include "junk/hive.h"
#include "junk/keycard.h"
#include "junk/machine.h"
#include "junk/package.h"
#include "junk/pod.h"
#include "junk/pot.h"
#include "junk/repeater.h"
#include "junk/scenery.h"
#include "junk/seed.h"
#include "junk/smoke.h"
#include "junk/stump.h"
#include "junk/things.h"
#include "junk/things/furniture.h"
#include "junk/things/making.h"
#include "junk/trash.h"
#include "junk/tubes.h"
#include "junk/vendor.h"
#include "junk/waterfall.h"

// The kinds of things, and how each is made.
namespace Things {
	// For constructors that take a place alone; the plan's orientation is dropped.
	template<class T> static std::unique_ptr<Thing> At(const Plan &plan) { return std::make_unique<T>(plan.at); }
	template<class T> static std::unique_ptr<Thing> Turned(const Plan &plan)
	{
		return std::make_unique<T>(plan.orientation, plan.at);
	}
	// The kind goes along, so one class can serve several rows, as crawler does for "ladybug",
	// "mouse", "lizard" and "scorpion".
	template<class T> static std::unique_ptr<Thing> Named(const Plan &plan)
	{
		return std::make_unique<T>(plan.kind, plan.orientation, plan.at);
	}
	static std::unique_ptr<Thing> Dresser(const Plan &plan)
	{
		// Here `counter` is the number of the piece on show, and 0 leaves the dresser empty.
		return std::make_unique<dresser>(plan.orientation, plan.at, plan.counter);
	}
	static std::unique_ptr<Thing> Seed(const Plan &plan)
	{
		return std::make_unique<seed>(SpeciesOf(plan.kind), plan.at);
	}

	// Null is a regular answer, here and in Cactus, so whoever calls a maker has to test for it.
	static std::unique_ptr<Thing> Bear(const Plan &plan) { return no_bears ? nullptr : Turned<bear>(plan); }
	static std::unique_ptr<Thing> Keycard(const Plan &plan)
	{
		// "keycard-red" has its dash at 7, so the card gets what starts at 8, "red". A name
		// without a dash would pass whole, since npos + 1 is 0.
		return std::make_unique<keycard>(plan.kind.substr(plan.kind.find('-') + 1), plan.orientation, plan.at);
	}
	static std::unique_ptr<Thing> Bling(const Plan &plan)
	{
		return std::make_unique<bling>(plan.kind, plan.counter, plan.at);
	}
	static std::unique_ptr<Thing> Cactus(const Plan &plan)
	{
		return Game::all_episodes ? std::make_unique<cactus>(plan.at) : nullptr;
	}

	// Townsfolk, drones, posters, plants and whatever else is made by its own module are not among them.
	static const std::map<std::string, Kind> kinds{
		{"vendor", {Turned<vendor>}},
		{"repeater", {Turned<repeater>}},
		{"table", {Turned<table>}},
		{"bird", {Named<flyer>}},
		{"turtle", {Turned<turtle>}},
		{"pot", {At<pot>}},
		{"dresser", {Dresser}},
		{"hanger", {Turned<hanger>}},
		{"bear", {Bear}},
		{"cub", {Turned<cub>}},
		{"eagle", {Turned<eagle>}},
		{"squirrel", {Turned<squirrel>}},
		{"bee", {Turned<bee>}},
		{"butterfly", {Named<flyer>}},
		{"hive", {At<hive>}},
		{"fridge", {Turned<fridge>}},
		{"decoy", {Turned<decoy>}},
		{"package", {Turned<package>}},
		{"fluff", {Turned<fluff>}},
		{"smoke", {At<smoke>}},
		{"waterfall", {At<waterfall>}},
		{"stump", {At<stump>}},
		{"ladybug", {Named<crawler>}},
		{"cactus", {Cactus}},
		{"machine-arm", {Named<machine>, "machine"}},
		{"machine-parts1", {Named<machine>, "machine"}},
		{"machine-parts2", {Named<machine>, "machine"}},
		{"machine-press", {Named<machine>, "machine"}},
		{"machine-spark", {Named<machine>, "machine"}},
		{"keycard-grey", {Keycard, "keycard"}},
		{"keycard-red", {Keycard, "keycard"}},
		{"keycard-green", {Keycard, "keycard"}},
		{"keycard-blue", {Keycard, "keycard"}},
		{"clothes", {Bling}},
		{"hats", {Bling}},
		{"tie", {Bling}},
		{"jewelry", {Bling}},
		{"face", {Bling}},
		{"bling", {Bling}},
		{"trash", {Turned<trash>}},
		{"mouse", {Named<crawler>}},
		{"lizard", {Named<crawler>}},
		{"scorpion", {Named<crawler>}},
		{"tumbleweed-big", {Named<tumbleweed>, "tumbleweed"}},
		{"tumbleweed-med", {Named<tumbleweed>, "tumbleweed"}},
		{"tumbleweed-small", {Named<tumbleweed>, "tumbleweed"}},
		{"fountain", {Turned<fountain>}},
		{"pod", {Turned<pod>}},
		{"comic", {Turned<comic>}},
		{"charger-battery", {Named<charger>, "charger"}},
		{"charger-collect", {Named<charger>, "charger"}},
		{"charger-protect", {Named<charger>, "charger"}},
		{"pipes", {At<pipes>}},
		{"garage", {Named<garage>}},
		{"garage-mini", {Named<garage>, "garage"}},
		{"turtle-pond", {Named<easteregg>, "easteregg"}},
		{"goat-tree", {Named<easteregg>, "easteregg"}},
	};

	// Fruit, seeds and tools need no row here: theirs in heart/items.cpp says enough.
	const Kind *KindOf(const std::string &name)
	{
		// Seeds and tools carry no family, so Family gives back their own names. Being static, the
		// three outlive the call, as the returned pointers need.
		static const Kind food{Named<fruit>, "fruit"}, seeds{Seed}, tools{Named<equipment>};
		if(const Kind *own = util::find_in(kinds, name))
			return own;
		const ItemKind &item = ItemQualities(name);
		// The order decides: an item in the fruit or seed category is made as such even if it is a
		// tool too. Null means that no maker is known for the name.
		return item.category == "fruit" ? &food : item.category == "seed" ? &seeds : item.tool ? &tools : nullptr;
	}

	// The result may be `kind` itself, so it must not be kept longer than the argument; a
	// temporary passed in is gone after the statement. "garage-mini" gives "garage", while
	// "garage" and unknown names give themselves.
	const std::string &Family(const std::string &kind)
	{
		const Kind *made = KindOf(kind);
		return made && !made->family.empty() ? made->family : kind;
	}
}
