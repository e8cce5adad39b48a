/*
 * Finds, reads and looks up the words of a language. LoadTranslation starts from the English
 * defaults, turns a code such as "fr_CA" into a file name, and takes each line either as a
 * directive, which changes settings in Resources, or as a word; then it joins titles from their
 * pieces. Translate searches `Game::translation`, so a loaded language shows only after the caller
 * has stored the result there.
 */
#include "engine/words.h"

#include "engine/game.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "platform/files.h"

namespace Game {
	std::string language = "English";
	// Must stay below `language`: the call assigns to it, and the globals of a file are
	// initialized from top to bottom.
	Words::Translation translation = Words::DefaultTranslation();
}

namespace Words {
	std::string Translate(std::string_view key)
	{
		// A language that lacks "RETRY" borrows its word for "RESTART"; if that is missing too,
		// the key "RETRY" itself comes back.
		for(const std::string_view each : {key, std::string_view(key == "RETRY" ? "RESTART" : key)})
			if(const auto found = Game::translation.find(each); found != Game::translation.end())
				return found->second;
		return std::string(key);
	}

	bool HaveTranslation(std::string_view key) { return Game::translation.contains(key); }

	static std::string LanguageIdentity(std::string_view code)
	{
		static constexpr std::pair<std::string_view, const char *> CODES[] = {{"Chinese", "Chinese-Simplified"},
			{"zh_TW", "Chinese-Traditional"}, {"zh", "Chinese-Simplified"}, {"en", "English"}, {"fr", "French"},
			{"de", "German"}, {"it", "Italian"}, {"ja", "Japanese"}, {"ko", "Korean"}, {"uk", "Ukrainian"},
			{"ru", "Russian"}, {"el", "Greek"}, {"he", "Hebrew"}, {"ar", "Arabic"}, {"nl", "Dutch"}, {"fa", "Farsi"}};
		// The first match wins, so "zh_TW" has to stand before "zh". "Chinese" must match as a
		// whole, or "Chinese-Traditional" would turn into the simplified one.
		for(const auto &[start, name] : CODES)
			if(start == "Chinese" ? code == start : code.starts_with(start))
				return name;
		return std::string(code);
	}

	Translation DefaultTranslation()
	{
		// Takes back the switches and numbers that the directives of an earlier file may have set.
		Game::language = "English";
		Resources::alternate_language_oneline = Resources::words_as_images = false;
		Resources::alternate_language_scale = 1;
		Resources::alternate_language_yoff = Resources::language_hud_offset = 0;
		// Titles have short keys instead of their English text.
		return {{"VKT", "VASK KA TILLWICK"}, {"VASK", "VASK"}, {"S1", "VS. GLIMMERTON"}, {"T2", " 敬请期待 "},
			{"S2", "VERSUS DUSKMARROW"}};
	}

	// Handles a line that sets how the language looks instead of translating a word. False: it isn't one.
	static bool Directive(const std::string &key, const std::string &value, bool &keep_case)
	{
		const auto number = [&](double &setting) {
			if(const auto given = util::number_of(value))
				setting = *given;
			else
				log(key + " in the language file needs a number, not \"" + value + "\"");
		};
		if(key == "FONT_FILE")
		{
			log("Loading font file:\t" + value);
			Resources::LoadAlternateLanguageFont(value);
		}
		else if(key == "FONT_YOFF")
			number(Resources::alternate_language_yoff);
		else if(key == "FONT_SCALE")
			number(Resources::alternate_language_scale);
		else if(key == "HUD_OFFSET")
			number(Resources::language_hud_offset);
		else if(key == "KEEP_CASE")
			keep_case = true;
		else if(key == "WORDS_AS_IMAGES")
			Resources::words_as_images = true;
		else if(key == "ONE_LINE_SPLASH")
			Resources::alternate_language_oneline = util::upper_case(value) == "TRUE";
		else
			// These need no action: text from right to left is laid out by itself.
			return util::in_table(key, {"REVERSE_WORD", "TEXTBOX_PER_LETTER", "NEGATIVE_LETTER_SPACING"});
		return true;
	}

	// Puts a title together that the file gives only in pieces.
	static void Join(Translation &words, const char *whole, const std::vector<const char *> &parts, const char *between)
	{
		std::string text;
		for(const char *part : parts)
		{
			if(!words.contains(part))
				return;
			text += (text.empty() ? "" : between) + words[part];
		}
		// emplace keeps a title that the file gives as a whole.
		words.emplace(whole, text);
	}

	Translation LoadTranslation(std::string_view name)
	{
		Translation words = DefaultTranslation();
		const std::string identity = LanguageIdentity(name);
		const std::string path = "lang/" + identity + ".txt";
		log("Loading language:\t" + path);
		// The name becomes part of a path, so one with a slash is treated like a missing file.
		const bool safe = Files::IsSafeName(identity) && identity.find('/') == identity.npos;
		if(!safe || !Files::Exists(path))
		{
			if(identity != "English")
				log("WARNING: Could not find language file!");
			return words;
		}
		const auto lines = Files::ReadLines(path);
		if(!lines)
		{
			log("WARNING: Could not load language file!");
			return words;
		}

		// Join wouldn't replace the English title. It goes only now, because the returns above
		// need the full defaults.
		if(identity != "English")
			words.erase("VKT");
		bool keep_case = false; // for the lines from here on
		for(const std::string &line : *lines)
		{
			// "KEY=" still has two pieces, so a directive may come without a value, while a word
			// without one is skipped. A line with text around two separate "=" has three pieces
			// and is skipped too.
			const std::vector<std::string> pieces = util::explode(line, "=");
			if(pieces.size() != 2 || Directive(pieces[0], pieces[1], keep_case) || pieces[1].empty())
				continue;
			words[pieces[0]] = keep_case ? pieces[1] : util::upper_case(pieces[1]);
		}
		// Comes first, because the next title contains this one.
		Join(words, "TILLWICK", {"TILL", "WICK"}, "");
		Join(words, "VKT", {"VASK", "KA", "TILLWICK"}, " ");
		Game::language = identity;
		log("Language set to:\t" + identity);
		return words;
	}
}
