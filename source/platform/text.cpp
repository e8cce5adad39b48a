/*
 * Breaks a text into lines that fit its box and places each letter, with spare fonts and
 * right-to-left writing taken into account. Written converts the box to size 1 and hands it to
 * Writer, whose Paragraph measures word by word and whose Write puts each finished line into the
 * order in which it is seen. Written then scales the lines, aligns them and keeps them until
 * something they depend on changes.
 */
#include "platform/text.h"

#include <fribidi.h>

#include <algorithm>

namespace {
	// Longer words are treated as several of this length.
	constexpr std::size_t LONGEST_WORD = 64;

	bool IsSpace(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }

	// Chinese and Japanese have no spaces: a line may end after any character.
	bool StandsAlone(char32_t c)
	{
		return (c >= 0x3001 && c <= 0x9FFF) || (c >= 0xF900 && c <= 0xFAFF) || c >= 0x20000;
	}

	// Divides a text into lines and places their letters, all at size 1.
	class Writer
	{
	public:
		struct Line
		{
			std::vector<Text::Letter> letters;
			double width = 0;
		};
		std::vector<Line> lines;

		// Does all the work at once, as `text` and `font` are only references; afterwards only
		// `lines` is needed. The loop runs once more after a final line break, so "a\n" gives two
		// lines, the second empty.
		Writer(const std::u32string &text, const FontRef &font, double width) : text(text), font(font), room(width)
		{
			std::size_t from = 0;
			do
			{
				const std::size_t end = std::min(text.find(U'\n', from), text.size());
				Paragraph(from, end);
				from = end + 1;
			}
			while(from <= text.size());
		}

	private:
		// Characters that share a font and a reading direction.
		struct Piece
		{
			FontRef font;
			Font::Run run;
			std::size_t first;
			int level;
		};

		const FontRef &FontFor(char32_t character) const
		{
			if(!font->Has(character))
				for(const FontRef &spare : spare_fonts)
					if(spare && spare->Has(character))
						return spare;
			return font;
		}

		// Finds out how deeply each character is nested in changes of direction. Odd levels are read from right to
		// left.
		void FindLevels(std::size_t from, std::size_t end)
		{
			start = from;
			levels.assign(end - from, 0);
			const auto characters = reinterpret_cast<const FriBidiChar *>(text.data() + from);
			const auto length = FriBidiStrIndex(end - from);
			// The right-to-left scripts begin at 0x590 with Hebrew. Text wholly below that stays
			// at level 0 and needs no work by FriBidi.
			if(std::all_of(characters, characters + length, [](FriBidiChar c) { return c < 0x590; }))
				return;
			std::vector<FriBidiCharType> types(length);
			std::vector<FriBidiBracketType> brackets(length);
			fribidi_get_bidi_types(characters, length, types.data());
			fribidi_get_bracket_types(characters, length, types.data(), brackets.data());
			FriBidiParType direction = FRIBIDI_PAR_ON;
			if(!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, levels.data()))
				levels.assign(end - from, 0);
		}

		std::vector<Piece> Shape(std::size_t from, std::size_t end) const
		{
			std::vector<Piece> pieces;
			while(from < end)
			{
				const FontRef &face = FontFor(text[from]);
				const int level = levels[from - start];
				std::size_t to = from + 1;
				// A space doesn't end a piece, even if another font would supply it. So a phrase
				// is shaped as a whole, and only a new level or font divides it.
				while(to < end && levels[to - start] == level && (IsSpace(text[to]) || FontFor(text[to]) == face))
					++to;
				pieces.push_back(
					{face, face->Shape(std::u32string_view(text).substr(from, to - from), level % 2), from, level});
				from = to;
			}
			return pieces;
		}

		double Width(std::size_t from, std::size_t end) const
		{
			double width = 0;
			for(const Piece &piece : Shape(from, end))
				width += piece.run.width;
			return width;
		}

		std::size_t WithoutSpaces(std::size_t from, std::size_t end) const
		{
			while(end > from && IsSpace(text[end - 1]))
				--end;
			return end;
		}

		// A word includes the spaces behind it: in "ab  cd" the first ends at 4. Spaces at the
		// start are a word of their own. The result is at least from + 1, so Paragraph moves on.
		std::size_t WordEnd(std::size_t from, std::size_t end) const
		{
			std::size_t to = from + 1;
			while(to < end && to - from < LONGEST_WORD && !StandsAlone(text[to - 1]) && !StandsAlone(text[to])
				&& (IsSpace(text[to]) || !IsSpace(text[to - 1])))
				++to;
			return to;
		}

		void Paragraph(std::size_t from, std::size_t end)
		{
			// Done for the whole paragraph before it is divided, since the direction of a
			// character can depend on others that end up in another line.
			FindLevels(from, end);
			std::size_t line = from, at = from;
			double width = 0; // of the line so far
			while(room > 0 && at < end)
			{
				const std::size_t next = WordEnd(at, end);
				// The spaces at the end of a word may stick out, as Write leaves them off, but
				// they count once another word follows.
				if(width + Width(at, WithoutSpaces(at, next)) <= room)
				{
					width += Width(at, next);
					at = next;
				}
				else if(at > line)
				{
					Write(line, at);
					line = at;
					width = 0;
				}
				else // the word is too long: takes as much of it as fits
				{
					// Takes one character even if it doesn't fit, or a box narrower than a letter
					// would never let the loop end.
					at = line + 1;
					while(at < next && Width(line, at + 1) <= room)
						++at;
					Write(line, at);
					line = at;
				}
			}
			// An empty paragraph still makes a line, so blank lines keep their height.
			if(line < end || line == from)
				Write(line, end);
		}

		// Puts the pieces of a line side by side in the order in which they are seen, which isn't always that of
		// reading.
		void Write(std::size_t from, std::size_t end)
		{
			std::vector<Piece> pieces = Shape(from, WithoutSpaces(from, end));
			int deepest = 0;
			for(const Piece &piece : pieces)
				deepest = std::max(deepest, piece.level);
			// From the deepest level up, reverses each row of pieces at that level or deeper.
			// Pieces A B C D E with levels 0 1 2 1 0 first turn C alone, then B C D, and are seen
			// as A D C B E.
			for(int level = deepest; level > 0; --level)
				for(auto first = pieces.begin(); first != pieces.end();)
				{
					const auto is_deep = [&](const Piece &piece) { return piece.level >= level; };
					first = std::find_if(first, pieces.end(), is_deep);
					const auto last = std::find_if_not(first, pieces.end(), is_deep);
					std::reverse(first, last);
					first = last;
				}

			Line line;
			for(const Piece &piece : pieces)
			{
				for(const Font::Letter &letter : piece.run.letters)
					line.letters.push_back({piece.font, letter.glyph, letter.at + Vec(line.width, 0),
						int(piece.first + letter.character)});
				line.width += piece.run.width;
			}
			lines.push_back(std::move(line));
		}

		const std::u32string &text;
		const FontRef &font;
		double room;
		std::size_t start = 0;
		std::vector<FriBidiLevel> levels;
	};

	// How much of the free space is in front of the text.
	double Share(Align align) { return align == Align::left ? 0 : align == Align::centre ? .5 : 1; }
}

Text::Text(std::string words, FontRef font, double size, Rect box, Align across, Align up)
	: words(std::move(words)),
	  font(std::move(font)),
	  size(size),
	  box(box),
	  across(across),
	  up(up)
{
	solid = false;
}

// A point is 1/72 inch, so 12 points at a dpi of 96 give a height of 16.
double Text::Height() const { return font && !font->by_points ? size : size * dpi / 72; }

int Text::Length() const { return int(Characters(words).size()); }

const std::vector<Text::Line> &Text::Written() const
{
	const double height = Height();
	// Holds everything the lines depend on, so an unchanged text isn't shaped again. The number of
	// spare fonts is part of it because a new one may supply characters that were missing. It is
	// stored before the early return, so an empty result is kept too.
	Plan wanted{words, font, height, spacing, box, across, up, spare_fonts.size()};
	if(wanted == plan)
		return lines;
	plan = std::move(wanted);
	lines.clear();
	if(!font || words.empty() || height <= 0)
		return lines;

	Writer writer(Characters(words), font, box.Width() / height);
	// Spacing lies only between lines: three lines of 24 with a spacing of 2 make 3 * 26 - 2 = 76.
	const double step = font->line * height + spacing, whole = step * double(writer.lines.size()) - spacing;
	double middle = box.top - (box.Height() - whole) * Share(up) - font->line * height / 2;
	for(Writer::Line &from : writer.lines)
	{
		Line line{0, from.width * height, middle - font->capital * height / 2, std::move(from.letters)};
		line.left = box.left + (box.Width() - line.width) * Share(across);
		for(Letter &letter : line.letters)
			letter.at = letter.at * height;
		lines.push_back(std::move(line));
		middle -= step;
	}
	return lines;
}
