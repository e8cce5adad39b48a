#pragma once

#include "engine/resources.h"

// What moves on the table of the main menu: stars round the island in the globe, and light on what is pointed at.
namespace TableLights {
	// Everything hangs on `table`. `scenery` lies under the buttons, `above` holds them.
	void Build(const Resources::SpritePack &pack, Layer &scenery, Layer &above, const PropRef &table);
	// The pointer has reached or left the globe, the map or the comic book.
	void Point(const std::string &button, bool at);
	void Step(); // 60 times a second while the table is seen
}
