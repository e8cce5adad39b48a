/*
 * Turns text into placed glyphs and the textures to draw them with. Characters decodes UTF-8, a
 * font's Shape picks glyphs and puts them side by side, and Draw returns the picture of one glyph.
 * Outlines shapes with HarfBuzz and renders with FreeType when a glyph is first drawn at a size,
 * while Boxes cuts up one finished picture when it is made.
 */
#include "platform/font.h"

#include "platform/files.h"
#include "platform/pages.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ft.h>
#include <hb-ot.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <unordered_map>

std::vector<FontRef> spare_fonts;

namespace {
	constexpr char32_t REPLACEMENT = 0xFFFD;
	constexpr std::size_t LARGEST_FILE = 64 << 20;

	// Larger letters are drawn at this size and scaled up.
	constexpr double LARGEST_GLYPH = 200;

	constexpr int PAGE = 512;
	Pages pages(PAGE, true);

	// Made at the first call and never freed, so fonts that live until the program ends can still
	// close their faces.
	FT_Library Library()
	{
		static FT_Library library = [] {
			FT_Library made = nullptr;
			FT_Init_FreeType(&made);
			return made;
		}();
		return library;
	}

	class Outlines : public Font
	{
	public:
		// FreeType reads from `data` without copying it, so the bytes must live as long as the
		// face. A return before the shaper is made leaves it null, and Works reports that.
		explicit Outlines(std::string file) : data(std::move(file))
		{
			if(FT_New_Memory_Face(
				   Library(), reinterpret_cast<const FT_Byte *>(data.data()), FT_Long(data.size()), 0, &face))
				face = nullptr;
			if(!face || !FT_IS_SCALABLE(face) || face->units_per_EM <= 0)
				return;
			// The shaper keeps its own reference to `shapes`, which in turn holds the face, so the
			// local one can go at once.
			hb_face_t *shapes = hb_ft_face_create_referenced(face);
			shaper = hb_font_create(shapes);
			hb_face_destroy(shapes);
			// HarfBuzz now reads metrics from the font's own tables, so the sizes that Draw sets
			// on the face don't disturb Shape.
			hb_ot_font_set_funcs(shaper);
			unit = 1. / face->units_per_EM;
			// Positions come in font units, and `unit` makes them fractions of the text size: with
			// 1000 units per em, an advance of 600 becomes .6.
			hb_font_set_scale(shaper, face->units_per_EM, face->units_per_EM);
			line = std::clamp(face->height * unit, .5, 3.);
			hb_position_t height = 0;
			if(hb_ot_metrics_get_position(shaper, HB_OT_METRICS_TAG_CAP_HEIGHT, &height))
				capital = std::clamp(height * unit, .3, 1.5);
		}
		~Outlines() override
		{
			hb_font_destroy(shaper);
			if(face)
				FT_Done_Face(face);
		}
		bool Works() const { return shaper; }

		bool Has(char32_t character) const override
		{
			hb_codepoint_t glyph;
			return hb_font_get_nominal_glyph(shaper, character, &glyph);
		}

		Run Shape(std::u32string_view characters, bool right_to_left) const override
		{
			hb_buffer_t *buffer = hb_buffer_create();
			hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t *>(characters.data()),
				int(characters.size()), 0, int(characters.size()));
			// Must be set before the guess, which fills in only what is still unset, here script
			// and language.
			hb_buffer_set_direction(buffer, right_to_left ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
			hb_buffer_guess_segment_properties(buffer);
			hb_shape(shaper, buffer, nullptr, 0);

			Run run;
			unsigned count = 0;
			const hb_glyph_info_t *info = hb_buffer_get_glyph_infos(buffer, &count);
			const hb_glyph_position_t *place = hb_buffer_get_glyph_positions(buffer, &count);
			for(unsigned i = 0; i < count; ++i)
			{
				// Offsets shift this glyph alone; only the advance moves the pen. The cluster is
				// the index of the first character behind a glyph, so a ligature of "fi" has the
				// index of the "f".
				const Vec at{run.width + place[i].x_offset * unit, place[i].y_offset * unit};
				run.letters.push_back({info[i].codepoint, at, info[i].cluster});
				run.width += place[i].x_advance * unit;
			}
			hb_buffer_destroy(buffer);
			return run;
		}

		const Glyph &Draw(unsigned glyph, double pixels) override
		{
			// FreeType counts in 64ths of a pixel: 12.5 pixels become 800. The key has the glyph
			// in its upper 32 bits and this size in the lower.
			const int size = int(std::clamp(pixels, 1., LARGEST_GLYPH) * 64);
			// The empty entry is stored before rendering, so blank or failing glyphs aren't tried
			// again. References into this map survive later insertions.
			const auto [place, is_new] = drawn.try_emplace(std::uint64_t(glyph) << 32 | unsigned(size));
			Glyph &found = place->second;
			if(!is_new)
				return found;
			// At 72 dots per inch a point is a pixel.
			FT_Set_Char_Size(face, 0, size, 72, 72);
			const FT_GlyphSlot slot = face->glyph;
			// The measures are known after loading, so an oversized glyph is turned away before
			// its bitmap is rendered.
			if(FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)
				|| std::max(slot->metrics.width, slot->metrics.height) > PAGE * 64
				|| FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL))
				return found;
			const FT_Bitmap &bitmap = slot->bitmap;
			const int wide = int(bitmap.width), high = int(bitmap.rows);
			if(bitmap.pixel_mode != FT_PIXEL_MODE_GRAY || !wide || !high || wide >= PAGE || high >= PAGE)
				return found;
			// The transparent border gives rotated letters smooth edges.
			Image picture(wide + 2, high + 2);
			// Coverage goes into all four channels, which makes white with premultiplied alpha.
			// Rows are `pitch` bytes apart, which can be more than the width.
			for(int y = 0; y < high; ++y)
				for(int x = 0; x < wide; ++x)
					std::fill_n(&picture.pixels[(std::size_t(y + 1) * picture.width + x + 1) * 4], 4,
						bitmap.buffer[y * bitmap.pitch + x]);
			const Pages::Place there = pages.Add(picture);
			// One pixel as a fraction of the text size: 64 / 800 = .08. With `bitmap_left` 1 and 7
			// pixels of width, the border makes it 9 wide from 0, so the place reaches from 0 to
			// .72.
			const double pixel = 64. / size;
			const int left = slot->bitmap_left - 1, top = slot->bitmap_top + 1;
			found = {there.texture, there.part,
				{left * pixel, (top - picture.height) * pixel, (left + picture.width) * pixel, top * pixel}};
			return found;
		}

	private:
		std::string data;
		FT_Face face = nullptr;
		hb_font_t *shaper = nullptr;
		double unit = 1;
		std::unordered_map<std::uint64_t, Glyph> drawn;
	};

	class Boxes : public Font
	{
	public:
		Boxes(const TextureRef &texture, std::u32string characters) : characters(std::move(characters))
		{
			line = capital = 1;
			by_points = false;
			const double count = double(this->characters.size());
			// Boxes are 1 high, so this is their width in proportion: 10 characters in 80 by 16
			// pixels give 80 / 10 / 16 = .5.
			width = texture->width / count / texture->height;
			for(double i = 0; i < count; ++i)
				glyphs.push_back({texture, {i / count, 1, (i + 1) / count, 0}, {0, 0, width, 1}});
		}
		bool Has(char32_t character) const override { return characters.find(character) != characters.npos; }
		Run Shape(std::u32string_view wanted, bool) const override
		{
			Run run;
			for(std::size_t i = 0; i < wanted.size(); ++i)
				if(const std::size_t glyph = characters.find(wanted[i]); glyph != characters.npos)
				{
					// Overlaps the boxes by their empty sides. At width 1 the first box starts at
					// -.09, the pen advances by .82 and the second starts at .73. Characters
					// without a box take no room.
					run.letters.push_back({unsigned(glyph), {run.width - AIR / 2 * width, 0}, i});
					run.width += width - AIR * width;
				}
			return run;
		}
		const Glyph &Draw(unsigned glyph, double) override { return glyphs[glyph]; }

	private:
		static constexpr double AIR = .18; // share of a box that is empty beside a figure
		std::u32string characters;
		double width;
		std::vector<Glyph> glyphs;
	};
}

FontRef LoadFont(const std::string &path)
{
	std::optional<std::string> file = Files::Read(path);
	std::shared_ptr<Outlines> font;
	if(file && file->size() <= LARGEST_FILE)
		font = std::make_shared<Outlines>(std::move(*file));
	if(font && font->Works())
		return font;
	// `file` still counts as present after its text was moved out, so the message can tell the two
	// cases apart.
	std::printf("%s is no font: %s\n", path.c_str(), file ? "its form is unknown" : "it can't be read");
	return nullptr;
}

FontRef LoadBitmapFont(const std::string &path, const std::string &characters)
{
	const TextureRef texture = LoadTexture(path);
	return texture && !characters.empty() ? std::make_shared<Boxes>(texture, Characters(characters)) : nullptr;
}

std::u32string Characters(std::string_view text)
{
	std::u32string characters;
	for(std::size_t i = 0; i < text.size();)
	{
		const auto first = std::uint8_t(text[i++]);
		// The number of bytes that must follow. -1 marks bytes that can't begin a character:
		// continuation bytes, 0xC0 and 0xC1, and all from 0xF5.
		const int more = first < 0x80       ? 0
			: first >= 0xC2 && first < 0xE0 ? 1
			: first >= 0xE0 && first < 0xF0 ? 2
			: first >= 0xF0 && first < 0xF5 ? 3
											: -1;
		char32_t character = more > 0 ? first & (0x3F >> more) : first;
		int read = 0;
		// Stops in front of a byte that doesn't continue the character, so E2 41 gives a
		// replacement and then "A". The whole E2 82 AC gives 2, 0x82 and finally 0x20AC.
		while(read < more && i < text.size() && (text[i] & 0xC0) == 0x80)
		{
			character = character << 6 | (text[i++] & 0x3F);
			++read;
		}
		// The least value that needs each length. Longer spellings of smaller values are refused,
		// as are surrogates. `more` is tested first because -1 is no index.
		constexpr char32_t LEAST[] = {0, 0x80, 0x800, 0x10000};
		const bool good = more >= 0 && read == more && character >= LEAST[more] && character <= 0x10FFFF
			&& (character < 0xD800 || character > 0xDFFF);
		characters += good ? character : REPLACEMENT;
	}
	return characters;
}
