#include "harness.h"

#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/map/areas.h"
#include "engine/map/cells.h"
#include "engine/map/paths.h"
#include "engine/map/water.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/fridge.h"
#include "junk/harvest.h"
#include "junk/posters.h"
#include "junk/things.h"

// Everything that happened in a level counts in its score. A level without deaths earns a bonus.
TEST(Director, AddsUpTheLevel)
{
	const struct
	{
		int deaths, score;
	} cases[] = {{0, 20'000 + 1000}, {2, 20'000 - 2 * 500}};
	for(const auto &each : cases)
	{
		Play game("field");
		game.Ticks(61);
		Tillwick.items.clear();
		Tillwick.AddItem("apple", 2);
		Director::AddStatistic("sheeple", "house-girl");
		Director::AddStatistic("drones", "circle");
		Director::AddStatistic("drones", "triangle");
		Director::AddStatistic("poster", "orange", 3);
		Director::AddStatistic("symbol", "circle");
		Director::AddStatistic("tillwick", "death", each.deaths);
		Director::Win();
		EXPECT_EQ(Director::total_time, 2);
		EXPECT_EQ(Director::total_score, each.score + 100 + 500 + 100 + 150 - 50 - 10);
	}
}

// After a retry, Tillwick starts at the checkpoint with the items that he had there. Another level ignores the
// checkpoint.
TEST(Director, CheckpointOutlivesARetry)
{
	constexpr int LEVEL = 10;
	Play game(LEVEL);
	game.Ticks(2);
	ASSERT_TRUE(Record.checkpoints());
	const int activation = Record.checkpoint_save();
	ASSERT_TRUE(Map::activations.contains(activation));
	Tillwick.AddItem("orange", 7);
	Tillwick.NewItem("growth-seed", 2);
	Tillwick.EquipItem("growth-seed");
	game.Press("e");
	ASSERT_TRUE(game.Until([] { return Tillwick.Item("smoke") && !Tillwick.eating; }, 90));
	const int breaths = Tillwick.items.at("smoke").amount;
	const Vec start = Tillwick.body->Centre();
	EXPECT_TRUE(Director::Activate(activation));
	Engine::NewGame(LEVEL, true);
	game.Ticks(2);
	EXPECT_EQ(Tillwick.items.at("orange").amount, 7);
	EXPECT_EQ(Tillwick.items.at("smoke").amount, breaths);
	Tillwick.EquipItem("smoke");
	game.PointAt(Tillwick.body->Centre() + Vec{100, 0});
	game.Mouse(true);
	EXPECT_TRUE(game.Until([&] { return Tillwick.items.at("smoke").amount < breaths; }, 60)) << "breath is used up";
	game.Mouse(false);
	EXPECT_GT((Tillwick.body->Centre() - start).Length(), 100);
	Engine::NewGame(2);
	EXPECT_FALSE(Director::checkpoint);
}

// After the bear has caught Tillwick, the arrow leads to the hive that keeps it away, and then to the stump.
TEST(Director, HintsLeadTheWay)
{
	Play game(1);
	ASSERT_TRUE(Director::hints);
	game.Ticks(2);
	Director::StopStories();
	Tillwick.wakeup = false;
	Director::told_stories.insert("granny-cottage");
	Director::clues.insert("heavy");
	Engine::retry_clues.insert("bear");
	Thing *stump = Things::FindFirst("stump"), *hive = Things::FindFirst("hive");
	ASSERT_TRUE(stump && hive);
	const auto distance = [](const Thing &shown) {
		const Vec arrow = Engine::hud_layer.ToWindow(Director::hint_prop->WorldLocation());
		return (arrow - Engine::sprite_layer.ToWindow(shown.prop->WorldLocation())).Length();
	};
	const auto leads_to = [&](const Thing &shown) {
		game.Ticks(5);
		EXPECT_TRUE(Director::hint_prop->visible);
		EXPECT_GT(distance(shown), 500);
		Tillwick.body->Move(shown.prop->WorldLocation() + Vec{60, 0});
		return game.Until([&] { return distance(shown) < 120; }, 300);
	};
	EXPECT_TRUE(leads_to(*hive));
	hive->body->Move(stump->prop->WorldLocation() + Vec{80, 0});
	EXPECT_TRUE(leads_to(*stump));
	hive->Remove();
	game.Ticks(1);
	EXPECT_EQ(Director::hint.subject, "stump") << "on easy there is no hive";
}

// Without free soil the level is lost, but not while the last apple is still in the air.
TEST(Director, LastAppleMayFly)
{
	Play game(1);
	for(const auto &[tile, soil] : Harvest::soil_tiles)
	{
		ASSERT_TRUE(Harvest::AddPlantTile(tile, "apple"));
		Harvest::plant_tiles.at(tile)->fruits = 0;
	}
	Thing *apple = Things::New("apple", 1, Tillwick.body->Centre());
	ASSERT_TRUE(apple);
	Engine::AddZ(*apple, 30);
	game.Ticks(3);
	EXPECT_FALSE(Engine::lost);
	apple->Remove();
	game.Ticks(1);
	EXPECT_TRUE(Engine::lost);
}

// If something is out of view, the arrow stands at the edge of the screen and points towards it. It glides from one
// thing to the next.
TEST(Director, HintsStandAtTheEdge)
{
	Play game(2);
	game.Ticks(2);
	Director::StopStories();
	const Vec here = Tillwick.body->Centre(), edge{Game::worldWidth2 - 96, Game::worldHeight2 - 64};
	const struct
	{
		Vec way, arrow;
		double rotation;
	} cases[] = {{{-1, 1}, {-edge.x, edge.y}, 315}, {{1, 1}, edge, 225}, {{1, -1}, {edge.x, -edge.y}, 135},
		{{-1, -1}, {-edge.x, -edge.y}, 45}};
	const auto show = [&](const std::string &subject, Vec way) { Director::ShowHint({subject, here + way * 900}); };
	for(const auto &each : cases)
	{
		Director::HideHints();
		show("", each.way);
		EXPECT_EQ(Director::hint_prop->location, each.arrow);
		EXPECT_EQ(Director::hint_prop->rotation, each.rotation);
	}
	show("another", cases[0].way);
	EXPECT_EQ(Director::hint_prop->location, cases[3].arrow + Vec(0, 2));
}

// The arrow shows each step in turn: what the fridge wants, seeds, soil, fruit, the fridge again, and the posters if
// the food was thrown out. While the people are eating there is nothing to show.
TEST(Director, HintsTeachTheTrade)
{
	constexpr int ENOUGH = 40;
	Play game(2);
	game.Ticks(2);
	Director::StopStories();
	const auto shows = [&](const std::string &icon, Vec at) {
		game.Ticks(1);
		EXPECT_EQ(Director::hint.icon, icon);
		EXPECT_LT((Director::hint.at.value_or(Vec()) - at).Length(), 70) << icon;
	};
	fridge &box = *Things::All<fridge>().begin();
	const Tile soil = Harvest::soil_tiles.begin()->first;
	const Vec garden = Map::StaggerGridToIsoPoint(soil);
	Tillwick.Warp(garden + Vec(40, 0));
	shows("", box.body->Centre());
	Director::clues.insert("fridge");
	shows("apple-seed", Things::FindFirst("stump")->body->Centre());
	Tillwick.AddItem("apple-seed", 5);
	shows("apple-seed", Harvest::NearestOpenSoilTile(garden)->at);
	ASSERT_TRUE(Harvest::AddPlantTile(soil, "apple"));
	ASSERT_TRUE(game.Until(
		[&] {
			Harvest::soil_tiles.at(soil).water = Harvest::WATER_MAX;
			return !Harvest::plant_tiles.at(soil)->growlist.empty();
		},
		1000));
	Director::StopStories();
	shows("apple", garden);
	Tillwick.AddItem("apple", ENOUGH);
	shows("apple", box.body->Centre());
	Director::clues.insert("yuck");
	shows("dialog-icons.png", *Posters::Nearest(garden, "apple", Sheeple::Get(1)->home->posters));
	for(MapCell &cell : Map::matrix)
		Posters::ClearMatrix(cell);
	shows("apple", box.body->Centre());
	fridge::Wish &wish = box.info_sets.at("apple");
	wish.have = wish.want;
	game.Ticks(1);
	EXPECT_FALSE(Director::hint);
}

// Near a repeater, symbols catch Tillwick before he has torn down a poster, unless he eats an orange. So the arrow
// leads to the oranges first.
TEST(Director, HintsLeadPastLoudspeakers)
{
	constexpr int ENOUGH = 40;
	constexpr double BESIDE = 60;
	Play game(6);
	game.Ticks(2);
	Director::StopStories();
	const MapCell *poster = nullptr;
	for(MapCell &cell : Map::matrix)
		if(const Vec at = Posters::PlaceOf(cell); cell.poster && cell.poster_kind == "growth-seed" && !poster
			&& (Things::FindClosest("repeater", at).at - at).Length() < BESIDE)
			poster = &cell;
		else
			Posters::ClearMatrix(cell);
	ASSERT_TRUE(poster);
	Tillwick.items.clear();
	Tillwick.AddItem("growth-seed", ENOUGH);
	Tillwick.Warp(Map::GridToIsoStaggerPoint(poster->at));
	const auto shown = [&] {
		game.Ticks(1);
		Director::StopStories();
		game.Ticks(1);
		return Director::hint.subject;
	};
	EXPECT_EQ(shown(), "poster") << "there are no oranges";
	Tillwick.AddItem("orange-seed", 1);
	EXPECT_EQ(shown(), "grow");
	Tillwick.AddItem("orange", 1);
	EXPECT_EQ(shown(), "poster");
}

// In a level with a crowd, the arrow shows the person who is about to get through. If that happens, the next attempt
// begins with an explanation.
TEST(Director, HintsWarnOfACrowd)
{
	constexpr int LEVEL = 5;
	Play game(LEVEL);
	game.Ticks(2);
	Director::StopStories();
	Tillwick.AddItem("orange");
	const sheeple *walker = Sheeple::NewSwarm({Map::boundaries.x_left + 700, -300}, "girl");
	ASSERT_TRUE(walker);
	game.Ticks(5);
	ASSERT_TRUE(Director::hint);
	EXPECT_LT((*Director::hint.at - walker->body->Centre()).Length(), 60);
	EXPECT_TRUE(game.Until([] { return Engine::lost; }, 2400));
	Engine::NewGame(LEVEL, true);
	game.Ticks(2);
	EXPECT_EQ(Director::CurrentStory(), "lost-repeater");
}

// A drone that came with the crowd keeps the level from being won, so the arrow leads to it.
TEST(Director, HintsShowTheLastDrones)
{
	Play game(8);
	game.Ticks(2);
	Director::StopStories();
	Tillwick.items.clear();
	Tillwick.AddItem("smoke", 5);
	const drone *last = Drones::New("circle", Tillwick.body->Centre() + Vec{300, 0});
	game.Ticks(2);
	ASSERT_TRUE(Director::hint);
	EXPECT_EQ(Director::hint.subject, "breath");
	EXPECT_LT((*Director::hint.at - last->body->Centre()).Length(), 20);
}

// The next attempt also explains when a townsman fell down the waterfall.
TEST(Director, TellsWhoWentOverTheFalls)
{
	constexpr int LEVEL = 2;
	Play game(LEVEL);
	(*Sheeple::objects.begin()).on_fall_death();
	Engine::NewGame(LEVEL, true);
	game.Ticks(2);
	EXPECT_EQ(Director::CurrentStory(), "lost-falls");
}

// On hard a single symbol loses the level, even during a story. The next attempt explains that, too.
TEST(Director, TellsWhoTookASign)
{
	constexpr int LEVEL = 3, READS = 300;
	Play game(LEVEL, 5, Game::HARD);
	game.Ticks(2);
	EXPECT_TRUE(Director::TellingStory());
	Tillwick.NewItem("circle");
	game.Ticks(1);
	EXPECT_EQ(Director::CurrentStory(), "paralyzed-one");
	EXPECT_TRUE(game.Until([] { return Engine::lost; }, READS));
	Engine::NewGame(LEVEL, true);
	game.Ticks(2);
	EXPECT_EQ(Director::CurrentStory(), "lost-one-sign");
}

// The camera shows the stump between black bars, and returns to Tillwick.
TEST(Director, SceneShowsTheStump)
{
	Play game(2);
	game.Ticks(2);
	Director::StopStories();
	Thing *stump = Things::FindFirst("stump");
	ASSERT_TRUE(stump);
	const auto seen = [](const Thing &thing) {
		return (Camera::camera->location - thing.prop->WorldLocation()).Length() < 60;
	};
	Director::DramaticStump(*stump);
	EXPECT_FALSE(Engine::PlayInputAllowed());
	ASSERT_TRUE(game.Until([&] { return seen(*stump); }, 120));
	EXPECT_FALSE(HUD::Shown());
	EXPECT_TRUE(game.Until([] { return !Director::scene; }, 250));
	EXPECT_TRUE(HUD::Shown() && Engine::PlayInputAllowed());
	game.Ticks(30);
	EXPECT_TRUE(seen(Tillwick));
}

// If the can is empty, the arrow leads to the sink before it shows the dry tree.
TEST(Director, HintsFillTheCan)
{
	Play game(3);
	game.Ticks(2);
	Director::StopStories();
	for(auto &[at, soil] : Harvest::soil_tiles)
	{
		Harvest::AddPlantTile(at, "apple");
		soil.water = 0;
	}
	Director::clues.insert("fridge");
	Tillwick.items.clear();
	InventoryItem &can = Tillwick.AddItem("can");
	const auto shown = [&] {
		game.Ticks(1);
		return Director::hint.at.value_or(Vec());
	};
	const Vec sink = shown();
	EXPECT_LT((sink - *Map::WhereCansFill(Tillwick.body->Centre())).Length(), 60);
	can.contains = Harvest::MAX_WATER_CAN_HOLD;
	EXPECT_GT((shown() - sink).Length(), 200);
}
