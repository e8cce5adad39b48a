/*
 * Offers the languages that have a file in a grid and switches the game to the one picked.
 * DoAction only notes the choice and announces it; Step counts down, loads the language through
 * PickLanguage and goes back to the settings. An entry's tag holds its place in the list, so the
 * list must keep its order once FirstRun has made the entries.
 */
#include "menus/languages.h"

#include "engine/director.h"
#include "engine/engine.h"
#include "engine/hud.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "engine/words.h"
#include "menus/settings.h"
#include "platform/files.h"

language_screen Languages;

void language_screen::LoadLanguageList()
{
	static const std::string folder = "lang/", end = ".txt";
	// English needs no file: it leads the list and counts as prime.
	languages = {"English"};
	primes = {"English"};
	std::vector<std::string> others;
	if(!Files::IsFolder(folder))
		log("No language directory found!");
	for(const std::string &file : Files::List(folder))
	{
		const std::string name = file.substr(0, file.find(end));
		// Without ".txt" in it, a file's name comes back whole and is passed over. "German.txt"
		// gives "German".
		if(name == file || util::in_table(name, {"", "English", "Template", "all-languages"}))
			continue;
		const std::string texts = " - " + name + end;
		const bool prime =
			Files::Exists(folder + "comics/Comic" + texts) || Files::Exists(folder + "comics/Story" + texts);
		if(prime)
		{
			log("Prime language found:\t" + name);
			primes.insert(name);
		}
		(prime ? languages : others).push_back(name);
	}
	languages.insert(languages.end(), others.begin(), others.end());
}

void language_screen::FirstRun()
{
	constexpr int COLUMNS = 4, LONG_NAME = 10;
	constexpr double WIDTH = 140, TOP = 90;
	LoadLanguageList();
	title = Write("", {0, 140}, 26);
	const int count = int(languages.size());
	// Many languages need lower rows: 22 of them fill 6 rows of 32, which puts "back" at 90 - 192
	// - 10 = -112.
	const double row_height = count > 21 ? 32 : count > 18 ? 36 : 40;
	std::vector<std::vector<std::string>> rows;
	for(int i = 0; i < count; ++i)
	{
		if(i % COLUMNS == 0)
			rows.emplace_back();
		const std::string &name = languages[i], tag = "language-" + std::to_string(i + 1);
		// The four columns stand at -210, -70, 70 and 210.
		const Vec at{(i % COLUMNS - (COLUMNS - 1) / 2.) * WIDTH, TOP - i / COLUMNS * row_height};
		AddEntry(tag, "", at, {WIDTH - 12, 28});
		// Names of more than 10 bytes shrink to fit: one of 16 is written in size 12.5.
		const double fit = std::min(1., double(LONG_NAME) / name.size());
		// Written as a plain line, not as a key, so a language's name is never translated.
		WriteLines(name, at, 20 * fit, {300, 28}, Align::centre)->colour = {.05, .05, .05, 1};
		rows.back().push_back(tag);
		if(primes.contains(name))
		{
			const Vec beside = at + Vec(WIDTH / 2 - 14, 8);
			Resources::SpriteTexture(Place(nullptr, beside, 12, {-.5, .5}), "thought-bubble-1.png");
			const PropRef star = Place(nullptr, beside + Vec(0, 2), 13, {.1, .1});
			Resources::SpriteTexture(star, "ratings.png");
			star->frame = 5;
		}
		if(const std::string flag = "lang/flags/" + name + ".png"; Files::Exists(flag))
		{
			const PropRef picture = Resources::TextureToProp(flag, &layer, 11);
			picture->location = at + Vec(-WIDTH / 2 + 14, -8);
			picture->scale = {.125, .125};
			picture->colour = {.75, .75, .75, 1};
		}
	}
	AddEntry("back", "BACK", {0, TOP - double(rows.size()) * row_height - 10});
	// "back" fills a whole row of the grid, so each column ends in it.
	rows.push_back(std::vector<std::string>(COLUMNS, "back"));
	Grid(rows);
	first_button = "language-1";
	OnLanguageChange();
}

void language_screen::OnLanguageChange()
{
	Form::OnLanguageChange();
	// The title is a label too, so Form has just overwritten its words; they must be set after
	// that. The colour takes back the yellow of the announcement.
	title->words = Words::Translate("LANGUAGE") + " = " + Game::language;
	title->colour = {};
}

void language_screen::Back(int)
{
	// Set even if the player leaves without picking anything.
	Settings.did_change_language = true;
	Menus::Show("settings");
}

bool language_screen::DoAction(const std::string &button)
{
	constexpr int PAUSE = 48; // steps
	// While a language waits to be loaded, no entry does anything, not even "back".
	if(!next_pick.empty())
		return true;
	if(button == "back")
	{
		Back(0);
		return true;
	}
	// "language-3" gives 3 and so the entry at index 2.
	next_pick = languages[std::stoi(button.substr(button.find('-') + 1)) - 1];
	next_pick_count = PAUSE;
	title->colour = {1, 1, 0, 1};
	title->words =
		(Game::language == "English" ? "" : "LOADING \\ ") + Words::Translate("LOADING") + ": " + next_pick + "...";
	return true;
}

void language_screen::Step()
{
	if(next_pick.empty() || --next_pick_count > 0)
		return;
	// The choice is emptied as it is handed over, so it is loaded once and the entries work again.
	PickLanguage(std::exchange(next_pick, ""));
	Back(0);
}

void language_screen::PickLanguage(const std::string &name)
{
	Game::translation = Words::LoadTranslation(name);
	if(name == "English")
		Resources::LoadMenuFonts();
	// Both the translation and the name must be in place before the menus are told, since they
	// read them to write their words anew.
	Game::language = name;
	Menus::UpdateLanguage();
	if(Engine::Stands())
		HUD::OnLanguageChange();
	Game::story = true;
	Director::LoadStories(); // switches captions off where there are none
}
