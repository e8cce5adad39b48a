#pragma once

// What the parts of the drawing know of the graphics card.
namespace Graphics {
	inline int window = 0;            // counts the windows drawn into; 0: there is none now
	inline bool reads_blocks = false; // textures stay packed on it
	inline int largest = 2048;        // side of a texture
	inline int spare = 0;             // so many pixels may still be unpacked for this frame
}
