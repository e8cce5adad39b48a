#include "engine/game.h"
#include "heart/bear.h"
#include "heart/bee.h"
#include "heart/crawler.h"
#include "heart/cub.h"
#include "heart/eagle.h"
#include "heart/flyer.h"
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

// Which kinds there are, and what they are made of.
namespace Things {
	template<class T> static std::unique_ptr<Thing> At(const Plan &plan) { return std::make_unique<T>(plan.at); }
	template<class T> static std::unique_ptr<Thing> Turned(const Plan &plan)
	{
		return std::make_unique<T>(plan.orientation, plan.at);
	}
	template<class T> static std::unique_ptr<Thing> Named(const Plan &plan)
	{
		return std::make_unique<T>(plan.kind, plan.orientation, plan.at);
	}
	static std::unique_ptr<Thing> Dresser(const Plan &plan)
	{
		return std::make_unique<dresser>(plan.orientation, plan.at, plan.counter);
	}
	static std::unique_ptr<Thing> Seed(const Plan &plan)
	{
		return std::make_unique<seed>(plan.kind.substr(0, plan.kind.find('-')), plan.at);
	}

	static std::unique_ptr<Thing> Bear(const Plan &plan) { return no_bears ? nullptr : Turned<bear>(plan); }
	static std::unique_ptr<Thing> Keycard(const Plan &plan)
	{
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

	// A number is only for comparing. Without a maker a kind is not made here: by its own module, or not yet.
	const std::map<std::string, Kind> kinds{
		{"vendor", {1, Turned<vendor>}},
		{"repeater", {2, Turned<repeater>}},
		{"table", {3, Turned<table>}},
		{"bird", {4, Named<flyer>}},
		{"turtle", {5, Turned<turtle>}},
		{"tree", {6}},
		{"drone", {9}},
		{"hoe", {10, Named<equipment>}},
		{"shovel", {0, Named<equipment>}},
		{"axe", {0, Named<equipment>}},
		{"can", {11, Named<equipment>}},
		{"apple", {12, Named<fruit>}},
		{"orange", {12, Named<fruit>}},
		{"pot", {13, At<pot>}},
		{"dresser", {14, Dresser}},
		{"hanger", {15, Turned<hanger>}},
		{"bear", {16, Bear}},
		{"cub", {17, Turned<cub>}},
		{"eagle", {18, Turned<eagle>}},
		{"squirrel", {19, Turned<squirrel>}},
		{"poster", {20}},
		{"bee", {0, Turned<bee>}},
		{"butterfly", {21, Named<flyer>}},
		{"hive", {22, At<hive>}},
		{"fridge", {23, Turned<fridge>}},
		{"decoy", {24, Turned<decoy>}},
		{"package", {25, Turned<package>}},
		{"fluff", {26, Turned<fluff>}},
		{"smoke", {27, At<smoke>}},
		{"junk", {28}},
		{"waterfall", {29, At<waterfall>}},
		{"symbol", {30}},
		{"puff", {31}},
		{"explosion", {31}},
		{"spark", {32}},
		{"soul", {33}},
		{"nectar", {34}},
		{"flower", {35}},
		{"petal", {36}},
		{"nectar-seed", {37, Seed}},
		{"spit", {38}},
		{"laser", {39}},
		{"growth", {40}},
		{"stump", {41, At<stump>}},
		{"ladybug", {42, Named<crawler>}},
		{"apple-seed", {43, Seed}},
		{"orange-seed", {44, Seed}},
		{"growth-seed", {45, Seed}},
		{"vine", {46}},
		{"vine-seed", {47, Seed}},
		{"wheat", {48}},
		{"wheat-seed", {49, Seed}},
		{"cactus", {50, Cactus}},
		{"cactus-seed", {51, Seed}},
		{"chunk", {52}},
		{"cloud", {53}},
		{"circle-boss", {54}},
		{"machine", {55}},
		{"machine-arm", {55, Named<machine>}},
		{"machine-parts1", {55, Named<machine>}},
		{"machine-parts2", {55, Named<machine>}},
		{"machine-press", {55, Named<machine>}},
		{"machine-spark", {55, Named<machine>}},
		{"debris", {56}},
		{"square-boss", {57}},
		{"keycard", {58}},
		{"keycard-grey", {58, Keycard}},
		{"keycard-red", {58, Keycard}},
		{"keycard-green", {58, Keycard}},
		{"keycard-blue", {58, Keycard}},
		{"clothes", {0, Bling}},
		{"hats", {0, Bling}},
		{"tie", {0, Bling}},
		{"jewelry", {0, Bling}},
		{"face", {0, Bling}},
		{"bling", {0, Bling}},
		{"trash", {0, Turned<trash>}},
		{"briefcase", {59}},
		{"crate", {62}},
		{"mouse", {63, Named<crawler>}},
		{"lizard", {64, Named<crawler>}},
		{"scorpion", {65, Named<crawler>}},
		{"tumbleweed", {66}},
		{"tumbleweed-big", {66, Named<tumbleweed>}},
		{"tumbleweed-med", {66, Named<tumbleweed>}},
		{"tumbleweed-small", {66, Named<tumbleweed>}},
		{"fountain", {67, Turned<fountain>}},
		{"vomit", {70}},
		{"karma", {71}},
		{"pod", {72, Turned<pod>}},
		{"page", {73}},
		{"comic", {74, Turned<comic>}},
		{"charger", {75}},
		{"charger-battery", {75, Named<charger>}},
		{"charger-collect", {75, Named<charger>}},
		{"charger-protect", {75, Named<charger>}},
		{"pipes", {76, At<pipes>}},
		{"garage", {77, Named<garage>}},
		{"garage-mini", {77, Named<garage>}},
		{"beam", {78}},
		{"easteregg", {79}},
		{"turtle-pond", {79, Named<easteregg>}},
		{"goat-tree", {79, Named<easteregg>}},
	};
}
