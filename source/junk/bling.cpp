/*
 * Sets up a loose piece with a round body, and shows the frame of its piece number, raised to at
 * least 1.
 */
#include "junk/bling.h"

#include "heart/tillwick.h"

bling::bling(const std::string &kind_name, int piece, Vec at) : bling_kind(kind_name), bling_index(std::max(1, piece))
{
	type = kind = "bling";
	Build({.place = at + Vec(0, 12),
			  .shapes = {{.radius = 8, .centre = {0, -8}, .density = 1, .filter = SMALL}},
			  .mass = 50,
			  .damping = 10},
		tillwick::GetBlingShowDeck(bling_kind));
	prop->frame = bling_index;
}
