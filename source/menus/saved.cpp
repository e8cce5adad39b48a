#include "engine/saved.h"
#include "engine/audio.h"
#include "engine/game.h"
#include "engine/steam.h"
#include "engine/words.h"
#include "junk/effects.h"
#include "menus/menus.h"

// Reads and saves the player's settings.
namespace Menus {
	static const char *const SETTINGS = "settings.vkt";
	static Table settings; // as they were read: what this version doesn't know is written back

	// Asking alone must not make a table of nothing: then this would never be a first run.
	static const Table &Saved(const char *key) { return std::as_const(settings)[key]; }
	static void Take(const char *key, bool &option) { option = Saved(key).Flag(option); }
	static void Take(const char *key, double &option) { option = std::clamp(Saved(key).Number(option), 0., 1.); }
	static void Take(const char *key, int &option, int most) { option = std::clamp(Saved(key).Whole(option), 1, most); }

	// The store's language comes before the one that was saved. Where they differ, captions are switched on to help.
	static void TakeLanguage(const std::string &wanted)
	{
		if(wanted.empty() || Game::HasArg("language"))
			return;
		const bool told = Steam::Present() && !Steam::language.empty();
		if(told && Steam::language != wanted)
			Game::story = true;
		else if(!told && wanted != Game::language)
			Game::translation = Words::LoadTranslation(wanted);
	}

	bool HaveSettings() { return settings.Exists(); }

	void LoadSettings()
	{
		settings =
			ReadSaved(Game::documentDirectory + SETTINGS, "The settings can't be read: starting with fresh ones");
		Take("music_on", Audio::music_on);
		Take("sound_on", Audio::sound_on);
		Take("music_enabled", Audio::music_enabled);
		Take("sound_enabled", Audio::sound_enabled);
		Take("music_volume", Audio::music_volume);
		Take("sound_volume", Audio::sound_volume);
		Audio::BalanceVolumes();
		Take("difficulty", Game::difficulty, Game::DIFFICULTIES);
		if(!Game::allow_easy && Saved("difficulty").Exists())
			Game::difficulty = std::max(Game::MEDIUM, Game::difficulty);
		Take("hints", Game::hints);
		Take("effects", Effects::level, 3);
		Take("story", Game::story);
		TakeLanguage(Saved("language").Text());
		Audio::music_on &= !Audio::no_music;
		Audio::sound_on &= !Audio::no_sound;
	}

	void SaveSettings()
	{
		settings["music_on"] = Audio::music_on;
		settings["sound_on"] = Audio::sound_on;
		// No menu can switch these on again, so arguments like "nomusic" must not switch them off for good.
		if(!Audio::no_music)
			settings["music_enabled"] = Audio::music_enabled;
		if(!Audio::no_sound)
			settings["sound_enabled"] = Audio::sound_enabled;
		settings["music_volume"] = Audio::music_volume;
		settings["sound_volume"] = Audio::sound_volume;
		settings["difficulty"] = Game::difficulty;
		settings["hints"] = Game::hints;
		settings["language"] = Game::language;
		settings["effects"] = Effects::level;
		settings["story"] = Game::story;
		WriteSaved(Game::documentDirectory + SETTINGS, settings);
	}
}
