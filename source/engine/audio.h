#pragma once

#include "platform/prop.h"

#include <map>
#include <string>
#include <vector>

// Sounds and songs. Callers name a sound by its key in the sound table; its file is loaded once. A sound with a place
// in the world is silent outside the view and fades with its distance from Tillwick.
namespace Audio {
	// The player's switches and volumes, from 0 to 1. After a change call BalanceVolumes, or one of the updates below
	// to change what is playing already.
	inline bool sound_on = true, music_on = true;
	inline bool sound_enabled = true, music_enabled = true; // no menu changes these, but they are saved as well
	inline double sound_volume = .75, music_volume = 1;
	inline bool no_sound = false, no_music = false; // switched off on the command line

	inline bool fmod = false;            // as Game::audio_engine says: looping sounds have channels, see below
	inline bool dont_stop_music = false; // the level's song goes on during a pause
	extern std::string ext;              // of sound files: ".wav", or ".ogg" on mobile devices

	// The sound table.
	extern const std::map<std::string, std::vector<std::string>> sound_groups; // loaded together, for a kind of thing
	extern std::map<std::string, std::string> sound_files, aliases;
	extern std::map<std::string, int> counts; // how many variants there are of "granny-talk", "scribble" …
	extern const std::string menu_song_name;

	// The songs that were asked for last; empty when stopped.
	extern std::string current_game_song, current_menu_song;

	void Init();
	void NewGame();
	void Wipe(bool reload = false);
	void Pause();
	void Resume();
	void Stop(bool game_song = false);

	// Returns whether the sound was started. If it is playing already, only `force` starts it again, and only `pool`
	// lets a second voice join in.
	bool PlaySound(const std::string &name, const PropRef &from = nullptr, double volume = 1, bool force = false,
		bool pool = false);
	bool PlaySoundLoc(const std::string &name, Vec at, double volume = 1, bool force = false, bool pool = false);
	void PlayMenuSound(const std::string &name, double volume = 1); // starts again even while it plays

	// Plays one of the sounds `prefix`-first to `prefix`-last, then none of them for `shortest_gap` to `longest_gap` ticks.
	void PlayTalkSound(const std::string &prefix, const PropRef &from, double volume, int first, int last,
		int shortest_gap = 6, int longest_gap = 10);
	void PlayMusicSound(const std::string &name); // the settings' trial of the music volume: plays even with sounds off

	// For sounds that are loaded, by key.
	bool IsPlaying(const std::string &key);
	void SetVolume(const std::string &key, double volume);
	void LoopSound(const std::string &key);
	void UnloopSound(const std::string &key);
	void StopSounds();

	void WipeSound(const std::string &key);
	void PreloadSoundGroup(const std::string &group);
	void PreloadLevelSounds();

	// Songs, by the names of their files in music/. While a menu's song plays, the level's song pauses.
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

	// Looping channels, by the key of their sound. Without `fmod` there are none.
	bool HasChannel(const std::string &key);
	void PlayLoopSoundFMOD(const std::string &key);
	void PlayChannelFMOD(const std::string &key);
	void StopChannelFMOD(const std::string &key);
	void ChannelVolumeFMOD(const std::string &key, double volume);
}
