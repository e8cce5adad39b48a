// Makes a contact sheet that shows every frame of an album on grass, with its name and number:
//   show <album> <picture.png> [pixels a unit] [part of a name]

#include "album.h"

#include "platform/atlas.h"

#include <algorithm>
#include <iostream>

// The try covers the whole body, so a scale that std::stod can't read also ends in the handler
// below, with a message and exit code 1.
int main(int count, char **arguments)
try
{
	if(count < 3)
		throw std::runtime_error("It needs an album and the picture to write");
	const double scale = count > 3 ? std::stod(arguments[3]) : 2, shrink = scale / PIXELS_A_UNIT;
	const std::string part = count > 4 ? arguments[4] : "";
	AlbumFile album = ReadAlbum(arguments[1]);
	std::erase_if(album.frames, [&](const Painted &frame) { return frame.key.find(part) == std::string::npos; });

	constexpr double WIDE = 1600, GAP = 6, WORDS = 12;
	// Runs twice over the same frames. Without a cairo it only measures and returns the height,
	// which is needed to create the sheet; then it draws. Anything that moves x, y or `tall` must
	// stay outside the `if(cairo)`.
	const auto lay = [&](cairo_t *cairo) {
		double x = GAP, y = GAP + WORDS, tall = 0;
		std::string last;
		for(Painted &frame : album.frames)
		{
			const double width = frame.width * shrink, height = frame.height * shrink;
			// Only the first of neighbouring frames with the same key shows the name; the others
			// show just their number.
			const bool first = frame.key != last;
			last = frame.key;
			// A named frame claims at least 60 for its text: at x = 1550 one that is 20 wide
			// wraps, while an unnamed one still fits. The test of x keeps a picture wider than the
			// sheet from leaving an empty row.
			if(x + std::max(width, first ? 60. : 0.) > WIDE && x > GAP)
			{
				x = GAP;
				y += tall + GAP + WORDS;
				tall = 0;
			}
			if(cairo)
			{
				cairo_surface_t *picture = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, frame.width, frame.height);
				// A row holds only its pixels from `left` on. The rest stays transparent, as cairo
				// clears a new surface. Rows are found by the stride, which may be longer than the
				// width.
				for(int row = 0; row < frame.height; row++)
					std::copy(frame.rows[row].pixels.begin(), frame.rows[row].pixels.end(),
						reinterpret_cast<uint32_t *>(cairo_image_surface_get_data(picture)
							+ size_t(row) * cairo_image_surface_get_stride(picture))
							+ frame.rows[row].left);
				cairo_surface_mark_dirty(picture);
				cairo_set_source_rgba(cairo, 0, 0, 0, .06);
				cairo_rectangle(cairo, x, y, width, height);
				cairo_fill(cairo);
				cairo_save(cairo);
				cairo_translate(cairo, x, y);
				cairo_scale(cairo, shrink, shrink);
				cairo_set_source_surface(cairo, picture, 0, 0);
				cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_GOOD);
				cairo_paint(cairo);
				cairo_restore(cairo);
				cairo_surface_destroy(picture);
				cairo_set_source_rgb(cairo, .1, .1, .2);
				cairo_move_to(cairo, x, y - 2);
				// Without a slash, find gives npos, and npos + 1 is 0, so the whole key is kept.
				const std::string name = frame.key.substr(frame.key.find('/') + 1);
				cairo_show_text(cairo,
					((first ? name.substr(0, name.rfind(".png")) + ' ' : "") + std::to_string(frame.frame)).c_str());
			}
			x += width + GAP;
			tall = std::max(tall, height);
		}
		return y + tall + GAP;
	};
	const double height = lay(nullptr);
	cairo_surface_t *sheet = cairo_image_surface_create(CAIRO_FORMAT_RGB24, int(WIDE), int(height));
	cairo_t *cairo = cairo_create(sheet);
	cairo_set_source_rgb(cairo, GRASS.r, GRASS.g, GRASS.b);
	cairo_paint(cairo);
	cairo_set_font_size(cairo, 10);
	lay(cairo);
	cairo_destroy(cairo);
	cairo_surface_write_to_png(sheet, arguments[2]);
	cairo_surface_destroy(sheet);
}
catch(const std::exception &error)
{
	std::cerr << "show: " << error.what() << '\n';
	return 1;
}
