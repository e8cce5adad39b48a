/*
 * Finds a sound's file in the engine's tables, following one alias at most.
 */
#include "names.h"

#include "engine/audio.h"
#include "engine/audio/internal.h"

std::string Audio::ext = ".wav";

std::string FileOf(const std::string &sound)
{
	if(Audio::sound_files.empty())
		Audio::MatchSounds();
	const auto alias = Audio::aliases.find(sound);
	const auto file = Audio::sound_files.find(alias == Audio::aliases.end() ? sound : alias->second);
	// The fallback is built from the name as given, even if an alias matched.
	return file == Audio::sound_files.end() ? sound + Audio::ext : file->second;
}
