#include "engine/audio.h"

#include "engine/audio/internal.h"
#include "engine/campaign.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/log.h"
#include "engine/map/cells.h"
#include "engine/util.h"
#include "heart/tillwick.h"
#include "platform/files.h"
#include "platform/sound.h"
#include "platform/table.h"

#include <algorithm>
#include <array>
#include <random>

namespace Audio {
	constexpr double MASTER = .5;
	constexpr int FIRST_TICK = 2;            // things that are made at a level's start make no noise
	constexpr double LEAST_REACH = 100;      // a sound in the world is heard from this far, however close the view
	constexpr double OVERLAP = .1;           // seconds before a second voice may join in
	constexpr double LEAST_TEST_VOLUME = .5; // of PlayMusicSound, so that it can be heard

	std::string ext = ".wav", current_game_song, current_menu_song;

	static bool open = false;       // the mixer plays
	static std::minstd_rand chance; // a generator of its own: what is heard doesn't change the course of the game
	static double actual_sound_volume = .75, actual_music_volume = 1;
	static std::map<std::string, SoundRef> sounds; // by key; null: its file is broken
	static std::map<std::string, SoundRef> channels;
	static std::map<std::string, int> timers; // by prefix: the tick until which PlayTalkSound is silent
	static SoundRef game_song, menu_song;

	struct Voice
	{
		std::string key;
		SoundRef sound;
	};
	static std::array<Voice, 5> pool;

	static std::string Resolve(const std::string &name) { return util::value_or(aliases, name, name); }

	static int Draw(int low, int high) { return std::uniform_int_distribution(low, high)(chance); }

	static SoundRef Loaded(const std::string &key) { return util::value_or(sounds, key, nullptr); }

	static bool Playing(const SoundRef &sound) { return sound && sound->Playing(); }

	void Init()
	{
		no_music = Game::HasArg("nomusic") || Game::HasArg("no_music");
		no_sound = Game::HasArg("nosound") || Game::HasArg("no_sound");
		sound_on = sound_enabled = !no_sound;
		music_on = music_enabled = !no_music;
		if(Game::android)
			sound_volume = .6;
		if(Game::android || Game::ios)
			ext = ".ogg";
		const bool wanted = sound_enabled || music_enabled;
		fmod = wanted && Game::audio_engine == "fmod";
		open = fmod || (wanted && Game::audio_engine == "builtin");
		if(open)
		{
			Mixer::Open();
			Mixer::SetVolume(MASTER);
		}
		if(sound_enabled)
			MatchSounds();
		BalanceVolumes();
	}

	void NewGame()
	{
		timers.clear();
		pool = {};
	}

	void Wipe(bool reload)
	{
		timers.clear();
		Stop(reload);
		if(!reload)
			StopMusic();
		pool = {};
		channels.clear();
	}

	// Every .ogg file in music/ is a song. The song book gives songs their titles, and a lower volume to some.
	static std::string SongFile(const std::string &song) { return Game::mobile_content + "music/" + song + ".ogg"; }

	static const Table &SongBook()
	{
		static const Table book = LoadTable("music/songs.tbl").table;
		return book;
	}

	std::string SongTitle(const std::string &song) { return SongBook()[song]["title"].Text(song); }

	// Loading.

	// A key that isn't in the table is the name of a file itself.
	static std::string SoundFile(const std::string &key)
	{
		return Game::mobile_content + "sound/" + util::value_or(sound_files, key, key);
	}

	static void LoadSound(const std::string &key, bool quiet = false)
	{
		if(!open || !sound_on || sounds.contains(key))
			return;
		if(!quiet && !sound_files.contains(key))
			log("missing file match for \t" + key);
		if(const std::string path = SoundFile(key); Files::Exists(path))
			sounds[key] = Sound::Load(path);
	}

	void WipeSound(const std::string &key)
	{
		if(const SoundRef sound = Loaded(key))
			sound->Stop();
		sounds.erase(key);
	}

	void PreloadSoundGroup(const std::string &group)
	{
		if(const auto found = sound_groups.find(group); found != sound_groups.end())
			for(const std::string &name : found->second)
				LoadSound(Resolve(name), true);
	}

	// For all kinds of things that the level holds at its start, and whatever else its record names.
	void PreloadLevelSounds()
	{
		for(const std::string &kind : Map::levelThingKinds)
			PreloadSoundGroup(kind);
		for(const std::string &group : Record.sound_groups())
			PreloadSoundGroup(group);
	}

	// Sounds.

	static bool PlayPool(const std::string &key, double volume)
	{
		Voice *free = nullptr;
		for(Voice &each : pool)
			if(!Playing(each.sound) && (!free || (each.key == key && free->key != key)))
				free = &each;
		if(!free)
			return false;
		if(free->key != key)
			*free = {key, Sound::Load(SoundFile(key))};
		if(!free->sound)
			return false;
		free->sound->SetVolume(volume);
		free->sound->Play();
		return true;
	}

	static bool PlayAt(const std::string &name, double volume, bool force, bool with_pool)
	{
		if(!open || !sound_on)
			return false;
		const std::string key = Resolve(name);
		LoadSound(key);
		const SoundRef sound = Loaded(key);
		if(!sound)
			return false;
		if(sound->Playing() && !force)
			return with_pool && sound->Position() > OVERLAP && PlayPool(key, volume);
		sound->SetVolume(volume);
		sound->Play();
		return true;
	}

	bool PlaySound(const std::string &name, const PropRef &from, double volume, bool force, bool with_pool)
	{
		if(from)
			return PlaySoundLoc(name, from->WorldLocation(), volume, force, with_pool);
		return PlayAt(name, actual_sound_volume * volume, force, with_pool);
	}

	bool PlaySoundLoc(const std::string &name, Vec at, double volume, bool force, bool with_pool)
	{
		const Rect view{Engine::visible_world_left_x, Engine::visible_world_bottom_y, Engine::visible_world_right_x,
			Engine::visible_world_top_y};
		if(Engine::step < FIRST_TICK || !view.Holds(at) || !Tillwick.prop)
			return false;
		const double reach = std::max(view.Width(), LEAST_REACH);
		const double distance = std::min((at - Tillwick.prop->WorldLocation()).Length(), reach);
		return PlayAt(name, actual_sound_volume * volume * (reach - distance) / reach, force, with_pool);
	}

	void PlayMenuSound(const std::string &name, double volume) { PlaySound(name, nullptr, volume, true, true); }

	void PlayTalkSound(const std::string &prefix, const PropRef &from, double volume, int first, int last,
		int shortest_gap, int longest_gap)
	{
		int &silent_until = timers[prefix];
		if(!sound_on || Engine::step < silent_until || last < first)
			return;
		silent_until = Engine::step + Draw(shortest_gap, longest_gap);
		PlaySound(prefix + "-" + std::to_string(Draw(first, last)), from, volume);
	}

	void PlayMusicSound(const std::string &name)
	{
		if(!sound_enabled)
			return;
		const bool was_on = std::exchange(sound_on, true);
		PlayAt(name, std::max(actual_sound_volume, LEAST_TEST_VOLUME) * music_volume, false, false);
		sound_on = was_on;
	}

	bool IsPlaying(const std::string &key) { return Playing(Loaded(key)); }

	void SetVolume(const std::string &key, double volume)
	{
		if(const SoundRef sound = Loaded(key))
			sound->SetVolume(actual_sound_volume * volume);
	}

	void LoopSound(const std::string &key)
	{
		if(const SoundRef sound = Loaded(key))
			sound->SetLoop(true);
	}

	void UnloopSound(const std::string &key)
	{
		if(const SoundRef sound = Loaded(key))
			sound->SetLoop(false);
	}

	void StopSounds()
	{
		for(const auto &[key, sound] : sounds)
			if(sound)
				sound->Stop();
		for(const auto &[key, channel] : channels)
			channel->Stop();
	}

	// Songs.

	static bool MayPlayMusic()
	{
		if(no_music)
			music_on = music_enabled = false;
		return music_on && music_enabled && open;
	}

	// Null, and a line in the log, if there is no such song. A game that was started without sounds has no songs either.
	static SoundRef OpenSong(const std::string &song)
	{
		const std::string path = SongFile(song);
		if(sound_files.empty() || !Files::Exists(path))
		{
			log("missing file for song " + song);
			return nullptr;
		}
		const SoundRef sound = Sound::Stream(path);
		if(sound)
			sound->SetVolume(actual_music_volume * SongBook()[song]["volume"].Number(1));
		return sound;
	}

	static void EndSong(SoundRef &song)
	{
		if(song)
			song->Stop();
		song = nullptr;
	}

	bool PlayMusic(const std::string &song)
	{
		if(song.empty())
			return false;
		if(song == current_game_song && Playing(game_song))
			return true;
		current_game_song = song; // noted even with music off: the player may switch it on
		if(!MayPlayMusic())
			return false;
		EndSong(game_song);
		StopMenuSong();
		game_song = OpenSong(song);
		if(!game_song)
			return false;
		game_song->SetLoop(Record.song_list().empty());
		game_song->Play();
		return true;
	}

	bool PlayMenuMusic(const std::string &song)
	{
		if(song == current_menu_song)
			return true;
		if(!MayPlayMusic())
			return false;
		StopMenuSong();
		if(Playing(game_song))
			game_song->Pause();
		menu_song = OpenSong(song);
		if(!menu_song)
			return false;
		current_menu_song = song;
		menu_song->SetLoop(true);
		menu_song->Play();
		return true;
	}

	void PlayMainMenuSong() { PlayMenuMusic(menu_song_name); }

	// A song from the record's list is played once; a single song repeats.
	void PlayLevelMusic()
	{
		const TextList list = Record.song_list();
		PlayMusic(list.empty() ? Record.song() : list[Draw(0, int(list.size()) - 1)]);
	}

	void StopMenuSong()
	{
		EndSong(menu_song);
		current_menu_song.clear();
	}

	void StopMusic()
	{
		EndSong(game_song);
		StopMenuSong();
	}

	bool IsMusicPlaying() { return Playing(game_song); }
	bool IsMenuSongPlaying() { return Playing(menu_song); }

	// Pausing and resuming with the level.

	void Pause()
	{
		for(const auto &[key, sound] : sounds)
			if(Playing(sound))
				sound->Pause();
		if(!dont_stop_music && Playing(game_song))
			game_song->Pause();
	}

	void Resume()
	{
		for(const auto &[key, sound] : sounds)
			if(sound && sound->Paused())
				sound->Resume();
		StopMenuSong();
		if(game_song && game_song->Paused())
			game_song->Resume();
	}

	void Stop(bool with_game_song)
	{
		StopSounds();
		if(with_game_song)
		{
			EndSong(game_song);
			current_game_song.clear();
		}
		StopMenuSong();
	}

	// The player's switches and levels.

	void FlipSound()
	{
		sound_on = !sound_on;
		if(!sound_on)
			StopSounds();
	}

	// If music is switched on while the level is paused, its song waits until the level goes on.
	void FlipMusic()
	{
		music_on = !music_on;
		if(!music_on)
			StopMusic();
		else if(Engine::Paused() && PlayMusic(current_game_song))
			Pause();
	}

	void BalanceVolumes()
	{
		actual_sound_volume = std::min(sound_volume, 1.);
		actual_music_volume = std::min(music_volume, 1.);
	}

	void UpdateSoundVolume()
	{
		BalanceVolumes();
		for(const auto &[key, sound] : sounds)
			if(Playing(sound))
				sound->SetVolume(actual_sound_volume);
		for(const Voice &each : pool)
			if(Playing(each.sound))
				each.sound->SetVolume(actual_sound_volume);
	}

	void UpdateMusicVolume()
	{
		BalanceVolumes();
		for(const SoundRef &song : {game_song, menu_song})
			if(song)
				song->SetVolume(actual_music_volume);
	}

	// Channels.

	bool HasChannel(const std::string &key) { return channels.contains(key); }

	void PlayLoopSoundFMOD(const std::string &key)
	{
		if(!fmod || !Loaded(key))
			return;
		const SoundRef channel = Sound::Load(SoundFile(key));
		channel->SetLoop(true);
		channel->Play();
		channels[key] = channel;
	}

	void PlayChannelFMOD(const std::string &key)
	{
		if(const auto found = channels.find(key); found != channels.end())
			found->second->Resume();
	}

	void StopChannelFMOD(const std::string &key)
	{
		if(const auto found = channels.find(key); found != channels.end())
			found->second->Pause();
	}

	void ChannelVolumeFMOD(const std::string &key, double volume)
	{
		if(const auto found = channels.find(key); found != channels.end())
			found->second->SetVolume(actual_sound_volume * volume);
	}
}
