#pragma once

#include "platform/image.h"

#include <optional>

// A face that texts are written in. Null after loading: the file is missing or broken; one line says which and why, and
// the caller keeps what it had.
class Font;
using FontRef = std::shared_ptr<Font>;

FontRef LoadFont(const std::string &path);
// A page of coloured glyphs in one row, parted by clear columns, in the order of `characters`. At size 16 one pixel of
// the page is one unit.
FontRef LoadBitmapFont(const std::string &path, const std::string &characters);

// Faces that lend what a font lacks, asked in their order.
extern std::vector<FontRef> spare_fonts;
