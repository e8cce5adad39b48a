#include "platform/text.h"

Text::Text(std::string words, FontRef font, double size, Rect box, Align across, Align up)
	: words(std::move(words)),
	  font(std::move(font)),
	  size(size),
	  box(box),
	  across(across),
	  up(up)
{}
int Text::Length() const { return 0; }
int Text::Lines() const { return 0; }
Rect Text::Written() const { return {}; }
Rect Text::Bounds() const { return box; }
