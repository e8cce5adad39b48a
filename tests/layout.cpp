/*
 * Runs the game as a desktop, a tablet and a phone, and compares the pictures of the HUD with one
 * another and with what a press on them does. Runs_On sets the global flags of a device and has to
 * be made before the Play that uses them; being declared first, it is also destroyed last. Pieces
 * turns the visible props into rectangles and circles around the centre of the screen, which
 * ExpectOrder then compares in pairs. Toucher plays a whole level as Player does, but sends all
 * its input as touches.
 */
#include "harness.h"

#include "engine/director.h"
#include "engine/director/story.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/internal.h"
#include "engine/hud/tabs.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "menus/menus.h"
#include "platform/input.h"
#include "platform/text.h"
#include "player.h"

#include <algorithm>
#include <cmath>

// Checks what is on the screen, on every device and in windows of several shapes.
namespace {
	struct Device
	{
		const char *name;
		bool mobile, phone;
	};
	constexpr Device devices[] = {{"desktop", false, false}, {"tablet", true, false}, {"phone", true, true}};
	// The shapes run from narrow to wide: 1024 by 768 is 1.33 times as wide as high, 1440 by 900
	// is 1.6, 1280 by 720 is 1.78 and 2560 by 1080 is 2.37.
	constexpr Vec windows[] = {{1280, 720}, {1440, 900}, {1024, 768}, {2560, 1080}};

	// Makes the program believe that it runs on another device, until this object is destroyed.
	struct Runs_On
	{
		Runs_On(const Device &device, Vec window)
		{
			StartProgram();
			Game::mobile = device.mobile;
			Game::phone = device.phone;
			Game::desktop = Game::no_touch = !device.mobile;
			Game::pretendTouch = device.mobile;
			// Comes after the flags, so that the HUD is set up for the device they describe, and
			// before the new size is announced.
			HUD::Init();
			Shell::OnScreenResize(int(window.x), int(window.y));
		}
		~Runs_On()
		{
			// Sets the values of a desktop, not those from before, so two of these objects must
			// not exist at the same time.
			Game::mobile = Game::phone = Game::pretendTouch = HUD::touchControls = false;
			Game::desktop = Game::no_touch = true;
			Shell::OnScreenResize(1280, 720);
		}
	};

	// A part of the HUD. The picture of something round is a square with empty corners.
	struct Piece
	{
		std::string name;
		Rect place;
		bool round;

		double Depth(Vec at) const // how far inside the piece a point is
		{
			// For a circle this is the radius less the distance from the centre. In a circle 40
			// wide, a point 15 from the centre is 5 deep, while the corner of its square is about
			// 8 outside, which gives -8. For a rectangle the nearest side counts.
			if(round)
				return place.Width() / 2 - (at - place.Centre()).Length();
			return std::min({at.x - place.left, place.right - at.x, at.y - place.bottom, place.top - at.y});
		}
	};

	Rect OnScreen(const Prop &prop)
	{
		// A mirrored prop swaps its corners, so they are sorted again.
		const Rect own = prop.Bounds();
		const Vec a = prop.ToWorld({own.left, own.bottom}), b = prop.ToWorld({own.right, own.top});
		return {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)};
	}

	std::vector<Piece> Pieces()
	{
		std::vector<Piece> pieces;
		const auto add = [&](const Prop &prop, const std::string &name) {
			// Leaves out what can't be seen or isn't solid, since such props cover nothing.
			if(!prop.solid || !prop.WorldVisible() || prop.colour.a == 0 || prop.Bounds().Empty() || prop.draw)
				return;
			const Rect place = OnScreen(prop);
			// Only props with one of these tags, or with none, can be round, and only if they are
			// nearly square: 40 by 42 is a circle, 40 by 60 a rectangle.
			const bool round =
				util::in_table(name, {"button", "menu", ""}) && std::abs(place.Width() - place.Height()) < 4;
			pieces.push_back({name, place, round});
		};
		Engine::hud_layer.ForAll([&](const Prop &prop) {
			if(&prop != Director::hint_prop.get() && &prop != Director::subject_prop.get() && !prop.place_prop
				&& !(prop.parent && prop.parent->layer)) // ignores what is attached to another piece
				add(prop, prop.tag);
		});
		Engine::story_layer.ForAll([&](const Prop &prop) { add(prop, "story"); });
		return pieces;
	}

	// Compares the two pieces at points two units apart.
	bool Overlap(const Piece &a, const Piece &b)
	{
		// A point has to be deeper than this in both pieces. The middle of a shared strip 3 wide
		// is 1.5 deep in each, so neighbours may overlap by that much.
		constexpr double DEEP = 1.5;
		// If the pieces lie apart, this rectangle is inside out and the loops don't run.
		const Rect both{std::max(a.place.left, b.place.left), std::max(a.place.bottom, b.place.bottom),
			std::min(a.place.right, b.place.right), std::min(a.place.top, b.place.top)};
		for(double x = both.left; x < both.right; x += 2)
			for(double y = both.bottom; y < both.top; y += 2)
				if(std::min(a.Depth({x, y}), b.Depth({x, y})) > DEEP)
					return true;
		return false;
	}

	void Equip(int items)
	{
		// Goes down the list until he has as many kinds as asked for. What he has already counts
		// too.
		for(const char *kind : {"apple", "hoe", "can", "apple-seed", "axe", "orange", "orange-seed", "shovel",
				"growth-seed", "package", "decoy", "bird", "ladybug", "turtle"})
			if(int(Tillwick.items.size()) < items)
				Tillwick.NewItem(kind);
	}
}

static void ExpectOrder(const std::vector<Piece> &pieces)
{
	constexpr double HANGS_OUT = 8; // tabs stick out of the screen
	const Vec half{Game::worldWidth2, Game::worldHeight2};
	for(std::size_t i = 0; i < pieces.size(); ++i)
	{
		const Piece &piece = pieces[i];
		const Rect &place = piece.place;
		EXPECT_TRUE(place.left > -half.x - HANGS_OUT && place.right < half.x + HANGS_OUT && place.bottom > -half.y - 2
			&& place.top < half.y + 2)
			<< piece.name << " at " << place.left << " " << place.bottom;
		// The props of the story box lie on top of each other by design, so two of them are not
		// compared. A story against any other piece is.
		for(std::size_t j = 0; j < i; ++j)
			EXPECT_FALSE((piece.name != "story" || pieces[j].name != "story") && Overlap(piece, pieces[j]))
				<< piece.name << " at " << place.left << " " << place.bottom << ", " << pieces[j].name << " at "
				<< pieces[j].place.left << " " << pieces[j].place.bottom;
	}
}

// No two parts of the HUD overlap, none covers Tillwick, and none is cut off.
TEST(Layout, EverythingHasItsOwnPlace)
{
	for(const Device &device : devices)
		for(const Vec window : windows)
			for(const int items : {0, 5, 14})
			{
				const Runs_On program(device, window);
				Play game(4);
				game.Ticks(3);
				// The bag is empty, partly filled or full; together with the suit and two meals,
				// this shows the HUD with as much on it as the test can give it.
				Equip(items);
				Tillwick.AddBling("clothes", 1);
				HUD::ShowSuit();
				for(const int slot : {1, 2})
					HUD::AddToStomach({.name = "apple", .amount = 1}, slot, false);
				for(const bool story : {false, true})
				{
					SCOPED_TRACE(std::string(device.name) + " " + std::to_string(int(window.x)) + ", "
						+ std::to_string(items) + " items" + (story ? ", a story" : ""));
					Director::StopStories();
					if(story)
						Director::AddStory("very-first-drone");
					game.Ticks(40);
					ExpectOrder(Pieces());
					// The HUD must not be faded, not even while a story is told.
					EXPECT_EQ(Engine::hud_layer.base->colour.a, 1);
				}
			}
}

// A click or a touch always does what the picture there is for, even during a story.
TEST(Layout, PressCountsForWhatIsDrawnThere)
{
	for(const Device &device : devices)
		for(const char *story : {"", "very-first-drone"})
		{
			SCOPED_TRACE(std::string(device.name) + (*story ? ", a story" : ""));
			const Runs_On program(device, {1280, 720});
			Play game(4);
			game.Ticks(3);
			Director::StopStories();
			Equip(14);
			Director::ClearToldStories();
			if(*story)
				Director::AddStory(story);
			game.Ticks(20);
			// Presses and releases at a point of the HUD, with a finger on a mobile device and
			// with the mouse otherwise.
			const auto press = [&](Vec at) {
				for(const auto kind : {Input::Touch::down, Input::Touch::up})
					if(device.mobile)
						Input::TouchScreen(kind, 3, Engine::hud_layer.ToWindow(at));
					else
					{
						game.Point(Engine::hud_layer.ToWindow(at));
						game.Mouse(kind == Input::Touch::down);
					}
			};
			// Goes through a copy, since a press acts on Tillwick while the loop runs.
			for(const auto &[kind, item] : std::map(Tillwick.items))
			{
				// Presses nine units to the left of and below the middle, so the slot has to react
				// away from its centre too.
				press(HUD::ItemSlot(kind)->WorldLocation() + Vec{-9, -9});
				EXPECT_EQ(Tillwick.active_item_name, kind);
			}
			for(const Piece &each : Pieces())
				if(each.name == "watch")
				{
					press(each.place.Centre());
					EXPECT_TRUE(Director::scene) << "a tab";
					// Asks to skip the scene at each check until it is over, so that it can't
					// swallow the presses that follow.
					ASSERT_TRUE(game.Until([] { return Director::SkipScene(), !Director::scene; }, 300));
					break;
				}
			if(*story)
			{
				const std::string page = Director::CurrentStory();
				// A page may need several presses. The condition is checked before the box is
				// picked, so the loop doesn't reach for a box that has gone with its story.
				for(int i = 0; i < 12 && Director::CurrentStory() == page; ++i)
				{
					press(OnScreen(*Engine::story_layer.Pick({0, 100})).Centre());
					game.Ticks(6);
				}
				EXPECT_NE(Director::CurrentStory(), page) << "the story box";
			}
			press({20 - Game::worldWidth2, Game::worldHeight2 - 18});
			EXPECT_TRUE(Menus::active) << "the home button";
		}
}

namespace {
	// A bot that plays with its fingers on a tablet.
	struct Toucher : Player
	{
		using Player::Player;
		enum Finger { thumb = 3, tap, aims };

		void Put(Finger finger, Vec at)
		{
			// The first touch of a finger is a press and later ones are moves, until Lift forgets
			// the finger.
			const bool new_one = !touched.contains(finger);
			touched[finger] = Engine::hud_layer.ToWindow(at);
			Input::TouchScreen(new_one ? Input::Touch::down : Input::Touch::move, finger, touched[finger]);
		}
		void Lift(Finger finger)
		{
			// Lifting a finger that isn't down does nothing, so LetGo can lift all three without
			// asking.
			if(const auto found = touched.find(finger); found != touched.end())
			{
				Input::TouchScreen(Input::Touch::up, finger, found->second);
				touched.erase(finger);
			}
		}
		static Vec RightCorner(Vec away) { return Vec{Game::worldWidth2, -Game::worldHeight2} + away; }

		void Hold(const std::string &key, bool pressed) override
		{
			static const std::map<std::string, Vec> buttons{{"space", {-130, 40}}, {"enter", {-64, 100}}};
			const auto button = buttons.find(key);
			if(button == buttons.end())
			{
				// Any key but the two buttons is a direction: "left" gives -1,0. An unknown key
				// gives 0,0, which makes Steer lift the thumb.
				const Vec way{double(key == "right") - (key == "left"), double(key == "up") - (key == "down")};
				pressed ? Steer(Here() + way * 50) : Lift(thumb);
			}
			else if(!pressed)
				Lift(tap);
			else if(!touched.contains(tap))
				Put(tap, RightCorner(button->second));
		}
		void LetGo() override
		{
			for(const Finger each : {thumb, tap, aims})
				Lift(each);
		}
		void Steer(Vec toward) override
		{
			constexpr double ACROSS = 2.5, UP = 1.5, PUSH = 40;
			const Vec left = toward - Here();
			// Small distances count as arrived, so he doesn't tremble around his goal. A goal 10
			// to the right and 1 above gives 1,0.
			const Vec way{std::abs(left.x) > ACROSS ? std::copysign(1., left.x) : 0.,
				std::abs(left.y) > UP ? std::copysign(1., left.y) : 0.};
			// The game has released the thumb, for instance in a scene.
			if(way == Vec() || (touched.contains(thumb) && !HUD::dpad.active))
				return Lift(thumb);
			// The thumb is 40 units from the middle of the pad in each direction; on a diagonal
			// that is about 28 across and 28 up.
			Put(thumb, Vec{84 - Game::worldWidth2, 74 - Game::worldHeight2} + util::unit(way) * PUSH);
		}
		void Act(std::optional<Vec> at) override
		{
			// A place on the land goes through the window into the coordinates of the HUD, which
			// Put expects.
			if(at)
				Put(aims, Engine::hud_layer.FromWindow(Engine::sprite_layer.ToWindow(*at)));
			else
				Hold("enter", true);
		}
		// There is no way to put an item away, and no need for it.
		bool Choose(const std::string &kind) override
		{
			constexpr int TRIES = 5;
			// The tick between down and up lets the game see the touch. It gives up after five
			// tries, or as soon as he no longer has the item.
			for(int i = 0; i < TRIES && !kind.empty() && Tillwick.active_item_name != kind && Tillwick.Item(kind); ++i)
			{
				Put(tap, HUD::ItemSlot(kind)->WorldLocation());
				Tick();
				Lift(tap);
				Tick();
			}
			return kind.empty() || Tillwick.active_item_name == kind;
		}
		bool Eat(const std::string &kind) override
		{
			constexpr int A_MEAL = 60;
			if(!Choose(kind))
				return false;
			const int before = Has(kind);
			Put(tap, RightCorner({-134, 92}));
			Tick(2);
			Lift(tap);
			// The meal is over when one item is gone and he has finished eating.
			return Until([&] { return Has(kind) < before && !Tillwick.eating; }, A_MEAL);
		}
		void TurnPage(bool pressed) override
		{
			constexpr Vec BOX{0, 100};
			// Without a box there, the touch would hit something else.
			if(pressed && Engine::story_layer.Pick(BOX))
				Put(tap, BOX);
			else
				Lift(tap);
		}

		// The fingers that are down and where, in window pixels. Put and Lift tell from it what to
		// send.
		std::map<Finger, Vec> touched;
	};
}

// A level can be won by touch alone.
TEST(Layout, LevelIsWonByTouch)
{
	const Runs_On program(devices[1], {1280, 720});
	Toucher player(2, 3, 1, Packing(2, 1));
	EXPECT_TRUE(Win(player));
}
