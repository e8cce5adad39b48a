/*
 * Connects the game to the store for language, cloud files, achievements and scores. The store
 * pointer may be null; the public calls then do nothing or report failure, except that
 * UnlockAchievement still keeps its own list. Start belongs after the game has loaded its own
 * language, because it may replace the translation.
 */
#include "engine/steam.h"

#include "engine/game.h"
#include "engine/log.h"
#include "engine/util.h"
#include "engine/words.h"
#include "platform/store.h"

#include <map>
#include <set>

namespace Steam {
	std::string language;
	static std::set<std::string> unlocks; // achievements of this run

	bool Present() { return store != nullptr; }

	// Turns the store's name for a language into that of our file; English if there is none.
	static std::string GetLanguage()
	{
		static const std::map<std::string, std::string> names{{"brazilian", "Brazilian"}, {"bulgarian", "Bulgarian"},
			{"czech", "Czech"}, {"danish", "Danish"}, {"dutch", "Dutch"}, {"finnish", "Finnish"}, {"french", "French"},
			{"german", "German"}, {"greek", "Greek"}, {"hungarian", "Hungarian"}, {"italian", "Italian"},
			{"japanese", "Japanese"}, {"koreana", "Korean"}, {"korean", "Korean"}, {"norwegian", "Norwegian"},
			{"polish", "Polish"}, {"portuguese", "Portuguese"}, {"romanian", "Romanian"}, {"russian", "Russian"},
			{"schinese", "Chinese-Simplified"}, {"spanish", "Spanish"}, {"swedish", "Swedish"},
			{"tchinese", "Chinese-Traditional"}, {"thai", "Thai"}, {"turkish", "Turkish"}, {"ukrainian", "Ukrainian"}};
		// Start has already tested the pointer; a new caller would have to do so too.
		const std::string code = store->LanguageCode();
		log("Steam language detection string: " + code);
		return util::value_or(names, code, "English");
	}

	// The game speaks the store's language, unless it was started with another one.
	void Start()
	{
		if(!store)
			return;
		store->Start();
		log("Detecting language...");
		language = GetLanguage();
		log("Steam Language: " + language);
		if(language != Game::language && !Game::HasArg("language"))
			Game::translation = Words::LoadTranslation(language);
	}

	void RunCallbacks()
	{
		if(store)
			store->Pump();
	}

	bool CloudSave(const std::string &file, const std::string &text)
	{
		// False does not tell a missing store from a disabled cloud or a failed write.
		return store && store->CloudEnabled() && store->CloudSave(file, text);
	}

	std::optional<std::string> CloudLoad(const std::string &file)
	{
		if(!store || !store->CloudEnabled())
			return {};
		log("steam cloud enabled");
		if(!store->CloudHas(file))
			return {};
		log("steam cloud file exists " + file);
		return store->CloudRead(file);
	}

	void UnlockAchievement(const std::string &name)
	{
		// A name already granted in this run costs no further call to the store.
		if(unlocks.contains(name))
			return;
		if(!Game::release)
			log("Achievement Unlocked: " + name);
		if(store)
		{
			// Leaves before the name is noted, so the achievement can still be earned in this run
			// once these three flags are off.
			if(Game::invincible || Game::intangible || Game::invisible)
				return;
			store->Unlock(name);
		}
		unlocks.insert(name);
	}

	void SubmitScore(const std::string &board, int score)
	{
		if(!store)
			return;
		if(Game::dont_submit_scores)
			log("Skipping Steam score submission...");
		else
			store->SubmitScore(board, score);
	}
}
