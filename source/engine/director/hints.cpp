#include "engine/director/hints.h"

#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/dialog.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/map/water.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/bear.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/effects.h"
#include "junk/fridge.h"
#include "junk/fruit.h"
#include "junk/harvest.h"
#include "junk/posters.h"
#include "junk/stump.h"
#include "junk/things.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

// A blinking arrow shows what the player could do next, and what with.
namespace Director {
	// What the arrow shows. Without a place there is nothing to show.
	struct Hint
	{
		std::string name; // another one: the arrow glides over
		std::optional<Vec> at;
		double height = 16; // of what stands there
		std::string icon{}; // empty: none
		int frame = 1;
	};

	constexpr Colour ARROW{1, 1, 0, 1}, FADED{0, 0, 0, 0};
	constexpr Vec LEFT{-1, 0}, DOWN{0, -1}, GLIDE{3, 2};

	// For one level.
	static std::string hint;             // the one shown
	static std::optional<Vec> hint_dest; // where the arrow goes
	static bool hint_match = true;       // it is there
	static bool shown = true;            // it blinks
	static int blink_timer = 0, blinks = 0;
	static std::optional<int> granny_timer; // from then on she has asked long enough

	static std::optional<Vec> PlaceOf(const Thing *thing)
	{
		return thing && thing->prop ? std::optional(thing->prop->WorldLocation()) : std::nullopt;
	}

	static std::optional<Vec> PlaceOf(const std::optional<Harvest::Place> &place)
	{
		return place ? std::optional(place->at) : std::nullopt;
	}

	static std::optional<Vec> PlaceOf(const Things::Found &found)
	{
		return found ? std::optional(found.at) : std::nullopt;
	}

	static fruit *LyingApple()
	{
		fruit *last = nullptr;
		for(Thing &each : Things::lists["fruit"])
			if(auto &apple = static_cast<fruit &>(each); apple.kind == "apple" && !apple.grow)
				last = &apple;
		return last;
	}

	bool ApplesExist() { return Tillwick.Item("apple") || Harvest::HaveApples() || LyingApple(); }

	static Hint DeliverApple(Vec from)
	{
		if(Tillwick.active_item_name == "apple")
			return {"deliver", PlaceOf(Sheeple::Get(1)), 45, "apple"};
		if(const fruit *apple = LyingApple())
			return {"apple", PlaceOf(apple), 45, "apple"};
		return {"tree", PlaceOf(Harvest::NearestFruitTree("apple", from)), 16, "apple"};
	}

	// A hive has to be soaked before its bees let him pass.
	static Hint CarryHive(Vec from, const Hint &to_stump)
	{
		if(clues.contains("hive-water"))
			return to_stump;
		if(Engine::retry_clues.contains("hive"))
			return {"water", Map::NearestWaterTile(from), 16, "hive"};
		clues.insert("heavy");
		const std::optional<Vec> stump = to_stump.at;
		return {"hive-stump", stump ? std::optional(*stump + Vec{-35, -65}) : std::nullopt, 18, "hive"};
	}

	// Only bees keep the bear from the stump. On easy it doesn't mind who takes the seeds.
	static Thing *HiveToFetch(const Thing *stump)
	{
		Thing *hive = Things::FindFirst("hive");
		const std::optional<Vec> honey = PlaceOf(hive), seeds = PlaceOf(stump);
		const bool brought = honey && seeds && util::VectorDistance(*honey, *seeds) < bear::SMELLS_HONEY;
		return Engine::difficulty == Game::EASY || brought ? nullptr : hive;
	}

	// The first level: the granny wants an apple, and a bear guards the stump with the seeds.
	static Hint HelpGranny(Vec from)
	{
		const Hint granny{"granny", PlaceOf(Sheeple::Get(1)), 45};
		const Thing *giver = Things::FindFirst("stump");
		const Hint stump{"stump", PlaceOf(giver), 18, "apple-seed"};
		if(Things::bosses.Size())
			return {};
		if(!told_stories.contains("granny-cottage") && !Engine::retries)
			return granny;
		if(ApplesExist())
			return DeliverApple(from);
		if(Tillwick.Item("apple-seed"))
			return {"grow", PlaceOf(Harvest::NearestOpenSoilTile(from)), 16, "apple-seed", 3};
		if(Tillwick.heavy)
			return CarryHive(from, stump);
		constexpr int ASKING = 36;
		if(clues.contains("apple") && !granny_timer)
			granny_timer = Engine::step + ASKING;
		if(Engine::retry_clues.contains("bear") || clues.contains("heavy") || Engine::Passed(granny_timer))
		{
			const Thing *hive = HiveToFetch(giver);
			return hive ? Hint{"hive", PlaceOf(hive), 18, "hive"} : stump;
		}
		return Engine::won || Engine::lost ? Hint{} : granny;
	}

	// With signs on his mind he can do nothing else, and nobody wins.
	static Hint PaySigns(Vec from) { return {"vendor", PlaceOf(Things::FindClosest("vendor", from)), 60, "circle"}; }

	static Hint UseTool(const std::string &tool, const std::optional<Harvest::Place> &place, int frame)
	{
		if(Tillwick.Item(tool))
			return {tool, PlaceOf(place), 16, tool, frame};
		const Thing *lying = Things::FindFirst(tool);
		return {tool, PlaceOf(lying), 12, tool, lying && lying->prop ? lying->prop->frame : 1};
	}

	// With an empty can he first goes where it fills.
	static Hint WaterSoil(Vec from)
	{
		const InventoryItem *can = Tillwick.Item("can");
		if(can && can->contains <= 0)
			if(const std::optional<Vec> source = Map::WhereCansFill(from))
				return {"fill", source, 16, "can"};
		return UseTool("can", Harvest::NearestWaterSoilTile(from), 16);
	}

	static Hint GrowApples(Vec from)
	{
		if(const auto tree = Harvest::NearestFruitTree("apple", from, true))
			return {"tree", tree->at, 16, "apple"};
		const auto soil = Harvest::NearestOpenSoilTile(from);
		const bool trees = Harvest::HaveTilePlant("apple");
		// A dead tree matters only where no other soil is free.
		if(!soil && trees && Harvest::Exhaustion("apple"))
			return UseTool("axe", Harvest::NearestHoeTile(from, "apple"), 1);
		if(trees ? Harvest::NeedToWater("apple") : !soil)
			return WaterSoil(from);
		const bool seeds = Tillwick.Item("apple-seed"), apples = Tillwick.Item("apple");
		if(!seeds && !apples)
			return {"stump", PlaceOf(Things::FindFirst("stump")), 18, "apple-seed"};
		const bool apple = apples && (!seeds || Tillwick.active_item_name == "apple");
		const int frame = apple || Tillwick.active_item_name != "apple-seed" ? 1 : 3;
		return {"grow", PlaceOf(soil), 16, apple ? "apple" : "apple-seed", frame};
	}

	static Link<fridge> hungry; // the one that was pointed at last

	// The nearest that people still eat from, and that has room. Between two the arrow doesn't waver.
	static const fridge *HungryFridge(Vec from)
	{
		constexpr double MUCH_NEARER = 300;
		fridge *nearest = nullptr;
		const auto far = [&](const fridge &each) {
			return util::VectorDistance(each.body->Centre(), from) - (hungry == &each ? MUCH_NEARER : 0);
		};
		for(fridge &each : Things::All<fridge>())
			if(each.TotalWantLeftItems() > 0 && each.InUse() && (!nearest || far(each) < far(*nearest)))
				nearest = &each;
		hungry = nearest;
		return nearest;
	}

	// Who has nothing yet of what is wanted finds it at a stump.
	static Hint BeginToGrow(const std::string &food)
	{
		const std::string seed = food.ends_with("-seed") ? food : food + "-seed";
		if(Tillwick.Item(food) || Tillwick.Item(seed) || Harvest::HaveTilePlant(food) || Things::FindFirst("growth"))
			return {};
		for(stump &each : Things::All<stump>())
			if(each.seed_kind == seed)
				return {"stump", PlaceOf(&each), 18, seed};
		return {};
	}

	// Where a poster near a fridge makes people refuse what is in it.
	static std::optional<Hint> TearPoster(Vec from, const fridge &box, const std::string &kind)
	{
		constexpr double HOUSE = 800;
		const std::optional<Vec> poster = Posters::Nearest(from, kind);
		if(!poster || util::VectorDistance(*poster, box.body->Centre()) >= HOUSE)
			return {};
		return Hint{"poster", poster, 58, "dialog-icons", Dialog::Icon("yuck-" + kind)};
	}

	// Fill a fridge with what it wants; tear down the poster that makes people refuse it. Only where he learns it he is
	// shown how food is grown.
	static Hint FillFridge(Vec from, bool learns)
	{
		for(const fridge &full : Things::All<fridge>())
			if(full.InUse() && full.TotalWantLeftItems() <= 0)
				for(const auto &[kind, wish] : full.info_sets)
					if(const auto poster = TearPoster(from, full, kind))
						return *poster;
		const fridge *nearest = HungryFridge(from);
		if(!nearest)
			return {};
		const Vec at = nearest->body->Centre();
		const std::string kind = nearest->FirstWantKind();
		// He is shown the posters before much of his food is thrown away.
		constexpr int AT_RISK = 6, WORTH_A_WALK = 8;
		if(clues.contains("yuck") || nearest->TotalItems() >= AT_RISK)
		{
			if(const auto poster = TearPoster(from, *nearest, kind))
				return *poster;
			clues.erase("yuck");
		}
		const InventoryItem *food = Tillwick.Item(kind);
		const fridge::Wish &wish = nearest->info_sets.at(kind);
		const int wanted = wish.want - wish.have;
		// What he brings after the posters is eaten, though it be less than all.
		const bool all = learns && Posters::Nearest(from, kind);
		const bool enough =
			food && (food->amount < 0 || food->amount >= (all ? wanted : std::min(wanted, WORTH_A_WALK)));
		if(enough || !clues.contains("fridge"))
			return {"fridge", at, 48, enough ? kind : ""};
		return learns ? GrowApples(from) : BeginToGrow(kind);
	}

	constexpr int FOR_A_CROWD = 50, FOR_THE_SAUCER = 150; // puffs that he should have

	// Growth grabs machines, and whoever eats its seeds has smoke. So he sows, eats and picks before he needs them.
	static Hint GrowSmoke(Vec from, int smoke)
	{
		constexpr int SEEDS = 6;
		const auto has = [](const char *kind) {
			const InventoryItem *item = Tillwick.Item(kind);
			return !item ? 0 : item->amount < 0 ? std::numeric_limits<int>::max() : item->amount;
		};
		if(const Things::Found plant = Things::FindClosest("growth", from))
		{
			if(has("smoke") < smoke && has("growth-seed") > 1)
				return {"eat", from, 52, "growth-seed"};
			if(has("growth-seed") < SEEDS)
				return {"pick", plant.at, 24, "growth-seed"};
		}
		if(const auto soil = Harvest::NearestOpenSoilTile(from))
			return {"growth", soil->at, 16, "growth-seed"};
		return {"growth", PlaceOf(Harvest::NearestWaterSoilTile(from)), 16, "can", 14};
	}

	// Who is on his way to where nobody may get, and has come far.
	static const sheeple *Leader()
	{
		constexpr double FAR = .7;
		const double line = Map::boundaries.x_right + (Map::boundaries.x_left - Map::boundaries.x_right) * FAR;
		const bool all = Record.swarm_condition() == "repeater";
		const sheeple *first = nullptr;
		for(const sheeple &each : Sheeple::objects)
			if(each.swarm && each.body && !each.converted && (all || each.brainwashed)
				&& each.body->Centre().x < (first ? first->body->Centre().x : line))
				first = &each;
		return first;
	}

	// A crowd comes: sow while there is time, and stop the one who gets through.
	static Hint MeetCrowd(Vec from)
	{
		if(const sheeple *leader = Leader())
			return {"leader", PlaceOf(leader), 45,
				leader->brainwashed                ? "smoke3.png"
					: leader->wants_plant("apple") ? "apple"
												   : "orange"};
		if(Record.swarm_condition() == "tot") // they don't look at fruit
			return GrowSmoke(from, FOR_A_CROWD);
		const auto soil = Harvest::NearestOpenSoilTile(from);
		for(const char *seed : {"apple-seed", "orange-seed"})
			if(soil && Tillwick.Item(seed))
				return {"grow", soil->at, 16, seed};
		for(const char *tree : {"apple", "orange"})
			if(Harvest::NeedToWater(tree))
				return WaterSoil(from);
		return {};
	}

	void HideHints()
	{
		hint_match = true;
		hint_dest = {};
		hint_position = {};
		if(hint_prop)
			hint_prop->visible = subject_prop->visible = false;
	}

	void ShowSubject(const std::string &icon, int frame, double largest)
	{
		subject_prop->deck = nullptr;
		subject_prop->frame = 1;
		if(!icon.empty())
			Resources::SpriteTexture(subject_prop, icon);
		// A picture that stands among others on a sheet has its frame already.
		if(frame > 1)
			subject_prop->frame = frame;
		// Behind a large picture one couldn't see where the arrow points. A tool is thin: it lies across the arrow.
		constexpr double MOST = 18, LONGEST = 38, THIN = 1.5;
		const Rect size = subject_prop->Bounds();
		const double area = std::max(size.Width() * size.Height(), 1.);
		const bool thin = size.Height() > THIN * size.Width();
		const double scale = std::min(largest, thin ? LONGEST / size.Height() : MOST / std::sqrt(area));
		subject_prop->rotation = thin ? -45 : 0;
		subject_prop->scale = {scale, scale};
	}

	// The arrow's picture points to the left.
	static double Turned(Vec way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi + 180; }

	static Vec Towards(Vec from, Vec to)
	{
		const Vec way = to - from;
		return from + Vec{std::clamp(way.x, -GLIDE.x, GLIDE.x), std::clamp(way.y, -GLIDE.y, GLIDE.y)};
	}

	// Three times short, then once long.
	static void Blink()
	{
		constexpr int ON = 64, LONG = 128, OFF = 24, ROUND = 4;
		if(Engine::step <= blink_timer)
			return;
		shown = !shown;
		if(shown)
			blinks = (blinks + 1) % ROUND;
		blink_timer = Engine::step + (!shown ? OFF : blinks ? ON : LONG);
	}

	// Above what it shows, or at the rim of the screen on the way there.
	static Vec Aim(Vec at, double height, Vec &way)
	{
		const bool close = Record.hints_unrestricted();
		const double side = close ? 64 : Game::mobile ? 164 : 96, top = 64, bottom = Game::mobile && !close ? 100 : 64;
		const double right = Game::worldWidth2 - side, upper = Game::worldHeight2 - top;
		const double lower = bottom - Game::worldHeight2;
		const Vec out{at.x < -right ? -1
				: at.x > right      ? 1
									: 0,
			at.y < lower - height       ? -1
				: at.y > upper - height ? 1
										: 0};
		if(out == Vec{})
		{
			constexpr double ABOVE = 1.2;
			way = DOWN;
			return at + Vec{0, height / Camera::ZoomFactor() * ABOVE};
		}
		way = out;
		subject_prop->location = {out.y ? 0 : 6, 0};
		return {out.x ? out.x * right : at.x, out.y < 0 ? lower : out.y > 0 ? upper : at.y};
	}

	void PositionHintProp(const PropRef &arrow, Vec at, double height, bool is_new)
	{
		hint_position = {at, height};
		Vec way;
		const Vec goal = Aim(Engine::hud_layer.FromWindow(Engine::sprite_layer.ToWindow(at)), height, way);
		if((is_new || !hint_match) && hint_dest)
		{
			arrow->location = Towards(arrow->location, *hint_dest);
			hint_match = arrow->location == goal;
			if(!hint_match)
				way = arrow->location.x < goal.x ? LEFT * -1 : LEFT;
		}
		else
		{
			arrow->location = goal;
			hint_match = true;
		}
		if(Engine::step > 1)
			hint_dest = goal;
		arrow->rotation = Turned(way);

		const bool before = subject_prop->visible;
		Blink();
		const bool now = subject_prop->visible = shown || !hint_match;
		arrow->visible = now || !Effects::Plain();
		if(now != before && !Effects::Plain())
			Engine::animations->Tint(arrow, now ? ARROW : FADED, .2, Ease::linear);
	}

	void HintStep()
	{
		const std::string program = Record.hints();
		if(!hints || !hint_prop || !stories.empty() || Tillwick.lifting || !Tillwick.scripted.empty())
			return HideHints();
		if(Tillwick.wakeup && !told_stories.contains("tillwick-wakes-up"))
			return;
		if(program == "circle-boss" && Things::bosses.Size())
			return; // in the fight the boss places the arrow himself
		const Vec from = Tillwick.body->Centre();
		const Hint next = program == "granny" ? HelpGranny(from)
			: program == "circle-boss"        ? GrowSmoke(from, FOR_THE_SAUCER)
			: Engine::won || Engine::lost     ? Hint{}
			: Tillwick.brainwashed            ? PaySigns(from)
			: program == "swarm"              ? MeetCrowd(from)
											  : FillFridge(from, program == "fridge");
		const bool is_new = next.name != hint;
		hint = next.name;
		if(!next.at)
			return HideHints();
		if(is_new)
			subject_prop->location = {};
		ShowSubject(next.icon, next.frame, .75);
		PositionHintProp(hint_prop, *next.at, next.height, is_new);
	}

	void StartHints()
	{
		hints = false;
		hint.clear();
		hint_dest = {};
		hint_position = {};
		hint_match = shown = true;
		blink_timer = blinks = 0;
		granny_timer = {};
		hint_prop = subject_prop = nullptr;
	}

	void BuildHints(int difficulty)
	{
		hints = Game::hints && !Record.hints().empty() && difficulty <= Record.hints_difficulty();
		if(!hints || hint_prop)
			return;
		constexpr double ARROW_SIZE = 1.5;
		hint_prop = Resources::Picture(
			Engine::hud_layer, "hint-arrow.png", {.priority = 400, .scale = {ARROW_SIZE, ARROW_SIZE}});
		hint_prop->colour = ARROW;
		subject_prop = Resources::Picture(Engine::hud_layer, "", {.priority = 410});
		hint_prop->solid = subject_prop->solid = false;
		subject_prop->place_prop = hint_prop;
		HideHints();
	}

	void OnHintsChange()
	{
		if(!Engine::in_place)
			return;
		BuildHints(Engine::difficulty);
		HUD::BuildButtonUI();
	}

	// The hardest difficulty has none.
	void OnDifficultyChange()
	{
		BuildHints(Game::difficulty);
		hints = hints && Game::difficulty < Game::HARD;
		HUD::BuildButtonUI();
	}
}
