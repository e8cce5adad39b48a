#include "harness.h"

#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/game.h"
#include "engine/resources.h"
#include "heart/tillwick.h"
#include "junk/comic.h"
#include "junk/things.h"
#include "menus/comic.h"
#include "platform/layer.h"

// A page of the comic that Tillwick finds in a level fills the screen until it has been read or skipped. Then the level
// goes on.
TEST(Comic, ReadInALevel)
{
	Play game("field");
	game.Ticks(20);
	Tillwick.NewItem("orange");
	Tillwick.EquipItem("orange");
	game.Hold("e", 45);
	As<comic>(*Things::New("comic", 1, Tillwick.body->Centre())).page = 2;
	ASSERT_TRUE(game.Until([] { return Menus::active && Menus::current == "comic"; }, 150));
	EXPECT_TRUE(Tillwick.glowing); // the orange still works
	EXPECT_TRUE(Engine::Paused());
	EXPECT_TRUE(Campaign::comics.contains(2));
	game.Mouse(true); // the page is still on its way
	ASSERT_TRUE(game.Until([] { return Comic.Standing() == 1; }, 60));
	game.Mouse(false);
	EXPECT_TRUE(game.Until([] { return Comic.Standing() == 2; }, 30 * 15)); // without any input

	game.Press("r"); // shows all words of the panel at once; the panel waits
	game.Ticks(30 * 5);
	EXPECT_EQ(Comic.Standing(), 2);
	game.Press("r"); // the next panel begins to fall
	game.Press("r"); // and is in its place at once
	game.Ticks(2);
	EXPECT_EQ(Comic.Standing(), 3);
	for(int presses = 0; presses < 40 && !Comic.AllDone(); ++presses)
		game.Press("enter");
	ASSERT_TRUE(Comic.AllDone());
	EXPECT_EQ(Comic.Arrived(), 7);

	for(const int panel : {1, 2, 3, 4, 5, 6, 7, 0, 1})
	{
		game.Press("right");
		game.Ticks(40);
		EXPECT_EQ(Comic.Zoomed(), panel);
	}
	game.Press("up");
	game.Ticks(40);

	// A click on a panel enlarges it, the next click puts it back.
	const Viewport &view = Game::menu_viewport;
	const Vec panel_2{70, 67}, part{.5 + panel_2.x / view.units.x, .5 - panel_2.y / view.units.y};
	game.Point({view.left + view.width * part.x, view.top + view.height * part.y});
	for(const int panel : {2, 0})
	{
		game.Mouse(true);
		game.Mouse(false);
		game.Ticks(40);
		EXPECT_EQ(Comic.Zoomed(), panel);
	}
	game.Press("r");
	game.Ticks(30);
	EXPECT_FALSE(Menus::active);
	EXPECT_FALSE(Engine::Paused());
	EXPECT_TRUE(game.Until([] { return Engine::PlayInputAllowed(); }, 30));
}

// For development, `all_panel` shows the whole page at once.
TEST(Comic, WholePageAtOnce)
{
	Play game("field");
	game.Ticks(20);
	Game::args["all_panel"] = "true";
	As<comic>(*Things::New("comic", 1, Tillwick.body->Centre())).page = 2;
	ASSERT_TRUE(game.Until([] { return Menus::active && Menus::current == "comic"; }, 150));
	Game::args.clear();
	EXPECT_TRUE(Comic.AllDone());
	EXPECT_EQ(Comic.Arrived(), 7);
}

// This includes the pages that no level of this episode contains.
TEST(Comic, EveryPageCanBeReadToItsEnd)
{
	Play game(1);
	game.Ticks(20);
	game.Press("escape");
	game.Ticks(30);
	for(std::size_t page = 1; page <= comic_book::pages.size(); ++page)
	{
		Comic.page = int(page);
		Comic.back_menu = "pages";
		ASSERT_TRUE(Menus::Show("comic"));
		game.Ticks(40);
		for(int presses = 0; presses < 60 && !Comic.AllDone(); ++presses)
		{
			game.Press("enter");
			game.Ticks(25); // gives moving parts some time
		}
		EXPECT_TRUE(Comic.AllDone()) << page;
		EXPECT_EQ(Comic.Arrived(), int(comic_book::pages[page - 1].panels.size())) << page;
		game.Press("escape");
		game.Ticks(30);
		EXPECT_EQ(Menus::current, "pages");
	}
}

static int Seen(const char *button)
{
	int seen = 0;
	for(const Layer *layer : Game::GetRenderTables())
		layer->ForAll(
			[&](const Prop &prop) { seen += prop.WorldVisible() && prop.deck == Resources::buttons[button]; });
	return seen;
}

// The gallery shows only the pages that were found, and opens no others.
TEST(Comic, Gallery)
{
	Play game(2);
	game.Ticks(20);
	game.Press("escape");
	game.Ticks(30);
	Campaign::comics = {2};
	ASSERT_TRUE(Menus::Show("pages"));
	game.Ticks(30);
	game.Press("enter"); // page 1 hasn't been found
	game.Ticks(30);
	EXPECT_EQ(Menus::current, "pages");
	EXPECT_EQ(Seen("page"), 1);
	EXPECT_EQ(Seen("page-missing-select"), 1);
	game.Press("right");
	EXPECT_EQ(Seen("page-press"), 1);
	EXPECT_EQ(Seen("page-missing"), int(comic_book::pages.size()) - 1);
	game.Press("enter");
	game.Ticks(30);
	EXPECT_EQ(Menus::current, "comic");
	EXPECT_EQ(Comic.page, 2);
	game.Press("escape");
	game.Ticks(30);
	EXPECT_EQ(Menus::current, "pages");
	game.Press("escape");
	game.Ticks(30);
	EXPECT_EQ(Menus::current, "main");
	Campaign::comics.clear();
}

// The teaser after the bonus level leads to the credits and back to the menu.
TEST(Comic, Teaser)
{
	StartProgram();
	Play game(Campaign::BonusLevel());
	game.Ticks(20);
	Engine::Pause();
	ASSERT_TRUE(Menus::Show("cutframe"));
	for(const char *then : {"credits", "info", "main"})
	{
		game.Ticks(40);
		game.Press("escape");
		EXPECT_EQ(Menus::current, then);
	}
	game.Ticks(40);
	game.Press("enter");
	EXPECT_EQ(Menus::current, "cutframe");
	game.Ticks(40);

	// When played again, the bonus level can be paused and continued.
	Menus::Hide();
	game.Ticks(40);
	Engine::NewGame(Campaign::BonusLevel());
	game.Ticks(50);
	game.Press("escape");
	game.Ticks(40);
	EXPECT_EQ(Menus::current, "main");
	game.Press("enter");
	game.Ticks(40);
	EXPECT_FALSE(Engine::Paused());
}
