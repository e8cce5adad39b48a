#pragma once

#include "platform/vec.h"

#include <map>
#include <memory>
#include <string>

// A program of the graphics card, for a prop, a text or a deck. The vertex stage gets `position` (already from -1 to 1
// across the viewport), `uv` and `color`; the fragment stage reads the picture from `sampler`. The line with the version
// is put before both.
struct Shader
{
	std::string vertex, fragment;
	std::map<std::string, float> numbers; // its uniforms, with their present values
	std::map<std::string, Colour> colours;

	// Kept by the drawing. Without a program (the card refused it) the standard one is used.
	unsigned program = 0;
	int window = 0;
};
using ShaderRef = std::shared_ptr<Shader>;
