#include "platform/font.h"

std::vector<FontRef> spare_fonts;

FontRef LoadFont(const std::string &) { return nullptr; }
FontRef LoadBitmapFont(const std::string &, const std::string &) { return nullptr; }
