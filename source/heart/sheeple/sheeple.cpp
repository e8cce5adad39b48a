/*
 * Owns the townsfolk of a level and keeps the counts about them. Sprinkle() goes through the map's
 * houses, notes the furniture of each in a Home that its people share, and has Settle() build each
 * person, while New() and NewSwarm() make single ones. All of them pass through Add(), which
 * enters a person in the set, the counts and the engine's lists, and sheeple::Remove() takes him
 * out again. The members at the end tie a person to his house: its machines and its posters.
 */
#include "heart/sheeple.h"

#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/map/areas.h"
#include "engine/util.h"
#include "junk/fridge.h"
#include "junk/posters.h"

// Who lives in a level, and where.
namespace Sheeple {
	LiveSet<sheeple, std::unique_ptr<sheeple>> objects;
	std::map<std::string, int> kinds_count;

	void NewGame()
	{
		kinds_count.clear();
		tots_count = 0;
		granny_apple = bear_house = gorrik = vessa = false;
		granny_story_info = {};
	}

	static void Add(std::unique_ptr<sheeple> made)
	{
		// The reference is taken before `made` is moved from. The person must have been through
		// init(), since the body is used here, and his kind must be settled, since he is counted
		// under it.
		sheeple &person = *made;
		tots_count += person.tot;
		++kinds_count[person.get_watch_kind()];
		person.body->id = Engine::GlobalID();
		objects.Insert(std::move(made));
		Engine::AddObject(person);
		Engine::AddThinker(person);
	}

	static bool Full()
	{
		const int *most = util::find_in(Things::maxes, "sheeple");
		// No entry means no limit.
		return most && objects.Size() >= *most;
	}

	sheeple *New(Vec at)
	{
		if(Full())
			return nullptr;
		auto made = std::make_unique<sheeple>();
		sheeple *person = made.get();
		person->init(at);
		Add(std::move(made));
		return person;
	}

	sheeple *NewSwarm(Vec at, const std::string &kind, const std::string &symbol)
	{
		constexpr int SYMBOLS = 64;
		// Unlike New(), this doesn't ask Full(), so a swarm can go beyond the limit and the result
		// is never null.
		auto made = std::make_unique<sheeple>();
		sheeple *person = made.get();
		person->no_blue = true;
		person->set_kind(kind, true);
		person->init(at, -1);
		if(!symbol.empty())
			person->symbols[symbol] = SYMBOLS;
		Add(std::move(made));
		return person;
	}

	// The letters by which a map marks the furniture that matters to townsfolk.
	enum { VENDOR = 5, FRIDGE, BOWL, HANGER, SINK, PENCIL, TOILET = 13, POSTER, REPEATER = 16 };

	// Notes what the map has put into a house.
	static std::shared_ptr<const sheeple::Home> Furnish(const SheepleGroup &group, int number)
	{
		auto home = std::make_shared<sheeple::Home>();
		home->group = number;
		home->place = {group.offset.w, group.offset.h, group.width, group.height};
		for(const PlacedThing &each : group.markers)
		{
			const Things::Marker there{Map::GridToIsoStaggerPoint(each.at), each.orientation};
			// Where one stands to use a sink or a pencil: a marker at (100, 80) with orientation 1
			// gives (68, 64).
			const Things::Marker in_front{there.at + Vec(-32 * each.orientation, -16), each.orientation};
			switch(each.tile)
			{
				// A house has one vendor, fridge, pencil and repeater; if the map marks several of
				// a kind, the last one counts.
				case VENDOR: home->vendor = there; break;
				case FRIDGE: home->fridge = there; break;
				case BOWL: home->bowls.push_back(there); break;
				case HANGER: home->hangers.push_back(there); break;
				case SINK: home->sinks.push_back(in_front); break;
				case PENCIL: home->pencil = in_front; break;
				case TOILET: home->toilets.push_back(there); break;
				case REPEATER: home->repeater = there; break;
				case POSTER:
					// A marker whose cell holds no poster is left out.
					if(const std::string &kind = Map::Matrix(each.at).poster_kind; !kind.empty())
						home->posters.emplace_back(kind, each.at);
					break;
				default: break;
			}
		}
		return home;
	}

	// Easier games have fewer posters in each house. All are marked with their house, for Posters::ResetForLevel.
	static void ThinPosters(const SheepleGroup &group, int house)
	{
		std::vector<Cell> places;
		for(const PlacedThing &each : group.markers)
			if(each.tile == POSTER)
			{
				places.push_back(each.at);
				Posters::MarkSheepleHouse(Map::Matrix(each.at), house);
			}
		Posters::ThinOut(places);
	}

	// Puts a new townsperson into his house.
	static void Settle(const SheepleGroup::Person &entry, const std::shared_ptr<const sheeple::Home> &home)
	{
		constexpr int OFFICE_SYMBOLS = 6, HOUSE_SYMBOLS = 64;
		auto made = std::make_unique<sheeple>();
		sheeple &person = *made;
		person.home = home;
		person.set_kind(entry.kind);
		if(const auto card = Things::keycards.find(Map::keycardGrid[entry.at]); card != Things::keycards.end())
			person.keycard = card->second;
		// Kind, home and keycard are set before init(), symbols after it. The machines come later
		// still, because the search starts from the body that init() provides.
		person.init(Map::GridToIsoStaggerPoint(entry.at), entry.orientation);
		if(const auto symbol = Things::symbols.find(Map::markerGrid[entry.at]); symbol != Things::symbols.end())
			person.symbols[symbol->second] = person.house ? HOUSE_SYMBOLS : OFFICE_SYMBOLS;
		// On this first count no kind is known yet, so it only fills posters_know and can't free
		// anybody.
		person.refresh_posters();
		if(person.house)
		{
			person.find_house_machines();
			Map::levelThingKinds.insert("sheeple-house");
		}
		Add(std::move(made));
	}

	void Sprinkle()
	{
		int house = 0;
		if(Engine::difficulty < Game::HARD)
			for(const SheepleGroup &group : Map::sheepletiles)
				ThinPosters(group, ++house);
		// Both loops number the houses from 1 in the same order, so a poster's mark and its Home
		// agree. All houses are thinned out before the first is furnished.
		house = 0;
		for(const SheepleGroup &group : Map::sheepletiles)
		{
			const auto home = Furnish(group, ++house);
			for(const SheepleGroup::Person &entry : group.sheeple)
				if(!Things::no_sheeple && !Full())
					Settle(entry, home);
		}
	}

	void Wipe()
	{
		for(sheeple &each : objects)
			each.Remove();
		kinds_count.clear();
	}

	sheeple *Get(int number)
	{
		// Counts from 1: Get(1) is the first. Zero, a negative number or one beyond the last gives
		// null.
		for(sheeple &each : objects)
			if(!--number)
				return &each;
		return nullptr;
	}

	sheeple *Granny()
	{
		for(sheeple &each : objects)
			if(each.granny)
				return &each;
		return nullptr;
	}

	bool Converted() { return objects.Size() == 0; }

	bool AllRise()
	{
		// One who is converted but still in the level counts as risen.
		for(sheeple &each : objects)
			if(!each.converted)
				return false;
		// Levels that never had townsfolk don't count.
		return (objects.Size() > 0 || Director::statistics.contains("sheeple")) && !Record.swarm();
	}

	// A house without people is clear too.
	bool PosterHouseClear(int house)
	{
		for(sheeple &each : objects)
			if(each.home && each.home->group == house && !each.converted)
				return false;
		return true;
	}
}

// Out of the level and out of every count, once.
void sheeple::Remove()
{
	if(nilled)
		return;
	Thing::Remove();
	// Null if he was never added, and then the counts stay as they are. Otherwise they are lowered
	// before he is handed to Retire().
	if(std::unique_ptr<sheeple> own = Sheeple::objects.Remove(this))
	{
		Sheeple::tots_count -= tot;
		--Sheeple::kinds_count[get_watch_kind()];
		Things::Retire(std::move(own));
	}
}

// Finds the townsperson's fridge, vendor and repeater: those of the house, else the nearest.
void sheeple::find_house_machines()
{
	const Vec here = body->Centre();
	auto find = [&](Machine &machine, const char *kind, const std::optional<Things::Marker> &marker, int steps) {
		// With a marker the search starts there and goes one step. Without one it starts from
		// where he stands, with the reach given by the caller.
		const Things::Front found =
			Things::ClosestFrontSubmap(kind, marker ? marker->at : here, marker ? 1 : steps, home->place);
		// If nothing is found the machine keeps its old value. The orientation is turned round,
		// because he faces the machine.
		if(found)
			machine = {found.thing, found.at, found.centre, -found.orientation};
		return found.thing;
	};
	if(Thing *cold = find(kitchen, "fridge", home->fridge, 1))
		As<fridge>(cold)->add_sheeple_count();
	find(shop, "vendor", home->vendor, 1);
	find(tap, "repeater", home->repeater, 2);
}

bool sheeple::know_any_posters() const
{
	// The numbers have to be looked at, since kinds whose posters are all gone stay in the map
	// with zero.
	for(const auto &[kind, number] : posters_know)
		if(number > 0)
			return true;
	return false;
}

// Counts the posters that still hang. Whoever works in an office is free as soon as none is left of a kind.
void sheeple::refresh_posters()
{
	constexpr int THOUGHT = 64, BETWEEN_THOUGHTS = 192;
	if(!home)
		return;
	std::map<std::string, int> seen;
	// Adding false still creates the entry. That is how a kind with no poster left shows up as 0
	// and can be told from one he never knew.
	for(const auto &[kind, at] : home->posters)
		seen[kind] += !Things::no_propaganda && Map::Matrix(at).poster_view;
	bool lost = false;
	if(office)
		for(const auto &[kind, number] : seen)
		{
			const auto known = posters_know.find(kind);
			if(known == posters_know.end())
				continue;
			if(number > 0 && (number != known->second || Engine::Passed(poster_thought_timer)))
			{
				// A bubble of the same kind stays up and only gets the new number: going from 3 to
				// 2 changes its text and doesn't open it again.
				if(!bubble || bubble->name != kind)
				{
					Bubble(kind, THOUGHT, kind, {3 * x_dir(), 5});
					poster_thought_timer = Engine::step + BETWEEN_THOUGHTS;
				}
				if(bubble && bubble->count_text)
					bubble->count_text->words = std::to_string(number);
			}
			// Only the step to zero counts. From 2 to 1 he stays, from 1 to 0 he is freed, even if
			// posters of other kinds still hang.
			lost |= known->second > 0 && number == 0;
		}
	posters_know = std::move(seen);
	if(lost)
		convert();
}

std::string sheeple::get_watch_kind() const
{
	// The first match wins, so a swarm member is counted as "swarm" whatever else he is. Add() and
	// Remove() both use this as the key, so the flags must not change in between.
	return swarm ? "swarm" : granny ? "granny" : house ? "house" : office ? "office" : tot ? "tot" : "house";
}
