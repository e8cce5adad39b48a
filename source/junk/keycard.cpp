/*
 * Builds a key card as a small body with a picture in its colour and a pulsing light, keeps that
 * light one priority above the card, and removes it on wiping.
 */
#include "junk/keycard.h"

#include "engine/engine.h"
#include "junk/things.h"

keycard::keycard(const std::string &colour, int facing, Vec at)
{
	type = "keycard";
	kind = colour;
	orientation = facing;
	Build({.place = at,
			  .tag = type,
			  .shapes = {{.radius = 8, .centre = {0, -8}, .density = 1, .filter = SMALL}},
			  .mass = 50,
			  .damping = 10},
		"keycards-held.png", {0, 4});
	// A colour that isn't in the table throws here.
	prop->frame = Things::keycards_indexes.at(colour);
	glow_prop = Glow("keycards-held.png");
	glow_prop->frame = 8;
	Engine::animations->Tint(glow_prop, {0, 0, 0, 0}, .5, Ease::bounce, Repeat::ping_pong);
	Things::AddShadow(*this);
}

void keycard::step()
{
	Things::Lie(*this, {-3, 5});
	glow_prop->priority = prop->priority + 1;
}

void keycard::wipe() { Engine::sprite_layer.Remove(glow_prop); }
