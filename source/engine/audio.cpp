/*
 * Answers the audio interface with silence: no call here makes a sound, opens a file or changes
 * any state, so the calls may come in any order. Those that return a bool always say false, and
 * the tables start empty. The same names are defined in audio/audio.cpp and audio/table.cpp, so a
 * program can link either this or those two, but not both.
 */
#include "engine/audio.h"

namespace Audio {
	std::string ext = ".wav";
	const std::map<std::string, std::vector<std::string>> sound_groups;
	std::map<std::string, std::string> sound_files, aliases, music_files;
	std::map<std::string, double> music_volumes;
	std::map<std::string, int> counts;
	const std::string menu_song_name = "trees-lullaby";
	// No function here writes to these, so even PlayMusic doesn't note the song that was asked
	// for.
	std::string current_game_song, current_menu_song;

	// The switches in the header keep their initial values: sound_on and music_on start as true
	// although nothing is heard, and fmod starts as false, which agrees with HasChannel.
	void Init() {}
	void NewGame() {}
	void Wipe(bool) {}
	void Pause() {}
	void Resume() {}
	void Stop(bool) {}
	bool PlaySound(const std::string &, const PropRef &, double, bool, bool) { return false; }
	bool PlaySoundLoc(const std::string &, Vec, double, bool, bool) { return false; }
	void PlayMenuSound(const std::string &, double) {}
	void PlayTalkSound(const std::string &, const PropRef &, double, int, int, int, int) {}
	void PlayMusicSound(const std::string &) {}
	bool IsPlaying(const std::string &) { return false; }
	void SetVolume(const std::string &, double) {}
	void StopSound(const std::string &) {}
	void LoopSound(const std::string &) {}
	void UnloopSound(const std::string &) {}
	void StopSounds() {}
	void LoadSound(const std::string &, bool) {}
	void WipeSound(const std::string &) {}
	void PreloadSounds() {}
	void PreloadSoundGroup(const std::string &) {}
	void PreloadLevelSounds() {}
	int MissingFiles() { return 0; }
	bool PlayMusic(const std::string &) { return false; }
	bool PlayMenuMusic(const std::string &) { return false; }
	void PlayMainMenuSong() {}
	void PlayLevelMusic() {}
	void StopMusic() {}
	void StopMenuSong() {}
	bool IsMusicPlaying() { return false; }
	bool IsMenuSongPlaying() { return false; }
	void FlipSound() {}
	void FlipMusic() {}
	void BalanceVolumes() {}
	void UpdateSoundVolume() {}
	void UpdateMusicVolume() {}
	std::optional<std::string> GetSoundFilename(const std::string &) { return {}; }
	std::optional<std::string> GetUnloadedSoundFilename(const std::string &) { return {}; }
	bool HasChannel(const std::string &) { return false; }
	void PlayLoopSoundFMOD(const std::string &) {}
	void PlayChannelFMOD(const std::string &) {}
	void StopChannelFMOD(const std::string &) {}
	void ChannelVolumeFMOD(const std::string &, double) {}
}
