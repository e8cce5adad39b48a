#pragma once

#include "platform/prop.h"

#include <map>
#include <string>
#include <vector>

// All that is heard. Others name a sound by its key in the sound table; each is loaded once. Placed in the world it is
// silent out of view and fades with the distance from the player.
namespace Audio {
	// The player's switches and levels, from 0 to 1. After a change: BalanceVolumes, or one of the updates below.
	inline bool sound_on = true, music_on = true;
	inline bool sound_enabled = true, music_enabled = true;
	inline double sound_volume = .75, music_volume = 1;
	inline bool no_sound = false, no_music = false; // forbidden by the command line, for this run

	inline bool builtin = false, fmod = false; // which back end plays
	inline bool dont_stop_music = false;       // a pause leaves the level's song playing
	extern std::string ext;                    // ".wav"

	// The sound table.
	extern const std::map<std::string, std::vector<std::string>> sound_groups; // loaded together, for a kind of thing
	extern std::map<std::string, std::string> sound_files, aliases;
	extern std::map<std::string, int> counts; // how many there are of "granny-talk", "scribble" ...
	extern const std::string menu_song_name;

	// The songs last asked for; empty: stopped.
	extern std::string current_game_song, current_menu_song;

	void Init();
	void NewGame();
	void Wipe(bool reload = false);
	void Pause();
	void Resume();
	void Stop(bool game_song = false);

	// Answers whether it plays now. One that plays already starts again only with `force`; with `pool` a second voice
	// joins in.
	bool PlaySound(const std::string &name, const PropRef &from = nullptr, double volume = 1, bool force = false,
		bool pool = false);
	bool PlaySoundLoc(const std::string &name, Vec at, double volume = 1, bool force = false, bool pool = false);
	void PlayMenuSound(const std::string &name, double volume = 1); // always heard

	// One of the sounds `prefix`-first to `prefix`-last, at most once in a while.
	void PlayTalkSound(const std::string &prefix, const PropRef &from, double volume, int first, int last,
		int shortest_gap = 6, int longest_gap = 10);
	void PlayMusicSound(const std::string &name); // as loud as the music, though sounds may be off

	// Loaded sounds, by key.
	bool IsPlaying(const std::string &key);
	void SetVolume(const std::string &key, double volume);
	void LoopSound(const std::string &key);
	void UnloopSound(const std::string &key);
	void StopSounds();

	void WipeSound(const std::string &key);
	void PreloadSoundGroup(const std::string &group);
	void PreloadLevelSounds();

	// Songs, by the names of their files in music/. The level's waits while a menu's plays.
	std::string SongTitle(const std::string &song); // "Harp & Recorder - Nice River"
	bool PlayMusic(const std::string &song);
	bool PlayMenuMusic(const std::string &song);
	void PlayMainMenuSong();
	void PlayLevelMusic();
	void StopMusic();
	void StopMenuSong();
	bool IsMusicPlaying();
	bool IsMenuSongPlaying();

	void FlipSound();
	void FlipMusic();
	void BalanceVolumes();
	void UpdateSoundVolume();
	void UpdateMusicVolume();

	// Channels of the second back end that play a loaded sound over and over, by its key.
	bool HasChannel(const std::string &key);
	void PlayLoopSoundFMOD(const std::string &key);
	void PlayChannelFMOD(const std::string &key);
	void StopChannelFMOD(const std::string &key);
	void ChannelVolumeFMOD(const std::string &key, double volume);
}
