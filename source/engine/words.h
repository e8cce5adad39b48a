#pragma once

#include <map>
#include <string>
#include <string_view>

// The words of the game in the player's language. The English text is the key, so English needs no file.
namespace Words {
	std::string Translate(std::string_view key); // without a translation, the key itself
	bool HaveTranslation(std::string_view key);

	using Translation = std::map<std::string, std::string, std::less<>>;

	// Reads lang/NAME.txt, names the language in `Game::language` and hands back its words, which the caller puts into
	// `translation`. "fr_CA" finds French. What is missing or broken gives English.
	Translation LoadTranslation(std::string_view name);
	Translation DefaultTranslation(); // English
}

namespace Game {
	extern Words::Translation translation;
}
