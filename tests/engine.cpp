/*
 * Runs short stretches of real levels and checks what the engine does in them: which things are
 * awake and think, how events are delivered, pausing, fading, the camera, dialog bubbles, memory
 * and the console. Most of it goes through Play, which sets up a level and moves it on by ticks;
 * the test changes the engine's global state in between and compares it afterwards. Where a test
 * needs a thing with no behaviour of its own, it makes a probe and reads what was called on it.
 * Settings that outlive a level have to be put back by the test that changed them.
 */
#include "harness.h"

#include "engine/camera.h"
#include "engine/campaign/progress.h"
#include "engine/console.h"
#include "engine/dialog.h"
#include "engine/events.h"
#include "engine/game.h"
#include "engine/map/cells.h"
#include "engine/map/pictures.h"
#include "heart/tillwick.h"
#include "platform/input.h"

#include <malloc.h>

#if defined(__SANITIZE_ADDRESS__)
extern "C" std::size_t __sanitizer_get_current_allocated_bytes();
// The address sanitizer replaces malloc, so the figures of the C library would not include its
// blocks.
static std::size_t MemoryInUse() { return __sanitizer_get_current_allocated_bytes(); }
#else
static std::size_t MemoryInUse() { return mallinfo2().uordblks; }
#endif

// A thing that records what happens to it.
struct probe : Thing
{
	// One letter for each call, in order: s for step, a for ai, + and - for waking and falling
	// asleep.
	std::string heard;
	double harmed = 0;
	bool dies = false;

	explicit probe(Vec at = {})
	{
		prop = std::make_shared<Prop>();
		prop->location = at;
		Engine::sprite_layer.Insert(prop);
	}
	void step() override { heard += "s"; }
	void ai() override { heard += "a"; }
	void activate() override { heard += "+"; }
	void inactivate() override { heard += "-"; }
	bool harm(double amount, const std::string &) override
	{
		harmed += amount;
		// The removal joins the queue instead of happening at once, so events already waiting
		// still find the victim.
		if(dies)
			Events::QueueRemove(*this);
		return false;
	}
};

TEST(Engine, StripesAroundViewAndPlayerAreAwake)
{
	const struct
	{
		// A player at 1500 stands between the markers 1280 and 1920. One more stripe on either
		// side gives 640 and 2624, which also holds the view. At 2300 no marker follows 2624, so
		// the right end is the map's own, 2560.
		double view_left, view_right, player, left, right;
	} cases[] = {{500, 1100, 800, 0, 1920}, {1200, 1800, 1500, 640, 2624}, {100, 700, 400, 0, 1280},
		{2000, 2500, 2300, 1280, 2560}};
	for(const auto &each : cases)
	{
		Play game;
		Map::x_across = 2560;
		// Out of order on purpose: the result must not depend on the order in which markers are
		// added.
		for(double x : {1280, 640, 2624, 1920})
			Engine::AddBufferMarker(x);
		// One stands just outside the left end and one exactly on the right end, which still
		// counts as inside.
		probe &sleeper = Things::Make<probe>(Vec{each.left - 1, 0}), &inside = Things::Make<probe>(Vec{each.right, 0});
		probe &awake = Things::Make<probe>(Vec{each.right + 1, 0});
		// Stands just beyond the right end, and only this flag keeps it awake.
		awake.never_inactive = true;
		Engine::visible_world_left_x = each.view_left;
		Engine::visible_world_right_x = each.view_right;
		EXPECT_TRUE(Engine::CheckBufferChange(each.player));
		EXPECT_EQ(Engine::left_buffer_x, each.left);
		EXPECT_EQ(Engine::right_buffer_x, each.right);
		EXPECT_EQ(sleeper.active, each.left == 0) << "at the map's edge everything is awake";
		EXPECT_EQ(Engine::active_objects.Contains(&sleeper), sleeper.active);
		EXPECT_TRUE(inside.active);
		EXPECT_TRUE(awake.active);
		// Nothing has moved since, so the second call reports no change.
		EXPECT_FALSE(Engine::CheckBufferChange(each.player));
	}
}

// Thinkers take turns. The turn of an inactive one isn't given to another.
TEST(Engine, ThinkersTakeTurns)
{
	Play game("field");
	probe &first = Things::Make<probe>(), &second = Things::Make<probe>();
	Engine::AddThinker(first);
	Engine::AddThinker(second);
	second.active = false;
	game.Ticks(6);
	// Two thinkers share six ticks, three each. If the sleeper's turns were passed on, this would
	// be 6.
	EXPECT_EQ(std::ranges::count(first.heard, 'a'), 3);
	EXPECT_EQ(std::ranges::count(second.heard, 'a'), 0);
}

TEST(Engine, EventsWaitForTheTickAndKnowWhoIsGone)
{
	Play game;
	game.Ticks(1);
	probe &cactus = Things::Make<probe>(), &other = Things::Make<probe>(), &victim = Things::Make<probe>();
	victim.dies = true;
	// The cactus hits twice but counts once, so the harm is 20 + 20 = 40.
	for(probe *origin : {&cactus, &cactus, &other})
		Events::Hit(*origin, victim, 20);
	EXPECT_EQ(victim.harmed, 0);
	Link<probe> link(&victim);
	double harmed = 0;
	// Queued behind the hits but ahead of the removal that they cause, so the victim still exists
	// when this reads it.
	Events::Call(cactus, [&] { harmed = victim.harmed; });
	Events::Step();
	EXPECT_EQ(harmed, 40) << "once for each that hurt it";
	EXPECT_FALSE(link) << "killed by a hit, it is gone in the same tick";

	Events::Hit(cactus, other, 20);
	// The hit is already waiting, but its origin is gone before the events run, so it is dropped.
	cactus.Remove();
	Events::Step();
	EXPECT_EQ(other.harmed, 0);
}

TEST(Engine, PausedAndStepped)
{
	Play game;
	game.Ticks(10);
	Engine::Pause();
	// These are passes of the main loop, which make no ticks while the level is paused.
	game.Steps(7);
	EXPECT_EQ(Engine::step, 10);
	for(int i = 1; i <= 3; ++i)
	{
		// Grants a single tick. The nine passes after it must not add another.
		Engine::Advance();
		game.Steps(9);
		EXPECT_EQ(Engine::step, 10 + i);
		EXPECT_TRUE(Engine::Paused());
	}
	game.Press("escape"); // opens the menu over a paused level
	game.Steps(40);
	game.Press("escape"); // closes it again
	game.Ticks(5);
	// Three single ticks brought it to 13. More than that means that closing the menu also ended
	// the pause from before.
	EXPECT_GT(Engine::step, 13);
}

TEST(Engine, WallsBeforeHimFadeAndComeBack)
{
	Play game("house-03");
	game.Ticks(2);
	const MapCell *wall = nullptr;
	// Takes the first left wall that has no second structure in its cell. A cell without a
	// structure is looked up as 0.
	for(const MapCell &each : Map::matrix)
		if(!wall && Map::gids::left_wall[each.structure.value_or(0)] && !each.structure2)
			wall = &each;
	ASSERT_TRUE(wall);
	// The matrix counts in grid coordinates, but pictures are found by staggered tiles.
	const Tile at = Map::GridToIsoStaggerTile(wall->at);
	auto seen = [&] { return Map::PictureAt(Map::Picture::structure, at).seen; };
	EXPECT_EQ(seen(), 1);
	for(int i = 0; i < 40; ++i)
	{
		// Asked for again before each tick. As soon as the calls stop, the wall starts to come
		// back, which takes more than 5 ticks and at most 37.
		Engine::SeeThrough(Map::StaggerGridToIsoPoint(at), 1, true, true);
		game.Ticks(1);
	}
	EXPECT_LT(seen(), .5);
	game.Ticks(5);
	EXPECT_LT(seen(), 1) << "still on its way back";
	game.Ticks(32);
	EXPECT_EQ(seen(), 1);
}

// Tall things fade when Tillwick is behind them, and only then.
TEST(Engine, NothingHidesHim)
{
	Play game("field");
	game.Ticks(2);
	const Tile at = Map::PhysicsIsoToStaggerGrid(Tillwick.body->Centre());
	const Vec middle = Map::StaggerGridToIsoPoint(at);
	using Map::Picture;
	// The taller the thing, the farther behind it he can stand and still be hidden: 1 for the
	// wall, 80 for the great tree.
	const struct
	{
		const char *name;
		Picture which;
		int frame;
		double behind; // how far behind the thing he stands
		double left;   // the opacity that remains, roughly
	} cases[] = {{"a wardrobe", Picture::structure, 52, 20, .7}, {"a wall", Picture::structure, 8, 1, .3},
		{"a fridge", Picture::structure, 126, 20, .3}, {"a vendor", Picture::tall, Map::tall_frames + 8, 20, .3},
		{"a tree", Picture::tall, Map::tall_frames + 11, 60, .3},
		{"a great tree", Picture::big, Map::big_frames + 1, 80, .3},
		{"a great rock", Picture::big, Map::big_frames + 6, 20, .3}};
	for(const auto &[name, which, frame, behind, left] : cases)
	{
		// Each kind of picture has a setter of its own; this picks the one for the case.
		auto show = [&](int tile) {
			which == Picture::structure  ? Map::SetStructureTile(at, tile)
				: which == Picture::tall ? Map::SetTallTile(at, tile)
										 : Map::SetBigTile(at, tile);
		};
		show(frame);
		// A larger y is farther back. The 32 ticks give the fading time to finish, here and on the
		// way back.
		Tillwick.Warp(middle + Vec(0, behind));
		game.Ticks(32);
		EXPECT_NEAR(Map::PictureAt(which, at).seen, left, .1) << name;
		Tillwick.Warp(middle - Vec(0, 20));
		game.Ticks(32);
		EXPECT_EQ(Map::PictureAt(which, at).seen, 1) << name;
		// Empties the tile, or the thing would still stand there in the next case.
		show(0);
	}
}

TEST(Camera, ZoomsWhileAKeyIsHeld)
{
	Play game("field");
	game.Ticks(2);
	Camera::zoom_max = 180;
	Camera::ForceZoom(100);
	game.Key("-", true);
	// Three for each tick: 100 + 26 * 3 = 178. The next step would reach 181 and is held at the
	// maximum.
	game.Ticks(26);
	EXPECT_EQ(Camera::zoom, 178);
	game.Ticks(1);
	EXPECT_EQ(Camera::zoom, 180);
	game.Key("=", true);
	game.Key("-", false); // "=" is still held
	game.Ticks(10);
	// 180 - 10 * 3. Letting go of one key must not stop the zoom of the other.
	EXPECT_EQ(Camera::zoom, 150);
	game.Key("=", false);
	game.Ticks(1);
	EXPECT_EQ(Camera::zoom, 150);
	// Glides there over several ticks, whereas ForceZoom above took effect at once.
	Camera::ZoomTo(100);
	game.Ticks(25);
	EXPECT_EQ(Camera::zoom, 100);

	constexpr int TRIGGER = 5, PRESSED = 32767;
	Input::PadAxis(TRIGGER, PRESSED);
	game.Ticks(5);
	EXPECT_EQ(Camera::zoom, 115);
	Engine::Pause();
	// The trigger returns to rest during the pause. If that went unnoticed, the zoom would run on
	// after resuming.
	Input::PadAxis(TRIGGER, 0);
	Engine::Resume();
	game.Ticks(5);
	EXPECT_EQ(Camera::zoom, 115) << "it was let go in a menu";
}

TEST(Camera, ShakesForTenTicks)
{
	Play game("field");
	game.Ticks(2);
	Camera::SetDefaultCameraParent();
	Camera::Shake(25);
	// A tenth of the strength, which has faded to nothing on the tenth tick.
	EXPECT_EQ(Camera::shake, 2.5);
	game.Ticks(9);
	EXPECT_GT(Camera::shake, 0);
	game.Ticks(1);
	EXPECT_EQ(Camera::shake, 0);
}

// The view follows Tillwick only when he leaves its middle.
TEST(Camera, FollowsLoosely)
{
	Play game("field");
	game.Ticks(60);
	const Vec start = Camera::camera->location, home = Tillwick.body->Centre();
	// Half the width of the view, so the distances below hold for any window size. With 400, a
	// move of 60 may shift the view by less than 12, but one of 320 must shift it by more than 80.
	const double reach = (Engine::visible_world_right_x - Engine::visible_world_left_x) / 2;
	Tillwick.body->Move(home + Vec{reach * .15, 0});
	game.Ticks(30);
	EXPECT_LT((Camera::camera->location - start).Length(), reach * .03);
	Tillwick.body->Move(home + Vec{reach * .8, 0});
	game.Ticks(60);
	EXPECT_GT((Camera::camera->location - start).Length(), reach * .2);
}

TEST(Camera, AWiderWindowShowsNothingBeyondTheWorld)
{
	Play game("field");
	const Vec before{Game::screenWidth, Game::screenHeight};
	Input::Resize({600, 600});
	Tillwick.body->Move({Map::boundaries.x_left + 150, Tillwick.body->Centre().y});
	game.Ticks(150); // until the view has come to rest
	// The view rests near the left edge when it suddenly gets wider, so the camera has to be moved
	// back within one tick.
	Input::Resize({1800, 600});
	game.Ticks(1);
	EXPECT_GE(Engine::visible_world_left_x, Map::boundaries.x_left);
	// The window's size outlives the level, and later tests count on the old one.
	Input::Resize(before);
}

TEST(Dialog, BubblesEndWithTheirTime)
{
	Play game;
	probe &owner = Things::Make<probe>();
	Link<DialogBubble> bubble = Dialog::New("circle", owner.prop, 96);
	ASSERT_TRUE(bubble);
	EXPECT_FALSE(Dialog::New("no such bubble", owner.prop));
	// One tick short of its 96.
	game.Ticks(95);
	EXPECT_TRUE(bubble);
	game.Ticks(1);
	EXPECT_FALSE(bubble);

	owner.health = 500;
	Link<StatusBar> health = Dialog::CreateStatusBar(owner, "health", 2),
					water = Dialog::CreateStatusBar(owner, "water");
	Dialog::UpdateStatusBar(*health, 0, 1000);
	Dialog::UpdateStatusBar(*water, 256, 512);
	EXPECT_EQ(health->prop->frame, 78);
	EXPECT_EQ(water->prop->frame, 83);
	game.Ticks(3);
	// Made with a 2 as its last argument, the bar is out of sight after three ticks, even right
	// after an update with the same values.
	Dialog::UpdateStatusBar(*health, 0, 1000);
	EXPECT_FALSE(health->prop->visible);
}

// Everything that a level allocates is freed with it.
TEST(Engine, LevelsLeaveNoMemoryBehind)
{
	auto play = [](int times) {
		while(times--)
		{
			Play game;
			game.Ticks(3);
		}
		return MemoryInUse();
	};
	// The first ten levels also fill whatever is kept for the whole program, so they only set the
	// mark. The twenty after them may add less than 20,000 bytes, under 1000 for each level.
	const std::size_t before = play(10), after = play(20);
	EXPECT_LT(after, before + 20'000);
}

// The console can also be opened in the menus.
TEST(Console, MakesNothingWithoutALevel)
{
	// Starts the program without a Play, so there is no level that could own what a command makes.
	StartProgram();
	Game::console = true;
	Console::Show();
	for(const std::string line : {"spawn bee", "hat 2", "normal", "win"})
		for(const char typed : line + "\r")
			Console::OnKeyboardEvent(typed, true);
	EXPECT_EQ(Things::objects.Size(), 0) << "nobody would ever remove it";
	EXPECT_FALSE(Campaign::IsPassed(0));
	Console::Hide();
	// This switch isn't tied to a level, so it has to be turned off for the tests that follow.
	Game::console = false;
}
