// Checks that there is a file for every sound of the game, and stops the build if one is missing: rollcall GAME_FOLDER

#include "engine/audio.h"
#include "engine/audio/internal.h"

#include <filesystem>
#include <iostream>
#include <set>

// The comic plays these by the names of their files.
const std::set<std::string> COMIC = {"alarm", "power-loss", "scary biss presence", "suspense"};

int main(int, char **arguments)
{
	const std::filesystem::path folder = arguments[1];
	int silent = 0;
	auto call = [&](const std::string &name, const std::filesystem::path &file) {
		std::error_code missing;
		if(std::filesystem::file_size(folder / file, missing) > 100 && !missing)
			return;
		std::cerr << "\"" << name << "\" is silent: there is no " << file << '\n';
		++silent;
	};
	Audio::MatchSounds();
	for(const auto &[name, file] : Audio::sound_files)
		call(name, "sound/" + file);
	for(const std::string &name : COMIC)
		call(name, "sound/" + name + Audio::ext);

	// Aliases and groups must refer to existing sounds.
	auto known = [&](const std::string &name) {
		const auto alias = Audio::aliases.find(name);
		if(Audio::sound_files.count(alias == Audio::aliases.end() ? name : alias->second))
			return;
		std::cerr << "Nobody is called \"" << name << "\"\n";
		++silent;
	};
	for(const auto &[name, key] : Audio::aliases)
		known(name);
	for(const auto &[group, names] : Audio::sound_groups)
		for(const std::string &name : names)
			known(name);
	return silent != 0;
}
