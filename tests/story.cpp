#include "harness.h"

#include "engine/director.h"
#include "engine/director/scenes.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/story_box.h"
#include "engine/map/cells.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/posters.h"
#include "junk/symbols.h"

static int TicksToTell(Play &game, const std::string &story, const std::string &key = "")
{
	EXPECT_TRUE(Director::AddStory(story));
	int ticks = 0;
	for(; Director::CurrentStory() == story && ticks < 3000; ++ticks)
		if(key.empty())
			game.Ticks(1);
		else
			game.Hold(key, 1);
	return ticks;
}

TEST(Story, IsToldOnceAndFasterForWhoHasRead)
{
	Play game("field");
	game.Ticks(1);
	Game::first_run = false;
	// "Dig less. The field" and "has only one of you.": 39 letters, a point that is not the last sign, and the end.
	const int read = TicksToTell(game, "soil-overrun");
	EXPECT_NEAR(read, 2 * 40 + 5 + 5 + 1 + 97, 3);
	EXPECT_FALSE(Director::AddStory("soil-overrun")) << "once is enough";
	EXPECT_FALSE(Director::AddStory("no such story"));

	Director::ClearToldStories();
	EXPECT_LT(TicksToTell(game, "soil-overrun", "r"), read / 4);
	game.Ticks(40);
	EXPECT_TRUE(Engine::story_layer.Empty()) << "the box is gone";
}

// Whoever dies hears no more of a story, and can be told it again.
TEST(Story, DeathEndsIt)
{
	Play game("field");
	game.Ticks(1);
	EXPECT_TRUE(Director::AddStory("can"));
	EXPECT_TRUE(Director::AddStory("axe"));
	game.Ticks(20);
	EXPECT_EQ(Director::CurrentStory(), "can");
	Tillwick.Die();
	game.Ticks(1);
	EXPECT_FALSE(Director::TellingStory());
	EXPECT_TRUE(Director::AddStory("axe"));
}

// A scene takes the HUD away, but not the words from where they are read.
TEST(Story, StaysWhereItIsRead)
{
	Play game(3);
	game.Ticks(2);
	Director::StopStories();
	EXPECT_TRUE(Director::AddStory("axe"));
	game.Ticks(10);
	Director::DayInTheLifeOf(*Sheeple::Get(1));
	for(int i = 0; i < 60; ++i, game.Ticks(1))
		ASSERT_TRUE(HUD::OnStoryBox({0, Game::worldHeight2 - 80})) << "after " << i;
	EXPECT_FALSE(HUD::Shown());
}

// The first circle explains itself at once, even if another story is being told.
TEST(Story, CirclesAreUrgent)
{
	Play game(2);
	game.Ticks(2);
	Director::AddStory("can");
	game.Ticks(10);
	Tillwick.Pickup(Symbols::New("circle", Tillwick.body->Centre()));
	EXPECT_EQ(Director::CurrentStory(), "circle");
}

// The story box hides neither Tillwick nor the saucer that shoots at him.
TEST(Story, HidesNoDanger)
{
	Play game(10);
	game.Ticks(2);
	Things::New("circle-boss", 1, Tillwick.body->Centre() + Vec(-150, 60));
	game.Ticks(20);
	EXPECT_TRUE(HUD::OnStoryBox({0, 90 - Game::worldHeight2})) << "it stands at the lower edge";
}

// Once the last person is free, only that person's words are said: advice comes too late.
TEST(Story, WhoRisesHasTheLastWord)
{
	Play game(2);
	game.Ticks(2);
	Director::AddStory("fridge-full");
	Sheeple::Get(1)->convert();
	EXPECT_EQ(Director::stories.size(), 1);
	EXPECT_TRUE(Director::CurrentStory().starts_with("sheeple-ascend-")) << Director::CurrentStory();
}

// Whoever sees a small bear is warned of the big one while there is time.
TEST(Story, SmallBearsHaveBigOnes)
{
	Play game("field");
	game.Ticks(1);
	Thing *bear = Things::New("cub", 1, Vec(Engine::visible_world_right_x + 50, Tillwick.y));
	game.Ticks(10);
	EXPECT_FALSE(Director::TellingStory()) << "he hasn't seen it yet";
	bear->body->Move(Tillwick.body->Centre() + Vec(100, 0));
	EXPECT_TRUE(game.Until([] { return Director::CurrentStory() == "small-bear"; }, 30));
}

// A story that began while Tillwick lay dead is told when he is up again.
TEST(Story, WaitsUntilHeStands)
{
	Play game(4);
	game.Ticks(5);
	EXPECT_FALSE(Posters::ResetForLevel()) << "he tore none";
	for(MapCell &cell : Map::matrix)
		Posters::ClearMatrix(cell);
	Tillwick.Die();
	Director::DeathPenalty();
	Tillwick.Respawn();
	ASSERT_TRUE(game.Until([] { return Tillwick.alive; }, 400));
	game.Ticks(30);
	EXPECT_EQ(Director::CurrentStory(), "posters-again");
}

// Level 1 begins with Tillwick asleep. He can walk when he has got up, and after his first words the HUD appears.
TEST(Story, HeWakesUp)
{
	Play game(1);
	Engine::NewGame(2);
	Engine::NewGame(1);
	game.Ticks(5);
	EXPECT_FALSE(HUD::Shown());
	EXPECT_TRUE(game.Until([] { return Director::CurrentStory() == "tillwick-wakes-up"; }, 600));
	game.PointAt(Tillwick.body->Centre() + Vec(70, 0));
	game.Mouse(true);
	game.Mouse(false);
	EXPECT_FALSE(Tillwick.mouse_clicked) << "what he can't do now he doesn't do later";
	EXPECT_TRUE(game.Until(Engine::PlayInputAllowed, 600));
	EXPECT_TRUE(Director::TellingStory());
	EXPECT_TRUE(game.Until([] { return !Director::TellingStory(); }, 3000));
	game.Ticks(1);
	EXPECT_TRUE(HUD::Shown());
	EXPECT_TRUE(Engine::PlayInputAllowed());
	const double x = Tillwick.body->Centre().x;
	game.Hold("right", 30);
	EXPECT_GT(Tillwick.body->Centre().x, x + 20);
}
