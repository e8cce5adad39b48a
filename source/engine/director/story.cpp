#include "engine/director/story.h"

#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/director/scenes.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/story_box.h"
#include "engine/log.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "platform/files.h"
#include "platform/font.h"

#include <algorithm>
#include <cctype>
#include <map>

// Short dialogues in the story box, typed out letter by letter. Lines in brackets are not shown: they name who speaks, or
// tell the director what to do.
namespace Director {
	constexpr int BETWEEN_PAGES = 64, AFTER_LAST = 96, BETWEEN_RANDOM = 192; // ticks

	static std::map<std::string, std::vector<std::string>> story_text; // the lines of each
	static std::string story_language;

	struct Page
	{
		std::string tag; // who speaks, or what is to be done; empty: it has words
		std::string text;
		int length = 0; // in characters
	};

	// How far the telling of the first story has come.
	struct Telling
	{
		std::vector<Page> pages;
		int page = 0, shown = 0;
		int next = 0;          // nothing happens until this tick is over
		int next_portrait = 0; // the same for the face
		bool ending = false, hurry = false;
		bool automatic = true; // pages follow each other by themselves
		bool no_skip = false;
		bool low = false; // the box stands at the lower edge
	};
	static Telling telling;
	static bool locked = false; // a queued story keeps the player from acting until all are told
	static int next_random_story = 0;
	static std::vector<std::pair<Link<Thing>, int>> has_spoken; // until when somebody says nothing at random

	bool LoadStories()
	{
		if(story_language == Game::language)
			return true;
		const std::string path = "lang/comics/Story - " + Game::language + ".txt";
		log("Loading story: " + path);
		const auto lines = Files::ReadLines(path);
		if(!lines)
		{
			log("No stories found for this language: " + Game::language);
			return Game::story = false;
		}
		story_language = Game::language;
		story_text.clear();
		std::vector<std::string> *story = nullptr;
		for(const std::string &line : *lines)
		{
			const std::vector<std::string> fields = util::explode(line, ",");
			if(line.starts_with("---"))
				continue;
			if(fields.size() == 2 && fields[0] == "STORY")
				story = &story_text[fields[1]];
			else if(story)
				story->push_back(util::friendly_string(line));
		}
		return true;
	}

	// What stands in brackets, whether a translator wrote it in capitals or not.
	static std::string Tag(const std::string &line)
	{
		std::string tag = line.substr(1, line.find(']') - 1);
		std::ranges::transform(tag, tag.begin(), [](unsigned char letter) { return std::tolower(letter); });
		return tag;
	}

	// Lines of text that follow each other are one page.
	static std::vector<Page> Pages(const std::string &id)
	{
		std::vector<Page> pages;
		for(const std::string &line : story_text[id])
			if(line.starts_with('['))
				pages.push_back({Tag(line), "", 0});
			else if(!pages.empty() && pages.back().tag.empty())
				pages.back().text += "\n" + line;
			else
				pages.push_back({"", line, 0});
		std::erase_if(pages, [](const Page &each) { return each.tag.empty() && each.text.empty(); });
		for(Page &each : pages)
			each.length = int(Characters(each.text).size());
		return pages;
	}

	static bool Lists(const TextList &list, const std::string &id)
	{
		return util::in_table(id, list) || util::in_table("all", list);
	}

	static void Begin()
	{
		telling = {};
		telling.pages = Pages(stories.front());
	}

	void StartStories()
	{
		stories.clear();
		story_face.clear();
		telling = {};
		next_random_story = 0;
		has_spoken.clear();
		if(Engine::retries == 0)
			ClearToldStories();
	}

	bool AddStory(const std::string &id)
	{
		if(!Game::story || Game::HasArg("nostory") || Game::HasArg("no_story") || !told_stories.insert(id).second
			|| !story_text.contains(id))
			return false;
		const bool locks = Lists(Record.story_no_input(), id);
		locked = locks || StoryLocked();
		stories.push_back(id);
		if(stories.size() == 1)
			Begin();
		telling.automatic = true;
		if(locks)
			Tillwick.ClearInput();
		if(id == "granny-cottage")
			ZoomAfterScene(60);
		if(id == "granny-kidnap")
			ZoomAfterScene(100);
		return true;
	}

	bool AddRandomStory(const std::string &prefix, Thing &subject, Pause pause)
	{
		std::erase_if(has_spoken, [](const auto &each) { return !each.first || Engine::Passed(each.second); });
		const auto his = [&](const auto &each) { return each.first == &subject; };
		if((pause != Pause::none && std::ranges::any_of(has_spoken, his))
			|| (pause == Pause::after_anybody && next_random_story > Engine::step))
			return false;
		next_random_story = Engine::step + BETWEEN_RANDOM;
		std::vector<std::string> untold;
		for(const char *number : {"-1", "-2"})
			if(!told_stories.contains(prefix + number))
				untold.push_back(prefix + number);
		if(untold.empty() || !AddStory(util::random_set(untold)))
			return false;
		has_spoken.emplace_back(&subject, next_random_story);
		return true;
	}

	// At the start of a level. If the player lost it and can't have seen why, a story tells it now.
	void IntroStory()
	{
		const auto lost_by = [](const std::string &clue) {
			return Engine::retries > 0 && Engine::retry_clues.contains(clue);
		};
		if(lost_by("overrun"))
			AddStory("lost-" + Record.swarm_condition());
		if(lost_by("bear"))
			AddStory("small-bear");
		for(const std::string clue : {"falls", "signs", "one-sign"})
			if(lost_by(clue))
				AddStory("lost-" + clue);
		const std::string id = Record.story();
		if(told_stories.contains(id) || Engine::retries > 0 || Game::HasArg("patch"))
			return;
		if(id == "tillwick-wakes-up")
			Tillwick.Wakeup();
		else if(!story_text.contains(id))
			log("Missing story: " + id);
		else
			AddStory(id);
	}

	std::string CurrentStory() { return stories.empty() ? "" : stories.front(); }
	bool TellingStory() { return !stories.empty(); }
	bool StoryLocked() { return TellingStory() && locked; }
	void UnlockStory() { locked = false; }
	bool StoryShown() { return !Engine::story_layer.Empty() && !Game::HasArg("nohud"); }

	// Stories that were stopped may be told another time.
	void StopStories()
	{
		for(const std::string &each : stories)
			told_stories.erase(each);
		stories.clear();
		telling = {};
		HUD::RemoveStoryBox();
	}

	void ClearToldStories()
	{
		told_stories.clear();
		Tillwick.wakeup = false;
	}

	void StoryForwardPress()
	{
		if(!TellingStory() || telling.no_skip)
			return;
		telling.next = 0;
		telling.hurry = true;
	}

	// Faces.

	static const std::map<std::string, int> portraits{{"none", 0}, {"house-guy-talk-1", 1}, {"house-guy-mad", 2},
		{"house-guy-talk-2", 3}, {"house-guy-frown", 4}, {"house-guy-talk-3", 5}, {"house-guy-talk-4", 6},
		{"house-guy-circle", 7}, {"house-guy-square", 8}, {"house-guy-yuck", 2}, {"house-guy-yum", 3},
		{"granny-note", 9}, {"granny-talk-1", 10}, {"granny-talk-2", 11}, {"granny-talk-3", 12}, {"tillwick-sad", 13},
		{"tillwick-cry", 14}, {"tillwick-scared", 15}, {"tillwick-worried", 16}, {"tillwick-sly", 17},
		{"tillwick-mad", 18}, {"tillwick-talk", 19}, {"tillwick-wait", 20}, {"tillwick-circle", 21},
		{"house-girl-mad", 22}, {"house-girl-worried", 23}, {"house-girl-talk-1", 24}, {"house-girl-talk-2", 25},
		{"house-girl-circle", 26}, {"house-girl-yuck", 22}, {"house-girl-yum", 24}, {"turtle", 27}, {"tot", 28},
		{"drone-army", 29}, {"square-boss", 30}};

	// Moods of Tillwick that have the portrait of another one.
	static const std::map<std::string, std::string> moods{{"tillwick-wake", "tillwick-worried"},
		{"tillwick-angry", "tillwick-mad"}, {"tillwick-zombie", "tillwick-circle"}};

	static void Portrait(const std::string &name)
	{
		if(const auto found = portraits.find(name); found != portraits.end())
			HUD::ShowPortrait(found->second);
	}

	static void RandomPortrait(const std::string &prefix, int count, int ticks)
	{
		if(Engine::step <= telling.next_portrait)
			return;
		Portrait(prefix + std::to_string(Chance::Whole(1, count)));
		telling.next_portrait = Engine::step + ticks;
	}

	// Townsfolk talk without a pause, unless they eat or complain.
	static bool Hasty(const std::string &who)
	{
		return util::in_table(
			who, {"house-guy", "house-guy-circle", "house-guy-square", "house-girl", "house-girl-circle"});
	}

	// One letter of the speaker's: his face moves, and he makes his noise.
	static void Speak(bool voiced)
	{
		const std::string &who = story_face;
		const bool tillwick = who.starts_with("tillwick");
		HUD::DecorateStoryBox(tillwick);
		if(tillwick)
		{
			const std::string mood = who == "tillwick" ? "talking" : who.substr(std::string("tillwick-").size());
			Tillwick.Mood(mood, who == "tillwick" ? 20 : 25);
			Tillwick.Expression();
			Portrait("tillwick-talk");
			Portrait(util::value_or(moods, who, who));
		}
		else if(who == "granny")
		{
			RandomPortrait("granny-talk-", 3, 1);
			Audio::PlayTalkSound("granny", nullptr, 1, 2, 2, 8, 16);
		}
		else if(who == "granny-note")
		{
			Portrait(who);
			Audio::PlayTalkSound("scribble", nullptr, 1, 1, Audio::counts["scribble"], 6, 8);
		}
		else if(who == "granny-page")
		{
			Portrait("granny-talk-2");
			Audio::PlaySound("note");
		}
		else if(who == "house-guy" || who == "house-girl")
			who == "house-guy" ? RandomPortrait("house-guy-talk-", 4, 4) : RandomPortrait("house-girl-talk-", 2, 3);
		else
			Portrait(who);
		if(voiced && !who.starts_with("granny") && !Lists(Record.story_no_voice(), stories.front()))
			Audio::PlaySound("eeet", nullptr, .1, true);
	}

	static void Face(const std::string &who)
	{
		if(who != story_face)
			telling.next_portrait = 0;
		story_face = who;
		HUD::ShowSpeaker(who);
		Speak(false);
	}

	// Telling.

	static void Act(const std::string &action)
	{
		const bool first_run = Game::first_run;
		if(action == "lose")
		{
			irreversible_loss = true;
			telling.ending = true;
		}
		else if(action == "wakeup")
		{
			Camera::zoom_auto = 2;
			ZoomAfterScene(100);
			HUD::visible = telling.ending = true;
		}
		else if(action == "showhud")
			HUD::visible = telling.ending = true;
		else if(action == "hidehud")
			HUD::visible = false;
		else if(action == "manual")
			telling.automatic = false;
		else if(action == "lowpos")
			telling.low = true;
		else if(action == "noskip" || (action == "noskipfirst" && first_run))
			telling.no_skip = true;
		if(action == "noskipfirst")
			Game::first_run = false;
	}

	// Chinese and Japanese letters are as wide as two others.
	static std::size_t Columns(const std::string &line)
	{
		constexpr char32_t FIRST_WIDE = 0x2E80;
		const std::u32string letters = Characters(line);
		return letters.size() + std::ranges::count_if(letters, [](char32_t each) { return each >= FIRST_WIDE; });
	}

	// The box is as wide as the longest line to come. Fingers leave less to see, so letters are larger there.
	static int Panels(const Page &page)
	{
		std::size_t longest = 0;
		for(const std::string &line : util::explode(page.text, "\n"))
			longest = std::max(longest, Columns(line));
		const double width = longest >= 25 ? longest * .75 : std::max<double>(longest, 5);
		return int(std::ceil((width * (Game::mobile ? 1.5 : 1) + 4) / 10));
	}

	static bool IsAfterHim(const Thing &who)
	{
		const drone *flies = dynamic_cast<const drone *>(&who);
		const sheeple *walks = dynamic_cast<const sheeple *>(&who);
		return (flies && flies->attack) || (walks && walks->attack) || who.category == "boss";
	}

	// How far down the view Tillwick stands, or whoever attacks him above. The story box must not hide them.
	static double HowFarDown() // 0: at the upper edge of the view; 1: at the lower one
	{
		constexpr double CLEAR = .6; // in a lower place the box would hide Tillwick himself
		const double top = Engine::visible_world_top_y, height = top - Engine::visible_world_bottom_y;
		double highest = Tillwick.y;
		if(top - highest < CLEAR * height)
			for(const Thing &each : Engine::thinkers)
				if(each.body && IsAfterHim(each))
					highest = std::max(highest, each.body->Centre().y);
		return (top - highest) / height;
	}
	static bool MayBeHidden() { return !Game::mobile && Engine::PlayInputAllowed(); }
	static bool HidesHim() { return MayBeHidden() && HowFarDown() < .5; }

	// The player may walk on while he reads: the box makes room for Tillwick.
	static void StepAside()
	{
		constexpr double UPPER = .45, LOWER = .72;
		if(telling.low || Record.story_on_bottom() || !MayBeHidden())
			return;
		if(const double down = HowFarDown(); down < UPPER || down > LOWER)
			HUD::MoveStoryBox(down < UPPER);
	}

	static bool Low()
	{
		const bool intro = stories.front() == Record.story() && Record.story_intro_top();
		return telling.low || (Record.story_on_bottom() ? !intro : HidesHim());
	}

	static void CarryOutTag(const Page &page)
	{
		static const std::string director = "director-";
		const Page *next = telling.page + 1 < int(telling.pages.size()) ? &telling.pages[telling.page + 1] : nullptr;
		++telling.page;
		if(page.tag.starts_with(director))
			return Act(page.tag.substr(director.size()));
		HUD::ShowStoryBox(!telling.no_skip, Low());
		if(next && next->tag.empty())
			HUD::ResizeStoryBox(Panels(*next));
		Face(page.tag);
	}

	// How long the reader stops at it, in ticks.
	static int Pause(char32_t character)
	{
		switch(character)
		{
			case '.': return 6;
			case ',': return 4;
			case '!': return 8;
			case '?': return 10;
			case ')': return 30;
		}
		return 1;
	}

	static void Type(const Page &page)
	{
		const std::u32string letters = Characters(page.text);
		const char32_t letter = letters[telling.shown++];
		HUD::WriteStory(page.text, telling.shown);
		const bool before_quote = telling.shown < page.length && letters[telling.shown] == '"';
		Speak(letter != '\n' && letter != ' ' && letter != '"');
		telling.next = Engine::step + (Hasty(story_face) ? 0 : before_quote ? 2 : Pause(letter));
	}

	static void NextPage()
	{
		++telling.page;
		telling.shown = 0;
		telling.ending = telling.page >= int(telling.pages.size());
		telling.next = Engine::step + (telling.ending ? AFTER_LAST : BETWEEN_PAGES);
		if(story_face != "tillwick")
			return;
		Portrait("tillwick-wait");
		Tillwick.moods.erase("talking"); // he shuts his mouth
	}

	static void EndStory()
	{
		const std::string id = stories.front();
		if(id == "granny-cottage")
			ZoomAfterScene(100);
		if(id == "tillwick-wakes-up")
			HUD::visible = true;
		stories.erase(stories.begin());
		story_face.clear();
		HUD::ShowPortrait(0);
		HUD::HideStoryBox();
		if(stories.empty())
			return;
		Begin();
		telling.next = Engine::step + BETWEEN_PAGES;
	}

	// The whole page shows at once, but for its last letters.
	static bool Hurry()
	{
		if(!std::exchange(telling.hurry, false) || telling.page >= int(telling.pages.size()))
			return false;
		const Page &page = telling.pages[telling.page];
		telling.shown = std::max(telling.shown, page.length - 2);
		return page.tag.empty();
	}

	void StoryStep()
	{
		if(stories.empty() || Tillwick.respawn) // he hears it when he stands
			return;
		const std::string id = stories.front();
		if(id == "granny-cottage" || id == "granny-kidnap")
			Tillwick.MoveToGranny(id == "granny-kidnap");
		if(id == "granny-kidnap" && story_face == "drone-army")
			Sheeple::CircleBossKidnap(Sheeple::granny_story_info);
		StepAside();
		if(Engine::step <= telling.next)
			return;
		next_random_story = Engine::step + BETWEEN_RANDOM;

		const bool hurried = Hurry();
		const Page *page = telling.page < int(telling.pages.size()) ? &telling.pages[telling.page] : nullptr;
		if(telling.ending)
			EndStory();
		else if(page && !page->tag.empty())
			CarryOutTag(*page);
		else if(page && telling.shown < page->length)
			Type(*page);
		else if(telling.automatic || hurried)
			NextPage();
		if(!Tillwick.alive)
			telling.ending = true;
	}
}
