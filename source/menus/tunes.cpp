/*
 * Lists the songs with the places where they are heard, gives each a play button, and colours the
 * one that plays. FirstRun builds the rows and the title, which the other methods rely on. A
 * button's name carries the index of its row in `tunes`, and DoAction reads it back from there.
 */
#include "menus/tunes.h"

#include "engine/audio.h"
#include "engine/campaign.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/steam.h"
#include "engine/util.h"
#include "engine/words.h"
#include "menus/comic.h"
#include "menus/levels.h"

tune_screen Tunes;

using Songs = std::vector<std::pair<std::string, std::string>>; // with the place where each is heard

static Songs AllSongs()
{
	Songs songs{{Audio::menu_song_name, "Intro Splash Screen"}, {"hehehe", "Levels / Quadrants Backdrop"}};
	// A song used in several levels gets a row for each, since nothing is merged.
	for(int level = 1; level <= Campaign::BonusLevel(); ++level)
	{
		const Table &record = Campaign::LevelData(level);
		const std::string name = Levels.LevelName(level);
		const std::string where = Words::Translate("Level") + " " + std::to_string(level);
		const auto add = [&](const std::string &song, const std::string &moment) {
			// Levels without such a song add no row.
			if(!song.empty())
				songs.emplace_back(song, where + moment);
		};
		add(Record.song.Of(record), name.empty() ? "" : " - " + name);
		add(Record.boss_song.Of(record), " - Circle Boss Arrives");
		add(Record.boss_win_song.Of(record), " - Granny's Rescue");
	}
	// The order gives the page numbers: "discovery" is page 2.
	static const std::pair<const char *, const char *> pages[] = {{"sheeple-life", "sheeple-life"},
		{"discovery", "interesting-discovery"}, {"offering", "offer-rejected"}, {"propaganda", "orange-crush"}};
	int page = 0;
	for(const auto &[song, key] : pages)
		songs.emplace_back(song,
			Words::Translate("Comic") + " " + Words::Translate("Page") + " " + std::to_string(++page) + ": " + key);
	songs.emplace_back("envoy-intro", "Chalkboard Screen");
	return songs;
}

void tune_screen::FirstRun()
{
	constexpr int COLUMN = 10;
	constexpr Vec FIRST{-240, 118}, STEP{260, -26}, BUTTON{32, 32};
	layers = {&night, &layer};
	Darken(night);
	title = WriteLines(Words::Translate("EPISODE") + " 1 - " + Words::Translate("TUNES"), {0, 160}, 22, {600, 30},
		Align::centre, "amiga");
	std::vector<std::string> names;
	for(const auto &[song, where] : AllSongs())
	{
		// Taken before the row is added, so it is the row's index. Rows fill a column first: place
		// 13 is column 1, row 3, at (20, 40).
		const int place = int(tunes.size());
		const Vec at = FIRST + STEP * Vec(place / COLUMN, place % COLUMN), beside = at + Vec(110, 0);
		const PropRef plain = Place(Resources::buttons["play"], at, 1, {.7, .7}),
					  hover = Place(Resources::buttons["play-press"], at, 2, {.7, .7});
		names.push_back("tune-" + std::to_string(place));
		buttons.push_back({names.back(), plain, hover, Rect::Around(BUTTON, at), ""});
		buttons.back().circles = {Vec()};
		const auto write = [&](const std::string &words, Vec away) {
			return WriteLines(words, beside + away, 11.25, {220, 12}, Align::left, "amiga");
		};
		tunes.push_back({song, write(Audio::SongTitle(song), {24, -4}), write(util::upper_case(where), {18, 4})});
	}
	names.push_back("back");
	AddEntry("back", "BACK", {FIRST.x + 59, -146});
	List(names);
	first_button = names.front();
}

void tune_screen::Enter()
{
	OnLanguageChange();
	Highlight();
}

// All but the way back stays in the language in which it was written, and so do its letters.
void tune_screen::OnLanguageChange()
{
	// Kept before the base class runs, then given back to the title and all rows.
	const FontRef font = title->font;
	Form::OnLanguageChange();
	title->font = font;
	for(const Tune &tune : tunes)
	{
		tune.name->font = tune.where->font = font;
		// These texts contain fixed English words, so other languages hide them.
		tune.where->visible = Game::language == "English";
	}
}

// What plays now is written in a colour of its own.
void tune_screen::Highlight()
{
	for(const Tune &tune : tunes)
	{
		// The name of a song may outlast its playing, so both are asked.
		const bool plays = (tune.song == Audio::current_menu_song && Audio::IsMenuSongPlaying())
			|| (tune.song == Audio::current_game_song && Audio::IsMusicPlaying());
		const Colour colour = plays ? util::random_rgb_color(6) : Colour();
		tune.name->colour = colour;
		tune.where->colour = plays ? Colour{colour.r / 2, colour.g / 2, colour.b / 2, 1} : Colour{.25, .25, .25, 1};
	}
}

void tune_screen::Back(int) { Menus::Show("info"); }

bool tune_screen::DoAction(const std::string &button)
{
	// Comes first, as "back" is too short for the cut below.
	if(button == "back")
	{
		Back(0);
		return true;
	}
	// Cuts off "tune-", so "tune-13" gives row 13. Any other name would make this throw.
	const std::string &song = tunes[std::stoi(button.substr(5))].song;
	log("Playing: " + song);
	// This is a switch, so it is thrown only when music is off.
	if(!Audio::music_on)
		Audio::FlipMusic();
	Audio::PlayMenuMusic(song);
	// Follows the start of the song, because it reads what plays now.
	Highlight();
	if(song == "home-field")
		Steam::UnlockAchievement("O5");
	return true;
}
