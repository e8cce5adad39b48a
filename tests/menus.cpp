#include "harness.h"

#include "engine/director.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "heart/tillwick.h"
#include "menus/levels.h"
#include "menus/menus.h"
#include "platform/layer.h"

// The way through the game by keys alone: won, on, lost, again.
TEST(Menus, AfterALevel)
{
	Play game(2, 3, 3);
	game.Ticks(20);
	Director::Win();
	game.Ticks(30);
	EXPECT_EQ(Menus::current, "end");
	EXPECT_TRUE(Levels.IsUnlocked(3));
	game.Press("enter");
	game.Ticks(30);
	EXPECT_EQ(Engine::level, 3);
	EXPECT_FALSE(Menus::active);

	Tillwick.Die();
	EXPECT_TRUE(game.Until([] { return Menus::active; }, 90));
	game.Ticks(30);
	const int lives = Tillwick.lives;
	game.Press("enter");
	game.Ticks(30);
	EXPECT_EQ(Engine::level, 3);
	EXPECT_EQ(Engine::retries, 1);
	EXPECT_TRUE(Tillwick.alive);
	EXPECT_EQ(Tillwick.lives, lives);
	EXPECT_TRUE(HUD::visible);
}

// The pointer finds the buttons where they are drawn, whatever the window.
TEST(Menus, PointerResumesTheLevel)
{
	Play game(2);
	game.Ticks(20);
	game.Press("escape");
	game.Ticks(30);
	ASSERT_TRUE(Engine::paused);
	const Viewport &view = Game::menu_viewport;
	game.Point({view.left + view.width * 452 / 1280, view.top + view.height * 605 / 720});
	game.Mouse(true);
	game.Mouse(false);
	game.Ticks(30);
	EXPECT_FALSE(Engine::paused);
	EXPECT_FALSE(Menus::active);
}
