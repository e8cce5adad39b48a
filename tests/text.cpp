/*
 * Lays out short texts with real fonts and checks where the letters land, down to the decoding of
 * UTF-8 beneath them. Written works the lines out from the current fields, so a test can change a
 * field and ask again. Tests that replace the global spare_fonts put the old list back.
 */
#include "harness.h"

#include "platform/text.h"

// Some characters only exist in the spare font, so two fonts are tested together.
struct Texts : testing::Test
{
	const std::string folder = GAME_FOLDER "/fonts/";
	const FontRef font = LoadFont(folder + "NotoSans-Regular.ttf"), chinese = LoadFont(folder + "NotoSansSC-some.otf");
	const Rect box{0, 0, 100, 100};

	std::vector<int> Order(const Text::Line &line)
	{
		std::vector<int> characters;
		for(const Text::Letter &letter : line.letters)
			characters.push_back(letter.character);
		return characters;
	}
};

TEST_F(Texts, LinesBreakAtWordsAndStandWhereTold)
{
	struct
	{
		const char *words;
		// Given as an index into the text, or -1 for an empty line. Spaces at a break are counted
		// but start no line: "wide words " is 11 characters, so the next line starts at 11. A word
		// too wide for the box is cut.
		std::vector<int> firsts; // the first character of each line
	} const cases[] = {
		{"", {}},
		{"one", {0}},
		{"one\ntwo", {0, 4}},
		{"one\n\ntwo", {0, -1, 5}},
		{"wide words break here", {0, 11}},
		{"a  lot of   spaces   between", {0, 12, 21}},
		{"incomprehensibilities", {0, 10}},
	};
	for(const auto &each : cases)
	{
		const Text text(each.words, font, 32, box);
		std::vector<int> firsts;
		for(const Text::Line &line : text.Written())
		{
			firsts.push_back(line.letters.empty() ? -1 : line.letters.front().character);
			EXPECT_LE(line.width, 100) << each.words;
			EXPECT_NEAR(line.left + line.width / 2, 50, 1e-9) << each.words;
		}
		EXPECT_EQ(firsts, each.firsts) << each.words;
	}
	Text text("word", font, 32, box, Align::right, Align::top);
	const Text::Line above = text.Written().front();
	EXPECT_NEAR(above.left + above.width, 100, 1e-9);
	text.up = Align::bottom;
	EXPECT_LT(text.Written().front().foot, above.foot - 70);
	text.words = "AVAVAV";
	const double kerned = text.Written().front().width;
	text.words = "A V A V A V";
	const double apart = text.Written().front().width;
	text.words = "     ";
	text.box = {};
	// Spaces keep the letters from being kerned. Without its five spaces, at 16 units to the em
	// for 32 points, the second text must still be wider by more than 2.
	EXPECT_LT(kerned, apart - 5 * font->Shape(U" ", false).width * 16 - 2) << "A and V lean together";
}

TEST_F(Texts, HebrewIsReadFromTheRight)
{
	const std::vector<FontRef> kept = std::exchange(spare_fonts, {font});
	const Text text("ab \xD7\x90\xD7\x91 12 \xD7\x92", font, 10, {});
	// The Hebrew part runs from right to left, but the digits within it, characters 6 and 7, keep
	// their order.
	EXPECT_EQ(Order(text.Written().front()), (std::vector<int>{0, 1, 2, 9, 8, 6, 7, 5, 4, 3}));
	spare_fonts = kept;
}

TEST_F(Texts, AnotherFontLendsWhatIsMissing)
{
	const std::vector<FontRef> kept = std::exchange(spare_fonts, {chinese});
	const std::u32string some = U"a\u5F85";
	ASSERT_TRUE(chinese->Has(some[1]));
	const Text text("a\xE5\xBE\x85", font, 10, {});
	const std::vector<Text::Letter> &letters = text.Written().front().letters;
	ASSERT_EQ(letters.size(), 2u);
	EXPECT_EQ(letters[0].font, font);
	EXPECT_EQ(letters[1].font, chinese);
	spare_fonts = kept;
}

TEST_F(Texts, MalformedCharactersAreReplaced)
{
	struct
	{
		// Bad bytes give U+FFFD, and good characters after them survive. C0 can't start a
		// character, so C0 AF gives two, while the encoded surrogate ED A0 80 gives one.
		std::string bytes;
		std::u32string characters;
	} const cases[] = {
		{"\xC3\xA9t\xC3\xA9", U"\u00E9t\u00E9"},
		{"\xF0\x9F\x8D\x8E", U"\U0001F34E"},
		{"a\xFFz", U"a\uFFFDz"},
		{"a\xC3", U"a\uFFFD"},
		{"\xC0\xAF", U"\uFFFD\uFFFD"},
		{"\xED\xA0\x80z", U"\uFFFDz"},
		{"\xE4\xB8z", U"\uFFFDz"},
	};
	for(const auto &each : cases)
		EXPECT_EQ(Characters(each.bytes), each.characters) << each.bytes;
}

// The size of a text is in points. Without a resolution, letters are half as many units high.
TEST_F(Texts, Sizes)
{
	Text text("x", font, 60, {});
	EXPECT_EQ(text.Height(), 30);
	// A point is 1/72 inch, so at 72 dots an inch 60 points are 60 units.
	text.dpi = 72;
	EXPECT_EQ(text.Height(), 60);
}
