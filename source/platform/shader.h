#pragma once

#include "platform/vec.h"

#include <map>
#include <memory>
#include <string>

// A shader for a prop, a text or a deck. The vertex shader gets `position` (from -1 to 1 across the viewport), `uv` and
// `color`; the fragment shader reads the picture from `sampler`. Leave out the #version line, which is added to both.
struct Shader
{
	std::string vertex, fragment;
	std::map<std::string, float> numbers; // uniforms with their present values
	std::map<std::string, Colour> colours;

	// For the drawing code. If the graphics card refuses the shader, the standard one is used.
	unsigned program = 0;
	int window = 0;
};
using ShaderRef = std::shared_ptr<Shader>;
