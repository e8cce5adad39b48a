/*
 * Holds the info menu and two of its pages, the one on the keys and the one about the game. The
 * name of an entry is also the name of the screen it opens, since DoAction hands it straight to
 * Menus::Show. FirstRun chooses the entries by progress, language and platform, and Enter adds the
 * one for errors later if a log turns up. Both pages lead back to the info menu whatever is
 * pressed on them.
 */
#include "menus/info.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/keys.h"
#include "engine/resources.h"
#include "engine/words.h"
#include "platform/files.h"

info_screen Info;
help_screen Help;
about_screen About;

constexpr double SIDE = 185; // where an entry stands that has no row of its own
constexpr Vec WIDE{134, 28}; // as the panel allows

void info_screen::FirstRun()
{
	constexpr double ROW = 40, FIRST = 72;
	AddPanel({}, {160, 258});
	Write("INFO", {0, 108}, 26);
	int row = 0;
	const auto add = [&](const char *name, const char *key, bool aside = false) {
		// An entry aside stands next to the coming row and doesn't use it up. "about" is at 72;
		// "tunes" is then at 32 to the right, and "help" or "credits" takes 32 in the middle.
		AddEntry(name, key, {aside ? SIDE : 0, FIRST - ROW * row}, WIDE);
		names.push_back(name);
		row += !aside;
	};
	add("about", "ABOUT");
	if(Campaign::IsPassed(Campaign::LastLevel()) || Game::HasArg("tunes"))
	{
		add("tunes", "TUNES", true);
		// One row has been counted so far, so FIRST - ROW is the height of the entry for the
		// songs, and this stands 22 above it.
		unlocked = WriteLines("", {SIDE, FIRST - ROW + 22}, 16, {150, 20}, Align::centre);
	}
	if(Game::language == "English" && Game::desktop)
		add("help", "HELP");
	add("credits", "CREDITS");
	// Added just before "backers", it shares that entry's row. Enter relies on this when it looks
	// up the height.
	if(Files::Exists(Game::error_log))
		add("error", "ERRORS", true);
	add("backers", "PLEDGES");
	add("back", "BACK");
	first_button = "about";
	WriteLines(Game::mobile ? Game::mobile_version : Game::version, {0, -112}, 16, {300, 20}, Align::centre)->colour = {
		.8, .8, .8, 1};
	// The line over the songs was written empty and gets its words here.
	OnLanguageChange();
}

void info_screen::OnLanguageChange()
{
	Form::OnLanguageChange();
	if(unlocked)
		unlocked->words = Words::Translate("UNLOCKED") + "!";
}

// The entry for errors appears once there are some.
void info_screen::Enter()
{
	// Find keeps the entry from being added twice. Here its name goes behind "back", so it is the
	// last in the list.
	if(!Find("error") && Files::Exists(Game::error_log))
	{
		AddEntry("error", "ERRORS", {SIDE, Find("backers")->place.Centre().y}, WIDE);
		names.push_back("error");
	}
	List(names);
}

void info_screen::Hide(const std::string &next)
{
	// The base's Hide comes after this, so that the side is settled by then: above for the main
	// menu, below for a page.
	side = next == "main" ? Edge::above : Edge::below;
	Form::Hide(next);
}

void info_screen::Back(int) { Menus::Show("main"); }

// Some pages exist in English only, or have no words to show.
bool info_screen::DoAction(const std::string &button)
{
	// The entry for help may still be there if the language was changed after FirstRun, so the
	// language is checked again at the press.
	const bool english = Game::language == "English" || Game::language == "None";
	if(button == "back")
		Back(0);
	else if(((button == "help" || button == "error") && !english) || (button == "about" && Resources::words_as_images))
		Audio::PlayMenuSound("injure");
	else
		Menus::Show(button);
	return true;
}

void help_screen::FirstRun()
{
	constexpr double SIZE = 13, NOTE = 11;
	const PropRef picture = Place(nullptr, {0, 10}, 1);
	Resources::TextureToProp(Game::mobile ? "art/menu/help-overlay-mobile.png" : "art/menu/help-overlay-desktop.png",
		nullptr, 1, 1, 1, picture);
	picture->location = {0, 10};
	AddEntry("back", "BACK", {0, -138});
	first_button = "back";
	// Elsewhere the picture has to do without the columns of key names.
	if(!Game::desktop)
		return;

	std::string pad = "JOYSTICK\n", keys = "KEYBOARD\n\n";
	for(const char *button : {"2", "0", "1", "3", "9", "10", "4"})
		pad += "\n" + Keys::display_joystick_code(std::string("JOY_BUTTON_") + button);
	for(const int code : {'w', 'a', 's', 'd'})
		keys += Keys::key_route_label(code);
	keys += " - move\n" + Keys::key_value_for_label("ENTER") + "\n" + Keys::key_value_for_label("SPACEBAR") + "\n"
		+ Keys::key_value_for_action("eat") + " - eat\n" + Keys::key_value_for_action("disguise")
		+ " - disguise\n1-9 - equip\n0 - unequip\n+ - zoom_in\n- - zoom_out";
	const char *const mouse =
		"MOUSE\n\nLEFT BUTTON -\n aim & action\nWHEEL -\n zoom\n\n\nESC - menu\nF11 - fullscreen\n"
		"P - screenshot";
	const std::pair<std::string, Vec> columns[] = {{mouse, {-168, 108}}, {keys, {-62, 34}}, {pad, {78, 34}}};
	for(const auto &[words, at] : columns)
	{
		const TextRef column = WriteLines(words, at, SIZE, {});
		// WriteLines centres a text upright. With this box the columns hang down from their points
		// instead, so their first lines stay in place however many lines follow.
		column->box = {0, -200, 200, 0};
		column->up = Align::top;
	}
	WriteLines("NOTE: Edit 'controls.txt' to configure and see more!", {30, -90}, NOTE, {300, 20}, Align::centre);
}

void help_screen::Back(int) { Menus::Show("info"); }

bool help_screen::DoAction(const std::string &)
{
	Back(0);
	return true;
}

void about_screen::FirstRun()
{
	AddPanel({0, 20}, {300, 208});
	page = WriteLines("", {0, 20}, 26, {300, 220}, Align::centre);
	AddEntry("back", "BACK", {0, -138});
	first_button = "back";
	OnLanguageChange();
}

void about_screen::OnLanguageChange()
{
	Form::OnLanguageChange();
	const bool english = Game::language == "English";
	// Form gives texts from WriteLines a new font but no new words, so the page is put together
	// here for each language.
	page->words = Words::Translate("ABOUT") + "\n\n"
		+ (english ? "Are you Tillwick?\n\nDo not ask. Vask.\n\nCollect the comic book and read it\n"
					 "to find out what it means:\n\"Vask Ka Tillwick\"."
				   : Words::Translate("VKT") + "\n\n" + Words::Translate("E1") + "\n\n" + Words::Translate("S1"));
}

void about_screen::Back(int) { Menus::Show("info"); }

bool about_screen::DoAction(const std::string &)
{
	Back(0);
	return true;
}
