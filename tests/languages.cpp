/*
 * Checks each translation twice: its files against the English ones, and what the menus, the story
 * box and the comic book draw in that language. For the files, Outline reduces a text to a map of
 * names and shapes, so that wording may differ while structure may not. For the screens, each text
 * becomes a Mark in window pixels, which lets texts and boards from different layers be compared.
 * Pick changes the language of the whole program, so the tests that call it go back to English at
 * their end. Spoken calls StartProgram, hence the tests ask it for the languages before they touch
 * anything else.
 */
#include "harness.h"

#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/director.h"
#include "engine/director/story.h"
#include "engine/game.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "menus/comic.h"
#include "menus/languages.h"
#include "menus/shack.h"
#include "platform/files.h"
#include "platform/text.h"

#include <set>

// All languages that have a file, English first.
static std::vector<std::string> Spoken()
{
	StartProgram();
	// The English words are in Template.txt, so English is entered by hand and that file is
	// skipped below. Of the others, the name without its last four characters is the language:
	// "French.txt" gives "French".
	std::vector<std::string> names{"English"};
	for(const std::string &file : Files::List("lang"))
		if(file.ends_with(".txt") && file != "Template.txt")
			names.push_back(file.substr(0, file.size() - 4));
	return names;
}

// The words of the program are in lang, all other kinds in lang/comics. "Words" in English gives
// "lang/Template.txt", "Story" in English gives "lang/comics/Story - English.txt".
static std::string File(const std::string &kind, const std::string &language)
{
	if(kind == "Words")
		return "lang/" + (language == "English" ? "Template" : language) + ".txt";
	return "lang/comics/" + kind + " - " + language + ".txt";
}

// What a file contains: for each story, page or word, the order of its pages and speakers.
static std::map<std::string, std::string> Outline(const std::string &kind, const std::string &language)
{
	std::map<std::string, std::string> outline;
	// Points to the entry that the current STORY or PAGE line has opened. A std::map doesn't move
	// its values when others are added, so the pointer stays valid. While it is null, lines are
	// read as name=value.
	std::string *part = nullptr;
	const auto lines = Files::ReadLines(File(kind, language));
	// A missing file fails the test here, but then counts as empty, so the other languages are
	// still compared.
	EXPECT_TRUE(lines) << File(kind, language) << " is missing";
	for(const std::string &line : lines.value_or(std::vector<std::string>()))
	{
		const std::vector<std::string> fields = util::explode(line, ",");
		if(line.starts_with("---") || line.starts_with("#"))
			continue;
		// In a story, "[a]", "one", "two" becomes "[a]words": only the first line after a speaker
		// finds "]" at the end, so a translation may need more or fewer lines. On a page each line
		// counts: "TITLE,x", an empty line and "y" become "title nothing words". Outside of both,
		// "A=" is "nothing" and "A=b" is "word".
		if(fields.size() == 2 && (fields[0] == "STORY" || fields[0] == "PAGE"))
			part = &outline[fields[1]];
		else if(part && kind == "Story")
			*part += line.starts_with("[") ? line : part->ends_with("]") ? "words" : "";
		else if(part)
			*part += fields.size() == 2 && fields[0] == "TITLE" ? "title" : line.empty() ? " nothing" : " words";
		else if(const std::size_t sign = line.find('='); sign != line.npos)
			outline[line.substr(0, sign)] = sign + 1 < line.size() ? "word" : "nothing";
	}
	return outline;
}

// When an English text changes, this tells which translations have to follow.
TEST(Languages, SayWhatEnglishSays)
{
	// Words that are built from others, used only in English, or left in English by most languages.
	static const std::set<std::string> optional{"VASK", "KA", "TILLWICK", "TILL", "WICK", "T2", "DUSKMARROW", "ANDROID",
		"HELP", "Level", "Comic", "Page", "FAKE A BUG", "SUBMIT LOGS", "CLEAR LOGS"};
	// Settings for how a language is drawn. A translation may have them although English doesn't.
	static const std::set<std::string> looks{"FONT_FILE", "FONT_YOFF", "FONT_SCALE", "HUD_OFFSET", "KEEP_CASE",
		"REVERSE_WORD", "TEXTBOX_PER_LETTER", "NEGATIVE_LETTER_SPACING", "WORDS_AS_IMAGES", "ONE_LINE_SPLASH"};
	const std::vector<std::string> languages = Spoken();
	for(const std::string kind : {"Words", "Levels", "Comic", "Story"})
	{
		const auto english = Outline(kind, "English");
		for(const std::string &language : languages)
		{
			const auto own = Outline(kind, language);
			// The first loop finds what a translation lacks or orders differently, the second what
			// it has beyond English. An entry that is empty in English must be empty in the
			// translation too.
			for(const auto &[name, order] : english)
				if(const auto found = own.find(name); found != own.end())
					EXPECT_EQ(found->second, order) << File(kind, language) << ": " << name;
				else
					EXPECT_TRUE(optional.contains(name)) << File(kind, language) << " lacks " << name;
			for(const auto &[name, order] : own)
				EXPECT_TRUE(english.contains(name) || looks.contains(name))
					<< File(kind, language) << ": English has no " << name << " any more";
		}
	}
}

static void Pick(const std::string &language)
{
	Languages.PickLanguage(language);
	// A failed ASSERT leaves this function but not the test that called it, which goes on in
	// whatever language is set.
	ASSERT_EQ(Game::language, language);
}

// The characters that neither a font nor one of the spare fonts contains.
static std::set<char32_t> Missing(const FontRef &font, const std::string &words)
{
	std::set<char32_t> missing;
	// The words are taken apart into whole characters, not bytes, since most of these letters need
	// several bytes in UTF-8. Spaces and control characters are never drawn from a font and don't
	// count.
	for(const char32_t letter : Characters(words))
		if(letter > ' ' && !font->Has(letter)
			&& std::ranges::none_of(spare_fonts, [&](const FontRef &spare) { return spare->Has(letter); }))
			missing.insert(letter);
	return missing;
}

TEST(Languages, HaveAllTheirLetters)
{
	for(const std::string &language : Spoken())
	{
		Pick(language);
		// One set for all four kinds of file, so a letter that is missing in a hundred lines is
		// reported once for its language.
		std::set<char32_t> missing;
		for(const std::string kind : {"Words", "Levels", "Comic", "Story"})
			for(const std::string &line : Files::ReadLines(File(kind, language)).value_or(std::vector<std::string>()))
				if(!line.starts_with("---"))
					missing.merge(Missing(Resources::fonts["amiga"], line));
		for(const char32_t letter : missing)
			ADD_FAILURE() << language << ": no font has the letter U+" << std::hex << unsigned(letter);
	}
	Pick("English");
}

// A text and its place in the window, in pixels.
struct Mark
{
	std::string words;
	Rect place;
};

static Rect InWindow(const Layer &layer, const Prop &prop, const Rect &part)
{
	// Either conversion may swap left with right or bottom with top. Corners at 100,300 and
	// 180,260 still give a rectangle from 100 to 180 and from 260 to 300, which the comparisons in
	// LookAt depend on.
	const Vec a = layer.ToWindow(prop.ToWorld({part.left, part.bottom}));
	const Vec b = layer.ToWindow(prop.ToWorld({part.right, part.top}));
	return {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)};
}

static Mark Written(const Layer &layer, const Text &text)
{
	// Starts inside out, so that the first line with any width sets all four sides. Lines from -40
	// to 40 and from -30 to 30 give -40 to 40; empty lines don't count.
	Rect ink{1e9, 1e9, -1e9, -1e9};
	for(const Text::Line &line : text.Written())
		if(line.width > 0)
			ink = {std::min(ink.left, line.left), std::min(ink.bottom, line.foot),
				std::max(ink.right, line.left + line.width), std::max(ink.top, line.foot + text.Height())};
	return {text.words, InWindow(layer, text, ink)};
}

// Complains about texts that are cut off by the window, wider than their button or panel, on top of other texts, or
// lacking letters because they were written before the language changed.
static void LookAt(const std::string &screen, const std::vector<Layer *> &layers)
{
	// Kept between calls, because the same screen is looked at many times, for instance after each
	// level. The same complaint about the same words is made once per language and screen.
	static std::set<std::string> told;
	const auto complain = [&](const Mark &mark, const std::string &what) {
		if(told.insert(Game::language + screen + mark.words + what).second)
			ADD_FAILURE() << Game::language << ", " << screen << ": \"" << mark.words << "\" " << what;
	};
	const Rect window{0, 0, double(Game::screenWidth), double(Game::screenHeight)};
	std::vector<Mark> marks;
	std::vector<Rect> boards;
	for(const Layer *layer : layers)
		layer->ForAll([&](const Prop &prop) {
			if(!prop.WorldVisible() || prop.WorldColour().a <= 0)
				return;
			if(const Text *text = dynamic_cast<const Text *>(&prop); text && !text->words.empty())
			{
				// The mark is added before its letters are checked, since the complaint takes its
				// words from the end of the list.
				marks.push_back(Written(*layer, *text));
				if(!Missing(text->font, text->words).empty())
					complain(marks.back(), "lacks letters");
			}
			else if(prop.deck
				&& util::in_table(prop.deck, {Resources::buttons["background"], Resources::backs["menu-middle-brown"]}))
				boards.push_back(InWindow(*layer, prop, prop.Bounds()));
		});
	for(std::size_t i = 0; i < marks.size(); ++i)
	{
		const Rect &place = marks[i].place;
		if(place.Empty())
			continue;
		// The length is in bytes: "12" may leave the window, "123" may not.
		const bool number = marks[i].words.size() < 3; // numbers stand on the map, which continues outside the window
		if(!number
			&& (place.left < window.left || place.right > window.right || place.bottom < window.bottom
				|| place.top > window.top))
			complain(marks[i], "is cut off");
		// A text belongs to the board that its centre lies on, and only its width is compared with
		// it.
		for(const Rect &board : boards)
			if(board.Holds(place.Centre()) && (place.left < board.left || place.right > board.right))
				complain(marks[i], "is wider than what it stands on");
		// Each pair is compared once. Two texts with the same words may overlap, so a text that is
		// drawn twice in one place is no fault.
		for(std::size_t j = 0; j < i; ++j)
			if(marks[i].words != marks[j].words && place.Meets(marks[j].place))
				complain(marks[i], "lies on \"" + marks[j].words + "\"");
	}
}

static void LookAtMenus(const std::string &screen)
{
	std::vector<Layer *> layers;
	Menus::GetRenderTables(layers);
	LookAt(screen, layers);
}

static void Open(Play &game, const std::string &screen)
{
	// Show can refuse, so it is asked again until it succeeds or the limit is reached. The first
	// half of the condition accepts a screen that is open already without showing it anew.
	ASSERT_TRUE(game.Until([&] { return (Menus::active && Menus::current == screen) || Menus::Show(screen); }, 60))
		<< screen;
	game.Ticks(30);
	LookAtMenus(screen);
}

TEST(Languages, FitTheMenus)
{
	constexpr int SCROLLED = 120; // ticks until the level map has come to rest
	for(const std::string &language : Spoken())
	{
		// A new game for each language, so nothing that was written in the previous one is still
		// on the screen.
		Play game(2);
		game.Ticks(5);
		Engine::Pause();
		Pick(language);
		for(const char *screen :
			{"main", "settings", "languages", "info", "about", "tunes", "pages", "chalk", "cutframe"})
			Open(game, screen);
		// The levels are passed one after the other, so the shack and the map are seen at each
		// state of progress and not just when all is open.
		for(int level = 1; level <= Campaign::LastLevel(); ++level)
		{
			Campaign::LevelPassed(level);
			Shack.SetLevel(level);
			Open(game, "shack");
			Open(game, "levels");
			// Presses once less than the number of the level: not at all for level 1, twice for
			// level 3.
			for(int i = 1; i < level; ++i)
				game.Press("right");
			game.Ticks(SCROLLED);
			LookAtMenus("levels");
		}
	}
	Pick("English");
}

// Stories fit into their box, beside the face of the speaker, and all have the same letter size.
TEST(Languages, FitTheStoryBox)
{
	constexpr int LONG = 200; // more ticks than the next letter takes
	constexpr double LETTERS = .22;
	Play game("field");
	game.Ticks(1);
	for(const std::string &language : Spoken())
	{
		Pick(language);
		// Only the names of the stories are needed here, not their outlines.
		for(const auto &[story, order] : Outline("Story", language))
		{
			// Each language tells the same stories, so what was told before has to be forgotten
			// first.
			Director::ClearToldStories();
			ASSERT_TRUE(Director::AddStory(story)) << story;
			while(Director::CurrentStory() == story)
			{
				// Moves the clock on without playing those ticks, so the next letter is due at
				// once and the stories are quickly read. The loop ends when another story, or
				// none, is current.
				Engine::step += LONG;
				Director::StoryForwardPress();
				Director::StoryStep();
				// The room for the words. A panel widens it, and a face then moves its left side
				// to the right edge of the face: a panel from 100 to 900 with a face that ends at
				// 220 leaves 220 to 900. The panel has to come before the face, or it would move
				// the left side back to 100.
				Rect box{1e9, 0, 0, 0};
				std::vector<Mark> marks;
				Engine::story_layer.ForAll([&](const Prop &prop) {
					constexpr int PANEL = 0, WORDS = 3, FACE = 4;
					const Rect place = InWindow(Engine::story_layer, prop, prop.clip.value_or(prop.Bounds()));
					if(const Text *text = dynamic_cast<const Text *>(&prop))
					{
						if(prop.priority != WORDS || text->words.size() < 2)
							return;
						marks.push_back(Written(Engine::story_layer, *text));
						EXPECT_EQ(prop.scale.x, LETTERS) << language << ", " << story << ": " << text->words;
						EXPECT_TRUE(Missing(text->font, text->words).empty()) << language << " lacks letters";
					}
					else if(prop.priority == PANEL || prop.priority == FACE)
						box = prop.priority == FACE
							? Rect{place.right, 0, box.right, 0}
							: Rect{std::min(box.left, place.left), 0, std::max(box.right, place.right), 0};
				});
				for(const Mark &mark : marks)
					if(mark.place.left < box.left || mark.place.right > box.right)
						ADD_FAILURE() << language << ", " << story << ": \"" << mark.words << "\" leaves its box";
			}
		}
	}
	Pick("English");
}

// The page with the longest line, which decides whether all pages fit.
static int WidestPage(const std::string &language)
{
	// Counts characters instead of bytes, and each printed line by itself, since one line of the
	// file can contain several. Of equally long lines the first one decides.
	std::size_t longest = 0;
	std::string widest, page;
	for(const std::string &line : Files::ReadLines(File("Comic", language)).value_or(std::vector<std::string>()))
		if(line.starts_with("PAGE,"))
			page = line.substr(5);
		else if(!line.starts_with("---"))
			for(const std::string &part : util::explode(util::friendly_string(line), "\n"))
				if(const std::size_t length = Characters(part).size(); length > longest)
				{
					longest = length;
					widest = page;
				}
	// Comic.page counts from 1, so the first entry of the list is page 1.
	return int(std::ranges::find(comic_book::pages, widest, &comic_book::Plan::key) - comic_book::pages.begin()) + 1;
}

// The texts fit under their panels, both while reading and when the player looks at a panel again.
TEST(Languages, FitTheComicBook)
{
	for(const std::string &language : Spoken())
	{
		Play game(2);
		game.Ticks(5);
		Engine::Pause();
		Pick(language);
		Comic.page = WidestPage(language);
		const std::string name = "page " + std::to_string(Comic.page);
		Open(game, "comic");
		// One step of reading: it turns the page on, looks at the texts whenever the comic stands
		// still, and tells whether all panels are done. Until repeats it.
		const auto read = [&] {
			game.Press("space");
			if(Comic.Standing())
				LookAtMenus(name);
			return Comic.AllDone();
		};
		ASSERT_TRUE(game.Until(read, 3000)) << name;
		// Once all is read, the right key goes from panel to panel, and each stop is looked at as
		// well.
		for(std::size_t panel = 0; panel < comic_book::pages[std::size_t(Comic.page - 1)].panels.size(); ++panel)
		{
			game.Press("right");
			game.Ticks(20);
			LookAtMenus(name);
		}
	}
	Pick("English");
}
