#pragma once

#include <map>
#include <string>
#include <string_view>

// The words of the game in the player's language. The English text is the key, so English needs no file.
namespace Words {
	std::string Translate(std::string_view key); // without a translation, the key itself
	bool HaveTranslation(std::string_view key);

	using Translation = std::map<std::string, std::string, std::less<>>;

	// Reads lang/NAME.txt, sets `Game::language` and returns the words, which the caller puts into `Game::translation`.
	// "fr_CA" finds French. If the file is missing or broken, the words are English.
	Translation LoadTranslation(std::string_view name);
	Translation DefaultTranslation(); // English
}

namespace Game {
	extern Words::Translation translation;
}
