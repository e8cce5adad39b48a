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

void info_screen::FirstRun()
{
	constexpr double ROW = 40, SIDE = 185;
	AddPanel({}, {190, 290});
	Write("INFO", {0, 112}, 26);
	const auto add = [&](const char *name, const char *key) {
		AddEntry(name, key, {0, 72 - ROW * rows.size()});
		rows.push_back({name});
	};
	add("about", "ABOUT");
	if(Game::language == "English" && Game::desktop)
		add("help", "HELP");
	add("credits", "CREDITS");
	add("backers", "PLEDGES");
	add("back", "BACK");
	first_button = "about";
	if(Campaign::IsPassed(Campaign::LastLevel()) || Game::HasArg("tunes"))
	{
		AddEntry("tunes", "TUNES", {SIDE, 72 - ROW});
		unlocked = WriteLines("", {SIDE, 72 - ROW + 22}, 16, {150, 20}, Align::centre);
		rows[1].push_back("tunes");
	}
	WriteLines(Game::mobile ? Game::mobile_version : Game::version, {0, -122}, 16, {300, 20}, Align::centre)->colour = {
		.8, .8, .8, 1};
	OnLanguageChange();
}

void info_screen::OnLanguageChange()
{
	Form::OnLanguageChange();
	if(unlocked)
		unlocked->words = Words::Translate("UNLOCKED") + "!";
}

// Once there are errors, they can be read.
void info_screen::Enter()
{
	if(!Find("error") && Files::Exists(Game::error_log))
	{
		const std::size_t row = rows.size() - 2;
		AddEntry("error", "ERRORS", {185, 72 - 40. * row});
		rows[row].push_back("error");
	}
	Arrange(rows);
}

void info_screen::Hide(const std::string &next)
{
	side = next == "main" ? Edge::above : Edge::below;
	Form::Hide(next);
}

void info_screen::Back(int) { Menus::Show("main"); }

// Some pages speak English only, or have no words to show.
bool info_screen::DoAction(const std::string &button)
{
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
	if(!Game::desktop)
		return;

	const auto told = [](const std::string &action) {
		return "\n" + Keys::key_value_for_action(action) + " - " + action;
	};
	std::string pad = "JOYSTICK\n", keys = "KEYBOARD\n\n";
	for(const char *button : {"2", "0", "1", "3", "9", "10", "4"})
		pad += "\n" + Keys::display_joystick_code(std::string("JOY_BUTTON_") + button);
	for(const int code : {'w', 'a', 's', 'd'})
		keys += Keys::key_route_label(code);
	keys += " - move" + told("action") + told("jump") + told("eat") + told("disguise") + "\n"
		+ Keys::key_value_for_action("equip_1") + "-" + Keys::key_value_for_action("equip_9") + " - equip"
		+ told("equip_none") + told("zoom_in") + told("zoom_out");
	const std::string mouse = "MOUSE\n\nLEFT BUTTON -\n aim & action\nWHEEL -\n zoom\n\n" + told("menu")
		+ told("fullscreen") + told("screenshot");
	const Colour ink{.2, .15, .2, 1};
	const std::pair<std::string, Vec> columns[] = {{mouse, {-168, 108}}, {keys, {-62, 34}}, {pad, {78, 34}}};
	for(const auto &[words, at] : columns)
	{
		const TextRef column = WriteLines(words, at, SIZE, {});
		column->box = {0, -200, 200, 0};
		column->up = Align::top;
		column->colour = ink;
	}
	WriteLines("NOTE: Edit 'controls.txt' to configure and see more!", {30, -90}, NOTE, {300, 20}, Align::centre)
		->colour = ink;
}

void help_screen::Back(int) { Menus::Show("info"); }

bool help_screen::DoAction(const std::string &)
{
	Back(0);
	return true;
}

void about_screen::FirstRun()
{
	AddPanel({0, 20}, {320, 230});
	page = WriteLines("", {0, 20}, 26, {300, 220}, Align::centre);
	AddEntry("back", "BACK", {0, -138});
	first_button = "back";
	OnLanguageChange();
}

void about_screen::OnLanguageChange()
{
	Form::OnLanguageChange();
	const bool english = Game::language == "English";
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
